/*
 * Rewrites turns of phrase in a list of English tokens into plainer wording, in place. Each rule
 * compares the lower-case words around one position with fixed lists and leaves the tokens alone
 * when something does not fit. simplifyTurns() first runs three rules that need the whole question
 * or exclamation, then goes through the positions and tries the others at each one in a fixed
 * order, so a rule sees what earlier ones wrote. Rules look several words ahead without checking
 * the size and rely on at() and endsPhrase() to answer behind the end. sayWhatDeedsMake() is an
 * entry of its own.
 */
#include "outside/translation_server/english_turns.h"

#include "outside/translation_server/ej_grammar.h"
#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

// "her" is in this list and also in that of isSomebody(), so a rule that must tell "her dog" from
// "saw her" has to look at the next word.
bool isOwner(const std::string& word)
{
    return isOneOf(word, {"my", "your", "his", "her", "our", "their"});
}

// The end of the list, a sign, and a word that opens another clause all count as the end of a
// phrase. Rules use it to make sure that nothing more belongs to the words they change.
bool endsPhrase(const Tokens& tokens, std::size_t i)
{
    return i >= tokens.size() || !tokens[i].isWord ||
           isOneOf(tokens[i].lower, {"and", "but", "or", "so", "because", "when", "if", "before", "after",
                                     "while", "until", "that", "who", "which"});
}

// "gone", "told", "wanted", but not "go", "need" and "come"
bool isOnlyParticiple(const std::string& word)
{
    if (isOneOf(word, {"been", "had", "done", "wanted", "started", "added", "ended", "needed", "loaded"}))
        return true;
    // These either only look like regular forms, such as "speed", or are the same in the present,
    // such as "put". They must be sorted out before the test for "ed".
    if (isOneOf(word,
                {"need", "feed", "speed", "breed", "succeed", "proceed", "exceed", "come", "become", "run",
                 "put",  "cut",  "let",   "set",   "hit",     "hurt",    "shut",   "read", "cost",   "quit"}))
        return false;
    if (word.size() > 4 && word.ends_with("ed"))
        return true;
    // What is left are irregular forms. "gone" passes, because its lemma "go" is another word and
    // the participle made from it does not end in "ed".
    return std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Participle &&
               reading.lemma != word &&
               !inflect(reading.lemma, WordClass::Verb, reading.form).ends_with("ed");
    });
}

// "I'd forgotten", "He'd never been there": had
void findHad(Tokens& tokens, std::size_t i)
{
    // addWord() writes "would" for "'d" but leaves its place 2 long; a "would" that was written
    // out is 5 long and stays.
    if (i == 0 || at(tokens, i) != "would" || tokens[i].place.length != 2)
        return;
    std::size_t verb = i + 1;
    while (isOneOf(at(tokens, verb), {"never", "already", "always", "just", "not", "only", "ever", "also"}))
        ++verb;
    if (isOnlyParticiple(at(tokens, verb)))
        tokens[i].lower = "had";
}

// "when I was little": small
void findLittleOnes(Tokens& tokens, std::size_t i)
{
    // Behind "it was" or "there is", "little" tells an amount, so those are left out. The phrase
    // must end here, for "the little dog" needs no change.
    if (i > 1 && at(tokens, i) == "little" && endsPhrase(tokens, i + 1) &&
        (isOneOf(at(tokens, i - 1), {"was", "were", "is", "are"}) ||
         isOneOf(at(tokens, i - 1), {"very", "so"})) &&
        !isOneOf(at(tokens, i - 2), {"it", "there"}))
        tokens[i].lower = "small";
}

// "It wasn't until noon that he got up": he got up only then.
void findLateStart(Tokens& tokens, std::size_t i)
{
    // The "not" is a token of its own, since "wasn't" has been split, so the set words take
    // exactly four places.
    if (at(tokens, i) != "it" || !isOneOf(at(tokens, i + 1), {"was", "is"}) || at(tokens, i + 2) != "not" ||
        at(tokens, i + 3) != "until")
        return;
    std::size_t that = i + 4;
    while (that < tokens.size() && tokens[that].isWord && at(tokens, that) != "that")
        ++that;
    if (at(tokens, that) != "that")
        return;
    // A time of up to three words gets "at"; a pronoun or four words and more mean a clause, which
    // gets "when". "until noon" has one word, so "that" stands at i + 5 and "at" is chosen.
    const bool isClause = isPersonalPronoun(at(tokens, i + 4)) || that > i + 7;
    // The "that" turns into a comma first, because replace() below moves everything behind it:
    // "for the first time at noon, he got up".
    tokens[that].lower = ",";
    tokens[that].isWord = false;
    replace(tokens, i, 4, {isClause ? "for the first time when" : "for the first time at"});
}

// "isn't as cold today as it was yesterday": today it isn't as cold as yesterday.
void compareTimes(Tokens& tokens, std::size_t i)
{
    const auto isDay = [](const std::string& word) {
        return isOneOf(word, {"today", "now", "tonight", "yesterday", "here", "there"});
    };
    if (at(tokens, i) != "as" || !isDay(at(tokens, i + 2)) || at(tokens, i + 3) != "as")
        return;
    // A copy, because the token itself is removed before it is put back at the front.
    const Token day = tokens[i + 2];
    // Finds the start of the clause, where the day will go: behind the nearest sign, "that", "but"
    // or "and".
    std::size_t first = i;
    while (first > 0 && tokens[first - 1].isWord && !isOneOf(tokens[first - 1].lower, {"that", "but", "and"}))
        --first;
    // Once the day is gone, the second "as" is at i + 2 and "it was" at i + 3, so these two can go
    // as well. "it is not as cold today as it was yesterday" becomes "today it is not as cold as
    // yesterday".
    leaveOut(tokens, i + 2, 1);
    if (isPersonalPronoun(at(tokens, i + 3)) && isOneOf(at(tokens, i + 4), {"was", "is", "were", "did"}))
        leaveOut(tokens, i + 3, 2);
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(first), day);
}

// "much too dark", "way too expensive": too dark
void findExcess(Tokens& tokens, std::size_t i)
{
    // A word must follow "too", which then carries the excess alone; before the end of a phrase
    // nothing is dropped.
    if (isOneOf(at(tokens, i), {"much", "far", "way", "a bit", "rather"}) && at(tokens, i + 1) == "too" &&
        !endsPhrase(tokens, i + 2))
        leaveOut(tokens, i, 1);
}

// "Don't let the dog on the sofa", "let him in": let it get there.
void findAdmitted(Tokens& tokens, std::size_t i)
{
    if (!isOneOf(at(tokens, i), {"let", "lets", "letting"}))
        return;
    const bool isPronoun = isOneOf(at(tokens, i + 1), {"me", "him", "her", "it", "us", "them", "you",
                                                       "anyone", "anybody", "nobody", "someone", "people"});
    const bool isThing = isOwner(at(tokens, i + 1)) || isOneOf(at(tokens, i + 1), {"the", "a", "that"});
    // Behind a pronoun only the next word is looked at. Behind "the" or an owner the noun takes
    // one or two words, so the places i + 3 and i + 4 are tried: "let your big dog in".
    for (std::size_t to = i + (isPronoun ? 2 : 3); (isPronoun || isThing) && to < i + (isPronoun ? 3 : 5);
         ++to) {
        const std::string& where = at(tokens, to);
        // When a deed stands right before the place, the sentence has its verb already and needs
        // no other.
        if (isOneOf(at(tokens, to - 1), {"rise", "rest", "play", "run", "stay", "sit", "sleep", "soak", "dry",
                                         "cool", "stand", "cook", "simmer", "swim", "walk", "live"}))
            return; // "let the dough rise in a warm place"
        // The inserted verb goes before the word of place and is chosen by it: "let the dog get on
        // the sofa", "let him come in", "let them go upstairs".
        if (isOneOf(where, {"on", "onto", "in", "into", "inside", "through", "upstairs"}))
            return insert(tokens, to,
                          isOneOf(where, {"on", "onto"})             ? "get"
                          : isOneOf(where, {"in", "inside", "into"}) ? "come"
                                                                     : "go");
        const bool isDeed = // "let their dog sleep on the bed"
            isOneOf(where, {"sleep", "sit", "play", "eat", "lie", "stay", "run", "walk", "swim", "jump",
                            "stand", "live", "drive", "go", "climb", "ride", "work"});
        // Gives up at a sign, at a word of a closed class or at a verb, since the noun has ended
        // there without a place. The min() keeps the index valid when `to` lies behind the last
        // token.
        if (!tokens[std::min(to, tokens.size() - 1)].isWord || !closedClasses(where).empty() || isDeed)
            return;
    }
}

// Several rules take one of these behind a noun or pronoun as proof that a clause with its own
// verb begins there.
bool isHelper(const std::string& word)
{
    return isOneOf(word,
                   {"is",    "was", "are",  "were", "am",   "has",  "had",   "would",  "will", "can",
                    "could", "did", "does", "do",   "have", "must", "might", "should", "may",  "cannot"});
}

// "promised my son we would go": that we would
void findTold(Tokens& tokens, std::size_t i)
{
    if (!isOneOf(at(tokens, i), {"promise", "promised", "told", "tell", "tells", "telling", "assured",
                                 "warned", "convinced", "reminded", "informed"}))
        return;
    if (isOneOf(at(tokens, i + 2), {"what", "who", "where", "how", "why", "when", "which", "if", "whether"}))
        return; // "told her what I thought"
    // With "my", "the" and the like the listener takes two words and the clause starts at i + 3; a
    // listener of one word puts it at i + 2.
    const std::size_t actor =
        i + (isOwner(at(tokens, i + 1)) || isOneOf(at(tokens, i + 1), {"the", "everyone's"}) ? 3 : 2);
    const bool isSomebody =
        actor == i + 3 || (at(tokens, i + 1) != "" && closedClasses(at(tokens, i + 1)).empty());
    // A noun may begin the clause if a helper follows at once: in "tell your sister dinner is
    // ready" the "is" behind "dinner" shows it, and "that" goes before "dinner".
    const bool isThing = // "Tell your sister dinner is ready"
        actor == i + 3 && closedClasses(at(tokens, actor)).empty() && isHelper(at(tokens, actor + 1));
    if (isThing)
        return insert(tokens, actor, "that");
    // A pronoun counts when a helper follows it: "promised my son we would go" becomes "promised
    // my son that we would go".
    if (isSomebody && isPersonalPronoun(at(tokens, actor)) &&
        at(tokens, actor - 1) != "that" && // "told her that he"
        isOneOf(at(tokens, actor + 1), {"will", "would", "can", "could", "was", "were", "is", "are", "had",
                                        "has", "have", "did", "do", "must", "might", "should"}))
        insert(tokens, actor, "that");
}

// "No one cooks the way my aunt does": like my aunt. "Do it the way I told you": as
void findWays(Tokens& tokens, std::size_t i)
{
    if (i < 2 || at(tokens, i) != "the" || at(tokens, i + 1) != "way" || at(tokens, i - 1) == "with" ||
        isOneOf(at(tokens, i - 1),
                {"like",    "likes",     "love",    "loves",  "stand",   "know",     "is",       "of",
                 "all",     "by",        "on",      "in",     "liked",   "loved",    "hate",     "hates",
                 "see",     "change",    "changed", "for",    "about",   "at",       "to",       "from",
                 "watch",   "saw",       "mind",    "notice", "noticed", "remember", "describe", "described",
                 "explain", "explained", "admire",  "admired"}) ||
        !(isPersonalPronoun(at(tokens, i + 2)) || isOwner(at(tokens, i + 2)) ||
          isOneOf(at(tokens, i + 2), {"the", "people", "everyone"})))
        return;
    // Looks for a closing "do", "does" or "did" at the places i + 3 to i + 6.
    std::size_t last = i + 3;
    while (last < tokens.size() && tokens[last].isWord && last < i + 6 &&
           !isOneOf(tokens[last].lower, {"do", "does", "did"}))
        ++last;
    const bool isSame = isOneOf(at(tokens, last), {"do", "does", "did"}) && endsPhrase(tokens, last + 1);
    // The two words "the way" become one, so everything behind moves up by one, and the "does"
    // found at `last` is now at last - 1. "cooks the way my aunt does" ends as "cooks like my
    // aunt".
    replace(tokens, i, 2, {isSame ? "like" : "as"});
    if (isSame)
        leaveOut(tokens, last - 1, 1);
}

// "an old friend of my father's": of my father
void leaveDoubleOwnerOut(Tokens& tokens, std::size_t i)
{
    // The "'s" is a token of its own here. "of" and an owner must stand before the noun, and
    // nothing may follow, so "of my father's house" keeps it.
    if (i > 2 && at(tokens, i) == "'s" && endsPhrase(tokens, i + 1) && isOwner(at(tokens, i - 2)) &&
        at(tokens, i - 3) == "of")
        leaveOut(tokens, i, 1);
}

// "the whole afternoon": all afternoon
void findWholeDays(Tokens& tokens, std::size_t i)
{
    // When a verb or "of" comes next, the time is the subject or is described further, as in "the
    // whole day was wasted", and stays as it is.
    if (at(tokens, i) == "the" && isOneOf(at(tokens, i + 1), {"whole", "entire"}) &&
        isOneOf(at(tokens, i + 2),
                {"day", "night", "morning", "afternoon", "evening", "weekend", "summer", "winter"}) &&
        !isOneOf(at(tokens, i + 3), {"was", "is", "of", "will", "has"}))
        replace(tokens, i, 3, {"all", at(tokens, i + 2)});
}

// "at six every morning": every morning at six
void putDayFirst(Tokens& tokens, std::size_t i)
{
    // "every" stands one place later when the hour has "p.m." or "o'clock" behind it: "at 6 p.m.
    // every day" gives i + 3.
    const std::size_t day = i + (isOneOf(at(tokens, i + 2), {"a.m.", "p.m.", "o'clock"}) ? 3 : 2);
    if (at(tokens, i) == "at" && isNumber(at(tokens, i + 1)) && at(tokens, day) == "every" &&
        isOneOf(at(tokens, day + 1),
                {"day", "morning", "afternoon", "evening", "night", "week", "month", "monday", "tuesday",
                 "wednesday", "thursday", "friday", "saturday", "sunday"})) {
        const auto first = tokens.begin() + static_cast<std::ptrdiff_t>(i);
        // Brings the two words "every morning" before the hour without changing the size of the
        // list, so no later place moves.
        std::rotate(first, tokens.begin() + static_cast<std::ptrdiff_t>(day),
                    tokens.begin() + static_cast<std::ptrdiff_t>(day) + 2);
    }
}

// "She came, too."
void joinToo(Tokens& tokens, std::size_t i)
{
    // A word behind "too" would make it a measure, as in ", too many", so only the end or a sign
    // lets the comma go.
    if (i > 0 && at(tokens, i) == "," && isOneOf(at(tokens, i + 1), {"too", "either"}) &&
        (i + 2 >= tokens.size() || !tokens[i + 2].isWord))
        leaveOut(tokens, i, 1);
}

// "…, but please keep them on a lead": a request of its own
void findRequestBehindBut(Tokens& tokens, std::size_t i)
{
    // An apology anywhere in the list keeps "but", because the Japanese phrase named below joins
    // it to the request.
    if (i < 2 || at(tokens, i) != "but" || at(tokens, i + 1) != "please" || i + 2 >= tokens.size() ||
        std::ranges::any_of(tokens, [](const Token& token) {
            return isOneOf(token.lower, {"sorry", "afraid", "apologize"}); // 申し訳ありませんが
        }))
        return;
    // New signs take the place of "but", so they too point into the text.
    const auto mark = [&](std::string text) {
        Token sign{tokens[i].place, std::move(text)};
        sign.isWord = false;
        return sign;
    };
    // The comma behind "however" is put in before the semicolon, since the latter moves "however"
    // on by one. A comma that already stands before "but" is turned into the semicolon instead of
    // adding a second sign.
    tokens[i].lower = "however";
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1, mark(","));
    if (tokens[i - 1].isWord)
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i), mark(";"));
    else
        tokens[i - 1].lower = ";";
}

// "just as we were leaving": at that moment
void findMoment(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "just" || !isOneOf(at(tokens, i + 1), {"as", "when"}) ||
        !(isPersonalPronoun(at(tokens, i + 2)) || isOwner(at(tokens, i + 2)) || at(tokens, i + 2) == "the"))
        return;
    // After these verbs "just as" compares, unless "was" or "were" follows the actor, which again
    // tells of a moment.
    if (i > 0 &&
        isOneOf(at(tokens, i - 1), {"is", "are", "was", "were", "looks", "looked", "sounds", "tastes"}) &&
        !isOneOf(at(tokens, i + 3), {"was", "were"}))
        return; // "Everything was just as I remembered it"
    for (std::size_t next = i + 3; next < i + 7; ++next)
        if (isOneOf(at(tokens, next), {"said", "told", "expected", "thought", "feared", "predicted",
                                       "planned", "promised", "wanted", "do", "does", "did", "hoped"}))
            return;
    replace(tokens, i, 2, {"just when"});
}

// "We are all tired", "They have all left": all of them
void findEveryone(Tokens& tokens, std::size_t i)
{
    // A pronoun or one of two nouns may stand before the verb. Any other noun needs an article or
    // owner, a plural "s", and "are" or "were". The words refused behind "all" begin something
    // else: "they were all day", "we are all over".
    if (i > 1 && at(tokens, i) == "all" &&
        isOneOf(at(tokens, i - 1), {"are", "were", "have", "had", "will", "can", "must", "should"}) &&
        (isOneOf(at(tokens, i - 2), {"we", "they", "you", "children", "people"}) ||
         (i > 2 && isOneOf(at(tokens, i - 3), {"the", "my", "our", "your", "his", "her", "their"}) &&
          at(tokens, i - 2).ends_with('s') &&
          isOneOf(at(tokens, i - 1), {"are", "were"}))) && // "The hotels were all full"
        !endsPhrase(tokens, i + 1) &&
        !isOneOf(at(tokens, i + 1), {"the", "about", "day", "night", "of", "our", "their", "my", "over",
                                     "right", "morning", "these", "those", "afternoon", "week"}))
        tokens[i].lower = "all of them alike";
}

// "did nothing but complain": only complained
void findOnlyDeed(Tokens& tokens, std::size_t i)
{
    // The helper carries the tense, which has to pass to the other verb when the helper goes:
    // "did" gives the past, "does" the form with "s".
    static constexpr std::pair<std::string_view, EnglishForm> forms[] = {
        {"do", EnglishForm::Base}, {"does", EnglishForm::S}, {"did", EnglishForm::Past}};
    const auto form =
        std::ranges::find(forms, std::string_view(at(tokens, i)), [](const auto& row) { return row.first; });
    if (form == std::end(forms) || at(tokens, i + 1) != "nothing" || at(tokens, i + 2) != "but" ||
        !closedClasses(at(tokens, i + 3)).empty() || at(tokens, i + 3).empty())
        return;
    // The verb is changed while it still stands at i + 3; then three words shrink to one: "did
    // nothing but complain" becomes "only complained".
    tokens[i + 3].lower = inflect(at(tokens, i + 3), WordClass::Verb, form->second);
    replace(tokens, i, 3, {"only"});
}

// "stopped smoking the day she was born": on that day
void findThatDay(Tokens& tokens, std::size_t i)
{
    // A day gets "on", a longer span "in"; the two flags also decide whether the rule applies at
    // all.
    const bool isDay =
        at(tokens, i + 1) == "day" || at(tokens, i + 1) == "night" || at(tokens, i + 1) == "morning";
    const bool isSpan =
        isOneOf(at(tokens, i + 1), {"year", "summer", "winter", "spring", "autumn", "week", "month"});
    if (i < 2 || at(tokens, i) != "the" || !(isDay || isSpan) || !tokens[i - 1].isWord ||
        !(isPersonalPronoun(at(tokens, i + 2)) || isOwner(at(tokens, i + 2)) || at(tokens, i + 2) == "the"))
        return;
    // Behind a form in "ing" or an object the time tells when something was done. After
    // "remembering" or "celebrating" the day is itself the object, and "during" has its
    // preposition already.
    const bool isBehindDeed = at(tokens, i - 1).ends_with("ing") || // "started running the year I …"
                              isOneOf(at(tokens, i - 1), {"me", "him", "her", "us", "them", "it", "you"});
    // The inserted word now stands at i and "the" at i + 1. The next step finds "on" or "in"
    // before it, so nothing is inserted twice.
    if (isBehindDeed && !isOneOf(at(tokens, i - 1), {"during", "remembering", "missing", "celebrating"}))
        insert(tokens, i, isDay ? "on" : "in");
}

// "There's no point in arguing": it is no use. "What's it like living there?": how is it
void findPointlessness(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) == "there" && isOneOf(at(tokens, i + 1), {"is", "'s", "was"}) &&
        at(tokens, i + 2) == "no" && isOneOf(at(tokens, i + 3), {"point", "use", "sense"})) {
        // "in" may be missing, as in "no use crying", so it counts as 0 or 1 when the deed is
        // looked for.
        const std::size_t in = at(tokens, i + 4) == "in" ? 1 : 0;
        if (at(tokens, i + 4 + in).ends_with("ing")) {
            if (in)
                leaveOut(tokens, i + 4, 1);
            // Leads all variants to one wording: "there is no point in arguing" becomes "it is no
            // use arguing".
            tokens[i].lower = "it";
            tokens[i + 1].lower = "is";
            tokens[i + 3].lower = "use";
        }
    }
    // Four words become two: "what is it like living there" is asked as "how is living there".
    if (at(tokens, i) == "what" && at(tokens, i + 1) == "is" && at(tokens, i + 2) == "it" &&
        at(tokens, i + 3) == "like" && (at(tokens, i + 4).ends_with("ing") || at(tokens, i + 4) == "to"))
        replace(tokens, i, 4, {"how", "is"});
}

// "My birthday is on the third": it is that day. "is going to the doctor's"
void findNamedDays(Tokens& tokens, std::size_t i)
{
    if (i > 1 && isOneOf(at(tokens, i), {"on", "in"}) && isOneOf(at(tokens, i - 1), {"is", "was", "'s"}) &&
        isOneOf(at(tokens, i - 2), {"birthday", "anniversary", "deadline"})) {
        const int day = ej::ordinalOf(at(tokens, i + 2)); // "the fifth" alone is no day of a month
        // Without a month behind it the number alone must name the day: "is on the third" becomes
        // "is day-3". With "of May" behind it the words stay, and only "on" goes.
        if (at(tokens, i + 1) == "the" && day && endsPhrase(tokens, i + 3))
            replace(tokens, i + 1, 2, {"day-" + std::to_string(day)});
        leaveOut(tokens, i, 1);
    }
    if (i > 1 && at(tokens, i) == "'s" && endsPhrase(tokens, i + 1) &&
        isOneOf(at(tokens, i - 1),
                {"doctor", "dentist", "hairdresser", "baker", "butcher", "chemist", "barber"})) {
        // At the end of a phrase the shop or practice is meant and the noun alone is enough. Only
        // "at the doctor's" gets another noun; the words at i - 3 and i - 1 tell.
        if (i > 2 && at(tokens, i - 1) == "doctor" && at(tokens, i - 3) == "at") // "I'm at the doctor's"
            tokens[i - 1].lower = "hospital";
        leaveOut(tokens, i, 1);
    }
}

// "Both of my brothers": my two brothers
void countBoth(Tokens& tokens, std::size_t i)
{
    // "of" is dropped and the number goes behind the owner: "both of my brothers" becomes "my two
    // brothers". The second form needs a plural "s", so that "both my father and …" is not
    // counted.
    if (at(tokens, i) == "both" && at(tokens, i + 1) == "of" && !endsPhrase(tokens, i + 3) &&
        (isOwner(at(tokens, i + 2)) || isOneOf(at(tokens, i + 2), {"the", "these", "those"})))
        replace(tokens, i, 3, {at(tokens, i + 2), "two"});
    else if (at(tokens, i) == "both" && isOwner(at(tokens, i + 1)) && at(tokens, i + 2).ends_with('s') &&
             at(tokens, i + 3) != "and") // "Both my sons", but "both my sons and …"
        replace(tokens, i, 2, {at(tokens, i + 1), "two"});
}

// "I'll do what I can": all that is possible
void findBestEffort(Tokens& tokens, std::size_t i)
{
    if (i > 0 && isOneOf(at(tokens, i), {"what", "everything", "all", "whatever"}) &&
        isPersonalPronoun(at(tokens, i + 1)) && isOneOf(at(tokens, i + 2), {"can", "could"}) &&
        endsPhrase(tokens, i + 3) && isOneOf(at(tokens, i - 1), {"do", "did", "does", "doing", "done"})) {
        const bool wasDone = at(tokens, i - 1) == "did" || at(tokens, i - 1) == "done";
        // The verb before the phrase is changed too and keeps its tense: "did what she could"
        // becomes "made every possible effort".
        tokens[i - 1].lower = wasDone                       ? "made"
                              : at(tokens, i - 1) == "does" ? "makes"
                              : at(tokens, i - 1) == "do"   ? "make"
                                                            : "making";
        replace(tokens, i, 3, {"every", "possible", "effort"});
    }
}

bool isSomebody(const std::string& word)
{
    return isOneOf(word, {"me", "you", "him", "her", "us", "them"});
}

// One comparative reading is enough, even when the word has others.
bool isComparative(const std::string& word)
{
    return std::ranges::any_of(readingsOf(word), [](const EnglishReading& reading) {
        return reading.form == EnglishForm::Comparative;
    });
}

// "I've got a cold": have. "You have flour on your nose": it is there.
void findPossession(Tokens& tokens, std::size_t i)
{
    // "got" can go only when a thing is owned. The conditions sort out movement, duty and change:
    // "has got to", "has got stronger", "has got really expensive".
    if (isOneOf(at(tokens, i), {"have", "has"}) && at(tokens, i + 1) == "got" && !endsPhrase(tokens, i + 2) &&
        !isOneOf(at(tokens, i + 2),
                 {"to",    "better", "worse",   "older", "bigger", "smaller", "rid",     "used",
                  "tired", "lost",   "married", "ready", "stuck",  "home",    "there",   "here",
                  "on",    "in",     "up",      "out",   "back",   "over",    "very",    "so",
                  "much",  "it",     "into",    "off",   "away",   "engaged", "divorced"}) &&
        !(endsPhrase(tokens, i + 3) && isComparative(at(tokens, i + 2))) && // "has got stronger"
        !(endsPhrase(tokens, i + 4) &&                                      // "has got really expensive"
          isOneOf(at(tokens, i + 2), {"really", "quite", "rather", "too", "pretty", "extremely"})) &&
        !((endsPhrase(tokens, i + 3) || // "It's got cold outside", but "I've got cold hands"
           isOneOf(at(tokens, i + 3), {"outside", "again", "here", "now", "today", "lately"})) &&
          isOneOf(at(tokens, i + 2),
                  {"cold",   "hot",    "warm",    "dark",    "wet",    "dirty",   "late",
                   "angry",  "bored",  "sick",    "thinner", "fatter", "taller",  "longer",
                   "colder", "warmer", "cheaper", "easier",  "harder", "dressed", "changed"})))
        leaveOut(tokens, i + 1, 1);
    // From here on the pronoun before the verb is needed, so position 0 ends the rule.
    if (i == 0 || !isOneOf(at(tokens, i), {"have", "has", "had"}) || !isPersonalPronoun(at(tokens, i - 1)))
        return;
    // The thing may take one to three words, so "on" or "in" is looked for at i + 2 to i + 4.
    std::size_t on = i + 2;
    while (on < i + 5 && !isOneOf(at(tokens, on), {"on", "in"}))
        ++on;
    if (on < i + 5 && isOwner(at(tokens, on + 1)) &&
        isOneOf(at(tokens, on + 2),
                {"nose", "face", "hand", "hands", "shirt", "cheek", "chin", "teeth", "hair", "lip", "coat",
                 "dress", "tie", "shoe", "shoes", "trousers", "eye", "finger"}) &&
        endsPhrase(tokens, on + 3)) {
        // The pronoun and the verb give way to "there is" without a change in size: "you have
        // flour on your nose" becomes "there is flour on your nose".
        tokens[i - 1].lower = "there";
        tokens[i].lower = at(tokens, i) == "had" ? "was" : "is";
    }
}

// "came to see me off": to see off me
void findFarewell(Tokens& tokens, std::size_t i)
{
    if (!isOneOf(at(tokens, i), {"see", "seen", "seeing"}) || !isSomebody(at(tokens, i + 1)) ||
        at(tokens, i + 2) != "off")
        return;
    // Brings "off" next to its verb: "see me off" becomes "see off me". The "to" before it is then
    // made an explicit purpose.
    std::swap(tokens[i + 1], tokens[i + 2]);
    if (i > 0 && at(tokens, i - 1) == "to")
        replace(tokens, i - 1, 1, {"in order to"});
}

// "Whose turn is it to cook?": cooking is whose turn?
void findTurn(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "whose" || !isOneOf(at(tokens, i + 1), {"turn", "job", "task", "duty"}) ||
        at(tokens, i + 2) != "is" || at(tokens, i + 3) != "it" || at(tokens, i + 4) != "to" ||
        tokens.back().lower != "?")
        return;
    // Copies, because inserting may move the tokens.
    const Tokens asked = {tokens[i + 2], tokens[i], tokens[i + 1]};
    // The tail is changed first, so the places from i on still hold. "whose turn is it to cook?"
    // gets "is whose turn" before "?", "cook" becomes "cooking", and the first five words go:
    // "cooking is whose turn?"
    tokens.insert(tokens.end() - 1, asked.begin(), asked.end());
    tokens[i + 5].lower = inflect(at(tokens, i + 5), WordClass::Verb, EnglishForm::Ing);
    leaveOut(tokens, i, 5);
}

// "Have you two met?", "sit by me", "Are you free to help?", "It's only a scratch"
void findPeople(Tokens& tokens, std::size_t i)
{
    // The number only tells how many are spoken to, and would stand between the subject and its
    // verb.
    if (i > 0 && at(tokens, i) == "you" && isOneOf(at(tokens, i + 1), {"two", "three", "guys"}) &&
        isOneOf(at(tokens, i - 1), {"have", "are", "did", "do", "can", "will", "were", "would"}))
        leaveOut(tokens, i + 1, 1);
    if (i > 0 && at(tokens, i) == "by" && isSomebody(at(tokens, i + 1)) && endsPhrase(tokens, i + 2) &&
        isOneOf(at(tokens, i - 1),
                {"sit", "sat", "stand", "stood", "stay", "stayed", "lie", "lay", "sitting"}))
        tokens[i].lower = "beside";
    if (isOneOf(at(tokens, i), {"are", "were"}) && at(tokens, i + 1) == "you" &&
        at(tokens, i + 2) == "free" && at(tokens, i + 3) == "to") {
        // The helper changes with its tense, and one word becomes two: "are you free to help"
        // turns into "do you have time to help".
        tokens[i].lower = at(tokens, i) == "are" ? "do" : "did";
        replace(tokens, i + 2, 1, {"have", "time"});
    }
    // Before amounts such as "a few" or "a week", "only" limits the number and must stay.
    if (i > 0 && isOneOf(at(tokens, i), {"only", "just"}) && at(tokens, i + 1) == "a" &&
        isOneOf(at(tokens, i - 1), {"is", "was", "be", "'s"}) &&
        !isOneOf(at(tokens, i + 2), {"few", "little", "matter", "month", "week", "day", "year", "minute",
                                     "couple", "bit", "part", "third", "quarter", "fraction", "single"})) {
        // Both tokens are written over, so the list keeps its size: "only a scratch" becomes "a
        // mere scratch".
        tokens[i].lower = "a";
        tokens[i + 1].lower = "mere";
    }
}

// "Hasn't she grown!": how she has
void findAdmiration(Tokens& tokens)
{
    // The "n't" is a token of its own, so the shortest case, "has not she grown !", has five. The
    // size is tested before back(), which needs a token.
    if (tokens.size() < 5 || tokens.back().lower != "!" || at(tokens, 1) != "not" ||
        !isPersonalPronoun(at(tokens, 2)) ||
        !isOneOf(at(tokens, 0), {"is", "are", "was", "were", "has", "have", "does", "do", "did"}))
        return;
    const bool isQuality = isOneOf(at(tokens, 0), {"is", "are", "was", "were"});
    // Swaps the helper and the subject around "not", which leaves "she not has grown !" for the
    // step below.
    const Token subject = tokens[2];
    tokens[2] = tokens[0];
    tokens[0] = subject;
    // A quality gets "so" in the free place: "isn't she lovely!" becomes "she is so lovely!" With
    // an article or a deed, "not" is just dropped: "she has grown!"
    if (isQuality && at(tokens, 3) != "a" && at(tokens, 3) != "the") {
        tokens[1] = tokens[2];
        tokens[2].lower = "so";
    } else {
        leaveOut(tokens, 1, 1);
    }
}

// "I like my coffee strong": strong coffee
void findTaste(Tokens& tokens, std::size_t i)
{
    // Exactly one word must stand between the drink or food and the end of the phrase. "my coffee
    // very strong" has two and stays.
    if (i > 0 && isOwner(at(tokens, i)) &&
        isOneOf(at(tokens, i - 1), {"like", "likes", "prefer", "prefers", "liked"}) &&
        isOneOf(at(tokens, i + 1), {"coffee", "tea", "steak", "eggs", "curry", "food", "beer", "meat"}) &&
        endsPhrase(tokens, i + 3) && !endsPhrase(tokens, i + 2)) {
        leaveOut(tokens, i, 1);
        // With the owner gone, the noun is at i and the quality behind it, so a swap puts them in
        // order.
        std::swap(tokens[i], tokens[i + 1]);
    }
}

// "If I eat any more": more than that. "We don't live there any more": now
void findAnyMore(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "any" || at(tokens, i + 1) != "more" || !endsPhrase(tokens, i + 2))
        return;
    const bool isDenied = std::any_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(i),
                                      [](const Token& token) { return token.lower == "not"; });
    replace(tokens, i, 2, {isDenied ? "anymore" : "any further"});
}

// "No matter how hard I push", "whatever he says": even if I push very hard
void findNoMatter(Tokens& tokens, std::size_t i)
{
    const bool isLong = at(tokens, i) == "no" && at(tokens, i + 1) == "matter";
    // Both spellings are brought to the plain question word, so "whatever he says" and "no matter
    // what he says" go the same way. An empty word means that no such turn begins here.
    const std::string asked = isLong                         ? at(tokens, i + 2)
                              : at(tokens, i) == "however"   ? "how"
                              : at(tokens, i) == "whatever"  ? "what"
                              : at(tokens, i) == "whichever" ? "which"
                                                             : "";
    // The first word behind the turn: three words on for "no matter what", one for "whatever".
    const std::size_t first = i + (isLong ? 3 : 1);
    // The short forms count only where a clause can begin; "do whatever you like" has a verb
    // before it and stays.
    const bool isJoint =
        isLong || i == 0 || !tokens[i - 1].isWord || isOneOf(at(tokens, i - 1), {"and", "but"});
    if (asked.empty() || !isJoint || first >= tokens.size() || !tokens[first].isWord) // "However, …"
        return;
    // Only the long form can give these two, so three words are replaced.
    if (isOneOf(asked, {"where", "when"}))
        return replace(tokens, i, 3, {asked == "where" ? "wherever" : "whenever"});
    // A noun between the question word and the pronoun is what the choice is about.
    if (isOneOf(asked, {"what", "which"}) && isPersonalPronoun(at(tokens, first + 1)) &&
        !isPersonalPronoun(at(tokens, first))) {
        if (tokens[first].lower == "time") // "no matter what time I get home"
            return replace(tokens, i, first + 1 - i, {"whenever"});
        Token thing = tokens[first]; // "no matter which shop you go to": even if you go to any shop
        std::size_t end = first + 1;
        while (end < tokens.size() && tokens[end].isWord)
            ++end;
        // The noun goes to the end of the clause and "any" before it, and only then is the start
        // replaced, so `end` still holds. "no matter which shop you go to" becomes "even if you go
        // to any shop".
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(end), std::move(thing));
        insert(tokens, end, "any");
        return replace(tokens, i, first + 1 - i, {"even if"});
    }
    const std::size_t actor = first + (asked == "how" ? 1 : 0);
    // With "how" the quality stands before the actor. A pronoun takes one word, anything else is
    // taken to have two, as in "my son", and the verb follows.
    const std::size_t verb = actor + (isPersonalPronoun(at(tokens, actor)) ? 1 : 2);
    const bool isSubject =
        isPersonalPronoun(at(tokens, actor)) || isOwner(at(tokens, actor)) || at(tokens, actor) == "the";
    if (verb >= tokens.size() || !tokens[verb].isWord || (asked == "how" && !isSubject))
        return;
    if (asked == "how") {
        const Token quality = tokens[first];
        const bool isDeed = !isOneOf(at(tokens, verb), {"is", "are", "was", "were", "am", "be"});
        if (quality.lower == "much") { // "no matter how much I practice"
            tokens[first].lower = "no matter how";
            std::rotate(tokens.begin() + static_cast<std::ptrdiff_t>(first),
                        tokens.begin() + static_cast<std::ptrdiff_t>(first) + 1,
                        tokens.begin() + static_cast<std::ptrdiff_t>(verb) + 1);
            return replace(tokens, i, first - i, {"even if"});
        }
        // Works from the back, so `first` stays valid until the quality is removed there.
        insert(tokens, verb + 1, "no matter how"); // the last adverb behind a verb comes first in Japanese
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(verb) + (isDeed ? 1 : 2), quality);
        leaveOut(tokens, first, 1);
        return replace(tokens, i, first - i, {"even if"});
    }
    if (asked != "what")
        return;
    // With an actor, "whatever" is the object and goes behind the verb: "even if he says whatever
    // thing". Without one it is the subject and stays before the verb.
    insert(tokens, isSubject ? verb + 1 : first, "whatever thing"); // "whatever happens"
    replace(tokens, i, first - i, {"even if"});
}

// "She's at home, I think": I think that she is
void findOpinionsBehind(Tokens& tokens, std::size_t i)
{
    // The opinion must close the sentence: the end or a sign other than "?" has to follow it.
    if (i < 2 || at(tokens, i) != "," || at(tokens, i + 1) != "i" ||
        !isOneOf(at(tokens, i + 2), {"think", "guess", "suppose", "believe"}) ||
        (i + 3 < tokens.size() && tokens[i + 3].isWord) || at(tokens, i + 3) == "?")
        return;
    // Goes past commas, so the opinion is put before the whole sentence and not just its last
    // clause.
    std::size_t start = i;
    while (start > 0 && !isOneOf(at(tokens, start - 1), {".", "!", "?", ";", ":"}))
        --start;
    if (!(isPersonalPronoun(at(tokens, start)) || isOwner(at(tokens, start)) ||
          isOneOf(at(tokens, start), {"the", "that", "this", "there", "these", "those"})))
        return;
    if (at(tokens, start) == "you" && at(tokens, start + 2) == "right")
        return; // a set form
    // The place is kept before the words go. Three tokens leave and three are put in, so the size
    // is the same; "guess", "suppose" and "believe" also become "think".
    const Range place = tokens[i + 1].place;
    leaveOut(tokens, i, 3);
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(start),
                  {Token{place, "i"}, Token{place, "think"}, Token{place, "that"}});
}

// ", I'm afraid,": unfortunately. "Being the youngest, I …": as I am that. "Since moving here": after
void findRemarks(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) == "," && at(tokens, i + 1) == "i" && at(tokens, i + 2) == "am" &&
        at(tokens, i + 3) == "afraid" && (at(tokens, i + 4) == "," || at(tokens, i + 4) == "."))
        replace(tokens, i + 1, 3, {"unfortunately"});
    // Runs after the step above, so it also sees an "unfortunately" that has just been written:
    // "but, unfortunately" loses its comma.
    if (i > 0 && at(tokens, i) == "," && at(tokens, i + 1) == "unfortunately" &&
        isOneOf(at(tokens, i - 1), {"and", "but"}))
        leaveOut(tokens, i, 1);
    const auto begun = tokens.begin() + static_cast<std::ptrdiff_t>(i);
    if (i > 2 && at(tokens, i) == "or" && at(tokens, i + 1) == "not" && endsPhrase(tokens, i + 2) &&
        std::any_of(tokens.begin(), begun, [](const Token& token) { return token.lower == "whether"; }))
        leaveOut(tokens, i, 2); // "Whether it rains or not, …"
    // The length and the list keep out words that only look like deeds, as in "since spring" or
    // "since this morning".
    if (at(tokens, i) == "since" && at(tokens, i + 1).ends_with("ing") && at(tokens, i + 1).size() > 5 &&
        !at(tokens, i + 1).ends_with("thing") &&
        !isOneOf(at(tokens, i + 1), {"spring", "morning", "evening", "wedding"}))
        tokens[i].lower = "after";
    // The rest concerns only a "being" that opens the list and is no set phrase.
    if (i > 0 || at(tokens, 0) != "being" || isOneOf(at(tokens, 1), {"able", "a", "in"}))
        return;
    // The pronoun behind the first comma is the one who is described, as "being" names nobody
    // itself.
    const auto mark = std::ranges::find(tokens, std::string(","), &Token::lower);
    if (mark == tokens.end() || mark + 1 == tokens.end() || !isPersonalPronoun((mark + 1)->lower))
        return;
    const std::string actor = (mark + 1)->lower;
    const bool tellsOfPast = std::any_of(mark, tokens.end(), [](const Token& token) {
        return isOneOf(token.lower, {"was", "were", "had", "did", "could"}) || token.lower.ends_with("ed");
    });
    const char* be = tellsOfPast    ? (isOneOf(actor, {"you", "we", "they"}) ? "were" : "was")
                     : actor == "i" ? "am"
                     : isOneOf(actor, {"you", "we", "they"}) ? "are"
                                                             : "is";
    replace(tokens, 0, 1, {"because", actor, be});
}

// "a warm pair of boots": warm boots. "a size too small": a little. "waited for an hour before she came":
// until
void findMeasures(Tokens& tokens, std::size_t i)
{
    // These nouns are plural by themselves, so "pair of" tells nothing more and can go.
    if (at(tokens, i) == "pair" && at(tokens, i + 1) == "of" && i > 0 &&
        isOneOf(at(tokens, i + 2),
                {"boots", "shoes", "socks", "gloves", "glasses", "trousers", "jeans", "scissors", "pants",
                 "shorts", "pyjamas", "pajamas", "slippers", "tights", "sunglasses"}) &&
        at(tokens, i - 1) == "a")
        leaveOut(tokens, i, 2);
    if (at(tokens, i) == "a" && isOneOf(at(tokens, i + 1), {"size", "bit"}) && at(tokens, i + 2) == "too")
        replace(tokens, i, 2, {"a little"});
    // The min() stops the index from falling below 0 at the first token; there the word itself is
    // tested.
    const bool isUnit = isOneOf(at(tokens, i - std::min<std::size_t>(i, 1)),
                                {"minutes", "hours", "days", "weeks", "months", "years", "hour"});
    // With a length of time before it, "before" says how long someone waited: "waited for 2 hours
    // before she came" becomes "until she came".
    if (i > 3 && at(tokens, i) == "before" && isUnit && isNumber(at(tokens, i - 2)) &&
        at(tokens, i - 3) == "for" &&
        (isPersonalPronoun(at(tokens, i + 1)) ||
         isOneOf(at(tokens, i + 1), {"anyone", "somebody", "someone", "the"})))
        tokens[i].lower = "until";
    // Comes after the step for "a bit too", which by then reads "a little too" and no longer fits.
    // A "not" somewhere before is required.
    if (i > 1 && at(tokens, i) == "a" && at(tokens, i + 1) == "bit" &&
        !isOneOf(at(tokens, i + 2), {"of", "more"}) &&
        std::any_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(i),
                    [](const Token& token) { return token.lower == "not"; }))
        replace(tokens, i, 2, {"the least bit"}); // "haven't changed a bit"
}

// "How did the children like the school?": did they? "Where would you like us to put it?": where should we
void findAskedOpinion(Tokens& tokens, std::size_t i)
{
    // "like" is looked for at places 3 to 5, which leaves one to three words for the person.
    // Without "how" the question becomes a plain yes or no.
    if (i == 0 && at(tokens, 0) == "how" && isOneOf(at(tokens, 1), {"do", "does", "did"}) &&
        tokens.back().lower == "?")
        for (std::size_t like = 3; like < 6; ++like)
            if (at(tokens, like) == "like" && (isOwner(at(tokens, like + 1)) ||
                                               at(tokens, like + 1) == "the" || at(tokens, like + 1) == "it"))
                return leaveOut(tokens, 0, 1);
    if (i > 0 && at(tokens, i) == "would" && at(tokens, i + 1) == "you" && at(tokens, i + 2) == "like" &&
        isOneOf(at(tokens, i + 3), {"me", "us"}) && at(tokens, i + 4) == "to" &&
        isOneOf(at(tokens, i - 1), {"where", "when", "how", "what"})) {
        const char* actor = at(tokens, i + 3) == "me" ? "i" : "we";
        // Five words, "would you like us to", become two, and the object turns into the subject:
        // "where should we put it?"
        replace(tokens, i, 5, {"should", actor});
    }
}

// "came off the second time I used it": when I used it for the second time
void findLaterTurn(Tokens& tokens, std::size_t i)
{
    // After "is" or "was" the sentence counts how often something has happened, and after "for"
    // the preposition is there already.
    if (i > 1 && at(tokens, i) == "the" && isOneOf(at(tokens, i + 1), {"second", "third"}) &&
        at(tokens, i + 2) == "time" && isPersonalPronoun(at(tokens, i + 3)) && tokens[i - 1].isWord &&
        !isOneOf(at(tokens, i - 1), {"is", "was", "'s", "be", "for"}))
        replace(tokens, i, 3,
                {at(tokens, i + 1) == "second" ? "on the second occasion" : "on the third occasion"});
}

// "won", "told", but not "read" and "open"
bool isOnlyPast(const std::string& word)
{
    const std::vector<EnglishReading> readings = readingsOf(word);
    // One past reading is needed and no base form, for with "read" the tense cannot be told from
    // the word.
    return std::ranges::any_of(readings,
                               [](const EnglishReading& reading) {
                                   return reading.wordClass == WordClass::Verb &&
                                          reading.form == EnglishForm::Past;
                               }) &&
           std::ranges::none_of(readings, [&](const EnglishReading& reading) {
               return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Base;
           });
}

// Whether the verb is that of the sentence, and not of "the first thing I noticed"
bool isMainVerb(const Tokens& tokens, std::size_t verb)
{
    while (verb > 0 &&
           (isHelper(at(tokens, verb - 1)) ||
            isOneOf(at(tokens, verb - 1), {"not", "never", "just", "also", "always", "suddenly", "only",
                                           "really", "then", "soon", "finally", "already", "to"})))
        --verb;
    return verb == 0 || ((isPersonalPronoun(at(tokens, verb - 1)) ||
                          isOneOf(at(tokens, verb - 1), {"this", "that", "which", "and"})) &&
                         (verb == 1 || !tokens[verb - 2].isWord || endsPhrase(tokens, verb - 2)));
}

// "I was told the museum is free", "I forgot we had a test", "That means the shop is closed": that it is
void findStatedFacts(Tokens& tokens, std::size_t i)
{
    // This comes first because "see" is among the facts below: "could tell he was ill" becomes
    // "could see he was ill" and gets its "that" in the same call.
    if (i > 0 && at(tokens, i) == "tell" &&
        isOneOf(at(tokens, i - 1), {"can", "could"}) && // "could tell he was ill"
        (isPersonalPronoun(at(tokens, i + 1)) || at(tokens, i + 1) == "something") &&
        isHelper(at(tokens, i + 2)))
        tokens[i].lower = "see";
    if (i > 1 && at(tokens, i) == "that" && at(tokens, i + 1) == "," &&
        closedClasses(at(tokens, i - 1)).empty())
        tokens[i].lower = "it"; // "Let me carry that, it's heavy"
    const bool isTold = i > 0 && at(tokens, i) == "told" &&
                        isOneOf(at(tokens, i - 1), {"was", "were", "been", "am", "are", "being", "is"});
    const bool isFoundOut = at(tokens, i) == "out" && i > 0 &&
                            isOneOf(at(tokens, i - 1), {"found", "find", "finds", "turned", "turns"});
    const bool isFact =
        isOneOf(at(tokens, i),
                {"notice",    "noticed", "realize", "realized",  "realise",   "realised",   "learned",
                 "learnt",    "forget",  "forgot",  "forgotten", "remember",  "dreamed",    "dreamt",
                 "decided",   "see",     "saw",     "pretend",   "pretended", "pretending", "mention",
                 "mentioned", "mean",    "means",   "meant",     "heard",     "discovered", "complained",
                 "admitted",  "proves",  "proved",  "worry",     "expect",    "expected",   "admit"});
    std::size_t subject = i + 1;
    // Here the listener comes between, so "that" goes one word further: "showed me that he".
    if (isOneOf(at(tokens, i), {"showed", "show", "remind"}) &&
        isOneOf(at(tokens, subject), {"me", "us", "him", "them"}) &&
        isPersonalPronoun(at(tokens, subject + 1)))
        return insert(tokens, subject + 1, "that");
    const bool isNoun = // "without notice he left"
        i > 0 &&
        (isOwner(at(tokens, i - 1)) ||
         isOneOf(at(tokens, i - 1), {"a", "the", "no", "any", "all", "by", "without", "of", "for", "with"}));
    const bool isToldOfSomebody = // "Nobody who saw it will forget it"
        i > 0 && isOneOf(at(tokens, i - 1), {"who", "that", "which"}) && at(tokens, subject) == "it";
    if ((!isTold && !isFoundOut && !isFact) || isNoun || isToldOfSomebody)
        return;
    // "you" and "it" may be mere objects, as in "see you", and need a helper or a clear past
    // behind them: "forgot you left". Other pronouns need only a phrase that goes on.
    if (isPersonalPronoun(at(tokens, subject))) {
        const bool isClear = !isOneOf(at(tokens, subject), {"you", "it"}); // "see you", "means it"
        const std::string& next = at(tokens, subject + 1);
        if ((isClear && !endsPhrase(tokens, subject + 1)) || isHelper(next) || isOnlyPast(next))
            insert(tokens, subject, "that");
        return;
    }
    constexpr std::size_t LongestSubject = 4;
    // The first word of a noun subject may be an article; the next must be open words, and a
    // helper has to stand where they stop. "the museum is free" stops at "is", two words on.
    std::size_t verb = subject;
    while (verb < tokens.size() && verb < subject + LongestSubject && tokens[verb].isWord &&
           (verb == subject || closedClasses(at(tokens, verb)).empty()))
        ++verb;
    const bool isThing = verb > subject + 1 || closedClasses(at(tokens, subject)).empty();
    // A passive "told" needs no more proof. With the others the verb must be that of the sentence;
    // for "found out" that is the word before "out".
    if (isThing && isHelper(at(tokens, verb)) &&
        (isOwner(at(tokens, subject)) ||
         isOneOf(at(tokens, subject), {"the", "this", "these", "a", "there"}) ||
         closedClasses(at(tokens, subject)).empty()) &&
        (isTold || isMainVerb(tokens, isFoundOut ? i - 1 : i)))
        insert(tokens, subject, "that");
}

// "Thanks, everyone": who is spoken to
void findAddressed(Tokens& tokens, std::size_t i)
{
    // The word must be set apart by a comma, at the end or at the start; "everyone laughed" is a
    // plain subject.
    const bool isApart =
        (i > 0 && at(tokens, i - 1) == "," && (i + 1 >= tokens.size() || !tokens[i + 1].isWord)) ||
        (i == 0 && at(tokens, 1) == ",");
    if (isApart && isOneOf(at(tokens, i), {"everyone", "everybody", "guys"}))
        tokens[i].lower = "all-of-you";
}

// "helped clean up", "to help pay the rent": helped to
void findHelpedDeeds(Tokens& tokens, std::size_t i)
{
    const bool isDeed =
        isOneOf(at(tokens, i + 1),
                {"clean", "cook", "carry",    "pay",     "build",  "make", "find",    "wash",    "organize",
                 "raise", "keep", "reduce",   "prepare", "solve",  "fix",  "improve", "protect", "prevent",
                 "paint", "plan", "decorate", "save",    "create", "get",  "put",     "push",    "unload",
                 "pack",  "feed", "bring",    "explain", "choose", "take", "run",     "write",   "set"});
    // A word must follow the deed, so "can you help cook?" stays as it is.
    if (isOneOf(at(tokens, i), {"help", "helps", "helped", "helping"}) && isDeed &&
        !endsPhrase(tokens, i + 2))
        insert(tokens, i + 1, "to");
}

// "I miss you so much": very; but "Don't talk so much"
void findFeeling(Tokens& tokens, std::size_t i)
{
    // endsPhrase() also accepts "that", which has to be refused here, because "so much that" leads
    // to a consequence.
    if (i > 1 && at(tokens, i) == "so" && at(tokens, i + 1) == "much" && endsPhrase(tokens, i + 2) &&
        at(tokens, i + 2) != "that" &&
        std::none_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(i), [](const Token& token) {
            return isOneOf(token.lower, {"not", "why", "never"});
        }))
        tokens[i].lower = "very";
}

// "didn't buy any": nothing
void findNone(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "any" || !endsPhrase(tokens, i + 1))
        return;
    // A "not" anywhere before is enough; only the word at i changes, so a second one does no harm.
    for (std::size_t denial = 0; denial < i; ++denial)
        if (at(tokens, denial) == "not")
            tokens[i].lower = "anything";
}

// "haven't had a vacation in two years": for so long
void findLackingTime(Tokens& tokens, std::size_t i)
{
    // The unit stands right behind "in", or behind a number or "a": closedClasses() of the next
    // word decides whether i + 1 or i + 2 is read.
    const bool isSpan =
        at(tokens, i) == "in" &&
        (isOneOf(at(tokens, i + 1), {"years", "ages", "months", "weeks", "days", "a"}) ||
         isNumber(at(tokens, i + 1))) &&
        isOneOf(at(tokens, i + (closedClasses(at(tokens, i + 1)).empty() ? 1 : 2)),
                {"years", "ages", "months", "weeks", "days", "year", "month", "week", "while"});
    // The denial must follow "have" at once and stand before the time; "will be back in two weeks"
    // keeps its "in".
    for (std::size_t helper = 0; isSpan && helper + 2 < i; ++helper)
        if (isOneOf(at(tokens, helper), {"have", "has", "had"}) &&
            isOneOf(at(tokens, helper + 1), {"not", "never"}))
            tokens[i].lower = "for";
}

// "Who did you give the keys to?": you gave them to whom? "Who did you talk to?" is read as it stands.
void findAskedReceiver(Tokens& tokens)
{
    // The length tells the two questions apart: "who did you give the keys to ?" has 8 tokens,
    // while "who did you talk to ?" has 6 and no object.
    constexpr std::size_t WithObject = 7;
    if (tokens.size() < WithObject || tokens.back().lower != "?" ||
        !isOneOf(at(tokens, 0), {"who", "whom"}) || !isHelper(at(tokens, 1)) ||
        !isPersonalPronoun(at(tokens, 2)) || !isOneOf(at(tokens, tokens.size() - 2), {"to", "for", "from"}))
        return;
    const Range place = tokens[0].place;
    // The new word stands where the answer would, before "?", and keeps the place of "who". The
    // first word is dropped last: "did you give the keys to whom-asked ?"
    tokens.insert(tokens.end() - 1, {place, "whom-asked"});
    leaveOut(tokens, 0, 1);
}

// "Where do you think she is?": in your opinion, where is she?
void findAskedThoughts(Tokens& tokens)
{
    if (tokens.size() < 6 || tokens.back().lower != "?" ||
        !isOneOf(at(tokens, 0), {"who", "what", "where", "when", "why", "how", "which", "whose"}))
        return;
    // `think` is the place of "do", at most 3, which leaves room for questions such as "what time
    // do you think".
    std::size_t think = 1;
    while (think < 4 && at(tokens, think) != "do")
        ++think;
    if (at(tokens, think) != "do" || at(tokens, think + 1) != "you" ||
        !isOneOf(at(tokens, think + 2), {"think", "suppose", "believe", "guess"}))
        return;
    const std::size_t subject = think + 3;
    const bool isNoun = isOwner(at(tokens, subject)) || isOneOf(at(tokens, subject), {"the", "this", "that"});
    if (at(tokens, think + 2) != "think" || isOneOf(at(tokens, subject), {"of", "about", "?"}))
        return;
    // The verb follows a pronoun at once and "the", "this", "that" or an owner after one noun.
    // Otherwise the question word is the subject and the verb comes first, as in "who do you think
    // won?", where no order changes.
    const std::size_t verb = subject + (isNoun ? 2 : isPersonalPronoun(at(tokens, subject)) ? 1 : 0);
    const std::vector<EnglishReading> readings = readingsOf(at(tokens, verb));
    const auto deed = std::ranges::find_if(readings, [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form != EnglishForm::Participle &&
               reading.form != EnglishForm::Ing;
    });
    const bool isHelped = isHelper(at(tokens, verb)) && !endsPhrase(tokens, verb + (verb == subject));
    // A helper only changes places with the subject: "she is" becomes "is she".
    if (verb > subject && (isHelped || isHelper(at(tokens, verb)))) {
        const Token helper = tokens[verb];
        leaveOut(tokens, verb, 1);
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(subject), helper);
    } else if (verb > subject && deed != readings.end()) {
        // A full verb needs a helper that takes over its form: "he wants" becomes "does he want".
        // The insertion moves the verb to verb + 1.
        insert(tokens, subject,
               deed->form == EnglishForm::Past ? "did"
               : deed->form == EnglishForm::S  ? "does"
                                               : "do");
        tokens[verb + 1].lower = deed->lemma;
    } else if (verb > subject) {
        return;
    }
    const Range place = tokens[think + 2].place;
    // Goes last, since the places above count from these words: "where do you think she is?" is
    // now "where is she?"
    leaveOut(tokens, think, 3);
    // Each word is put at the very front, so they come in reverse order and give "in your
    // opinion".
    for (const char* word : {"opinion", "your", "in"})
        tokens.insert(tokens.begin(), {place, word});
}

// "I go to bed around eleven": at about that hour, no amount
void findHours(Tokens& tokens, std::size_t i)
{
    // "to" could also join two numbers, so "at four to six" is left alone.
    if (at(tokens, i) == "at" && at(tokens, i + 2) == "to" &&
        !isNumber(at(tokens, i + 3)) && // "gets up at four to bake the bread"
        isOneOf(at(tokens, i + 1), {"four", "five", "six", "seven", "eight", "nine", "ten", "eleven"}))
        return insert(tokens, i + 2, "o'clock");
    const bool isArrival = // "arrived about eight"
        i > 0 && at(tokens, i) == "about" &&
        isOneOf(at(tokens, i - 1), {"arrive", "arrived", "came", "come", "left", "leave", "home", "there",
                                    "back", "started", "ended", "by", "over"});
    // A number word counts as an hour only if nothing is counted behind it: the phrase ends, or a
    // word such as "tomorrow" or a "to" with no number follows.
    const bool isHour = i > 1 && (at(tokens, i) == "around" || isArrival) &&
                        isOneOf(at(tokens, i + 1), {"one", "two", "three", "four", "five", "six", "seven",
                                                    "eight", "nine", "ten", "eleven", "twelve"}) &&
                        (endsPhrase(tokens, i + 2) ||
                         isOneOf(at(tokens, i + 2), {"on", "today", "tomorrow", "tonight", "in"}) ||
                         (at(tokens, i + 2) == "to" && !isNumber(at(tokens, i + 3))));
    // After these words the number is more likely an age, a price or a length of time. The index
    // stays at 0 for the first token.
    const bool isAmount =
        isOneOf(at(tokens, i - (i > 0)),
                {"is",    "are",  "was",  "were", "be",    "have", "has",   "had",   "cost",
                 "costs", "of",   "only", "for",  "about", "earn", "earns", "pay",   "takes",
                 "took",  "take", "need", "by",   "at",    "from", "age",   "until", "till"});
    // "by" is in the list above as well, so a visit has to be let through on its own.
    const bool isVisit = // "I'll come by around six"
        i > 1 && at(tokens, i - 1) == "by" &&
        isOneOf(at(tokens, i - 2), {"come", "stop", "drop", "go", "came"});
    if (!isHour || (isAmount && !isVisit))
        return;
    const std::string hour = at(tokens, i + 1);
    // "go to bed around eleven" becomes "go to bed at about eleven o'clock".
    replace(tokens, i, 2, {"at", "about", hour, "o'clock"});
}

// "anything this spicy": such a spicy thing. "She has it with a hole in it": there is one
void findSuchThings(Tokens& tokens, std::size_t i)
{
    // Either the phrase ends behind the quality or "in" or "before" follows. A word with "s" is
    // refused, as "anything that helps" holds a verb.
    if (isOneOf(at(tokens, i), {"anything", "something", "nothing"}) &&
        isOneOf(at(tokens, i + 1), {"this", "that"}) &&
        endsPhrase(tokens, i + 3) + isOneOf(at(tokens, i + 3), {"in", "before"}) > 0 &&
        closedClasses(at(tokens, i + 2)).empty() && !at(tokens, i + 2).ends_with("s")) {
        const std::string quality = at(tokens, i + 2);
        replace(tokens, i, 3, {"such", "a", quality, "thing"});
    }
    // The thing may have one or two words, so "in" is looked for at i + 4 and i + 5: "it has a
    // hole in it" becomes "there is a hole in it".
    if (isOneOf(at(tokens, i), {"it", "they"}) && isOneOf(at(tokens, i + 1), {"has", "had", "have"}) &&
        isOneOf(at(tokens, i + 2), {"a", "an", "some"}))
        for (std::size_t in = i + 4; in < i + 6; ++in)
            if (isOneOf(at(tokens, in), {"in", "on"}) && isOneOf(at(tokens, in + 1), {"it", "them"}) &&
                endsPhrase(tokens, in + 2)) {
                tokens[i].lower = "there";
                tokens[i + 1].lower = at(tokens, i + 1) == "had" ? "was" : "is";
                return;
            }
}

// "Is it all right to park here?": may I. "Hardly anyone knows it": almost nobody
void findPermission(Tokens& tokens, std::size_t i)
{
    // Tells how many words the approval takes: 2 for "all right", 1 for "okay". The "to" then
    // stands at 2 + right, and 3 + right words give way to "may I".
    const std::size_t right = at(tokens, i + 2) == "all" ? 2 : 1;
    if (i == 0 && at(tokens, 0) == "is" && at(tokens, 1) == "it" &&
        (right == 2 ? at(tokens, 3) == "right" : isOneOf(at(tokens, 2), {"alright", "okay", "ok", "fine"})) &&
        at(tokens, 2 + right) == "to")
        replace(tokens, 0, 3 + right, {"may", "i"});
    if (at(tokens, i) == "hardly" && isOneOf(at(tokens, i + 1), {"anyone", "anybody", "anything"}))
        replace(tokens, i, 2, {"almost", at(tokens, i + 1) == "anything" ? "nothing" : "nobody"});
    // Needs a word before it, so that "whoever" is an object here; at the start of a sentence it
    // is left alone.
    if (i > 0 && at(tokens, i) == "whoever" && isOneOf(at(tokens, i + 1), {"is", "was", "has"}) &&
        tokens[i - 1].isWord)
        replace(tokens, i, 1, {"the", "person", "who"});
    if (i > 1 && at(tokens, i) == "sharp" && endsPhrase(tokens, i + 1) && isNumber(at(tokens, i - 1)))
        leaveOut(tokens, i, 1); // "at eight sharp"
}

// "couldn't have been nicer": was very nice. "Which floor are they on?": on which floor
void findPraise(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) == "could" && at(tokens, i + 1) == "not" && at(tokens, i + 2) == "have" &&
        at(tokens, i + 3) == "been")
        for (const EnglishReading& reading : readingsOf(at(tokens, i + 4)))
            if (reading.form == EnglishForm::Comparative && reading.lemma != at(tokens, i + 4) &&
                !at(tokens, i + 4).empty()) {
                const std::string quality = at(tokens, i + 4) == "better" ? "good" : reading.lemma;
                return replace(tokens, i, 5, {"was", "extremely", quality});
            }
    if (i == 0 && isOneOf(at(tokens, 0), {"which", "what"}) && tokens.size() > 5 &&
        tokens.back().lower == "?" &&
        isOneOf(at(tokens, 1), {"floor", "page", "shelf", "side", "platform", "channel"}) &&
        isOneOf(at(tokens, 2), {"is", "are"}) && isOneOf(at(tokens, tokens.size() - 2), {"on", "in", "at"})) {
        // The preposition is copied, taken from before "?" and put at the front: "on which floor
        // are they?"
        const Token on = tokens[tokens.size() - 2];
        leaveOut(tokens, tokens.size() - 2, 1);
        tokens.insert(tokens.begin(), on);
    }
}

// "as far as the lighthouse": all the way there, unless a clause follows
void findReach(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "as" || at(tokens, i + 1) != "far" || at(tokens, i + 2) != "as" ||
        !(isOwner(at(tokens, i + 3)) || at(tokens, i + 3) == "the"))
        return;
    // A word of a closed class other than "of" behind the noun points to a clause: "as far as my
    // mother is concerned" stops at "is".
    for (std::size_t next = i + 4; next < tokens.size() && tokens[next].isWord; ++next)
        if (!closedClasses(at(tokens, next)).empty() && at(tokens, next) != "of")
            return;
    replace(tokens, i, 3, {"all", "the", "way", "to"});
}

// "about your going back to work": about going back
void leaveDoerOut(Tokens& tokens, std::size_t i)
{
    // The words before and behind are both tested, since an owner before a noun must stay: "about
    // your house".
    if (i > 0 && isOwner(at(tokens, i)) &&
        isOneOf(at(tokens, i - 1),
                {"about", "of", "to", "with", "for", "without", "by", "mind", "appreciate"}) &&
        isOneOf(at(tokens, i + 1), {"going", "coming", "leaving", "being", "having", "doing", "taking",
                                    "telling", "helping", "using", "smoking", "working", "staying"}))
        leaveOut(tokens, i, 1);
}

// "is out of ink": has none left. "stops by itself", "aged eight and over", "not even slowly"
void findSupplies(Tokens& tokens, std::size_t i)
{
    // The exceptions are states and places, not supplies: "out of order", "out of town". Anything
    // else has run out: "is out of ink" becomes "has run out of ink".
    if (isOneOf(at(tokens, i), {"is", "are", "was", "were"}) && at(tokens, i + 1) == "out" &&
        at(tokens, i + 2) == "of" &&
        !isOneOf(at(tokens, i + 3),
                 {"order",     "date",   "reach",    "stock", "sight",    "town", "breath", "control",
                  "work",      "range",  "place",    "the",   "hospital", "bed",  "hand",   "print",
                  "season",    "danger", "fashion",  "focus", "here",     "my",   "your",   "our",
                  "warranty",  "office", "tune",     "line",  "service",  "use",  "touch",  "step",
                  "character", "pocket", "practice", "paper"})) {
        const bool isMany = isOneOf(at(tokens, i), {"are", "were"});
        replace(tokens, i, 2, {isMany ? "have" : "has", "run", "out"});
    }
    if (at(tokens, i) == "by" && isOneOf(at(tokens, i + 1), {"itself", "themselves"}) && i > 0 &&
        at(tokens, i - 1).starts_with("stop"))
        replace(tokens, i, 2, {"by itself"});
    // "aged" two words before shows that the number is an age; "aged eight and over" becomes "aged
    // eight or older".
    if (i > 1 && at(tokens, i) == "and" &&
        isOneOf(at(tokens, i + 1), {"over", "above", "under", "younger"}) && endsPhrase(tokens, i + 2) &&
        isNumber(at(tokens, i - 1)) && isOneOf(at(tokens, i - 2), {"aged", "ages"})) {
        tokens[i].lower = "or";
        tokens[i + 1].lower = isOneOf(at(tokens, i + 1), {"over", "above"}) ? "older" : "younger";
    }
    if (i > 2 && at(tokens, i) == "," && at(tokens, i + 1) == "not" && at(tokens, i + 2) == "even")
        leaveOut(tokens, i, 2); // "Do not drive with a flat tire, not even slowly"
}

// "gets wound around the brush": is
void findSuffered(Tokens& tokens, std::size_t i)
{
    static constexpr std::pair<std::string_view, const char*> forms[] = {{"get", "be"}, {"gets", "is"}};
    const auto form =
        std::ranges::find(forms, std::string_view(at(tokens, i)), [](const auto& row) { return row.first; });
    // The next word must be a participle and a fitting preposition must follow. The listed
    // participles tell of a change with "get", as in "gets caught", and stay.
    if (form != std::end(forms) && isOnlyParticiple(at(tokens, i + 1)) &&
        isOneOf(at(tokens, i + 2), {"by", "around", "under", "onto", "into", "against"}) &&
        !isOneOf(at(tokens, i + 1),
                 {"used", "caught", "stuck", "married", "lost", "involved", "rid", "dressed"}))
        tokens[i].lower = form->second;
}

// "It's about time they raised our pay": they should
void findOverdueDeed(Tokens& tokens, std::size_t i)
{
    // "about" or "high" moves "time" on by one, to i + 3.
    const std::size_t time = i + (isOneOf(at(tokens, i + 2), {"about", "high"}) ? 3 : 2);
    if (at(tokens, i) != "it" || at(tokens, i + 1) != "is" || at(tokens, time) != "time" ||
        !isPersonalPronoun(at(tokens, time + 1)))
        return;
    if (!at(tokens, time + 2).ends_with("ed"))
        return;
    // The verb at the back is changed before the front is dropped, so `time` still holds. "it is
    // about time they raised our pay" becomes "they should have raised our pay".
    replace(tokens, time + 2, 1, {"should", "have", at(tokens, time + 2)});
    leaveOut(tokens, i, time + 1 - i);
}

// "is here to see you": has come. "just about to": about to. "Has everybody got a copy?": does everybody have
void findArrival(Tokens& tokens, std::size_t i)
{
    // The words before "to" change and the purpose stays: "is here to see you" becomes "has come
    // to see you".
    if (isOneOf(at(tokens, i), {"is", "are"}) && at(tokens, i + 1) == "here" && at(tokens, i + 2) == "to" &&
        i > 0 && !endsPhrase(tokens, i + 3))
        replace(tokens, i, 2, {at(tokens, i) == "is" ? "has" : "have", "come"});
    if (at(tokens, i) == "just" && at(tokens, i + 1) == "about" && at(tokens, i + 2) == "to")
        leaveOut(tokens, i, 1);
    // A pronoun or a word such as "everybody" puts "got" at 2; an owner or article with a noun
    // puts it at 3: "has your sister got a car?"
    const std::size_t got =
        isPersonalPronoun(at(tokens, 1)) ||
                isOneOf(at(tokens, 1), {"everybody", "everyone", "anybody", "anyone", "somebody", "someone"})
            ? 2
            : 3;
    if (i == 0 && isOneOf(at(tokens, 0), {"has", "have"}) && at(tokens, got) == "got" &&
        tokens.back().lower == "?" &&
        isOneOf(at(tokens, got + 1), {"a", "an", "any", "the", "your", "my", "some", "enough"})) {
        // The tense moves to the helper and "got" becomes the verb: "does everybody have a copy?"
        tokens[0].lower = at(tokens, 0) == "has" ? "does" : "do";
        tokens[got].lower = "have";
    }
    // Only a single verb with a comma right behind it is changed: "rather than complain," becomes
    // "instead of complaining,".
    if (i == 0 && at(tokens, 0) == "rather" && at(tokens, 1) == "than" &&
        closedClasses(at(tokens, 2)).empty() && !at(tokens, 2).ends_with("ing") && at(tokens, 3) == ",") {
        tokens[2].lower = inflect(at(tokens, 2), WordClass::Verb, EnglishForm::Ing);
        replace(tokens, 0, 2, {"instead of"}); // "Rather than complain, …"
    }
    // After "to", "can" or "not" a second "can" would not fit, so the phrase stays there.
    if (isOneOf(at(tokens, i), {"get", "gets"}) && at(tokens, i + 1) == "to" && i > 0 &&
        !isOneOf(at(tokens, i - 1), {"to", "can", "could", "will", "not"}) &&
        isOneOf(at(tokens, i + 2),
                {"choose", "see", "go", "play", "use", "keep", "decide", "travel", "do", "eat"}))
        replace(tokens, i, 2, {"can"}); // "get to choose their days off"
}

// "Not a single shop was open": no shop. "for as long as three years": for three years
void findCounts(Tokens& tokens, std::size_t i)
{
    const bool begins = i == 0 || !tokens[i - 1].isWord;
    // Must open a clause. "not a single shop" loses three words to "no", while "not a single
    // person" loses four, because "nobody" names the person as well.
    if (begins && at(tokens, i) == "not" && at(tokens, i + 1) == "a" && at(tokens, i + 2) == "single") {
        const bool isSomebody = isOneOf(at(tokens, i + 3), {"person", "soul"});
        return replace(tokens, i, isSomebody ? 4 : 3, {isSomebody ? "nobody" : "no"});
    }
    if (at(tokens, i) == "for" && at(tokens, i + 1) == "as" && at(tokens, i + 2) == "long" &&
        at(tokens, i + 3) == "as" && isNumber(at(tokens, i + 4)))
        return leaveOut(tokens, i + 1, 3);
    // The other "as" stands two words before, so "not as easy as people think" becomes "not as
    // easy as expected".
    if (i > 1 && at(tokens, i) == "as" && at(tokens, i + 1) == "people" &&
        isOneOf(at(tokens, i + 2), {"think", "say", "believe"}) && endsPhrase(tokens, i + 3) &&
        at(tokens, i - 2) == "as")
        replace(tokens, i, 3, {"as expected"}); // "isn't as easy as people think"
    if (i == 0 && at(tokens, 0) == "why" && tokens.size() > 4 && tokens.back().lower == "?" &&
        closedClasses(at(tokens, 1)).empty() && !at(tokens, 1).ends_with("s") &&
        (isOneOf(at(tokens, 2), {"more", "the", "a", "for", "it", "your"}) || isOwner(at(tokens, 2)))) {
        // Both are put in at 1, the later one before the earlier: "why should you pay more?"
        insert(tokens, 1, "you"); // "Why pay more?"
        insert(tokens, 1, "should");
    }
}

// "every other Thursday": every two weeks. "on the twenty-fifth": 25th. "Anything you say": everything
void findEveryOther(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) == "every" && at(tokens, i + 1) == "other") {
        const std::string unit = at(tokens, i + 2);
        // The gap is one unit, so the count is two and the unit gets its plural: "every two
        // weeks". A weekday has to be named beside it: "on thursday every two weeks".
        if (isOneOf(unit, {"day", "week", "month", "year"}))
            return replace(tokens, i, 3, {"every", "two", unit + "s"});
        if (isWeekday(unit))
            return replace(tokens, i, 3, {"on", unit, "every", "two", "weeks"});
    }
    // Numbers with a hyphen, such as "twenty-fifth", are written as figures when "the" comes
    // before and "of" or a sign behind; the limits keep to days of a month.
    if (i > 0 && at(tokens, i - 1) == "the" && at(tokens, i).find('-') != std::string::npos &&
        isOneOf(at(tokens, i + 1), {"of", ",", "."}))
        if (const int day = ej::ordinalOf(at(tokens, i)); day > 20 && day < 32)
            tokens[i].lower = std::to_string(day) + "th";
    if (i == 0 && at(tokens, 0) == "anything" && isPersonalPronoun(at(tokens, 1)))
        tokens[0].lower = "everything";
}

// "nobody but him", "eats nothing but bread": other than
void findExceptions(Tokens& tokens, std::size_t i)
{
    // This case must come first, because "nothing" is in the list below as well: "was nothing but
    // a dream" becomes "was merely a dream".
    if (i > 1 && at(tokens, i) == "but" && at(tokens, i - 1) == "nothing" &&
        isOneOf(at(tokens, i - 2), {"is", "was", "are", "were"})) // "was nothing but a dream"
        return replace(tokens, i - 1, 2, {"merely"});
    // A personal pronoun behind "but" may start a new clause, so it is left alone.
    if (i > 0 && at(tokens, i) == "but" &&
        isOneOf(at(tokens, i - 1), {"everyone", "everybody", "everything", "nobody", "nothing", "anyone",
                                    "anybody", "anything", "all"}) &&
        !endsPhrase(tokens, i + 1) && !isPersonalPronoun(at(tokens, i + 1)) &&
        !isOneOf(at(tokens, i + 1), {"to", "when", "not"}))
        replace(tokens, i, 1, {"other than"});
}

// "a room of my own": my own room
void findOwnThings(Tokens& tokens, std::size_t i)
{
    if (i < 2 || at(tokens, i) != "of" || !isOwner(at(tokens, i + 1)) || at(tokens, i + 2) != "own" ||
        !endsPhrase(tokens, i + 3))
        return;
    // Goes back at most three places, so up to two words may stand between the article and "of":
    // "a small room of my own".
    std::size_t article = i - 1;
    while (article > 0 && i - article < 4 && !isOneOf(tokens[article].lower, {"a", "an", "some"}))
        --article;
    if (!isOneOf(at(tokens, article), {"a", "an", "some"}) || i - article > 3)
        return;
    // The owner is copied before its token goes. The tail is removed first, so `article` still
    // holds: "a room" then becomes "my own room".
    const std::string owner = at(tokens, i + 1);
    leaveOut(tokens, i, 3);
    replace(tokens, article, 1, {owner, "own"});
}

} // namespace

// "Seeing my grandchildren makes me happy": when I see them, I become happy
void sayWhatDeedsMake(Tokens& tokens)
{
    // A joining word at the start is skipped and stays in front of the rewritten sentence.
    const std::size_t i = isOneOf(at(tokens, 0), {"just", "but", "and"}) ? 1 : 0;
    const std::string deed = at(tokens, i);
    if (!deed.ends_with("ing") ||
        isOneOf(deed, {"something", "anything", "nothing", "everything", "thing", "morning", "evening",
                       "being", "spring", "string", "ring", "king", "during", "according", "including"}))
        return;
    // Looks at most eight words behind the deed and not beyond a sign, so that "makes" belongs to
    // it.
    std::size_t makes = i + 1;
    while (makes < std::min(tokens.size(), i + 9) && tokens[makes].isWord && tokens[makes].lower != "makes")
        ++makes;
    static constexpr std::pair<std::string_view, const char*> people[] = {
        {"me", "i"}, {"you", "you"}, {"us", "we"}, {"them", "they"}, {"him", "he"}, {"her", "she"}};
    // The object behind "makes" is turned into the subject of both new clauses; a noun there ends
    // the rule.
    const auto who = std::ranges::find(people, std::string_view(at(tokens, makes + 1)),
                                       &std::pair<std::string_view, const char*>::first);
    const auto& readings = readingsOf(deed);
    const auto verb = std::ranges::find_if(readings, [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Ing;
    });
    // Something must follow the person, or there would be nothing to become or do.
    if (at(tokens, makes) != "makes" || who == std::end(people) || verb == readings.end() ||
        makes + 2 >= tokens.size() || !tokens[makes + 2].isWord)
        return;
    const bool isOne = isOneOf(who->second, {"he", "she"});
    const auto form = [&](const std::string& lemma) {
        return isOne ? inflect(lemma, WordClass::Verb, EnglishForm::S) : lemma;
    };
    // Both are taken as copies before the list changes.
    const std::string next = at(tokens, makes + 2), does = form(verb->lemma);
    const bool isDeed = isOneOf(next, {"feel", "laugh", "cry", "think", "want", "smile", "look", "realize",
                                       "wonder", "sleep", "forget", "remember", "sneeze", "cough"});
    if (isDeed)
        tokens[makes + 2].lower = form(next);
    if (isDeed)
        replace(tokens, makes, 2, {who->second});
    else
        replace(tokens, makes, 2, {who->second, form("become")});
    // Copies a token at the same spot to keep a valid place, then makes a sign of it.
    Token comma = tokens[makes];
    comma.lower = ",";
    comma.isWord = false;
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(makes), comma);
    replace(tokens, i, 1, {"when", who->second, does});
}

void simplifyTurns(Tokens& tokens)
{
    // These three look at the first and last tokens and reorder the sentence, so they run once,
    // before the step by step pass.
    findAdmiration(tokens);
    findAskedThoughts(tokens);
    findAskedReceiver(tokens);
    // The size is read anew in each round, because rules insert and remove tokens. After a
    // removal, the rules further down see the word that has moved to i.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        // Comes first, so that the rules behind it find "had" instead of "would".
        findHad(tokens, i);
        findLittleOnes(tokens, i);
        findLateStart(tokens, i);
        compareTimes(tokens, i);
        findExcess(tokens, i);
        findAdmitted(tokens, i);
        findTold(tokens, i);
        findWays(tokens, i);
        leaveDoubleOwnerOut(tokens, i);
        findWholeDays(tokens, i);
        putDayFirst(tokens, i);
        joinToo(tokens, i);
        findRequestBehindBut(tokens, i);
        findMoment(tokens, i);
        findEveryone(tokens, i);
        findPointlessness(tokens, i);
        findNamedDays(tokens, i);
        findBestEffort(tokens, i);
        countBoth(tokens, i);
        // Meets the "however" that findRequestBehindBut() may just have written, and leaves it
        // alone because a comma follows.
        findNoMatter(tokens, i);
        findOpinionsBehind(tokens, i);
        findRemarks(tokens, i);
        findMeasures(tokens, i);
        findAskedOpinion(tokens, i);
        findLaterTurn(tokens, i);
        findStatedFacts(tokens, i);
        findAddressed(tokens, i);
        findHours(tokens, i);
        findLackingTime(tokens, i);
        findNone(tokens, i);
        findFeeling(tokens, i);
        findHelpedDeeds(tokens, i);
        findSuchThings(tokens, i);
        findPermission(tokens, i);
        findPraise(tokens, i);
        findReach(tokens, i);
        leaveDoerOut(tokens, i);
        findSupplies(tokens, i);
        findSuffered(tokens, i);
        findOverdueDeed(tokens, i);
        findArrival(tokens, i);
        findCounts(tokens, i);
        findEveryOther(tokens, i);
        findPossession(tokens, i);
        findFarewell(tokens, i);
        findTurn(tokens, i);
        findPeople(tokens, i);
        findTaste(tokens, i);
        findAnyMore(tokens, i);
        findOnlyDeed(tokens, i);
        findThatDay(tokens, i);
        findExceptions(tokens, i);
        findOwnThings(tokens, i);
    }
}

} // namespace translation
