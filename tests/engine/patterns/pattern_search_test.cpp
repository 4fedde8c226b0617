/*
 * Checks translations that are put together from stored entries, either by a pattern whose
 * variables take words of the query or by several partial hits that share the query among them.
 * The tests fill the fixture's memory, search it and compare text, spans and score of the hits
 * with literals. translate() is the short way: it looks at the first hit alone and gives an empty
 * string where there is none. Entry ids count the add calls from 1, and swapping source and target
 * turns the direction for the rest of a test.
 */
#include "tests/engine/search/search_fixture.h"

namespace mvtm {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class PatternSearch : public SearchTest
{
protected:
    // The translation of the first hit, with "[" and "]" around its variables; empty without a hit.
    std::u16string translate(std::u16string_view query, std::uint32_t method,
                             std::uint32_t options = IgnoreAll)
    {
        // The bar of 50 lies below the default of find(), so a query that is covered only in part
        // still gives a hit.
        const auto results = find(query, method, 50, options);
        if (results->GetCount() == 0)
            return {};
        TMSearchHit& hit = *results->GetHit(0);
        // One method has to be asked for at a time, as the hit's method is compared with the whole
        // argument.
        EXPECT_EQ(hit.GetMethod(), method);
        std::u16string text = hit.GetText(target);
        const Span* spans = nullptr;
        std::vector<Span> parts;
        for (int i = 0, count = hit.GetPartSpans(target, &spans); i < count; ++i)
            parts.push_back(spans[i]);
        // Working from the last part to the first keeps the offsets of the parts still to come
        // valid. In 私はaからbへ the parts lie at 2 and 5: brackets around 5 leave 2 where it is, but
        // not the other way round.
        std::ranges::sort(parts, std::ranges::greater(), &Span::offset);
        // The closing bracket goes in first, since an opening one would move the part's end by
        // one.
        for (const Span part : parts)
            text.insert(part.offset + part.length, 1, u']').insert(part.offset, 1, u'[');
        return text;
    }
    std::vector<std::u16string> parts(TMSearchHit* hit, int language)
    {
        return pieces(*hit, language, &TMSearchHit::GetPartSpans);
    }
    std::vector<std::u16string> matched(TMSearchHit* hit, int language)
    {
        return pieces(*hit, language, &TMSearchHit::GetMatchedSpans);
    }
};

TEST_F(PatternSearch, VariablesTakeWholeWordsAndKeepThem)
{
    memory.add(u"I go from <$1=Tokyo> to <$2=Osaka>.", u"私は<$1=東京>から<$2=大阪>へ行きます。");
    memory.add(u"Open <$1#NUM> windows", u"窓を<$1#NUM>枚開ける");
    // The variables change places in the Japanese text, so they must be matched by name and not by
    // order.
    memory.add(u"<$1> is <$2>", u"<$2>なのは<$1>だ");

    const auto results = find(u"I go from New York to Paris.", Pattern);
    ASSERT_EQ(results->GetCount(), 1);
    TMSearchHit* hit = results->GetHit(0);
    EXPECT_EQ(std::u16string(hit->GetText(English)), u"I go from New York to Paris.");
    EXPECT_EQ(std::u16string(hit->GetText(Japanese)), u"私はNew YorkからParisへ行きます。");
    EXPECT_THAT(parts(hit, English), ElementsAre(u"New York", u"Paris"));
    EXPECT_THAT(parts(hit, Japanese), ElementsAre(u"New York", u"Paris"));
    // The pattern takes in the whole sentence, so there is one matched span and it equals the full
    // text.
    EXPECT_THAT(matched(hit, Japanese), ElementsAre(hit->GetText(Japanese)));
    EXPECT_EQ(hit->GetScore(), 100);
    EXPECT_EQ(hit->GetText(French), nullptr);

    EXPECT_EQ(translate(u"i go from a to b", Pattern), u"私は[a]から[b]へ行きます。");
    // With no option set, the small "i" and the lacking full stop count as differences.
    EXPECT_EQ(translate(u"i go from a to b", Pattern, 0), u"");
    EXPECT_EQ(translate(u"Open 12 windows", Pattern), u"窓を[12]枚開ける");
    // A variable marked #NUM takes "12" but not a word such as "all".
    EXPECT_EQ(translate(u"Open all windows", Pattern), u"");
    EXPECT_EQ(translate(u"This is it", Pattern), u"[it]なのは[This]だ"); // not within «This»
    // A variable needs at least one word, and nothing stands between "from" and "to" here.
    EXPECT_EQ(translate(u"I go from to Paris", Pattern), u"");
    std::swap(source, target);
    EXPECT_EQ(translate(u"私は学校から家へ行きます。", Pattern), u"I go from [学校] to [家].");
}

TEST_F(PatternSearch, VariablesAreTranslatedFromTheMemory)
{
    memory.add(u"the red <$1>", u"赤い<$1>");
    memory.add(u"door", u"ドア");
    memory.add(u"Open <$1>.", u"<$1>を開く。");
    EXPECT_EQ(translate(u"Open the red door.", Pattern), u"[the red door]を開く。");
    // The variable's content is searched in turn: "the red door" fits the first entry with "door"
    // as its variable, and "door" is an entry itself. One pair of brackets shows that only the
    // outer variable is reported as a part.
    EXPECT_EQ(translate(u"Open the red door.", Pattern, IgnoreAll | RecursivePatterns),
              u"[赤いドア]を開く。");
    memory.add(u"very <$1>", u"とても<$1>");
    EXPECT_EQ(translate(u"very very very very good", Pattern, IgnoreAll | RecursivePatterns),
              u"とても[very very very good]"); // an entry is used once
}

TEST_F(PatternSearch, PartsCoverTheQueryBest)
{
    memory.add(u"the printer", u"プリンター");
    memory.add(u"Turn on", u"電源を入れる");
    memory.add(u"Turn", u"回す");
    memory.add(u"printer", u"印刷機");
    EntryRecord atEnd{.segments = {{English, u"Turn on the"}, {Japanese, u"x"}}};
    // Without its position this entry and "printer" would cover 9 + 7 letters, as many as the
    // expected "Turn on" and "the printer" with 6 + 10. The query goes on after "the", so the
    // entry must not be used.
    atEnd.segments[0].position = AtEnd;
    memory.add(atEnd);

    const auto results = find(u"Turn on the printer now.", PartialExact);
    ASSERT_EQ(results->GetCount(), 1);
    TMSearchHit* hit = results->GetHit(0);
    // The entries of a joined hit come in the order of their places in the query, not by id.
    EXPECT_THAT(ids(results), ElementsAre(2, 1));
    EXPECT_EQ(std::u16string(hit->GetText(English)), u"Turn on the printer now.");
    // What no entry covers, here " now.", stays as it is in the query.
    EXPECT_EQ(std::u16string(hit->GetText(Japanese)), u"電源を入れるプリンター now.");
    EXPECT_THAT(matched(hit, English), ElementsAre(u"Turn on", u"the printer"));
    EXPECT_THAT(matched(hit, Japanese), ElementsAre(u"電源を入れる", u"プリンター"));
    EXPECT_THAT(parts(hit, Japanese), IsEmpty());
    EXPECT_EQ(hit->GetScore(), 84); // 16 of 19 letters

    // 16 of 19 is 84.2 percent and counts as 84, so a minimum of 85 just excludes the hit.
    EXPECT_EQ(find(u"Turn on the printer now.", PartialExact, 85)->GetCount(), 0);
    EXPECT_EQ(find(u"Printers", PartialExact, 10)->GetCount(), 0); // whole words only

    // What is a hit by itself is none as the only part.
    EXPECT_EQ(find(u"Turn on", Exact | PartialExact)->GetCount(), 1);
    std::swap(source, target);
    // Capitals follow the place in the new sentence, not the stored entries "the printer" and
    // "Turn on", and the Japanese comma becomes an English one with a blank.
    EXPECT_EQ(translate(u"プリンター、電源を入れる", PartialExact), u"The printer, turn on");
}

TEST_F(PatternSearch, PatternsServeAsParts)
{
    memory.add(u"Please wait", u"お待ちください");
    memory.add(u"for <$1> minutes", u"<$1>分間");
    EXPECT_EQ(translate(u"Please wait for five minutes.", PartialPattern), u"お待ちください[five]分間。");
    memory.add(u"<$1> or later", u"<$1>以降");
    // The variable stands at the open end of its pattern and takes only the word next to it, so
    // "version" stays outside as uncovered text.
    EXPECT_EQ(translate(u"Please wait, version nine or later.", PartialPattern),
              u"お待ちください, version [nine]以降。");
    EXPECT_EQ(translate(u"Please wait.", PartialPattern), u""); // that is a partial exact hit
    EXPECT_EQ(translate(u"Please wait.", PartialExact), u"お待ちください。");
}

} // namespace
} // namespace mvtm
