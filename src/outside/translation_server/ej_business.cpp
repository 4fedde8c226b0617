// What verbs mean in letters and offers: dates that suit, goods that come in three sizes, flats that are sold
// for a price.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// The particle of a phrase that only business has; nothing for the others.
std::optional<Text> Grammar::businessParticle(const std::string& joint, const NounPhrase& noun,
                                              const EnglishWord* verb) const
{
    if (joint == "at the end of" && noun.time && !noun.head.ends_with("day") && noun.head != "week")
        return u"末に"; // 年末に, 5月末に
    if (joint == "for" && verb && verb->lemma == "allow")
        return u"に";
    const Text text = noun.pieces.text();
    if (joint == "after" && noun.time && !noun.counted &&
        (text.ends_with(u'時') || text.ends_with(u'分') || text.ends_with(u'日')) &&
        text.find_first_of(u"0123456789") != Text::npos)
        return u"以降に"; // "after 3 p.m."
    if (joint == "as of" && noun.time && verb &&
        isOneOf(verb->lemma, {"terminate", "resign", "cancel", "retire", "dismiss"}))
        return u"付けで"; // "are terminating the lease as of May 1"
    if (joint == "as of" && noun.time)
        return std::ranges::any_of(words,
                                   [](const EnglishWord& word) {
                                       return word.lemma == "will" || word.surface == u"Effective";
                                   })
                   ? u"から"
                   : u"時点で"; // "As of next month, invoices will be …"
    if (joint == "before" && noun.time && text.ends_with(u'時'))
        return u"より前に"; // "before six"
    if (!verb)
        return std::nullopt;
    if (isOneOf(joint, {"on", "upon"}) && isOneOf(noun.head, {"arrival", "departure", "receipt"}) &&
        !noun.definite)
        return u"時に"; // "must report to the gatehouse on arrival"
    const bool isPrice = noun.counted && !noun.time;
    if (joint == "for" && isPrice &&
        isOneOf(verb->lemma, {"sell", "buy", "purchase", "rent", "offer", "get"}))
        return u"で"; // "was sold for 12 million euros"
    if (joint == "to" && verb->lemma == "come" && isPrice)
        return u"と"; // "comes to $86"
    if (joint == "in" && verb->lemma == "come" &&
        isOneOf(noun.head, {"size", "color", "version", "flavor", "style", "model", "pack", "length"}))
        return u"が"; // "comes in three sizes"
    if (joint == "in" && noun.counted && isOneOf(noun.head, {"size", "color", "version", "style"}))
        return u"で"; // "order shirts in three sizes"
    return std::nullopt;
}

static bool happens(const std::string& head) // what is expected on a day, but arrives from nowhere
{
    return isOneOf(head.substr(head.rfind(' ') + 1),
                   {"rain", "snow", "storm", "wind", "thunderstorm", "frost", "fog", "shower", "cut", "rise",
                    "increase", "decision", "announcement", "verdict", "growth", "delay", "disruption"});
}

// Before the verb gets its ending: what it means with this subject and these phrases.
void Grammar::chooseBusinessSense(Clause& read, const VerbGroup& group) const
{
    const std::string& verb = group.verb->lemma;
    const auto endsWith = [&](std::u16string_view particle) {
        return std::ranges::any_of(read.adverbials, [&](const Pieces& piece) {
            return piece.list.size() > 1 && piece.list.back().text == particle;
        });
    };
    const bool isDate =
        read.subject && (read.subject->time || isOneOf(read.subject->head, {"date", "time", "day"}));
    if (verb == "work" && isDate && read.object.empty() && endsWith(u"のために")) {
        std::erase_if(read.adverbials,
                      [](const Pieces& piece) { return piece.text().ends_with(u"のために"); });
        read.say(Predicate(u"都合がよ", Predicate::Kind::Adjective)); // "Monday works for us"
    } else if (verb == "come" && endsWith(u"が")) {
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
    } else if (verb == "close" && group.passive && group.modal == "will" && read.subject &&
               isOneOf(read.subject->head, {"we", "office", "store", "shop", "restaurant", "museum", "bank",
                                            "showroom", "library", "cafeteria"})) {
        read.say(Predicate::of(u"休業する", "vs")); // "We will be closed on Monday"
    } else if (verb == "follow" && group.modal == "will" && !group.passive && read.object.empty() &&
               !read.hasGap) {
        read.say(Predicate::of(u"後ほど届く", "v5k")); // "An invoice will follow"
    } else if (verb == "come" && endsWith(u"と") && beside(*group.verb, 1).lemma == "to") {
        read.say(Predicate::of(u"なる", "v5r"));
    } else if (verb == "say" && read.subject && !group.passive &&
               isOneOf(read.subject->head.substr(read.subject->head.rfind(' ') + 1),
                       {"contract", "agreement", "invoice", "letter", "email",    "e-mail",    "message",
                        "manual",   "label",     "notice",  "policy", "document", "receipt",   "report",
                        "website",  "page",      "note",    "form",   "order",    "quote",     "quotation",
                        "schedule", "brochure",  "list",    "sign",   "lease",    "statement", "instructions",
                        "warranty", "clause",    "article"})) {
        read.say(Predicate::of(u"記載する", "vs").progressive()); // "The contract does not say who pays"
    } else if (verb == "expect" && group.passive && read.object.empty() && !read.times.empty() &&
               !(read.subject && happens(read.subject->head))) {
        read.say(Predicate(u"到着する見込み", Predicate::Kind::Copula)); // "is expected on Tuesday"
    } else if (verb == "enter" && read.object.empty() && !group.passive && !read.hasGap &&
               read.verbText == u"入力する") {
        read.say(Predicate::of(u"入る", "v5r")); // "enter through the north gate"
    } else {
        chooseOfficeSense(read, group);
    }
}

// What people do in offices: they report to the reception, committees meet.
void Grammar::chooseOfficeSense(Clause& read, const VerbGroup& group) const
{
    const std::string& verb = group.verb->lemma;
    const auto isDesk = [](const Pieces& piece) {
        const Text text = piece.text();
        return text.ends_with(u"に") &&
               (text.find(u"受付") != Text::npos || text.find(u"守衛") != Text::npos ||
                text.find(u"警備") != Text::npos || text.find(u"フロント") != Text::npos);
    };
    if (group.passive && verb == "reach" && read.subject && (read.subject->person || read.subject->pronoun))
        read.say(Predicate::of(u"連絡する", "vs")); // "I can be reached by phone"
    else if (group.passive && verb == "promote" && read.subject)
        read.say(Predicate::of(u"昇進する", "vs")); // "has been promoted to manager"
    if (group.passive || read.hasGap)
        return;
    if (verb == "report" && read.object.empty() && std::ranges::any_of(read.adverbials, isDesk))
        read.say(Predicate::of(u"申し出る", "v1"));
    else if (verb == "meet" && read.object.empty() && read.subject &&
             isOneOf(read.subject->head, {"committee", "board", "team", "group", "council", "panel"}))
        read.say(Predicate::of(u"会合を開く", "v5k"));
    else if (verb == "find" && read.imperative && !read.negative && words.front().lemma == "please")
        read.say(Predicate::of(u"確認する", "vs")); // "Please find our bank details below the total"
}

} // namespace translation::ej
