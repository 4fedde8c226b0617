// Which classes the words of a sentence have together, as example sentences teach it.
//
// "kind eyes" has a quality and "a kind of eye" a noun, "launch plans are secret" a thing and "launch the
// boat" an action, and no rule says so: the examples do, by what stands around the word and by what its
// neighbours are taken for. What they teach makes some rows of classes dearer and others cheaper.
#pragma once

#include "outside/translation_server/clue_weights.h"
#include "outside/translation_server/english_row.h"

#include <string>
#include <vector>

namespace translation {

// What a sentence shows about the classes of its words.
class ClassClues
{
public:
    explicit ClassClues(const std::vector<Slot>&); // must stay as it is
    using Clues = std::vector<std::uint64_t>;
    Clues ofWord(std::size_t word, std::size_t candidate) const;
    Clues ofPair(std::size_t word, std::size_t candidateBefore, std::size_t candidate) const;
    // Whether examples can tell what it is. "That" and "better" are left to the rules.
    bool isOpen(std::size_t word) const;

private:
    bool isVerb(std::size_t word) const;             // for sure
    const std::string& kind(std::size_t word) const; // also before the first and behind the last
    const std::string& lemma(std::size_t word) const;
    // Of those of one class the cheapest: "minutes" are no records, and "saw" is rather seen than cut.
    // Between them only the rules decide.
    const Candidate& usualWord(std::size_t word, std::size_t candidate) const;
    const std::vector<Slot>& slots;
    std::vector<std::string> kinds; // "nV": what each word can be, in short
    std::vector<std::string> verbs; // whether its clause has a verb before and behind it
};

// The best row by the rules and by what was learnt.
Row likeliestRow(const std::vector<Slot>&, const ClueWeights&);

} // namespace translation
