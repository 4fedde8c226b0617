#include "outside/translation_server/english_entries.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

// "the", "your", but not "this", which can stand alone
bool isDeterminer(const std::string& word)
{
    const std::vector<ClosedClass>& closed = closedClasses(word);
    return !closed.empty() &&
           std::ranges::all_of(closed, [](const ClosedClass& known) { return known.tag == Tag::Determiner; });
}

// "to settle the dispute", "to refund half of it", "to set up a fund": a verb with its object, no noun.
bool beginsVerb(const std::vector<Token>& tokens, std::size_t at)
{
    const bool hasParticle = at + 2 < tokens.size() && isDeterminer(tokens[at + 2].lower) &&
                             isOneOf(tokens[at + 1].lower, {"up", "out", "off", "down", "back", "away"});
    return hasParticle ? closedClasses(tokens[at].lower).empty()
                       : at + 1 < tokens.size() && closedClasses(tokens[at].lower).empty() &&
                             !tokens[at].lower.ends_with("ing") &&
                             (isDeterminer(tokens[at + 1].lower) ||
                              isOneOf(tokens[at + 1].lower, {"any", "all", "half", "both", "this", "these",
                                                             "it", "them", "you", "us", "me"}));
}

// The words that an entry would make one.
struct Row
{
    const Choice& choice;
    const std::vector<Token>& tokens;
    std::size_t first, count, next; // `next`: behind them

    const std::string& headword() const { return choice.entry.headword; }
    bool atStart() const { return first == 0 || !tokens[first - 1].isWord; }
    bool atEnd() const
    {
        return next == tokens.size() || !tokens[next].isWord || tokens[next].lower == "for";
    }
    bool holds(std::initializer_list<Tag> tags) const
    {
        return std::any_of(tokens.begin() + static_cast<std::ptrdiff_t>(first),
                           tokens.begin() + static_cast<std::ptrdiff_t>(next), [&](const Token& token) {
                               return std::ranges::any_of(
                                   closedClasses(token.lower), [&](const ClosedClass& known) {
                                       return std::ranges::find(tags, known.tag) != tags.end();
                                   });
                           });
    }
};

// The word lists mark it: "date and time settings", "white balance".
bool isFixedTerm(const Row& row)
{
    return row.choice.entry.rank < 0;
}

// "wear and tear", "on and off": "and" belongs to them.
bool isPair(const Row& row)
{
    return isFixedTerm(row) ||
           isOneOf(row.headword(),
                   {"small and medium-sized", "brothers and sisters", "wear and tear", "terms and conditions",
                    "indemnify and hold harmless", "remain in full force and effect", "health and safety",
                    "research and development"}) ||
           row.headword().ends_with(" and hold") || row.headword().ends_with(" in and out") ||
           row.headword().ends_with(" on or off") || row.headword().ends_with(" on and off");
}

// "carries up to thirty", "dropped by a third": the last word belongs to what follows.
bool isCutOff(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    // "carries up to thirty" does not carry anything up.
    if (tokens[next - 1].lower == "up" && next + 1 < tokens.size() && tokens[next].lower == "to" &&
        (isNumber(tokens[next + 1].lower) || isOneOf(tokens[next + 1].lower, {"a", "an"})) &&
        !isOneOf(tokens[first].lower, {"go", "goes", "went", "gone", "going", "come", "comes", "came"}))
        return true;
    // "Are you going to see her?": nobody goes anywhere yet
    if (row.headword().starts_with("go to ") && tokens[first].lower == "going" && first > 0 &&
        choice.entry.wordClass == WordClass::Verb && isOneOf(row.headword(), {"go to see", "go to meet"}))
        return true;
    // "the plan for a second factory", "was cut in two places"
    if (next < tokens.size() && closedClasses(tokens[next].lower).empty() && tokens[next].isWord &&
        isOneOf(row.headword(), {"for a second", "cut in two", "break in two", "for a third", "in one"}))
        return true;
    // "on both sides of the road", "in the same way as before": the phrase goes on
    if (choice.entry.wordClass == WordClass::Adverb && count > 2 && next < tokens.size() &&
        ((tokens[next].lower == "of" &&
          isOneOf(tokens[first].lower,
                  {"in", "on", "at", "for", "during", "until", "throughout", "from", "by", "to"})) ||
         (isOneOf(tokens[next].lower, {"as", "that"}) && tokens[next - 1].lower == "way")))
        return true;
    // "We are going to move in June": then, and into no house
    if (choice.entry.wordClass == WordClass::Verb && isOneOf(tokens[next - 1].lower, {"in", "on"}) &&
        next < tokens.size() &&
        (isOneOf(tokens[next].lower,
                 {"january",   "february", "march",    "april",    "may",    "june",   "july",   "august",
                  "september", "october",  "november", "december", "spring", "summer", "autumn", "winter",
                  "early",     "late",     "mid",      "2020",     "2021",   "2022",   "2023",   "2024",
                  "2025",      "2026",     "2027",     "2028",     "2029",   "2030"}) ||
         (tokens[next].lower.ends_with("day") && tokens[next].lower != "holiday")))
        return true;
    // "What are you doing up there?": the place, no "do up"
    if (choice.entry.wordClass == WordClass::Verb && next < tokens.size() &&
        isOneOf(tokens[next - 1].lower, {"up", "down", "over", "out"}) &&
        isOneOf(tokens[next].lower, {"there", "here"}))
        return true;
    // "dropped by a third", "rose by 8 percent": nobody drops by.
    if (tokens[next - 1].lower == "by" && next < tokens.size() &&
        (isNumber(tokens[next].lower) ||
         isOneOf(tokens[next].lower, {"a", "an", "about", "almost", "nearly", "half"})))
        return true;
    // "took photos of the damage": 損傷の写真, which the phrase has no place for.
    if (choice.entry.wordClass == WordClass::Verb && choice.entry.grammar.ends_with(",vi") &&
        next < tokens.size() && tokens[next].lower == "of" && closedClasses(tokens[next - 1].lower).empty())
        return true;
    // "miss the bus that leaves at eight": which bus, and the phrase has no place for that.
    if (choice.entry.wordClass == WordClass::Verb && choice.entry.grammar.ends_with(",vi") && count > 2 &&
        next + 1 < tokens.size() && isOneOf(tokens[next].lower, {"that", "which"}) &&
        isDeterminer(tokens[next - 2].lower) && !isDeterminer(tokens[next + 1].lower))
        return true;
    const auto isDay = [](const std::string& word) {
        return isOneOf(word, {"yesterday", "today", "last", "night", "week", "month", "year", "this",
                              "morning", "weekend", "summer", "on", "monday", "tuesday", "wednesday",
                              "thursday", "friday", "saturday", "sunday"});
    };
    std::size_t behindDay = next; // "saw a movie last night that made me cry": which movie
    while (behindDay < tokens.size() && isDay(tokens[behindDay].lower))
        ++behindDay;
    if (choice.entry.wordClass == WordClass::Verb && choice.entry.grammar.ends_with(",vi") && count > 2 &&
        behindDay > next && behindDay < tokens.size() &&
        isOneOf(tokens[behindDay].lower, {"that", "which", "who"}) && isDeterminer(tokens[next - 2].lower))
        return true;
    // "the keys that I put on the table": there, and nobody wears it
    if (row.headword() == "put on" && next + 1 < tokens.size() && isDeterminer(tokens[next].lower) &&
        isOneOf(tokens[next + 1].lower,
                {"table",  "desk", "shelf", "floor",  "bed",  "chair", "counter", "sofa",
                 "couch",  "wall", "stove", "ground", "roof", "plate", "kitchen", "tray",
                 "fridge", "door", "top",   "list",   "left", "right"}))
        return true;
    // "came by post": how, no visit
    if (isOneOf(row.headword(), {"come by", "go by", "get by", "drop by", "stop by", "run by", "pass by"}) &&
        next < tokens.size() &&
        isOneOf(tokens[next].lower, {"post", "mail", "train", "bus", "car", "plane", "ship", "sea", "air",
                                     "taxi", "boat", "bike", "ferry", "courier", "bicycle", "tram"}))
        return true;
    // "can be moved forward or backward": the directions belong together.
    if (choice.entry.wordClass == WordClass::Verb && next + 1 < tokens.size() &&
        isOneOf(tokens[next].lower, {"or", "and"}) &&
        isOneOf(tokens[next + 1].lower,
                {"backward", "backwards", "down", "up", "back", "right", "left", "out"}) &&
        !(tokens[next + 1].lower == "left" && isOneOf(tokens[first].lower, {"got", "stood", "gave", "woke"})))
        return true;                         // but "got up and left"
    if (row.headword() == "protect against") // "is protected against rain"
        return true;
    if (row.headword() == "for good" && next < tokens.size() && tokens[next].isWord && // "for good weather"
        closedClasses(tokens[next].lower).empty() &&
        !isOneOf(tokens[next].lower, {"yesterday", "today", "last", "now"}))
        return true;
    if (row.headword().ends_with(" for") && next < tokens.size() && // "waited for hours"
        isOneOf(tokens[next].lower, {"minutes", "hours", "days", "weeks", "months", "years", "ages"}))
        return true;
    if (choice.entry.wordClass == WordClass::Verb && first > 0 && // "rides her bike to work": no deed
        row.headword().starts_with(tokens[first].lower + " ") &&
        isOneOf(tokens[first - 1].lower, {"my", "your", "his", "her", "our", "their"}))
        return true;
    if (row.headword().ends_with(" on") && next < tokens.size() && tokens[next].lower == "time")
        return true; // "come on time"
    // "by bus or train": both are means.
    const std::size_t by = (" " + row.headword()).find(" by ");
    if (by != std::string::npos && next + 1 < tokens.size() && isOneOf(tokens[next].lower, {"or", "and"}) &&
        tokens[next + 1].isWord && !isOneOf(tokens[next + 1].lower, {"by", "on", "in", "at", "to"}) &&
        closedClasses(tokens[next + 1].lower).empty())
        return true;
    // "go with him": nobody is chosen.
    if (row.headword() == "go with" && next < tokens.size() &&
        isOneOf(tokens[next].lower,
                {"?", "me", "you", "him", "her", "us", "them", "my", "your", "his", "our", "their"}))
        return true;
    // "get better results" is no "get better".
    if (isOneOf(row.headword(), {"get better", "get worse"}) && next < tokens.size() && tokens[next].isWord &&
        closedClasses(tokens[next].lower).empty())
        return true;
    // "a red line" is no レッドライン.
    const std::string& translation = choice.entry.translation;
    const bool isKatakana = translation.starts_with("\xE3\x82") || translation.starts_with("\xE3\x83");
    if (isKatakana && !isFixedTerm(row) &&
        isOneOf(tokens[first].lower, {"red", "green", "yellow", "blue", "white", "black", "gray"}))
        return true;
    // "can be left on overnight", but "left on the table"
    const auto isWhen = [](const Token& token) { // "work on public holidays": no task
        return isOneOf(token.lower, {"holiday", "holidays", "weekend", "weekends", "sunday", "sundays",
                                     "saturdays", "site", "premises", "farm", "ship"});
    };
    if (row.headword() == "work on" &&
        std::any_of(tokens.begin() + static_cast<std::ptrdiff_t>(next),
                    tokens.begin() + static_cast<std::ptrdiff_t>(std::min(next + 3, tokens.size())), isWhen))
        return true;
    const bool staysOn = isOneOf(row.headword(), {"leave on", "remain on", "stay on"});
    return staysOn && next < tokens.size() && tokens[next].isWord &&
           !isOneOf(tokens[next].lower,
                    {"overnight", "for", "until", "while", "when", "if", "after", "and", "all"});
}

// "have lunch", "take a shower", "walk the dog": what people do, with its verb.
bool isHabit(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    const std::string& headword = row.headword();
    const std::string verb = headword.substr(0, headword.find(' '));
    const std::string last = headword.substr(headword.rfind(' ') + 1);
    const bool isHelper = isOneOf(verb, {"have", "do"}); // "has expired", "do not"
    if (isHelper && !isOneOf(tokens[first + 1].lower,
                             {"a", "an", "the", "breakfast", "lunch", "dinner", "supper", "fun", "homework",
                              "sports", "yoga", "business", "my", "your", "his", "her"}))
        return false;
    return choice.entry.wordClass == WordClass::Verb && choice.entry.grammar.ends_with(",vi") &&
           isOneOf(verb, {"have",  "take",   "make", "do",    "get",   "go",    "keep",  "tell",  "catch",
                          "miss",  "ride",   "set",  "walk",  "water", "feed",  "give",  "pass",  "fail",
                          "break", "change", "see",  "watch", "spend", "stand", "wait",  "brush", "wash",
                          "look",  "form",   "lose", "open",  "leave", "ask",   "answer"}) &&
           tokens[next - 1].lower == last &&
           (next == tokens.size() || !tokens[next].isWord || !closedClasses(tokens[next].lower).empty() ||
            tokens[next].lower.ends_with("ly") || tokens[next].lower.ends_with("day") ||
            isOneOf(tokens[next].lower,
                    {"together", "again", "early", "late", "tonight", "tomorrow", "outside",
                     "alone",    "now",   "soon",  "yet",  "already", "out",      "first",
                     "every",    "next",  "last",  "once", "twice",   "three",    "two"}));
}

// "is in pain", "was still under a lot of pressure": how somebody is
bool isStateHere(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    const auto isJoint = [](const ClosedClass& known) { return known.tag == Tag::Preposition; };
    std::size_t be = first;
    while (be > 1 &&
           (isOneOf(tokens[be - 1].lower, {"not", "still", "always", "often", "now", "already", "all"}) ||
            (tokens[be - 1].lower.ends_with("ly") && tokens[be - 1].lower.size() > 5))) // "clearly in pain"
        --be;
    return choice.entry.wordClass == WordClass::Adjective && be > 0 &&
           std::ranges::any_of(closedClasses(tokens[first].lower), isJoint) &&
           (isOneOf(tokens[be - 1].lower,
                    {"is", "are", "was", "were", "am", "be", "been", "seems", "looks"}) ||
            isOneOf(tokens[0].lower, {"is", "are", "was", "were"})) &&
           (next == tokens.size() || !tokens[next].isWord || !closedClasses(tokens[next].lower).empty() ||
            isOneOf(tokens[next].lower, {"again", "today", "now"}));
}

// "not yet reached" denies it, "his work" belongs to him: small words that the grammar has to see.
bool hidesGrammar(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    // "not yet reached" denies it, whatever "not yet" means.
    const bool isAdverb = choice.entry.wordClass == WordClass::Adverb;
    const bool hasOwner =
        choice.entry.wordClass == WordClass::Verb && // "do our best"
        std::any_of(tokens.begin() + static_cast<std::ptrdiff_t>(first) + 1,
                    tokens.begin() + static_cast<std::ptrdiff_t>(next), [](const Token& token) {
                        return isOneOf(token.lower, {"my", "your", "our", "their", "his", "its"});
                    });
    static constexpr std::string_view withArticle[] = {
        "make a note",        "come to a ",           "take the time",    "take a message", "take a look",
        "attach great",       "make it to",           "remain the same",  "stay the same",  "have a look",
        "reach an agreement", "reach the conclusion", "make any changes", "make a call",    "take a photo",
        "take a picture",     "take a break",         "make a copy",      "make a backup",  "make a hole"};
    const bool hasNote =
        std::ranges::any_of(withArticle,
                            [&](std::string_view start) { return row.headword().starts_with(start); }) ||
        isHabit(row);
    if (row.headword() == "reading book" && (first == 0 || !isDeterminer(tokens[first - 1].lower)))
        return true;                                                  // "likes reading books"
    const bool isNever = tokens[first].lower == "never" && !isAdverb; // "should never happen"
    return isNever || (row.holds({Tag::Not}) && !row.headword().starts_with("when not")) ||
           (row.holds({Tag::Coordinator}) && !isAdverb && !isPair(row)) ||
           (!hasOwner && !hasNote && !isStateHere(row) && choice.entry.wordClass != WordClass::Adverb &&
            choice.entry.wordClass != WordClass::Interjection && row.holds({Tag::Determiner, Tag::Pronoun}));
}

// "taxes, if any," but "if any part is missing"
bool isAdverbHere(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    if (isOneOf(tokens[first].lower, {"if", "where", "when", "whenever"}) && !row.atEnd() &&
        !row.headword().starts_with("if i were"))
        return false;               // "taxes, if any,", but "if any part is missing"
    if (row.headword() == "at all") // "does not work at all on Sundays", but "stops at all the stations"
        return row.atEnd() ||
               (tokens[next].lower != "of" &&
                std::ranges::any_of(closedClasses(tokens[next].lower), [](const ClosedClass& known) {
                    return known.tag == Tag::Preposition || known.tag == Tag::Subordinator ||
                           known.tag == Tag::Coordinator;
                }));
    if (row.headword() == "on the phone" && // "stored on the phone itself": no talk
        std::ranges::any_of(tokens, [](const auto& token) {
            return isOneOf(token.lower, {"stored", "saved", "installed", "shown", "itself", "app"});
        }))
        return false;
    if (row.headword() == "on business" && !row.atEnd() && closedClasses(tokens[next].lower).empty() &&
        !isOneOf(tokens[next].lower, {"next", "last", "today", "tomorrow", "yesterday"}))
        return false; // "rates on business loans"
    if (row.headword() == "by accident" && next < tokens.size() && tokens[next].lower == "insurance")
        return false;
    if (row.headword() == "before long" && !row.atEnd()) // "before long trips"
        return false;
    if (isOneOf(row.headword(), {"the best", "the worst"}) && next < tokens.size() && tokens[next].isWord &&
        closedClasses(tokens[next].lower).empty())
        return false;                                // "the best result"
    if (row.headword() == "no doubt" && first > 0 && // "There is no doubt about it"
        std::ranges::any_of(closedClasses(tokens[first - 1].lower), [](const ClosedClass& known) {
            return known.tag == Tag::Be || known.tag == Tag::Have;
        }))
        return false;
    if (row.headword() == "no longer" && next < tokens.size() && tokens[next].lower == "than")
        return false;
    if (row.headword() == "one day" && first > 0 && tokens[first - 1].lower == "for")
        return false;                 // "works for one day only"
    if (row.headword() == "too much") // says more than its words: 多すぎる, しすぎる
        return false;
    const std::string end = row.headword().substr(row.headword().rfind(' ') + 1);
    if (row.headword().find(" the ") != std::string::npos && !row.atEnd() && // "from the front desk"
        isOneOf(end, {"front", "back", "side", "top", "bottom", "left", "right", "inside", "outside"}) &&
        next < tokens.size() && tokens[next].isWord && closedClasses(tokens[next].lower).empty() &&
        !tokens[next].lower.ends_with("ly"))
        return false;
    // "slide the tray back in", but "back in the box"
    if (isOneOf(row.headword(), {"back in", "back on"}))
        return first > 0 && !isDeterminer(tokens[first - 1].lower) &&
               (next == tokens.size() || !tokens[next].isWord ||
                isOneOf(tokens[next].lower, {"until", "and", "when", "before", "after", "again"}));
    // "in favor of" says more than "in favor", "in all countries" than "in all"
    return (!row.holds({Tag::Do, Tag::Be, Tag::Modal}) || row.headword().starts_with("as far as") ||
            row.headword().starts_with("if i were")) &&
           !(tokens[next - 1].lower == "all" && next < tokens.size() && tokens[next].isWord) &&
           (next == tokens.size() || tokens[next].lower != "of");
}

// "Take the old filter out", "an immediate reply to": one thing alone would have its verb in another form.
bool isNounOfPhrase(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    const std::string& word = tokens[first].lower;
    if (first < 2 || !isDeterminer(tokens[first - 2].lower) || tokens[first - 1].lower.ends_with('s') ||
        !closedClasses(tokens[first - 1].lower).empty() ||
        isOneOf(tokens[first - 1].lower, {"people", "children", "men", "women", "police", "staff"}))
        return false;
    const bool isOtherForm = std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb &&
               (reading.lemma != word || reading.form != EnglishForm::Base);
    });
    const auto helps = [](const Token& token) { // "How will the game turn out?", "made the boy stand up"
        return isOneOf(token.lower,
                       {"do",      "does", "did",   "can",  "could",  "will",  "would", "should", "may",
                        "might",   "must", "let",   "make", "made",   "makes", "see",   "saw",    "watch",
                        "watched", "hear", "heard", "help", "helped", "have",  "had"});
    };
    return !isOtherForm &&
           std::none_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(first), helps);
}

// "Which bag can I take on the plane?", "Who should I ask for a copy?": what one takes is asked for, and "on"
// belongs to the plane.
bool isObjectAsked(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    const bool isPlaced =
        count == 2 && next < tokens.size() && isDeterminer(tokens[next].lower) &&
        isOneOf(tokens[next - 1].lower, {"on", "in", "for", "off", "at", "from", "with", "over", "through",
                                         "into", "under", "to", "about"});
    if (!isPlaced || first < 3)
        return false;
    const std::size_t who = isOneOf(tokens[0].lower, {"and", "but", "so"}) ? 1 : 0;
    const bool asksThing =
        isOneOf(tokens[who].lower, {"who", "whom", "what", "which"}) &&
        !isOneOf(tokens[who + 1].lower, {"time", "day", "year", "month", "is", "are", "was"});
    const bool isHelped =
        std::any_of(tokens.begin() + static_cast<std::ptrdiff_t>(who) + 1,
                    tokens.begin() + static_cast<std::ptrdiff_t>(first), [](const Token& token) {
                        return isOneOf(token.lower, {"do", "does", "did", "can", "could", "should", "may",
                                                     "must", "will", "would", "shall"});
                    });
    return asksThing && isHelped;
}

// "switch on", but "the switch on the wall"
bool isVerbHere(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    if (isOneOf(tokens[next - 1].lower, {"around", "about", "over", "by"}) && next < tokens.size() &&
        (isNumber(tokens[next].lower) || isOneOf(tokens[next].lower, {"half", "almost", "nearly"})))
        return false; // "takes around ten minutes", "has dropped by half"
    if (row.headword() == "talk to" || choice.entry.headword == "hang over") // と話す
        return false;
    if (isObjectAsked(row))
        return false;
    const bool isFirstOfRow = // "feel pain or dizziness": both are felt
        count == 2 && next + 1 < tokens.size() && isOneOf(tokens[next].lower, {"or", "and", ","}) &&
        isOneOf(tokens[next - 1].lower, {"pain", "discomfort", "pressure", "resistance", "heat", "damage",
                                         "injury", "harm", "trouble", "problems", "confusion"}) &&
        tokens[next + 1].isWord &&
        (next + 2 == tokens.size() || !tokens[next + 2].isWord || tokens[next + 2].lower == "or");
    if (isFirstOfRow)
        return false;
    if (row.headword() == "result in" && first > 0 && // "the best result in our history"
        isOneOf(tokens[first - 1].lower,
                {"best", "worst", "better", "good", "final", "same", "net", "highest"}))
        return false;
    if (row.headword() == "come with" && next < tokens.size() &&
        isOneOf(tokens[next].lower, {"me", "us", "you", "him", "her", "them"}))
        return false; // "Do you want to come with us?"
    if (row.headword() == "pay for" && next + 1 < tokens.size() && isNumber(tokens[next].lower) &&
        isOneOf(tokens[next + 1].lower, {"day", "days", "week", "weeks", "month", "months", "year", "years"}))
        return false; // "is not paid for two months"
    // "was given in Japan", "is checked in the morning": where and when
    if (row.headword().ends_with(" in") && first > 0 && !row.atEnd() && !tokens[next].lower.ends_with("ly") &&
        isOneOf(tokens[first - 1].lower,
                {"is", "are", "was", "were", "be", "been", "being", "always", "usually", "often", "never"}) &&
        !isOneOf(tokens[next].lower,
                 {"by",        "on",    "at",       "to",    "for",  "with",  "and",  "or",
                  "but",       "when",  "before",   "after", "if",   "as",    "from", "until",
                  "yesterday", "today", "tomorrow", "last",  "next", "again", "first"}))
        return false;
    if (isNounOfPhrase(row))
        return false;
    const std::string& following =
        tokens[first + 1].lower; // "began talking": 話し始めた, as the grammar says it
    const bool isPhase = isOneOf(row.headword().substr(0, row.headword().find(' ')),
                                 {"begin", "start", "stop", "continue", "cease"}) &&
                         (following == "to" || following.ends_with("ing")) &&
                         !isOneOf(following, {"raining", "snowing"}) && !row.headword().ends_with("rain") &&
                         !isOneOf(row.headword(), {"stop smoking", "stop working"});
    const bool isHurtDoing = // "broke his arm playing football"
        isOneOf(tokens[first].lower, {"break", "broke", "breaks"}) && next < tokens.size() &&
        tokens[next].lower.ends_with("ing");
    if (count > 1 && (isPhase || isHurtDoing))
        return false;
    if (row.headword() == "do so" && next < tokens.size() && tokens[next].lower == "far")
        return false; // "the work done so far"
    if (row.headword().ends_with(" on") && next < tokens.size() && tokens[next].lower == "behalf")
        return false; // "calling on behalf of"
    if (row.headword() == "sleep in" && !row.atEnd())
        return false; // "sleep in separate rooms"
    if (row.headword() == "sign in" && next < tokens.size() && isNumber(tokens[next].lower))
        return false; // "was signed in two copies"
    if (row.headword().ends_with(" inside") || tokens[first].lower == "pointing" ||
        tokens[first].lower == "building")
        return false; // "cook inside the tent", "with the blades pointing down"
    return (closedClasses(tokens[first].lower).empty() || row.headword() == "do so" || isHabit(row) ||
            row.headword().ends_with(" best")) &&
           !row.holds({Tag::Be}) && !tokens[next - 1].lower.ends_with("ly") &&
           !(tokens[next - 1].lower == "to" &&
             (beginsVerb(tokens, next) || (next < tokens.size() && tokens[next].lower == "be"))) &&
           // "signed in the presence of a lawyer"
           !(row.headword() == "sign in" && next + 1 < tokens.size() && tokens[next].lower == "the" &&
             tokens[next + 1].lower == "presence") &&
           // "use sharp objects to remove it": things
           !(row.headword() == "object to" && next < tokens.size() && !isDeterminer(tokens[next].lower)) &&
           // "the screw on the left", "four screws on the back": things
           (first == 0 || !(isDeterminer(tokens[first - 1].lower) || isNumber(tokens[first - 1].lower) ||
                            isOneOf(tokens[first - 1].lower, {"both", "these", "two", "three", "four", "five",
                                                              "six", "eight", "another"})));
}

// "She was taking medicine", "Are you working hard?": what somebody does, and no name of a thing; but "His
// hobby is playing cards"
bool isUnderWay(const std::vector<Token>& tokens, std::size_t first)
{
    const auto isForm = [&](std::size_t i) {
        return isOneOf(tokens[i].lower, {"is", "are", "am", "was", "were", "been", "be", "'s", "'re", "'m"});
    };
    if (!tokens[first].lower.ends_with("ing"))
        return false;
    if (first > 0 &&
        isOneOf(tokens[first - 1].lower, {"me", "him", "us", "them"})) // "saw him working at home"
        return true;
    while (first > 0 &&
           isOneOf(tokens[first - 1].lower,
                   {"still", "always", "just", "not", "now", "also", "already", "only", "probably", "usually",
                    "constantly", "currently", "really", "never", "often", "all"}))
        --first;
    if (first < 2)
        return false;
    if (isOneOf(tokens[first - 1].lower, {"you", "he", "she", "we", "they", "i"}))
        return isForm(first - 2);
    return isForm(first - 1) &&
           !isOneOf(tokens[first - 2].lower,
                    {"it",    "this", "that", "these",  "those", "there",   "what",  "which",    "here",
                     "hobby", "job",  "work", "plan",   "dream", "goal",    "habit", "problem",  "idea",
                     "thing", "part", "rule", "secret", "task",  "passion", "first", "favorite", "step",
                     "duty",  "key",  "do",   "aim",    "next",  "hobbies", "topic", "activity", "purpose"});
}

// "She cooked rice", "We boiled eggs": what somebody did, and no kind of thing
bool isOnesDeed(const std::vector<Token>& tokens, std::size_t first)
{
    const auto isPast = [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb &&
               (reading.form == EnglishForm::Past || reading.form == EnglishForm::Participle);
    };
    return first > 0 &&
           isOneOf(tokens[first - 1].lower, {"i", "he", "she", "we", "they", "who", "please", "let's",
                                             "never", "not", "always", "also"}) &&
           std::ranges::any_of(readingsOf(tokens[first].lower), isPast);
}

// "Refill the watering can", but "the paint can be washed off"
bool isVessel(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    return tokens[next - 1].lower == "can" &&
           (next == tokens.size() || !tokens[next].isWord ||
            (!closedClasses(tokens[next].lower).empty() &&
             !isOneOf(tokens[next].lower, {"be", "not", "have", "do", "also", "only", "then", "still",
                                           "never", "now", "no", "always"})));
}

// "the outside world", "my lower back", "two inside pockets": the word lists have them, though "outside" and
// "back" have a place in the grammar, too.
bool isListedBehindArticle(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    return isFixedTerm(row) && first > 0 &&
           (isDeterminer(tokens[first - 1].lower) || isNumber(tokens[first - 1].lower) ||
            isOneOf(tokens[first - 1].lower, {"my", "your", "his", "her", "our", "their", "no", "two",
                                              "three", "four", "several", "this", "that"}));
}

// "some time off", but "took some time off the clock"
bool isListedWithParticle(const Row& row)
{
    return isFixedTerm(row) && closedClasses(row.tokens[row.first].lower).empty() &&
           (row.next == row.tokens.size() || !isDeterminer(row.tokens[row.next].lower));
}

// "the indicator lights up", "the button on the left turns the sound off": a noun and its verb are no unit.
bool isNounHere(const Row& row)
{
    const auto& [choice, tokens, first, count, next] = row;
    const bool isLimit = // "expenses up to $3,000"
        next + 1 < tokens.size() && tokens[next + 1].lower == "to";
    const bool isAsked = // "Does this bus stop near the hospital?"
        first > 1 && isOneOf(tokens[first - 2].lower, {"does", "did", "will", "do"}) &&
        isOneOf(tokens[first - 1].lower, {"this", "the", "that", "your", "these"}) &&
        isOneOf(tokens[next - 1].lower, {"stop", "run", "start", "leave", "work", "close", "open", "end"}) &&
        (next == tokens.size() || !tokens[next].isWord ||
         isOneOf(tokens[next].lower,
                 {"at", "near", "here", "there", "in", "outside", "by", "on", "anywhere", "for", "from",
                  "before", "after", "close", "every", "tomorrow", "today", "all"}));
    if (isAsked)
        return false;
    const bool isPriced = // "each unit costs five dollars"
        next < tokens.size() && isNumber(tokens[next].lower) &&
        isOneOf(tokens[next - 1].lower, {"costs", "weighs", "lasts", "holds", "seats"});
    const bool isVerb =
        isPriced || (next < tokens.size() && tokens[next - 1].lower.ends_with('s') &&
                     ((tokens[next].lower == "up" && !isLimit) || tokens[next].lower == "automatically" ||
                      isDeterminer(tokens[next].lower)));
    // "If the paper jams,": the condition needs its verb.
    const bool isCondition = first > 1 && next < tokens.size() &&
                             isOneOf(tokens[next].lower, {",", "or", "and"}) &&
                             tokens[next - 1].lower.ends_with('s') && tokens[first - 1].lower != "of" &&
                             isOneOf(tokens[first - 2].lower, {"if", "when", "while", "once", "because"});
    const bool isTimed = // "until the bus stops"
        first > 1 && (next == tokens.size() || !tokens[next].isWord) &&
        tokens[next - 1].lower.ends_with('s') &&
        isOneOf(tokens[first - 1].lower, {"the", "my", "your", "his", "her", "our"}) &&
        isOneOf(tokens[first - 2].lower, {"until", "till", "when", "before", "once", "while"}) &&
        isOneOf(tokens[next - 1].lower, {"stops", "starts", "leaves", "rings", "works", "lands", "opens",
                                         "closes", "ends", "comes", "sounds", "breaks"});
    if (isTimed)
        return false;
    const bool isHelped = // "cannot open files"
        first > 0 &&
        isOneOf(tokens[first - 1].lower, {"not", "can", "could", "will", "must", "should", "may", "to"}) &&
        std::ranges::any_of(readingsOf(tokens[first].lower),
                            [&](const EnglishReading& reading) {
                                return reading.wordClass == WordClass::Verb &&
                                       reading.lemma == tokens[first].lower;
                            }) &&
        isOneOf(tokens[first].lower, {"open", "close", "print", "copy", "clean", "dry", "cut", "use", "run",
                                      "play", "start", "export", "import", "control", "process", "load"});
    const bool points = // "until the arrow points toward the mark"
        tokens[next - 1].lower == "points" && next < tokens.size() &&
        isOneOf(tokens[next].lower, {"to", "toward", "towards", "at", "up", "down"});
    const bool isDeed = // "a warning sounds when …"
        first > 0 && isOneOf(tokens[first - 1].lower, {"a", "an"}) && tokens[next - 1].lower == "sounds";
    const bool isCompared = // "the most expensive restaurant"
        first > 0 &&
        (isOneOf(tokens[first - 1].lower, {"most", "more", "least", "less", "very", "too", "so"}) ||
         (tokens[first - 1].lower.ends_with("ly") && tokens[first - 1].lower.size() > 5)) &&
        count == 2 && tokens[next - 1].lower != tokens[first].lower &&
        std::ranges::any_of(readingsOf(tokens[first].lower), [](const EnglishReading& reading) {
            return reading.wordClass == WordClass::Adjective;
        });
    if (isCompared)
        return false;
    if (isStateHere(row))
        return true;
    if (row.headword().find("ing to ") != std::string::npos) // "is trying to find out"
        return false;
    const bool isWhole = // "The alarm sounds": what it does, and not what there is
        first == 1 && isDeterminer(tokens[0].lower) && (next == tokens.size() || !tokens[next].isWord) &&
        isOneOf(tokens[next - 1].lower,
                {"sounds", "stalls", "stops", "starts", "drips", "leaks",  "rings",   "flashes", "beeps",
                 "breaks", "slips",  "jams",  "clicks", "runs",  "opens",  "closes",  "turns",   "rises",
                 "drops",  "falls",  "works", "smells", "moves", "cracks", "freezes", "crashes", "fails"});
    if (isWhole)
        return false;
    const bool isDone = // "Would you mind switching tables?"
        isUnderWay(tokens, first) || isOnesDeed(tokens, first) ||
        (first > 0 && tokens[first].lower.ends_with("ing") &&
         isOneOf(tokens[first - 1].lower,
                 {"mind",      "enjoy",    "enjoys",   "enjoyed",     "finish",  "finished", "stop",
                  "stopped",   "start",    "started",  "begin",       "began",   "avoid",    "quit",
                  "keep",      "keeps",    "kept",     "hate",        "hates",   "hated",    "suggest",
                  "suggested", "practice", "consider", "considering", "remember"}));
    if (isDone)
        return false;
    const bool endsWithParticle = // "hold the button down"
        isOneOf(tokens[next - 1].lower, {"down", "back", "away"}) && !isListedBehindArticle(row);
    if (isOneOf(tokens[first].lower, {"go", "get", "take", "make", "keep", "have"}) && count > 2)
        return false; // "You should go to bed early": no 早寝
    return (!isVerb || isPair(row)) && !isCondition && !endsWithParticle && !isHelped && !isDeed && !points &&
           (isListedBehindArticle(row) || isListedWithParticle(row) ||
            (closedClasses(tokens[first].lower).empty() && (closedClasses(tokens[next - 1].lower).empty() ||
                                                            tokens[next - 1].lower == "mine" || // "coal mine"
                                                            isVessel(row))));
}

} // namespace

bool isUnit(const Choice& choice, const std::vector<Token>& tokens, std::size_t first, std::size_t count)
{
    const std::size_t next = first + count;
    const Row row{choice, tokens, first, count, next};
    const bool isWhatIsReplaced = // "shall replace all filters", but "Click Replace All"
        row.headword().ends_with(" all") && next < tokens.size() && tokens[next].isWord &&
        !isOneOf(tokens[next].lower, {"button", "command", "option", "menu", "in", "on", "at", "from", "to"});
    if (isWhatIsReplaced && choice.entry.wordClass == WordClass::Noun)
        return false;
    if (isNoUsualWord(choice))
        return true;
    // "from 9 to 5" is no row of "nine-to-five", and "five days" are counted.
    if (isNumber(tokens[first].lower) && (row.holds({Tag::To}) || tokens[next - 1].lower.ends_with('s')))
        return false;
    if (row.headword() == "to tell the truth" && !row.atStart()) // "wants to tell the truth"
        return false;
    const bool isShare = // "works one day a week"
        row.next + 1 < tokens.size() && isOneOf(tokens[row.next].lower, {"a", "per", "every"}) &&
        isOneOf(tokens[row.next + 1].lower, {"week", "month", "year"});
    if (row.headword() == "one day" && isShare)
        return false;
    if (isOneOf(row.headword(), {"one day", "a day"}) && first > 0 && // "takes one day": 1日, not ある日
        isOneOf(tokens[first - 1].lower,
                {"take",   "takes",   "took",  "taken",   "taking", "for",   "in",   "within",
                 "only",   "than",    "least", "about",   "just",   "after", "last", "lasts",
                 "lasted", "need",    "needs", "needed",  "cost",   "costs", "per",  "almost",
                 "nearly", "another", "by",    "exactly", "have",   "has",   "had"}))
        return false;
    if (tokens[first].lower == "called" && tokens[first + 1].lower == "at") // ships call at ports
        return false;
    if (row.headword() == "shake hands" && first > 0 && tokens[first - 1].lower == "with")
        return false;                                          // "opened it with shaking hands"
    if (isOneOf(row.headword(), {"like this", "like that"})) { // "Where did you learn to cook like this?"
        const std::string before = first > 0 ? tokens[first - 1].lower : std::string();
        const bool areMany =
            (before.ends_with('s') && before != "is" && before != "was" && before != "this") ||
            isOneOf(before, {"people", "children", "men", "women"});
        const bool isLiked = // "I don't like that", "My parents like this"
            isOneOf(before, {"i", "we", "you", "they", "not", "to", "would", "will", "really", "also",
                             "never", "always", "do", "did", "does", "might", "may", "who"}) ||
            (areMany && first < 3);
        return row.atEnd() && !isLiked;
    }
    if (row.headword() == "at last" && next < tokens.size() && // "the hotel we stayed at last year"
        isOneOf(tokens[next].lower,
                {"year", "week", "night", "month", "summer", "winter", "spring", "weekend"}))
        return false;
    if (row.headword() == "on hand" && next < tokens.size() && // "agree on hand signals"
        isOneOf(tokens[next].lower,
                {"signals", "signal", "luggage", "baggage", "gestures", "tools", "washing"}))
        return false;
    if (row.headword() == "at first" && next < tokens.size() &&
        isOneOf(tokens[next].lower, {"street", "avenue", "road", "floor", "bank", "base", "light", "glance"}))
        return false;                                            // "at First Street"
    if (row.headword() == "go before" && next < tokens.size() && // "was gone before I got a piece"
        isOneOf(tokens[next].lower, {"i", "you", "he", "she", "it", "we", "they", "the", "my"}))
        return false;
    if (tokens[first].lower == "leave" && first > 0 && // "take leave over the New Year"
        isOneOf(tokens[first - 1].lower, {"take", "taking", "took", "taken", "takes", "sick", "annual",
                                          "paid", "unpaid", "parental", "maternity", "on"}))
        return false;
    if (row.headword() == "account for" && first > 0 && // "keep simple accounts for a year"
        isOneOf(tokens[first - 1].lower, {"keep", "keeps", "kept", "keeping", "simple", "proper", "annual",
                                          "separate", "open", "new", "joint", "the", "an", "your", "our"}))
        return false;
    if (row.headword().ends_with(" after") &&
        next < tokens.size() && // "how long they keep after they are opened"
        isOneOf(tokens[next].lower, {"i", "he", "she", "we", "they"}))
        return false;
    if (row.headword() == "copy in" && first > 0 && // "keep all copies in a safe place"
        isOneOf(tokens[first - 1].lower,
                {"all", "the", "both", "two", "three", "these", "of", "your", "no", "any"}))
        return false;
    if (row.headword() == "run after" && next < tokens.size() && // "The train doesn't run after midnight"
        (isNumber(tokens[next].lower) ||
         isOneOf(tokens[next].lower, {"midnight", "noon", "dark", "school", "lunch"})))
        return false;
    if (row.headword() == "as is")
        return next == tokens.size() || !tokens[next].isWord;
    if (isCutOff(row) || hidesGrammar(row))
        return false;
    if (row.headword().ends_with(" on") && next < tokens.size() && // "will come on Saturday"
        isOneOf(tokens[next].lower,
                {"monday", "tuesday", "wednesday", "thursday", "friday", "saturday", "sunday", "mondays",
                 "tuesdays", "wednesdays", "thursdays", "fridays", "saturdays", "sundays", "weekends"}))
        return false;
    if (row.headword().ends_with(" without") && next < tokens.size() && tokens[next].lower.ends_with("ing"))
        return false;                                           // "can be done without opening it"
    if (isOneOf(row.headword(), {"running out", "coming out"})) // "is running out": a verb
        return false;
    if (isOneOf(row.headword(), {"agree to", "consent to"}) && next < tokens.size() && // "agreed to wait"
        std::ranges::any_of(readingsOf(tokens[next].lower), [&](const EnglishReading& reading) {
            return reading.wordClass == WordClass::Verb && reading.lemma == tokens[next].lower;
        }))
        return false;
    if (row.headword() == "saying goodbye" && next < tokens.size() &&
        isOneOf(tokens[next].lower, {"to", "or", "and"}))
        return false;                                        // "left without saying goodbye to anyone"
    if (row.headword().ends_with(" enough") && !row.atEnd()) // "old enough to travel alone"
        return false;
    if (row.headword() == "in half" && next < tokens.size() && isOneOf(tokens[next].lower, {"a", "an"}))
        return false; // "in half an hour"
    if (row.headword() == "day off")
        return true;
    if (row.headword().ends_with(" received") && !row.atEnd())
        return false; // "orders received after May 1"
    if (tokens[next - 1].lower == "between" && next < tokens.size() && isNumber(tokens[next].lower))
        return false; // "come between 9 and 11"
    if (isOneOf(row.headword(), {"in all", "any further", "any longer", "in the main", "in short"}) &&
        !row.atEnd()) // "in all drawings"
        return false;
    if (row.headword() == "at a time" && next < tokens.size() &&
        isOneOf(tokens[next].lower, {"when", "that", "which", "of", "i", "you", "we", "he", "she", "they"}))
        return false;
    switch (choice.entry.wordClass) {
    case WordClass::Adverb:
        return isAdverbHere(row);
    case WordClass::Interjection:
        return row.atStart() && row.atEnd() && // "Where do you live?" is read as any question
               !isOneOf(tokens[first].lower, {"what", "where", "how", "why", "who", "when"});
    case WordClass::Verb:
        if (first > 1 && isOneOf(tokens[first - 1].lower, {"need", "needs", "needed", "want", "wants",
                                                           "wanted", "some", "any", "more", "enough"}))
            return false; // "need help with the boxes"
        return isVerbHere(row);
    default:
        return isNounHere(row);
    }
}

} // namespace translation
