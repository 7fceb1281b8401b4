#pragma once

#include "windows/window.h"

class QMainWindow;
class QToolBar;

// Where the frame's toolbar stands and whether its buttons have captions. A change shows at once.
class w_toolbars : public Window {
public:
    w_toolbars();

    void open() override;

private:
    void moveToolBar(Qt::ToolBarArea area);

    QMainWindow *m_frame = nullptr;
    QToolBar *m_toolBar = nullptr;
    QList<QRadioButton *> m_areas;
    QCheckBox *cbx_text;
};
