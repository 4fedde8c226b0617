/*
 * Writes sentence pairs as an HTML page with one table row for each pair. A pair file is read
 * whole and split into views of its lines, which then go the same way as pairs handed in by a
 * caller. The page is written through an atomic file, whose commit decides the result.
 */
#include "client/data/formats/html_table.h"

#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <string>

namespace {

// The next line with its line end, taken off the text; empty at the end.
std::string_view takeLine(std::string_view& text)
{
    // Without a further line feed the rest of the text is the line, so a last line without line
    // end is not lost.
    const std::string_view line =
        text.substr(0, text.find('\n') == text.npos ? text.npos : text.find('\n') + 1);
    text.remove_prefix(line.size());
    return line;
}

std::string cell(std::string_view text, PageTexts form)
{
    // A text that is empty or only a line end gets a blank that does not collapse, so that the
    // cell has content.
    if (text.find_first_not_of("\r\n") == text.npos)
        return "&nbsp;";
    return form == PageTexts::Markup ? std::string(text) : escapedForHtml(text);
}

} // namespace

// No second byte of a double-byte character is one of these.
std::string escapedForHtml(std::string_view text)
{
    std::string result;
    // Quotation marks stay as they are: the result fits between tags, not inside an attribute
    // value.
    for (const char byte : text) {
        if (byte == '&')
            result += "&amp;";
        else if (byte == '<')
            result += "&lt;";
        else if (byte == '>')
            result += "&gt;";
        else
            result += byte;
    }
    return result;
}

HtmlTableResult ConvertPairFileToHtmlTable(std::string_view title, const platform::Path& pairFile,
                                           const platform::Path& page, std::string_view charset,
                                           PageTexts form)
{
    std::string content;
    if (platform::readFile(pairFile, content))
        return HtmlTableResult::NoPairFile;
    // The pairs are views into content, which must stay alive and unchanged until the page is
    // written.
    TextPairs pairs;
    for (std::string_view text = content; !text.empty();) {
        if (!takeLine(text).starts_with("--"))
            continue;
        // Both lines are taken without a look at their beginning, so a sentence that starts with
        // "--" is not mistaken for a marker. If the file ends behind the source line, the target
        // is empty and the pair is dropped.
        const std::string_view source = takeLine(text), target = takeLine(text);
        if (!target.empty())
            pairs.emplace_back(source, target);
    }
    return WriteBilingualHtmlTable(title, page, charset, pairs, form);
}

HtmlTableResult WriteBilingualHtmlTable(std::string_view title, const platform::Path& page,
                                        std::string_view charset, const TextPairs& pairs, PageTexts form)
{
    static const std::string headings = platform::toCp932(u"<th>原文</th><th>訳文</th></tr>\r\n").text;
    constexpr std::array<std::string_view, 2> colours = {"#e0ffff", "#f0f0f0"};
    platform::AtomicFile file(page);
    if (file.error())
        return HtmlTableResult::NotCreated;
    // The views may point to temporary strings of the call, such as escaped cells; these live
    // until the call ends, so everything has to be written before it returns.
    const auto write = [&file](std::initializer_list<std::string_view> texts) {
        for (const std::string_view text : texts)
            file.write(text);
    };
    write({"<html>\r\n<head>\r\n<meta http-equiv=\"Content-Type\" content=\"text/html; charset=", charset,
           "\">\r\n<title>", escapedForHtml(title),
           "</title>\r\n</head>\r\n<body>\r\n<table BORDER CELLPADDING=4 RULES=\"all\">\r\n",
           "<tr bgcolor=#f0f0f0>\r\n", headings});
    // Rows alternate between the two colours: pair 0 gets #e0ffff, pair 1 #f0f0f0, pair 2 the
    // first again.
    for (std::size_t i = 0; i < pairs.size(); ++i)
        write({"<tr bgcolor=", colours[i % colours.size()], ">\r\n<td width=50%>\r\n",
               cell(pairs[i].first, form), "</td>\r\n<td width=50%>\r\n", cell(pairs[i].second, form),
               "</td>\r\n</tr>\r\n"});
    write({"</table>\r\n</body>\r\n</html>\r\n"});
    return file.commit() ? HtmlTableResult::Failed : HtmlTableResult::Written;
}
