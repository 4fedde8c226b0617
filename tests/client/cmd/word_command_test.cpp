/*
 * Checks the commands about a word or a sentence that need the translation engine or the user's
 * choice: lists of equivalents, the corresponding word, learning, terms, synonyms, the original
 * text and other interpretations. The engine is scripted: a test prepares an answer for a kind of
 * request, runs the command, and then looks at the text, the message or the requests that the
 * engine has seen. Commands that change a word work on the one that ShowCorrespondingWord
 * highlighted, so that has to run before them.
 */
#include "tests/client/cmd/command_fixture.h"

#include "platform/window/command_ids.h"

using namespace model;
using enum CommandId;

namespace {

class WordCommandTest : public CommandTest
{
protected:
    // "The folder is new." with its translation; the engine knows the word "folder".
    void openTranslated(int origin = int(Origin::Machine))
    {
        open();
        add(u"The folder is new.", u"フォルダーは新しい。", SentenceFlag::Translated | origin << 8);
        pane.model().SetExtraData(atSentence(1), "analysis", &none, &none);
        pane.MoveCaret(at(1, 4));
    }
    void answerWord()
    {
        // Places are start and length, the source's first: {4, 6} is "folder", and {0, 10} is
        // フォルダー, five characters of two bytes.
        engine.prepare(EngineRequest::FindEquiv, 0, [](CMorvaneParam& answer) {
            answer.SetEquiv({.sourceCount = 1, .translationCount = 1, .words = {{{4, 6}, {0, 10}}}}, 3);
        });
    }
    void answerList(EngineRequest request, int count, int dictionary = 5, bool canLearn = true)
    {
        engine.prepare(request, 0, [=](CMorvaneParam& answer) {
            CMorvaneDataWordList list;
            for (int i = 0; i < count; ++i)
                list.push_back({"word" + std::to_string(i), dictionary, "IT"});
            answer.SetWordList(list, true, canLearn);
        });
    }
    // For the correspondence, then for the menu.
    void answerMenu(int count, int dictionary = 5, bool canLearn = true)
    {
        answerWord();
        answerList(EngineRequest::Equivalents, count, dictionary, canLearn);
        answerList(EngineRequest::Equivalents, count, dictionary, canLearn);
    }

    // Refers into the fixture's settings window, which is a member of the base class and so exists
    // before this reference is bound.
    ScriptedEngine& engine = translationFrame.engine;
    const EnginePhrases none;
};

TEST_F(WordCommandTest, TheMenuHasNineteenWordsAndSaysWhereTheOthersAre)
{
    openTranslated();
    answerMenu(25);
    run(ShowEquivalents);
    ASSERT_TRUE(wordMenu);
    EXPECT_EQ(wordMenu->title, u"folder\t学習 ON");
    // Of the 25 words the menu takes 19; the note sends the user to the pane for the other six.
    EXPECT_EQ(wordMenu->choices.size(), 19u);
    EXPECT_EQ(wordMenu->choices.front(), u"word0\t←【IT】");
    EXPECT_EQ(wordMenu->note, u"他は訳語ペインを参照");
    EXPECT_EQ(words.word, "folder");

    openTranslated();
    // Words of the basic dictionary get no mark behind them, two words need no note, and canLearn
    // set to false turns the title to OFF.
    answerMenu(2, DictionaryId::Basic, false);
    run(ShowEquivalents);
    EXPECT_EQ(wordMenu->title, u"folder\t学習 OFF");
    EXPECT_EQ(wordMenu->choices.back(), u"word1");
    EXPECT_EQ(wordMenu->note, u"");
}

TEST_F(WordCommandTest, WithoutACounterpartTheWordIsSelectedAndTheUserKnowsWhy)
{
    // In both halves the word at the caret is selected and only the reason differs: here the
    // origin of the sentence, below an engine that finds no equivalent.
    openTranslated(int(Origin::Exact));
    run(ShowCorrespondingWord);
    EXPECT_EQ(lastMessage(), u"翻訳メモリにマッチしました。");
    EXPECT_EQ(pane.GetSelectedText(), "folder");

    openTranslated();
    engine.prepare(EngineRequest::FindEquiv, EngineResult::NoEquiv);
    run(ShowCorrespondingWord);
    EXPECT_EQ(lastMessage(), u"対応する語がありません。");
    EXPECT_EQ(pane.GetSelectedText(), "folder");
}

// Other commands ask the connection about other sentences while the lists are shown.
TEST_F(WordCommandTest, AChoiceIsAboutTheSentenceThatIsHighlighted)
{
    openTranslated();
    answerWord();
    run(ShowCorrespondingWord);
    // Forgets the requests of the highlighting, so that front() below is the first one of the
    // choice itself.
    engine.seen.clear();
    engine.prepare(EngineRequest::ChangeEquivalent, 0,
                   [](CMorvaneParam& answer) { answer.SetTranslateTexts({sjis(u"書類入れは新しい。")}); });
    run(FirstEquivalent, {.value = 2});
    ASSERT_GE(engine.seen.size(), 3u);
    // The engine must be given the highlighted word again before it is asked for the change, as it
    // may hold another sentence by now.
    EXPECT_EQ(engine.seen.front().request, EngineRequest::SetEquiv);
    EXPECT_EQ(text(1, target), sjis(u"書類入れは新しい。"));
    run(Undo);
    EXPECT_EQ(text(1, target), sjis(u"フォルダーは新しい。"));

    // With "The" selected in place of the highlighted word, the same choice leaves the translation
    // alone.
    pane.SetSelection(at(1, 0), at(1, 3));
    run(FirstEquivalent, {.value = 2});
    EXPECT_EQ(text(1, target), sjis(u"フォルダーは新しい。"));
}

// A run keeps its own sentence in the engine.
TEST_F(WordCommandTest, NoWordIsChangedWhileTheDocumentIsTranslated)
{
    openTranslated();
    // A word is highlighted first, so the commands would have something to work on; that no
    // request is sent is then due to the running translation.
    answerWord();
    run(ShowCorrespondingWord);
    engine.seen.clear();
    owner.translating = true;
    for (const CommandId id : {FirstEquivalent, FirstPartOfSpeech, ShowCorrespondingWord, ShowEquivalents})
        run(id, {.value = 1});
    EXPECT_TRUE(engine.seen.empty());
}

TEST_F(WordCommandTest, LearningIsForgottenOnlyWhereItIsOn)
{
    openTranslated();
    answerWord();
    run(ShowCorrespondingWord);
    owner.learns = false;
    // While learning is off the command must not reach the engine at all; once it is on, exactly
    // one request goes out.
    run(ForgetEquivalent);
    EXPECT_EQ(engine.count(EngineRequest::Learn), 0);
    owner.learns = true;
    run(ForgetEquivalent);
    EXPECT_EQ(engine.count(EngineRequest::Learn), 1);
    EXPECT_EQ(lastMessage(), u"学習を解除しました。");
}

TEST_F(WordCommandTest, ATermTakesThePlaceOfAllThatStoodForIt)
{
    openTranslated();
    // "フォ" and "は" stand for it.
    words.term = {
        {.translation = "ABC",
         .places = {{.sourceCount = 1, .translationCount = 2, .words = {{{4, 6}, {0, 4}, {10, 2}}}}}}};
    // {0, 4} is フォ and {10, 2} is は. The term replaces the first place, the second is deleted, and
    // ルダー between them stays. A single Undo brings both back.
    run(InsertChosenTerm);
    EXPECT_EQ(text(1, target), sjis(u"ABCルダー新しい。"));
    run(Undo);
    EXPECT_EQ(text(1, target), sjis(u"フォルダーは新しい。"));
    // Without a place there is nothing to replace, and the term is not inserted anywhere else.
    words.term->places.clear();
    run(InsertChosenTerm);
    EXPECT_EQ(text(1, target), sjis(u"フォルダーは新しい。"));
}

TEST_F(WordCommandTest, ASynonymTakesThePlaceOfTheWordAtTheCaret)
{
    open();
    add(u"古い家。", u"The old house.");
    // Caret 6 is inside "old". The fixture's synonym adds an "s", and the new word stays selected.
    pane.MoveCaret(at(1, 6, target));
    run(Thesaurus);
    EXPECT_EQ(text(1, target), "The olds house.");
    EXPECT_EQ(pane.GetSelectedText(), "olds");
    run(Undo);
    EXPECT_EQ(text(1, target), "The old house.");

    pane.MoveCaret(at(1, 2)); // no word of the translation
    run(Thesaurus);
    EXPECT_EQ(text(1, target), "The old house.");
}

TEST_F(WordCommandTest, TheOriginalTextIsShownWithSingleBlanksAndComesBackUnchanged)
{
    open();
    pane.model().InsertSent(atLine(pane.model().GetLineCount()),
                            {.source = "Changed.", .original = "  One   word."});
    // The sentence went straight into the model, past the pane, which has to catch up before a
    // command uses it.
    pane.Redraw();
    run(ShowOriginalText);
    // Blanks are reduced only for showing. The view answers true, and the source then becomes the
    // original with its two and three blanks.
    EXPECT_EQ(shownOriginal, "One word.");
    EXPECT_EQ(pane.model().GetText(atSentence(1), source), "  One   word.");
}

TEST_F(WordCommandTest, InterpretationsAreRefusedWithoutAnyAndForTooMany)
{
    // No interpretation and eleven of them end in the same message.
    for (const int count : {0, 11}) {
        openTranslated();
        engine.prepare(EngineRequest::TranslateResult, 0, [count](CMorvaneParam& answer) {
            answer.SetTranslateNSol(count);
            answer.SetTranslateBufferSize(10);
        });
        const int before = engine.count(EngineRequest::TranslateResult);
        run(AlternativeTranslation);
        EXPECT_EQ(lastMessage(), u"この文には別の解釈がありません。");
        // One request is enough to learn the number; after a refusal no result may be fetched. The
        // count is relative because the engine keeps its record through both rounds.
        EXPECT_EQ(engine.count(EngineRequest::TranslateResult), before + 1);
    }
}

// The engine counts the kinds of Japanese sentences in other bits.
TEST_F(WordCommandTest, AHeadingIsInterpretedAsOne)
{
    open(DirectionJE);
    add(u"工場の歴史", u"");
    pane.model().SetSentStatus(atSentence(1), 2, Action::New);
    pane.MoveCaret(at(1, 0));
    run(AlternativeTranslation);
    const auto asked =
        std::ranges::find(engine.seen, EngineRequest::Translate, &ScriptedEngine::Seen::request);
    ASSERT_NE(asked, engine.seen.end());
    // Status 2 of the sentence must arrive as 2 << 4 = 32.
    EXPECT_EQ(asked->parameter.GetTranslateKind(), 2 << 4);
}

TEST_F(WordCommandTest, ALongSentenceIsSplitBeforeItIsInterpreted)
{
    open();
    std::u16string text;
    // Five characters a round: 206 rounds give exactly 1030.
    while (text.size() < 1030)
        text += u"word ";
    add(text);
    const int count = pane.GetNumberedCount();
    // The answer No ends the first run with the sentence whole and untranslated. The second run
    // splits it, so the one Translate request counted at the end is from there.
    messages.prepare(MessagePresenter::Answer::No);
    run(AlternativeTranslation);
    EXPECT_EQ(pane.GetNumberedCount(), count);
    run(AlternativeTranslation);
    EXPECT_EQ(pane.GetNumberedCount(), count + 1);
    EXPECT_EQ(engine.count(EngineRequest::Translate), 1);
}

} // namespace
