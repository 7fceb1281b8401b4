/*
 * Decides which printer is in force and remembers names in the settings file. A name comes from
 * the environment, the kept choice, or the survey of the print service together with the name used
 * last; printerInForce() then looks for its queue and says why it can't be used. Names that
 * couldn't be written stay in s_unsaved, which kept() and keep() share.
 */
#include "printing/printer.h"

#include "settings/ini_file.h"
#include "settings/installation.h"

#include <QHash>

#include <algorithm>

using print_service::Presence;
using print_service::Queue;
using print_service::Survey;

static const QString section = "prn_conf";
static const QString chosenKey = "PRINTER";
static const QString lastKey = "LASTPRINTER";

// By key, the names that the file didn't take; they go before the file until the program ends.
static QHash<QString, QString> s_unsaved;

static IniFile settings()
{
    return IniFile(installation::settingsFile());
}

static QString kept(const QString &key)
{
    return s_unsaved.value(key, settings().text(section, key, {}));
}

static bool keep(const QString &key, const QString &name)
{
    // Must go first, or kept() below would give the unsaved name instead of the file's, and the
    // same name would pass as written.
    s_unsaved.remove(key);
    if (kept(key) == name || settings().write(section, key, name))
        return true;
    s_unsaved.insert(key, name);
    return false;
}

// Any spelling of the built-in name becomes the constant itself, so that callers can compare with
// ==.
static QString chosenName()
{
    const QString forced = qEnvironmentVariable("MOSK_PRINTER");
    if (forced.compare(builtInPrinter, Qt::CaseInsensitive) == 0)
        return builtInPrinter;
    return forced.isEmpty() ? kept(chosenKey) : forced;
}

// Empty if only the user can tell.
static QString nameInForce(const Survey &service)
{
    if (const QString chosen = chosenName(); !chosen.isEmpty())
        return chosen;
    const auto usual = std::ranges::find_if(service.queues, &Queue::isDefault);
    if (usual != service.queues.end())
        return usual->name;
    if (const QString last = kept(lastKey); !last.isEmpty())
        return last;
    if (service.queues.size() == 1)
        return service.queues.first().name;
    // A silent service may well have printers, so the built-in one doesn't step in then. Several
    // queues without a default also leave the name empty.
    return service.queues.isEmpty() && service.presence != Presence::Silent ? builtInPrinter : QString();
}

static Printer notReady(const QString &name, Printer::State state, const QString &why)
{
    return {name, state, why + "\n可在“打印设置”的“其它设置”中选择打印机或PDF文件。"};
}

Printer printerInForce()
{
    using enum Printer::State;
    if (!isPrinterInstalled())
        return {{}, Missing};
    // Asked before the survey, so that printing into a file doesn't wait for the service.
    if (chosenName() == builtInPrinter)
        return {builtInPrinter};

    const Survey service = print_service::survey();
    const QString name = nameInForce(service);
    if (name == builtInPrinter)
        return {name};
    // Comes before the test for an empty name, which a silent service can cause as well; the user
    // would be told of several printers.
    if (service.presence != Presence::Answers)
        return notReady(name, Unusable, "打印服务没有运行或没有应答。");
    if (name.isEmpty())
        return notReady(name, Unusable, "本机有多台打印机，但没有默认打印机。");
    const auto queue = std::ranges::find_if(
        service.queues, [&name](const Queue &one) { return one.name.compare(name, Qt::CaseInsensitive) == 0; });
    if (queue == service.queues.end())
        return notReady(name, Missing, "找不到打印机“" + name + "”。如果是网络打印机，请检查是否已开机。");

    // Now, not after the print: if the service ends in between, the invoice must not go into a file.
    keep(lastKey, queue->name);
    if (!queue->acceptsJobs)
        return notReady(name, Unusable, "打印机“" + name + "”拒绝接收打印任务。");
    return {.name = queue->name, .queue = *queue};
}

bool isPrinterInstalled()
{
    return qEnvironmentVariable("MOSK_PRINTER") != "none";
}

PrinterChoice printersToChoose()
{
    const Survey service = print_service::survey();
    QStringList names;
    for (const Queue &queue : service.queues) {
        // A queue of this name couldn't be told from the built-in printer.
        if (queue.name != builtInPrinter)
            names.append(queue.name);
    }
    return {names + QStringList{builtInPrinter}, nameInForce(service)};
}

bool choosePrinter(const QString &name)
{
    return keep(chosenKey, name);
}
