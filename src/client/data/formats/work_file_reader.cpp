/*
 * Turns a translation work file back into a document in one forward pass. LoadWorkFile reads the
 * header before it touches the document, then clears the document and fills settings, lines and
 * bookmarks in the order in which they stand in the file. Reader hands out the bytes piece by
 * piece and sums a CRC over what it loads, so the comparison with the stored check has to come
 * last. Damage is thrown as a Failure, which LoadWorkFile turns into a message and a result; the
 * lines read before it stay, unless the document is too large.
 */
#include "client/data/formats/encoding.h"
#include "client/data/formats/work_file.h"
#include "client/data/formats/work_file_format.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"

#include <zlib.h>

#include <algorithm>
#include <chrono>
#include <limits>
#include <optional>

using namespace model;
using namespace workfile;

namespace {

constexpr std::chrono::milliseconds ProgressInterval{100};

// The values double as results: LoadWorkFile returns some of them to its caller as numbers, so a
// new one must be negative. Errors of InsertSent travel as a Failure too, whether or not they have
// a name here.
enum Failure {
    WrongVersion = -3003,
    NoMemory = -1000,
    WrongFormat = -2017,
    EndsEarly = ReadError,
    TooLarge = -2018,
};

std::u16string causeOf(int failure)
{
    // TooLarge has no text here because LoadWorkFile leaves with a message of its own before it
    // gets to showFailure.
    switch (failure) {
    case WrongVersion:
        return u"データファイルのバージョンが不正";
    case NoMemory:
        return u"メモリ不足";
    case WrongFormat:
        return u"ファイルフォーマット異常";
    case EndsEarly:
        return u"ファイルリードエラー";
    default:
        return u"原因不明";
    }
}

// Takes numbers and texts off a file, of which it holds only a part; what is not there throws a Failure.
class Reader
{
public:
    explicit Reader(const platform::Path& path) : file(path), unread(file.size())
    {
        // A file counts as checked when it has room for a header and a check, 48 bytes, and the
        // mark stands 8 bytes before its end. Otherwise expected stays empty and all bytes are
        // content.
        const std::string end = file.end(CheckSize);
        if (unread < HeaderSize + CheckSize || !end.starts_with(CheckMark))
            return;
        // With the check taken off, atEnd() and expect() see the content alone. The sum is put
        // together from its last byte down: 78 56 34 12 gives 0x12345678.
        unread -= CheckSize;
        for (std::size_t byte = CheckSize; byte > CheckMark.size(); --byte)
            expected = expected.value_or(0) << 8 | static_cast<unsigned char>(end[byte - 1]);
    }

    std::error_code error() const { return file.error(); }
    bool atEnd() const { return unread == 0 && position == buffer.size(); }
    void expect(std::size_t count) const
    {
        if (count > buffer.size() - position + unread)
            throw EndsEarly;
    }
    // What is taken of the next `count` bytes stays valid until there is need for more.
    void hold(std::size_t count)
    {
        expect(count);
        const std::size_t held = buffer.size() - position;
        if (count <= held)
            return;
        // The rest moves to the front and the buffer may be reallocated, so views taken earlier
        // end here. Loading goes by whole pieces where the file still has them: 10 bytes wanted
        // with 4 held load 1 MiB, not 6 bytes.
        buffer.erase(0, position);
        position = 0;
        load(std::max(count - held, std::min(unread, Piece)));
    }
    std::string_view bytes(std::size_t count)
    {
        hold(count);
        const std::string_view taken = std::string_view(buffer).substr(position, count);
        position += count;
        return taken;
    }
    // Whether the bytes are those that were written. Files without a check are believed.
    bool isAsWritten()
    {
        if (unread > LargestText)
            throw TooLarge;
        // The sum has to cover the content to its end, and readEnd may have stopped before it.
        // What is loaded here is dropped again, so nothing can be taken from the reader
        // afterwards.
        while (unread > 0) {
            buffer.clear();
            position = 0;
            load(std::min(unread, Piece));
        }
        return !expected || checksum == *expected;
    }
    template <class Integer> Integer number()
    {
        // Put together unsigned and converted at the end, which gives negative numbers back: FE FF
        // read as an i16 is -2.
        std::make_unsigned_t<Integer> value = 0;
        const std::string_view from = bytes(sizeof value);
        for (std::size_t byte = 0; byte < sizeof value; ++byte)
            value = static_cast<decltype(value)>(
                value | static_cast<decltype(value)>(static_cast<unsigned char>(from[byte])) << (8 * byte));
        return static_cast<Integer>(value);
    }
    std::size_t length(std::size_t most)
    {
        const auto value = number<std::int32_t>();
        if (value < 0 || static_cast<std::size_t>(value) > most)
            throw WrongFormat;
        return static_cast<std::size_t>(value);
    }
    std::string_view block()
    {
        const auto size = number<std::uint32_t>();
        expect(size);
        if (size > LargestText)
            throw TooLarge;
        return bytes(size);
    }
    std::string_view field()
    {
        const std::string_view text = bytes(NameField);
        return text.substr(0, text.find('\0'));
    }
    // A text whose length counts its NUL.
    std::string_view text(std::size_t length)
    {
        // The first NUL must be the last byte: length 4 takes three characters and their NUL,
        // while a NUL further in, or none, is WrongFormat.
        const std::string_view whole = bytes(length);
        if (whole.find('\0') != length - 1)
            throw WrongFormat;
        return whole.substr(0, length - 1);
    }

private:
    static constexpr std::size_t Piece = 1 << 20;
    void load(std::size_t count)
    {
        // The read appends, so the bytes behind held are the new ones. Summing just these counts
        // each byte once, however often hold() shifts the buffer.
        const std::size_t held = buffer.size();
        file.read(buffer, count);
        if (buffer.size() - held != count)
            throw EndsEarly;
        checksum = crc32_z(checksum, reinterpret_cast<const Bytef*>(buffer.data() + held), count);
        unread -= count;
    }

    // Must stay declared before unread, which the constructor initialises with file.size().
    platform::InputFile file;
    std::string buffer;
    std::size_t position = 0, unread; // in the buffer; behind it
    uLong checksum = crc32(0, nullptr, 0);
    std::optional<std::uint32_t> expected;
};

struct Header
{
    std::uint16_t kind = 0;
    std::string extension;
    int lines = 0;
};

// The second field, the name of the application, is stepped over without a comparison. The number
// of lines is not checked here; readContent refuses a negative one.
Header readHeader(Reader& in)
{
    if (in.number<std::uint16_t>() != Version)
        throw WrongVersion;
    Header header;
    header.kind = in.number<std::uint16_t>();
    header.extension = in.field();
    in.field();
    header.lines = in.number<std::int32_t>();
    return header;
}

SideText readSide(std::string_view text, std::string_view attributes, PhraseTable phrases)
{
    std::vector<AttributeWord> words(attributes.size() / 2);
    for (std::size_t i = 0; i < words.size(); ++i)
        words[i] = static_cast<AttributeWord>(static_cast<unsigned char>(attributes[2 * i]) |
                                              static_cast<unsigned char>(attributes[2 * i + 1]) << 8);
    return {std::string(text), std::move(words), std::move(phrases)};
}

PhraseTable readPhrases(Reader& in, std::size_t count)
{
    PhraseTable phrases(count);
    // The count stands in the line header and again before the phrases; if the two differ, the
    // reader is out of step. Without phrases the second count is missing too, so nothing may be
    // taken.
    if (count > 0 && in.number<std::uint16_t>() != count)
        throw WrongFormat;
    for (Phrase& phrase : phrases)
        for (std::int16_t* word : {&phrase.code, &phrase.start, &phrase.end, &phrase.start2, &phrase.end2})
            *word = in.number<std::int16_t>();
    return phrases;
}

// What a document may hold. Translating, pasting and joining make it larger than the text that it was opened
// with, and its file has every text several times, so the size of the file says nothing.
class Room
{
public:
    void take(std::size_t original, std::size_t source, std::size_t target)
    {
        constexpr std::size_t linesOfSentence = 4; // with what lies between
        if (++lines > linesOfSentence * MostSentences)
            throw TooLarge;
        // Each of the three kinds has its own total, up to twice LargestText. The lengths of
        // source and target count their NUL; the original comes as Originals has left it.
        for (std::size_t kind = 0; const std::size_t length : {original, source, target})
            if ((taken[kind++] += length) > Growth * LargestText)
                throw TooLarge;
    }

private:
    static constexpr std::size_t Growth = 2;
    std::size_t lines = 0, taken[3] = {};
};

// Older editors gave all pieces of a sentence that was too long its whole original: gigabytes for a long
// list.
class Originals
{
public:
    explicit Originals(CdataNIo& importer) : importer(importer) {}
    std::string of(std::string_view written, std::string_view source)
    {
        // Of three lines with the same overlong original, the first keeps it and the other two get
        // a text made from their own source. Shorter originals may repeat, as equal sentences do.
        if (written.size() > MaxSentenceLength && written == last)
            return importer.WrittenText(source, Side::Source, "");
        last = written;
        return last;
    }

private:
    CdataNIo& importer;
    std::string last;
};

void readLine(Reader& in, CdataNBase& document, int after, Room& room, Originals& originals)
{
    constexpr auto anyLength = static_cast<std::size_t>(std::numeric_limits<std::int32_t>::max());
    Sentence sentence;
    sentence.status = in.number<std::uint16_t>();
    sentence.flags = in.number<std::uint16_t>();
    // Files without masks know only that there is a bookmark.
    sentence.bookmarks = sentence.flags & HasBookmark ? 1 : 0;
    const std::size_t originalLength = in.length(anyLength);
    // The elements of a braced list are evaluated from left to right, so the source is read before
    // the target. As arguments of a function they could be swapped.
    const std::size_t lengths[] = {in.length(anyLength), in.length(anyLength)};
    const std::size_t blockLength = in.length(MaxEngineBlock);
    const std::uint16_t phraseCounts[] = {in.number<std::uint16_t>(), in.number<std::uint16_t>()};
    if (phraseCounts[0] > MaxPhrases || phraseCounts[1] > MaxPhrases)
        throw WrongFormat;

    const auto phrasesSize = [](std::size_t count) { return count ? 2 + count * sizeof(Phrase) : 0; };
    // A text byte, the NUL included, has a u16 attribute, hence three bytes for each. Original 5,
    // source 6, no target, no engine block and one source phrase make 5 + 18 + 12 = 35.
    // sizeof(Phrase) must stay equal to the five i16 that readPhrases takes.
    const std::size_t size = originalLength + 3 * (lengths[0] + lengths[1]) + blockLength +
                             phrasesSize(phraseCounts[0]) + phrasesSize(phraseCounts[1]);
    // Asked before the limit on purpose of order: a length that runs past the end is damage and
    // keeps the lines read so far, while TooLarge makes LoadWorkFile empty the document. block()
    // keeps the same order.
    in.expect(size);
    if (std::max({originalLength, lengths[0], lengths[1]}) > LargestText)
        throw TooLarge;
    // Brings the whole line into the buffer at once, because the views of original, texts,
    // attributes and engine block are used together below. A load between them would leave the
    // earlier ones dangling.
    in.hold(size);
    const std::string_view original = in.bytes(originalLength);
    std::string_view texts[2], attributes[2];
    for (const int side : {0, 1})
        if (lengths[side] > 0) {
            texts[side] = in.text(lengths[side]);
            attributes[side] = in.bytes(2 * lengths[side]);
        }
    sentence.original = originals.of(original, texts[0]);
    room.take(sentence.original.size(), lengths[0], lengths[1]);
    const std::string_view engineBlock = in.bytes(blockLength);
    PhraseTable sourcePhrases = readPhrases(in, phraseCounts[0]);
    sentence.source = readSide(texts[0], attributes[0], std::move(sourcePhrases));
    sentence.target = readSide(texts[1], attributes[1], readPhrases(in, phraseCounts[1]));
    if (const int error = document.InsertSent(atLine(after), std::move(sentence), engineBlock); error < 0)
        throw Failure(error);
}

void readLines(Reader& in, CdataNBase& document, CdataNIo& importer, int count)
{
    // Room and Originals carry totals and the previous original from line to line, so there is one
    // of each for the whole file.
    Room room;
    Originals originals(importer);
    auto shown = std::chrono::steady_clock::now();
    for (int line = 0; line < count; ++line) {
        readLine(in, document, line, room, originals);
        if (const auto now = std::chrono::steady_clock::now(); now - shown > ProgressInterval) {
            shown = now;
            CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::ReadingWorkFile,
                                        {line + 1, count - line - 1});
        }
    }
}

void readColours(Reader& in, CeditNColorTable& table)
{
    // A shorter table leaves the remaining colours as they are; a longer one is refused before it
    // could be written past the end.
    const auto count = in.number<std::uint32_t>();
    if (count > table.words.size())
        throw WrongFormat;
    for (std::uint32_t i = 0; i < count; ++i)
        table.words[i] = in.number<std::uint16_t>();
}

void loadBlock(DocumentSettingsPort& settings, SettingsBlock block, std::string_view bytes, MessageId refusal)
{
    if (!settings.LoadBlock(block, bytes))
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, refusal);
}

// False: the count of marks makes no sense, and what follows it cannot be read.
bool readBookmarks(Reader& in, CdataNBase& document, int lines)
{
    const auto category = in.number<std::uint32_t>();
    // Files without categories leave the document those that it started with.
    if (const std::string_view categories = in.block(); !categories.empty())
        document.SetCategoriesFromString(categories);
    document.SetBookmarkCategory(static_cast<int>(category));
    // Without masks the bookmarks stay as readLine set them from the flag, with mask 1.
    if (in.atEnd())
        return true;
    const auto count = in.number<std::uint32_t>();
    if (count > static_cast<std::uint32_t>(lines))
        return false;
    // The masks replace the 1 that readLine put down for a flagged line, so that one has to go
    // first: a line marked with 4 alone must not keep it.
    document.ClearAllBookmarks();
    for (std::uint32_t i = 0; i < count; ++i) {
        const auto line = in.number<std::uint32_t>();
        const auto mask = in.number<std::uint64_t>();
        if (line >= 1 && line <= static_cast<std::uint32_t>(lines))
            document.SetBookmarkBits(atLine(static_cast<int>(line)), mask, CdataNBase::Action::Continued);
    }
    return true;
}

// What stands behind the lines; older files end at any of these places.
void readEnd(Reader& in, CdataNBase& document, DocumentSettingsPort& settings, int lines)
{
    if (in.atEnd()) {
        settings.LoadBlock(SettingsBlock::Setup, {});
        return;
    }
    if (!settings.LoadBlock(SettingsBlock::Setup, in.block()))
        return; // a form that only its writer knew
    // These two are taken without asking for the end, as a file that has a setup block has them
    // too. The parts after them may be missing one by one from the end.
    settings.LoadBlock(SettingsBlock::ModeValues, in.block());
    settings.LoadBlock(SettingsBlock::SpellValues, in.block());
    if (!in.atEnd())
        settings.LoadBlock(SettingsBlock::DefinedWords, in.block());
    // A senseless count ends the reading without a Failure; isAsWritten() then decides whether the
    // file is damaged.
    if (!in.atEnd() && !readBookmarks(in, document, lines))
        return;
    if (!in.atEnd())
        settings.LoadBlock(SettingsBlock::Specification, in.block());
    if (!in.atEnd())
        throw WrongFormat;
}

void readContent(Reader& in, const Header& header, CdataNBase& document, CdataNIo& importer,
                 DocumentSettingsPort& settings)
{
    // From here the old document is gone, and a failure further on leaves what was read up to it.
    settings.Reset();
    document.ResetContents(false, false);
    const auto kind = static_cast<std::uint16_t>(header.kind & SourceKindMask);
    importer.SetKind(SourceKind(kind));
    importer.SetSourceExt(header.extension);
    // DirectionMask leaves out the source kind: a stored 0x0110 gives 0x10 here and 0x0100 as the
    // kind. A difference brings a warning, and loading goes on.
    if ((header.kind & DirectionMask) != (document.isEnglishSource() ? 0 : JapaneseSource))
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                    MessageId::WorkFileDirectionDiffers);
    if (kind == std::uint16_t(SourceKind::Html) || kind == std::uint16_t(SourceKind::Tagged)) {
        const std::string_view path = in.block();
        importer.SetCataloguePath(platform::fromStored(path.substr(0, path.find('\0'))));
    }
    readColours(in, document.colourTable());
    // Work does not depend on the engine that a document was translated with.
    loadBlock(settings, SettingsBlock::DictionaryIds, in.block(), MessageId::WorkFileDictionariesRejected);
    loadBlock(settings, SettingsBlock::Mode, in.block(), MessageId::WorkFileModeRejected);
    loadBlock(settings, SettingsBlock::Dictionaries, in.block(), MessageId::WorkFileDictionariesRejected);
    if (header.lines < 0)
        throw WrongFormat;
    readLines(in, document, importer, header.lines);
    readEnd(in, document, settings, header.lines);
}

void showFailure(int failure)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error | MessageKind::Beep,
                                CmsgApi::LoadString(MessageId::WorkFileReadFailed, {failure}) + u"(" +
                                    causeOf(failure) + u")");
}

} // namespace

LoadedWorkFile LoadWorkFile(const platform::Path& file, CdataNBase& document, CdataNIo& importer,
                            DocumentSettingsPort& settings)
{
    CmsgApi& messages = CmsgApi::instance();
    Reader in(file);
    if (const std::error_code error = in.error()) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error | MessageKind::Beep,
                         MessageId::WorkFileNotOpened, {error.value()});
        return {CannotOpen};
    }
    int failure = 0;
    Header header;
    try {
        header = readHeader(in);
    } catch (Failure reason) {
        showFailure(reason);
        return {reason};
    }
    PanePort* pane = document.linkedPane();
    if (pane) {
        pane->SetWaitCursor(true);
        pane->LockRedraw();
    }
    try {
        readContent(in, header, document, importer, settings);
        // A wrong byte is found when the lines are already in the document. They stay there, and
        // the result says that it is not complete.
        failure = in.isAsWritten() ? 0 : WrongFormat;
    } catch (Failure reason) {
        failure = reason;
    } catch (const std::bad_alloc&) {
        failure = NoMemory;
    }
    // Emptied while redrawing is still locked and before undo and the modified state are cleared,
    // so that this reset leaves no trace in them.
    if (failure == TooLarge)
        document.ResetContents(false, false);
    document.FlushCurrent();
    document.ClearUndo();
    document.ClearModified();
    if (pane) {
        pane->UnlockRedraw();
        pane->SetWaitCursor(false);
    }
    if (failure == TooLarge) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::DocumentTooLarge, {file});
        return {TooLarge};
    }
    if (document.GetSentCount() > 0)
        messages.Display(nullptr, MessageKind::StatusLine, MessageId::SentencesImported,
                         {document.GetSentCount()});
    else
        messages.Display(nullptr, MessageKind::StatusLine, MessageId::NothingToImport);
    if (failure)
        showFailure(failure);
    return {document.GetLineCount(), failure == 0};
}
