/*
 * Shows one notice and one wait cursor for nested pieces of work: the first object puts them up,
 * the last takes them down, and s_depth counts those alive. keepAlive() and Pause use the same
 * static state, so they need no object passed to them.
 */
#include "windows/busy_notice.h"

#include "records/layout_units.h"
#include "windows/input_filter.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QLabel>
#include <QPointer>

static int s_depth = 0;
static QPointer<QLabel> s_notice;
static QElapsedTimer s_lastSign;

BusyNotice::BusyNotice(Input input) : m_input(input)
{
    if (s_depth++ > 0)
        return;
    QGuiApplication::setOverrideCursor(Qt::WaitCursor);
    // Lets the first keepAlive() of this work act at once.
    s_lastSign.invalidate();
    // While a question that has just been answered disappears, no window is active.
    QWidget *window = QApplication::activeWindow() ? QApplication::activeWindow() : windows::frame();
    if (!window)
        return;
    s_notice = new QLabel("正在处理数据，请稍候……", window);
    s_notice->setAttribute(Qt::WA_TransparentForMouseEvents);
    s_notice->setAlignment(Qt::AlignCenter);
    s_notice->setAutoFillBackground(true);
    s_notice->setFrameStyle(QFrame::Box | QFrame::Plain);
    QPalette palette = s_notice->palette();
    palette.setColor(QPalette::Window, palette.color(QPalette::Base));
    palette.setColor(QPalette::WindowText, palette.color(QPalette::Highlight));
    s_notice->setPalette(palette);
    s_notice->resize(units::toPixelsX(1100), units::toPixelsY(200));
    s_notice->move(window->rect().center() - s_notice->rect().center());
    s_notice->show();
    // Paints now, since the work that follows may not return to the event loop.
    s_notice->repaint();
}

BusyNotice::~BusyNotice()
{
    if (--s_depth > 0)
        return;
    // The last object to go decides with its own Input, whatever the nested ones were given.
    if (m_input == Input::Swallowed)
        InputFilter::instance()->dropWaitingInput();
    // The window owns the notice, too; if it was destroyed meanwhile, the pointer is null and
    // nothing is deleted twice.
    delete s_notice;
    QGuiApplication::restoreOverrideCursor();
}

void BusyNotice::keepAlive()
{
    if (s_depth == 0 || (s_lastSign.isValid() && s_lastSign.elapsed() < 100))
        return;
    InputFilter::instance()->dropWaitingInput();
    s_lastSign.start();
}

BusyNotice::Pause::Pause()
{
    if (s_depth == 0)
        return;
    // What was typed during the work is no answer.
    InputFilter::instance()->dropWaitingInput();
    QGuiApplication::setOverrideCursor(Qt::ArrowCursor);
    if (s_notice)
        s_notice->hide();
}

BusyNotice::Pause::~Pause()
{
    if (s_depth == 0)
        return;
    // Override cursors are stacked: this removes the arrow, and the wait cursor shows again.
    QGuiApplication::restoreOverrideCursor();
    if (!s_notice)
        return;
    s_notice->show();
    s_notice->repaint();
}
