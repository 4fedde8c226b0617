// How far apart two sentences are for a reader of a language with blanks between words: edits within a word
// cost one for each character, a word that is missing costs its letters and a blank. Letters never match
// across words, so this distance is never below the plain edit distance of the two texts.
#pragma once

#include "engine/search/edit_distance.h"

namespace mvtm {

class WordDistance
{
public:
    explicit WordDistance(std::u16string_view normalForm);

    // The distance, or any number above `limit` once it is certain to be larger.
    template <typename Character> int within(int limit, std::basic_string_view<Character> normalForm) const;

private:
    struct Word
    {
        int length;
        EditDistance distance;
    };
    std::vector<Word> words;
};

extern template int WordDistance::within(int, std::u16string_view) const;
extern template int WordDistance::within(int, std::string_view) const;

} // namespace mvtm
