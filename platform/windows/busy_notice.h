#pragma once

// A small painted notice over the active window while a list is read or sorted. It takes no input and never blocks;
// clicks and keys that arrive meanwhile are swallowed, else they would run afterwards.
class BusyNotice {
public:
    // Kept: for work that is mostly over at once, and after which the user types straight on.
    enum class Input { Swallowed, Kept };

    explicit BusyNotice(Input input = Input::Swallowed);
    ~BusyNotice();
    BusyNotice(const BusyNotice &) = delete;
    BusyNotice &operator=(const BusyNotice &) = delete;

    // To be called often during long work, so that windows are repainted and the system doesn't take the program for
    // dead. Without a notice it does nothing.
    static void keepAlive();

    // While one exists the user is asked something: the notice and its pointer step aside.
    class Pause {
    public:
        Pause();
        ~Pause();
        Pause(const Pause &) = delete;
        Pause &operator=(const Pause &) = delete;
    };

private:
    Input m_input;
};
