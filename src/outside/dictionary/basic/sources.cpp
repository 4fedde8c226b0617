/*
 * Turns the text files of EDICT, dictd dictionaries and WordNet into words, classes and counts.
 * The two dictionary readers load a file whole and hand their words one at a time to a callback,
 * while Usage and Senses fill their tables in the constructor and are only asked afterwards.
 * Offsets that one file holds into another are used as byte positions, so contents are read
 * unchanged. Words from WordNet are stored with blanks instead of underscores, and lookups must
 * spell them that way.
 */
#include "outside/dictionary/basic/sources.h"

#include <algorithm>
#include <cstdint>
#include <fstream>
#include <iconv.h>
#include <numeric>
#include <sstream>
#include <stdexcept>
#include <unordered_set>

namespace basic {

namespace {

// Binary mode keeps each byte in its place: readDictd and Senses cut pieces out of the result at
// offsets which their index files give in bytes.
std::string readAll(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file)
        throw std::runtime_error("cannot read " + path);
    std::ostringstream content;
    content << file.rdbuf();
    return std::move(content).str();
}

std::string fromEucJp(std::string text)
{
    const iconv_t converter = iconv_open("UTF-8", "EUC-JP");
    if (converter == iconv_t(-1))
        throw std::runtime_error("this system cannot read EUC-JP");
    // A character of two bytes in EUC-JP takes three in UTF-8, so twice the length and a little
    // more is room enough.
    std::string result(text.size() * 2 + 16, '\0');
    char *from = text.data(), *to = result.data();
    std::size_t left = text.size(), room = result.size();
    // iconv moves from, left, to and room as far as it got. When it stops at bytes that it cannot
    // convert, one of them is skipped and the conversion goes on behind it, so that one damaged
    // character doesn't cost the rest of the file.
    while (left > 0 && iconv(converter, &from, &left, &to, &room) == std::size_t(-1)) {
        if (left == 0 || room < 8)
            break;
        ++from, --left; // a damaged character
    }
    iconv_close(converter);
    // What is left of the room was never written; without this the text would end in zero bytes.
    result.resize(result.size() - room);
    return result;
}

const std::unordered_set<std::string_view>& japaneseClasses()
{
    static const std::unordered_set<std::string_view> all = {
        "n",       "vs",    "adj-no", "adv",  "adj-i",  "adj-ix",   "adj-na", "adj-f", "adj-t", "adj-pn",
        "adv-to",  "vt",    "vi",     "exp",  "int",    "pn",       "suf",    "n-suf", "pref",  "n-pref",
        "prt",     "num",   "ctr",    "conj", "n-adv",  "n-t",      "v1",     "v5s",   "v5r",   "v5k",
        "v5m",     "v5u",   "v5t",    "v5g",  "v5b",    "v5n",      "vn",     "vr",    "v5r-i", "v5aru",
        "v5k-s",   "v5u-s", "v1-s",   "vk",   "vs-i",   "vs-s",     "vs-c",   "vz",    "aux",   "aux-v",
        "aux-adj", "cop",   "cop-da", "unc",  "adj-ku", "adj-nari", "v2",
    };
    return all;
}

const std::unordered_set<std::string_view> rareMarks = {
    "arch", "obs",     "obsc", "rare", "dated",  "sl",   "vulg", "derog", "net-sl",
    "poet", "X",       "col",  "hon",  "hum",    "fem",  "male", "chn",   "fam",
    "id",   "proverb", "yoji", "joc",  "on-mim", "abbr", "hist"};

// Each of these must stand in rareMarks too, since addGloss looks here only after it has found the
// mark there.
const std::unordered_set<std::string_view> goneMarks = {"arch", "obs",   "obsc", "rare", "vulg",
                                                        "X",    "derog", "poet", "joc",  "hist"};

const std::unordered_set<std::string_view> fieldMarks = {
    "comp",  "med",  "anat", "math",  "geom",  "physics", "chem",    "astron", "geol", "biol",   "bot",
    "zool",  "food", "ling", "music", "law",   "finc",    "econ",    "bus",    "engr", "archit", "sports",
    "baseb", "sumo", "golf", "MA",    "Buddh", "Shinto",  "Christn", "mil",    "mahj", "shogi",  "hanaf"};

// Takes "(…) " from the beginning; false when there is none.
bool takeMark(std::string_view& gloss, std::string& mark)
{
    if (!gloss.starts_with('('))
        return false;
    const std::size_t end = gloss.find(')');
    if (end == std::string_view::npos)
        return false;
    mark = gloss.substr(1, end - 1);
    // A blank inside shows a note in words, like "(esp. the domestic cat)". It stays in the gloss,
    // which is not changed before this point, and withoutNotes can remove it later.
    if (mark.find(' ') != std::string::npos)
        return false;
    gloss.remove_prefix(std::min(gloss.size(), end + 1));
    while (gloss.starts_with(' '))
        gloss.remove_prefix(1);
    return true;
}

// Every part must be a class: "n,vs" is a list of classes, "n,uk" is not. The old verb classes
// come in many kinds, so their first two characters are enough.
bool areClasses(const std::vector<std::string>& parts)
{
    return std::ranges::all_of(parts, [](const std::string& part) {
        return japaneseClasses().contains(part) || part.starts_with("v4") || part.starts_with("v2");
    });
}

// Adds one piece between slashes to the word, either to its last sense or as the beginning of a
// new one. "(n) (1) cat" opens a sense of class "n" with the gloss "cat"; a following "kitty"
// joins it, and "(2) whip" opens a second one.
void addGloss(JapaneseWord& word, std::string_view gloss)
{
    if (gloss == "(P)") {
        word.common = true;
        return;
    }
    bool newSense = word.senses.empty();
    // A new sense without classes of its own keeps those of the sense before: EDICT writes "(n)
    // (1) …" once and then just "(2) …".
    std::vector<std::string> classes = newSense ? std::vector<std::string>() : word.senses.back().classes;
    bool kana = false, rare = false, gone = false;
    std::string field;
    for (std::string mark; true;) {
        const std::string_view before = gloss;
        if (!takeMark(gloss, mark))
            break;
        if (const std::vector<std::string> parts = split(mark, ","); areClasses(parts)) {
            classes = parts;
            // Classes or a number open a sense. The other marks don't, and what they say is stored
            // only if this same gloss opens one.
            newSense = true;
        } else if (std::ranges::all_of(mark, [](char c) { return c >= '0' && c <= '9'; })) {
            newSense = true;
        } else if (mark == "uk") {
            kana = true;
        } else if (rareMarks.contains(mark)) {
            rare = true;
            gone |= goneMarks.contains(mark);
        } else if (fieldMarks.contains(mark)) {
            field = mark;
        } else if (mark.size() > 8 || mark == "a" || mark == "the") {
            gloss = before; // a note of the gloss itself
            break;
        }
    }
    if (newSense)
        word.senses.push_back({std::move(classes), {}, kana, rare, gone, field});
    // There is a last sense here, because a word without senses has just been given one. A gloss
    // of marks alone may leave that sense without glosses.
    if (!gloss.empty())
        word.senses.back().glosses.emplace_back(gloss);
}

} // namespace

// Keeps empty parts: "a,,b" gives three, "a," gives "a" and an empty one, and an empty text gives
// one empty part. The separator must not be empty, or the search would never move on.
std::vector<std::string> split(std::string_view text, std::string_view separator)
{
    std::vector<std::string> parts;
    for (std::size_t from = 0; from <= text.size();) {
        const std::size_t end = std::min(text.find(separator, from), text.size());
        parts.emplace_back(text.substr(from, end - from));
        from = end + separator.size();
    }
    return parts;
}

std::string trim(std::string_view text)
{
    const std::size_t first = text.find_first_not_of(" \t\r");
    if (first == std::string_view::npos)
        return {};
    return std::string(text.substr(first, text.find_last_not_of(" \t\r") - first + 1));
}

bool isJapanese(std::string_view utf8)
{
    // U+3040 to U+9FFF begin with the bytes E3 81 to E9.
    for (std::size_t i = 0; i + 1 < utf8.size(); ++i) {
        const auto first = static_cast<unsigned char>(utf8[i]),
                   second = static_cast<unsigned char>(utf8[i + 1]);
        // The second byte matters only after E3, where it leaves out the punctuation below U+3040,
        // such as "、". The bytes inside a character are at most BF, so looking at every position
        // finds no false beginning.
        if ((first == 0xE3 && second >= 0x81) || (first > 0xE3 && first <= 0xE9))
            return true;
    }
    return false;
}

std::string withoutNotes(std::string gloss)
{
    while (true) {
        // The first closing parenthesis and the last opening one before it hold no other pair
        // between them. "a (b (c) d) e" thus loses "(c)" first and then the rest of the note. A
        // parenthesis without its partner ends the loop and stays.
        const std::size_t close = gloss.find(')'), open = gloss.rfind('(', close); // the innermost
        if (open == std::string::npos || close == std::string::npos)
            break;
        gloss.erase(open, close - open + 1);
    }
    std::string clean;
    // Removing a note from the middle leaves two blanks side by side; they become one.
    for (const char c : gloss)
        if (c != ' ' || !clean.ends_with(' '))
            clean += c;
    clean = trim(clean);
    // Glosses like these describe a use and don't translate the word. Callers must expect the
    // empty result and leave it out.
    if (clean.find_first_of("/;:=\"[]") != std::string::npos || clean.starts_with("counter for") ||
        clean.starts_with("indicates") || clean.ends_with("..."))
        return {};
    return clean;
}

// Removes one start at most, the first in the list that fits, so a longer one must stand before a
// shorter one that it begins with: "to be " before "to ". A text that is nothing but the start is
// kept, so a text never becomes empty here.
std::string withoutStart(std::string text, std::initializer_list<std::string_view> starts)
{
    for (const std::string_view start : starts)
        if (text.starts_with(start) && text.size() > start.size())
            return text.substr(start.size());
    return text;
}

// "猫 [ねこ] /(n) cat/(P)/" gives the word 猫, the reading ねこ, one sense with the gloss "cat", and
// common set. The word lives only during the call of visit, which must copy what it wants to keep.
void readEdict(const std::string& path, const std::function<void(const JapaneseWord&)>& visit)
{
    std::istringstream lines(fromEucJp(readAll(path)));
    std::string line;
    std::getline(lines, line); // the file's own description
    while (std::getline(lines, line)) {
        const std::size_t slash = line.find(" /");
        if (slash == std::string::npos)
            continue;
        JapaneseWord word;
        word.word = line.substr(0, slash);
        if (const std::size_t bracket = word.word.find(" ["); bracket != std::string::npos) {
            // The 3 stands for the blank and the two brackets around the reading.
            word.reading = word.word.substr(bracket + 2, word.word.size() - bracket - 3);
            word.word.resize(bracket);
        }
        for (const std::string& gloss : split(std::string_view(line).substr(slash + 2), "/"))
            if (!gloss.empty())
                addGloss(word, gloss);
        visit(word);
    }
}

namespace {

// The numbers of a dictd index have their highest digit first, six bits each: "BA" is 1 * 64 + 0 =
// 64.
std::size_t base64Number(std::string_view digits)
{
    constexpr std::string_view all = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    return std::accumulate(digits.begin(), digits.end(), std::size_t(0), [&](std::size_t number, char digit) {
        return number * 64 + (all.find(digit) & 63);
    });
}

// Tags that are not listed give None, and readDictd then leaves the word out.
WordClass classOfTag(std::string_view tag)
{
    static const std::unordered_map<std::string_view, WordClass> tags = {
        {"n", WordClass::Noun},
        {"pn", WordClass::ProperNoun},
        {"v", WordClass::Verb},
        {"adj", WordClass::Adjective},
        {"adv", WordClass::Adverb},
        {"prep", WordClass::Preposition},
        {"conj", WordClass::Conjunction},
        {"int", WordClass::Interjection},
        {"pron", WordClass::Pronoun},
        {"art", WordClass::Determiner},
        {"article", WordClass::Determiner},
        {"num", WordClass::Number},
        {"phraseologicalUnit", WordClass::Interjection},
        {"det", WordClass::Determiner},
    };
    const auto found = tags.find(tag);
    return found == tags.end() ? WordClass::None : found->second;
}

// "犬, 狗 2." without the number that belongs to the next line.
std::vector<std::string> japaneseWordsOf(std::string line)
{
    line = trim(line);
    const std::size_t blank = line.find(' ');
    // "1. 犬, 狗 2." loses its own "1. " here and the "2." of the next sense below, which leaves "犬,
    // 狗". At least one digit must stand before the dot.
    if (blank != std::string::npos && blank > 1 && line[blank - 1] == '.' &&
        std::all_of(line.begin(), line.begin() + static_cast<std::ptrdiff_t>(blank) - 1,
                    [](char c) { return c >= '0' && c <= '9'; }))
        line.erase(0, blank + 1);
    if (const std::size_t last = line.rfind(' '); last != std::string::npos && line.ends_with('.'))
        line.resize(last);
    std::vector<std::string> words;
    for (const std::string& part : split(line, ","))
        if (std::string word = trim(part);
            isJapanese(word) && word.find_first_of(" +~()") == std::string::npos)
            words.push_back(std::move(word));
    return words;
}

} // namespace

// A row of the index is a headword, an offset and a size, with tabs between them. Both count bytes
// of the plain text, so the text file must not be compressed. A headword with several rows is
// visited once for each that has a known class and a Japanese word.
void readDictd(const std::string& index, const std::string& text,
               const std::function<void(const EnglishWord&)>& visit)
{
    const std::string content = readAll(text);
    std::istringstream rows(readAll(index));
    for (std::string row; std::getline(rows, row);) {
        const std::vector<std::string> fields = split(row, "\t");
        // Headwords with "00" at the beginning hold dictd's data about the dictionary itself.
        if (fields.size() < 3 || fields[0].starts_with("00"))
            continue;
        const std::size_t start = base64Number(fields[1]), size = base64Number(fields[2]);
        if (start >= content.size())
            continue;
        std::istringstream lines(content.substr(start, size));
        std::string line;
        std::getline(lines, line);
        EnglishWord word;
        // The word ends where its pronunciation or its tag begins: "dog /dɒg/ <n>" gives "dog",
        // and the tag "n" makes it a noun. Without either, the whole line is the word.
        word.word = trim(line.substr(0, std::min(line.find(" /"), line.find(" <"))));
        if (const std::size_t tag = line.rfind('<'); tag != std::string::npos)
            word.wordClass = classOfTag(std::string_view(line).substr(tag + 1, line.rfind('>') - tag - 1));
        while (std::getline(lines, line))
            for (std::string& translation : japaneseWordsOf(line))
                if (std::ranges::find(word.translations, translation) == word.translations.end())
                    word.translations.push_back(std::move(translation));
        if (word.wordClass != WordClass::None && !word.translations.empty())
            visit(word);
    }
}

namespace {

// The place of a class in Usage::Counts; -1 for one that the corpus does not count.
int placeOf(WordClass wordClass)
{
    switch (wordClass) {
    case WordClass::Noun:
        return 0;
    case WordClass::Verb:
        return 1;
    case WordClass::Adjective:
        return 2;
    case WordClass::Adverb:
        return 3;
    default:
        return -1;
    }
}

std::string wordOf(std::string_view lemma)
{
    std::string word(lemma);
    std::ranges::replace(word, '_', ' ');
    return word;
}

} // namespace

Usage::Usage(const std::string& folder)
{
    constexpr double WithoutCount = 0.5; // a class that the word has, but never in the corpus
    // The order must be that of placeOf, as the position in this list is the place in Counts.
    constexpr std::array<const char*, 4> names = {"noun", "verb", "adj", "adv"};
    for (std::size_t place = 0; place < names.size(); ++place) {
        std::istringstream lines(readAll(folder + "/index." + names[place]));
        for (std::string line; std::getline(lines, line);)
            if (!line.starts_with(' '))
                counts[wordOf(line.substr(0, line.find(' ')))][place] += WithoutCount;
    }
    // "run%2:38:00:: 1 106": the word, its class (5 is an adjective too), and how often this sense was met.
    std::istringstream lines(readAll(folder + "/cntlist.rev"));
    for (std::string line; std::getline(lines, line);) {
        const std::size_t percent = line.find('%');
        if (percent == std::string::npos)
            continue;
        const int type = line[percent + 1] - '1';
        // Types 1 to 4 become the places 0 to 3, and type 5 joins the adjectives at 2. The line
        // above adds 106 to the verb "run", which makes 106.5 with the half from the index.
        counts[wordOf(line.substr(0, percent))][type == 4 ? 2 : type & 3] +=
            std::atof(line.c_str() + line.rfind(' '));
    }
}

double Usage::share(std::string_view word, WordClass wordClass) const
{
    const auto found = counts.find(std::string(word));
    const int place = placeOf(wordClass);
    if (found == counts.end() || place < 0)
        return 0;
    // The sum is above zero for words of the index files, since each brought at least one half.
    return found->second[static_cast<std::size_t>(place)] /
           std::accumulate(found->second.begin(), found->second.end(), 0.0);
}

bool Usage::knows(std::string_view word) const
{
    return counts.contains(std::string(word));
}

// The halves for classes that never occur are counted too, so a word may reach 1 here without
// being in the corpus; isMet tells the two apart.
double Usage::count(std::string_view word) const
{
    const auto found = counts.find(std::string(word));
    return found == counts.end() ? 0 : std::accumulate(found->second.begin(), found->second.end(), 0.0);
}

bool Usage::isMet(std::string_view word) const
{
    constexpr double OfCorpus = 1; // a class that never occurs counts less
    const auto found = counts.find(std::string(word));
    return found != counts.end() &&
           std::ranges::any_of(found->second, [](double count) { return count >= OfCorpus; });
}

Senses::Senses(const std::string& folder)
{
    constexpr std::size_t MostOfSense = 1000; // characters: its words stand at its beginning
    // "read v 11 5 @ ~ $ + ; 11 8 00625137 …": behind the kinds of pointers and two counts stand the places
    // of the senses in the data, the commonest first.
    const auto readSenses = [&](const std::string& name, const auto& take) {
        const std::string data = readAll(folder + "/data." + name);
        std::istringstream lines(readAll(folder + "/index." + name));
        for (std::string line; std::getline(lines, line);) {
            if (line.starts_with(' '))
                continue;
            std::istringstream fields(line);
            std::string lemma, skipped;
            std::size_t count = 0, pointers = 0, place = 0;
            fields >> lemma >> skipped >> count >> pointers;
            for (std::size_t i = 0; i < pointers + 2; ++i)
                fields >> skipped;
            std::vector<std::string_view> senses;
            // Each view ends before the "|", so that the searches below never meet the words of a
            // definition.
            while (fields >> place && place < data.size())
                senses.push_back(std::string_view(data).substr(place, data.find('|', place) - place));
            if (!senses.empty())
                take(wordOf(lemma), senses);
        }
    };
    readSenses("verb", [this](const std::string& verb, const std::vector<std::string_view>& all) {
        // Frames of sentences: " + 08 00" is "Somebody ----s something", 01 "Something ----s".
        const auto hasFrame = [](std::string_view sense, std::initializer_list<std::string_view> numbers) {
            return std::ranges::any_of(numbers, [&](std::string_view number) {
                // The "00" means that the frame holds for all words of the sense. Frames for a
                // single one of them don't count here.
                return sense.find(" + " + std::string(number) + " 00") != std::string_view::npos;
            });
        };
        const auto hasObject = [&](std::string_view sense) {
            return hasFrame(sense, {"08", "09", "10", "11", "14", "15", "16", "17", "18", "19", "20", "21",
                                    "24", "25", "30", "31"});
        };
        // Looks at the commonest sense alone, while the next test asks all senses and lets none of
        // them do without an object or a clause.
        if (hasFrame(all.front(), {"08", "09", "11", "26"}) && !hasFrame(all.front(), {"01"}))
            transitive.insert(verb);
        if (std::ranges::all_of(all, [&](std::string_view sense) {
                return (hasObject(sense) || hasFrame(sense, {"26", "28", "29", "33"})) &&
                       !hasFrame(sense, {"01", "02", "03", "04", "12", "13", "22", "27"});
            }))
            alwaysTransitive.insert(verb);
        if (std::ranges::any_of(all, [](std::string_view sense) { // whichever of its words
                return sense.find(" + 26 ") != sense.npos || sense.find(" + 29 ") != sense.npos;
            }))
            factual.insert(verb);
        const auto isOfThings = [&](std::string_view sense) {
            return hasFrame(sense, {"01", "03", "04", "05", "06", "10", "11", "12", "13", "34"});
        };
        constexpr std::ptrdiff_t Mostly = 3; // one sense of so many may be of things: "the engine sneezes"
        // With three senses one may be of things, with two none. The commonest must not be in
        // either case.
        if (!isOfThings(all.front()) && std::ranges::count_if(all, isOfThings) * Mostly <= std::ssize(all))
            ofPeople.insert(verb);
        constexpr std::ptrdiff_t Seldom = 4; // "the tent sleeps six": one sense of so many
        if (!hasObject(all.front()) && std::ranges::count_if(all, hasObject) * Seldom <= std::ssize(all))
            intransitive.insert(verb);
    });
    const std::string adjectiveData = readAll(folder + "/data.adj");
    readSenses("noun", [&](const std::string& noun, const std::vector<std::string_view>& all) {
        const std::string_view sense = all.front();
        const std::string_view file = sense.substr(sense.find(' ') + 1, 2); // of the lexicographers
        if (file == "18" || noun == "person")                               // which has a file of its own
            persons.insert(noun);
        else if (file == "14")
            groups.insert(noun);
        // "+ 01148283 a 0101": the first word of that sense is what the first one here is made of.
        std::istringstream fields{std::string(sense)};
        std::vector<std::string> words;
        std::string field, place;
        // After four fields, field holds the number of words, in hex. Each word is followed by a
        // number, which the loop below reads away.
        for (int i = 0; i < 4; ++i)
            fields >> field;
        for (int left = std::stoi(field, nullptr, 16); left > 0 && fields >> field; --left) {
            words.push_back(wordOf(field));
            fields >> field;
        }
        // Counted from 1, like the pointers do. A noun that the data spells otherwise, with
        // capitals for example, gets a number behind the last word and so finds no adjective.
        const auto own = std::size_t(std::ranges::find(words, noun) - words.begin()) + 1;
        while (fields >> field)
            if (std::string pair, kind; field == "+" && fields >> place >> kind >> pair && kind == "a" &&
                                        std::stoul(pair.substr(0, 2), nullptr, 16) == own) {
                std::istringstream adjective(adjectiveData.substr(std::stoul(place), MostOfSense));
                // Four fields stand before the first word, and each word takes two. For word 1
                // this reads five fields, for word 2 seven, and the last one read is the word.
                for (std::size_t i = 0; i < 4 + 2 * std::stoul(pair.substr(2), nullptr, 16) - 1; ++i)
                    adjective >> field;
                // The first adjective found stays. A mark in parentheses behind it, as in
                // "awake(p)", is cut off.
                adjectives.try_emplace(noun, wordOf(field.substr(0, field.find('('))));
            }
    });
}

// Asks for the whole phrase first; a single word has its answer with that. Longer phrases that are
// not stored are judged by their first word and by what follows it.
bool Senses::isDoneByPeople(const std::string& action) const
{
    const std::string verb = action.substr(0, action.find(' '));
    if (ofPeople.contains(action) || verb == action)
        return ofPeople.contains(action);
    static const std::set<std::string> states = {"be",   "become", "get",  "come", "go",   "grow", "have",
                                                 "turn", "keep",   "take", "make", "fall", "for"};
    // This must come before the test below, or "become a problem" would pass because of its " a ".
    if (states.contains(verb))
        return false;
    // The added blank lets a word at the end match as well: "enjoy oneself" holds " oneself " only
    // with it.
    const auto says = [&](std::string_view word) { return (action + ' ').find(word) != std::string::npos; };
    return ofPeople.contains(verb) || says(" a ") || says(" one's ") || says(" oneself ");
}

} // namespace basic
