// Whether a phrase with a preposition belongs to the noun before it or to the verb.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// "met with the leaders on Friday", "change the size by dragging": that is when and how it is done.
bool Grammar::belongsToVerb(const NounPhrase& phrase) const
{
    const EnglishWord& word = words[at];
    if (word.modifiesNoun)
        return false;
    static constexpr std::string_view circumstances[] = {
        "with the consent of", "without the consent of", "with the approval of", "without the approval of",
        "in accordance with",  "for the duration of",    "at the discretion of", "in the event of",
        "during the term of",  "at the request of",      "on behalf of",         "thanks to",
        "in connection with",  "throughout the term of", "pursuant to",          "subject to"};
    const auto hadVerb = [&](bool orBe) {
        return std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                           [&](const EnglishWord& earlier) {
                               return earlier.tag == Tag::Verb || (orBe && earlier.tag == Tag::Be);
                           });
    };
    if (word.lemma == "for" && (isWord("each", 1) || isWord("every", 1)) && !is(Tag::Noun, 3))
        return true; // "a password for each account"
    for (std::size_t i = 1; i < 5 && word.lemma == "at" && peek(i) && !is(Tag::Preposition, i); ++i)
        if (isOneOf(words[at + i].lemma, {"expense", "cost", "risk"}))
            return hadVerb(true); // "repaired by others at the seller's expense"
    if (std::ranges::find(circumstances, word.lemma) != std::end(circumstances) &&
        nounParticle(phrase.head, word.lemma).empty())
        return hadVerb(true);
    for (std::size_t i = 1; i < 6 && word.lemma == "with" && peek(i);
         ++i) // "assign it with the prior consent of"
        if (isOneOf(words[at + i].lemma, {"consent", "approval", "permission", "notice"}))
            return hadVerb(false);
        else if (is(Tag::Preposition, i) || is(Tag::Punctuation, i))
            break;
    if (const EnglishWord* done = lastVerb();
        word.lemma == "with" && done && // "clean the inside of the case with a cloth"
        isOneOf(done->lemma, {"clean", "wipe",    "wash",  "fasten",  "secure", "tighten", "loosen",  "fill",
                              "dry",   "polish",  "rinse", "cut",     "remove", "fix",     "seal",    "cover",
                              "mark",  "stir",    "rub",   "scrub",   "mount",  "attach",  "lift",    "hold",
                              "press", "open",    "turn",  "protect", "wrap",   "tie",     "measure", "write",
                              "draw",  "support", "treat", "touch",   "push",   "pull"}))
        return true;
    const auto isTool = [](const EnglishWord& other) {
        return isOneOf(other.lemma, {"key", "button", "mouse", "dial", "knob", "remote", "slider", "finger"});
    };
    const auto next = words.begin() + static_cast<std::ptrdiff_t>(at);
    if (const EnglishWord* done = lastVerb(); // "choose a folder with enough free space"
        word.lemma == "with" && done && isOneOf(done->lemma, {"choose", "select", "buy", "need"}) &&
        !phrase.pronoun && std::none_of(next, std::min(next + 5, words.end()), isTool))
        return false;
    if (word.lemma == "with" && is(Tag::Pronoun, 1)) // "bring the documents with you"
        return true;
    if (word.lemma == "within" &&
        isOneOf(phrase.head, {"payment", "delivery", "response", "reply", "shipment"}) && is(Tag::Number, 1))
        return false; // "a discount for payment within ten days"
    if (const EnglishWord* awaited = lastVerb(); word.lemma == "on" && awaited &&
                                                 awaited->lemma.starts_with("look forward") &&
                                                 phrase.head == "meeting")
        return false;                         // "our meeting on Thursday"
    if (const EnglishWord* said = lastVerb(); // "adjust the guides to the width of the paper"
        word.lemma == "to" && said && isOneOf(said->lemma, {"report", "adjust"}))
        return true; // "report the damage to the driver"
    // "mix the hardener with resin"
    if (phrase.counted && isOneOf(word.lemma, {"in", "on", "at"})) // "pulls up to 900 kg on level ground"
        return hadVerb(false);
    const EnglishWord* verb = lastVerb();
    const bool isChange = verb && isAmong(Words::ChangingByAmount, verb->lemma);
    const std::size_t amount = isWord("a", 1) ? 2 : 1;
    if (isChange && word.lemma == "by" &&
        (is(Tag::Number, amount) ||
         (peek(amount) && isOneOf(words[at + amount].lemma, {"half", "third", "quarter", "fifth", "tenth"}))))
        return true; // "reduce our energy use by a quarter"
    if (isChange && word.lemma == "to" && peek(1) && isTime(words[at + 1].lemma))
        return true; // "extended the deadline for applications to October 31"
    const VerbFrame* frame = verb && word.lemma != "of" ? frameOf(verb->lemma, word.lemma) : nullptr;
    if (frame && !(frame->phrase == u"を" && frame->object.empty()) &&
        nounParticle(phrase.head, word.lemma).empty())
        return true;
    if (const EnglishWord* seen = lastVerb(); word.lemma == "from" && seen &&
                                              seen->form == EnglishForm::Base &&
                                              isOneOf(seen->lemma, {"note", "see", "check", "confirm"}))
        return false; // "Please note the new opening hours from May 1"
    const std::size_t day = is(Tag::Determiner, 1) ? 2 : 1;
    const std::size_t count = 1 + amountWords(1); // "after about six hours"
    const bool isCounted = is(Tag::Number, count) && peek(count + 1) && isTime(peek(count + 1)->lemma);
    if (isCounted && nounParticle(phrase.head, word.lemma).empty() &&
        isOneOf(word.lemma, {"within", "for", "after", "before", "in", "until", "during"}))
        return hadVerb(true);
    if (isOneOf(word.lemma, {"on", "in", "at", "from"}) && peek(day) && isTime(peek(day)->lemma) &&
        !is(Tag::Possessive, day + 1)) // "the error in last month's newsletter"
        return hadVerb(true);
    const bool isBareMeans = word.lemma == "by" && (is(Tag::Noun, 1) || is(Tag::Adjective, 1)) &&
                             !isAmong(Words::Party, words[at + 1].lemma);
    if (isBareMeans && !phrase.pronoun) // "extend the term by mutual agreement"
        return hadVerb(false);
    return isOneOf(word.lemma, {"by", "before", "after", "without", "when", "instead of", "upon"}) &&
           is(Tag::Ing, 1) && !phrase.pronoun && hadVerb(false);
}

const EnglishWord* Grammar::lastVerb() const
{
    for (std::size_t i = at; i-- > 0;)
        if (words[i].tag == Tag::Verb || words[i].tag == Tag::Ing)
            return &words[i];
    return nullptr;
}

// "the size of the file", "changes in temperature", "click the link on the page"
bool Grammar::takesPreposition(const NounPhrase& phrase) const
{
    const EnglishWord& word = words[at];
    const EnglishWord* verb = lastVerb();
    const bool isTaken = verb && std::any_of(verb + 1, &word, [&](const EnglishWord& earlier) {
                             return earlier.lemma == word.lemma; // "warns of a risk of injury"
                         });
    if (verb && !isTaken && !word.modifiesNoun && frameOf(verb->lemma, word.lemma) &&
        !frameOf(verb->lemma, word.lemma)->object.empty())
        return false; // "notify the buyer of defects"
    if (isOneOf(word.lemma, {"of", "such as", "including", "excluding", "other than", "beyond"}) ||
        word.modifiesNoun || !nounParticle(phrase.head, word.lemma).empty())
        return true;
    if (phrase.person && isOneOf(word.lemma, {"under", "over"}) && isWord("the", 1) && isWord("age", 2))
        return true;            // "children under the age of 13"
    std::size_t start = at - 1; // "to countries outside Europe"
    while (start > 0 && (words[start].tag == Tag::Noun || words[start].tag == Tag::Adjective ||
                         words[start].tag == Tag::Determiner))
        --start;
    const bool isHelped =
        verb && isOneOf(verb->lemma, {"support", "help", "employ", "hire", "invite", "attract"});
    if (word.lemma == "from" && phrase.person && !phrase.pronoun && isHelped)
        return true; // "supports artists from developing countries"
    if (word.lemma == "outside" && !phrase.pronoun && words[start].tag == Tag::Preposition)
        return true;
    if (word.lemma == "ended" && phrase.time) // "the six months ended September 30"
        return true;
    const bool isParty = phrase.person || isAmong(Words::Party, phrase.head);
    if (word.lemma == "with" && isParty && !phrase.pronoun && (is(Tag::Number, 1) || amountWords(1)))
        return true;                                               // "companies with more than 100 employees"
    if (word.lemma == "for" && is(Tag::Ing, 1) && !phrase.pronoun) // "a tool for cutting wood"
        return verb && verb->lemma != "use" && !isAmong(Words::HavingReasons, verb->lemma);
    if (word.lemma == "in" && is(Tag::Noun, 1) && isName(words[at + 1]) && isAmong(Words::Place, phrase.head))
        return true; // "the fair in Frankfurt"
    const std::string next = headBehind(1);
    if (word.lemma == "at" && isAmong(Words::Meeting, next) && verb && verb->lemma == "vote")
        return false; // "will vote on the merger at its meeting"
    if (isOneOf(next,
                {"order", "sequence", "direction", "way", "place", "condition", "temperature", "weather"}) ||
        (word.lemma == "in" && !counterOf(next).empty()))
        return false;       // "tighten the nuts in this order", "shows the weight in kilograms"
    const bool isFastened = // "loosen the screws on the back panel"
        word.lemma == "on" && is(Tag::Determiner, 1) && verb && !phrase.pronoun &&
        isOneOf(phrase.head.substr(phrase.head.rfind(' ') + 1),
                {"screw", "bolt", "nut",  "button", "clip",   "valve", "latch", "knob",
                 "lever", "tab",  "cap",  "key",    "switch", "label", "strap", "clamp",
                 "catch", "dial", "vent", "icon",   "lock",   "handle"}) &&
        isOneOf(verb->lemma,
                {"remove",    "loosen",  "tighten", "unscrew", "undo",  "press", "push",
                 "release",   "pull",    "open",    "close",   "turn",  "hold",  "check",
                 "use",       "locate",  "lift",    "tap",     "click", "slide", "press and hold",
                 "hold down", "take out"});
    if (isFastened)
        return true;
    const bool isOnSide =
        word.lemma == "on" && isWord("the", 1) && isOneOf(next, {"right", "left", "right side", "back"});
    if (isOnSide && !phrase.pronoun && verb && !isAmong(Words::BeingSomewhere, verb->lemma) &&
        verb->lemma != "turn")
        return true; // "the bar on the right"
    const bool isWhole = isOneOf(phrase.head, {"everything", "anything", "something", "nothing"});
    if (isWhole && isOneOf(word.lemma, {"in", "inside", "on"})) // "deletes everything inside it"
        return true;
    if (!isOneOf(word.lemma, {"in", "on", "at", "under", "next to", "near", "below", "above", "beside",
                              "behind", "inside", "outside"}) ||
        phrase.pronoun)
        return false;
    std::size_t written = is(Tag::Determiner, 1) ? 2 : 1;
    while (is(Tag::Adjective, written) || (is(Tag::Noun, written) && is(Tag::Noun, written + 1)))
        ++written;
    const bool isInDocument = // "the color in the catalog"
        verb && isOneOf(word.lemma, {"in", "on"}) && is(Tag::Noun, written) &&
        isAmong(Words::Document, words[at + written].lemma) &&
        !isOneOf(verb->lemma,
                 {"write",   "state", "specify", "mention", "describe", "mark",    "enter", "publish",
                  "include", "put",   "add",     "insert",  "place",    "set out", "list",  "find",
                  "sign",    "print", "correct", "change",  "use",      "click",   "type"});
    const bool isDemanded = verb && isOneOf(verb->lemma, {"require", "expect", "request", "demand", "offer"});
    const bool isOfEvent = word.lemma == "within" && is(Tag::Number, 1) &&
                           isOneOf(phrase.head, {"payment", "delivery", "response", "reply", "shipment"}) &&
                           (isDemanded || earlier(2).tag == Tag::Preposition);
    if (phrase.head == "those" && isOneOf(word.lemma, {"in", "on", "at", "from"}))
        return true; // "lower than those in our stores"
    const bool isAwaited = verb && verb->lemma.starts_with("look forward") && phrase.head == "meeting";
    const bool isNoted = verb && verb->lemma == "note" && word.lemma == "from";
    if (isInDocument || isOfEvent || isAwaited || isNoted)
        return true;
    const bool isFound =
        verb && verb->lemma == "find" &&
        (actor == "you" || verb->form == EnglishForm::Past); // "You will find it on the back"
    const bool isBeside =
        isOneOf(word.lemma, {"behind", "under", "below", "above", "next to", "near", "beside"}) && verb &&
        isOneOf(verb->lemma, {"clean", "wipe", "remove", "dust", "close", "open", "watch"});
    return (verb && !isFound && isAmong(Words::Pointing, verb->lemma)) || isBeside || isInPlace();
}

// The noun of the phrase that begins there.
std::string Grammar::headBehind(std::size_t ahead) const
{
    while (is(Tag::Determiner, ahead) || is(Tag::Adjective, ahead) || is(Tag::Number, ahead) ||
           (is(Tag::Noun, ahead) && is(Tag::Noun, ahead + 1)))
        ++ahead;
    return peek(ahead) ? words[at + ahead].lemma : std::string();
}

// "in the box at the bottom of the page", "with the button on the key": the second place says which thing.
bool Grammar::isInPlace() const
{
    if (earlier(1).tag != Tag::Noun || isAmong(Words::Event, earlier(1).lemma))
        return false;
    std::size_t i = at - 1;
    while (i > 0 && (words[i].tag == Tag::Noun || words[i].tag == Tag::Adjective ||
                     words[i].tag == Tag::Ing || words[i].tag == Tag::Number))
        --i;
    return i > 0 && words[i].tag == Tag::Determiner &&
           isOneOf(words[i - 1].lemma, {"with", "in", "into", "on", "to", "onto", "under", "near", "from"}) &&
           is(Tag::Determiner, 1);
}

// A phrase that belongs to the noun before it.
Pieces Grammar::nounModifier(const NounPhrase& phrase)
{
    const EnglishWord& word = words[at];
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
    const std::u16string_view particle = nounParticle(phrase.head, word.lemma);
    const std::string outer = std::exchange(headAround, phrase.head);
    const bool isPlace = word.lemma == "at" && !isAmong(Words::Meeting, phrase.head) &&
                         !isAmong(Words::Event, phrase.head) && !phrase.person;
    Pieces modifier = prepositionPhrase(OfNoun);
    headAround = outer;
    if (isPlace && !modifier.empty() && modifier.list.back().text == u"での")
        modifier.list.back().text = Text(u"の");
    if (phrase.person && !modifier.empty() && modifier.list.back().text == u"のある")
        modifier.list.back().text = Text(u"を持つ"); // "the man with a telescope"
    if (!particle.empty() && !hasWording(word.lemma, OfNoun, style) && !modifier.empty() &&
        modifier.list.back().word == word.number) {
        const bool isIts = modifier.list.front().text == u"その" && modifier.list.size() == 2 &&
                           particle.starts_with(u'の'); // "the reasons for it"
        const bool isAction = particle == u"の" && modifier.list.back().text == u"ための";
        modifier.list.back().text = isAction ? Text() : Text(particle.substr(isIts ? 1 : 0)); // 提出する期限
    }
    return modifier;
}

} // namespace translation::ej
