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
    // more or `gi_connect_number` attempts are made; gives the last status.
    int repeat(const std::function<int()> &operation) const;

    // The same for an operation that takes the given arguments and then a buffer for at most `size` bytes.
    // The reply comes as the disk wrote it.
    template <typename Operation, typename... Arguments>
    int reply(QString &text, int size, Operation &operation, const Arguments &...arguments) const
    {
        text = "";
        return repeat([&] {
            ReplyBuffer buffer(size);
            const int state = operation(passed(arguments)..., buffer.bytes());
            if (state == 0)
                text = buffer.text();
            return state;
        });
    }

    // Reads a reply without the blanks around it, and reports a failure.
    template <typename Operation, typename... Arguments>
    bool read(QString &text, int size, Operation &operation, const Arguments &...arguments) const
    {
        const int state = reply(text, size, operation, arguments...);
        text = trimBlanks(text);
        return finish(state);
    }

    template <typename Operation, typename... Arguments>
    bool write(Operation &operation, const Arguments &...arguments) const
    {
        return finish(repeat([&] { return operation(passed(arguments)...); }));
    }

    // One attempt only, whose communication error is reported too.
    template <typename Operation, typename... Arguments>
    bool once(Operation &operation, const Arguments &...arguments) const
    {
        const int state = operation(passed(arguments)...);
        if (state != 0)
            f_disk_public_show_error_code(m_callersType, m_tip, state, true);
        return state == 0;
    }

    // True for success. Reports a failure, except silence, which the connection check has told already.
    bool finish(int state) const
    {
        if (state != 0)
            f_disk_public_show_error_code(m_callersType, m_tip, state, false);
        return state == 0;
    }

private:
    static QByteArray passed(const QString &text) { return gbk::encode(text); }
    static int passed(int number) { return number; }

    int m_callersType;
    bool m_check;
    bool m_tip;
};
