/*
 * Keeps a trie of spellings, ASCII capitals lowered, in which every insertion merges its casing
 * class into the nodes it passes. AddRule and AddWord both feed insert; Lookup walks down until a
 * leaf marked $ (end of word) or * (any rest) gives the class. Generalize then folds branches that
 * agree into * leaves, and EnumerateRules writes the leaves in the form AddRule reads. Children
 * stay sorted by character, which the binary searches rely on.
 */
#include "engine/text/text.h"
#include "engine/values/casing.h"

#include <algorithm>

namespace mvtm {

namespace {

constexpr char16_t wordEnd = u'$';
constexpr char16_t anyEnd = u'*';
// A letter's index is the numeric value of its class: AddRule casts from it, enumerate and dump
// index by it, so the order must follow the enum.
constexpr std::u16string_view classLetters = u"?BLU"; // by CasingClass

char16_t lowerAscii(char16_t c)
{
    return IsAsciiCapital(c) ? LowerChar(c) : c;
}

} // namespace

void CasingTrie::AddRule(std::u16string_view rule)
{
    // The last character is the class and the rest is the path, so the rule must not be empty. An
    // unknown letter counts as Both.
    const std::size_t place = classLetters.find(rule.back());
    insert(rule.substr(0, rule.size() - 1),
           place == NoLimit ? CasingClass::Both : static_cast<CasingClass>(place));
}

void CasingTrie::AddWord(std::u16string_view word)
{
    if (word.empty())
        return;
    const CasingClass wordClass = IsAsciiCapital(word[0]) ? CasingClass::Upper : CasingClass::Lower;
    insert(std::u16string(word) + wordEnd, wordClass);
}

void CasingTrie::insert(std::u16string_view path, CasingClass newClass)
{
    // The root and inner nodes merge too: after Polish and polish, the whole path holds Both.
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
    // The exact letter goes first, so * serves only characters without a child of their own.
    // Lookup does not step back to * if the exact branch fails further down.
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
        // One step past the last letter asks for $, and findChild falls back to *, so a * leaf
        // also matches an empty rest.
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

void CasingTrie::EnumerateRules(const Visitor& visit) const
{
    for (const CasingTrie& child : children)
        child.enumerate(u"", visit);
}

void CasingTrie::enumerate(const std::u16string& prefix, const Visitor& visit) const
{
    const std::u16string path = prefix + character;
    if (isLeaf())
        visit(path + classLetters[static_cast<int>(casing)]);
    for (const CasingTrie& child : children)
        child.enumerate(path, visit);
}

void CasingTrie::Dump(const Visitor& visit) const
{
    dump(0, visit);
}

void CasingTrie::dump(std::size_t depth, const Visitor& visit) const
{
    constexpr std::size_t indent = 3;
    visit(std::u16string(indent * depth, u' ') + u"+--" + character + u" (" +
          classLetters[static_cast<int>(casing)] + u")");
    for (const CasingTrie& child : children)
        child.dump(depth + 1, visit);
}

void CasingTrie::Generalize()
{
    for (CasingTrie& child : children)
        child.generalizeNode();
}

// Whether all that can follow the children is one leaf class. Children that end here do not disturb.
bool CasingTrie::isUniform() const
{
    // Guards the access to children[0].children[0] below.
    if (children.empty() || children[0].isLeaf())
        return false;
    const CasingClass common = children[0].children[0].casing;
    return std::ranges::all_of(children, [common](const CasingTrie& child) {
        return std::ranges::all_of(child.children, [common](const CasingTrie& grandchild) {
            return grandchild.isLeaf() && grandchild.casing == common;
        });
    });
}

void CasingTrie::generalizeNode()
{
    // Children go first, because isUniform needs grandchildren already folded to leaves. With cat
    // and car, r and t each get a * leaf, then a, then c, which leaves the rule c*L.
    Generalize();
    if (isLeaf())
        return;
    // A prefix rule says nothing of words that occur in both casings.
    const auto asPrefixClass = [](CasingClass c) {
        return c == CasingClass::Both ? CasingClass::Undecided : c;
    };

    std::vector<CasingTrie> ending;
    const auto end = std::ranges::find_if(
        children, [](const CasingTrie& child) { return child.isLeaf() && child.character == wordEnd; });
    // A $ leaf in front would make isUniform fail, so it is set aside; a lone one stays for the
    // last step.
    if (children.size() > 1 && end != children.end()) {
        ending.push_back(std::move(*end));
        children.erase(end);
    }
    if (isUniform()) {
        const CasingClass common = asPrefixClass(children[0].children[0].casing);
        children.assign(1, CasingTrie(anyEnd, common));
        // An end that agrees is covered by *. With Ca and cat it is Upper against Lower, so $ and
        // * both stay.
        if (!ending.empty() && ending[0].casing == common)
            ending.clear();
    }
    // $ sorts before *, letters and digits, so it goes in front.
    children.insert(children.begin(), ending.begin(), ending.end());
    if (children.size() == 1 && children[0].isLeaf() && children[0].character == wordEnd)
        children[0] = CasingTrie(anyEnd, asPrefixClass(children[0].casing));
}

} // namespace mvtm
