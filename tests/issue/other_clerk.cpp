#include "support/orders.h"

#include <QMessageBox>
#include <QTimer>

#include <iostream>
#include <unistd.h>

// A second program of the installation that MOSK_HOME names, to be killed: other_clerk DEED INVOICE BOX.
// It gives one order, says Yes to everything, and stays at the box that begins with that text until it gets a line.
int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    data_source::prepare();
    sqlca.settings = data_source::settings();
    if (!sqlca.connect() || !QLibrary(application.applicationDirPath() + "/../lib/libmosklomtfpkj.so").load())
        return 1;
    f_disk_public_opendisk(0, false);
    gs_yh_id = "OTHER";
    gs_yh_mc = "开票员乙";
    gs_yh_lx = "2";
    // Upright A4, which cuts the tax-control code.
    gs_prnset = {96, 96, 140, 110, 1.2, 9};

    QTimer hand;
    hand.callOnTimeout([&] {
        const auto *box = qobject_cast<QMessageBox *>(QApplication::activeModalWidget());
        if (!box)
            return;
        if (box->text().startsWith(arguments.at(3))) {
            std::cout << "waiting" << std::endl;
            // The test may be gone by then.
            if (std::cin.get() == EOF)
                _exit(1);
        }
        box->button(box->standardButtons() & QMessageBox::Yes ? QMessageBox::Yes : QMessageBox::Ok)->click();
    });
    hand.start(1);
    prepareOrder(Deed(arguments.at(1).toInt()), arguments.at(2))->click();
    _exit(0);
}
