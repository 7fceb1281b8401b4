#include "operation.h"

#include <sys/stat.h>

#include <csignal>
#include <cstring>
#include <memory>

namespace {

struct Fault {
    Answer answer;
    bool after;
    bool kill;
    std::optional<std::string> reply;
};

struct Process {
    std::unique_ptr<Database> database;
    std::string path;
    struct stat file;
    Session sessions[2];
    std::string lastError = "000000";
};

Process process;

Database &openDatabase()
{
    const std::string path = diskFile();
    struct stat file;
    if (stat(path.c_str(), &file) != 0)
        throw Answer{-2, {}};
    const bool same = process.database && process.path == path && process.file.st_ino == file.st_ino
                      && process.file.st_dev == file.st_dev;
    if (!same) {
        process.database.reset();
        process.sessions[taxDisk] = process.sessions[transferDisk] = {};
        auto database = std::make_unique<Database>(path);
        upgradeDisks(*database);
        process.database = std::move(database);
        process.path = path;
        process.file = file;
    }
    return *process.database;
}

std::optional<Fault> takeFault(Database &database, const char *operation)
{
    Transaction transaction(database, true);
    std::optional<Fault> fault;
    int64_t id = 0;
    {
        Rows row = database.select("SELECT id, skip, after, kill, status, code, reply FROM fault WHERE operation = ? "
                                   "ORDER BY id LIMIT 1",
                                   std::string_view(operation));
        if (!row.next())
            return {};
        id = row.number(0);
        if (row.number(1) == 0) {
            fault = {{int16_t(row.number(4)), std::string(row.text(5))}, row.number(2) != 0, row.number(3) != 0, {}};
            if (!row.isNull(6))
                fault->reply = row.text(6);
        }
    }
    if (fault) {
        database.change("UPDATE fault SET times = times - 1 WHERE id = ?", id);
        database.change("DELETE FROM fault WHERE id = ? AND times <= 0", id);
    } else {
        database.change("UPDATE fault SET skip = skip - 1 WHERE id = ?", id);
    }
    transaction.commit();
    return fault;
}

void hand(const Reply &reply, const std::string &text)
{
    if (text.size() > reply.length)
        refuse(error::tooLong);
    if (reply.buffer)
        std::memcpy(reply.buffer, text.c_str(), text.size() + 1);
}

[[noreturn]] void fail(const Fault &fault, const Reply &reply)
{
    if (fault.kill)
        std::raise(SIGKILL);
    if (fault.reply)
        hand(reply, *fault.reply);
    throw fault.answer;
}

void perform(Database &database, Session &session, DiskKind kind, Access access, const Reply &reply,
             const std::function<std::string(Call &)> &action, const char *name)
{
    std::optional<Transaction> transaction(std::in_place, database, access == Access::changes);
    const Port port = readPort(database, kind);
    const bool open = session.disk != 0 && session.plugging == port.plugging;
    if (!port.plugged || (!open && access != Access::opens))
        throw Answer{-2, {}};

    std::optional<Fault> fault;
    if (port.hasFaults) {
        transaction.reset();
        fault = takeFault(database, name);
        if (fault && !fault->after)
            fail(*fault, reply);
        transaction.emplace(database, access == Access::changes);
    }

    if (access == Access::opens)
        session = {port.disk, port.plugging, 2, kind == taxDisk ? taxDiskAddress(database, port.disk).type : "", {}};
    try {
        Call call{database, session, *transaction, port.disk};
        std::string text = action(call);
        if (text.size() > reply.length)
            refuse(error::tooLong);
        transaction->commit();
        if (!fault)
            hand(reply, text);
        session.lastReply = std::move(text);
    } catch (const Answer &) {
        if (!fault)
            throw;
    }
    if (fault)
        fail(*fault, reply);
}

}

void refuse(const char *code)
{
    throw Answer{-1, code};
}

std::string Call::textOfDisk(const char *select) const
{
    Rows row = database.select(select, disk);
    row.next();
    return std::string(row.text(0));
}

int16_t operate(const char *name, int16_t uctype, Access access, Reply reply,
                const std::function<std::string(Call &)> &action)
{
    if (uctype != taxDisk && uctype != transferDisk)
        return -3;
    Answer answer{0, {}};
    try {
        perform(openDatabase(), process.sessions[uctype], DiskKind(uctype), access, reply, action, name);
    } catch (const Answer &other) {
        answer = other;
    } catch (const DatabaseError &problem) {
        const int code = problem.code & 0xFF;
        const bool unreachable = code == SQLITE_BUSY || code == SQLITE_CANTOPEN;
        answer = unreachable ? Answer{-2, {}} : Answer{-1, error::storage};
    } catch (const std::exception &) {
        answer = {-1, error::storage};
    }
    if (answer.status == -1) {
        process.lastError = answer.code;
        process.sessions[uctype].lastReply = answer.code;
    }
    return answer.status;
}

const std::string &lastError()
{
    return process.lastError;
}
