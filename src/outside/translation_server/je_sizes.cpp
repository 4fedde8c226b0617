// How long, high or heavy a thing is, said before it: 深さ10センチの穴 is "a hole 10 centimeters deep",
// 容量2リットルのポット "a pot with a capacity of 2 liters".
#include "outside/translation_server/je_nouns.h"

#include <algorithm>

namespace translation::je {

namespace {

// In each row of the table just one of before and behind is filled: 高さ puts "high" behind the
// amount, 重さ puts "weighing" before it. readSizes also takes an empty behind as a sign that the
// measure cannot close a sentence.
struct Size
{
    std::string_view japanese;
    std::u16string_view before, behind; // the measure
};

constexpr Size sizes[] = {{"長さ", u"", u"long"},
                          {"全長", u"", u"long"},
                          {"丈", u"", u"long"},
                          {"幅", u"", u"wide"},
                          {"横幅", u"", u"wide"},
                          {"横", u"", u"wide"},
                          {"縦", u"", u"long"},
                          {"高さ", u"", u"high"},
                          {"深さ", u"", u"deep"},
                          {"水深", u"", u"deep"},
                          {"奥行き", u"", u"deep"},
                          {"奥行", u"", u"deep"},
                          {"厚さ", u"", u"thick"},
                          {"厚み", u"", u"thick"},
                          {"太さ", u"", u"thick"},
                          {"身長", u"", u"tall"},
                          {"樹高", u"", u"tall"},
                          {"直径", u"", u"in diameter"},
                          {"外径", u"", u"in outer diameter"},
                          {"内径", u"", u"in inner diameter"},
                          {"半径", u"", u"in radius"},
                          {"標高", u"", u"above sea level"},
                          {"海抜", u"", u"above sea level"},
                          {"重さ", u"weighing", u""},
                          {"重量", u"weighing", u""},
                          {"体重", u"weighing", u""},
                          {"総重量", u"with a total weight of", u""},
                          {"面積", u"with an area of", u""},
                          {"広さ", u"with an area of", u""},
                          {"床面積", u"with a floor area of", u""},
                          {"容量", u"with a capacity of", u""},
                          {"定員", u"with a capacity of", u""},
                          {"価格", u"priced at", u""},
                          {"値段", u"priced at", u""},
                          {"定価", u"with a list price of", u""},
                          {"家賃", u"with a rent of", u""},
                          {"年収", u"with an annual income of", u""},
                          {"総額", u"totaling", u""},
                          {"出力", u"with an output of", u""},
                          {"電圧", u"with a voltage of", u""},
                          {"濃度", u"with a concentration of", u""},
                          {"速度", u"with a speed of", u""}};

// A missing word gives null just as an unknown one does, so the loop in readSizes also ends where
// the words run out.
const Size* sizeNamed(const JapaneseWord* word)
{
    const auto size = word ? std::ranges::find(sizes, word->base, &Size::japanese) : std::end(sizes);
    return size == std::end(sizes) ? nullptr : size;
}

// An empty result means that no limit was said, and readSizes then steps over nothing.
std::u16string_view limitOf(const JapaneseWord* word)
{
    if (word && isOneOf(word->base, {"ほど", "くらい", "ぐらい", "程度", "前後", "程"}))
        return u"about";
    if (word && word->base == "以上")
        return u"at least";
    if (word && isOneOf(word->base, {"以下", "以内"}))
        return u"up to";
    return word && word->base == "未満" ? u"less than" : word && word->base == "超" ? u"more than" : u"";
}

} // namespace

// 長さ5メートル、幅約2メートルの布: "5 meters long and about 2 meters wide"
bool Grammar::readSizes(Nominal& noun)
{
    if (!noun.core.empty() || !sizeNamed(peek()))
        return false;
    // Every break below leads back to this place, and noun is changed only on the paths that
    // return true, so a failed try leaves no trace.
    const std::size_t start = at;
    std::vector<English> all;
    while (const Size* size = sizeNamed(peek())) {
        const JapaneseWord& named = words[at++];
        const bool isRough = peek() && isOneOf(peek()->base, {"約", "およそ", "approximately"});
        at += isRough ? 1 : 0;
        if (!peek(1) || peek()->part != Part::Number || !peek(1)->counter)
            break;
        // A counter that carries the predicate closes the sentence. It needs an earlier measure to
        // join and a word to put behind the amount, so 長さ30センチです alone is not handled here.
        if (peek(1)->predicate) { // 箱は長さ30センチ、幅40センチです
            if (all.empty() || size->behind.empty())
                break;
            const JapaneseWord &number = words[at], &unit = words[at + 1];
            at += 2;
            English told;
            for (std::size_t i = 0; i < all.size(); ++i)
                told.say(i == 0 ? u"" : u",").say(all[i]);
            // The last measure goes behind "and": 30 centimeters long and 40 centimeters wide.
            // Earlier ones have commas between them.
            noun.core = told.say(u"and")
                            .say(isRough ? u"about" : u"")
                            .say(measured(number, westernNumber(number.surface), unit))
                            .say(Text(size->behind), named.number);
            noun.bare = true;
            (void)readPredicateOf(noun);
            return true;
        }
        const JapaneseWord &number = words[at], &unit = words[at + 1];
        at += 2;
        const English amount = measured(number, westernNumber(number.surface), unit);
        // A word such as 約 before the number was stepped over already and wins over one behind, so
        // at moves on only for a limit found behind, as the 以上 of 5メートル以上.
        const std::u16string_view limit = isRough ? u"about" : limitOf(peek());
        at += !limit.empty() && !isRough ? 1 : 0;
        // The limit always goes right before the amount, whichever side the measure's own words
        // are on: 重さ5キロ以上 begins "weighing at least", 幅約2メートル begins "about" and ends in "wide".
        all.push_back(English(Text(size->before), named.number)
                          .say(Text(limit))
                          .say(amount)
                          .say(Text(size->behind), named.number));
        // With 場合 or とき the measure states a condition, and with 位置 or 場所 it tells where; no thing
        // of that size is meant.
        if (isParticle("の") && beginsNoun(1) &&
            !isOneOf(peek(1)->base, {"場合", "とき", "時", "際", "ところ", "所", "位置", "場所", "ため"})) {
            ++at;
            English told;
            // Two measures are joined by "and"; with three, a comma parts the first two and "and"
            // goes before the last.
            for (std::size_t i = 0; i < all.size(); ++i)
                told.say(i == 0 ? u"" : i + 1 < all.size() ? u"," : u"and").say(all[i]);
            // The noun itself is still to be read, so what was gathered for it is kept in
            // modifier, details and determinedNext, with the measures ahead of what already stood
            // behind.
            modifier = std::move(noun.before);
            details = told.say(std::move(noun.behind));
            determinedNext = noun.determined;
            return true;
        }
        // Another measure may follow only behind a comma, と or a sign such as ×; anything else
        // means that this is no list of sizes.
        if (!(isComma() || isParticle("と") || (peek() && isOneOf(peek()->base, {"×", "x", "・"}))))
            break;
        ++at;
    }
    at = start;
    return false;
}

} // namespace translation::je
