/*
 * Draws one month as a grid of eight equal lines and turns mouse and keys into callbacks. The
 * marked day also decides which month is shown. Input never moves the mark: the grid reports the
 * wish, and its owner answers with setDay(). The owner must set the callbacks before input can
 * arrive, since calling an empty std::function throws.
 */
#include "common/month_grid.h"

#include <QKeyEvent>
#include <QLocale>
#include <QMouseEvent>
#include <QPainter>

#include "records/colors.h"

namespace {

constexpr int daysOfWeek = 7;
// The title, the names of the days, and six weeks.
constexpr int lines = 8;
constexpr int firstWeekLine = 2;

// 0 for Sunday.
int weekday(const QDate &day)
{
    return day.dayOfWeek() % daysOfWeek;
}

QDate firstOfMonth(const QDate &day)
{
    return QDate(day.year(), day.month(), 1);
}

}

MonthGrid::MonthGrid(QWidget *parent) : QWidget(parent)
{
    setFocusPolicy(Qt::StrongFocus);
    setMouseTracking(true);
}

void MonthGrid::setDay(const QDate &day)
{
    m_day = day;
    update();
}

void MonthGrid::setChoosable(bool choosable)
{
    m_choosable = choosable;
    // A highlight left under the pointer would suggest that the day can still be chosen.
    hover({});
}

QRectF MonthGrid::cell(int column, int line) const
{
    const double width = double(this->width()) / daysOfWeek;
    const double height = double(this->height()) / lines;
    return {column * width, line * height, width, height};
}

QRectF MonthGrid::cellOf(const QDate &day) const
{
    const int number = weekday(firstOfMonth(day)) + day.day() - 1;
    return cell(number % daysOfWeek, firstWeekLine + number / daysOfWeek);
}

// Gives an invalid date for the title, the names and the empty cells. Without a valid marked day
// the month has no days, and the loop doesn't run.
QDate MonthGrid::dayAt(const QPointF &position) const
{
    for (int day = 1; day <= m_day.daysInMonth(); ++day) {
        const QDate candidate(m_day.year(), m_day.month(), day);
        if (cellOf(candidate).contains(position))
            return candidate;
    }
    return {};
}

void MonthGrid::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(palette().base());
    painter.drawRoundedRect(rect(), 6, 6);
    if (!m_day.isValid())
        return;

    painter.setPen(palette().color(QPalette::Text));
    QFont bold = font();
    bold.setBold(true);
    painter.setFont(bold);
    // The union of the first and the last cell spans the whole title line.
    painter.drawText(cell(0, 0) | cell(daysOfWeek - 1, 0), Qt::AlignCenter,
                     QLocale::c().toString(m_day, "MMMM yyyy"));

    painter.setFont(font());
    painter.setPen(colors::caption);
    const QString names = "日一二三四五六";
    for (int column = 0; column < daysOfWeek; ++column)
        painter.drawText(cell(column, 1), Qt::AlignCenter, names.mid(column, 1));

    for (int day = 1; day <= m_day.daysInMonth(); ++day)
        paintDay(painter, QDate(m_day.year(), m_day.month(), day));
}

void MonthGrid::paintDay(QPainter &painter, const QDate &day) const
{
    const QRectF area = cellOf(day);
    const double size = qMin(area.width(), area.height()) - 3;
    QRectF circle(0, 0, size, size);
    circle.moveCenter(area.center());

    const QColor accent = palette().color(QPalette::Highlight);
    const bool marked = day == m_day;
    // Today has a ring, the marked day a filled circle; a day that is both has both.
    painter.setPen(day == QDate::currentDate() ? QPen(accent, 1.5) : QPen(Qt::NoPen));
    painter.setBrush(marked             ? QBrush(accent)
                     : day == m_hovered ? QBrush(colors::underPointer(colors::field))
                                        : QBrush(Qt::NoBrush));
    painter.drawEllipse(circle);
    // The inner ring shows that the keys go to this grid.
    if (marked && hasFocus()) {
        painter.setPen(QPen(palette().color(QPalette::HighlightedText), 1));
        painter.drawEllipse(circle.adjusted(2, 2, -2, -2));
    }

    const bool isWeekend = weekday(day) == 0 || weekday(day) == daysOfWeek - 1;
    painter.setPen(marked      ? palette().color(QPalette::HighlightedText)
                   : isWeekend ? colors::accent
                               : palette().color(QPalette::Text));
    painter.drawText(area, Qt::AlignCenter, QString::number(day.day()));
}

void MonthGrid::mousePressEvent(QMouseEvent *event)
{
    const QDate day = dayAt(event->position());
    if (m_choosable && event->button() == Qt::LeftButton && day.isValid())
        chosen(day);
}

void MonthGrid::mouseDoubleClickEvent(QMouseEvent *event)
{
    const QDate day = dayAt(event->position());
    if (!m_choosable || event->button() != Qt::LeftButton || !day.isValid())
        return;
    // The day is reported before the confirmation, so that the owner confirms the day under the
    // pointer.
    chosen(day);
    confirmed();
}

void MonthGrid::mouseMoveEvent(QMouseEvent *event)
{
    hover(m_choosable ? dayAt(event->position()) : QDate());
}

void MonthGrid::leaveEvent(QEvent *)
{
    hover({});
}

void MonthGrid::hover(const QDate &day)
{
    // The mouse moves many times within one cell; only a change of day needs a repaint.
    if (day == m_hovered)
        return;
    m_hovered = day;
    update();
}

void MonthGrid::keyPressEvent(QKeyEvent *event)
{
    // Arrows set both steps, and Ctrl decides below which one counts. Page keys set only months,
    // Enter sets neither.
    int days = 0;
    int months = 0;
    switch (event->key()) {
    case Qt::Key_Right:
        days = months = 1;
        break;
    case Qt::Key_Left:
        days = months = -1;
        break;
    case Qt::Key_Down:
        days = daysOfWeek;
        months = 1;
        break;
    case Qt::Key_Up:
        days = -daysOfWeek;
        months = -1;
        break;
    case Qt::Key_PageDown:
        months = 1;
        break;
    case Qt::Key_PageUp:
        months = -1;
        break;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        break;
    default:
        // The base class ignores the key, so that it can reach the parent widget.
        QWidget::keyPressEvent(event);
        return;
    }
    if (!m_choosable || !m_day.isValid())
        return;

    // Only Enter gets here with no step at all.
    if (months == 0) {
        confirmed();
    } else if (event->modifiers() & Qt::ControlModifier) {
        // Without Ctrl a step stays within the month: Down on the 28th of a 30-day month leads to
        // the next one and does nothing. A page key without Ctrl has days at 0 and does nothing
        // either.
        monthStepped(months);
    } else if (const QDate day = m_day.addDays(days); days != 0 && day.month() == m_day.month()) {
        chosen(day);
    }
}
