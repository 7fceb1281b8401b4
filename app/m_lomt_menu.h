#pragma once

#include <QObject>

#include <vector>

class QAction;
class QMainWindow;
class QMenu;
class QToolBar;

// Who has a menu item, or its button on the toolbar.
enum class For { Everybody, Administrator, Clerk };

// One line of the menu's table. An item in the menu bar is followed by those of its menu.
struct MenuItem {
    bool inBar = false;
    const char16_t *name;
    const char16_t *text;              // "-" is a line between items
    For menu = For::Everybody;
    const char *opens = nullptr;       // a window by name; null for what choose() does itself

    const char16_t *button = nullptr;  // caption, and after a comma the tip; null: no button on the toolbar
    const char *picture = nullptr;     // of the item and of its button
    For toolbar = For::Everybody;
    int order = 0;                     // buttons of a higher order stand behind the others
    bool beginsGroup = false;          // a line stands before its button
};

// The button of a menu item on a toolbar, which the item carries as its data.
struct MenuButton {
    QString picture = {};
    bool isVisible = true;
    int toolBar = 1; // toolbars count from 1
};
MenuButton menuButton(const QAction *item);

// The main menu of the frame and its toolbar, made from one table.
class m_lomt_menu : public QObject {
public:
    explicit m_lomt_menu(QMainWindow *frame);

    // Hides what a type of user may not use.
    void wf_set_menu(const QString &as_yhlx);
    // Puts its picture in front of each item of the drop-down menus.
    void showPictures();

private:
    struct Entry {
        const MenuItem *item;
        QAction *inMenu;
        QAction *onToolBar = nullptr;
        QAction *lineBefore = nullptr;
    };

    void addItem(const MenuItem &item);
    void addButtons();
    void choose(const MenuItem &item);
    void listSheets();

    QMainWindow *m_frame;
    QToolBar *m_toolBar;
    QMenu *m_lastMenu = nullptr;
    QMenu *m_windowMenu = nullptr;
    QList<QAction *> m_sheets;
    std::vector<Entry> m_entries;
};
