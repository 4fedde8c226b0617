/*
 * Checks what becomes of a document's style name when its work file comes from somebody whose
 * styles and dictionaries this user may not have. Each test starts with settings that look freshly
 * loaded, sets the app's style name and then runs the style check. The outcome is read from the
 * messages shown, the name passed to the port, the active dictionaries and the style's ini file.
 * The scripted port and the prepared answers play the user.
 */
#include "client/data/document_settings/loaded_style.h"
#include "documents_fixture.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class LoadedStyleTest : public DocumentsTest
{
protected:
    LoadedStyleTest()
    {
        startProgram();
        settings = documents->create(DirectionEJ, nullptr);
        // A value that can be recognised later: patternOf() gives 1 only if these settings were
        // written to a style file.
        settings->mode.pattern = 1; // from the work file
        settings->unavailableDictionaries = {u"law(/x/law)"};
    }
    // Reads the style's file directly, past any state in memory. The default of -1 means that the
    // file or the key does not exist, so it proves that nothing was saved.
    int patternOf(const std::string& style) const
    {
        return platform::IniFile(app->styles.GetStyleFilePath(style, DirectionEJ))
            .integer("MODE\\EJ", "TMSrchPattern", -1);
    }
    std::unique_ptr<CdataDocParam> settings;
};

TEST_F(LoadedStyleTest, AKnownStyleIsOnlyShown)
{
    // The style exists for this user, so no message appears even though a dictionary is listed as
    // unavailable.
    app->styles.Add("known", DirectionEJ, StyleFlag::User);
    app->SetStyleName(DirectionEJ, "known");
    settings->CheckStyleAvailable();
    EXPECT_THAT(messages.shown(), IsEmpty());
    EXPECT_EQ(port.shownStyle, "known");
    EXPECT_EQ(patternOf("known"), -1) << "not written";
    EXPECT_EQ(settings->mode.pattern, 1);
}

TEST_F(LoadedStyleTest, AnUnknownStyleBecomesANewOneWhenTheUserWants)
{
    app->SetStyleName(DirectionEJ, "theirs");
    // The user accepts the sheet but renames the style, so the tests below can tell the chosen
    // name from the one in the file.
    port.edit = [](CdataDocParam&, std::string& name) {
        name = "ours";
        return true;
    };
    settings->CheckStyleAvailable();
    // No answer is prepared, so the presenter's default reply leads on to the sheet. The second
    // message lists the missing dictionaries, one to a line.
    EXPECT_THAT(messages.shown(), SizeIs(2));
    EXPECT_THAT(platform::toUtf8(messages.shown()[1].text), HasSubstr("\nlaw(/x/law)\n"));
    EXPECT_TRUE(app->styles.Find("ours", DirectionEJ, StyleFlag::User));
    EXPECT_EQ(patternOf("ours"), 1);
    EXPECT_EQ(settings->GetStyleInfoName(), "ours");
    EXPECT_EQ(app->GetStyleName(DirectionEJ), "ours");
}

TEST_F(LoadedStyleTest, OtherwiseItHasNone)
{
    app->SetStyleName(DirectionEJ, "theirs");
    messages.prepare(MessagePresenter::Answer::No);
    settings->CheckStyleAvailable();
    // The text says that the style was set to "no style". Only the last message matters here,
    // since the question comes before it.
    EXPECT_EQ(platform::toUtf8(messages.shown().back().text), "<スタイルなし> に設定されました。");
    EXPECT_EQ(patternOf(emptyStyleName()), -1) << "somebody else's file does not change the user's settings";
    EXPECT_EQ(port.shownStyle, emptyStyleName());
}

TEST_F(LoadedStyleTest, MissingDictionariesCanBeSettledAtOnce)
{
    // An empty name and the explicit name for no style must behave alike, so both go through the
    // same steps.
    for (const std::string& style : {std::string(), emptyStyleName()}) {
        app->SetStyleName(DirectionEJ, style);
        int sheets = 0;
        // Counts the calls and accepts each time, as the incremented counter is above zero.
        port.edit = [&](auto&, auto&) { return ++sheets > 0; };
        // Messages of the previous round would otherwise be counted in the size check below.
        messages.clear();
        messages.prepare(MessagePresenter::Answer::Yes);
        settings->CheckStyleAvailable();
        ASSERT_THAT(messages.shown(), SizeIs(1));
        EXPECT_THAT(platform::toUtf8(messages.shown()[0].text), HasSubstr("\nlaw(/x/law)\n"));
        EXPECT_EQ(sheets, 1);

        // Emptied first, so that the single "" found afterwards must have been put there by the
        // check and is not left over.
        settings->SetActiveDictionaries({});
        messages.prepare(MessagePresenter::Answer::No);
        settings->CheckStyleAvailable();
        EXPECT_THAT(paths(settings->dictionaries.active), ElementsAre("")) << "the user's own";
        EXPECT_EQ(patternOf(emptyStyleName()), -1);
    }
}

TEST_F(LoadedStyleTest, NobodyIsAskedToSetUpWhatCannotBeSetUp)
{
    app->SetStyleName(DirectionEJ, "");
    settings->SetActiveDictionaries({});
    // Without a settings sheet there is nothing to offer, so the message only informs and must not
    // carry the question flag. The list of missing dictionaries is still shown.
    port.hasSheet = false;
    settings->CheckStyleAvailable();
    ASSERT_THAT(messages.shown(), SizeIs(1));
    EXPECT_FALSE(messages.shown()[0].kind & MessageKind::Question);
    EXPECT_THAT(platform::toUtf8(messages.shown()[0].text), HasSubstr("\nlaw(/x/law)\n"));
    EXPECT_THAT(paths(settings->dictionaries.active), IsEmpty()) << "the work file's choice stays";
}

TEST_F(LoadedStyleTest, WhereNobodyOpensTheFileNobodyIsAsked)
{
    app->SetStyleName(DirectionEJ, "theirs");
    KeepAvailableStyle(*settings);
    EXPECT_EQ(settings->GetStyleInfoName(), emptyStyleName());
    EXPECT_EQ(app->GetStyleName(DirectionEJ), emptyStyleName());
    EXPECT_EQ(settings->mode.pattern, 1);
    EXPECT_THAT(messages.shown(), IsEmpty());
}

} // namespace
