#include "outside/translation_server/english_unsaid_deeds.h"

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

using Place = Tokens::difference_type;

bool isHelper(const std::string& word)
{
    return isOneOf(word, {"can", "could", "will", "would", "do", "does", "did", "should", "must"});
}

bool isOpenWord(const std::string& word)
{
    return !word.empty() && (closedClasses(word).empty() || isOneOf(word, {"like", "need", "mean"}));
}

// "can not believe you are forty": what is done, in at most four words. Empty when the clause says it
// otherwise.
Tokens deedOf(const Tokens& tokens, std::size_t first, std::size_t end)
{
    constexpr std::size_t Longest = 4;
    std::size_t verb = first;
    while (verb < end && !isHelper(tokens[verb].lower))
        ++verb;
    while (verb < end &&
           (isHelper(tokens[verb].lower) || isOneOf(tokens[verb].lower, {"not", "never", "really"})))
        ++verb;
    if (verb >= end || !isOpenWord(tokens[verb].lower) || verb == first)
        return {};
    if (end - verb <= Longest)
        return {tokens.begin() + static_cast<Place>(verb), tokens.begin() + static_cast<Place>(end)};
    Tokens deed{tokens[verb]};
    const std::string& next = at(tokens, verb + 1);
    if (!isOneOf(next, {"to", "in", "on", "at", "for", "from", "with", "about"})) {
        deed.push_back(tokens[verb + 1]);
        deed.back().lower = "it";
    }
    return deed;
}

// "…, but my sister can": can swim, too. Without a deed before: she will do so.
void repeatDeed(Tokens& tokens, std::size_t helper)
{
    if (helper == 0 || !isHelper(at(tokens, helper)) || !endsPart(tokens, helper + 1) ||
        at(tokens, helper + 1) == "?")
        return;
    constexpr std::size_t LongestSubject = 4;
    std::size_t first = helper;
    while (first > 0 && tokens[first - 1].isWord && helper - first <= LongestSubject &&
           !isOneOf(tokens[first - 1].lower,
                    {"but",      "though",   "although", "and",   "because", "as",     "than", "if",  "what",
                     "that",     "when",     "who",      "which", "how",     "where",  "so",   "all", "can",
                     "wherever", "whatever", "whenever", "while", "until",   "before", "after"}))
        --first;
    const std::string joint = first > 0 ? tokens[first - 1].lower : "";
    const bool isPronoun = isOneOf(at(tokens, first), {"i", "you", "he", "she", "it", "we", "they"});
    const bool isJoined = isOneOf(joint, {"but", "though", "although"}) || (joint == "and" && !isPronoun);
    const std::string &noun = at(tokens, helper - 1), &beginning = at(tokens, first);
    const bool isNoun = // "refill the watering can", "left a will"
        noun.ends_with("ing") ||
        isOneOf(noun, {"a", "an", "the", "my", "your", "his", "her", "its", "our", "their"});
    const bool isSubject =
        isPronoun || isOneOf(beginning, {"my", "your", "his", "her", "our", "their", "the", "nobody",
                                         "everyone", "everybody", "others", "people", "most"});
    if (first == helper || helper - first > LongestSubject || isNoun || !isSubject)
        return;
    if (isJoined && first > 1) {
        const std::size_t end = tokens[first - 2].isWord ? first - 1 : first - 2;
        Tokens deed = deedOf(tokens, beginOfPart(tokens, end), end);
        if (!deed.empty()) {
            const std::string said = at(tokens, helper);
            const bool isOnlyHelper = isOneOf(said, {"do", "does", "did"});
            if (isOnlyHelper)
                deed[0].lower = inflect(deed[0].lower, WordClass::Verb,
                                        said == "did"    ? EnglishForm::Past
                                        : said == "does" ? EnglishForm::S
                                                         : EnglishForm::Base);
            tokens.insert(tokens.begin() + static_cast<Place>(helper) + 1, deed.begin(), deed.end());
            if (isOnlyHelper)
                leaveOut(tokens, helper, 1);
            return;
        }
    }
    const bool isSomebody =
        isOneOf(noun, {"mother",     "father",    "sister",   "brother",   "mum",      "mom",    "dad",
                       "wife",       "husband",   "friend",   "friends",   "children", "kids",   "boss",
                       "neighbours", "neighbors", "parents",  "son",       "daughter", "else",   "people",
                       "others",     "nobody",    "everyone", "everybody", "teacher",  "doctor", "company"});
    const bool isAlone = joint.empty() || !tokens[first - 1].isWord || isJoined;
    if (isAlone && isSomebody &&
        isOneOf(at(tokens, helper), {"will", "would", "can", "could", "must", "should"}))
        replace(tokens, helper, 1, {at(tokens, helper), "do", "so"});
}

} // namespace

void sayUnsaidDeeds(Tokens& tokens)
{
    for (std::size_t i = 1; i < tokens.size(); ++i)
        repeatDeed(tokens, i);
}

} // namespace translation
