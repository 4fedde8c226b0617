/*
 * Turns a verb stem followed by 忘れ, 漏れ or もれ into a clause that ends in のを忘れること. For each ending
 * found in the sentence, stemAt walks back to where the stem begins and verbOf asks the analyser
 * for the verb's dictionary form. The sentence itself is not changed; the result is a list of
 * places with new text. The search goes ending by ending, so the list is sorted by place at the
 * end.
 */
#include "outside/translation_server/je_word_formation.h"

#include "outside/translation_server/je_plain.h"

#include <algorithm>
#include <optional>

namespace translation::je {

namespace {

bool isKanji(char16_t c)
{
    return c >= u'一' && c <= u'龠';
}

// 締める of 締め, 消す of 消し, 記入する of 記入; nothing when it is no verb
std::optional<Text> verbOf(const Text& stem, const JapaneseAnalyser& analyser)
{
    const auto wordsOf = [&](const Text& text) {
        return analyser.analyse(text, {0, static_cast<int>(text.size())});
    };
    const List noun = wordsOf(stem);
    if (noun.size() == 1 && noun[0].detail == "サ変接続")
        return stem + u"する";
    // With ます added, a true stem splits in two: 締めます gives 締め and ます, and the base of the first is
    // 締める.
    const List polite = wordsOf(stem + u"ます");
    const bool isVerb = polite.size() == 2 && polite[0].is("動詞") && polite[0].surface == stem;
    return isVerb ? std::optional(polite[0].base) : std::nullopt;
}

// Where the verb's stem begins that ends there: 取り付け, 締め, 入力
std::size_t stemAt(const Text& sentence, std::size_t end)
{
    std::size_t first = end;
    const auto isIn = [&](std::size_t i, std::u16string_view letters) {
        return letters.find(sentence[i]) != letters.npos;
    };
    // Kanji are taken without limit, a listed kana only among the last four characters and behind
    // a kanji: 取り付け goes back over け, 付, り, 取.
    while (first > 0 && (isKanji(sentence[first - 1]) ||
                         (first + 4 > end && isIn(first - 1, u"りきしちみいびぎえけせてねべめれげ") &&
                          first > 1 && isKanji(sentence[first - 2]))))
        --first;
    return first;
}

} // namespace

std::vector<Mending> mendingsOfFormedWords(const Text& sentence, const JapaneseAnalyser& analyser)
{
    std::vector<Mending> mendings;
    for (const std::u16string_view ending : {u"忘れ", u"漏れ", u"もれ"})
        for (std::size_t at = sentence.find(ending); at != Text::npos; at = sentence.find(ending, at + 1)) {
            const std::size_t behind = at + ending.size();
            constexpr std::u16string_view particles = u"をにがはのも、";
            const std::size_t first = stemAt(sentence, at);
            if (first == at || behind >= sentence.size() ||
                particles.find(sentence[behind]) == particles.npos)
                continue;
            const std::optional<Text> verb = verbOf(sentence.substr(first, at - first), analyser);
            const std::u16string_view next = std::u16string_view(sentence).substr(behind);
            const bool isNone = next.starts_with(u"がな") || next.starts_with(u"はな") ||
                                next.starts_with(u"のな") || next.starts_with(u"を防") ||
                                next.starts_with(u"に注意") || next.starts_with(u"にご注意");
            // 漏れ and もれ need a する verb and words of absence, prevention or caution behind.
            if (!verb ||
                (ending != u"忘れ" && !(isNone && verb->ends_with(u"する")))) // 水漏れ, 記入漏れが多い
                continue;
            // In 窓の締め忘れ the の becomes を, since 窓 is now the verb's object; the two places touch
            // but do not overlap.
            if (first > 0 && sentence[first - 1] == u'の')
                mendings.push_back({{static_cast<int>(first) - 1, 1}, u"を"});
            mendings.push_back(
                {{static_cast<int>(first), static_cast<int>(behind - first)}, *verb + u"のを忘れること"});
        }
    std::ranges::sort(mendings, {}, [](const Mending& mending) { return mending.place.start; });
    return mendings;
}

} // namespace translation::je
