/*
 * Chooses one candidate for every word of a sentence so that the sum of the costs is lowest. The
 * search works out once what each candidate costs behind each candidate of the word before. A run
 * then goes through the slots from left to right and keeps, for each candidate and each state of
 * the verb, the cheapest way there. The states follow the clauses, so that a missing verb or one
 * too many has its price. At the end the row is read backwards along the stored steps.
 */
#include "outside/translation_server/english_row.h"

#include "outside/translation_server/english_neighbours.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <array>

namespace translation {

namespace {

// Whether the sentence has its verb. A relative clause has one of its own.
enum VerbState { Missing, Found, MissingInside, FoundInside, MayRepeat, MayRepeatInside, VerbStates };

// Gives the state behind `word` and what the step adds to the cost of the pair. The first test
// that fits decides, so their order matters. "When the phone rang, he left": "When" leads from
// Missing to MissingInside, "rang" back to Missing, the comma changes nothing, and "left" leads to
// Found.
std::pair<VerbState, double> after(VerbState state, const Candidate& previous, const Candidate& word,
                                   bool isQuestion)
{
    if (isQuestion && (word.tag == Tag::Do || word.tag == Tag::Modal)) // "does it start": its verb is to come
        return {state, 0};
    constexpr double SecondVerb = 2.5;
    if (isQuestion && word.tag == Tag::Question && state == Missing)
        return {state, 0};
    // "the product you ordered": a clause without a relative pronoun.
    const bool isContact = previous.tag == Tag::Noun && word.tag == Tag::Pronoun && state == Missing &&
                           isOneOf(word.lemma, {"i", "you", "he", "she", "we", "they"});
    if (isContact && !isQuestion)
        return {MissingInside, 0};
    // The state remembers the main clause while another clause is open: from Missing it goes to
    // MissingInside, and the inner verb leads back to Missing; from Found it goes to FoundInside.
    const bool newClause =
        word.tag == Tag::Relative || word.tag == Tag::Subordinator || word.tag == Tag::Question;
    if (newClause && (state == MayRepeat || state == MayRepeatInside))
        return {MayRepeatInside, 0};
    if (newClause)
        return {state == Missing || state == MissingInside ? MissingInside : FoundInside, 0};
    constexpr double SentenceWithoutVerb = 3; // "The road opened in June; this cut the journey"
    if (word.lemma == ";" && !isQuestion && (state == Missing || state == MissingInside))
        return {Missing, SentenceWithoutVerb};
    constexpr double ClauseWithoutVerb = 0.9; // "It stopped after a day, and the shop refused …"
    if (word.tag == Tag::Coordinator && previous.lemma == "," && state == Missing && !isQuestion &&
        isOneOf(word.lemma, {"and", "but"}))
        return {state, ClauseWithoutVerb};
    // A joint behind a verb allows one more at no cost: "It stopped and fell" goes Found,
    // MayRepeat, Found. A clause inside ends here as well; a mark that cuts it off before its verb
    // costs 2, a coordinator nothing.
    if (word.tag == Tag::Coordinator || word.tag == Tag::Punctuation)
        return {state == Found || state == FoundInside || state == MayRepeatInside ? MayRepeat
                : state == MissingInside                                           ? Missing
                                                                                   : state,
                (state == MissingInside || state == FoundInside || state == MayRepeatInside) &&
                        word.tag == Tag::Punctuation
                    ? 2.0
                    : 0}; // "When the phone rings,"
    const bool isHelped = previous.tag == Tag::Modal || previous.tag == Tag::Do || previous.tag == Tag::To ||
                          previous.tag == Tag::Not ||
                          (previous.tag == Tag::Adverb && word.tag == Tag::Verb) ||
                          (previous.tag == Tag::Pronoun && !isQuestion); // "is this seat free"
    const bool isSameVerb = word.form == EnglishForm::Base &&            // "would open" is one
                            (previous.tag == Tag::Modal || previous.tag == Tag::Not) &&
                            word.tag != Tag::Modal;
    // "you like it": a subject is followed by its verb.
    constexpr double WithoutItsVerb = 3;
    // In "you like it" the step to "like" costs 3 as a preposition and nothing as a verb.
    const bool lacksVerb = state != Found && state != FoundInside &&
                           isOneOf(previous.lemma, {"i", "you", "he", "she", "we", "they"});
    if (word.tag == Tag::Preposition && previous.tag == Tag::Pronoun && lacksVerb)
        return {state, WithoutItsVerb};
    if (!isFinite(word) || previous.tag == Tag::To || isSameVerb)
        return {state, 0};
    // "He said the file was lost": what is said has a verb of its own.
    static constexpr std::string_view saying[] = {
        "say",      "think",  "believe", "know",      "hope",   "suggest", "feel",         "find", "show",
        "announce", "report", "doubt",   "make sure", "ensure", "check",   "keep in mind", "mean"};
    // After "said" the state is MayRepeat, so the "was" in "He said the file was lost" costs
    // nothing; behind "Found" it would cost 2.5.
    const VerbState found = word.tag == Tag::Verb && std::ranges::find(saying, word.lemma) != std::end(saying)
                                ? MayRepeat
                                : Found;
    switch (state) {
    case Missing:
    case MayRepeat:
    case FoundInside:
        return {found, 0};
    case MissingInside:
        return {Missing, 0};
    case MayRepeatInside:
        return {MayRepeat, 0};
    default:
        return {state, isHelped ? 0 : SecondVerb};
    }
}

struct Step
{
    static constexpr double Never = 1e9;
    double cost = Never;
    std::size_t previous = 0;
    VerbState previousState = Missing;
};
using Steps = std::vector<std::array<Step, VerbStates>>; // by candidate

// The row of candidates that ends best, read backwards.
Row cheapest(const std::vector<Slot>& slots, const std::vector<Steps>& steps)
{
    constexpr double WithoutVerb = 3;
    const Candidate& last = slots.back().candidates.front();
    const bool isSentence = last.tag == Tag::Punctuation && last.lemma != ":";
    std::size_t at = 0;
    VerbState state = Missing;
    double best = Step::Never;
    for (std::size_t c = 0; c < slots.back().candidates.size(); ++c)
        for (int s = 0; s < VerbStates; ++s) {
            const bool missing = s == Missing || s == MissingInside;
            const bool missingInside = s == FoundInside || s == MayRepeatInside; // "when a bus crashed"
            // A sentence without its main verb pays 3, one whose inner clause lacks its verb 3.6.
            // A row that ends in a word or in ":" pays neither.
            const double cost = steps.back()[c][s].cost + (!isSentence     ? 0
                                                           : missing       ? WithoutVerb
                                                           : missingInside ? WithoutVerb * 1.2
                                                                           : 0);
            if (cost < best)
                best = cost, at = c, state = VerbState(s);
        }
    std::vector<std::size_t> row(slots.size());
    // The step of a slot names the candidate and the state of the slot before, so both are taken
    // over before i goes down.
    for (std::size_t i = slots.size(); i-- > 0;) {
        row[i] = at;
        const Step& step = steps[i][at][state];
        at = step.previous;
        state = step.previousState;
    }
    return {std::move(row), best};
}

} // namespace

// What stands before the first word
static const std::vector<Candidate>& candidatesBefore(const std::vector<Slot>& slots, std::size_t i)
{
    static const std::vector<Candidate> start = {{Tag::Punctuation, EnglishForm::Base, {}, {}, 0}};
    return i > 0 ? slots[i - 1].candidates : start;
}

// Keeps a reference: the sentence has to outlive the search and stay unchanged, since `following`
// is worked out from it here.
RowSearch::RowSearch(const std::vector<Slot>& sentence) : slots(sentence), following(sentence.size())
{
    const bool isQuestion = !slots.empty() && slots.back().candidates.front().lemma == "?";
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const std::vector<Candidate>& before = candidatesBefore(slots, i);
        following[i].reserve(before.size() * slots[i].candidates.size());
        // The order of the loops fixes the index of a pair, c * before.size() + p. With two
        // candidates before and three here, c = 2 and p = 1 give 5. best() reads the costs by this
        // index.
        for (const Candidate& next : slots[i].candidates)
            for (const Candidate& previous : before)
                following[i].push_back(disagreement({slots, i, previous, next}, isQuestion) +
                                       followCost({previous.tag, previous.form}, {next.tag, next.form}));
    }
}

// An empty sentence gives an empty row with cost 0. `more` may be null; otherwise it needs an
// entry for each candidate and each pair, as it is read without a check. The first slot has one
// pair for each candidate.
Row RowSearch::best(const RowCosts* more) const
{
    if (slots.empty())
        return {};
    Steps begun(1);
    begun[0][Missing].cost = 0;
    std::vector<Steps> steps(slots.size());
    const bool isQuestion = slots.back().candidates.front().lemma == "?";
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const std::vector<Candidate>& before = candidatesBefore(slots, i);
        const Steps& stepsBefore = i > 0 ? steps[i - 1] : begun;
        steps[i].resize(slots[i].candidates.size());
        for (std::size_t c = 0; c < slots[i].candidates.size(); ++c)
            for (std::size_t p = 0; p < before.size(); ++p) {
                const Candidate &previous = before[p], &next = slots[i].candidates[c];
                const std::size_t pair = c * before.size() + p;
                const double pairCost =
                    next.cost + following[i][pair] + (more ? more->words[i][c] + more->pairs[i][pair] : 0);
                for (int state = 0; state < VerbStates; ++state) {
                    const double costBefore = stepsBefore[p][state].cost;
                    if (costBefore >= Step::Never)
                        continue;
                    const auto [reached, atVerb] = after(VerbState(state), previous, next, isQuestion);
                    const double cost = costBefore + (atVerb + pairCost);
                    // At equal cost the way found first stays, so the order of the candidates
                    // decides a tie.
                    if (cost < steps[i][c][reached].cost)
                        steps[i][c][reached] = {cost, p, VerbState(state)};
                }
            }
    }
    return cheapest(slots, steps);
}

} // namespace translation
