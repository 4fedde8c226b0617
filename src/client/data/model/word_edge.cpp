// Where words begin and end. A word is a run of ASCII characters between delimiters, or a run of one kind of
// Japanese characters.
#include "client/data/model/text_model.h"

#include <algorithm>

using namespace model;

namespace {

// The order counts: isWord() takes everything from Katakana to Single as one range, so kinds that
// separate words must stay outside it.
enum class WordKind { None, Katakana, Hiragana, Kanji, Single, Space, Delimiter, Quote, Symbol };

// Walks over whole characters; a position given to it must be the start of one. It holds only a
// view, so the text must live as long as the finder.
class WordFinder
{
public:
    WordFinder(std::string_view text, bool quotes) : text(text), quotes(quotes) {}

    int start(int position) const
    {
        // Between words the kind is open, and the first word met on the way back sets it. In "abc
        // def" both 3, the blank, and 2 lead to 0, while 5 leads to 4.
        WordKind word = isWord(kindAt(position)) ? kindAt(position) : WordKind::None;
        while (position > 0) {
            const int before =
                static_cast<int>(platform::previousCharacter(text, static_cast<std::size_t>(position)));
            const WordKind kind = kindAt(before);
            if (!isWord(kind) || (word != WordKind::None && kind != word))
                break;
            word = kind;
            position = before;
        }
        return position;
    }

    int end(int position) const
    {
        WordKind word = WordKind::None;
        // In the text "abc" with its quotation marks, position 0 steps over the opening mark and
        // runs on to 4. Position 4, the closing mark, is the end of a word and stays. Without
        // `quotes`, a position on a delimiter is returned unchanged.
        if (quotes && !isWordEnd(position)) { // the character at the position counts, whatever it is
            word = isWord(kindAt(position)) ? kindAt(position) : WordKind::None;
            position = next(position);
        }
        for (; position < size(); position = next(position)) {
            const WordKind kind = kindAt(position);
            if (!isWord(kind) || (word != WordKind::None && kind != word))
                break;
            word = kind;
        }
        return position;
    }

    // Goes over all that separates words: in "abc def" from 3 to 4. If no word follows, the end of
    // the text is returned.
    int nextWord(int position) const
    {
        while (position < size() && !isWord(kindAt(position)))
            position = next(position);
        return position;
    }

private:
    static bool isWord(WordKind kind) { return kind >= WordKind::Katakana && kind <= WordKind::Single; }
    int size() const { return static_cast<int>(text.size()); }
    int next(int position) const
    {
        return position +
               static_cast<int>(platform::characterLength(text, static_cast<std::size_t>(position)));
    }

    bool isWordEnd(int position) const
    {
        return position > 0 && !isWord(kindAt(position)) &&
               isWord(kindAt(
                   static_cast<int>(platform::previousCharacter(text, static_cast<std::size_t>(position)))));
    }

    WordKind kindAt(int position) const
    {
        // The scans ask for the position at the end too; None belongs to no word and stops them.
        if (position >= size())
            return WordKind::None;
        const auto i = static_cast<std::size_t>(position);
        const auto byte = static_cast<unsigned char>(text[i]);
        if (platform::characterLength(text, i) == 2) {
            // The lead byte goes into the high half. The mask is needed because a char can be
            // signed, and a negative trail byte would set the high bits.
            switch (DoubleByteKind(static_cast<DoubleByte>(byte << 8 | (text[i + 1] & 0xFF)))) {
            case CharacterKind::Katakana:
                return WordKind::Katakana;
            case CharacterKind::Hiragana:
                return WordKind::Hiragana;
            case CharacterKind::Kanji:
                return WordKind::Kanji;
            default:
                return WordKind::Symbol;
            }
        }
        if (IsSpaceByte(byte))
            return WordKind::Space;
        if (quotes && byte == '"')
            return WordKind::Quote;
        return IsWordDelimiter(byte, quotes) ? WordKind::Delimiter : WordKind::Single;
    }

    std::string_view text;
    bool quotes;
};

} // namespace

int CdataNBase::FindWordEdge(LineAddress line, Side side, int position, Direction direction,
                             Counting counting, bool quotes, bool extend) const
{
    const SideView view = sideView(line, side);
    // A unit is a byte of the visible text.
    const std::string text = counting == Counting::Units ? view.displayText() : std::string(view.text);
    // A position outside the text is brought to its nearest end, and one inside a double-byte
    // character to its start. The result counts like `position`: visible bytes for units,
    // otherwise bytes of the text.
    const auto inside = static_cast<std::size_t>(std::clamp(position, 0, static_cast<int>(text.size())));
    const int from = static_cast<int>(platform::characterStart(text, inside));
    const WordFinder words(text, quotes);
    if (direction == Direction::Backward)
        return words.start(from);
    const int end = words.end(from);
    return extend ? words.nextWord(end) : end;
}
