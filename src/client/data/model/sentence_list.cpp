/*
 * Stores a document's lines as packed records and finds them by line or sentence number. A
 * Sentence enters through the Line constructor, where Content copies its texts, attributes and
 * phrases into one block; side() and original() return views into that block, and unpack() builds
 * a Sentence again. Access by line index goes through locate(), which walks the chunks. The
 * sentence count of a chunk, the total and lineCount must agree with the lines: insert(), erase()
 * and setFlags() adjust them, and replace() relies on setFlags() for that.
 */
#include "client/data/model/sentence_list.h"

#include <algorithm>
#include <cstring>

using namespace model;

// The block: this header; the attributes of source and target; their phrases; the texts of source and target
// and the original text, each with its NUL. An original text equal to the source is not stored again.
struct CdataNSentList::Content::Header
{
    std::uint32_t source, target, original; // bytes
    std::uint16_t sourcePhrases, targetPhrases;

    static constexpr std::uint32_t SameAsSource = UINT32_MAX;
    static constexpr std::size_t Words = 8; // of this header

    // Offsets count 16-bit words from the start of the block, and each part begins where the one
    // before it ends. With a source of 3 bytes, a target of 5 and no phrases, the target
    // attributes start at 8 + 4 = 12 and the texts at 12 + 6 = 18.
    std::size_t sourceAttributes() const { return Words; }
    std::size_t targetAttributes() const { return sourceAttributes() + source + 1; }
    std::size_t phrases() const { return targetAttributes() + target + 1; }
    std::size_t texts() const { return phrases() + (sourcePhrases + std::size_t(targetPhrases)) * 5; }
    std::size_t size() const
    {
        // The texts are bytes in a block of words, so the last + 1 rounds up. Texts of 3 and 5
        // bytes need 4 + 6 = 10 bytes, or 5 words; a stored original of 4 bytes makes that 15
        // bytes, or 8 words.
        const std::size_t originalSize = original == SameAsSource ? 0 : original + std::size_t(1);
        return texts() + (source + std::size_t(1) + target + 1 + originalSize + 1) / 2;
    }
};
static_assert(sizeof(Phrase) == 5 * sizeof(std::uint16_t));

CdataNSentList::Content::Content(const Sentence& sentence)
{
    static_assert(sizeof(Header) == Header::Words * sizeof(std::uint16_t));
    const SideText &source = sentence.source, &target = sentence.target;
    Header head{};
    head.source = static_cast<std::uint32_t>(source.size());
    head.target = static_cast<std::uint32_t>(target.size());
    const bool same = sentence.original == source.text();
    head.original = same ? Header::SameAsSource : static_cast<std::uint32_t>(sentence.original.size());
    head.sourcePhrases = static_cast<std::uint16_t>(source.phrases().size());
    head.targetPhrases = static_cast<std::uint16_t>(target.phrases().size());

    const auto words = std::make_shared_for_overwrite<std::uint16_t[]>(head.size());
    char* end = reinterpret_cast<char*>(words.get());
    // Parts must be appended in the order in which Header computes its offsets, since nothing else
    // records where they lie. The position moves on by the byte count alone, so a side must bring
    // exactly one attribute more than its text has bytes.
    const auto append = [&end](const void* data, std::size_t bytes) {
        if (bytes)
            std::memcpy(end, data, bytes);
        end += bytes;
    };
    append(&head, sizeof head);
    append(source.attributes().data(), source.attributes().size_bytes());
    append(target.attributes().data(), target.attributes().size_bytes());
    append(source.phrases().data(), source.phrases().size() * sizeof(Phrase));
    append(target.phrases().data(), target.phrases().size() * sizeof(Phrase));
    append(source.text().c_str(), source.text().size() + 1);
    append(target.text().c_str(), target.text().size() + 1);
    if (!same)
        append(sentence.original.c_str(), sentence.original.size() + 1);
    block = words;
}

const CdataNSentList::Content::Header& CdataNSentList::Content::header() const
{
    return *reinterpret_cast<const Header*>(block.get());
}

SideView CdataNSentList::Content::side(Side side) const
{
    // An empty line has no block, yet its view still carries the terminator's attribute, so here
    // too there is one attribute more than text bytes. The array is static and outlives the
    // Content.
    static constexpr AttributeWord EmptyAttributes[] = {Attribute::Terminator};
    if (!block)
        return {"", EmptyAttributes, {}};
    const Header& head = header();
    const auto* phrases = reinterpret_cast<const Phrase*>(block.get() + head.phrases());
    const char* texts = reinterpret_cast<const char*>(block.get() + head.texts());
    // The views hold no share in the block: they last as long as some Content still owns it. A
    // side other than Target reads as the source.
    if (side == Side::Target)
        return {{texts + head.source + 1, head.target},
                {block.get() + head.targetAttributes(), head.target + std::size_t(1)},
                {phrases + head.sourcePhrases, head.targetPhrases}};
    return {{texts, head.source},
            {block.get() + head.sourceAttributes(), head.source + std::size_t(1)},
            {phrases, head.sourcePhrases}};
}

std::string_view CdataNSentList::Content::original() const
{
    if (!block)
        return "";
    const Header& head = header();
    if (head.original == Header::SameAsSource)
        return side(Side::Source).text;
    const char* texts = reinterpret_cast<const char*>(block.get() + head.texts());
    return {texts + head.source + 1 + head.target + 1, head.original};
}

CdataNSentList::Line::Line(const Sentence& sentence)
    : flags(sentence.flags), status(sentence.status), bookmarks(sentence.bookmarks),
      engineResult(sentence.engineResult), content(sentence)
{}

Sentence CdataNSentList::Line::unpack() const
{
    return {SideText::stored(content.side(Side::Source)),
            SideText::stored(content.side(Side::Target)),
            std::string(content.original()),
            flags,
            status,
            engineResult,
            bookmarks};
}

const CdataNSentList::Line& CdataNSentList::line(int index) const
{
    const Place place = locate(index);
    return chunks[place.chunk].lines[place.line];
}

int CdataNSentList::lineOfSentence(int sentence) const
{
    // This check also ends the chunk loop below, since a number within the total is reached before
    // the chunks run out. With chunks of 3 and 4 sentences, sentence 5 skips the first chunk,
    // becomes 2 and is the second sentence of the next.
    if (sentence < 1 || sentence > sentences)
        return 0;
    int linesBefore = 0;
    auto chunk = chunks.begin();
    for (; sentence > chunk->sentences; ++chunk) {
        sentence -= chunk->sentences;
        linesBefore += static_cast<int>(chunk->lines.size());
    }
    for (const Line& line : chunk->lines) {
        ++linesBefore;
        if (line.isSentence() && --sentence == 0)
            break;
    }
    return linesBefore;
}

std::vector<int> CdataNSentList::sentencesWith(model::BookmarkMask bookmarks) const
{
    std::vector<int> found;
    int sentence = 0;
    for (const Chunk& chunk : chunks) {
        for (const Line& line : chunk.lines) {
            // The counter goes up before the bookmark test, so a match is stored with its own
            // number. Bookmarks on lines that are no sentences are passed over.
            sentence += line.isSentence();
            if (line.isSentence() && line.bookmarks & bookmarks)
                found.push_back(sentence);
        }
    }
    return found;
}

int CdataNSentList::sentenceOfLine(int index) const
{
    const Place place = locate(index);
    const auto first = chunks[place.chunk].lines.begin();
    const auto end = first + static_cast<std::ptrdiff_t>(place.line) + 1;
    return place.sentencesBefore +
           static_cast<int>(std::count_if(first, end, [](const Line& line) { return line.isSentence(); }));
}

void CdataNSentList::insert(int after, Line line)
{
    constexpr std::size_t MostLines = 512;
    if (chunks.empty())
        chunks.emplace_back();
    Place place;
    if (after > 0) {
        place = locate(after);
        ++place.line;
    }
    // A full chunk is split before the insertion. For position 300 the upper 256 lines move to a
    // new chunk and the position becomes 44 there; for position 512 no line moves and the new line
    // starts the new chunk.
    if (chunks[place.chunk].lines.size() >= MostLines) {
        // A document that is being read grows at its end: full chunks stay full there.
        const std::size_t half = place.line == MostLines ? MostLines : MostLines / 2;
        Chunk made;
        // Room for the moved lines is taken before the list is touched, so the assign below needs
        // no allocation.
        made.lines.reserve(MostLines);
        chunks.insert(chunks.begin() + static_cast<std::ptrdiff_t>(place.chunk) + 1, std::move(made));
        auto& lines = chunks[place.chunk].lines; // from here on nothing can fail
        Chunk& rest = chunks[place.chunk + 1];
        rest.lines.assign(std::make_move_iterator(lines.begin() + static_cast<std::ptrdiff_t>(half)),
                          std::make_move_iterator(lines.end()));
        rest.sentences = static_cast<int>(std::count_if(rest.lines.begin(), rest.lines.end(),
                                                        [](const Line& l) { return l.isSentence(); }));
        lines.resize(half);
        chunks[place.chunk].sentences -= rest.sentences;
        if (place.line >= half) {
            ++place.chunk;
            place.line -= half;
        }
    }
    Chunk& chunk = chunks[place.chunk];
    // Read before the line is moved away. The counts change after the insertion, so a failed one
    // leaves them right.
    const bool isSentence = line.isSentence();
    chunk.lines.insert(chunk.lines.begin() + static_cast<std::ptrdiff_t>(place.line), std::move(line));
    if (isSentence)
        countSentence(chunk, 1);
    ++lineCount;
}

void CdataNSentList::erase(int index)
{
    const Place place = locate(index);
    Chunk& chunk = chunks[place.chunk];
    if (at(place).isSentence())
        countSentence(chunk, -1);
    chunk.lines.erase(chunk.lines.begin() + static_cast<std::ptrdiff_t>(place.line));
    if (chunk.lines.empty())
        chunks.erase(chunks.begin() + static_cast<std::ptrdiff_t>(place.chunk));
    --lineCount;
}

void CdataNSentList::replace(int index, Line line)
{
    // setFlags() has to compare the new flags with the old ones before the assignment overwrites
    // them, or the sentence counts would drift.
    setFlags(index, line.flags);
    at(locate(index)) = std::move(line);
}

void CdataNSentList::setFlags(int index, std::uint16_t flags)
{
    const Place place = locate(index);
    Line& line = at(place);
    const bool was = line.isSentence();
    line.flags = flags;
    if (was != line.isSentence())
        countSentence(chunks[place.chunk], was ? -1 : 1);
}

void CdataNSentList::setBookmarks(int index, BookmarkMask mask)
{
    at(locate(index)).bookmarks = mask;
}

void CdataNSentList::clear()
{
    chunks.clear();
    lineCount = sentences = 0;
}

CdataNSentList::Place CdataNSentList::locate(int index) const
{
    Place place;
    // The loop has no end test, so the index must lie between 1 and count(). With chunks of 512
    // and 300 lines, index 600 becomes 599 and then 599 - 512 = 87 in the second chunk, with the
    // first chunk's sentences added to sentencesBefore.
    std::size_t line = static_cast<std::size_t>(index - 1);
    while (line >= chunks[place.chunk].lines.size()) {
        line -= chunks[place.chunk].lines.size();
        place.sentencesBefore += chunks[place.chunk].sentences;
        ++place.chunk;
    }
    place.line = line;
    return place;
}

void CdataNSentList::countSentence(Chunk& chunk, int change)
{
    chunk.sentences += change;
    sentences += change;
}
