/*
 * Reads the invoices of one month from the tax disk, shows them, and writes them to a file or
 * opens a print preview. query() turns the criteria into a first day, a last day and a deduction
 * mark, and wf_skp_read_fpmx() fills the view with them. Writing and previewing use the dates of
 * that last query, not what the fields show by then, and their buttons are enabled only while
 * there are rows.
 */
#include "other/w_lomt_qdgl.h"

#include "base/codes.h"
#include "base/globals.h"
#include "common/kind_legend.h"
#include "datawindows/other/other.h"
#include "device/device.h"
#include "fpmx/fpmx.h"
#include "other/chosen_folder.h"
#include "other/invoice_list_file.h"
#include "records/colors.h"
#include "values/gbk.h"
#include "windows/busy_notice.h"
#include "windows/look.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_qdgl, WindowKind::Sheet)

static const QDate firstMonth(2005, 1, 1);

w_lomt_qdgl::w_lomt_qdgl() : Window("Varnel统一发票清单", 3351, 1800)
{
    addUnit();
    addCriteria();
    dw_show = addView(d_lomt_qdgl, QRect(73, 272, 3237, 1208), "所属期内的发票清单！");
    giveRoomTo(dw_show);
    add(new KindLegend(KindLegend::withoutVoided), QRect(73, 1496, 2400, 80));
    addButtons();
    setTabSequence({em_date, sle_path, cb_browse, cb_yield, cb_print, cb_query, cb_exit});
}

void w_lomt_qdgl::addUnit()
{
    addGroupBox({}, QRect(41, 4, 1600, 256));
    sle_dkdw = addEdit(QRect(73, 52, 1536, 84), "开票单位代码和名称！");
    sle_swjg = addEdit(QRect(73, 160, 1536, 84), "税务机关代码和名称！");
    // Made to look like labels, without a frame and in the window's colour. They are passed over
    // by the Tab key but can be clicked, so their text can still be selected and copied.
    for (QLineEdit *line : {sle_dkdw, sle_swjg}) {
        line->setReadOnly(true);
        line->setFrame(false);
        line->setFocusPolicy(Qt::ClickFocus);
        QPalette palette = line->palette();
        palette.setColor(QPalette::Base, palette.color(QPalette::Window));
        line->setPalette(palette);
    }
    // Lies over the two lines above; showUnit() shows either them or this message.
    st_prompt = addLabel("无法连接税控盘！", QRect(73, 92, 1536, 100));
    look::setTextColor(st_prompt, colors::failure);
    st_prompt->setFont(look::font(12, true));
    st_prompt->setAlignment(Qt::AlignCenter);
}

void w_lomt_qdgl::addCriteria()
{
    addGroupBox({}, QRect(1670, 4, 1640, 256));
    addCaption("清单所属期：", QRect(1660, 52, 400, 84));
    em_date = add(new MonthEdit(firstMonth), QRect(2080, 52, 330, 84), "请输入清单所属期！");
    addGroupBox({}, QRect(2428, 16, 862, 124));
    rb_dkbz1 = addRadioButton("有抵扣方", QRect(2452, 62, 310, 60), "查询条件有抵扣方！");
    rb_dkbz2 = addRadioButton("无抵扣方", QRect(2772, 62, 310, 60), "查询条件无抵扣方！");
    rb_dkbz3 = addRadioButton("全部", QRect(3092, 62, 190, 60), "查询条件为全部！");
    rb_dkbz3->setChecked(true);
    groupRadioButtons();
    addCaption("清单保存路径：", QRect(1660, 160, 400, 84));
    sle_path = addEdit(QRect(2080, 160, 920, 84), "请输入清单保存路径！");
    showWholePath(sle_path);
    cb_browse = addButton("浏览[&L]", QRect(3024, 154, 286, 96), "浏览清单保存路径！");
    connect(cb_browse, &QPushButton::clicked, this, &w_lomt_qdgl::browse);
}

void w_lomt_qdgl::addButtons()
{
    cb_yield = addButton("生成发票清单[&Y]", QRect(1746, 1584, 520, 100), "生成发票清单！");
    cb_print = addButton("打印预览[&V]", QRect(2290, 1584, 400, 100), "发票清单打印预览！");
    cb_query = addButton("查询[&Q]", QRect(2714, 1584, 286, 100), "查询所属期内的发票清单！");
    cb_exit = addButton("退出[&X]", QRect(3024, 1584, 286, 100), "退出Varnel统一发票清单！");
    connect(cb_yield, &QPushButton::clicked, this, &w_lomt_qdgl::writeList);
    connect(cb_print, &QPushButton::clicked, this, &w_lomt_qdgl::preview);
    connect(cb_query, &QPushButton::clicked, this, &w_lomt_qdgl::query);
    connect(cb_exit, &QPushButton::clicked, this, [this] { close(); });
}

// Nothing has been read yet, so writing and previewing are disabled until a query finds rows. The
// unit is shown only if the disk's state could be read.
void w_lomt_qdgl::open()
{
    showUnit(f_disk_public_getcurstatus(0, false, true));
    em_date->setMonth(QDate::currentDate());
    sle_path->setText(gs_sysdir);
    cb_yield->setEnabled(false);
    cb_print->setEnabled(false);
    em_date->setFocus();
}

// Both names begin in the same column. What is too long is drawn narrower, because a shortened name misleads.
void w_lomt_qdgl::showUnit(bool isConnected)
{
    // The longer code plus two blanks sets the column where the names begin. With codes of 12 and
    // 9 the width is 14, so 2 blanks follow the first and 5 the second.
    const int codeWidth = std::max(gbk::length(gs_dkdw_dm), gbk::length(gs_zgswjg_dm)) + 2;
    const auto line = [codeWidth](const QString &label, const QString &code, const QString &name) {
        return label + code + QString(codeWidth - gbk::length(code), ' ') + name;
    };
    const QString unit = line("开票单位：", gs_dkdw_dm, gs_dkdw_mc);
    const QString office = line("税务机关：", gs_zgswjg_dm, gs_zgswjg_mc);
    // One font is fitted to both texts, as different ones would put the names out of line. Both
    // edits are equally wide, so the width of one serves for both.
    const QFont font = look::fontToFit({unit, office}, sle_dkdw->width());
    for (const auto &[edit, text] : {std::pair(sle_dkdw, unit), std::pair(sle_swjg, office)}) {
        edit->setFont(font);
        edit->setText(text);
        // Shows the beginning of the text rather than its end.
        edit->setCursorPosition(0);
    }
    sle_dkdw->setVisible(isConnected);
    sle_swjg->setVisible(isConnected);
    st_prompt->setVisible(!isConnected);
}

void w_lomt_qdgl::query()
{
    const auto refuse = [this](const QString &text) {
        tell("出错信息", text);
        focusAndSelect(em_date);
    };
    // Looks at the typed text itself, before it is tested as a date: "2004-12" is a valid month
    // but ends here, as does a year that can't be read and counts as 0. "2005-13" passes and is
    // refused by the next test.
    if (em_date->text().left(4).toInt() < firstMonth.year())
        return refuse("请输入的年份应该大于２００５年！");
    if (!em_date->month().isValid())
        return refuse("请输入正确的清单所属期！");

    idate_kprq_qs = em_date->month();
    // The last day of the month, whatever its length: 2024-02-01 becomes 2024-03-01 and then
    // 2024-02-29.
    idate_kprq_zz = idate_kprq_qs.addMonths(1).addDays(-1);
    is_dkbz = rb_dkbz1->isChecked() ? deduction::byRecipient : rb_dkbz2->isChecked() ? deduction::none : "";
    wf_skp_read_fpmx(idate_kprq_qs, idate_kprq_zz, is_dkbz);
    focusAndSelect(em_date);
}

// Replaces the rows in the view by those of the period. If reading fails, the store is emptied
// again, so no part of a list is left to be written or previewed. The unit or the message about
// the missing connection is shown according to the result.
bool w_lomt_qdgl::wf_skp_read_fpmx(const QDate &adate_qs, const QDate &adate_zz, const QString &as_dkbz)
{
    RecordStore &invoices = dw_show->store();
    bool isRead = false;
    {
        // The block ends the notice before a message is shown below.
        const BusyNotice notice;
        // The view isn't redrawn while its rows are replaced; there is no return before updates
        // are switched on again.
        dw_show->setUpdatesEnabled(false);
        invoices.reset();
        isRead = f_skp_read_fpmx_date(false, adate_qs, adate_zz, as_dkbz, invoices);
        if (!isRead)
            invoices.reset();
        dw_show->setUpdatesEnabled(true);
    }
    showUnit(isRead);
    cb_yield->setEnabled(invoices.rowCount() > 0);
    cb_print->setEnabled(invoices.rowCount() > 0);
    if (isRead && invoices.rowCount() == 0)
        tell("提示信息", "没有找到符合条件的数据！");
    return isRead;
}

void w_lomt_qdgl::browse()
{
    const QString folder = pickFolder(this, "请选择清单保存路径", gs_sysdir);
    // A null folder means that none was picked, and the path stays as it was.
    if (folder.isNull())
        return;
    sle_path->setText(folder);
    em_date->setFocus();
}

void w_lomt_qdgl::writeList()
{
    if (!ask("提示信息", "是否生成发票清单？"))
        return;
    const QString folder = existingFolder(sle_path->text(), "文件路径", "请选择生成发票清单文件保存路径！");
    // Without a usable folder nothing is written, and the focus goes to the path so that it can be
    // corrected.
    if (folder.isNull()) {
        sle_path->setFocus();
        return;
    }
    if (invoices().rowCount() < 1) {
        tell("提示信息", "没有数据要生成清单！");
        return;
    }
    bool isWritten = false;
    QString failed;
    {
        const BusyNotice notice;
        // The month is that of the last query, to which the rows belong, even if another has been
        // typed since. On failure, the last argument names the file for the message.
        isWritten = writeInvoiceList(invoices(), idate_kprq_qs, folder, failed);
    }
    if (isWritten)
        tell("提示信息", "清单生成完毕！", whereFilesLie(folder));
    else
        tell("出错信息", "清单生成失败！\n文件 " + failed + " 无法写入！");
    em_date->setFocus();
}

void w_lomt_qdgl::preview()
{
    if (invoices().rowCount() == 0)
        return;
    // Both dates travel in one parameter without a separator, 10 characters each: July 2026 gives
    // "2026-07-012026-07-31".
    windows::open("w_lomt_qdgl_dyyl", idate_kprq_qs.toString("yyyy-MM-dd") + idate_kprq_zz.toString("yyyy-MM-dd"));
    em_date->setFocus();
}
