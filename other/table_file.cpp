#include "other/table_file.h"

#include "base/globals.h"
#include "common/f_writefile.h"
#include "datawindows/other/other.h"
#include "records/row_text.h"
#include "values/gbk.h"
#include "windows/busy_notice.h"

#include <QFileInfo>
#include <QSet>

namespace {

std::optional<QByteArray> rowsOf(const RecordLayout &table, const QString &select, const Values &arguments)
{
    QList<ResultColumn> columns;
    for (const ColumnLayout &column : table.columns)
        columns.append({column.type, column.places});
    QByteArray content;
    const int count = sqlca.select(select, arguments, columns, [&content](Values &row) {
        BusyNotice::keepAlive();
        content += gbk::encode(rowText(row) + "\r\n");
        return true;
    });
    return count < 0 ? std::nullopt : std::optional(content);
}

// The readable rows of a file, one after the other.
class TableReader {
public:
    TableReader(const QString &path, const RecordLayout &table) : m_file(path), m_table(table)
    {
        // A table without rows has no file: an empty one has lost its content.
        if (!m_file.open(QIODevice::ReadOnly))
            m_failure = QString("文件 %1 无法读取！").arg(path);
        else if ((m_content = m_file.readAll()).isEmpty())
            m_failure = QString("文件 %1 不完整！").arg(path);
    }

    bool next(Values &row)
    {
        while (m_position < m_content.size()) {
            BusyNotice::keepAlive();
            ++m_line;
            std::optional<Values> values = nextLine();
            if (values) {
                row = std::move(*values);
                return true;
            }
            m_damaged.append(QString::number(m_line));
        }
        return false;
    }

    // What is wrong with the file, as far as it has been read; empty if nothing is.
    QString failure() const
    {
        constexpr int named = 20;
        if (m_damaged.isEmpty())
            return m_failure;
        const QString lines = m_damaged.first(qMin(named, m_damaged.size())).join("、");
        const QString more = m_damaged.size() > named ? QString("等 %1 ").arg(m_damaged.size()) : QString();
        return QString("文件 %1 第 %2 %3行已损坏！").arg(m_file.fileName(), lines, more);
    }

    bool hasReadableRows() const { return m_line > m_damaged.size(); }

private:
    std::optional<Values> nextLine()
    {
        const qsizetype start = m_position;
        qsizetype end = m_content.indexOf('\n', start);
        m_position = end < 0 ? m_content.size() : end + 1;
        // The last line was cut short, and half an amount is an amount, too.
        if (end < 0)
            return {};
        if (end > start && m_content.at(end - 1) == '\r')
            --end;
        const QString line = gbk::decode(m_content.mid(start, end - start));
        // Bytes that are no GBK become characters that GBK lacks.
        std::optional<Values> values = gbk::holds(line) ? rowFromText(line, m_table.columns) : std::nullopt;
        for (qsizetype i = 0; values && i < values->size(); ++i) {
            if (m_table.columns.at(i).key && values->at(i).isNull())
                return {};
        }
        return values;
    }

    QFile m_file;
    const RecordLayout &m_table;
    QByteArray m_content;
    qsizetype m_position = 0;
    int m_line = 0;
    QStringList m_damaged;
    QString m_failure;
};

QString keyOf(const Values &row, const QList<ColumnLayout> &columns)
{
    Values key;
    for (qsizetype i = 0; i < columns.size(); ++i) {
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
    return count < 0 ? std::nullopt : std::optional(keys);
}

// False if the database failed. The rows before that place are in the table then.
bool addRows(TableReader &file, const RecordLayout &table)
{
    std::optional<QSet<QString>> keys = storedKeys(table);
    if (!keys)
        return false;
    QStringList names;
    for (const ColumnLayout &column : table.columns)
        names.append(databaseName(column));
    const QString marks = QStringList(names.size(), "?").join(',');
    const QString insert = QString("insert into %1 (%2) values (%3)").arg(table.updateTable, names.join(','), marks);
    return sqlca.executeEach(insert, [&](Values &row) {
        while (file.next(row)) {
            const QString key = keyOf(row, table.columns);
            if (keys->contains(key))
                continue;
            keys->insert(key);
            return true;
        }
        return false;
    }) >= 0;
}

}

QString tableFile(const QString &folder, int entry)
{
    return folder + '/' + gs_lomt_tablename_chinese.at(entry) + ".txt";
}

const RecordLayout &mainTable(int entry)
{
    static const std::array tables = {&d_lomt_xtgl_sjhb_lomt_main, &d_lomt_xtgl_sjhb_lomt_ysxm,
                                      &d_lomt_xtgl_sjhb_lomt_qtxm, &d_lomt_xtgl_bfhf_yhxx,
                                      &d_lomt_xtgl_bfhf_nsrsbh, &d_lomt_xtgl_bfhf_xmlb};
    return *tables.at(entry - 1);
}

std::optional<QByteArray> wholeTable(const RecordLayout &table)
{
    return rowsOf(table, selectOf(table.columns, table.updateTable), {});
}

std::optional<QByteArray> selectedRows(const RecordLayout &table, const Values &arguments)
{
    return rowsOf(table, table.select(), arguments);
}

bool writeTableFile(const QString &folder, int entry, const QByteArray &rows)
{
    const QString path = tableFile(folder, entry);
    if (rows.isEmpty())
        return !QFileInfo::exists(path) || QFile::remove(path);
    const bool holdsPasswords = &mainTable(entry) == &d_lomt_xtgl_bfhf_yhxx;
    return f_writefile(path, rows, holdsPasswords ? Readers::Owner : Readers::Everybody) >= 0;
}

bool addMissingRows(const QString &folder, const QList<int> &entries, QString &failure)
{
    const BusyNotice notice;
    UnitOfWork work(sqlca);
    for (const int entry : entries) {
        TableReader file(tableFile(folder, entry), mainTable(entry));
        const bool isAdded = addRows(file, mainTable(entry));
        if (isAdded && file.failure().isEmpty())
            continue;
        failure = isAdded ? file.failure() : sqlca.errorText();
        return false;
    }
    if (work.commit())
        return true;
    failure = sqlca.errorText();
    return false;
}

bool addReadableRows(const QString &folder, int entry, QString &failure)
{
    const QString path = tableFile(folder, entry);
    TableReader file(path, mainTable(entry));
    UnitOfWork work(sqlca);
    if (!addRows(file, mainTable(entry)) || !work.commit()) {
        failure = QString("文件 %1 没有恢复！").arg(path) + sqlca.errorText();
        return false;
    }
    failure = file.failure();
    if (failure.isEmpty())
        return true;
    if (file.hasReadableRows())
        failure += "其余各行已恢复！";
    return false;
}
