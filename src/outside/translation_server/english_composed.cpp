/*
 * Turns roundabout English wording into plainer wording and settles word classes that depend on
 * the words around them. One entry point works on plain tokens, judged by spelling and possible
 * readings, and replaces, moves or inserts them; the other works on tagged words and mostly
 * corrects tags, forms and dictionary choices. Both pass one list through a row of small steps
 * that change it in place and leave it alone where their pattern is missing, so a later step sees
 * what an earlier one left. The token steps lean on commas: a first sweep adds missing ones behind
 * conditions, and the main sweep looks for them. Among the word steps, the two that add or move
 * words come last, once the tags they test have been corrected.
 */
#include "outside/translation_server/english_composed.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// "it" is left out on purpose of this test: callers that accept it as a subject, such as the comma
// search in separateCondition, name it themselves.
bool isActor(const std::string& word)
{
    return isOneOf(word, {"i", "you", "he", "she", "we", "they"});
}

// "All I want to do is sleep", "What I did was call her", "The first thing I do when I wake up is check my
// phone": I only want to sleep, I called her, when I wake up I first check it.
void sayWhatIsDone(Tokens& tokens, std::size_t i)
{
    // The left side is the word between "the" and "thing", the right side the adverb that takes
    // its place in front of the verb: "the last thing he did was lock the door" gives "he finally
    // locked the door".
    static constexpr std::pair<std::string_view, const char*> orders[] = {
        {"first", "first"}, {"only", "only"}, {"last", "finally"}, {"next", "then"}};
    const bool isThing = at(tokens, i) == "the" && at(tokens, i + 2) == "thing";
    // Without "the … thing" the search is for an empty text, which no row holds, so order ends up
    // at the end of the table and can serve as the test for this opening below.
    const auto order = std::ranges::find(orders, std::string_view(isThing ? at(tokens, i + 1) : ""),
                                         [](const auto& row) { return row.first; });
    const bool isAll = at(tokens, i) == "all";
    if ((i > 0 && tokens[i - 1].isWord && !isOneOf(at(tokens, i - 1), {"and", "but", "so", "because"})) ||
        !(isAll || at(tokens, i) == "what" || order != std::end(orders)) ||
        at(tokens, tokens.size() - 1) == "?")
        return;
    // The person stands right behind "all" or "what", but three tokens on in "the first thing I";
    // a "that" between them is stepped over.
    std::size_t actor = i + (isThing ? 3 : 1);
    actor += at(tokens, actor) == "that" ? 1 : 0;
    if (!isActor(at(tokens, actor)))
        return;
    // Bounds the search for "do", so that a distant one from another part of the sentence isn't
    // taken for this one. The words between the person and "do" are the wish, which is kept:
    // "would like to" in this example.
    constexpr std::size_t LongestWish = 5; // "I would like to do"
    std::size_t deed = actor + 1;
    while (deed < tokens.size() && tokens[deed].isWord && deed <= actor + LongestWish &&
           !isOneOf(at(tokens, deed), {"do", "does", "did"}))
        ++deed;
    const bool isDuty = // "All you have to do is press it": that is enough
        isAll && isOneOf(at(tokens, actor + 1), {"have", "has", "had", "need", "needs", "must"});
    if (!isOneOf(at(tokens, deed), {"do", "does", "did"}) || isDuty)
        return;
    // The search runs over further words up to "is" or "was" and stops at a mark. Whatever lies
    // between "do" and that verb has to be a statement of time or condition, which the check on
    // deed + 1 makes sure of.
    std::size_t be = deed + 1;
    while (be < tokens.size() && tokens[be].isWord && !isOneOf(at(tokens, be), {"is", "was"}))
        ++be;
    const bool hasTime = be > deed + 1; // "… when I wake up is"
    std::size_t act = be + 1;
    act += at(tokens, act) == "to" ? 1 : 0;
    // What follows has to be a deed. Words of closed classes and "-ing" forms are turned away, and
    // without "to" so are common judgements: "What he did was wrong" says how it was, and "he
    // wronged" would be nonsense.
    if (!isOneOf(at(tokens, be), {"is", "was"}) || act >= tokens.size() || !tokens[act].isWord ||
        !closedClasses(at(tokens, act)).empty() || at(tokens, act).ends_with("ing") ||
        (hasTime && !isOneOf(at(tokens, deed + 1), {"when", "after", "before", "in", "every", "if"})) ||
        (act == be + 1 && isOneOf(at(tokens, act), {"wrong", "right", "important", "good", "hard", "fine",
                                                    "great", "bad", "difficult", "terrible", "stupid"})))
        return;
    const auto range = [&](std::size_t first, std::size_t last) {
        return Tokens(tokens.begin() + static_cast<std::ptrdiff_t>(first),
                      tokens.begin() + static_cast<std::ptrdiff_t>(last));
    };
    // Tokens that have no word of their own in the sentence, such as "only" and the added comma,
    // take the place of the opening word.
    const Range place = tokens[i].place;
    Tokens said;
    if (hasTime) {
        said = range(deed + 1, be);
        said.push_back({place, ",", false});
    }
    said.push_back(tokens[actor]);
    const Tokens wish = range(actor + 1, deed);
    const bool isHelped = // "you should first change it"
        !wish.empty() && isOneOf(wish.front().lower, {"should", "must", "can", "could", "will", "would"});
    said.insert(said.end(), wish.begin(), wish.begin() + isHelped);
    if (isAll || order != std::end(orders))
        said.push_back({place, isAll ? "only" : order->second});
    said.insert(said.end(), wish.begin() + isHelped, wish.end());
    Token verb = tokens[act];
    if (wish.empty() && at(tokens, deed) != "do")
        verb.lower = inflect(verb.lower, WordClass::Verb,
                             at(tokens, deed) == "did" ? EnglishForm::Past : EnglishForm::S);
    said.push_back(verb);
    // Everything from the opening word up to and including the deed goes, and the new order is put
    // in the same spot; what follows the deed, such as "her", stays untouched.
    tokens.erase(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                 tokens.begin() + static_cast<std::ptrdiff_t>(act) + 1);
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i), said.begin(), said.end());
}

// "said that if I needed help, I should call her": that I should, if I needed it
void putConditionBehind(Tokens& tokens, std::size_t i)
{
    // The condition has to hang on something said or thought, directly, through the person told,
    // or through "that". Elsewhere, as in "If it rains, we stay", the order is left as it is.
    const bool isSaid =
        i > 0 && isOneOf(at(tokens, i - 1), {"said", "says", "think", "thinks", "thought", "know", "knows",
                                             "knew", "told", "believe", "hope", "promised"});
    const bool isTold = i > 1 && isOneOf(at(tokens, i - 1), {"me", "you", "him", "her", "us", "them"}) &&
                        isOneOf(at(tokens, i - 2), {"told", "promised", "tell", "tells"});
    const bool isThat = i > 1 && at(tokens, i - 1) == "that" && tokens[i - 2].isWord;
    if (!(isSaid || isTold || isThat) ||
        !isOneOf(at(tokens, i), {"if", "when", "after", "before", "until", "unless", "once", "whenever"}))
        return;
    // A second "that" stops the search as a mark does, since a new clause begins there; the test
    // for "," below then fails.
    std::size_t comma = i + 1;
    while (comma < tokens.size() && tokens[comma].isWord && at(tokens, comma) != "that")
        ++comma;
    // At least two words have to stand between the conjunction and the comma, so a bare "when
    // asked," stays where it is.
    constexpr std::size_t ShortestClause = 2; // "when asked"
    // The word behind the comma has to be one that can open the main clause. This keeps a comma in
    // a list, as in "if he brings bread, milk", from being taken for the end of the condition.
    if (at(tokens, comma) != "," || comma < i + ShortestClause + 1 ||
        !(isActor(at(tokens, comma + 1)) ||
          isOneOf(at(tokens, comma + 1),
                  {"it", "there", "the", "my", "your", "his", "her", "our", "their", "everyone", "everybody",
                   "nobody", "people", "everything", "this", "that"})))
        return;
    // The main clause runs to the next mark or to "but", so the condition lands behind its own
    // clause and not behind a contrast that follows.
    std::size_t end = comma + 1;
    while (end < tokens.size() && tokens[end].isWord && at(tokens, end) != "but")
        ++end;
    tokens.erase(tokens.begin() + static_cast<std::ptrdiff_t>(comma));
    const auto begin = tokens.begin() + static_cast<std::ptrdiff_t>(i);
    std::rotate(begin, tokens.begin() + static_cast<std::ptrdiff_t>(comma),
                tokens.begin() + static_cast<std::ptrdiff_t>(end) - 1);
}

// "not one of them": none. "…, only to find that it was gone": but found that
void sayDirectly(Tokens& tokens, std::size_t i)
{
    // Two tokens are replaced and "of" is kept, giving "none of them". Inside a clause, as in
    // "this is not one of them", the words keep their plain sense and are left alone.
    const bool begins = i == 0 || !tokens[i - 1].isWord || isOneOf(at(tokens, i - 1), {"and", "but"});
    if (begins && at(tokens, i) == "not" && at(tokens, i + 1) == "one" && at(tokens, i + 2) == "of")
        replace(tokens, i, 2, {"none"});
    static constexpr std::pair<std::string_view, const char*> found[] = {
        {"find", "found"}, {"discover", "discovered"}, {"learn", "learned"}, {"realize", "realized"}};
    const auto known = std::ranges::find(found, std::string_view(at(tokens, i + 2)),
                                         [](const auto& row) { return row.first; });
    // The mark in front is what tells the outcome from a purpose: "He ran home, only to find it
    // empty" tells what happened, while "He came only to find her" tells why he came and is not
    // touched.
    if (i > 0 && at(tokens, i) == "only" && at(tokens, i + 1) == "to" && known != std::end(found) &&
        !tokens[i - 1].isWord)
        replace(tokens, i, 3, {"but", known->second});
}

// "You needn't have come, but thank you": thanks of their own
void sayThanksApart(Tokens& tokens, std::size_t i)
{
    if (i > 1 && at(tokens, i) == "but" && at(tokens, i + 1) == "thank" && at(tokens, i + 2) == "you" &&
        at(tokens, i - 1) == ",") {
        // The comma turns into a semicolon in place, so the thanks no longer count as a contrast
        // to the words before them, and "but" can go.
        tokens[i - 1].lower = ";";
        leaveOut(tokens, i, 1);
    }
}

// "Just because he's rich doesn't mean he's happy": even if he is rich. "had been told not to": forbidden
void sayWhatItMeans(Tokens& tokens, std::size_t i)
{
    // This holds just where nothing follows "to" in the clause. In "was told not to go" the deed
    // is named, and "forbidden go" would not be English.
    if (i > 0 && at(tokens, i) == "told" && at(tokens, i + 1) == "not" && at(tokens, i + 2) == "to" &&
        isOneOf(at(tokens, i - 1), {"was", "were", "been"}) &&
        (i + 3 >= tokens.size() || !tokens[i + 3].isWord))
        return replace(tokens, i, 3, {"forbidden"});
    if (i > 0 || at(tokens, 0) != "just" || at(tokens, 1) != "because")
        return;
    // Starting at 4 leaves at least two tokens for the reason, and the bound asks for something
    // behind "mean". The contraction has to be split into "does" and "not" by now.
    for (std::size_t mean = 4; mean + 3 < tokens.size(); ++mean)
        if (at(tokens, mean) == "does" && at(tokens, mean + 1) == "not" && at(tokens, mean + 2) == "mean") {
            const Range place = tokens[mean].place;
            // "does not mean" loses its subject once the opening becomes a condition, so "that" is
            // put in as the new one: "even if he is rich, that does not mean he is happy". The
            // insertion comes before the replacement at the front, which would shift the index
            // mean.
            tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(mean),
                          {{place, ",", false}, {place, "that"}});
            // "even if" goes in as a single token with a space inside.
            return replace(tokens, 0, 2, {"even if"});
        }
}

// ", and that's why he had an accident": so he had one. "I hate it when people shout": that they do
void sayReason(Tokens& tokens, std::size_t i)
{
    if (i > 0 && at(tokens, i) == "that" && isOneOf(at(tokens, i + 1), {"is", "was"}) &&
        at(tokens, i + 2) == "why") {
        const bool isJoined = isOneOf(at(tokens, i - 1), {"and", "so"});
        if (isJoined || at(tokens, i - 1) == ",")
            replace(tokens, isJoined ? i - 1 : i, isJoined ? 4 : 3, {"so"});
    }
    if (i > 0 && at(tokens, i) == "it" && at(tokens, i + 1) == "when" &&
        isOneOf(at(tokens, i - 1),
                {"hate", "hates", "hated", "love", "loves", "loved", "like", "likes", "liked"}))
        replace(tokens, i, 2, {"that"});
}

// "It surprised us that she came alone": we were surprised that she did
void sayWhoFeels(Tokens& tokens, std::size_t i)
{
    // Left is the verb that causes the feeling, right the state the person is then in. Several
    // verbs may share a state, and the state need not be the verb's own participle: "bother" leads
    // to "annoyed" and "hurt" to "sad".
    static constexpr std::pair<std::string_view, const char*> feelings[] = {
        {"surprise", "surprised"}, {"shock", "shocked"},   {"annoy", "annoyed"},
        {"bother", "annoyed"},     {"worry", "worried"},   {"upset", "upset"},
        {"amaze", "amazed"},       {"scare", "scared"},    {"please", "pleased"},
        {"sadden", "sad"},         {"hurt", "sad"},        {"disappoint", "disappointed"},
        {"irritate", "annoyed"},   {"comfort", "relieved"}};
    // The object turns into the subject, so its form has to change with it.
    static constexpr std::pair<std::string_view, const char*> people[] = {
        {"me", "i"}, {"you", "you"}, {"him", "he"}, {"her", "she"}, {"us", "we"}, {"them", "they"}};
    // A question is taken from its helper on: "Does it bother you that …". When the sweep gets to
    // the "it" of such a question, the next test turns it away, so the helper is not left stranded
    // in front of a statement.
    const bool isAsked = isOneOf(at(tokens, i), {"does", "did"}) && at(tokens, i + 1) == "it";
    if (!isAsked && (at(tokens, i) != "it" || (i > 0 && isOneOf(at(tokens, i - 1), {"does", "did", "do"}))))
        return;
    const std::size_t verb = i + (isAsked ? 2 : 1);
    const auto feeling = std::ranges::find_if(feelings, [&](const auto& row) {
        const std::string deed(row.first);
        return isOneOf(at(tokens, verb), {deed, inflect(deed, WordClass::Verb, EnglishForm::S),
                                          inflect(deed, WordClass::Verb, EnglishForm::Past)});
    });
    const auto person = std::ranges::find(people, std::string_view(at(tokens, verb + 1)),
                                          &std::pair<std::string_view, const char*>::first);
    // "that" has to follow the person at once. "It surprised us" alone, or "It hurt him badly",
    // has an "it" that may stand for a real thing, and is kept.
    if (feeling == std::end(feelings) || person == std::end(people) || at(tokens, verb + 2) != "that")
        return;
    // With "it" as the subject, a present verb carries the "-s". Another form that matched the
    // table is therefore past, and this also settles verbs such as "hurt" and "upset", whose past
    // looks like the base.
    const bool isPast =
        at(tokens, i) == "did" || (!isAsked && at(tokens, verb) != inflect(std::string(feeling->first),
                                                                           WordClass::Verb, EnglishForm::S));
    const std::string who = person->second;
    const std::string be = who == "i"                            ? (isPast ? "was" : "am")
                           : isOneOf(who, {"you", "we", "they"}) ? (isPast ? "were" : "are")
                                                                 : (isPast ? "was" : "is");
    // The new tokens are built before the old ones are dropped, as they borrow their places. Each
    // takes the place of the word it stands for, and the form of "be" takes that of "it" or of the
    // helper.
    const Token actor{tokens[verb + 1].place, who}, deed{tokens[verb].place, feeling->second};
    const Token link{tokens[i].place, be};
    // Three tokens go for "it surprised us" and four for "did it surprise you"; three come back.
    // The question keeps its order, with "be" first: "were you surprised that …".
    leaveOut(tokens, i, verb + 2 - i);
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                  {isAsked ? link : actor, isAsked ? actor : link, deed});
}

// "helps people to find work": helps them find it
void leaveToOutBehindHelp(Tokens& tokens, std::size_t i)
{
    // The words listed here mark "help" as a noun, as in "need help" or "with the help". There a
    // "to" behind it states a purpose and has to stay.
    if (!isOneOf(at(tokens, i), {"help", "helps", "helped", "helping"}) ||
        (i > 0 && isOneOf(at(tokens, i - 1), {"the", "my", "your", "his", "her", "our", "their", "for", "of",
                                              "some", "any", "no", "need", "ask", "with", "more"})))
        return;
    constexpr std::size_t LongestName = 4; // "my mother's best friend"
    std::size_t to = i + 1;
    // The search steps over the name of who is helped, up to four words. It stops at words that
    // may own the "to" themselves: in "helped him decide to go" it ends at "decide", so that "to"
    // is kept. It also stops at "me" and "us", which leaves those sentences as they are.
    while (to < tokens.size() && tokens[to].isWord && to <= i + LongestName &&
           !isOneOf(at(tokens, to),
                    {"to",     "of",       "from",    "with", "in",   "on",     "at",    "and",
                     "or",     "by",       "learn",   "try",  "get",  "go",     "come",  "start",
                     "begin",  "continue", "find",    "be",   "feel", "decide", "adapt", "adjust",
                     "return", "move",     "prepare", "me",   "us"}))
        ++to;
    // At least one word has to stand between, so "helps to find" is not changed. The word behind
    // "to" must have a reading and belong to no closed class, which leaves "helped the man to the
    // door" alone.
    if (to > i + 1 && at(tokens, to) == "to" && to + 1 < tokens.size() && tokens[to + 1].isWord &&
        closedClasses(at(tokens, to + 1)).empty() && !readingsOf(at(tokens, to + 1)).empty())
        leaveOut(tokens, to, 1);
}

// "The work took us three days": it took so long, whoever did it
void leaveOutWhomItTook(Tokens& tokens, std::size_t i)
{
    if (!isOneOf(at(tokens, i), {"take", "takes", "took", "taken"}) ||
        !isOneOf(at(tokens, i + 1), {"me", "you", "him", "her", "us", "them"}))
        return;
    // Looks at the three words before the verb at most. Adding 3 on the left instead of
    // subtracting it on the right keeps the unsigned index from wrapping at the start of the
    // sentence.
    for (std::size_t before = i; before > 0 && tokens[before - 1].isWord && before + 3 > i; --before)
        if (at(tokens, before - 1) == "it") // "It took me an hour to find it"
            return;
    constexpr std::size_t LongestSpan = 5; // "more than two and a half hours"
    // The person is dropped only if a unit of time turns up within five tokens. In "took us three
    // days" the unit is the second one looked at; in "took me home" the word "home" ends the
    // search first, as there somebody is really taken along.
    for (std::size_t unit = i + 2; unit < tokens.size() && tokens[unit].isWord && unit < i + 2 + LongestSpan;
         ++unit)
        if (isOneOf(at(tokens, unit), {"minute", "minutes", "hour", "hours", "day", "days", "week", "weeks",
                                       "month", "months", "year", "years", "ages", "second", "seconds"}))
            return leaveOut(tokens, i + 1, 1);
        else if (isOneOf(at(tokens, unit), {"to", "for", "in", "on", "the", "home", "back", "out"}))
            return;
}

// "I'm planning on going there": planning to go
void sayWhatIsPlanned(Tokens& tokens, std::size_t i)
{
    if (!isOneOf(at(tokens, i), {"plan", "plans", "planned", "planning"}) || at(tokens, i + 1) != "on" ||
        !at(tokens, i + 2).ends_with("ing"))
        return;
    // The ending alone proves nothing, since nouns such as "spring" share it; a verb reading of
    // that form has to exist. Its lemma is then what "to" asks for, and the number of tokens stays
    // the same.
    for (const EnglishReading& reading : readingsOf(at(tokens, i + 2)))
        if (reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Ing) {
            tokens[i + 1].lower = "to";
            tokens[i + 2].lower = reading.lemma;
            return;
        }
}

// "He is, of course, right": of course, he is right
void putRemarkFirst(Tokens& tokens, std::size_t i)
{
    constexpr std::size_t LongestRemark = 3; // "in my opinion"
    if (i == 0 || at(tokens, i) != ",")
        return;
    std::size_t close = i + 1;
    std::string remark;
    // Gathers at most three words behind the comma into one text with single spaces, so that it
    // can be compared with whole phrases. The second comma must follow at once, or the words are
    // not a remark set apart.
    for (; close < tokens.size() && tokens[close].isWord && close <= i + LongestRemark; ++close)
        remark += (remark.empty() ? "" : " ") + at(tokens, close);
    if (at(tokens, close) != "," ||
        !isOneOf(remark, {"of course", "in fact", "however", "for example", "i think", "after all",
                          "as usual", "in my opinion", "indeed", "though", "i guess", "i suppose",
                          "on the other hand", "for instance", "by the way", "i believe", "unfortunately"}))
        return;
    std::size_t first = i;
    while (first > 0 && tokens[first - 1].isWord &&
           !isOneOf(at(tokens, first - 1), {"that", "and", "but", "because", "so"}))
        --first;
    // A conjunction or preposition at the front means that the first comma closes a part of its
    // own. Joining that part to what follows would destroy the boundary.
    if (first + 1 < i &&
        isOneOf(at(tokens, first), {"if", "when", "after", "before", "while", "although", "in", "at", "on",
                                    "as", "to", "for", "with", "by", "from", "until"}))
        return; // "When he came, however, she had left"
    const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<std::ptrdiff_t>(at); };
    // For "He is, of course, right" the tokens 0 to 2 and 3 to 5 change places, giving "of course,
    // He is, right". The first comma now lies at close, where the next step drops it.
    std::rotate(place(first), place(i + 1), place(close + 1)); // the remark with its second comma
    if (!isOneOf(at(tokens, close + 1), {"so", "but"}))        // "is old, though, so mind the step"
        leaveOut(tokens, close, 1);
    // At the head of a clause "though" would read as "although" and make the clause depend on
    // another, so it is replaced by a word that can stand there.
    if (remark == "though")
        tokens[first].lower = "however";
}

// "She said that if it rained she would stay": the condition ends before "she would".
void separateCondition(Tokens& tokens, std::size_t i)
{
    // A condition at the very start is given a comma only if the sentence has none at all, since
    // an existing one may already mark the end.
    const bool isFirst = i == 0 &&
                         isOneOf(at(tokens, 0), {"if", "when"}) && // "If towels could talk they would …"
                         std::ranges::find(tokens, std::string(","), &Token::lower) == tokens.end();
    if (isFirst) {
        bool isSaid = false;
        // The condition needs a verb of its own before its end is looked for. In "If the towels
        // could talk they would complain", "could" at 3 sets isSaid, and "they" at 5, with "would"
        // behind it, gets the comma in front.
        for (std::size_t next = 2; next + 1 < tokens.size() && tokens[next].isWord; ++next) {
            const bool isModal =
                isOneOf(at(tokens, next + 1), {"would", "will", "could", "might", "should", "can"});
            if (isSaid && isActor(at(tokens, next)) && isModal && next > 4)
                return static_cast<void>(tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(next),
                                                       {{tokens[next].place.start, 0}, ",", false}));
            // Noted after the test, so that the helper has to come before the person and the
            // condition's own subject is not cut off from its verb.
            isSaid = isSaid || isOneOf(at(tokens, next), {"could", "can", "would", "had", "was", "were", "is",
                                                          "are", "did", "do", "does", "has", "have"});
        }
        return;
    }
    if (i == 0 || !isOneOf(at(tokens, i), {"if", "when", "unless", "after"}) ||
        !isOneOf(at(tokens, i - 1), {"that", "said", "think", "thought", "say", "says", "know", "knew"}))
        return;
    // Two words or more have to lie between the conjunction and the new subject. In "She said that
    // if it rained she would stay", "if" is at 3 and "she" at 6, where the comma goes in;
    // putConditionBehind later finds it there and makes "She said that she would stay if it
    // rained".
    for (std::size_t next = i + 3; next + 1 < tokens.size() && tokens[next].isWord; ++next) {
        const bool isActorHere = isActor(at(tokens, next)) || at(tokens, next) == "it";
        // The word before tells whether a new clause starts without a joint. Behind "that", "and"
        // or "what" the person belongs to a clause inside the condition, and a comma would split
        // it.
        if (isActorHere &&
            !isOneOf(at(tokens, next - 1), {"that", "if", "and", "or", "but", "when", "because", "what",
                                            "who", "where", "how", "than", "as"}) &&
            isOneOf(at(tokens, next + 1), {"will", "would", "can", "could", "must", "should", "might", "may",
                                           "am", "is", "are", "was", "were"}))
            return static_cast<void>(tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(next),
                                                   {{tokens[next].place.start, 0}, ",", false}));
    }
}

// "Founded in 1920, the firm …", "Surprised by the noise, the cat ran away": being so
void sayStateAtStart(Tokens& tokens, std::size_t i)
{
    // The first group is finished deeds, which get "having been"; the second is states that go on
    // during the main clause and get "being".
    const bool isOver = isOneOf(at(tokens, 0), {"founded", "built", "written", "raised"});
    const bool isFelt =
        isOneOf(at(tokens, 0), {"surprised", "shocked", "frightened", "scared", "encouraged", "inspired",
                                "disappointed", "confused", "annoyed", "seen", "surrounded", "tired"});
    const auto comma = std::ranges::find(tokens, std::string(","), &Token::lower);
    // A participle at the start may also be a plain adjective before a noun, as in "Tired
    // children, …"; the word behind it has to rule that out. The checks on comma come before it is
    // used, and "and", "or" or "but" behind it would mean that no main clause begins there.
    if (i > 0 || !(isOver || isFelt) || comma == tokens.end() || comma + 1 == tokens.end() ||
        !isOneOf(at(tokens, 1), {"in", "by", "from", "at", "of", "to", "and", "near"}) ||
        !(comma + 1)->isWord || isOneOf((comma + 1)->lower, {"and", "or", "but"}))
        return;
    const Range place = tokens[0].place;
    if (isOver)
        tokens.insert(tokens.begin(), {{place, "having"}, {place, "been"}});
    else
        tokens.insert(tokens.begin(), {place, "being"});
}

// "angry at me and at my brother": at both
void sayPrepositionOnce(Tokens& tokens, std::size_t i)
{
    constexpr std::size_t LongestPhrase = 4; // "at my old friend"
    const std::string preposition = at(tokens, i + 1);
    // In set phrases such as "at home" the preposition belongs to the noun, and dropping it would
    // leave "at school and home".
    if (!isOneOf(at(tokens, i), {"and", "or"}) || !isOneOf(preposition, {"at", "of", "about", "for"}) ||
        i + 2 >= tokens.size() || !tokens[i + 2].isWord ||
        isOneOf(at(tokens, i + 2),
                {"home", "work", "school", "night", "least", "once", "first", "last", "all"}))
        return; // "at home and at work"
    // Goes back at most five tokens and stops at a mark. For "angry at me and at my brother",
    // "and" is at 3 and the first "at" at 1, with "me" between them, so the "at" at 4 is dropped.
    // Index 0 is still looked at, as the test comes before the decrement.
    for (std::size_t first = i; first-- > 0 && tokens[first].isWord && first + LongestPhrase + 1 >= i;)
        if (at(tokens, first) == preposition && first + 1 < i)
            return leaveOut(tokens, i + 1, 1);
}

// "He acts like he knows everything": as if he did
void sayPretence(Tokens& tokens, std::size_t i)
{
    // Behind "look" or "seem" the phrase keeps its own sense of appearance, and behind nouns and
    // pronouns such as "people" or "you" the word may well be the verb "like".
    if (i == 0 || at(tokens, i) != "like" || !tokens[i - 1].isWord ||
        isOneOf(at(tokens, i - 1),
                {"look",    "looks",    "looked", "looking", "seem",  "seems",  "seemed", "sound",    "feel",
                 "feels",   "felt",     "sounds", "would",   "is",    "was",    "not",    "people",   "do",
                 "someone", "somebody", "one",    "man",     "woman", "friend", "person", "just",     "i",
                 "you",     "we",       "they",   "guys",    "girls", "girl",   "guy",    "something"}))
        return;
    // An adverb may stand between the person and the verb, as in "like he already knows it".
    std::size_t verb = i + 2;
    while (isOneOf(at(tokens, verb), {"really", "never", "already", "always", "just"}))
        ++verb;
    // Mostly verbs for states and not for deeds: "acts like he owns the place" is a pretence, but
    // "dances like she danced then" compares two dances. A word must follow the verb, so that
    // "like he is" at the end stays a comparison.
    const bool isDone = isOneOf(
        at(tokens, verb), {"am",    "is",    "are",    "was",  "were",  "has",   "have",  "had",  "know",
                           "knows", "knew",  "own",    "owns", "mean",  "means", "meant", "own",  "belong",
                           "want",  "wants", "wanted", "care", "cares", "cared", "need",  "could"});
    if (isActor(at(tokens, i + 1)) && isDone && verb + 1 < tokens.size() && tokens[verb + 1].isWord)
        replace(tokens, i, 1, {"as", "if"});
}

// "The acting is good, and so is the plot": the plot is, too
void sayLikewise(Tokens& tokens, std::size_t i)
{
    constexpr std::size_t LongestName = 4; // "my sister's new friend"
    if (i < 2 || at(tokens, i) != "so" || at(tokens, i - 1) != "and" ||
        !isOneOf(at(tokens, i + 1), {"is", "are", "was", "were", "do", "does", "did", "can", "am", "will"}) ||
        i + 2 >= tokens.size() || !tokens[i + 2].isWord)
        return;
    std::size_t end = i + 2;
    while (end < tokens.size() && tokens[end].isWord)
        ++end;
    // Measured before anything is changed, so that a long subject leaves the sentence whole. Up to
    // four words pass: "my sister's new friend".
    if (end > i + 2 + LongestName)
        return;
    tokens[i].lower = "too";
    const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<std::ptrdiff_t>(at); };
    // In "The acting is good, and so is the plot" i is 6 and end is 10. The two words "too is" and
    // the name "the plot" change places, and the last two tokens are then swapped.
    std::rotate(place(i), place(i + 2), place(end)); // too is the plot: the plot too is
    std::iter_swap(place(end - 1), place(end - 2));  // the plot is too
}

// Tells whether the word as written could be a past form, whatever tag it has now. For a word of
// several parts, such as "sat down", the first part decides.
bool canBePast(const EnglishWord& word)
{
    const std::string surface = asciiLower(word.surface);
    return std::ranges::any_of(readingsOf(surface.substr(0, surface.find(' '))),
                               [](const EnglishReading& form) {
                                   return form.wordClass == WordClass::Verb && form.form == EnglishForm::Past;
                               });
}

// "The neighbor whose dog barks all night": what it does, no barks
void findDeedsOfOwned(Words& words, const Lexicon& lexicon)
{
    const auto whose = std::ranges::find(words, std::string("whose"), &EnglishWord::lemma);
    if (whose == words.end() || whose == words.begin())
        return;
    // Steps over the thing owned and the supposed noun behind it, so that the word before last is
    // the one in doubt.
    auto last = whose + 1;
    while (last != words.end() && (last->tag == Tag::Noun || last->tag == Tag::Adjective))
        ++last;
    // A clause with "whose" needs a verb of its own, and these counts tell whether one is missing.
    // With no verb before "whose" the main verb is still to come, so exactly one behind it means
    // that the clause has none. With the main verb in front, a verb right behind the nouns already
    // serves the clause.
    const auto deeds = std::count_if(last, words.end(), isFinite);
    const bool isMain = std::none_of(words.begin(), whose, isFinite);
    const bool followsVerb = last != words.end() && isFinite(*last); // "whose car keys are lost"
    // Three words at least are needed, "whose dog barks", as the last noun can't be both the thing
    // owned and its deed.
    if (last - whose < 3 || (last - 1)->tag != Tag::Noun || (last - 1)->form != EnglishForm::S ||
        (isMain ? deeds != 1 : deeds > 0 && followsVerb))
        return;
    becomesFormOf(*(last - 1), EnglishForm::S, Tag::Verb, lexicon);
}

// "told us to open our books and read the first page": that, too, is what we were told to do
bool isOfInfinitive(const Words& words, std::size_t deed, std::size_t joint)
{
    // The doubt arises just for verbs whose past is spelled like the base, such as "read" or
    // "put"; "opened" behind "and" is past beyond question.
    const bool isSame = inflect(words[deed].lemma, WordClass::Verb, EnglishForm::Past) == words[deed].lemma;
    std::size_t verb = joint;
    // Goes back from the joint to the nearest verb in the same stretch. isFinite accepts a verb
    // behind "to" as well, which is why the word before it has to be looked at. For "to open our
    // books and read" this stops at "open".
    while (verb > 1 && words[verb].tag != Tag::Punctuation && !isFinite(words[verb]))
        --verb;
    return isSame && verb > 0 && words[verb].tag == Tag::Verb && words[verb - 1].tag == Tag::To;
}

// "He took off his coat, sat down and read the paper": each of them was done, one after the other.
void findDeedsInRow(Words& words, const Lexicon& lexicon)
{
    const auto isPast = [](const EnglishWord& word) {
        return word.tag == Tag::Verb && word.form == EnglishForm::Past;
    };
    const auto isPresent = [&](const EnglishWord& word) { // "Open the file you created and set the options"
        return isFinite(word) && word.form != EnglishForm::Past;
    };
    const auto begin = words.begin();
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        std::size_t joint = i - 1;
        // Adverbs between the joint and the deed are stepped over, as in "and then sat down". "so"
        // is not, since it may begin a reason of its own.
        while (joint > 0 && words[joint].tag == Tag::Adverb && words[joint].lemma != "so")
            --joint;
        const auto comma = begin + static_cast<std::ptrdiff_t>(joint);
        // Here the tag is wrong the other way round: the word was taken for a past verb but
        // continues an infinitive, so it goes back to the base form.
        if (words[joint].lemma == "and" && isPast(words[i]) && isOfInfinitive(words, i, joint)) {
            words[i].form = EnglishForm::Base;
            continue;
        }
        const bool isAnd = words[joint].lemma == "and" || words[joint].lemma == "but";
        // A present verb anywhere before the joint speaks against a row of past deeds. In "Open
        // the file you created and set the options", "set" continues the order.
        if (!(isAnd || words[joint].lemma == ",") || isPast(words[i]) || !canBePast(words[i]) ||
            std::any_of(begin, comma, isPresent))
            continue;
        // The nearest verb before the joint gives the tense. As the sweep goes from left to right,
        // a deed turned into a past verb here serves as that model for the next one in the row.
        auto before = comma;
        while (before != begin && !isFinite(*before))
            --before;
        // After a subordinate clause a mere comma may just be its end, with an order behind it.
        // "and" or "but" is then needed as the joint.
        const bool isInside = std::any_of(begin, before, [](const EnglishWord& word) {
            return word.tag == Tag::Subordinator || word.tag == Tag::Relative; // "If it was damaged, put …"
        });
        if (!isPast(*before) || (isInside && !isAnd))
            continue;
        const auto last = std::find_if(begin + static_cast<std::ptrdiff_t>(i), words.end(),
                                       [](const EnglishWord& word) { return word.lemma == "and"; });
        // A comma alone doesn't make a row: an "and" has to follow with a past verb among the two
        // words behind it, as in "took off his coat, sat down and read".
        const bool goesOn =
            isAnd || (last != words.end() && std::any_of(last, std::min(last + 3, words.end()), isPast));
        const bool isSame = // "came in and put it down"
            words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base;
        // "by" behind a participle usually names the doer of a passive, but with "sit" and "stand"
        // it tells the place: "and sat by the window". After "get" the participle is a state, as
        // in "got lost and confused".
        const bool isDone =
            words[i].tag == Tag::Participle && before->lemma != "get" &&
            (words[i + 1].lemma != "by" || isOneOf(words[i].lemma, {"sit down", "sit", "stand"}));
        // "lay" is both the base of one verb and the past of "lie". With a determiner next there
        // is a thing being laid down; without one, somebody lay down. The choices belong to the
        // lemma and have to be looked up again with it.
        if (goesOn && words[i].surface == u"lay down" && words[i + 1].tag != Tag::Determiner) {
            words[i].lemma = "lie down"; // "and lay down on the bed"
            words[i].choices = choicesAs(WordClass::Verb, "lie down", lexicon);
        }
        if (goesOn && (isSame || isDone)) {
            words[i].tag = Tag::Verb;
            words[i].form = EnglishForm::Past;
        }
    }
}

// "The order in which they are set": that is done to them, and they are no set.
void findPassives(Words& words, const Lexicon& lexicon)
{
    // These five words are spelled alike as noun, base and participle, so the form of "be" in
    // front has to decide. A noun behind them speaks for a compound and stops the change.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Noun && words[i - 1].tag == Tag::Be &&
            isOneOf(asciiLower(words[i].surface), {"set", "cut", "put", "hit", "shut"}) &&
            words[i + 1].tag != Tag::Noun)
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle, lexicon);
}

// "never forget the day when she took her first steps": which day, and not when one forgets it
void findClausesOfTimes(Words& words)
{
    // A determiner has to stand right before the noun: "the day when she left" picks out a day,
    // while in "last night when she left" the clause still tells the time.
    for (std::size_t i = 2; i + 2 < words.size(); ++i)
        if (words[i].lemma == "when" && words[i].tag == Tag::Subordinator && words[i - 1].tag == Tag::Noun &&
            isOneOf(words[i - 1].lemma, {"day", "night", "moment", "time", "year", "summer", "winter",
                                         "morning", "evening", "week"}) &&
            isOneOf(words[i - 2].lemma, {"the", "a", "that"}) && beginsClause(words, i + 1))
            words[i].tag = Tag::Relative;
}

// "What he did was wrong", "about what happened at school", "Who was the man you met?"
void findDeedsBehindWhat(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        EnglishWord &what = words[i], &next = words[i + 1];
        const bool asks = next.tag == Tag::Be || next.tag == Tag::Do || next.tag == Tag::Modal;
        // A question word at the very start with a helper behind it asks something, even if a
        // relative clause follows later in the sentence.
        if (i == 0 && what.tag == Tag::Relative && asks) // "Where did you buy the dress you're wearing?"
            what.tag = Tag::Question;
        if (what.lemma != "what")
            continue;
        // A verb that takes no object can't be passive, so the participle behind "what" has to be
        // a past verb with "what" as its subject: "what happened".
        if (next.tag == Tag::Participle && isOf(next, "WithoutObject") && canBePast(next)) {
            what.tag = Tag::Question;
            next.tag = Tag::Verb;
            next.form = EnglishForm::Past;
        }
        // Held to the last word, so that the look past "do" stays inside the list for a short
        // sentence.
        const EnglishWord& behind = words[std::min(i + 3, words.size() - 1)];
        // "did" is a full verb if no other verb leans on it. In "What he did was wrong" the next
        // word is a verb of the main clause; in "what he did not say" it is neither that nor a
        // mark or preposition, and "did" stays a helper.
        if (what.tag == Tag::Question && next.tag == Tag::Pronoun && words[i + 2].tag == Tag::Do &&
            (isFinite(behind) || behind.tag == Tag::Punctuation || behind.tag == Tag::Preposition)) {
            // The form is kept aside and put back after the change of class, so "did" remains
            // past.
            const EnglishForm form = words[i + 2].form;
            if (becomesVerb(words[i + 2], lexicon))
                words[i + 2].form = form;
        }
    }
}

// "a dog that barks whenever somebody comes", "We were both sleeping": what they do
void findPlainDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& word = words[i];
        if (word.tag != Tag::Noun)
            continue;
        const EnglishWord& next = words[i + 1];
        // "that barks" lacks a verb unless this noun is one. A finite verb next would show that
        // the noun is the subject, as in "which dogs are", and a noun next that it is part of a
        // name.
        if (words[i - 1].tag == Tag::Relative && isOneOf(words[i - 1].lemma, {"that", "which", "who"}) &&
            word.form == EnglishForm::S && !isFinite(next) && next.tag != Tag::Noun)
            becomesFormOf(word, EnglishForm::S, Tag::Verb, lexicon);
        std::size_t be = i - 1;
        while (be > 0 && (words[be].tag == Tag::Adverb || words[be].tag == Tag::Not))
            --be;
        if (be > 0 && words[be].tag == Tag::Be && words[be - 1].tag == Tag::Pronoun &&
            isOneOf(words[be - 1].lemma, {"i", "you", "he", "she", "we", "they"}) &&
            word.surface.ends_with(u"ing") && next.tag != Tag::Noun)
            becomesFormOf(word, EnglishForm::Ing, Tag::Ing, lexicon);
    }
}

// "since his wife passed away": what she did
void findDeedsBehindJoints(Words& words)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        if (words[i].tag != Tag::Participle || words[i - 1].tag != Tag::Noun || !canBePast(words[i]))
            continue;
        std::size_t joint = i - 1;
        while (joint > 0 && (words[joint].tag == Tag::Noun || words[joint].tag == Tag::Determiner ||
                             words[joint].tag == Tag::Adjective))
            --joint;
        // Between the time word and the participle there may be only a name that opens with a
        // determiner: "since his wife passed". That name is then the subject of the participle.
        const bool isTime =
            isOneOf(words[joint].lemma, {"since", "after", "before", "until", "when", "because"});
        // Signs against a past verb: another verb before the next mark, "by" behind the
        // participle, or a following word that could be its object. A mark, an adverb, another
        // preposition or a time such as "yesterday" may follow.
        if (!isTime || joint + 1 == i || words[joint + 1].tag != Tag::Determiner ||
            hasVerbBeforeMark(words, i + 1) ||
            (i + 1 < words.size() &&
             (words[i + 1].lemma == "by" ||
              (words[i + 1].tag != Tag::Punctuation && words[i + 1].tag != Tag::Adverb &&
               words[i + 1].tag != Tag::Preposition && !ej::isTime(words[i + 1].lemma)))))
            continue;
        words[i].tag = Tag::Verb;
        words[i].form = EnglishForm::Past;
        // The joint now leads a clause with a verb and no longer a mere noun, so it must not stay
        // a preposition.
        words[joint].tag = Tag::Subordinator;
    }
}

// "stay home and study", "want to sit down and rest": the second thing one does
void findSecondDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 3; i + 1 < words.size(); ++i) {
        // The supposed noun has to end its phrase. With another word behind it, as in "and work
        // clothes", it may be part of a name.
        const bool isEnd = words[i + 1].tag == Tag::Punctuation || words[i + 1].tag == Tag::Preposition;
        if (words[i].tag != Tag::Noun || words[i].form != EnglishForm::Base || words[i - 1].lemma != "and" ||
            !isEnd ||
            !isOneOf(words[i].lemma, {"study", "rest", "sleep", "work", "talk", "read", "cook", "dance",
                                      "play", "watch", "walk", "drink", "smoke", "relax", "help", "listen"}))
            continue;
        // One adverb may stand between the first deed and "and": in "stay home and study" it is
        // "home". As i starts at 3, the index can't fall below 0.
        std::size_t verb = i - 2;
        verb -= words[verb].tag == Tag::Adverb ? 1 : 0;
        if (words[verb].tag == Tag::Verb && words[verb].form == EnglishForm::Base)
            becomesVerb(words[i], lexicon);
    }
}

// "Who taught you English?": the language
void findLanguages(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Adjective && words[i - 1].tag == Tag::Pronoun &&
            words[i + 1].tag == Tag::Punctuation &&
            isOneOf(asciiLower(words[i].surface),
                    {"english", "japanese", "french", "german", "spanish", "chinese", "korean", "italian"}))
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
}

// "is afraid of the dark": of dark places
void findDarkness(Words& words)
{
    // A choice from a dictionary other than number 1 is respected here and not replaced. The mark
    // behind it makes sure that no noun follows, as in "the dark room".
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "dark" && words[i - 1].lemma == "the" && words[i + 1].tag == Tag::Punctuation &&
            (words[i].choices.empty() || words[i].choices.front().dictionary == 1)) {
            words[i].tag = Tag::Noun;
            words[i].choices = {{{"dark", WordClass::Noun, "暗い所", "n", 0}, 1}};
        }
}

// "I wish my parents lived closer": they don't, and nobody wishes for parents who were lived.
void findWishedDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        if (words[i].lemma != "wish" || words[i].tag != Tag::Verb)
            continue;
        std::size_t deed = i + 1;
        // Steps over the person wished about, "my parents", to the first word that can be a deed.
        // Something has to be stepped over, so a participle right behind "wish" is not touched.
        while (deed < words.size() && (words[deed].tag == Tag::Determiner || words[deed].tag == Tag::Noun ||
                                       words[deed].tag == Tag::Pronoun || words[deed].tag == Tag::Adjective))
            ++deed;
        if (deed > i + 1 && deed < words.size() && words[deed].tag == Tag::Participle &&
            canBePast(words[deed]))
            becomesFormOf(words[deed], EnglishForm::Past, Tag::Verb, lexicon);
    }
}

// "He was tired, but he still went to work": all the same. "the song I like best": more than all others
void findContrasts(Words& words)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& word = words[i];
        // The fixed translations below replace an empty list or one that starts with dictionary 1,
        // and are entered under that number too; another choice stays.
        const bool isUsual = word.choices.empty() || word.choices.front().dictionary == 1;
        if (!isUsual)
            continue;
        // Goes back over the subject to the word that joins the clause, so "but he still went" and
        // "but my father still went" both lead to "but".
        std::size_t actor = i - 1;
        while (actor > 0 && (words[actor].tag == Tag::Noun || words[actor].tag == Tag::Determiner ||
                             words[actor].tag == Tag::Pronoun))
            --actor;
        const EnglishWord& next = words[i + 1];
        // With states, "still" means that something goes on: "but he still loved her". Just a
        // single past event makes it a contrast.
        const bool isDeed =
            (next.tag == Tag::Verb || next.tag == Tag::Do) && next.form == EnglishForm::Past &&
            !isOneOf(next.lemma, {"live", "have", "love", "like", "want", "need", "know", "remember", "think",
                                  "hope", "feel", "believe", "work", "look"});
        if (word.lemma == "still" && words[actor].lemma == "but" && isDeed)
            word.choices = {{{"still", WordClass::Adverb, "それでも", "", 0}, 1}};
        const bool isMost = // "which day suits you best"
            (isOneOf(words[i - 1].lemma, {"like", "love"}) && words[i - 1].tag == Tag::Verb) ||
            (i > 1 && words[i - 1].tag == Tag::Pronoun && words[i - 2].tag == Tag::Verb &&
             isOneOf(words[i - 2].lemma, {"suit", "know", "like", "love", "fit"}));
        if (word.surface == u"best" && word.tag != Tag::Noun && next.tag != Tag::Noun && isMost) {
            word.tag = Tag::Adverb;
            // The lemma is set along with the tag, as "best" may have been traced back to the word
            // it is the highest degree of.
            word.lemma = "best";
            word.choices = {{{"best", WordClass::Adverb, "一番", "", 0}, 1}};
        }
    }
}

// "Who gave you that ring?": a thing, and nothing that rings
void findPointedThings(Words& words, const Lexicon& lexicon)
{
    // A base form can't follow a singular "that" as its verb, and the mark behind it leaves no
    // room for another one. If the dictionary also knows the word as a noun, it is the thing
    // pointed at.
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i].lemma == "that" &&
            isOneOf(words[i - 1].lemma, {"me", "you", "him", "her", "us", "them"}) &&
            words[i + 1].tag == Tag::Verb && words[i + 1].form == EnglishForm::Base &&
            words[i + 2].tag == Tag::Punctuation &&
            !choicesAs(WordClass::Noun, words[i + 1].lemma, lexicon).empty()) {
            words[i].tag = Tag::Determiner;
            becomes(words[i + 1], Tag::Noun, WordClass::Noun, lexicon);
        }
}

// "Could you come a little earlier?": sooner
void findEarlier(Words& words)
{
    // Between a verb and "earlier" stands a single adverb of degree, and no noun follows, so the
    // word tells when something is done and not what a thing is like: "an earlier train" is left
    // alone.
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (words[i].surface == u"earlier" && words[i].tag == Tag::Adjective &&
            words[i - 1].tag == Tag::Adverb && words[i - 2].tag == Tag::Verb &&
            words[i + 1].tag != Tag::Noun) {
            words[i].tag = Tag::Adverb;
            words[i].choices = {{{"earlier", WordClass::Adverb, "早く", "", 0}, 1}};
        }
}

// "went not by bus but by train", "is not a doctor but a nurse": by train, not by bus
void sayDeniedPartLast(Words& words)
{
    // Looks through determiners, adjectives and numbers to the noun or pronoun, so "a doctor" and
    // "a very small town" can be recognised by their first word as long as nothing else stands in
    // between.
    const auto isThing = [&](std::size_t i) {
        std::size_t noun = i;
        while (noun < words.size() && (words[noun].tag == Tag::Determiner ||
                                       words[noun].tag == Tag::Adjective || words[noun].tag == Tag::Number))
            ++noun;
        return noun < words.size() && (words[noun].tag == Tag::Noun || words[noun].tag == Tag::Pronoun);
    };
    const auto isSameKind = [&](std::size_t one, std::size_t other) {
        const auto isMeans = [&](std::size_t i) { // "by bus"
            return words[i].tag == Tag::Adverb &&
                   (words[i].lemma.starts_with("by ") || words[i].lemma == "on foot");
        };
        const auto isPhrase = [&](std::size_t i) { return words[i].tag == Tag::Preposition || isMeans(i); };
        // The two halves may swap only if they are built alike: two infinitives, two phrases of
        // place or means, or two things. Otherwise the sentence would come apart.
        return (words[one].tag == Tag::To && words[other].tag == Tag::To) ||
               (isPhrase(one) && isPhrase(other)) || (isThing(one) && isThing(other));
    };
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        if (words[i].tag != Tag::Not || words[i].isDenied)
            continue;
        std::size_t but = i + 1;
        while (but < words.size() && words[but].tag != Tag::Punctuation && words[but].lemma != "but" &&
               words[but].tag != Tag::Subordinator && words[but].tag != Tag::Relative)
            ++but;
        // Without a "but" in the same stretch nothing is opposed. "but also" adds to the first
        // part instead of correcting it, so the order has to stay.
        if (but + 1 >= words.size() || words[but].lemma != "but" || words[but + 1].lemma == "also")
            continue;
        const EnglishWord& helper = words[i - 1];
        std::size_t denied = i + 1;
        if (helper.tag == Tag::Do || helper.tag == Tag::Modal || helper.tag == Tag::Have) {
            if (isOneOf(helper.lemma, {"can", "could", "may", "might"}) || words[but + 1].lemma == "without")
                continue; // "cannot be built with it but without the other"
            // Behind a helper the main verb comes between "not" and what is denied. In "did not go
            // by bus but by train" the search starts after "go" and moves on to the first word of
            // the same kind as "by train".
            denied = i + 2;
            while (denied < but && !isSameKind(denied, but + 1))
                ++denied;
        }
        std::size_t last = but + 1;
        while (last < words.size() && words[last].tag != Tag::Punctuation &&
               words[last].tag != Tag::Coordinator && words[last].tag != Tag::Subordinator)
            ++last;
        const auto begin = words.begin();
        const auto place = [&](std::size_t at) { return begin + static_cast<std::ptrdiff_t>(at); };
        // A finite verb behind "but" means that a whole clause follows, as in "not rich but he is
        // happy", and no phrase that could be swapped. A verb behind "to" is an infinitive and
        // doesn't count.
        const bool isClause = std::any_of(place(but + 1), place(last), [&](const EnglishWord& word) {
            return isFinite(word) && (&word - 1)->tag != Tag::To;
        });
        if (denied >= but || !isSameKind(denied, but + 1) || isClause ||
            std::any_of(place(denied), place(but), [](const EnglishWord& word) {
                return isFinite(word) && (&word - 1)->tag != Tag::To;
            }))
            continue;
        const EnglishWord no = words[i];
        // "but" itself becomes the comma, so the number of words stays the same during the two
        // rotations.
        words[but].tag = Tag::Punctuation;
        words[but].lemma = ",";
        words[but].choices.clear();
        const std::size_t length = but - denied;
        // In "She went not by bus but by train." "by bus" is 3, the former "but" 4, "by train" 5
        // and last is 6. The first rotation gives ", by train by bus", the second "by train, by
        // bus".
        std::rotate(place(denied), place(but), place(last)); // … Y , X: the comma goes between them
        const std::size_t comma = denied, end = last - length;
        std::rotate(place(comma), place(comma + 1), place(end));
        // "not" is put in front of the denied part, at 5 here, before the old one at 2 is erased:
        // "She went by train, not by bus." The later position is dealt with first, so that i still
        // holds.
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(end), no);
        // In an order, "do" is there merely to carry "not" and goes with it: "Do not go by bus but
        // by train" becomes "Go by train, not by bus". The word is read from the list again, since
        // the insertion may have moved the storage that helper refers to.
        const bool isOrder = words[i - 1].tag == Tag::Do && words[i - 1].form == EnglishForm::Base &&
                             (i == 1 || words[i - 2].tag == Tag::Punctuation);
        words.erase(words.begin() + static_cast<std::ptrdiff_t>(isOrder ? i - 1 : i),
                    words.begin() + static_cast<std::ptrdiff_t>(i + 1));
    }
}

// "looked tired and hungry", "made me sad and angry": looked hungry, made me angry
void repeatWhatMakesSo(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        // The second state has to close its phrase. In "looked tired and hungry children came" it
        // belongs to the noun behind it.
        const bool isEnd = i + 2 == words.size() || words[i + 2].tag == Tag::Punctuation ||
                           words[i + 2].tag == Tag::Subordinator;
        const auto isState = [](const EnglishWord& word) {
            return word.tag == Tag::Adjective || word.tag == Tag::Participle;
        };
        if (words[i].tag != Tag::Coordinator || !isEnd || !isState(words[i + 1]))
            continue;
        // The part up to the first space, so for a lemma such as "feel sad", where verb and state
        // are one entry, it is the bare verb.
        const std::string whole = words[i - 1].lemma.substr(0, words[i - 1].lemma.find(' '));
        if (words[i - 1].tag == Tag::Verb && whole != words[i - 1].lemma && // "feel sad" in one
            isOneOf(whole, {"feel", "look", "get"}) && words[i + 1].lemma != "angry") {
            // The state can't be copied along, so the copy is cut back to the bare verb and gets
            // the choices of that: "feel sad and feel hungry".
            EnglishWord verb = words[i - 1];
            verb.lemma = whole;
            verb.choices = choicesAs(WordClass::Verb, whole, lexicon);
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(verb));
            continue;
        }
        if (!isState(words[i - 1]))
            continue;
        // Steps back over adverbs, so "looked very tired and hungry" still leads to "looked". They
        // lie behind last and are not repeated.
        std::size_t verb = i - 2;
        while (verb > 0 && words[verb].tag == Tag::Adverb)
            --verb;
        // Marks the end of what is repeated before the search goes on over the person. If nothing
        // was stepped over, the verb stands next to the state, and it must be one such as "look";
        // otherwise it has to be "make" with a pronoun.
        const std::size_t last = verb;
        while (verb > 0 && (words[verb].tag == Tag::Pronoun || words[verb].tag == Tag::Noun ||
                            words[verb].tag == Tag::Determiner))
            --verb;
        const bool isSo = verb == last ? isOneOf(words[verb].lemma, {"feel", "look", "seem", "get", "sound"})
                                       : words[verb].lemma == "make" && words[last].tag == Tag::Pronoun;
        if (words[verb].tag != Tag::Verb || !isSo)
            continue;
        // A copy is needed, as a vector may not be given a range of itself to insert. For "It made
        // me sad and angry" it holds 1 to 2, and the result is "sad and made me angry".
        const Words again(words.begin() + static_cast<std::ptrdiff_t>(verb),
                          words.begin() + static_cast<std::ptrdiff_t>(last) + 1);
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, again.begin(), again.end());
        // Jumps over the words just put in, so the sweep goes on at the second state.
        i += again.size();
    }
}

// "good at making people laugh": what they do
void findDeedsOfMade(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        // The noun has to end its clause. Followed by more words, as in "make people work
        // clothes", it could still be a thing that is made for them.
        const bool isEnd = i + 3 == words.size() || words[i + 3].tag == Tag::Punctuation;
        if (isOneOf(words[i].lemma, {"make", "let"}) && words[i].tag != Tag::Noun && isEnd &&
            words[i + 1].tag == Tag::Noun && (words[i + 1].isPerson || isOf(words[i + 1], "Person")) &&
            words[i + 2].tag == Tag::Noun && words[i + 2].form == EnglishForm::Base)
            becomesVerb(words[i + 2], lexicon);
    }
}

// "protect her, not hurt her": the other deed, and nobody who is hurt
void findAvoidedDeeds(Words& words, const Lexicon& lexicon)
{
    // The written form equals the lemma, so the participle may as well be the base form, and the
    // pronoun or determiner behind it offers an object. becomesVerb stands last in the condition
    // because it changes the word, which may happen just when the other tests have passed.
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i - 1].lemma == "," && words[i].tag == Tag::Not && words[i + 1].tag == Tag::Participle &&
            asciiLower(words[i + 1].surface) == words[i + 1].lemma &&
            (words[i + 2].tag == Tag::Pronoun || words[i + 2].tag == Tag::Determiner) &&
            becomesVerb(words[i + 1], lexicon))
            words[i + 1].form = EnglishForm::Base;
}

// "The people who work there are lazy": where they work, and nothing that there is
void findPlacesBehindDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i].tag == Tag::There && words[i - 1].tag == Tag::Verb && words[i + 1].tag == Tag::Be &&
            (words[i + 2].tag == Tag::Adjective || words[i + 2].tag == Tag::Participle) &&
            (i + 3 == words.size() || words[i + 3].tag != Tag::Noun))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
}

// "It's a song that I like": which song; "It's a pity that he left": what is a pity
void findDescribedIt(Words& words)
{
    if (words.size() < 6 || words[0].lemma != "it" || words[1].tag != Tag::Be ||
        !isOneOf(words[2].lemma, {"a", "an"}))
        return;
    const auto that = std::ranges::find(words, std::string("that"), &EnglishWord::lemma);
    // Two words have to follow, enough for a subject and a verb. The listed nouns are judged by a
    // whole clause, so behind them "that" tells what the fact is and picks out no noun.
    if (that == words.end() || that + 2 >= words.end() || (that - 1)->tag != Tag::Noun ||
        isOneOf((that - 1)->lemma,
                {"pity",    "shame",       "fact",  "relief",      "surprise", "miracle", "wonder",
                 "mystery", "possibility", "honor", "coincidence", "thing",    "idea",    "rule",
                 "secret",  "lie",         "myth",  "sign",        "chance",   "joke"}))
        return;
    const auto last =
        std::find_if(that, words.end(), [](const EnglishWord& word) { return word.tag == Tag::Punctuation; });
    const bool lacksDoer = isFinite(*(that + 1));
    const bool lacksThing = (last - 1)->tag == Tag::Verb || (last - 1)->tag == Tag::Participle;
    if (lacksDoer || lacksThing) {
        that->tag = Tag::Relative;
        that->lemma = "which";
    }
}

// "Saying that you are sorry is not enough": what one does, and no old saying
void findSaying(Words& words, const Lexicon& lexicon)
{
    // becomesVerb comes last here as well, since it alters the word. The tag and form are set to
    // the "-ing" kind afterwards, as the word still serves as the subject of the sentence.
    if (words.size() > 3 && words[0].tag == Tag::Noun && words[0].lemma == "saying" &&
        words[1].lemma == "that" && words[1].tag != Tag::Determiner && becomesVerb(words[0], lexicon)) {
        words[0].tag = Tag::Ing;
        words[0].form = EnglishForm::Ing;
    }
}

// "People like to hear their names": nothing is like hearing
void findLikings(Words& words, const Lexicon& lexicon)
{
    // The infinitive behind "to" is what tells the verb from the comparison: after a noun or
    // pronoun, "like to hear" can't mean being similar to something.
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i].surface == u"like" && words[i].tag != Tag::Verb &&
            asciiLower(words[i + 1].surface) == "to" &&
            (words[i + 2].tag == Tag::Verb || words[i + 2].tag == Tag::Be || words[i + 2].tag == Tag::Have) &&
            words[i + 2].form == EnglishForm::Base &&
            (words[i - 1].tag == Tag::Noun || words[i - 1].tag == Tag::Pronoun))
            becomesVerb(words[i], lexicon);
}

// "people who smoke and drink": what they do
void findDeedsBehindWho(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        // The change is made inside the test: if the dictionary gives no verb for the noun, the
        // pair is passed over, and the second word is not tried on its own.
        if (words[i].lemma != "who" || words[i].tag != Tag::Relative || words[i + 1].tag != Tag::Noun ||
            !becomesVerb(words[i + 1], lexicon))
            continue;
        // A second noun behind "and" or "or" in the same form shares the subject "who", so "smoke
        // and drink" become verbs together.
        if (i + 3 < words.size() && words[i + 2].tag == Tag::Coordinator && words[i + 3].tag == Tag::Noun &&
            words[i + 3].form == words[i + 1].form)
            becomesVerb(words[i + 3], lexicon);
    }
}

// "one of my friends", "the stranger yesterday": people, no name of a show and no quality
void findPeople(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        EnglishWord& word = words[i];
        const std::string surface = asciiLower(word.surface);
        // The plural was found as an entry of its own, which shows in a base form whose lemma is
        // the written word. It is led back to the singular, and form, person mark and choices
        // follow, as each of them belongs to the lemma.
        if (word.tag == Tag::Noun && word.form == EnglishForm::Base && word.lemma == surface &&
            isOneOf(surface, {"friends", "kids", "parents"})) {
            const std::string one = surface.substr(0, surface.size() - 1);
            word.lemma = one;
            word.form = EnglishForm::S;
            word.isPerson = lexicon.has(Lexicon::IsPerson, one);
            word.choices = choicesAs(WordClass::Noun, one, lexicon);
        }
        // A noun behind it would make the word describe that noun. A time is the exception: in
        // "the stranger yesterday" it stands apart from the person.
        const bool isAlone =
            i + 1 == words.size() || words[i + 1].tag != Tag::Noun || ej::isTime(words[i + 1].lemma);
        if (word.tag == Tag::Adjective && isAlone &&
            isOneOf(surface, {"stranger", "teenager", "foreigner"}) && words[i - 1].tag == Tag::Determiner)
            becomes(word, Tag::Noun, WordClass::Noun, lexicon);
    }
}

} // namespace

// The commas are added in a sweep of their own, since putConditionBehind needs them and steps at
// earlier positions search ahead for them. The main sweep tries the steps in turn at one position;
// they may shorten or lengthen the list, so its size is read anew each round and a step has to
// check the tokens for itself.
void simplifyComposed(Tokens& tokens)
{
    for (std::size_t i = 0; i < tokens.size(); ++i)
        separateCondition(tokens, i);
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        sayWhatIsDone(tokens, i);
        sayReason(tokens, i);
        putConditionBehind(tokens, i);
        sayDirectly(tokens, i);
        sayWhatItMeans(tokens, i);
        sayThanksApart(tokens, i);
        sayWhoFeels(tokens, i);
        leaveToOutBehindHelp(tokens, i);
        leaveOutWhomItTook(tokens, i);
        sayWhatIsPlanned(tokens, i);
        putRemarkFirst(tokens, i);
        sayStateAtStart(tokens, i);
        sayPrepositionOnce(tokens, i);
        sayPretence(tokens, i);
        sayLikewise(tokens, i);
    }
}

// Steps that correct tags run before those that rely on them: findPeople marks "friends" as
// persons before findDeedsOfMade asks for one. repeatWhatMakesSo and sayDeniedPartLast change the
// number or order of words and judge by tags alone where a phrase ends, so they have to see the
// corrected list.
void reviewComposed(Words& words, const Lexicon& lexicon)
{
    findDeedsOfOwned(words, lexicon);
    findDeedsInRow(words, lexicon);
    findPassives(words, lexicon);
    findClausesOfTimes(words);
    findDeedsBehindWhat(words, lexicon);
    findPlainDeeds(words, lexicon);
    findDeedsBehindJoints(words);
    findSecondDeeds(words, lexicon);
    findLanguages(words, lexicon);
    findDarkness(words);
    findWishedDeeds(words, lexicon);
    findContrasts(words);
    findEarlier(words);
    findPointedThings(words, lexicon);
    findPeople(words, lexicon);
    findDeedsBehindWho(words, lexicon);
    findDeedsOfMade(words, lexicon);
    findLikings(words, lexicon);
    findSaying(words, lexicon);
    findDescribedIt(words);
    findPlacesBehindDeeds(words, lexicon);
    findAvoidedDeeds(words, lexicon);
    repeatWhatMakesSo(words, lexicon);
    sayDeniedPartLast(words);
}

} // namespace translation
