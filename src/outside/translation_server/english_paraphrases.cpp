/*
 * Looks up each token of a sentence in a table of set phrases and replaces a phrase that fits by
 * the plain words listed for it. The table is read from text built into the program: named word
 * lists are gathered first, then every line with an arrow becomes the parts to look for and the
 * words to say instead. At each place the phrases filed under the token there are tried in the
 * order of the list, and the first that matches is written into the token vector. The verb's form
 * and the kept words pass from the matching to the rewriting.
 */
#include "outside/translation_server/english_paraphrases.h"

#include "english_phrases.h"
#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_forms.h"

#include <algorithm>
#include <array>
#include <deque>
#include <map>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <string>
#include <unordered_map>

namespace translation {

namespace {

// One place in the pattern. The words are alternatives, and a border ("^", "$") takes up no token.
struct Part
{
    std::vector<std::string> words;
    bool isOptional = false, isKept = false, isVerb = false, isStart = false, isEnd = false, isThing = false;
};

constexpr std::array Forms = {EnglishForm::Base, EnglishForm::S, EnglishForm::Past, EnglishForm::Participle,
                              EnglishForm::Ing};

struct SetPhrase
{
    std::vector<Part> parts;
    std::vector<std::string> plain;
};

using Names = std::map<std::string, std::vector<std::string>>;

// The marks are peeled off in the fixed order "?", "=", "~", so "?=word" is optional and kept,
// while in "=?word" the question mark would stay part of the word.
Part partOf(std::string text, const Names& names)
{
    Part part;
    part.isStart = text == "^";
    part.isEnd = text == "$";
    part.isThing = text == "@";
    const auto isMarked = [&](char mark) {
        const bool isSo = text.starts_with(mark);
        text.erase(0, isSo ? 1 : 0);
        return isSo;
    };
    part.isOptional = isMarked('?');
    part.isKept = isMarked('=');
    part.isVerb = isMarked('~');
    std::istringstream all(text);
    for (std::string word; std::getline(all, word, '/');)
        if (const auto named = names.find(word); named != names.end())
            part.words.insert(part.words.end(), named->second.begin(), named->second.end());
        else if (part.isVerb) { // in the order of the forms
            // Each verb adds five entries in the order of Forms, so that formOf can tell the form
            // from the position alone: entry 7 is 7 % 5 = 2, the past of the second verb.
            for (const EnglishForm form : Forms)
                part.words.push_back(inflect(word, WordClass::Verb, form));
            // These six go on in the same order of five: after "be" as the first verb, "were" is
            // entry 7 and so past, and "am" is entry 10 and so base. As eleven entries break the
            // rhythm, "be" has to be the last verb of its part.
            if (word == "be")
                part.words.insert(part.words.end(), {"are", "is", "were", "been", "being", "am"});
        } else
            part.words.push_back(word);
    return part;
}

// The list says how its lines are written (dictionary/basic/phrases/english/phrases.txt).
class SetPhrases
{
public:
    SetPhrases()
    {
        constexpr std::string_view arrow = " -> ";
        Names names;
        // Phrases wait here until the whole text is read, so a line may use a word list that is
        // defined further down.
        std::vector<std::string> lines;
        std::istringstream text{std::string(englishPhrases)};
        for (std::string line; std::getline(text, line);)
            if (line.starts_with('#') || line.empty())
                continue;
            else if (line.find(arrow) != line.npos)
                lines.push_back(line);
            else
                addName(line, names);
        for (const std::string& line : lines) {
            const std::size_t end = line.find(arrow);
            std::istringstream parts(line.substr(0, end)), words(line.substr(end + arrow.size()));
            SetPhrase phrase;
            for (std::string part; parts >> part;)
                phrase.parts.push_back(partOf(part, names));
            for (std::string word; words >> word;) {
                // Spaces separate the plain words, so an underscore is how one token gets a space
                // inside it.
                std::ranges::replace(word, '_', ' ');
                phrase.plain.push_back(word);
            }
            // A digit on the plain side means the kept part of that number, counted from 1, and
            // "@" counts without a "=". With two kept parts "3" is refused here, since rewrite
            // uses it as an index unchecked.
            const auto kept = std::ranges::count_if(
                phrase.parts, [](const Part& part) { return part.isKept || part.isThing; });
            for (const std::string& word : phrase.plain)
                if (word.size() == 1 && word[0] >= '1' && word[0] <= '9' && word[0] - '0' > kept)
                    throw std::logic_error("A set phrase uses a part that it does not keep: " + line);
            if (std::ranges::find(phrase.plain, "cannot") != phrase.plain.end()) // nobody splits it any more
                throw std::logic_error("A set phrase says \"cannot\" instead of \"can not\": " + line);
            add(std::move(phrase));
        }
    }
    // Those that may begin with this word, in the order of the list.
    const std::vector<const SetPhrase*>& beginningWith(const std::string& word) const
    {
        static const std::vector<const SetPhrase*> none;
        const auto found = byFirstWord.find(word);
        return found == byFirstWord.end() ? none : found->second;
    }

private:
    static void addName(const std::string& line, Names& names)
    {
        std::istringstream words(line);
        std::string name, word;
        words >> name >> word; // "My ="
        std::vector<std::string>& list = names[name];
        if (!list.empty())
            throw std::logic_error("Two lists of words are called " + name);
        while (words >> word)
            list.push_back(word);
    }
    void add(SetPhrase phrase)
    {
        // The index holds pointers to the stored phrase, so it must be in its final place before
        // its words are filed.
        const SetPhrase& added = all.emplace_back(std::move(phrase));
        // Optional parts at the front may be missing, so the phrase is filed under their words and
        // under those of the first required part: "?a b c" under "a" and "b". The lookup is by
        // exact word, so "#" or "*ing" cannot open a phrase.
        for (const Part& part : added.parts) {
            for (const std::string& word : part.words)
                if (std::vector<const SetPhrase*>& known = byFirstWord[word];
                    known.empty() || known.back() != &added)
                    known.push_back(&added);
            if (!part.isOptional && !part.isStart)
                break;
        }
    }

    // A deque, because adding at its end leaves the addresses of earlier phrases valid; a vector
    // would move them and break byFirstWord.
    std::deque<SetPhrase> all;
    std::unordered_map<std::string, std::vector<const SetPhrase*>> byFirstWord;
};

struct Match
{
    std::size_t length = 0;
    // One entry for each kept part in order, empty if an optional one was missing, so that the
    // numbers of the later ones don't shift.
    std::vector<std::vector<Token>> kept;
    EnglishForm form = EnglishForm::Base;
    std::string verb; // as it was written
};

// "*ing" is any word that ends so, "#" any number.
bool isAs(const std::string& word, const std::string& token)
{
    // The token must be longer than the pattern with its star: "*ing" has four characters, so
    // "doing" fits and "king" does not.
    return word == token || word == "*" || (word == "#" && isNumber(token)) ||
           (word.size() > 1 && word[0] == '*' && token.size() > word.size() &&
            token.ends_with(std::string_view(word).substr(1)));
}

// "put" is three forms in one, and "dropped" two: "have put" and "he put" tell which it is here.
EnglishForm formOf(const std::vector<Token>& tokens, std::size_t verb, const Part& part, std::size_t found)
{
    const EnglishForm form = Forms[found % Forms.size()];
    const auto isAny = [](const std::string& word, std::initializer_list<std::string_view> all) {
        return std::ranges::find(all, word) != all.end();
    };
    const std::size_t base = found - found % Forms.size(); // of this verb
    std::size_t before = verb;
    while (before > 0 &&
           (isAny(tokens[before - 1].lower, {"not", "never", "just", "already", "also", "always"}) ||
            tokens[before - 1].lower.ends_with("ly")))
        --before;
    // Only base and past can be mistaken for another form. The size check covers the short last
    // group of "be", which has no participle entry to compare with.
    if ((form != EnglishForm::Base && form != EnglishForm::Past) || base + 3 >= part.words.size() ||
        before == 0)
        return form;
    const std::string& previous = tokens[before - 1].lower;
    // "have put" is found as entry 0, the base, but entry 3 reads the same, so the word before
    // decides for the participle. This comes before the test for the past.
    if (part.words[base + 3] == part.words[found] &&
        isAny(previous, {"have", "has", "had", "having", "be", "been", "being", "is", "are", "was", "were"}))
        return EnglishForm::Participle;
    const bool isThing = // "The treaty put an end to the war": in the present it "puts"
        before > 1 &&
        isAny(tokens[before - 2].lower,
              {"the", "a", "an", "this", "that", "my", "your", "his", "her", "its", "our", "their"}) &&
        !previous.ends_with('s') && !isAny(previous, {"people", "police", "children", "men", "women"});
    const bool isPast =
        part.words[base + 2] == part.words[found] && (isThing || isAny(previous, {"he", "she", "it"}));
    return isPast ? EnglishForm::Past : form;
}

// Goes through the parts once from left to right and never goes back: an optional part takes a
// token whenever it fits, even if a later part needed it.
std::optional<Match> matchAt(const std::vector<Token>& tokens, std::size_t first, const SetPhrase& phrase)
{
    Match match;
    std::size_t i = first;
    for (const Part& part : phrase.parts) {
        if (part.isStart || part.isEnd) {
            const bool isBorder =
                part.isStart ? i == 0 || !tokens[i - 1].isWord : i == tokens.size() || !tokens[i].isWord;
            if (!isBorder)
                return std::nullopt;
            continue;
        }
        if (part.isThing) {
            // Reads the next part unchecked, so "@" must never be the last one; a thing that runs
            // to the end of the clause is written with "$" behind it.
            const Part& behind = *(&part + 1);
            const auto isBehind = [&](const Token& token) {
                return std::ranges::any_of(
                    behind.words, [&](const std::string& known) { return isAs(known, token.lower); });
            };
            constexpr std::size_t MostWords = 6;
            std::size_t last = i;
            // Stops at the first word that fits the part behind, or one word past the limit: from
            // token 2 it can reach 9, which is more than 2 + 6 and fails below.
            while (last < tokens.size() && last <= i + MostWords && tokens[last].isWord &&
                   !isBehind(tokens[last]))
                ++last;
            const bool isBorder = last == tokens.size() || !tokens[last].isWord;
            // A thing has one to six words. If it ran up to a border, "$" must come next; if it
            // stopped at a known word, "$" must not.
            if (last == i || isBorder != behind.isEnd || last > i + MostWords)
                return std::nullopt;
            match.kept.emplace_back(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                                    tokens.begin() + static_cast<std::ptrdiff_t>(last));
            i = last;
            continue;
        }
        const auto word =
            i < tokens.size()
                ? std::ranges::find_if(part.words,
                                       [&](const std::string& known) { return isAs(known, tokens[i].lower); })
                : part.words.end();
        if (word == part.words.end()) {
            if (!part.isOptional)
                return std::nullopt;
            if (part.isKept)
                match.kept.emplace_back();
            continue;
        }
        if (part.isVerb) {
            // With several verb parts the last one matched gives the form and the spelling.
            match.verb = tokens[i].lower;
            match.form = formOf(tokens, i, part, static_cast<std::size_t>(word - part.words.begin()));
        }
        if (part.isKept)
            match.kept.push_back({tokens[i]});
        ++i;
    }
    match.length = i - first;
    return match;
}

// Each plain word stands for the one in its place; the last for all that are left.
void rewrite(std::vector<Token>& tokens, std::size_t first, const SetPhrase& phrase, const Match& match)
{
    // Needs a match of at least one token, which the caller checks.
    const std::size_t last = first + match.length - 1;
    std::vector<Token> plain;
    for (const std::string& word : phrase.plain) {
        const std::size_t from = std::min(first + plain.size(), last);
        const std::size_t to = plain.size() + 1 == phrase.plain.size() ? last : from;
        // For "took a quick look at" at tokens 3 to 7, "looked" gets the place of token 3 and "at"
        // that of 4 to 7. Plain words beyond the length of the match share the place of its last
        // token.
        const Range place{tokens[from].place.start, tokens[to].place.end() - tokens[from].place.start};
        if (word.size() == 1 && word[0] >= '1' && word[0] <= '9') {
            const std::vector<Token>& kept = match.kept[static_cast<std::size_t>(word[0] - '1')];
            // Kept tokens bring their own places along, so they still point to where they were
            // written.
            plain.insert(plain.end(), kept.begin(), kept.end());
        } else if (word == "~")
            plain.push_back({place, match.verb});
        else if (word.starts_with('~'))
            plain.push_back({place, inflect(word.substr(1), WordClass::Verb, match.form)});
        else
            plain.push_back({place, word, word != "," && word != ";"});
    }
    const auto begin = tokens.begin() + static_cast<std::ptrdiff_t>(first);
    tokens.erase(begin, begin + static_cast<std::ptrdiff_t>(match.length));
    // The start is fetched anew, as erasing has made the old iterator invalid.
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(first), plain.begin(), plain.end());
}

} // namespace

void saySetPhrasesPlainly(std::vector<Token>& tokens)
{
    // Built at the first call, so a faulty line in the list throws from here.
    static const SetPhrases phrases;
    std::size_t left = tokens.size() + 10; // a phrase whose plain words hold it again would go on for ever
    for (std::size_t i = 0; i < tokens.size() && left > 0; ++i)
        for (const SetPhrase* phrase : phrases.beginningWith(tokens[i].lower))
            if (const std::optional<Match> match = matchAt(tokens, i, *phrase); match && match->length) {
                rewrite(tokens, i, *phrase, *match);
                --left;
                // The tokens have changed, so the other candidates for the old word no longer
                // apply. The search goes on at the next token, which may be the second plain word,
                // so phrases can begin inside a replacement.
                break;
            }
}

} // namespace translation
