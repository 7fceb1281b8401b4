/*
 * Refreshes the global segment arrays and warns of few blank forms or a near deadline. One segment
 * list serves both the arrays and the form count, while the deadline is measured against the
 * disk's own clock. Both warnings are joined into one text for one box, and a failed read ends the
 * call before that box.
 */
#include "device/tax_control_disk.h"

#include "base/globals.h"
#include "device/replies.h"
#include "windows/message_box.h"

namespace {

void takeSegments(const QList<Segment> &segments)
{
    // Index 0 stays unused, so an array of size n holds n - 1 segments and further ones are
    // dropped.
    gl_fpds = qMin(int(segments.size()), int(gs_fpdm.size()) - 1);
    for (int i = 1; i <= gl_fpds; ++i) {
        gs_fpdm[size_t(i)] = segments[i - 1].code;
        gs_fphm[size_t(i)] = segments[i - 1].firstNumber;
    }
}

// Empty while it is far, and once it has passed; nothing if the disk doesn't tell.
std::optional<QString> deadlineWarning()
{
    const std::optional<MonitoringData> monitoring = readMonitoringData(false, false);
    const QDate deadline = monitoring ? monitoring->deadline.date() : QDate();
    const std::optional<QDateTime> now = deadline.isValid() ? readDiskClock(false, false) : std::nullopt;
    if (!now)
        return {};
    const qint64 days = now->date().daysTo(deadline);
    // With gl_kpzzsjts at 5, a deadline today or 5 days off warns; one yesterday or 6 days off
    // gives the empty text.
    if (days < 0 || days > gl_kpzzsjts)
        return QString();
    return QString("现在离开票终止时间%1还有%2天！").arg(deadline.toString("yyyy年MM月dd日")).arg(days);
}

}

bool f_skp_prompt_message(bool ab_fpdxx, bool ab_fpsyzs, bool ab_kpzzsj)
{
    if (ab_fpdxx)
        gl_fpds = 0;
    QString message;
    if (ab_fpdxx || ab_fpsyzs) {
        const std::optional<SegmentList> list = readSegmentList(false, false);
        if (!list)
            return false;
        if (ab_fpdxx)
            takeSegments(list->segments);
        if (ab_fpsyzs && list->formsLeft <= gl_fpsyzs)
            message = QString("发票剩余张数为%1张！").arg(list->formsLeft);
    }
    // A deadline nobody asked for is the empty text, since an empty optional would count as a
    // failed read.
    const std::optional<QString> deadline = ab_kpzzsj ? deadlineWarning() : QString();
    if (!deadline)
        return false;

    message += *deadline;
    const QString remedy = "从该日起不能开票。请管理员在“汇总与变更”中报送数据，并反写监控管理数据。";
    if (!message.isEmpty())
        tell("提示信息", message, deadline->isEmpty() ? QString() : remedy);
    return true;
}
