// Who acts in the second half of 猫が病気になって、病院に連れて行った: no longer the one whom が names.
#include "outside/translation_server/je_omission.h"

#include <algorithm>
#include <span>

namespace translation::je {

namespace {

using Names = std::span<const std::string_view>;

// Besides Japanese base forms there are English ones, since the base of a word can be a whole
// English phrase. The comparison is for the whole base, so each form needs its own entry.
constexpr std::string_view ills[] = {"病気",
                                     "熱",
                                     "高熱",
                                     "風邪",
                                     "かぜ",
                                     "けが",
                                     "怪我",
                                     "事故",
                                     "入院",
                                     "手術",
                                     "倒れる",
                                     "寝込む",
                                     "体調",
                                     "骨折",
                                     "インフルエンザ",
                                     "get sick",
                                     "have a fever",
                                     "catch a cold",
                                     "be hospitalized",
                                     "get injured",
                                     "have an accident",
                                     "become ill"};
// What somebody leaves behind others by
constexpr std::string_view farewells[] = {"亡くなる", "死ぬ",     "他界",     "いなくなる", "逃げる",
                                          "逃げ出す", "生まれる", "産まれる", "引っ越す",   "消える",
                                          "旅立つ",   "家出",     "迷子",     "行方不明"};
// These alone do not move the deed to the teller. isTellersAnswer also wants an inability or one
// of the `replies` in the second half.
constexpr std::string_view outbursts[] = {"泣く", "騒ぐ", "怒る",   "吠える",   "ほえる",
                                          "鳴く", "反対", "怒鳴る", "黙る",     "遅れる",
                                          "遅刻", "寝坊", "暴れる", "うるさい", "寝る"};
// A feeling in the second half is taken as the teller's own, before most other tests.
constexpr std::string_view moods[] = {
    "困る",       "助かる",   "驚く",     "びっくり",   "安心",       "がっかり", "焦る",        "感動",
    "ほっとする", "迷惑",     "悲しい",   "寂しい",     "さびしい",   "嬉しい",   "うれしい",    "楽しい",
    "悔しい",     "心配",     "不安",     "心強い",     "恥ずかしい", "怖い",     "つらい",      "辛い",
    "いらいら",   "イライラ", "腹が立つ", "目が覚める", "幸せ",       "羨ましい", "うらやましい"};
// What follows from it for himself
constexpr std::string_view lot[] = {
    "死ぬ", "亡くなる", "入院", "手術", "寝込む", "戻る",     "帰ってくる", "見つかる", "来る",    "けが",
    "怪我", "落ちる",   "欠席", "学校", "幼稚園", "うるさい", "騒がしい",   "出ていく", "出て行く"};
constexpr std::string_view replies[] = {"謝る",   "慰める", "なだめる", "あきらめる", "諦める",
                                        "やめる", "待つ",   "断る",     "起きる",     "探す",
                                        "注意",   "叱る",   "本"};

// The words between the clause before and this one's end
struct Halves
{
    // `first` is the particle が itself, so the one it names stands just before it. All three point
    // into the caller's words and hold only while these stay unchanged.
    std::vector<JapaneseWord>::const_iterator first, deed, answer;
};

// `to` is included, so it must be a real word and not the end.
bool says(std::vector<JapaneseWord>::const_iterator from, std::vector<JapaneseWord>::const_iterator to,
          Names names)
{
    return std::any_of(from, to + 1, [&](const JapaneseWord& word) {
        return std::ranges::find(names, word.base) != names.end();
    });
}

// Here `to` is left out, unlike in `says`.
bool saysParticle(std::vector<JapaneseWord>::const_iterator from,
                  std::vector<JapaneseWord>::const_iterator to,
                  std::initializer_list<std::string_view> particles)
{
    return std::any_of(from, to, [&](const JapaneseWord& word) {
        return word.part == Part::Particle && isOneOf(word.base, particles);
    });
}

// …が…て、…: the halves where something stands with が in the first, and nothing in the second
std::optional<Halves> halvesOf(const std::vector<JapaneseWord>& words, const JapaneseWord& predicate)
{
    // Finds the predicate by its number, then goes back to the nearest predicate before it. If
    // there is no earlier word, deed stays equal to answer and there are no halves.
    const auto answer = std::ranges::find(words, predicate.number, &JapaneseWord::number);
    auto deed = answer;
    while (deed != words.begin() && deed != words.end())
        if ((--deed)->predicate)
            break;
    // An が or は in the second half names somebody there, so nothing is left open. After a word of
    // time, as in 今週は, it names nobody.
    if (answer == words.end() || deed == answer || !isOneOf(deed->ending.joint, {"て", "ので"}) ||
        std::any_of(deed, answer, [](const JapaneseWord& word) { // but 今週は一人で食べている
            return word.part == Part::Particle && isOneOf(word.base, {"が", "は"}) && !(&word - 1)->time;
        }))
        return {};
    const auto actor = std::find_if(words.begin(), deed, [](const JapaneseWord& word) {
        return word.part == Part::Particle && word.base == "が";
    });
    // An が at the very beginning has no name before it, and a は in the first half sets a topic
    // that may go on into the second.
    const bool isNamed =
        actor != deed && actor != words.begin() && !saysParticle(words.begin(), deed, {"は"});
    return isNamed ? std::optional(Halves{actor, deed, answer}) : std::nullopt;
}

// The same where it is somebody else
std::optional<Halves> halvesOfOther(const std::vector<JapaneseWord>& words, const JapaneseWord& predicate)
{
    const std::optional<Halves> halves = halvesOf(words, predicate);
    if (!halves)
        return {};
    // Only people, pronouns and animals count, and not the teller himself or 誰, for whom the
    // question would not arise.
    const JapaneseWord& actor = *(halves->first - 1);
    const bool isOther = (actor.person || actor.pronoun || isAnimal(actor.base)) &&
                         !isOneOf(actor.base, {"私", "僕", "俺", "自分", "私たち", "誰"});
    return isOther ? halves : std::nullopt;
}

} // namespace

// True if the unsaid doer of `predicate` is the teller. The tests run in order and the first that
// applies decides. In 猫が病気になって、病院に連れて行った 猫 is an animal, no test against the teller applies, and
// 病気 among the `ills` gives true.
bool isTellersAnswer(const std::vector<JapaneseWord>& words, const JapaneseWord& predicate)
{
    const std::optional<Halves> halves = halvesOfOther(words, predicate);
    if (!halves)
        return false;
    const auto& [actor, deed, answer] = *halves;
    const Ending& ending = predicate.ending;
    if (ending.joint == "たら" && isOneOf(predicate.base, {"戻る", "帰る", "来る", "着く"}))
        return false; // 担当者が席を外しておりますので、戻りましたら
    // Stands before the test for ので, so 心配 counts even where the other is not away.
    if (says(deed + 1, answer, moods))
        return true;
    const bool isAway = // 夫がいないので、一人で食べている
        (isOneOf(deed->base, {"いる", "来る", "帰る"}) && deed->ending.negative) ||
        deed->base.find("away") != std::string::npos ||
        isOneOf(deed->base, {"留守", "不在", "外出中", "出張中"});
    if (deed->ending.joint == "ので") // 彼女が来ないので、心配している, but 彼が疲れたので、休んだ
        return isAway;
    const bool isGivenMe = predicate.base == "与える" && saysParticle(deed, answer, {"に"});
    // Each of these forms points to some other doer, or to no plain statement, and rules the
    // teller out.
    if (ending.byOthers || isGivenMe || ending.honors || ending.request || ending.question || ending.passive)
        return false;
    // What becomes of the other one, or follows for him, stays his: 入院 after an illness is not the
    // teller's.
    const bool isHowItGets = answer->base == "なる"; // 静かになった
    const bool isHisLot = isHowItGets || says(deed + 1, answer, lot);
    if (isHisLot)
        return false;
    const bool isHelped = deed->ending.byOthers;
    // He was found doing something, and the second half is either positive or tells what could not
    // be done.
    const bool isFound = deed->ending.progressive && (!ending.negative || ending.potential);
    const bool isMissed = deed->ending.negative &&
                          isOneOf(deed->base, {"来る", "帰る", "手伝う", "出る", "連絡", "起きる", "現れる"});
    const bool isUnable = (ending.potential || ending.orCan) && ending.negative && predicate.base != "来る";
    // An animal's own verbs stay with the animal.
    if (isAnimal((actor - 1)->base) && // 犬が足をけがして、歩けない
        isOneOf(predicate.base, {"歩く", "走る", "飛ぶ", "食べる", "飲む", "動く", "立つ", "鳴く"}))
        return false;
    // Crying or shouting needs a fitting second half: 泣いて followed by 慰める is the teller's, but 泣いて
    // alone settles nothing.
    const bool isOfOutburst = says(actor, deed, outbursts) && (isUnable || says(deed + 1, answer, replies));
    // Illness and parting need no such second half. Whatever got past the tests above is then the
    // teller's.
    return isHelped || isFound || (isUnable && deed->base == "なる") || // 弟が大きくなって、勝てない
           isMissed || says(actor, deed, ills) || says(actor, deed, farewells) || isOfOutburst;
}

} // namespace translation::je
