// TMX 1.1 and 1.4. A comment is a note, as other tools know it. What TMX has no place for stands in "prop"
// elements, whose names the reader knows: of a unit "info" and "title", of a variant "type", "part_of_speech"
// and "position" where they are set.
#include "engine/exchange/encoding.h"
#include "engine/exchange/entry_writer.h"
#include "engine/exchange/names.h"
#include "engine/text/language.h"

namespace mvtm {

namespace {

// The constructor writes the header, each `write` adds one unit and `finish` closes the document,
// so `finish` has to come last. Each piece is put together in `out` and handed to `sink` in one
// go; a piece whose making throws therefore leaves no half element in the sink.
class TmxWriter final : public EntryWriter
{
public:
    TmxWriter(const WriteRequest& request, bool version14);
    void write(const EntryRecord& entry) override;
    void finish() override;

private:
    void writeHeader(const WriteRequest& request, bool version14);
    void writeVariant(const SegmentRecord& segment);
    void addEscaped(std::string_view utf8);
    // UTF-16 texts are converted first, so that the escaping rules stand in one place.
    void addEscaped(std::u16string_view text) { addEscaped(platform::toUtf8(text)); }
    void addAttribute(std::string_view name, std::string_view utf8);
    template <class Text> void addProperty(std::string_view indent, std::string_view type, const Text& value);

    TextSink sink;
    const std::vector<int> languages;
    // Views a string literal, so it does not depend on the request's lifetime.
    const std::string_view languageAttribute;
    // The piece under construction. The add functions and writeVariant only append; writeHeader
    // and `write` start by assigning, which drops the piece before.
    std::string out;
};

TmxWriter::TmxWriter(const WriteRequest& request, bool version14)
    : sink(request.path, encodingFromName(request.encoding), false, platform::Unmappable::CharacterReference),
      languages(request.languages), languageAttribute(version14 ? "xml:lang" : "lang")
{
    for (const int language : languages)
        GetLanguageInfo(language); // throws for an unknown one, before anything is written
    writeHeader(request, version14);
}

void TmxWriter::writeHeader(const WriteRequest& request, bool version14)
{
    // Taken from the same name as the sink's encoding in the constructor, so that the declaration
    // agrees with the bytes that follow.
    const Encoding encoding = encodingFromName(request.encoding);
    const std::string_view version = version14 ? "1.4" : "1.1";
    out = "<?xml version=\"1.0\" encoding=\"";
    out += encoding == Encoding::ShiftJis      ? "Shift_JIS"
           : encoding == Encoding::Utf16Little ? "UTF-16"
                                               : "UTF-8";
    out += "\"?>\r\n<!DOCTYPE tmx SYSTEM \"";
    out += version14 ? "tmx14.dtd" : "tmx11.dtd";
    out += "\">\r\n<tmx version=\"";
    out += version;
    out += "\">\r\n<header";
    addAttribute("creationtool", "Rukzem");
    addAttribute("creationtoolversion", "11.0");
    addAttribute("segtype", "sentence");
    addAttribute("o-tmf", "ty3");
    addAttribute("adminlang", "en");
    // The first requested language counts as the source; "*all*" is TMX's value for a file without
    // one fixed source language.
    addAttribute("srclang", languages.empty() ? "*all*" : GetLanguageInfo(languages.front()).tag);
    addAttribute("datatype", "plaintext");
    out += ">\r\n";
    for (const auto& [name, value] : request.properties)
        addProperty("", name, value);
    out += "</header>\r\n<body>\r\n";
    sink.write(out);
}

void TmxWriter::write(const EntryRecord& entry)
{
    out = "<tu";
    // The attribute is left out for an unset date (-1) and also when dateText gives an empty text.
    if (const std::string date = entry.date == -1 ? std::string() : dateText(entry.date); !date.empty())
        addAttribute("creationdate", date);
    if (!entry.author.empty())
        addAttribute("creationid", platform::toUtf8(entry.author));
    out += ">\r\n";
    // TMX wants the notes and properties of a unit before its first variant, so these come ahead
    // of the loop over the languages.
    addProperty("  ", "info", infoName(entry.info));
    addProperty("  ", "title", entry.title);
    if (!entry.comment.empty()) {
        out += "  <note>";
        addEscaped(entry.comment);
        out += "</note>\r\n";
    }
    // Goes by the requested languages, not by what the entry holds: variants keep the same order
    // in each unit, and a language with no text or an empty one is passed over.
    for (const int language : languages)
        if (const SegmentRecord* segment = entry.find(language); segment && !segment->text.empty())
            writeVariant(*segment);
    out += "</tu>\r\n";
    sink.write(out);
}

void TmxWriter::writeVariant(const SegmentRecord& segment)
{
    out += "  <tuv";
    addAttribute(languageAttribute, GetLanguageInfo(segment.language).tag);
    out += '>';
    // Only values that differ from the defaults are written; Sentence is already the header's
    // "segtype". A plain variant stays on one line, one with properties is spread over several.
    // Line breaks go only outside <seg>, where they cannot become part of the text.
    const bool hasProperties =
        segment.type != Sentence || segment.partOfSpeech != 0 || segment.position != AnyPosition;
    if (hasProperties) {
        out += "\r\n";
        if (segment.type != Sentence)
            addProperty("    ", "type", segmentTypeName(segment.type));
        if (segment.partOfSpeech != 0)
            addProperty("    ", "part_of_speech", partOfSpeechName(segment.partOfSpeech));
        if (segment.position != AnyPosition)
            addProperty("    ", "position", positionName(segment.position));
        out += "    ";
    }
    out += "<seg>";
    addEscaped(segment.text);
    out += "</seg>";
    out += hasProperties ? "\r\n  </tuv>\r\n" : "</tuv>\r\n";
}

void TmxWriter::finish()
{
    sink.write("</body>\r\n</tmx>\r\n");
    sink.commit();
}

// For texts and attributes. Readers turn line ends into "\n" and, in attributes, white space into blanks,
// unless it is written as a reference. Characters that no XML file may hold are left out.
void TmxWriter::addEscaped(std::string_view utf8)
{
    // Compared as UTF-8, three bytes each. Near the end substr gives a shorter piece, which equals
    // neither; on a match `i += 2` and the loop's own step pass over all three bytes.
    constexpr std::string_view NonCharacters[] = {"\xEF\xBF\xBE", "\xEF\xBF\xBF"}; // U+FFFE, U+FFFF
    // Going byte by byte is enough, since the characters to escape are ASCII and never occur
    // inside a longer UTF-8 sequence. Bytes from 0x80 up are copied, which needs the cast to
    // unsigned char in the last test where char is signed.
    for (std::size_t i = 0; i < utf8.size(); ++i) {
        const char c = utf8[i];
        // The tests run from special to general: tab and line ends must be caught before the last
        // one, which drops what lies below 0x20. std::to_string takes the char as an int, so "\n"
        // becomes "&#10;".
        if (c == '&')
            out += "&amp;";
        else if (c == '<')
            out += "&lt;";
        else if (c == '>')
            out += "&gt;";
        else if (c == '"')
            out += "&quot;";
        else if (c == '\t' || c == '\n' || c == '\r')
            out += "&#" + std::to_string(c) + ";";
        else if (c == '\xEF' &&
                 (utf8.substr(i, 3) == NonCharacters[0] || utf8.substr(i, 3) == NonCharacters[1]))
            i += 2;
        else if (static_cast<unsigned char>(c) >= 0x20)
            out += c;
    }
}

// Only the value is escaped; `name` goes out as it is and must be a valid XML name.
void TmxWriter::addAttribute(std::string_view name, std::string_view utf8)
{
    out += ' ';
    out += name;
    out += "=\"";
    addEscaped(utf8);
    out += '"';
}

// Text may be UTF-8 or UTF-16, and the matching addEscaped is chosen by its type. An empty value
// writes nothing, so callers can pass optional texts such as the title without a test.
template <class Text>
void TmxWriter::addProperty(std::string_view indent, std::string_view type, const Text& value)
{
    if (value.empty())
        return;
    out += indent;
    out += "<prop";
    addAttribute("type", type);
    out += '>';
    addEscaped(value);
    out += "</prop>\r\n";
}

} // namespace

// The header is already written when this returns; an unknown language throws instead.
std::unique_ptr<EntryWriter> openTmxWriter(const WriteRequest& request, bool version14)
{
    return std::make_unique<TmxWriter>(request, version14);
}

} // namespace mvtm
