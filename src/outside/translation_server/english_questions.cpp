#include "outside/translation_server/english_questions.h"

#include <algorithm>
#include <functional>

namespace translation {

namespace {

using Slots = std::vector<Slot>;
using Kind = std::function<bool(const Candidate&)>;

const std::string& lemma(const Slots& slots, std::size_t i)
{
    static const std::string none;
    return i < slots.size() ? slots[i].candidates.front().lemma : none;
}

bool has(const Slots& slots, std::size_t i, const Kind& kind)
{
    return i < slots.size() && std::ranges::any_of(slots[i].candidates, kind);
}

bool canBe(const Slots& slots, std::size_t i, Tag tag)
{
    return has(slots, i, [&](const Candidate& word) { return word.tag == tag; });
}

const Candidate& usual(const Slot& slot)
{
    return *std::ranges::min_element(slot.candidates, {}, &Candidate::cost);
}

void keepOnly(Slot& slot, const Kind& kind)
{
    std::erase_if(slot.candidates, [&](const Candidate& word) { return !kind(word); });
}

bool endsThere(const Slots& slots, std::size_t i)
{
    if (i >= slots.size())
        return true;
    const Tag tag = usual(slots[i]).tag;
    return tag == Tag::Punctuation || tag == Tag::Preposition || tag == Tag::Adverb || tag == Tag::To ||
           tag == Tag::Subordinator || tag == Tag::Coordinator ||
           isOneOf(lemma(slots, i), {"today", "tomorrow", "yesterday", "tonight", "now", "than", "enough"});
}

bool isHelper(const Slots& slots, std::size_t i)
{
    return canBe(slots, i, Tag::Do) || canBe(slots, i, Tag::Modal) || canBe(slots, i, Tag::Have) ||
           canBe(slots, i, Tag::Be);
}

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
    if (callsSomebody(slots))
        return isHelper(slots, 2) ? 2 : slots.size();
    if (!isOneOf(lemma(slots, 0), {"how", "what", "where", "when", "why", "who", "which", "whose"}))
        return slots.size();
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
std::size_t behindSubject(const Slots& slots, std::size_t first, const Kind& isWanted)
{
    std::size_t found = slots.size();
    bool hasNoun = false;
    for (std::size_t i = first; i < slots.size(); ++i) {
        const Candidate& word = usual(slots[i]);
        if (word.tag == Tag::Punctuation || word.tag == Tag::Relative || word.tag == Tag::Subordinator)
            break;
        if (hasNoun && has(slots, i, isWanted)) {
            found = i;
            const bool isSurelyNext = i + 1 < slots.size() && isWanted(usual(slots[i + 1])) &&
                                      !canBe(slots, i + 1, Tag::Noun); // "Can the cover be washed?"
            const bool isWill =
                isOneOf(word.lemma, {"like", "love", "want", "need", "have"}); // "Do cats like water?"
            if (isWill || (!isSurelyNext && (isWanted(word) || !canBe(slots, i, Tag::Noun))))
                break;
        }
        const bool isPart = word.tag == Tag::Determiner || word.tag == Tag::Adjective ||
                            word.tag == Tag::Number || word.tag == Tag::Possessive ||
                            canBe(slots, i, Tag::Noun) || word.lemma == "of" || joinsSubjects(slots, i) ||
                            joinsSubjects(slots, i + 1);
        if (!isPart)
            break;
        const bool isWhich = // "does the last train leave"
            isOneOf(lemma(slots, i), {"last", "next", "first"}) && canBe(slots, i + 1, Tag::Noun);
        const bool isThing =
            (canBe(slots, i, Tag::Noun) && !isWhich) || word.tag == Tag::Number; // "Has the 9:40 arrived?"
        hasNoun = (hasNoun || isThing) && word.tag != Tag::Possessive && word.lemma != "of" &&
                  !joinsSubjects(slots, i);
    }
    return found;
}

} // namespace

void settleQuestion(Slots& slots)
{
    for (std::size_t i = 1; i + 1 < slots.size(); ++i) // "I'm in a meeting now", "Is the meeting still on?"
        if (canBe(slots, i, Tag::Ing) && canBe(slots, i, Tag::Noun) &&
            usual(slots[i - 1]).tag == Tag::Determiner && endsThere(slots, i + 1))
            std::erase_if(slots[i].candidates, [](const Candidate& word) { return word.tag == Tag::Ing; });
    const auto isThing = [](const Candidate& word) { return word.tag == Tag::Noun; };
    for (std::size_t i = 1; i + 2 < slots.size(); ++i) { // "which colour she likes": nothing that colours
        const bool isOne = has(slots, i, [](const Candidate& word) {
            return word.tag == Tag::Noun && word.form == EnglishForm::Base && !word.choices.empty();
        });
        if (isOneOf(lemma(slots, i - 1), {"which", "what"}) &&
            (isOneOf(lemma(slots, i + 1), {"i", "he", "she", "we", "they"}) ||
             (lemma(slots, i + 1) == "you" && isOne)) &&
            has(slots, i, isThing) && !isHelper(slots, i)) {
            keepOnly(slots[i], isThing);
            if (canBe(slots, i - 1, Tag::Determiner))
                keepOnly(slots[i - 1], [](const Candidate& word) { return word.tag == Tag::Determiner; });
        }
    }
    if (lemma(slots, 0) == "even" && canBe(slots, 0, Tag::Adverb)) // "Even children can do it": no even ones
        keepOnly(slots[0], [](const Candidate& word) { return word.tag == Tag::Adverb; });
    for (std::size_t i = 2; i < slots.size(); ++i) // "It looks as if it will rain"
        if (usual(slots[i - 2]).tag == Tag::Pronoun && usual(slots[i - 1]).tag == Tag::Modal &&
            endsThere(slots, i + 1) && has(slots, i, [](const Candidate& word) {
                return word.tag == Tag::Verb && word.form == EnglishForm::Base;
            }))
            std::erase_if(slots[i].candidates, [](const Candidate& word) { return word.tag == Tag::Noun; });
    for (std::size_t i = 1; i < slots.size();
         ++i) // "What looks dead may be asleep", "gives up because the bag feels heavy"
        if (has(slots, i - 1,
                [](const Candidate& word) {
                    return word.tag == Tag::Verb &&
                           isOneOf(word.lemma, {"look", "seem", "feel", "sound", "taste", "smell"});
                }) &&
            canBe(slots, i, Tag::Adjective) && usual(slots[i]).tag != Tag::Adverb &&
            (endsThere(slots, i + 1) || isHelper(slots, i + 1)))
            std::erase_if(slots[i].candidates, [](const Candidate& word) { return word.tag == Tag::Noun; });
    const auto didSomething = [](const Candidate& word) {
        return word.tag == Tag::Verb && word.form == EnglishForm::Past;
    };
    if (lemma(slots, 0) == "what" && has(slots, 1, didSomething) && canBe(slots, 0, Tag::Question) &&
        isOneOf(lemma(slots, 2), {"me", "us", "him", "her", "them"})) { // "What surprised me was the price"
        keepOnly(slots[0], [](const Candidate& word) { return word.tag == Tag::Question; });
        keepOnly(slots[1], didSomething);
    }
    for (std::size_t i = 1; i + 1 < slots.size(); ++i) {
        const bool isWhoActs = // "the street where all the houses have letters"
            isOneOf(lemma(slots, i - 1), {"the", "my", "your", "his", "our", "their"}) &&
            has(slots, i, isThing) && (canBe(slots, i + 1, Tag::Have) || canBe(slots, i + 1, Tag::Be)) &&
            !canBe(slots, i, Tag::Adjective);
        if (isWhoActs)
            std::erase_if(slots[i].candidates, [](const Candidate& word) { return word.tag == Tag::Verb; });
        const bool isAboutThing = // "an airport above which planes have to circle"
            i > 1 && lemma(slots, i) == "which" && canBe(slots, i, Tag::Relative) &&
            usual(slots[i - 1]).tag == Tag::Preposition && usual(slots[i - 2]).tag == Tag::Noun &&
            slots.back().candidates.front().lemma != "?";
        if (isAboutThing && isOneOf(lemma(slots, i - 1),
                                    {"above", "under", "over", "behind", "below", "through", "in", "on"}))
            keepOnly(slots[i], [](const Candidate& word) { return word.tag == Tag::Relative; });
    }
    for (std::size_t i = 1; i + 1 < slots.size(); ++i) { // "reason why leaves fall", ", thinking of her son"
        const auto areMany = [](const Candidate& word) {
            return word.tag == Tag::Noun && word.form == EnglishForm::S;
        };
        const auto isDeed = [](const Candidate& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Base;
        };
        if (isOneOf(lemma(slots, i - 1), {"why", "how"}) && has(slots, i, areMany) &&
            has(slots, i + 1, isDeed) && endsThere(slots, i + 2) && !isHelper(slots, i)) {
            keepOnly(slots[i], areMany);
            keepOnly(slots[i + 1], isDeed);
        }
        if (lemma(slots, i - 1) == "," && canBe(slots, i, Tag::Ing) &&
            isOneOf(lemma(slots, i + 1), {"of", "about"}))
            keepOnly(slots[i], [](const Candidate& word) { return word.tag == Tag::Ing; });
    }
    for (std::size_t i = 1; i < slots.size(); ++i) // "Tickets bought before June remain valid"
        if (isOneOf(lemma(slots, i - 1), {"before", "after", "since", "until"}) &&
            isOneOf(lemma(slots, i), {"january", "february", "march",     "april",     "may",      "june",
                                      "july",    "august",   "september", "october",   "november", "december",
                                      "monday",  "tuesday",  "wednesday", "thursday",  "friday",   "saturday",
                                      "sunday",  "noon",     "midnight",  "christmas", "easter"}) &&
            canBe(slots, i - 1, Tag::Preposition) && has(slots, i, isThing))
            keepOnly(slots[i - 1], [](const Candidate& word) { return word.tag == Tag::Preposition; });
    for (std::size_t i = 2; i < slots.size(); ++i) { // "from white to yellow": what it was and will be
        const auto isColor = [&](std::size_t at) {
            return isOneOf(lemma(slots, at), {"white", "black", "red", "green", "blue", "yellow", "brown",
                                              "orange", "pink", "purple", "gray", "grey", "gold", "silver"});
        };
        if (isOneOf(lemma(slots, i - 1), {"from", "to"}) && isColor(i) && endsThere(slots, i + 1) &&
            has(slots, i, isThing)) {
            keepOnly(slots[i], isThing);
            if (canBe(slots, i - 1, Tag::Preposition))
                keepOnly(slots[i - 1], [](const Candidate& word) { return word.tag == Tag::Preposition; });
        }
    }
    if (lemma(slots, 0) == "be" && slots.size() > 3 && slots.back().candidates.front().lemma == "?" &&
        canBe(slots, 1, Tag::Ing) && has(slots, 1, isThing) &&
        isOneOf(lemma(slots, 2), {"allow", "permit", "forbid", "prohibit", "ban", "include", "allowed",
                                  "permitted", "forbidden", "prohibited", "included"}))
        keepOnly(slots[1], isThing); // "Is smoking allowed here?"
    for (std::size_t i = 2; i + 2 < slots.size(); ++i) {
        const bool isAskedWhich = // "Ask your guide which beaches are safe": no guide who is one
            lemma(slots, i) == "which" && lemma(slots, i - 1) != "," && canBe(slots, i, Tag::Determiner) &&
            isOneOf(lemma(slots, 0), {"ask", "tell", "show", "please", "could", "can", "would", "i", "he",
                                      "she", "we", "they", "let"}) &&
            std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i),
                        [](const Slot& slot) {
                            return isOneOf(slot.candidates.front().lemma, {"ask", "tell", "show", "inform"});
                        }) &&
            has(slots, i + 1, isThing) && (isHelper(slots, i + 2) || canBe(slots, i + 2, Tag::Verb)) &&
            !canBe(slots, i - 1, Tag::Preposition);
        if (isAskedWhich)
            keepOnly(slots[i], [](const Candidate& word) { return word.tag == Tag::Determiner; });
        const bool isPointedAt = // "what kind of bird that is"
            lemma(slots, i) == "that" && canBe(slots, i + 1, Tag::Be) && canBe(slots, i, Tag::Pronoun) &&
            (usual(slots[i + 2]).tag == Tag::Punctuation) &&
            std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i), [](const Slot& slot) {
                return isOneOf(slot.candidates.front().lemma, {"what", "which", "whose", "who", "how"});
            });
        if (isPointedAt)
            keepOnly(slots[i], [](const Candidate& word) { return word.tag == Tag::Pronoun; });
        const bool isWhatHappens = // "mix it up with what really happened"
            lemma(slots, i) == "what" && usual(slots[i + 1]).tag == Tag::Adverb &&
            canBe(slots, i, Tag::Question) && usual(slots[i + 2]).tag == Tag::Verb;
        if (isWhatHappens)
            keepOnly(slots[i], [](const Candidate& word) { return word.tag == Tag::Question; });
        const bool tellsMore = // "have a cat at home that sleeps all day"
            lemma(slots, i) == "that" && canBe(slots, i, Tag::Relative) && i > 2 &&
            (usual(slots[i - 1]).tag == Tag::Adverb || usual(slots[i - 1]).tag == Tag::Noun) &&
            has(slots, i + 1,
                [](const Candidate& word) {
                    return word.tag == Tag::Verb && word.form == EnglishForm::S && word.cost < 2;
                }) &&
            std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i), [](const Slot& slot) {
                return isOneOf(slot.candidates.front().lemma, {"have", "need", "know", "be", "own"});
            });
        if (tellsMore)
            std::erase_if(slots[i].candidates, [](const Candidate& word) {
                return word.tag == Tag::Pronoun || word.tag == Tag::Determiner;
            });
    }
    if (lemma(slots, 0) == "what" && slots.back().candidates.front().lemma != "?" &&
        canBe(slots, 1, Tag::Verb)) {
        const auto doesNow = [](const Candidate& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::S;
        };
        const bool isAbout = // "What surprises visitors is the noise"
            has(slots, 1, doesNow) && !canBe(slots, 2, Tag::Be) &&
            std::any_of(slots.begin() + 2, slots.end(),
                        [](const Slot& slot) { return slot.candidates.front().tag == Tag::Be; });
        if (isAbout)
            keepOnly(slots[1], doesNow);
    }
    if (slots.size() < 4 || slots.back().candidates.front().lemma != "?")
        return;
    const Kind asks = [](const Candidate& word) { return word.tag == Tag::Question; };
    if (lemma(slots, 0) == "who" && has(slots, 0, asks))
        keepOnly(slots[0], asks); // "Who told you I was leaving?"
    if (isOneOf(lemma(slots, 0), {"where", "when", "why", "how"}) && has(slots, 0, asks) &&
        canBe(slots, 1, Tag::Be))
        keepOnly(slots[0], asks); // "Where are the keys I left on the table?"
    const std::size_t helper = helperOf(slots);
    if (helper + 2 >= slots.size())
        return;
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
    if (subject == Tag::Pronoun && canBe(slots, helper, Tag::Have) &&
        !joinsSubjects(slots, helper + 2)) { // "Have you ever tried it?"
        const auto isDone = [](const Candidate& word) { return word.tag == Tag::Participle; };
        std::size_t verb = helper + 2;
        while (verb < slots.size() &&
               (usual(slots[verb]).tag == Tag::Adverb || usual(slots[verb]).tag == Tag::Not))
            ++verb;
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
    if (subject != Tag::Determiner && subject != Tag::Noun && subject != Tag::Adjective &&
        !joinsSubjects(slots, helper + 2))
        return;
    if (canBe(slots, helper, Tag::Do) || canBe(slots, helper, Tag::Modal)) {
        const Kind isDeed = [](const Candidate& word) {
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
        const Kind isDone = [](const Candidate& word) {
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
        const Kind isState = [](const Candidate& word) {
            return word.tag == Tag::Adjective && word.cost < 2.5;
        };
        const std::size_t state = behindSubject(slots, helper + 1, isState);
        if (state < slots.size() && endsThere(slots, state + 1) && !canBe(slots, state, Tag::Ing) &&
            !canBe(slots, state, Tag::Participle) && usual(slots[state]).tag != Tag::Adverb)
            keepOnly(slots[state], isState);
    }
}

} // namespace translation
