// Subject, object and topic of a clause, which Japanese particles do not tell apart.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/je_aspect.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// 来年も続ける, ご入会から一年間は
void setTimeAside(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    // These three names are references into clause.roles, so std::exchange(topic, std::nullopt)
    // both hands the topic over and empties the role in the clause. Each step below therefore sees
    // what the step before it left, and an emptied topic makes the later tests false.
    auto& [subject, object, topic] = clause.roles;
    // With a noun or adjective as predicate, a leftover は topic would read as the thing described,
    // yet 館内は禁煙です does not say that the building is a ban on smoking. A verb keeps its topic here.
    const bool isPlace = topic && !subject && predicate.part != Part::Verb && topic->head && !topic->time &&
                         lemmaOf(*topic->head).starts_with("in the ");
    if (isPlace) // 館内は禁煙です
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
    const bool isTime = topic && (topic->time || topic->core.pieces.text().starts_with(u"after "));
    // Just も with a verb is set aside. A time marked by は stays in topic, which is why many later
    // tests ask for !topic->time.
    if (isTime && topic->particle == "も" && predicate.part == Part::Verb) { // 来年も続ける
        topic->particle = "は";
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
    }
    // A length of time counts as an adverb only once a subject or an object has been found, so
    // giveRoles must take を and が before it calls this.
    const bool isForSpan =
        topic && topic->head && topic->head->counter && (subject || object) &&
        isOneOf(topic->head->base, {"年間", "日間", "時間", "か月", "か月間", "週間", "分間"});
    if (isForSpan) { // ご入会から一年間は
        // With the particle cleared, the part is found by neither に nor も later. findObjectOrGiver
        // does look for parts without a particle, but just for 何か and for sums of money, so a span
        // such as 一年間 is not mistaken for an object.
        topic->particle.clear();
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
    }
}

// 加盟店, 各部署, 協力会社
bool isMemberFirm(std::string_view noun)
{
    // Compared with the end of the noun, so compounds match as well: 加盟店 by 店, 協力会社 by 会社, 各部署 by
    // 部署. The one-character endings reach far, and a new one should be checked against ordinary
    // nouns that happen to end in it.
    static constexpr std::string_view endings[] = {"店",   "部署", "部門", "会社", "校", "園",     "施設",
                                                   "団体", "業者", "企業", "支社", "課", "チーム", "各社"};
    return std::ranges::any_of(endings, [&](std::string_view ending) { return noun.ends_with(ending); });
}

// 水が飲みたい, 友達に貸してもらう
void findObjectOrGiver(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    // With たい on a verb that needs an object, が can mark the thing wanted. An actor stays subject,
    // and so does the が of a wish that others act (othersDo), since there it marks the one who is
    // to act.
    if (subject && !topic && !object && ending.desire && !ending.othersDo && predicate.needsObject &&
        !isActor(*subject))
        object = std::exchange(subject, std::nullopt); // "水が飲みたい"
    if (!object && predicate.needsObject)
        object = clause.take([](const Nominal& part) { // "何か食べたい"
            return part.particle.empty() && part.head && part.head->base == "何か";
        });
    // A bare sum is the object only if nothing else claims the verb: in スーパーで千円使った no part has を
    // or が, so 千円 is what was spent. With an object already found it may just be the price.
    if (!object && !subject && predicate.needsObject && !ending.passive)
        object = clause.take([](const Nominal& part) { // スーパーで千円使った
            return part.particle.empty() && part.head && isOneOf(part.head->base, {"円", "ドル", "ユーロ"});
        });
    // giveRoles takes も as topic only where no は was found, so beside a は topic the も part is
    // still in clause.parts. In 当店では小切手も受け付ける the shop stays topic and the checks become the
    // object.
    if (topic && !subject && !object && isActor(*topic) && predicate.needsObject && topic->particle == "は")
        object = clause.take("も"); // 当店では小切手も受け付ける
    const auto isOther = [](const std::optional<Nominal>& who) {
        return who && isActor(*who) && !who->time &&
               !isOneOf(platform::toUtf8(who->core.pieces.text()), {"I", "we", "you"});
    };
    // Leaving here keeps the に person among the parts. For 母は弟に…片付けてもらった the topic 母 is another
    // actor, so 弟 stays the one who was asked; going on would make him the subject and drop 母.
    if (ending.gets &&
        (isOther(subject) || isOther(topic))) // 母は弟に部屋を片付けてもらった: she had him do it
        return;
    const bool isMet =
        isOneOf(predicate.base, {"会う", "相談", "謝る"}); // 先生に会っていただく: somebody else meets him
    // What に marks does the work, so it becomes the subject and the verb can be said from the
    // giver's side. Just the first に part is looked at: it must be an actor, or a に with は on a
    // noun that isMemberFirm accepts, such as 加盟店には.
    if (ending.fromOthers && !isMet) // "友達に貸してもらう": it is the friend who lends
        if (const auto giver = std::ranges::find(clause.parts, "に", &Nominal::particle);
            giver != clause.parts.end() &&
            (isActor(*giver) || // 加盟店には、研修を受けていただきます
             (giver->isTopic && giver->head && isMemberFirm(giver->head->base)))) {
            // Move first, then erase: after the erase the iterator no longer refers to this part.
            // The topic is dropped because the giver now fills the place of the one who acts.
            subject = std::move(*giver);
            clause.parts.erase(giver);
            topic.reset();
        }
}

} // namespace

// Subject, object and topic, which は and が do not tell apart.
void Grammar::giveRoles(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // In a relative clause whose noun is itself the doer, 自分 merely points back at that noun. Left
    // in, it would be taken as subject or topic below and the doer would be named twice.
    if (clause.form == ClauseForm::Relative && isDescribedDoer())
        std::erase_if(clause.parts, [](const Nominal& part) { // 自分も体を動かしたい方
            return part.head && part.head->base == "自分" && part.behind.empty() &&
                   isOneOf(part.particle, {"は", "が", "も"});
        });
    // を is taken before が and は, because the steps that follow decide what those two mean by
    // whether there is an object.
    object = clause.take("を");
    // The first を has already been taken, so has("を") here asks for a second one. In
    // 出席できるかどうか、返事をください the object is the "whether" clause and 返事 is the second, which is thrown
    // away because "tell" already says it.
    const bool isAnswer = object && object->core.pieces.text().starts_with(u"whether") && clause.has("を") &&
                          isOneOf(predicate.base, {"くださる", "下さる"});
    if (isAnswer) { // 出席できるかどうか、返事をください
        (void)clause.take("を");
        clause.sayWith(u"tell", "tell");
    }
    // A passive is left out because readPolitePassive words 言われた itself, as "be" with "told" for
    // complement.
    const bool isTold = object && object->core.pieces.text().starts_with(u"that ") &&
                        predicate.base == "言う" && !predicate.ending.passive && clause.has(isToPerson);
    if (isTold) // 彼に疲れたと言った: "told him that", as "said that … to him" would be part of what was said
        clause.sayWith(u"tell", "tell");
    const bool isStated = object && object->core.pieces.text().starts_with(u"that ") &&
                          predicate.base == "話す" && !predicate.ending.passive;
    if (isStated) // 事故に遭ったと話した
        clause.sayWith(clause.has(isToPerson) ? u"tell" : u"say", clause.has(isToPerson) ? "tell" : "say");
    // を after a verb of motion marks the way taken and not something acted on. Actions, counted
    // amounts and questions are kept as objects, so 二キロを歩く still has its distance.
    const bool isWay =
        object && object->head && !object->asks &&
        isOneOf(predicate.base, {"散歩", "歩く", "走る", "行く", "進む", "ジョギング", "ドライブ"}) &&
        !isActor(*object) && !object->head->action && !object->head->counter; // 二キロを歩く
    if (isWay) { // 公園を散歩する, この道を行く
        // この道 ends in 道 and becomes に沿って, along the road; 公園 matches none of these and becomes で,
        // in the park. Either way the part leaves the object role, which stays empty for the steps
        // below.
        const bool isRoad = object->head->base.ends_with("道") || object->head->base.ends_with("通り") ||
                            isOneOf(object->head->base, {"道路", "川沿い", "廊下", "海岸", "線路"});
        object->particle = isRoad ? "に沿って" : "で";
        clause.parts.push_back(*std::exchange(object, std::nullopt));
    }
    // が and は are still among the parts here, so has() can tell whether the clause names a subject
    // of its own. If it does not, 送料を一律500円とする is said as "the postage is 500 yen", and the early
    // return skips all the later steps.
    if (predicate.part != Part::Verb && object && !clause.has("が") && !clause.has("は")) {
        subject = std::exchange(object, std::nullopt); // 送料を一律500円とする
        subject->particle = "が";
        return;
    }
    subject = clause.take("が");
    topic = clause.take("は");
    const bool isDoneByAnother = // その本は弟も持っている
        topic && !subject && !object && !topic->time && !isActor(*topic) && !predicate.ending.passive &&
        (predicate.needsObject || isOneOf(predicate.base, {"気に入る", "like", "知る", "know"})) &&
        clause.has([](const Nominal& part) { return part.particle == "も" && isPerson(part); });
    if (isDoneByAnother) {
        // The argument is evaluated first: take("も") fetches the person, std::exchange puts him in
        // topic and returns the old topic for object. その本は弟も持っている ends with 弟 as topic and その本 as
        // object.
        object = std::exchange(topic, clause.take("も"));
        clause.shown.also = !predicate.ending.negative;
    }
    if (!topic) {
        topic = clause.take("も");
        // Most pronouns with も do not mean "also": 何も is "nothing" or "anything". Only the
        // personal ones listed, and これ and それ, keep that sense.
        const bool isSpokenOf = // 私も行く, but 何も
            topic && topic->head &&
            (!topic->head->pronoun || isOneOf(topic->head->base, {"私", "俺", "僕", "彼", "彼女", "あなた",
                                                                  "君", "お前", "これ", "それ"}));
        // Tested after isSpokenOf, which already proves that topic and its head exist. The old
        // value is kept with ||, and a negative, a question word, a time or どちら does not add
        // "also".
        clause.shown.also = clause.shown.also ||
                            (isSpokenOf && topic->head->part == Part::Noun && !predicate.ending.negative &&
                             !topic->head->asks && !topic->time && topic->head->base != "どちら");
    }
    // Must come after を, が and は have been taken and before giveTopic, which would otherwise treat
    // a place or a span of time as the thing the clause is about.
    setTimeAside(clause);
    // For these two verbs the one addressed may be marked by に対して. Rewriting it as に lets the
    // later steps that look for に find this part too.
    if (isOneOf(clause.verb, {"notify", "inform"}))
        for (Nominal& part : clause.parts)
            if (isOneOf(part.particle, {"に対して", "に対し"})) // 乙に対して、書面で通知する
                part.particle = "に";
    giveTopic(clause);
    // Beside a verb of being able, a person with には is the one who can or cannot: 父にはうまく押せません is
    // about what father can do. A が still waiting among the parts blocks this reading.
    if (!subject && predicate.ending.potential && predicate.part == Part::Verb && !clause.has("が"))
        subject = clause.take([](const Nominal& part) { // 父にはうまく押せません
            return part.particle == "に" && part.isTopic && isPerson(part);
        });
    // When the firm itself speaks and nobody is named, the items in 次の各号に該当する場合 become the
    // subject, so the clause has one of its own and need not borrow the speaker.
    if (predicate.base == "該当" && !subject && !topic && isOneOf(platform::toUtf8(speaker), {"we", "I"}))
        subject = clause.take("に"); // 当社は、次の各号に該当する場合
    // The order of these calls matters: each step acts only on roles that are still empty or
    // filled in a certain way, so a role filled early closes the later readings. readPolitePassive
    // comes first because it may turn a に person into the agent, or take him out of the parts.
    readPolitePassive(clause);
    findObjectOrGiver(clause);
    giveMatter(clause);
    sayOwnMatter(clause);
    giveObjectOfFeeling(clause);
    giveHolder(clause);
    // 自分も repeats the topic: in 妻は子どもを寝かせてから、自分も寝てしまった it is the wife again. The part goes and
    // "also" is kept as a flag. A 自分 with words behind it is left alone.
    if (topic && isActor(*topic)) // 妻は子どもを寝かせてから、自分も寝てしまった
        if (const auto self = std::ranges::find_if(clause.parts,
                                                   [](const Nominal& part) {
                                                       return part.particle == "も" && part.head &&
                                                              part.head->base == "自分" &&
                                                              part.behind.empty();
                                                   });
            self != clause.parts.end()) {
            clause.parts.erase(self);
            clause.shown.also = true;
        }
    for (std::optional<Nominal>* who : {&subject, &topic}) // 自分も寝てしまった, 彼は自分が正しいと思う
        if (*who && (*who)->head && (*who)->head->base == "自分" && !isUsersMeaning(*(*who)->head) &&
            (*who)->behind.empty() &&
            ((*who)->core.pieces.text() == u"oneself" ||
             (!speaker.empty() && (*who)->core.pieces.text() == u"yourself"))) {
            // A known speaker wins. Without one, the last subject is used if it is a personal
            // pronoun other than "it", and otherwise "I". So with no speaker, "he" before gives
            // "he" and "it" before gives "I"; with speaker "you" it is "you" in both cases.
            const Text last =
                isPersonalPronoun(lastSubject) && lastSubject != u"it" ? lastSubject : Text(u"I");
            (*who)->become(English(speaker.empty() ? last : speaker, (*who)->head->number));
        }
    // Tried after the other readings have left both roles empty. In みんなに分かるように話す the に person is
    // the one who understands, not somebody spoken to.
    if (!subject && !topic && isOneOf(predicate.base, {"分かる", "わかる"}) &&
        clause.form == ClauseForm::Finite)
        subject = clause.take(isToPerson); // みんなに分かるように話す
    nameNobody(clause);
}

// What について marks: 予算については、財務部が検討する
void Grammar::giveMatter(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    // A plain, non-past sentence that names nobody reads as a rule, so the matter becomes the
    // subject of a passive: "matters not provided for are decided". A complement, a joined clause
    // or a polite ending stops this. は is not required after について here, unlike in isMatter below.
    if (!subject && !topic && !object && predicate.needsObject && !ending.polite && !ending.past &&
        ending.joint.empty() && clause.form == ClauseForm::Finite && clause.has("について") &&
        clause.complement.empty() && // but 評価方法について改善を求められている
        clause.verb != "be governed by" && (!isOwnAction(predicate) || isSinoAction(predicate))) {
        subject = clause.take("について"); // 定めのない事項については、…決定する
        clause.shown.passive = true;
    }
    // These English verbs take the matter directly, with no "about": one discusses a plan. This
    // runs before the isTold test, so that "explain" and "guarantee", which stand in that list
    // too, have had their chance at an object.
    if (!object && isOneOf(clause.verb, {"explain", "describe", "discuss", "consider", "guarantee"}))
        object = clause.take("について");
    const auto isMatter = [](const Nominal& part) { return part.isTopic && part.particle == "について"; };
    // With these verbs the matter must keep its own preposition, as in "notify somebody about it".
    // Made an object, it would read as the one who is notified.
    const bool isTold =
        isOneOf(clause.verb, {"consult",   "notify",     "inform", "tell",    "ask",       "answer", "report",
                              "negotiate", "agree",      "think",  "contact", "hear",      "know",   "write",
                              "speak",     "understand", "reply",  "explain", "bear",      "claim",  "have",
                              "be liable", "request",    "give",   "provide", "guarantee", "submit"});
    // Somebody must be known to act, either by a subject or by a polite or requesting ending. In
    // 予算については、財務部が検討する the department is subject, so the budget can safely be the object of an
    // active verb.
    if (!object && (subject || ending.polite || ending.request) && predicate.needsObject && !isTold &&
        !ending.passive)
        object =
            clause.take(isMatter); // 予算については、財務部が検討する; 請求書につきましては、郵送いたします
    if (!subject && !topic && !object && clause.form == ClauseForm::Finite && speaker.empty() &&
        (clause.verb == "be governed by" || clause.verb == "be" || isDoneByThings(predicate)))
        subject = clause.take(isMatter); // 定めのない事項については、法令の定めるところによる
}

// いくつか質問がございます
void Grammar::sayOwnMatter(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    // The guests are the ones welcomed and the firm does the welcoming, so は marks the object,
    // unless the topic is "we".
    if (predicate.base == "歓迎" && topic && !subject && !object &&
        !isOneOf(platform::toUtf8(topic->core.pieces.text()), {"we"}))
        object = std::exchange(topic, std::nullopt); // お子様連れのお客様も歓迎します
    // A polite present statement that one of these nouns exists means that the speaker has it.
    // Whatever else is in the clause must be a person addressed; with no other parts all_of is
    // true, so いくつか質問がございます passes.
    const bool isMine =
        predicate.base == "ある" && subject && subject->particle == "が" && !topic && !object &&
        ending.polite && !ending.question && !ending.past && std::ranges::all_of(clause.parts, isToPerson) &&
        subject->head &&
        isOneOf(subject->head->base, {"質問", "お願い", "相談", "報告", "提案", "要望", "依頼"});
    if (isMine) { // いくつか質問がございます
        clause.sayWith(u"have", "have");
        object = std::exchange(subject, std::nullopt);
        for (Nominal& person : clause.parts)
            person.particle = "のために"; // お客様にお願いがございます
        // In the main clause the question is the speaker's own, but where the clause is joined on
        // or stands before a noun, as in ご質問があれば, it is the listener's and is shown with respect.
        clause.shown.honors =
            !ending.joint.empty() || (peek() && peek()->part == Part::Noun); // ご質問があれば
    }
}

// What は marks: whose quality it is, what something is done to, or who does it.
void Grammar::giveTopic(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    // Goes first because it may use up the topic, by joining it to the subject or object or by
    // setting it aside. The tests below then work with what is left.
    giveTopicToThing(clause);
    // In rules, は before を names what the rule is about, not who acts: 敷金は、残額を返還する does not let
    // the deposit return anything. Public bodies such as 市 or 国 do act, and verbs like "have" or
    // "include" describe the topic itself, so both are left out.
    const bool isHandled =
        isRules && topic && topic->head &&
        !isOneOf(topic->head->base, {"市", "県", "国", "町", "村", "区", "都", "州", "政府"}) && !subject &&
        object && !topic->time && topic->head && !isActing(*topic->head) && !isActor(*topic) &&
        predicate.needsObject && clause.form == ClauseForm::Finite && !ending.passive &&
        ending.joint.empty() && !ending.must && !ending.need && predicate.base != "する" &&
        clause.verb != "be" &&
        !isOneOf(clause.verb, {"have", "contain", "include", "show", "affect", "exceed", "mean"});
    if (isHandled) { // 敷金は、残額を返還する
        // The remainder becomes the subject of a passive, "the remainder is returned", while 敷金
        // stays in topic. Returning here keeps doToTopic from giving it another role.
        subject = std::exchange(object, std::nullopt);
        clause.shown.passive = true;
        return;
    }
    // もの alone means just "things". With words before or behind it, it stands for the topic, as
    // 付属のもの does for the charger.
    const bool isNamedAgain = topic && !subject && object && object->head && !topic->time &&
                              !isActor(*topic) && isOneOf(object->head->base, {"もの", "物"}) &&
                              !(object->before.empty() && object->behind.empty());
    if (isNamedAgain) { // 充電器は、付属のものを使う: "use the supplied charger"
        // The topic's noun replaces もの while the words before the object stay, so "supplied" now
        // describes "charger". The words behind the topic are added after those the object already
        // has.
        object->core = topic->core;
        object->head = topic->head;
        object->plural = topic->plural;
        object->bare = false;
        object->behind.say(topic->behind);
        topic.reset();
    }
    // In rules, a person as the topic of a verb of choosing is the one chosen. Without this
    // 議長は、理事の互選により定める would make the chairman do the deciding.
    const bool isElected =
        isRules && topic && !subject && !object && topic->head && topic->head->person &&
        isOneOf(predicate.base, {"定める", "選任", "選出", "任命", "解任", "選定", "選ぶ", "決める"}) &&
        clause.form == ClauseForm::Finite && !ending.passive;
    if (isElected) { // 議長は、理事の互選により定める
        subject = std::exchange(topic, std::nullopt);
        clause.shown.passive = true;
        return;
    }
    const bool isOrder = ending.request || ending.imperative || clause.form == ClauseForm::Imperative;
    // Done before the object test below, since the day in 在宅勤務の日も、連絡してください says when to call and
    // not whom.
    if (topic && topic->time && isOrder) { // 在宅勤務の日も、連絡してください
        topic->particle = "は";
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
    }
    // An actor as topic of a request is the one asked to do it and stays topic; a thing such as
    // この薬は is what the request is about and becomes the object.
    const bool isAddressed = topic && isActor(*topic); // ご希望の方は、お申し込みください
    if (topic && !subject && !object && isOrder && !isAddressed && !topic->time) // "この薬は…飲んでください"
        object = std::exchange(topic, std::nullopt);
    if (topic && !subject && !object && (ending.together || ending.invites) && !isActor(*topic) &&
        !topic->time && predicate.needsObject) // ほかの店も見てみよう, 過ごし方も見直してみませんか
        object = std::exchange(topic, std::nullopt);
    // Comes last, as it decides between passive and active for a topic that nothing above has
    // claimed.
    doToTopic(clause);
}

// 色は黒を選んだ, 支払いはカードを使った: people do so, and neither a color nor a payment
static bool isChosenFor(const Nominal& topic, const JapaneseWord& verb)
{
    // Kinds of things that are spoken of as acting themselves: a shop may choose or buy, so its は
    // may mark the doer and not a purpose.
    static constexpr std::string_view makers[] = {"Building", "Shop",        "Facility", "School",
                                                  "Machine",  "Animal",      "Region",   "Vehicle",
                                                  "Software", "Organization"};
    // Answered before the head is looked at, so for these two verbs neither a missing head nor a
    // negative changes the result.
    if (isOneOf(verb.base, {"予約", "いただく"}))
        return true;
    if (!topic.head || verb.ending.passive || verb.ending.negative || isAnimal(topic.head->base) ||
        std::ranges::any_of(makers, [&](std::string_view kind) { return isOf(*topic.head, kind); }))
        return false;
    // 使う needs more care than 選ぶ, because a thing as its topic is often what has the use. Just
    // actions and words such as 支払い pass: 支払いはカードを使った is "for the payment".
    if (isOneOf(verb.base, {"使う", "使用", "利用"}))
        return topic.head->action || isOneOf(topic.head->base, {"支払い", "連絡", "移動"});
    if (isOneOf(verb.base, {"食べる", "飲む", "焼く"}))
        return isOf(*topic.head, "Meal") || isOf(*topic.head, "Food") || isOf(*topic.head, "Drink");
    return isOneOf(verb.base, {"選ぶ", "選択", "注文", "頼む", "購入", "買う", "借りる"});
}

// 象は鼻が長い, 賃料は、翌月分を支払う: the topic is whose the thing is
void Grammar::giveTopicToThing(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    // An adjective tells a state, and so does a progressive of a verb with a known result, if its
    // subject is part of the body: 腰が曲がっている is "is bent", not "is bending".
    const bool isState = predicate.part == Part::Adjective || // 祖母は腰が曲がっている
                         (ending.progressive && !resultOf(predicate.base).empty() && subject &&
                          subject->head && isOf(*subject->head, "Body"));
    // Words of liking, skill and need are left out because their が marks an object, which
    // giveObjectOfFeeling sorts out later. With 多い and 少ない the が noun is an amount found in the
    // place, so この地域は雨が少ない does not become "the rain of this area".
    if (topic && subject && !object && isState && !topic->time && topic->head && !topic->head->pronoun &&
        !topic->head->name &&
        !(isOneOf(predicate.base, {"多い", "少ない"}) && !isActor(*topic) && subject->head &&
          !isTrait(*subject->head)) && // この地域は雨が少ない
        !isOneOf(predicate.base,
                 {"好き", "嫌い", "欲しい", "ほしい", "上手", "下手", "得意", "苦手", "必要"})) {
        subject->behind.say(u"of").say(whole(*topic)); // 象は鼻が長い: its trunk is long
        topic.reset();
    }
    const bool isOnesOwn =
        topic && subject && !object && predicate.part == Part::Adjective && topic->head &&
        isOneOf(platform::toUtf8(topic->core.pieces.text()), {"I", "you", "he", "she", "we", "they"}) &&
        !isActor(*subject) && !subject->determined && !isUsersMeaning(*topic->head) &&
        !isOneOf(predicate.base,
                 {"好き", "嫌い", "欲しい", "ほしい", "上手", "下手", "得意", "苦手", "必要"});
    if (isOnesOwn) { // 彼は声が大きい
        // A pronoun cannot follow "of" as a noun does, so it goes in front as a possessive, before
        // the words already there: "he" and "voice" give "his voice". Marking the noun as
        // determined records that this place is filled.
        subject->before =
            English(possessiveOf(topic->core.pieces.text()), topic->head->number).say(subject->before);
        subject->determined = true;
        topic.reset();
    }
    if (topic && !subject && object && !object->asks && !topic->time && !isActor(*topic) &&
        clause.form == ClauseForm::Finite && isChosenFor(*topic, predicate) &&
        !ending.request) { // 昼食は、和食の店を予約しました; 色は黒を選びました
        // The topic is what the choice is for, so 昼食は、和食の店を予約しました becomes "for lunch". With a
        // passive ending the thing chosen is then moved to subject, since nobody is named who
        // chose it.
        topic->particle = "のために";
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
        if (ending.passive) // 店を予約してあります
            subject = std::exchange(object, std::nullopt);
    }
    const bool isStopped = isOneOf(predicate.base, {"中止", "廃止", "支給"}); // 部品は製造を中止しました
    if (topic && !subject && object && !topic->time && !isActor(*topic) &&
        (isStopped || isOneOf(predicate.base, {"支払う", "払う", "納める"}) ||
         (ending.offers && ending.negative))) { // 賃料は、翌月分を支払う
        object->behind.say(u"of").say(whole(*topic));
        topic.reset();
        // 部品は製造を中止しました is polite, but 中止 is in isStopped, so "production of the parts" becomes a
        // passive subject. 賃料は、翌月分を支払う gets there by being plain; with 支払います it stays the object
        // and somebody is understood to pay.
        if (clause.form == ClauseForm::Finite && (isStopped || !ending.polite)) { // a rule names nobody
            subject = std::exchange(object, std::nullopt);
            clause.shown.passive = true;
        }
    }
}

// 報告書は提出しました, 本規則は四月から施行する: something is done to the topic
void Grammar::doToTopic(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    const bool isSeen = topic && !subject && !object && ending.ever && predicate.base == "見る" &&
                        isActor(*topic) && topic->determined; // あの人は、どこかで見たことがある
    const bool isMissed = // 会議は欠席します, but 工場は休みです
        topic && !subject && !object && topic->head && !isActor(*topic) && !topic->time && !ending.passive &&
        !ending.causative &&
        (isEvent(topic->head->base) || topic->head->action ||
         isOneOf(topic->head->base, {"学校", "仕事", "授業", "練習", "塾", "部活", "講義", "会社", "レッスン",
                                     "ゼミ", "バイト"})) &&
        isOneOf(predicate.base, {"休む", "欠席", "失礼", "早退", "辞退"});
    // An employer favors or invites these people, so the topic is the object. The many excluded
    // endings, and names and pronouns, leave room for a topic who does the inviting himself.
    const bool isServed = topic && !subject && !object && isActor(*topic) && !ending.passive &&
                          !ending.past && !ending.negative && !ending.question && !ending.request &&
                          !ending.desire && !ending.honors && !topic->head->pronoun && !topic->head->name &&
                          isOneOf(predicate.base, {"優遇", "表彰", "招待", "歓迎", "優先", "募集"});
    const bool isLeftThere = topic && !subject && !object && predicate.base == "預ける" && isActor(*topic) &&
                             clause.has("に");           // 娘は保育園に預けています
    // These come before the general rules below, which pass over actors: without this step
    // 経験のある方は優遇します would leave the applicant doing the favoring.
    if (isSeen || isLeftThere || isMissed || isServed) { // 経験のある方は優遇します
        object = std::exchange(topic, std::nullopt);
        return;
    }
    // These verbs can be said of the thing that changes as well as of the one who changes it.
    // 利益率は7%に改善しました means that the rate improved, so it must become neither a passive nor an
    // object.
    const bool changes =
        topic && !isActor(*topic) && // 利益率は7%に改善しました
        isOneOf(predicate.base, {"改善", "拡大", "縮小", "回復", "再開", "悪化", "急落",   "急騰",
                                 "急増", "急減", "低下", "上昇", "下落", "好転", "普及",   "定着",
                                 "低迷", "停滞", "加速", "減速", "半減", "倍増", "深刻化", "完成"});
    const bool isAtWork = // 彼の働きは回復に貢献した
        clause.has("に") &&
        isOneOf(predicate.base, {"貢献", "寄与", "影響", "作用", "役立つ", "関係", "協力"});
    // True if somebody acts on something and no ending has already settled how to say it. Endings
    // of duty, ability or permission keep the topic where it is. The ever ending is refused here
    // too and has its own test just below.
    const bool isActive = (predicate.needsObject || clause.verb == "treasure") && !changes && !isAtWork &&
                          !isOneOf(predicate.base, {"好き", "嫌い"}) && clause.verb != "be" && !ending.ever &&
                          clause.verb != "affect" && !ending.shall && !ending.passive && !ending.potential &&
                          !ending.need && !ending.must && !ending.should && !ending.may;
    if (topic && !subject && !object && (ending.ever || ending.intends) && predicate.needsObject &&
        !ending.passive && !isActor(*topic) && !topic->time) { // こんなケーキは食べたことがない
        object = std::exchange(topic, std::nullopt);
        return;
    }
    if (topic && !subject && !object && isActive && !isActor(*topic) &&
        !topic->core.pieces.text().starts_with(u"both ") && // 両国は、協定に署名した
        clause.form != ClauseForm::Relative) {
        const bool isReport = ending.past && !ending.polite && // 調査は、全国で実施した
                              (isSinoAction(predicate) || !isOwnAction(predicate));
        // A plain ending with nobody named reads as a rule or a written report. A clause joined by
        // て counts only if the last predicate is plain as well and no request follows, because
        // politeness is shown at the end of a Japanese sentence.
        const bool isRule = clause.form == ClauseForm::Finite && !ending.polite && !ending.desire &&
                            !ending.causative && // 後輩の指導も経験させたい
                            (!ending.past || isReport) &&
                            (ending.joint.empty() || // 本契約は日本語で作成し、…とする
                             (ending.joint == "て" && lastPredicate() && !lastPredicate()->ending.polite &&
                              (!lastPredicate()->ending.past || isReport) && !requestFollows()));
        // A polite present form tells what a thing is for or how it is handled: このブラシは掃除に使います.
        // Intentions, offers, and acts done beforehand such as 予約しておきます are the speaker's own, so
        // they stay active.
        const bool isStatement = clause.form == ClauseForm::Finite && ending.polite && !ending.past &&
                                 !ending.offers && !ending.byOthers && !ending.question && !ending.desire &&
                                 ending.joint.empty() && !ending.honors && !ending.together &&
                                 !ending.volitional && !isInstruction() && !isOwnAction(predicate) &&
                                 !requestFollows() && !ending.beforehand; // 会議室は予約しておきます
        const bool isAnnounced = // 明日の講座は中止とさせていただきます
            clause.form == ClauseForm::Finite && ending.offers && ending.joint.empty() &&
            isOneOf(predicate.base,
                    {"中止", "延期", "変更",     "廃止", "停止",     "公開",   "実施", "再開", "開始",
                     "発売", "発表", "締め切る", "締切", "取りやめ", "値上げ", "改定", "掲示", "掲載",
                     "閉鎖", "開催", "運休",     "廃棄", "処分",     "撤去",   "配布", "募集"});
        if (isStatement && predicate.base == "開ける")
            clause.shown.potential = true; // 古いファイルも開けます, of 開く
        // 本規則は四月から施行する is plain, so isRule holds and the topic is kept for a passive. 報告書は提出しました
        // is polite and past, so all three tests fail and the report becomes the object of an
        // active verb.
        if (isRule || isStatement || isAnnounced) // 本規則は四月から施行する, このブラシは掃除に使います
            clause.shown.passive = true;
        else // "報告書は提出しました": nobody is named who did
            object = std::exchange(topic, std::nullopt);
    }
}

// 注文をキャンセルされる場合: politeness, no loss
void Grammar::readPolitePassive(Clause& clause) const
{
    // With these verbs から marks the one who does it. It is rewritten as に first, because the later
    // tests look for the agent under に.
    if (clause.predicate.ending.passive &&
        isOneOf(clause.predicate.base,
                {"叱る",   "怒る", "褒める", "ほめる", "任せる", "頼む", "注意", "誘う",
                 "嫌う",   "好く", "愛する", "尊敬",   "信頼",   "期待", "感謝", "批判",
                 "責める", "指示", "命じる", "紹介",   "指摘",   "反対"}))
        for (Nominal& part : clause.parts)
            if (part.particle == "から" && isPerson(part)) // 上司から叱られた
                part.particle = "に";
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    // The roles are bound as const here, so changes go through clause.roles; these names still
    // show the change at once, as they refer to the same values.
    const auto& [subject, object, topic] = clause.roles;
    const std::optional<Nominal>& given = clause.roles.subject ? clause.roles.subject : clause.roles.topic;
    // Where a thing changes hands, the に person receives it and is not the agent. へ keeps
    // 自転車は持ち主に返却された from becoming "by its owner". With neither subject nor topic, a last subject
    // "it" stands for the thing.
    const bool isGiven =
        clause.predicate.ending.passive && !clause.roles.object &&
        (given ? !isActor(*given) && !given->time : lastSubject == u"it") &&
        isOneOf(clause.predicate.base,
                {"返却",     "返す", "返還", "届ける",   "贈る",       "配る", "支払う",   "提供",
                 "引き渡す", "譲る", "処方", "振り込む", "割り当てる", "授与", "貸し出す", "与える",
                 "配布",     "寄付", "送付", "発送",     "送る",       "支給", "貸与",     "手渡す"});
    for (Nominal& part : clause.parts)
        if (isGiven && isToPerson(part)) // 自転車は持ち主に返却された
            part.particle = "へ";
    const bool isThought = object && object->bare && object->core.pieces.text().starts_with(u"that ");
    const bool isFromSomebody = // 保険会社からは、書類が足りないと言われた
        clause.has("から") && isOneOf(predicate.base, {"言う", "伝える", "教える", "知らせる"});
    if (isThought && ending.passive && !subject && !topic && !isFromSomebody &&
        clause.form == ClauseForm::Finite) {
        // The "that" clause is copied to the front of the parts as a fact without a particle, and
        // only then is the object emptied. No subject is set, which leaves room for "it was judged
        // that".
        clause.parts.insert(clause.parts.begin(), *object); // 無効と判断された: "it was judged that"
        clause.parts.front().isFact = true;
        clause.parts.front().particle.clear();
        clause.roles.object.reset();
        return;
    }
    const std::optional<Nominal>& hearer = subject ? subject : topic;
    const bool isQuoted = object && object->bare && object->core.pieces.text().starts_with(u'"');
    // The order of the rows counts: isTold compares positions. The first five are the "told"
    // verbs, and those after the third may be used for a quotation even if no hearer is named. A
    // new row belongs at the end unless those two numbers change with it.
    static constexpr std::pair<std::string_view, std::u16string_view> told[] = {
        {"言う", u"told"},      {"伝える", u"told"},    {"教える", u"told"},    {"知らせる", u"told"},
        {"知らす", u"told"},    {"誘う", u"invited"},   {"頼む", u"asked"},     {"聞く", u"asked"},
        {"尋ねる", u"asked"},   {"褒める", u"praised"}, {"叱る", u"scolded"},   {"怒る", u"scolded"},
        {"勧める", u"advised"}, {"注意", u"warned"},    {"脅す", u"threatened"}};
    const auto how = std::ranges::find(told, predicate.base, [](const auto& row) { return row.first; });
    const bool isSupposed = // 「還付金がある」と言われても
        isQuoted && isOneOf(ending.joint, {"ても", "たら", "ば", "と"});
    // With a hearer, a "that" clause fits just the first five rows, while a quotation fits them
    // all. Without one, 言う needs a named source or a supposing ending such as 言われても. The check
    // against the end also guards how->second below.
    const bool isTold = (isThought || isQuoted) && ending.passive && how != std::end(told) &&
                        (hearer ? isPerson(*hearer) && (isQuoted || how - std::begin(told) < 5)
                                : isFromSomebody || isSupposed || (isQuoted && how - std::begin(told) > 2));
    if (isTold) { // 弟は先生に、才能があると言われた
        // The participle is put in the complement, so the passive flag must go off or the verb
        // would be made passive twice. 弟は先生に、才能があると言われた gives "be", "told", "by" the teacher, and
        // the object stays as what was said.
        clause.sayWith(u"be", "be");
        clause.shown.passive = clause.shown.potential = false;
        clause.complement = English(Text(how->second), predicate.number);
        for (Nominal& part : clause.parts)
            if (part.particle == "から" && !part.time)
                part.particle = "に";
        // isFromSomebody was worked out before から was rewritten as に, so it still tells which case
        // this is: a source such as 保険会社 need not be a person and is taken by its particle alone.
        if (const std::optional<Nominal> teller =
                isFromSomebody ? clause.take("に") : clause.take(isToPerson))
            clause.complement.say(u"by", teller->particleWord).say(asObject(*teller));
        return;
    }
    static constexpr std::pair<std::string_view, std::u16string_view> ordered[] = {
        {"命じる", u"ordered"}, {"言い渡す", u"sentenced to"}, {"求める", u"asked for"},
        {"断る", u"refused"},   {"拒否", u"refused"},          {"禁じる", u"forbidden"},
        {"許す", u"allowed"},   {"勧める", u"recommended"},    {"許可", u"granted"},
        {"認める", u"granted"}, {"約束", u"promised"}};
    const auto order = std::ranges::find(ordered, predicate.base, [](const auto& row) { return row.first; });
    // A person marked by に would be the one who gave the order, so the clause is then left to the
    // steps below. The object must name an action: one is ordered to leave, 退場.
    const bool isOrdered = // 監督は退場を命じられた
        ending.passive && object && hearer && isPerson(*hearer) && !object->bare && object->head &&
        object->head->action && order != std::end(ordered) && !clause.hasPersonFor("に");
    if (isOrdered) {
        clause.sayWith(u"be", "be");
        clause.shown.passive = clause.shown.progressive = clause.shown.potential = false;
        // The object is read into the complement before its role is emptied. Left in both places
        // it would be said twice.
        clause.complement = English(Text(order->second), predicate.number).say(whole(*object));
        clause.roles.object.reset();
        return;
    }
    const bool isNews = isOneOf(predicate.base, {"知らせる", "知らす", "聞かす", "聞かせる"});
    // Without a hearer, just the verbs in isNews are sure enough to mean that somebody was
    // informed; 伝える or 通知 needs the person or body named.
    const bool isInformed = // 作業員は変更を知らされていなかった
        ending.passive && object && (hearer ? isPerson(*hearer) || isActor(*hearer) : isNews) && !isThought &&
        isOneOf(predicate.base, {"知らせる", "知らす", "伝える", "告げる", "通知", "聞かす", "聞かせる"});
    if (isInformed) {
        clause.sayWith(u"be", "be");
        clause.shown.passive = clause.shown.progressive = false;
        clause.complement = English(u"informed of", predicate.number).say(whole(*object));
        clause.roles.object.reset();
        return;
    }
    // Reached by 求める as well when isOrdered has failed, for instance because no hearer is named.
    // 署名を求められた gives "asked for" and 理由を尋ねられたら gives "asked", with the asker put last after "by".
    const bool isAsked = ending.passive && object && !object->bare && !isPerson(*object) &&
                         isOneOf(predicate.base, {"求める", "尋ねる", "たずねる"});
    if (isAsked) { // 理由を尋ねられたら, 署名を求められた
        const std::optional<Nominal> asker = clause.take(isToPerson);
        clause.sayWith(u"be", "be");
        clause.shown.passive = clause.shown.progressive = clause.shown.potential = clause.shown.orCan = false;
        clause.complement = English(predicate.base == "求める" ? u"asked for" : u"asked", predicate.number)
                                .say(whole(*object));
        if (asker)
            clause.complement.say(u"by", asker->particleWord).say(asObject(*asker));
        clause.roles.object.reset();
        return;
    }
    // Verbs that take no object have no ordinary passive in English. The passive says that
    // somebody is troubled by what another did, so the に person becomes the subject of an active
    // verb and the topic, the one troubled, is dropped.
    const bool isSuffered = ending.passive && !object && !subject &&
                            (!predicate.needsObject || predicate.base == "辞める") &&
                            clause.form == ClauseForm::Finite && clause.hasPersonFor("に") &&
                            isOneOf(predicate.base, {"complain", "lie", "泣く", "死ぬ", "帰る", "来る",
                                                     "休む", "逃げる", "寝る", "逃げ出す", "騒ぐ", "起きる",
                                                     "座る", "立つ", "出て行く", "出ていく", "辞める"});
    if (isSuffered) { // 隣の人に文句を言われた: it is he who complained
        clause.roles.subject = clause.take(isToPerson);
        clause.roles.topic.reset();
        clause.shown.passive = clause.shown.potential = false;
        return;
    }
    const bool isQuestion = object && object->bare && object->core.pieces.text().starts_with(u"wh");
    // True for a finite clause that tells of something done to the speaker. A question, a rule, a
    // following noun or request, or a polite と or たら speaks to a customer instead, and the last
    // branch may then read the passive as respect.
    const bool isLoss = // 毎日同じ質問をされる: nobody is spoken to whom one could honour
        !ending.orCan && !ending.question && !ending.starts && !isRules &&
        clause.form == ClauseForm::Finite &&
        !(ending.polite && isOneOf(ending.joint, {"と", "たら"})) && // 注文されますと
        !(peek() && peek()->part == Part::Noun) && !requestFollows();
    const bool isOnesOwn =
        ending.passive && !object && (!subject || isPerson(*subject)) && !topic &&
        isOneOf(predicate.base,
                {"来る", "行く", "帰る", "到着", "宿泊", "来場",     "来館",          "見学", "退会",
                 "入居", "退去", "昇進", "就任", "退職", "入社",     "転勤",          "異動", "帰国",
                 "出席", "欠席", "参加", "来社", "来店", "get lost", "suffer damage", "結婚", "卒業",
                 "退院", "入院", "応募", "受験", "出場", "乗車",     "降車",          "入場", "通勤",
                 "通学", "転居", "帰宅", "外出", "入会", "入店"});
    // Has to stand before the next branch, which would take the same clause as polite. 来られない with
    // a subject and outside rules is read as "cannot come".
    if (isOnesOwn && ending.negative && predicate.base == "来る" && (subject || topic) && !isRules) {
        clause.shown.passive = false; // 彼は病気なので来られない
        clause.shown.potential = true;
    } else if (isOnesOwn ||
               (ending.passive && speaker == u"you" && !object && !subject && !clause.hasPersonFor("に"))) {
        clause.shown.passive = false; // 欠席される方は
        clause.shown.honors = true;
    } else if (isQuestion && ending.passive &&
               isOneOf(predicate.base, {"聞く", "尋ねる", "たずねる", "確認"})) { // 保存するかどうか聞かれる
        const std::optional<Nominal> asker = clause.take(isToPerson);
        // With an asker the participle goes into the complement so that "by her" can follow it;
        // without one "be asked" is the whole verb and the question stays as its object.
        clause.sayWith(asker ? u"be" : u"be asked", asker ? "be" : "be asked");
        if (asker) // 彼女に結婚しているか聞かれた
            clause.complement =
                English(u"asked", predicate.number).say(u"by", asker->particleWord).say(asObject(*asker));
        clause.shown.passive = false;
        clause.shown.honors = true;
    } else if (ending.passive && subject && !object && predicate.needsObject && !clause.hasPersonFor("に") &&
               clause.form == ClauseForm::Relative && subject->core.pieces.text() == u"you") {
        clause.shown.passive = false; // 貴社が提案された日程
        clause.shown.honors = true;
    } else if (clause.form == ClauseForm::Relative && ending.passive && !ending.past && isDescribedDoer() &&
               clause.has("に") && !clause.hasPersonFor("に") && !subject &&
               !object) { // 規約に同意されない方
        clause.shown.passive = false;
        clause.shown.honors = true;
    } else if (object && !subject && ending.passive && !isLoss && !clause.hasPersonFor("に") &&
               (!ending.past ||
                (peek(0) && at > 0 && isOneOf(earlier(1).base, {"場合", "際"}) && !isRules)) &&
               predicate.needsObject && // but 罰金を取られます
               !isOneOf(predicate.base,
                        {"求める", "定める", "取る", "とる", "盗む", "奪う", "壊す", "踏む", "殴る", "騙す",
                         "だます", "疑う", "引く", "断る", "笑う", "噛む", "頼む"})) {
        // 注文をキャンセルされる場合 has an object but neither subject nor agent, so the passive is only
        // respect. Verbs such as 盗む or 取る are left out, because with を their passive tells of a
        // loss. A past form counts only before 場合 or 際.
        clause.shown.passive = false;
        clause.shown.honors = true;
    }
}

// "私は猫が好き", "日本語が話せる": what が marks is the object.
void Grammar::giveObjectOfFeeling(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // Here が marks what is easy to do, or the one who is wished to act, as in 雨がやんでほしい. Both stay
    // subjects.
    if (predicate.ending.easily || predicate.ending.othersDo) // 変化が分かりやすい, 雨がやんでほしい
        return;
    const bool hasSense = subject && topic && !object && predicate.base == "する" && subject->head &&
                          !isActor(*topic) &&
                          isOneOf(subject->head->base, {"音", "異音", "匂い", "におい", "味", "香り"});
    if (hasSense) { // この機械は大きな音がする
        const bool isHeard = subject->head->base.ends_with("音");
        clause.sayWith(isHeard ? u"make" : u"have", isHeard ? "make" : "have");
        // The inner exchange runs first: it empties topic and hands the machine to subject, and
        // the outer one returns the old subject, the noise, for object. isHeard must be read
        // before this, while subject still holds the noise.
        object = std::exchange(subject, std::exchange(topic, std::nullopt));
        return;
    }
    const bool takesObject =
        predicate.ending.potential || predicate.ending.desire ||
        isOneOf(clause.verb, {"understand", "need", "be able to do", "can"}) ||
        isOneOf(predicate.base, {"like", "気に入る", "好き", "嫌い", "欲しい", "ほしい", "上手", "下手",
                                 "得意", "苦手", "できる", "分かる", "わかる"});
    if (topic && !subject && !object && !topic->time && !isActor(*topic) &&
        isOneOf(predicate.base, {"得意", "苦手", "上手", "下手", "要る", "分かる", "わかる"}))
        object = std::exchange(topic, std::nullopt); // 踊りは苦手だ
    if (topic && !subject && !object && isOneOf(predicate.base, {"好き", "嫌い"}) &&
        (topic->isFact || topic->head) && topic->head &&
        (!topic->head->pronoun || isOneOf(topic->head->base, {"これ", "それ", "あれ"})) &&
        !topic->head->name) // "映画は好きです": it is I who like them
        object = std::exchange(topic, std::nullopt);
    if (subject && topic && !object && predicate.ending.honors && predicate.ending.potential &&
        !isActor(*topic) && !topic->time && !isPerson(*subject) &&
        !(subject->head && subject->head->base == "誰でも")) { // お支払いは、現金がご利用いただけます
        // 現金がご利用いただけます offers cash as the thing to use, so it is the object, and お支払いは tells what
        // it is for. Without this the swap further down would make the payment the one who uses
        // it.
        topic->particle = "のために";
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
        object = std::exchange(subject, std::nullopt);
    }
    const bool isAble = predicate.ending.potential || predicate.ending.must ||
                        predicate.ending.need || // 鍵は父が開けられます
                        (predicate.ending.orCan && subject && isPerson(*subject) && !clause.has("に"));
    // In 鍵は父が開けられます the が person is the one who can, so the topic becomes the object. This is the
    // opposite of 私は日本語が話せる, where the last branch applies, and so it must be tried first.
    if (subject && topic && isAble && !object &&
        (isPerson(*subject) || (isActor(*subject) && !isActor(*topic))) && !isPerson(*topic) &&
        !topic->time &&
        (predicate.needsObject ||
         isOneOf(predicate.base, {"開始", "終了"}))) { // 録画は、主催者だけが開始できます
        object = std::exchange(topic, std::nullopt);
    } else if (subject && topic && !object && isOneOf(predicate.base, {"通る", "渡る"}) && !isActor(*topic)) {
        object = std::exchange(topic, std::nullopt); // この道は車が通れない
    } else if (subject && topic && takesObject && !object) {
        // subject still holds a moved-from value until the next line gives it the topic, so
        // nothing that reads it may come between the two.
        object = std::move(subject);
        subject = std::exchange(topic, std::nullopt);
    }
    const bool isLikedStill = // 今は大好きです: "I love it now"
        !object && (!subject || subject->particle == "は") &&
        (!topic || isPersonalPronoun(topic->core.pieces.text())) && clause.form == ClauseForm::Finite &&
        isOneOf(predicate.base, {"好き", "嫌い"}) && predicate.ending.copula &&
        std::ranges::all_of(clause.parts, &Nominal::time) &&
        std::ranges::none_of(clause.ways,
                             [](const English& way) { return way.pieces.text().starts_with(u"both"); });
    if (isLikedStill) {
        // Nothing names what is liked, so the last thing spoken of is put in, or "it" if there is
        // none. head borrows the address of the predicate word, so that readers of the object find
        // a head; it is good only while that word stays in place.
        object.emplace();
        object->core = English(lastThing.empty() ? Text(u"it") : lastThing, predicate.number);
        object->head = &predicate;
        object->bare = true;
        object->particle = "を";
    }
    // The first が was taken by giveRoles, so one still among the parts is a second. 弟のほうが料理が上手だ
    // then has the brother as subject and cooking as object.
    if (subject && !topic && !object && clause.has("が") && isActor(*subject) &&
        isOneOf(predicate.base, {"好き", "嫌い", "上手", "下手", "得意", "苦手", "欲しい", "ほしい"}))
        object = clause.take("が"); // 弟のほうが料理が上手だ
    const bool isLiker =            // 私が好きだった先輩
        clause.form == ClauseForm::Relative && subject && subject->head && subject->head->pronoun &&
        isOneOf(predicate.base, {"好き", "嫌い"}) && !subject->asks;
    const bool isKnower = // 子供が分かるように書く: it is the child who understands
        subject && isPerson(*subject) && subject->head && !subject->head->pronoun && !subject->asks &&
        !predicate.ending.negative && isOneOf(predicate.base, {"分かる", "わかる"});
    // With a single が and no topic, the thing liked or understood is the object and the person
    // goes unnamed. isLiker and isKnower are the exceptions, where that が marks the person:
    // 私が好きだった先輩.
    if (subject && !topic && !object && takesObject && !isLiker && !isKnower &&
        subject->core.pieces.text() != u"nobody" &&
        (subject->asks ||
         isOneOf(predicate.base,
                 {"like", "気に入る", "好き", "嫌い", "分かる", "わかる", "欲しい", "ほしい"}) ||
         (!isActor(*subject) && isOneOf(predicate.base, {"得意", "苦手", "上手", "下手"}))))
        object = std::exchange(subject, std::nullopt); // "どちらが好きですか"
}

// "私は…に興味がある": I have an interest in …
void Grammar::giveHolder(Clause& clause) const
{
    auto& [subject, object, topic] = clause.roles;
    if (!subject || object || !isOneOf(clause.predicate.base, {"ある", "いる"}))
        return;
    if (!topic && subject->particle == "が")
        if (const auto holder = std::ranges::find(clause.parts, "に", &Nominal::particle);
            holder != clause.parts.end() && isPerson(*holder) && !holder->head->placeName) {
            // From here 私には兄がいる is handled like 私は兄がいる. The part is moved out before it is erased,
            // and place names are refused because they tell where something is.
            topic = std::move(*holder); // "私には兄がいる"
            clause.parts.erase(holder);
        }
    const bool isHolder = topic && (topic->head->person || isPersonalPronoun(topic->core.pieces.text()));
    if (topic && !isHolder && !topic->time &&
        clause.form == ClauseForm::Finite) { // その商品は在庫がありません
        // A thing does not have, it is had: その商品は在庫がありません becomes "stock of that product". The
        // topic is then empty, so the return below ends the work and the verb stays as it is.
        subject->behind.say(u"of").say(whole(*topic));
        topic.reset();
    }
    if (!topic || !isHolder)
        return;
    clause.sayWith(u"have", "have");
    object = std::move(subject);
    // 彼女 is "she" as a pronoun, but someone one has is a girlfriend, so the wording is replaced
    // and only the number is kept.
    if (object->head && object->head->base == "彼女" && object->head->pronoun) // 兄に彼女がいる
        object->become(English(u"a girlfriend", object->head->number));
    subject = std::exchange(topic, std::nullopt);
}

} // namespace translation::je
