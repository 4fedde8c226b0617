/*
 * Rewrites a list of English tokens in place, so that loosely attached phrases become fuller or
 * more plainly joined wording. tieLoosePhrases walks the list once from left to right and offers
 * each place to the rules in a fixed order. A rule tests the words around that place and leaves
 * the list alone when its pattern does not fit; otherwise it changes, inserts, removes or moves
 * tokens. The list is the only state the rules share, so each one works on what the earlier ones
 * left, and a position worked out before a change may be stale after it.
 */
#include "outside/translation_server/english_loose_phrases.h"

#include "outside/translation_server/ej_grammar.h"
#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

using Place = Tokens::difference_type;

// A word counts as open when closedClasses finds no class for it. The empty string is refused
// first, because it has no closed class either and would otherwise pass as a content word.
bool isOpenWord(const std::string& word)
{
    return !word.empty() && closedClasses(word).empty();
}

// Only the forms that stand before a noun are listed, so callers can take a match as the start of
// a noun phrase. "her" counts as well, although it can also be an object by itself.
bool isOwner(const std::string& word)
{
    return isOneOf(word, {"my", "your", "his", "her", "its", "our", "their"});
}

// Units of time or weight are absent on purpose of the callers' patterns: the distance and size
// rules must not fire on "two hours above" or "no longer than 3 days".
bool isLength(const std::string& word)
{
    return isOneOf(word,
                   {"meter",      "meters",      "metre",       "metres",      "centimeter", "centimeters",
                    "centimetre", "centimetres", "millimeters", "millimetres", "cm",         "mm",
                    "m",          "km",          "inch",        "inches",      "foot",       "feet",
                    "yard",       "yards",       "mile",        "miles",       "kilometers", "kilometres",
                    "kilometer",  "kilometre"});
}

// "Wrap it", "please keep it", "To open it, press it": where the verb of the order stands; the number of
// tokens when nothing is ordered.
std::size_t orderAt(const Tokens& tokens, std::size_t part)
{
    // One leading "please", "always" or "simply" is stepped over, so in "please keep it" the verb
    // is sought at the second word of the part. A second such word is not skipped.
    const std::size_t verb =
        beginOfPart(tokens, part) +
        (isOneOf(at(tokens, beginOfPart(tokens, part)), {"please", "always", "simply"}) ? 1 : 0);
    const std::string& word = at(tokens, verb);
    // One base-form reading is enough, because many English verbs are spelled like nouns. The test
    // of the following word then has to settle that an order is meant.
    const bool isVerb =
        isOpenWord(word) && std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
            return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Base;
        });
    // An order is accepted only when an object or a direction word follows at once, as in "wrap
    // it" or "pull away". A noun at the start of a part seldom has such a neighbour.
    const std::string& next = at(tokens, verb + 1);
    const bool hasObject =
        isOwner(next) || isNumber(next) ||
        isOneOf(next, {"the", "a", "an", "it", "them", "any", "all", "each", "every", "this", "that", "these",
                       "away", "down", "up", "off", "out", "only"});
    // The size of the list serves as "not found", so callers must compare with it before they use
    // the result as a place.
    return isVerb && hasObject && !word.ends_with("ing") && !word.ends_with("ed") ? verb : tokens.size();
}

// "Wrap it around your arm, about two centimeters above the elbow": there
void joinMeasuredPlace(Tokens& tokens, std::size_t comma)
{
    // The part that ends at this comma must hold an order. Without that test the comma of an
    // ordinary statement would be dropped, too.
    if (comma < 3 || at(tokens, comma) != "," || orderAt(tokens, comma) >= tokens.size())
        return;
    std::size_t number = comma + 1;
    // "at" and "least" are skipped one by one, so "at least two" and "about two" both lead to the
    // number.
    while (
        isOneOf(at(tokens, number), {"about", "approximately", "roughly", "around", "at", "least", "some"}))
        ++number;
    // In "Wrap it around your arm, about two centimeters above the elbow" the comma is at 5, the
    // number at 7 and "above" at 9. All three must fit before the comma goes, which lets the
    // measured place follow "arm" directly.
    const std::size_t joint = number + 2;
    if (isNumber(at(tokens, number)) && isLength(at(tokens, number + 1)) &&
        isOneOf(at(tokens, joint), {"above", "below", "behind", "under", "beyond"}))
        leaveOut(tokens, comma, 1);
}

// "at least two meters off the ground": above it. "no closer than one meter to the crib": at least so far
// away
void sayDistancePlainly(Tokens& tokens, std::size_t i)
{
    // A length must stand right before "off" and the ground or floor right behind it, so "take it
    // off the floor" keeps its "off".
    if (i > 0 && at(tokens, i) == "off" && isLength(at(tokens, i - 1)) && at(tokens, i + 1) == "the" &&
        isOneOf(at(tokens, i + 2), {"ground", "floor"}))
        tokens[i].lower = "above";
    if (at(tokens, i) != "closer" || at(tokens, i + 1) != "than" || !isNumber(at(tokens, i + 2)) ||
        !isLength(at(tokens, i + 3)) || at(tokens, i + 4) != "to" || i == 0)
        return;
    // This word is changed first, while i + 4 still points at it; the replacements below shorten
    // the list.
    tokens[i + 4].lower = "from";
    const bool isSecond =
        i > 1 && at(tokens, i - 2) == "and"; // "out of the baby's reach and no closer than …"
    // "no closer than one meter to the crib" becomes "at least one meter from the crib". When
    // "and" precedes "no", it is taken out as well, so four tokens go instead of three. Without
    // "no" the sense is the opposite: "closer than one meter to" turns into "within one meter
    // from".
    if (at(tokens, i - 1) == "no")
        replace(tokens, i - (isSecond ? 2 : 1), isSecond ? 4 : 3, {"at", "least"});
    else
        replace(tokens, i, 2, {"within"});
}

// "sent it back the same day": on that day
void findSameDay(Tokens& tokens, std::size_t i)
{
    // The phrase must end its part and follow a content word or one of the listed pronouns and
    // adverbs. A preposition that already governs "the same day" thus blocks the rule, which also
    // keeps it from firing again once the walk reaches the "the" behind the new "on" or "in".
    if (i < 2 || at(tokens, i) != "the" || at(tokens, i + 1) != "same" || !endsPart(tokens, i + 3) ||
        !isOneOf(at(tokens, i + 2),
                 {"day", "evening", "morning", "afternoon", "night", "week", "month", "year"}) ||
        !tokens[i - 1].isWord ||
        (!isOpenWord(at(tokens, i - 1)) &&
         !isOneOf(at(tokens, i - 1),
                  {"it", "them", "back", "him", "her", "me", "us", "there", "here", "home", "again"})))
        return;
    // The token is copied because replace overwrites its place. Days and their parts take "on",
    // while week, month and year take "in".
    const Token day = tokens[i];
    replace(tokens, i, 1,
            {isOneOf(at(tokens, i + 2), {"day", "evening", "morning", "afternoon", "night"}) ? "on" : "in",
             day.lower});
}

// "within two days of our receiving it": after we receive it
void sayWhoReceives(Tokens& tokens, std::size_t i)
{
    // The doers listed here all take the bare verb, which is why the lemma can be put in unchanged
    // below. "his", "her" and "its" would need a verb with an ending and are left out.
    static constexpr std::pair<std::string_view, const char*> doers[] = {
        {"our", "we"}, {"your", "you"}, {"my", "i"}, {"their", "they"}};
    const auto doer = std::ranges::find(doers, std::string_view(at(tokens, i + 1)),
                                        [](const auto& row) { return row.first; });
    const std::string& next = at(tokens, i + 3);
    // An object has to follow the deed. In "of our opening hours" the word "hours" is neither a
    // determiner nor a pronoun, so the phrase stays as it is.
    if (!isOneOf(at(tokens, i), {"of", "after", "before"}) || doer == std::end(doers) ||
        !(isOneOf(next, {"the", "a", "an", "this", "that", "any", "it", "them"}) || isOwner(next)))
        return;
    // With "within two days of our receiving it", "of our receiving" gives way to "after we
    // receive". Both "of" and "after" yield "after"; "before" is kept, since it turns the order of
    // events round.
    for (const EnglishReading& reading : readingsOf(at(tokens, i + 2)))
        if (reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Ing &&
            isOneOf(reading.lemma,
                    {"receive", "accept", "send", "sign", "get", "place", "pay", "submit", "return", "take",
                     "leave", "make", "buy", "complete", "use", "open", "give", "provide"}))
            return replace(tokens, i, 3,
                           {at(tokens, i) == "before" ? "before" : "after", doer->second, reading.lemma});
}

// "Report any damage, however small, to the driver": even if it is small
void putLeastCaseFirst(Tokens& tokens, std::size_t comma)
{
    // The quality is copied, not referenced, because its token is removed before the new clause is
    // built.
    const std::string quality = at(tokens, comma + 2);
    if (comma == 0 || at(tokens, comma) != "," || at(tokens, comma + 1) != "however" ||
        !isOpenWord(quality) || !endsPart(tokens, comma + 3))
        return;
    const std::size_t first = beginOfPart(tokens, comma);
    // Inside a sentence the second comma must go together with the first, which makes four tokens;
    // at the end only three go, so the closing mark survives.
    const bool isInside = at(tokens, comma + 3) == ",";
    const Token mark = tokens[comma];
    leaveOut(tokens, comma, isInside ? 4 : 3);
    // "Report any damage, however small, to the driver" becomes "even if it is small, report any
    // damage to the driver". "even if" is entered as one token, not two. The saved comma closes
    // the new clause, and its place is given to each inserted word.
    Tokens least;
    for (const char* word : {"even if", "it", "is"})
        least.push_back({mark.place, word});
    least.push_back({mark.place, quality});
    least.push_back(mark);
    tokens.insert(tokens.begin() + static_cast<Place>(first), least.begin(), least.end());
}

// "however clean it may look": however clean it looks
void sayMayPlainly(Tokens& tokens, std::size_t i)
{
    constexpr std::size_t LongestSubject = 4;
    if (at(tokens, i) != "however" || !isOpenWord(at(tokens, i + 1)))
        return;
    // The search starts at i + 3 so that at least one word is left for the subject between the
    // quality and "may".
    std::size_t may = i + 3;
    while (may < i + 3 + LongestSubject && at(tokens, may) != "may")
        ++may;
    // "be" is named apart from the open words, so that "however small it may be" is accepted
    // whether or not "be" counts as one.
    const bool isDeed = isOpenWord(at(tokens, may + 1)) || at(tokens, may + 1) == "be";
    if (at(tokens, may) != "may" || !isDeed)
        return;
    const std::string& subject = at(tokens, may - 1);
    // The number is judged by the last word before "may": the listed words and a final "s" mean
    // several, but "ss" does not, so "the glass" stays singular.
    const bool areSeveral = isOneOf(subject, {"they", "you", "we", "i", "people", "children"}) ||
                            (subject.ends_with('s') && !subject.ends_with("ss"));
    const std::string verb = at(tokens, may + 1);
    // "however clean it may look" has the subject "it", so "may look" becomes "looks"; with "they"
    // it would become "look". "be" gets its forms by hand here instead of from inflect.
    const std::string said =
        verb == "be" ? (areSeveral ? "are" : "is")
                     : inflect(verb, WordClass::Verb, areSeveral ? EnglishForm::Base : EnglishForm::S);
    replace(tokens, may, 2, {said});
}

// "Pull it slowly, never toward you": and never pull it that way
void repeatForbiddenOrder(Tokens& tokens, std::size_t comma)
{
    if (comma < 2 || at(tokens, comma) != "," || at(tokens, comma + 1) != "never" ||
        !isOneOf(at(tokens, comma + 2), {"toward", "towards", "to", "from", "against", "into", "across"}))
        return;
    const std::size_t verb = orderAt(tokens, comma);
    if (verb >= tokens.size())
        return;
    // Both words are copied, since the replacement below shifts the tokens they come from.
    const std::string deed = at(tokens, verb), next = at(tokens, verb + 1);
    // In "Pull it slowly, never toward you" the word behind "pull" is an object, which gives ";
    // never pull it toward you". A direction word such as "away" is no object, so then only the
    // verb is repeated. "them" is kept, and other objects are taken up as "it".
    const bool hasObject = !isOneOf(next, {"away", "down", "up", "off", "out"});
    tokens[comma].lower = ";";
    if (hasObject)
        replace(tokens, comma + 1, 1, {"never", deed, next == "them" ? "them" : "it"});
    else
        replace(tokens, comma + 1, 1, {"never", deed});
}

// "returned 6.8 percent, slightly less than its benchmark": that is less
void tellComparisonApart(Tokens& tokens, std::size_t comma)
{
    if (comma < 3 || at(tokens, comma) != ",")
        return;
    std::size_t more = comma + 1;
    // Words of degree are passed over to reach the comparison itself, but they stay in the
    // sentence: "slightly less" keeps its "slightly".
    while (isOneOf(at(tokens, more), {"slightly", "much", "far", "well", "considerably", "significantly", "a",
                                      "little", "even", "only", "just", "still", "somewhat"}))
        ++more;
    const std::size_t end = endOfPart(tokens, comma + 1);
    // An amount has to stand in the part before the comma, because the new "this" refers back to
    // it.
    const bool isAmount =
        std::any_of(tokens.begin() + static_cast<Place>(beginOfPart(tokens, comma)),
                    tokens.begin() + static_cast<Place>(comma), [](const Token& token) {
                        return isNumber(token.lower) || isOneOf(token.lower, {"percent", "%", "$", "half"});
                    });
    // At most one token, such as a full stop, may follow the comparison. A sentence that goes on
    // behind it would be cut in the wrong place by the semicolon.
    if (!isAmount ||
        !isOneOf(at(tokens, more), {"more", "less", "higher", "lower", "fewer", "better", "worse", "longer",
                                    "shorter", "cheaper", "faster"}) ||
        at(tokens, more + 1) != "than" || end + 1 < tokens.size())
        return;
    // "this is less than" would leave the amount without a quality, hence "lower" or "higher". The
    // change comes before the replacement, which copies the word behind the comma; in ", less
    // than" that is this very word. The example ends as "; this is slightly lower than its
    // benchmark".
    if (isOneOf(at(tokens, more), {"more", "less"}))
        tokens[more].lower = at(tokens, more) == "more" ? "higher" : "lower";
    tokens[comma].lower = ";";
    replace(tokens, comma + 1, 1, {"this", "is", at(tokens, comma + 1)});
}

// "the data we need to process your booking": that is needed for it
void findNeededThing(Tokens& tokens, std::size_t i)
{
    if (i < 3 || !isOneOf(at(tokens, i), {"i", "you", "we", "they"}) || at(tokens, i + 1) != "need" ||
        at(tokens, i + 2) != "to" || !isOpenWord(at(tokens, i + 3)) || !isOpenWord(at(tokens, i - 1)))
        return;
    const std::string& next = at(tokens, i + 4);
    const bool hasObject =
        isOwner(next) || isOneOf(next, {"the", "a", "an", "it", "them", "this", "these", "you"});
    // Walks back over the open words of the noun phrase, so that the article is found in front of
    // "personal data" as well as "data".
    std::size_t first = i - 1;
    while (first > 0 && i - first < 4 && isOpenWord(at(tokens, first - 1)) && tokens[first - 1].isWord)
        --first;
    // The noun phrase needs something before its article, so one that opens the sentence is not
    // touched.
    const bool isThing = // "collect only the data"; but "When the light comes on you need to …"
        first > 1 && isOneOf(at(tokens, first - 1), {"the", "all", "any", "every", "only"}) &&
        (isOpenWord(at(tokens, first - 2)) ||
         isOneOf(at(tokens, first - 2), {"only", "all", "have", "of", "with", "are", "is", "about"}));
    // "the data we need to process your booking" turns into "the data that is necessary for
    // processing your booking". The object is required because it is what the new "processing"
    // acts on.
    if (hasObject && isThing)
        replace(tokens, i, 4,
                {"that", "is", "necessary", "for",
                 inflect(at(tokens, i + 3), WordClass::Verb, EnglishForm::Ing)});
}

// "the up or down arrow": one of two keys
void nameEachKey(Tokens& tokens, std::size_t i)
{
    const auto isWay = [](const std::string& word) {
        return isOneOf(word, {"up", "down", "left", "right", "plus", "minus"});
    };
    const std::string& key = at(tokens, i + 4);
    if (at(tokens, i) != "the" || !isWay(at(tokens, i + 1)) || !isOneOf(at(tokens, i + 2), {"or", "and"}) ||
        !isWay(at(tokens, i + 3)) || !isOneOf(key, {"arrow", "arrows", "button", "buttons", "key", "keys"}))
        return;
    // The plural "s" is cut off because each key is now named by itself: "the left and right
    // arrows" gives "the left-arrow and the right-arrow". Four tokens are replaced by four, so the
    // places behind them do not move.
    const std::string one = "-" + (key.ends_with('s') ? key.substr(0, key.size() - 1) : key);
    replace(tokens, i + 1, 4, {at(tokens, i + 1) + one, at(tokens, i + 2), "the", at(tokens, i + 3) + one});
}

// "After fifteen years in marketing, I quit": after spending them there
void spendTime(Tokens& tokens, std::size_t i)
{
    // "after" must open its clause, at most behind "and" or "but". After another word, as in "soon
    // after", it may belong to that word.
    if (at(tokens, i) != "after" ||
        (i > 0 && tokens[i - 1].isWord && !isOneOf(at(tokens, i - 1), {"and", "but"})) ||
        !isNumber(at(tokens, i + 1)))
        return;
    std::size_t unit = i + 2;
    // More has to follow the preposition within the same part, otherwise there is nothing in which
    // the time could be spent.
    if (!isOneOf(at(tokens, unit), {"years", "year", "months", "weeks", "days", "hours", "decades"}) ||
        !isOneOf(at(tokens, unit + 1), {"in", "behind", "at", "on", "with", "under", "abroad"}) ||
        endsPart(tokens, unit + 2))
        return;
    // The number is copied before its token is replaced. "After fifteen years in marketing" then
    // reads "after spending fifteen years in marketing".
    const Token number = tokens[i + 1];
    replace(tokens, i + 1, 1, {"spending", number.lower});
}

// "Located near the station, the hotel is popular": it is there, and it is popular
void joinStateAtStart(Tokens& tokens, std::size_t i)
{
    if (i > 0 ||
        !isOneOf(at(tokens, 0), {"set", "located", "situated", "nestled", "perched", "surrounded"}) ||
        !isOneOf(at(tokens, 1),
                 {"in", "near", "on", "at", "between", "by", "among", "high", "just", "close", "along"}))
        return;
    const std::size_t comma = endOfPart(tokens, 0);
    if (at(tokens, comma) != "," || !isOneOf(at(tokens, comma + 1), {"the", "this", "our", "a"}))
        return;
    // The subject takes at least an article and one more word, so the verb is looked for from the
    // third token behind the comma and no further than the sixth.
    std::size_t verb = comma + 3;
    // Besides the listed verbs, an open word in "s" counts when no open word follows it, as in
    // "welcomes the guests". In a run of nouns the next word would be open, and the search goes
    // on.
    const auto isVerb = [&](std::size_t word) {
        return isOneOf(at(tokens, word),
                       {"is", "was", "has", "had", "offers", "tells", "follows", "can", "will"}) ||
               (isOpenWord(at(tokens, word)) && at(tokens, word).ends_with('s') &&
                !isOpenWord(at(tokens, word + 1)));
    };
    while (verb < comma + 6 && !isVerb(verb))
        ++verb;
    if (!isVerb(verb))
        return;
    const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<Place>(at); };
    // The added verb follows the tense of the main verb: "was" or "had" gives "was", the others
    // give "is".
    const bool isPast = isOneOf(at(tokens, verb), {"was", "had"});
    Token is = tokens[0], joint = tokens[comma];
    is.lower = isPast ? "was" : "is";
    joint.lower = "and";
    // The comma's token becomes the word "and", so its flag must change too, or later rules would
    // treat it as a mark.
    joint.isWord = true;
    // The new beginning is gathered in a copy, as its pieces overlap the places they are written
    // to. For "Located near the station, the hotel is popular" it holds "the hotel is located near
    // the station and".
    Tokens whole(place(comma + 1), place(verb));
    whole.push_back(is);
    whole.insert(whole.end(), place(0), place(comma));
    whole.push_back(joint);
    // The copy is one token longer than the stretch it replaces. In the example the verb is at 7
    // and the copy has 8 tokens: seven overwrite places 0 to 6, and the last is inserted before
    // the verb.
    std::copy(whole.begin(), whole.begin() + static_cast<Place>(verb), tokens.begin());
    tokens.insert(place(verb), whole.begin() + static_cast<Place>(verb), whole.end());
}

// "thought moving there would be boring": that it would
void supplyThatBeforeDeed(Tokens& tokens, std::size_t i)
{
    // Words in "ing" with fewer than six letters, such as "thing" or "king", are refused, and so
    // are the listed pronouns and "during", since none of them is a deed that could be the
    // subject.
    if (!isOneOf(at(tokens, i),
                 {"think", "thinks", "thought", "believe", "believes", "believed", "hope", "hopes", "feel",
                  "felt", "say", "says", "said", "guess", "know", "knows", "knew"}) ||
        !at(tokens, i + 1).ends_with("ing") || at(tokens, i + 1).size() < 6 ||
        isOneOf(at(tokens, i + 1), {"nothing", "something", "anything", "everything", "during"}))
        return;
    const std::size_t end = endOfPart(tokens, i);
    // The deed needs a verb of its own further on. If a conjunction comes first, that verb belongs
    // to another clause and no "that" is supplied.
    for (std::size_t verb = i + 2; verb < end; ++verb)
        if (isOneOf(at(tokens, verb), {"is", "was", "will", "would", "can", "could", "might", "may"}))
            return static_cast<void>(
                tokens.insert(tokens.begin() + static_cast<Place>(i) + 1, {tokens[i].place, "that"}));
        else if (isOneOf(at(tokens, verb), {"that", "because", "when", "if", "and", "but"}))
            return;
}

// "Eat whatever your mother cooks": everything that she does. "catch whatever water is left": all that
void findWhatever(Tokens& tokens, std::size_t i)
{
    // A word must precede, which makes the phrase an object. "Whatever you do, …" at the start
    // means "no matter what" and stays.
    if (i == 0 || !tokens[i - 1].isWord || !isOneOf(at(tokens, i), {"whatever", "whichever"}))
        return;
    const std::string &next = at(tokens, i + 1), &behind = at(tokens, i + 2);
    const bool isActor = isOwner(next) || isOneOf(next, {"i", "you", "he", "she", "we", "they", "the"});
    // Set phrases such as "whatever you like" are held back here.
    if (isActor && !isOneOf(behind, {"like", "want", "need", "wish", "do", "please"}))
        return replace(tokens, i, 1, {"everything", "that"});
    const bool isThing =
        isOpenWord(next) && (isOneOf(behind, {"is", "was", "are", "were"}) || behind.ends_with('s'));
    // "whatever water is left" becomes "all the water that is left", whereas "whichever room is
    // free" picks out one and becomes "the room that is free".
    if (isThing && at(tokens, i) == "whatever")
        replace(tokens, i, 2, {"all", "the", next, "that"});
    else if (isThing)
        replace(tokens, i, 2, {"the", next, "that"});
}

// "Whoever borrowed the book, please return it": if you did
void addressDoer(Tokens& tokens, std::size_t i)
{
    // Zero stands for "not at the start", and the test for more than 1 below rejects it. The
    // request behind the comma shows that the doer is the reader, so "whoever" may become "if
    // you".
    const std::size_t comma = i == 0 && at(tokens, 0) == "whoever" ? endOfPart(tokens, 0) : 0;
    if (comma > 1 && at(tokens, comma) == "," &&
        isOneOf(at(tokens, comma + 1), {"please", "kindly", "could"}))
        replace(tokens, 0, 1, {"if", "you"});
}

// "at forty-five": in that year of one's life
void findAge(Tokens& tokens, std::size_t i)
{
    // Up to 24 the number could be an hour, as in "at twenty". "at forty-five" lies above that and
    // becomes "at the age of forty-five". A number with a point is not taken for an age.
    constexpr int LastHour = 24;
    const std::string& next = at(tokens, i + 2);
    if (at(tokens, i) != "at" || spelledNumber(at(tokens, i + 1)) <= LastHour ||
        at(tokens, i + 1).find('.') != std::string::npos)
        return;
    // The number must stand alone: in "at fifty degrees" the next word is not on the list, so no
    // age is made of it.
    const bool isAlone =
        endsPart(tokens, i + 2) || isOneOf(next, {"would", "will", "is", "was", "and", "when", "with",
                                                  "because", "he", "she", "i", "may", "can", "has"});
    if (isAlone)
        replace(tokens, i, 1, {"at", "the", "age", "of"});
}

// "stop giving the kids so much sugar": so much of it to them
void putGiftFirst(Tokens& tokens, std::size_t i)
{
    const std::string& give = at(tokens, i);
    if (!isOneOf(give, {"give", "gives", "gave", "giving", "feed", "feeding"}) ||
        !(isOwner(at(tokens, i + 1)) || at(tokens, i + 1) == "the"))
        return;
    // The receiver has a determiner and at least one more word, so "so" or "too" cannot come
    // before i + 3.
    std::size_t much = i + 3;
    while (much < i + 5 && isOpenWord(at(tokens, much)))
        ++much;
    const std::size_t end = endOfPart(tokens, much);
    // Only one or two words may follow "so much" up to the end of the part; a longer rest might
    // hold more than the gift.
    if (!isOneOf(at(tokens, much), {"so", "too"}) ||
        !isOneOf(at(tokens, much + 1), {"much", "many", "little"}) || end < much + 3 || end > much + 4)
        return;
    const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<Place>(at); };
    // In "stop giving the kids so much sugar", i is 1, much is 4 and end is 7. The rotation puts
    // "so much sugar" before "the kids", the receiver then starts at 2 + 7 - 4 = 5, and "to" is
    // inserted there.
    std::rotate(place(i + 1), place(much), place(end));
    const std::size_t receiver = i + 1 + end - much;
    tokens.insert(place(receiver), {tokens[receiver].place, "to"});
}

// "Clean it with the engine running and the lid off": while the lid is off, too
void repeatStateInWhile(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "with" || !(isOwner(at(tokens, i + 1)) || at(tokens, i + 1) == "the"))
        return;
    const std::size_t end = endOfPart(tokens, i);
    const auto isState = [](const std::string& word) {
        return isOneOf(word, {"off", "on", "open", "closed", "cold", "warm", "empty", "full", "shut", "dry",
                              "idle", "locked", "unlocked", "stopped", "switched", "turned"});
    };
    // Looks for the participle behind the noun, a few words on at most. If it comes directly after
    // the article, as in "with the running engine", it only describes the noun and the rule stops
    // below.
    std::size_t first = i + 2;
    while (first < i + 5 && isOpenWord(at(tokens, first)) && !at(tokens, first).ends_with("ing") &&
           !isOneOf(at(tokens, first),
                    {"parked", "supported", "placed", "mounted", "plugged", "connected", "stored"}))
        ++first;
    const bool isHeld = at(tokens, first).ends_with("ing") ||
                        isOneOf(at(tokens, first), {"parked", "supported", "placed", "mounted", "plugged",
                                                    "connected", "stored"});
    if (!isHeld || isOneOf(at(tokens, first), {"facing", "pointing"}) || first == i + 2)
        return;
    std::size_t joint = first + 1;
    while (joint < end && at(tokens, joint) != "and")
        ++joint;
    const std::size_t state = end - 1;
    // A pair needs a second determiner behind "and", a noun, and a state as the last word of the
    // part.
    const bool isPair = joint < end && (isOwner(at(tokens, joint + 1)) || at(tokens, joint + 1) == "the") &&
                        state > joint + 2 && isState(at(tokens, state));
    // Without "and", only the listed participles are taken: "with the car parked on a slope"
    // becomes "while the car is parked on a slope". A lone form in "ing" keeps its "with".
    const bool isOnlyPlaced = joint >= end && !at(tokens, first).ends_with("ing");
    if (!isPair && !isOnlyPlaced)
        return;
    const auto be = [&](std::size_t noun) { return at(tokens, noun).ends_with('s') ? "are" : "is"; };
    // The later insertion is made first, so that first still points at its word for the next one.
    // "with the engine running and the lid off" becomes "while the engine is running and the lid
    // is off".
    if (isPair)
        tokens.insert(tokens.begin() + static_cast<Place>(state), {tokens[state].place, be(state - 1)});
    tokens.insert(tokens.begin() + static_cast<Place>(first), {tokens[first].place, be(first - 1)});
    tokens[i].lower = "while";
}

// "Shares fell after it warned of losses": the company did
void nameCompany(Tokens& tokens, std::size_t i)
{
    if (i > 2 && isOneOf(at(tokens, i), {"after", "because", "when"}) && at(tokens, i + 1) == "it" &&
        isOneOf(at(tokens, beginOfPart(tokens, i)), {"shares", "stock", "stocks"}))
        replace(tokens, i + 1, 1, {"the", "company"});
}

// "cook it for eight minutes, or until it is soft"
void joinUntil(Tokens& tokens, std::size_t i)
{
    if (i < 2 || at(tokens, i) != "or" || at(tokens, i + 1) != "until")
        return;
    // The time word is one place back, or two when a comma stands between. The removal starts
    // right behind it and takes "or" together with that comma, leaving "for eight minutes until it
    // is soft".
    const std::size_t span = tokens[i - 1].isWord ? i - 1 : i - 2;
    if (isOneOf(at(tokens, span), {"minutes", "minute", "hour", "hours", "seconds", "days", "overnight"}))
        leaveOut(tokens, span + 1, i - span);
}

// "will no longer be collected on Saturdays from April 1": from then on
void putBeginningFirst(Tokens& tokens, std::size_t i)
{
    // The phrase must close a sentence that has just one part, because everything before it is
    // moved as a block. A month, a weekday or "next" shows that "from" means a time and not a
    // place.
    if (i < 5 || at(tokens, i) != "from" || endOfPart(tokens, i) + 1 < tokens.size() ||
        beginOfPart(tokens, i) > 0 ||
        !isOneOf(at(tokens, i + 1),
                 {"january", "february",  "march",    "april",    "may",      "june",  "july",
                  "august",  "september", "october",  "november", "december", "next",  "monday",
                  "tuesday", "wednesday", "thursday", "friday",   "saturday", "sunday"}))
        return;
    const std::size_t end = endOfPart(tokens, i);
    for (std::size_t word = 1; word + 1 < i; ++word)
        if (at(tokens, word) == "no" && at(tokens, word + 1) == "longer") {
            // The comma is made before the rotation moves "from" away, and it is marked as no word
            // so that later rules see a boundary.
            Token comma = tokens[i];
            comma.lower = ",";
            comma.isWord = false;
            // In "Bins will no longer be collected on Saturdays from April 1." i is 8 and end is
            // 11. The last three words go to the front and the comma lands at 11 - 8 = 3, while
            // the full stop stays last.
            std::rotate(tokens.begin(), tokens.begin() + static_cast<Place>(i),
                        tokens.begin() + static_cast<Place>(end));
            return static_cast<void>(tokens.insert(tokens.begin() + static_cast<Place>(end - i), comma));
        }
}

// "pallets no higher than 1.8 metres": up to 1.8 metres high, which forbids no pallets
void sayMostSize(Tokens& tokens, std::size_t i)
{
    static constexpr std::pair<std::string_view, const char*> sizes[] = {
        {"higher", "high"}, {"longer", "long"}, {"wider", "wide"}, {"deeper", "deep"}, {"thicker", "thick"}};
    const auto size = std::ranges::find(sizes, std::string_view(at(tokens, i + 1)),
                                        [](const auto& row) { return row.first; });
    if (i == 0 || at(tokens, i) != "no" || at(tokens, i + 2) != "than" || !isNumber(at(tokens, i + 3)))
        return;
    // The size has to describe a noun directly. Behind a form of "be" it is a statement, which "up
    // to" would not fit.
    const bool isOfThing = isOpenWord(at(tokens, i - 1)) && !isOneOf(at(tokens, i - 1), {"is", "be", "are"});
    if (size != std::end(sizes) && isOfThing && isLength(at(tokens, i + 4))) {
        // The quality is added behind the unit first, while i + 5 is still right; shortening "no
        // higher than" to "up to" then moves everything by one. The result is "pallets up to 1.8
        // metres high".
        tokens.insert(tokens.begin() + static_cast<Place>(i) + 5, {tokens[i + 4].place, size->second});
        replace(tokens, i, 3, {"up", "to"});
    } else if (at(tokens, i + 1) == "heavier" && at(tokens, i - 1) == "be") {
        // "must be no heavier than" becomes "must weigh no more than". Only the bare "be" is
        // accepted, since "weigh" has the same form.
        replace(tokens, i - 1, 4, {"weigh", "no", "more", "than"});
    }
}

// "is the youngest and one of the best": is both
void repeatBeBeforeOne(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "and" || at(tokens, i + 1) != "one" || at(tokens, i + 2) != "of")
        return;
    // The verb must be followed by an article and at least one more word before "and", so it joins
    // the subject to a noun. The verb is then repeated in its own form: "is the youngest and is
    // one of the best".
    for (std::size_t be = beginOfPart(tokens, i); be + 2 < i; ++be)
        if (isOneOf(at(tokens, be), {"is", "are", "was", "were"}) &&
            isOneOf(at(tokens, be + 1), {"the", "a", "an"}))
            return replace(tokens, i, 1, {"and", at(tokens, be)});
}

// "has no cars and only one shop": has one
void repeatHaveBehindNone(Tokens& tokens, std::size_t i)
{
    if (i < 3 || at(tokens, i) != "and" || !isOneOf(at(tokens, i + 1), {"only", "just"}))
        return;
    // Commas are crossed here, so the verb is also found at the head of a longer list; another
    // mark ends the search.
    std::size_t first = i;
    while (first > 0 && (tokens[first - 1].isWord || tokens[first - 1].lower == ","))
        --first;
    // Starts one word later than the clause, which leaves room for a subject. "It has no cars and
    // only one shop" becomes "It has no cars and has only one shop", so that "no" does not reach
    // the shop.
    for (std::size_t have = first + 1; have + 2 < i; ++have)
        if (isOneOf(at(tokens, have), {"has", "have", "had"}) && at(tokens, have + 1) == "no")
            return replace(tokens, i, 1, {"and", at(tokens, have)});
}

// "…, according to a new survey": it says all of that
void putSourceFirst(Tokens& tokens, std::size_t comma)
{
    const std::size_t end = endOfPart(tokens, comma + 1);
    // The source has to close the sentence, and nothing but a single part may stand before the
    // comma, since all of it is moved behind the source.
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 1) != "according" ||
        end + 1 < tokens.size() || beginOfPart(tokens, comma) > 0)
        return;
    const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<Place>(at); };
    // With "Prices rose again, according to a new survey." the comma is at 3 and end is 9. The
    // first rotation brings the source to the front and leaves the comma last at 8; the second
    // moves it to 9 - 3 - 1 = 5, right behind "survey".
    std::rotate(place(0), place(comma + 1), place(end));
    std::rotate(place(end - comma - 1), place(end - 1), place(end)); // its comma, too
}

// "I know how hard this must be for you": that it must be very hard
void sayHowItMustBe(Tokens& tokens, std::size_t i)
{
    if (i == 0 || at(tokens, i) != "how" || !isOpenWord(at(tokens, i + 1)) ||
        !isOneOf(at(tokens, i + 2), {"this", "it", "that"}) || at(tokens, i + 3) != "must" ||
        !isOneOf(at(tokens, i - 1),
                 {"know", "understand", "realise", "realize", "appreciate", "see", "imagine"}))
        return;
    const std::string quality = at(tokens, i + 1);
    // "must have been" puts the verb one place later than "must be", and the quality has to go
    // behind whichever is there.
    const std::size_t be = at(tokens, i + 4) == "have" ? i + 5 : i + 4;
    if (!isOneOf(at(tokens, be), {"be", "been"}))
        return;
    // The insertion comes before the replacement because it lies further back, so be is still
    // valid. "how hard this must be for you" becomes "that this must be very hard for you".
    tokens.insert(tokens.begin() + static_cast<Place>(be) + 1,
                  {{tokens[be].place, "very"}, {tokens[be].place, quality}});
    replace(tokens, i, 2, {"that"});
}

// "Several complained", "although many had doubts", "Few realise that": people did
void nameUnnamedPeople(Tokens& tokens, std::size_t i)
{
    if (!isOneOf(at(tokens, i), {"several", "many", "few"}) ||
        !(i == 0 || !tokens[i - 1].isWord ||
          isOneOf(at(tokens, i - 1),
                  {"although", "though", "because", "that", "and", "but", "while", "when", "if", "since"})))
        return;
    const std::string &deed = at(tokens, i + 1), &next = at(tokens, i + 2);
    // A word that could also be a noun or adjective is refused: every reading must be a verb,
    // otherwise "several" may belong to that word.
    const bool isVerb =
        isOneOf(deed, {"had", "have", "could", "can", "would", "will", "do", "did"}) ||
        (isOpenWord(deed) && std::ranges::all_of(readingsOf(deed), [](const EnglishReading& reading) {
             return reading.wordClass == WordClass::Verb;
         }));
    // The test for readings is needed because all_of also holds for an empty list. An open word
    // behind the deed stops the rule, as in "many used cars", unless it ends in "ly" like
    // "loudly".
    if (isVerb && !readingsOf(deed).empty() && (next.empty() || !isOpenWord(next) || next.ends_with("ly")))
        tokens.insert(tokens.begin() + static_cast<Place>(i) + 1, {tokens[i].place, "people"});
}

// "It is dear, and not everyone can afford it": a sentence of its own, and nothing that it is instead
void tellNotAllApart(Tokens& tokens, std::size_t i)
{
    // An existing semicolon means the clauses are already apart. The length test asks for at least
    // two more tokens behind "not everyone", so there is a clause that can stand by itself.
    if (i < 3 || at(tokens, i - 1) == ";" || !isOneOf(at(tokens, i), {"and", "but"}) ||
        at(tokens, i + 1) != "not" ||
        !isOneOf(at(tokens, i + 2), {"everyone", "everybody", "all", "every", "everything", "many"}) ||
        endOfPart(tokens, i) < i + 5)
        return;
    const bool isContrast = at(tokens, i) == "but";
    std::size_t mark = i;
    // The comma goes first, and mark steps back with the conjunction, which now stands in the
    // comma's place.
    if (at(tokens, i - 1) == ",")
        leaveOut(tokens, --mark, 1);
    if (isContrast)
        replace(tokens, mark, 1, {";", "however", ","});
    else
        replace(tokens, mark, 1, {";"});
    // The new marks are flagged as no words. With "but" they are at mark and mark + 2, on either
    // side of "however". The semicolon before it also keeps putHoweverFirst from moving it.
    tokens[mark].isWord = false;
    if (isContrast)
        tokens[mark + 2].isWord = false;
}

// "It is, however, too late": however, it is
void putHoweverFirst(Tokens& tokens, std::size_t i)
{
    if (i < 2 || at(tokens, i) != "however" || at(tokens, i - 1) != "," || at(tokens, i + 1) != ",")
        return;
    const std::size_t first = beginOfPart(tokens, i - 1);
    const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<Place>(at); };
    // More than three tokens before "however" and a pronoun or "there" behind it suggest two full
    // clauses. Then a semicolon parts them and nothing is moved.
    const bool isBetween = // "The room is small, however, it is quiet"
        i > first + 3 && (isPersonalPronoun(at(tokens, i + 2)) || at(tokens, i + 2) == "there");
    if (isBetween) {
        tokens[i - 1].lower = ";";
        return;
    }
    // In "It is, however, too late" the first comma goes, which puts "however" at i - 1 and its
    // other comma at i. The rotation brings this pair to the front: "however, it is too late".
    leaveOut(tokens, i - 1, 1);
    std::rotate(place(first), place(i - 1), place(i + 1));
}

// "There are two books on the shelf and one on the floor": there is one, too
void repeatThereIs(Tokens& tokens, std::size_t i)
{
    // This lookup runs ahead of the tests that would reject the place, so i is checked against the
    // size here.
    const std::size_t first = i < tokens.size() ? beginOfPart(tokens, i) : 0;
    if (i < 5 || at(tokens, i) != "and" || !isOneOf(at(tokens, first), {"there"}) ||
        !isOneOf(at(tokens, first + 1), {"is", "are", "was", "were"}) || !isNumber(at(tokens, i + 1)) ||
        !isOneOf(at(tokens, i + 2), {"on", "in", "at", "under", "behind", "near", "next"}))
        return;
    // The tense comes from the first verb, but the number comes from the new amount: "There are
    // two books on the shelf and one on the floor" continues with "and there is one".
    const bool isPast = at(tokens, first + 1).starts_with("w"), isOne = at(tokens, i + 1) == "one";
    replace(tokens, i, 1, {"and", "there", isPast ? (isOne ? "was" : "were") : isOne ? "is" : "are"});
}

// "All we can do is wait": to wait
void supplyToOfDeed(Tokens& tokens, std::size_t i)
{
    // "do" must stand directly before the verb; it is what makes the following deed the thing that
    // is done. Elsewhere "to" would be wrong.
    if (i < 2 || !isOneOf(at(tokens, i), {"is", "was"}) || at(tokens, i - 1) != "do" ||
        !isOpenWord(at(tokens, i + 1)))
        return;
    const bool isDeed = std::ranges::any_of(readingsOf(at(tokens, i + 1)), [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Base;
    });
    if (isDeed && !at(tokens, i + 1).ends_with("ing"))
        tokens.insert(tokens.begin() + static_cast<Place>(i) + 1, {tokens[i].place, "to"});
}

// "One room is for guests and the other for storage": is for it
void repeatBeOfOther(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "the" ||
        !isOneOf(at(tokens, i + 1), {"other", "others", "second", "rest"}) ||
        !isOneOf(at(tokens, i + 2), {"for", "in", "on", "at", "from", "by"}) ||
        !(at(tokens, i - 1) == "and" || at(tokens, i - 1) == ","))
        return;
    // The same preposition has to follow the verb and "the other", which shows that both halves
    // are built alike. In the example "is for" matches "for", so "is" is inserted behind "other".
    for (std::size_t be = beginOfPart(tokens, i - 1); be + 2 < i; ++be)
        if (isOneOf(at(tokens, be), {"is", "are", "was", "were"}) &&
            at(tokens, be + 1) == at(tokens, i + 2)) {
            tokens.insert(tokens.begin() + static_cast<Place>(i) + 2, {tokens[i + 1].place, at(tokens, be)});
            return;
        }
}

} // namespace

void tieLoosePhrases(Tokens& tokens)
{
    // The size is read anew at each turn because the rules lengthen and shorten the list. The
    // counter is not adjusted after a change, so tokens moved in front of it are not offered
    // again, while those inserted behind it are.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        sayMayPlainly(tokens, i);
        joinMeasuredPlace(tokens, i);
        sayDistancePlainly(tokens, i);
        findSameDay(tokens, i);
        sayWhoReceives(tokens, i);
        putLeastCaseFirst(tokens, i);
        repeatForbiddenOrder(tokens, i);
        tellComparisonApart(tokens, i);
        findNeededThing(tokens, i);
        nameEachKey(tokens, i);
        spendTime(tokens, i);
        joinStateAtStart(tokens, i);
        supplyThatBeforeDeed(tokens, i);
        findWhatever(tokens, i);
        addressDoer(tokens, i);
        findAge(tokens, i);
        putGiftFirst(tokens, i);
        repeatStateInWhile(tokens, i);
        nameCompany(tokens, i);
        joinUntil(tokens, i);
        putBeginningFirst(tokens, i);
        sayMostSize(tokens, i);
        repeatBeBeforeOne(tokens, i);
        repeatHaveBehindNone(tokens, i);
        putSourceFirst(tokens, i);
        sayHowItMustBe(tokens, i);
        nameUnnamedPeople(tokens, i);
        repeatBeOfOther(tokens, i);
        supplyToOfDeed(tokens, i);
        putHoweverFirst(tokens, i);
        repeatThereIs(tokens, i);
        tellNotAllApart(tokens, i);
    }
}

} // namespace translation
