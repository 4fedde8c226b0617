// What was searched last, and how: one history for each kind of document, shared by all of its windows. Read
// from the settings when it is first asked for, and stored there with every change.
#pragma once

#include "client/data/settings/app_param.h"

#include <array>
#include <optional>

class FindHistories
{
public:
    static constexpr int WebPages = 2; // the kinds before are the directions

    explicit FindHistories(CdataAppParam& settings) : settings(settings) {}

    const FindHistory& of(int kind);
    void set(int kind, FindHistory history);

private:
    CdataAppParam& settings;
    std::array<std::optional<FindHistory>, 3> histories;
};
