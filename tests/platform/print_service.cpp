/*
 * Prints through a CUPS service that is started for each test, and judges by the PDF that comes
 * out, the service's list of jobs and the PrintOutcome. SetUp writes the service's settings,
 * points the environment to its socket and waits until it answers. addPrinter then creates a queue
 * whose device is a file, choosePrinter selects it, and view.print() sends the form. jobs() and
 * printedFiles() tell whether a print reached a queue or became a file of the program's own.
 */
#include "printing/printer.h"
#include "records/record_view.h"
#include "settings/installation.h"
#include "support/print.h"
#include "support/printed_file.h"

#include <gtest/gtest.h>

#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QProcess>
#include <QTemporaryDir>
#include <QThread>

#include <csignal>
#include <sys/prctl.h>

// Against a real print service of the test's own, whose printers are files.

namespace {

using enum Printer::State;

// A single text of known size, so that its place and width on paper reveal any shift or scaling.
const RecordLayout form = {
    .name = "form",
    .detailHeight = 2616,
    .texts = {{.name = "code", .text = "211000610001", .place = QRect(571, 404, 1051, 76),
               .font = {.family = "Courier New", .points = 12}}}};

// Sizes are in points: B4 is 729 by 1032, about 257 by 364 mm. addPrinter fills %1 and %2 with
// nothing or with "*% ", which turns the line into a comment, so one text describes printers with
// and without B4 or sizes of one's own.
const char driver[] = R"(*PPD-Adobe: "4.3"
*ModelName: "Test"
*cupsFilter2: "application/vnd.cups-pdf application/pdf 0 -"
*OpenUI *PageSize: PickOne
*DefaultPageSize: A4
*PageSize A4: ""
%1*PageSize B4: ""
*CloseUI: *PageSize
*ImageableArea A4: "18 36 577 806"
*PaperDimension A4: "595 842"
%1*ImageableArea B4: "18 36 711 996"
%1*PaperDimension B4: "729 1032"
%2*CustomPageSize True: ""
%2*MaxMediaWidth: "%3"
%2*MaxMediaHeight: "2000"
%2*ParamCustomPageSize Width: 1 points 36 %3
%2*ParamCustomPageSize Height: 2 points 36 2000
)";

// By default a printer that knows just A4. A width of 0 means that it takes no custom sizes.
struct Driver {
    bool knowsB4 = false;
    int widestCustom = 0; // points
};

// Asks every 10 ms for up to a minute. The condition is tried before the clock is looked at, so it
// gets at least one chance.
template <class Condition> bool soon(Condition holds)
{
    for (const QDeadlineTimer end(60'000); !holds(); QThread::msleep(10)) {
        if (end.hasExpired())
            return false;
    }
    return true;
}

class PrintService : public testing::Test {
protected:
    // The same for all tests, because the service's library looks for its address only once.
    static QString path(const QString &name = {})
    {
        // Not below TMPDIR, which may be too long for the name of a socket.
        static const QTemporaryDir folder("/tmp/mosk-printers-XXXXXX");
        QFile::setPermissions(folder.path(), QFile::Permissions(0x7755)); // for the filters, which aren't run as root
        // One level below the temporary folder, so SetUp can delete it while the address stays the
        // same. Without a name the path ends in a slash, which settings such as "%1spool" need.
        return folder.filePath("service/" + name);
    }

    static void write(const QString &name, const QString &text)
    {
        QFile file(path(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(text.toUtf8());
    }

    // Arguments are split at each blank, so none may contain one. A failing program fails the
    // test, but its output is still returned.
    static QString run(const QString &program, const QString &arguments)
    {
        QProcess process;
        process.start(program, arguments.split(' '));
        EXPECT_TRUE(process.waitForFinished(60'000) && process.exitCode() == 0)
            << qPrintable(program + ' ' + arguments + ": " + process.readAllStandardError());
        return process.readAllStandardOutput();
    }
    static void administer(const QString &arguments) { run("/usr/sbin/lpadmin", arguments); }

    void SetUp() override
    {
        // Files printed by an earlier test would spoil the counts of printedFiles().
        QDir(installation::folder()).removeRecursively();
        QDir(path()).removeRecursively();
        ASSERT_TRUE(QDir().mkpath(path("spool/tmp")) && QDir().mkpath(installation::path("ini")));
        qputenv("CUPS_SERVER", path("socket").toLocal8Bit());
        qputenv("HOME", path().toLocal8Bit());
        // CUPS takes its default printer from PRINTER and LPDEST if they are set, which would
        // overrule the default that a test sets.
        for (const char *name : {"MOSK_PRINTER", "PRINTER", "LPDEST"})
            qunsetenv(name);
        view.insertRow();
        // Margins are in tenths of a millimetre: 9.6 mm at the top and 11 mm at the left. Paper 12
        // is B4.
        view.printSettings() = {96, 96, 110, 110, 12, "发票 1"};

        // Everybody may do everything, so lpadmin asks for no password.
        write("cupsd.conf", "Listen " + path("socket") + "\nBrowsing Off\nDefaultAuthType None\n"
                            "<Policy default>\n<Limit All>\nAllow all\n</Limit>\n</Policy>\n");
        // CUPS refuses files as devices unless FileDevice allows them.
        write("cups-files.conf", QString("FileDevice Yes\nServerRoot %1\nStateDir %1\nRequestRoot %1spool\n"
                                         "CacheDir %1cache\nTempDir %1spool/tmp\nErrorLog %1errors\n"
                                         "AccessLog %1access\nPageLog %1pages\nPrintcap %1printcap\n").arg(path()));
        service.setChildProcessModifier([] { prctl(PR_SET_PDEATHSIG, SIGKILL); });
        service.start("/usr/sbin/cupsd", {"-f", "-c", path("cupsd.conf"), "-s", path("cups-files.conf")});
        ASSERT_TRUE(service.waitForStarted());
        // Also ends when the service has quit, for instance over its settings, instead of waiting
        // out the minute; the state checked afterwards tells the two apart.
        ASSERT_TRUE(soon([this] {
            return service.waitForFinished(0) || print_service::survey().presence == print_service::Presence::Answers;
        }));
        ASSERT_EQ(service.state(), QProcess::Running);
    }

    void TearDown() override { endService(); }

    // Tests call this to make the service vanish. TearDown's second call does no harm, as there is
    // no process left to kill.
    void endService()
    {
        service.kill();
        service.waitForFinished();
    }

    static void addPrinter(const QString &name, const Driver &kind = {}, const QString &options = {})
    {
        // The first call fills %1 and %2 together, the second fills %3, the lowest number left.
        // With a width of 1080 the %2 lines count and the limit reads 1080.
        write("driver.ppd", QString(driver).arg(kind.knowsB4 ? "" : "*% ", kind.widestCustom > 0 ? "" : "*% ")
                                .arg(kind.widestCustom));
        // After -p, -E makes the printer enabled and accepting, also where an earlier step had it
        // reject jobs.
        administer("-p " + name + " -E -v file://" + path(name + ".pdf") + " -P " + path("driver.ppd") + options);
    }

    // The printers of all jobs that there have been.
    static QStringList jobs()
    {
        QStringList printers;
        // "-W all" includes finished jobs. A line begins with printer and number, as in
        // "forms-12", so a printer's name here must not contain a hyphen.
        for (const QString &line : run("lpstat", "-W all -o").split('\n', Qt::SkipEmptyParts))
            printers.append(line.section('-', 0, 0));
        printers.sort();
        return printers;
    }

    QProcess service;
    RecordView view{form};
};

TEST_F(PrintService, AFormKeepsItsScaleAndPlaceOnEveryPrinter)
{
    const QSizeF a4(210, 297), b4(257, 364);
    // What paper each driver leads to for a B4 form. 1080 points are wide enough for B4's 729, but
    // 612 are not, so "narrow" falls back to A4. The queue of "wilful" asks for two pages a sheet
    // and for turning, which must not take effect.
    const struct {
        QString name;
        Driver driver;
        QString options;
        QSizeF paper;
    } printers[] = {{"knowing", {.knowsB4 = true}, {}, b4},
                    {"small", {}, {}, a4},
                    {"wide", {.widestCustom = 1080}, {}, b4},
                    {"narrow", {.widestCustom = 612}, {}, a4},
                    {"wilful", {}, " -o number-up-default=2 -o orientation-requested-default=4", a4}};
    for (const auto &printer : printers) {
        SCOPED_TRACE(qPrintable(printer.name));
        addPrinter(printer.name, printer.driver, printer.options);
        choosePrinter(printer.name);
        const PrintOutcome outcome = view.print();
        ASSERT_TRUE(outcome) << qPrintable(outcome.note);
        EXPECT_EQ(outcome.note, "");
        // The job is accepted before its file is written, so the queue has to run empty first.
        ASSERT_TRUE(soon([] { return run("lpstat", "-o").isEmpty(); }));

        const PrintedFile printed(path(printer.name + ".pdf"));
        EXPECT_NEAR(printed.paper.width(), printer.paper.width(), 0.5);
        EXPECT_NEAR(printed.paper.height(), printer.paper.height(), 0.5);
        QRectF code = printed.placeOf("211000610001");
        // On the printer's own paper it lies across, with its top at the paper's right edge.
        if (printer.paper == a4)
            code = QRectF(code.top(), printed.paper.width() - code.right(), code.height(), code.width());
        // The margins add 11 and 9.6 mm to the text's own 33.05 and 26.7 mm.
        EXPECT_NEAR(code.left(), 44.05, 0.2);
        EXPECT_NEAR(code.top(), 36.32, 0.2);
        // Twelve Courier characters of 12 points take 2.54 mm each, 30.48 in all. The narrow
        // tolerance catches even a slight shrinking to fit.
        EXPECT_NEAR(code.width(), 30.48, 0.02);
    }
    EXPECT_EQ(jobs(), (QStringList{"knowing", "narrow", "small", "wide", "wilful"}));
    EXPECT_EQ(printedFiles(), QStringList());
}

// The driver leaves 6.35 mm at the sides of its upright paper, and 12.7 mm above and below.
TEST_F(PrintService, AFormKnowsWhetherThePrinterReachesItsTexts)
{
    addPrinter("laser");
    // Without a driver there are no known margins, so the whole sheet counts.
    administer("-p raw -E -v file:///dev/null");
    // The text takes 33.05 to 63.53 mm across and 26.7 to 31.5 mm down, beyond the margins; its field is wider.
    const struct {
        QString printer;
        int paper, left, top;
        bool fits;
    } cases[] = {{"laser", 9, 1395, 96, true},  {"laser", 9, 1405, 96, false},  {"raw", 9, 1460, 96, true},
                 {"raw", 9, 1470, 96, false},   {"laser", 9, 110, 2520, true},  {"laser", 9, 110, 2540, false},
                 {"laser", 77, 2200, 96, true}, {"laser", 77, 2215, 96, false}, {"laser", 12, 2200, 96, true},
                 {"laser", 12, 110, 1710, true}, {"laser", 12, 110, 1730, false}, {"laser", 9, 110, -150, false}};
    for (const auto &[printer, paper, left, top, fits] : cases) {
        choosePrinter(printer);
        view.printSettings() = {.top = top, .left = left, .paperSize = paper};
        EXPECT_EQ(view.fitsPrinter(), fits) << qPrintable(printer) << ' ' << paper << ' ' << left << ' ' << top;
    }
}

TEST_F(PrintService, AListKeepsWithinTheMarginsAndThePrintersEdges)
{
    addPrinter("laser");
    // The first column starts at the left edge and the last is aligned to the right one, so the
    // two letters mark the full width; 200 rows fill the height.
    const RecordLayout wide = {
        .name = "list", .style = RecordStyle::Grid, .detailHeight = 72,
        .columns = {{.name = "first", .place = QRect(0, 0, 2500, 72)},
                    {.name = "last", .place = QRect(2500, 0, 2500, 72), .align = Qt::AlignRight}}};
    RecordView list(wide);
    for (int row = 1; row <= 200; ++row) {
        list.store().setValue(list.store().insertRow(), u"first", u"A");
        list.store().setValue(row, u"last", u"Z");
    }
    // On each side the larger of margin and printer's edge counts. At 96 the sides keep 9.6 mm,
    // more than 6.35, but above and below 12.7 still wins: 210 - 2 × 9.6 = 190.8 wide and 297 - 2
    // × 12.7 = 271.6 high.
    for (const auto &[margin, room] : {std::pair(0, QRectF(6.35, 12.7, 197.3, 271.6)), {96, {9.6, 12.7, 190.8, 271.6}},
                                       {200, {20, 20, 170, 257}}}) {
        list.printSettings() = {margin, margin, margin, margin, 12};
        ASSERT_TRUE(list.print());
        ASSERT_TRUE(soon([] { return run("lpstat", "-o").isEmpty(); }));
        const QRectF written = PrintedFile(path("laser.pdf")).placeOfAll();
        EXPECT_TRUE(room.contains(written)) << margin;
        // Lying inside isn't enough: the list must also come within 5 mm of each side, or a
        // needlessly small one would pass.
        EXPECT_TRUE(written.contains(room.adjusted(5, 5, -5, -5))) << margin;
    }
}

TEST_F(PrintService, NoOtherPrinterAndNoFileStandsInForTheChosenOne)
{
    addPrinter("forms");
    addPrinter("laser");
    // The default printer works all the time, so a print that strays from "forms" would show up
    // among the jobs.
    administer("-d laser");
    choosePrinter("forms");
    const auto expectFailure = [this](Printer::State state, const QString &reason) {
        EXPECT_EQ(printerInForce().state, state);
        const PrintOutcome outcome = view.print();
        EXPECT_FALSE(outcome);
        EXPECT_TRUE(outcome.note.contains(reason)) << qPrintable(outcome.note);
    };

    run("/usr/sbin/cupsreject", "forms");
    expectFailure(Unusable, "“forms”拒绝");
    administer("-x forms");
    // The choice outlives the printer, and the message can still name it.
    expectFailure(Missing, "找不到打印机“forms”");
    EXPECT_EQ(jobs(), QStringList());
    endService();
    expectFailure(Unusable, "打印服务");
    EXPECT_EQ(printedFiles(), QStringList());

    // Files are written when they are what was chosen.
    choosePrinter(builtInPrinter);
    EXPECT_TRUE(view.print());
    EXPECT_EQ(printedFiles().size(), 1);
}

TEST_F(PrintService, OnlyItsAnswerToTheJobCounts)
{
    // Each strikes after printing has begun, when a check made beforehand would have passed. The
    // service's end comes last, as addPrinter and jobs() need it running.
    const std::function<void()> whileDrawing[] = {[] { run("/usr/sbin/cupsreject", "forms"); },
                                                  [] { administer("-x forms"); }, [this] { endService(); }};
    for (const auto &mishap : whileDrawing) {
        addPrinter("forms");
        // A callback that returns false calls the print off, and no job may remain.
        EXPECT_FALSE(view.print([](int, int) { return false; }));
        EXPECT_EQ(jobs(), QStringList());
        // The comma runs the mishap and then returns true, so that printing goes on.
        const PrintOutcome outcome = view.print([&mishap](int, int) { return mishap(), true; });
        EXPECT_FALSE(outcome);
        EXPECT_TRUE(outcome.note.contains("“forms”没有接收")) << qPrintable(outcome.note);
    }
}

TEST_F(PrintService, APausedPrinterHasTheJobAndTheUserLearnsThatItWaits)
{
    addPrinter("forms");
    // A disabled printer still accepts jobs and holds them. That counts as printed, with a note,
    // or the user might print twice.
    run("/usr/sbin/cupsdisable", "forms");
    const PrintOutcome outcome = view.print();
    EXPECT_TRUE(outcome);
    EXPECT_TRUE(outcome.note.contains("已暂停"));
    EXPECT_EQ(jobs(), QStringList("forms"));
}

TEST_F(PrintService, WithoutAChoiceFilesAreWrittenOnlyUntilThereHasBeenAPrinter)
{
    const PrintOutcome first = view.print();
    ASSERT_EQ(printedFiles().size(), 1);
    EXPECT_TRUE(first.printed && first.note.endsWith(printedFiles().first()));

    addPrinter("forms");
    addPrinter("laser");
    // Two printers and no default leave the choice open, so nothing is printed rather than on a
    // guess.
    EXPECT_FALSE(view.print()); // which of them?
    EXPECT_EQ(printersToChoose().names, (QStringList{"forms", "laser", builtInPrinter}));
    administer("-d laser");
    EXPECT_TRUE(view.print());
    // The default is asked for at each print, so the second job goes to the new one.
    administer("-d forms");
    EXPECT_TRUE(view.print());
    EXPECT_EQ(jobs(), (QStringList{"forms", "laser"}));

    // "laser" is still there, but nobody chose it. Even with no printer left, or no service, there
    // is no return to files: the count stays at the one from the start.
    administer("-x forms");
    EXPECT_FALSE(view.print());
    administer("-x laser");
    EXPECT_FALSE(view.print());
    endService();
    EXPECT_FALSE(view.print());
    EXPECT_EQ(printedFiles().size(), 1);
}

TEST_F(PrintService, OneThatHangsIsGivenUp)
{
    addPrinter("forms");
    // A stopped process keeps its socket, so connecting succeeds but no answer comes. SIGKILL in
    // TearDown works on it all the same.
    kill(pid_t(service.processId()), SIGSTOP);
    QElapsedTimer waited;
    waited.start();
    EXPECT_FALSE(view.print());
    EXPECT_LT(waited.elapsed(), 15'000); // the library by itself waits for minutes
    EXPECT_EQ(printedFiles(), QStringList());
}

}
