// Rows of phrases that English links with prepositions of their own: 風の強い日や川の近くでは is "near rivers
// or on windy days". Each gets the particle that Japanese says only once.
#include "outside/translation_server/je_grammar.h"

#include <algorithm>

namespace translation::je {

namespace {

constexpr std::string_view RowMark = "row:"; // "row:or" stands where や did

enum class Scene { None, During, Moment, Spot, Place }; // 使用中, 雨の日, 川の近く, 暗い場所

Scene sceneOf(const std::vector<JapaneseWord>& words, std::size_t i)
{
    const JapaneseWord& noun = words[i];
    if (noun.part != Part::Noun || noun.predicate || i == 0)
        return Scene::None;
    const bool isOwned = words[i - 1].base == "の", isSuffix = words[i - 1].part == Part::Noun;
    if (isSuffix && isOneOf(noun.base, {"中", "後", "前", "直後", "直前"}))
        return Scene::During;
    if (isOwned && isOneOf(noun.base, {"近く", "そば", "付近", "周辺", "周り", "まわり", "上", "下", "中"}))
        return Scene::Spot;
    if (isOneOf(noun.base, {"日", "とき", "時", "夜", "朝", "季節", "時期"}))
        return Scene::Moment;
    return isOneOf(noun.base, {"場所", "ところ", "所"}) ? Scene::Place : Scene::None;
}

bool isLink(const JapaneseWord& word)
{
    return isOneOf(word.base, {"や", "または", "又は", "もしくは", "及び", "および"}) &&
           (word.part == Part::Particle || word.part == Part::Conjunction);
}

bool isRoleParticle(const JapaneseWord& word)
{
    return word.part == Part::Particle && isOneOf(word.base, {"に", "で", "は", "には", "では"});
}

// The particle behind the last of the row; the end when it has none or a clause of its own.
std::size_t particleBehind(const std::vector<JapaneseWord>& words, std::size_t link)
{
    for (std::size_t i = link + 1; i < words.size(); ++i) {
        const JapaneseWord& word = words[i];
        if (word.part == Part::Symbol || word.base == "を" || !word.ending.joint.empty() || isLink(word))
            break;
        if (isRoleParticle(word) && words[i - 1].part == Part::Noun)
            return i;
    }
    return words.size();
}

bool deniesOrSupposes(const std::vector<JapaneseWord>& words, std::size_t from)
{
    const auto verb = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(from), words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    return verb != words.end() && (verb->ending.negative || verb->ending.may);
}

} // namespace

std::vector<JapaneseWord> withRolesInRows(std::vector<JapaneseWord> words)
{
    for (std::size_t i = 2; i + 2 < words.size(); ++i) {
        if (!isLink(words[i]))
            continue;
        const std::size_t end = particleBehind(words, i);
        if (end == words.size())
            continue;
        const Scene first = sceneOf(words, i - 1), second = sceneOf(words, end - 1);
        if (first == Scene::None || second == Scene::None || (first == second && first != Scene::During))
            continue;
        const bool isWhen = first == Scene::During || first == Scene::Moment;
        const bool isEither =
            !isOneOf(words[i].base, {"や", "及び", "および"}) || deniesOrSupposes(words, end);
        JapaneseWord particle = words[end], mark = words[i];
        particle.base = isWhen ? "は" : "で";
        particle.surface = isWhen ? u"は" : u"で";
        mark.part = Part::Conjunction;
        mark.base = std::string(RowMark) + (isEither ? "or" : "and");
        words[i] = std::move(mark);
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(particle));
        ++i;
    }
    return words;
}

// What stands before the mark is a part of its own, and no clause behind the mark has it.
bool Grammar::readRowMark()
{
    const JapaneseWord& mark = words[at];
    if (!mark.base.starts_with(RowMark))
        return false;
    row = &mark;
    apart = arguments.size();
    apartAdverbs = adverbs.size();
    ++at;
    return true;
}

void Grammar::linkRow(std::vector<Nominal>& parts)
{
    for (std::size_t i = 0; row && i + 1 < parts.size(); ++i) {
        const Nominal &first = parts[i], &second = parts[i + 1];
        const bool isHere = first.head && second.head && first.head->place.start < row->place.start &&
                            row->place.start < second.head->place.start;
        if (!isHere)
            continue;
        parts[i].link = row->base == "row:or" ? u"or" : u"and"; // the last part is said first
        parts[i].linkWord = row->number;
        row = nullptr;
    }
}

} // namespace translation::je
