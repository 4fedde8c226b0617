/*
 * Answers questions about dictionary files and prepares what a translation request says about
 * dictionaries and modes. Classifying and naming take a copy of the entry in the parameter, change
 * it and put it back, so the caller finds the answer there and not in the returned code. Before a
 * translation, a list can be tested by opening its files, and then be written as JSON together
 * with the mode. The direction decides throughout which file of an entry is meant.
 */
#include "outside/morvane/dictionary_requests.h"

#include "outside/dictionary/dictionary_file.h"
#include "outside/morvane/morvane.h"
#include "outside/morvane/sentence_record.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <nlohmann/json.hpp>

#include <filesystem>
#include <unistd.h>

using dictionary::DictionaryFile;
using nlohmann::json;
using platform::Path;

namespace {

bool isWritable(const Path& file)
{
    // This asks the system about the rights of the user who runs the program; a missing file
    // counts as not writable.
    return access(file.c_str(), W_OK) == 0;
}

// These two kinds have no file to open: firstUnusable() passes over them, and their path in the
// JSON stays empty.
bool isFile(DictionaryKind kind)
{
    return kind != DictionaryKind::Basic && kind != DictionaryKind::DefinedWords;
}

// Both the test in firstUnusable() and the "write" field rest on this, so that a file is tested
// for the access that is announced.
bool writes(DictionaryKind kind)
{
    return kind == DictionaryKind::UserWritable || kind == DictionaryKind::LearningWritable;
}

// One of several, joined by commas; the first when the index names none.
std::string chosen(const std::string& words, int index)
{
    // The words are split at tabs: of "I", "we" and "they", index 1 gives "we". Even an empty text
    // yields one empty word, so there is a first one to fall back on.
    std::vector<std::string> list;
    std::string_view rest = words;
    while (true) {
        const std::size_t tab = rest.find('\t');
        list.emplace_back(rest.substr(0, tab));
        if (tab == std::string_view::npos)
            break;
        rest.remove_prefix(tab + 1);
    }
    return list[index >= 0 && index < static_cast<int>(list.size()) ? static_cast<std::size_t>(index) : 0];
}

} // namespace

// The order of the tests matters, since the first that applies decides. The result is Ok in every
// case, and what was found out is the kind of the entry.
int classifyDictionary(CMorvaneParam& parameter, int direction)
{
    CMorvaneDataDict entry = parameter.GetDictionaryData();
    const Path file = entry.GetFile(direction);
    std::error_code error;
    const auto kind = [&] {
        // This comes first because an empty path would leave only an extension to look for.
        if (entry.GetPathName().empty())
            return DictionaryKind::Basic;
        // A file that is simply absent sets no error. An error means that the system could not
        // tell, for example because a folder is closed to the user.
        if (!std::filesystem::exists(file, error))
            return error ? DictionaryKind::Unusable : DictionaryKind::NotYetCreated;
        const auto dictionary = DictionaryFile::open(file.string(), DictionaryFile::Access::Read);
        // A file that can be read but not opened as a dictionary gives None; one that may not be
        // read gives Unusable.
        if (!dictionary)
            return access(file.c_str(), R_OK) == 0 ? DictionaryKind::None : DictionaryKind::Unusable;
        // The language of the headwords has to fit the direction, English for EJ and Japanese for
        // JE.
        if (dictionary->property("headwords") != (direction == DirectionEJ ? "en" : "ja"))
            return DictionaryKind::Unusable;
        // Asked before the user kinds, so a technical dictionary does not become writable even if
        // the entry says so.
        if (dictionary->property("kind") == "technical")
            return DictionaryKind::Technical;
        // Write access needs both the wish of the entry and the right to the file. Otherwise the
        // dictionary is still usable, but read only.
        return entry.GetKind() == DictionaryKind::UserWritable && isWritable(file)
                   ? DictionaryKind::UserWritable
                   : DictionaryKind::UserReadOnly;
    }();
    entry.SetKind(kind);
    parameter.SetDictionaryData(std::move(entry));
    return EngineResult::Ok;
}

int createDictionary(CMorvaneParam& parameter, int direction)
{
    const CMorvaneDataDict& entry = parameter.GetDictionaryData();
    const Path file = entry.GetFile(direction);
    // The path is tested first, so that an entry without one creates no folder.
    if (entry.GetPathName().empty() || !platform::makeFolder(file.parent_path()))
        return EngineResult::DictionaryFailed;
    return DictionaryFile::create(file.string(), utf8Of(entry.GetDictName()), direction == DirectionEJ)
               ? EngineResult::Ok
               : EngineResult::DictionaryFailed;
}

int nameDictionary(CMorvaneParam& parameter, int direction)
{
    CMorvaneDataDict entry = parameter.GetDictionaryData();
    const auto dictionary =
        DictionaryFile::open(entry.GetFile(direction).string(), DictionaryFile::Access::Read);
    if (!dictionary)
        return EngineResult::DictionaryFailed;
    // The name inside the file is UTF-8, while entries hold code page 932.
    entry.SetDictName(platform::toCp932(platform::fromUtf8(dictionary->name())).text);
    parameter.SetDictionaryData(std::move(entry));
    return EngineResult::Ok;
}

// Gives the place of the first entry whose file does not open, or nothing when all do. Each file
// is opened only as a test and is closed again at once.
std::optional<std::size_t> firstUnusable(const CMorvaneDataDictList& list, int direction)
{
    for (std::size_t i = 0; i < list.GetCount(); ++i) {
        const CMorvaneDataDict& entry = list.GetAt(i);
        const DictionaryKind kind = entry.GetKind();
        if (!isFile(kind))
            continue;
        const std::string file = entry.GetFile(direction).string();
        // The learning dictionary comes into being with its first use.
        if (kind == DictionaryKind::LearningWritable && !std::filesystem::exists(file))
            (void)DictionaryFile::create(file, "学習辞書", direction == DirectionEJ);
        if (!DictionaryFile::open(file, writes(kind) ? DictionaryFile::Access::Write
                                                     : DictionaryFile::Access::Read))
            return i;
    }
    return std::nullopt;
}

json jsonOfDictionaries(const CMorvaneDataDictList& list, int direction)
{
    json dictionaries = json::array();
    for (const CMorvaneDataDict& entry : list) {
        const DictionaryKind kind = entry.GetKind();
        // The basic dictionary gets its fixed id even if the entry was never assigned one. The
        // array keeps the order of the list.
        dictionaries.push_back(
            {{"id", kind == DictionaryKind::Basic ? int(DictionaryId::Basic) : entry.GetID()},
             {"path", isFile(kind) ? entry.GetFile(direction).string() : std::string()},
             {"write", writes(kind)},
             {"learning",
              kind == DictionaryKind::LearningWritable || kind == DictionaryKind::LearningReadOnly}});
    }
    return dictionaries;
}

json jsonOfMode(const EngineModeEJ& mode)
{
    return {{"lowerCapitals", mode.lowerCapitals},
            {"splitLongSentences", mode.splitLongSentences},
            {"imperativesAsStatements", mode.imperativesAsStatements},
            {"polite", mode.politeStyle},
            {"middleDot", mode.middleDot},
            {"keepProperNouns", mode.keepProperNouns},
            {"splitCompounds", mode.splitCompounds},
            {"apostropheIsPossessive", mode.apostropheIsPossessive}};
}

json jsonOfMode(const EngineModeJE& mode)
{
    // JSON text must be UTF-8, so the words are converted from the code page. Without a list of
    // subjects "I" is used, whereas an empty list of objects gives an empty text.
    return {{"fewerArticles", mode.fewerArticles},
            {"romanizeUnknown", mode.romanizeUnknown},
            {"shortNegations", mode.shortNegations},
            {"noSubject", int(mode.noSubject)},
            {"progressive", int(mode.progressive)},
            {"subject", mode.subjects.empty() ? "I" : utf8Of(chosen(mode.subjects, mode.subject))},
            {"object", utf8Of(chosen(mode.objects, mode.object))}};
}

// Some classes have a name of their own in one direction only. A conjunction, for example, is
// "従属接続詞" from English, but "不定" from Japanese, as are classes not listed here.
std::string partOfSpeechName(WordClass wordClass, int direction)
{
    const auto name = [&]() -> std::string_view {
        switch (wordClass) {
        case WordClass::Noun:
        case WordClass::Verb:
        case WordClass::Adjective:
        case WordClass::Adverb:
            return wordClassName(wordClass);
        case WordClass::AdjectivalNoun:
            return direction == DirectionJE ? "形容動詞" : "形容詞";
        case WordClass::ProperNoun:
        case WordClass::Unit:
        case WordClass::Preposition:
            return direction == DirectionEJ ? wordClassName(wordClass) : "名詞";
        case WordClass::Conjunction:
            return direction == DirectionEJ ? "従属接続詞" : "不定";
        case WordClass::Particle:
            return direction == DirectionJE ? "格助詞" : "不定";
        default:
            return "不定";
        }
    }();
    // The names above are UTF-8, and callers receive code page 932.
    return platform::toCp932(platform::fromUtf8(name)).text;
}
