#pragma once

#include "windows/window.h"

// A window that reads the tax-control disk while it opens and shows what the disk holds.
class DeviceInformation : public Window {
public:
    void open() override;
    // Whoever opens it again may just have changed what the disk holds.
    void openedAgain() override { readDisk(); }

protected:
    DeviceInformation(const QString &title, const RecordLayout &layout, const QString &tag);

    RecordView *dw_show;
    QPushButton *cb_exit;

    virtual void readDisk() = 0;
};
