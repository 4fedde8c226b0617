/*
 * Reads the tables of semantic features, translations and search patterns and keeps them for later
 * calls. forEachLine() takes a file apart, and fieldsOf() or ReadDefwordPatterns() picks the
 * usable lines. The lookup functions build a path from direction and file name and read the file
 * on first use. What they return are references into static storage, so callers need not copy.
 */
#include "client/tdic/defined_words/word_tables.h"

#include "client/data/settings/app_param.h"
#include "client/tdic/defined_words/word_texts.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <functional>
#include <map>
#include <memory>
#include <optional>

using platform::Path;

namespace {

// A file that cannot be read gives no lines, and its table stays without entries. The views point
// into a local text and end with the call, so visit has to copy what it keeps. A line break at the
// end of the file does not produce another, empty line.
void forEachLine(const Path& file, const std::function<void(std::string_view)>& visit)
{
    std::string text;
    if (platform::readFile(file, text))
        return;
    for (std::string_view rest = text; !rest.empty();) {
        const std::size_t end = std::min(rest.find('\n'), rest.size());
        std::string_view line = rest.substr(0, end);
        if (line.ends_with('\r'))
            line.remove_suffix(1);
        visit(line);
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
}

using Fields = std::array<std::string_view, 3>;

std::optional<Fields> fieldsOf(std::string_view line)
{
    const std::size_t first = line.find('\t'), second = line.find('\t', first + 1);
    if (first == std::string_view::npos || second == std::string_view::npos)
        return std::nullopt;
    std::string_view third = line.substr(second + 1);
    // An empty third text ends here as well: size() - 1 wraps around to npos, which is what find()
    // gives.
    if (third.find('\t') == third.size() - 1)
        return std::nullopt;
    const Fields fields = {line.substr(0, first), line.substr(first + 1, second - first - 1),
                           TrimDefwordText(third, "\t")};
    const bool isWhole = std::ranges::none_of(fields, &std::string_view::empty);
    return isWhole ? std::optional(fields) : std::nullopt;
}

// What is read from a file, once.
template <class Content> const Content& kept(const Path& file)
{
    static std::map<Path, std::unique_ptr<Content>> all;
    std::unique_ptr<Content>& content = all[file];
    if (!content)
        content = std::make_unique<Content>(file);
    return *content;
}

using Names = std::array<const char*, 2>; // by direction
constexpr Names featureFiles = {"defsem_ej.txt", "defsem_je.txt"};
constexpr Names tableFiles = {"defwd_ej.txt", "defwd_je.txt"};
constexpr Names patternFiles = {"extr_en.txt", "extr_ja.txt"};

// The direction serves as index into names, and at() throws for anything but 0 and 1.
Path fileOf(const CdataAppParam& app, int direction, const Names& names)
{
    return app.GetSystemSubPath(direction) / "data" / names.at(std::size_t(direction));
}

bool areThere(const CdataAppParam& app, const Names& names)
{
    return std::ranges::all_of(std::array{DirectionEJ, DirectionJE}, [&](int direction) {
        // With an error code a missing or inaccessible file counts as not there instead of
        // throwing.
        std::error_code error;
        return std::filesystem::is_regular_file(fileOf(app, direction, names), error);
    });
}

} // namespace

SemanticFeatures::SemanticFeatures(const Path& file)
{
    // Put in before the file is read, so that front() exists even without a file. fieldsOf() lets
    // no empty code through, so the empty code belongs to this entry alone.
    features.push_back({{}, {}, std::string(NoDefwordFeature)});
    forEachLine(file, [this](std::string_view line) {
        if (const auto fields = fieldsOf(line))
            features.push_back(
                {std::string((*fields)[0]), std::string((*fields)[1]), std::string((*fields)[2])});
    });
}

// An unknown code gets the same answer as the empty one, the name of the first entry; knows()
// tells the two apart.
const std::string& SemanticFeatures::DefsemCodeToName(std::string_view code) const
{
    const auto found = std::ranges::find(features, code, &DdefwordAssignMeaningData::code);
    return found == features.end() ? features.front().name : found->name;
}

// An unknown name gives the empty code. If a name occurs twice, the earlier line wins.
const std::string& SemanticFeatures::DefsemNameToCode(std::string_view name) const
{
    const auto found = std::ranges::find(features, name, &DdefwordAssignMeaningData::name);
    return found == features.end() ? features.front().code : found->code;
}

const std::string& SemanticFeatures::DefsemCodeToEngine(std::string_view code) const
{
    const auto found = std::ranges::find(features, code, &DdefwordAssignMeaningData::code);
    return found == features.end() ? features.front().engineText : found->engineText;
}

bool SemanticFeatures::knows(std::string_view code) const
{
    return std::ranges::find(features, code, &DdefwordAssignMeaningData::code) != features.end();
}

TranslationTable::TranslationTable(const Path& file)
{
    forEachLine(file, [this](std::string_view line) {
        // Lines with the same headword add up under one key, in the order of the file.
        if (const auto fields = fieldsOf(line))
            words[std::string((*fields)[0])].push_back(
                {std::string((*fields)[1]), std::string((*fields)[2])});
    });
}

const std::vector<DdefwordAssignElementData>& TranslationTable::find(const std::string& headword) const
{
    // Static, because a reference to it is returned.
    static const std::vector<DdefwordAssignElementData> none;
    const auto found = words.find(headword);
    return found == words.end() ? none : found->second;
}

std::vector<DdefwordExtractMatchingInfo> ReadDefwordPatterns(const Path& file)
{
    std::vector<DdefwordExtractMatchingInfo> patterns;
    forEachLine(file, [&patterns](std::string_view line) {
        const std::size_t tab = line.find('\t');
        if (line.starts_with('#') || tab == 0 || tab == std::string_view::npos)
            return;
        // from_chars() does not skip blanks, so they are passed over here. For "ab", a tab and "
        // 2x" the number starts at "2x", and the pattern "ab" gets group 2. Without digits, or
        // with a number too large for int, group stays 0 and the line is dropped.
        const std::string_view number =
            line.substr(std::min(line.find_first_not_of(' ', tab + 1), line.size()));
        int group = 0;
        std::from_chars(number.data(), number.data() + number.size(), group);
        if (group > 0)
            patterns.push_back({platform::fromCp932(line.substr(0, tab)), group});
    });
    return patterns;
}

const SemanticFeatures& semanticFeatures(const CdataAppParam& app, int direction)
{
    return kept<SemanticFeatures>(fileOf(app, direction, featureFiles));
}

const TranslationTable& translationTable(const CdataAppParam& app, int direction)
{
    return kept<TranslationTable>(fileOf(app, direction, tableFiles));
}

const std::vector<DdefwordExtractMatchingInfo>& extractionPatterns(const CdataAppParam& app, int direction)
{
    static const std::vector<DdefwordExtractMatchingInfo> none;
    static std::map<Path, std::vector<DdefwordExtractMatchingInfo>> all;
    const auto of = [&app](int each) -> const std::vector<DdefwordExtractMatchingInfo>& {
        const Path file = fileOf(app, each, patternFiles);
        auto& patterns = all[file];
        // An empty result is not kept as final: the file is read again at the next call. A filled
        // one is not replaced, and map entries do not move, so references to it stay good.
        if (patterns.empty())
            patterns = ReadDefwordPatterns(file);
        return patterns;
    };
    return of(DirectionEJ).empty() || of(DirectionJE).empty() ? none : of(direction);
}

// Looks for the files without reading them, so it can be true while extractionPatterns() still
// gives nothing.
bool IsDefwordExtractAvailable(const CdataAppParam& app)
{
    return app.edition.features.wordExtraction && areThere(app, patternFiles);
}

bool IsDefwordTableAvailable(const CdataAppParam& app)
{
    return areThere(app, tableFiles);
}
