/*
 * Rewords what news writing says in a form that goes badly into Japanese, changing the caller's
 * lists in place. Two functions work on plain tokens: one moves the speaker at the end of a
 * sentence to its front, the other drops "at the latest" when a deadline has been given. The third
 * works on words that already have tags and lemmas, and gives "fifth game in a row" and "for this
 * year" ready Japanese choices. Where a pattern does not fit in full, the list stays as it was.
 */
#include "outside/translation_server/english_news.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <string_view>

namespace translation {

namespace {

using Tokens = std::vector<Token>;

// 5試合, 3年; 回 for everything that has no such word
std::string rowOf(const std::string& noun)
{
    static constexpr std::pair<std::string_view, const char*> units[] = {
        {"year", "年"},   {"month", "か月"}, {"week", "週"},        {"day", "日"},
        {"night", "晩"},  {"game", "試合"},  {"match", "試合"},     {"season", "シーズン"},
        {"summer", "夏"}, {"hour", "時間"},  {"quarter", "四半期"}, {"session", "営業日"}};
    const auto unit =
        std::ranges::find(units, std::string_view(noun), [](const auto& row) { return row.first; });
    return unit == std::end(units) ? "回" : unit->second;
}

// The number comes from the position in the list: "fifth" is at index 3, and 3 + 2 is 5, so the
// order of the names must stay. 0 means no known ordinal, and "first" gives 0 too.
int placeOf(const std::string& ordinal)
{
    static constexpr std::string_view names[] = {"second",  "third",  "fourth", "fifth", "sixth",
                                                 "seventh", "eighth", "ninth",  "tenth"};
    const auto name = std::ranges::find(names, std::string_view(ordinal));
    return name == std::end(names) ? 0 : static_cast<int>(name - std::begin(names)) + 2;
}

// "won its fifth game in a row": 5試合連続で
void countInRow(std::vector<EnglishWord>& words, std::size_t i)
{
    if (i < 2 || words[i].lemma != "in a row" || words[i - 1].tag != Tag::Noun)
        return;
    const std::string& noun = words[i - 1].lemma;
    const std::size_t blank = noun.find(' '); // the dictionary has "third quarter"
    const bool isOne = blank != std::string::npos;
    // The ordinal is either inside the noun's lemma or the word before it. "third quarter" is cut
    // at blank 5 into "third" and "quarter" and gives 3四半期連続で.
    const int place = placeOf(isOne ? noun.substr(0, blank) : words[i - 2].lemma);
    if (!place)
        return;
    std::size_t first = isOne ? i - 1 : i - 2;
    if (first > 0 && words[first - 1].tag == Tag::Determiner)
        --first;
    if (first > 0 && words[first - 1].lemma == "for")
        --first;
    EnglishWord& row = words[i];
    row.tag = Tag::Adverb;
    row.choices = {{{row.lemma, WordClass::Adverb,
                     std::to_string(place) + rowOf(isOne ? noun.substr(blank + 1) : noun) + "連続で", "", 0},
                    1}};
    // The phrase now answers for the source text from its first word to the end of "in a row".
    // This reads words[first], so it comes before that range is given to leaveOut.
    row.place = {words[first].place.start, row.place.end() - words[first].place.start};
    leaveOut(words, first, i - first);
}

// "The fee for this year is due": 今年の料金
void findThisYear(std::vector<EnglishWord>& words, std::size_t i)
{
    static constexpr std::pair<std::string_view, const char*> spans[] = {
        {"this year", "今年"}, {"this month", "今月"}, {"this week", "今週"}};
    const auto span =
        std::ranges::find(spans, std::string_view(words[i].lemma), [](const auto& row) { return row.first; });
    // The check of i comes first because two words in front are read. Without a noun and "for"
    // there, "this year" keeps its tag and choices.
    if (span == std::end(spans) || i < 2 || words[i].tag == Tag::Noun || words[i - 1].lemma != "for" ||
        words[i - 2].tag != Tag::Noun)
        return;
    words[i].tag = Tag::Noun;
    words[i].choices = {{{words[i].lemma, WordClass::Noun, span->second, "n", 0}, 1}};
}

} // namespace

// "Nobody was hurt, police said." begins in Japanese with who said it, as "According to police" does. When it
// was said stays with who said it: "…, the ministry said on Monday" is "The ministry said on Monday that …".
void sayWhoTold(Tokens& tokens)
{
    constexpr std::size_t MostWords = 6, LongestTail = 7;
    const auto isSaying = [](const Token& token) {
        return isOneOf(token.lower, {"said", "says", "say", "reported", "announced"});
    };
    if (tokens.size() < 6 || tokens.back().lower != ".")
        return;
    std::size_t said = tokens.size() - 2;
    while (said > 1 && tokens[said].isWord && !isSaying(tokens[said]))
        --said;
    std::size_t comma = said;
    while (comma > 0 && tokens[comma].isWord)
        --comma;
    const bool isOther = std::any_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(comma),
                                     [](const Token& token) { return !token.isWord && token.lower != ","; });
    const std::size_t tail = tokens.size() - 2 - said;
    const bool isTimed = tail > 0 && tail <= LongestTail &&
                         isOneOf(tokens[said + 1].lower, {"on", "in", "late", "early", "yesterday", "today",
                                                          "last", "this", "at", "earlier"});
    // The speaker may have one to five words, and at least three tokens must stand before the
    // comma. A pronoun is refused only when no time follows: "according to he" is wrong, but "he
    // said on Monday that" is right.
    if (comma < 3 || tokens[comma].lower != "," || !isSaying(tokens[said]) || said - comma < 2 ||
        said - comma > MostWords || isOther || (tail > 0 && !isTimed) ||
        isOneOf(tokens[comma + 1].lower, {"and", "but", "as", "which", "who", "or"}) ||
        (tail == 0 && isOneOf(tokens[comma + 1].lower, {"he", "she", "they", "i", "we", "it"})))
        return;
    Tokens told(tokens.begin() + static_cast<std::ptrdiff_t>(comma) + 1, tokens.end() - 1);
    if (isTimed)
        told.push_back({tokens[said].place, "that"});
    else {
        // Without a time the verb is the last of the copied tokens, and "according to" in front
        // replaces it: "police said" becomes "according to police,".
        told.pop_back();
        told.insert(told.begin(), {tokens[said].place, "according to"});
        told.push_back(tokens[comma]);
    }
    tokens.erase(tokens.begin() + static_cast<std::ptrdiff_t>(comma), tokens.end() - 1);
    tokens.insert(tokens.begin(), told.begin(), told.end());
}

// "by May at the latest" is "by May".
void sayDeadlineOnce(Tokens& tokens)
{
    for (std::size_t i = 1; i + 2 < tokens.size(); ++i) {
        const auto here = tokens.begin() + static_cast<std::ptrdiff_t>(i);
        // A deadline word anywhere earlier is enough. "Come at six at the latest" has none and
        // keeps its ending.
        const bool hasDeadline = std::any_of(tokens.begin(), here, [](const Token& token) {
            return isOneOf(token.lower, {"by", "within", "before"});
        });
        if (tokens[i].lower == "at" && tokens[i + 1].lower == "the" && tokens[i + 2].lower == "latest" &&
            hasDeadline)
            tokens.erase(here, here + 3);
    }
}

void reviewNews(std::vector<EnglishWord>& words)
{
    for (std::size_t i = 0; i < words.size(); ++i) {
        findThisYear(words, i);
        countInRow(words, i);
    }
}

} // namespace translation
