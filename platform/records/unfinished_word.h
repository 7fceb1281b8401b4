#pragma once

#include <QString>

class QInputMethodEvent;

// The word that the input method shows while it is typed. All edits share one input method, so there is only one. The
// toolkit keeps it, also after it was wiped, and hands it over when the user goes on; some input methods then hand it
// over themselves, too.
namespace unfinishedWord {
// By a click, by a key that the input method leaves alone, or to another window.
void userGoesOn();
// The word that an event takes out of sight, without handing it over, because the user goes on. The toolkit does so for
// input methods that ask for it. A wiped word goes by the same event, but after the click or key has been handled.
QString leftBy(const QInputMethodEvent &event);
// Of an event that an edit gets: whether the word that it hands over was wiped, or has come before.
bool comesInVain(const QInputMethodEvent &event);
// Of a wiped word, which would stay in the way of the next one. Costs what is typed at that moment.
void letGo();
}
