#include "windows/window.h"

#include "records/layout_units.h"
#include "windows/window_book.h"

#include <QEvent>
#include <QMdiSubWindow>
#include <QStyle>

// Where a control goes when the area around which the window is built grows by so much; all in pixels.
static QRect grown(const QWidget *control, const QRect &place, const QRect &area, const QSize &more)
{
    if (area.contains(place)) {
        const auto x = [&](int from) { return from + more.width() * (from - area.x()) / area.width(); };
        const auto y = [&](int from) { return from + more.height() * (from - area.y()) / area.height(); };
        return {QPoint(x(place.left()), y(place.top())), QPoint(x(place.right() + 1) - 1, y(place.bottom() + 1) - 1)};
    }
    const bool isBelow = place.top() > area.bottom();
    const bool isAsHigh = place.top() <= area.top() && place.bottom() >= area.bottom();
    const bool isAsWide = place.left() <= area.left() && place.right() >= area.right();
    // Buttons keep to the lower right corner.
    const bool isButton = qobject_cast<const QPushButton *>(control);
    const bool goesRight = place.left() > area.right() || (isButton && isBelow);
    const bool goesDown = isBelow || (isButton && place.bottom() >= area.bottom());
    return place.translated(goesRight ? more.width() : 0, goesDown ? more.height() : 0)
        .adjusted(0, 0, isAsHigh && isAsWide ? more.width() : 0, isAsHigh ? more.height() : 0);
}

void Window::giveRoomTo(RecordView *list, Rows rows)
{
    m_list = list;
    m_rows = rows;
    m_growing = m_places.value(list);
}

void Window::giveRoomTo(const QRect &area)
{
    m_growing = units::toPixels(area);
}

void Window::setPlace(QWidget *control, const QRect &place)
{
    m_places.insert(control, units::toPixels(place));
    placeControls();
}

void Window::placeControls()
{
    for (QWidget *control : std::as_const(m_controls)) {
        if (control)
            control->setGeometry(grown(control, m_places.value(control), m_growing, size() - m_designed));
    }
}

QSize Window::sizeIn(const QSize &room) const
{
    if (m_growing.isNull())
        return m_designed;
    QSize more = room - m_designed;
    if (m_list) {
        // With room for the scroll bar from the start, so that it never brings a second one.
        const QSize whole = m_list->sizeHint() + QSize(style()->pixelMetric(QStyle::PM_ScrollBarExtent), 0);
        const QSize missing = (whole - m_growing.size()).expandedTo({0, 0});
        more = more.boundedTo({missing.width(), m_rows == Rows::AsShown ? missing.height() : more.height()});
        more = more.boundedTo(m_list->maximumSize() - m_growing.size());
    }
    // In a low frame a shorter list is better than a window that has to be scrolled.
    int least = -m_growing.height() / 2;
    for (const QWidget *control : m_controls) {
        const QRect place = m_places.value(control);
        if (control && place.top() <= m_growing.top() && place.bottom() >= m_growing.bottom())
            least = qMax(least, qMin(0, control->minimumSizeHint().height() - place.height()));
    }
    return m_designed + more.expandedTo({0, least});
}

// What its title bar and edges add to a window.
static QSize borderOf(const Window *window)
{
    const auto *sheet = qobject_cast<const QMdiSubWindow *>(window->parentWidget());
    return sheet ? sheet->sizeHint() - window->size() : units::toPixels({0, 0, 0, Window::titleBarHeight}).size();
}

void Window::takeRoom()
{
    if (!windows::frame())
        return;
    const QSize room = windows::room();
    const QSize border = borderOf(this);
    if (const QSize fitting = sizeIn(room - border); fitting != size()) {
        setFixedSize(fitting);
        placeControls();
    }
    auto *sheet = qobject_cast<QMdiSubWindow *>(parentWidget());
    if (!sheet)
        return;
    sheet->setFixedSize(size() + border);
    const QSize free = (room - sheet->size()).expandedTo({0, 0});
    // A list begins at the top, so that nothing above it moves when more rows come.
    sheet->move(free.width() / 2, m_growing.isNull() ? free.height() / 10 : 0);
}

bool Window::event(QEvent *event)
{
    // The list has got or lost rows.
    if (event->type() == QEvent::LayoutRequest && m_rows == Rows::AsShown
        && sizeIn(windows::room() - borderOf(this)) != size())
        takeRoom();
    return QWidget::event(event);
}
