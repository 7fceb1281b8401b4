#pragma once

#include "windows/window.h"

// The login window. It opens the frame for a user it knows; every other way out of it ends the run.
class w_lomt_welcome : public Window {
public:
    w_lomt_welcome();

    void open() override;
    void closed() override;
    bool keyDown(int key) override;

protected:
    bool eventFilter(QObject *control, QEvent *event) override;

private:
    // Failed: the database or the key of the passwords; the user has been told.
    enum class Login { Accepted, Refused, Failed };

    Login wf_validate();
    bool wf_checkusername();
    QString userId() const;
    void leaveUserId();

    void okClicked();
    void modifyClicked();
    void cancelClicked();
    bool storeNewPassword();
    void logIn();
    void enterFrame();
    void setModify(bool on);

    QPushButton *cb_cancel;
    QPushButton *cb_ok;
    QPushButton *cb_modify;
    QLabel *st_password;
    QLabel *st_userid;
    QLineEdit *sle_password;
    QLineEdit *sle_userid;
    QLabel *st_newpwd1;
    QLabel *st_length;
    QLineEdit *sle_newpwd1;
    QLabel *st_newpwd2;
    QLineEdit *sle_newpwd2;

    bool ib_modify = false;
    int ii_in_count = 0;
    bool ib_close = false;
    QString m_checkedId;
};
