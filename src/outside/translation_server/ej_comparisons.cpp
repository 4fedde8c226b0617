// By how much one thing is more than another: "20 percent less energy than the old one", "two weeks longer
// than planned"; and what something is large enough for.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>

namespace translation::ej {

// "several degrees warmer", "a few centimeters taller", "an hour longer": the words of the measure; 0: there
// is none
std::size_t Grammar::vagueMeasureLength(std::size_t ahead) const
{
    // The order of the tests matters: "a few" as two words must be tried before plain "a", or
    // "few" would be taken for the unit noun. The count covers the words in front of that noun, so
    // "a few centimeters taller" gives 2 here and 3 as the result.
    const std::size_t unit = isWord("several", ahead)                         ? 1
                             : isWord("a", ahead) && isWord("few", ahead + 1) ? 2
                             : isWord("a few", ahead)                         ? 1
                             : isWord("an", ahead) || isWord("a", ahead)      ? 1
                                                                              : 0;
    // The comparative is expected right behind the unit noun. For "an hour longer" unit is 1, so
    // this looks two words past the start.
    const EnglishWord* quality = peek(ahead + unit + 1);
    const bool isMore =
        quality &&
        ((quality->form == EnglishForm::Comparative &&
          (quality->tag == Tag::Adjective || (quality->tag == Tag::Adverb && quality->lemma == "long"))) ||
         isOneOf(quality->lemma, {"more", "less", "longer"}));
    // A noun behind the comparative means that it belongs to that noun, as in "several degrees
    // warmer water", so no measure is reported. The comparative itself is not counted in the
    // length.
    return unit && isMore && is(Tag::Noun, ahead + unit) && !unitOf(words[at + ahead + unit]).empty() &&
                   !is(Tag::Noun, ahead + unit + 2)
               ? unit + 1
               : 0;
}

// "about two weeks": how many words the measure has that begins here; 0 when none does.
std::size_t Grammar::measureLength(std::size_t ahead) const
{
    // Words such as "about" are skipped first, but they stay in the returned length, since every
    // result is counted from ahead and not from number.
    const std::size_t number = ahead + amountWords(ahead);
    // A fraction has no unit noun to confirm it, so a comparative with "than" must follow. "about
    // a fifth smaller than" gives 3 when "about" is one amount word.
    if (isWord("a", number) && peek(number + 1) && comparativeLength(number + 2) &&
        isOneOf(words[at + number + 1].lemma, {"third", "quarter", "fifth", "tenth"}))
        return number + 2 - ahead; // "about a fifth smaller than"
    if (const std::size_t some = vagueMeasureLength(number))
        return number + some - ahead;
    if (!is(Tag::Number, number))
        return 0;
    // "20%" is a single word that carries its own unit, so the measure ends with it.
    if (words[at + number].surface.ends_with(u'%'))
        return number + 1 - ahead;
    // A number before a noun without a known unit is a plain count and gives 0, which callers take
    // as "no measure here".
    return is(Tag::Noun, number + 1) && !unitOf(words[at + number + 1]).empty() ? number + 2 - ahead : 0;
}

// "longer than", "more than", "more slowly than": how many words stand before "than"; 0 for other words.
std::size_t Grammar::comparativeLength(std::size_t ahead) const
{
    // "than" may be merged with the next word into one entry such as "than expected", so the start
    // of the lemma is tested as well.
    const auto isThan = [&](std::size_t i) {
        return peek(i) && (isWord("than", i) || words[at + i].lemma.starts_with("than "));
    };
    if (!peek(ahead))
        return 0;
    const bool isMore = isOneOf(words[at + ahead].lemma, {"more", "less", "fewer"});
    // "more slowly than" is two words long. The callers use 2 to tell that the quality stands in
    // the second word and "more" is just its degree.
    if (isMore && (is(Tag::Adjective, ahead + 1) || is(Tag::Adverb, ahead + 1)) && isThan(ahead + 2))
        return 2;
    // The listed words count by lemma even when they are not marked as comparative forms, but they
    // must still be tagged as adjective or adverb.
    const bool isQuality = (words[at + ahead].form == EnglishForm::Comparative ||
                            isOneOf(words[at + ahead].lemma, {"longer", "earlier", "later", "sooner"})) &&
                           (is(Tag::Adjective, ahead) || is(Tag::Adverb, ahead));
    return (isMore || isQuality) && isThan(ahead + 1) ? 1 : 0;
}

// 古いものより
Pieces Grammar::readOtherThing()
{
    // Callers come here with at on "than" or on a merged entry. The merged entry is one word and
    // is translated whole.
    if (is(Tag::Adverb) || !isWord("than"))
        return adverbText(words[at++]); // "than expected" may be one word
    // The pronoun and "did" add nothing in Japanese, so all four words up to the preposition are
    // dropped and the noun after them takes より directly.
    if (is(Tag::Pronoun, 1) && is(Tag::Do, 2) &&
        is(Tag::Preposition, 3)) { // "than it did in 2015": 2015年より
        // Taken before at moves, because より is added last yet belongs to the word "than".
        const int than = words[at].number;
        at += 4;
        return nounPhrase(false).pieces.add(u"より", than);
    }
    return prepositionPhrase(OfVerb);
}

// 約2週間; the amount stands behind: 2週間以上
Pieces Grammar::readExcess(std::size_t length)
{
    // length must come from measureLength at this same position. Each way out sets at to last, so
    // the caller goes on at the word behind the measure.
    const std::size_t last = at + length, count = amountWords(0);
    const Text before(count ? amountText(words[at].lemma) : u"");
    Pieces by;
    if (isWord("up to") || isWord("up"))
        by.add(u"最大", words[at].number);
    else if (count && !before.empty())
        by.add(before, words[at].number);
    // "more than" has no text to put in front. It is remembered here and becomes 以上 behind the
    // unit: "more than two weeks" gives 2週間以上.
    const bool isMore = count && before.empty() && isWord("more");
    const int amount = words[at].number;
    at += count;
    // This check looks at the comparative behind the unit, so it has to run while that word is
    // still ahead and after the amount words are passed.
    if (const std::size_t some = vagueMeasureLength(0)) { // 数度, 1時間
        // A length of 2 fits "an hour", "several hours" and a merged "a few" with its noun, so the
        // last two are ruled out before 1 is chosen over 数.
        const bool isOne = some == 2 && !isWord("several") && !isWord("a few");
        at = last;
        return by.add((isOne ? u"1" : u"数") + unitOf(earlier(1)), earlier(1).number);
    }
    // "a fifth" becomes 5分の1 through its ordinal; "quarter" is given its 4 directly.
    if (isWord("a")) {
        const EnglishWord& part = words[at + 1];
        at = last;
        return by.add(digitsOf(part.lemma == "quarter" ? 4 : ordinalOf(part.lemma)) + u"分の1", part.number);
    }
    by.add(plainNumber(words[at]));
    // For "20%" the number was the last word and no unit follows; for "two weeks" the second word
    // supplies it.
    if (++at < last)
        by.add(unitOf(words[at]), words[at].number);
    at = last;
    return by.add(isMore ? u"以上" : u"", amount);
}

// "grew 5 percent faster than imports": 輸入より5%速く
bool Grammar::readMeasuredComparison(Clause& read)
{
    const std::size_t length = measureLength(0), comparative = length ? comparativeLength(length) : 0;
    // Without "than", the word behind "more" decides: the clause end, a preposition or a
    // coordinator shows that no noun is being measured, so "fifty dollars more" describes the
    // verb.
    const bool isAlone = // "costs fifty dollars more": 50ドル多く
        length && !comparative && peek(length) &&
        (isOneOf(words[at + length].lemma, {"more", "less", "longer"}) ||
         (words[at + length].lemma == "long" && words[at + length].form == EnglishForm::Comparative)) &&
        (atClauseEnd(length + 1) || is(Tag::Preposition, length + 1) || is(Tag::Coordinator, length + 1));
    if (isAlone) {
        const Pieces by = readExcess(length);
        const EnglishWord& more = words[at++];
        read.adverbials.push_back(Pieces(by).add(more.lemma == "more"   ? u"多く"
                                                 : more.lemma == "less" ? u"少なく"
                                                                        : u"長く",
                                                 more.number));
        return true;
    }
    if (!comparative)
        return false;
    // From here on at stands on the comparative, so the positions below no longer include length.
    const Pieces by = readExcess(length);
    const bool isMore = isOneOf(words[at].lemma, {"more", "less", "fewer"});
    // For "faster" both names refer to the same word; for "more slowly" they are "more" and
    // "slowly". They are bound before at moves on.
    const EnglishWord &degree = words[at], &quality = words[at + comparative - 1];
    Text how = isMore ? Text(degree.lemma == "more" ? u"多く" : u"少なく") : stateOf(quality).attributive();
    if (isMore ? comparative == 2 : quality.form != EnglishForm::Comparative)
        how = adverbText(quality).text(); // "lasted two hours longer than planned"
    // より is already supplied by the other thing, so a second one at the front is cut off.
    // Otherwise the attributive ending is turned into the adverbial one: 速い gives 速く, and な gives
    // に.
    if (constexpr std::u16string_view More = u"より"; how.starts_with(More))
        how.erase(0, More.size());
    else if (how.ends_with(u'い'))
        how.back() = u'く';
    else if (how.ends_with(u'な'))
        how.back() = u'に';
    // The comparative has to be passed first, as readOtherThing expects to begin on "than".
    at += comparative;
    read.adverbials.push_back(readOtherThing().add(by).add(how, quality.number));
    return true;
}

// "a room 20 percent larger than ours"
bool Grammar::addMeasuredComparison(NounPhrase& phrase)
{
    const std::size_t length = measureLength(0), comparative = length ? comparativeLength(length) : 0;
    const bool isDeed =
        hadVerb(false) && (phrase.definite || phrase.counted); // "cut the tube 2 cm longer than …"
    // All tests come before anything is read, so a refusal leaves at and the phrase as they were.
    // Two-word comparatives such as "more expensive than" are refused too.
    if (comparative != 1 || !is(Tag::Adjective, length) || isDeed || phrase.empty() || phrase.pronoun ||
        phrase.time || isOneOf(words[at + length].lemma, {"more", "less", "fewer"}))
        return false;
    const Pieces by = readExcess(length);
    const EnglishWord& quality = words[at++];
    putBefore(phrase, readOtherThing().add(by).add(stateOf(quality).attributive(), quality.number));
    return true;
}

// "20 percent less energy than the old one": 古いものより20%少ないエネルギー
bool Grammar::readMeasuredMore(NounPhrase& phrase)
{
    const std::size_t length = measureLength(0);
    const bool isPercent = length && (words[at + length - 1].lemma == "percent" ||
                                      words[at + length - 1].surface.ends_with(u'%'));
    // One adjective may stand before the noun, as in "20 percent less electrical energy". Without
    // a noun the words are left for other readers.
    if (!isPercent || !(isWord("more", length) || isWord("less", length) || isWord("fewer", length)) ||
        !(is(Tag::Noun, length + 1) || (is(Tag::Adjective, length + 1) && is(Tag::Noun, length + 2))))
        return false;
    const Pieces by = readExcess(length);
    const EnglishWord& more = words[at++];
    phrase = simpleNoun();
    // Each putBefore goes in front of what is there, so the measure is placed first and the other
    // thing after it, which yields 古いものより20%少ないエネルギー.
    putBefore(phrase, Pieces(by).add(more.lemma == "more" ? u"多い" : u"少ない", more.number));
    if (peek() && (isWord("than") || words[at].lemma.starts_with("than ")))
        putBefore(phrase, readOtherThing());
    return true;
}

// "More people than last year came": 昨年より多くの人
bool Grammar::readMoreThanOther(NounPhrase& phrase)
{
    std::size_t than = 1;
    while (is(Tag::Noun, than) || is(Tag::Adjective, than))
        ++than;
    // If than is still 1, nothing stands between "more" and "than", as in "more than 20", and no
    // noun is compared. A verb already read also rules this out.
    if (!(isWord("more") || isWord("less") || isWord("fewer")) || than == 1 || !peek(than) ||
        hadVerb(false) || !(isWord("than", than) || words[at + than].lemma.starts_with("than ")))
        return false;
    const EnglishWord& more = words[at++];
    phrase = simpleNoun();
    putBefore(phrase, {more.lemma == "more" ? u"多くの" : u"少ない", more.number});
    putBefore(phrase, readOtherThing());
    return true;
}

// "his first book in ten years", "the first win in five games": 10年ぶりの
bool Grammar::addFirstSince(NounPhrase& phrase)
{
    // The phrase must already hold 最初の as a piece of its own; it is replaced, since ぶりの already
    // expresses "first in that long".
    const auto first = std::ranges::find(phrase.pieces.list, Text(u"最初の"), &Piece::text);
    if (first == phrase.pieces.list.end() || !isWord("in") || !is(Tag::Number, 1) || !peek(2))
        return false;
    // Games are not units of time, so they are let through separately and counted with 試合: "in
    // five games" gives 5試合ぶりの.
    const bool isGame = isOneOf(words[at + 2].lemma, {"game", "match", "race"});
    if (!isGame && !isTime(words[at + 2].lemma))
        return false;
    const EnglishWord &number = words[at + 1], &unit = words[at + 2];
    phrase.pieces.list.erase(first);
    at += 3;
    putBefore(phrase,
              plainNumber(number).add(isGame ? Text(u"試合") : unitOf(unit), unit.number).add(u"ぶりの"));
    return true;
}

// "a pot large enough to hold it", "pieces small enough for the tube": 入れるのに十分大きい
bool Grammar::addEnough(NounPhrase& phrase)
{
    const bool isFor = isWord("for", 2) && beginsNoun(3), isTo = is(Tag::To, 2) && is(Tag::Verb, 3);
    if (!is(Tag::Adjective) || !isWord("enough", 1) || !(isFor || isTo) || phrase.empty() || phrase.pronoun ||
        phrase.definite || earlier(1).tag != Tag::Noun)
        return false;
    const EnglishWord &quality = words[at], &enough = words[at + 1];
    // Passes the adjective, "enough" and "to" or "for", so that reading starts at the verb or noun
    // of the purpose.
    at += 3;
    Pieces aim =
        isFor ? nounPhrase(true).pieces.add(u"に") : finish(clause(false), Ending::Attributive).add(u"のに");
    putBefore(phrase, aim.add(u"十分", enough.number).add(stateOf(quality).attributive(), quality.number));
    return true;
}

// "is 60 km/h during the day and 40 km/h at night": 日中は60 km/h、夜は40 km/h. Empty for other words.
Pieces Grammar::amountsByTime()
{
    const auto timeAt = [&](std::size_t i) { // how many words "during the day" has
        if (is(Tag::Adverb, i))
            return std::size_t(1);
        // Runs over the words behind the preposition and then requires the last one to be a time:
        // "during the day" gives 3, while "during" alone gives 0.
        std::size_t last = i + 1;
        while (is(Tag::Determiner, last) || is(Tag::Adjective, last) || is(Tag::Noun, last) ||
               is(Tag::Number, last))
            ++last;
        return is(Tag::Preposition, i) && last > i + 1 && isTime(words[at + last - 1].lemma) ? last - i : 0;
    };
    // The whole pattern is measured before a word is read. With "60 km/h" as two words, first is
    // 2, when is 3, "and" stands at 5, second is 2, then is 2, and the clause must end at 10.
    const std::size_t first = measureLength(0), when = first ? timeAt(first) : 0;
    const std::size_t joint = first + when,
                      second = when && isWord("and", joint) ? measureLength(joint + 1) : 0;
    const std::size_t then = second ? timeAt(joint + 1 + second) : 0;
    if (!then || !atClauseEnd(joint + 1 + second + then))
        return {};
    Pieces all;
    for (const std::size_t length : {first, second}) {
        // English names the amount before its time, so it is read first and kept until the time
        // and は are written.
        const Pieces amount = readExcess(length);
        Clause scratch;
        Pieces time = is(Tag::Adverb) ? readAdverb(scratch) : prepositionPhrase(OfVerb);
        // A closing に is dropped because は follows: 夜に becomes 夜は.
        if (!time.empty() && time.list.back().text.ends_with(u'に'))
            time.list.back().text.pop_back();
        all.add(time).add(u"は").add(amount);
        // Both lengths may be equal, so the first test can hold in the second round too; the other
        // two keep a further comma from being added there.
        if (length == first && isWord("and") && !atClauseEnd())
            all.add(u"、", words[at++].number);
    }
    return all;
}

// "cancellation less than seven days before the event": イベントまで7日を切ってからの
bool Grammar::addTimeFromEvent(NounPhrase& phrase)
{
    const std::size_t length = measureLength(0);
    // A noun that turns out to be the subject of its own clause, as in "before the event starts",
    // is refused, because just a noun phrase is read behind "before" or "after".
    if (!length || !isTime(words[at + length - 1].lemma) || phrase.empty() || phrase.pronoun || phrase.time ||
        phrase.counted || hadVerb(true) || !(isWord("before", length) || isWord("after", length)) ||
        !beginsNoun(length + 1) || endsAsSubject(length + 1))
        return false;
    // Noted before at moves, since these words stand at the front of the measure but choose the
    // wording behind it.
    const bool isLess = isWord("less"), isMore = isWord("more") || isWord("at least");
    const std::size_t number = amountWords(0);
    // The span is built without readExcess, so that 以上 or を切ってからの can be placed to suit "before"
    // or "after": "at least seven days before the event" gives イベントの7日以上前の.
    const Pieces span =
        plainNumber(words[at + number]).add(unitOf(words[at + number + 1]), words[at + number + 1].number);
    at += length;
    const EnglishWord& joint = words[at++];
    Pieces event = nounPhrase(true).pieces;
    if (isLess && joint.lemma == "before")
        event.add(u"まで").add(span).add(u"を切ってからの", joint.number);
    else
        event.add(u"の")
            .add(span)
            .add(isMore ? u"以上" : u"")
            .add(joint.lemma == "before" ? u"前の" : u"後の", joint.number);
    putBefore(phrase, event);
    return true;
}

} // namespace translation::ej
