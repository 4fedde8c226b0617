// Letters whose form says something that the letters alone don't: raised ones, and those of fonts that draw
// signs in place of letters.
#pragma once

#include <string>
#include <string_view>

// An exponent as characters of its own: "6" becomes "⁶". What has no such character stays.
std::u16string raised(std::u16string_view text);

enum class SignFont { None, Symbol, Wingdings };
SignFont signFontOf(std::u16string_view name);
// What such a font shows for these characters, whether they are its codes or those that U+F000 was added to.
// Signs without a character of their own are left out.
std::u16string signsOf(std::u16string_view text, SignFont font);
