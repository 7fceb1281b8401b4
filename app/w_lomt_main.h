#pragma once

#include "app/uo_picturemenu.h"

#include <QMainWindow>

class QMdiArea;
class m_lomt_menu;

// The frame: menu, toolbar, the room for the sheets and the status bar. Closing it ends the run.
class w_lomt_main : public QMainWindow {
public:
    w_lomt_main();

    void open();
    // Switches the pictures on and off that a caller has put into a menu.
    void ue_setbutton(bool ab_switch) { inv_picturemenu.of_setbuttonon(ab_switch); }

protected:
    void closeEvent(QCloseEvent *event) override;

private:
    void wf_set_menu_pic();

    m_lomt_menu *m_menu;
    QMdiArea *mdi_1;
    uo_picturemenu inv_picturemenu;
};
