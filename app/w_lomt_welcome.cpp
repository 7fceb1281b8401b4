#include "app/w_lomt_welcome.h"

#include "app/w_lomt_main.h"
#include "base/codes.h"
#include "base/globals.h"
#include "base/user_limits.h"
#include "common/order_settling.h"
#include "device/cipher.h"
#include "device/device.h"
#include "device/tax_control_disk.h"
#include "records/colors.h"
#include "settings/ini_file.h"
#include "settings/installation.h"
#include "values/gbk.h"
#include "windows/look.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QCoreApplication>
#include <QEvent>

PROGRAM_WINDOW(w_lomt_welcome, WindowKind::Popup)

static const int mostRefusals = 3;

static void tellDatabaseError()
{
    tell("错误信息", "用户数据库出错！" + sqlca.errorText());
}

w_lomt_welcome::w_lomt_welcome() : Window("Varnel统一发票开具系统", 1957, 1152)
{
    setFrameless();
    QPalette white = palette();
    white.setColor(QPalette::Window, colors::field);
    setPalette(white);

    const auto addTitle = [this](const QString &text, const QRect &place, double points) {
        QLabel *title = addLabel(text, place);
        title->setFont(look::font(points, true));
        title->setAlignment(Qt::AlignCenter);
    };
    addTitle("开具系统", {1000, 290, 836, 84}, 12);
    addTitle("Varnel统一发票", {1000, 196, 836, 84}, 12);
    addTitle("欢 迎 进 入", {1000, 92, 836, 72}, 10);
    QLabel *p_picture = addLabel({}, {0, 0, 860, 1152});
    p_picture->setPixmap(QPixmap(installation::path(".\\image\\welcome.bmp")));
    p_picture->setScaledContents(true);

    cb_cancel = addButton("取消", {1580, 964, 256, 92}, "退出本系统！");
    cb_ok = addButton("确定", {1290, 964, 256, 92}, "确定进入本系统！");
    cb_modify = addButton("更改", {1000, 964, 256, 92}, "更改用户口令！");
    st_password = addCaption("口　　令：", {1000, 690, 836, 84}, Qt::AlignLeft);
    st_userid = addCaption("用户ＩＤ：", {1000, 466, 836, 84}, Qt::AlignLeft);
    sle_password = addEdit({1000, 782, 836, 92}, "请用户输入口令！", longestPassword);
    sle_userid = addIdEdit({1000, 558, 836, 92}, "请输入用户ＩＤ！", longestUserId);
    st_newpwd1 = addCaption("输入新口令:", {1000, 466, 436, 84}, Qt::AlignLeft);
    st_length = addCaption(passwordLengthHint, {1436, 466, 400, 84});
    sle_newpwd1 = addEdit({1000, 558, 836, 92}, "请输入新口令！", longestPassword);
    st_newpwd2 = addCaption("重复新口令:", {1000, 690, 836, 84}, Qt::AlignLeft);
    sle_newpwd2 = addEdit({1000, 782, 836, 92}, "请重复新口令！", longestPassword);

    for (QLineEdit *password : {sle_password, sle_newpwd1, sle_newpwd2})
        password->setEchoMode(QLineEdit::Password);
    setTabSequence({sle_userid, sle_password, sle_newpwd1, sle_newpwd2, cb_ok, cb_cancel, cb_modify});

    sle_userid->installEventFilter(this);
    connect(cb_ok, &QPushButton::clicked, this, &w_lomt_welcome::okClicked);
    connect(cb_modify, &QPushButton::clicked, this, &w_lomt_welcome::modifyClicked);
    connect(cb_cancel, &QPushButton::clicked, this, &w_lomt_welcome::cancelClicked);
}

void w_lomt_welcome::open()
{
    setModify(false);
    cb_ok->setEnabled(false);
    cb_modify->setEnabled(false);
    sle_userid->setFocus();
}

void w_lomt_welcome::closed()
{
    if (!ib_close)
        QCoreApplication::exit(0);
}

// 取消 ends the run, so no key leads there by habit.
bool w_lomt_welcome::keyDown(int key)
{
    if (key == Qt::Key_Escape) {
        if (ib_modify)
            cancelClicked();
        return true;
    }
    const bool isEnter = key == Qt::Key_Return || key == Qt::Key_Enter;
    if (!isEnter || !sle_password->hasFocus() || cb_ok->isEnabled())
        return Window::keyDown(key);
    focusAndSelect(sle_userid);
    return true;
}

void w_lomt_welcome::setModify(bool on)
{
    ib_modify = on;
    for (QWidget *control : std::initializer_list<QWidget *>{st_userid, sle_userid, st_password, sle_password})
        control->setVisible(!on);
    for (QWidget *control : std::initializer_list<QWidget *>{st_newpwd1, st_length, sle_newpwd1, st_newpwd2,
                                                             sle_newpwd2})
        control->setVisible(on);
}

QString w_lomt_welcome::userId() const
{
    return trimBlanks(sle_userid->text().toUpper());
}

bool w_lomt_welcome::eventFilter(QObject *control, QEvent *event)
{
    if (control == sle_userid && event->type() == QEvent::FocusOut)
        leaveUserId();
    return Window::eventFilter(control, event);
}

void w_lomt_welcome::leaveUserId()
{
    const QString id = userId();
    sle_userid->setText(id);
    if (id == m_checkedId)
        return;
    m_checkedId = id;
    const bool isKnown = wf_checkusername();
    cb_ok->setEnabled(isKnown);
    cb_modify->setEnabled(isKnown);
}

bool w_lomt_welcome::wf_checkusername()
{
    Values row;
    const int found = sqlca.selectRow("select YH_ID from QTYHXX where YH_ID = ?", {userId()},
                                      {{ValueType::Text}}, row);
    if (found < 0) {
        // The next time that the field is left, it is worth another try.
        m_checkedId.clear();
        tellDatabaseError();
    }
    return found > 0 && !row[0].text().isEmpty();
}

w_lomt_welcome::Login w_lomt_welcome::wf_validate()
{
    const QList<ResultColumn> columns = {{ValueType::Text}, {ValueType::Text}, {ValueType::Text}, {ValueType::Text},
                                         {ValueType::Text}, {ValueType::Number}, {ValueType::Number}};
    Values row;
    const int found = sqlca.selectRow(
        "select YH_ID, YH_MC, YH_KL, YH_LX, ISENTER, FPSYZS, BSSYTS from QTYHXX where YH_ID = ?",
        {userId()}, columns, row);
    if (found < 0) {
        tellDatabaseError();
        return Login::Failed;
    }
    if (found == 0)
        return Login::Refused;

    QString password = row[2].text();
    if (!f_cipher_des(password)) {
        tell("错误信息", "已保存的用户口令无法解密！", cipherFailureNote());
        return Login::Failed;
    }
    const QString type = row[3].text();
    const bool isKnownType = type == user_type::administrator || type == user_type::clerk;
    if (password != sle_password->text() || row[1].text().isEmpty() || !isKnownType)
        return Login::Refused;

    gs_yh_id = row[0].text();
    gs_yh_mc = row[1].text();
    gs_yh_kl = password;
    gs_yh_lx = type;
    gs_isenter = row[4].text();
    gl_fpsyzs = int(row[5].number().toInteger());
    gl_kpzzsjts = int(row[6].number().toInteger());
    gb_response = false;
    return Login::Accepted;
}

void w_lomt_welcome::okClicked()
{
    if (!ib_modify || storeNewPassword())
        logIn();
}

void w_lomt_welcome::logIn()
{
    switch (wf_validate()) {
    case Login::Accepted:
        enterFrame();
        break;
    case Login::Refused:
        if (++ii_in_count > mostRefusals) {
            QCoreApplication::exit(0);
            return;
        }
        tell("提示信息", "用户名和用户口令不正确，请重新输入！");
        focusAndSelect(sle_userid);
        break;
    case Login::Failed:
        break;
    }
}

// No member's work: the closed login window is deleted as soon as a box or a busy notice lets events run.
static void beginWork()
{
    // A detail restore that was interrupted goes on where it stopped.
    if (gs_yh_lx == user_type::administrator) {
        const int step = IniFile(installation::settingsFile()).number("tool_conf", "Restore", 0);
        if (step > 0)
            windows::open("w_lomt_xxjhgl_hfmxsj", QString::number(step));
    }
    f_disk_public_opendisk(0, false);
    settleNotedOrders(OtherDisks::Told);
    if (gb_skcsp_link)
        f_skp_prompt_message(false, false, true);
}

void w_lomt_welcome::enterFrame()
{
    ib_close = true;
    (new w_lomt_main)->open();
    close();
    beginWork();
}

void w_lomt_welcome::modifyClicked()
{
    const Login login = wf_validate();
    if (login != Login::Accepted) {
        if (login == Login::Refused)
            tell("错误信息", "您的用户名或口令不正确,无权修改口令！");
        focusAndSelect(sle_userid);
        return;
    }
    setModify(true);
    sle_newpwd1->setFocus();
    cb_modify->setEnabled(false);
}

bool w_lomt_welcome::storeNewPassword()
{
    if (sle_newpwd1->text() != sle_newpwd2->text()) {
        tell("提示信息", "两次新口令输入不一致！");
        focusAndSelect(sle_newpwd1);
        return false;
    }
    QString password = sle_newpwd1->text();
    if (!f_cipher_enc(password)) {
        tell("提示信息", "新口令无法保存！", cipherFailureNote());
        focusAndSelect(sle_newpwd1);
        return false;
    }
    if (sqlca.execute("update QTYHXX set YH_KL = ? where YH_ID = ?", {password, userId()}) < 0) {
        tellDatabaseError();
        return false;
    }
    sle_password->setText(sle_newpwd1->text());
    return true;
}

void w_lomt_welcome::cancelClicked()
{
    if (!ib_modify) {
        close();
        return;
    }
    setModify(false);
    cb_modify->setEnabled(true);
    sle_userid->setFocus();
}
