/*
 * Holds the plain behaviour that languages without a lemmatizer of their own share: a word is its
 * own base and has one form.
 */
#include "engine/text/lemmatizer.h"

#include "engine/text/text.h"

namespace mvtm {

void Lemmatizer::Lemmatize(std::u16string& word) const
{
    NormalizeAndLower(word);
}

std::vector<std::u16string> Lemmatizer::FormsOf(std::u16string_view word) const
{
    std::u16string folded(word);
    NormalizeAndLower(folded);
    return {folded};
}

const Lemmatizer& Lemmatizer::GetInstance()
{
    static const Lemmatizer lemmatizer;
    return lemmatizer;
}

} // namespace mvtm
