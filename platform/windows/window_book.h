#pragma once

#include "windows/window.h"

#include <functional>

class QMdiArea;

// Windows are found by name at run time, so that one library opens another's without being linked to it.
namespace windows {

// Stands once beside each window's definition.
struct Entry {
    Entry(const char *name, WindowKind kind, std::function<Window *()> create);
};

// Opens the window, or brings it to the front if it is open already. Waits for a response window to close,
// and then gives null.
// A name that no loaded library knows is written to standard error and gives null.
Window *open(const QString &name, const QString &parameter = {});

// Opens a response window, waits for it and gives the answer that it left; empty if it left none.
QString openForAnswer(const QString &name, const QString &parameter = {});

// The open window of that name, or null.
Window *find(const QString &name);
void close(const QString &name);
bool isKnown(const QString &name);
void bringToFront(Window *window);

// The frame tells where sheets lie; they follow when that room changes. Without a frame, as in most tests, each sheet
// is a window of its own, of its designed size.
void setFrame(QWidget *frame, QMdiArea *room);
QWidget *frame();
// The size of that room in pixels. Its scroll bars don't count: they come and go while a sheet is dragged.
QSize room();
// The open sheets in the order of their opening, and the one that is used; null if there is none.
QList<Window *> sheets();
Window *activeSheet();

// Called by a window that closes.
void forget(Window *window);
// At the end of the run, without asking: windows that outlive the application object take the program down with them.
void deleteAll();

}

#define PROGRAM_WINDOW(name, kind) \
    static const windows::Entry name##_entry(#name, kind, []() -> Window * { return new name; });
