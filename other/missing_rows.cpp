/*
 * Adds the rows of table files whose keys the tables lack. For each file the stored keys are
 * loaded into a set, and the insert statement then pulls rows from the reader one at a time,
 * skipping known keys, while a callback notes invoices, counts and new users. When all files are
 * through, the invoices are checked against the tables and the users read back, and only then is
 * the one unit of work committed. Both steps must follow the inserts, as they look at the
 * resulting rows.
 */
#include "other/missing_rows.h"

#include "database/transaction.h"
#include "other/invoice_runs.h"
#include "other/table_file.h"
#include "records/row_text.h"
#include "windows/busy_notice.h"

#include <QSet>

namespace {

QString keyOf(const Values &row, const QList<ColumnLayout> &columns)
{
    Values key;
    for (qsizetype i = 0; i < columns.size(); ++i) {
        // The values must stand in the order of the layout's columns. storedKeys() takes the key
        // columns in that same order, which makes the two texts comparable.
        if (columns.at(i).key)
            key.append(row.at(i));
    }
    return rowText(key);
}

std::optional<QSet<QString>> storedKeys(const RecordLayout &table)
{
    QList<ColumnLayout> columns;
    QList<ResultColumn> texts;
    for (const ColumnLayout &column : table.columns) {
        if (!column.key)
            continue;
        columns.append(column);
        texts.append(ResultColumn());
    }
    QSet<QString> keys;
    const int count = sqlca.select(selectOf(columns, table.updateTable), {}, texts, [&keys](Values &key) {
        keys.insert(rowText(key));
        return true;
    });
    // An empty table gives an empty set, which is not the same as a failed query.
    return count < 0 ? std::nullopt : std::optional(keys);
}

// Hands over each row of the file, and whether it is added. False if the database failed.
bool addRows(TableReader &file, const RecordLayout &table, const std::function<void(const Values &, bool isNew)> &see)
{
    std::optional<QSet<QString>> keys = storedKeys(table);
    if (!keys)
        return false;
    // Returning true hands the filled row to the insert; returning false ends the run once the
    // file has no more rows.
    return sqlca.executeEach(table.insert(), [&](Values &row) {
        while (file.next(row)) {
            const QString key = keyOf(row, table.columns);
            const bool isNew = !keys->contains(key);
            see(row, isNew);
            if (!isNew)
                continue;
            // A key that comes twice in the file is thus added once: the second row is seen as
            // known.
            keys->insert(key);
            return true;
        }
        return false;
    }) >= 0;
}

// Headers and lines alike begin with code and number.
QString invoiceOf(const Values &row)
{
    return row.at(0).text() + ' ' + row.at(1).text();
}

// The files tell nothing about each other, so a set proves itself whole by its content.
bool findIncomplete(const QSet<QString> &invoices, QStringList &incomplete)
{
    // coalesce lets a header without lines pass if its subtotal is 0, while a subtotal of 50
    // without lines is reported. Rounding keeps tiny differences in the sums from counting.
    const QString differs = "round(H.%1, 2) <> (select round(coalesce(sum(L.JE), 0), 2) from %2 L"
                            " where L.JDDM = H.JDDM and L.JDHM = H.JDHM)";
    // union also drops duplicates, so an invoice whose header is missing from both line tables'
    // view is listed once.
    const QString headless = " union select JDDM, JDHM from %1 L where not exists"
                             " (select 1 from BDQMRLXVDCNZK H where L.JDDM = H.JDDM and L.JDHM = H.JDHM)";
    const QString select = "select JDDM, JDHM from BDQMRLXVDCNZK H where " + differs.arg("YFXJ", "BDQMRLXVDCNZKYSXM")
        + " or " + differs.arg("QTFYXJ", "BDQMRLXVDCNZKQTXM") + headless.arg("BDQMRLXVDCNZKYSXM")
        + headless.arg("BDQMRLXVDCNZKQTXM") + " order by JDDM, JDHM";
    // The query covers the whole database, and only invoices that the files mentioned are kept.
    // Without any, it is skipped and counts as a success.
    return invoices.isEmpty() || sqlca.select(select, {}, {{}, {}}, [&](Values &row) {
        if (invoices.contains(invoiceOf(row)))
            incomplete.append(invoiceOf(row));
        return true;
    }) >= 0;
}

// The login may read something else than the file held: a driver ends a text at a null character, a server drops
// blanks that don't fit, those of the id too.
bool readBack(QList<Values> &users)
{
    for (Values &user : users) {
        if (sqlca.selectRow("select YH_ID, YH_MC, YH_KL, YH_LX from QTYHXX where YH_ID = cast(? as varchar(20))",
                            {user.at(0)}, {{}, {}, {}, {}}, user) < 0)
            return false;
    }
    return true;
}

AddedRows databaseFailure(const QString &folder, const QList<int> &entries)
{
    AddedRows none;
    for (const int entry : entries)
        none.failures[entry] = QString("文件 %1 没有存入数据库！").arg(tableFile(folder, entry));
    // The map is sorted by entry, so the database's reason goes to the highest entry, whatever the
    // order of the list. last() needs a map that isn't empty.
    if (!entries.isEmpty())
        none.failures.last() += sqlca.errorText();
    return none;
}

}

AddedRows addMissingRows(const QString &folder, const QList<int> &entries, Damage damage)
{
    const BusyNotice notice;
    UnitOfWork work(sqlca);
    AddedRows added;
    QSet<QString> invoices;
    for (const int entry : entries) {
        const auto see = [&](const Values &row, bool isNew) {
            // Known rows count as well, since a file may bring lines for an invoice whose header
            // was already stored.
            if (invoiceTables.contains(entry))
                invoices.insert(invoiceOf(row));
            if (entry == headerTable)
                ++(isNew ? added.newInvoices : added.knownInvoices);
            if (entry == userTable && isNew)
                added.newUsers.append(row);
        };
        TableReader file(folder, entry);
        if (!addRows(file, mainTable(entry), see))
            return databaseFailure(folder, entries);
        if (file.failure().isEmpty())
            continue;
        if (damage == Damage::KeepsAllOut) {
            // Returning before the commit gives up the rows of earlier files too, and only the
            // damaged file is reported.
            AddedRows none;
            none.failures[entry] = file.failure();
            return none;
        }
        added.failures[entry] = file.failure() + (file.hasReadableRows() ? "其余各行已恢复！" : "");
    }
    // The commit stands last, so it is reached only if both checks could be made. Incomplete
    // invoices don't prevent it; they are only reported.
    added.isStored = findIncomplete(invoices, added.incompleteInvoices) && readBack(added.newUsers) && work.commit();
    return added.isStored ? added : databaseFailure(folder, entries);
}

QString incompleteText(const QStringList &invoices)
{
    return QString("完毕，但 %1 张发票明细不全！").arg(invoices.size());
}

QString incompleteNote(const QStringList &invoices)
{
    return "以下发票的明细之和与小计不符，或者只有明细而没有发票本身：\n" + invoiceRuns(invoices)
        + "\n再读入完整的一套文件（三个发票文件都要），即可补上缺少的部分。";
}
