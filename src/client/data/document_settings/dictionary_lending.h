// The user's dictionaries, between the programs that have them open. Whoever changes them holds a lock and
// asks the others to close them. The others leave them out until the lock is free, and have them open again
// before their next translation.
//
// One object for the program, used on the thread of the windows.
#pragma once

#include "platform/files/file_lock.h"

#include <optional>

class OpenDocumentSettings;

class DictionaryLending
{
public:
    static DictionaryLending& instance();

    // This program changes them, until its own translations use them again.
    void beginChange(const std::string& program);
    void endChange() { change.reset(); }

    // Another program has asked for them.
    void lend(OpenDocumentSettings& documents);
    bool isLent() const { return lent; }
    // Nothing happens while somebody still changes them. Before every translation.
    void takeBack(OpenDocumentSettings& documents);

private:
    bool isChanging() const;

    std::string program;
    std::optional<platform::FileLock> change;
    bool lent = false;
};
