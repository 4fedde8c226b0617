// How large a thing is, said behind it: "a hole 8 mm in diameter and 50 mm deep", "a hall twice the size of
// ours".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"

namespace translation::ej {

namespace {

// Adjectives that can close a measure, with the noun that Japanese puts in front of it: "50 mm
// deep" becomes 深さ50 mm. sizeLength and readSizes both look here, so a word added is counted and
// read alike.
constexpr std::pair<std::string_view, std::u16string_view> extentsOfQualities[] = {
    {"long", u"長さ"}, {"wide", u"幅"},   {"high", u"高さ"},
    {"tall", u"高さ"}, {"deep", u"深さ"}, {"thick", u"厚さ"}};

// Nouns accepted behind "in" ("8 mm in diameter") and behind a multiple ("twice the size of").
// With a noun not listed here, the words are not taken as a size.
constexpr std::pair<std::string_view, std::u16string_view> extents[] = {
    {"diameter", u"直径"}, {"length", u"長さ"},        {"width", u"幅"},    {"height", u"高さ"},
    {"depth", u"深さ"},    {"thickness", u"厚さ"},     {"weight", u"重さ"}, {"size", u"大きさ"},
    {"radius", u"半径"},   {"circumference", u"周囲"}, {"volume", u"容積"}, {"capacity", u"容量"},
    {"strength", u"強度"}, {"area", u"面積"},          {"value", u"価格"},  {"duration", u"長さ"},
    {"altitude", u"標高"}};

// Keyed by the comparative as written, not by its lemma: addSize looks up the lowercased surface
// of the middle word in "no wider than".
constexpr std::pair<std::string_view, std::u16string_view> longerThan[] = {
    {"longer", u"長さ"},  {"wider", u"幅"},      {"higher", u"高さ"},
    {"taller", u"高さ"},  {"deeper", u"深さ"},   {"thicker", u"厚さ"},
    {"heavier", u"重さ"}, {"larger", u"大きさ"}, {"bigger", u"大きさ"}};

// What an amount word says behind the measure: 12 cm以上の. Empty for those that stand before it.
std::u16string_view limitBehind(const std::string& amount)
{
    static constexpr std::pair<std::string_view, std::u16string_view> limits[] = {
        {"at least", u"以上"},      {"no less than", u"以上"},   {"a minimum of", u"以上"},
        {"up to", u"以下"},         {"at most", u"以下"},        {"no more than", u"以下"},
        {"not more than", u"以下"}, {"no longer than", u"以下"}, {"a maximum of", u"以下"},
        {"more", u"を超える"},      {"over", u"を超える"},       {"less", u"未満"},
        {"just-over", u"強"},       {"just-under", u"弱"}};
    return valueFor(limits, amount);
}

} // namespace

// How many words "at least 12 cm in diameter" or "50 mm deep" has here; 0 for others.
std::size_t Grammar::sizeLength(std::size_t ahead) const
{
    // Offsets count from the current word. "50 mm deep" has its number at 0 and its extent at 2,
    // which gives 3 words; "8 mm in diameter" gives 4. An amount word in front moves both offsets
    // along.
    const std::size_t number = ahead + amountWords(ahead), extent = number + 2;
    // Time units are refused, so "3 hours long" is no size here. The peek comes last and guards
    // the look at the extent word below.
    if (!is(Tag::Number, number) || !is(Tag::Noun, number + 1) || isTime(words[at + number + 1].lemma) ||
        unitOf(words[at + number + 1]).empty() || !peek(extent))
        return 0;
    if (isWord("in", extent) && peek(extent + 1) &&
        !valueFor(extents, words[at + extent + 1].lemma).empty() && !isWord("of", extent + 2))
        return extent + 2 - ahead;
    // A noun behind the adjective means that the adjective belongs to that noun, as in "a 50 mm
    // deep hole", so it does not close a size.
    const bool isQuality = words[at + extent].form != EnglishForm::Comparative && // "2 cm longer than"
                           !valueFor(extentsOfQualities, words[at + extent].lemma).empty() &&
                           !is(Tag::Noun, extent + 1);
    return isQuality ? extent + 1 - ahead : 0;
}

// 直径12 cm以上、深さ50 mm
Pieces Grammar::readSizes()
{
    // Reads sizes from the current word on and leaves `at` behind the last one. Without a size the
    // result is empty and `at` stays put.
    Pieces all;
    while (const std::size_t length = sizeLength(0)) {
        const std::size_t count = amountWords(0), behind = at + length;
        const EnglishWord &amount = words[at], &number = words[at + count], &unit = words[at + count + 1];
        // In both patterns that sizeLength accepts, the extent is the last word: "deep" in one,
        // "diameter" in the other.
        const EnglishWord& extent = words[behind - 1];
        const std::u16string_view quality = valueFor(extentsOfQualities, extent.lemma);
        all.add(Text(quality.empty() ? valueFor(extents, extent.lemma) : quality), extent.number);
        // A limit goes behind the unit: "at least 12 cm in diameter" gives 直径12 cm以上. An amount
        // word without an entry in limitBehind is put before the number instead.
        const Text limit(count ? limitBehind(amount.lemma) : u"");
        if (count && limit.empty())
            all.add(Text(amountText(amount.lemma)), amount.number);
        all.add(plainNumber(number))
            .add(unitOf(unit), unit.number)
            .add(limit, count ? amount.number : NoWord);
        at = behind;
        // The joint is passed only if another size follows it. In "8 mm deep and painted" the
        // "and" is left for the caller.
        const std::size_t joint = isWord(",") && isWord("and", 1) ? 2 : isWord(",") || isWord("and") ? 1 : 0;
        if (!joint || !sizeLength(joint))
            break;
        all.add(u"、", words[at].number);
        at += joint;
    }
    return all;
}

// "a hole 8 mm in diameter", "cables no longer than 3 m". "Drill the hole 50 mm deep" says how it is drilled.
bool Grammar::addSize(NounPhrase& phrase)
{
    if (phrase.empty() || phrase.pronoun || phrase.time || phrase.counted)
        return false;
    // `than` is the offset of the number: 1 when "no longer than" is a single word of the list, 3
    // when "no", the comparative and "than" stand apart.
    const std::size_t than = isWord("no longer than") ? 1 : isWord("no") && isWord("than", 2) ? 3 : 0;
    if (than && is(Tag::Number, than) && is(Tag::Noun, than + 1) && !isTime(words[at + than + 1].lemma)) {
        const EnglishWord& quality = words[at + (than > 1 ? 1 : 0)];
        const Text extent(than > 1 ? valueFor(longerThan, asciiLower(quality.surface)) : u"長さ");
        // `at` has not moved yet, so the caller can still try another reading. The same holds for
        // the other false returns here.
        if (extent.empty())
            return false;
        const EnglishWord &number = words[at + than], &unit = words[at + than + 1];
        at += than + 2;
        putBefore(phrase, Pieces(extent, quality.number)
                              .add(plainNumber(number))
                              .add(unitOf(unit), unit.number)
                              .add(u"以下の"));
        return true;
    }
    const std::size_t length = sizeLength(0);
    // A size has at least three words, so `length - 2` cannot wrap once `length` is known not to
    // be 0. It points at "in" in "8 mm in diameter" but at the unit in "50 mm deep". Only the
    // adjective pattern can therefore tell how the deed is done.
    const bool isDeed =
        length && phrase.definite && hadVerb(false) && !isInSubject() && !isWord("in", length - 2);
    if (!length || isDeed)
        return false;
    Pieces size = readSizes();
    // を超える is a verb and stands directly before the noun, as in 深さ5 cmを超える穴; other endings need の.
    putBefore(phrase, size.add(size.text().ends_with(u'る') ? u"" : u"の"));
    return true;
}

// "a hall three times the size of the old one": 古いものの3倍の大きさの
bool Grammar::addSizeOfOther(NounPhrase& phrase)
{
    // `times` counts the words of the multiple. In "three times the size of the old one" it is 2,
    // "size" is at 3, "of" at 4, and the other noun phrase begins at 5.
    const std::size_t times = isWord("twice") || isWord("half")      ? 1
                              : is(Tag::Number) && isWord("time", 1) ? 2
                                                                     : 0;
    const std::size_t size = times + (isWord("the", times) ? 1 : 0);
    const Text extent(times && peek(size) ? valueFor(extents, words[at + size].lemma) : u"");
    if (extent.empty() || phrase.empty() || phrase.pronoun || !isWord("of", size + 1) ||
        !beginsNoun(size + 2))
        return false;
    // Both words are taken before `at` moves on, because nounPhrase below reads from the new
    // position.
    const EnglishWord &multiple = words[at], &measure = words[at + size];
    at += size + 2;
    const Pieces amount = multiple.lemma == "half"    ? Pieces(u"半分", multiple.number)
                          : multiple.lemma == "twice" ? Pieces(u"2倍", multiple.number)
                                                      : plainNumber(multiple).add(u"倍");
    putBefore(phrase,
              nounPhrase(true).pieces.add(u"の").add(amount).add(u"の" + extent + u"の", measure.number));
    return true;
}

// "to a length of 1.2 m and a width of 15 cm": 長さ1.2 m
bool Grammar::addMeasure(NounPhrase& phrase)
{
    // Counting starts at 1 because `at` stands on the word before the measure, "of" in the
    // example. That word is skipped below without being tested, so the caller has to see to it.
    const std::size_t number = 1 + amountWords(1);
    const bool isExtent = isOneOf(
        phrase.head, {"length", "width", "height", "depth", "thickness", "diameter", "radius", "weight"});
    // Only a bare, indefinite extent of one piece takes the measure directly behind it; "the
    // length of 1.2 m" is left alone.
    if (!isExtent || !phrase.indefinite || phrase.pieces.list.size() != 1 || !is(Tag::Number, number) ||
        !is(Tag::Noun, number + 1) || unitOf(words[at + number + 1]).empty())
        return false;
    ++at;
    phrase.pieces.add(simpleNoun().pieces);
    return true;
}

// "three times the average wage": 平均賃金の3倍
bool Grammar::readTimesOther(NounPhrase& phrase)
{
    // An amount word before the number has already been passed, so it is fetched from behind `at`.
    // It is put after the の, directly before the number it qualifies.
    const EnglishWord* about = at > 0 && !amountText(earlier(1).lemma).empty() ? &earlier(1) : nullptr;
    // "three times a day" or "three times each week" tells how often, not how much, so these
    // determiners are refused.
    if (!is(Tag::Number) || !isWord("time", 1) || !is(Tag::Determiner, 2) || isWord("a", 2) ||
        isWord("an", 2) || isOneOf(words[at + 2].lemma, {"each", "every", "this", "that", "per"}) ||
        !beginsNoun(2))
        return false;
    const EnglishWord &number = words[at], &times = words[at + 1];
    at += 2;
    phrase = nounPhrase(true);
    phrase.pieces.add(u"の").add(about ? Text(amountText(about->lemma)) : Text(),
                                 about ? about->number : NoWord);
    phrase.pieces.add(plainNumber(number)).add(u"倍", times.number);
    // Marks the phrase as already having its amount; addSize refuses such phrases.
    phrase.counted = true;
    return true;
}

// "twice as many orders as before": 以前の2倍の注文
bool Grammar::readTimesAsMany(NounPhrase& phrase)
{
    // `as` is the offset of the first "as": 1 in "twice as many", 2 in "three times as many".
    // Nothing is consumed until the whole pattern has matched.
    const std::size_t as = isWord("twice") || isWord("half")      ? 1
                           : is(Tag::Number) && isWord("time", 1) ? 2
                                                                  : 0;
    if (!as || !isWord("as", as) || !(isWord("many", as + 1) || isWord("much", as + 1)) ||
        !beginsNoun(as + 2))
        return false;
    const EnglishWord& multiple = words[at];
    const Pieces amount = multiple.lemma == "half"    ? Pieces(u"半分", multiple.number)
                          : multiple.lemma == "twice" ? Pieces(u"2倍", multiple.number)
                                                      : plainNumber(multiple).add(u"倍");
    at += as + 2;
    phrase = simpleNoun();
    // The rate comes next in the English and must be read now, but it is put in front last. Each
    // putBefore goes before the earlier ones, so the order is rate, comparison, multiple, noun.
    const Pieces rate = readRate(false); // "three times as many bottles per hour"
    putBefore(phrase, Pieces(amount).add(u"の"));
    if (isWord("as expected")) {
        putBefore(phrase, {u"予想の", words[at++].number});
    } else if (isWord("as usual")) {
        putBefore(phrase, {u"いつもの", words[at++].number});
    } else if (isWord("as") && (beginsNoun(1) || isWord("before", 1))) {
        ++at;
        putBefore(phrase,
                  isWord("before") ? Pieces(u"以前の", words[at++].number) : simpleNoun().pieces.add(u"の"));
    }
    putBefore(phrase, rate);
    return true;
}

} // namespace translation::ej
