/*
 * Judges from a file's beginning whether it holds sentence pairs, plain text or no text. The
 * detectors read a bounded sample and hand it to the same judges: marker lines are tried before
 * comma-separated pairs, and plain text is what remains. Sniffing first rejects samples with
 * binary bytes, which the other detectors take for granted as absent. Two further functions tell
 * the direction of a translation from a binary file header or from an XML header tag.
 */
#include "client/data/formats/file_kind.h"

#include "client/data/formats/encoding.h"
#include "client/data/formats/work_file_format.h"
#include "client/data/model/sjis.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"
#include "platform/text/csv_record_reader.h"

#include <algorithm>
#include <regex>

namespace {

constexpr int JudgedRecords = 50, JudgedLines = 50;
constexpr std::size_t StatisticsSample = 4096, RecordSample = 1 << 20;

// A failed read gives an empty string, so callers need no error path: the CSV judge finds no
// records in it and answers Text, and sniffing answers NoText.
std::string beginningOf(const platform::Path& path, std::size_t bytes)
{
    std::string content;
    if (platform::readBeginning(path, content, bytes))
        content.clear();
    return content;
}

std::size_t digitsAtStart(std::string_view text)
{
    // When all characters are digits the search returns npos, and the minimum turns that into the
    // whole length.
    return std::min(text.find_first_not_of("0123456789"), text.size());
}

std::size_t digitsAtEnd(std::string_view text)
{
    // With digits only, npos + 1 wraps to 0, so the whole length is counted.
    return text.size() - (text.find_last_not_of("0123456789") + 1);
}

// The comma in "1,200" separates no fields.
bool isInAmount(std::string_view before, std::string_view behind)
{
    constexpr std::size_t group = 3;
    const std::size_t first = digitsAtEnd(before);
    // "1,200" has one digit before the comma and exactly three behind it, so it is an amount.
    // "1234,500" and "1,20" are not, and their commas separate fields.
    return first > 0 && first <= group && digitsAtStart(behind) == group;
}

bool isPairRecord(const std::vector<std::string>& fields, bool isQuoted)
{
    // A record with a single field never enters the loop and is no pair. One comma that is not
    // part of an amount is enough, and quotation marks make every comma between fields count.
    for (std::size_t i = 1; i < fields.size(); ++i)
        if (isQuoted || !isInAmount(fields[i - 1], fields[i]))
            return true;
    return false;
}

// In code page 932, where curly quotation marks begin with 0x81
bool isJapanese(char c)
{
    const auto byte = static_cast<unsigned char>(c);
    return byte >= 0x80 && byte != 0x81;
}

// In "apples, pears" the comma is the sentence's own: with a blank or the line's end behind it, it only
// separates a text from its translation.
bool hasSeparator(std::string_view line)
{
    // Without Japanese the first position is the line's length and the second is 0, so both
    // comparisons below are false and a prose comma separates nothing.
    const std::size_t firstJapanese = std::size_t(std::ranges::find_if(line, isJapanese) - line.begin()),
                      behindJapanese =
                          std::size_t(line.rend() - std::find_if(line.rbegin(), line.rend(), isJapanese));
    // Searching byte by byte works because a comma is never the second byte of a double-byte
    // character in code page 932.
    for (std::size_t comma = line.find(','); comma != line.npos; comma = line.find(',', comma + 1)) {
        const std::string_view before = line.substr(0, comma), behind = line.substr(comma + 1);
        const bool isProse = behind.empty() || std::string_view(" \t\r\n").find(behind.front()) != line.npos;
        // A prose comma separates only if exactly one side has Japanese. In "Hello, " followed by
        // Japanese text the comma is at 5 and the Japanese starts at 7: none before, some behind,
        // so it separates. With Japanese on both sides the two comparisons agree and it does not.
        if (isProse ? (firstJapanese < comma) != (behindJapanese > comma) : !isInAmount(before, behind))
            return true;
    }
    return false;
}

// Every record has two fields or more, and not all of them look like sentences.
bool isCsvPairText(std::string_view text)
{
    platform::CsvRecordReader reader(text);
    bool isTable = false;
    int records = 0;
    for (; records < JudgedRecords && !reader.atEnd(); ++records) {
        const std::size_t start = reader.offset();
        if (!reader.ReadRecord())
            return false;
        // The raw bytes of the record are needed besides its fields, since they show whether and
        // where it had quotation marks.
        const std::string_view record = text.substr(start, reader.offset() - start);
        const bool isQuoted = record.find('"') != text.npos;
        if (!isPairRecord(reader.fields(), isQuoted))
            return false;
        const std::size_t first = record.find_first_not_of(" \t\r\n"); // `He asked, "Why?"` is a sentence
        // One record that is clearly tabular settles this for the sample, but the loop goes on,
        // because a later record without a pair still refuses the whole text.
        isTable = isTable || (first != record.npos && record[first] == '"') || hasSeparator(record);
    }
    return isTable;
}

// A marker is the first of three lines.
bool isPairText(std::string_view text)
{
    for (int line = 0; line < JudgedLines && !text.empty(); ++line) {
        if (line % 3 == 0 && text.starts_with("--/"))
            return true;
        // The last line may have no line feed; npos is then cut down to size() - 1 and the rest is
        // removed. The loop condition keeps the text from being empty here, so the subtraction
        // cannot wrap.
        text.remove_prefix(std::min(text.find('\n'), text.size() - 1) + 1);
    }
    return false;
}

FileKind kindOf(std::string_view text)
{
    // Markers come first because the sentences of a pair file may hold commas that would pass for
    // separators.
    if (isPairText(text))
        return FileKind::PairFile;
    return isCsvPairText(text) ? FileKind::CsvPairFile : FileKind::Text;
}

} // namespace

FileKind DetectCsvPairFile(const platform::Path& path)
{
    return isCsvPairText(beginningOf(path, RecordSample)) ? FileKind::CsvPairFile : FileKind::Text;
}

FileKind DetectPairFile(const platform::Path& path)
{
    int codePage = 0;
    return kindOf(CdataMLang::ReadDocument(beginningOf(path, RecordSample), codePage).text);
}

FileKind SniffFileType(const platform::Path& path)
{
    const std::string content = beginningOf(path, RecordSample);
    int codePage = 0;
    const std::string text = CdataMLang::ReadDocument(content, codePage).text;
    // Escape sequences of JIS and the zero bytes of UTF-16 would count as binary, so these files
    // are measured after conversion, all others by their raw bytes.
    const bool looksBinary = // and is none
        codePage == CodePage::Jis || content.starts_with("\xFF\xFE") || content.starts_with("\xFE\xFF");
    std::string_view sample = std::string_view(looksBinary ? text : content).substr(0, StatisticsSample);
    // The statistics take a CR without its LF for binary, so a line end split at byte 4096 would
    // make a text file NoText.
    if (sample.size() == StatisticsSample && sample.back() == '\r')
        sample.remove_suffix(1); // its LF may follow
    if (sample.empty() || ComputeTextStatistics(sample).binary > 0)
        return FileKind::NoText;
    return kindOf(text);
}

int DirectionOfWorkFile(const platform::Path& path)
{
    const std::string header = beginningOf(path, workfile::HeaderSize);
    constexpr std::size_t kind = 2, application = 4 + workfile::NameField;
    // The length is checked first, since the indexing and the comparison behind it rely on a
    // complete header.
    if (header.size() < workfile::HeaderSize || header[0] != workfile::Version || header[1] != 0 ||
        header.compare(application, workfile::Application.size() + 1, workfile::Application.data(),
                       workfile::Application.size() + 1) != 0)
        return -1;
    return header[kind] & workfile::JapaneseSource ? 1 : 0;
}

bool IsFromJapanese(const platform::Path& memoryFile)
{
    constexpr std::size_t Header = 1 << 14;
    // [^>]* keeps the search inside the header tag, and the \b behind "ja" accepts "ja" and
    // "ja-JP" but not a longer word. The expression is compiled once, at the first call.
    static const std::regex language(R"(<header\b[^>]*\bsrclang\s*=\s*["']ja\b)", std::regex::icase);
    int codePage = 0;
    return std::regex_search(CdataMLang::ReadDocument(beginningOf(memoryFile, Header), codePage).text,
                             language);
}

TextStatistics ComputeTextStatistics(std::string_view sample)
{
    // The fields first count bytes and become percentages only at the end.
    TextStatistics counts;
    for (std::size_t i = 0; i < sample.size(); ++i) {
        const auto byte = static_cast<unsigned char>(sample[i]);
        // A lead byte claims the byte behind it too, which must not be judged by itself: it may
        // look like ASCII.
        if (platform::isLeadByte(byte)) {
            counts.japanese += 2;
            ++i;
        } else if (byte >= 0x80) {
            ++(byte > 0xA0 && model::IsHalfWidthKana(byte) ? counts.japanese : counts.unknown);
        } else if (byte >= 0x20 && byte < 0x7F) {
            ++counts.ascii;
        } else if (byte == '\r' && sample.substr(i + 1).starts_with('\n')) {
            counts.control += 2;
            ++i;
        } else {
            // What lands in binary here is a CR without LF, 0x7F and the control characters other
            // than LF and tab.
            ++(byte == '\n' || byte == '\t' ? counts.control : counts.binary);
        }
    }
    // An empty sample keeps its zeros instead of dividing by zero. One binary byte in 4096 gives
    // about 0.024, so a test for more than 0 notices a single one.
    if (!sample.empty())
        for (double* count :
             {&counts.binary, &counts.ascii, &counts.control, &counts.japanese, &counts.unknown})
            *count *= 100.0 / static_cast<double>(sample.size());
    return counts;
}
