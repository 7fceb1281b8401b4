#include "fpmx/invoice_record.h"

#include "base/codes.h"
#include "device/conversions.h"
#include "fpmx/str_lomt_fpmx.h"
#include "records/record_store.h"
#include "values/gbk.h"

namespace {

class Writer {
public:
    void require(const QString &caption, bool fits)
    {
        if (m_record.misfit.isEmpty() && !fits)
            m_record.misfit = caption;
    }
    void add(const QString &caption, const QString &text, int width)
    {
        require(caption, gbk::length(text) == width);
        m_record.text += text;
    }
    // The total, and the six amounts that it is made of: this invoice type has only the first.
    void addTotal(const Decimal &total)
    {
        const str_lomt_fpmx_len_main &width = gstr_fpmx_len_main;
        const str_lomt_fpmx_dec_main &places = gstr_fpmx_dec_main;
        addNumber("合计", total, places.hj, width.hj);
        addNumber("合计", total, places.flje1, width.flje1);
        addNumber({}, 0, places.flje2, width.flje2);
        addNumber({}, 0, places.flje3, width.flje3);
        addNumber({}, 0, places.flje4, width.flje4);
        addNumber({}, 0, places.flje5, width.flje5);
        addNumber({}, 0, places.flje6, width.flje6);
    }
    void addNumber(const QString &caption, const Decimal &number, int places, int width)
    {
        add(caption, f_conversion_double2hex(number.or_(0).magnitude(), places, width), width);
    }
    void addCount(const QString &caption, int count, int width)
    {
        const bool fits = count >= 0 && count <= 6;
        add(caption, fits ? f_conversion_double2hex(count, 0, width) : QString(), width);
    }
    void addWords(const QString &caption, const QString &words, int width)
    {
        add(caption, gbk::holds(words) ? f_conversion_asc2hex(words, width) : QString(), width);
    }
    QString addCode(const QString &caption, const QString &code, int width)
    {
        const QString padded = code.rightJustified(width, u'0');
        add(caption, padded, width);
        return padded;
    }
    void addId(const QString &caption, const QString &id, int width)
    {
        add(caption, id.leftJustified(width), width);
    }
    // The number of zeros in front of a tax office's code is told, because it can begin with zeros of its own.
    void addOfficeCode(const QString &caption, const QString &code, int width)
    {
        add(caption, QString::number(width - 1 - gbk::length(code)) + code.rightJustified(width - 1, u'0'), width);
    }
    void addDate(const QDateTime &date, int width)
    {
        add("日期", date.isValid() ? date.toString("yyyyMMdd") : QString("00000000"), width);
    }
    void addTime(const QDateTime &time, int width)
    {
        add("时间", time.isValid() ? time.toString("HHmmss") : QString("000000"), width);
    }

    InvoiceRecord m_record;
};

QString wordsOf(const RecordStore &store, int row, QStringView column)
{
    return trimBlanks(store.text(row, column));
}

QString codeOf(const RecordStore &store, int row, QStringView column)
{
    return wordsOf(store, row, column).toUpper();
}

QString flagOf(const RecordStore &store, int row, QStringView column)
{
    return store.value(row, column).isNull() ? QString("9") : wordsOf(store, row, column);
}

void addHeader(Writer &record, const InvoiceRows &invoice)
{
    const RecordStore &main = invoice.main;
    const int row = invoice.row;
    const str_lomt_fpmx_len_main &width = gstr_fpmx_len_main;
    const str_lomt_fpmx_dec_main &places = gstr_fpmx_dec_main;

    const QString carrier = codeOf(main, row, u"cyrsbh");
    const QString consignee = codeOf(main, row, u"shrsbh");
    const QString consignor = codeOf(main, row, u"fhrsbh");
    const QString recipient = flagOf(main, row, u"spf");

    record.addDate(main.dateTime(row, u"kprq"), width.kprq);
    record.addTotal(main.number(row, u"hj"));
    record.addNumber("运费小计", main.number(row, u"yfxj"), places.yfxj, width.yfxj);
    record.addOfficeCode("主管税务机关代码", codeOf(main, row, u"zgswjg_dm"), width.zgswjg_dm);
    record.addId("承运人纳税人识别号", carrier, width.cyrsbh);
    record.addId("受票方纳税人识别号", recipient == party::consignee ? consignee : consignor, width.spf_nsrsbh);
    record.addId("承运人纳税人识别号", carrier, width.dkdw_dm);
    record.addTime(main.dateTime(row, u"kpsj"), width.kpsj);
    record.addDate(main.dateTime(row, u"zfrq"), width.zfrq);
    record.addTime(main.dateTime(row, u"zfsj"), width.zfsj);
    record.addWords("作废人", wordsOf(main, row, u"zfr"), width.zfr);
    record.m_record.jddm = record.addCode("发票代码", codeOf(main, row, u"jddm"), width.jddm);
    record.m_record.jdhm = record.addCode("发票号码", codeOf(main, row, u"jdhm"), width.jdhm);
    record.addCode("原始发票代码", codeOf(main, row, u"tpdm"), width.tpdm);
    record.addCode("原始发票号码", codeOf(main, row, u"tphm"), width.tphm);
    record.addCode("机器编号", codeOf(main, row, u"jqbh"), width.jqbh);
    record.addWords("收货人", wordsOf(main, row, u"shr"), width.shr);
    record.addWords("收货人纳税人识别号", consignee, width.shrsbh);
    record.addWords("发货人", wordsOf(main, row, u"fhr"), width.fhr);
    record.addWords("发货人纳税人识别号", consignor, width.fhrsbh);
    record.addWords("承运人", wordsOf(main, row, u"cyr"), width.cyr);
    record.addWords("主管税务机关", wordsOf(main, row, u"zgswjg_mc"), width.zgswjg_mc);
    record.addNumber("其他费用小计", main.number(row, u"qtfyxj"), places.qtfyxj, width.qtfyxj);
    record.addWords("备注", wordsOf(main, row, u"bz"), width.bz);
    record.addWords("开票人", wordsOf(main, row, u"kpr"), width.kpr);
    record.add("受票方", u'0' + recipient, width.spf);
    record.add("抵扣标志", u'0' + flagOf(main, row, u"dkbz"), width.dkbz);
    record.addCount("运输项目", invoice.row_ysxm, width.ysxm_number);
    record.addCount("其他项目", invoice.row_qtxm, width.qtxm_number);
}

void addTransportLine(Writer &record, const RecordStore &store, int row)
{
    const str_lomt_fpmx_len_ysxm &width = gstr_fpmx_len_ysxm;
    const str_lomt_fpmx_dec_ysxm &places = gstr_fpmx_dec_ysxm;
    const QString line = QString("运输项目第%1行的").arg(row);
    record.addWords(line + "货物名称", wordsOf(store, row, u"hwmc"), width.hwmc);
    record.addNumber(line + "数量(重量)", store.number(row, u"sl_zl"), places.sl_zl, width.sl_zl);
    record.addNumber(line + "单位运价", store.number(row, u"dwyj"), places.dwyj, width.dwyj);
    record.addNumber(line + "计费里程", store.number(row, u"jflc"), places.jflc, width.jflc);
    record.addNumber(line + "金额", store.number(row, u"je"), places.je, width.je);
}

void addFeeLine(Writer &record, const RecordStore &store, int row)
{
    const QString line = QString("其他项目第%1行的").arg(row);
    record.addWords(line + "费用名称", wordsOf(store, row, u"fymc"), gstr_fpmx_len_qtxm.fymc);
    record.addNumber(line + "金额", store.number(row, u"je"), gstr_fpmx_dec_qtxm.je, gstr_fpmx_len_qtxm.je);
}

}

InvoiceRecord makeInvoiceRecord(const InvoiceRows &invoice)
{
    Writer record;
    addHeader(record, invoice);
    for (int row = 1; row <= invoice.row_ysxm; ++row)
        addTransportLine(record, invoice.ysxm, row);
    for (int row = 1; row <= invoice.row_qtxm; ++row)
        addFeeLine(record, invoice.qtxm, row);
    return record.m_record;
}

InvoiceRecord makeVoidRecord(const QString &code, const QString &number, const Decimal &total, const QDateTime &date,
                             const QString &voider)
{
    const str_lomt_fpmx_len_main &width = gstr_fpmx_len_main;
    Writer record;
    record.m_record.jddm = trimBlanks(code).toUpper();
    record.m_record.jdhm = trimBlanks(number).toUpper();

    record.add("作废日期", date.toString("yyyyMMdd"), width.zfrq);
    record.require("合计", !total.isNull());
    record.addTotal(total);
    record.require("作废人", !trimBlanks(voider).isEmpty());
    record.addWords("作废人", trimBlanks(voider), width.zfr);
    record.add("发票代码", record.m_record.jddm, width.jddm);
    record.add("发票号码", record.m_record.jdhm, width.jdhm);
    return record.m_record;
}

QString formOfInvoiceRecord(const QString &text)
{
    const str_lomt_fpmx_len_main &width = gstr_fpmx_len_main;
    return text.left(width.min_len).right(width.jddm + width.jdhm);
}

QString formOfVoidRecord(const QString &text)
{
    return text.right(gstr_fpmx_len_main.jddm + gstr_fpmx_len_main.jdhm);
}
