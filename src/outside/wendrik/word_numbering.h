// The numbers that a word processor puts before the paragraphs of its lists: texts refer to them. The
// document only says which list a paragraph belongs to, itself or through its style.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <utility>

// What a paragraph or a style says; what it leaves open says the style, or the one that this is based on.
struct ListPlace
{
    std::string style;
    std::optional<int> list, level; // list 0: none
};

class WordNumbering
{
public:
    // The parts of the package; each may be empty.
    WordNumbering(std::string_view numberingXml, std::string_view stylesXml);

    // To be asked once for every paragraph, in their order. Empty for marks that are no numbers.
    std::u16string next(const ListPlace& paragraph);

    static constexpr int Levels = 9;
    struct Level
    {
        int start = 1;
        std::string format = "decimal", style;
        std::u16string text; // "%1.%2"
        bool onlyDecimal = false, restarts = true;
    };
    struct List
    {
        std::string form; // the lists of one form count on together
        std::map<int, int> starts;
        std::map<int, Level> levels; // in place of those of the form
    };
    struct Form
    {
        std::array<Level, Levels> levels;
        std::string style; // whose list has the levels
    };

private:
    ListPlace resolved(ListPlace place) const;
    const Level& levelOf(const List& list, int level) const;
    std::u16string label(const List& list, int level) const;

    std::map<std::string, ListPlace> styles;
    std::map<std::string, Form> forms;
    std::map<int, List> lists;
    std::map<std::string, std::array<int, Levels>> counted; // -1: not yet
    std::set<std::pair<int, int>> started;                  // lists and levels that began at their own number
};
