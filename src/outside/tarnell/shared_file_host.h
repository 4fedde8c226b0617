// What the sharing of files asks of the program around it. As it stands, this is a program without windows
// and without others beside it.
#pragma once

#include "outside/tarnell/file_transfer.h"

#include <string>

class SharedFileHost
{
public:
    virtual ~SharedFileHost() = default;

    // Does work that may wait for the network or for other users, and returns its result. Windows go on
    // painting meanwhile; `what` tells the user what is being done.
    virtual int run(const std::u16string& what, const std::function<int(const TransferProgress&)>& work)
    {
        (void)what;
        return work({});
    }
    // Asks the user's other programs to close their user dictionaries or memories.
    virtual void closeDictionariesElsewhere() {}
    virtual void closeMemoriesElsewhere() {}
};
