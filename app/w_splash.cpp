#include "app/w_splash.h"

#include "settings/installation.h"
#include "windows/look.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_splash, WindowKind::Popup)

w_splash::w_splash() : Window("Varnel统一发票开具系统", 1500, 700)
{
    setFrameless();
    QLabel *icon = addLabel({}, {550, 100, 400, 350});
    icon->setPixmap(QPixmap(installation::path(".\\image\\icon.png")));
    icon->setScaledContents(true);
    QLabel *title = addLabel("Varnel统一发票开具系统", {0, 500, 1500, 100});
    title->setFont(look::font(14, true));
    title->setAlignment(Qt::AlignCenter);
}
