#include "app/w_toolbars.h"

#include "windows/window_book.h"

#include <QMainWindow>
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

w_toolbars::w_toolbars() : Window(QStringLiteral("工具条管理"), 1100, 820)
{
    for (const Area &area : areas) {
        QRadioButton *button = addRadioButton(QString::fromUtf16(area.text), {area.place, QSize(200, 72)});
        connect(button, &QRadioButton::clicked, this, [this, &area] { moveToolBar(area.area); });
        m_areas.append(button);
    }
    addGroupBox(QStringLiteral("位置"), {60, 40, 980, 400});
    cbx_text = addCheckBox(QStringLiteral("显示文字"), {140, 470, 500, 72});
    auto *cb_exit = addButton(QStringLiteral("退出[&X]"), {740, 590, 300, 92});
    connect(cbx_text, &QCheckBox::toggled, this, [this](bool on) {
        m_toolBar->setToolButtonStyle(on ? Qt::ToolButtonTextUnderIcon : Qt::ToolButtonIconOnly);
    });
    connect(cb_exit, &QPushButton::clicked, this, &Window::close);
}

void w_toolbars::open()
{
    m_frame = qobject_cast<QMainWindow *>(windows::frame());
    m_toolBar = m_frame ? m_frame->findChild<QToolBar *>() : nullptr;
    if (!m_toolBar) {
        close();
        return;
    }
    const Qt::ToolBarArea area = m_frame->toolBarArea(m_toolBar);
    for (int i = 0; i < m_areas.size(); i++)
        m_areas[i]->setChecked(areas[i].area == area);
    const QSignalBlocker quiet(cbx_text);
    cbx_text->setChecked(m_toolBar->toolButtonStyle() != Qt::ToolButtonIconOnly);
}

void w_toolbars::moveToolBar(Qt::ToolBarArea area)
{
    m_frame->addToolBar(area, m_toolBar);
}
