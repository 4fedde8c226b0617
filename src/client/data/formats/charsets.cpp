// The tables of encoding names.
#include "client/data/formats/encoding.h"

#include <algorithm>

namespace {

// `name` is what GetCharsetName hands out, but lookup by name searches only `aliases`. A new row
// must therefore repeat its name there, or the name could not be turned back into its code page.
struct Charset
{
    int codePage;
    const char* name;
    const char16_t* displayName;
    std::vector<std::string_view> aliases;
};

// The table is built at the first call and lives until the program ends, so pointers into it stay
// valid.
const std::vector<Charset>& charsets()
{
    static const std::vector<Charset> table = {
        {CodePage::ShiftJis,
         "Shift_JIS",
         u"日本語(シフトJIS)",
         {"Shift_JIS", "MS_Kanji", "csShiftJIS", "csWindows31J", "Shift-JIS", "x-ms-cp932", "x-sjis", "sjis",
          "Windows-31J"}},
        {CodePage::Utf16, "UTF-16LE", u"Unicode(UTF-16LE)", {"UTF-16LE", "UNICODELITTLE"}},
        {CodePage::Utf16BigEndian, "UTF-16BE", u"Unicode(UTF-16BE)", {"UTF-16BE", "UNICODEBIG"}},
        {CodePage::Western, "CP1252", u"西欧(Windows-1252)", {"windows-1252", "CP1252"}},
        {CodePage::Ascii,
         "US-ASCII",
         u"ASCII",
         {"US-ASCII", "ANSI_X3.4-1968", "iso-ir-6", "ANSI_X3.4-1986", "ISO_646.irv:1991", "ASCII",
          "ISO646-US", "us", "IBM367", "cp367", "csASCII", "iso-ir-6us"}},
        {CodePage::Latin1,
         "ISO-8859-1",
         u"西欧(ISO-8859-1)",
         {"ISO-8859-1", "ISO_8859-1:1987", "iso-ir-100", "latin1", "l1", "IBM819", "CP819", "csISOLatin1",
          "iso8859-1", "8859_1"}},
        {CodePage::Jis,
         "ISO-2022-JP",
         u"日本語(JIS)",
         {"ISO-2022-JP", "csISO2022JP", "JIS", "ISO2022JP", "jis_encoding", "csjisencoding"}},
        {CodePage::EucJp,
         "EUC-JP",
         u"日本語(EUC)",
         {"EUC-JP", "Extended_UNIX_Code_Packed_Format_for_Japanese", "csEUCPkdFmtJapanese", "X-EUC",
          "X-EUC-JP", "EUCJIS", "EUC_JP", "EUCJP", "X-EUCJP"}},
        {CodePage::Utf8,
         "UTF-8",
         u"Unicode(UTF-8)",
         {"UTF-8", "UNICODE-1-1-UTF-8", "UNICODE-2-0-UTF-8", "x-unicode-2-0-utf-8", "UTF8"}},
    };
    return table;
}

// Null for a number without a row, CodePage::None included; callers turn that into an empty name.
const Charset* charset(int codePage)
{
    const auto found = std::find_if(charsets().begin(), charsets().end(),
                                    [&](const Charset& charset) { return charset.codePage == codePage; });
    return found == charsets().end() ? nullptr : &*found;
}

// The order here is the index that callers see, so moving an entry changes what an index means.
// Western and Latin1 have names in the table above but no place in this list.
constexpr int supported[SupportedCodePageCount] = {
    CodePage::Ascii, CodePage::ShiftJis, CodePage::Jis,           CodePage::EucJp,
    CodePage::Utf8,  CodePage::Utf16,    CodePage::Utf16BigEndian};

} // namespace

std::string GetCharsetName(int codePage)
{
    const Charset* found = charset(codePage);
    return found ? found->name : "";
}

std::u16string GetCharsetDisplayName(int codePage)
{
    const Charset* found = charset(codePage);
    return found ? found->displayName : u"";
}

int GetCodePageFromCharset(std::string_view name)
{
    // A whole alias has to match. No alias is empty, so an empty name ends at CodePage::None.
    for (const Charset& charset : charsets())
        for (const std::string_view alias : charset.aliases)
            if (platform::equalIgnoringCase(alias, name))
                return charset.codePage;
    return CodePage::None;
}

int GetSupportedCodePage(int index)
{
    // Index 4 gives 65001; -1 and 7 give CodePage::None.
    return index >= 0 && index < SupportedCodePageCount ? supported[index] : CodePage::None;
}

int FindSupportedCodePage(int codePage)
{
    // The inverse of GetSupportedCodePage: the distance from the start of the array is the index,
    // so 65001 gives 4, while 1252 is not listed and gives -1.
    const auto* found = std::find(std::begin(supported), std::end(supported), codePage);
    return found == std::end(supported) ? -1 : static_cast<int>(found - supported);
}
