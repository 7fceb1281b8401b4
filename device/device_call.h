#pragma once

#include "device/device.h"
#include "device/reply_buffer.h"

#include <functional>

// What every access function does around its operation: attempts, the connection check between them, the reply and
// the report of a failure.
class DeviceCall {
public:
    DeviceCall(int type, bool check, bool tip) : m_callersType(type), m_check(check), m_tip(tip) {}

    // What the device is told: -1 for a type that doesn't exist.
    int type() const { return m_callersType == 0 || m_callersType == 1 ? m_callersType : -1; }

    // Calls the operation until it answers something else than a communication error, the disk can't be reached any
    // more or `gi_connect_number` attempts are made; gives the last status, and says nothing.
    int repeat(const std::function<int()> &operation);

    // The same for an operation that takes the given arguments and then a buffer for at most `size` bytes.
    // The reply comes as the disk wrote it.
    template <typename Operation, typename... Arguments>
    int reply(QString &text, int size, Operation &operation, const Arguments &...arguments)
    {
        ReplyBuffer buffer(size);
        return reply(text, buffer, operation, arguments...);
    }

    // For many calls in a row: a large buffer costs more than a call that finds nothing.
    template <typename Operation, typename... Arguments>
    int reply(QString &text, ReplyBuffer &buffer, Operation &operation, const Arguments &...arguments)
    {
        text = "";
        return repeat([&] {
            buffer.clear();
            const int state = operation(passed(arguments)..., buffer.bytes());
            if (state == 0)
                text = buffer.text();
            return state;
        });
    }

    // Reads a reply without the blanks around it, and reports a failure.
    template <typename Operation, typename... Arguments>
    bool read(QString &text, int size, Operation &operation, const Arguments &...arguments)
    {
        const int state = reply(text, size, operation, arguments...);
        text = trimBlanks(text);
        return finish(state);
    }

    template <typename Operation, typename... Arguments>
    bool write(Operation &operation, const Arguments &...arguments)
    {
        return finish(repeat([&] { return operation(passed(arguments)...); }));
    }

    // One attempt only.
    template <typename Operation, typename... Arguments>
    bool once(Operation &operation, const Arguments &...arguments)
    {
        const int state = operation(passed(arguments)...);
        if (state != 0)
            f_disk_public_show_error_code(m_callersType, m_tip, state, true);
        return state == 0;
    }

    // Why the attempts ended with this status: the disk's refusal, that it can't be reached, or that it can and still
    // answers nothing. The device only remembers its last refusal, so nothing may be called in between.
    QString failureText(int state) const;

    // True for success. Reports a failure, in one box.
    bool finish(int state) const;

private:
    static QByteArray passed(const QString &text) { return gbk::encode(text); }
    static int passed(int number) { return number; }

    int m_callersType;
    bool m_check;
    bool m_tip;
    QString m_unreachable; // what the connection check complained of
};
