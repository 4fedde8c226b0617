/*
 * Gives selected text to proposalFor and compares the headword and word class that it proposes,
 * for both directions of translation.
 */
#include "outside/tovrax/proposal.h"

#include "outside/morvane/dictionary_list.h"

#include <gtest/gtest.h>

namespace {

TEST(WordProposal, IsTheFormThatADictionaryHas)
{
    // Verbs and adjectives return to their plain form, and ご確認いただきますと also loses its polite
    // prefix. A particle goes only at the end: 電源コードを drops を, but 機械の部品 keeps its の. Likewise
    // "the widget." loses its full stop and "p.m." doesn't. An empty selection gives an empty
    // noun.
    const struct
    {
        int direction;
        const char *selected, *headword;
        WordClass wordClass;
    } cases[] = {
        {DirectionJE, "提出してください", "提出する", WordClass::Verb},
        {DirectionJE, "ご確認いただきますと", "確認する", WordClass::Verb},
        {DirectionJE, "調べました", "調べる", WordClass::Verb},
        {DirectionJE, "新しかった", "新しい", WordClass::Adjective},
        {DirectionJE, "堅牢なシステム", "堅牢なシステム", WordClass::Noun},
        {DirectionJE, "電源コードを", "電源コード", WordClass::Noun},
        {DirectionJE, "機械の部品", "機械の部品", WordClass::Noun},
        {DirectionJE, "", "", WordClass::Noun},
        {DirectionEJ, "the widget.", "widget", WordClass::Noun},
        {DirectionEJ, "to submit", "submit", WordClass::Verb},
        {DirectionEJ, "p.m.", "p.m.", WordClass::Noun},
    };
    for (const auto& [direction, selected, headword, wordClass] : cases) {
        const WordProposal proposal = proposalFor(direction, selected);
        EXPECT_EQ(proposal.headword, headword);
        EXPECT_EQ(proposal.wordClass, wordClass) << selected;
    }
}

} // namespace
