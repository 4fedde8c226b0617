// The caller's listener during one search: it hears how far the search has come, from 0 to 100 percent over
// all its steps, and can end it at any question. Its answer leaves as a TMException.
#pragma once

#include "engine/exception.h"

#include <cstddef>

namespace mvtm {

class SearchListener
{
public:
    explicit SearchListener(TMCallback* listener) : listener(listener) {}

    // The next step leads from here to `end` percent.
    void beginStep(int end)
    {
        stepBegin = reported;
        stepEnd = end;
    }

    void reached(std::size_t done, std::size_t total)
    {
        const double part = total == 0 ? 1 : static_cast<double>(done) / total;
        const int percent = stepBegin + static_cast<int>(part * (stepEnd - stepBegin));
        if (listener && percent != reported)
            obey(listener->Progress(percent));
        reported = percent;
        if (listener)
            obey(listener->IsAbort());
    }

    // For work whose length is not known: asks at every hundredth call.
    void looked()
    {
        if (listener && ++looks % LooksBetweenQuestions == 0)
            obey(listener->IsAbort());
    }

    TMCallback* get() const { return listener; }

private:
    static constexpr std::size_t LooksBetweenQuestions = 100;

    static void obey(int answer)
    {
        if (answer != Ok)
            throw TMException(answer, "ended by the listener");
    }

    TMCallback* listener;
    int stepBegin = 0, stepEnd = 100, reported = -1;
    std::size_t looks = 0;
};

} // namespace mvtm
