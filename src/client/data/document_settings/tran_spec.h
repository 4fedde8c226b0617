// Words of the source whose translation the user can fix: function words and notations, with the choices that
// the options offer for each.
#pragma once

#include <string>
#include <vector>

struct DdataTranSpecEntry
{
    std::u16string headword;
    std::string code;                    // the engine's, for the part of speech
    std::u16string note;                 // which use of the word; neighbours with one headword differ in it
    std::vector<std::u16string> choices; // the first is the default
};

struct TranSpecList
{
    std::u16string title;
    std::string keyPrefix;
    std::vector<DdataTranSpecEntry> entries;

    // Of the value at `index` in settings: "AUX01" for the first one.
    std::string key(std::size_t index) const;
};

const std::vector<TranSpecList>& tranSpecLists(int direction);

// The values that a document has chosen, in code page 932: one for each entry of each list.
using TranSpecValues = std::vector<std::vector<std::string>>;
TranSpecValues defaultTranSpecValues(int direction);
// Settings of older versions hold some choices in other words.
std::string currentWording(const std::string& key, std::string value);

// "契約書（"one hundred (100)"）" for "legal": how numbers are shown to the user; empty for an unknown value.
std::u16string numberStyleName(const std::string& value);
