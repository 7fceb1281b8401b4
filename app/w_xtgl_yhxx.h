#pragma once

#include "windows/window.h"

// The users: the only place where they are added, deleted, given another type or a new password.
class w_xtgl_yhxx : public Window {
public:
    w_xtgl_yhxx();

    void open() override;

    // Carries out a change of one user and logs what was done to whom; tells if it is refused or fails.
    static bool saveChange(const QString &change, const QString &sql, const Values &arguments);

private:
    void showUsers(const QString &current);
    QString currentUser() const;
    void changeType();
    void resetPassword();
    void deleteUser();

    RecordView *dw_show;
};
