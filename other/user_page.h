#pragma once

#include "other/frequent_page.h"

// The record of the user who is logged in. It can be changed once the password has been typed again.
class UserPage : public FrequentPage {
public:
    explicit UserPage(w_lomt_cyxxgl &window);

    void choose() override;
    QList<QWidget *> tabSequence() const override;

private:
    void setEditing(bool on);
    void modify();
    void save();
    bool checkUser(int row);
    bool write(const QString &newPassword);
    void logNewName(int row);
    void takeOver(int row);

    QPushButton *cb_modify;
    QString m_storedName;
};
