// What people say is why they do something to somebody: 字が汚いと注意された
#include "outside/translation_server/je_predicates.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// What somebody does in answer to words or behaviour. readGround goes no further with a verb that
// isn't listed.
bool answersWords(const JapaneseWord& verb)
{
    return isOneOf(verb.base, {"注意",     "叱る",   "しかる",   "怒る",   "断る",   "勧める",     "薦める",
                               "すすめる", "批判",   "非難",     "責める", "褒める", "ほめる",     "笑う",
                               "からかう", "励ます", "慰める",   "騒ぐ",   "喜ぶ",   "謝る",       "泣く",
                               "抗議",     "嫌う",   "嫌がる",   "反対",   "悲しむ", "悔やむ",     "慌てる",
                               "落ち込む", "満足",   "追い返す", "絶賛",   "称賛",   "呼び止める", "悔しがる",
                               "嘆く",     "拒否",   "却下",     "苦笑",   "脅す"});
}

// うるさいと怒られた: it is he himself who was
bool tellsOfPerson(const JapaneseWord& predicate)
{
    // Helps to choose a subject nobody named. An adjective has to be listed, while a verb only has
    // to be one that things don't do.
    return predicate.part == Part::Adjective
               ? isOneOf(predicate.base,
                         {"うるさい", "遅い", "下手", "だらしない", "冷たい", "失礼", "かわいい", "上手",
                          "生意気", "頑固", "わがまま", "偉い", "えらい", "優しい", "noisy", "忙しい"})
               : predicate.part == Part::Verb && !isDoneByThings(predicate);
}

} // namespace

bool speaksForItself(const Nominal& noun)
{
    return isActor(noun) || isInstitution(noun);
}

// 席がないと断られた: "because there was no seat". But 遅れると怒られる says when that happens.
bool Grammar::readGround(const JapaneseWord& predicate)
{
    // と is either part of the predicate's ending already or still the next word, which shifts the
    // offsets below by one.
    const bool isJoined = predicate.ending.joint == "と";
    const JapaneseWord* verb = isJoined || isParticle("と") ? nextPredicate() : nullptr;
    if (!verb || verb->part != Part::Verb || !answersWords(*verb))
        return false;
    const Ending& said = predicate.ending;
    const bool isRefusal = isOneOf(verb->base, {"断る", "拒否", "却下"}) && verb->ending.past;
    // The base may already be English. Japanese in UTF-8 begins with a byte of 0x80 or more, and
    // without the cast a signed char would make that negative and let it pass.
    const bool isPhrase =
        static_cast<unsigned char>(predicate.base[0]) < 0x80; // 字が汚い: "have bad handwriting"
    const bool isState =
        predicate.part != Part::Verb ||
        (isPhrase && (predicate.base.starts_with("have ") || predicate.base.starts_with("be ")));
    const bool isWord = said.past || said.progressive || said.volitional || said.excess || isState ||
                        (isRefusal && said.negative);
    // A を or は on the way belongs to the verb's own clause, so と doesn't close a ground there.
    for (std::size_t i = isJoined ? 0 : 1; peek(i) && peek(i) != verb; ++i)
        if (!isWord || isParticle("を", i) || isParticle("は", i))
            return false;
    if (!isWord)
        return false;
    // Each return false stands above this line, because from here on words are consumed and
    // arguments moved.
    const int word = isJoined ? predicate.number : words[at++].number;
    skipSymbol();
    std::vector<Nominal> outer;
    std::size_t before = apart;
    // Parts of the main clause move to outer. The first apart ones go whatever their particle:
    // with apart at 2, before runs 2, 1, 0 and the third part is the first to be judged by itself.
    for (auto part = arguments.begin(); part != arguments.end();) {
        const bool isOther =
            part->particle == "は" || isToPerson(*part) || before > 0 ||
            (part->particle == "から" && part->head && (part->head->group || isPerson(*part)));
        before -= before > 0 ? 1 : 0;
        if (!isOther) {
            ++part;
            continue;
        }
        outer.push_back(std::move(*part));
        part = arguments.erase(part);
    }
    const auto topic = std::ranges::find(outer, "は", &Nominal::particle);
    const bool isOpen = speaker.empty() && std::ranges::none_of(arguments, isSubject);
    // topic points into outer, so it has to be used before outer is moved away below.
    if (isOpen && topic != outer.end() && !topic->time)
        speaker = pronounFor(*topic);
    else if (isOpen && verb->ending.passive && tellsOfPerson(predicate))
        speaker = isRefusal ? u"they" : u"I";
    JapaneseWord ground = predicate;
    ground.ending.joint.clear();
    // The ground takes its tense from the main verb too: 汚い is present, but 注意された makes it past.
    ground.ending.past = said.past || verb->ending.past;
    adverbs.push_back(English(verb->ending.passive ? u"because" : u"saying that", word)
                          .say(std::exchange(inner, {}))
                          .say(clause(ground, ClauseForm::Finite)));
    // Cleared only after the clause is built, or the pronoun would pass into the main clause.
    speaker.clear();
    arguments = std::move(outer);
    apart = arguments.size();
    apartAdverbs = adverbs.size();
    return true;
}

// 母は、弟が転んで泣いたと言った: she tells both
bool Grammar::isToldWithNext() const
{
    if (arguments.size() < 2 || arguments.front().particle != "は" || arguments.front().time ||
        !speaksForItself(arguments.front()) || !hasArgument("が"))
        return false;
    // Steps over predicates joined by て. In the example end stops at 泣いた, with と at end + 1 and
    // 言った at end + 2.
    std::size_t end = 0;
    while (peek(end) && !(peek(end)->predicate && peek(end)->ending.joint != "て"))
        if (isParticle("は", end++))
            return false;
    return peek(end) && peek(end)->ending.joint.empty() && isParticle("と", end + 1) && peek(end + 2) &&
           peek(end + 2)->part == Part::Verb && tellsOrThinks(*peek(end + 2));
}

} // namespace translation::je
