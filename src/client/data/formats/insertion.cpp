/*
 * Puts a run of new lines into the document behind a fixed line and can take them all back. Every
 * line goes through one function that counts lines and sentences, and the position of the next
 * line follows from that count. Running text is cut into sentences and the gaps between them,
 * which become lines of their own or are kept in the sentence before. The object locks the pane's
 * redrawing for its lifetime; finish comes last and gives the result. Cancelling or running out of
 * memory removes what was added.
 */
#include "client/data/formats/insertion.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"

#include <algorithm>
#include <new>

using namespace model;

namespace {

constexpr std::chrono::milliseconds ProgressInterval{100};
constexpr std::size_t LongestDroppedGap = 3;

// What the workflow calls the kinds of sentences.
enum Status : std::uint16_t { Plain = 0, Heading = 1, Marked = 3 };

// The result is the line behind which the first new one goes. An empty document gives its line
// count, so the new text stands behind the empty line that is deleted at the end; otherwise an
// address below 1 means the top, 0. An address past the end is brought back to the last line.
int lineBefore(const CdataNBase& document, LineAddress after)
{
    if (after.n < 1) // the top, or behind the empty line that gives way
        return document.IsEmpty() ? document.GetLineCount() : 0;
    const int line = after.numbering == Numbering::Sentence ? document.GetLineFromSentNo(after.n) : after.n;
    return std::min(line, document.GetLineCount());
}

bool isLetter(char c)
{
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

bool hasLetters(std::string_view text)
{
    // Bytes from 0x80 count as letters, so Japanese text has letters while "12.5%" has none and is
    // copied as its own translation.
    return std::any_of(text.begin(), text.end(),
                       [](char c) { return isLetter(c) || static_cast<unsigned char>(c) >= 0x80; });
}

// Numbers, labels and code are their own translation; marks around what was protected from translation are
// not needed there. A mark without its partner is text.
std::string withoutProtection(std::string_view text)
{
    std::string result;
    std::size_t open = 0, close = 0;
    // Each round removes one pair of marks, two bytes each: "a\[b\]c" becomes "abc". Without a
    // closing mark the loop ends and the rest is appended unchanged.
    while ((open = platform::findText(text, "\\[")) != text.npos &&
           (close = platform::findText(text, "\\]", open + 2)) != text.npos) {
        result += text.substr(0, open);
        result += text.substr(open + 2, close - open - 2);
        text.remove_prefix(close + 2);
    }
    return result += text;
}

// Exporting sets what follows such a sentence apart.
bool isSetApart(std::string_view sentence)
{
    const std::size_t last = platform::previousCharacter(sentence, sentence.size());
    // The last character has to be a single byte, so a Japanese full stop does not count.
    return last + 1 == sentence.size() && std::string_view("!.:;?").find(sentence[last]) != sentence.npos;
}

} // namespace

// replacesLine has to be decided here, while the document still has only its empty line; after the
// first insertion the test would fail.
Insertion::Insertion(CdataNBase& document, LineAddress after)
    : document(document), pane(document.linkedPane()), numbering(after.numbering),
      first(lineBefore(document, after)),
      replacesLine(after.n < 1 && document.GetLineCount() == 1 && document.IsEmpty()), showsProgress(true)
{
    if (pane) {
        pane->ClearFindHighlight(true);
        pane->SetWaitCursor(true);
        pane->LockRedraw();
    }
}

Insertion::Insertion(CdataNBase& document, int line)
    : document(document), pane(document.linkedPane()), numbering(Numbering::Line), first(line),
      replacesLine(false), showsProgress(false)
{
    if (pane)
        pane->LockRedraw();
}

// Undoes what the constructor did to the pane. The dialog and the wait cursor belong only to
// insertions that show progress, the redraw lock to both kinds.
Insertion::~Insertion()
{
    if (!pane)
        return;
    if (showsProgress) {
        pane->UpdateFindCancelDlg({}, 0, 0);
        pane->SetWaitCursor(false);
    }
    pane->UnlockRedraw();
}

void Insertion::add(const CdataNBase::NewSentence& sentence)
{
    // The address is that of the last line added so far, so lines must be counted up only after
    // the insertion.
    document.InsertSent(atLine(first + lines), sentence);
    ++lines;
    sentences += !(sentence.flags & SentenceFlag::NotSentence);
}

void Insertion::addPair(std::string_view source, std::string_view target, std::uint16_t flags)
{
    ImportPort* const importer = document.importer();
    // Without an importer there is no other written form, so the source serves as the original
    // too.
    if (!importer)
        return add({.source = source, .target = target, .original = source, .flags = flags});
    const std::string read = importer->InsertedText(source);
    add({.source = read,
         .target = importer->InsertedText(target),
         .original = importer->WrittenText(read, Side::Source, ""),
         .flags = flags});
}

void Insertion::addBreak(std::string_view text, std::uint16_t flags)
{
    // An empty gap makes no line; a caller that needs an empty line has to add it directly.
    if (!text.empty())
        add({.source = text, .target = text, .flags = flags, .attributes = Attributes::Raw});
}

void Insertion::addSegments(std::string_view text, const std::vector<CSegPos>& segments, SegmentRules rules)
{
    attempt([&] { addAllSegments(text, segments, rules); });
}

bool Insertion::isInPage() const
{
    return document.importer() && document.importer()->GetKind() != SourceKind::Plain;
}

void Insertion::addAllSegments(std::string_view text, const std::vector<CSegPos>& segments,
                               const SegmentRules& rules)
{
    const bool isBehindSentence =
        first + lines > 0 && !(document.GetSentFlags(atLine(first + lines)) & SentenceFlag::NotSentence);
    // In a page, foreign text behind a sentence needs a line break of its own, or the two would
    // run together when the page is put together again.
    if (isInPage() && !rules.isTagged && isBehindSentence)
        addBreak("\n", rules.breakFlags);
    // The object remembers an open region from one part to the next, so the parts must be cleaned
    // in the order in which they stand in the text.
    EscapeMarks marks(rules.english);
    const auto clean = [&](std::string_view part) {
        return rules.isTagged ? std::string(part) : marks.remove(part);
    };
    constexpr std::uint16_t lastBreak = SentenceFlag::NotSentence | SentenceFlag::Translated;
    // Text without any sentence is kept whole as a single break.
    if (segments.empty())
        return addBreak(clean(text), lastBreak);
    const bool dropsBlanks = rules.dropsBlanks && !isInPage(); // a page has each of its blanks
    addBreak(clean(text.substr(0, segments.front().start)), rules.breakFlags);
    for (std::size_t i = 0; i < segments.size(); ++i) {
        const CSegPos& segment = segments[i];
        const bool isLast = i + 1 == segments.size();
        // The gap reaches to the next sentence, or to the end of the text behind the last one.
        const std::size_t gapEnd = isLast ? text.size() : segments[i + 1].start;
        // The sentence is cleaned before its gap, in text order, because a region opened in one
        // may close in the other.
        const std::string sentence = clean(text.substr(segment.start, segment.length)),
                          gap = clean(text.substr(segment.end(), gapEnd - segment.end()));
        const bool mayDrop = dropsBlanks && !isLast && isSetApart(sentence);
        // One to three blanks behind "One." make no line and go into the original of that
        // sentence. Four blanks, or a gap with a line feed, become a break line.
        const bool isDropped = mayDrop && !gap.empty() && gap.size() <= LongestDroppedGap &&
                               gap.find_first_not_of(' ') == gap.npos;
        addSegment(segment, sentence, isDropped ? gap : "", rules);
        if (mayDrop && gap.empty()) // an empty line keeps the two together
            add({.flags = rules.breakFlags, .attributes = Attributes::Raw});
        else if (!isDropped)
            addBreak(gap, isLast ? lastBreak : rules.breakFlags);
        // By then the lines have been taken back; going on would insert the rest of the text
        // again.
        if (isCancelled(i, segments.size()))
            return;
    }
}

void Insertion::addSegment(const CSegPos& segment, std::string original, std::string_view droppedBlanks,
                           const SegmentRules& rules)
{
    ImportPort* const importer = document.importer();
    const bool isForeign = isInPage() && !rules.isTagged;
    // The lambda reads original when it is called, so the second call below sees the text without
    // its protection marks.
    const auto readable = [&] {
        return !importer   ? original
               : isForeign ? importer->InsertedText(original)
                           : importer->ReadableText(original);
    };
    std::string sentence = readable();
    // Segments marked as not translated and those without letters get their source as a finished,
    // locked translation.
    const bool isCopy = segment.flags & CSegPos::NotTranslated || !hasLetters(sentence);
    if (isCopy && !rules.isTagged) {
        original = withoutProtection(original);
        sentence = readable();
    }
    if (isForeign) // text put into a page
        original = importer->WrittenText(sentence, Side::Source, "");
    // The blanks are added only now, behind every conversion, so they appear in the original but
    // not in the sentence shown.
    original += droppedBlanks;
    add({.source = sentence,
         .target = isCopy ? std::string_view(sentence) : std::string_view(),
         .original = original,
         .flags = std::uint16_t(isCopy ? SentenceFlag::Translated | SentenceFlag::TranslationLock : 0),
         .status = statusOf(segment)});
    // add has already counted the new line, so this address is the sentence just inserted.
    if (rules.isTagged && !isCopy && document.importer())
        document.importer()->ApplyTagPhrases(atLine(first + lines));
}

bool Insertion::isCancelled(std::size_t done, std::size_t total)
{
    const auto now = std::chrono::steady_clock::now();
    // Once cancelled, it stays cancelled without asking again. Otherwise the display is refreshed
    // at most every 100 milliseconds, so that long texts are not slowed down by it.
    if (cancelled || !showsProgress || now - shown < ProgressInterval)
        return cancelled;
    shown = now;
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::InsertingSentences,
                                {done, total - done});
    cancelled =
        pane && pane->UpdateFindCancelDlg(u"読み込み処理中", static_cast<int>(done), static_cast<int>(total));
    if (cancelled)
        takeBack();
    return cancelled;
}

void Insertion::takeBack()
{
    // Lines are deleted from the last to the first, so the numbers of those still to go do not
    // shift, and lines before the insertion are not touched.
    for (; lines > 0; --lines)
        document.DeleteSent(atLine(first + lines));
    sentences = 0;
}

void Insertion::attempt(const std::function<void()>& part)
{
    // Only a lack of memory is handled here; other exceptions pass through, and the lines added so
    // far stay.
    try {
        part();
    } catch (const std::bad_alloc&) {
        takeBack();
        cancelled = true;
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                    MessageId::InsertionFailed);
    }
}

int Insertion::finish()
{
    // The empty line goes only if a sentence has replaced it; breaks alone leave it in place.
    // Deleting it shifts the new lines up by one, so nothing may be added afterwards.
    if (replacesLine && sentences > 0)
        document.DeleteSent(atLine(1));
    return numbering == Numbering::Sentence ? sentences : lines;
}

std::uint16_t statusOf(const CSegPos& segment)
{
    // A heading that also has a marker counts as a heading.
    if (segment.flags & CSegPos::Heading)
        return Heading;
    return segment.marker ? Marked : Plain;
}

std::string EscapeMarks::remove(std::string_view text)
{
    std::string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        // Stepping by whole characters keeps a second byte 0x5C of a double-byte character from
        // being taken for a backslash.
        const std::size_t length = platform::characterLength(text, i);
        const char next = text[i] == '\\' && length == 1 && i + 1 < text.size() ? text[i + 1] : 0;
        if (next == '|' || next == '_') {
            // The marks "\|" and "\_" vanish with nothing in their place.
            i += 2;
        } else if (hasRegions && next >= 'A' && next <= 'Z' && text.substr(i + 2).starts_with('{')) {
            // "\B{bold\}" becomes "bold": three bytes open the region and two close it. The flag
            // outlives the call, so the closing mark may come in a later part.
            inRegion = true;
            i += 3;
        } else if (next == '}' && (inRegion || (i > 0 && text[i - 1] == '\n'))) {
            // Outside a region a closing mark is removed only directly behind a line feed in the
            // same part; elsewhere it is ordinary text and is copied.
            inRegion = false;
            i += 2;
        } else {
            result += text.substr(i, length);
            i += length;
        }
    }
    return result;
}
