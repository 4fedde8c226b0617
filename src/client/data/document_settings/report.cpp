/*
 * Builds the table markup and text lines of the reports by joining strings. A table is
 * tableStart(), then heading() and row(), then tableEnd. The table functions insert their text as
 * it is, so names and paths have to go through escaped() or fromSettings() before they become part
 * of a cell.
 */
#include "client/data/document_settings/report.h"

#include "platform/text/cp932.h"

namespace report {

std::u16string escaped(std::u16string_view text)
{
    std::u16string result;
    // One pass over the source, so the ampersand of an inserted entity is not replaced again.
    for (const char16_t unit : text) {
        if (unit == u'&')
            result += u"&amp;";
        else if (unit == u'<')
            result += u"&lt;";
        else if (unit == u'>')
            result += u"&gt;";
        else if (unit == u'"')
            result += u"&quot;";
        else
            result += unit;
    }
    return result;
}

std::u16string fromSettings(const std::string& cp932)
{
    return escaped(platform::fromCp932(cp932));
}

namespace {

// Empty attributes leave no blank behind the tag's name.
std::u16string cell(std::u16string_view attributes, std::u16string_view text)
{
    std::u16string result = u"<td";
    if (!attributes.empty())
        (result += u' ') += attributes;
    return ((result += u">\n") += text) += u"\n</td>\n";
}

} // namespace

std::u16string row(std::initializer_list<Cell> cells)
{
    std::u16string result = u"<tr>\n";
    for (const auto& [attributes, text] : cells)
        result += cell(attributes, text);
    return result += u"</tr>\n";
}

std::u16string heading(std::u16string_view attributes, std::u16string_view text)
{
    return u"<tr class=\"TABLE_HEADER\">\n" + cell(attributes, text) + u"</tr>\n";
}

std::u16string tableTitle(std::u16string_view text)
{
    return (std::u16string(u"<div class=\"TABLE_TITLE\">") += text) += u"</div>\n";
}

std::u16string tableStart(std::u16string_view attributes)
{
    return ((std::u16string(u"<table ") += attributes) += u" cellspacing=0>\n");
}

std::u16string switchLine(std::u16string_view label, int on)
{
    return (((std::u16string(u"　") += label) += u" (") += plusMinus(on)) += u")\r\n";
}

} // namespace report
