// Whether a phrase with a preposition belongs to the noun before it or to the verb.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// Whether something is done before this word; or is, if that counts.
bool Grammar::hadVerb(bool orBe) const
{
    return std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                       [&](const EnglishWord& earlier) {
                           return earlier.tag == Tag::Verb || (orBe && earlier.tag == Tag::Be);
                       });
}

// "repaired by others at the seller's expense", "used in accordance with the manual"
bool Grammar::beginsCircumstance(const NounPhrase& phrase) const
{
    static constexpr std::string_view circumstances[] = {
        "with the consent of", "without the consent of", "with the approval of", "without the approval of",
        "in accordance with",  "for the duration of",    "at the discretion of", "in the event of",
        "during the term of",  "at the request of",      "on behalf of",         "thanks to",
        "in connection with",  "throughout the term of", "pursuant to",          "subject to",
        "in case of"};
    const std::string& joint = words[at].lemma;
    if (isOneOf(joint, {"under", "with", "without"}) && // "play there under the supervision of an adult"
        isOneOf(headBehind(1), {"supervision", "guidance", "direction", "control", "influence",
                                "circumstance", "pressure", "condition", "law"}))
        return true;
    for (std::size_t i = 1; i < 5 && joint == "at" && peek(i) && !is(Tag::Preposition, i); ++i)
        if (isOneOf(words[at + i].lemma, {"expense", "cost", "risk"}))
            return true;
    return std::ranges::find(circumstances, joint) != std::end(circumstances) &&
           nounParticle(phrase.head, joint).empty();
}

static bool isOfAny(const EnglishWord& word, std::initializer_list<std::string_view> kinds)
{
    return std::ranges::any_of(kinds, [&](std::string_view kind) { return isOf(word, kind); });
}

// "choose a folder with enough free space", "use a pot with a lid": which one, not by what means.
bool Grammar::describesThing(const NounPhrase& phrase, const EnglishWord& verb) const
{
    const EnglishWord* had = wordBehind(1);
    const bool isOwn = is(Tag::Determiner, 1) && !possessive(words[at + 1].lemma, style).empty();
    if (phrase.pronoun || phrase.empty() || !had || isOwn || had->tag == Tag::Pronoun)
        return false;
    const bool isMeans = isOfAny(*had, {"Tool", "Phone", "Limb", "Money", "Friend", "Family", "Software"}) ||
                         isOneOf(had->lemma, {"key", "button", "mouse", "dial", "knob", "remote", "slider",
                                              "finger", "card", "coupon", "voucher", "help", "care"});
    const bool isFilled = // "Put the bowl with the salad on the table"
        isOfAny(earlier(1), {"Container", "Bag", "Dishes"}) &&
        isOfAny(*had, {"Food", "Drink", "Clothes", "Medicine", "Toy", "Part", "Document"}) &&
        isOneOf(verb.lemma, {"put", "take", "bring", "carry", "give", "place", "pass", "store", "open",
                             "find", "leave", "hand", "keep", "hold", "pick up"});
    const bool isDish = isOfAny(earlier(1), {"Food", "Drink"}) &&
                        isOfAny(*had, {"Food", "Drink", "Seasoning"}) &&
                        isOneOf(verb.lemma, {"eat", "drink", "have", "make", "cook", "ask for", "ask",
                                             "order", "want", "get", "bring", "buy", "like"});
    if (isFilled || isDish)
        return true;
    if (verb.lemma == "use") // "use a cloth with soap" wets it
        return isOfAny(*had, {"Part", "Opening", "Blade"}) ||
               isOneOf(had->lemma, {"lid", "handle", "bottom"});
    return !isMeans &&
           isOneOf(verb.lemma, {"choose", "select", "buy", "need", "sell", "offer", "order", "rent", "book",
                                "wear", "want", "look for", "recommend", "prefer", "own", "require", "like"});
}

// "a card with five dollars in it"
static bool holdsSomething(const std::vector<EnglishWord>& words, std::size_t with)
{
    std::size_t inside = with + 1;
    while (inside < words.size() &&
           (words[inside].tag == Tag::Determiner || words[inside].tag == Tag::Adjective ||
            words[inside].tag == Tag::Number || words[inside].tag == Tag::Noun ||
            words[inside].lemma == "still" || (words[inside].lemma == "of" && inside > with + 1)))
        ++inside;
    return words[with].lemma == "with" && inside > with + 1 && inside + 1 < words.size() &&
           isOneOf(words[inside].lemma, {"in", "on"}) && isOneOf(words[inside + 1].lemma, {"it", "them"});
}

// "with" says what something is done with, or what the thing has; empty when it may be either.
std::optional<bool> Grammar::isWithVerb(const NounPhrase& phrase) const
{
    if (holdsSomething(words, at) && !phrase.pronoun)
        return false;
    for (std::size_t i = 1; i < 6 && peek(i); ++i) // "assign it with the prior consent of"
        if (isOneOf(std::string(lastWord(words[at + i].lemma)),
                    {"consent", "approval", "permission", "notice"}))
            return hadVerb(true);
        else if (is(Tag::Preposition, i) || is(Tag::Punctuation, i))
            break;
    const EnglishWord* verb = lastVerb();
    if (verb && // "clean the inside of the case with a cloth"
        isOneOf(verb->lemma, {"clean", "wipe",    "wash",  "fasten",  "secure", "tighten", "loosen",  "fill",
                              "dry",   "polish",  "rinse", "cut",     "remove", "fix",     "seal",    "cover",
                              "mark",  "stir",    "rub",   "scrub",   "mount",  "attach",  "lift",    "hold",
                              "press", "open",    "turn",  "protect", "wrap",   "tie",     "measure", "write",
                              "draw",  "support", "treat", "touch",   "push",   "pull",    "share"}))
        return true;
    if (verb && describesThing(phrase, *verb))
        return false;
    if (!phrase.person && isOneOf(headBehind(1), {"finger", "thumb", "hand", "foot", "palm", "elbow"}))
        return hadVerb(false);                // "swipe from the top with two fingers"
    const EnglishWord* along = wordBehind(1); // "enjoy the view from the terrace with a cup of coffee"
    const bool isServed = along && (isOfAny(*along, {"Drink", "Food"}) ||
                                    (is(Tag::Preposition, 3) && peek(4) && isOf(words[at + 4], "Drink")));
    if (isServed && !isOfAny(earlier(1), {"Food", "Drink", "Container", "Bag", "Dishes", "Shop"}))
        return hadVerb(false);
    if (is(Tag::Pronoun, 1)) // "bring the documents with you"
        return true;
    return {};
}

// "a discount for payment within ten days", "look forward to our meeting on Thursday"
bool Grammar::isTimeOfEvent(const NounPhrase& phrase, const EnglishWord* verb) const
{
    const std::string& joint = words[at].lemma;
    if (joint == "within")
        return isOneOf(phrase.head, {"payment", "delivery", "response", "reply", "shipment"}) &&
               is(Tag::Number, 1);
    const bool isArranged = // "confirm our appointment on 4 May"
        verb &&
        isOneOf(verb->lemma, {"confirm", "cancel", "postpone", "discuss", "prepare", "miss", "remember",
                              "attend", "regret", "plan"}) &&
        isOneOf(std::string(lastWord(phrase.head)),
                {"appointment", "reservation", "booking", "meeting", "delivery", "interview", "flight",
                 "visit", "departure", "arrival", "dinner", "party", "concert", "seminar", "inspection"});
    const std::size_t day = is(Tag::Number, 1) ? 2 : 1;
    if (joint == "on" && isArranged && peek(day) && isTime(words[at + day].lemma))
        return true;
    return joint == "on" && verb && verb->lemma.starts_with("look forward") && phrase.head == "meeting";
}

// "reduce our energy use by a quarter", "extended the deadline for applications to October 31"
bool Grammar::isAmountOfChange(const EnglishWord& verb) const
{
    if (!isAmong(Words::ChangingByAmount, verb.lemma))
        return false;
    const std::size_t degree = amountWords(1) == 1 ? 1 : 0; // "by almost a third"
    const std::size_t amount = isWord("a", degree + 1) ? degree + 2 : degree + 1;
    if (isWord("by"))
        return is(Tag::Number, amount) ||
               (peek(amount) &&
                isOneOf(words[at + amount].lemma, {"half", "third", "quarter", "fifth", "tenth"}));
    return isWord("to") && peek(1) && isTime(words[at + 1].lemma);
}

// "after about six hours", "on Friday", but not "in last month's newsletter"
bool Grammar::saysWhenDone(const NounPhrase& phrase) const
{
    const std::string& joint = words[at].lemma;
    const std::size_t day = is(Tag::Determiner, 1) ? 2 : 1;
    if (joint == "at" && is(Tag::Number, 1) && atClauseEnd(2)) // "a meeting with my boss at three"
        return true;
    const std::size_t count = 1 + amountWords(1);
    const bool isCounted = (is(Tag::Number, count) || isWord("an", count) || isWord("a", count)) &&
                           peek(count + 1) && isTime(peek(count + 1)->lemma);
    const std::u16string_view particle = nounParticle(phrase.head, joint);
    const bool isEndOfTime = // "moving into our new flat at the end of the month"
        isOneOf(joint, {"at the end of", "at the beginning of", "in the middle of", "by the end of"}) &&
        isTime(headBehind(1));
    if (isEndOfTime && !phrase.time)
        return true;
    if (isCounted &&
        (particle.empty() || particle == u"行きの" || particle == u"用の" || particle == u"向けの" ||
         phrase.head == "ticket") && // "waited for the bus for an hour"
        isOneOf(joint, {"within", "for", "after", "before", "in", "until", "during"}))
        return true;
    if (!peek(day) || is(Tag::Possessive, day + 1))
        return false;
    const EnglishWord& when = *peek(day);
    const bool isEdge = // "by the end of next year"
        isOneOf(when.lemma, {"end", "beginning", "start", "middle"}) && isWord("of", day + 1) &&
        isTime(headBehind(day + 2));
    const bool
        isMoment = // "to our branch in Kobe before noon", "a plant in Vietnam in 2019", "on the last day"
        !phrase.time && ((isOneOf(joint, {"before", "after"}) && isTime(when.lemma)) ||
                         (isOneOf(joint, {"in", "since", "until", "by"}) && when.tag == Tag::Number &&
                          namesYear(when) && !is(Tag::Noun, day + 1)) ||
                         (joint == "on" && is(Tag::Number, 1) && peek(2) && monthOf(words[at + 2].lemma)) ||
                         (joint == "on" && isOneOf(headBehind(1), {"day", "morning", "evening", "date"})));
    if (isMoment)
        return true;
    if (joint == "on" && isOf(when, "Trip") && !phrase.time) // "took photos on our trip to Italy"
        return true;
    if (joint == "on" && isOneOf(std::string(lastWord(headBehind(1))), {"birthday", "anniversary"}))
        return true;     // "was given it by my grandmother on my tenth birthday"
    const bool isEvent = // "finished most of the work before lunch"
        isOneOf(joint, {"before", "after"}) && !phrase.time && isOfAny(when, {"Meal", "Event", "Trip"});
    return isEvent || (isOneOf(joint, {"until", "till", "on", "in", "at", "from", "no later than",
                                       "not later than", "by"}) &&
                       (isEdge || isTime(when.lemma)));
}

// "check the hose for leaks", "buy a cable for 20 euros"; but "order a cable for the printer"
bool Grammar::isForVerb(const NounPhrase& phrase) const
{
    const std::u16string_view particle = nounParticle(phrase.head, "for");
    const EnglishWord *verb = lastVerb(), *whom = wordBehind(1);
    if ((particle != u"用の" && particle != u"向けの") || !verb)
        return false;
    const bool isSuited =
        isOneOf(verb->lemma,
                {"contain", "include", "need",  "order",   "buy",     "sell",   "drill",  "make",   "have",
                 "supply",  "provide", "find",  "require", "replace", "offer",  "design", "lose",   "get",
                 "deliver", "choose",  "stock", "produce", "develop", "select", "send",   "attend", "teach",
                 "cut",     "install", "bring", "ship",    "enclose", "lack",   "run",    "hold",   "write"});
    return !isSuited || is(Tag::Pronoun, 1) || is(Tag::Number, 1) || (whom && isName(*whom)) ||
           isOneOf(headBehind(1), {"purpose", "use", "reason", "safety"});
}

// "put it in the box on the wall": where it goes has been said, and now where the box is
static bool isPutAlready(const EnglishWord& verb, const EnglishWord& joint)
{
    return isOneOf(joint.lemma, {"in", "on", "at", "under", "next to", "near", "behind", "above"}) &&
           isOneOf(verb.lemma, {"put", "put back", "place", "store", "insert", "hang", "leave", "set", "lay",
                                "fasten", "fix", "attach", "mount", "keep"}) &&
           std::any_of(&verb + 1, &joint, [](const EnglishWord& earlier) {
               return earlier.tag == Tag::Preposition &&
                      isOneOf(earlier.lemma, {"in", "on", "into", "onto", "to", "inside", "under"});
           });
}

// Whether the phrase which comes belongs to the noun before it, as examples teach. Nothing when they leave it
// open, when no verb of the same clause could have it, or when the lists say what verb and phrase mean.
std::optional<bool> Grammar::learntAttachment(const NounPhrase& phrase) const
{
    constexpr double SureOfVerb = 0.1, SureOfNoun = 0.8;
    const EnglishWord &joint = words[at], *place = wordBehind(1);
    if (!place || place->tag != Tag::Noun || !beginsNoun(1) || phrase.pronoun || phrase.time ||
        phrase.counted || phrase.empty() || !joint.attachments || joint.modifiesNoun ||
        isOneOf(joint.lemma, {"of", "than", "like", "as", "such as", "per"}))
        return {};
    const bool isUnknownName = isName(*place) && !isOf(*place, "Region");
    if (isUnknownName && (joint.lemma != "in" || isOf(*place, "Day")))
        return {};
    OpenPhrase open;
    open.preposition = joint.lemma;
    open.place = isUnknownName ? "town" : place->lemma; // "studied law in Leipzig"
    const EnglishWord* verb = nullptr;
    for (std::size_t i = at; i-- > 0 && !verb;) {
        const EnglishWord& word = words[i];
        const Tag behind = beside(word, 1).tag; // "the newly discovered lands"
        const bool isQuality =
            word.tag == Tag::Participle && (behind == Tag::Noun || behind == Tag::Adjective);
        if (!isQuality && (word.tag == Tag::Verb || word.tag == Tag::Ing || word.tag == Tag::Participle)) {
            verb = &word;
        } else if (word.tag == Tag::Preposition && !open.noun.empty() && open.before.empty()) {
            if (word.lemma == "of") // "the lid of the box in the kitchen"
                open.noun.clear();
            else
                open.before = word.lemma;
        } else if (word.tag == Tag::Noun && open.noun.empty()) {
            open.noun = word.lemma;
        } else if (word.tag != Tag::Noun && word.tag != Tag::Determiner && word.tag != Tag::Adjective &&
                   word.tag != Tag::Number && word.tag != Tag::Preposition && word.tag != Tag::Possessive &&
                   word.tag != Tag::Pronoun && word.tag != Tag::Adverb && !isQuality) {
            return {};
        }
    }
    const Tag next = beside(*place, 1).tag;
    const bool isState = // "with a grin on my face", "with the sleeves on the inside"
        (open.before == "with" && isOneOf(joint.lemma, {"in", "on", "at", "under", "against", "around"})) ||
        (joint.lemma == "with" && beside(*place, 1).lemma != "of" &&
         (next == Tag::Preposition || next == Tag::Adverb || next == Tag::Adjective));
    if (!verb || open.noun.empty() || isState || (verb == words.data() && verb->tag == Tag::Participle) ||
        hasOwnMeaning(*verb, phrase))
        return {};
    open.verb = verb->lemma;
    const double share = joint.attachments->nounShare(open, *joint.senses);
    return share < SureOfVerb && nounParticle(phrase.head, joint.lemma).empty() ? std::optional(false)
           : share > SureOfNoun                                                 ? std::optional(true)
                                                                                : std::nullopt;
}

// "took an interest in music", "divide it between them": the lists know verb and phrase together.
bool Grammar::hasOwnMeaning(const EnglishWord& verb, const NounPhrase& object) const
{
    if (frameOf(verb.lemma, words[at].lemma) || hasSenseWith(verb, object))
        return true;
    const VerbSense* sense =
        verb.senses ? verb.senses->find(verb.lemma,
                                        [&](std::string_view role) -> std::optional<std::string> {
                                            return role == "s"   ? std::optional<std::string>("someone")
                                                   : role == "o" ? std::optional(object.head)
                                                                 : std::nullopt;
                                        })
                    : nullptr;
    const auto said = sense ? sense->particles.find("o") : decltype(sense->particles.end())();
    return sense && said != sense->particles.end() && said->second == "x"; // the noun is not said
}

// "met with the leaders on Friday", "change the size by dragging": that is when and how it is done.
bool Grammar::belongsToVerb(const NounPhrase& phrase) const
{
    const EnglishWord& word = words[at];
    if (word.modifiesNoun)
        return false;
    if (word.lemma == "with" && is(Tag::Number, 1) && words[at + 1].lemma.find('|') != std::string::npos)
        return hadVerb(false);   // "beating its rivals 3 to 1"
    if (word.lemma == "without") // "sublet the house or part of it without the owner's consent"
        for (std::size_t i = 1; i < 8 && peek(i) && !is(Tag::Punctuation, i) && !is(Tag::Preposition, i); ++i)
            if (isOneOf(std::string(lastWord(words[at + i].lemma)),
                        {"consent", "permission", "approval", "notice", "authorization", "authorisation"}))
                return hadVerb(true);
    const EnglishWord* owned =
        is(Tag::Determiner, 1) && !possessive(words[at + 1].lemma, style).empty() ? wordBehind(1) : nullptr;
    const bool isCompany = // "walked across the country with his dog"
        word.lemma == "with" && owned && (isOf(*owned, "Animal") || namesPerson(*owned));
    const bool isDress = // "met us at the door in his coat"
        word.lemma == "in" && owned &&
        (isOf(*owned, "Clothes") || isOf(*owned, "Legwear") ||
         isOneOf(owned->lemma, {"sock", "slipper", "pyjamas", "pajamas"}));
    if ((isCompany || isDress) && !phrase.person && !phrase.pronoun)
        return std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at), isFinite);
    if (word.lemma == "about" && phrase.person && !phrase.pronoun &&
        (is(Tag::Question, 1) || is(Tag::Relative, 1))) // "lied to my mother about where I had been"
        return true;
    if (const EnglishWord* said = lastVerb(); // "translated the letter from Russian into English"
        said && said->lemma == "translate" && isOneOf(word.lemma, {"from", "into"}))
        return true;
    if (word.lemma == "at" && isWord("age", 2) && isWord("of", 3))
        return hadVerb(true);                  // "moved to the capital at the age of ten"
    if (const EnglishWord* spent = lastVerb(); // "spent most of her life in a small village"
        spent && spent->lemma == "spend" && isOneOf(word.lemma, {"in", "at", "on", "with", "by"}) &&
        (isTime(phrase.head) || isOneOf(phrase.head, {"life", "childhood", "holiday", "vacation", "youth"})))
        return true;
    if (const EnglishWord* sent =
            word.lemma == "in" ? lastVerb() : nullptr; // "return the copy in the envelope"
        sent && isOneOf(sent->lemma, {"return", "send", "send back", "post", "mail", "ship"}) &&
        isOneOf(std::string(lastWord(headBehind(1))),
                {"envelope", "packaging", "box", "bag", "condition", "package"}))
        return true;
    if (word.lemma == "for" && isForVerb(phrase))
        return hadVerb(false);
    if (const EnglishWord* changed = lastVerb(); // "reduced the price of the tent from 199 to 149 euros"
        changed && word.lemma == "from" && is(Tag::Number, 1) &&
        isAmong(Words::ChangingByAmount, changed->lemma))
        return true;
    if (word.lemma == "for" && (isWord("each", 1) || isWord("every", 1)) && !is(Tag::Noun, 3))
        return true; // "a password for each account"
    if (beginsCircumstance(phrase))
        return hadVerb(true);
    if (word.lemma == "with")
        if (const std::optional<bool> isMeans = isWithVerb(phrase))
            return *isMeans;
    const EnglishWord* verb = lastVerb();
    const bool isGoal =
        isOneOf(word.lemma, {"to", "into", "onto"}) && verb && // "take the bag with the food to"
        isOneOf(verb->lemma, {"take", "bring", "carry", "drive"}) && nounParticle(phrase.head, "to").empty();
    if (isForReceiver(verb) || isGoal)
        return true;
    if (word.lemma == "to" && isOneOf(headBehind(1), {"left", "right", "left side", "right side"}))
        return hadVerb(true); // "You will find the keys to your left"
    if (isTimeOfEvent(phrase, verb))
        return false;
    if (word.lemma == "to" && verb &&
        isOneOf(verb->lemma, {"report", "adjust", "transfer", "assign", "delegate"}))
        return true; // "report the damage to the driver", "adjust the guides to the width of the paper"
    if (phrase.counted && isOneOf(word.lemma, {"in", "on", "at"})) // "pulls up to 900 kg on level ground"
        return hadVerb(false);
    if (verb && isAmountOfChange(*verb))
        return true;
    if (word.lemma == "to" && is(Tag::Number, 1) && measureLength(1)) // "heat the solution to 60 °C"
        return hadVerb(false);
    if (verb && word.lemma == "under" && headBehind(1) == "water") // "rinse the filter under running water"
        return true;
    const bool isSettled = // "insert the plug into the socket in the wall": the verb has its place already
        verb && isOneOf(word.lemma, {"in", "on", "at"}) &&
        std::any_of(verb, &word, [](const EnglishWord& earlier) {
            return earlier.tag == Tag::Preposition && isOneOf(earlier.lemma, {"into", "onto", "to"});
        });
    const VerbFrame* frame = verb && word.lemma != "of" && !isSettled && !isPutAlready(*verb, word)
                                 ? frameOf(verb->lemma, word.lemma)
                                 : nullptr;
    if (frame && !(frame->phrase == u"を" && frame->object.empty()) &&
        nounParticle(phrase.head, word.lemma).empty())
        return true; // "mix the hardener with resin"
    if (verb && word.lemma != "of" && !isSettled && !isPutAlready(*verb, word) && beginsNoun(1) &&
        nounParticle(phrase.head, word.lemma).empty() && hasSenseWith(*verb, phrase))
        return true; // "left a mark on the carpet"
    if (word.lemma == "from" && verb && verb->form == EnglishForm::Base &&
        isOneOf(verb->lemma, {"note", "see", "check", "confirm"}))
        return false; // "Please note the new opening hours from May 1"
    if (saysWhenDone(phrase))
        return hadVerb(true);
    const bool isBareMeans = word.lemma == "by" && (is(Tag::Noun, 1) || is(Tag::Adjective, 1)) &&
                             !isAmong(Words::Party, words[at + 1].lemma);
    if (isBareMeans && !phrase.pronoun && !isMadeBy(phrase)) // "extend the term by mutual agreement"
        return hadVerb(false);
    return isOneOf(word.lemma, {"by", "before", "after", "without", "when", "instead of", "upon"}) &&
           is(Tag::Ing, 1) && !phrase.pronoun && hadVerb(false);
}

// Whether the lists say what the verb means with this object and the phrase that comes.
bool Grammar::hasSenseWith(const EnglishWord& verb, const NounPhrase& object) const
{
    const std::string& joint = words[at].lemma;
    const VerbSense* sense =
        verb.senses ? verb.senses->find(verb.lemma,
                                        [&](std::string_view role) -> std::optional<std::string> {
                                            return role == "s"     ? std::optional<std::string>("someone")
                                                   : role == "o"   ? std::optional(object.head)
                                                   : role == joint ? std::optional(headBehind(1))
                                                                   : std::nullopt;
                                        })
                    : nullptr;
    return sense && std::ranges::any_of(sense->beside, [&](const VerbSense::Condition& condition) {
               return condition.role == joint && !condition.isAbsent;
           });
}

const EnglishWord* Grammar::lastVerb() const
{
    for (std::size_t i = at; i-- > 0;)
        if (words[i].tag == Tag::Verb || words[i].tag == Tag::Ing ||
            (words[i].tag == Tag::Participle && i > 0 && words[i - 1].tag == Tag::Have)) // "have reduced"
            return &words[i];
    return nullptr;
}

// "children under the age of 13", "the fair in Frankfurt", "companies with more than 100 employees"
bool Grammar::saysWhichOne(const NounPhrase& phrase, const EnglishWord* verb) const
{
    const std::string& joint = words[at].lemma;
    if (isOneOf(joint, {"under", "over"}))
        return phrase.person &&
               ((isWord("the", 1) && isWord("age", 2)) || (is(Tag::Number, 1) && !is(Tag::Noun, 2)));
    if (joint == "in" && isOneOf(phrase.head, {"everyone", "everybody"}))
        return is(Tag::Determiner, 1) && !isTime(headBehind(1)); // "forward it to everyone in the department"
    if (joint == "by" && isInPlace() && isAmong(Words::Spot, headBehind(1)))
        return true;   // "in the stand by the door"
    if (joint == "by") // "a village by the sea"
        return is(Tag::Determiner, 1) &&
               isOneOf(phrase.head.substr(phrase.head.rfind(' ') + 1),
                       {"village", "town", "city", "house", "cottage", "hotel", "restaurant", "cafe", "bench",
                        "table", "seat", "park", "tree", "room", "hut", "farm"}) &&
               isAmong(Words::Spot, headBehind(1)) &&
               !(verb && isAmong(Words::BeingSomewhere, verb->lemma) && phrase.head != "village");
    const bool isTaken =
        verb && isOneOf(verb->lemma, {"collect", "pick up", "fetch", "take", "bring", "get", "save", "borrow",
                                      "keep", "drive", "call", "hide", "rescue"});
    const bool isTheirs = // "three friends from school", "a writer from Russia"
        joint == "from" && !isTaken && phrase.person && !phrase.pronoun && namesPerson(earlier(1)) &&
        (isOneOf(headBehind(1), {"work", "school", "university", "college", "church", "office", "class"}) ||
         (!verb && wordBehind(1) && (isName(*wordBehind(1)) || isOf(*wordBehind(1), "Region"))));
    if (isTheirs)
        return true;
    if (joint == "from") // "supports artists from developing countries"
        return phrase.person && !phrase.pronoun && verb &&
               isOneOf(verb->lemma, {"support", "help", "employ", "hire", "invite", "attract", "marry",
                                     "meet", "know", "visit", "love"});
    if (joint == "outside") { // "to countries outside Europe"
        std::size_t start = at - 1;
        while (start > 0 && (words[start].tag == Tag::Noun || words[start].tag == Tag::Adjective ||
                             words[start].tag == Tag::Determiner))
            --start;
        return !phrase.pronoun && words[start].tag == Tag::Preposition;
    }
    if (joint == "ended") // "the six months ended September 30"
        return phrase.time;
    if (isOneOf(joint, {"behind", "next to", "in front of", "beside"}) && is(Tag::Pronoun, 1))
        return phrase.person && !phrase.pronoun; // "the person behind you"
    if (joint == "without") // "passengers without a valid ticket", "grew up in a house without a television"
        return !phrase.pronoun &&
               (phrase.person ||
                (phrase.indefinite && isOfAny(earlier(1), {"Building", "Room", "Region", "Vehicle", "Animal",
                                                           "Clothes", "Container"})) ||
                (phrase.indefinite && is(Tag::Noun, 1) && atClauseEnd(2) &&
                 verb && // "use a cloth without lint"
                 isOneOf(verb->lemma, {"use", "choose", "select", "buy", "order", "need", "wear"})));
    if (joint == "with" && isWord("no", 1) && phrase.indefinite && !phrase.pronoun)
        return true; // "a house with no windows"
    const std::string worn = joint == "with" ? headBehind(1) : std::string();
    if (phrase.person && !phrase.pronoun && // "an old man with a white beard"
        isOneOf(worn.substr(worn.rfind(' ') + 1),
                {"beard", "hair", "eye", "eyes", "glasses", "hat", "face", "nose", "mustache", "scar", "cap",
                 "coat", "smile", "voice", "fever", "cold"}))
        return true;
    const EnglishWord* clothes = joint == "in" ? wordBehind(1) : nullptr;
    if (clothes && phrase.person && !phrase.pronoun && isOf(*clothes, "Clothes")) // "a man in a red jacket"
        return true;
    if (clothes && isOf(*clothes, "Clothes") && verb && isAmong(Words::ShowingOneself, verb->lemma))
        return false;       // "came to the party in a suit"
    std::size_t owner = at; // "has a farm with twenty cows"
    while (owner > 0 && (words[owner - 1].tag == Tag::Noun || words[owner - 1].tag == Tag::Adjective ||
                         words[owner - 1].tag == Tag::Determiner))
        --owner;
    if (joint == "with" && owner > 0 && words[owner - 1].tag == Tag::Have && !phrase.pronoun &&
        (is(Tag::Number, 1) || isWord("a", 1) || isWord("an", 1)) && !isAmong(Words::ThereIs, phrase.head) &&
        !isAmong(Words::Person, headBehind(1)) && !isAmong(Words::Party, headBehind(1)))
        return true;
    if (joint == "with" && isAmong(Words::Building, phrase.head) && is(Tag::Determiner, 1) &&
        !phrase.pronoun && !isAmong(Words::Person, headBehind(1)) && !isAmong(Words::Party, headBehind(1)) &&
        (!verb || isOneOf(verb->lemma, {"live", "stay", "own", "rent", "buy", "see"})))
        return true; // "lives in the house with the green door"
    if (joint == "with")
        return (phrase.person || isAmong(Words::Party, phrase.head)) && !phrase.pronoun &&
               (is(Tag::Number, 1) || amountWords(1));
    const EnglishWord* region = joint == "in" && is(Tag::Noun, 1) ? wordBehind(1) : nullptr;
    if (region && (isName(*region) || isOf(*region, "Region")) && !phrase.pronoun &&
        isOfAny(earlier(1), {"Region", "Facility", "School"})) // "every country in Europe"
        return true;
    return joint == "in" && is(Tag::Noun, 1) && isName(words[at + 1]) &&
           isAmong(Words::Place, std::string(lastWord(phrase.head)));
}

// "loosen the screws on the back panel", "the bar on the right"
bool Grammar::isPartOnThing(const NounPhrase& phrase, const EnglishWord& verb, const std::string& place) const
{
    const bool isFastened =
        is(Tag::Determiner, 1) &&
        isOneOf(phrase.head.substr(phrase.head.rfind(' ') + 1),
                {"screw", "bolt", "nut",  "button", "clip",   "valve", "latch", "knob",
                 "lever", "tab",  "cap",  "key",    "switch", "label", "strap", "clamp",
                 "catch", "dial", "vent", "icon",   "lock",   "handle"}) &&
        isOneOf(verb.lemma, {"remove",    "loosen",  "tighten", "unscrew", "undo",  "press", "push",
                             "release",   "pull",    "open",    "close",   "turn",  "hold",  "check",
                             "use",       "locate",  "lift",    "tap",     "click", "slide", "press and hold",
                             "hold down", "take out"});
    const bool isOnSide = isWord("the", 1) && isOneOf(place, {"right", "left", "right side", "back"});
    return isFastened || (isOnSide && !isAmong(Words::BeingSomewhere, verb.lemma) && verb.lemma != "turn");
}

// "the color in the catalog", but not "write it in the catalog"
bool Grammar::isInDocument(const EnglishWord& verb) const
{
    if (isWord("on") && isOneOf(headBehind(1), {"table", "desk"})) // furniture
        return false;
    std::size_t written = is(Tag::Determiner, 1) ? 2 : 1;
    while (is(Tag::Adjective, written) || (is(Tag::Noun, written) && is(Tag::Noun, written + 1)))
        ++written;
    return isOneOf(words[at].lemma, {"in", "on"}) && is(Tag::Noun, written) &&
           isAmong(Words::Document, words[at + written].lemma) &&
           !isOneOf(verb.lemma, {"write",   "state",   "specify", "mention", "describe", "mark",   "enter",
                                 "publish", "include", "put",     "add",     "insert",   "place",  "set out",
                                 "list",    "find",    "sign",    "print",   "correct",  "change", "use",
                                 "click",   "type",    "read",    "see"});
}

// "show your ticket to the driver", "send a message to a friend": who gets it, no driver's ticket.
bool Grammar::isForReceiver(const EnglishWord* verb) const
{
    if (!isWord("to") || !verb ||
        !isOneOf(verb->lemma,
                 {"show",      "give",      "hand",       "send",      "pass",      "bring",
                  "take",      "submit",    "present",    "return",    "lend",      "pay",
                  "sell",      "offer",     "read",       "explain",   "report",    "deliver",
                  "forward",   "mail",      "email",      "write",     "hand over", "serve",
                  "give back", "hand back", "bring back", "take back", "send back", "introduce"}))
        return false;
    const EnglishWord* receiver = wordBehind(1);
    const bool isBrought = isOneOf(verb->lemma, {"return", "bring", "deliver", "submit", "hand", "take"});
    return receiver &&
           (namesPerson(*receiver) || isName(*receiver) || isAmong(Words::Party, receiver->lemma) ||
            isOneOf(std::string(lastWord(receiver->lemma)),
                    {"address", "office", "branch", "department", "headquarters", "warehouse"}) ||
            (isBrought && isAmong(Words::Counter, std::string(lastWord(receiver->lemma)))));
}

// "Close the window in the bathroom", "Ask the man at the counter": it stays where it is, whatever is done.
bool Grammar::isFixedThere(const NounPhrase& phrase, const EnglishWord& verb) const
{
    const EnglishWord* place = wordBehind(1);
    const EnglishWord& thing = earlier(1);
    if (!isOneOf(words[at].lemma, {"in", "on", "at", "behind", "at the end of"}) || !place ||
        !is(Tag::Determiner, 1) || phrase.pronoun || !phrase.definite)
        return false;
    const bool isPlace =
        isOfAny(*place, {"Room", "Building", "Facility", "Outdoors", "Furniture", "Vehicle", "Appliance",
                         "Machine", "Shop", "Road", "Opening"}) ||
        isOneOf(place->lemma, {"hallway", "hall", "corridor", "wall", "roof", "ceiling", "corner", "floor",
                               "corridor", "entrance", "queue", "line", "counter", "desk", "door"});
    if (phrase.person)
        return isPlace && isOneOf(verb.lemma, {"ask", "tell", "help", "thank", "watch", "inform", "warn"});
    const bool isFixed = isOfAny(thing, {"Opening", "Furniture", "Appliance", "Light", "Road"}) ||
                         isOneOf(thing.lemma, {"mirror", "hole", "wall", "floor", "stain", "crack", "shelf",
                                               "sign", "notice", "carpet", "stairs", "bulb", "tree", "sink",
                                               "toilet", "elevator", "socket", "switch"});
    return isPlace && isFixed &&
           isOneOf(verb.lemma, {"close",   "open",  "clean",  "wipe",    "repair", "fix",  "paint",
                                "check",   "lock",  "unlock", "replace", "polish", "dust", "sweep",
                                "vacuum",  "break", "change", "look at", "use",    "mend", "wash",
                                "measure", "cover", "water",  "take",    "cut"});
}

// "Wash the apples from the garden": whose they are, unless they are taken away from there.
bool Grammar::namesOrigin(const NounPhrase& phrase, const EnglishWord& verb) const
{
    const bool isSomebody = // "fell in love with a man from Brazil"
        phrase.indefinite && namesPerson(earlier(1)) && isWord("from") && !isTime(headBehind(1)) &&
        !isOneOf(verb.lemma,
                 {"save", "rescue", "protect", "keep", "stop", "prevent", "take", "hide", "steal"});
    std::size_t start = at - 1;
    while (start > 0 && (words[start].tag == Tag::Noun || words[start].tag == Tag::Adjective ||
                         words[start].tag == Tag::Determiner))
        --start;
    const bool isSource = // "because of the noise from the street"
        isWord("from") && is(Tag::Determiner, 1) &&
        isOneOf(words[start].lemma, {"because of", "due to", "about", "without", "thanks to"});
    if (isSomebody || isSource)
        return true;
    return isWord("from") && !phrase.pronoun && is(Tag::Determiner, 1) && !isTime(headBehind(1)) &&
           isOneOf(verb.lemma,
                   {"wash", "eat", "put", "read", "watch", "use", "cook", "invite", "enjoy", "check", "print",
                    "keep", "store", "know", "sort", "clean", "mix", "sell", "meet"});
}

// "click the link on the page", "wipe the wall behind the stove": the place says which thing.
bool Grammar::isThingThere(const NounPhrase& phrase, const EnglishWord* verb) const
{
    const std::string& joint = words[at].lemma;
    if (phrase.head == "those" && isOneOf(joint, {"in", "on", "at"}))
        return true; // "lower than those in our stores"
    if (!verb)
        return isInPlace();
    if (isInDocument(*verb) || (verb->lemma.starts_with("look forward") && phrase.head == "meeting"))
        return true;
    const bool isFound = verb->lemma == "find" && (actor == "you" || verb->form == EnglishForm::Past);
    if (!isFound && isAmong(Words::Pointing, verb->lemma)) // "You will find it on the back"
        return true;
    const bool isMark =
        joint == "inside" && phrase.definite && // "reaches the line inside the tank"
        isOneOf(lastWord(phrase.head), {"line", "mark", "label", "button", "switch", "light"});
    if (isMark || isFixedThere(phrase, *verb))
        return true;
    const bool isBeside = isOneOf(joint, {"behind", "under", "below", "above", "next to", "near", "beside",
                                          "underneath", "beneath"}) &&
                          isOneOf(verb->lemma, {"clean", "wipe", "remove", "dust", "close", "open", "watch",
                                                "pull", "push", "press", "turn", "lift", "loosen", "tighten",
                                                "pull out", "take out", "lock", "unlock"});
    const EnglishWord* place = wordBehind(1);
    const bool isAtItsPart = // "open the valve at the bottom of the tank"
        isOneOf(joint, {"at", "on", "in"}) && isWord("the", 1) && place && beside(*place, 1).lemma == "of" &&
        isOneOf(place->lemma, {"bottom", "top", "back", "front", "side", "end", "rear", "base", "center",
                               "centre", "middle", "edge", "corner", "tip"}) &&
        isOneOf(verb->lemma,
                {"open",    "close", "turn",   "press", "remove",  "clean", "check",  "loosen",  "tighten",
                 "measure", "pull",  "push",   "use",   "replace", "lock",  "wipe",   "inspect", "unlock",
                 "read",    "note",  "locate", "slide", "release", "lift",  "unscrew"});
    const bool isAroundIt = // "the skin around the wound", "cut the grass around the trees"
        joint == "around" && phrase.definite &&
        (isOneOf(verb->lemma, {"clean", "cut", "wash", "wipe", "paint", "remove", "treat", "trim", "mow",
                               "sand", "seal", "check", "dry", "loosen", "clear", "massage", "inspect"}) ||
         std::any_of(verb, &words[at], [](const EnglishWord& earlier) { return earlier.lemma == "to"; }));
    const bool isThatOffice = // "contact the dealer in your area"
        isOneOf(joint, {"in", "at", "near", "on"}) && place && is(Tag::Determiner, 1) &&
        isOneOf(verb->lemma, {"contact", "call", "visit", "consult", "phone", "notify"}) &&
        (phrase.person || isAmong(Words::Party, phrase.head) ||
         isOfAny(earlier(1), {"Building", "Shop", "Facility", "Organization", "Room"}));
    const bool isItsState = // "measure the pressure in the tires", "water the plants on the balcony"
        isOneOf(joint, {"in", "on"}) && is(Tag::Determiner, 1) && phrase.definite && place &&
        ((isOneOf(verb->lemma, {"measure", "check", "read", "adjust", "reduce", "increase", "monitor"}) &&
          isOneOf(std::string(lastWord(phrase.head)),
                  {"pressure", "level", "temperature", "voltage", "humidity", "oil", "fuel", "water"})) ||
         (isOneOf(verb->lemma, {"water", "prune", "trim"}) && isOf(earlier(1), "Plant")) ||
         (isOneOf(verb->lemma, {"set", "adjust", "reset"}) &&
          isOneOf(std::string(lastWord(phrase.head)), {"clock", "timer", "volume", "brightness"})));
    if (isAtItsPart || isAroundIt || isThatOffice || isItsState)
        return true;
    const bool isUsedThere = // "use the tunnel under the road"
        isOneOf(joint,
                {"behind", "under", "next to", "above", "below", "opposite", "in front of", "beside"}) &&
        isOneOf(verb->lemma, {"use", "take", "visit", "try"}) &&
        (isAmong(Words::Place, phrase.head) || isAmong(Words::Building, phrase.head) ||
         isAmong(Words::Spot, phrase.head) || isAmong(Words::Counter, phrase.head) ||
         isOneOf(lastWord(phrase.head),
                 {"toilet", "restroom", "exit", "path", "bridge", "sink", "tap", "socket", "outlet",
                  "elevator", "lift", "staircase", "road", "bin", "hook"}));
    return isBeside || isUsedThere || isInPlace();
}

// "Is the book on the table?": it is asked for the place, not for a book about tables.
bool Grammar::asksWhereItIs() const
{
    if (words.back().lemma != "?" || words[0].tag != Tag::Be || !is(Tag::Preposition) ||
        !isOneOf(words[at].lemma,
                 {"on", "in", "at", "under", "behind", "near", "from", "for", "by", "beside"}))
        return false;
    std::size_t next = 1;
    while (is(Tag::Determiner, next) || is(Tag::Adjective, next) || is(Tag::Noun, next) ||
           is(Tag::Pronoun, next) || is(Tag::Possessive, next))
        ++next;
    return next > 1 && isWord("?", next) &&
           std::none_of(words.begin() + 1, words.begin() + static_cast<std::ptrdiff_t>(at),
                        [](const EnglishWord& earlier) {
                            return earlier.tag != Tag::Determiner && earlier.tag != Tag::Noun &&
                                   earlier.tag != Tag::Possessive;
                        });
}

// "saw your brother at the gym", "studies law at the university", "change the language in the settings menu"
static bool isDoneThere(const NounPhrase& thing, const EnglishWord& verb, const std::string& joint,
                        const EnglishWord& place)
{
    if (thing.pronoun || !isOneOf(joint, {"in", "on", "at"}))
        return false;
    const bool isSight =
        (verb.lemma == "see" && verb.form == EnglishForm::Past) ||
        isOneOf(verb.lemma, {"meet", "bump into", "run into", "study", "read", "watch", "learn"});
    const bool isMenu = isOneOf(lastWord(place.lemma), {"menu", "settings", "setting", "preferences",
                                                        "options", "app", "panel", "dialog", "profile"});
    return (isSight && isOfAny(place, {"Building", "Shop", "Facility", "School", "Room", "Outdoors", "Road",
                                       "Region", "PublicTransport"})) ||
           (isMenu && isOneOf(verb.lemma, {"change", "turn on", "turn off", "switch on", "switch off"}));
}

// "loves the noise from the street", "a man with a dog", "the beer in the fridge": which one it is
bool Grammar::namesWhichOne(const NounPhrase& phrase, const EnglishWord& verb) const
{
    const std::string& joint = words[at].lemma;
    const EnglishWord* place = wordBehind(1);
    const EnglishWord& thing = earlier(1);
    const bool isSimilar = // "wants a house like theirs"
        isWord("like") && phrase.indefinite &&
        isOneOf(verb.lemma, {"want", "need", "have", "buy", "find", "see", "get", "wear", "look for", "know",
                             "make", "build", "write"});
    if (isSimilar && !phrase.pronoun)
        return true;
    if (phrase.pronoun || phrase.empty() || !place || place->tag == Tag::Pronoun || isTime(place->lemma) ||
        thing.tag != Tag::Noun)
        return false;
    const bool isSomebody = namesPerson(*place) || isName(*place);
    const bool isThought = // nobody thinks of it there, but of what is there
        isOneOf(verb.lemma, {"like", "love", "hate", "prefer", "remember", "recognize", "recognise", "know",
                             "notice", "admire", "envy", "describe", "mention", "dislike", "match", "own"}) &&
        isOneOf(joint, {"in", "on", "at", "from", "with", "behind", "near", "under", "above", "outside"}) &&
        !(joint == "with" && isSomebody) && !(namesPerson(thing) && isName(thing));
    const bool isOwnThing = // "drives a car with a broken window"
        joint == "with" && phrase.indefinite && (isWord("a", 1) || isWord("an", 1)) &&
        isOfAny(thing, {"Vehicle", "Building", "Room", "Container", "Bag", "Clothes"}) &&
        isOfAny(*place, {"Part", "Opening", "Room", "Outdoors"}) && !isOfAny(*place, {"Tool"});
    const bool isLed = // "saw a man with a big dog"
        joint == "with" && phrase.person && phrase.indefinite && isOfAny(*place, {"Animal", "Bag", "Hair"}) &&
        isOneOf(verb.lemma, {"see", "meet", "notice", "watch", "find", "help", "marry", "visit"});
    const bool isEaten = // "ate the cookies in the jar"
        isOneOf(joint, {"in", "on"}) && phrase.definite && isOfAny(thing, {"Food", "Drink"}) &&
        isOfAny(*place, {"Container", "Appliance", "Dishes", "Furniture"}) &&
        isOneOf(verb.lemma, {"eat", "drink", "give", "finish", "take", "steal", "try", "want", "buy"});
    return isThought || isOwnThing || isLed || isEaten;
}

// "read a poem by a young writer", but not "was given it by my mother"
bool Grammar::isMadeBy(const NounPhrase& phrase) const
{
    const EnglishWord* maker = wordBehind(1);
    const bool isWork = isOneOf(std::string(lastWord(phrase.head)),
                                {"poem",  "song",    "painting", "picture", "photo",    "film",     "movie",
                                 "play",  "book",    "novel",    "story",   "article",  "album",    "essay",
                                 "piece", "drawing", "work",     "opera",   "symphony", "sculpture"});
    if (!isWord("by") || !isWork || phrase.pronoun || !maker || !(namesPerson(*maker) || isName(*maker)))
        return false;
    for (std::size_t i = at; i-- > 0 && words[i].tag != Tag::Punctuation;)
        if (words[i].tag == Tag::Participle)
            return words[i - (i > 0 ? 1 : 0)].tag != Tag::Be;
        else if (isFinite(words[i]))
            return true;
    return true;
}

// "the size of the file", "changes in temperature", "click the link on the page"
bool Grammar::takesPreposition(const NounPhrase& phrase) const
{
    const EnglishWord& word = words[at];
    if (isTimeOfEvent(phrase, lastVerb()))
        return true;
    const EnglishWord* place = wordBehind(1);
    std::size_t most = at - 1; // "have the best cheese in town": no other town's
    while (most > 0 && words[most].tag != Tag::Determiner && words[most].form != EnglishForm::Superlative &&
           (words[most].tag == Tag::Noun || words[most].tag == Tag::Adjective))
        --most;
    if (word.lemma == "in" && words[most].form == EnglishForm::Superlative && phrase.definite && place &&
        !isTime(place->lemma) && !phrase.pronoun)
        return true;
    const bool isListed = std::any_of(words.data(), &word,
                                      [](const EnglishWord& earlier) { return earlier.tag == Tag::There; });
    const bool liesThere = // "There's a pile of books on the desk", "There were fifty people in front of us"
        isListed &&
        ((isOneOf(word.lemma, {"on", "under", "behind", "above", "over"}) && place &&
          isOf(*place, "Furniture")) ||
         (is(Tag::Pronoun, 1) && isOneOf(word.lemma, {"in front of", "behind", "next to", "around", "above",
                                                      "below", "between", "near"})));
    if (isListed && word.lemma == "with" && phrase.indefinite && !phrase.person && is(Tag::Noun, 1))
        return true;      // "There was a garden with apple trees"
    const bool isReason = // "angry with me for not calling", "proud of his son for telling the truth"
        word.lemma == "for" && (phrase.pronoun || phrase.person || namesPerson(earlier(1))) &&
        (is(Tag::Ing, 1) || (is(Tag::Be, 1) && words[at + 1].form == EnglishForm::Ing) ||
         isWord("lateness", 1) || (is(Tag::Not, 1) && is(Tag::Ing, 2)));
    const bool isHeldThere = // "with her head on his shoulder", "with a baby in her arms"
        at > 2 && earlier(2).tag == Tag::Determiner && earlier(3).lemma == "with" && is(Tag::Determiner, 1) &&
        (isOfAny(earlier(1), {"Body", "Limb"}) || isOneOf(earlier(1).lemma, {"smile", "grin", "frown"}) ||
         (hadVerb(true) && place && isOfAny(*place, {"Body", "Limb"}))) &&
        isOneOf(word.lemma, {"in", "on", "at", "under", "against", "around"});
    const bool isOneOfTwo = // "a flat in the city and a cottage by the lake"
        !isListed && phrase.indefinite && isOneOf(word.lemma, {"in", "on", "by", "near"}) &&
        isWord("the", 1) && is(Tag::Noun, 2) && isWord("and", 3) && (isWord("a", 4) || isWord("an", 4)) &&
        is(Tag::Noun, 5) && is(Tag::Preposition, 6);
    const bool isCompared = // "bigger than the one in the picture", "Use the one across the street"
        at > 2 && (earlier(3).lemma == "than" || (earlier(1).lemma == "one" && !isTime(headBehind(1)))) &&
        earlier(2).lemma == "the" &&
        isOneOf(word.lemma, {"in", "on", "at", "from", "next to", "near", "behind", "across", "opposite",
                             "beside", "for", "with"});
    if (isOneOfTwo || isCompared)
        return true;
    const bool isBesideMe = // "The man next to me on the train was …"
        phrase.person && !phrase.pronoun && at > 2 && earlier(1).tag == Tag::Pronoun &&
        earlier(2).tag == Tag::Preposition && isOneOf(word.lemma, {"in", "on", "at"}) && isInSubject() &&
        endsAsSubject(1);
    if (isBesideMe)
        return true;
    const bool isWorn = // "walked into the room with his shoes on"
        word.lemma == "with" && is(Tag::Determiner, 1) && is(Tag::Noun, 2) &&
        (isWord("on", 3) || isWord("off", 3)) && atClauseEnd(4) && hadVerb(false);
    const bool isInRoom = // "ring Joe in flat 2"
        phrase.person && !phrase.pronoun && word.lemma == "in" && is(Tag::Noun, 1) && is(Tag::Number, 2) &&
        isOneOf(std::string(lastWord(words[at + 1].lemma)), {"flat", "room", "apartment", "office", "suite"});
    if (isInRoom)
        return true;
    const bool isColleague = // "to Ms. Frank in our legal department"
        phrase.person && !phrase.pronoun && isOneOf(word.lemma, {"in", "from"}) && is(Tag::Determiner, 1) &&
        isOneOf(std::string(lastWord(headBehind(1))), {"department", "team", "division", "section"});
    if (isColleague)
        return true;
    std::size_t behind = 1; // "use the heater in the bathroom or near water": where, not which one
    while (is(Tag::Determiner, behind) || is(Tag::Adjective, behind) || is(Tag::Noun, behind))
        ++behind;
    const bool isOneOfPlaces =
        isOneOf(word.lemma, {"in", "on", "at", "near", "under", "inside", "outside", "behind", "next to"}) &&
        behind > 1 && is(Tag::Coordinator, behind) && is(Tag::Preposition, behind + 1) &&
        beginsNoun(behind + 2) && !isWord("of", behind + 1) && lastVerb() && !isInSubject();
    if (asksWhereItIs() || liesThere || isReason || isHeldThere || isWorn || isOneOfPlaces)
        return false;
    const bool isDay =
        word.lemma == "on" && peek(1) && isTime(words[at + 1].lemma); // "has lessons on Mondays"
    const bool isHour = word.lemma == "at" && is(Tag::Number, 1);
    if ((isDay || isHour) && (namesPerson(earlier(1)) || isName(earlier(1)))) // "a date with Mark on Friday"
        return false;
    const bool asksWho = // "Who is the woman in the red dress?"
        words.size() > 2 && words[0].tag == Tag::Question && words[1].tag == Tag::Be &&
        isOneOf(words[0].lemma, {"who", "what"}) && !phrase.pronoun &&
        isOneOf(word.lemma, {"in", "with", "on", "at", "next to", "behind", "beside", "near", "under", "from",
                             "in front of", "between"});
    if (asksWho || (holdsSomething(words, at) && !phrase.pronoun))
        return true;
    const EnglishWord* verb = lastVerb();
    if (isMadeBy(phrase) || (verb && namesWhichOne(phrase, *verb)))
        return true;
    if (verb && place && isDoneThere(phrase, *verb, word.lemma, *place))
        return false;
    const bool isTaken =
        verb && (isPutAlready(*verb, word) || std::any_of(verb + 1, &word, [&](const EnglishWord& earlier) {
                     return earlier.lemma == word.lemma; // "warns of a risk of injury"
                 }));
    if (const VerbFrame* frame =
            verb && !isTaken && !word.modifiesNoun ? frameOf(verb->lemma, word.lemma) : nullptr;
        frame && !frame->object.empty() &&
        (word.lemma != "about" || nounParticle(phrase.head, "about").empty())) // "asked a question about it"
        return false; // "notify the buyer of defects"
    if (verb && !isTaken && !word.modifiesNoun) {
        Clause act; // "hang the picture on the wall"
        findSense(act, *verb, false);
        if (act.sense && std::ranges::any_of(act.sense->beside, [&](const VerbSense::Condition& condition) {
                return condition.role == word.lemma && !condition.isAbsent;
            }))
            return false;
    }
    const bool isWritten = // "find the number on a label", "write your name on the form"
        word.lemma == "on" && verb && !phrase.pronoun && (verb->lemma != "find" || verb != &words[0]) &&
        isOneOf(verb->lemma, {"find", "write", "enter", "print", "put", "place", "type", "stick", "note",
                              "mark", "sign", "list", "draw", "see", "show", "display", "post", "leave"}) &&
        !isInPlace() &&
        (nounParticle(phrase.head, "on") == u"の" ||
         isNotedThere(phrase) || // "more information on our website"
         isOneOf(headBehind(1),
                 {"website", "web site", "homepage", "internet", "label", "package", "board"}));
    const bool isThere = // "There is a picture on the wall"
        (word.lemma == "on" || (word.lemma == "in" && isOneOf(phrase.head, {"crack", "hole"}))) && !verb &&
        std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                    [](const EnglishWord& before) { return before.tag == Tag::There; });
    if (isWritten || isThere)
        return false;
    if (phrase.pronoun && isOneOf(word.lemma, {"because of", "due to"}))
        return false; // "angry with me because of it"
    if (word.lemma == "like" && !(verb && verb->lemma == "treat") &&
        isOneOf(phrase.head, {"person", "people", "someone", "somebody", "anyone", "anybody", "friend"}))
        return true; // "never met people like you"
    if (word.lemma == "with" && isOneOf(phrase.head, {"someone", "somebody", "anyone", "anybody"}) &&
        !is(Tag::Pronoun, 1) && !(peek(1) && namesPerson(words[at + 1])))
        return true;                              // "gave it to someone with more experience"
    const std::size_t count = 1 + amountWords(1); // "for up to two years"
    const bool isSpan = word.lemma == "for" && is(Tag::Number, count) && peek(count + 1) &&
                        isAmong(Words::Time, words[at + count + 1].lemma);
    if (isSpan && (isOneOf(lastWord(phrase.head), {"bus", "train", "flight", "ferry", "taxi"}) ||
                   (verb && isOneOf(verb->lemma, {"keep", "store", "save", "hold", "retain", "discuss"}))))
        return false; // "waited for the bus for forty minutes", "Keep the receipt for two years"
    if (isOneOf(word.lemma, {"of", "such as", "including", "excluding", "other than", "beyond"}) ||
        word.modifiesNoun || (!isDay && !nounParticle(phrase.head, word.lemma).empty()) ||
        saysWhichOne(phrase, verb))
        return true;
    if (verb && ((word.lemma == "with" && describesThing(phrase, *verb)) || namesOrigin(phrase, *verb)))
        return true;
    if (word.lemma == "for" && is(Tag::Ing, 1) && !phrase.pronoun) // "a tool for cutting wood"
        return verb && verb->lemma != "use" && !isAmong(Words::HavingReasons, verb->lemma);
    const std::string next = headBehind(1);
    const bool isCounter = // "show your card at the front desk"
        isAmong(Words::Counter, next.substr(next.rfind(' ') + 1));
    if (word.lemma == "at" && isCounter && verb && !phrase.person && !phrase.pronoun &&
        isOneOf(verb->lemma, {"show", "present", "leave", "submit", "pay", "buy", "collect", "get", "return",
                              "sign", "check", "hand in", "pick up", "drop off", "obtain", "purchase"}))
        return false;
    if (word.lemma == "at" && isAmong(Words::Meeting, next) && verb && verb->lemma == "vote")
        return false; // "will vote on the merger at its meeting"
    if (isOneOf(next,
                {"order", "sequence", "direction", "way", "place", "condition", "temperature", "weather"}) ||
        (word.lemma == "in" && !counterOf(next).empty()))
        return false; // "tighten the nuts in this order", "shows the weight in kilograms"
    if (word.lemma == "on" && !phrase.pronoun && verb && isPartOnThing(phrase, *verb, next))
        return true;
    const bool isSomebody = earlier(1).tag == Tag::Noun && isName(earlier(1)) && phrase.person;
    if (isSomebody && isOneOf(word.lemma, {"in", "on", "at"})) // "saw Tom at the station"
        return false;
    const bool isWhole = // but "There is nothing in the box"
        phrase.head == "everything" || (!verb && isOneOf(phrase.head, {"anything", "something", "nothing"}) &&
                                        std::none_of(words.data(), &word, [](const EnglishWord& earlier) {
                                            return earlier.tag == Tag::There || earlier.tag == Tag::Have;
                                        }));
    if (!isWhole && isOneOf(phrase.head, {"anything", "something", "nothing"}) && word.lemma != "about")
        return false;
    if (isWhole && isOneOf(word.lemma, {"in", "inside", "on"})) // "deletes everything inside it"
        return true;
    return isOneOf(word.lemma,
                   {"in", "on", "at", "under", "next to", "near", "below", "above", "beside", "behind",
                    "inside", "outside", "in front of", "opposite", "at the end of", "around"}) &&
           !phrase.pronoun && isThingThere(phrase, verb);
}

// The noun of the phrase that begins there.
const EnglishWord* Grammar::wordBehind(std::size_t ahead) const
{
    const auto isDay = [this](std::size_t i) { // "at the gym yesterday"
        return peek(i) && isOneOf(words[at + i].lemma, {"yesterday", "today", "tomorrow", "tonight"});
    };
    while (is(Tag::Determiner, ahead) || is(Tag::Adjective, ahead) || is(Tag::Number, ahead) ||
           (is(Tag::Noun, ahead) && is(Tag::Noun, ahead + 1) && !isDay(ahead + 1)))
        ++ahead;
    return peek(ahead);
}

std::string Grammar::headBehind(std::size_t ahead) const
{
    const EnglishWord* word = wordBehind(ahead);
    return word ? word->lemma : std::string();
}

// "in the box at the bottom of the page", "using the screws in the bag": the second place says which thing.
bool Grammar::isInPlace() const
{
    if (earlier(1).tag != Tag::Noun || isAmong(Words::Event, earlier(1).lemma))
        return false;
    if (isOneOf(headBehind(1), {"left", "right", "inside", "outside"}) && isWord("on"))
        return false;                            // "with the sleeves on the inside"
    if (namesPerson(earlier(1)) && isWord("in")) // "stay with your parents in the pool area"
        return false;
    std::size_t i = at - 1;
    while (i > 0 && (words[i].tag == Tag::Noun || words[i].tag == Tag::Adjective ||
                     words[i].tag == Tag::Ing || words[i].tag == Tag::Number))
        --i;
    const bool isPlace =
        i > 0 &&
        isOneOf(words[i - 1].lemma,
                {"with",   "in",       "into",       "on",     "to",      "onto",        "under",   "near",
                 "from",   "at",       "by",         "behind", "next to", "in front of", "through", "off",
                 "beside", "opposite", "because of", "due to", "despite", "thanks to"});
    const bool isMeans = i > 0 && words[i - 1].tag == Tag::Ing && words[i - 1].lemma == "use";
    const bool isRoad = wordBehind(1) && isWord("on") && isOf(*wordBehind(1), "Road"); // "on Main Street"
    const bool isBesideMine = // "from the room above mine"
        isOneOf(words[at].lemma, {"above", "below", "next to", "under", "behind", "opposite"}) &&
        isOneOf(peek(1) ? words[at + 1].lemma : std::string(), {"mine", "ours", "yours", "hers", "theirs"});
    return words[i].tag == Tag::Determiner && (isPlace || isMeans) &&
           (is(Tag::Determiner, 1) || isRoad || isBesideMine) &&
           !isOneOf(headBehind(1), {"rain", "snow", "dark", "sun", "wind", "cold", "heat", "storm"});
}

// "the note on the fridge": it isn't about fridges.
bool Grammar::isNotedThere(const NounPhrase& phrase) const
{
    const EnglishWord* place = isWord("on") ? wordBehind(1) : nullptr;
    return place && nounParticle(phrase.head, "on") == u"に関する" && is(Tag::Determiner, 1) &&
           (isOfAny(*place, {"Appliance", "Opening", "Furniture"}) ||
            isOneOf(place->lemma, {"wall", "fridge", "board", "floor", "roof", "screen", "page", "cover",
                                   "back", "front", "phone", "computer", "package", "label"}));
}

// A phrase that belongs to the noun before it.
Pieces Grammar::nounModifier(const NounPhrase& phrase)
{
    const EnglishWord& word = words[at];
    if (holdsSomething(words, at)) { // 5ドルの入ったカード
        ++at;
        Pieces held = simpleNoun().pieces;
        at += isWord("still") ? 1 : 0; // "with the receipt still in it"
        if (is(Tag::Preposition)) {
            held.add(isWord("in") ? u"の入った" : u"の付いた", words[at].number);
            at += 2;
            return held;
        }
        at = static_cast<std::size_t>(&word - words.data());
    }
    const bool namesAge = isWord("the", 1) && isWord("age", 2) && isWord("of", 3) && is(Tag::Number, 4);
    if (phrase.person && namesAge &&
        isOneOf(word.lemma, {"under", "over"})) { // "persons under the age of 16"
        at += 5;
        return plainNumber(earlier(1)).add(word.lemma == "under" ? u"歳未満の" : u"歳以上の", word.number);
    }
    if (phrase.person && isOneOf(word.lemma, {"under", "over"}) && is(Tag::Number, 1) && !is(Tag::Noun, 2)) {
        at += 2; // "children under eight"
        return plainNumber(earlier(1)).add(word.lemma == "under" ? u"歳未満の" : u"歳以上の", word.number);
    }
    const EnglishWord* place = wordBehind(1);
    const bool liesThere =
        word.lemma == "on" && place && isOf(*place, "Furniture"); // "the book on the table"
    const std::u16string_view particle = liesThere ? std::u16string_view(u"の上の")
                                         : isNotedThere(phrase) || isMadeBy(phrase)
                                             ? std::u16string_view(u"の")
                                             : nounParticle(phrase.head, word.lemma);
    const std::string outer = std::exchange(headAround, phrase.head);
    const bool isPlace =
        word.lemma == "at" && !isAmong(Words::Meeting, phrase.head) && !isAmong(Words::Event, phrase.head);
    Pieces modifier = prepositionPhrase(OfNoun);
    headAround = outer;
    if (isPlace && !modifier.empty() && modifier.list.back().text == u"での")
        modifier.list.back().text = Text(u"の");
    const auto isEaten = [](const EnglishWord& food) {
        return isOf(food, "Food") || isOf(food, "Seasoning") || isOf(food, "Drink") || food.lemma == "cream";
    };
    const auto holds = [](const EnglishWord& thing) {
        return isOf(thing, "Container") || isOf(thing, "Bag") || isOf(thing, "Dishes");
    };
    if (phrase.person && word.lemma == "from" && !modifier.empty() && modifier.list.back().text == u"からの")
        modifier.list.back().text = Text(u"の"); // "a friend from school"
    if (!modifier.empty() && modifier.list.back().text == u"のある" && &word != words.data() &&
        holds(beside(word, -1)) && isEaten(earlier(1))) // "the bowl with the salad"
        modifier.list.back().text = Text(u"の入った");
    if (!modifier.empty() && modifier.list.back().text == u"のある" && &word != words.data() &&
        isEaten(beside(word, -1)) && isEaten(earlier(1))) { // "a pizza with mushrooms", "the fish with rice"
        const bool isBeside =
            isOneOf(lastWord(earlier(1).lemma),
                    {"fries", "chips", "potato", "rice", "salad", "vegetable", "bread", "toast"}) &&
            !isOneOf(lastWord(phrase.head),
                     {"soup", "salad", "omelette", "curry", "stew", "pie", "sandwich", "pasta", "dish"});
        modifier.list.back().text = isBeside ? u"付きの" : u"入りの";
    }
    if (phrase.person && !modifier.empty() && modifier.list.back().text == u"のある")
        modifier.list.back().text = Text(u"を持つ"); // "the man with a telescope"
    if (!particle.empty() && !hasWording(word.lemma, OfNoun, style) && !modifier.empty() &&
        modifier.list.back().word == word.number) {
        const bool isIts = modifier.list.front().text == u"その" && modifier.list.size() == 2 &&
                           particle.starts_with(u'の'); // "the reasons for it"
        const bool isAction = particle == u"の" && modifier.list.back().text == u"ための";
        const bool isDeed =
            modifier.list.back().text == u"ための"; // "a fine for parking": 駐車することに対する
        modifier.list.back().text =
            isAction ? Text()
                     : (isDeed ? u"こと" : u"") + Text(particle.substr(isIts ? 1 : 0)); // 提出する期限
    }
    return modifier;
}

} // namespace translation::ej
