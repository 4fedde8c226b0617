/*
 * Judges whether a newly picked verb can stand where the old one stood, from the words right
 * beside both. The old verb is looked up in the earlier text and the new one in the later text;
 * each lookup gives the words before it and those up to the next punctuation mark. A chain of
 * refusals follows: first those for single verbs and phrases alike, then those for phrases ending
 * in a preposition. A verb that meets no refusal is accepted.
 */
#include "outside/translation_server/choice_verbs.h"

#include "outside/translation_server/choice_text.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_tags.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <optional>

namespace translation {

namespace {

// A verb in its sentence
struct Place
{
    std::vector<std::string> before, next; // `next`: up to the end of its part of the sentence
};

// The first form that occurs anywhere decides, in the order of the list, not the form that stands
// earliest in the text. `before` reaches back to the start of the text, while `next` ends at the
// punctuation mark.
std::optional<Place> find(const std::string& verb, const Text& text)
{
    for (const EnglishForm form :
         {EnglishForm::Base, EnglishForm::S, EnglishForm::Past, EnglishForm::Participle, EnglishForm::Ing}) {
        const Text said = platform::fromUtf8(inflect(verb, WordClass::Verb, form));
        const std::size_t at = placeOf(said, text), end = at + said.size();
        if (at == Text::npos)
            continue;
        // Without a mark behind the verb the search gives npos, which the minimum turns into the
        // end of the text.
        const std::size_t stop = std::min(text.find_first_of(u",.?!;", end), text.size());
        return Place{wordsOf(text.substr(0, at)), wordsOf(text.substr(end, stop - end))};
    }
    return std::nullopt;
}

bool beginsClause(const std::string& word)
{
    return isOneOf(word, {"the",   "a",    "an",    "my",    "your", "his",  "her", "its",    "our",
                          "their", "i",    "you",   "he",    "she",  "it",   "we",  "they",   "there",
                          "this",  "that", "these", "those", "all",  "some", "no",  "nobody", "everyone"});
}

// "note that it is hot", "check whether it is hot"
bool hasFact(const std::vector<std::string>& next)
{
    // The word after "that" decides: "that it is hot" is a fact, but in "that big box" the "that"
    // merely points at a thing. Fewer than three words are never taken as a fact.
    return next.size() > 2 && (next[0] == "whether" || (next[0] == "that" && beginsClause(next[1])));
}

std::string lastOf(const std::string& phrase)
{
    // For a single word rfind gives npos, and npos + 1 wraps to 0, so the whole word comes back.
    return phrase.substr(phrase.rfind(' ') + 1);
}

bool isPhrase(const std::string& verb)
{
    return verb.find(' ') != verb.npos;
}

// "turn the light on", but never "place the box on"
bool isSeparable(const std::string& verb)
{
    return isOneOf(verb.substr(0, verb.find(' ')),
                   {"turn",  "put",  "switch", "try",   "get",  "have", "pass", "take",
                    "carry", "hold", "keep",   "go",    "move", "hang", "log",  "sign",
                    "come",  "set",  "hand",   "bring", "fill", "let",  "call", "give",
                    "lock",  "plug", "send",   "check", "drop", "cut",  "break"});
}

// "take responsibility for the responsibility"
bool repeatsItself(const std::string& verb, const std::vector<std::string>& next)
{
    constexpr std::size_t Near = 4, Shortest = 4;
    const std::vector<std::string> own = wordsOf(platform::fromUtf8(verb));
    // Single verbs never count as repeating, and words of up to four letters are ignored, so
    // "take" or "with" may recur. In the example "responsibility" is the second of the four words
    // looked at.
    return std::any_of(own.begin(), own.end(), [&](const std::string& word) {
        const auto end = next.begin() + std::ptrdiff_t(std::min(next.size(), Near));
        return own.size() > 1 && word.size() > Shortest && std::find(next.begin(), end, word) != end;
    });
}

bool isDone(const Place& place)
{
    // Only the word directly before the verb is looked at, so "is working" counts here just as "is
    // worked" does.
    return !place.before.empty() && isOneOf(place.before.back(), {"is", "are", "was", "were", "be", "been"});
}

// "the plan was reported", but "the plan was informed"
bool isToldToPersons(const std::string& verb)
{
    return isOneOf(verb, {"inform", "notify", "tell", "instruct", "advise", "remind", "persuade"});
}

} // namespace

bool takesWhatFollows(const Text& before, const std::string& old, const Text& after, const std::string& verb,
                      const Lexicon& lexicon)
{
    // With the new verb not found there is nothing to judge, and it is accepted. The old verb may
    // be missing too; `followed` is then empty and the tests that compare with it have to allow
    // for that.
    const std::optional<Place> now = find(verb, after), then = find(old, before);
    if (!now)
        return true;
    const std::vector<std::string>& next = now->next;
    // A phrase passes here without a lexicon entry; only single verbs must be known to take a
    // fact.
    if (hasFact(next) && !isPhrase(verb) && !lexicon.has(Lexicon::TakesFact, verb))
        return false;
    const bool tellsThing = // "report the progress": "inform the progress"
        isOneOf(verb, {"inform", "notify"}) && !isToldToPersons(old) && !next.empty() &&
        isOneOf(next[0], {"the", "a", "an", "this", "that", "your", "my", "its"});
    if (tellsThing || repeatsItself(verb, next) ||
        (isDone(*now) && isToldToPersons(verb) && !isToldToPersons(old)))
        return false;
    const std::string last = lastOf(verb);
    const std::string following = next.empty() ? "" : next[0];
    const std::string followed = then && !then->next.empty() ? then->next[0] : "";
    const bool isUnfinished = // "let end", "cry oneself out"
        verb.find("oneself") != verb.npos || verb.ends_with(" to another") ||
        (verb.starts_with("let ") && !isOneOf(verb, {"let go", "let know", "let go of"}));
    // The same word behind both verbs shows that the old object is still there, while a "be"
    // phrase without a closing preposition has no room for it.
    const bool losesObject = // "burn the leaves": "be fired up the leaves"
        verb.starts_with("be ") && !isPreposition(last) && !following.empty() && following == followed &&
        lexicon.has(Lexicon::NeedsObject, "to " + old);
    // An ending preposition with nothing behind it is tolerated if the old verb ended its part of
    // the sentence in the same way.
    const bool isCutOff = verb.starts_with("be ") && isPreposition(last) &&
                          following.empty() && // "be connected with"
                          !(then && then->next.empty() && isPreposition(lastOf(old)));
    const bool isGivenNothing = // "the apple that he sent me": "that he dispatched me"
        isOneOf(following, {"me", "us", "him", "her"}) && followed == following &&
        isOneOf(old, {"send", "give", "lend", "show", "teach", "buy"}) &&
        !isOneOf(verb, {"send",  "give", "lend",     "show", "teach", "buy",   "loan",
                        "bring", "hand", "pass",     "get",  "mail",  "offer", "grant",
                        "award", "tell", "purchase", "find", "make",  "sell",  "pay"});
    if (isUnfinished || losesObject || isCutOff || isGivenNothing)
        return false;
    if (verb == "leave" && isOneOf(following, {"at", "on"}) && isPhrase(old)) // "take part in the game"
        return false;
    // For a single verb lastOf gives the verb itself, so the phrase test has to come first.
    // Everything below may rely on a phrase whose last word is a preposition.
    if (!isPhrase(verb) || !isPreposition(last))
        return true;
    // No object follows if the part ends here or goes on with a preposition, a modal, "is", "are"
    // or "and".
    const bool isAlone = next.empty() || isPreposition(following) ||
                         isOneOf(following, {"must", "may", "can", "will", "should", "is", "are", "and"});
    // After a form of "be" the object may stand in front, as in "the plan is worked on", so that
    // case is let through.
    if (isAlone && !isDone(*now) && lexicon.has(Lexicon::NeedsObject, "to " + verb)) // "who works on must"
        return false;
    const bool hasReceiver = // "leave the work to him": "leave to the work"
        std::ranges::count(verb, ' ') == 1 && last == "to" &&
        isOneOf(verb.substr(0, verb.find(' ')),
                {"leave", "give", "hand", "show", "lend", "entrust", "send", "pass", "offer"});
    if (hasReceiver && !isAlone && !isPreposition(followed))
        return false;
    // Here "apply" followed by "to" becomes "apply for" followed by "the": the old preposition is
    // gone and another has taken its place. If "to" still followed, this test would not refuse.
    const bool isOtherRole = // "apply to the office", but "apply for the office"
        verb == old + ' ' + last && followed != last && isPreposition(followed) && following != followed;
    // "place on" before "the box on the desk" finds its own "on" again and is refused. "turn on"
    // is exempt, since its particle can stand behind the object.
    const bool isDoubled = // "place on the box on the desk"
        !isSeparable(verb) && !isAlone && !isOneOf(last, {"of", "for"}) &&
        std::find(next.begin(), next.end(), last) != next.end();
    return !isOtherRole && !isDoubled;
}

} // namespace translation
