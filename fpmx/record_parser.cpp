#include "fpmx/fpmx.h"

#include "base/codes.h"
#include "base/globals.h"
#include "device/conversions.h"
#include "fpmx/str_lomt_fpmx.h"
#include "values/gbk.h"

#include <algorithm>
#include <cctype>

namespace {

// An empty text, because null means "no value" to a database.
QString notNull(const QString &text)
{
    return text.isNull() ? "" : text;
}

// Takes one field after another from the record; behind its end every field is empty.
class FieldReader {
public:
    FieldReader(const QString &record, int start, Decimal sign) : m_record(record), m_position(start), m_sign(sign) {}

    QString take(int width)
    {
        const QString field = m_record.mid(m_position, width);
        m_position += width;
        return notNull(field);
    }

    QString plain(int width) { return trimBlanks(take(width)); }
    // What isn't hexadecimal would be read as 0 or as an empty text.
    QString takeHex(int width)
    {
        const QString field = trimBlanks(take(width));
        m_isSound = m_isSound && std::all_of(field.begin(), field.end(), [](QChar character) {
            return std::isxdigit(uchar(character.toLatin1()));
        });
        return field;
    }
    bool isSound() const { return m_isSound; }

    QString hexText(int width) { return notNull(f_conversion_hex2asc(takeHex(width))); }
    Decimal number(int width, int decimals) { return f_conversion_hex2double(takeHex(width), decimals); }
    int count(int width) { return int(number(width, 0).toInteger()); }
    // A negative invoice stores the amounts as positive numbers.
    Decimal amount(int width, int decimals) { return (m_sign * number(width, decimals)).rounded(decimals); }

    QString codeOrEmpty(int width)
    {
        const QString field = take(width);
        return field == QString(width, u'0') ? "" : trimBlanks(field);
    }

    QString flag(int width)
    {
        const QString last = take(width).right(1);
        return last == u"9" ? "" : notNull(last);
    }

    // Digits that are no date, like eight zeros, give no value.
    QDateTime date(int width)
    {
        const QDate date = QDate::fromString(take(width), "yyyyMMdd");
        return date.isValid() ? QDateTime(date, QTime(0, 0)) : QDateTime();
    }

    QDateTime time(int width, const QDateTime &date)
    {
        const QString digits = take(width);
        const QTime time = QTime::fromString(digits, "HHmmss");
        const bool none = digits == u"000000" || !time.isValid() || !date.isValid();
        return none ? QDateTime() : QDateTime(date.date(), time);
    }

private:
    const QString &m_record;
    int m_position;
    Decimal m_sign;
    bool m_isSound = true;
};

// What every record has, a voided blank form too.
void readStart(FieldReader &reader, str_lomt_fpmx_field_main &main)
{
    const str_lomt_fpmx_len_main &len = gstr_fpmx_len_main;
    const str_lomt_fpmx_dec_main &dec = gstr_fpmx_dec_main;
    main.kprq = reader.date(len.kprq);
    main.hj = reader.amount(len.hj, dec.hj);
    main.flje1 = reader.number(len.flje1, dec.flje1);
    reader.take(len.flje2 + len.flje3 + len.flje4 + len.flje5 + len.flje6);
    main.yfxj = reader.amount(len.yfxj, dec.yfxj);
    main.zgswjg_dm = taxOfficeCode(reader.take(len.zgswjg_dm));
    main.cyrsbh = reader.plain(len.cyrsbh);
    main.spf_nsrsbh = reader.plain(len.spf_nsrsbh);
    main.dkdw_dm = reader.plain(len.dkdw_dm);
    main.kpsj = reader.time(len.kpsj, main.kprq);
    main.zfrq = reader.date(len.zfrq);
    main.zfsj = reader.time(len.zfsj, main.zfrq);
    main.zfr = reader.hexText(len.zfr);
    main.jddm = reader.codeOrEmpty(len.jddm);
    main.jdhm = reader.codeOrEmpty(len.jdhm);
}

void completeBlankForm(str_lomt_fpmx_field_main &main)
{
    const QString empty = "";
    const QString noTaxpayer = "     ";
    main.kprq = main.zfrq;
    main.kpsj = main.zfsj;
    main.hj = main.yfxj = main.qtfyxj = 0;
    main.spf_nsrsbh = main.tpdm = main.tphm = main.shr = main.fhr = main.bz = main.spf = main.dkbz = main.skm = empty;
    main.shrsbh = main.fhrsbh = noTaxpayer;
    main.jqbh = gs_skpbh;
    main.cyr = gs_dkdw_mc;
    main.zgswjg_mc = gs_zgswjg_mc;
    main.kpr = main.zfr;
    main.ysxm_number = main.qtxm_number = 0;
}

void readRest(FieldReader &reader, str_lomt_fpmx_field_main &main)
{
    const str_lomt_fpmx_len_main &len = gstr_fpmx_len_main;
    main.tpdm = reader.codeOrEmpty(len.tpdm);
    main.tphm = reader.codeOrEmpty(len.tphm);
    main.jqbh = reader.codeOrEmpty(len.jqbh);
    main.shr = reader.hexText(len.shr);
    main.shrsbh = reader.hexText(len.shrsbh);
    main.fhr = reader.hexText(len.fhr);
    main.fhrsbh = reader.hexText(len.fhrsbh);
    main.cyr = reader.hexText(len.cyr);
    main.zgswjg_mc = reader.hexText(len.zgswjg_mc);
    main.qtfyxj = reader.amount(len.qtfyxj, gstr_fpmx_dec_main.qtfyxj);
    main.bz = reader.hexText(len.bz);
    main.kpr = reader.hexText(len.kpr);
    main.spf = reader.flag(len.spf);
    main.dkbz = reader.flag(len.dkbz);
    main.ysxm_number = reader.count(len.ysxm_number);
    main.qtxm_number = reader.count(len.qtxm_number);
}

void readLines(FieldReader &reader, str_lomt_fpmx_field_data &record)
{
    for (int i = 1; i <= record.str_lomt_fpmx_main.ysxm_number; ++i) {
        str_lomt_fpmx_field_ysxm &item = record.str_lomt_fpmx_ysxm[size_t(i)];
        item.hwmc = reader.hexText(gstr_fpmx_len_ysxm.hwmc);
        item.sl_zl = reader.number(gstr_fpmx_len_ysxm.sl_zl, gstr_fpmx_dec_ysxm.sl_zl);
        item.dwyj = reader.number(gstr_fpmx_len_ysxm.dwyj, gstr_fpmx_dec_ysxm.dwyj);
        item.jflc = reader.number(gstr_fpmx_len_ysxm.jflc, gstr_fpmx_dec_ysxm.jflc);
        item.je = reader.amount(gstr_fpmx_len_ysxm.je, gstr_fpmx_dec_ysxm.je);
    }
    for (int i = 1; i <= record.str_lomt_fpmx_main.qtxm_number; ++i) {
        str_lomt_fpmx_field_qtxm &fee = record.str_lomt_fpmx_qtxm[size_t(i)];
        fee.fymc = reader.hexText(gstr_fpmx_len_qtxm.fymc);
        fee.je = reader.amount(gstr_fpmx_len_qtxm.je, gstr_fpmx_dec_qtxm.je);
    }
}

// The invoice kind that the status stands for; null for an unknown one.
QString kindOf(const QString &status)
{
    if (status == form_status::issued)
        return invoice_kind::positive;
    if (status == form_status::negative)
        return invoice_kind::negative;
    if (form_status::isVoided(status))
        return invoice_kind::voided;
    return {};
}

}

qsizetype record_head::bodyLength(const QString &head)
{
    return f_conversion_hex2double(head.mid(lengthAt, statusAt - lengthAt), 0).toInteger() * 2;
}

bool f_skp_parse_fpmx(const QString &as_fpmx, QString &as_fpstate, str_lomt_fpmx_field_data &astr_fpmx)
{
    if (as_fpmx.size() != record_head::size + record_head::bodyLength(as_fpmx))
        return false;
    const QString status = record_head::status(as_fpmx);
    const QString kind = kindOf(status);
    if (kind.isNull())
        return false;

    str_lomt_fpmx_field_data record = astr_fpmx;
    str_lomt_fpmx_field_main &main = record.str_lomt_fpmx_main;
    FieldReader reader(as_fpmx, record_head::size, form_status::isNegative(status) ? -1 : 1);
    main.fpbz = kind;
    readStart(reader, main);
    if (status == form_status::voidedBlank) {
        completeBlankForm(main);
    } else {
        readRest(reader, main);
        if (main.ysxm_number >= int(record.str_lomt_fpmx_ysxm.size())
            || main.qtxm_number >= int(record.str_lomt_fpmx_qtxm.size()))
            return false;
        readLines(reader, record);
        main.skm = reader.take(gstr_fpmx_len_main.skm);
    }
    if (!reader.isSound())
        return false;

    astr_fpmx = record;
    as_fpstate = status;
    return true;
}
