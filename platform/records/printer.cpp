#include "records/printer.h"

#include <QPrinterInfo>

static const QString builtIn = QStringLiteral("PDF");

QString printerName()
{
    const QString chosen = qEnvironmentVariable("MOSK_PRINTER");
    if (chosen == QStringLiteral("none"))
        return {};
    if (chosen.compare(builtIn, Qt::CaseInsensitive) == 0)
        return builtIn;
    const QPrinterInfo printer = chosen.isEmpty() ? QPrinterInfo::defaultPrinter() : QPrinterInfo::printerInfo(chosen);
    if (!printer.isNull())
        return printer.printerName();
    return chosen.isEmpty() ? builtIn : QString();
}

bool isBuiltInPrinter()
{
    return printerName() == builtIn;
}
