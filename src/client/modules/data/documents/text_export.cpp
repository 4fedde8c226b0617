// Writes one side of a document as running text, or its sentence pairs as a pair file.
#include "client/modules/data/documents/csv_record_reader.h"
#include "client/modules/data/documents/importer.h"
#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"

#include <algorithm>

using namespace model;

namespace {

// English sentences whose blanks were not kept: two behind a sentence, one inside it.
std::string_view blanksBetween(std::string_view before, std::string_view next)
{
    // No blanks at the start of the text, behind an empty line, before a text that brings its own,
    // or behind a two-byte character. If `before` has 10 bytes and its last character starts at 8,
    // then 8 + 1 is not 10.
    if (before.empty() || next.empty() || IsSpaceByte(static_cast<unsigned char>(next.front())) ||
        platform::previousCharacter(before, before.size()) + 1 != before.size())
        return "";
    const char end = before.back();
    if (end == '!' || end == '.' || end == '?')
        return "  ";
    return end == ':' || end == ';' ? " " : "";
}

// Returns 0, CannotOpen or -1, and has told the user in each case. A true value from commit means
// failure.
int writeText(const platform::Path& file, std::string_view text)
{
    CmsgApi& messages = CmsgApi::instance();
    platform::AtomicFile target(file);
    if (target.error()) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::FileNotOpened);
        return CannotOpen;
    }
    target.write(platform::withCrLf(text));
    if (target.commit()) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::FileNotSaved, {file});
        return -1;
    }
    messages.Display(nullptr, MessageKind::StatusLine, MessageId::ExportDone);
    return 0;
}

} // namespace

int CdataNIo::ExportText(const platform::Path& file, Side side, int firstLine, int lastLine)
{
    const int count = document.GetLineCount();
    // A negative last line stands for the end of the document. A range that turns out empty still
    // writes a file, with no text.
    const int last = lastLine < 0 ? count : std::min(lastLine, count);
    std::string all, before;
    for (int line = std::max(firstLine, 1); line <= last; ++line) {
        const LineAddress address = atLine(line);
        // A translation that was emptied by hand still counts as one, but must not take the sentence away.
        const bool hasTarget =
            document.IsTranslated(address) && !document.GetText(address, Side::Target).empty();
        // Side::Shown is decided line by line: the translation where there is one with text,
        // otherwise the source.
        const Side shown = side != Side::Shown ? side : hasTarget ? Side::Target : Side::Source;
        const std::string_view text = document.GetText(address, shown);
        // True for the source of an English document and for the translation of a Japanese one,
        // where both comparisons are false.
        const bool isEnglish = document.isEnglishSource() == (shown == Side::Source);
        // The blanks depend on the line before, so they are added ahead of this text: "Yes." and
        // "No." become "Yes.  No.".
        if (isEnglish && !(document.GetSentFlags(address) & SentenceFlag::NotSentence))
            all += blanksBetween(before, text);
        all += text;
        before = text;
    }
    return writeText(file, all);
}

int CdataNIo::ExportPairFile(const platform::Path& file, int firstSentence, int lastSentence, bool csv)
{
    const int count = document.GetSentCount();
    const int last = lastSentence < 0 ? count : std::min(lastSentence, count);
    std::string all;
    for (int n = std::max(firstSentence, 1); n <= last; ++n) {
        const LineAddress sentence = atSentence(n);
        // Every origin other than the machine is written as H.
        const char origin = originOf(document.GetSentFlags(sentence)) == Origin::Machine ? 'M' : 'H';
        const std::string source = document.GetDisplayText(sentence, Side::Source);
        const std::string target = document.GetDisplayText(sentence, Side::Target);
        // A CSV record is one line of source, target and origin. The other form takes three lines:
        // "--/M" or "--/H", the source, the target.
        if (csv)
            all += quoteCsvField(source) + ',' + quoteCsvField(target) + ",\"" + origin + "\"\n";
        else
            all += std::string("--/") + origin + '\n' + source + '\n' + target + '\n';
    }
    return writeText(file, all);
}
