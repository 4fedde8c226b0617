// Translations put together from entries that occur within the query. The stretches of whole words that
// entries can translate are found first; of those the ones are chosen that cover most of the query, in as few
// parts as possible. Their translations take their places in the query.
#include "engine/patterns/pattern_translation.h"

#include "engine/search/text_keys.h"
#include "engine/text/comparable.h"
#include "engine/text/language.h"
#include "engine/text/text.h"
#include "engine/text/tokenizer.h"
#include "engine/values/value_generator.h"

#include <algorithm>

namespace mvtm {

namespace {

// A stretch of the query, what it is translated to and the entry that gave it. The two ways to
// translate leave `place` empty, and translate fills it in afterwards.
struct TranslatedPart
{
    Span place; // in the query
    std::u16string translation;
    // Offsets count from the beginning of the part. Assembly moves the source ones by place.offset
    // and the target ones by where the translation lands. Parts made from whole entries have none.
    std::vector<Span> sourceVariables, targetVariables; // within the part
    Hit::Source origin;
    int type; // SegmentType of the translation
    bool isPattern;
};

// Whether a punctuation mark stands at the same ends of both texts: if only one had it, the translation would
// get one too many or lose one.
bool haveSameEnds(std::u16string_view a, std::u16string_view b)
{
    // Reads the first and last character, so neither text may be empty. Which mark it is does not
    // matter here: "end." agrees with "end!", but not with "end".
    return isContent(a.front()) == isContent(b.front()) && isContent(a.back()) == isContent(b.back());
}

// The three sets run parallel: the same index holds the same mark in each. markIn depends on it,
// so a mark added to one set needs a counterpart at the same index in the other two.
constexpr std::u16string_view WesternMarks = u".,!?:;", JapaneseMarks = u"。、！？：；",
                              ChineseMarks = u"。，！？：；";

// A punctuation mark as the language writes it; any other character as it is.
char16_t markIn(const LanguageInfo& language, char16_t c)
{
    const auto marks = [](const LanguageInfo& of) {
        return of.tokenizer().WritesBlanks() ? WesternMarks
               : of.id == Japanese           ? JapaneseMarks
                                             : ChineseMarks;
    };
    // The index in the set that holds the mark picks its counterpart: the Western comma has index
    // 1 and becomes "、" for Japanese. A mark that two sets share has the same index in both, so
    // the order of the search does not matter.
    for (const std::u16string_view known : {WesternMarks, JapaneseMarks, ChineseMarks})
        if (const std::size_t place = known.find(c); place != known.npos)
            return marks(language)[place];
    return c;
}

int endOf(Span span)
{
    return span.offset + span.length;
}

// Covers the query by working backwards over its words. find asks translate for a stretch, and
// translate tries whole entries before patterns. The spans in `words` are offsets into `text`, a
// view of run.query, so the query must not change while the finder is in use.
class PartFinder
{
public:
    PartFinder(SearchRun& run, bool withPatterns)
        : run(run), text(run.query), words(run.source.tokenizer().Split(text)), withPatterns(withPatterns)
    {}

    // The parts of the best cover, from left to right.
    std::vector<TranslatedPart> find()
    {
        // Has to come before the first stretch is tried: translateByPatterns gives up at once
        // while the list is empty.
        if (withPatterns)
            collectPatterns();
        // best[i]: how the words from i on are covered best.
        struct Cover
        {
            // Letters and digits covered from here to the end of the query, without those in
            // variables, and the number of parts used for it.
            int characters = 0, parts = 0;
            std::size_t next = 0;               // where it goes on
            std::optional<TranslatedPart> part; // none: the word stays as it is
        };
        // The additional element behind the last word stands for the empty cover, so best[begin +
        // 1] and best[end] exist for the last word too.
        std::vector<Cover> best(words.size() + 1);
        // Goes from right to left because the cover from a word is built on the covers that begin
        // behind it, which must be final by then.
        for (std::size_t begin = words.size(); begin-- > 0;) {
            // The starting point is to leave this word as it is: that covers nothing and costs no
            // part.
            best[begin] = {best[begin + 1].characters, best[begin + 1].parts, begin + 1, std::nullopt};
            // Covered characters come first, the number of parts only breaks a tie: 12 characters
            // in three parts beat 9 in one, but 12 in two parts beat 12 in three.
            const auto isBetter = [&](int characters, int parts) {
                return characters != best[begin].characters ? characters > best[begin].characters
                                                            : parts < best[begin].parts;
            };
            // Longer stretches come first. As a later one must be strictly better, the longer one
            // stays when both characters and parts are equal.
            for (std::size_t end = longestStretch(begin); end > begin; --end) {
                const int characters = countContent(placeOf(begin, end)) + best[end].characters;
                const int parts = 1 + best[end].parts;
                // This count still includes the variables, so it is the most the stretch can
                // reach. If even that does not win, the lookup of entries is spared.
                if (!isBetter(characters, parts))
                    continue;
                std::optional<TranslatedPart> part = translate(begin, end);
                // Compared again with the real count: a stretch of 12 characters with 4 in a
                // variable is worth 8 and may lose now. The list in braces is evaluated from left
                // to right, so the variables are counted before the part is moved away.
                if (part && isBetter(characters - countVariables(*part), parts))
                    best[begin] = {characters - countVariables(*part), parts, end, std::move(part)};
            }
            run.listener.looked();
        }
        std::vector<TranslatedPart> cover;
        // Follows the chosen links from the first word. An uncovered word leads to the next one
        // and a part to the word behind it, so the parts come out in order and never overlap.
        for (std::size_t i = 0; i < words.size(); i = best[i].next)
            if (best[i].part)
                cover.push_back(std::move(*best[i].part));
        return cover;
    }

    // The letters and digits of a stretch: blanks and punctuation are nothing to translate.
    int countContent(Span place) const
    {
        return static_cast<int>(std::ranges::count_if(text.substr(place.offset, place.length), isContent));
    }

private:
    // No entry knows the words in the variables, so they do not count when parts are chosen.
    int countVariables(const TranslatedPart& part) const
    {
        int characters = 0;
        // The variables are relative to the part, so place.offset is added to find them in the
        // query. The part must have its place already.
        for (const Span variable : part.sourceVariables)
            characters += countContent({part.place.offset + variable.offset, variable.length});
        return characters;
    }

    Span placeOf(std::size_t begin, std::size_t end) const
    {
        // `end` is exclusive and must be greater than `begin`, since the last word is read at end
        // - 1. Whatever stands between the words belongs to the place.
        return {words[begin].offset, endOf(words[end - 1]) - words[begin].offset};
    }

    std::size_t longestStretch(std::size_t begin) const
    {
        // Bounds the number of stretches tried from each word. From word 5 of 100, the longest
        // ends before word 45.
        constexpr int mostWords = 40, mostCharacters = 60;
        std::size_t end = std::min(begin + mostWords, words.size());
        // Without blanks the length in characters counts as well. One word always remains, however
        // long it is, so the result is greater than `begin`.
        if (!run.source.tokenizer().WritesBlanks())
            while (end > begin + 1 && placeOf(begin, end).length > mostCharacters)
                --end;
        return end;
    }

    // Whether an entry that belongs to the beginning, the middle or the end of sentences can stand here.
    bool isAllowedAt(int position, std::size_t begin, std::size_t end) const
    {
        switch (position) {
        case AtBeginning:
            return begin == 0;
        case AtEnd:
            // Asks for letters and digits behind the stretch, not for words, so a closing mark may
            // follow: in "Press the red button." the stretch "red button" is at the end.
            return countContent(
                       {endOf(words[end - 1]), static_cast<int>(text.size()) - endOf(words[end - 1])}) == 0;
        case InMiddle:
            return begin > 0 && end < words.size();
        default:
            return true;
        }
    }

    std::optional<TranslatedPart> translate(std::size_t begin, std::size_t end)
    {
        const Span place = placeOf(begin, end);
        const std::u16string_view stretch = text.substr(place.offset, place.length);
        // Passing this test also means that the stretch is not empty, which haveSameEnds needs.
        if (countContent(place) == 0)
            return std::nullopt;
        // A whole entry has precedence over patterns for the same stretch, even if a pattern would
        // fit as well.
        std::optional<TranslatedPart> part = translateWhole(stretch, begin, end);
        if (!part && withPatterns)
            part = translateByPatterns(stretch, begin, end);
        if (part)
            part->place = place;
        return part;
    }

    std::optional<TranslatedPart> translateWhole(std::u16string_view stretch, std::size_t begin,
                                                 std::size_t end)
    {
        const std::uint32_t folding = run.options & (IgnoreCase | IgnoreSpaces | IgnorePunctuation);
        // The key only narrows down the rows. Different texts can share a key, so the texts
        // themselves are compared below.
        const std::uint32_t key = contentKey(stretch);
        std::vector<Candidate> candidates;
        run.forEachPart([&](int memory, const LanguageIndex::Part& part) {
            for (const Row row : part.rows->withContent(key))
                if (!part.isRemoved(row))
                    candidates.push_back(Candidate::of(100, memory, *part.rows, row));
        });
        const std::u16string wanted = comparableText(stretch, folding).text;
        return bestOf(
            std::move(candidates), [&](int memory, EntryRecord& entry) -> std::optional<TranslatedPart> {
                // bestOf passes on only entries that have both languages, so the results of find
                // can be dereferenced here and below.
                const SegmentRecord& source = *entry.find(run.source.id);
                // Tags give way to their values: "in <$city=Paris>" is compared as "in Paris".
                const std::u16string plain = textWithoutTags(source.text);
                if (!isAllowedAt(source.position, begin, end) ||
                    comparableText(plain, folding).text != wanted || !haveSameEnds(plain, stretch))
                    return std::nullopt;
                const SegmentRecord& target = *entry.find(run.target.id);
                return TranslatedPart{
                    {}, textWithoutTags(target.text), {}, {}, {memory, std::move(entry)}, target.type, false};
            });
    }

    // The pattern entries whose letters all occur in the query.
    void collectPatterns()
    {
        const LetterCounts letters(normalForm(text, false));
        run.forEachPart([&](int memory, const LanguageIndex::Part& part) {
            const IndexPart& rows = *part.rows;
            // `tagged` counts the rows with tags and not all rows; lettersBesideTags goes by the
            // same count.
            for (std::size_t tagged = 0; tagged < rows.taggedRows().size(); ++tagged) {
                const Row row = rows.taggedRows()[tagged];
                // The letters are checked before the text is unpacked, so rows that cannot fit
                // cost little.
                if (letters.include(rows.lettersBesideTags(tagged)) && !part.isRemoved(row))
                    patterns.push_back({Candidate::of(100, memory, rows, row), rows.text(row).unpacked(),
                                        rows.lettersBesideTags(tagged)});
            }
        });
    }

    std::optional<TranslatedPart> translateByPatterns(std::u16string_view stretch, std::size_t begin,
                                                      std::size_t end)
    {
        if (patterns.empty())
            return std::nullopt;
        // One matcher serves all patterns tried on this stretch, and translateByPattern uses it
        // again for the entry that is chosen.
        const PatternMatcher matcher(stretch, run.source, run.options);
        // The patterns were collected by the letters of the whole query. A stretch may have fewer,
        // so the quick test is repeated before the costlier match.
        const LetterCounts letters(normalForm(stretch, false));
        std::vector<Candidate> candidates;
        for (const PatternEntry& pattern : patterns)
            if (letters.include(pattern.letters) &&
                matcher.match(pattern.text, parsePatternText(pattern.text).tags))
                candidates.push_back(pattern.candidate);
        return bestOf(
            std::move(candidates), [&](int memory, EntryRecord& entry) -> std::optional<TranslatedPart> {
                if (!isAllowedAt(entry.find(run.source.id)->position, begin, end))
                    return std::nullopt;
                const std::u16string& pattern = entry.find(run.source.id)->text;
                // Each tag is replaced by a letter, so a tag at an end counts as a word there:
                // "<$a> costs <$b>." becomes "x costs x." and needs a stretch that ends with a
                // mark.
                if (!haveSameEnds(textWithMarks(pattern, parsePatternText(pattern).tags, u'x'), stretch))
                    return std::nullopt;
                auto translation = translateByPattern(run, matcher, stretch, memory, entry);
                if (!translation)
                    return std::nullopt;
                // Read before the entry is moved into the part.
                const int type = entry.find(run.target.id)->type;
                return TranslatedPart{{},
                                      std::move(translation->text),
                                      std::move(translation->sourceVariables),
                                      std::move(translation->targetVariables),
                                      {memory, std::move(entry)},
                                      type,
                                      true};
            });
    }

    // What the best entry gives that has both texts and that `use` accepts.
    template <typename Use> std::optional<TranslatedPart> bestOf(std::vector<Candidate> candidates, Use use)
    {
        // With the best in front, the first one accepted ends the search, and the entries of worse
        // candidates are not read.
        std::ranges::sort(candidates,
                          [](const Candidate& a, const Candidate& b) { return a.isBetterThan(b); });
        for (const Candidate& candidate : candidates) {
            run.listener.looked();
            for (EntryRecord& entry : run.memory(candidate.memory).entries({&candidate.id, 1})) {
                const SegmentRecord* target = entry.find(run.target.id);
                if (entry.find(run.source.id) && target && !target->text.empty())
                    if (std::optional<TranslatedPart> part = use(candidate.memory, entry))
                        return part;
            }
        }
        return std::nullopt;
    }

    // Keeps the unpacked text, because the same pattern is tried on many stretches of the query.
    struct PatternEntry
    {
        Candidate candidate;
        std::u16string text;
        LetterCounts letters; // beside the tags
    };

    SearchRun& run;
    const std::u16string_view text;
    const std::vector<Span> words;
    const bool withPatterns;
    std::vector<PatternEntry> patterns;
};

// Puts the translations into the query.
class Assembly
{
public:
    // Writes the target from left to right: the query up to a part, the part, and at last the
    // rest. The parts must be in order and must not overlap, as find returns them. The source text
    // is the query itself, so places in the query hold for it unchanged.
    Assembly(const SearchRun& run, const std::vector<TranslatedPart>& parts)
        : run(run), writesBlanks(run.target.tokenizer().WritesBlanks())
    {
        source = {run.source.id, run.query, {}, {}};
        target.language = run.target.id;
        int position = 0;
        for (const TranslatedPart& part : parts) {
            appendQuery(position, part.place.offset, position > 0);
            appendPart(part);
            position = endOf(part.place);
        }
        appendQuery(position, static_cast<int>(run.query.size()), false);
        // appendPart adds one span for each part in the same order, so matched[i] belongs to
        // parts[i].
        for (std::size_t i = 0; i < parts.size(); ++i)
            run.target.GetGenerator().AdjustInitialCase(target.text, target.matched[i].offset,
                                                        {parts[i].translation, parts[i].type});
    }

    HitText source, target;

private:
    // Words that no entry covers stay. Blanks and punctuation beside parts are written as the target language
    // does.
    void appendQuery(int begin, int end, bool isBetweenParts)
    {
        const std::u16string_view rest = std::u16string_view(run.query).substr(begin, end - begin);
        const bool isBlank = CountSpaces(rest, 0) == rest.size();
        const bool hasSameMarks = run.source.tokenizer().WritesBlanks() == writesBlanks;
        // An ellipsis is copied, since replacing mark by mark would turn "..." into "。。。".
        const bool isEllipsis = rest.find(u"..") != rest.npos;
        // Copied unchanged are untranslated words, ellipses and everything between languages alike
        // in writing blanks. The exception is a mere blank between two parts, which goes on below
        // and is reduced to one blank or none.
        if (isEllipsis || std::ranges::any_of(rest, isContent) ||
            (hasSameMarks && !(isBlank && isBetweenParts))) {
            target.text += rest;
            return;
        }
        // Parts that touch leave an empty rest, which counts as blank. So two neighbouring parts
        // from a language without blanks are separated in one that writes them.
        bool needsBlank = isBlank;
        for (const char16_t c : rest) {
            const char16_t mark = markIn(run.target, c);
            needsBlank |= mark != c;
            // Between parts the blanks are dropped here and at most one is added below. "，"
            // becomes ", " in a language with blanks, and ", " becomes "、" in Japanese.
            if (!IsSpace(c) || !isBetweenParts)
                target.text += mark;
        }
        if (isBetweenParts && writesBlanks && needsBlank)
            target.text += u' ';
    }

    void appendPart(const TranslatedPart& part)
    {
        const auto shifted = [](Span span, int offset) { return Span{span.offset + offset, span.length}; };
        // Taken before the translation is appended: with 10 characters written so far, a variable
        // at 3 in the part is at 13 in the target.
        const int start = static_cast<int>(target.text.size());
        source.matched.push_back(part.place);
        target.matched.push_back({start, static_cast<int>(part.translation.size())});
        for (const Span variable : part.sourceVariables)
            source.parts.push_back(shifted(variable, part.place.offset));
        for (const Span variable : part.targetVariables)
            target.parts.push_back(shifted(variable, start));
        target.text += part.translation;
    }

    const SearchRun& run;
    const bool writesBlanks;
};

} // namespace

// Adds at most one hit, made of the best cover. Patterns take part only for PartialPattern, and
// then a cover without a single pattern is dropped.
void searchParts(SearchRun& run, std::uint32_t method)
{
    PartFinder finder(run, method == PartialPattern);
    std::vector<TranslatedPart> parts = finder.find();
    const bool usesPattern = std::ranges::any_of(parts, &TranslatedPart::isPattern);
    if (parts.empty() || (method == PartialPattern && !usesPattern))
        return;
    // A single part from an entry that was already found would only show that entry again.
    if (parts.size() == 1 && run.isFound(parts[0].origin.memory, parts[0].origin.entry.id))
        return;

    int covered = 0;
    for (const TranslatedPart& part : parts)
        covered += finder.countContent(part.place);
    // Cannot be zero here, because translate refuses stretches without letters or digits and at
    // least one part exists. The score is rounded down: 2 of 3 characters give 66. Unlike in find,
    // the variables count as covered.
    const int all = finder.countContent({0, static_cast<int>(run.query.size())});
    Assembly assembly(run, parts);
    Hit hit{.method = method, .score = 100 * covered / all};
    hit.texts = {std::move(assembly.source), std::move(assembly.target)};
    for (TranslatedPart& part : parts)
        hit.entries.push_back(std::move(part.origin));
    if (hit.score >= run.request.minimumScore && run.isNewTranslation(hit))
        run.add(std::move(hit));
}

} // namespace mvtm
