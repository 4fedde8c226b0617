/*
 * Tests lists of user-defined words along their whole path: texts are corrected to fit, stored as
 * a block in a file, sent to the engine, extracted from documents by patterns, given translations
 * from a table or a file, and copied and pasted as lines. Texts are mostly CP932 bytes, where a
 * character may take two bytes, so cuts and searches have to respect whole characters. The last
 * test feeds damaged input through the same paths.
 */
#include "client/tdic/defined_words/assignor.h"
#include "client/tdic/defined_words/clipboard_words.h"
#include "client/tdic/defined_words/manager.h"
#include "client/tdic/defined_words/word_texts.h"
#include "tests/client/data/document_settings/documents_fixture.h"
#include "tests/damage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Word = CdataDefinedWordRecord;

std::string repeated(std::string_view text, int count)
{
    std::string all;
    while (count-- > 0)
        all += text;
    return all;
}

// Progress callback for runs that shall reach their end; returning false would stop them.
bool goesOn(std::int64_t, std::int64_t)
{
    return true;
}

class DefinedWordsTest : public DocumentsTest
{
protected:
    Path put(const char* name, std::u16string_view text) const
    {
        const Path file = installation / name;
        write(file, narrow(text));
        return file;
    }
    // Words store the code of the first column. A word file that names 人 therefore yields the code
    // P. The call sits in the initializer because the file has to exist before the features are
    // read from it.
    SemanticFeatures features{put("features", u"P\t名詞, 人 \t人\r\nA\tart\tもの\r\n")};
};

TEST_F(DefinedWordsTest, TextsAreCutAndCleanedAtWholeCharacters)
{
    const std::string kanji = narrow(u"亜"), hyou = narrow(u"表"); // their second bytes: lead byte, backslash
    struct Case
    {
        unsigned (*correct)(std::string&, int);
        int direction;
        std::string text, corrected;
        unsigned faults;
    };
    using namespace DefwordFault;
    // The limit counts bytes but the cut falls between characters: 51 kanji are 102 bytes and
    // become 50, or 100 bytes. With an "a" in front, 101 bytes would be cut inside the last kanji,
    // so all of it goes and 99 bytes remain. The case of hyou followed by "[" holds the bytes of a
    // control code without being one, since the backslash belongs to the kanji. Control codes and
    // leading blanks are taken out of English headwords but left in Japanese ones.
    const Case cases[] = {
        {CorrectDefwordHeadword, DirectionEJ, " \x81\x40\\|a\\{b", "ab", LeadingSpace | ControlCode},
        {CorrectDefwordHeadword, DirectionEJ, hyou + "[a]", hyou + "[a]", 0},
        {CorrectDefwordHeadword, DirectionEJ, repeated(kanji, 51), repeated(kanji, 50), TooLong},
        {CorrectDefwordHeadword, DirectionEJ, "a" + repeated(kanji, 50), "a" + repeated(kanji, 49), TooLong},
        {CorrectDefwordHeadword, DirectionJE, repeated(kanji, 51), repeated(kanji, 50), TooLong},
        {CorrectDefwordHeadword, DirectionJE, " \\|", " \\|", 0},
        {CorrectDefwordHeadword, DirectionJE, "\xB6\xDE", narrow(u"ガ"), HalfWidthKana},
        {CorrectDefwordTranslation, DirectionEJ, repeated("x", 101), repeated("x", 100), TooLong},
        {CorrectDefwordTranslation, DirectionJE, repeated("x", 201), repeated("x", 200), TooLong},
    };
    for (const Case& each : cases) {
        std::string text = each.text;
        // The text is corrected in place, and the result is the set of faults that were found.
        EXPECT_EQ(each.correct(text, each.direction), each.faults) << each.text;
        EXPECT_EQ(text, each.corrected);
    }
}

TEST_F(DefinedWordsTest, TheBlockOfAFileIsReadAsFarAsItIsWhole)
{
    startProgram();
    FakeWindow window(*documents, DirectionEJ);
    CdefwordMgr manager(*window.settings);
    manager.isUsed = true;
    EXPECT_EQ(manager.WriteBlock(), "DFWD0000\1");
    manager.words.AddCopy({"a\nb", "x", "P"});
    manager.words.AddCopy({"c", "", ""});
    // Each word takes three lines, even when fields are empty. A line feed inside the headword
    // would shift all the fields behind it, so it is written as a blank.
    EXPECT_EQ(manager.WriteBlock(), "DFWD0000\1a b\nx\nP\nc\n\n\n");

    // A headword needs its line feed and at least one more byte to count, so "a\n" gives nothing
    // but "a\nx" gives the word a. A later field without its line feed is dropped and left empty,
    // as the P of "a\nx\nP".
    const std::pair<std::string, std::vector<Word>> cases[] = {
        {"a\nx\nP\nb\ny\n\n", {{"a", "x", "P"}, {"b", "y", ""}}},
        {"a", {}},
        {"a\n", {}},
        {"a\nx", {{"a", "", ""}}},
        {"a\nx\n", {{"a", "x", ""}}},
        {"a\nx\nP", {{"a", "x", ""}}},
        {"", {}},
    };
    for (const auto& [records, expected] : cases) {
        // The byte after the header tells whether the words are in use, and \x80 reads as not in
        // use although it is not zero. The records are a string of their own because the hex
        // escape would otherwise swallow an "a" that follows it.
        manager.ReadBlock("DFWD0000\x80" + records);
        EXPECT_FALSE(manager.areInUse());
        EXPECT_EQ(std::vector<Word>(manager.words.begin(), manager.words.end()), expected) << records;
    }
}

TEST_F(DefinedWordsTest, TheEngineGetsEveryWordThatHasATranslation)
{
    // The code P of a word is sent as the notes "noun\tperson", so the comma between the names
    // becomes a tab. The file is written before the program starts and the manager is made.
    write(installation / "ej/data/defsem_ej.txt", "P\tnoun,person \tperson\r\n");
    startProgram();
    FakeWindow window(*documents, DirectionEJ);
    CdefwordMgr manager(*window.settings);
    for (const Word& word : {Word{"a", "x", "P"}, {"b", "", ""}, {"c", "z", "unknown"}})
        manager.words.AddCopy(word);
    using Sent = std::vector<std::string>;
    const auto apply = [&] {
        // Requests pile up in the window's engine, so those of the previous call have to go first.
        window.engine.seen.clear();
        EXPECT_TRUE(manager.ApplyToEngine(window.engine));
        std::vector<Sent> all;
        for (const auto& request : window.engine.seen) {
            const auto& sent = request.parameter.GetAttributeModeTranSpec();
            all.push_back({sent.headword, sent.code, sent.notes, sent.values});
        }
        return all;
    };
    // Sent ahead of the words, and also when the words are not in use, so that the engine keeps
    // none from an earlier call.
    const Sent clears = {"", "-DEFINE", "", ""};
    EXPECT_THAT(apply(), ElementsAre(clears));
    manager.isUsed = true;
    // The word b has no translation and is left out; c has a code that no feature knows and is
    // sent with empty notes.
    EXPECT_THAT(apply(),
                ElementsAre(clears, Sent{"a", "DEFINE", "noun\tperson", "x"}, Sent{"c", "DEFINE", "", "z"}));
}

TEST_F(DefinedWordsTest, PatternsFindTermsOnce)
{
    // Four of these eight lines count. The number behind the tab is the group that holds the term:
    // it is 2 for the capitals, because group 1 is the optional x.
    const auto patterns =
        ReadDefwordPatterns(put("patterns", u"#a\t1\r\n\t1\r\nno tab\r\n(B)\t0\r\n"
                                            u"(x)?([A-Z]{2,})\t2\tremark\r\n([ァ-ヶ]+)\t1\r\n"
                                            u"(\t1\r\n\\s(\\\\\\[)\t1\r\n"));
    EXPECT_EQ(patterns.size(), 4);
    const CdefwordExtractor extractor(DirectionEJ, {"USB and API", narrow(u"API テスト \\["), ""}, patterns);
    // API stands in two texts but is given once, and the terms come in sorted order, not in that
    // of the texts. The last pattern matches the "\[" of the second text, yet no term comes of it.
    EXPECT_THAT(*extractor.Run(goesOn), ElementsAre("API", "USB", narrow(u"テスト")));
    // A stopped run gives no list at all, not the terms found so far.
    EXPECT_FALSE(extractor.Run([](auto done, auto) { return done < 2; }));
}

TEST_F(DefinedWordsTest, TheTableGivesItsFirstTranslationAndAFileOnlyWhatIsMissing)
{
    // The first line for a has no translation, so the second one wins over the third. The line for
    // c has a column too many and is passed over.
    const TranslationTable table(
        put("table", u"a\t\tP\r\na\t一\tP\r\na\t二\tA\r\nb\t三\tunknown\r\nc\t四\tP\t\r\n"));
    CdataDefinedWordList words;
    for (const char* headword : {"a", "b", "c", "d"})
        words.AddCopy({headword, "old", "A"});
    const auto result = CdefwordAssignor(table, features).Run(words, goesOn);
    // The table replaces translation and code together: b loses its old A because the code of its
    // line is unknown. Words without a usable line keep what they had.
    EXPECT_THAT(result.words, ElementsAre(Word{"a", narrow(u"一"), "P"}, Word{"b", narrow(u"三"), ""},
                                          Word{"c", "old", "A"}, Word{"d", "old", "A"}));

    CdataDefinedWordList missing;
    for (const char* headword : {"a", "b", "c", "a"})
        missing.AddCopy({headword, headword[0] == 'b' ? "old" : "", "A"});
    // Empty fields are skipped and blanks trimmed, so the first line reads as a, "x y", 人, and the
    // third as c with a half-width ガ that is widened. The lines with "late" change nothing.
    const Path file = put("list", u"a,,\tx y ,人,\r\nb,new,人\r\n,c , ｶﾞ\r\nc,late\r\na,late");
    const auto fromFile = [&](const Path& path, const DefwordProgress& progress) {
        return CdefwordAssignorWithFile(path, CdefwordAssignorWithFile::Format::Commas, DirectionEJ, features)
            .Run(missing, progress, [] {});
    };
    const auto assigned = fromFile(file, goesOn);
    // Only the first a and c were filled: b already had a translation, and the second a stays
    // empty.
    EXPECT_EQ(assigned.assigned, 2);
    EXPECT_THAT(assigned.words, ElementsAre(Word{"a", "x y", "P"}, Word{"b", "old", "A"},
                                            Word{"c", narrow(u"ガ"), "A"}, Word{"a", "", "A"}));
    const Path utf8 = installation / "utf8";
    // The mark at the start makes the file count as UTF-8. The literal is split because the "a"
    // would otherwise be taken into the hex escape.
    write(utf8, "\xEF\xBB\xBF"
                "a,猫,人\n");
    EXPECT_EQ(*fromFile(utf8, goesOn).words.GetAt(0), (Word{"a", narrow(u"猫"), "P"}));
    EXPECT_EQ(fromFile(installation / "none", goesOn).outcome, DefwordAssignment::Failed);
    const auto stopped = fromFile(file, [](auto, auto) { return false; });
    EXPECT_EQ(stopped.outcome, DefwordAssignment::Stopped);
    // Stopping gives back the words as they were, not half of the assignments.
    EXPECT_EQ(stopped.words, missing);
}

TEST_F(DefinedWordsTest, PastedWordsMeetThoseOfTheList)
{
    CdataDefinedWordList words;
    for (const Word& word : {Word{"a", "x", "P"}, {"b", "y", ""}, {"c", "z", ""}})
        words.AddCopy(word);
    const std::atomic<bool> stopped = false;
    const auto read = [&](std::string_view text) {
        return ReadDefwordLines(text, DirectionEJ, features, stopped);
    };
    int questions = 0;
    // Gives a new list and leaves words alone, so each paste below starts from the same three
    // words.
    const auto paste = [&](const std::vector<Word>& pasted, DefwordConflict answer) {
        return MergeDefwords(words, pasted, features, [&] {
            ++questions;
            return answer;
        });
    };
    // Lines equal to words of the list are no conflict, hence no question, and Cancel has no
    // effect. The places tell where the pasted words stand in the list.
    const auto same = paste(read(WriteDefwordLines(words, {0, 2}, features)), DefwordConflict::Cancel);
    ASSERT_TRUE(same);
    EXPECT_EQ(same->words, words);
    EXPECT_THAT(same->places, ElementsAre(0, 2));
    EXPECT_EQ(questions, 0);

    CdataDefinedWordList untranslated;
    for (const Word& word : {Word{"new", "", ""}, {"newer", "", "P"}})
        untranslated.AddCopy(word);
    EXPECT_THAT(read(WriteDefwordLines(untranslated, {0, 1}, features)),
                ElementsAre(Word{"new", "", ""}, Word{"newer", "", "P"}));
    // Behind an empty field, 人 is read as the translation, although it also names a feature.
    EXPECT_THAT(read("new\t\t" + narrow(u"人")), ElementsAre(Word{"new", narrow(u"人"), ""}));

    // Blank lines give no word, nor does a headword that consists of a control code. An unknown
    // feature costs the word its code but not its place.
    const std::vector<Word> pasted = read("  \r\n\t\r\n\\|\tgone\r\na\tnew\r\nd\r\nb\tnew\t\tnone\r\n");
    EXPECT_THAT(pasted, ElementsAre(Word{"a", "new", ""}, Word{"d", "", ""}, Word{"b", "new", ""}));
    EXPECT_FALSE(paste(pasted, DefwordConflict::Cancel));
    EXPECT_THAT(paste(pasted, DefwordConflict::Keep)->words,
                ElementsAre(Word{"a", "x", "P"}, Word{"b", "y", ""}, Word{"c", "z", ""}, Word{"d", "", ""}));
    EXPECT_THAT(
        paste(pasted, DefwordConflict::Overwrite)->words,
        ElementsAre(Word{"a", "new", ""}, Word{"b", "new", ""}, Word{"c", "z", ""}, Word{"d", "", ""}));
    // Both a and b differ from the list, but the answer to the first conflict holds for the whole
    // paste.
    EXPECT_EQ(questions, 3) << "one for each paste";

    while (!words.isFull())
        words.AddCopy({std::to_string(words.GetCount()), "", ""});
    const auto full = paste(pasted, DefwordConflict::Overwrite);
    EXPECT_TRUE(full->wasFull);
    EXPECT_EQ(full->words.GetAt(0)->translation, "new");
    // The word a is overwritten in place, then d needs a new place and finds none. The paste ends
    // there, so b, which comes after d, keeps its old translation.
    EXPECT_EQ(full->words.GetAt(1)->translation, "y") << "behind the word that found no place";
}

// From documents, spreadsheets and lists of others, see tests/damage.h.
TEST_F(DefinedWordsTest, DamagedWordsAreStillWords)
{
    startProgram();
    FakeWindow window(*documents, DirectionEJ);
    CdefwordMgr manager(*window.settings);
    const std::atomic<bool> stopped = false;
    // Pieces that hurt the readers most: separators, parts of the header, a lead byte without its
    // second byte, a control code and half-width kana.
    constexpr std::string_view pieces[] = {"\n", "\t", "\r\n", "\x81", "\\|", "DFWD", "0000", "\xB6"};
    const std::string block = narrow(u"DFWD0000\1a b\n表\nP\nc\n語\n\n"),
                      lines = narrow(u"a b\t表\t名詞, 人\r\nc\t語\t自動\r\n"),
                      table = narrow(u"P\t名詞, 人 \t人\r\nA\tart\tもの\r\n");
    for (Damage damage(200); damage.goesOn();) {
        manager.ReadBlock(damage.damaged(block, pieces));
        const std::string written = manager.WriteBlock();
        manager.ReadBlock(written);
        // Damaged input need not come back as it was, but what was written from it must survive
        // another reading unchanged.
        EXPECT_EQ(manager.WriteBlock(), written);
        EXPECT_TRUE(manager.ApplyToEngine(window.engine));
        std::filesystem::remove(installation / "damaged");
        write(installation / "damaged", damage.damaged(table, pieces));
        const SemanticFeatures own(installation / "damaged");
        for (const int direction : {DirectionEJ, DirectionJE})
            for (const Word& word : ReadDefwordLines(damage.damaged(lines, pieces), direction, own, stopped))
                EXPECT_LE(word.headword.size(), 200u);
    }
}

} // namespace
