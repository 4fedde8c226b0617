// Makes words of MeCab's small pieces: each reader takes the pieces that say one thing together.
#pragma once

#include "outside/translation_server/je_endings.h"
#include "outside/translation_server/je_phrases.h"

#include <optional>
#include <utility>

namespace translation::je {

// Whether a dictionary has the word in a class that can stand for this part of speech.
bool fits(const Choice&, Part);
// Also accepts できる, いただく, なさる and other verbs that may follow a noun of action where する could
// stand.
bool isSuru(const Morpheme&);

// The base supplies the list of morphemes and the position at. A step either takes pieces from at
// on, adds to words and returns true, or returns false so that the next one is tried. Callers rely
// on at and words being as before after a false, so a step that moves at early has to put it back,
// as readCountOfMore() does.
class WordReader : EndingReader
{
public:
    // The morphemes are taken over and reshaped before the first word is read. The lexicon and the
    // fixed stretches are kept as references, so both must outlive the reader.
    WordReader(std::vector<Morpheme> morphemes, const Lexicon& lexicon,
               const std::vector<FixedStretch>& fixed);
    // To be called once, since it reads up to the end of the morphemes and moves the words out of
    // the reader.
    std::vector<JapaneseWord> run();

private:
    void describeByNeighbours(std::size_t word);
    void takeChosenMeaning(JapaneseWord& word) const;
    // The pointer goes into words and is good only until words grows again.
    const JapaneseWord* nounDescribedBy(std::size_t adjective) const;
    void takeSenseBesideNoun(std::size_t adjective);
    void describe(JapaneseWord& word) const;
    static bool isUnit(const JapaneseWord& word);
    bool isSuperlative() const;
    // Takes count pieces from at on; there must be at least one and all of them must exist. The
    // reference returned goes into words, so a later add() may invalidate it.
    JapaneseWord& add(Part part, std::size_t count, std::string base);
    std::vector<Choice> meanings(const std::string& key, Part part, const Text& reading) const;
    // The number is 0 and the choices are empty when no entry fits; a caller that still wants a
    // word must then take one piece, as readPlain() does.
    std::pair<std::size_t, std::vector<Choice>> longest(Part part) const;
    static Text baseReading(const Morpheme& morpheme);
    bool isApart(const Morpheme& one, const Morpheme& other) const;
    bool isBehindQuality() const;
    void joinUsersWords();
    std::size_t usersWordAt(std::size_t first, Choice& found) const;
    bool readUsersJoint();
    // All steps of readWord() go through here, so that one place can undo any of them when a word
    // of the user would get lost.
    bool read(bool (WordReader::*step)());
    void readWord();
    bool readFixed();
    static Choice ownChoice(std::string_view english, WordClass wordClass);
    bool readFormula();
    bool readSign();
    // Ends in true whatever it is given, so that a step can return its result directly; the
    // conditions must have been tested before.
    bool ask(Part part, std::size_t count, std::string base, std::string_view english);
    JapaneseWord& addTranslated(Part part, std::size_t count, std::string base, std::string_view english);
    JapaneseWord& addPredicate(Part part, std::size_t count, std::string base, std::string_view english);
    bool addAdverb(std::size_t count, std::string base, std::string_view english);
    bool readQuestion();
    bool readAnyone();
    bool readCountOfMore();
    bool readCountQuestion();
    bool readUnknown();
    bool readMany();
    bool readQuestionWord();
    void readPlain(Part part);

    // je_word_phrases.cpp
    bool readRelation();
    bool beginsThing(std::size_t ahead) const;
    bool isVerbStill(std::size_t ahead) const;
    bool readSpan();
    bool readDeniedLimit();
    bool readBurden();
    bool readGoverning();
    bool readSourceOfThing();
    bool readStanding();
    bool readSchedule();
    bool readExemption();
    bool readThingPhrase();
    bool readDeedPhrase();
    bool readSumOrFailure();
    bool readNeed();
    bool readChoice();
    bool readCourtesy();
    bool readSelection();
    bool readKind();
    bool readFeelingOrState();
    bool readOccasion();
    bool readLinkBehindNoun();
    bool readAddition();
    bool readPhrase();
    bool readWalk();
    bool readPickUp();
    bool readRequestedWay();
    std::optional<Pair> pairOf(const Text& noun, const Text& particle, std::string_view predicate) const;
    void putAdverbsBeforePairs();
    bool hasPairAt(std::size_t ahead) const;
    bool hasUsersWord(std::size_t count) const;
    std::pair<std::size_t, std::string_view> adverbialAt() const;
    bool readAdverbialPhrase();
    bool readFrequency();
    bool readResult();
    bool readSoleUse();
    bool readClick();
    bool readWell();
    std::optional<Pair> pairAt(const Morpheme& particle, const Morpheme& last, bool& isAble) const;
    bool readPairBecoming(const Pair& pair, const Morpheme& last);
    bool changeParticle(const Pair& pair);
    Pair pairInContract(Pair pair) const;
    bool readPair();

    // je_word_actions.cpp
    bool isBehindRow() const;
    bool readWishedAction();
    bool readOwnedThing();
    bool readThingGoingOn();
    bool readDoneOrGoingOn();
    bool readPoliteAction();
    bool readPoliteState();
    void mergeWish();
    bool readPolitePrefix();
    bool readApology();
    bool readActionBefore();
    bool readRequestedAction();
    bool readWantedAction(std::size_t polite, std::size_t favour);
    bool readWantedThing(JapaneseWord& word);
    bool isHumbleVerb() const;
    bool isKnownAction(std::size_t ahead) const;
    static std::string verbOfStem(const Text& stem);
    bool readHonorific(const Text& stem);
    static Text activeOf(const Text& verb);
    bool readWayNoun();
    bool readActionNoun();
    bool readVerbalNoun();
    std::string_view splitCompound(const Text& verb, std::vector<Choice>& choices) const;
    bool readChange();
    bool meansAbility(const Morpheme& verb, const Text& active, Part part,
                      std::vector<Choice>& choices) const;
    bool readTimeNeeded(const JapaneseWord& word);
    void readPredicate(Part part);
    void readPredicateEnding(JapaneseWord& word, Part part, std::string_view form, bool potential);
    bool hasActionBefore() const;
    bool readBecoming();
    void takeForm(JapaneseWord& word, std::string_view form);
    bool readSharedAction();
    bool isDeniedFrom(std::size_t verb) const;
    bool readDoneAction(std::size_t count);
    bool readAction(std::size_t count, std::vector<Choice>& nouns);

    // je_word_nouns.cpp
    static bool namesPerson(std::string_view word);
    static bool namesGroup(std::string_view word);
    bool readPrefix();
    std::vector<Choice> meaningsOfParts(const Text& word) const;
    static bool isUsers(const std::vector<Choice>& choices);
    static bool isRegistered(const std::vector<Choice>& choices);
    static void chooseMeaning(JapaneseWord& word, bool isPartOfThing = false, bool isMoon = false);
    std::string firmName(std::size_t first, std::size_t end) const;
    bool isFirmMarkAt(std::size_t ahead) const;
    bool readFirm();
    bool readAddress(); // je_addresses.cpp
    bool readSurname();
    bool isThingNamed(std::size_t count) const;
    void chooseForNeighbours(const Morpheme& last, std::vector<Choice>& choices) const;
    static void describeNoun(JapaneseWord& word, const Morpheme& last);
    bool readMadeOf(std::size_t count, const std::vector<Choice>& choices);
    void readNoun();
    bool isNextNumber(std::size_t comma) const;
    bool readNumbered();
    bool readSchoolClass();
    bool readInning();
    bool readNumber();

    const Lexicon& lexicon;
    // Set by joinUsersWords(). While it is false, read() makes no copies and longest() doesn't
    // look for the user's parts in an entry.
    bool hasUsersWords = false; // among the morphemes
    const std::vector<FixedStretch>& fixed;
    // Steps look back here to learn what stands before at: readFormula() asks whether a clause
    // begins, longest() whether と or a person came before.
    std::vector<JapaneseWord> words;
};

} // namespace translation::je
