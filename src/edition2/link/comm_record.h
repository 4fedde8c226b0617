// The record that the editor and a word processor's add-in exchange. Its layout, the commands and the rules
// for both ends stand in docs/word-processor-link.md.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

enum class LinkCommand : std::uint32_t {
    SetTitle = 1,
    Translate = 2,
    GetTranslation = 3,
    GetDirection = 4,
    Act = 5, // the first data byte says what
};

// Little-endian, as everything that this program runs on.
struct DvorbeCommRecord
{
    std::uint32_t writer = 0; // FromAddIn or FromEditor
    std::uint32_t requestId = 0;
    LinkCommand command{};
    std::array<char, 60> reserved{};
    std::uint32_t length = 0; // of what the writer has filled of the data
    std::array<char, 4096> data{};

    static constexpr std::uint32_t FromAddIn = 0, FromEditor = 1;

    std::string_view text() const // code page 932
    {
        const std::string_view all(data.data(), data.size());
        return all.substr(0, all.find('\0'));
    }
};
static_assert(sizeof(DvorbeCommRecord) == 4172);
