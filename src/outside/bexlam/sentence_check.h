// Checks one sentence. What is found is collected first, whatever the order of the rules, and then handed
// over in the order of the text; of two findings at one place the first one counts.
#pragma once

#include "outside/bexlam/bexlam.h"
#include "outside/bexlam/rule_book.h"
#include "outside/bexlam/word_list.h"
#include "outside/translation_server/english_forms.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace bexlam {

class SentenceCheck
{
public:
    // `isUsed` tells which rules count.
    SentenceCheck(std::string_view text, const WordList& words, const RuleBook& rules,
                  std::function<bool(int rule)> isUsed);

    void checkSpelling();
    void checkGrammar(bool isContinued);

    // Leaves out what this function refuses.
    std::vector<GrammarError> errors(const std::function<bool(const GrammarError&)>& wants);
    std::vector<CheckedWord> classes() const;
    const std::vector<Token>& tokens() const { return all; }

private:
    using Way = std::vector<GrammarError>; // to be mended together
    void add(Rule rule, std::vector<Way> ways);
    void add(Rule rule, GrammarError error) { add(rule, std::vector<Way>{{std::move(error)}}); }
    static GrammarError replace(const Token& token, std::vector<std::string> corrections);
    static GrammarError remove(const Token& first, const Token& next);

    // Tokens by index; none outside the sentence. A word counts as the next one only behind a blank.
    const Token* at(std::size_t i) const { return i < all.size() ? &all[i] : nullptr; }
    const Token* wordAt(std::size_t i) const;
    std::string_view lowerAt(std::size_t i) const;
    bool endsPhrase(std::size_t i) const;
    bool isMark(std::size_t i, std::string_view marks) const; // one of these

    bool isRight(std::size_t i) const;
    bool isPlural(const std::string& word, std::string& singular) const;
    bool isSingular(const std::string& word) const;

    struct Subject
    {
        enum Number { None, One, Many };
        std::size_t start = 0;
        Number number = None;
    };
    bool startsClause(std::size_t i) const; // "The", "Because the", "Unfortunately, the"
    Subject::Number numberOf(const std::string& noun) const;
    Subject subjectBefore(std::size_t verb) const;
    Subject wholeSubject(std::size_t verb) const;
    bool isClearlyVerb(std::size_t i) const;
    bool needsInfinitive(std::size_t to) const;

    void checkPhrases(std::size_t i);
    void checkRepeated(std::size_t i);
    void checkArticle(std::size_t i);
    void checkAuxiliary(std::size_t i);
    void checkPerfect(std::size_t i);
    void checkInfinitive(std::size_t i);
    void checkSubject(std::size_t i);
    bool isComparative(const std::string& word, translation::EnglishForm form) const;
    void checkThere(std::size_t i);
    void checkOwner(std::size_t i);
    void checkAskedNumber(std::size_t i);
    void checkComparison(std::size_t i);
    void checkNounSubject(std::size_t i);
    void checkQuestion(std::size_t i);
    void checkNumber(std::size_t i);
    void checkDeterminerOfOne(std::size_t i);
    void checkDeterminerOfMany(std::size_t i);
    void checkOneOf(std::size_t i);
    void checkStart();
    void checkPronoun(std::size_t i);
    void checkMarks(std::size_t i);
    void checkLength();

    const std::string_view text;
    const WordList& words;
    const RuleBook& rules;
    const std::function<bool(int)> isUsed;
    const std::vector<Token> all;
    std::vector<std::vector<Way>> found;
};

} // namespace bexlam
