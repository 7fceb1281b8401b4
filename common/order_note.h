#pragma once

#include "fpmx/orders.h"
#include "settings/note.h"

#include <QDateTime>

// An order to the tax-control disk is noted in the installation before it goes out, so that an invoice or a void that
// only the disk knows of is found again, whenever the program ends.

enum class OrderKind { Issue, Void, BlankVoid };

struct Order {
    OrderKind kind = OrderKind::Issue;
    QString code = {};
    QString number = {};
    QString text = {};     // as the disk gets it: the number alone may have gone to somebody else's invoice
    QString reversed = {}; // code and number of the invoice that a negative one takes back

    // Who gave it, when, and to which disk.
    QString userId = {};
    QString userType = {};
    QDateTime time = {};
    QString serial = {};

    // Asks the disk, without a word, what became of it.
    DeviceOutcome lookUp(QString &taxControlCode) const;
    // Whether the database shows it as carried out; nothing if it can't be read.
    std::optional<bool> isInDatabase() const;

    void logSaved() const;
    void logUnsaved(const QString &table) const;
    bool isLoggedAsSaved() const;
};

// The same order as one that the user gives now, to the disk in use.
Order givenNow(Order order);

std::optional<Note> writeNote(const Order &order);
QList<Note> orderNotes();
Order orderOf(const Note &note);

// What the database's header of that number says in FPBZ: the empty text if there is none, nothing if it can't be read.
std::optional<QString> storedKind(const QString &code, const QString &number);

// How a box begins that tells of an invoice; "的发票…" follows.
QString invoiceName(const QString &code, const QString &number);
