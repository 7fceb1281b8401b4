/*
 * Keeps an order to issue or void an invoice as a note on disk, and finds out afterwards what
 * became of it. givenNow() stamps the order with user, time and disk, writeNote() stores it, and
 * orderOf() rebuilds it from the note. The rebuilt order can then be looked up on the device, in
 * the database and in the log.
 */
#include "common/order_note.h"

#include "base/codes.h"
#include "base/globals.h"
#include "common/f_write_log.h"
#include "windows/busy_notice.h"

namespace {

const char notesFolder[] = "pending/orders";

struct KindWords {
    const char *name; // in the note
    const char *page; // in the log
    const char *deed;
};

// In the order of OrderKind.
constexpr KindWords kinds[] = {{"issue", "Varnel统一发票开具", "Varnel统一发票开具"},
                               {"void", "Varnel统一发票作废", "Varnel统一发票数据作废"},
                               {"blank void", "Varnel统一发票作废", "Varnel统一发票纸张作废"}};

// Writing and reading both go through this table, so a member added here is stored and restored
// alike. A changed key would no longer find its value in notes already written.
constexpr std::pair<const char *, QString Order::*> texts[] = {
    {"code", &Order::code},   {"number", &Order::number},      {"text", &Order::text}, {"reversed", &Order::reversed},
    {"user", &Order::userId}, {"user type", &Order::userType}, {"disk", &Order::serial}};

// isLoggedAsSaved() searches for the very text that logSaved() wrote, so both must take it from
// here.
QString logResult(OrderKind kind, bool saved)
{
    return QString(kinds[int(kind)].deed) + (saved ? "成功！" : "失败！");
}

}

DeviceOutcome Order::lookUp(QString &taxControlCode) const
{
    return kind == OrderKind::Issue ? findIssued(text, taxControlCode) : findVoid(text);
}

// Gives no value if the database couldn't be asked, which is not the same as false. For an issued
// invoice a row of any kind will do, even one voided since; a void needs the row to be marked as
// voided.
std::optional<bool> Order::isInDatabase() const
{
    const std::optional<QString> stored = storedKind(code, number);
    if (!stored)
        return {};
    return kind == OrderKind::Issue ? !stored->isEmpty() : *stored == invoice_kind::voided;
}

void Order::logSaved() const
{
    // Both kinds of void share one operation code; the page is the same too, and only the result
    // text tells them apart.
    f_write_log(userId, userType, logCode(kind == OrderKind::Issue ? Logged::Issued : Logged::Voided),
                kinds[int(kind)].page, "BDQMRLXVDCNZK", logResult(kind, true));
}

void Order::logUnsaved(const QString &table) const
{
    f_write_log(userId, userType, logCode(Logged::Failed), kinds[int(kind)].page, table, logResult(kind, false));
}

bool Order::isLoggedAsSaved() const
{
    return isLoggedSince(time, userId, logResult(kind, true));
}

Order givenNow(Order order)
{
    order.userId = gs_yh_id;
    order.userType = gs_yh_lx;
    // Whole seconds, as the log has them.
    order.time = QDateTime::fromSecsSinceEpoch(QDateTime::currentSecsSinceEpoch());
    order.serial = gs_skpbh;
    return order;
}

std::optional<Note> writeNote(const Order &order)
{
    QJsonObject content = {{"kind", kinds[int(order.kind)].name}, {"time", order.time.toSecsSinceEpoch()}};
    for (const auto &[key, member] : texts)
        content.insert(key, order.*member);
    return Note::write(notesFolder, content);
}

QList<Note> orderNotes()
{
    return Note::allIn(notesFolder);
}

Order orderOf(const Note &note)
{
    const QJsonObject &content = note.content();
    Order order = {.time = QDateTime::fromSecsSinceEpoch(content["time"].toInteger())};
    // Issue isn't compared: a note that names neither void keeps the kind that a new Order has.
    for (const OrderKind kind : {OrderKind::Void, OrderKind::BlankVoid}) {
        if (content["kind"] == kinds[int(kind)].name)
            order.kind = kind;
    }
    for (const auto &[key, member] : texts)
        order.*member = content[key].toString();
    return order;
}

// No value means that the query failed, an empty text that there is no such row.
std::optional<QString> storedKind(const QString &code, const QString &number)
{
    const BusyNotice busy(BusyNotice::Input::Kept);
    Values row;
    // A null kind is read as '?', so that an existing row doesn't look like a missing one.
    const int found = sqlca.selectRow("select coalesce(FPBZ, '?') from BDQMRLXVDCNZK where JDDM = ? and JDHM = ?",
                                      {code, number}, {{}}, row);
    if (found < 0)
        return {};
    return found > 0 ? row[0].text() : QString();
}

QString invoiceName(const QString &code, const QString &number)
{
    return "发票代码为：" + code + "  发票号码为：" + number + "  ";
}
