#pragma once

// The tax-control disk and the transfer disk, found by name in libTaxControl.so.
//
// Texts are zero-terminated GBK bytes. `uctype` is 0 for the tax-control disk and 1 for the transfer disk. Every
// reply buffer holds the number of characters told at its function, and one more for the terminating zero; a longer
// reply is never cut: the operation answers -1 with "09C002" and leaves the buffer alone.
//
// Every operation answers 0 for success, -1 for a refusal whose code GetLastErr tells, -2 if the disk is closed or
// unplugged, -3 for a wrong parameter, -5 if the disk's clock has lost power. A change is on the disk, whole, before
// its answer is given. No reply begins or ends with a blank.

#include <stdint.h>

#ifdef __cplusplus
extern "C" {
#endif
#pragma GCC visibility push(default)

// Both disks

/// Opens a disk that is plugged in, for this process, and replies its serial number of 12 digits.
/// Opening an open disk is allowed. Reply: 1024.
int16_t OpenDisk(int16_t uctype, char *sdiskserialnumber);

/// Closes a disk for this process; from then on every operation on it answers -2 until it is opened again.
int16_t CloseDisk(int16_t uctype);

/// Answers 0 if the disk is open and plugged in; the reply "00" means nothing more. Reply: 128.
int16_t GetCurStatus(int16_t uctype, char *sstatus);

/// Replies the disk's clock as 14 digits, YYYYMMDDHHMMSS. Reply: 1024.
int16_t GetClock(int16_t uctype, char *sclock);

/// Replies one block of management data: 1 monitoring data, 2 and 3 registration data.
/// Blocks that the disk doesn't hold answer "09D106". Reply: 65536 (block 5: 1048576).
int16_t ReadManageData(int16_t uctype, int16_t btag, char *smanagedata);

/// Replies what the last operation on this disk replied, or its error code if it was refused. Reply: 65536.
int16_t GetExeResult(int16_t uctype, char *srespbuffer);

/// Compares a PIN of 1 to 8 bytes with the disk's. Each wrong one is refused with "09D1C" and the number of tries
/// left, after the last of them the disk is locked to PINs.
int16_t CheckPIN(int16_t uctype, const char *spwd);

/// Changes the PIN if the old one is right; wrong ones count as in CheckPIN.
int16_t ModifyPIN(int16_t uctype, const char *soldpwd, const char *snewpwd);

/// Replies the free space in kilobytes, as 8 hex digits. Reply: 1024.
int16_t QuerySpace(int16_t uctype, char *sspace);

/// Replaces the registration data (blocks 2 and 3 together) by what ReadLoginInfo replied.
/// Another disk's text is refused with "09D106". `bauthmode` is 0.
int16_t UpdateLoginInfo(int16_t uctype, int16_t bauthmode, const char *slogininfo);

/// Selects a tax application; the disks know 1 and 2.
int16_t SelectTaxApp(int16_t uctype, int16_t bapptype);

/// Replies the selected tax application as 2 hex digits. Reply: 1024.
int16_t QueryCurTaxApp(int16_t uctype, char *staxapp);

/// Writes the six-character code of the operation that was refused last, on either disk. Reply: 1024.
void GetLastErr(char *serror);

// Tax-control disk: invoices

/// Issues the invoice and replies its 144-character code. `binvotype` is 0 for a positive and 1 for a negative
/// invoice; an identical repeat is answered like the first call, and issues nothing. Reply: 1024.
int16_t MakeoutInvo(int16_t binvotype, int16_t bdkflag, const char *sinvodetail, char *srespbuffer);

/// Voids an issued invoice, or the next blank form, by a text of 152 characters: void date 8, total 12, six amounts
/// of 12, voider 40, invoice code 12, number 8. An identical repeat answers 0 and changes nothing.
int16_t BlankoutInvo(const char *sinvoinfo);

/// Adds the purchased segments that ReadBuyInvoInfo replied; those that the disk has already aren't added again.
/// `bauthmode` is 0.
int16_t RecordInvo(int16_t bauthmode, const char *sinvoinfo);

/// Replies the next blank form (code 12, number 8), the forms left (8 hex digits), the number of segments
/// (2 hex digits) and 76 characters for each segment with forms left, in order of use. Reply: 65536.
int16_t QueryInvoSection(char *srespbuffer);

/// Replies the last record, as ReadInvoDetail does; a voided blank form is one too. Reply: 65536.
int16_t QueryLastInvoDetail(char *srespbuffer);

/// Replies whole records, one after another. `bmode` 0: by code 12, first number 8 and count as 4 hex digits, where
/// nothing found is refused with "09D105"; 1: by first and last issue date, where it is 0 and the empty text, and only
/// the buffer's first byte is written. Reply: 4194304.
int16_t ReadInvoDetail(int16_t bmode, const char *scondition, char *srespbuffer);

/// Replies the signature over the records of a period: its two dates, then 64 hex digits. From then on nothing up
/// to its last day is issued (09D107) or voided (09D11C). Reply: 65536.
int16_t GetSignature(const char *sdatestart, const char *sdateend, char *srespbuffer);

/// Replaces the monitoring data by what ReadCtlData replied and clears the cumulative sums; the block that is in
/// force changes nothing. `bauthmode` is 0, the last two texts are empty.
int16_t SendCtlData(int16_t bauthmode, const char *sctldata, const char *sdate, const char *sclockfactor);

/// Replies the status of a form: "10" blank, "00" to "04" as in its record, "12" its record was deleted, "11" never
/// on this disk. Reply: 1024.
int16_t GetInvoStatus(const char *sinvocode, const char *sinvonumber, char *status);

/// Replies how many invoices between two issue dates have the statuses 00 to 04, 8 hex digits each. Reply: 65536.
int16_t QueryInvoUsed(const char *sstartdate, const char *senddate, char *sinvoinfo);

/// Replies the cumulative sums of positive and of negative invoices, in hundredths, 12 hex digits each. Reply: 65536.
int16_t QueryCurSum(char *stotle);

/// Answers 0 if the taxpayer id, filled with blanks to 20 characters, is one of the disk's sub-users, else "09D113".
int16_t QuerySubUser(const char *ssubyhsbh);

/// Replies all invoice types of the disk, 2 hex digits each. Reply: 2048.
int16_t QueryAllInvoType(char *stypes);

/// Replies the selected invoice type as 2 hex digits. Reply: 1024.
int16_t QueryCurInvoType(char *stype);

/// Selects an invoice type; one that the disk doesn't hold is refused with "09D110".
int16_t SelectInvoType(int16_t binvotype);

/// Replies the template of the selected invoice type. Reply: 65536.
int16_t QueryCurInvoTemp(char *stemplet);

// Tax-control disk: declaration

/// Replies the last day of the period declared last, YYYYMMDD. Reply: 1024.
int16_t ReadLastDeclareDate(char *sdeclaredate);

/// Sets the clock to 14 digits, YYYYMMDDHHMMSS, as GetRTCTime replies them; another text is refused with "09D107".
int16_t SetRTCTime(const char *srtctime);

/// Replies the sums and the monitoring data that a declaration carries for this application and type. Reply: 1024.
int16_t ReadRTCInvoice(int16_t bapptype, int16_t binvotype, char *srtcinvoice);

/// Takes the declaration receipt that ReadRTCDeclareData replied and moves the last declaration date.
/// The receipt that was taken last is refused with "09FFA2", another disk's with "09D106". `bauthmode` is 0.
int16_t WriteRTCInvoice(int16_t bauthmode, const char *srtcinvoice);

// Transfer disk

/// Writes one block of a declaration: serial 12, type 2, block number 8 (hex), data. Number 0 begins a new
/// declaration, and the others follow without a gap. `bdataflag` is 0.
int16_t WriteDeclareData(int16_t bdataflag, const char *sdeclaredata);

/// Replies the purchased segments that wait for this tax-control disk, or "09D106". Reply: 65536.
int16_t ReadBuyInvoInfo(const char *sskdisknumber, int16_t binvotype, char *sinvoinfo);

/// Replies the monitoring data that wait for this tax-control disk, or "09D106". Reply: 65536.
int16_t ReadCtlData(const char *sskdisknumber, int16_t binvotype, char *sctldata);

/// Replies the registration data that wait for this tax-control disk, or "09D106". Reply: 65536.
int16_t ReadLoginInfo(const char *sskdisknumber, int16_t binvotype, char *slogininfo);

/// Writes one block for checking. The one that writes the segments off ends the declaration, and the receipt and the
/// next period's monitoring data wait at once.
int16_t WriteCheckInvoDetail(const char *scheckdetail);

/// Replies the transfer disk's clock as 14 digits, YYYYMMDDHHMMSS. Reply: 1024.
int16_t GetRTCTime(char *srtctime);

/// Replies the declaration receipt that waits for this tax-control disk, or "09D106". Reply: 1024.
int16_t ReadRTCDeclareData(const char *sskdisknumber, int16_t binvotype, char *srtcdata);

// Conversions; they need no disk

/// Writes two capital hex digits for each byte, filled with "20" to `len` characters; a text that doesn't fit gives
/// the empty text. `hex`: `len`.
void Asc2Hex(const char *ascii, int32_t len, char *hex);

/// Writes the bytes that the hex digits (both cases) stand for; other characters give the empty text.
/// `ascii`: half the length of `hex`.
void Hex2Asc(const char *hex, char *ascii);

/// Writes a whole decimal number as capital hex digits, filled with "0" to `len` characters. A negative number, one
/// that doesn't fit, and anything else give the empty text. `hex`: `len`.
void Int2Hex(const char *deci, int32_t len, char *hex);

/// Writes the decimal number that the hex digits (both cases) stand for; nothing, or other characters, gives "0".
/// `deci`: twice the length of `hex`, at least 1.
void Hex2Int(const char *hex, char *deci);

#pragma GCC visibility pop
#ifdef __cplusplus
}
#endif
