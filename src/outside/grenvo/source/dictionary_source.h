// A dictionary as a text that people fill in, edit and exchange, a line for each translation:
//
//     headword:translation            English headwords, files *.opt
//     *headword = translation         Japanese headwords, files *.dic
//
// Before the translation "[動詞]" names another part of speech than a noun, "[動詞 v5r]" also the entry's
// grammar. In a headword "\" stands before ":", "=" and "\". A line without a translation is still to be
// filled in. Texts are UTF-8 here.
#pragma once

#include "outside/dictionary/dictionary_file.h"
#include "platform/files/file.h"

namespace dictionary {

struct SourceText
{
    std::vector<Entry> entries;       // in the order of the text
    int unfilled = 0, unreadable = 0; // lines
};

std::string sourceLine(const Entry&, bool englishHeadwords); // with its line end
SourceText parseSource(std::string_view text, bool englishHeadwords);

// A spreadsheet's table, with the headword and its translation in the first two columns.
SourceText parseTable(std::string_view text, char separator);
// Whether a text is such a table with tabs, and not one like above.
bool isTabTable(std::string_view text, bool englishHeadwords);

// Files are in code page 932; when the text has other characters, in UTF-8 with a mark at the beginning. What
// other programs wrote in UTF-8 without the mark can be read, too.
[[nodiscard]] std::error_code readText(const platform::Path& file, std::string& text);
[[nodiscard]] std::error_code writeText(const platform::Path& file, std::string_view text);

// The entries for a dictionary of the other direction.
std::vector<Entry> exchangeLanguages(const std::vector<Entry>&, bool toEnglishHeadwords);

// Adds all entries in one step. Those of a headword come in their order, before what the dictionary already
// has for it. False when nothing was added: `goesOn` has said so, or the file cannot be written.
[[nodiscard]] bool addAll(DictionaryFile&, const std::vector<Entry>&, const std::function<bool()>& goesOn);

} // namespace dictionary
