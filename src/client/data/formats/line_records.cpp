/*
 * Cuts a text into lines or CSV records and hands them to an Insertion as line breaks and sentence
 * pairs. The readers share one shape: a loop asks isCancelled with the bytes used so far and then
 * takes the next record, so a cancelled import ends between two records. Lines are taken by
 * shortening the view of the text, which is why the first size less what is left gives the
 * progress. The helpers turn the two texts and the origin mark into the flags of a pair.
 */
#include "client/data/formats/line_records.h"

#include "platform/text/csv_record_reader.h"

#include <algorithm>

using namespace model;

namespace {

constexpr std::string_view StartTag = "<$T=>", EndTag = "<$T>";
constexpr std::uint16_t Finished = SentenceFlag::Translated | SentenceFlag::TranslationLock;
constexpr std::uint16_t FromMachine = static_cast<std::uint16_t>(Origin::Machine) << 8;

// Takes the next line, which ends in LF, CR LF or CR, off the text.
bool takeLine(std::string_view& text, std::string_view& line)
{
    if (text.empty())
        return false;
    // Without a break find_first_of gives npos, which the minimum turns into the size, so a last
    // line with no break is still taken.
    const std::size_t end = std::min(text.find_first_of("\r\n"), text.size());
    line = text.substr(0, end);
    // CR LF counts as one break: from "a\r\nb" three bytes go and "b" is left.
    text.remove_prefix(text.substr(end).starts_with("\r\n") ? end + 2 : std::min(end + 1, text.size()));
    return true;
}

void addRecord(Insertion& insertion, std::string_view source, std::string_view target, std::uint16_t flags)
{
    insertion.addBreak("\n");
    insertion.addPair(source, target, flags);
}

std::uint16_t originFlags(char mark)
{
    return mark == 'M' || mark == 'm' ? FromMachine : 0;
}

// A pair can only be finished when both texts are there, and while tags of the kind "<$…>" are not in both.
std::uint16_t finishedFlags(std::string_view source, std::string_view target, bool finished)
{
    // With `finished` a missing source does not matter, but an empty target still gives 0.
    if (target.empty() || (!finished && source.empty()))
        return 0;
    const bool isOpen =
        DetectTags(source) == TagClass::DollarTags && DetectTags(target) == TagClass::DollarTags;
    return finished || !isOpen ? Finished : 0;
}

std::string_view withoutPrefix(std::string_view text, std::string_view prefix)
{
    return text.starts_with(prefix) ? text.substr(prefix.size()) : text;
}

std::string_view withoutTargetTag(std::string_view target)
{
    return withoutPrefix(target, target.starts_with(StartTag) ? StartTag : EndTag);
}

} // namespace

void addLines(std::string_view text, Insertion& insertion, Side side)
{
    const std::size_t total = text.size();
    for (std::string_view line; !insertion.isCancelled(total - text.size(), total) && takeLine(text, line);) {
        insertion.addBreak("\n");
        if (line.empty())
            continue;
        if (side == Side::Target)
            insertion.addPair({}, line, Finished);
        else
            insertion.addPair(line, {}, 0);
    }
}

void addAlternatingLines(std::string_view text, Insertion& insertion)
{
    const std::size_t total = text.size();
    for (std::string_view source, target;
         !insertion.isCancelled(total - text.size(), total) && takeLine(text, source);) {
        // An odd number of lines leaves the last source without a target. It has to be cleared,
        // since a failed takeLine leaves the target of the round before.
        if (!takeLine(text, target))
            target = {};
        addRecord(insertion, source, target, target.empty() ? 0 : Finished);
    }
}

void addPairs(std::string_view text, Insertion& insertion, bool finished)
{
    const std::size_t total = text.size();
    for (std::string_view marker;
         !insertion.isCancelled(total - text.size(), total) && takeLine(text, marker);) {
        // Lines are skipped up to the next marker, but the two behind it are taken as they are,
        // even if they begin with "--".
        if (!marker.starts_with("--"))
            continue;
        std::string_view source, target;
        if (!takeLine(text, source))
            break;
        if (!takeLine(text, target))
            target = {};
        if (!finished && source.starts_with(StartTag) && withoutTargetTag(target) != target) {
            source = withoutPrefix(source, StartTag);
            target = withoutTargetTag(target);
        }
        // The length is tested so that marker[3] exists: "--/M" has four characters, while "--/"
        // names no origin.
        const bool hasOrigin = marker.size() > 3 && marker[2] == '/';
        addRecord(insertion, source, target,
                  finishedFlags(source, target, finished) | originFlags(hasOrigin ? marker[3] : 0));
    }
}

std::size_t addCsvPairs(std::string_view text, Insertion& insertion, bool finished)
{
    const std::size_t total = text.size();
    platform::CsvRecordReader reader(text);
    std::size_t malformed = 0;
    while (!reader.atEnd() && !insertion.isCancelled(reader.offset(), total)) {
        const bool isWell = reader.ReadRecord();
        const auto& fields = reader.fields();
        if (fields.size() < 2) {
            // A record without fields that was read well is passed over and not counted.
            malformed += !isWell || !fields.empty();
            continue;
        }
        std::string_view source = fields[0], target = fields[1];
        if (!finished && source.starts_with(StartTag)) {
            source = withoutPrefix(source, StartTag);
            target = withoutTargetTag(target);
        }
        const char origin = fields.size() > 2 && !fields[2].empty() ? fields[2][0] : '\0';
        addRecord(insertion, source, target, finishedFlags(source, target, finished) | originFlags(origin));
    }
    return malformed;
}
