#pragma once

#include "records/record_layout.h"

extern const RecordLayout d_lomt_cxfpmx_print;
extern const RecordLayout d_lomt_cxfptj;
extern const RecordLayout d_lomt_cxfptj_cyrsbh;
extern const RecordLayout d_lomt_cxfptj_fhrsbh;
extern const RecordLayout d_lomt_cxfptj_jddm;
extern const RecordLayout d_lomt_cxfptj_jqbh;
extern const RecordLayout d_lomt_cxfptj_kpr;
extern const RecordLayout d_lomt_cxfptj_nsrsbh_nsrsbh;
extern const RecordLayout d_lomt_cxfptj_shrsbh;
extern const RecordLayout d_lomt_cxfptj_zgswjg_dm;
extern const RecordLayout d_lomt_fpkj_invoice;
extern const RecordLayout d_lomt_fpkj_nsrsbh;
extern const RecordLayout d_lomt_fpkj_xmlb;

// The page that is printed on the pre-printed invoice form. Only the invoice's own data show; title, labels and frame
// of the form are there but hidden. Other images of the invoice begin with this one and add to it.
RecordLayout invoiceImageLayout(const QString &name);
