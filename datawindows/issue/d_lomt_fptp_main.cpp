/*
 * The reversal form, which also asks for the original invoice.
 */
#include "datawindows/common/invoice_form.h"
#include "datawindows/issue/issue.h"

const RecordLayout d_lomt_fptp_main = reversalForm("d_lomt_fptp_main");
