/*
 * Finds words written in kana and proposes the characters for them, as a list of places with new
 * text; the words themselves stay unchanged. A noun whose base already holds characters is taken
 * straight from that base. Other words are looked up by base in a table that is parsed once and
 * then shared, and its rows are tried in their order until one fits. A row may depend on a noun
 * near the word, on the noun's particle or on the inflection.
 */
#include "outside/translation_server/je_kana.h"

#include "outside/translation_server/je_plain.h"
#include "platform/text/cp932.h"
#include "spelling_phrases.h"

#include <algorithm>
#include <set>
#include <sstream>
#include <unordered_map>

namespace translation::je {

namespace {

struct Spelling
{
    Text kana, characters; // what differs between the two words: ね and 寝
    Text particle; // of the noun that the choice depends on; "next:" the noun itself follows, "type:" how it
                   // is inflected
    std::set<Text> nouns; // none: any
};

using Spellings = std::unordered_map<Text, std::vector<Spelling>>;

// Cuts the ending that both spellings share, so that one row serves each inflected form that keeps
// the stem: ねる and 寝る lose る and leave ね and 寝. A condition without a colon leaves the particle
// empty, and the row then holds without looking at the neighbours. "*" adds no noun, which means
// any.
Spelling spellingOf(Text kana, Text characters, const std::string& condition)
{
    while (!kana.empty() && !characters.empty() && kana.back() == characters.back()) {
        kana.pop_back();
        characters.pop_back();
    }
    Spelling spelling{std::move(kana), std::move(characters), {}, {}};
    const std::size_t colon = condition.find(':');
    if (colon == condition.npos)
        return spelling;
    spelling.particle = platform::fromUtf8(condition.substr(0, colon));
    std::istringstream nouns(condition.substr(colon + 1));
    for (std::string noun; std::getline(nouns, noun, '/');)
        if (noun != "*")
            spelling.nouns.insert(platform::fromUtf8(noun));
    return spelling;
}

// The key is the whole word in kana, while the rows under it hold only the differing part. Rows
// keep the order of the table and the first that fits wins, so a row without a condition belongs
// below the conditional rows of the same word.
const Spellings& spellings()
{
    static const Spellings all = [] {
        Spellings read;
        std::istringstream text{std::string(spellingPhrases)};
        for (std::string line; std::getline(text, line);) {
            if (line.empty() || line.starts_with('#'))
                continue;
            std::istringstream parts(line);
            std::string kana, characters, condition;
            parts >> kana >> characters >> condition;
            const Text word = platform::fromUtf8(kana);
            read[word].push_back(spellingOf(word, platform::fromUtf8(characters), condition));
        }
        return read;
    }();
    return all;
}

bool isAmong(const std::set<Text>& nouns, const Morpheme& noun)
{
    return nouns.empty() || nouns.contains(noun.surface);
}

bool hasNoun(const List& list, std::size_t verb, const Spelling& spelling)
{
    if (spelling.particle == u"next")
        return verb + 1 < list.size() && isAmong(spelling.nouns, list[verb + 1]);
    // Compares only the first name of the set, so a "type:" row needs a name behind its colon and
    // has use for just one.
    if (spelling.particle == u"type") // 五段: as 帰る is, and 変える isn't
        return platform::fromUtf8(list[verb].inflection).starts_with(*spelling.nouns.begin());
    // Goes back from the verb and stops at a sign or another verb, whose nouns belong to a
    // different clause. The test comes before the decrement, so i is at least 1 inside and i - 1
    // is a valid index. The nearest fitting particle decides, even when its noun isn't among those
    // named.
    for (std::size_t i = verb; i-- > 1 && !list[i].is("記号") && !list[i].is("動詞");) {
        const bool isTopic = spelling.particle == u"が" && !spelling.nouns.empty() &&
                             hasSurface(list, i, {u"は", u"も"}); // 電話は鳴りましたか
        if (list[i].is("助詞") && (list[i].surface == spelling.particle || isTopic))
            return isAmong(spelling.nouns, list[i - 1]);
    }
    return false;
}

// て置く is no 置く: what only helps another verb stays as it is; 大きくなる is no 鳴る.
bool isHelper(const List& list, std::size_t i)
{
    const bool isAuxiliary = list[i].detail == "非自立";
    if (i > 0 && hasSurface(list, i - 1, {u"て", u"で"}))
        return isAuxiliary || hasBase(list, i, {u"おく", u"みる"});
    if (i > 0 && list[i - 1].is("形容詞"))
        return isAuxiliary || hasBase(list, i, {u"なる"});
    return isAuxiliary && list[i].is("形容詞"); // 使いやすい
}

bool canBeSpelled(const List& list, std::size_t i)
{
    return (list[i].is("動詞") || list[i].is("形容詞") || list[i].is("副詞") || list[i].is("名詞")) &&
           !isHelper(list, i);
}

// The lists of pieces name the characters of a noun in kana: しずか is 静か.
bool isNounInKana(const Morpheme& word)
{
    const auto isKana = [](char16_t c) { return c >= u'ぁ' && c <= u'ゖ'; };
    return !word.is("動詞") && !word.is("形容詞") && !word.is("助詞") && !word.is("助動詞") &&
           !word.base.empty() && word.base != word.surface && std::ranges::all_of(word.surface, isKana) &&
           std::ranges::any_of(word.base, [](char16_t c) { return c >= u'一' && c <= u'龯'; });
}

} // namespace

std::vector<Mending> mendingsOfKana(const List& list)
{
    std::vector<Mending> mendings;
    for (std::size_t i = 0; i < list.size(); ++i) {
        if (isNounInKana(list[i])) {
            mendings.push_back({list[i].place, list[i].base});
            continue;
        }
        // Looked up by base, so that ねました is found under ねる.
        const auto known = spellings().find(list[i].base);
        if (known == spellings().end() || !canBeSpelled(list, i))
            continue;
        for (const Spelling& spelling : known->second)
            if (list[i].surface.starts_with(spelling.kana) &&
                (spelling.particle.empty() || hasNoun(list, i, spelling))) {
                // Replaces only the differing kana and leaves the ending: in ねました one character,
                // ね, becomes 寝.
                mendings.push_back(
                    {{list[i].place.start, static_cast<int>(spelling.kana.size())}, spelling.characters});
                break;
            }
    }
    return mendings;
}

} // namespace translation::je
