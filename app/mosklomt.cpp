#include "app/mosklomt.h"

#include "app/name_tables.h"
#include "base/globals.h"
#include "common/uo_tooltip.h"
#include "database/data_source.h"
#include "device/device.h"
#include "fpmx/str_lomt_fpmx.h"
#include "records/printer.h"
#include "settings/ini_file.h"
#include "settings/installation.h"
#include "windows/look.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QTimer>

// A damaged or empty file connects all the same, so a table has to be read too.
static bool connectDatabase()
{
    data_source::prepare();
    sqlca.settings = data_source::settings();
    Values row;
    return sqlca.connect()
        && sqlca.selectRow("select YH_ID from QTYHXX", {}, {{ValueType::Text}}, row) >= 0;
}

static void readPrintSettings(const IniFile &settings)
{
    gs_pdef = {.top = 96, .bottom = 96, .left = 110, .right = 110, .rowspacing = 1.2, .papersize = 12};
    const QString section = "prn_conf";
    gs_prnset.top = settings.number(section, "TOP", gs_pdef.top);
    gs_prnset.bottom = settings.number(section, "BOTTOM", gs_pdef.bottom);
    gs_prnset.left = settings.number(section, "LEFT", gs_pdef.left);
    gs_prnset.right = settings.number(section, "RIGHT", gs_pdef.right);
    gs_prnset.rowspacing =
        settings.text(section, "ROWSPACING", QString::number(gs_pdef.rowspacing)).toDouble();
    gs_prnset.papersize = settings.number(section, "PAPERSIZE", gs_pdef.papersize);
    choosePrinter(settings.text(section, "PRINTER", {}));
}

// The run's events begin once the login window is there, and then the picture goes.
static void showSplash()
{
    Window *splash = windows::open("w_splash");
    if (!splash)
        return;
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    QTimer::singleShot(0, splash, &Window::close);
}

bool mosklomt::open()
{
    gs_sysdir = installation::folder();
    if (!connectDatabase()) {
        tell("出错信息", "不能连接数据库：" + sqlca.errorText());
        return false;
    }

    const IniFile settings(installation::path("\\ini\\mosk.ini"));
    readPrintSettings(settings);
    gs_tooltip = settings.text("tool_conf", "TOOLTIP", "1");
    new uo_tooltip(qApp);

    showSplash();
    gs_skpbh.clear();
    gs_cspbh.clear();
    wf_setup_pagename();
    wf_setup_tablename();
    wf_setup_fpmxlong();
    wf_setup_fpmxdec();
    windows::open("w_lomt_welcome");
    return true;
}

void mosklomt::close()
{
    // Windows that outlive the application object take the program down with them.
    while (!QApplication::topLevelWidgets().isEmpty())
        delete QApplication::topLevelWidgets().constFirst();
    f_disk_public_closedisk(0);
    f_disk_public_closedisk(1);
    sqlca.rollback();
    sqlca.disconnect();
}

// The start program calls it by name.
extern "C" Q_DECL_EXPORT int runApplication()
{
    QCoreApplication::setApplicationName("mosklomt");
    // Closing a window isn't leaving: each way out ends the run itself.
    QApplication::setQuitOnLastWindowClosed(false);
    look::set();
    QApplication::setWindowIcon(QIcon(installation::path(".\\image\\icon.png")));

    mosklomt application;
    const int result = application.open() ? QApplication::exec() : 1;
    application.close();
    return result;
}
