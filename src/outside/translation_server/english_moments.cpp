/*
 * Rewrites the token list in place, so that several words that tell a time become one hyphenated
 * token or a simpler phrase. joinMoments walks the list once and offers each index to five pattern
 * readers, which look ahead from there and change tokens only on a match. Phrases that could as
 * well be a subject or an object first pass saysWhen or one of its halves, which judge by the
 * words on either side. The readers share nothing but the list, so a later one sees what an
 * earlier one left at the same index.
 */
#include "outside/translation_server/english_moments.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <string>

namespace translation {

namespace {

bool isPartOfDay(const std::string& word)
{
    return isOneOf(word, {"morning", "afternoon", "evening", "night"});
}

bool isSpan(const std::string& word)
{
    return word == "day" || isPartOfDay(word) || isOneOf(word, {"week", "month", "year"});
}

// True if one of the word's closed classes is among the tags; a word with no closed class gives
// false.
bool isClass(const std::string& word, std::initializer_list<Tag> tags)
{
    return std::ranges::any_of(closedClasses(word), [&](const ClosedClass& known) {
        return std::ranges::find(tags, known.tag) != tags.end();
    });
}

// Whether what stands before `next` may say when the clause that begins there happens: "The next day he …",
// but not "The next day was …".
bool opensClause(const Tokens& tokens, std::size_t first, std::size_t next)
{
    // A phrase can open a clause only at the very start, behind a mark or behind a joint. In
    // "about the next day he" the word before is "about", so the answer is no.
    const bool isFirst = first == 0 || !tokens[first - 1].isWord ||
                         isOneOf(tokens[first - 1].lower, {"and", "but", "so", "that", "then", "because"});
    // With nothing behind the phrase there is no clause to open; closesClause judges that case.
    if (!isFirst || next >= tokens.size())
        return false;
    // A comma settles it at once. Otherwise a helper verb or a word such as "came" makes the
    // phrase a subject, and "of" or "'s" makes it part of a longer one.
    return at(tokens, next) == "," ||
           (tokens[next].isWord && !isClass(tokens[next].lower, {Tag::Be, Tag::Have, Tag::Modal, Tag::Do}) &&
            !isOneOf(tokens[next].lower, {"of", "'s", "trip", "came", "went", "passed", "began", "brought"}));
}

// "got a letter from her the next day", but not "on the next day", "spent the next day there"
bool closesClause(const Tokens& tokens, std::size_t first, std::size_t next)
{
    // At least two tokens must stand before the phrase, the nearer one a word. This check also
    // keeps the index first - 1 in range.
    if (first < 2 || !tokens[first - 1].isWord)
        return false;
    const std::string& before = tokens[first - 1].lower;
    const bool isGoverned =
        isClass(before, {Tag::Be, Tag::Have, Tag::Modal}) ||
        isOneOf(before, {"on",      "by",    "for",     "until",    "till",   "from",  "of",   "since",
                         "before",  "after", "during",  "to",       "about",  "than",  "as",   "into",
                         "through", "and",   "or",      "spend",    "spends", "spent", "plan", "planned",
                         "like",    "enjoy", "enjoyed", "remember", "forget", "take",  "took", "throughout"});
    // The clause is over at the end of the text, at a mark, or before a word that starts something
    // new, as in "called the next day because".
    const bool isEnd =
        next >= tokens.size() || !tokens[next].isWord ||
        isOneOf(tokens[next].lower,
                {"and",    "but",   "because", "when", "in", "at", "with", "to",   "for", "so", "after",
                 "before", "while", "without", "from", "by", "as", "or",   "near", "on",  "if"});
    return !isGoverned && isEnd;
}

// Either side is enough: the phrase stands before its clause or behind it.
bool saysWhen(const Tokens& tokens, std::size_t first, std::size_t count)
{
    return opensClause(tokens, first, first + count) || closesClause(tokens, first, first + count);
}

// "the next day", "the following morning", "the night before", "the week after"
void joinNeighbours(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "the")
        return;
    const std::string& weekday = at(tokens, i + 2);
    // More than five letters keeps "day" and "today" out, while "sunday" with its six gets
    // through. The weekday itself stays: "the following tuesday" becomes "next tuesday".
    if (at(tokens, i + 1) == "following" && weekday.size() > 5 && weekday.ends_with("day") &&
        saysWhen(tokens, i, 3)) { // "will be shipped the following Tuesday"
        replace(tokens, i, 2, {"next"});
        return;
    }
    const bool isNext = isOneOf(at(tokens, i + 1), {"next", "following"}) && isSpan(at(tokens, i + 2));
    const bool isSide = isSpan(at(tokens, i + 1)) && isOneOf(at(tokens, i + 2), {"before", "after"});
    if (!isNext && !isSide)
        return;
    // A copy, as the replacements below remove the token it comes from. The span is the third word
    // in "the next day" but the second in "the day after".
    const std::string span = at(tokens, i + (isNext ? 2 : 1));
    // "next", "following" and "after" all lead to "following"; only "before" gives "previous". So
    // "the night before" becomes "on-the-previous-night".
    const std::string side = isNext || at(tokens, i + 2) == "after" ? "following" : "previous";
    const std::string& event = at(tokens, i + 3);
    if (isOneOf(event, {"tomorrow", "yesterday", "next", "last"})) // "the day after tomorrow"
        return;
    const bool isClause = isOneOf(event, {"i", "he", "she", "we", "they"});
    const bool isEvent = isClause || (isClass(event, {Tag::Determiner}) && !isOneOf(event, {"that", "this"}));
    // Without an event behind it the phrase stands alone and becomes one word, but only where it
    // says when. "The next day was" stays as it is.
    if (isNext || !isEvent) {
        if (saysWhen(tokens, i, 3))
            replace(tokens, i, 3, {"on-the-" + side + "-" + span});
        return;
    }
    // "the day after the wedding", "the night before he left": a day of that event
    const bool isGoverned = i > 0 && isClass(at(tokens, i - 1), {Tag::Preposition});
    // A clause follows directly: "the night before he left" becomes "the", "previous night", "he
    // left". A noun needs "of" in between: "the", "following day", "of", "the wedding".
    if (isClause)
        replace(tokens, i, 3, {"the", side + " " + span});
    else
        replace(tokens, i, 3, {"the", side + " " + span, "of"});
    // "on" is added unless a preposition or a form of "be" already leads to the phrase. It pushes
    // "the" to i + 1, where the loop meets it again, but "following day" is now one token and
    // matches no pattern.
    if (!isGoverned && (i == 0 || !isClass(at(tokens, i - 1), {Tag::Be})))
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i), {tokens[i].place, "on"});
}

// "One morning she …", "most nights", "early this morning", "late last night"
void joinSomeDays(Tokens& tokens, std::size_t i)
{
    // Copies, because the new words are built from them while the tokens are being replaced.
    const std::string first = at(tokens, i), second = at(tokens, i + 1), third = at(tokens, i + 2);
    // "one" and "some" count only where they open a clause, the other patterns also where they
    // close one. The last branch leaves "early in the morning" alone and joins "late in the
    // evening".
    if (first == "one" &&
        (isPartOfDay(second) || isOneOf(second, {"summer", "winter", "spring", "autumn"})) &&
        opensClause(tokens, i, i + 2))
        replace(tokens, i, 2, {"on-one-" + second});
    else if (first == "most" && isOneOf(second, {"days", "nights", "mornings", "evenings", "weekends"}) &&
             saysWhen(tokens, i, 2))
        replace(tokens, i, 2, {"on-most-" + second});
    else if (first == "some" && isOneOf(second, {"days", "nights"}) && opensClause(tokens, i, i + 2))
        replace(tokens, i, 2, {"on-some-" + second});
    else if (isOneOf(first, {"early", "late"}) &&
             ((second == "this" && isPartOfDay(third)) || (second == "last" && third == "night") ||
              (second == "tomorrow" && third == "morning") ||
              (second == "yesterday" && isPartOfDay(third))) &&
             saysWhen(tokens, i, 3))
        replace(tokens, i, 3, {first + "-" + second + "-" + third});
    else if (isOneOf(first, {"early", "late"}) && second == "in" && third == "the" &&
             isPartOfDay(at(tokens, i + 3)) && saysWhen(tokens, i, 4) && at(tokens, i + 3) != "morning")
        replace(tokens, i, 4, {first + "-in-the-" + at(tokens, i + 3)});
}

// "The second time I saw her", "Next time you come": when it happens, with how often it has happened
void joinTimes(Tokens& tokens, std::size_t i)
{
    // Skips a leading "the", so that both forms share the checks below.
    const std::size_t which = at(tokens, i) == "the" ? i + 1 : i;
    if (at(tokens, which + 1) != "time" || !isOneOf(at(tokens, which), {"next", "second", "third"}) ||
        !isOneOf(at(tokens, which + 2), {"i", "you", "he", "she", "we", "they"}) ||
        (i > 0 && tokens[i - 1].isWord && !isOneOf(tokens[i - 1].lower, {"and", "but", "so"})))
        return;
    // Built before the replacement, which removes the tokens it is made from.
    const Token time{tokens[which].place, at(tokens, which) + "-time"};
    replace(tokens, i, which + 2 - i, {"when"});
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 2, time);
}

// "once or twice a year"
void joinRates(Tokens& tokens, std::size_t i)
{
    // Five tokens become one, and "per" is written as "a" too: "once or twice per week" gives
    // "once-or-twice-a-week".
    if (at(tokens, i) == "once" && at(tokens, i + 1) == "or" && at(tokens, i + 2) == "twice" &&
        isOneOf(at(tokens, i + 3), {"a", "per"}) &&
        isOneOf(at(tokens, i + 4), {"day", "week", "month", "year"}))
        replace(tokens, i, 5, {"once-or-twice-a-" + at(tokens, i + 4)});
}

// "at the time", "in those days", "from then on", "this time last year"
void joinPeriods(Tokens& tokens, std::size_t i)
{
    const std::string first = at(tokens, i), second = at(tokens, i + 1), third = at(tokens, i + 2);
    // "at the time" is joined only at the end or before a mark, as "at the time of" needs its
    // noun. "at that time" may also stand where saysWhen agrees.
    if (first == "at" && isOneOf(second, {"the", "that"}) && third == "time" &&
        (i + 3 >= tokens.size() || !tokens[i + 3].isWord || (second == "that" && saysWhen(tokens, i, 3))))
        replace(tokens, i, 3, {second == "that" ? "at-that-time" : "in-those-days"});
    else if (first == "in" && second == "those" && third == "days" && at(tokens, i + 3) != "when")
        replace(tokens, i, 3, {"in-those-days"});
    else if (first == "from" && second == "then" && third == "on")
        replace(tokens, i, 3, {"ever-since-then"});
    else if (first == "this" && second == "time" && isOneOf(third, {"last", "next"}) &&
             isOneOf(at(tokens, i + 3), {"year", "week", "month"}))
        replace(tokens, i, 4, {"this-time-" + third + "-" + at(tokens, i + 3)});
    else if (first == "this" && second == "time" && isOneOf(third, {"tomorrow", "yesterday"}))
        replace(tokens, i, 3, {"this-time-" + third});
}

} // namespace

void joinMoments(std::vector<Token>& tokens)
{
    // The size is read anew in each round, since the readers shorten and lengthen the list.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        joinNeighbours(tokens, i);
        joinSomeDays(tokens, i);
        joinPeriods(tokens, i);
        joinTimes(tokens, i);
        joinRates(tokens, i);
    }
}

} // namespace translation
