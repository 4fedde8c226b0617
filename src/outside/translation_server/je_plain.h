// What rewriting MeCab's pieces needs: looking at some, and putting others in their place.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

#include <algorithm>

namespace translation::je {

// English words that a list of set phrases puts in, each as a character of its own, which MeCab keeps apart.
// They are Korean ones: a sentence that has some itself is left as it is.
inline constexpr char16_t FirstEnglish = 0xAC00, LastEnglish = 0xD7A3;

inline bool isEnglishSign(char16_t c)
{
    return c >= FirstEnglish && c <= LastEnglish;
}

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

// What a table of two columns has beside this text; nothing: the text is not in it.
template <std::size_t rows>
std::u16string_view besideIn(const std::u16string_view (&table)[rows][2], std::u16string_view text)
{
    const auto row = std::ranges::find(table, text, [](const auto& columns) { return columns[0]; });
    return row == std::end(table) ? std::u16string_view() : (*row)[1];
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

// Whether one of them stands from `first` on, before `end`.
inline bool hasAny(const List& list, std::size_t first, std::size_t end,
                   std::initializer_list<std::u16string_view> surfaces)
{
    for (std::size_t i = first; i < std::min(end, list.size()); ++i)
        if (hasSurface(list, i, surfaces))
            return true;
    return false;
}

inline bool isClauseEnd(const List& list, std::size_t i)
{
    return i < list.size() && (list[i].is("動詞") || list[i].is("助動詞") || list[i].is("形容詞"));
}

// 父, 店員, 田中さん
inline bool isPerson(const List& list, std::size_t i)
{
    return hasSurface(list, i,
                      {u"彼",   u"彼女",   u"父",       u"母",       u"兄",         u"姉",         u"弟",
                       u"妹",   u"祖父",   u"祖母",     u"夫",       u"妻",         u"息子",       u"娘",
                       u"先生", u"友達",   u"友人",     u"さん",     u"人",         u"彼ら",       u"たち",
                       u"上司", u"先輩",   u"医者",     u"部長",     u"社長",       u"店員",       u"同僚",
                       u"警官", u"子供",   u"客",       u"男",       u"女",         u"誰か",       u"叔母",
                       u"叔父", u"伯母",   u"伯父",     u"おば",     u"おじ",       u"いとこ",     u"甥",
                       u"姪",   u"孫",     u"子",       u"両親",     u"親",         u"恋人",       u"生徒",
                       u"学生", u"社員",   u"部下",     u"後輩",     u"子ども",     u"赤ちゃん",   u"赤ん坊",
                       u"母親", u"父親",   u"お母さん", u"お父さん", u"おじいさん", u"おばあさん", u"奥さん",
                       u"彼氏", u"運転手", u"看護師",   u"選手",     u"主人",       u"店主",       u"店長",
                       u"社長", u"課長",   u"監督",     u"大家"}) ||
           (i < list.size() && list[i].detail2 == "人名") ||
           hasSurface(list, i,
                      {u"駅員", u"係員", u"警察官", u"観光客", u"女性", u"男性", u"少年", u"少女", u"青年",
                       u"市民", u"住民", u"職員", u"隣人", u"祖父母", u"夫婦", u"乗客", u"患者", u"教師"}) ||
           (i > 0 && i < list.size() && list[i].detail == "接尾" && // 運転手, 担当者
            hasSurface(list, i, {u"手", u"員", u"者", u"客", u"官", u"士", u"師"}) && list[i - 1].is("名詞"));
}

struct Plain
{
    std::u16string_view surface, base;
    const char *wordClass, *detail, *form;
};

// What most rewritings put in
inline constexpr Plain topic{u"は", u"は", "助詞", "係助詞", ""}, subject{u"が", u"が", "助詞", "格助詞", ""},
    object{u"を", u"を", "助詞", "格助詞", ""}, target{u"に", u"に", "助詞", "格助詞", ""},
    means{u"で", u"で", "助詞", "格助詞", ""}, of{u"の", u"の", "助詞", "連体化", ""},
    comma{u"、", u"、", "記号", "読点", ""}, reason{u"ので", u"ので", "助詞", "接続助詞", ""},
    me{u"私", u"私", "名詞", "代名詞", ""}, you{u"あなた", u"あなた", "名詞", "代名詞", ""},
    is{u"です", u"です", "助動詞", "", "基本形"}, past{u"た", u"た", "助動詞", "", "基本形"},
    asks{u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""},
    exists{u"あり", u"ある", "動詞", "自立", "連用形"}, need{u"必要", u"必要", "名詞", "形容動詞語幹", ""},
    seeming{u"よう", u"よう", "名詞", "非自立", ""};

inline Morpheme morphemeOf(const Plain& piece, Range place)
{
    return {.place = place,
            .surface = Text(piece.surface),
            .base = Text(piece.base),
            .wordClass = piece.wordClass,
            .detail = piece.detail,
            .form = piece.form};
}

inline void erase(List& list, std::size_t first, std::size_t count)
{
    const auto at = list.begin() + static_cast<std::ptrdiff_t>(first);
    list.erase(at, at + static_cast<std::ptrdiff_t>(count));
}

// A piece that the text leaves out
inline void insert(List& list, std::size_t at, const Plain& piece)
{
    const int place = at < list.size() ? list[at].place.start : list.back().place.end();
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(at), morphemeOf(piece, {place, 0}));
}

// Puts other pieces in the place of some; the first one stands for all that was there.
inline void replace(List& list, std::size_t first, std::size_t count, std::initializer_list<Plain> by)
{
    const int start = list[first].place.start, end = list[first + count - 1].place.end();
    const auto at = list.begin() + static_cast<std::ptrdiff_t>(first);
    List said;
    for (const Plain& piece : by)
        said.push_back(morphemeOf(piece, said.empty() ? Range{start, end - start} : Range{end, 0}));
    list.insert(list.erase(at, at + static_cast<std::ptrdiff_t>(count)), said.begin(), said.end());
}

} // namespace translation::je
