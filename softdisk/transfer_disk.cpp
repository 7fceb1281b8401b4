#include "operation.h"
#include "taxcontrol.h"

#include <openssl/evp.h>

#include <memory>

namespace {

/// What both kinds of blocks begin with.
struct Block {
    Address address;
    int64_t number;
    std::string_view data;
};

std::optional<Block> readBlock(std::string_view text)
{
    constexpr Field serial{0, 12}, type{12, 2}, number{14, 8};
    constexpr size_t headLength = 22;
    if (text.size() <= headLength || !isDecimal(serial.of(text)) || !readHexNumber(type.of(text))
        || !readHexNumber(number.of(text)))
        return {};
    return Block{{std::string(serial.of(text)), std::string(type.of(text))},
                 *readHexNumber(number.of(text)),
                 text.substr(headLength)};
}

void storeBlock(Call &call, std::string_view kind, const Block &block)
{
    call.database.change("INSERT OR REPLACE INTO block VALUES (?, ?, ?, ?, ?, ?)", call.disk, kind,
                         block.address.serial, block.address.type, block.number, block.data);
}

/// The first block of a declaration: the signature over the records that follow, and the state of the disk.
namespace declaration {
constexpr Field start{0, 8}, end{8, 8}, digest{16, 64}, monitoringData{106, monitoring::length};
constexpr size_t length = 198;
}

std::string digestOfRecords(Call &call, const Address &address)
{
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit_ex(context.get(), EVP_sha256(), nullptr);
    Rows blocks = call.database.select("SELECT text FROM block WHERE disk = ? AND kind = 'declaration' AND serial = ? "
                                       "AND type = ? AND number > 0 ORDER BY number",
                                       call.disk, address.serial, address.type);
    while (blocks.next())
        EVP_DigestUpdate(context.get(), blocks.text(0).data(), blocks.text(0).size());
    std::string bytes(32, '\0');
    EVP_DigestFinal_ex(context.get(), reinterpret_cast<unsigned char *>(bytes.data()), nullptr);
    return *hexText(bytes, 64);
}

/// Does the tax office's part: the receipt, and the monitoring data of the next period.
void answerDeclaration(Call &call, const Address &address)
{
    std::string first;
    {
        Rows row = call.database.select("SELECT text FROM block WHERE disk = ? AND kind = 'declaration' "
                                        "AND serial = ? AND type = ? AND number = 0",
                                        call.disk, address.serial, address.type);
        if (!row.next())
            return;
        first = row.text(0);
    }
    const auto end = first.size() == declaration::length ? readDate(declaration::end.of(first)) : std::nullopt;
    if (!end || declaration::digest.of(first) != digestOfRecords(call, address))
        refuse(error::wrongSignature);

    const Date nextStart = *end + std::chrono::days(1);
    std::string control(declaration::monitoringData.of(first));
    monitoring::periodStart.put(control, dateText(nextStart));
    monitoring::periodEnd.put(control, dateText(lastDayOfMonth(nextStart, 0)));
    monitoring::deadline.put(control, dateText(lastDayOfMonth(nextStart, 2)));
    waiting::write(call.database, call.disk, waiting::control, address, control);
    waiting::write(call.database, call.disk, waiting::receipt, address,
                   address.serial + address.type + std::string(declaration::start.of(first))
                       + std::string(declaration::end.of(first)));
}

int16_t readWaiting(const char *name, std::string_view kind, const char *serial, int16_t type, const Reply &reply)
{
    return operate(name, transferDisk, Access::reads, reply, [&](Call &call) {
        const Address address{withoutBlanks(input(serial)), hexNumber(uint8_t(type), 2)};
        const auto text = waiting::read(call.database, call.disk, kind, address);
        if (!text)
            refuse(error::nothingFound);
        return *text;
    });
}

}

int16_t WriteDeclareData(int16_t bdataflag, const char *sdeclaredata)
{
    return operate(__func__, transferDisk, Access::changes, {}, [&](Call &call) {
        const auto block = readBlock(input(sdeclaredata));
        if (bdataflag != 0 || !block)
            throw Answer{-3, {}};
        if (block->number == 0) {
            call.database.change(
                "DELETE FROM block WHERE disk = ? AND kind = 'declaration' AND serial = ? AND type = ?", call.disk,
                block->address.serial, block->address.type);
        } else {
            // After a lost answer the last block comes again; a gap would be a lost day.
            Rows last = call.database.select("SELECT number, text FROM block WHERE disk = ? AND kind = 'declaration' "
                                             "AND serial = ? AND type = ? ORDER BY number DESC LIMIT 1",
                                             call.disk, block->address.serial, block->address.type);
            const bool follows = last.next() && block->number == last.number(0) + 1;
            if (!follows && !(block->number == last.number(0) && block->data == last.text(1)))
                refuse(error::wrongArgument);
        }
        storeBlock(call, "declaration", *block);
        return std::string();
    });
}

int16_t WriteCheckInvoDetail(const char *scheckdetail)
{
    return operate(__func__, transferDisk, Access::changes, {}, [&](Call &call) {
        const auto block = readBlock(input(scheckdetail));
        if (!block)
            throw Answer{-3, {}};
        storeBlock(call, "check", *block);
        if (block->number == 0)
            answerDeclaration(call, block->address);
        return std::string();
    });
}

int16_t ReadBuyInvoInfo(const char *sskdisknumber, int16_t binvotype, char *sinvoinfo)
{
    return readWaiting(__func__, waiting::purchase, sskdisknumber, binvotype, {sinvoinfo, 65536});
}

int16_t ReadCtlData(const char *sskdisknumber, int16_t binvotype, char *sctldata)
{
    return readWaiting(__func__, waiting::control, sskdisknumber, binvotype, {sctldata, 65536});
}

int16_t ReadLoginInfo(const char *sskdisknumber, int16_t binvotype, char *slogininfo)
{
    return readWaiting(__func__, waiting::registration, sskdisknumber, binvotype, {slogininfo, 65536});
}

int16_t ReadRTCDeclareData(const char *sskdisknumber, int16_t binvotype, char *srtcdata)
{
    return readWaiting(__func__, waiting::receipt, sskdisknumber, binvotype, {srtcdata, 1024});
}

int16_t GetRTCTime(char *srtctime)
{
    return operate(__func__, transferDisk, Access::reads, {srtctime, 1024},
                   [](Call &call) { return timeText(readClock(call.database, call.disk)); });
}
