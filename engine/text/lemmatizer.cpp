#include "engine/text/lemmatizer.h"

#include "engine/text/text.h"

namespace mvtm {

void Lemmatizer::Lemmatize(std::u16string& word) const
{
    NormalizeAndLower(word);
}

const Lemmatizer& Lemmatizer::GetInstance()
{
    static const Lemmatizer lemmatizer;
    return lemmatizer;
}

} // namespace mvtm
