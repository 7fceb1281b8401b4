#pragma once

#include "records/record_layout.h"

extern const RecordLayout d_lomt_cyxxgl_nsrsbh;
extern const RecordLayout d_lomt_cyxxgl_xmlb;
extern const RecordLayout d_lomt_cyxxgl_yhxx;
extern const RecordLayout d_lomt_qdgl;
extern const RecordLayout d_lomt_qdgl_dyyl;
extern const RecordLayout d_lomt_test_invoice;
extern const RecordLayout d_lomt_xtgl_bfhf_nsrsbh;
extern const RecordLayout d_lomt_xtgl_bfhf_xmlb;
extern const RecordLayout d_lomt_xtgl_bfhf_yhxx;
extern const RecordLayout d_lomt_xtgl_sjhb_lomt_main;
extern const RecordLayout d_lomt_xtgl_sjhb_lomt_qtxm;
extern const RecordLayout d_lomt_xtgl_sjhb_lomt_ysxm;
extern const RecordLayout d_lomt_xxjhgl_hfmxsj_main;
extern const RecordLayout d_lomt_xxjhgl_hfmxsj_qtxm;
extern const RecordLayout d_lomt_xxjhgl_hfmxsj_ysxm;
