/*
 * Runs the system's sed over a text and stores what comes out. LumoRun reads both files, turns
 * them into UTF-8, lays them into a temporary folder and converts sed's result back with the form
 * object that read the text. Each failure returns at once with a message for the user, and the
 * output is replaced only as the last step.
 */
#include "outside/lumo/lumo.h"

#include "outside/lumo/ranges.h"
#include "platform/files/file.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"
#include "platform/text/text_form.h"

#include <charconv>

using platform::Path;

namespace {

constexpr auto TimeLimit = std::chrono::minutes(10);

std::u16string about(const Path& file, std::error_code error)
{
    return file.u16string() + u": " + platform::fromUtf8(error.message());
}

// The editor's own words are English: "sed: file … line 3: unknown command".
std::u16string mistake(const Path& commands, const Path& errors)
{
    constexpr std::string_view beforeNumber = " line ";
    std::string text;
    (void)platform::readFile(errors, text);
    int line = 0;
    if (const std::size_t at = text.find(beforeNumber); at != text.npos)
        std::from_chars(text.data() + at + beforeNumber.size(), text.data() + text.size(), line);
    const std::string place = line > 0 ? "の " + std::to_string(line) + " 行目" : "";
    return platform::fromUtf8("編集コマンド" + place + "に誤りがあります: " + commands.string());
}

} // namespace

LumoResult LumoRun(const Path& input, const Path& commands, const Path& output,
                   const std::function<bool()>& goesOn)
{
    std::string text, script;
    for (const auto& [file, content] : {std::pair{&input, &text}, {&commands, &script}}) {
        if (const std::error_code error = platform::readFile(*file, *content))
            return {1, about(*file, error)};
    }
    // Reading the text leaves here what write() needs at the end, so the commands are read with a
    // form of their own.
    platform::TextForm form;
    const std::string utf8 = platform::toUtf8(form.read(text));
    const platform::TemporaryFolder folder;
    const Path textFile = folder.path() / "text", scriptFile = folder.path() / "commands",
               resultFile = folder.path() / "result", errorFile = folder.path() / "errors";
    for (const auto& [file, content] :
         {std::pair{&textFile, utf8},
          {&scriptFile, platform::toUtf8(writeOutRanges(platform::TextForm().read(script)))}}) {
        if (const std::error_code error = platform::replaceFile(*file, content))
            return {1, about(*file, error)};
    }
    // The locale makes sed work on characters instead of bytes and keeps its messages in English,
    // which mistake() searches. The sandbox refuses commands that touch other files or run
    // programs.
    const std::optional<int> code = platform::runProgram(
        "env", {"LC_ALL=C.UTF-8", "sed", "--sandbox", "--posix", "-f", scriptFile, textFile}, resultFile,
        {TimeLimit}, goesOn, errorFile);
    if (code == platform::ProgramEnded || code == platform::ProgramTooLarge)
        return {-1, u"編集が中断されました。"};
    if (code != 0)
        return {1, mistake(commands, errorFile)};
    std::string result;
    std::error_code error = platform::readFile(resultFile, result);
    if (!error)
        error = platform::replaceFile(output, form.write(platform::fromUtf8(result)));
    return error ? LumoResult{1, about(output, error)} : LumoResult{};
}
