/*
 * Puts a file's format into words and guesses the character set of a text from its first bytes.
 * Both DescribeTmFile overloads hand a table of fixed texts to describe, which answers an empty
 * path with an empty text and sends Ty3 to describeMemory, where the name and entry count come
 * from the memory itself. DetectTmCharacterSet works apart from these: it reads a sample and tries
 * UTF-16, ASCII, UTF-8 and CP932 in that order, and the first test that fits decides.
 */
#include "transmem/exchange/file_information.h"

#include "platform/files/file.h"
#include "platform/text/cp932.h"
#include "transmem/models/app.h"
#include "transmem/models/net_sharing.h"
#include "transmem/models/tm_setting.h"

namespace mavo {

namespace {

std::u16string describeMemory(const platform::Path& path)
{
    const platform::Path local = NetSharingUtil::GetLocalPath(path);
    if (!PathExists(local))
        return {};
    // An object that is already known for this path is used again; otherwise one is made for this
    // call and released with it.
    auto memory = FindTmMemoryByPath(local);
    if (!memory)
        memory = std::make_shared<TmMemory>(local);
    return u"[" + memory->GetName() + u"] [" + platform::fromUtf8(std::to_string(memory->GetEntryCount())) +
           u" 件] Zembrat Translation Memory Version 3";
}

template <class Format>
std::u16string describe(const platform::Path& path, Format format, const DisplayNames<Format>& texts)
{
    if (path.empty())
        return {};
    return format == Format::Ty3 ? describeMemory(path) : DisplayName(texts, format);
}

// Without the character that the end has cut.
std::string_view wholeUtf8(std::string_view text)
{
    // Steps back over at most four continuation bytes, so that start ends just behind the byte
    // before them. For 41 E3 81 it goes from 3 to 2, and the byte before it is E3. The rest from
    // there, E3 81, is no valid UTF-8, so 41 alone is returned. A complete last character passes
    // the check and stays.
    std::size_t start = text.size();
    while (start > 0 && text.size() - start < 4 && (text[start - 1] & 0xC0) == 0x80)
        --start;
    const bool isCut =
        start > 0 && (text[start - 1] & 0x80) && !platform::isValidUtf8(text.substr(start - 1));
    return isCut ? text.substr(0, start - 1) : text;
}

} // namespace

std::u16string DescribeTmFile(const platform::Path& path, TmImportFileFormat format)
{
    return describe(path, format,
                    {{TmImportFileFormat::Ty2, u"Zembrat Translation Memory Version 2"},
                     {TmImportFileFormat::Tyx, u"Zembrat Translation Memory Version 1"},
                     {TmImportFileFormat::Tmx, u"Translation Memory eXchange Version 1.1 - 1.4 Format"},
                     {TmImportFileFormat::Tsv, u"Tab Separated Values Format"},
                     {TmImportFileFormat::Csv, u"Comma Separated Values Format"}});
}

std::u16string DescribeTmFile(const platform::Path& path, TmExportFileFormat format)
{
    return describe(path, format,
                    {{TmExportFileFormat::Ty2, u"Zembrat Translation Memory Version 2"},
                     {TmExportFileFormat::Tyx, u"Zembrat Translation Memory Version 1"},
                     {TmExportFileFormat::Tmx11, u"Translation Memory eXchange Version 1.1 Format"},
                     {TmExportFileFormat::Tmx14, u"Translation Memory eXchange Version 1.4 Format"},
                     {TmExportFileFormat::Tsv, u"Tab Separated Values Format"},
                     {TmExportFileFormat::Csv, u"Comma Separated Values Format"}});
}

TmCharacterSet DetectTmCharacterSet(const platform::Path& path)
{
    constexpr std::size_t Sample = 1 << 16;
    std::string text;
    // A file that cannot be read counts like an empty one: no exception, just Unknown.
    if (platform::readBeginning(path, text, Sample) || text.empty())
        return TmCharacterSet::Unknown;
    // Other texts have no zero bytes.
    if (text.starts_with("\xFF\xFE") || text.starts_with("\xFE\xFF") || text.find('\0') != text.npos)
        return TmCharacterSet::Utf16;
    const bool isAscii = std::ranges::all_of(text, [](char byte) { return !(byte & 0x80); });
    if (isAscii)
        return TmCharacterSet::Unknown;
    // Tried before CP932, because the bytes of UTF-8 texts can often be read as CP932 too, while
    // the reverse is rare.
    if (platform::isValidUtf8(wholeUtf8(text)))
        return TmCharacterSet::Utf8;
    const std::size_t last = text.size() - 1;
    // The value alone does not tell, since lead bytes also occur as second bytes: in 83 83 the
    // last one ends a character. It is dropped when a character starts there, or the cut would
    // count as invalid below.
    if (platform::isLeadByte(static_cast<unsigned char>(text[last])) &&
        platform::characterStart(text, last) == last)
        text.pop_back(); // the first half of a character
    return platform::decodeCp932(text).invalid == 0 ? TmCharacterSet::ShiftJis : TmCharacterSet::Unknown;
}

} // namespace mavo
