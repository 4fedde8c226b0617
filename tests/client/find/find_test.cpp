/*
 * Checks how search text is split into terms, how replacement texts pass from one dialog to the
 * next through the settings, and how the search for unknown words walks through a document. For
 * the last, a small engine plays the dictionary: it gets a text and a start position and answers
 * with the range of the next word.
 */
#include "client/find/find_terms.h"
#include "client/find/replacement_history.h"
#include "client/find/unknown_words.h"
#include "outside/morvane/scripted_engine.h"
#include "tests/client/data/settings/settings_fixture.h"
#include "tests/client/edit/pane_fixture.h"

using testing::ElementsAre;

TEST(FindTerms, AreTheLinesOfTheSearchText)
{
    EXPECT_THAT(findTerms("one"), ElementsAre("one"));
    // The line end after the last term and the blank line in the next case give no empty terms.
    EXPECT_THAT(findTerms("one\r\ntwo\n"), ElementsAre("one", "two"));
    EXPECT_THAT(findTerms("one\n\ntwo"), ElementsAre("one", "two"));
    EXPECT_THAT(findTerms(""), ElementsAre());
    EXPECT_EQ(termLines({"one", "two"}), "one\ntwo");
}

TEST_F(SettingsTest, ReplacementsStayForTheNextDialog)
{
    const auto settings = start();
    ReplacementHistory history;
    for (int i = 0; i < 25; ++i)
        history.use(std::to_string(i));
    // "23" is in the list already, so it moves to the front and the order becomes 23, 24, 22.
    history.use("23");
    history.save(*settings);

    ReplacementHistory next;
    next.load(*settings);
    EXPECT_EQ(next.texts().size(), ReplacementHistory::MaxStored);
    EXPECT_EQ(next.texts()[0], "23");
    EXPECT_EQ(next.texts()[1], "24");
    EXPECT_EQ(next.texts()[2], "22");
}

namespace {

// Knows every word that does not begin with "x".
class Dictionary : public CMorvaneBase
{
public:
    // Returns true whether or not a word was found; the outcome is told by GetResultCode(), which
    // holds for the latest request.
    bool Request(EngineRequest, CMorvaneParam* parameter) override
    {
        const std::string& text = parameter->GetTranslateOriginalText();
        const std::size_t start = text.find('x', std::size_t(parameter->GetFindUnknownWordStartPos()));
        found = start != text.npos;
        // The length runs up to the next space, comma or period, so the texts must have one behind
        // the word. In "An xa and" the word starts at 3, the space is at 5, and the length is 2.
        if (found)
            parameter->SetFoundWord(int(start), int(text.find_first_of(" .,", start) - start), "");
        return true;
    }
    int GetResultCode() const override { return found; }
    int GetEngineType() const override { return DirectionEJ; }

private:
    bool found = false;
};

} // namespace

TEST_F(PaneTest, UnknownWordsComeUpOnceAndKeepTheirReplacement)
{
    Dictionary engine;
    owner.connection = &engine;
    open();
    add(u"An xa and an xb.");
    add(u"The xa, an xa and the xc.");
    pane.MoveCaret(at(1, 0));
    pane.StartUnknownWordSearch();
    UnknownWords words(pane, owner.unknownWord);
    EXPECT_EQ(words.word(), "xa");
    ASSERT_TRUE(words.replace("example")); // longer: the next search starts behind it
    EXPECT_EQ(words.word(), "xb");
    // "example" has an x in it, so a search from inside the replacement would have found "xample"
    // instead of "xb".
    EXPECT_EQ(text(1), "An example and an xb.");

    ASSERT_TRUE(words.next()); // a replaced word comes up again, with what was chosen for it
    EXPECT_EQ(words.word(), "xa");
    EXPECT_EQ(words.replacement(), "example");
    ASSERT_TRUE(words.next()); // one that was left alone does not
    EXPECT_EQ(words.word(), "xc");
    EXPECT_FALSE(words.next());
    // Moving on with next() changes no text, even where a replacement is proposed.
    EXPECT_EQ(text(2), "The xa, an xa and the xc.");
}
