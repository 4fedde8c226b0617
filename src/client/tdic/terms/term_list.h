// The terms that a document's terminology dictionaries know, each with where it stands and what the
// translation has for it. Texts are code page 932.
#pragma once

#include "outside/morvane/engine_parameter.h"

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

struct CyougoExtractPos
{
    int sentence = 0;
    EquivRecord place;
};

enum class TermMatch { Agrees, Differs, Missing };

// One translation that a dictionary has for a term, and one that a sentence has. Another sentence with the
// same is another of its places.
struct CyougoExtractRecord
{
    std::string word, translation, partOfSpeech; // as the dictionary has them
    std::string dictionary;                      // its id code
    std::string found;                           // in the document's translation; empty: nothing
    TermMatch match = TermMatch::Missing;
    std::vector<CyougoExtractPos> places;
};

// By word, where a word and its own beginning count as equal and stay in the order in which they came.
class CyougoExtractRecordList
{
public:
    // `term` has no places yet. Sentences come in ascending order; the same place counts once.
    void Add(CyougoExtractRecord term, const CyougoExtractPos& place);
    void Clear();

    std::size_t GetCount() const { return records.size(); }
    const CyougoExtractRecord& GetAt(std::size_t index) const { return *records.at(index); }
    std::vector<int> sentences() const; // with any of the terms, ascending

private:
    std::size_t placeFor(const std::string& word) const;

    std::vector<std::unique_ptr<CyougoExtractRecord>> records;
    std::unordered_map<std::string, CyougoExtractRecord*> byTexts;
};
