// The second edition's module with an editor that has one sentence.
#include "tests/transmem/module/loaded_module.h"

#include <QAbstractItemView>
#include <QKeyEvent>

// Drives the loaded module through its exported functions, with callbacks that play the part of an
// editor. The callbacks capture nothing and work on one global object, which holds the sentence
// pair, the keywords and the selection. A test fills this object, calls an export and then looks
// at the object again, at the status text, the grid or the state of a command. SetUp has to load
// the module before it can register the callbacks.
const char* const memoryModule = ".\\Orlamv.dll";

namespace {

// Index 0 of the texts is the source and 1 the translation, the same numbering as the side that
// the module passes to the callbacks.
struct Editor
{
    std::string texts[2], keywords;
    int start = 0, end = 0; // in the source text
} editor;

class EditorText : public LoadedModule
{
protected:
    void SetUp() override
    {
        LoadedModule::SetUp();
        // The object is global and would otherwise carry the texts of one test into the next.
        editor = {};
        EXPECT_EQ(CALL(TMSetCallBackForGetEditorText)(
                      [](std::string* text, int side) { *text = editor.texts[side]; }),
                  0);
        CALL(TMSetCallBackForSetEditorText)
        ([](const char* text, int side) { editor.texts[side] = text; });
        CALL(TMSetCallBackForGetKeywordText)([](std::string* text) { *text = editor.keywords; });
        CALL(TMSetCallBackForGetCurTextAndSel)
        ([](std::string* text, int* start, int* end) {
            *text = editor.texts[0];
            *start = editor.start;
            *end = editor.end;
        });
    }
    QAbstractItemView& grid() const { return *host.findChild<QAbstractItemView*>(); }
    // The export reports a usable command with 1; any other result counts as disabled here.
    static bool isEnabled(int command) { return CALL(TMEnableUpdateCmdUI)(command) == 1; }
};

enum { Register = 3002, Similar = 3008, Adopt = 3019, Tag = 3041, RemoveTag = 3043, Keyword = 3045 };
enum { FindNext = 36520, Copy = 57634, Find = 57636 };

} // namespace

TEST_F(EditorText, IsSearchedForAndTakesWhatTheUserChooses)
{
    add(u"The engine is cold.", u"エンジンは冷たい。");
    // There is an entry in the memory, but the editor has no source text yet, so there is nothing
    // to search for.
    EXPECT_FALSE(isEnabled(Similar));
    editor.texts[0] = "The engine is cold.";
    editor.texts[1] = "old";
    EXPECT_TRUE(isEnabled(Similar));
    inOwnThread([] { CALL(TMSearchExact)(); });
    EXPECT_EQ(lastStatus(), u"1 件を検索しました。");
    EXPECT_EQ(editor.texts[1], "old") << "only the user takes a translation over";
    EXPECT_EQ(grid().model()->rowCount(), 1);
    EXPECT_EQ(grid().size().height(), host.height() - 2) << "there are no text boxes";
    // The search alone left "old" in place. These keys, sent to the grid as if the user had
    // pressed them, put the translation of the hit into the editor.
    for (const Qt::Key key : {Qt::Key_Right, Qt::Key_F5}) {
        QKeyEvent pressed(QEvent::KeyPress, key, Qt::NoModifier);
        QCoreApplication::sendEvent(&grid(), &pressed);
    }
    EXPECT_EQ(editor.texts[1], narrow(u"エンジンは冷たい。"));

    // With an empty source the keyword search must work from the keywords alone.
    editor.texts[0].clear();
    editor.keywords = "engine";
    EXPECT_TRUE(isEnabled(Keyword));
    inOwnThread([] { CALL(TMSearchKeyword)(); });
    EXPECT_EQ(lastStatus(), u"1 件を検索しました。");
}

TEST_F(EditorText, IsThePairThatIsReadWrittenAndRegistered)
{
    CALL(TMSetSentencePair)("one", "two", 1);
    EXPECT_EQ(CALL(TMGetTranType)(), TmTranslationType::Human);
    CALL(TMSetSentencePair)("Stop the pump.", "", 1);
    EXPECT_EQ(editor.texts[0], "Stop the pump.");
    // An empty translation does not overwrite the one in the editor, so "two" is still there from
    // the first call.
    EXPECT_EQ(editor.texts[1], "two");
    // The module hands the source out without the two leading blanks, though the editor's text has
    // them.
    editor.texts[0] = "  " + editor.texts[0];
    char text[1024];
    EXPECT_EQ(CALL(TMGetSrcText)(text, sizeof text), 0);
    EXPECT_STREQ(text, "Stop the pump.");

    storeSetting("REGHIDE", 1);
    CALL(TMAddSentencePair)();
    EXPECT_EQ(lastStatus(), u"登録しました。");
    storeSetting("REGHIDE", 0);

    // The user keeps the entry that is there.
    messages.prepare(MessagePresenter::Answer::No);
    // AUTOREG is not set yet, so this call registers nothing and the status remains that of the
    // registration before.
    CALL(TMGetTrnText)(text, sizeof text, 1);
    EXPECT_EQ(lastStatus(), u"登録しました。") << "adopting does nothing unless he wants it to register";
    storeSetting("AUTOREG", 1);
    CALL(TMGetTrnText)(text, sizeof text, 1);
    // Now adopting does register. The same pair is already there, the module asks, and the
    // prepared No keeps the old entry.
    EXPECT_EQ(lastStatus(), u"同一の登録がありましたので、登録しませんでした。");
    storeSetting("AUTOREG", 0);
}

TEST_F(EditorText, DecidesWhichCommandsCanBeUsed)
{
    editor.texts[0] = narrow(u"水を <$1=five> minutes");
    // Start and end are equal, so this is a caret and not a selection. It stands inside an
    // existing tag, where a tag can be removed but not set; at "minutes" it is the other way
    // round.
    editor.start = editor.end = int(editor.texts[0].find("five"));
    EXPECT_FALSE(isEnabled(Tag));
    EXPECT_TRUE(isEnabled(RemoveTag));
    editor.start = editor.end = int(editor.texts[0].find("minutes"));
    EXPECT_TRUE(isEnabled(Tag));
    EXPECT_FALSE(isEnabled(RemoveTag));
    EXPECT_FALSE(isEnabled(Adopt));
    editor.texts[1] = "x";
    // Adopt depends on the translation: it was disabled above as long as that text was empty.
    EXPECT_TRUE(isEnabled(Adopt));
    EXPECT_TRUE(isEnabled(Register));
    EXPECT_TRUE(isEnabled(Find));
    EXPECT_FALSE(isEnabled(FindNext));
    EXPECT_FALSE(isEnabled(Copy));
}

TEST_F(EditorText, IsEmptyWhenTheEditorHasNoneToGive)
{
    CALL(TMCreate)(&host, &host);
    CALL(TMSetMessageAPI)(&CmsgApi::instance());
    for (const int command : {Register, Similar, Adopt, Tag, RemoveTag, Keyword})
        EXPECT_FALSE(isEnabled(command));
    EXPECT_EQ(CALL(TMSetSentencePair)("a", "b", 0), 0);
    // The buffers start with a text so that the empty result is known to come from the call.
    char source[1024] = "x", translated[1024] = "x";
    EXPECT_EQ(CALL(TMGetSentencePair)(source, translated), 0);
    EXPECT_STREQ(source, "");
    CALL(TMAddSentencePair)();
    // Adding without a sentence pair is silently ignored.
    EXPECT_TRUE(messages.shown().empty());
    {
        // The parent window goes out of scope right after the module was created in it, and the
        // next call into the module must still work.
        QWidget shortLived;
        CALL(TMCreate)(&shortLived, nullptr);
    }
    EXPECT_EQ(CALL(TMSetCallBackForGetEditorText)(nullptr), -1);
}

// The selection is what stands between the bars, or the place of the one bar; so is the caret afterwards.
TEST_F(EditorText, GetsAndLosesPatternTags)
{
    struct Case
    {
        decltype(TMConvTaggedTextAndSel)* convert;
        std::u16string marked, expected;
    };
    // Both exports have the same signature, so one table can hold cases for tagging and for
    // removing.
    const auto tag = CALL(TMConvTaggedTextAndSel), remove = CALL(TMConvDetaggedTextAndSel);
    // A caret inside "wait" tags the whole word. The selection " b" loses its leading blank, which
    // stays outside the tag. Removing a tag keeps its text and puts the caret behind it; a tag
    // without text disappears entirely. An empty expectation means that the export must refuse.
    const Case cases[] = {
        {tag, u"水を wa|it here", u"水を <$1=wait>| here"},
        {tag, u"a| b| c", u"a <$1=b>| c"},
        {tag, u"水は hot|", u"水は <$1=hot>|"},
        {tag, u"<$10=a> |c", u"<$10=a> <$2=c>|"},
        {remove, u"水 <$1=熱|い> x", u"水 熱い| x"},
        {remove, u"a <$|1>", u"a |"},
        {remove, u"a| b", u""},
        {tag, u"|", u""},
    };
    for (const auto& [convert, marked, expected] : cases) {
        std::string text = narrow(marked);
        int start = int(text.find('|'));
        // The first bar is erased before the second is looked for, so both positions fit the text
        // without bars. For "a| b| c" the start is 1, the text becomes "a b| c" and the end is 3.
        text.erase(std::size_t(start), 1);
        int end = start;
        if (const std::size_t second = text.find('|'); second != text.npos)
            text.erase(std::size_t(end = int(second)), 1);
        const std::string old = text;
        if (convert(&text, &start, &end)) {
            EXPECT_EQ(start, end);
            // Puts a bar back at the returned caret, so text and position are compared in one
            // step.
            EXPECT_EQ(text.insert(std::size_t(end), "|"), narrow(expected));
        } else {
            EXPECT_EQ(expected, u"");
            // A refusal must leave the text as it was.
            EXPECT_EQ(text, old);
        }
    }
    std::string text = "word";
    // A start below zero, an end before the start and an end behind the four letters are all
    // refused.
    for (auto [start, end] : {std::pair(-1, 2), std::pair(2, 1), std::pair(0, 5)})
        EXPECT_EQ(tag(&text, &start, &end), 0);
}
