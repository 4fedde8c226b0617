// A word with its reading above it: "<ruby>漢字<rp>(</rp><rt>かんじ</rt><rp>)</rp></ruby>".
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace sgml {

struct Ruby
{
    std::size_t length = 0; // with its tags; 0: there is none, or it has no end
    std::string base;       // the markup of the word alone
};

// The one at the start of `text`.
Ruby rubyAt(std::string_view text);

} // namespace sgml
