/*
 * Checks how fonts and colours are chosen at the start, how they reach a pane, and how they are
 * read from text. FakePane and FakeMemory stand behind the display ports and record what they are
 * given, so a test applies the settings and then looks at the records. The last two tests call the
 * text conversions directly and need no settings.
 */
#include "client/data/settings/setting_text.h"
#include "outside/morvane/dictionary_list.h"
#include "settings_fixture.h"

#include <map>

namespace {

using Display = SettingsTest;

// Keeps what was last set through each call. The grid colour shares the map of indexed colours
// under -1. The pane has freeColours colours for dictionaries, so a test can make them run out by
// adding one dictionary more.
class FakePane : public EditDisplayPort
{
public:
    CMorvaneDataDictList list;
    std::size_t freeColours = 2;
    std::map<int, std::uint32_t> colours, dictionaryColours;
    EditorDisplayRecord switches;
    std::string fonts;
    int locks = 0, repaints = 0;

    const CMorvaneDataDictList& dictionaries() const override { return list; }
    void LockRedraw() override { ++locks; }
    // Locks may be nested, and a repaint counts when the outermost one is released. An unlock that
    // leaves the count above zero adds nothing.
    void UnlockRedraw() override { repaints += --locks == 0; }
    void SetSwitches(const EditorDisplayRecord& record) override { switches = record; }
    void SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& european, bool) override
    {
        fonts = std::string(japanese.face) + '/' + european.face;
    }
    void SetColour(int index, std::uint32_t colour) override { colours[index] = colour; }
    void SetGridColour(std::uint32_t colour) override { colours[-1] = colour; }
    bool AssignDictionaryColour(int id, std::uint32_t colour) override
    {
        // Fails when no colour is free or the dictionary already has one. The size is tested
        // first, so a refused dictionary is not entered.
        return dictionaryColours.size() < freeColours && dictionaryColours.emplace(id, colour).second;
    }
    void ResetDictionaryColours(bool keep) override
    {
        if (!keep)
            dictionaryColours.clear();
    }
};

class FakeMemory : public MemoryDisplayPort
{
public:
    std::string japanese;
    void SetFonts(const platform::FontRecord& font, const platform::FontRecord&) override
    {
        japanese = font.face;
    }
};

CMorvaneDataDict dictionary(int id, std::uint32_t colour)
{
    CMorvaneDataDict entry;
    entry.SetID(id);
    entry.SetColor(colour);
    return entry;
}

} // namespace

TEST_F(Display, FontsFollowWhatIsInstalled)
{
    auto settings = start();
    EXPECT_STREQ(settings->display.japanese.face, "System");
    EXPECT_EQ(settings->display.japanese.height, -19); // 14 points
    EXPECT_STREQ(settings->display.memoryList.face, narrow(u"ＭＳ Ｐゴシック").c_str());
    // Without the preferred faces the start above fell back to System. The desktop is asked again
    // at the next start, so the flag must be set before it.
    desktop.hasFaces = true;
    settings = start();
    EXPECT_STREQ(settings->display.japanese.face, narrow(u"メイリオ").c_str());
    EXPECT_EQ(settings->display.european.height, -16);
    EXPECT_EQ(settings->display.european.characterSet, 0);
}

TEST_F(Display, TheSearchColourIsAlwaysTheInstallations)
{
    auto settings = start();
    // SaveFontColor() stores the user's colours. F1 therefore keeps its stored value against the
    // installation's 1,2,3, but the search colour is taken from the installation although the user
    // has saved a 1.
    settings->display.colour(DisplayColour::SearchHit) = 1;
    settings->SaveFontColor();
    writeDefaults("[COLOR]\r\nSCHR=1,2,3\r\nF1=1,2,3\r\n");
    settings = start();
    EXPECT_EQ(settings->display.colour(DisplayColour::SearchHit), 0x030201u);
    EXPECT_EQ(settings->display.colour(DisplayColour::F1), 0x80FFFFu);
}

TEST_F(Display, AppliedToAPane)
{
    const auto settings = start();
    FakePane pane;
    FakeMemory memory;
    settings->memoryDisplay = &memory;
    // The basic dictionary is shown in the ordinary colour 1 and uses none of the two free ones,
    // which are just enough for 20 and 21.
    pane.list.Add(dictionary(DictionaryId::Basic, 5));
    pane.list.Add(dictionary(20, 6));
    pane.list.Add(dictionary(21, 7));
    settings->ApplyDisplaySettings(pane);
    settings->editor.zeroFormat = 1;
    settings->ApplyEditorSettings(pane);
    EXPECT_EQ(pane.switches, settings->editor);
    EXPECT_EQ(pane.fonts, "System/Arial");
    EXPECT_EQ(memory.japanese, "System");
    EXPECT_EQ(pane.colours[145], 255u); // similar sentences: mark and text
    EXPECT_EQ(pane.colours[7], 255u);
    EXPECT_EQ(pane.colours[1], 5u);
    EXPECT_THAT(pane.dictionaryColours, testing::ElementsAre(testing::Pair(20, 6), testing::Pair(21, 7)));
    EXPECT_THAT(messages.shown(), testing::IsEmpty());
    // Each of the two calls that apply settings to the pane repaints it once, however many values
    // it sets.
    EXPECT_EQ(pane.repaints, 2);

    // A third dictionary finds no free colour. The user gets one message, and the colours already
    // given to 20 and 21 are withdrawn as well, so the pane is not left half coloured.
    pane.list.Add(dictionary(22, 8));
    pane.dictionaryColours.clear();
    settings->ApplyDisplaySettings(pane);
    EXPECT_THAT(messages.shown(), testing::SizeIs(1));
    EXPECT_THAT(pane.dictionaryColours, testing::IsEmpty());
}

TEST(SettingText, Fonts)
{
    // Fields that are missing or not numbers become 0. The face is what follows the tenth comma;
    // further commas and the blanks at its ends are removed, so " A,B, " gives AB. A face of 32
    // characters is dropped and not shortened.
    struct
    {
        std::string text;
        int height, characterSet;
        std::string face;
    } const cases[] = {
        {"-16,0,0,0,400,128,3,2,1,49," + narrow(u"ＭＳ ゴシック"), -16, 128, narrow(u"ＭＳ ゴシック")},
        {"-16,0,0,0,400,128,3,2,1,49, A,B, ", -16, 128, "AB"},
        {"-16,0", -16, 0, ""},
        {"-16,0,0,0,400,128,3,2,1,49," + std::string(32, 'x'), -16, 128, ""},
        {"x", 0, 0, ""},
    };
    for (const auto& c : cases) {
        platform::FontRecord font;
        EXPECT_TRUE(LogFontFromText(font, c.text)) << c.text;
        EXPECT_EQ(font.height, c.height) << c.text;
        EXPECT_EQ(font.characterSet, c.characterSet) << c.text;
        EXPECT_EQ(font.face, c.face) << c.text;
    }
    // Empty text is reported as no font and must leave the record as it was, unlike the "x" above,
    // which is accepted and gives zeros.
    platform::FontRecord font;
    font.height = 5;
    EXPECT_FALSE(LogFontFromText(font, ""));
    EXPECT_EQ(font.height, 5);
}

TEST(SettingText, Colours)
{
    // Each part keeps its low byte, so 259 becomes 3, and red is the lowest byte of the result.
    // Text without three numbers gives 0, which is black.
    EXPECT_EQ(ColorFromText("1, 2, 259"), 0x030201u);
    EXPECT_EQ(ColorFromText("255,255"), 0u);
    EXPECT_EQ(ColorFromText("red"), 0u);
    EXPECT_EQ(textFromColor(0x030201), "1,2,3");
}
