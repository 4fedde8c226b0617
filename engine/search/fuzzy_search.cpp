// Similar sentences. Every entry of a possible length is looked at: the letters of both texts tell for nearly
// all of them that they are too different, which costs a few nanoseconds each, and only the rest is compared.
#include "engine/search/search_run.h"
#include "engine/search/similarity.h"

#include "engine/patterns/pattern_tags.h"
#include "engine/text/alignment.h"
#include "engine/text/language.h"

#include <algorithm>
#include <queue>

namespace mvtm {

namespace {

class SimilarEntries
{
public:
    SimilarEntries(SearchRun& run, int minimumScore)
        : run(run), query(run.query, run.source, run.options), minimumScore(minimumScore)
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
        for (int memory = 0; memory < run.memoryCount(); ++memory)
            if (const LanguageIndex* index = run.index(memory))
                for (const LanguageIndex::Part& part : index->parts)
                    if (part.rows->size() > 0)
                        longest = std::max(longest, part.rows->normalForm(part.rows->size() - 1).size());
        return longest;
    }

    void lookAt(std::size_t length)
    {
        for (int memory = 0; memory < run.memoryCount(); ++memory)
            if (const LanguageIndex* index = run.index(memory))
                for (const LanguageIndex::Part& part : index->parts)
                    lookAt(length, memory, part);
    }

    void lookAt(std::size_t length, int memory, const LanguageIndex::Part& part)
    {
        const RowRange range = part.rows->withLengths(length, length);
        for (Row row = range.begin; row < range.end; ++row) {
            if (!query.canReach(minimumScore, length, part.rows->letters(row)))
                continue;
            run.listener.looked();
            int score = query.compare(part.rows->normalForm(row), minimumScore);
            if (score < minimumScore || part.isRemoved(row) || run.isFound(memory, part.rows->id(row)))
                continue;
            score = query.refine(score, textWithoutTags(part.rows->text(row).unpacked()));
            if (score < minimumScore)
                continue;
            candidates.push_back(
                {score, part.rows->info(row), memory, part.rows->date(row), part.rows->id(row)});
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
