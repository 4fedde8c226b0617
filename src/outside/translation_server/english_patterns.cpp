/*
 * Rewrites a tokenised English sentence in place, turning idioms into plainer wording that says
 * the same. simplifyPatterns walks the tokens from left to right and at each place hands them to
 * one helper after another; a helper that does not find its pattern there leaves them as they
 * were. A helper that does find it changes the lowercase text, leaves tokens out, inserts new ones
 * or moves a run of them. The token list is the state they share, so later helpers and later
 * places see what earlier ones wrote.
 */
#include "outside/translation_server/english_patterns.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <initializer_list>

namespace translation {

namespace {

bool isActor(const std::string& word)
{
    // "there" counts as well, so "It looks like there is a leak" is taken for a clause at once.
    return isOneOf(word, {"i", "you", "he", "she", "it", "we", "they", "there", "someone", "somebody",
                          "everyone", "everybody", "nobody", "something", "nothing"});
}

bool isFinite(const std::string& word)
{
    // Contractions such as "'ll" stand here as words of their own.
    return isOneOf(word, {"is",   "are", "was", "were", "has", "have", "had", "will", "would", "can", "could",
                          "does", "do",  "did", "'s",   "'re", "'ve",  "'ll", "may",  "might", "must"});
}

bool endsPhrase(const Tokens& tokens, std::size_t i)
{
    // The end of the list counts as an end, which lets callers ask about places well behind i
    // without a check of their own.
    return i >= tokens.size() || !tokens[i].isWord ||
           isOneOf(tokens[i].lower, {"and", "but", "or", "so", "because", "when", "if", "before", "after"});
}

// Whether a clause begins here, not a mere noun: "we are lost", "the shop has closed"
bool beginsClause(const Tokens& tokens, std::size_t i)
{
    // A pronoun with a word behind it is enough. With nothing after it, as in "It looks like it",
    // it is a mere object.
    if (isActor(at(tokens, i)))
        return !endsPhrase(tokens, i + 1);
    // Looks at the four tokens behind i and stops sooner where the phrase ends. In "the shop has
    // closed" the search finds "has" at i + 2; "a good idea" has no such verb and stays a noun.
    constexpr std::size_t LongestSubject = 5;
    for (std::size_t verb = i + 1; verb < i + LongestSubject && !endsPhrase(tokens, verb); ++verb)
        if (isFinite(at(tokens, verb)))
            return true;
    return false;
}

// "It looks like we are lost", "It sounds as if the train is late": it seems that …
void findSeeming(Tokens& tokens, std::size_t i)
{
    // The tense is kept: present verbs turn into "seems", past ones into "seemed".
    static constexpr std::pair<std::string_view, const char*> verbs[] = {{"looks", "seems"},
                                                                         {"seems", "seems"},
                                                                         {"sounds", "seems"},
                                                                         {"looked", "seemed"},
                                                                         {"seemed", "seemed"}};
    const auto verb = std::ranges::find(verbs, std::string_view(at(tokens, i + 1)),
                                        [](const auto& row) { return row.first; });
    // like and asIf count the tokens that the joint takes up, 1 for "like" and 2 for "as if", so
    // the clause has to begin at i + 2 + like + asIf. Both look at i + 2, so at most one of them
    // is above zero.
    const std::size_t like = at(tokens, i + 2) == "like" ? 1 : 0;
    const std::size_t asIf =
        at(tokens, i + 2) == "as" && isOneOf(at(tokens, i + 3), {"if", "though"}) ? 2 : 0;
    // One of the two counts must be above zero from here on: the last line subtracts 1 from their
    // sum, which would wrap round as an unsigned number.
    if (at(tokens, i) != "it" || verb == std::end(verbs) || !(like || asIf) ||
        !beginsClause(tokens, i + 2 + like + asIf))
        return;
    tokens[i + 1].lower = verb->second;
    // The first token of the joint turns into "that". After "like" nothing else is left to remove;
    // after "as if" the "if" goes.
    tokens[i + 2].lower = "that";
    leaveOut(tokens, i + 3, like + asIf - 1);
}

// "It started to snow", "It has begun to rain"
void findWeather(Tokens& tokens, std::size_t i)
{
    static constexpr std::pair<std::string_view, const char*> weather[] = {{"rain", "raining"},
                                                                           {"snow", "snowing"}};
    const auto falls = std::ranges::find(weather, std::string_view(at(tokens, i + 2)),
                                         [](const auto& row) { return row.first; });
    if (falls != std::end(weather) && at(tokens, i + 1) == "to" &&
        isOneOf(at(tokens, i), {"start", "starts", "started", "starting", "begin", "begins", "began", "begun",
                                "beginning"})) {
        // The weather is renamed before "to" goes, since it stands one place further forward
        // afterwards. "started to snow" ends as "started snowing".
        tokens[i + 2].lower = falls->second;
        leaveOut(tokens, i + 1, 1);
    }
}

// "speaks English as well as her teacher": with equal skill, not "and"
void findSkill(Tokens& tokens, std::size_t i)
{
    const bool isPair =
        i > 0 && at(tokens, i) == "as" && at(tokens, i + 1) == "well" && at(tokens, i + 2) == "as";
    // One noun has to follow the possessive, and then the phrase has to end: the teacher is at i +
    // 4 and the end at i + 5. "as well as her old teacher" is left alone.
    const bool isSomebody =
        isOneOf(at(tokens, i + 3), {"my", "your", "his", "her", "our", "their"}) && endsPhrase(tokens, i + 5);
    const auto isSkill = [](const Token& token) {
        return isOneOf(token.lower, {"speak", "speaks", "spoke",  "cook",  "cooks", "cooked", "sing",
                                     "sings", "sang",   "play",   "plays", "dance", "dances", "swim",
                                     "swims", "write",  "writes", "draw",  "draws", "drive",  "drives",
                                     "paint", "paints", "ski",    "skis",  "skate", "skates"});
    };
    // The verb of skill may stand anywhere before, so "speaks" counts across its object "English".
    // Without one, as in "She invited me as well as her teacher", the words mean "and" and stay.
    if (isPair && isSomebody &&
        std::any_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(i), isSkill))
        tokens[i + 1].lower = "skillfully";
}

// "take an umbrella with you": the one who takes it needs no mention.
void leaveCompanionOut(Tokens& tokens, std::size_t i)
{
    // The pronoun has to end the phrase, for "with her sister" tells of somebody else.
    const bool isSelf = at(tokens, i) == "with" && endsPhrase(tokens, i + 2) &&
                        isOneOf(at(tokens, i + 1), {"you", "me", "him", "her", "us", "them"});
    if (!isSelf || i < 2)
        return;
    constexpr std::size_t Farthest = 5;
    // verb is lowered before the body runs, so the search begins at i - 2, which leaves room for
    // the thing taken, and goes back to i - 5 at the farthest. In "take an umbrella with you" i is
    // 3 and "take" is found at 0.
    for (std::size_t verb = i - 1; verb-- > 0 && i - verb <= Farthest;)
        if (isOneOf(at(tokens, verb), {"take", "takes", "took", "taken", "taking"})) {
            // Leaving out comes first, as inserting before i would move "with" one place on. The
            // result is "take along an umbrella".
            leaveOut(tokens, i, 2);
            tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(verb) + 1,
                          {tokens[verb].place, "along"});
            return;
        }
}

// "longer than it was last year": longer than last year
void compareWithTime(Tokens& tokens, std::size_t i)
{
    const bool isSame = at(tokens, i) == "than" &&
                        isOneOf(at(tokens, i + 1), {"it", "they", "he", "she", "i", "we"}) &&
                        isOneOf(at(tokens, i + 2), {"was", "were", "is", "are", "did"});
    if (!isSame)
        return;
    const std::string& time = at(tokens, i + 3);
    // A word of time right behind the verb lets "it was" go. In "than it was ten years ago" a
    // number stands there instead, so the second branch looks for "ago" in the rest of the tokens.
    if (isOneOf(time, {"last", "yesterday", "before", "in", "when"}) && time != "when")
        leaveOut(tokens, i + 1, 2);
    else if (std::ranges::any_of(tokens.begin() + static_cast<std::ptrdiff_t>(i), tokens.end(),
                                 [](const Token& token) { return token.lower == "ago"; }))
        leaveOut(tokens, i + 1, 2);
}

// "It has been three years since he died": three years have passed.
void countSince(Tokens& tokens, std::size_t i)
{
    // The count begins at i + 3 after "it has been" and at i + 2 after "it is".
    const std::size_t number = i + (at(tokens, i + 1) == "has" ? 3 : 2);
    const bool isSpan = at(tokens, i) == "it" && isOneOf(at(tokens, i + 1), {"is", "has", "'s"}) &&
                        (number == i + 2 || at(tokens, i + 2) == "been");
    // "since" may stand one to four tokens behind number, and the unit is the token right before
    // it. In "It has been three years since he died" number is 3, since is 5 and the unit is
    // "years".
    std::size_t since = number + 1;
    while (since < tokens.size() && since < number + 4 && at(tokens, since) != "since")
        ++since;
    const std::string& unit = at(tokens, since - 1);
    if (!isSpan || at(tokens, since) != "since" ||
        !isOneOf(unit, {"years", "months", "weeks", "days", "hours", "year", "month", "week"}))
        return;
    // The article counts as a number when the unit follows it directly; "a few years" keeps its
    // "a".
    if (isOneOf(at(tokens, number), {"a", "an"}) && since == number + 2) // 1年
        tokens[number].lower = "one";
    // The insertion comes before the removal in front of it, which would shift since. What remains
    // is "three years have elapsed since he died".
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(since),
                  {{tokens[since - 1].place, "have"}, {tokens[since - 1].place, "elapsed"}});
    leaveOut(tokens, i, number - i);
}

// "Either you or I have to go": the "or" says it.
void leaveEitherOut(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "either" ||
        isOneOf(at(tokens, i + 1), {"of", "side", "party", "way", "end", "one", "you"}))
        return;
    const auto begin = tokens.begin() + static_cast<std::ptrdiff_t>(i);
    // The search stops at the first mark, so an "or" behind a comma does not count and "either"
    // stays.
    const auto joint = std::find_if(begin + 1, tokens.end(),
                                    [](const Token& token) { return !token.isWord || token.lower == "or"; });
    const bool areDeeds = // "We can either eat here or find something": the grammar needs to know it
        i > 1 && isOneOf(at(tokens, i - 1), {"can", "could", "may", "must", "will"});
    if (joint != tokens.end() && joint->lower == "or" && joint - begin > 1 && !areDeeds)
        leaveOut(tokens, i, 1);
}

// "I was made to wait": forced. "He got his son to help": had his son help.
void findForced(Tokens& tokens, std::size_t i)
{
    // The pronoun two places back makes sure that a person is meant: "The cake was made to order"
    // keeps its "made".
    if (i > 1 && at(tokens, i) == "made" && at(tokens, i + 1) == "to" &&
        isOneOf(at(tokens, i - 1), {"was", "were", "am", "are"}) &&
        isOneOf(at(tokens, i - 2), {"i", "he", "she", "we", "they", "you"}))
        tokens[i].lower = "forced";
    if (!isOneOf(at(tokens, i), {"get", "got", "gets"}) ||
        !isOneOf(at(tokens, i + 1),
                 {"my", "your", "his", "her", "our", "their", "me", "him", "them", "someone"}))
        return;
    // A pronoun is the whole person, so "to" is expected at i + 2. A possessive needs one noun
    // after it, which puts "to" at i + 3.
    const std::size_t to = i + (isOneOf(at(tokens, i + 1), {"me", "him", "them", "someone"}) ? 2 : 3);
    // An article or "my" behind "to" tells of a direction, as in "got him to the station", and
    // nothing is changed.
    if (at(tokens, to) != "to" || endsPhrase(tokens, to + 1) ||
        isOneOf(at(tokens, to + 1), {"the", "a", "my"}))
        return;
    // The tense moves into "have": "got his son to help" becomes "had his son help".
    tokens[i].lower = at(tokens, i) == "got" ? "had" : at(tokens, i) == "gets" ? "has" : "have";
    leaveOut(tokens, to, 1);
}

// "what kind of music": what music
void askKind(Tokens& tokens, std::size_t i)
{
    // A phrase that ends at "of" is left alone, since nothing but "what" would remain of it.
    if (at(tokens, i) == "what" && isOneOf(at(tokens, i + 1), {"kind", "sort", "type", "kinds", "sorts"}) &&
        at(tokens, i + 2) == "of" && !endsPhrase(tokens, i + 3))
        leaveOut(tokens, i + 1, 2);
}

// "It was careless of him to leave it open": he carelessly left it open.
void tellHowItWas(Tokens& tokens, std::size_t i)
{
    static constexpr std::pair<std::string_view, const char*> manners[] = {
        {"kind", "kindly-enough"},  {"nice", "kindly-enough"},  {"good", "kindly-enough"},
        {"generous", "generously"}, {"careless", "carelessly"}, {"stupid", "foolishly"},
        {"foolish", "foolishly"},   {"silly", "foolishly"},     {"clever", "cleverly"},
        {"wise", "wisely"},         {"brave", "bravely"},       {"rude", "rudely"}};
    static constexpr std::pair<std::string_view, const char*> actors[] = {
        {"him", "he"}, {"her", "she"}, {"them", "they"}, {"me", "i"}, {"us", "we"}};
    // Looks up the token at a place in either table. Without a matching row the result is the
    // table's end, so it must be compared with that before it is read.
    const auto find = [&](const auto& rows, std::size_t place) {
        return std::ranges::find(rows, std::string_view(at(tokens, place)),
                                 [](const auto& row) { return row.first; });
    };
    // A word of degree pushes the adjective one place on. The rest is counted from quality: "of"
    // at + 1, the person at + 2 and "to" at + 3.
    const std::size_t quality = i + (isOneOf(at(tokens, i + 2), {"very", "so", "really"}) ? 3 : 2);
    const auto manner = find(manners, quality);
    const auto actor = find(actors, quality + 2);
    if (at(tokens, i) != "it" || !isOneOf(at(tokens, i + 1), {"was", "is"}) || manner == std::end(manners) ||
        at(tokens, quality + 1) != "of" || actor == std::end(actors) || at(tokens, quality + 3) != "to")
        return;
    tokens[i].lower = actor->second;
    // "did" carries the past, because the deed behind "to" stays in its base form: "It was
    // careless of him to leave" becomes "he did carelessly leave".
    tokens[i + 1].lower = at(tokens, i + 1) == "was" ? "did" : "do";
    tokens[i + 2].lower = manner->second;
    // Removes what lies between the manner and the deed. With quality at i + 2 these are three
    // tokens, "of him to". With "very" in front the manner has overwritten "very", and four go,
    // "careless of him to".
    leaveOut(tokens, i + 3, quality + 1 - i);
}

// "There are few people", "has little time": hardly any. "a few", "a little boy" are something else.
void findScarcity(Tokens& tokens, std::size_t i)
{
    // Once "very" is gone, i stands on "few" or "little", and the tests below go on with it in the
    // same call.
    if (at(tokens, i) == "very" && isOneOf(at(tokens, i + 1), {"few", "little"}) &&
        !endsPhrase(tokens, i + 2))
        leaveOut(tokens, i, 1); // "very few shops"
    // The verb has to stand directly before; "a few" and "a little" fail here because the article
    // comes between.
    const bool isSaid =
        i > 0 && isOneOf(at(tokens, i - 1), {"have", "has", "had", "is", "are", "was", "were", "be", "been"});
    // "little" may also mean small, so the noun behind it must be one of these: "has little money"
    // matches, "has little sisters" does not.
    const bool isLittle =
        at(tokens, i) == "little" &&
        isOneOf(at(tokens, i + 1), {"time",     "money",      "milk",        "water",   "food",  "hope",
                                    "interest", "rain",       "snow",        "space",   "room",  "doubt",
                                    "chance",   "experience", "difference",  "traffic", "sugar", "salt",
                                    "patience", "evidence",   "information", "sleep"});
    const bool isFew = at(tokens, i) == "few" && !endsPhrase(tokens, i + 1) && at(tokens, i + 1) != "of" &&
                       at(tokens, i + 1) != "in";
    if (!isSaid || !(isLittle || isFew))
        return;
    // The insertion pushes "few" to i + 1, where it is overwritten: "There are few people" becomes
    // "There are hardly any people".
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i), {tokens[i].place, "hardly"});
    tokens[i + 1].lower = "any";
}

// "Why are you so late?", "Why is it so cold in here?": the question has it already.
void askWhy(Tokens& tokens, std::size_t i)
{
    // The subject has to be a single token, since "so" is expected at i + 3. Something must follow
    // "so", or it is the answer asked for and stays.
    if (at(tokens, i) == "why" && isOneOf(at(tokens, i + 1), {"are", "is", "was", "were"}) &&
        at(tokens, i + 3) == "so" && !endsPhrase(tokens, i + 4))
        leaveOut(tokens, i + 3, 1);
    // Holds in any sentence, with "why" or without: a closing "in here" becomes "here".
    if (at(tokens, i) == "in" && at(tokens, i + 1) == "here" && endsPhrase(tokens, i + 2))
        leaveOut(tokens, i, 1);
    if (at(tokens, i) == "far" && at(tokens, i + 1) == "is" && at(tokens, i + 2) == "it" &&
        at(tokens, i + 3) == "from" && at(tokens, i + 4) == "here" && at(tokens, i + 5) == "to")
        leaveOut(tokens, i + 3, 2); // "How far is it from here to the station?"
}

// "a table for two", "a reservation for four": so many people
void countGuests(Tokens& tokens, std::size_t i)
{
    // The article, a word of booking somewhere in the sentence and a number from 1 to 12 are all
    // needed to read an hour. "a table for seven" fails at the article and counts guests.
    const bool isHour = // "Shall I book the table for seven?": the one that is known, at seven o'clock
        i > 1 && at(tokens, i) == "for" && at(tokens, i - 2) == "the" &&
        spelledNumber(at(tokens, i + 1)) > 0 && spelledNumber(at(tokens, i + 1)) <= 12 &&
        endsPhrase(tokens, i + 2) && isOneOf(at(tokens, i - 1), {"table", "room", "booking"}) &&
        std::ranges::any_of(tokens, [](const Token& token) {
            return isOneOf(token.lower, {"book", "booked", "reserve", "reserved", "booking"});
        });
    // "seven" is written as "7:00", and the branch for guests is skipped, so no "people" follows.
    // Otherwise numbers from 2 on get the word: "a table for two people".
    if (isHour)
        tokens[i + 1].lower = std::to_string(spelledNumber(at(tokens, i + 1))) + ":00";
    else if (i > 0 && at(tokens, i) == "for" && spelledNumber(at(tokens, i + 1)) > 1 &&
             endsPhrase(tokens, i + 2) &&
             isOneOf(at(tokens, i - 1), {"table", "reservation", "room", "dinner", "lunch", "booking"}))
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 2, {tokens[i + 1].place, "people"});
}

// "It's no use crying": crying is useless.
void findUselessness(Tokens& tokens, std::size_t i)
{
    const std::size_t deed = i + 4;
    if (at(tokens, i) != "it" || at(tokens, i + 1) != "is" || at(tokens, i + 2) != "no" ||
        !isOneOf(at(tokens, i + 3), {"use", "good"}) || !at(tokens, deed).ends_with("ing"))
        return;
    // Finds where the deed with its objects ends, at a mark or a joining word. In "It is no use
    // crying over it" deed is 4 and end is 7.
    std::size_t end = deed;
    while (end < tokens.size() && tokens[end].isWord &&
           !isOneOf(tokens[end].lower, {"when", "if", "because", "until", "unless", "but"}))
        ++end;
    const Range place = tokens[i + 1].place;
    // The insertion comes first, so that removing the four opening tokens cannot shift end.
    // "crying over it is quite useless" remains, where "quite useless" is a single token.
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(end),
                  {{place, "is"}, {place, "quite useless"}});
    leaveOut(tokens, i, 4);
}

// "bigger"; empty for long words, which take "more"
std::string comparativeOf(const std::string& quality)
{
    static constexpr std::string_view vowels = "aeiou";
    // Counts letters from the end, 1 being the last, and answers false where the word is too
    // short.
    const auto isVowel = [&](std::size_t fromEnd) {
        return quality.size() >= fromEnd && vowels.find(quality[quality.size() - fromEnd]) != vowels.npos;
    };
    // Length decides in place of syllables: "clever" with 6 letters gets an ending, "expensive"
    // with 9 gives an empty result. Words of fewer than three letters are refused too.
    constexpr std::size_t Longest = 6;
    if (quality.size() > Longest || quality.size() < 3)
        return {};
    if (quality.ends_with('e'))
        return quality + "r";
    if (quality.ends_with('y'))
        return quality.substr(0, quality.size() - 1) + "ier";
    // A single vowel between two consonants doubles the last letter: "big" gives "bigger". "deep"
    // has two vowels and "cold" two consonants at the end, so they take a plain "er", as does
    // "slow" by the exception for w.
    const bool isDoubled = !isVowel(1) && isVowel(2) && !isVowel(3) && !quality.ends_with('w');
    return quality + (isDoubled ? std::string(1, quality.back()) : "") + "er";
}

// "I'll call you back later": the verb is "call back".
void joinCallBack(Tokens& tokens, std::size_t i)
{
    // Only the text is swapped, so both tokens keep their places: "call you back" reads "call back
    // you".
    if (isOneOf(at(tokens, i), {"call", "calls", "called", "calling"}) && at(tokens, i + 2) == "back" &&
        isOneOf(at(tokens, i + 1), {"me", "you", "him", "her", "us", "them"}))
        std::swap(tokens[i + 1].lower, tokens[i + 2].lower);
}

// "twice as big as that": two times bigger
void findMultiple(Tokens& tokens, std::size_t i)
{
    const bool isTwice = at(tokens, i) == "twice";
    // The first "as" stands at i + 1 after "twice" and at i + 2 after "three times".
    const std::size_t as = i + (isTwice ? 1 : 2);
    const bool isMultiple = isTwice || (spelledNumber(at(tokens, i)) > 1 && at(tokens, i + 1) == "times");
    const bool isAlone = endsPhrase(tokens, as + 2) && at(tokens, as + 2) != "as"; // "It's twice as big"
    // "many" and "much" ask for an amount and are left alone, as is a second "as" with nothing
    // behind it.
    if (!isMultiple || at(tokens, as) != "as" || !(isAlone || at(tokens, as + 2) == "as") ||
        isOneOf(at(tokens, as + 1), {"many", "much"}) || (!isAlone && endsPhrase(tokens, as + 3)))
        return;
    const std::string compared = comparativeOf(at(tokens, as + 1));
    if (!isAlone)
        tokens[as + 2].lower = "than";
    // Without a comparative of its own the quality takes "more" in place of "as": "three times
    // more expensive than". Otherwise it gets its ending and the "as" goes.
    if (compared.empty()) {
        tokens[as].lower = "more";
    } else {
        tokens[as + 1].lower = compared;
        leaveOut(tokens, as, 1);
    }
    // Done last, because the insertion would shift as. "twice as big as that" ends as "two times
    // bigger than that".
    if (isTwice) {
        tokens[i].lower = "two";
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1, {tokens[i].place, "times"});
    }
}

// "at nine last night", "at six tomorrow"
void findHour(Tokens& tokens, std::size_t i)
{
    // "five to seven" is a time in itself, so a number behind "to" rules the full hour out.
    const bool isBeforeDay =
        isOneOf(at(tokens, i + 2), {"last", "yesterday", "this", "next", "every", "sharp"}) ||
        (at(tokens, i + 2) == "to" &&
         !spelledNumber(at(tokens, i + 3)) && // "got up at five to catch the train"
         !endsPhrase(tokens, i + 3));
    // Without "at" in front hour is 0, which the range test refuses. "at nine last night" becomes
    // "at 9:00 last night".
    if (const int hour = at(tokens, i) == "at" ? spelledNumber(at(tokens, i + 1)) : 0;
        hour > 0 && hour <= 12 && isBeforeDay)
        tokens[i + 1].lower = std::to_string(hour) + ":00";
}

// "There is not enough memory to open the file": for what it is missing comes first.
void findMissingMeans(Tokens& tokens, std::size_t i)
{
    // No word may stand before "there": the part that is moved forward lands at i, which has to be
    // the beginning of a clause.
    if (at(tokens, i) != "there" || !isOneOf(at(tokens, i + 1), {"is", "was", "are", "were"}) ||
        at(tokens, i + 2) != "not" || at(tokens, i + 3) != "enough" || (i > 0 && tokens[i - 1].isWord))
        return;
    // end is the first mark behind, and to is the first "to" before it, or end when there is none.
    std::size_t to = i + 3, end = i + 3;
    while (end < tokens.size() && tokens[end].isWord)
        ++end;
    while (to < end && tokens[to].lower != "to")
        ++to;
    // Asks for at least one word behind "to" and one between "enough" and "to". The nouns listed
    // take a "to" of their own, as in "enough time to eat", and the order stays.
    if (to + 2 > end || to < i + 5 ||
        isOneOf(at(tokens, to - 1),
                {"time",   "reason", "need",   "way",   "point", "chance",  "opportunity", "room",
                 "plan",   "plans",  "right",  "place", "one",   "nothing", "thing",       "anything",
                 "access", "damage", "answer", "limit", "due",   "going",   "close",       "next"}))
        return;
    const auto begin = tokens.begin();
    // Moves everything from "to" on before "there". In "There is not enough memory to open the
    // file" to is 5 and end is 9, so four tokens come first and the comma goes to 4.
    std::rotate(begin + static_cast<std::ptrdiff_t>(i), begin + static_cast<std::ptrdiff_t>(to),
                begin + static_cast<std::ptrdiff_t>(end));
    const std::size_t joint = i + end - to;
    // The loop meets "there" again behind this comma, but finds no "to" before the next mark and
    // changes nothing more.
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(joint), {tokens[joint].place, ",", false});
}

// The verb of which this is the past; empty when it is none.
std::string presentOf(const std::string& past)
{
    // "be" is answered before the readings are asked; for other words the first verb reading in
    // the past form decides.
    if (isOneOf(past, {"was", "were"}))
        return "be";
    for (const EnglishReading& reading : readingsOf(past))
        if (reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Past)
            return reading.lemma;
    return {};
}

// "I'd rather you came tomorrow": I want you to come. "It's time we left": we should leave.
void findWishes(Tokens& tokens, std::size_t i)
{
    const bool isWish = at(tokens, i) == "would" && at(tokens, i + 1) == "rather";
    const std::size_t high = isOneOf(at(tokens, i + 2), {"high", "about"}) ? 1 : 0;
    const bool isTime =
        at(tokens, i) == "it" && at(tokens, i + 1) == "is" && at(tokens, i + 2 + high) == "time";
    // The person stands at i + 2 after "would rather", at i + 3 after "it is time" and at i + 4
    // when "high" or "about" comes between.
    const std::size_t actor = i + (isWish ? 2 : 3 + high);
    if (!(isWish || isTime) || !isActor(at(tokens, actor)))
        return;
    const bool isDenied = at(tokens, actor + 1) == "did" && at(tokens, actor + 2) == "not";
    const std::size_t verb = actor + (isDenied ? 3 : 1);
    // After "did not" the verb is in its base form already and is taken as it is. Otherwise it has
    // to be a known past form, or the sentence is left alone.
    const std::string deed = isDenied ? at(tokens, verb) : presentOf(at(tokens, verb));
    if (deed.empty())
        return;
    const std::string& someone = at(tokens, actor);
    const std::string other = someone == "i"      ? "me"
                              : someone == "he"   ? "him"
                              : someone == "she"  ? "her"
                              : someone == "we"   ? "us"
                              : someone == "they" ? "them"
                                                  : someone;
    // The verb is rewritten while its index still holds, as replace() may change the number of
    // tokens before it. "would rather you came" becomes "want you to come", and "it is time we
    // left" becomes "we should before-long-now leave".
    tokens[verb].lower = deed;
    if (isTime)
        replace(tokens, i, verb - i, {someone, "should", "before-long-now"});
    else if (isDenied)
        replace(tokens, i, verb - i, {"do", "not", "want", other, "to"});
    else
        replace(tokens, i, verb - i, {"want", other, "to"});
}

// "I'm never drinking again": will never drink, 二度と
void findLastTime(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "never")
        return;
    // Stops at a mark or a joining word, so an "again" of the next clause does not count.
    std::size_t again = i + 1;
    while (again < tokens.size() && tokens[again].isWord && tokens[again].lower != "again" &&
           !isOneOf(tokens[again].lower, {"and", "but", "because", "if", "when"}))
        ++again;
    if (at(tokens, again) != "again")
        return;
    tokens[again].lower = "not-once-more";
    // The iterator is compared below with the end from another call, so readingsOf has to give the
    // same lasting list for the same word both times.
    const auto deed =
        std::ranges::find(readingsOf(at(tokens, i + 1)), EnglishForm::Ing, &EnglishReading::form);
    // "am never drinking" becomes "will never drink". In "will never drink again" the verb is
    // right already, and "again" alone is rewritten.
    if (i > 0 && isOneOf(at(tokens, i - 1), {"is", "are", "am"}) &&
        deed != readingsOf(at(tokens, i + 1)).end()) {
        tokens[i - 1].lower = "will";
        tokens[i + 1].lower = deed->lemma;
    }
}

} // namespace

void simplifyPatterns(Tokens& tokens)
{
    // The size is read anew at each step, since helpers add and remove tokens. Going from left to
    // right lets one pattern prepare another: in "twice as big as it was last year" findMultiple
    // writes "than", and compareWithTime drops "it was" when i gets there.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        findSeeming(tokens, i);
        findWeather(tokens, i);
        findSkill(tokens, i);
        leaveCompanionOut(tokens, i);
        compareWithTime(tokens, i);
        countSince(tokens, i);
        leaveEitherOut(tokens, i);
        findForced(tokens, i);
        askKind(tokens, i);
        tellHowItWas(tokens, i);
        findHour(tokens, i);
        findScarcity(tokens, i);
        askWhy(tokens, i);
        countGuests(tokens, i);
        findUselessness(tokens, i);
        findMultiple(tokens, i);
        findMissingMeans(tokens, i);
        joinCallBack(tokens, i);
        findWishes(tokens, i);
        findLastTime(tokens, i);
    }
}

} // namespace translation
