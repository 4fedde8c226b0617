// What rewriting MeCab's pieces needs: looking at some, and putting others in their place.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

#include <algorithm>

namespace translation::je {

using List = std::vector<Morpheme>;

inline bool hasSurface(const List& list, std::size_t i, std::initializer_list<std::u16string_view> surfaces)
{
    return i < list.size() &&
           std::ranges::find(surfaces, std::u16string_view(list[i].surface)) != surfaces.end();
}

inline bool hasBase(const List& list, std::size_t i, std::initializer_list<std::u16string_view> bases)
{
    return i < list.size() && std::ranges::find(bases, std::u16string_view(list[i].base)) != bases.end();
}

inline bool ends(const List& list, std::size_t i)
{
    return i >= list.size() || list[i].is("記号");
}

// How many pieces from there say ない, ません or ず; 0: none.
inline std::size_t denialAt(const List& list, std::size_t i)
{
    const std::size_t polite = hasBase(list, i, {u"ます"}) ? 1 : 0;
    return hasBase(list, i + polite, {u"ない", u"ん", u"ぬ"}) ? polite + 1 : 0;
}

struct Plain
{
    std::u16string_view surface, base;
    const char *wordClass, *detail, *form;
};

// Puts other pieces in the place of some; the first one stands for all that was there.
inline void replace(List& list, std::size_t first, std::size_t count, std::initializer_list<Plain> by)
{
    const int start = list[first].place.start, end = list[first + count - 1].place.end();
    const auto at = list.begin() + static_cast<std::ptrdiff_t>(first);
    List said;
    for (const Plain& piece : by)
        said.push_back({.place = said.empty() ? Range{start, end - start} : Range{end, 0},
                        .surface = Text(piece.surface),
                        .base = Text(piece.base),
                        .wordClass = piece.wordClass,
                        .detail = piece.detail,
                        .form = piece.form});
    list.insert(list.erase(at, at + static_cast<std::ptrdiff_t>(count)), said.begin(), said.end());
}

} // namespace translation::je
