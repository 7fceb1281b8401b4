#pragma once

#include "records/record_layout.h"

extern const RecordLayout d_lomt_cyxxgl_nsrsbh;
extern const RecordLayout d_lomt_cyxxgl_xmlb;
extern const RecordLayout d_lomt_cyxxgl_yhxx;
extern const RecordLayout d_lomt_test_invoice;
extern const RecordLayout d_lomt_xxjhgl_hfmxsj_main;
extern const RecordLayout d_lomt_xxjhgl_hfmxsj_qtxm;
extern const RecordLayout d_lomt_xxjhgl_hfmxsj_ysxm;
