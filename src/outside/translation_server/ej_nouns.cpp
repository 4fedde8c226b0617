// Noun phrases: what stands before the noun, the noun, and rows of them.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_moved_denials.h"
#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

namespace {

// "Mr. Berg", where names keep their letters
bool hasTitle(const Text& name)
{
    // The test is for a prefix, so "Mr" also covers "Mr." and "Mrs", while "Dr." needs its full
    // stop.
    return std::ranges::any_of(std::initializer_list<std::u16string_view>{u"Mr", u"Ms", u"Dr."},
                               [&](std::u16string_view title) { return name.starts_with(title); });
}

// 500を超える仕事, 500未満の仕事
Text beforeNoun(const Text& amount)
{
    // 超 can't take の before a noun and turns into a verb form. Other amounts take の, as 未満 becomes
    // 未満の.
    return amount == u"超" ? u"を超える" : amount + u"の";
}

} // namespace

// "old and new batteries": 古いバッテリーと新しいバッテリー
bool Grammar::isContrastedPair(std::size_t ahead) const
{
    // Compares what is written, in small letters, and not the lemma. peek() comes first, as the
    // words may end before the place asked for.
    const auto isHalf = [&](std::size_t i) {
        return peek(i) && isOneOf(asciiLower(words[at + i].surface),
                                  {"old", "new", "used", "left", "right", "upper", "lower", "hot", "cold",
                                   "front", "rear", "large", "small", "domestic", "foreign", "wet", "dry"});
    };
    // Both halves must be in the list and the noun must follow at once: "old" at 0, "and" at 1,
    // "new" at 2, "batteries" at 3. readAttributes() relies on these distances when it fetches the
    // noun for the first half.
    return is(Tag::Adjective, ahead) && isHalf(ahead) && is(Tag::Coordinator, ahead + 1) &&
           isHalf(ahead + 2) && is(Tag::Adjective, ahead + 2) && is(Tag::Noun, ahead + 3);
}

// "a clean and dry surface", "in hot, soapy water": two qualities of one thing.
bool Grammar::qualitiesJoined(std::size_t ahead) const
{
    // Participles count as qualities, as in "washed and dried fruit", but the first word of a pair
    // may be one just where the word before it shows that a noun phrase has begun.
    const auto isQuality = [&](std::size_t i) { return is(Tag::Adjective, i) || is(Tag::Participle, i); };
    const std::size_t begin = at + ahead;
    const bool isInPhrase =
        begin > 0 && (words[begin - 1].tag == Tag::Preposition || words[begin - 1].tag == Tag::Determiner ||
                      words[begin - 1].tag == Tag::Verb || words[begin - 1].lemma == "to");
    const bool isFirst = is(Tag::Adjective, ahead) || (is(Tag::Participle, ahead) && isInPhrase);
    // "and" and "or" join two qualities anywhere. "but" and a comma need a preposition,
    // determiner, verb or "to" before the pair, and a comma also needs commaEnds to be off, since
    // it may end the phrase instead.
    const bool isJoined = is(Tag::Coordinator, ahead + 1)
                              ? !isWord("but", ahead + 1) || isInPhrase
                              : isWord(",", ahead + 1) && isInPhrase && !commaEnds;
    if (is(Tag::Adjective, ahead) && isJoined && isWord(",", ahead + 1) && isWordGroup(ahead + 2))
        return is(Tag::Noun, ahead + 2); // "in hot, soapy water"
    // The noun may follow directly, behind one more adjective, or behind a further pair. The
    // recursion moves two words on each time: for "indirect, incidental or consequential damages"
    // the first call sees the comma, the second sees "or" and finds "damages" three words from its
    // own start.
    return isFirst && isJoined && isQuality(ahead + 2) &&
           (is(Tag::Noun, ahead + 3) || (is(Tag::Adjective, ahead + 3) && is(Tag::Noun, ahead + 4)) ||
            qualitiesJoined(ahead + 2)); // "indirect, incidental or consequential damages"
}

// Tells whether the words from here lead through attributes to a noun. Inside the switch
// "continue" passes to the next word, a noun at the end answers true, and a word that can't stand
// before a noun answers false. A noun at the very start is no modifier, so most noun cases ask for
// i > ahead.
bool Grammar::isModifier(std::size_t ahead) const
{
    if (isContrastedPair(ahead) || qualitiesJoined(ahead))
        return true;
    for (std::size_t i = ahead; const EnglishWord* word = peek(i); ++i) {
        if (i > ahead && words[at + i - 1].tag != Tag::Determiner && isDay(i))
            return false;                                             // "published next Tuesday"
        const bool isState = i > ahead && word->tag == Tag::Number && // "is available seven days a week"
                             isOneOf(words[at + i - 1].lemma, {"available", "open", "valid", "closed"});
        if (isState)
            return false;
        if (i > ahead && word->surface == u"dated")
            return false; // "the one dated February 6"
        switch (word->tag) {
        case Tag::Adjective:
            if (i > ahead && isOneOf(word->lemma, {"several", "many"}) && isWord("time", i + 1))
                return false; // "has been used several times"
            continue;
        case Tag::Ing:
            // A lemma with a space is a verb of several words, so what follows is its object and
            // not a noun it describes.
            if (i == ahead &&
                (word->lemma.find(' ') != std::string::npos ||         // "insisted on paying for lunch"
                 (at + i > 0 && words[at + i - 1].lemma == "end up"))) // "ended up eating pizza"
                return false;
            // A plural behind the -ing word is taken as its object, so "likes reading books" is
            // about reading. With a noun in another form the word can still describe it.
            if (i == ahead && at + i > 0 && words[at + i - 1].tag == Tag::Verb && is(Tag::Noun, i + 1) &&
                isOneOf(words[at + i - 1].lemma, {"like", "love", "hate", "enjoy", "try"}) &&
                words[at + i + 1].form == EnglishForm::S) // "likes reading books"
                return false;
            if (i == ahead && is(Tag::Noun, i + 1) && words[at + i + 1].form == EnglishForm::S &&
                isOneOf(word->lemma, {"wear", "carry", "hold", "bring", "take", "give", "get", "put"}))
                return false; // "came in wearing headphones": no headphones that wear
            continue;
        case Tag::Participle:
            if (i == ahead && is(Tag::Ing, i + 1) && // "was caught stealing apples"
                isOneOf(word->lemma, {"catch", "see", "hear", "notice", "spot"}))
                return false;
            continue;
        case Tag::Not: // "the not yet tested versions"
            if (i == ahead && at + i > 0 && words[at + i - 1].tag == Tag::Determiner &&
                (is(Tag::Adjective, i + 1) || is(Tag::Participle, i + 1)))
                continue;
            return false;
        case Tag::Number:
            // Here "one" stands in for the noun and ends the search. With a noun behind it, it is
            // a plain number and the search goes on.
            if (i > ahead && word->lemma == "one" &&
                !is(Tag::Noun, i + 1)) // "a new one", but "one week before"
                return true;
            if (i > ahead && words[at + i - 1].tag == Tag::Participle) // "is cancelled two days before"
                return false;
            continue;
        case Tag::Pronoun:
            return i > ahead && word->lemma == "one";
        case Tag::Adverb:
            if (i > ahead && words[at + i - 1].tag == Tag::Participle && amountWords(i))
                return false; // "submitted at least two weeks in advance"
            if (i == ahead && word->lemma == "a little" && is(Tag::Noun, i + 1)) // "a little water"
                return true;
            // An adverb that opens the run must belong to an adjective or participle right behind
            // it. Further inside the run adverbs are passed over without this test.
            if (i == ahead && !(is(Tag::Adjective, i + 1) || is(Tag::Participle, i + 1)))
                return false;
            continue;
        case Tag::Noun:
        case Tag::Fixed:
            // A noun reached behind at least one attribute confirms it, unless it names a day or
            // opens a row of days, as these tell when something happens and belong to the verb.
            return i > ahead && !isDayWord(word->lemma) && // "was published last month"
                   !isRowOfDays(i);
        default:
            return false;
        }
    }
    return false;
}

// Tells whether a noun phrase can start at this place, without moving `at`. Wordings whose first
// word has a misleading tag are settled first; the tag decides the rest.
bool Grammar::beginsNoun(std::size_t ahead) const
{
    const EnglishWord* word = peek(ahead);
    if (!word)
        return false;
    // "most" alone may be an adverb. "of" with a noun phrase behind it settles the matter, and the
    // recursion checks that phrase from two words further on.
    if (isOneOf(word->lemma, {"most", "much", "many"}) && isWord("of", ahead + 1) && beginsNoun(ahead + 2))
        return true;
    if (isOneOf(word->lemma, {"twice", "half"}) && isWord("as", ahead + 1) &&
        (isWord("many", ahead + 2) || isWord("much", ahead + 2)))
        return true;
    // "half a" and "half an" are kept out of this case, as in "half an hour", and are left to the
    // tests below.
    if (word->lemma == "half" && is(Tag::Determiner, ahead + 1) && !isWord("an", ahead + 1) &&
        !isWord("a", ahead + 1) && beginsNoun(ahead + 1)) // "was half the average"
        return true;
    if (amountWords(ahead) || (word->tag == Tag::Not && isWord("only", ahead + 1) && beginsNoun(ahead + 2)))
        return true;
    // "even" may stand before any pronoun. "only" needs more: it opens the sentence with a finite
    // verb behind the pronoun, as in "Only he knows", or stands between a verb and a pronoun that
    // ends the clause, as in "trust only him". Elsewhere it is left to the verb.
    if (word->tag == Tag::Adverb && isOneOf(word->lemma, {"only", "even"}) && word->fixed.empty() &&
        (is(Tag::Determiner, ahead + 1) || is(Tag::Number, ahead + 1) || is(Tag::Fixed, ahead + 1) ||
         is(Tag::Noun, ahead + 1) ||
         (is(Tag::Pronoun, ahead + 1) &&
          (word->lemma == "even" ||
           (word == words.data() && peek(ahead + 2) && isFinite(words[at + ahead + 2])) ||
           (word > words.data() && (word - 1)->tag == Tag::Verb && atClauseEnd(ahead + 2)))) ||
         (is(Tag::Pronoun, ahead + 1) && isWord("of", ahead + 2)) ||
         (is(Tag::Adjective, ahead + 1) && isModifier(ahead + 1))))
        return true; // "only the supplied cable", "even small parts"
    switch (word->tag) {
    case Tag::Noun:
    case Tag::Pronoun:
    case Tag::Determiner:
    case Tag::Number:
    case Tag::Fixed:
        return true;
    case Tag::Question:
        return namesWhat(ahead);
    case Tag::Adjective:
    case Tag::Participle:
    case Tag::Adverb:
        return isModifier(ahead);
    // An -ing word with a determiner behind it has an object, as in "reading the book", and starts
    // no noun phrase here.
    case Tag::Ing:
        return isModifier(ahead) && !is(Tag::Determiner, ahead + 1);
    default:
        return false;
    }
}

// "one end of the cable", "which one"
bool Grammar::readOneOfThem(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::u16string_view> halves[] = {
        {"end", u"片方の端"}, {"side", u"片側"}, {"hand", u"片手"}, {"foot", u"片足"}};
    // "which one" is one question word in Japanese, so both words are taken and just the first
    // lends its number.
    if (isWord("which") && isWord("one", 1)) {
        phrase.pieces.add(u"どれ", words[at].number);
        at += 2;
        return true;
    }
    // Without an entry the text stays empty and false is returned with `at` unmoved, so that the
    // next reader starts from the same word.
    const Text half(isWord("one") && is(Tag::Noun, 1) ? valueFor(halves, words[at + 1].lemma) : u"");
    if (half.empty())
        return false;
    phrase.pieces.add(half, words[at + 1].number);
    phrase.head = words[at + 1].lemma;
    at += 2;
    return true;
}

// "neither of them": 二人とも, どちらも; "one of them": そのうちの1人
bool Grammar::readSomeOfThem(NounPhrase& phrase)
{
    // Each row has a wording for people and one for things. "both" and "neither" share theirs, so
    // the denial of "neither" has to travel in phrase.negative.
    static constexpr struct
    {
        std::string_view some;
        std::u16string_view people, things;
    } amounts[] = {{"both", u"二人とも", u"どちらも"},
                   {"neither", u"二人とも", u"どちらも"},
                   {"one", u"そのうちの1人", u"そのうちの1つ"},
                   {"some", u"何人か", u"いくつか"},
                   {"most", u"ほとんどの人", u"ほとんど"},
                   {"many", u"多くの人", u"多く"},
                   {"none", u"誰も", u"どれも"}};
    // Three words, such as "none of them", come before the verb. Adverbs between them and the verb
    // are skipped, as in "none of them ever came".
    std::size_t verb = 3;
    while (is(Tag::Adverb, verb))
        ++verb;
    // Reads the phrase just as the subject of a finite verb. It also steps back when a wording is
    // set for "them", which would be lost in these fixed texts.
    if (!isWord("of", 1) || !isWord("them", 2) || !peek(verb) || !isFinite(words[at + verb]) ||
        hasWording("them", 0, style))
        return false;
    const auto known = std::ranges::find_if(amounts, [&](const auto& row) { return isWord(row.some); });
    if (known == std::end(amounts))
        return false;
    // A plural earlier in the sentence is something that "them" may point back to.
    const bool namesAny = std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                                      [](const EnglishWord& word) { return word.form == EnglishForm::S; });
    const EnglishWord& deed = words[at + verb];
    // People are recognised by the word "them" itself, by a noun for a person behind "be", or by a
    // verb that fits people. The verb counts just when no plural came before, since that plural
    // may name things.
    const bool isPeople = // "None of them came"
        arePeople(words[at + 2]) ||
        (!namesAny && isOneOf(deed.lemma, {"come", "go", "leave", "arrive", "want", "know", "like", "live",
                                           "speak", "say", "think", "eat", "work", "laugh", "smile"})) ||
        (deed.tag == Tag::Be && wordBehind(verb + 1) && namesPerson(*wordBehind(verb + 1)));
    // With no sign of people and no plural to point back to, nothing tells which column is right,
    // so the ordinary reading takes over.
    if (!isPeople && !namesAny)
        return false;
    phrase.pieces = {Text(isPeople ? known->people : known->things), words[at].number};
    // "them" has no text of its own here; an empty piece still carries its number.
    phrase.pieces.add({}, words[at + 2].number);
    phrase.head = known->some;
    phrase.person = isPeople;
    phrase.pronoun = true;
    phrase.negative = isOneOf(known->some, {"neither", "none"});
    at += 3;
    return true;
}

// "two or more persons"
void Grammar::readMultiple(NounPhrase& phrase)
{
    // Takes the number and "or more" but leaves `at` on the noun, which simpleNoun() reads later.
    // "two or more persons" gives the number with 人以上の, other nouns get つ以上の.
    if (is(Tag::Number) && isWord("or", 1) && isWord("more", 2) && is(Tag::Noun, 3)) {
        const bool isPerson = namesPerson(words[at + 3]);
        phrase.pieces.add(plainNumber(words[at]))
            .add(isPerson ? u"人以上の" : u"つ以上の", words[at + 2].number);
        at += 3;
    }
}

// "for another night", where "another" has not been read as a determiner
bool Grammar::readUnitMore(NounPhrase& phrase)
{
    // Behind "to" or "on", "another day" is a different day and not one day more.
    const bool isOther = at > 0 && isOneOf(earlier(1).lemma, {"to", "on"}); // "move it to another day"
    if (!isWord("another") || !is(Tag::Noun, 1) || !isTime(words[at + 1].lemma) || isOther)
        return false;
    // Without a counter the noun can't follow a bare 1, and the phrase is left as it was.
    const Text unit = counterOf(words[at + 1].lemma);
    if (unit.empty())
        return false;
    phrase.pieces.add(u"さらに", words[at].number).add(u"1" + unit, words[at + 1].number);
    phrase.head = words[at + 1].lemma;
    at += 2;
    return phrase.time = phrase.counted = true;
}

// "the following", "the second"
void Grammar::readQualityAsNoun(NounPhrase& phrase)
{
    // The caller has made sure that an adjective stands here. It is taken at once, so `at` is
    // already behind it in the lines below.
    const EnglishWord& word = words[at++];
    // Looks at the words before this one for a noun that is neither a person nor a time. One such
    // noun makes "others" 他のもの; without one it means people.
    const bool namesThing = std::any_of(words.data(), &word, [](const EnglishWord& before) {
        return before.tag == Tag::Noun && !namesPerson(before) && !isTime(before.lemma);
    });
    // An ordinal gets もの to stand for the noun that was left out. Adjectives that aren't listed
    // are put into words as if they were nouns.
    phrase.pieces.add(ordinalOf(word.lemma) > 0 ? adjectiveText(word).add(u"もの")
                      : word.surface == u"others"
                          ? Pieces(namesThing ? u"他のもの" : u"他の人たち", word.number)
                      : word.lemma == "other" ? Pieces(u"他方", word.number)
                                              : nounText(word));
    phrase.head = word.lemma;
}

// Determiner, adjectives and nouns: "the new file format".
NounPhrase Grammar::simpleNoun()
{
    // Reads one noun phrase without what follows it. Readers for whole phrases come before the
    // part by part reading, because "a", a number or "one" would otherwise be taken as an ordinary
    // determiner or attribute. When one of them answers true, the phrase is complete and is
    // returned at once.
    NounPhrase phrase;
    if (readDate(phrase) || readTimePhrase(phrase) || readOneOfThem(phrase) || readSomeOfThem(phrase))
        return phrase;
    if (is(Tag::Question) && namesWhat(0)) { // "mad at me about what I said"
        const bool isOpen = !isWord("what") || is(Tag::To, 1) || is(Tag::Modal, 2);
        phrase.pieces = isOpen ? askedClause() : whatClause();
        return phrase;
    }
    readDeterminers(phrase);
    if (readMeasuredMore(phrase) || readMoreThanOther(phrase) || readTimesAsMany(phrase))
        return phrase;
    readMultiple(phrase);
    // Words such as "more than" come before the number in English and after it in Japanese. Their
    // text waits in `amount` until the number or the noun has been added.
    Amount amount = readAmount(phrase);
    // At "a" in "more than a week" the next word is a time. The determiner is then left alone, so
    // that the time phrase can be read as a whole below.
    const bool isLength = peek(1) && isTime(words[at + 1].lemma); // "more than a week"
    if (!amount.text.empty() && !isLength)
        readDeterminers(phrase); // "more than a hundred"
    // at > 0 is tested first because earlier(1) looks one word back.
    if (at > 0 && (!amountText(earlier(1).lemma).empty() || earlier(1).lemma == "than") &&
        readTimePhrase(phrase)) {
        // With a length of time 超 is replaced by 以上. Other amounts go behind the time phrase as
        // they are.
        phrase.pieces.add(amount.text == u"超" ? Text(u"以上") : amount.text, amount.word);
        return phrase;
    }
    if (readUnitMore(phrase))
        return phrase;
    readShare(phrase);
    if (readFraction(phrase)) {
        phrase.pieces.add(amount.text, amount.word);
        return phrase;
    }
    // A number with an ordinal behind it is a fraction. "quarter" counts as 4 just before "of",
    // since a quarter may also be a part of the year.
    const std::string part = is(Tag::Number) && is(Tag::Noun, 1) ? words[at + 1].lemma : std::string();
    const int parts = part == "quarter" && isWord("of", 2) ? 4 : ordinalOf(part);
    // Above 2, so that "two seconds" stays a length of time. For "two thirds" parts is 3; the
    // lower number comes first in Japanese, and `at` moves over both words.
    if (parts > 2) { // "two thirds": 3分の2
        phrase.pieces.add(number(digitsOf(parts), style) + u"分の", words[at + 1].number)
            .add(plainNumber(words[at]))
            .add(amount.text, amount.word); // "more than two thirds": 3分の2超
        at += 2;
        return phrase;
    }
    // True means that the attributes already held the head, as in "three hours", and that there is
    // no noun left to read.
    if (readAttributes(phrase, amount))
        return phrase;
    const std::size_t noun = at;
    readNouns(phrase);
    // Adds nothing if the amount has been used up: addAttribute() empties it when it puts the
    // amount right behind the number.
    phrase.pieces.add(amount.text, amount.word);
    // `at` has not moved, so no noun followed, and the adjective itself has to stand for the
    // thing.
    if (at == noun && is(Tag::Adjective))
        readQualityAsNoun(phrase);
    return phrase;
}

// "any errors", "any damage"
bool Grammar::coversAll() const
{
    // Skips adjectives, participles and nouns that stand before another noun, so the last noun of
    // a compound decides. In "any water damage" that is "damage", which is in the list.
    std::size_t i = 0;
    while (is(Tag::Adjective, i) || is(Tag::Participle, i) || (is(Tag::Noun, i) && is(Tag::Noun, i + 1)))
        ++i;
    return is(Tag::Noun, i) &&
           (words[at + i].form == EnglishForm::S ||
            isOneOf(words[at + i].lemma,
                    {"damage", "loss", "liability", "information", "cost", "dispute", "claim", "wrongdoing",
                     "responsibility", "contact", "discussion", "involvement", "connection", "suggestion"}));
}

// What a determiner says before the noun that comes: "some employees" 一部の, "this Agreement" 本.
Text Grammar::determinerText(const EnglishWord& word) const
{
    // The special cases below ask whether this is the usual wording. When a style gives the
    // determiner another one, that wording goes through untouched.
    const Text text = determiner(word.lemma, style);
    if (word.lemma == "any" && text == u"任意の") {
        if (peek() && isOneOf(words[at].lemma, {"kind", "type", "sort", "nature", "form", "circumstance"}))
            return u"いかなる";
        return coversAll() ? u"あらゆる" : text;
    }
    // A capital letter marks a defined term, as in "this Agreement". Just the last word of the
    // lemma is looked up; if there is no space, rfind() gives npos, and adding 1 wraps round to 0,
    // which leaves the whole lemma.
    const bool isThisContract = word.lemma == "this" && text == u"この" && is(Tag::Noun) &&
                                words[at].surface[0] >= u'A' && words[at].surface[0] <= u'Z' &&
                                isRule(words[at].lemma.substr(words[at].lemma.rfind(' ') + 1));
    if (isThisContract)
        return u"本";
    // nextNoun() has found a noun if its index is below `end`, and this is tested before the word
    // is read. Friends get 何人かの unless "some" opens the sentence.
    if (const std::size_t who = nextNoun();
        word.lemma == "some" && text == u"いくつかの" && who < end && namesPerson(words[who]))
        return &word != words.data() && isOf(words[who], "Friend") ? u"何人かの"
                                                                   : u"一部の"; // "with some friends"
    if (word.lemma == "another" && is(Tag::Number) && text == u"別の")          // "for another two years"
        return u"さらに";
    if (word.lemma == "either" && isWord("party") && text == u"どちらかの")
        return inCondition || commaEnds ? u"いずれかの" : u"いずれの";
    // A plural that is no person and no time came earlier, so "their" may belong to things and
    // keep その.
    const bool isOfThings = // "Wash the apples and remove their skin"
        std::any_of(words.data(), &word, [](const EnglishWord& before) {
            return before.tag == Tag::Noun && before.form == EnglishForm::S && !namesPerson(before) &&
                   !isTime(before.lemma);
        });
    // Words for one person of unknown sex take "their" as well. "a" and "an" are the two lemmas in
    // the list of at most two letters that start with "a"; they count if the next word names a
    // person. That next word exists, since the determiner itself stands further on.
    const bool isOfOne = // "Has anybody changed their address?"
        std::any_of(words.data(), &word, [](const EnglishWord& before) {
            return isOneOf(before.lemma, {"anybody", "anyone", "everybody", "everyone", "somebody", "someone",
                                          "nobody", "no one", "each", "every", "a", "an"}) &&
                   before.tag != Tag::Adverb &&
                   (!before.lemma.starts_with('a') || before.lemma.size() > 2 || namesPerson((&before)[1]));
        });
    // 彼らの needs both signs to be missing and the usual その to be in force, so a wording from the
    // style wins.
    if (word.lemma == "their" && !isOfThings && !isOfOne && possessive("their", style) == u"その")
        return u"彼らの"; // "Their daughter is a nurse", "bought flowers on their anniversary"
    // Where determiner() has no text, the word is tried as a possessive such as "my" or "your".
    return text.empty() ? possessive(word.lemma, style) : text;
}

// "Wash your hands", "if any part is missing": Japanese leaves the determiner out.
bool Grammar::goesUnsaid(const EnglishWord& determiner) const
{
    const std::size_t noun = nextNoun();
    const EnglishWord& before = beside(determiner, -1);
    // In a question the pronoun stands between the verb and the determiner, so the search for "be"
    // or "not" looks one word further back.
    const bool isAskedOf = // "Isn't this your seat?", "Wasn't it your turn?"
        before.tag == Tag::Pronoun && isOneOf(before.lemma, {"this", "that", "these", "those", "it"}) &&
        (beside(before, -1).tag == Tag::Be || beside(before, -1).tag == Tag::Not);
    // With such nouns, who it belongs to is the very thing said. "It wasn't your fault" would lose
    // its point without "your".
    const bool isWhose = (before.tag == Tag::Be || before.tag == Tag::Not || isAskedOf) &&
                         noun < end && // "It wasn't your fault"
                         isOneOf(words[noun].lemma, {"fault", "turn", "idea", "choice", "decision", "problem",
                                                     "seat", "responsibility", "duty", "job", "business"});
    const bool asksWhose = before.tag == Tag::Pronoun &&
                           beside(before, -1).tag == Tag::Be && // "Is this your bag?"
                           isOneOf(before.lemma, {"this", "that", "these", "those"});
    // Has to come before the rules below, which would leave out "your" and "my" in these sentences
    // too.
    if (isWhose || asksWhose)
        return false;
    if ((determiner.lemma == "your" && (isToReader || isHonored(noun))) || ownsAsActor(determiner.lemma) ||
        (determiner.lemma == "my" && isAboutAsker))
        return true;
    // The base form stands for stuff that isn't counted, like "some milk". Times are excepted, as
    // "some day" needs its word, but "some time" goes with the stuff. A wording set for "some"
    // switches the rule off.
    const bool isSomeStuff = determiner.lemma == "some" && !style.wordings.contains("some") && noun < end &&
                             words[noun].tag == Tag::Noun && words[noun].form == EnglishForm::Base &&
                             (!isTime(words[noun].lemma) || words[noun].lemma == "time") &&
                             !namesPerson(words[noun]);
    // Behind verbs of getting and making the plural may lose "some" as well. People and times keep
    // it.
    const bool isGot =
        determiner.lemma == "some" && !style.wordings.contains("some") && // "bought some souvenirs"
        before.tag == Tag::Verb && noun < end && !namesPerson(words[noun]) && !isTime(words[noun].lemma) &&
        isOneOf(before.lemma, {"buy", "get", "pick", "bring", "eat", "bake", "order", "cook", "grow", "plant",
                               "borrow", "make"});
    if (isSomeStuff || isGot) // "some milk", "some money"
        return true;
    // From here on just "any" is left to decide, and a wording set for it is kept.
    if (determiner.lemma != "any" || style.wordings.contains("any"))
        return false;
    // A relative clause behind the noun already says that whoever fits is meant.
    const bool isWhoever = is(Tag::Noun) && is(Tag::Relative, 1); // "any employee who …"
    return inCondition || isWhoever ||
           (noun < end && isOneOf(words[noun].lemma, {"change", "delay", "problem", "difficulty", "question",
                                                      "need", "comment", "suggestion", "request", "objection",
                                                      "change of address", "third party"}));
}

// 本契約 is "this Agreement" already, 当社 "our Company": what the user wants for the noun says whose it is.
static bool saysItself(const EnglishWord& determiner, const EnglishWord& noun)
{
    // Only a noun whose first choice comes from a dictionary other than number 1 can speak for
    // itself. nounInPhrase() uses the same number to tell the usual reading of a noun.
    if (noun.tag != Tag::Noun || noun.choices.empty() || noun.choices.front().dictionary == 1)
        return false;
    const std::string_view said = noun.choices.front().entry.translation;
    const auto begins = [&](std::initializer_list<std::string_view> starts) {
        // A kanji takes three bytes in UTF-8, so the text must be longer than its beginning by
        // more than one such character. 本棚 has 6 bytes, not more than 3 + 3, and fails; 本契約 has 9
        // and passes. Two-character words that do count, like 本書, are therefore listed one by one
        // below.
        return std::ranges::any_of(starts, [&](std::string_view start) {
            constexpr std::size_t OneMore = 3; // bytes: 本棚 is a thing
            return said.starts_with(start) && said.size() > start.size() + OneMore;
        });
    };
    const bool isThis =
        begins({"本", "当", "該", "この", "その"}) ||
        isOneOf(said, {"本書", "本件", "本状", "本紙", "本品", "本機", "本条", "本項", "本章"});
    const bool isOurs = begins({"当", "弊", "本", "自"}) ||
                        isOneOf(said, {"当社", "弊社", "当方", "当店", "当行", "当院", "当校", "自社"});
    const bool isYours = begins({"貴", "御", "お客様の"}) || isOneOf(said, {"貴社", "御社", "貴方", "貴店"});
    // The beginning of the noun has to agree with the determiner: 当社 makes "our" needless but not
    // "your". 本 and 当 are in two groups and can stand for "this" as well as for "our".
    return (isThis && isOneOf(determiner.lemma, {"this", "these", "that", "those", "such"})) ||
           (isOurs && isOneOf(determiner.lemma, {"this", "our", "my"})) ||
           (isYours && determiner.lemma == "your");
}

// Takes all determiners in a row. Some add text, some just set flags on the phrase, and some take
// the noun with them.
void Grammar::readDeterminers(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::u16string_view> pairs[] = {
        {"hand", u"両手"}, {"side", u"両側"}, {"end", u"両端"},
        {"foot", u"両足"}, {"eye", u"両目"},  {"ear", u"両耳"}};
    while (is(Tag::Determiner)) {
        const EnglishWord& word = words[at++];
        // The determiner has been passed already, so the tests look at what follows it. "both" and
        // "either" say nothing here if another determiner or a joined pair comes, because the
        // joint between the two parts carries the meaning.
        const bool isPair =
            isOneOf(word.lemma, {"both", "either"}) &&
            (is(Tag::Determiner) || qualitiesJoined(0) || (word.lemma == "either" && isWord("or", 1)));
        if (isPair && !isWord("of"))
            continue; // "both my parents", "either a key or a code"
        // Nothing has been said and the clause ends here, so the determiner stands for the noun.
        // It is recorded as a pronoun and becomes the head.
        if (phrase.pieces.empty() && atClauseEnd() && !pronoun(word.lemma, style).empty()) { // "Reply all"
            phrase.pieces.add(pronoun(word.lemma, style), word.number);
            phrase.pronoun = true;
            phrase.negative = word.lemma == "neither";
            phrase.head = word.lemma;
            return;
        }
        // The flags are set before a determiner can be skipped below. An unsaid "your" must still
        // be known to readNouns(), which uses ofReader to choose the honorific form, and an unsaid
        // "no" must still deny.
        phrase.indefinite = phrase.indefinite || isOneOf(word.lemma, {"a", "an", "another"});
        phrase.definite = phrase.definite || word.lemma == "the";
        phrase.negative = phrase.negative || word.lemma == "no" || word.lemma == "neither";
        phrase.ofReader = phrase.ofReader || (word.lemma == "your" && !hasWording("you", 0, style));
        // A "nor" anywhere in the sentence is enough. The denial stays in phrase.negative, and
        // "neither" itself gets no text.
        const bool isBoth =
            word.lemma == "neither" &&
            std::ranges::any_of(words, [](const EnglishWord& other) { return other.lemma == "nor"; });
        if (isBoth || goesUnsaid(word) || (peek() && saysItself(word, *peek()))) // "neither A nor B": AもBも
            continue;
        // One Japanese word covers "both" and its noun: "both hands" is 両手. The noun is taken here
        // and becomes the head, so the function returns.
        if (const Text both(word.lemma == "both" && peek() ? valueFor(pairs, words[at].lemma) : u"");
            !both.empty()) {
            phrase.pieces.add(both, words[at].number);
            phrase.head = words[at++].lemma;
            return;
        }
        phrase.pieces.add(determinerText(word), word.number);
    }
    // "a cool, dry place"
    while (at > 0 && (earlier(1).tag == Tag::Determiner || earlier(1).lemma == ",") && is(Tag::Adjective) &&
           isWord(",", 1) && ((is(Tag::Adjective, 2) && isModifier(2)) || is(Tag::Noun, 2))) {
        // Takes the adjective together with its comma, as Japanese adjectives can follow one
        // another without one. The comma just passed lets the loop go on; the last adjective, or
        // the noun, stays for the readers that follow.
        phrase.pieces.add(adjectiveText(words[at]));
        at += 2;
    }
}

// The first of two: きれいで乾いた, 濡れた、または凍った, 内部と外部の.
void Grammar::addJoinedQuality(NounPhrase& phrase)
{
    // Needs qualitiesJoined(0) to hold. The references stay good when `at` moves past both words,
    // and from then on `at` names the second quality.
    const EnglishWord &word = words[at], &joint = words[at + 1];
    at += 2;
    Text text = adjectiveText(word).text();
    // More than two qualities: the comma is said here, and the next round of readAttributes()
    // handles the pair that remains.
    if (joint.lemma == "," && qualitiesJoined(0)) {
        phrase.pieces.add(std::move(text), word.number).add(u"、", joint.number);
    } else if (joint.lemma == "," && is(Tag::Noun)) { // "hot, soapy water"
        phrase.pieces.add(std::move(text), word.number);
    } else if (text.ends_with(u'の')) {
        // A quality in の links like a noun: 内部の loses の and gets と before 外部の. "or" gives または, and
        // any other joint puts の back.
        text.pop_back();
        phrase.pieces.add(std::move(text), word.number)
            .add(joint.lemma == "or"    ? u"または"
                 : joint.lemma == "and" ? u"と"
                                        : u"の",
                 joint.number);
    } else if (joint.lemma == "or") {
        phrase.pieces.add(std::move(text), word.number).add(u"、または", joint.number);
    } else if (text.ends_with(u'た') || text.ends_with(u'だ')) {
        // The plain past turns into the linking form by its last character: 乾いた becomes 乾いて, 進んだ
        // becomes 進んで.
        text.back() = text.ends_with(u'た') ? u'て' : u'で';
        phrase.pieces.add(std::move(text), word.number);
    } else {
        // What is left has no ending that can be swapped, so the linking form is built from the
        // quality itself: きれいで.
        phrase.pieces.add(qualityOf(word).te(), word.number);
    }
}

// "the least profitable", "the most expensive"
bool Grammar::readDegree(NounPhrase& phrase)
{
    // A determiner must come before, as in "the most expensive". at == 0 is ruled out first, since
    // earlier(1) would look before the sentence.
    if (!(isWord("least") || isWord("most")) || !is(Tag::Adjective, 1) || at == 0 ||
        earlier(1).tag != Tag::Determiner)
        return false;
    const EnglishWord& degree = words[at++];
    phrase.pieces.add(u"最も", degree.number);
    // Japanese has no word for "least", so the adjective is denied behind 最も and taken here. With
    // "most" the adjective stays as it is and is read in the next round.
    if (degree.lemma == "least") {
        phrase.pieces.add(stateOf(words[at]).negative().attributive(), words[at].number);
        ++at;
    }
    return true;
}

// "a little bakery", "a little dog": small, and not a small amount of it
static bool isSmallThing(const EnglishWord& noun)
{
    constexpr std::string_view kinds[] = {
        "Building", "Shop",    "Facility", "Room", "Region",  "Furniture", "Animal", "Container", "Bag",
        "Toy",      "Vehicle", "Person",   "Tool", "Machine", "Document",  "Dishes", "Road",      "Mail"};
    return std::ranges::any_of(kinds, [&](std::string_view kind) { return isOf(noun, kind); }) ||
           isOneOf(noun.lemma,
                   {"garden", "island", "lake", "river", "bottle", "star", "hole", "boy", "girl", "place"});
}

// "a little water", "its own editor", "too much noise"
bool Grammar::readFixedAttribute(NounPhrase& phrase, const EnglishWord& word)
{
    // `word` has been passed already: words[at] is what follows it, and earlier(2) is what stood
    // before it.
    const bool isDenied =
        isOneOf(word.lemma, {"never", "rarely", "seldom", "hardly", "no longer"}) || word.tag == Tag::Not;
    // A denying adverb belongs to the state behind it. Japanese adverbs like 決して and めったに need a
    // denied form after them, so both are built together and the state is taken here.
    if (isDenied && (is(Tag::Participle) || is(Tag::Adjective))) { // "rarely used functions"
        const EnglishWord& state = words[at++];
        // "not" needs no adverb, as the denied form below says it all.
        if (word.tag != Tag::Not)
            phrase.pieces.add(word.lemma == "never"       ? Text(u"決して")
                              : word.lemma == "no longer" ? Text(u"もう")
                              : word.lemma == "hardly"    ? Text(u"ほとんど")
                                                          : Text(u"めったに"),
                              word.number);
        // A participle describes what was done to the noun and becomes a passive, an adjective
        // stays a state. Both end in the denied form that can stand before a noun.
        phrase.pieces.add((state.tag == Tag::Participle ? verbOf(state, true).passive() : stateOf(state))
                              .negative()
                              .attributive(),
                          state.number);
    } else if (word.lemma == "a little" && is(Tag::Noun))
        phrase.pieces.add(
            isSmallThing(words[at]) ? u"小さな"
            : isOneOf(words[at].lemma, {"money", "time", "hope", "help", "luck", "rest", "patience",
                                        "practice", "sleep", "work", "english", "french"})
                ? u"少しの"
                : u"少量の",
            word.number);
    else if (word.lemma == "a little" && is(Tag::Adjective) && words[at].form == EnglishForm::Base &&
             is(Tag::Noun, 1) && isSmallThing(words[at + 1])) // "a little Italian restaurant"
        phrase.pieces.add(u"小さな", word.number);
    else if (word.lemma == "own" && phrase.pieces.text() == u"その")
        phrase.pieces = {u"独自の", word.number};
    else if (word.lemma == "own" && phrase.pieces.empty() && earlier(2).tag == Tag::Determiner &&
             earlier(2).lemma != "its") // "has his own room"
        phrase.pieces = {isOneOf(actor, {"we", "they"}) ? u"自分たちの" : u"自分の", word.number};
    else if (word.lemma == "own" && phrase.pieces.list.size() == 1 &&
             phrase.pieces.text() == possessive(earlier(2).lemma, style))
        phrase.pieces = {u"自分の", word.number}; // "My own room is small"
    else if (word.lemma == "most" && at > 1 && earlier(2).lemma == "the" && is(Tag::Noun))
        phrase.pieces.add(u"最も多くの", word.number); // "the player with the most points"
    else if (word.lemma == "few" && at > 1 && isOneOf(earlier(2).lemma, {"first", "last", "next"}) &&
             is(Tag::Noun) && counterOf(words[at].lemma).empty())
        phrase.pieces.add(
            isOneOf(words[at].lemma, {"ride", "wash", "use", "attempt", "try", "visit", "session", "lesson",
                                      "game", "match", "meeting", "trip", "drive", "flight", "cycle", "run"})
                ? u"数回の"
                : u"いくつかの",
            word.number); // "the first few rides"
    else if (word.lemma == "too" && (isWord("much") || isWord("many")))
        phrase.pieces.add(u"多すぎる", words[at++].number);
    else
        return false;
    return true;
}

// "the third day": 3日目
bool Grammar::readNthUnit(NounPhrase& phrase, const EnglishWord& ordinal)
{
    // Centuries take any ordinal from the first on, unlike the units below, which start with the
    // second.
    if (ordinalOf(ordinal.lemma) > 0 && isWord("century")) { // "the seventeenth century": 17世紀
        phrase.pieces.add(number(digitsOf(ordinalOf(ordinal.lemma)), style), ordinal.number)
            .add(u"世紀", words[at++].number);
        phrase.head = "century";
        return phrase.time = true;
    }
    // "birthday" is read as an age: the eighth is 8 with 歳の, and the noun follows.
    const int place = ordinalOf(ordinal.lemma);
    if (place > 0 && isWord("birthday")) { // "her eighth birthday": 8歳の誕生日
        phrase.pieces.add(digitsOf(place) + u"歳の", ordinal.number).add(nounText(words[at]));
        phrase.head = words[at++].lemma;
        return true;
    }
    // "the first day" is left to the ordinary ordinals, as are plain numbers. From 2 on the unit
    // gets its counter and 目: "the third day" is 3日目.
    if (place < 2 || ordinal.tag == Tag::Number || !is(Tag::Noun) ||
        !isOneOf(words[at].lemma, {"day", "week", "month", "year", "minute", "hour"}))
        return false;
    phrase.pieces.add(digitsOf(place) + counterOf(words[at].lemma) + u"目", ordinal.number);
    phrase.head = words[at++].lemma;
    return phrase.time = true;
}

// "early July": 7月上旬
bool Grammar::readPartOfMonth(NounPhrase& phrase, const EnglishWord& part)
{
    // `part` has been passed, so the month is the word at `at`. With a number behind the month it
    // is a full date, and this reader steps back.
    static constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
        {"early", u"上旬"}, {"mid", u"中旬"}, {"late", u"下旬"}};
    const int month = monthAt(0);
    const Text third(month && !is(Tag::Number, 1) ? valueFor(parts, part.lemma) : u"");
    if (third.empty())
        return false;
    // The order turns round: "late July" gives 7月 first and 下旬 after it.
    phrase.pieces.add(digitsOf(month) + u"月", words[at].number).add(third, part.number);
    phrase.head = words[at++].lemma;
    return phrase.time = true;
}

// "two more shops". True when nothing else is counted: "two more days".
bool Grammar::readFurther(NounPhrase& phrase, const EnglishWord& number)
{
    // The caller has seen "more" and a noun behind it. "more" is taken here, and `at` is then on
    // the noun.
    phrase.pieces.add(u"さらに", words[at++].number);
    const EnglishWord& noun = words[at];
    // A noun with a counter of its own is finished with it: number, unit, and the noun is passed.
    // Any other noun keeps its place, and readNouns() adds it after the count.
    if (const Text unit = counterOf(noun.lemma); !unit.empty()) {
        phrase.pieces.add(plainNumber(number)).add(unit, noun.number);
        phrase.head = noun.lemma;
        ++at;
        phrase.time = isTime(phrase.head);
        return phrase.counted = true;
    }
    const bool arePeople = namesPerson(noun);
    const Text things = arePeople ? Text(u"人") : classifierOf(noun.lemma);
    // People are counted with 人, other things with their classifier, and つ helps out where there
    // is none.
    phrase.pieces.add(plainNumber(number)).add(things.empty() ? Text(u"つの") : things + u"の");
    return false;
}

// "three books", "more than 500 jobs", "new"
void Grammar::addAttribute(NounPhrase& phrase, const EnglishWord& word, Amount& amount) const
{
    // A number in digits with three or more characters may be a name, like "301". For it just the
    // word right behind is asked for a counter, with no search for a noun further on.
    const bool isFew = word.surface.size() < 3 || !isDigit(word.surface[0]); // but "a 301 server response"
    std::size_t noun = 0; // "three new people", "two bus drivers"
    // Looks past adjectives and the first nouns of a compound: "three new people" counts "people",
    // and "two bus drivers" counts "drivers" and not "bus".
    while (isFew &&
           (is(Tag::Adjective, noun) || (is(Tag::Noun, noun) && is(Tag::Noun, noun + 1) && !isDay(noun + 1))))
        ++noun;
    const bool countsNoun = word.tag == Tag::Number && is(Tag::Noun, noun);
    const bool isPerson = countsNoun && namesPerson(words[at + noun]);
    // The noun's own classifier goes before the test for people.
    const Text own = countsNoun ? classifierOf(words[at + noun].lemma) : Text();
    const Text counter = !own.empty() ? own : isPerson ? Text(u"人") : Text(); // 競合他社 are no people
    // Without an amount the counter takes の. With one, number, counter and amount stand together
    // before the noun, and exchange() empties the amount so that simpleNoun() can't add it again.
    if (!counter.empty() && amount.text.empty())
        phrase.pieces.add(plainNumber(word)).add(counter + u"の");
    else if (word.tag == Tag::Number && !amount.text.empty()) // 500以上の仕事
        phrase.pieces.add(plainNumber(word))
            .add(counter)
            .add(beforeNoun(std::exchange(amount.text, {})), amount.word);
    else
        phrase.pieces.add(word.tag == Tag::Adverb ? adverbText(word) : adjectiveText(word));
}

// "photos from your last vacation", "our last order": the one before now, no end of them.
bool Grammar::readLastEvent(NounPhrase& phrase, const EnglishWord& word) const
{
    // A possessive must stand right before "last". "the last order" may be the final one and is
    // left to the ordinary reading.
    const bool isOwn = word.lemma == "last" && &word != words.data() &&
                       beside(word, -1).tag == Tag::Determiner &&
                       !possessive(beside(word, -1).lemma, style).empty();
    const Choice* choice = choiceOf(word);
    // A choice that is wanted for "last" goes before this rule. The last word of a compound
    // decides, so that "business trip" counts as "trip".
    if (!isOwn || (choice && choice->isWanted()) || !is(Tag::Noun) ||
        !isOneOf(lastWord(words[at].lemma),
                 {"vacation",    "holiday",      "trip",       "visit",    "meeting", "order",
                  "appointment", "conversation", "letter",     "email",    "message", "payment",
                  "lesson",      "exam",         "job",        "birthday", "checkup", "stay",
                  "purchase",    "backup",       "call",       "visit",    "report",  "update",
                  "check",       "review",       "inspection", "invoice",  "post",    "login"}))
        return false;
    phrase.pieces.add(u"前回の", word.number);
    return true;
}

// What stands between determiner and noun. True when that was all: "three hours".
bool Grammar::readAttributes(NounPhrase& phrase, Amount& amount)
{
    // Each round takes one attribute, and the special readers come before addAttribute(), which
    // accepts any word. The function returns true when the head has been taken with them, and
    // false when the nouns are still to be read.
    while (isModifier(0)) {
        if (readDegree(phrase))
            continue;
        if (is(Tag::Number) && words[at].surface.ends_with(u'%'))
            return false;
        // The first adjective borrows the noun from three words ahead: 古い, バッテリー and the joint.
        // `at` then moves to the second adjective, which goes on through this same round and meets
        // the noun itself later.
        if (isContrastedPair(0)) {
            const EnglishWord& joint = words[at + 1];
            phrase.pieces.add(adjectiveText(words[at]))
                .add(nounText(words[at + 3]).text())
                .add(conjunction(joint.lemma, BetweenNouns, style), joint.number);
            at += 2;
        }
        if (qualitiesJoined(0)) {
            addJoinedQuality(phrase);
            continue;
        }
        // The word is passed before the readers see it, so for them words[at] is the word behind
        // it.
        const EnglishWord& word = words[at++];
        if (readFixedAttribute(phrase, word) || readLastEvent(phrase, word))
            continue;
        if (readClock(phrase, word)) {
            // A time of day with no other noun behind it is the whole phrase. The amount has to be
            // added here, because simpleNoun() returns without doing so.
            if (!is(Tag::Noun) || isDay() || isTime(words[at].lemma)) {
                phrase.pieces.add(amount.text, amount.word);
                return true;
            }
            phrase.pieces.add(u"の"); // "the 2 p.m. meeting"
            // The meeting is the head now and not the hour, so the phrase no longer counts as a
            // time.
            phrase.time = false;
            continue;
        }
        if (readSeveral(phrase, word) || readNthUnit(phrase, word))
            return true;
        if (const Pieces ordinal = readOrdinal(word); !ordinal.empty()) {
            phrase.pieces.add(ordinal);
            continue;
        }
        if (readPartOfMonth(phrase, word))
            return true;
        const bool isNumber = word.tag == Tag::Number;
        // "foot" with a determiner before the number is the part of the body and not a length.
        const bool isThing = isWord("foot") && at > 1 && earlier(2).tag == Tag::Determiner;
        if (isNumber && is(Tag::Noun) && !isThing && !unitOf(words[at]).empty()) {
            if (readMeasure(phrase, word, amount))
                return true;
        } else if (isNumber && isWord("more") && is(Tag::Noun, 1)) {
            if (readFurther(phrase, word))
                return phrase.time;
        } else {
            addAttribute(phrase, word, amount);
        }
    }
    return false;
}

// "named the baby Emma", "called their dog Max", but "called my uncle Jim": whether the next noun is its
// name.
bool Grammar::isNameGiven() const
{
    // Used behind a first noun, so there is a word before `at`. The pointers compare positions in
    // the same row: the verb must stand before the noun that gets the name.
    const EnglishWord *verb = lastVerb(), &named = earlier(1);
    if (!is(Tag::Noun) || !verb || !isOneOf(verb->lemma, {"name", "call"}) || !isName(words[at]) ||
        isName(named) || verb > &named)
        return false;
    // "name" gives a name to whatever follows. "call" may also mean to phone, so a noun for a
    // person counts just if it is a child: "called my uncle Jim" keeps uncle and Jim together.
    return verb->lemma == "name" ||
           isOneOf(named.lemma, {"baby", "son", "daughter", "child", "boy", "girl"}) || !namesPerson(named);
}

// "file format", "April 1", "Tom's book"
void Grammar::readNouns(NounPhrase& phrase)
{
    // Nouns in a row form one compound. Head, person and time are set anew in each round, so the
    // last noun decides: "file format" is a format. Pronouns and days are taken only as the first
    // word.
    bool first = true;
    for (; (is(Tag::Noun) && (first || !isDay())) || is(Tag::Fixed) || (first && is(Tag::Pronoun)) ||
           (is(Tag::Number) && (first || !is(Tag::Noun, 1) || !isTime(words[at + 1].lemma)));
         ++at) {
        // A number in words with a noun or adjective behind it starts a phrase of its own. In
        // "send the author ten copies" the row ends at "author".
        const bool countsNext = !first && is(Tag::Number) && !isDigit(words[at].surface[0]) &&
                                (is(Tag::Adjective, 1) || is(Tag::Noun, 1)); // "send the author ten copies"
        const bool isMeasure = is(Tag::Number) && is(Tag::Noun, 1) && !unitOf(words[at + 1]).empty();
        if (countsNext || (!first && isNameGiven()) ||
            (!first && (isWord("worth") || isMeasure))) // "at the terminal two hours before departure"
            break;
        const EnglishWord& word = words[at];
        const Text hour = word.tag == Tag::Number // of "9", too, in "open from 9 to 5"
                              ? clockTime(platform::fromUtf8(word.lemma))
                              : Text();
        // A bare number is an hour only behind a preposition or "be"; anywhere else it keeps its
        // value.
        const bool isClock =
            !hour.empty() && at > 0 && (earlier(1).tag == Tag::Preposition || earlier(1).tag == Tag::Be);
        Pieces text = isClock ? Pieces(hour, word.number) : nounInPhrase(word, phrase);
        // Just the first noun takes the honorific form, and it does so even if "your" itself was
        // left unsaid.
        if (first && phrase.ofReader && isHonored(at))
            text = Pieces(honored(text.text()), word.number);
        // The joint goes in before the noun, while `at` and the word before it still name the two
        // neighbours.
        if (!first)
            joinNouns(phrase.pieces, nounText(word));
        // When the noun takes a number, the reader adds both texts itself and leaves `at` on the
        // number, so that the step at the end of the loop passes it.
        if (!readNamedNumber(phrase, text))
            phrase.pieces.add(text);
        phrase.head = word.lemma;
        phrase.pronoun = word.tag == Tag::Pronoun;
        // Unlike the fields around it, a denial is kept once it is set. It may come from a
        // determiner such as "no".
        phrase.negative =
            phrase.negative || isOneOf(word.lemma, {"nobody", "no one", "nothing", "none", "neither"});
        phrase.person = namesPerson(word) || (isName(word) && isOf(word, "Person")) ||
                        (isName(word) && text.text().ends_with(u"さん")) || text.text().ends_with(u"博士") ||
                        (style.keepProperNouns && hasTitle(word.surface)); // "told Mr. Berg"
        phrase.time = isTime(word.lemma) || isClock || (word.tag == Tag::Number && namesYear(word));
        first = false;
        if (phrase.pronoun) {
            // This branch returns and does not reach the step of the loop, so the pronoun is
            // passed here.
            ++at;
            if (isOneOf(phrase.head, {"something", "anything"}) && is(Tag::Adjective) && !isModifier(0) &&
                !isWord("else")) {
                // "anything unusual", but "something sweet"
                const EnglishWord *deed = lastVerb(), &quality = words[at++];
                // A quality one can see or taste, a verb like "buy", or "have" points to もの; the
                // rest gets こと. The adjective has been passed, so in "have anything cheaper" the
                // three words back are "cheaper", "anything" and "have".
                const bool isThing =
                    isOneOf(quality.lemma,
                            {"sweet", "cold",  "hot",   "warm",  "cheap", "small", "big",   "soft",
                             "hard",  "sharp", "heavy", "light", "spicy", "white", "black", "red",
                             "round", "shiny", "salty", "sour",  "thin",  "tasty"}) ||
                    (deed && isOneOf(deed->lemma, {"eat", "drink", "buy", "wear", "cook", "order", "sell",
                                                   "own", "touch", "like", "want", "need", "use"})) ||
                    (at > 2 && earlier(3).tag == Tag::Have); // "don't have anything cheaper"
                phrase.pieces.add(adjectiveText(quality)).add(isThing ? u"もの" : u"こと");
            }
            // With a preposition or "to" behind it the adjective has words of its own, as in
            // "someone responsible for it", and can't simply move before 人.
            if (isOneOf(phrase.head, {"someone", "somebody", "anyone", "anybody"}) && is(Tag::Adjective) &&
                !isModifier(0) && !isWord("else") && !is(Tag::Preposition, 1) &&
                !is(Tag::To, 1)) { // "someone famous": 誰か有名な人
                phrase.pieces = Pieces(u"誰か", word.number).add(adjectiveText(words[at])).add(u"人");
                ++at;
            }
            if (phrase.head == "nothing" && is(Tag::Adjective) && !isWord("else")) { // "nothing bad"
                // The quality goes in front with ことは, before the denying text that "nothing" has
                // already given.
                phrase.pieces = adjectiveText(words[at]).add(u"ことは").add(phrase.pieces);
                ++at;
            }
            // Comes last, so 他の stands before everything built so far, including an adjective.
            if (isWord("else")) // "anything else"
                phrase.pieces = Pieces(u"他の", words[at++].number).add(phrase.pieces);
            return;
        }
        if (is(Tag::Possessive, 1)) {
            phrase.pieces.add(u"の", words[at + 1].number);
            // `at` is on the owner and the sign of possession is next, so two words are passed.
            // What is owned is read as a full phrase, which also handles a further owner.
            at += 2;
            NounPhrase owned = nounPhrase(false);
            if (owned.empty()) // "bigger than my brother's"
                owned.pieces = Pieces(u"もの");
            owned.pieces = Pieces(phrase.pieces).add(owned.pieces);
            // The owned thing replaces the owner as the result: for "Tom's book" head, person and
            // time are those of "book", with just the owner's text put in front.
            phrase = std::move(owned);
            return;
        }
    }
}

// What stands between two nouns: nothing, but for English words and long rows of katakana.
void Grammar::joinNouns(Pieces& before, const Pieces& next) const
{
    // Called before the next noun is added: words[at] is that noun and earlier(1) the one before
    // it. Nouns that meet none of the cases below are joined without anything between them.
    if (before.empty() || next.empty())
        return;
    // `last` points into the list that add() makes longer. Each case below does its tests first
    // and adds at most one joint, so the reference isn't used after that.
    const Text &last = before.list.back().text, &first = next.list.front().text;
    // The first case that fits decides. の also goes between a noun of three or more characters and
    // a single kanji, like 洗濯機 and 扉, and behind materials; English words get a space. Two
    // katakana nouns get the joint of the style if they come to more than 12 characters together
    // or are both names.
    if (last.ends_with(u"曜日") && isOneOf(words[at].lemma, {"morning", "afternoon", "evening", "night"}))
        before.add(u"の"); // 月曜日の午後
    else if (const Text name = next.text(); last.size() > 2 && !last.ends_with(u'の') &&
                                            (name.size() == 1 || name.ends_with(u'さ')) &&
                                            name[0] >= 0x4E00 && name[0] < 0xA000)
        before.add(u"の"); // 洗濯機の扉
    else if (isOneOf(earlier(1).lemma,
                     {"glass", "metal", "plastic", "rubber", "leather", "steel", "aluminum"}))
        before.add(u"の"); // ガラスのふた
    else if (isPlainAscii(last) && isPlainAscii(first))
        before.add(u" ");
    else if (isKatakana(last.back()) && isKatakana(first.front()) &&
             (last.size() + first.size() > 12 || (isName(earlier(1)) && isName(words[at]))))
        before.add(katakanaJoint(style));
}

// "gate 3": 3番ゲート; "room 12": 12号室. Empty for nouns that keep their place before the number.
static Text numberedPlace(const std::string& noun)
{
    // These texts hold counter and noun in one, so the noun's own translation isn't used.
    static constexpr std::pair<std::string_view, std::u16string_view> places[] = {
        {"platform", u"番線"},     {"track", u"番線"},     {"gate", u"番ゲート"},  {"exit", u"番出口"},
        {"bus", u"番のバス"},      {"room", u"号室"},      {"counter", u"番窓口"}, {"seat", u"番の座席"},
        {"tram", u"番の路面電車"}, {"stall", u"番の売店"}, {"floor", u"階"}};
    return Text(valueFor(places, noun));
}

// "bus number five", "gate 3"
bool Grammar::readNumberedPlace(NounPhrase& phrase)
{
    // The number stands right behind the noun, or one word further on in "bus number five".
    const std::size_t number = isWord("number", 1) ? 2 : 1;
    const Text place = numberedPlace(words[at].lemma);
    // A range is a single word whose lemma has "~" in it. It allows the plural, as in "floors 3 to
    // 6".
    const bool isRange = // "floors 3 to 6"
        is(Tag::Number, 1) && words[at + 1].lemma.find('~') != std::string::npos;
    const bool isOne =
        (words[at].form == EnglishForm::Base || isRange) && (at == 0 || earlier(1).tag != Tag::Determiner);
    // A noun behind the number would mean that the number counts or describes that noun. A choice
    // wanted for the place word is kept as well, and choiceOf() is tested for null before it is
    // used.
    if (place.empty() || !isOne || !is(Tag::Number, number) || is(Tag::Noun, number + 1) ||
        choiceOf(words[at]) == nullptr || choiceOf(words[at])->isWanted())
        return false;
    phrase.pieces.add(plainNumber(words[at + number])).add(place, words[at].number);
    // Leaves `at` on the number and not behind it, as the loop in readNouns() takes one more step.
    at += number;
    return true;
}

// Nouns with a number behind them: 4月1日, 第3章, 表2, 20ページ.
bool Grammar::readNamedNumber(NounPhrase& phrase, const Pieces& noun)
{
    // Tried first, as "bus number five" has its number two words on and would fail the next test.
    if (readNumberedPlace(phrase))
        return true;
    if (!is(Tag::Number, 1))
        return false;
    // From here on the noun at `at` has a number right behind it. The cases differ in whether the
    // number goes before the noun or after it.
    const EnglishWord &word = words[at], &numeral = words[at + 1];
    if (const int month = monthOf(word.lemma); month > 0 && isYear(numeral.surface)) { // "March 2026"
        // Year before month: "March 2026" becomes 2026年 and 3月.
        phrase.pieces.add(numeral.surface + u"年", numeral.number).add(digitsOf(month) + u"月", word.number);
    } else if (word.lemma == "chapter") {
        phrase.pieces.add(u"第").add(plainNumber(numeral)).add(noun);
    } else if (const Text unit = unitOfContract(word.lemma); !unit.empty()) { // 第5条
        // The unit of the contract replaces the noun's own text: "Article 5" is 第5条.
        phrase.pieces.add(u"第").add(plainNumber(numeral)).add(unit, word.number);
    } else if (isOneOf(word.lemma, {"table", "figure", "fig."})) {
        phrase.pieces.add(word.lemma == "table" ? u"表" : u"図", word.number).add(plainNumber(numeral));
    } else if (word.lemma.ends_with("number") && isDigit(numeral.surface[0])) { // "invoice number 20718"
        phrase.pieces.add(noun).add(plainNumber(numeral));
    } else if (word.lemma == "page") {
        // Here the number goes first and the noun serves as its counter: 20ページ.
        phrase.pieces.add(plainNumber(numeral)).add(noun);
    } else if (!isDigit(numeral.surface[0]) && word.form == EnglishForm::Base && !is(Tag::Noun, 2) &&
               isOneOf(word.lemma, {"step", "terminal", "question", "level", "stage", "line", "lane",
                                    "channel", "button", "part", "section", "volume", "unit", "type"})) {
        // This case is for numbers in words. One in digits, as in "step 2", can be left to
        // readNouns(), which takes it as the next word of the row.
        phrase.pieces.add(word.lemma == "part" ? Pieces(u"パート", word.number) : noun)
            .add(plainNumber(numeral));                                           // "step two": 手順2
    } else if (isYear(numeral.surface) && isAmong(Words::Numbered, word.lemma)) { // "invoice 2045": no year
        // The number looks like a year, and listed nouns such as "invoice" keep it as a plain
        // number.
        phrase.pieces.add(noun).add(plainNumber(numeral));
    } else {
        return false;
    }
    // `at` now names the number, and the loop of the caller steps past it.
    ++at;
    return true;
}

// Nouns that mean something else in this place.
Pieces Grammar::nounInPhrase(const EnglishWord& word, const NounPhrase& phrase) const
{
    // The readings below are for the common noun. Where most of them would override a choice from
    // another dictionary, this test keeps that choice.
    const bool isUsual = word.choices.empty() || word.choices.front().dictionary == 1;
    if (const int month = monthOf(word.lemma); month > 0 && isUsual)
        return {digitsOf(month) + u"月", word.number};
    // A preposition and "the" make it a direction. "to" or "of" behind it speaks for the right to
    // something, so these are left out.
    if (word.lemma == "right" && at > 1 && earlier(1).lemma == "the" && earlier(2).tag == Tag::Preposition &&
        !is(Tag::To, 1) && !isWord("of", 1) && isUsual)
        return {u"右", word.number}; // "to the right"
    if (word.lemma == "second" && word.form == EnglishForm::Base && at > 0 && earlier(1).lemma == "the")
        return {u"2番目のもの", word.number}; // "the second"; seconds are counted
    // From the third on, so that "the second" is left to the rule above: "the sixth of nine
    // children" gives 6番目.
    if (const int place = ordinalOf(word.lemma); place > 2 && word.tag == Tag::Noun && isWord("of", 1))
        return {digitsOf(place) + u"番目", word.number}; // "the sixth of nine children"
    if (word.lemma == "sales" && isUsual && is(Tag::Noun, 1))
        return {u"販売", word.number}; // not 売上高
    if (word.lemma == "receipt" && isUsual && word.form == EnglishForm::S)
        return {u"領収書", word.number}; // not 受領
    if (word.lemma == "those" && word.tag == Tag::Pronoun && is(Tag::Preposition, 1) && !isWord("of", 1))
        return {u"もの", word.number}; // "lower than those in our stores"
    // Only the ordinal is turned into text here, "tenth" into 10周年. The noun "anniversary" is read
    // in the next round.
    if (const int years = is(Tag::Noun, 1) && isWord("anniversary", 1) ? ordinalOf(word.lemma) : 0; years)
        return {digitsOf(years) + u"周年", word.number};
    if (const int age = is(Tag::Noun, 1) && isWord("birthday", 1) ? ordinalOf(word.lemma) : 0; age)
        return {digitsOf(age) + u"歳の", word.number};
    if (word.lemma == "floor" && isUsual && at > 0 && ordinalOf(earlier(1).lemma))
        return {u"階", word.number};
    const auto isSomebody = [](const EnglishWord& other) { return other.isPerson; };
    // The cases for "one" go from narrow to wide. The first two need an empty phrase and look at
    // the verb behind or before it, the later ones look at what has been said already. Putting the
    // last one first would hide the others with words before them.
    if (word.lemma == "one" && phrase.pieces.empty() && (is(Tag::Modal, 1) || is(Tag::Be, 1)) &&
        std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at), isSomebody))
        return {u"1人", word.number}; // "If they have no mediator, one will be appointed"
    if (word.lemma == "one" && phrase.pieces.empty() && at > 0 && earlier(1).tag == Tag::Verb)
        return {u"1つ", word.number}; // "return one to us"
    // の must not be doubled: nouns for materials already bring it, so they get もの, while "the
    // default one" gets のもの.
    if (word.lemma == "one" && at > 0 && earlier(1).tag == Tag::Noun && !phrase.pieces.empty() &&
        !phrase.pieces.text().ends_with(u'の'))
        return {isOneOf(earlier(1).lemma, {"plastic", "glass", "metal", "paper", "leather", "cotton", "wool",
                                           "steel", "rubber", "stone", "gold", "silver", "wood"})
                    ? u"もの" // プラスチックの stands there
                    : u"のもの",
                word.number}; // "the default one"
    if (word.lemma == "one" &&
        (!phrase.pieces.empty() || (at > 0 && earlier(1).lemma == "the"))) // "that one"
        return {u"もの", word.number};
    return nounText(word);
}

// "Windows 10 or later": 以降, "8 years and above": 以上
void Grammar::addOpenEnd(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::u16string_view> ends[] = {
        {"later", u"以降"},  {"newer", u"以降"},   {"earlier", u"以前"}, {"higher", u"以上"},
        {"above", u"以上"},  {"more", u"以上"},    {"over", u"以上"},    {"greater", u"以上"},
        {"larger", u"以上"}, {"longer", u"以上"},  {"faster", u"以上"},  {"up", u"以上"},
        {"lower", u"以下"},  {"less", u"以下"},    {"below", u"以下"},   {"under", u"以下"},
        {"fewer", u"以下"},  {"smaller", u"以下"}, {"shorter", u"以下"}};
    const auto hasNumber = [](const Piece& piece) { return std::ranges::any_of(piece.text, isNumeral); };
    // The phrase needs a number for "or later" to open. If a noun follows, as in "or later
    // versions", the words start a second item and are left to the list.
    if (!is(Tag::Coordinator) || !peek(1) || beginsNoun(2) ||
        std::ranges::none_of(phrase.pieces.list, hasNumber))
        return;
    // The written form is compared, as the table holds comparatives and a lemma might be the plain
    // adjective.
    const std::string last = asciiLower(words[at + 1].surface);
    Text open(valueFor(ends, last));
    // With an age or a count "older" means more, as in "65 years or older"; with a version it
    // means earlier.
    if (last == "older")
        open = phrase.counted || phrase.pieces.text().ends_with(u'歳') ? u"以上" : u"以前";
    if (open.empty())
        return;
    phrase.pieces.add(open, words[at + 1].number);
    at += 2;
}

NounPhrase Grammar::nounPhrase(bool takesPrepositions)
{
    work.step();
    // Ends the recursion through clauses and owners. Past this depth a phrase gets no modifiers
    // and no list, but the noun itself is still read.
    if (depth >= MostDepth) // without what belongs to it, as that may hold a clause
        return simpleNoun();
    // Each return below has to lower the depth again. One that forgot would leave later phrases
    // without their modifiers.
    ++depth;
    if (is(Tag::Not) && isWord("only", 1)) { // "not only English but also French"
        const int number = words[at].number;
        at += 2;
        NounPhrase first = simpleNoun();
        // The comma, "but" and "also" are each optional and are passed in this order, so "not only
        // A, but also B" and "not only A but B" read alike.
        at += is(Tag::Punctuation) && isWord("but", 1) ? 1 : 0;
        at += isWord("but") ? 1 : 0;
        at += isWord("also") ? 1 : 0;
        NounPhrase both = beginsNoun() ? simpleNoun() : NounPhrase();
        // The second noun gives the head and the flags, and the first comes before it with だけでなく.
        // If no noun follows, the first is all there is.
        both.pieces = first.pieces.add(u"だけでなく", number).add(both.pieces);
        --depth;
        return both;
    }
    // "even" and "only" come before the noun in English and after it in Japanese, so just their
    // numbers are kept until the end. NoWord means that the word wasn't there.
    const int even = isWord("even") && is(Tag::Adverb) ? words[at++].number : NoWord;
    int only = isWord("only") && is(Tag::Adverb) ? words[at++].number : NoWord;
    // Noted now, as simpleNoun() is about to pass the determiner.
    const bool isOwned = is(Tag::Determiner);
    NounPhrase phrase = simpleNoun();
    addOpenEnd(phrase);
    // If `at` is further on after the modifiers, something behind the first noun belonged to it
    // alone.
    const std::size_t noun = at;
    addModifiers(phrase, takesPrepositions);
    addOpenEnd(phrase); // "1/500 of a second or faster"
    // "the width and height of the image": what follows the last noun belongs to both, unless each has its
    // own.
    std::size_t last =
        is(Tag::Coordinator) && is(Tag::Determiner, 1) ? 2 : 0; // "your cakes and the walks that we took"
    // Starts behind the joint and the determiner and goes to the end of the second noun. A value
    // above 2 shows that there was one, and a relative clause there belongs to it: "the walks that
    // we took".
    while (last && (is(Tag::Noun, last) || is(Tag::Adjective, last)))
        ++last;
    const bool eachHasOwn = at > noun || (isOwned && last > 2 && is(Tag::Relative, last));
    bool isList = false;
    // Each call takes one more item, and the row ends with the first that returns false.
    while (addList(phrase, takesPrepositions, eachHasOwn))
        isList = true;
    // The first noun had nothing of its own, so what now follows the last one is read for the
    // whole row: in "the width and height of the image" both are the image's.
    if (isList && !eachHasOwn)
        addModifiers(phrase, takesPrepositions);
    // "only" behind the noun counts if the phrase ends there, or if the joint after it starts a
    // new clause. Before other words it may belong to them.
    if (only == NoWord && isWord("only") && !phrase.empty() &&
        (!peek(1) || is(Tag::Punctuation, 1) || (is(Tag::Coordinator, 1) && endsAsSubject(2))))
        only = words[at++].number; // "for clean water only"
    // With a verb already read, "themselves" says who did the work, and is left to the verb.
    if (isOneOf(peek() ? words[at].lemma : std::string(), {"itself", "themselves"}) && !phrase.pronoun &&
        earlier(1).tag == Tag::Noun &&
        (isWord("itself") || !hadVerb(false))) // not "built the house themselves"
        phrase.pieces.add(u"自体", words[at++].number);
    // After the row and its modifiers, so that it covers all of them. でさえ comes last of all.
    if (only != NoWord)
        sayOnly(phrase.pieces, only);
    phrase.pieces.add(even == NoWord ? u"" : u"でさえ", even);
    --depth;
    return phrase;
}

// Whether a verb follows the noun phrase that begins here, which makes it the subject of a clause of its own.
bool Grammar::endsAsSubject(std::size_t from) const
{
    // Runs forward until a finite verb says yes or the end of the clause says no. Words that
    // decide nothing are passed over.
    for (std::size_t i = from; const EnglishWord* word = peek(i); ++i)
        switch (word->tag) {
        case Tag::To: // "a hammer to assemble it"
            // The verb behind "to" is an infinitive and can't have the noun as its subject, so it
            // is passed with "to".
            i += is(Tag::Verb, i + 1) || is(Tag::Be, i + 1) ? 1 : 0;
            break;
        case Tag::Verb:
        case Tag::Be:
        case Tag::Modal:
        case Tag::Have:
        case Tag::Do:
            return true;
        case Tag::Relative: // "the shop that sells bikes is"
            // One of the verbs belongs to the relative clause itself, so there must be another: in
            // "the shop that sells bikes is" these are "sells" and "is".
            return i > from && isOneOf(word->lemma, {"who", "that", "which"}) && deedsAhead(i + 1) > 1;
        case Tag::Punctuation:
        case Tag::Subordinator:
        case Tag::Coordinator:
            return false;
        case Tag::Determiner: // "know a boy whose father drives a taxi"
            // The verb behind "whose" has its own subject, and finding it would prove nothing
            // about this noun.
            if (i > from && word->lemma == "whose")
                return false;
            break;
        default:
            break;
        }
    return false;
}

// At the start of a clause "A and B are" is one subject; later, "A, and B is" is a new clause. The verbs of
// relative clauses do not count: "parts that show rust or cracks are …".
bool Grammar::isInSubject() const
{
    int verbs = 0;
    bool inGroup = false;
    std::size_t begin = at; // "Stop if the cord or the plug is wet": the condition has its own subject
    // Goes back to the word behind the last subordinator, but not past stateBegins.
    while (begin > stateBegins && words[begin - 1].tag != Tag::Subordinator)
        --begin;
    // A question word may come before the helper, as in "When do you and your sister leave?".
    const std::size_t helper = words[begin].tag == Tag::Question ? begin + 1 : begin;
    const bool isHelped = helper + 1 < at && words.back().lemma == "?" &&
                          (words[helper].tag == Tag::Do || words[helper].tag == Tag::Modal ||
                           words[helper].tag == Tag::Be || words[helper].tag == Tag::Have);
    // In a question the helper comes before the subject and would count as a verb below. If
    // nothing but parts of nouns stands between it and `at`, the subject is still going on.
    const bool isAsked = // "Do you and your sister like tea?"
        isHelped && std::all_of(words.begin() + static_cast<std::ptrdiff_t>(helper) + 1,
                                words.begin() + static_cast<std::ptrdiff_t>(at), [](const EnglishWord& word) {
                                    return word.tag == Tag::Determiner || word.tag == Tag::Noun ||
                                           word.tag == Tag::Pronoun || word.tag == Tag::Adjective ||
                                           word.tag == Tag::Possessive || word.tag == Tag::Number;
                                });
    if (isAsked)
        return true;
    // A group like "can not be" counts as one verb, and each relative word takes one off for the
    // verb of its clause. At "or" in "parts that show rust or cracks are", "that" gives -1 and
    // "show" brings it back to 0, so the subject goes on. "He bought bread and" stands at 1.
    for (std::size_t i = begin; i < at; ++i) {
        const Tag tag = words[i].tag;
        const bool isVerb = tag == Tag::Verb || tag == Tag::Be || tag == Tag::Modal || tag == Tag::Have;
        verbs += isVerb && !inGroup ? 1 : 0;
        verbs -= tag == Tag::Relative ? 1 : 0;
        inGroup = isVerb || (inGroup && (tag == Tag::Adverb || tag == Tag::Not || tag == Tag::To));
    }
    return verbs <= 0;
}

// "the size of the loaf and the color of the crust", "the bag in the hall and the coat on the chair": each
// has its own.
bool Grammar::isPairWithOwners() const
{
    const auto isPartOfNoun = [](const EnglishWord& word) {
        return word.tag == Tag::Determiner || word.tag == Tag::Adjective || word.tag == Tag::Noun;
    };
    const auto isPlace = [](const EnglishWord& word) {
        return word.tag == Tag::Preposition &&
               isOneOf(word.lemma, {"in", "on", "at", "under", "over", "above", "below", "behind", "next to",
                                    "near", "beside", "from", "opposite"});
    };
    // `other` ends up on the first word behind the noun after the joint, and `before` on the first
    // word of the noun ahead of it. words[before - 1] is then the preposition and words[before -
    // 2] the noun it belongs to: "size", "of", "the loaf".
    std::size_t other = 1, before = at;
    while (peek(other) && isPartOfNoun(words[at + other]))
        ++other;
    while (before > 0 && isPartOfNoun(words[before - 1]))
        --before;
    // An article or number marks the second noun as a new thing, and the first must have neither.
    // Behind nouns like "combination" or "price", "of" reaches over both, so these are left out.
    const bool isOfOther = // "photos of the damage and an estimate": no photos of an estimate
        (isWord("and") || isWord("or")) && (isWord("a", 1) || isWord("an", 1) || is(Tag::Number, 1)) &&
        before > 2 && words[before - 1].lemma == "of" && words[before - 2].tag == Tag::Noun &&
        !isOneOf(words[before].lemma, {"a", "an"}) && words[before].tag != Tag::Number &&
        !isOneOf(std::string(lastWord(words[before - 2].lemma)),
                 {"combination", "mixture", "mix", "choice", "difference", "number", "pair", "lack",
                  "price",       "cost",    "sum", "loss",   "use",        "list",   "row",  "lot",
                  "because",     "instead", "out", "amount", "consist",    "blend",  "set",  "kind"});
    // `inner` is the last word before the joint, `next` the last word of the noun behind it.
    const EnglishWord& inner = beside(words[at], -1);
    const EnglishWord& next = wordAt(static_cast<std::ptrdiff_t>(at + other) - 1);
    // The first is made or sent by a person and the second is no person, so the second can't be
    // another maker.
    const bool
        isOfOtherMaker = // "works by Haydn and a piece by his pupil", "a letter from a customer and a mouse"
        isWord("and") && (isWord("a", 1) || isWord("an", 1)) && before > 1 &&
        isOneOf(words[before - 1].lemma, {"by", "from"}) && (isName(inner) || namesPerson(inner)) &&
        next.tag == Tag::Noun && !isName(next) && !namesPerson(next);
    if (isOfOther || isOfOtherMaker)
        return true;
    // The two patterns that remain need "and" with a determiner and at least one more word, and a
    // noun with its preposition before the joint.
    if (!isWord("and") || !is(Tag::Determiner, 1) || other < 3 || before < 2 ||
        words[before - 2].tag != Tag::Noun)
        return false;
    if (isWord("of", other) && words[before - 1].lemma == "of")
        return true;
    const EnglishWord* verb = lastVerb();
    // Behind these verbs the place tells where something is put or seen, and belongs to the verb
    // instead of the noun.
    const bool isPut =
        verb && isOneOf(verb->lemma, {"put", "place", "hang", "lay", "store", "set", "write", "keep", "leave",
                                      "connect", "park", "see", "watch", "find", "notice", "meet"});
    return peek(other) && isPlace(words[at + other]) && isPlace(words[before - 1]) && !isPut &&
           is(Tag::Determiner, other + 1) && words[before].tag == Tag::Determiner;
}

// "A, B, and C": a comma joins nouns only when an "and" ends the row.
bool Grammar::isRowBehindComma() const
{
    // Starts on the comma and looks ahead for the joint that closes the row. If its noun is the
    // subject of a new clause, the comma is no list, unless the sentence is still inside its first
    // subject.
    for (std::size_t i = 1; beginsNoun(1) && peek(i); ++i) {
        const Tag tag = words[at + i].tag;
        if (tag == Tag::Coordinator && beginsNoun(i + 1))
            return !endsAsSubject(i + 1) || isInSubject();
        // Words that may stand between the commas. The last line lets a short clause like "you
        // use" pass, and anything else breaks off the row.
        const bool inRow =
            tag == Tag::Noun || tag == Tag::Determiner || tag == Tag::Adjective || tag == Tag::Number ||
            tag == Tag::Fixed || tag == Tag::Pronoun || isWord("of", i) || isWord(",", i) ||
            (tag == Tag::Participle && is(Tag::Noun, i - 1)) ||                    // "the results obtained"
            (tag == Tag::Verb && is(Tag::Pronoun, i - 1) && is(Tag::Noun, i - 2)); // "the type you use"
        if (!inRow)
            return false;
    }
    // The words ran out with no "and", so the comma joins nothing.
    return false;
}

// Nouns that say little without "of"
static bool isRelative(const std::string& noun)
{
    // nextInList() asks this about the last noun and the first. If just the last one is in the
    // list, a following "of" goes to it alone.
    return isOneOf(noun,
                   {"act",         "lack",     "loss",     "failure",  "breach",  "result",    "absence",
                    "number",      "type",     "kind",     "sort",     "copy",    "sign",      "proof",
                    "change",      "presence", "member",   "amount",   "use",     "misuse",    "amount",
                    "rest",        "list",     "photo",    "advice",   "view",    "condition", "reason",
                    "description", "cause",    "state",    "position", "purpose", "color",     "colour",
                    "size",        "shape",    "width",    "height",   "weight",  "length",    "price",
                    "cost",        "quality",  "quantity", "address",  "age",     "value",     "location",
                    "beginning",   "end",      "date",     "name",     "risk",    "degree"});
}

// Nouns that only what stands behind them makes clear: "products containing sand"
static bool namesAnyKind(const std::string& noun)
{
    return isOneOf(noun, {"product", "item", "substance", "material", "object", "thing", "person", "people",
                          "goods", "device", "food", "liquid", "chemical", "area", "place"});
}

// Whether one more noun of the row comes behind what belongs to the last one.
bool Grammar::isFollowedInRow() const
{
    // The first comma or joint decides. A determiner must come right behind it, or two words on in
    // ", and the", and must not start a clause of its own.
    for (std::size_t i = 0; const EnglishWord* word = peek(i); ++i) {
        if (word->tag == Tag::Coordinator || word->lemma == ",")
            return is(Tag::Determiner, word->lemma == "," && is(Tag::Coordinator, i + 1) ? i + 2 : i + 1) &&
                   !endsAsSubject(i + 1);
        if (isFinite(*word) || word->tag == Tag::Punctuation || word->tag == Tag::Relative ||
            word->tag == Tag::Subordinator || word->tag == Tag::To)
            return false;
    }
    return false;
}

// Reads the next item and then decides which of the words behind it belong to it alone. What isn't
// taken here stays at `at`, where nounPhrase() can give it to the whole row.
Pieces Grammar::nextInList(const NounPhrase& before, bool takesPrepositions, bool eachHasOwn, bool isPair)
{
    // Noted before simpleNoun() passes the article.
    const bool isOneMore = isWord("a") || isWord("an"); // "two pillows and a box of candles"
    NounPhrase next = simpleNoun();
    const bool isPortion = // "four nails and a piece of string"
        isOneOf(next.head, {"piece", "pair", "bottle", "cup", "glass", "slice", "bag", "box", "pinch", "can",
                            "tablespoon", "teaspoon", "clove", "sheet", "bowl", "handful"});
    // `at` is on "of" when this is used. The word behind it, or behind its determiner, is compared
    // with the head of the row: "the guests of the tenant" leads back to the tenant.
    const bool isOfFormer = // "the tenant or the guests of the tenant"
        wordAt(std::ptrdiff_t(at) + (is(Tag::Determiner, 1) ? 2 : 1)).lemma == before.head;
    if (isWord("of") &&
        (next.counted || isPair || isPortion || isOfFormer)) // "a car and 25 days of vacation"
        addOfPhrase(next);
    if (isWord("of") && isOneMore && beginsNoun(1) && !next.empty()) {
        const int of = words[at++].number;
        Pieces held = simpleNoun().pieces;
        // Some containers and their content come out as the same word in Japanese, as with "a loaf
        // of bread", and it is then said just once.
        if (held.text() != next.pieces.text()) // "a loaf of bread"
            putBefore(next, held.add(u"の", of));
    }
    addPurpose(next);                     // "skills and a willingness to travel"
    // "no" is taken out of the text and said as なし behind the noun. If the row is denied already,
    // that denial covers this item too.
    if (next.negative && !next.pronoun) { // "one button and no wheel": ボタンとホイールなし
        leaveOut(next.pieces, u"どの");
        next.pieces.add(before.negative ? u"" : u"なし");
    } else if (next.negative && !before.negative) { // "a name or nothing"
        // A denying pronoun loses its whole text to なし, which gets the number of the word just
        // read.
        next.pieces = {u"なし", earlier(1).number};
    }
    // The preposition has a particle for this noun but none for the head of the row, so it can't
    // belong to both.
    const bool isOnlyOfNext = is(Tag::Preposition) && !nounParticle(next.head, words[at].lemma).empty() &&
                              nounParticle(before.head, words[at].lemma).empty();
    std::size_t own = 1; // "two dogs and a parrot that swears": the dogs don't
    while (is(Tag::Adverb, own))
        ++own;
    // A verb in -s agrees with one thing, so the clause describes the last noun and not the row.
    // The noun must not be a plural, and a modal counts if the item came with "a".
    const bool isRemark =
        is(Tag::Relative) && peek(own) &&
        (words[at + own].form == EnglishForm::S ||
         (isOneMore && words[at + own].tag == Tag::Modal)) && // "and a screen that can be lowered"
        earlier(1).tag == Tag::Noun &&
        earlier(1).form != EnglishForm::S;
    const bool isOfNearest = // "a red roof and a garden full of weeds": there are none on the roof
        isOneMore && earlier(1).tag == Tag::Noun &&
        (isWord("full") || isWord("with") || (is(Tag::Ing) && !isWord("use") && beginsNoun(1)));
    const bool isItsOwn = // "a full refund or a seat on a later flight", "the building or any part of it"
        (isOneMore && earlier(1).tag == Tag::Noun && next.head != "half" &&
         ((is(Tag::Preposition) && beginsNoun(1) && !isWord("of")) || (isWord("where") && beginsNoun(1)))) ||
        (isWord("of") && atClauseEnd(2) && (isWord("it", 1) || isWord("them", 1))) ||
        (isWord("of") && (isWord("it", 1) || isWord("them", 1)) && is(Tag::Preposition, 2));
    // Another item follows, so these words stand in the middle of the row and can't be said of all
    // of it.
    const bool isInMiddle = // "breakfast, the use of the pool and a guided tour"
        (isWord("of") || is(Tag::Participle)) && !isWord("and", 1) && isFollowedInRow();
    const bool isOwnOf = // "batteries or batteries of different types", "war, strikes or acts of the insured"
        is(Tag::Preposition) && beginsNoun(1) &&
        ((isWord("of") && next.head == before.head) || (isRelative(next.head) && !isRelative(before.head)));
    const bool isKind = // "bleach, solvents or products containing sand"
        (is(Tag::Ing) || is(Tag::Participle)) && !isWord("use") && namesAnyKind(next.head) &&
        !namesAnyKind(before.head);
    const bool isWho = is(Tag::Relative) && isWord("who") && next.person &&
                       !before.person; // "pay, hours and colleagues who …"
    // For men, women, boys and girls the age is taken to hold for the whole row.
    const bool isAged =                // "students and people over 65", but "men and women over 50"
        (isWord("over") || isWord("under")) && is(Tag::Number, 1) && !is(Tag::Noun, 2) && next.person &&
        !isOneOf(next.head, {"man", "woman", "boy", "girl"});
    // The first case has a reason in the item itself and may read prepositions that belong just to
    // it. The second follows the caller: if the first noun had its own modifiers, this one gets
    // its own too.
    if (isWho || isRemark || isOfNearest || isInMiddle || isOwnOf || isKind || isItsOwn || isAged)
        addModifiers(next, takesPrepositions || (isItsOwn && isOnlyOfNext));
    else if (eachHasOwn || isOnlyOfNext) // "the weak yen and growing demand for cars"
        addModifiers(next, takesPrepositions);
    return next.pieces;
}

// ", B" or "and B" after the phrase; false when none follows.
bool Grammar::addList(NounPhrase& phrase, bool takesPrepositions, bool eachHasOwn)
{
    // The tests below read the last piece, so there must be one.
    if (phrase.empty())
        return false;
    if (is(Tag::Coordinator) && !phrase.person && is(Tag::Determiner, 1) && is(Tag::Noun, 2) &&
        is(Tag::Relative, 3) && isWord("who", 3) && depth > 1 && hadVerb(false))
        return false; // "a son who lives in London and a daughter who lives in Paris"
    if (isWord("but") && is(Tag::Not, 1) && beginsNoun(2)) { // "packaging but not insurance"
        const int number = words[at + 1].number;
        at += 2;
        // Japanese puts the rejected thing first: "packaging but not insurance" names the
        // insurance, ではなく, and then the packaging.
        phrase.pieces = simpleNoun().pieces.add(u"ではなく", number).add(phrase.pieces);
        return true;
    }
    // Goes back over adjectives and nouns to the word before them, such as a determiner or number.
    // The word before the joint exists, since the phrase isn't empty.
    std::size_t place = at - 1; // "a flat in the city and a cottage by the lake": two things that one has
    while (place > 0 && (words[place].tag == Tag::Noun || words[place].tag == Tag::Adjective))
        --place;
    // For "a flat in the city and a cottage", `place` is "the", with "in", "flat" and "a" before
    // it, so it must be above 2. Modifiers come first in Japanese; a phrase that ends with the
    // word before the joint is just "the city", and the joint belongs to the phrase around it.
    const bool isPlaceOfOne =
        is(Tag::Coordinator) && (isWord("a", 1) || isWord("an", 1)) && place > 2 &&
        isOneOf(words[place].lemma, {"the", "my", "his", "her", "your", "their"}) &&
        isOneOf(words[place - 1].lemma,
                {"in", "on", "by", "near", "behind", "under", "above", "beside", "around"}) &&
        words[place - 2].tag == Tag::Noun && isOneOf(words[place - 3].lemma, {"a", "an"}) &&
        phrase.pieces.list.back().word == words[at - 1].number;
    const std::size_t inner = at > 1 && words[place].tag == Tag::Number ? place : at;
    // True while just the noun behind "of" is being read: the last piece is the word before the
    // joint, and no piece comes from "of" or from anything before it.
    const bool isInner = place > 1 && words[place - 1].lemma == "of" &&
                         phrase.pieces.list.back().word == words[at - 1].number &&
                         std::ranges::none_of(phrase.pieces.list, [&](const Piece& piece) {
                             return piece.word != NoWord && piece.word <= words[place - 1].number;
                         });
    const bool isOtherThing = // "photographs of the damage and two estimates"
        isInner && is(Tag::Coordinator) && (isWord("a", 1) || isWord("an", 1) || is(Tag::Number, 1)) &&
        isOneOf(words[place].lemma,
                {"the", "this", "these", "my", "your", "our", "his", "her", "its", "their"});
    // `inner` equals `place` just if a number stands there, like "fifty". The comma then leads to
    // a new number with a noun that is no time.
    const bool isOfYears = // "his wife of fifty years, three daughters and …"
        isInner && inner == place && earlier(1).lemma == "year" && is(Tag::Number, 1) &&
        !isTime(beside(words[at], 2).lemma);
    // False leaves the joint where it is, so that the phrase further out can take it.
    if (isPlaceOfOne || isOtherThing || isOfYears)
        return false;
    const bool isPair = isPairWithOwners();
    std::size_t of = at - 1;
    while (of > 0 && words[of].lemma != "of")
        --of;
    // Steps back to the nearest "of". A piece from there or before shows that the phrase already
    // holds the owner, so the pair can be joined here.
    const bool isCounted = // "a bottle of wine and a loaf of bread": 1本のワイン
        std::ranges::any_of(phrase.pieces.list, [&](const Piece& piece) {
            return piece.word != NoWord && piece.word <= words[of].number;
        });
    if (isPair && !isCounted && phrase.pieces.list.back().word == words[at - 1].number)
        return false; // The thing before "of" goes on.
    const auto add = [&](std::size_t skip, Text text, const EnglishWord& joint) {
        // Passes the joint before the next item is read. `skip` is 2 where a comma and "and" come
        // together.
        at += skip;
        // A row with "you" or "I" in it must not be treated as that pronoun alone later on.
        if (phrase.pronoun && isOneOf(phrase.head, {"you", "i"})) { // "you and your sister": not only you
            phrase.pronoun = false;
            phrase.person = true;
            phrase.head = "people";
        }
        phrase.pieces.add(std::move(text), joint.number);
        // Just the text of the new item comes back. Head and flags stay those of the first noun,
        // and further items are compared with them.
        phrase.pieces.add(nextInList(phrase, takesPrepositions, eachHasOwn, isPair));
        return true;
    };
    const auto addJoined = [&](const EnglishWord& joint, std::size_t skip) {
        return add(skip, conjunction(joint.lemma, BetweenNouns, style), joint);
    };
    // An -ing verb before and another -ing word behind the joint make two activities, so "training
    // staff" is no second object of "preparing".
    const EnglishWord* done = lastVerb();
    const bool goesOn =
        done && done->tag == Tag::Ing && is(Tag::Ing, 1); // "preparing reports and training staff"
    if (is(Tag::Coordinator) && (leavesVerbOut() || goesOn))
        return false;
    // "Do not let dogs or cats drink it": what both do
    const bool areLet = done && isOneOf(done->lemma, {"let", "make", "help", "see", "watch"}) &&
                        is(Tag::Noun, 1) && is(Tag::Verb, 2) && words[at + 2].form == EnglishForm::Base;
    // The next noun joins unless it starts a clause of its own. Its verb doesn't count as such
    // inside the first subject, or behind "let" and the like, where both nouns do what the verb
    // says. "but" doesn't join here.
    if (is(Tag::Coordinator) && !isWord("but") && beginsNoun(1))
        return (!endsAsSubject(1) || isInSubject() || areLet) && addJoined(words[at], 1);
    if (!is(Tag::Punctuation) || !isWord(","))
        return false;
    // A 、 in the text shows that the row already has a comma, so ", and" closes it: "A, B, and C".
    // Without one, "A, and B" is not joined.
    if (is(Tag::Coordinator, 1) && beginsNoun(2) && !(endsAsSubject(2) && !isInSubject()) &&
        phrase.pieces.text().find(u'、') != Text::npos)
        return addJoined(words[at + 1], 2);
    // A plain comma joins just if isRowBehindComma() finds the "and" or "or" that ends the row.
    return isRowBehindComma() && add(1, u"、", words[at]);
}

} // namespace translation::ej
