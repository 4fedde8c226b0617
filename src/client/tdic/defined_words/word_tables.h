// The tables of the installation that help with defined words: their semantic features, translations to
// choose from, and the patterns by which documents are searched for terms.
//
// All are texts in code page 932 in the direction's "data" folder. Tables have three fields a line, between
// tabs; a line that lacks one is skipped:
//     defsem_ej.txt, defsem_je.txt    code, what the engine gets, name
//     defwd_ej.txt, defwd_je.txt      headword, translation, code of its semantic feature
// Patterns have an expression and the number of the group to take, between tabs; "#" begins a comment:
//     extr_en.txt, extr_ja.txt
// Each file is read when it is first asked for, once in the program's life (patterns again while there are
// none). GUI thread only; what it gives stays, and can be read anywhere.
#pragma once

#include "platform/files/path.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class CdataAppParam;

struct DdefwordAssignMeaningData
{
    std::string code, engineText, name;
};

class SemanticFeatures
{
public:
    explicit SemanticFeatures(const platform::Path& file);

    // The first is "自動": none.
    const std::vector<DdefwordAssignMeaningData>& all() const { return features; }
    const std::string& DefsemCodeToName(std::string_view code) const;
    const std::string& DefsemNameToCode(std::string_view name) const;
    const std::string& DefsemCodeToEngine(std::string_view code) const;
    bool knows(std::string_view code) const;

private:
    std::vector<DdefwordAssignMeaningData> features;
};

struct DdefwordAssignElementData
{
    std::string translation, code;
    bool operator==(const DdefwordAssignElementData&) const = default;
};

class TranslationTable
{
public:
    explicit TranslationTable(const platform::Path& file);
    // In the table's order; the first is the best.
    const std::vector<DdefwordAssignElementData>& find(const std::string& headword) const;

private:
    std::unordered_map<std::string, std::vector<DdefwordAssignElementData>> words;
};

struct DdefwordExtractMatchingInfo
{
    std::u16string pattern;
    int group = 1;
    bool operator==(const DdefwordExtractMatchingInfo&) const = default;
};
std::vector<DdefwordExtractMatchingInfo> ReadDefwordPatterns(const platform::Path& file);

const SemanticFeatures& semanticFeatures(const CdataAppParam& app, int direction);
const TranslationTable& translationTable(const CdataAppParam& app, int direction);
// Empty when one of the two directions has none: extraction is not available then.
const std::vector<DdefwordExtractMatchingInfo>& extractionPatterns(const CdataAppParam& app, int direction);

// Whether the files of both directions are there.
bool IsDefwordExtractAvailable(const CdataAppParam& app);
bool IsDefwordTableAvailable(const CdataAppParam& app);
