#pragma once

class RecordView;

// Prints a list if the user says yes, and tells how that went.
void printList(RecordView *list);
