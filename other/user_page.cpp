/*
 * Shows the record of the logged-in user and opens it for changes after the password has been
 * entered again. choose() reads and locks the row, modify() unlocks it, and save() checks it,
 * writes it together with a new password, and then copies it into the globals. The name as last
 * read or saved is kept aside, to tell whether it has been changed.
 */
#include "other/user_page.h"

#include "base/codes.h"
#include "base/globals.h"
#include "common/cell_checks.h"
#include "common/f_write_log.h"
#include "common/users.h"
#include "datawindows/other/other.h"
#include "device/cipher.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

UserPage::UserPage(w_lomt_cyxxgl &window)
    : FrequentPage(window, "yhxx", "用户", d_lomt_cyxxgl_yhxx, "用户基本信息！")
{
    addSaveHint();
    cb_modify = addButton("modify", "修改[&M]", 908, "修改用户基本信息！");
    cb_save = addButton("save", "保存[&S]", 1044, "保存用户基本信息！");
    connect(cb_modify, &QPushButton::clicked, this, &UserPage::modify);
    connect(cb_save, &QPushButton::clicked, this, &UserPage::save);
}

QList<QWidget *> UserPage::tabSequence() const
{
    return {dw_win_datawindow, cb_save, cb_modify};
}

// Switches between looking and editing: the password parts are visible only while editing, and the
// id and the type lose their box then.
void UserPage::setEditing(bool on)
{
    dw_win_datawindow->setEnabled(on);
    for (const char *password : {"yh_kl", "t_length"})
        dw_win_datawindow->setPartVisible(password, on);
    for (const char *fixed : {"yh_id", "yh_lx"})
        dw_win_datawindow->setPartBorder(fixed, on ? Border::None : Border::Box);
}

void UserPage::choose()
{
    setEditing(false);
    // If there isn't exactly one record, an empty row is inserted so that row 1 exists for the
    // lines below, and the button for changes stays disabled.
    const bool isFound = read({gs_yh_id}) == 1;
    if (!isFound)
        dw_win_datawindow->insertRow();
    m_storedName = dw_win_datawindow->store().text(1, u"yh_mc");
    cb_modify->setEnabled(isFound);
    (isFound ? cb_modify : m_window.cb_exit)->setFocus();
}

void UserPage::modify()
{
    // The window gets the current password as its parameter and answers "1" only if the same one
    // is typed.
    if (windows::openForAnswer("w_lomt_cyxxgl_yhxx", gs_yh_kl) != u"1")
        return;
    // The row starts with the password in force, so that save() can tell by comparing with
    // gs_yh_kl whether the user typed another.
    dw_win_datawindow->store().setValue(1, u"yh_kl", gs_yh_kl);
    setEditing(true);
    dw_win_datawindow->setCurrent(1, "yh_mc");
    dw_win_datawindow->setFocus();
    cb_modify->setEnabled(false);
}

void UserPage::save()
{
    if (!ask("提示信息", "是否保存？") || !dw_win_datawindow->acceptText())
        return;
    const int row = dw_win_datawindow->currentRow();
    if (row < 1 || !checkUser(row))
        return;

    RecordStore &user = dw_win_datawindow->store();
    // A copy, because the row must keep the password as typed: takeOver() puts that one into
    // gs_yh_kl, while the enciphered one goes to the database.
    QString password = user.text(row, u"yh_kl");
    // One that the user left alone isn't written: the administrator may have set another meanwhile.
    const bool isNewPassword = password != gs_yh_kl;
    if (isNewPassword && !f_cipher_enc(password)) {
        tell("错误信息", "口令无法保存！", cipherFailureNote());
        returnTo(row, "yh_kl");
        return;
    }
    // A null string tells write() to leave the stored password alone.
    const bool isSaved = write(isNewPassword ? password : QString());
    if (isSaved) {
        logNewName(row);
        takeOver(row);
    }
    finishSave(isSaved);
}

// Stops at the first column that fails and puts the user there. The name is trimmed before it is
// compared, so added blanks alone don't count as a new name.
bool UserPage::checkUser(int row)
{
    RecordStore &user = dw_win_datawindow->store();
    const auto isOneOf = [&](QStringView column, QStringView first, QStringView second) {
        const QString code = user.text(row, column);
        return code == first || code == second;
    };
    const auto isThreshold = [&](QStringView column) {
        // Both ends are allowed: 1 and 99 pass, 0 and 100 don't.
        const Decimal number = user.number(row, column);
        return number >= 1 && number <= 99;
    };
    if (user.text(row, u"yh_id").isEmpty())
        return refuse("用户ＩＤ不能为空！", row, "yh_id");
    if (!trimCell(user, row, u"yh_mc"))
        return refuse("用户名称不能为空！", row, "yh_mc");
    // A name that hasn't changed needs no search for other users who bear it.
    if (user.text(row, u"yh_mc") != m_storedName && !isNameFree(user.text(row, u"yh_mc"), gs_yh_id))
        return returnTo(row, "yh_mc");
    if (!isOneOf(u"yh_lx", user_type::administrator, user_type::clerk))
        return refuse("用户类型不能为空！", row, "yh_lx");
    if (!isOneOf(u"isenter", setting::off, setting::on))
        return refuse("选择是否用回车键代替Tab键！", row, "isenter");
    if (!isThreshold(u"fpsyzs"))
        return refuse("发票剩余张数为１－９９的数！", row, "fpsyzs");
    if (!isThreshold(u"bssyts"))
        return refuse("报税剩余天数为１－９９的数！", row, "bssyts");
    return true;
}

bool UserPage::write(const QString &newPassword)
{
    // Runs as part of saveTogether(), so the row and the password are saved as one step. The
    // update must hit exactly one record; if it finds none, the whole save counts as failed.
    const auto savePassword = [&] {
        return newPassword.isNull()
            || sqlca.execute("update QTYHXX set YH_KL = ? where YH_ID = ?", {newPassword, gs_yh_id}) == 1;
    };
    return saveTogether({&dw_win_datawindow->store()}, savePassword).isEmpty();
}

// Invoices name their drawer and voider by it alone.
void UserPage::logNewName(int row)
{
    const QString name = dw_win_datawindow->store().text(row, u"yh_mc");
    if (name != m_storedName)
        writeLog(Logged::Changed, "常用信息管理", "QTYHXX", QString("用户名称由%1改为%2！").arg(m_storedName, name));
    // Remembered as the stored name, so that saving again without another change logs nothing.
    m_storedName = name;
}

// What has been saved holds for the rest of the run.
void UserPage::takeOver(int row)
{
    const RecordStore &user = dw_win_datawindow->store();
    gs_yh_mc = user.text(row, u"yh_mc");
    gs_yh_kl = user.text(row, u"yh_kl");
    gs_isenter = user.text(row, u"isenter");
    // checkUser() has limited both numbers to 1 to 99, so they fit into an int.
    gl_fpsyzs = int(user.number(row, u"fpsyzs").toInteger());
    gl_kpzzsjts = int(user.number(row, u"bssyts").toInteger());
}
