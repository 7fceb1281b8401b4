/*
 * Voids invoices on a software disk and checks both the device outcome and what the disk holds
 * afterwards. The fixture issues one invoice, so each test starts with 00001001 used and can take
 * the following numbers as blank forms. InvoiceVoid sends the void and remembers an outcome that
 * it could not learn, which lookAgain settles later. The later tests read an issued invoice back
 * into stores and pass those stores through the checks made before a void. Disturbances are
 * ordered through taxoffice before the call that is to meet them.
 */
#include "issue/invoice_void.h"

#include "device/tax_control_disk.h"
#include "fpmx/orders.h"
#include "issue/disk_invoice.h"
#include "issue/void_checks.h"
#include "support/disks.h"
#include "support/example_invoice.h"
#include "support/invoice_stores.h"

// Voiding without any window, on real software disks.

namespace {

const QString code = "110000610001";
// Begins with a blank because the test puts the name of the offending field in front of it.
const QString refusedVoid = " 的内容不符合税控盘的要求，不能作废此张发票！";
const QString unknownOutcome = "税控盘没有应答，不能确定此张发票是否已经作废！请检查税控盘，然后再次作废！";

class VoidTest : public DiskTest {
protected:
    void SetUp() override
    {
        DiskTest::SetUp();
        QString skm;
        // Uses up 00001001, whose status is "00" from then on, while an untouched form such as
        // 00001003 reads "10".
        ASSERT_EQ(f_disk_skp_makeoutinvo(0, "1", exampleText, skm, true), DeviceOutcome::Done);
    }

    // The total comes as text so that a case can pass an empty one, which is refused as 合计. The
    // default voider has blanks around the name, and the void must succeed with them.
    DeviceOutcome voidIt(const QString &number, QStringView total, const QString &voider = " 开票员甲 ")
    {
        return attempt.wf_skp_write_fpmx(code, number, Decimal::parse(total), QDate(2006, 10, 20).endOfDay(), voider);
    }

    static QString status(const QString &number)
    {
        QString status;
        f_disk_skp_getinvostatus(true, code, number, status, true);
        return status;
    }

    // One object serves the whole test, since the unknown outcome of voidIt has to be still there
    // when lookAgain is called.
    InvoiceVoid attempt;
};

TEST_F(VoidTest, theDiskHoldsTheVoidAfterwards)
{
    // An issued invoice may be voided with a negative total, and the blank form 00001002 goes with
    // a total of 0. findVoid is asked for a different kind of void in each case.
    EXPECT_EQ(voidIt("00001001", u"-534.56"), DeviceOutcome::Done);
    EXPECT_EQ(findVoid(invoiceVoid), DeviceOutcome::Done);
    EXPECT_EQ(voidIt("00001002", u"0"), DeviceOutcome::Done);
    EXPECT_EQ(findVoid(formVoid), DeviceOutcome::Done);
    EXPECT_EQ(boxes.texts(), QStringList());
}

TEST_F(VoidTest, whatDoesNotFitIsNamedAndNeverSent)
{
    // Each case spoils one field: a number of seven digits, a total without text, a voider of
    // blanks, one of eleven characters, and one with a character outside the basic Unicode plane.
    const struct {
        QString number;
        QString total;
        QString voider;
        QString field;
    } cases[] = {
        {"0001001", "534.56", "甲", "发票号码"},
        {"00001001", "", "甲", "合计"},
        {"00001001", "534.56", "  ", "作废人"},
        {"00001001", "534.56", "一二三四五六七八九十一", "作废人"},
        {"00001001", "534.56", "😀", "作废人"},
    };
    for (const auto &[number, total, voider, field] : cases) {
        boxes.shown.clear();
        EXPECT_EQ(voidIt(number, total, voider), DeviceOutcome::Failed);
        EXPECT_EQ(boxes.texts(), QStringList{field + refusedVoid});
        EXPECT_EQ(boxes.shown.first().title, "错误信息");
    }
    // Four of the five cases name this invoice, so its unchanged status shows that none of them
    // reached the disk as a void.
    EXPECT_EQ(status("00001001"), "00");
}

TEST_F(VoidTest, anUnknownOutcomeIsSettledLater)
{
    // Without --after the disk does not carry out the void. Its status can still be read and shows
    // a blank form, so the outcome is a plain failure and not an unknown one.
    taxoffice("fail BlankoutInvo -2 --times 3");
    EXPECT_EQ(voidIt("00001002", u"0"), DeviceOutcome::Failed);
    EXPECT_EQ(boxes.texts(), QStringList{"通讯错误！"});

    boxes.shown.clear();
    // With --after the void is done and just the answer is lost. The failed detail read leaves
    // voidIt without knowledge, the empty reply does the same to the first lookAgain, and the
    // second lookAgain reads the real record and gives Done.
    taxoffice("fail BlankoutInvo -2 --times 3 --after");
    taxoffice("fail ReadInvoDetail -2");
    taxoffice({"fail", "ReadInvoDetail", "0", "--reply", ""});
    EXPECT_EQ(voidIt("00001002", u"0"), DeviceOutcome::Unknown);
    EXPECT_TRUE(attempt.isOutcomeUnknown());
    EXPECT_EQ(attempt.lookAgain(), DeviceOutcome::Unknown);
    EXPECT_EQ(boxes.texts(), QStringList({unknownOutcome, unknownOutcome}));
    EXPECT_EQ(attempt.lookAgain(), DeviceOutcome::Done);
    EXPECT_FALSE(attempt.isOutcomeUnknown());
    // Settling the outcome must not touch the next form.
    EXPECT_EQ(status("00001003"), "10");

    // This time nothing is voided and the status cannot be read either. Once the status is
    // readable again, lookAgain finds the form still blank, gives Failed and forgets the doubt.
    taxoffice("fail BlankoutInvo -2 --times 3");
    taxoffice("fail GetInvoStatus -2 --times 3");
    EXPECT_EQ(voidIt("00001003", u"0"), DeviceOutcome::Unknown);
    EXPECT_EQ(attempt.lookAgain(), DeviceOutcome::Failed);
    EXPECT_FALSE(attempt.isOutcomeUnknown());
}

TEST_F(VoidTest, anInvoiceIsReadOrRefused)
{
    const StatusRefusals refusals = {.voided = "作废", .blank = "未开具", .foreign = "不在", .faulty = "有问题"};
    InvoiceStores stores;
    const auto read = [&](const QString &number) {
        boxes.shown.clear();
        return readDiskInvoice(code, number, refusals, stores.main, stores.items, stores.fees);
    };
    ASSERT_TRUE(read("00001001"));
    EXPECT_EQ(stores.main.text(1, u"shr"), "甲公司");
    EXPECT_EQ(stores.items.rowCount(), 1);
    EXPECT_FALSE(read("00001002"));
    EXPECT_EQ(boxes.texts(), QStringList{"发票代码为：110000610001  发票号码为：00001002  未开具"});
    // A refusal for the status comes before the stores are touched, so the invoice read first is
    // still there. A failed detail read, as below, leaves one empty main row and no items instead.
    EXPECT_EQ(stores.main.text(1, u"shr"), "甲公司");

    taxoffice("fail ReadInvoDetail -2 --times 6");
    EXPECT_FALSE(read("00001001"));
    EXPECT_EQ(boxes.texts(), QStringList{"通讯错误！"});
    EXPECT_EQ(stores.main.rowCount(), 1);
    EXPECT_TRUE(stores.main.value(1, u"jddm").isNull());
    EXPECT_EQ(stores.items.rowCount(), 0);

    taxoffice("fail GetInvoStatus -2 --times 3");
    EXPECT_FALSE(read("00001001"));
    EXPECT_EQ(boxes.texts(), QStringList{"通讯错误！"});
}

// The first complaint counts; names lose their blanks and codes become capitals on the way.
TEST_F(VoidTest, theFormIsCheckedInOrder)
{
    const StatusRefusals none;
    // Applied to a freshly loaded, valid invoice, so a complaint can come from this one column
    // alone. An empty complaint means that the value must be accepted, as with the negative total.
    struct Change {
        QString column;
        Value value;
        QString complaint;
    };
    const QString again = "请重新进入本页面！";
    const Change changes[] = {
        {"kprq", {}, "无法正确获取日期！"},
        {"jddm", "11000061000", "机打代码长度为１２位数字！"},
        {"jqbh", {}, "机器编号长度为１２位数字！"},
        {"skm", "", "税控码不能为空！"},
        {"shr", "  ", "收货人名称不能为空！"},
        {"fhrsbh", "11010300000000", "发货人纳税人识别号只能是１５－２０位数字或字母！"},
        {"cyrsbh", "110103-00000000", "承运人纳税人识别号只能是１５－２０位数字或字母！"},
        {"zgswjg_dm", {}, "主管税务机关代码只能是１１位以内数字！"},
        {"hj", 0, "金额合计错误！"},
        {"hj", Decimal::parse(u"-534.56"), ""},
        {"kpr", " ", "开票人姓名不能为空！"},
        {"spf", "3", "受票方不能为空！"},
        {"fpbz", "0", "发票标志错误！"},
        {"zfsj", {}, "无法正确获取时间！"},
        {"zfr", "", "作废人姓名不能为空！"},
    };
    // Adds the voiding fields and plants blanks in zfr and a small x in shrsbh for the check to
    // tidy. It has to return void, because ASSERT_TRUE leaves the lambda by a plain return.
    const auto load = [&none](InvoiceStores &stores) {
        ASSERT_TRUE(readDiskInvoice(code, "00001001", none, stores.main, stores.items, stores.fees));
        stores.main.setValue(1, u"fpbz", "1");
        stores.main.setValue(1, u"zfrq", QDate(2006, 10, 20));
        stores.main.setValue(1, u"zfsj", QDate(2006, 10, 20));
        stores.main.setValue(1, u"zfr", " 开票员甲 ");
        stores.main.setValue(1, u"shrsbh", "11010200000000x");
    };
    for (const auto &[column, value, complaint] : changes) {
        InvoiceStores stores;
        load(stores);
        stores.main.setValue(1, column, value);
        EXPECT_EQ(checkIssuedInvoice(stores.main, 1, stores.items, stores.fees),
                  complaint.isEmpty() ? QString() : complaint + again) << column.toStdString();
    }

    InvoiceStores stores;
    load(stores);
    EXPECT_EQ(checkIssuedInvoice(stores.main, 1, stores.items, stores.fees), QString());
    // The check writes the tidied values back into the store, so it changes what it checks.
    EXPECT_EQ(stores.main.text(1, u"zfr"), "开票员甲");
    EXPECT_EQ(stores.main.text(1, u"shrsbh"), "11010200000000X");

    // The example invoice already has 钢材, and the blanks around the new name do not make it a
    // different one.
    stores.items.setValue(stores.items.insertRow(), u"hwmc", " 钢材 ");
    EXPECT_EQ(checkIssuedInvoice(stores.main, 1, stores.items, stores.fees), "货物名称为：钢材 重复！" + again);
    // An entirely empty line is let through, but an amount of 1 without a name is not.
    stores.items.reset();
    stores.items.insertRow();
    EXPECT_EQ(checkIssuedInvoice(stores.main, 1, stores.items, stores.fees), QString());
    stores.items.setValue(1, u"je", 1);
    EXPECT_EQ(checkIssuedInvoice(stores.main, 1, stores.items, stores.fees), "货物名称不能为空！" + again);

    // A blank form has no amounts, and its drawer voids it.
    EXPECT_EQ(checkBlankForm(stores.main, 1), "运输项目运费小计错误！" + again);
    for (const QString column : {"yfxj", "hj"})
        stores.main.setValue(1, column, 0);
    // Null passes as no amount here, just as 0 does in the other two columns.
    stores.main.setValue(1, u"qtfyxj", Value());
    // The drawer's name, without its blanks, replaces the voider 开票员甲 that load had set.
    stores.main.setValue(1, u"kpr", " 开票员乙 ");
    EXPECT_EQ(checkBlankForm(stores.main, 1), QString());
    EXPECT_EQ(stores.main.text(1, u"zfr"), "开票员乙");
}

}
