// Long random sequences of edits, with a model beside the real one that keeps plain lists of characters. Each
// character has an identity: a phrase is the set of characters between its first and its last, wherever they
// move.
#include "tests/client/data/model/model_fixture.h"

#include <algorithm>
#include <random>

using namespace model;

namespace {

// The id, drawn from a counter, tells apart letters with equal bytes: in "aa" a phrase can lie on
// the second "a" alone.
struct Letter
{
    std::string bytes;
    int id = 0;
};

struct PlainSide
{
    std::vector<Letter> letters;
    // Because they hold ids and not positions, text put in before or inside a phrase needs no
    // change here.
    std::vector<std::pair<int, int>> phrases; // ids of their first and last letters

    std::string text() const
    {
        std::string result;
        for (const Letter& letter : letters)
            result += letter.bytes;
        return result;
    }
    // Turns a byte offset into a letter index by using up the sizes of the letters. An offset
    // inside a two-byte letter gives the letter after it, so callers first move to a character's
    // edge; one at or past the end gives letters.size().
    std::size_t indexOfByte(int byte) const
    {
        std::size_t i = 0;
        for (; i < letters.size() && byte > 0; ++i)
            byte -= static_cast<int>(letters[i].bytes.size());
        return i;
    }
    // An unknown id gives letters.size(). bytesOf() would then read past the end, so both ids of a
    // phrase must still be among the letters, which erase() sees to.
    std::size_t indexOf(int id) const
    {
        const auto found =
            std::find_if(letters.begin(), letters.end(), [id](const Letter& l) { return l.id == id; });
        return static_cast<std::size_t>(found - letters.begin());
    }
    // In bytes, `end` being the last one.
    std::pair<int, int> bytesOf(std::pair<int, int> phrase) const
    {
        int first = 0, last = 0;
        for (std::size_t i = 0; i < indexOf(phrase.first); ++i)
            first += static_cast<int>(letters[i].bytes.size());
        for (std::size_t i = 0; i <= indexOf(phrase.second); ++i)
            last += static_cast<int>(letters[i].bytes.size());
        // `last` has summed the sizes through the last letter and so is one too far. For a phrase
        // over "a" and a two-byte letter at the start, first is 0 and last is 3, which gives {0,
        // 2}.
        return {first, last - 1};
    }
    // Takes letter indexes, `end` not included. A phrase loses the letters erased at its ends: one
    // on letters 2 to 5 with 4 to 7 erased keeps 2 to 3. If the gap lies wholly inside it, both
    // ends stay; if all its letters go, `from` passes `to` and the phrase is dropped.
    void erase(std::size_t first, std::size_t end)
    {
        std::vector<std::pair<int, int>> kept;
        for (const auto& phrase : phrases) {
            std::size_t from = indexOf(phrase.first), to = indexOf(phrase.second);
            while (from <= to && from >= first && from < end)
                ++from;
            // `to` cannot fall below zero: if it is still at or after `from` here, either `from`
            // lies before the gap and stops it, or both lie behind the gap.
            while (to >= from && to >= first && to < end)
                --to;
            if (from <= to)
                kept.emplace_back(letters[from].id, letters[to].id);
        }
        // The phrases are trimmed before the letters go, as their ids must still be found.
        phrases = kept;
        letters.erase(letters.begin() + static_cast<std::ptrdiff_t>(first),
                      letters.begin() + static_cast<std::ptrdiff_t>(end));
    }
};

struct PlainSentence
{
    PlainSide source, target;
    bool locked = false, userLocked = false;
    BookmarkMask bookmarks = 0;
    PlainSide& side(Side which) { return which == Side::Target ? target : source; }
};

class RandomEditTest : public ModelTest, public testing::WithParamInterface<unsigned>
{
protected:
    // Seeded with the test parameter, so a failing seed gives the same sequence of edits again.
    std::mt19937 random{GetParam()};
    std::vector<PlainSentence> plain;
    // Not set back when an undo restores the plain sentences, so an id is not given out twice.
    int nextId = 1;

    int below(int limit)
    {
        // A plain remainder, and not a standard distribution, gives the same numbers with every
        // standard library. With a limit of 0 or less the generator does not advance.
        return limit <= 0 ? 0 : static_cast<int>(random() % static_cast<unsigned>(limit));
    }

    // Second bytes that look like "\", "|" and letters, blanks and hyphens that can hide, half-width katakana
    // not.
    std::vector<Letter> letters(int most)
    {
        // The blank is in the list twice and so is drawn twice as often as the other entries.
        static const std::vector<std::string> alphabet = {
            "a", "b",  "c",  "D",         "-",         ".",         " ",
            " ", "\n", "\\", sjis(u"表"), sjis(u"ポ"), sjis(u"あ"), sjis(u"　")};
        // Gives 1 to `most` letters; with 0 it is exactly one.
        std::vector<Letter> result(static_cast<std::size_t>(below(most)) + 1);
        for (Letter& letter : result)
            letter = {alphabet[static_cast<std::size_t>(below(int(alphabet.size())))], nextId++};
        return result;
    }
    static std::string join(const std::vector<Letter>& letters) { return PlainSide{letters, {}}.text(); }

    // Where a unit is, by the attributes alone.
    static int byteOfUnit(std::span<const AttributeWord> words, int unit)
    {
        int byte = 0;
        // Stops at the byte of the given unit, counted from 0. Bytes that are no units leave the
        // count alone, and a unit past the last one ends on the terminator, which is the offset of
        // the end of the text.
        for (; byte + 1 < int(words.size()); ++byte)
            if (isUnit(words[std::size_t(byte)]) && unit-- == 0)
                break;
        return byte;
    }

    // Leaves the phrases alone: one that spans the place grows around the new letters, and one
    // that begins there moves behind them.
    void insert(PlainSide& side, int byte, const std::vector<Letter>& more)
    {
        const auto at = static_cast<std::ptrdiff_t>(side.indexOfByte(byte));
        side.letters.insert(side.letters.begin() + at, more.begin(), more.end());
    }

    // Must run after the real edit, since it asks the model whether anything still shows. Only a
    // change of the target touches the translation lock: it is set while the target has letters
    // and cleared once it is empty.
    void edited(int n, Side which)
    {
        PlainSentence& sentence = plain[std::size_t(n) - 1];
        PlainSide& side = sentence.side(which);
        // Blanks that do not show are no text of their own.
        if (text.GetTextLength(atSentence(n), which) == 0 && platform::trimText(side.text()).empty())
            side = {};
        if (which == Side::Target)
            sentence.locked = !side.letters.empty();
    }

    // Types one letter at a random unit, the end included, and works out from the attributes alone
    // which byte that must be.
    void type(int n, Side side)
    {
        const std::string before(text.GetText(atSentence(n), side));
        const auto words = text.GetAttrs(atSentence(n), side);
        const int units = text.GetTextLength(atSentence(n), side);
        int unit = below(units + 1);
        int byte = byteOfUnit(words, unit);
        // Both halves of a two-byte character are units, so the random unit may be a second half.
        // Step back to the first, in bytes and in units.
        if (byte < int(before.size()) && classOf(words[std::size_t(byte)]) == Attribute::Trail)
            --byte, --unit;
        // At the end, the new letter is expected before the trailing blanks that are not counted.
        // If the third byte of a three-byte text is such a blank, the letter goes to byte 2 and
        // not 3.
        if (unit == units)
            while (byte > 0 && classOf(words[std::size_t(byte) - 1]) == Attribute::Space &&
                   !isCounted(words[std::size_t(byte) - 1]))
                --byte;
        const std::vector<Letter> letter = letters(0);
        ASSERT_GT(text.InsertChar(atSentence(n), unit, side, join(letter)), 0);
        insert(plain[std::size_t(n) - 1].side(side), byte, letter);
        edited(n, side);
    }

    // Deletes 1 to 6 units. The bytes that must go are worked out from the attributes before the
    // call, while these still describe the old text.
    void erase(int n, Side side)
    {
        const auto words = text.GetAttrs(atSentence(n), side);
        const int units = text.GetTextLength(atSentence(n), side);
        if (!units)
            return;
        PlainSide& expected = plain[std::size_t(n) - 1].side(side);
        const int first = below(units), last = first + below(std::min(units - first, 6));
        int from = byteOfUnit(words, first), to = byteOfUnit(words, last) + 1;
        // Widen the range to whole characters. With a two-byte character on bytes 3 and 4,
        // deleting only the unit at byte 4 moves `from` to 3, and deleting only the one at byte 3
        // moves `to` from 4 to 5.
        from -= classOf(words[std::size_t(from)]) == Attribute::Trail;
        to += classOf(words[std::size_t(to) - 1]) == Attribute::Lead;
        // With a blank or hyphen go the blanks that do not show because of it.
        const char end = text.GetText(atSentence(n), side)[std::size_t(to) - 1];
        // A second byte of cp932 is 0x40 or higher, so none of these three can be half of a
        // character. The loop ends at the terminator at the latest, as its class is not Space.
        if (end == ' ' || end == '\n' || end == '-')
            while (classOf(words[std::size_t(to)]) == Attribute::Space && !isCounted(words[std::size_t(to)]))
                ++to;
        ASSERT_EQ(text.DeleteChars(atSentence(n), first, side, last - first + 1, Action::New), 0);
        expected.erase(expected.indexOfByte(from), expected.indexOfByte(to));
        edited(n, side);
    }

    // The new text has no phrases. edited() is not called, so check() expects SetText to leave the
    // locks as they were and to keep a text of nothing but blanks.
    void replaceText(int n, Side side)
    {
        PlainSide& expected = plain[std::size_t(n) - 1].side(side);
        expected = {letters(12), {}};
        ASSERT_EQ(text.SetText(atSentence(n), side, join(expected.letters), Action::New), 0);
    }

    void markPhrase(int n)
    {
        const int units = text.GetTextLength(atSentence(n), Side::Source);
        const int first = below(units), count = 1 + below(6);
        // The range may reach past the end of the text, and an empty source has no valid range. If
        // the call sets nothing, the plain phrases stay, and check() then demands that the real
        // ones stayed too.
        if (text.SetPhrase(atSentence(n), first, first + count, 6, below(2), Action::New) <= 0)
            return;
        // Where a new phrase lies is tested elsewhere; here it matters that it stays on its letters.
        PlainSide& side = plain[std::size_t(n) - 1].source;
        side.phrases.clear();
        for (const Phrase& phrase : text.GetPhrases(atSentence(n), Side::Source)) {
            // The end of a phrase is its last byte, so end + 1 gives the index behind its last
            // letter. The assertion also keeps `to - 1` from going below zero.
            const std::size_t from = side.indexOfByte(phrase.start), to = side.indexOfByte(phrase.end + 1);
            ASSERT_LT(from, to);
            side.phrases.emplace_back(side.letters[from].id, side.letters[to - 1].id);
        }
    }

    // The text behind the cut goes to a new sentence after this one, with the user lock but
    // without the translation lock and bookmarks. The target stays with the first part.
    void split(int n)
    {
        const int units = text.GetTextLength(atSentence(n), Side::Source);
        const auto words = text.GetAttrs(atSentence(n), Side::Source);
        const int unit = below(units + 1);
        PlainSentence& first = plain[std::size_t(n) - 1];
        // The two ends are set by hand: unit 0 means byte 0 even if uncounted blanks come first,
        // and the last place means the end of all bytes, such blanks included.
        int byte = unit == 0 ? 0 : unit == units ? int(words.size()) - 1 : byteOfUnit(words, unit);
        // Here only the byte moves back. The model gets the unit as drawn and must itself cut
        // before the character.
        if (classOf(words[std::size_t(byte)]) == Attribute::Trail)
            --byte;
        ASSERT_EQ(text.SplitSentence(atSentence(n), unit, Side::Source), 0);
        const std::size_t at = first.source.indexOfByte(byte);
        PlainSentence second;
        // A cut at the start of a text puts an empty sentence before it, so the old one moves down
        // whole. An empty source is treated as cut at its end, and the new sentence follows it.
        if (at == 0 && !first.source.letters.empty()) {
            plain.insert(plain.begin() + n - 1, second);
            return;
        }
        if (at < first.source.letters.size()) {
            second.source = first.source;
            // A phrase across the cut stays with the first part only, and the erase below trims it
            // there. This has to look at the first source while it is still whole.
            std::erase_if(second.source.phrases,
                          [&](auto phrase) { return first.source.indexOf(phrase.first) < at; });
            second.source.erase(0, at);
            first.source.erase(at, first.source.letters.size());
            second.userLocked = first.userLocked;
        }
        // The insertion may move the vector's elements, so `first` must not be used after it.
        plain.insert(plain.begin() + n, second);
    }

    // The class of the first or last visible byte.
    bool isSingle(int n, Side side, bool last) const
    {
        const int units = text.GetTextLength(atSentence(n), side);
        const int byte = text.UnitToCharPos(atSentence(n), side, last ? units - 1 : 0);
        // The test for units comes first, so the position found for an empty side is not used as
        // an index.
        return units > 0 &&
               classOf(text.GetAttrs(atSentence(n), side)[std::size_t(byte)]) == Attribute::Single;
    }

    void joinWithPrevious(int n)
    {
        if (n < 2)
            return;
        // Works on copies and puts them back only after the real join. Everything asked of the
        // model on the way, such as isSingle(), must be asked before that call changes it.
        PlainSentence first = plain[std::size_t(n) - 2], second = plain[std::size_t(n) - 1];
        const int targetUnits = text.GetTextLength(atSentence(n - 1), Side::Target);
        // Unless it is wholly empty, the second sentence decides both locks, and the bookmarks of
        // both are merged.
        if (!second.source.letters.empty() || !second.target.letters.empty()) {
            first.bookmarks |= second.bookmarks;
            first.locked = second.locked;
            first.userLocked = second.userLocked;
        }
        for (const Side side : {Side::Source, Side::Target}) {
            // A side with nothing visible adds nothing, so its blanks are lost.
            if (!text.GetTextLength(atSentence(n), side))
                continue;
            auto& letters = first.side(side).letters;
            // A blank goes in only where two single-byte characters meet: "one" and "two" give
            // "one two", while a double-byte character or a blank at the seam gets none.
            if (isSingle(n - 1, side, true) && isSingle(n, side, false))
                letters.push_back({" ", nextId++});
            const auto& more = second.side(side);
            letters.insert(letters.end(), more.letters.begin(), more.letters.end());
            first.side(side).phrases.insert(first.side(side).phrases.end(), more.phrases.begin(),
                                            more.phrases.end());
        }
        // A target made from two visible ones is locked, whatever the locks were before.
        first.locked = first.locked || (targetUnits && text.GetTextLength(atSentence(n), Side::Target));
        // More phrases than a sentence can hold: the join is left out on both sides, so the two
        // stay equal.
        if (first.source.phrases.size() > MaxPhrases)
            return;
        ASSERT_EQ(text.JoinWithPrevious(atSentence(n), Side::Source), 0);
        plain[std::size_t(n) - 2] = first;
        plain.erase(plain.begin() + n - 1);
    }

    // Removes 1 to 3 whole sentences, or fewer at the end of the list: from the source of the
    // first through the target of the last.
    void erasePairs(int n)
    {
        const int last = std::min(n + below(3), int(plain.size()));
        ASSERT_EQ(text.DeleteRange({atSentence(n), 0, Side::Source}, {atSentence(last), 0, Side::Target}), 0);
        plain.erase(plain.begin() + n - 1, plain.begin() + last);
        if (plain.empty())
            plain.emplace_back();
    }

    void paste(int n)
    {
        const auto first = letters(4), second = letters(4);
        std::string lines = join(first) + "\n" + join(second) + "\n";
        // A letter may itself be a line break, which would make more than two lines; such a draw
        // is skipped.
        if (std::count(lines.begin(), lines.end(), '\n') != 2)
            return;
        const bool blank = plain[std::size_t(n) - 1].source.letters.empty() &&
                           plain[std::size_t(n) - 1].target.letters.empty();
        ASSERT_EQ(text.InsertSentences({atSentence(n), 0, Side::Target}, lines, int(InsertForm::TargetLines)),
                  0);
        // A sentence with both sides empty is replaced, otherwise the new ones follow it. With n =
        // 3 and a blank sentence, n becomes 2, the third goes and the new ones are the third and
        // fourth; otherwise they are the fourth and fifth.
        if (blank)
            plain.erase(plain.begin() + --n);
        plain.insert(plain.begin() + n, 2, PlainSentence{});
        plain[std::size_t(n)].target.letters = first;
        plain[std::size_t(n) + 1].target.letters = second;
    }

    void setLockOrBookmark(int n)
    {
        PlainSentence& expected = plain[std::size_t(n) - 1];
        // Any mix of the lowest three categories, 0 to 7.
        expected.bookmarks = random() % 8;
        text.SetBookmarkBits(atSentence(n), expected.bookmarks, Action::New);
        const auto lock = LockKind(below(3));
        text.SetLock(atSentence(n), lock, Action::New);
        // At most one of the two locks is expected afterwards, so setting one kind must clear the
        // other.
        expected.locked = lock == LockKind::Translation;
        expected.userLocked = lock == LockKind::User;
    }

    // Everything that undo must bring back.
    std::string dump() const
    {
        std::string result;
        // Goes by lines and not by sentences, so the breaks between them are compared too.
        // Originals, work offsets and full attribute words are in here although the plain model
        // does not know them.
        for (int n = 1; n <= text.GetLineCount(); ++n) {
            const LineAddress line = atLine(n);
            result += std::to_string(text.GetSentFlags(line)) + " " +
                      std::to_string(text.GetBookmarkBits(line)) + " ";
            result +=
                std::string(text.GetOriginalText(line)) + " " + std::to_string(text.GetWorkOffset(line));
            for (const Side side : {Side::Source, Side::Target}) {
                result += "|" + std::string(text.GetText(line, side)) + "|";
                for (const AttributeWord word : text.GetAttrs(line, side))
                    result += std::to_string(word) + ",";
                for (const Phrase& phrase : text.GetPhrases(line, side))
                    result += std::to_string(phrase.start) + "-" + std::to_string(phrase.end) + ";";
            }
            result += "\n";
        }
        return result;
    }

    // Compares one side byte for byte and checks that its attributes fit its text: one word for
    // each byte and a terminator.
    void checkSide(int n, Side side)
    {
        const LineAddress line = atSentence(n);
        PlainSide& expected = plain[std::size_t(n) - 1].side(side);
        const std::string_view bytes = text.GetText(line, side);
        const auto words = text.GetAttrs(line, side);
        ASSERT_EQ(bytes, expected.text());
        ASSERT_EQ(words.size(), bytes.size() + 1);
        ASSERT_EQ(words.back(), Attribute::Terminator);
        for (std::size_t i = 0; i < bytes.size(); ++i) {
            ASSERT_EQ(classOf(words[i]), ClassifyByte(static_cast<unsigned char>(bytes[i])));
            if (classOf(words[i]) == Attribute::Lead) {
                ASSERT_EQ(classOf(words[i + 1]), Attribute::Trail);
                ASSERT_EQ(isCounted(words[i]), isCounted(words[i + 1]));
                // The second byte is skipped because by itself it may look like something else:
                // the second byte of 表 is a backslash.
                ++i;
            }
        }
        std::vector<std::pair<int, int>> phrases, expectedPhrases;
        for (const Phrase& phrase : text.GetPhrases(line, side))
            phrases.emplace_back(phrase.start, phrase.end);
        for (const auto& phrase : expected.phrases)
            expectedPhrases.push_back(expected.bytesOf(phrase));
        // The plain phrases are in no set order, since a join or an edit does not sort them. The
        // model's own must be sorted by their start, which is checked separately.
        ASSERT_THAT(phrases, testing::UnorderedElementsAreArray(expectedPhrases));
        ASSERT_TRUE(
            std::is_sorted(phrases.begin(), phrases.end(), [](auto a, auto b) { return a.first < b.first; }));
    }

    void check()
    {
        ASSERT_EQ(text.GetSentCount(), int(plain.size()));
        ASSERT_EQ(pane.locks, 0);
        int sentences = 0;
        for (int line = 1; line <= text.GetLineCount(); ++line) {
            bool isSentence = false;
            const int number = text.GetSentNo(line, &isSentence);
            sentences += isSentence;
            // A line that is no sentence has the number of the last sentence above it. A sentence,
            // a break and a sentence give 1, 1, 2.
            ASSERT_EQ(number, sentences);
            if (isSentence) {
                ASSERT_EQ(text.GetLineFromSentNo(number), line);
            }
        }
        std::vector<int> marked; // in the first category
        for (int n = 1; n <= int(plain.size()); ++n) {
            if (plain[std::size_t(n) - 1].bookmarks & 1)
                marked.push_back(n);
            // A failed ASSERT leaves only the function it stands in, so without the wrapper the
            // loop would go on.
            ASSERT_NO_FATAL_FAILURE(checkSide(n, Side::Source));
            ASSERT_NO_FATAL_FAILURE(checkSide(n, Side::Target));
            ASSERT_EQ(text.GetBookmarkBits(atSentence(n)), plain[std::size_t(n) - 1].bookmarks);
            const std::uint16_t flags = text.GetSentFlags(atSentence(n));
            ASSERT_EQ(bool(flags & SentenceFlag::TranslationLock), plain[std::size_t(n) - 1].locked);
            ASSERT_EQ(bool(flags & SentenceFlag::UserLock), plain[std::size_t(n) - 1].userLocked);
        }
        ASSERT_EQ(text.GetBookmarkedSentences(), marked);
    }
};

TEST_P(RandomEditTest, StaysEqualToThePlainModelAndUndoesEveryAction)
{
    // Both models start with one empty sentence.
    add("");
    plain.emplace_back();
    constexpr int Steps = 1500;
    for (int step = 0; step < Steps; ++step) {
        const int n = below(int(plain.size())) + 1;
        const Side side = below(2) ? Side::Target : Side::Source;
        text.ClearUndo(); // what follows is an action of its own
        const std::string before = dump();
        const std::vector<PlainSentence> plainBefore = plain;
        // Whole sentences are deleted only while there are at least 12, so at least 9 remain.
        const int action = below(plain.size() < 12 ? 21 : 22);
        SCOPED_TRACE("step " + std::to_string(step) + " action " + std::to_string(action) + " sentence " +
                     std::to_string(n));
        switch (action) {
        case 0:
        case 1:
        case 2:
        case 3:
        case 4:
        case 5:
            // Types 1 to 4 letters at separate random places. A single undo must take back the
            // whole run.
            for (int i = below(4); i >= 0; --i)
                type(n, side);
            break;
        case 6:
        case 7:
        case 8:
        case 9:
            erase(n, side);
            break;
        case 10:
        case 11:
            replaceText(n, side);
            break;
        case 12:
        case 13:
        case 14:
        case 15:
            markPhrase(n);
            break;
        case 16:
        case 17:
            split(n);
            break;
        case 18:
            paste(n);
            break;
        case 19:
            setLockOrBookmark(n);
            break;
        case 20:
            joinWithPrevious(n);
            break;
        default:
            erasePairs(n);
        }
        // After a failed assertion in a helper the two models may differ, and further steps would
        // only report that again.
        if (HasFatalFailure())
            return;
        ASSERT_NO_FATAL_FAILURE(check());
        // Undoes about a third of the steps. The random number is drawn first, so the sequence
        // does not depend on whether there is something to undo.
        if (below(3) == 0 && text.GetUndoKind()) {
            ASSERT_EQ(text.Undo(), 0);
            ASSERT_EQ(dump(), before);
            plain = plainBefore;
        }
    }
}

// The end of the range is not included: seeds 1 to 8, with 1500 steps each.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomEditTest, testing::Range(1u, 9u));

} // namespace
