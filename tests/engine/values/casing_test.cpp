/*
 * Checks how the engine decides whether a word's initial capital stays: by the word alone, by the
 * text around it, and by the rules behind both. The rule tests cover the built-in table and a
 * small trie that is trained, generalised and then asked about words it has not seen.
 */
#include "engine/values/casing.h"

#include <gmock/gmock.h>

#include <map>

using namespace mvtm;
using enum InitialCaseDecision;

TEST(Casing, decidesWords)
{
    // Small changes matter: `Smith` is undecided but `Smith's` keeps its capital, and `Unite` is
    // lowered while `United` is undecided. The full-width `Ｍonday` is treated like a name of a day
    // in plain letters.
    const std::pair<std::u16string_view, InitialCaseDecision> cases[] = {
        {u"NASA", KeepCapital},    {u"McDonald", KeepCapital},
        {u"I'm", KeepCapital},     {u"The", Lower},
        {u"May", Lower},           {u"March", Both},
        {u"Paris", KeepCapital},   {u"Unite", Lower},
        {u"United", Undecided},    {u"Microscope", Lower},
        {u"Zebra", Lower},         {u"John's", KeepCapital},
        {u"Smith", Undecided},     {u"Smith's", KeepCapital},
        {u"can't", Lower},         {u"'Tis", Undecided},
        {u"Xyz", Undecided},       {u"A4", Undecided},
        {u"3D", Undecided},        {u"Route66", Lower},
        {u"", Undecided},          {u"a$", Undecided},
        {u"Ｍonday", KeepCapital}, {u"Tokyo", KeepCapital},
        {u"January", KeepCapital}, {u"Japanese", KeepCapital},
    };
    for (const auto& [word, decision] : cases)
        EXPECT_EQ(DecideInitialCase(word), decision) << testing::PrintToString(word);
}

TEST(Casing, looksAtTheTextAroundAWord)
{
    const std::pair<std::u16string_view, bool> cases[] = {
        {u"in March we", false},   {u"in North America", true},  {u"a North wind", false},
        {u"by Smith alone", true}, {u"of Meetings held", false}, {u"by Tests", false},
    };
    for (const auto& [text, keeps] : cases)
        EXPECT_EQ(KeepsInitialCapital(text, text.find_first_of(u"MNSTP", 1)), keeps)
            << testing::PrintToString(text);
}

TEST(Casing, ruleTableHoldsItsFormat)
{
    const auto table = CasingRuleTable();
    EXPECT_EQ(table.size(), 7125u);
    std::map<std::u16string_view, int> kinds;
    for (std::u16string_view rule : table) {
        // The last two characters are the kind of a rule: `$` for a whole word or `*` for a
        // prefix, then the class. The rest must be lower-case letters or one of a few marks.
        ++kinds[rule.substr(rule.size() - 2)];
        EXPECT_EQ(rule.substr(0, rule.size() - 2).find_first_not_of(u"abcdefghijklmnopqrstuvwxyz'-./"),
                  rule.npos);
    }
    // These counts add up to the 7125 above, so a change to the table has to adjust both.
    const std::map<std::u16string_view, int> expected{{u"$L", 489},  {u"$U", 149},  {u"$B", 25},
                                                      {u"*L", 4924}, {u"*U", 1525}, {u"*?", 13}};
    EXPECT_EQ(kinds, expected);

    std::vector<std::u16string> listed;
    DefaultCasingTrie().EnumerateRules([&](const std::u16string& rule) { listed.push_back(rule); });
    // The trie must give back the same rules in the same order, so a rule that is out of place or
    // listed twice in the table fails here.
    EXPECT_TRUE(std::ranges::equal(listed, table));
}

TEST(Casing, generalisesWordsToPrefixes)
{
    CasingTrie trie;
    for (std::u16string_view word : {u"Tokyo", u"Tokushima", u"table", u"tables", u"to", u"March", u"march"})
        trie.AddWord(word);
    trie.Generalize();
    std::vector<std::u16string> rules;
    trie.EnumerateRules([&](const std::u16string& rule) { rules.push_back(rule); });
    // `table` and `tables` shrink to the prefix `ta`. `to` needs a rule for the whole word,
    // because the prefix `to` belongs to the two names. `March` and `march` contradict each other,
    // which leaves m undecided.
    EXPECT_THAT(rules, testing::ElementsAre(u"m*?", u"ta*L", u"to$L", u"to*U"));
    // No word beginning with `toko` was added; the prefix rule `to*U` decides. `ten` shares only
    // its t with the rules, and that has none.
    EXPECT_EQ(trie.Lookup(u"Tokorozawa"), CasingClass::Upper);
    EXPECT_EQ(trie.Lookup(u"to"), CasingClass::Lower);
    EXPECT_EQ(trie.Lookup(u"ten"), CasingClass::Undecided);

    std::u16string drawing;
    trie.Dump([&](const std::u16string& line) { drawing += line + u"\n"; });
    EXPECT_TRUE(drawing.starts_with(u"+--^ (B)\n   +--m (B)\n      +--* (?)\n   +--t (B)\n"))
        << testing::PrintToString(drawing);
}
