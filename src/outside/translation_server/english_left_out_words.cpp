/*
 * Puts back words that English drops when two clauses share them, such as a second "we", "who",
 * "with" or "is", and cuts a "to" or "that" which is said twice. The first pass walks once over
 * plain tokens and tries a fixed row of small rules at each place. A rule that finds its pattern
 * changes the list at once, so the rules behind it at the same place already see the new text. The
 * second pass needs words that carry tags: it looks for a noun followed by nothing but a state and
 * copies the verb of the first half to it. Both change their list in place, so positions behind an
 * insertion have moved once a rule has fired.
 */
#include "outside/translation_server/english_left_out_words.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_participles.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <set>
#include <string_view>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// "We thank you for your order and enclose …": it is we who enclose it, and nobody is told to
void repeatWriter(Tokens& tokens, std::size_t i)
{
    // Common words such as "are", "have" or "can" pass here as well, so this test alone proves
    // little. The courtesy at the start of the sentence, tested below, decides whether a writer is
    // speaking.
    if (i < 3 || at(tokens, i) != "and" ||
        !isOneOf(at(tokens, i + 1),
                 {"enclose", "attach", "hope",    "look",   "remain",     "will",      "would",
                  "are",     "am",     "have",    "regret", "apologise",  "apologize", "ask",
                  "confirm", "assure", "wish",    "trust",  "await",      "can",       "send",
                  "promise", "expect", "suggest", "must",   "understand", "appreciate"}))
        return;
    // Punctuation ends the walk, so this is the first word behind the last mark, not always the
    // first of the sentence.
    std::size_t first = i;
    while (first > 0 && tokens[first - 1].isWord)
        --first;
    // "We sincerely thank you" has its verb at first + 2, "We thank you" at first + 1.
    const std::size_t verb = first + (isOneOf(at(tokens, first + 1), {"sincerely", "very", "would"}) ? 2 : 1);
    const std::string writer = at(tokens, first);
    const bool isCourtesy = isOneOf(at(tokens, verb), {"thank", "look"});
    const bool isForReader = // "to hearing from you and remain": ours, too
        std::none_of(tokens.begin() + static_cast<Tokens::difference_type>(verb),
                     tokens.begin() + static_cast<Tokens::difference_type>(i), [](const Token& token) {
                         return isOneOf(token.lower, {"that", "who", "which", "if", "when"});
                     });
    // "We thank you for your order and enclose" becomes "… and we enclose". With "I" or "we" as
    // the first word the verb behind "and" cannot be an order to the reader.
    if (isOneOf(writer, {"i", "we"}) && isCourtesy && isForReader)
        replace(tokens, i, 1, {"and", writer});
}

// "I enclose the receipt and would be grateful if …": a sentence of its own, as its condition is none of the
// first
void tellRequestApart(Tokens& tokens, std::size_t i)
{
    // Either "and would appreciate" or "and would be grateful", where the adjective is three
    // places behind "and". If the sentence began with thanks, repeatWriter has already put "we" or
    // "i" behind this "and", so "would" no longer follows it and the rule stays out.
    if (i < 3 || at(tokens, i) != "and" || at(tokens, i + 1) != "would" ||
        !(at(tokens, i + 2) == "appreciate" || isOneOf(at(tokens, i + 3), {"grateful", "pleased", "glad"})))
        return;
    std::size_t first = i;
    while (first > 0 && tokens[first - 1].isWord)
        --first;
    const std::string writer = at(tokens, first);
    if (!isOneOf(writer, {"i", "we"}))
        return;
    replace(tokens, i, 1, {";", writer});
    tokens[i].isWord = false;
}

// "are asleep or away from home", "is old and in poor condition": are both
void repeatBe(Tokens& tokens, std::size_t i)
{
    // The word before "and" must be an open one, as an adjective or noun is. Forms in "ed" are
    // mostly deeds ("was painted and in …"), so just those that name a condition, like "tired",
    // may pass. With "the" two words behind, as in "and in the evening", a second time or place is
    // likelier than a second state.
    if (i < 2 || !isOneOf(at(tokens, i), {"and", "or", "but"}) ||
        !isOneOf(at(tokens, i + 1),
                 {"away", "out", "off", "in", "on", "at", "under", "over", "within", "without"}) ||
        isOneOf(at(tokens, i + 2), {"and", "or", "the"}) || !closedClasses(at(tokens, i - 1)).empty() ||
        (at(tokens, i - 1).ends_with("ed") &&
         !isOneOf(at(tokens, i - 1),
                  {"tired", "worried", "bored", "scared", "excited", "married", "retired", "exhausted"})))
        return;
    // In "they are asleep or away" the verb is two places before "or"; in "they are still asleep
    // or away" it is three. For i = 2 the subtraction of 3 wraps round to a huge number, which the
    // test "be < i" below turns down.
    std::size_t be = isOneOf(at(tokens, i - 2), {"still", "not", "very", "too", "quite"}) ? i - 3 : i - 2;
    const bool isPlace = // "is behind schedule but within budget"
        i > 3 &&
        isOneOf(at(tokens, i - 2), {"behind", "ahead", "under", "over", "above", "below", "out", "in"});
    // "It is behind schedule but within budget" has "but" at 4, so i - 2 is "behind" and one more
    // step back reaches "is" at 1.
    be -= isPlace ? 1 : 0;
    if (be < i && isOneOf(at(tokens, be), {"is", "are", "was", "were"}))
        replace(tokens, i, 1, {at(tokens, i), at(tokens, be)});
}

// "Turn it clockwise to open it and anticlockwise to close it": turn it that way
void repeatOrder(Tokens& tokens, std::size_t i)
{
    // The order is looked for at the very first token, so a second sentence in the same list is
    // not helped. "Turn it clockwise to open it and anticlockwise to close it" becomes "… and turn
    // it anticlockwise to close it"; the object is said as "it" even where the first half names a
    // thing.
    const bool isWay =
        isOneOf(at(tokens, i + 1),
                {"clockwise", "anticlockwise", "counterclockwise", "once", "twice", "up", "down", "left",
                 "right", "forwards", "backwards", "forward", "backward", "inwards", "outwards"});
    if (i < 5 || at(tokens, i) != "and" || !isWay || at(tokens, i + 2) != "to" ||
        !isOneOf(at(tokens, 0), {"turn", "press", "push", "pull", "move", "slide", "twist", "rotate", "tap",
                                 "tilt", "swipe", "lift"}))
        return;
    const std::string deed = at(tokens, 0);
    replace(tokens, i, 1, {"and", deed, "it"});
}

// "Two people were killed and dozens injured": dozens of people were
void repeatCounted(Tokens& tokens, std::size_t joint)
{
    // From here on i is the token before the count, while joint stays at "and". For "and more than
    // sixty injured" i moves on by two to "than", for "and about sixty injured" by one, so that
    // the count is at i + 1 in each case.
    std::size_t i = joint; // before the count
    if (isOneOf(at(tokens, i + 2), {"than", "least"}))
        i += 2; // "and more than sixty injured"
    else if (isOneOf(at(tokens, i + 1), {"about", "nearly", "almost", "around", "over"}))
        ++i;
    const std::string &count = at(tokens, i + 1), &next = at(tokens, i + 2);
    const bool isVague = isOneOf(count, {"dozens", "hundreds", "thousands", "scores"});
    const bool isCount = isVague || isNumber(count) || spelledNumber(count) > 0 ||
                         isOneOf(count, {"several", "many", "others", "some"});
    // "and dozens were injured" has its helper already and lacks just the noun; the participle is
    // then one place further on.
    const bool isHelped = isOneOf(next, {"was", "were"});
    const std::string& done = isHelped ? at(tokens, i + 3) : next;
    const bool isDone = std::ranges::any_of(readingsOf(done), [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Participle;
    });
    if (joint < 3 || !isOneOf(at(tokens, joint), {"and", "but"}) || !isCount || !isDone || done == "people")
        return;
    // Back to the nearest "were", "was" or "died" of the first half, without crossing punctuation.
    // The noun and its number are read from the two places before it, which is why a verb at 0 or
    // 1 is turned down.
    std::size_t verb = joint;
    while (verb > 0 && tokens[verb - 1].isWord && !isOneOf(at(tokens, verb), {"were", "was", "died"}))
        --verb;
    if (!isOneOf(at(tokens, verb), {"were", "was", "died"}) || verb < 2 || !at(tokens, verb + 1).size())
        return;
    const std::string& noun = at(tokens, verb - 1);
    // A plural noun is enough by itself, as in "The passengers were killed and dozens injured".
    // The singular "person" needs a number before it, as in "One person was killed and two
    // injured", and is said as "people" in the second half.
    const bool isSeveral = isOneOf(noun, {"people", "men", "women", "children"}) || noun.ends_with('s');
    const std::string& amount = at(tokens, verb - 2);
    const bool isCounted =
        isNumber(amount) || spelledNumber(amount) > 0 || isOneOf(amount, {"several", "many"});
    if (!isSeveral && !(isCounted && noun == "person"))
        return;
    // What is missing behind the count is gathered in its order of speech. In "Two people were
    // killed and dozens injured" that is "of", "people", "were", which gives "dozens of people
    // were injured". "Others" stands for its noun and gets none.
    Tokens added;
    // The added words take the place of the count, as they have none of their own in the text.
    const Range place = tokens[i + 1].place;
    if (isVague)
        added.push_back({place, "of"});
    if (count != "others")
        added.push_back({place, noun == "person" ? std::string("people") : noun});
    if (!isHelped)
        added.push_back({place, count == "one" ? "was" : "were"});
    tokens.insert(tokens.begin() + static_cast<Tokens::difference_type>(i) + 2, added.begin(), added.end());
}

// "people who speak English and can start soon": it is they who can
void repeatWho(Tokens& tokens, std::size_t i)
{
    // Helpers such as "can" fit any subject, whereas "speaks" needs a single one. The two groups
    // are kept apart because a deed in "s" is proof only when the main subject cannot be the one
    // who does it.
    const bool isState =
        isOneOf(at(tokens, i + 1), {"can", "have", "has", "are", "is", "will", "want", "would"});
    const bool isDeed = isOneOf(at(tokens, i + 1), {"speaks", "knows", "likes", "owns", "lives", "works",
                                                    "wants", "enjoys", "loves", "understands", "plays"});
    if (i < 5 || at(tokens, i) != "and" || (!isState && !isDeed))
        return;
    std::size_t who = i;
    while (who > 0 && tokens[who].isWord && at(tokens, who) != "who")
        --who;
    const std::size_t first = beginOfPart(tokens, who);
    // The words before "who" must show that such people are wanted or addressed, as in "we are
    // looking for people who". Otherwise the verb behind "and" may well belong to the main
    // subject.
    const bool isSought =
        std::any_of(tokens.begin() + static_cast<Tokens::difference_type>(first),
                    tokens.begin() + static_cast<Tokens::difference_type>(who), [](const Token& token) {
                        return isOneOf(token.lower,
                                       {"need", "needs", "looking", "seeking", "seek", "want", "know", "hire",
                                        "hiring", "for", "prefer", "aimed", "suits", "helps", "invite"});
                    });
    // Past forms or a condition inside the clause speak of something that happened, not of what is
    // asked of people, so such sentences are left as they are.
    const bool isTold =
        std::any_of(tokens.begin() + static_cast<Tokens::difference_type>(who),
                    tokens.begin() + static_cast<Tokens::difference_type>(i), [](const Token& token) {
                        return isOneOf(token.lower, {"was", "were", "had", "did", "when", "if"});
                    });
    // "We need someone who can drive and speaks French": "we" cannot go with "speaks", so it must
    // be "someone". With "she" as the subject either could speak it, and nothing is added.
    const bool isOurs = // "We need someone who can drive and speaks French": we speak
        isOneOf(at(tokens, first), {"we", "i", "they", "you"});
    if (at(tokens, who) == "who" && isSought && !isTold && (isState || isOurs))
        insert(tokens, i + 1, "who");
}

// "if you are pregnant or plan to become pregnant": if you plan that
void repeatCondition(Tokens& tokens, std::size_t i)
{
    if (i < 4 || !isOneOf(at(tokens, i), {"or", "and"}) ||
        !isOneOf(at(tokens, i + 1),
                 {"plan", "have", "take", "are", "think", "intend", "notice", "feel", "suffer", "want",
                  "need", "use", "suspect", "wish", "live", "work", "cannot", "do", "know"}))
        return;
    // The nearest joining word is taken, whichever it is. A "when" or "unless" nearer than the
    // "if" thus stops the rule, since the second verb could belong to that.
    std::size_t joint = i;
    while (joint > 0 && tokens[joint].isWord && !isOneOf(at(tokens, joint), {"if", "when", "unless"}))
        --joint;
    const std::string &verb = at(tokens, joint + 2), &next = at(tokens, joint + 3);
    // "if you are pregnant or plan" has "if" at 0 and "or" at 4, so at least one word stands
    // behind the verb. The same verb on both sides, "if you have a cold or have a fever", is read
    // as an even pair and left alone.
    if (joint + 3 < i && at(tokens, joint) == "if" && at(tokens, joint + 1) == "you" &&
        (isOneOf(verb, {"are", "have", "take", "feel", "suffer", "use", "live"}) || next == "not") &&
        at(tokens, i) == "or" && verb != at(tokens, i + 1))
        replace(tokens, i, 1, {"or", "if", "you"});
}

// In the place of "and"
void beginClause(Tokens& tokens, std::size_t i, std::string subject)
{
    // "And" is changed where it stands, so i still points to the joint, now a semicolon, and the
    // subject follows at i + 1. Rules that look for "and" at i afterwards find none and do
    // nothing.
    tokens[i].lower = ";";
    tokens[i].isWord = false;
    insert(tokens, i + 1, std::move(subject));
}

// "has all the features you mentioned and costs less", "framed the photo you took and hung it over the sofa":
// what the subject of the sentence does, not "you"
void repeatMainSubject(Tokens& tokens, std::size_t i)
{
    constexpr std::size_t LongestClause = 5;
    if (i < 6 || at(tokens, i) != "and")
        return;
    const std::size_t first = beginOfPart(tokens, i);
    // The search for the pronoun of the inner clause starts two before "and", as its verb must
    // stand between them. It gives up after a few words, so a pronoun far back in the sentence
    // does not count.
    std::size_t actor = i - 2;
    while (actor > first + 2 && i - actor <= LongestClause &&
           !isOneOf(at(tokens, actor), {"i", "you", "we", "they", "he", "she"}))
        --actor;
    // An open word directly before the pronoun marks a clause that has dropped its "that": "the
    // photo you took". More than two tokens must precede the pronoun in its part, which leaves
    // room for a subject and a verb of the sentence itself.
    const bool isContact = isOneOf(at(tokens, actor), {"i", "you", "we", "they", "he", "she"}) &&
                           closedClasses(at(tokens, actor - 1)).empty() && actor > first + 2;
    // Readings whose form equals the base word are refused: "put" is past and present alike and
    // proves nothing about who acts.
    const auto isForm = [&](EnglishForm form) {
        const std::string& word = at(tokens, i + 1);
        return closedClasses(word).empty() &&
               std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
                   return reading.wordClass == WordClass::Verb && reading.form == form &&
                          reading.lemma != word;
               });
    };
    // "You" cannot go with "costs", so in "the features you mentioned and costs less" the verb
    // falls to the main subject. "He" and "she" are left out of this list because they could.
    const bool isOfThing = isForm(EnglishForm::S) && isOneOf(at(tokens, actor), {"i", "you", "we", "they"}) &&
                           !isOneOf(at(tokens, i + 2), {"and", ",", "."});
    const bool isDoneToIt = isForm(EnglishForm::Past) && isOneOf(at(tokens, i + 2), {"it", "them"});
    const std::string& subject = at(tokens, first);
    const bool isActor = isOneOf(subject, {"i", "you", "we", "they", "he", "she", "it"});
    const bool isThing = isOneOf(subject, {"the", "our", "this", "my", "your", "its"}) && isOfThing;
    if (!isContact || !(isOfThing || isDoneToIt) || !(isActor || isThing))
        return;
    // "She framed the photo you took and hung it" has "you" at 4 and "and" at 6, and becomes "…
    // you took ; she hung it". A subject that begins with "the" or "our" is taken up as "it", and
    // only for a verb in "s".
    beginClause(tokens, i, isActor ? subject : "it");
}

// "hang where everyone can reach it and must not be hidden", "put it where she had found it and left": the
// subject of the sentence does
void repeatSubjectBehindPlace(Tokens& tokens, std::size_t i)
{
    if (i < 6 || at(tokens, i) != "and")
        return;
    const std::size_t first = beginOfPart(tokens, i);
    std::size_t where = i - 1;
    while (where > first && at(tokens, where) != "where")
        --where;
    const std::string &next = at(tokens, i + 1), &subject = at(tokens, first);
    const bool isHelped = isOneOf(next, {"must", "should", "may", "will", "can", "cannot"});
    const bool isDone =
        closedClasses(next).empty() &&
        (next.ends_with("ed") || isOneOf(next, {"left", "went", "ran", "came", "sat", "took", "fell"}));
    // At least three words must stand between "where" and "and", enough for a clause like
    // "everyone can reach it". The open word before "where" shows that it tells a place and does
    // not open a question.
    const bool isPlace =
        where > first + 2 && closedClasses(at(tokens, where - 1)).empty() && i > where + 3 &&
        isOneOf(at(tokens, where + 1), {"everyone", "everybody", "you", "he", "she", "they", "it", "we", "i",
                                        "children", "nobody", "people", "the"});
    const bool isActor = isOneOf(subject, {"i", "you", "we", "they", "he", "she", "it"});
    // "The sign must hang where everyone can reach it and must not be hidden" goes on with "; it
    // must not be hidden". For a subject in "the" or "this" a helper verb is required; a bare past
    // form like "left" is passed on to a pronoun alone.
    if (!isPlace || !(isHelped || isDone) || !(isActor || (isOneOf(subject, {"the", "this"}) && isHelped)))
        return;
    beginClause(tokens, i, isActor ? subject : "it");
}

// "make sure that it is shut and that nobody is near": both
void sayThatOnce(Tokens& tokens, std::size_t i)
{
    if (i < 5 || at(tokens, i) != "and" || at(tokens, i + 1) != "that")
        return;
    const std::size_t first = beginOfPart(tokens, i);
    // Only a "that" behind words like "sure" or "check" opens a clause which the second one can
    // join. In "the book that" it stands for the noun, and the later "that" must stay.
    for (std::size_t that = first + 1; that + 1 < i; ++that)
        if (at(tokens, that) == "that" &&
            isOneOf(at(tokens, that - 1),
                    {"sure", "check", "ensure", "note", "report", "announce", "confirm", "verify", "means"}))
            return leaveOut(tokens, i + 1, 1);
}

// "One of her strengths is that she listens": it is that fact
void nameFact(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "that" || !isOneOf(at(tokens, i - 1), {"is", "was"}) ||
        at(tokens, beginOfPart(tokens, i)) != "one")
        return;
    // "One of her strengths is that she listens" becomes "… is the fact that she listens", which
    // gives "is" a noun to link to.
    replace(tokens, i, 1, {"the", "fact", "that"});
}

// "You dream of working with wood and are not afraid of mornings": both are said of you
void repeatActor(Tokens& tokens, std::size_t i)
{
    // An opinion verb counts when its clause follows at once, as in "and believe that". In "to
    // know and believe people" it could still depend on the "to".
    const bool isView = // "I would like to work with people and believe that I can": no wish to believe
        isOneOf(at(tokens, i + 1), {"believe", "think", "know", "hope", "feel"}) &&
        isOneOf(at(tokens, i + 2), {"that", "i", "we", "it", "this"});
    if (i < 4 || at(tokens, i) != "and" ||
        !(isView || isOneOf(at(tokens, i + 1),
                            {"are", "am", "is", "was", "were", "have", "has", "can", "will", "would"})))
        return;
    const std::size_t first = beginOfPart(tokens, i);
    const std::string actor = at(tokens, first);
    // The deed must follow a preposition directly, as in "of working". Six letters or more keep
    // out "thing" and "being". The range starts one behind the first token because the test looks
    // at the token before through its address, which needs the tokens to lie side by side.
    const bool hasDeed =
        std::any_of(tokens.begin() + static_cast<Tokens::difference_type>(first) + 1,
                    tokens.begin() + static_cast<Tokens::difference_type>(i), [](const Token& token) {
                        return token.lower.size() > 5 && token.lower.ends_with("ing") &&
                               isOneOf((&token - 1)->lower, {"of", "from", "for", "about", "by", "in"});
                    });
    // With an inner clause in the first half the verb behind "and" could be said of its subject,
    // so the actor is not repeated.
    const bool hasClause = std::any_of(
        tokens.begin() + static_cast<Tokens::difference_type>(first),
        tokens.begin() + static_cast<Tokens::difference_type>(i), [](const Token& token) {
            return isOneOf(token.lower, {"that", "who", "which", "when", "if", "because", "where"});
        });
    const bool hasAim = isView && std::any_of(tokens.begin() + static_cast<Tokens::difference_type>(first),
                                              tokens.begin() + static_cast<Tokens::difference_type>(i),
                                              [](const Token& token) { return token.lower == "to"; });
    if ((hasDeed || hasAim) && !hasClause && isOneOf(actor, {"i", "you", "we", "they", "he", "she"}))
        insert(tokens, i + 1, actor);
}

// "aims to teach rather than provide answers": than providing them
void sayDeedBehindThan(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "than" || at(tokens, i - 1) != "rather")
        return;
    const std::string &deed = at(tokens, i + 1), &next = at(tokens, i + 2);
    // A bare verb is told from a noun by what follows: an article, an object or a plural, as in
    // "provide answers". In "drink coffee rather than tea." nothing of the kind comes behind
    // "tea", and it is not bent into a verb.
    const bool isDeed = closedClasses(deed).empty() && !deed.ends_with('s') && !deed.ends_with("ing") &&
                        !deed.ends_with("ed") &&
                        (isOneOf(next, {"the", "a", "an", "your", "their", "his", "her", "our", "my", "it",
                                        "them", "on", "for"}) ||
                         (closedClasses(next).empty() && next.ends_with('s')));
    const std::size_t first = beginOfPart(tokens, i);
    // There must be a "to" or a helper verb in the first half, as the bare verb behind "than"
    // depends on it: "aims to teach rather than provide answers" becomes "… rather than providing
    // answers".
    const bool isAimed =
        std::any_of(tokens.begin() + static_cast<Tokens::difference_type>(first),
                    tokens.begin() + static_cast<Tokens::difference_type>(i), [](const Token& token) {
                        return isOneOf(token.lower, {"to", "should", "must", "will", "can", "would"});
                    });
    if (isDeed && isAimed)
        replace(tokens, i + 1, 1, {inflect(deed, WordClass::Verb, EnglishForm::Ing)});
}

// "Add the liquids first, then the flour": add that, too
void repeatThen(Tokens& tokens, std::size_t i)
{
    const std::size_t verb = i + 1;
    if (i < 3 || at(tokens, i) != "then" || tokens[i - 1].isWord ||
        !isOneOf(at(tokens, verb), {"the", "your", "a", "some", "two", "three"}))
        return;
    const std::size_t first = beginOfPart(tokens, i - 1);
    const std::string order = at(tokens, first);
    const bool isOrder = isOneOf(order, {"add",     "press",  "remove", "turn",    "wash", "paint", "fit",
                                         "tighten", "attach", "insert", "connect", "cut",  "open",  "close",
                                         "clean",   "pack",   "load",   "enter",   "scan", "pour",  "put",
                                         "place",   "take",   "eat",    "stretch", "plant"});
    const std::size_t end = endOfPart(tokens, i);
    // A verb of its own, as in "then the light will go out", shows a full clause and not the
    // second object of the order.
    const bool hasVerb =
        std::any_of(tokens.begin() + static_cast<Tokens::difference_type>(verb),
                    tokens.begin() + static_cast<Tokens::difference_type>(end), [](const Token& token) {
                        return isOneOf(token.lower, {"is", "are", "will", "can", "should", "must", "to"});
                    });
    // "Add the liquids first, then the flour" has "then" at 5 and ends at 8, so "add" goes in at
    // 6: "then add the flour". More than five words behind "then" are taken for something longer
    // than a mere thing.
    if (isOrder && !hasVerb && end <= i + 6)
        tokens.insert(tokens.begin() + static_cast<Tokens::difference_type>(verb),
                      {tokens[verb].place, order});
}

// "Bring your passport and, if possible, your tickets": bring those if possible
void repeatOrderIfPossible(Tokens& tokens, std::size_t i)
{
    constexpr std::size_t LongestCase = 6;
    if (i < 3 || at(tokens, i) != "and" || at(tokens, i + 1) != "," || at(tokens, i + 2) != "if")
        return;
    const std::size_t end = endOfPart(tokens, i + 2); // of "if possible", "if you have one"
    const std::size_t first = beginOfPart(tokens, i);
    // Steps back over each comma to the start of the list, so that the order is found in "Bring a
    // pad, a pen and, if …" too. The start must be the very first token, and its word must look
    // like a bare verb.
    std::size_t begin = first; // "Bring a pad, a pen and, if …"
    while (begin > 0 && at(tokens, begin - 1) == ",")
        begin = beginOfPart(tokens, begin - 1);
    const std::string order = at(tokens, begin), &next = at(tokens, end + 1);
    const bool isThing = isOneOf(next, {"the", "a", "an", "your", "any", "some", "all", "its", "two"});
    if (end > i + 2 + LongestCase || at(tokens, end) != "," || begin > 0 || !closedClasses(order).empty() ||
        order.ends_with('s') || order.ends_with("ed") || (first > 0 && !isThing))
        return;
    // "Bring your passport and, if possible, your tickets" has "and" at 3 and the closing comma at
    // 7. Once the comma behind "and" is gone, 7 is the place behind the closing one, so "end"
    // below needs no correction: "bring your passport ; if possible , bring your tickets".
    leaveOut(tokens, i + 1, 1);
    tokens[i].lower = ";";
    tokens[i].isWord = false;
    // The "and" that closed the list has become a semicolon, so the last comma takes over its
    // part: "a pad and a pen ; if …".
    if (first > 0) {
        tokens[first - 1].lower = "and";
        tokens[first - 1].isWord = true;
    }
    // Where no article or the like follows, as in "and, if possible, leave early", the second half
    // may have its own verb, and no order is added.
    if (isThing)
        tokens.insert(tokens.begin() + static_cast<Tokens::difference_type>(end), {tokens[end].place, order});
}

// "expect to grow this year and to repay the loan": one "to" is enough
void sayToOnce(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "and" || at(tokens, i + 1) != "to" ||
        !closedClasses(at(tokens, i + 2)).empty())
        return;
    // The nearest "to" before "and" must hang on a verb or adjective of planning. In "plans to
    // drive to work and to rest" the nearest one belongs to "work", so nothing is cut.
    std::size_t to = i - 1;
    while (to > 0 && tokens[to].isWord && at(tokens, to) != "to")
        --to;
    const bool isPlanned = to > 0 && isOneOf(at(tokens, to - 1),
                                             {"expect",  "expects", "plan",    "plans",    "planned", "hope",
                                              "hopes",   "want",    "wants",   "wanted",   "agreed",  "agree",
                                              "decided", "intend",  "intends", "promised", "able",    "ready",
                                              "willing", "going",   "tried",   "prepared"});
    if (at(tokens, to) == "to" && isPlanned)
        leaveOut(tokens, i + 1, 1);
}

// "\"Sit down,\" he said, and closed the door": he did both
void repeatSpeaker(Tokens& tokens, std::size_t i)
{
    // The verb of saying is one place before "and", or two when a comma stands between. For small
    // i this wraps round, so it must not be used before the test of i < 4.
    const std::size_t said = at(tokens, i - (i > 0 ? 1 : 0)) == "," ? i - 2 : i - 1; // also without a comma
    if (i < 4 || at(tokens, i) != "and" ||
        !isOneOf(at(tokens, said), {"said", "asked", "replied", "answered", "cried", "whispered", "shouted",
                                    "muttered", "called", "added"}))
        return;
    // What the speaker is called must begin right behind a closing quotation mark, and is one to
    // four words long, as "he" or "the old man".
    const std::size_t first = beginOfPart(tokens, said);
    const bool isSpoken = first > 0 && isOneOf(at(tokens, first - 1), {"\"", "\u201d", "'"});
    const bool isDeed = std::ranges::any_of(readingsOf(at(tokens, i + 1)), [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Past;
    });
    if (!isSpoken || !isDeed || said <= first || said > first + 4)
        return;
    // The words are copied before the list is changed, since they are put back into the list they
    // come from.
    const Tokens speaker(tokens.begin() + static_cast<Tokens::difference_type>(first),
                         tokens.begin() + static_cast<Tokens::difference_type>(said));
    // With "he said, and closed" the comma turns into the semicolon and "and" is left out. Without
    // a comma "and" itself is at said + 1 and turns into the semicolon, and the count i - said - 1
    // is 0, so nothing is cut. Both give "he said ; he closed".
    tokens[said + 1].lower = ";";
    tokens[said + 1].isWord = false;
    leaveOut(tokens, said + 2, i - said - 1);
    tokens.insert(tokens.begin() + static_cast<Tokens::difference_type>(said) + 2, speaker.begin(),
                  speaker.end());
}

// "The worker slipped when he stepped off the ladder and was taken to hospital": that was no reason to slip
void endInnerTime(Tokens& tokens, std::size_t i)
{
    if (i < 6 || at(tokens, i) != "and" || !isOneOf(at(tokens, i + 1), {"was", "were", "had"}) ||
        !closedClasses(at(tokens, i + 2)).empty())
        return;
    std::size_t joint = i;
    while (joint > 0 && tokens[joint].isWord && !isOneOf(at(tokens, joint), {"when", "while", "as", "after"}))
        --joint;
    // No comma may stand before "when", and a pronoun must follow it, so that the clause is tied
    // closely to the sentence and could swallow the second verb.
    const bool isInside = joint > 2 && tokens[joint].isWord && tokens[joint - 1].isWord &&
                          isOneOf(at(tokens, joint + 1), {"he", "she", "they", "it"});
    // The comma takes place i and "and" moves to i + 1, where the main loop meets it next. The
    // walk back then stops at the comma, so no second one is added.
    if (isInside)
        tokens.insert(tokens.begin() + static_cast<Tokens::difference_type>(i),
                      {tokens[i].place, ",", false});
}

// "It blinks slowly when it is charging and quickly when it is full": it blinks both times
void repeatDeedOfManner(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "and" || !at(tokens, i + 1).ends_with("ly") ||
        !isOneOf(at(tokens, i + 2), {"when", "if", "while"}))
        return;
    const std::size_t first = beginOfPart(tokens, i);
    // Both halves must use the same joining word: "slowly when … and quickly when". Starting at
    // first + 2 leaves room for the subject and the verb before the adverb.
    for (std::size_t manner = first + 2; manner + 1 < i; ++manner)
        if (at(tokens, manner).ends_with("ly") && at(tokens, manner + 1) == at(tokens, i + 2) &&
            closedClasses(at(tokens, manner - 1)).empty()) {
            const std::string deed = at(tokens, manner - 1), actor = at(tokens, first);
            // Both words go in at i + 1, the verb first, so that the subject put in after it lands
            // ahead of it: "; it blinks quickly when it is full". Both were copied before, as the
            // tokens move.
            insert(tokens, i + 1, deed);
            return beginClause(tokens, i, isPersonalPronoun(actor) ? actor : "it");
        }
}

// "Which program do I need to open this file?": needed for opening it, as that has its object already
void tellNeedFromAim(Tokens& tokens, std::size_t i)
{
    if (i < 3 || at(tokens, i) != "to" || !isOneOf(at(tokens, i - 1), {"need", "use", "bring", "buy"}) ||
        !isPersonalPronoun(at(tokens, i - 2)) || !isOneOf(at(tokens, 0), {"what", "which", "how"}) ||
        !isOneOf(at(tokens, i + 2), {"the", "a", "an", "this", "my", "your", "that", "these"}) ||
        !closedClasses(at(tokens, i + 1)).empty() || at(tokens, 1) == "time" ||
        isOneOf(at(tokens, i + 1), {"tell", "show", "give", "ask", "teach", "feed"}) || // "tell the doctor"
        isOneOf(at(tokens, i + 3), {"time", "next", "last"}) || ej::isTime(at(tokens, i + 3)))
        return; // "What do we need to buy this week?"
    const bool isHow = at(tokens, 0) == "how" && !isOneOf(at(tokens, 1), {"many", "much"});
    if (!isHow)
        replace(tokens, i, 2, {"for", inflect(at(tokens, i + 1), WordClass::Verb, EnglishForm::Ing)});
}

// "with the engine off and the car parked outside": with each of them so
void repeatWith(Tokens& tokens, std::size_t i)
{
    constexpr std::size_t LongestState = 6;
    if (i < 4 || at(tokens, i) != "and" ||
        !isOneOf(at(tokens, i + 1), {"the", "your", "his", "her", "its", "both", "my"}))
        return;
    const auto isSo = [](const std::string& word) {
        return isOneOf(word,
                       {"off",     "on",     "open",     "closed",   "shut",      "up",           "down",
                        "out",     "locked", "raised",   "lowered",  "parked",    "removed",      "attached",
                        "running", "drawn",  "extended", "folded",   "connected", "disconnected", "in",
                        "empty",   "full",   "facing",   "pointing", "bent",      "straight"});
    };
    // Looks back six tokens at most. In "with the engine off and the car parked outside" a state
    // stands right before "and", and another three places behind it; four allows for one more
    // word, as in "the front door locked". The second half then begins with its own "with".
    std::size_t with = i;
    while (with > 0 && with + LongestState > i && tokens[with].isWord && at(tokens, with) != "with")
        --with;
    if (at(tokens, with) == "with" && isSo(at(tokens, i - 1)) &&
        (isSo(at(tokens, i + 3)) || isSo(at(tokens, i + 4))))
        insert(tokens, i + 1, "with");
}

bool isState(const EnglishWord& word)
{
    return word.tag == Tag::Adjective || word.tag == Tag::Participle;
}

// The end of the words counts as the end of the clause too, so callers may ask about a place just
// behind the last word.
bool endsClause(const Words& words, std::size_t i)
{
    return i >= words.size() || words[i].tag == Tag::Punctuation || words[i].tag == Tag::Subordinator;
}

// Where behind "and the lid" it is said how that is: nothing but a state follows the noun. 0: nothing does.
std::size_t stateBehindNoun(const Words& words, std::size_t joint)
{
    // A plural may do without an article, but then an adjective has to stand before it. A bare
    // noun behind "and" would too often be just the second of a pair.
    const auto areSeveral = [&](std::size_t i) { // "and new carpets bought"
        return i + 1 < words.size() && words[i].tag == Tag::Adjective && words[i + 1].tag == Tag::Noun &&
               words[i + 1].form == EnglishForm::S;
    };
    if (joint + 3 >= words.size() || words[joint].tag != Tag::Coordinator ||
        !(words[joint + 1].tag == Tag::Determiner || areSeveral(joint + 1)))
        return 0;
    // An adjective belongs to the name of the thing only if a noun follows it: in "the front door
    // open" the walk ends at "open", which is the state.
    std::size_t noun = joint + 2;
    while (noun < words.size() &&
           (words[noun].tag == Tag::Noun || (words[noun].tag == Tag::Adjective && noun + 1 < words.size() &&
                                             (words[noun + 1].tag == Tag::Noun))))
        ++noun;
    // This place just behind the noun is what gets returned, not that of the state, so a verb put
    // there comes before the adverb: "the lid is fully open". It is at least joint + 2, so 0 is
    // free to mean that nothing was found.
    const std::size_t named = noun;
    while (noun + 1 < words.size() && words[noun].tag == Tag::Adverb && isState(words[noun + 1]))
        ++noun;             // "fully open"
    const bool isPosition = // "the lever in neutral"
        noun + 1 < words.size() && words[named - 1].tag == Tag::Noun &&
        (words[noun].lemma == "in neutral" ||
         (words[noun].lemma == "in" &&
          isOneOf(words[noun + 1].lemma, {"neutral", "gear", "park", "place", "position"})));
    if (isPosition)
        return named;
    const bool isNamed = words[named - 1].tag == Tag::Noun && noun < words.size();
    // A past form may be a participle in disguise. Verbs for what happens by itself are kept out,
    // since there the noun is the one that acts and the clause is complete.
    const bool isDone = // "is shut and the key removed": no key removed anything
        isNamed && words[noun].tag == Tag::Verb && isPastForm(words[noun]) && canBeParticiple(words[noun]) &&
        !happensByItself(words[noun]);
    const bool isTimed = // "and the roof replaced two years later"
        noun + 2 < words.size() && isDone &&
        (words[noun + 1].tag == Tag::Number ||
         (words[noun + 1].lemma == "in" && words[noun + 2].tag == Tag::Number));
    // Something behind the state, such as an object, would make it a verb with a subject, so the
    // clause has to end there. A time is the exception, "replaced two years later" or "replaced in
    // 1990", and is allowed for past forms alone.
    return isNamed && (isState(words[noun]) || isDone) && (isTimed || endsClause(words, noun + 1)) ? named
                                                                                                   : 0;
}

void insertCopies(Words& words, std::size_t at, std::size_t first, std::size_t count)
{
    // The copies are made in a list of their own, because inserting a range of a vector into that
    // same vector is not allowed: its elements move while they are read.
    const Words copies(words.begin() + static_cast<std::ptrdiff_t>(first),
                       words.begin() + static_cast<std::ptrdiff_t>(first + count));
    words.insert(words.begin() + static_cast<std::ptrdiff_t>(at), copies.begin(), copies.end());
}

// "Payment received.", "2 items selected", "Printer not connected": nobody receives or selects anything there
void sayBeOfMessage(Tokens& tokens, std::size_t i)
{
    // Deeds are told as past, "payment was received"; states as present, "2 items are selected".
    // "Lost" and "changed" are too common to stand among them and count just behind certain
    // things, as in "password changed".
    static const std::set<std::string_view>
        deeds = {"received",  "shipped",    "deleted",   "saved",    "sent",     "injured",   "replaced",
                 "uploaded",  "downloaded", "installed", "removed",  "added",    "canceled",  "cancelled",
                 "confirmed", "approved",   "rejected",  "found",    "detected", "blocked",   "copied",
                 "killed",    "wounded",    "arrested",  "stolen",   "damaged",  "destroyed", "accepted",
                 "postponed", "updated",    "created",   "delivered"},
        states = {"selected", "required", "included",  "excluded",     "needed",   "reserved", "disabled",
                  "enabled",  "attached", "connected", "disconnected", "verified", "locked",   "unlocked"},
        goneThings = {"connection", "signal", "data", "power"},
        changedThings = {"password", "settings", "address", "date", "order", "name"};
    if (i > 0 && !isOneOf(at(tokens, i - 1), {".", "!", "?", ":"}))
        return;
    const auto isSaid = [&](std::size_t verb) {
        const std::string &deed = at(tokens, verb), &thing = at(tokens, verb - 1);
        return deeds.contains(deed) || states.contains(deed) ||
               (deed == "lost" && goneThings.contains(thing)) ||
               (deed == "changed" && changedThings.contains(thing));
    };
    constexpr std::size_t MostOfThing = 4, MostBehind = 5;
    // Takes in the name of the thing, numbers or open words, up to the first deed. A deed as the
    // very first word is part of the name, as in "Selected items deleted"; stopping there would
    // leave no thing to speak of.
    std::size_t verb = i;
    while (verb < std::min(tokens.size(), i + MostOfThing) && tokens[verb].isWord &&
           (isNumber(tokens[verb].lower) || closedClasses(tokens[verb].lower).empty()) &&
           (verb == i || !isSaid(verb)))
        ++verb;
    const bool isDenied = at(tokens, verb) == "not";
    if (verb == i || !isSaid(verb + (isDenied ? 1 : 0)))
        return;
    std::size_t end = verb + (isDenied ? 2 : 1);
    const std::string next = at(tokens, end);
    // Reads on to the next punctuation. Any helper verb on the way means that the sentence has its
    // verb already and the participle merely describes the noun.
    while (end < tokens.size() && tokens[end].isWord) {
        const std::vector<ClosedClass>& known = closedClasses(tokens[end++].lower);
        if (std::ranges::any_of(known, [](const ClosedClass& word) {
                return word.tag == Tag::Be || word.tag == Tag::Have || word.tag == Tag::Do ||
                       word.tag == Tag::Modal;
            }))
            return; // "Items selected in the list are deleted"
    }
    // Either nothing follows the participle, or a short addition that begins with a word like
    // "successfully" or "at". Other words may be an object, and then somebody does act.
    const bool endsSoon =
        end - verb <= MostBehind + 1 && (end == verb + (isDenied ? 2 : 1) ||
                                         isOneOf(next, {"successfully", "in", "at", "by", "after", "due"}));
    if (!endsSoon || (end < tokens.size() && !isOneOf(tokens[end].lower, {".", "!", ";", ":"})))
        return;
    const std::string& thing = at(tokens, verb - 1);
    // "Address" ends in "ss" and is a single thing, while "people" is several without any "s".
    const bool areMany = (thing.ends_with('s') && !thing.ends_with("ss")) || thing == "people";
    const bool isState = states.contains(at(tokens, verb + (isDenied ? 1 : 0)));
    // The verb goes in at the place behind the thing, hence before "not" where there is one:
    // "Printer not connected" becomes "printer is not connected".
    replace(tokens, verb, 1,
            {areMany ? (isState ? "are" : "were") : (isState ? "is" : "was"), at(tokens, verb)});
}

} // namespace

void repeatLeftOutWords(Tokens& tokens)
{
    // The size is read anew at each step, as the rules lengthen and shorten the list. The order of
    // the calls matters: a rule that turns "and" into a semicolon or puts a word behind it keeps
    // the later ones from firing there, so a new rule must be placed with that in mind.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        sayBeOfMessage(tokens, i);
        repeatWriter(tokens, i);
        tellRequestApart(tokens, i);
        repeatBe(tokens, i);
        repeatOrder(tokens, i);
        repeatCounted(tokens, i);
        repeatWho(tokens, i);
        repeatWith(tokens, i);
        repeatDeedOfManner(tokens, i);
        tellNeedFromAim(tokens, i);
        repeatCondition(tokens, i);
        endInnerTime(tokens, i);
        sayToOnce(tokens, i);
        repeatMainSubject(tokens, i);
        repeatThen(tokens, i);
        repeatActor(tokens, i);
        sayDeedBehindThan(tokens, i);
        repeatSubjectBehindPlace(tokens, i);
        sayThatOnce(tokens, i);
        nameFact(tokens, i);
        repeatOrderIfPossible(tokens, i);
        repeatSpeaker(tokens, i);
    }
}

void repeatSharedVerbs(Words& words)
{
    for (std::size_t joint = 3; joint + 3 < words.size(); ++joint) {
        const std::size_t state = stateBehindNoun(words, joint);
        if (!state)
            continue;
        // Back to the verb of the first half, and no further than the last punctuation. If there
        // is none, the tests of the tag and the distance below turn the place down.
        std::size_t verb = joint - 1;
        while (verb > 0 && !isFinite(words[verb]) && words[verb].tag != Tag::Punctuation)
            --verb;
        // The first half has to end in a state as well, or the two halves are no pair. Besides
        // adjectives and participles that can be a word like "off", or an adjective with an
        // addition, as in "is full of water and the lid open".
        const bool isOn = isOneOf(words[joint - 1].lemma, {"on", "off", "up", "down", "open", "closed"});
        const bool isFull = words[verb + 1].tag == Tag::Adjective && words[joint - 1].tag == Tag::Noun;
        if (!isState(words[joint - 1]) && !isOn && !isFull)
            continue;
        // "Be" may stand up to three places before "and", or five where the adjective has an
        // addition. "Keep the door shut" needs its object between, so there the distance must be
        // more than two.
        const bool isBe = words[verb].tag == Tag::Be && joint - verb <= (isFull ? 5 : 3);
        const bool isKeeping = words[verb].tag == Tag::Verb && joint - verb > 2 &&
                               isOneOf(words[verb].lemma, {"keep", "leave", "hold"});
        std::size_t done = state;
        while (words[done].tag == Tag::Adverb)
            ++done;
        // Past forms on both sides are two events in a row, and the second has its verb. Behind
        // "is" or "keep" the past form can only be a participle, and is marked as one before the
        // insertion moves it.
        if (words[done].tag == Tag::Verb) {
            if (words[verb].form == EnglishForm::Past)
                continue; // "was open and the alarm sounded"
            becomesParticiple(words[done]);
        }
        const bool isHelped = verb > 0 && words[verb - 1].tag == Tag::Modal;
        // "The valve is shut and the key removed" has "and" at 4 and gets "is" at 7, behind "key".
        // A modal before "be" is copied along with it. "Keep" goes in right behind "and" instead,
        // as its object follows it: "keep the door shut and keep the window open".
        if (isBe)
            insertCopies(words, state, isHelped ? verb - 1 : verb, isHelped ? 2 : 1);
        else if (isKeeping)
            insertCopies(words, joint + 1, verb, 1);
    }
}

} // namespace translation
