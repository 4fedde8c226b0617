// Sentence pairs with the words, lengths and repetitions of real text: made from the Japanese translations of
// the programs on this machine, whose sentences are cut into thirds and put together anew until there are
// enough.
#pragma once

#include "engine/store/entry_record.h"
#include "platform/text/cp932.h"

#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <random>

namespace bench {

class RealPairs
{
public:
    RealPairs()
    {
        const std::filesystem::path folder = "/usr/share/locale/ja/LC_MESSAGES";
        std::error_code ignored;
        for (const auto& file : std::filesystem::directory_iterator(folder, ignored))
            if (file.path().extension() == ".mo")
                readCatalogue(file.path());
        if (pairs.empty()) {
            std::cerr << "No Japanese translations in " << folder << " to make sentences from.\n";
            std::exit(1);
        }
    }

    mvtm::EntryRecord next()
    {
        mvtm::EntryRecord entry;
        entry.date = static_cast<std::int64_t>(1'700'000'000 + random() % 10'000'000);
        const std::size_t thirds = 3 + random() % 4;
        std::u16string english, japanese;
        for (std::size_t i = 0; i < thirds; ++i) {
            const Pair& pair = pairs[random() % pairs.size()];
            english += thirdOf(pair.english, i % 3, u" ");
            japanese += thirdOf(pair.japanese, i % 3, u"のをにはがとで、 ");
        }
        entry.segments = {{mvtm::English, std::move(english)}, {mvtm::Japanese, std::move(japanese)}};
        return entry;
    }

    // The text as a translator might meet it again: about one character in twelve is another one.
    std::u16string changed(std::u16string text)
    {
        for (std::size_t i = text.size() / 12; i > 0; --i)
            text[random() % text.size()] = text[random() % text.size()];
        return text;
    }

private:
    struct Pair
    {
        std::u16string english, japanese;
    };

    // Message catalogues hold a table of originals and one of translations: pairs of length and offset.
    void readCatalogue(const std::filesystem::path& file)
    {
        std::ifstream stream(file, std::ios::binary);
        const std::string bytes(std::istreambuf_iterator<char>(stream), {});
        const auto number = [&](std::size_t offset) {
            std::uint32_t value = 0;
            if (offset + sizeof value <= bytes.size())
                std::memcpy(&value, bytes.data() + offset, sizeof value);
            return value;
        };
        const auto text = [&](std::size_t entry) {
            const std::size_t offset = std::min<std::size_t>(number(entry + 4), bytes.size());
            const std::string whole = bytes.substr(offset, number(entry));
            return platform::fromUtf8(whole.c_str()); // without the plural forms behind the first zero
        };
        for (std::uint32_t i = 0; i < number(8); ++i) {
            Pair pair{text(number(12) + 8 * i), text(number(16) + 8 * i)};
            if (pair.english.size() > 15 && pair.japanese.size() > 8)
                pairs.push_back(std::move(pair));
        }
    }

    // Cut behind one of the given characters where there is one.
    static std::u16string thirdOf(const std::u16string& text, std::size_t third, std::u16string_view borders)
    {
        const auto cut = [&](std::size_t place) {
            const std::size_t border = place == 0 ? 0 : text.find_first_of(borders, place);
            return place == 0 ? 0 : border == text.npos ? text.size() : border + 1;
        };
        const std::size_t begin = cut(text.size() * third / 3);
        return text.substr(begin, (third == 2 ? text.size() : cut(text.size() * (third + 1) / 3)) - begin);
    }

    std::vector<Pair> pairs;
    std::mt19937 random{1};
};

} // namespace bench
