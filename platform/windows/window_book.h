#pragma once

#include "windows/window.h"

#include <functional>

// Windows are found by name at run time, so that one library opens another's without being linked to it.
namespace windows {

// Stands once beside each window's definition.
struct Entry {
    Entry(const char *name, WindowKind kind, std::function<Window *()> create);
};

// Opens the window, or brings it to the front if it is open already. Waits for a response window to close.
// A name that no loaded library knows is written to standard error and gives null.
Window *open(const QString &name, const QString &parameter = {});

// The open window of that name, or null.
Window *find(const QString &name);
void close(const QString &name);
bool isKnown(const QString &name);

}

#define PROGRAM_WINDOW(name, kind) \
    static const windows::Entry name##_entry(#name, kind, []() -> Window * { return new name; });
