#include "outside/translation_server/english_neighbours.h"

namespace translation {

namespace {

// "people", "prices", "many users"
bool isPlural(const Slot& slot, const Candidate& word)
{
    static constexpr std::string_view amounts[] = {"many", "few", "several", "most"};
    if (word.tag == Tag::Adjective)
        return std::ranges::find(amounts, word.lemma) != std::end(amounts);
    return word.tag == Tag::Noun &&
           (word.lemma == "people" || std::ranges::any_of(slot.candidates, [](const Candidate& reading) {
                return reading.tag == Tag::Noun && reading.form == EnglishForm::S;
            }));
}

// "If the lamp flashes or the alarm sounds, …": what things do that begin with "if".
bool actsInCondition(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    const auto isJoint = [&](std::size_t at) { return isOneOf(pair.lemma(at), {"or", "and", ","}); };
    if (i < 3 || !pair.follow(Tag::Noun, Tag::Verb) || next.form != EnglishForm::S ||
        previous.form != EnglishForm::Base || i + 1 == slots.size() || !isJoint(i + 1) ||
        !isOneOf(pair.lemma(0), {"if", "when", "unless", "once"}))
        return false;
    std::size_t before = i - 1; // of the subject
    while (before > 0 && slots[before].candidates.front().tag != Tag::Determiner)
        --before;
    if (before == 0 || i - before > 3 || (before > 1 && !isJoint(before - 1)))
        return false;
    for (std::size_t rest = i + 1; rest < slots.size() && pair.lemma(rest) != ","; ++rest)
        if (isFinite(slots[rest].candidates.front()) && slots[rest].candidates.front().tag != Tag::Verb)
            return false; // "If the door locks or the belts are broken"
    return true;
}

// "Driving at high speed increases consumption": the first verb after what somebody does.
bool isEffectOfDoing(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (i == 1 && pair.follow(Tag::Ing, Tag::Verb) && previous.lemma.find(" at ") != std::string::npos)
        return next.form == EnglishForm::S && !pair.isLast();
    if (i < 3 || i + 2 > slots.size() || !pair.follow(Tag::Noun, Tag::Verb) || next.form != EnglishForm::S ||
        previous.form != EnglishForm::Base || pair.isLast() ||
        std::ranges::none_of(slots[0].candidates,
                             [](const Candidate& word) { return word.tag == Tag::Ing; }) ||
        slots[1].candidates.front().tag != Tag::Preposition)
        return false;
    return std::none_of(slots.begin() + 2, slots.end(), [](const Slot& slot) {
        const Candidate& word = slot.candidates.front();
        return word.tag == Tag::Punctuation ? word.lemma == "," : word.tag != Tag::Verb && isFinite(word);
    });
}

// What is expected in this place although the classes seldom follow each other; a negative cost.
double expectation(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    double cost = actsInCondition(pair) ? -4 : isEffectOfDoing(pair) ? -3 : 0;
    // "The insured must report it": somebody, no quality.
    cost -= pair.follow(Tag::Determiner, Tag::Noun) &&
                    isOneOf(next.lemma, {"insured", "undersigned", "deceased", "accused"})
                ? 3
                : 0;
    // "Should the rate change": its verb has no ending.
    const bool isInverted = pair.lemma(0) == "should" && slots[0].candidates.front().tag == Tag::Subordinator;
    cost -= isInverted && pair.follow(Tag::Noun, Tag::Verb) ? 2.5 : 0;
    // "the samples you requested will be sent", "batteries that leak should go": two clauses meet.
    const bool isInside =
        i > 2 &&
        (slots[i - 3].candidates.front().tag == Tag::Noun ||
         (i > 3 && isOneOf(pair.lemma(i - 3), {"when", "if"}) && pair.lemma(i - 4) != ",")) &&
        isOneOf(pair.lemma(i - 2), {"i", "you", "he", "she", "we", "they", "that", "who", "which"});
    cost -= isInside && previous.tag == Tag::Verb && isFinite(next) ? 5.8 : 0;
    // "let children play", "let the glue dry"
    if (pair.follow(Tag::Noun, Tag::Verb) && next.form == EnglishForm::Base)
        for (std::size_t back = 2; back <= 4 && back <= i; ++back)
            cost -= isOneOf(pair.lemma(i - back), {"let", "make", "help"}) ||
                            (pair.lemma(i - back) == "have" && previous.form == EnglishForm::Base)
                        ? 4
                        : 0;
    // "the filter and the bag need to be changed"
    if (pair.follow(Tag::Noun, Tag::Verb) && next.form == EnglishForm::Base && i > 3 &&
        (pair.lemma(i - 2) == "and" || pair.lemma(i - 3) == "and") &&
        slots[i - 4].candidates.front().tag != Tag::Verb)
        cost -= 2.5;
    // "the most widely used drug": used in such a way, not second-hand
    cost -= pair.follow(Tag::Adverb, Tag::Participle) && previous.lemma.ends_with("ly") &&
                    i + 1 < slots.size() &&
                    std::ranges::any_of(slots[i + 1].candidates,
                                        [](const Candidate& word) { return word.tag == Tag::Noun; })
                ? 2
                : 0;
    // "signed by a parent": no quality
    cost -= next.tag == Tag::Participle && i + 1 < slots.size() && pair.lemma(i + 1) == "by" ? 1.5 : 0;
    // "Return the form completed and signed": two things that are done to it
    cost -= previous.tag == Tag::Coordinator && next.tag == Tag::Participle && pair.isLast() && i > 3 &&
                    slots[i - 3].candidates.front().tag == Tag::Noun &&
                    std::ranges::any_of(slots[i - 2].candidates,
                                        [](const Candidate& word) { return word.tag == Tag::Participle; })
                ? 2
                : 0;
    // "press the handle several times"
    if (previous.tag == Tag::Noun && isOneOf(next.lemma, {"several", "many"}) && i + 1 < slots.size() &&
        pair.lemma(i + 1) == "time")
        cost -= 3;
    // "There is still snow on the hills": a thing
    cost += next.tag == Tag::Verb && pair.canBe(Tag::Noun) && previous.tag == Tag::Adverb && i > 2 &&
                    slots[i - 2].candidates.front().tag == Tag::Be && pair.lemma(i - 3) == "there"
                ? 4
                : 0;
    // "Is there anything on TV?"
    cost -= previous.tag == Tag::There && next.tag == Tag::Pronoun &&
                    isOneOf(next.lemma, {"anything", "anyone", "anybody", "something", "someone", "somebody",
                                         "one", "nothing", "nobody", "no one"})
                ? 3
                : 0;
    // "Watching them play was a pleasure", "Hearing her sing": what they did
    cost -=
        next.tag == Tag::Verb && next.form == EnglishForm::Base && previous.tag == Tag::Pronoun && i > 1 &&
                isOneOf(previous.lemma, {"them", "him", "her", "me", "us", "it"}) &&
                std::ranges::any_of(
                    slots[i - 2].candidates,
                    [](const Candidate& word) {
                        return isOneOf(word.lemma, {"watch", "see", "hear", "let", "make", "help", "feel"});
                    })
            ? 4
            : 0;
    // "have the receipt ready", "keep the door open"
    const auto leaves = [](const Slot& slot) {
        return std::ranges::any_of(slot.candidates, [](const Candidate& word) {
            return isOneOf(word.lemma, {"have", "keep", "leave", "make", "lay", "stand", "hold"});
        });
    };
    const bool endsPhrase = pair.isLast() || isOneOf(pair.lemma(std::min(i + 1, slots.size() - 1)),
                                                     {"when", "while", "if", "during", "until", "before",
                                                      "after", "at", "on", "against", "for", "all", "be"});
    const bool isAjar = pair.follow(Tag::Adverb, Tag::Adjective) && next.lemma == "open"; // "slightly open"
    if (endsPhrase && (isAjar || pair.follow(Tag::Noun, Tag::Adjective)) &&
        std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i), leaves))
        cost -= 3.5;
    return cost;
}

// "on a firm, level surface": what stands before the comma says what the surface is like.
bool isQualityInRow(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    const auto canBe = [&](std::size_t at, Tag tag) {
        return at < slots.size() && std::ranges::any_of(slots[at].candidates, [&](const Candidate& word) {
                   return word.tag == tag;
               });
    };
    const bool beginsPhrase = previous.tag == Tag::Determiner || previous.tag == Tag::Preposition;
    if (!beginsPhrase || next.tag != Tag::Noun || next.form != EnglishForm::Base ||
        !pair.canBe(Tag::Adjective) || i + 2 >= slots.size() || pair.lemma(i + 1) != ",")
        return false;
    const std::string& second = pair.lemma(i + 2);
    if (isOneOf(second, {"many", "most", "several", "few", "some",
                         "all"})) // "In spite of the cold, many people came"
        return false;
    return (canBe(i + 2, Tag::Adjective) && canBe(i + 3, Tag::Noun)) ||
           (canBe(i + 2, Tag::Noun) && second.find(' ') != std::string::npos && previous.lemma != "from");
}

// "the shredder opening while it runs": a place, no action.
bool isOpening(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    return next.tag == Tag::Ing && next.lemma == "open" && previous.tag == Tag::Noun &&
           pair.canBe(Tag::Noun) &&
           (pair.isLast() || slots[i + 1].candidates.front().tag == Tag::Subordinator ||
            slots[i + 1].candidates.front().tag == Tag::Preposition);
}

// "Filter clogged", "Cause": what a table of faults names, no order.
bool isNamedFault(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (i > 0 || next.tag != Tag::Verb || next.form != EnglishForm::Base || !pair.canBe(Tag::Noun))
        return false;
    if (slots.size() == 1)
        return isOneOf(next.lemma, {"cause", "remedy"});
    const auto isState = [](const Candidate& word) { return word.tag == Tag::Participle; };
    const auto isThing = [](const Candidate& word) {
        return word.tag == Tag::Noun || word.tag == Tag::Adverb;
    };
    return slots.size() == 2 && std::ranges::any_of(slots[1].candidates, isState) &&
           std::ranges::none_of(slots[1].candidates, isThing);
}

// "is too light", "gets very cold": no lamps.
bool isDegreeOfNoun(const Pair& pair)
{
    return pair.next.tag == Tag::Noun && pair.next.form == EnglishForm::Base &&
           pair.previous.tag == Tag::Adverb && isOneOf(pair.previous.lemma, {"too", "very"}) &&
           pair.canBe(Tag::Adjective) && pair.isLast();
}

// "near a bath or sink": a second thing, no deed without an object.
bool isSecondThing(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    return i > 3 && previous.lemma == "or" && next.tag == Tag::Verb && next.form == EnglishForm::Base &&
           pair.canBe(Tag::Noun) && pair.isLast() && isOneOf(pair.lemma(i - 3), {"a", "an", "the"}) &&
           std::ranges::any_of(slots[i - 2].candidates,
                               [](const Candidate& word) { return word.tag == Tag::Noun; });
}

// "for cuts and wear", "against heat or damage": another thing to look for, no deed without an object.
bool isSecondCause(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (i < 3 || previous.tag != Tag::Coordinator || next.tag != Tag::Verb ||
        next.form != EnglishForm::Base || !pair.canBe(Tag::Noun) || !pair.isLast())
        return false;
    std::size_t first = i - 2;
    while (first > 1 && (pair.lemma(first - 1) == "," || pair.lemma(first) == ","))
        --first;
    return isOneOf(pair.lemma(first - 1), {"for", "from", "against"});
}

// "keep the saw level while cutting", "is held flat", "a long beep means that it is on": no things.
bool isStateOrSense(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (next.tag != Tag::Noun || i < 2)
        return false;
    if (next.lemma.starts_with("point") && next.form == EnglishForm::S && previous.tag == Tag::Noun &&
        previous.form == EnglishForm::Base && i + 1 < slots.size())
        return isOneOf(pair.lemma(i + 1), {"toward", "towards", "to", "at"}); // "the arrow points toward it"
    if (next.lemma.ends_with("means") || next.lemma.ends_with("mean"))
        return i + 1 < slots.size() && pair.lemma(i + 1) == "that" && pair.canBe(Tag::Verb);
    const bool isHeld =
        previous.tag == Tag::Participle ||
        (previous.tag == Tag::Noun &&
         std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i - 1), [](const Slot& slot) {
             return isOneOf(slot.candidates.front().lemma,
                            {"keep", "hold", "lay", "spread", "place", "put", "fold", "press", "store"});
         }));
    const bool endsPhrase =
        pair.isLast() || isOneOf(pair.lemma(i + 1), {"while", "when", "and", "on", "at", "until"});
    return isHeld && endsPhrase && isOneOf(next.lemma, {"level", "flat"}) && next.form == EnglishForm::Base &&
           pair.canBe(Tag::Adjective);
}

// "in even strokes": the same all over.
bool isEvenQuality(const Pair& pair)
{
    return pair.next.tag == Tag::Adverb && pair.next.lemma == "even" &&
           pair.previous.tag == Tag::Preposition && pair.canBe(Tag::Adjective);
}

// "the four screws on the back": things that are counted, no deed.
bool isCounted(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    const bool isBoth = previous.lemma == "both" || previous.lemma == "these"; // "use both hands to steer"
    if (isBoth && next.tag == Tag::Verb && next.form == EnglishForm::S && pair.canBe(Tag::Noun))
        return true;
    return next.tag == Tag::Verb && next.form == EnglishForm::S && previous.tag == Tag::Number && i > 1 &&
           slots[i - 2].candidates.front().tag == Tag::Determiner && pair.canBe(Tag::Noun);
}

// "the right to change prices", "takes four weeks to process"
bool isActionBehindTo(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (previous.lemma != "to")
        return false;
    const bool isRight =
        previous.tag == Tag::Preposition && i >= 2 &&
        isOneOf(pair.lemma(i - 2),
                {"supposed",   "suppose", "easy",     "difficult", "hard",        "safe",       "ready",
                 "right",      "option",  "need",     "way",       "opportunity", "permission", "ability",
                 "obligation", "consent", "decision", "attempt",   "effort",      "order",      "able",
                 "like",       "want",    "try",      "wish"});
    const bool isPurpose = // "To sort a column, …"
        i == 1 && next.form == EnglishForm::Base && pair.canBe(Tag::Verb) && i + 1 < slots.size() &&
        (slots[i + 1].candidates.front().tag == Tag::Determiner || pair.lemma(i + 1) == ",");
    const bool hasObject = // "open the window to air the room"
        i > 1 && next.form == EnglishForm::Base && pair.canBe(Tag::Verb) && i + 1 < slots.size() &&
        isOneOf(pair.lemma(i + 1), {"the", "a", "an", "your"});
    const bool isTaking = // "takes four weeks to process"
        next.form == EnglishForm::Base && pair.isLast() && pair.canBe(Tag::Verb) &&
        std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i),
                    [](const Slot& slot) { return slot.candidates.front().lemma == "take"; });
    const bool isPlaceTo = // "a place to park"
        i > 1 && isOneOf(pair.lemma(i - 2), {"place", "nothing", "something", "anything", "time"}) &&
        next.form == EnglishForm::Base && pair.canBe(Tag::Verb) && pair.isLast();
    const bool isLeaving = // "the last person to leave"
        next.lemma == "leave" && next.form == EnglishForm::Base;
    const bool isSorting = next.lemma == "sort" && next.form == EnglishForm::Base;
    const bool isDeed = // "press the button to focus, then …"
        i > 1 && pair.canBe(Tag::Verb) && next.form == EnglishForm::Base &&
        isOneOf(next.lemma, {"rest", "discharge", "focus", "zoom", "exit", "pause", "print", "save", "scan",
                             "copy", "mute", "reset"}) &&
        (i + 1 == slots.size() || isOneOf(pair.lemma(i + 1), {",", ".", "and"}) ||
         isOneOf(next.lemma, {"exit", "discharge"}) ||
         slots[i + 1].candidates.front().form == EnglishForm::S);
    const bool isAgreed = // "agree not to copy or resell it"
        i > 1 && isOneOf(pair.lemma(i - 2), {"not", "agree"}) && next.form == EnglishForm::Base &&
        pair.canBe(Tag::Verb);
    const bool isMadeSo = // "makes it illegal to smoke"
        i > 2 && pair.lemma(i - 3) == "it" && next.form == EnglishForm::Base && pair.canBe(Tag::Verb) &&
        std::ranges::any_of(slots[i - 2].candidates,
                            [](const Candidate& word) { return word.tag == Tag::Adjective; });
    return (isRight && pair.canBe(Tag::Verb)) || isMadeSo || isPurpose || isTaking || isPlaceTo ||
           isLeaving || isSorting || isDeed || isAgreed || hasObject;
}

// "Hold it upright and spray from above": behind what ends the first order, another begins.
bool isSecondOrder(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    return i > 2 && previous.lemma == "and" && next.form == EnglishForm::Base && pair.canBe(Tag::Verb) &&
           (slots[i - 2].candidates.front().tag == Tag::Adverb || pair.lemma(i - 2) == "upright") &&
           !pair.isLast() && std::ranges::any_of(slots[0].candidates, [](const Candidate& word) {
               return word.tag == Tag::Verb && word.form == EnglishForm::Base;
           });
}

// The second word may be a noun, but not here.
bool speaksAgainstNoun(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (next.tag != Tag::Noun)
        return false;
    const bool isDay = next.lemma.starts_with("next ") || next.lemma.starts_with("last ");
    const bool begins = i == 0 && next.form == EnglishForm::Base && slots.size() > 2 &&
                        slots[1].candidates.front().tag == Tag::Determiner && pair.lemma(1) != "that";
    const bool isOther = // "light ones": no lamps
        i > 0 && next.lemma == "one" && next.form == EnglishForm::S && previous.tag == Tag::Noun &&
        std::ranges::any_of(slots[i - 1].candidates,
                            [](const Candidate& word) { return word.tag == Tag::Adjective; });
    // "can only pair": what can be done
    const bool isHelped = previous.tag == Tag::Adverb && i > 1 && previous.lemma != "please" &&
                          slots[i - 2].candidates.front().tag == Tag::Modal && pair.canBe(Tag::Verb);
    const bool isDoer = // "anyone who books travel": no travelling books
        previous.lemma == "who" && previous.tag == Tag::Relative && next.form == EnglishForm::S &&
        pair.canBe(Tag::Verb);
    const bool isKindly = next.lemma == "kind" && previous.tag == Tag::Determiner && i + 1 < slots.size() &&
                          slots[i + 1].candidates.front().tag == Tag::Noun; // "your kind invitation"
    // "select a cell and type a number"
    const bool goesOn = previous.tag == Tag::Coordinator && next.form == EnglishForm::Base &&
                        pair.canBe(Tag::Verb) && i + 1 < slots.size() &&
                        slots[i + 1].candidates.front().tag == Tag::Determiner && pair.lemma(i + 1) != "that";
    const bool isOften = // "test the alarm monthly"
        previous.tag == Tag::Noun &&
        isOneOf(next.lemma, {"daily", "weekly", "monthly", "yearly", "inside", "thick"}) &&
        (pair.canBe(Tag::Adverb) || pair.canBe(Tag::Adjective));
    const bool isEnough = previous.tag == Tag::Adjective && next.lemma == "enough"; // "is warm enough"
    const bool isByItself =                                                         // "The door locks itself"
        next.form == EnglishForm::S && pair.canBe(Tag::Verb) && i + 1 < slots.size() &&
        pair.lemma(i + 1) == "itself" && previous.tag == Tag::Noun;
    const bool isClicking = // "until both locks click"
        previous.tag == Tag::Noun && previous.form == EnglishForm::S && next.lemma == "click" &&
        next.form == EnglishForm::Base && pair.canBe(Tag::Verb);
    const bool isLevel = // "check that it is level"
        previous.tag == Tag::Be && next.lemma == "level" && next.form == EnglishForm::Base &&
        pair.canBe(Tag::Adjective);
    const bool isQuality = // "The house is light": no lamp
        previous.tag == Tag::Be && next.form == EnglishForm::Base && pair.canBe(Tag::Adjective) &&
        pair.isLast() &&
        isOneOf(next.lemma, {"light", "cold", "dark", "quiet", "calm", "kind", "mean", "fine", "clear",
                             "plain", "fit", "short", "blind"});
    const bool isHere = // "Click here if …"
        i == 0 && slots.size() > 2 && pair.canBe(Tag::Verb) &&
        (pair.lemma(1) == "here" ||
         (next.lemma == "set" && isOneOf(pair.lemma(1), {"how", "when", "which"})));
    const bool sounds = // "a warning sounds when …": one thing does it
        i > 1 && previous.tag == Tag::Noun && isOneOf(pair.lemma(i - 2), {"a", "an", "each", "every"}) &&
        next.lemma == "sound" && next.form == EnglishForm::S && pair.canBe(Tag::Verb);
    const bool endsThen = // "begins on June 1 and ends on May 31"
        previous.tag == Tag::Coordinator && next.lemma == "end" && next.form == EnglishForm::S &&
        i + 1 < slots.size() && isOneOf(pair.lemma(i + 1), {"on", "at", "in", "when"}) && i > 3;
    // "thank you for contacting us": an action, whatever a dictionary has
    const bool isAction =
        previous.tag == Tag::Preposition && next.lemma.ends_with("ing") && pair.canBe(Tag::Ing) &&
        i + 1 < slots.size() && !slots[i + 1].candidates.front().choices.empty() &&
        slots[i + 1].candidates.front().choices.front().entry.wordClass == WordClass::ProperNoun;
    return isDoer || isAction || isQuality || endsThen || isOther || isLevel || isByItself || isClicking ||
           sounds || isEnough || isHelped || isKindly || goesOn || isOften || isHere ||
           isActionBehindTo(pair) || isSecondOrder(pair) ||
           (next.lemma == "lighter" && previous.tag == Tag::Noun) || // "make the picture lighter"
           (previous.tag == Tag::Noun &&                             // "disputes arising from it"
            isOneOf(next.lemma, {"arising", "resulting", "relating", "following"})) ||
           // "replace it free of charge": no thing.
           (next.lemma.find(" of ") != std::string::npos && pair.canBe(Tag::Adverb)) ||
           // "your subscription ends next month"
           (isDay && previous.tag == Tag::Noun && previous.form == EnglishForm::S) ||
           // "Type a name": an order begins with its verb.
           (begins && pair.canBe(Tag::Verb));
}

// "wipe up any spills", "remove all rings and watches": things, as nothing there could do it.
bool isOneOfThings(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (i == 0 || next.tag != Tag::Verb || next.form != EnglishForm::S || !pair.canBe(Tag::Noun))
        return false;
    if (isOneOf(previous.lemma, {"any", "all", "some", "no", "other"}))
        return true;
    const auto isBase = [](const Candidate& word) {
        return word.tag == Tag::Verb && word.form == EnglishForm::Base;
    };
    const auto canAct = [](const Slot& slot) {
        const Tag first = slot.candidates.front().tag;
        return first == Tag::Relative || first == Tag::Subordinator || first == Tag::Question ||
               first == Tag::Punctuation || first == Tag::Be || first == Tag::Have || first == Tag::Modal ||
               isOneOf(slot.candidates.front().lemma, {"it", "that", "this", "he", "she", "one"});
    };
    const bool saysWhat = isOneOf(slots[0].candidates.front().lemma,
                                  {"make sure", "check", "ensure", "verify", "see", "watch", "let"});
    return previous.tag == Tag::Coordinator && i > 2 && !saysWhat &&
           std::ranges::any_of(slots[0].candidates, isBase) &&
           std::none_of(slots.begin() + 1, slots.begin() + static_cast<std::ptrdiff_t>(i), canAct);
}

// "Risk of fire.", "the forecast for tomorrow", "may look different when printed"
bool isNoDeed(const Pair& pair, bool isQuestion)
{
    const auto& [slots, i, previous, next] = pair;
    // The "File" menu: alone, a word that is often a noun is one.
    const bool isUsualNoun = std::ranges::any_of(slots[i].candidates, [&](const Candidate& other) {
        return other.tag == Tag::Noun && !other.choices.empty() && other.cost < next.cost + 1.25;
    });
    const bool isAsThing = // "is saved as a PDF in the folder you selected"
        next.tag == Tag::Subordinator && next.lemma == "as" && i + 1 < slots.size() &&
        isOneOf(pair.lemma(i + 1), {"a", "an"}) &&
        isOneOf(previous.lemma, {"save", "use", "serve", "export", "send", "open", "store"});
    const bool isGiven = // "give them access to your files"
        next.tag == Tag::Verb && next.lemma == "access" && previous.tag == Tag::Pronoun && i > 1 &&
        pair.lemma(i - 2) == "give";
    const bool isReduced = // "may look different when printed"
        next.tag == Tag::Verb && isOneOf(previous.lemma, {"when", "unless", "if"}) &&
        pair.canBe(Tag::Participle);
    // "Let hot dishes cool", "rooms where paint or gas is stored", "the pen supplied."
    const bool isLet = i == 0 && next.tag == Tag::Participle && next.lemma == "let";
    const bool isPlaceOf = previous.lemma == "where" && next.tag == Tag::Verb && pair.canBe(Tag::Noun) &&
                           next.form == EnglishForm::Base;
    const bool isSupplied = pair.follow(Tag::Noun, Tag::Verb) && i + 2 == slots.size() && i > 2 &&
                            isOneOf(next.lemma, {"supply", "provide", "include"}) &&
                            pair.canBe(Tag::Participle);
    const bool isForecast = // "the forecast for tomorrow"
        pair.follow(Tag::Determiner, Tag::Participle) && next.lemma == "forecast" && i + 1 < slots.size() &&
        slots[i + 1].candidates.front().tag == Tag::Preposition;
    const bool isClosing = // "Close zippers and …"
        i == 0 && next.tag == Tag::Adjective && next.lemma == "close" && slots.size() > 1 &&
        slots[1].candidates.front().tag == Tag::Noun;
    const bool isFree = // "Free parking for customers."
        i == 0 && next.tag == Tag::Verb && next.lemma == "free" && slots.size() > 1 &&
        slots[1].candidates.front().tag != Tag::Determiner && slots[1].candidates.front().tag != Tag::Pronoun;
    const bool isAsked = // "How much does it cost?": no past
        isQuestion && next.tag == Tag::Verb && next.form == EnglishForm::Past && pair.canBe(Tag::Verb) &&
        i > 2 && (pair.lemma(1) == "do" || pair.lemma(2) == "do");
    const bool isThingOf = // "Risk of fire.", "WARNING: Risk of fire."
        (i == 0 || previous.lemma == ":") && next.tag == Tag::Verb && i + 2 < slots.size() &&
        pair.lemma(i + 1) == "of" && pair.canBe(Tag::Noun);
    return (next.tag == Tag::Verb && slots.size() == 1 && isUsualNoun) || isClosing || isFree || isThingOf ||
           isAsked || isForecast || isLet || isPlaceOf || isSupplied || isReduced || isAsThing || isGiven;
}

// The second word may be a verb or a quality, but not here.
bool speaksAgainstVerb(const Pair& pair, bool isQuestion)
{
    const auto& [slots, i, previous, next] = pair;
    const bool isEvent = // "wait until the rain stopped"
        pair.follow(Tag::Noun, Tag::Participle) && pair.isLast() && i > 2 &&
        isOneOf(next.lemma, {"stop", "start", "leave", "close", "open", "change", "return", "finish"}) &&
        isOneOf(pair.lemma(i - 3), {"until", "before", "after", "when", "since"});
    if (isEvent)
        return true;
    return isNoDeed(pair, isQuestion) ||
           // "this place": a singular "this" does not "place".
           (!isQuestion && pair.follow(Tag::Pronoun, Tag::Verb) && next.form == EnglishForm::Base &&
            isOneOf(previous.lemma, {"this", "that", "it", "he", "she", "one"})) ||
           // "which fuse to use"
           (isOneOf(previous.lemma, {"which", "what"}) && next.tag == Tag::Verb && i + 1 < slots.size() &&
            pair.lemma(i + 1) == "to") ||
           // "which files have been changed"
           (isOneOf(previous.lemma, {"which", "what"}) && next.tag == Tag::Verb &&
            next.form == EnglishForm::S && i + 1 < slots.size() &&
            isOneOf(pair.lemma(i + 1), {"have", "be", "can", "will", "must", "should"})) ||
           // "Documents you have shared": no deed that somebody does to you
           (i == 0 && next.tag == Tag::Verb && next.form == EnglishForm::S && slots.size() > 1 &&
            isOneOf(pair.lemma(1), {"you", "we", "that", "which", "who"})) ||
           // "Warning: …"
           (i == 0 && (next.tag == Tag::Ing || next.tag == Tag::Verb) && slots.size() > 1 &&
            pair.lemma(1) == ":") ||
           // "send you samples": nobody says "you samples it".
           (pair.follow(Tag::Pronoun, Tag::Verb) && next.form == EnglishForm::S &&
            isOneOf(previous.lemma, {"i", "you", "we", "they", "me", "us", "them"})) ||
           // "the best result in our history": no deed done well
           (next.tag == Tag::Verb && next.form == EnglishForm::Base && i > 1 && pair.canBe(Tag::Noun) &&
            slots[i - 2].candidates.front().tag == Tag::Determiner &&
            isOneOf(previous.lemma, {"best", "worst", "good", "well", "bad", "badly"})) ||
           // "to a larger building": a house; "enough stock to last until May": no last one
           (pair.follow(Tag::Adjective, Tag::Ing) && next.lemma == "build") ||
           (next.tag == Tag::Adjective && next.lemma == "last" && previous.lemma == "to" &&
            i + 1 < slots.size() && isOneOf(pair.lemma(i + 1), {"until", "for", "through"})) ||
           // "There is still room": no quality
           (previous.tag == Tag::Be && next.lemma == "still" && next.tag != Tag::Adverb && !pair.isLast()) ||
           // "Never let children play"
           (i == 1 && pair.follow(Tag::Adverb, Tag::Participle) && pair.canBe(Tag::Verb)) ||
           // "Prices dropped": nobody dropped them.
           (pair.follow(Tag::Noun, Tag::Participle) &&
            isOneOf(next.lemma,
                    {"drop",     "rise",      "fall",      "increase", "decrease",    "decline", "improve",
                     "arrive",   "expire",    "happen",    "end",      "die",         "cry",     "laugh",
                     "smile",    "sleep",     "disappear", "exist",    "wait",        "remain",  "stay",
                     "bark",     "shout",     "agree",     "grow up",  "fall asleep", "get up",  "wake up",
                     "sit down", "come back", "go out"})) ||
           // "asked me to forward you the file"
           ((pair.follow(Tag::To, Tag::Adverb) ||
             (pair.follow(Tag::Modal, Tag::Adverb) && next.lemma == "forward")) &&
            pair.canBe(Tag::Verb) && i + 1 < slots.size() &&
            (slots[i + 1].candidates.front().tag == Tag::Determiner ||
             slots[i + 1].candidates.front().tag == Tag::Pronoun)) ||
           // "shows that costs have risen": no verb before another
           (next.tag == Tag::Verb && next.form == EnglishForm::S && i + 1 < slots.size() &&
            previous.tag == Tag::Subordinator &&
            (slots[i + 1].candidates.front().tag == Tag::Have ||
             slots[i + 1].candidates.front().tag == Tag::Be ||
             slots[i + 1].candidates.front().tag == Tag::Modal)) ||
           // "Cover the pot and let it rest"
           (pair.follow(Tag::Coordinator, Tag::Participle) && next.lemma == "let");
}

bool speaksAgainstThat(const Pair& pair)
{
    const Candidate &previous = pair.previous, &next = pair.next;
    // "the date on which the product was made"
    if (previous.tag == Tag::Determiner && isOneOf(previous.lemma, {"which", "what"}) &&
        next.tag == Tag::Determiner)
        return true;
    // "found that people": no "that people"; "shows that regular exercise helps"
    return (previous.tag == Tag::Determiner && previous.lemma == "that" &&
            isPlural(pair.slots[pair.i], next)) ||
           ((pair.follow(Tag::Verb, Tag::Determiner) || pair.follow(Tag::Participle, Tag::Determiner)) &&
            next.lemma == "that" &&
            isOneOf(previous.lemma,
                    {"show",   "say",       "indicate", "suggest",  "find",     "believe", "think",
                     "check",  "make sure", "ensure",   "note",     "remember", "know",    "see",
                     "notice", "confirm",   "mean",     "reveal",   "prove",    "report",  "state",
                     "hear",   "hope",      "wish",     "feel",     "guess",    "agree",   "decide",
                     "assume", "discover",  "realize",  "realise",  "explain",  "suppose", "claim",
                     "admit",  "fear",      "argue",    "complain", "warn",     "doubt",   "insist"}) &&
            pair.i + 1 < pair.slots.size() && // "heard that story"
            !(isOneOf(previous.lemma, {"hear", "feel", "decide", "guess"}) &&
              pair.i + 2 < pair.slots.size() &&
              pair.slots[pair.i + 2].candidates.front().tag == Tag::Punctuation));
}

// "to the left.", "paid a fine.", "turn the key clockwise": a phrase ends with its noun.
bool lacksNoun(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (previous.tag == Tag::Determiner && next.tag == Tag::Ing) // "keep the building in good condition"
        return i + 1 < slots.size() && pair.canBe(Tag::Noun) &&
               std::ranges::none_of(slots[i + 1].candidates, [](const Candidate& word) {
                   return word.tag == Tag::Noun || word.tag == Tag::Adjective || word.tag == Tag::Participle;
               });
    if (previous.tag != Tag::Determiner || (next.tag != Tag::Participle && next.tag != Tag::Adjective))
        return false;
    if (previous.lemma == "those" && next.tag == Tag::Participle && i + 1 < slots.size() &&
        slots[i + 1].candidates.front().tag == Tag::Preposition) // "better than those obtained in May"
        return true;
    const bool isThingBefore = // a clause begins behind the comma
        next.tag == Tag::Adjective && pair.canBe(Tag::Noun) && i + 2 < slots.size() &&
        pair.lemma(i + 1) == "," && i > 1 && slots[i - 2].candidates.front().tag == Tag::Preposition &&
        isOneOf(pair.lemma(i + 2), {"many", "most", "several", "few", "some", "all"});
    if (isThingBefore)
        return true;
    if (pair.isLast())
        return next.tag == Tag::Participle || i + 1 == slots.size() || pair.lemma(i + 1) != ",";
    if (next.tag == Tag::Adjective && isOneOf(next.lemma, {"safe", "alert", "flat", "remote"}) &&
        isOneOf(pair.lemma(i + 1), {"to", "at", "on", "in", "when"}))
        return true; // "bolt the safe to the wall"
    const auto isQuality = [](const Candidate& word) {
        return word.tag == Tag::Adjective || word.tag == Tag::Adverb;
    };
    const auto isNominal = [](const Candidate& word) {
        return word.tag == Tag::Noun || word.tag == Tag::Adjective;
    };
    return next.tag == Tag::Adjective && i + 2 < slots.size() &&
           std::ranges::all_of(slots[i + 1].candidates, isQuality) &&
           std::ranges::none_of(slots[i + 2].candidates, isNominal);
}

// "pay a fine", "a large present for her": a quality with nothing behind it that could have it is a thing.
bool isThingItself(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    const bool begins =
        previous.tag == Tag::Determiner ||
        (previous.tag == Tag::Adjective && i > 1 && slots[i - 2].candidates.front().tag == Tag::Determiner);
    if (!begins || next.tag != Tag::Adjective || next.form != EnglishForm::Base || !pair.canBe(Tag::Noun) ||
        isOneOf(next.lemma, {"same", "other", "following", "latter", "former", "last", "first", "next",
                             "best", "worst", "own", "many", "few", "much", "more"}))
        return false;
    if (i + 1 == slots.size())
        return true;
    const Candidate& behind = slots[i + 1].candidates.front();
    return behind.tag == Tag::Punctuation
               ? behind.lemma != ","
               : behind.tag == Tag::Preposition || behind.tag == Tag::Be ||
                     behind.lemma.starts_with("only") || behind.tag == Tag::Subordinator ||
                     behind.lemma.starts_with("next ") || behind.lemma.starts_with("last ") ||
                     behind.tag == Tag::Modal || behind.tag == Tag::Relative;
}

// "She is very kind": only "the very day" is a thing.
bool isVeryThing(const Pair& pair)
{
    return pair.previous.lemma == "very" && pair.next.tag == Tag::Noun && pair.canBe(Tag::Adjective) &&
           !(pair.i > 1 && pair.lemma(pair.i - 2) == "the");
}

// "My husband made the children apologise": what was done to a thing has no object of its own.
bool actsOnOther(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (!pair.follow(Tag::Noun, Tag::Participle) || i + 1 >= slots.size() || next.lemma == "give" ||
        (isOneOf(next.lemma, {"call", "name"}) &&
         !isOneOf(pair.lemma(i + 1), {"me", "him", "her", "us", "you"})) ||
        std::ranges::none_of(slots[i].candidates, [](const Candidate& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Past;
        }))
        return false;
    const Candidate& behind = slots[i + 1].candidates.front();
    const bool isHad =
        i > 1 &&
        std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i), [](const Slot& slot) {
            return isOneOf(slot.candidates.front().lemma, {"have", "be", "get", "keep", "see", "find"});
        });
    return !isHad && (behind.tag == Tag::Determiner ||
                      isOneOf(behind.lemma, {"me", "him", "her", "us", "them", "it", "you"}));
}

// "the restaurant that your friend recommended": the clause has its verb there.
bool isVerbOfRelative(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (!pair.follow(Tag::Noun, Tag::Participle) ||
        std::ranges::none_of(slots[i].candidates, [](const Candidate& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Past;
        }))
        return false;
    constexpr std::size_t LongestSubject = 4;
    for (std::size_t start = i - 1; start-- > 0 && i - start <= LongestSubject + 1;) {
        const Candidate& word = slots[start].candidates.front();
        if (word.lemma == "that" || word.tag == Tag::Relative)
            return start > 0 && std::ranges::any_of(slots[start - 1].candidates, [](const Candidate& before) {
                       return before.tag == Tag::Noun || before.tag == Tag::Pronoun;
                   });
        if (word.tag != Tag::Determiner && word.tag != Tag::Adjective && word.tag != Tag::Noun)
            return false;
    }
    return false;
}

// "Is this your first baby?", "in her sleep"
bool isOtherUse(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    const bool isPointed = pair.follow(Tag::Determiner, Tag::Determiner) &&
                           isOneOf(previous.lemma, {"this", "that", "these", "those"});
    const bool isOwned = previous.lemma == "her" && pair.follow(Tag::Pronoun, Tag::Verb) && i > 1 &&
                         slots[i - 2].candidates.front().tag == Tag::Preposition;
    const bool isHelper = // "On the website you can find it": nobody cans food
        previous.tag == Tag::Pronoun && next.tag != Tag::Modal &&
        isOneOf(next.lemma, {"can", "will", "may", "must"}) &&
        isOneOf(previous.lemma, {"i", "you", "he", "she", "it", "we", "they"}) && !pair.isLast();
    const bool isCan = // "Anyone who wants to help can raise money": nobody helps cans
        next.lemma == "can" && next.tag != Tag::Modal && previous.tag != Tag::Determiner &&
        previous.tag != Tag::Adjective && previous.tag != Tag::Number && i + 1 < slots.size() &&
        std::ranges::any_of(slots[i + 1].candidates, [](const Candidate& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Base && word.cost < 2;
        });
    const bool isAlive = // "The man whose car was stolen lives there"
        next.lemma == "life" && next.form == EnglishForm::S && pair.canBe(Tag::Verb) &&
        (previous.tag == Tag::Participle || previous.tag == Tag::Adverb) && i > 3;
    const bool isSuiting = // "Would half past nine suit you?"
        next.lemma == "suit" && next.tag == Tag::Noun && i + 1 < slots.size() &&
        isOneOf(pair.lemma(i + 1), {"you", "me", "him", "her", "us", "them"});
    if (isHelper || isCan || isAlive || isSuiting)
        return true;
    const bool isGiven = // "Ask him questions", "That's another sign"
        pair.follow(Tag::Pronoun, Tag::Verb) &&
        std::ranges::any_of(slots[i].candidates,
                            [](const Candidate& word) { return word.tag == Tag::Noun; }) &&
        (next.form == EnglishForm::S ? isOneOf(previous.lemma, {"him", "them", "me", "us"}) && i > 1 &&
                                           isOneOf(pair.lemma(i - 2), {"ask", "tell", "give", "send", "show",
                                                                       "buy", "bring", "write", "teach"})
                                     : next.form == EnglishForm::Base && previous.lemma == "another");
    if (isGiven)
        return true;
    const bool isToCome = // "Whether it is serious enough will be decided": no last will
        next.lemma == "will" && next.tag == Tag::Noun && previous.tag != Tag::Determiner &&
        i + 1 < slots.size() &&
        (isOneOf(pair.lemma(i + 1), {"be", "have", "not"}) || // "Support for version 9 and earlier will end"
         std::ranges::any_of(slots[i + 1].candidates, [](const Candidate& word) {
             return word.tag == Tag::Verb && word.form == EnglishForm::Base;
         }));
    if (isToCome)
        return true;
    const bool isCompound = // "by sea mail", "a boat ride."
        pair.follow(Tag::Noun, Tag::Verb) && next.form == EnglishForm::Base && pair.isLast() && i > 1 &&
        pair.canBe(Tag::Noun) && previous.form == EnglishForm::Base &&
        (pair.lemma(i - 2) == "by" || isOneOf(pair.lemma(i - 2), {"a", "an"}) ||
         (pair.lemma(i - 2) == "the" && i > 2 && // "including the airport express"
          slots[i - 3].candidates.front().tag == Tag::Preposition));
    const bool isTooNear = // "do not stand too close"
        next.tag == Tag::Verb && next.lemma == "close" && previous.lemma == "too" &&
        previous.tag == Tag::Adverb;
    const bool isLasting = // "leather shoes last longer"
        pair.follow(Tag::Noun, Tag::Adjective) && next.lemma == "last" && previous.form == EnglishForm::S &&
        i + 1 < slots.size() && isOneOf(pair.lemma(i + 1), {"long", "longer", "for", "until"});
    if (isTooNear || isLasting)
        return true;
    const bool isMoreSo = // "be more patient with them"
        next.tag == Tag::Noun && next.form == EnglishForm::Base && i > 1 &&
        (isOneOf(previous.lemma, {"more", "less"}) ||
         (previous.lemma == "many" && previous.form == EnglishForm::Comparative)) &&
        (slots[i - 2].candidates.front().tag == Tag::Be || pair.lemma(i - 2) == "the") &&
        pair.canBe(Tag::Adjective);
    const bool isMoreOfIt = // "need more sleep"
        next.tag == Tag::Verb && next.form == EnglishForm::Base && i > 1 && pair.canBe(Tag::Noun) &&
        isOneOf(previous.lemma, {"more", "less", "enough", "some", "any"}) &&
        (pair.isLast() ||
         isOneOf(pair.lemma(i + 1), {"for", "from", "in", "on", "at", "than", "and", "with"}));
    const bool isHelp = // "need help with the boxes"
        next.tag == Tag::Verb && next.form == EnglishForm::Base && next.lemma == "help" &&
        pair.canBe(Tag::Noun) && isOneOf(previous.lemma, {"need", "want", "get", "offer", "seek", "find"}) &&
        (pair.isLast() || isOneOf(pair.lemma(i + 1), {"with", "from", "in"}));
    if (isMoreSo || isMoreOfIt || isHelp)
        return true;
    const bool isRightOne = // "the right one pinches"
        pair.follow(Tag::Determiner, Tag::Noun) && isOneOf(next.lemma, {"right", "left"}) &&
        i + 1 < slots.size() && pair.lemma(i + 1) == "one" && pair.canBe(Tag::Adjective);
    if (isCompound || isRightOne)
        return true;
    const bool isAsked = // "Was that your stomach?"
        i == 1 && previous.tag == Tag::Be && next.lemma == "that" && next.tag != Tag::Pronoun;
    return isPointed || isOwned || isAsked;
}

} // namespace

double disagreement(const Pair& pair, bool isQuestion)
{
    constexpr double NotAgreeing = 4;
    const int against = speaksAgainstNoun(pair) + speaksAgainstVerb(pair, isQuestion) +
                        speaksAgainstThat(pair) + lacksNoun(pair) + isQualityInRow(pair) + isOpening(pair) +
                        isCounted(pair) + isNamedFault(pair) + isEvenQuality(pair) + isDegreeOfNoun(pair) +
                        isSecondThing(pair) + 2 * isSecondCause(pair) + isOneOfThings(pair) +
                        isStateOrSense(pair) + isThingItself(pair) + 2 * isVeryThing(pair) +
                        actsOnOther(pair) + isVerbOfRelative(pair) + isOtherUse(pair);
    return expectation(pair) + against * NotAgreeing;
}

} // namespace translation
