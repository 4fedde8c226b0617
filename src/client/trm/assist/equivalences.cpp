/*
 * Pairs the words of a sentence with those of its translation and writes them as ruby markup.
 * read() unpacks the record and asks the engine for pairs, position by position; if the engine
 * fails, the record's own entries are used. Both ways end in add(), which turns byte ranges of
 * code page 932 into UTF-16 ranges. The pairs are ordered by their start in the source, so
 * FormatRuby() can write the source in one pass from left to right.
 */
#include "client/trm/assist/equivalences.h"

#include "client/data/document_settings/report.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

// How many UTF-16 units the first bytes of a text are; none for a place outside it.
std::optional<int> unitsBefore(std::string_view text, int byte)
{
    // A place equal to the size is valid, as the end of the last word lies there. After one
    // two-byte character, byte 2 gives 1 unit.
    if (byte < 0 || std::size_t(byte) > text.size())
        return std::nullopt;
    return int(platform::fromCp932(text.substr(0, std::size_t(byte))).size());
}

} // namespace

std::optional<CassignTranEquivInfo> CassignTranEquivInfo::read(CMorvaneBase& engine,
                                                               std::string_view packedRecord)
{
    const std::optional<AnalysisRecord> record = AnalysisRecord::read(packedRecord);
    if (!record)
        return std::nullopt;
    CassignTranEquivInfo info(*record);
    // Only a failing engine leads to the entries. One that answers everywhere that it has no pair
    // counts as having told, and the map stays empty.
    if (!info.askEngine(engine))
        info.takeEntries();
    return info;
}

CassignTranEquivInfo::CassignTranEquivInfo(const AnalysisRecord& record)
    : record(record), source(platform::fromCp932(record.source)),
      translation(platform::fromCp932(record.translation))
{}

bool CassignTranEquivInfo::askEngine(CMorvaneBase& engine)
{
    const int length = int(record.source.size());
    // Positions are bytes of the source. The step by one before the request makes sure that the
    // loop moves on after any answer.
    for (int position = 0; position < length;) {
        CMorvaneParam parameter;
        parameter.SetEquivWhichStart(0, position);
        ++position;
        if (engine.Request(EngineRequest::FindEquiv, &parameter)) {
            EquivRecord words;
            parameter.GetEquiv(words);
            if (words.source().empty() || words.translation().empty())
                continue;
            add(words.source(), words.translation());
            // Goes on behind the word just found: one at 0 with length 4 makes 4 the next
            // position. The maximum keeps a word that ends earlier from turning the loop back.
            position = std::max(position, words.source()[0].start + words.source()[0].length);
        } else if (engine.GetResultCode() != EngineResult::NoEquiv) {
            // NoEquiv only means that no pair is at this place. Any other code ends the questions,
            // and the pairs found so far are dropped so that they don't mix with the record's
            // entries.
            equivalences.clear();
            return false;
        }
    }
    return true;
}

void CassignTranEquivInfo::takeEntries()
{
    for (const AnalysisRecord::Entry& entry : record.entries) {
        // Takes only entries without children, with words on both sides, and within the number of
        // words that an EquivRecord may have for both sides together.
        if (entry.children > 0 || entry.attribute < 0 || entry.source.empty() || entry.translation.empty() ||
            entry.source.size() + entry.translation.size() > EquivRecord::MaxWords)
            continue;
        add(entry.source, entry.translation);
    }
}

// Both lists hold byte ranges, and sourceWords must not be empty, as its first word becomes the
// base. A bad base drops the whole pair, a bad word of the translation only itself.
void CassignTranEquivInfo::add(const auto& sourceWords, const auto& translationWords)
{
    const auto wordOf = [](std::string_view text, const auto& range) -> std::optional<Word> {
        const std::optional<int> start = unitsBefore(text, range.start);
        const std::optional<int> end = unitsBefore(text, range.start + range.length);
        return start && end && *start < *end ? std::optional(Word{*start, *end - *start}) : std::nullopt;
    };
    const std::optional<Word> base = wordOf(record.source, sourceWords[0]);
    if (!base)
        return;
    Equivalence found{*base, {}};
    for (const auto& range : translationWords)
        if (const std::optional<Word> word = wordOf(record.translation, range))
            found.translation.push_back(*word);
    // emplace() keeps what is there: of two pairs with the same start, the first one counts.
    if (!found.translation.empty())
        equivalences.emplace(base->start, std::move(found));
}

// Joins the words in the order of the text, and skips one that starts where the last did. Spaces
// between two words are copied, other text between them becomes one mark: "take" and "off" of
// "take it off" give "take～off".
std::u16string CassignTranEquivInfo::reading(const Equivalence& equivalence) const
{
    std::vector<Word> words = equivalence.translation;
    std::ranges::sort(words, {}, &Word::start);
    std::u16string result;
    const Word* before = nullptr;
    for (const Word& word : words) {
        if (before && before->start == word.start)
            continue;
        if (before && before->end() < word.start) {
            const auto between =
                translation.substr(std::size_t(before->end()), std::size_t(word.start - before->end()));
            result += between.find_first_not_of(u' ') == between.npos ? between : u"～";
        }
        result += translation.substr(std::size_t(word.start), std::size_t(word.length));
        before = &word;
    }
    return result;
}

std::u16string CassignTranEquivInfo::FormatRuby(Position position) const
{
    const std::u16string before =
        position == Position::Center || position == Position::Right ? u"&nbsp;" : u"";
    const std::u16string after = position == Position::Left || position == Position::Center ? u"&nbsp;" : u"";
    std::u16string result = u"<DIV>";
    int written = 0;
    const auto writeUntil = [&](int end) {
        result += report::escaped(source.substr(std::size_t(written), std::size_t(end - written)));
        written = end;
    };
    for (const auto& [start, equivalence] : equivalences) {
        // A pair that starts inside a base already written is left out. writeUntil() cannot go
        // back: its length would turn negative.
        if (start < written)
            continue;
        writeUntil(start);
        result += u"<RUBY class=\"CRHTML_RUBY\"><RB>";
        writeUntil(equivalence.base.end());
        result += u"<RT>" + before + report::escaped(reading(equivalence)) + after + u"</RUBY>";
    }
    // The rest behind the last pair, or the whole source when there are no pairs.
    writeUntil(int(source.size()));
    return result + u"</DIV>";
}
