/*
 * Shows the help page from the installation folder in a text browser; open() loads it, and closes
 * the window at once if the file doesn't exist, so no empty page is left standing.
 */
#include "app/w_help.h"

#include "records/layout_units.h"
#include "settings/installation.h"
#include "windows/window_book.h"

#include <QFileInfo>

PROGRAM_WINDOW(w_help, WindowKind::Popup)

w_help::w_help() : Window("帮助", 2300, 1800)
{
    m_page = add(new QTextBrowser, {0, 0, 2300, 1708});
    m_page->setFrameShape(QFrame::NoFrame);
    m_page->setOpenExternalLinks(true);
    m_page->document()->setDocumentMargin(units::toPixelsX(80));
}

void w_help::open()
{
    const QString file = installation::path(".\\help\\help.html");
    if (!QFileInfo::exists(file)) {
        close();
        return;
    }
    m_page->setSource(QUrl::fromLocalFile(file));
}
