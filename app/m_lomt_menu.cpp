/*
 * Builds the frame's main menu and toolbar from one static table, and decides what a type of user
 * sees of them. The constructor hands the rows to addItem in table order, then addButtons makes
 * separate toolbar actions for the rows with a caption; a click on either action leads to choose()
 * with the same row. m_entries ties a row to its actions, and the item's data carries the state of
 * its button, which menuButton reads back. wf_set_menu may be called again for another user, while
 * listSheets renews the open windows just before their menu drops down.
 */
#include "app/m_lomt_menu.h"

#include "base/codes.h"
#include "windows/look.h"
#include "windows/window_book.h"

#include <QAction>
#include <QMainWindow>
#include <QMenu>
#include <QMenuBar>
#include <QToolBar>

#include <algorithm>

// The order of the rows is the structure: a bar row without a window starts a drop-down menu, and
// the rows after it that aren't in the bar go into it, so the first row has to be such a head.
// Hiding a head takes its whole menu away but not the buttons. That is why m_正数发票开具 has toolbar =
// For::Clerk, although its own menu right is left at everybody.
static const MenuItem table[] = {
    {.inBar = true, .name = u"m_发票开具", .text = u"发票开具", .menu = For::Clerk},
    {.name = u"m_正数发票开具", .text = u"正数发票开具", .opens = "w_lomt_fpkj",
     .button = u"发票开具,正数发票开具", .picture = "issue", .toolbar = For::Clerk},
    {.name = u"m_已开具发票作废", .text = u"已开具发票作废", .opens = "w_lomt_fpzfsj",
     .button = u"发票作废,已开具发票作废", .picture = "void", .toolbar = For::Clerk},
    {.name = u"m_空白发票作废", .text = u"空白发票作废", .opens = "w_lomt_fpzfzz", .picture = "void_blank"},
    {.name = u"m_负数发票开具", .text = u"负数发票开具", .opens = "w_lomt_fptp",
     .button = u"负票开具,负数发票开具", .picture = "reverse", .toolbar = For::Clerk},
    {.name = u"m_发票补打", .text = u"发票补打", .opens = "w_lomt_fpbd",
     .button = u"发票补打", .picture = "print", .toolbar = For::Clerk},
    {.name = u"m_1", .text = u"-"},
    {.name = u"m_打印设置", .text = u"打印设置", .opens = "w_lomt_dysz",
     .button = u"打印设置,打印边界设置", .picture = "margins", .toolbar = For::Clerk, .beginsGroup = true},
    {.name = u"m_2", .text = u"-"},
    {.name = u"m_退出", .text = u"退出",
     .button = u"退出,退出本系统", .picture = "exit", .toolbar = For::Clerk, .order = 99, .beginsGroup = true},
    {.inBar = true, .name = u"m_发票查询", .text = u"发票查询"},
    {.name = u"m_发票号码查询", .text = u"发票号码查询", .opens = "w_lomt_cxfphm",
     .button = u"号码查询,根据发票的代码和号码进行查询", .picture = "find_number", .beginsGroup = true},
    {.name = u"m_开具日期查询", .text = u"开具日期查询", .opens = "w_lomt_cxfpkjrq",
     .button = u"日期查询,根据发票的开具日期进行查询", .picture = "find_date"},
    {.name = u"m_开票人查询", .text = u"开票人查询", .opens = "w_lomt_cxfpkpr",
     .button = u"开票人查询,根据发票的开票人进行查询", .picture = "find_drawer"},
    {.name = u"m_组合查询", .text = u"组合查询", .opens = "w_lomt_cxfpcomplex",
     .button = u"组合查询,根据发票的重要信息进行查询", .picture = "find"},
    {.name = u"m_纳税人识别号查询", .text = u"纳税人识别号查询", .opens = "w_lomt_cxfpnsrsbh",
     .picture = "find_taxpayer"},
    {.name = u"m_-", .text = u"-"},
    {.name = u"m_作废日期查询", .text = u"作废日期查询", .opens = "w_lomt_cxfpzfrq", .picture = "find_void_date"},
    {.name = u"m_作废人查询", .text = u"作废人查询", .opens = "w_lomt_cxfpzfr", .picture = "find_voider"},
    {.name = u"m_-0", .text = u"-"},
    {.name = u"m_发票段信息查询", .text = u"发票段信息查询", .opens = "w_lomt_cxfpdxx", .picture = "segments"},
    {.name = u"m_用户基本信息查询", .text = u"用户基本信息查询", .opens = "w_lomt_cxyhjbxx", .picture = "company"},
    {.name = u"m_监控数据查询", .text = u"监控数据查询", .opens = "w_lomt_cxjksj", .picture = "limits"},
    {.name = u"m_3", .text = u"-", .menu = For::Administrator},
    {.name = u"m_打印设置0", .text = u"打印设置", .menu = For::Administrator, .opens = "w_lomt_dysz",
     .button = u"打印设置,打印边界设置", .picture = "margins", .toolbar = For::Administrator, .beginsGroup = true},
    {.name = u"m_4", .text = u"-", .menu = For::Administrator},
    {.name = u"m_退出0", .text = u"退出", .menu = For::Administrator,
     .button = u"退出,退出本系统", .picture = "exit", .toolbar = For::Administrator, .order = 98, .beginsGroup = true},
    {.inBar = true, .name = u"m_发票统计", .text = u"发票统计"},
    {.name = u"m_日期统计", .text = u"日期统计", .opens = "w_lomt_tjfpkjrq",
     .button = u"日期统计,根据发票的开具日期进行统计", .picture = "sum_date", .beginsGroup = true},
    {.name = u"m_收货人识别号统计", .text = u"收货人识别号统计", .opens = "w_lomt_tjfpshrsbh", .picture = "consignee"},
    {.name = u"m_发货人识别号统计", .text = u"发货人识别号统计", .opens = "w_lomt_tjfpfhrsbh", .picture = "consignor"},
    {.name = u"m_承运人识别号统计", .text = u"承运人识别号统计", .opens = "w_lomt_tjfpcyrsbh", .picture = "carrier"},
    {.name = u"m_纳税人识别号统计", .text = u"纳税人识别号统计", .opens = "w_lomt_tjfpnsrsbh",
     .picture = "sum_taxpayer"},
    {.name = u"m_代码统计", .text = u"代码统计", .opens = "w_lomt_tjfpfpdm", .picture = "sum_code"},
    {.name = u"m_实点分析统计", .text = u"实点分析统计", .opens = "w_lomt_tjfpsdfx", .picture = "analysis"},
    {.inBar = true, .name = u"m_清单管理", .text = u"清单管理", .menu = For::Administrator, .opens = "w_lomt_qdgl",
     .button = u"发票清单", .picture = "list", .toolbar = For::Administrator},
    {.inBar = true, .name = u"m_常用信息管理", .text = u"常用信息管理", .menu = For::Clerk, .opens = "w_lomt_cyxxgl",
     .button = u"常用信息,常用信息管理", .picture = "addresses", .toolbar = For::Clerk, .beginsGroup = true},
    {.inBar = true, .name = u"m_信息交互管理", .text = u"信息交互管理", .menu = For::Administrator},
    {.name = u"m_恢复明细数据", .text = u"恢复明细数据", .opens = "w_lomt_xxjhgl_hfmxsj",
     .button = u"恢复数据,把发票明细从税控盘恢复到计算机中的数据库", .picture = "restore",
     .toolbar = For::Administrator, .beginsGroup = true},
    {.name = u"m_汇总与变更", .text = u"汇总与变更", .opens = "w_lomt_xxjhgl_hzbg",
     .button = u"汇总与变更,汇总发票数据和更新税控盘信息", .picture = "declare", .toolbar = For::Administrator},
    {.inBar = true, .name = u"m_系统管理", .text = u"系统管理", .menu = For::Administrator},
    {.name = u"m_用户管理", .text = u"用户管理", .opens = "w_xtgl_yhxx",
     .button = u"用户管理", .picture = "users", .toolbar = For::Administrator, .beginsGroup = true},
    {.name = u"m_日志管理", .text = u"日志管理", .opens = "w_xtgl_rzgl",
     .button = u"日志管理", .picture = "log", .toolbar = For::Administrator},
    {.name = u"m_数据备份与恢复", .text = u"数据备份与恢复", .opens = "w_lomt_xtgl_bfhf", .picture = "backup"},
    {.name = u"m_交换发票数据", .text = u"交换发票数据", .opens = "w_lomt_xtgl_sjhb", .picture = "exchange"},
    {.name = u"m_日期和时间", .text = u"日期和时间", .opens = "w_xtgl_rqsj", .picture = "clock"},
    {.inBar = true, .name = u"m_窗口", .text = u"窗口"},
    {.name = u"m_工具条", .text = u"工具条", .opens = "w_toolbars",
     .button = u"工具条", .picture = "toolbar", .beginsGroup = true},
    {.inBar = true, .name = u"m_帮助", .text = u"帮助"},
    {.name = u"m_帮助0", .text = u"帮助\tF1", .opens = "w_help",
     .button = u"帮助,帮助信息", .picture = "help"},
    {.name = u"m_关于", .text = u"关于", .opens = "w_lomt_about", .picture = "about"},
};

// Has to equal the name of a head in the table: without a match m_windowMenu stays null, and the
// constructor has no menu to connect listSheets to.
static const QString windowMenuName = "m_窗口";
static const QString helpName = "m_帮助0";

// An item without data, such as a head or a row without a caption, gives an empty picture,
// invisible and on toolbar 0. This differs from a default MenuButton, which is visible on toolbar
// 1, so callers can tell by the picture that there is no button.
MenuButton menuButton(const QAction *item)
{
    return item->data().isValid() ? item->data().value<MenuButton>() : MenuButton{.isVisible = false, .toolBar = 0};
}

m_lomt_menu::m_lomt_menu(QMainWindow *frame) : QObject(frame), m_frame(frame)
{
    m_toolBar = new QToolBar("工具条", frame);
    m_toolBar->setToolButtonStyle(Qt::ToolButtonTextUnderIcon);
    frame->addToolBar(m_toolBar);
    for (const MenuItem &item : table)
        addItem(item);
    // Comes after the loop because the sort runs over the whole table, and a button's state is
    // stored in the menu action that addItem has made.
    addButtons();
    connect(m_windowMenu, &QMenu::aboutToShow, this, &m_lomt_menu::listSheets);
}

// Makes one of three things of a row: a drop-down menu in the bar, a bar item that opens a window
// itself, or an entry of the menu begun last. In the first case the action kept is the menu's own,
// so hiding it hides the menu.
void m_lomt_menu::addItem(const MenuItem &item)
{
    const QString name = QString::fromUtf16(item.name);
    const QString text = QString::fromUtf16(item.text);
    QAction *action = nullptr;
    if (item.inBar && !item.opens) {
        m_lastMenu = m_frame->menuBar()->addMenu(text);
        action = m_lastMenu->menuAction();
        if (name == windowMenuName)
            m_windowMenu = m_lastMenu;
    } else if (item.inBar) {
        // m_lastMenu stays as it was: a row put after m_清单管理 without inBar would land in the menu
        // of m_发票统计.
        action = m_frame->menuBar()->addAction(text);
    } else {
        action = text == u"-" ? m_lastMenu->addSeparator() : m_lastMenu->addAction(text);
    }
    action->setObjectName(name);
    // The F1 after the tab in the text is only shown beside the item; the key works through this
    // shortcut.
    if (name == helpName)
        action->setShortcut(Qt::Key_F1);
    // The lambda outlives this call, which holds because item refers to a row of the static table.
    // A temporary MenuItem must not be passed in.
    connect(action, &QAction::triggered, this, [this, &item] { choose(item); });
    m_entries.push_back({&item, action});
}

// Buttons have actions of their own: their captions are shorter, and in the menu bar a picture would hide the text.
void m_lomt_menu::addButtons()
{
    // Pointers into m_entries stay valid here since the vector no longer grows; the actions made
    // below are written back through them.
    std::vector<Entry *> entries;
    for (Entry &entry : m_entries) {
        if (entry.item->button)
            entries.push_back(&entry);
    }
    // Stable, so buttons of equal order keep their places from the table. Most rows have order 0,
    // and the two exit buttons with 98 and 99 go behind them all, even behind the help button from
    // the table's end.
    std::ranges::stable_sort(entries, {}, [](const Entry *entry) { return entry->item->order; });
    for (Entry *entry : entries) {
        const MenuItem &item = *entry->item;
        const QString text = QString::fromUtf16(item.button);
        const QString picture = QString::fromLatin1(item.picture);
        // Kept in the entry so that wf_set_menu can hide the line together with its button.
        if (item.beginsGroup)
            entry->lineBefore = m_toolBar->addSeparator();
        // The caption is the part before the first comma, the tip the part after the last.
        // "发票开具,正数发票开具" gives 发票开具 with the tip 正数发票开具; "发票补打" has no comma and serves as both.
        entry->onToolBar = m_toolBar->addAction(look::icon(picture), text.section(u',', 0, 0));
        // Set on the menu's action, not on the button's, as menuButton is asked about menu items.
        // Until wf_set_menu runs, the button counts as visible.
        entry->inMenu->setData(QVariant::fromValue(MenuButton{.picture = picture}));
        entry->onToolBar->setToolTip(text.section(u',', -1));
        connect(entry->onToolBar, &QAction::triggered, this, [this, &item] { choose(item); });
    }
}

// A row in a menu that names no window ends the program, as the two 退出 rows do; a new row without
// opens would do the same. A head in the bar has no window either, and a click on it does nothing
// here. Closing goes through the frame's closeEvent, which may still refuse.
void m_lomt_menu::choose(const MenuItem &item)
{
    if (item.opens)
        windows::open(QString::fromLatin1(item.opens));
    else if (!item.inBar)
        m_frame->close();
}

void m_lomt_menu::wf_set_menu(const QString &as_yhlx)
{
    // A type other than the administrator's gets the clerk's menu, an unknown one too.
    const For user = as_yhlx == user_type::administrator ? For::Administrator : For::Clerk;
    const auto has = [user](For whom) { return whom == For::Everybody || whom == user; };
    for (const Entry &entry : m_entries) {
        entry.inMenu->setVisible(has(entry.item->menu));
        if (!entry.onToolBar)
            continue;
        // Changes a copy and stores it again, so the picture and the toolbar number survive and
        // only the visibility is new.
        MenuButton button = menuButton(entry.inMenu);
        button.isVisible = has(entry.item->toolbar);
        entry.inMenu->setData(QVariant::fromValue(button));
        entry.onToolBar->setVisible(button.isVisible);
        if (entry.lineBefore)
            entry.lineBefore->setVisible(button.isVisible);
    }
    // A line has no place at the left end. For an administrator the first visible button is 号码查询,
    // which begins a group, so its line is hidden; a clerk's toolbar starts with 发票开具, which has
    // none. The loop above shows the lines anew, so a later call for another user starts afresh.
    // The search relies on at least one button being for everybody, as 号码查询 is.
    const QList<QAction *> buttons = m_toolBar->actions();
    if (QAction *first = *std::ranges::find_if(buttons, &QAction::isVisible); first->isSeparator())
        first->setVisible(false);
}

// Goes by the picture and not by the caption, so items without a button, such as m_空白发票作废, get
// theirs too.
void m_lomt_menu::showPictures()
{
    for (const Entry &entry : m_entries) {
        if (!entry.item->inBar && entry.item->picture)
            entry.inMenu->setIcon(look::icon(QString::fromLatin1(entry.item->picture)));
    }
}

void m_lomt_menu::listSheets()
{
    // Deleting an action also takes it out of the menu. m_sheets holds the separator as well, so
    // the fixed items of the menu stay and nothing piles up from one opening to the next.
    qDeleteAll(m_sheets);
    m_sheets.clear();
    const QList<Window *> open = windows::sheets();
    if (!open.isEmpty())
        m_sheets.append(m_windowMenu->addSeparator());
    for (Window *sheet : open) {
        QAction *action = m_windowMenu->addAction(sheet->windowTitle());
        action->setCheckable(true);
        action->setChecked(sheet == windows::activeSheet());
        // With the sheet as context the connection ends when the sheet is destroyed, so the
        // captured pointer isn't used after that.
        connect(action, &QAction::triggered, sheet, [sheet] { windows::bringToFront(sheet); });
        m_sheets.append(action);
    }
}
