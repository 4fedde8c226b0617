/*
 * Decides whether the capital of an English word is to be kept when the word leaves the beginning
 * of a sentence. DecideInitialCase judges one word by its capitals, the function words, the rule
 * trie and a possessive ending, in that order, and the first that gives an answer wins.
 * KeepsInitialCapital wraps it for a word in its text: where the word alone does not settle the
 * matter, it looks at the next word and then judges the base form. The default trie is built once
 * from the rule table and then shared.
 */
#include "engine/values/casing.h"

#include "engine/text/lemmatizer.h"
#include "engine/text/text.h"

#include <algorithm>

namespace mvtm {

// The trie is filled on the first call, inside the initialiser, and constant from then on, so it
// can be read from several places without locking.
const CasingTrie& DefaultCasingTrie()
{
    static const CasingTrie trie = [] {
        CasingTrie filled;
        for (std::u16string_view rule : CasingRuleTable())
            filled.AddRule(rule);
        return filled;
    }();
    return trie;
}

// Both and Undecided are answers, too: Both means that a rule allows either form, Undecided that
// nothing here applies. The caller has to settle them. The word must come with its capitals, since
// several steps look at them.
InitialCaseDecision DecideInitialCase(std::u16string_view word, const CasingTrie& trie)
{
    // Two capitals mark an abbreviation or a name like «McDonald». This must precede the function
    // words: «AM» would otherwise be lowered as «am».
    if (std::ranges::count_if(word, IsAsciiCapital) > 1)
        return InitialCaseDecision::KeepCapital;

    // The search begins at 1, so an apostrophe at the very front is not taken for the beginning of
    // an ending. «Paris's» is cut at 5 and judged as «Paris»; without an apostrophe the stem is
    // the whole word.
    const std::size_t suffix = std::min(word.find(u'\'', 1), word.size());
    std::u16string stem(word.substr(0, suffix));
    if (stem == u"I")
        return InitialCaseDecision::KeepCapital;
    // The function words and the paths of the rules are in lower case, so the stem has to be as
    // well.
    NormalizeAndLower(stem);
    // Binary search relies on the list being in ascending order of its UTF-16 units.
    if (std::ranges::binary_search(CasingFunctionWords, stem))
        return InitialCaseDecision::Lower;

    switch (trie.Lookup(stem)) {
    case CasingClass::Lower:
        return InitialCaseDecision::Lower;
    case CasingClass::Upper:
        return InitialCaseDecision::KeepCapital;
    case CasingClass::Both:
        return InitialCaseDecision::Both;
    case CasingClass::Undecided:
        break;
    }
    // A word that the rules do not know, written with a capital and followed by «'s», is taken for
    // a name. As suffix is at most the size of the word, substr cannot throw.
    const bool isPossessiveName = !word.empty() && IsAsciiCapital(word[0]) && word.substr(suffix) == u"'s";
    return isPossessiveName ? InitialCaseDecision::KeepCapital : InitialCaseDecision::Undecided;
}

// The position has to be that of the word's first character: NextWord would pass over blanks, but
// the last resort below reads the character at the position itself.
bool KeepsInitialCapital(std::u16string_view text, std::size_t position, const CasingTrie& trie)
{
    std::size_t end = 0;
    // Not normalised, since lower-casing would hide the capitals that the decision counts. The
    // variable is not const because the lemmatizer changes it later.
    std::u16string word = NextWord(text, position, end, false);
    const InitialCaseDecision asWritten = DecideInitialCase(word, trie);
    // These two answers are final; Both and Undecided go on to the context and the base form.
    if (asWritten == InitialCaseDecision::Lower || asWritten == InitialCaseDecision::KeepCapital)
        return asWritten == InitialCaseDecision::KeepCapital;
    if (asWritten == InitialCaseDecision::Both) {
        // The next word may be a run of symbols. In «March, April» it is the comma, which is no
        // capital, so the two are not taken for one name.
        const std::u16string next = WordAt(text, end, false);
        if (!next.empty() && IsAsciiCapital(next[0]))
            return true; // a name of two words
    }
    // Replaces the word by its base form, so that an inflected form can be covered by the rule for
    // the word it comes from.
    GetEnglishLemmatizer().Lemmatize(word);
    const InitialCaseDecision ofBaseForm = DecideInitialCase(word, trie);
    // Neither form is known, so the spelling in the text stands. The size is tested because the
    // position may lie at or behind the end, where the answer is false.
    if (ofBaseForm == InitialCaseDecision::Undecided)
        return position < text.size() && IsAsciiCapital(text[position]);
    // Both counts as «not kept» here: a word that can be either and is not followed by a
    // capitalised word loses its capital.
    return ofBaseForm == InitialCaseDecision::KeepCapital;
}

} // namespace mvtm
