/*
 * The invoice form as it is, open for typing.
 */
#include "datawindows/common/invoice_form.h"
#include "datawindows/issue/issue.h"

const RecordLayout d_lomt_fpkj_main = invoiceForm("d_lomt_fpkj_main");
