/*
 * Tests writeInvoiceList, which turns the invoice rows of a store into an XML list in GBK, named
 * after month and carrier, and a second small file that holds the list's checksum. The fixture
 * gathers rows with add(), and write() hands them over with a temporary folder and takes back in
 * "failed" the path that couldn't be written. The tests compare the written content, then make one
 * of the two files unwritable and look at what the folder holds afterwards.
 */
#include "device/checksum.h"
#include "common/number_text.h"
#include "other/invoice_list_file.h"
#include "support/full_disk.h"
#include "support/invoice_stores.h"
#include "support/print.h"
#include "values/gbk.h"

#include <QFile>
#include <QTemporaryDir>

namespace {

QByteArray contentOf(const QString &path)
{
    QFile file(path);
    EXPECT_TRUE(file.open(QIODevice::ReadOnly)) << path.toStdString();
    return file.readAll();
}

class InvoiceListFile : public testing::Test {
protected:
    // The recipient code picks whose data fills GFSWSBH and GFNSRMC: "1" gives shr (15A), "2"
    // gives fhr (15B) and an empty one the carrier itself (15Z).
    void add(const QString &number, const QString &carrier, const QString &carrierId, const QString &recipient,
             const char *total, const char *freight)
    {
        RecordStore &main = stores.main;
        const int row = main.insertRow();
        main.setValue(row, u"kprq", QDate(2026, 7, 31));
        main.setValue(row, u"jddm", "110000610001");
        main.setValue(row, u"jdhm", number);
        main.setValue(row, u"cyr", carrier);
        main.setValue(row, u"cyrsbh", carrierId);
        // The blanks around this name and after 15A must be gone in the list.
        main.setValue(row, u"shr", " 甲公司 ");
        main.setValue(row, u"shrsbh", "15A ");
        main.setValue(row, u"fhr", "乙<\"&\">公司");
        main.setValue(row, u"fhrsbh", "15B");
        main.setValue(row, u"spf", recipient);
        main.setValue(row, u"hj", Decimal::parse(QString(total)));
        main.setValue(row, u"yfxj", Decimal::parse(QString(freight)));
    }

    bool write() { return writeInvoiceList(stores.main, QDate(2026, 7, 1), folder.path(), failed); }

    InvoiceStores stores;
    QTemporaryDir folder;
    QString failed;
};

TEST_F(InvoiceListFile, IsWrittenByteForByte)
{
    // The file name and the TAXPAYER line carry 15Z, not the 15Y of this first row, while each
    // Record keeps its own carrier.
    add("00000001", "旧承运人", "15Y", "1", "1234.50", "300.00");
    add("00000002", "承运人", "15Z", "2", "-56.78", "-0.05");
    add("00000003", "承运人", "15Z", "", "", "0.00");
    ASSERT_TRUE(write());

    const QString list = folder.filePath("TRAVKEN2026-07_15Z_JK.XML");
    const QString today = QDate::currentDate().toString(Qt::ISODate);
    // Each line ends in a lone carriage return, the last in nothing. Amounts lose trailing zeros:
    // 1234.50 becomes 1234.5, and the empty total of the third row becomes 0.
    EXPECT_EQ(gbk::decode(contentOf(list)),
              "<?xml version=\"1.0\" encoding=\"GBK\" ?><!DOCTYPE SCHEMA SYSTEM \"TRAVKENJK.dtd\">\r"
              "<SCHEMA NAME=\"TRAVKEN\" CHSNAME=\"货物运输发票清单\" SSSQ=\"2026-07\""
              " CRC=\"TRAVKEN2026-07_15Z_CRC.XML\">\r"
              "<TAXPAYER SWSBH=\"15Z\" NSRMC=\"承运人\" SBRQ=\"" + today + "\" RECORDCOUNT=\"3\" CJLX=\"CGZK\""
              " CJRDM=\"15Z\" CJRMC=\"承运人\">\r"
              "<Records>\r"
              "<Record KPRQ=\"2026-07-31\" FPDM=\"110000610001\" FPHM=\"00000001\" KPJE=\"1234.5\" YFJE=\"300\""
              " XFSWSBH=\"15Y\" XFNSRMC=\"旧承运人\" GFSWSBH=\"15A\" GFNSRMC=\"甲公司\"/>\r"
              "<Record KPRQ=\"2026-07-31\" FPDM=\"110000610001\" FPHM=\"00000002\" KPJE=\"-56.78\" YFJE=\"-0.05\""
              " XFSWSBH=\"15Z\" XFNSRMC=\"承运人\" GFSWSBH=\"15B\" GFNSRMC=\"乙&lt;&quot;&amp;&quot;>公司\"/>\r"
              "<Record KPRQ=\"2026-07-31\" FPDM=\"110000610001\" FPHM=\"00000003\" KPJE=\"0\" YFJE=\"0\""
              " XFSWSBH=\"15Z\" XFNSRMC=\"承运人\" GFSWSBH=\"15Z\" GFNSRMC=\"承运人\"/>\r"
              "</Records>\r</TAXPAYER>\r</SCHEMA>");

    EXPECT_EQ(contentOf(folder.filePath("TRAVKEN2026-07_15Z_CRC.XML")),
              "<?xml version=\"1.0\" encoding=\"GBK\"?>\r<CRC>\r<FILE NAME=\"TRAVKEN2026-07_15Z_JK.XML\" CRCVALUE=\""
                  + f_itoz(*fileChecksum(list)).toLatin1() + "\"/>\r</CRC>");
}

TEST_F(InvoiceListFile, NamesTheFileThatCantBeWritten)
{
    add("00000001", "承运人", "15Z", "1", "1", "1");
    {
        const FullDisk full;
        EXPECT_FALSE(write());
    }
    EXPECT_EQ(failed, folder.filePath("TRAVKEN2026-07_15Z_JK.XML"));

    // A folder of that name can't be opened as a file, so now the list could be written and the
    // checksum is what fails.
    ASSERT_TRUE(QDir(folder.path()).mkdir("TRAVKEN2026-07_15Z_CRC.XML"));
    EXPECT_FALSE(write());
    EXPECT_EQ(failed, folder.filePath("TRAVKEN2026-07_15Z_CRC.XML"));
}

TEST_F(InvoiceListFile, NeverLiesBesideTheChecksumOfAnother)
{
    const QString list = folder.filePath("TRAVKEN2026-07_15Z_JK.XML");
    const QString checksum = folder.filePath("TRAVKEN2026-07_15Z_CRC.XML");
    add("00000001", "承运人", "15Z", "1", "1", "1");
    ASSERT_TRUE(write());
    const QByteArray before = contentOf(list);

    ASSERT_TRUE(QFile::rename(checksum, folder.filePath("elsewhere")));
    // The checksum's name is now a link, which the writer must refuse before it touches the list.
    ASSERT_TRUE(QFile::link("elsewhere", checksum));
    add("00000002", "承运人", "15Z", "1", "1", "1");
    EXPECT_FALSE(write());
    EXPECT_EQ(contentOf(list), before);
    // The list, "elsewhere" and the link make three; a fourth would be a leftover temporary file.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden).size(), 3);
}

TEST_F(InvoiceListFile, StaysInItsFolder)
{
    // The carrier's number is part of the file name. This folder lets the system follow
    // TRAVKEN2026-07_/../../outside, so a missing folder can't be the reason for the refusal.
    ASSERT_TRUE(QDir(folder.path()).mkpath("TRAVKEN2026-07_"));
    ASSERT_TRUE(QDir(folder.path()).mkpath("inner"));
    add("00000001", "承运人", "/../outside", "1", "1", "1");
    EXPECT_FALSE(writeInvoiceList(stores.main, QDate(2026, 7, 1), folder.filePath("inner"), failed));
    add("00000002", "承运人", "/../../outside", "1", "1", "1");
    EXPECT_FALSE(write());
    EXPECT_TRUE(QDir(folder.path()).entryList(QDir::Files).isEmpty());
}

}
