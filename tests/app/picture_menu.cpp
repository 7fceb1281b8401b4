/*
 * Tests how menu items get the pictures of their toolbar buttons, and in which order toolbars are
 * found in a menu. Small menus built by add cover the single rules, while the program's own
 * m_lomt_menu is checked as a whole.
 */
#include "app/m_lomt_menu.h"
#include "app/uo_picturemenu.h"
#include "support/installation.h"
#include "support/print.h"
#include "windows/look.h"
#include "windows/message_box.h"

#include <gtest/gtest.h>

#include <QMainWindow>
#include <QMenu>
#include <QMenuBar>

namespace {

using PictureMenu = InstallationTest;

// The button's picture, visibility and toolbar number travel in the item's data; a plain addAction
// leaves an item without them.
QAction *add(QMenu *menu, const QString &text, const QString &picture, int toolBar = 1, bool isVisible = true)
{
    QAction *item = menu->addAction(text);
    item->setData(QVariant::fromValue(MenuButton{picture, isVisible, toolBar}));
    return item;
}

}

TEST_F(PictureMenu, ShowsTheButtonsPicturesInTheMenu)
{
    look::set();
    QMainWindow window;
    QMenu *menu = window.menuBar()->addMenu("甲");
    QAction *print = add(menu, "打印", "print");
    QAction *hidden = add(menu, "删除", "void", 1, false);
    add(menu, "照片", "photo.jpg");
    add(menu, "没有", "no-such-picture");
    QAction *plain = menu->addAction("无图");

    MessageBoxRecorder boxes;
    uo_picturemenu pictures;
    // With this set, the item whose button is invisible must not be loaded.
    pictures.of_toolbarvisibleonly(true);
    // Walking the same menu twice shows that a picture that can't be found is reported on each
    // walk.
    for (int walk = 0; walk < 2; walk++)
        pictures.of_getmenunames(window.menuBar()->actions());
    EXPECT_EQ(boxes.texts(), QStringList({"Adding Bitmaps. Cannot locate: 'no-such-picture",
                                          "Adding Bitmaps. Cannot locate: 'no-such-picture"}));
    EXPECT_TRUE(pictures.of_isloaded("打印", "print"));
    EXPECT_FALSE(pictures.of_isloaded("打印", "void"));
    EXPECT_FALSE(pictures.of_isloaded("删除", "void"));
    // The photo is not loaded either, yet no message about it is expected above.
    EXPECT_FALSE(pictures.of_isloaded("照片", "photo.jpg"));

    // The icons must follow both settings: switching the buttons off or taking the requestor away
    // removes them, and switching the buttons on again brings them back.
    pictures.of_setrequestor(&window);
    EXPECT_FALSE(print->icon().isNull());
    EXPECT_TRUE(hidden->icon().isNull() && plain->icon().isNull());
    pictures.of_setbuttonon(false);
    EXPECT_TRUE(print->icon().isNull());
    pictures.of_setbuttonon(true);
    EXPECT_FALSE(print->icon().isNull());
    pictures.of_setrequestor(nullptr);
    EXPECT_TRUE(print->icon().isNull());
}

TEST_F(PictureMenu, KnowsTheProgramsMenuByName)
{
    uo_picturemenu pictures;
    // No window or menu object exists here; the name alone must do.
    EXPECT_EQ(pictures.of_setmenu("m_lomt_menu"), 1);
    EXPECT_TRUE(pictures.of_isloaded("发票补打", "print"));
}

TEST_F(PictureMenu, EveryItemHasItsPictureAndEveryLineItsRoom)
{
    look::set();
    QMainWindow window;
    m_lomt_menu menu(&window);
    menu.showPictures();
    for (const QAction *title : window.menuBar()->actions()) {
        // A title without a menu of its own counts as an empty one.
        for (QAction *item : title->menu() ? title->menu()->actions() : QList<QAction *>()) {
            if (item->isSeparator())
                EXPECT_FALSE(title->menu()->actionGeometry(item).isEmpty());
            else
                EXPECT_FALSE(item->icon().isNull()) << item->text().toStdString();
        }
    }
}

TEST_F(PictureMenu, ListsToolBarsInTheOrderOfTheMenu)
{
    QMainWindow window;
    QMenu *menu = window.menuBar()->addMenu("甲");
    QMenu *inner = menu->addMenu("乙");
    add(inner, "一", "a", 2);
    add(inner, "二", "b", 1);
    add(menu, "三", "c", 2);
    add(menu, "四", "", 4);
    add(menu, "五", "d", 0);
    QList<int> indexes;
    // The submenu comes first, so the bars are met as 2, 1, 2 and each is listed once where it
    // first appears. The item without a picture and the one on bar 0 add nothing, which leaves 2
    // indexes.
    EXPECT_EQ(f_get_toolbar_indexes(window.menuBar()->actions(), indexes), 2);
    EXPECT_EQ(indexes, QList<int>({2, 1}));
}
