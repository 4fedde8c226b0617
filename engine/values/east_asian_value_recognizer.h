// What Japanese and Chinese share in reading dates and times: numerals followed by their units. The
// subclasses say which characters those are.
#pragma once

#include "engine/values/east_asian_numeral.h"
#include "engine/values/value_recognizer.h"

namespace mvtm {

class EastAsianValueRecognizer : public ValueRecognizer
{
public:
    std::size_t MatchDecimalNumber(std::u16string& number, std::u16string_view text, std::size_t start,
                                   std::size_t limit) const override;
    std::size_t MatchSpelledNumber(std::u16string& number, std::u16string_view text, std::size_t start,
                                   std::size_t limit) const override;
    // A range that holds one numeral alone takes its meaning from the units beside the range.
    std::size_t MatchDate(std::u16string& date, std::u16string_view text, std::size_t start,
                          std::size_t limit) const override;
    std::size_t MatchTime(std::u16string& time, std::u16string_view text, std::size_t start,
                          std::size_t limit) const override;

protected:
    struct Units
    {
        std::u16string_view day, hour; // year, month, minute and second are the same characters in both
    };
    EastAsianValueRecognizer(const NumeralRules& rules, Units units) : rules(rules), units(units) {}

    // What follows an hour without 分. `position` stands behind the hour and moves over the minutes taken;
    // false when the hour is no time of day.
    virtual bool ReadMinutesWithoutUnit(std::u16string& minutes, std::u16string_view text,
                                        std::size_t& position, std::size_t end) const = 0;

private:
    const NumeralRules& rules;
    Units units;
};

class JapaneseValueRecognizer : public EastAsianValueRecognizer
{
public:
    static const JapaneseValueRecognizer& GetInstance();

    std::size_t MatchDate(std::u16string& date, std::u16string_view text, std::size_t start,
                          std::size_t limit) const override;
    std::size_t MatchWeekday(int& weekday, std::u16string_view text, std::size_t start, std::size_t limit,
                             std::size_t* charsBefore = nullptr) const override;

private:
    JapaneseValueRecognizer();
    bool ReadMinutesWithoutUnit(std::u16string& minutes, std::u16string_view text, std::size_t& position,
                                std::size_t end) const override;
};

// Reads simplified and traditional characters alike.
class ChineseValueRecognizer : public EastAsianValueRecognizer
{
public:
    static const ChineseValueRecognizer& GetInstance();

    std::size_t MatchWeekday(int& weekday, std::u16string_view text, std::size_t start, std::size_t limit,
                             std::size_t* charsBefore = nullptr) const override;

private:
    ChineseValueRecognizer();
    bool ReadMinutesWithoutUnit(std::u16string& minutes, std::u16string_view text, std::size_t& position,
                                std::size_t end) const override;
};

} // namespace mvtm
