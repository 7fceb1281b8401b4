#pragma once

#include "stats/statistics_window.h"

// The invoices of one taxpayer, added up as consignee, as consignor and as either.
class w_lomt_tjfpnsrsbh : public StatisticsWindow {
public:
    w_lomt_tjfpnsrsbh();

private:
    QString faultOf(QStringView column, const QString &text) const override;
    bool fillResult() override;
    const RecordStore &found() const override { return dw_fpje; }
    Values exactCriteria() const;
    QString taxpayer() const;
    void addRole(const QString &role, const QStringList &parties);

    RecordStore dw_fpje;
};
