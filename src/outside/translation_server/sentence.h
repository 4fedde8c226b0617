// A sentence on its way through the translation: its words, and the translation in pieces that remember which
// word they come from. Positions count UTF-16 units.
#pragma once

#include "outside/fendil/word_class.h"

#include <algorithm>
#include <initializer_list>
#include <iterator>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace translation {

using Text = std::u16string;

struct Range
{
    int start = 0, length = 0;
    int end() const { return start + length; }
    bool operator==(const Range&) const = default;
};

// A word of the source that dictionaries translate.
struct Word
{
    std::vector<Range> source, translation;
    WordClass wordClass = WordClass::None;
    int dictionary = 0;  // its id; 0: no dictionary has the word
    std::string meaning; // as that has it
};

// What the user marked in the source, and where it is in the translation.
struct Phrase
{
    int code = 0;
    Range source;
    Range translation{0, -1};
};

struct Translation
{
    Text text;
    std::vector<Word> words;
    std::vector<Phrase> phrases;
};

inline bool isOneOf(std::string_view word, std::initializer_list<std::string_view> words)
{
    // Most differ in their length or beginning already.
    return std::ranges::any_of(words, [&](std::string_view other) {
        return other.size() == word.size() && (word.empty() || other[0] == word[0]) && other == word;
    });
}

// The value that a table of pairs has for a word; empty when it has none.
template <typename Value, std::size_t Size>
Value valueFor(const std::pair<std::string_view, Value> (&table)[Size], std::string_view word)
{
    const auto found = std::ranges::find(table, word, &std::pair<std::string_view, Value>::first);
    return found == std::end(table) ? Value() : found->second;
}

// Whether a text and a word in UTF-8 are the same, without a conversion of either. The word has no character
// beyond U+FFFF.
bool hasSameCharacters(std::u16string_view text, std::string_view utf8);
inline bool isSame(std::u16string_view text, std::string_view utf8)
{
    constexpr std::size_t MostBytes = 3; // of a character
    return text.size() <= utf8.size() && utf8.size() <= MostBytes * text.size() &&
           hasSameCharacters(text, utf8);
}

constexpr int NoWord = -1;

struct Piece
{
    Text text;
    int word = NoWord;
};

// A translation while it is put together.
class Pieces
{
public:
    Pieces() = default;
    Pieces(Text text, int word = NoWord) { add(std::move(text), word); }

    Pieces& add(Text text, int word = NoWord)
    {
        if (!text.empty())
            list.push_back({std::move(text), word});
        return *this;
    }
    Pieces& add(const Pieces& other)
    {
        list.insert(list.end(), other.list.begin(), other.list.end());
        return *this;
    }
    bool empty() const { return list.empty(); }
    Text text() const
    {
        Text all;
        for (const Piece& piece : list)
            all += piece.text;
        return all;
    }
    std::vector<Piece> list;
};

// How the user wants things said; the names are those of the editor's settings.
struct Style
{
    // Both directions
    bool polite = false;
    // English to Japanese
    bool lowerCapitals = false, splitLong = false, imperativeAsStatement = false, middleDot = true,
         keepProperNouns = false, splitCompounds = true, apostrophePossessive = false;
    // Japanese to English
    bool fewerArticles = false, romanizeUnknown = false, shortNegations = false;
    int noSubject = 1;   // 1 supply, 2 passive, 3 to 6 leave out: Be, Am, Are, Is
    int progressive = 1; // 1 present, 2 progressive, 3 perfect
    Text subject = u"I", object;
    // Wordings by headword, one for each use of it: "can", "and", "for" …
    std::map<std::string, std::vector<Text>> wordings;
};

// Thrown when a sentence takes more work than any that somebody wrote to be read, or when every reading says
// the contrary of it.
struct Unreadable
{};

// Counts the steps of reading a sentence. It depends on the sentence alone, never on the time it takes.
class Work
{
public:
    void step()
    {
        if (++steps > Most)
            throw Unreadable();
    }
    int done() const { return steps; }

private:
    static constexpr int Most = 20000;
    int steps = 0;
};

// The text of the pieces, and in `words` where each word is in it.
Text assemble(const Pieces&, std::vector<Word>& words);

} // namespace translation
