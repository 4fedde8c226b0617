// Reduces a word to the base form under which its inflections are found. The plain class only folds and
// lower-cases; a language with inflections of its own overrides it. Instances are shared and stateless.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

class Lemmatizer
{
public:
    virtual ~Lemmatizer() = default;
    virtual void Lemmatize(std::u16string& word) const;
    // The folded word and every other one with the same base form.
    virtual std::vector<std::u16string> FormsOf(std::u16string_view word) const;

    static const Lemmatizer& GetInstance();
};

// Irregular forms from a table, else the endings of plural, comparison, past and -ing forms.
class EnglishLemmatizer : public Lemmatizer
{
public:
    void Lemmatize(std::u16string& word) const override;
    std::vector<std::u16string> FormsOf(std::u16string_view word) const override;

    static const EnglishLemmatizer& GetInstance();
};

const EnglishLemmatizer& GetEnglishLemmatizer();

} // namespace mvtm
