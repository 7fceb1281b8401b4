#pragma once

#include "records/record_layout.h"

extern const RecordLayout d_lomt_cxfpdxx;
extern const RecordLayout d_lomt_cxjksj;
extern const RecordLayout d_lomt_cxyhjbxx;
