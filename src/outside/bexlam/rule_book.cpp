/*
 * Loads the rule book from JSON and tests its phrases against the tokens of a sentence. `read`
 * turns each pattern into a Phrase and files it by its first word; phrasesWith then hands out the
 * candidates for a word, `matches` tests one at a position, and `corrected` builds the replacement
 * there. Patterns have to be in lower case, because they are compared with Token::lower.
 */
#include "outside/bexlam/rule_book.h"

#include "platform/text/cp932.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <sstream>

using Json = nlohmann::json;

namespace bexlam {

namespace {

// A missing key gives an empty text; a value that is no string throws and makes `read` fail.
std::u16string textOf(const Json& object, const char* key)
{
    return platform::fromUtf8(object.value(key, std::string()));
}

std::vector<std::string> split(const std::string& text, char separator)
{
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);)
        parts.push_back(part);
    return parts;
}

// Blanks part the elements: "could|should of !course" gives two words, the first with two choices,
// and forbids "course" behind them. "^" ties the phrase to the start of the sentence, "+" asks for
// a word behind it.
Phrase phraseOf(int rule, const std::string& pattern, const std::string& correction)
{
    Phrase phrase{.rule = rule, .correction = correction};
    for (const std::string& element : split(pattern, ' ')) {
        if (element == "^")
            phrase.startsSentence = true;
        else if (element == "+")
            phrase.needsWord = true;
        else if (element.starts_with('!'))
            phrase.forbidden = split(element.substr(1), '|');
        else
            phrase.words.push_back(split(element, '|'));
    }
    return phrase;
}

bool isNextWord(const std::vector<Token>& tokens, std::size_t at)
{
    return at < tokens.size() && tokens[at].kind == Token::Kind::Word && tokens[at].afterBlank;
}

} // namespace

// Drops the old book first. Broken JSON, a missing key or a type whose key is no number ends in
// false, and what was read until then stays in the book.
bool RuleBook::read(const std::string& json)
{
    *this = {};
    try {
        const Json book = Json::parse(json);
        for (const auto& [number, name] : book.at("types").items())
            types[std::stoi(number)] = platform::fromUtf8(name.get<std::string>());
        for (const std::string& verb : split(book.at("verbs"), ' '))
            verbs.insert(verb);
        for (const Json& rule : book.at("rules")) {
            const int number = rule.at("number");
            rules[number] = {rule.at("type"),        rule.at("level"),       textOf(rule, "name"),
                             textOf(rule, "reason"), textOf(rule, "advice"), textOf(rule, "explanation")};
            if (!rule.contains("phrases"))
                continue;
            for (const auto& [pattern, correction] : rule["phrases"].items()) {
                // Filed under each choice for the first word, so a lookup by either finds it. A
                // pattern without words makes `at(0)` throw.
                const Phrase phrase = phraseOf(number, pattern, correction);
                for (const std::string& first : phrase.words.at(0))
                    phrases[first].push_back(phrase);
            }
        }
    } catch (const std::exception&) {
        return false;
    }
    return !rules.empty();
}

const RuleTexts* RuleBook::find(int rule) const
{
    const auto found = rules.find(rule);
    return found == rules.end() ? nullptr : &found->second;
}

std::u16string RuleBook::typeName(int type) const
{
    const auto found = types.find(type);
    return found == types.end() ? std::u16string() : found->second;
}

const std::vector<Phrase>& RuleBook::phrasesWith(const std::string& firstWord) const
{
    static const std::vector<Phrase> none;
    const auto found = phrases.find(firstWord);
    return found == phrases.end() ? none : found->second;
}

// `at` must be a valid index, as the first word is read unchecked. isNextWord guards the later
// ones and stops a match across a mark or hyphen.
bool Phrase::matches(const std::vector<Token>& tokens, std::size_t at) const
{
    if (startsSentence && at != 0)
        return false;
    for (std::size_t i = 0; i < words.size(); ++i)
        if ((i > 0 && !isNextWord(tokens, at + i)) ||
            std::ranges::find(words[i], tokens[at + i].lower) == words[i].end())
            return false;
    const std::size_t next = at + words.size();
    // At the end of the sentence or before a mark there is no next word: `needsWord` then fails,
    // and nothing can be forbidden.
    const bool hasNext = isNextWord(tokens, next);
    return (hasNext || !needsWord) &&
           !(hasNext && std::ranges::find(forbidden, tokens[next].lower) != forbidden.end());
}

// Meant for a position where `matches` held, since "$2" reads the token at `at + 1` unchecked.
// With "$1 have", "Could of" gives "could have", and the capital is put back.
std::string Phrase::corrected(const std::vector<Token>& tokens, std::size_t at) const
{
    std::string text;
    for (std::size_t i = 0; i < correction.size(); ++i) {
        if (correction[i] == '$' && i + 1 < correction.size())
            text += tokens[at + std::size_t(correction[++i] - '1')].lower;
        else
            text += correction[i];
    }
    return isCapitalized(tokens[at].text) ? capitalized(text) : text;
}

} // namespace bexlam
