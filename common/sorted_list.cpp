/*
 * Sorts a list by a click on a heading, in two halves. The press remembers the heading and lowers
 * its border; the release raises it again and sorts by the column of that name. The remembered
 * name is empty between clicks, so a release without a press on a heading does nothing.
 */
#include "common/sorted_list.h"

#include "records/layout_units.h"
#include "windows/busy_notice.h"

#include <QMouseEvent>

#include <optional>

SortedList::SortedList(const RecordLayout &layout) : RecordView(layout)
{
    enterKey = [] { return true; };
}

bool SortedList::query(const Values &arguments)
{
    const BusyNotice notice;
    return store().retrieve(arguments) > 0;
}

void SortedList::mousePressEvent(QMouseEvent *event)
{
    RecordView::mousePressEvent(event);
    // The header's height is in layout units, the pointer's position in pixels.
    const bool isInHeader = event->position().y() <= units::toPixelsY(store().layout().headerHeight);
    if (event->button() != Qt::LeftButton || !isInHeader)
        return;
    is_clickedtitle = partAt(event->position().toPoint()).name;
    if (!is_clickedtitle.isEmpty())
        setPartBorder(is_clickedtitle, Border::Lowered);
}

void SortedList::mouseReleaseEvent(QMouseEvent *event)
{
    RecordView::mouseReleaseEvent(event);
    if (event->button() != Qt::LeftButton || is_clickedtitle.isEmpty())
        return;
    // Done before the check for a dragged pointer, so that the heading never stays lowered.
    setPartBorder(is_clickedtitle, Border::Raised);
    // Cuts off the "_t": "rz_sj_t" gives the column "rz_sj".
    const QString column = is_clickedtitle.chopped(2);
    is_clickedtitle.clear();
    // Whoever drags the pointer away has thought better of it.
    if (!rect().contains(event->position().toPoint()))
        return;
    // A shorter list is sorted before a notice could be read; it would only flicker.
    std::optional<BusyNotice> notice;
    if (store().rowCount() > 50000)
        notice.emplace();
    store().sort(column + (ii_sorttype == 1 ? " A" : " D"));
    if (store().column(column) > 0)
        showSorting(column + "_t", ii_sorttype == 1 ? Qt::AscendingOrder : Qt::DescendingOrder);
    // The next click on whichever heading takes the other direction: after one column ascending,
    // another starts descending.
    ii_sorttype = ii_sorttype == 1 ? 2 : 1;
}
