/*
 * Judges whether a document can be opened as text and whether it is Japanese, and converts texts
 * to and from Shift-JIS. For the check, a type that needs a converter first becomes a temporary
 * text; then the beginning is read, a sample is chosen by type, and the shares of its characters
 * decide. The findings travel in a DocumentCheck, which PrepareOpenFile() also shows to the user
 * if it failed. The conversion is a separate path through CdataMLang, and nothing is kept between
 * calls.
 */
#include "client/data/opening/document_text.h"

#include "client/data/formats/encoding.h"
#include "client/data/formats/file_kind.h"
#include "client/data/formats/page_text.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/wendrik/wendrik.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <algorithm>

using platform::Path;

namespace {

constexpr std::size_t SampleSize = 4096, LookedAt = 1 << 18;
constexpr int SampledLines = 100;
constexpr double JapaneseShare = 40, JapaneseShareOfPage = 10;

// With any other code page ConvertTextEncoding() returns an empty result and writes nothing.
bool isConvertible(int codePage)
{
    constexpr int convertible[] = {CodePage::Utf16, CodePage::Utf16BigEndian, CodePage::Jis, CodePage::EucJp,
                                   CodePage::Utf8};
    return std::ranges::find(convertible, codePage) != std::end(convertible);
}

// Of pair files only the sources are judged.
std::string sampleOf(std::string_view text, OpenType type)
{
    if (type != OpenType::PairFile && type != OpenType::CsvPairFile) {
        // What the cut has separated would count as binary.
        std::string_view sample = platform::cutText(text, SampleSize);
        if (sample.size() < text.size() && sample.ends_with('\r'))
            sample.remove_suffix(1);
        return std::string(sample);
    }
    std::string sample;
    platform::TextReader reader{std::string(text)};
    std::string line;
    // A pair file goes in groups of three lines, of which the second is taken: 2, 5, 8 and so on
    // to 98. In a CSV pair file it is the part before the first comma; a line without one, or
    // beginning with one, adds nothing.
    for (int number = 1; number <= SampledLines && reader.readLine(line); ++number) {
        const std::size_t comma = line.find(','); // no trail byte
        if (type == OpenType::PairFile && number % 3 == 2)
            sample += line;
        else if (type == OpenType::CsvPairFile && comma != std::string::npos && comma > 0)
            sample += line.substr(0, comma);
    }
    return sample;
}

// Binary bytes must outweigh each of the other shares: 70 against 20 and 10 is binary, 40 against
// 50 and 10 is not.
bool isBinary(const TextStatistics& shares)
{
    return shares.binary > 0 && shares.ascii != shares.japanese &&
           shares.binary > std::max(shares.ascii, shares.japanese);
}

// Dashes, quotation marks and accents have two bytes too, and stand in many English pages.
bool hasJapaneseLetter(std::string_view text)
{
    // Hiragana and katakana, kanji, and half-width katakana. The first range ends before the
    // middle dot and the long vowel mark.
    return std::ranges::any_of(platform::fromCp932(text), [](char16_t c) {
        return (c >= u'\u3041' && c <= u'\u30FA') || (c >= u'\u4E00' && c <= u'\u9FFF') ||
               (c >= u'\uFF66' && c <= u'\uFF9D');
    });
}

// A page may begin with long scripts. The few characters by which an English page offers another language do
// not count.
bool isJapanesePage(std::string_view page)
{
    // Takes the visible text from a longer beginning than the sample has, so that scripts do not
    // use up the 4096 bytes. Both conditions must hold: the share alone could come from dashes and
    // quotation marks, a letter alone from a link to another language.
    const std::string text = TextOfPage(page, SampleSize);
    return ComputeTextStatistics(text).japanese > JapaneseShareOfPage && hasJapaneseLetter(text);
}

// `type` is that of the document, which for a converted one is not that of the text.
DocumentCheck checkText(const Path& text, OpenType type)
{
    DocumentCheck check;
    std::string content;
    if (const std::error_code error = ReadDocumentFile(text, content)) {
        // Only a file that is too large gets a message of its own; every other failure counts as
        // not opened.
        check.error = error == std::errc::file_too_large
                          ? CmsgApi::LoadString(MessageId::DocumentTooLarge, {text})
                          : CmsgApi::LoadString(MessageId::FileNotOpened);
        return check;
    }
    const std::string beginning = CdataMLang::ReadDocument(content, check.codePage, LookedAt).text;
    const std::string sample = sampleOf(beginning, type);
    const TextStatistics shares = ComputeTextStatistics(sample);
    if (!isBinary(shares)) {
        // For a page one Japanese letter in the sample is enough. Only without one is the longer
        // beginning searched.
        check.japanese = shares.japanese > JapaneseShare ||
                         (type == OpenType::Html && (hasJapaneseLetter(sample) || isJapanesePage(beginning)));
    } else if (type == OpenType::PairFile || type == OpenType::Text || type == OpenType::Html ||
               type == OpenType::CsvPairFile) {
        check.error = CmsgApi::LoadString(MessageId::NotShiftJis);
    }
    return check;
}

} // namespace

EncodingResult ConvertTextEncoding(const Path& source, const Path& destination, int forced, bool toShiftJis)
{
    CdataMLang converter;
    if (!converter.Open(source))
        return {EncodingResult::Failed, CmsgApi::LoadString(MessageId::FileNotOpened)};
    // Nobody mistakes the escape sequences of this one.
    const bool certain = converter.firstCodePage() == CodePage::Jis;
    // A forced code page of 0 means none, and the detected one is used. A text detected as JIS
    // keeps that even when another is forced.
    const int codePage = forced && !certain ? forced : converter.firstCodePage();
    if (!isConvertible(codePage))
        return {};

    // No page loses a character: those that are missing become references.
    const auto missing = ClassifyFile(source).type == OpenType::Html
                             ? platform::Unmappable::CharacterReference
                             : platform::Unmappable::NearEquivalent;
    const CdataMLang::Result result = toShiftJis ? converter.ConvertToShiftJis(destination, codePage, missing)
                                                 : converter.ConvertFromShiftJis(destination, codePage);
    // Comes before the general failure, because only here is there a system error to name in the
    // message.
    if (result.error == CdataMLang::Error::File)
        return {EncodingResult::Failed,
                CmsgApi::LoadString(MessageId::EncodingFileError, {result.cause.value()})};
    if (!result)
        return {EncodingResult::Failed, CmsgApi::LoadString(MessageId::EncodingFailed)};
    // Asked only after the conversion has succeeded, so lost characters are reported apart from a
    // failure.
    if (result.lost)
        return {EncodingResult::CharactersLost, CmsgApi::LoadString(MessageId::CharactersLost)};
    return {EncodingResult::Converted, {}};
}

bool IsJapaneseText(std::string_view sample)
{
    return ComputeTextStatistics(sample).japanese > JapaneseShare;
}

DocumentCheck CheckDocumentText(const Path& path, OpenType type, const FileRules& rules)
{
    if (!IsConverterFileType(type))
        return checkText(path, type);
    if (!IsOpenTypeAvailable(FilterUse::Input, type, rules))
        return {.error = CmsgApi::LoadString(MessageId::FileTypeUnsupported)};
    // Must live until checkText() at the end has read the text inside it.
    const platform::TemporaryFolder folder;
    const Path text = folder.path() / "CONV.txt";
    if (std::u16string error = WDRK_ConvertText(path, text).error; !error.empty())
        return {.error = std::move(error)};
    return checkText(text, type);
}

// The check is returned with its error even after the box was shown, so a caller need not show it
// again.
DocumentCheck PrepareOpenFile(const Path& path, OpenType type, const FileRules& rules)
{
    DocumentCheck check = CheckDocumentText(path, type, rules);
    if (!check)
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, check.error);
    return check;
}
