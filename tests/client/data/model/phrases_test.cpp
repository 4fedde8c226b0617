/*
 * Checks how ranges of a sentence are marked as phrases, refused, moved by edits, hidden as tags,
 * carried into the translation and turned into colours. PhraseTest marks ranges in sentence 1
 * through mark() and reads them back as text through phrases(), while visible() gives the sentence
 * without its hidden tags. The tag tests follow a fixed order: switch marksTags on, add the text,
 * let the importer mark it, then fetch the phrase list and hand it back with its counterparts. Two
 * countings meet here: phrases are placed in the full text, edits in the visible one.
 */
#include "tests/client/data/model/model_fixture.h"

using namespace model;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr auto New = Action::New;
constexpr auto Source = Side::Source, Target = Side::Target;

constexpr int Untranslated = 4, Noun = 6; // attribute codes of an English source

class PhraseTest : public ModelTest
{
protected:
    std::vector<std::string> phrases(Side side = Source, int sentence = 1) const
    {
        std::vector<std::string> result;
        const std::string_view all = text.GetText(atSentence(sentence), side);
        // The end of a phrase is its last character, hence the + 1. A phrase that is not valid
        // appears as "-" instead of being left out.
        for (const Phrase& phrase : text.GetPhrases(atSentence(sentence), side))
            result.emplace_back(isValid(phrase) ? all.substr(phrase.start, phrase.end + 1 - phrase.start)
                                                : "-");
        return result;
    }
    // Here end is the position behind the last character, unlike in Phrase: mark(4, 7) on "one two
    // three" marks "two", whose phrase runs from 4 to 6. Without exact the range is fitted to
    // whole words.
    int mark(int start, int end, int code = Noun, bool exact = true)
    {
        return text.SetPhrase(atSentence(1), start, end, code, exact, New);
    }
    int lastMessage() const { return messages.shown().empty() ? 0 : messages.shown().back().number; }
    std::string visible(Side side) const { return text.GetDisplayText(atSentence(1), side); }
};

TEST_F(PhraseTest, MarksWords)
{
    // "John" runs from 4 to 7 and "'s" from 8 to 9. A noun takes the "'s" even if only 5 to 6 is
    // selected, while the other kind takes it only if the selection reaches it: 4 to 8 gives
    // "John", 4 to 10 "John's". An empty selection within a word takes the word.
    const struct
    {
        int start, end, code;
        std::string phrase;
    } cases[] = {
        {5, 6, Noun, "John's"},       {4, 10, Noun, "John's"},         {5, 5, Untranslated, "John"},
        {4, 8, Untranslated, "John"}, {4, 10, Untranslated, "John's"}, {11, 14, Noun, "dog"},
        {5, 12, Noun, "John's dog"},  {3, 11, Noun, "John's"}, // with the blanks around it
    };
    for (const auto& c : cases) {
        // Starts each case without phrases, as one left from the case before could get in the way
        // of the new one.
        text.ResetContents(false, false);
        add("See John's dog.");
        EXPECT_GT(mark(c.start, c.end, c.code, false), 0);
        EXPECT_THAT(phrases(), ElementsAre(c.phrase)) << c.start << " " << c.end;
    }
    EXPECT_EQ(mark(3, 4, Noun, false), -1); // only a blank
    EXPECT_EQ(mark(3, 3, Noun, true), -1);
    EXPECT_EQ(lastMessage(), 40053);
}

TEST_F(PhraseTest, RefusesWhatContradicts)
{
    add("one two three four", "ichi");
    EXPECT_GT(mark(0, 13), 0);
    EXPECT_GT(mark(4, 7, Untranslated), 0); // inside another kind
    // From here on each attempt breaks another rule against the noun at 0 to 13: overlapping it in
    // part, repeating it, and lying inside it with the same kind. The last attempt would enclose
    // "two" with its own kind.
    EXPECT_EQ(mark(8, 18), -1);
    EXPECT_EQ(lastMessage(), 40100);
    EXPECT_EQ(mark(0, 13), -1);
    EXPECT_EQ(lastMessage(), 40101);
    EXPECT_EQ(mark(5, 6), -1);
    EXPECT_EQ(lastMessage(), 40102);
    EXPECT_EQ(mark(0, 18, Untranslated), -1);
    EXPECT_THAT(phrases(), ElementsAre("one two three", "two"));
    EXPECT_EQ(text.GetPhrasesAt(atSentence(1), 5, Source).size(), 2u);
    // Changing the outer phrase would give it the same kind as "two" inside it, which is refused
    // just as when marking.
    EXPECT_EQ(text.ChangePhraseKind(atSentence(1), 0, Source, Untranslated, New), -1);
    EXPECT_EQ(text.ChangePhraseKind(atSentence(1), 5, Source, Noun, New), 0);
    // Two phrases cover this place, and the inner one goes.
    EXPECT_EQ(text.RemovePhraseAt(atSentence(1), 5, Source, New), 1);
    EXPECT_THAT(phrases(), ElementsAre("one two three"));

    text.ResetContents(false, false);
    add(std::string(40, 'x'));
    for (int i = 0; i < 32; ++i)
        EXPECT_GT(mark(i, i + 1), 0);
    // Place 33 is free and touches no other phrase, so the refusal comes from the number alone: 32
    // phrases are the limit.
    EXPECT_EQ(mark(33, 34), -1);
    EXPECT_EQ(lastMessage(), 40105);
}

TEST_F(PhraseTest, MovesWithTheText)
{
    add("one two three");
    mark(4, 7);
    // "x" goes in at the phrase's start and pushes it to 5, "y" falls inside and stretches it to
    // 8, and "z" at 9 is just behind the end. The text is now "one xtywoz three".
    text.InsertChar(atSentence(1), 4, Source, "x"); // before it
    text.InsertChar(atSentence(1), 6, Source, "y");
    text.InsertChar(atSentence(1), 9, Source, "z"); // behind it
    EXPECT_THAT(phrases(), ElementsAre("tywo"));
    // Takes "ywoz" and a blank, so the phrase shrinks to its "t". Deleting that too removes the
    // phrase and shows a message.
    text.DeleteChars(atSentence(1), 6, Source, 5, New);
    EXPECT_THAT(phrases(), ElementsAre("t"));
    text.DeleteChar(atSentence(1), 5, Source);
    EXPECT_THAT(phrases(), IsEmpty());
    EXPECT_EQ(lastMessage(), 40052);
}

TEST_F(PhraseTest, HidesTagsAndBringsThemToTheTranslation)
{
    importer->marksTags = true;
    add("Press [Enter]<x> now");
    importer->ApplyTagPhrases(atSentence(1));
    EXPECT_EQ(visible(Source), "Press Enter now");
    EXPECT_THAT(phrases(), ElementsAre("[Enter]", "<x>"));
    // Places count in the visible text "Press Enter now", where "Enter" is 6 to 10. The tag that
    // stands for itself has no visible width, so its end, 10, lies one before its start, 11.
    const EnginePhrases sent = *text.GetPhraseList(atSentence(1), Source);
    EXPECT_THAT(sent,
                ElementsAre(EnginePhrase{5, 6, 10}, EnginePhrase{4, 11, 10})); // an empty range: a place

    text.SetText(atSentence(1), Target, "ima Enter wo osu", New);
    // One entry for each entry of sent, in the same order: "Enter" is at 4 to 8 of the
    // translation, and the single tag belongs in front of the blank at 9. The tags are written
    // into the target text there.
    const EnginePhrases counterparts = {{0, 4, 8}, {0, 9, 9}};
    text.SetExtraData(atSentence(1), "result", &sent, &counterparts);
    EXPECT_EQ(text.GetText(atSentence(1), Target), "ima [Enter]<x> wo osu");
    EXPECT_EQ(visible(Target), "ima Enter wo osu");
    EXPECT_THAT(phrases(Target), ElementsAre("[Enter]", "<x>"));
    const Phrase pair = text.GetPhrases(atSentence(1), Target)[0];
    // Start and start2 enclose the opening tag, end2 and end the closing one. Each bracket is one
    // character, so the numbers come in equal pairs.
    EXPECT_THAT((std::array{pair.start, pair.start2, pair.end2, pair.end}), ElementsAre(4, 4, 10, 10));

    // A tag that stands for itself stays also without a counterpart.
    text.SetText(atSentence(1), Target, "osu", New);
    // A range of -1 means no counterpart was found. The pair is then left out and the single tag
    // goes to the end. The temporary array lives until the call has returned.
    text.SetExtraData(atSentence(1), "result", &sent,
                      std::array{EnginePhrases{{0, -1, -1}, {0, -1, -1}}}.data());
    EXPECT_EQ(text.GetText(atSentence(1), Target), "osu<x>");
    EXPECT_EQ(visible(Target), "osu");

    // Typing at the start of the marked word stays outside; an emptied pair shows its tags.
    text.InsertChar(atSentence(1), 6, Source, "x");
    EXPECT_EQ(text.GetText(atSentence(1), Source), "Press x[Enter]<x> now");
    // Place 7 counts in the visible "Press xEnter now", so the five characters are "Enter" and the
    // brackets survive.
    text.DeleteChars(atSentence(1), 7, Source, 5, New);
    EXPECT_EQ(visible(Source), "Press x[] now");
    EXPECT_THAT(phrases(), ElementsAre("<x>"));
}

TEST_F(PhraseTest, PastingAndReplacingLeaveTagsHidden)
{
    importer->marksTags = true;
    add("Press [Enter]<x> now");
    importer->ApplyTagPhrases(atSentence(1));
    const EnginePhrases sent = *text.GetPhraseList(atSentence(1), Source);
    text.SetText(atSentence(1), Target, "ima Enter wo osu", New);
    const EnginePhrases counterparts = {{0, 4, 8}, {0, 9, 9}};
    text.SetExtraData(atSentence(1), "result", &sent, &counterparts);

    text.InsertString(atSentence(1), 0, Target, "saa, ", New);
    // In the visible "saa, ima Enter wo osu" the word starts at 9. Replacing its five characters
    // puts the new word between the brackets, although insertion at the start alone would stay
    // outside.
    text.InsertText(atSentence(1), 9, Target, 5, "Return", New);
    EXPECT_EQ(text.GetText(atSentence(1), Target), "saa, ima [Return]<x> wo osu");
    EXPECT_EQ(visible(Target), "saa, ima Return wo osu");
    text.InsertText(atSentence(1), 6, Source, 5, "Return", New);
    EXPECT_EQ(text.GetText(atSentence(1), Source), "Press [Return]<x> now");
    EXPECT_EQ(visible(Source), "Press Return now");

    // A tag that stands for itself goes with the text around it, one of two never.
    text.DeleteChars(atSentence(1), 9, Source, 5, New);
    EXPECT_EQ(text.GetText(atSentence(1), Source), "Press [Ret]ow");
    text.InsertText(atSentence(1), 2, Source, 5, "o", New);
    EXPECT_EQ(text.GetText(atSentence(1), Source), "Pro[et]ow");
    EXPECT_EQ(visible(Source), "Proetow");
}

TEST_F(PhraseTest, MarksTagsAnewBeforeTranslation)
{
    importer->marksTags = true;
    add("a <x> b");
    importer->ApplyTagPhrases(atSentence(1));
    text.InsertChar(atSentence(1), 0, Source, "[");
    text.InsertChar(atSentence(1), text.GetTextLength(atSentence(1), Source), Source, "]");
    // The brackets were typed after the marking and are still plain text. Only marking the line
    // afresh makes them a hidden pair around the tag.
    EXPECT_EQ(text.DissolveTagPhrases(atSentence(1)), 0);
    EXPECT_EQ(visible(Source), "a  b");
    // Without the tables of the document the tags stay hidden.
    importer->marksTags = false;
    text.DissolveTagPhrases(atSentence(1));
    EXPECT_EQ(visible(Source), "a  b");
    // Unlike the call before, this takes the marks away for good, so all the tags show again.
    EXPECT_EQ(text.ClearTagPhrases(atSentence(1), New, true), 0);
    EXPECT_EQ(visible(Source), "[a <x> b]");
}

TEST_F(PhraseTest, TellsWhatSurroundsHiddenText)
{
    add("ab<x>cd ef");
    EXPECT_TRUE(text.IsOutsideHiddenPhrase(atSentence(1), 0, Source));
    // The phrase covers "b<x>cd", 1 to 6, and hides only 2 to 4. The visible "b", "c" and "d"
    // still count as inside it.
    text.AddTagPhrase(atSentence(1), {PhraseCode::HiddenContent | 1, 1, 6, 2, 4}, New);
    std::string outside;
    for (int unit = 0; unit < text.GetTextLength(atSentence(1), Source); ++unit)
        if (text.IsOutsideHiddenPhrase(atSentence(1), unit, Source))
            outside += char(text.GetCharAt(atSentence(1), unit, Source)->byte);
    EXPECT_EQ(outside, "a ef");
}

TEST_F(PhraseTest, ConvertsCodesBetweenTheDirections)
{
    // Coming back to the same number for each code from 4 to 12 shows that no two of them share a
    // phrase code.
    for (int code = 4; code <= 12; ++code)
        EXPECT_EQ(PhraseCodeToAttrCode(AttrCodeToPhraseCode(code, true), true), code);
    EXPECT_EQ(PhraseCodeToAttrCode(PhraseCode::TagPair, false), 15);
    EXPECT_EQ(PhraseCodeToAttrCode(8, false), 0);
    EXPECT_EQ(AttrCodeToOtherDirection(11, true), 9);
    EXPECT_EQ(AttrCodeToOtherDirection(0, false), 5);
}

TEST_F(PhraseTest, ColoursWordsByTheirDictionary)
{
    // One word: source 4 to 7, target 0 to 1, dictionary 12.
    const std::string block =
        std::string("xx\x19") + std::string("\x01\0\x1C\x2A\0\x32\x32\0\0\0\0\0\0\0", 14) +
        std::string("\0\x01\x01\0\0\x0C\0", 7) + std::string("\x04\x03\0\x02", 4) + std::string(2, '\0');
    add("the cat", "neko");
    text.colourTable().words[3] = CeditNColorTable::Assigned | 12;
    text.SetExtraData(atSentence(1), block, nullptr, nullptr, true);
    const auto colours = [&](Side side) {
        std::string result;
        // Only the colour bits are compared, as an attribute word carries other bits too.
        for (const AttributeWord word : text.GetAttrs(atSentence(1), side).first(4))
            result += std::to_string(word & Attribute::ColourMask) + " ";
        return result + std::to_string(text.GetAttrs(atSentence(1), side).end()[-2] & Attribute::ColourMask);
    };
    EXPECT_EQ(colours(Source), "1 1 1 1 13");
    EXPECT_EQ(colours(Target), "13 13 1 1 1");
    text.SetSentFlags(atSentence(1), int(Origin::Pattern) << 8 | 1, New);
    const EnginePhrases plain = {{0, 1, 2}};
    // Without a list for the source, only the target is looked at: places 1 to 2 lie in the given
    // phrase and get 1, the others get 7.
    text.ColorFromResult(atSentence(1), {}, &plain);
    EXPECT_EQ(colours(Target), "7 1 1 7 7");
}

} // namespace
