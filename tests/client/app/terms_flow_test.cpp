// The terms of a document, and whether its translation keeps to them.
#include "client/tdic/selection/active_dictionaries.h"
#include "outside/dictionary/dictionary_file.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "platform/window/report_list.h"
#include "tests/client/app/editor_fixture.h"

#include <QComboBox>
#include <QPushButton>
#include <gmock/gmock.h>

using namespace model;
using platform::control;
using platform::ReportList;
using enum CommandId;
using testing::ElementsAre;

namespace {

// Compares the translation of a document with a small terminology dictionary and checks the rows
// that the extraction dialog lists. useTerms writes the dictionary and attaches it to the
// document, which has to happen before the command can run. Translations then come from the engine
// or from type, which sets one sentence by hand. extract presses the button in the open dialog,
// waits for the run to end and returns each row as one string. The tests compare these strings,
// and also the bookmarks and the file made from them.
class TermsFlowTest : public EditorTest
{
protected:
    using Words = std::vector<std::pair<const char*, const char*>>;

    // The order matters: the file is created and filled, then described, given an ID and added to
    // the active dictionaries, and SetupDictionaries comes last so that it finds the new entry.
    void useTerms(CqvDeskDoc& document, const Words& words)
    {
        const Path path = folder.path() / "terms";
        const bool isEnglish = document.direction == DirectionEJ;
        // The ending follows the source language: "terms.udc" for English, "terms.jdc" for
        // Japanese.
        const std::string file = path.string() + (isEnglish ? ".udc" : ".jdc");
        ASSERT_TRUE(dictionary::DictionaryFile::create(file, "IT", isEnglish));
        auto open = dictionary::DictionaryFile::open(file, dictionary::DictionaryFile::Access::Write);
        for (const auto& [word, translation] : words)
            ASSERT_TRUE(open->put({word, WordClass::Noun, translation, {}, 0}));
        CdataDocParam& settings = *document.frame()->documentSettings();
        // What another document has chosen counts for new ones.
        settings.SetActiveDictionaries(withTechnicalDictionaries(settings.dictionaries.active, {}, 0));
        CMorvaneDataDict terms;
        // The path goes in without the ending that the file itself has.
        terms.SetPathName(path);
        terms.SetDictName("IT");
        terms.SetKind(DictionaryKind::UserReadOnly);
        terms.SetUsed(true);
        terms.SetYougo(true);
        // The ID is assigned from the document's own set, before the entry is copied into the list
        // or used.
        terms.AssignDictID(settings.dictionaryIds);
        settings.dictionaries.active.Add(terms);
        ASSERT_TRUE(settings.SetupDictionaries(document.frame()->connection(), true, false));
    }
    static void type(CqvDeskDoc& document, int sentence, const char* translation)
    {
        // The literal is UTF-8, the document holds CP932, and UTF-16 is the step between them.
        text(document).SetText(atSentence(sentence), Side::Target,
                               platform::toCp932(platform::fromUtf8(translation)).text, Action::New);
    }
    static void translateAll(CqvDeskDoc& document)
    {
        // The command only starts the run; isDone waits for it, so that later edits aren't
        // overwritten by the engine.
        EXPECT_TRUE(run(document, TranslateAll));
        EXPECT_TRUE(isDone(document));
    }
    static std::vector<std::string> extract(platform::Dialog& dialog, int choice = 0)
    {
        // 0 lists all terms, 1 those that agree, 2 those that differ and 3 those without a
        // translation.
        control<QComboBox>(dialog, 6631)->setCurrentIndex(choice);
        auto* button = control<QPushButton>(dialog, 1);
        button->click();
        // The same button starts and stops the run, and its caption tells which. It must change at
        // once and change back at the end, which is how the end is noticed.
        EXPECT_EQ(button->text(), u"中止(&E)"_qs);
        EXPECT_TRUE(QTest::qWaitFor([&] { return button->text() == u"抽出(&E)"_qs; }, 30'000));
        std::vector<std::string> rows;
        const QAbstractItemModel& model = *control<ReportList>(dialog, 6625)->model();
        for (int row = 0; row < model.rowCount(); ++row) {
            QStringList cells;
            for (int column = 0; column < model.columnCount(); ++column)
                cells += model.index(row, column).data().toString();
            // Gives, for example, "file|ファイル|名詞|IT|ファイル|○|3": term, wanted translation, word
            // class, dictionary, translation found, verdict and count.
            rows.push_back(cells.join(u'|').toStdString());
        }
        return rows;
    }
};

TEST_F(TermsFlowTest, EachTermAgreesDiffersOrIsMissingAndItsSentencesAreBookmarked)
{
    CqvDeskDoc& document =
        openText("a.txt", "The folder contains a file. The folder is new. It rains. A file is "
                          "in the folder. The operating system reads the file.");
    EXPECT_FALSE(run(document, ExtractTerms)) << "without a terminology dictionary";
    // The last entry is there for the sentence "It rains.": the pronoun must not be taken for the
    // term, so no row expected below has it.
    useTerms(document, {{"folder", "書類入れ"},
                        {"file", "ファイル"},
                        {"operating system", "基本ソフト"},
                        {"IT", "情報技術"}});
    translateAll(document);
    // Typed after the run, over the engine's work. Sentence 2 now lacks a word for folder, and
    // sentence 4 has both terms as the dictionary wants them.
    type(document, 2, "新しい。");
    type(document, 4, "そのファイルは書類入れにある。");
    // Worked out by sentence: file agrees in 1, 4 and 5, hence 3. Folder differs in 1, is missing
    // in 2 and agrees in 4, so it fills three rows of count 1. The operating system differs in 5.
    const std::string agreeing = "file|ファイル|名詞|IT|ファイル|○|3",
                      folder = "folder|書類入れ|名詞|IT|書類入れ|○|1",
                      differing = "folder|書類入れ|名詞|IT|フォルダー|×|1",
                      system = "operating system|基本ソフト|名詞|IT|オペレーティングシステム|×|1",
                      missing = "folder|書類入れ|名詞|IT|<訳語なし>|--|1";
    const Path written = this->folder.path() / "terms.tsv";
    script.answerDialog(840, [&](platform::Dialog& dialog) {
        EXPECT_THAT(extract(dialog), ElementsAre(agreeing, differing, missing, folder, system));
        EXPECT_EQ(script.boxes.back().text, u"用語の抽出が完了しました。"_qs);
        EXPECT_THAT(extract(dialog, 1), ElementsAre(agreeing, folder));
        EXPECT_THAT(extract(dialog, 2), ElementsAre(differing, system));

        // Queued before the click, which opens dialog 848. The list holds the differing terms at
        // this moment, so the sentences marked are theirs.
        script.answerDialog(848, [](platform::Dialog&) { return true; });
        control<QPushButton>(dialog, 6666)->click();

        EXPECT_THAT(extract(dialog, 3), ElementsAre(missing));
        script.answerFiles({written});
        // Answers the question that follows the choice of a file.
        script.answerBox(platform::BoxButton::No);
        control<QPushButton>(dialog, 6627)->click();
        EXPECT_EQ(script.fileDialogs.back().start.filename(), "a_yougo.tsv");
        control<QPushButton>(dialog, platform::Dialog::cancel)->click();
        return false;
    });
    ASSERT_TRUE(run(document, ExtractTerms));
    std::string marks;
    for (int sentence = 1; sentence <= 5; ++sentence)
        marks += text(document).GetBookmarkBits(atSentence(sentence)) ? '*' : '-';
    // Sentences 1 and 5 hold the two differing terms; the later extraction of missing ones left
    // sentence 2 unmarked.
    EXPECT_EQ(marks, "*---*");
    // The file has the rows of the last extraction only, below a line of headings, in CP932 with
    // tabs and CRLF.
    EXPECT_EQ(platform::toUtf8(platform::fromCp932(read(written))),
              "単語\t訳語\t品詞\t辞書\t本文中の訳語\t一致\t頻度\r\n"
              "folder\t書類入れ\t名詞\tIT\t<訳語なし>\t--\t1\r\n");
    script.answerDialog(840, [&](platform::Dialog& dialog) {
        EXPECT_EQ(control<QComboBox>(dialog, 6631)->currentIndex(), 3) << "the choice is remembered";
        return false;
    });
    ASSERT_TRUE(run(document, ExtractTerms));
}

TEST_F(TermsFlowTest, AnEnglishTermMayBeginASentenceAndHaveAnEnding)
{
    CqvDeskDoc& document =
        openText("a.txt", platform::toCp932(u"画面が開きます。画面を閉じます。画面は二つです。").text);
    useTerms(document, {{"画面", "screen"}});
    type(document, 1, "Screen opens.");
    type(document, 2, "Close it.");
    type(document, 3, "There are two screens.");
    script.answerDialog(840, [&](platform::Dialog& dialog) {
        // Rows are kept apart by the form found, so Screen and screens both agree but don't share
        // a count.
        EXPECT_THAT(extract(dialog),
                    ElementsAre("画面|screen|名詞|IT|Screen|○|1", "画面|screen|名詞|IT|<訳語なし>|--|1",
                                "画面|screen|名詞|IT|screens|○|1"));
        return false;
    });
    ASSERT_TRUE(run(document, ExtractTerms));
}

TEST_F(TermsFlowTest, WhatWasFoundStaysWhenTheUserStops)
{
    std::string content;
    // Long enough for the run to be still going when the second click comes.
    for (int i = 0; i < 5000; ++i)
        content += "The file is new.\n";
    CqvDeskDoc& document = openText("a.txt", content);
    useTerms(document, {{"file", "ファイル"}});
    script.answerDialog(840, [&](platform::Dialog& dialog) {
        auto* button = control<QPushButton>(dialog, platform::Dialog::ok);
        const QAbstractItemModel& model = *control<ReportList>(dialog, 6625)->model();
        // Clicked here directly, because extract would wait for the end of the run.
        button->click();
        EXPECT_TRUE(QTest::qWaitFor([&] { return model.rowCount() > 0; }, 30'000));
        EXPECT_FALSE(control<QPushButton>(dialog, 6666)->isEnabled());
        // A second click on the same button stops the run.
        button->click();
        EXPECT_EQ(script.boxes.back().text, u"用語抽出が中断されました。"_qs);
        EXPECT_EQ(button->text(), u"抽出(&E)"_qs);
        EXPECT_TRUE(control<QPushButton>(dialog, 6666)->isEnabled());
        // All sentences give the same finding, so however many were read there is one row, and
        // stopping must not clear it.
        EXPECT_EQ(model.rowCount(), 1);
        return false;
    });
    ASSERT_TRUE(run(document, ExtractTerms));
}

} // namespace
