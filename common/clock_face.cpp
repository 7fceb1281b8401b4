/*
 * Paints an analogue clock from a stored time and two switches, one for the dial and one for the
 * hands. The setters only store their values and ask for a repaint. paintEvent() first sets up the
 * centred, scaled coordinates that both painting steps rely on, then draws the dial before the
 * hands so that the hands lie on top.
 */
#include "common/clock_face.h"

#include <QPainter>

// Everything is drawn on a face with a radius of 100.

namespace {

// Turns the axes clockwise from 12 and draws straight up, since y grows downwards. Restoring the
// painter undoes the turn, so that the next hand starts from 12 again.
void paintHand(QPainter &painter, double degrees, double length, double width, const QColor &color)
{
    painter.save();
    painter.rotate(degrees);
    painter.setPen(QPen(color, width, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(QPointF(0, 0), QPointF(0, -length));
    painter.restore();
}

}

void ClockFace::setTime(const QTime &time)
{
    m_time = time;
    update();
}

void ClockFace::setParts(bool face, bool hands)
{
    m_showsFace = face;
    m_showsHands = hands;
    update();
}

void ClockFace::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(rect().center());
    // The 2 pixels taken off leave room at the rim: 202 pixels give a scale of 1, with the
    // circle's outer edge at 99.
    const double scale = (qMin(width(), height()) - 2) / 200.0;
    painter.scale(scale, scale);
    if (m_showsFace)
        paintFace(painter);
    if (m_showsHands)
        paintHands(painter);
}

void ClockFace::paintFace(QPainter &painter) const
{
    painter.setPen(QPen(palette().color(QPalette::Mid), 2));
    painter.setBrush(palette().base());
    painter.drawEllipse(QPointF(0, 0), 98, 98);

    const QColor ink = palette().color(QPalette::Text);
    for (int hour = 1; hour <= 12; ++hour) {
        painter.save();
        painter.rotate(hour * 30);
        painter.setPen(QPen(ink, hour % 3 == 0 ? 4 : 2, Qt::SolidLine, Qt::RoundCap));
        painter.drawLine(QPointF(0, -90), QPointF(0, -84));
        painter.restore();
    }

    QFont numerals = font();
    numerals.setPixelSize(20);
    painter.setFont(numerals);
    painter.setPen(ink);
    const QPointF places[] = {{0, -68}, {68, 0}, {0, 68}, {-68, 0}};
    for (int quarter = 0; quarter < 4; ++quarter) {
        QRectF area(0, 0, 40, 30);
        area.moveCenter(places[quarter]);
        painter.drawText(area, Qt::AlignCenter, QString::number(quarter == 0 ? 12 : quarter * 3));
    }
}

void ClockFace::paintHands(QPainter &painter) const
{
    const QColor ink = palette().color(QPalette::Text);
    const QColor accent = palette().color(QPalette::Highlight);
    // Half a degree per minute of the day: 5:45 gives 345 / 2 = 172.5, three quarters of the way
    // from 5 to 6.
    paintHand(painter, (m_time.hour() * 60 + m_time.minute()) / 2.0, 46, 7, ink);
    paintHand(painter, m_time.minute() * 6, 66, 5, ink);
    paintHand(painter, m_time.second() * 6, 80, 2, accent);
    painter.setPen(Qt::NoPen);
    painter.setBrush(accent);
    painter.drawEllipse(QPointF(0, 0), 5, 5);
}
