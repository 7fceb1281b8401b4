#pragma once

#include "common/order_note.h"

#include <functional>

// A window's order to the tax-control disk, from its note to the database. All outcomes: Done, the disk holds it;
// Failed, it doesn't; Unknown, it can't be asked. What isn't Done has been told to the user.
class NotedOrder {
public:
    // Without a note nothing is sent.
    [[nodiscard]] DeviceOutcome give(const Order &order, const std::function<DeviceOutcome()> &send);

    // While this is true the window may give no other order: it would take the next form for the same matter.
    bool isOutcomeUnknown() const { return m_outcomeUnknown; }
    // What became of that order. A failure isn't told, because an ordinary attempt follows.
    [[nodiscard]] DeviceOutcome lookAgain();
    [[nodiscard]] DeviceOutcome lookAgain(QString &taxControlCode);
    // To stand below the question whether to leave the window; empty unless the outcome is unknown to everybody.
    QString leavingWarning() const;

    // After Done: saves and logs it, and tells of a failure. `save` gives the table that failed, or nothing.
    void keep(const std::function<QString()> &save);
    // Nothing is left for the window to do. The note goes, unless the save has failed.
    void finish();

private:
    DeviceOutcome actOn(DeviceOutcome outcome, const QString &complaint = {});
    QString deed() const;

    Order m_order;
    std::optional<Note> m_note;
    bool m_outcomeUnknown = false;
    bool m_wasLeftAlone = false; // so that others may have settled it
    bool m_saved = false;
};
