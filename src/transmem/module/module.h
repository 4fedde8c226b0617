// What the memory modules of both editions share: their exported functions (exports.cpp) on one pane.
//
// Each module defines `edition` with what makes it differ, and may export more functions.
#pragma once

#include "outside/kelpra/kelpra.h"
#include "transmem/models/application_options.h"
#include "transmem/pane/tm_frame.h"

namespace tmmodule {

struct Edition
{
    void (*setUp)(mavo::TmApplicationOptions&) = nullptr; // null: as they are
    CTMFrame::MakePair* makePair = nullptr;               // null: the pane has text boxes
};
extern const Edition edition;

constexpr int Failed = -1;

extern QPointer<CTMFrame> pane; // only the thread of the windows uses it

template <class Work> int answer(int failure, const Work& work)
try {
    return work();
} catch (const std::exception& reason) {
    TRACE_LINE(TraceLevel::Error, reason.what());
    return failure;
}

// For functions that answer 0 when they have done their work.
template <class Work> int withPane(const Work& work)
{
    return answer(Failed, [&] {
        if (!pane)
            return Failed;
        work();
        return 0;
    });
}

// The exported setter of one of the functions that the editor hands over.
#define ORLAM_DEFINE_SETTER(name)                                                                            \
    int TMSetCallBackFor##name(decltype(TmHostCallbacks::name) function)                                     \
    {                                                                                                        \
        return tmmodule::withPane([&] { tmmodule::pane->hostCallbacks.name = function; });                   \
    }

} // namespace tmmodule
