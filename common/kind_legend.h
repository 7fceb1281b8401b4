#pragma once

#include <QLabel>

// Tells what the colours of a list's rows mean: each entry stands on the colour that it names.
class KindLegend : public QLabel {
public:
    static constexpr auto allKinds =
        "注意： 白底：有抵扣方正数发票   粉底：无抵扣方正数发票   紫底：作废发票    绿底：负数发票";
    static constexpr auto withoutVoided = "注意：  白底：有抵扣方正数发票    粉底：无抵扣方正数发票    绿底：负数发票";

    using QLabel::QLabel;

protected:
    void paintEvent(QPaintEvent *event) override;
};
