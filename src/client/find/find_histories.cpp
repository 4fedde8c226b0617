/*
 * A slot is filled at its first request, and set() writes through to the settings.
 */
#include "client/find/find_histories.h"

const FindHistory& FindHistories::of(int kind)
{
    auto& history = histories.at(std::size_t(kind));
    if (!history)
        history = settings.LoadFindHistory(kind);
    return *history;
}

void FindHistories::set(int kind, FindHistory history)
{
    settings.SaveFindHistory(kind, history);
    // Moved only after saving, which still needs the contents.
    histories.at(std::size_t(kind)) = std::move(history);
}
