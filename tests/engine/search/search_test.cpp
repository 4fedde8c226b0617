/*
 * Runs searches through the shared fixture and compares what comes back with a slow, plain
 * comparison or with ids written out by hand. A test fills `memory`, may set `source`, `target` or
 * `listener`, which the fixture's `find` works with, and then reads the ids, scores or keyword
 * spans of the hits. Entries are numbered from 1 in the order they are added, and the expected ids
 * rest on that. The order of the ids counts as much as their presence, unless a test sorts them
 * first.
 */
#include "engine/search/similarity.h"
#include "engine/text/language.h"
#include "engine/text/lemmatizer.h"
#include "tests/engine/sample_pairs.h"
#include "tests/engine/search/plain_comparison.h"
#include "tests/engine/search/search_fixture.h"

namespace mvtm {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SimilarSentences : public SearchTest, public testing::WithParamInterface<int>
{};

// Every entry at or above the threshold is found, in its place, and nothing else.
TEST_P(SimilarSentences, AgreeWithAPlainComparisonOfEveryEntry)
{
    // The entries come from the pairs 0 to 119, four from each, but the queries from the pairs 0
    // to 149. So the last thirty queries start from sentences that have no family in the memory.
    constexpr int entries = 480, queries = 150;
    source = GetParam();
    target = source == English ? Japanese : English;
    const bool hasWords = source == English;
    // Entries and queries draw from this one sequence. One more draw anywhere shifts all the texts
    // made after it.
    sample::Numbers random(7);
    const auto changed = [&](std::u16string text) {
        // Makes 0 to 7 edits, each copying one character of the text over another. The length
        // stays the same, and an edit may change nothing. The text must not be empty, since its
        // size is a divisor.
        for (std::size_t edits = random.next() % 8; edits > 0; --edits)
            text[random.next() % text.size()] = text[random.next() % text.size()];
        return text;
    };
    std::vector<std::u16string> normals;
    for (int i = 0; i < entries; ++i) {
        EntryRecord entry = sample::pair(static_cast<std::uint64_t>(i / 4)); // families of similar sentences
        for (SegmentRecord& segment : entry.segments)
            segment.text = changed(segment.text);
        // Taken before the entry is moved into the memory, because afterwards its segments are no
        // longer there to read.
        normals.push_back(normalForm(entry.find(source)->text, hasWords));
        memory.add(std::move(entry));
    }

    int found = 0;
    for (int i = 0; i < queries; ++i) {
        const std::u16string query = changed(sample::pair(static_cast<std::uint64_t>(i)).find(source)->text);
        // Goes through 70, 80 and 90 in turn.
        const int threshold = 70 + 10 * (i % 3);
        const Similarity similarity(query, GetLanguageInfo(source), 0);
        const std::u16string normal = normalForm(query, hasWords);
        // Maps ids to scores. Ids begin at 1 and `entries` at 0, hence the `entry + 1` below.
        std::map<std::int64_t, int> expected;
        for (int entry = 0; entry < entries; ++entry) {
            const int score = plain::score(normal, normals[entry], hasWords);
            // Refining needs the stored text itself, since the normal form has already lost the
            // details that it charges for. A score of 0 means not similar at all and is left out
            // below, whatever the refined score is.
            const int refined = similarity.refine(score, memory.records()[entry].find(source)->text);
            if (score > 0 && refined >= threshold)
                expected[entry + 1] = refined;
        }
        // Options of 0 here match the 0 given to `Similarity` above. With other options the two
        // sides would charge for different things.
        const auto results = find(query, Fuzzy, threshold, 0);
        std::map<std::int64_t, int> actual;
        // Begins at the highest score, so the first hit is checked too. `std::exchange` hands out
        // the score before and keeps the present one for the next round.
        int lastScore = 100;
        for (int hit = 0; hit < results->GetCount(); ++hit) {
            actual[results->GetHit(hit)->GetEntry(0)->GetId()] = results->GetHit(hit)->GetScore();
            EXPECT_LE(results->GetHit(hit)->GetScore(),
                      std::exchange(lastScore, results->GetHit(hit)->GetScore()));
        }
        EXPECT_EQ(actual, expected) << i;

        // A limit keeps the best.
        const std::vector<std::int64_t> all = ids(results), best = ids(find(query, Fuzzy, threshold, 0, 3));
        // The three best must be the beginning of the full list, in the same order, and not just
        // three good hits.
        EXPECT_TRUE(std::equal(best.begin(), best.end(), all.begin())) << i;
        EXPECT_EQ(best.size(), std::min<std::size_t>(all.size(), 3));
        found += static_cast<int>(expected.size());
    }
    EXPECT_GT(found, queries); // the sample has something to find
}

INSTANTIATE_TEST_SUITE_P(Languages, SimilarSentences, testing::Values(English, Japanese));

// The entries 1, 2 and 4 differ in case, width, a ligature and the full stop, so each option lets
// in a different set of them.
TEST_F(SearchTest, EqualTextsAsTheOptionsSay)
{
    memory.add(u"Open the file.", u"x");
    memory.add(u"open the ﬁle", u"x");
    memory.add(u"I live in <$1=Tokyo>.", u"x");
    memory.add(u"Ｏｐｅｎ the file", u"x");
    memory.add(u"...", u"x");
    memory.add(u"!!!", u"x");
    EXPECT_THAT(ids(find(u"Open the file.", Exact, 100, 0)), ElementsAre(1));
    EXPECT_THAT(ids(find(u"open the file.", Exact, 100, 0)), IsEmpty());
    EXPECT_THAT(ids(find(u"open the file.", Exact, 100, IgnoreCase)), ElementsAre(1));
    // Entry 4 differs from the query in width and entry 1 in its full stop. Entry 2 stays out
    // because it begins with a small letter and `IgnoreCase` is not given.
    EXPECT_THAT(ids(find(u"Open the file", Exact, 100, IgnoreSpaces | IgnorePunctuation)), ElementsAre(4, 1));
    // A tagged value counts as the text inside it, so the sentence is found with and without the
    // tag in the query.
    EXPECT_THAT(ids(find(u"I live in Tokyo.", Exact, 100, 0)), ElementsAre(3));
    EXPECT_THAT(ids(find(u"I live in <$1=Tokyo>.", Exact, 100, 0)), ElementsAre(3));
    // The default options pass over punctuation inside sentences, but a text that is nothing else
    // must not shrink to nothing. Otherwise "..." would be found here as well.
    EXPECT_THAT(ids(find(u"!!!", Exact)), ElementsAre(6));
    // The same entry is now reported under `Learn`, although `Exact` was asked for too and would
    // fit.
    memory.memoryType = LearningMemory;
    EXPECT_THAT(ids(find(u"!!!", Learn | Exact)), ElementsAre(6));
    EXPECT_EQ(find(u"!!!", Learn | Exact)->GetHit(0)->GetMethod(), Learn);
}

// Within a group each text means something else: a decimal point, a sign, a unit, a currency or
// the end of the sentence. Although the default options are lenient, a query may find the stored
// text only if it is literally the same. The first group alone makes 11 times 11 searches.
TEST_F(SearchTest, ATextThatSaysSomethingElseIsNotEqual)
{
    const std::vector<std::vector<std::u16string_view>> different = {
        {u"Apply 1.5 V", u"Apply 15 V", u"Apply 1,5 V", u"Apply 1 5 V", u"Apply .15 V", u"Apply -15 V",
         u"Apply ±15 V", u"Apply 15 %", u"Apply 15 mV", u"Apply 15 MV", u"Apply 15\" V"},
        {u"It costs $500", u"It costs £500", u"It costs ￥500", u"It costs ₩500", u"It costs 500"},
        {u"x > 5", u"x < 5", u"x ≦ 5", u"x = 5", u"x 5"},
        {u"You can stop.", u"You can stop?", u"You can stop!", u"You can stop...", u"(You) can stop."},
        {u"We're here", u"Were here"},
        {u"Ask U.S. offices", u"Ask us offices", u"Ask US offices"},
        {u"Add 10 nM", u"Add 10 nm", u"Add 10 mM", u"Add 10 mm"},
        {u"10 MΩの抵抗器", u"10 mΩの抵抗器"},
        {u"温度は5℃です。", u"温度は-5℃です。", u"温度は5%です。", u"温度は5℃ですか？"},
    };
    for (const auto& group : different)
        for (const std::u16string_view stored : group) {
            const std::int64_t id = memory.add(std::u16string(stored), u"x");
            for (const std::u16string_view query : group)
                EXPECT_EQ(ids(find(query, Exact)),
                          stored == query ? std::vector{id} : std::vector<std::int64_t>())
                    << testing::PrintToString(std::u16string(query)) << " and "
                    << testing::PrintToString(std::u16string(stored));
            // One text is stored at a time. Were it left in, the query equal to it would find it
            // again while the next text is tried.
            memory.remove(id);
        }
}

// The counterpart of the test above: a comma that groups thousands, quotation marks, blanks before
// units and the kind of dash may differ. So "1,000" equals "1000" here, while "1,5" and "15" are
// kept apart there.
TEST_F(SearchTest, WhatOnlyDividesOrDecoratesATextCanBeIgnored)
{
    const std::vector<std::vector<std::u16string_view>> equal = {
        {u"Stop, then wait 1,000 ms.", u"stop then wait 1000 ms", u"“Stop”, then wait １０００ ms."},
        {u"See No. 5 (5 mm).", u"See No.5 (5mm)"},
        {u"pages 5-10", u"pages 5–10", u"Pages 5 - 10"},
        {u"「開始」を、押す。", u"開始を押す", u"開始 を押す．"},
    };
    for (const auto& group : equal) {
        const std::int64_t id = memory.add(std::u16string(group[0]), u"x");
        for (const std::u16string_view query : group) {
            EXPECT_THAT(ids(find(query, Exact)), ElementsAre(id))
                << testing::PrintToString(std::u16string(query));
            // The stored text itself is left out, because it is found even when no difference is
            // ignored.
            if (query != group[0]) {
                EXPECT_THAT(ids(find(query, Exact, 100, 0)), IsEmpty());
            }
        }
    }
}

// Entry 2 lacks the full stop and entry 3 differs in case, yet all three are equal under the
// default options. The second search shows that the order is settled before the limit cuts: with
// room for one hit, entry 3 wins over the two before it.
TEST_F(SearchTest, TheLiterallyEqualEntryComesFirst)
{
    memory.add(u"Open the file.", u"x");
    memory.add(u"Open the file", u"x");
    memory.add(u"open the file.", u"x");
    EXPECT_THAT(ids(find(u"Open the file.", Exact)), ElementsAre(1, 2, 3));
    EXPECT_THAT(ids(find(u"open the file.", Exact, 70, IgnoreAll, 1)), ElementsAre(3));
}

// Numbers are exchangeable in a similarity search, so "4 pages" finds "3 pages". A text that is
// just a number would then resemble any other number, and "200" must not find "3" even at 50.
// "1000" still finds "1,000", the same number written differently.
TEST_F(SearchTest, NumbersAloneAreNotSimilar)
{
    memory.add(u"3", u"3");
    memory.add(u"1,000", u"1,000");
    memory.add(u"3 pages", u"3ページ");
    EXPECT_THAT(ids(find(u"200", Fuzzy, 50)), IsEmpty());
    EXPECT_THAT(ids(find(u"1000", Fuzzy)), ElementsAre(2));
    EXPECT_THAT(ids(find(u"4 pages", Fuzzy)), ElementsAre(3));
}

// An English keyword must stand at the beginning of a word, so "print" finds "printer" and
// "prints" but not "Blueprint". Japanese has no blanks to mark words, and there a keyword may
// stand anywhere.
TEST_F(SearchTest, KeywordsMustAllOccur)
{
    memory.add(u"The printer prints pages.", u"プリンターがページを印刷します。");
    memory.add(u"Blueprint of the page", u"ページの設計図");
    memory.add(u"Print 20 pages (A4).", u"Ａ４で20ページ印刷。");
    EXPECT_THAT(ids(find(u"print", Keyword)), ElementsAre(3, 1)); // at the beginning of words
    // The ideographic space divides keywords just as the ordinary one does.
    EXPECT_THAT(ids(find(u"PAGE　print", Keyword)), ElementsAre(3, 1));
    EXPECT_THAT(ids(find(u"PAGE", Keyword, 70, 0)), IsEmpty());
    EXPECT_THAT(ids(find(u"20", Keyword)), ElementsAre(3));
    EXPECT_THAT(ids(find(u"21", Keyword)), IsEmpty());
    EXPECT_THAT(ids(find(u"(a4)", Keyword)), ElementsAre(3));
    // From here on the Japanese side is searched, in the same three entries.
    std::swap(source, target);
    EXPECT_THAT(ids(find(u"ﾍﾟｰｼﾞ 印刷", Keyword)), ElementsAre(3, 1));

    const auto results = find(u"計図 の", Keyword);
    ASSERT_EQ(results->GetCount(), 1);
    const KeywordSpan* spans = nullptr;
    ASSERT_EQ(results->GetHit(0)->GetKeywordSpans(&spans), 2);
    // The spans follow the order of the query, not of the text, and each holds a beginning and a
    // length. In ページの設計図 the characters 計図 begin at 5, and の stands before them at 3. In the query
    // の is at 3 as well, after two characters and a blank.
    EXPECT_EQ(spans[0].query, (Span{0, 2}));
    EXPECT_EQ(spans[0].text, (Span{5, 2}));
    EXPECT_EQ(spans[1].query, (Span{3, 1}));
    EXPECT_EQ(spans[1].text, (Span{3, 1}));
}

// More entries have some of the words than a search looks at first.
TEST_F(SearchTest, KeywordsAgreeWithAPlainSearchOfEveryEntry)
{
    constexpr std::uint64_t entries = 3000;
    for (std::uint64_t i = 0; i < entries; ++i)
        memory.add(sample::pair(i));
    const auto& inflections = GetLanguageInfo(English).GetLemmatizer();
    // The plain rule that the search must agree with. Japanese words may occur anywhere; an
    // English word must begin a word of the text or have the whole word among its inflected forms.
    const auto hasWord = [&](const std::u16string& text, const std::u16string& word) {
        if (source == Japanese)
            return text.find(word) != text.npos;
        const std::vector<std::u16string> forms = inflections.FormsOf(word);
        // Each round takes one word, up to the next blank, full stop or the end of the text. The
        // beginning is compared with the text and not with the word cut out, so that "2." can
        // match together with its full stop.
        for (std::size_t end = 0, begin = 0; begin < text.size(); begin = end + 1) {
            end = std::min(text.find_first_of(u" .", begin), text.size());
            const std::u16string one = text.substr(begin, end - begin);
            if (text.compare(begin, word.size(), word) == 0 || std::ranges::find(forms, one) != forms.end())
                return true;
        }
        return false;
    };
    // Whole words, beginnings, inflected forms, numbers and words with punctuation. Repeating "t"
    // does not change what is expected, since the plain search merely asks the same question
    // again.
    const std::pair<int, std::vector<std::u16string>> cases[] = {
        {English, {u"the"}},
        {English, {u"settings", u"pr"}},
        {English, {u"selected"}},
        {English, {u"17"}},
        {English, {u"2999"}},
        {English, {u"2."}},
        {English, {u"t", u"t", u"t", u"t", u"t", u"t", u"t", u"t", u"dealer"}},
        {Japanese, {u"プリンターの"}},
        {Japanese, {u"電", u"8"}},
        {Japanese, {u"7。"}},
    };
    for (const auto& [language, words] : cases) {
        source = language;
        target = source == English ? Japanese : English;
        std::u16string query;
        for (const std::u16string& word : words)
            query += word + u" ";
        std::vector<std::int64_t> expected;
        for (const EntryRecord& entry : memory.records())
            if (std::ranges::all_of(words, [&](const std::u16string& word) {
                    return hasWord(entry.find(source)->text, word);
                }))
                expected.push_back(entry.id);
        std::vector<std::int64_t> found = ids(find(query, Keyword));
        // Hits come in order of rank, the expected ids in stored order.
        std::ranges::sort(found);
        EXPECT_EQ(found, expected) << testing::PrintToString(query);
        // Two empty lists would agree as well and prove nothing.
        EXPECT_FALSE(found.empty());
    }
}

TEST_F(SearchTest, KeywordsAreFoundInAllTheirInflections)
{
    for (const char16_t* text : {u"He ran away", u"Running water", u"The rung of a ladder", u"It carries two",
                                 u"Carry on", u"Making of", u"Stopped", u"The children's room"})
        memory.add(text, u"x");
    const auto found = [&](std::u16string_view word) {
        std::vector<std::int64_t> result = ids(find(word, Keyword));
        std::ranges::sort(result);
        return result;
    };
    EXPECT_THAT(found(u"run"), ElementsAre(1, 2, 3)); // words that begin with it, too
    // "rung" drops out here: it begins with "run" but is no form of the verb and does not begin
    // with "running".
    EXPECT_THAT(found(u"running"), ElementsAre(1, 2));
    EXPECT_THAT(found(u"carried"), ElementsAre(4, 5));
    EXPECT_THAT(found(u"made"), ElementsAre(6));
    EXPECT_THAT(found(u"stop"), ElementsAre(7));
    EXPECT_THAT(found(u"child"), ElementsAre(8));
}

// Entry 5 has no Japanese text, so even "*" passes over it. In "th*e?" the star takes the "r" of
// "three" and the question mark its last "e"; in "t*ree" the star takes "h" or, for "tree",
// nothing.
TEST_F(SearchTest, WildcardsKeepTheStoredOrder)
{
    for (const char16_t* text : {u"one", u"two", u"three", u"tree"})
        memory.add(text, u"x");
    memory.add(EntryRecord{.segments = {{English, u"no translation"}}});
    EXPECT_THAT(ids(find(u"*", Wildcard)), ElementsAre(1, 2, 3, 4));
    EXPECT_THAT(ids(find(u"＊", Wildcard, 70, 0, 2)), ElementsAre(1, 2));
    EXPECT_THAT(ids(find(u"th*e?", Wildcard)), ElementsAre(3));
    EXPECT_THAT(ids(find(u"t*ree", Wildcard)), ElementsAre(3, 4));
}

TEST_F(SearchTest, HitsAreOrderedAndEntriesAppearOnce)
{
    const auto add = [&](const char16_t* text, int info, std::int64_t date) {
        return memory.add({.info = info, .date = date, .segments = {{English, text}, {Japanese, u"x"}}});
    };
    add(u"Open the red door", MachineTranslation, 50);
    add(u"Open the red door", HumanTranslation, 10);
    add(u"Open the red door", HumanTranslation, 20);
    add(u"Open the red door", HumanTranslation, 20);
    add(u"Open the bed door", HumanTranslation, 90);
    // The score decides first, so 5 is last despite its late date. Then human translations precede
    // the machine's, later dates precede earlier ones, and the higher id wins between 3 and 4.
    // Both methods find the first four, yet each is listed once.
    EXPECT_THAT(ids(find(u"Open the red door", Exact | Fuzzy)), ElementsAre(4, 3, 2, 1, 5));
    EXPECT_THAT(ids(find(u"Open the red door", Exact | Fuzzy, 70, 0, 2)), ElementsAre(4, 3));

    MemoryInVector second;
    second.add(u"Open the red door", u"y");
    MemoryIndex secondIndex(dataFile().parent_path() / "second.ty3", second);
    const Ref results(
        search({{&secondIndex, index.get()}, English, Japanese, u"Open the red door", Exact, 0, 70, -1}));
    EXPECT_THAT(ids(results), ElementsAre(1, 4, 3, 2, 1)); // machine translations come last
    // Both memories have an entry 1, so the id alone does not say which is meant. The index is the
    // place in the request, where the second memory stands first.
    EXPECT_EQ(results->GetHit(0)->IndexOfMemory(0), 0);
    EXPECT_EQ(results->GetHit(1)->IndexOfMemory(0), 1);
}

TEST_F(SearchTest, WrongRequestsAreRefused)
{
    const auto codeOf = [&](SearchRequest request) {
        try {
            // The temporary `Ref` gives the results up at once; only the code matters here.
            Ref(search(request));
            return 0;
        } catch (const TMException& failure) {
            return failure.code();
        }
    };
    // Must pass by itself first. Then each refusal below can be put down to the one field that was
    // changed.
    const SearchRequest sound{{index.get()}, English, Japanese, u"x", Exact, 0, 70, 1};
    EXPECT_EQ(codeOf(sound), 0);
    for (const auto change : std::initializer_list<void (*)(SearchRequest&)>{
             [](SearchRequest& r) { r.source = 0; }, [](SearchRequest& r) { r.methods = 0x8; },
             [](SearchRequest& r) { r.limit = 0; }}) {
        SearchRequest request = sound;
        change(request);
        EXPECT_EQ(codeOf(request), BadArgument);
    }
}

// Stops at its n-th question and notes the progress.
class Listener : public TMCallback
{
public:
    explicit Listener(int patience) : patience(patience) {}
    // A patience of 0 stops at the first question and 1 at the second. The stop leaves -1 behind,
    // and a further question would make it -2.
    int IsAbort() override { return --patience < 0 ? Aborted : 0; }
    int Progress(int percent) override
    {
        EXPECT_GE(percent, lastPercent);
        lastPercent = percent;
        return 0;
    }
    int Importing(int, std::uint32_t, std::uint32_t, const char16_t*, TMEntry*, TMEntry*) override
    {
        return 0;
    }
    int Translating(int source, int target, std::intptr_t, const char16_t* text, std::intptr_t,
                    std::uint32_t bufferCharacters, char16_t* buffer, std::intptr_t, std::intptr_t,
                    int*) override
    {
        EXPECT_EQ(source, English);
        EXPECT_EQ(target, Japanese);
        if (text[0] == u'!')
            return Aborted;
        // Fills the buffer to its last character and writes no zero at the end, so the caller has
        // to bound the text itself.
        std::fill_n(buffer, bufferCharacters, text[0]);
        return 0;
    }

    // Starts below 0, so that a first report of 0 percent is accepted.
    int patience, lastPercent = -1;
};

TEST_F(SearchTest, TheListenerHearsProgressAndCanStop)
{
    for (std::uint64_t i = 0; i < 3000; ++i)
        memory.add(sample::pair(i));
    Listener patient(1 << 30);
    listener = &patient;
    const std::u16string query = memory.records()[5].segments[0].text;
    find(query, Keyword | Exact | Fuzzy | Wildcard, 30);
    EXPECT_EQ(patient.lastPercent, 100);
    // What is gone from the patience is the number of questions asked. It also gives the test a
    // place to stop in the middle of the work.
    const int questions = (1 << 30) - patient.patience;
    EXPECT_GT(questions, 30);

    // Stops at the first question, at the second and about halfway through.
    for (const int patience : {0, 1, questions / 2}) {
        reopen();
        Listener impatient(patience);
        listener = &impatient;
        EXPECT_THROW(find(query, Keyword | Exact | Fuzzy | Wildcard, 30), TMException);
        EXPECT_EQ(impatient.patience, -1) << "asked again after the answer to stop";
    }
}

TEST_F(SearchTest, TheListenerTranslates)
{
    Listener translator(100);
    listener = &translator;
    // The translator repeats the first character it is given. Getting "aaa" and not "<<<" shows
    // that it received the value without its tag. The hit has no entries, because nothing stored
    // stands behind it.
    const auto results = find(u"<$1=a>", Translate);
    ASSERT_EQ(results->GetCount(), 1);
    EXPECT_EQ(results->GetHit(0)->GetEntryCount(), 0);
    EXPECT_EQ(std::u16string(results->GetHit(0)->GetText(English)), u"a");
    EXPECT_EQ(std::u16string(results->GetHit(0)->GetText(Japanese)).substr(0, 3), u"aaa");
    // The next search counts its progress from the beginning again, which the listener would
    // otherwise take for a step back.
    translator.lastPercent = -1;
    EXPECT_THROW(find(u"!", Translate), TMException);
}

} // namespace
} // namespace mvtm
