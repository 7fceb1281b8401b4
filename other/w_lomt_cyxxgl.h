#pragma once

#include "windows/window.h"

#include <QTabWidget>

class FrequentPage;

// What the clerk needs again and again: the own user record, and the taxpayers and item names of the disk in use.
class w_lomt_cyxxgl : public Window {
public:
    w_lomt_cyxxgl();

    void open() override;
    bool closeQuery() override;

    // Asks first if something on the page hasn't been saved.
    bool mayLeavePage() const;
    // For its pages.
    using Window::add;

    bool ib_save = true; // nothing on the page waits to be saved
    QPushButton *cb_exit;

private:
    void addPage(FrequentPage *page, const QString &picture);
    void showPage(int index);
    FrequentPage *page(int index) const;

    QTabWidget *tab_code;
    int m_shownPage = 0;
};
