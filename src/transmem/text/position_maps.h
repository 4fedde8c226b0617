// Positions of one text in its two forms: UTF-16, as the module holds it, and code page 932, as the editor
// and its translation engine count it. A character of one can be several of the other ("ﬁ", "fi").
#pragma once

#include "transmem/text/pattern_analyzer.h"

#include <string_view>
#include <vector>

namespace mavo {

class PosLenW2A
{
public:
    explicit PosLenW2A(std::u16string_view text) { Convert(text); }
    void Convert(std::u16string_view text); // the map of another text

    // Where the character begins; the length of the narrow text behind the last one, 0 beyond.
    int Position(int character) const;
    // The last character that begins at this byte or before it; the other way round.
    int Character(int byte) const;
    // The first and the last byte of a stretch of characters that lies within the text.
    ByteRange Range(int character, int count) const;
    // Elements 2k and 2k+1 are the first and the last byte of character k; then follows the narrow length.
    const std::vector<int>& map() const { return bytes; }

private:
    std::vector<int> bytes;
};

class PosLenA2W
{
public:
    explicit PosLenA2W(std::string_view text);

    // The character to which the byte belongs; their number at the end of the text, 0 beyond.
    int Position(int byte) const;
    const std::vector<int>& map() const { return characters; } // for each byte

private:
    std::vector<int> characters;
};

} // namespace mavo
