// The editor proposes the technical dictionaries that suit a text, from those that are shipped.
#include "client/opt/window/option_sheet.h"
#include "client/tdic/selection/active_dictionaries.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "platform/window/report_list.h"
#include "tests/client/app/editor_fixture.h"

#include <QPlainTextEdit>
#include <QPushButton>
#include <QSpinBox>
#include <gmock/gmock.h>

using enum CommandId;
using platform::control;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Runs the command that proposes technical dictionaries on short computing texts and recipes, and
// reads the outcome from the active dictionaries of the document. openPlain first takes the
// technical ones away, so what technical() returns later was put there by the command. In dialog
// 762 analyse fills in the proposals; confirming it leads on to the settings dialog, whose answer
// decides whether they stay. A test that confirms the first dialog therefore queues an answer for
// both before it calls run.
constexpr char manual[] = "To mount the file system, open the command line and type the host name.\n"
                          "The operating system reads the configuration file from the hard disk.\n"
                          "Restart the web browser when an error message appears in the dialog box.";
// Full of words that computing texts use as well, such as table, print, menu and save, yet no
// dictionary may be proposed for it.
constexpr char recipe[] =
    "Heat the oil in a large pan and add the onions. Lay the table, and print the menu for your guests. "
    "See the table below for the number of servings. Save some sugar for the top of the cake.";
// Kept in UTF-16 here and turned into CP932 before a document is made of it.
const std::u16string japaneseManual =
    u"ファイルシステムを確認してから、オペレーティングシステムを再起動してください。"
    u"コマンドラインでホスト名を入力します。";
const std::u16string japaneseRecipe =
    u"鍋に油を熱し、玉ねぎを炒める。材料は下の表を見てください。メニューをテーブルに置く。";

class TechnicalDictionariesFlowTest : public EditorTest
{
protected:
    // Keeps the technical kind alone and cuts each path down to its base name, so that a result
    // such as "computing" doesn't depend on where the dictionaries are installed.
    static std::vector<std::string> technical(CqvDeskDoc& document)
    {
        std::vector<std::string> keys;
        for (const CMorvaneDataDict& entry : document.frame()->documentSettings()->dictionaries.active)
            if (entry.GetKind() == DictionaryKind::Technical)
                keys.push_back(CMorvaneDataDict::GetBaseName(entry.GetPathName()));
        return keys;
    }
    // With no technical dictionary; what the user confirmed last counts for new documents.
    CqvDeskDoc& openPlain(const char* name, const std::string& content)
    {
        CqvDeskDoc& document = openText(name, content);
        CdataDocParam& settings = *document.frame()->documentSettings();
        settings.SetActiveDictionaries(withTechnicalDictionaries(settings.dictionaries.active, {}, 0));
        return document;
    }
    // The text is read straight after the click, so the analysis has to be finished when the click
    // returns.
    static QString analyse(platform::Dialog& dialog)
    {
        control<QPushButton>(dialog, 6383)->click();
        return control<QPlainTextEdit>(dialog, 6385)->toPlainText();
    }
    void answerSettings(bool confirms)
    {
        // Captured by copy, since the answer is used only when the settings dialog opens, after
        // this helper has returned.
        script.answerDialog(CoptOptionPropertySheet::Number, [=](platform::Dialog&) { return confirms; });
    }
};

TEST_F(TechnicalDictionariesFlowTest, AComputingTextGetsItsDictionaryAndARecipeNone)
{
    const struct
    {
        const char* file;
        std::string text;
        bool isManual;
    } cases[] = {{"a.txt", manual, true},
                 {"b.txt", recipe, false},
                 {"c.txt", platform::toCp932(japaneseManual).text, true},
                 {"d.txt", platform::toCp932(japaneseRecipe).text, false}};
    for (const auto& each : cases) {
        CqvDeskDoc& document = openPlain(each.file, each.text);
        script.answerDialog(762, [&](platform::Dialog& dialog) {
            // Nothing can be accepted before an analysis; afterwards the button tells whether
            // something was found.
            EXPECT_FALSE(control<QPushButton>(dialog, 6384)->isEnabled());
            analyse(dialog);
            EXPECT_EQ(control<QPushButton>(dialog, 6384)->isEnabled(), each.isManual) << each.file;
            // A recipe leaves the dialog, as it has nothing to accept.
            return each.isManual;
        });
        // The settings dialog follows only a confirmed proposal. For a recipe an answer queued
        // here would be left over.
        if (each.isManual)
            answerSettings(true);
        ASSERT_TRUE(run(document, ChooseTechnicalDictionaries));
        const std::vector<std::string> chosen =
            each.isManual ? std::vector<std::string>{"computing"} : std::vector<std::string>{};
        EXPECT_EQ(technical(document), chosen);
    }
}

TEST_F(TechnicalDictionariesFlowTest, TheOldDictionariesComeBackWhenTheSettingsAreCancelled)
{
    CqvDeskDoc& document = openPlain("a.txt", manual);
    script.answerDialog(762, [&](platform::Dialog& dialog) {
        analyse(dialog);
        return true;
    });
    // The proposal is accepted, but cancelling the settings after it must take the dictionary out
    // again.
    answerSettings(false);
    ASSERT_TRUE(run(document, ChooseTechnicalDictionaries));
    EXPECT_THAT(technical(document), IsEmpty());
}

TEST_F(TechnicalDictionariesFlowTest, TheChoiceForADocumentWithoutAStyleIsUnsavedWork)
{
    for (const bool confirms : {false, true}) {
        // Each round has a document of its own, so the first can't leave the second modified.
        CqvDeskDoc& document = openPlain(confirms ? "a.txt" : "b.txt", manual);
        // Without a style the choice is kept by the document alone, so it counts as a change to
        // that document.
        document.frame()->documentSettings()->SetStyleName(emptyStyleName());
        script.answerDialog(762, [&](platform::Dialog& dialog) {
            analyse(dialog);
            return true;
        });
        answerSettings(confirms);
        ASSERT_TRUE(run(document, ChooseTechnicalDictionaries));
        EXPECT_EQ(document.isModified(), confirms);
    }
}

TEST_F(TechnicalDictionariesFlowTest, ARangeBeyondTheTextIsRefusedAndTenDictionariesAreTheMost)
{
    CqvDeskDoc& document = openPlain("a.txt", manual);
    script.answerDialog(762, [&](platform::Dialog& dialog) {
        auto *from = control<QSpinBox>(dialog, 6380), *to = control<QSpinBox>(dialog, 6381);
        // The text has three sentences, and the range covers them all at first.
        EXPECT_EQ(to->value(), 3);
        // Sentences count from 1, so 0 is below the range, and 4, tried next, is above it. Each
        // has its own message.
        from->setValue(0);
        analyse(dialog);
        EXPECT_EQ(script.boxes.back().text, u"開始文の入力値に誤りがあります。"_qs);
        from->setValue(1);
        to->setValue(4);
        analyse(dialog);
        EXPECT_EQ(script.boxes.back().text, u"終了文の入力値に誤りがあります。\n3 文までが指定範囲です。"_qs);
        to->setValue(3);
        control<QSpinBox>(dialog, 6382)->setValue(0);
        EXPECT_TRUE(analyse(dialog).startsWith(u"3 文チェックを行い、該当する辞書が 1 個見つかりました."_qs));
        auto* list = control<platform::ReportList>(dialog, 6375);
        // Ticks every row, whether proposed or not, which is more than the ten that are allowed.
        for (int row = 0; row < list->model()->rowCount(); ++row)
            list->model()->setData(list->model()->index(row, 0), Qt::Checked, Qt::CheckStateRole);
        // Counted here because the two range errors have left boxes of their own; only the refusal
        // may add one.
        const std::size_t before = script.boxes.size();
        control<QPushButton>(dialog, 6384)->click();
        EXPECT_EQ(script.boxes.size(), before + 1) << "too many";
        // An analysis with a bad range also drops the earlier proposals, as the changed text
        // shows.
        from->setValue(0);
        EXPECT_TRUE(analyse(dialog).startsWith(u"カレントの文書を"_qs)) << "no proposal is left";
        return false;
    });
    ASSERT_TRUE(run(document, ChooseTechnicalDictionaries));
    // The refused set must not have reached the document.
    EXPECT_THAT(technical(document), IsEmpty());
}

} // namespace
