/*
 * Writes numbers, dates, times and weekdays in all the forms that the generator of each of four
 * languages lists, and checks that no frame is left of any of them. Each form is first brought
 * into the normal form that suits the language, with or without blanks, before its key is made.
 */
#include "engine/search/text_keys.h"

#include "engine/text/folding.h"
#include "engine/text/language.h"
#include "engine/text/tokenizer.h"
#include "engine/values/value_generator.h"

#include <gtest/gtest.h>

namespace mvtm {
namespace {

// A value that a frame did not leave out would never be carried over.
TEST(TextKeys, FramesLeaveOutEveryFormOfAValue)
{
    std::vector<RecognizedValue> values;
    // Appends an empty value and calls the given setter on it, so one helper serves numbers,
    // dates, times and weekdays.
    const auto add = [&](auto set, const auto& argument) { (values.emplace_back().*set)(argument); };
    for (const char16_t* number : {u"0", u"1", u"3", u"12", u"21", u"105", u"2,000", u"35,000", u"1,234,567",
                                   u"0.5", u"-7", u"400,000,000"})
        add(&RecognizedValue::SetDecimalNumber, number);
    // Parts of a date may be missing: "/1/15" has no year, "2008/5/" no day, and "//31" nothing
    // but the day.
    for (const char16_t* date :
         {u"2024/3/5", u"2024/11/30", u"/1/15", u"2008/5/", u"/12/", u"1999//", u"//31"})
        add(&RecognizedValue::SetDate, date);
    for (const char16_t* time : {u"9:30:", u"12:00:", u"23:59:59", u"3::"})
        add(&RecognizedValue::SetTime, time);
    for (int day = 0; day < 2 * DaysInWeek; ++day)
        add(&RecognizedValue::SetWeekday, day);

    for (const int id : {English, Japanese, ChineseSimplified, ChineseTraditional}) {
        const LanguageInfo& language = GetLanguageInfo(id);
        for (const RecognizedValue& value : values)
            for (const std::u16string& form : language.GetGenerator().ListForms(value))
                EXPECT_EQ(frameKey(normalForm(form, language.tokenizer().WritesBlanks()), language), NoFrame)
                    << language.tag << " " << testing::PrintToString(form);
    }
}

} // namespace
} // namespace mvtm
