/*
 * Lays the room for the sheets above a status bar and keeps both up to date. A timer, a change of
 * sheet and a change of the focused window all lead to refresh(), which finds the page title and
 * has showStatus write the single row. shareWidth then fits the cells to the texts and to the
 * width, and a resize calls it too. The page titles must have been set up before this is
 * constructed.
 */
#include "app/w_lomt_back.h"

#include "base/globals.h"
#include "datawindows/app/app.h"
#include "records/layout_units.h"
#include "records/record_view.h"
#include "settings/installation.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QDateTime>
#include <QLocale>
#include <QMdiArea>
#include <QMdiSubWindow>
#include <QVBoxLayout>
#include <QWindow>

#include <algorithm>
#include <numeric>

w_lomt_back::w_lomt_back(QMdiArea *room)
    : m_room(room), dw_status_bar(new RecordView(d_status_bar)),
      p_back(installation::path(".\\image\\back.gif"))
{
    auto *parts = new QVBoxLayout(this);
    parts->setContentsMargins({});
    parts->setSpacing(0);
    parts->addWidget(room);
    parts->addWidget(dw_status_bar);
    dw_status_bar->setFixedHeight(units::toPixelsY(d_status_bar.detailHeight));
    dw_status_bar->setFocusPolicy(Qt::NoFocus);
    // showStatus writes to row 1, so the row has to exist before the call below.
    dw_status_bar->insertRow();
    showStatus(gs_lomt_pagename_chinese[1]);
    connect(room, &QMdiArea::subWindowActivated, this, &w_lomt_back::refresh);
    // A window over the frame has come or gone.
    connect(qApp, &QGuiApplication::focusWindowChanged, this, &w_lomt_back::refresh);
    // Each resize starts the 200 ms again, so the smooth picture is made once, after the last of
    // them.
    m_resting.setSingleShot(true);
    m_resting.setInterval(200);
    m_resting.callOnTimeout([this] { showPicture(Qt::SmoothTransformation); });
    startTimer(1000, Qt::PreciseTimer);
}

// The room goes after this, and would tell of its last sheets.
w_lomt_back::~w_lomt_back()
{
    m_room->disconnect(this);
    qApp->disconnect(this);
}

void w_lomt_back::resizeEvent(QResizeEvent *)
{
    // Smoothing takes longer than all else while the frame's edge is dragged: it waits until that rests.
    showPicture(Qt::FastTransformation);
    m_resting.start();
    shareWidth();
}

// Scales from p_back, which keeps its first size, so losses don't add up over many resizes. The
// proportions aren't kept: the picture fills the area.
void w_lomt_back::showPicture(Qt::TransformationMode mode)
{
    if (!p_back.isNull())
        m_room->setBackground(p_back.scaled(size(), Qt::IgnoreAspectRatio, mode));
}

void w_lomt_back::timerEvent(QTimerEvent *)
{
    refresh();
}

void w_lomt_back::refresh()
{
    // While gb_response is set, the title in gs_windowname is shown as it stands and the active
    // sheet isn't asked.
    if (!gb_response)
        gs_windowname = wf_page();
    showStatus(gs_windowname);
}

// Without a sheet, or with one that isn't in the list, the result is the main page's title. The
// loop includes gs_lomt_pagename_len itself, so the arrays must reach that index.
QString w_lomt_back::wf_page() const
{
    const Window *sheet = windows::activeSheet();
    const QString name = sheet ? sheet->objectName() : QString();
    for (int i = 1; i <= gs_lomt_pagename_len; i++) {
        if (gs_lomt_pagename_english[i] == name)
            return gs_lomt_pagename_chinese[i];
    }
    return gs_lomt_pagename_chinese[1];
}

void w_lomt_back::showStatus(const QString &page)
{
    static const QString weekdays = "一二三四五六天";
    const QDateTime now = QDateTime::currentDateTime();
    const int weekday = now.date().dayOfWeek();
    // dayOfWeek() runs from 1 for Monday to 7 for Sunday, the string from 0: Wednesday is 3 and
    // takes 三 at index 2, Sunday takes 天 at 6. The C locale adds the English name whatever the
    // system's language.
    const QString date = now.toString("yyyy年MM月dd日 星期")
        + weekdays.at(weekday - 1) + u' ' + QLocale::c().dayName(weekday);

    RecordStore &row = dw_status_bar->store();
    row.setValue(1, u"department", "    单位：" + gs_dkdw_mc);
    row.setValue(1, u"user", "    操作员：" + gs_yh_mc);
    row.setValue(1, u"sysdate", "    日期：" + date);
    row.setValue(1, u"systime", "    时间：" + now.toString("HH:mm:ss"));
    row.setValue(1, u"other", "    " + page);
    shareWidth();
}

// Each cell gets what its text needs and an equal part of the rest; where width is missing, the unit's gives way first.
void w_lomt_back::shareWidth()
{
    const auto widthOf = [this](const QString &text) {
        return units::fromPixelsX(fontMetrics().horizontalAdvance(text + "   "));
    };
    QList<int> widths;
    for (const ColumnLayout &cell : d_status_bar.columns)
        widths.append(widthOf(dw_status_bar->store().text(1, cell.name)));
    // The other cells stay where they are when another sheet comes.
    for (const QString &page : gs_lomt_pagename_chinese)
        widths.last() = qMax(widths.last(), widthOf("    " + page));

    const int room = units::fromPixelsX(width());
    const auto sum = [&widths] { return std::accumulate(widths.begin(), widths.end(), 0); };
    const int leastForUnit = qMin(widths.first(), widthOf("    单位：某某运输"));
    // Takes the shortage from the unit's cell, down to leastForUnit. With needs of 1000 for it and
    // 2500 for the others, a room of 3200 leaves it 700. Spare room doesn't widen it here, because
    // its own need is the upper limit.
    widths.first() = std::clamp(widths.first() + room - sum(), leastForUnit, widths.first());
    const int needed = sum();
    // Spare room is split evenly: 500 over five cells is 100 more for each. If the unit's cell
    // couldn't give enough, all shrink in proportion: with 3100 needed and 3000 there, 500 becomes
    // 483.
    for (int &cell : widths)
        cell = needed < room ? cell + (room - needed) / int(widths.size()) : cell * room / needed;
    // This runs at least once a second, and mostly nothing has changed; the parts are placed again
    // only for new widths.
    if (widths == m_widths)
        return;
    m_widths = widths;

    int x = 0;
    for (int i = 0; i < widths.size(); x += widths[i++]) {
        const ColumnLayout &cell = d_status_bar.columns[i];
        const PictureLayout &picture = d_status_bar.pictures[i];
        // The right edge works out at x + widths[i] - 1, just before the next cell: 1499 for x =
        // 1000 and a width of 500. Pictures only move along, so they have to be listed in the
        // order of the columns.
        dw_status_bar->setPartPlace(cell.name, cell.place.adjusted(x, 0, x + widths[i] - cell.place.right() - 1, 0));
        dw_status_bar->setPartPlace(picture.name, picture.place.translated(x, 0));
    }
}
