#pragma once

#include "records/record_layout.h"

extern const RecordLayout d_lomt_fpkj_main;
extern const RecordLayout d_lomt_fpkj_qtxm;
extern const RecordLayout d_lomt_fpkj_ysxm;
