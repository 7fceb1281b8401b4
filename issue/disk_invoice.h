#pragma once

#include "records/record_store.h"

// What a window says about an invoice whose status on the disk doesn't suit it. An empty text lets the status pass.
struct StatusRefusals {
    QString issued = {};
    QString negative = {};
    QString voided = {};
    QString blank = {};
    QString foreign = {}; // not on this disk
    bool foreignIsAsked = false; // the text is a question, and Yes lets the invoice pass
    QString deleted = {}; // issued, but its record is gone
    QString faulty = {};  // anything else, and a record that makes no sense
    QString stored = {};  // the next blank form, whose number the database holds already
};

// Machine, carrier and tax office: in each invoice of this disk the same.
void fillCarrier(RecordStore &header, int row);

// Whether the disk lets a window go on with an invoice. The user has been told why not.
enum class DiskVerdict {
    Suits,
    Unread,  // a read failed, or no blank form is left: the clerk can only try again or leave
    Refused, // for its status
    WrongDate,
    AboveLimit
};

// Asks the disk, and says why an invoice is refused or can't be asked about.
DiskVerdict askInvoiceStatus(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals);

// The same for the disk's next blank form, which the database must not know yet. A database that can't be read doesn't
// stop the work.
DiskVerdict askNextForm(const QString &code, const QString &number, const StatusRefusals &refusals);

void tellFaultyInvoice(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals);

// Puts the invoice into the stores, or a blank header if its record can't be read; a refused status leaves them alone.
// Says why it gives false.
bool readDiskInvoice(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals,
                     RecordStore &dw_win_main, RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm);

// The same without a look at its status.
bool readDiskRecord(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals,
                    RecordStore &dw_win_main, RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm);
