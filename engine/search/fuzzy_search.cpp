// Similar sentences. Every entry of a possible length is looked at: the letters of both texts tell for most
// of them that they are too different, the words for nearly all others, which costs a few nanoseconds each,
// and only the rest is compared.
#include "engine/search/search_run.h"
#include "engine/search/similarity.h"
#include "engine/search/word_bounds.h"

#include "engine/patterns/pattern_tags.h"
#include "engine/text/alignment.h"
#include "engine/text/language.h"
#include "engine/text/tokenizer.h"

#include <algorithm>
#include <map>
#include <queue>

namespace mvtm {

namespace {

class SimilarEntries
{
public:
    SimilarEntries(SearchRun& run, int minimumScore)
        : run(run), query(run.query, run.source, run.options), minimumScore(minimumScore),
          hasWords(run.source.tokenizer().WritesBlanks()), queryWords(query.normalForm())
    {}

    std::vector<Candidate> find()
    {
        const std::size_t shortest = query.shortestFor(minimumScore);
        const std::size_t longest = std::min(query.longestFor(minimumScore), longestText());
        if (query.length() == 0)
            return {};
        // Texts of the query's length first: when there is no room for all, good hits soon raise the bar for
        // the rest.
        const std::size_t total = longest >= shortest ? longest - shortest + 1 : 0;
        std::size_t done = 0;
        for (std::size_t difference = 0; done < total; ++difference) {
            if (query.length() >= shortest + difference && query.length() - difference <= longest) {
                lookAt(query.length() - difference);
                run.listener.reached(++done, total);
            }
            if (difference > 0 && query.length() + difference <= longest) {
                lookAt(query.length() + difference);
                run.listener.reached(++done, total);
            }
        }
        return std::move(candidates);
    }

private:
    std::size_t longestText()
    {
        std::size_t longest = 0;
        run.forEachPart(
            [&](int, const LanguageIndex::Part& part) { longest = std::max(longest, part.rows->longest()); });
        return longest;
    }

    void lookAt(std::size_t length)
    {
        run.forEachPart([&](int memory, const LanguageIndex::Part& part) { lookAt(length, memory, part); });
    }

    void lookAt(std::size_t length, int memory, const LanguageIndex::Part& part)
    {
        const RowRange range = part.rows->withLengths(length, length);
        WordBounds* const bounds =
            hasWords ? &wordBounds.try_emplace(part.rows.get(), queryWords, *part.rows).first->second
                     : nullptr;
        const std::span<const LetterCounts> letters = part.rows->letters(range);
        const IndexPart::NeighbouringWords words(*part.rows, hasWords ? range : RowRange());
        for (Row row = range.begin; row < range.end; ++row) {
            if (!query.canReach(minimumScore, length, letters[row - range.begin]))
                continue;
            run.listener.looked();
            if (bounds && !bounds->canBeWithin(query.mostEdits(minimumScore, length), words[row]))
                continue;
            int score = bounds ? query.compare(PackedText(part.rows->joinedWords(row)), minimumScore)
                               : query.compare(part.rows->normalForm(row), minimumScore);
            if (score < minimumScore || part.isRemoved(row) || run.isFound(memory, part.rows->id(row)))
                continue;
            score = query.refine(score, textWithoutTags(part.rows->text(row).unpacked()));
            if (score < minimumScore)
                continue;
            candidates.push_back(Candidate::of(score, memory, *part.rows, row));
            raiseMinimum(score);
        }
    }

    // When as many hits are found as there is room for, worse ones need not be looked for.
    void raiseMinimum(int score)
    {
        bestScores.push(score);
        if (bestScores.size() > run.room())
            bestScores.pop();
        if (bestScores.size() == run.room())
            minimumScore = std::max(minimumScore, bestScores.top());
    }

    SearchRun& run;
    const Similarity query;
    int minimumScore;
    const bool hasWords; // the language's normal forms are lists of words
    const QueryWords queryWords;
    std::map<const IndexPart*, WordBounds> wordBounds;
    std::vector<Candidate> candidates;
    std::priority_queue<int, std::vector<int>, std::greater<>> bestScores; // the worst of them on top
};

} // namespace

void searchSimilar(SearchRun& run)
{
    const int minimumScore = std::max(run.request.minimumScore, 1);
    if (minimumScore > 99)
        return;
    run.addBest(Fuzzy, SimilarEntries(run, minimumScore).find(), [&](Hit& hit) {
        HitText& text = hit.texts[0];
        text.matched.clear();
        for (const AlignedSpans& spans : AlignWords(run.query, text.text, run.source, run.options))
            text.matched.push_back(spans.second);
        return true;
    });
}

} // namespace mvtm
