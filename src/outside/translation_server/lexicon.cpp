#include "outside/translation_server/lexicon.h"

#include <algorithm>
#include <filesystem>
#include <sstream>

using dictionary::DictionaryFile;
using dictionary::Entry;

namespace translation {

namespace {
constexpr int BasicId = 1, DefinedWordsId = 1260;
constexpr std::size_t MostCached = 50000;
} // namespace

Lexicon::Lexicon(std::string basic, bool englishHeadwords)
    : basicPath(std::move(basic)), english(englishHeadwords)
{
    (void)use({{BasicId, {}, false, false}});
    if (dictionaries.empty())
        return;
    constexpr const char* names[TraitCount] = {"needObject", "persons", "groups"};
    for (std::size_t i = 0; i < traits.size(); ++i) {
        traitWords[i] = dictionaries.front().file->property(names[i]);
        const std::string_view words = traitWords[i];
        traits[i].reserve(static_cast<std::size_t>(std::ranges::count(words, '\n')));
        for (std::size_t from = 0, end = 0; (end = words.find('\n', from)) != words.npos; from = end + 1)
            traits[i].insert(words.substr(from, end - from));
    }
}

std::optional<std::size_t> Lexicon::use(const std::vector<Source>& sources)
{
    std::vector<Open> opened;
    for (std::size_t i = 0; i < sources.size(); ++i) {
        const Source& source = sources[i];
        if (source.id == DefinedWordsId)
            continue;
        const auto known = std::ranges::find(dictionaries, source, &Open::source);
        if (known != dictionaries.end() && source.path.empty()) {
            opened.push_back(*known);
            continue;
        }
        const std::string& path = source.path.empty() ? basicPath : source.path;
        std::shared_ptr<DictionaryFile> file = DictionaryFile::open(
            path, source.write ? DictionaryFile::Access::Write : DictionaryFile::Access::Read);
        if (!file)
            return i;
        opened.push_back({source, std::move(file)});
    }
    dictionaries = std::move(opened);
    return std::nullopt;
}

void Lexicon::define(std::vector<Entry> words)
{
    defined.clear();
    for (Entry& word : words)
        defined[dictionary::keyOf(word.headword)].push_back(std::move(word));
}

const std::vector<Choice>& Lexicon::find(const std::string& key) const
{
    found = find(key, {});
    return found;
}

std::vector<Choice> Lexicon::find(const std::string& key, const std::vector<int>& only) const
{
    const auto wanted = [&](int id) { return only.empty() || std::ranges::find(only, id) != only.end(); };
    std::vector<Choice> choices;
    const auto add = [&](const std::vector<Entry>& entries, int id) {
        for (const Entry& entry : entries)
            choices.push_back({entry, id});
    };
    if (const auto words = defined.find(key); words != defined.end() && wanted(DefinedWordsId))
        add(words->second, DefinedWordsId);
    for (const Open& open : dictionaries) {
        if (!wanted(open.source.id))
            continue;
        if (!open.source.path.empty()) {
            add(open.file->find(key), open.source.id);
            continue;
        }
        if (basicWords.size() > MostCached)
            basicWords.clear();
        const auto [cached, isNew] = basicWords.try_emplace(key);
        if (isNew)
            cached->second = open.file->find(key);
        add(cached->second, open.source.id);
    }
    return choices;
}

bool Lexicon::hasPrefix(const std::string& key) const
{
    const auto begins = [&](const auto& word) { return word.first.starts_with(key); };
    if (std::ranges::any_of(defined, begins))
        return true;
    return std::ranges::any_of(dictionaries, [&](const Open& open) {
        if (!open.source.path.empty())
            return open.file->hasPrefix(key);
        if (basicPrefixes.size() > MostCached)
            basicPrefixes.clear();
        const auto [cached, isNew] = basicPrefixes.try_emplace(key);
        if (isNew)
            cached->second = open.file->hasPrefix(key);
        return cached->second;
    });
}

std::string Lexicon::spelledOut(std::string_view abbreviation, const std::vector<Choice>& meanings) const
{
    const std::string key = dictionary::keyOf(abbreviation);
    const auto initialsOf = [](const std::string& words) {
        std::string initials;
        std::istringstream all(words);
        for (std::string word; all >> word;)
            if (word != "of" && word != "and" && word != "for" && word != "the")
                initials += word.front();
        return initials;
    };
    for (const Choice& meaning : meanings) {
        const auto open = std::ranges::find(dictionaries, meaning.dictionary,
                                            [](const Open& candidate) { return candidate.source.id; });
        if (open == dictionaries.end() || key.empty())
            continue;
        for (const std::string& words : open->file->headwordsOf(meaning.entry.translation, key.front()))
            if (initialsOf(dictionary::keyOf(words)) == key)
                return words;
    }
    return {};
}

std::list<DictionaryFile::Reading> Lexicon::read() const
{
    std::list<DictionaryFile::Reading> readings;
    for (const Open& open : dictionaries)
        if (!open.source.path.empty())
            readings.emplace_back(*open.file);
    return readings;
}

const Lexicon::Open* Lexicon::learning() const
{
    const auto open = std::ranges::find_if(dictionaries, [](const Open& candidate) {
        return candidate.source.learning && candidate.source.write;
    });
    return open == dictionaries.end() ? nullptr : &*open;
}

bool Lexicon::canLearn() const
{
    return learning() != nullptr;
}

bool Lexicon::learn(const Entry& entry)
{
    const Open* open = learning();
    return open && forget(dictionary::keyOf(entry.headword)) && open->file->put(entry);
}

bool Lexicon::forget(const std::string& key)
{
    const Open* open = learning();
    return open && std::ranges::all_of(open->file->find(key),
                                       [&](const Entry& entry) { return open->file->remove(entry); });
}

std::vector<int> Lexicon::ownIds() const
{
    std::vector<int> ids = {DefinedWordsId};
    for (const Open& open : dictionaries)
        if (!open.source.path.empty())
            ids.push_back(open.source.id);
    return ids;
}

std::string Lexicon::nameOf(int id) const
{
    if (id == DefinedWordsId)
        return "定義語";
    const auto open = std::ranges::find(dictionaries, id, [](const Open& o) { return o.source.id; });
    return open == dictionaries.end() ? std::string() : open->file->name();
}

} // namespace translation
