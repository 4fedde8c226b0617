// The translation engine's analysis of a sentence: which words of the source became which words of the
// translation, and from which dictionary they come. The engine delivers it packed, and so it is stored.
//
// Packed: 2 bytes of the engine's, a packed number N, N packed numbers, source and translation, each with its
// NUL, and perhaps a third text for the engine alone. A packed number has 1 to 4 bytes, the first of which
// tells how many: 0xxxxxxx, 10xxxxxx, 110xxxxx, 111xxxxx, the rest follow high byte first; 0xFF alone is -1.
// Expanded: the N numbers as 16-bit words, then the two texts. Offsets in it count bytes. The words are a
// head of 16 (the number of entries; at 2 to 6 the offsets of entries, ranges, children, source and
// translation; at 13 4095 when there is no analysis), then 7 for each entry (first range, ranges in the
// source, ranges in the translation, first child, children, attribute, part of speech), 2 for each range
// (start, length), 1 for each child (the index of its entry).
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Expands a record; -1 when it ends early or would exceed `capacity`, and `expanded` is then empty.
constexpr std::size_t AnalysisCapacity = 26640;
int td_get_data_je(std::string_view packed, std::string& expanded, std::size_t capacity = AnalysisCapacity);

class AnalysisRecord
{
public:
    // In bytes of the texts that the engine got and gave.
    struct Range
    {
        int start = 0, length = 0;
    };
    struct Entry
    {
        std::vector<Range> source, translation;
        int firstChild = 0; // in `children`
        int children = 0;   // 0 for a word, more for a group of words
        int attribute = 0;  // the dictionary's; negative for an entry to skip
        int partOfSpeech = 0;
    };

    // None when the record is damaged or holds no analysis.
    static std::optional<AnalysisRecord> read(std::string_view packed);

    // The packed form. What would be too large to expand again loses its groups, then the whole analysis.
    std::string pack() const;

    std::vector<Entry> entries;
    std::vector<int> children;
    std::string source, translation;
    std::string origin; // how the engine made the translation, in its own words; often empty
};
