#include "records/entry_list.h"

#include "values/gbk.h"

#include <QApplication>
#include <QKeyEvent>
#include <QListView>
#include <QMdiSubWindow>
#include <QPointer>
#include <QScreen>
#include <QScrollBar>
#include <QStringListModel>
#include <QVBoxLayout>
#include <QWindow>

#include <utility>

static constexpr int mostShown = 12;

EntryList::EntryList(QWidget *view)
    : QFrame(view, Qt::Popup), m_entries(new QListView), m_texts(new QStringListModel(this))
{
    setFrameShape(QFrame::NoFrame);
    setAttribute(Qt::WA_NoMouseReplay);
    // The pointer is followed beside the list, too.
    setMouseTracking(true);
    auto *room = new QVBoxLayout(this);
    room->setContentsMargins(0, 0, 0, 0);
    room->setSizeConstraint(QLayout::SetNoConstraint);
    room->addWidget(m_entries);
    m_entries->setMinimumSize(1, 1);

    m_entries->setModel(m_texts);
    m_entries->setUniformItemSizes(true);
    m_entries->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_entries->setFocusPolicy(Qt::NoFocus);
    m_entries->setMouseTracking(true);
    // The toolkit's view sees some clicks only in part. Here it paints and scrolls, and the mouse is the list's.
    m_entries->viewport()->setAttribute(Qt::WA_TransparentForMouseEvents);
}

void EntryList::open(QWidget *editor, const QStringList &texts, const QRect &cell, const QFont &font)
{
    m_editor = editor;
    setAttribute(Qt::WA_InputMethodEnabled, editor->testAttribute(Qt::WA_InputMethodEnabled));
    m_cell = cell;
    m_isWordUnfinished = m_marksNothing = false;
    m_pointer = QCursor::pos();
    m_texts->setStringList(texts);
    m_entries->scrollToTop();
    m_entries->setFont(font);

    int most = 0;
    int longest = 0;
    for (int i = 0; i < texts.size(); ++i) {
        const int length = gbk::length(texts.at(i));
        if (length > most) {
            most = length;
            longest = i;
        }
    }
    const int shown = qBound(1, int(texts.size()), mostShown);
    const int frame = 2 * m_entries->frameWidth();
    const int line = texts.isEmpty() ? cell.height() : m_entries->sizeHintForRow(0);
    const int scroll = texts.size() > shown ? m_entries->verticalScrollBar()->sizeHint().width() : 0;
    const int entryWidth = texts.isEmpty() ? 0 : m_entries->sizeHintForIndex(m_texts->index(longest)).width();
    // The list's own screen is the one where it was shown last, and its window's may hold only the rest of the window.
    const QScreen *cellScreen = QGuiApplication::screenAt(cell.center());
    const QRect screen = (cellScreen ? cellScreen : parentWidget()->screen())->availableGeometry();
    const QSize size(qMin(qMax(cell.width(), entryWidth + scroll + frame + 4), screen.width()), shown * line + frame);

    QPoint corner = cell.bottomLeft() + QPoint(0, 1);
    if (corner.y() + size.height() > screen.bottom() && cell.top() - size.height() >= screen.top())
        corner.setY(cell.top() - size.height());
    corner.setX(qMax(screen.left(), qMin(corner.x(), screen.right() + 1 - size.width())));
    setGeometry(QRect(corner, size));
    show();
}

int EntryList::marked() const
{
    return m_entries->currentIndex().row();
}

void EntryList::mark(int entry)
{
    const QModelIndex index = m_texts->index(entry);
    m_entries->setCurrentIndex(index);
    if (index.isValid())
        m_entries->scrollTo(index);
    else
        m_entries->clearSelection();
}

void EntryList::markFirst(const QString &beginning)
{
    const QStringList texts = m_texts->stringList();
    for (int i = 0; i < texts.size() && !beginning.isEmpty(); ++i) {
        if (texts.at(i).startsWith(beginning, Qt::CaseInsensitive)) {
            mark(i);
            m_entries->scrollTo(m_texts->index(i), QAbstractItemView::PositionAtTop);
            return;
        }
    }
    mark(-1);
}

void EntryList::moveMark(int key)
{
    const int last = m_texts->rowCount() - 1;
    const int step = key == Qt::Key_Up ? -1 : key == Qt::Key_Down ? 1 : key == Qt::Key_PageUp ? -mostShown : mostShown;
    if (last >= 0)
        mark(marked() < 0 && step < 0 ? last : qBound(0, marked() + step, last));
}

void EntryList::keyPressEvent(QKeyEvent *event)
{
    QCoreApplication::sendEvent(m_editor, event);
}

// An open list holds the mouse, but a word can be picked by mouse, too, in the input method's own window. On its way
// there and back the pointer must mark no entry, or Enter would take it in place of the word.
void EntryList::inputMethodEvent(QInputMethodEvent *event)
{
    const bool isUnfinished = !event->preeditString().isEmpty();
    if (std::exchange(m_isWordUnfinished, isUnfinished) != isUnfinished && isVisible()) {
        windowHandle()->setMouseGrabEnabled(!isUnfinished);
        m_marksNothing = true;
        // Where the list hasn't seen the pointer come, a click has picked the word, and may be a double one.
        m_wordEndedAt = QCursor::pos();
        if (!isUnfinished && m_wordEndedAt != m_pointer)
            m_secondClick.setRemainingTime(QApplication::doubleClickInterval());
    }
    QCoreApplication::sendEvent(m_editor, event);
}

QVariant EntryList::inputMethodQuery(Qt::InputMethodQuery query) const
{
    const QVariant answer = m_editor ? m_editor->inputMethodQuery(query) : QVariant();
    if (query != Qt::ImCursorRectangle || !m_editor)
        return answer;
    // The toolkit still adds the editor's place in its window.
    return answer.toRect().translated(mapFromGlobal(m_editor->window()->mapToGlobal(QPoint())));
}

// None beside the view: there the toolkit names one that is out of sight.
QModelIndex EntryList::entryAt(const QPoint &pointer) const
{
    const QPoint place = m_entries->viewport()->mapFromGlobal(pointer);
    return m_entries->viewport()->rect().contains(place) ? m_entries->indexAt(place) : QModelIndex();
}

// The toolkit would close the list at once, and the release would be lost. It calls this for the second press of a
// double click, too.
void EntryList::mousePressEvent(QMouseEvent *event)
{
    const QPoint pointer = event->globalPosition().toPoint();
    m_pressedAt.reset();
    if (!m_secondClick.hasExpired() && (pointer - m_wordEndedAt).manhattanLength() < 5) {
        m_secondClick.setRemainingTime(QApplication::doubleClickInterval());
        return;
    }
    if (event->type() == QEvent::MouseButtonDblClick && m_cell.contains(pointer)) {
        hide();
        cellDoubleClicked(event);
        return;
    }
    m_pressedAt = pointer;
    m_marksNothing = false;
    if (const QModelIndex entry = entryAt(pointer); entry.isValid())
        m_entries->setCurrentIndex(entry);
}

// Only a pointer that moves marks. Keys also scroll the entries under one that rests, and Enter would take that entry
// instead of the typed one.
void EntryList::mouseMoveEvent(QMouseEvent *event)
{
    const QPoint pointer = event->globalPosition().toPoint();
    const bool hasMoved = std::exchange(m_pointer, pointer) != pointer;
    if (const QModelIndex entry = entryAt(pointer); entry.isValid() && hasMoved && !m_marksNothing)
        m_entries->setCurrentIndex(entry);
}

void EntryList::mouseReleaseEvent(QMouseEvent *event)
{
    // The release of the click that has opened the list, or has picked a word, arrives here too.
    const std::optional<QPoint> pressedAt = std::exchange(m_pressedAt, std::nullopt);
    const QPoint pointer = event->globalPosition().toPoint();
    const bool isInside = geometry().contains(pointer);
    if (!pressedAt || geometry().contains(*pressedAt) != isInside)
        return;
    if (!isInside)
        clickBeside(*pressedAt, *event);
    else if (const QModelIndex entry = entryAt(pointer); entry.isValid() && event->button() == Qt::LeftButton)
        picked(entry.row());
}

// It closes the list and does what it would have done without it; only on the cell's own button it would open the list
// again.
void EntryList::clickBeside(const QPoint &pressedAt, const QMouseEvent &release)
{
    hide();
    const QPointer<QWidget> control = QApplication::widgetAt(pressedAt);
    const bool sameWindow = control && control->window() == parentWidget()->window();
    if (m_cell.contains(pressedAt) || !sameWindow || !control->isEnabled())
        return;
    if (control->focusPolicy() & Qt::ClickFocus)
        control->setFocus(Qt::MouseFocusReason);
    // At a double click a sheet's frame, which hasn't seen the pointer come, would jump, and the right button would open
    // no menu.
    const bool canBeDouble = release.button() == Qt::LeftButton && !qobject_cast<QMdiSubWindow *>(control);
    const auto hand = [&](QEvent::Type type, const QPointF &place, Qt::MouseButton button, Qt::MouseButtons held) {
        if (!control)
            return;
        QMouseEvent again(type, control->mapFromGlobal(place), place, button, held, release.modifiers());
        // By it Qt 6.4 tells whether the next press is a double click. Later ones know by themselves.
        again.setTimestamp(canBeDouble ? release.timestamp() : 0);
        // A move that the control has no use for would go on to the frame, and pull the sheet along.
        control->setAttribute(Qt::WA_NoMousePropagation, type == QEvent::MouseMove);
        QCoreApplication::sendEvent(control, &again);
    };
    const QPointF releasedAt = release.globalPosition();
    hand(QEvent::MouseButtonPress, pressedAt, release.button(), release.button());
    if (releasedAt.toPoint() != pressedAt)
        hand(QEvent::MouseMove, releasedAt, Qt::NoButton, release.button());
    hand(QEvent::MouseButtonRelease, releasedAt, release.button(), Qt::NoButton);
}

void EntryList::wheelEvent(QWheelEvent *event)
{
    if (geometry().contains(event->globalPosition().toPoint()))
        QCoreApplication::sendEvent(m_entries->viewport(), event);
}

void EntryList::hideEvent(QHideEvent *event)
{
    QFrame::hideEvent(event);
    // Qt 6.8 still hands over the release when a key has closed the list under a pressed button.
    m_pressedAt.reset();
    closed();
}
