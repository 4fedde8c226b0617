// Puts the words of a Japanese sentence into English order.
//
// Japanese says everything about a verb before the verb. So this goes through the words once, keeps what it
// meets, and makes a clause of it all when the verb comes. A clause before a noun describes that noun.
#pragma once

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/je_english.h"
#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_patterns.h"
#include "outside/translation_server/je_words.h"

#include <optional>
#include <span>

namespace translation::je {

struct Nominal
{
    English before, core, behind; // "new" "file" "of the folder"
    std::string particle;
    int particleWord = NoWord;
    const JapaneseWord* head = nullptr;
    bool determined = false, plural = false, adjective = false, time = false, bare = false, asks = false,
         yours = false;
    bool isRepeated = false;         // "every 6 months" and "within 30 days" have no preposition
    bool isTopic = false;            // については
    bool isFact = false;             // 延期することが: what "it" stands for
    bool isNew = false;              // 犬を飼う: nobody has heard of it yet
    std::string relation;            // "後" of 使用後
    Text ownArticle;                 // "the" of "the Product", as the user wants 製品
    std::optional<Text> preposition; // "on", where the verb's sense has one of its own
    Text link;                       // "or", before its preposition: 雨の日や川の近くでは
    int linkWord = NoWord;

    void become(English words); // which say all that was said of it, articles too
};

enum class Person { First, Third, Plural, Base }; // Base: "be", where the user wants no person
enum class ClauseForm { Finite, Infinitive, Gerund, Relative, Imperative };

// What a clause says, on its way from Japanese order to English.
struct Clause
{
    const JapaneseWord& predicate;
    ClauseForm form;
    std::string verb;           // the English one; "be" for adjectives and nouns
    Ending shown;               // what the English verb tells, where it differs from the Japanese one
    English complement;         // what "be" links to the subject
    std::vector<Nominal> parts; // that have none of the roles below
    std::vector<English> ways;  // adverbs
    struct
    {
        std::optional<Nominal> subject, object, topic;
    } roles;
    std::optional<Nominal> agent;        // "弟に掃除させる"
    std::string agentsVerb;              // "stop" for やむ with 雨; empty: the predicate's own
    std::optional<JapaneseWord> wording; // the predicate with another English verb
    Person person = Person::Third;
    bool isWriters = false;    // the writer does it, whatever the user calls him
    bool isTellers = false;    // a pattern found that the writer tells of himself
    Text supplied;             // the subject that nobody named: "you"
    Text receiver;             // "me", who is given the object
    bool isTurned = false;     // passive only because the user wants it so where nobody is named
    bool isNewSubject = false; // "a letter"
    bool saysNobody = false;   // the noun denies it, not the verb
    bool isYetToCome = false;  // まだ, and the verb denies
    bool asksComplement = false, asksObject = false;

    // Takes the first part out of the rest, if there is one. A time with は stays.
    std::optional<Nominal> take(std::string_view particle);
    std::optional<Nominal> take(bool (*isWanted)(const Nominal&));
    bool has(std::string_view particle) const;
    bool has(std::string_view particle, std::initializer_list<std::string_view> nouns) const;
    bool has(bool (*isWanted)(const Nominal&)) const;
    bool hasPersonFor(std::string_view particle) const;
    void sayWith(Text english, std::string lemma);
};

Person personNamed(const Text& subject); // "you": plural
void makePlural(Nominal&);
void makeGeneral(Nominal&); // カーテンや家具: any of them
bool isCountless(const Nominal&);
bool isNewThing(const Nominal&);
bool isActor(const Nominal&); // who can do something by himself
bool isPerson(const Nominal&);
bool isToPerson(const Nominal&);
bool isFact(const Nominal&);   // 延期することが
bool isInHand(const Nominal&); // 両手で
bool isStart(const Nominal&);
Text habitualTimeOf(
    const JapaneseWord& noun);    // 日曜日: "on Sundays"; empty for what is no time of the week or year
bool isPastStart(const Nominal&); // 昨日から
bool isSpan(const Nominal&);      // 10年住んでいる
bool isAmong(std::string_view noun, std::initializer_list<std::string_view> nouns); // 乾電池 is a 電池, too
std::string verbWithObject(const JapaneseWord& verb,
                           const Nominal& object); // "raise" for 立てる with ワイパー

bool hasPreposition(std::string_view words);        // "after a meal" for 食後
bool isStateInWords(std::string_view english);      // "a fast runner": it stands behind its noun
Text prepositionNamed(const std::string& particle); // empty when the verb decides

bool isEvent(std::string_view noun); // 説明会, 一次面接: it is held
bool isHumble(const JapaneseWord& verb);
bool isActing(const JapaneseWord& noun);  // a person, a firm or a machine
bool isTrait(const JapaneseWord& noun);   // 耐久性, 温度: what a thing has, and what does nothing itself
bool isHarmful(const JapaneseWord& verb); // 感電する
bool isOwnAction(const JapaneseWord& verb); // what people tell of themselves, or of their firm
bool isFirmAction(const JapaneseWord& verb);
bool isDoneToPeople(const JapaneseWord& verb); // 招待する, where a person may be its object
bool isDoneByThings(const JapaneseWord& verb); // "it" does it, where nobody is named
bool isPeoplesAction(std::string_view verb);   // 眠る, 約束: no thing does it

// 甲は, 従業員は, 前項の: who and what only rules speak of, in plain words
bool isOfRules(const std::vector<JapaneseWord>& words);
bool isWomansName(std::string_view);
bool isSinoAction(const JapaneseWord& verb); // 実施, 調査: what reports tell without a doer

// 雨の日や川の近くでは: each of the two with its particle, and a mark between them
std::vector<JapaneseWord> withRolesInRows(std::vector<JapaneseWord> words);

// 琵琶湖は日本最大の湖で、: what it is, and not where
std::vector<JapaneseWord> withIdentities(std::vector<JapaneseWord> words);
// 蛇口から濁った水が出る as 濁った水が蛇口から出る
std::vector<JapaneseWord> withPhrasesAtTheirVerbs(std::vector<JapaneseWord> words);

class Grammar
{
public:
    Grammar(std::vector<JapaneseWord> words, const JapaneseKind& kind, const Style& style)
        : words(
              withRolesInRows(withDistantEndings(withPhrasesAtTheirVerbs(withIdentities(std::move(words)))))),
          kind(kind), style(style)
    {}
    Pieces sentence();

    // "he", of whom the sentence before told and this one may go on: 母は出かけています。戻ったら…
    void goOnAbout(Text person) { spokenOf = std::move(person); }
    const Text& tellsOf() const { return spokenOf; }

private:
    const JapaneseWord& earlier(std::size_t count) const // an empty word before the sentence's first
    {
        static const JapaneseWord none;
        return at >= count ? words[at - count] : none;
    }
    const JapaneseWord* peek(std::size_t ahead = 0) const
    {
        return at + ahead < words.size() ? &words[at + ahead] : nullptr;
    }
    bool isParticle(std::string_view base, std::size_t ahead = 0) const
    {
        return peek(ahead) && peek(ahead)->part == Part::Particle && peek(ahead)->base == base;
    }
    const JapaneseWord* nextPredicate() const;
    bool isComma(std::size_t ahead = 0) const;
    void skipSymbol();

    English quoted(std::size_t first, std::size_t end, Text teller, bool isToDo, bool isPlan = false) const;
    bool readFrame();
    bool readStatement();
    bool readReport();
    bool readSuspicion();
    bool readAgreement();
    bool readFinding();
    bool readGeneralView();
    bool readNamedFact();
    std::size_t factBefore(std::size_t verb) const;
    bool readRowMark();
    bool joinDescribed(Nominal&);
    bool joinPhrases(Nominal&);
    bool readTable();                // je_tables.cpp
    std::size_t exampleMark() const; // je_examples.cpp
    English exampleOf(const JapaneseWord& predicate);
    bool readExample(const JapaneseWord& predicate);
    void linkRow(std::vector<Nominal>& parts, const JapaneseWord& predicate);
    void sayFragments();
    void readDeterminer();
    bool readAdverbOfThing(const JapaneseWord& adverb);
    void askPolitely();
    bool readAdverbSaidElsewhere(const JapaneseWord& adverb);
    bool readAdverbOfNext(const JapaneseWord& adverb);
    void readAdverb();
    bool isYet(const JapaneseWord& adverb) const;
    bool deniesNext() const;
    bool hardlyDoesNext() const;
    bool asksSomething() const;
    void readInterjection();
    bool growsTogether() const;
    void readAdverbialAdjective(const JapaneseWord& adjective);
    void readAdjective();
    bool describesSubject() const;
    std::vector<JapaneseWord>::const_iterator closingParenthesis() const;
    bool isDoneByReader(const JapaneseWord& verb, const JapaneseWord& subject) const;
    bool readParentheses();
    bool addressReader();
    bool readMatterBefore();
    bool readLack(const JapaneseWord& predicate);
    bool readHope(const JapaneseWord& predicate);
    bool readFirstTime(const JapaneseWord& predicate);
    bool readFirstQuality(const JapaneseWord& predicate);
    bool readFirstOfClauses(const JapaneseWord& predicate);
    bool readSecondQuality(const JapaneseWord& predicate);
    bool isOwnPlan(const JapaneseWord& condition) const;
    English whoOrWhat(const JapaneseWord& predicate);
    void readSymbol();

    // Noun phrases (je_nouns.cpp, and beside it je_measures, je_times, je_labels, je_owners and je_roles)
    enum class Progress { GoesOn, Ends, IsTaken }; // IsTaken: it already is where it belongs
    bool beginsNoun(std::size_t ahead) const;
    std::string readParticle(int& word);
    void readNominal();
    Progress readPredicateOf(Nominal&);
    Progress readPartOf(Nominal&);
    bool isNumberOf(std::size_t ahead, std::string_view unit) const;
    bool readWeekdayOfMonth(Nominal&);
    bool readPartOfPeriod(Nominal&);
    bool readYear(Nominal&);
    bool readTime(Nominal&);
    bool readOrdinal(Nominal&);
    bool isLabel() const;
    English messageIn(std::span<const JapaneseWord> said) const;
    bool readLabel(Nominal&);
    bool readSpeech();
    bool readRemark(Nominal&);
    Progress readNumber(Nominal&);
    bool readSizes(Nominal&); // je_sizes.cpp
    bool readCentury(Nominal&, const JapaneseWord& number, const Text& digits);
    bool readRoad(Nominal&, const JapaneseWord& number, const Text& digits);
    Progress endMeasure(Nominal&, const JapaneseWord& unit, const Text& digits);
    bool isRangeOf(const JapaneseWord& unit) const;
    bool readShareOf(const Nominal&, const JapaneseWord& number, const Text& digits);
    bool readRate(Nominal&, const JapaneseWord& number, const Text& digits);
    bool hasRest(const JapaneseWord& unit) const;
    void readTimeAhead(const JapaneseWord& predicate);
    std::optional<Progress> readDayOrAge(Nominal&, const JapaneseWord& number, const Text& digits);
    bool readDifference(const JapaneseWord& number, const Text& digits);
    std::optional<Progress> readRepetition(Nominal&, const JapaneseWord& unit);
    Progress readMeasure(Nominal&, const JapaneseWord& number, const Text& digits);
    bool countBefore(const Nominal& number, const Unit&, bool isSingle);
    bool countSelf(Nominal&, const JapaneseWord& number, const Text& digits);
    English measured(const JapaneseWord& number, const Text& digits, const JapaneseWord& unit);
    bool isDayOfMonth(const JapaneseWord& unit, const Text& digits, bool hasMonth) const;
    bool readLimit(Nominal&);
    bool describeWithMeasure(Nominal&, const JapaneseWord& number, const Text& digits, Unit::Kind);
    bool isUseOfNext(const JapaneseWord& word) const;
    Progress readNoun(Nominal&);
    bool readNumberedOffice(Nominal&, const JapaneseWord&);
    bool readSpanBefore(Nominal&, const JapaneseWord&) const;
    bool readMostBefore(Nominal&, const JapaneseWord&) const;
    bool sayPronoun(Nominal&, const JapaneseWord&) const;
    bool sayPartOfNoun(Nominal&, const JapaneseWord&) const;
    bool sayTitle(Nominal&, const JapaneseWord&);
    bool sayNoun(Nominal&, const JapaneseWord&);
    bool relateTime(Nominal&, const JapaneseWord&);
    void ownEvent(Nominal&, bool isEvent = false) const;
    bool readScopeBefore(const JapaneseWord&);
    bool readPeriodBefore(const Nominal&, const JapaneseWord&);
    bool readChange(Nominal&);
    bool describeWithMeasuredQuality(const Nominal& measure);
    bool readEquation();
    bool opensSentence() const;
    void place(Nominal&, std::string particle, std::size_t length);
    bool readPlace(Nominal&);
    bool readPosition(Nominal&);
    bool readTimeBefore(Nominal&);
    bool readCause(Nominal&);
    bool readPurpose(Nominal&);
    English allOf(Nominal group) const;
    bool readOwner(Nominal&);
    bool readPoliteOwner(Nominal&);
    bool readStated(Nominal&);
    bool readOneOfGroup(Nominal&);
    bool readFeature(Nominal&);
    bool readWholeOrPart(Nominal&);
    bool describeWithOffice(Nominal&);
    bool describeWithPosition(Nominal&);
    bool describeWithKind(Nominal&);
    bool describeWithDate(Nominal&);
    bool describeWithGroup(Nominal&);
    bool describeWithAmount(Nominal&);
    bool describeWithPossessive(Nominal&);
    bool describeWithName(Nominal&);
    bool describeWithQuality(Nominal&);
    bool describeWithLooks(Nominal&);
    English ageOf(const Nominal&) const;
    void describeWithNoun(Nominal&);
    void sayJoined(Nominal&);
    bool readListed(Nominal&);
    bool isRowWithComma() const;
    bool readOpenRange(Nominal&);
    bool isPartOfStatedList(const Nominal&) const;
    bool readPair(Nominal&);
    bool readChoice(Nominal&);
    bool readJoined(Nominal&);
    bool readPartner(Nominal&);
    enum class Range { Named, Open, New }; // AとB, AやB, and AとBが必要
    void joinNext(const Nominal& given, Text joint, int word, Range = Range::Named, bool isOwner = false);
    void sayBodyPart(Nominal&) const;
    bool isOnOwner(const Nominal& owner) const;
    void readRole(Nominal&);
    void choosePlainParticle(Nominal&) const;
    void sayEven(Nominal&) const;
    bool readRoleInNext(Nominal&);
    void sayMeans(Nominal&) const;
    void sayComparison(Nominal&) const;
    void readSpan(Nominal&);
    void sayRelation(Nominal&) const;
    void readShareOfGroup(Nominal&);
    void readFocus(Nominal&);
    void joinPair(Nominal&);
    void describeNext(Nominal&);

    // What a predicate ends (je_predicates.cpp, je_circumstances.cpp, je_facts.cpp, je_relative_clauses.cpp).
    // False: it ends something else.
    void readPredicate();
    void sayOpening();
    bool readCarried(const JapaneseWord& predicate);
    bool readInnerStep(const JapaneseWord& predicate);
    bool readFormalNoun(const JapaneseWord& predicate);
    bool readOutcome(const JapaneseWord& predicate);
    bool readFactOfVerb(const JapaneseWord& predicate, const JapaneseWord& noun);
    struct FactUse
    {
        bool isNamed, isPurpose, isDecision, isAim; // "that he goes", "to go", "decide to go", "hope to go"
    };
    FactUse useOfFact(const JapaneseWord& noun, const std::vector<Nominal>& outer) const;
    English sayFact(const JapaneseWord& predicate, const JapaneseWord& noun, FactUse);
    void sayDecision(const JapaneseWord& deed);
    bool readFact(const JapaneseWord& predicate);
    bool readAddition(const JapaneseWord& predicate);
    bool readPurposeOfText(const JapaneseWord& predicate);
    bool readJudgedFact(const JapaneseWord& predicate);
    bool readMeans(const JapaneseWord& predicate);
    bool isPlenty(const Clause&) const;
    English plenty(Clause&);
    void makeCompensate(Clause&) const;
    void chooseReportVerb(Clause&) const;
    void denyThing(Clause&) const;
    bool hasOwnTopicLater() const;
    bool isStepOfRule() const;
    bool readOutlook(const JapaneseWord& predicate);
    void readState(const JapaneseWord& predicate);
    bool readCircumstanceOfNoun(const JapaneseWord& predicate);
    bool isCircumstance(const JapaneseWord& predicate, const JapaneseWord& noun) const;
    bool isAimOf(const JapaneseWord& predicate, const JapaneseWord& noun, std::string_view particle) const;
    bool readNeedOrDegree(const JapaneseWord& predicate, const JapaneseWord& noun, std::string_view particle,
                          int word);
    bool endsInPast() const;
    JapaneseWord timelessIn(const JapaneseWord& predicate, const JapaneseWord& noun) const;
    bool isOwnFinding(const JapaneseWord& predicate, const JapaneseWord& noun) const;
    std::vector<Nominal> setCheckAside(const JapaneseWord& predicate);
    bool isToldAsAction(const JapaneseWord& predicate, const JapaneseWord& noun) const;
    bool sayCircumstance(const JapaneseWord& predicate, const JapaneseWord& noun, std::string_view particle);
    bool readCircumstance(const JapaneseWord& predicate);
    bool readAction(const JapaneseWord& predicate);
    bool readComparedDeed(const JapaneseWord& predicate);
    bool readLimit(const JapaneseWord& predicate);
    bool readGround(const JapaneseWord& predicate); // je_grounds.cpp
    bool isToldWithNext() const;
    bool isConditionOfNoun() const;
    bool readComparedExtent(const JapaneseWord& predicate);
    bool readExtentOfNoun(const JapaneseWord& predicate);
    bool readDegree(const JapaneseWord& predicate);
    bool isSoMuch(const JapaneseWord& predicate) const;
    bool readAim(const JapaneseWord& predicate);
    bool readAskedClause(const JapaneseWord& predicate);
    bool readAskedMeans(const JapaneseWord& predicate);
    English whatOneFeels(const JapaneseWord& predicate, const JapaneseWord& told);
    Text knowerOf(const JapaneseWord& told, const JapaneseWord& verb,
                  const std::optional<Nominal>& hearer) const;
    JapaneseWord reportedBy(const JapaneseWord& verb, const JapaneseWord& predicate, bool isOpen) const;
    bool readAlso(const JapaneseWord& predicate);
    bool asksLater(const JapaneseWord& predicate) const;
    bool readAlternative(const JapaneseWord& predicate);
    std::vector<Nominal> setSpeakerAside(const JapaneseWord& predicate, const JapaneseWord& verb,
                                         bool isQuoted);
    bool readSaidClause(const JapaneseWord& predicate);
    English describedByPlace(const JapaneseWord& predicate);
    English describedByOwner(const JapaneseWord& predicate);
    English describedByHandling(const JapaneseWord& predicate);
    English describedByContents(const JapaneseWord& predicate);
    English describedByEvent(const JapaneseWord& predicate);
    English describedByPart(const JapaneseWord& predicate, bool isAttribute);
    English describedByQuality(const JapaneseWord& predicate);
    bool isPurposeOfNoun(const JapaneseWord& predicate) const;
    English describedByDeed(const JapaneseWord& predicate);
    English describedByScene(const JapaneseWord& predicate);
    English describedByPartner(const JapaneseWord& predicate);
    English describedByOther(const JapaneseWord& predicate);
    English described(const JapaneseWord& predicate);
    Text stateOf(const JapaneseWord& predicate) const;
    std::vector<Nominal> setOuterAside(const JapaneseWord& predicate);
    bool isLaterVerbFree() const; // je_outer_subjects.cpp
    std::vector<Nominal>::iterator subjectOfLater(const JapaneseWord& predicate);
    void describeNoun(const JapaneseWord& predicate, std::vector<English>& outerWays);
    bool readRelativeClause(const JapaneseWord& predicate);
    bool describeNext(const JapaneseWord& predicate);
    bool isTreatedNext(const Nominal& thing, const JapaneseWord& omitted) const;
    bool readWay(const JapaneseWord& predicate);
    bool requestOrStepFollows() const;
    bool readDespite(const JapaneseWord& predicate);
    bool readWarned(const JapaneseWord& predicate);
    std::string_view openJointOf(const JapaneseWord& predicate) const;
    bool readAfterOfNoun(const JapaneseWord& predicate);
    bool readFirstStep(const JapaneseWord& predicate);
    bool readCondition(const JapaneseWord& predicate);
    Text readLink();
    std::vector<Nominal> takeSecondRound();
    void joinRounds();
    bool isContentOfNoun(std::size_t predicate) const;
    bool isInCondition() const;
    bool findAbility(const JapaneseWord& predicate);
    bool isOwnView(std::size_t predicate) const;
    bool isListDenied() const;
    bool isOfNounBehind(const JapaneseWord& predicate) const;
    bool readSubjectMatter(const JapaneseWord& predicate);
    bool isPersonAddressed() const;
    JapaneseWord sharingEnd(const JapaneseWord& predicate, bool asks, bool laterAsks) const;
    void askPolitely(const JapaneseWord& predicate, bool asks, bool laterAsks);
    bool readDeduction(const JapaneseWord& predicate);
    void sayJoint(const JapaneseWord& predicate);
    bool isPartOfReason() const;
    bool isPartOfCase() const;
    void readMainClause(const JapaneseWord& predicate);
    bool hasArgument(std::string_view particle) const;
    std::vector<Nominal> setFirstAside(bool isOuter);
    std::vector<Nominal> setTopicAside(const JapaneseWord& predicate);
    std::vector<Nominal> setDistantAside(const JapaneseWord& predicate);
    std::vector<Nominal> setAroundAside(const JapaneseWord& predicate);
    void shareDuty(JapaneseWord& predicate) const;
    bool describesLater() const;
    bool tellsTroubleLater() const;
    bool describesPersonLater() const;
    bool readException(const JapaneseWord& predicate);
    bool readOpinion(const JapaneseWord& predicate);
    bool readReason(const JapaneseWord& predicate);
    bool readJudgement(const JapaneseWord& predicate);
    void judge(const JapaneseWord& deed, const JapaneseWord& judgement, const JapaneseWord* degree);
    bool isReadersOwn() const;
    bool isObjectNamedLater() const;
    bool readOnly(const JapaneseWord& predicate);
    bool readReader(const JapaneseWord& predicate);
    void ensure(const JapaneseWord& predicate, const JapaneseWord& aim, int word, std::vector<Nominal> outer);
    bool readManner(const JapaneseWord& predicate);
    English tellerBefore(const JapaneseWord& told, std::vector<Nominal>& outer);
    std::optional<Nominal> personTold();
    bool isPartOfFact() const;
    bool isPartOfPermission() const;
    bool isPartOfJudged() const;
    bool isWrongGround(const JapaneseWord& predicate) const;
    bool readShared(const JapaneseWord& predicate);
    void addClause(English clause, const JapaneseWord& predicate);
    const JapaneseWord* lastPredicate() const;
    bool requestFollows() const;
    bool isPoliteReason() const;
    void sayAsTold(const std::vector<Nominal>& what, const JapaneseWord& predicate);
    Text pronounFor(const Nominal&) const;

    // Frames of letters (je_letters.cpp)
    const JapaneseWord* wordBehind(std::size_t& ahead, English& much) const;
    bool readThanks(const JapaneseWord& predicate);
    bool readRegret(const JapaneseWord& predicate);
    bool readFeeling(const JapaneseWord& predicate);
    bool readNews(const JapaneseWord& predicate);
    void sayLeft();

    // A clause in its steps (je_clauses.cpp)
    English clause(const JapaneseWord& predicate, ClauseForm);
    English mainClause(const JapaneseWord& predicate, ClauseForm = ClauseForm::Finite);
    English sharedVerbs(Clause& with);
    English askShared(Clause& clause, const English& subject, const English& verbs);
    Clause gather(const JapaneseWord& predicate, ClauseForm);
    void setChoicesAside(Clause&);
    English complementOf(const JapaneseWord& predicate, std::vector<Nominal>& parts);
    English complementOf(const Nominal& noun) const;
    bool denyWithNoun(std::vector<Nominal>& parts, std::string_view verb, bool isPassive) const;
    void joinBoth(Clause&) const;
    void nameNobody(Clause&);
    English withManner(Clause&, English verbs) const;
    English withFrequency(Clause& clause, English verbs) const;
    void sayTimeFirst(Clause&);
    English sayAll(Clause&);
    bool isNeedOfAll(const Clause&) const;
    void sayReader(Clause&, English& said) const;
    bool saySubject(Clause&, English& said) const;
    void sayPredicate(Clause&, English& said);
    void rememberSubject(Clause&);
    void rememberThing(const Clause&);
    Person personDescribed(ClauseForm) const;
    bool isExistence(const Clause&) const;
    English existence(Clause&);
    bool isDoneToSubject(const Clause&) const;
    English sayVerbs(Clause&, const English& subject);
    English asked(const English& subject, const English& verbs) const;
    English askedFor(std::vector<Nominal>& parts);
    bool isNews(const Clause&) const;
    void sayFirstAdverbs(Clause&, English& said) const;

    // Subject, object and topic (je_clause_roles.cpp)
    void giveRoles(Clause&);
    void giveTopic(Clause&) const;
    void readPolitePassive(Clause&) const;
    void giveObjectOfFeeling(Clause&) const;
    void giveHolder(Clause&) const;
    void giveMatter(Clause&) const;
    void sayOwnMatter(Clause&) const;
    void giveTopicToThing(Clause&) const;
    void doToTopic(Clause&) const;

    // Which English verb (je_verb_choice.cpp, je_wordings.cpp, je_reports.cpp)
    void stateIdentity(Clause&) const;
    void chooseVerb(Clause&) const;
    void changeRoles(Clause&) const;
    void giveToReader(Clause&) const;
    void sayState(Clause&, Text state) const;
    void wordBesideNoun(Clause&) const;
    bool takeSense(Clause&) const; // je_senses.cpp
    std::optional<std::string> nounBeside(const Clause&, std::string_view role) const;
    void doToActor(Clause&) const;
    void sayWhoseRight(Clause&) const;
    void sayWhatLettersTell(Clause&) const;
    void sayStateOrDate(Clause&) const;
    void sayWhatBecomes(Clause&) const;
    void sayWhatIsSupported(Clause&) const;
    void sayWhatIsSet(Clause&) const;
    void sayWhatIsHeard(Clause&) const;
    void sayWhatOpens(Clause&) const;
    void sayAmounts(Clause&) const;
    void sayWhatRulesSay(Clause&) const;
    void sayMeeting(Clause&) const;

    // Who does it, or has it done, and when (je_voice.cpp)
    void findDoer(Clause&) const;
    void findWhoIsLet(Clause&) const;
    bool isDescribedDoer() const;
    void chooseVoice(Clause&);
    void sayAchieved(Clause&) const;
    void chooseTime(Clause&) const;
    void leaveDoerOut(Clause&) const;
    void findAgent(Clause&) const;
    void giveThingToReader(Clause&) const;
    void chooseAbility(Clause&) const;
    bool goesOnSince(const Clause&) const;
    bool hadHappened(const Clause&) const;
    bool hasHappened(const Clause&) const;
    void shareAspect(const JapaneseWord& last, Ending&, const JapaneseWord& predicate) const;
    void chooseAspect(Clause&) const;
    void offerOrPlan(Clause&) const;
    void sayIntention(Clause&) const;

    // What stands behind the verb (je_objects.cpp)
    void dropLooseEnd(Clause&) const;
    bool takesNamedThing(const Clause&) const;
    bool needsSuppliedObject(const Clause&) const;
    Text suppliedObject(const Clause&) const;
    void sayPerson(Clause&, English& said) const;
    bool isForMe(const Clause&) const;
    void sayReceiver(Clause&, English& said) const;
    void sayObject(Clause&, English& said) const;
    bool isNewObject(const Clause&, const Nominal& object) const;
    void sayPersonFirst(Clause&, English& said) const;
    void sayCircumstances(Clause&, English& said) const;
    English ownedBy(const Clause&, English way) const;
    bool sayTime(const Clause&, const Nominal& part, English& said) const;
    void sayCircumstance(const Clause&, const Nominal& part, English& said) const;

    // How a thing is spoken of: "a dog", "my umbrella" (je_mentions.cpp)
    bool tellsStory(const Clause&) const;
    Text ownerIn(const Clause&) const;
    bool sayOwn(const Clause&, Nominal&) const;
    void mentionObject(Clause&) const;
    void mentionSubject(Clause&) const;
    Text ownerInSentence(bool isTopic = false) const;
    Text ownerLeftOpen() const;
    Text ownerBefore(const Nominal& kin) const;
    void mentionMany(Nominal&) const;
    void mentionAsNew(Nominal&) const;
    bool getsThings() const;
    void mentionPlace(const Clause&, Nominal&) const;
    void sayReflexive(const Clause&, Nominal&) const;
    bool readHeard(const JapaneseWord& predicate);

    // Who is meant (je_persons.cpp)
    bool hasDirectObject(const JapaneseWord& verb) const;
    bool endsInStep(const JapaneseWord* last) const;
    bool isInstruction() const;
    bool isInstructionByRule() const;
    bool isInstructionByExample() const;
    bool isItem() const;
    bool isImpersonal(const Clause&) const;
    bool isNamedElsewhere() const;
    bool tellOfSharedThing(Clause&);
    Text joinSubject(Text subject);
    bool followsAction(const JapaneseWord& last) const;
    bool isAdvice(const JapaneseWord& last) const;
    bool isBan(const JapaneseWord& last) const;
    Text reader() const;
    Text laterActor() const;
    Text laterPerson(bool mayHelp) const;

    // Whom a clause without a subject is about (je_subjects.cpp)
    struct Omission;
    Text suppliedSubject(Clause&) const;
    Text asUserSays(Text subject, const Ending&) const;
    bool canBeLeftOut(const Clause&, const Text& subject) const;
    bool isDescribedThing(const JapaneseWord& predicate) const;
    Omission omissionIn(const Clause&) const;
    std::vector<std::string> subjectClues(const Omission&, std::u16string_view byRule) const;
    std::vector<std::string> stepClues(const JapaneseWord& last, bool byRule) const;
    Text otherNamed(const Omission&) const;
    enum class Answer { Likely, Certain };
    Text asExampled(const Omission&, Text byRule, Answer answer) const;
    std::optional<Text> subjectSeenFromAround(const Omission&) const;
    std::optional<Text> certainSubject(const Omission&) const;
    std::optional<Text> subjectOfDocuments(const Omission&) const;
    std::optional<Text> subjectNamed(const Omission&) const;
    Text likelySubject(const Omission&) const;

    // English words (je_verbs.cpp)
    English textOf(const JapaneseWord&) const;
    Text qualityOf(const Nominal&) const;
    English whole(const Nominal&, bool indefinite = false) const;
    English article(const Nominal&, bool indefinite) const;
    English articleByWords(const Nominal&, bool indefinite) const;
    English asObject(const Nominal&, bool indefinite = false) const;
    English verbPhrase(const JapaneseWord& predicate, Ending, Person, ClauseForm,
                       const English& complement) const;
    Person personOf(const Nominal&) const;
    Text prepositionFor(const Nominal&, const std::string& verb, bool hasObject) const;
    Text prepositionBeside(const Clause&, const Nominal&, bool hasObject) const;

    const std::vector<JapaneseWord> words;
    const JapaneseKind& kind;
    const Style& style;
    const bool isRules = isOfRules(words); // of a contract or a company, which ask nobody in person
    mutable std::optional<bool> isStep;    // what isInstruction() found
    std::size_t at = 0;
    Work work;

    std::vector<Nominal> arguments; // of the verb to come
    std::vector<English> adverbs;
    std::size_t apart = 0, apartAdverbs = 0; // how many of them stand before a comma
    // Verbs that share the subject and the end of the one to come: 洗って乾かせば
    struct Shared
    {
        const JapaneseWord* predicate;
        std::u16string_view joint;
        std::vector<Nominal> parts;
        std::vector<English> ways;
    };
    std::vector<Shared> shared;
    English modifier, details; // of the noun to come: "new", "that I bought"
    English measureTail;       // "after the arrival", of the time to come
    English joinedToLast;      // "the bus or", of the predicate to come: バスまたは電車です
    English ahead;             // "10 minutes", of the "before" to come
    English firstDetail;       // "that is near the station", of `detailed`: 駅に近くて便利なホテル
    const JapaneseWord* detailed = nullptr;
    bool determinedNext = false, pluralNext = false;
    Text spokenOf;            // "he", whom this sentence or the one before names
    Text speaker;             // "he", for what he says of himself
    Text lastActor;           // "he", for who is named in a clause before: 会員が死亡したとき
    Text actorBefore;         // and who was before him
    bool changesNext = false; // 大きくする
    bool leavesNext = false;  // 開けたままにする
    Text lastThing;           // "it" or "them", for the last thing spoken of
    Text lastSubject;         // "he", who also does what follows: 彼は起きて、走る
    bool lastActs = false;    // the last subject is a firm, which can do what people do
    bool sharesVerb = false;  // one of several verbs with one object is read
    bool lastIsDone = false;  // the last subject is a thing that something is done to
    Text doer;                // "he", of the clause that is being said
    Text saidAloud;           // the last subject that English needed and Japanese has none for
    Text joinedSubject;       // whom the clause before "and" is about, so that he needs no second name
    English inner;            // the first part of the condition to come: 小さくて聞こえないとき
    English text;             // what is complete
    bool isQuotation = false; // somebody says it, and tells nobody what to do
    const JapaneseWord* row = nullptr;       // the mark between two parts that share a particle
    Text lastLink;                           // "or", before the last of a row that commas part
    bool asksNow = false;                    // the sentence is a question
    English choices;                         // "dogs or cats", of 犬と猫とどちらが
    bool asksTrue = false;                   // "is it true that" stands before what follows
    bool asksBoth = false;                   // "could you" stands before both verbs
    bool isMain = false;                     // the clause is no part of another one
    bool inList = false, ownsList = false;   // 電気、ガス、水道の料金
    bool isOnly = false;                     // しか: the verb to come denies everything else
    bool asksNext = false;                   // どの: the noun to come is what is asked for
    English questionWord;                    // "why", "how": what the clause to come asks for
    bool saysYet = false;                    // まだ, and the verb denies
    bool feelsFree = false;                  // お気軽に
    const JapaneseWord* excessive = nullptr; // 薄い in 声が聞こえるほど壁が薄い
    English outcome;                         // "that you can hear", of it
    English alternatives;                    // "you pay or", of 払うか返すか
    English examples;                        // "smoke coming out", of 煙が出る、焦げるなどの異常
    bool isInside = false;                   // a question within a sentence: "where he lives"
    Text owner = u"my";                      // of the mother that nobody is named for
};

} // namespace translation::je
