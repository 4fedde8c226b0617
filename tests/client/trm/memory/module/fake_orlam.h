// A memory module that notes what it is asked to do, and does what a test has prepared. It is a library of
// its own; a test gets the record by the name "fakeOrlam".
#pragma once

#include "transmem/api/orlam_exports.h"

#include <atomic>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <utility>
#include <vector>

class FakeOrlam
{
public:
    // Answers
    int initResult = 1;
    std::function<void()> duringInit, duringSearch; // in the thread that calls
    std::map<std::string, std::string> translations;
    int translationType = TmTranslationType::Exact;
    std::vector<std::int16_t> phrases; // a position list
    std::string registrationMemory;    // without extension
    bool opensRegistrationMemory = true;
    std::map<std::string, std::string> names;

    // What it has been told
    TmHostCallbacks callbacks;
    std::string source, translation;
    int kind = -1, kindOfSearch = -1;
    int resultFontSize = 0, shownFontSize = 0; // set, and drawn with
    std::string documentName;
    std::atomic<bool> stopped = false;
    std::set<std::string> closed; // memories, by path

    void note(const std::string& call)
    {
        const std::lock_guard lock(guard);
        list.push_back(call);
    }
    std::vector<std::string> calls()
    {
        const std::lock_guard lock(guard);
        return std::exchange(list, {});
    }

private:
    std::mutex guard;
    std::vector<std::string> list;
};
