#include "other/invoice_restore.h"

#include "base/globals.h"
#include "common/day_after.h"
#include "common/f_write_log.h"
#include "common/f_writefile.h"
#include "datawindows/other/other.h"
#include "settings/ini_file.h"
#include "settings/installation.h"
#include "windows/busy_notice.h"

#include <QFile>

#include <array>

namespace {

// The steps that the settings file tells. Up to `localSaved` the tables are as they were, from `tablesSettled` on nothing
// more happens to them; between them lies one unit of work, of which nobody knows whether it was committed.
enum Step { none, diskRead, diskSaved, localFound, localSaved, changingTables, tablesSettled = 7 };

const char mainTable[] = "BDQMRLXVDCNZK";

// Of the disk's invoices, then of the database's.
constexpr std::array workFiles = {"skp_main.txt", "skp_ysxm.txt", "skp_qtxm.txt",
                                  "database_main.txt", "database_ysxm.txt", "database_qtxm.txt"};

QString keyOf(const RecordStore &store, int row)
{
    return store.text(row, u"jddm") + '\t' + store.text(row, u"jdhm");
}

QSet<QString> keysOf(const RecordStore &store)
{
    QSet<QString> keys;
    for (int row = 1; row <= store.rowCount(); ++row)
        keys.insert(keyOf(store, row));
    return keys;
}

// What contains the text, literally.
QString containing(QString text)
{
    for (const QString special : {"!", "%", "_"})
        text.replace(special, '!' + special);
    return '%' + text + '%';
}

}

InvoiceRestore::InvoiceRestore(RecordStore &dw_restore_main)
    : m_main(dw_restore_main), dw_restore_ysxm(d_lomt_xxjhgl_hfmxsj_ysxm), dw_restore_qtxm(d_lomt_xxjhgl_hfmxsj_qtxm),
      dw_backup_main(d_lomt_xxjhgl_hfmxsj_main), dw_backup_ysxm(d_lomt_xxjhgl_hfmxsj_ysxm),
      dw_backup_qtxm(d_lomt_xxjhgl_hfmxsj_qtxm)
{
}

bool InvoiceRestore::fail(const QString &text)
{
    m_errorText = text;
    return false;
}

bool InvoiceRestore::run(const InvoiceCriteria &wanted)
{
    if (!hasNoNameTwice(dw_restore_ysxm, u"hwmc") || !hasNoNameTwice(dw_restore_qtxm, u"fymc"))
        return false;
    const bool done = wf_modify_file_state(diskRead) && wf_data_export(Files::Disk, restored())
                      && wf_modify_file_state(diskSaved) && wf_database_read_fpmx(wanted)
                      && wf_modify_file_state(localFound) && wf_data_export(Files::Database, backup())
                      && wf_modify_file_state(localSaved) && wf_modify_file_state(changingTables)
                      && replaceInvoices({});
    if (done)
        logRestore();
    clearUp();
    return done;
}

bool InvoiceRestore::finish(int step)
{
    if (step >= changingTables && step < tablesSettled) {
        if (!wf_data_import(Files::Disk, restored()) || !wf_data_import(Files::Database, backup()))
            return false;
        // Without the disk's invoices the database's old copies would come back.
        if (m_main.rowCount() > 0) {
            QSet<QString> changed;
            if (!findChanged(changed) || !replaceInvoices(changed))
                return false;
            logRestore();
        }
    }
    return clearUp();
}

// The tables can't hold such lines, but other programs that use the disk issue them.
bool InvoiceRestore::hasNoNameTwice(const RecordStore &lines, QStringView column)
{
    QSet<QString> names;
    for (int row = 1; row <= lines.rowCount(); ++row) {
        const QString name = lines.text(row, column), key = keyOf(lines, row) + '\t' + name;
        if (names.contains(key))
            return fail(QString("发票代码%1、发票号码%2的发票中有重复的名称“%3”！")
                            .arg(lines.text(row, u"jddm"), lines.text(row, u"jdhm"), name));
        names.insert(key);
    }
    return true;
}

// Some of the files, taken for all, would bring old invoices back; so the step is settled before the first one goes.
bool InvoiceRestore::clearUp()
{
    if (!wf_modify_file_state(tablesSettled))
        return false;
    wf_delete_file();
    return wf_modify_file_state(none);
}

bool InvoiceRestore::wf_modify_file_state(int ai_no)
{
    IniFile settings(installation::path("\\ini\\mosk.ini"));
    return settings.write("tool_conf", "Restore", QString::number(ai_no)) || fail("无法写入配置文件！");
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
    size_t number = as_no == Files::Disk ? 0 : 3;
    for (RecordStore *store : {&invoices.main, &invoices.ysxm, &invoices.qtxm}) {
        BusyNotice::keepAlive();
        const QString name = workFiles[number++];
        QFile file(installation::path(name));
        store->reset();
        if (file.exists()
            && (!file.open(QIODevice::ReadOnly) || store->importText(QString::fromUtf8(file.readAll())) < 1))
            return fail("无法读取文件" + name + "！");
    }
    return true;
}

void InvoiceRestore::wf_delete_file()
{
    for (const char *name : workFiles)
        QFile::remove(installation::path(name));
}

bool InvoiceRestore::wf_database_read_fpmx(const InvoiceCriteria &wanted)
{
    const QString dkbz = wanted.dkbz.isEmpty() ? "9" : wanted.dkbz;
    const QString fpbz = wanted.fpbz.isEmpty() ? "9" : wanted.fpbz;
    const Values arguments = {wanted.kprq_qs, dayAfter(wanted.kprq_zz), containing(wanted.jddm), wanted.jdhm_qs,
                              wanted.jdhm_zz, containing(wanted.jqbh), containing(wanted.shrsbh),
                              containing(wanted.fhrsbh), containing(wanted.cyrsbh), containing(wanted.zgswjg_dm),
                              containing(wanted.kpr), dkbz, dkbz, fpbz, fpbz};
    for (RecordStore *store : {&dw_backup_main, &dw_backup_ysxm, &dw_backup_qtxm}) {
        if (store->retrieve(arguments) < 0)
            return fail(store->errorText());
    }
    return addCopiesNotMeant();
}

// A local copy of the disk's invoice that differs in what was asked for gives way, too. Of such a one only the key and
// the kind are kept, by which `findChanged` knows it again.
bool InvoiceRestore::addCopiesNotMeant()
{
    const QSet<QString> missing = keysOf(m_main) - keysOf(dw_backup_main);
    if (missing.isEmpty())
        return true;
    return readKinds([&](const QString &key, const Values &header) {
        if (!missing.contains(key))
            return;
        const int row = dw_backup_main.insertRow();
        dw_backup_main.setValue(row, u"jddm", header[0]);
        dw_backup_main.setValue(row, u"jdhm", header[1]);
        dw_backup_main.setValue(row, u"fpbz", header[2]);
    });
}

// Hands over code, number and kind of every invoice in the tables.
bool InvoiceRestore::readKinds(const std::function<void(const QString &key, const Values &header)> &take)
{
    const int count = sqlca.select("select JDDM, JDHM, FPBZ from BDQMRLXVDCNZK", {}, {{}, {}, {}}, [&](Values &row) {
        take(row[0].text() + '\t' + row[1].text(), row);
        return true;
    });
    return count >= 0 || fail(sqlca.errorText());
}

bool InvoiceRestore::wf_database_delete_fpmx(const QSet<QString> &invoices)
{
    for (const QString &invoice : invoices) {
        BusyNotice::keepAlive();
        const QStringList key = invoice.split('\t');
        for (const QString table : {"BDQMRLXVDCNZKYSXM", "BDQMRLXVDCNZKQTXM", "BDQMRLXVDCNZK"}) {
            if (sqlca.execute("delete from " + table + " where JDDM = ? and JDHM = ?", {key[0], key[1]}) < 0)
                return fail(sqlca.errorText());
        }
    }
    return true;
}

// Adds the invoices that aren't stored yet, each with all its lines.
bool InvoiceRestore::wf_save_data(const InvoiceSet &invoices, QSet<QString> &stored)
{
    constexpr int atOnce = 1000;
    for (RecordStore *store : {&invoices.main, &invoices.ysxm, &invoices.qtxm}) {
        store->markSaved();
        for (int row = 1; row <= store->rowCount(); ++row) {
            if (!stored.contains(keyOf(*store, row)))
                store->setStatus(row, RecordStore::Status::NewModified);
            if (row % atOnce != 0 && row != store->rowCount())
                continue;
            if (!store->update())
                return fail(store->errorText());
            store->markSaved();
            BusyNotice::keepAlive();
        }
    }
    stored.unite(keysOf(invoices.main));
    return true;
}

// Lines without a header have to give way, too.
bool InvoiceRestore::replaceInvoices(const QSet<QString> &kept)
{
    UnitOfWork work(sqlca);
    QSet<QString> stored = kept;
    if (!wf_database_delete_fpmx(keysOf(m_main) + keysOf(dw_backup_main) - kept) || !wf_save_data(restored(), stored)
        || !wf_save_data(backup(), stored))
        return false;
    return work.commit() || fail(sqlca.errorText());
}

// Since the interruption clerks may have worked on: an invoice that is new in the tables or was voided meanwhile stays
// as it is there.
bool InvoiceRestore::findChanged(QSet<QString> &changed)
{
    QHash<QString, QString> kinds;
    for (int row = 1; row <= dw_backup_main.rowCount(); ++row)
        kinds.insert(keyOf(dw_backup_main, row), dw_backup_main.text(row, u"fpbz"));
    return readKinds([&](const QString &key, const Values &header) {
        if (!kinds.contains(key) || kinds.value(key) != header[2].text())
            changed.insert(key);
    });
}

void InvoiceRestore::logRestore()
{
    const auto write = [](Logged operation, const QString &result) {
        writeLog(operation, "恢复明细数据", mainTable, result);
    };
    const bool hadCopies = dw_backup_main.rowCount() > 0;
    if (hadCopies)
        write(Logged::Deleted, "删除特定条件数据！");
    write(Logged::Restored, "恢复明细数据！");
    if (hadCopies)
        write(Logged::Restored, "恢复明细数据！");
}
