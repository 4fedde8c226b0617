// Give defined words their translations, from the installation's table or from a list that the user has. They
// work on copies, in any thread.
#pragma once

#include "client/tdic/defined_words/extractor.h"
#include "client/tdic/defined_words/word_list.h"

struct DefwordAssignment
{
    enum Outcome { Done, Stopped, Failed } outcome = Done;
    CdataDefinedWordList words;
    int assigned = 0; // words that got a translation
};

// The table's first translation of every word that it has, also in the place of another one.
class CdefwordAssignor
{
public:
    CdefwordAssignor(const TranslationTable& table, const SemanticFeatures& features)
        : table(table), features(features)
    {}
    DefwordAssignment Run(const CdataDefinedWordList& words, const DefwordProgress& progress) const;

private:
    const TranslationTable& table;
    const SemanticFeatures& features;
};

// Translations of a file for words that have none. A line is "headword, translation, name of the semantic
// feature", between tabs or commas, in code page 932 or UTF-8; nothing is quoted.
class CdefwordAssignorWithFile
{
public:
    enum class Format { Tabs, Commas };
    CdefwordAssignorWithFile(platform::Path file, Format format, int direction,
                             const SemanticFeatures& features)
        : file(std::move(file)), separator(format == Format::Commas ? ',' : '\t'), direction(direction),
          features(features)
    {}
    // Reads the file, calls `secondPhase`, and assigns.
    DefwordAssignment Run(const CdataDefinedWordList& words, const DefwordProgress& progress,
                          const std::function<void()>& secondPhase) const;

private:
    std::optional<std::vector<std::string_view>> linesOf(std::string_view text,
                                                         const DefwordProgress& progress) const;
    bool assign(CdataDefinedWordList& words, std::string_view line) const;

    const platform::Path file;
    const char separator;
    const int direction;
    const SemanticFeatures& features;
};
