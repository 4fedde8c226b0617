// The caller's listener during one search: it hears how far the search has come, from 0 to 100 percent over
// all its steps, and can end it at any question. Its answer leaves as a TMException.
#pragma once

#include "engine/exception.h"

#include <algorithm>
#include <chrono>
#include <cstddef>
#include <utility>

namespace mvtm {

class EndedByListener final : public TMException
{
public:
    explicit EndedByListener(int answer) : TMException(answer, "ended by the listener") {}
};

class SearchListener
{
public:
    explicit SearchListener(TMCallback* listener) : listener(listener) {}

    // While it exists, progress means the `number`-th of `count` equal steps of what was reported on before.
    class Step
    {
    public:
        Step(SearchListener& owner, std::size_t number, std::size_t count)
            : owner(owner), outerBegin(owner.begin), outerSize(owner.size)
        {
            owner.size = outerSize / count;
            owner.begin = outerBegin + owner.size * number;
        }
        ~Step()
        {
            owner.begin = outerBegin;
            owner.size = outerSize;
        }
        Step(const Step&) = delete;
        Step& operator=(const Step&) = delete;

    private:
        SearchListener& owner;
        const double outerBegin, outerSize;
    };

    void reached(std::size_t done, std::size_t total)
    {
        const double part = total == 0 ? 1 : static_cast<double>(done) / total;
        const int percent = std::max(percentReached, static_cast<int>(begin + part * size + 0.5));
        ask(std::exchange(percentReached, percent) != percent);
    }

    // For work whose length is not known: asks at every hundredth call.
    void looked()
    {
        if (++looks % LooksBetweenQuestions == 0)
            ask(false);
    }

    // For long work without progress to report.
    void mayEnd() { ask(false); }

    TMCallback* get() const { return listener; }

private:
    static constexpr std::size_t LooksBetweenQuestions = 100;

    // Some listeners notice only while they hear of progress that they shall stop, so they hear of it often
    // enough.
    void ask(bool hasProgress)
    {
        constexpr std::chrono::milliseconds longestSilence(50);
        if (!listener)
            return;
        const auto now = std::chrono::steady_clock::now();
        if (hasProgress || now - lastReport > longestSilence) {
            lastReport = now;
            obey(listener->Progress(percentReached));
        }
        obey(listener->IsAbort());
    }

    static void obey(int answer)
    {
        if (answer != Ok)
            throw EndedByListener(answer);
    }

    TMCallback* listener;
    double begin = 0, size = 100; // of the step, in percent
    int percentReached = -1;
    std::size_t looks = 0;
    std::chrono::steady_clock::time_point lastReport;
};

} // namespace mvtm
