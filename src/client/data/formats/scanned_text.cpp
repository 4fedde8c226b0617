/*
 * Builds a second copy of a text for the segmenter and leads segment positions back to the
 * original. Each piece that TextForm::firstPiece cuts off is added in the form the scanners need,
 * and wherever that form differs in length, a Shift notes the total displacement from there on.
 * Segments found in text() go through restorePlaces, which looks up the last shift at or before
 * each position. Append first, then segment, then restore.
 */
#include "client/data/formats/scanned_text.h"

#include "client/data/sgml/ruby.h"
#include "client/data/sgml/tag_phrases.h"

#include <algorithm>
#include <iterator>

namespace {

// Tags, and references that would become blanks or markup, mean something to the scanners.
bool isReadByScanners(const TextForm::Piece& piece)
{
    constexpr std::string_view kept[] = {" ", "<", ">", "&"};
    const bool isReference = piece.written.size() > 1 && piece.written.front() == '&';
    // A word with its reading also begins with "<" but is no tag here, so the scanners get its
    // base text.
    const bool isTag = piece.written.front() == '<' && !sgml::rubyAt(piece.written).length;
    return isTag || (isReference && std::ranges::find(kept, piece.read) != std::end(kept));
}

// To the scanners all that is embedded in a sentence is a picture.
std::string_view scannedForm(const TextForm::Piece& piece)
{
    return sgml::embeddedLength(piece.written) > 0 ? "<img>"
           : isReadByScanners(piece)               ? piece.written
                                                   : piece.read;
}

} // namespace

void ScannedText::append(std::string_view text)
{
    while (!text.empty()) {
        const TextForm::Piece piece = form.firstPiece(text);
        text.remove_prefix(piece.written.size());
        const std::string_view read = scannedForm(piece);
        scanned += read;
        // A form longer than what was written makes the difference wrap around; the sums still
        // come out right, since unsigned arithmetic wraps back.
        if (read.size() != piece.written.size()) {
            const std::size_t before = shifts.empty() ? 0 : shifts.back().bytes;
            shifts.push_back({scanned.size(), before + piece.written.size() - read.size()});
        }
    }
}

void ScannedText::appendUnread(std::string_view text)
{
    scanned += text;
}

void ScannedText::restorePlaces(std::vector<CSegPos>& segments) const
{
    for (CSegPos& segment : segments) {
        // The end is looked up while start still counts in text(). An English A in curly quotes
        // has 5 bytes and is scanned as 3, with shifts {1, 1} and {3, 2}: the segment from 0 to 3
        // becomes 0 to 5.
        const std::size_t end = placeBefore(segment.end());
        segment.start = placeBefore(segment.start);
        segment.length = end - segment.start;
    }
}

std::size_t ScannedText::placeBefore(std::size_t position) const
{
    const auto next = std::ranges::upper_bound(shifts, position, {}, &Shift::from);
    return position + (next == shifts.begin() ? 0 : std::prev(next)->bytes);
}
