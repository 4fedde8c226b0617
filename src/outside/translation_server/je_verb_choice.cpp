// Another English verb than the dictionary's, because of what it is said of.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/je_aspect.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

// AをBとする and Aは問題としない: what A is taken for
void Grammar::stateIdentity(Clause& clause) const
{
    // A reference, not a copy: the exchange at the end must empty the very role the noun came
    // from. An object goes before a topic.
    auto& [subject, object, topic] = clause.roles;
    std::optional<Nominal>& thing = object ? object : topic;
    // Rules often name nobody, so only the complement is left to speak of. The と part is taken
    // without a test here and further down, because sayWhatIsSet calls this only after has("と").
    if (!thing && !subject && isRules) { // 末日をもって退職とする
        clause.complement = whole(*clause.take("と"));
        clause.sayWith(u"be", "be");
        return;
    }
    const auto isLimit = [](const Nominal& part) {
        return part.particle == "と" && part.head && isOneOf(part.head->base, {"上限", "限度"});
    };
    // The word for the limit is dropped, since the verb now says it: 賠償額は、委託料を上限とする has 賠償額 as its
    // subject and keeps 委託料 as its object. The passive goes because "be limited to" is one
    // already.
    if (object && topic && !isActor(*topic) && clause.has(isLimit)) { // 賠償額は、委託料を上限とする
        (void)clause.take(isLimit);
        subject = std::exchange(topic, std::nullopt);
        clause.sayWith(u"be limited to", "be limited to");
        clause.shown.passive = false;
        return;
    }
    // With only an actor as topic, nothing is said to be taken for something else, so the clause
    // stays as it is.
    if (!thing || (!object && isActor(*thing)))
        return;
    const std::optional<Nominal> taken = clause.take("と");
    // An actor makes one thing another: the object stays, and the と part returns without its
    // particle, so that no preposition comes between them, as in "make B the agent".
    if (object && topic && isActor(*topic)) { // 甲は乙を代理人とする
        clause.sayWith(u"make", "make");
        clause.parts.push_back(*taken);
        clause.parts.back().particle.clear();
        return;
    }
    // Otherwise A is B: what stood before と becomes the complement and the thing itself the
    // subject. とされる needs no passive then, as "be" has none.
    clause.complement = whole(*taken);
    clause.verb = "be";
    clause.shown.passive = false;
    subject = std::exchange(thing, std::nullopt);
}

// 回線が大変混み合っています: "be very busy"
void Grammar::sayState(Clause& clause, Text state) const
{
    // The adverb has to go inside the phrase, "be very busy", and leave the ways, or it would be
    // said twice.
    const auto very =
        std::ranges::find_if(clause.ways, [](const English& way) { return way.pieces.text() == u"very"; });
    if (very != clause.ways.end()) {
        // The state must begin with "be ", because the adverb is put in right behind these three
        // letters.
        state.insert(std::u16string_view(u"be ").size(), u"very ");
        clause.ways.erase(very);
    }
    // The lemma is kept without the adverb: "be very busy" has the lemma "be busy", also where the
    // state came with its "very".
    std::string lemma = platform::toUtf8(state);
    if (const std::size_t degree = lemma.find("very "); degree != lemma.npos)
        lemma.erase(degree, std::string_view("very ").size());
    clause.sayWith(std::move(state), std::move(lemma));
}

// お返事をお待ちしております, ご支援に感謝いたします: what is spoken of is the reader's.
void Grammar::giveToReader(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    std::optional<Nominal>& object = clause.roles.object;
    // Three kinds of verb show that a thing is the reader's: thanks, humble receiving or asking,
    // and polite waiting. They are told apart because thanks are looser about the noun than the
    // other two.
    const bool isGratitude = isOneOf(predicate.base, {"感謝", "お礼", "御礼", "お礼申し上げる"});
    const bool isReceipt =
        isOneOf(predicate.base, {"いただく", "頂く", "頂戴", "賜る", "拝見", "拝読", "拝受", "祈る"}) ||
        (predicate.base == "お願い" && object && object->head && object->head->action) ||
        (predicate.ending.request && object && object->head && object->head->honored);
    // Plain 待つ stays "wait"; only an offering or humble form with something the reader does or
    // gives is looked forward to. A person is still waited for.
    const bool isAwaited = predicate.base == "待つ" && (predicate.ending.offers || predicate.ending.humble) &&
                           object && object->head && !isPerson(*object) &&
                           (object->head->action || object->head->yours ||
                            isOneOf(object->head->base, {"意見", "参加", "来店"}));
    if (isAwaited)
        clause.sayWith(u"look forward to", "look forward to");
    if (!isGratitude && !isAwaited && !isReceipt)
        return;
    // ご支援に感謝 has no object, so for thanks the に part stands in for it. The pointer leads into the
    // clause itself, so the changes below reach it.
    const auto thanked = std::ranges::find(clause.parts, "に", &Nominal::particle);
    Nominal* thing = object ? &*object : isGratitude && thanked != clause.parts.end() ? &*thanked : nullptr;
    // A noun that has its determiner, or is bare, takes no "your". One with words behind it takes
    // it only in thanks, as those words may already tell whose it is.
    const bool isReaders = thing && thing->head && thing->head->part == Part::Noun && !thing->determined &&
                           !thing->bare && (isGratitude || thing->behind.empty()) &&
                           (thing->head->action || thing->head->yours || isGratitude);
    if (!isReaders)
        return;
    thing->before = English(u"your").say(thing->before);
    // Also keeps a second pass through here from adding another "your".
    thing->determined = true;
}

namespace {

// What letters ask for, and who is asked: もう50箱お願いします
void sayWhatIsAsked(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // 折り返し has become the way "back", which "get back to" already holds, so it is erased along
    // with the change of verb.
    const auto back =
        std::ranges::find_if(clause.ways, [](const English& way) { return way.pieces.text() == u"back"; });
    if (predicate.base == "連絡" && back != clause.ways.end() && !object) { // 折り返しご連絡します
        clause.ways.erase(back);
        clause.sayWith(u"get back to", "contact");
    }
    if (predicate.base == "頑張る" && predicate.ending.together)
        clause.sayWith(u"do our best", "do our best");
    // With an object somebody damages the thing; without one the dictionary's verb stays.
    if (predicate.base == "破損" && object)
        clause.sayWith(u"damage", "damage"); // 商品を破損してしまいました
    if (predicate.base == "急ぐ" && predicate.ending.negative && topic && !isActor(*topic))
        clause.sayWith(u"be urgent", "be urgent"); // この件は急ぎません
    // The negation stays on the clause, so 経験は問いません comes out as a "require" that is denied. A
    // request not to ask is left alone.
    if (predicate.base == "問う" && predicate.ending.negative && !predicate.ending.request)
        clause.sayWith(u"require", "require"); // 経験は問いません
    // The polite plain form orders something, "would like"; the progressive form asks again and
    // again, "ask for". Requests, denials and the past keep their verb.
    if (predicate.base == "お願い" && object && !predicate.ending.past && predicate.ending.polite &&
        !predicate.ending.request && !predicate.ending.negative)
        clause.sayWith(predicate.ending.progressive ? u"ask for" : u"would like",
                       predicate.ending.progressive ? "ask for" : "would like"); // もう50箱お願いします
    // Has to follow the step above, as it looks for the "would like" set there. A person as
    // subject or topic is not the one who wishes but the one who is asked.
    if (clause.verb == "would like" && ((subject && isPerson(*subject)) || (topic && isPerson(*topic))))
        clause.sayWith(u"be asked for", "be asked for"); // 初めての方は、会員登録をお願いします
    // The object must be a thing to be told, such as a time of arrival; with a person as object it
    // would be that person who is contacted.
    const bool isTold = predicate.base == "連絡" && object && !isPerson(*object) && !isActor(*object) &&
                        (predicate.ending.request || predicate.ending.byOthers);
    if (isTold) // 到着時刻をご連絡ください
        clause.sayWith(u"let us know", "let us know");
    if (predicate.base == "見える" && predicate.ending.honors)
        clause.sayWith(u"arrive", "arrive"); // 森様がお見えになりました
}

// How a thing is: 端子が汚れている, 暖房が切れている
void sayCondition(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // 点灯 and 消灯 can mean that a lamp lights up or that somebody switches it; the object shows the
    // latter.
    if (isOneOf(predicate.base, {"点灯", "消灯"}) && object) // ハザードランプを点灯する
        clause.sayWith(predicate.base == "点灯" ? u"turn on" : u"turn off",
                       predicate.base == "点灯" ? "turn on" : "turn off");
    // A thing in the ている form is mostly in the state that the verb left behind, not in the middle
    // of doing it. Wording already chosen goes first, and the listed verbs are left to other
    // rules: 切れる, for one, must still be "turn off" when it gets to "be off" below.
    if (predicate.ending.progressive && !predicate.ending.continues && subject && !object &&
        !isActor(*subject) && !clause.wording &&
        !(predicate.base == "できる" && subject->head && // 長い列ができている
          isOneOf(subject->head->base, {"列", "行列", "渋滞", "人だかり", "水たまり", "傷", "穴", "しわ"})) &&
        !isOneOf(predicate.base, {"切れる", "残る", "余る", "使う", "使用", "絞る", "離れる", "空く",
                                  "異なる", "違う", "乾燥", "加熱", "沸騰", "撮影"}))
        if (const std::u16string_view state = resultOf(predicate.base); !state.empty()) { // 端子が汚れている
            clause.sayWith(u"be " + Text(state), "be");
            // The whole phrase is kept as the verb, since the step for 減る below compares it with
            // "be low".
            clause.verb = "be " + platform::toUtf8(Text(state));
        }
    if (predicate.base == "解決" && subject && !object && !predicate.ending.passive && !isActor(*subject))
        clause.sayWith(u"be resolved", "be resolved");            // エラーが解決しない
    // "Feel" already has the thing felt as its subject, so the passive would be one too many.
    if (predicate.base == "感じる" && predicate.ending.passive) { // ペダルが重く感じられる
        clause.sayWith(u"feel", "feel");
        clause.shown.passive = false;
    }
    // A battery or a tank that 減っている is low, but accidents or customers become fewer.
    const bool isFewer = predicate.base == "減る" && subject && subject->head && // 事故が減っている
                         !isOneOf(subject->head->base, {"空気", "空気圧", "水", "残量", "電池", "インク",
                                                        "水位", "冷却水", "オイル", "燃料", "洗剤", "用紙"});
    // Takes back the state given above: the wording is cleared and the plain verb put in its
    // place.
    if (isFewer && clause.verb == "be low") {
        clause.wording.reset();
        clause.verb = "decrease";
    }
    // These three need the verb the dictionary gave: a heater that has been turned off is now
    // "off", which tells the state and not the act.
    if (clause.verb == "turn off" && predicate.base == "切れる" && predicate.ending.progressive)
        clause.sayWith(u"be off", "be off"); // 暖房が切れている
    if (clause.verb == "turn on" && predicate.base == "入る" && predicate.ending.progressive)
        clause.sayWith(u"be on", "be on");
    if (clause.verb == "go out" && predicate.base == "消える" && predicate.ending.progressive)
        clause.sayWith(u"be out", "be out");
}

// 底についた水, 床に落ちているコード
void sayWhereThingIs(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // Power, lamps and fire also use つく, but they come on and do not stick. Without a subject, as
    // in 底についた水, the clause passes.
    if (predicate.base == "つく" && clause.has("に") && !clause.wording &&
        !isOneOf(subject && subject->head ? subject->head->base : "", {"電源", "ランプ", "照明", "火"}))
        clause.sayWith(u"stick to", "stick to"); // 底についた水
    // With に the place is named and "enter" can stay; without it only "inside" tells where the
    // thing is.
    if (predicate.base == "入る" && clause.verb == "enter" && predicate.ending.progressive && subject &&
        !isActor(*subject) && !clause.has("に"))
        clause.sayWith(u"be inside", "be inside"); // フィルターが入っていない
    if (isOneOf(predicate.base, {"間違う", "間違える"}) && predicate.ending.progressive && subject &&
        !object && !isActor(*subject))
        clause.sayWith(u"be wrong", "be wrong"); // 電池の向きが間違っている
    // Builds on the "stick to" above, so it must come after it: a lasting つく is a part that
    // belongs there, not dirt that clings.
    if (isOneOf(predicate.base, {"付く", "つく"}) && predicate.ending.progressive &&
        clause.verb == "stick to")
        clause.sayWith(u"be attached to", "be attached to");        // 底に付いている脚
    if (predicate.base == "巻き込む" && predicate.ending.passive) { // 機械に巻き込まれる
        clause.sayWith(u"be caught in", "be caught in");
        // "Be caught in" is passive by itself; left on, the flag would make a second one.
        clause.shown.passive = false;
    }
    if (predicate.base == "止まる" && predicate.ending.progressive && subject && !isActor(*subject))
        clause.sayWith(u"be stopped", "be stopped");
    // What has fallen and still lies there is simply at that place, so the place says enough: "the
    // cord on the floor". The place has to be named, or "be" would say nothing.
    if (predicate.base == "落ちる" && predicate.ending.progressive &&
        (clause.has("に") || clause.has("の下") || clause.has("の上") || clause.has("の中")))
        clause.sayWith(u"be", "be"); // 床に落ちているコード
}

// 追加や削除ができる
void sayWhatCanBeDone(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // できる with a noun of action as its subject means that the action can be done; a skill with a
    // topic, or an object, is left alone.
    const bool isActionDone = predicate.base == "できる" && subject && !topic && !object && subject->head &&
                              subject->head->action && !predicate.ending.past;
    // Nouns such as 振り込み may not be marked as actions, so their endings み and い count as well.
    // This is the past and denied case, and the one above is never past, so the two cannot meet.
    const bool isNotDone =
        predicate.base == "できる" && subject && !topic && !object && subject->head &&
        predicate.ending.past && predicate.ending.negative &&
        (subject->head->action || subject->head->base.ends_with("み") || subject->head->base.ends_with("い"));
    if (isNotDone) { // 振り込みができませんでした
        clause.sayWith(u"make", "make");
        // Potential and passive together give "could not be made".
        clause.shown.potential = clause.shown.passive = true;
    }
    if (isActionDone) { // 追加や削除ができる
        clause.sayWith(u"do", "do");
        // The same two flags give "can be done" here.
        clause.shown.potential = clause.shown.passive = true;
    }
}

// 灰色になっている, 脚が床に着く
void sayEndState(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    std::optional<Nominal>& subject = clause.roles.subject;
    // The result is at hand, so "be" replaces "become", which stays as the lemma. The ways are
    // looked at too because sayWhatBecomes, which runs earlier, may have moved the に part there.
    if (predicate.base == "なる" && clause.verb == "become" && predicate.ending.progressive &&
        (clause.has("に") || !clause.ways.empty()))
        clause.sayWith(u"be", "become"); // 灰色になっている
    if (predicate.base == "閉まる" && predicate.ending.progressive)
        clause.sayWith(u"be closed", "be closed");
    // People arrive somewhere; a leg of a chair that 着く meets the floor.
    if (predicate.base == "着く" && subject && !isActor(*subject) &&
        clause.has("に", {"床", "地面", "底", "壁", "水面", "下"}))
        clause.sayWith(u"touch", "touch"); // 脚が床に着く
}

// 使用は15分以内にする
void sayLimit(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    if (predicate.base == "求める" && predicate.ending.passive)
        clause.sayWith(u"request", "request");
    if (predicate.base == "存じる" && predicate.ending.progressive)
        clause.sayWith(u"know", "know");
    if (clause.verb == "look" && object)
        clause.sayWith(u"look at", "look at");
    // "Until" would be a deadline, but with する it is a bound. Renaming the particle to まで leaves
    // the amount in place behind "limit".
    if (const auto most = std::ranges::find(clause.parts, "までに", &Nominal::particle);
        predicate.base == "する" && most != clause.parts.end() && (object || topic)) {
        most->particle = "まで"; // 量は半分までにする
        clause.sayWith(u"limit", "limit");
    }
    // Looks at the English already chosen, as it is the word "within" that would clash with
    // "limit". The test for an empty core comes first because front() needs a piece.
    const auto within = std::ranges::find_if(clause.parts, [](const Nominal& part) {
        return !part.core.empty() && part.core.pieces.list.front().text == u"within";
    });
    if (predicate.base == "する" && within != clause.parts.end() && object) { // 使用は15分以内にする
        // "Within 15 minutes" becomes "to 15 minutes", so that the sentence reads "limit the use
        // to 15 minutes".
        within->core.pieces.list.front().text = u"to";
        clause.sayWith(u"limit", "limit");
    }
}

// 来るかどうか分からない, 店に問い合わせる
void sayWhatIsKnown(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    std::optional<Nominal>& object = clause.roles.object;
    // Wording from elsewhere that says "teach" is kept, but not in a request: asking for the way
    // or a number is asking to be told.
    const bool isTaught = clause.verb == "teach" && clause.wording && !predicate.ending.request;
    if (predicate.base == "教える" && !isTaught && (predicate.ending.request || predicate.ending.byOthers))
        clause.sayWith(u"tell", "tell"); // the way, which one does not teach
    // Covers "whether", "what", "where" and the like, all of which begin with "wh". The object
    // must be bare, that is, a clause and no noun with an article.
    const bool isQuestion = object && object->bare && object->core.pieces.text().starts_with(u"wh");
    if (isQuestion && isOneOf(predicate.base, {"分かる", "わかる"}))
        clause.sayWith(u"know", "know"); // 来るかどうか分からない
    if (isQuestion && isOneOf(predicate.base, {"問い合わせる", "問い合わせ", "contact"}))
        clause.sayWith(u"ask", "ask"); // 使えるかどうか、店に問い合わせる
    // "Make sure" wants a clause with "that"; before a plain noun such as 向き it has to be "check".
    if (clause.verb == "make sure" && object && !object->core.pieces.text().starts_with(u"that") &&
        !isQuestion)
        clause.sayWith(u"check", "check"); // 向きを確かめる
}

// 両手で持つ, 販売店にお持ちください
void sayWhatIsHeld(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // A place to go to, or the polite お持ちください, makes 持つ mean bringing.
    const bool isBrought =
        predicate.ending.please || clause.has("に") || clause.has("へ") || clause.has("まで");
    // In 先を持って、水を出してください the request stands on the later verb, so this one is an order without a
    // request of its own.
    if (predicate.base == "持つ" && clause.form == ClauseForm::Imperative && !predicate.ending.request &&
        !clause.wording)
        clause.sayWith(u"hold", "hold"); // 先を持って、水を出してください
    // Wording already chosen gives way to "bring", but not to "hold".
    if (predicate.base == "持つ" && predicate.ending.request &&
        (isBrought || !clause.wording)) // 両手で持ってください
        clause.sayWith(isBrought ? u"bring" : u"hold", isBrought ? "bring" : "hold");
    // With nothing else in the clause there is nowhere to move to, so a thing that does not 動く is
    // out of order. A place, a topic or any other part brings "move" back.
    if (predicate.base == "動く" && clause.verb == "move" && !subject && !topic && !object &&
        predicate.ending.negative && clause.parts.empty() && clause.form == ClauseForm::Finite &&
        !predicate.ending.should)
        clause.sayWith(u"work", "work");                  // スイッチを押しても動きません
    // Comes last so that hands win over everything above: お持ちください would otherwise be "bring" even
    // with 両手で.
    if (predicate.base == "持つ" && clause.has(isInHand)) // 必ず両手で持って操作する
        clause.sayWith(u"hold", "hold");
}

// 関係者しか入れません, of 入る and no 入れる
void sayWhoEnters(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // 入れる is "put in" but also the potential of 入る. With no role filled, a denial and a place to
    // go into, somebody cannot enter.
    const bool isBarred = predicate.base == "入れる" && !object && !subject && !topic &&
                          predicate.ending.negative && !predicate.ending.request &&
                          clause.has("に"); // 社員証がないと建物に入れない
    if (isBarred) {
        clause.sayWith(u"enter", "enter");
        // The dictionary form hides the "can", so it has to be put back here.
        clause.shown.potential = true;
    }
    // An actor who puts in nothing is the one who enters. A request or a passive still means
    // putting something in.
    if (predicate.base == "入れる" && !object && subject && isActor(*subject) && !predicate.ending.request &&
        !predicate.ending.passive && clause.has("に")) {
        clause.sayWith(u"enter", "enter"); // 関係者しか入れません, of 入る
        clause.shown.potential = true;
    }
}

// 新しいカタログができた
void sayWhatIsReady(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // Leaves out what one is able to do rather than what comes into being: 日本語ができる and ことができる are
    // abilities.
    const bool isMade = subject && subject->head && !subject->head->action &&
                        !subject->head->base.ends_with("語") && subject->head->base != "こと" &&
                        subject->particle == "が";
    // A verb that differs from the dictionary's has already been given a sense, such as a library
    // that was built, and is not changed again.
    const bool hasSense = clause.verb != lemmaOf(predicate); // 近くに図書館ができた
    if (predicate.base == "できる" && !hasSense && subject && !object && !topic &&
        (predicate.ending.past || isMade) && !isActor(*subject)) {
        clause.sayWith(u"be ready", "be ready"); // 新しいカタログができた
        // "Is ready" tells how things are now, so neither the past nor "can" of できた may stay.
        clause.shown.potential = clause.shown.past = false;
    }
}

} // namespace

// Another English verb than the dictionary's, because of what it is said of.
// エラーがあります: it is there, and has nothing; only people live somewhere.
static void keepExistence(Clause& clause)
{
    const std::optional<Nominal>& subject = clause.roles.subject;
    const bool isThere = isOneOf(clause.predicate.base, {"ある", "ない", "いる", "おる", "ござる"});
    // "Live" fits only a person and "have" only a clause with an object; 犬がいる or エラーがあります has
    // neither and becomes "be".
    const bool fits = clause.verb == "live" ? subject && isPerson(*subject) : clause.roles.object.has_value();
    if (isThere && isOneOf(clause.verb, {"have", "live"}) && !fits)
        clause.sayWith(u"be", "be");
}

// 修理に二万円かかった: a sum is no time that it takes
static void sayWhatItCosts(Clause& clause)
{
    // Goes by the English, where the currency stands behind the number with a space before it.
    const auto isSum = [](const English& amount) {
        const Text text = amount.pieces.text();
        return text.find(u" yen") != Text::npos || text.find(u" dollars") != Text::npos ||
               text.find(u" euros") != Text::npos;
    };
    const auto& object = clause.roles.object;
    // The sum may have ended up as object, as a part with a particle or as an adverb, so all three
    // places are searched.
    if (clause.predicate.base == "かかる" && !clause.wording &&
        ((object && isSum(object->core)) || std::ranges::any_of(clause.parts, isSum, &Nominal::core) ||
         std::ranges::any_of(clause.ways, isSum))) {
        clause.sayWith(u"cost", "cost");
        // A sentence that still has nothing to speak of gets "it", as in "it cost 20,000 yen".
        if (!clause.roles.subject && !clause.roles.topic)
            clause.supplied = u"it";
    }
}

// "put * to bed": the rest stands behind the object.
static void putVerbAround(Clause& clause)
{
    constexpr std::string_view gap = " * ";
    const std::size_t end = clause.verb.find(gap);
    if (end == std::string::npos)
        return;
    // "put * to bed" has its gap at 3, so the rest from 6 on, "to bed", becomes the first way,
    // before the others already there, and "put" is left as the verb.
    clause.ways.insert(clause.ways.begin(), English(platform::fromUtf8(clause.verb.substr(end + gap.size())),
                                                    clause.predicate.number));
    const std::string verb = clause.verb.substr(0, end);
    clause.sayWith(platform::fromUtf8(verb), verb);
}

// Runs the rules one after another on the same clause. Many of them read the verb, the wording or
// the roles that earlier ones left, and a later rule may replace an earlier choice, so their order
// is part of the grammar: moving one can change sentences that it does not seem to touch.
void Grammar::chooseVerb(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    // The preparation is over but its result lasts, so "is ready" is right and "was ready" would
    // say that it no longer is. In a joined or denied sentence the past is kept.
    const bool isReady = predicate.base == "be ready" && clause.form == ClauseForm::Finite &&
                         predicate.ending.past && predicate.ending.joint.empty() &&
                         !predicate.ending.negative; // 夕食の用意ができました: it still is
    if (isReady)
        clause.shown.past = false;
    // Comes first because the rules below ask for subject and object as English has them.
    changeRoles(clause);
    // A meaning given by the user is not replaced by the rules; only the sense of being there is
    // put right, as the roles decide it.
    if (isUsersMeaning(predicate)) {
        keepExistence(clause);
        return;
    }
    wordBesideNoun(clause);
    giveToReader(clause);
    sayWhatLettersTell(clause);
    sayWhatIsAsked(clause);
    sayStateOrDate(clause);
    sayWhatBecomes(clause);
    sayCondition(clause);
    sayWhereThingIs(clause);
    sayWhatCanBeDone(clause);
    chooseReportVerb(clause);
    sayEndState(clause);
    sayWhatIsSupported(clause);
    sayLimit(clause);
    sayWhatIsSet(clause);
    sayWhatItCosts(clause);
    sayWhatIsKnown(clause);
    sayWhatIsHeld(clause);
    sayWhoEnters(clause);
    sayWhatIsHeard(clause);
    sayWhatIsReady(clause);
    // Has to be last: it splits the verb that was finally chosen.
    putVerbAround(clause);
}

// What letters tell: 高橋と申します, 希望する社員が増えています
void Grammar::sayWhatLettersTell(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // The name after と becomes the complement; if there is none, 申す keeps its verb.
    if (predicate.base == "申す" && !object)
        if (std::optional<Nominal> name = clause.take("と")) { // 高橋と申します
            clause.complement = whole(*name);
            clause.verb = "be";
        }
    // Either the subject or, failing that, the topic is what the plan is about. A person plans,
    // but a meeting is expected to be thirty minutes long.
    const std::optional<Nominal>& planned = subject ? subject : topic;
    if (predicate.base == "予定" && object && planned && !isActor(*planned))
        clause.sayWith(u"be expected to be", "be expected to be"); // 面談は三十分ほどを予定しております
    if (predicate.base == "ある" && predicate.ending.negative && subject && subject->head &&
        subject->head->base == "こと" && subject->determined)
        clause.sayWith(u"happen", "happen"); // このようなことがないよう
    // Japanese does not mark the number, yet only a group can grow or shrink: 社員が増えています speaks of
    // employees. Nouns with a determiner are left alone, and so are amounts such as 人口, which are
    // not among the kinds listed.
    if (subject && subject->particle == "が" && subject->head && !subject->determined && !subject->bare &&
        !subject->plural &&
        (subject->head->person || subject->head->action || isOf(*subject->head, "Building") ||
         isOf(*subject->head, "Shop") || isOf(*subject->head, "Vehicle") || subject->head->base == "空き家" ||
         subject->head->base.ends_with("事故")) &&
        isOneOf(predicate.base, {"増える", "減る", "増加", "減少", "double", "triple"}))
        makePlural(*subject); // 希望する社員が増えています
    // A topic is made plural only if a clause describes it, as in この町を訪れる人, and only for people.
    if (topic && !subject && topic->head && topic->head->person && !topic->behind.empty() && !topic->plural &&
        !topic->determined && isOneOf(predicate.base, {"増える", "減る", "増加", "減少", "double", "triple"}))
        makePlural(*topic); // この町を訪れる人は増えている
    if (predicate.base == "話す" && clause.form == ClauseForm::Relative && !object && predicate.ending.offers)
        clause.sayWith(u"mention", "mention"); // お話しした件
}

// 出荷は来週になります, 回線が混み合っています
void Grammar::sayStateOrDate(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    const auto isDay = [](const Nominal& part) { return part.particle == "に" && part.time; };
    // A date after に would read as something the shipment turns into. Without its particle it
    // follows "be" directly: "will be next week".
    if (predicate.base == "なる" && subject && !isActor(*subject) &&
        clause.has(isDay)) { // 出荷は来週になります
        std::optional<Nominal> date = clause.take(isDay);
        clause.sayWith(u"be", "be");
        date->particle.clear();
        clause.parts.push_back(std::move(*date));
    }
    // An event is held and not done, whichever role it fills: 面接を行う, 面接が行われる.
    const std::optional<Nominal>& event = object ? object : subject ? subject : topic;
    if (isOneOf(predicate.base, {"行う", "実施"}) && event && event->head && isEvent(event->head->base))
        clause.sayWith(u"hold", "hold"); // 面接を行う
    // The form of ようにしている looks progressive but tells of an effort, a plan or a wish, so those
    // endings are ruled out.
    const bool isState =
        (predicate.ending.progressive && !predicate.ending.intends && !predicate.ending.planned &&
         !predicate.ending.desire && !predicate.ending.tries) || // 早く起きるようにしている
        predicate.ending.ongoing;
    const bool isNamed = clause.wording && clause.verb.starts_with("be "); // 意見が割れている: "be divided"
    // A person who is late is not "delayed" as a train is, so that one state is refused for
    // people.
    if (const std::u16string_view state = stateNamed(predicate.base);
        isState && !isNamed && !state.empty() && !object &&
        !(state == u"be delayed" && subject && isPerson(*subject)))
        sayState(clause, Text(state));
}

// 無料になる, 点灯したままにする
void Grammar::sayWhatBecomes(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // Polite なります about a は topic announces a fact and no change: 納期は約3週間となります is "is about 3
    // weeks".
    const bool isStatement = predicate.base == "なる" && clause.verb == "become" && predicate.ending.polite &&
                             !predicate.ending.past && !predicate.ending.progressive && subject &&
                             subject->particle == "は" && !isActor(*subject);
    if (isStatement)
        if (std::optional<Nominal> value = clause.take("と")) { // 納期は約3週間となります
            clause.sayWith(u"be", "be");
            value->particle.clear();
            value->isRepeated = true;
            clause.parts.push_back(std::move(*value));
        }
    // 無料に is a quality, so it becomes "free" right behind the verb instead of a noun with a
    // preposition. The noun must stand alone, as words before or behind it would be lost. The
    // English is made before the part is erased.
    if (clause.verb == "become")
        if (const auto state = std::ranges::find(clause.parts, "に", &Nominal::particle);
            state != clause.parts.end() && !qualityOf(*state).empty() && state->before.empty() &&
            state->behind.empty()) {
            clause.ways.insert(clause.ways.begin(),
                               English(qualityOf(*state), state->head->number)); // 無料になる
            clause.parts.erase(state);
        }
    // まま keeps a state, so なる is "stay"; する is "leave" if there is something to leave and "stay"
    // otherwise. This is asked before changesNext, so keeping wins over changing.
    if (predicate.base == "なる" && leavesNext)
        clause.sayWith(u"stay", "stay"); // 点灯したままになる
    else if (predicate.base == "する" && leavesNext)
        clause.sayWith(object || topic ? u"leave" : u"stay", object || topic ? "leave" : "stay");
    else if (predicate.base == "する" && changesNext)
        clause.sayWith(u"make", "make"); // 表示を大きくする
}

// Android 10以降に対応しています, 対応していないカード
void Grammar::sayWhatIsSupported(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    const auto isVersion = [](const Nominal& part) { return isOneOf(part.particle, {"以降", "以上"}); };
    // "Android 10以降" becomes the object "Android 10 or later". The sign for time is taken off, so
    // that it is treated as a thing and not as a date.
    if (predicate.base == "対応" && !object && (subject || topic) && clause.has(isVersion)) {
        clause.sayWith(u"support", "support"); // Android 10以降に対応しています
        object = clause.take(isVersion);
        object->behind.say(u"or later", object->particleWord);
        object->particle = "を";
        object->time = false;
        clause.shown.progressive = false;
    }
    // Nothing says where it is put, so it is not put anywhere but left as it is.
    if (predicate.base == "置く" && predicate.ending.beforehand && !clause.has("に") && !clause.has("の上"))
        clause.sayWith(u"leave", "leave"); // 動かさずに置いておく
    const auto isFeature = [](const Nominal& part) {
        return part.particle == "に" && part.head && part.head->part == Part::Noun && !isPerson(part) &&
               !part.time;
    };
    // A browser supports a feature, while a person, a group or "we" deals with a matter; so the
    // doer has to be a thing.
    const std::optional<Nominal>& device = subject ? subject : topic;
    if (predicate.base == "対応" && predicate.ending.progressive && clause.form == ClauseForm::Finite &&
        device && !object && device->head && device->head->part == Part::Noun && !device->head->group &&
        !isPerson(*device) && !device->head->pronoun && device->core.pieces.text() != u"we" &&
        !device->time && clause.has(isFeature)) { // お使いのブラウザーは、この機能に対応していません
        clause.sayWith(u"support", "support");
        object = clause.take(isFeature);
        object->particle = "を";
        clause.shown.progressive = false;
    }
    const bool isSupported =
        predicate.base == "対応" && (predicate.ending.progressive || predicate.ending.past) &&
        clause.form == ClauseForm::Relative && !subject && !topic && !object && !isDescribedDoer();
    // With に the thing described does the supporting, "models that support Bluetooth". Without it
    // the card is what is not supported, so an empty object makes the clause passive.
    if (isSupported) { // 対応していないカード, Bluetoothに対応した機種
        clause.sayWith(u"support", "support");
        object = clause.take("に");
        clause.shown.passive = !object;
        clause.shown.past = clause.shown.progressive = false;
    }
}

// 昼ごはんをサンドイッチにした, 会場をホテルにした: nothing turned into another thing
static bool isChosenFreely(const JapaneseWord& noun)
{
    return isOf(noun, "Meal") || noun.base.ends_with("場所") || noun.base.ends_with("プレゼント") ||
           isOneOf(noun.base, {"会場", "行き先", "目的地", "お土産", "賞品", "飲み物", "昼ご飯", "昼ごはん",
                               "晩ご飯", "晩ごはん", "朝ご飯", "朝ごはん", "おやつ", "デザート"});
}

// 部屋を事務所にする, 娘を医者にする: "turn it into" a thing, "make her" somebody
static bool sayWhatItIsMadeInto(Clause& clause)
{
    // Times, counts, adjectives, adverbs and actions with に tell when, how much or how, so only a
    // plain noun may be what something turns into.
    const auto part = std::ranges::find_if(clause.parts, [](const Nominal& part) {
        return part.particle == "に" && part.head && part.head->part == Part::Noun && !part.time &&
               !part.head->counter && !part.adjective && !part.head->adverbial && !part.head->action &&
               !isOneOf(part.head->base, {"満タン", "満杯", "いっぱい"});
    });
    if (part == clause.parts.end())
        return false;
    // A name or a pronoun is no role that somebody could be given.
    const bool isSomebody = part->head->person && !part->head->name && !part->head->pronoun;
    const bool isThing = std::ranges::any_of(
        std::initializer_list<std::string_view>{"Room", "Building", "Shop", "Facility", "Clothes", "Hat",
                                                "Food", "Drink", "Container", "Furniture", "Belongings",
                                                "Bag"},
        [&](std::string_view kind) { return isOf(*part->head, kind); });
    if (!isSomebody && !isThing)
        return false;
    // Read without a test: sayWhatIsSet comes here only when there is an object.
    std::optional<Nominal>& object = clause.roles.object;
    // Swaps the two nouns: 会場をホテルにした has 会場 as object, but in English the hotel is chosen "for the
    // venue". The part is moved out before it is erased, since it would be gone afterwards.
    if (isThing && object->head && isChosenFreely(*object->head)) {
        Nominal choice = std::move(*part);
        clause.parts.erase(part);
        choice.particle = "を";
        std::swap(*object, choice);
        choice.particle = "に";
        choice.preposition = u"for";
        clause.parts.push_back(std::move(choice));
        clause.sayWith(u"choose", "choose");
        return true;
    }
    // "Make her a doctor" has no preposition, "turn it into an office" has one.
    part->preposition = isSomebody ? u"" : u"into";
    part->isNew = part->behind.empty() && !part->determined;
    if (isSomebody)
        clause.sayWith(u"make", "set");
    else
        clause.sayWith(u"turn", "set");
    // Tells the caller that a verb was said, so that "set" does not replace it.
    return true;
}

// 高さを五センチにする, この設定にする
void Grammar::sayWhatIsSet(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // もの means nothing by itself here; what counts is the clause that describes it.
    const auto isSuch = [](const Nominal& part) {
        return part.particle == "に" && part.head && isOneOf(part.head->base, {"もの", "物"}) &&
               !part.behind.empty();
    };
    // That clause moves over to the object, which must have none yet, so that パスワードは、推測されにくいものにする
    // is "choose a password that is hard to guess".
    if (predicate.base == "する" && !clause.wording && object && object->behind.empty() &&
        clause.has(isSuch)) {
        object->behind = clause.take(isSuch)->behind; // パスワードは、推測されにくいものにする
        clause.sayWith(u"choose", "choose");
        object->particle = "を";
    }
    const bool isBecoming = !clause.wording &&
                            !(predicate.base == "減る" && subject->head && // 客の数が減っている: no battery
                              (subject->head->person || subject->head->base.ends_with("数") ||
                               subject->head->base.ends_with("客") ||
                               isOneOf(subject->head->base, {"人口", "売上", "需要", "収入", "機会", "利益",
                                                             "件数", "仕事", "体重"}))) &&
                            predicate.base == "する" && object && predicate.part == Part::Verb &&
                            predicate.surface != u"decide"; // 母に、本を贈ることにしました
    // There is nothing that could be set, so the wording brings its own object, "it".
    const bool isChosen = !clause.wording && predicate.base == "する" && predicate.part == Part::Verb &&
                          !object && !subject && !topic &&
                          clause.has("に", {"設定", "モード", "状態", "位置"});
    if (isChosen)
        clause.sayWith(u"set it", "set");         // この設定にする
    // Only food, drink and clothes count as things one picks for oneself.
    const auto isPick = [](const Nominal& part) { // but 来週にする, 一つにする, 気にする
        return part.particle == "に" && !part.time && part.head && part.head->part == Part::Noun &&
               !part.head->counter && !part.head->adverbial && !part.adjective &&
               (isOf(*part.head, "Food") || isOf(*part.head, "Drink") || isOf(*part.head, "Clothes"));
    };
    // The topic may be a time, 今日は, or the one who eats; any other topic would be the thing that
    // is changed.
    const bool isPicked = !clause.wording && predicate.base == "する" && predicate.part == Part::Verb &&
                          !object && !predicate.ending.passive && clause.form != ClauseForm::Relative &&
                          clause.has(isPick) && (!topic || topic->time || isActor(*topic)) &&
                          (!subject || isActor(*subject));
    if (isPicked) { // 今日は麺にしよう
        object = clause.take(isPick);
        object->particle = "を";
        clause.sayWith(u"have", "have");
    }
    // として names a use, so it goes before the question of what the object becomes.
    if (isBecoming && clause.has("として"))
        clause.sayWith(u"use", "use");
    else if (isBecoming && !object->asks && clause.has([](const Nominal& part) {
                 return part.particle == "に" && !part.time; // but 日曜日に何をしますか
             }) &&
             !sayWhatItIsMadeInto(clause))
        clause.sayWith(u"set", "set"); // 高さを五センチにする
    if (predicate.base == "する" && predicate.part == Part::Verb && clause.has("と"))
        stateIdentity(clause);
}

// ご予定と伺いました, 担当者に確認する
void Grammar::sayWhatIsHeard(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    const bool isRumour = object && object->bare && object->core.pieces.text().starts_with(u"that ");
    // 伺う is both visiting and hearing; what was said, or a subject to hear about, shows the
    // latter.
    if (predicate.base == "伺う" &&
        (isRumour || clause.has("と") || clause.has("について"))) // ご予定と伺いました
        clause.sayWith(u"hear", "hear");
    if (predicate.base == "確認" && !object && !topic && clause.hasPersonFor("に"))
        clause.sayWith(u"check with", "check with"); // 担当者に確認する
    // Gives "be very ..." to a state whose "very" still stands apart among the ways.
    if (clause.verb.starts_with("be ") && !predicate.ending.passive && !clause.shown.passive &&
        std::ranges::any_of(clause.ways, [](const English& way) { return way.pieces.text() == u"very"; }))
        sayState(clause, platform::fromUtf8(clause.verb)); // 大変勉強になりました
    // A clause that begins with "whether" or another question word is asked about, not listened
    // to. A question to the reader is left out, as what is asked there is the hearing itself.
    const bool isQuestion = object && object->bare && !object->asks && !predicate.ending.passive &&
                            (object->core.pieces.text().starts_with(u"whether ") ||
                             object->core.pieces.text().starts_with(u"wh")); // 来られるか聞いた
    // An office can be asked like a person. Besides groups, names ending in 部 or 課 and the usual
    // desks count.
    const bool isAtOffice = clause.has([](const Nominal& part) {             // 総務に聞く
        const std::string_view who = part.head ? std::string_view(part.head->base) : std::string_view();
        return part.particle == "に" &&
               ((part.head && part.head->group) || who.ends_with("部") || who.ends_with("課") ||
                isOneOf(who,
                        {"受付", "窓口", "総務", "経理", "人事", "事務局", "事務所", "案内所", "フロント"}));
    });
    if (predicate.base == "聞く" && (clause.hasPersonFor("に") || isAtOffice || isQuestion))
        clause.sayWith(u"ask", "ask");
}

namespace {

// 移行には時間がかかる, 5分以上たたないと
void findSubject(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // What fails or takes time stands with に, and English makes it the subject. If there is no
    // such part, the subject stays empty.
    if (isOneOf(predicate.base, {"失敗", "成功", "be limited", "be affected", "take time",
                                 "take a little time", "get scratched", "cost money"}) &&
        !subject && !topic)
        subject = clause.take("に"); // 移行には時間がかかる
    // It is the deadline that has passed, so the object moves over and leaves its own place empty.
    if (predicate.base == "過ぎる" && object && object->head && !subject && !topic &&
        clause.form == ClauseForm::Finite &&
        (object->head->base.ends_with("期限") || object->head->base.ends_with("期日"))) // 期限を過ぎています
        subject = std::exchange(object, std::nullopt);
    // A picture that かかっている on a wall hangs there, so the wall must not become the subject of
    // "take".
    const bool hangs =
        clause.form == ClauseForm::Relative && predicate.ending.progressive; // 壁にかかっている絵
    if (predicate.base == "かかる" && clause.verb == "take" && !subject && !topic && !object && !hangs)
        subject = clause.take([](const Nominal& part) { // 審査には二週間かかる
            return part.particle == "に" && !part.time;
        });
    if (predicate.base == "記入" && !object && clause.form != ClauseForm::Relative)
        object = clause.take("に"); // 用紙に記入する
    // One wipes the desk and not on the desk, so the place becomes the object.
    if (isOneOf(predicate.base, {"片付ける", "かたづける", "拭く", "ふく", "整理", "掃除"}) && !object)
        object = clause.take("の上"); // 机の上を片付ける
    const auto isSpanOfTime = [](const Nominal& part) {
        return isOneOf(part.particle, {"", "が", "は"}) && part.head && part.head->counter && part.plural;
    };
    // The span passes and is therefore the subject, though 5分以上たたないと may give it no particle. It
    // must be counted and plural.
    if (isOneOf(predicate.base, {"たつ", "経つ", "経過"}) && !subject && !object &&
        clause.has(isSpanOfTime)) {
        subject = clause.take(isSpanOfTime); // 5分以上たたないと
        subject->particle = "が";
        subject->isRepeated = false;
    }
}

// お湯が設定した量になると, 予約した時刻になると
void sayWhatIsReached(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    const auto isMoment = [](const Nominal& part) {
        return part.particle == "に" && part.head &&
               isOneOf(part.head->base, {"時刻", "時間", "日時", "日", "冬", "夏", "春", "秋", "夜", "朝"});
    };
    // A set amount or temperature is a mark that is reached; with ている it is a state and stays so.
    const bool isReached = predicate.base == "なる" && subject && !isActor(*subject) &&
                           !predicate.ending.progressive &&
                           clause.has("に", {"量", "温度", "水位", "圧力", "速度", "濃度", "湿度"});
    if (isReached) // お湯が設定した量になると
        clause.sayWith(u"reach", "reach");
    // Without a subject nothing turns into the hour; the hour itself comes.
    if (predicate.base == "なる" && !subject && !topic && clause.has(isMoment)) { // 予約した時刻になると
        subject = clause.take(isMoment);
        subject->particle = "が";
        clause.sayWith(u"come", "come");
    }
}

} // namespace

// 古いファイルも開けます, 送信に失敗する: what Japanese marks otherwise is what English speaks of.
void Grammar::changeRoles(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // Has to go before findSubject, since it may turn the object into the subject, and findSubject
    // mostly fills only roles that are still empty.
    sayWhatOpens(clause);
    findSubject(clause);
    const bool isContained = predicate.base == "含む" && predicate.ending.passive &&
                             predicate.ending.progressive && clause.form == ClauseForm::Finite && subject &&
                             subject->particle == "が" && !object && clause.has("に");
    if (isContained) { // 名前に記号が含まれています: "the name contains a sign"
        // The container after に becomes the subject and the old subject the object: of
        // 名前に記号が含まれています, 名前 contains 記号. The test for に above makes sure that there is a subject
        // afterwards.
        object = std::exchange(subject, clause.take("に"));
        subject->particle = "が";
        clause.sayWith(u"contain", "contain");
        clause.shown.passive = clause.shown.progressive = false;
    }
    const auto isLabel = [](const Nominal& part) {
        return part.particle == "と" && part.bare && part.core.pieces.text().starts_with(u"\"");
    };
    // A quoted text after と is what the display shows, so it can be the subject of the passive.
    if (predicate.base == "表示" && predicate.ending.passive && !subject && !topic && clause.has(isLabel)) {
        subject = clause.take(isLabel); // 「エラー」と表示される
        subject->particle = "が";
    }
    // For these English verbs the box that gets a tick, marked with に, is the thing selected or
    // cleared.
    if (isOneOf(predicate.base, {"select", "clear", "touch"}) && !object)
        object = clause.take("に"); // 「同意する」にチェックを入れる
    // Comes after the others because it also asks whether the subject is still missing.
    sayWhatIsReached(clause);
}

// ファイルが開けませんでした
void Grammar::sayWhatOpens(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // A thing cannot open anything, so ファイルが開けません is the potential of 開く: the file "cannot be
    // opened".
    if (predicate.base == "開ける" && subject && !object && !isActor(*subject))
        clause.shown.potential = clause.shown.passive = true; // ファイルが開けませんでした
    // No role is filled, but the clause joined before it had a subject, and that one cannot be
    // opened.
    if (predicate.base == "開ける" && !subject && !object && !topic && predicate.ending.negative &&
        !predicate.ending.request && predicate.ending.polite && !joinedSubject.empty())
        clause.shown.potential = clause.shown.passive = true; // 壊れていて開けません
    // も and は hide whether a noun is subject or object. In a finite clause without another subject
    // it becomes the subject, so that 古いファイルも開けます says that old files can be opened.
    if (predicate.base == "開ける" && !subject && object && isOneOf(object->particle, {"も", "は"}) &&
        clause.form == ClauseForm::Finite) {
        clause.shown.potential = clause.shown.passive = true;
        subject = std::exchange(object, std::nullopt);
    }
}

} // namespace translation::je
