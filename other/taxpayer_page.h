#pragma once

#include "other/frequent_list_page.h"

#include <QHash>
#include <QSet>

// The parties that stand on the disk's invoices again and again, all or those of one role.
class TaxpayerPage : public FrequentListPage {
public:
    explicit TaxpayerPage(w_lomt_cyxxgl &window);

    void choose() override;

private:
    void wf_nsrsbh_query(const QString &kind);
    void idEdited(int row, const QString &text);
    bool showsAllKinds() const;
    QString kindOfNewRow() const override;
    bool checkRow(int row) override;
    bool checkAgainstStored() override;
    void rowsStored() override;

    QHash<QString, QRadioButton *> m_kinds; // by role; "0" is for all
    QSet<QString> m_storedIds;
};
