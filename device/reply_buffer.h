#pragma once

#include "values/gbk.h"

#include <memory>

// The longest reply of ReadInvoDetail, which can be asked for all invoices of a day.
constexpr int longestInvoiceDetail = 4194304;

// Where an outside function writes a text of at most `size` bytes. It is never filled, because the largest ones are
// megabytes; one that the function leaves alone reads as the empty text.
class ReplyBuffer {
public:
    explicit ReplyBuffer(int size) : m_bytes(std::make_unique_for_overwrite<char[]>(size_t(size) + 1))
    {
        clear();
        m_bytes[size_t(size)] = 0;
    }

    void clear() { m_bytes[0] = 0; }
    char *bytes() { return m_bytes.get(); }
    QString text() const { return m_bytes[0] ? gbk::decode(QByteArray(m_bytes.get())) : ""; }

private:
    std::unique_ptr<char[]> m_bytes;
};
