// One import's way into a text model: puts new lines behind a line, shows the progress, and takes everything
// out again when the user cancels. While it exists the panes are not repainted.
#pragma once

#include "client/data/model/text_model.h"
#include "client/data/segmentation/segmenter.h"

#include <chrono>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Insertion
{
public:
    // An address below 1 means the top, or a new document: its only line gives way if it is empty.
    Insertion(CdataNBase& document, model::LineAddress after);
    // Exactly behind this line index, 0 being the top, without showing progress.
    Insertion(CdataNBase& document, int line);
    ~Insertion();
    Insertion(const Insertion&) = delete;
    Insertion& operator=(const Insertion&) = delete;

    void add(const CdataNBase::NewSentence& sentence);
    // Plain texts, whatever the document is. `flags` are those of a finished pair or none.
    void addPair(std::string_view source, std::string_view target, std::uint16_t flags);
    // A line that is no sentence and reads the same on both sides; nothing for an empty text.
    void addBreak(std::string_view text, std::uint16_t flags = model::SentenceFlag::NotSentence);

    // How segments become lines.
    struct SegmentRules
    {
        std::uint16_t breakFlags = model::SentenceFlag::NotSentence;
        bool english = false; // the language of the text
        // One to three blanks behind a sentence become no line of their own but the end of its original text,
        // from where exporting takes them.
        bool dropsBlanks = false;
        // HTML and SGML: every byte stays, what looks like a mark too, and the importer marks the tags of the
        // sentences that are to be translated.
        bool isTagged = false;
    };
    void addSegments(std::string_view text, const std::vector<CSegPos>& segments, SegmentRules rules);

    // To be asked in every round of a long import. True when the user has cancelled: the document is then as
    // it was.
    bool isCancelled(std::size_t done, std::size_t total);
    bool wasCancelled() const { return cancelled; }
    // Runs a part of the import. When there is no memory for it, the user is told and it counts as cancelled.
    void attempt(const std::function<void()>& part);

    int lineCount() const { return lines; }
    int sentenceCount() const { return sentences; }
    // Closes the import: an empty first line gives way. The number of new sentences, or lines, as the address
    // counts.
    int finish();

private:
    void takeBack();
    bool isInPage() const;
    void addAllSegments(std::string_view text, const std::vector<CSegPos>& segments,
                        const SegmentRules& rules);
    void addSegment(const CSegPos& segment, std::string original, std::string_view droppedBlanks,
                    const SegmentRules& rules);

    CdataNBase& document;
    model::PanePort* pane;
    const model::Numbering numbering;
    const int first; // line index behind which the new lines stand
    const bool replacesLine;
    const bool showsProgress;
    int lines = 0, sentences = 0;
    bool cancelled = false;
    std::chrono::steady_clock::time_point shown;
};

// What the translation workflow is told of a new sentence.
std::uint16_t statusOf(const CSegPos& segment);

// Removes the marks by which a translator steered the segmentation from the texts of a document, in their
// order: "\|", "\_", and in English texts "\X{" with its "\}".
class EscapeMarks
{
public:
    explicit EscapeMarks(bool english) : hasRegions(english) {}
    std::string remove(std::string_view text);

private:
    const bool hasRegions;
    bool inRegion = false;
};
