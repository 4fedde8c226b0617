// Decides whether the capital at the start of an English word belongs to the word («Paris», «NASA») or only
// marked the beginning of a sentence («The»). Function words come first, then rules for whole words and for
// prefixes, kept in a trie of characters.
//
// A rule is a path, "$" for the whole word or "*" for every word that begins so, and the letter of its class:
// "march$B", "lond*U". The table is in casing_rules.cpp.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

enum class CasingClass { Undecided, Both, Lower, Upper };

class CasingTrie
{
public:
    using Visitor = std::function<void(const std::u16string&)>;

    explicit CasingTrie(char16_t character = u'^', CasingClass casing = CasingClass::Undecided)
        : character(character), casing(casing)
    {}

    void AddRule(std::u16string_view rule);
    void AddWord(std::u16string_view word); // a whole-word rule by the word's own first letter

    // The walk follows the word as deep as the trie knows it and takes a "*" only where the next character is
    // unknown; it never goes back.
    CasingClass Lookup(std::u16string_view word) const;

    void EnumerateRules(const Visitor& visit) const; // in ascending order
    void Dump(const Visitor& visit) const;           // one line a node, indented by depth

    // Turns whole words that agree into prefix rules.
    void Generalize();

private:
    bool isLeaf() const { return children.empty(); }
    void merge(CasingClass other);
    CasingTrie& childFor(char16_t key, CasingClass initial);
    const CasingTrie* findChild(char16_t c) const;
    void insert(std::u16string_view path, CasingClass newClass);
    void enumerate(const std::u16string& prefix, const Visitor& visit) const;
    void dump(std::size_t depth, const Visitor& visit) const;
    void generalizeNode();
    bool isUniform() const;

    char16_t character;
    CasingClass casing;
    std::vector<CasingTrie> children; // ascending by character
};

extern const std::span<const std::u16string_view> CasingFunctionWords; // ascending
std::vector<std::u16string_view> CasingRuleTable();                    // ascending
const CasingTrie& DefaultCasingTrie();

enum class InitialCaseDecision { Undecided, Lower, KeepCapital, Both };

InitialCaseDecision DecideInitialCase(std::u16string_view word, const CasingTrie& trie = DefaultCasingTrie());

// For the word that begins at `position` with a capital. Looks at the word behind it and at its base form,
// too.
bool KeepsInitialCapital(std::u16string_view text, std::size_t position,
                         const CasingTrie& trie = DefaultCasingTrie());

} // namespace mvtm
