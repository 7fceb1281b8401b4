#pragma once

#include <QByteArray>
#include <QList>
#include <QMarginsF>
#include <QSizeF>
#include <QString>

// The machine's print service, CUPS. No call waits for it longer than a few seconds. Sizes are in millimetres.
namespace print_service {

struct Paper {
    QString name; // as the service calls it
    QSizeF size;
    QMarginsF edges = {}; // on which the printer can't print
};

struct Queue {
    QString name;
    bool isDefault = false;
    bool acceptsJobs = false;
    bool isPaused = false;
    QList<Paper> papers = {}; // none: there is no driver that could tell
    Paper usualPaper = {};
    QSizeF smallestCustom = {}; // invalid: it takes only the papers that it names
    QSizeF largestCustom = {};
    QMarginsF edges = {}; // the widest that any of its papers has, as they are fed

    // The paper of that size, upright or across. If it can't take that, its usual paper: across if the size is, or if
    // that is asked for.
    Paper paperFor(const QSizeF &size, bool usualAcross) const;
};

enum class Presence { Answers, Absent, Silent };

struct Survey {
    Presence presence = Presence::Absent;
    QList<Queue> queues = {};
};

Survey survey();

struct Receipt {
    enum { Queued, Refused, Unanswered } outcome;
    QString reason = {}; // of a refusal, in the service's words
};

// Has a PDF document printed as it is, never scaled.
Receipt submit(const QString &queue, const QString &title, const Paper &paper, const QByteArray &document);

}
