#include "records/record_view_private.h"

#include "records/entry_list.h"
#include "records/flat_scroll_bar.h"
#include "windows/layout_units.h"

#include <QApplication>
#include <QPaintEvent>
#include <QPainter>

static const QColor frameColor(0xb4, 0xbe, 0xca);
static const QColor headingGround(0xf0, 0xf3, 0xf7);

RecordView::RecordView(const RecordLayout &layout, QWidget *parent)
    : QWidget(parent), d(std::make_unique<Private>(this, layout))
{
    setMouseTracking(true);
    setAttribute(Qt::WA_OpaquePaintEvent);
}

RecordView::~RecordView() = default;

RecordView::Private::Private(RecordView *view, const RecordLayout &layout)
    : view(view), across(new FlatScrollBar(Qt::Horizontal, view)),
      down(new FlatScrollBar(Qt::Vertical, view)),
      line(CellEditor::makeLine(this, view)), lines(CellEditor::makeLines(this, view)), editor(line),
      entries(new EntryList(view))
{
    for (QScrollBar *bar : {across, down}) {
        QObject::connect(bar, &QScrollBar::valueChanged, view, [this] { scrollTo(across->value(), down->value()); });
    }
    entries->picked = [this](int entry) { pick(entry); };
    entries->keyPressed = [this](QKeyEvent *event) { QCoreApplication::sendEvent(editor->widget(), event); };
    entries->closed = [this] { updateRow(row); };
    lines->widget()->setFocusPolicy(Qt::NoFocus);
    lines->widget()->hide();
    view->setFocusProxy(line->widget());
    setLayoutObject(layout);
    closeEditor();

    // The focus can move on while a message box is in front, and the editor isn't told.
    QObject::connect(qApp, &QApplication::focusChanged, view, [this](QWidget *, QWidget *now) {
        if (open && now && now->window() == this->view->window() && !hasCaret())
            focusLost(Qt::OtherFocusReason);
    });
}

RecordView::Private::~Private()
{
    // The editor would still report that it loses the focus.
    switching = true;
    delete line;
    delete lines;
}

void RecordView::Private::setLayoutObject(const RecordLayout &newLayout)
{
    layout = &newLayout;
    look = newLayout;
    qDeleteAll(lists);
    lists.clear();
    if (store)
        store->deleteLater();
    store = new RecordStore(newLayout, view);
    painter = std::make_unique<RecordPainter>(look, *store);
    painter->setScreen();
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
        valueSet(setRow, setColumn);
    });
    QObject::connect(store, &RecordStore::rowInserted, view, [this](int inserted) {
        if (size_t(inserted) <= selected.size())
            selected.insert(selected.begin() + inserted - 1, false);
        arrange();
        if (row == 0)
            moveTo(1, column);
        else if (inserted <= row)
            ++row;
        placeEditor();
    });
    QObject::connect(store, &RecordStore::rowDeleted, view, [this](int deleted) {
        if (size_t(deleted) <= selected.size())
            selected.erase(selected.begin() + deleted - 1);
        const bool wasCurrent = deleted == row;
        if (deleted < row)
            --row;
        if (wasCurrent)
            closeEditor();
        arrange();
        if (wasCurrent)
            moveTo(qMin(row, store->rowCount()), column);
        placeEditor();
    });
    QObject::connect(store, &RecordStore::rowsReset, view, [this] {
        selected.clear();
        closeEditor();
        row = top = 0;
        arrange();
        if (store->rowCount() > 0)
            moveTo(1, column);
    });
    QObject::connect(store, &RecordStore::rowsSorted, view, [this] {
        selected.clear();
        closeEditor();
        view->update();
        if (hasCaret())
            openEditor(true);
    });
}

const ColumnLayout *RecordView::Private::columnLayout(int number) const
{
    return number >= 1 && number <= look.columns.size() ? &look.columns.at(number - 1) : nullptr;
}

QRect RecordView::Private::inside() const
{
    QRect area = view->rect().adjusted(1, 1, -1, -1);
    if (!down->isHidden())
        area.setRight(area.right() - down->width());
    if (!across->isHidden())
        area.setBottom(area.bottom() - across->height());
    return area;
}

QRect RecordView::Private::detailRoom() const
{
    return inside().adjusted(0, headerHeight(), 0, -int(painter->height(Band::Footer)));
}

int RecordView::Private::contentHeight() const
{
    return store->rowCount() * rowHeight() + int(painter->height(Band::Summary));
}

QRect RecordView::Private::rowArea(int number) const
{
    const QRect room = detailRoom();
    return QRect(room.left() - left, room.top() - top + (number - 1) * rowHeight(),
                 qMax(room.width() + left, int(painter->width())), rowHeight());
}

QRect RecordView::Private::cellArea(int number, const RecordPainter::Part &part) const
{
    return part.cell.toRect().translated(rowArea(number).topLeft());
}

QPoint RecordView::Private::foregroundCorner() const
{
    return inside().topLeft() - QPoint(left, top);
}

void RecordView::Private::arrange()
{
    // A form may be drawn a little beyond its edge; that is nothing to scroll to.
    const int spare = look.style == RecordStyle::Form ? qRound(12 * units::scale()) : 0;
    const QSize room = view->rect().adjusted(1, 1, -1, -1).size();
    const int thickness = down->sizeHint().width();
    const int width = int(painter->width());
    const int height = contentHeight() + headerHeight() + int(painter->height(Band::Footer));
    bool high = height > room.height() + spare;
    const bool wide = width > room.width() - (high ? thickness : 0) + spare;
    high = height > room.height() - (wide ? thickness : 0) + spare;
    down->setVisible(high);
    across->setVisible(wide);
    down->setGeometry(view->width() - 1 - thickness, 1, thickness, room.height() - (wide ? thickness : 0));
    across->setGeometry(1, view->height() - 1 - thickness, room.width() - (high ? thickness : 0), thickness);

    const QRect details = detailRoom();
    const QSignalBlocker quietDown(down);
    const QSignalBlocker quietAcross(across);
    down->setRange(0, high ? qMax(0, contentHeight() - details.height()) : 0);
    down->setPageStep(qMax(1, details.height()));
    down->setSingleStep(rowHeight());
    across->setRange(0, wide ? qMax(0, width - details.width()) : 0);
    across->setPageStep(qMax(1, details.width()));
    across->setSingleStep(qRound(24 * units::scale()));
    left = qMin(left, across->maximum());
    top = qMin(top, down->maximum());
    down->setValue(top);
    across->setValue(left);
    placeEditor();
    view->update();
}

void RecordView::Private::scrollTo(int newLeft, int newTop)
{
    newLeft = qBound(0, newLeft, across->maximum());
    newTop = qBound(0, newTop, down->maximum());
    if (newLeft == left && newTop == top)
        return;
    const QRect room = detailRoom();
    const int distance = top - newTop;
    const bool onlyRows = newLeft == left && painter->parts(Band::Foreground).isEmpty();
    // The editor's own picture must not be scrolled along with the rows.
    editor->widget()->move(-editor->widget()->width() - 100, 0);
    left = newLeft;
    top = newTop;
    if (onlyRows && qAbs(distance) < room.height())
        view->scroll(0, distance, room);
    else
        view->update();
    const QSignalBlocker quietDown(down);
    const QSignalBlocker quietAcross(across);
    down->setValue(top);
    across->setValue(left);
    placeEditor();
}

void RecordView::Private::showCell(int number, int numberOfColumn)
{
    const QRect room = detailRoom();
    const RecordPainter::Part *part = painter->column(numberOfColumn);
    int newLeft = left;
    if (part) {
        if (part->cell.right() > newLeft + room.width())
            newLeft = int(part->cell.right()) - room.width();
        if (part->cell.left() < newLeft)
            newLeft = int(part->cell.left());
    }
    int from = (number - 1) * rowHeight();
    int height = rowHeight();
    if (part && height > room.height()) {
        from += int(part->cell.top());
        height = int(part->cell.height());
    }
    int newTop = top;
    if (from + height > newTop + room.height())
        newTop = from + height - room.height();
    if (from < newTop)
        newTop = from;
    scrollTo(newLeft, newTop);
}

void RecordView::Private::wheel(QWheelEvent *event)
{
    const QPoint pixels = event->pixelDelta();
    const QPoint steps = event->angleDelta();
    const bool sideways = (event->modifiers() & Qt::ShiftModifier) || down->isHidden();
    const int rows = QApplication::wheelScrollLines();
    int x = pixels.isNull() ? steps.x() * rows * across->singleStep() / 120 : pixels.x();
    int y = pixels.isNull() ? steps.y() * rows * rowHeight() / 120 : pixels.y();
    if (sideways && x == 0)
        std::swap(x, y);
    const QPoint before(left, top);
    scrollTo(left - x, top - y);
    // At the end the wheel must not go on to scroll what is around the view.
    event->setAccepted(before != QPoint(left, top) || down->isVisible());
}

bool RecordView::Private::scrollKey(int key)
{
    if (down->isHidden())
        return false;
    const int page = qMax(rowHeight(), detailRoom().height() / rowHeight() * rowHeight());
    switch (key) {
    case Qt::Key_Up:
        scrollTo(left, top - rowHeight());
        return true;
    case Qt::Key_Down:
        scrollTo(left, top + rowHeight());
        return true;
    case Qt::Key_PageUp:
        scrollTo(left, top - page);
        return true;
    case Qt::Key_PageDown:
        scrollTo(left, top + page);
        return true;
    case Qt::Key_Home:
        scrollTo(left, 0);
        return true;
    case Qt::Key_End:
        scrollTo(left, down->maximum());
        return true;
    default:
        return false;
    }
}

RowSituation RecordView::Private::situation(int number) const
{
    RowSituation result;
    result.enabled = view->isEnabled();
    result.current = number == row && hasCaret() && view->isEnabled();
    result.selected = view->isSelected(number);
    result.column = column;
    return result;
}

void RecordView::Private::paint(QPainter &brush, const QRect &dirty)
{
    const QRect whole = inside();
    const QRect room = detailRoom();
    brush.fillRect(dirty, look.background.isValid() ? look.background : QColor(Qt::white));

    const QRect visible = room & dirty;
    if (!visible.isEmpty()) {
        brush.save();
        brush.setClipRect(visible);
        const int first = (visible.top() - room.top() + top) / rowHeight() + 1;
        const int last = qMin(store->rowCount(), (visible.bottom() - room.top() + top) / rowHeight() + 1);
        for (int number = first; number <= last; ++number)
            painter->draw(brush, Band::Detail, number, rowArea(number).topLeft(), situation(number));
        if (painter->height(Band::Summary) > 0)
            painter->draw(brush, Band::Summary, store->rowCount(), rowArea(store->rowCount() + 1).topLeft());
        brush.restore();
    }

    const QRect header(whole.left(), whole.top(), whole.width(), headerHeight());
    if (header.intersects(dirty)) {
        brush.save();
        brush.setClipRect(header & dirty);
        const QRect captions = painter->headings().toRect().translated(header.topLeft());
        if (!captions.isEmpty()) {
            const QRect strip(header.left(), captions.top(), header.width(), captions.height());
            brush.fillRect(strip, headingGround);
            brush.fillRect(QRect(strip.left(), strip.bottom(), strip.width(), 1), QColor(0x9c, 0xa9, 0xb8));
        }
        painter->draw(brush, Band::Header, row, header.topLeft() - QPoint(left, 0));
        brush.restore();
    }
    if (painter->height(Band::Footer) > 0)
        painter->draw(brush, Band::Footer, store->rowCount(), QPoint(whole.left() - left, room.bottom() + 1));
    if (!painter->parts(Band::Foreground).isEmpty()) {
        brush.save();
        brush.setClipRect(whole);
        painter->draw(brush, Band::Foreground, row, foregroundCorner());
        brush.restore();
    }

    if (!down->isHidden() && !across->isHidden())
        brush.fillRect(QRect(whole.bottomRight() + QPoint(1, 1), view->rect().bottomRight()), headingGround);
    brush.setPen(frameColor);
    brush.setBrush(Qt::NoBrush);
    brush.drawRect(view->rect().adjusted(0, 0, -1, -1));
}

void RecordView::Private::updateRow(int number)
{
    const QRect area = rowArea(number) & detailRoom();
    // Sums below the rows and cells over them may depend on any row.
    if (!painter->onlyRows())
        view->update();
    else if (!area.isEmpty())
        view->update(area);
}

void RecordView::Private::changeLook()
{
    painter->setScreen();
    arrange();
}

void RecordView::paintEvent(QPaintEvent *event)
{
    QPainter painter(this);
    d->paint(painter, event->rect());
}

void RecordView::resizeEvent(QResizeEvent *)
{
    d->arrange();
}

void RecordView::wheelEvent(QWheelEvent *event)
{
    d->wheel(event);
}

QSize RecordView::sizeHint() const
{
    return QSize(int(d->painter->width()) + 2, d->headerHeight() + d->contentHeight() + 2);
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
        rows.assign(selected ? size_t(d->store->rowCount()) : 0, true);
        update();
        return;
    }
    if (row < 1 || row > d->store->rowCount() || isSelected(row) == selected)
        return;
    if (rows.size() < size_t(row))
        rows.resize(size_t(row), false);
    rows[size_t(row - 1)] = selected;
    d->updateRow(row);
}

bool RecordView::isSelected(int row) const
{
    return row >= 1 && size_t(row) <= d->selected.size() && d->selected[size_t(row - 1)];
}

// Hands every part of that name to the function, whatever kind it is of.
template <class Change> static void changeParts(RecordLayout &look, const QString &name, Change change)
{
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
            part.from = place.topLeft();
            part.to = place.topLeft() + QPoint(place.width(), place.height());
        }
    });
    d->changeLook();
}

QRect RecordView::partPlace(const QString &name) const
{
    QRect result;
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

static RecordPart partIn(const QList<RecordPainter::Part> &parts, int row, const QPoint &corner, const QPoint &position)
{
    for (auto part = parts.crbegin(); part != parts.crend(); ++part) {
        const QRect area = part->cell.toRect().translated(corner);
        if (part->kind != RecordPainter::Kind::Line && area.contains(position))
            return {row, part->name, area};
    }
    return {row, {}, {}};
}

RecordPart RecordView::partAt(const QPoint &position) const
{
    const QRect whole = d->inside();
    const QRect room = d->detailRoom();
    if (!whole.contains(position))
        return {};
    const RecordPart over = partIn(d->painter->parts(Band::Foreground), 0, d->foregroundCorner(), position);
    if (!over.name.isEmpty())
        return over;
    if (position.y() < room.top())
        return partIn(d->painter->parts(Band::Header), 0, whole.topLeft() - QPoint(d->left, 0), position);
    if (position.y() > room.bottom()) {
        const QPoint corner(whole.left() - d->left, room.bottom() + 1);
        return partIn(d->painter->parts(Band::Footer), 0, corner, position);
    }
    const int row = (position.y() - room.top() + d->top) / d->rowHeight() + 1;
    if (row <= d->store->rowCount())
        return partIn(d->painter->parts(Band::Detail), row, d->rowArea(row).topLeft(), position);
    return partIn(d->painter->parts(Band::Summary), 0, d->rowArea(d->store->rowCount() + 1).topLeft(), position);
}
