// How far the translation run of a window has come. The view keeps it; the translation commands write it, and
// others read it to tell whether a run is on.
#pragma once

#include <cstdint>

struct DtrsStatus
{
    enum RunMode : std::uint8_t {
        Idle = 0,
        Run = 1,
        RunWithKind = 2, // every sentence gets the kind of the command
    };
    enum Flag : std::uint8_t {
        AnsweredByMemory = 0x01, // the current sentence
        Finished = 0x02,
        StopRequested = 0x10,
    };

    std::uint8_t runMode = Idle;
    std::uint8_t flags = 0;
    std::uint16_t kind = 0;
    bool oneShown = false; // a run over one sentence has said why it was skipped
    int first = 0, current = 0, last = 0;
    bool noMemory = false; // Shift was down at the start
    int lockedSkipped = 0, memoryBusySkipped = 0;
    int fromMemory = 0;              // sentences whose translation the memory knew
    int failed = 0, firstFailed = 0; // sentences that could not be translated, and the first one's number
    int lastSplit = 0;               // sentence that was cut in two after the engine had failed

    bool isIdle() const { return runMode == Idle && flags == 0; }
};
