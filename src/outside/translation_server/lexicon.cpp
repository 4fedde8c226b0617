#include "outside/translation_server/lexicon.h"

#include "outside/dictionary/american_spelling.h"
#include "outside/translation_server/english_forms.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>

#include <sys/stat.h>

using dictionary::DictionaryFile;
using dictionary::Entry;

namespace translation {

namespace {
constexpr int BasicId = 1, DefinedWordsId = 1260;
constexpr std::size_t MostCached = 50000;

// A number for the two letters behind the blank before a word; others share numbers with letters.
std::size_t beginningAt(std::string_view text, std::size_t blank)
{
    const auto letter = [&](std::size_t i) { return static_cast<std::size_t>(text[i]) & 0x1F; };
    return letter(blank + 1) << 5 | letter(blank + 2);
}

// Another one once the file was replaced: an open file keeps its number. Empty without a file.
std::string identityOf(const std::string& path)
{
    struct stat file = {};
    return stat(path.c_str(), &file) == 0 ? std::to_string(file.st_dev) + ':' + std::to_string(file.st_ino)
                                          : std::string();
}
} // namespace

Lexicon::Lexicon(std::string basic, bool englishHeadwords)
    : basicPath(std::move(basic)), english(englishHeadwords)
{
    (void)use({{BasicId, {}, false, false}});
    if (dictionaries.empty())
        return;
    constexpr const char* names[TraitCount] = {"needObject", "persons",  "groups",
                                               "noObject",   "ofPeople", "takeFact"};
    for (std::size_t i = 0; i < traits.size(); ++i) {
        traitWords[i] = dictionaries.front().file->property(names[i]);
        const std::string_view words = traitWords[i];
        traits[i].reserve(static_cast<std::size_t>(std::ranges::count(words, '\n')));
        for (std::size_t from = 0, end = 0; (end = words.find('\n', from)) != words.npos; from = end + 1)
            traits[i].insert(words.substr(from, end - from));
    }
    readContexts();
    const dictionary::DictionaryFile& file = *dictionaries.front().file;
    senses = VerbSenses(file.property("kinds"), file.property("senses"));
    const auto learnt = [&](const char* name) { // beside the basic dictionary
        std::ifstream examples(std::filesystem::path(basicPath).replace_filename(name));
        return std::string(std::istreambuf_iterator<char>(examples), {});
    };
    if (english) {
        classesLearnt = ClueWeights(learnt("classes.txt"));
        attachmentsLearnt = {Experience(learnt("attachments.txt")), WordFields(learnt("fields.txt"))};
    } else {
        subjectsLearnt = je::SubjectExperience(learnt("subjects.txt"));
    }
}

// A line has the headword, its class, the translation and the clues, with tabs between them.
void Lexicon::readContexts()
{
    std::istringstream lines(dictionaries.front().file->property("contexts"));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream fields(line);
        std::string key, wordClass;
        Context context{};
        std::getline(std::getline(std::getline(fields, key, '\t'), wordClass, '\t'), context.translation,
                     '\t');
        context.wordClass = WordClass(std::stoi(wordClass));
        for (std::string clue; std::getline(fields, clue, '\t');)
            context.clues.push_back(english ? " " + dictionary::inAmericanSpelling(clue) : clue);
        contexts[key].push_back(std::move(context));
    }
}

Lexicon::Reading::Reading(const Lexicon& used, std::string_view text, std::vector<ChosenMeaning> meanings)
    : lexicon(used)
{
    lexicon.readWritten();
    lexicon.isReading = true;
    lexicon.chosen = std::move(meanings);
    for (const Open& open : lexicon.dictionaries)
        if (!open.source.path.empty() && !open.written)
            files.emplace_back(*open.file);
    lexicon.sentence = text;
    if (!lexicon.english)
        return;
    for (char& c : lexicon.sentence)
        c = c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c >= 'a' && c <= 'z' ? c : ' ';
    const auto areBlanks = [](char one, char next) { return one == ' ' && next == ' '; };
    lexicon.sentence.erase(std::ranges::unique(lexicon.sentence, areBlanks).begin(), lexicon.sentence.end());
    lexicon.sentence = " " + dictionary::inAmericanSpelling(lexicon.sentence);
    lexicon.beginnings.reset();
    const std::string& words = lexicon.sentence;
    for (std::size_t blank = 0; blank != words.npos && blank + 2 < words.size();
         blank = words.find(' ', blank + 1))
        lexicon.beginnings.set(beginningAt(words, blank));
}

Lexicon::Reading::~Reading()
{
    lexicon.chosen.clear();
    lexicon.sentence.clear();
    lexicon.isReading = false;
}

// "car" is in "cars" and "carport", but not in "careful" or "card": a short clue is a word, while a longer
// one may be how several begin ("approv").
static bool isWordOf(std::string_view clue, std::string_view word)
{
    constexpr std::size_t ShortWord = 4;
    static constexpr std::string_view tails[] = {
        "base", "ball", "board", "book", "box",   "card",  "fall",  "house", "light", "line", "man",  "mate",
        "men",  "mill", "ment",  "name", "paper", "place", "plane", "port",  "room",  "shop", "site", "store",
        "time", "wood", "work",  "yard", "road",  "way",   "side",  "food",  "ache",  "case", "shelf"};
    if (clue.size() < 2 || clue.size() > ShortWord || clue.size() == word.size())
        return true;
    const std::string_view rest = word.substr(clue.size());
    return std::ranges::any_of(tails, [&](std::string_view tail) { return rest.starts_with(tail); }) ||
           std::ranges::any_of(readingsOf(word),
                               [&](const EnglishReading& reading) { return reading.lemma == clue; });
}

static bool hasEnglishClue(std::string_view sentence, std::string_view clue)
{
    const std::string_view last = clue.substr(clue.rfind(' ') + 1);
    for (std::size_t at = sentence.find(clue); at != sentence.npos; at = sentence.find(clue, at + 1)) {
        const std::size_t start = at + clue.size() - last.size();
        if (last.empty() || isWordOf(last, sentence.substr(start, sentence.find(' ', start) - start)))
            return true;
    }
    return false;
}

std::vector<const Lexicon::Context*> Lexicon::fitting(const std::vector<Context>& known) const
{
    const auto isThere = [&](const std::string& clue) {
        const bool mayBe = !english || clue.size() < 3 || beginnings[beginningAt(clue, 0)];
        return mayBe && (english ? hasEnglishClue(sentence, clue) : sentence.find(clue) != sentence.npos);
    };
    std::vector<std::pair<std::ptrdiff_t, const Context*>> found;
    for (const Context& context : known)
        if (const auto clues = std::ranges::count_if(context.clues, isThere))
            found.emplace_back(clues, &context);
    std::ranges::stable_sort(found, {}, &std::pair<std::ptrdiff_t, const Context*>::first);
    std::vector<const Context*> contexts;
    std::ranges::transform(found, std::back_inserter(contexts),
                           &std::pair<std::ptrdiff_t, const Context*>::second);
    return contexts;
}

void Lexicon::prefer(const std::vector<const Context*>& fitting, std::span<Choice> meanings)
{
    for (const Context* context : fitting) {
        const auto isOfClass = [&](const Choice& choice) {
            return choice.entry.wordClass == context->wordClass;
        };
        const auto first = std::ranges::find_if(meanings, isOfClass);
        const auto meant = std::ranges::find_if(first, meanings.end(), [&](const Choice& choice) {
            return isOfClass(choice) && choice.entry.translation == context->translation;
        });
        if (meant != meanings.end())
            std::rotate(first, meant, meant + 1);
    }
}

std::optional<std::size_t> Lexicon::use(const std::vector<Source>& sources)
{
    std::vector<Open> opened;
    for (std::size_t i = 0; i < sources.size(); ++i) {
        const Source& source = sources[i];
        if (source.id == DefinedWordsId)
            continue;
        const std::string& path = source.path.empty() ? basicPath : source.path;
        const std::string identity = identityOf(path);
        const auto known = std::ranges::find(dictionaries, source, &Open::source);
        if (known != dictionaries.end() && (source.path.empty() || known->identity == identity)) {
            opened.push_back(*known); // reading 100,000 words anew takes seconds
            continue;
        }
        std::shared_ptr<DictionaryFile> file = DictionaryFile::open(
            path, source.write ? DictionaryFile::Access::Write : DictionaryFile::Access::Read);
        if (!file)
            return i;
        const std::string kind = file->property("kind");
        const bool isUsersOwn = kind != "basic" && kind != "technical";
        opened.push_back({source, identity, std::move(file), isUsersOwn, nullptr, nullptr});
        if (isUsersOwn && !source.learning)
            opened.back().written = std::make_shared<Open::Written>();
        if (source.path.empty()) {
            opened.back().lasting = std::make_shared<DictionaryFile::Reading>(*opened.back().file);
            basicWords.clear(); // they carry the dictionary's id
        }
    }
    dictionaries = std::move(opened);
    return std::nullopt;
}

UserWords Lexicon::wordsOf(std::vector<Entry> typed) const
{
    const DictionaryFile* basic = nullptr;
    for (const Open& open : dictionaries)
        if (open.source.path.empty())
            basic = open.file.get();
    std::unordered_map<std::string, std::vector<Entry>> asked; // "parts" ends many headwords
    return {std::move(typed), english, [&](const std::string& key) {
                const auto [answer, isNew] = asked.try_emplace(key);
                if (isNew && basic)
                    answer->second = basic->find(key);
                return answer->second;
            }};
}

void Lexicon::readWritten() const
{
    for (const Open& open : dictionaries) {
        const std::int64_t version = open.written && !isReading ? open.file->version() : 0;
        if (!open.written || isReading || version == open.written->version)
            continue;
        std::vector<Entry> typed;
        open.file->forEach([&](const Entry& entry) {
            typed.push_back(entry);
            return true;
        });
        *open.written = {wordsOf(std::move(typed)), version};
    }
}

void Lexicon::define(std::vector<Entry> words)
{
    defined = wordsOf(std::move(words));
}

std::optional<Choice> Lexicon::sentenceLike(std::string_view text) const
{
    const std::string key = sentenceKey(text);
    const auto in = [&](const UserWords& words, int id) -> std::optional<Choice> {
        for (const Entry& entry : words.find(key))
            if (entry.wordClass == WordClass::Sentence)
                return Choice{entry, id};
        return {};
    };
    std::optional<Choice> found = in(defined, DefinedWordsId);
    for (std::size_t i = 0; i < dictionaries.size() && !found; ++i)
        if (dictionaries[i].written)
            found = in(dictionaries[i].written->words, dictionaries[i].source.id);
    return found;
}

const std::vector<std::string>& Lexicon::family(const Open& basic, std::string_view key) const
{
    const std::string_view first = key.substr(0, key.find(' '));
    if (families.size() > MostCached)
        families.clear();
    const auto [cached, isNew] = families.try_emplace(std::string(first));
    if (isNew)
        cached->second = basic.file->keysFrom(std::string(first) + ' ');
    return cached->second;
}

const Lexicon::BasicWord& Lexicon::basicWord(const Open& basic, const std::string& key) const
{
    if (basicWords.size() > MostCached)
        basicWords.clear();
    const auto [cached, isNew] = basicWords.try_emplace(key);
    if (!isNew)
        return cached->second;
    BasicWord& word = cached->second;
    // Most rows of words are in no dictionary.
    if (key.find(' ') != key.npos && !std::ranges::binary_search(family(basic, key), key))
        return word;
    for (Entry& entry : basic.file->find(key))
        word.meanings.push_back({std::move(entry), basic.source.id});
    auto known = contexts.find(key);
    if (known == contexts.end() && english)
        known = contexts.find(dictionary::inAmericanSpelling(key));
    word.contexts = known == contexts.end() ? nullptr : &known->second;
    return word;
}

const std::vector<Choice>& Lexicon::find(const std::string& key) const
{
    const bool isBasicOnly =
        defined.empty() && dictionaries.size() == 1 && dictionaries.front().source.path.empty();
    if (!isBasicOnly) {
        found = find(key, {});
        return found;
    }
    const BasicWord& word = basicWord(dictionaries.front(), key);
    if (!word.contexts || sentence.empty())
        return word.meanings;
    const std::vector<const Context*> contexts = fitting(*word.contexts);
    if (contexts.empty())
        return word.meanings;
    found = word.meanings;
    prefer(contexts, found);
    return found;
}

std::vector<Choice> Lexicon::find(const std::string& key, const std::vector<int>& only) const
{
    const auto wanted = [&](int id) { return only.empty() || std::ranges::find(only, id) != only.end(); };
    readWritten();
    std::vector<Choice> choices;
    if (wanted(DefinedWordsId))
        for (const Entry& entry : defined.find(key))
            choices.push_back({entry, DefinedWordsId, Choice::Source::OwnWord});
    std::size_t first = choices.size(); // behind what the user chose himself, which no clue outdoes
    for (const Open& open : dictionaries) {
        if (!wanted(open.source.id))
            continue;
        if (open.written) {
            for (const Entry& entry : open.written->words.find(key))
                choices.push_back({entry, open.source.id, Choice::Source::OwnWord});
            first = choices.size();
            continue;
        }
        if (!open.source.path.empty()) {
            const Choice::Source source =
                open.source.learning ? Choice::Source::Chosen : Choice::Source::Dictionary;
            for (Entry& entry : open.file->find(key)) {
                choices.push_back({std::move(entry), open.source.id, source});
                if (open.isUsersOwn)
                    first = choices.size();
            }
            continue;
        }
        const BasicWord& word = basicWord(open, key);
        choices.insert(choices.end(), word.meanings.begin(), word.meanings.end());
        if (word.contexts && !sentence.empty())
            prefer(fitting(*word.contexts), std::span(choices).subspan(first));
    }
    return choices;
}

bool Lexicon::basicHasPrefix(const Open& basic, const std::string& key) const
{
    if (key.find(' ') != key.npos) {
        const std::vector<std::string>& words = family(basic, key);
        const auto next = std::ranges::lower_bound(words, key);
        return next != words.end() && next->starts_with(key);
    }
    if (basicPrefixes.size() > MostCached)
        basicPrefixes.clear();
    const auto [cached, isNew] = basicPrefixes.try_emplace(key);
    if (isNew)
        cached->second = basic.file->hasPrefix(key);
    return cached->second;
}

bool Lexicon::hasPrefix(const std::string& key) const
{
    readWritten();
    if (defined.hasPrefix(key))
        return true;
    return std::ranges::any_of(dictionaries, [&](const Open& open) {
        return open.written               ? open.written->words.hasPrefix(key)
               : open.source.path.empty() ? basicHasPrefix(open, key)
                                          : open.file->hasPrefix(key);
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
    if (!open)
        return false;
    std::vector<Entry> old = open->file->find(dictionary::keyOf(entry.headword));
    std::erase_if(old, [&](const Entry& other) { return other.wordClass != entry.wordClass; });
    return open->file->replace(old, {entry});
}

bool Lexicon::forget(const std::string& key, WordClass wordClass)
{
    const Open* open = learning();
    if (!open)
        return false;
    std::vector<Entry> old = open->file->find(key);
    const auto isOther = [&](const Entry& entry) { return entry.wordClass != wordClass; };
    if (!std::ranges::all_of(old, isOther))
        std::erase_if(old, isOther);
    return open->file->replace(old, {});
}

const ChosenMeaning* Lexicon::chosenAt(Range place) const
{
    const auto found = std::ranges::find(chosen, place, &ChosenMeaning::place);
    return found == chosen.end() ? nullptr : &*found;
}

int Lexicon::dictionaryOf(const Choice& choice, Range place) const
{
    const ChosenMeaning* made = choice.dictionary == ChosenHere ? chosenAt(place) : nullptr;
    return made ? made->dictionary : choice.dictionary;
}

void Lexicon::choose(const ChosenMeaning& wanted, std::vector<Choice>& meanings,
                     const std::vector<Choice>& others)
{
    const auto isWanted = [&](const Choice& choice) {
        return choice.entry.wordClass == wanted.wordClass && choice.entry.translation == wanted.translation;
    };
    const auto own = std::ranges::find_if(meanings, isWanted);
    const auto other = std::ranges::find_if(others, isWanted);
    if (own == meanings.end() && other == others.end())
        return;
    Choice first = own != meanings.end() ? *own : *other;
    first.dictionary = ChosenHere;
    first.source = Choice::Source::Chosen;
    std::erase_if(meanings, isWanted);
    meanings.insert(meanings.begin(), std::move(first));
}

std::vector<int> Lexicon::ownIds() const
{
    std::vector<int> ids = {DefinedWordsId};
    for (const Open& open : dictionaries)
        if (!open.source.path.empty())
            ids.push_back(open.source.id);
    return ids;
}

bool Lexicon::isUsersOwn(int id) const
{
    const auto open = std::ranges::find(dictionaries, id, [](const Open& o) { return o.source.id; });
    return id == DefinedWordsId || (open != dictionaries.end() && open->written);
}

bool Lexicon::hasUsersWords() const
{
    readWritten();
    return !defined.empty() || std::ranges::any_of(dictionaries, [](const Open& open) {
        return open.written && !open.written->words.empty();
    });
}

std::vector<Choice> Lexicon::findUsers(const std::string& key) const
{
    readWritten();
    std::vector<Choice> choices;
    for (const Entry& entry : defined.find(key))
        choices.push_back({entry, DefinedWordsId, Choice::Source::OwnWord});
    for (const Open& open : dictionaries)
        if (open.written)
            for (const Entry& entry : open.written->words.find(key))
                choices.push_back({entry, open.source.id, Choice::Source::OwnWord});
    return choices;
}

bool Lexicon::hasUsersPrefix(const std::string& key) const
{
    readWritten();
    return defined.hasPrefix(key) || std::ranges::any_of(dictionaries, [&](const Open& open) {
               return open.written && open.written->words.hasPrefix(key);
           });
}

std::string Lexicon::nameOf(int id) const
{
    if (id == DefinedWordsId)
        return "定義語";
    const auto open = std::ranges::find(dictionaries, id, [](const Open& o) { return o.source.id; });
    return open == dictionaries.end() ? std::string() : open->file->name();
}

} // namespace translation
