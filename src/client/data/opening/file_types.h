// The kinds of files that the editor opens and saves: their numbers, extensions, and the filters of the file
// dialogs.
//
// Directions are DirectionEJ and DirectionJE. Extensions have their dot; names of files are compared without
// case. The edition decides which extension a translation file gets, and which documents can be opened.
#pragma once

#include "common/edition.h"
#include "platform/files/path.h"
#include "platform/window/command_id.h"

#include <string>
#include <string_view>
#include <vector>

enum class OpenType : int {
    None = 0,
    PairFile = 1, // source and translation in turn, with markers
    Text = 2,
    Html = 3,
    SourceText = 4,      // only saved
    TranslationText = 5, // only saved
    WorkFileEd = 6,      // translation files: .edh .jdh
    WorkFileEz = 7,      // .ezh .jzh
    HtmlExport = 8,
    WorkFileEr = 9, // .erh .jrh
    Word = 10,
    Pdf = 11,
    Rtf = 12,
    CsvPairFile = 13,
    WorkText = 14,
    MemoryFile = 15, // .tmx
};

// The choices of the save dialog, in its order.
enum class OutputType : int {
    WorkFile = 1,
    PairFile = 2,
    CsvPairFile = 3,
    TranslationText = 4,
    SourceText = 5,
    TranslationHtml = 6,
    MemoryFile = 7,
};

std::string_view GetFileTypeName(OpenType type); // as scripts know it; may be empty
bool IsConverterFileType(OpenType type);         // becomes text before it is opened
// What of an edition counts for files.
struct FileRules
{
    ProductKind product;
    bool hasConverter = true; // for documents of word processors
    bool areWordsCounted = true;

    FileRules(ProductKind product) : product(product) {}
    FileRules(const Edition& edition)
        : product(edition.product), hasConverter(edition.features.documentConverter),
          areWordsCounted(edition.features.wordCount)
    {}
};
bool IsTextSourceType(OpenType type, const FileRules& rules); // its encoding can be chosen
bool IsDefwordExtractType(OpenType type);
enum class FilterUse { Output = 0, Input = 1 };
// Whether the user can have such a file go through filters of his own.
bool IsOpenTypeAvailable(FilterUse use, OpenType type, const FileRules& rules);
bool IsBrowserFile(const platform::Path& path);

struct FileClass
{
    OpenType type = OpenType::None;    // by the name
    OpenType refined = OpenType::None; // by the content too, where the name leaves it open: how it is opened
    int direction = -1;                // known of translation files only
};
FileClass ClassifyFile(const platform::Path& path);

// What the user said he opens.
enum class ExpectedForm { Any = 1, Text = 2, PairFile = 3, CsvPairFile = 4 };
// Tells him when the content is something else, or asks. Gives the type to open it as.
OpenType ConfirmOpenType(ExpectedForm expected, const platform::Path& path, OpenType refined);

std::string_view GetDocumentExtension(int direction, ProductKind product);
// With the suffix it also tells what the file holds: "_ej.txt".
std::string GetDefaultExtension(int direction, OutputType type, ProductKind product, bool withSuffix = true);
// What follows the last dot is no extension in every name: "minutes 2026.12.26" has none.
platform::Path WithoutExtension(const platform::Path& path);
platform::Path ReplaceDocumentExtension(int direction, const platform::Path& path, ProductKind product);
platform::Path ReplaceExtensionByType(const platform::Path& path, int direction, OutputType type,
                                      ProductKind product);
// All that end a word of the name: "draft_ej_2.txt" loses one, "my_english.txt" none.
std::string RemoveKindSuffix(std::string name);
OpenType SelectOpenType(OutputType type);

// One choice of a file dialog.
struct FileFilterItem
{
    std::u16string filter;          // "text|*.a;*.b|"
    OpenType type = OpenType::None; // none: it does not tell
    bool followsFile = false;       // several types: the chosen file decides
};
std::vector<FileFilterItem> GetFileFilterItems(CommandId command, int direction, const FileRules& rules);
// All of them for a file dialog of the command: "text|*.a;*.b|text|*.*||". A direction below 0 means both.
std::u16string GetFileFilter(CommandId command, int direction, const FileRules& rules);
