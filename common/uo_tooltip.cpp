#include "common/uo_tooltip.h"

#include "base/codes.h"
#include "base/globals.h"
#include "values/gbk.h"
#include "windows/window.h"

#include <QApplication>
#include <QHelpEvent>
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
    if (const auto *view = qobject_cast<const RecordView *>(control)) {
        const RecordPart part = view->partAt(position);
        const int column = part.row > 0 ? view->store().column(part.name) : 0;
        const QString tag = column > 0 ? view->store().layout().columns.at(column - 1).tag : QString();
        if (gbk::length(tag) > longestCaption)
            return {tag, part.area};
    }
    return {tagOf(control), control->rect()};
}

}

uo_tooltip::uo_tooltip(QObject *parent) : QObject(parent)
{
    qApp->installEventFilter(this);
}

bool uo_tooltip::eventFilter(QObject *watched, QEvent *event)
{
    // Who types doesn't want the line below covered.
    if (event->type() == QEvent::KeyPress)
        QToolTip::hideText();
    if (event->type() != QEvent::ToolTip || !watched->isWidgetType())
        return false;
    // The toolkit's own tips are meant too.
    if (gs_tooltip != setting::on)
        return true;
    return showTip(static_cast<QWidget *>(watched), static_cast<QHelpEvent *>(event)->globalPos());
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
