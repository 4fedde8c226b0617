/*
 * Tells which 「…」 in a text are somebody's words and which are names or labels. speechesIn walks
 * through a range and reports the quotes that a phrase of saying or thinking follows, while
 * isSpeech judges one range by its length and its last character. Both find the closing bracket
 * through closeOf, which counts nested pairs, and neither keeps any state.
 */
#include "outside/translation_server/je_speech.h"

#include <algorithm>

namespace translation::je {

namespace {

// The bracket that closes the one at `open`; the end of the text when none does.
std::size_t closeOf(const Text& source, std::size_t open)
{
    int depth = 0;
    for (std::size_t i = open; i < source.size(); ++i) {
        depth += source[i] == u'「' ? 1 : source[i] == u'」' ? -1 : 0;
        if (depth == 0)
            return i;
    }
    return source.size();
}

bool isSaidBehind(std::u16string_view rest)
{
    constexpr std::u16string_view names[] = {u"という", u"といった", u"といい", u"と呼", u"と書", u"と表示",
                                             u"と入力", u"と出",     u"とあ",   u"と記", u"と印"};
    constexpr std::u16string_view verbs[] = {
        u"言",     u"話し", u"答え", u"叫",     u"聞い", u"尋ね", u"たずね", u"思っ", u"つぶや", u"呟",
        u"ささや", u"囁",   u"怒鳴", u"述べ",   u"返事", u"頼ん", u"語",     u"声を", u"笑",     u"泣",
        u"質問",   u"考え", u"誘",   u"謝っ",   u"伝え", u"注意", u"うなず", u"反発", u"肩を",   u"批判",
        u"励ま",   u"訴え", u"非難", u"心の中", u"叱",   u"命じ", u"話す",   u"聞く", u"思う"};
    // と alone is not enough: 「開く」という gives a name, so such phrases are ruled out before a verb is
    // looked for.
    if (!(rest.starts_with(u'と') || rest.starts_with(u"って")) ||
        std::ranges::any_of(names, [&](std::u16string_view name) { return rest.starts_with(name); }))
        return false;
    const std::u16string_view clause = rest.substr(0, rest.find(u'。'));
    std::size_t verb = clause.npos, length = 0;
    // The verb found earliest in the clause wins, and its length is kept for the test below.
    for (const std::u16string_view each : verbs)
        if (const std::size_t found = clause.find(each); found < verb)
            verb = found, length = each.size();
    constexpr std::u16string_view people[] = {u"た人", u"る人", u"う人", u"た方",
                                              u"た社員"}; // 「はい」と答えた人
    // In と答えた人 the verb is at 1 with length 2, and た人 at 3 is below 1 + 2 + 3, so the quote only
    // describes a person and is refused.
    return verb != clause.npos && std::ranges::none_of(people, [&](std::u16string_view who) {
               const std::size_t behind = clause.find(who, verb);
               return behind != clause.npos && behind < verb + length + 3;
           });
}

} // namespace

std::vector<Range> speechesIn(const Text& source, Range place)
{
    std::vector<Range> all;
    const auto end = static_cast<std::size_t>(place.end());
    for (std::size_t i = static_cast<std::size_t>(place.start); i < end; ++i) {
        if (source[i] != u'「')
            continue;
        const std::size_t close = closeOf(source, i);
        // A bracket that closes outside the range, or nowhere, ends the search.
        if (close >= end)
            break;
        // An empty pair is skipped, and the text behind is cut at the end of the range, so a verb
        // beyond it does not count.
        if (close > i + 1 && isSaidBehind(std::u16string_view(source).substr(close + 1, end - close - 1)))
            all.push_back({static_cast<int>(i), static_cast<int>(close + 1 - i)});
        // Going on from the closing bracket keeps quotes inside this one from being reported by
        // themselves.
        i = close;
    }
    return all;
}

bool isSpeech(const Text& source, Range place)
{
    constexpr int Shortest = 6; // 「行くよ」 is one, 「開く」 a button
    constexpr std::u16string_view ends = u"るただよねかいてでうすなぞさわのんくむどらょりもしけ！？!?。…";
    const auto first = static_cast<std::size_t>(place.start),
               last = first + static_cast<std::size_t>(place.length) - 1;
    // The length is tested first, so an empty range reads no character. The first bracket must
    // close at the very end, which refuses 「はい」と「いいえ」.
    return place.length >= Shortest && source[first] == u'「' && closeOf(source, first) == last &&
           ends.find(source[last - 1]) != ends.npos;
}

} // namespace translation::je
