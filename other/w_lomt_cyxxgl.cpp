#include "other/w_lomt_cyxxgl.h"

#include "base/globals.h"
#include "common/page_title.h"
#include "other/item_name_page.h"
#include "other/taxpayer_page.h"
#include "other/user_page.h"
#include "records/layout_units.h"
#include "windows/look.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QSignalBlocker>
#include <QStyle>
#include <QTabBar>

PROGRAM_WINDOW(w_lomt_cyxxgl, WindowKind::Response)

w_lomt_cyxxgl::w_lomt_cyxxgl() : Window("常用信息管理", 3159, 1616)
{
    tab_code = add(new QTabWidget, {32, 32, 3095, 1460});
    const int iconSize = style()->pixelMetric(QStyle::PM_SmallIconSize);
    tab_code->setIconSize({iconSize, iconSize});
    // It stands at the free end of the tabs.
    cb_exit = addButton("退出[&X]", {2871, 24, 256, 92}, "退出常用信息管理！");
    addPage(new UserPage(*this), "users");
    auto *taxpayers = new TaxpayerPage(*this);
    addPage(taxpayers, "addresses");
    // The other pages' views lie at the same place, and grow with it: only so far that the user's few fields
    // aren't lost on their page.
    taxpayers->view()->setMaximumHeight(units::toPixelsY(1400));
    giveRoomTo(taxpayers->view());
    addPage(new ItemNamePage(*this, transportItemNames), "carrier");
    addPage(new ItemNamePage(*this, otherFeeNames), "fees");

    QList<QWidget *> sequence{tab_code->tabBar()};
    for (int i = 0; i < tab_code->count(); ++i)
        sequence += page(i)->tabSequence();
    setTabSequence(sequence << cb_exit);

    connect(cb_exit, &QPushButton::clicked, this, &Window::close);
    connect(tab_code, &QTabWidget::currentChanged, this, &w_lomt_cyxxgl::showPage);
}

void w_lomt_cyxxgl::addPage(FrequentPage *page, const QString &picture)
{
    const int index = tab_code->addTab(page, look::icon(picture), page->windowTitle());
    tab_code->setTabToolTip(index, tagOf(page));
}

FrequentPage *w_lomt_cyxxgl::page(int index) const
{
    return static_cast<FrequentPage *>(tab_code->widget(index));
}

void w_lomt_cyxxgl::open()
{
    showAsPage(this);
    page(0)->choose();
}

void w_lomt_cyxxgl::showPage(int index)
{
    if (!ib_save) {
        // The toolkit tells only afterwards: the old page stays in sight until the question is answered.
        const QSignalBlocker quiet(tab_code);
        tab_code->setCurrentIndex(m_shownPage);
        if (!mayLeavePage())
            return;
        tab_code->setCurrentIndex(index);
    }
    m_shownPage = index;
    page(index)->choose();
}

bool w_lomt_cyxxgl::mayLeavePage() const
{
    return ib_save || ask("提示信息", "数据已经改动，是否关闭？");
}

bool w_lomt_cyxxgl::closeQuery()
{
    return !gb_exit || ib_save || ask("提示信息", "数据已经改动，是否退出？");
}
