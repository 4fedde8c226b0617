/*
 * Turns a selected piece of text into a headword and a word class to register. The direction
 * chooses the way: English is only trimmed at its edges, while Japanese is analysed into
 * morphemes, and their order and classes decide the dictionary form. Both ways give UTF-8. A
 * Japanese selection that fits no pattern comes back whole, as a noun.
 */
#include "outside/tovrax/proposal.h"

#include "outside/morvane/dictionary_list.h"
#include "outside/translation_server/japanese_to_english.h"
#include "platform/text/cp932.h"

#include <algorithm>

using translation::Morpheme;

namespace {

using Text = std::u16string;

bool isOneOf(const Text& word, std::initializer_list<std::u16string_view> words)
{
    return std::ranges::find(words, word) != words.end();
}

// What する makes a verb: 提出 in 提出してください
bool isDone(const Morpheme& behind)
{
    return isOneOf(behind.base,
                   {u"する", u"できる", u"致す", u"いたす", u"くださる", u"下さる", u"いただく", u"頂く"});
}

WordProposal japanese(const Text& selected)
{
    const translation::JapaneseAnalyser analyser;
    std::vector<Morpheme> words = analyser.analyse(selected, {0, static_cast<int>(selected.size())});
    const auto isSide = [](const Morpheme& word) {
        return word.is("記号") || word.is("助詞") || word.is("助動詞");
    };
    // Only the front is stripped; what stands behind is needed by the tests below. A selection of
    // nothing but such words, or an empty one, comes back as it was.
    while (!words.empty() && isSide(words.front()))
        words.erase(words.begin());
    if (words.empty())
        return {platform::toUtf8(selected)};
    Text nouns;
    std::size_t next = 0;
    // Afterwards `next` is the index of the first word behind the leading nouns, and 0 when the
    // selection starts with something else.
    for (; next < words.size() && (words[next].is("名詞") || words[next].is("接頭詞")); ++next)
        nouns += words[next].surface;
    const Morpheme* const behind = next < words.size() ? &words[next] : nullptr;
    const auto isPolite = [&] {
        return words.front().is("接頭詞") && isOneOf(words.front().surface, {u"お", u"ご", u"御"});
    };
    // The politeness prefix is one UTF-16 unit, so substr(1) removes just that: ご提出ください gives
    // 提出する.
    if (next > 0 && behind && behind->is("動詞") && isDone(*behind) && words[next - 1].detail == "サ変接続")
        return {platform::toUtf8((isPolite() ? nouns.substr(1) : nouns) + u"する"), WordClass::Verb};
    if (next > 0 && next + 1 == words.size() && behind->surface == u"な" &&
        words[next - 1].detail == "形容動詞語幹")
        return {platform::toUtf8(nouns + u"な"), WordClass::AdjectivalNoun};
    const Morpheme& first = words.front();
    // With nothing but endings behind it, the first word stands for the whole: 食べました is registered
    // as 食べる.
    const bool isAlone = std::all_of(words.begin() + 1, words.end(), [&](const Morpheme& word) {
        return isSide(word) || word.detail == "非自立" || word.detail == "接尾";
    });
    if (isAlone && first.is("動詞"))
        return {platform::toUtf8(first.base), WordClass::Verb};
    if (isAlone && first.is("形容詞"))
        return {platform::toUtf8(first.base), WordClass::Adjective};
    if (isAlone && first.is("副詞"))
        return {platform::toUtf8(first.surface), WordClass::Adverb};
    const bool isNounOnly =
        next > 0 && std::all_of(words.begin() + std::ptrdiff_t(next), words.end(), isSide);
    return {isNounOnly ? platform::toUtf8(nouns) : platform::toUtf8(selected)}; // 機械の部品を stays whole
}

std::string english(std::string text)
{
    constexpr std::string_view around = " .,;:!?\"()";
    // When there is nothing but such characters, find_first_not_of gives npos, and the minimum
    // makes this erase the whole text.
    text.erase(0, std::min(text.find_first_not_of(around), text.size()));
    const bool isAbbreviated = text.ends_with('.') && text.find('.') + 1 < text.size(); // "p.m."
    if (!isAbbreviated)
        text.resize(text.find_last_not_of(around) + 1);
    for (const std::string_view start : {"the ", "The ", "a ", "A ", "an ", "An ", "to "})
        if (text.starts_with(start) && text.size() > start.size())
            return text.substr(start.size());
    return text;
}

} // namespace

WordProposal proposalFor(int direction, const std::string& selected)
{
    // The "to " is looked for in the selection itself because english() takes it off: "to run"
    // becomes "run", a verb.
    if (direction == DirectionEJ)
        return {english(selected), selected.starts_with("to ") ? WordClass::Verb : WordClass::Noun};
    return japanese(platform::fromUtf8(selected));
}
