/*
 * Rewrites English denials into plainer wordings, on two kinds of list. spellDenials works on bare
 * tokens and replaces, drops or moves words, so that "with nobody to help" becomes "without anyone
 * to help". reviewDenials works on tagged words and changes their tags, forms and order, above all
 * where a deed was taken for a thing or a thing for a deed. Both change their list in place and
 * run their passes in a fixed order. Edits shift what stands behind them, so the passes change
 * later positions before earlier ones or count them anew.
 */
#include "outside/translation_server/english_denials.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// A part begins at the very front or right behind a token that is no word, such as a comma. The
// token at i itself is not looked at.
bool beginsPart(const Tokens& tokens, std::size_t i)
{
    return i == 0 || !tokens[i - 1].isWord;
}

// "does *not* mean", "you should **never**": the signs only stress the word. "never ever" is never.
void readStressedDenials(Tokens& tokens, std::size_t i)
{
    // A run such as "**" counts as one sign, and a position beyond the end counts as none.
    const auto isSign = [&](std::size_t at) {
        return at < tokens.size() && !tokens[at].isWord &&
               tokens[at].lower.find_first_not_of("*_") == std::string::npos;
    };
    std::string& word = tokens[i].lower;
    // Here the signs are inside the token: "_not_" has five characters, so substr(1, 3) leaves
    // "not". Words outside the list keep their underscores.
    if (word.size() > 2 && word.starts_with('_') && word.ends_with('_') &&
        isOneOf(word, {"_not_", "_never_", "_no_", "_cannot_", "_must_", "_only_"}))
        word = word.substr(1, word.size() - 2);
    // "do" is let in for the sake of "*do not*", where the signs enclose both words.
    if (!isOneOf(word, {"not", "never", "no", "cannot", "must", "only", "do"}))
        return;
    // Ends up right behind the run of denials, where a closing sign would stand.
    std::size_t last = i + 1;
    while (isOneOf(at(tokens, last), {"not", "never"}))
        ++last;
    // Takes the signs off in pairs, from the inside out; a sign without its partner stays. The
    // closing one goes first, as dropping the opening one shifts the rest. With "* * never * *", i
    // and last go from 2 and 3 to 1 and 2, then to 0 and 1.
    for (; i > 0 && isSign(i - 1) && isSign(last); --i, --last) {
        leaveOut(tokens, last, 1);
        leaveOut(tokens, i - 1, 1);
    }
    if (at(tokens, i) == "never" && at(tokens, i + 1) == "ever")
        leaveOut(tokens, i + 1, 1);
}

// "With nothing to do, he slept", "with no one to help her", "with no money left": no verb takes this up.
void findAbsences(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "with")
        return;
    const std::string who = at(tokens, i + 1);
    // Two tokens are replaced here and three for "no one" below, so "to" and the deed stay:
    // "without anyone to help her".
    if (isOneOf(who, {"nobody", "no-one"}) && at(tokens, i + 2) == "to")
        return replace(tokens, i, 2, {"without", "anyone"});
    if (who == "no" && at(tokens, i + 2) == "one" && at(tokens, i + 3) == "to")
        return replace(tokens, i, 3, {"without", "anyone"});
    // At the start of a part this gives a reason, "having nothing to do"; further in it tells the
    // manner, "without anything to do".
    if (who == "nothing" && at(tokens, i + 2) == "to")
        return beginsPart(tokens, i) ? replace(tokens, i, 1, {"having"})
                                     : replace(tokens, i, 2, {"without", "anything"});
    // The shape is fixed: with, no, money, left. What remains is "with no money", and "left" can
    // no longer be taken for a verb.
    if (who == "no" && at(tokens, i + 3) == "left" && endsPart(tokens, i + 4))
        leaveOut(tokens, i + 3, 1);
}

// "It is important not to touch it": not touching it is.
void putDeniedDeedFirst(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "it" || !isOneOf(at(tokens, i + 1), {"is", "was"}) || endsPart(tokens, i + 2))
        return;
    // A word of degree moves the quality one place on: in "it is very important not to" it is at i
    // + 3.
    const std::size_t quality = isOneOf(at(tokens, i + 2), {"very", "so", "quite", "really"}) ? i + 3 : i + 2;
    // With one of these words in the place of the quality the sentence keeps its order, and so
    // does one where "not to" does not follow at once.
    if (isOneOf(at(tokens, quality), {"best", "better", "up", "not", "wise", "time", "said", "told"}) ||
        at(tokens, quality + 1) != "not" || at(tokens, quality + 2) != "to")
        return;
    std::size_t end = quality + 3;
    // A condition or a reason stays behind the judgment, so the deed ends before the first word of
    // such a clause.
    while (!endsPart(tokens, end) && !isOneOf(tokens[end].lower, {"when", "while", "if", "because", "before",
                                                                  "after", "until", "unless", "so", "but"}))
        ++end;
    const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<std::ptrdiff_t>(at); };
    // "it is important not to touch it ." has quality 2 and end 7. The rotation gives "not to
    // touch it it is important", where the "it" to drop is at 0 + 7 - 2 - 1 = 4.
    std::rotate(place(i), place(quality + 1), place(end));
    leaveOut(tokens, i + end - quality - 1, 1); // the "it" that stood for the deed
}

// "do it just because it is cheap": for no other reason. "have yet to hear": have not heard. "Not until
// midnight did he call"
void findSmallDenials(Tokens& tokens, std::size_t i)
{
    // The word two places on; for "not just to" it is the preposition that has to come again
    // behind "but".
    const bool isGoal = isOneOf(at(tokens, i + 2), {"to", "in", "on", "for", "from", "with", "at", "by"});
    if (at(tokens, i) == "not" && isOneOf(at(tokens, i + 1), {"only", "just", "merely", "simply"}) &&
        isGoal) {
        std::size_t but = i + 3; // "not just to the staff but to everybody": to both
        while (!endsPart(tokens, but) && tokens[but].lower != "but")
            ++but;
        // Steps over "also", so that "but to" and "but also to" are treated alike.
        const std::size_t next = at(tokens, but + 1) == "also" ? but + 2 : but + 1;
        if (at(tokens, but) == "but" && at(tokens, next) == at(tokens, i + 2)) {
            // The later place is edited first, while i still fits. "not just to the staff but to
            // everybody" becomes "to the staff and to everybody".
            replace(tokens, but, next - but, {"and"});
            return leaveOut(tokens, i, 2);
        }
    }
    const bool isReason = // but "Just because it is old does not mean that …"
        isOneOf(at(tokens, i), {"just", "simply", "merely"}) && at(tokens, i + 1) == "because" &&
        std::none_of(tokens.begin() + static_cast<std::ptrdiff_t>(i), tokens.end(),
                     [](const Token& token) { return token.lower == "mean"; });
    // The two words become a single token with a blank inside, so that no later step can part
    // them.
    if (isReason)
        return replace(tokens, i, 2, {"just because"});
    if (isOneOf(at(tokens, i), {"have", "has", "had"}) && at(tokens, i + 1) == "yet" &&
        at(tokens, i + 2) == "to" && !endsPart(tokens, i + 3)) {
        // Worked out before the edit takes the verb away: "have yet to hear" needs "heard" for
        // "have not heard".
        const std::string deed = inflect(at(tokens, i + 3), WordClass::Verb, EnglishForm::Participle);
        return replace(tokens, i + 1, 3, {"not", deed});
    }
    // Exactly one word may follow "but", as "not" and "at all" have to enclose it: "is not happy
    // at all".
    if (isOneOf(at(tokens, i), {"is", "was", "are", "were", "am"}) && at(tokens, i + 1) == "anything" &&
        at(tokens, i + 2) == "but" && !endsPart(tokens, i + 3) && endsPart(tokens, i + 4))
        return replace(tokens, i + 1, 3,
                       {"not", std::string(at(tokens, i + 3)), "at", "all"}); // "anything but happy"
    // "do not you dare touch it" loses its third and fourth word, and "do not touch it" remains.
    if (at(tokens, i) == "do" && at(tokens, i + 1) == "not" && at(tokens, i + 2) == "you" &&
        at(tokens, i + 3) == "dare") // "Don't you dare touch it!"
        return leaveOut(tokens, i + 2, 2);
    if (i > 0 && at(tokens, i) == "used" && at(tokens, i + 1) == "to" && at(tokens, i + 2) == "not" &&
        isOneOf(at(tokens, i - 1), {"i", "you", "he", "she", "it", "we", "they"})) // "I used to not like it"
        return replace(tokens, i, 3, {"did", "not", "use", "to"});
    // The "in" has to close its phrase; in "let anyone in the house" it has a place behind it and
    // stays. There is no return here, but the next check asks for "not" at i and so ends the pass.
    if (isOneOf(at(tokens, i), {"let", "letting"}) && at(tokens, i + 2) == "in" &&
        (endsPart(tokens, i + 3) ||
         isOneOf(at(tokens, i + 3), {"while", "when", "if", "unless", "until", "without"})))
        tokens[i + 2].lower = "enter"; // "Don't let anyone in"
    if (!beginsPart(tokens, i) || at(tokens, i) != "not" || at(tokens, i + 1) != "until")
        return;
    // Starts at i + 3 because at least one word of time stands behind "until".
    std::size_t did = i + 3;
    while (!endsPart(tokens, did) && tokens[did].lower != "did")
        ++did;
    // The subject has to be a pronoun, a single word, so that the verb is at did + 2.
    if (at(tokens, did) != "did" || endsPart(tokens, did + 2) ||
        !isOneOf(at(tokens, did + 1), {"i", "he", "she", "it", "we", "you", "they"}))
        return;
    // In "not until midnight did he call", first "call" becomes "called", then "did" becomes
    // "that", and last "not" grows into "it was not". That last step shifts what follows, so it
    // has to come after the others.
    tokens[did + 2].lower = inflect(at(tokens, did + 2), WordClass::Verb, EnglishForm::Past);
    tokens[did].lower = "that";
    replace(tokens, i, 1, {"it", "was", "not"});
}

// "Address not valid.": how a message says that it is not
void findStatesOfMessages(Tokens& tokens, std::size_t i)
{
    // Short messages qualify: one to three words before "not" and at most three tokens behind it,
    // which leaves room for "yet", the state and a full stop.
    if (at(tokens, i) != "not" || i == 0 || i > 3 || !beginsPart(tokens, 0) || tokens.size() > i + 4)
        return;
    const std::size_t state = at(tokens, i + 1) == "yet" ? i + 2 : i + 1;
    // The state is a single word that closes the part. The listed words make phrases of their own
    // with "not", such as "not now", and a question is no message of this kind.
    if (endsPart(tokens, state) || !endsPart(tokens, state + 1) || tokens.back().lower == "?" ||
        isOneOf(at(tokens, state),
                {"found", "so", "now", "me", "you", "him", "her", "them", "us", "really", "yet"}))
        return;
    // A word with a closed class, or one of the listed ones, shows that this is no bare name of a
    // thing with its state behind it.
    const bool isThing =
        std::all_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(i), [](const Token& token) {
            return token.isWord && closedClasses(token.lower).empty() &&
                   !isOneOf(token.lower,
                            {"perhaps", "maybe", "better", "please", "certainly", "probably", "sorry",
                             "definitely", "absolutely", "preferably", "hopefully", "why", "or"});
        });
    // The new token takes the place of the "not" in the text. "Password not valid." becomes
    // "password is not valid."
    if (isThing)
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                      {tokens[i].place, at(tokens, i - 1).ends_with('s') ? "are" : "is"});
}

// "cannot use it, nor change it": cannot change it either. "while not earning much": without earning much
void repeatHelperBehindNor(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) == "while" && at(tokens, i + 1) == "not" && at(tokens, i + 2).ends_with("ing"))
        return replace(tokens, i, 2, {"without"});
    // The sign before "nor" is required, and with fewer than four tokens in front there is hardly
    // room for a denied clause and its comma.
    if (i < 4 || at(tokens, i) != "nor" || tokens[i - 1].isWord || endsPart(tokens, i + 1))
        return;
    // Looks past one adverb: in "nor easily change it" the deed is the second word.
    const std::string& deed = at(tokens, i + 1).ends_with("ly") ? at(tokens, i + 2) : at(tokens, i + 1);
    // The endings -s, -ed and -ing are turned down, because the repeated helper needs a base form
    // behind it.
    const bool isDeed = closedClasses(deed).empty() && !deed.ends_with("s") && !deed.ends_with("ed") &&
                        !deed.ends_with("ing") && !endsPart(tokens, i + 2);
    // Goes back to the nearest "not". At 1 or below no helper is taken, so the "not" has to be the
    // third token or a later one.
    std::size_t denial = i - 1;
    while (denial > 1 && tokens[denial].lower != "not")
        --denial;
    const std::string helper = denial > 1 ? tokens[denial - 1].lower : std::string();
    const bool isHelped = isOneOf(helper, {"can", "could", "do", "does", "did", "will", "would", "should",
                                           "must", "may", "might", "shall"});
    // "you can not use it , nor change it" has its "not" at 2, so the "can" at 1 is repeated: ",
    // and can not change it".
    if (isDeed && isHelped)
        replace(tokens, i, 1, {"and", helper, "not"});
}

// "the other's consent": the other party's. "Don't be late or noisy": neither
void spellOthers(Tokens& tokens, std::size_t i)
{
    // The "'s" is a token of its own, so the noun goes in between it and "other". In "each
    // other's" no noun is missing, so that is left alone.
    if (i > 0 && at(tokens, i) == "'s" && at(tokens, i - 1) == "other" && i > 1 &&
        at(tokens, i - 2) != "each" && !endsPart(tokens, i + 1)) {
        // Where a party is named among the tokens, that is the word to put in; elsewhere it is
        // "person".
        const bool isParty = std::ranges::any_of(tokens, [](const Token& token) {
            return isOneOf(token.lower, {"party", "parties"});
        });
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                      {tokens[i].place, isParty ? "party" : "person"});
        return;
    }
    // Takes one word on each side of "or", "late" at i + 3 and "noisy" at i + 5. The denial is
    // said twice so that it holds for both: "do not be late and do not be noisy".
    if (at(tokens, i) == "do" && at(tokens, i + 1) == "not" && at(tokens, i + 2) == "be" &&
        beginsPart(tokens, i) && at(tokens, i + 4) == "or" && !endsPart(tokens, i + 5) &&
        endsPart(tokens, i + 6))
        replace(tokens, i + 4, 1, {"and", "do", "not", "be"});
    if (isOneOf(at(tokens, i), {"anyone", "anybody"}) && at(tokens, i + 1) == "other" &&
        at(tokens, i + 2) == "than" && i > 0 && isOneOf(at(tokens, i - 1), {"by", "from", "with", "to"}))
        replace(tokens, i, 1, {"a", "person"}); // "opened by anyone other than …"
    if (at(tokens, i) == "or" && isOneOf(at(tokens, i + 1), {"anyone", "anybody"}) &&
        at(tokens, i + 2) == "else")
        replace(tokens, i + 1, 2, {"other", "people"});
}

// "speaks too fast for us to understand": so fast that we cannot. "neither does the switch": nor it either
void spellPrevented(Tokens& tokens, std::size_t i)
{
    // Pairs of object and subject form, since the "us" of "for us" becomes the "we" of the new
    // clause.
    static constexpr std::pair<std::string_view, std::string_view> doers[] = {
        {"me", "i"},      {"him", "he"},  {"her", "she"}, {"us", "we"},
        {"them", "they"}, {"you", "you"}, {"it", "it"}};
    const std::string how = at(tokens, i + 1);
    const auto known =
        std::ranges::find(doers, at(tokens, i + 3), [](const auto& pair) { return pair.first; });
    // Stays empty when the word at i + 3 is not in the table, and that bars the first rewrite
    // below.
    const std::string doer(known == std::end(doers) ? std::string_view() : known->second);
    const bool isWay = how.ends_with("ly") || isOneOf(how, {"fast", "late", "early", "far", "hard", "loud",
                                                            "low", "high", "softly", "long", "often"});
    // A word of a closed class before "too" is turned down: the "too" has to follow a deed.
    if (i > 1 && at(tokens, i) == "too" && isWay && closedClasses(tokens[i - 1].lower).empty()) {
        // One past reading of the verb is enough for "could", so "walked too slowly" gets it.
        const std::string can = std::ranges::any_of(readingsOf(tokens[i - 1].lower),
                                                    [](const auto& reading) {
                                                        return reading.wordClass == WordClass::Verb &&
                                                               reading.form == EnglishForm::Past;
                                                    })
                                    ? "could"
                                    : "can";
        // Five tokens, "too fast for us to", become "so fast that we can not"; the deed behind
        // them stays as it is.
        if (at(tokens, i + 2) == "for" && !doer.empty() && at(tokens, i + 4) == "to")
            return replace(tokens, i, 5, {"so", how, "that", doer, can, "not"});
        // No doer is named here, so the subject has to be said again. It runs from the start of
        // the part up to the verb.
        std::size_t first = i - 1; // "He walked too slowly to catch it": so slowly that he could not
        while (!beginsPart(tokens, first))
            --first;
        // One to three words before the verb, the last of them of an open class, are taken for a
        // subject that can be repeated.
        const bool isShort = i - 1 > first && i - 1 - first < 4 && closedClasses(tokens[i - 2].lower).empty();
        const bool isPronoun =
            i == first + 2 && isOneOf(at(tokens, first), {"i", "you", "he", "she", "it", "we", "they"});
        // Before "be" something is done to the subject, as in "too far to be seen", and the
        // wording stays.
        if (at(tokens, i + 2) != "to" || at(tokens, i + 3) == "be" || endsPart(tokens, i + 3) ||
            !(isShort || isPronoun))
            return;
        // A copy, because the edits below may move the tokens it is taken from.
        const Tokens subject(tokens.begin() + static_cast<std::ptrdiff_t>(first),
                             tokens.begin() + static_cast<std::ptrdiff_t>(i) - 1);
        replace(tokens, i, 3, {"so", how, "that", can, "not"});
        // "that" is at i + 2 now, so the subject goes in at i + 3: "he walked so slowly that he
        // could not catch it".
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 3, subject.begin(), subject.end());
        return;
    }
    const std::string helper = at(tokens, i + 1);
    if (!isOneOf(at(tokens, i), {"neither", "nor"}) ||
        !isOneOf(helper, {"do", "does", "did", "is", "are", "was", "were", "can", "could", "will", "would",
                          "has", "have", "had", "should"}) ||
        endsPart(tokens, i + 2) || isOneOf(at(tokens, i + 2), {"i", "you", "he", "she", "it", "we", "they"}))
        return;
    std::size_t end = i + 2;
    while (!endsPart(tokens, end))
        ++end;
    const bool isThing = isOneOf(at(tokens, i + 2), {"the", "a", "my", "your", "his", "her", "our", "their"});
    // Without a determiner behind these helpers, "neither" is itself the subject and no link to
    // the clause before.
    const bool isState = // "neither is correct", "if neither is specified"
        isOneOf(helper, {"is", "are", "was", "were", "has", "have", "had"}) && !isThing;
    const bool isSecond = beginsPart(tokens, i) || tokens[i - 1].lower == "and";
    // The subject must fill the rest of the part: determiner and noun end at i + 4, a single word
    // at i + 3. With more words, the denial could not simply be put at the end.
    if (end != i + (isThing ? 4 : 3) || isState || !isSecond) // "nor did he call": with a verb of its own
        return;
    // Copied for its place in the text, which the new tokens take over.
    const Token last = tokens[end - 1];
    if (beginsPart(tokens, i) && (i == 0 || tokens[i - 1].lower != ",")) { // "Neither does my wife."
        if (!isOneOf(helper, {"do", "does", "did"}))
            return;
        // The tail goes in first, as end was counted with "neither does" still in front. What
        // remains is "my wife does not do so".
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(end),
                      {{last.place, helper}, {last.place, "not"}, {last.place, "do"}, {last.place, "so"}});
        return leaveOut(tokens, i, 2);
    }
    // The same order of steps: "nor can his brother" first grows into "nor can his brother can not
    // either" and then loses its first two words.
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(end),
                  {{last.place, helper}, {last.place, "not"}, {last.place, "either"}});
    leaveOut(tokens, i, 2);
    // "nor" was also the link between the clauses, so behind a comma "and" takes over that part.
    // Where "and" stood before "neither", nothing is missing.
    if (i > 0 && tokens[i - 1].lower == ",") // "…, nor can his brother"
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i), {last.place, "and"});
}

// "Not a single ticket was left", "No seats are left": there are none.
void findNothingLeft(Tokens& tokens, std::size_t i)
{
    // At least three tokens must come before "left": the denial, a noun and the verb.
    if (at(tokens, i) != "left" || !endsPart(tokens, i + 1) || i < 3 ||
        !isOneOf(at(tokens, i - 1), {"is", "are", "was", "were"}))
        return;
    // Goes back from the word before the verb, to i - 5 at the farthest, which is just enough for
    // the four words of "not a single ticket".
    std::size_t first = i - 2;
    while (first > 0 && tokens[first - 1].isWord && i - first < 5)
        --first;
    // How many words the denial takes up: 1 for "no", 3 for "not a single", and 0 when there is
    // none.
    const std::size_t count = at(tokens, first) == "no"                                         ? 1
                              : at(tokens, first) == "not" && at(tokens, first + 2) == "single" ? 3
                                                                                                : 0;
    if (!count || !beginsPart(tokens, first))
        return;
    const std::string is = at(tokens, i - 1);
    // The later word goes first, so that first still fits: "no seats are left" loses "are" and
    // then becomes "there are no seats left".
    leaveOut(tokens, i - 1, 1);
    replace(tokens, first, count, {"there", is, "no"});
}

// "It was not the driver but the passenger who called", "Not the price but the quality matters": the
// passenger called, not the driver.
void putDoerBeforeDenied(Tokens& tokens, std::size_t i)
{
    const bool isCleft = at(tokens, i) == "it" && isOneOf(at(tokens, i + 1), {"is", "was"});
    const std::size_t denial = isCleft ? i + 2 : i;
    // One of these determiners or pronouns is taken as the start of a thing. The parameter hides
    // the function of the same name, hence the qualified call.
    const auto isThing = [&](std::size_t at) {
        return isOneOf(translation::at(tokens, at),
                       {"the", "a", "an", "my", "your", "his", "her", "our", "their", "this", "that", "me",
                        "him", "us", "them", "you"});
    };
    if (!beginsPart(tokens, i) || at(tokens, denial) != "not" || !isThing(denial + 1))
        return;
    // Starts two places on, since the word right behind "not" begins the denied thing.
    std::size_t but = denial + 2;
    while (!endsPart(tokens, but) && tokens[but].lower != "but")
        ++but;
    if (at(tokens, but) != "but" || !isThing(but + 1))
        return;
    std::size_t joint = but + 2;
    while (!endsPart(tokens, joint) && !isOneOf(tokens[joint].lower, {"who", "that", "which"}))
        ++joint;
    // With a subject of its own behind "who" or "that", the thing named is not the doer, as in
    // "the passenger that he saw", and the sentence is left alone.
    const bool hasDoer =
        isThing(joint + 1) || isOneOf(at(tokens, joint + 1), {"i", "he", "she", "we", "they", "it"});
    if (!isCleft || endsPart(tokens, joint) || hasDoer)
        return;
    if (at(tokens, joint) != "who") { // "It is not the price but the quality that matters": what matters
        tokens[joint].lower = "what";
        std::size_t end = joint;
        while (!endsPart(tokens, end))
            ++end;
        // Dropping "it" moves joint and end down by one, hence the two - 1 below. "it is not the
        // price but the quality that matters" has joint 8 and end 10, and becomes "what matters is
        // not the price but the quality".
        leaveOut(tokens, i, 1);
        std::rotate(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                    tokens.begin() + static_cast<std::ptrdiff_t>(joint - 1),
                    tokens.begin() + static_cast<std::ptrdiff_t>(end - 1));
        return;
    }
    // Made from the "but" token, so that the comma keeps a place in the text.
    Token comma = tokens[but];
    comma.lower = ",";
    comma.isWord = false;
    tokens[joint] = comma;
    tokens[but] = comma;
    const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<std::ptrdiff_t>(at); };
    // not the driver , the passenger , called: the passenger , not the driver , called
    std::rotate(place(denial), place(but + 1), place(joint));
    // With "not" at 2, but 5 and joint 8, the first rotation has given "the passenger not the
    // driver , ,". "the passenger" has 8 - 5 - 1 = 2 words, so the second rotation takes the comma
    // from 7 to 4, in front of "not".
    const std::size_t length = joint - but - 1;
    std::rotate(place(denial + length), place(joint - 1), place(joint));
    // "it was" goes last, as the positions above were counted with it in front.
    leaveOut(tokens, i, denial - i);
}

// The end of the list counts as the end of a clause, so a caller may ask about the position behind
// the last word. A coordinator does not end one.
bool endsClause(const Words& words, std::size_t i)
{
    return i >= words.size() || words[i].tag == Tag::Punctuation || words[i].tag == Tag::Subordinator;
}

// Goes by the tag alone, so a "be" or "have" counts whether or not another verb follows.
bool isHelper(const EnglishWord& word)
{
    return word.tag == Tag::Do || word.tag == Tag::Modal || word.tag == Tag::Be || word.tag == Tag::Have;
}

// Behind the subject that begins here; `i` itself when none does.
std::size_t behindSubject(const Words& words, std::size_t i)
{
    if (i < words.size() && words[i].tag == Tag::Pronoun)
        return i + 1;
    // Determiners and adjectives are passed, and then a noun must follow. Just one noun is taken,
    // and when there is none the unchanged i tells the caller so.
    std::size_t end = i;
    while (end < words.size() && (words[end].tag == Tag::Determiner || words[end].tag == Tag::Adjective))
        ++end;
    return end < words.size() && words[end].tag == Tag::Noun ? end + 1 : i;
}

// "nor does he smoke", "At no time did the driver stop": what the helping verb before its subject helps
void findTurnedVerbs(Words& words, const Lexicon& lexicon)
{
    // In a question the helper stands before its subject anyway, so its place says nothing about a
    // denial.
    if (words.empty() || words.back().lemma == "?")
        return;
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (words[i].tag != Tag::Do ||
            !isOneOf(words[i - 1].lemma, {"nor", "neither", "never", "rarely", "seldom", "nowhere", "hardly",
                                          "at no time", "in no way", "under no circumstances"}))
            continue;
        const std::size_t verb = behindSubject(words, i + 1);
        // In "at no time did the driver stop", with "at no time" as one entry, did is at 1, the
        // subject ends at 3 and verb is 4. A "stop" tagged as a noun there must be the deed. Words
        // with a fixed text are not touched.
        if (verb > i + 1 && verb < words.size() && words[verb].tag == Tag::Noun && words[verb].fixed.empty())
            becomesVerb(words[verb], lexicon);
    }
}

// "Rarely does he call" says that he rarely calls, and asks nothing. "Nowhere did he say that": not anywhere
void putDenialBehindSubject(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 3 < words.size() && words.back().lemma != "?"; ++i) {
        const bool isNowhere = words[i].lemma == "nowhere";
        // The adverb must open its clause or follow a coordinator; elsewhere it is not in front of
        // a turned helper.
        if (!(isNowhere || isOneOf(words[i].lemma, {"rarely", "seldom"})) || !isHelper(words[i + 1]) ||
            (i > 0 && !endsClause(words, i - 1) && words[i - 1].tag != Tag::Coordinator))
            continue;
        const std::size_t verb = behindSubject(words, i + 2);
        // verb == i + 2 is how behindSubject answers that no subject begins there.
        if (verb == i + 2 || verb >= words.size())
            continue;
        const auto first = words.begin() + static_cast<std::ptrdiff_t>(i);
        // [rarely] [does] [he] call: [he] [does] [rarely] call
        std::rotate(first, first + 2, words.begin() + static_cast<std::ptrdiff_t>(verb));
        // The rotation has put both words behind the subject with the adverb first. The swap sets
        // the helper before it, where the lines below look for them.
        std::swap(words[verb - 2], words[verb - 1]);
        EnglishWord& helper = words[verb - 2];
        if (isNowhere) {
            // Copied before "not" overwrites its place, so that the new word keeps the surface and
            // number of "nowhere".
            EnglishWord anywhere = words[verb - 1];
            words[verb - 1].tag = Tag::Not;
            words[verb - 1].lemma = "not";
            words[verb - 1].choices.clear();
            anywhere.tag = Tag::Adverb;
            anywhere.lemma = "anywhere";
            anywhere.choices = choicesAs(WordClass::Adverb, "anywhere", lexicon);
            std::size_t end = verb;
            while (!endsClause(words, end))
                ++end;
            // Goes to the end of the clause: "he did not say that anywhere". The reference helper
            // must not be used after this insert.
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(end), std::move(anywhere));
        } else if (helper.tag == Tag::Do && words[verb].tag == Tag::Verb) {
            // The "do" that is dropped carried the tense, so the verb takes it over: "rarely did
            // he call" gives "he rarely called". Helpers such as "can" stay.
            words[verb].form = helper.form == EnglishForm::Past ? EnglishForm::Past : EnglishForm::Base;
            leaveOut(words, verb - 2);
        }
        // One such denial is handled in a sentence, the first that fits.
        return;
    }
}

// "does not cover scratches or stains": behind "does not cover", no "stains" is a verb.
void findThingsInRows(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        EnglishWord& word = words[i + 1];
        // Told by the surface, because these words count whatever they were tagged as, unless they
        // are nouns already.
        const bool isWorn =
            isOneOf(asciiLower(word.surface), {"clothing", "clothes"}); // "hair or clothing near"
        if (words[i].tag != Tag::Coordinator || words[i - 1].tag != Tag::Noun ||
            !(isWorn || (word.tag == Tag::Verb && word.form == EnglishForm::S)) || word.tag == Tag::Noun)
            continue;
        // Punctuation stands in for the end of the list.
        const Tag next = i + 2 < words.size() ? words[i + 2].tag : Tag::Punctuation;
        // The word has to close its clause, since a verb could have more behind it. After "or", a
        // preposition, an adverb or a pronoun may still follow.
        if (!isWorn && !endsClause(words, i + 2) && // "does not start and causes trouble"
            (words[i].lemma != "or" ||
             (next != Tag::Preposition && next != Tag::Adverb && next != Tag::Pronoun)))
            continue;
        // Goes back to the verb of the clause, but not past a relative word or the end of another
        // clause.
        std::size_t verb = i - 1;
        while (verb > 0 && !isFinite(words[verb]) && words[verb].tag != Tag::Relative &&
               !endsClause(words, verb))
            --verb;
        // Behind a helper, "not" or "to" a verb is in base form, and a second verb joined to it
        // would be so too. An -s form there is a thing: "stains" behind "does not cover scratches
        // or".
        const bool isHelped =
            verb > 0 && words[verb].tag == Tag::Verb && words[verb].form == EnglishForm::Base &&
            (isHelper(words[verb - 1]) || words[verb - 1].tag == Tag::Not || words[verb - 1].tag == Tag::To);
        std::vector<Choice> things =
            choicesAs(WordClass::Noun, isWorn ? asciiLower(word.surface) : word.lemma, lexicon);
        // Without a noun in the lexicon the old reading stays.
        if ((isHelped || isWorn) && !things.empty()) {
            word.tag = Tag::Noun;
            word.choices = std::move(things);
        }
    }
}

// "never smokes or drinks", "is not allowed to smoke": deeds, no things
void findDeniedDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& word = words[i];
        if (word.tag != Tag::Noun || !word.fixed.empty())
            continue;
        // The first deed must have the same -s form and stand right behind the adverb: never,
        // smokes, or, drinks.
        const bool isSecond =
            i > 2 && words[i - 1].lemma == "or" && words[i - 2].tag == Tag::Verb &&
            words[i - 2].form == EnglishForm::S && word.form == EnglishForm::S && endsClause(words, i + 1) &&
            isOneOf(words[i - 3].lemma, {"never", "seldom", "rarely", "hardly", "hardly ever"});
        // No "not" is asked for, so "is allowed to smoke" is changed as well. With a noun behind
        // it, the word is left alone.
        const bool isForbidden =
            i > 2 && words[i - 1].tag == Tag::To && words[i - 2].tag == Tag::Participle &&
            isOneOf(words[i - 2].lemma, {"allow", "permit", "forbid", "ask", "require"}) &&
            word.form == EnglishForm::Base && words[i + 1].tag != Tag::Noun;
        if (isSecond)
            becomesFormOf(word, EnglishForm::S, Tag::Verb, lexicon);
        else if (isForbidden)
            becomesVerb(word, lexicon);
    }
}

// "where it can get wet or too hot": can get too hot
void repeatBecoming(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        const EnglishWord& state = words[i];
        // "get wet" may be one entry, or the adjective follows "get" or "become" as a word of its
        // own; both are taken.
        const bool isOne = state.tag == Tag::Verb && state.lemma.starts_with("get "); // "get wet"
        const bool isAlone = state.tag == Tag::Adjective && words[i - 1].tag == Tag::Verb &&
                             isOneOf(words[i - 1].lemma, {"get", "become"});
        // Behind the coordinator there may be just an adverb and an adjective up to the end of the
        // clause, which shows that the verb is missing there.
        if ((!isOne && !isAlone) || words[i + 1].tag != Tag::Coordinator || words[i + 2].tag != Tag::Adverb ||
            words[i + 3].tag != Tag::Adjective || !endsClause(words, i + 4))
            continue;
        EnglishWord verb = isOne ? state : words[i - 1];
        if (isOne) {
            // The joined entry holds the first state too, so it is cut back to a plain "get"
            // before it is repeated.
            verb.lemma = "get";
            verb.choices = choicesAs(WordClass::Verb, "get", lexicon);
        }
        // Goes back over helpers and "not", so that the second state gets the same ones as the
        // first.
        std::size_t first = isOne ? i : i - 1; // with what helps it
        while (first > 0 && (isHelper(words[first - 1]) || words[first - 1].tag == Tag::Not))
            --first;
        // A list of its own, because a vector must not insert a range of its own elements into
        // itself.
        Words repeated(words.begin() + static_cast<std::ptrdiff_t>(first),
                       words.begin() + static_cast<std::ptrdiff_t>(isOne ? i : i - 1));
        repeated.push_back(std::move(verb));
        // "it can get wet or too hot" has "get wet" at 2, so "can get" goes in at 4: "it can get
        // wet or can get too hot".
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 2, repeated.begin(), repeated.end());
        // Jumps over the inserted words, so that the loop does not meet its own work again.
        i += repeated.size() + 2;
    }
}

// "are not rich and live here", "are not open on Mondays and close early": what they do
void findDeedsBehindStates(Words& words, const Lexicon& lexicon)
{
    const auto denial =
        std::ranges::find_if(words, [](const EnglishWord& word) { return word.tag == Tag::Not; });
    // Works from the first "not" of the sentence, and just when that stands right behind "be".
    if (denial == words.end() || denial == words.begin() || (denial - 1)->tag != Tag::Be)
        return;
    for (auto word = denial + 2; word != words.end() && word + 2 < words.end(); ++word) {
        const EnglishWord& next = *(word + 1);
        const bool mayBeDeed =
            (word->tag == Tag::Adjective && word->form == EnglishForm::Base &&
             isOneOf(word->lemma, {"live", "close", "open", "own"})) ||
            (word->lemma == "like" && word->tag == Tag::Preposition && next.tag == Tag::Noun);
        // What follows must suit a deed: "early" does in "and close early.", while in "and open."
        // the word stays an adjective.
        const bool goesOn = next.tag == Tag::Preposition || next.tag == Tag::Number ||
                            next.tag == Tag::Noun || next.tag == Tag::Determiner ||
                            isOneOf(next.lemma, {"early", "late"});
        if ((word - 1)->lemma == "and" && mayBeDeed && goesOn)
            becomesVerb(*word, lexicon);
    }
}

// "Do not bend, fold or staple": all that one must not do
void findForbiddenRows(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        // Begins at a denied verb with a comma behind it; its right tag sets the pattern for the
        // rest of the row.
        if (words[i].tag != Tag::Verb || words[i - 1].tag != Tag::Not || words[i + 1].lemma != ",")
            continue;
        std::size_t end = i + 2; // deeds and what stands between them, by turns
        // In "do not bend , fold or staple ." i is 2, end starts at 4, and the "or" at 5 takes it
        // on to 6.
        while (end + 1 < words.size() &&
               (words[end + 1].lemma == "," || words[end + 1].tag == Tag::Coordinator))
            end += 2;
        // The steps of two may have gone past the last word, so that is checked before a word is
        // read. A coordinator must come before the last deed; commas alone make no such row.
        if (end >= words.size() || words[end - 1].tag != Tag::Coordinator || !endsClause(words, end + 1))
            continue;
        // Steps over the commas and the coordinator. Words already tagged as verbs are not
        // changed.
        for (std::size_t next = i + 2; next <= end; next += 2)
            if (words[next].tag == Tag::Noun || words[next].tag == Tag::Adjective)
                becomesVerb(words[next], lexicon);
    }
}

// "a value of none", "not that cheap": so cheap. "I do not really like it"
void findSmallWords(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        if (words[i].lemma == "none" && i > 1 && words[i - 1].lemma == "of" &&
            isOneOf(words[i - 2].lemma, {"value", "setting", "default", "argument", "option", "type"})) {
            // As a setting, "none" is a value to be quoted and no count of things, so it gets a
            // fixed Japanese text in brackets.
            words[i].fixed = Pieces(u"「なし」", words[i].number);
            words[i].tag = Tag::Fixed;
            words[i].lemma = "absence";
        }
        if (words[i].tag != Tag::Not)
            continue;
        std::size_t next = i + 1;
        if (words[i - 1].tag == Tag::Be) {
            // Steps over "all" in "is not all that cheap"; it is dropped below, once the rest
            // fits.
            next += words[next].lemma == "all" ? 1 : 0;
            // The word behind "that" must close the clause and have an adjective reading, or else
            // "that" points to something and means no degree.
            if (next + 2 < words.size() && words[next].lemma == "that" && endsClause(words, next + 2) &&
                !choicesAs(WordClass::Adjective, asciiLower(words[next + 1].surface), lexicon).empty()) {
                becomes(words[next + 1], Tag::Adjective, WordClass::Adjective, lexicon);
                words[next].tag = Tag::Adverb;
                words[next].lemma = "so";
                words[next].choices = choicesAs(WordClass::Adverb, "so", lexicon);
                // next - i - 1 is 1 when "all" was stepped over and 0 otherwise. This comes last
                // because it shifts the words changed above.
                leaveOut(words, i + 1, next - i - 1);
            }
            continue;
        }
        while (next + 1 < words.size() && words[next].tag == Tag::Adverb)
            ++next;
        // next > i + 1 asks for at least one adverb in between, such as "really"; a "like" right
        // behind "not" is not handled here.
        if (words[next].lemma == "like" && words[next].tag == Tag::Preposition && next > i + 1 &&
            isHelper(words[i - 1]))
            becomesVerb(words[next], lexicon);
    }
}

} // namespace

void spellDenials(Tokens& tokens)
{
    // The size is read anew in each round, since the passes make the list longer or shorter. They
    // get i by value, so the loop goes on by one whatever they did, and each pass sees the token
    // that stands at i by then.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        // Comes first, because signs around a "not" would keep the patterns below from matching.
        readStressedDenials(tokens, i);
        findAbsences(tokens, i);
        findNothingLeft(tokens, i);
        putDoerBeforeDenied(tokens, i);
        putDeniedDeedFirst(tokens, i);
        findSmallDenials(tokens, i);
        findStatesOfMessages(tokens, i);
        spellOthers(tokens, i);
        spellPrevented(tokens, i);
        // Comes after spellPrevented, which handles a "nor" with a helper behind it; this one is
        // for a "nor" with the deed itself behind it.
        repeatHelperBehindNor(tokens, i);
    }
}

void reviewDenials(Words& words, const Lexicon& lexicon)
{
    // Has to run before putDenialBehindSubject. It knows the deed by the "rarely" that still
    // stands before "does", and the next pass drops that "does" just when the deed is tagged as a
    // verb.
    findTurnedVerbs(words, lexicon);
    putDenialBehindSubject(words, lexicon);
    findThingsInRows(words, lexicon);
    findDeniedDeeds(words, lexicon);
    repeatBecoming(words, lexicon);
    findDeedsBehindStates(words, lexicon);
    findForbiddenRows(words, lexicon);
    findSmallWords(words, lexicon);
}

} // namespace translation
