#pragma once

#include "windows/window.h"

#include <QTextBrowser>

// The short help page.
class w_help : public Window {
public:
    w_help();

    void open() override;

private:
    QTextBrowser *m_page;
};
