// What the rows look like.
#include "tests/client/edit/pane_fixture.h"

#include "client/edit/display_settings.h"
#include "client/edit/row_picture.h"

using namespace model;

namespace {

class PictureTest : public PaneTest
{
protected:
    void SetUp() override { open(); }
    // Draws one row from the current state. A sentence or row that is not laid out gives an empty
    // picture, so a test that reads its runs must make sure the row is there.
    RowPicture picture(int sentence, int row = 0) const
    {
        for (const auto& entry : pane.display().rows())
            if (entry.sentence == sentence && entry.row == row)
                return pictureOf(pane.display(), pane.model(), pane.colours(), entry);
        return {};
    }
    // Finds the first run that contains the part, or null. The pointer leads into the given
    // picture and is valid as long as that lives; a temporary one will do within a single
    // expression.
    const TextRun* runWith(const RowPicture& row, Side side, std::string_view part) const
    {
        for (const TextRun& run : row.columns[side == target].runs)
            if (run.text.find(part) != std::string::npos)
                return &run;
        return nullptr;
    }
};

TEST_F(PictureTest, OriginsColourNumbersAndTranslations)
{
    // The origin sits above the low eight bits of the flags: origin 3 gives 0x300, joined with the
    // Translated bit.
    for (int origin = 0; origin <= 7; ++origin)
        add(u"x", u"訳文", origin << 8 | SentenceFlag::Translated);
    // Makes room for eight sentences, which the ten rows of open might not hold.
    pane.Resize(442, 1000);
    for (int origin = 0; origin <= 7; ++origin) {
        const RowPicture row = picture(origin + 1);
        EXPECT_EQ(row.number.colour, pane.colours().frame(origin));
        EXPECT_EQ(row.number.text, std::to_string(origin + 1));
        // The number takes the origin's colour in all eight cases, the translation just for these
        // two.
        const bool wholly = origin == 2 || origin == 7;
        EXPECT_EQ(row.columns[1].runs[0].colour,
                  wholly ? pane.colours().frame(origin) : pane.colours().text(TextColour::Plain));
    }
    // Sentence 4 has origin 3, whose translation was plain before. With an empty result the text
    // takes the origin's colour too.
    pane.model().ColorFromResult(atSentence(4), ""); // a pattern, wholly different
    EXPECT_EQ(picture(4).columns[1].runs[0].colour, pane.colours().frame(3));
}

TEST_F(PictureTest, PhrasesNestAndSelectionsCoverThem)
{
    add(u"the big red house", u"家");
    // Units 4 to 17 are "big red house", and the second phrase, 8 to 11, is "red" within it. "big"
    // lies one level deep and "red" two, which chooses backgrounds 1 and 2, while "the" stays on
    // the paper.
    pane.model().SetPhrase(atSentence(1), 4, 17, 6, true, Action::New);
    pane.model().SetPhrase(atSentence(1), 8, 11, 4, true, Action::New);
    const PaneColours& colours = pane.colours();
    RowPicture row = picture(1);
    EXPECT_EQ(runWith(row, source, "the")->background, row.paper);
    EXPECT_EQ(runWith(row, source, "big")->background, colours.background(1));
    EXPECT_EQ(runWith(row, source, "red")->background, colours.background(2));
    EXPECT_EQ(runWith(row, source, "red")->colour, colours.text(TextColour::Untranslatable));
    pane.SetSelection(at(1, 4), at(1, 7));
    // A picture doesn't follow later changes, so it has to be taken again after selecting.
    row = picture(1);
    EXPECT_EQ(runWith(row, source, "big")->background, colours.background(Background::Selection));
    EXPECT_EQ(runWith(row, source, "red")->background, colours.background(2));
}

TEST_F(PictureTest, WholeSentencesAndNumbersShowThatTheyAreSelected)
{
    add(u"one", u"一");
    add(u"two", u"二");
    const PaneColours& colours = pane.colours();
    // The selection runs on into sentence 2, so the space behind the text of sentence 1 is
    // coloured as well. The translation column isn't part of it and keeps its paper.
    pane.SetSelection(at(1, 2), at(2, 1));
    EXPECT_EQ(picture(1).columns[0].rest, colours.background(Background::Selection));
    EXPECT_EQ(picture(1).columns[1].rest, picture(1).paper);
    // Choosing whole sentences shows in the number column, where sentence 2 becomes inverse and
    // its neighbour doesn't.
    pane.SelectSentences(2, 2);
    EXPECT_EQ(picture(1).number.background, picture(1).paper);
    EXPECT_EQ(picture(2).number.background, colours.background(Background::Inverse));
}

TEST_F(PictureTest, HighlightedWordsAreInverseOnEveryDesktop)
{
    add(u"one two");
    EquivRecord words;
    words.sourceCount = 1;
    words.words[0] = {0, 3};
    pane.HighlightRanges(1, words, source);
    EXPECT_EQ(runWith(picture(1), source, "one")->colour, rgb(255, 255, 255));
    // A black window with white text turns the highlight around: white behind black letters, where
    // the letters were white before.
    pane.colours().setSystemColours({.window = rgb(0, 0, 0), .windowText = rgb(255, 255, 255)});
    const RowPicture row = picture(1);
    EXPECT_EQ(runWith(row, source, "one")->background, rgb(255, 255, 255));
    EXPECT_EQ(runWith(row, source, "one")->colour, rgb(0, 0, 0));
}

TEST_F(PictureTest, MarksTellLocksAndKindsOfTranslation)
{
    using Shape = SentenceMark::Shape;
    // A lock wins over the mark that the second argument would give, which is the title for 1.
    EXPECT_EQ(markOf(SentenceFlag::TranslationLock, 1, true).shape, Shape::Lock);
    EXPECT_EQ(markOf(SentenceFlag::UserLock, 1, true).shape, Shape::UserLock);
    EXPECT_EQ(markOf(0, 1, true).shape, Shape::Title);
    EXPECT_EQ(markOf(0, 3, true).shape, Shape::Arc);
    EXPECT_EQ(markOf(0, 4, true).shape, Shape::None);
    EXPECT_EQ(markOf(0, 0, false).shape, Shape::None);
    // The digit is one less than the second argument, so 4 shows 3. With true as the last argument
    // the same 4 has no mark.
    EXPECT_EQ(markOf(0, 4, false), (SentenceMark{Shape::Digit, 3}));
    EXPECT_EQ(markOf(0, 11, false).shape, Shape::Triangle);
    EXPECT_EQ(markOf(0, 15, false).shape, Shape::DoubleTriangle);
}

TEST_F(PictureTest, SwitchesOfTheSettings)
{
    // A hundred sentences make the highest number three digits long, so zeroFormat fills up 3 to
    // "003".
    for (int n = 0; n < 100; ++n)
        pane.model().InsertSent(atLine(n), CdataNBase::NewSentence{});
    const CMorvaneDataDictList none;
    PaneDisplaySettings settings(pane, none);
    settings.SetSwitches({.attributes = 0, .numbers = 1, .zeroFormat = 1, .ruledLine = 1});
    EXPECT_EQ(picture(3).number.text, "003");
    EXPECT_TRUE(picture(3, 1).ruledLine);
    // Switches not named here take their default values, so this call removes the ruled line along
    // with the numbers.
    settings.SetSwitches({.numbers = 0});
    EXPECT_EQ(picture(3).number.text, "");
    EXPECT_FALSE(picture(3, 1).ruledLine);
}

TEST_F(PictureTest, EveryDictionaryHasItsColourUntilAllAreUsed)
{
    PaneColours& colours = pane.colours();
    constexpr int Slots = CeditNColorTable::SlotCount;
    // Fills the slots one by one. A failure here would make the checks below meaningless, hence
    // ASSERT.
    for (int id = 100; id < 100 + Slots; ++id)
        ASSERT_TRUE(colours.AssignDictionaryColour(id, rgb(unsigned(id), 0, 0)));
    // With no slot left a new dictionary is refused, while 101 has one already and may change its
    // colour.
    EXPECT_FALSE(colours.AssignDictionaryColour(50, 1));
    EXPECT_TRUE(colours.AssignDictionaryColour(101, 7));
    EXPECT_EQ(colours.text(pane.model().colourTable().ColourIndexOfAttribute(101)), 7u);
    // Setting this colour costs dictionary 101 its own: its attribute now leads to the colour of
    // index 0.
    colours.SetColour(TextColour::Learning, 5);
    EXPECT_EQ(colours.text(pane.model().colourTable().ColourIndexOfAttribute(101)), colours.text(0));
    // Gives the slots back, so dictionary 50, refused above, gets its colour.
    colours.ResetSlots(true);
    EXPECT_TRUE(colours.AssignDictionaryColour(50, 1));
}

TEST(PaneColours, ADarkDesktopHasDarkPapersAndReadableTexts)
{
    CeditNColorTable slots;
    PaneColours colours(slots);
    const Colour paper = rgb(230, 255, 230);
    colours.SetColour(155, paper);
    colours.SetColour(TextColour::Plain, 0);
    EXPECT_EQ(colours.frame(FrameColour::OddSentence), paper);
    // Orange stands out from the light paper and is left alone; a text in the paper's own colour
    // must be changed.
    EXPECT_EQ(colours.readable(rgb(255, 160, 2), paper), rgb(255, 160, 2));
    EXPECT_NE(colours.readable(paper, paper), paper);

    SystemColours dark;
    dark.window = rgb(35, 38, 41);
    dark.windowText = rgb(240, 240, 240);
    colours.setSystemColours(dark);
    const Colour darkPaper = colours.frame(FrameColour::OddSentence);
    // The lowest byte of a colour is red. The paper was set with 230 there and must become dark
    // along with the desktop.
    EXPECT_LT(darkPaper & 0xFF, 60u);
    EXPECT_EQ(colours.text(TextColour::Plain), dark.windowText);
    // Pure blue is hard to read on dark paper. It is lightened by raising the red part, with blue
    // kept at 255.
    const Colour blue = colours.readable(rgb(0, 0, 255), darkPaper);
    EXPECT_EQ(blue >> 16, 255u);
    EXPECT_GT(blue & 0xFF, 80u);
}

} // namespace
