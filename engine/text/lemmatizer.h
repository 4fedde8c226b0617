// Reduces a word to the base form under which its inflections are found. The plain class only folds and
// lower-cases; a language with inflections of its own overrides it. Instances are shared and stateless.
#pragma once

#include <string>

namespace mvtm {

class Lemmatizer
{
public:
    virtual ~Lemmatizer() = default;
    virtual void Lemmatize(std::u16string& word) const;

    static const Lemmatizer& GetInstance();
};

} // namespace mvtm
