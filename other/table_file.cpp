#include "other/table_file.h"

#include "base/globals.h"
#include "database/transaction.h"
#include "datawindows/other/other.h"
#include "records/row_text.h"
#include "settings/whole_file.h"
#include "values/gbk.h"
#include "windows/busy_notice.h"

#include <array>

// Gives the number of rows, or -1.
static int readTable(const RecordLayout &table, const Values &arguments, QByteArray &content)
{
    QList<ResultColumn> columns;
    for (const ColumnLayout &column : table.columns)
        columns.append({column.type, column.places});
    const QString select = arguments.isEmpty() ? selectOf(table.columns, table.updateTable) : table.select();
    return sqlca.select(select, arguments, columns, [&content](Values &row) {
        BusyNotice::keepAlive();
        content += gbk::encode(rowText(row) + "\r\n");
        return true;
    });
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

// The headers take their place first: if the rest doesn't follow, their subtotals give it away.
std::optional<WrittenTables> writeTableFiles(const QString &folder, const QList<int> &entries, const Values &arguments)
{
    const BusyNotice notice;
    WrittenTables written;
    FileSet files;
    for (const int entry : entries) {
        QByteArray content;
        const int rows = readTable(mainTable(entry), arguments, content);
        if (rows < 0)
            return {};
        written.rows.insert(entry, rows);
        // The file of a table that has lost its rows may be their last copy.
        if (rows > 0)
            files.add(tableFile(folder, entry), content, entry == userTable ? Readers::Owner : Readers::Everybody);
    }
    if (!files.replace())
        written.failedFile = files.failed();
    return written;
}

TableReader::TableReader(const QString &folder, int entry) : m_file(tableFile(folder, entry)), m_table(mainTable(entry))
{
    if (!m_file.open(QIODevice::ReadOnly)) {
        m_failure = QString("文件 %1 无法读取！").arg(m_file.fileName());
        return;
    }
    // After a failure this is what came before it, up to the middle of a line.
    m_content = m_file.readAll();
    if (m_content.size() < m_file.size()) {
        m_failure = QString("文件 %1 后面的部分无法读取！").arg(m_file.fileName());
        m_content.truncate(m_content.lastIndexOf('\n') + 1);
    } else if (m_content.isEmpty()) {
        // A table without rows has no file: an empty one has lost its content.
        m_failure = QString("文件 %1 不完整！").arg(m_file.fileName());
    }
}

bool TableReader::next(Values &row)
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

QString TableReader::failure() const
{
    constexpr int named = 20;
    if (m_damaged.isEmpty())
        return m_failure;
    const QString lines = m_damaged.first(qMin(named, m_damaged.size())).join("、");
    const QString more = m_damaged.size() > named ? QString("等 %1 ").arg(m_damaged.size()) : QString();
    return m_failure + QString("文件 %1 第 %2 %3行已损坏！").arg(m_file.fileName(), lines, more);
}

std::optional<Values> TableReader::nextLine()
{
    const qsizetype start = m_position;
    qsizetype end = m_content.indexOf('\n', start);
    m_position = end < 0 ? m_content.size() : end + 1;
    // The last line was cut short, and half an amount is an amount, too.
    if (end < 0)
        return {};
    while (end > start && m_content.at(end - 1) == '\r')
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
