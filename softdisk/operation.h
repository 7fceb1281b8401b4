#pragma once

#include "disks.h"

#include <functional>

/// Ends an operation without a success. Nothing that it changed stays.
struct Answer {
    int16_t status;
    std::string code; // for GetLastErr, if the disk refuses
};

[[noreturn]] void refuse(const char *code);

namespace error {
constexpr char storage[] = "040000", wrongArgument[] = "092400", forbidden[] = "09C000", tooLong[] = "09C002",
               singleLimit[] = "09D101", cumulativeLimit[] = "09D102", noFormsLeft[] = "09D103",
               alreadyVoid[] = "09D104", noSuchInvoice[] = "09D105", nothingFound[] = "09D106", wrongDate[] = "09D107",
               wrongNumber[] = "09D108", pastDeadline[] = "09D109", wrongUnit[] = "09D10A", pinLocked[] = "09D10B",
               wrongSum[] = "09D10E", wrongInvoiceType[] = "09D110", noOrigin[] = "09D112", noSubUser[] = "09D113",
               wrongApplication[] = "09D114", alreadyRecorded[] = "09D119", wrongTaxOffice[] = "09D11A",
               wrongSignature[] = "09D11B", alreadyDeclared[] = "09D11C", receiptKnown[] = "09FFA2";
}

/// What this process has made of an open disk.
struct Session {
    int64_t disk = 0; // 0: closed
    int64_t plugging = 0;
    int16_t application = 2;
    std::string invoiceType;
    std::string lastReply;
};

struct Call {
    Database &database;
    Session &session;
    Transaction &transaction;
    int64_t disk;

    std::string textOfDisk(const char *select) const;
};

enum class Access { opens, reads, changes };

struct Reply {
    char *buffer = nullptr;
    size_t length = 0; // without the terminating zero
};

/// Runs one operation on a disk as a single transaction and hands over its reply only after the commit.
int16_t operate(const char *name, int16_t uctype, Access access, Reply reply,
                const std::function<std::string(Call &)> &action);

const std::string &lastError();

/// A caller's text; a missing one is empty.
inline std::string_view input(const char *text)
{
    return text ? std::string_view(text) : std::string_view();
}
