/*
 * Writes a document as a translation work file. WorkFileCopy turns everything but the lines into
 * finished bytes and keeps a copy of the lines, so that its write() needs neither the document nor
 * the settings afterwards. write() sends these parts and the lines, in the order that the reader
 * expects, through a Writer, which buffers them, sums the CRC and ends with the check.
 * SaveWorkFile aims this at a file that takes the place of the old one on commit, while content()
 * collects the bytes in a string.
 */
#include "client/data/formats/work_file.h"
#include "client/data/formats/work_file_format.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"

#include <zlib.h>

#include <array>
#include <chrono>
#include <span>

using namespace model;
using namespace workfile;

namespace {

constexpr std::size_t BufferSize = 1 << 18;
constexpr std::chrono::milliseconds ProgressInterval{100};

class Writer
{
public:
    // Keeps a reference, so the Sink must outlive the Writer. A lambda passed directly would
    // become a temporary std::function that is gone after this call, which is why part() gives its
    // own a name.
    explicit Writer(const WorkFileCopy::Sink& sink) : sink(sink) {}

    template <class Integer> void number(Integer value)
    {
        std::array<char, sizeof value> bytes;
        for (std::size_t byte = 0; byte < sizeof value; ++byte)
            bytes[byte] = static_cast<char>(value >> (8 * byte));
        buffer.append(bytes.data(), bytes.size());
    }
    template <class Word> void words(std::span<const Word> values)
    {
        for (const Word value : values)
            number(value);
    }
    void bytes(std::string_view text)
    {
        buffer += text;
        // The size is looked at here and not in number(), so numbers gather in the buffer until
        // the next text, flush() or finish().
        if (buffer.size() > BufferSize)
            flush();
    }
    void block(std::string_view text)
    {
        number(static_cast<std::uint32_t>(text.size()));
        bytes(text);
    }
    void field(std::string_view text) // with at least one NUL
    {
        // At most 15 bytes are kept, so resize() adds at least one NUL: an extension of 4 bytes is
        // followed by 12.
        std::string padded(platform::cutText(text, NameField - 1));
        padded.resize(NameField);
        bytes(padded);
    }
    void flush()
    {
        checksum =
            crc32(checksum, reinterpret_cast<const Bytef*>(buffer.data()), static_cast<uInt>(buffer.size()));
        sink(buffer);
        buffer.clear();
    }
    void finish()
    {
        // Completes the sum over the content. The mark and the sum then go straight to the sink,
        // since a second flush() would add them to a checksum that must not include them.
        flush();
        bytes(CheckMark);
        number(static_cast<std::uint32_t>(checksum));
        sink(buffer);
    }

private:
    const WorkFileCopy::Sink& sink;
    std::string buffer;
    uLong checksum = crc32(0, nullptr, 0);
};

template <class Write> std::string part(Write write)
{
    std::string bytes;
    const WorkFileCopy::Sink append = [&](std::string_view more) { bytes += more; };
    Writer out(append);
    write(out);
    // Not finish(), as a part has no check of its own. The checksum made here is dropped; the
    // Writer in write() sums these bytes again as content.
    out.flush();
    return bytes;
}

void writeHeader(Writer& out, const CdataNBase& document, const CdataNIo& importer)
{
    const auto kind = static_cast<std::uint16_t>(importer.GetKind());
    out.number(Version);
    out.number(static_cast<std::uint16_t>(kind | (document.isEnglishSource() ? 0 : JapaneseSource)));
    out.field(importer.GetSourceExt());
    out.field(Application);
    // Must agree with the number of lines that write() sends. Both come from the same document
    // within the constructor of WorkFileCopy.
    out.number(static_cast<std::int32_t>(document.GetLineCount()));
    if (kind != 0)
        out.block(platform::toStored(importer.GetCataloguePath()) + '\0');
}

std::int32_t textLength(std::string_view text)
{
    // An empty text is written as 0 and has neither NUL nor attributes behind it; 5 bytes count as
    // 6.
    return text.empty() ? 0 : static_cast<std::int32_t>(text.size()) + 1;
}

void writePhrases(Writer& out, std::span<const Phrase> phrases)
{
    if (phrases.empty())
        return;
    out.number(static_cast<std::uint16_t>(phrases.size()));
    for (const Phrase& phrase : phrases)
        for (const std::int16_t word : {phrase.code, phrase.start, phrase.end, phrase.start2, phrase.end2})
            out.number(word);
}

void writeLine(Writer& out, const CdataNSentList::Line& line, std::string_view analysis)
{
    const std::string_view original = line.content.original();
    const std::array sides{line.content.side(Side::Source), line.content.side(Side::Target)};
    // Lengths and counts come before the texts, 2 + 2 + 4 + 4 + 4 + 4 + 2 + 2 = 24 bytes, so that
    // the reader knows the size of the rest and can load it at once.
    out.number(line.status);
    out.number(static_cast<std::uint16_t>(line.flags | (line.bookmarks ? HasBookmark : 0)));
    out.number(static_cast<std::int32_t>(original.size()));
    for (const SideView& side : sides)
        out.number(textLength(side.text));
    out.number(static_cast<std::int32_t>(analysis.size()));
    for (const SideView& side : sides)
        out.number(static_cast<std::int16_t>(side.phrases.size()));
    out.bytes(original);
    for (const SideView& side : sides)
        if (!side.text.empty()) {
            out.bytes(side.text);
            out.number('\0');
            // There must be one attribute more than the text has bytes, the last for the NUL,
            // because the reader takes twice the written length.
            out.words(side.attributes);
        }
    out.bytes(analysis);
    for (const SideView& side : sides)
        writePhrases(out, side.phrases);
}

void writeBookmarks(Writer& out, const CdataNSentList& lines)
{
    std::vector<std::pair<int, BookmarkMask>> masks;
    for (int line = 1; line <= lines.count(); ++line)
        if (const BookmarkMask mask = lines.line(line).bookmarks)
            masks.emplace_back(line, mask);
    out.number(static_cast<std::uint32_t>(masks.size()));
    for (const auto& [line, mask] : masks) {
        out.number(static_cast<std::uint32_t>(line));
        out.number(mask);
    }
}

} // namespace

WorkFileCopy::WorkFileCopy(const CdataNBase& document, const CdataNIo& importer,
                           const DocumentSettingsPort& settings)
    : lines(document.copyOfLines())
{
    const auto add = [&](Writer& out, std::initializer_list<SettingsBlock> blocks) {
        for (const SettingsBlock block : blocks)
            out.block(settings.SaveBlock(block));
    };
    beginning = part([&](Writer& out) {
        writeHeader(out, document, importer);
        constexpr auto colours = std::tuple_size_v<CeditNColorTable::Words>;
        out.number(static_cast<std::uint32_t>(colours));
        out.words(std::span<const std::uint16_t>(document.colourTable().words));
        add(out, {SettingsBlock::DictionaryIds, SettingsBlock::Mode, SettingsBlock::Dictionaries});
    });
    settingsBehindLines = part([&](Writer& out) {
        add(out, {SettingsBlock::Setup, SettingsBlock::ModeValues, SettingsBlock::SpellValues,
                  SettingsBlock::DefinedWords});
    });
    categories = part([&](Writer& out) {
        out.number(static_cast<std::uint32_t>(document.GetBookmarkCategory()));
        out.block(document.GetCategoryString());
    });
    // Without a specification not even an empty block is written. The file then ends behind the
    // masks, which the reader accepts as an end.
    if (const std::string words = settings.SaveBlock(SettingsBlock::Specification); !words.empty())
        specification = part([&](Writer& out) { out.block(words); });
}

int WorkFileCopy::write(const Sink& sink, const Progress& progress, Unreadable unreadable) const
{
    Writer out(sink);
    out.bytes(beginning);
    std::string analysis;
    for (int number = 1; number <= lines.count(); ++number) {
        const CdataNSentList::Line& line = lines.line(number);
        analysis.clear();
        // A line without an engine result gets an empty analysis. When an error ends the writing,
        // the sink has already received a part of the file without its check, and the caller must
        // drop it.
        const int error = line.engineResult ? line.engineResult->read(analysis) : 0;
        if (error < 0 && unreadable == Unreadable::Fails)
            return error;
        writeLine(out, line, analysis);
        if (progress)
            progress(number, lines.count());
    }
    out.bytes(settingsBehindLines);
    out.bytes(categories);
    writeBookmarks(out, lines);
    out.bytes(specification);
    out.finish();
    return 0;
}

int WorkFileCopy::write(const Sink& sink, const Progress& progress) const
{
    return write(sink, progress, Unreadable::Fails);
}

std::string WorkFileCopy::content() const
{
    std::string content;
    (void)write([&](std::string_view bytes) { content += bytes; }, {}, Unreadable::IsLeftOut);
    return content;
}

int SaveWorkFile(const platform::Path& path, const CdataNBase& document, const CdataNIo& importer,
                 const DocumentSettingsPort& settings)
{
    CmsgApi& messages = CmsgApi::instance();
    platform::AtomicFile file(path);
    if (file.error()) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::WorkFileNotWritable,
                         {path, file.error().value()});
        return CannotOpen;
    }
    auto shown = std::chrono::steady_clock::now();
    const auto showProgress = [&](int line, int lines) {
        if (const auto now = std::chrono::steady_clock::now(); now - shown > ProgressInterval) {
            shown = now;
            messages.Display(nullptr, MessageKind::StatusLine, MessageId::WritingWorkFile,
                             {line, lines - line});
        }
    };
    int error = WorkFileCopy(document, importer, settings)
                    .write([&](std::string_view bytes) { file.write(bytes); }, showProgress);
    // The commit is reached only when write() has sent the whole file; after an error the new file
    // is left uncommitted. Errors of lines are negative and those of the commit need not be, hence
    // the comparison with 0.
    if (error == 0)
        error = file.commit().value();
    if (error != 0) {
        messages.Display(nullptr, MessageKind::StatusLine, MessageId::WorkFileWriteFailed);
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::FileNotSaved, {path});
        return error;
    }
    messages.Display(nullptr, MessageKind::StatusLine, MessageId::WorkFileSaved);
    return 0;
}
