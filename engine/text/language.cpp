/*
 * Keeps one constant table with a row for each language and finds rows by number. A row holds
 * functions instead of objects, so the table is ready at compile time and a lemmatizer or
 * tokenizer is not asked for until someone calls its function. To add a language means to add a
 * row here.
 */
#include "engine/text/language.h"

#include "engine/exception.h"
#include "engine/text/lemmatizer.h"
#include "engine/text/tokenizer.h"
#include "engine/text/word_list.h"
#include "engine/values/east_asian_value_generator.h"
#include "engine/values/east_asian_value_recognizer.h"
#include "engine/values/english_value_generator.h"
#include "engine/values/english_value_recognizer.h"
#include "engine/values/value_generator.h"
#include "engine/values/value_recognizer.h"

#include <algorithm>

namespace mvtm {

namespace {

// Gives functions for different classes the same type, so that they fit the same field of
// LanguageInfo. Class must declare a GetInstance of its own: an inherited one would compile and
// return the object of the base class.
template <typename Base, typename Class> const Base& instance()
{
    return Class::GetInstance();
}

constexpr bool isEastAsian(int id)
{
    return id == Japanese || id == ChineseSimplified || id == ChineseTraditional;
}

// A language that names no classes gets the plain ones. Tokenizer and word list follow from the
// number instead, so Korean, which isEastAsian leaves out, gets the plain kind of both.
template <typename Words = Lemmatizer, typename Reader = ValueRecognizer, typename Writer = ValueGenerator>
constexpr LanguageInfo language(std::string_view tag, int id, int order)
{
    return {tag,
            id,
            order,
            instance<Lemmatizer, Words>,
            instance<ValueRecognizer, Reader>,
            instance<ValueGenerator, Writer>,
            isEastAsian(id) ? instance<Tokenizer, EastAsianTokenizer> : instance<Tokenizer, Tokenizer>,
            isEastAsian(id) ? instance<WordList, EastAsianWordList>
            : id == English ? instance<WordList, EnglishWordList>
                            : instance<WordList, WordList>};
}

constexpr LanguageInfo languages[] = {
    language<EnglishLemmatizer, EnglishValueRecognizer, EnglishValueGenerator>("en", English, 0),
    language<Lemmatizer, JapaneseValueRecognizer, JapaneseValueGenerator>("ja", Japanese, 1),
    language<Lemmatizer, ChineseValueRecognizer, SimplifiedChineseValueGenerator>("zh-Hans",
                                                                                  ChineseSimplified, 2),
    language<Lemmatizer, ChineseValueRecognizer, TraditionalChineseValueGenerator>("zh-Hant",
                                                                                   ChineseTraditional, 3),
    language("ko", Korean, 4),
    language("fr", French, 5),
    language("de", German, 6),
    language("it", Italian, 7),
    language("pt", Portuguese, 8),
    language("es", Spanish, 9),
    language("ru", Russian, 10),
    language("uk", Ukrainian, 11),
    language("pl", Polish, 12),
    language("x-pi", PatternLanguage, 13),
};

} // namespace

std::span<const LanguageInfo> AllLanguages()
{
    return languages;
}

const LanguageInfo& GetLanguageInfo(int id)
{
    // The first row with the number wins, so numbers must not repeat. The reference stays valid as
    // long as the program runs.
    const auto found = std::ranges::find(languages, id, &LanguageInfo::id);
    if (found == std::end(languages))
        throw TMException(BadArgument, "language " + std::to_string(id) + " is not registered");
    return *found;
}

} // namespace mvtm
