// Puts an analysed English sentence into Japanese order.
//
// A recursive descent over the words: sentence, clause, noun phrase. It takes every word exactly once,
// whatever the sentence looks like: what fits no rule is translated where it stands.
#pragma once

#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/ej_wordings.h"
#include "outside/translation_server/english_analysis.h"
#include "outside/translation_server/english_to_japanese.h"

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

namespace translation::ej {

struct NounPhrase
{
    Pieces pieces;
    std::string head; // the lemma of its last noun
    bool pronoun = false, negative = false, person = false, time = false;
    bool counted = false;    // "20 days"
    bool definite = false;   // "the spring": no time, but a thing
    bool indefinite = false; // "a message appears": メッセージが
    bool ofReader = false;   // "your order": ご注文
    bool empty() const { return pieces.empty(); }
};

// What the words of a verb group say: "had never been opened".
struct VerbGroup
{
    const EnglishWord* verb = nullptr; // the main verb; none when "be" is all
    std::string modal;                 // what is meant: "can", "have to"
    std::string said;                  // the helping verb itself, which the user can word
    bool begun = false;
    bool perfect = false, progressive = false, passive = false, copula = false;
    bool trying = false; // "is trying to": it is the trying that goes on
    bool usedTo = false, saysNever = false, saysEver = false;
    bool isAble = false;                      // "must be able to"
    bool hasAgent = false, hasPerson = false; // "by water", "by the user"
    bool negative = false;                    // "not" is among the words
    bool perhaps = false;                     // "may have to", "may be unable to"
    bool forced = false;                      // "should have to"
};

// A verb with what hangs on it, before its ending is known.
struct Clause
{
    std::vector<Pieces> front; // what stands before the subject
    std::optional<NounPhrase> subject;
    std::vector<Pieces> times;      // "in May", "yesterday": they stand next to the subject
    std::vector<Pieces> adverbials; // in English order
    Pieces object, complement;
    Pieces extent; // "by 6 percent"
    std::optional<Predicate> predicate;
    int verbWord = NoWord, helperWord = NoWord; // "save" and "can"
    Text verbText;                              // of the verb alone
    bool past = false, negative = false, imperative = false, exists = false, question = false, gerund = false;
    bool quoted = false;       // the object is what somebody says or thinks
    bool lacksSubject = false; // "to be a doctor", "who is a doctor"
    bool agentIsPerson = false;
    bool hasReceiver = false;                // "tell them"
    bool deniesItself = false;               // the predicate has the "no" of its subject already
    std::optional<Predicate> insideSentence; // what stands for 来るだろう before ので and 場合
    bool isGiven = false; // "the consultant is paid a fee": コンサルタントには料金が
    int only = NoWord;    // "only use new parts": 部品のみ
    int excess = NoWord;  // "press too hard": 押しすぎる
    int also = NoWord;    // "also": 彼も
    VerbGroup group;
    // Verbs that "and" joins to this one, already written: with what hangs on them, or sharing its object.
    Pieces before, sharingObject;
    bool hasGap = false; // its object stands before it: "the file that you saved"
    // What the lists say that the verb means beside its nouns; with the preposition that they take for a part
    // of the verb, as in "get on the bus".
    const VerbSense* sense = nullptr;
    int senseJoint = NoWord;
    bool alternates = false; // "copy or modify" under "can" or "not": コピーしたり変更したりする

    // The verb itself, before "can" or "want to" is added.
    void say(Predicate verb)
    {
        verbText = verb.plain();
        predicate = std::move(verb);
    }
    // 合格したわけではない
    void sayNotAll()
    {
        predicate = Predicate((past ? predicate->past() : predicate->attributive()) + u"わけ",
                              Predicate::Kind::Copula);
        negative = true;
        past = false;
    }
    // What was the object takes another particle; nothing happens without one.
    void objectTo(Text particle)
    {
        if (!object.empty())
            adverbials.push_back(std::exchange(object, {}).add(std::move(particle)));
    }
    void adopt(const Clause& action) // when and how it is done, and what is done before it
    {
        if (!action.before.empty()) { // "made them stand up and sing": 彼らに立って歌わせた
            if (!adverbials.empty() && !adverbials.back().empty() &&
                adverbials.back().list.back().text == u"に")
                before.add(std::exchange(adverbials.back(), {}));
            else if (!object.empty() && object.text() != action.object.text())
                before.add(std::exchange(object, {}).add(u"に"));
            std::erase_if(adverbials, [](const Pieces& piece) { return piece.empty(); });
            before.add(action.before);
        }
        adverbials.insert(adverbials.end(), action.adverbials.begin(), action.adverbials.end());
        times.insert(times.end(), action.times.begin(), action.times.end());
        negative = negative || action.negative; // "want you not to go"
    }
};

// Contrast: plain, before が, with a subject of its own
enum class Ending { Final, Attributive, Te, Plain, Past, Nominal, Stem, Contrast };

// "任意の" for "any", which says nothing in a negation
inline bool isAny(const Text& text)
{
    return text == u"任意の" || text == u"あらゆる";
}

// 住んでいる lasts already.
inline Predicate lasting(const Predicate& action)
{
    const Text plain = action.plain();
    return plain.ends_with(u"ている") || plain.ends_with(u"でいる") || plain == u"いる"
               ? action
               : action.progressive();
}

// Also as the user wants it written
inline bool isNumeral(char16_t c)
{
    return (c >= u'0' && c <= u'9') || (c >= u'０' && c <= u'９');
}

inline bool isPlainAscii(const Text& text)
{
    return std::ranges::all_of(text, [](char16_t c) { return c < 0x80; });
}

inline bool isKatakana(char16_t c)
{
    return (c >= 0x30A1 && c <= 0x30FA) || c == u'ー';
}

inline bool namesPerson(const EnglishWord& word)
{
    return word.isPerson || isAmong(Words::Person, word.lemma);
}

// "Tom" and "Smith"
inline bool isName(const EnglishWord& word)
{
    return !word.choices.empty() && word.choices.front().entry.wordClass == WordClass::ProperNoun;
}

inline void leaveOut(Pieces& pieces, std::u16string_view text)
{
    std::erase_if(pieces.list, [&](const Piece& piece) {
        return piece.text == text || (text == u"任意の" && isAny(piece.text));
    });
}

// 英語のみ, but "only yesterday" is つい昨日
void sayOnly(Pieces&, int only);

// What follows the noun in English stands before it in Japanese.
inline void putBefore(NounPhrase& phrase, Pieces before)
{
    if (!phrase.empty() &&
        phrase.pieces.list[0].text == u"より多くの") { // より多くの読む時間, not 読むより多くの
        const Piece more = phrase.pieces.list[0];
        phrase.pieces.list.erase(phrase.pieces.list.begin());
        before = Pieces(more.text, more.word).add(before);
    }
    const Text action = before.text();
    const bool isAction = !action.empty() && std::u16string_view(u"うくぐすつぬぶむる").find(action.back()) !=
                                                 std::u16string_view::npos;
    if (!phrase.empty() && isAction && phrase.pieces.list[0].text.starts_with(u"より") &&
        phrase.pieces.list[0].text.size() > 2) // "a faster way to go": 行くもっと速い方法, not 行くより速い
        phrase.pieces.list[0].text.replace(0, 2, u"もっと");
    phrase.pieces = before.add(phrase.pieces);
}

// What a letter says of the reader's things: ご注文, お名前. Empty for those without such a word.
Text honored(const Text& noun);

// What stands behind a number; empty for nouns that take the general つ.
Text counterOf(const std::string& noun);

// "tenth" and "10th" are 10; 0 for other words.
int ordinalOf(const std::string& word);

// "under this Agreement" に基づいて, "with the consent" を得て; empty for other pairs. `noun`: a single word.
Text basisParticle(const std::string& preposition, const std::string& noun);
// What the user registered for a preposition or for what joins two clauses; empty: nothing.
Text usersPreposition(const EnglishWord&, PrepositionUse);
Text usersConjunction(const EnglishWord&);

// "keep the benefits described in the handbook": which they are, not how they are kept.
bool tellsWhich(const EnglishWord& participle);

bool isGivenAway(const std::string& verb); // "return the form signed": the state it is in then

bool isRule(const std::string& noun); // "agreement", "law"

Predicate deedOf(const VerbSense&);

// Whether the user has said what the word means, in a dictionary of his own or for this sentence.
bool isUsers(const EnglishWord&);
Text questionText(const EnglishWord&); // なぜ, unless the user says どうして
// 生じる: what the user put for "caused" is done by nobody.
bool happensByItself(const EnglishWord& usersVerb);

// What somebody does who gets so: "angry" 怒る. Nothing for other qualities.
std::optional<Predicate> turnOf(const EnglishWord& quality);

// What somebody finds of a thing: "boring" 退屈だ. Empty for words that don't judge.
std::u16string_view opinionOf(const EnglishWord&);

// "more than" 500: what stands behind a number in Japanese.
struct Amount
{
    Text text;
    int word = NoWord;
};

class Grammar
{
public:
    Grammar(const std::vector<EnglishWord>& words, EnglishKind kind, const Style& style)
        : words(words), kind(kind), style(style)
    {}
    Pieces sentence();

private:
    // Words
    const EnglishWord* peek(std::size_t ahead = 0) const
    {
        return at + ahead < end ? &words[at + ahead] : nullptr;
    }
    // The word at this place; an empty one beyond the ends of the sentence.
    const EnglishWord& wordAt(std::ptrdiff_t index) const
    {
        static const EnglishWord none = [] {
            EnglishWord mark;
            mark.tag = Tag::Punctuation;
            return mark;
        }();
        return index >= 0 && index < std::ssize(words) ? words[static_cast<std::size_t>(index)] : none;
    }
    const EnglishWord& beside(const EnglishWord& word, std::ptrdiff_t distance) const
    {
        return wordAt(&word - words.data() + distance);
    }
    const EnglishWord& earlier(std::size_t count) const // before the next word
    {
        return wordAt(static_cast<std::ptrdiff_t>(at) - static_cast<std::ptrdiff_t>(count));
    }
    bool is(Tag tag, std::size_t ahead = 0) const { return at + ahead < end && words[at + ahead].tag == tag; }
    bool isWord(std::string_view lemma, std::size_t ahead = 0) const
    {
        return at + ahead < end && words[at + ahead].lemma == lemma;
    }
    bool namesYear(const EnglishWord& number) const;
    bool isWordGroup(std::size_t ahead) const // "loose clothing"
    {
        return peek(ahead) && words[at + ahead].lemma.find(' ') != std::string::npos;
    }
    const EnglishWord& wordOf(int number) const
    {
        const auto word = std::ranges::find(words, number, &EnglishWord::number);
        return word == words.end() ? words.front() : *word;
    }
    Pieces plainWord(const EnglishWord&) const; // where it stands, without grammar
    Pieces nounText(const EnglishWord&) const;
    bool speaksOfPeople() const;
    bool arePeople(const EnglishWord& them) const;
    Pieces adjectiveText(const EnglishWord&) const; // before a noun
    Text adjectiveBeside(const EnglishWord&) const;
    Pieces adverbText(const EnglishWord&) const;
    // The text of "no longer" or "never", and that it denies the verb.
    Pieces readAdverb(Clause&);
    // Each is empty when the adverb has no such meaning here.
    std::optional<Pieces> readOnly(Clause&, const EnglishWord& only);
    std::optional<Pieces> readTooMuch(Clause&, const EnglishWord& too);
    std::optional<Pieces> readDegree(Clause&, const EnglishWord& adverb);
    Predicate verbOf(const EnglishWord&, bool withObject) const;
    const Choice* choiceOf(const EnglishWord&) const;

    // Noun phrases
    bool beginsNoun(std::size_t ahead = 0) const;
    bool isContrastedPair(std::size_t ahead) const;
    bool qualitiesJoined(std::size_t ahead) const;
    void addJoinedQuality(NounPhrase&);
    bool isModifier(std::size_t ahead) const; // an adjective or participle before a noun
    // "about", "more than" before a number; how many words that is.
    std::size_t amountWords(std::size_t ahead) const;
    bool isDay(std::size_t ahead = 0) const; // "today", "next year"
    Text thisDay(std::size_t ahead) const;
    bool isRepeated(std::size_t ahead = 0) const; // "every six months"
    Pieces plainNumber(const EnglishWord&) const;
    Text unitOf(const EnglishWord& noun) const; // behind a number; empty when the noun is no unit
    NounPhrase nounPhrase(bool takesPrepositions);
    NounPhrase simpleNoun();
    bool readOneOfThem(NounPhrase&);
    bool readSomeOfThem(NounPhrase&);
    void readMultiple(NounPhrase&);
    bool readUnitMore(NounPhrase&);
    void readQualityAsNoun(NounPhrase&);
    // Each reads what it is for, if that comes next; then the phrase is complete.
    bool readDate(NounPhrase&);
    // Where the parts of a date are; a day alone is its own month. `next`: behind it, 0 when there is none.
    struct DateParts
    {
        std::size_t day = 0, month = 0, next = 0;
    };
    int monthAt(std::size_t ahead) const;
    int dayAt(std::size_t ahead) const;
    DateParts dateAhead() const;
    bool readFirstDay(NounPhrase&);
    bool readDayOfMonth(NounPhrase&);
    bool isRowOfDays(std::size_t ahead) const;
    std::size_t spanAround() const; // "the past two years": how many words before its last one
    bool readTimePhrase(NounPhrase&);
    bool readHalf(NounPhrase&);
    bool readUnitsAlone(NounPhrase&);
    bool readOneUnit(NounPhrase&);
    bool readHour(NounPhrase&);
    bool readFurtherUnit(NounPhrase&);
    Text partOfDay() const;
    bool readSpanAround(NounPhrase&);
    bool readClock(NounPhrase&, const EnglishWord& number);
    bool readSeveral(NounPhrase&, const EnglishWord& several);
    bool readMeasure(NounPhrase&, const EnglishWord& number, const Amount&);
    bool measuresLength() const;
    bool isLimited() const;
    bool addShareOfAmount(NounPhrase&);
    bool addDistance(NounPhrase&);
    bool addActionMeasuredFrom(NounPhrase& phrase);
    bool addEventMeasuredFrom(NounPhrase&);
    bool addTimeMeasuredFrom(NounPhrase&);
    bool addWhen(NounPhrase&);
    Pieces readRate(bool isMoney); // "per month", "a share"
    bool readFraction(NounPhrase&);
    bool readPartOfWhole(NounPhrase&);
    bool readTimesAsMany(NounPhrase&);
    bool readTimesOther(NounPhrase&);
    std::size_t sizeLength(std::size_t ahead) const;
    Pieces readSizes();
    bool addSize(NounPhrase&);
    bool addSizeOfOther(NounPhrase&);
    bool addMeasure(NounPhrase&);
    std::size_t vagueMeasureLength(std::size_t ahead) const;
    std::size_t measureLength(std::size_t ahead) const;
    std::size_t comparativeLength(std::size_t ahead) const;
    Pieces readOtherThing();
    Pieces readExcess(std::size_t length);
    bool readMeasuredComparison(Clause&);
    bool addMeasuredComparison(NounPhrase&);
    bool readMeasuredMore(NounPhrase&);
    bool readMoreThanOther(NounPhrase&);
    bool addEnough(NounPhrase&);
    bool addTimeFromEvent(NounPhrase&);
    Pieces amountsByTime();
    bool readShare(NounPhrase&);
    Pieces readOrdinal(const EnglishWord& ordinal) const;
    bool ownsAsActor(const std::string& possessive) const;
    void leaveActorOut(Clause&, const std::string& outer) const;
    bool sharesActor(const Clause& condition, std::size_t start) const;
    bool isKnownReceiver(const Clause&, const Pieces&) const;
    std::size_t nextNoun() const;
    bool isHonored(std::size_t noun) const;
    bool namesHour(const EnglishWord& preposition) const;
    bool coversAll() const;
    void readDeterminers(NounPhrase&);
    Text determinerText(const EnglishWord&) const;
    bool goesUnsaid(const EnglishWord& determiner) const;
    Amount readAmount(NounPhrase&);
    bool readAttributes(NounPhrase&, Amount&);
    bool readDegree(NounPhrase&);
    bool readLastEvent(NounPhrase&, const EnglishWord&) const;
    bool readFixedAttribute(NounPhrase&, const EnglishWord&);
    bool readNthUnit(NounPhrase&, const EnglishWord& ordinal);
    bool readPartOfMonth(NounPhrase&, const EnglishWord& part);
    bool readFurther(NounPhrase&, const EnglishWord& number);
    void addAttribute(NounPhrase&, const EnglishWord&, Amount&) const;
    void readNouns(NounPhrase&);
    bool isNameGiven() const;
    bool readNamedNumber(NounPhrase&, const Pieces& noun); // "Chapter 3", "April 1"
    bool readNumberedPlace(NounPhrase&);                   // "gate 3"
    Pieces nounInPhrase(const EnglishWord&, const NounPhrase&) const;
    void joinNouns(Pieces&, const Pieces& next) const;
    void addModifiers(NounPhrase&, bool takesPrepositions);
    bool addModifier(NounPhrase&, bool takesPrepositions); // false when none follows
    bool addAge(NounPhrase&);
    bool addWhatItIsCalled(NounPhrase&);
    bool addRate(NounPhrase&);
    bool addWorth(NounPhrase&);
    bool addLimit(NounPhrase&);
    bool addBothUses(NounPhrase&);
    bool isPutThere() const;
    bool isNotedThere(const NounPhrase&) const;
    bool hasVerbAhead(std::size_t ahead) const;
    std::size_t deedsAhead(std::size_t ahead) const;
    bool isStatementOfDescribed() const;
    bool isObjectOfDescription(const EnglishWord& verb) const;
    bool isMadeBy(const NounPhrase&) const;
    bool namesWhichOne(const NounPhrase&, const EnglishWord& verb) const;
    bool addOfPhrase(NounPhrase&); // where "of" does not say whose: "two cups of coffee"
    void chooseSenseBeforeOf(NounPhrase&) const;
    Text oneAmong() const;
    bool countWith(NounPhrase&, Pieces amount);
    bool addContents(NounPhrase&);
    bool addMonthOrYear(NounPhrase&);
    bool addOwner(NounPhrase&);
    bool addRegionName(NounPhrase&);
    bool addWhole(NounPhrase&);
    bool isDayOfNoun(const NounPhrase&) const;
    bool countsLoosely(NounPhrase&);
    bool addAlternatives(NounPhrase&);
    bool addSameAs(NounPhrase&);
    bool addExample(NounPhrase&);
    bool addMention(NounPhrase&);
    Text unitOfContract(const std::string& noun) const;
    bool isThereFor(const NounPhrase&);
    bool addPurpose(NounPhrase&);
    bool addName(NounPhrase&);
    void addOpenEnd(NounPhrase&);
    bool placesWhere() const;
    bool addRelativeClause(NounPhrase&);
    bool tellsMoreAtEnd() const;
    bool saysMoreAboutVerb(const NounPhrase&) const;
    bool addContent(NounPhrase&);
    bool addOwnersClause(NounPhrase&);
    bool addQuality(NounPhrase&); // "files larger than 25 MB"
    bool hasActionBefore() const;
    bool isDoneMeanwhile(const NounPhrase&) const;
    void namePeople(NounPhrase&) const;
    bool addParticiple(NounPhrase&);
    Clause deedBehindNoun();
    bool isStateOfObject() const;
    bool addDeniedParticiple(NounPhrase&);
    void addRemark(NounPhrase&);
    std::optional<bool> learntAttachment(const NounPhrase&) const;
    bool hasOwnMeaning(const EnglishWord& verb, const NounPhrase& object) const;
    bool belongsToVerb(const NounPhrase&) const;
    bool hadVerb(bool orBe) const;
    bool beginsCircumstance(const NounPhrase&) const;
    bool isFixedThere(const NounPhrase&, const EnglishWord& verb) const;
    bool namesOrigin(const NounPhrase&, const EnglishWord& verb) const;
    bool describesThing(const NounPhrase&, const EnglishWord& verb) const;
    std::optional<bool> isWithVerb(const NounPhrase&) const;
    bool isTimeOfEvent(const NounPhrase&, const EnglishWord* verb) const;
    bool isAmountOfChange(const EnglishWord& verb) const;
    bool saysWhenDone(const NounPhrase&) const;
    const EnglishWord* lastVerb() const;
    bool hasSenseWith(const EnglishWord& verb, const NounPhrase& object) const;
    bool isInSubject() const;
    bool asksWhereItIs() const;
    bool takesPreposition(const NounPhrase&) const;
    bool saysWhichOne(const NounPhrase&, const EnglishWord* verb) const;
    bool isPartOnThing(const NounPhrase&, const EnglishWord& verb, const std::string& place) const;
    bool isInDocument(const EnglishWord& verb) const;
    bool isThingThere(const NounPhrase&, const EnglishWord* verb) const;
    bool isInPlace() const;
    const EnglishWord* wordBehind(std::size_t ahead) const;
    std::string headBehind(std::size_t ahead) const;
    bool isForVerb(const NounPhrase&) const;
    bool readPortion(Clause&);
    bool isForReceiver(const EnglishWord* verb) const;
    Pieces nounModifier(const NounPhrase&);
    bool addList(NounPhrase&, bool takesPrepositions, bool eachHasOwn);
    bool isPairWithOwners() const;
    bool isFollowedInRow() const;
    bool isRowBehindComma() const;
    Pieces nextInList(const NounPhrase& before, bool takesPrepositions, bool eachHasOwn, bool isPair);
    Pieces relativeClause();
    void addTimeInside(Clause& details, bool isHabit);
    bool endsAsSubject(std::size_t from) const; // a verb follows the next noun phrase
    bool isBehindOpening() const;
    bool beginsContactClause(const NounPhrase&) const; // "the file you saved"
    bool endsWithGap() const;

    // Clauses
    Clause clause(bool withSubject = true);
    void readFront(Clause&);
    void readSubject(Clause&);
    Pieces timeOfSubject();
    bool beginsAction() const;
    bool readActionAsSubject(Clause&);
    bool readAskedFor(Clause&);
    bool beginsWithHelper() const;
    bool asksPassive() const;

    // Verb groups
    // `shared`: what the verb before "and" leaves to this one, as in "must be washed and dried".
    void readVerb(Clause&, const VerbGroup& shared = {});
    VerbGroup readVerbGroup(Clause&, VerbGroup group);
    void stressDeed(Clause&) const;
    void settle(Clause&, VerbGroup) const;

    // "… and saves it", "copy, modify or distribute"
    struct Joint
    {
        std::size_t length = 0; // in words
        const EnglishWord* word = nullptr;
        VerbGroup shared;
        bool sharesHelpers = false;
    };
    bool hasPluralHelper() const;
    Joint jointAt(const Clause&) const;
    const EnglishWord* jointOfRow(std::size_t comma) const;
    bool isInRow(const Clause&) const;
    bool isBehindMain() const;
    const EnglishWord* jointOfClauses(bool isFirst) const;
    bool share(Joint&, const Clause&, std::size_t next) const;
    bool joinVerb(Clause&);
    bool isFaultBesideQuality(const Clause&, std::size_t next) const;
    bool leavesVerbOut() const;
    Clause actionsJoined(bool& isAvoided);
    bool readWithoutVerb(Clause&);
    bool isBare(const Clause&) const; // "copy or …": its object is still to come
    Pieces linked(const Clause&, const EnglishWord& joint) const;
    void takeHelper(Clause&, VerbGroup&);
    void readAskedSubject(Clause&);
    Tag tagBehindAdverbs(std::size_t ahead) const;
    bool asksPerfect() const;
    // Each reads what it is for, if that comes next.
    bool readNotOrAdverb(Clause&, VerbGroup&);
    bool readAuxiliary(Clause&, VerbGroup&);
    bool readHelperWithTo(Clause&, VerbGroup&);
    bool readDuty(Clause&, VerbGroup&);
    bool readBe(Clause&, VerbGroup&);
    void placeAskedFor(Clause&);
    bool readMainVerb(Clause&, VerbGroup&);
    void readAction(Clause&, VerbGroup&);
    void placeOnly(Clause&, VerbGroup&);
    void settleAgent(Clause&, VerbGroup&) const;
    bool actsOnThing(const Clause&, const VerbGroup&) const;
    void settleChance(Clause&, VerbGroup&) const;
    void findSense(Clause&, const EnglishWord& verb, bool passive) const;
    void applySense(Clause&, const EnglishWord& verb) const;
    Predicate deedOf(const Clause&, const VerbGroup&, bool actsOnThing) const;
    Predicate actionOf(Clause&, const VerbGroup&, bool actsOnThing) const;
    bool speaksOfPlan(const Clause&, const VerbGroup&) const;
    void addPerfect(Clause&, VerbGroup&) const;
    void sayExperience(Clause&, VerbGroup&) const;
    void chooseSense(Clause&, const VerbGroup&) const;
    void sayThingOnce(Clause&, const VerbGroup&) const;
    void chooseSenseOfThing(Clause&, const VerbGroup&) const;
    void sayFondness(Clause&, const VerbGroup&) const;
    void chooseSenseByNeighbours(Clause&, const VerbGroup&) const;
    void keepApart(Clause&, const VerbGroup&) const;
    void chooseSenseOfParty(Clause&, const VerbGroup&) const;
    bool isThanks(Clause&, const VerbGroup&) const;
    void chooseSenseWithoutObject(Clause&, const VerbGroup&) const;
    bool asksToMind(Clause&, const VerbGroup&);
    bool isCourtesy(Clause&, const VerbGroup&) const;
    void settleDuty(Clause&, VerbGroup&) const;
    bool isUnreal(Clause& read, const VerbGroup& group) const;
    bool supposes() const; // "if I had more money, I would …"
    bool isLikely(const Clause&, const VerbGroup&) const;
    bool isGuess(Clause&, const VerbGroup&) const;
    bool isFelt(const Clause&) const;
    bool isJudged(const Clause&) const;
    bool isRequired(const Clause&) const;
    bool tellsExperience(const Clause&, const VerbGroup&) const;
    void becomeSomebody(Clause&, const VerbGroup&) const;
    void addModal(Clause&, const VerbGroup&) const;

    // What contracts and reports say in their own way
    bool readInserted(Clause&, const VerbGroup&);
    bool readDeemed(Clause&, const EnglishWord& verb);
    bool makesPossible(Clause&, const Clause& action) const;
    bool isOrder(const EnglishWord& verb) const // "Ensure that …", but not "to ensure that"
    {
        return &verb == words.data() || beside(verb, -1).tag != Tag::To;
    }
    bool assure(Clause&, Clause state);
    void sayNewAmount(Clause&, const VerbGroup&) const;
    bool addYearBefore(NounPhrase&);
    bool addSpan(NounPhrase&);
    bool addFirstSince(NounPhrase&);
    void saySenseWithThat(Clause&, const std::string& verb) const;
    bool isAllowed(const Clause&, const VerbGroup&) const;
    void leaveAnyOut(Clause&) const;
    std::pair<Text, std::size_t> neighbouringDay() const;
    bool namesAction(const std::string& noun) const;
    bool readNothingIn(Clause&);
    bool readSpanOfTime(Clause&);

    // Behind "be"
    struct Liking
    {
        std::string_view quality, joint;
        std::u16string_view particle, japanese;
        Predicate::Kind kind;
    };
    // What is said of this thing: a "heavy" rain is 激しい, and who is "up" 起きている. Null: the usual word.
    const VerbSense* qualitySense(const EnglishWord& quality, const std::optional<std::string>& thing,
                                  bool isBeforeNoun) const;
    const VerbSense* senseBeforeNoun(const EnglishWord& quality) const;
    const VerbSense* senseOfState(const Clause&, const EnglishWord& state) const;
    const Liking* likingAt() const;
    bool isIntendedFor() const;
    bool readIntention(Clause&);
    Text stateAt() const;
    void readCopula(Clause&);
    bool readNoteName(Pieces&);
    bool readDenial(Pieces&);
    bool readAbsence(Pieces&);
    bool readWay(Pieces&);
    void readExistence(Clause&);
    bool readComparison(Clause&);
    bool readIdentity(Clause&);
    bool readWayLength(Clause&);
    bool readPriceForEach(Clause&);
    bool readSingledOut(Clause&);
    bool isContrasted() const;
    bool theyAreThings() const;
    bool readPlace(Clause&);
    bool readNearness(Clause&);
    void readMeasuredExcess(Clause&, int& excess);
    void speakOfPlaceOrDay(Clause& read, Clause& rest) const;
    void readBehindCopula(Clause&, int excess);
    bool readCondition(Clause&);
    bool readLiking(Clause&);
    void readFarness(Clause&);
    bool readQuality(Clause&, int excess);
    bool readQualifiedAction(Clause&, int excess);
    bool readOccupation(Clause&);
    bool readRelation(Clause&);
    bool readReservation(Clause&);
    bool readAgainstFigure(Clause&);
    bool readLack(Clause&);
    bool readDeadline(Clause&);
    bool readCurrency(Clause&);
    bool readPresence(Clause&);
    void readDegree(Clause&, const EnglishWord& adjective, bool isTooMuch);
    std::optional<bool> readFeltAction(Clause&, const EnglishWord& adjective);
    bool readPrevented(Clause&, int excess);
    bool readEventAsSubject(Clause&);
    bool readCertainty(Clause&);
    Predicate qualityOf(const EnglishWord&) const;
    Predicate stateOf(const EnglishWord&) const;
    Pieces placeOfBeing();
    std::size_t comparedBy() const;

    // Behind the verb; each reads what it is for, if that comes next.
    void readRest(Clause&, const EnglishWord* verb, bool passive);
    void readFurtherChecks(Clause&, const EnglishWord& verb);
    void putDeadlineFirst(Clause& read, Clause& state);
    bool readAssured(Clause&, const EnglishWord& verb, bool isClause);
    bool isDescribedThing() const;
    bool readStatement(Clause&, const EnglishWord& verb, bool passive);
    bool readWish(Clause&);
    bool readCausedAction(Clause&, const EnglishWord& verb);
    bool readNews(Clause&, const EnglishWord& verb);
    bool readArranged(Clause&);
    bool readLetting(Clause&);
    bool readMaking(Clause&);
    bool readSeenAction(Clause&, const EnglishWord& verb);
    bool beginsTime() const;
    bool readDayBesideDeed(Clause&);
    bool readTime(Clause&);
    bool readObject(Clause&, const EnglishWord& verb, bool passive);
    bool readPhrase(Clause&, const EnglishWord* verb);
    bool readRepetition(Clause&);
    bool readHoursOfDays(Clause&);
    bool readExtent(Clause&);
    bool readReservedFor(Clause&, const EnglishWord& verb);
    bool readTimeOfAction(Clause&);
    bool readWayPhrase(Clause&, const EnglishWord* verb);
    bool readGoal(Clause&, const EnglishWord& verb);
    bool beginsPrepositionPhrase() const;
    bool readUses(Clause&, const EnglishWord& verb);
    bool readInfinitive(Clause&, const EnglishWord* verb);
    bool isOfOuterVerb() const;
    struct Infinitive // "… to save the file"
    {
        Clause action;
        int number = NoWord; // of "to"
        bool isAvoided = false;
        bool hasObject = false; // the verb before it
    };
    // Each says what verb and infinitive mean together, if it knows them.
    bool goOnTo(Clause&, const EnglishWord& verb, const Infinitive&) const;
    bool leadTo(Clause&, const EnglishWord& verb, const Infinitive&) const;
    bool orderTo(Clause&, const EnglishWord& verb, const Infinitive&) const;
    bool expectTo(Clause&, const EnglishWord& verb, const Infinitive&) const;
    bool allowTo(Clause&, const EnglishWord& verb, const Infinitive&) const;
    void sayPurpose(Clause&, const EnglishWord* verb, const Infinitive&) const;
    bool readThat(Clause&, const EnglishWord& verb);
    Pieces readCases(Clause& asked);
    Pieces joinSaid(const Clause& speaker, Clause& said);
    bool joinsDeed(Clause&, const EnglishWord& verb);
    bool readActions(Clause&, bool passive);
    bool readState(Clause&, const EnglishWord& verb); // "make it easier", "remain open"
    bool readStateOfObject(Clause&, const EnglishWord& verb);
    bool readOpinion(Clause&, const EnglishWord& verb);
    bool readExcessiveState(Clause&, const EnglishWord& verb);
    void readWhatItIs(Clause&);
    std::size_t nextState() const;
    bool keepSo(Clause&, const EnglishWord& verb, const EnglishWord& quality);
    void makeSo(Clause&, const EnglishWord& verb, const EnglishWord& quality, const Text&);
    void becomeSo(Clause&, const EnglishWord& verb, const EnglishWord& quality, const Text&,
                  Pieces degree) const;
    bool readManner(Clause&, const EnglishWord* verb);
    bool readEquality(Clause&); // "as fast as her brother"
    bool readQuestion(Clause&, const EnglishWord& verb);
    struct Asked
    {
        std::string word; // "how"
        Pieces text;
        bool isThing = false;
        const EnglishWord* quality = nullptr; // "old" in "how old they are"
    };
    bool beginsQuestion(std::size_t ahead = 0) const;
    Asked readAsked();
    bool sayWhatItIs(Clause&, const Asked&) const;
    Pieces askedClause(bool isTold = false); // isTold: in the past, by somebody
    bool readQuestionAsSubject(Clause&);
    bool namesWhat(std::size_t ahead) const;
    Pieces whatClause();
    bool isReflexive() const;
    bool isDoneByOthers() const;
    bool readTroubleWith(Clause&, const EnglishWord& verb, const NounPhrase&);
    bool readRole(Clause&, const EnglishWord& verb, bool passive);
    bool readName(Clause&, const EnglishWord& verb, NounPhrase&);
    bool readDistance(Clause&);
    void readDailyAmount(Clause&, const NounPhrase&);
    bool isReceiverOfNext(const EnglishWord& verb) const;
    void placeObject(Clause&, const EnglishWord& verb, const NounPhrase&);
    bool placePronoun(Clause&, const EnglishWord& verb, const NounPhrase&);
    bool placePossession(Clause&, const NounPhrase&);
    void chooseSenseFor(Clause&, const EnglishWord& verb, const NounPhrase&) const;
    bool isMeeting(const Clause&, const NounPhrase&) const;
    bool chooseSenseForPerson(Clause&, const EnglishWord& verb, const NounPhrase&) const;
    void chooseSenseByNoun(Clause&, const EnglishWord& verb, const NounPhrase&) const;
    bool tellsInItsTime(const Clause&) const;
    Clause saidBy(const Clause& speaker);
    bool letsReader(Clause&, const Clause& action) const;
    Pieces deadlineAfter(const EnglishWord& joint);
    Pieces actionPhrase(const EnglishWord& joint, PrepositionUse, const EnglishWord* verb);
    Text particleFor(const EnglishWord& joint, PrepositionUse, const NounPhrase&,
                     const EnglishWord* verb) const;
    // `noun`: gets the phrase's noun, without its text.
    Pieces prepositionPhrase(PrepositionUse, const EnglishWord* verb = nullptr, NounPhrase* noun = nullptr);
    Pieces facingSide(const EnglishWord& with);
    // Each is empty when no such phrase comes.
    std::optional<Pieces> hoursBetween(PrepositionUse);
    bool comparesWithDeed() const;
    std::optional<Pieces> comparedClause(const EnglishWord& joint);
    std::optional<Pieces> phraseInPhrase(const EnglishWord& joint, PrepositionUse, const EnglishWord* verb);
    std::optional<Pieces> actionBehind(const EnglishWord& joint, PrepositionUse, const EnglishWord* verb);
    std::optional<Pieces> phrasesSharingNoun(const EnglishWord& joint, PrepositionUse,
                                             const EnglishWord* verb);
    std::optional<Pieces> phraseWithoutNoun(const EnglishWord& joint, PrepositionUse,
                                            const EnglishWord* verb);
    std::optional<Pieces> wayFrom(const EnglishWord& from, PrepositionUse, const EnglishWord* verb,
                                  NounPhrase& start);
    std::optional<Pieces> spanBetween(const EnglishWord& joint, PrepositionUse, NounPhrase&);
    std::optional<Pieces> stateBehind(NounPhrase&);
    std::optional<Pieces> actionFor(const EnglishWord& joint, const EnglishWord* verb, NounPhrase& doer);
    std::optional<Pieces> settledPhrase(const EnglishWord& joint, PrepositionUse, const EnglishWord* verb,
                                        NounPhrase&);
    void readAdverbial(Clause&, const EnglishWord* verb); // one or several phrases that belong together
    void addEnd(Pieces& phrase, const EnglishWord* verb);
    bool isRowOfPhrases() const;
    void addOtherPhrases(Clause&, Pieces& phrase, const EnglishWord* verb);

    // Writing clauses
    Pieces askedAmount(const EnglishWord& how, bool isMany);
    Pieces questionPhrase(Clause&);
    Pieces finish(const Clause&, Ending) const;
    Pieces arguments(const Clause&, bool topic) const;
    Text subjectParticle(const Clause&, bool topic) const;
    bool isKnown(const Pieces&) const;
    bool goesWithoutSaying(const Clause&) const;
    bool saysHow(const Clause&, const Pieces&) const;
    Text predicateText(const Clause&, Ending) const;
    Text finalText(const Clause&, const Predicate&) const;
    Pieces verbPieces(const Clause&, const Text&) const;

    // Sentences
    struct Draft
    {
        Pieces text;                // what is complete
        std::optional<Clause> open; // what may still get a condition or an "and"
        bool hasSubject = false;    // "you can open and save": the second verb has the first one's subject
    };
    bool readOpening(Pieces& text);
    std::optional<Text> businessParticle(const std::string& joint, const NounPhrase&,
                                         const EnglishWord* verb) const;
    void chooseBusinessSense(Clause&, const VerbGroup&) const;
    void chooseSenseHere(Clause&, const VerbGroup&) const;
    void chooseOfficeSense(Clause&, const VerbGroup&) const;
    bool readLetterAct(Pieces& text); // "We regret to inform you that …"
    bool readFrontBeforeAct(Pieces& text);
    Pieces introduced();
    Pieces statedFact(Ending);
    Pieces statedAction(Ending, bool canDo);
    bool readFavor(Pieces& text);
    bool readGratitude(Pieces& text);
    bool readEnclosure(Pieces& text);
    bool readConfirmation(Pieces& text);
    std::size_t comparativeAt(std::size_t ahead) const;
    bool readProportion(Pieces& text);
    Pieces growth(Ending);
    void readThanks(Pieces& text);
    bool isOfLastDeed(const Clause& open, std::size_t condition) const;
    void addCondition(Draft&);
    bool readRestriction(Draft&);
    bool readOtherwise(Draft&);
    void readJoint(Draft&);
    bool threatens(const Draft&) const;
    bool readEvenThat(Draft&);
    bool readMuchLess(Draft&);
    void readMark(Draft&);
    bool isLooseEnd() const;
    bool readContrast(Clause&);
    std::optional<Pieces> deniedPart(Clause&);
    bool readLateDenial(Clause&, const EnglishWord* verb);
    bool readDeniedOpening(Pieces& text);
    bool readNeither(Draft&);
    bool readLooseDenial(Draft&);
    bool leavesDenialOpen(const Clause&, const VerbGroup&) const;
    void sayDenialAlone(Clause&, VerbGroup&) const;
    void denyByVerb(NounPhrase&);
    bool readAfterthought(Draft&);
    bool readOtherTime(Draft&);
    bool readJointBehindComma(Draft&);
    bool readRemark(Draft&);
    void goOnWith(Draft&, Clause next);
    bool readComparedFigure(Draft&);
    bool readChange(Clause&);
    bool readApposition(Draft&);
    bool readSideAction(Draft&);
    bool readSidePhrase(Clause&);
    void readClause(Draft&);
    void close(Draft&, Ending) const;
    bool speaksToReader() const;
    bool speaksOfReader() const;
    bool readHelp(Pieces& text);
    // Talk
    bool readSpokenWords(Clause&, const EnglishWord& verb);
    bool readDirectSpeech(Draft&);
    bool endsWithSpeech() const;
    bool readLeftPreposition(Clause&);
    bool readExclamation(Pieces& text);
    bool readProposal(Pieces& text);
    bool readProposedTime(Pieces& text);
    bool readOutcome(Pieces& text);
    bool readAskedQuality(Pieces& text);
    std::size_t wishLength() const;
    // `main`: the clause that stands before it in English.
    Pieces subordinateClause(const Clause* main = nullptr);
    void addInnerTime(Clause&);
    Clause clauseBehind(std::size_t start, const Clause* main);
    const EnglishWord* actorBeside(std::size_t start) const;
    bool isActorBeside(const Clause&, std::size_t start) const;
    bool areOthers(const Clause& they, std::size_t start) const;
    bool isBehindOthersDeed(std::size_t start) const;
    void leaveKnownSubjectOut(Clause&, std::size_t start) const;
    void sayBecoming(Clause&, const EnglishWord& joint) const;
    Subordination jointOf(Clause&, std::size_t start, const Clause* main) const;
    Clause conditionClause(const EnglishWord& joint);
    Subordination meaningOfAs(const Clause&, std::size_t start) const;
    bool followsByItself(std::size_t start, const Clause* main) const;
    Pieces purpose(); // "To open a file,"
    bool atClauseEnd(std::size_t ahead = 0) const;
    Pieces punctuation(const EnglishWord&) const;

    const std::vector<EnglishWord>& words;
    EnglishKind kind;
    const Style& style;
    std::size_t at = 0, end = words.size();
    static constexpr int MostDepth = 12; // of phrases and clauses within each other
    int depth = 0;
    Work work;
    bool hasGap = false; // of the clause that comes: "the file that you saved" has its object already
    std::string
        headAround; // of the noun phrase around the one that is read: "effect" in "the effect of heat on"
    bool subjectIsIt = false;     // of the clause that is read
    std::string actor;            // the pronoun that is its subject: "we"
    bool inCondition = false;     // "if any part is missing": "any" says nothing there
    int onlyWhen = NoWord;        // "only", which speaks of the condition that comes
    bool inLateCondition = false; // behind the clause whose duty may go on
    bool commaEnds = false;       // in "To open it," or "If it is open,"
    std::size_t stateBegins = 0;  // "make sure …": the first word of what is to be true
    bool inCommand = false;       // behind the verb of an order: "click the file you want to open and …"
    bool isToReader = false;
    std::string condition;       // the joint of the condition that is read: "so that", "while"
    bool isAboutAsker = false;   // "How do I open my file?"
    bool comesTrue = false;      // "before it is closed": what is to happen, not how things are
    std::string mainActor;       // the pronoun that is the subject of the last clause
    bool asksNothing = false;    // "May I remind you that …?"
    int notOnly = NoWord;        // "not only fast but also …": 速いだけでなく
    bool deniesNext = false;     // the clause that comes: "nor is it new"
    bool isSpeakerNamed = false; // behind what is said word for word
    bool deniesInPhrase = false; // "is stored in no file": its verb has to say it
    bool isBeforeDeeds = false;  // in "before opening it and cleaning it"
};

} // namespace translation::ej
