/*
 * Exercises the sentence model of a bilingual text: numbering, display, editing, undo, search,
 * clipboard and bookmark categories. A test fills the fixture's model through add, edits it by
 * sentence number from 1 and offset from 0, and compares what is stored with what is shown. The
 * two differ, because superfluous blanks and line breaks stay in storage but take up no position
 * on display, and offsets normally count displayed positions. Undo reaches back one action only,
 * so the order of edits and undos within a test matters. A line being edited is held apart until
 * it is flushed, yet queries must already reflect it.
 */
#include "tests/client/data/model/model_fixture.h"

using namespace model;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr auto New = Action::New;
constexpr auto Source = Side::Source, Target = Side::Target;

std::string visible(const CdataNBase& model, int sentence, Side side = Source)
{
    return model.GetDisplayText(atSentence(sentence), side);
}

TEST_F(ModelTest, NumbersSentencesAndLines)
{
    for (int i = 0; i < 3000; ++i)
        add("s", "", i % 3 ? 0 : SentenceFlag::NotSentence);
    EXPECT_EQ(text.GetSentCount(), 2000);
    bool isSentence = false;
    EXPECT_EQ(text.GetSentNo(2999, &isSentence), 1999);
    EXPECT_EQ(text.GetSentNo(2998, &isSentence), 1998); // the sentence before the paragraph break
    EXPECT_FALSE(isSentence);
    EXPECT_EQ(text.GetLineFromSentNo(0), 2);
    EXPECT_EQ(text.GetLineFromSentNo(1999), 2999);
    EXPECT_EQ(text.GetLineFromSentNo(5000), 3000);

    // The held line counts with its new flags, and with its old ones after undo.
    text.SetSentFlags(atLine(4), 0, New);
    EXPECT_EQ(text.GetSentCount(), 2001);
    EXPECT_EQ(text.GetLineFromSentNo(3), 4);
    text.Undo();
    EXPECT_EQ(text.GetSentCount(), 2000);
    EXPECT_EQ(text.GetSentFlags(atLine(4)), SentenceFlag::NotSentence);
}

TEST_F(ModelTest, ShowsTextWithoutSuperfluousBlanks)
{
    // Blanks at the ends go and a run of them shrinks to one. A line break shows as a blank, but
    // as nothing after a hyphen or beside a full-width blank. A single blank between two Japanese
    // characters goes too, while one next to Latin letters stays, and full-width blanks are text
    // that is kept.
    const struct
    {
        std::string source, shown;
    } cases[] = {
        {"  a  b \n", "a b"},
        {"exam-\nple", "exam-ple"},
        {"two\nlines", "two lines"},
        {sjis(u"日本 語 text です"), sjis(u"日本語 text です")},
        {sjis(u"　山田　太郎　\n　様"), sjis(u"　山田　太郎　　様")},
    };
    for (const auto& c : cases) {
        text.ResetContents(false, false);
        add(c.source);
        EXPECT_EQ(visible(text, 1), c.shown);
        EXPECT_EQ(text.GetText(atSentence(1), Source), c.source);
        // The length counts bytes of the shown text, not characters and not what is stored: "  a
        // b \n" gives 3.
        EXPECT_EQ(text.GetTextLength(atSentence(1), Source), int(c.shown.size()));
    }
}

TEST_F(ModelTest, GivesSingleCharactersAndTakesTheirAttributes)
{
    add("a  b\nc");
    // The text shows as "a b c". Unit 2 is therefore the b, which is byte 3 of the stored text
    // because the second blank takes no unit. An offset before the start or past the end gives no
    // character, mapped here to -1.
    const auto byteAt = [&](int unit, Counting counting) {
        const auto character = text.GetCharAt(atSentence(1), unit, Source, counting);
        return character ? int(character->byte) : -1;
    };
    EXPECT_EQ(byteAt(2, Counting::Units), 'b');
    EXPECT_EQ(byteAt(3, Counting::Units), ' ') << "a line break";
    EXPECT_EQ(byteAt(3, Counting::Bytes), 'b');
    EXPECT_EQ(byteAt(-1, Counting::Units), -1);
    EXPECT_EQ(byteAt(99, Counting::Units), -1);

    const auto old = text.GetAttrs(atSentence(1), Source);
    std::vector<AttributeWord> words(old.begin(), old.end());
    // Attribute words go by stored bytes, so the b shown at unit 2 has words[3]. Only the colour
    // bits of the first word change; the others are kept by the mask.
    words[0] = static_cast<AttributeWord>((words[0] & ~Attribute::ColourMask) | 7);
    EXPECT_EQ(text.SetAttrs(atSentence(1), Source, words, New), 0);
    EXPECT_EQ(text.GetCharAt(atSentence(1), 0, Source)->attribute, words[0]);
    EXPECT_EQ(text.GetCharAt(atSentence(1), 2, Source)->attribute, words[3]);
    EXPECT_EQ(text.SetAttrs(atSentence(9), Source, words, New), -1);
}

TEST_F(ModelTest, TypesWhereTheUserSees)
{
    add("a  b ");
    text.InsertChar(atSentence(1), 3, Source, "c"); // behind the b, before the blank that does not show
    // The typed blank has to show although it is the last thing visible, or the next character
    // would have no position 5 to go to. The blank that was hidden from the start remains behind
    // all three insertions, as the stored text below proves.
    text.InsertChar(atSentence(1), 4, Source, " ");
    text.InsertChar(atSentence(1), 5, Source, sjis(u"表"));
    EXPECT_EQ(visible(text, 1), "a bc " + sjis(u"表"));
    EXPECT_EQ(text.GetText(atSentence(1), Source), "a  bc " + sjis(u"表") + " ");
    EXPECT_EQ(text.InsertChar(atSentence(1), 99, Source, "x"), -1);
    EXPECT_EQ(text.InsertChar(atSentence(1), 0, Source, "\x83"), -1); // half a character
    // The double-byte character fills units 5 and 6. Deleting from unit 6 must take both bytes,
    // since a lone lead byte would swallow whatever comes after it.
    text.DeleteChar(atSentence(1), 6, Source);                        // its second byte means all of it
    EXPECT_EQ(visible(text, 1), "a bc ");
}

TEST_F(ModelTest, ABlankGoesWithThoseThatItHides)
{
    add("one  two exam-\nple");
    // Unit 3 is the one blank shown for two stored ones, and both must go; otherwise the hidden
    // one would appear in its place. Unit 11 of the remaining "onetwo exam-ple" is the hyphen,
    // which takes the line break behind it along.
    text.DeleteChar(atSentence(1), 3, Source);
    text.DeleteChar(atSentence(1), 11, Source);
    EXPECT_EQ(sources()[0], "onetwo example");
    add("a  b");
    // Two shown units from 0 are the a and the blank, which are three stored bytes, so only the b
    // is left behind the x.
    text.InsertText(atSentence(2), 0, Source, 2, "x", New);
    EXPECT_EQ(sources()[1], "xb");
}

TEST_F(ModelTest, EditsMarkTheSentence)
{
    add("one", "", 0x0700);
    text.InsertChar(atSentence(1), 0, Target, "x");
    // The flags are compared as a whole: typing a translation sets these two, and nothing else of
    // the initial 0x0700 may remain.
    EXPECT_EQ(text.GetSentFlags(atSentence(1)), SentenceFlag::Translated | SentenceFlag::TranslationLock);
    text.DeleteChar(atSentence(1), 0, Target);
    // The lock goes once the translation is empty again. An edit of the source, further down,
    // leaves the sentence untranslated, and locking the translation by hand marks it as
    // translated.
    EXPECT_EQ(text.GetLockKind(atSentence(1)), LockKind::None);
    text.InsertChar(atSentence(1), 0, Source, "x");
    EXPECT_FALSE(text.IsTranslated(atSentence(1)));
    text.SetLock(atSentence(1), LockKind::Translation, New);
    EXPECT_TRUE(text.IsTranslated(atSentence(1)));
    text.SetLock(atSentence(1), LockKind::User, New);
    EXPECT_EQ(text.GetLockKind(atSentence(1)), LockKind::User);
}

TEST_F(ModelTest, StoresHalfWidthKatakanaWidened)
{
    add("x");
    // Five half-width bytes become three double-byte characters, because a voicing mark merges
    // with the kana before it. That makes 6 bytes, which is why the next string goes in at 6.
    text.SetText(atSentence(1), Target, sjis(u"ｶﾞｲﾄﾞ"), New);
    text.InsertString(atSentence(1), 6, Target, sjis(u"ﾌﾞｯｸ"), New);
    EXPECT_EQ(targets()[0], sjis(u"ガイドブック"));
    Sentence line;
    // Text that arrives inside a whole sentence is widened as well. Its three attribute words, one
    // for each byte and one for the end, still fit, as two half-width bytes become one character
    // of two bytes.
    line.source = SideText(sjis(u"ﾊﾟ"), std::vector<AttributeWord>(3, 0x0805), {});
    text.InsertSent(atLine(1), line, {});
    EXPECT_EQ(sources()[1], sjis(u"パ"));
    EXPECT_EQ(text.GetAttrs(atLine(2), Source).size(), 3u);
}

TEST_F(ModelTest, TakesNothingUnsoundFromAFile)
{
    Sentence line;
    // Only the second of these phrases survives. The others include a start of -5 and one that
    // lies within the first double-byte character.
    const PhraseTable phrases = {
        {0, 1, 3, 0, 0}, {0, 0, 1, 0, 0}, {0x10, 0, 3, 9, 2}, {0x30, 0, 1, 0, 0}, {0, -5, 99, 0, 0}};
    // The lone lead byte at the end is dropped, and the target below ends before its zero byte.
    // Flag bits that a sentence may not bring along are masked out, which turns 0xFFFF without
    // NotSentence into 0x0F17.
    line.source = SideText(sjis(u"表表") + "\x83", std::vector<AttributeWord>(6, 0xFFFF), phrases);
    line.target = SideText(std::string("a\0b", 3), std::vector<AttributeWord>(4, 0x0801), phrases);
    line.flags = 0xFFFF & ~SentenceFlag::NotSentence;
    EXPECT_EQ(text.InsertSent(atLine(0), line, "result"), 0);
    EXPECT_EQ(visible(text, 1), sjis(u"表表"));
    EXPECT_EQ(targets()[0], "a");
    EXPECT_THAT(text.GetPhrases(atSentence(1), Source), ElementsAre(Phrase{0, 0, 1, 0, 0}));
    EXPECT_EQ(text.GetSentFlags(atSentence(1)), 0x0F17);
}

TEST_F(ModelTest, DeletesSelections)
{
    for (const char* s : {"one", "two", "three", "four"})
        add(s, std::string("t-") + s);
    text.DeleteRange({atSentence(1), 1, Source}, {atSentence(1), 3, Source});
    EXPECT_EQ(sources()[0], "o");
    // Across sentences a selection on one side empties that side of each sentence touched,
    // whatever the offsets, and the sentences stay. If it runs from source to target, as in the
    // next call, the sentences themselves are removed.
    text.DeleteRange({atSentence(2), 1, Target}, {atSentence(3), 1, Target});
    EXPECT_THAT(targets(), ElementsAre("t-one", "", "", "t-four"));
    text.DeleteRange({atSentence(2), 0, Source}, {atSentence(3), 1, Target});
    EXPECT_THAT(sources(), ElementsAre("o", "four"));
    text.DeleteRange({atSentence(1), 0, Source}, {atSentence(2), 0, Target});
    // Deleting everything leaves one empty sentence, so there is still a line to type into, and
    // IsEmpty reports true in spite of it.
    EXPECT_THAT(sources(), ElementsAre(""));
    EXPECT_TRUE(text.IsEmpty());
    text.Undo();
    EXPECT_THAT(sources(), ElementsAre("o", "four"));
    EXPECT_EQ(pane.locks, 0);
}

TEST_F(ModelTest, TypingOverASelectionIsOneAction)
{
    add("one two");
    add("three");
    text.DeleteRange({atSentence(1), 0, Source}, {atSentence(1), 3, Source});
    for (const char* c : {"a", "b"})
        text.InsertChar(atSentence(1), *c - 'a', Source, c);
    EXPECT_EQ(sources()[0], "ab two");
    text.Undo();
    EXPECT_EQ(sources()[0], "one two");

    text.DeleteRange({atSentence(1), 0, Source}, {atSentence(1), 3, Source});
    text.InsertChar(atSentence(2), 0, Source, "x"); // elsewhere
    // Typing in another sentence starts an action of its own. Undo takes back the x alone, the
    // deletion stands, and a second undo finds nothing.
    text.Undo();
    EXPECT_THAT(sources(), ElementsAre(" two", "three"));
    EXPECT_EQ(text.Undo(), -1);
}

TEST_F(ModelTest, PastesPiecesLinesAndPairs)
{
    add("one two", "ichi");
    add("");
    text.InsertSentences({atSentence(1), 4, Source}, "new ", PieceOfSentence);
    EXPECT_EQ(sources()[0], "one new two");
    // A line break at the end of a pasted piece is dropped, since the piece goes into the middle
    // of an existing sentence.
    text.InsertSentences({atSentence(1), 4, Target}, " ni\n", PieceOfSentence);
    EXPECT_EQ(targets()[0], "ichi ni");
    text.Undo();
    // Running text that holds a single sentence is inserted at the caret like a piece. With two,
    // as in "A. B." below, they become sentences of their own after the current one, and the blank
    // before the B is kept.
    text.InsertSentences({atSentence(1), 0, Source}, "Just one.", int(InsertForm::RunningText));
    EXPECT_EQ(sources()[0], "Just one.one new two");
    text.Undo();

    // The empty sentence gives its place, and comes back.
    text.InsertSentences({atSentence(2), 0, Source}, "a\nb\nc\nd\n", int(InsertForm::Pairs));
    EXPECT_THAT(sources(), ElementsAre("one new two", "a", "c"));
    EXPECT_THAT(targets(), ElementsAre("ichi", "b", "d"));
    text.Undo();
    EXPECT_THAT(sources(), ElementsAre("one new two", ""));

    // Over a selection: one action.
    text.DeleteRange({atSentence(1), 0, Source}, {atSentence(1), 4, Source});
    text.InsertSentences({atSentence(1), 0, Source}, "A. B.", int(InsertForm::RunningText));
    EXPECT_THAT(sources(), ElementsAre("new two", "A.", " B.", ""));
    text.Undo();
    EXPECT_THAT(sources(), ElementsAre("one new two", ""));
}

TEST_F(ModelTest, FindsTextAsItIsSeen)
{
    add("aaab  c");
    add(sjis(u"能力のソース"), "nouryoku");
    add("AAB");
    // The position is a copy that FindText moves to the match, so the result gives sentence, unit
    // and length. A length of 0 means no match: forward the position then ends behind the last
    // sentence, backward at the very start.
    const auto find = [&](TextPosition at, std::string_view pattern, unsigned options) {
        const int length = text.FindText(at, pattern, options);
        return std::tuple(at.line.n, at.unit, length);
    };
    const TextPosition start{atSentence(1), 0, Source}, end{atSentence(3), 3, Source};
    EXPECT_EQ(find(start, "AAB", FindOption::Forward), std::tuple(1, 1, 3));
    // The match spans the two stored blanks but has length 3, because the search runs over the
    // shown text "aaab c".
    EXPECT_EQ(find(start, "b c", FindOption::Forward), std::tuple(1, 3, 3));
    EXPECT_EQ(find(start, "AAB", FindOption::Forward | FindOption::MatchCase), std::tuple(3, 0, 3));
    EXPECT_EQ(find(start, "\\", FindOption::Forward), std::tuple(3, 3, 0)); // a second byte is no backslash
    EXPECT_EQ(find(end, "aab", 0), std::tuple(3, 0, 3));
    // Backward, a match must end at or before the starting position. The one in sentence 3 would
    // end at 3, behind 2, so the search goes on to sentence 1.
    EXPECT_EQ(find({atSentence(3), 2, Source}, "aab", 0), std::tuple(1, 1, 3));
    EXPECT_EQ(find({atSentence(1), 0, Source}, "a", 0), std::tuple(1, 0, 0));

    constexpr unsigned Regex = FindOption::Forward | FindOption::RegularExpression;
    EXPECT_EQ(find(start, platform::toCp932(u"[力の]+").text, Regex), std::tuple(2, 2, 4));
    // An empty match does not count as a find, otherwise x* would stop at the starting position
    // itself.
    EXPECT_EQ(find(start, "x*", Regex), std::tuple(3, 3, 0));
    // The anchor means the start of the sentence, not of the search, so nothing fits from unit 1
    // of sentence 1 onwards.
    EXPECT_EQ(find({atSentence(1), 1, Source}, "^a", Regex), std::tuple(3, 0, 1));
    EXPECT_THAT(messages.shown(), IsEmpty());
    // An invalid expression leaves the position where it was and shows one message, unlike a
    // search that merely finds nothing.
    EXPECT_EQ(find(start, "(", Regex), std::tuple(1, 0, 0));
    EXPECT_EQ(messages.shown().size(), 1u);
    // The lookahead sees the text behind the given range, but the match itself has to cover the
    // range completely, as the third of these calls shows.
    EXPECT_TRUE(text.MatchesAt({atSentence(1), 3, Source}, 1, "B(?=  ?C)", Regex));
    EXPECT_FALSE(text.MatchesAt({atSentence(1), 3, Source}, 1, "B", Regex | FindOption::MatchCase));
    EXPECT_FALSE(text.MatchesAt({atSentence(1), 0, Source}, 4, "b", Regex)); // only a part of it
    EXPECT_TRUE(CdataNBase::MatchRegExp("B$", "ab", 0));
    EXPECT_FALSE(CdataNBase::MatchRegExp("B$", "ab", FindOption::MatchCase));
    EXPECT_EQ(messages.shown().size(), 1u);
    EXPECT_FALSE(CdataNBase::MatchRegExp("(", "(", 0));
    EXPECT_EQ(messages.shown().size(), 2u);
}

TEST_F(ModelTest, FindsWordEdges)
{
    // Positions are bytes of Shift-JIS. Kanji, hiragana, katakana and Latin letters form separate
    // words, and the long vowel mark counts as katakana, so カタカナー ends at 10. A blank or the end
    // of the text belongs to the word before it. Quotation marks stay outside a word, while square
    // brackets are taken along.
    const struct
    {
        std::u16string text;
        int position, start, end;
    } cases[] = {
        {u"one two", 5, 4, 7},       {u"one two", 0, 0, 3},  {u"one two", 3, 0, 3},
        {u"漢字かな", 0, 0, 4},      {u"漢字かな", 4, 4, 8}, {u"カタカナーです", 2, 0, 10},
        {u"say \"foo\" x", 6, 5, 8}, {u"a.b", 2, 2, 3},      {u"[x] y", 1, 0, 3},
        {u"使うfoo、bar", 5, 4, 7},  {u"漢字かな", 8, 4, 8},
    };
    for (const auto& c : cases) {
        text.ResetContents(false, false);
        add(sjis(c.text));
        EXPECT_EQ(text.FindWordEdge(atSentence(1), Source, c.position, CdataNBase::Direction::Backward),
                  c.start)
            << sjis(c.text) << c.position;
        EXPECT_EQ(text.FindWordEdge(atSentence(1), Source, c.position, CdataNBase::Direction::Forward), c.end)
            << sjis(c.text) << c.position;
    }
    add("one, two");
    // With both switches on, the forward edge passes the comma and the blank and stops at the next
    // word, at 5 instead of 3.
    EXPECT_EQ(text.FindWordEdge(atSentence(2), Source, 0, CdataNBase::Direction::Forward, Counting::Units,
                                true, true),
              5);
}

TEST_F(JapaneseModelTest, GivesTheEngineTextWithoutBlanksAtTheEnds)
{
    add("x");
    text.PutText(atSentence(1), Source, "  " + sjis(u"abc 漢字 ") + " ", Attributes::Raw, New);
    // For the engine the blank between abc and 漢字 goes as well, leaving 3 + 4 = 7 bytes. The model
    // has to report the same length, or results given by position would land on the wrong
    // characters.
    EXPECT_EQ(text.PeekSourceForTranslation(atSentence(1)), sjis(u"abc漢字"));
    EXPECT_EQ(text.GetTextLength(atSentence(1), Source), 7); // the engine's positions are the model's
}

TEST_F(ModelTest, KeepsEngineResultsWithTheirSentence)
{
    add("one");
    add("two");
    std::string block;
    const std::string first(70, 'a'), second(300, 'b');
    text.SetExtraData(atSentence(1), first);
    text.SetExtraData(atSentence(2), second);
    // The shorter block replaces the longer one, and none of the 300 bytes may show through.
    text.SetExtraData(atSentence(2), first);
    EXPECT_EQ(text.GetSentExtraData(atSentence(2), block), 0);
    EXPECT_EQ(block, first);

    // A deleted sentence brings its result back, whatever was stored meanwhile.
    text.DeleteRange({atSentence(1), 0, Source}, {atSentence(1), 0, Target});
    text.SetExtraData(atSentence(1), second);
    text.Undo();
    text.GetSentExtraData(atSentence(1), block);
    EXPECT_EQ(block, first);
    // A result belongs to the source it was made from, so a new source discards it.
    text.SetText(atSentence(1), Source, "other", New);
    EXPECT_EQ(text.GetWorkOffset(atSentence(1)), -1);
    EXPECT_EQ(text.SetExtraData(atSentence(1), std::string(MaxEngineBlock + 1, 'x')), -1);
}

TEST_F(ModelTest, ClipboardTakesPairsAndPieces)
{
    add("one", "ichi");
    add("two", "ni");
    CdataNClip& clip = text.clipboard();
    const auto select = [&](unsigned flags, int n1, int u1, Side s1, int n2, int u2, Side s2) {
        pane.selection = {flags, {atSentence(n1), u1, s1}, {atSentence(n2), u2, s2}};
    };
    EXPECT_FALSE(clip.CanPaste());
    EXPECT_EQ(clip.Copy(), -1);

    select(SelectionFlag::SentenceBlock | SelectionFlag::Source | SelectionFlag::Target, 1, 0, Source, 2, 0,
           Target);
    EXPECT_EQ(clip.Copy(), 0);
    // A block of whole sentences is written as source and target lines in turn.
    EXPECT_EQ(pane.clipboard->text, u"one\r\nichi\r\ntwo\r\nni\r\n");
    EXPECT_EQ(pane.clipboard->flag, 2);
    EXPECT_FALSE(clip.CanPaste()); // over a block

    // Without the block flag, a selection that crosses sentences cannot be copied.
    select(SelectionFlag::Source, 1, 0, Source, 2, 1, Source);
    EXPECT_EQ(clip.Copy(), -1);
    select(SelectionFlag::Target, 1, 1, Target, 1, 3, Target);
    EXPECT_EQ(clip.Cut(), 0);
    EXPECT_EQ(pane.clipboard->text, u"ch");
    EXPECT_EQ(targets()[0], "ii");

    pane.selection = {};
    pane.caret = {atSentence(2), 2, Target};
    // True pastes at the caret, false makes a new sentence with the text on the caret's side.
    EXPECT_EQ(clip.Paste(true), 0);
    EXPECT_EQ(targets()[1], "nich");
    EXPECT_EQ(clip.Paste(false), 0); // a line makes a sentence
    EXPECT_THAT(targets(), ElementsAre("ii", "nich", "ch"));

    // Curly quotes become plain ones and a character without a Shift-JIS form becomes a question
    // mark.
    pane.clipboard = ClipboardContent{u"\u201Cx\u201D \U0001F600", std::nullopt};
    pane.caret = {atSentence(1), 0, Source};
    EXPECT_EQ(clip.Paste(true), 0);
    EXPECT_EQ(sources()[0], "\"x\" ?one");
    select(SelectionFlag::Target, 1, 0, Target, 1, 2, Target);
    // Empty text and text of control characters alone are refused before the selection is touched,
    // and a failing clipboard must stop Cut from deleting. Both leave "ii".
    for (const char16_t* nothing : {u"", u"\u0001"}) {
        pane.clipboard = ClipboardContent{nothing, 2};
        EXPECT_EQ(clip.Paste(true), -1);
    }
    pane.clipboardFails = true;
    EXPECT_EQ(clip.Cut(), -1);
    EXPECT_EQ(targets()[0], "ii");
}

TEST_F(ModelTest, ManagesBookmarkCategories)
{
    add("one");
    add("two");
    text.LoadCategories({{"A", 0xFF}, {"B", 0}, {"C", 0x102030}});
    text.SetBookmarkBits(atSentence(1), 0b101, New);
    EXPECT_FALSE(text.AddCategory("", 0));
    EXPECT_FALSE(text.AddCategory("B", 0));
    EXPECT_EQ(messages.shown().size(), 2u);
    EXPECT_TRUE(text.SetBookmarkCategory(2));
    EXPECT_TRUE(text.IsBookmarked(atSentence(1)));
    // The lowest byte of a colour is red, so 0x102030 is written as 48,32,16.
    EXPECT_EQ(text.GetCategoryString(), "A\n255,0,0\nB\n0,0,0\nC\n48,32,16\n");

    text.ClearModified();
    // Bits are indexes into the list. Removing category 1 moves C from 2 to 1, so 0b101 becomes
    // 0b11, and the current category moves along. Flushing must not shift the bits a second time.
    EXPECT_TRUE(text.DeleteCategory(1)); // the held line moves its marks too
    EXPECT_TRUE(pane.documentModified);
    EXPECT_EQ(text.GetBookmarkBits(atSentence(1)), 0b11u);
    EXPECT_EQ(text.GetBookmarkCategory(), 1);
    text.FlushCurrent();
    EXPECT_EQ(text.GetBookmarkBits(atSentence(1)), 0b11u);

    text.SetCategoriesFromString("X\n1,2,3\n\nY\nnone\nZ");
    // Empty lines are skipped, an unreadable colour becomes 0, and Z is dropped because no colour
    // line follows it.
    EXPECT_THAT(text.GetCategories(), ElementsAre(BookmarkCategory{"X", 0x030201}, BookmarkCategory{"Y", 0}));
    EXPECT_TRUE(text.DeleteCategory(0));
    // The last category cannot be deleted. With 31 more the list reaches 32, and a further one is
    // refused.
    EXPECT_FALSE(text.DeleteCategory(0));
    for (int i = 1; i < 32; ++i)
        EXPECT_TRUE(text.AddCategory(std::to_string(i), 0));
    EXPECT_FALSE(text.AddCategory("33rd", 0));
}

} // namespace
