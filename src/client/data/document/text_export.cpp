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

std::string_view blanksBeforeSource(std::string_view before, std::string_view text)
{
    if (text.empty() || IsSpaceByte(static_cast<unsigned char>(text.front())))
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

class Exporter
{
public:
    Exporter(const CdataNBase& document, const TextExport& form) : document(document), form(form) {}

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
        const std::string_view target = document.GetText(line, Side::Target);
        if (form.content == Content::Source) {
            addSource(document.GetText(line, Side::Source));
            return;
        }
        if (target.empty() && form.content == Content::TranslationOrSource) {
            if (form.html && isSentence)
                result += R"(<font color="red"><sup><small>*</small></sup></font>)";
            addSource(document.GetText(line, Side::Source));
        } else {
            addTarget(target, isSentence);
        }
        if (form.html && !isSentence && target.starts_with('\n'))
            result += "<br>\n";
    }

    void addSource(std::string_view text) { add(blanksBeforeSource(before, text), text); }

    void addTarget(std::string_view text, bool isSentence)
    {
        const bool isJapanese = document.isEnglishSource();
        if (isJapanese && isShortGap(text) && endsJapaneseSentence(before))
            return;
        add(isJapanese || !isSentence ? "" : blanksBeforeEnglish(before, text), text);
    }

    void add(std::string_view blanks, std::string_view text)
    {
        result += blanks;
        result += form.html && !form.isMarkup ? escapedForHtml(text) : std::string(text);
        before = text;
    }

    const CdataNBase& document;
    const TextExport& form;
    std::string result, before;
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
