#include "records/printer.h"

#include <QPrinterInfo>

static QString s_chosen;

QString printerName()
{
    const QString named = qEnvironmentVariable("MOSK_PRINTER");
    if (named == QStringLiteral("none"))
        return {};
    if (named.compare(builtInPrinter, Qt::CaseInsensitive) == 0)
        return builtInPrinter;
    if (!named.isEmpty()) {
        const QPrinterInfo printer = QPrinterInfo::printerInfo(named);
        return printer.isNull() ? QString() : printer.printerName();
    }
    if (s_chosen == builtInPrinter || (!s_chosen.isEmpty() && !QPrinterInfo::printerInfo(s_chosen).isNull()))
        return s_chosen;
    const QPrinterInfo usual = QPrinterInfo::defaultPrinter();
    return usual.isNull() ? builtInPrinter : usual.printerName();
}

QStringList printerNames()
{
    return QPrinterInfo::availablePrinterNames() + QStringList{builtInPrinter};
}

void choosePrinter(const QString &name)
{
    s_chosen = name;
}

bool isBuiltInPrinter()
{
    return printerName() == builtInPrinter;
}
