#include "settings/installation.h"

#include <QApplication>
#include <QLibrary>

#include <cstdio>
#include <malloc.h>

// Starts the application library, after the libraries of the features, whose windows it finds by name.
int main(int argc, char **argv)
{
    // The outside libraries read it while they are loaded.
    qputenv("MOSK_HOME", installation::folder().toLocal8Bit());
    // Without it every conversion of a date-time asks the system where its time zone is written.
    if (qEnvironmentVariableIsEmpty("TZ"))
        qputenv("TZ", ":/etc/localtime");
    // The database drivers take and free memory for each row. Given back to the system every time, it makes long
    // lists take more than twice as long.
    mallopt(M_TRIM_THRESHOLD, 256 * 1024 * 1024);

    QApplication application(argc, argv);
    const QString folder = QCoreApplication::applicationDirPath() + "/../lib/lib%1.so";
    for (const char *name : {"mosklomtfpkj", "mosklomtfpcx", "mosklomtfptj", "mosklomtfpqt"}) {
        QLibrary feature(folder.arg(QLatin1String(name)));
        if (!feature.load())
            std::fprintf(stderr, "%s\n", qPrintable(feature.errorString()));
    }

    QLibrary library(folder.arg("mosklomt"));
    const auto run = reinterpret_cast<int (*)()>(library.resolve("runApplication"));
    if (!run) {
        std::fprintf(stderr, "%s\n", qPrintable(library.errorString()));
        return 1;
    }
    return run();
}
