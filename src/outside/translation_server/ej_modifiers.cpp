// What follows a noun and belongs to it: "of" phrases, relative clauses, participles, remarks.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_moved_denials.h"
#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace translation::ej {

namespace {

// What is counted by what it is in: 2杯の水. Empty for other nouns.
Text vesselOf(const std::string& noun)
{
    // Counters for what a vessel or a portion holds. "tablespoon" and "teaspoon" are listed with
    // an empty text, so they count as no vessel here; addContents gives them 大さじ and 小さじ in front
    // of the number instead. "glasses" has a row of its own beside "glass", since the lemma may be
    // the plural word.
    static constexpr std::pair<std::string_view, std::u16string_view> vessels[] = {
        {"cup", u"杯"},         {"glass", u"杯"}, {"glasses", u"杯"}, {"bowl", u"杯"},
        {"spoonful", u"杯"},    {"mug", u"杯"},   {"bottle", u"本"},  {"sheet", u"枚"},
        {"slice", u"枚"},       {"piece", u"つ"}, {"can", u"缶"},     {"carton", u"パック"},
        {"pack", u"パック"},    {"drop", u"滴"},  {"clove", u"片"},   {"pinch", u"つまみ"},
        {"handful", u"つかみ"}, {"loaf", u"斤"},  {"bucket", u"杯"},  {"tablespoon", u""},
        {"teaspoon", u""},      {"pair", u"組"},  {"capful", u"杯"},  {"scoop", u"杯"}};
    return Text(valueFor(vessels, noun));
}

} // namespace

// "anyone" with more about them: 人; but "The samples taken in May differ from those taken in June": もの
void Grammar::namePeople(NounPhrase& phrase) const
{
    // Looks just at the words before `at`, where the thing that "those" points back to would
    // stand. In "The samples taken in May differ from those taken in June" the plural "samples" is
    // neither a time nor people, so "those" becomes もの. One earlier plural that names people or a
    // party is enough for 人.
    const auto here = words.begin() + static_cast<std::ptrdiff_t>(at);
    const auto isMany = [](const EnglishWord& word) {
        return word.tag == Tag::Noun && word.form == EnglishForm::S && !isAmong(Words::Time, word.lemma);
    };
    const auto isPeople = [&](const EnglishWord& word) {
        return isMany(word) && (namesPerson(word) || isAmong(Words::Party, word.lemma));
    };
    const bool isThing = phrase.head == "those" && std::any_of(words.begin(), here, isMany) &&
                         std::none_of(words.begin(), here, isPeople) && !phrase.person;
    if (!phrase.pieces.empty())
        phrase.pieces.list.back().text = isThing                            ? u"もの"
                                         : phrase.head.starts_with("every") ? u"すべての人"
                                                                            : u"人";
    phrase.pronoun = false;
    phrase.person = !isThing;
}

// Whether the verb of the clause that begins here lacks its object: "you saved", "the buyer has to pay".
bool Grammar::endsWithGap() const
{
    // Passes over the subject, then over the verb with its helpers, so that `i` ends at the first
    // word behind them. In "the buyer has to pay" the loop below takes "has" as the verb, lets
    // "to" pass because a verb is known, and replaces it by "pay". No noun follows, so the object
    // is missing.
    std::size_t i = 0;
    while (is(Tag::Determiner, i) || is(Tag::Adjective, i) || is(Tag::Noun, i) || is(Tag::Pronoun, i))
        ++i;
    const EnglishWord* verb = nullptr;
    for (; const EnglishWord* word = peek(i); ++i) {
        const bool isVerb = word->tag == Tag::Verb || word->tag == Tag::Participle || word->tag == Tag::Ing ||
                            word->tag == Tag::Have || word->tag == Tag::Be;
        if (!isVerb && word->tag != Tag::Modal && word->tag != Tag::Do && word->tag != Tag::Not &&
            word->tag != Tag::Adverb && !(word->tag == Tag::To && verb))
            break;
        verb = isVerb ? word : verb;
    }
    // A verb whose dictionary entry is intransitive needs no object, so nothing is missing behind
    // it. The listed verbs are exceptions: English gives "meet" or "join" an object although the
    // Japanese word may be intransitive. A form of "be" and a following adjective also rule a gap
    // out.
    const Choice* choice = verb ? choiceOf(*verb) : nullptr;
    return verb && verb->tag != Tag::Be && !beginsNoun(i) && !is(Tag::Adjective, i) &&
           !(choice && choice->entry.grammar.ends_with(",vi") &&
             !isOneOf(verb->lemma, {"meet", "marry", "join", "ride", "call", "visit", "contact", "answer"}));
}

// How many things are said to be done or so: "we are going to paint it" is one.
static int countDeeds(std::vector<EnglishWord>::const_iterator word,
                      std::vector<EnglishWord>::const_iterator last)
{
    // Counts groups, not verbs. In "we are going to paint it" the word "are" opens a group and
    // adds one; "going", "to" and "paint" keep it open and add nothing; "it" closes it. An -ing
    // word or a participle cannot open a group by itself, so "waiting" behind a noun is not
    // counted.
    int deeds = 0;
    for (bool inGroup = false; word != last; ++word) {
        const bool isHelper =
            word->tag == Tag::Be || word->tag == Tag::Have || word->tag == Tag::Modal || word->tag == Tag::Do;
        deeds += (isHelper || word->tag == Tag::Verb) && !inGroup ? 1 : 0;
        inGroup = isHelper || word->tag == Tag::Verb ||
                  (inGroup && (word->tag == Tag::Adverb || word->tag == Tag::Not || word->tag == Tag::To ||
                               word->tag == Tag::Ing || word->tag == Tag::Participle));
    }
    return deeds;
}

// "After the party we went home": the sentence has no other clause, and there is no party that one can go.
bool Grammar::isBehindOpening() const
{
    constexpr std::size_t LongestOpening = 5;
    const auto begin = words.begin() + static_cast<std::ptrdiff_t>(at);
    // A participle is a deed with "have" right before it. Looking one word back stays inside the
    // list, because this runs when the sentence is known to begin with a preposition, "after" or
    // "before".
    const auto isDeed = [](const EnglishWord& word) { // "For three nights I've slept on the sofa"
        return word.tag == Tag::Verb || word.tag == Tag::Be ||
               (word.tag == Tag::Participle && (&word - 1)->tag == Tag::Have);
    };
    const bool isOpening = words[0].tag == Tag::Preposition || isOneOf(words[0].lemma, {"after", "before"});
    if (!isOpening || std::any_of(words.begin(), begin, isDeed))
        return false;
    const auto last = words.begin() + static_cast<std::ptrdiff_t>(end);
    const auto deed = std::find_if(begin, last, isDeed);
    const bool isMove = deed != last && (deed->lemma.starts_with("go") || deed->lemma.starts_with("come") ||
                                         isOneOf(deed->lemma, {"fall asleep", "walk", "sit", "sleep"}));
    // Either a verb of moving or resting follows and at most five words stand before this one, or
    // one single deed lies between here and the comma and the comma is missing or followed by a
    // joining word. "After the party we went home" has three words before "we" and the verb "go",
    // so "we" begins the main clause and not a clause about the party.
    auto close = std::ranges::find(begin, last, std::string(","), &EnglishWord::lemma);
    const bool isJoined = close != last && close + 1 != last && (close + 1)->tag == Tag::Coordinator;
    return (isMove && at <= LongestOpening) || // "On weekdays I get up at six, but …"
           ((close == last || isJoined) && countDeeds(begin, close) == 1);
}

// Whether a clause without "that" or "which" begins here and belongs to the noun: "the map he gave
// us". The same words may as well open the main clause behind an introduction, so the tests go
// from sure signs to weaker ones. Time nouns must be settled first, because the general guard
// further down turns phrases with `time` away.
bool Grammar::beginsContactClause(const NounPhrase& phrase) const
{
    const std::string span(lastWord(phrase.head));
    const bool isSeason = // "the summer we spent in Italy"
        is(Tag::Pronoun) &&
        isOneOf(span, {"summer", "winter", "spring", "night", "evening", "morning", "weekend", "afternoon"});
    // Behind a time the clause is complete and needs no gap: "the day the lease begins" lacks
    // nothing. So a definite time noun, a subject and its verb are enough, unless all this is the
    // opening of a sentence.
    if (phrase.definite &&
        (isSeason || isOneOf(span, {"day", "date", "week", "month", "year", "time", "moment", "night",
                                    "morning", "summer"})) &&
        at > 0 && earlier(1).tag == Tag::Noun && beginsNoun() && endsAsSubject(0) && !isBehindOpening())
        return true; // "on the day the lease begins"
    if (phrase.pronoun && isOneOf(phrase.head, {"someone", "somebody", "anyone", "anybody"}) &&
        isOneOf(peek() ? words[at].lemma : std::string(), {"i", "you", "he", "she", "we", "they"}))
        return earlier(1).tag == Tag::Pronoun && endsWithGap(); // "someone I used to know"
    if (phrase.pronoun || phrase.time || phrase.empty() || at == 0 || earlier(1).tag != Tag::Noun)
        return false;
    if (!is(Tag::Pronoun) || !isOneOf(words[at].lemma, {"i", "you", "he", "she", "we", "they"}))
        return isWord("it") && endsAsSubject(0) && endsWithGap() && !isBehindOpening();
    if (isBehindOpening())
        return false;
    // "because the map he gave us was old": a second verb, which nobody else can have
    const auto first = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), isFinite);
    // In "because the map he gave us was old" `first` is "gave". "us" is passed over, and "was" is
    // finite with an object pronoun right before it, so "he gave us" must be a clause inside
    // another. The search ends at the first mark or joining word, since a verb behind that may
    // have its own subject.
    for (auto next = first == words.end() ? first : first + 1; next != words.end(); ++next) {
        if (next->tag == Tag::Punctuation || next->tag == Tag::Coordinator ||
            next->tag == Tag::Subordinator || next->tag == Tag::Relative || next->tag == Tag::To)
            break;
        if (isFinite(*next) && next > first + 1 &&
            isOneOf((next - 1)->lemma, {"me", "us", "him", "them", "her"}))
            return true;
    }
    // "When you click the icon you see …": there a new clause begins.
    for (std::size_t i = at; i-- > 0 && words[i].tag != Tag::Punctuation;)
        if ((words[i].tag == Tag::Subordinator && words[i].lemma != "that") ||
            (words[i].tag == Tag::To &&
             (i == 0 || words[i - 1].tag == Tag::Coordinator || words[i - 1].tag == Tag::Punctuation)))
            return endsWithGap();
    // "From the top you can see the sea": the only clause
    const auto hasOther = [&] {
        std::size_t verbs = 0;
        for (std::size_t i = at; i < end && words[i].tag != Tag::Punctuation; ++i)
            verbs += words[i].tag == Tag::Verb || words[i].tag == Tag::Be ? 1 : 0;
        return verbs > 1;
    };
    if (words[0].tag == Tag::Preposition && isWord("you") && is(Tag::Modal, 1) && !hasOther())
        return false;
    // "With this letter you will receive a gift": neither.
    if (words[0].tag == Tag::Preposition && at < 6 && !endsWithGap())
        return false;
    const std::size_t next = is(Tag::Adverb, 1) ? 2 : 1;
    return is(Tag::Verb, next) || is(Tag::Modal, next) || is(Tag::Have, next) || is(Tag::Be, next) ||
           is(Tag::Do, next);
}

// Each round starts where the last modifier ended: "the file saved yesterday in the folder you
// chose". Should a reader return true without having moved, the comparison of `at` with `start`
// ends the loop, which would go on for good otherwise. work.step() is called once for each round
// that moved on.
void Grammar::addModifiers(NounPhrase& phrase, bool takesPrepositions)
{
    for (std::size_t start = at; addModifier(phrase, takesPrepositions) && at > start; start = at)
        work.step();
}

// Tries one modifier and returns true when it was read. The order decides: fixed shapes such as
// "per second" or "aged 8" come first, then the question to which word a preposition belongs, then
// clauses, adjectives and dates, and participles last. A false leaves the words to the verb or to
// the clause around the noun.
bool Grammar::addModifier(NounPhrase& phrase, bool takesPrepositions)
{
    static constexpr std::pair<std::string_view, std::u16string_view> places[] = {
        {"below", u"以下の"},       {"above", u"上記の"},
        {"inside", u"内部の"},      {"outside", u"外部の"},
        {"in front", u"前の"},      {"ahead", u"前の"},
        {"nearby", u"近くの"},      {"around the corner", u"角を曲がった所の"},
        {"over there", u"あそこの"}};
    static constexpr std::pair<std::string_view, std::u16string_view> whereabouts[] = {
        {"upstairs", u"上の階の"},
        {"downstairs", u"下の階の"},
        {"next door", u"隣の"},
        {"abroad", u"海外の"},
        {"over there", u"あそこの"},
        {"here", u"ここの"},
        {"across the street", u"向かいの"},
        {"outside", u"外の"},
        {"there", u"そこの"}};
    const EnglishWord* word = peek();
    if (!word)
        return false;
    // A verb right behind the place word shows that it closes the subject: in "The people upstairs
    // moved out" it says which people. At the end of a clause the same word often tells where
    // something happens, so there just "next door" and "across the street" are taken, with "the"
    // two words before.
    const bool isSubject = isInSubject() && (is(Tag::Verb, 1) || is(Tag::Be, 1) || is(Tag::Have, 1) ||
                                             is(Tag::Modal, 1) || is(Tag::Do, 1));
    if (const Text where(is(Tag::Adverb) ? valueFor(whereabouts, word->lemma) : u"");
        !where.empty() && !phrase.empty() && !phrase.pronoun &&
        (earlier(1).tag == Tag::Noun || earlier(1).lemma == "one") &&
        ((isSubject && words[0].tag != Tag::Ing) || // but "Sending a parcel abroad costs more"
         ((isWord("next door") || isWord("across the street")) && atClauseEnd(1) && // "Use the one next door"
          earlier(2).lemma == "the"))) {
        putBefore(phrase, {where, word->number}); // "The people upstairs moved out"
        ++at;
        return true;
    }
    const bool isReach = isOneOf(word->lemma, {"out of reach of", "out of the reach of"}) &&
                         isOneOf(phrase.head, {"place", "location", "spot", "area"}) && beginsNoun(1);
    if (isReach) { // "in a dry place out of the reach of children": 子供の手の届かない乾燥した場所
        const int reach = words[at++].number;
        putBefore(phrase, nounPhrase(true).pieces.add(u"の手の届かない", reach));
        return true;
    }
    // "of" goes to its own method before the general rule for prepositions, because 2杯のコーヒー or 4月末
    // cannot be built from a noun with の. If none of these readers takes the words, an "of" still
    // goes on to the questions and the general rule below.
    if ((word->lemma == "of" && addOfPhrase(phrase)) || addSameAs(phrase) || addFirstSince(phrase) ||
        addSpan(phrase) || addMeasuredComparison(phrase) || addEnough(phrase) || addTimeFromEvent(phrase) ||
        addSize(phrase) || addSizeOfOther(phrase) || addRate(phrase) || addWorth(phrase) ||
        addBothUses(phrase) || addLimit(phrase) || addAge(phrase) || addWhatItIsCalled(phrase))
        return true;
    // "whether" is read as a whole clause and ends in かどうか, which についての joins to the noun. A
    // copula takes the attributive form there, other predicates the plain one. Both word numbers
    // are saved first, as clause() moves `at`.
    if (isOneOf(word->lemma, {"about", "of", "on", "over", "as to"}) && word->tag == Tag::Preposition &&
        isWord("whether", 1) && beginsNoun(2) && !phrase.pronoun && !phrase.empty()) {
        const int about = words[at].number; // "a discussion about whether it should stay open"
        const int whether = words[at + 1].number;
        at += 2;
        const Clause asked = clause();
        const bool isThing = asked.predicate && asked.predicate->kindOf() == Predicate::Kind::Copula;
        putBefore(phrase, finish(asked, isThing ? Ending::Attributive : Ending::Plain)
                              .add(u"かどうか", whether)
                              .add(u"についての", about));
        return true;
    }
    if (word->tag == Tag::Preposition && is(Tag::Relative, 1) && isWord("which", 1) && beginsNoun(2) &&
        !phrase.pronoun && !phrase.empty() && earlier(1).tag == Tag::Noun)
        return addRelativeClause(phrase); // "send it to the address to which the goods were delivered"
    // "who" has no subject behind it, so a modal has to show that a question follows: "who would
    // pay". The other question words need a noun. With "of" the head may be any noun; with "on",
    // "about" and "as to" it has to be one of the listed nouns, since "he asked the man about how
    // …" belongs to the verb.
    const bool isAsked = ((isWord("how", 1) || isWord("why", 1) || isWord("when", 1) || isWord("where", 1)) &&
                          beginsNoun(2)) ||
                         (isWord("who", 1) && is(Tag::Modal, 2)); // "the question of who would pay"
    const bool isTold = // "information on how we use cookies", "rules about who may vote"
        isOneOf(word->lemma, {"on", "about", "as to"}) && isOneOf(phrase.head, {"information",
                                                                                "rule",
                                                                                "advice",
                                                                                "instruction",
                                                                                "instructions",
                                                                                "detail",
                                                                                "details",
                                                                                "tip",
                                                                                "guide",
                                                                                "note",
                                                                                "question",
                                                                                "guideline",
                                                                                "article",
                                                                                "idea",
                                                                                "guidance",
                                                                                "lecture",
                                                                                "talk",
                                                                                "report",
                                                                                "book",
                                                                                "debate",
                                                                                "suggestion",
                                                                                "discussion",
                                                                                "video",
                                                                                "clue",
                                                                                "agreement",
                                                                                "decision",
                                                                                "story",
                                                                                "explanation",
                                                                                "further information"});
    if ((word->lemma == "of" || isTold) && isAsked && beginsQuestion(1) && !phrase.pronoun &&
        !phrase.empty()) { // "an explanation of how this could have happened"
        const int of = words[at++].number;
        putBefore(phrase, askedClause().add(u"についての", of));
        return true;
    }
    // "about" can be a preposition, yet in "about one meter above the sofa" it means a rough
    // distance: number, unit and another preposition follow. Such a phrase says where something is
    // done, so it is kept from the noun and the examples are not even asked.
    const bool isMeasure = // "on the wall about one meter above the sofa": how far
        word->lemma == "about" && is(Tag::Number, 1) && is(Tag::Noun, 2) && is(Tag::Preposition, 3) &&
        !unitOf(words[at + 2]).empty();
    // "Angry with his son for breaking the window": the words from "for" on give the reason for
    // the feeling, not a trait of the son. The adjective is looked for in all the words before
    // this one.
    const bool isGround = // "angry with his son for breaking the window"
        word->lemma == "for" && namesPerson(earlier(1)) &&
        (is(Tag::Ing, 1) || (is(Tag::Not, 1) && is(Tag::Ing, 2))) &&
        std::any_of(words.data(), word, [](const EnglishWord& feeling) {
            return feeling.tag == Tag::Adjective &&
                   isOneOf(feeling.lemma, {"angry", "mad", "proud", "grateful", "thankful", "furious",
                                           "upset", "annoyed", "disappointed"});
        });
    if (isGround)
        return false;
    // Three outcomes: true ties the preposition to the noun, false to the verb, and nothing means
    // that the examples do not decide. A known answer goes before belongsToVerb() here and before
    // takesPreposition() in `belongs`.
    const std::optional<bool> learnt = // from examples, whether it belongs to the noun
        word->tag == Tag::Preposition && !isMeasure ? learntAttachment(phrase) : std::nullopt;
    const bool isKnown = learnt.has_value(), isOfNoun = learnt.value_or(false);
    if (word->tag == Tag::Preposition && (isMeasure || (isKnown ? !isOfNoun : belongsToVerb(phrase))))
        return false;
    // When the noun around this one has its own particle for the preposition and this one has
    // none, the phrase goes to the outer noun. In "the effects of remote work on productivity" the
    // "on" is left for "effects".
    const bool isAround = word->tag == Tag::Preposition && !headAround.empty() && word->lemma != "of" &&
                          !nounParticle(headAround, word->lemma).empty() &&
                          nounParticle(phrase.head, word->lemma).empty();
    if (isAround) // "the effects of remote work on productivity"
        return false;
    const bool isPerson = // "mad at me about what I said": how mad
        earlier(1).tag == Tag::Pronoun &&
        isOneOf(earlier(1).lemma, {"me", "you", "him", "her", "us", "them"}) &&
        isOneOf(word->lemma, {"about", "for"});
    const bool isCause = // "was absent from school because of a cold": no school because of it
        isOneOf(word->lemma, {"because of", "despite", "in spite of", "thanks to"}) && hadVerb(true) &&
        !phrase.pronoun &&
        (isOf(earlier(1), "School") || isOf(earlier(1), "Building") || isOf(earlier(1), "Region") ||
         isOf(earlier(1), "Outdoors") || isOf(earlier(1), "Facility"));
    const bool belongs =
        isKnown ? isOfNoun : (takesPrepositions && !isPerson && !isCause) || takesPreposition(phrase);
    const bool isDenied = // "the risk of not finding a job"
        ((is(Tag::Not, 1) || isWord("never", 1)) &&
         (is(Tag::Ing, 2) ||
          ((is(Tag::Be, 2) || is(Tag::Have, 2)) && words[at + 2].form == EnglishForm::Ing))) ||
        ((is(Tag::Be, 1) || is(Tag::Have, 1)) && words[at + 1].form == EnglishForm::Ing); // "of having a dog"
    if (word->tag == Tag::Preposition && belongs && (beginsNoun(1) || is(Tag::Ing, 1) || isDenied)) {
        putBefore(phrase, nounModifier(phrase));
    } else if (addPurpose(phrase) || addRelativeClause(phrase) || addQuality(phrase)) {
        return true;
    } else if (const Text where(valueFor(places, word->lemma));
               !where.empty() && !phrase.pronoun && !phrase.empty() && !beginsNoun(1) && !isPutThere()) {
        putBefore(phrase, {where, word->number}); // "the steps below"
        ++at;
    } else if (word->lemma == "for" && is(Tag::Number, 1) && !is(Tag::Noun, 2) && !is(Tag::Number, 2) &&
               !is(Tag::Adjective, 2) && words[at + 1].lemma.find(':') == std::string::npos &&
               isOneOf(phrase.head, {"table", "room", "dinner", "lunch", "reservation"})) {
        const int party = words[at].number; // "a table for six"
        putBefore(phrase, plainNumber(words[at + 1]).add(u"名用の", party));
        at += 2;
    } else if (isDayOfNoun(phrase)) {
        Pieces day = is(Tag::Adverb) ? adverbText(words[at++]) : nounPhrase(false).pieces;
        if (!day.empty() && day.list.back().text.ends_with(u"前に")) // "compared with 20 minutes a year ago"
            day.list.back().text.pop_back();
        putBefore(phrase, day.add(u"の"));
    } else if (addExample(phrase) || addMention(phrase) || addYearBefore(phrase) || addAlternatives(phrase) ||
               addSameAs(phrase)) {
        return true;
    } else if (word->surface == u"dated" && !phrase.pronoun && !phrase.person &&
               peek(1)) { // "your letter dated 6 May"
        const int dated = words[at++].number;
        putBefore(phrase, simpleNoun().pieces.add(u"付の", dated));
    } else if (word->tag == Tag::Punctuation && word->lemma == "(") {
        addRemark(phrase);
    } else if (!addParticiple(phrase)) {
        return false;
    }
    return true;
}

// "a boy named Tom", "a feature called AutoFill"
bool Grammar::addWhatItIsCalled(NounPhrase& phrase)
{
    const bool isSomebody = // "someone named Smith"
        phrase.pronoun && (phrase.person || phrase.head.ends_with("one") || phrase.head.ends_with("body"));
    const bool isMarked = isWord("mark") || isWord("label"); // "the bag marked B"
    const bool isNamed = is(Tag::Participle) && (isMarked || isWord("name") || isWord("call")) &&
                         beginsNoun(1) && !is(Tag::Pronoun, 1) && (!phrase.pronoun || isSomebody) &&
                         !phrase.empty();
    if (!isNamed)
        return false;
    const std::size_t start = at;
    const int called = words[at++].number;
    Pieces name = nounPhrase(false).pieces;
    if (name.empty()) {
        at = start;
        return false;
    }
    // For "nobody named Peter" the name goes in front and the negative pronoun stays behind it:
    // ピーターという人は誰も. namePeople would replace that 誰も by 人 and lose the denial, so this case returns
    // before it.
    if (phrase.negative && isSomebody) { // "nobody named Peter": ピーターという人は誰も
        phrase.pieces = name.add(u"という人は", called).add(phrase.pieces);
        return true;
    }
    if (isSomebody)
        namePeople(phrase);
    putBefore(phrase, name.add(isMarked ? u"と書かれた" : u"という", called));
    return true;
}

// "children aged 8 or older", "aged from 3 to 6 years": 8歳以上の
bool Grammar::addAge(NounPhrase& phrase)
{
    // `number` is the distance to the first figure: 1 in "aged 8", 2 in "aged from 3". For "from 3
    // to 6 years" the figure 3 is read, "to 6" adds ～6, "years" is passed over and 歳 closes it:
    // 3～6歳. addOpenEnd then gets the chance to add what "or older" means, and の joins it to the
    // noun.
    const std::size_t number = isWord("from", 1) || isWord("between", 1) ? 2 : 1;
    const bool isAged = peek() && (words[at].surface == u"aged" || words[at].lemma == "aged" ||
                                   (is(Tag::Participle) && isWord("age")));
    if (!isAged || phrase.empty() || !is(Tag::Number, number))
        return false;
    const int aged = words[at].number;
    at += number;
    NounPhrase age{plainNumber(words[at++])};
    if ((isWord("to") || isWord("and")) && is(Tag::Number, 1)) { // "from 3 to 6"
        age.pieces.add(u"～", words[at].number).add(plainNumber(words[at + 1]));
        at += 2;
    }
    at += isWord("year") ? 1 : 0;
    age.pieces.add(u"歳", aged);
    addOpenEnd(age);
    putBefore(phrase, age.pieces.add(u"の"));
    return true;
}

// "12 frames per second": 1秒あたり12フレーム
bool Grammar::addRate(NounPhrase& phrase)
{
    if (!isWord("per") || !is(Tag::Noun, 1) || phrase.empty() || !usersPreposition(words[at], OfNoun).empty())
        return false;
    const int per = words[at++].number;
    // "per second" has a counter and gives 1秒あたり, a person gives 1人あたり. A unit without a counter
    // is read as a noun and gets no 1. In the first two cases `at++` steps over the unit;
    // simpleNoun() does so in the third.
    const Text unit = counterOf(words[at].lemma);
    const bool isPerson = namesPerson(words[at]);
    Pieces rate = unit.empty() && !isPerson
                      ? simpleNoun().pieces
                      : Pieces(u"1" + (isPerson ? Text(u"人") : unit), words[at++].number);
    putBefore(phrase, rate.add(u"あたり", per));
    return true;
}

// "a voucher for 20 euros", "an invoice for $300": what it is worth
bool Grammar::addWorth(NounPhrase& phrase)
{
    // A currency sign stands between "for" and the figure and shifts what follows by one: in "an
    // invoice for $300" the figure is at 2, in "a voucher for 20 euros" at 1. A time behind the
    // figure, as in "an order for 3 days", is no worth.
    const std::size_t sign = is(Tag::Number, 1) ? 0 : 1;
    if (!isWord("for") || !is(Tag::Number, 1 + sign) ||
        (peek(2 + sign) && isTime(words[at + 2 + sign].lemma)) ||
        !isOneOf(std::string(lastWord(phrase.head)),
                 {"voucher", "check", "cheque", "coupon", "invoice", "bill", "quote", "quotation", "estimate",
                  "refund", "receipt", "fine", "order", "claim", "loan", "offer", "request"}))
        return false;
    const int joint = words[at++].number;
    const Pieces worth = simpleNoun().pieces;
    putBefore(phrase, Pieces(worth).add(u"の", joint));
    return true;
}

// "two settings, one for small rooms and one for large rooms": 小さい部屋用と大きい部屋用の2つの設定
bool Grammar::addBothUses(NounPhrase& phrase)
{
    // Two shapes share this code. In "two settings, one for small rooms and one for large rooms"
    // the first use begins behind ", one", so `start` is 2; in "one input for a guitar and one for
    // a microphone" "for" comes at once and `start` is 0. `next` finds where the first use ends,
    // and "and one for" has to follow.
    const std::size_t start = isWord(",") && isWord("one", 1) ? 2 : 0;
    std::size_t next = start + 1;
    while (peek(next) && !is(Tag::Punctuation, next) && !is(Tag::Coordinator, next))
        ++next;
    const bool isPair = !phrase.empty() && isWord("for", start) && beginsNoun(start + 1) &&
                        isWord("and", next) && isWord("one", next + 1) && isWord("for", next + 2) &&
                        beginsNoun(next + 3);
    if (!isPair)
        return false;
    at += start + 1;
    Pieces uses = simpleNoun().pieces.add(u"用");
    if (!isWord("and"))
        return false;
    const int joint = words[at].number;
    at += 3;
    uses.add(u"と", joint).add(simpleNoun().pieces).add(u"用の");
    if (!start)
        leaveOut(phrase.pieces, u"1つの"); // "one input for a guitar and one for a microphone"
    putBefore(phrase, uses);
    return true;
}

// "speeds above 40 km/h": 40 km/hを超える速度
bool Grammar::addLimit(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::u16string_view> limits[] = {
        {"above", u"を超える"}, {"over", u"を超える"}, {"below", u"未満の"}, {"under", u"未満の"}};
    const Text limit(is(Tag::Number, 1) && is(Tag::Noun, 2) && peek() ? valueFor(limits, words[at].lemma)
                                                                      : u"");
    // A range such as 9 to 18 is already one number word here, with "~" inside its lemma, which is
    // why a single Number and a unit are looked for behind "between".
    const bool isRange = isWord("between") && is(Tag::Number, 1) && is(Tag::Noun, 2) &&
                         words[at + 1].lemma.find('~') != std::string::npos;
    if (isRange && !phrase.empty() && !phrase.pronoun && !phrase.counted && !phrase.time) {
        ++at; // "children between 9 and 18 kg"
        putBefore(phrase, simpleNoun().pieces.add(u"の"));
        return true;
    }
    // "Keep the temperature below 30 °C" sets the aim of the verb. The limit must not go to the
    // noun, or the order would be to keep a temperature that is below 30 °C already.
    const EnglishWord* kept = lastVerb(); // "keep the temperature below 30 °C"
    if (!limit.empty() && kept && phrase.definite && isOneOf(kept->lemma, {"keep", "maintain"}))
        return false;
    const bool isMeasured =
        !phrase.empty() && !phrase.pronoun && !phrase.person && !phrase.counted && !phrase.time;
    if (limit.empty() || !isMeasured)
        return false;
    const int number = words[at++].number;
    putBefore(phrase, simpleNoun().pieces.add(limit, number));
    return true;
}

// "hang the clothes outside": no clothes from outside
bool Grammar::isPutThere() const
{
    // True when "outside", "nearby" and the like tell where the deed is done or where the thing
    // ends up, so that addModifier leaves them to the verb. "nearby" and "around the corner" are
    // settled first by a "there" before them or by a verb such as "park"; "inside" and "outside"
    // go through the tests below.
    const EnglishWord* verb = lastVerb();
    if ((isWord("nearby") || isWord("around the corner")) && earlier(1).tag == Tag::Noun &&
        std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                    [](const EnglishWord& word) { return word.tag == Tag::There; }))
        return true; // "There is a bank nearby"
    if (isWord("nearby") || isWord("around the corner"))
        return verb && isOneOf(verb->lemma, {"keep", "put", "place", "leave", "park", "live"});
    const bool isOrdered = // "shake the umbrella outside", but "the walls outside"
        verb == &words[0] && verb->tag == Tag::Verb && verb->form == EnglishForm::Base &&
        std::none_of(verb + 1, &words[at],
                     [](const EnglishWord& word) { return word.tag == Tag::Preposition; });
    const bool isDoneThere = // "ate the cake outside", but "checked the temperature outside"
        verb && verb->tag == Tag::Verb && atClauseEnd(1) &&
        isOneOf(verb->lemma,
                {"eat", "play", "have", "hold", "move", "bring", "take", "carry", "drink", "read", "smoke",
                 "celebrate", "spend", "meet", "finish", "see", "find", "park"}) &&
        std::none_of(verb, &words[at],
                     [](const EnglishWord& word) { return word.tag == Tag::Coordinator; }) &&
        !isOneOf(earlier(1).lemma, {"temperature", "weather", "world", "noise", "people", "person", "air",
                                    "light", "area", "space", "traffic", "toilet", "wall"});
    return isOneOf(words[at].lemma, {"inside", "outside"}) && verb &&
           (isOrdered || isDoneThere || isAmong(Words::BeingSomewhere, verb->lemma));
}

// The Japanese noun depends on what it is of.
void Grammar::chooseSenseBeforeOf(NounPhrase& phrase) const
{
    // Changes the text of the last piece, which is the noun; qualities before it stay. `at` is on
    // "of", so the noun behind it is looked for from offset 1. The order of the rules matters, as
    // some read what others have set: once 何人か has replaced いくつか, the rule for 一部 no longer fires
    // on it.
    if (phrase.pieces.empty())
        return;
    Text& head = phrase.pieces.list.back().text;
    std::size_t counted = 1;
    while (is(Tag::Adjective, counted) || is(Tag::Participle, counted))
        ++counted;
    if (phrase.head == "number" && is(Tag::Noun, counted) && words[at + counted].form == EnglishForm::S)
        head = u"数"; // not 番号
    const bool isMoney = isOneOf(words[std::min(at + 2, end - 1)].lemma,
                                 {"money",        "invoice", "payment", "claim",   "loss",      "damage",
                                  "fee",          "price",   "rent",    "dollar",  "order",     "contract",
                                  "compensation", "fine",    "premium", "pension", "dividend",  "penalty",
                                  "bonus",        "loan",    "deposit", "tax",     "salary",    "interest",
                                  "grant",        "refund",  "damages", "credit",  "commission"}) ||
                         isOneOf(words[at + 1].lemma, {"money", "$"});
    if (phrase.head == "amount" && !isMoney)
        head = u"量";          // not 金額
    if (phrase.head == "part") // "change part of the water", "this part of the page"
        head = phrase.pieces.list.size() == 1 ? u"一部" : u"部分";
    if (phrase.head == "share" && phrase.definite && earlier(1).form == EnglishForm::Base)
        head = u"割合"; // "the share of women": not 株式
    if (phrase.head == "glasses")
        head = u"グラス"; // not 眼鏡
    if (phrase.head == "receipt")
        head = u"受領"; // not 領収書
    if (phrase.head == "one")
        head = oneAmong();
    if (head == u"いくつか" && oneAmong() == u"1人") { // "some of the students"
        head = u"何人か";
        phrase.person = true;
    }
    std::size_t whole = 1;
    while (is(Tag::Determiner, whole) || is(Tag::Adjective, whole))
        ++whole;
    // A singular noun behind "some of", such as "the food", is one mass and cannot be counted with
    // いくつか. Another noun right behind it means that this one is not the head, so nothing is
    // decided then.
    const bool isPart = // "some of it", "some of the food"
        head == u"いくつか" && peek(whole) &&
        (isOneOf(words[at + whole].lemma, {"it", "this", "that"}) ||
         (is(Tag::Noun, whole) && words[at + whole].form == EnglishForm::Base && !is(Tag::Noun, whole + 1)));
    if (isPart)
        head = u"一部";
}

// "one of the parties" 一方, "of the members" 1人, "of the same size" もの
Text Grammar::oneAmong() const
{
    // Offsets count from "of". The first word that is no determiner, adjective or number is taken
    // as what "one" is chosen from: "one of the three new members" reaches "members" and gives 1人.
    // "them" may be people or things, so it falls to 1つ.
    std::size_t noun = 1;
    while (is(Tag::Determiner, noun) || is(Tag::Adjective, noun) || is(Tag::Number, noun))
        ++noun;
    const EnglishWord* among = peek(noun);
    if (among && among->lemma == "party")
        return u"一方";
    if (isWord("same", 2))
        return u"もの";
    const bool isPerson =
        among && among->lemma != "them" && (namesPerson(*among) || isOneOf(among->lemma, {"us", "you"}));
    return isPerson ? u"1人" : u"1つ";
}

// The amount goes before what is counted: 20日の休暇.
bool Grammar::countWith(NounPhrase& phrase, Pieces amount)
{
    // Expects `at` on "of" and an `amount` that can stand before a noun, such as 20日の or さまざまな.
    // The head becomes the counted noun, so later modifiers are judged by "coffee" and not by
    // "cup"; `time` and `counted` described the amount and are cleared.
    ++at;
    const NounPhrase counted = simpleNoun();
    phrase.pieces = amount.add(counted.pieces);
    phrase.head = counted.head;
    phrase.time = phrase.counted = false;
    return true;
}

// "two cups of coffee": 2杯のコーヒー
bool Grammar::addContents(NounPhrase& phrase)
{
    // Spoons go before the figure and counters behind it: "two tablespoons of oil" is 大さじ2の油, "a
    // capful of softener" キャップ1杯の柔軟剤. "tablespoon" has no counter, so what is added behind its
    // figure is just の.
    static constexpr std::pair<std::string_view, std::u16string_view> spoons[] = {
        {"tablespoon", u"大さじ"}, {"teaspoon", u"小さじ"}, {"capful", u"キャップ"}, {"scoop", u"スプーン"}};
    const Text spoon(valueFor(spoons, phrase.head)); // 大さじ2の油, キャップ1杯の柔軟剤
    const Text counter = vesselOf(phrase.head);
    if ((counter.empty() && spoon.empty()) || !(is(Tag::Noun, 1) || is(Tag::Adjective, 1)))
        return false;
    Pieces amount, degree;
    // Takes the bare figure out of the noun's pieces: 2つ is cut at つ to 2, so that 杯 can follow
    // it. Degree words found before the figure are kept in front, and "another" becomes もう.
    // Without any figure, as in "a cup of tea", the amount is 1.
    for (const Piece& piece : phrase.pieces.list)
        if (amount.empty() && !piece.text.empty() &&
            (isDigit(piece.text[0]) || wordOf(piece.word).tag == Tag::Number))
            amount = Pieces(piece.text.substr(0, piece.text.find(u'つ')), piece.word);
        else if (amount.empty() && isOneOf(wordOf(piece.word).lemma, {"up to", "about", "at least", "up"}))
            degree.add(piece.text, piece.word); // "up to 250 sheets of paper"
        else if (amount.empty() && wordOf(piece.word).lemma == "another")
            degree.add(u"もう", piece.word);
    if (amount.empty())
        amount = Pieces(u"1", words[at].number);
    if (!spoon.empty())
        amount = Pieces(spoon, earlier(1).number).add(amount);
    return countWith(phrase, degree.add(amount).add(counter + u"の"));
}

// "the end of April", "the beginning of the year": 4月末, 年初め
bool Grammar::addMonthOrYear(NounPhrase& phrase)
{
    if (!isOneOf(phrase.head, {"end", "beginning", "start", "middle"}) || phrase.pieces.empty())
        return false;
    const std::size_t noun = is(Tag::Determiner, 1) ? 2 : 1;
    if (!peek(noun) || isWord("of", noun + 1))
        return false;
    // rfind gives npos when the lemma is a single word, and npos + 1 is 0, so the whole lemma is
    // compared; from an entry of several words the last one is taken.
    const std::string& span = words[at + noun].lemma;
    if (!monthOf(span) && !isOneOf(span.substr(span.rfind(' ') + 1), {"month", "year"}) &&
        !(phrase.head == "middle" && span.ends_with("week")))
        return false;
    const int of = words[at++].number;
    phrase.pieces = simpleNoun().pieces.add(phrase.head == "end"      ? u"末"
                                            : phrase.head == "middle" ? u"半ば"
                                                                      : u"初め",
                                            of);
    phrase.time = true;
    phrase.definite = false;
    return true;
}

// "a customer of yours"
bool Grammar::addOwner(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::string_view> owners[] = {
        {"yours", "your"}, {"ours", "our"}, {"mine", "my"}};
    const EnglishWord& owner = words[at + 1];
    const std::string whose(valueFor(owners, owner.lemma));
    if (whose.empty())
        return false;
    at += 2;
    putBefore(phrase, {possessive(whose, style), owner.number});
    return true;
}

// "the State of New York"
bool Grammar::addRegionName(NounPhrase& phrase)
{
    if (!isOneOf(phrase.head, {"state", "city", "province"}) || !is(Tag::Noun, 1) || !isName(words[at + 1]))
        return false;
    ++at;
    const Text kind = phrase.head == "city" ? u"市" : u"州";
    // The name may already carry its kind; ニューヨーク州 must not become ニューヨーク州州.
    const Text name = simpleNoun().pieces.text();
    phrase.pieces = Pieces(name.ends_with(kind) ? name : name + kind, earlier(1).number);
    return true;
}

// "45 of the 60 lamps": 60個のランプのうち45
bool Grammar::addWhole(NounPhrase& phrase)
{
    if (earlier(1).tag != Tag::Number || !is(Tag::Determiner, 1) || phrase.time || phrase.counted ||
        earlier(1).surface.ends_with(u'%'))
        return false;
    const int of = words[at++].number;
    // The part is moved out first because the whole goes before it: 60個のランプ + のうち + 45. For people
    // the part gets their counter, 2つ becoming 2人 and a bare 10 becoming 10人. The last character
    // of the Japanese noun is looked at too, as 運転手 ends in 手 whatever the English noun is taken
    // for.
    Pieces part = std::exchange(phrase.pieces, {});
    const NounPhrase whole = nounPhrase(true);
    const Text among = whole.pieces.text(); // 運転手, though a driver may be a program, too
    const bool isOfPeople = whole.person || among.ends_with(u'手') || among.ends_with(u'者') ||
                            among.ends_with(u'員') || among.ends_with(u'人');
    if (isOfPeople && part.list.back().text.ends_with(u'つ')) // "two of our drivers"
        part.list.back().text.back() = u'人';
    else if (isOfPeople && !part.empty() && isDigit(part.list.back().text.back()))
        part.add(u"人"); // "ten of the workers"
    phrase.pieces = Pieces(whole.pieces).add(u"のうち", of).add(part);
    return true;
}

// Reads "of" and what follows for nouns where "X of Y" is not simply YのX. `at` stays on "of" until
// one of the shapes is recognized. A false sends the "of" back to addModifier, which treats it
// like another preposition. By then the counter or the sense of the noun may have been changed,
// and that change stays.
bool Grammar::addOfPhrase(NounPhrase& phrase)
{
    if (!peek(1))
        return false;
    const bool arePeople = earlier(1).tag == Tag::Number && !phrase.pieces.empty() &&
                           isOneOf(asciiLower(words[at + 1].surface), {"us", "you"});
    if (arePeople && !phrase.pieces.text().ends_with(u'人')) { // "three of us"
        Text& count = phrase.pieces.list.back().text;
        count = count.substr(0, count.ends_with(u'つ') ? count.size() - 1 : count.size()) + u"人";
    }
    const bool isFraction = // "1/500 of a second", "a thirtieth of a second"
        phrase.pieces.text().find(u'/') != Text::npos ||
        (phrase.pieces.text().ends_with(u"分の1") && (isWord("a", 1) || isWord("an", 1)));
    if (isFraction && is(Tag::Determiner, 1) && peek(2) && !unitOf(words[at + 2]).empty()) {
        phrase.pieces.add(unitOf(words[at + 2]), words[at + 2].number);
        phrase.counted = true;
        at += 3;
        return true;
    }
    if (!phrase.pieces.empty() && phrase.head.ends_with("number") && countsLoosely(phrase))
        return true;
    const bool isTeam = isOneOf(phrase.head, {"group", "team"});
    if ((isTeam || isOneOf(phrase.head, {"row", "pack", "batch", "set", "stack", "bundle", "box", "carton",
                                         "case", "packet"})) &&
        is(Tag::Number, 1) && !is(Tag::Noun, 2) && !is(Tag::Adjective, 2) && !phrase.empty()) {
        const int of = words[at].number; // "into groups of four": 4人ずつのグループ
        at += 2;
        putBefore(phrase, plainNumber(earlier(1)).add(isTeam ? u"人ずつの" : u"個ずつの", of));
        return true;
    }
    // Has to run before the readers below, as the ones for kinds, wholes and counted units put the
    // present text of the noun into their result.
    chooseSenseBeforeOf(phrase);
    if (addMeasure(phrase) || addContents(phrase) || addMonthOrYear(phrase) || addOwner(phrase) ||
        addRegionName(phrase))
        return true;
    const int of = words[at].number;
    const bool isNounNext = is(Tag::Noun, 1) || is(Tag::Adjective, 1);
    const bool isKind = isOneOf(phrase.head, {"type", "kind", "sort"}) &&
                        (phrase.pieces.list.size() > 1 ||
                         (earlier(2).lemma == "the" && phrase.head != "type" && is(Tag::Relative, 2))) &&
                        isNounNext;
    if (isKind) // "this type of machine": この種類の機械
        return countWith(phrase, Pieces(phrase.pieces).add(u"の", of));
    if (phrase.head == "age" && is(Tag::Number, 1)) { // "the age of six"
        phrase.pieces = plainNumber(words[at + 1]).add(u"歳", of);
        at += 2;
        return true;
    }
    // Nouns that mean a rough amount vanish as nouns and turn into a word before what they count:
    // "plenty of water" is たくさんの水. A couple of people needs the counter 人, which oneAmong() finds
    // out.
    static constexpr std::pair<std::string_view, std::u16string_view> crowds[] = {
        {"plenty", u"たくさんの"},   {"lots", u"たくさんの"},     {"lot", u"たくさんの"},
        {"small amount", u"少量の"}, {"large amount", u"大量の"}, {"small number", u"少数の"},
        {"large number", u"多数の"}, {"variety", u"さまざまな"},  {"majority", u"大多数の"},
        {"couple", u"2、3の"},       {"hundreds", u"何百もの"},   {"thousands", u"何千もの"},
        {"millions", u"何百万もの"}, {"hundred", u"何百もの"},    {"thousand", u"何千もの"},
        {"million", u"何百万もの"}};
    if (const Text many(valueFor(crowds, phrase.head)); !many.empty() && beginsNoun(1))
        return countWith(phrase, {phrase.head == "couple" && oneAmong() == u"1人" ? u"2、3人の" : many, of});
    if (addWhole(phrase))
        return true;
    // "20 days of vacation" measures the vacation, which becomes the head. "The first three months
    // of employment" is a definite time and stays the head itself, so this returns false and
    // leaves the words to addModifier.
    const bool isPart = phrase.time && phrase.definite; // "the first three months of employment"
    return phrase.counted && isNounNext && !isPart &&   // "20 days of vacation"
           countWith(phrase, Pieces(phrase.pieces).add(u"の", of));
}

// "a way to save", "something to drink", "failure to follow the rules"
// "a letter to write", "no friends to talk to", "a good place to see": what one does with the thing
bool Grammar::isThereFor(const NounPhrase& phrase)
{
    const EnglishWord& noun = earlier(1);
    if (phrase.pronoun || phrase.time || phrase.empty() || noun.tag != Tag::Noun || !is(Tag::Verb, 1))
        return false;
    const bool isListed =
        at > 3 && earlier(2).lemma == "of" && earlier(3).lemma == "list"; // "a list of books to read"
    // Searches back for the nearest verb, stopping at a mark. When there is none, `verb--` wraps
    // round below zero, and the test verb >= words.size() catches that. A verb of having, wanting
    // or looking for, or "there is", makes the deed say what the thing is for: "have a letter to
    // write".
    std::size_t verb = at;
    while (verb-- > 0 && words[verb].tag != Tag::Verb && words[verb].tag != Tag::Be &&
           words[verb].tag != Tag::Have && words[verb].tag != Tag::Punctuation) {
    }
    if (!isListed &&
        (verb >= words.size() ||
         !(words[verb].tag == Tag::Have ||
           (words[verb].tag == Tag::Be && (wordAt(std::ptrdiff_t(verb) - 1).tag == Tag::There ||
                                           wordAt(std::ptrdiff_t(verb) + 1).tag == Tag::There)) ||
           isOneOf(words[verb].lemma, {"have", "need", "want", "buy", "bring", "find", "get", "look for",
                                       "lend", "choose", "recommend", "know", "look"}))))
        return false;
    const bool isStranded = is(Tag::Preposition, 2) && atClauseEnd(3); // "a house to live in"
    // endsWithGap() counts from `at`, so `at` is put on the verb for the call and back on "to"
    // afterwards. In "a house to live in" the stranded preposition already shows the gap, and the
    // call is not needed.
    ++at;
    const bool lacksObject = isStranded || endsWithGap();
    --at;
    return lacksObject;
}

// Turns "to" with a verb into a clause before the noun. The early tests keep out the cases where
// "to" depends on a verb outside; the later ones choose the shape by the head: a thing to be done,
// the first or last to do it, nobody or someone, "something", "failure", or a noun listed with a
// purpose.
bool Grammar::addPurpose(NounPhrase& phrase)
{
    if (isWord("for") && beginsNoun(1) && !phrase.empty() &&
        isOneOf(phrase.head, {"place", "room", "space", "time", "chance", "way", "reason", "opportunity",
                              "bed", "chair", "seat"})) { // "a place for me to sleep": 私が眠る場所
        const std::size_t start = at++;
        NounPhrase sleeper = simpleNoun();
        if (is(Tag::To) && is(Tag::Verb, 1)) {
            ++at;
            Clause deed = clause(false);
            deed.imperative = false;
            deed.subject = std::move(sleeper);
            putBefore(phrase, finish(deed, Ending::Attributive));
            return true;
        }
        at = start;
    }
    // In "Ask someone to help you" the deed is what is asked for, and in "It took her a long time
    // to find it" it is what took the time. Both belong to the verb, so the "to" is left unread.
    if (const EnglishWord* verb = lastVerb();
        is(Tag::To) && verb &&
        ((phrase.head == "time" && verb->lemma == "take") || // "It took her a long time to find it"
         ((isOneOf(phrase.head, {"someone", "somebody", "anyone", "everyone"}) ||
           (phrase.person && !phrase.pronoun)) && // "wants all her friends to come"
          isOneOf(verb->lemma,
                  {"ask", "tell", "allow", "force", "expect", "want"})))) // "Ask someone to help you"
        return false;
    if (is(Tag::To) && isOfOuterVerb())
        return false;
    const bool isNamed = // "Another thing to remember is that …": 覚えておくべきこと
        is(Tag::To) && is(Tag::Verb, 1) && (is(Tag::Be, 2) || is(Tag::Modal, 2)) && phrase.head == "thing" &&
        !lastVerb();
    if (isNamed) {
        ++at;
        hasGap = true;
        Clause deed = clause(false);
        deed.imperative = false;
        phrase.pieces.list.back().text = u"こと";
        putBefore(phrase, finish(deed, Ending::Attributive).add(u"べき"));
        return true;
    }
    const bool isThisOne = at > 1 && isOneOf(earlier(2).lemma, {"this", "these"}); // "Use this option to …"
    if (is(Tag::To) && is(Tag::Do, 1) && atClauseEnd(2) && !phrase.empty() &&
        isOneOf(phrase.head, {"work", "thing", "job", "task", "homework", "lot", "much", "something",
                              "anything", "nothing", "shopping", "housework", "cleaning", "stuff"})) {
        const bool isThing = phrase.pronoun || isOneOf(phrase.head, {"lot", "much"});
        if (isThing) { // "has nothing to do": 何もすることがない
            phrase.pieces.add(u"すること", words[at + 1].number);
            phrase.pronoun = false;
        } else { // "a lot of work to do": やるべき仕事
            putBefore(phrase, {u"やるべき", words[at + 1].number});
        }
        at += 2;
        return true;
    }
    if (!is(Tag::To) || !(is(Tag::Verb, 1) || is(Tag::Be, 1) || is(Tag::Do, 1) || is(Tag::Have, 1)) ||
        isThisOne)
        return false;
    const bool isSomething = isOneOf(phrase.head, {"something", "anything"}) ||
                             (phrase.head == "nothing" &&
                              (!peek(2) || is(Tag::Punctuation, 2) || is(Tag::Preposition, 2))),
               fails = phrase.head == "failure";
    const EnglishWord* told = phrase.person ? lastVerb() : nullptr;
    if (!isSomething && !fails && !isAmong(Words::WithPurpose, phrase.head) && isThereFor(phrase)) {
        // With no verb before it, as in "There is a letter to write", the thing still waits to be
        // done and the clause gets べき. Behind "have" or "buy", or when the noun is denied, the
        // attributive verb alone is enough: "no letters to write".
        const bool isWaiting = !phrase.negative && earlier(1).tag == Tag::Noun && !lastVerb(); // "There is …"
        ++at;
        hasGap = true;
        Clause deed = clause(false);
        if (deed.group.verb && deed.group.verb->lemma == "do")
            deed.predicate = Predicate::of(u"やる", "v5r");
        putBefore(phrase, finish(deed, Ending::Attributive).add(isWaiting ? u"べき" : u""));
        return true;
    }
    const bool isPerson = isOneOf(phrase.head, {"no one", "nobody", "someone", "somebody", "anyone"});
    const bool isEnough = // "There isn't enough memory to open the document"
        at > 1 && earlier(1).tag == Tag::Noun && earlier(2).lemma == "enough" && !phrase.person;
    const std::string &last = earlier(1).lemma, &before = at > 1 ? earlier(2).lemma : last;
    // Two shapes: "the first to arrive" has no noun at all and "the last one to know" an empty
    // one. Both are rebuilt below as 最初の人 or 最後の人, or with もの when the actor is a thing.
    const bool isAlone = // "the first to arrive", "the last one to know"
        at > 1 && (((last == "first" || last == "last") && before == "the") ||
                   isOneOf(last, {"first one", "last one", "first person", "last person"}) ||
                   (isOneOf(last, {"one", "person"}) && isOneOf(before, {"first", "last"})));
    const bool isSingledOut = // "the first woman to win the prize"
        isAlone ||
        (phrase.definite && at > 1 && earlier(1).tag == Tag::Noun &&
         (isOneOf(before, {"first", "last", "only", "next", "second", "third", "youngest", "oldest"}) ||
          (phrase.person && earlier(2).surface.ends_with(u"est")))); // "the youngest player to win"
    if (isSingledOut) {
        if (isAlone && !is(Tag::Be, 1)) { // "The factory will be the first to make it"
            const Text place = last.starts_with("last") || before == "last" ? u"最後の" : u"最初の";
            phrase.pieces = Pieces(place + (actor == "thing" ? u"もの" : u"人"), earlier(1).number);
        }
        // The infinitive has no tense, so it is taken from the words before: with a finite past
        // verb, as in "She was the first woman to win", the deed is past, too. A deed whose
        // predicate is no verb is not made past.
        const bool isOver = std::any_of(
            words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
            [](const EnglishWord& word) { return isFinite(word) && word.form == EnglishForm::Past; });
        ++at;
        Clause deed = clause(false);
        deed.imperative = false;
        deed.past = isOver && deed.predicate && deed.predicate->isVerb();
        putBefore(phrase, finish(deed, Ending::Attributive));
        return true;
    }
    if (!isSomething && !fails && !isPerson && !isEnough &&
        (!isAmong(Words::WithPurpose, phrase.head) || (told && isAmong(Words::Ordering, told->lemma))))
        return false; // "Tell the people in the queue to wait"
    ++at;
    hasGap = isSomething && isWord("wear"); // "anything to wear to the wedding"
    Clause action = clause(false);
    if (isPerson) { // "There is no one to help me": 私を助ける人
        phrase.pieces = finish(action, Ending::Attributive).add(u"人");
        phrase.pronoun = false;
    } else if (fails) { // 規則に従わないこと
        // "failure" holds a denial: 規則に従うこと would say the opposite. Flipping instead of setting
        // takes care of a deed that is denied itself.
        action.negative = !action.negative;
        phrase.pieces = finish(action, Ending::Nominal);
    } else if (isSomething) { // 何か飲むもの
        const std::string deed = action.group.verb ? action.group.verb->lemma : std::string();
        const bool isAlone = action.object.empty() && action.adverbials.empty();
        // A verb standing alone was read without an object, yet "something" is its object. So the
        // verb is chosen again as one with an object: 着る for "nothing to wear".
        if (isAlone && action.group.verb)
            action.predicate = deed == "do" ? Predicate::of(u"する", "vs-i")
                                            : verbOf(*action.group.verb, true); // "nothing to wear": 着る
        Text& quality = phrase.pieces.list.back().text;                         // 何か冷たいもの
        // "something cold to drink" arrives as 何か冷たいもの. Its もの is taken off, and 飲み物 or a clause
        // with its own もの or こと follows, so the noun does not appear twice: 何か冷たい飲み物. `quality`
        // refers to the removed piece and must not be used after that.
        const bool hasQuality = phrase.pieces.list.size() > 1 && (quality == u"もの" || quality == u"こと");
        if (hasQuality)
            phrase.pieces.list.pop_back();
        if (hasQuality && isAlone && isOneOf(deed, {"eat", "drink"}))
            phrase.pieces.add(deed == "eat" ? u"食べ物" : u"飲み物", action.verbWord);
        else
            phrase.pieces.add(finish(action, Ending::Attributive))
                .add(isOneOf(deed, {"do", "say", "tell", "ask", "add", "discuss", "report", "complain about"})
                         ? u"こと"
                         : u"もの");
        phrase.pronoun = false;
    } else {
        putBefore(phrase, finish(action, Ending::Attributive));
    }
    return true;
}

// "our manager, Mr. Ono, will …"
bool Grammar::addName(NounPhrase& phrase)
{
    const bool isCapital =
        is(Tag::Noun, 1) && words[at + 1].surface.front() >= u'A' && words[at + 1].surface.front() <= u'Z';
    if (!isWord(",") || !is(Tag::Noun, 1) ||
        !(isName(words[at + 1]) || (isCapital && words[at + 1].choices.empty())) || phrase.pronoun ||
        phrase.empty())
        return false;
    // `last` ends on the last noun of the name. Then either the phrase ends, or a closing comma
    // and the verb of the sentence follow: "our agent, David Lin, will …". That closing comma is
    // passed over below; a comma before "who" is kept, because introduced() and
    // addRelativeClause() look for it.
    std::size_t last = 1; // "our agent, David Lin, will …"
    while (is(Tag::Noun, last + 1))
        ++last;
    const bool isEnd = !peek(last + 1) || isWord(".", last + 1) || // "our new manager, Mr. Tanaka."
                       (isWord(",", last + 1) && is(Tag::Relative, last + 2));
    if (!isEnd && !(isWord(",", last + 1) && endsAsSubject(last + 2)))
        return false;
    phrase.pieces.add(u"の", words[at].number);
    ++at;
    phrase.pieces.add(simpleNoun().pieces);
    phrase.person = true;
    at += isEnd ? 0 : 1;
    return true;
}

// "store it where children cannot reach it": the place belongs to the verb.
bool Grammar::placesWhere() const
{
    // Goes back to the nearest verb; an -ing word counts when it stands right before "where".
    // "Store it where children cannot reach it" finds "store", so the clause tells where to store.
    // In "keep it in a place where …" the word before is a place itself, and the clause belongs to
    // that.
    for (std::size_t i = at; i-- > 0 && words[i].tag != Tag::Punctuation;)
        if (words[i].tag == Tag::Verb || (i + 1 == at && words[i].tag == Tag::Ing)) // "kept forgetting where"
            return isOneOf(words[i].lemma, {"store", "keep", "put", "place", "install", "leave", "hang",
                                            "put back", "go", "move"}) &&
                   !isOneOf(earlier(1).lemma, {"place", "room", "area", "position", "location", "hole",
                                               "spot", "corner", "point"});
    return false;
}

// "the way he talks": 彼の話し方
static bool sayManner(NounPhrase& way, const Clause& details)
{
    // Fits the bare noun "way" still translated as 方法 and a clause with nothing but subject, verb
    // and object. A modal, a denial, a time, a passive or an adverb has no room in a phrase like
    // 彼の話し方, so addRelativeClause then puts an ordinary clause before 方法.
    const bool isPlain = way.head == "way" && way.pieces.text() == u"方法" && details.subject &&
                         details.predicate && details.predicate->isVerb() && details.adverbials.empty() &&
                         details.times.empty() && details.group.modal.empty() && !details.negative &&
                         !details.group.passive && details.group.verb;
    if (!isPlain)
        return false;
    const int joint = way.pieces.list.front().word;
    way.pieces = details.subject->pieces;
    way.pieces.add(u"の");
    if (!details.object.empty())
        way.pieces.add(details.object).add(u"の");
    // A verb made with する needs の before its stem: 料理し loses its し and becomes 料理の仕, with 方 料理の仕方.
    // 話し also ends in し but is no such verb and stays whole: 話し方.
    const Text act = details.predicate->stemForm(); // 料理の仕方
    way.pieces.add(act.ends_with(u'し') && details.predicate->kindOf() == Predicate::Kind::Suru
                       ? act.substr(0, act.size() - 1) + u"の仕"
                       : act,
                   details.verbWord);
    way.pieces.add(u"方", joint);
    return true;
}

// "a man at the door who wants to see you": no door wants to.
static bool isAboutEarlierPerson(const NounPhrase& phrase, const std::vector<EnglishWord>& words,
                                 std::size_t who)
{
    // `who` may be one past the last word, hence the std::min. From there the search goes back to
    // the nearest preposition, unless a finite verb comes first. In "a man at the door who wants
    // to see you" it stops at "at", and "man" before it names a person, so the clause is left for
    // him.
    if (words[std::min(who, words.size() - 1)].lemma != "who" || phrase.person || phrase.pronoun ||
        (isAmong(Words::Party, phrase.head) && phrase.head != "party"))
        return false;
    std::size_t joint = who;
    while (joint > 0 && words[joint].tag != Tag::Preposition && !isFinite(words[joint]))
        --joint;
    return joint > 0 && words[joint].tag == Tag::Preposition && words[joint - 1].tag == Tag::Noun &&
           namesPerson(words[joint - 1]);
}

// "There is a light in the hall that never goes off": the hall is known, and more is said of the light.
static bool isAboutEarlierThing(const std::vector<EnglishWord>& words, std::size_t that)
{
    if (that + 1 >= words.size() || !isOneOf(words[that].lemma, {"that", "which", "who"}) ||
        !(isFinite(words[that + 1]) || words[that + 1].tag == Tag::Adverb))
        return false;
    // Walks back from "that" in steps. In "There is a light in the hall that never goes off" the
    // first loop stops at "hall" with "the" before it, so the hall is known; two further back
    // stands "in"; the second loop passes "light" and stops at "a", so the light is new; "is"
    // before it completes the pattern, and the clause goes to the light.
    std::size_t joint = that;
    while (joint > 0 && (words[joint - 1].tag == Tag::Noun || words[joint - 1].tag == Tag::Adjective))
        --joint;
    const bool isKnown =
        joint > 0 && joint < that && words[joint - 1].tag == Tag::Determiner &&
        !isOneOf(words[joint - 1].lemma, {"a", "an", "any", "some", "every", "each"}) &&
        !isOneOf(words[that - 1].lemma, {"building", "street", "road", "path", "part", "area", "place", "box",
                                         "bag", "shop", "book", "way"});
    joint -= isKnown ? 2 : 1;
    if (!isKnown || joint < 3 || words[joint].tag != Tag::Preposition || words[joint - 1].tag != Tag::Noun ||
        !isOneOf(words[joint].lemma,
                 {"in", "on", "at", "near", "behind", "next to", "under", "by", "opposite", "outside",
                  "across from", "above", "between", "in front of", "from"}))
        return false;
    std::size_t first = joint - 1;
    while (first > 0 && (words[first].tag == Tag::Noun || words[first].tag == Tag::Adjective))
        --first;
    const bool isNew =
        words[first].tag == Tag::Number || isOneOf(words[first].lemma, {"a", "an", "some", "any"});
    return isNew && first > 0 &&
           (isOneOf(words[first - 1].lemma, {"be", "have", "know", "need", "look for"}) ||
            words[first - 1].tag == Tag::There);
}

// "took the old menu away, which hardly anyone used": a remark of its own, and not only about the last noun
bool Grammar::tellsMoreAtEnd() const
{
    const std::size_t subject = is(Tag::Adverb, 2) ? 3 : 2;
    if (!isWord("which", 1) || isInSubject() || !beginsNoun(subject) || !endsAsSubject(subject))
        return false;
    constexpr std::size_t Shortest = 6; // "liked my report, which Anna had written": it is clear which thing
    // A remark that ends four to six words from here is taken as one about the last noun: "liked
    // my report, which Anna had written" ends at 5. With an adverb before its subject, as in
    // "which hardly anyone used", it still stands by itself. Longer remarks do so unless another
    // comma follows.
    if (atClauseEnd(Shortest) || atClauseEnd(Shortest - 1) || atClauseEnd(Shortest - 2))
        return subject > 2;
    return std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at) + 1, words.end(),
                        [](const EnglishWord& word) { return word.lemma == ","; });
}

// Reads a clause about the noun, with or without "that", "which" or "who", also between commas. A
// false leaves the clause to whoever owns it: the verb, an earlier noun, or the sentence as a
// whole. The first tests settle this before a word is read, since "that" may open a thing said
// just as well as a trait.
bool Grammar::addRelativeClause(NounPhrase& phrase)
{
    if (const EnglishWord* asked = isWord("where") && (phrase.person || phrase.head == "police")
                                       ? lastVerb()
                                       : nullptr; // nobody is a place
        asked && isOneOf(asked->lemma, {"ask", "tell", "show"}))
        return false;
    if (saysMoreAboutVerb(phrase) || isAboutEarlierPerson(phrase, words, at) ||
        isAboutEarlierThing(words, at))
        return false;
    const bool isDayAlone = at > 0 && phrase.time && is(Tag::Relative) && !isWord("when") && hadVerb(false) &&
                            (isOneOf(earlier(1).lemma, {"yesterday", "today", "tonight", "tomorrow"}) ||
                             earlier(1).lemma.starts_with("last ") || earlier(1).lemma.starts_with("this "));
    if (isDayAlone)
        return false; // "met a man yesterday who speaks seven languages"
    if (addContent(phrase) || addOwnersClause(phrase))
        return true;
    // Just the preposition is passed here. relativeClause() looks back at it and so knows that "in
    // which he lives" lacks no object.
    if (is(Tag::Preposition) && is(Tag::Relative, 1)) // "the house in which he lives"
        ++at;
    const bool isNobody = phrase.negative && isOneOf(phrase.head, {"nobody", "no one", "nothing"});
    if (is(Tag::Relative) && (!phrase.pronoun || isNobody || isAmong(Words::Anybody, phrase.head))) {
        phrase.person = phrase.person || isWord("who");
        Pieces clause = relativeClause();
        if (isNobody) { // "nobody who has seen it"
            phrase.pieces = clause.add(phrase.head == "nothing" ? u"ことは" : u"人は").add(phrase.pieces);
            return true;
        }
        if (isOneOf(phrase.head, {"anyone", "anybody", "everyone", "everybody", "those", "someone"}))
            namePeople(phrase); // "anyone who …"
        putBefore(phrase, std::move(clause));
        return true;
    }
    if (isWord("you") && is(Tag::Modal, 1) &&
        (is(Tag::Have, 2) || isWord("give", 2) || isWord("provide", 2))) {
        // "you may have" adds nothing to "any questions", so the words are passed over and the
        // phrase stays as it is. "us" or "me" behind the verb shifts the end by one. When
        // something else follows, the clause says more; `at` stays, and the clause is tried as an
        // ordinary one below.
        const std::size_t next = isWord("us", 3) || isWord("me", 3) ? 4 : 3;
        const bool isNothingNew = !peek(next) || is(Tag::Punctuation, next) || is(Tag::Modal, next);
        at += isNothingNew ? next : 0; // "any questions you may have" are just the questions
        if (isNothingNew)
            return true;
    }
    if (beginsContactClause(phrase)) {
        const auto deed = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                       [](const EnglishWord& word) { return word.tag == Tag::Verb; });
        const bool isThere = // "the place where I work"
            phrase.head == "place" && deed != words.end() && !deed->choices.empty() &&
            deed->choices.front().entry.grammar.ends_with(",vi");
        hasGap = !phrase.time && !isThere && phrase.head != "reason";
        const std::string outer = actor;
        Clause details = clause();
        leaveActorOut(details, outer);
        addTimeInside(details, false);
        if (phrase.pronoun)
            namePeople(phrase);
        if (!sayManner(phrase, details))
            putBefore(phrase, finish(details, Ending::Attributive));
        return true;
    }
    if (isWord(",") && is(Tag::Determiner, 1) && isInSubject() && !phrase.pronoun && !phrase.empty() &&
        earlier(1).tag == Tag::Noun) { // "My neighbor, a retired teacher, helps us"
        const std::size_t start = at++;
        const NounPhrase more = simpleNoun();
        Pieces what = more.pieces;
        if (isWord("of") && beginsNoun(1)) { // "the capital of Japan"
            const int of = words[at++].number;
            what = simpleNoun().pieces.add(u"の", of).add(what);
        }
        std::size_t verb = 1;
        while (is(Tag::Adverb, verb) || is(Tag::Not, verb))
            ++verb;
        // The words between the commas are taken as a description when a closing comma and a
        // finite verb follow, adverbs aside: "My neighbor, a retired teacher, helps us". Otherwise
        // they may be a list or a new clause, and `at` goes back to the first comma.
        if (!what.empty() && isWord(",") && peek(verb) && isFinite(words[at + verb])) {
            ++at;
            putBefore(phrase, what.add(u"である"));
            return true;
        }
        at = start;
    }
    if (isWord(",") && is(Tag::Participle, 1) && isInSubject() && !phrase.pronoun && !phrase.empty()) {
        const std::size_t start = at++; // "The company, founded in 1932, employs 85 people"
        // addParticiple changes the phrase it is given, so it works on a copy. The copy is taken
        // over when a comma and a finite verb follow; otherwise `phrase` and `at` are as before.
        NounPhrase whole = phrase;
        const bool isDone = addParticiple(whole) && isWord(",");
        if (isDone && peek(is(Tag::Adverb, 1) ? 2 : 1) &&
            isFinite(words[at + (is(Tag::Adverb, 1) ? 2 : 1)])) {
            ++at;
            phrase = std::move(whole);
            return true;
        }
        at = start;
    }
    if (isWord(",") && isWord("whose", 1) && !phrase.pronoun && !phrase.empty()) {
        ++at; // "My uncle, whose wife died last year, has moved"
        if (addOwnersClause(phrase)) {
            at += isWord(",") ? 1 : 0;
            return true;
        }
        --at;
    }
    // ", which is why …" speaks of all that was said.
    const bool isAboutDeed = // "He failed the test, which surprised everyone"
        isWord("which", 1) && is(Tag::Verb, 2) && hasActionBefore() &&
        isOneOf(words[at + 2].lemma,
                {"make", "surprise", "upset", "annoy", "worry", "shock", "please", "help", "disappoint",
                 "scare", "embarrass", "confuse", "cause", "anger"});
    const bool isAboutAll = // "was afraid of the dark, which made life difficult"
        isWord("which", 1) && isWord("make", 2) &&
        (is(Tag::Pronoun, 3) || isWord("life", 3) || isWord("everything", 3) || isWord("thing", 3));
    const bool isFoundOut = // "is closed on Mondays, which we found out on Monday"
        isWord("which", 1) && is(Tag::Pronoun, 2) && peek(3) &&
        isOneOf(words[at + 3].lemma, {"find out", "discover", "regret", "realize", "realise", "notice"});
    // After the tests for the comma and the relative word come the cases in which ", which" speaks
    // of the whole statement and not of the last noun: "He failed the test, which surprised
    // everyone" says nothing of the test. A bare adjective at the end, "…, which is good.", counts
    // among them. The comma is then left unread.
    if (!is(Tag::Punctuation) || !isWord(",") || !is(Tag::Relative, 1) || isWord("that", 1) || isAboutAll ||
        isFoundOut || tellsMoreAtEnd() || isWord("mean", 2) || isWord("why", 3) || isAboutDeed ||
        (is(Tag::Be, 2) && is(Tag::Adjective, 3) && (!peek(4) || isWord(".", 4))))
        return false;
    ++at;
    putBefore(phrase, relativeClause());
    // "The bridge, which is old, is …": the remark ends before the verb.
    const std::size_t next = is(Tag::Adverb, 1) ? 2 : 1; // ", still runs well"
    // The closing comma is passed over just when a verb follows, so that the main verb comes next
    // after the noun. Before other words it may separate clauses and is left.
    if (is(Tag::Punctuation) && isWord(",") &&
        (is(Tag::Verb, next) || is(Tag::Be, next) || is(Tag::Modal, next) || is(Tag::Have, next) ||
         is(Tag::Do, next)))
        ++at;
    return true;
}

// "It has come to our attention that …", "tell Ms. Abe that I am late", "said on Monday that"
bool Grammar::saysMoreAboutVerb(const NounPhrase& phrase) const
{
    if (isWord("where") && placesWhere())
        return true;
    if (!isWord("that") || !(is(Tag::Relative) || is(Tag::Subordinator)))
        return false;
    // Looks back for "by" with a participle of telling before it. The supplier is the one who
    // told, so "that" opens what was told and does not describe him.
    std::size_t by = at; // "We were told by the supplier that …": nothing more about him
    while (by > 1 && words[by].lemma != "by" && !isFinite(words[by]) && words[by].tag != Tag::Punctuation)
        --by;
    if (words[by].lemma == "by" && words[by - 1].tag == Tag::Participle && beginsNoun(1) &&
        isOneOf(words[by - 1].lemma,
                {"tell", "inform", "assure", "advise", "warn", "notify", "remind", "promise"}))
        return true;
    const EnglishWord* verb = lastVerb();
    const bool isSomebody = phrase.person || isAmong(Words::Party, phrase.head) || phrase.head == "police";
    const bool isTold = verb && isSomebody && isAmong(Words::Telling, verb->lemma) && beginsNoun(1);
    // Three reasons, each enough: someone is told something, the noun is a time, or the subject is
    // "it". "It has come to our attention that …" is the last case; a noun listed as having a
    // content keeps its clause even there.
    return isTold || phrase.time || (subjectIsIt && !isAmong(Words::Content, phrase.head));
}

// "the conclusion that it works": という
bool Grammar::addContent(NounPhrase& phrase)
{
    if (!isWord("that") || !(is(Tag::Relative) || is(Tag::Subordinator)) ||
        !isAmong(Words::Content, phrase.head) || !beginsNoun(1) || !endsAsSubject(1))
        return false;
    // "that" is passed over first, since endsWithGap() starts at `at`. A missing object, as in
    // "the conclusion that he reached", makes it a relative clause; then `at` returns to "that"
    // and addRelativeClause goes on with it.
    const int that = words[at++].number;
    if (endsWithGap()) {
        --at;
        return false;
    }
    putBefore(phrase, finish(clause(), Ending::Plain).add(u"という", that));
    return true;
}

// "the company whose products we use"
bool Grammar::addOwnersClause(NounPhrase& phrase)
{
    if (!is(Tag::Determiner) || !isWord("whose") || phrase.empty() || !is(Tag::Noun, 1))
        return false;
    ++at;
    if (isOneOf(phrase.head,
                {"anyone", "anybody", "everyone", "everybody"})) // "Anyone whose badge has expired"
        namePeople(phrase);
    NounPhrase owned = simpleNoun();
    Clause owning;
    // Behind the owned noun stands either another subject or the verb. In "the company whose
    // products we use" the clause is "we use" and the products become its object; in "the man
    // whose dog barks" the dog is the subject and readVerb goes on from the verb.
    if (beginsNoun()) {
        owning = clause();
        owning.object = std::move(owned.pieces);
    } else {
        owning.subject = std::move(owned);
        owning.lacksSubject = true; // "whose dog barks finally moved out": that is not about the dog
        readVerb(owning);
    }
    owning.imperative = owning.question = false;
    putBefore(phrase, finish(owning, Ending::Attributive));
    return true;
}

// "files larger than 25 MB", "the documents necessary for the visit"
bool Grammar::addQuality(NounPhrase& phrase)
{
    if (is(Tag::Number) && isWord("year", 1) && isWord("old", 2) && isWord("than", 3) && beginsNoun(4) &&
        phrase.person) { // "a man twenty years older than her": 彼女より20歳年上の男性
        // References into `words`, so they stay valid when `at` jumps over the four words to the
        // other person. Japanese turns the order round: 彼女より, then the figure, then 歳年上の.
        const EnglishWord &years = words[at], &older = words[at + 2];
        at += 4;
        Pieces other = nounPhrase(false).pieces;
        putBefore(phrase, other.add(u"より").add(plainNumber(years)).add(u"歳年上の", older.number));
        return true;
    }
    if (isWord("worth") && (is(Tag::Number, 1) || amountWords(1)) && !phrase.pronoun && !phrase.empty()) {
        const int worth = words[at++].number; // "gifts worth more than $50"
        Pieces value = simpleNoun().pieces;
        putBefore(phrase, value.add(value.text().ends_with(u'超') ? u"の価値の" : u"相当の", worth));
        return true;
    }
    if (peek() && words[at].surface == u"concerned" && !phrase.pronoun && !phrase.empty()) {
        putBefore(phrase, {u"当該の", words[at++].number}); // "the store concerned"
        return true;
    }
    const bool isAnybody = isOneOf(phrase.head, {"anyone", "anybody", "everyone", "those"});
    if ((isWord("interested") || isWord("eligible")) && likingAt() && !phrase.empty() &&
        (!phrase.pronoun || isAnybody) && earlier(1).tag != Tag::Be) { // "Anyone interested in the course"
        if (phrase.pronoun)
            namePeople(phrase);
        Clause state;
        readLiking(state);
        putBefore(phrase, finish(state, Ending::Attributive));
        return true;
    }
    const auto isVerb = [](const EnglishWord& word) {
        return word.tag == Tag::Be || word.tag == Tag::Verb || word.tag == Tag::Participle ||
               word.tag == Tag::Ing;
    };
    const auto before = std::find_if(
        std::make_reverse_iterator(words.begin() + static_cast<std::ptrdiff_t>(at)), words.rend(), isVerb);
    // Counts the words up to the end of a question that begins with "be". There the adjective is
    // what is asked, even with a preposition behind it. Outside such a question, a "be" as the
    // nearest verb before takes the adjective unless a preposition follows.
    std::size_t last = 1; // "Is the room free on Friday?"
    while (is(Tag::Preposition, last) || is(Tag::Determiner, last) || is(Tag::Noun, last) ||
           is(Tag::Number, last) || is(Tag::Adjective, last) || is(Tag::Pronoun, last) ||
           is(Tag::Adverb, last))
        ++last; // also "Is this bag heavier than the other one?"
    const bool isAsked = words.front().tag == Tag::Be && isWord("?", last);
    if ((!is(Tag::Preposition, 1) || isAsked) && before != words.rend() && before->tag == Tag::Be)
        return false; // "is this seat free?"
    const EnglishWord* verb = lastVerb();
    // "keep", "leave" and "make" give their object a state: "leave the door open". Otherwise an
    // adjective belongs to the noun before it when "than" follows, or when it is one of those that
    // stand behind nouns and a preposition, a mark or the end comes next.
    if (!is(Tag::Adjective) || phrase.pronoun || isModifier(0) ||
        (verb && isOneOf(verb->lemma, {"keep", "leave", "make"})) ||
        !(isWord("than", 1) || ((is(Tag::Preposition, 1) || !peek(1) || is(Tag::Punctuation, 1)) &&
                                isAmong(Words::BehindNoun, words[at].lemma))))
        return false;
    if (isWord("full") && isWord("of", 1) && beginsNoun(2)) { // "a wallet full of money"
        const int full = words[at].number;
        at += 2;
        putBefore(phrase, nounPhrase(true).pieces.add(u"でいっぱいの", full));
        return true;
    }
    const EnglishWord& word = words[at++];
    Clause quality;
    quality.predicate = stateOf(word);
    quality.verbWord = word.number;
    if (is(Tag::Preposition)) // "the department responsible"
        readAdverbial(quality, nullptr);
    putBefore(phrase, finish(quality, Ending::Attributive));
    return true;
}

// Whether the clause has a verb before this word.
bool Grammar::hasActionBefore() const
{
    for (std::size_t i = at;
         i-- > 0 && words[i].tag != Tag::Punctuation && words[i].tag != Tag::Subordinator;)
        if (words[i].tag == Tag::Verb ||
            (words[i].tag == Tag::Participle && i > 0 && words[i - 1].tag == Tag::Be))
            return true;
    return false;
}

// "keep the lid closed", "leave the engine running", "with the heating switched on"
bool tellsWhich(const EnglishWord& participle)
{
    // These participles pick out which thing is meant, as in "keep the receipts enclosed".
    // isStateOfObject() asks this first and then does not claim them for the verb, even behind
    // "keep" or "leave".
    return isOneOf(participle.lemma,
                   {"describe", "list",    "mention", "agree",   "name",   "receive", "issue",
                    "provide",  "supply",  "specify", "require", "need",   "use",     "order",
                    "show",     "give",    "set out", "define",  "state",  "obtain",  "make",
                    "offer",    "publish", "create",  "produce", "enclose"});
}

bool isGivenAway(const std::string& verb)
{
    return isOneOf(verb, {"store", "return", "ship", "deliver", "serve", "send", "sell", "transport",
                          "supply", "submit", "hand in", "send back"});
}

// Whether the participle tells the state into which the verb brings its object or in which it
// keeps it. addParticiple() then refuses it, and "closed" in "keep the lid closed" stays with
// "keep".
bool Grammar::isStateOfObject() const
{
    if (peek() && tellsWhich(words[at]))
        return false;
    const EnglishWord* verb = lastVerb();
    const bool isKept = verb && isOneOf(verb->lemma, {"keep", "leave"});
    const bool isEnd = !peek(1) || is(Tag::Punctuation, 1) || is(Tag::Preposition, 1) ||
                       is(Tag::Subordinator, 1) || is(Tag::To, 1) ||
                       (verb && verb->tag == Tag::Ing && verb == words.data() && peek(1) &&
                        isFinite(words[at + 1])) || // "Keeping the windows closed saves energy"
                       (is(Tag::Adverb, 1) && (words[at + 1].lemma.starts_with("when ") ||
                                               words[at + 1].lemma.starts_with("while ")));
    std::size_t begin = at; // "with your knees bent and your back straight"
    // Goes back over the noun and what belongs to it, to see whether "with" stands before: "with
    // your knees bent". For a part of the body the participle may be any; for other things it has
    // to be one of a few, such as "close" or "connect".
    while (begin > 0 && (words[begin - 1].tag == Tag::Noun || words[begin - 1].tag == Tag::Determiner ||
                         words[begin - 1].tag == Tag::Adjective || words[begin - 1].tag == Tag::Number))
        --begin;
    const bool isPosture = is(Tag::Participle) && (isEnd || is(Tag::Coordinator, 1)) && begin > 0 &&
                           words[begin - 1].lemma == "with" &&
                           (isOf(earlier(1), "Body") || // "with the cap closed"
                            ((atClauseEnd(1) || is(Tag::Coordinator, 1)) &&
                             isOneOf(words[at].lemma, {"close", "open", "attach", "connect", "unplug",
                                                       "remove", "install", "disconnect"})));
    const bool isLast = atClauseEnd(1) || is(Tag::Subordinator, 1) ||
                        (is(Tag::Coordinator, 1) && is(Tag::Participle, 2) && atClauseEnd(3));
    if (verb && is(Tag::Participle) && isLast && isGivenAway(verb->lemma) &&
        isOneOf(words[at].lemma, {"charge", "complete", "fill in", "fill out", "sign", "assemble", "fold",
                                  "roll", "close", "pack", "seal", "chill", "freeze", "slice", "empty"}))
        return true; // "Return the form completed and signed"
    if (is(Tag::Participle))
        return (isKept && (isEnd || is(Tag::Adverb, 1))) || isPosture ||
               ((isEnd || is(Tag::Adverb, 1)) &&
                isOneOf(words[at].lemma, {"switch on", "switch off", "turn on", "turn off"}));
    return isKept && is(Tag::Ing) && !isWord("say") && // "left a note saying that …"
           (isEnd || is(Tag::Adverb, 1));
}

// "rights not expressly granted": 明示的に許諾されていない権利. "passengers not holding a ticket"
bool Grammar::addDeniedParticiple(NounPhrase& phrase)
{
    if (is(Tag::Not) && phrase.pronoun &&
        isOneOf(phrase.head, {"anyone", "anybody", "everyone", "everybody", "those"}))
        namePeople(phrase); // "anyone not wearing a badge"
    // "passengers not holding a ticket" is a trait when the phrase is the subject and its verb
    // comes after, or when the verb is one that tells a quality. Elsewhere the words may tell how
    // something is done.
    const bool isTrait = is(Tag::Not) && is(Tag::Ing, 1) && !phrase.pronoun && !phrase.empty() &&
                         ((isInSubject() && endsAsSubject(2)) ||
                          isOneOf(words[at + 1].lemma, // "left the room not looking back": how he left
                                  {"exceed", "occur",  "contain", "include", "belong",  "require", "have",
                                   "match",  "meet",   "exist",   "end",     "begin",   "start",   "need",
                                   "appear", "relate", "involve", "concern", "conform", "comply"}));
    if (isTrait) {
        const std::size_t start = at++;
        Clause missing = clause(false);
        if (missing.predicate) {
            // With people the state lasts: "not holding a ticket" needs 持っていない and not 持たない, so
            // the predicate is made lasting before the denial is set.
            if (phrase.person && missing.predicate->isVerb())
                missing.predicate = lasting(*missing.predicate);
            missing.negative = true;
            putBefore(phrase, finish(missing, Ending::Attributive));
            return true;
        }
        at = start;
    }
    const std::size_t state = is(Tag::Adverb, 1) ? 2 : 1;
    const bool isLonger = isWord("no longer") && is(Tag::Adjective, 1);
    if ((is(Tag::Not) || isLonger) && is(Tag::Adjective, isLonger ? 1 : state) && !phrase.pronoun &&
        !phrase.empty() && !isModifier(isLonger ? 1 : state)) { // "metadata not available in this file"
        Clause quality;
        readCopula(quality);
        if (quality.predicate)
            putBefore(phrase, finish(quality, Ending::Attributive));
        return quality.predicate.has_value();
    }
    if (is(Tag::Not) && is(Tag::Preposition, 1) && beginsNoun(2) && endsAsSubject(1) && !phrase.pronoun &&
        !phrase.empty()) { // "bytes not in this range are …"
        const int number = words[at++].number;
        putBefore(phrase, placeOfBeing().add(u"ない", number));
        return true;
    }
    if (!is(Tag::Not) || !is(Tag::Participle, state) || phrase.pronoun || phrase.empty())
        return false;
    // Steps over "not"; the denial is set on the clause instead. The adverb is read before the
    // participle and stays in front: "not expressly granted" gives 明示的に許諾されていない, built from the
    // passive, the progressive and the denial.
    ++at;
    Clause missing;
    if (is(Tag::Adverb))
        missing.adverbials.push_back(readAdverb(missing));
    const EnglishWord& done = words[at++];
    missing.verbWord = done.number;
    readRest(missing, &done, true);
    missing.predicate = verbOf(done, true).passive().progressive();
    missing.negative = true;
    putBefore(phrase, finish(missing, Ending::Attributive));
    return true;
}

// "hurt his back lifting a box", "spent the day reading": what he did, not what his back does
bool Grammar::isDoneMeanwhile(const NounPhrase& phrase) const
{
    // An -ing word behind an object may tell what the subject did at the time. Three signs speak
    // for that: a thing used up or lost in the deed, a hurt part of the body, and a time that was
    // spent. Within a subject no verb is looked for, so the answer is false there.
    const EnglishWord* verb = isInSubject() ? nullptr : lastVerb();
    if (!verb)
        return false;
    const bool isUsedUp = // "used up all the milk making pancakes": no milk makes them
        !phrase.person && !phrase.pronoun && !isAmong(Words::Animal, phrase.head) &&
        !isOf(earlier(1), "Machine") && !isOf(earlier(1), "Appliance") &&
        isOneOf(verb->lemma, {"use up", "use", "spend", "waste", "lose", "find", "break", "make"}) &&
        isOneOf(words[at].lemma, {"make", "cook", "bake", "look for", "play", "try", "wait for", "drive",
                                  "ride", "write", "watch", "buy", "sell", "gamble", "clean"});
    if (isUsedUp)
        return true;
    const bool isBody = isOneOf(lastWord(phrase.head), {"back", "leg", "arm", "hand", "finger", "foot",
                                                        "ankle", "knee", "wrist", "toe", "shoulder", "neck",
                                                        "thumb", "nose", "tooth", "hip", "elbow", "head"});
    return (isBody && isOneOf(verb->lemma, {"hurt", "injure", "break", "cut", "burn", "twist", "sprain",
                                            "strain", "pull", "bump", "hit"})) ||
           (phrase.time && isOneOf(verb->lemma, {"spend", "waste", "pass"}));
}

// "the file saved yesterday", "people waiting for the bus"
bool Grammar::addParticiple(NounPhrase& phrase)
{
    // Looks for "have", a determiner and the noun right before the participle. "had the roof
    // repaired in May" means that others did it, so the participle belongs to "had". With "a" it
    // might just be a thing one owns, "have a car made in Japan", so then the verb has to be one
    // of the few in the list.
    const auto isArranged = [this] { // "had the roof repaired in May": 修理してもらった
        std::size_t begin = at;
        while (begin > 0 && (words[begin - 1].tag == Tag::Noun || words[begin - 1].tag == Tag::Adjective))
            --begin;
        const bool isOrdered = // "have a tooth pulled"
            isOneOf(words[begin > 0 ? begin - 1 : 0].lemma, {"a", "an"}) && peek() &&
            isOneOf(words[at].lemma,
                    {"pull", "pull out", "remove", "take out", "deliver", "install", "fill"});
        if (is(Tag::Participle) && begin > 1 && words[begin - 1].tag == Tag::Number &&
            words[begin - 2].tag == Tag::Have) // "had two teeth pulled"
            return isOneOf(words[at].lemma,
                           {"pull", "pull out", "remove", "take out", "deliver", "install", "fill", "replace",
                            "repair", "fix", "cut", "check", "steal", "paint"});
        return is(Tag::Participle) && begin > 1 && words[begin - 1].tag == Tag::Determiner &&
               (isOrdered || !isOneOf(words[begin - 1].lemma, {"a", "an", "no", "any", "some", "all"})) &&
               words[begin - 2].tag == Tag::Have;
    };
    if (isStateOfObject() || isArranged())
        return false;
    if (const EnglishWord* verb = is(Tag::Ing) ? lastVerb() : nullptr;
        verb && isOneOf(verb->lemma, {"spend", "waste"}) && !isInSubject())
        return false; // "spent the whole lesson talking"
    if (is(Tag::Adverb) && is(Tag::Participle, 1) && is(Tag::Preposition, 2) && !phrase.pronoun &&
        !phrase.empty() && earlier(1).tag == Tag::Noun && !isWord("not")) {
        const std::size_t start = at; // "a cloth slightly dampened with water"
        // The adverb is read first, and the method calls itself for the participle. The adverb is
        // put in after that and so stands before the participle's clause. If no participle is
        // read, `at` goes back to the adverb.
        Pieces degree = adverbText(words[at++]);
        if (addParticiple(phrase)) {
            putBefore(phrase, std::move(degree));
            return true;
        }
        at = start;
        return false;
    }
    if (const EnglishWord* verb = peek() && !opinionOf(words[at]).empty() ? lastVerb() : nullptr;
        verb && verb->lemma == "find")
        return false; // "found the book boring"
    if (is(Tag::Ing) && isDoneMeanwhile(phrase))
        return false;
    if (const EnglishWord* verb = isInSubject() ? nullptr : lastVerb();
        is(Tag::Ing) && verb && !phrase.person && !isAmong(Words::Animal, phrase.head) &&
        isOneOf(verb->lemma, {"sit", "stand", "lie", "stay", "stay up"}))
        return false; // "sat around the fire telling stories"
    const bool isAlive = phrase.person || isAmong(Words::Animal, phrase.head);
    if (is(Tag::Ing) && !isAlive && // "fell off his chair laughing"
        isOneOf(words[at].lemma, {"laugh", "cry", "scream", "smile", "shout", "whistle", "sing"}))
        return false;
    // `sense` is the verb before an -ing word. Behind "hear" the noun may be a thing, as clocks
    // can be heard ticking; behind other verbs of perceiving it has to be alive. The deed is then
    // what was perceived and goes to the verb.
    const EnglishWord* sense = is(Tag::Ing) ? lastVerb() : nullptr; // "heard the clock ticking"
    const EnglishWord* sight = isAlive || (sense && sense->lemma == "hear") ? sense : nullptr;
    if (sight && (isAmong(Words::Perceiving, sight->lemma) || sight->lemma == "catch") && !isInSubject())
        return false; // "heard the baby crying": what it did was heard
    if (is(Tag::Ing) && isOneOf(phrase.head, {"trouble", "difficulty", "difficulties"}))
        return false; // "have trouble finding it"
    if (addDeniedParticiple(phrase))
        return true;
    const bool isAnybody = phrase.pronoun &&
                           isOneOf(phrase.head, {"anyone", "anybody", "everyone", "those"}) &&
                           (is(Tag::Ing) || is(Tag::Participle)) && !isModifier(0);
    const EnglishWord* deed = lastVerb();
    // "Someone standing behind me laughed" needs 人 to carry the clause. Behind "see" or "find",
    // and in sentences with "there", the pronoun is kept, and the test for pronouns further down
    // refuses the -ing word.
    const bool isSomeone = // "Someone standing behind me laughed", but "saw someone sitting there"
        phrase.pronoun && isOneOf(phrase.head, {"someone", "somebody"}) && is(Tag::Ing) && !isModifier(0) &&
        !(deed && (isAmong(Words::Perceiving, deed->lemma) ||
                   isOneOf(deed->lemma, {"catch", "find", "keep", "leave", "have", "spot"}))) &&
        std::none_of(words.begin(), words.end(),
                     [](const EnglishWord& word) { return word.tag == Tag::There; });
    if (isAnybody || isSomeone) // "anyone wishing to use it"
        namePeople(phrase);
    if (phrase.pronoun && phrase.head == "something" && is(Tag::Ing) && !isModifier(0) && at > 1 &&
        earlier(2).tag == Tag::Preposition && !phrase.empty()) { // "talk about something going on"
        phrase.pieces.list.back().text = u"こと";
        phrase.pronoun = false;
    }
    if (phrase.pronoun && is(Tag::Participle) && !isModifier(0) && !phrase.empty() &&
        isOneOf(phrase.head, {"everything", "anything", "something"})) { // "everything needed for the trip"
        phrase.pieces.list.back().text = phrase.head == "everything" ? u"すべてのもの" : u"もの";
        phrase.pronoun = false;
    }
    // "detergents containing chlorine": no row of modifiers goes on behind the noun.
    const bool isAction = is(Tag::Ing) && at > 0 && earlier(1).tag == Tag::Noun && is(Tag::Noun, 1);
    // "containing chlorine" can look like an adjective with its noun to isModifier(). Right behind
    // another noun `isAction` overrules that, and the word is read as a deed with an object.
    if ((!is(Tag::Participle) && !is(Tag::Ing)) || phrase.pronoun || (isModifier(0) && !isAction))
        return false;
    const EnglishWord* spending = phrase.time && is(Tag::Ing) ? lastVerb() : nullptr;
    if (spending && isOneOf(spending->lemma, {"spend", "waste"}))
        return false; // "spent the afternoon fixing the fence"
    if (phrase.time && is(Tag::Ing) &&
        (phrase.counted ||
         (isOneOf(phrase.head, {"hour", "minute", "day", "week", "month"}) && !isWord("follow")) ||
         isOneOf(words[at].lemma, {"start", "begin"}))) // "drove around for an hour looking for it"
        return false;                                   // "until 5 p.m. starting next week"
    if (isWord("use") && is(Tag::Ing) && !phrase.person && hasActionBefore())
        return false; // "clean the filter using a soft brush"
    // "caused by water" is 水による and needs no verb. More causes joined by "or by" are gathered
    // first, so that による stands once behind them all.
    if (isWord("cause") && is(Tag::Participle) && isWord("by", 1) && beginsNoun(2)) {
        const int cause = words[at].number; // "damage caused by water"
        at += 2;
        Pieces causes = nounPhrase(true).pieces;
        while (is(Tag::Coordinator) && isWord("by", 1) &&
               beginsNoun(2)) { // "or by repairs carried out by others"
            const EnglishWord& joint = words[at];
            at += 2;
            causes.add(conjunction(joint.lemma, BetweenNouns, style), joint.number)
                .add(nounPhrase(true).pieces);
        }
        putBefore(phrase, causes.add(u"による", cause));
        return true;
    }
    const Tag form = words[at].tag;
    Clause details = deedBehindNoun();
    Pieces earlier;
    // Verbs of a single moment: guests who arrive after ten are not in the middle of arriving, so
    // goesOn leaves the plain verb alone. The lemma is cut at its first blank, so an entry like
    // "check in" is found as "check".
    const auto happensOnce = [&] { // "guests arriving after ten": 到着する
        const std::string& deed = wordOf(details.verbWord).lemma;
        return isOneOf(deed.substr(0, deed.find(' ')),
                       {"arrive", "depart", "leave",  "enter", "start",  "join",   "pay",    "apply",
                        "book",   "order",  "buy",    "visit", "return", "attend", "cancel", "register",
                        "park",   "board",  "travel", "check", "cross",  "wish"});
    };
    const auto goesOn = [&] { // "people waiting for the bus": 待っている
        // Also true when a deed has been read before, so that the last of a joined row gets ている
        // even if the noun is no person. details.verbWord has to be set by then, which
        // deedBehindNoun() does at its start.
        if (form == Tag::Ing && (phrase.person || !earlier.empty()) && details.predicate->isVerb() &&
            !happensOnce())
            details.predicate = lasting(*details.predicate);
    };
    for (;;) {
        const std::size_t next = is(Tag::Adverb, 1) ? 2 : 1; // "and still owned by the family"
        if (!is(Tag::Coordinator) || isWord("but") || !is(form, next) ||
            (form != Tag::Ing && isModifier(next)))
            break;
        const EnglishWord& joint = words[at++]; // "passengers travelling with children or needing help"
        const bool isAlone = details.object.empty() && details.adverbials.empty() && details.times.empty();
        if (joint.lemma == "or")
            goesOn();
        // "children singing and dancing": the first deed is bare, so it takes the Te form and ている
        // comes once, behind the last. With "or", or with an object, an adverb or a time, linked()
        // joins the deed instead. The empty piece keeps the number of "and", which has no Japanese
        // word of its own here.
        earlier.add(joint.lemma == "and" && isAlone ? finish(details, Ending::Te).add({}, joint.number)
                                                    : linked(details, joint)); // 歌って踊っている
        Clause how;
        if (next > 1)
            how.adverbials.push_back(readAdverb(how));
        details = deedBehindNoun();
        details.adverbials.insert(details.adverbials.begin(), how.adverbials.begin(), how.adverbials.end());
    }
    goesOn();
    putBefore(phrase, earlier.add(finish(details, Ending::Attributive)));
    return true;
}

// The participle that comes next says more about the noun before it.
Clause Grammar::deedBehindNoun()
{
    const EnglishWord& word = words[at++];
    const bool passive = word.tag == Tag::Participle;
    Clause details;
    details.verbWord = word.number;
    if (passive && isOneOf(word.lemma, {"find", "believe", "consider", "think", "deem", "know"}) &&
        is(Tag::To) && is(Tag::Be, 1)) { // "repairs found to be necessary": 必要だと判明した
        const int to = words[at].number;
        at += 2;
        // "found to be necessary": the "be" is already passed, so the group starts as begun, and
        // what follows is read as a passive or a copula. It becomes the quoted object with と.
        // "find" is an event and past, 判明した; "believed to be" is an opinion that still holds, so
        // it gets the lasting form.
        VerbGroup shared;
        shared.begun = true;
        shared.passive = is(Tag::Participle) && !isModifier(0);
        shared.copula = !shared.passive;
        Clause state;
        readVerb(state, shared);
        details.object = finish(state, Ending::Plain).add(u"と", to);
        details.quoted = true;
        details.say(word.lemma == "find" ? Predicate::of(u"判明する", "vs") : verbOf(word, true).passive());
        details.past = word.lemma == "find";
        if (!details.past)
            details.predicate = lasting(*details.predicate);
        return details;
    }
    // The sense is looked for first, then the rest is read, and applySense() runs on the result.
    // The predicate may be set already after these steps; the verb computed next is used just when
    // it is not.
    findSense(details, word, passive);
    readRest(details, &word, passive);
    applySense(details, word);
    const Predicate verb =
        details.sense ? ej::deedOf(*details.sense) : verbOf(word, passive || !details.object.empty());
    if (word.surface == u"born" && !details.predicate) { // "babies born last year"
        details.say(Predicate::of(u"生まれる", "v1"));
        details.past = true;
        return details;
    }
    if (!details.predicate) // "weighing 10 kilograms" has said it
        details.predicate = passive && !happensByItself(word) ? verb.passive() : verb;
    details.past = passive;
    // Comparing the addresses shows that no word was read since the participle, so the time clause
    // follows it directly. It then goes inside the modifier and not into the main clause.
    const bool isThen = // "payments made after you report the loss": when they were made
        passive && &words[at - 1] == &word && is(Tag::Subordinator) && beginsNoun(1) && endsAsSubject(1) &&
        isOneOf(words[at].lemma, {"after", "before", "while", "since", "when"});
    if (isThen)
        details.front.insert(details.front.begin(), subordinateClause(&details));
    // "any milk left": 残る in its lasting form means what remains. With an object or an adverbial,
    // "left" keeps the reading from above. The lasting form is not past, hence the reset.
    if (passive && word.lemma == "leave" && details.object.empty() && details.adverbials.empty()) {
        details.say(Predicate::of(u"残る", "v5r").progressive()); // "Is there any milk left?"
        details.past = false;
    }
    return details;
}

// A remark in parentheses stays behind its noun.
void Grammar::addRemark(NounPhrase& phrase)
{
    phrase.pieces.add(u"(", words[at++].number);
    if (isWord("see") && beginsNoun(1)) { // "(see Fig. 3)"
        const int see = words[at++].number;
        phrase.pieces.add(nounPhrase(true).pieces).add(u"を参照", see);
    }
    std::size_t close = 0;
    while (peek(close) && !isWord(")", close))
        ++close;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at);
    const std::vector<EnglishWord> remark(first, first + static_cast<std::ptrdiff_t>(close));
    const bool saysMore = std::ranges::any_of(remark, [](const EnglishWord& word) {
        return word.tag == Tag::Not || word.tag == Tag::Verb || word.tag == Tag::Be ||
               word.tag == Tag::Modal || word.lemma == "no";
    });
    // A verb, a denial or "no" makes the remark more than a list of words, so a copy of its words
    // is translated by a grammar of its own, as a title. `at` then stands on ")", or at the end if
    // there is none, and the loop below has nothing left to do.
    if (saysMore) { // "(but not in the other room)"
        phrase.pieces.add(Grammar(remark, EnglishKind::Title, style).sentence());
        at += close;
    }
    for (; peek() && !isWord(")"); ++at)
        phrase.pieces.add(plainWord(words[at]));
    if (peek())
        phrase.pieces.add(u")", words[at++].number);
}

// "The letter he wrote before he died is here": when he wrote it, as nothing has been said of the letter yet
void Grammar::addTimeInside(Clause& details, bool isHabit)
{
    const bool isTime = is(Tag::Subordinator) && details.predicate &&
                        isOneOf(words[at].lemma, {"whenever", "when", "while", "before", "after"});
    if (!isTime)
        return;
    const auto begin = words.begin() + static_cast<std::ptrdiff_t>(at);
    const auto mark = std::find_if(begin, words.end(),
                                   [](const EnglishWord& word) { return word.tag == Tag::Punctuation; });
    // Counts finite verbs that begin a group: one that follows a word that is not finite, or
    // follows a main verb. In "before he died is here" both "died" and "is" count, as "is" stands
    // right behind the verb "died". The second is the main verb of the sentence, so the time
    // clause lies inside the subject.
    std::size_t deeds = 0;
    for (auto word = begin; word != mark; ++word) // "he had died is": two
        deeds += isFinite(*word) && ((word - 1)->tag == Tag::Verb || !isFinite(*(word - 1))) ? 1 : 0;
    const auto relative = std::find_if(words.begin(), begin, [](const EnglishWord& word) {
        return word.tag == Tag::Relative || word.tag == Tag::Pronoun;
    });
    const bool isOfSubject = deeds > 1 && std::none_of(words.begin(), relative, isFinite);
    const auto main = std::find_if(words.begin(), begin, isFinite),
               then = std::find_if(begin, mark, isFinite);
    // The main verb is not past while the clause and the time clause are, so the time cannot be
    // that of the main verb. More than one finite verb is asked for first, which also makes sure
    // that `main` exists before it is read.
    const bool isOfThen = // "I still have the letter you wrote when I left": I have it now
        std::count_if(words.begin(), begin, isFinite) > 1 && main->form != EnglishForm::Past &&
        main->tag != Tag::Modal && details.past && then != mark && then->form == EnglishForm::Past;
    if (isHabit || isOfSubject || isOfThen)
        details.front.insert(details.front.begin(), subordinateClause(&details));
}

// "that you saved", "who knows the market and who can sell it"
Pieces Grammar::relativeClause()
{
    Pieces pieces;
    while (true) {
        // After "where", "when", "why", a preposition or "reason" the clause lacks no object.
        // Looking back works because addRelativeClause() has just passed over the preposition of
        // "in which".
        const bool isPlace =
            isOneOf(words[at].lemma, {"where", "when", "why"}) || // "the reason that he left"
            (at > 0 && (earlier(1).tag == Tag::Preposition || earlier(1).lemma == "reason"));
        ++at;                   // "the direction in which you walk"
        const bool hasSubject = // "places where there is water"
            (beginsNoun() && !is(Tag::Verb)) || (is(Tag::There) && (is(Tag::Be, 1) || is(Tag::Modal, 1)));
        // A subject behind the relative word means that the noun is the object, "that you saved",
        // so the gap is expected. Without a subject the noun itself is the subject, "who knows the
        // market", and clause(false) reads from the verb on.
        hasGap = hasSubject && !isPlace;
        const std::string outer = actor;
        if (!hasSubject &&
            !isPlace) { // "a man who doesn't know my name": mine, though I am the subject outside
            const auto begin = words.begin() + static_cast<std::ptrdiff_t>(at);
            const auto owner = std::find_if(begin, words.end(), [](const EnglishWord& word) {
                return word.tag == Tag::Punctuation || isOneOf(word.lemma, {"his", "her"});
            });
            // "his" or "her" before the next mark, when the actor outside is neither "he" nor
            // "she", is taken to belong to the person described: in "a man who lost his key" the
            // actor becomes "he". In other cases it is emptied, so "my" inside is not taken for
            // the subject outside.
            const bool isOwn = owner != words.end() && outer != "he" && outer != "she";
            actor = isOwn && owner->lemma == "his" ? "he" : isOwn && owner->lemma == "her" ? "she" : "";
        }
        Clause details = clause(hasSubject);
        // "where the cinema was" has a "be" without a complement, for which the clause holds そう.
        // The noun says where, so this is existence: いる for people and ある for things.
        if (isPlace && details.complement.text() == u"そう" && details.subject) { // "where the cinema was"
            details.complement = {};
            details.predicate = details.subject->person ? Predicate(u"い", Predicate::Kind::Ichidan)
                                                        : Predicate(u"ある", Predicate::Kind::Aru);
        }
        actor = outer;
        leaveActorOut(details, outer);
        const auto main = std::ranges::find_if(words, isFinite);
        const bool isHabit = // "have a dog that barks whenever someone comes": then it barks
            main != words.end() && isOneOf(main->lemma, {"have", "know", "be", "own"}) &&
            main < words.begin() + static_cast<std::ptrdiff_t>(at);
        addTimeInside(details, isHabit);
        // "who knows the market and who can sell it": a joining word with another relative word
        // starts a new round, with `at` on that relative word as the top of the loop needs it.
        // linked() joins the clause read so far to the next one.
        if (!is(Tag::Coordinator) || !is(Tag::Relative, 1))
            return pieces.add(finish(details, Ending::Attributive));
        const EnglishWord& joint = words[at++];
        pieces.add(linked(details, joint));
    }
}

} // namespace translation::ej
