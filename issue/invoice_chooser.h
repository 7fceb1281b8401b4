#pragma once

#include <QComboBox>
#include <QPushButton>

// The line on which a clerk names an issued invoice by its code and number. The two boxes offer those of the disk's
// segments, and an empty one takes what belongs to the other.
class InvoiceChooser : public QWidget {
    Q_OBJECT

public:
    explicit InvoiceChooser(const QString &caption);

    // Offers the segments that were read last; without any the lists stay as they are.
    void fphmxx_initialize();
    void clear();

    QComboBox *const ddlb_fpdm;
    QComboBox *const ddlb_fphm;
    QPushButton *const cb_query;

signals:
    // The clerk has confirmed the query, and code and number have their digits.
    void chosen(const QString &as_fpdm, const QString &as_fphm);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    // 0: the code was used, so the number may be missing; else the other way round.
    void fphmxx_show(int ai_type);
    void query();
};
