/*
 * Takes a remark that closes a sentence behind a comma and "which" or "when", and makes it a
 * clause of its own behind ";". tellRemarksApart walks the token list once and tries both rules at
 * every place from the third token on; they edit the list in place and leave it alone when no
 * pattern fits. The "which" rule asks in turn whether somebody reports the remark, whether "which"
 * is the object of a pronoun's verb, and last whether it does the deed itself. "this", "these",
 * "it" or the noun then takes its place.
 */
#include "outside/translation_server/english_closing_remarks.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

using Place = Tokens::difference_type;

bool isHelper(const std::string& word)
{
    // "be" and "been" are not among these, so putObjectBehindVerb, which has to step over them
    // too, names them itself.
    return isOneOf(word,
                   {"is",     "are", "was",  "were",  "has",   "have", "had",  "will", "would",  "can",
                    "cannot", "may", "must", "could", "might", "do",   "does", "did",  "should", "shall"});
}

bool isOpenWord(const std::string& word)
{
    // A word is open when closedClasses has nothing for it; the empty string is refused before
    // that is asked.
    return !word.empty() && closedClasses(word).empty();
}

bool canBe(const std::string& word, EnglishForm form)
{
    // A form counts only if it differs from its lemma: "takes" is found as the S form of "take",
    // but "put" is not found as the past of "put". tellRelationApart lists such verbs itself for
    // that reason.
    return std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form == form && reading.lemma != word;
    });
}

// "now", "hardly", "really": they stand before the verb.
std::size_t behindAsides(const Tokens& tokens, std::size_t i)
{
    // A word in "ly" needs more than four letters, so "fly" and "rely" can still be the verb.
    // Several asides in a row are passed; without one, i comes back unchanged.
    while (isOneOf(at(tokens, i), {"now", "also", "still", "never", "always", "often", "already", "only",
                                   "then", "just", "soon", "not", "hardly", "sometimes"}) ||
           (at(tokens, i).size() > 4 && at(tokens, i).ends_with("ly")))
        ++i;
    return i;
}

bool isPlural(const std::string& noun)
{
    return noun.ends_with('s') && !noun.ends_with("ss") && !isOneOf(noun, {"this", "us", "is", "was", "its"});
}

// Who does what to the thing: "which many users had asked for", "which customers love"
bool isPeople(const std::string& word)
{
    // Some of these can be read as verb forms too, such as "guests" or "parents".
    // tellRelationApart asks here so that it does not take them for the deed behind "which".
    return isOneOf(word,
                   {"customers", "users",      "visitors", "residents", "guests",   "critics", "fans",
                    "experts",   "scientists", "doctors",  "parents",   "children", "readers", "players",
                    "members",   "people",     "students", "tourists",  "locals",   "workers", "farmers"});
}

// Where the remark goes on to the end of the sentence; 0 when it ends before or nothing is said.
std::size_t endOfRemark(const Tokens& tokens, std::size_t first)
{
    // Two tokens at least must follow "which" or "when". A found end is therefore never below 2,
    // and 0 is free to mean that there is none.
    constexpr std::size_t Shortest = 2;
    const std::size_t end = endOfPart(tokens, first);
    // The part may run to the end of the list or stop before one last token. A closing "?" is
    // refused, since a question can't be cut in two this way.
    const bool isLast = end >= tokens.size() || (end + 1 == tokens.size() && tokens[end].lower != "?");
    return isLast && end >= first + Shortest ? end : 0;
}

// ", which we won't get back": we won't get this back
bool putObjectBehindVerb(Tokens& tokens, std::size_t comma)
{
    // "which" is at comma + 1 and the pronoun at comma + 2, so the verbs start at comma + 3. The
    // loop goes on to the last of them, past helpers and past "want" or "hope" when "to" follows.
    std::size_t verb = behindAsides(tokens, comma + 3);
    while (isHelper(at(tokens, verb)) || isOneOf(at(tokens, verb), {"be", "been", "to"}) ||
           (at(tokens, verb + 1) == "to" &&
            isOneOf(at(tokens, verb), {"want", "need", "hope", "plan", "like", "wanted", "needed", "hoped",
                                       "planned", "tried"})))
        verb = behindAsides(tokens, verb + 1);
    const std::string& next = at(tokens, verb + 1);
    if (!isOpenWord(at(tokens, verb)) || at(tokens, verb).ends_with("ing"))
        return false;
    const bool isOfPreposition = // "which we had asked for"
        isOneOf(next, {"for", "about", "with", "in", "on", "at", "to", "from"}) &&
        (endsPart(tokens, verb + 2) ||
         isOneOf(at(tokens, verb + 2), {"when", "if", "before", "after", "because"}));
    const bool hasObject =
        isOneOf(next, {"the", "a", "an", "my", "your", "our", "it", "them", "that", "how", "what"});
    // With an object of its own behind the verb, "which" can't be put there. False lets the caller
    // go on with its other readings.
    if (hasObject)
        return false;
    Token object = tokens[comma + 1];
    object.lower = "this";
    // Inserting comes before leaving out, so that verb still points at its token. In ", which we
    // had asked for" with the comma at 5, "asked" is at 9 and "for" at 10: "this" goes in at 11,
    // then "which" leaves 6, which gives "; we had asked for this".
    tokens.insert(tokens.begin() + static_cast<Place>(verb) + (isOfPreposition ? 2 : 1), object);
    leaveOut(tokens, comma + 1, 1);
    tokens[comma].lower = ";";
    return true;
}

// ", which takes five hours": this takes five hours
void tellRelationApart(Tokens& tokens, std::size_t comma)
{
    if (comma < 2 || at(tokens, comma) != "," || at(tokens, comma + 1) != "which" ||
        !endOfRemark(tokens, comma + 2))
        return;
    const std::size_t first = comma + 2;
    // ", which is exactly why" loses just its adverb; the comma and "which" stay, as they do for a
    // plain "which is why" below.
    if (isOneOf(at(tokens, first), {"is", "was"}) && at(tokens, first + 2) == "why" &&
        isOneOf(at(tokens, first + 1), {"exactly", "precisely", "partly", "probably", "also"}))
        return leaveOut(tokens, first + 1, 1);
    if (isOneOf(at(tokens, first), {"means", "meant"}) || at(tokens, first + 1) == "why")
        return;
    const bool isReported = // ", which I'm told never happens"
        isOneOf(at(tokens, first), {"i", "we", "they"}) &&
        (at(tokens, first + 2) == "told" ||
         isOneOf(at(tokens, first + 1), {"think", "believe", "hope", "suppose", "guess", "hear", "know"}));
    if (isReported) {
        const std::size_t told = first + (at(tokens, first + 2) == "told" ? 3 : 2);
        const std::string& verb = at(tokens, behindAsides(tokens, told));
        if (!isHelper(verb) && !canBe(verb, EnglishForm::S) && !canBe(verb, EnglishForm::Past))
            return;
        const Token thing = tokens[comma + 1];
        tokens.insert(tokens.begin() + static_cast<Place>(told), {thing, thing});
        tokens[told].lower = "that";
        tokens[told + 1].lower = "this";
        leaveOut(tokens, comma + 1, 1);
        tokens[comma].lower = ";";
        return;
    }
    if (isPersonalPronoun(at(tokens, first)) && putObjectBehindVerb(tokens, comma))
        return;
    const std::size_t verb = behindAsides(tokens, first);
    const std::string &word = at(tokens, verb), &next = at(tokens, verb + 1);
    // The list at the end holds verbs whose past looks like their base, which canBe does not
    // accept.
    const bool isDeed = isHelper(word) || (isOpenWord(word) && !isPeople(word) &&
                                           (canBe(word, EnglishForm::S) || canBe(word, EnglishForm::Past) ||
                                            isOneOf(word, {"hurt", "cost", "put", "let", "cut", "set"})));
    const bool isOfMany = isOpenWord(word) && isPlural(word) && isHelper(next); // "which guests can use"
    if (!isDeed || isOfMany)
        return;
    // "are", "were", "have" and "do" show by themselves that many are meant. "will" or "had" do
    // not, so the word before the comma decides: "tickets, which will cost more" gives "these".
    const bool areMany =
        isOneOf(word, {"are", "were", "have", "do"}) ||
        (isHelper(word) && !isOneOf(word, {"is", "was", "has", "does"}) && isPlural(at(tokens, comma - 1)));
    const bool isSeen = // "this sounds good" would be a sound
        isOneOf(word, {"sounds", "looks", "feels", "tastes", "smells", "seems"});
    const bool isLikeQuality = // "this started in the kitchen" would be one that was started there
        word.ends_with("ed") && isOneOf(next, {"in", "on", "at", "near", "by", "with", "from", "under"});
    const bool isEvent = // "the accident, which happened at noon": no fact is meant, but that thing
        isOneOf(at(tokens, comma - 2), {"the", "a", "an", "our", "my", "his", "her", "their"}) &&
        isOpenWord(at(tokens, comma - 1)) &&
        isOneOf(word, {"started", "began", "happened", "occurred", "broke", "lasted", "ended", "expired"});
    if (isEvent) {
        // Copied before replace changes the list. "the accident, which happened at noon" becomes
        // "the accident; the accident happened at noon". The ";" is a new token here, so it is
        // marked as no word; the other branches keep the comma's token.
        const std::string event = at(tokens, comma - 1);
        replace(tokens, comma, 2, {";", "the", event});
        tokens[comma].isWord = false;
        return;
    }
    tokens[comma].lower = ";";
    tokens[comma + 1].lower = areMany ? "these" : isSeen || isLikeQuality ? "it" : "this";
}

// "the winter we spent there, when the pipes froze": they froze then
void tellTimeApart(Tokens& tokens, std::size_t comma)
{
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 1) != "when" ||
        !endOfRemark(tokens, comma + 2))
        return;
    // A year needs four characters and a leading 1 or 2: "1998" passes, the number word "nine"
    // does not.
    const auto isTime = [](const Token& token) {
        const std::string& word = token.lower;
        return isOneOf(word,
                       {"winter",    "summer",   "spring",   "autumn",    "year",    "day",     "night",
                        "evening",   "morning",  "war",      "childhood", "century", "weekend", "holiday",
                        "january",   "february", "march",    "april",     "june",    "july",    "august",
                        "september", "october",  "november", "december"}) ||
               (word.size() == 4 && isNumber(word) && (word[0] == '1' || word[0] == '2'));
    };
    const std::size_t first = beginOfPart(tokens, comma);
    const bool isNamed = std::any_of(tokens.begin() + static_cast<Place>(first) + 2,
                                     tokens.begin() + static_cast<Place>(comma), isTime);
    const std::string& subject = at(tokens, comma + 2);
    // A pronoun or another word that is not open, such as "the", must follow "when": ", when the
    // pipes froze" becomes "; at that time the pipes froze".
    if (isNamed && (isPersonalPronoun(subject) || !isOpenWord(subject)))
        replace(tokens, comma, 2, {";", "at", "that", "time"});
    // Only a replaced comma can be ";" here, since the function has returned for other tokens than
    // ",".
    if (at(tokens, comma) == ";")
        tokens[comma].isWord = false;
}

} // namespace

void tellRemarksApart(Tokens& tokens)
{
    // The size is read anew at each step because the rules lengthen the list. At one comma at most
    // one of the two acts, as one needs "which" behind it and the other "when".
    for (std::size_t i = 2; i < tokens.size(); ++i) {
        tellRelationApart(tokens, i);
        tellTimeApart(tokens, i);
    }
}

} // namespace translation
