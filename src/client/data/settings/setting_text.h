// Fonts, colours and other numbers as settings hold them in one text, with commas between them.
#pragma once

#include "platform/window/font_record.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Reads as many numbers as the text has, up to the size of `numbers`; blanks may stand before each. What the
// text lacks stays as it is.
std::size_t readNumbers(std::string_view text, std::span<int> numbers);

// "height,width,escapement,orientation,weight,character set,output precision,clipping precision,quality,pitch
// and family,face". Italic, underline and strike-out are not kept.
std::string textFromLogFont(const platform::FontRecord&);
// False for an empty text; the font is then unchanged. Numbers that are missing read as 0.
bool LogFontFromText(platform::FontRecord&, std::string_view text);

// The same in two values: the ten numbers, and the face.
std::string fontInfoOf(const platform::FontRecord&);
bool readFontInfo(platform::FontRecord&, std::string_view tenNumbers);
void setFace(platform::FontRecord&, std::string_view face); // at most 31 bytes, cut between characters

// "red,green,blue"; black for a text without three numbers.
std::uint32_t ColorFromText(std::string_view text);
std::string textFromColor(std::uint32_t colour);

// "FindStr07": the name of a list's entry.
std::string numberedKey(std::string_view name, int number);
// A list in a damaged or foreign file may claim any length.
constexpr int LongestStoredList = 10000;
