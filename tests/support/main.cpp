#include <gtest/gtest.h>

#include <QApplication>
#include <QTemporaryDir>

// Every test program has an installation folder of its own, which is gone afterwards.
int main(int argc, char **argv)
{
    QTemporaryDir home;
    qputenv("MOSK_HOME", home.path().toLocal8Bit());
    qputenv("MOSK_DISKS", home.filePath("disks").toLocal8Bit());
    qputenv("MOSK_PRINTER", "pdf");
    // Never the printer beside the developer's desk, whatever a test chooses.
    qputenv("CUPS_SERVER", home.filePath("no print service").toLocal8Bit());
    // Nor the desktop's input method, from which the tests' windows would take the focus.
    qputenv("QT_IM_MODULE", "none");
    if (qEnvironmentVariableIsEmpty("TZ"))
        qputenv("TZ", ":/etc/localtime");

    QApplication application(argc, argv);
    application.setCursorFlashTime(0); // pictures are compared
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
