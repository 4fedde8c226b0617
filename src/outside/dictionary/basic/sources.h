// Readers of the free dictionaries from which the basic dictionaries are made.
#pragma once

#include "outside/fendil/word_class.h"

#include <array>
#include <functional>
#include <initializer_list>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace basic {

std::vector<std::string> split(std::string_view text, std::string_view separator);
std::string trim(std::string_view text);
bool isJapanese(std::string_view utf8); // holds a kana or kanji

// EDICT and COMPDIC: one line for each way to write a Japanese word.
struct JapaneseWord
{
    struct Sense
    {
        std::vector<std::string> classes; // "n", "vs", "v5r", "vt" …
        std::vector<std::string> glosses; // with their notes in parentheses
        bool usuallyKana = false, rare = false;
        bool gone = false; // nobody means it today, or says it in company
        std::string field; // "comp", "med" …; empty: it belongs to everybody
    };
    std::string word, reading; // no reading: the word is kana
    std::vector<Sense> senses;
    bool common = false;
};
void readEdict(const std::string& path, const std::function<void(const JapaneseWord&)>&);

// A gloss without its notes: "cat (esp. the domestic cat)" is "cat". Empty for one that only explains.
std::string withoutNotes(std::string gloss);
std::string withoutStart(std::string text, std::initializer_list<std::string_view> starts);

// A dictd dictionary of English words: the Japanese words of each sense, best first.
struct EnglishWord
{
    std::string word;
    WordClass wordClass = WordClass::None;
    std::vector<std::string> translations;
};
void readDictd(const std::string& index, const std::string& text,
               const std::function<void(const EnglishWord&)>&);

// How often an English word is noun, verb, adjective and adverb in a tagged corpus.
class Usage
{
public:
    explicit Usage(const std::string& wordnetFolder);
    // What share of its uses are of this class; 0 when it is none of them, or unknown.
    double share(std::string_view word, WordClass) const;
    bool knows(std::string_view word) const;
    double count(std::string_view word) const; // of its uses in the corpus
    bool isMet(std::string_view word) const;   // in the corpus itself

private:
    using Counts = std::array<double, 4>;
    std::unordered_map<std::string, Counts> counts;
};

// What WordNet says about the commonest sense of an English word.
class Senses
{
public:
    explicit Senses(const std::string& wordnetFolder);
    bool needsObject(const std::string& verb) const
    {
        return transitive.contains(verb);
    }                                                                                  // "read", not "begin"
    const std::set<std::string>& alwaysWithObject() const { return alwaysTransitive; } // "encounter"
    const std::set<std::string>& withoutObject() const { return intransitive; }        // "appear"
    const std::set<std::string>& withFact() const { return factual; } // "note that it is hot"
    bool isDoneByPeople(const std::string& action) const; // "sneeze", "take a walk", but not "swell"
    bool isPerson(const std::string& noun) const { return persons.contains(noun); }
    bool isGroup(const std::string& noun) const { return groups.contains(noun); } // "government"
    // "happy" for "happiness"; empty when there is none.
    std::string adjectiveOf(const std::string& noun) const
    {
        const auto found = adjectives.find(noun);
        return found == adjectives.end() ? std::string() : found->second;
    }

private:
    std::unordered_set<std::string> transitive, ofPeople, persons, groups;
    std::set<std::string> alwaysTransitive, intransitive, factual;
    std::unordered_map<std::string, std::string> adjectives; // by the noun that is made of them
};

} // namespace basic
