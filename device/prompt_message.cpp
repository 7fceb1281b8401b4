#include "device/tax_control_disk.h"

#include "base/globals.h"
#include "device/replies.h"
#include "windows/message_box.h"

namespace {

void takeSegments(const QList<Segment> &segments)
{
    gl_fpds = qMin(int(segments.size()), int(gs_fpdm.size()) - 1);
    for (int i = 1; i <= gl_fpds; ++i) {
        gs_fpdm[size_t(i)] = segments[i - 1].code;
        gs_fphm[size_t(i)] = segments[i - 1].firstNumber;
    }
}

bool addDeadlineWarning(QString &message)
{
    const std::optional<MonitoringData> monitoring = readMonitoringData(false, false);
    const QDate deadline = monitoring ? monitoring->deadline.date() : QDate();
    const std::optional<QDateTime> now = deadline.isValid() ? readDiskClock(false, false) : std::nullopt;
    if (!now)
        return false;
    const qint64 days = now->date().daysTo(deadline);
    if (days >= 0 && days <= gl_kpzzsjts)
        message += QString("现在离开票终止时间%1还有%2天！").arg(deadline.toString("yyyy年MM月dd日")).arg(days);
    return true;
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
    if (ab_kpzzsj && !addDeadlineWarning(message))
        return false;

    if (!message.isEmpty())
        tell("提示信息", message);
    return true;
}
