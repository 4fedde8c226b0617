// Makes what the editor needs to find and choose the technical dictionaries, during the build: the selection
// indexes, and the lists of the installed dictionaries.
//
//     build_index EDICT COMPDIC WORDNET_FOLDER UNTYPICAL_TERMS TYPICAL_TERMS EDSDB.idp JDSDB.idp DICLSTEJ.ini
//     DICLSTJE.ini
//
// A single term in a text is enough to propose a dictionary. So the indexes hold only terms that are typical
// of one field: "table" and "menu" stand in the computing dictionary, but say nothing about a text.
#include "client/tdic/selection/index/index_writer.h"
#include "client/tdic/selection/index_format.h"
#include "outside/dictionary/basic/fields.h"
#include "outside/dictionary/basic/sources.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <unordered_set>

using namespace basic;

namespace {

std::string inLowerCase(std::string text)
{
    for (char& c : text)
        if ('A' <= c && c <= 'Z')
            c = static_cast<char>(c - 'A' + 'a');
    return text;
}

// What is said in everyday sentences: the examples that WordNet gives for its words, in "quotes".
class EverydayEnglish
{
public:
    explicit EverydayEnglish(const std::string& wordnetFolder) : usage(wordnetFolder)
    {
        for (const char* name : {"noun", "verb", "adj", "adv"}) {
            std::ifstream lines(wordnetFolder + "/data." + name);
            for (std::string line; std::getline(lines, line);) {
                const std::vector<std::string> parts = split(line, "\"");
                for (std::size_t i = 1; i < parts.size(); i += 2)
                    addExample(inLowerCase(parts[i]));
            }
        }
    }
    // "New version" is everyday English like its words; "hard disk", which has a meaning of its own, is not.
    bool has(const std::string& term) const
    {
        const std::vector<std::string> words = split(term, " ");
        const bool isPlain =
            std::ranges::all_of(words, [this](const std::string& word) { return usage.isMet(word); });
        return said.contains(term) || (isPlain && (words.size() == 1 || !usage.knows(term)));
    }

private:
    static constexpr std::size_t MostWords = 4;

    void addExample(const std::string& example)
    {
        std::vector<std::string> words(1);
        for (const char c : example)
            if (('a' <= c && c <= 'z') || c == '-' || c == '\'')
                words.back() += c;
            else if (!words.back().empty())
                words.emplace_back();
        for (std::size_t first = 0; first < words.size(); ++first) {
            std::string run = words[first];
            said.insert(run);
            for (std::size_t i = first + 1; i < std::min(words.size(), first + MostWords); ++i)
                said.insert(run += ' ' + words[i]);
        }
    }

    const Usage usage;
    std::unordered_set<std::string> said;
};

// The fields whose texts use a term; one that everybody uses belongs to none.
class Terms
{
public:
    void add(const std::string& term, std::uint64_t field)
    {
        if (term.empty())
            return;
        if (field == 0)
            everyday.insert(term);
        else
            fieldsOf[term] |= field;
    }
    template <class Visit> void forEachTypical(Visit visit) const
    {
        for (const auto& [term, field] : fieldsOf)
            if ((field & (field - 1)) == 0 && !everyday.contains(term))
                visit(term, field);
    }

private:
    std::map<std::string, std::uint64_t> fieldsOf;
    std::unordered_set<std::string> everyday;
};

std::uint64_t fieldOf(const std::string& mark)
{
    for (std::size_t i = 0; i < std::size(fields); ++i)
        if (fields[i].has(mark))
            return std::uint64_t(1) << i;
    return 0;
}

struct AllTerms
{
    Terms english, japanese;

    void add(const JapaneseWord& word, std::uint64_t ofAll)
    {
        for (const JapaneseWord::Sense& sense : word.senses) {
            const std::uint64_t field = ofAll ? ofAll : fieldOf(sense.field);
            japanese.add(word.word, field);
            for (const std::string& gloss : sense.glosses)
                addEnglish(withoutStart(withoutNotes(gloss), {"to ", "a ", "an ", "the "}), field);
        }
    }
    // Terms that say nothing about a text, though a dictionary gives them a field. See untypical_terms.txt.
    void readUntypical(const std::string& path)
    {
        std::ifstream lines(path);
        for (std::string term; std::getline(lines, term);)
            if (!term.empty() && term.front() != '#')
                (isJapanese(term) ? japanese : english).add(term, 0);
        if (!lines.eof())
            throw std::runtime_error("cannot read " + path);
    }

private:
    // A name in capitals can be anybody's: it is no term, but what is everyday English is that in any case.
    void addEnglish(const std::string& term, std::uint64_t field)
    {
        const std::string lower = inLowerCase(term);
        if (field == 0 || lower == term)
            english.add(lower, field);
    }
};

bool canBeTypical(const std::string& english)
{
    constexpr std::size_t Shortest = 5, Longest = 40;
    static const std::set<std::string> little = {"a",    "an",  "the", "of",   "in",   "on",  "at",  "to",
                                                 "for",  "by",  "and", "or",   "not",  "no",  "one", "with",
                                                 "from", "out", "off", "into", "over", "up",  "as",  "be",
                                                 "is",   "it",  "all", "any",  "some", "down"};
    if (english.size() < Shortest || english.size() > Longest ||
        english.find_first_not_of("abcdefghijklmnopqrstuvwxyz -") != std::string::npos)
        return false;
    return std::ranges::none_of(split(english, " "),
                                [](const std::string& word) { return little.contains(word); });
}

std::string pluralOf(const std::string& noun)
{
    const auto endsWith = [&](std::initializer_list<std::string_view> endings) {
        return std::ranges::any_of(endings, [&](std::string_view ending) { return noun.ends_with(ending); });
    };
    if (endsWith({"s", "x", "ch", "sh"}))
        return noun + "es";
    if (noun.ends_with('y') && !endsWith({"ay", "ey", "oy", "uy"}))
        return noun.substr(0, noun.size() - 1) + "ies";
    return noun + "s";
}

// The search knows no letter case: a term also begins sentences and stands in headings.
void addForms(SelectIndexWriter& index, const std::string& term, std::uint64_t field)
{
    for (std::string form : {term, pluralOf(term)}) {
        index.add(form, field);
        bool isFirst = true;
        for (char& c : form) {
            if (isFirst && 'a' <= c && c <= 'z')
                c = static_cast<char>(c - 'a' + 'A');
            isFirst = c == ' ';
            if (&c == &form.front())
                index.add(form, field);
        }
        index.add(form, field);
    }
}

// Terms that everybody knows, and that tell the field all the same: "[law]" before "plaintiff" and others.
void addTypical(const std::string& path, SelectIndexWriter& english, SelectIndexWriter& japanese)
{
    std::ifstream lines(path);
    std::uint64_t field = 0;
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with('[')) {
            const auto known = std::ranges::find(fields, line.substr(1, line.size() - 2),
                                                 [](const Field& each) { return std::string(each.key); });
            if (known == std::end(fields))
                throw std::runtime_error(path + ": there is no field " + line);
            field = std::uint64_t(1) << (known - std::begin(fields));
        } else if (isJapanese(line)) {
            japanese.add(platform::toCp932(platform::fromUtf8(line)).text, field);
        } else if (!line.empty() && !line.starts_with('#')) {
            addForms(english, line, field);
        }
    if (!lines.eof() || field == 0)
        throw std::runtime_error("cannot read " + path);
}

void write(const std::string& path, const std::string& content)
{
    std::ofstream file(path, std::ios::binary);
    if (!(file << content) || !file.flush())
        throw std::runtime_error("cannot write " + path);
}

void writeIndex(const std::string& path, SelectIndexWriter& index)
{
    for (std::size_t i = 0; i < std::size(fields); ++i)
        index.add(SelectIndexFormat::dictionaryKey(fields[i].key), std::uint64_t(1) << i);
    write(path, index.file(true));
}

void writeList(const std::string& path, const std::string& folder)
{
    std::string list;
    for (const Field& field : fields)
        list += std::string(field.name) + ";" + folder + "/dic/technical/" + field.key + "\r\n";
    write(path, platform::toCp932(platform::fromUtf8(list)).text);
}

} // namespace

int main(int count, char** arguments)
try {
    if (count != 10) {
        std::cerr << "build_index: 9 paths are needed, see the source\n";
        return 2;
    }
    AllTerms terms;
    readEdict(arguments[1], [&](const JapaneseWord& word) { terms.add(word, 0); });
    readEdict(arguments[2], [&](const JapaneseWord& word) { terms.add(word, 1u << computing); });
    terms.readUntypical(arguments[4]);

    const EverydayEnglish everyday(arguments[3]);
    SelectIndexWriter english, japanese;
    terms.english.forEachTypical([&](const std::string& term, std::uint64_t field) {
        if (canBeTypical(term) && !everyday.has(term))
            addForms(english, term, field);
    });
    terms.japanese.forEachTypical([&](const std::string& term, std::uint64_t field) {
        constexpr std::size_t Shortest = 3 * 3; // three characters
        if (term.size() >= Shortest)
            japanese.add(platform::toCp932(platform::fromUtf8(term)).text, field);
    });
    addTypical(arguments[5], english, japanese);
    writeIndex(arguments[6], english);
    writeIndex(arguments[7], japanese);
    writeList(arguments[8], "ej");
    writeList(arguments[9], "je");
} catch (const std::exception& error) {
    std::cerr << "build_index: " << error.what() << '\n';
    return 1;
}
