#pragma once

#include "windows/window.h"

#include <optional>

class InvoiceList;

// A window that lists the invoices found by one or two criteria, which stand above the list.
class InvoiceQuery : public Window {
public:
    void open() override;

protected:
    InvoiceQuery(const QString &title, const RecordLayout &list);

    // The first one has the focus before and after each query; the button stands behind the last one.
    void setCriteria(const QList<QLineEdit *> &criteria, int buttonX);

    // The arguments of the list; nothing if a criterion was refused.
    virtual std::optional<Values> arguments() = 0;

    InvoiceList *dw_show;
    QPushButton *cb_exit;

private:
    void query();

    QLineEdit *m_first = nullptr;
};
