#include "operation.h"
#include "taxcontrol.h"

#include <sys/statvfs.h>

#include <algorithm>

namespace {

/// Counts a wrong PIN before it is refused: the count must stay.
void checkPin(Call &call, std::string_view pin)
{
    if (pin.empty() || pin.size() > 8)
        throw Answer{-3, {}};
    int64_t tries = 0;
    bool right = false;
    {
        Rows row = call.database.select("SELECT pin_salt, pin_digest, pin_tries FROM disk WHERE id = ?", call.disk);
        row.next();
        tries = row.number(2);
        right = tries > 0 && pinDigest(row.text(0), pin) == row.text(1);
    }
    if (tries == 0)
        refuse(error::pinLocked);
    tries = right ? pinTries : tries - 1;
    call.database.change("UPDATE disk SET pin_tries = ? WHERE id = ?", tries, call.disk);
    if (right)
        return;
    call.transaction.commit();
    refuse(("09D1C" + std::to_string(tries)).c_str());
}

}

int16_t OpenDisk(int16_t uctype, char *sdiskserialnumber)
{
    return operate(__func__, uctype, Access::opens, {sdiskserialnumber, 1024},
                   [](Call &call) { return call.textOfDisk("SELECT serial FROM disk WHERE id = ?"); });
}

int16_t CloseDisk(int16_t uctype)
{
    return operate(__func__, uctype, Access::reads, {}, [](Call &call) {
        call.session = {};
        return std::string();
    });
}

int16_t GetCurStatus(int16_t uctype, char *sstatus)
{
    return operate(__func__, uctype, Access::reads, {sstatus, 128}, [](Call &) { return std::string("00"); });
}

int16_t GetClock(int16_t uctype, char *sclock)
{
    return operate(__func__, uctype, Access::reads, {sclock, 1024},
                   [](Call &call) { return timeText(readClock(call.database, call.disk)); });
}

int16_t ReadManageData(int16_t uctype, int16_t btag, char *smanagedata)
{
    const size_t length = btag == 5 ? 1048576 : 65536;
    return operate(__func__, uctype, Access::reads, {smanagedata, length}, [&](Call &call) {
        std::string block;
        if (btag == 1)
            block = call.textOfDisk("SELECT monitoring FROM disk WHERE id = ?");
        else if (btag == 2)
            block = call.textOfDisk("SELECT basic FROM disk WHERE id = ?");
        else if (btag == 3)
            block = call.textOfDisk("SELECT general FROM disk WHERE id = ?");
        if (block.empty())
            refuse(error::nothingFound);
        return block;
    });
}

int16_t GetExeResult(int16_t uctype, char *srespbuffer)
{
    return operate(__func__, uctype, Access::reads, {srespbuffer, 65536},
                   [](Call &call) { return call.session.lastReply; });
}

int16_t CheckPIN(int16_t uctype, const char *spwd)
{
    return operate(__func__, uctype, Access::changes, {}, [&](Call &call) {
        checkPin(call, input(spwd));
        return std::string();
    });
}

int16_t ModifyPIN(int16_t uctype, const char *soldpwd, const char *snewpwd)
{
    return operate(__func__, uctype, Access::changes, {}, [&](Call &call) {
        const std::string_view pin = input(snewpwd);
        if (pin.empty() || pin.size() > 8)
            throw Answer{-3, {}};
        checkPin(call, input(soldpwd));
        const std::string salt = call.textOfDisk("SELECT pin_salt FROM disk WHERE id = ?");
        call.database.change("UPDATE disk SET pin_digest = ? WHERE id = ?", pinDigest(salt, pin), call.disk);
        return std::string();
    });
}

int16_t QuerySpace(int16_t uctype, char *sspace)
{
    return operate(__func__, uctype, Access::reads, {sspace, 1024}, [](Call &) {
        struct statvfs space;
        if (statvfs(diskFolder().c_str(), &space) != 0)
            refuse(error::storage);
        // The callers keep the number in 32 bits with a sign.
        return hexNumber(std::min<uint64_t>(space.f_bavail * space.f_frsize / 1024, INT32_MAX), 8);
    });
}

int16_t UpdateLoginInfo(int16_t uctype, int16_t bauthmode, const char *slogininfo)
{
    return operate(__func__, uctype, Access::changes, {}, [&](Call &call) {
        const std::string_view text = input(slogininfo);
        if (bauthmode != 0 || text.size() != basic::length + general::length)
            throw Answer{-3, {}};
        const std::string_view basicBlock = text.substr(0, basic::length);
        if (basic::serial.of(basicBlock) != call.textOfDisk("SELECT serial FROM disk WHERE id = ?"))
            refuse(error::nothingFound);
        call.database.change("UPDATE disk SET basic = ?, general = ? WHERE id = ?", basicBlock,
                             text.substr(basic::length), call.disk);
        return std::string();
    });
}

int16_t SelectTaxApp(int16_t uctype, int16_t bapptype)
{
    return operate(__func__, uctype, Access::reads, {}, [&](Call &call) {
        if (bapptype != 1 && bapptype != 2)
            refuse(error::wrongApplication);
        call.session.application = bapptype;
        return std::string();
    });
}

int16_t QueryCurTaxApp(int16_t uctype, char *staxapp)
{
    return operate(__func__, uctype, Access::reads, {staxapp, 1024},
                   [](Call &call) { return hexNumber(uint64_t(call.session.application), 2); });
}

void GetLastErr(char *serror)
{
    serror[lastError().copy(serror, 1024)] = '\0';
}
