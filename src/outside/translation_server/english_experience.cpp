/*
 * Chooses a class for every word of a sentence by adding learnt costs to those of the rules.
 * likeliestRow sets up the search and asks learntCosts for numbers; this walks the slots, has
 * ClassClues turn candidates and pairs of neighbouring candidates into clue values, and sums their
 * weights. ClassClues first boils each word down to a short kind, then notes which verbs stand
 * around it, and most clues are built from these strings. It only refers to the slots, so they
 * have to outlive it.
 */
#include "outside/translation_server/english_experience.h"

#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/je_countless.h"

#include <algorithm>

namespace translation {

namespace {

constexpr double Unlikely = 2.5; // more than this above the cheapest, nobody thinks of

// What a candidate is, in short
std::string shortClass(const Candidate& word)
{
    const bool isChanged = word.form != EnglishForm::Base;
    switch (word.tag) {
    case Tag::Noun:
        return isChanged ? "N" : "n";
    case Tag::Adjective:
        return "a";
    case Tag::Adverb:
        return "r";
    case Tag::Participle:
        return "p";
    case Tag::Ing:
        return "i";
    case Tag::Verb:
        // "went" gives "d", "goes" gives "V" and "go" gives "v". isVerb tests for these letters
        // and the clues contain them, so a changed letter would no longer meet the weights learnt
        // with the old one.
        return word.form == EnglishForm::Past ? "d" : isChanged ? "V" : "v";
    case Tag::Number:
        return "#";
    default:
        return std::to_string(int(word.tag));
    }
}

// One thing that needs "a" or "the": "copy files" has none, "sleep helps" needs none.
std::string_view countedAs(const Candidate& word)
{
    return word.tag != Tag::Noun || word.form != EnglishForm::Base ? "-"
           : je::isCountless(word.lemma)                           ? "u"
                                                                   : "c";
}

bool isOpenClass(const Candidate& word)
{
    return word.tag == Tag::Noun || word.tag == Tag::Verb || word.tag == Tag::Participle ||
           word.tag == Tag::Ing || word.tag == Tag::Adjective || word.tag == Tag::Adverb;
}

// "nV": what a word can be, in short. Of words like "the" and "of", the word itself.
std::string kindOf(const Slot& slot)
{
    const Candidate& first = slot.candidates.front();
    if (first.tag == Tag::Number)
        return "#";
    // The first candidate alone settles this. The "=" keeps a word apart from the class letters,
    // so that "a" as a word is not taken for "a", the adjective.
    if (!isOpenClass(first))
        return "=" + first.lemma;
    // The cheapest of all candidates sets the mark: with costs 1, 2 and 4 the limit is 3.5, and
    // the third leaves no letter.
    const double least = std::ranges::min(slot.candidates, {}, &Candidate::cost).cost;
    std::string kind;
    for (const Candidate& word : slot.candidates)
        if (isOpenClass(word) && word.cost <= least + Unlikely &&
            kind.find(shortClass(word)) == std::string::npos)
            kind += shortClass(word);
    // Sorted, so that the order of the candidates does not matter: noun and verb give "nv"
    // whichever comes first.
    std::ranges::sort(kind);
    return kind;
}

bool beginsClause(const std::string& kind)
{
    static constexpr std::string_view words[] = {"=,",   "=;",    "=:",     "=and",  "=but",
                                                 "=or",  "=that", "=if",    "=when", "=because",
                                                 "=who", "=so",   "=which", "=while"};
    return std::ranges::find(words, kind) != std::end(words);
}

} // namespace

ClassClues::ClassClues(const std::vector<Slot>& sentence) : slots(sentence)
{
    kinds.reserve(slots.size());
    std::ranges::transform(slots, std::back_inserter(kinds), kindOf);
    // Two signs for each word, for the left and the right of it in its clause; "0" is no verb. All
    // kinds must be there by now, because beginsClause and isVerb read them for words further on
    // too.
    for (std::size_t i = 0; i < slots.size(); ++i) {
        char left = '0', right = '0';
        // at is already lowered when kinds[at] is read, so the look starts just before i and does
        // nothing for the first word. It ends at the nearest sure verb or at a word that begins a
        // clause.
        for (std::size_t at = i; at-- > 0 && left == '0' && !beginsClause(kinds[at]);)
            if (isVerb(at))
                left = slots[at].candidates.front().tag == Tag::Verb ? 'v' : 'h';
        for (std::size_t at = i + 1; at < slots.size() && right == '0' && !beginsClause(kinds[at]); ++at)
            if (isVerb(at))
                right = 'v';
        verbs.push_back({left, right});
    }
}

bool ClassClues::isVerb(std::size_t word) const
{
    const Candidate& first = slots[word].candidates.front();
    // A full verb is sure only if its kind has no letters but v, V, d and p: "nv" could still be a
    // noun. Finite words with another tag count at once.
    return isFinite(first) &&
           (first.tag != Tag::Verb || kinds[word].find_first_not_of("vVdp") == std::string::npos);
}

const std::string& ClassClues::kind(std::size_t word) const
{
    static const std::string none = "-";
    // Callers pass i - 1 and i - 2 even for the first words. The unsigned number then wraps round
    // to a huge one, fails this test and gives "-", as a place behind the end does.
    return word < slots.size() ? kinds[word] : none;
}

const std::string& ClassClues::lemma(std::size_t word) const
{
    static const std::string none = "-";
    return word < slots.size() ? slots[word].candidates.front().lemma : none;
}

const Candidate& ClassClues::usualWord(std::size_t i, std::size_t candidate) const
{
    // at < i also fails when i - 1 or i - 2 wraps round. Two places are tried, so that one word
    // may stand between, as in "has not broken".
    const auto has = [&](std::size_t at) { return at < i && slots[at].candidates.front().tag == Tag::Have; };
    const bool isDone = has(i - 1) || has(i - 2);
    const auto isState = [&](Tag tag) { // "broken" is a quality, and what was done, but "has broken"
        return tag == Tag::Adjective || tag == Tag::Participle;
    };
    const std::vector<Candidate>& words = slots[i].candidates;
    const Tag tag = words[candidate].tag;
    const Candidate* usual = nullptr;
    // For a word that is not open, all candidates compete, whatever class was asked for. The
    // candidate itself passes the test in either case, so usual is set by the end; of equal costs
    // the earlier one stays.
    for (const Candidate& word : words)
        if ((!isOpen(i) || word.tag == tag || (!isDone && isState(word.tag) && isState(tag))) &&
            (!usual || word.cost < usual->cost))
            usual = &word;
    return *usual;
}

bool ClassClues::isOpen(std::size_t i) const
{
    const std::vector<Candidate>& words = slots[i].candidates;
    const auto isTime = [](const Candidate& word) { // "last year"
        return word.tag == Tag::Noun || word.tag == Tag::Adverb;
    };
    // A single candidate leaves nothing to choose, and one candidate from a closed class, or one
    // comparative, is enough to rule the word out.
    return closedClasses(words.front().lemma).empty() && !std::ranges::all_of(words, isTime) &&
           words.size() > 1 && std::ranges::all_of(words, [](const Candidate& word) {
               return (isOpenClass(word) && word.form != EnglishForm::Comparative) ||
                      word.tag == Tag::Interjection;
           });
}

ClassClues::Clues ClassClues::ofWord(std::size_t i, std::size_t candidate) const
{
    const Candidate& word = usualWord(i, candidate);
    const std::string is = shortClass(word);
    const std::string &own = kinds[i], &before = kind(i - 1), &behind = kind(i + 1);
    const std::string& twoBefore = i > 0 ? kind(i - 2) : before;
    const std::string& twoBehind = kind(i + 2);
    const std::string& end = lemma(slots.size() - 1);
    // Name and class go into each clue, so that the same neighbours count separately for a noun
    // and a verb, and a kind before the word is not mixed up with that kind behind it.
    const auto clue = [&](std::string_view kind) { return Clue(kind) << is; };
    return {(clue("k") << own).value(),
            (clue("w") << word.lemma).value(),
            (clue("k-") << own << before).value(),
            (clue("k+") << own << behind).value(),
            (clue("-+") << before << behind).value(),
            (clue("k-+") << own << before << behind).value(),
            (clue("--") << twoBefore << before).value(),
            (clue("k--") << own << twoBefore << before).value(),
            (clue("++") << behind << twoBehind).value(),
            (clue("k++") << own << behind << twoBehind).value(),
            (clue("w-") << lemma(i - 1)).value(),
            (clue("w+") << lemma(i + 1)).value(),
            (clue("ww-") << word.lemma << before).value(),
            (clue("ww+") << word.lemma << behind).value(),
            (clue("row") << own << twoBefore << before << behind).value(), // "flour and water."
            (clue("v") << verbs[i]).value(),
            (clue("vk") << verbs[i] << own).value(),
            (clue("v-") << verbs[i] << own << before).value(),
            (clue("end") << own << end).value(),
            (clue("c-") << countedAs(word) << before).value(),
            (clue("c+") << countedAs(word) << before << behind).value()};
}

ClassClues::Clues ClassClues::ofPair(std::size_t i, std::size_t candidateBefore, std::size_t candidate) const
{
    const Candidate& word = usualWord(i, candidate);
    // The first word has no previous one and stands in for it, so "wp" holds its own lemma, while
    // "-" as the first class marks the start.
    const Candidate& previous = i > 0 ? usualWord(i - 1, candidateBefore) : word;
    const std::string first = i > 0 ? shortClass(previous) : "-", second = shortClass(word);
    const auto clue = [&](std::string_view kind) { return Clue(kind) << first << second; };
    return {clue("p").value(),
            (clue("p+") << kind(i + 1)).value(),
            (clue("p-") << kind(i - 2)).value(),
            (clue("pw") << word.lemma).value(),
            (clue("wp") << previous.lemma).value(),
            (clue("c") << countedAs(previous) << countedAs(word)).value(),
            (clue("cp") << countedAs(previous) << countedAs(word) << kind(i - 2)).value()};
}

static RowCosts learntCosts(const std::vector<Slot>& slots, const ClueWeights& weights)
{
    RowCosts costs;
    const ClassClues clues(slots);
    const auto sum = [&](const ClassClues::Clues& all) {
        double cost = 0;
        for (const std::uint64_t clue : all)
            cost += weights.of(clue);
        return cost;
    };
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const std::size_t before = i > 0 ? slots[i - 1].candidates.size() : 1;
        std::vector<double>& words = costs.words.emplace_back(slots[i].candidates.size());
        // One flat row: with 3 candidates before, candidate 1 after candidate 2 is at 1 * 3 + 2 =
        // 5. The first word counts as having one candidate before it. Costs begin at 0 and stay so
        // where nothing is open.
        std::vector<double>& pairs = costs.pairs.emplace_back(words.size() * before);
        // A word that is not open still gets pair costs beside an open neighbour, because they
        // help to settle that neighbour.
        const bool isPairOpen = clues.isOpen(i) || (i > 0 && clues.isOpen(i - 1));
        for (std::size_t c = 0; c < words.size() && isPairOpen; ++c) {
            words[c] = clues.isOpen(i) ? sum(clues.ofWord(i, c)) : 0;
            for (std::size_t p = 0; p < before; ++p)
                pairs[c * before + p] = sum(clues.ofPair(i, p, c));
        }
    }
    return costs;
}

Row likeliestRow(const std::vector<Slot>& slots, const ClueWeights& weights)
{
    constexpr std::size_t Fewest = 3; // words that show anything, with the full stop
    const RowSearch search(slots);
    // Without weights, or with two slots such as "Stop" and its full stop, the rules decide alone.
    if (weights.isEmpty() || slots.size() < Fewest)
        return search.best();
    const RowCosts learnt = learntCosts(slots, weights);
    return search.best(&learnt);
}

} // namespace translation
