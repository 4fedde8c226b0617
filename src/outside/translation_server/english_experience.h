// Which class of a word its neighbours speak for, as example sentences teach it.
//
// "kind eyes" has a quality and "a kind of eye" a noun, and no rule says so: the examples do, by what stands
// around the word. What they teach makes the other classes of the word dearer.
#pragma once

#include "outside/translation_server/english_candidates.h"
#include "outside/translation_server/experience.h"

#include <optional>
#include <string>
#include <vector>

namespace translation {

// The answers of the experience
enum class OpenClass { Noun, Verb, Adjective, Adverb };
std::optional<OpenClass> openClassOf(const Candidate&); // nothing: "the", "of", "5"

// What a sentence shows about the classes of its words.
class ClassClues
{
public:
    explicit ClassClues(const std::vector<Slot>&); // must stay as it is
    std::vector<std::string> of(std::size_t word) const;

private:
    bool isVerb(std::size_t word) const; // for sure
    const std::vector<Slot>& slots;
    std::vector<std::string> kinds; // "nV": what each word can be, in short
};

// Adds to the costs of what a word can be.
void weighClasses(std::vector<Slot>&, const Experience&);

} // namespace translation
