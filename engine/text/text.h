// What the engine knows about single characters and short texts: classes, folding, words, and the small
// operations on number and date texts. Text is UTF-16, one unit a character; surrogate pairs are not joined.
// A range is a start and a limit: it ends at the limit or at the end of the text, whichever comes first, so
// NoLimit reaches the end.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

using TextList = std::vector<std::u16string>;

inline constexpr std::size_t NoLimit = std::u16string_view::npos;

// How many characters a range really holds; 0 for a start behind the text.
std::size_t ClippedLength(std::u16string_view text, std::size_t start, std::size_t limit);

// ---- characters ----

enum class CharClass { Other, Letter, Symbol };

CharClass CharClassOf(char16_t c); // digits are Other, white space may be Symbol
bool IsDigit(char16_t c);          // "0"-"9" and the full-width digits
bool IsLineBreak(char16_t c);
bool IsSpace(char16_t c); // blanks of every width, and line breaks
bool IsNumberSign(char16_t c);
bool IsAsciiCapital(char16_t c);

char16_t
FoldChar(char16_t c); // full-width ASCII to ASCII, ideographic space to blank, yen and won signs to "\"
char16_t LowerChar(char16_t c); // Latin, Greek and Cyrillic
std::u16string NormalizeChars(std::u16string_view text);
void NormalizeAndLower(std::u16string& text);

// ---- ranges ----

std::size_t CountDigits(std::u16string_view text, std::size_t start = 0, std::size_t limit = NoLimit);
std::size_t CountLetters(std::u16string_view text, std::size_t start);
std::size_t CountSpaces(std::u16string_view text, std::size_t start, std::size_t limit = NoLimit);
std::size_t CountSpacesBefore(std::u16string_view text, std::size_t position, std::size_t limit = NoLimit);

// Cuts white space at both ends of the range; answers how much was cut at its end.
std::size_t TrimRange(std::u16string_view text, std::size_t& start, std::size_t& length);

// What stands next to a range, white space between them allowed: the number of characters up to and including
// the character or word looked for, 0 when something else stands there.
std::size_t SpaceThenCharAfter(std::u16string_view text, std::size_t start, std::size_t length,
                               std::u16string_view characters);
std::size_t SpaceThenCharBefore(std::u16string_view text, std::size_t position,
                                std::u16string_view characters);
std::size_t SpaceThenWordAfter(std::u16string_view text, std::size_t start, std::size_t length,
                               std::u16string_view word);
std::size_t SpaceThenWordBefore(std::u16string_view text, std::size_t position, std::u16string_view word);
bool EnclosedBy(std::u16string_view text, std::size_t start, std::size_t length, std::u16string_view before,
                std::u16string_view after);

// ---- words ----

// A word is a run of letters and digits, going on over a single ' , - or . between two of them; where none
// stands, a run of symbols. White space in front is passed over. `end` is the index behind the word.
// `normalise` folds and lower-cases what is returned.
std::u16string NextWord(std::u16string_view text, std::size_t position, std::size_t& end, bool normalise);
std::u16string WordAt(std::u16string_view text, std::size_t position, bool normalise);
std::u16string PreviousWord(std::u16string_view text, std::size_t position, std::size_t& start,
                            bool normalise);

// ---- texts ----

std::u16string TrimRightSpaces(std::u16string_view text);
std::u16string TrimLeftChars(std::u16string_view text, std::u16string_view characters);
std::u16string TrimRightChars(std::u16string_view text, std::u16string_view characters);
std::u16string TrimChars(std::u16string_view text, std::u16string_view characters);
std::u16string TrimSlashes(std::u16string_view date);
std::u16string TrimColons(std::u16string_view time);

// Empty pieces are kept; an empty text gives no piece, an empty separator one piece a character.
TextList SplitText(std::u16string_view text, std::u16string_view separator, std::size_t start = 0);
std::u16string JoinStrings(const TextList& texts, std::u16string_view separator);
std::u16string ReplaceAll(std::u16string_view text, std::u16string_view find, std::u16string_view replacement,
                          std::size_t start = 0);
void RemoveDuplicateStrings(TextList& texts); // the first of equal ones stays

// ---- number texts: sign, digits with "," groups, "." and fraction ----

int WStringToInt(std::u16string_view text); // the integer at the beginning, 0 without one
std::u16string IntToWString(int value);
std::u16string FormatInteger(std::int64_t value, bool grouped);

std::u16string TakeSign(std::u16string& number);                     // cuts the signs off and returns them
std::u16string TakeFraction(std::u16string& number, bool keepPoint); // cuts off everything from the "."

// Groups counted from the right, most significant first, with empty ones in front up to `minCount`.
TextList SplitDigitGroups(std::u16string_view digits, std::size_t groupSize, bool stripZeros,
                          std::size_t minCount);
std::u16string ScaleNumberText(std::u16string_view number, std::int64_t powerOfTen); // «1.5» by 1000: «1,500»
std::u16string GroupDigits(std::u16string_view number);
std::u16string StripLeadingZeros(std::u16string_view digits); // one zero stays of zeros alone
TextList StripLeadingZerosEach(const TextList& texts);
std::u16string PadWithZeros(std::u16string_view text, std::size_t width); // an empty text stays empty
TextList PadWithZerosEach(const TextList& texts, std::size_t width);

} // namespace mvtm
