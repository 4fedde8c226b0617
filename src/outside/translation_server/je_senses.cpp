// What a verb means beside its nouns, as the lists of verb_senses.h tell: 薬を飲む, 電車に乗る
#include "outside/translation_server/je_grammar.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// People whom no list names count as 人.
std::string nounOf(const JapaneseWord& head)
{
    const bool isSomebody = head.person || head.name || (head.pronoun && isActing(head));
    return isSomebody && head.senses && head.senses->kindsOf(head.base).none() ? "人" : head.base;
}

std::string nounOf(const Nominal& noun)
{
    return noun.head ? nounOf(*noun.head) : std::string();
}

// 薬は飲めない, 写真が撮られた: what it is done to stands as a subject.
bool isDone(const Ending& ending)
{
    return ending.passive || ending.potential || ending.must || ending.may || ending.should || ending.desire;
}

// Roles that are no nouns: 眼鏡をかけている is "wear", かける "put on". Empty: it is another role.
std::optional<bool> standsSo(const Clause& clause, std::string_view role)
{
    const Ending& ending = clause.predicate.ending;
    if (role == "ている")
        return ending.progressive;
    if (role == "た")
        return ending.past && !ending.negative && !ending.progressive;
    if (role == "こと") // 行ったことがある
        return ending.perfect || ending.ever;
    if (role == "ない")
        return ending.negative;
    if (role == "られる")
        return ending.passive;
    if (role == "できる")
        return ending.potential;
    if (role == "いつ")
        return clause.has([](const Nominal& part) { return part.time && part.particle == "に"; });
    if (role == "は") // この魚は変なにおいがする
        return clause.roles.topic && clause.roles.subject && !clause.roles.topic->time;
    if (role == "だけ") // 寝る前に
        return clause.form == ClauseForm::Gerund && std::ranges::all_of(clause.parts, &Nominal::time);
    return {};
}

bool isInRole(const Nominal& part, std::string_view role)
{
    return part.particle == role && !part.time;
}

// What the verb's sense does with a noun: "take" the train, "put" it "on"; "-" says it with the verb.
void changeRole(Clause& clause, const std::string& role, const std::string& change)
{
    auto& [subject, object, topic] = clause.roles;
    if (role == "が") { // 友達ができる: "make a friend"
        if (!subject && !topic)
            return;
        std::optional<Nominal> thing = std::exchange(subject ? subject : topic, std::nullopt);
        subject = std::exchange(topic, std::nullopt);
        if (change.empty())
            object = std::move(thing);
        return;
    }
    if (role == "を") {
        std::optional<Nominal> thing = std::exchange(object, std::nullopt);
        if (!thing || change == "-")
            return;
        thing->preposition = platform::fromUtf8(change);
        clause.parts.push_back(*std::move(thing));
        return;
    }
    const auto part =
        std::ranges::find_if(clause.parts, [&](const Nominal& each) { return isInRole(each, role); });
    if (part == clause.parts.end())
        return;
    if (!change.empty() && change != "-") { // "bare": call him Ken
        part->preposition = change == "bare" ? Text() : platform::fromUtf8(change);
        if (change == "out of" && part->before.empty() && part->behind.empty()) { // 紙で作る
            part->bare = true;
            if (part->head->base == "木")
                part->core = English(u"wood", part->head->number);
        }
        return;
    }
    if (change.empty() && !object)
        object = *part;
    clause.parts.erase(part);
}

// 祖父の家にいる: "be at home" would not say whose.
bool leavesOutWhose(const Clause& clause, const VerbSense& sense)
{
    return std::ranges::any_of(sense.particles, [&](const auto& each) {
        const auto& [role, change] = each;
        return change == "-" && std::ranges::any_of(clause.parts, [&role](const Nominal& part) {
                   return isInRole(part, role) && !(part.before.empty() && part.behind.empty());
               });
    });
}

} // namespace

std::string verbWithObject(const JapaneseWord& verb, const Nominal& object)
{
    const VerbSense* sense = nullptr;
    if (verb.senses)
        sense = verb.senses->find(verb.base, [&](std::string_view role) {
            return role == "を" ? std::optional(nounOf(object)) : std::nullopt;
        });
    return sense ? sense->translation : lemmaOf(verb);
}

// The noun that stands in a role. Behind a relative clause it is the one that the clause describes.
std::optional<std::string> Grammar::nounBeside(const Clause& clause, std::string_view role) const
{
    const auto& [subject, object, topic] = clause.roles;
    const Ending& ending = clause.predicate.ending;
    const JapaneseWord* described = clause.form == ClauseForm::Relative ? peek() : nullptr;
    const std::optional<Nominal>& first = subject ? subject : topic;
    if (const std::optional<bool> stands = standsSo(clause, role))
        return *stands ? std::optional<std::string>("") : std::nullopt;
    if (role == "どう")
        return clause.ways.empty() ? std::nullopt
                                   : std::optional(platform::toUtf8(clause.ways.back().pieces.text()));
    if (role == "を") {
        if (object && ending.causative && !ending.passive && isPerson(*object)) // みんなを笑わせる
            return std::nullopt;
        if (object)
            return nounOf(*object);
        if (isDone(ending) && first && !isActor(*first))
            return nounOf(*first);
        const bool isObject = described && clause.predicate.needsObject && !isDescribedDoer();
        return isObject ? std::optional(nounOf(*described)) : std::nullopt;
    }
    if (role == "が") {
        const bool isShe = // 彼女は何でもできる: no girlfriend whom one has got
            !subject && topic && topic->head && topic->head->pronoun &&
            isOneOf(topic->head->base, {"彼", "彼女"});
        if (isShe)
            return "he";
        if (first)
            return nounOf(*first);
        const bool isSubject =
            described && (isDescribedDoer() || object || ending.passive || !clause.predicate.needsObject);
        return isSubject ? std::optional(nounOf(*described)) : std::nullopt;
    }
    const auto part =
        std::ranges::find_if(clause.parts, [&](const Nominal& each) { return isInRole(each, role); });
    if (part != clause.parts.end())
        return nounOf(*part);
    return described && !isDescribedDoer() ? std::optional(nounOf(*described)) : std::nullopt;
}

// False: the verb means what it usually does.
bool Grammar::takeSense(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    if (predicate.part != Part::Verb || !predicate.senses)
        return false;
    const std::optional<Nominal>& said = clause.roles.object;
    if (isOneOf(predicate.base, {"聞く", "訊く", "話す"}) && said &&
        said->core.pieces.text().starts_with(u'"')) { // 「どうしたの」と聞いた
        const bool asks = predicate.base != "話す";
        clause.sayWith(asks ? u"ask" : u"say", asks ? "ask" : "say");
        return true;
    }
    const VerbSense* sense = predicate.senses->find(
        predicate.base, [&](std::string_view role) { return nounBeside(clause, role); });
    const bool namesSomebody = // 時間がない: "I do not have time"
        sense && sense->particles.contains("が") && clause.roles.subject && !clause.roles.topic;
    if (!sense || (namesSomebody && kind.passive) || leavesOutWhose(clause, *sense))
        return false;
    clause.sayWith(platform::fromUtf8(sense->translation), sense->translation);
    // ask him for it: the old object first makes room for the new one
    if (const auto object = sense->particles.find("を"); object != sense->particles.end())
        changeRole(clause, object->first, object->second);
    for (const auto& [role, change] : sense->particles)
        if (role != "を")
            changeRole(clause, role, change);
    return true;
}

} // namespace translation::je
