/*
 * Collects pictures from the button data of menu items and puts them on the items of a window's
 * menu that have the same text. Registering comes first, through of_setmenu or of_getmenunames;
 * of_setrequestor or of_setbuttonon then shows what is known by that time. The icons replaced are
 * kept in m_before and put back before anything else is shown.
 */
#include "app/uo_picturemenu.h"

#include "app/m_lomt_menu.h"
#include "windows/look.h"
#include "windows/message_box.h"

#include <QAction>
#include <QMainWindow>
#include <QMenu>
#include <QMenuBar>

#include <algorithm>

uo_picturemenu::~uo_picturemenu()
{
    of_setrequestor(nullptr);
}

// Builds the menu on a frame that is never shown, just to read it; texts and icons are copied, so
// nothing refers to it afterwards. wf_set_menu isn't called, so all its buttons count as visible.
// Another name registers nothing and still returns 1.
int uo_picturemenu::of_setmenu(const QString &as_menu)
{
    if (as_menu == u"m_lomt_menu") {
        QMainWindow window;
        // Declared after the window and so destroyed before it; the other way round the window
        // would delete its child, which stands on the stack.
        const m_lomt_menu menu(&window);
        of_getmenunames(window.menuBar()->actions());
    }
    return 1;
}

int uo_picturemenu::of_getmenunames(const QList<QAction *> &amnu_menu)
{
    for (const QAction *item : amnu_menu) {
        if (item->isSeparator())
            continue;
        const MenuButton button = menuButton(item);
        if (!button.picture.isEmpty()) {
            if (of_isloaded(item->text(), button.picture) || button.picture.endsWith(u"jpg")
                || button.picture.endsWith(u"gif") || (ib_showtoolbarvisibleonly && !button.isVisible))
                continue;
            const QIcon icon = look::icon(button.picture);
            if (icon.isNull()) {
                tell("PictureMenu",
                     "Adding Bitmaps. Cannot locate: '" + button.picture);
                continue;
            }
            m_pictures.append({item->text(), button.picture, icon});
        }
        // Heads have no picture of their own, so the descent must not depend on one.
        if (item->menu())
            of_getmenunames(item->menu()->actions());
    }
    return 1;
}

bool uo_picturemenu::of_isloaded(const QString &as_menutext, const QString &as_image) const
{
    return std::ranges::any_of(m_pictures, [&](const Picture &picture) {
        return picture.text == as_menutext && picture.name == as_image;
    });
}

int uo_picturemenu::of_toolbarvisibleonly(bool ab_switch)
{
    ib_showtoolbarvisibleonly = ab_switch;
    return 1;
}

int uo_picturemenu::of_setrequestor(QMainWindow *aw_requestor)
{
    // Has to come before the change of window, as the icons go back only while iw_requestor still
    // points to their owner.
    hidePictures();
    iw_requestor = aw_requestor;
    return of_setbuttonon(m_isOn);
}

int uo_picturemenu::of_setbuttonon(bool ab_switch)
{
    m_isOn = ab_switch;
    // Without this, a second call with true would store the registered pictures in m_before as if
    // they were the items' own.
    hidePictures();
    if (m_isOn && iw_requestor)
        showPictures(iw_requestor->menuBar()->actions());
    return 1;
}

void uo_picturemenu::showPictures(const QList<QAction *> &items)
{
    for (QAction *item : items) {
        if (item->menu()) {
            showPictures(item->menu()->actions());
            continue;
        }
        // The first match wins where one text was registered with several pictures.
        for (const Picture &picture : m_pictures) {
            // In the bar itself a picture would take the place of the text.
            if (picture.text != item->text() || iw_requestor->menuBar()->actions().contains(item))
                continue;
            m_before.insert(item, item->icon());
            item->setIcon(picture.icon);
            break;
        }
    }
}

void uo_picturemenu::hidePictures()
{
    // The pointer turns null when the window is destroyed. Its items may be gone with it, so
    // m_before is then cleared without touching them.
    if (iw_requestor) {
        for (const auto &[item, icon] : m_before.asKeyValueRange())
            item->setIcon(icon);
    }
    m_before.clear();
}

// Adds to the list without clearing it, which lets the recursion share it; the result counts what
// the caller had put in as well. For the items of m_lomt_menu an empty list becomes just 1.
int f_get_toolbar_indexes(const QList<QAction *> &am_source, QList<int> &ai_index)
{
    for (const QAction *item : am_source) {
        const MenuButton button = menuButton(item);
        if (!button.picture.isEmpty() && button.toolBar > 0 && !ai_index.contains(button.toolBar))
            ai_index.append(button.toolBar);
        if (item->menu())
            f_get_toolbar_indexes(item->menu()->actions(), ai_index);
    }
    return int(ai_index.size());
}
