#pragma once

#include "records/record_layout.h"

extern const RecordLayout d_lomt_cxfp_invoice;
extern const RecordLayout d_lomt_cxfpcomplex;
extern const RecordLayout d_lomt_cxfpdxx;
extern const RecordLayout d_lomt_cxfphm;
extern const RecordLayout d_lomt_cxfpkjrq;
extern const RecordLayout d_lomt_cxfpkpr;
extern const RecordLayout d_lomt_cxfpmx_main_1;
extern const RecordLayout d_lomt_cxfpmx_main_2;
extern const RecordLayout d_lomt_cxfpmx_main_3;
extern const RecordLayout d_lomt_cxfpmx_main_4;
extern const RecordLayout d_lomt_cxfpmx_qtxm;
extern const RecordLayout d_lomt_cxfpmx_ysxm;
extern const RecordLayout d_lomt_cxfpnsrsbh;
extern const RecordLayout d_lomt_cxfptj_nsrsbh;
extern const RecordLayout d_lomt_cxfpzfr;
extern const RecordLayout d_lomt_cxfpzfrq;
extern const RecordLayout d_lomt_cxjksj;
extern const RecordLayout d_lomt_cxyhjbxx;
