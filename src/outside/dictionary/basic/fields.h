// The fields that have a technical dictionary of their own, by the marks that EDICT gives a sense.
#pragma once

#include <string_view>

namespace basic {

struct Field
{
    const char *key, *name; // of the file, and of the dictionary
    std::string_view marks; // " comp med "
    bool has(std::string_view mark) const
    {
        const std::size_t at = mark.empty() ? std::string_view::npos : marks.find(mark);
        return at != std::string_view::npos && marks[at - 1] == ' ' && marks[at + mark.size()] == ' ';
    }
};

inline constexpr Field fields[] = {
    {"computing", "コンピューター辞書", " comp "},
    {"medicine", "医学辞書", " med anat "},
    {"mathematics", "数学辞書", " math geom "},
    {"science", "物理・化学・地学辞書", " physics chem astron geol "},
    {"biology", "生物学辞書", " biol bot zool "},
    {"cooking", "料理辞書", " food "},
    {"law", "法律辞書", " law "},
    {"economy", "経済・金融辞書", " finc econ bus "},
    {"linguistics", "言語学辞書", " ling "},
    {"music", "音楽辞書", " music "},
    {"sports", "スポーツ辞書", " sports baseb sumo golf MA "},
    {"religion", "宗教辞書", " Buddh Shinto Christn "},
};
constexpr std::size_t computing = 0; // COMPDIC belongs to it

} // namespace basic
