// All lines of a document, in order. A line's texts, attributes and phrases lie packed in one block that
// never changes: editing a line replaces it, and undo snapshots share it. Lines are grouped into chunks that
// know how many sentences they hold, so inserting, deleting and finding a line by its sentence number cost
// the same everywhere in a long document.
#pragma once

#include "client/data/model/sentence.h"

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

class CdataNSentList
{
public:
    class Content
    {
    public:
        Content() = default; // an empty line
        explicit Content(const model::Sentence& sentence);
        model::SideView side(model::Side side) const;
        std::string_view original() const;

    private:
        struct Header;
        const Header& header() const;
        std::shared_ptr<const std::uint16_t[]> block;
    };

    struct Line
    {
        std::uint16_t flags = 0, status = 0;
        model::BookmarkMask bookmarks = 0;
        CdataNWio::RecordPtr engineResult;
        Content content;

        Line() = default;
        explicit Line(const model::Sentence& sentence);
        model::Sentence unpack() const;
        bool isSentence() const { return !(flags & model::SentenceFlag::NotSentence); }
    };

    // Line indexes count from 1 and must exist.
    int count() const { return lineCount; }
    int sentenceCount() const { return sentences; }
    const Line& line(int index) const;
    int lineOfSentence(int sentence) const; // 0 when there is none
    // The number of the sentence at the line or the nearest one before it, 0 without one.
    int sentenceOfLine(int index) const;
    // The numbers of the sentences that have one of these bookmarks.
    std::vector<int> sentencesWith(model::BookmarkMask bookmarks) const;

    void insert(int after, Line line);
    void erase(int index);
    void replace(int index, Line line);
    void setFlags(int index, std::uint16_t flags);
    void setBookmarks(int index, model::BookmarkMask mask);
    void clear();

private:
    struct Chunk
    {
        std::vector<Line> lines;
        int sentences = 0;
    };
    struct Place
    {
        std::size_t chunk = 0, line = 0;
        int sentencesBefore = 0; // in earlier chunks
    };
    Place locate(int index) const;
    Line& at(const Place& place) { return chunks[place.chunk].lines[place.line]; }
    void countSentence(Chunk& chunk, int change);

    std::vector<Chunk> chunks;
    int lineCount = 0;
    int sentences = 0;
};
