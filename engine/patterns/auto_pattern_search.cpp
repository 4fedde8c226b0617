// Automatic patterns: an entry that differs from the query in one number, date, time or weekday translates
// it, with the query's value written in the place of its own.
#include "engine/patterns/value_change.h"

#include "engine/patterns/pattern_tags.h"
#include "engine/search/search_run.h"
#include "engine/search/text_keys.h"
#include "engine/text/folding.h"
#include "engine/text/language.h"
#include "engine/text/tokenizer.h"

#include <algorithm>

namespace mvtm {

void searchAutoPatterns(SearchRun& run)
{
    const std::uint32_t frame =
        frameKey(normalForm(run.query, run.source.tokenizer().WritesBlanks()), run.source);
    std::vector<Candidate> candidates;
    if (frame != NoFrame)
        run.forEachPart([&](int memory, const LanguageIndex::Part& part) {
            for (const Row row : part.rows->withFrame(frame))
                if (!part.isRemoved(row) && !run.isFound(memory, part.rows->id(row)))
                    candidates.push_back(Candidate::of(100, memory, *part.rows, row));
        });

    // «Page 1» to «Page 9999» all have one frame and all lead to the same translation: the best of them will
    // do.
    constexpr std::size_t mostTried = 500;
    if (candidates.size() > mostTried) {
        std::ranges::nth_element(candidates, candidates.begin() + mostTried,
                                 [](const Candidate& a, const Candidate& b) { return a.isBetterThan(b); });
        candidates.resize(mostTried);
    }
    run.addBest(AutoPattern, std::move(candidates), [&](Hit& hit) {
        const std::u16string text = textWithoutTags(hit.texts[0].text);
        const std::optional<ValueChange> change = findValueChange(text, run.query, run.source, run.options);
        if (!change)
            return false;
        std::u16string translation = textWithoutTags(hit.texts[1].text);
        const std::optional<Span> place = replaceValue(translation, *change, run.target);
        if (!place)
            return false;
        hit.texts = {HitText::covered(run.source.id, run.query),
                     HitText::covered(run.target.id, std::move(translation))};
        hit.texts[0].parts = {change->place};
        hit.texts[1].parts = {*place};
        return run.isNewTranslation(hit);
    });
}

} // namespace mvtm
