#include "app/w_lomt_main.h"

#include "app/m_lomt_menu.h"
#include "app/w_lomt_back.h"
#include "base/globals.h"
#include "common/f_write_log.h"
#include "common/invoice_places.h"
#include "common/order_settling.h"
#include "records/layout_units.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QCloseEvent>
#include <QMdiArea>
#include <QScreen>
#include <QStyle>
#include <QToolBar>

// Where the frame stands once it is no longer maximised: in the middle, with its whole toolbar and room for an invoice
// and a little around it, as far as the screen allows.
static QRect normalPlace(const QWidget *frame, const QWidget *room)
{
    const int bars = frame->sizeHint().height() - room->sizeHint().height();
    const int toolBar = frame->findChild<QToolBar *>()->sizeHint().width();
    const QSize wanted(qMax(toolBar, units::toPixelsX(InvoicePlaces::windowWidth + 200)),
                       units::toPixelsY(belowChooser.windowHeight() + 160) + bars);
    // The desktop adds its title bar and edges.
    const QRect free = frame->screen()->availableGeometry().marginsRemoved({4, 24, 4, 6});
    return QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter, wanted.boundedTo(free.size()), free);
}

w_lomt_main::w_lomt_main()
    : m_menu(new m_lomt_menu(this)), mdi_1(new QMdiArea)
{
    setObjectName("w_lomt_main");
    setWindowTitle("Varnel统一发票开具系统");
    setContextMenuPolicy(Qt::NoContextMenu);
    setCentralWidget(new w_lomt_back(mdi_1));
    mdi_1->setHorizontalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    mdi_1->setVerticalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    windows::setFrame(this, mdi_1);
}

void w_lomt_main::open()
{
    m_menu->wf_set_menu(gs_yh_lx);
    gd_jsq = lastLogNumber();
    writeLog(Logged::Login, "", "", "登陆系统！");
    gb_exit = true;
    wf_set_menu_pic();
    setGeometry(normalPlace(this, mdi_1));
    showMaximized();
}

void w_lomt_main::wf_set_menu_pic()
{
    m_menu->showPictures();
}

void w_lomt_main::closeEvent(QCloseEvent *event)
{
    event->ignore();
    // Sheets that close now don't ask once more.
    gb_exit = false;
    if (!ask("提示信息", "是否退出本系统？", unsettledOrdersWarning())) {
        gb_exit = true;
        return;
    }
    writeLog(Logged::Exit, "", "", "退出系统！");
    mdi_1->closeAllSubWindows();
    event->accept();
    QCoreApplication::exit(0);
}
