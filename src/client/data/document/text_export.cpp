/*
 * Writes a document as one text, as source, translation or a mixture. Exporter::lines() passes the
 * lines in order to addLine(), which picks a side, and add() appends it to the result. The blanks
 * between two lines depend on what the last one left in `before`, `gapBefore`, `wasOriginal` and
 * `wasSentence`, so lines cannot be written singly or out of order. exportedText() can put a page
 * around the result, while runningText() drops the markup and also tells where each line starts.
 */
#include "client/data/document/text_export.h"

#include "client/data/document/kept_elements.h"
#include "client/data/formats/html_table.h"

#include <algorithm>
#include <array>

using namespace model;

namespace {

bool endsInSpace(std::string_view text)
{
    return !text.empty() && IsSpaceByte(static_cast<unsigned char>(text.back()));
}

// The last character, 0 for a double-byte one.
char lastCharacter(std::string_view text)
{
    const std::size_t start = platform::previousCharacter(text, text.size());
    return start + 1 == text.size() ? text.back() : '\0';
}

bool endsEnglishSentence(std::string_view text)
{
    const char end = lastCharacter(text);
    return end == '.' || end == '!' || end == '?';
}

bool startsInSpace(std::string_view text)
{
    return !text.empty() && IsSpaceByte(static_cast<unsigned char>(text.front()));
}

std::string_view blanksBeforeSource(std::string_view before, std::string_view text)
{
    if (text.empty() || startsInSpace(text))
        return "";
    // "Done." is followed by two blanks, "Note:" by one, and any other end by none.
    if (endsEnglishSentence(before))
        return "  ";
    const char end = lastCharacter(before);
    return end == ':' || end == ';' ? " " : "";
}

std::string_view blanksBeforeEnglish(std::string_view before, std::string_view text)
{
    if (text.empty() || endsInSpace(before))
        return "";
    // Unlike before a source, there is at least one blank here, whatever character the last line
    // ends with. With nothing before it that would indent the text, so addTarget() asks only when
    // something precedes.
    return endsEnglishSentence(before) ? "  " : " ";
}

bool endsJapaneseSentence(std::string_view text)
{
    // 。．！？」』
    constexpr std::array<std::string_view, 6> marks = {"\x81\x42", "\x81\x44", "\x81\x49",
                                                       "\x81\x48", "\x81\x76", "\x81\x78"};
    // Cut out as a whole character: a trail byte 0x81 followed by the letter B has the same two
    // bytes as the first mark.
    const std::string_view end = text.substr(platform::previousCharacter(text, text.size()));
    return std::ranges::find(marks, end) != marks.end();
}

bool isShortGap(std::string_view text)
{
    return !text.empty() && text.size() <= 3 && text.find_first_not_of(' ') == std::string_view::npos;
}

// What a sentence of a plain English text had behind it when it was read.
std::string_view blanksBehind(std::string_view original)
{
    // If there is nothing but blanks, npos + 1 is 0 and the whole text is the gap.
    return original.substr(original.find_last_not_of(' ') + 1); // no trail byte is a blank
}

bool isFromPage(const CdataNBase& document)
{
    return document.importer() && document.importer()->GetKind() != SourceKind::Plain;
}

class Exporter
{
public:
    enum class Markup { Kept, Left };
    Exporter(const CdataNBase& document, const TextExport& form, Markup markup = Markup::Kept)
        : document(document), form(form), hasMarkup(isFromPage(document)), isRunning(markup == Markup::Left),
          isPage(hasMarkup && !isRunning)
    {}

    std::string lines()
    {
        const int count = document.GetLineCount();
        const int last = form.lastLine < 0 ? count : std::min(form.lastLine, count);
        for (int n = std::max(form.firstLine, 1); n <= last; ++n) {
            // Taken before addLine(), so the start lies ahead of the blanks that the line adds. A
            // line that is dropped has the same start as the next.
            starts.push_back(result.size());
            addLine(atLine(n));
        }
        // Moved out, so an exporter is good for one run.
        return std::move(result);
    }
    std::vector<std::size_t> lineStarts() { return std::move(starts); }

private:
    using Content = TextExport::Content;

    void addLine(LineAddress line)
    {
        const bool isSentence = !(document.GetSentFlags(line) & SentenceFlag::NotSentence);
        // These own the stripped text that the views below refer to, so they must live as long as
        // the views.
        const std::string readSource = isRunning ? read(line, Side::Source) : "",
                          readTarget = isRunning ? read(line, Side::Target) : "";
        const std::string_view source = isRunning ? readSource : document.GetText(line, Side::Source),
                               target = isRunning ? readTarget : document.GetText(line, Side::Target);
        const bool mayTranslate = form.content != Content::Source;
        const bool isMissing = target.empty() && form.content == Content::TranslationOrSource;
        // A target equal to the source counts as original, so that a page line nobody translated
        // is written as source.
        const bool isCopy = isPage && target == source; // the page's own text
        const bool isTranslated = mayTranslate && !isMissing && !isCopy;
        // Blanks that stood between English sentences are left out after a Japanese full stop or
        // closing bracket. In a page they stay if the last line was original. The early return
        // leaves the state alone, so the next line still sees the sentence before the gap.
        if (mayTranslate && document.isEnglishSource() && isShortGap(target) &&
            endsJapaneseSentence(before) && !(isPage && wasOriginal))
            return;
        if (form.html && isSentence && isMissing)
            result += R"(<font color="red"><sup><small>*</small></sup></font>)";
        const std::string_view original = document.GetOriginalText(line);
        // What stands between the sentences of a page goes out unchanged, past the importer and
        // the rules for blanks.
        if (!isSentence && isPage)
            add("", isTranslated ? target : source, isTranslated ? target : source);
        else if (isTranslated)
            addTarget(isPage ? withElements(line) : target, original, isSentence);
        else
            addSource(source, original);
        wasOriginal = !isTranslated;
        wasSentence = isSentence;
        if (form.html && mayTranslate && !isSentence && target.starts_with('\n'))
            result += "<br>\n";
    }

    std::string withElements(LineAddress line) const
    {
        const auto side = [&](Side side) {
            return SideView{document.GetText(line, side), document.GetAttrs(line, side),
                            document.GetPhrases(line, side)};
        };
        return withElementsOfSource(side(Side::Source), side(Side::Target));
    }

    // Sentences flow on over their line breaks; Japanese has no blank there. Of a page's markup only the
    // paragraphs stay.
    std::string read(LineAddress line, Side side) const
    {
        const std::string_view text = document.GetText(line, side);
        if (document.GetSentFlags(line) & SentenceFlag::NotSentence) {
            if (!hasMarkup)
                return std::string(text);
            // Between the sentences of a page, a line without a tag becomes one blank. One with a
            // tag becomes a line break, but not at the start or after another break, so several in
            // a row give one.
            if (document.GetText(line, Side::Source).find('<') == std::string_view::npos)
                return " ";
            return result.empty() || result.ends_with('\n') ? "" : "\n";
        }
        // True for the target of an English source and for the source of a Japanese one.
        const bool isJapanese = document.isEnglishSource() == (side == Side::Target);
        const std::span<const AttributeWord> attributes = document.GetAttrs(line, side);
        std::string flowing;
        for (std::size_t i = 0; i < text.size(); ++i) {
            // A break in the last byte is not an inner one and stays. The others become a blank in
            // English and vanish in Japanese.
            const bool isInnerBreak = text[i] == '\n' && i + 1 < text.size();
            if (isCounted(attributes[i]) && !(isInnerBreak && isJapanese))
                flowing += isInnerBreak ? ' ' : text[i];
        }
        return flowing;
    }

    // Pages and Japanese texts hold every blank that they had. English texts have those behind a sentence in
    // its original, or, when others wrote the file, nowhere.
    void addSource(std::string_view text, std::string_view original)
    {
        const bool dropsBlanks = !isPage && document.isEnglishSource();
        const std::string_view gap = dropsBlanks ? blanksBehind(original) : "";
        std::string_view blanks;
        // With the original "Yes.  " the last line left two blanks, which go in here unless there
        // is a blank on either side already. After a translation that gap no longer applies, and
        // the blanks follow from the end of the text before.
        if (wasOriginal && !gapBefore.empty())
            blanks = startsInSpace(text) || endsInSpace(before) ? "" : gapBefore;
        else if (!wasOriginal || dropsBlanks)
            blanks = blanksBeforeSource(before, text);
        // The next line writes these blanks, so the importer must not see them as part of this
        // one.
        original.remove_suffix(gap.size());
        add(blanks, text, written(text, Side::Source, original));
        gapBefore = gap;
    }

    void addTarget(std::string_view text, std::string_view original, bool isSentence)
    {
        // The first line gets no blanks, nor does a page's sentence right behind markup.
        const bool isSetApart =
            !document.isEnglishSource() && isSentence && (isPage ? wasSentence : !result.empty());
        add(isSetApart ? blanksBeforeEnglish(before, text) : "", text, written(text, Side::Target, original));
    }

    std::string written(std::string_view text, Side side, std::string_view original) const
    {
        // Running text bypasses the importer, which would work from the original with its markup.
        ImportPort* const importer = isRunning ? nullptr : document.importer();
        return importer ? importer->WrittenText(text, side, original) : std::string(text);
    }

    void add(std::string_view blanks, std::string_view text, std::string_view written)
    {
        result += blanks;
        // A page has its markup in the text already, and escaping would make it visible.
        result += form.html && !isPage ? escapedForHtml(written) : std::string(written);
        before = text;
    }

    // Both are references, so document and form must outlive the exporter.
    const CdataNBase& document;
    const TextExport& form;
    // isPage is worked out from the two before it. Members are initialized in the order of their
    // declaration, so it must stay last.
    const bool hasMarkup, isRunning, isPage;
    std::string result, before;
    std::vector<std::size_t> starts;
    std::string_view gapBefore; // what the last line had behind it
    bool wasOriginal = true;    // the last line was no translation
    bool wasSentence = false;
};

} // namespace

std::string exportedText(const CdataNBase& document, const TextExport& form)
{
    const std::string body = Exporter(document, form).lines();
    if (!form.html)
        return body;
    return "<html>\n<head>\n<meta http-equiv=\"Content-Type\" content=\"text/html; charset=" + form.charset +
           "\">\n<title>" + escapedForHtml(form.title) + "</title>\n</head>\n<body>\n" + body +
           "\n</body>\n</html>\n";
}

RunningText runningText(const CdataNBase& document, TextExport::Content content)
{
    const TextExport form{.content = content};
    Exporter exporter(document, form, Exporter::Markup::Left);
    std::string text = exporter.lines();
    // The starts are filled by lines(), which therefore has to run first.
    return {std::move(text), exporter.lineStarts()};
}

std::string sourceSentences(const CdataNBase& document)
{
    std::string result;
    // Goes by sentence numbers, so the lines between sentences do not appear.
    for (int n = 1; n <= document.GetSentCount(); ++n)
        result += document.GetDisplayText(atSentence(n), Side::Source) + "\n";
    return result;
}
