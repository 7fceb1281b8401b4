#pragma once

#include <QWidget>

// The caption beside a list or form, one character below the other. Blanks are half as high.
class UprightLabel : public QWidget {
public:
    explicit UprightLabel(const QString &text) : m_text(text) {}

    QSize minimumSizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    double lines() const;

    QString m_text;
};
