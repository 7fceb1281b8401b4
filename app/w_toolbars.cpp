#include "app/w_toolbars.h"

#include "app/uo_picturemenu.h"
#include "windows/window_book.h"

#include <QMainWindow>
#include <QMenuBar>
#include <QToolBar>

PROGRAM_WINDOW(w_toolbars, WindowKind::Response)

struct Area {
    Qt::ToolBarArea area;
    const char16_t *text;
    QPoint place;
};

static const Area areas[] = {
    {Qt::TopToolBarArea, u"上", {420, 130}},
    {Qt::LeftToolBarArea, u"左", {140, 230}},
    {Qt::RightToolBarArea, u"右", {700, 230}},
    {Qt::BottomToolBarArea, u"下", {420, 330}},
};

w_toolbars::w_toolbars() : Window("工具条管理", 1100, 900)
{
    for (const Area &area : areas) {
        QRadioButton *button = addRadioButton(QString::fromUtf16(area.text), {area.place, QSize(200, 72)});
        connect(button, &QRadioButton::clicked, this, [this, &area] {
            m_attributes.ta_alignment = area.area;
            apply();
        });
        m_areas.append(button);
    }
    addGroupBox("位置", {60, 40, 980, 400});
    cbx_visible = addCheckBox("显示工具条", {140, 470, 500, 72});
    cbx_text = addCheckBox("显示文字", {140, 560, 500, 72});
    connect(cbx_visible, &QCheckBox::clicked, this, [this](bool on) {
        m_attributes.b_visible = on;
        apply();
    });
    connect(cbx_text, &QCheckBox::clicked, this, [this](bool on) {
        m_toolBar->setToolButtonStyle(on ? Qt::ToolButtonTextUnderIcon : Qt::ToolButtonIconOnly);
    });
    connect(addButton("退出[&X]", {740, 670, 300, 92}), &QPushButton::clicked, this, &Window::close);
}

void w_toolbars::open()
{
    const auto *frame = qobject_cast<QMainWindow *>(windows::frame());
    QList<int> indexes;
    if (!frame || f_get_toolbar_indexes(frame->menuBar()->actions(), indexes) == 0) {
        close();
        return;
    }
    m_toolBar = frame->findChildren<QToolBar *>().at(indexes.first() - 1);
    m_attributes = {.i_index = indexes.first(), .w_window = windows::frame(), .b_visible = m_toolBar->isVisible(),
                    .ta_alignment = frame->toolBarArea(m_toolBar), .s_name = m_toolBar->windowTitle()};
    for (int i = 0; i < m_areas.size(); i++)
        m_areas[i]->setChecked(areas[i].area == m_attributes.ta_alignment);
    cbx_visible->setChecked(m_attributes.b_visible);
    cbx_text->setChecked(m_toolBar->toolButtonStyle() != Qt::ToolButtonIconOnly);
}

void w_toolbars::apply()
{
    static_cast<QMainWindow *>(m_attributes.w_window)->addToolBar(m_attributes.ta_alignment, m_toolBar);
    m_toolBar->setVisible(m_attributes.b_visible);
}
