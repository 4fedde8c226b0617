/*
 * Answers what the checker asks about single words: whether they exist, what class they can have,
 * whether they look like a slip, and what could be written instead. It draws on the Hunspell
 * speller, on the dictionary's own entries with their flags, on a list of how often words are
 * used, and on the user's words. Spelling answers and near misses are kept once found, since one
 * question can try hundreds of variants. The tests for slips change the word letter by letter and
 * look up each result; suggestions are ordered by slipCost against usualness.
 */
#include "outside/bexlam/word_list.h"

#include "outside/bexlam/english_text.h"
#include "outside/bexlam/slips.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_tags.h"
#include "platform/system/system.h"

#include <hunspell.hxx>

#include <algorithm>
#include <array>
#include <cmath>
#include <fstream>
#include <sstream>

using platform::Path;

namespace bexlam {

namespace {

// Bits, since a word can belong to several classes.
enum Class : unsigned { Noun = 1, Verb = 2, Adjective = 4 };

constexpr std::pair<std::string_view, std::string_view> britishEndings[] = {
    {"our", "or"},          {"ours", "ors"},          {"oured", "ored"},
    {"ouring", "oring"},    {"ourable", "orable"},    {"ourably", "orably"},
    {"ourite", "orite"},    {"ourites", "orites"},    {"ourhood", "orhood"},
    {"ourless", "orless"},  {"ourful", "orful"},      {"ise", "ize"},
    {"ises", "izes"},       {"ised", "ized"},         {"ising", "izing"},
    {"isation", "ization"}, {"isations", "izations"}, {"yse", "yze"},
    {"ysed", "yzed"},       {"ysing", "yzing"},       {"tre", "ter"},
    {"tres", "ters"},       {"fence", "fense"},       {"fences", "fenses"},
    {"cence", "cense"},     {"cences", "censes"},     {"tence", "tense"},
    {"tences", "tenses"},   {"ogue", "og"},           {"ogues", "ogs"},
    {"lled", "led"},        {"lling", "ling"},        {"ller", "ler"},
    {"llers", "lers"},      {"lment", "llment"},      {"lful", "llful"},
    {"gement", "gment"},    {"xion", "ction"},        {"ey", "ay"}};

// The speller's check is not const, so the cast lets the const lookups of the word list use it.
bool isWordOf(const Hunspell& speller, const std::string& word)
{
    return const_cast<Hunspell&>(speller).spell(word);
}

} // namespace

// The files beside the dictionary share its name and differ only in the ending. If the user's file
// does not exist yet, the loop reads nothing and the list starts empty.
WordList::WordList(const Path& dictionary, Path ownWords) : ownFile(std::move(ownWords))
{
    Path endings = dictionary;
    endings.replace_extension(".aff");
    speller = std::make_unique<Hunspell>(endings.c_str(), dictionary.c_str());
    readClasses(dictionary);
    Path uses = dictionary;
    readCounts(uses.replace_extension(".cnt"));
    std::ifstream file(ownFile);
    for (std::string word; std::getline(file, word);)
        own.insert(word);
}

WordList::~WordList() = default;

// The map stays empty when the dictionary cannot be opened or has nothing behind its first line.
bool WordList::isUsable() const
{
    return !classes.empty();
}

// Its lines are "word/FLAGS"; the flags name the endings that the word takes.
void WordList::readClasses(const Path& dictionary)
{
    std::ifstream file(dictionary);
    std::string line;
    std::getline(file, line); // their number
    while (std::getline(file, line)) {
        const std::size_t slash = line.find('/');
        const std::string_view flags =
            slash == line.npos ? std::string_view() : std::string_view(line).substr(slash);
        unsigned found = 0;
        if (flags.find('M') != flags.npos) // can own something
            found |= Noun;
        if (flags.find_first_of("GD") != flags.npos)
            found |= Verb;
        if (flags.find_first_of("YTP") != flags.npos)
            found |= Adjective;
        // A word without flags is entered too, with no class, so that isCommon finds it. The
        // classes are added up because a word can have more than one line.
        classes[line.substr(0, slash)] |= found;
    }
}

// A line for each meaning: "bank%1:14:00:: 1 20". The first number tells the class, the last one counts.
void WordList::readCounts(const Path& list)
{
    std::ifstream file(list);
    for (std::string line; std::getline(file, line);) {
        const std::size_t mark = line.find('%');
        if (mark == line.npos)
            continue;
        const int count = std::atoi(line.c_str() + line.find_last_of(' ') + 1);
        Uses& uses = counts[line.substr(0, mark)];
        // The line "bank%1:14:00:: 1 20" adds 20 to all uses of "bank" and 20 to those as a noun.
        // Any class other than 1 and 2 counts as a quality.
        uses.all += count;
        (line[mark + 1] == '1' ? uses.asNoun : line[mark + 1] == '2' ? uses.asVerb : uses.asQuality) += count;
    }
}

bool WordList::hasClass(const std::string& word, unsigned wanted) const
{
    const auto found = classes.find(word);
    return found != classes.end() && found->second & wanted;
}

// Only words with an entry of their own, spelt exactly so. Unlike knows, this takes neither forms
// built from flags nor the user's words.
bool WordList::isCommon(const std::string& word) const
{
    return classes.contains(word);
}

bool WordList::isNoun(const std::string& word) const
{
    // The possessive can also stand in the dictionary as an entry of its own instead of a flag.
    return hasClass(word, Noun) || isCommon(word + "'s");
}
bool WordList::isVerb(const std::string& word) const
{
    if (word == "be" || word == "have" || word == "do" || hasClass(word, Verb))
        return true;
    // "write", "ship": their other forms stand in the dictionary as words of their own.
    using translation::EnglishForm, translation::inflect;
    // Both built forms must exist, which keeps out nouns that merely have an entry.
    return isCommon(word) && knows(inflect(word, WordClass::Verb, EnglishForm::Past)) &&
           knows(inflect(word, WordClass::Verb, EnglishForm::Ing));
}
bool WordList::isAdjective(const std::string& word) const
{
    // "brother" has the ending of "brotherly", and is none.
    const auto found = counts.find(word);
    // The flag is doubted only for words counted as nouns: these need more than one use as a
    // quality. A word that is not in the counts keeps what its flag says.
    return hasClass(word, Adjective) &&
           (found == counts.end() || found->second.asNoun == 0 || found->second.asQuality > 1);
}

bool WordList::isOwn(const std::string& word) const
{
    // A word in small letters can begin a sentence.
    return own.contains(word) || own.contains(lowered(word));
}

// True also when the word was there already. The set is changed only after the file has taken the
// word, so after a failure the two still agree.
bool WordList::addOwn(const std::string& word)
{
    if (isOwn(word))
        return true;
    if (!platform::makeFolder(ownFile.parent_path()))
        return false;
    std::ofstream file(ownFile, std::ios::app);
    // Flushed at once, so that a failed write shows in the stream before it is tested.
    file << word + '\n' << std::flush;
    if (!file)
        return false;
    own.insert(word);
    return true;
}

bool WordList::knows(const std::string& word) const
{
    // The user's words are looked up each time and not kept in `asked`, because they can grow
    // while an answer of the speller stays the same.
    if (isOwn(word))
        return true;
    const auto [entry, isNew] = asked.try_emplace(word, false);
    if (isNew) {
        const bool owns = word.ends_with("'s") || word.ends_with("'S");
        entry->second =
            isWordOf(*speller, word) || (owns && isWordOf(*speller, word.substr(0, word.size() - 2)));
    }
    return entry->second || (word.ends_with("'s") && isOwn(word.substr(0, word.size() - 2)));
}

bool WordList::isBritish(const std::string& word) const
{
    // The word counts as British if exchanging its ending gives a known word: "colour" becomes
    // "color". At least two letters must stand before the ending, so "hour" is not tried with
    // "our". Whether the word itself is known is not asked here; checkSpelling calls this only for
    // words it has found wrong.
    return std::ranges::any_of(britishEndings, [&](const auto& endings) {
        const auto& [british, american] = endings;
        return word.size() > british.size() + 1 && word.ends_with(british) &&
               knows(word.substr(0, word.size() - british.size()) + std::string(american));
    });
}

bool WordList::isCompound(const std::string& word) const
{
    static constexpr std::array prefixes = {"non",  "pre",   "re",   "un",   "sub",    "multi",
                                            "auto", "inter", "co",   "meta", "pseudo", "micro",
                                            "over", "under", "anti", "semi"};
    constexpr std::size_t shortest = 4;
    // Slips are ruled out first, because a misspelt word can fall into two known parts by chance.
    if (word.size() < shortest + 2 || hasWrongDouble(word) || isSlipOfUsual(word))
        return false;
    for (const std::string_view prefix : prefixes)
        if (word.starts_with(prefix) && word.size() >= prefix.size() + shortest &&
            knows(word.substr(prefix.size())))
            return true;
    // Both parts need four letters, so nothing below eight letters is split. The first split into
    // known parts decides, and a word that only lacks a vowel is still refused there.
    for (std::size_t i = shortest; i + shortest <= word.size(); ++i)
        if (knows(word.substr(0, i)) && knows(word.substr(i)))
            return !lacksVowel(word);
    return false;
}

// "carefull", "corespondence"
bool WordList::hasWrongDouble(const std::string& word) const
{
    // Each place is tried both ways: a second equal letter is taken out, as in "carefull", or a
    // single one is doubled, as the r in "corespondence".
    for (std::size_t i = 1; i < word.size(); ++i)
        if ((word[i] == word[i - 1] && knows(std::string(word).erase(i, 1))) ||
            knows(std::string(word).insert(i, 1, word[i])))
            return true;
    return false;
}

// "diffrent"
bool WordList::lacksVowel(const std::string& word) const
{
    for (std::size_t i = 1; i < word.size(); ++i)
        for (const char vowel : {'a', 'e', 'i', 'o', 'u'})
            if (knows(std::string(word).insert(i, 1, vowel)))
                return true;
    return false;
}

bool WordList::isNearMiss(const std::string& word, bool wide) const
{
    // The mark before the word keeps the wide answer apart from the narrow one, which can differ
    // for the same word.
    const auto [entry, isNew] = nearMisses.try_emplace((wide ? "~" : "") + word, false);
    if (isNew)
        entry->second = hasSwapped(word) || isSlipOfDate(word) || (wide && hasSlip(word));
    return entry->second;
}

bool WordList::hasSwapped(const std::string& word) const
{
    for (std::size_t i = 0; i + 1 < word.size(); ++i) {
        // Swapping in small letters and setting the capital afterwards keeps it in front: "Hte"
        // becomes "hte", then "the", then "The".
        std::string swapped = lowered(word);
        std::swap(swapped[i], swapped[i + 1]);
        if (isCapitalized(word))
            swapped = capitalized(swapped);
        // Swapping two equal letters gives the word itself, which is no slip.
        if (swapped != word && knows(swapped))
            return true;
    }
    return false;
}

bool WordList::hasSlip(const std::string& word) const
{
    // The loop goes one place past the last letter so that a letter can also be added at the end.
    // There `from` is empty, and nothing can be removed or replaced.
    for (std::size_t i = 0; i <= word.size(); ++i) {
        const std::string before = word.substr(0, i), from = word.substr(i),
                          behind = from.substr(from.empty() ? 0 : 1);
        // Words of up to three letters are not shortened, since almost any of them would leave
        // some short word.
        if (!from.empty() && word.size() > 3 && isCommon(before + behind))
            return true;
        for (char letter = 'a'; letter <= 'z'; ++letter)
            if (isCommon(before + letter + from) || (!from.empty() && isCommon(before + letter + behind)))
                return true;
    }
    return std::ranges::any_of(doublingsOf(word), [&](const std::string& other) { return isCommon(other); });
}

// "Wensday"
bool WordList::isSlipOfDate(const std::string& word) const
{
    constexpr double far = 1.4;
    static constexpr std::array names = {"tuesday",  "wednesday", "thursday", "saturday", "january",
                                         "february", "september", "november", "december", "christmas"};
    // "Wensday" lacks a d for 0.75 and an e for 0.55, which makes 1.3 and is just near enough to
    // "wednesday".
    return std::ranges::any_of(names, [&](const char* name) { return slipCost(lowered(word), name) < far; });
}

// "resuction", "presense"
bool WordList::isSlipOfUsual(const std::string& word) const
{
    // Uses over all meanings together. The limit keeps a rare word one letter away from ruling out
    // a compound.
    constexpr int usual = 20;
    for (std::size_t i = 0; i <= word.size(); ++i) {
        const std::string before = word.substr(0, i), from = word.substr(i),
                          behind = from.substr(from.empty() ? 0 : 1);
        if (countOf(before + behind) >= usual)
            return true;
        for (char letter = 'a'; letter <= 'z'; ++letter)
            if (countOf(before + letter + from) >= usual || countOf(before + letter + behind) >= usual)
                return true;
    }
    return false;
}

std::vector<std::string> WordList::suggestions(const std::string& word) const
{
    std::vector<std::string> found = speller->suggest(word);
    // Words with two such slips are too far away for the speller.
    for (const std::string& other : doublingsOf(word))
        if (isWordOf(*speller, other) && std::ranges::find(found, other) == found.end())
            found.push_back(other);
    // What the document cannot hold.
    std::erase_if(found, [](const std::string& text) {
        return std::ranges::any_of(text, [](char c) { return static_cast<unsigned char>(c) >= 0x80; });
    });
    // The smallest value comes first, and equal ones keep the order they had. A common word can
    // thus pass a rarer one that is slightly closer, while a name falls back by 0.4 if the written
    // word has no capital.
    std::ranges::stable_sort(found, {}, [&, written = lowered(word)](const std::string& text) {
        const std::string meant = lowered(text);
        constexpr double ofName = 0.4;
        const bool isName = isCapitalized(text) && !isCapitalized(word);
        return slipCost(written, meant) - usualness(meant) + (isName ? ofName : 0);
    });
    return found;
}

// The words that hold a sentence together are not counted.
double WordList::usualness(const std::string& word) const
{
    constexpr double ofDoubling = 0.08, ofStructure = 0.6;
    // Two words are as usual as the rarer one; further blanks are handled by the second call.
    if (const std::size_t blank = word.find(' '); blank != word.npos)
        return std::min(usualness(word.substr(0, blank)), usualness(word.substr(blank + 1)));
    if (!translation::closedClasses(word).empty())
        return ofStructure;
    // Counts belong to basic forms, so an inflected word takes the highest count among its stems.
    // A count of 1023 gives ten doublings and thus 0.8, and a count of zero gives 0.
    int most = countOf(word);
    for (const std::string& stem : speller->stem(word))
        most = std::max(most, countOf(stem));
    return ofDoubling * std::log2(1 + most);
}

int WordList::countOf(const std::string& basic) const
{
    const auto found = counts.find(basic);
    return found == counts.end() ? 0 : found->second.all;
}

} // namespace bexlam
