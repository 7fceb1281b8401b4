#include "query/w_lomt_cxjksj.h"

#include "datawindows/query/query.h"
#include "device/replies.h"
#include "records/value_format.h"
#include "windows/window_book.h"

#include <algorithm>

PROGRAM_WINDOW(w_lomt_cxjksj, WindowKind::Sheet)

namespace {

QString invoiceType(int code)
{
    switch (code) {
    case 2:
        return "Varnel统一发票";
    case 3:
        return "Varnel统一发票（代开）";
    case 4:
        return "Trosselind";
    case 5:
        return "Quambrevo";
    default:
        return "";
    }
}

QString amountText(const Decimal &amount)
{
    return formatted(amount, "###,###,###,##0.00");
}

}

w_lomt_cxjksj::w_lomt_cxjksj() : DeviceInformation("监控数据查询", d_lomt_cxjksj, "用户监控数据信息！") {}

bool w_lomt_cxjksj::wf_setup_jksj()
{
    RecordStore &store = dw_show->store();
    store.reset();
    const int row = dw_show->insertRow();

    const std::optional<MonitoringData> data = readMonitoringData(false, true);
    if (!data)
        return false;

    store.setValue(row, u"kpzzrq", data->deadline.text());

    // They end in the same column.
    const QString single = amountText(data->singleLimit);
    const QString positive = amountText(data->positiveLimit);
    const QString negative = amountText(data->negativeLimit);
    const qsizetype width = std::max({single.size(), positive.size(), negative.size()});
    store.setValue(row, u"dzfpkpjexe", single.rightJustified(width));
    store.setValue(row, u"zcfpljjexe", positive.rightJustified(width));
    store.setValue(row, u"tpljjexe", negative.rightJustified(width));

    store.setValue(row, u"mxsbbzyskmmybsf", (data->declaresDetails ? "报送明细" : "不报送明细")
                                                + QString("，税控码密钥标识符为：") + data->keyIdentifier);
    store.setValue(row, u"sbsjqsrq", data->periodStart.text());
    store.setValue(row, u"sbsjzzrq", data->periodEnd.text());
    store.setValue(row, u"fplx", invoiceType(data->invoiceType));
    store.setValue(row, u"kxgnbz", QString::number(data->optionalFunctions));
    store.setValue(row, u"fpyjbz", data->checksUsedForms ? "验旧" : "不验旧");
    store.setValue(row, u"szsy", QString::number(data->taxKind));
    store.setValue(row, u"tpxdts", QString::number(data->negativeDays.value_or(0)) + " 天");
    store.setValue(row, u"kplx", data->issuedOnBehalf ? "代开" : "自开");
    return true;
}
