/*
 * Narrows down what a word in a sentence may be, judging by the slots beside it.
 * settleByNeighbours first goes from left to right and asks small yes-or-no questions about the
 * inner slots; a yes mostly goes to prefer, which makes the other readings dearer but keeps them.
 * Stricter rules then run one after another over the sentence and take readings away. Both halves
 * work in place on the same slots, so what an early rule removes is gone for the later ones.
 */
#include "outside/translation_server/english_settled_words.h"

#include "outside/translation_server/english_slots.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <initializer_list>
#include <string_view>

namespace translation {

namespace {

// Compares lemmas, so "costs" is found by "cost", and one fitting reading among several is enough.
// A yes tells that the slot could be this word, not that it is.
bool says(const Slot& slot, std::initializer_list<std::string_view> words)
{
    return std::ranges::any_of(slot.candidates,
                               [&](const Candidate& word) { return isOneOf(word.lemma, words); });
}

bool canBe(const Slot& slot, Tag tag)
{
    return std::ranges::any_of(slot.candidates, [&](const Candidate& word) { return word.tag == tag; });
}

// Adds to the cost of the other readings and removes none. With a noun at 1 and a verb at 2,
// preferring the verb leaves 10 and 2. The additions pile up: a second rule that favours the verb
// brings the noun to 19.
void prefer(Slot& slot, Tag tag)
{
    constexpr double Unlikely = 9;
    // Without this test a slot that lacks the tag would have all its readings raised by the same
    // 9. That settles nothing, yet it would push a verb over the limit that
    // settleRemarkBehindPlace sets.
    if (canBe(slot, tag))
        for (Candidate& word : slot.candidates)
            word.cost += word.tag == tag ? 0 : Unlikely;
}

// "which means that we must go": no means to an end
bool isMeant(const Slots& slots, std::size_t i)
{
    return says(slots[i], {"mean"}) && says(slots[i - 1], {"which", "this", "that", "it"}) &&
           says(slots[i + 1], {"that", "i", "you", "he", "she", "it", "we", "they"});
}

// "and the second costs 95 euros", "and close at 5"
bool isNextDeed(const Slots& slots, std::size_t i)
{
    if (i + 2 >= slots.size())
        return false;
    // Counts back over three slots: in "and the second costs 95 euros", "second" stands one before
    // the verb and "and" three before it. The slot between them is not looked at, so "the" may as
    // well be "a" or "my".
    const bool isOfOther = i > 2 && says(slots[i - 1], {"second", "other", "third", "last"}) &&
                           canBe(slots[i - 3], Tag::Coordinator) &&
                           (canBe(slots[i + 1], Tag::Number) || says(slots[i + 1], {"at", "an", "in"})) &&
                           says(slots[i], {"cost", "weigh", "last", "hold", "measure", "leave", "take"});
    return isOfOther || (says(slots[i], {"close"}) && canBe(slots[i - 1], Tag::Coordinator) &&
                         says(slots[i + 1], {"at"}) && canBe(slots[i + 2], Tag::Number));
}

// "the houses built before 1960 have no heating": not before they have
bool isBeforeYear(const Slots& slots, std::size_t i)
{
    // The helper behind the number is taken to belong to a subject further left, so the time ends
    // with the number. In "before 20 people came" no helper stands there, and nothing is settled.
    return i + 2 < slots.size() && says(slots[i], {"before", "after", "since", "until"}) &&
           canBe(slots[i + 1], Tag::Number) &&
           (canBe(slots[i + 2], Tag::Have) || canBe(slots[i + 2], Tag::Be) ||
            canBe(slots[i + 2], Tag::Modal) || canBe(slots[i + 2], Tag::Do));
}

// "was found guilty and fined 300 dollars": fined nobody
bool isAlsoDoneToThem(const Slots& slots, std::size_t i)
{
    if (i < 3 || !canBe(slots[i - 1], Tag::Coordinator) || !canBe(slots[i], Tag::Participle) ||
        !says(slots[i], {"fine", "sentence", "jail", "imprison", "arrest", "injure", "evict", "expel",
                         "suspend", "ban", "deport", "release", "rush", "treat", "fire"}) ||
        !(canBe(slots[i + 1], Tag::Number) || canBe(slots[i + 1], Tag::Preposition) ||
          canBe(slots[i + 1], Tag::Punctuation)))
        return false;
    // Looks back for the "be" that both participles share, six slots from i at the farthest and
    // not past a punctuation mark. In "He was found guilty and fined 300 dollars" i is 5; the walk
    // starts at "guilty", 3, and stops at "was", 1.
    std::size_t done = i - 2;
    while (done > 0 && i - done < 6 && !canBe(slots[done], Tag::Be) && !canBe(slots[done], Tag::Punctuation))
        --done;
    // The walk can also end at a comma, at the limit or at the first slot, so the place is tested
    // again. A participle right behind "be" shows that the first deed, too, was done to the
    // subject.
    return canBe(slots[done], Tag::Be) && canBe(slots[done + 1], Tag::Participle);
}

// "speaks French better than …"
bool isLanguage(const Slots& slots, std::size_t i)
{
    return says(slots[i - 1], {"speak", "learn", "teach", "study", "understand"}) &&
           says(slots[i], {"french", "english", "german", "italian", "spanish", "japanese", "chinese",
                           "russian", "dutch", "portuguese", "korean", "arabic"}) &&
           !canBe(slots[i + 1], Tag::Noun);
}

bool isWhich(const Slot& slot)
{
    return says(slot, {"which", "whose", "who", "whom"});
}

// "The room in which the server stands must be cooled"; "My cousin, whose wife is ill, lives in Leeds"
bool isDeedBesideClause(const Slots& slots, std::size_t i)
{
    if (!canBe(slots[i], Tag::Verb) || i < 4)
        return false;
    if (says(slots[i - 1], {","})) {
        // Finds the nearest comma before the closing one. In "My cousin, whose wife is ill, lives
        // in Leeds" the verb is 8, the closing comma 7 and the opening one 2, with "whose" at 3.
        std::size_t comma = i - 2;
        while (comma > 0 && !says(slots[comma], {","}))
            --comma;
        // The opening comma has to stand at 1, 2 or 3, which keeps the subject short and at the
        // very start of the sentence. Zero is also what the walk leaves when it finds no comma.
        return comma > 0 && comma < 4 && isWhich(slots[comma + 1]) && !canBe(slots[i + 1], Tag::Verb) &&
               !canBe(slots[i + 1], Tag::Be);
    }
    return (canBe(slots[i + 1], Tag::Modal) || canBe(slots[i + 1], Tag::Be)) && isWhich(slots[i - 3]) &&
           canBe(slots[i - 4], Tag::Preposition) && canBe(slots[i - 2], Tag::Determiner);
}

// "The hotel we had booked was full": what was done
bool isDoneBefore(const Slots& slots, std::size_t i)
{
    return i > 2 && says(slots[i - 1], {"have"}) && canBe(slots[i], Tag::Participle) &&
           says(slots[i - 2], {"i", "you", "he", "she", "we", "they"}) && canBe(slots[i - 3], Tag::Noun) &&
           (canBe(slots[i + 1], Tag::Be) || canBe(slots[i + 1], Tag::Modal));
}

// "seems a bit lost", "looks slightly burnt": how it is, no second deed
bool isStateThatShows(const Slots& slots, std::size_t i)
{
    return i > 1 && canBe(slots[i], Tag::Participle) && canBe(slots[i - 1], Tag::Adverb) &&
           !canBe(slots[i - 1], Tag::Noun) &&
           says(slots[i - 2], {"seem", "look", "feel", "appear", "sound", "become", "get", "remain", "stay"});
}

// "The neighbor whose dog barks all night moved out": behind the inner clause, the main one has its deed
bool isDeedBehindClause(const Slots& slots, std::size_t i)
{
    // At least two slots must lie between "who" and the participle, room for a deed inside the
    // clause. In "The man who already left", "left" is that inner deed itself, and the answer is
    // no.
    if (i < 4 || !canBe(slots[i], Tag::Participle) || !canBe(slots[i - 1], Tag::Adverb) ||
        canBe(slots[i - 1], Tag::Noun))
        return false;
    // The index is lowered after it is compared, so the first turn looks at i - 2 and the last at
    // slot 1, and slots[at - 1] exists. A "be" or "have" on the way ends the search, because the
    // participle may belong to it.
    for (std::size_t at = i - 1; at-- > 1 && !canBe(slots[at], Tag::Be) && !canBe(slots[at], Tag::Have);)
        if (says(slots[at], {"whose", "who"}))
            return canBe(slots[at - 1], Tag::Noun) && at + 2 < i;
    return false;
}

// "fell to 3 million after the company closed two stores": it closed them, and is no closed company
bool isDeedBehindJoint(const Slots& slots, std::size_t i)
{
    if (i < 4 || !canBe(slots[i], Tag::Participle) || !canBe(slots[i], Tag::Verb) ||
        !canBe(slots[i - 1], Tag::Noun) || !canBe(slots[i - 2], Tag::Determiner) ||
        !says(slots[i - 3], {"after", "before", "until", "since"}))
        return false;
    // A number or an adjective opens the object, but "closed last week" tells when and not what.
    const bool isObject = canBe(slots[i + 1], Tag::Number) ||
                          (canBe(slots[i + 1], Tag::Adjective) && !says(slots[i + 1], {"last", "next"}));
    // Running out of slots counts as an end, and it is tested first so that nothing past the last
    // slot is read.
    const auto ends = [&](std::size_t at) {
        return at >= slots.size() || canBe(slots[at], Tag::Punctuation) || canBe(slots[at], Tag::Preposition);
    };
    // A noun of several words in one slot, known by the space in its lemma, needs no number or
    // adjective before it. canBe is asked first, so front() has a reading to return.
    const bool isCompound = // "flexible working hours"
        canBe(slots[i + 1], Tag::Noun) &&
        slots[i + 1].candidates.front().lemma.find(' ') != std::string::npos;
    // In "closed two stores" with a full stop behind, "two" is i + 1, "stores" i + 2 and the stop
    // i + 3. One more noun is let through, as in "two shoe stores".
    return (isCompound && ends(i + 2)) ||
           (isObject && i + 2 < slots.size() && canBe(slots[i + 2], Tag::Noun) &&
            (ends(i + 3) || (canBe(slots[i + 3], Tag::Noun) && ends(i + 4))));
}

// "pain or swelling": two things
bool isComplaint(const Slots& slots, std::size_t i)
{
    return i > 1 && canBe(slots[i - 1], Tag::Coordinator) && canBe(slots[i - 2], Tag::Noun) &&
           !canBe(slots[i - 2], Tag::Ing) && canBe(slots[i + 1], Tag::Punctuation) &&
           says(slots[i], {"swelling", "bleeding", "itching", "burning", "stinging", "vomiting", "coughing",
                           "scarring", "bruising", "cracking", "peeling"});
}

// "warned that closing the plant would harm us": what would, and no closing of a certain kind
void settleSaidDeed(Slots& slots, std::size_t i)
{
    const bool isSaid = i + 2 < slots.size() && says(slots[i], {"that"}) && canBe(slots[i - 1], Tag::Verb) &&
                        canBe(slots[i + 1], Tag::Ing) &&
                        (canBe(slots[i + 2], Tag::Determiner) || canBe(slots[i + 2], Tag::To));
    if (!isSaid)
        return;
    prefer(slots[i], Tag::Subordinator);
    prefer(slots[i + 1], Tag::Ing);
}

// "shows that most of our customers are happy": shows it, and shows nobody anything
bool isJointBeforeMost(const Slots& slots, std::size_t i)
{
    return i + 2 < slots.size() && says(slots[i], {"that"}) && canBe(slots[i - 1], Tag::Verb) &&
           says(slots[i + 1], {"most"}) && says(slots[i + 2], {"of"});
}

// "The margins are much thinner": no thinner for paint
bool isGreaterDegree(const Slots& slots, std::size_t i)
{
    return i > 1 && says(slots[i], {"thinner", "slimmer", "cooler", "cleaner", "poorer"}) &&
           says(slots[i - 1], {"much", "far"}) && canBe(slots[i - 2], Tag::Be);
}

// "The mayor, whose term ends in May": no end
bool isDeedOfOwned(const Slots& slots, std::size_t i)
{
    // A verb, "be" or modal behind the word would make it part of the owned noun, as in "whose
    // book ends are heavy". These are ruled out even if the next word could be a preposition as
    // well.
    return i > 2 && says(slots[i - 2], {"whose"}) && canBe(slots[i], Tag::Verb) &&
           canBe(slots[i - 1], Tag::Noun) && !canBe(slots[i + 1], Tag::Verb) &&
           !canBe(slots[i + 1], Tag::Be) && !canBe(slots[i + 1], Tag::Modal) &&
           (canBe(slots[i + 1], Tag::Preposition) || canBe(slots[i + 1], Tag::Determiner));
}

// "Anything you say can be used", "everything you need can also be found": no can
bool isAbility(const Slots& slots, std::size_t i)
{
    return says(slots[i], {"can", "will", "may", "might", "must"}) && canBe(slots[i], Tag::Modal) &&
           !canBe(slots[i - 1], Tag::Determiner) && !canBe(slots[i - 1], Tag::Adjective) &&
           says(slots[i + 1], {"be", "have", "also", "only", "not", "never", "still", "always"});
}

// "nobody at the desk seemed to care": nothing is ever seemed, unless it has
void dropSufferedDeed(Slots& slots, std::size_t i)
{
    // A lemma with a particle holds both words, so the part before the space is compared: "lie
    // down" is judged by "lie". Verbs of the second list count just when a particle follows, and
    // the last three as whole phrases.
    const auto isNeverDone = [](const Candidate& word) {
        const std::string verb = word.lemma.substr(0, word.lemma.find(' '));
        return word.tag == Tag::Participle &&
               (isOneOf(verb,
                        {"seem",   "appear", "happen", "occur",     "remain", "belong", "exist",  "consist",
                         "laugh",  "smile",  "sleep",  "arise",     "arrive", "depend", "stay",   "die",
                         "sneeze", "cough",  "wait",   "disappear", "say",    "emerge", "differ", "matter",
                         "vary",   "last",   "lie",    "sit",       "stand"}) ||
                (verb != word.lemma && isOneOf(verb, {"feel", "look", "sound", "go", "fall", "come"})) ||
                (isOneOf(word.lemma, {"turn out", "turn up", "show up"})));
    };
    // If the slot holds nothing but such participles they stay, because the removal below would
    // leave it empty.
    if (std::ranges::all_of(slots[i].candidates, isNeverDone))
        return;
    // A "have" or "be" up to four slots back keeps the participle, as in "has never seemed". In
    // "nobody at the desk seemed to care" the search passes "desk", "the", "at" and "nobody" and
    // finds neither. The second bound keeps the index from falling below zero.
    for (std::size_t back = 1; back <= 4 && back <= i; ++back)
        if (canBe(slots[i - back], Tag::Have) || canBe(slots[i - back], Tag::Be))
            return;
    std::erase_if(slots[i].candidates, isNeverDone);
}

// "you are probably trying to fit it": no trying times; "counts as one of them"
void settleAttempt(Slots& slots, std::size_t i)
{
    if (says(slots[i], {"try"}) && says(slots[i + 1], {"to"}) && canBe(slots[i], Tag::Ing))
        prefer(slots[i], Tag::Ing);
    const bool isHelped = // "You can now forward several messages"
        i > 1 && canBe(slots[i - 2], Tag::Modal) && !canBe(slots[i - 2], Tag::Noun) &&
        says(slots[i - 1], {"now", "then", "also", "always", "still", "even", "simply", "easily", "usually",
                            "often", "never"}) &&
        std::ranges::any_of(slots[i].candidates, [](const Candidate& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Base;
        });
    if (isHelped)
        prefer(slots[i], Tag::Verb);
    if (says(slots[i], {"as"}) && i + 2 < slots.size() && says(slots[i + 1], {"one"}) &&
        says(slots[i + 2], {"of"}) && canBe(slots[i], Tag::Preposition) &&
        !canBe(slots[i - 1], Tag::Punctuation))
        prefer(slots[i], Tag::Preposition);
}

// "and will now have to go": no last will
void settleFuture(Slots& slots, std::size_t i)
{
    if (says(slots[i], {"will"}) && canBe(slots[i], Tag::Modal) && !canBe(slots[i - 1], Tag::Determiner) &&
        !canBe(slots[i - 1], Tag::Adjective) && !canBe(slots[i - 1], Tag::Possessive) &&
        says(slots[i + 1], {"now", "then", "soon", "still", "never", "always", "not", "also", "have", "be",
                            "probably", "only", "just", "no longer", "again", "get", "take", "need"}))
        prefer(slots[i], Tag::Modal);
}

// "is regarded as one of the best": no reason
void settleRole(Slots& slots, std::size_t i)
{
    const bool isSeenSo = says(slots[i], {"as"}) && canBe(slots[i], Tag::Preposition) &&
                          says(slots[i - 1], {"regard", "know", "describe", "classify", "recognize",
                                              "recognise", "define", "treat", "view", "serve"}) &&
                          !says(slots[i - 1], {"as"}) &&
                          says(slots[i + 1], {"one", "a", "an", "the", "some", "two", "something"});
    constexpr std::size_t LongestObject = 6, LongestRole = 5;
    std::size_t verb = i, end = i + 1;
    const auto isSeeing = [&](std::size_t at) {
        return says(slots[at], {"recognize", "recognise", "regard", "see", "use", "treat", "describe",
                                "accept", "identify", "view", "think", "think of", "hire", "appoint", "sell",
                                "save", "export", "register", "interpret"});
    };
    // Goes left to the verb that takes "as". In "does not recognize dark carpets as floor and …"
    // it passes "carpets" and "dark" and stops three slots before "as". It may also stop at a
    // comma or at the limit, so isSeeing is asked once more below.
    while (verb > 0 && i - verb < LongestObject && !canBe(slots[verb], Tag::Punctuation) && !isSeeing(verb))
        --verb;
    // Runs over the words of the role and leaves end on the first word that is no part of it,
    // "and" in the same example. end + 1 is held below the size, so slots[end] can be read
    // afterwards.
    while (end + 1 < slots.size() && end - i < LongestRole &&
           (canBe(slots[end], Tag::Noun) || canBe(slots[end], Tag::Determiner) ||
            canBe(slots[end], Tag::Adjective)) &&
           !canBe(slots[end], Tag::Pronoun) && !says(slots[end], {"that"}))
        ++end;
    // A distance above one asks for an object between the verb and "as", and end > i + 1 for a
    // role of at least one word. A verb behind those words would make a clause of them, as in "use
    // it as the water boils".
    const bool
        isObjectSeenSo = // "does not recognize dark carpets as floor and …", "think of it as a gift that …"
        says(slots[i], {"as"}) && canBe(slots[i], Tag::Preposition) && isSeeing(verb) && i - verb > 1 &&
        end > i + 1 &&
        (canBe(slots[end], Tag::Punctuation) || canBe(slots[end], Tag::Coordinator) ||
         says(slots[end], {"that", "which", "who"}));
    if (isSeenSo || isObjectSeenSo)
        prefer(slots[i], Tag::Preposition);
}

// "I'm in a meeting now", "Is the meeting still on?"
void settleEvent(Slots& slots, std::size_t i)
{
    if (canBe(slots, i, Tag::Ing) && canBe(slots, i, Tag::Noun) && i + 1 < slots.size() &&
        usual(slots[i - 1]).tag == Tag::Determiner && endsThere(slots, i + 1))
        drop(slots[i], Tag::Ing);
}

// "It looks as if it will rain"
void settleExpectedDeed(Slots& slots, std::size_t i)
{
    // A bare verb is asked for first, so "rain" still has a reading when the noun is gone.
    if (i > 1 && usual(slots[i - 2]).tag == Tag::Pronoun && usual(slots[i - 1]).tag == Tag::Modal &&
        endsThere(slots, i + 1) && has(slots, i, isBareVerb))
        drop(slots[i], Tag::Noun);
}

// "What looks dead may be asleep", "gives up because the bag feels heavy"
void settleImpression(Slots& slots, std::size_t i)
{
    const CandidateTest seems = [](const Candidate& word) {
        return word.tag == Tag::Verb &&
               isOneOf(word.lemma, {"look", "seem", "feel", "sound", "taste", "smell"});
    };
    if (canBe(slots, i, Tag::Adjective) && has(slots, i - 1, seems) && usual(slots[i]).tag != Tag::Adverb &&
        (endsThere(slots, i + 1) || isHelper(slots, i + 1)))
        drop(slots[i], Tag::Noun);
}

// "the street where all the houses have letters"
void settleOwner(Slots& slots, std::size_t i)
{
    if (isOneOf(lemma(slots, i - 1), {"the", "my", "your", "his", "our", "their"}) &&
        canBe(slots, i, Tag::Noun) && (canBe(slots, i + 1, Tag::Have) || canBe(slots, i + 1, Tag::Be)) &&
        !canBe(slots, i, Tag::Adjective))
        drop(slots[i], Tag::Verb);
}

// "She smiled, thinking of her son"
void settleDeedMeanwhile(Slots& slots, std::size_t i)
{
    if (lemma(slots, i - 1) == "," && canBe(slots, i, Tag::Ing) &&
        isOneOf(lemma(slots, i + 1), {"of", "about"}))
        keepOnly(slots[i], Tag::Ing);
}

// "Tickets bought before June remain valid": not before it remains so
void settleDeadline(Slots& slots, std::size_t i)
{
    // i is the month or the day, but the word changed is the one before it. The noun reading is
    // asked for because "march" and "may" can be verbs as well.
    if (isOneOf(lemma(slots, i - 1), {"before", "after", "since", "until"}) &&
        isOneOf(lemma(slots, i), {"january", "february", "march",     "april",     "may",      "june",
                                  "july",    "august",   "september", "october",   "november", "december",
                                  "monday",  "tuesday",  "wednesday", "thursday",  "friday",   "saturday",
                                  "sunday",  "noon",     "midnight",  "christmas", "easter"}) &&
        canBe(slots, i - 1, Tag::Preposition) && canBe(slots, i, Tag::Noun))
        keepOnly(slots[i - 1], Tag::Preposition);
}

// "from white to yellow": what it was and will be
void settleColor(Slots& slots, std::size_t i)
{
    if (i < 2 || !isOneOf(lemma(slots, i - 1), {"from", "to"}) ||
        !isOneOf(lemma(slots, i), {"white", "black", "red", "green", "blue", "yellow", "brown", "orange",
                                   "pink", "purple", "gray", "grey", "gold", "silver"}) ||
        !endsThere(slots, i + 1) || !canBe(slots, i, Tag::Noun))
        return;
    keepOnly(slots[i], Tag::Noun);
    if (canBe(slots, i - 1, Tag::Preposition))
        keepOnly(slots[i - 1], Tag::Preposition);
}

// "have a cat at home that sleeps all day"
void settleRemarkBehindPlace(Slots& slots, std::size_t i)
{
    // The limit on the cost shuts out a verb that prefer has already raised by 9, so the first
    // loop of settleByNeighbours has a say in this rule.
    const CandidateTest doesNow = [](const Candidate& word) {
        return word.tag == Tag::Verb && word.form == EnglishForm::S && word.cost < 2;
    };
    if (lemma(slots, i) != "that" || i < 3 || i + 2 >= slots.size() || !canBe(slots, i, Tag::Relative) ||
        !(usual(slots[i - 1]).tag == Tag::Adverb || usual(slots[i - 1]).tag == Tag::Noun) ||
        !has(slots, i + 1, doesNow))
        return;
    const bool isOwned =
        std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i), [](const Slot& slot) {
            // Takes the first reading in the list, whatever its cost; prefer changes costs and not
            // the order. front() needs a reading to be there, so a rule that removes some must
            // leave at least one in the slot.
            return isOneOf(slot.candidates.front().lemma, {"have", "need", "know", "be", "own"});
        });
    if (isOwned) {
        drop(slots[i], Tag::Pronoun);
        drop(slots[i], Tag::Determiner);
    }
}

} // namespace

void settleByNeighbours(Slots& slots)
{
    // Leaves out the first and the last slot, so the rules may read slots[i - 1] and slots[i + 1]
    // without a test. Whoever looks farther has to check the distance himself.
    for (std::size_t i = 1; i + 1 < slots.size(); ++i) {
        if (isMeant(slots, i) || isNextDeed(slots, i) || isDeedBesideClause(slots, i) ||
            isDeedBehindJoint(slots, i) || isDeedBehindClause(slots, i))
            prefer(slots[i], Tag::Verb);
        if (isDeedOfOwned(slots, i))
            prefer(slots[i], Tag::Verb);
        if (isAbility(slots, i))
            prefer(slots[i], Tag::Modal);
        if (isGreaterDegree(slots, i)) {
            prefer(slots[i - 1], Tag::Adverb);
            prefer(slots[i], Tag::Adjective);
        }
        if (isJointBeforeMost(slots, i))
            prefer(slots[i], Tag::Subordinator);
        if (isAlsoDoneToThem(slots, i))
            prefer(slots[i], Tag::Participle);
        if (isBeforeYear(slots, i))
            prefer(slots[i], Tag::Preposition);
        if (isLanguage(slots, i) || isComplaint(slots, i))
            prefer(slots[i], Tag::Noun);
        if (isDoneBefore(slots, i))
            prefer(slots[i], Tag::Participle);
        // Takes the verb away for good; isStateThatShows has made sure that a participle remains.
        if (isStateThatShows(slots, i))
            std::erase_if(slots[i].candidates, [](const Candidate& word) { return word.tag == Tag::Verb; });
        // dropSufferedDeed comes last, so the questions about a participle in this slot have been
        // asked before it takes that reading away.
        settleSaidDeed(slots, i);
        settleFuture(slots, i);
        settleAttempt(slots, i);
        settleRole(slots, i);
        dropSufferedDeed(slots, i);
    }
    if (lemma(slots, 0) == "even" && canBe(slots, 0, Tag::Adverb)) // "Even children can do it": no even ones
        keepOnly(slots[0], Tag::Adverb);
    // Each rule finishes the whole sentence before the next begins, so the order of this list
    // matters: a reading dropped by one is missing for those behind it. The last slot is visited
    // too, so a rule must not read slots[i + 1] directly without a bound.
    for (const auto settle : {&settleEvent, &settleExpectedDeed, &settleImpression, &settleOwner,
                              &settleDeedMeanwhile, &settleDeadline, &settleColor, &settleRemarkBehindPlace})
        for (std::size_t i = 1; i < slots.size(); ++i)
            settle(slots, i);
}

} // namespace translation
