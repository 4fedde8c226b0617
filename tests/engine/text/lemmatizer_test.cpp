/*
 * Checks the English lemmatizer against a table of words and their base forms.
 */
#include "engine/text/lemmatizer.h"

#include <gmock/gmock.h>

using namespace mvtm;

TEST(EnglishLemmatizer, findsBaseForms)
{
    // Results are in lower case. `making` gets its e back, `running` loses its doubled n, but
    // `calling` keeps both l. Words that merely look inflected stay whole, such as `string`,
    // `number` and the bare endings `s` and `ed`.
    const std::pair<std::u16string, std::u16string> cases[] = {
        {u"Cities", u"city"},
        {u"boxes", u"box"},
        {u"sizes", u"size"},
        {u"glass", u"glass"},
        {u"women", u"woman"},
        {u"policemen", u"policeman"},
        {u"running", u"run"},
        {u"making", u"make"},
        {u"changed", u"change"},
        {u"visited", u"visit"},
        {u"provided", u"provide"},
        {u"calling", u"call"},
        {u"applied", u"apply"},
        {u"string", u"string"},
        {u"morning", u"morning"},
        {u"WENT", u"go"},
        {u"written", u"write"},
        {u"misunderstood", u"misunderstand"},
        {u"halves", u"half"},
        {u"diagnoses", u"diagnosis"},
        {u"biggest", u"big"},
        {u"happier", u"happy"},
        {u"number", u"number"},
        {u"teacher's", u"teacher"},
        {u"", u""},
        {u"s", u"s"},
        {u"ed", u"ed"},
    };
    for (const auto& [word, base] : cases) {
        // Lemmatize() changes its argument, so it works on a copy.
        std::u16string result = word;
        GetEnglishLemmatizer().Lemmatize(result);
        EXPECT_EQ(result, base) << testing::PrintToString(word);
    }
}
