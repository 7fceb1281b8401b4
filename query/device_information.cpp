#include "query/device_information.h"

DeviceInformation::DeviceInformation(const QString &title, const RecordLayout &layout, const QString &tag)
    : Window(title, 3351, 1800)
    , dw_show(addView(layout, QRect(55, 44, 3218, 1460), tag))
    , cb_exit(addButton("退出[&X]", QRect(2967, 1532, 302, 100), "退出" + title + "！"))
{
    connect(cb_exit, &QPushButton::clicked, this, [this] { close(); });
}

void DeviceInformation::open()
{
    cb_exit->setFocus();
    readDisk();
}
