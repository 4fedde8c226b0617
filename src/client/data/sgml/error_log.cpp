/*
 * Turns messages into lines of one growing log and counts them per pass. Fixed wording is
 * converted by narrow(), while names and tokens are put in as the bytes they arrive in. Every line
 * goes through write(), which stops adding once the log is full, whereas the counts go on.
 */
#include "client/data/sgml/error_log.h"

#include "platform/text/cp932.h"

namespace sgml {

namespace {

constexpr std::size_t longestToken = 128;   // shown in a message
constexpr std::size_t longestLog = 1 << 20; // further messages are only counted

std::string narrow(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

} // namespace

void ErrorLog::startPass(std::string_view label)
{
    // Only the counts start again; the log keeps the lines of earlier passes.
    fileLabel = label;
    errorCount = warningCount = 0;
}

void ErrorLog::syntaxError(int line, std::string_view token)
{
    ++errorCount;
    write("error: " + fileLabel + "(" + std::to_string(line) + narrow(u"行目): 'エラー文字 = ") +
          std::string(platform::cutText(token, longestToken)) + "': parse error");
}

void ErrorLog::error(std::u16string_view message)
{
    ++errorCount;
    write("error: " + narrow(message));
}

void ErrorLog::error(const ScanAborted& reason)
{
    const std::u16string message = platform::fromUtf8(reason.what());
    // Only the first line is logged; without a line feed, npos keeps the whole message.
    error(message.substr(0, message.find(u'\n')));
}

void ErrorLog::warning(std::string_view message)
{
    write("warning: " + std::string(message));
}

void ErrorLog::write(const std::string& line)
{
    // Tested before adding, so the last line may exceed the limit.
    if (log.size() < longestLog)
        log += line + "\r\n";
}

void ErrorLog::undefinedTag(std::string_view name)
{
    structureWarning(u"DTDで未定義のタグ(", name, u")");
}
void ErrorLog::misplacedStartTag(std::string_view name)
{
    structureWarning(u"開始タグの構造(", name, u")!");
}
void ErrorLog::misplacedEndTag(std::string_view name)
{
    structureWarning(u"終了タグの構造(", name, u")!");
}

void ErrorLog::structureWarning(std::u16string_view before, std::string_view name, std::u16string_view after)
{
    // Counted here, not in warning(), so other warnings leave the count alone.
    ++warningCount;
    warning(narrow(before) + std::string(name) + narrow(after));
}

} // namespace sgml
