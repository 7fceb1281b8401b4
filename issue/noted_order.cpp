/*
 * Carries one order to the disk and then into the database, with a note on file for as long as it
 * is unsettled. give writes the note, sends the order and passes the outcome to actOn; after
 * Unknown, lookAgain asks the disk about the same order. After Done the window calls keep and then
 * finish, which needs the result of keep.
 */
#include "issue/noted_order.h"

#include "device/device.h"
#include "device/opening.h"
#include "settings/installation.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"

QString NotedOrder::deed() const
{
    return m_order.kind == OrderKind::Issue ? "开具" : "作废";
}

DeviceOutcome NotedOrder::give(const Order &order, const std::function<DeviceOutcome()> &send)
{
    m_order = givenNow(order);
    m_wasLeftAlone = false;
    // Written before sending, so that the order is on record even if the program ends before the
    // disk answers.
    m_note = writeNote(m_order);
    if (m_note)
        return actOn(send());
    tell("出错信息", "无法写入文件，没有" + deed() + "此张发票！",
         "请检查磁盘是否已满，以及此文件夹是否可以写入：" + installation::folder());
    return DeviceOutcome::Failed;
}

DeviceOutcome NotedOrder::lookAgain()
{
    QString unused;
    return lookAgain(unused);
}

DeviceOutcome NotedOrder::lookAgain(QString &taxControlCode)
{
    // Takes back the note that actOn released when the outcome was unknown.
    m_note->hold();
    // Opens a disk that has been plugged in again.
    const QString complaint = reachDisk(0, true);
    return actOn(complaint.isEmpty() ? m_order.lookUp(taxControlCode) : DeviceOutcome::Unknown, complaint);
}

DeviceOutcome NotedOrder::actOn(DeviceOutcome outcome, const QString &complaint)
{
    m_outcomeUnknown = outcome == DeviceOutcome::Unknown;
    // After Done the note has to stay, because the database still lacks the order.
    if (outcome == DeviceOutcome::Failed)
        m_note->remove();
    if (!m_outcomeUnknown)
        return outcome;

    // The clerk may leave this window as it is, and go on in another.
    m_note->release();
    m_wasLeftAlone = true;
    tell("错误信息", "税控盘没有应答，不能确定此张发票是否已经" + deed() + "！请检查税控盘，然后再次"
                         + (m_order.kind == OrderKind::Issue ? "打印！" : "作废！"), complaint);
    return outcome;
}

QString NotedOrder::leavingWarning() const
{
    // Without its note another window has settled the order, and told so.
    if (!m_outcomeUnknown || !m_note->exists())
        return {};
    return "还不能确定此张发票是否已经" + deed() + "。下次登录或进入开具、作废页面时将再次向税控盘查询，在此之前请不要再次"
        + deed() + "此张发票。";
}

void NotedOrder::keep(const std::function<QString()> &save)
{
    {
        const BusyNotice busy;
        // Only an order that was left alone can have been saved by another window; unless the
        // database confirms that, it is saved here.
        const bool wasSaved = m_wasLeftAlone && m_order.isInDatabase() == true;
        const QString unsaved = wasSaved ? QString() : save();
        m_saved = unsaved.isEmpty();
        BusyNotice::keepAlive();
        if (!m_saved)
            m_order.logUnsaved(unsaved);
        else if (!wasSaved || !m_order.isLoggedAsSaved())
            m_order.logSaved();
    }
    if (!m_saved)
        tell("出错信息", "数据保存到数据库过程中失败！",
             "此张发票已经在税控盘中" + deed() + "，下次登录或进入开具、作废页面时将再次保存。");
}

void NotedOrder::finish()
{
    if (m_saved)
        m_note->remove();
    m_note.reset();
}
