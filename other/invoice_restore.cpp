#include "other/invoice_restore.h"

#include "base/codes.h"
#include "common/f_write_log.h"
#include "common/f_writefile.h"
#include "datawindows/other/other.h"
#include "settings/ini_file.h"
#include "settings/installation.h"
#include "windows/busy_notice.h"

#include <QFile>
#include <QThread>

#include <array>
#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace {

// The steps that the settings file tells. Up to `localSaved` the tables are as they were, from `tablesSettled` on
// nothing more happens to them; between them lies one unit of work, of which nobody knows whether it was committed.
enum Step { none, diskRead, diskSaved, localFound, localSaved, changingTables, tablesSettled = 7 };

const char section[] = "tool_conf";
const char stepKey[] = "Restore";
// How many rows each work file has, in their order.
const char rowsKey[] = "RestoreRows";

// Of the disk's invoices, then of the database's.
constexpr std::array workFiles = {"skp_main.txt", "skp_ysxm.txt", "skp_qtxm.txt",
                                  "database_main.txt", "database_ysxm.txt", "database_qtxm.txt"};

IniFile settings()
{
    return IniFile(installation::settingsFile());
}

// An installation has one step and one set of work files, so its programs take turns; a dead one holds nothing.
// The lock lies on the folder, which needs no room on a full disk.
class Turn {
public:
    Turn()
    {
        while (flock(m_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
            m_hasWaited = true;
            BusyNotice::keepAlive();
            QThread::msleep(20);
        }
    }
    ~Turn() { close(m_folder); }
    Turn(const Turn &) = delete;
    Turn &operator=(const Turn &) = delete;

    bool hasWaited() const { return m_hasWaited; }

private:
    const int m_folder = open(QFile::encodeName(installation::folder()), O_RDONLY | O_CLOEXEC);
    bool m_hasWaited = false;
};

QSet<QString> voidsAmong(const RecordStore &headers)
{
    QSet<QString> voids;
    for (int row = 1; row <= headers.rowCount(); ++row) {
        if (headers.text(row, u"fpbz") == invoice_kind::voided)
            voids.insert(invoiceKey(headers, row));
    }
    return voids;
}

// A store without rows has no file.
bool readWorkFile(const QString &name, int rows, RecordStore &store)
{
    store.reset();
    QFile file(installation::path(name));
    if (!file.open(QIODevice::ReadOnly))
        return rows == 0 && !file.exists();
    const QByteArray content = file.readAll();
    // Cut within its last cell, a row still looks whole.
    return content.endsWith('\n') && store.importText(QString::fromUtf8(content)) == rows;
}

}

InvoiceRestore::InvoiceRestore(RecordStore &dw_restore_main)
    : m_main(dw_restore_main), dw_restore_ysxm(d_lomt_xxjhgl_hfmxsj_ysxm), dw_restore_qtxm(d_lomt_xxjhgl_hfmxsj_qtxm),
      dw_backup_main(d_lomt_xxjhgl_hfmxsj_main), dw_backup_ysxm(d_lomt_xxjhgl_hfmxsj_ysxm),
      dw_backup_qtxm(d_lomt_xxjhgl_hfmxsj_qtxm)
{
}

// The first reason is the real one: what follows it is clearing up.
bool InvoiceRestore::fail(const QString &text)
{
    if (m_errorText.isEmpty())
        m_errorText = text;
    return false;
}

bool InvoiceRestore::wf_database_read_fpmx(const Values &criteria)
{
    m_stored = {};
    m_errorText.clear();
    for (RecordStore *store : {&dw_backup_main, &dw_backup_ysxm, &dw_backup_qtxm}) {
        BusyNotice::keepAlive();
        if (store->retrieve(criteria) < 0)
            return fail(store->errorText());
    }
    return addOtherVoids();
}

// A copy that is wrongly void may differ from the disk's invoice in what was asked for, in its kind above all. Of such
// a one the key and the kind are enough.
bool InvoiceRestore::addOtherVoids()
{
    const QSet<QString> known = voidsAmong(dw_backup_main);
    const auto add = [&](Values &key) {
        if (known.contains(invoiceKey(key[0].text(), key[1].text())))
            return true;
        const int row = dw_backup_main.insertRow();
        dw_backup_main.setValue(row, u"jddm", key[0]);
        dw_backup_main.setValue(row, u"jdhm", key[1]);
        dw_backup_main.setValue(row, u"fpbz", invoice_kind::voided);
        return true;
    };
    const QString voids = "select JDDM, JDHM from BDQMRLXVDCNZK where FPBZ = ?";
    return sqlca.select(voids, {invoice_kind::voided}, {{}, {}}, add) >= 0 || fail(sqlca.errorText());
}

bool InvoiceRestore::run()
{
    const Turn turn;
    const bool done = wf_modify_file_state(diskRead) && wf_data_export(Files::Disk, restored())
        && wf_modify_file_state(diskSaved) && wf_modify_file_state(localFound)
        && wf_data_export(Files::Database, backup()) && wf_modify_file_state(localSaved)
        && wf_modify_file_state(changingTables) && changeTables();
    clearUp();
    if (done)
        logRestore();
    return done;
}

InvoiceRestore::Finish InvoiceRestore::finish(int step)
{
    const Turn turn;
    if (turn.hasWaited())
        step = wf_read_file_state();
    m_stored = {};
    m_errorText.clear();
    if (step < changingTables || step >= tablesSettled)
        return clearUp() ? Finish::Done : Finish::Failed;

    if (!wf_data_import(Files::Disk, restored()) || !wf_data_import(Files::Database, backup())) {
        clearUp();
        return Finish::Damaged;
    }
    const bool hasInvoices = m_main.rowCount() > 0;
    if (hasInvoices && !changeTables())
        return Finish::Failed;
    clearUp();
    if (hasInvoices)
        logRestore();
    return Finish::Done;
}

bool InvoiceRestore::changeTables()
{
    const std::optional<StoredInvoices> stored = storeDiskInvoices(restored(), voidsAmong(dw_backup_main));
    if (!stored)
        return fail(sqlca.errorText());
    m_stored = *stored;
    const QSet<QString> leftOut = m_stored.foreign + m_stored.unfit;
    for (int row = m_main.rowCount(); row >= 1; --row) {
        if (leftOut.contains(invoiceKey(m_main, row)))
            m_main.deleteRow(row);
    }
    return true;
}

void InvoiceRestore::logRestore()
{
    const auto write = [this](Logged operation, const QString &result) {
        writeLog(operation, "恢复明细数据", m_main.layout().updateTable, result);
    };
    if (m_stored.hadCopies)
        write(Logged::Deleted, "删除特定条件数据！");
    if (m_main.rowCount() > 0)
        write(Logged::Restored, "恢复明细数据！");
    if (m_stored.hadCopies)
        write(Logged::Restored, "恢复明细数据！");
    if (const qsizetype count = m_stored.foreign.size() + m_stored.unfit.size())
        write(Logged::Failed, QString("有 %1 张发票没有恢复！").arg(count));
}

// The step is settled before the first file goes, or the rest would count as a damaged set. But on a full disk it is
// the files that make room for it.
bool InvoiceRestore::clearUp()
{
    wf_modify_file_state(tablesSettled);
    wf_delete_file();
    return wf_modify_file_state(none);
}

int InvoiceRestore::wf_read_file_state()
{
    return settings().number(section, stepKey, none);
}

bool InvoiceRestore::wf_modify_file_state(int ai_no)
{
    QStringList rows;
    if (ai_no == changingTables) {
        for (const RecordStore *store :
             {&m_main, &dw_restore_ysxm, &dw_restore_qtxm, &dw_backup_main, &dw_backup_ysxm, &dw_backup_qtxm})
            rows.append(QString::number(store->rowCount()));
    }
    return settings().write(section, {{stepKey, QString::number(ai_no)}, {rowsKey, rows.join(',')}})
        || fail("无法写入配置文件！");
}

bool InvoiceRestore::wf_data_export(Files as_no, const InvoiceSet &invoices)
{
    size_t file = as_no == Files::Disk ? 0 : 3;
    for (const RecordStore *store : {&invoices.main, &invoices.ysxm, &invoices.qtxm}) {
        BusyNotice::keepAlive();
        const QString name = workFiles[file++];
        // One that was left by an earlier restore would be taken for this one's.
        QFile::remove(installation::path(name));
        if (store->rowCount() > 0
            && f_writefile(installation::path(name), store->exportText().toUtf8(), Readers::Owner) < 0)
            return fail("无法写入文件" + name + "！");
    }
    return true;
}

bool InvoiceRestore::wf_data_import(Files as_no, const InvoiceSet &invoices)
{
    const QStringList rows = settings().text(section, rowsKey, {}).split(',');
    int file = as_no == Files::Disk ? 0 : 3;
    for (RecordStore *store : {&invoices.main, &invoices.ysxm, &invoices.qtxm}) {
        BusyNotice::keepAlive();
        if (!readWorkFile(workFiles[file], rows.value(file).toInt(), *store))
            return fail(QString("文件%1丢失或不完整！").arg(workFiles[file]));
        ++file;
    }
    return true;
}

void InvoiceRestore::wf_delete_file()
{
    for (const char *name : workFiles)
        QFile::remove(installation::path(name));
}
