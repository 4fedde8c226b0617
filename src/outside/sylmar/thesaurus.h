// Words of a like meaning. For English the WordNet thesaurus; for Japanese, which has no free one, the words
// that the basic dictionaries translate by the same English word. Texts are UTF-8.
#pragma once

#include "outside/translation_server/japanese_to_english.h"
#include "platform/files/path.h"

#include <memory>
#include <string>
#include <vector>

class MyThes;

namespace sylmar {

enum class Relation { Alike, Related, Wider, Opposite };

struct Synonym
{
    std::string word;
    Relation relation = Relation::Alike;
    bool operator==(const Synonym&) const = default;
};

struct Meaning
{
    WordClass wordClass = WordClass::None;
    std::string note; // what tells this meaning from others; may be empty
    std::vector<Synonym> synonyms;
};

class Thesaurus
{
public:
    explicit Thesaurus(const platform::Path& installation);
    ~Thesaurus();

    // English words come in the form of the given one: for "decided", "settled".
    std::vector<Meaning> meaningsOf(const std::string& text) const;

private:
    std::vector<Meaning> english(const std::string& text) const;
    std::vector<Meaning> japanese(const std::string& text) const;

    const platform::Path installation;
    translation::JapaneseAnalyser analyser;
    std::unique_ptr<MyThes> words; // null without its files
};

} // namespace sylmar
