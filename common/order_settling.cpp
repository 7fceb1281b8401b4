#include "common/order_settling.h"

#include "base/codes.h"
#include "base/globals.h"
#include "common/disk_invoices.h"
#include "common/order_note.h"
#include "device/device.h"
#include "device/replies.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"

#include <algorithm>

namespace {

// What has been found out about an order, in the words for the user.
struct Finding {
    bool isFinal; // else its note stays
    const char *title;
    const char *text;
    QString advice;
    bool isForClerk = false; // only a clerk can go on from there, so only a clerk who has read it ends the note
};

// Also for an administrator, who can't print it.
const QString reprint = "如果此张发票还没有打印，请开票员用“发票补打”打印，不要再次开具。";
const QString later = "下次登录或进入开具、作废页面时";

const Finding issued = {true, "提示信息", "的发票已经开具，并已保存到数据库！", reprint, true};
const Finding voided = {true, "提示信息", "的发票已经作废，并已保存到数据库！", "不需要再次作废。"};
const Finding notIssued = {true, "提示信息", "的发票上次没有开具成功！", "如果仍然需要，请重新开具。", true};
const Finding notVoided = {true, "提示信息", "的发票上次没有作废成功！", "如果仍然需要，请重新作废。", true};
// The form has gone to another invoice since, which nobody should issue or void again.
const QString taken = "此号码后来已用于另一张发票，那张发票不受影响。";
const Finding takenNotIssued = {true, notIssued.title, notIssued.text,
                                taken + "上次要开具的发票如果仍然需要，请另行开具。", true};
const Finding takenNotVoided = {true, notVoided.title, notVoided.text, taken};
const Finding issuedUnsaved = {false, "出错信息", "的发票已经开具，但还不能保存到数据库！",
                               reprint + "\n" + later + "将再次保存。"};
const Finding voidedUnsaved = {false, "出错信息", "的发票已经作废，但还不能保存到数据库！", later + "将再次保存。"};
const Finding issueUnknown = {false, "错误信息", "的发票不能确定是否已经开具，税控盘没有应答！",
                              "请检查税控盘。" + later + "将再次查询，在此之前请不要再次开具此张发票。"};
const Finding voidUnknown = {false, "错误信息", "的发票不能确定是否已经作废，税控盘没有应答！",
                             "请检查税控盘。" + later + "将再次查询。"};
const Finding otherDisk = {false, "错误信息", "的发票不在本税控盘中，不能确定上次的开具或作废是否已经完成！",
                           "请连接当时使用的税控盘，然后重新启动本程序。"};
const Finding recordGone = {true, "出错信息", "的发票明细数据已被删除，不能保存到数据库！",
                            "此张发票已被使用，请告知管理员。"};
const Finding misfit = {true, "出错信息", "的发票与数据库不符，不能保存到数据库！", "此张发票已被使用，请告知管理员。"};

class Settler {
public:
    const Finding &settle(const Order &order);

private:
    FetchedInvoice store(const Order &order, bool isItsResult);

    const bool m_diskAnswers = f_disk_public_getcurstatus(0, true, false);
    // A locked database would keep the user waiting once for each note.
    bool m_databaseAnswers = true;
};

const Finding &Settler::settle(const Order &order)
{
    const bool issues = order.kind == OrderKind::Issue;
    const Finding &unknown = issues ? issueUnknown : voidUnknown;
    if (!gs_skpbh.isEmpty() && order.serial != gs_skpbh)
        return otherDisk;
    const auto status = m_diskAnswers ? readFormStatus(true, order.code, order.number, false) : std::nullopt;
    if (!status)
        return unknown;
    if (status == form_status::foreign)
        return otherDisk;
    if (status == form_status::deleted) {
        order.logUnsaved("BDQMRLXVDCNZK");
        return recordGone;
    }

    if (issues && status == form_status::voidedBlank)
        return notIssued;

    QString taxControlCode;
    const DeviceOutcome outcome = order.lookUp(taxControlCode);
    // Also by a later order, which has changed the record.
    const bool isVoid = form_status::isVoided(*status);
    if (outcome == DeviceOutcome::Unknown)
        return unknown;
    if (outcome == DeviceOutcome::Failed && !isVoid) {
        const bool isTaken = order.kind != OrderKind::Void && status != form_status::blank;
        if (issues)
            return isTaken ? takenNotIssued : notIssued;
        return isTaken ? takenNotVoided : notVoided;
    }

    switch (store(order, outcome == DeviceOutcome::Done)) {
    case FetchedInvoice::Stored:
        return isVoid ? voided : issued;
    case FetchedInvoice::Unread:
    case FetchedInvoice::DatabaseFailed:
        return isVoid ? voidedUnsaved : issuedUnsaved;
    case FetchedInvoice::Foreign:
    case FetchedInvoice::Unfit:
        break;
    }
    order.logUnsaved("BDQMRLXVDCNZK");
    return misfit;
}

FetchedInvoice Settler::store(const Order &order, bool isItsResult)
{
    const std::optional<bool> wasSaved = m_databaseAnswers ? order.isInDatabase() : std::nullopt;
    const FetchedInvoice fetched = wasSaved ? fetchDiskInvoice(order.code, order.number)
                                            : FetchedInvoice::DatabaseFailed;
    m_databaseAnswers = fetched != FetchedInvoice::DatabaseFailed;
    if (fetched == FetchedInvoice::Stored && isItsResult && !(*wasSaved && order.isLoggedAsSaved()))
        order.logSaved();
    return fetched;
}

// Orders with the same finding and invoice code are told in one box: a day without the database leaves many.
struct Report {
    const Finding *finding;
    QString code;
    QStringList numbers = {};
    QList<Note> notes = {};

    bool isUnanswered() const { return finding == &issueUnknown || finding == &voidUnknown; }
};

QList<Report> settleAll(const QList<Note> &notes)
{
    if (notes.isEmpty())
        return {};
    const BusyNotice busy;
    Settler settler;
    QList<Report> reports;
    for (Note note : notes) {
        BusyNotice::keepAlive();
        if (!note.hold())
            continue;
        const Order order = orderOf(note);
        const Finding *finding = &settler.settle(order);
        note.release();

        auto report = std::find_if(reports.begin(), reports.end(), [&](const Report &earlier) {
            return earlier.finding == finding && earlier.code == order.code;
        });
        if (report == reports.end())
            report = reports.insert(report, {finding, order.code});
        if (!report->numbers.contains(order.number))
            report->numbers.append(order.number);
        report->notes.append(note);
    }
    return reports;
}

// Notes that an administrator has read and left to a clerk. Disk and database may be away when he leaves.
QList<QJsonObject> leftToClerk;

void tellOf(Report &report, OtherDisks otherDisks)
{
    const Finding &finding = *report.finding;
    if (&finding == &otherDisk && otherDisks == OtherDisks::Untold)
        return;
    const bool waitsForClerk = finding.isForClerk && gs_yh_lx == user_type::administrator;
    tell(finding.title, invoiceName(report.code, report.numbers.join("、")) + finding.text,
         finding.advice + (waitsForClerk ? "\n开票员登录时将再次提示。" : ""));
    // Only now, because a box that nobody has closed may not have been read.
    for (Note &note : report.notes) {
        if (waitsForClerk)
            leftToClerk.append(note.content());
        else if (finding.isFinal)
            note.remove();
    }
}

}

void settleNotedOrders(OtherDisks otherDisks)
{
    QList<Note> unanswered;
    for (Report &report : settleAll(orderNotes())) {
        tellOf(report, otherDisks);
        if (report.isUnanswered())
            unanswered += report.notes;
    }
    // The disk may have been plugged in while the box asked for that. Then the next invoice would take a noted number.
    for (Report &report : settleAll(unanswered)) {
        if (!report.isUnanswered())
            tellOf(report, otherDisks);
    }
}

QString unsettledOrdersWarning()
{
    for (Note note : orderNotes()) {
        if (orderOf(note).serial == gs_skpbh && !leftToClerk.contains(note.content()) && note.hold())
            return "还有发票不能确定是否已经开具或作废，或者还没有保存。" + later + "将再次向税控盘查询。";
    }
    return {};
}
