#pragma once

#include <QString>

class QDate;
class RecordStore;

// Writes a month's invoices as the tax authority's collection interface reads them, and beside the list a small file
// with its checksum. False if one of the two can't be written; `failed` is its path then. A list never lies beside
// the checksum of another.
bool writeInvoiceList(const RecordStore &invoices, const QDate &month, const QString &folder, QString &failed);
