// Sentence pairs with the lengths, the repeated words and the variety of real ones, made from a number: the
// same number gives the same pair everywhere. Pairs of different numbers differ.
#pragma once

#include "engine/include/engine_api.h"
#include "engine/store/entry_record.h"

#include <cstdint>
#include <iterator>
#include <string>

namespace sample {

// A small xorshift generator. Its results depend on the seed and on the number of calls before, so
// adding or moving a call changes the pairs made from it.
class Numbers
{
public:
    // The multiplication spreads neighbouring seeds over the whole range. The 1 gives seed 0 a
    // usable state, since a state of zero would stay zero under shifts and exclusive or.
    explicit Numbers(std::uint64_t seed) : state(seed * 0x9E3779B97F4A7C15 + 1) {}
    std::uint64_t next()
    {
        state ^= state << 13;
        state ^= state >> 7;
        return state ^= state << 17;
    }
    // Small numbers more often, as words are in a text.
    std::size_t skewed(std::size_t limit)
    {
        // The product of two even draws leans to the low end and stays below the limit: with 36
        // words, draws of 18 and 18 give index 9, and 35 and 35 give 34. The limit must not be 0.
        const std::size_t first = next() % limit, second = next() % limit;
        return first * second / limit;
    }

private:
    std::uint64_t state;
};

// Decimal digits are plain ASCII, so each char can be widened by itself.
inline std::u16string digits(std::uint64_t number)
{
    std::u16string text;
    for (const char c : std::to_string(number))
        text += static_cast<char16_t>(c);
    return text;
}

// Both texts draw from one generator, the English one first, so a change to the English part also
// changes the Japanese text of the same number.
inline mvtm::EntryRecord pair(std::uint64_t number)
{
    static constexpr std::u16string_view English[] = {
        u"the",     u"of",       u"is",        u"file",    u"to",        u"and",
        u"printer", u"press",    u"button",    u"when",    u"your",      u"document",
        u"select",  u"from",     u"settings",  u"screen",  u"option",    u"with",
        u"saves",   u"before",   u"cover",     u"replace", u"cartridge", u"network",
        u"address", u"message",  u"displayed", u"please",  u"contact",   u"dealer",
        u"between", u"warranty", u"never",     u"remove",  u"battery",   u"temperature"};
    static constexpr std::u16string_view Japanese[] = {
        u"の",     u"を",     u"は",           u"に",       u"ファイル", u"プリンター",
        u"ボタン", u"押して", u"ください",     u"文書",     u"選択",     u"設定",
        u"画面",   u"から",   u"場合",         u"保存",     u"表示",     u"メッセージ",
        u"交換",   u"カバー", u"開く",         u"電池",     u"温度",     u"保証",
        u"販売店", u"連絡",   u"ネットワーク", u"アドレス", u"入力",     u"前に",
        u"取り外", u"さない", u"で",           u"と",       u"が",       u"ます"};
    Numbers random(number);
    std::u16string english, japanese;
    // Gives 4 to 21 words. Each is followed by a blank, so the number added below stands as a word
    // of its own.
    for (std::size_t words = 4 + random.next() % 18; words > 0; --words)
        (english += English[random.skewed(std::size(English))]) += u' ';
    // Gives 4 to 17 pieces joined without blanks, as Japanese is written.
    for (std::size_t words = 4 + random.next() % 14; words > 0; --words)
        japanese += Japanese[random.skewed(std::size(Japanese))];
    // No word in the lists has a digit, so this number alone keeps two pairs apart even if their
    // random words agree.
    english += digits(number) + u".";
    japanese += digits(number) + u"。";

    mvtm::EntryRecord entry;
    // Even numbers get 0 and odd ones 1, and the date rises by one with each number, so a higher
    // number also means a later entry.
    entry.info = static_cast<int>(number % 2);
    entry.date = 1700000000 + static_cast<std::int64_t>(number);
    entry.author = u"田中";
    entry.segments = {{mvtm::English, english}, {mvtm::Japanese, japanese}};
    return entry;
}

} // namespace sample
