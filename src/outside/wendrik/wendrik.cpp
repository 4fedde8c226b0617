/*
 * Finds out by the first bytes what a document is, turns it into text and writes that in code page
 * 932. RTF is read in the process; other kinds go through an external program whose output lands
 * in a temporary folder. Both public functions share one cached result behind a mutex, so
 * preparing a document and then converting it does the work once. Errors travel as messages for
 * the user in the result and are cached too, unless another try could end differently.
 */
#include "outside/wendrik/wendrik.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/wendrik/pandoc_filter.h"
#include "outside/wendrik/rtf_text.h"
#include "outside/wendrik/word_document.h"
#include "platform/files/file.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <mutex>
#include <optional>
#include <tuple>
#include <vector>

using platform::Path;

namespace {

constexpr auto TimeLimit = std::chrono::minutes(2);
constexpr std::size_t LongestMark = 16;            // that tells what kind of document it is
// The product is taken before the shift: 256 << 20 is 268435456 bytes. The limit holds for the
// source of RTF, the package of a Word document and the output of the programs alike.
constexpr std::size_t LargestText = 256 * 1 << 20; // bytes; a library of novels has fewer

// A program that writes a document's text, in UTF-8, to its output.
struct Converter
{
    const char* program;
    std::vector<std::string> arguments;
};

// By the first bytes of the document. `folder` is for what the program needs beside it.
std::optional<Converter> converterFor(const Path& source, std::string_view start, const Path& folder,
                                      std::error_code& error)
{
    const std::string name = std::filesystem::absolute(source); // cannot be taken for an option
    if (start.starts_with("PK")) {
        const Path filter = folder / "text.lua", document = folder / "document";
        std::string package;
        // pandoc gets this copy and not the source. Package and filter have to be in the folder
        // before the program runs.
        error = readableWordDocument(source, LargestText, package);
        if (!error)
            error = platform::replaceFile(document, package);
        if (!error)
            error = platform::replaceFile(filter, PandocFilter);
        // This comes back even if writing failed, so the caller has to look at `error` as well.
        return Converter{"pandoc",
                         {"--sandbox", "-f", "docx", "-t", "plain", "--wrap=none", "-L", filter, document}};
    }
    if (start.starts_with("%PDF"))
        return Converter{"pdftotext", {"-enc", "UTF-8", "-nopgbrk", name, "-"}};
    if (start.starts_with("\xD0\xCF\x11\xE0"))
        return Converter{"antiword", {"-m", "UTF-8.txt", "-w", "0", name}};
    return std::nullopt;
}

struct Converted
{
    std::u16string text, error; // for the user
    // False for failures that may pass without a change to the file, such as a missing program;
    // they are tried again at the next call.
    bool isFinal = true;        // as long as the file does not change
};

// Pages that were scanned would open as an empty document.
Converted checked(const Path& source, std::u16string text)
{
    // The ideographic space, the no-break space and form feeds count as blank too, so pages
    // without letters give the message and not an empty text.
    if (text.find_first_not_of(u" \t\r\n\f\u00A0\u3000") == text.npos)
        return {{}, CmsgApi::LoadString(MessageId::DocumentWithoutText, {source})};
    return {std::move(text), {}};
}

Converted convert(const Path& source, const std::function<bool()>& goesOn)
{
    const std::u16string failure = CmsgApi::LoadString(MessageId::DocumentNotConverted, {source});
    const std::u16string tooLarge = CmsgApi::LoadString(MessageId::DocumentTooLarge, {source});
    std::string content;
    // Only the mark is read at first. RTF is then read in full into the same string, while other
    // kinds are left to their program.
    if (platform::readBeginning(source, content, LongestMark))
        return {{}, failure, false};
    if (content.starts_with("{\\rtf")) {
        if (const std::error_code error = platform::readFile(source, content, LargestText))
            return {{}, error == std::errc::file_too_large ? tooLarge : failure, false};
        return checked(source, textOfRtf(content));
    }
    // Holds the filter, the package and the output, so it has to live until the output has been
    // read.
    const platform::TemporaryFolder folder;
    std::error_code error;
    const auto converter = converterFor(source, content, folder.path(), error);
    if (!converter || error)
        return {{}, error == std::errc::file_too_large ? tooLarge : failure};
    const Path output = folder.path() / "text";
    const auto exitCode =
        platform::runProgram(converter->program, converter->arguments, output, {TimeLimit}, goesOn);
    // Without an exit code the program is reported as missing. This is not final: once it is
    // installed, the same document can be converted.
    if (!exitCode)
        return {{}, CmsgApi::LoadString(MessageId::ConverterMissing, {source, converter->program}), false};
    const std::error_code unread = platform::readFile(output, content, LargestText);
    // Size is tested before the exit code, which is not 0 for a program stopped for it either, and
    // would give the general message.
    if (*exitCode == platform::ProgramTooLarge || unread == std::errc::file_too_large)
        return {{}, tooLarge};
    if (*exitCode != 0 || unread)
        return {{}, failure};
    return checked(source, platform::fromUtf8(content));
}

// The document that was converted last. It is looked at before it is opened.
class LastDocument
{
public:
    Converted get(const Path& source, const std::function<bool()>& goesOn = {})
    {
        // Held during the whole conversion: a second caller waits and then finds the finished
        // result, if it wants the same document.
        const std::lock_guard lock(guard);
        const Key wanted = keyOf(source);
        if (wanted == key)
            return last;
        Converted result = convert(source, goesOn);
        // A conversion that was stopped says nothing about the document, so it must not replace
        // the cached one. An empty `goesOn` means that nobody can stop it.
        if (result.isFinal && (!goesOn || goesOn())) {
            key = wanted;
            last = result;
        }
        return result;
    }

private:
    using Key = std::tuple<Path, std::uintmax_t, std::filesystem::file_time_type>;
    // A changed size or time makes a new key, and with it a new conversion. The path is absolute,
    // so that the same file matches however it was named.
    static Key keyOf(const Path& source)
    {
        std::error_code ignored; // reading fails then
        return {std::filesystem::absolute(source), std::filesystem::file_size(source, ignored),
                std::filesystem::last_write_time(source, ignored)};
    }

    std::mutex guard;
    Key key;
    Converted last;
};

LastDocument& lastDocument()
{
    static LastDocument document;
    return document;
}

} // namespace

// The result stays in the cache for WDRK_ConvertText. `goesOn` must not be empty, as it is called
// here directly.
bool WDRK_PrepareText(const Path& source, const std::function<bool()>& goesOn)
{
    (void)lastDocument().get(source, goesOn);
    return goesOn();
}

ConvertedDocument WDRK_ConvertText(const Path& source, const Path& destination)
{
    const Converted document = lastDocument().get(source);
    // With an error nothing is written, and an existing destination keeps its content.
    if (!document.error.empty())
        return {.error = document.error};
    const platform::NarrowText text = platform::toCp932(document.text);
    if (platform::replaceFile(destination, platform::withCrLf(text.text)))
        return {.error = CmsgApi::LoadString(MessageId::FileNotSaved, {destination})};
    return {.lost = text.lost, .firstLost = text.firstLost};
}
