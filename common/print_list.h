#pragma once

#include <functional>

class RecordView;

// Prints a list if the user says yes, and tells how that went. A list that is only there for the paper is filled then.
void printList(RecordView *list, const std::function<void()> &fill = {});
