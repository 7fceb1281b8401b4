/*
 * Finds the files that printing has left in the installation's print folder and reads the words of
 * one page with their places through pdftotext. Tests can so check what stands where on the paper.
 */
#pragma once

#include "settings/installation.h"

#include <QDir>
#include <QProcess>
#include <QRectF>
#include <QRegularExpression>

// What has been printed into files, with whole paths, the oldest first.
inline QStringList printedFiles()
{
    QStringList paths;
    // QDir::Time puts the newest first, so prepending turns the order round.
    for (const QFileInfo &file : QDir(installation::path("print")).entryInfoList(QDir::Files, QDir::Time))
        paths.prepend(file.filePath());
    return paths;
}

// A page of a PDF file as another program reads it, in millimetres.
struct PrintedFile {
    explicit PrintedFile(const QString &path, int page = 1)
    {
        QProcess reader;
        reader.start("pdftotext", {"-bbox", "-f", QString::number(page), "-l", QString::number(page), path, "-"});
        reader.waitForFinished();
        const QString text = reader.readAllStandardOutput();
        const auto point = [](const QRegularExpressionMatch &match, int first) {
            // PDF measures in points, 72 to an inch of 25.4 mm: 595 points are about 209.9 mm.
            return QPointF(match.captured(first).toDouble(), match.captured(first + 1).toDouble()) / 72 * 25.4;
        };
        const QPointF corner = point(QRegularExpression("page width=\"(.+?)\" height=\"(.+?)\"").match(text), 1);
        paper = QSizeF(corner.x(), corner.y());
        // Captures 1 to 4 are the upper left and lower right corners, 5 is the word itself.
        const QRegularExpression word("xMin=\"(.+?)\" yMin=\"(.+?)\" xMax=\"(.+?)\" yMax=\"(.+?)\">(.+?)<");
        for (const QRegularExpressionMatch &match : word.globalMatch(text))
            words.append({match.captured(5), QRectF(point(match, 1), point(match, 3))});
    }

    // Null if the page lacks the word.
    QRectF placeOf(const QString &word) const
    {
        // The first match wins if a word stands on the page more than once.
        for (const auto &[text, place] : words) {
            if (text == word)
                return place;
        }
        return {};
    }

    QRectF placeOfAll() const
    {
        // Uniting with a null rectangle gives the other one, so the start value doesn't stretch
        // the result.
        QRectF all;
        for (const auto &[text, place] : words)
            all |= place;
        return all;
    }

    QSizeF paper;
    QList<std::pair<QString, QRectF>> words;
};
