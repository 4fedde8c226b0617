/*
 * Checks what CTransMemApp does with dates, pasted text and the settings of the pane. Dates and
 * texts go through static functions, while the settings tests load, change and save through an
 * object. PaneSettings gives each of these tests a product name and a folder of its own, so
 * nothing one test stores is read by another. Where a test must show that a value was really
 * stored, it reads it back through a second object, since the first would show it from its own
 * fields.
 */
#include "platform/files/file.h"
#include "platform/text/cp932.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/tm_setting.h"

#include <gmock/gmock.h>

#include <fstream>

using DateResult = CTransMemApp::DateResult;

static std::string narrow(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

TEST(CTransMemApp, ReadsDatesStrictlyAndWritesThemInOneForm)
{
    // ConvertDate rewrites its argument only when the date is valid: 2004/7/1 9:5:3 gets its zeros
    // and becomes 2004/07/01 09:05:03. Month 13 and 30 February have the right form but no such
    // day, whereas dashes or an empty text already fail on the form.
    struct
    {
        std::string text;
        DateResult result;
        std::string written;
    } const cases[] = {
        {"2004/7/1 9:5:3", DateResult::Valid, "2004/07/01 09:05:03"},
        {"2038/02/01 00:00:00", DateResult::Valid, "2038/02/01 00:00:00"},
        {"2004/13/01 00:00:00", DateResult::NoSuchDate, "2004/13/01 00:00:00"},
        {"2004/02/30 00:00:00", DateResult::NoSuchDate, "2004/02/30 00:00:00"},
        {"2004-01-01", DateResult::WrongForm, "2004-01-01"},
        {"", DateResult::WrongForm, ""},
    };
    for (const auto& [text, result, written] : cases) {
        std::string date = text;
        EXPECT_EQ(CTransMemApp::ConvertDate(date, nullptr), result) << text;
        EXPECT_EQ(date, written);
    }
    // The year 2039 lies beyond what a signed 32-bit count of seconds since 1970 can hold, so the
    // way there and back shows that no step cuts the time down.
    std::string date = "2039/05/06 07:08:09";
    std::int64_t time = 0;
    ASSERT_EQ(CTransMemApp::ConvertDate(date, &time), DateResult::Valid);
    EXPECT_EQ(CTransMemApp::ConvertDate(time), date);
    EXPECT_EQ(CTransMemApp::ConvertDate(-1), "");
}

TEST(CTransMemApp, CleansTexts)
{
    // A hyphen before a line break joins the halves of a word, a tab becomes a space and the last
    // line break goes.
    EXPECT_EQ(CTransMemApp::CleanPastedText("exam-\r\nple\ttext\r\n"), "example text");
    // A bare line feed between two words goes without leaving a space.
    EXPECT_EQ(CTransMemApp::CleanPastedText("exam-\nple\ntext"), "exampletext");
    // At the front spaces of both widths go, but of the two wide ones at the end one stays.
    EXPECT_EQ(CTransMemApp::TrimText(narrow(u" 　　abc　　")), narrow(u"abc　"));
    EXPECT_EQ(CTransMemApp::TrimText(narrow(u" 　　")), "");
}

class PaneSettings : public testing::Test
{
protected:
    void SetUp() override
    {
        // Static, so it counts on across the tests: the first gets Pane1, the next Pane2.
        static int user = 0;
        mavo::TmSetting::GetInstance().SetNames(u"Maker",
                                                u"Pane" + platform::fromUtf8(std::to_string(++user)), u"無題",
                                                folder.path(), folder.path());
    }
    const platform::TemporaryFolder folder;
};

TEST_F(PaneSettings, AreStoredAndReadAgain)
{
    CTransMemApp first;
    first.LoadSettings();
    // Nothing is stored under this new product name yet, so these are the defaults; the user's
    // name falls back to the logon name.
    EXPECT_EQ(first.settings.rate, 70);
    EXPECT_EQ(first.settings.userName, first.logonName);
    first.settings.rate = 85;
    first.settings.ignoresCase = false;
    first.settings.comment = narrow(u"機能");
    first.settings.userName = "someone";
    first.SaveSettings();

    CTransMemApp second;
    second.LoadSettings();
    EXPECT_EQ(second.settings.rate, 85);
    EXPECT_FALSE(second.settings.ignoresCase);
    EXPECT_EQ(second.settings.comment, narrow(u"機能"));
    EXPECT_EQ(second.settings.userName, "someone");
}

TEST_F(PaneSettings, CanLieInAnIniFileThatExists)
{
    const platform::Path file = folder.path() / "pane.ini";
    CTransMemApp application;
    application.SetIniFile(true, file);
    application.LoadSettings();
    application.settings.items = 7;
    application.SaveSettings();
    // Without the file, saving neither creates it nor keeps the 7 elsewhere: reading gives the
    // default of 100 that was passed in.
    EXPECT_FALSE(std::filesystem::exists(file));
    EXPECT_EQ(application.GetProfileIntEx("TRANSMEM", "TMITEMS", 100), 100);

    // Now that the file exists, the same calls read the rate from it and write the items.
    std::ofstream(file) << "[TRANSMEM]\r\nTMRATE=30\r\n";
    application.LoadSettings();
    EXPECT_EQ(application.settings.rate, 30);
    application.settings.items = 7;
    application.SaveSettings();
    EXPECT_EQ(application.GetProfileIntEx("TRANSMEM", "TMITEMS", 100), 7);
}

TEST_F(PaneSettings, FollowTheDocumentsName)
{
    CTransMemApp application;
    application.LoadSettings();
    // Only the last extension is cut off, and a name whose only dot stands first is kept whole.
    application.SetDocName("Report.v2.doc");
    EXPECT_EQ(application.settings.documentName, "Report.v2");
    EXPECT_EQ(application.settings.sortDocumentName, "Report.v2");
    application.SetDocName(".profile");
    EXPECT_EQ(application.settings.documentName, ".profile");
}

// One document's name must not stay for the next one, and what the user typed must.
TEST_F(PaneSettings, OnlyATypedDocumentNameIsStored)
{
    // Plays one session of the pane in a new object and returns the names it ends with. It saves
    // at the end, so a name stored by mistake would turn up in the next session.
    const auto nextTime = [](const char* document) {
        CTransMemApp application;
        application.LoadSettings();
        application.SetDocName(document);
        application.LoadSettings(); // as before every search
        application.SaveSettings();
        return std::pair(application.settings.documentName, application.settings.sortDocumentName);
    };
    for (const char* key : {"FILENAME", "SORTFILENAME"}) // by an earlier version
        CTransMemApp().WriteProfileStringEx("TRANSMEM", key, "older");
    EXPECT_EQ(nextTime("first.txt"), std::pair(std::string("first"), std::string("first")));
    EXPECT_EQ(nextTime("second.txt"), std::pair(std::string("second"), std::string("second")));
    CTransMemApp application;
    application.LoadSettings();
    // A typed name outlives the session and then takes precedence over third.txt, for both names.
    application.settings.typedDocumentName = "Project";
    application.SaveSettings();
    EXPECT_EQ(nextTime("third.txt"), std::pair(std::string("Project"), std::string("Project")));
}
