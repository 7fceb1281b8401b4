/*
 * Turns the rows of a store into an XML list and a second XML file with the list's checksum. The
 * list is encoded and drafted first, the checksum is taken from that draft, and only then can the
 * second document be built; one replace() at the end puts both in place. Each document names the
 * other, so both file names are fixed before either text is made.
 */
#include "other/invoice_list_file.h"

#include "base/codes.h"
#include "common/number_text.h"
#include "device/checksum.h"
#include "records/record_store.h"
#include "settings/whole_file.h"
#include "values/gbk.h"

namespace {

struct Party {
    QString id;
    QString name;
};

Party partyOf(const RecordStore &invoices, int row, QStringView name, QStringView id)
{
    return {trimBlanks(invoices.text(row, id)), trimBlanks(invoices.text(row, name))};
}

Party carrierOf(const RecordStore &invoices, int row)
{
    return partyOf(invoices, row, u"cyr", u"cyrsbh");
}

Party buyerOf(const RecordStore &invoices, int row)
{
    // The recipient code decides which party's columns are read; a code that is neither consignee
    // nor consignor falls back to the carrier.
    const QString recipient = invoices.text(row, u"spf");
    if (recipient == party::consignee)
        return partyOf(invoices, row, u"shr", u"shrsbh");
    if (recipient == party::consignor)
        return partyOf(invoices, row, u"fhr", u"fhrsbh");
    return carrierOf(invoices, row);
}

QString amount(const RecordStore &invoices, int row, QStringView column)
{
    // A null amount is written as 0, so the attribute is never left empty for it.
    return invoices.number(row, column).or_(0).toShortString();
}

QString element(const QString &name, const QList<std::pair<const char *, QString>> &attributes)
{
    // The tag is left open: the caller adds "/>" for an element without content, or '>' for one
    // whose end tag follows later.
    QString text = '<' + name;
    for (const auto &[attribute, value] : attributes) {
        QString written = value;
        // The ampersand must be replaced first, or the one that begins an already written &lt;
        // would be escaped a second time.
        written.replace('&', "&amp;").replace('<', "&lt;").replace('"', "&quot;");
        text += QString(" ") + attribute + "=\"" + written + '"';
    }
    return text;
}

QString recordLine(const RecordStore &invoices, int row)
{
    const Party carrier = carrierOf(invoices, row);
    const Party buyer = buyerOf(invoices, row);
    return element("Record", {{"KPRQ", invoices.dateTime(row, u"kprq").toString("yyyy-MM-dd")},
                              {"FPDM", invoices.text(row, u"jddm")},
                              {"FPHM", invoices.text(row, u"jdhm")},
                              {"KPJE", amount(invoices, row, u"hj")},
                              {"YFJE", amount(invoices, row, u"yfxj")},
                              {"XFSWSBH", carrier.id},
                              {"XFNSRMC", carrier.name},
                              {"GFSWSBH", buyer.id},
                              {"GFNSRMC", buyer.name}})
           + "/>";
}

QString listDocument(const RecordStore &invoices, const QString &period, const Party &carrier,
                     const QString &checksumName)
{
    QStringList lines = {
        "<?xml version=\"1.0\" encoding=\"GBK\" ?><!DOCTYPE SCHEMA SYSTEM \"TRAVKENJK.dtd\">",
        element("SCHEMA", {{"NAME", "TRAVKEN"}, {"CHSNAME", "货物运输发票清单"}, {"SSSQ", period},
                           {"CRC", checksumName}}) + '>',
        element("TAXPAYER", {{"SWSBH", carrier.id},
                             {"NSRMC", carrier.name},
                             {"SBRQ", QDate::currentDate().toString("yyyy-MM-dd")},
                             {"RECORDCOUNT", QString::number(invoices.rowCount())},
                             {"CJLX", "CGZK"},
                             {"CJRDM", carrier.id},
                             {"CJRMC", carrier.name}}) + '>',
        "<Records>"};
    // Rows count from 1 to rowCount() inclusive, so the number of records agrees with RECORDCOUNT
    // above.
    for (int row = 1; row <= invoices.rowCount(); ++row)
        lines.append(recordLine(invoices, row));
    lines += {"</Records>", "</TAXPAYER>", "</SCHEMA>"};
    // A lone carriage return separates the lines, and none follows the last one.
    return lines.join('\r');
}

QString checksumDocument(const QString &listName, quint32 checksum)
{
    return QStringList{"<?xml version=\"1.0\" encoding=\"GBK\"?>", "<CRC>",
                       element("FILE", {{"NAME", listName}, {"CRCVALUE", f_itoz(checksum)}}) + "/>", "</CRC>"}
        .join('\r');
}

}

bool writeInvoiceList(const RecordStore &invoices, const QDate &month, const QString &folder, QString &failed)
{
    const QString period = month.toString("yyyy-MM");
    // The last row's carrier stands for the whole list, in the file names and in TAXPAYER; each
    // record still gives the carrier of its own row.
    const Party carrier = carrierOf(invoices, invoices.rowCount());
    // For March 2010 and the id 123 the list becomes "TRAVKEN2010-03_123_JK.XML" and its companion
    // "TRAVKEN2010-03_123_CRC.XML".
    const QString name = "TRAVKEN" + period + '_' + carrier.id;
    const QString listName = name + "_JK.XML";
    const QString checksumName = name + "_CRC.XML";

    // The path is set before the step that can fail, so that an early return already names the
    // right file.
    failed = folder + '/' + listName;
    FileSet files;
    // The id comes from the disk and must not lead into another folder.
    if (carrier.id.contains('/')
        || !files.add(failed, gbk::encode(listDocument(invoices, period, carrier, checksumName)), Readers::Everybody))
        return false;
    // This reads the draft, not the list under its final name, which may still be last time's
    // until replace() has run.
    const std::optional<quint32> checksum = fileChecksum(files.lastDraft());
    failed = folder + '/' + checksumName;
    if (!checksum)
        return false;
    files.addSeal(failed, gbk::encode(checksumDocument(listName, *checksum)), Readers::Everybody);
    const bool isWritten = files.replace();
    // This overwrites the path on success too, so it means something only when the result is
    // false.
    failed = files.failed();
    return isWritten;
}
