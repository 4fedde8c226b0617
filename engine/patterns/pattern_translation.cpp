/*
 * Sifts the tagged rows of the index down to those that match the query and builds a translation
 * from each entry kept. searchPatterns collects the candidates and gives run.addBest a callback,
 * which calls translateByPattern to fill the target text's places. A variable that is no value can
 * start a nested search over its own words, which may come back to searchPatterns, so the
 * functions recurse until run.depth stops them.
 */
#include "engine/patterns/pattern_translation.h"

#include "engine/text/analyzed_segment.h"
#include "engine/text/language.h"
#include "engine/text/text.h"
#include "engine/values/value_generator.h"
#include "engine/values/value_recognizer.h"

#include <algorithm>

namespace mvtm {

namespace {

// At this depth translationFromMemory answers none, and the variable keeps the words of the query.
constexpr int deepestRecursion = 5;

// For each tag of the first text the index of the tag with the same name in the second; none when one is
// missing.
std::optional<std::vector<std::size_t>> pairTags(const std::vector<PatternTag>& first,
                                                 const std::vector<PatternTag>& second)
{
    // Names are compared normalised and in lower case, so a tag named «N» in one text pairs with
    // «n» in the other.
    const auto nameOf = [](const PatternTag& tag) {
        std::u16string name = tag.name;
        NormalizeAndLower(name);
        return name;
    };
    std::vector<std::size_t> partners;
    for (const PatternTag& tag : first) {
        const auto partner = std::ranges::find(second, nameOf(tag), nameOf);
        if (partner == second.end())
            return std::nullopt;
        partners.push_back(partner - second.begin());
    }
    return partners;
}

// «10» comes behind «9».
bool isNameBefore(const std::u16string& a, const std::u16string& b)
{
    return a.size() != b.size() ? a.size() < b.size() : a < b;
}

std::optional<std::u16string> translationFromMemory(SearchRun& run, std::u16string_view text, int memory,
                                                    std::int64_t entryId)
{
    if ((run.options & RecursivePatterns) == 0 || run.depth >= deepestRecursion)
        return std::nullopt;
    // A run of its own collects the hits for these few words, apart from those of the outer run.
    SearchRun inner(run, text);
    // Keeps the nested search from using the entry that is being filled: searchPatterns passes
    // over what isFound.
    inner.markAsFound(memory, entryId);
    searchEqual(inner, Exact);
    // Equal entries come first; patterns are tried only while the run still takes hits.
    if (inner.room() > 0)
        searchPatterns(inner);
    std::vector<Hit> hits = inner.takeHits();
    if (hits.empty())
        return std::nullopt;
    // texts[1] is the target side, in the order in which searchPatterns sets the texts of a hit.
    return std::move(hits[0].texts[1].text);
}

} // namespace

std::optional<PatternTranslation> translateByPattern(SearchRun& run, const PatternMatcher& stretch,
                                                     std::u16string_view stretchText, int memory,
                                                     const EntryRecord& entry)
{
    const SegmentRecord *source = entry.find(run.source.id), *target = entry.find(run.target.id);
    if (!source || !target)
        return std::nullopt;
    const std::vector<PatternTag> sourceTags = parsePatternText(source->text).tags;
    const std::vector<PatternTag> targetTags = parsePatternText(target->text).tags;
    const auto partners = pairTags(sourceTags, targetTags);
    // pairTags only proves that each source tag has a partner. With two source tags and three
    // target tags it would succeed too, and one place would have nothing to fill it.
    if (!partners || sourceTags.size() != targetTags.size())
        return std::nullopt;
    const auto variables = stretch.match(source->text, sourceTags);
    if (!variables)
        return std::nullopt;

    // The places stand in the order of targetTags, so the index of a tag there, as pairTags gives
    // it, is also its place number in the translation.
    std::vector<Span> places;
    for (const PatternTag& tag : targetTags)
        places.push_back({static_cast<int>(tag.start), static_cast<int>(tag.end - tag.start)});
    AnalyzedSegment translation(target->text, std::move(places));
    std::vector<std::size_t> order;
    for (std::size_t i = 0; i < variables->size(); ++i) {
        order.push_back(i);
        const int place = static_cast<int>((*partners)[i]);
        const Span variable = (*variables)[i];
        const std::u16string_view words = stretchText.substr(variable.offset, variable.length);
        RecognizedValue value;
        if (run.source.GetRecognizer().RecognizeWhole(value, run.options & (FillNumbers | FillDates), words,
                                                      0, words.size()))
            run.target.GetGenerator().Generate(value, place, translation);
        // Also reached when a value was recognised but the generator left the place unfilled.
        if (!translation.isFilled(place))
            translation.ReplaceToken(
                place, translationFromMemory(run, words, memory, entry.id).value_or(std::u16string(words)));
    }

    // Sorts indices rather than the variables, because each index is needed for both the source
    // span and, through partners, the target span.
    std::ranges::sort(order, isNameBefore,
                      [&](std::size_t i) -> const std::u16string& { return sourceTags[i].name; });
    PatternTranslation result{translation.text(), {}, {}};
    // The target spans are read after the last place is filled, since a replacement of another
    // length shifts what stands behind it.
    for (const std::size_t i : order) {
        result.sourceVariables.push_back((*variables)[i]);
        result.targetVariables.push_back(translation.variables()[(*partners)[i]]);
    }
    return result;
}

// Pattern entries are few, so each is looked at whose letters all occur in the query.
void searchPatterns(SearchRun& run)
{
    const LetterCounts letters(normalForm(run.query, false));
    const PatternMatcher matcher(run.query, run.source, run.options);
    const auto fits = [&](const PackedText& packed) {
        const std::u16string text = packed.unpacked();
        return matcher.match(text, parsePatternText(text).tags).has_value();
    };
    std::vector<Candidate> candidates;
    run.forEachPart([&](int memory, const LanguageIndex::Part& part) {
        const IndexPart& rows = *part.rows;
        for (std::size_t tagged = 0; tagged < rows.taggedRows().size(); ++tagged) {
            const Row row = rows.taggedRows()[tagged];
            run.listener.looked();
            // The cheap tests stand first; only a row that passes them has its text unpacked,
            // parsed and matched.
            if (letters.include(rows.lettersBesideTags(tagged)) && !part.isRemoved(row) &&
                !run.isFound(memory, rows.id(row)) && fits(rows.text(row)))
                candidates.push_back(Candidate::of(100, memory, rows, row));
        }
    });
    run.addBest(Pattern, std::move(candidates), [&](Hit& hit) {
        auto translation =
            translateByPattern(run, matcher, run.query, hit.entries[0].memory, hit.entries[0].entry);
        // A source text that matches is not enough: the entry may lack a target text, or its tags
        // may not pair up.
        if (!translation)
            return false;
        hit.texts = {HitText::covered(run.source.id, run.query),
                     HitText::covered(run.target.id, std::move(translation->text))};
        hit.texts[0].parts = std::move(translation->sourceVariables);
        hit.texts[1].parts = std::move(translation->targetVariables);
        return run.isNewTranslation(hit);
    });
}

} // namespace mvtm
