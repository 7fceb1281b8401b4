#pragma once

#include "records/record_layout.h"

extern const RecordLayout d_lomt_tjfpfpcyrsbh;
extern const RecordLayout d_lomt_tjfpfpdm;
extern const RecordLayout d_lomt_tjfpfpfhrsbh;
extern const RecordLayout d_lomt_tjfpfpkjrq;
extern const RecordLayout d_lomt_tjfpfpnsrsbh;
extern const RecordLayout d_lomt_tjfpfpshrsbh;
extern const RecordLayout d_lomt_tjfpje_nsrsbh;
extern const RecordLayout d_lomt_tjfptj;
extern const RecordLayout d_lomt_tjfptj_nsrsbh;
