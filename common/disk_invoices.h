#pragma once

#include "records/record_store.h"

#include <QSet>

#include <optional>

// Bringing the database up to what the tax-control disk holds. Nothing here shows a box or writes a log line.

// Invoices as the tables hold them: headers, transport items, other fees.
struct InvoiceSet {
    RecordStore &main;
    RecordStore &ysxm;
    RecordStore &qtxm;

    void reset();
};

// Code and number with a blank between them; of a row, those of the invoice that the header or the line belongs to.
QString invoiceKey(const QString &code, const QString &number);
QString invoiceKey(const RecordStore &store, int row);

struct StoredInvoices {
    bool hadCopies = false;
    // Those that were left out, by their keys.
    QSet<QString> foreign = {}; // the database holds another invoice under that number: its tax-control code differs
    QSet<QString> unfit = {};   // two lines have one name, which the tables can't hold but other programs issue
};

// Puts invoices that were read from the disk in place of the database's copies, in one unit of work, and touches no
// other. A copy that is void stays so, because the void may be younger than what was read, unless it is one of
// `voidBeforeReading`. Nothing: the database failed and is as it was; sqlca has its words.
std::optional<StoredInvoices> storeDiskInvoices(const InvoiceSet &invoices,
                                                const QSet<QString> &voidBeforeReading = {});

// Reads one invoice or voided form from the open disk and stores it so.
enum class FetchedInvoice { Stored, Unread, Foreign, Unfit, DatabaseFailed };
[[nodiscard]] FetchedInvoice fetchDiskInvoice(const QString &code, const QString &number);
