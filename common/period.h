#pragma once

class QLineEdit;
class QString;

// A pair of date edits (Window::addDateEdit) for the first and the last day of something.

// From the first of this month to today.
void setUsualPeriod(QLineEdit *first, QLineEdit *last);

// Tells what is wrong with the dates and puts the caret there. The event stands in the texts: "开具", "作废" or nothing.
bool checkPeriod(QLineEdit *first, QLineEdit *last, const QString &event);
