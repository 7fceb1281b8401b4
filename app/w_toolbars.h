#pragma once

#include "windows/window.h"

class QToolBar;

struct str_toolbarattributes {
    int i_index = 0;
    QWidget *w_window = nullptr;
    bool b_visible = false;
    Qt::ToolBarArea ta_alignment = Qt::NoToolBarArea;
    QString s_name;
};

// Where the frame's toolbar stands, whether it shows and whether its buttons have captions. A change shows at once.
class w_toolbars : public Window {
public:
    w_toolbars();

    void open() override;

private:
    void apply();

    str_toolbarattributes m_attributes;
    QToolBar *m_toolBar = nullptr;
    QList<QRadioButton *> m_areas;
    QCheckBox *cbx_visible;
    QCheckBox *cbx_text;
};
