// Element and entity names. A name is compared without regard to the case of ASCII letters; the table keeps
// the form that was seen first and hands out small numbers, so that a parse compares and counts numbers.
#pragma once

#include "platform/text/cp932.h"

#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <unordered_map>

namespace sgml {

using Name = std::uint32_t;
constexpr Name noName = 0;

class NameTable
{
public:
    Name intern(std::string_view text)
    {
        const auto [entry, isNew] = numbers.try_emplace(platform::toLowerAscii(text), Name(texts.size()));
        if (isNew)
            texts.emplace_back(text);
        return entry->second;
    }
    // noName when the text was never interned.
    Name find(std::string_view text) const
    {
        const auto entry = numbers.find(platform::toLowerAscii(text));
        return entry == numbers.end() ? noName : entry->second;
    }
    const std::string& text(Name name) const { return texts[name]; }
    // All names are smaller than this.
    std::size_t size() const { return texts.size(); }

private:
    std::unordered_map<std::string, Name> numbers;
    std::deque<std::string> texts{std::string()}; // noName
};

} // namespace sgml
