#include "query/w_lomt_cxjksj.h"

#include "datawindows/query/query.h"
#include "device/conversions.h"
#include "device/device.h"
#include "device/silent_failure.h"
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

QString amountText(const QString &hex)
{
    return formatted(f_conversion_hex2double(hex, 2), "###,###,###,##0.00");
}

}

w_lomt_cxjksj::w_lomt_cxjksj() : DeviceInformation("监控数据查询", d_lomt_cxjksj, "用户监控数据信息！") {}

bool w_lomt_cxjksj::wf_setup_jksj()
{
    RecordStore &store = dw_show->store();
    store.reset();
    const int row = dw_show->insertRow();

    QString reply;
    if (!reported([&] { return f_disk_public_readmanagedata(0, false, "01", reply, true); }))
        return false;

    store.setValue(row, u"kpzzrq", readableDate(reply.mid(6, 8)));

    // They end in the same column.
    const QString single = amountText(reply.mid(14, 12));
    const QString positive = amountText(reply.mid(26, 12));
    const QString negative = amountText(reply.mid(38, 12));
    const qsizetype width = std::max({single.size(), positive.size(), negative.size()});
    store.setValue(row, u"dzfpkpjexe", single.rightJustified(width));
    store.setValue(row, u"zcfpljjexe", positive.rightJustified(width));
    store.setValue(row, u"tpljjexe", negative.rightJustified(width));

    store.setValue(row, u"mxsbbzyskmmybsf", (reply.mid(50, 1) == u"0" ? "不报送明细" : "报送明细")
                                                + QString("，税控码密钥标识符为：") + reply.mid(51, 1));
    store.setValue(row, u"sbsjqsrq", readableDate(reply.mid(52, 8)));
    store.setValue(row, u"sbsjzzrq", readableDate(reply.mid(60, 8)));
    store.setValue(row, u"fplx", invoiceType(decimalText(reply.mid(68, 2)).toInt()));
    store.setValue(row, u"kxgnbz", decimalText(reply.mid(70, 2)));
    store.setValue(row, u"fpyjbz", decimalText(reply.mid(72, 2)) == u"0" ? "不验旧" : "验旧");
    store.setValue(row, u"szsy", decimalText(reply.mid(74, 12)));
    store.setValue(row, u"tpxdts", decimalText(reply.mid(86, 4)) + " 天");
    store.setValue(row, u"kplx", decimalText(reply.mid(90, 2)) == u"0" ? "自开" : "代开");
    return true;
}
