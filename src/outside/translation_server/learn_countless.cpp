// Learns from WordNet's explanations which English nouns have no "a" and no plural, during the build:
//
//     learn_countless WORDNET_FOLDER HEADER
//
// Who explains a word writes "damage", "of information" and "for transportation", but "a device" and
// "devices".
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace {

using Words = std::unordered_set<std::string>;

// A noun counts only when one of these follows, since it then ends its phrase: "damage to" tells
// something about "damage", while in "damage control" it merely describes the next noun.
const Words behindNouns = {
    "of",     "in",    "on",     "at",      "by",      "with",   "for",   "to",    "from",    "and",  "or",
    "but",    "is",    "are",    "was",     "were",    "be",     "been",  "has",   "have",    "had",  "that",
    "which",  "who",   "when",   "where",   "as",      "than",   "if",    "into",  "because", "onto", "upon",
    "within", "can",   "before", "between", "against", "during", "after", "could", "without", "will", "may",
    "would",  "might", "must",   "through", "not",     "over",   "under", "so",    "do",      "does", "did",
    "while",  "whose", ",",      ".",       ";",       ")",      ":",     "\""};
// A noun straight behind one of these stands without an article. "the" and "his" are in neither
// this list nor `articles`, because both kinds of nouns follow them.
const Words beforeBareNouns = {
    "of",      "in",      "on",      "at",        "by",        "with",      "for",       "to",
    "from",    "and",     "or",      "without",   "into",      "as",        "than",      "against",
    "between", "during",  "after",   "before",    "through",   "over",      "about",     "under",
    "like",    "causing", "showing", "involving", "producing", "providing", "requiring", "much",
    "little",  ",",       ";",       "(",         "\""};
const Words articles = {"a", "an"};

// Lower-case words, with punctuation marks as words of their own; spaces, digits and other
// characters only separate. "A tool, e.g. a saw" gives ; a tool , e . g . a saw .
std::vector<std::string> wordsOf(std::string_view text)
{
    // The ";" here and the "." at the end let count() look at both neighbours of each real word,
    // and make the explanation's start and end act like punctuation.
    std::vector<std::string> words = {";"};
    bool isInWord = false;
    for (char c : text) {
        c = c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
        // A hyphen belongs to a word only when it comes after a letter, so "well-known" stays
        // whole.
        const bool isLetter = (c >= 'a' && c <= 'z') || (c == '-' && isInWord);
        if (isLetter && isInWord)
            words.back() += c;
        else if (isLetter || std::string_view(",.;:()\"").find(c) != std::string_view::npos)
            words.emplace_back(1, c);
        // False after a punctuation mark too, or the next letter would be appended to the mark.
        isInWord = isLetter;
    }
    words.emplace_back(".");
    return words;
}

// The constructor gathers all the counts, and countless() then judges them.
class WordNet
{
public:
    // In the body `folder` means the parameter, which has been moved from; the member is reached
    // through eachLine().
    explicit WordNet(std::filesystem::path folder) : folder(std::move(folder))
    {
        // These lists and the irregular plurals must be complete before the explanations are read
        // below, as count() and singularOf() look words up in them.
        for (const char* name : {"noun", "adj", "verb"})
            eachLine("index." + std::string(name),
                     [&](const std::string& line) { classes[name].insert(line.substr(0, line.find(' '))); });
        eachLine("noun.exc", [&](const std::string& line) {
            std::istringstream fields(line);
            std::string plural, singular;
            fields >> plural >> singular;
            irregular[plural] = singular;
        });
        for (const char* name : {"noun", "verb", "adj", "adv"})
            eachLine("data." + std::string(name), [&](const std::string& line) {
                // What stands behind " | " is the explanation, along with its quoted examples.
                count(wordsOf(std::string_view(line).substr(line.find(" | ") + 3)));
            });
    }

    std::set<std::string> countless()
    {
        // At least 6 bare uses, fewer than one in twenty with an article, and plurals fewer than a
        // tenth of both together. With 19 bare uses one "a" is too many (20 < 20 fails); with 20
        // it is allowed (20 < 21).
        constexpr int Enough = 6, OfTwenty = 20, OfTen = 10;
        constexpr std::size_t Shortest = 2; // "g", "ft"
        const Words common = commonNouns(), mostlyNouns = wordsMostlyNouns();
        // A sorted set, so that the header has the same order whatever the hash table's order is.
        std::set<std::string> found;
        for (const auto& [noun, uses] : seen) {
            const int all = uses.bare + uses.withArticle;
            if (noun.size() > Shortest && uses.bare >= Enough && uses.withArticle * OfTwenty < all &&
                uses.plural * OfTen < all && common.contains(noun) && mostlyNouns.contains(noun) &&
                !noun.ends_with("ing") && singularOf(noun).empty())
                found.insert(noun);
        }
        return found;
    }

private:
    // `plural` is filed under the singular: "devices" counts for "device".
    struct Uses
    {
        int withArticle = 0, bare = 0, plural = 0;
    };

    template <typename Take> void eachLine(const std::string& name, const Take& take) const
    {
        std::ifstream lines(folder / name);
        if (!lines)
            throw std::runtime_error("cannot read " + (folder / name).string());
        for (std::string line; std::getline(lines, line);)
            if (!line.starts_with(' '))
                take(line);
    }

    // Empty when the word is no plural.
    std::string singularOf(const std::string& word)
    {
        // Irregular forms come first, as the endings below would miss "mice".
        if (const auto known = irregular.find(word); known != irregular.end())
            return known->second;
        const Words& nouns = classes["noun"];
        const std::string stem = word.substr(0, word.size() - 1);
        if (!word.ends_with('s') || word.ends_with("ss") || word.size() < 3)
            return {};
        // "bodies" gives "body". "movies" finds no "movy" and goes on to the last line, which
        // gives "movie".
        if (word.ends_with("ies") && nouns.contains(word.substr(0, word.size() - 3) + 'y'))
            return word.substr(0, word.size() - 3) + 'y';
        // "boxes" gives "box", because "boxe" is no noun; "houses" is left to the last line,
        // because "house" is one.
        if (word.ends_with("es") && !nouns.contains(stem) && nouns.contains(stem.substr(0, stem.size() - 1)))
            return stem.substr(0, stem.size() - 1);
        return nouns.contains(stem) ? stem : std::string();
    }

    void count(const std::vector<std::string>& words)
    {
        // Starts at 1 and stops before the last word, so the added marks are never counted
        // themselves.
        for (std::size_t i = 1; i + 1 < words.size(); ++i) {
            if (!behindNouns.contains(words[i + 1]))
                continue;
            // Comes before the check for nouns, because most plurals have no entry of their own.
            if (const std::string singular = singularOf(words[i]); !singular.empty())
                ++seen[singular].plural;
            if (!classes["noun"].contains(words[i]))
                continue;
            // One adjective is skipped: "a large amount of" counts as "a amount". Words such as
            // "like" or "little" may be listed as adjectives too, but already decide the matter
            // and are not skipped.
            const std::string* before = &words[i - 1];
            if (i > 1 && classes["adj"].contains(*before) && !beforeBareNouns.contains(*before) &&
                !articles.contains(*before))
                before = &words[i - 2];
            if (articles.contains(*before))
                ++seen[words[i]].withArticle;
            else if (beforeBareNouns.contains(*before))
                ++seen[words[i]].bare;
        }
    }

    // Neither a name nor, in its usual sense, a person: "04567890 06 n 01 chair 0 …"
    Words commonNouns() const
    {
        constexpr std::string_view persons = "18";           // the lexicographers' file
        std::unordered_map<std::string, std::string> senses; // by their place
        eachLine("data.noun", [&](const std::string& line) {
            senses[line.substr(0, line.find(' '))] = line.substr(0, line.find(" | "));
        });
        Words common;
        eachLine("index.noun", [&](const std::string& line) {
            std::istringstream fields(line);
            std::string noun, field;
            std::size_t pointers = 0;
            fields >> noun >> field >> field >> pointers;
            // Passes the pointer symbols and two counts, and ends on the first meaning's place in
            // data.noun, which is the commonest one.
            for (std::size_t i = 0; i < pointers + 3; ++i)
                fields >> field;
            const std::string& usual = senses[field];
            // The index is in lower case but data.noun keeps capitals, so "paris" isn't found in a
            // meaning that has "Paris". The two characters behind the place are the file's number,
            // "06" in the example above.
            if (usual.find(' ' + noun + ' ') != usual.npos && usual.substr(usual.find(' ') + 1, 2) != persons)
                common.insert(noun);
        });
        return common;
    }

    // By a tagged corpus: "run%2:38:00:: 1 106"; no "leave" and "cut"
    Words wordsMostlyNouns()
    {
        constexpr double Mostly = 0.6;
        struct Counts
        {
            // Starting at one half keeps a few uses from deciding too much: 3 as a noun and 2 as a
            // verb give 3.5 > 0.6 * 5.5, just enough.
            double noun = 0.5, all = 0.5;
        };
        std::unordered_map<std::string, Counts> counts;
        eachLine("cntlist.rev", [&](const std::string& line) {
            const std::size_t percent = line.find('%');
            const double times = std::atof(line.c_str() + line.rfind(' '));
            Counts& counted = counts[line.substr(0, percent)];
            counted.all += times;
            // The digit behind "%" is the word class, 1 for nouns; the last field says how often.
            // The example adds 106 to `all` only.
            counted.noun += line[percent + 1] == '1' ? times : 0;
        });
        Words nouns;
        for (const std::string& noun : classes["noun"]) {
            const auto counted = counts.find(noun);
            // A word that the corpus lacks passes only if it is neither a verb nor an adjective as
            // well.
            const bool isMostlyNoun = counted != counts.end()
                                          ? counted->second.noun > Mostly * counted->second.all
                                          : !classes["verb"].contains(noun) && !classes["adj"].contains(noun);
            if (isMostlyNoun)
                nouns.insert(noun);
        }
        return nouns;
    }

    const std::filesystem::path folder;
    std::map<std::string, Words> classes;
    std::unordered_map<std::string, std::string> irregular; // singulars
    std::unordered_map<std::string, Uses> seen;
};

} // namespace

int main(int count, char** arguments)
try {
    if (count != 3) {
        std::cerr << "usage: learn_countless WORDNET_FOLDER HEADER\n";
        return 2;
    }
    // Before the header is opened, so that a missing WordNet file leaves an existing header
    // untouched.
    const std::set<std::string> nouns = WordNet(arguments[1]).countless();
    std::ofstream header(arguments[2]);
    header << "#include <string_view>\n\ninline constexpr std::string_view countlessNouns[] = {\n";
    // Needs no escaping: a noun with bare uses came from wordsOf(), so it has only letters and
    // hyphens.
    for (const std::string& noun : nouns)
        header << "    \"" << noun << "\",\n";
    header << "};\n";
    std::cout << nouns.size() << " nouns that nobody counts\n";
    return header.good() ? 0 : 1;
} catch (const std::exception& error) {
    std::cerr << "learn_countless: " << error.what() << '\n';
    return 1;
}
