/*
 * Searches sentences for terms with a set of regular expressions and returns those that pass as
 * candidates. The expressions are compiled once, each sentence is converted from code page 932 to
 * UTF-16 for matching, and the finds are converted back and filtered at the end. A stop by
 * progress yields nothing, even at the last report.
 */
#include "client/tdic/defined_words/extractor.h"

#include "client/tdic/defined_words/word_texts.h"
#include "platform/text/cp932.h"
#include "platform/text/script_regex.h"

#include <algorithm>
#include <set>

using platform::ScriptRegex;

namespace {

void collect(const std::u16string& sentence, const ScriptRegex& expression, int group,
             std::set<std::u16string>& found)
{
    ScriptRegex::Status status{};
    for (std::size_t from = 0; from <= sentence.size();) {
        const auto match = expression.find(sentence, from, status);
        // group counts from 1 and must not be 0, as groups[group - 1] is read below. An expression
        // with too few groups finds nothing.
        if (!match || match->groups.size() < std::size_t(group))
            return;
        // A group in an optional or alternative part may have taken no part in the match.
        if (const auto& part = match->groups[std::size_t(group) - 1]; part && part->length > 0)
            found.insert(sentence.substr(part->start, part->length));
        // An empty match moves on by one character, or the loop would find it for ever: a match at
        // 4 continues at 7 with length 3, at 5 with length 0.
        from = match->whole.start + std::max<std::size_t>(match->whole.length, 1);
    }
}

} // namespace

std::optional<std::vector<std::string>> CdefwordExtractor::Run(const DefwordProgress& progress) const
{
    struct Search
    {
        ScriptRegex expression;
        int group;
    };
    std::vector<Search> searches;
    // A pattern that does not compile is passed over, and the others still work.
    for (const DdefwordExtractMatchingInfo& entry : patterns)
        if (ScriptRegex expression; expression.compile(entry.pattern, false) == ScriptRegex::Status::Ok)
            searches.push_back({std::move(expression), entry.group});

    // The set removes repeated finds across all sentences and patterns, and gives the candidates
    // their order, by UTF-16 values.
    std::set<std::u16string> found;
    for (std::size_t i = 0; i < sentences.size(); ++i) {
        const std::u16string sentence = platform::fromCp932(sentences[i]);
        for (const Search& search : searches)
            collect(sentence, search.expression, search.group, found);
        if (!progress(std::int64_t(i + 1), std::int64_t(sentences.size())))
            return std::nullopt;
    }
    std::vector<std::string> candidates;
    // The check comes after the conversion, so it judges the very text that is returned.
    for (const std::u16string& text : found)
        if (std::string candidate = platform::toCp932(text).text; IsDefwordCandidate(candidate, direction))
            candidates.push_back(std::move(candidate));
    return progress(1, 1) ? std::optional(std::move(candidates)) : std::nullopt;
}
