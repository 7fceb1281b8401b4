#include "app/mosklomt.h"

#include "app/name_tables.h"
#include "base/globals.h"
#include "common/uo_tooltip.h"
#include "database/data_source.h"
#include "device/device.h"
#include "fpmx/str_lomt_fpmx.h"
#include "settings/ini_file.h"
#include "settings/installation.h"
#include "windows/look.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QThread>
#include <QWindow>

static const QString writingAdvice = "请检查磁盘的剩余空间和目录的权限。";

// A damaged or empty file connects all the same, so a table has to be read too.
static bool connectDatabase()
{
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
}

// Nothing is painted while the database is waited for, so the picture has to be on the screen before.
static void showSplash()
{
    const QWindow *splash = windows::open("w_splash")->windowHandle();
    for (const QDeadlineTimer patience(300); !splash->isExposed() && !patience.hasExpired(); QThread::msleep(1))
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
}

static void tellAtStart(const QString &text, const QString &note = {})
{
    windows::close("w_splash");
    tell("出错信息", text, note);
}

bool mosklomt::open()
{
    gs_sysdir = installation::folder();
    showSplash();
    // What stands in the file of a copied installation leads to the books of the original.
    if (!data_source::prepare()) {
        tellAtStart("不能连接数据库：无法写入文件 " + installation::path("ini/odbc.ini") + "！",
                    "这个文件指明本安装目录自己的数据库，必须可以写入。" + writingAdvice);
        return false;
    }
    if (!connectDatabase()) {
        tellAtStart("不能连接数据库：" + sqlca.errorText());
        return false;
    }
    // Invoices can still be looked up, and an unfinished restore can give its room back.
    if (!installation::isWritable())
        tellAtStart("安装目录 " + gs_sysdir + " 无法写入！", "发票、日志和设置都无法保存。" + writingAdvice);

    const IniFile settings(installation::settingsFile());
    readPrintSettings(settings);
    gs_tooltip = settings.text("tool_conf", "TOOLTIP", "1");
    new uo_tooltip(qApp);

    gs_skpbh.clear();
    gs_cspbh.clear();
    wf_setup_pagename();
    wf_setup_tablename();
    wf_setup_fpmxlong();
    wf_setup_fpmxdec();
    windows::open("w_lomt_welcome");
    windows::close("w_splash");
    return true;
}

void mosklomt::close()
{
    windows::deleteAll();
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
