#include "records/entry_list.h"

#include "records/flat_scroll_bar.h"
#include "values/gbk.h"

#include <QKeyEvent>
#include <QListView>
#include <QScreen>
#include <QScrollBar>
#include <QStringListModel>
#include <QVBoxLayout>

static constexpr int mostShown = 12;

EntryList::EntryList(QWidget *view) : QFrame(view, Qt::Popup), m_entries(new QListView), m_texts(new QStringListModel(this))
{
    setFrameShape(QFrame::NoFrame);
    setObjectName(QStringLiteral("entryList"));
    auto *room = new QVBoxLayout(this);
    room->setContentsMargins(0, 0, 0, 0);
    room->addWidget(m_entries);

    m_entries->setModel(m_texts);
    m_entries->setVerticalScrollBar(new FlatScrollBar(Qt::Vertical, m_entries));
    m_entries->setUniformItemSizes(true);
    m_entries->setEditTriggers(QAbstractItemView::NoEditTriggers);
    m_entries->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_entries->setFocusPolicy(Qt::NoFocus);
    m_entries->setMouseTracking(true);
    connect(m_entries, &QListView::entered, this, [this](const QModelIndex &entry) {
        m_entries->setCurrentIndex(entry);
    });
    connect(m_entries, &QListView::clicked, this, [this](const QModelIndex &entry) { picked(entry.row()); });
}

void EntryList::open(const QStringList &texts, const QRect &cell, const QFont &font)
{
    m_cell = cell;
    m_texts->setStringList(texts);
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
    const QRect screen = this->screen()->availableGeometry();
    const QSize size(qMin(qMax(cell.width(), entryWidth + scroll + frame + 4), screen.width()), shown * line + frame);

    QPoint corner = cell.bottomLeft() + QPoint(0, 1);
    if (corner.y() + size.height() > screen.bottom() && cell.top() - size.height() >= screen.top())
        corner.setY(cell.top() - size.height());
    corner.setX(qMax(screen.left(), qMin(corner.x(), screen.right() + 1 - size.width())));
    setAttribute(Qt::WA_NoMouseReplay, false);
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
    keyPressed(event);
}

void EntryList::inputMethodEvent(QInputMethodEvent *event)
{
    event->ignore();
}

// A press on the cell closes the list; played again there, it would open it at once.
void EntryList::mousePressEvent(QMouseEvent *event)
{
    setAttribute(Qt::WA_NoMouseReplay, m_cell.contains(event->globalPosition().toPoint()));
    QFrame::mousePressEvent(event);
}

void EntryList::hideEvent(QHideEvent *event)
{
    QFrame::hideEvent(event);
    closed();
}
