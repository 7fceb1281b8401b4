#include "common/uo_tooltip.h"

#include "base/codes.h"
#include "base/globals.h"
#include "values/gbk.h"
#include "windows/window.h"

#include <QApplication>
#include <QHelpEvent>
#include <QTextDocument>
#include <QToolTip>

namespace {

struct Tip {
    QString text;
    QRect area;
};

// A tag as short as a caption explains nothing.
constexpr int longestCaption = 6;

Tip tipAt(const QWidget *control, const QPoint &position)
{
    const bool explains = gs_tooltip == setting::on;
    if (const auto *view = qobject_cast<const RecordView *>(control)) {
        const RecordPart part = view->partAt(position);
        // Also for those who want no explanations: there is no other way to read it.
        if (const QString whole = view->cutText(part); !whole.isEmpty())
            return {Qt::mightBeRichText(whole) ? Qt::convertFromPlainText(whole) : whole, part.area};
        const int column = part.row > 0 ? view->store().column(part.name) : 0;
        const QString tag = column > 0 ? view->store().layout().columns.at(column - 1).tag : QString();
        if (explains && gbk::length(tag) > longestCaption)
            return {tag, part.area};
    }
    return {explains ? tagOf(control) : QString(), control->rect()};
}

}

uo_tooltip::uo_tooltip(QObject *parent) : QObject(parent)
{
    qApp->installEventFilter(this);
}

void uo_tooltip::of_setfont(const QFont &font)
{
    QToolTip::setFont(font);
}

void uo_tooltip::of_settrack(QWidget *object, bool status)
{
    if (!status && object != m_tracked)
        return;
    m_tracked = status ? object : nullptr;
    QToolTip::showText(m_position, status ? tagOf(object) : QString(), object);
}

void uo_tooltip::of_settipposition(int x, int y)
{
    m_position = {x, y};
    if (!m_tracked)
        return;
    // The toolkit moves a tip only for another text.
    QToolTip::showText(m_position, " ", m_tracked);
    of_settrack(m_tracked, true);
}

bool uo_tooltip::eventFilter(QObject *watched, QEvent *event)
{
    // Who types doesn't want the line below covered.
    if (event->type() == QEvent::KeyPress)
        QToolTip::hideText();
    if (event->type() != QEvent::ToolTip || !watched->isWidgetType())
        return false;
    // Where tips are off, the toolkit's own are meant too.
    return showTip(static_cast<QWidget *>(watched), static_cast<QHelpEvent *>(event)->globalPos())
           || gs_tooltip != setting::on;
}

bool uo_tooltip::showTip(QWidget *control, const QPoint &position)
{
    const Tip tip = tipAt(control, control->mapFromGlobal(position));
    // The toolkit asks the controls around this one next.
    if (tip.text.isEmpty())
        return false;
    QToolTip::showText(position, tip.text, control, tip.area);
    return true;
}
