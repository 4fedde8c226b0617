#include "outside/wendrik/wendrik.h"

#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <optional>
#include <vector>

using platform::Path;

namespace {

constexpr auto TimeLimit = std::chrono::minutes(2);

// A program that writes a document's text, in UTF-8, to its output.
struct Converter
{
    const char* program;
    std::vector<std::string> arguments;
};

std::optional<Converter> converterFor(const Path& source)
{
    std::string start;
    constexpr std::size_t longestMark = 8;
    if (platform::readBeginning(source, start, longestMark))
        return std::nullopt;
    const std::string name = std::filesystem::absolute(source); // cannot be taken for an option
    if (start.starts_with("PK"))
        return Converter{"pandoc", {"--sandbox", "-f", "docx", "-t", "plain", "--wrap=none", name}};
    if (start.starts_with("{\\rtf"))
        return Converter{"pandoc", {"--sandbox", "-f", "rtf", "-t", "plain", "--wrap=none", name}};
    if (start.starts_with("%PDF"))
        return Converter{"pdftotext", {"-enc", "UTF-8", "-nopgbrk", name, "-"}};
    if (start.starts_with("\xD0\xCF\x11\xE0"))
        return Converter{"antiword", {"-m", "UTF-8.txt", "-w", "0", name}};
    return std::nullopt;
}

} // namespace

std::u16string WDRK_ConvertText(const Path& source, const Path& destination)
{
    const std::u16string failure = CmsgApi::LoadString(MessageId::DocumentNotConverted, {source});
    const auto converter = converterFor(source);
    if (!converter)
        return failure;

    const platform::TemporaryFolder folder;
    const Path output = folder.path() / "text";
    const auto exitCode = platform::runProgram(converter->program, converter->arguments, output, TimeLimit);
    if (!exitCode)
        return CmsgApi::LoadString(MessageId::ConverterMissing, {source, converter->program});
    std::string text;
    if (*exitCode != 0 || platform::readFile(output, text))
        return failure;
    const std::string narrow = platform::toCp932(platform::fromUtf8(text)).text;
    if (platform::replaceFile(destination, platform::withCrLf(narrow)))
        return CmsgApi::LoadString(MessageId::FileNotSaved, {destination});
    return {};
}
