/*
 * Shows the rows of a store, keeps one current cell with an editor over it, and answers what lies
 * at a position. The view changes rows through the store and reacts to its signals in
 * followStore(), which shifts the selection and the current row, arranges anew and repaints.
 * Painting and hit testing share one geometry: inside() takes off frame and scroll bars,
 * detailRoom() header and totals, and rowArea() places a row in it by the scroll positions left
 * and top. look is a copy of the layout that can be changed at run time, while the store keeps to
 * the original.
 */
#include "records/record_view_private.h"

#include "records/entry_list.h"
#include "records/layout_units.h"
#include "records/colors.h"

#include <QApplication>
#include <QPaintEvent>
#include <QPainter>

RecordView::RecordView(const RecordLayout &layout, QWidget *parent)
    : QWidget(parent), d(std::make_unique<Private>(this, layout))
{
    // Without tracking, mouse moves would arrive only while a button is held.
    setMouseTracking(true);
    // Qt no longer clears the ground before painting, so paint() has to fill the whole dirty area
    // itself.
    setAttribute(Qt::WA_OpaquePaintEvent);
}

// Defined here, where Private is a complete type, because deleting it through its pointer needs
// that.
RecordView::~RecordView() = default;

RecordView::Private::Private(RecordView *view, const RecordLayout &layout)
    : view(view), across(new QScrollBar(Qt::Horizontal, view)), down(new QScrollBar(Qt::Vertical, view)),
      line(CellEditor::makeLine(this, view)), lines(CellEditor::makeLines(this, view)), editor(line),
      entries(new EntryList(view))
{
    for (QScrollBar *bar : {across, down}) {
        bar->setCursor(Qt::ArrowCursor);
        // Both bars hand over both positions, so it doesn't matter which of them has moved.
        QObject::connect(bar, &QScrollBar::valueChanged, view, [this] { scrollTo(across->value(), down->value()); });
    }
    entries->picked = [this](int entry) { pick(entry); };
    entries->cellDoubleClicked = [this](QMouseEvent *event) {
        // A choice opens its list at the first click, anywhere in its cell.
        if (columnLayout(column)->edit == EditStyle::Choice)
            mouseUsed(event);
    };
    entries->closed = [this] { updateRow(row); };
    lines->widget()->setFocusPolicy(Qt::NoFocus);
    lines->widget()->hide();
    // Keyboard focus given to the view goes to the editor of one line. The one of several lines
    // refuses focus by Tab or click.
    view->setFocusProxy(line->widget());
    setLayoutObject(layout);
    closeEditor();

    // The focus can move on while a message box is in front, and the editor isn't told.
    QObject::connect(qApp, &QApplication::focusChanged, view, [this](QWidget *, QWidget *now) {
        // No widget has the focus while another program is in front, and another window may be a
        // message box: the editor stays open in both cases.
        if (open && now && now->window() == this->view->window() && !hasCaret())
            focusLost(Qt::OtherFocusReason);
    });
}

RecordView::Private::~Private()
{
    // The editor would still report that it loses the focus.
    switching = true;
    // The editors were given a pointer to this object, so they have to go before it does.
    delete line;
    delete lines;
}

void RecordView::Private::setLayoutObject(const RecordLayout &newLayout)
{
    // The pointer and the new store refer to the caller's layout, which has to live as long as
    // they use it.
    layout = &newLayout;
    look = newLayout;
    qDeleteAll(lists);
    lists.clear();
    if (store)
        store->deleteLater();
    // The old store is deleted later, so that a signal it may be sending just now can still return
    // to it.
    store = new RecordStore(newLayout, view);
    painter = std::make_unique<RecordPainter>(look, *store);
    painter->setScreen();
    // Row 0 means that no row is current.
    left = top = row = 0;
    selected.clear();
    const QList<int> columns = tabColumns();
    column = columns.isEmpty() ? 0 : columns.first();
    // Lists are read, not typed in: they take the focus by a click only.
    view->setFocusPolicy(columns.isEmpty() ? Qt::ClickFocus : Qt::StrongFocus);
    followStore();
    if (open)
        closeEditor();
    arrange();
}

void RecordView::Private::followStore()
{
    QObject::connect(store, &RecordStore::valueChanged, view, [this](int changedRow, int changedColumn) {
        updateRow(changedRow);
        valueSet(changedRow, changedColumn);
    });
    QObject::connect(store, &RecordStore::valueKept, view, [this](int setRow, int setColumn) {
        // The cell looks as before, so only the editor has to be told.
        valueSet(setRow, setColumn);
    });
    QObject::connect(store, &RecordStore::rowInserted, view, [this](int inserted) {
        // The flags may end before the last row, since missing ones count as not selected. With
        // row 2 selected, a row inserted at 1 moves the flag to row 3.
        if (size_t(inserted) <= selected.size())
            selected.insert(selected.begin() + inserted - 1, false);
        arrange();
        // The first row becomes current. Otherwise the number follows the record: with row 3
        // current, inserting at 2 makes it 4.
        if (row == 0)
            moveTo(1, column);
        else if (inserted <= row)
            ++row;
        placeEditor();
    });
    QObject::connect(store, &RecordStore::rowDeleted, view, [this](int deleted) {
        if (size_t(deleted) <= selected.size())
            selected.erase(selected.begin() + deleted - 1);
        // Noted before row changes: if row 5 is current and 4 is deleted, row becomes 4 and would
        // then equal the deleted one.
        const bool wasCurrent = deleted == row;
        if (deleted < row)
            --row;
        if (wasCurrent)
            closeEditor();
        arrange();
        // The next record moves up and becomes current. After the last of 5 rows it is row 4,
        // after the only one 0.
        if (wasCurrent)
            moveTo(qMin(row, store->rowCount()), column);
        placeEditor();
    });
    QObject::connect(store, &RecordStore::rowsReset, view, [this] {
        // Rows that arrive anew are in no order that the user chose, so the arrow goes.
        view->showSorting({});
        selected.clear();
        closeEditor();
        row = top = 0;
        arrange();
        // With rows, the column stays where it was; without, it returns to the first one that can
        // be typed in, or 0.
        if (store->rowCount() > 0)
            moveTo(1, column);
        else
            column = tabColumns().value(0);
    });
    QObject::connect(store, &RecordStore::rowsSorted, view, [this] {
        // Flags belong to row numbers, not to records, so they would mark other records after
        // sorting. The current row keeps its number too, and may now hold another record.
        selected.clear();
        closeEditor();
        kept.reset();
        view->update();
        if (hasCaret())
            openEditor();
    });
}

const ColumnLayout *RecordView::Private::columnLayout(int number) const
{
    return number >= 1 && number <= look.columns.size() ? &look.columns.at(number - 1) : nullptr;
}

QRect RecordView::Private::inside() const
{
    QRect area = view->rect().adjusted(1, 1, -1, -1);
    // isHidden() rather than isVisible(), which is false for everything until the window itself is
    // shown.
    if (!down->isHidden())
        area.setRight(area.right() - down->width());
    if (!across->isHidden())
        area.setBottom(area.bottom() - across->height());
    return area;
}

QRect RecordView::Private::detailRoom() const
{
    QRect room = inside().adjusted(0, headerHeight(), 0, -heightBelowRows());
    room.setHeight(wholeRows(room.height()));
    return room;
}

// Half a row above the totals would look like a wrong figure.
int RecordView::Private::wholeRows(int pixels) const
{
    // With totals and rows 20 high, 105 pixels become 100. Without totals the last row may be cut
    // off.
    return heightBelowRows() > 0 ? pixels - pixels % rowHeight() : pixels;
}

int RecordView::Private::heightBelowRows() const
{
    return int(painter->height(Band::Summary));
}

// Totals follow the last row, and stay in sight while the rows above them scroll.
QPoint RecordView::Private::summaryCorner() const
{
    const QPoint afterRows = rowArea(store->rowCount() + 1).topLeft();
    // In a room from 0 to 99 with rows 20 high, 3 rows put the totals at 60, 10 rows at 100.
    // bottom() is the last pixel inside, hence the 1.
    return QPoint(afterRows.x(), qMin(afterRows.y(), detailRoom().bottom() + 1));
}

int RecordView::Private::contentHeight() const
{
    return store->rowCount() * rowHeight();
}

QRect RecordView::Private::rowArea(int number) const
{
    const QRect room = detailRoom();
    // A row scrolled out of sight gets a place outside the room, so whoever paints has to clip.
    // The width reaches the edge of the room even if the layout is narrower.
    return QRect(room.left() - left, room.top() - top + (number - 1) * rowHeight(),
                 qMax(room.width() + left, int(painter->width())), rowHeight());
}

QRect RecordView::Private::cellArea(int number, const RecordPainter::Part &part) const
{
    return part.cell.toRect().translated(rowArea(number).topLeft());
}

RowSituation RecordView::Private::situation(int number) const
{
    RowSituation result;
    result.enabled = view->isEnabled();
    // A row looks current only while the view has the caret and is enabled.
    result.current = number == row && hasCaret() && view->isEnabled();
    result.selected = view->isSelected(number);
    // isSelected() gives false for 0 and for numbers beyond the last row, so the ends need no test
    // of their own.
    result.followsSelected = view->isSelected(number - 1);
    result.precedesSelected = view->isSelected(number + 1);
    result.column = column;
    result.editing = open;
    return result;
}

void RecordView::Private::paint(QPainter &brush, const QRect &dirty)
{
    const QRect whole = inside();
    const QRect room = detailRoom();
    brush.fillRect(dirty, look.background);

    const QRect visible = room & dirty;
    if (!visible.isEmpty()) {
        brush.save();
        brush.setClipRect(visible);
        // Rows start at top, not at 0: with rows 20 high and top at 30, the first pixel belongs to
        // row 30 / 20 + 1 = 2, of which the upper half is clipped.
        const int first = (visible.top() - room.top() + top) / rowHeight() + 1;
        const int last = qMin(store->rowCount(), (visible.bottom() - room.top() + top) / rowHeight() + 1);
        for (int number = first; number <= last; ++number)
            painter->draw(brush, Band::Detail, number, rowArea(number).topLeft(), situation(number));
        brush.restore();
    }

    const QRect header(whole.left(), whole.top(), whole.width(), headerHeight());
    if (header.intersects(dirty)) {
        brush.save();
        brush.setClipRect(header & dirty);
        // The header moves sideways with the rows but doesn't scroll down with them.
        painter->draw(brush, Band::Header, row, header.topLeft() - QPoint(left, 0));
        brush.restore();
    }
    if (heightBelowRows() > 0) {
        brush.save();
        brush.setClipRect(whole & dirty);
        painter->draw(brush, Band::Summary, store->rowCount(), summaryCorner());
        brush.restore();
    }

    // The square between the two scroll bars belongs to neither, so it is filled here.
    if (!down->isHidden() && !across->isHidden())
        brush.fillRect(QRect(whole.bottomRight() + QPoint(1, 1), view->rect().bottomRight()), colors::heading);
    if (!look.framed)
        return;
    brush.setPen(colors::frame);
    brush.setBrush(Qt::NoBrush);
    // A pen 1 wide paints one pixel beyond the rectangle's size, so the size is reduced by 1 to
    // stay inside the view. Drawn last, so that no band covers it.
    brush.drawRect(view->rect().adjusted(0, 0, -1, -1));
}

void RecordView::Private::updateRow(int number)
{
    // selectRow() also passes neighbours such as row 0, which lies above the room and leaves an
    // empty area.
    const QRect area = rowArea(number) & detailRoom();
    // Sums below the rows may depend on any row.
    if (heightBelowRows() > 0)
        view->update();
    else if (!area.isEmpty())
        view->update(area);
}

void RecordView::Private::changeLook()
{
    // For changes of look that alter parts or their places. A new text or sort arrow needs only
    // update().
    painter->setScreen();
    arrange();
}

void RecordView::paintEvent(QPaintEvent *event)
{
    QPainter painter(this);
    d->paint(painter, event->rect());
}

QSize RecordView::sizeHint() const
{
    // The 2 pixels are the frame that inside() takes off again. Scroll bars aren't counted.
    return QSize(int(d->painter->width()) + 2, d->headerHeight() + d->contentHeight() + d->heightBelowRows() + 2);
}

RecordStore &RecordView::store()
{
    return *d->store;
}

const RecordStore &RecordView::store() const
{
    return *d->store;
}

void RecordView::setLayoutObject(const RecordLayout &layout)
{
    d->setLayoutObject(layout);
}

int RecordView::insertRow(int before)
{
    const int row = d->store->insertRow(before);
    // The store's signal has been handled by now, so the new row is already arranged and can be
    // scrolled to.
    scrollToRow(row);
    return row;
}

void RecordView::deleteRow(int row)
{
    d->store->deleteRow(row);
}

int RecordView::currentRow() const
{
    return d->row;
}

int RecordView::currentColumn() const
{
    return d->column;
}

QString RecordView::currentColumnName() const
{
    const ColumnLayout *column = d->columnLayout(d->column);
    return column ? column->name : QString();
}

void RecordView::scrollToRow(int row)
{
    if (row >= 1 && row <= d->store->rowCount())
        d->showCell(row, 0);
}

void RecordView::setHorizontalScroll(int units)
{
    d->scrollTo(units::toPixelsX(units), d->top);
}

RecordStore *RecordView::list(const QString &column)
{
    return d->list(column);
}

void RecordView::selectRow(int row, bool selected)
{
    std::vector<bool> &rows = d->selected;
    if (row == -1) {
        // Deselecting all just empties the flags, as missing ones count as not selected.
        rows.assign(selected ? size_t(d->store->rowCount()) : 0, true);
        // The editor covers the current cell with a ground of its own and must change along with
        // it.
        d->editor->setBackground(RecordPainter::caretGround(selected, d->isProtected()));
        update();
        return;
    }
    if (row < 1 || row > d->store->rowCount() || isSelected(row) == selected)
        return;
    if (rows.size() < size_t(row))
        rows.resize(size_t(row), false);
    rows[size_t(row - 1)] = selected;
    if (row == d->row)
        d->editor->setBackground(RecordPainter::caretGround(selected, d->isProtected()));
    // The rows above and below are repainted too, because the frame drops the edges between
    // selected neighbours.
    for (const int framed : {row - 1, row, row + 1})
        d->updateRow(framed);
}

bool RecordView::isSelected(int row) const
{
    return row >= 1 && size_t(row) <= d->selected.size() && d->selected[size_t(row - 1)];
}

// Hands every part of that name to the function, whatever kind it is of.
template <class Change> static void changeParts(RecordLayout &look, const QString &name, Change change)
{
    // The lists hold different types, so the function must compile for all of them: callers ask
    // with requires whether a part has the field, and parts without it stay as they are.
    const auto search = [&](auto &parts) {
        for (auto &part : parts) {
            if (part.name.compare(name, Qt::CaseInsensitive) == 0)
                change(part);
        }
    };
    search(look.texts);
    search(look.pictures);
    search(look.lines);
    search(look.computed);
    search(look.columns);
}

void RecordView::setText(const QString &name, const QString &text)
{
    changeParts(d->look, name, [&text](auto &part) {
        if constexpr (requires { part.text; })
            part.text = text;
    });
    update();
}

QString RecordView::textOf(const QString &name) const
{
    for (const TextLayout &text : std::as_const(d->look.texts)) {
        if (text.name.compare(name, Qt::CaseInsensitive) == 0)
            return text.text;
    }
    return {};
}

void RecordView::setPartVisible(const QString &name, bool visible)
{
    changeParts(d->look, name, [visible](auto &part) { part.visible = visible; });
    d->changeLook();
}

void RecordView::setPartPlace(const QString &name, const QRect &place)
{
    changeParts(d->look, name, [&place](auto &part) {
        if constexpr (requires { part.place; }) {
            part.place = place;
        } else {
            // A line has two ends instead of a rectangle. A place at (10, 20) of size 100 by 0
            // runs to (110, 20); bottomRight() would give one pixel less both ways.
            part.from = place.topLeft();
            part.to = place.topLeft() + QPoint(place.width(), place.height());
        }
    });
    d->changeLook();
}

QRect RecordView::partPlace(const QString &name) const
{
    QRect result;
    // Only reads. If several parts have the name, the last one visited counts; if none has, the
    // result is a null rectangle.
    changeParts(d->look, name, [&result](auto &part) {
        if constexpr (requires { part.place; })
            result = part.place;
        else
            result = QRect(part.from, QSize(part.to.x() - part.from.x(), part.to.y() - part.from.y()));
    });
    return result;
}

void RecordView::setPartPoints(const QString &name, double points)
{
    changeParts(d->look, name, [points](auto &part) {
        if constexpr (requires { part.font; })
            part.font.points = points;
    });
    d->changeLook();
}

void RecordView::setPartBorder(const QString &name, Border border)
{
    changeParts(d->look, name, [border](auto &part) {
        if constexpr (requires { part.border; })
            part.border = border;
    });
    d->changeLook();
}

void RecordView::showSorting(const QString &heading, Qt::SortOrder order)
{
    const Qt::ArrowType arrow = order == Qt::AscendingOrder ? Qt::UpArrow : Qt::DownArrow;
    // All texts are gone through, so the arrow leaves the old heading as it comes to the new one.
    // An empty heading removes it everywhere. Case matters here, unlike in changeParts().
    for (TextLayout &text : d->look.texts)
        text.arrow = !heading.isEmpty() && text.name == heading ? arrow : Qt::NoArrow;
    update();
}

static RecordPart partIn(const QList<RecordPainter::Part> &parts, int row, const QPoint &corner, const QPoint &position)
{
    // Searched from the end, so that of overlapping parts the later one is found. Lines can't be
    // hit.
    for (auto part = parts.crbegin(); part != parts.crend(); ++part) {
        const QRect area = part->cell.toRect().translated(corner);
        if (part->kind != RecordPainter::Kind::Line && area.contains(position))
            return {row, part->name, area};
    }
    // Between the parts the row is still told, with an empty name.
    return {row, {}, {}};
}

RecordPart RecordView::partAt(const QPoint &position) const
{
    const QRect whole = d->inside();
    const QRect room = d->detailRoom();
    if (!whole.contains(position))
        return {};
    if (position.y() < room.top())
        return partIn(d->painter->parts(Band::Header), 0, whole.topLeft() - QPoint(d->left, 0), position);
    // This also catches positions under the last row when there are no totals. What remains lies
    // on a row, so the number below is within 1 and the row count.
    if (position.y() >= d->summaryCorner().y())
        return partIn(d->painter->parts(Band::Summary), 0, d->summaryCorner(), position);
    // With the room starting at 20, rows 20 high and top at 30, y = 45 gives (25 + 30) / 20 + 1 =
    // 3.
    const int row = (position.y() - room.top() + d->top) / d->rowHeight() + 1;
    return partIn(d->painter->parts(Band::Detail), row, d->rowArea(row).topLeft(), position);
}

QString RecordView::cutText(const RecordPart &cell) const
{
    // Parts of header and totals come with row 0 from partAt() and give no text.
    if (cell.row < 1 || cell.row > d->store->rowCount())
        return {};
    for (const RecordPainter::Part &part : d->painter->parts(Band::Detail)) {
        // Whether the view is enabled matters, because a list button takes room from the text.
        if (part.name == cell.name && d->painter->isCut(part, cell.row, isEnabled()))
            return d->painter->text(part, cell.row);
    }
    return {};
}
