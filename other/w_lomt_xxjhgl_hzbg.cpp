/*
 * Carries a period's declaration from the tax-control disk to the transfer disk, and brings back
 * from there what has to be written to the tax-control disk. Each button passes its question, its
 * work and its words of success to exchange(), which asks, runs and reports. A declaration needs
 * wf_initialize_date() first, since reportedBefore() and declare() work with the period it leaves
 * in idate_qs and idate_zz. A finished declaration is noted in the settings file until the
 * monitoring data has been written back, so the reminder outlives the sheet.
 */
#include "other/w_lomt_xxjhgl_hzbg.h"

#include "base/globals.h"
#include "device/device.h"
#include "device/device_errors.h"
#include "device/replies.h"
#include "device/tax_control_disk.h"
#include "device/transfer_disk.h"
#include "fpmx/fpmx.h"
#include "settings/ini_file.h"
#include "settings/installation.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_xxjhgl_hzbg, WindowKind::Sheet)

static const char noDate[] = "0000-00-00";
static const char dateFormat[] = "yyyy-MM-dd";

// The report that still waits for its write-back: the disk's serial number, the first and the last day.
static QStringList notedReport()
{
    // An empty text splits into a list of one empty string, so readers have to test for exactly
    // three parts.
    return IniFile(installation::settingsFile()).text("tool_conf", "Reported", {}).split(' ');
}

// A note that can't be written costs a reminder, and nothing else.
static void noteReport(const QStringList &report)
{
    IniFile(installation::settingsFile()).write("tool_conf", "Reported", report.join(' '));
}

w_lomt_xxjhgl_hzbg::w_lomt_xxjhgl_hzbg() : Window("汇总与变更", 2900, 1100)
{
    addDeclaration();
    addUpdates();
    cb_exit = addButton("退出[&X]", {2488, 840, 302, 100}, "退出汇总与变更！");
    connect(cb_exit, &QPushButton::clicked, this, &Window::close);
}

void w_lomt_xxjhgl_hzbg::addDeclaration()
{
    addGroupBox("报送明细数据", {110, 60, 2680, 360});
    addCaption("报送数据的时间段：", {110, 170, 800, 80}, Qt::AlignLeft);
    const auto addDate = [this](const QString &caption, int x) {
        addCaption(caption, {x, 280, 300, 92}, Qt::AlignLeft);
        return addLabel(noDate, {x + 300, 280, 460, 92});
    };
    st_bssj_qsrq = addDate("起始日期：", 110);
    st_bssj_zzrq = addDate("终止日期：", 1020);

    auto *cb_bssj = addButton("报送数据[&B]", {1930, 270, 860, 112}, "从税控盘中提取相关发票明细反写到传输盘中！");
    connect(cb_bssj, &QPushButton::clicked, this, [this, cb_bssj] {
        if (!wf_initialize_date()) {
            cb_exit->setFocus();
            return;
        }
        // The dates appear only now, and the question lies over them.
        const QString period = "时间段：" + st_bssj_qsrq->text() + " 至 " + st_bssj_zzrq->text();
        // Has to follow wf_initialize_date(), because the note is compared with the period's first
        // day.
        const QString before = reportedBefore();
        const QString next = "下一步：税务机关受理后，请执行“反写监控管理数据”。"
                             "不反写就不能报送下一个时间段，开票终止日期也不会顺延。";
        exchange(cb_bssj, {"是否报送数据？", before.isEmpty() ? period : period + "\n\n" + before},
                 [this] { return declare(); }, {"报送数据成功！", next});
    });
}

// Empty unless the period that is to be declared begins with days that have been.
QString w_lomt_xxjhgl_hzbg::reportedBefore() const
{
    const QStringList report = notedReport();
    // Only the first day is compared, as the last one moves with the clock: a report made on 10
    // May covers 1 to 9 May, one made on 20 May covers 1 to 19 May. A note about another disk
    // doesn't count.
    if (report.size() != 3 || report[0] != gs_skpbh || report[1] != idate_qs.toString(dateFormat))
        return {};
    return QString("%1 至 %2 的数据已经报送过，但还没有执行“反写监控管理数据”。\n反写之后才能报送下一个时间段。")
        .arg(report[1], report[2]);
}

void w_lomt_xxjhgl_hzbg::addUpdates()
{
    addGroupBox("更新税控盘信息", {110, 490, 2680, 400});
    auto *cb_fxfplgxx =
        addButton("反写发票领购信息[&G]", {110, 610, 860, 112}, "从传输盘中提取发票领购信息反写到税控盘中！");
    auto *cb_fxjkglsj =
        addButton("反写监控管理数据[&J]", {1020, 610, 860, 112}, "从传输盘中提取监控管理数据反写到税控盘中！");
    auto *cb_gxskpsz = addButton("更新税控盘时钟[&T]", {1930, 610, 860, 112}, "从传输盘中获取时间更新到税控盘中！");

    // These two aren't offered to users.
    auto *cb_fxyhdjxx =
        addButton("反写用户登记信息[&Y]", {110, 750, 860, 112}, "从传输盘中提取用户登记信息反写到税控盘中！");
    auto *cb_hxfpmx =
        addButton("核销发票段信息[&H]", {1020, 750, 860, 112}, "从税控盘中提取相关发票段使用信息反写到传输盘中！");
    cb_fxyhdjxx->hide();
    cb_hxfpmx->hide();

    connect(cb_fxfplgxx, &QPushButton::clicked, this, [this, cb_fxfplgxx] {
        exchange(cb_fxfplgxx, {"是否反写发票领购信息？"}, [this] { return writeBackPurchases(); },
                 {"反写发票领购信息成功！"}, "w_lomt_cxfpdxx");
    });
    connect(cb_fxjkglsj, &QPushButton::clicked, this, [this, cb_fxjkglsj] {
        exchange(cb_fxjkglsj,
                 {"是否反写监控管理数据？", "请先报送数据，否则报送时间段和开票终止日期不会变化。"},
                 [this] { return writeBackMonitoring(); }, {"反写监控管理数据成功！"}, "w_lomt_cxjksj");
    });
    connect(cb_gxskpsz, &QPushButton::clicked, this, [this, cb_gxskpsz] {
        exchange(cb_gxskpsz, {"更新税控盘时钟？"}, [this] { return wf_update_skp_time(); }, {"更新税控盘时钟成功！"});
    });
    connect(cb_fxyhdjxx, &QPushButton::clicked, this, [this, cb_fxyhdjxx] {
        exchange(cb_fxyhdjxx, {"是否反写用户登记信息？"}, [this] { return writeBackRegistration(); },
                 {"反写用户登记信息成功！"}, "w_lomt_cxyhjbxx");
    });
    connect(cb_hxfpmx, &QPushButton::clicked, this, [this, cb_hxfpmx] {
        exchange(cb_hxfpmx, {"是否执行核销发票段信息？"}, [this] {
            const std::optional<SegmentList> list = readSegmentList(false, true);
            // Without a list nothing is written, and exchange() treats it as a failure.
            return list && writeOff(list->reply);
        }, {"执行核销发票段信息成功！"});
    });
}

void w_lomt_xxjhgl_hzbg::open()
{
    cb_exit->setFocus();
}

// What has succeeded can't be done twice; the sheet shows what the tax-control disk holds now.
void w_lomt_xxjhgl_hzbg::exchange(QPushButton *button, const Words &question, const std::function<bool()> &work,
                                  const Words &success, const QString &sheet)
{
    // The notice lives only as long as the work, so it is gone before the box that reports
    // success.
    const auto workBehindNotice = [&work] {
        const BusyNotice notice;
        return work();
    };
    // A refused question starts no work. After a refusal or a failure nothing is told here and the
    // button stays enabled, so the step can be tried again.
    const bool done = ask("提示信息", question.text, question.note) && workBehindNotice();
    if (done) {
        tell("提示信息", success.text, success.note);
        button->setEnabled(false);
    }
    cb_exit->setFocus();
    if (done && !sheet.isEmpty())
        windows::open(sheet);
}

bool w_lomt_xxjhgl_hzbg::wf_initialize_date()
{
    // Reset first, so that a failed reading doesn't leave the dates of an earlier attempt on the
    // sheet.
    st_bssj_qsrq->setText(noDate);
    st_bssj_zzrq->setText(noDate);
    const std::optional<MonitoringData> monitoring = readMonitoringData(false, true);
    // The clock is read only after the monitoring data, so a missing time stands for either
    // failure, and behind the test below both hold a value.
    const std::optional<QDateTime> now = monitoring ? readDiskClock(true, true) : std::nullopt;
    if (!now)
        return false;

    idate_qs = monitoring->periodStart.date();
    idate_zz = monitoring->periodEnd.date();
    const QDate today = now->date();
    // A period that nobody knows would be declared without its invoices.
    if (!idate_qs.isValid() || !idate_zz.isValid()) {
        tellInvalidDate(true);
        return false;
    }
    // Today's invoices aren't complete yet.
    if (today <= idate_zz)
        idate_zz = today.addDays(-1);
    // With a period of 1 to 31 May, a clock at 10 May gives 1 to 9 May; from 1 June on the end
    // stays 31 May.
    st_bssj_qsrq->setText(idate_qs.toString(dateFormat));
    st_bssj_zzrq->setText(idate_zz.toString(dateFormat));
    // On the first day of a period the end has moved to the day before it, so there is nothing to
    // declare yet.
    if (idate_qs <= idate_zz)
        return true;
    tell("错误信息", "起始日期不应该大于终止日期！");
    return false;
}

// Serves its own button and is also the first step of writeBackMonitoring(). The time passes from
// one disk to the other as the text that was read.
bool w_lomt_xxjhgl_hzbg::wf_update_skp_time()
{
    QString clock;
    return f_disk_csp_getrtctime(clock, true) && f_disk_skp_setrtctime(true, clock, true);
}

bool w_lomt_xxjhgl_hzbg::declare()
{
    QString monitoring, signature;
    // Everything is collected before the first write: a failure up to here ends the declaration
    // before the invoice details are written.
    if (!f_disk_public_getcurstatus(1, false, true)
        || !f_disk_skp_readrtcinvoice(false, gi_taxapp, gi_fplx, monitoring, true)
        || !f_disk_skp_getsignature(false, idate_qs, idate_zz, signature, true))
        return false;
    if (signature.isEmpty() || monitoring.isEmpty()) {
        tellCutReply(true);
        return false;
    }
    if (!f_skp_write_bssj_fpmx(true, idate_qs, idate_zz, signature + monitoring))
        return false;
    const std::optional<QString> segments = readSegmentsToDeclare();
    if (!segments || !writeOff(*segments))
        return false;
    // Noted only after every step has succeeded, else reportedBefore() would speak of a report
    // that was never finished.
    noteReport({gs_skpbh, idate_qs.toString(dateFormat), idate_zz.toString(dateFormat)});
    return true;
}

// Shared by declare() and the hidden button, which get their segments in different ways.
bool w_lomt_xxjhgl_hzbg::writeOff(const QString &segments)
{
    return f_disk_csp_writecheckinvodetail(true, transferBlock(0, segments), true);
}

bool w_lomt_xxjhgl_hzbg::writeBackRegistration()
{
    QString registration;
    return f_disk_csp_readlogininfo(gs_skpbh, gi_fplx, registration, true)
           && f_disk_public_updatelogininfo(0, true, registration, true);
}

bool w_lomt_xxjhgl_hzbg::writeBackPurchases()
{
    QString purchases;
    return f_disk_csp_readbuyinvoinfo(gs_skpbh, gi_fplx, purchases, true)
           && f_disk_skp_recordinvo(true, purchases, true);
}

bool w_lomt_xxjhgl_hzbg::writeBackMonitoring()
{
    QString answer;
    // The order is clock, declaration data, control data, and the first failure ends it. Both
    // readings use the same variable, so each has to be written before the next replaces it.
    if (!wf_update_skp_time() || !f_disk_csp_readrtcdeclaredata(gs_skpbh, gi_fplx, answer, true)
        || !f_disk_skp_writertcinvoice(answer, true) || !f_disk_csp_readctldata(gs_skpbh, gi_fplx, answer, true)
        || !f_disk_skp_sendctldata(true, answer, true))
        return false;
    // Emptying the note ends the reminder; after a failure above it stays.
    noteReport({});
    return true;
}
