// The register of the languages that a memory can hold: for each its tag, its number, and the shared,
// stateless objects that take its texts apart, read the values in them and write such values again.
#pragma once

#include <span>
#include <string_view>

namespace mvtm {

class Lemmatizer;
class Tokenizer;
class ValueGenerator;
class ValueRecognizer;
class WordList;

struct LanguageInfo
{
    std::string_view tag; // "en", "zh-Hans"
    int id;               // LanguageId
    int order;            // place in lists of languages

    // Each makes its object at the first call.
    const Lemmatizer& (*lemmatizer)();
    const ValueRecognizer& (*recognizer)();
    const ValueGenerator& (*generator)();
    const Tokenizer& (*tokenizer)();
    const WordList& (*wordList)();

    const Lemmatizer& GetLemmatizer() const { return lemmatizer(); }
    const ValueRecognizer& GetRecognizer() const { return recognizer(); }
    const ValueGenerator& GetGenerator() const { return generator(); }
};

std::span<const LanguageInfo> AllLanguages();

// Throws TMException BadArgument for a number that is not registered.
const LanguageInfo& GetLanguageInfo(int id);

} // namespace mvtm
