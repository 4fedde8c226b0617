// What headwords and translations of defined words may hold, and how a text that breaks a rule is made to
// follow it. Texts are code page 932; `direction` is that of the document.
#pragma once

#include <string>
#include <string_view>

namespace DefwordFault {
enum : unsigned {
    LeadingSpace = 1, // of an English headword, which the engine would never find
    ControlCode = 2,  // "\|", "\[" … in one: the engine's own marks
    HalfWidthKana = 4,
    TooLong = 8,
};
}

// Correct the text, and tell which rules it broke (DefwordFault).
unsigned CorrectDefwordHeadword(std::string& text, int direction);
unsigned CorrectDefwordTranslation(std::string& text, int direction);

// Whether a text found in the document can be a headword as it stands. Half-width katakana are fine.
bool IsDefwordCandidate(const std::string& text, int direction);

// Without these single-byte characters at the ends.
std::string_view TrimDefwordText(std::string_view text, std::string_view characters = " ");

// What users see where a word has no semantic feature: 自動
inline constexpr std::string_view NoDefwordFeature = "\x8E\xA9\x93\xAE";

// "headword, separator, translation, separator, feature" of a pasted line or a list of translations.
// Separators before the first field and doubled ones do not count, so an empty field gives way to the next.
// But NoDefwordFeature is no translation then: so the line of a copied word ends that has none yet.
struct DefwordFields
{
    std::string headword, translation, feature;
};
DefwordFields SplitDefwordLine(std::string_view line, char separator);
