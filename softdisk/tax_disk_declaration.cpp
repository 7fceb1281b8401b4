#include "operation.h"
#include "taxcontrol.h"

namespace {

/// A declaration receipt: for which disk and invoice type, and the period that was declared.
namespace receipt {
constexpr Field serial{0, 12}, end{22, 8};
constexpr size_t length = 30;
}

std::string requireType(Call &call, int16_t type)
{
    const std::string own = taxDiskAddress(call.database, call.disk).type;
    if (type < 0 || type > 255 || hexNumber(uint64_t(type), 2) != own)
        refuse(error::wrongInvoiceType);
    return own;
}

}

int16_t SendCtlData(int16_t bauthmode, const char *sctldata, const char *, const char *)
{
    return operate(__func__, taxDisk, Access::changes, {}, [&](Call &call) {
        const std::string_view text = input(sctldata);
        if (bauthmode != 0 || !monitoring::isValid(text))
            throw Answer{-3, {}};
        if (text != call.textOfDisk("SELECT monitoring FROM disk WHERE id = ?"))
            call.database.change("UPDATE disk SET monitoring = ?, positive_sum = 0, negative_sum = 0, "
                                 "sums_after = sequence WHERE id = ?",
                                 text, call.disk);
        return std::string();
    });
}

int16_t QuerySubUser(const char *ssubyhsbh)
{
    return operate(__func__, taxDisk, Access::reads, {}, [&](Call &call) {
        const std::string user = withoutBlanks(input(ssubyhsbh));
        if (user.empty() || user != call.textOfDisk("SELECT sub_user FROM disk WHERE id = ?"))
            refuse(error::noSubUser);
        return std::string();
    });
}

int16_t QueryAllInvoType(char *stypes)
{
    return operate(__func__, taxDisk, Access::reads, {stypes, 2048},
                   [](Call &call) { return taxDiskAddress(call.database, call.disk).type; });
}

int16_t QueryCurInvoType(char *stype)
{
    return operate(__func__, taxDisk, Access::reads, {stype, 1024},
                   [](Call &call) { return call.session.invoiceType; });
}

int16_t SelectInvoType(int16_t binvotype)
{
    return operate(__func__, taxDisk, Access::reads, {}, [&](Call &call) {
        call.session.invoiceType = requireType(call, binvotype);
        return std::string();
    });
}

int16_t QueryCurInvoTemp(char *stemplet)
{
    // The disk has one template for each invoice type: the layout of its records, version 1.
    return operate(__func__, taxDisk, Access::reads, {stemplet, 65536},
                   [](Call &call) { return call.session.invoiceType + "01"; });
}

int16_t ReadLastDeclareDate(char *sdeclaredate)
{
    return operate(__func__, taxDisk, Access::reads, {sdeclaredate, 1024},
                   [](Call &call) { return call.textOfDisk("SELECT declared FROM disk WHERE id = ?"); });
}

int16_t SetRTCTime(const char *srtctime)
{
    return operate(__func__, taxDisk, Access::changes, {}, [&](Call &call) {
        const auto time = readTime(withoutBlanks(input(srtctime)));
        if (!time)
            refuse(error::wrongDate);
        setClock(call.database, call.disk, *time);
        return std::string();
    });
}

int16_t ReadRTCInvoice(int16_t bapptype, int16_t binvotype, char *srtcinvoice)
{
    return operate(__func__, taxDisk, Access::reads, {srtcinvoice, 1024}, [&](Call &call) {
        if (bapptype != 1 && bapptype != 2)
            refuse(error::wrongApplication);
        const std::string type = requireType(call, binvotype);
        Rows row = call.database.select("SELECT positive_sum, negative_sum, monitoring FROM disk WHERE id = ?",
                                        call.disk);
        row.next();
        return type + hexNumber(uint64_t(row.number(0)), 12) + hexNumber(uint64_t(row.number(1)), 12)
               + std::string(row.text(2));
    });
}

int16_t WriteRTCInvoice(int16_t bauthmode, const char *srtcinvoice)
{
    return operate(__func__, taxDisk, Access::changes, {}, [&](Call &call) {
        const std::string_view text = input(srtcinvoice);
        if (bauthmode != 0 || text.size() != receipt::length || !readDate(receipt::end.of(text)))
            throw Answer{-3, {}};
        if (receipt::serial.of(text) != call.textOfDisk("SELECT serial FROM disk WHERE id = ?"))
            refuse(error::nothingFound);
        if (text == call.textOfDisk("SELECT receipt FROM disk WHERE id = ?"))
            refuse(error::receiptKnown);
        // An older receipt would let declared invoices be voided.
        if (receipt::end.of(text) < call.textOfDisk("SELECT declared FROM disk WHERE id = ?"))
            refuse(error::wrongDate);
        call.database.change("UPDATE disk SET receipt = ?, declared = ? WHERE id = ?", text, receipt::end.of(text),
                             call.disk);
        return std::string();
    });
}
