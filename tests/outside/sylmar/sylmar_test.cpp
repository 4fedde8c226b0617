/*
 * Checks the thesaurus at two levels: direct lookups against the data in EDITOR_STAGE, and the
 * dialog that Cthes opens, driven by a scripted user. The dialog test passes Japanese text to
 * Cthes as CP932 and expects the replacement back in the same encoding.
 */
#include "outside/sylmar/sylmar.h"
#include "outside/sylmar/thesaurus_dialog.h"
#include "places.h"
#include "platform/text/cp932.h"
#include "platform/window/dialog_items.h"
#include "platform/window/scripted_dialogs.h"

#include <QPushButton>
#include <gmock/gmock.h>

using platform::DlgGetItemText;
using platform::DlgSetItemText;

namespace {

std::string cp932(const char16_t* text)
{
    return platform::toCp932(text).text;
}

std::vector<std::string> synonymsOf(const char* text)
{
    // Static, so the thesaurus is built on the first call and shared by later lookups.
    static const sylmar::Thesaurus thesaurus(EDITOR_STAGE);
    std::vector<std::string> words;
    for (const sylmar::Meaning& meaning : thesaurus.meaningsOf(text))
        for (const sylmar::Synonym& synonym : meaning.synonyms)
            words.push_back(synonym.word);
    return words;
}

TEST(Thesaurus, GivesWordsThatFitTheSentence)
{
    // Inflection and capitals must carry over to the synonym: "chosen" gives "selected",
    // "Problems" gives "Troubles".
    const struct
    {
        const char *text, *synonym;
    } cases[] = {
        {"beautiful", "lovely"},  {"choose", "pick out"}, {"chosen", "selected"},   {"ran", "hurried"},
        {"Problems", "Troubles"}, {"決める", "決定する"}, {"美しかった", "麗しい"}, {"問題", "課題"},
    };
    for (const auto& c : cases)
        EXPECT_THAT(synonymsOf(c.text), testing::Contains(c.synonym)) << c.text;
    // A word must not be offered as its own synonym.
    EXPECT_THAT(synonymsOf("問題"), testing::Not(testing::Contains("問題")));
    EXPECT_THAT(synonymsOf("xqzzt"), testing::IsEmpty());
    EXPECT_THAT(synonymsOf("、"), testing::IsEmpty());
}

TEST(Sylmar, ReplacesByTheChosenWord)
{
    platform::ScriptedDialogs user;
    Cthes thesaurus;

    // Register the answer before createSylmar, which returns only after the dialog is done.
    user.answerDialog(ThesaurusDialog::Number, [](platform::Dialog& dialog) {
        DlgSetItemText(&dialog, ThesaurusDialog::WordBox, u"決定"_qs);
        platform::control<QPushButton>(dialog, ThesaurusDialog::LookUpButton)->click();
        EXPECT_FALSE(DlgGetItemText(&dialog, ThesaurusDialog::ReplacementBox).isEmpty());
        // Overwrites what the lookup filled in, so GetWord must reflect the box's final text.
        DlgSetItemText(&dialog, ThesaurusDialog::ReplacementBox, u"決心"_qs);
        return true;
    });
    EXPECT_EQ(thesaurus.createSylmar(nullptr, EDITOR_STAGE, cp932(u"問題")), 1);
    EXPECT_EQ(thesaurus.GetWord(), cp932(u"決心"));

    // Reuses the same object, so the empty GetWord proves that cancelling drops the earlier 決心.
    user.answerDialog(ThesaurusDialog::Number, [](platform::Dialog&) { return false; });
    EXPECT_EQ(thesaurus.createSylmar(nullptr, EDITOR_STAGE, "problem"), 0);
    EXPECT_EQ(thesaurus.GetWord(), "");
}

} // namespace
