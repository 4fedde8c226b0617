// Exponents, indexes and the numbers of notes: "10<sup>6</sup> km", "20 m<sup>2</sup>", "the
// river<sup>1</sup>".
//
// They touch a word without being a part of it. The sentence is translated without them, and each returns to
// its word.
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation {

class AttachedMarks
{
public:
    // A mark is a phrase of its own.
    AttachedMarks(const Text& source, const std::vector<Phrase>& phrases);

    const Text& sourceWithout() const { return without; }
    const std::vector<Phrase>& phrasesWithout() const { return shifted; }

    // Of the source without marks; becomes one of the whole source.
    void restore(Translation&) const;

private:
    bool isMark(Range) const;
    int placeWithout(int position) const;
    Range placeInSource(Range) const;
    int placeFor(Range mark, const Translation&) const;

    const Text& source;
    const std::vector<Phrase>& phrases;
    std::vector<Range> marks; // in the order of the source
    Text without;
    std::vector<Phrase> shifted;
};

} // namespace translation
