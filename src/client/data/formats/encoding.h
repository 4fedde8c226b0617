// Text encodings: their names, how a text's encoding is recognised, and conversion to and from code page 932,
// in which the editor works.
//
// Encodings are named by Windows code page numbers, which settings files and callers use. Conversion follows
// the Windows tables, the extended rows of Japanese encodings included.
#pragma once

#include "platform/files/path.h"
#include "platform/text/cp932.h"

#include <cstddef>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

namespace CodePage {
enum : int {
    None = 0,
    ShiftJis = 932,
    Utf16 = 1200,
    Utf16BigEndian = 1201,
    Western = 1252,
    Ascii = 20127,
    Latin1 = 28591,
    Jis = 50220,
    EucJp = 51932,
    Utf8 = 65001,
};
}

// Names are empty, numbers 0, for what is not known.
std::string GetCharsetName(int codePage);
std::u16string GetCharsetDisplayName(int codePage);
int GetCodePageFromCharset(std::string_view name); // any of the registered names, without case

// The encodings that dialogs offer, by place in the list.
constexpr int SupportedCodePageCount = 7;
int GetSupportedCodePage(int index);
int FindSupportedCodePage(int codePage); // -1 for others

// The likeliest encodings of a text, at most two, the best first; none for an empty one. Give it the whole
// text: the first character that is not ASCII may come late. What an HTML page says of itself counts where
// its bytes allow it. UTF-16 without a byte-order mark is taken for Western or ASCII text.
std::vector<int> DetectCodePages(std::string_view text);

// The most that a document is opened with.
constexpr std::size_t LargestText = 256 << 20; // bytes
constexpr std::size_t MostSentences = 2'000'000;

// The whole text of a document. std::errc::file_too_large for one that would take all memory: every sentence
// needs a kilobyte, however short it is.
[[nodiscard]] std::error_code ReadDocumentFile(const platform::Path& path, std::string& content);

class CdataMLang
{
public:
    enum class Error { None = 0, File = 3, Conversion = 4 };
    struct Result
    {
        Error error = Error::None;
        std::error_code cause;  // of a file error
        std::size_t lost = 0;   // characters that became "?"
        char32_t firstLost = 0; // the first of them
        explicit operator bool() const { return error == Error::None; }
    };
    struct Text : Result
    {
        std::string text;
    };

    // Reads the file and looks for its encoding; false when it cannot be read.
    [[nodiscard]] bool Open(const platform::Path& source);
    int firstCodePage() const { return detected.empty() ? CodePage::None : detected[0]; }

    // Write what was read in another encoding, whole or not at all.
    [[nodiscard]] Result
    ConvertToShiftJis(const platform::Path& destination, int from,
                      platform::Unmappable policy = platform::Unmappable::NearEquivalent) const;
    [[nodiscard]] Result ConvertFromShiftJis(const platform::Path& destination, int to) const;

    // A byte-order mark at the start of `text` is left out; UTF-8 and UTF-16 are written without one.
    // Error::Conversion: one of the encodings is not known.
    static Text ConvertString(int from, int to, std::string_view text,
                              platform::Unmappable policy = platform::Unmappable::NearEquivalent);

    // A document in code page 932, whatever its encoding, which is returned in `codePage`. Western text stays
    // as it is: only the importer knows what its bytes mean. For a look at the beginning `most` bytes of the
    // document are converted.
    static Text ReadDocument(std::string_view content, int& codePage,
                             std::size_t most = std::string_view::npos);

private:
    std::string source;
    std::vector<int> detected;
};
