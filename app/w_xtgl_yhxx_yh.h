#pragma once

#include "windows/window.h"

#include <QComboBox>

// Adds a user and hands back the id; opened with a user's id it gives that user a new password.
class w_xtgl_yhxx_yh : public Window {
public:
    w_xtgl_yhxx_yh();

    void open() override;

private:
    void save();
    // The first thing that is wrong with the typed texts; empty if nothing is.
    QString fault(QLineEdit *&field) const;
    bool isNew() const { return parameter.isEmpty(); }

    QLineEdit *sle_id;
    QLineEdit *sle_name;
    QComboBox *ddlb_type;
    QLineEdit *sle_password;
    QLineEdit *sle_repeated;
};
