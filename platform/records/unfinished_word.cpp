#include "records/unfinished_word.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QInputMethodEvent>

namespace {

struct Word {
    QString text = {};
    QElapsedTimer vanished = {}; // valid once it is out of sight
    bool userWentOn = false;
    bool isGoingOn = false;  // as long as that click or key is being handled
    QElapsedTimer done = {}; // valid once it was handed over or refused

    // Wubi takes each finished word out of sight, too, and hands it over some milliseconds later.
    bool isWiped() const { return !text.isEmpty() && !done.isValid() && vanished.isValid() && vanished.hasExpired(50); }
} word;

}

void unfinishedWord::userGoesOn()
{
    word.userWentOn = word.isGoingOn = true;
    QMetaObject::invokeMethod(qApp, [] { word.isGoingOn = false; }, Qt::QueuedConnection);
}

QString unfinishedWord::leftBy(const QInputMethodEvent &event)
{
    const bool isTakenAway = event.preeditString().isEmpty() && event.commitString().isEmpty();
    return isTakenAway && word.isGoingOn && !word.vanished.isValid() ? word.text : QString();
}

bool unfinishedWord::comesInVain(const QInputMethodEvent &event)
{
    // An input method that shows no words may type the same one again.
    if (word.done.isValid() && word.done.hasExpired(2000))
        word = {};
    bool inVain = false;
    if (!event.commitString().isEmpty()) {
        inVain = event.commitString() == word.text && (word.done.isValid() || (word.userWentOn && word.isWiped()));
        if (!inVain && !word.userWentOn)
            word = {};
        else if (!word.done.isValid())
            word.done.start();
    }
    if (!event.preeditString().isEmpty()) {
        word = {event.preeditString()};
    } else if (!word.vanished.isValid()) {
        word.vanished.start();
        word.userWentOn = false; // only what follows tells a wiped word
    }
    return inVain;
}

void unfinishedWord::letGo()
{
    if (!word.isWiped())
        return;
    word.done.start();
    QGuiApplication::inputMethod()->reset();
}
