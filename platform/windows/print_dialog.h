#pragma once

#include <QDialog>

class QLabel;

// Stands over all windows while a document is printed, names the page and lets the user cancel.
class PrintDialog : public QDialog {
public:
    explicit PrintDialog(const QString &document);

    // Shows the dialog and lets it take its input. False once the user has cancelled.
    bool goesOn(int page, int count);

    // It stays until the printing has stopped: else a second click would reach the window that is being printed.
    void reject() override { m_isCancelled = true; }

private:
    QLabel *m_page;
    bool m_isCancelled = false;
};
