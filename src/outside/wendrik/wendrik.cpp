#include "outside/wendrik/wendrik.h"

#include "outside/kelpra/kelpra.h"
#include "outside/wendrik/rtf_text.h"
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

// By the first bytes of the document.
std::optional<Converter> converterFor(const Path& source, std::string_view start)
{
    const std::string name = std::filesystem::absolute(source); // cannot be taken for an option
    if (start.starts_with("PK"))
        return Converter{"pandoc", {"--sandbox", "-f", "docx", "-t", "plain", "--wrap=none", name}};
    if (start.starts_with("%PDF"))
        return Converter{"pdftotext", {"-enc", "UTF-8", "-nopgbrk", name, "-"}};
    if (start.starts_with("\xD0\xCF\x11\xE0"))
        return Converter{"antiword", {"-m", "UTF-8.txt", "-w", "0", name}};
    return std::nullopt;
}

// The text, or an error for the user.
std::u16string readText(const Path& source, std::u16string& text)
{
    const std::u16string failure = CmsgApi::LoadString(MessageId::DocumentNotConverted, {source});
    std::string content;
    if (platform::readFile(source, content))
        return failure;
    if (content.starts_with("{\\rtf")) {
        text = textOfRtf(content);
        return {};
    }
    const auto converter = converterFor(source, content);
    if (!converter)
        return failure;
    const platform::TemporaryFolder folder;
    const Path output = folder.path() / "text";
    const auto exitCode = platform::runProgram(converter->program, converter->arguments, output, TimeLimit);
    if (!exitCode)
        return CmsgApi::LoadString(MessageId::ConverterMissing, {source, converter->program});
    if (*exitCode != 0 || platform::readFile(output, content))
        return failure;
    text = platform::fromUtf8(content);
    return {};
}

} // namespace

std::u16string WDRK_ConvertText(const Path& source, const Path& destination)
{
    std::u16string text;
    if (std::u16string error = readText(source, text); !error.empty())
        return error;
    if (platform::replaceFile(destination, platform::withCrLf(platform::toCp932(text).text)))
        return CmsgApi::LoadString(MessageId::FileNotSaved, {destination});
    return {};
}
