#include "client/data/formats/work_file.h"
#include "client/data/formats/work_file_format.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"

#include <zlib.h>

#include <chrono>
#include <functional>
#include <limits>
#include <span>

using namespace model;
using namespace workfile;

namespace {

constexpr std::size_t BufferSize = 1 << 18;
constexpr std::chrono::milliseconds ProgressInterval{100};

class Writer
{
public:
    using Sink = std::function<void(std::string_view)>;
    explicit Writer(Sink sink) : sink(std::move(sink)) {}

    template <class Integer> void number(Integer value)
    {
        for (std::size_t byte = 0; byte < sizeof value; ++byte)
            buffer += static_cast<char>(value >> (8 * byte));
    }
    template <class Word> void words(std::span<const Word> values)
    {
        for (const Word value : values)
            number(value);
    }
    void bytes(std::string_view text)
    {
        buffer += text;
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
        std::string padded(platform::cutText(text, NameField - 1));
        padded.resize(NameField);
        bytes(padded);
    }
    void finish()
    {
        flush();
        bytes(CheckMark);
        number(static_cast<std::uint32_t>(checksum));
        sink(buffer);
    }

private:
    void flush()
    {
        checksum =
            crc32(checksum, reinterpret_cast<const Bytef*>(buffer.data()), static_cast<uInt>(buffer.size()));
        sink(buffer);
        buffer.clear();
    }

    Sink sink;
    std::string buffer;
    uLong checksum = crc32(0, nullptr, 0);
};

void writeHeader(Writer& out, const CdataNBase& document, const CdataNIo& importer)
{
    const auto kind = static_cast<std::uint16_t>(importer.GetKind());
    out.number(Version);
    out.number(static_cast<std::uint16_t>(kind | (document.isEnglishSource() ? 0 : JapaneseSource)));
    out.field(importer.GetSourceExt());
    out.field(Application);
    out.number(static_cast<std::int32_t>(document.GetLineCount()));
    if (kind != 0)
        out.block(platform::toStored(importer.GetCataloguePath()) + '\0');
}

std::int32_t textLength(std::string_view text)
{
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

int writeLine(Writer& out, const CdataNBase& document, LineAddress line)
{
    const std::string_view original = document.GetOriginalText(line);
    std::string engineBlock;
    if (const int error = document.GetSentExtraData(line, engineBlock); error < 0)
        return error;
    const bool isMarked = document.GetBookmarkBits(line) != 0;
    out.number(document.GetSentStatus(line));
    out.number(static_cast<std::uint16_t>(document.GetSentFlags(line) | (isMarked ? HasBookmark : 0)));
    out.number(static_cast<std::int32_t>(original.size()));
    for (const Side side : {Side::Source, Side::Target})
        out.number(textLength(document.GetText(line, side)));
    out.number(static_cast<std::int32_t>(engineBlock.size()));
    for (const Side side : {Side::Source, Side::Target})
        out.number(static_cast<std::int16_t>(document.GetPhrases(line, side).size()));
    out.bytes(original);
    for (const Side side : {Side::Source, Side::Target})
        if (const std::string_view text = document.GetText(line, side); !text.empty()) {
            out.bytes(text);
            out.number('\0');
            out.words(document.GetAttrs(line, side));
        }
    out.bytes(engineBlock);
    for (const Side side : {Side::Source, Side::Target})
        writePhrases(out, document.GetPhrases(line, side));
    return 0;
}

int writeLines(Writer& out, const CdataNBase& document, bool quiet)
{
    const int count = document.GetLineCount();
    auto shown = std::chrono::steady_clock::now();
    for (int line = 1; line <= count; ++line) {
        if (const int error = writeLine(out, document, atLine(line)); error < 0)
            return error;
        if (const auto now = std::chrono::steady_clock::now(); !quiet && now - shown > ProgressInterval) {
            shown = now;
            CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::WritingWorkFile,
                                        {line, count - line});
        }
    }
    return 0;
}

void writeBookmarks(Writer& out, const CdataNBase& document)
{
    out.number(static_cast<std::uint32_t>(document.GetBookmarkCategory()));
    out.block(document.GetCategoryString());
    std::vector<std::pair<int, BookmarkMask>> masks;
    for (int line = 1; line <= document.GetLineCount(); ++line)
        if (const BookmarkMask mask = document.GetBookmarkBits(atLine(line)))
            masks.emplace_back(line, mask);
    out.number(static_cast<std::uint32_t>(masks.size()));
    for (const auto& [line, mask] : masks) {
        out.number(static_cast<std::uint32_t>(line));
        out.number(mask);
    }
}

// 0, or the error of a line that cannot be read.
int writeDocument(Writer::Sink sink, const CdataNBase& document, const CdataNIo& importer,
                  const DocumentSettingsPort& settings, bool quiet)
{
    Writer out(std::move(sink));
    writeHeader(out, document, importer);
    constexpr auto colours = std::tuple_size_v<CeditNColorTable::Words>;
    out.number(static_cast<std::uint32_t>(colours));
    out.words(std::span<const std::uint16_t>(document.colourTable().words));
    for (const SettingsBlock block :
         {SettingsBlock::DictionaryIds, SettingsBlock::Mode, SettingsBlock::Dictionaries})
        out.block(settings.SaveBlock(block));
    if (const int error = writeLines(out, document, quiet); error != 0)
        return error;
    for (const SettingsBlock block : {SettingsBlock::Setup, SettingsBlock::ModeValues,
                                      SettingsBlock::SpellValues, SettingsBlock::DefinedWords})
        out.block(settings.SaveBlock(block));
    writeBookmarks(out, document);
    if (const std::string words = settings.SaveBlock(SettingsBlock::Specification); !words.empty())
        out.block(words);
    out.finish();
    return 0;
}

} // namespace

std::optional<std::string> GetWorkFileContent(const CdataNBase& document, const CdataNIo& importer,
                                              const DocumentSettingsPort& settings)
{
    std::string content;
    const auto append = [&](std::string_view bytes) { content += bytes; };
    if (writeDocument(append, document, importer, settings, true) != 0)
        return std::nullopt;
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
    const auto write = [&](std::string_view bytes) { file.write(bytes); };
    int error = writeDocument(write, document, importer, settings, false);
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
