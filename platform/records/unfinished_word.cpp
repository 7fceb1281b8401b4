#include "records/unfinished_word.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QInputMethodEvent>

namespace {

struct Word {
    QString text = {};
    QElapsedTimer vanished = {}; // valid once it is out of sight
    bool userWentOn = false;
    bool isDone = false;

    // Wubi takes each finished word out of sight, too, and hands it over some milliseconds later.
    bool isWiped() const { return !text.isEmpty() && !isDone && vanished.isValid() && vanished.hasExpired(50); }
} word;

}

void unfinishedWord::userGoesOn()
{
    word.userWentOn = true;
}

bool unfinishedWord::comesInVain(const QInputMethodEvent &event)
{
    bool inVain = false;
    if (!event.commitString().isEmpty()) {
        inVain = event.commitString() == word.text && (word.isDone || (word.userWentOn && word.isWiped()));
        if (inVain || word.userWentOn)
            word.isDone = true;
        else
            word = {};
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
    word.isDone = true;
    QGuiApplication::inputMethod()->reset();
}
