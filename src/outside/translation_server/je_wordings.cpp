// Which English verb is meant, as the noun beside the Japanese one tells: 煙が出る, 薬を飲む
#include "outside/translation_server/je_grammar.h"

#include "platform/text/cp932.h"

#include <algorithm>

namespace translation::je {

namespace {

// What happens to any thing, where no list knows better
constexpr std::pair<std::string_view, std::u16string_view> events[] = {
    {"出る", u"occur"},    {"起きる", u"occur"},    {"消える", u"disappear"}, {"完了", u"be completed"},
    {"判明", u"be found"}, {"損傷", u"be damaged"}, {"破損", u"be damaged"},  {"遅延", u"be delayed"}};

} // namespace

// 乾電池 is a 電池, too.
bool isAmong(std::string_view noun, std::initializer_list<std::string_view> nouns)
{
    // In UTF-8 a kanji or kana takes three bytes. 電池 has 6, so 乾電池 ends with it and counts; 車 has
    // 3 and matches only itself, so 電車 is no 車.
    constexpr std::size_t TwoCharacters = 6; // bytes
    return std::ranges::any_of(nouns, [&](std::string_view known) {
        return noun == known || (known.size() >= TwoCharacters && noun.ends_with(known));
    });
}

// 所有権は売主にある, 原因は設定にある
void Grammar::sayWhoseRight(Clause& clause) const
{
    // The names refer to clause.roles itself, so the last line of this function changes what the
    // caller sees as its object.
    const auto& [subject, object, topic] = clause.roles;
    // The owner must stand with に and the right must be the topic. A clause with a subject or an
    // object, such as 設定に原因がある, is left to the general rules.
    if (clause.predicate.base != "ある" || object || subject || !topic || !topic->head || !clause.has("に"))
        return;
    if (isAmong(topic->head->base, {"所有権", "著作権", "権利", "権限", "知的財産権"}))
        clause.sayWith(u"belong to", "belong to");
    else if (isOneOf(topic->head->base, {"責任", "過失", "原因"}))
        clause.sayWith(u"lie with", "lie with");
    else
        return;
    // Only reached when a verb was chosen above, so that に stays where it is for a noun of neither
    // list.
    clause.roles.object = clause.take("に");
}

// 従業員が欠勤した場合は、解雇することがある: he does not dismiss, he is dismissed.
void Grammar::doToActor(Clause& clause) const
{
    auto& [subject, object, topic] = clause.roles;
    // Set before the test below, so the clause turns passive even when it names somebody itself or
    // no earlier actor is known.
    clause.shown.passive = true;
    if (subject || topic || lastActor.empty())
        return;
    subject.emplace();
    subject->core = English(lastActor);
    subject->particle = "が";
    subject->bare = true;
}

// 煙が出る, 薬を飲む: the noun tells which English verb is meant.
void Grammar::wordBesideNoun(Clause& clause) const
{
    const auto& [subject, object, topic] = clause.roles;
    // This doesn't end the function. When it has made the に noun the object, the tests below
    // already see that object.
    sayWhoseRight(clause);
    if (clause.predicate.base == "請求" && clause.predicate.ending.passive && object) {
        clause.sayWith(u"be charged", "be charged"); // 違約金を請求される
        // "be charged" is passive by itself, so the form must not be made passive once more.
        clause.shown.passive = false;
        return;
    }
    if (clause.predicate.base == "伝える" && object && object->bare && !clause.has("に") &&
        !clause.has("へ") && !clause.predicate.ending.request &&
        object->core.pieces.text().starts_with(u"that ")) {
        clause.sayWith(u"say", "say"); // 母に電話して、遅くなると伝えた
        return;
    }
    // A sense that the neighbours tell is more exact than the general events and rules below, so a
    // hit ends the search.
    if (takeSense(clause))
        return;
    const std::optional<Nominal>& thing = subject ? subject : topic;
    const auto event = std::ranges::find(events, clause.predicate.base,
                                         &std::pair<std::string_view, std::u16string_view>::first);
    // The event must be known to exist before event->first is read. A topic may replace the
    // subject only with the five verbs named here: 荷物は遅延した counts, while 出る needs が. Actors are
    // left out, as a person doesn't "occur".
    const bool happens = event != std::end(events) && !object && thing && !isActor(*thing) &&
                         (subject || isOneOf(event->first, {"消える", "完了", "損傷", "破損", "遅延"}));
    if (happens) {
        clause.sayWith(Text(event->second), platform::toUtf8(Text(event->second)));
        return;
    }
    if (clause.predicate.base == "する" && !object && !subject && !clause.ways.empty() && at > 1 &&
        earlier(2).adverbial && earlier(2).part == Part::Adjective && !clause.has("に") && !clause.has("と"))
        clause.sayWith(u"make", "make"); // もう少し大きくしてください
    const Ending& how = clause.predicate.ending;
    if (clause.predicate.base == "持つ" && !object && clause.form == ClauseForm::Finite && !how.offers &&
        (how.together || how.potential ||
         (how.question && how.volitional))) // 持ってあげようか, 一人では持てない
        clause.sayWith(u"carry", "carry");
    // "put" needs a place in English. When no particle names one, "put in" has to say it.
    const bool isOpenPlace = clause.predicate.base == "入れる" && clause.verb == "put" && !clause.has("に") &&
                             !clause.has("へ") && !clause.has("まで") && !clause.has("の中") &&
                             !clause.has("の下") && clause.form != ClauseForm::Relative;
    if (isOpenPlace) // 洗ってから入れてください
        clause.sayWith(u"put in", "put in");
    // The rule for "carry" leaves offers out, so it never competes with this one.
    if (clause.predicate.base == "持つ" && clause.predicate.ending.offers) // 資料をお持ちします
        clause.sayWith(u"bring", "bring");
    const Ending& said = clause.predicate.ending;
    // A plain polite statement that names nobody: English says that the thing is called off. A
    // request, an offer or a past form speaks of somebody's act and is kept active.
    const bool isCalledOff =
        !object && !subject && !topic && isOneOf(clause.predicate.base, {"中止", "延期"}) && said.polite &&
        !said.passive && !said.request && !said.potential && !said.past && !said.offers &&
        clause.form == ClauseForm::Finite && clause.predicate.ending.joint.empty();
    if (isCalledOff) // 雨天の場合は中止します
        clause.shown.passive = true;
    if (clause.predicate.base == "了承" &&
        clause.predicate.ending.request) // キャンセルできませんので、ご了承ください
        clause.sayWith(u"understand", "understand");
    if (!object && clause.predicate.part == Part::Verb && isRules &&
        isOneOf(clause.predicate.base, {"解雇", "除名", "懲戒", "懲戒解雇"}))
        doToActor(clause); // 欠勤した場合は、解雇することがある
    if (!object && clause.predicate.base == "縮小")
        clause.sayWith(u"shrink", "shrink");
    if (!object && clause.predicate.base == "進める") // この内容で進めます
        clause.sayWith(u"proceed", "proceed");
    if (!object && clause.verb == "discount" && !clause.shown.passive)
        clause.sayWith(u"give a discount", "give a discount");
    // The Japanese verb is tested beside the English one, and に must tell the place: without it
    // the car is merely stopped.
    if (object && clause.verb == "stop" && isOneOf(clause.predicate.base, {"止める", "停める"}) &&
        object->head && isOneOf(object->head->base, {"車", "自転車", "バイク", "自動車"}) &&
        clause.has("に")) // 駐車場に車を止める
        clause.sayWith(u"park", "park");
    // コーヒー豆を入れずにスイッチを押す: another word of the sentence told of a switch.
    if (clause.predicate.base == "入れる" && clause.verb == "turn on" && object)
        clause.sayWith(u"put in", "put in");
}

} // namespace translation::je
