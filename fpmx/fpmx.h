#pragma once

#include "fpmx/str_lomt_fpmx_field.h"
#include "records/record_store.h"

// The invoice-detail record: the line of fixed-width fields in which the tax-control disk keeps an invoice.
// Its status is one of `form_status`.

// What the disk puts in front of a record: a running number, the length of the rest, its status.
namespace record_head {
inline constexpr int lengthAt = 8;
inline constexpr int statusAt = 12;
inline constexpr int size = 14;

// In characters.
qsizetype bodyLength(const QString &head);
inline QString status(const QString &head) { return head.mid(statusAt, size - statusAt); }
}

// Decodes one whole record. False, with nothing changed, if it isn't one; a field that the record doesn't have
// keeps what it held.
bool f_skp_parse_fpmx(const QString &as_fpmx, QString &as_fpstate, str_lomt_fpmx_field_data &astr_fpmx);

// The stores below have the columns of the invoice tables: header, transport items, other fees. Rows are only added:
// the caller empties the stores, and accepts an open edit, before the call.

// Adds a decoded record: the header row, and with `ab_child` its lines.
bool f_skp_write_fpmx_datawindow(const str_lomt_fpmx_field_data &astr_fpmx, bool ab_child, const QString &as_fpstate,
                                 RecordStore &dw_win_main, RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm);

// Adds the invoice with this code (12 characters) and number (8).
bool f_skp_read_fpmx_code(bool ab_check, const QString &as_fpdm, const QString &as_fphm, RecordStore &dw_win_main,
                          RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm, bool ab_tip);

// Its reading half, with the reason. Unread: the disk failed, which `tip` lets be shown; Faulty: what it gave makes no
// sense.
enum class RecordRead { Done, Unread, Faulty };
RecordRead readInvoiceRecord(bool check, const QString &code, const QString &number, QString &status,
                             str_lomt_fpmx_field_data &invoice, bool tip);

// The functions below read the disk day by day. A day that can't be read ends them with false, and its date and the
// reason have been shown.

// Adds the issued invoices, without the voided ones; `as_dkbz` "1" or "0" keeps those with that deduction flag,
// the empty text all.
bool f_skp_read_fpmx_date(bool ab_check, QDate adate_qs, QDate adate_zz, const QString &as_dkbz, RecordStore &dw_win);

// Adds the invoices that match. Numbers have 8 digits; of the other texts an empty one matches all, and the rest need
// only be contained, except `as_dkbz`. `as_fpbz` is "111" for all kinds, "100" positive, "010" voided, "001" negative.
bool f_skp_read_fpmx_demand(bool ab_check, QDate adate_qs, QDate adate_zz, const QString &as_fpdm,
                            const QString &as_fphm_qs, const QString &as_fphm_zz, const QString &as_skpbh,
                            const QString &as_shrsbh, const QString &as_fhrsbh, const QString &as_cyrsbh,
                            const QString &as_zgswjg_dm, const QString &as_kpr, const QString &as_dkbz,
                            const QString &as_fpbz, bool ab_child, RecordStore &dw_win_main,
                            RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm);

// The test that f_skp_read_fpmx_demand makes on each record.
bool f_skp_read_fpmx_demand_parse(const QString &as_fpdm, const QString &as_fphm_qs, const QString &as_fphm_zz,
                                  const QString &as_skpbh, const QString &as_shrsbh, const QString &as_fhrsbh,
                                  const QString &as_cyrsbh, const QString &as_zgswjg_dm, const QString &as_kpr,
                                  const QString &as_dkbz, const QString &as_fpbz,
                                  const str_lomt_fpmx_field_data &astr_fpmx);

// What the transfer disk takes for the tax office: the payload behind the tax-control disk's serial number, the invoice
// type and the block's number.
QString transferBlock(int number, const QString &payload);

// Writes the declaration of a period to the transfer disk: a block with the signature, then one for each day that
// has records.
bool f_skp_write_bssj_fpmx(bool ab_check, QDate adate_qs, QDate adate_zz, const QString &as_sjqm);

// Writes the records of a period to the transfer disk for checking, one block a day.
bool f_skp_write_fpmx_csp(bool ab_check, QDate adate_qs, QDate adate_zz);
