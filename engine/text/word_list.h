// The words with which a language writes numbers, dates, times and weekdays, and those that stand within such
// a value, as «and» does in «one hundred and five». In languages without blanks the list holds characters.
// Words are in normal form (see folding.h). Instances are shared and stateless (see LanguageInfo).
#pragma once

#include <string_view>

namespace mvtm {

class WordList
{
public:
    virtual ~WordList() = default;
    static const WordList& GetInstance(); // no words

    virtual bool Contains(std::u16string_view word) const;
};

class EnglishWordList : public WordList
{
public:
    static const WordList& GetInstance();
    bool Contains(std::u16string_view word) const override;
};

class EastAsianWordList : public WordList
{
public:
    static const WordList& GetInstance();
    bool Contains(std::u16string_view character) const override;
};

} // namespace mvtm
