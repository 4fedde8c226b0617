/*
 * Spells out clipped and hurried words, then decides whether an "'s" stands for "has", for "is" or
 * for an owner; spellShortForms leads through these steps. Lists of words do the work of a
 * grammar: isPerfect judges by the participle, the subject and the start of an object, and the
 * order of its tests decides where two lists would disagree. findSufferedDeeds is an entry of its
 * own and turns "got invited" into "was invited". Both change the tokens in place, and a word put
 * in or left out shifts those behind it.
 */
#include "outside/translation_server/english_short_forms.h"

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

namespace translation {

namespace {

bool isParticiple(const std::string& word)
{
    // The simple past counts as well, since in many verbs, such as "moved", the two forms look
    // alike.
    return std::ranges::any_of(readingsOf(word), [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb &&
               (reading.form == EnglishForm::Participle || reading.form == EnglishForm::Past);
    });
}

// What somebody has done, as nobody does it to him: "He's moved to Tokyo".
bool isNoPassive(const std::string& participle)
{
    // Asked whatever the subject is, so "It's arrived" is "it has arrived", while isDeedOfPerson
    // is asked for persons alone.
    return isOneOf(participle,
                   {"been",     "come",     "become",    "got",    "gotten", "had",        "happened",
                    "begun",    "grown",    "fallen",    "slept",  "lived",  "arrived",    "disappeared",
                    "returned", "improved", "recovered", "failed", "died",   "started",    "stopped",
                    "left",     "changed",  "forgotten", "risen",  "worked", "apologized", "waited"});
}

// "He's decided to go": of a person only
bool isDeedOfPerson(const std::string& participle)
{
    return isOneOf(participle, {"moved",   "decided",   "agreed",   "promised", "refused", "lied",
                                "tried",   "eaten",     "written",  "said",     "heard",   "learned",
                                "given",   "travelled", "traveled", "woken",    "managed", "chosen",
                                "visited", "quit",      "passed",   "split",    "studied", "retired"});
}

// How somebody or something is: "She's worried the bus is late", "He's already married"
bool isState(const std::string& participle)
{
    // A word in this list as a rule makes isPerfect say no, unless an earlier test there has said
    // yes. "retired" is in isDeedOfPerson too, but this list is asked first, so "He's retired"
    // tells how he is.
    return isOneOf(participle,
                   {"worried",      "scared",   "convinced",  "pleased", "surprised",  "delighted",
                    "disappointed", "annoyed",  "called",     "named",   "said",       "known",
                    "supposed",     "excited",  "interested", "tired",   "married",    "engaged",
                    "based",        "located",  "related",    "born",    "considered", "dressed",
                    "divorced",     "closed",   "booked",     "sold",    "gone",       "prepared",
                    "confused",     "bored",    "used",       "paid",    "allowed",    "expected",
                    "divorced",     "injured",  "satisfied",  "retired", "involved",   "ashamed",
                    "stuck",        "addicted", "depressed",  "drunk",   "broken",     "concerned"});
}

bool beginsObject(const Tokens& tokens, std::size_t i)
{
    const std::string& word = at(tokens, i);
    const std::string& next = at(tokens, i + 1);
    // A time or an amount is no object and has to be sorted out first, since "all" and "a" would
    // pass the list below. "lost a few pounds" does go on to that list, because "pounds" follows
    // "few".
    if (isOneOf(next, {"day", "week", "month", "year", "time", "morning", "night", "weekend", "lot", "bit",
                       "little", "few"}) &&
        !isOneOf(at(tokens, i + 2), {"of", "pounds", "days", "things"}))
        return false; // "It's closed all day", "It's used a lot"
    return isOneOf(word,
                   {"a",       "an",        "the",  "my",   "your", "his",   "her",   "its",     "our",
                    "their",   "me",        "you",  "him",  "it",   "us",    "them",  "some",    "two",
                    "three",   "four",      "five", "this", "that", "these", "those", "another", "everything",
                    "nothing", "something", "any",  "no",   "all",  "so",    "too",   "lots"}) &&
           !(isOneOf(word, {"so", "too"}) && !isOneOf(next, {"much", "many"}));
}

bool isParticle(const std::string& word)
{
    return isOneOf(word, {"up", "off", "out", "down", "away", "back"});
}

// Whether "'s" before `i` is "has".
bool isPerfect(const Tokens& tokens, std::size_t i, bool isPerson, bool isThing)
{
    const bool hasAdverb =
        isOneOf(at(tokens, i), {"just", "already", "never", "finally", "recently", "always"});
    // An adverb moves the participle one place on: in "He's already left" i is "already" and verb
    // points at "left".
    const std::size_t verb = hasAdverb ? i + 1 : i;
    const std::string& done = at(tokens, verb);
    // "by" names who did it, so the deed was done to the subject and "'s" is "is".
    if (!isParticiple(done) || at(tokens, verb + 1) == "by")
        return false;
    const bool isBehind = beginsObject(tokens, verb + 1);
    // i is the word behind "'s", so the subject stands two before it, and i has to be at least 2.
    const std::string& subject = at(tokens, i - 2);
    const bool isDocument = // "the landlord's written consent"
        done == "written" && !isOneOf(subject, {"he", "she", "who", "it"}) &&
        isOneOf(at(tokens, verb + 1),
                {"consent", "permission", "approval", "notice", "confirmation", "request", "agreement",
                 "authorisation", "authorization", "instructions", "statement", "acceptance", "report"});
    if (isDocument)
        return false;
    if (done == "called" && isOneOf(subject, {"nobody", "someone", "somebody", "everyone", "everybody"}))
        return true;
    if (done == "woken" || (done == "taken" && isOneOf(at(tokens, verb + 1), {"ages", "forever", "long",
                                                                              "hours", "years", "longer"})))
        return true;
    if (done == "known" && isOneOf(at(tokens, verb + 1), {"me", "you", "him", "her", "us", "them", "it"}))
        return true;
    if (isOneOf(done, {"called", "named"})) // "She's called me", but "She's called a star"
        return isPerson && isOneOf(at(tokens, verb + 1), {"me", "you", "us", "him", "them", "twice", "back"});
    if (done == "lost" && isOneOf(at(tokens, verb + 1), {"weight", "interest", "touch", "control", "hope",
                                                         "count", "money", "patience", "consciousness",
                                                         "everything", "track", "faith", "confidence"}))
        return true;
    // A further word tells where or when, as in "He's gone to Tokyo". With nothing but a full stop
    // behind it, "It's gone" says how things are.
    if (done == "gone")
        return hasAdverb || (verb + 1 < tokens.size() && tokens[verb + 1].isWord);
    // An object turns these states into deeds: "She's broken her arm" has "has". "It's closed all
    // day" goes on to isState, because beginsObject does not take "all day" for an object.
    if (isOneOf(done, {"used", "paid", "sold", "broken", "booked", "closed", "said", "prepared"}) && isBehind)
        return true;
    if (isOneOf(done, {"broken", "turned"}) && isOneOf(at(tokens, verb + 1), {"down", "up", "into", "out"}))
        return true;
    // Has to come after the exceptions above, as several of their words are in isState too. "He's
    // said nothing" has been answered by then, and "He's said to be rich" ends here with "is".
    if (isState(done) && !(done == "said" && isPerson && at(tokens, verb + 1) != "to"))
        return false;
    // A particle may stand between the verb and its object: in "She's picked up the kids", "up" is
    // verb + 1 and "the" is verb + 2.
    const bool isFurther = (isParticle(at(tokens, verb + 1)) ||
                            (isOneOf(done, {"put", "tried"}) && at(tokens, verb + 1) == "on")) &&
                           (beginsObject(tokens, verb + 2) || at(tokens, verb + 2) == "weight");
    // The last ways to a yes. "He's moved to Tokyo" passes because a person is the subject of a
    // listed deed; "It's moved" passes by none of them and stays "is".
    return isBehind || isFurther || isNoPassive(done) || (isPerson && isDeedOfPerson(done)) ||
           (hasAdverb && !isThing);
}

// What one gets into without anybody's doing it: "got lost", "got tired"
bool isStateGotInto(const std::string& participle)
{
    return isOneOf(participle,
                   {"married",  "lost",    "dressed", "drunk",     "used",     "stuck",     "started",
                    "divorced", "engaged", "tired",   "bored",     "excited",  "worried",   "scared",
                    "paid",     "fired",   "hurt",    "hurried",   "soaked",   "rid",       "involved",
                    "been",     "become",  "come",    "gone",      "got",      "had",       "left",
                    "fed",      "upset",   "burned",  "burnt",     "confused", "broken",    "cold",
                    "caught",   "damaged", "injured", "scratched", "wet",      "sunburned", "sunburnt",
                    "tanned"});
}

// "got invited", "got invited to", but not "got fried chicken"
bool isDeedOnly(const Tokens& tokens, std::size_t i)
{
    // The word behind decides. "got fried chicken" has a noun there, which is none of the accepted
    // ends, while "got invited to" has a word of a closed class. States such as "got married" are
    // left as they are.
    const std::string& next = at(tokens, i + 1);
    return isParticiple(at(tokens, i)) && !isStateGotInto(at(tokens, i)) &&
           (i + 1 >= tokens.size() || !tokens[i + 1].isWord || !closedClasses(next).empty() ||
            isParticle(next) ||
            isOneOf(next, {"last", "yesterday", "today", "tomorrow", "again", "twice", "once", "badly",
                           "over", "early", "late", "next", "when", "because"})) &&
           !beginsObject(tokens, i + 1);
}

// "dont", "youre": as people type them in a hurry
void spellHurriedWords(Tokens& tokens)
{
    // Forms that are also words of their own, such as "were" or "well", have no entry; with one,
    // sentences that are spelled right would be changed.
    static const std::unordered_map<std::string, std::pair<std::string, std::string>> Full = {
        {"dont", {"do", "not"}},         {"doesnt", {"does", "not"}},    {"didnt", {"did", "not"}},
        {"isnt", {"is", "not"}},         {"wasnt", {"was", "not"}},      {"arent", {"are", "not"}},
        {"werent", {"were", "not"}},     {"havent", {"have", "not"}},    {"hasnt", {"has", "not"}},
        {"couldnt", {"could", "not"}},   {"wouldnt", {"would", "not"}},  {"youre", {"you", "are"}},
        {"shouldnt", {"should", "not"}}, {"theyre", {"they", "are"}},    {"thats", {"that", "is"}},
        {"whats", {"what", "is"}},       {"lotta", {"lot", "of"}},       {"coulda", {"could", "have"}},
        {"woulda", {"would", "have"}},   {"shoulda", {"should", "have"}}};
    // One token becomes two or three, and the loop visits the new ones as well. That comes to an
    // end because none of the words put in is itself an entry.
    for (std::size_t i = 0; i < tokens.size(); ++i)
        if (tokens[i].lower == "dunno")
            replace(tokens, i, 1, {"do", "not", "know"});
        else if (const auto full = Full.find(tokens[i].lower); full != Full.end())
            replace(tokens, i, 1, {full->second.first, full->second.second});
}

} // namespace

void findSufferedDeeds(Tokens& tokens)
{
    for (std::size_t i = 1; i + 1 < tokens.size(); ++i) {
        Token& get = tokens[i];
        if (!isOneOf(get.lower, {"get", "gets", "got", "getting", "gotten"}) || !isDeedOnly(tokens, i + 1))
            continue;
        constexpr std::size_t Farthest = 4; // "Did your brother ever get invited?"
        std::size_t helper = i;
        // Goes left to the "do" or "have" that belongs to "get", four words at most and not past a
        // comma. In "Did your brother ever get invited?" i is 4 and helper ends at 0. If there is
        // none, helper rests on some other word and the tests of help fail.
        while (helper > 0 && i - helper < Farthest && tokens[helper - 1].isWord &&
               !isOneOf(tokens[helper].lower, {"do", "does", "did", "have", "has", "had"}))
            --helper;
        const std::string& help = at(tokens, helper);
        const auto isMany = [&](std::size_t subject) {
            return isOneOf(at(tokens, subject), {"we", "you", "they"});
        };
        // With "do", a form of "be" takes its place and "get" is left out. Otherwise "get" itself
        // changes: to "been" behind "have", or to "be" in the same tense. A bare "get" becomes
        // "are" behind "we", "you" or "they" and "be" elsewhere, which suits "to get invited" and
        // "will get invited".
        if (get.lower == "get" && isOneOf(help, {"do", "does", "did"})) {
            const bool isAsked = helper == 0 || !tokens[helper - 1].isWord;
            // An order keeps its "do": "Do not get fooled" becomes "do not be fooled".
            const bool isOrder = isAsked && at(tokens, helper + 1) == "not";
            if (isOrder) { // "Don't get caught"
                get.lower = "be";
                continue;
            }
            // The subject follows the helper in a question and precedes it in a statement. "Did
            // they get invited" turns into "were they invited", and "she does not get invited"
            // into "she is not invited".
            const bool areMany = isMany(isAsked ? helper + 1 : helper - 1);
            tokens[helper].lower = help == "did" ? (areMany ? "were" : "was") : areMany ? "are" : "is";
            // The participle moves up to i, so the reference get no longer names "get" and must
            // not be used after this.
            leaveOut(tokens, i, 1);
        } else if (isOneOf(help, {"have", "has", "had"}) && isOneOf(get.lower, {"got", "gotten"}))
            get.lower = "been";
        else if (get.lower == "got")
            get.lower = isMany(i - 1) ? "were" : "was";
        else if (get.lower == "gets")
            get.lower = "is";
        else if (get.lower == "getting")
            get.lower = "being";
        else
            get.lower = isMany(i - 1) ? "are" : "be";
    }
}

// "tell 'em", "'cause I like it"; and without the apostrophe "cause I like it"
static void spellClippedWords(Tokens& tokens)
{
    constexpr std::pair<const char*, const char*> clipped[] = {
        {"em", "them"}, {"cause", "because"}, {"til", "until"}, {"bout", "about"}, {"round", "around"}};
    // The apostrophe and the word must touch, which tells "'em" from a quotation mark with a space
    // behind it.
    for (std::size_t i = 0; i + 1 < tokens.size(); ++i)
        for (const auto& [form, full] : clipped)
            if (isOneOf(tokens[i].lower, {"'", "’", "‘"}) && at(tokens, i + 1) == form &&
                tokens[i].place.end() == tokens[i + 1].place.start) {
                // Once the apostrophe is left out, the clipped word has moved up to i, so the full
                // form goes there and not to i + 1. The remaining turns of the inner loop find no
                // apostrophe at i and change nothing.
                leaveOut(tokens, i, 1);
                tokens[i].lower = full;
            }
    for (std::size_t i = 1; i + 2 < tokens.size(); ++i)
        if (tokens[i].lower == "cause" &&
            isOneOf(at(tokens, i + 1), {"i", "he", "she", "we", "they", "there"}) &&
            (!tokens[i - 1].isWord || closedClasses(at(tokens, i - 1)).empty() ||
             isOneOf(at(tokens, i - 1), {"him", "her", "it", "me", "them", "us", "you"})))
            tokens[i].lower = "because";
}

// "Mum's making soup, and …": what somebody is doing, no soup of hers
static bool isUnderWay(const Tokens& tokens, std::size_t i)
{
    const auto begins = [&](std::size_t word) {
        return word == 0 || !tokens[word - 1].isWord ||
               isOneOf(at(tokens, word - 1), {"and", "but", "so", "because"});
    };
    // The subject is one word that opens the clause, or has one closed-class word before it, as in
    // "my mum's".
    const bool isFirst =
        begins(i - 1) || (i > 1 && begins(i - 2) && !closedClasses(at(tokens, i - 2)).empty());
    // Walks to the end of the clause. A helper verb on the way means that somebody's deed is being
    // talked about, as in "Mum's cooking is great". In "Mum's making soup, and …" i is 1, the walk
    // starts at 3 and stops at the comma, 4.
    std::size_t end = i + 2;
    while (end < tokens.size() && tokens[end].isWord && !isOneOf(at(tokens, end), {"and", "but", "so"}))
        if (isOneOf(at(tokens, end++),
                    {"is", "was", "are", "were", "has", "had", "will", "can", "could", "would"}))
            return false;
    // One to three words must lie behind the "ing" word, and a token must follow them, so an
    // object that runs to the very last token does not count.
    constexpr std::size_t LongestObject = 3;
    return isFirst && end > i + 2 && end <= i + 2 + LongestObject && end < tokens.size() &&
           isOneOf(at(tokens, i + 1),
                   {"making",  "cooking",  "baking",  "playing", "washing", "cleaning", "watching",
                    "reading", "writing",  "doing",   "having",  "taking",  "getting",  "buying",
                    "eating",  "drinking", "feeding", "wearing", "driving", "looking"});
}

// "The kettle's boiling, can you get it?", "Mum's asleep on the couch": what the first noun of a clause does
// or how it is. Nobody owns what no noun names.
static bool isStateOfSubject(const Tokens& tokens, std::size_t i)
{
    // More words can open the clause here than in isUnderWay, among them "if", "when" and "that".
    const auto begins = [&](std::size_t word) {
        return word == 0 || !tokens[word - 1].isWord ||
               isOneOf(at(tokens, word - 1), {"and", "but", "so", "because", "if", "when", "while", "that"});
    };
    if (!begins(i - 1) && !(i > 1 && begins(i - 2) && !closedClasses(at(tokens, i - 2)).empty()))
        return false;
    const std::string& state = at(tokens, i + 1);
    // A noun behind the state would be what is owned, as in "the kettle's boiling point", so just
    // the end or a word from this list will do.
    const bool isFollowed = // by what belongs to no noun that somebody owns
        i + 2 >= tokens.size() || !tokens[i + 2].isWord ||
        isOneOf(at(tokens, i + 2),
                {"on", "in",      "at",   "here",  "there", "again", "with", "to",  "from",  "and",    "but",
                 "so", "because", "when", "today", "now",   "for",   "this", "all", "right", "tonight"});
    return isFollowed &&
           isOneOf(state,
                   {"asleep",   "awake",   "terrible", "awful",    "afraid",   "ready",     "boiling",
                    "barking",  "leaking", "ringing",  "crying",   "sleeping", "coming",    "waiting",
                    "freezing", "burning", "melting",  "dripping", "shaking",  "bleeding",  "hurting",
                    "snoring",  "running", "moving",   "leaving",  "starting", "working",   "staying",
                    "limping",  "dying",   "closing",  "growing",  "filling",  "screaming", "complaining"});
}

void spellShortForms(Tokens& tokens)
{
    spellClippedWords(tokens);
    if (at(tokens, 0) == "please" && at(tokens, 1) == ",") // "Please, sit down"
        leaveOut(tokens, 1, 1);
    spellHurriedWords(tokens);
    for (std::size_t i = 1; i + 1 < tokens.size(); ++i) {
        Token& shortForm = tokens[i];
        // The two tokens must touch: "is" written out has two letters as well, but a space before
        // it. The short form may come in as "is" or as "'s", and both are looked at.
        if (shortForm.place.length != 2 || !isOneOf(shortForm.lower, {"is", "'s"}) ||
            tokens[i - 1].place.end() != shortForm.place.start)
            continue;
        // These references stay good because the loop changes how a token is spelled and never
        // adds or removes one.
        const std::string& subject = at(tokens, i - 1);
        const std::string& next = at(tokens, i + 1);
        if (isOneOf(subject, {"what", "where", "who", "when", "how", "why"}) &&
            isOneOf(next, {"he", "she", "it"})) { // "Where's she gone?"
            const std::string& done = at(tokens, i + 2);
            // States are shut out, so "Where's he based?" keeps "is"; "gone" is in isState and has
            // to be let in again. Behind "it" just five participles will do, so "What's it made
            // of?" keeps "is" too.
            const bool isDone = isParticiple(done) && (!isState(done) || done == "gone") &&
                                (next != "it" || isOneOf(done, {"been", "gone", "got", "happened", "come"}));
            if (isDone)
                shortForm.lower = "has";
            continue;
        }
        if (shortForm.lower == "is" && i > 2 && subject == "other" && at(tokens, i - 2) == "each") {
            shortForm.lower = "'s"; // "each other's names"
            continue;
        }
        const bool isOwner = // "remember everybody's name": no clause begins behind a verb
            shortForm.lower == "is" && i > 2 && tokens[i - 2].isWord && closedClasses(next).empty() &&
            isOneOf(subject,
                    {"everybody", "everyone", "somebody", "someone", "nobody", "anybody", "anyone"}) &&
            !next.ends_with("ing") &&
            !isOneOf(at(tokens, i - 2),
                     {"that",  "if",     "when",  "because", "and",   "but",  "so",   "think", "know",
                      "hope",  "say",    "said",  "sure",    "where", "why",  "how",  "what",  "while",
                      "until", "before", "after", "thinks",  "knows", "says", "wish", "or",    "glad"});
        if (isOwner) {
            shortForm.lower = "'s";
            continue;
        }
        // Where the token already reads "is", nothing but "has" can replace it below; the branches
        // after isPerfect are for "'s" alone. What none of them claims remains an owner's, as in
        // "my cousin's wedding in June".
        const bool isNoun = shortForm.lower == "'s";
        const bool isThing = isOneOf(subject, {"it", "that", "this", "there", "what", "everything", "here"});
        // isPerfect would say "has" here, because "left" is in isNoPassive, but "what's left" is
        // what remains.
        if (subject == "what" && next == "left")
            continue;
        // Has to be asked before the branches for "is", since "broken" and "closed" are in their
        // lists too: "Dad's broken his arm" must become "has". As a person counts whatever is not
        // in the short list above, "the bus" included.
        if (isPerfect(tokens, i + 1, !isThing, isThing))
            shortForm.lower = "has";
        else if (isNoun && isOneOf(next, {"a", "an", "the", "my", "your", "his", "our", "their", "not",
                                          "always", "still"}))
            shortForm.lower = "is"; // "My dad's a teacher and my mum stays at home": nobody owns "a teacher"
        else if (isNoun &&
                 (i + 2 >= tokens.size() || !tokens[i + 2].isWord ||
                  isOneOf(at(tokens, i + 2), {"and", "but", "so", "because", "when", "today", "now"})) &&
                 isOneOf(next,
                         {"nice",  "good",   "ready", "open",  "closed", "locked", "broken", "late", "early",
                          "here",  "there",  "home",  "over",  "fine",   "okay",   "ok",     "sick", "ill",
                          "dead",  "asleep", "awake", "empty", "full",   "wrong",  "right",  "cold", "hot",
                          "warm",  "wet",    "dry",   "dirty", "clean",  "busy",   "free",   "bad",  "great",
                          "tired", "hungry", "out",   "off",   "on",     "up"}))
            shortForm.lower = "is"; // "if the weather's nice"
        else if (isNoun && isOneOf(next, {"at", "in", "on", "with", "under", "behind"}) && // "Dad's at work"
                 (i == 1 || (i == 2 && closedClasses(at(tokens, 0)).size() > 0) || !tokens[i - 2].isWord ||
                  isOneOf(at(tokens, i - 2), {"and", "but", "because", "if", "when"})))
            shortForm.lower = "is";
        else if (isNoun && (isUnderWay(tokens, i) || isStateOfSubject(tokens, i)))
            shortForm.lower = "is";
        else if (isNoun && next.ends_with("ing") && // but "my cousin's wedding in June"
                 !isOneOf(next, {"wedding", "meeting", "morning", "evening", "thing", "ring", "king",
                                 "string", "spring", "wing", "clothing"}) &&
                 (isParticle(at(tokens, i + 2)) || beginsObject(tokens, i + 2)))
            shortForm.lower = "is"; // "My hair's falling out"
    }
}

} // namespace translation
