// Whether a phrase with a preposition belongs to the noun before it or to the verb, as examples teach it:
// "clean the window in the kitchen", but "clean the window in the morning".
//
// The examples in dictionary/basic/attachments have a few words of each kind; what kinds of nouns and verbs
// they are carries over to other words.
#pragma once

#include "outside/translation_server/experience.h"
#include "outside/translation_server/verb_senses.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace translation {

// Where WordNet files a word: "noun.food", "verb.motion" …, by number.
class WordFields
{
public:
    WordFields() = default;
    explicit WordFields(std::string text); // a word a line, with its numbers as noun and as verb
    std::string_view ofNoun(std::string_view noun) const { return field(noun, 0); }
    std::string_view ofVerb(std::string_view verb) const { return field(verb, 1); }

private:
    std::string_view field(std::string_view word, std::size_t column) const;
    std::string lines;
    std::unordered_map<std::string_view, std::string_view> numbers;
};

// "put the salad in the bowl ON the table": the words that it may belong to, and what stands in it
struct OpenPhrase
{
    std::string verb;
    std::string before; // the preposition of the noun; empty when it is the object
    std::string noun, preposition, place;
};

class Attachments
{
public:
    static constexpr std::size_t ToVerb = 0, ToNoun = 1;

    Attachments() = default;
    Attachments(Experience learnt, WordFields filed) : examples(std::move(learnt)), fields(std::move(filed))
    {}
    std::vector<std::string> cluesOf(const OpenPhrase&, const VerbSenses& kinds) const;
    // How likely it is the noun's; a half when nothing is known.
    double nounShare(const OpenPhrase&, const VerbSenses& kinds) const;

private:
    Experience examples;
    WordFields fields;
};

} // namespace translation
