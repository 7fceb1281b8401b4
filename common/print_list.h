#pragma once

#include <functional>

class QString;
class RecordView;
struct PrintOutcome;

// Prints a list if the user says yes, with a dialog that cancels it, and tells how that went. The title names the job
// or the file. A list that is only there for the paper is filled after the yes.
void printList(RecordView *list, const QString &title, const std::function<void()> &fill = {});

// Of everything but an invoice on its form.
void tellDataPrinted(const PrintOutcome &outcome);
