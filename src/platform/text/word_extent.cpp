/*
 * Finds words in code page 932 text by grouping neighbouring characters of one script; positions
 * are byte offsets. GetWordExtent() walks the runs from the start of the text until one passes the
 * position, and GetInflectedWord() joins two such runs, kanji and the hiragana behind them.
 */
#include "platform/text/word_extent.h"

#include "platform/text/cp932.h"

#include <cctype>

namespace platform {

namespace {

// GetInflectedWord() compares by order: Hiragana to Kanji must stay together, with no other script
// between them.
enum class Script { Alphanumeric, Ascii, HalfKana, Hiragana, Katakana, KanaMark, Kanji, Other };

Script scriptAt(std::string_view text, std::size_t position)
{
    const auto byte = static_cast<unsigned char>(text[position]);
    if (characterLength(text, position) == 1) {
        if (byte >= 0xA0 && byte <= 0xDF)
            return Script::HalfKana;
        // The limit comes first, so that the locale of isalnum() has no say on higher bytes.
        return byte < 0x80 && std::isalnum(byte) ? Script::Alphanumeric : Script::Ascii;
    }
    const unsigned character = byte << 8 | static_cast<unsigned char>(text[position + 1]);
    if (character >= 0x829F && character <= 0x82F1)
        return Script::Hiragana;
    if (character >= 0x8340 && character <= 0x8396)
        return Script::Katakana;
    if (character == 0x814A || character == 0x814B || character == 0x815B) // ゛゜ー
        return Script::KanaMark;
    return character >= 0x889F ? Script::Kanji : Script::Other;
}

// A mark belongs to the kana before it.
bool continues(Script run, Script next)
{
    // A mark that starts a run takes only marks of its kind: カー is one word, ーカ two.
    return next == run || (next == Script::KanaMark && (run == Script::Hiragana || run == Script::Katakana));
}

} // namespace

WordExtent GetWordExtent(std::string_view text, std::size_t position)
{
    if (position >= text.size())
        return {position, position};
    // The position may lie on the second byte of a character, so the walk starts at the front and
    // moves by whole characters. Each run takes at least its first character, which ends the loop.
    WordExtent word;
    while (true) {
        const Script script = scriptAt(text, word.start);
        word.end = word.start;
        while (word.end < text.size() && continues(script, scriptAt(text, word.end)))
            word.end += characterLength(text, word.end);
        if (word.end > position)
            return word;
        word.start = word.end;
    }
}

WordExtent GetInflectedWord(std::string_view text, std::size_t position)
{
    const auto scriptOf = [text](const WordExtent& word) {
        return word.start < word.end ? scriptAt(text, word.start) : Script::Other;
    };
    const auto before = [text](const WordExtent& word) {
        return word.start == 0 ? WordExtent() : GetWordExtent(text, previousCharacter(text, word.start));
    };
    WordExtent word = GetWordExtent(text, position);
    // At the end of 調べました the word is empty, so the run before it, べました, is taken. The next step
    // goes back to 調, and the last adds the kana again: bytes 0 to 10. A kanji at the position
    // starts a word of its own and stays.
    if (position == word.start && scriptOf(word) != Script::Kanji &&
        scriptOf(before(word)) >= Script::Hiragana && scriptOf(before(word)) <= Script::Kanji)
        word = before(word);
    if (scriptOf(word) == Script::Hiragana && scriptOf(before(word)) == Script::Kanji)
        word = before(word);
    // At the end of the text this extent is empty and its script Other, so nothing is added.
    if (const WordExtent ending = GetWordExtent(text, word.end);
        scriptOf(word) == Script::Kanji && scriptOf(ending) == Script::Hiragana)
        word.end = ending.end;
    return word;
}

} // namespace platform
