#include "app/w_xtgl_yhxx.h"

#include "base/codes.h"
#include "base/globals.h"
#include "common/f_write_log.h"
#include "common/query_outcome.h"
#include "common/users.h"
#include "datawindows/app/app.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_xtgl_yhxx, WindowKind::Sheet)

// Only administrators change users, and none deletes the own record: the last one could go by stepping down alone.
static bool keepsAnAdministrator()
{
    Values other;
    const int found = sqlca.selectRow("select YH_ID from QTYHXX where YH_ID <> ? and YH_LX = ?",
                                      {gs_yh_id, user_type::administrator}, {{}}, other);
    if (found < 0)
        tellReadFailure(sqlca.errorText());
    else if (found == 0)
        tell("提示信息", "必须至少保留一个管理员！");
    return found > 0;
}

w_xtgl_yhxx::w_xtgl_yhxx() : Window("用户管理", 2420, 1400)
{
    dw_show = addView(d_xtgl_yhxx, {60, 50, 1880, 1210}, "请选择用户！");
    giveRoomTo(dw_show, Rows::AsShown);
    const auto addAction = [this](const QString &text, int y, const QString &tag, auto action) {
        connect(addButton(text, {2000, y, 360, 92}, tag), &QPushButton::clicked, this, action);
    };
    addAction("增加[&A]", 50, "增加一个用户！", [this] {
        showUsers(windows::openForAnswer("w_xtgl_yhxx_yh"));
    });
    addAction("更改类型[&T]", 190, "更改当前用户的类型！", &w_xtgl_yhxx::changeType);
    addAction("重置口令[&R]", 330, "为当前用户设置新口令！",
              &w_xtgl_yhxx::resetPassword);
    addAction("删除[&D]", 470, "删除当前用户！", &w_xtgl_yhxx::deleteUser);
    addAction("退出[&X]", 1168, "退出用户管理！", &Window::close);

    dw_show->rowFocusChanged = [this](int row) {
        dw_show->selectRow(-1, false);
        dw_show->selectRow(row, true);
    };
}

void w_xtgl_yhxx::open()
{
    showUsers(gs_yh_id);
    dw_show->setFocus();
}

void w_xtgl_yhxx::showUsers(const QString &current)
{
    RecordStore &users = dw_show->store();
    const QString before = currentUser();
    if (users.retrieve() < 0) {
        tellReadFailure(users.errorText());
        return;
    }
    const int row = users.find(u"yh_id", current.isEmpty() ? before : current);
    dw_show->setCurrent(std::max(1, row));
    dw_show->selectRow(-1, false);
    dw_show->selectRow(dw_show->currentRow(), true);
}

QString w_xtgl_yhxx::currentUser() const
{
    return dw_show->store().text(dw_show->currentRow(), u"yh_id");
}

bool w_xtgl_yhxx::saveChange(const QString &change, const QString &sql, const Values &arguments)
{
    const bool isAllowed = isStillAdministrator();
    const bool isSaved = isAllowed && sqlca.execute(sql, arguments) > 0;
    const QString reason = sqlca.errorText();
    writeLog(isSaved ? Logged::Changed : Logged::Failed, "用户管理", "QTYHXX", change + (isSaved ? "成功！" : "失败！"));
    if (isAllowed && !isSaved)
        tell("出错信息", "用户信息保存失败！" + reason);
    return isSaved;
}

void w_xtgl_yhxx::changeType()
{
    const QString user = currentUser();
    if (user.isEmpty())
        return;
    const bool isAdministrator = dw_show->store().text(dw_show->currentRow(), u"yh_lx") == user_type::administrator;
    const QString change = QString(isAdministrator ? "用户%1改为开票员" : "用户%1改为管理员").arg(user);
    const bool stepsDown = isAdministrator && user == gs_yh_id;
    const QString note = stepsDown ? "您自己的新类型从下次登录起生效，但从现在起就不能再更改用户。" : "";
    if ((stepsDown && !keepsAnAdministrator()) || !ask("提示信息", "是否把" + change + "？", note))
        return;
    // The other one may have gone while the question was open.
    if (!stepsDown || keepsAnAdministrator())
        saveChange(change, "update QTYHXX set YH_LX = ? where YH_ID = ?",
                   {isAdministrator ? user_type::clerk : user_type::administrator, user});
    showUsers(user);
}

void w_xtgl_yhxx::resetPassword()
{
    if (!currentUser().isEmpty())
        windows::open("w_xtgl_yhxx_yh", currentUser());
}

void w_xtgl_yhxx::deleteUser()
{
    const QString user = currentUser();
    if (user.isEmpty())
        return;
    if (user == gs_yh_id) {
        tell("提示信息", "不能删除当前登录的用户！");
        return;
    }
    if (!ask("提示信息", QString("是否删除用户%1？").arg(user)))
        return;
    saveChange(QString("删除用户%1").arg(user), "delete from QTYHXX where YH_ID = ?", {user});
    showUsers({});
}
