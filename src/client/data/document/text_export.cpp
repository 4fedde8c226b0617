#include "client/data/document/text_export.h"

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
    if (endsEnglishSentence(before))
        return "  ";
    const char end = lastCharacter(before);
    return end == ':' || end == ';' ? " " : "";
}

std::string_view blanksBeforeEnglish(std::string_view before, std::string_view text)
{
    if (text.empty() || endsInSpace(before))
        return "";
    return endsEnglishSentence(before) ? "  " : " ";
}

bool endsJapaneseSentence(std::string_view text)
{
    // 。．！？」』
    constexpr std::array<std::string_view, 6> marks = {"\x81\x42", "\x81\x44", "\x81\x49",
                                                       "\x81\x48", "\x81\x76", "\x81\x78"};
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
    return original.substr(original.find_last_not_of(' ') + 1); // no trail byte is a blank
}

class Exporter
{
public:
    Exporter(const CdataNBase& document, const TextExport& form)
        : document(document), form(form),
          isPage(document.importer() && document.importer()->GetKind() != SourceKind::Plain)
    {}

    std::string lines()
    {
        const int count = document.GetLineCount();
        const int last = form.lastLine < 0 ? count : std::min(form.lastLine, count);
        for (int n = std::max(form.firstLine, 1); n <= last; ++n)
            addLine(atLine(n));
        return std::move(result);
    }

private:
    using Content = TextExport::Content;

    void addLine(LineAddress line)
    {
        const bool isSentence = !(document.GetSentFlags(line) & SentenceFlag::NotSentence);
        const std::string_view source = document.GetText(line, Side::Source),
                               target = document.GetText(line, Side::Target);
        const bool mayTranslate = form.content != Content::Source;
        const bool isMissing = target.empty() && form.content == Content::TranslationOrSource;
        const bool isCopy = isPage && target == source; // the page's own text
        const bool isTranslated = mayTranslate && !isMissing && !isCopy;
        if (mayTranslate && document.isEnglishSource() && isShortGap(target) &&
            endsJapaneseSentence(before) && !(isPage && wasOriginal))
            return;
        if (form.html && isSentence && isMissing)
            result += R"(<font color="red"><sup><small>*</small></sup></font>)";
        const std::string_view original = document.GetOriginalText(line);
        if (!isSentence && isPage)
            add("", isTranslated ? target : source, isTranslated ? target : source);
        else if (isTranslated)
            addTarget(target, original, isSentence);
        else
            addSource(source, original);
        wasOriginal = !isTranslated;
        wasSentence = isSentence;
        if (form.html && mayTranslate && !isSentence && target.starts_with('\n'))
            result += "<br>\n";
    }

    // Pages and Japanese texts hold every blank that they had. English texts have those behind a sentence in
    // its original, or, when others wrote the file, nowhere.
    void addSource(std::string_view text, std::string_view original)
    {
        const bool dropsBlanks = !isPage && document.isEnglishSource();
        const std::string_view gap = dropsBlanks ? blanksBehind(original) : "";
        std::string_view blanks;
        if (wasOriginal && !gapBefore.empty())
            blanks = startsInSpace(text) || endsInSpace(before) ? "" : gapBefore;
        else if (!wasOriginal || dropsBlanks)
            blanks = blanksBeforeSource(before, text);
        original.remove_suffix(gap.size());
        add(blanks, text, written(text, Side::Source, original));
        gapBefore = gap;
    }

    void addTarget(std::string_view text, std::string_view original, bool isSentence)
    {
        const bool isSetApart = !document.isEnglishSource() && isSentence && (!isPage || wasSentence);
        add(isSetApart ? blanksBeforeEnglish(before, text) : "", text, written(text, Side::Target, original));
    }

    std::string written(std::string_view text, Side side, std::string_view original) const
    {
        ImportPort* const importer = document.importer();
        return importer ? importer->WrittenText(text, side, original) : std::string(text);
    }

    void add(std::string_view blanks, std::string_view text, std::string_view written)
    {
        result += blanks;
        result += form.html && !isPage ? escapedForHtml(written) : std::string(written);
        before = text;
    }

    const CdataNBase& document;
    const TextExport& form;
    const bool isPage;
    std::string result, before;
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

std::string sourceSentences(const CdataNBase& document)
{
    std::string result;
    for (int n = 1; n <= document.GetSentCount(); ++n)
        result += document.GetDisplayText(atSentence(n), Side::Source) + "\n";
    return result;
}

std::string textRun(const CdataNBase& document, Side side, int& line, int lastLine)
{
    std::string result;
    while (line <= std::min(lastLine, document.GetLineCount())) {
        const std::string_view text = document.GetText(atLine(line), side);
        result += text;
        ++line;
        if (text.ends_with('\n'))
            break;
    }
    return result;
}
