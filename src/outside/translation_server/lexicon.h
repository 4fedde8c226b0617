// All dictionaries that a translation uses, asked in their order: defined words, what was learnt, the user's
// own dictionaries, the basic one.
#pragma once

#include "outside/dictionary/dictionary_file.h"
#include "outside/translation_server/attachments.h"
#include "outside/translation_server/clue_weights.h"
#include "outside/translation_server/je_experience.h"
#include "outside/translation_server/sentence.h"
#include "outside/translation_server/user_words.h"
#include "outside/translation_server/verb_senses.h"

#include <array>
#include <bitset>
#include <list>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace translation {

struct Choice
{
    // The user's own words say how a sentence is read, and what stands for them. What the user chose among
    // the meanings of a word, once or for all sentences, says only the latter.
    enum class Source { Dictionary, OwnWord, Chosen };

    dictionary::Entry entry;
    int dictionary = 0; // its id
    Source source = Source::Dictionary;
    // No rule of the grammar knows better than the user.
    bool isWanted() const { return source != Source::Dictionary; }
};

// Of a Choice that the user made for one place only: grammar takes it for no dictionary's usual word.
inline constexpr int ChosenHere = -1;

// The meaning that the user chose for the word at this place of the sentence.
struct ChosenMeaning
{
    Range place;
    WordClass wordClass = WordClass::None;
    std::string translation;
    int dictionary = 0;        // that has it
    bool changesClass = false; // the sentence is to be read with another part of speech here
};

class Lexicon
{
public:
    struct Source
    {
        int id = 0;
        std::string path;
        bool write = false, learning = false;
        bool operator==(const Source&) const = default;
    };

    // `basic`: the file that a source without a path stands for.
    Lexicon(std::string basic, bool englishHeadwords);
    Lexicon(const Lexicon&) = delete;
    Lexicon& operator=(const Lexicon&) = delete;
    // Gives the index of the first dictionary that cannot be used as asked; the old ones stay then.
    std::optional<std::size_t> use(const std::vector<Source>& sources);
    void define(std::vector<dictionary::Entry> definedWords);

    // Best first. `only`: the ids of the dictionaries to ask; empty for all.
    const std::vector<Choice>& find(const std::string& key) const;
    bool hasPrefix(const std::string& key) const; // whether a longer headword begins so
    std::vector<Choice> find(const std::string& key, const std::vector<int>& only) const;
    // The user's translation of a whole sentence, or nothing.
    std::optional<Choice> sentenceLike(std::string_view text) const;

    // What the basic dictionary knows about a word besides its translation; of English ones only persons.
    // What verbs have as their object it knows of both languages, "note that …" of English.
    enum Trait { NeedsObject, IsPerson, IsGroup, HasNoObject, IsOfPeople, TakesFact, TraitCount };
    bool has(Trait trait, const std::string& headword) const { return traits[trait].contains(headword); }

    // What verbs mean beside which nouns, and which kind of thing a noun names.
    const VerbSenses& verbSenses() const { return senses; }

    // Whom Japanese clauses without a subject are about
    const je::SubjectExperience& subjectExperience() const { return subjectsLearnt; }
    // Which classes English words have together
    const ClueWeights& classExperience() const { return classesLearnt; }
    // What a phrase with a preposition belongs to in English
    const Attachments& attachments() const { return attachmentsLearnt; }

    // "United Nations" for "UN": another headword with one of these meanings and these initials.
    std::string spelledOut(std::string_view abbreviation, const std::vector<Choice>& meanings) const;

    // Keep it for as long as a sentence takes: the user's dictionaries answer much faster, and of the
    // meanings that the basic dictionary has for a word the one comes first that fits the others of the
    // sentence. What the user chose counts for the same time.
    class Reading
    {
    public:
        Reading(const Lexicon&, std::string_view sentence, std::vector<ChosenMeaning> chosen);
        ~Reading();
        Reading(const Reading&) = delete;
        Reading& operator=(const Reading&) = delete;

    private:
        const Lexicon& lexicon;
        std::list<dictionary::DictionaryFile::Reading> files;
    };
    [[nodiscard]] Reading read(std::string_view sentence = {}, std::vector<ChosenMeaning> chosen = {}) const
    {
        return {*this, sentence, std::move(chosen)};
    }
    const ChosenMeaning* chosenAt(Range place) const; // null: the dictionaries decide
    bool hasChosen() const { return !chosen.empty(); }
    int dictionaryOf(const Choice&, Range place) const; // also of one that was made for this place
    // Puts it first; `others`: where it is looked for when the word's own meanings don't have it.
    static void choose(const ChosenMeaning&, std::vector<Choice>& meanings,
                       const std::vector<Choice>& others);

    // What the user chose comes first from now on. False without a writable learning dictionary.
    bool canLearn() const;
    bool learn(const dictionary::Entry&);
    // Of this class; of every class when it has learnt none of that.
    bool forget(const std::string& key, WordClass);
    // What the user defined or registered, not what a dictionary brings for its field, nor what was learnt.
    bool isUsersOwn(int dictionary) const;
    bool hasUsersWords() const; // without learnt ones
    std::vector<Choice> findUsers(const std::string& key) const;
    bool hasUsersPrefix(const std::string& key) const;
    std::string nameOf(int dictionary) const;
    std::vector<int> ownIds() const; // of all but the basic dictionary

private:
    struct Open
    {
        Source source;
        std::string identity; // of the file that was opened under this path
        std::shared_ptr<dictionary::DictionaryFile> file;
        bool isUsersOwn = false;
        std::shared_ptr<dictionary::DictionaryFile::Reading> lasting; // of the basic one, which nobody writes
        // What people wrote into it, as of a version of the file. What was learnt has its keys already.
        struct Written
        {
            UserWords words;
            std::int64_t version = 0;
        };
        std::shared_ptr<Written> written;
    };
    void readWritten() const; // what has changed since
    UserWords wordsOf(std::vector<dictionary::Entry> typed) const;
    const Open* learning() const;
    // "iron" with "shirt" in the sentence is アイロン: what a word means beside one of the clues.
    struct Context
    {
        WordClass wordClass;
        std::string translation;
        std::vector<std::string> clues;
    };
    struct BasicWord
    {
        std::vector<Choice> meanings;
        const std::vector<Context>* contexts = nullptr; // null when every sentence has it as it is
    };
    void readContexts();
    // Those of which the sentence has a clue, the best last.
    std::vector<const Context*> fitting(const std::vector<Context>&) const;
    static void prefer(const std::vector<const Context*>&, std::span<Choice> meanings);
    const BasicWord& basicWord(const Open& basic, const std::string& key) const;
    // All headwords of several words that begin with the first one of the key, sorted.
    const std::vector<std::string>& family(const Open& basic, std::string_view key) const;
    bool basicHasPrefix(const Open& basic, const std::string& key) const;

    std::string basicPath;
    bool english;
    std::vector<Open> dictionaries;
    std::array<std::string, TraitCount> traitWords; // one a line
    std::array<std::unordered_set<std::string_view>, TraitCount> traits;
    std::unordered_map<std::string, std::vector<Context>> contexts;
    VerbSenses senses;
    je::SubjectExperience subjectsLearnt;
    ClueWeights classesLearnt;
    Attachments attachmentsLearnt;
    mutable std::vector<ChosenMeaning> chosen;
    mutable std::string sentence;            // of English only the words, each behind a blank
    mutable std::bitset<1 << 10> beginnings; // of its words: the first two letters of each
    UserWords defined;
    mutable bool isReading = false; // nobody can write meanwhile
    // The basic dictionary never changes; the others may, at any time, by other programs.
    mutable std::unordered_map<std::string, BasicWord> basicWords;
    mutable std::unordered_map<std::string, bool> basicPrefixes;
    mutable std::unordered_map<std::string, std::vector<std::string>> families;
    mutable std::vector<Choice> found;
};

} // namespace translation
