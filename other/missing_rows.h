#pragma once

#include "values/value.h"

#include <QMap>
#include <QStringList>

// Restore and import: what table files hold and the tables lack is added, and nothing that is there changes.

// What a damaged line keeps out.
enum class Damage { KeepsAllOut, KeepsItselfOut };

struct AddedRows {
    bool isStored = false;
    QMap<int, QString> failures; // what is wrong with an entry's file, or why it wasn't stored

    // Of what was stored:
    int newInvoices = 0;
    int knownInvoices = 0;
    QStringList incompleteInvoices; // those of the files whose lines lack a header now, or don't add up to its subtotals
    QList<Values> newUsers;         // id, name, password and type, as the table gives them
};

// The files of these entries, as one unit of work.
AddedRows addMissingRows(const QString &folder, const QList<int> &entries, Damage damage);

// What box and log say in place of a success, behind the name of the work, and what stands below it.
QString incompleteText(const QStringList &invoices);
QString incompleteNote(const QStringList &invoices);
