/*
 * Finds out what type a file has and which extension a saved file gets. ClassifyFile goes from the
 * extension to the content: translation files by their table, then typeOfName, then a look into
 * the file where the name is not enough. Its refined type is what ConfirmOpenType weighs against
 * the user's choice. For saving, the way is the reverse: a direction, an output type and a product
 * give an extension, which is put on a name that WithoutExtension has cut. Several tests use
 * ranges of OpenType numbers, so the order of that enum matters here.
 */
#include "client/data/opening/file_types.h"

#include "client/data/formats/file_kind.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <cctype>

using platform::Path;

namespace {

// Both ends belong to the range. A new OpenType number placed inside one of the ranges used below
// joins that group without further change.
bool isBetween(OpenType type, OpenType first, OpenType last)
{
    return type >= first && type <= last;
}

// Lower case lets the tables here be compared directly: "A.TXT" and "a.txt" both give ".txt".
std::string extensionOf(const Path& path)
{
    return platform::toLowerAscii(path.extension().string());
}

struct WorkFileFamily
{
    std::string_view extensions[2]; // by direction
    OpenType type;
};
constexpr WorkFileFamily workFiles[] = {
    {{".edh", ".jdh"}, OpenType::WorkFileEd},
    {{".ezh", ".jzh"}, OpenType::WorkFileEz},
    {{".erh", ".jrh"}, OpenType::WorkFileEr},
};

// Expects the extension in lower case and with its dot. ".csv" and ".out" have to match in full,
// the others by their beginning.
OpenType typeOfName(std::string_view extension)
{
    struct Beginning
    {
        std::string_view text;
        OpenType type;
    };
    // Only these letters count: ".html", ".docx", ".text" are known too.
    static constexpr Beginning beginnings[] = {
        {".tx", OpenType::Text}, {".tm", OpenType::MemoryFile}, {".rt", OpenType::Rtf},
        {".pd", OpenType::Pdf},  {".do", OpenType::Word},       {".ht", OpenType::Html},
    };
    // Counts the dot: ".html" has 5 characters and passes, ".tmueller" has 9 and is not taken for
    // a memory file despite its ".tm".
    constexpr std::size_t longest = 6; // "List 3.TMueller" has none
    for (const Beginning& known : beginnings)
        if (extension.size() <= longest && extension.starts_with(known.text))
            return known.type;
    if (extension == ".csv")
        return OpenType::CsvPairFile;
    return extension == ".out" ? OpenType::PairFile : OpenType::None;
}

void warn(MessageId message, const Path& path)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, message, {path});
}

} // namespace

std::string_view GetFileTypeName(OpenType type)
{
    static constexpr std::string_view names[] = {"", "out", "text", "html", "org", "tra", "trf",  "trp",
                                                 "", "trm", "doc",  "pdf",  "rtf", "csv", "work", "tmx"};
    // The names stand in the order of the OpenType numbers. A negative number becomes a huge one
    // in this cast, so the one comparison below covers both ends.
    const auto number = static_cast<std::size_t>(type);
    return number < std::size(names) ? names[number] : "";
}

bool IsConverterFileType(OpenType type)
{
    return isBetween(type, OpenType::Word, OpenType::Rtf);
}

bool IsTextSourceType(OpenType type, const FileRules& rules)
{
    // Without a converter these are the types 2, 4, 5 and 10 to 12; with one, 1 to 5, 8 and 10 to
    // 14. Translation files and memories are in neither set.
    if (!rules.hasConverter)
        return type == OpenType::Text || type == OpenType::SourceText || type == OpenType::TranslationText ||
               IsConverterFileType(type);
    return isBetween(type, OpenType::PairFile, OpenType::TranslationText) || type == OpenType::HtmlExport ||
           isBetween(type, OpenType::Word, OpenType::WorkText);
}

bool IsDefwordExtractType(OpenType type)
{
    // The product alone makes a FileRules with hasConverter true, so the wider set applies here
    // whatever the edition has.
    return IsTextSourceType(type, ProductKind::Ruk) || type == OpenType::MemoryFile;
}

bool IsOpenTypeAvailable(FilterUse use, OpenType type, const FileRules& rules)
{
    if (use == FilterUse::Output)
        return type == OpenType::PairFile || type == OpenType::Html || type == OpenType::TranslationText ||
               type == OpenType::CsvPairFile;
    if (!rules.hasConverter)
        return false;
    if (IsConverterFileType(type))
        return rules.product != ProductKind::Corvel || type == OpenType::Pdf;
    return type == OpenType::Text || type == OpenType::Html;
}

bool IsBrowserFile(const Path& path)
{
    static constexpr std::string_view shown[] = {".htm", ".html", ".txt", ".pdf",
                                                 ".bmp", ".jpg",  ".gif", ".png"};
    return std::ranges::find(shown, extensionOf(path)) != std::end(shown);
}

// Gives the type by name and the type to open as. An extension that settles the matter, such as
// ".html" or ".csv", makes both equal without a look at the content.
FileClass ClassifyFile(const Path& path)
{
    // An empty path gives None for both types and the direction -1.
    if (path.empty())
        return {};
    const std::string extension = extensionOf(path);
    for (const WorkFileFamily& family : workFiles)
        for (const int direction : {DirectionEJ, DirectionJE})
            if (extension == family.extensions[direction])
                return {family.type, family.type, direction};

    FileClass result;
    result.type = result.refined = typeOfName(extension);
    // A translation file may carry ".txt" or an unknown extension. This test comes before the ones
    // below, which would otherwise give it a type without a direction.
    if (result.type == OpenType::Text || result.type == OpenType::None) {
        if (const int direction = DirectionOfWorkFile(path); direction >= 0)
            return {OpenType::WorkFileEr, OpenType::WorkFileEr, direction};
    }
    // The results are cast by number, so what DetectPairFile and SniffFileType return has to keep
    // to the numbers of OpenType.
    if (result.type == OpenType::Text)
        result.refined = static_cast<OpenType>(DetectPairFile(path));
    else if (result.type == OpenType::None)
        result.refined = static_cast<OpenType>(SniffFileType(path));
    return result;
}

OpenType ConfirmOpenType(ExpectedForm expected, const Path& path, OpenType refined)
{
    const bool expectedPairs = expected == ExpectedForm::PairFile || expected == ExpectedForm::CsvPairFile;
    // The warning changes nothing: the file is still opened as text.
    if (expectedPairs && refined == OpenType::Text)
        warn(expected == ExpectedForm::PairFile ? MessageId::NoPairFile : MessageId::NoCsvPairFile, path);
    // A refusal opens the comma-separated pairs as plain text. An ordinary pair file is opened as
    // pairs without a question.
    if (!expectedPairs && refined == OpenType::CsvPairFile &&
        !CmsgApi::instance().Ask(nullptr, MessageId::AskOpenAsPairs, {path}))
        return OpenType::Text;
    return refined;
}

std::string_view GetDocumentExtension(int direction, ProductKind product)
{
    return EditorTables::documentNames(product, static_cast<TranslationDirection>(direction)).extension;
}

// The suffix names the language that the file holds, so source and translation have opposite ones:
// from English to Japanese, a translation gets "_j.txt" and its source "_e.txt". Translation files
// and memories get no suffix even when it is asked for.
std::string GetDefaultExtension(int direction, OutputType type, ProductKind product, bool withSuffix)
{
    const bool toJapanese = direction == DirectionEJ;
    const auto named = [&](const char* suffixToJapanese, const char* suffixToEnglish, const char* extension) {
        return std::string(!withSuffix ? "" : toJapanese ? suffixToJapanese : suffixToEnglish) + extension;
    };
    switch (type) {
    case OutputType::WorkFile:
        return std::string(GetDocumentExtension(direction, product));
    case OutputType::PairFile:
        return named("_ej", "_je", ".txt");
    case OutputType::CsvPairFile:
        return named("_ej", "_je", ".csv");
    case OutputType::TranslationText:
        return named("_j", "_e", ".txt");
    case OutputType::SourceText:
        return named("_e", "_j", ".txt");
    case OutputType::TranslationHtml:
        return named("_j", "_e", ".html");
    case OutputType::MemoryFile:
        return ".tmx";
    }
    return {};
}

// "docx", "md", "MP4"; not "26", "Ltd" or "domestic".
Path WithoutExtension(const Path& path)
{
    constexpr std::size_t shortest = 2, longest = 4;
    std::string extension = path.extension().string();
    // Drops the dot; on a name without an extension the string is empty and this does nothing.
    extension.erase(0, 1);
    const auto is = [&](int (*kind)(int)) {
        return std::ranges::any_of(extension, [kind](unsigned char c) { return kind(c) != 0; });
    };
    // The length is tested first, so front() is not reached with an empty string. Digits may
    // follow the first letter. The last condition wants letters of one case: "Ltd" has both, the
    // two sides are equal, and it stays part of the name.
    const bool isOne = extension.size() >= shortest && extension.size() <= longest &&
                       std::isalpha(static_cast<unsigned char>(extension.front())) &&
                       std::ranges::all_of(extension, [](unsigned char c) { return std::isalnum(c); }) &&
                       is(std::islower) != is(std::isupper);
    return isOne ? Path(path).replace_extension() : path;
}

Path ReplaceDocumentExtension(int direction, const Path& path, ProductKind product)
{
    return WithoutExtension(path) += GetDocumentExtension(direction, product);
}

Path ReplaceExtensionByType(const Path& path, int direction, OutputType type, ProductKind product)
{
    // Appends to the name without a separator: "report.docx" becomes "report_j.txt" for a
    // translation into Japanese, while "minutes 2026.12.26" keeps its date and becomes "minutes
    // 2026.12.26_j.txt".
    return WithoutExtension(path) += GetDefaultExtension(direction, type, product);
}

std::string RemoveKindSuffix(std::string name)
{
    for (const std::string_view suffix : {"_ej", "_je", "_e", "_j"}) {
        for (std::size_t at = 0; (at = name.find(suffix, at)) != std::string::npos;) {
            // In "draft_ej_2.txt" the suffix ends before "_", which is no letter or digit, so it
            // goes and "draft_2.txt" is left. In "my_english.txt" an "n" follows "_e", so the
            // search moves on behind it. After a removal the search resumes at the same place,
            // which also catches a suffix that directly follows.
            const std::size_t end = at + suffix.size();
            if (end < name.size() && std::isalnum(static_cast<unsigned char>(name[end])))
                at = end;
            else
                name.erase(at, suffix.size());
        }
    }
    return name;
}

// Gives the same types, in the same order, as the choices of the save dialog in saveItems.
OpenType SelectOpenType(OutputType type)
{
    switch (type) {
    case OutputType::WorkFile:
        return OpenType::WorkFileEd;
    case OutputType::PairFile:
        return OpenType::PairFile;
    case OutputType::CsvPairFile:
        return OpenType::CsvPairFile;
    case OutputType::TranslationText:
        return OpenType::TranslationText;
    case OutputType::SourceText:
        return OpenType::SourceText;
    case OutputType::TranslationHtml:
        return OpenType::Html;
    case OutputType::MemoryFile:
        return OpenType::MemoryFile;
    }
    return OpenType::None;
}
