/*
 * Narrows what the words of a sentence can be, by dropping readings from the slots in place. Rules
 * for single clauses go over the sentence first, whether it asks or not. If a question mark ends
 * it, the helper is then sought, the subject behind it is walked through, and helper and verb are
 * settled together. The slots are the only state shared, so what one rule drops is gone for the
 * next. A keepOnly comes only after a check that a fitting reading is there.
 */
#include "outside/translation_server/english_questions.h"

#include "outside/translation_server/english_slots.h"

#include <algorithm>

namespace translation {

namespace {

// "Mom, can Jake stay?"
bool callsSomebody(const Slots& slots)
{
    return lemma(slots, 1) == "," && usual(slots[0]).tag == Tag::Noun;
}

// Where the helper stands: first, behind whom the question is for, or behind what is asked for.
std::size_t helperOf(const Slots& slots)
{
    if (isHelper(slots, 0))
        return 0;
    // "Mom" is 0 and the comma 1, so the helper can only be 2. The result slots.size() stands for
    // no helper.
    if (callsSomebody(slots))
        return isHelper(slots, 2) ? 2 : slots.size();
    if (!isOneOf(lemma(slots, 0), {"how", "what", "where", "when", "why", "who", "which", "whose"}))
        return slots.size();
    // "How many slices of bread can ..." has its helper at 5, the last place looked at.
    constexpr std::size_t LongestAsked = 5;
    for (std::size_t i = 1; i < slots.size() && i <= LongestAsked; ++i)
        if (isHelper(slots, i))
            return i;
    return slots.size();
}

// "Do you and your sister like it?"
bool joinsSubjects(const Slots& slots, std::size_t i)
{
    return i > 0 && i < slots.size() && isOneOf(lemma(slots, i), {"and", "or"}) &&
           (usual(slots[i - 1]).tag == Tag::Noun || usual(slots[i - 1]).tag == Tag::Pronoun);
}

// The part of the predicate behind a subject that has its noun; the last one that `isWanted` and fits there.
std::size_t behindSubject(const Slots& slots, std::size_t first, const CandidateTest& isWanted)
{
    // Stays slots.size() when nothing fits. A word is tried as the predicate only once the subject
    // has its noun, so in "Can the cover be washed?" "cover" is passed over, though it may be a
    // verb.
    std::size_t found = slots.size();
    bool hasNoun = false;
    for (std::size_t i = first; i < slots.size(); ++i) {
        const Candidate& word = usual(slots[i]);
        if (word.tag == Tag::Punctuation || word.tag == Tag::Relative || word.tag == Tag::Subordinator)
            break;
        if (hasNoun && has(slots, i, isWanted)) {
            found = i;
            // In "Can the bottle cover be washed?" "cover" could be the verb behind "bottle", but
            // "be" follows and is no noun, so the walk goes on and `found` moves to "be".
            const bool isSurelyNext = i + 1 < slots.size() && isWanted(usual(slots[i + 1])) &&
                                      !canBe(slots, i + 1, Tag::Noun); // "Can the cover be washed?"
            const bool isWill =
                isOneOf(word.lemma, {"like", "love", "want", "need", "have"}); // "Do cats like water?"
            // A word that may be a noun and is wanted only in a less usual reading is noted
            // without ending the walk. A later fit replaces it; without one it stands.
            if (isWill || (!isSurelyNext && (isWanted(word) || !canBe(slots, i, Tag::Noun))))
                break;
        }
        const bool isPart = word.tag == Tag::Determiner || word.tag == Tag::Adjective ||
                            word.tag == Tag::Number || word.tag == Tag::Possessive ||
                            canBe(slots, i, Tag::Noun) || word.lemma == "of" || joinsSubjects(slots, i) ||
                            joinsSubjects(slots, i + 1);
        if (!isPart)
            break;
        // Otherwise "last" would count as the noun of the subject, and "train" would then be tried
        // as the verb.
        const bool isWhich = // "does the last train leave"
            isOneOf(lemma(slots, i), {"last", "next", "first"}) && canBe(slots, i + 1, Tag::Noun);
        const bool isThing =
            (canBe(slots, i, Tag::Noun) && !isWhich) || word.tag == Tag::Number; // "Has the 9:40 arrived?"
        // A possessive, "of" and a joining "and" or "or" call for another noun. In "Does the owner
        // of the dog bark?" "of" clears the flag, "dog" sets it again, and then "bark" is tried.
        hasNoun = (hasNoun || isThing) && word.tag != Tag::Possessive && word.lemma != "of" &&
                  !joinsSubjects(slots, i);
    }
    return found;
}

bool isAsked(const Slots& slots)
{
    return lemma(slots, slots.size() - 1) == "?";
}

// Whether one of the words before `i` is among these
bool saysBefore(const Slots& slots, std::size_t i, std::initializer_list<std::string_view> words)
{
    return std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i),
                       [&](const Slot& slot) { return isOneOf(slot.candidates.front().lemma, words); });
}

// "which colour she likes": nothing that colours
void settleThingAsked(Slots& slots, std::size_t i)
{
    const bool isOne = has(slots, i, [](const Candidate& word) {
        return isThing(word) && word.form == EnglishForm::Base && !word.choices.empty();
    });
    // Something must follow the pronoun. "you" is accepted only before a stricter match: a thing
    // in its base form that has choices.
    if (i + 2 >= slots.size() || !isOneOf(lemma(slots, i - 1), {"which", "what"}) ||
        !(isOneOf(lemma(slots, i + 1), {"i", "he", "she", "we", "they"}) ||
          (lemma(slots, i + 1) == "you" && isOne)) ||
        !has(slots, i, isThing) || isHelper(slots, i))
        return;
    keepOnly(slots[i], isThing);
    if (canBe(slots, i - 1, Tag::Determiner))
        keepOnly(slots[i - 1], Tag::Determiner);
}

// "an airport above which planes have to circle"
void settlePlaceDescribed(Slots& slots, std::size_t i)
{
    // "which" needs a noun to point back to: "airport" at i - 2, with "above" at i - 1. In a
    // sentence that ends in "?" the word may be asking, so it stays open.
    if (lemma(slots, i) == "which" && i > 1 && i + 1 < slots.size() && canBe(slots, i, Tag::Relative) &&
        usual(slots[i - 1]).tag == Tag::Preposition && usual(slots[i - 2]).tag == Tag::Noun &&
        !isAsked(slots) &&
        isOneOf(lemma(slots, i - 1), {"above", "under", "over", "behind", "below", "through", "in", "on"}))
        keepOnly(slots[i], Tag::Relative);
}

// "the reason why leaves fall": they do so, and no fall leaves anything
void settleDeedExplained(Slots& slots, std::size_t i)
{
    const CandidateTest areMany = [](const Candidate& word) {
        return isThing(word) && word.form == EnglishForm::S;
    };
    // Both words are checked before either is changed, as each reading rests on the other: with
    // "leaves" as the verb, "fall" would be its object.
    if (isOneOf(lemma(slots, i - 1), {"why", "how"}) && has(slots, i, areMany) &&
        has(slots, i + 1, isBareVerb) && endsThere(slots, i + 2) && !isHelper(slots, i)) {
        keepOnly(slots[i], areMany);
        keepOnly(slots[i + 1], isBareVerb);
    }
}

// "Ask your guide which beaches are safe": no guide who is one
void settleWhichAskedFor(Slots& slots, std::size_t i)
{
    // A comma or a preposition before "which" can open a relative clause, as in "the beach, which
    // is safe", so neither is accepted.
    if (lemma(slots, i) == "which" && i > 1 && i + 2 < slots.size() && lemma(slots, i - 1) != "," &&
        canBe(slots, i, Tag::Determiner) &&
        isOneOf(lemma(slots, 0), {"ask", "tell", "show", "please", "could", "can", "would", "i", "he", "she",
                                  "we", "they", "let"}) &&
        saysBefore(slots, i, {"ask", "tell", "show", "inform"}) && has(slots, i + 1, isThing) &&
        (isHelper(slots, i + 2) || canBe(slots, i + 2, Tag::Verb)) && !canBe(slots, i - 1, Tag::Preposition))
        keepOnly(slots[i], Tag::Determiner);
}

// "what kind of bird that is"
void settleThingPointedAt(Slots& slots, std::size_t i)
{
    // Punctuation must follow "is" at once. In "what bird that is singing" more comes, and "that"
    // keeps its readings.
    if (lemma(slots, i) == "that" && i > 1 && i + 2 < slots.size() && canBe(slots, i + 1, Tag::Be) &&
        canBe(slots, i, Tag::Pronoun) && usual(slots[i + 2]).tag == Tag::Punctuation &&
        saysBefore(slots, i, {"what", "which", "whose", "who", "how"}))
        keepOnly(slots[i], Tag::Pronoun);
}

// "mix it up with what really happened"
void settleWhatHappened(Slots& slots, std::size_t i)
{
    if (lemma(slots, i) == "what" && i > 1 && i + 2 < slots.size() &&
        usual(slots[i + 1]).tag == Tag::Adverb && canBe(slots, i, Tag::Question) &&
        usual(slots[i + 2]).tag == Tag::Verb)
        keepOnly(slots[i], Tag::Question);
}

// "What surprised me was the price", "What surprises visitors is the noise"
void settleWhatDoesIt(Slots& slots)
{
    if (lemma(slots, 0) != "what")
        return;
    const CandidateTest didSomething = [](const Candidate& word) {
        return word.tag == Tag::Verb && word.form == EnglishForm::Past;
    };
    const CandidateTest doesNow = [](const Candidate& word) {
        return word.tag == Tag::Verb && word.form == EnglishForm::S;
    };
    if (has(slots, 1, didSomething) && canBe(slots, 0, Tag::Question) &&
        isOneOf(lemma(slots, 2), {"me", "us", "him", "her", "them"})) {
        keepOnly(slots[0], Tag::Question);
        keepOnly(slots[1], didSomething);
    }
    // With "be" straight behind it the word may be a noun, as in "What surprises are left", so
    // "be" has to come later. A reading found in slot 1 means there are two slots, so begin() + 2
    // is in range.
    if (!isAsked(slots) && has(slots, 1, doesNow) && !canBe(slots, 2, Tag::Be) &&
        std::any_of(slots.begin() + 2, slots.end(),
                    [](const Slot& slot) { return slot.candidates.front().tag == Tag::Be; }))
        keepOnly(slots[1], doesNow);
}

// "Is smoking allowed here?"
void settleActionAllowed(Slots& slots)
{
    // "smoking" is what gets allowed here. As an action in progress it would leave "allowed"
    // without its subject.
    if (lemma(slots, 0) == "be" && slots.size() > 3 && isAsked(slots) && canBe(slots, 1, Tag::Ing) &&
        has(slots, 1, isThing) &&
        isOneOf(lemma(slots, 2), {"allow", "permit", "forbid", "prohibit", "ban", "include", "allowed",
                                  "permitted", "forbidden", "prohibited", "included"}))
        keepOnly(slots[1], isThing);
}

} // namespace

void settleQuestion(Slots& slots)
{
    // Each rule goes over the whole sentence before the next begins. Starting at 1 lets them read
    // slot i - 1. They run before the test for a question, because such clauses stand in
    // statements too.
    for (const auto settle : {&settleThingAsked, &settlePlaceDescribed, &settleDeedExplained,
                              &settleWhichAskedFor, &settleThingPointedAt, &settleWhatHappened})
        for (std::size_t i = 1; i < slots.size(); ++i)
            settle(slots, i);
    settleWhatDoesIt(slots);
    settleActionAllowed(slots);
    if (slots.size() < 4 || !isAsked(slots))
        return;
    const CandidateTest asks = [](const Candidate& word) { return word.tag == Tag::Question; };
    if (lemma(slots, 0) == "who" && has(slots, 0, asks))
        keepOnly(slots[0], asks); // "Who told you I was leaving?"
    if (isOneOf(lemma(slots, 0), {"where", "when", "why", "how"}) && has(slots, 0, asks) &&
        canBe(slots, 1, Tag::Be))
        keepOnly(slots[0], asks); // "Where are the keys I left on the table?"
    const std::size_t helper = helperOf(slots);
    // Also stops when there is no helper, as `helper` is then slots.size(). Past this point slots
    // helper + 1 and helper + 2 exist.
    if (helper + 2 >= slots.size())
        return;
    // The helper is 2 here and "face" follows directly: the side asked for is itself the subject,
    // so there is none to walk through. After "Mom," the helper is 2 as well, but a subject does
    // follow, hence the exception.
    const bool asksForDoer = // "Which side should face the wall?"
        helper > 1 && !callsSomebody(slots) && has(slots, helper + 1, [](const Candidate& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Base && word.cost < 3;
        });
    if (asksForDoer)
        return;
    const auto isOfMany = [](const Candidate& word) {
        return word.tag == Tag::Noun && word.form == EnglishForm::S;
    };
    if (isOfMany(usual(slots[helper + 1]))) // "Should children wear hats?": no other word than "child"
        std::erase_if(slots[helper + 1].candidates, [](const Candidate& word) {
            return isOneOf(word.lemma, {"children", "visitors"});
        });
    const Tag subject = usual(slots[helper + 1]).tag;
    // A lone pronoun is the whole subject, so no walk is needed. In the example `verb` starts at
    // 2, passes "ever" and stops at "tried" in 3.
    if (subject == Tag::Pronoun && canBe(slots, helper, Tag::Have) &&
        !joinsSubjects(slots, helper + 2)) { // "Have you ever tried it?"
        const auto isDone = [](const Candidate& word) { return word.tag == Tag::Participle; };
        std::size_t verb = helper + 2;
        while (verb < slots.size() &&
               (usual(slots[verb]).tag == Tag::Adverb || usual(slots[verb]).tag == Tag::Not))
            ++verb;
        // The participle of these verbs is spelled like the base form, so a verb reading is turned
        // into one before isDone is asked. Only the part of the lemma before a space is compared.
        // std::min keeps the index inside the slots if the skipping ran to the end.
        for (Candidate& word :
             slots[std::min(verb, slots.size() - 1)].candidates) // "Have you set the alarm?"
            if (word.tag == Tag::Verb &&
                isOneOf(word.lemma.substr(0, word.lemma.find(' ')),
                        {"set", "let", "hurt", "shut", "quit", "hit", "put", "cut"})) {
                word.tag = Tag::Participle;
                word.form = EnglishForm::Participle;
            }
        if (has(slots, verb, isDone)) {
            keepOnly(slots[verb], isDone);
            keepOnly(slots[helper], [](const Candidate& word) { return word.tag == Tag::Have; });
        }
        return;
    }
    // A pronoun gets past here only if another subject is joined to it, as in "Do you and your
    // sister like it?"
    if (subject != Tag::Determiner && subject != Tag::Noun && subject != Tag::Adjective &&
        !joinsSubjects(slots, helper + 2))
        return;
    if (canBe(slots, helper, Tag::Do) || canBe(slots, helper, Tag::Modal)) {
        const CandidateTest isDeed = [](const Candidate& word) {
            return (word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have ||
                    word.tag == Tag::Do) &&
                   word.form == EnglishForm::Base;
        };
        const std::size_t verb = behindSubject(slots, helper + 1, isDeed);
        if (verb == slots.size())
            return;
        keepOnly(slots[helper],
                 [](const Candidate& word) { return word.tag == Tag::Do || word.tag == Tag::Modal; });
        keepOnly(slots[verb], isDeed);
    } else if (canBe(slots, helper, Tag::Have)) {
        const CandidateTest isDone = [](const Candidate& word) {
            return word.tag == Tag::Participle ||
                   (word.tag == Tag::Be && word.form == EnglishForm::Participle) ||
                   (word.tag == Tag::Verb &&
                    isOneOf(word.lemma.substr(0, word.lemma.find(' ')),
                            {"come", "become", "run", "put", "cut", "hit", "let", "shut"}));
        };
        const std::size_t verb = behindSubject(slots, helper + 1, isDone);
        if (verb == slots.size())
            return;
        keepOnly(slots[helper], [](const Candidate& word) { return word.tag == Tag::Have; });
        keepOnly(slots[verb], isDone);
        // After keepOnly the verbs left are those listed in isDone, whose base form doubles as the
        // participle, so they are marked as participles.
        for (Candidate& word : slots[verb].candidates)
            if (word.tag == Tag::Verb) {
                word.tag = Tag::Participle;
                word.form = EnglishForm::Participle;
            }
    } else {
        Slot& last = slots[slots.size() - 2]; // "Is the job you offered still open?"
        if (canBe(slots, slots.size() - 2, Tag::Adjective) && lemma(slots, 0) == "be")
            std::erase_if(last.candidates, [](const Candidate& word) {
                return word.tag == Tag::Verb && word.form == EnglishForm::Base;
            });
        const CandidateTest isState = [](const Candidate& word) {
            return word.tag == Tag::Adjective && word.cost < 2.5;
        };
        const std::size_t state = behindSubject(slots, helper + 1, isState);
        // A word that can also be a participle, as "closed" in "Is the shop closed?", keeps its
        // readings, since either may be meant. The same goes for an -ing form.
        if (state < slots.size() && endsThere(slots, state + 1) && !canBe(slots, state, Tag::Ing) &&
            !canBe(slots, state, Tag::Participle) && usual(slots[state]).tag != Tag::Adverb)
            keepOnly(slots[state], isState);
    }
}

} // namespace translation
