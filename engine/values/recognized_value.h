// One number, date, time or weekday read from a text, in a form that belongs to no language: recognisers make
// it, generators write it. Numbers are ASCII digits with an optional sign, "," groups and a "." fraction;
// dates are year/month/day and times hour:minutes:seconds, always with both separators and empty fields for
// what was not written.
#pragma once

#include <string>

namespace mvtm {

enum class ValueKind {
    None,
    Digits,        // a signed run of digits
    DecimalNumber, // with groups and a fraction
    SpelledNumber, // written in words or native numerals
    SymbolNumber,  // digits or numeral symbols among punctuation: «(1)», «①», «Ⅲ»
    DateTime,      // two or three of date, time and weekday
    Date,
    Time,
    Weekday,
};

inline constexpr int NoWeekday = -1;
inline constexpr int DaysInWeek = 7; // added to a weekday that was written in a short form; 0 is Sunday

// Each getter throws TMException NotUsable for a value of another kind.
class RecognizedValue
{
public:
    ValueKind GetKind() const { return kind; }
    bool IsNumber() const { return kind >= ValueKind::Digits && kind <= ValueKind::SymbolNumber; }
    void Clear() { *this = {}; }

    void SetDigits(std::u16string text) { setNumber(ValueKind::Digits, std::move(text)); }
    void SetDecimalNumber(std::u16string text) { setNumber(ValueKind::DecimalNumber, std::move(text)); }
    void SetSpelledNumber(std::u16string text) { setNumber(ValueKind::SpelledNumber, std::move(text)); }
    void SetSymbolNumber(std::u16string text) { setNumber(ValueKind::SymbolNumber, std::move(text)); }
    void SetDate(std::u16string text);
    void SetTime(std::u16string text);
    void SetWeekday(int day);
    void SetDateTime(std::u16string dateText, std::u16string timeText, int day);

    const std::u16string& GetDigits() const { return numberOf(ValueKind::Digits); }
    const std::u16string& GetDecimalNumber() const { return numberOf(ValueKind::DecimalNumber); }
    const std::u16string& GetSpelledNumber() const { return numberOf(ValueKind::SpelledNumber); }
    const std::u16string& GetSymbolNumber() const { return numberOf(ValueKind::SymbolNumber); }
    const std::u16string& GetNumber() const; // of any kind of number
    const std::u16string& GetDate() const;
    const std::u16string& GetTime() const;
    int GetWeekday() const;

private:
    void setNumber(ValueKind newKind, std::u16string text);
    const std::u16string& numberOf(ValueKind expected) const;
    void require(bool isKind) const;

    ValueKind kind = ValueKind::None;
    std::u16string number, date, time;
    int weekday = NoWeekday;
};

} // namespace mvtm
