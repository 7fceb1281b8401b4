#include "other/table_file.h"

#include "common/globals.h"
#include "datawindows/other/other.h"
#include "datawindows/other/table_columns.h"
#include "records/row_text.h"
#include "values/gbk.h"
#include "windows/busy_notice.h"

#include <QFile>
#include <QSet>

namespace {

std::optional<QByteArray> rowsOf(const RecordLayout &table, const QString &select, const Values &arguments)
{
    QList<ResultColumn> columns;
    for (const ColumnLayout &column : table.columns)
        columns.append({column.type, column.places});
    QByteArray content;
    const int count = sqlca.select(select, arguments, columns, [&content](Values &row) {
        content += gbk::encode(rowText(row) + "\r\n");
        BusyNotice::keepAlive();
        return true;
    });
    return count < 0 ? std::nullopt : std::optional(content);
}

// The rows of a file, one after the other.
class TableReader {
public:
    TableReader(const QString &path, const RecordLayout &table) : m_file(path), m_table(table)
    {
        // A table without rows has no file: an empty one has lost its content, and one without the last line end its
        // end.
        if (!m_file.open(QIODevice::ReadOnly))
            m_failure = QString("文件 %1 无法读取！").arg(path);
        else if ((m_content = m_file.readAll()).isEmpty() || !m_content.endsWith('\n'))
            m_failure = QString("文件 %1 不完整！").arg(path);
    }

    bool next(Values &row)
    {
        if (!m_failure.isEmpty() || m_position == m_content.size())
            return false;
        BusyNotice::keepAlive();
        ++m_line;
        qsizetype end = m_content.indexOf('\n', m_position);
        const qsizetype following = end + 1;
        if (end > m_position && m_content.at(end - 1) == '\r')
            --end;
        const QString line = gbk::decode(m_content.mid(m_position, end - m_position));
        m_position = following;
        // Bytes that are no GBK become characters that GBK lacks.
        std::optional<Values> values = gbk::holds(line) ? rowFromText(line, m_table.columns) : std::nullopt;
        if (!values) {
            m_failure = QString("文件 %1 第 %2 行已损坏！").arg(m_file.fileName()).arg(m_line);
            return false;
        }
        row = std::move(*values);
        return true;
    }

    QString failure() const { return m_failure; }

private:
    QFile m_file;
    const RecordLayout &m_table;
    QByteArray m_content;
    qsizetype m_position = 0;
    int m_line = 0;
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

// False if the file is damaged or the database failed. The rows before that place are in the table then.
bool addRows(TableReader &file, const RecordLayout &table)
{
    std::optional<QSet<QString>> keys = storedKeys(table);
    if (!keys)
        return false;
    QStringList names;
    for (const ColumnLayout &column : table.columns)
        names.append(column.name.toUpper());
    const QString marks = QStringList(names.size(), "?").join(',');
    const QString insert = QString("insert into %1 (%2) values (%3)").arg(table.updateTable, names.join(','), marks);
    const int added = sqlca.executeEach(insert, [&](Values &row) {
        while (file.next(row)) {
            const QString key = keyOf(row, table.columns);
            if (keys->contains(key))
                continue;
            keys->insert(key);
            return true;
        }
        return false;
    });
    return added >= 0 && file.failure().isEmpty();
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
    return rowsOf(table, table.select, arguments);
}

bool addMissingRows(const QString &folder, const QList<int> &entries, QString &failure)
{
    const BusyNotice notice;
    UnitOfWork work(sqlca);
    for (const int entry : entries) {
        TableReader file(tableFile(folder, entry), mainTable(entry));
        if (!addRows(file, mainTable(entry))) {
            failure = file.failure().isEmpty() ? sqlca.errorText() : file.failure();
            return false;
        }
    }
    if (work.commit())
        return true;
    failure = sqlca.errorText();
    return false;
}
