#pragma once

#include "windows/window.h"

#include <QDate>

#include <functional>

// What the two disks exchange when a period ends: the declaration goes to the transfer disk, and what the tax office
// answered comes back from it.
class w_lomt_xxjhgl_hzbg : public Window {
public:
    w_lomt_xxjhgl_hzbg();

    void open() override;

private:
    // Of a box.
    struct Words {
        QString text;
        QString note = {};
    };

    void addDeclaration();
    void addUpdates();
    void exchange(QPushButton *button, const Words &question, const std::function<bool()> &work,
                  const Words &success, const QString &sheet = {});

    bool wf_initialize_date();
    bool wf_update_skp_time();
    QString reportedBefore() const;
    bool declare();
    bool writeOff(const QString &segments);
    bool writeBackRegistration();
    bool writeBackPurchases();
    bool writeBackMonitoring();

    QLabel *st_bssj_qsrq;
    QLabel *st_bssj_zzrq;
    QPushButton *cb_exit;
    QDate idate_qs, idate_zz; // the period to declare
};
