#include "app/w_xtgl_rzgl.h"

#include "common/day_after.h"
#include "common/query_outcome.h"
#include "datawindows/app/app.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_xtgl_rzgl, WindowKind::Sheet)

w_xtgl_rzgl::w_xtgl_rzgl() : Window("日志管理", 3351, 1800)
{
    addCaption("日期：", {60, 44, 180, 84}, Qt::AlignLeft);
    em_from = addDateEdit({240, 44, 480, 84}, "请输入起始日期！");
    addCaption("至", {750, 44, 80, 84}, Qt::AlignLeft);
    em_to = addDateEdit({830, 44, 480, 84}, "请输入截止日期！");
    auto *cb_query = addButton("查询[&Q]", {1400, 40, 300, 92}, "查询这些日期的日志！");
    auto *cb_exit = addButton("退出[&X]", {2990, 1576, 300, 100}, "退出日志管理！");
    dw_show = add(new SortedList(d_xtgl_rzgl), {60, 170, 3230, 1374});
    giveRoomTo(dw_show);
    connect(cb_query, &QPushButton::clicked, this, &w_xtgl_rzgl::query);
    connect(cb_exit, &QPushButton::clicked, this, &Window::close);
}

void w_xtgl_rzgl::open()
{
    setDateIn(em_from, QDate::currentDate());
    setDateIn(em_to, QDate::currentDate());
    query();
    em_from->setFocus();
}

void w_xtgl_rzgl::refuse(QLineEdit *date, const QString &text)
{
    tell("提示信息", text);
    focusAndSelect(date);
}

void w_xtgl_rzgl::query()
{
    const QDate from = dateIn(em_from);
    const QDate to = dateIn(em_to);
    if (!from.isValid())
        return refuse(em_from, "请正确填写起始日期！");
    if (!to.isValid())
        return refuse(em_to, "请正确填写截止日期！");
    if (from > to)
        return refuse(em_from, "起始日期不能大于截止日期！");
    if (!dw_show->query({from, dayAfter(to)}) && !dw_show->store().errorText().isEmpty())
        tellReadFailure(dw_show->store().errorText());
}
