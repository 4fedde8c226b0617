// Whose subject stands before a clause that describes a noun: 店員が財布を忘れた客を追いかけた
#include "outside/translation_server/je_predicates.h"

#include <algorithm>

namespace translation::je {

namespace {

// 妹が結婚した人, 母が電話した友達: the noun is the other one whom the deed needs
bool isDoneWithPerson(const JapaneseWord& verb)
{
    // Whole base forms are compared, so each spelling needs its own entry (付き合う and つきあう), and so
    // do the English keys. A match makes subjectOfLater() leave the が noun inside the clause: in
    // 妹が結婚した人 it is the sister who married, although no を or に shows that something is still open.
    return isOneOf(verb.base, {"結婚",       "婚約",     "離婚",       "会う",     "お会い",   "付き合う",
                               "つきあう",   "別れる",   "出会う",     "知り合う", "話す",     "似る",
                               "戦う",       "勝つ",     "負ける",     "頼る",     "憧れる",   "あこがれる",
                               "電話",       "call",     "contact",    "連絡",     "相談",     "住む",
                               "暮らす",     "遊ぶ",     "話しかける", "speak to", "謝る",     "従う",
                               "慣れる",     "衝突",     "けんか",     "喧嘩",     "約束",     "デート",
                               "会いに行く", "なる",     "見える",     "接する",   "ぶつかる", "恋をする",
                               "世話になる", "気に入る", "like",       "感謝",     "出かける", "一緒に行く",
                               "近づく",     "誘う",     "ある",       "いる",     "できる",   "くれる"});
}

// 弟がお金を貸した友達: to whom it was given, where nobody else is named
bool isGivenToPerson(const JapaneseWord& verb)
{
    return isOneOf(verb.base,
                   {"貸す",   "あげる", "渡す",   "送る",     "教える", "見せる", "頼む",   "借りる",
                    "もらう", "伝える", "返す",   "贈る",     "届ける", "払う",   "支払う", "預ける",
                    "譲る",   "売る",   "任せる", "受け取る", "習う",   "教わる", "聞く",   "依頼",
                    "与える", "奪う",   "盗む",   "言う",     "勧める", "薦める", "出す",   "プレゼント"});
}

// 子どもが生まれた友人, 妻が入院した人: the noun is whose relative that is
bool happensToRelative(const JapaneseWord& verb)
{
    return isOneOf(verb.base, {"生まれる", "亡くなる", "死ぬ", "入院", "病気になる", "卒業", "合格", "独立",
                               "成人", "行方不明", "have a child", "be born", "die", "病気", "いなくなる"});
}

// 止まっていた車, 落ちていた帽子: no person is or does so
bool isStateOfThing(const JapaneseWord& verb)
{
    return isOneOf(verb.base, {"止まる",   "停まる", "開く",    "空く",      "閉まる",  "壊れる",  "割れる",
                               "落ちる",   "転がる", "破れる",  "汚れる",    "濡れる",  "曲がる",  "折れる",
                               "切れる",   "燃える", "咲く",    "流れる",    "浮かぶ",  "余る",    "残る",
                               "売れ残る", "届く",   "積もる",  "腐る",      "乾く",    "故障",    "光る",
                               "散る",     "枯れる", "熟す",    "採れる",    "とれる",  "獲れる",  "取れる",
                               "実る",     "育つ",   "get wet", "get dirty", "be open", "be empty"});
}

// 父が頼まれた仕事: it was he who was asked
bool isDoneToDoer(const JapaneseWord& verb)
{
    // Takes in the whole list of isGivenToPerson(). For these verbs a passive does not free the が
    // noun: in 父が頼まれた仕事 the father is the one asked, so he stays in the clause.
    return isGivenToPerson(verb) ||
           isOneOf(verb.base, {"誘う", "招待", "取る", "尋ねる", "呼ぶ", "指示", "選ぶ"});
}

// 前を走っていた自転車: no driver ran there
bool isMoveOfVehicle(const JapaneseWord& verb, const JapaneseWord& noun)
{
    return isOf(noun, "Vehicle") &&
           isOneOf(verb.base, {"走る", "来る", "近づく", "通る", "曲がる", "飛ぶ", "出てくる", "停車", "駐車",
                               "走ってくる", "通りかかる", "発車"});
}

// Used both for the が noun and for the noun described. A name counts unless it is a place, and the
// ending たち is enough even where the dictionary gives no kind.
bool isLiving(const JapaneseWord& noun)
{
    return noun.person || (noun.name && !noun.placeName) || isAnimal(noun.base) ||
           noun.base.ends_with("たち") || isOf(noun, "Person");
}

// 理由, 様子: the clause is what it is about
bool tellsOfClause(const JapaneseWord& noun)
{
    // With these nouns the clause is complete in itself, so its が noun is its own doer and
    // subjectOfLater() gives up. A word of time counts too, whatever its base.
    return noun.time ||
           isOneOf(noun.base,
                   {"理由", "原因", "背景",   "状況", "様子", "場合", "とき", "時",   "こと",   "の",
                    "ため", "よう", "ところ", "場所", "所",   "声",   "音",   "写真", "話",     "夢",
                    "姿",   "事故", "事件",   "結果", "間",   "後",   "あと", "前",   "可能性", "おかげ",
                    "せい", "ほう", "方",     "分",   "うち", "まま", "頃",   "ころ", "はず",   "日",
                    "年",   "月",   "夜",     "朝",   "点",   "気",   "癖",   "隣",   "横",     "そば",
                    "上",   "中",   "近く",   "先",   "順番", "席"});
}

// 母が昔着ていた着物をくれた: she gives it
bool isGivenToTeller(const std::vector<JapaneseWord>& words, std::size_t thing)
{
    // The thing has to be the object of the later verb; without を directly behind it nothing is
    // handed over.
    if (thing + 1 >= words.size() || words[thing + 1].base != "を")
        return false;
    // The first predicate behind を decides, and later ones are not looked at.
    for (std::size_t i = thing + 2; i < words.size(); ++i)
        if (words[i].predicate) {
            const Ending& ending = words[i].ending;
            // Starting at thing + 2 keeps i - 1 and i - 2 inside the list.
            const bool isToMe =
                words[i].base == "与える" && words[i - 1].base == "に" && words[i - 2].base == "私";
            const bool isHanded =
                isOneOf(words[i].base, {"送る", "見せる", "貸す", "分ける", "届ける", "渡す", "プレゼント",
                                        "贈る", "譲る", "持ってくる"});
            return isToMe ||
                   (isHanded && ending.byOthers && !ending.fromOthers && !ending.request && !ending.question);
        }
    return false;
}

} // namespace

// Whether the verb behind the next noun still lacks the one who does it
bool Grammar::isLaterVerbFree() const
{
    // Steps over the described noun with its compounds and の links, but stops at a predicate, so
    // that the search begins behind the whole phrase.
    std::size_t end = 0;
    while (peek(end) && (peek(end)->part == Part::Noun || isParticle("の", end)) && !peek(end)->predicate)
        ++end;
    for (std::size_t i = end; peek(i); ++i) {
        const JapaneseWord& word = *peek(i);
        const bool isNamed = isOneOf(word.base, {"が", "は", "も"}) && word.part == Part::Particle;
        // が, は or も names a doer unless it follows another particle or a word of time: には and 昨日は
        // leave the verb free, 母は does not.
        if (isNamed && !(i > 0 && (peek(i - 1)->part == Part::Particle || peek(i - 1)->time)))
            return false;
        // The first predicate or interjection settles it. An interjection, an adjective or a noun
        // with だ gives false here, as does a request.
        if (word.predicate || word.part == Part::Interjection)
            return word.part == Part::Verb && !word.ending.request && !word.ending.together;
    }
    return false;
}

// 店員が財布を忘れた客を追いかけた: the customer forgot it, and so the clerk belongs to the next verb.
std::vector<Nominal>::iterator Grammar::subjectOfLater(const JapaneseWord& predicate)
{
    const auto none = arguments.end();
    const auto doer = std::ranges::find(arguments, "が", &Nominal::particle);
    // Looks behind the first が only. It may be called just after the test that doer is not none,
    // since doer + 1 is no valid position otherwise.
    const auto has = [&](std::string_view particle) {
        return std::find_if(doer + 1, none, [&](const Nominal& part) { return part.particle == particle; }) !=
               none;
    };
    const auto isTopic = [](const Nominal& part) {
        return part.particle == "は" && !part.time && isActor(part);
    };
    // The order matters: doer is dereferenced only once it is known to exist, and peek() only once
    // it is known to be there. A living topic with は already leads the sentence, so then the が
    // noun stays in the clause.
    if (doer == none || predicate.part != Part::Verb || !doer->head ||
        !(isLiving(*doer->head) || doer->head->group) || !peek() || peek()->part != Part::Noun ||
        tellsOfClause(*peek()) || std::ranges::any_of(arguments, isTopic) || !isLaterVerbFree())
        return none;
    const JapaneseWord& noun = *peek();
    const Ending& ending = predicate.ending;
    // A second が gives the clause its own doer, which leaves the first one to the later verb.
    if (has("が")) // 弟が私が買ったパンを食べた
        return doer;
    // A thing can be what the verb acted on, so the が noun is freed only for the patterns below;
    // otherwise 父が買った車 would lose its buyer.
    if (!isLiving(noun)) {
        const bool isLeft = ending.passive && !ending.orCan && !has("を") && !isDoneToDoer(predicate);
        const bool isReceived = isOneOf(predicate.base, {"もらう", "借りる", "受け取る", "習う", "買う"}) &&
                                !has("を") && (has("に") || has("から")); // 父が祖父にもらった時計を直す
        // Here the words are read from at, the place of the described noun, to see whether it is
        // handed to the speaker.
        const bool isGift = predicate.needsObject && !has("を") && !has("に") && isGivenToTeller(words, at);
        return isLeft || isReceived || isGift || isMoveOfVehicle(predicate, noun) ||
                       (isStateOfThing(predicate) && !has("に"))
                   ? doer
                   : none;
    }
    if (happensToRelative(predicate) || isDoneWithPerson(predicate))
        return none;
    // A clause is whole when nothing is missing that the person could be. 店員が財布を忘れた客 has its を, so
    // the clerk is freed; 弟がお金を貸した友達 has を but no に, so the friend fills that gap and the brother
    // stays.
    const bool isWhole =
        predicate.needsObject ? has("を") && !(isGivenToPerson(predicate) && !has("に")) : true;
    return isWhole || (ending.passive && !ending.orCan) ? doer : none;
}

} // namespace translation::je
