#pragma once

#include <QByteArray>
#include <QString>

// Text is Unicode in memory, but the device, the exchange files and the printed form count GBK bytes:
// a Latin letter is one, a Chinese character two.
namespace gbk {

// Whether GBK has every character of the text. What it lacks must be refused where it is typed.
bool holds(QStringView text);

int length(QStringView text);

// The first or last characters that fit into so many bytes; no character is ever split.
QString left(const QString &text, int bytes);
QString right(const QString &text, int bytes);
// Bytes count from 1.
QString mid(const QString &text, int start, int bytes);

QByteArray encode(const QString &text);
QString decode(const QByteArray &bytes);

}

// Removes blanks (code 32) at both ends, and only them. Null stays null.
QString trimBlanks(const QString &text);
