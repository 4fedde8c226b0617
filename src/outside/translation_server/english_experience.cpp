#include "outside/translation_server/english_experience.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace translation {

namespace {

constexpr double Unlikely = 2.5; // more than this above the cheapest, nobody thinks of

char letterOf(const Candidate& word, OpenClass openClass)
{
    const bool isChanged = word.form != EnglishForm::Base;
    switch (openClass) {
    case OpenClass::Noun:
        return isChanged ? 'N' : 'n';
    case OpenClass::Adjective:
        return 'a';
    case OpenClass::Adverb:
        return 'r';
    default:
        return word.tag == Tag::Ing             ? 'i'
               : word.tag == Tag::Participle    ? 'p'
               : word.form == EnglishForm::Past ? 'd'
               : isChanged                      ? 'V'
                                                : 'v';
    }
}

// "nV": what a word can be, in short. Of words like "the" and "of", the word itself.
std::string kindOf(const Slot& slot)
{
    const Candidate& first = slot.candidates.front();
    if (first.tag == Tag::Number)
        return "#";
    if (!openClassOf(first))
        return "=" + first.lemma;
    const double least = std::ranges::min(slot.candidates, {}, &Candidate::cost).cost;
    std::string kind;
    for (const Candidate& word : slot.candidates) {
        const std::optional<OpenClass> openClass = openClassOf(word);
        if (openClass && word.cost <= least + Unlikely && kind.find(letterOf(word, *openClass)) == kind.npos)
            kind += letterOf(word, *openClass);
    }
    std::ranges::sort(kind);
    return kind;
}

bool isCapital(const std::string& word)
{
    return !word.empty() && word[0] >= 'A' && word[0] <= 'Z';
}

// Adverbs are left out: dictionaries show them too seldom.
bool isWeighed(const Candidate& word)
{
    return openClassOf(word) && word.tag != Tag::Adverb;
}

// Whether examples can tell what it is.
bool isUndecided(const Slot& slot)
{
    constexpr double NeverMeant = 8;
    const auto canTell = [](const Candidate& word) {
        const Choice* best = word.choices.empty() ? nullptr : &word.choices.front();
        if (word.isLabel || (best && (best->isWanted() || isCapital(best->entry.headword))))
            return false; // "the File menu", "speak French"
        return word.tag != Tag::Ing &&
               word.form != EnglishForm::Comparative && // "a setting screen", "customer"
               (openClassOf(word) || word.tag == Tag::Interjection || word.cost > NeverMeant);
    };
    return std::ranges::all_of(slot.candidates, canTell) &&
           std::ranges::count_if(slot.candidates, isWeighed) > 1;
}

bool beginsClause(const std::string& kind)
{
    static constexpr std::string_view words[] = {"=,",   "=;",    "=:",     "=and",  "=but",
                                                 "=or",  "=that", "=if",    "=when", "=because",
                                                 "=who", "=so",   "=which", "=while"};
    return std::ranges::find(words, kind) != std::end(words);
}

} // namespace

std::optional<OpenClass> openClassOf(const Candidate& word)
{
    switch (word.tag) {
    case Tag::Noun:
        return OpenClass::Noun;
    case Tag::Verb:
    case Tag::Participle:
    case Tag::Ing:
        return OpenClass::Verb;
    case Tag::Adjective:
        return OpenClass::Adjective;
    case Tag::Adverb:
        return OpenClass::Adverb;
    default:
        return std::nullopt;
    }
}

ClassClues::ClassClues(const std::vector<Slot>& sentence) : slots(sentence)
{
    kinds.reserve(slots.size());
    std::ranges::transform(slots, std::back_inserter(kinds), kindOf);
}

bool ClassClues::isVerb(std::size_t word) const
{
    const Candidate& first = slots[word].candidates.front();
    return isFinite(first) &&
           (first.tag != Tag::Verb || kinds[word].find_first_not_of("vVdp") == std::string::npos);
}

std::vector<std::string> ClassClues::of(std::size_t i) const
{
    static const std::string none = "-";
    const auto kind = [&](std::size_t at) -> const std::string& { // also before the first
        return at < slots.size() ? kinds[at] : none;
    };
    const auto word = [&](std::size_t at) -> const std::string& {
        return at < slots.size() ? slots[at].candidates.front().lemma : none;
    };
    char left = '0', right = '0'; // whether the clause has its verb there
    for (std::size_t at = i; at-- > 0 && left == '0' && !beginsClause(kinds[at]);)
        if (isVerb(at))
            left = slots[at].candidates.front().tag == Tag::Verb ? 'v' : 'h';
    for (std::size_t at = i + 1; at < slots.size() && right == '0' && !beginsClause(kinds[at]); ++at)
        if (isVerb(at))
            right = 'v';
    const std::string own = kinds[i], verbs = {left, right};
    const std::string before = kind(i - 1), behind = kind(i + 1);
    const std::string twoBefore = (i > 0 ? kind(i - 2) : none) + ' ' + before;
    const std::string twoBehind = behind + ' ' + kind(i + 2);
    return {"k " + own,
            "k- " + own + ' ' + before,
            "k+ " + own + ' ' + behind,
            "k-+ " + own + ' ' + before + ' ' + behind,
            "k-- " + own + ' ' + twoBefore,
            "k++ " + own + ' ' + twoBehind,
            "- " + before,
            "+ " + behind,
            "-+ " + before + ' ' + behind,
            "-- " + twoBefore,
            "++ " + twoBehind,
            "w- " + own + ' ' + word(i - 1),
            "w+ " + own + ' ' + word(i + 1),
            "ww- " + word(i) + ' ' + before,
            "ww+ " + word(i) + ' ' + behind,
            "v " + own + ' ' + verbs,
            "v- " + own + ' ' + verbs + ' ' + before,
            "end " + own + ' ' + word(slots.size() - 1)};
}

void weighClasses(std::vector<Slot>& slots, const Experience& experience)
{
    constexpr std::size_t Fewest = 3; // words that show anything, with the full stop
    if (experience.isEmpty() || slots.size() < Fewest)
        return;
    const ClassClues clues(slots);
    std::vector<std::pair<Slot*, Experience::Shares>> weighed; // all before any cost changes
    for (std::size_t i = 0; i < slots.size(); ++i)
        if (isUndecided(slots[i]))
            weighed.emplace_back(&slots[i], experience.sharesOf(clues.of(i)));
    for (const auto& [slot, shares] : weighed) {
        const bool canBeDone = std::ranges::any_of(
            slot->candidates, [](const Candidate& word) { return word.tag == Tag::Participle; });
        const auto doubt = [&](const Candidate& word) { // the higher, the less likely
            double share = shares[std::size_t(*openClassOf(word))];
            if (canBeDone && word.tag != Tag::Noun) // "a broken leg"
                share =
                    std::max(shares[std::size_t(OpenClass::Verb)], shares[std::size_t(OpenClass::Adjective)]);
            constexpr double Never = 1e-9;
            return -std::log(std::max(share, Never));
        };
        double least = doubt(*std::ranges::find_if(slot->candidates, isWeighed));
        for (const Candidate& word : slot->candidates | std::views::filter(isWeighed))
            least = std::min(least, doubt(word));
        constexpr double Weight = 1.2, Usual = 2, Most = 4;
        for (Candidate& word : slot->candidates | std::views::filter(isWeighed))
            word.cost += Weight * std::clamp(doubt(word) - least - Usual, 0., Most);
    }
}

} // namespace translation
