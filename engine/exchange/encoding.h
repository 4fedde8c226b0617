// Text files in the encodings of exchange files, read and written as UTF-8 a part at a time, so that a file
// of any size needs little memory.
#pragma once

#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <cstdio>
#include <memory>
#include <string>
#include <string_view>

namespace mvtm {

enum class Encoding { Unknown, Utf8, Utf16Little, Utf16Big, ShiftJis, Western, OfSystem };

// The names that callers and XML declarations use, without case: "utf-16", "sjis", "shift_jis" …
Encoding encodingFromName(std::string_view name);

class TextSource
{
public:
    enum class Kind { Plain, Xml };

    // A byte-order mark tells the encoding, else an XML declaration, else `wanted`, else whether the whole
    // file is valid UTF-8; Shift_JIS remains.
    TextSource(const std::string& path, Encoding wanted, Kind kind);
    ~TextSource();

    // The next part in UTF-8, which may end inside a character; false at the end.
    bool read(std::string& part);
    int percentage() const;

private:
    bool fill();
    void findEncoding(Encoding wanted, Kind kind);
    bool isValidUtf8();
    std::string convert(); // what is whole of `bytes`, which lose it

    struct Close
    {
        void operator()(std::FILE* open) const { std::fclose(open); }
    };
    struct CloseConverter
    {
        void operator()(void* open) const;
    };
    std::unique_ptr<std::FILE, Close> file;
    std::unique_ptr<void, CloseConverter> converter; // for an encoding that only the system knows
    Encoding encoding = Encoding::Unknown;
    std::string bytes; // read but not decoded: the beginning of a character
    std::uint64_t size = 0, position = 0;
};

// A file that replaces another when it is complete.
class TextSink
{
public:
    // Shift_JIS, UTF-16 or, for anything else, UTF-8. UTF-16 has a byte-order mark, UTF-8 only when `mark`.
    // `missing` tells what becomes of characters that Shift_JIS does not have.
    TextSink(const std::string& path, Encoding encoding, bool mark, platform::Unmappable missing);
    // The text as a reader of the file will see it: its encoding may lack characters, and the nearest one can
    // be a quotation mark or a line end.
    std::string writable(std::u16string_view text);
    // That the encoding lacks, in all these texts.
    std::int64_t replacedCharacters() const { return replaced; }
    void write(std::string_view utf8); // whole characters
    void commit();                     // throws when anything could not be written

private:
    platform::AtomicFile file;
    Encoding encoding;
    platform::Unmappable missing;
    std::int64_t replaced = 0;
};

} // namespace mvtm
