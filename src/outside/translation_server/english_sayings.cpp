#include "outside/translation_server/english_sayings.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_names.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <initializer_list>

namespace translation {

namespace {

bool isUnitOfTime(const std::string& word)
{
    return isOneOf(word, {"minute", "hour", "day", "week", "month", "year"});
}

bool endsPhrase(const Tokens& tokens, std::size_t i)
{
    return i >= tokens.size() || !tokens[i].isWord ||
           isOneOf(tokens[i].lower, {"and",   "but",  "or", "so",       "because",   "on",      "in",
                                     "every", "for",  "to", "tomorrow", "today",     "tonight", "from",
                                     "with",  "when", "if", "last",     "yesterday", "this",    "next"});
}

// "The bill, please": the word asks for nothing of its own.
void joinPlease(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) == "," && at(tokens, i + 1) == "please" && i > 0 &&
        (i + 2 >= tokens.size() || !tokens[i + 2].isWord)) {
        const bool isAsked = // "Could you tell me what time it is, please?"
            at(tokens, i + 2) == "?" && isOneOf(at(tokens, 0), {"could", "can", "would", "will", "do"});
        leaveOut(tokens, i, isAsked ? 2 : 1);
    }
}

// "Call me in an hour", but "three times in an hour"
bool isSpanFromNow(const Tokens& tokens, std::size_t i)
{
    const std::size_t next = i + (at(tokens, i) == "half" ? 3 : 2);
    return i > 1 && at(tokens, i - 1) == "in" && endsPhrase(tokens, next) &&
           !at(tokens, i - 2).ends_with('s') && std::ranges::none_of(tokens, [](const Token& token) {
               return isOneOf(token.lower,
                              {"times", "once", "twice", "many", "much", "than", "most", "there"});
           });
}

// "an hour ago" is "one hour ago", "half an hour ago" "30 minutes ago".
void countOne(Tokens& tokens, std::size_t i)
{
    const bool isArticle = isOneOf(at(tokens, i), {"a", "an"});
    const bool isSide = isOneOf(at(tokens, i + 3), {"before", "after", "later"}) && at(tokens, i + 4) != "i";
    if (at(tokens, i) == "half" && isOneOf(at(tokens, i + 1), {"a", "an"}) && at(tokens, i + 2) == "hour" &&
        isSide)
        replace(tokens, i, 3, {"30", "minutes"}); // "half an hour before the show"
    else if (isOneOf(at(tokens, i), {"years", "ages"}) && at(tokens, i + 1) == "ago" && i > 0 &&
             !isNumber(at(tokens, i - 1)) &&
             !isOneOf(at(tokens, i - 1),
                      {"few", "many", "several", "some", "couple", "hundred", "thousand", "million"}))
        replace(tokens, i, 2, {"years-back"}); // "I met him years ago"
    else if (isArticle && i > 0 && isUnitOfTime(at(tokens, i + 1)) && endsPhrase(tokens, i + 2) &&
             isOneOf(at(tokens, i - 1),
                     {"last",   "lasts",  "lasted", "take",   "takes", "took",   "wait",  "waited",
                      "almost", "nearly", "about",  "only",   "walk",  "walked", "drive", "drove",
                      "sleep",  "slept",  "talk",   "talked", "work",  "worked", "study", "studied"}))
        tokens[i].lower = "one"; // "lasted an hour"
    else if (isArticle && at(tokens, i + 2) == "of" &&
             isOneOf(at(tokens, i + 1),
                     {"kilo", "kilogram", "gram", "pound", "liter", "litre", "gallon", "ton"}))
        tokens[i].lower = "one"; // "a kilo of apples"
    else if (isArticle && i > 0 && isUnitOfTime(at(tokens, i + 1)) &&
             isOneOf(at(tokens, i + 2), {"before", "after"}) &&
             isOneOf(at(tokens, i + 3), {"i", "he", "she", "it", "we", "they", "you", "the", "my", "his",
                                         "her", "our", "their"}) &&
             !isOneOf(at(tokens, i - 1),
                      {"for", "in", "wait", "waited", "within", "take", "takes", "took", "than", "least"}))
        tokens[i].lower = at(tokens, i + 1) == "day" ? "1" : "one"; // "told me an hour before it started"
    else if (isArticle && isUnitOfTime(at(tokens, i + 1)) &&
             (at(tokens, i + 2) == "ago" || isSpanFromNow(tokens, i) ||
              (i > 0 && at(tokens, i - 1) == "than" && at(tokens, i + 2) == "before")))
        tokens[i].lower = "one";
    else if (at(tokens, i) == "half" && isOneOf(at(tokens, i + 1), {"a", "an"}) &&
             at(tokens, i + 2) == "hour" && (at(tokens, i + 3) == "ago" || isSpanFromNow(tokens, i)))
        replace(tokens, i, 3, {"30", "minutes"});
}

// "cost 12 euros for adults and 6 euros for children": what is said of both amounts
void repeatVerbOfAmount(Tokens& tokens, std::size_t i)
{
    constexpr std::size_t MostWords = 5;
    const auto isSign = [&](std::size_t at) {
        return isOneOf(translation::at(tokens, at), {"$", "€", "£", "¥"});
    };
    const auto isAmount = [&](std::size_t from) {
        return isSign(from) || isNumber(at(tokens, from)) ||
               (isOneOf(at(tokens, from), {"a", "an"}) && isUnitOfTime(at(tokens, from + 1)));
    };
    const auto isJoint = [&](std::size_t at) {
        return isOneOf(translation::at(tokens, at), {"for", "by", "on", "to"});
    };
    if (at(tokens, i) != "and" || i < 4 || !isAmount(i + 1))
        return;
    std::size_t second = i + 2, first = i - 1;
    while (second < i + MostWords && second < tokens.size() && tokens[second].isWord && !isJoint(second))
        ++second;
    while (first > 1 && first + MostWords > i && tokens[first].isWord && !isJoint(first))
        --first;
    if (!isJoint(second) || !isJoint(first) || at(tokens, first) != at(tokens, second))
        return;
    std::size_t verb = first - 1;
    while (verb > 0 && first - verb < MostWords &&
           !isOneOf(at(tokens, verb), {"cost", "costs", "pay", "pays", "paid", "take", "takes", "took",
                                       "charge", "charges", "charged", "spend", "spent", "is", "was"}))
        --verb;
    const std::size_t amount =
        isOneOf(at(tokens, verb + 1), {"about", "only", "around"}) ? verb + 2 : verb + 1;
    if (verb == 0 || first - verb >= MostWords || !isAmount(amount))
        return;
    if (second == i + 2 && isNumber(at(tokens, i + 1)) && !isSign(first - 2) &&
        first > amount + 1) // "and five for"
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(second),
                      {tokens[i + 1].place, at(tokens, first - 1)});
    if (isAmount(amount))
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                      {tokens[i].place, at(tokens, verb) == "cost" ? "costs" : at(tokens, verb)});
}

// "half a million", "a quarter of a million", "half a dozen", "two and a half hours", "a year and a half"
void spellParts(Tokens& tokens, std::size_t i)
{
    const auto isHalf = [&](std::size_t from) {
        return at(tokens, from) == "and" && at(tokens, from + 1) == "a" && at(tokens, from + 2) == "half";
    };
    if (at(tokens, i) == "three-quarters")
        replace(tokens, i, 1, {"three", "quarters"});
    const std::string& word = at(tokens, i);
    if (word == "half" && isOneOf(at(tokens, i + 1), {"a", "an"})) {
        if (const std::string& scale = at(tokens, i + 2); scale == "million")
            replace(tokens, i, 3, {"five", "hundred", "thousand"});
        else if (scale == "billion")
            replace(tokens, i, 3, {"five", "hundred", "million"});
        else if (scale == "dozen")
            replace(tokens, i, 3, {"six"});
        else if (at(tokens, i + 3) == "of" &&
                 isOneOf(scale,
                         {"cup", "glass", "bowl", "mug", "bottle", "bucket", "teaspoon", "tablespoon",
                          "liter", "litre", "kilo", "kilogram", "pound", "meter", "metre", "gallon", "pint"}))
            replace(tokens, i, 2, {"0.5"}); // "half a cup of sugar"
    } else if (word == "a" && at(tokens, i + 1) == "quarter" && at(tokens, i + 2) == "of" &&
               at(tokens, i + 3) == "a" && at(tokens, i + 4) == "million") {
        replace(tokens, i, 5, {"250", "thousand"});
    } else if (isOneOf(word, {"a", "one", "two", "three"}) && at(tokens, i + 1) == "dozen" &&
               at(tokens, i + 2) != "of") {
        replace(tokens, i, 2, {word == "two" ? "24" : word == "three" ? "36" : "12"});
    } else if (word == "once" && i > 0 && at(tokens, i - 1) == "than" &&
               isOneOf(at(tokens, i + 1), {"a", "an", "per"}) && isUnitOfTime(at(tokens, i + 2))) {
        replace(tokens, i, 1, {"1", "times"}); // "more than once a day"
    } else if (isNumber(word) && isHalf(i + 1)) {
        const int whole = spelledNumber(word);
        replace(tokens, i, 4, {(whole ? std::to_string(whole) : word) + ".5"});
    } else if (isOneOf(word, {"a", "an", "one"}) && isUnitOfTime(at(tokens, i + 1)) && isHalf(i + 2)) {
        const std::string unit = at(tokens, i + 1) + "s";
        replace(tokens, i, 5, {"1.5", unit});
    }
}

// "half past six", "a quarter to nine", "at six thirty"
void spellClock(Tokens& tokens, std::size_t i)
{
    const auto hourAt = [&](std::size_t from) {
        const int spelled = spelledNumber(at(tokens, from));
        const int hour = spelled ? spelled : std::atoi(at(tokens, from).c_str());
        return hour <= 12 && isNumber(at(tokens, from)) ? hour : 0;
    };
    const auto clock = [&](std::size_t count, int hour, int minute) {
        const int before = hour == 1 ? 12 : hour - 1;
        const std::string minutes = std::to_string(minute < 0 ? 60 + minute : minute);
        replace(
            tokens, i, count,
            {std::to_string(minute < 0 ? before : hour) + ":" + (minutes.size() < 2 ? "0" : "") + minutes});
    };
    // "nine in the morning", "ten at night"
    const bool isPartOfDay = hourAt(i) && at(tokens, i + 1) == "in" && at(tokens, i + 2) == "the" &&
                             isOneOf(at(tokens, i + 3), {"morning", "afternoon", "evening"});
    const bool isNight =
        hourAt(i) && at(tokens, i + 1) == "at" && at(tokens, i + 2) == "night" && hourAt(i) > 5;
    const bool isHour =
        i > 0 &&
        (isOneOf(at(tokens, i - 1), {"at", "from", "until", "till", "to", "by", "before", "after", "around",
                                     "about", "between"}) ||
         (i > 2 && at(tokens, i - 1) == "and" && // "two in the morning and one in the evening": pills
          (at(tokens, i - 3) == "between" || hourAt(i - 2) || isOneOf(at(tokens, i - 2), {"a.m.", "p.m."}))));
    const bool isNow = i > 1 && at(tokens, i - 2) == "it" && isOneOf(at(tokens, i - 1), {"is", "was", "'s"});
    if ((isHour || isNow) && (isPartOfDay || isNight)) { // "It was two in the morning"
        const std::string hour = at(tokens, i).find(':') == std::string::npos ? std::to_string(hourAt(i))
                                                                              : at(tokens, i), // "3:42"
            half = at(tokens, i + 3) == "morning" ? "a.m." : "p.m.";
        return replace(tokens, i, isPartOfDay ? 4 : 3, {hour, isNight ? "p.m." : half});
    }
    // "open from nine to five"
    const bool isOpen = std::ranges::any_of(tokens, [](const Token& token) {
        return isOneOf(token.lower,
                       {"free",    "busy",   "open",    "opens",     "opened",    "closed",    "booked",
                        "work",    "works",  "worked",  "hours",     "available", "office",    "shop",
                        "store",   "school", "lunch",   "served",    "dinner",    "breakfast", "visiting",
                        "lessons", "come",   "place",   "training",  "class",     "held",      "comes",
                        "coming",  "arrive", "arrives", "arriving",  "delivered", "home",      "call",
                        "sauna",   "pool",   "kitchen", "reception", "library",   "bar",       "gym"});
    });
    if (isOpen && i > 0 && at(tokens, i - 1) == "from" && hourAt(i) && hourAt(i + 2) &&
        isOneOf(at(tokens, i + 1), {"to", "until", "till"}) && endsPhrase(tokens, i + 3)) {
        const auto timeAt = [&](std::size_t hour) { // "6:30", "6.30" and "six"
            std::string time = at(tokens, hour);
            std::ranges::replace(time, '.', ':');
            return time.find(':') == std::string::npos ? std::to_string(hourAt(hour)) + ":00" : time;
        };
        const std::string first = timeAt(i), last = timeAt(i + 2);
        replace(tokens, i + 2, 1, {last});
        return replace(tokens, i, 1, {first});
    }
    if (i > 0 && isOneOf(at(tokens, i - 1), {"between", "from"}) && hourAt(i) && // "between ten and noon"
        isOneOf(at(tokens, i + 1), {"and", "to", "until"}) &&
        isOneOf(at(tokens, i + 2), {"noon", "midnight"})) {
        tokens[i - 1].lower = "from";
        tokens[i + 1].lower = "to";
        return clock(1, hourAt(i), 0);
    }
    if (isOpen && i > 0 && at(tokens, i - 1) == "between" && hourAt(i) && at(tokens, i + 1) == "and" &&
        hourAt(i + 2) && endsPhrase(tokens, i + 3)) { // "closed for lunch between one and two"
        const bool isMoment =
            std::ranges::any_of(tokens, [](const Token& token) { // "arrives between 10 and 12"
                return isOneOf(token.lower,
                               {"arrive", "arrives", "arriving", "delivered", "come", "comes", "coming",
                                "call", "deliver", "ring", "arrived", "came", "called"});
            });
        if (isMoment) {
            replace(tokens, i + 2, 1, {std::to_string(hourAt(i + 2)), "o'clock"});
            return replace(tokens, i, 1, {std::to_string(hourAt(i)), "o'clock"});
        }
        tokens[i - 1].lower = "from";
        tokens[i + 1].lower = "to";
        replace(tokens, i + 2, 1, {std::to_string(hourAt(i + 2)) + ":00"});
        return clock(1, hourAt(i), 0);
    }
    if (isHour && at(tokens, i) == "half" && hourAt(i + 1) && spelledNumber(at(tokens, i + 1)) &&
        endsPhrase(tokens, i + 2)) // "at half five": half past five
        return clock(2, hourAt(i + 1), 30);
    const std::size_t article = at(tokens, i) == "a" ? 1 : 0;
    const bool isPast = at(tokens, i + article + 1) == "past", isTo = at(tokens, i + article + 1) == "to";
    if (const int hour = hourAt(i + article + 2); hour && (isPast || isTo)) {
        if (at(tokens, i + article) == "quarter" && endsPhrase(tokens, i + article + 3))
            return clock(article + 3, hour, isPast ? 15 : -15);
        if (!article && at(tokens, i) == "half" && isPast)
            return clock(3, hour, 30);
        const int minutes = spelledNumber(at(tokens, i));
        const bool isSaidAsTime = // "It's ten to six", "at five to nine"
            i > 0 &&
            (isOneOf(at(tokens, i - 1), {"at", "until", "till", "before", "after", "by"}) ||
             (i > 1 && isOneOf(at(tokens, i - 1), {"is", "was", "'s"}) && at(tokens, i - 2) == "it"));
        if (!article && minutes > 0 && minutes < 30 && (isPast || (isSaidAsTime && minutes % 5 == 0)) &&
            endsPhrase(tokens, i + 3))
            return clock(3, hour, isPast ? minutes : -minutes);
    }
    const bool isTime =
        i > 0 && isOneOf(at(tokens, i - 1), {"at", "until", "before", "after", "around", "by"});
    if (isTime && spelledNumber(at(tokens, i)) && hourAt(i) && // "at seven tomorrow"
        isOneOf(at(tokens, i + 1), {"tomorrow", "today", "tonight", "yesterday", "this", "every"}))
        return clock(1, hourAt(i), 0);
    const bool isUntil = // "from 7:30 to nine", "stay up until ten at weekends"
        i > 1 && spelledNumber(at(tokens, i)) && hourAt(i) &&
        (i + 1 == tokens.size() || !closedClasses(at(tokens, i + 1)).empty() || !tokens[i + 1].isWord) &&
        !isOneOf(at(tokens, i + 1), {"of", "more", "other", "or", "and", "o'clock"}) &&
        ((isOneOf(at(tokens, i - 1), {"until", "till", "since"}) && i + 1 < tokens.size() &&
          tokens[i + 1].isWord) ||
         (isOneOf(at(tokens, i - 1), {"to", "and"}) && at(tokens, i - 2).find(':') != std::string::npos));
    const bool isInClause = // "Children who arrive after nine must sign in": not nine of them
        isTime && i > 1 && spelledNumber(at(tokens, i)) && hourAt(i) &&
        isOneOf(at(tokens, i + 1), {"must", "should", "will", "can", "may", "cannot", "have", "are", "is",
                                    "were", "was", "need", "do", "does"});
    if (isUntil || isInClause)
        return clock(1, hourAt(i), 0);
    const int minutes = spelledNumber(at(tokens, i + 1));
    if (isTime && spelledNumber(at(tokens, i)) && hourAt(i) && minutes >= 10 && minutes % 5 == 0 &&
        endsPhrase(tokens, i + 2))
        clock(2, hourAt(i), minutes);
}

// "can't make it on Friday": attend
void findComing(Tokens& tokens, std::size_t i)
{
    const bool isAble = i > 0 && isOneOf(at(tokens, i - 1), {"can", "not", "could", "to", "will"});
    if (isAble && at(tokens, i) == "make" && at(tokens, i + 1) == "it" &&
        (i + 2 >= tokens.size() || !tokens[i + 2].isWord ||
         isOneOf(tokens[i + 2].lower,
                 {"on", "to", "at", "tomorrow", "today", "tonight", "this", "next", "before"})))
        replace(tokens, i, 2, {"attend"});
}

// "than I thought", "than we had expected", "than it used to be"
void joinExpectation(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "than" ||
        !isOneOf(at(tokens, i + 1), {"i", "you", "he", "she", "it", "we", "they", "anyone", "everyone"}))
        return;
    std::size_t verb = i + 2;
    while (isOneOf(at(tokens, verb), {"had", "have", "would", "originally", "first", "ever"}))
        ++verb;
    if (at(tokens, verb) == "thought" && isPersonalPronoun(at(tokens, verb + 1)) &&
        at(tokens, verb + 2) == "would") // "harder than I thought it would be"
        leaveOut(tokens, verb + 1, at(tokens, verb + 3) == "be" ? 3 : 2);
    if (isOneOf(at(tokens, verb),
                {"expected", "thought", "imagined", "hoped", "planned", "anticipated", "expect", "think"}) &&
        endsPhrase(tokens, verb + 1) && at(tokens, verb + 1) != "to")
        replace(tokens, i, verb + 1 - i, {"than expected"});
    else if (isOneOf(at(tokens, verb), {"look", "looks", "looked", "seem", "seems", "seemed"}) &&
             endsPhrase(tokens, verb + 1))
        replace(tokens, i, verb + 1 - i, {"than it looks"}); // "heavier than they looked"
    else if (at(tokens, verb) == "used" && at(tokens, verb + 1) == "to" &&
             (at(tokens, verb + 2) == "be" || endsPhrase(tokens, verb + 2)))
        replace(tokens, i, verb + (at(tokens, verb + 2) == "be" ? 3 : 2) - i, {"than before"});
    else if (at(tokens, verb) == "was" && endsPhrase(tokens, verb + 1))
        replace(tokens, i, verb + 1 - i, {"than before"});
}

// "twice as much as I do", "harder than he does": the verb was said already.
void leaveSaidVerbOut(Tokens& tokens, std::size_t i)
{
    static constexpr std::pair<std::string_view, const char*> persons[] = {
        {"i", "me"}, {"he", "him"}, {"she", "her"}, {"we", "us"}, {"they", "them"}, {"you", "you"}};
    const auto person = std::ranges::find(persons, std::string_view(at(tokens, i + 1)),
                                          [](const auto& row) { return row.first; });
    const bool isThen = isOneOf(at(tokens, i + 3), {"last", "yesterday", "before"});
    if (isThen && isOneOf(at(tokens, i), {"as", "than"}) && person != std::end(persons) &&
        isOneOf(at(tokens, i + 2), {"did", "was", "were"})) // "better than you did last week"
        leaveOut(tokens, i + 1, 2);
    else if (isOneOf(at(tokens, i), {"as", "than"}) && person != std::end(persons) &&
             isOneOf(at(tokens, i + 2), {"do", "does", "did"}) && endsPhrase(tokens, i + 3))
        replace(tokens, i + 1, 2, {person->second});
}

// "an hour later than planned" is an hour behind schedule.
void joinSchedule(Tokens& tokens, std::size_t i)
{
    const bool isCompared = isOneOf(at(tokens, i), {"later", "earlier"}) && at(tokens, i + 1) == "than" &&
                            isOneOf(at(tokens, i + 2), {"planned", "scheduled", "expected"}) &&
                            endsPhrase(tokens, i + 3);
    if (!isCompared || (i > 0 && isOneOf(at(tokens, i - 1), {"bit", "little", "much", "lot"})))
        return;
    if (i > 1 && isOneOf(at(tokens, i - 2), {"a", "an"}))
        tokens[i - 2].lower = "one"; // "one hour"
    replace(tokens, i, 3, {at(tokens, i) == "later" ? "behind schedule" : "ahead of schedule"});
}

// "as fast as we could" is "as fast as possible".
void joinPossible(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) == "as" && isOneOf(at(tokens, i + 1), {"i", "you", "he", "she", "it", "we", "they"}) &&
        isOneOf(at(tokens, i + 2), {"can", "could"}) && endsPhrase(tokens, i + 3)) {
        leaveOut(tokens, i + 1, 1); // the capital of "I" would make a name of it
        tokens[i + 1].lower = "possible";
    }
    if (isOneOf(at(tokens, i), {"this", "it"}) && isOneOf(at(tokens, i + 1), {"has", "may", "might"}) &&
        i > 0 &&
        isOneOf(at(tokens, i - 1),
                {"inconvenience", "trouble", "confusion"})) { // "any trouble this has caused"
        std::size_t end = i + 2;
        while (isOneOf(at(tokens, end), {"have", "cause", "caused", "you"}))
            ++end;
        if (end > i + 2 && endsPhrase(tokens, end))
            tokens.erase(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                         tokens.begin() + static_cast<std::ptrdiff_t>(end));
        if (i > 1 && at(tokens, i - 2) == "any")
            tokens[i - 2].lower = "the";
    }
}

// "is in love with", "It was raining cats and dogs"
void sayPlainly(Tokens& tokens, std::size_t i)
{
    const std::string& before = i > 0 ? tokens[i - 1].lower : at(tokens, tokens.size());
    if (at(tokens, i) == "cats" && at(tokens, i + 1) == "and" && at(tokens, i + 2) == "dogs" &&
        before.starts_with("rain"))
        replace(tokens, i, 3, {"heavily"});
    else if (at(tokens, i) == "in" && at(tokens, i + 1) == "love" && at(tokens, i + 2) == "with" &&
             isOneOf(before, {"is", "was", "are", "were", "been", "am", "be"}))
        replace(tokens, i, 3, {"fond", "of"});
}

// "Whoever broke it should pay", "remove whatever is blocking it"
void spellWhoever(Tokens& tokens, std::size_t i)
{
    if (i == 0 && at(tokens, i) == "whoever")
        replace(tokens, i, 1, {"anyone", "who"});
    if (i > 0 && at(tokens, i) == "whatever" && isOneOf(at(tokens, i + 1), {"is", "was", "has", "you", "we"}))
        replace(tokens, i, 1, {"everything", "that"});
}

// "so glad that you came", "so happy to hear that he passed": what one is glad of or hears, no result
bool isContent(const Tokens& tokens, std::size_t so, std::size_t that)
{
    const std::string& feeling = at(tokens, so + 1);
    if (that > so + 2)
        return at(tokens, so + 2) == "to" &&
               isOneOf(at(tokens, that - 1),
                       {"hear", "see", "learn", "know", "find", "say", "read", "think", "discover", "realize",
                        "realise", "believe", "announce", "report", "inform", "tell", "you", "us"});
    if (isOneOf(feeling, {"glad", "sorry", "sure", "certain", "proud", "thankful", "grateful", "pleased",
                          "lucky", "confident", "convinced", "delighted", "honored", "honoured"}))
        return true;
    const std::string& who = at(tokens, that + 1); // "so happy that I cried", but "so happy that you came"
    return isOneOf(feeling, {"happy", "relieved", "surprised", "disappointed", "sad", "afraid", "worried",
                             "excited", "angry", "upset", "shocked", "amazed"}) &&
           so > 1 && who != at(tokens, so - 2) && who != "nobody" &&
           isOneOf(at(tokens, so - 2), {"i", "we", "he", "she", "they", "you"});
}

// "so heavy that I …", "such a good book that I …": "that" tells what came of it.
void findResult(Tokens& tokens, std::size_t i)
{
    const bool isSuch = at(tokens, i) == "such" && isOneOf(at(tokens, i + 1), {"a", "an"});
    const auto isDegree = [&](const std::string& word) {
        return closedClasses(word).empty() || isOneOf(word, {"much", "many", "few", "little"});
    };
    if (!isSuch && !(at(tokens, i) == "so" && isDegree(at(tokens, i + 1)) && at(tokens, i + 1) != "that"))
        return;
    const bool isDenied =
        std::any_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(i), [](const Token& token) {
            return isOneOf(token.lower, {"not", "never", "no"});
        });
    const bool leavesThatOut = // "so quiet you could hear the clock"
        at(tokens, i) == "so" && i > 0 &&
        isOneOf(at(tokens, i - 1), {"was", "were", "is", "are", "am", "felt"}) &&
        isOneOf(at(tokens, i + 2), {"i", "you", "he", "she", "we", "they"}) &&
        isOneOf(at(tokens, i + 3), {"could", "can", "had", "almost", "nearly", "forgot", "fell"});
    if (leavesThatOut)
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 2, {tokens[i + 2].place, "that"});
    constexpr std::size_t Farthest = 6;
    std::size_t that = i + 2;
    while (that < tokens.size() && that <= i + Farthest && tokens[that].isWord && at(tokens, that) != "that")
        ++that;
    const bool isOrder = // "The path is steep, so wear shoes that you can trust"
        at(tokens, i) == "so" && i > 0 && !tokens[i - 1].isWord && that > i + 2 &&
        !isOneOf(at(tokens, i + 1), {"much", "many", "few", "little"}) &&
        !at(tokens, i + 1).ends_with("ly") && !isOneOf(at(tokens, i + 2), {"a", "an"});
    if (isOrder)
        return;
    for (std::size_t said = i + 2; said < that; ++said)
        if (isOneOf(at(tokens, said), {"heard", "hear", "told", "said", "say", "found", "learned", "saw",
                                       "knew", "know", "realized", "thought"}))
            return; // "so happy when I heard that …": what one heard
    const std::string& next = at(tokens, that + 1);
    const bool beginsClause =
        !next.empty() &&
        (closedClasses(next).empty() || std::ranges::any_of(closedClasses(next), [](const auto& known) {
             return known.tag == Tag::Pronoun || known.tag == Tag::Determiner || known.tag == Tag::There;
         }));
    if (at(tokens, that) == "that" && beginsClause && isContent(tokens, i, that))
        tokens[i].lower = "very";
    else if (at(tokens, that) == "that" && beginsClause && !isDenied)
        tokens[that].lower = "to such a degree that";
    if (at(tokens, that) == "to such a degree that" && isOneOf(at(tokens, i + 1), {"much", "many"}) &&
        that > i + 2)
        tokens.erase(tokens.begin() + static_cast<std::ptrdiff_t>(i)); // "so much noise that": much noise
}

// "not so tall as his father", "not as good as it was last year", "as difficult as I expected"
void compareEqually(Tokens& tokens, std::size_t i)
{
    if (i > 1 && at(tokens, i) == "as" && at(tokens, i + 1) == "well" && at(tokens, i + 2) == "as" &&
        at(tokens, i - 2) == "not") // "cannot cook as well as she"
        tokens[i + 1].lower = "skillfully";
    if (i == 0 || at(tokens, i + 2) != "as" ||
        !(closedClasses(at(tokens, i + 1)).empty() || at(tokens, i + 1) == "much"))
        return;
    if (at(tokens, i) == "so" && at(tokens, i - 1) == "not")
        tokens[i].lower = "as";
    if (at(tokens, i) == "as" && at(tokens, i + 3) == "before" && endsPhrase(tokens, i + 4))
        tokens[i + 3].lower = "former-days"; // "not as often as before"
    if (at(tokens, i) != "as" || !isOneOf(at(tokens, i + 3), {"i", "you", "he", "she", "it", "we", "they",
                                                              "everyone", "everybody", "people"}))
        return;
    std::size_t verb = i + 4;
    while (isOneOf(at(tokens, verb), {"had", "have", "would", "first"}))
        ++verb;
    if (isOneOf(at(tokens, verb), {"expected", "thought", "hoped", "imagined"}) &&
        endsPhrase(tokens, verb + 1))
        replace(tokens, i + 2, verb - i - 1, {"as expected"});
    else if (isOneOf(at(tokens, i + 4), {"look", "looks", "looked", "seem", "seems", "seemed"}) &&
             endsPhrase(tokens, i + 5))
        replace(tokens, i + 3, 2, {"appearance"});
    else if (isPersonalPronoun(at(tokens, i + 3)) && endsPart(tokens, i + 5) &&
             isOneOf(at(tokens, i + 4), {"am", "is", "are", "was", "were", "do", "does", "did"}))
        tokens.erase(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 4); // "as old as I am"
    else if (at(tokens, i + 4) == "used" && at(tokens, i + 5) == "to" &&
             (endsPhrase(tokens, i + 6) || at(tokens, i + 6) == "be")) // "as young as he used to be"
        replace(tokens, i + 3, at(tokens, i + 6) == "be" ? 4 : 3, {"former-days"});
    else if (at(tokens, i + 3) == "it" && isOneOf(at(tokens, i + 4), {"was", "is"}) &&
             isOneOf(at(tokens, i + 5), {"last", "yesterday", "before"}))
        replace(tokens, i + 3, 3, {at(tokens, i + 5)});
}

// "with the wrench supplied": the one that came with it
void findSupplied(Tokens& tokens, std::size_t i)
{
    const bool isLast = i + 1 >= tokens.size() || !tokens[i + 1].isWord;
    if (!isOneOf(at(tokens, i), {"supplied", "provided"}) || !isLast)
        return;
    for (std::size_t the = i - std::min<std::size_t>(i, 1); the-- > 0 && i - the <= 4;)
        if (at(tokens, the) == "the" && the > 0 && isOneOf(at(tokens, the - 1), {"with", "using", "use"})) {
            const auto begin = tokens.begin();
            while (isNumber(at(tokens, the + 1))) // "using the four long bolts provided"
                ++the;
            std::rotate(begin + static_cast<std::ptrdiff_t>(the) + 1, begin + static_cast<std::ptrdiff_t>(i),
                        begin + static_cast<std::ptrdiff_t>(i) + 1);
            return;
        }
}

// "came together with his wife": nobody comes together
void joinTogether(Tokens& tokens, std::size_t i)
{
    if (i == 0 || !isOneOf(at(tokens, i), {"together", "along"}) || at(tokens, i + 1) != "with")
        return;
    const std::string& before = tokens[i - 1].lower;
    if (isOneOf(before, {"come", "came", "comes", "coming", "go", "went", "goes", "live", "lives", "lived"}))
        replace(tokens, i, 2, {"together with"});
}

// "make sure that it is off", "since morning"
void sayShorter(Tokens& tokens, std::size_t i)
{
    if (i > 0 && at(tokens, i - 1) == "make" && at(tokens, i) == "sure" && at(tokens, i + 1) == "that")
        tokens.erase(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1);
    if (at(tokens, i) == "since" && isOneOf(at(tokens, i + 1), {"morning", "noon", "midnight", "childhood"}))
        tokens[i].lower = "from";
}

// "you will see the bank on your right": it is there
void findSights(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "you" || !isOneOf(at(tokens, i + 1), {"will", "ll"}) || at(tokens, i + 2) != "see")
        return;
    for (std::size_t side = i + 4; side < tokens.size() && tokens[side].isWord; ++side)
        if (at(tokens, side) == "your" && isOneOf(at(tokens, side - 1), {"on", "to"}) &&
            isOneOf(at(tokens, side + 1), {"left", "right"}))
            tokens[i + 2].lower = "find";
}

// "passengers seated near the exits": they sit there.
void findSeatedPeople(Tokens& tokens, std::size_t i)
{
    if (i > 0 && at(tokens, i) == "seated" &&
        isOneOf(at(tokens, i + 1), {"near", "in", "at", "next", "by", "behind"}) &&
        !isOneOf(at(tokens, i - 1), {"be", "is", "are", "was", "were", "being", "remain", "stay"}))
        replace(tokens, i, 1, {"sitting"});
}

// "No dogs allowed on the beach": they are not allowed there.
void spellProhibition(Tokens& tokens, std::size_t i)
{
    if (i < 2 || i > 4 || at(tokens, 0) != "no" ||
        !isOneOf(at(tokens, i), {"allowed", "permitted", "admitted"}))
        return;
    for (std::size_t other = 1; other < i; ++other)
        if (isOneOf(tokens[other].lower,
                    {"is", "are", "was", "were", "be", "can", "will", "may", "have", "has"}))
            return;
    const std::string done = at(tokens, i);
    replace(tokens, i, 1, {"are", done});
}

// "the first street on the right after the lights": the side, not "right after"
void findSideBeforeAfter(Tokens& tokens, std::size_t i)
{
    if (i > 1 && at(tokens, i) == "right" && at(tokens, i - 1) == "the" &&
        isOneOf(at(tokens, i - 2), {"on", "to"}) && isOneOf(at(tokens, i + 1), {"after", "before"}))
        replace(tokens, i, 1, {"right side"});
}

// "at the neighbour's": at home there
void findHomes(Tokens& tokens, std::size_t i)
{
    const bool isAlone = i + 1 >= tokens.size() || !tokens[i + 1].isWord ||
                         isOneOf(tokens[i + 1].lower,
                                 {"for",  "on",      "in",       "before",    "after", "when", "until", "and",
                                  "last", "tonight", "tomorrow", "yesterday", "with",  "at",   "is",    "was",
                                  "this", "next",    "as",       "because",   "so",    "but",  "if"});
    if (i < 2 || at(tokens, i) != "'s" || !isAlone ||
        !(isGivenName(at(tokens, i - 1)) ||
          isOneOf(at(tokens, i - 1),
                  {"neighbor", "neighbour", "friend", "grandma", "grandpa",     "boyfriend",  "girlfriend",
                   "uncle",    "aunt",      "auntie", "cousin",  "colleague",   "mum",        "mom",
                   "dad",      "nan",       "granny", "gran",    "grandmother", "grandfather"})))
        return;
    const std::size_t joint =
        i - (i > 2 && isOneOf(at(tokens, i - 2), {"the", "a", "my", "his", "her", "our"}) ? 3 : 2);
    const bool isCompared =
        joint > 0 && isOneOf(at(tokens, joint - 1),
                             {"different", "similar", "identical", "equal", "close", "compared", "next"});
    if (!isCompared && isOneOf(at(tokens, joint), {"at", "to", "from", "by"}))
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1, {tokens[i].place, "house"});
}

} // namespace

void simplifySayings(Tokens& tokens)
{
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        joinPlease(tokens, i);
        countOne(tokens, i);
        repeatVerbOfAmount(tokens, i);
        spellParts(tokens, i);
        spellClock(tokens, i);
        findComing(tokens, i);
        joinExpectation(tokens, i);
        leaveSaidVerbOut(tokens, i);
        joinSchedule(tokens, i);
        joinPossible(tokens, i);
        sayPlainly(tokens, i);
        spellWhoever(tokens, i);
        findResult(tokens, i);
        compareEqually(tokens, i);
        findSupplied(tokens, i);
        joinTogether(tokens, i);
        sayShorter(tokens, i);
        findSights(tokens, i);
        findSideBeforeAfter(tokens, i);
        spellProhibition(tokens, i);
        findSeatedPeople(tokens, i);
        findHomes(tokens, i);
    }
}

} // namespace translation
