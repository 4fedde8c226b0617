/*
 * Builds segments from the scanner's tokens. SegmentAt() pulls tokens until one has no flags,
 * take() decides whether a token ends the segment before or behind itself, append() widens the
 * current range and close() files it. The region's letter and the segments found outlast the call,
 * so the stretches of a document must come in order.
 */
#include "client/data/segmentation/segmenter.h"

#include "client/data/segmentation/english_scanner.h"
#include "client/data/segmentation/japanese_scanner.h"

namespace {

// Blanks and certain tags belong to no sentence when they stand at its edge: an end tag closes what was
// before it, a start tag opens what follows.
bool isEdge(const Token& token, Token::Tag outward)
{
    return token.flags & (Token::Blank | Token::LineBreak) || token.tag == Token::Tag::Blank ||
           token.tag == outward;
}

} // namespace

CSegMgrBase::~CSegMgrBase() = default;

CSegMgrBase::Result CSegMgrBase::SegmentAt(std::size_t position, std::string_view text)
{
    offset = position;
    const auto scan = scanner(text);
    scan->marker = marker;
    for (Token token = scan->next(); token.flags; token = scan->next()) {
        marker = scan->marker;
        take(token);
    }
    // The end of the text ends the last segment too; if no text is open, nothing is filed.
    close(0);
    return scan->metJisText() ? Result::JisText : Result::Complete;
}

void CSegMgrBase::take(const Token& token)
{
    constexpr unsigned beginsNext = Token::LineBreak | Token::Blank | Token::Word;
    if ((token.flags & Token::Label) == Token::Label) {
        close(0);
        append(token);
        close(token.flags);
    } else if (!(token.flags & Token::End)) {
        append(token);
    } else if (token.flags & beginsNext) {
        // Closing comes first, so a break or blank meets an empty segment and append() drops it.
        close(token.flags);
        append(token);
        if (token.flags & Token::Word) // alone on its line
            close(0);
    } else {
        append(token);
        close(token.flags);
    }
}

void CSegMgrBase::append(const Token& token)
{
    if (token.length == 0 || (current.length == 0 && isEdge(token, Token::Tag::End)))
        return;
    if (!hasStart) {
        current.start = token.start;
        hasStart = true;
    }
    // Measured from the start, so blanks count once text follows them and trailing ones stay out:
    // "Hello" at 10 and "you" at 16 give 16 + 3 - 10 = 9.
    if (!isEdge(token, Token::Tag::Start))
        current.length = token.start + token.length - current.start;
    hasText = hasText || !(token.flags & (Token::Blank | Token::LineBreak | Token::Markup));
}

void CSegMgrBase::close(unsigned flags)
{
    // A segment of markup alone is dropped. Token positions count from the start of the stretch,
    // hence the offset. NotTranslated wins when Heading is set as well.
    if (hasText) {
        current.start += offset;
        current.flags = flags & Token::NotTranslated ? CSegPos::NotTranslated
                        : flags & Token::Heading     ? CSegPos::Heading
                                                     : 0u;
        current.marker = marker;
        found.push_back(current);
    }
    current = {};
    hasStart = hasText = false;
}

CSegmentMgr_E::CSegmentMgr_E(std::shared_ptr<const CAbbrevMgr> tables, SegmentOptions options)
    : CSegMgrBase(options), abbreviations(std::move(tables))
{}

std::unique_ptr<SentenceScanner> CSegmentMgr_E::scanner(std::string_view text) const
{
    return std::make_unique<EnglishScanner>(text, options, *abbreviations);
}

std::unique_ptr<SentenceScanner> CSegmentMgr_J::scanner(std::string_view text) const
{
    return std::make_unique<JapaneseScanner>(text, options);
}
