// The translation engine's analysis of a sentence: which words of the source became which words of the
// translation, and from which dictionary they come. The engine delivers it packed, and so it is stored.
//
// Packed: 2 bytes of the engine's, a packed number N, N packed numbers, source and translation, each with its
// NUL. A packed number has 1 to 4 bytes, the first of which tells how many: 0xxxxxxx, 10xxxxxx, 110xxxxx,
// 111xxxxx, the rest follow high byte first; 0xFF alone is -1.
// Expanded: the N numbers as 16-bit words, then the two texts. Offsets in it count bytes.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Expands a record; -1 when it ends early or would exceed `capacity`, and `expanded` is then empty.
int td_get_data_je(std::string_view packed, std::string& expanded, std::size_t capacity = 26640);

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
        int firstChild = 0;
        int children = 0;  // 0 for a word, more for a group of words
        int attribute = 0; // the dictionary's; negative for an entry to skip
    };

    // None when the record is damaged or holds no analysis.
    static std::optional<AnalysisRecord> read(std::string_view packed);

    std::vector<Entry> entries;
    std::string source, translation;
};
