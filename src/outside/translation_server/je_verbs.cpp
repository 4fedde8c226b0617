// English verb phrases, nouns with their articles, and prepositions.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/je_names.h"
#include "outside/translation_server/je_relations.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

namespace translation::je {

namespace {

// Turns analysed Japanese words into English verb phrases and noun phrases. verbPhrase settles the
// main verb and hands it to a VerbChain with a copy of the ending; the constructor wraps helpers
// round the verb from the inside out, then inForm gives the outermost word its tense, person and
// negation and sets the rest behind it. The steps share one Ending and switch off flags they have
// dealt with, so their order shapes the result. On the noun side, whole joins article, modifiers
// and core, and asObject builds on it to put pronouns into their object form.
Text wide(std::string_view ascii)
{
    return platform::fromUtf8(ascii);
}

} // namespace

bool hasPreposition(std::string_view words)
{
    // Each entry ends in a space, so "in May" matches but "into May" and a lone "in" do not.
    for (const std::string_view start :
         {"after ", "before ", "during ", "in ", "on ", "at ", "as ", "without ", "out of ", "under ", "by ",
          "for ", "within ", "inside ", "outside ", "while "})
        if (words.starts_with(start))
            return true;
    return false;
}

namespace {

std::string beForm(bool past, Person person)
{
    if (past)
        return person == Person::Plural ? "were" : "was";
    // Whatever is not First, Third or Base falls through to "are".
    return person == Person::First   ? "am"
           : person == Person::Third ? "is"
           : person == Person::Base  ? "be"
                                     : "are";
}

// The verb with its helpers, from the last to the first: each tells the form of the one behind it.
class VerbChain
{
public:
    VerbChain(std::string verb, const Ending& ending, const Style& style)
        : verb(std::move(verb)), ending(ending), style(style)
    {
        // In this body a bare "ending" is the caller's unchanged value; "this->ending" is the copy
        // that the steps below rewrite.
        isNoLonger = this->ending.ceases && this->ending.negative;
        if (isNoLonger) { // 読めなくなった: one can read it no longer
            // The denial is said by "no longer" in inForm, so "not" must not appear as well.
            this->ending.negative = false;
            // The change is past but its result is present, "can no longer read", unless another
            // clause is joined on.
            this->ending.past = ending.past && !ending.joint.empty();
        }
        // Innermost helper first: a passive perfect "read" becomes "be" + "read", then "have" +
        // "been", "read". Another order would nest the helpers wrongly.
        addVoice();
        addAspect();
        addWishes();
        if (ending.aboutTo && !ending.expected)
            wrap("be", "about to");
        // Set only after the wraps, which test past to add "have"; earlier, a reported "might
        // arrive" would turn into "might have arrived".
        this->ending.past = this->ending.past || ending.reported; // "he said that he was tired"
    }

    // Call this once per chain: it clears the negative that "hardly" depends on, so a second call
    // would lose the word.
    std::vector<std::string> inForm(ClauseForm form, Person person)
    {
        const bool isHardly = ending.hardly && ending.negative;
        // "hardly" already denies, so the negative goes before firstWords can make "could not
        // hardly".
        ending.negative = ending.negative && !isHardly;
        std::vector<std::string> first = firstWords(form, person);
        if (isHardly) // "could hardly sleep"
            first.insert(first.size() < 2 && rest.empty() ? first.begin() : first.begin() + 1, "hardly");
        if (ending.just)
            first.insert(first[0] == verb || rest.empty() ? first.begin() : first.begin() + 1, "just");
        // Goes before a lone verb, "also prints", but behind a helper or "be", "is also".
        if (ending.also && !ending.negative && !ending.question &&
            form == ClauseForm::Finite) // "can also print"
            first.insert(verb != "be" && (first[0] == verb || (first.size() < 2 && rest.empty()))
                             ? first.begin()
                             : first.begin() + 1,
                         "also");
        if (isNoLonger) {
            // A verb such as "be open" arrives as the single string "is open"; it is split so that
            // the words come out as "is no longer open".
            const std::size_t helper = first[0].find(' ');
            if (isOneOf(first[0].substr(0, helper), {"is", "are", "am", "was", "were"}) &&
                helper != std::string::npos) { // "is open"
                first.insert(first.begin() + 1, first[0].substr(helper + 1));
                first[0].erase(helper);
            }
            // With a helper or "be" the words go second, "can no longer read"; a lone verb has
            // them in front, "no longer works".
            const bool isHelped = first.size() > 1 || !rest.empty() || verb == "be";
            first.insert(first.begin() + (isHelped ? 1 : 0), "no longer");
        }
        first.insert(first.end(), rest.begin(), rest.end());
        return first;
    }

private:
    void addVoice()
    {
        // "The book is easy to read" keeps the active verb; a passive here would give "easy to be
        // read".
        const bool isEase = ending.easyTo || ending.hardTo;        // "easy to read", though the book is read
        if (ending.passive && !isEase && !verb.starts_with("be ")) // "be confirmed" says it already
            wrap("be", EnglishForm::Participle);
        if (ending.ongoing && !verb.starts_with("be ")) { // "is being prepared"
            // After the passive, "prepare" is "be" + "prepared"; this makes it "be" + "being",
            // "prepared".
            wrap("be", EnglishForm::Ing);
            ending.progressive = false; // "has been raining"
        }
        if (ending.shall && ending.potential) // 変更できるものとし
            ending.shall = false;
        if (ending.deemed) {
            // The past belongs to the deemed act, not to the deeming: "receive" gives "is deemed
            // to have received". The negative likewise moves behind "deemed", and both flags are
            // cleared so that "is" stays present and affirmative.
            if (ending.past)
                wrap("have", EnglishForm::Participle);
            wrap("be", std::exchange(ending.negative, false) ? "deemed not to" : "deemed to");
            ending.past = ending.perfect = ending.progressive = false;
        }
    }

    void addAspect()
    {
        // modal picks "may" before "can", and "may not use" would sound like a ban; wrapping the
        // ability first gives "may not be able to use".
        if (ending.may && ending.potential && ending.negative) { // 利用できないことがある: no ban
            wrap("be", "able to");
            ending.potential = false;
        }
        if ((ending.perhaps || ending.probably || ending.unreal) &&
            ending.past) { // 届いたかもしれない: "might have arrived"
            // An unreal ending keeps its potential, because modal turns it into "could": "could
            // have gone".
            if (!ending.unreal && std::exchange(ending.potential, false))
                wrap("be", "able to");
            wrap("have", EnglishForm::Participle);
            ending.perfect = ending.progressive = ending.past = false;
        }
        // "can" has no participle, so the ability becomes "have not been able to confirm".
        if (ending.perfect && ending.potential) { // まだ確認できておりません
            wrap("be", "able to");
            ending.potential = false;
        }
        if (ending.should && ending.past && !ending.perfect) { // 中止すべきであった
            wrap("have", EnglishForm::Participle);
            ending.past = false;
        }
        // Wrapped before "have" to get "has not finished eating"; the exchange stops the later
        // step from adding "finish" again.
        if (ending.perfect && std::exchange(ending.finishes, false)) // まだ食べ終わっていない
            wrap("finish", EnglishForm::Ing);
        // If another helper verb is still to come, progress waits for it, so that the helper and
        // not the main verb carries it.
        if (ending.perfect)
            wrap("have", EnglishForm::Participle);
        else if (!ending.tries && !ending.finishes && !ending.starts && !ending.continues && !ending.planned)
            tellProgress();
        if (ending.easyTo || ending.hardTo)
            wrap("be", ending.easyTo ? "easy to" : "hard to");
        // Pushed to the back, while later wraps insert at the front, so it stays behind the verb:
        // "will break easily".
        if (ending.easily)
            rest.push_back("easily");
        if (ending.tries)
            wrap("try", "to");
        if (ending.finishes)
            wrap("finish", EnglishForm::Ing);
        if (ending.continues)
            wrap("keep", EnglishForm::Ing);
        if (ending.starts)
            wrap("start", EnglishForm::Ing);
        if (ending.tries || ending.finishes || ending.starts)
            tellProgress(); // 降り始めている: it has started
    }

    // している, as the user wants it
    void tellProgress()
    {
        // Left plain for "be", lasting verbs, wishes and abilities: "knows", not "is knowing".
        if (!ending.progressive || ending.desire || ending.potential || verb == "be" ||
            verb.starts_with("be ") || // 使えていた
            style.progressive == 1 || isLasting(verb))
            return;
        // Style 3 says "has done", other values except 1 say "is doing". Setting perfect lets
        // firstWords treat "have" as a helper.
        ending.perfect = style.progressive == 3; // "has not done", not "does not have done"
        wrap(ending.perfect ? "have" : "be", ending.perfect ? EnglishForm::Participle : EnglishForm::Ing);
    }

    // "want to", "plan to", "need to"
    void addWishes()
    {
        // Only a plain present wish becomes "would like to"; a past, denied or asked one falls
        // back to "want to".
        wantsPolitely = ending.desire && ending.polite && !ending.past && !ending.negative &&
                        !ending.question && !ending.planned && !ending.need && !ending.must;
        if (ending.desire && std::exchange(ending.potential, false)) // 弾けるようになりたい
            wrap("be", "able to");
        if (ending.desire)
            wrap(wantsPolitely ? "like" : "want", "to");
        if (ending.planned && (ending.passive || verb == "be")) // a thing has no plans
            wrap("be", "scheduled to");
        else if (ending.planned)
            wrap("plan", "to"), tellProgress();
        // With aboutTo this gives "is likely to fall", or "was about to fall" in the past; without
        // it, "is expected to".
        if (ending.expected) // 来る見込みだ, 間に合いそうだ, 倒れそうだった
            wrap("be", !ending.aboutTo ? "expected to" : ending.past ? "about to" : "likely to");
        if (ending.need)
            wrap("need", "to");
        // "must" has no past, so "had to" replaces it. The other modal flags are cleared because
        // modal would otherwise return a helper and hide the past tense.
        if (ending.must && ending.past && !ending.negative) {
            wrap("have", "to");
            ending.must = ending.should = ending.may = ending.perhaps = ending.probably = ending.shall =
                ending.potential = ending.volitional = false;
        }
    }

    void wrap(std::string helper, EnglishForm formOfVerb)
    {
        // The old verb gets its final form here and moves to the front of rest. For "go" and
        // "want" "to", rest becomes "to", "go" and verb becomes "want".
        rest.insert(rest.begin(), inflect(verb, WordClass::Verb, formOfVerb));
        verb = std::move(helper);
    }
    void wrap(std::string helper, std::string link) // "want" "to"
    {
        wrap(std::move(helper), EnglishForm::Base);
        rest.insert(rest.begin(), std::move(link));
    }

    std::string modal() const
    {
        // English allows one modal, so the first match wins and the flags below it go unsaid: must
        // with potential gives just "must".
        return wantsPolitely                       ? "would"
               : ending.must                       ? "must"
               : ending.should                     ? "should"
               : ending.may                        ? "may"
               : ending.perhaps && ending.probably ? "would probably"
               : ending.perhaps                    ? "might"
               : ending.unreal                     ? (ending.potential ? "could" : "would")
               : ending.probably                   ? (ending.reported ? "would probably" : "will probably")
               : ending.shall                      ? "shall"
               : ending.potential                  ? (ending.past ? "could" : "can")
               : ending.volitional                 ? (ending.question && ending.together ? "shall"
                                                      : ending.reported                  ? "would"
                                                                                         : "will")
                                                   : "";
    }

    // "know", which nobody is doing just now
    static bool isLasting(std::string_view verb)
    {
        return isOneOf(verb,
                       {"know",     "understand", "believe", "think",    "like",   "love",      "hate",
                        "want",     "need",       "have",    "own",      "belong", "belong to", "contain",
                        "include",  "consist of", "mean",    "resemble", "differ", "seem",      "cost",
                        "remember", "hope",       "wish",    "exist",    "desire"});
    }

    std::string denied(const std::string& helper) const
    {
        if (!ending.negative)
            return helper;
        if (helper == "can" && !style.shortNegations && !ending.question)
            return "cannot";
        // Helper and "not" stay in one string, so a word that inForm inserts at the second place
        // lands behind "not".
        if (!style.shortNegations ||
            isOneOf(helper, {"am", "may", "might", "shall", "will probably", "would probably"}))
            return helper + " not";
        return helper == "can" ? "can't" : helper == "will" ? "won't" : helper + "n't";
    }

    std::vector<std::string> firstWords(ClauseForm form, Person person) const
    {
        const bool isThird = person == Person::Third && !verb.starts_with("would "),
                   isBe = verb == "be" || verb.starts_with("be ");
        const std::string helper = ending.past ? "did" : isThird ? "does" : "do";
        // These forms carry no tense, person or modal; a negative simply stands in front: "not",
        // "to go".
        if (form == ClauseForm::Infinitive || form == ClauseForm::Gerund) {
            std::string first = form == ClauseForm::Infinitive
                                    ? "to " + verb
                                    : inflect(verb, WordClass::Verb, EnglishForm::Ing);
            return ending.negative ? std::vector<std::string>{"not", std::move(first)}
                                   : std::vector<std::string>{std::move(first)};
        }
        if (form == ClauseForm::Imperative) {
            const std::string whole = (ending.causative ? "let me " : "") + verb; // 撮らせてください
            return {(ending.negative ? (style.shortNegations ? "don't " : "do not ") : "") + whole};
        }
        if (const std::string helped = modal(); !helped.empty())
            return {denied(helped), verb};
        // Here "have" is a helper and takes the denial itself: "has not eaten", not "does not have
        // eaten".
        if (ending.perfect && verb == "have") {
            const std::string have = ending.past ? "had" : isThird ? "has" : "have";
            return {ending.negative && ending.ever ? have + " never" : denied(have)};
        }
        if (isBe && person == Person::Base && !ending.past && ending.negative)
            return {denied("do"), verb};
        // Only the form of "be" is denied; what follows it is glued back on, so "be open" gives
        // "is not open". A supposed past says "were" even for one person.
        if (isBe)
            return {denied(beForm(ending.past, ending.supposed ? Person::Plural : person)) + verb.substr(2)};
        if (ending.negative)
            return {denied(helper), verb};
        // The helper carries tense and person, so the verb stays in its base form.
        if (ending.question && form == ClauseForm::Finite && !ending.perfect) // "did you buy"
            return {helper, verb};
        return {ending.past ? inflect(verb, WordClass::Verb, EnglishForm::Past)
                : isThird   ? inflect(verb, WordClass::Verb, EnglishForm::S)
                            : verb};
    }

    // The outermost word so far, still uninflected; rest holds the finished words behind it.
    std::string verb;
    Ending ending;
    bool isNoLonger = false;
    bool wantsPolitely = false; // したいと思います: "would like to"
    // Held by reference, so the Style must outlive the chain.
    const Style& style;
    std::vector<std::string> rest;
};

} // namespace

English Grammar::textOf(const JapaneseWord& word) const
{
    if (word.part == Part::Fixed) {
        English result;
        for (const Piece& piece : word.fixed.list)
            result.pieces.add(piece.text, piece.word);
        return result;
    }
    const std::string lemma = lemmaOf(word);
    // A name whose reading differs from its spelling is romanized even when the style leaves
    // unknown words in Japanese.
    const bool isFamilyName = word.name && !word.reading.empty() && word.reading != word.surface; // 鈴木
    const Text original =
        style.romanizeUnknown || isFamilyName ? romanized(word.reading, word.name) : word.surface;
    const English text(lemma.empty() ? original : wide(lemma), word.number);
    return word.most ? superlative(text) : text;
}

English Grammar::verbPhrase(const JapaneseWord& predicate, Ending ending, Person person, ClauseForm form,
                            const English& complement) const
{
    const bool isBe = !complement.empty() || predicate.part != Part::Verb;
    std::string verb = isBe ? "be" : lemmaOf(predicate);
    // Without an English lemma the Japanese spelling itself goes through the chain as the verb.
    if (verb.empty())
        verb = platform::toUtf8(predicate.surface);
    // Politeness would bring in "would like to", which has no place in these forms.
    if (form != ClauseForm::Finite)
        ending.polite = false;
    if (form == ClauseForm::Imperative || form == ClauseForm::Gerund) // 食べていてください, 見ているうちに
        ending.progressive = false;
    if (verb == "can") {
        verb = "do";
        ending.potential = true;
    }
    // "can swim" becomes "swim" plus the potential flag, so that past and negative work: "could
    // not swim".
    if (verb.starts_with("can ")) {
        verb.erase(0, 4);
        ending.potential = true;
    }
    English phrase;
    for (const std::string& part : VerbChain(std::move(verb), ending, style).inForm(form, person))
        phrase.say(wide(part), predicate.number);
    return phrase.say(complement);
}

English Grammar::whole(const Nominal& noun, bool indefinite) const
{
    const std::string said = platform::toUtf8(noun.core.pieces.text());
    if (isOneOf(said, {"something", "anything", "someone", "nothing",
                       "somewhere"})) // 何か冷たいもの: "something cold"
        return English(noun.core).say(noun.before).say(noun.behind);
    if (noun.before.pieces.text() == u"such" && noun.head && !noun.bare && !noun.plural) { // "such a thing"
        Nominal any = noun;
        // The article is chosen as if "such" were absent and the noun new; only "a" or "an" is
        // kept, so "the" never follows "such".
        any.before = {}, any.determined = false, any.isNew = true;
        const English one = article(any, true);
        return English(noun.before)
            .say(isOneOf(platform::toUtf8(one.pieces.text()), {"a", "an"}) ? one : English())
            .say(noun.core)
            .say(noun.behind);
    }
    return English(article(noun, indefinite)).say(noun.before).say(noun.core).say(noun.behind);
}

// "to him", "for my friend"
English Grammar::asObject(const Nominal& noun, bool indefinite) const
{
    const Text said = noun.core.pieces.text();
    // A lone pronoun takes no article; the head must exist because its number is passed on.
    if (isPersonalPronoun(said) && noun.before.empty() && noun.head) // 落ち込む彼に: "him, who …"
        return English(objectOf(said), noun.head->number).say(noun.behind);
    English phrase = whole(noun, indefinite);
    const Text first = said.substr(0, said.find(u' '));
    const bool isRow = said.starts_with(first + u" or ") || said.starts_with(first + u" and ");
    // "we or the agent" becomes "us or the agent", but only if the pronoun really opens the
    // phrase, with no article or modifier before it.
    if (isRow && isPersonalPronoun(first) && phrase.pieces.list.front().text == first) // 当社または代理店に
        phrase.pieces.list.front().text = objectOf(first);
    return phrase;
}

} // namespace translation::je
