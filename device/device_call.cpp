#include "device/device_call.h"

#include "common/globals.h"

int DeviceCall::repeat(const std::function<int()> &operation) const
{
    for (int attempts = 1;; ++attempts) {
        const int state = operation();
        if (state != -2)
            return state;
        const bool reachable = f_disk_public_getcurstatus(knownType(m_callersType), m_check, m_tip);
        if (!reachable || attempts >= gi_connect_number)
            return state;
    }
}

DeviceCall::ReplyBuffer::ReplyBuffer(int size) : m_bytes(std::make_unique_for_overwrite<char[]>(size_t(size) + 1))
{
    m_bytes[0] = 0;
    m_bytes[size_t(size)] = 0;
}

QString DeviceCall::ReplyBuffer::text() const
{
    return m_bytes[0] ? gbk::decode(QByteArray(m_bytes.get())) : QStringLiteral("");
}
