// Cuts a text into the sentences that a translator works on.
//
// A segmenter reads code page 932 text and collects segments: byte ranges that each become one sentence. What
// lies between them (blanks, line breaks, forced marks) is in no segment. Make one for an import, give it the
// whole text, or every stretch of a marked-up document in order, and read segments() afterwards. Objects are
// independent of each other.
#pragma once

#include <cstddef>
#include <memory>
#include <string_view>
#include <vector>

class CAbbrevMgr;
struct Token;
class SentenceScanner;

struct CSegPos
{
    enum Flag : unsigned {
        Heading = 0x0010, // looks like a heading
        NotTranslated =
            0x8000 // labels, rows of symbols, text in the other language: its translation is a copy
    };
    std::size_t start = 0, length = 0;
    unsigned flags = 0;
    char marker = 0; // letter of the marked region "\X{ … \}" that the segment lies in

    std::size_t end() const { return start + length; }
};

struct SegmentOptions
{
    bool lineMode = false; // every line break ends a sentence
    // HTML and SGML: tags are no text, a line break is a blank, and a backslash says nothing: pages show
    // program text, and every byte of them must stay.
    bool markup = false;
    bool preformatted = false; // markup whose line breaks and blanks show
};

// Whether the text begins with "<br>", which ends a line of a page.
bool isLineBreakTag(std::string_view text);

class CSegMgrBase
{
public:
    enum class Result {
        Complete,
        JisText // the text is JIS-encoded; the user was told, and the segments before that place are kept
    };

    virtual ~CSegMgrBase();

    Result Segment(std::string_view text) { return SegmentAt(0, text); }
    // For a stretch of a document: the segments' positions are those in the document, where `text` is at
    // `offset`.
    Result SegmentAt(std::size_t offset, std::string_view text);

    const std::vector<CSegPos>& segments() const { return found; }
    std::vector<CSegPos> takeSegments() { return std::move(found); }

protected:
    explicit CSegMgrBase(SegmentOptions options) : options(options) {}
    virtual std::unique_ptr<SentenceScanner> scanner(std::string_view text) const = 0;

    const SegmentOptions options;

private:
    void take(const Token& token);
    void append(const Token& token);
    void close(unsigned tokenFlags);

    std::vector<CSegPos> found;
    CSegPos current;       // the segment being built
    bool hasStart = false; // its start is known
    bool hasText = false;  // it holds more than markup
    std::size_t offset = 0;
    char marker = 0;
};

// For English text.
class CSegmentMgr_E : public CSegMgrBase
{
public:
    explicit CSegmentMgr_E(std::shared_ptr<const CAbbrevMgr> abbreviations, SegmentOptions options = {});

private:
    std::unique_ptr<SentenceScanner> scanner(std::string_view text) const override;
    std::shared_ptr<const CAbbrevMgr> abbreviations;
};

// For Japanese text.
class CSegmentMgr_J : public CSegMgrBase
{
public:
    explicit CSegmentMgr_J(SegmentOptions options = {}) : CSegMgrBase(options) {}

private:
    std::unique_ptr<SentenceScanner> scanner(std::string_view text) const override;
};
