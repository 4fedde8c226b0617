// Rates, fractions and ordinal numbers: "$20 an hour", "a third of the staff", "the second quarter".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_word_lists.h"
#include "platform/text/cp932.h"

namespace translation::ej {

// "per month", "an hour" behind an amount: 月額 or 1時間あたり, and of times 月. Empty when none comes.
Pieces Grammar::readRate(bool isMoney)
{
    static constexpr std::pair<std::string_view, std::u16string_view> ofMoney[] = {{"month", u"月額"},
                                                                                   {"year", u"年間"}};
    static constexpr std::pair<std::string_view, std::u16string_view> ofTime[] = {
        {"day", u"1日"}, {"week", u"週"}, {"month", u"月"}, {"year", u"年"}, {"season", u"1シーズンに"}};
    const bool isPer = isWord("per");
    if (!(isPer || (is(Tag::Determiner) && (isWord("a") || isWord("an")))) || !is(Tag::Noun, 1) ||
        (!isPer && (is(Tag::Noun, 2) || (peek(2) && isOneOf(platform::toUtf8(words[at + 2].surface),
                                                            {"earlier", "later", "ago", "before"})))))
        return {};
    const EnglishWord& unit = words[at + 1];
    const std::string name = unit.lemma.substr(unit.lemma.rfind(' ') + 1); // "calendar year"
    const bool isTime = isAmong(Words::Time, name) || name == "season";
    if (!isPer && !isTime && counterOf(name).empty() && !isOneOf(name, {"share", "unit", "bottle", "box"}))
        return {};
    at += 2;
    if (const Text span(isMoney ? valueFor(ofMoney, name) : valueFor(ofTime, name)); !span.empty())
        return {span, unit.number};
    const Text counter = name == unit.lemma ? counterOf(name) : Text();
    return {u"1" + (counter.empty() ? nounText(unit).text() : counter) + u"あたり", unit.number};
}

// "nine out of ten customers": 10人中9人の顧客
bool Grammar::readShare(NounPhrase& phrase)
{
    if (!is(Tag::Number) || !isWord("out of", 1) || !is(Tag::Number, 2) || !is(Tag::Noun, 3))
        return false;
    const EnglishWord& noun = words[at + 3];
    const Text unit = noun.isPerson || isAmong(Words::Person, noun.lemma) ? u"人" : u"個";
    phrase.pieces.add(plainNumber(words[at + 2]))
        .add(unit + u"中", words[at + 1].number)
        .add(plainNumber(words[at]))
        .add(unit + u"の");
    at += 3;
    return true;
}

// "a third of", "by a quarter", "half the price"
bool Grammar::readFraction(NounPhrase& phrase)
{
    const bool isHalf = isWord("half") && (is(Tag::Determiner, 1) || isWord("of", 1)) && beginsNoun(2) &&
                        !isWord("a", 1) && !isWord("an", 1);
    if (isHalf) {
        const int half = words[at].number;
        at += isWord("of", 1) ? 2 : 1;
        phrase = nounPhrase(true);
        phrase.pieces.add(u"の").add(u"半分", half);
        phrase.head = "half";
        return true;
    }
    if (isWord("twice") && isWord("as", 1) && (isWord("many", 2) || isWord("much", 2)) && beginsNoun(3)) {
        const int twice = words[at].number; // "twice as many orders as before": 以前の2倍の注文
        at += 3;
        phrase = simpleNoun();
        phrase.pieces = Pieces(u"2倍の", twice).add(phrase.pieces);
        if (isWord("as") && beginsNoun(1)) {
            ++at;
            phrase.pieces = simpleNoun().pieces.add(u"の").add(phrase.pieces);
        }
        return true;
    }
    static constexpr std::pair<std::string_view, std::u16string_view> shares[] = {
        {"most", u"ほとんど"}, {"much", u"多く"}, {"many", u"多く"}};
    if (const Text share(isWord("of", 1) && beginsNoun(2) ? valueFor(shares, words[at].lemma) : u"");
        !share.empty()) { // "most of the events": イベントのほとんど
        const int number = words[at].number;
        at += 2;
        phrase = nounPhrase(true);
        phrase.pieces.add(u"の").add(share, number);
        return true;
    }
    if (isWord("none") && isWord("of", 1) && beginsNoun(2)) { // "none of these steps help"
        const int none = words[at].number;
        at += 2;
        phrase = nounPhrase(true);
        phrase.pieces.add(u"の").add(phrase.person ? u"誰も" : u"どれも", none);
        phrase.negative = true;
        return true;
    }
    const std::size_t part = isWord("a") || isWord("an") || isWord("one") ? 1 : 0;
    const bool hasArticle = at > 1 && earlier(1).lemma == "a" && earlier(2).lemma == "by";
    if (!(part || hasArticle) || !peek(part))
        return false;
    const std::string& name = words[at + part].lemma;
    const int size = name == "quarter" ? 4 : ordinalOf(name);
    const bool isBy = hasArticle || (at > 0 && earlier(1).lemma == "by"); // "dropped by a third"
    const bool isPart = isWord("of", part + 1) || (isBy && !is(Tag::Noun, part + 1));
    if (size < 3 || !isPart)
        return false;
    phrase.pieces.add(platform::fromUtf8(std::to_string(size)) + u"分の1", words[at + part].number);
    phrase.head = name;
    phrase.counted = isBy;
    at += part + 1;
    return true;
}

// 第2四半期, 2階の, 2回目の; empty for nouns that have no such word.
Pieces Grammar::readOrdinal(const EnglishWord& ordinal) const
{
    const int value = ordinal.tag == Tag::Number || !is(Tag::Noun) ? 0 : ordinalOf(ordinal.lemma);
    if (!value)
        return {};
    const Text digits = platform::fromUtf8(std::to_string(value));
    if (words[at].lemma == "floor")
        return {digits, ordinal.number};
    if (isOneOf(words[at].lemma, {"quarter", "edition", "generation"}))
        return {u"第" + digits, ordinal.number};
    if (value > 1 && isOneOf(words[at].lemma, {"interview", "meeting", "payment", "reminder", "installment",
                                               "visit", "attempt", "session", "delivery", "dose"}))
        return {digits + u"回目の", ordinal.number};
    return {};
}

} // namespace translation::ej
