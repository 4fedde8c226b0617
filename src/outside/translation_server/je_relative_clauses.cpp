// A clause that describes the noun behind it, as one word or as "that", "whose", "to" or "where" link it.
#include "outside/translation_server/je_predicates.h"

#include "outside/translation_server/je_aspect.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

// What one is or does something in: 町, 会社, ホテル
bool isWhereOneIs(const JapaneseWord& place)
{
    static constexpr std::string_view kinds[] = {"Building", "Shop",   "Facility",
                                                 "Room",     "Region", "Outdoors"};
    return !place.person && !place.time &&
           (isOneOf(place.base, {"会社", "寮", "場所", "所", "ところ"}) ||
            std::ranges::any_of(kinds, [&](std::string_view kind) { return isOf(place, kind); }));
}

// What is done to the place itself, which English tells directly: "the mountain that I climbed"
bool isDoneToPlace(const JapaneseWord& verb)
{
    // A verb that needs an object counts without being listed: where the clause names none, the
    // place itself may be it, like the house in 父が建てた家. The list adds verbs such as 登る, whose
    // place English makes part of the clause.
    return verb.needsObject || isOneOf(verb.base, {"登る", "渡る", "通る", "越える", "入る", "出る", "離れる",
                                                   "見える", "ある", "いる", "なる", "似る", "近づく", "潜る",
                                                   "つぶれる", "潰れる", "建つ", "面する"});
}

// 母が生まれた年, 試験がある日
bool isWhen(const JapaneseWord& time)
{
    return isOneOf(time.base, {"日", "年", "月", "朝", "夜", "晩", "季節", "時期", "時代", "週", "夏", "冬",
                               "春", "秋", "瞬間", "時間", "時間帯", "ころ", "頃"});
}

} // namespace

// 兄が住んでいる町, 去年泊まったホテル, 母が生まれた年: "where", "when" for what is no part of the clause
English Grammar::describedByScene(const JapaneseWord& described)
{
    // The noun behind the clause has to be at peek(), which is read here without a check, as in
    // the other methods that describe it. An empty result means that neither "where" nor "when"
    // fits, and described() goes on to its next reading. The particle of an argument may have
    // changed by then.
    const JapaneseWord& scene = *peek();
    if (scene.name && peek(1) &&
        isOneOf(peek(1)->base, {"さん", "氏", "様", "君", "先生"})) // 一緒に働く山本さん
        return {};
    // 席 is a place only for a verb without an object in its potential form, 座れる席. With a verb that
    // needs one, the seat could be the object itself.
    const bool isPlace = isWhereOneIs(scene) || isOneOf(scene.base, {"場所", "ところ", "所", "銀行"}) ||
                         (scene.base == "席" && described.ending.potential && !described.needsObject);
    JapaneseWord predicate = described;
    Ending& ending = predicate.ending;
    // 借りられる may mean "is borrowed" or "can borrow". Behind it stands a place, its object is named,
    // and no に brings in a doer, so 自転車を借りられる店 is taken for an ability: it loses `passive` and
    // gains `potential`, which isAble asks for below.
    const bool isAbleByForm = ending.passive && isPlace && !ending.past && !hasArgument("に") &&
                              (hasArgument("を") || isOneOf(predicate.base, {"食べる", "寝る"}));
    if (isAbleByForm) // 自転車を借りられる店
        ending.passive = false, ending.potential = true;
    // 父が建てた家 has a verb that needs an object but no を, so the house itself is the object and
    // "where" would be wrong. 兄が住んでいる町 has a verb that needs none and counts as whole.
    const bool isWhole = !predicate.needsObject || hasArgument("を"); // but 父が建てた家, 過ごした時間
    auto doer = std::ranges::find(arguments, "が", &Nominal::particle);
    // For a place できた means that it opened, so the verb is replaced before the tests of ability
    // below see it. needsObject is cleared because "open" has no object here.
    if (predicate.base == "できる" && (ending.past || ending.just) && isWhereOneIs(scene)) { // 最近できた店
        JapaneseWord opened = reworded(predicate, u"open");
        opened.base = "開業";
        opened.needsObject = false;
        return English(u"that").say(clause(opened, ClauseForm::Relative));
    }
    // With a potential verb が marks what is drunk, not who drinks. It is turned into を and `doer`
    // is reset to none, so お酒が飲める店 passes the last test through isAble with nobody named. isWhole
    // was worked out before this and stays false.
    if (ending.potential && isPlace && doer != arguments.end() && doer->head && !isActor(*doer) &&
        predicate.needsObject)
        doer->particle = "を", doer = arguments.end(); // お酒が飲める店
    const bool isOfPlaceItself = isOneOf(predicate.base, {"見る", "使う", "借りる", "予約", "利用", "選ぶ"});
    const bool isAble = // 靴を買える店, 子ども連れで入れる店
        ending.potential && isPlace && !ending.past && !(isOfPlaceItself && !hasArgument("を"));
    if (predicate.part != Part::Verb || ending.passive || !(isWhole || isAble))
        return {};
    // The phrase ends on "in" because one lives in the town: "that is easy to live in". It is
    // built from the verb's text alone and would drop an argument, so none may be there.
    const bool isComfortable = ending.easily && isPlace && arguments.empty() &&
                               isOneOf(predicate.base, {"住む", "暮らす", "働く", "過ごす", "生活"});
    if (isComfortable) // 住みやすい町
        return English(ending.negative ? u"that is hard to" : u"that is easy to")
            .say(textOf(predicate))
            .say(u"in", predicate.number);
    const bool isWeather = isOneOf(lemmaOf(predicate), {"rain", "snow"});
    // A time is "when" only if the clause can stand without it: it has a doer, に or と, tells of
    // the weather, or has a verb that people do with its object named or not needed. With かかる or
    // 続く the time is what passes, as in 一週間続く, so these are left to other readings.
    if (isWhen(scene) &&
        (doer != arguments.end() || hasArgument("に") || hasArgument("と") || isWeather ||
         (!isDoneByThings(predicate) && (hasArgument("を") || !predicate.needsObject))) && // 引っ越した日
        !isOneOf(predicate.base, {"かかる", "過ぎる", "続く", "残る"}))
        return English(u"when").say(clause(predicate, ClauseForm::Finite));
    const bool isSeat = // 祖父が座っていた椅子: "that he sat on"
        predicate.base == "座る" && isOf(scene, "Furniture") && doer != arguments.end() && !hasArgument("に");
    if (isSeat)
        return English(u"that").say(clause(predicate, ClauseForm::Finite)).say(u"on", predicate.number);
    const bool isOnesStay = // 泊まるホテル: nobody is named who does
        isOneOf(predicate.base, {"住む",       "泊まる",   "働く",         "勤める",
                                 "暮らす",     "育つ",     "生まれる",     "通う",
                                 "行く",       "遊ぶ",     "泳ぐ",         "寝る",
                                 "休む",       "集まる",   "勉強",         "旅行",
                                 "走る",       "歩く",     "散歩",         "練習",
                                 "ジョギング", "待つ",     "待ち合わせる", "育てる",
                                 "留学",       "入院",     "宿泊",         "滞在",
                                 "生活",       "引っ越す", "アルバイト",   "do some shopping",
                                 "買い物"});
    // 兄が登った山 fails here, because 登る is done to the mountain itself; 兄が住んでいる町 passes and becomes
    // "where".
    const bool isDoers =
        doer != arguments.end() && (isActor(*doer) || isPerson(*doer)) && !isDoneToPlace(predicate);
    // に or へ already tells where something goes or is, so the noun cannot fill that place any
    // more. Without a doer the verb must be one of a stay or tell an ability: 泊まるホテル, 靴を買える店.
    if (!isPlace || !(isDoers || (doer == arguments.end() && (isOnesStay || isAble))) || hasArgument("に") ||
        hasArgument("へ"))
        return {};
    const JapaneseWord* last = lastPredicate();
    // The question at the end of the sentence shows that the wish is the reader's. "you" is lent
    // to `speaker` for this clause alone; isReaders holds only if `speaker` was empty, so clear()
    // gives back what was there.
    const bool isReaders = // 行きたい国はどこですか: who is asked wants to
        ending.desire && doer == arguments.end() && speaker.empty() && last && last->ending.question;
    speaker = isReaders ? Text(u"you") : speaker;
    const English there = English(u"where").say(clause(predicate, ClauseForm::Finite));
    if (isReaders)
        speaker.clear();
    return there;
}

// メールを送りたい相手, 権限を外したい人: "that you want to send it to"
English Grammar::describedByPartner(const JapaneseWord& predicate)
{
    struct Partner
    {
        std::u16string_view preposition;
        std::initializer_list<std::string_view> verbs;
    };
    // The preposition goes with the verb and is left at the end of the clause: 送る takes "to", 借りる
    // "from". Each verb stands in one row, so the order of the rows does not matter.
    static const Partner partners[] = {
        {u"to",
         {"送る", "渡す", "見せる", "伝える", "貸す", "与える", "送信", "送付", "届ける", "付与", "転送",
          "贈る", "プレゼント", "知らせる", "割り当てる", "支払う", "払う", "返す"}},
        {u"with", {"共有", "交換", "取る", "結ぶ", "交わす"}}, // 連絡を取りたい相手
        {u"from", {"外す", "借りる", "受け取る", "もらう", "奪う", "買う", "剥奪", "解除", "取り上げる"}}};
    const JapaneseWord& whom = *peek();
    const bool isOther = isOneOf(whom.base, {"相手", "相手先", "送り先", "送付先"});
    // The clause must name what is handed over with を and leave open who gets it, so に, と, から or a
    // subject rules the partner out. 相手 is a partner by itself, but a person or a name needs a
    // wish besides: 外したい人, not 外した人.
    const bool isPartner = predicate.part == Part::Verb && hasArgument("を") && !hasArgument("に") &&
                           !hasArgument("と") && !hasArgument("から") && !predicate.ending.passive &&
                           std::ranges::none_of(arguments, isSubject) &&
                           (isOther || (predicate.ending.desire && (whom.person || whom.name)));
    for (const Partner& partner : partners)
        if (isPartner && isOneOf(predicate.base, partner.verbs)) {
            // `speaker` is shared with the rest of the sentence, so the old one is kept and put
            // back. reader() stands in only where nobody was set.
            const Text before = speaker;
            speaker = speaker.empty() ? reader() : speaker;
            English who = English(u"that")
                              .say(clause(predicate, ClauseForm::Finite))
                              .say(Text(partner.preposition), predicate.number);
            speaker = before;
            return who;
        }
    return {};
}

// 負けた相手, 彼女が結婚した人, 母がよく話していた店: with whom, to whom, of what
English Grammar::describedByOther(const JapaneseWord& predicate)
{
    static constexpr std::pair<std::string_view, std::u16string_view> others[] = {
        {"負ける", u"to"},   {"敗れる", u"to"},     {"結婚", u"to"},   {"付き合う", u"with"},
        {"遊ぶ", u"with"},   {"戦う", u"with"},     {"対戦", u"with"}, {"けんか", u"with"},
        {"喧嘩", u"with"},   {"話す", u"with"},     {"謝る", u"to"},   {"話しかける", u"to"},
        {"別れる", u"from"}, {"ぶつかる", u"into"}, {"約束", u"to"},   {"頼る", u"on"},
        {"憧れる", u"of"}};
    static constexpr std::pair<std::string_view, std::u16string_view> uses[] = {
        {"遊ぶ", u"with"}, {"座る", u"on"},   {"寝る", u"on"},
        {"走る", u"on"},   {"浮かぶ", u"on"}, {"出かける", u"in"}};
    const auto other = std::ranges::find(others, predicate.base, [](const auto& row) { return row.first; });
    const auto use = std::ranges::find(uses, predicate.base, [](const auto& row) { return row.first; });
    const JapaneseWord& noun = *peek();
    // 遊ぶ, 座る and 走る tell what one does with or on a thing once they are an ability. 遊ぶ is in both
    // tables: a toy ends here, a person goes on to the partners below. Places are shut out, so
    // that nobody plays with a park.
    const bool isUse = // お風呂で遊べるおもちゃ: you can play with it
        use != std::end(uses) && (predicate.ending.potential || predicate.ending.orCan) && !noun.person &&
        !noun.time && !noun.group && !isWhereOneIs(noun) && noun.base != "こと" &&
        std::ranges::none_of(arguments, isSubject);
    if (isUse) {
        JapaneseWord able = predicate;
        // The ability is stated outright, whichever of the two marks it came with. `passive` goes
        // too, since 寝られる looks the same for both.
        able.ending.potential = true;
        able.ending.orCan = able.ending.passive = false;
        const Text before = speaker;
        speaker = speaker.empty() ? Text(u"you") : speaker;
        English what =
            English(u"that").say(clause(able, ClauseForm::Finite)).say(Text(use->second), predicate.number);
        speaker = before;
        return what;
    }
    const bool isNamed = hasArgument("が");
    const bool isPartner = noun.base == "相手" || (noun.person && isNamed);
    // 話す can leave out two things: whom one speaks to, or what of, as in 母がよく話していた店. 内容, 言葉 and
    // names of languages that end in 語, such as 日本語, are what is spoken itself, so they are no
    // topic.
    const bool isTopic =
        predicate.base == "話す" && isNamed && !noun.person && !noun.time &&
        !isOneOf(noun.base, {"言葉", "言語", "内容", "声", "こと", "様子", "の", "とき", "時"}) &&
        !noun.base.ends_with("語");
    // This has to stand before `other->second` is read, as `other` may be the end of the table. An
    // argument with に, と, を or について has already filled the place that the noun would take.
    if (other == std::end(others) || !(isPartner || isTopic) || predicate.ending.passive ||
        hasArgument("に") || hasArgument("と") || hasArgument("を") || hasArgument("について"))
        return {};
    // 負けた相手 names nobody who lost, so "I" is lent as the speaker, and 負ける brings "to" from the
    // table to the end of the clause. With が in the clause `speaker` is left as it is.
    const Text before = speaker;
    speaker = speaker.empty() && !isNamed ? Text(u"I") : speaker;
    English whom = English(isTopic ? u"that" : u"whom").say(clause(predicate, ClauseForm::Finite));
    const Text link = isTopic ? Text(u"about") : Text(other->second);
    if (!whom.pieces.text().ends_with(u" " + link)) // "whom she relies on"
        whom.say(link, predicate.number);
    speaker = before;
    return whom;
}

// 指定された以外のオイル
bool Grammar::readException(const JapaneseWord& predicate)
{
    // 以外の comes as one particle or as the noun 以外 with の behind it, so one word or two are to be
    // passed.
    const bool isWhole = isParticle("以外の");
    if (!isWhole && !(peek() && peek()->base == "以外" && isParticle("の", 1)))
        return false;
    if (!beginsNoun(isWhole ? 1 : 2))
        return false;
    // The number is taken while `at` still stands on 以外. `at` moves only after both tests have
    // passed, so a refusal leaves the place of reading untouched.
    const int word = words[at].number;
    at += isWhole ? 1 : 2;
    details = English(u"other than what", word).say(clause(predicate, ClauseForm::Relative));
    return true;
}

// What is on the thing behind the clause, or how far away that is; empty for all other clauses.
English Grammar::describedByPlace(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    // 火 or 電源 with 付く is lit or switched on and not fixed to the thing, so 電源が付いている機械 does not
    // become a machine "with" it. The phrase has room for one argument and no adverbs, hence the
    // other conditions.
    const bool isBorne = owned != arguments.end() && arguments.size() == 1 && adverbs.empty() &&
                         isOneOf(predicate.base, {"付く", "つく"}) && (ending.progressive || ending.past) &&
                         owned->head && !isOneOf(owned->head->base, {"火", "電源", "明かり", "ランプ"});
    if (isBorne && !peek()->person) { // このマークが付いている部品
        // Copied before `arguments` is cleared, since `owned` points into it. The same goes for
        // the other phrases that use up their arguments.
        const Nominal mark = *owned;
        arguments.clear();
        return English(ending.negative ? u"without" : u"with", predicate.number).say(whole(mark, true));
    }
    // With two arguments, one が and one に, the phrase turns them round: 保証書に販売店の印がないもの gives
    // "without", then the stamp, then the warranty with the preposition that its に calls for.
    const bool isMarked = owned != arguments.end() && arguments.size() == 2 && hasArgument("に") &&
                          adverbs.empty() && !ending.past && predicate.base == "ある" && !ending.may &&
                          isOneOf(peek()->base, {"もの", "物", "製品", "商品", "部品", "紙", "用紙"});
    if (isMarked) { // 保証書に販売店の印がないもの
        Nominal matter = *owned;
        const auto where = std::ranges::find(arguments, "に", &Nominal::particle);
        const Nominal place = *where;
        arguments.clear();
        return English(ending.negative ? u"without" : u"with", predicate.number)
            .say(whole(matter, true))
            .say(prepositionFor(place, "be", false), place.particleWord)
            .say(whole(place));
    }
    const auto origin = std::ranges::find(arguments, "から", &Nominal::particle);
    if (predicate.base == "離れる" && ending.past && origin != arguments.end() && owned == arguments.end() &&
        !peek()->person && arguments.size() <= 2) { // 天井から50センチ以上離れた位置
        // The starting point is copied and erased first. At most one argument is left then, the
        // distance, and it goes before "away from": 50 centimetres, then the ceiling.
        const Nominal from = *origin;
        arguments.erase(origin);
        English away;
        for (const Nominal& distance : std::exchange(arguments, {}))
            away.say(whole(distance));
        return away.say(u"away from", predicate.number).say(whole(from));
    }
    return {};
}

// 経験がある人, 差出人が分からないメール
English Grammar::describedByOwner(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    const bool isOwner =
        peek()->person && isOneOf(predicate.base, {"ある", "いる"}) && owned != arguments.end();
    if (isOwner) { // 経験がある人
        // が marks what is owned, not who owns it. As を it becomes the object of "have", and the
        // person behind the clause is left as its subject, "who". The base is changed along with
        // the word, as tests of `base` would still take it for ある.
        owned->particle = "を";
        JapaneseWord having = reworded(predicate, u"have");
        having.base = "持つ";
        return English(u"who").say(clause(having, ClauseForm::Relative));
    }
    const bool isRelation =
        owned != arguments.end() && arguments.size() == 1 && adverbs.empty() && !ending.past;
    const bool isKnowledge = // 使い方が分かる人
        owned != arguments.end() && arguments.size() == 1 && peek()->person && owned->head &&
        isOneOf(predicate.base, {"分かる", "わかる"});
    // The narrower case has to be returned before isKnowledge: in 行方が分からない人 the person is not the
    // one who fails to know. 行方 or 住所 is his own and gives "whose", while 使い方 gives "who".
    const bool isOwn =
        isKnowledge && isOneOf(owned->head->base, {"行方", "身元", "名前", "正体", "年齢", "居場所", "生死",
                                                   "連絡先", "住所", "安否", "素性"});
    if (isOwn) { // 行方が分からなかった男性
        Nominal matter = *owned;
        matter.bare = true;
        arguments.clear();
        return English(u"whose")
            .say(whole(matter))
            .say(ending.past ? u"was" : u"is", predicate.number)
            .say(ending.negative ? u"unknown" : u"known", predicate.number);
    }
    if (isKnowledge) {
        owned->particle = "を";
        JapaneseWord knows = reworded(predicate, u"know");
        knows.base = "知る";
        knows.needsObject = true;
        return English(u"who").say(clause(knows, ClauseForm::Relative));
    }
    // isRelation shuts out the past, so unlike the case of a person above this needs the present
    // alone.
    if (isRelation && isOneOf(predicate.base, {"分かる", "わかる"})) { // 差出人が分からないメール
        Nominal matter = *owned;
        matter.bare = true;
        arguments.clear();
        return English(u"whose")
            .say(whole(matter))
            .say(ending.negative ? u"is unknown" : u"is known", predicate.number);
    }
    return {};
}

// 骨を取り除いた魚, 手袋をはめた手, 塩を加えた水: what was done to a part of it, or to what is now on or in
// it
English Grammar::describedByHandling(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const auto part = std::ranges::find(arguments, "を", &Nominal::particle);
    // Nobody may be named as the doer, and the ending may bring in nobody else: 父が骨を取り除いた魚 has が
    // and is left to a full clause. The nouns in the list are not things that one can do this to,
    // 骨を取り除いた理由.
    const bool isHandled =
        part != arguments.end() && part->head && ending.past && !ending.passive && !ending.negative &&
        !ending.honors && !ending.byOthers && !ending.offers && !ending.causative && shared.empty() &&
        !hasArgument("が") && !hasArgument("は") && !isDescribedDoer() && !peek()->time && !peek()->name &&
        !isOneOf(peek()->base,
                 {"こと", "の", "場合", "とき", "時", "場所", "ところ", "所", "理由", "結果", "状態"});
    if (!isHandled)
        return {};
    // Says what is left of the clause without its object. It erases `part` and empties `arguments`
    // and `adverbs`, so it can be called only once, and `part` must not be used after it.
    const auto rest = [&] { // 水に塩を加えたもの
        English others;
        const Nominal thing = *part;
        arguments.erase(part);
        const std::string verb = verbWithObject(predicate, thing);
        for (const Nominal& other : std::exchange(arguments, {}))
            others.say(prepositionFor(other, verb, true), other.particleWord).say(asObject(other));
        for (const English& way : std::exchange(adverbs, {}))
            others.say(way);
        return others;
    };
    if (isOneOf(predicate.base, {"混ぜる", "混合", "混ぜ合わせる", "組み合わせる"})) { // 水と酢を混ぜた液
        const English mixed = whole(*part);
        return English(predicate.base == "組み合わせる" ? u"that combines" : u"made by mixing",
                       predicate.number)
            .say(mixed)
            .say(rest());
    }
    // はめる, 着ける and 巻く are in both lists, and a part of the body behind the clause decides: 手袋をはめた手
    // is "wearing" the gloves, with no participle. Behind another noun the same verb gives "with"
    // and its participle.
    const bool isWorn =
        isOneOf(predicate.base, {"はめる", "着ける", "着用", "履く", "はく", "かぶる", "巻く"}) &&
        isOf(*peek(), "Body");
    const bool isPut = isOneOf(
        predicate.base,
        {"取り除く",   "除く",     "除去",     "はめる", "着ける", "着用", "入れる", "加える", "塗布",
         "巻く",       "敷く",     "張る",     "貼る",   "抜く",   "外す", "取る",   "付ける", "つける",
         "取り付ける", "積む",     "載せる",   "詰める", "挟む",   "記入", "記載",   "添える", "通す",
         "差し込む",   "含ませる", "散布",     "まく",   "植える", "むく", "剥く",   "はがす", "剥がす",
         "施す",       "切り取る", "取り外す", "満たす", "溶かす", "溶く"});
    if (!isWorn && !isPut)
        return {};
    // Both are worked out before rest() erases the object that they are read from. 骨を取り除いた魚 then
    // gives "with", the bones and the participle of the verb, in that order.
    const English thing = whole(*part);
    const std::string verb = verbWithObject(predicate, *part);
    return English(isWorn ? u"wearing" : u"with", predicate.number)
        .say(thing)
        .say(isWorn ? Text() : platform::fromUtf8(inflect(verb, WordClass::Verb, EnglishForm::Participle)),
             predicate.number)
        .say(rest());
}

// 間違いがある単語, バターを塗ったパン, 水の入った花瓶: what is in or on it
English Grammar::describedByContents(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    const bool isRelation =
        owned != arguments.end() && arguments.size() == 1 && adverbs.empty() && !ending.past;
    // 家 and 店 are kept out because describedByEvent says "where" of them, and 理由 or 可能性 because
    // they contain nothing: the clause tells what they are about.
    if (isRelation && predicate.base == "ある" && predicate.part == Part::Verb && !peek()->person &&
        !peek()->group && !ending.may && !ending.perhaps &&
        !isOneOf(peek()->base, {"家庭", "家", "部屋", "場所", "所", "ところ", "店", "地域", "日", "時間",
                                "理由", "可能性", "こと"})) {
        const Nominal matter = *owned; // 間違いがある単語
        arguments.clear();
        return English(ending.negative ? u"without" : u"with", predicate.number).say(whole(matter, true));
    }
    const auto spread = std::ranges::find(arguments, "を", &Nominal::particle);
    if (predicate.base == "塗る" && ending.past && spread != arguments.end() && arguments.size() == 1 &&
        !peek()->person && !peek()->group) { // バターを塗ったパン
        const Nominal layer = *spread;
        arguments.clear();
        return English(u"spread with", predicate.number).say(whole(layer, true));
    }
    if (English handled = describedByHandling(predicate); !handled.empty())
        return handled;
    const bool isWritten = isOneOf(predicate.base, {"書く", "印刷", "メモ"}) && ending.past &&
                           !ending.passive && spread != arguments.end() && arguments.size() == 1 &&
                           isOneOf(peek()->base, {"ラベル", "票", "紙", "メモ", "ノート", "カード", "看板",
                                                  "札", "手帳", "封筒", "箱", "名刺", "用紙", "シール"});
    if (isWritten) { // 電話番号を書いた紙
        const Nominal written = *spread;
        arguments.clear();
        return English(u"with").say(whole(written)).say(u"written on it", predicate.number);
    }
    // に marks what the noun sits on, so the noun is the small thing here: the drops are "on" the
    // underside of the lid. In describedByPlace 付く has が, and the noun is what bears the other.
    const bool isStuck = arguments.size() == 1 && arguments.front().particle == "に" && adverbs.empty() &&
                         ending.past && isOneOf(predicate.base, {"つく", "付く", "付着"}) && !peek()->person;
    if (isStuck) { // ふたの裏についた水滴
        const Nominal surface = arguments.front();
        arguments.clear();
        return English(u"on", predicate.number).say(whole(surface));
    }
    // 水が入った花瓶: が marks the contents, and the noun is the vessel. A person who went in is no
    // contents, so a head that is a person is refused.
    const bool isFilled = owned != arguments.end() && owned->head && arguments.size() == 1 &&
                          adverbs.empty() && ending.past && predicate.base == "入る" && !owned->head->person;
    if (isFilled) { // 水の入った花瓶
        const Nominal contents = *owned;
        arguments.clear();
        return English(u"containing", predicate.number).say(whole(contents, true));
    }
    return {};
}

// ペットがいる家庭, 増える可能性, 不正なアクセスが確認されたアカウント
English Grammar::describedByEvent(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    const bool isComplete = isOneOf(predicate.base, {"ある", "いる"}) || !predicate.needsObject ||
                            hasArgument("を"); // 空の見える場所, but 私が見つけた場所
    const bool isHome = isComplete && owned != arguments.end() && predicate.part == Part::Verb &&
                        !hasArgument("に") &&
                        isOneOf(peek()->base, {"家庭", "家", "部屋", "場所", "所", "ところ", "店", "地域"});
    if (isHome) // ペットがいる家庭
        return English(u"where").say(clause(predicate, ClauseForm::Finite));
    const bool isContent =
        isOneOf(peek()->base, {"疑い", "可能性", "事実", "心配", "不安", "証拠", "噂", "恐れ", "見通し",
                               "合図", "しるし", "印", "サイン", "知らせ"});
    // 疑い is in the list above as well, so this narrower case is returned first: with で behind it
    // and no が, 現金を盗んだ疑いで takes "of" and the gerund. Other clauses before 疑い get "that".
    const bool isCharge = isOneOf(peek()->base, {"疑い", "容疑", "罪"}) && isParticle("で", 1) &&
                          owned == arguments.end() && !ending.passive && predicate.part == Part::Verb;
    if (isCharge) // 現金を盗んだ疑いで逮捕した
        return English(u"of").say(clause(predicate, ClauseForm::Gerund));
    // 合図 is in two lists too. A deed with an object and nobody named is what the signal calls for,
    // hence the infinitive; 電車が来る合図 has が and goes on to "that".
    const bool isSignal = // 電池を交換する合図
        isOneOf(peek()->base, {"合図", "サイン", "しるし", "印"}) && predicate.needsObject && !ending.past &&
        !ending.passive && owned == arguments.end();
    if (isSignal)
        return clause(predicate, ClauseForm::Infinitive);
    if (isContent)
        return English(u"that").say(clause(predicate, ClauseForm::Finite));
    // The fault has が, the verb says that it turned up, and the noun is a thing: 異常が見つかった部品 lacks
    // nothing, so the part can only be where the fault is. For a place that is "where", for other
    // things "in which".
    const bool isTrouble = // 異常が見つかった部品
        owned != arguments.end() && owned->head && !peek()->person && !peek()->time && !hasArgument("に") &&
        (ending.passive || !predicate.needsObject) &&
        isOneOf(owned->head->base,
                {"異常", "問題", "不具合",   "欠陥", "エラー", "誤り", "間違い", "ミス", "傷",
                 "ひび", "亀裂", "漏れ",     "変化", "故障",   "不良", "不備",   "汚れ", "さび",
                 "カビ", "事故", "トラブル", "火災", "雨漏り", "損傷", "破損"}) &&
        isOneOf(predicate.base, {"見つかる", "出る", "発生", "生じる", "起きる", "起こる", "発見", "確認",
                                 "検出", "認める", "見つける", "見られる", "見る"});
    if (isTrouble)
        return English(isWhereOneIs(*peek()) ? u"where" : u"in which")
            .say(clause(predicate, ClauseForm::Finite));
    // The passive has a subject of its own, the access, so the account is neither doer nor thing
    // done and can only be linked by "for which".
    const bool isForThing = owned != arguments.end() && ending.passive && !hasArgument("に") &&
                            isOneOf(peek()->base, {"アカウント", "製品", "商品", "契約", "会員", "企業",
                                                   "案件", "施設", "店舗", "申請", "注文"});
    if (isForThing) // 不正なアクセスが確認されたアカウント
        return English(u"for which").say(clause(predicate, ClauseForm::Finite));
    return {};
}

// 車が多い道, 屋根が赤い家, 髪が長い女性: how something of it is, or how much of it there is
English Grammar::describedByQuality(const JapaneseWord& predicate)
{
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    // The lists keep three sorts apart: nouns that are a mere frame for the clause, such as 理由 and
    // 場合; words of comparison with が, such as ほう; and adjectives like 得意 or 欲しい, whose が marks
    // what one is good at or wants.
    const bool isQuality =
        predicate.part == Part::Adjective && arguments.size() == 1 && owned != arguments.end() &&
        owned->head && owned->head->part == Part::Noun && !owned->head->pronoun && !owned->time &&
        owned->behind.empty() && !owned->isFact && !owned->head->suffix && !isOf(*owned->head, "Person") &&
        !isOneOf(owned->head->base, {"ほう", "方", "日本一", "世界一", "一番"}) &&
        !isOneOf(peek()->base,
                 {"時", "とき",   "場合", "理由", "原因", "可能性", "状態", "こと", "事実", "の",   "場所",
                  "所", "ところ", "地域", "様子", "ため", "傾向",   "気",   "感じ", "わけ", "もの", "物"}) &&
        !isOneOf(predicate.base,
                 {"好き",   "大好き", "嫌い", "大嫌い", "欲しい", "ほしい", "怖い",   "恐い",  "上手",
                  "下手",   "うまい", "得意", "苦手",   "必要",   "可能",   "不可能", "不要",  "痛い",
                  "楽しみ", "心配",   "不安", "嫌",     "いい",   "良い",   "よい",   "詳しい"});
    if (!isQuality)
        return {};
    const Ending& ending = predicate.ending;
    // An amount is said with "with". 車が多い道 gives "with a lot of" and the plural. For what cannot
    // be counted 少ない gives "little" and not "few", and with `most` set "the least" and not "the
    // fewest".
    if (isOneOf(predicate.base, {"多い", "少ない"}) && !ending.past && !ending.negative && adverbs.empty()) {
        Nominal matter = *owned;
        arguments.clear();
        const bool isMass = isCountless(matter) || matter.head->action;
        if (!isMass && !matter.bare)
            makePlural(matter);
        return English(predicate.most             ? (predicate.base == "多い" ? u"with the most"
                                                     : isMass                 ? u"with the least"
                                                                              : u"with the fewest")
                       : predicate.base == "多い" ? u"with a lot of"
                       : isMass                   ? u"with little"
                                                  : u"with few",
                       predicate.number)
            .say(matter.core);
    }
    if (isActing(*owned->head)) // 先生が厳しい学校 has more to say
        return {};
    if (isOneOf(peek()->base,
                {"日", "夜", "朝", "季節", "時期", "年", "夏", "冬", "春", "秋"})) // 天気が悪い日
        return English(u"when").say(clause(predicate, ClauseForm::Finite));
    // "whose" stands where an article or determiner would, so the noun is made bare and what stood
    // before it is dropped: 屋根が赤い家.
    owned->before = {};
    owned->bare = true;
    return English(u"whose").say(clause(predicate, ClauseForm::Finite));
}

// 遅刻が三回を超えた者, ラベルがはがれたカセット, 顔が写っている写真
English Grammar::describedByPart(const JapaneseWord& predicate, bool isAttribute)
{
    const Ending& ending = predicate.ending;
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    // In front of a person, a thing with が may be his own and not the doer. The clause must have を
    // or the verb 超える, so that 英語が分かる人 is not taken for somebody "whose" English understands.
    const bool isOfPerson = peek()->person && owned != arguments.end() &&
                            owned->head && // 遅刻が三回を超えた者
                            !isActing(*owned->head) && !owned->head->person && !ending.passive &&
                            (hasArgument("を") || predicate.base == "超える");
    if (isOfPerson)
        owned->bare = true;
    const bool isWhose =
        owned != arguments.end() && owned->head && owned->head->part == Part::Noun && owned->behind.empty() &&
        !owned->determined && !owned->time && !isActing(*owned->head) && arguments.size() == 1 &&
        predicate.part == Part::Verb && isDoneByThings(predicate) && !ending.passive && !ending.causative &&
        isOneOf(predicate.base,
                {"はがれる", "剥がれる", "劣化",   "切れる",   "割れる", "壊れる", "破れる", "折れる",
                 "曲がる",   "緩む",     "ゆるむ", "外れる",   "汚れる", "さびる", "伸びる", "減る",
                 "すり減る", "摩耗",     "欠ける", "変形",     "故障",   "濡れる", "終わる", "終了",
                 "完了",     "済む",     "遅れる", "遅延",     "満了",   "過ぎる", "低下",   "悪化",
                 "不足",     "変わる",   "延びる", "決まる",   "確定",   "回復",   "止まる", "停止",
                 "閉まる",   "消える",   "詰まる", "生まれる", "乾く",   "薄れる"}) &&
        !isOneOf(peek()->base,
                 {"時",     "とき", "日", "場所", "ところ", "所",   "原因", "理由", "状態", "場合",
                  "可能性", "様子", "音", "箇所", "部分",   "こと", "もの", "時間", "時刻", "時期"});
    // A face is shown in the picture and is no part of it, hence "in which". What isWhose has
    // taken is left to it: 文字が消えたページ has 消える from that list and gets "whose".
    const bool isInside =
        owned != arguments.end() && owned->head && owned->head->part == Part::Noun && !isWhose &&
        predicate.part == Part::Verb && isDoneByThings(predicate) && !ending.passive &&
        arguments.size() == 1 &&
        isOneOf(peek()->base, {"写真", "画像", "動画", "映像", "ページ", "書類", "文書", "ファイル"});
    if (isInside) // 顔がはっきり写っている写真
        return English(u"in which").say(clause(predicate, ClauseForm::Finite));
    // Both nouns are listed, the part and the whole, so the verb is left free. The passive is
    // allowed too, unlike in isWhose, for 屋根が飛ばされた家.
    const bool isOfHouse = // 台風で屋根が飛ばされた家, 窓が割れた車
        owned != arguments.end() && owned->head && owned->behind.empty() && !owned->determined &&
        isOneOf(owned->head->base,
                {"屋根", "窓", "窓ガラス", "壁", "ドア", "扉", "タイヤ", "一階", "玄関"}) &&
        isOneOf(peek()->base, {"家", "建物", "車", "住宅", "店", "校舎", "ビル", "部屋", "自転車"}) &&
        !hasArgument("を") && predicate.part == Part::Verb && predicate.ending.past;
    if (isWhose || isOfHouse) // ラベルがはがれたカセット
        owned->bare = true;
    if (isAttribute || isOfPerson || isWhose || isOfHouse)
        return English(u"whose").say(clause(predicate, ClauseForm::Finite));
    return {};
}

// "a plan to build it", "the position to attach the part"
bool Grammar::isPurposeOfNoun(const JapaneseWord& predicate) const
{
    // Two ways lead to an infinitive. A noun of intent, 計画 or 義務, asks for no object in most
    // clauses; a noun of use, 位置 or ボタン, asks for the verb's object with を, because otherwise the
    // noun itself could be the object, 選ぶボタン. が, the past, the passive or a negative rules out
    // both.
    const Ending& ending = predicate.ending;
    // "病院を建てる計画" is a plan to build it.
    const bool isAim =
        !hasArgument("が") && !ending.past && !ending.passive && !ending.negative &&
        predicate.part == Part::Verb &&
        !(isOneOf(predicate.base, {"定める", "規定", "記載", "掲げる"}) &&
          !hasArgument("を")) && // 本条に定める義務
        !isOneOf(predicate.base, {"生じる", "発生", "生ずる"}) &&
        isOneOf(peek()->base, {"意向", "方針", "義務", "目的", "決定", "計画", "方法",     "能力",     "機会",
                               "権利", "時間", "努力", "約束", "責任", "権限", "意思",     "準備",     "余裕",
                               "勇気", "暇",   "元気", "気力", "資格", "許可", "自由",     "チャンス", "傾向",
                               "目標", "提案", "案",   "決議", "考え", "構想", "取り組み", "試み",     "活動",
                               "事業", "制度", "政策", "訓練", "運動"});
    // 部品を取り付ける位置: "the position to attach the part"
    const bool isToUse =
        predicate.needsObject && hasArgument("を") && !hasArgument("が") && !ending.past && !ending.passive &&
        !ending.potential && !ending.desire && !ending.negative &&
        isOneOf(peek()->base, {"向き", "方向", "場所", "位置",     "所",   "ところ",     "時期",    "量",
                               "順番", "順序", "手順", "費用",     "道具", "相手",       "ボタン",  "キー",
                               "画面", "欄",   "部屋", "スペース", "セル", "フィールド", "ボックス"});
    return isAim || isToUse;
}

// 借りた日, 積み込んだ場所, 病院を建てる計画, 旅行する習慣: what is done then, there or by it
English Grammar::describedByDeed(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const bool isPlainObject = predicate.needsObject && !hasArgument("が") && !ending.passive &&
                               !ending.desire && !ending.honors && !ending.negative && !ending.potential;
    const bool isDay = isPlainObject &&
                       isOneOf(peek()->base, {"日", "日時", "年", "月"}); // 借りた日: "the day of borrowing"
    const bool isWhere = isPlainObject && !hasArgument("を") &&
                         isOneOf(peek()->base, {"場所", "所", "ところ", "会場", "店"}) &&
                         !isOneOf(predicate.base, {"教える", "紹介", "勧める", "すすめる", "薦める", "聞く",
                                                   "見つける", "選ぶ", "調べる", "探す", "決める", "訪ねる",
                                                   "知る", "開店"}); // but 教えてもらった店
    const JapaneseWord* wants = nextPredicate();
    // What the sentence goes on to do with the noun decides. If somebody seeks, wants, has or
    // lacks it, as in 読む本を探している, it is there to be used. The clause must be a bare verb, as
    // nothing else fits into "to read".
    const bool isForUse =
        isPlainObject && arguments.empty() && adverbs.empty() && !ending.past && !ending.progressive &&
        !ending.may && !ending.must && !ending.should && !ending.polite && wants && wants != &predicate &&
        !isRules &&
        isOneOf(wants->base,
                {"ある", "ない", "探す", "捜す", "欲しい", "ほしい", "買う", "持つ", "要る", "選ぶ", "必要",
                 "用意", "見つける", "見つかる", "忘れる", "なくす", "決まる", "決める", "足りる"});
    const bool isForStay = // 住む家を探している
        predicate.base == "住む" && arguments.empty() && adverbs.empty() && !ending.past &&
        !ending.progressive && wants && wants != &predicate &&
        isOneOf(wants->base, {"ある", "ない", "探す", "捜す", "欲しい", "ほしい", "買う", "見つける",
                              "見つかる", "決まる", "決める"});
    if (isForStay)
        return clause(predicate, ClauseForm::Infinitive).say(u"in", predicate.number);
    if (isForUse) { // 読む本を探している: "a book to read", and not "to read it"
        // clause() may end on "it" for an object that is not named, but here the noun in front is
        // that object. A list of pieces that ends in a space and "it" loses two pieces, one that
        // ends in "it" without a space loses one.
        English use = clause(predicate, ClauseForm::Infinitive);
        std::vector<Piece>& pieces = use.pieces.list;
        if (pieces.size() > 1 && pieces.back().text == u"it")
            pieces.resize(pieces.size() - (pieces[pieces.size() - 2].text == u" " ? 2 : 1));
        return use;
    }
    const bool isActivity =
        isOneOf(peek()->base, {"経験", "習慣", "仕事", "作業", "様子", "費用", "手間", "行為", "音", "感触",
                               "跡", "痛み", "癖", "苦労", "喜び", "楽しみ", "思い出", "感覚"}) &&
        !hasArgument("が") && !ending.must && !ending.need &&
        !ending.should && // but 終わらせなければならない仕事
        !(peek()->base == "仕事" && predicate.needsObject && !hasArgument("を"));
    if (isOneOf(predicate.base, {"いただく", "頂く"}) && arguments.empty() && !predicate.ending.honors)
        return English(u"that").say(u"we received", predicate.number); // いただいたご質問
    if (isOneOf(peek()->base, {"おわび", "お詫び", "お礼", "御礼"}) && predicate.part == Part::Verb)
        return English(u"for").say(clause(predicate, ClauseForm::Gerund)); // ご不便をおかけしたおわび
    // With a verb that needs an object, を must have named another one, or the place would be the
    // object itself. With a verb that needs none, it must be one that people do: 泊まった部屋, not
    // something that happened to a thing.
    const bool isWhereOneDid = // スマートフォンを落とした場所
        predicate.part == Part::Verb && ending.past && !ending.passive && !hasArgument("が") &&
        (predicate.needsObject ? hasArgument("を") : !isDoneByThings(predicate)) &&
        isOneOf(peek()->base,
                {"場所", "所", "ところ", "位置", "席", "棚", "引き出し", "箱",   "フォルダー", "公園", "駅",
                 "町",   "街", "国",     "島",   "海", "川", "山",       "部屋", "家",         "学校", "店"});
    const bool isShop =
        isOneOf(predicate.base, {"買う", "購入", "借りる", "予約", "注文", "食べる"}) && // 買った店
        ending.past && !ending.passive && !hasArgument("を") &&
        isOneOf(peek()->base, {"店", "場所", "所", "ところ", "レストラン", "会社"});
    // 買った店 would also pass isWhere and become a passive below. isShop is returned first and keeps
    // the buyer as the one who does it.
    if (isWhereOneDid || isShop)
        return English(u"where").say(clause(predicate, ClauseForm::Finite));
    if (isDay)
        return English(u"of").say(clause(predicate, ClauseForm::Gerund));
    const bool isForOneself =
        isOneOf(predicate.base, {"食べる", "飲む", "勉強", "休む", "寝る", "遊ぶ", "話す", "働く", "練習"});
    if (isWhere && !ending.past && isForOneself) // 勉強する場所
        return clause(predicate, ClauseForm::Infinitive);
    if (isWhere) { // 積み込んだ場所
        // 積み込んだ場所 says neither who loaded nor what. The passive with "it" lent to `speaker` gives
        // the clause a subject and leaves the doer unsaid: "where it was loaded".
        JapaneseWord done = predicate;
        done.ending.passive = true;
        speaker = u"it";
        English place = English(u"where").say(clause(done, ClauseForm::Finite));
        speaker.clear();
        return place;
    }
    if (isActivity && predicate.part == Part::Verb && !predicate.ending.passive)
        return English(u"of").say(clause(predicate, ClauseForm::Gerund));
    if (isPurposeOfNoun(predicate))
        return clause(predicate, ClauseForm::Infinitive);
    return {};
}

namespace {

// 温度が高い状態, 速度が遅い理由
bool isAboutFact(const JapaneseWord& noun)
{
    return isOneOf(noun.base, {"状態", "理由", "原因", "可能性", "こと", "事実", "時", "とき", "日", "時間",
                               "時期", "場所", "所", "ところ", "部屋", "地域", "季節", "方", "人"});
}

} // namespace

namespace {

// 騒音が発生する, 日付が記載された: nobody does it, and nothing is left to say of what
bool isNothingMissing(const JapaneseWord& predicate)
{
    // A verb that needs an object counts only in the passive: 日付が記載された is whole, but in 会社が記載した
    // the noun behind could be what was written down.
    return isOneOf(predicate.base,
                   {"見つかる", "発生", "生じる", "起こる", "起きる", "記載",   "記す", "印刷",   "表示",
                    "含む",     "記入", "書く",   "集まる", "流れる", "増える", "減る", "変わる", "つながる",
                    "動く",     "回転", "発行",   "設置",   "交わす", "印字",   "明記", "出す",   "設ける",
                    "刻む",     "増加", "減少",   "上昇",   "低下",   "漏れる", "出る"}) &&
           (!predicate.needsObject || predicate.ending.passive);
}

bool isWrittenOn(const JapaneseWord& noun)
{
    return isOneOf(noun.base, {"ラベル", "紙", "用紙", "看板", "札", "カード", "シール", "封筒", "箱", "表面",
                               "名札", "容器", "荷札", "袋", "掲示板", "表示板", "銘板", "パッケージ"});
}

} // namespace

// What a clause tells of the noun behind it, as English links it: "that", "whose", "to", "where".
English Grammar::described(const JapaneseWord& predicate)
{
    // The first reading that fits is returned, so their order matters: narrow ones stand before
    // wide ones, and a plain relative clause closes the list. The readings work on `arguments` in
    // place: they change particles, make nouns bare or use arguments up. The caller has to set
    // aside what belongs to the sentence around the noun beforehand and put it back afterwards, as
    // describeNext does.
    const Ending& ending = predicate.ending;
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    // Three ways to belong to the noun: a listed word such as 高さ, a word that ends in 期限, or a
    // trait with an adjective, unless the noun is one of isAboutFact, as 温度が高い状態 is no state
    // "whose" temperature is high. The answer is handed to describedByPart, which makes "whose" of
    // it.
    const bool isAttribute =
        owned != arguments.end() && owned->head && owned->behind.empty() && // 高さが二メートルを超える棚
        (isOneOf(owned->head->base, {"高さ", "長さ", "重さ", "大きさ", "幅", "名前", "値段", "価格", "色",
                                     "数", "年齢", "温度", "期限", "住所", "サイズ", "電源"}) ||
         owned->head->base.ends_with("期限") || // 賞味期限が切れたもの
         (predicate.part == Part::Adjective && isTrait(*owned->head) && !isAboutFact(*peek())));
    if (isAttribute)
        owned->bare = true;
    const bool isSpot = isOneOf(peek()->base, {"位置", "場所", "所", "ところ"}) && hasArgument("を") &&
                        !hasArgument("が") && (ending.desire || ending.potential);
    if (isSpot) // 表を挿入したい位置
        return English(u"where").say(clause(predicate, ClauseForm::Finite));
    // Asked before describedByQuality, which would count: a trait such as 残高 is not "few" but
    // "low".
    if (owned != arguments.end() && owned->head && arguments.size() == 1 && isTrait(*owned->head) &&
        isOneOf(predicate.base, {"多い", "少ない"}) && !ending.past &&
        !ending.negative) { // 残高が少ないカード
        const Nominal trait = *owned;
        arguments.clear();
        return English(predicate.base == "多い" ? u"with a high" : u"with a low", predicate.number)
            .say(trait.before)
            .say(trait.core);
    }
    // The clause must be whole without the accident. In 人が起こした事故 the verb needs an object and no を
    // names one, so the accident is the object itself and is passed on to the readings below.
    const bool isCase = // 作業員が指を挟まれる事故
        isOneOf(peek()->base, {"事故", "事件", "ケース", "事例", "火災", "場面"}) &&
        predicate.part == Part::Verb && hasArgument("が") &&
        (!predicate.needsObject || predicate.ending.passive || hasArgument("を"));
    if (isCase)
        return English(u"in which").say(clause(predicate, ClauseForm::Finite));
    // 点 is a point in an argument only with a particle behind it other than の and を, and never as
    // a counter, 三点. The clause needs が or an ability, so 合格した点 is not taken.
    const bool isPoint = // 安く買える点, 値段が安い点: what is so
        peek()->base == "点" && !peek()->counter && peek(1) && peek(1)->part == Part::Particle &&
        !isOneOf(peek(1)->base, {"の", "を"}) && (hasArgument("が") || predicate.ending.potential);
    if (isPoint) {
        const bool isReaders = predicate.ending.potential && std::ranges::none_of(arguments, isSubject);
        speaker = isReaders ? Text(u"you") : speaker;
        English what = English(u"that").say(clause(predicate, ClauseForm::Finite));
        if (isReaders)
            speaker.clear();
        return what;
    }
    // A question inside the clause has already become an argument with an English core, so it is
    // known by its first word. The space belongs to the pattern: it keeps "whole" from passing for
    // "who".
    const auto open = std::ranges::find_if(arguments, [](const Nominal& part) { // 誰が作ったか分からない料理
        static constexpr std::u16string_view words[] = {u"what ", u"who ",   u"where ", u"when ",
                                                        u"why ",  u"which ", u"how ",   u"whether "};
        const Text said = part.core.pieces.text();
        return part.bare && std::ranges::any_of(words, [&](auto word) { return said.starts_with(word); });
    });
    const bool isUnknown =
        open != arguments.end() && ending.negative && isOneOf(predicate.base, {"分かる", "わかる", "知る"});
    // "how to" before a person tells who fails to know from what is not known: 切り方が分からない人 does not
    // know it himself. が becomes を, because he is the subject and the question is the object.
    if (isUnknown && peek()->person &&
        open->core.pieces.text().starts_with(u"how to")) { // 切り方が分からない人
        open->particle = "を";
        return English(u"who").say(clause(predicate, ClauseForm::Relative));
    }
    if (isUnknown) {
        const English question = open->core;
        arguments.erase(open);
        return English(peek()->person ? u"of whom" : u"of which")
            .say(ending.progressive ? u"it is not known" : u"I do not know", predicate.number)
            .say(question);
    }
    const auto lost = std::ranges::find(arguments, "を", &Nominal::particle);
    const bool isRobbed = // 財布を盗まれた人
        peek()->person && ending.passive && lost != arguments.end() && owned == arguments.end() &&
        isOneOf(predicate.base,
                {"盗む", "取る", "奪う", "壊す", "踏む", "折る", "汚す", "呼ぶ", "切る", "破る", "流す"});
    // It is not the person who was stolen but his wallet. With が in place of を the wallet becomes
    // the subject of the same passive verb, bare behind "whose": "whose wallet was stolen".
    if (isRobbed) {
        lost->particle = "が";
        lost->bare = true;
        lost->before = {};
        return English(u"whose").say(clause(predicate, ClauseForm::Finite));
    }
    if (English partner = describedByPartner(predicate); !partner.empty())
        return partner;
    if (English other = describedByOther(predicate); !other.empty())
        return other;
    // を beside a passive form, with neither に nor が, shows that the form is meant as politeness.
    // So `passive` is dropped and "you" is lent as the doer.
    const bool isReadersReason = // 解約された理由: he is honoured who did
        peek()->base == "理由" && ending.passive && ending.past && hasArgument("を") && !hasArgument("に") &&
        !hasArgument("が");
    if (isReadersReason) {
        JapaneseWord done = predicate;
        done.ending.passive = false;
        speaker = u"you";
        English why = English(u"why").say(clause(done, ClauseForm::Finite));
        speaker.clear();
        return why;
    }
    const bool isReason =
        peek()->base == "理由" && !ending.passive && // 目標を達成できなかった理由
        (hasArgument("が") || hasArgument("を") || (predicate.part == Part::Verb && !predicate.needsObject));
    if (isReason)
        return English(u"why").say(clause(predicate, ClauseForm::Finite));
    // もらった tells that others did it for the speaker. The three marks of the favour are taken off,
    // the passive is set instead, and "for me" says what they had said. 教える is returned first, as
    // one was told about the shop and not the shop itself.
    const bool isForMe = ending.fromOthers && ending.past && !ending.negative && predicate.needsObject &&
                         !peek()->person && arguments.empty() && !ending.honors && ending.gets;
    if (isForMe && predicate.base == "教える") // 教えてもらった店
        return English(u"that I was told about", predicate.number);
    if (isForMe) { // 買ってもらった自転車
        JapaneseWord done = predicate;
        done.ending.fromOthers = done.ending.byOthers = done.ending.gets = false;
        done.ending.passive = true;
        return English(u"that").say(clause(done, ClauseForm::Relative)).say(u"for me", predicate.number);
    }
    if (English owner = describedByOwner(predicate); !owner.empty())
        return owner;
    if (English place = describedByPlace(predicate); !place.empty())
        return place;
    if (English contents = describedByContents(predicate); !contents.empty())
        return contents;
    if (English event = describedByEvent(predicate); !event.empty())
        return event;
    if (English part = describedByPart(predicate, isAttribute); !part.empty())
        return part;
    if (English quality = describedByQuality(predicate); !quality.empty())
        return quality;
    // The adjective tells of the speaker and not of the noun, so "I" is written out and clause()
    // is not asked. Persons, names and animals are left out because they may be good at something
    // themselves.
    const bool isOnesGift = // 苦手な食べ物, 得意な科目: it is good at nothing itself
        isOneOf(predicate.base, {"得意", "苦手", "上手", "下手"}) && arguments.empty() && !peek()->person &&
        !peek()->name && !isAnimal(peek()->base);
    if (isOnesGift) {
        const bool isFood = isOf(*peek(), "Food") || isOf(*peek(), "Drink");
        return English(u"that I").say(isOneOf(predicate.base, {"得意", "上手"}) ? u"am good at"
                                      : isFood                                  ? u"do not like"
                                                                                : u"am bad at",
                                      predicate.number);
    }
    if (English deed = describedByDeed(predicate); !deed.empty())
        return deed;
    if (English scene = describedByScene(predicate); !scene.empty())
        return scene;
    const bool isPerson = peek()->person || (peek()->name && !peek()->group);
    // Done before が is looked up again below, so that the language is not taken for the subject
    // there and 英語が話せる方 can get as far as the plain "who".
    if (isPerson && predicate.ending.potential && predicate.needsObject && !hasArgument("を"))
        if (const auto able = std::ranges::find(arguments, "が", &Nominal::particle); able != arguments.end())
            able->particle = "を"; // 英語が話せる方
    const bool isWhere =
        hasArgument("が") && !hasArgument("を") && (!hasArgument("に") || predicate.base == "なる") &&
        !predicate.needsObject &&
        isOneOf(peek()->base, {"場所", "所", "ところ", "地域", "環境", "国", "地方", "部屋"});
    if (isWhere) // 温度の変化が激しい場所
        return English(u"where").say(clause(predicate, ClauseForm::Finite));
    // Looked up anew and not taken from `owned`, as the readings above may have turned が into を
    // though they returned nothing; describedByScene can do so.
    const auto occurring = std::ranges::find(arguments, "が", &Nominal::particle);
    if (occurring != arguments.end() && occurring->head && !isActing(*occurring->head) && // 許可が必要な作業
        isOneOf(predicate.base, {"可能", "不可能", "必要", "不要", "困難"}) &&
        !isOneOf(peek()->base, {"場所", "ところ", "所", "とき", "時", "場合"}))
        return English(isPerson ? u"for whom" : u"for which").say(clause(predicate, ClauseForm::Finite));
    // できる has what one can do as its が. Reworded as "do" with an object and an ability, it tells
    // of the person: "who can do" shift work.
    if (isPerson && predicate.base == "できる" && occurring != arguments.end()) { // 交替勤務ができる方
        JapaneseWord able = reworded(predicate, u"do");
        able.ending.potential = able.needsObject = true;
        occurring->particle = "を";
        return English(u"who").say(clause(able, ClauseForm::Relative));
    }
    // 精算が遅れている社員: the settlement is late, not the employee, and he is no part of the clause. 分かる
    // or 見える is left out, because there the person is the one who understands or sees.
    const bool isForPerson = // 出張費の精算が遅れている社員
        isPerson && occurring != arguments.end() && occurring->head && !isActing(*occurring->head) &&
        predicate.part == Part::Verb && !predicate.needsObject && !predicate.ending.potential &&
        !predicate.ending.orCan && !predicate.ending.passive && !hasArgument("を") &&
        (!hasArgument("に") || predicate.base == "なる") && // 支払いが半分になる方
        !isOneOf(predicate.base, {"分かる", "わかる", "できる", "見える", "聞こえる", "ある", "いる", "要る",
                                  "思い浮かぶ", "合う", "似合う"});
    if (isForPerson)
        return English(u"for whom").say(clause(predicate, ClauseForm::Finite));
    const bool isHandledThere = // パスワードを書いた紙, 肉を焼いた網: no paper writes
        predicate.needsObject && hasArgument("を") && std::ranges::none_of(arguments, isSubject) &&
        predicate.ending.past && !predicate.ending.passive && !predicate.ending.honors &&
        !predicate.ending.byOthers && !predicate.ending.offers && !isPerson && !peek()->time &&
        !isActing(*peek()) && shared.empty() &&
        isOneOf(predicate.base, {"書く", "描く", "印刷", "焼く", "煮る", "炒める", "包む", "育てる", "撮る",
                                 "撮影", "登録", "保存", "録画", "記録", "洗う", "運ぶ", "書き込む", "刻む"});
    if (isHandledThere) {
        // The object becomes the subject of a passive, so 肉を焼いた網 is read like 肉が焼かれた網, and 焼く
        // gives "on which". The search for を cannot fail, as isHandledThere has asked for it.
        JapaneseWord done = predicate;
        done.ending.passive = true;
        std::ranges::find(arguments, "を", &Nominal::particle)->particle = "が";
        return English(isWrittenOn(*peek()) ||
                               isOneOf(predicate.base, {"書く", "描く", "印刷", "焼く", "刻む"})
                           ? u"on which"
                           : u"in which")
            .say(clause(done, ClauseForm::Finite));
    }
    const bool isUsedWith = // 一万円札が使えない券売機, 写真が撮れる時計
        occurring != arguments.end() && occurring->head && !isActing(*occurring->head) &&
        !isAnimal(occurring->head->base) && !isPerson && !peek()->time && predicate.part == Part::Verb &&
        (predicate.ending.potential || predicate.ending.orCan) && predicate.needsObject &&
        !hasArgument("を") && !hasArgument("に") &&
        !isOneOf(peek()->base, {"量", "範囲", "こと", "もの", "人"}) &&
        !readsSignals(predicate); // 腕時計が受信できる電波
    if (isUsedWith) {
        // The note is what is used, so the clause gets passive and potential together: "can be
        // used" or, here, cannot. 券売機 ends in 機 and so gives "in which".
        JapaneseWord used = predicate;
        used.ending.passive = used.ending.potential = true;
        used.ending.orCan = false;
        const bool isInside =
            isOf(*peek(), "Machine") || isOf(*peek(), "Vehicle") || peek()->base.ends_with("機") ||
            isOneOf(peek()->base, {"サイト", "ページ", "アプリ", "画面", "レジ", "サービス"});
        return English(isInside ? u"in which" : u"with which").say(clause(used, ClauseForm::Finite));
    }
    // isNothingMissing makes sure that the noun is no part of the clause: 騒音が発生する says all there
    // is, so 作業 can only be what it happens in. 不具合 or 現象 is left out, as the clause then tells
    // what it consists in.
    const bool isScene = // 騒音が発生する作業, 日付が記載されたラベル: no part of the clause
        occurring != arguments.end() && occurring->head && !isActing(*occurring->head) && !isPerson &&
        predicate.part == Part::Verb && !predicate.ending.potential && !predicate.ending.orCan &&
        !predicate.ending.desire && !hasArgument("を") && isNothingMissing(predicate) &&
        !isOneOf(peek()->base,
                 {"不具合", "問題", "現象", "事象", "事故", "トラブル", "症状", "おそれ", "傾向"});
    if (isScene)
        return English(isWrittenOn(*peek()) ? u"on which" : u"in which")
            .say(clause(predicate, ClauseForm::Finite));
    const bool isDayOfDeed = // 契約をした日
        isOneOf(peek()->base, {"日", "年", "月", "夜", "朝", "晩", "週", "時期", "瞬間"}) &&
        predicate.part == Part::Verb && !hasArgument("が") && predicate.ending.past &&
        !predicate.ending.passive;
    if (isDayOfDeed)
        return English(u"when").say(clause(predicate, ClauseForm::Finite));
    // 入れる is either "can enter" or a verb of its own, "put in". It counts only without を and に,
    // which that verb would have, and is then reworded; 入る must carry its ability in the ending.
    const bool isEntered = // 無料で入れる足湯
        (isOneOf(predicate.base, {"入る", "行く", "歩く", "渡る", "通る", "登る"}) ||
         (predicate.base == "入れる" && !hasArgument("を") && !hasArgument("に"))) &&
        (predicate.ending.potential || predicate.ending.orCan || predicate.base == "入れる") && !isPerson &&
        !predicate.ending.past && !hasArgument("が") &&
        (isOf(*peek(), "Building") || isOf(*peek(), "Facility") || isOf(*peek(), "Shop") ||
         isOneOf(peek()->base, {"足湯", "温泉", "風呂", "お風呂", "部屋", "場所", "道", "橋", "所", "ところ",
                                "山", "店", "プール", "公園", "会場"}));
    if (isEntered) {
        JapaneseWord entered = predicate.base == "入れる" ? reworded(predicate, u"enter") : predicate;
        entered.ending.potential = true;
        speaker = u"you";
        English who = English(u"that").say(clause(entered, ClauseForm::Finite));
        speaker.clear();
        return who;
    }
    const bool isIntroduced =
        (predicate.ending.honors || predicate.ending.byOthers) &&
        (peek()->name || (predicate.base == "紹介" && peek()->person)); // ご紹介いただいた方
    // 合った and 適した have a past form but tell how the thing is now, so the past is taken off a copy:
    // a tool "that suits", not "that suited".
    JapaneseWord lasting = predicate;
    if (isOneOf(predicate.base, {"合う", "適する", "適す"}))
        lasting.ending.past = false;      // 用途に合った工具
    return English(isIntroduced ? u"whom" // ご紹介いただいた山本様
                   : isDescribedDoer() && isPerson && !isAnimal(peek()->base) ? u"who"
                                                                              : u"that")
        .say(clause(lasting, ClauseForm::Relative));
}

// 削除したファイル: "the deleted file", 濡れた手: "wet hands"; empty for what needs a clause.
Text Grammar::stateOf(const JapaneseWord& predicate) const
{
    // Verbs whose participle may stand before a noun. A verb that is not listed gives an empty
    // text, unless its sense or resultOf has a word for the state, and describeNoun then makes a
    // clause of it.
    static const std::unordered_set<std::string_view> participles = {
        "delete",   "save",    "select",  "display",  "enter",   "specify",    "register", "record",
        "remove",   "print",   "copy",    "download", "install", "connect",    "update",   "order",
        "purchase", "receive", "scan",    "edit",     "create",  "damage",     "change",   "reserve",
        "import",   "export",  "restore", "cancel",   "cut",     "wash",       "cook",     "boil",
        "freeze",   "thaw",    "heat",    "charge",   "choose",  "convert",    "fold",     "encrypt",
        "compress", "add",     "detect",  "repair",   "clean",   "lock",       "attach",   "move",
        "set",      "grind",   "chop",    "paint",    "sort",    "search for", "lose",     "dilute"};
    const Ending& ending = predicate.ending;
    const bool isOften = adverbs.size() == 1 && adverbs.front().pieces.text() == u"often" && !ending.past &&
                         isOneOf(predicate.base, {"使う", "使用", "利用"}); // よく使うフォルダー
    const bool isPlain = predicate.part == Part::Verb && arguments.empty() && shared.empty() &&
                         !ending.negative && !ending.potential && !ending.desire && !ending.causative &&
                         !ending.honors && !ending.byOthers && !ending.may && !ending.must && !ending.just &&
                         !ending.starts && !ending.finishes && predicate.way.empty();
    const bool isPlace =
        isOneOf(peek()->base, {"日", "日時", "年",   "月",   "場所",   "所",   "ところ", "会場",
                               "店", "時間", "理由", "経験", "可能性", "疑い", "事実",   "こと",
                               "人", "方",   "原因", "期間", "回数",   "距離", "時刻"});
    // The past alone is enough, 削除したファイル. A passive without it must be lasting, 削除されている, or be
    // 表示される, and must not be still under way.
    const bool isDone = ending.past || (ending.passive && !ending.ongoing && // but 印刷中の文書
                                        (ending.progressive || predicate.base == "表示"));
    // These ways tell when the deed of the sentence is done and do not touch the state, so they do
    // not hinder. Another adverb belongs to the state and asks for a clause. With no adverbs at
    // all this is true.
    const bool isFree = std::ranges::all_of(adverbs, [](const English& way) { // 乾く前に湿った布で拭く
        const Text when = way.pieces.text();
        return when == u"immediately" || when.starts_with(u"before ") || when.starts_with(u"after ") ||
               when.starts_with(u"until ");
    });
    if (!isPlain || isDescribedDoer() || !(isOften || (isFree && isDone)))
        return {};
    const std::string_view be = "be ";
    // The sense is looked up with the noun in the roles が and た, as it is the noun that is in this
    // state: 折れる is asked with 紙幣. For other roles nothing is known here.
    const VerbSense* sense = predicate.senses
                                 ? predicate.senses->find(predicate.base,
                                                          [&](std::string_view role) {
                                                              return role == "が" || role == "た"
                                                                         ? std::optional(peek()->base)
                                                                         : std::nullopt;
                                                          })
                                 : nullptr;
    // "be bent" gives "bent", as no space follows behind "be ". "be out of order" has more of them
    // and gives an empty text, because several words cannot stand before the noun.
    if (sense && sense->translation.starts_with(be) && !isUsersMeaning(predicate)) // 折れた紙幣: "bent"
        return sense->translation.find(' ', be.size()) == std::string::npos
                   ? platform::fromUtf8(sense->translation.substr(be.size()))
                   : Text();
    if (const std::u16string_view state = resultOf(predicate.base);
        !state.empty() && !isUsersMeaning(predicate))
        return Text(state);
    // Asked only now, so that a word from the sense or from resultOf may still describe a place or
    // a person. A participle may not: 登録した日 is no registered day.
    if (isPlace)
        return {};
    const std::string verb = lemmaOf(predicate);
    return participles.contains(usualLemmaOf(predicate)) && verb.find(' ') == verb.npos
               ? platform::fromUtf8(inflect(verb, WordClass::Verb, EnglishForm::Participle))
               : Text();
}

static bool isPlacing(const JapaneseWord& verb)
{
    return isOneOf(verb.base,
                   {"置く", "載せる", "のせる", "貼る", "入れる", "並べる", "飾る", "しまう", "掛ける",
                    "かける", "付ける", "つける", "運ぶ", "戻す", "積む", "敷く", "植える", "詰める"});
}

std::vector<Nominal> Grammar::setOuterAside(const JapaneseWord& predicate)
{
    // Everything up to and including `topic` will go to the sentence around the noun, the rest
    // stays with the clause; the end of `arguments` means that nothing goes. The tests below move
    // this border one after another, and a later one may undo an earlier one, so their order
    // matters.
    std::vector<Nominal> outer;
    // A topic belongs to the sentence, and so does the first of "AとBとを" and what stands before a comma.
    auto topic = std::ranges::find_if(arguments, [](const Nominal& part) { // 住民からは反対する声が上がった
        return part.particle == "は" || (part.isTopic && !part.time && part.particle == "から");
    });
    if (topic == arguments.end() && lastPredicate() &&
        isOneOf(lastPredicate()->base, {"ある", "いる", "並ぶ"}))
        topic = std::ranges::find_if(arguments, [](const Nominal& part) { // 温泉街には無料で入れる足湯がある
            return part.isTopic && !part.time && part.particle == "に" && !isPerson(part);
        });
    // `apart` counts the leading arguments known to stand outside. With `apart` 2 and a topic at
    // index 0 the border moves to index 1, and two arguments go out; a topic further back stays.
    // The check against size() keeps the iterator in range.
    if (apart > 0 && apart <= arguments.size())
        if (const auto last = arguments.begin() + static_cast<std::ptrdiff_t>(apart) - 1;
            topic == arguments.end() || topic < last)
            topic = last;
    // The comma has set 高齢者に apart, but 届ける needs somebody to bring to, and the last predicate of
    // the sentence is one that things do. So the border is taken back and the receiver stays with
    // the clause.
    const bool isGivenTo = // 高齢者に、昼食を届ける活動
        apart == 1 && topic == arguments.begin() && topic != arguments.end() && isToPerson(*topic) &&
        hasArgument("を") && lastPredicate() && isDoneByThings(*lastPredicate()) &&
        isOneOf(predicate.base, {"届ける", "渡す", "贈る", "送る", "教える", "貸す", "配る", "支払う",
                                 "伝える", "見せる", "与える", "提供", "貸し出す", "配達"});
    if (isGivenTo)
        topic = arguments.end();
    // The loop does not stop at the first hit, so the last と that fits sets the border. Verbs such
    // as 違う and 会う have a と of their own, which must stay with them.
    for (auto part = arguments.begin(); part != arguments.end(); ++part)
        if (part->particle == "と" &&
            (!part->behind.empty() || (part->head && peek() && part->head->base == peek()->base)) &&
            !isOneOf(predicate.base, {"違う", "異なる", "似る", "会う", "話す"})) // 頼んだものと違うもの
            topic = part;
    const auto thing = std::ranges::find(arguments, "が", &Nominal::particle);
    // In お湯が設定した量になると hot water sets nothing: the verb is one that people do, its object is not
    // named, and its が is no actor. So お湯 belongs to the verb behind the noun.
    const bool isSetByReader =
        thing != arguments.end() && topic == arguments.end() && thing->head && !isActing(*thing->head) &&
        predicate.ending.past && !predicate.ending.passive && !hasArgument("を") &&
        isOneOf(predicate.base, {"設定", "指定", "選択", "選ぶ", "予約", "登録", "入力", "決める", "セット"});
    // The first predicate from `at` on, which is the verb that the noun itself goes with. It may
    // be the end of `words`, so both tests that read it check for that first.
    const auto later = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                    [](const JapaneseWord& word) { return word.predicate; });
    // 母 is a person, 咲く is done by things, and 飾る behind 花を needs an object and a doer. So 母が goes
    // out, while 庭に, which follows it, stays with 咲いた.
    const bool isDoneByOuter = // 母が庭に咲いた花を飾った: flowers bloom, no mother
        thing != arguments.end() && topic == arguments.end() && isPerson(*thing) && !hasArgument("を") &&
        later != words.end() && later->needsObject && isDoneByThings(predicate) && !predicate.needsObject &&
        !isOneOf(peek()->base, {"理由", "原因", "背景", "状況", "様子"}) && // 退職者が増えている理由を調べる
        predicate.base != "くれる" && // 友達がくれた時計をなくした
        isParticle("を", 1) && !isActing(*peek());
    if (isSetByReader || isDoneByOuter) // お湯が設定した量になると
        topic = thing;
    if (const auto doer = subjectOfLater(predicate);
        doer != arguments.end() && (topic == arguments.end() || topic < doer))
        topic = doer;
    const auto holder = std::ranges::find(arguments, "に", &Nominal::particle);
    // Both 書く and 置く could have 机の上に. The clause already has its own を, the noun is the object of
    // a verb of placing, and 書く places nothing, so に goes to 置く.
    const bool isPutThere = // 机の上にパスワードを書いた紙を置く
        holder == arguments.begin() && holder != arguments.end() && topic == arguments.end() &&
        !holder->time && !isPerson(*holder) && hasArgument("を") && later != words.end() &&
        isParticle("を", 1) && isPlacing(*later) && !isPlacing(predicate);
    if (isPutThere)
        topic = holder;
    const bool isContained = holder != arguments.end() && topic == arguments.end() &&
                             predicate.ending.potential && isParticle("が", 1) && peek(2) &&
                             peek(2)->base == "含む";
    if (isContained) // ファイル名に使えない文字が含まれています
        topic = holder;
    // Without a predicate behind the noun there is no verb that could take these arguments, so
    // they go back to the clause, even if a comma had set them apart. A topic with は stays
    // outside.
    const bool isLast = std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                     [](const JapaneseWord& word) { return word.predicate; });
    if (isLast && topic != arguments.end() && topic->particle != "は") // 許可なく、利用する行為
        topic = arguments.end();
    // It is the child who reads, not who searches. The argument is known by its English text,
    // "even ", and has to be the first one.
    const bool isAbleTo = // 子どもでも読める本を探している
        topic != arguments.end() && topic == arguments.begin() &&
        topic->core.pieces.text().starts_with(u"even ") &&
        (predicate.ending.potential || predicate.ending.orCan || predicate.ending.easily ||
         isOneOf(predicate.base, {"できる", "分かる", "わかる"}));
    if (isAbleTo)
        topic = arguments.end();
    if (topic == arguments.end())
        return outer;
    // The range is moved out and the emptied arguments are erased at once. `topic` is not valid
    // after that, which is why outer.back() is asked below.
    outer.assign(std::make_move_iterator(arguments.begin()), std::make_move_iterator(topic + 1));
    arguments.erase(arguments.begin(), topic + 1);
    // 父が has gone to 直す, yet もらった still needs somebody who got the watch. A copy of him, turned
    // into a pronoun, is put first among the arguments of the clause.
    const bool isDoers = // 父が祖父にもらった時計を直す: "the watch that he got"
        outer.back().particle == "が" && isPerson(outer.back()) && predicate.needsObject &&
        !hasArgument("を") && !hasArgument("が") && !predicate.ending.passive && !peek()->person;
    if (isDoers) {
        Nominal he = outer.back();
        he.become(English(pronounFor(outer.back())));
        arguments.insert(arguments.begin(), std::move(he));
    }
    return outer;
}

// 足が速い選手: no noun can stand behind "a fast runner", "in a bad mood", "good at singing"
bool isStateInWords(std::string_view english)
{
    // Such texts cannot stand before a noun. describeNoun asks this before it puts an adjective in
    // front and otherwise tries the ways that lead to a clause.
    return english.find(" about ") != std::string_view::npos || // 時間に厳しい人
           english.starts_with("in a ") || english.starts_with("good at") || english.starts_with("bad at") ||
           (english.starts_with("a ") && english.ends_with("er"));
}

// 駅に近くて便利なホテル, 物価が安くて暮らしやすい国: both tell of the noun
bool Grammar::readFirstQuality(const JapaneseWord& predicate)
{
    const bool isParticleLeft = // 静かで落ち着いた店
        predicate.ending.joint.empty() && predicate.part == Part::Adjective && isParticle("で");
    const bool isThere =
        predicate.base == "ある" && hasArgument("に") && !hasArgument("が"); // 駅の近くにあって
    // The first quality must link on by て or で, in the present and without a comma; with a comma
    // it is a matter for readFirstOfClauses.
    if (!(isParticleLeft || predicate.ending.joint == "て") ||
        !(predicate.part == Part::Adjective || isThere) || predicate.ending.past || isComma() || !peek())
        return false;
    // で is passed on trial, as readSecondQuality looks from `at` on. If that refuses, the step is
    // taken back, and で can still be read as something else.
    at += isParticleLeft ? 1 : 0;
    if (readSecondQuality(predicate))
        return true;
    at -= isParticleLeft ? 1 : 0;
    return false;
}

bool Grammar::readSecondQuality(const JapaneseWord& predicate)
{
    if (!peek())
        return false;
    // Passes a noun with its particle, two words, and then adverbs. In 駅に近くて景色がとてもいいホテル `second`
    // is 2 behind 景色が and 3 behind とても, so いい is the quality and the noun is expected at 4.
    std::size_t second = peek()->part == Part::Noun && (isParticle("が", 1) || isParticle("の", 1)) ? 2 : 0;
    while (peek(second) && peek(second)->part == Part::Adverb)
        ++second;
    const JapaneseWord* quality = peek(second);
    if (!quality || !(quality->part == Part::Adjective || quality->part == Part::Verb) ||
        quality->adverbial || !quality->ending.joint.empty() || !beginsNoun(second + 1) ||
        peek(second + 1)->part != Part::Noun ||
        isOneOf(peek(second + 1)->base,
                {"の", "こと", "よう", "そう", "とき", "時", "場合", "ため", "方", "ほう", "はず", "わけ",
                 "ところ", "うち", "まま", "つもり", "気", "感じ", "間"}) ||
        isOneOf(quality->base, {"いる", "ある"}))
        return false;
    const JapaneseWord& noun = *peek(second + 1);
    const bool isPlain = arguments.size() <= apart && !hasArgument("が") && quality->part == Part::Adjective;
    if (isPlain && second == 0) // 安くておいしい店: two words before it
        return false;
    const bool isPlace = isWhereOneIs(noun);
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    if (owned != arguments.end() && isPerson(*owned) && !isPlace) // 父が小さくて安い車を買った
        return false;
    std::vector<Nominal> outer;
    // The arguments of the sentence stand in front: as many as `apart` says, and at least one if
    // there is a は. They are put by, so that the clause does not say them, and given back below.
    const std::size_t count = std::max(apart, static_cast<std::size_t>(hasArgument("は") ? 1 : 0));
    while (outer.size() < count && !arguments.empty()) {
        outer.push_back(std::move(arguments.front()));
        arguments.erase(arguments.begin());
    }
    JapaneseWord first = predicate;
    first.ending.joint.clear();
    const bool isOwned = hasArgument("が");
    if (isOwned && !isPlace)
        arguments.front().bare = true, arguments.front().before = {};
    // The noun is remembered by its address in `words`, which must therefore not move in the
    // meantime. describeNoun compares it with peek() and adds the second quality with "and" only
    // when it has come to this noun.
    detailed = &noun;
    // Without が the noun itself is what the first quality tells of, "who" or "that". 物価が安くて has
    // its own subject, so a place gets "where" and other nouns "whose", for which the subject was
    // made bare above.
    firstDetail = English(!isOwned  ? (noun.person ? u"who" : u"that")
                          : isPlace ? u"where"
                                    : u"whose")
                      .say(clause(first, isOwned ? ClauseForm::Finite : ClauseForm::Relative));
    arguments = std::move(outer);
    apart = arguments.size();
    return true;
}

namespace {

bool isWhenOrIf(const JapaneseWord& noun)
{
    return isOneOf(noun.base, {"とき", "時", "場合", "際"});
}

// 経験があり, 運転ができ: what somebody has and can do
bool isGift(const JapaneseWord& predicate)
{
    // What somebody has, is or can do, as against a deed; a negative counts too.
    // readFirstOfClauses asks this of both predicates before it joins them over a て.
    return predicate.ending.potential || predicate.ending.orCan || predicate.ending.negative ||
           predicate.part == Part::Adjective ||
           isOneOf(predicate.base, {"慣れる", "ある", "できる", "持つ", "お持ち", "好き", "得意", "詳しい",
                                    "興味がある", "可能", "有する", "いる", "取得"});
}

} // namespace

// 子どもの手が届かない、日の当たらない場所; 経験があり、英語ができる方: both tell of the noun.
// 煙が出る、焦げる 場合: either is the condition.
bool Grammar::readFirstOfClauses(const JapaneseWord& predicate)
{
    const bool isPolite = predicate.ending.polite && !predicate.ending.honors; // but 免許をお持ちで
    if (!isComma() || predicate.ending.request || isPolite)
        return false;
    // `at` stands on the comma, so counting begins at 1. For 明るく水平な場所 the two adjectives bring
    // `quality` to 3, where the noun stands.
    std::size_t quality = 1; // 直射日光の当たらない、明るく水平な場所
    while (peek(quality) && peek(quality)->part == Part::Adjective && !peek(quality)->predicate)
        ++quality;
    const bool isQuality = quality > 1 && !peek(quality - 1)->adverbial && predicate.ending.joint.empty() &&
                           predicate.part != Part::Noun && peek(quality) &&
                           peek(quality)->part == Part::Noun && !peek(quality)->predicate;
    std::size_t second = 1;
    const auto isEnd = [&](std::size_t i) { // 英語が得意な方, but 体を動かすこと
        const bool isOwned = i > 1 && isOneOf(peek(i - 1)->base, {"が", "の"}) &&
                             peek(i)->part == Part::Adjective && !peek(i)->adverbial && beginsNoun(i + 1);
        const bool isFact = peek(i + 1) && peek(i + 1)->base == "こと";
        return (peek(i)->predicate && !isFact) || isOwned;
    };
    // Goes on to the predicate of the second clause. A symbol or は on the way shows that the
    // sentence takes its own course, and so does を unless the first predicate is a gift, and then
    // the words behind the comma tell nothing of a common noun.
    while (!isQuality && peek(second) && !isEnd(second)) {
        const bool isThing = isParticle("を", second) && !isGift(predicate); // but 作成でき、車を運転できる方
        if (peek(second)->part == Part::Symbol || isParticle("は", second) || isThing)
            return false;
        ++second;
    }
    std::size_t noun = isQuality ? quality : second + 1;
    while (peek(noun) && !peek(noun)->predicate && peek(noun)->part == Part::Adjective)
        ++noun;
    const bool isSameEnd =
        isQuality || (peek(second) && peek(second)->ending.joint.empty() && !peek(second)->ending.polite &&
                      peek(noun) && peek(noun)->part == Part::Noun && !peek(noun)->predicate);
    // て between two clauses may tell one deed after another. It is taken for a list only before 方,
    // 人 or 者 and with gifts on both sides: 経験があって、英語ができる方.
    const bool isPersons = isSameEnd && isOneOf(predicate.ending.joint, {"て", "で"}) && isGift(predicate) &&
                           isGift(*peek(second)) && isOneOf(peek(noun)->base, {"方", "人", "者"});
    if (!isSameEnd || !(predicate.ending.joint.empty() || isPersons) ||
        isOneOf(peek(noun)->base, {"こと", "の", "ため", "よう", "はず", "わけ", "つもり", "予定", "通り"}))
        return false;
    JapaneseWord first = predicate;
    first.ending.joint.clear();
    const std::size_t behind = at + 1;
    // For 場合 or 時 there is no noun to describe: the first clause goes into `inner` with "or"
    // behind it, and the second is read from behind the comma as if it stood alone.
    if (isWhenOrIf(*peek(noun))) {
        inner.say(clause(first, ClauseForm::Finite)).say(u"or", peek()->number);
        at = behind;
        return true;
    }
    // setOuterAside runs with `at` on the comma. Then `at` jumps to the noun, because described()
    // finds it through peek(), and goes back to just behind the comma, where the second clause
    // begins.
    std::vector<Nominal> outer = setOuterAside(first);
    detailed = peek(noun);
    at += noun;
    firstDetail = described(first);
    if (isQuality) { // the qualities are said as ever
        // The clause is complete with this, as only adjectives follow. firstDetail is emptied and
        // `detailed` reset, so that describeNoun does not wait for a second clause to join with
        // "and".
        details = std::exchange(firstDetail, {});
        detailed = nullptr;
    }
    at = behind;
    arguments = std::move(outer);
    apart = arguments.size();
    return true;
}

// Before the noun with one word, or behind it with a clause. `outerWays`: adverbs of the sentence around it.
void Grammar::describeNoun(const JapaneseWord& predicate, std::vector<English>& outerWays)
{
    // される behind a customer is politeness and no passive. The copy has `passive` off and `honors`
    // on, so this calls itself only once: the test cannot hold for the copy.
    const bool isPolite = // 初めて購入されるお客様: nobody buys her
        predicate.ending.passive && !predicate.ending.causative && predicate.needsObject &&
        isOneOf(peek()->base, {"お客様", "方", "皆様", "お客さま", "保護者"}) && !hasArgument("に") &&
        !hasArgument("から") &&
        isOneOf(predicate.base, {"購入", "利用", "使用", "希望", "注文", "予約", "契約", "登録", "申し込む",
                                 "受講", "持参", "検討", "所有", "受験", "取得", "記入", "申請", "解約"});
    if (isPolite) {
        JapaneseWord honored = predicate;
        honored.ending.passive = honored.ending.orCan = false;
        honored.ending.honors = true;
        describeNoun(honored, outerWays);
        return;
    }
    // joinedSubject is put aside while the second clause is made, so that it cannot get into it,
    // and is put back afterwards. The exchange empties firstDetail, so it is not said of a later
    // noun again.
    if (!firstDetail.empty() && peek() == detailed) {
        const Text joined = std::exchange(joinedSubject, {});
        English second = described(predicate);
        joinedSubject = joined;
        details = std::exchange(firstDetail, {}).say(u"and").say(second);
    } else if (const bool isSimple = arguments.empty() && adverbs.empty() &&
                                     predicate.part == Part::Adjective && !predicate.ending.past &&
                                     !predicate.ending.negative && !isStateInWords(lemmaOf(predicate));
               isSimple)
        modifier.say(textOf(predicate));
    else if (predicate.base == "なる" && predicate.ending.past && !predicate.ending.negative &&
             arguments.empty() && shared.empty() && adverbs.size() == 1 &&
             adverbs.front().pieces.list.size() == 1) // 熱くなったマフラー
        modifier.say(adverbs.front()), adverbs.clear();
    else if (const Text state = stateOf(predicate); !state.empty()) {
        // よく使うフォルダー: "often" becomes "frequently" before the state and is erased from `adverbs`,
        // so that it is not said twice.
        const auto often =
            std::ranges::find_if(adverbs, [](const English& way) { return way.pieces.text() == u"often"; });
        if (often != adverbs.end()) {
            modifier.say(u"frequently", predicate.number);
            adverbs.erase(often);
        }
        modifier.say(state, predicate.number);
        // It is the wiping that is done at once, not the drying. The adverb is handed to outerWays
        // because describeNext replaces `adverbs` with that list.
        for (const English& way : adverbs) // すぐに乾いた布で拭く
            if (way.pieces.text() == u"immediately")
                outerWays.push_back(way);
    } else {
        const Text joined = std::exchange(joinedSubject, {}); // …, and passed the station where I get off
        details = described(predicate);
        joinedSubject = joined;
    }
}

// 子供たちが遊んでいる声が聞こえる: "I can hear the children playing"
bool Grammar::readHeard(const JapaneseWord& predicate)
{
    if (!peek() || !isOneOf(peek()->base, {"声", "音"}) || !isParticle("が", 1) || !peek(2) ||
        !isOneOf(peek(2)->base, {"聞こえる", "する"}) || predicate.ending.negative ||
        !peek(2)->ending.joint.empty())
        return false;
    const auto subject = std::ranges::find(arguments, "が", &Nominal::particle);
    if (subject == arguments.end())
        return false;
    // The subject is moved out and erased, so that the clause is said without it and the children
    // stand before the gerund. The tense comes from 聞こえる and not from the verb of the clause.
    const Nominal heard = std::move(*subject);
    arguments.erase(subject);
    const bool isPast = peek(2)->ending.past;
    text.say(u"I", peek()->number)
        .say(isPast ? u"heard" : u"can hear", peek(2)->number)
        .say(whole(heard))
        .say(clause(predicate, ClauseForm::Gerund));
    at += 3;
    return true;
}

bool Grammar::readRelativeClause(const JapaneseWord& predicate)
{
    if (readHeard(predicate))
        return true;
    if (!beginsNoun(0))
        return false;
    // `at` passes 主な for the time of the call, so that peek() is 理由 when the clause is described,
    // and goes back afterwards, so that 主な is still read before its noun.
    std::size_t between = 0; // 売上が伸びなかった主な理由: the noun is what the clause tells of
    while (peek(between) && !peek(between)->predicate &&
           (peek(between)->part == Part::Adjective || peek(between)->part == Part::Determiner))
        ++between;
    at += between;
    const bool isRead = describeNext(predicate);
    at -= between;
    return isRead;
}

bool Grammar::describeNext(const JapaneseWord& predicate)
{
    // The first apartAdverbs adverbs belong to the sentence around the noun. std::min is needed
    // because some may have been used up since they were counted.
    std::vector<English> outerWays(adverbs.begin(), adverbs.begin() + static_cast<std::ptrdiff_t>(std::min(
                                                                          apartAdverbs, adverbs.size())));
    adverbs.erase(adverbs.begin(), adverbs.begin() + static_cast<std::ptrdiff_t>(outerWays.size()));
    const bool isState = isOneOf(predicate.base, {"ある", "持つ", "いる"}) && nextPredicate();
    for (auto way = adverbs.begin(); isState && way != adverbs.end();) {
        const bool isOfDeed = way->pieces.text() == u"always"; // 必ず資格のある者が行う
        if (isOfDeed)
            outerWays.push_back(std::move(*way));
        way = isOfDeed ? adverbs.erase(way) : way + 1;
    }
    std::vector<Nominal> outer = setOuterAside(predicate);
    const bool isDifferent =
        isOneOf(predicate.base, {"異なる", "違う"}) && // 担当が異なる資料を使用した
        !predicate.ending.past && hasArgument("が") && !hasArgument("と") &&
        std::ranges::any_of(arguments, [](const Nominal& part) {
            return part.particle == "が" && part.head &&
                   (part.head->group || part.head->person || part.head->base.ends_with("部署"));
        });
    // "different" goes before the noun and no clause is made, so the arguments of the clause are
    // put behind the outer ones and given to the sentence.
    if (isDifferent) {
        modifier.say(u"different", predicate.number);
        outer.insert(outer.end(), std::make_move_iterator(arguments.begin()),
                     std::make_move_iterator(arguments.end()));
        arguments = std::move(outer);
        return true;
    }
    // What was read before the comma is part of the dream, so `inner` is left in place while
    // clause() works. For other nouns it is put aside below.
    if (peek()->base == "夢" && !inner.empty()) { // 家に川が流れていて、魚が泳いでいる夢を見た
        details = English(u"in which").say(clause(predicate, ClauseForm::Finite));
        arguments = std::move(outer);
        adverbs = std::move(outerWays);
        apart = arguments.size();
        apartAdverbs = adverbs.size();
        return true;
    }
    // `inner` holds a condition of the whole sentence. It is taken out while the noun is
    // described, so that the clause does not say it, and is put back afterwards.
    English condition = std::exchange(inner, {}); // around the noun
    describeNoun(predicate, outerWays);
    inner = std::move(condition);
    arguments = std::move(outer);
    adverbs = std::move(outerWays);
    // The lists now hold the outer words alone, and both counts take in all of them. What is read
    // for a further clause comes behind these marks and can be told from them.
    apart = arguments.size();
    apartAdverbs = adverbs.size();
    return true;
}

} // namespace translation::je
