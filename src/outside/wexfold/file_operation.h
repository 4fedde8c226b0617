// Copies, moves or deletes the files of dictionaries and memories, with a progress window.
//
// The call returns when all is done: 0, or a SharedFileCode, and then nothing that it copied is left. Network
// paths are fine. Files that a dictionary or memory need not have may be missing; a journal is never copied,
// as the copy of the main file is complete without it.
#pragma once

#include "platform/files/path.h"

#include <QString>
#include <QWidget>

#include <functional>
#include <vector>

struct DfileOperationInfo
{
    // Moving copies too: one source may go to two places. The caller deletes the old files when the new ones
    // are registered.
    enum class Kind { Copy = 0, Move = 1, Delete = 2 };
    struct Pair
    {
        platform::Path source, destination; // none for Delete
    };

    Kind kind = Kind::Copy;
    std::vector<Pair> pairs;
    QWidget* owner = nullptr;
    QString title, message; // without a message no window appears
    // Run in the caller's thread; an answer other than 0 ends the operation with that code.
    std::function<int()> before, after;
};

[[nodiscard]] int MVFO_FileOperation(const DfileOperationInfo& operation);
