// The checker's rules as the installation brings them: names, texts and strictness, and wrong phrases with
// what to write instead. Rules that need more than a phrase are in grammar_rules.cpp and have their number
// in Rule.
//
// The file is JSON: "types" (names), "verbs" (those whose form is checked after a pronoun) and "rules". A
// rule has a number, type, level (the least strict one that uses it: 1 formal, 2 standard, 3 casual), name,
// reason, advice, explanation, and phrases. A phrase is a list of words with blanks between them:
//     a|b     one of these words
//     !a|b    another word than these, or none, comes next       +  any word comes next
//     ^       the phrase begins the sentence
// In the correction $1 stands for the phrase's first word, and so on; it is empty when there is none.
#pragma once

#include "outside/bexlam/english_text.h"

#include <map>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace bexlam {

enum class Rule : int {
    Spelling = 1,
    BritishSpelling = 2,
    RepeatedWord = 10,
    Article = 11,
    Auxiliary = 12,
    Perfect = 13,
    Infinitive = 14,
    SubjectAndVerb = 15,
    Number = 16,
    Than = 21,
    Its = 22,
    Your = 23,
    ThereIs = 24,
    DoubleComparative = 25,
    SmallStart = 30,
    PronounI = 31,
    BlankBeforeMark = 32,
    BlankAfterMark = 33,
    LongSentence = 50,
};

struct RuleTexts
{
    int type = 0, level = 1;
    std::u16string name, reason, advice, explanation;
};

struct Phrase
{
    int rule = 0;
    bool startsSentence = false, needsWord = false;
    std::vector<std::vector<std::string>> words;
    std::vector<std::string> forbidden; // as the next word
    std::string correction;

    // The corrected text when the phrase stands at this token.
    bool matches(const std::vector<Token>& tokens, std::size_t at) const;
    std::string corrected(const std::vector<Token>& tokens, std::size_t at) const;
};

class RuleBook
{
public:
    // False: the file is no rule book.
    [[nodiscard]] bool read(const std::string& json);

    const RuleTexts* find(int rule) const;
    std::u16string typeName(int type) const;
    const std::vector<Phrase>& phrasesWith(const std::string& firstWord) const;
    bool isCommonVerb(const std::string& lemma) const { return verbs.contains(lemma); }

private:
    std::map<int, std::u16string> types;
    std::map<int, RuleTexts> rules;
    std::unordered_map<std::string, std::vector<Phrase>> phrases;
    std::unordered_set<std::string> verbs;
};

} // namespace bexlam
