/*
 * Replaces the database's copies of invoices with what was read from the disk. fetchDiskInvoice()
 * reads a single one and hands it to storeDiskInvoices(), which also takes whole sets. That one
 * sorts out invoices with repeated names, deletes the copies that may go, finds out which headers
 * are still there and then inserts, all in one unit of work. Sets of invoice keys carry the
 * decisions from step to step: what is left out entirely, and whose header stands while its lines
 * are renewed.
 */
#include "common/disk_invoices.h"

#include "base/codes.h"
#include "datawindows/common/invoice_tables.h"
#include "fpmx/fpmx.h"
#include "windows/busy_notice.h"

#include <QMap>

namespace {

// Remembers each pair of invoice and name. The same name in two different invoices is fine; the
// second time within one invoice marks that invoice.
QSet<QString> withNameTwice(const RecordStore &lines, QStringView column)
{
    QSet<QString> invoices;
    QSet<std::pair<QString, QString>> seen;
    for (int row = 1; row <= lines.rowCount(); ++row) {
        const std::pair line(invoiceKey(lines, row), lines.text(row, column));
        if (seen.contains(line))
            invoices.insert(line.first);
        seen.insert(line);
    }
    return invoices;
}

// Runs the statement once for each row whose invoice isn't left out; gives the number of rows touched, or -1.
int executeForRows(const QString &sql, const RecordStore &store, const QSet<QString> &leftOut,
                   const std::function<Values(int row)> &argumentsOf)
{
    // Lives outside the callback, so each call goes on behind the row used last. With row 2 of 3
    // left out, the calls deliver rows 1 and 3, and the third call ends the run by returning
    // false.
    int row = 0;
    return sqlca.executeEach(sql, [&](Values &arguments) {
        BusyNotice::keepAlive();
        while (++row <= store.rowCount()) {
            if (leftOut.contains(invoiceKey(store, row)))
                continue;
            arguments = argumentsOf(row);
            return true;
        }
        return false;
    });
}

// The statement itself decides which header may go: between a look and a deletion somebody else could void it.
int deleteHeaders(const RecordStore &headers, const QSet<QString> &leftOut, const QSet<QString> &voidBeforeReading)
{
    // A header goes if its control code is missing or equals the disk's, and if it isn't void or
    // the last argument is 1. A void copy whose disk record is positive and that isn't in
    // voidBeforeReading therefore stays.
    const QString sql = "delete from BDQMRLXVDCNZK where JDDM = ? and JDHM = ? and coalesce(SKM, '') in ('', ?)"
                        " and (coalesce(FPBZ, '') <> ? or ? = 1)";
    return executeForRows(sql, headers, leftOut, [&](int row) -> Values {
        const bool voidMayGo = headers.text(row, u"fpbz") == invoice_kind::voided
            || voidBeforeReading.contains(invoiceKey(headers, row));
        return {headers.value(row, u"jddm"), headers.value(row, u"jdhm"), headers.value(row, u"skm"),
                invoice_kind::voided, voidMayGo ? 1 : 0};
    });
}

// The tax-control codes of the headers that the table has within the numbers of these invoices.
std::optional<QHash<QString, QString>> readControlCodes(const RecordStore &headers)
{
    QMap<QString, std::pair<QString, QString>> numbers;
    for (int row = 1; row <= headers.rowCount(); ++row) {
        const QString number = headers.text(row, u"jdhm");
        auto &[first, last] = numbers[headers.text(row, u"jddm")];
        // A new entry holds two empty texts. Empty sorts before every number, so the lowest has to
        // be set explicitly, while qMax() replaces the empty highest by itself.
        first = first.isEmpty() ? number : qMin(first, number);
        last = qMax(last, number);
    }
    QHash<QString, QString> controlCodes;
    const auto take = [&controlCodes](Values &row) {
        controlCodes.insert(invoiceKey(row[0].text(), row[1].text()), row[2].text());
        return true;
    };
    for (const auto &[code, range] : numbers.asKeyValueRange()) {
        if (sqlca.select("select JDDM, JDHM, SKM from BDQMRLXVDCNZK where JDDM = ? and JDHM >= ? and JDHM <= ?",
                         {code, range.first, range.second}, {{}, {}, {}}, take) < 0)
            return {};
    }
    return controlCodes;
}

// Deletes the copies that give way, and lines that have no header. `standing` are the headers that stay.
bool wf_database_delete_fpmx(const InvoiceSet &invoices, const QSet<QString> &voidBeforeReading,
                             StoredInvoices &stored, QSet<QString> &standing)
{
    const RecordStore &headers = invoices.main;
    const int deleted = deleteHeaders(headers, stored.unfit, voidBeforeReading);
    // Has to follow the deletion: the headers of these invoices that are still found are the ones
    // the statement refused to delete.
    const auto controlCodes = deleted < 0 ? std::nullopt : readControlCodes(headers);
    if (!controlCodes)
        return false;
    // Counts deleted headers only; a void copy that stays doesn't set this.
    stored.hadCopies = deleted > 0;
    for (int row = 1; row <= headers.rowCount(); ++row) {
        const QString key = invoiceKey(headers, row);
        if (stored.unfit.contains(key) || !controlCodes->contains(key))
            continue;
        standing.insert(key);
        const QString controlCode = controlCodes->value(key);
        // Tells the two reasons for a surviving header apart. Another control code means another
        // invoice, which keeps its header and lines; an equal or missing code means a void copy,
        // whose lines are replaced below.
        if (!controlCode.isEmpty() && controlCode != headers.text(row, u"skm"))
            stored.foreign.insert(key);
    }

    // Runs for invoices without a stored header too, which removes stray lines that could collide
    // with the ones inserted next.
    const auto deleteLines = [&](const RecordStore &lines) {
        return executeForRows("delete from " + lines.layout().updateTable + " where JDDM = ? and JDHM = ?", headers,
                              stored.unfit + stored.foreign, [&headers](int row) -> Values {
                                  return {headers.value(row, u"jddm"), headers.value(row, u"jdhm")};
                              }) >= 0;
    };
    return deleteLines(invoices.ysxm) && deleteLines(invoices.qtxm);
}

// Headers that stand are skipped, but their lines are inserted, because the deletion has already
// removed the old ones.
bool wf_save_data(const InvoiceSet &invoices, const QSet<QString> &leftOut, const QSet<QString> &standing)
{
    const auto insert = [](const RecordStore &store, const QSet<QString> &except) {
        return executeForRows(store.layout().insert(), store, except,
                              [&store](int row) { return store.insertedValues(row); }) >= 0;
    };
    return insert(invoices.main, leftOut + standing) && insert(invoices.ysxm, leftOut)
        && insert(invoices.qtxm, leftOut);
}

}

void InvoiceSet::reset()
{
    for (RecordStore *store : {&main, &ysxm, &qtxm})
        store->reset();
}

QString invoiceKey(const QString &code, const QString &number)
{
    return code + ' ' + number;
}

QString invoiceKey(const RecordStore &store, int row)
{
    return invoiceKey(store.text(row, u"jddm"), store.text(row, u"jdhm"));
}

std::optional<StoredInvoices> storeDiskInvoices(const InvoiceSet &invoices, const QSet<QString> &voidBeforeReading)
{
    // Found before the database is touched, so that a stored copy of such an invoice isn't deleted
    // without a replacement.
    StoredInvoices stored = {.unfit = withNameTwice(invoices.ysxm, u"hwmc") + withNameTwice(invoices.qtxm, u"fymc")};
    QSet<QString> standing;
    UnitOfWork work(sqlca);
    // The order matters: the deletion fills standing and stored.foreign, which the insertion
    // needs. Any failure returns before the commit has succeeded.
    if (!wf_database_delete_fpmx(invoices, voidBeforeReading, stored, standing)
        || !wf_save_data(invoices, stored.unfit + stored.foreign, standing) || !work.commit())
        return {};
    return stored;
}

FetchedInvoice fetchDiskInvoice(const QString &code, const QString &number)
{
    const RecordLayout headers = invoiceHeaders(), items = transportItems({}), fees = otherFees({});
    RecordStore main(headers), ysxm(items), qtxm(fees);
    // A read that succeeds but delivers another code or number counts as unread, so nothing is
    // stored that wasn't asked for.
    if (!f_skp_read_fpmx_code(false, code, number, main, ysxm, qtxm, false)
        || invoiceKey(main, 1) != invoiceKey(code, number))
        return FetchedInvoice::Unread;
    const std::optional<StoredInvoices> stored = storeDiskInvoices({main, ysxm, qtxm});
    if (!stored)
        return FetchedInvoice::DatabaseFailed;
    // The order of the two checks doesn't matter: unfit invoices are skipped before control codes
    // are compared, so one invoice is never in both sets.
    if (!stored->foreign.isEmpty())
        return FetchedInvoice::Foreign;
    return stored->unfit.isEmpty() ? FetchedInvoice::Stored : FetchedInvoice::Unfit;
}
