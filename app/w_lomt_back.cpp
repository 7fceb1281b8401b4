#include "app/w_lomt_back.h"

#include "base/globals.h"
#include "datawindows/app/app.h"
#include "records/layout_units.h"
#include "records/record_view.h"
#include "settings/installation.h"
#include "windows/window_book.h"

#include <QDateTime>
#include <QLocale>
#include <QMdiArea>
#include <QVBoxLayout>

w_lomt_back::w_lomt_back(QMdiArea *room)
    : m_room(room), dw_status_bar(new RecordView(d_status_bar)),
      p_back(installation::path(".\\image\\back.gif"))
{
    auto *parts = new QVBoxLayout(this);
    parts->setContentsMargins({});
    parts->setSpacing(0);
    parts->addWidget(room);
    // It is wider than any screen, so that it never scrolls.
    auto *foot = new QWidget;
    foot->setFixedHeight(units::toPixelsY(80));
    parts->addWidget(foot);
    dw_status_bar->setParent(foot);
    dw_status_bar->setGeometry(units::toPixels({0, 0, 6000, 80}));
    dw_status_bar->setFocusPolicy(Qt::NoFocus);
    dw_status_bar->insertRow();
    showStatus(gs_lomt_pagename_chinese[1]);
    startTimer(1000, Qt::PreciseTimer);
}

void w_lomt_back::resizeEvent(QResizeEvent *)
{
    if (!p_back.isNull())
        m_room->setBackground(p_back.scaled(size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
}

void w_lomt_back::timerEvent(QTimerEvent *)
{
    if (!gb_response)
        gs_windowname = wf_page();
    showStatus(gs_windowname);
}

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
    const QString date = now.toString("yyyy年MM月dd日 星期")
        + weekdays.at(weekday - 1) + u' ' + QLocale().dayName(weekday);

    RecordStore &row = dw_status_bar->store();
    row.setValue(1, u"department", "    单位：" + gs_dkdw_mc);
    row.setValue(1, u"user", "    操作员：" + gs_yh_mc);
    row.setValue(1, u"sysdate", "    日期：" + date);
    row.setValue(1, u"systime", "    时间：" + now.toString("HH:mm:ss"));
    row.setValue(1, u"other", "    " + page);
}
