// Rows of phrases that English links with prepositions of their own: 風の強い日や川の近くでは is "near rivers
// or on windy days". Each gets the particle that Japanese says only once.
#include "outside/translation_server/je_grammar.h"

#include <algorithm>

namespace translation::je {

namespace {

constexpr std::string_view RowMark = "row:"; // "row:or" stands where や did
constexpr std::string_view Joined = "+";     // behind the mark: both are one noun phrase

enum class Scene { None, During, Moment, Spot, Place }; // 使用中, 雨の日, 川の近く, 暗い場所

Scene sceneOf(const std::vector<JapaneseWord>& words, std::size_t i)
{
    const JapaneseWord& noun = words[i];
    if (noun.part != Part::Noun || noun.predicate)
        return Scene::None;
    const bool isOwned = i > 0 && words[i - 1].base == "の",
               isSuffix = i > 0 && words[i - 1].part == Part::Noun;
    const auto endsIn = [&](std::string_view end) { // 使用中, 雨の日
        return noun.base.size() > end.size() && noun.base.ends_with(end);
    };
    if (endsIn("中") &&
        isOneOf(noun.base, {"使用中", "運転中", "走行中", "作業中", "充電中", "通話中", "工事中", "営業中",
                            "外出中", "就寝中", "食事中", "授業中", "会議中", "仕事中"}))
        return Scene::During;
    if (endsIn("の日"))
        return Scene::Moment;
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

// 花びんや水の入った容器を: what only the second is filled with stands between them. The particle behind it,
// or the end.
std::size_t particleOfFilled(const std::vector<JapaneseWord>& words, std::size_t link)
{
    const auto skipNouns = [&](std::size_t i) {
        while (i < words.size() && words[i].part == Part::Noun && !words[i].predicate)
            ++i;
        return i;
    };
    const std::size_t of = skipNouns(link + 1);
    const bool isFilled = of > link + 1 && of + 2 < words.size() && words[of].base == "の" &&
                          isOneOf(words[of + 1].base, {"入る", "付く", "つく", "かかる"}) &&
                          words[of + 1].ending.joint.empty() && words[of + 2].part == Part::Noun;
    const std::size_t end = isFilled ? skipNouns(of + 2) : words.size();
    return end < words.size() && words[end].part == Part::Particle &&
                   isOneOf(words[end].base, {"を", "が", "に", "は"})
               ? end
               : words.size();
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
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (!isLink(words[i]))
            continue;
        if (const std::size_t filled = particleOfFilled(words, i);
            filled != words.size() && words[i - 1].part == Part::Noun) {
            JapaneseWord particle = words[filled], mark = words[i];
            mark.part = Part::Conjunction;
            mark.base =
                std::string(RowMark) + (deniesOrSupposes(words, filled) ? "or" : "and") + std::string(Joined);
            words[i] = std::move(mark);
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(particle));
            ++i;
            continue;
        }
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
        particle.base = first == Scene::Moment ? "に" : isWhen ? "は" : "で";
        particle.surface = first == Scene::Moment ? u"に" : isWhen ? u"は" : u"で";
        words[i - 1].time = words[i - 1].time || first == Scene::Moment; // 雨の日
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
        const Text link = row->base.starts_with("row:or") ? u"or" : u"and";
        if (row->base.ends_with(Joined)) {
            Nominal& both = parts[i + 1];
            makeGeneral(parts[i]);
            both.become(whole(parts[i]).say(link, row->number).say(whole(both, true)));
            both.plural = true;
            parts.erase(parts.begin() + static_cast<std::ptrdiff_t>(i));
            row = nullptr;
            return;
        }
        parts[i].link = link; // the last part is said first
        parts[i].linkWord = row->number;
        row = nullptr;
    }
}

} // namespace translation::je
