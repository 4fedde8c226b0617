/*
 * Compares UTF-16 text with UTF-8 bytes without converting either, and joins translated pieces
 * into one text while noting where each word came to stand.
 */
#include "outside/translation_server/sentence.h"

namespace translation {

bool hasSameCharacters(std::u16string_view text, std::string_view utf8)
{
    for (const char16_t c : text) {
        const std::size_t length = c < 0x80 ? 1 : c < 0x800 ? 2 : 3;
        if (utf8.size() < length)
            return false;
        const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(utf8[i]); };
        const char16_t last = byte(length - 1) & 0x3F;
        // あ is U+3042, so the three bytes must be E3 (0xE0 | 3), 81 (middle six bits: 1) and 82
        // (last six: 2).
        const bool fits = length == 1   ? byte(0) == c
                          : length == 2 ? byte(0) == (0xC0 | c >> 6) && last == (c & 0x3F)
                                        : byte(0) == (0xE0 | c >> 12) &&
                                              (byte(1) & 0x3F) == (c >> 6 & 0x3F) && last == (c & 0x3F);
        if (!fits)
            return false;
        utf8.remove_prefix(length);
    }
    return utf8.empty();
}

Text assemble(const Pieces& pieces, std::vector<Word>& words)
{
    Text text;
    for (const Piece& piece : pieces.list) {
        const Range range{static_cast<int>(text.size()), static_cast<int>(piece.text.size())};
        text += piece.text;
        if (piece.word == NoWord)
            continue;
        // `piece.word` is an index into `words`. Neighbouring pieces of one word grow a single
        // range: lengths 2 and 3 from 0 give {0, 5}.
        std::vector<Range>& ranges = words[static_cast<std::size_t>(piece.word)].translation;
        if (!ranges.empty() && ranges.back().end() == range.start)
            ranges.back().length += range.length;
        else
            ranges.push_back(range);
    }
    return text;
}

} // namespace translation
