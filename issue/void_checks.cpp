/*
 * Checks a form before it is voided and returns the first complaint as text, leaving it to the
 * caller to show it. A blank form is checked on its header alone; an issued invoice also has its
 * two line stores checked between two rounds of header checks. The stores are changed on the way,
 * since names are trimmed and the voider or the line keys are filled in.
 */
#include "issue/void_checks.h"

#include "common/cell_checks.h"
#include "issue/header_checks.h"
#include "values/gbk.h"

namespace {

QString checkHeader(const HeaderChecks &checks, RecordStore &header, int row)
{
    const HeaderCheck *failed = firstFailed(checks, header, row);
    return failed ? QString(failed->complaint) + startAgain : QString();
}

// A single line without any content stands for none.
bool isBlankLine(const RecordStore &lines, QStringView name)
{
    if (lines.rowCount() != 1 || !trimBlanks(lines.text(1, name)).isEmpty())
        return false;
    for (const QStringView column : {u"sl_zl", u"dwyj", u"jflc", u"je"}) {
        // An amount that is null counts as zero here.
        if (!lines.number(1, column).or_(0).isZero())
            return false;
    }
    return true;
}

QString checkLines(RecordStore &lines, QStringView name, const QString &caption, const RecordStore &header, int row)
{
    if (isBlankLine(lines, name))
        return {};
    // All names are trimmed before any are compared, so that outer blanks can't hide a repeat.
    for (int line = 1; line <= lines.rowCount(); ++line) {
        if (!trimCell(lines, line, name))
            return caption + "不能为空！" + startAgain;
    }
    for (int line = 1; line <= lines.rowCount(); ++line) {
        if (lines.find(name, lines.value(line, name), line + 1) > 0)
            return caption + "为：" + lines.text(line, name) + " 重复！" + startAgain;
    }
    for (int line = 1; line <= lines.rowCount(); ++line) {
        lines.setValue(line, u"jddm", header.value(row, u"jddm"));
        lines.setValue(line, u"jdhm", header.value(row, u"jdhm"));
    }
    return {};
}

}

QString checkBlankForm(RecordStore &header, int row)
{
    using namespace header_checks;
    const QString complaint = checkHeader(fromDisk + carrier + noAmounts + drawer, header, row);
    if (!complaint.isEmpty())
        return complaint;
    // Filled in before the voiding checks run on the header.
    header.setValue(row, u"zfr", header.value(row, u"kpr"));
    return checkHeader(voiding, header, row);
}

QString checkIssuedInvoice(RecordStore &header, int row, RecordStore &transportItems, RecordStore &otherFees)
{
    using namespace header_checks;
    QString complaint = checkHeader(fromDisk + taxControlCode + parties + carrier, header, row);
    if (complaint.isEmpty())
        complaint = checkLines(transportItems, u"hwmc", "货物名称", header, row);
    if (complaint.isEmpty())
        complaint = checkLines(otherFees, u"fymc", "费用名称", header, row);
    if (!complaint.isEmpty())
        return complaint;
    // The result is ignored because remarks may be empty.
    trimCell(header, row, u"bz");
    return checkHeader(someTotal + drawer + recipient + voiding, header, row);
}
