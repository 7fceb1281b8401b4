/*
 * A window for the progress of printing, driven by the code that prints: goesOn names the page,
 * lets waiting events run and reports whether to continue. The cancel button calls reject, which
 * sets the flag that goesOn returns.
 */
#include "windows/print_dialog.h"

#include "records/layout_units.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

PrintDialog::PrintDialog(const QString &document)
    : QDialog(QApplication::activeModalWidget() ? QApplication::activeModalWidget() : windows::frame())
    , m_page(new QLabel)
{
    setWindowTitle("正在打印");
    setWindowModality(Qt::ApplicationModal);
    auto *cancel = new QPushButton("取 消");
    cancel->setFixedSize(units::toPixelsX(330), units::toPixelsY(100));
    connect(cancel, &QPushButton::clicked, this, &PrintDialog::reject);
    m_page->setAlignment(Qt::AlignCenter);
    m_page->setMinimumWidth(units::toPixelsX(1100));

    auto *column = new QVBoxLayout(this);
    column->setSizeConstraint(QLayout::SetFixedSize);
    const int edge = units::toPixelsY(64);
    column->setContentsMargins(edge, edge, edge, edge);
    column->setSpacing(edge / 2);
    column->addWidget(new QLabel(document), 0, Qt::AlignHCenter);
    column->addWidget(m_page);
    column->addSpacing(edge / 2);
    column->addWidget(cancel, 0, Qt::AlignHCenter);
}

bool PrintDialog::goesOn(int page, int count)
{
    m_page->setText(QString("正在打印第 %1 页，共 %2 页").arg(page).arg(count));
    show();
    // Printing keeps the event loop waiting, so the new text is painted and a click on the button
    // arrives here. The flag must be read afterwards, or a cancel would be noticed one page late.
    QCoreApplication::processEvents();
    return !m_isCancelled;
}
