#pragma once

#include <QHash>
#include <QIcon>
#include <QList>
#include <QPointer>
#include <QString>

class QAction;
class QMainWindow;

// Shows the pictures of the toolbar's buttons in front of the menu's items.
class uo_picturemenu {
public:
    ~uo_picturemenu();

    // Registers the pictures of the items and of those below them; of a menu by name, of one that exists.
    int of_setmenu(const QString &as_menu);
    int of_getmenunames(const QList<QAction *> &amnu_menu);
    bool of_isloaded(const QString &as_menutext, const QString &as_image) const;
    // From now on only items whose button is visible are registered.
    int of_toolbarvisibleonly(bool ab_switch);

    // Shows the registered pictures in the menu of a window; null gives it back its own.
    int of_setrequestor(QMainWindow *aw_requestor);
    int of_setbuttonon(bool ab_switch);

private:
    struct Picture {
        QString text;
        QString name;
        QIcon icon;
    };

    void showPictures(const QList<QAction *> &items);
    void hidePictures();

    QList<Picture> m_pictures;
    QPointer<QMainWindow> iw_requestor;
    QHash<QAction *, QIcon> m_before;
    bool ib_showtoolbarvisibleonly = false;
    bool m_isOn = true;
};

// The numbers of the toolbars that hold buttons of these items and of those below them, each once.
int f_get_toolbar_indexes(const QList<QAction *> &am_source, QList<int> &ai_index);
