#include "engine/text/text.h"
#include "engine/values/casing.h"

#include <algorithm>

namespace mvtm {

namespace {

constexpr char16_t wordEnd = u'$';
constexpr char16_t anyEnd = u'*';
constexpr std::u16string_view classLetters = u"?BLU"; // by CasingClass

char16_t lowerAscii(char16_t c)
{
    return IsAsciiCapital(c) ? LowerChar(c) : c;
}

} // namespace

void CasingTrie::AddRule(std::u16string_view rule)
{
    const std::size_t place = classLetters.find(rule.back());
    insert(rule.substr(0, rule.size() - 1),
           place == NoLimit ? CasingClass::Both : static_cast<CasingClass>(place));
}

void CasingTrie::insert(std::u16string_view path, CasingClass newClass)
{
    merge(newClass);
    if (!path.empty())
        childFor(lowerAscii(path[0]), newClass).insert(path.substr(1), newClass);
}

void CasingTrie::merge(CasingClass other)
{
    if (casing == CasingClass::Undecided)
        casing = other;
    else if (casing != other)
        casing = CasingClass::Both;
}

CasingTrie& CasingTrie::childFor(char16_t key, CasingClass initial)
{
    const auto place = std::ranges::lower_bound(children, key, {}, &CasingTrie::character);
    if (place != children.end() && place->character == key)
        return *place;
    return *children.emplace(place, key, initial);
}

const CasingTrie* CasingTrie::findChild(char16_t c) const
{
    for (const char16_t key : {lowerAscii(c), anyEnd}) {
        const auto place = std::ranges::lower_bound(children, key, {}, &CasingTrie::character);
        if (place != children.end() && place->character == key)
            return &*place;
    }
    return nullptr;
}

CasingClass CasingTrie::Lookup(std::u16string_view word) const
{
    const CasingTrie* node = this;
    for (std::size_t i = 0;; ++i) {
        const bool atEnd = i >= word.size();
        node = node->findChild(atEnd ? wordEnd : word[i]);
        if (!node)
            return CasingClass::Undecided;
        if (node->isLeaf() && (node->character == anyEnd || (atEnd && node->character == wordEnd)))
            return node->casing;
        if (atEnd)
            return CasingClass::Undecided;
    }
}

} // namespace mvtm
