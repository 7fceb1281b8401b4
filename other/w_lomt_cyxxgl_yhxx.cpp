/*
 * A frameless dialog that compares the typed password with the parameter it was opened with. The
 * answer is "0" from the start and becomes "1" only on a match, so cancelling or failing too often
 * leaves "0" for the caller.
 */
#include "other/w_lomt_cyxxgl_yhxx.h"

#include "base/user_limits.h"
#include "records/colors.h"
#include "windows/look.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cyxxgl_yhxx, WindowKind::Response)

static const int mostWrongEntries = 3;

w_lomt_cyxxgl_yhxx::w_lomt_cyxxgl_yhxx() : Window("身份验证", 1262, 628)
{
    setFrameless();
    // Without a title bar it would melt into the window behind it.
    add(new QFrame, {0, 0, 1262, 628})->setFrameStyle(QFrame::Box | QFrame::Plain);
    QLabel *st_1 = addLabel("身份验证", {239, 56, 802, 96});
    st_1->setFont(look::font(14, true));
    st_1->setAlignment(Qt::AlignCenter);
    st_hide = addLabel("用户口令错误，请重新输入！", {156, 376, 963, 80});
    st_hide->setAlignment(Qt::AlignCenter);
    look::setTextColor(st_hide, colors::failure);
    addCaption("请输入口令：", {163, 240, 361, 84});
    sle_password = addEdit({544, 240, 512, 84}, "请用户输入口令！", longestPassword);
    sle_password->setEchoMode(QLineEdit::Password);
    auto *cb_affirm = addButton("确定[&O]", {238, 480, 302, 100}, "确定验证身份！");
    auto *cb_cancel = addButton("取消[&C]", {672, 480, 302, 100}, "取消验证身份！");
    connect(cb_affirm, &QPushButton::clicked, this, &w_lomt_cyxxgl_yhxx::affirm);
    connect(cb_cancel, &QPushButton::clicked, this, &Window::close);
}

void w_lomt_cyxxgl_yhxx::open()
{
    answer = "0";
    st_hide->hide();
    sle_password->setFocus();
}

void w_lomt_cyxxgl_yhxx::affirm()
{
    if (sle_password->text() == parameter) {
        answer = "1";
        close();
        return;
    }
    // The wrong entry is selected, so the next typing replaces it.
    focusAndSelect(sle_password);
    st_hide->show();
    // The first and second wrong entries leave the window open with the message; the third closes
    // it. open() doesn't reset the count.
    if (++ii_count == mostWrongEntries)
        close();
}
