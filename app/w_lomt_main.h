#pragma once

#include <QMainWindow>

class QMdiArea;
class m_lomt_menu;

// The frame: menu, toolbar, the room for the sheets and the status bar. Closing it ends the run.
class w_lomt_main : public QMainWindow {
    Q_OBJECT

public:
    w_lomt_main();

    void open();

protected:
    void closeEvent(QCloseEvent *event) override;

private:
    void wf_set_menu_pic();

    m_lomt_menu *m_menu;
    QMdiArea *mdi_1;
};
