/*
 * Plays a tax declaration from issued invoices to the closed period, with data going to the
 * transfer disk and back to the tax-control disk. The fixture issues two invoices and reads the
 * summary and signature that the declaration needs. Later steps take what earlier ones left on the
 * disks, so their order matters.
 */
#include "device/tax_control_disk.h"
#include "device/transfer_disk.h"
#include "fpmx/fpmx.h"
#include "fpmx/orders.h"
#include "support/disks.h"
#include "support/example_invoice.h"

namespace {

const QDate first(2006, 10, 1), last(2006, 10, 20);

class DeclarationTest : public DiskTest {
protected:
    void SetUp() override
    {
        DiskTest::SetUp();
        issue("00001001", "20061018");
        issue("00001002", "20061020");
        ASSERT_TRUE(f_disk_skp_readrtcinvoice(false, gi_taxapp, gi_fplx, info, true));
        ASSERT_TRUE(f_disk_skp_getsignature(false, first, last, signature, true));
    }

    static void issue(const QString &number, const QString &date)
    {
        QString skm;
        // The date takes the first 8 characters and the number the 8 from offset 248. Both
        // replacements keep the length, so the other fields stay in place.
        const QString text = QString(exampleText).replace(0, 8, date).replace(248, 8, number);
        ASSERT_EQ(f_disk_skp_makeoutinvo(0, "0", text, skm, true), DeviceOutcome::Done);
    }

    QString info, signature;
};

TEST_F(DeclarationTest, aPeriodIsDeclaredAndClosed)
{
    ASSERT_TRUE(f_skp_write_bssj_fpmx(true, first, last, signature + info));
    // The invoices lie on two days of the period, 18 and 20 October, which fits one block for each
    // of them after block 0. Days without invoices add none.
    EXPECT_TRUE(taxoffice("status").contains("of 661100000001: blocks 0 to 2"));

    QString segments, text;
    ASSERT_TRUE(f_disk_skp_queryinvosection(true, segments, true));
    ASSERT_TRUE(f_disk_csp_writecheckinvodetail(true, gs_skpbh + "0200000000" + segments, true));

    ASSERT_TRUE(f_disk_csp_getrtctime(text, true));
    EXPECT_TRUE(f_disk_skp_setrtctime(true, text, true));
    ASSERT_TRUE(f_disk_csp_readrtcdeclaredata(gs_skpbh, gi_fplx, text, true));
    EXPECT_TRUE(f_disk_skp_writertcinvoice(text, true));
    // Writing the same declaration answer a second time must succeed too.
    EXPECT_TRUE(f_disk_skp_writertcinvoice(text, true));
    ASSERT_TRUE(f_disk_csp_readctldata(gs_skpbh, gi_fplx, text, true));
    EXPECT_TRUE(f_disk_skp_sendctldata(true, text, true));
    EXPECT_TRUE(f_disk_skp_readlastdeclaredate(true, text, true));
    EXPECT_EQ(text, "2006-10-20  ");
    EXPECT_EQ(boxes.texts(), QStringList());

    // Once its period is declared, an invoice can no longer be voided.
    EXPECT_EQ(f_disk_skp_blankoutinvo(invoiceVoid, true), DeviceOutcome::Failed);
    EXPECT_FALSE(f_disk_skp_writertcinvoice("nonsense", true));
    EXPECT_EQ(boxes.shown.size(), 2);
    EXPECT_EQ(boxes.texts().value(0), "操作税控盘或传输盘错误：此发票已报税不能作废！");
}

TEST_F(DeclarationTest, anUnreadableDayEndsTheDeclaration)
{
    // Details are read day by day from 1 October, so 18 skipped reads make the 19th fail. By then
    // the block for the 18th has been written, and the 20th is never reached.
    taxoffice("fail ReadInvoDetail -3 --skip 18");
    EXPECT_FALSE(f_skp_write_bssj_fpmx(true, first, last, signature + info));
    EXPECT_TRUE(taxoffice("status").contains("blocks 0 to 1"));
    EXPECT_EQ(boxes.texts(), QStringList{"读取2006年10月19日的发票明细失败！参数错误！"});

    EXPECT_FALSE(f_skp_write_bssj_fpmx(true, first, last, ""));
}

TEST_F(DeclarationTest, purchasedFormsAndRegistrationComeBack)
{
    // Without --direct the new forms travel on the transfer disk and have to be recorded on the
    // tax-control disk before they count as a second segment.
    taxoffice("sell 110000610001 00002001 10");
    QString text;
    ASSERT_TRUE(f_disk_csp_readbuyinvoinfo(gs_skpbh, gi_fplx, text, true));
    EXPECT_TRUE(f_disk_skp_recordinvo(true, text, true));
    ASSERT_TRUE(f_disk_csp_readlogininfo(gs_skpbh, gi_fplx, text, true));
    EXPECT_TRUE(f_disk_public_updatelogininfo(0, true, text, true));
    EXPECT_TRUE(f_skp_prompt_message(true, false, false));
    EXPECT_EQ(gl_fpds, 2);
    EXPECT_EQ(boxes.texts(), QStringList());
}

}
