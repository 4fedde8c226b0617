// The words that the checker knows: an English dictionary, and the user's own words.
//
// The user's words lie in a text file, one a line; a new one is added at its end at once, so that several
// editors can share the file.
#pragma once

#include "platform/files/path.h"

#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

class Hunspell;

namespace bexlam {

class WordList
{
public:
    // `dictionary` is one of Hunspell's. Beside it lie its rules of endings (".aff") and how often words
    // stand in real texts (".cnt", a list of WordNet's).
    WordList(const platform::Path& dictionary, platform::Path ownWords);
    ~WordList();
    bool isUsable() const; // the dictionary holds words

    bool knows(const std::string& word) const;
    // "colour", "organise": what is right in Britain.
    bool isBritish(const std::string& word) const;
    // Made of two known words, or of a known one and a prefix: "hostname", "multithreaded".
    bool isCompound(const std::string& word) const;
    // One slip away from a known word, as names rarely are: two letters have changed places, or, in the wide
    // sense, one is missing, wrong or too many.
    bool isNearMiss(const std::string& word, bool wide) const;
    std::vector<std::string> suggestions(const std::string& word) const; // the likeliest first

    bool isOwn(const std::string& word) const;
    [[nodiscard]] bool addOwn(const std::string& word);

    // What the dictionary's endings tell of a word in its basic form, in lower case.
    bool isNoun(const std::string& word) const;
    bool isVerb(const std::string& word) const;
    bool isAdjective(const std::string& word) const;

private:
    void readClasses(const platform::Path& dictionary);
    void readCounts(const platform::Path& counts);
    bool isCommon(const std::string& word) const; // in the dictionary as it stands, without endings
    bool hasWrongDouble(const std::string& word) const;
    bool lacksVowel(const std::string& word) const;
    bool isSlipOfUsual(const std::string& word) const;
    double usualness(const std::string& word) const;
    int countOf(const std::string& basic) const;
    bool hasSwapped(const std::string& word) const;
    bool hasSlip(const std::string& word) const;
    bool isSlipOfDate(const std::string& word) const;
    bool hasClass(const std::string& word, unsigned wanted) const;

    struct Uses // in real texts
    {
        int all = 0, asNoun = 0, asVerb = 0, asQuality = 0;
    };

    std::unique_ptr<Hunspell> speller;
    const platform::Path ownFile;
    std::unordered_set<std::string> own;
    std::unordered_map<std::string, unsigned> classes;
    std::unordered_map<std::string, Uses> counts;
    mutable std::unordered_map<std::string, bool> asked, nearMisses;
};

} // namespace bexlam
