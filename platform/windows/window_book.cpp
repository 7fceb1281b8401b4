/*
 * Keeps the windows by name: which can be made, which are open and which are being waited for. An
 * Entry registers how to make one; openWindow() then brings an open one forward or has create()
 * make, fill and show it, as a sheet in the room or over the frame. For a response window it runs
 * a nested event loop, which forget() ends when the window closes, handing over the answer. When
 * the room is resized, its sheets are laid out anew.
 */
#include "windows/window_book.h"

#include <QApplication>
#include <QEventLoop>
#include <QHash>
#include <QMdiArea>
#include <QMdiSubWindow>
#include <QMenu>
#include <QPointer>
#include <QScreen>
#include <QScrollBar>
#include <QShortcut>

#include <cstdio>

namespace windows {

struct Definition {
    WindowKind kind;
    std::function<Window *()> create;
};

// Libraries register their windows while they are loaded, before anything else exists.
static QHash<QString, Definition> &definitions()
{
    // Built at the first call, so the static entries of the libraries can run in any order.
    static QHash<QString, Definition> definitions;
    return definitions;
}

// Lives on the stack of openWindow() while it waits; s_waiting only points to it.
struct Waiting {
    QEventLoop loop;
    QString answer;
};

// One window per name. A window deleted without closing reads as null here.
static QHash<QString, QPointer<Window>> s_open;
static QHash<Window *, Waiting *> s_waiting;
static QPointer<QWidget> s_frame;
static QPointer<QMdiArea> s_room;

Entry::Entry(const char *name, WindowKind kind, std::function<Window *()> create)
{
    definitions().insert(QString::fromLatin1(name), {kind, std::move(create)});
}

// Places count from the corner of a room that isn't scrolled.
static void scrollBack(const QMdiArea *room)
{
    room->horizontalScrollBar()->setValue(0);
    room->verticalScrollBar()->setValue(0);
}

namespace {

class RoomWatcher : public QObject {
public:
    explicit RoomWatcher(QMdiArea *room) : QObject(room), m_room(room) { room->installEventFilter(this); }

    bool eventFilter(QObject *, QEvent *event) override
    {
        if (event->type() != QEvent::Resize)
            return false;
        // Before takeRoom(), which moves each sheet to a place counted from the unscrolled corner.
        scrollBack(m_room);
        for (Window *sheet : sheets())
            sheet->takeRoom();
        return false;
    }

private:
    QMdiArea *m_room;
};

}

void setFrame(QWidget *frame, QMdiArea *room)
{
    s_frame = frame;
    s_room = room;
    if (!room)
        return;
    // When a sheet closes, the one that was used before it comes back.
    room->setActivationOrder(QMdiArea::ActivationHistoryOrder);
    new RoomWatcher(room);
}

QWidget *frame()
{
    return s_frame;
}

QSize room()
{
    return s_room ? s_room->maximumViewportSize() : QGuiApplication::primaryScreen()->availableSize();
}

Window *activeSheet()
{
    const QMdiSubWindow *sheet = s_room ? s_room->currentSubWindow() : nullptr;
    return sheet ? qobject_cast<Window *>(sheet->widget()) : nullptr;
}

QList<Window *> sheets()
{
    QList<Window *> windows;
    if (!s_room)
        return windows;
    for (const QMdiSubWindow *sheet : s_room->subWindowList()) {
        if (auto *window = qobject_cast<Window *>(sheet->widget()))
            windows.append(window);
    }
    return windows;
}

void bringToFront(Window *window)
{
    if (auto *sheet = qobject_cast<QMdiSubWindow *>(window->parentWidget())) {
        // The window's y within its sheet is the height of the title bar. With the sheet at 100
        // and a bar of 30, the line tested is at 115; if it is out of view, the sheet couldn't be
        // grasped and is put back.
        const QRect middleOfTitle(sheet->x(), sheet->y() + window->y() / 2, sheet->width(), 1);
        if (!s_room->viewport()->rect().intersects(middleOfTitle)) {
            scrollBack(s_room);
            window->takeRoom();
        }
        s_room->setActiveSubWindow(sheet);
        return;
    }
    window->raise();
    window->activateWindow();
}

static void showSheet(Window *window)
{
    if (!s_room) {
        window->show();
        return;
    }
    // Without a maximise button: a maximised sheet would make the next one open maximised too.
    auto *sheet = new QMdiSubWindow(nullptr, Qt::SubWindow | Qt::CustomizeWindowHint | Qt::WindowTitleHint
                                                 | Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint);
    sheet->setWidget(window);
    sheet->setAttribute(Qt::WA_DeleteOnClose);
    // The one item with a tick keeps the sheet on top, and later ones would open unseen beneath it.
    for (QAction *item : sheet->systemMenu()->actions()) {
        if (item->isCheckable())
            sheet->systemMenu()->removeAction(item);
    }
    // On most desktops the toolkit closes sheets by Ctrl+W only.
    const QKeySequence usual(Qt::CTRL | Qt::Key_F4);
    if (!QKeySequence::keyBindings(QKeySequence::Close).contains(usual))
        new QShortcut(usual, sheet, sheet, &QWidget::close, Qt::WidgetWithChildrenShortcut);
    s_room->addSubWindow(sheet, sheet->windowFlags());
    // After the sheet has its contents and its room, from which the size is worked out, and before
    // it is shown.
    window->takeRoom();
    sheet->show();
    s_room->setActiveSubWindow(sheet);
}

static void showOverFrame(Window *window, bool isModal)
{
    // Over a response window the new one must be its child, or the modal window would block it.
    QWidget *owner = QApplication::activeModalWidget() ? QApplication::activeModalWidget() : s_frame.data();
    const Qt::WindowFlags flags = window->windowType() == Qt::Dialog
        ? window->windowFlags()
        : Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowSystemMenuHint
            | Qt::WindowCloseButtonHint;
    // Modality has to be set before the window is shown to take effect.
    if (isModal)
        window->setWindowModality(Qt::ApplicationModal);
    window->setParent(owner, flags);
    const QRect around = owner ? owner->frameGeometry() : QGuiApplication::primaryScreen()->availableGeometry();
    window->takeRoom();
    QPoint corner = around.center() - window->rect().center();
    // One that takes the room's whole height lies over the room, not over half of the toolbar.
    if (s_room && owner == s_frame && window->height() < s_room->height())
        corner.setY(qMax(corner.y(), s_room->mapToGlobal(QPoint()).y()));
    window->move(corner);
    window->show();
    window->activateWindow();
}

static QPointer<Window> create(const QString &name, const QString &parameter, Waiting *waiting)
{
    const Definition definition = definitions().value(name);
    // Guarded, because the window deletes itself on closing, and open() may close it.
    QPointer<Window> window = definition.create();
    window->setObjectName(name);
    window->parameter = parameter;
    window->groupRadioButtons();
    // Both entries are made before open(), so that a window that closes itself there is found by
    // forget() and still leaves its answer.
    s_open.insert(name, window);
    if (waiting)
        s_waiting.insert(window, waiting);
    window->open();
    // It may have closed itself while opening.
    if (find(name) != window)
        return nullptr;
    // Getting a parent makes a window forget where its focus was.
    QPointer<QWidget> focused = window->focusWidget();
    if (definition.kind == WindowKind::Sheet)
        showSheet(window);
    else
        showOverFrame(window, definition.kind == WindowKind::Response);
    if (focused)
        focused->setFocus();
    else
        window->focusFirst();
    return window;
}

static Window *openWindow(const QString &name, const QString &parameter, QString *answer)
{
    if (Window *window = find(name)) {
        // A window that is still in its open() is not visible yet; it is returned as it is.
        if (window->isVisible()) {
            bringToFront(window);
            window->openedAgain();
        }
        return window;
    }
    if (!isKnown(name)) {
        std::fprintf(stderr, "no such window: %s\n", qPrintable(name));
        return nullptr;
    }
    if (definitions().value(name).kind != WindowKind::Response)
        return create(name, parameter, nullptr);
    Waiting waiting;
    // Null means that the window has closed already. Its quit() came before exec() and would not
    // end a loop started now, so the loop must not run.
    if (create(name, parameter, &waiting))
        waiting.loop.exec(QEventLoop::DialogExec);
    // forget() has normally taken the entry. If the loop ended otherwise, as when the application
    // quits, the entry would point to a Waiting that is gone.
    s_waiting.removeIf([&](const auto &entry) { return entry.value() == &waiting; });
    if (answer)
        *answer = waiting.answer;
    return nullptr;
}

Window *open(const QString &name, const QString &parameter)
{
    return openWindow(name, parameter, nullptr);
}

QString openForAnswer(const QString &name, const QString &parameter)
{
    QString answer;
    openWindow(name, parameter, &answer);
    return answer;
}

Window *find(const QString &name)
{
    return s_open.value(name);
}

void close(const QString &name)
{
    if (Window *window = find(name))
        window->close();
}

bool isKnown(const QString &name)
{
    return definitions().contains(name);
}

// Pop-ups go with their owners, which would else be left pointing at them.
void deleteAll()
{
    // Guarded pointers, since deleting one owner may delete others on the list.
    QList<QPointer<QWidget>> owners;
    for (QWidget *window : QApplication::topLevelWidgets()) {
        if (!window->parentWidget())
            owners.append(window);
    }
    for (const QPointer<QWidget> &owner : owners)
        delete owner;
}

void forget(Window *window)
{
    // Compared first, so that another window registered under the same name stays listed.
    if (s_open.value(window->objectName()) == window)
        s_open.remove(window->objectName());
    // Taken out of the table, so a second call for the same window finds no one to wake. The
    // answer is copied before the loop ends, as the window is deleted after closing.
    if (Waiting *waiting = s_waiting.take(window)) {
        waiting->answer = window->answer;
        waiting->loop.quit();
    }
}

}
