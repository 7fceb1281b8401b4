#include "other/w_lomt_about.h"

#include "settings/installation.h"
#include "windows/look.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_about, WindowKind::Response)

w_lomt_about::w_lomt_about() : Window("关于", 1500, 812)
{
    QLabel *p_about = addLabel({}, {70, 70, 330, 290});
    p_about->setPixmap(QPixmap(installation::path(".\\image\\icon.gif")));
    // The picture is stretched to the label's 330 by 290 units, whatever its own size.
    p_about->setScaledContents(true);
    const QFont bold = look::font(11, true);
    addLabel("Varnel统一发票", {480, 70, 960, 92})->setFont(bold);
    addLabel("开具系统", {480, 170, 960, 92})->setFont(bold);
    addLabel("货运企业版  1.1", {480, 280, 960, 80});
    addLabel("版权所有，保留所有权利", {70, 420, 1370, 80});
    cb_ok = addButton("确 定", {1070, 560, 360, 100});
    connect(cb_ok, &QPushButton::clicked, this, &Window::close);
}
