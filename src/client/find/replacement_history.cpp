/*
 * Holds replacement texts in memory and copies them to and from numbered settings entries. Changes
 * made by use() reach the settings only through save().
 */
#include "client/find/replacement_history.h"

#include "client/data/settings/app_param.h"

#include <algorithm>
#include <cstdio>

namespace {

constexpr char dialog[] = "Replace";

// At least two digits: 3 gives "rstr03".
std::string entryKey(std::size_t index)
{
    char key[32];
    std::snprintf(key, sizeof key, "rstr%02zu", index);
    return key;
}

} // namespace

void ReplacementHistory::load(const CdataAppParam& settings)
{
    entries.clear();
    // A stored count outside 0 to 20 is clamped, and empty entries are skipped, so fewer texts may
    // arrive than were counted.
    const int count = std::clamp(settings.GetDialogProfileInt(dialog, "rcnt", 0), 0, int(MaxStored));
    for (std::size_t i = 0; i < std::size_t(count); ++i)
        if (std::string text = settings.GetDialogProfileString(dialog, entryKey(i)); !text.empty())
            entries.push_back(std::move(text));
}

void ReplacementHistory::save(CdataAppParam& settings) const
{
    const std::size_t count = std::min(entries.size(), MaxStored);
    settings.WriteDialogProfileInt(dialog, "rcnt", int(count));
    for (std::size_t i = 0; i < count; ++i)
        settings.WriteDialogProfileString(dialog, entryKey(i), entries[i]);
}

void ReplacementHistory::use(const std::string& text)
{
    // Erasing first keeps each text unique. The argument must not refer to an element of entries.
    std::erase(entries, text);
    if (!text.empty())
        entries.insert(entries.begin(), text);
}
