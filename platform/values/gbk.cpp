#include "values/gbk.h"

#include <QStringDecoder>
#include <QStringEncoder>

#include <vector>

namespace {

// Bytes of one UTF-16 unit by value: 0 where GBK has none. Asking the encoder for each character typed, measured and
// cut would cost more than everything else that is done with it.
const std::vector<quint8> &widths()
{
    static const std::vector<quint8> table = [] {
        std::vector<quint8> result(0x10000, 0);
        for (int code = 1; code < 0x10000; ++code) {
            const QString character(QChar{ushort(code)});
            // The encoder's error flag stays set once it has failed, so look at what comes back.
            const QByteArray bytes = gbk::encode(character);
            if (gbk::decode(bytes) == character)
                result[size_t(code)] = quint8(bytes.size());
        }
        return result;
    }();
    return table;
}

// What GBK lacks becomes one "?" when it is encoded.
int width(QChar character)
{
    return qMax<int>(1, widths()[character.unicode()]);
}

}

namespace gbk {

bool holds(QStringView text)
{
    for (const QChar character : text) {
        if (widths()[character.unicode()] == 0)
            return false;
    }
    return true;
}

int length(QStringView text)
{
    int bytes = 0;
    for (const QChar character : text)
        bytes += width(character);
    return bytes;
}

QString left(const QString &text, int bytes)
{
    int used = 0;
    for (qsizetype i = 0; i < text.size(); ++i) {
        used += width(text[i]);
        if (used > bytes)
            return text.first(i);
    }
    return text;
}

QString right(const QString &text, int bytes)
{
    int used = 0;
    for (qsizetype i = text.size(); i > 0; --i) {
        used += width(text[i - 1]);
        if (used > bytes)
            return text.sliced(i);
    }
    return text;
}

QString mid(const QString &text, int start, int bytes)
{
    int position = 1;
    qsizetype first = 0;
    while (first < text.size() && position < start)
        position += width(text[first++]);
    // A character that straddles the start belongs to neither side.
    return left(text.sliced(first), bytes - (position - start));
}

QByteArray encode(const QString &text)
{
    static QStringEncoder encoder("GBK", QStringEncoder::Flag::Stateless);
    return encoder(text);
}

QString decode(const QByteArray &bytes)
{
    static QStringDecoder decoder("GBK", QStringDecoder::Flag::Stateless);
    return decoder(bytes);
}

}

QString trimBlanks(const QString &text)
{
    qsizetype first = 0;
    qsizetype last = text.size();
    while (first < last && text[first] == u' ')
        ++first;
    while (last > first && text[last - 1] == u' ')
        --last;
    return first == 0 && last == text.size() ? text : text.sliced(first, last - first);
}
