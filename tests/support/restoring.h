/*
 * Prepares a disk whose invoices are unknown to the database, for tests of bringing them back.
 * SetUp makes the installation, then the disks, opens them and issues and voids on them. The
 * static helpers let a test change either side on its own: those named after the disk go through
 * the device calls, the others write to the tables by SQL. The last ones read the tables back as
 * joined texts to compare.
 */
#pragma once

#include "fpmx/orders.h"
#include "support/disks.h"
#include "support/example_invoice.h"
#include "support/installation.h"

// The open disk holds three invoices of October 2006 that the database lacks: 1001 and 1002 issued, 1003 voided.
class LostInvoicesTest : public InstallationTest {
protected:
    void SetUp() override
    {
        // Must come before the disks are made, since it deletes the whole folder in which they
        // will lie.
        InstallationTest::SetUp();
        qputenv("MOSK_DISKS", (installation::folder() + "/disks of the test").toLocal8Bit());
        taxoffice({"new", "--at", "2006-10-20 14:05:09", "--code", code});
        openDisk();
        for (const QString number : {"00001001", "00001002", "00001003"})
            issueOnDisk(number);
        voidOnDisk("00001003");
    }

    static void openDisk()
    {
        gs_skpbh.clear();
        f_disk_public_opendisk(0, false);
    }

    static void issueOnDisk(const QString &number, QString text = exampleText)
    {
        // Characters 248 to 255 of the text are the invoice number. The code that the disk returns
        // in skm isn't needed here.
        QString skm;
        ASSERT_EQ(f_disk_skp_makeoutinvo(0, "0", text.replace(248, 8, number), skm, true), DeviceOutcome::Done);
    }

    // Other programs issue such invoices on the same disk.
    static void issueWithNameTwice(const QString &number)
    {
        QString text = exampleText;
        // The text ends with an item of 128 characters and a fee of 92, after 4 digits that count
        // them. For 1488 characters the item starts at 1268 and the counts at 1264. The item is
        // doubled in place, and "0201" then stands for two items and one fee.
        const int fee = 92, item = 128, counts = 4, itemsAt = int(text.size()) - fee - item;
        issueOnDisk(number, text.insert(itemsAt, text.mid(itemsAt, item)).replace(itemsAt - counts, counts, "0201"));
    }

    static void voidOnDisk(const QString &number, const QString &text = invoiceVoid)
    {
        // The last 8 characters of the voiding text are the number, which is exchanged here.
        ASSERT_EQ(f_disk_skp_blankoutinvo(text.chopped(8) + number, true), DeviceOutcome::Done);
    }

    // To the database alone, and without a tax-control code.
    static void addInvoice(const QString &number, const QString &name, const QString &goods)
    {
        const QDateTime day(QDate(2006, 10, 20), QTime(0, 0));
        ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM, KPRQ, SHR, FPBZ, HJ) values (?,?,?,?,'0',1)",
                                {code, number, day, name}), 1);
        ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZKYSXM (JDDM, JDHM, HWMC, JE) values (?,?,?,1)",
                                {code, number, goods}), 1);
    }

    static void changeHeader(const QString &number, const QString &change)
    {
        // The change is put into the statement as it stands, so it has to be valid SQL such as
        // "SHR = 'x'".
        ASSERT_EQ(sqlca.execute("update BDQMRLXVDCNZK set " + change + " where JDHM = ?", {number}), 1);
    }

    // Each row's values, joined; the rows in order.
    static QStringList rows(const QString &select, int columns)
    {
        QStringList found;
        // An EXPECT, since GoogleTest's ASSERT can't be used in a function that returns a value.
        EXPECT_GE(sqlca.select(select, {}, QList<ResultColumn>(columns), [&](Values &row) {
            QStringList cells;
            for (const Value &cell : row)
                cells.append(cell.text());
            found.append(cells.join(' '));
            return true;
        }), 0) << sqlca.errorText().toStdString();
        return found;
    }
    // Ordered by number, so the lists compare the same whatever order the rows were stored in.
    static QStringList headers() { return rows("select JDHM, SHR, FPBZ from BDQMRLXVDCNZK order by 1", 3); }
    static QStringList items() { return rows("select JDHM, HWMC from BDQMRLXVDCNZKYSXM order by 1, 2", 2); }
    static QStringList fees() { return rows("select JDHM, FYMC from BDQMRLXVDCNZKQTXM order by 1, 2", 2); }

    static inline const QString code = "110000610001";
    MessageBoxRecorder boxes;
};
