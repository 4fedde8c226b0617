/*
 * Judges from the words around an English verb whether people do what it says, and whether it is
 * passive, has an object or stands alone. Both entry points split the whole sentence into tokens,
 * look for the first one at or after the verb's start, and walk left from there over auxiliaries
 * and adverbs. The use of the verb is settled by tests in a fixed order: passive, then an object
 * that may stand before, then the words behind. It rests on word lists alone, so doubtful cases
 * come out as Unknown.
 */
#include "outside/translation_server/verb_use.h"

#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

bool isOf(const std::string& word, std::initializer_list<Tag> tags)
{
    // A word can belong to several classes; one of those asked for is enough.
    return std::ranges::any_of(closedClasses(word), [&](const ClosedClass& known) {
        return std::ranges::find(tags, known.tag) != tags.end();
    });
}

bool isOfTime(const std::string& word)
{
    return isOneOf(word, {"morning", "afternoon", "evening",  "night",  "day",      "week",
                          "weekend", "month",     "year",     "time",   "spring",   "summer",
                          "autumn",  "winter",    "moment",   "minute", "hour",     "monday",
                          "tuesday", "wednesday", "thursday", "friday", "saturday", "sunday"});
}

// "twice a day", "every evening", "next week", "two hours"
bool beginsTime(const std::vector<Token>& tokens, std::size_t i)
{
    const auto word = [&](std::size_t ahead) {
        // Past the end this gives an empty string, so the tests below can look ahead freely; even
        // its [0] is defined and is the null character, which is no digit.
        return i + ahead < tokens.size() ? tokens[i + ahead].lower : std::string();
    };
    // The list of times is in the singular: "hours" loses its s and matches "hour".
    const auto isSpan = [](std::string noun) {
        if (noun.ends_with('s'))
            noun.pop_back();
        return isOfTime(noun);
    };
    const bool isNumber = spelledNumber(word(0)) > 0 || isDigit(static_cast<unsigned char>(word(0)[0]));
    // The last case allows one word between, as in "the next morning". "the whole day" is left
    // out, since it can be what somebody spends.
    return (isOneOf(word(0), {"every", "last", "next", "this", "that", "all", "a", "an", "the"}) &&
            isSpan(word(1))) ||
           (isNumber && isSpan(word(1))) || (word(0) == "the" && isSpan(word(2)) && word(1) != "whole");
}

bool isAdverb(const std::string& word)
{
    // The ending takes in most adverbs; the words excepted end in "ly" but are nouns or verbs, and
    // skipping them would hide a subject or an object.
    return (word.ends_with("ly") &&
            !isOneOf(word, {"family", "reply", "supply", "assembly", "fly", "italy"})) ||
           isOneOf(word,
                   {"again",   "here",     "there",    "well",     "together",  "yet",        "now",
                    "then",    "soon",     "just",     "too",      "also",      "up",         "down",
                    "out",     "away",     "back",     "home",     "today",     "hard",       "yesterday",
                    "even",    "tomorrow", "tonight",  "still",    "always",    "often",      "online",
                    "abroad",  "outside",  "inside",   "upstairs", "nearby",    "downstairs", "sometimes",
                    "once",    "twice",    "alone",    "early",    "late",      "first",      "forward",
                    "earlier", "later",    "longer",   "faster",   "better",    "more",       "less",
                    "sooner",  "anymore",  "properly", "fine",     "somewhere", "anywhere",   "overnight"});
}

// The first of the words that belong to the verb: "has" of "has not yet arrived"
std::size_t firstOfVerb(const std::vector<Token>& tokens, std::size_t verb)
{
    // In "it has not yet arrived" this goes from 4 back to 1, so the word before the result is the
    // subject. `verb` may be the number of tokens, as only those before it are read.
    std::size_t i = verb;
    while (i > 0 && (isOf(tokens[i - 1].lower, {Tag::Modal, Tag::Have, Tag::Be, Tag::Do, Tag::Not}) ||
                     isAdverb(tokens[i - 1].lower) || isOneOf(tokens[i - 1].lower, {"never", "already"})))
        --i;
    return i;
}

// "the keys I left", "what did you buy", "easy to read": the object stands before.
bool mayFollowObject(const std::vector<Token>& tokens, std::size_t verb)
{
    const std::size_t i = firstOfVerb(tokens, verb);
    if (i == 0 || !tokens[i - 1].isWord)
        return false;
    const std::string& before = tokens[i - 1].lower;
    // After "easy" the object of "to read" has been said already, after "want" it is still to
    // come. A sentence that begins with "to" has nothing before it.
    if (before == "to")
        return i > 1 &&
               !isOneOf(tokens[i - 2].lower,
                        {"had", "have", "has", "ready", "going", "want", "wants", "wanted", "able", "need",
                         "needs", "needed", "began", "begin", "like", "decided", "due", "likely", "not"});
    for (std::size_t back = i; back-- > 0 && tokens[back].isWord;)
        if (isOneOf(tokens[back].lower, {"what", "which", "who", "whom", "that", "whose", "whatever"}))
            return true;
    const bool isPronoun = isOneOf(before, {"i", "you", "he", "she", "we", "they", "it"});
    return isPronoun && i > 1 && tokens[i - 2].isWord && closedClasses(tokens[i - 2].lower).empty();
}

// "was quickly opened", but "was opening"
bool isPassive(const std::vector<Token>& tokens, std::size_t verb)
{
    if (tokens[verb].lower.ends_with("ing"))
        return false;
    // firstOfVerb won't do here, as it steps over the form of "be" that is looked for.
    std::size_t i = verb;
    while (i > 0 && (isAdverb(tokens[i - 1].lower) || isOf(tokens[i - 1].lower, {Tag::Not})))
        --i;
    return i > 0 && isOf(tokens[i - 1].lower, {Tag::Be});
}

} // namespace

bool isDoneByPeople(const Text& sentence, Range verb, const std::function<bool(const std::string&)>& isPerson)
{
    const std::vector<Token> tokens = tokensOf(sentence, {0, static_cast<int>(sentence.size())});
    const auto first =
        std::ranges::find_if(tokens, [&](const Token& token) { return token.place.start >= verb.start; });
    const std::size_t i = firstOfVerb(tokens, static_cast<std::size_t>(first - tokens.begin()));
    // A verb at the start, or right after punctuation, is taken as an order or request. Otherwise
    // one word decides: in "the old teacher has left" `isPerson` is asked about "teacher".
    return i == 0 || !tokens[i - 1].isWord ||
           isOneOf(tokens[i - 1].lower, {"i", "you", "he", "she", "we", "they", "who", "please"}) ||
           isPerson(tokens[i - 1].lower) || isOf(tokens[i - 1].lower, {Tag::To, Tag::Preposition});
}

VerbUse useOfVerb(const Text& sentence, Range verb)
{
    const std::vector<Token> tokens = tokensOf(sentence, {0, static_cast<int>(sentence.size())});
    const auto first =
        std::ranges::find_if(tokens, [&](const Token& token) { return token.place.start >= verb.start; });
    // Counts from the end of the range, so a verb of several words is passed over whole.
    auto next = std::find_if(first, tokens.end(),
                             [&](const Token& token) { return token.place.start >= verb.end(); });
    // Comes before the search for an earlier object: "the door that was opened" would otherwise be
    // Unknown because of "that". The check for the end guards the index into the tokens.
    if (first != tokens.end() && isPassive(tokens, static_cast<std::size_t>(first - tokens.begin())))
        return VerbUse::Passive;
    if (first == tokens.end() || mayFollowObject(tokens, static_cast<std::size_t>(first - tokens.begin())))
        return VerbUse::Unknown;
    while (next != tokens.end() && next->isWord && isAdverb(next->lower))
        ++next;
    if (next == tokens.end() || !next->isWord)
        return VerbUse::Alone;
    // Has to precede the test for determiners, or "arrived the next morning" would have an object.
    if (beginsTime(tokens, static_cast<std::size_t>(next - tokens.begin())))
        return VerbUse::Alone;
    if (isOf(next->lower, {Tag::Determiner, Tag::Pronoun, Tag::Possessive}))
        return VerbUse::WithObject;
    // A preposition or conjunction shows that no object follows directly. The words excepted may
    // belong to the verb or begin what is said, as in "turn off the light", so they leave it open,
    // as does a bare noun.
    return isOf(next->lower, {Tag::Preposition, Tag::Coordinator, Tag::Subordinator}) &&
                   !isOneOf(next->lower, {"that", "about", "over", "up", "down", "off", "out"})
               ? VerbUse::Alone
               : VerbUse::Unknown;
}

} // namespace translation
