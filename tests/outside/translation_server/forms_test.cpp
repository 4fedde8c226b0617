#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/japanese_forms.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

namespace translation {
namespace {

TEST(JapaneseForms, Inflect)
{
    const struct
    {
        const char16_t* word;
        const char* grammar;
        const char16_t *te, *past, *negativePast, *conditional, *passive, *potential, *desire;
    } cases[] = {
        {u"書く", "v5k", u"書いて", u"書いた", u"書かなかった", u"書けば", u"書かれる", u"書ける",
         u"書きたい"},
        {u"行く", "v5k-s", u"行って", u"行った", u"行かなかった", u"行けば", u"行かれる", u"行ける",
         u"行きたい"},
        {u"読む", "v5m", u"読んで", u"読んだ", u"読まなかった", u"読めば", u"読まれる", u"読める",
         u"読みたい"},
        {u"買う", "v5u,vt", u"買って", u"買った", u"買わなかった", u"買えば", u"買われる", u"買える",
         u"買いたい"},
        {u"食べる", "", u"食べて", u"食べた", u"食べなかった", u"食べれば", u"食べられる",
         u"食べることができる", u"食べたい"},
        {u"翻訳", "vs", u"翻訳して", u"翻訳した", u"翻訳しなかった", u"翻訳すれば", u"翻訳される",
         u"翻訳できる", u"翻訳したい"},
        {u"来る", "vk", u"来て", u"来た", u"来なかった", u"来れば", u"来られる", u"来ることができる",
         u"来たい"},
        {u"ついてくる", "vk", u"ついて来て", u"ついて来た", u"ついて来なかった", u"ついて来れば",
         u"ついて来られる", u"ついて来ることができる", u"ついて来たい"},
        {u"問う", "v5u-s", u"問うて", u"問うた", u"問わなかった", u"問えば", u"問われる", u"問える",
         u"問いたい"},
        {u"論ずる", "vz", u"論じて", u"論じた", u"論じなかった", u"論じれば", u"論じられる",
         u"論じることができる", u"論じたい"},
    };
    const auto text = [](std::u16string_view t) { return platform::toUtf8(t); };
    for (const auto& c : cases) {
        const Predicate verb = Predicate::of(c.word, c.grammar);
        EXPECT_EQ(text(verb.te()), text(c.te));
        EXPECT_EQ(text(verb.past()), text(c.past));
        EXPECT_EQ(text(verb.negative().past()), text(c.negativePast));
        EXPECT_EQ(text(verb.conditional()), text(c.conditional));
        EXPECT_EQ(text(verb.passive().plain()), text(c.passive));
        EXPECT_EQ(text(verb.potential().plain()), text(c.potential));
        EXPECT_EQ(text(verb.desire().plain()), text(c.desire));
    }
    EXPECT_EQ(text(Predicate::of(u"いい", "adj-ix", false).negative().past()), "よくなかった");
    EXPECT_EQ(text(Predicate::of(u"静か", "adj-na", false).attributive()), "静かな");
    EXPECT_EQ(text(Predicate::of(u"ある", "v5r-i").negative().plain()), "ない");
}

TEST(EnglishForms, GoBothWays)
{
    const struct
    {
        const char* lemma;
        WordClass wordClass;
        EnglishForm form;
        const char* word;
    } cases[] = {
        {"stop", WordClass::Verb, EnglishForm::Ing, "stopping"},
        {"visit", WordClass::Verb, EnglishForm::Past, "visited"},
        {"make", WordClass::Verb, EnglishForm::Ing, "making"},
        {"write", WordClass::Verb, EnglishForm::Participle, "written"},
        {"carry", WordClass::Verb, EnglishForm::S, "carries"},
        {"go", WordClass::Verb, EnglishForm::S, "goes"},
        {"lie", WordClass::Verb, EnglishForm::Ing, "lying"},
        {"box", WordClass::Noun, EnglishForm::S, "boxes"},
        {"child", WordClass::Noun, EnglishForm::S, "children"},
        {"big", WordClass::Adjective, EnglishForm::Comparative, "bigger"},
        {"good", WordClass::Adjective, EnglishForm::Superlative, "best"},
        {"agree", WordClass::Verb, EnglishForm::Past, "agreed"},
        {"misunderstand", WordClass::Verb, EnglishForm::Participle, "misunderstood"},
        {"overtake", WordClass::Verb, EnglishForm::Past, "overtook"},
        {"overtake", WordClass::Verb, EnglishForm::Participle, "overtaken"},
        {"kidnap", WordClass::Verb, EnglishForm::Past, "kidnapped"},
        {"cancel", WordClass::Verb, EnglishForm::Past, "canceled"},
        {"piano", WordClass::Noun, EnglishForm::S, "pianos"},
        {"potato", WordClass::Noun, EnglishForm::S, "potatoes"},
        {"calf", WordClass::Noun, EnglishForm::S, "calves"},
        {"grandchild", WordClass::Noun, EnglishForm::S, "grandchildren"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(inflect(c.lemma, c.wordClass, c.form), c.word);
        EXPECT_TRUE(std::ranges::any_of(readingsOf(c.word), [&](const EnglishReading& reading) {
            return reading.lemma == c.lemma && reading.wordClass == c.wordClass && reading.form == c.form;
        })) << c.word;
    }
    // Understood, though nobody here writes so.
    EXPECT_EQ(readingsOf("learnt").front().lemma, "learn");
}

} // namespace
} // namespace translation
