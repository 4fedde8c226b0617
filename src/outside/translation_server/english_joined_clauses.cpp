#include "outside/translation_server/english_joined_clauses.h"

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"

#include <algorithm>
#include <utility>

namespace translation {

namespace {

using Place = Tokens::difference_type;

bool begins(const Tokens& tokens, std::size_t i)
{
    return i == 0 || !tokens[i - 1].isWord ||
           isOneOf(tokens[i - 1].lower, {"and", "but", "so", "because", "that"});
}

// The next of these words in the same part of the sentence; the number of tokens where there is none.
std::size_t find(const Tokens& tokens, std::size_t i, std::string_view word, std::string_view next)
{
    for (const std::size_t end = endOfPart(tokens, i); i + 1 < end; ++i)
        if (tokens[i].lower == word && tokens[i + 1].lower == next)
            return i;
    return tokens.size();
}

std::string ing(const std::string& verb)
{
    return inflect(verb, WordClass::Verb, EnglishForm::Ing);
}

// The tokens from `middle` on, up to `last`, come before those from `first` on.
void turnRound(Tokens& tokens, std::size_t first, std::size_t middle, std::size_t last)
{
    const auto at = [&](std::size_t i) { return tokens.begin() + static_cast<Place>(i); };
    std::rotate(at(first), at(middle), at(last));
}

// "It took us longer to find the car than to watch the game": finding the car took more time than watching it
void compareDeeds(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "it" || !begins(tokens, i) || !isOneOf(at(tokens, i + 1), {"takes", "took"}))
        return;
    std::size_t longer = i + 2;
    if (isOneOf(at(tokens, longer), {"me", "us", "you", "him", "her", "them"}))
        ++longer;
    const std::size_t to = at(tokens, longer) == "longer" ? longer + 1 : longer + 2;
    if ((to == longer + 2 && (at(tokens, longer) != "more" || at(tokens, longer + 1) != "time")) ||
        at(tokens, to) != "to")
        return;
    const std::size_t than = find(tokens, to, "than", "to");
    if (than >= tokens.size() || than < to + 2 || !at(tokens, than + 2).size())
        return;
    tokens[than + 2].lower = ing(at(tokens, than + 2));
    leaveOut(tokens, than + 1, 1);
    tokens[to + 1].lower = ing(at(tokens, to + 1));
    replace(tokens, longer, to + 1 - longer, {"more", "time"});
    const std::size_t deed = longer + 2, behind = than - (to + 1 - longer) + 2;
    turnRound(tokens, i, deed, behind);
    const std::size_t took = i + behind - deed; // the "it" that stood for the deed
    leaveOut(tokens, took, 1);
    if (at(tokens, took + 1) != "more")
        leaveOut(tokens, took + 1, 1);
}

// "I forgot how much fun it is to swim": that it is great fun. "no idea how hard it is to find one": how hard
// finding one is
void findJudgedDeeds(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "how" || i == 0)
        return;
    std::size_t it = i + 2;
    const bool isFun = at(tokens, i + 1) == "much" && at(tokens, i + 2) == "fun";
    it += isFun ? 1 : 0;
    const std::string quality = isFun ? "fun" : at(tokens, i + 1) == "hard" ? "difficult" : at(tokens, i + 1);
    if (at(tokens, it) != "it" || !isOneOf(at(tokens, it + 1), {"is", "was"}) || at(tokens, it + 2) != "to" ||
        it + 3 >= tokens.size() || !tokens[it + 3].isWord)
        return;
    const std::string is = at(tokens, it + 1);
    const bool isKnown =
        isOneOf(at(tokens, i - 1), {"forgot", "forgotten", "remember", "remembered", "realized", "realised",
                                    "learned", "noticed", "discovered", "knew"}) &&
        std::none_of(tokens.begin(), tokens.begin() + static_cast<Place>(i), [](const Token& token) {
            return isOneOf(token.lower, {"not", "never", "do", "did", "does"});
        });
    if (isKnown)
        return replace(tokens, i, it + 3 - i, {"that", "it", is, "very", quality, "to"});
    const std::size_t end = endOfPart(tokens, it);
    Token last = tokens[it + 1];
    last.lower = is;
    tokens.insert(tokens.begin() + static_cast<Place>(end), last);
    tokens[it + 3].lower = ing(at(tokens, it + 3));
    replace(tokens, i, it + 3 - i, {"how", isFun ? "enjoyable" : quality});
}

// "She came back not because she missed him but because she needed the car": the true reason comes first
void putReasonFirst(Tokens& tokens, std::size_t i)
{
    if (i == 0 || at(tokens, i) != "not" || at(tokens, i + 1) != "because")
        return;
    std::size_t but = i + 2;
    while (but < tokens.size() && tokens[but].lower != "but")
        ++but;
    if (at(tokens, but + 1) != "because")
        return;
    const bool hasComma = !tokens[but - 1].isWord;
    Token comma = tokens[but];
    comma.lower = ",";
    comma.isWord = false;
    const std::size_t end = endOfPart(tokens, but);
    tokens.insert(tokens.begin() + static_cast<Place>(end), comma);
    if (hasComma)
        leaveOut(tokens, but - 1, 2);
    else
        leaveOut(tokens, but, 1);
    turnRound(tokens, i, hasComma ? but - 1 : but, hasComma ? end - 1 : end);
}

// "The flood left hundreds of people without water", "left half the city in the dark": who lost what, and why
void findLosses(Tokens& tokens, std::size_t i)
{
    if (i < 2 || at(tokens, i) != "left" ||
        !isOneOf(at(tokens, i - 2), {"the", "a", "an", "last", "big", "heavy"}) ||
        !isOneOf(at(tokens, i - 1), {"storm", "flood", "floods", "fire", "earthquake", "explosion",
                                     "hurricane", "typhoon", "war", "tornado", "blizzard", "blackout",
                                     "crash", "strike", "snow", "accident", "landslide"}))
        return;
    std::size_t first = i - 2;
    while (first > 0 && tokens[first - 1].isWord && tokens[first].lower != "the" &&
           tokens[first].lower != "a")
        --first;
    if (first > 0 && tokens[first - 1].isWord)
        return;
    const std::size_t end = endOfPart(tokens, i);
    std::size_t loss = i + 2;
    while (loss < end && !isOneOf(tokens[loss].lower, {"without", "in", "homeless"}))
        ++loss;
    if (loss >= end)
        return;
    const bool isDark = tokens[loss].lower == "in";
    if (isDark && at(tokens, loss + 1) == "the" && at(tokens, loss + 2) == "dark")
        replace(tokens, loss, 3, {"lost", "power"});
    else if (isDark && at(tokens, loss + 1) == "darkness")
        replace(tokens, loss, 2, {"lost", "power"});
    else if (isDark)
        return;
    else if (tokens[loss].lower == "homeless")
        replace(tokens, loss, 1, {"lost", "their", "homes"});
    else
        replace(tokens, loss, 1, {"lost"});
    if (at(tokens, i + 1) == "half" && at(tokens, i + 2) != "of")
        replace(tokens, i + 1, 1, {"half", "of"});
    tokens[i].lower = ",";
    tokens[i].isWord = false;
    const Token cause = tokens[first];
    replace(tokens, first, 1, {"because of", cause.lower});
}

// "They were too busy arguing to notice it": so busy that they did not notice it
void findMissedDeeds(Tokens& tokens, std::size_t i)
{
    const std::string who = i > 1 ? at(tokens, i - 2) : "";
    if (at(tokens, i) != "too" || !isOneOf(who, {"i", "you", "he", "she", "we", "they"}) ||
        !isOneOf(at(tokens, i - 1), {"was", "were"}) || !at(tokens, i + 2).ends_with("ing"))
        return;
    std::size_t to = i + 3;
    while (to < tokens.size() && tokens[to].isWord && tokens[to].lower != "to")
        ++to;
    if (at(tokens, to) != "to" ||
        !isOneOf(at(tokens, to + 1), {"notice", "hear", "see", "eat", "call", "answer", "think", "listen",
                                      "remember", "realize", "care"}))
        return;
    replace(tokens, to, 1, {"that", who, "did", "not"});
    tokens[i].lower = "so";
}

bool hasPast(const Tokens& tokens, std::size_t i)
{
    return std::any_of(tokens.begin() + static_cast<Place>(std::min(i, tokens.size())), tokens.end(),
                       [](const Token& token) {
                           return isOneOf(token.lower,
                                          {"was", "were", "had", "did", "could", "felt", "went", "got"}) ||
                                  (token.lower.size() > 4 && token.lower.ends_with("ed"));
                       });
}

// "After ten years of living in the city, they left": after living there for ten years
void findLongDeeds(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "after" || !begins(tokens, i))
        return;
    std::size_t of = i + 1;
    while (of < i + 5 && at(tokens, of) != "of")
        ++of;
    if (at(tokens, of) != "of" || of < i + 2 || !at(tokens, of + 1).ends_with("ing") ||
        !isOneOf(at(tokens, of - 1), {"years", "months", "weeks", "days", "hours", "decades"}))
        return;
    const std::size_t end = endOfPart(tokens, of);
    if (end >= tokens.size() || tokens[end].lower != ",")
        return;
    if (of == i + 2) {
        replace(tokens, of, 1, {"of", "many"}); // "after years of trying": for many years
        std::swap(tokens[i + 1], tokens[of + 1]);
        std::swap(tokens[of], tokens[of + 1]);
        return findLongDeeds(tokens, i);
    }
    tokens[of].lower = "for";
    std::rotate(tokens.begin() + static_cast<Place>(i + 1), tokens.begin() + static_cast<Place>(of),
                tokens.begin() + static_cast<Place>(of + 1));
    turnRound(tokens, i + 1, of + 1, end);
}

// "With the children at school, the house was quiet": because they were there
void findCircumstances(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "with" || i != 0)
        return;
    const std::size_t end = endOfPart(tokens, i);
    std::size_t state = i + 2;
    while (state < end && !isOneOf(tokens[state].lower, {"at", "away", "out", "gone", "asleep", "back",
                                                         "closed", "ill", "sick", "here", "about"}))
        ++state;
    if (state >= end || state > i + 4 || at(tokens, end) != ",")
        return;
    const std::string& who = tokens[state - 1].lower;
    const bool isSeveral = who.ends_with("s") || isOneOf(who, {"children", "people", "men", "women"});
    const std::string is = hasPast(tokens, end) ? (isSeveral ? "were" : "was") : isSeveral ? "are" : "is";
    replace(tokens, state - 1, 1, {who, is});
    tokens[i].lower = "because";
}

// "I hope you are well and that the garden survived": the second thing is hoped, too
void findSecondHope(Tokens& tokens, std::size_t i)
{
    if (i < 3 || at(tokens, i) != "and" || at(tokens, i + 1) != "that" ||
        !isOneOf(at(tokens, 0), {"i", "we"}) || at(tokens, 1) != "hope")
        return;
    replace(tokens, i, 1, {"and", at(tokens, 0), "hope"});
}

} // namespace

void simplifyJoinedClauses(Tokens& tokens)
{
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        compareDeeds(tokens, i);
        findJudgedDeeds(tokens, i);
        putReasonFirst(tokens, i);
        findLosses(tokens, i);
        findMissedDeeds(tokens, i);
        findLongDeeds(tokens, i);
        findCircumstances(tokens, i);
        findSecondHope(tokens, i);
    }
}

} // namespace translation
