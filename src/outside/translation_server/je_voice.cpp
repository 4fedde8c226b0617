// Who does it, whether it is done to him, and when.
#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_promises.h"

#include "outside/translation_server/je_aspect.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

bool isAsked(const Nominal& part)
{
    // Here it is a named predicate, so that offerOrPlan can hand it to clause.has and find a
    // question word in the clause's parts.
    return part.asks;
}

bool isOfFuture(const Nominal& part)
{
    // A part without a head counts as no future, which also keeps the head from being read when it
    // is absent.
    return part.head && saysFuture(part.head->base);
}

// 読み終えたら貸します: it happens once, and is still to come
bool followsOneEvent(const std::vector<JapaneseWord>& words, const JapaneseWord& last)
{
    // The たら has to stand before the last predicate. In 読み終えたら貸します the joint is at 読み終える, earlier
    // than 貸す, so it counts; a たら on the last predicate itself does not.
    return std::ranges::any_of(words, [&](const JapaneseWord& word) {
        return word.ending.joint == "たら" && word.place.start < last.place.start;
    });
}

// 毎朝, よく, 暑いときは, 目が覚めると: it tells what one does again and again
bool tellsHabit(const std::vector<JapaneseWord>& words)
{
    // One such word anywhere in the sentence is enough. 毎 is matched as a prefix, so 毎朝 and 毎日
    // both pass without a row of their own. まで counts only without a following に, because 夕方までに
    // sets a deadline for one deed. sayIntention asks this before it says "will", since a habit
    // stays in the simple present.
    return std::ranges::any_of(words, [](const JapaneseWord& word) {
        return word.base.starts_with("毎") || word.ending.joint == "と" || word.ending.joint == "たり" ||
               word.ending.question ||
               isOneOf(word.base,
                       {"いつも", "よく",     "たいてい", "大抵", "普段",   "ふだん", "ときどき", "時々",
                        "たまに", "ほとんど", "たいてい", "日曜", "とき",   "時",     "たび",     "度",
                        "ごと",   "うち",     "朝",       "夜",   "休日",   "週末",   "冬",       "夏",
                        "春",     "秋",       "場合",     "前",   "くらい", "つい"}) ||
               (word.base == "まで" && !word.surface.ends_with(u"に")) || // 夕方までに終わらせます
               isOneOf(lemmaOf(word), {"usually", "often", "always", "sometimes", "every day", "never"});
    });
}

// 4月18日に, in a letter
bool isDate(const Nominal& part)
{
    // A bare 日に is not enough: the core must have more than one piece, as a day with its month
    // has, or something must follow it in English. A core that begins with "every" is a repeated
    // day and not a date, so it must not lead offerOrPlan to "will".
    return part.time && part.head &&
           isOneOf(part.head->base, {"日", "月", "夜", "末", "上旬", "中旬", "下旬"}) &&
           isOneOf(part.particle, {"に", "から", "をもって", "より"}) &&
           !part.core.pieces.text().starts_with(u"every") &&
           (part.core.pieces.list.size() > 1 || !part.behind.empty());
}

} // namespace

bool isFact(const Nominal& part)
{
    // Handed to clause.has in chooseAbility, where a part that states a fact turns られる into a
    // passive.
    return part.isFact;
}

bool isInHand(const Nominal& part)
{
    // The suffix lets 手で, 両手で and 片手で pass alike. sayHandling relies on it to tell "hold" from the
    // other senses of 持つ.
    return part.particle == "で" && part.head && part.head->base.ends_with("手");
}

bool isStart(const Nominal& part)
{
    // The time is required because から also marks a person who speaks or acts, which findHonored
    // looks for.
    return part.particle == "から" && part.time;
}

// 10年住んでいる
bool isSpan(const Nominal& part)
{
    // The particle must be empty: 10年 in 10年住んでいる is a length of time, while 10年に names a point in
    // it. A repeated span such as one in "every three days" is no length either.
    return part.particle.empty() && part.head && part.head->counter &&
           isOneOf(part.head->base,
                   {"年", "年間", "時間", "か月", "ヶ月", "カ月", "か月間", "ヶ月間", "カ月間", "週間",
                    "日間", "日", "分間", "秒間", "秒", "分", "泊", "晩"}) &&
           part.plural && !part.isRepeated;
}

namespace {

// 送料はお客様にご負担いただきます, 担当者からご連絡いたします
void findHonored(Clause& clause)
{
    // Works on the roles as findDoer has left them and sorts out polite verbs in which に or から
    // marks the one who acts. The cases are tried in order, and each tests the roles again, so
    // what an earlier one has filled holds back a later one.
    const JapaneseWord& predicate = clause.predicate;
    // The honors flag stands for forms like ご負担いただく, where the grammatical subject receives the
    // deed and the person with に performs it.
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    // A reference to the slot itself, not a copy: emptying told empties the subject, or the topic
    // where there is no subject. It stays bound to that slot through all the cases below.
    std::optional<Nominal>& told = subject ? subject : topic;
    if (ending.honors && !object && told && clause.hasPersonFor("に") && predicate.needsObject &&
        (!isActor(*told) ||
         isOneOf(platform::toUtf8(told->core.pieces.text()), {"we", "I"}))) { // 弊社はお客様にご支持いただく
        // For 送料はお客様にご負担いただきます, told is 送料, which is no actor. It becomes the object, its slot is
        // emptied, and お客様 becomes the subject: the customer bears the cost. The slot must be
        // emptied first, because told may be the very subject that the next line fills.
        object = std::exchange(told, std::nullopt);
        subject = clause.take("に");
    }
    // An intransitive verb has no thing to place, so the person with に simply becomes the subject.
    // A request is left alone, for there the reader is the one who acts.
    if (ending.honors && !object && !told && clause.hasPersonFor("に") && !predicate.needsObject &&
        !ending.request)
        subject = clause.take(isToPerson); // 多数の方にお集まりいただきました
    // Here the thing already carries を, as in 送料をお客様にご負担いただきます, and only the doer has to be found.
    if (ending.honors && object && !told && clause.hasPersonFor("に") && predicate.needsObject &&
        !ending.request)
        subject = clause.take(isToPerson); // 送料はお客様にご負担いただきます
    // から can name the speaker only if the verb does not itself take something from somebody: with
    // 受け取る, 借りる or 聞く the person with から is the giver. The "in order" test keeps 会員の方から順に, where
    // から tells who comes first.
    if ((ending.offers || ending.honors) &&
        !isOneOf(predicate.base, {"預かる", "受け取る", "いただく", "受ける", "借りる", "聞く", "伺う"}) &&
        !subject && !topic && // "担当者からご連絡いたします", but 会員の方から順にご案内します
        std::ranges::none_of(clause.ways,
                             [](const English& way) { return way.pieces.text() == u"in order"; }))
        if (const auto speaking = std::ranges::find(clause.parts, "から", &Nominal::particle);
            speaking != clause.parts.end() && isPerson(*speaking)) {
            // The part is moved out before it is erased, since erasing ends the life of what the
            // iterator points to.
            subject = std::move(*speaking);
            clause.parts.erase(speaking);
        }
}

} // namespace

// Who does it when neither は nor が tells.
void Grammar::findDoer(Clause& clause) const
{
    // Settles who acts in steps, and their order matters: the agent of a causative or a favor is
    // looked for while は and が are still apart, then a lone topic becomes the subject, and only
    // then are the sentences sorted out that have both.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    // A reference to whichever slot is filled, the subject first. The part must therefore be
    // copied to clause.parts before that slot is reset.
    const std::optional<Nominal>& advised = subject ? subject : topic;
    // In 照明器具は、点検を受けることをおすすめします the lamp recommends nothing. It already has an object, the
    // inspection, so the lamp becomes a "for" phrase and the subject is left open.
    if (lemmaOf(predicate) == "recommend" && advised && !isActor(*advised) && !advised->time && object) {
        clause.parts.push_back(*advised); // 照明器具は、点検を受けることをおすすめします
        clause.parts.back().particle = "のために";
        (subject ? subject : topic).reset();
    }
    // Must come before the swap below, as findAgent tells が from は by the slot a part is in and
    // may take a part out of either.
    findAgent(clause);
    // With no が the topic is taken for the doer. The swap leaves the topic empty, so the rules
    // below that need both do not apply to such a sentence.
    if (!subject)
        std::swap(subject, topic);
    // Somebody is made to do something and nobody says by whom. 会員は has just become the subject
    // through the swap; 会員を reaches this point as an object and so is not met by this test, which
    // wants the object empty.
    const bool isMade = ending.causative && !ending.passive && !clause.agent && subject && !object &&
                        (ending.potential || ending.must) && clause.form == ClauseForm::Finite;
    if (isMade) { // 会員を, or 会員は, 退会させることができる
        // The sentence becomes "can be made to ...": "make" is the verb in the passive, and the
        // real verb follows as a "to" phrase. That phrase goes in front of the other ways so that
        // time and place come after it.
        clause.wording = reworded(predicate, u"make");
        clause.shown.passive = true;
        clause.ways.insert(
            clause.ways.begin(),
            English(u"to", predicate.number).say(platform::fromUtf8(lemmaOf(predicate)), predicate.number));
    }
    // Looks for a subject with は, so it needs the swap above to have been made.
    giveThingToReader(clause);
    // Both a は part and a が thing with a verb that takes no object: the topic cannot be the doer,
    // nor can it be an object. What it is instead depends on its kind, which the next tests
    // decide.
    const bool isNotDoers = topic && subject && !object && predicate.part == Part::Verb && !topic->time &&
                            topic->head && subject->particle == "が" && !isActor(*subject) &&
                            !predicate.needsObject && !ending.passive;
    // A place with weather, growth, sound or movement is where it happens: この地域は雪が降る gives "in
    // this area", not an area that snows.
    const bool isWhere = // この地域は雪が降る
        isNotDoers &&
        (topic->head->placeName || isOf(*topic->head, "Region") || isOf(*topic->head, "Outdoors")) &&
        isOneOf(predicate.base, {"降る", "吹く", "咲く", "起きる", "起こる", "発生", "走る", "通る",
                                 "聞こえる", "見える", "飛ぶ", "rain", "snow"});
    // A person to whom something comes or falls due is the one it concerns. Pronouns and names are
    // kept out, and so are parts of the body, since with 熱 or 血 and the like the person is no mere
    // beneficiary.
    const bool isForWhom = // 四十歳以上の方は、税金が戻ってきます
        isNotDoers && !isWhere && isPerson(*topic) && !topic->head->pronoun && !topic->head->name &&
        !isOf(*subject->head, "Body") &&
        isOneOf(predicate.base,
                {"戻ってくる", "戻る", "付く", "つく", "出る", "かかる", "要る", "発生", "届く"});
    // The other way round from isWhere: here the が part is an actor, and the topic is a meal or an
    // event at which people act. 夕飯は家族全員がそろった becomes "at supper".
    const bool isAt = // 夕飯は家族全員がそろった
        topic && subject && !object && predicate.part == Part::Verb && !topic->time && topic->head &&
        !predicate.needsObject && isActor(*subject) &&
        (isOf(*topic->head, "Meal") || isEvent(topic->head->base));
    if (isAt)
        topic->particle = "で", clause.parts.push_back(*std::exchange(topic, std::nullopt));
    if (isWhere || isForWhom) {
        // The particle is rewritten before the topic moves to the parts, because from there on the
        // particle is what tells how the part is joined to the sentence.
        topic->particle = isWhere ? "で" : "のために";
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
    }
    // The topic is the whole to which the が thing belongs. A pronoun, a name or a time is no such
    // whole, and with 多い and 少ない the topic is left as it is.
    if (topic && subject && !object && !isOneOf(predicate.base, {"多い", "少ない"}) &&
        isDoneByThings(predicate) && topic->head && !topic->head->pronoun && !topic->head->name &&
        !topic->time && subject->particle == "が") { // 椅子は色によって納期が異なる
        // In 椅子は色によって納期が異なる, 納期 stays the subject and gets "of" and the chair behind it, so
        // nothing is left over as a topic.
        subject->behind.say(u"of").say(whole(*topic));
        topic.reset();
    }
    // Both are people, and the verb makes, buys or reads a thing, so the topic can be no object.
    // Unless it is dropped here, the rule below would make her the object of 作る.
    const bool isMakers = // 彼女は忙しいので、夫が作る: it is no "her" that he makes
        topic && subject && isPerson(*topic) && isActor(*subject) &&
        isOneOf(predicate.base, {"作る", "書く", "払う", "支払う", "料理", "洗濯", "掃除", "運転", "買う",
                                 "読む", "決める", "やる", "使う", "食べる", "飲む"});
    if (isMakers)
        topic.reset();
    // A topic still left beside a subject is taken for the object: in この本は私が書いた the book was
    // written and 私 wrote it. By now places, wholes and persons concerned have been taken out.
    // Passives are excluded, as their topic undergoes the deed already, and so are "be", "go",
    // "come" and "live", which take no object.
    if (topic && !object && predicate.part == Part::Verb && clause.verb != "be" && !clause.shown.passive &&
        !ending.passive && !isOneOf(clause.verb, {"go", "come", "live"}))
        object = std::exchange(topic, std::nullopt); // "この本は私が書いた"
    // Last, because it judges by the final roles whether the one named can be the doer at all.
    findHonored(clause);
}

// 生地を包み、冷蔵庫で休ませます: the dough does
static bool restsInWork(const std::vector<JapaneseWord>& words, const JapaneseWord& verb)
{
    // A thing here is either a noun that acts without being a person, group, name or pronoun, as a
    // machine does, or one of the listed doughs, meats, shoes and the like.
    const auto isThing = [](const JapaneseWord& word) {
        return word.part == Part::Noun &&
               ((isActing(word) && !word.person && !word.group && !word.name && !word.pronoun) ||
                isOneOf(word.base, {"生地", "肉", "エンジン", "モーター", "土", "革靴", "靴", "バッテリー",
                                    "スマホ", "パソコン", "タネ", "たね", "ご飯", "畑"}));
    };
    // The whole sentence is searched, because the thing is often named in an earlier clause: in
    // 生地を包み、冷蔵庫で休ませます the dough stands with 包む, not with 休む. Both findAgent and findWhoIsLet use
    // this to choose "it" over a person.
    return isOneOf(verb.base, {"休む", "冷める", "なじむ", "乾く"}) && std::ranges::any_of(words, isThing);
}

// 子どもは大人のそばで遊ばせてください, 本体が熱くなったら、休ませてください: it is not the writer who asks
// for it
void Grammar::findWhoIsLet(Clause& clause) const
{
    // findAgent calls this for a causative request for which it has found no agent. The topic has
    // not yet been made the subject at that point, so both slots are tried. named refers to the
    // slot, and exchanging it empties the role.
    std::optional<Nominal>& named = clause.roles.topic ? clause.roles.topic : clause.roles.subject;
    // A person with は and no object is the one who is let: in 子どもは大人のそばで遊ばせてください the child plays.
    // With an object named, は may as well mark somebody else, and the guesses below decide.
    if (named && named->particle == "は" && isPerson(*named) && !clause.roles.object) {
        clause.agent = std::exchange(named, std::nullopt);
        return;
    }
    const JapaneseWord& verb = clause.predicate;
    // Verbs such as 遊ぶ or 着替える suggest a child by themselves. 締める, 座る and つける are said of anyone,
    // so they count only if a child is mentioned somewhere in the sentence.
    const bool isChilds =
        (isOneOf(verb.base, {"遊ぶ", "持つ", "かぶる", "はく", "履く", "着替える", "うがい", "服用"}) ||
         (isOneOf(verb.base, {"締める", "座る", "着ける", "つける", "付ける"}) && // 子どもを乗せるときは
          std::ranges::any_of(
              words,
              [](const JapaneseWord& word) {
                  return word.base.starts_with("子ども") || isOneOf(word.base, {"子供", "赤ちゃん"});
              }))) &&
        saidAloud != u"I" && // 宿題は後でやるから、今は遊ばせて
        std::ranges::none_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.base, {"私", "僕", "俺", "一緒に"});
        });
    const bool isOfThing = restsInWork(words, verb);
    // The clause is left without an agent, and findAgent goes on to its own later guesses.
    if (!isChilds && !isOfThing)
        return;
    clause.agent.emplace();
    // "it" comes before "your child" if both tests hold, for a dough that rests is surer than a
    // child who is only supposed. bare marks the words as complete, as with the other supplied
    // pronouns in this code.
    clause.agent->core.say(isOfThing ? u"it" : u"your child", verb.number);
    clause.agent->bare = true;
}

// 弟に掃除させる
void Grammar::findAgent(Clause& clause) const
{
    // Finds who really does what the subject causes or receives. First come the forms with もらう,
    // some of which finish the clause and return; then the causative, where the agent is sought
    // among the marked parts, then in the object, and at last supplied as a pronoun.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const auto place = predicate.place;
    // The potential もらえる is read from the sentence as written. The end of the predicate's place is
    // checked first, so that the piece cut out lies wholly inside the text.
    const bool isOpenToReader =
        ending.fromOthers && place.end() <= static_cast<int>(kind.written.size()) &&
        kind.written.substr(static_cast<std::size_t>(place.start), static_cast<std::size_t>(place.length))
                .find(u"もらえ") != Text::npos;
    // させてもらえる is leave given to the speaker, so nobody is made to do anything: 道具に触らせてもらえなかった is
    // "was not allowed to touch the tool".
    if (isOpenToReader && ending.causative) { // 道具に触らせてもらえなかった
        for (Nominal& part : clause.parts)    // "touch the tool"
            if (part.particle == "に" && !clause.roles.object &&
                prepositionFor(part, lemmaOf(predicate), false).empty()) {
                // A に part becomes the object only if the English verb joins it without a
                // preposition, as "touch" does. The part is not used after it has been taken, and
                // the loop ends there.
                clause.roles.object = clause.take("に");
                break;
            }
        const std::string allowed = "be allowed to " + lemmaOf(predicate);
        clause.sayWith(platform::fromUtf8(allowed), allowed);
        // "be allowed to" now says what the causative said, so it must not be shown a second time.
        clause.shown.causative = false;
        return;
    }
    // A polite statement in the present about a service that one can get. The past, questions and
    // clauses joined in other ways are left to the cases below.
    if (isOpenToReader && !ending.past && ending.polite && !ending.question && predicate.needsObject &&
        clause.form == ClauseForm::Finite &&
        isOneOf(ending.joint, {"", "ので", "から", "が"})) { // 古い本は、古書店に引き取ってもらえます
        auto& [doer, thing, topic] = clause.roles;
        // The topic is used if it is a thing, otherwise the subject's slot is examined. It is a
        // reference, so the exchange takes the thing out of the role it was in.
        std::optional<Nominal>& named = topic && !isActor(*topic) ? topic : doer;
        if (!thing && named && !isActor(*named) && !named->time)
            thing = std::exchange(named, std::nullopt);
        // The one who does the favor may have been put in the subject's place with に, or may still
        // be among the parts. The subject is looked at first and emptied, so that the test for
        // !doer below can hold.
        std::optional<Nominal> giver = doer && doer->particle == "に" ? std::exchange(doer, std::nullopt)
                                       : clause.hasPersonFor("に")    ? clause.take(isToPerson)
                                                                      : std::nullopt;
        // 無料で直してもらえます names neither thing nor person; "it" is supplied, since "have" needs
        // something that is repaired.
        if (!thing && !doer && !giver && !topic) { // 無料で直してもらえます
            thing.emplace();
            thing->core.say(u"it", predicate.number);
            thing->bare = true;
        }
        // In 古い本は、古書店に引き取ってもらえます the book has become the thing and the shop, if it was found as a
        // person, the giver. The result has the shape "can have the old book taken by the shop":
        // the participle with its "by" phrase leads the ways, "have" is the verb and the book its
        // object.
        if (thing && !doer) {
            const std::string done = inflect(clause.verb, WordClass::Verb, EnglishForm::Participle);
            English way(platform::fromUtf8(done), predicate.number);
            if (giver)
                way.say(u"by", giver->particleWord).say(asObject(*giver));
            clause.ways.insert(clause.ways.begin(), way);
            clause.sayWith(u"have", "have");
            clause.shown.potential = true;
            return;
        }
        // No "have ... done" could be built, so whoever does the favor is made the plain subject,
        // and the search goes on below.
        if (giver)
            doer = std::move(giver);
    }
    // Who receives the favor, the が part before the は part. It is a reference, so it shows the
    // roles as the lines above have left them.
    const std::optional<Nominal>& getter = clause.roles.subject ? clause.roles.subject : clause.roles.topic;
    // Only somebody other than the speaker and the reader is meant: with "I", "we" or "you" the
    // favor is told in another way. A getter with に would be the giver, and a time is no person at
    // all.
    const bool isOthers = ending.gets && !ending.causative && getter && isActor(*getter) && !getter->time &&
                          getter->particle != "に" && predicate.base[0] < 0 && // no "get a haircut"
                          !isOneOf(platform::toUtf8(getter->core.pieces.text()), {"I", "we", "you"});
    if (isOthers) { // 父は車を直してもらった
        clause.agent = clause.take(isToPerson);
        // 父は車を直してもらった does not say who repaired it. "have" wants somebody between itself and the
        // verb, so "someone" stands in: "had someone repair the car".
        if (!clause.agent) {
            clause.agent.emplace();
            clause.agent->core.say(u"someone", predicate.number);
            clause.agent->bare = true;
        }
        clause.wording = reworded(predicate, u"have");
    }
    // A plain present with nobody named, as in notes on how to proceed. Polite, past, asked or
    // wished forms are told by somebody about himself and do not pass. "them" stands for the
    // person dealt with before, as the patient in 患者に説明してから.
    const bool isArranged = // 患者に説明してから、署名してもらう: whoever reads has him do it
        ending.gets && !getter && !ending.past && !ending.polite && !ending.causative && !ending.potential &&
        !ending.question && !ending.request && !ending.desire && ending.joint.empty() &&
        clause.form == ClauseForm::Finite && !clause.hasPersonFor("に") && !clause.hasPersonFor("から") &&
        predicate.base[0] < 0;
    if (isArranged) {
        clause.agent.emplace();
        clause.agent->core.say(u"them", predicate.number);
        clause.agent->bare = true;
        clause.wording = reworded(predicate, u"have");
    }
    const std::optional<Nominal>& thing = clause.roles.object;
    // The same favor in the past, received by the speaker. Only verbs for work on a thing are
    // listed, for these read well as "had it fixed"; an object that is a person or a bare pronoun
    // does not pass.
    const bool isMine =
        ending.gets && !getter && ending.past && !ending.causative && thing && thing->head && !thing->bare &&
        !isPerson(*thing) && clause.form == ClauseForm::Finite && !clause.hasPersonFor("に") &&
        !clause.hasPersonFor("から") &&
        isOneOf(clause.verb, {"fix",     "repair", "check",   "cut",     "wash",    "clean",     "dye",
                              "paint",   "change", "replace", "correct", "deliver", "translate", "examine",
                              "install", "remove", "iron",    "wrap",    "build",   "pull out"});
    if (isMine) { // 自転車を直してもらった: "I had my bicycle fixed"
        // The participle is made from clause.verb before sayWith replaces that verb with "have";
        // in the other order it would become "had". For 自転車を直してもらった the verb "fix" gives "fixed",
        // which leads the ways.
        clause.ways.insert(
            clause.ways.begin(),
            English(platform::fromUtf8(inflect(clause.verb, WordClass::Verb, EnglishForm::Participle)),
                    predicate.number));
        clause.sayWith(u"have", "have");
    }
    if (ending.causative && !ending.passive) {
        // With these verbs に marks the one who is asked, met or told. Taking him as the agent
        // would turn 先生に相談してほしい into a wish that the teacher should consult somebody.
        const bool isDoneToHim = // 先生に相談してほしい: it is no teacher who should ask
            ending.othersDo && ending.desire &&
            isOneOf(predicate.base,
                    {"相談", "会う", "謝る", "連絡", "見せる", "返す", "伝える", "紹介", "渡す"});
        std::optional<Nominal>& object = clause.roles.object;
        // With verbs of going, the object is the one who goes and に tells where. In 弟を塾に通わせる the
        // brother becomes the agent and 塾に stays a place. This has to be tried before に is taken
        // for the doer.
        const bool isSent = // 母は私を医者に行かせた, 弟を塾に通わせる: where he goes is no one who does it
            object && isPerson(*object) &&
            isOneOf(predicate.base, {"行く", "通う", "帰る", "来る", "入る", "戻る", "留学", "入院", "避難"});
        if (isSent)
            clause.agent = std::exchange(object, std::nullopt);
        else if (!isDoneToHim)
            clause.agent = clause.take([](const Nominal& part) { // "弟に掃除させる"
                return isOneOf(part.particle, {"に", "だけで", "に対し", "に対して"}) &&
                       (isPerson(part) || (part.head && isOneOf(part.head->base, {"ペット", "家族"})));
            });
        // Feelings and bodily acts that somebody does himself. For these the person with を is the
        // doer: in みんなを笑わせた everybody laughs.
        const bool isMoved =
            isOneOf(predicate.base, {"笑う", "泣く", "驚く", "喜ぶ", "怒る", "待つ", "困る", "心配", "帰る",
                                     "休む", "眠る", "寝る", "座る", "立つ", "歩く", "びっくり", "がっかり"});
        static constexpr std::pair<std::string_view, std::u16string_view> moving[] = {
            // 人々を驚かせた
            {"驚く", u"surprise"}, {"びっくり", u"surprise"},   {"喜ぶ", u"please"},   {"困る", u"trouble"},
            {"心配", u"worry"},    {"がっかり", u"disappoint"}, {"安心", u"reassure"}, {"満足", u"satisfy"},
            {"感動", u"move"},     {"失望", u"disappoint"},     {"興奮", u"excite"},   {"混乱", u"confuse"},
            {"納得", u"convince"}, {"退屈", u"bore"},           {"悲しむ", u"sadden"}};
        // English has a verb of its own for causing these feelings, so no "make" is needed:
        // 人々を驚かせた is "surprised people", with the people still the object. This is only for an
        // object without a separate agent, and it returns before any agent is supplied.
        const auto moves =
            std::ranges::find(moving, predicate.base, [](const auto& row) { return row.first; });
        if (!clause.agent && object && moves != std::end(moving)) {
            clause.sayWith(Text(moves->second), platform::toUtf8(Text(moves->second)));
            return;
        }
        // For an intransitive verb, too, the object can only be the one who acts, if it is a
        // person or a listed group of people.
        if (!clause.agent && object && (isMoved || !predicate.needsObject) &&
            (isPerson(*object) || isOneOf(object->head->base, {"みんな", "皆", "家族", "クラス", "観客"})))
            clause.agent = std::exchange(object, std::nullopt); // みんなを笑わせた
        if (clause.agent && predicate.base == "笑う")
            clause.sayWith(u"laugh", "laugh"); // no "at"
        // A wish about what others do takes its が part as the agent: 雨がやんでほしい is "want the rain to
        // stop", and not a rain that wants something.
        if (ending.othersDo && ending.desire)  // 雨がやんでほしい
            if (!clause.agent && clause.roles.subject && clause.roles.subject->particle == "が")
                clause.agent = std::exchange(clause.roles.subject, std::nullopt);
        if (!clause.agent && ending.othersDo) {
            clause.agent.emplace();
            const JapaneseWord* last = lastPredicate();
            // A と after the clause and a later predicate in the past mean that the wish was told
            // to somebody. 静かにしてほしいと頼んだ therefore gets "them", while 静かにしてほしい alone is said to the
            // reader and gets "you". A wish that stands before a noun, or a favor without a wish,
            // gets "someone".
            const bool isReported = // 静かにしてほしいと頼んだ
                isParticle("と") && last && last->ending.past && last->place != predicate.place;
            clause.agent->core.say(isReported                                                 ? u"them"
                                   : ending.desire && !(peek() && peek()->part == Part::Noun) ? u"you"
                                                                                              : u"someone",
                                   predicate.number);
            clause.agent->bare = true;
        }
        // These verbs are mostly said of a child or another person in one's care who was named
        // before. In a set of rules the verbs of paying and handing in also count, provided an
        // actor was named earlier who can be made to pay.
        const bool isChild = // 塾に通わせています: somebody of whom one spoke before
            !clause.agent && !(object && isPerson(*object)) && !ending.request && !ending.offers &&
            !isOneOf(ending.joint, {"と", "ば"}) &&  // 革靴は、1日休ませると長持ちします
            !(object && predicate.base == "休む") && // 生地を30分休ませる
            ((isRules && !lastActor.empty() && // 従業員が壊したときは、費用を負担させることがある
              isOneOf(predicate.base, {"負担", "弁償", "賠償", "提出", "返還", "返却", "従事", "支払う"})) ||
             isOneOf(predicate.base,
                     {"通う", "行く", "習う", "飲む", "食べる", "着る", "寝る", "休む", "遊ぶ",
                      "入る", "勉強", "練習", "帰る", "歩く",   "走る", "やる", "運動", "手伝う",
                      "読む", "留学", "学ぶ", "磨く", "洗う",   "働く", "謝る", "座る", "持つ"}));
        // Requests are tried here, ahead of the guesses below, since each of those holds only
        // while there is no agent.
        if (!clause.agent && ending.request)
            findWhoIsLet(clause);
        const bool isOfPupils =
            !clause.agent && !object && isOneOf(predicate.base, {"下校", "登校", "早退", "避難", "帰宅"});
        // 待たせておく: the one kept waiting is rarely named, and with 待つ there is no object to take him
        // from.
        const bool isKeptWaiting = !clause.agent && !object && predicate.base == "待つ" && ending.beforehand;
        // Clothes, washing and eating in an instruction or a proposal: what is worn is the object,
        // and the wearer has to be supplied.
        const bool isDressed = // 必ずヘルメットをかぶらせましょう
            !clause.agent && (ending.together || clause.form != ClauseForm::Finite) && !ending.offers &&
            isOneOf(predicate.base,
                    {"かぶる", "履く", "はく", "着る", "着用", "磨く", "うがい", "飲む", "食べる"});
        // 戻ったら電話させます promises that a third person will call back. The past, a request or a favor
        // would each make it somebody else's matter.
        const bool isSentWord = // 戻ったら電話させます
            !clause.agent && !object && ending.polite && !ending.request && !ending.offers && !ending.past &&
            !ending.byOthers && isOneOf(predicate.base, {"電話", "連絡", "対応", "伺う", "返事", "報告"});
        // させてくれる is a favor to the speaker, so he is the one who acts: "let me take a picture". A
        // person as object would already be the doer.
        const bool isForMe = !clause.agent && ending.byOthers && !ending.fromOthers && !ending.request &&
                             !(object && isPerson(*object)); // 写真を撮らせてくれた
        // あげる behind the causative gives the leave to the person spoken to. It is read from the
        // surface of the predicate, in the full form and in the short せたげ.
        const bool isForYou =                                // ノートは後で写させてあげる
            !clause.agent && (predicate.surface.find(u"せてあげ") != Text::npos ||
                              predicate.surface.find(u"せたげ") != Text::npos);
        // With a verb of feeling and no object, it is another person whose mood is changed; the
        // speaker's own would need no causative.
        const bool isMoodOfOther =
            !clause.agent && !object && !ending.byOthers && !ending.request && !ending.offers &&
            isOneOf(predicate.base, {"怒る", "泣く", "困る", "心配", "がっかり", "悲しむ", "笑う", "喜ぶ",
                                     "不安", "悩む", "苦しむ", "びっくり", "驚く"});
        // A forbidding request: 無理に食べさせないでください concerns somebody in the reader's care, so "you"
        // would be wrong and the person is supplied below.
        const bool isForbidden = // 無理に食べさせないでください
            !clause.agent && ending.request && ending.negative && !(object && isPerson(*object)) &&
            isOneOf(predicate.base, {"食べる", "飲む", "行く", "使う", "触る", "遊ぶ", "見る", "入る", "運転",
                                     "乗る", "起きる", "寝る", "歩く", "走る", "働く", "持つ"});
        const bool isOfThing = !clause.agent && !object && restsInWork(words, predicate);
        // A transitive deed without a に part, so neither the doer nor a receiver is named. Humble
        // and potential forms are kept out: in 説明させていただく it is the speaker who explains.
        const bool isDeed = // 使うのをやめさせました, もう一度書かせた: somebody else's
            !clause.agent && !ending.request && !ending.offers && !ending.humble && !ending.potential &&
            !clause.has("に") && !(object && isPerson(*object)) && predicate.needsObject &&
            isOneOf(predicate.base, {"やめる", "止める",   "stop",     "書く",     "脱ぐ",   "掃除", "作る",
                                     "運ぶ",   "払う",     "選ぶ",     "開ける",   "閉める", "買う", "直す",
                                     "調べる", "片付ける", "書き直す", "やり直す", "見る",   "する", "やる",
                                     "使う",   "消す",     "外す",     "覚える",   "説明",   "確認", "提出"});
        // A thing that rests is decided before all persons, because 休む also stands in the list for
        // a child and would otherwise give "him".
        if (isOfThing) {
            clause.agent.emplace();
            clause.agent->core.say(u"it", predicate.number);
            clause.agent->bare = true;
        } else if (isForYou || isForMe || isChild || isMoodOfOther || isForbidden || isOfPupils ||
                   isKeptWaiting || isSentWord || isDressed || isDeed) {
            // 怒らせるつもりはなかった is said to the one who got angry, but only if nobody else was spoken of
            // before and the words show a wish or an intention.
            const bool isYours =
                isForYou ||
                (isMoodOfOther && lastActor.empty() && // 怒らせるつもりはなかった
                 (ending.desire || std::ranges::find(words, "つもり", &JapaneseWord::base) != words.end()));
            clause.agent.emplace();
            // The pronoun is chosen from the surest to the weakest: "me" and "you" from the form
            // of the verb, then "them" where nobody was named earlier and the deed is forbidden,
            // shared by pupils, a wait or somebody's task. Otherwise the last actor is used in his
            // object form. If that is nobody, "I" or "you", it is the person last spoken of, and
            // "him" if there is none: with lastActor "I" and spokenOf empty, 塾に通わせています gets "him".
            clause.agent->core.say(
                isForMe                                                                       ? Text(u"me")
                : isYours                                                                     ? Text(u"you")
                : (isForbidden || isOfPupils || isKeptWaiting || isDeed) && lastActor.empty() ? Text(u"them")
                : lastActor.empty() || lastActor == u"I" || lastActor == u"you"
                    ? (spokenOf.empty() ? Text(u"him") : objectOf(spokenOf))
                    : objectOf(lastActor),
                predicate.number);
            clause.agent->bare = true;
        }
        // 子供だけで has given its noun to the agent, so the "only" in its particle would be lost
        // without "alone".
        if (clause.agent && clause.agent->particle == "だけで")
            clause.ways.emplace_back(u"alone", clause.agent->particleWord); // 子供だけで使わせる
        // A wording set before this point is about to be replaced by "make", "let" and so on, so
        // the verb it brought is kept as the agent's own.
        if (clause.agent && clause.wording)
            clause.agentsVerb = clause.verb;
        // Leave rather than force: a command, a favor, a thing that rests by itself, or a plain
        // refusal. 息子は行かせません is "will not let him go"; "not make him go" would mean the opposite.
        // Laughing, weeping and the like are not allowed but caused, even if the form is that of a
        // favor.
        const bool isLet = // 息子は行かせません, 使わせてくれる
            clause.form == ClauseForm::Imperative || isForYou || isOfThing ||
            (ending.negative && !ending.past && !ending.potential && ending.joint.empty()) ||
            (ending.byOthers && !isOneOf(predicate.base, {"笑う", "泣く", "楽しむ", "驚く"}));
        // A wish about others goes first and is "want", a favor from others "have"; only then does
        // isLet choose between "let" and "make".
        if (clause.agent)
            clause.wording = reworded(predicate, ending.othersDo && ending.desire ? u"want"
                                                 : ending.othersDo                ? u"have"
                                                 : isLet                          ? u"let"
                                                                                  : u"make");
        if (ending.othersDo && ending.desire)
            clause.shown.desire = false; // the verb says it
        makeCompensate(clause);
    }
}

// What the reader does with a thing: タイマーは、2秒か10秒を選べます
void Grammar::giveThingToReader(Clause& clause) const
{
    // Called after a lone topic has become the subject. A thing with は is no doer here; depending
    // on the verb it becomes the object, the whole to which the object belongs, or what a choice
    // is made for.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    // Only where the clause shares something with another, the subject is a thing with は, and the
    // verb lacks an object: in 音声は、文字に変換して保存できます the sound is saved, it does not save.
    const bool isSharedObject = !shared.empty() && subject && !topic && !object &&
                                subject->particle == "は" && subject->head &&
                                subject->head->part == Part::Noun && !isActing(*subject->head) &&
                                predicate.needsObject && ending.potential;
    if (isSharedObject) // 音声は、文字に変換して保存できます
        object = std::exchange(subject, std::nullopt);
    const bool isReaders =
        subject && !topic && object && object->behind.empty() && ending.need && subject->particle == "は" &&
        !isActor(*subject) &&
        isOneOf(clause.verb, {"adjust", "replace", "clean", "check", "confirm", "change", "set", "prepare",
                              "select", "remove", "install", "update", "inspect"});
    // The object is what is chosen, so the thing with は is what it is chosen for. The polite
    // potential shows that the sentence tells the reader what he can do.
    const bool isChoice = subject && !topic && object && ending.potential && ending.polite &&
                          subject->particle == "は" && subject->head && !isActor(*subject) &&
                          clause.form == ClauseForm::Finite &&
                          isOneOf(clause.verb, {"choose", "select", "set", "specify", "register"});
    if (isChoice) { // タイマーは、2秒か10秒を選べます: the reader can
        // 2秒か10秒 stays the object and タイマー becomes a "for" phrase: one can choose two or ten
        // seconds for the timer. The subject is left empty, to be filled with the reader.
        subject->particle = "向けに";
        clause.parts.push_back(*std::exchange(subject, std::nullopt));
    }
    if (isReaders) { // ベルトは張りを調整する必要がある: the reader has to
        // ベルトは張りを調整する必要がある: the tension gets "of the belt" behind it, and the belt stops being the
        // one who has to adjust.
        object->behind.say(u"of").say(whole(*subject));
        subject.reset();
    }
}

// 注文した客, but 注文した商品
bool isDoneToPeople(const JapaneseWord& verb)
{
    // With 会いたい the person described is the one whom somebody wants to meet, though 会う takes no を.
    if (verb.base == "会う" && verb.ending.desire) // 会いたい人がいる
        return true;
    // A passive verb has turned the roles round already, so 招待された客 must not be turned once more.
    // With the listed verbs the described person usually undergoes the deed: 招待した客 is a guest who
    // was invited.
    return !verb.ending.passive &&
           isOneOf(verb.base,
                   {"担当",     "招待", "紹介",     "尊敬",   "信頼",   "雇う",       "助ける", "選ぶ",
                    "愛する",   "採用", "知り合う", "出会う", "拾う",   "拾ってくる", "推薦",   "応援",
                    "見かける", "案内", "飼う",     "抱く",   "連れる", "叱る",       "褒める"});
}

bool Grammar::isDescribedDoer() const
{
    // Tells whether the noun that follows does what the clause before it says: 注文した客 orders,
    // 注文した商品 does not. chooseVoice makes the clause passive only if this is false. Honored groups
    // are settled first, whatever their verb.
    if (peek() && isOneOf(peek()->base, {"皆様", "皆さん", "みなさん", "みなさま"})) // 来てくださった皆様
        return true;
    // An object with を shows that something else undergoes the deed. Without one, 担当したお客様 is the
    // customer who was looked after.
    if (!hasArgument("を") && isDoneToPeople(earlier(1))) // 担当したお客様
        return false;
    // The same for animals, with the verbs that one does to them: 拾った犬 did not pick up anything.
    const bool isKept = // 拾った犬
        !hasArgument("を") && peek() && isAnimal(peek()->base) &&
        isOneOf(earlier(1).base,
                {"拾う", "飼う", "捕まえる", "見つける", "育てる", "釣る", "買う", "助ける", "撃つ"});
    if (isKept)
        return false;
    const JapaneseWord& verb = earlier(1);
    // くれる says that the noun did a favor, so even a noun not marked as a person passes, as ホストマザー
    // in 一緒に泣いてくれたホストマザー. Words for time, place, reason and the like are excluded, since they only
    // frame the deed. A transitive verb needs its を, otherwise the noun may be what was given.
    const bool isHelper = // 一緒に泣いてくれたホストマザー
        verb.ending.byOthers && !verb.ending.fromOthers && verb.part == Part::Verb && !hasArgument("が") &&
        (!verb.needsObject || hasArgument("を")) && peek() && peek()->part == Part::Noun && !peek()->time &&
        !isOneOf(peek()->base, {"とき", "時", "こと", "の", "理由", "おかげ", "ため", "お礼", "日", "場所",
                                "店", "場合", "はず", "よう", "ところ", "側", "気持ち"});
    if (isHelper)
        return true;
    // 工場で働く人の多く is still about the people who work; 多く or a number merely counts them. Such a の
    // must not be taken for an owner's.
    const bool isShare =
        peek(2) &&
        (peek(2)->part == Part::Number || // 工場で働く人の多く
         isOneOf(peek(2)->base, {"多く", "半数", "大半", "過半数", "半分", "ほとんど", "大部分", "一部"}));
    // With の and another noun behind, the clause may describe that second noun: in 知り得た甲の秘密 it is
    // the secret that was learned, not 甲. If を already names what undergoes the deed, as in
    // 点を取った選手の名前, the person remains the doer.
    const bool isOwner = isParticle("の", 1) && beginsNoun(2) && !isShare && // 知り得た甲の秘密
                         !(verb.needsObject && hasArgument("を")); // but 点を取った選手の名前
    return peek() && !isOwner &&
           (isOneOf(peek()->base,
                    {"動物", "生き物", "家族", "仲間", "ファン", "サポーター", "スタッフ", "選手団"}) ||
            peek()->person || peek()->group || peek()->base.ends_with("たち") ||
            (peek()->name && !peek()->placeName));
}

namespace {

// 工具は、箱に入っています, 両手でしっかり持つ
void sayHandling(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    const std::optional<Nominal>& kept = subject ? subject : topic;
    // 箱に入っている tells where a thing is, not that it enters, so the verb becomes "be". The negative
    // passes only if saysNobody carries the negation. Actors are kept out: a person can 入る a club
    // or a bath.
    if (predicate.base == "入る" && ending.progressive && (!ending.negative || clause.saysNobody) && kept &&
        !isActor(*kept) && clause.has("に") && clause.form == ClauseForm::Finite) // 工具は、箱に入っています
        clause.sayWith(u"be", "be");
    // For a clause that does not name what is inside, the place itself must show it: furniture, a
    // bag or a container, by its kind or by one of the listed words.
    const auto isHeldIn = [](const Nominal& part) { // 一番上の引き出しに入っています
        return part.particle == "に" && part.head &&
               (isOf(*part.head, "Container") || isOf(*part.head, "Bag") || isOf(*part.head, "Furniture") ||
                isOneOf(part.head->base, {"引き出し", "冷蔵庫", "ポケット", "封筒", "冷凍庫", "箱", "袋",
                                          "フォルダー", "フォルダ"}));
    };
    // Covers 引き出しの中に入っている, where の中 is enough. Without such a place "enter" might be meant, so
    // nothing is changed.
    if (predicate.base == "入る" && ending.progressive && (!kept || !isActor(*kept)) && !object &&
        (clause.has("の中") || clause.has(isHeldIn)) &&
        clause.form == ClauseForm::Finite) // 引き出しの中に入っている
        clause.sayWith(u"be", "be");
    if (predicate.base == "持つ" && !object && clause.has(isInHand))
        clause.sayWith(predicate.base == "飼う" ? u"keep" : u"hold",
                       predicate.base == "飼う" ? "keep" : "hold");
    // 明るく撮れる has nothing that is taken, and "take" cannot stand without an object, whereas "shoot"
    // can. In a relative clause the noun behind it may be the missing object, so it is left alone
    // there.
    if (isOneOf(predicate.base, {"撮る", "撮影"}) && !object && !subject && !topic &&
        clause.form != ClauseForm::Relative) // 明るく撮れる
        clause.sayWith(u"shoot", "shoot");
}

// 声が聞き取りにくい
void sayEase(Clause& clause)
{
    // やすい and にくい both come as easily; にくい has negative beside it. Each case moves this to easyTo
    // or hardTo and clears easily and negative, for otherwise "hard to" would get a "not" as well.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    Ending& shown = clause.shown;
    auto& [subject, object, topic] = clause.roles;
    const bool isKnowledge = isOneOf(predicate.base, {"分かる", "わかる"});
    // The が thing stays the subject: 声が聞き取りにくい has easily and negative set, so hardTo is set and
    // the voice "is hard to hear".
    if (ending.easily && (predicate.needsObject || isKnowledge) && !object && subject && !isActor(*subject) &&
        clause.form == ClauseForm::Finite) { // 声が聞き取りにくい: it is hard to hear
        shown.easily = shown.negative = false;
        (ending.negative ? shown.hardTo : shown.easyTo) = true;
    }
    // With no role named at all, the ease is meant for everybody. The verb must be one that people
    // do, which the list or its need of an object shows.
    const bool isOfAll = !subject && !object && !topic && clause.form == ClauseForm::Finite &&
                         (isOneOf(predicate.base, {"歩く", "話す", "住む", "座る", "乗る"}) ||
                          ((predicate.needsObject || isKnowledge) && !isDoneByThings(predicate)));
    if (ending.easily && isOfAll) { // とても使いやすかった, 歩きにくかった
        shown.easily = shown.negative = false;
        (ending.negative ? shown.hardTo : shown.easyTo) = true;
    }
    // These verbs need their preposition, as the thing is what one sits or walks on. 座りにくい椅子 would
    // otherwise be a chair that is "hard to sit".
    static constexpr std::pair<std::string_view, std::u16string_view> places[] = {
        {"座る", u"sit on"}, {"歩く", u"walk on"}, {"住む", u"live in"}, {"寝る", u"sleep on"}};
    const auto place =
        std::ranges::find(places, predicate.base, &std::pair<std::string_view, std::u16string_view>::first);
    // Runs after the cases above and may put other words to the same clause, such as "live in" for
    // "live", but sets the same flags from the same ending.
    if (ending.easily && place != std::end(places) && subject && !object &&
        !isActor(*subject)) { // 座りにくい椅子
        clause.sayWith(Text(place->second), "be");
        shown.easily = shown.negative = false;
        (ending.negative ? shown.hardTo : shown.easyTo) = true;
    }
    // 見える and 聞こえる mean that something can be seen or heard; behind "hard to" the plain "see" and
    // "hear" are needed.
    if (ending.easily && isOneOf(predicate.base, {"見える", "聞こえる"}) && !object) { // 夜間に見えにくい
        clause.sayWith(predicate.base == "見える" ? u"see" : u"hear", "be");
        shown.easily = shown.negative = false;
        (ending.negative ? shown.hardTo : shown.easyTo) = true;
    }
}

} // namespace

// Whether something does it or has it done, whatever the Japanese verb says.
void Grammar::chooseVoice(Clause& clause)
{
    // ending is what the Japanese verb says and stays as it is; shown is what the English will say
    // and is changed step by step. The roles are changed along with it, so that a passive has its
    // object moved to the subject's place.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    Ending& shown = clause.shown;
    auto& [subject, object, topic] = clause.roles;
    // A negative in such a polite question only softens it. saysNobody keeps the "not" out further
    // down, so ケーブルが抜けていませんか asks whether the cable is loose.
    if (ending.question && ending.negative && ending.progressive && !clause.isYetToCome && ending.polite)
        clause.saysNobody = true; // ケーブルが抜けていませんか: whether it is
    shown.probably = ending.probably && !ending.question; // 可能でしょうか
    // Has to run first: the rules below read shown.passive, which is settled there for verbs in
    // られる.
    chooseAbility(clause);
    // A causative over a thing is simply a transitive verb: カバーをスライドさせる is "slide the cover". In a
    // request the thing may belong to what the speaker himself wants to do, as in 会議は欠席させてください, so
    // the causative is kept for such verbs.
    const bool isOnThing = object && !isActor(*object) && // but 今日の会議は欠席させてください
                           (!predicate.needsObject || !ending.request) &&
                           !(ending.request && isOwnAction(predicate));
    const bool isMoved = clause.wording && object && isActor(*object); // 彼を困らせないで: "trouble" says it
    // Left only if nothing else says it: no agent has been given a verb of its own, the object is
    // no mere thing, and no special wording such as "trouble" is in use.
    shown.causative = ending.causative && !clause.agent && !isOnThing && !isMoved; // カバーをスライドさせる
    // The two negations cancel each other if both are set; one alone gives "not". If saysNobody
    // holds, the "not" is left out altogether, for "nobody" and "neither" already deny.
    shown.negative = ending.negative != ending.notSo && !clause.saysNobody; // 動くとは限らないこと
    // お待ちいただく場合があります tells the reader politely that he may have to do something, so "need" is
    // added to the "may" of happens.
    const bool isAskedOfReader = // お待ちいただく場合があります
        ending.honors && ending.happens && !ending.potential && !ending.passive && !ending.negative &&
        predicate.part == Part::Verb && clause.verb != "be";
    shown.need = shown.need || isAskedOfReader;
    // "neither must" would leave them free to do it. A prohibition on neither party is "neither
    // may", so the two flags change places.
    if (clause.saysNobody && ending.must) // いずれの当事者も、譲渡してはならない: neither may
        shown.must = false, shown.may = true;
    sayHandling(clause);
    sayEase(clause);
    // 注文した商品: it does not order, it was ordered.
    if (clause.form == ClauseForm::Relative && !subject && !topic && !object && !ending.causative &&
        !isDescribedDoer() && !ending.desire && !ending.honors && !ending.byOthers &&
        !(ending.offers && ending.past) && !(peek()->person && isDoneToPeople(predicate)) &&
        clause.verb != "like" &&
        (predicate.needsObject ||
         isOneOf(predicate.base, {"示す", "定める", "規定", "記載", "述べる", "使う", "使用", "用いる"})))
        shown.passive = true;
    // 男性は死亡が確認された: the topic owns what the が part names, so 死亡 becomes "death of the man" and
    // remains the only subject.
    if (ending.passive && topic && subject && !object && !topic->time) { // "男性は死亡が確認された"
        subject->behind.say(u"of").say(whole(*topic));
        topic.reset();
    }
    // The Japanese passive keeps its object: 財布を盗まれた says that somebody suffered the theft of a
    // purse. English makes the purse the subject, and the one who suffers survives only as its
    // owner.
    if (shown.passive && object && clause.form == ClauseForm::Finite && (!subject || isActor(*subject))) {
        // Remembered before the subject is overwritten below, so that "I" can become "my" in front
        // of the object.
        if (subject && isPersonalPronoun(subject->core.pieces.text()))
            owner = possessiveOf(subject->core.pieces.text());
        // Ownership is added only where it is lost otherwise. What is demanded, asked or proposed,
        // fees and taxes, and nouns that name an act belong to the other side or to nobody:
        // 返還を求められた is no "my return".
        if (!object->determined && !object->bare && object->behind.empty() &&
            !isOneOf(predicate.base,
                     {"求める", "要求", "請求", "尋ねる", "聞く", "紹介", "勧める", "提案"}) &&
            !isOneOf(object->head ? object->head->base : std::string(), // 手数料を取られます
                     {"手数料", "料金", "罰金", "税金", "代金", "利息"}) &&
            !(object->head && object->head->action)) { // but 返還を求められた // "財布を盗まれた": my purse
            const bool isNamed = subject && isPerson(*subject) && // 弟は犬に手をかまれた: his hand
                                 !isPersonalPronoun(subject->core.pieces.text());
            // A name with more words behind it takes no "'s" well. 窓の外を見ていた生徒が、名前を呼ばれた gives "the
            // name of the student who ...", while 弟は犬に手をかまれた gives the brother's hand.
            if (isNamed && !subject->behind.empty()) { // 窓の外を見ていた生徒が、名前を呼ばれた
                object->before = English(u"the").say(object->before);
                object->behind.say(u"of").say(whole(*subject));
            } else {
                object->before = (isNamed ? whole(*subject).say(u"'s") : English(owner)).say(object->before);
            }
            // The object now has its possessive, and this mark tells so, just as the test above
            // skips objects that have one already.
            object->determined = true;
        }
        subject = std::exchange(object, std::nullopt);
    }
    // The verb came with its own "it". With a real object, or with the object turned into the
    // subject, that "it" would be one too many.
    if ((shown.passive || object) &&
        clause.verb == "do it") // 送り迎えは交代でやっています, 仕事は私がやります
        clause.sayWith(u"do", "do");
    // 起こす has several senses; in the passive with people and no object it is somebody who was
    // roused from sleep.
    const bool isWoken = ending.passive && predicate.base == "起こす" && !object && // 猫に起こされた
                         (!subject || isActor(*subject)) && (!topic || isActor(*topic));
    if (isWoken)
        clause.sayWith(u"wake up", "wake up");
    // "was had" is no English for a party, so "hold" replaces "have". It comes last because
    // shown.passive may still be set above.
    const bool isEventHeld = // パーティーが開かれた
        shown.passive && clause.verb == "have" && isOneOf(predicate.base, {"開く", "持つ", "催す", "行う"});
    if (isEventHeld)
        clause.sayWith(u"hold", "hold");
}

// 昼ご飯を食べられなかった, データが並べ替えられます: whether it is done or can be done
void Grammar::chooseAbility(Clause& clause) const
{
    // られる can mean that something is done or that it can be done, and orCan marks such verbs. The
    // rules run from general to particular: the chain below takes its first match, and the
    // separate tests after it may overrule that.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    Ending& shown = clause.shown;
    auto& [subject, object, topic] = clause.roles;
    // Here られる is mere politeness, as in お仕事を辞められた場合, so neither the passive nor "can" may be set.
    const bool isHonored = // お仕事を辞められた場合
        shown.honors && !ending.honors && ending.passive && !shown.passive && peek() &&
        isOneOf(peek()->base, {"場合", "際"});
    if (isHonored ||
        (ending.passive && predicate.part == Part::Verb && clause.verb == "be" && !clause.complement.empty()))
        return; // 体によいと教えられてきた: "has been told"
    // With these verbs られる together with を is a demand or ruling that one receives, so the object
    // alone does not prove "can".
    const bool isTold =
        isOneOf(predicate.base, {"求める", "定める", "認める", "命じる", "科す", "課す", "課する"});
    const bool isOfFact = clause.has(isFact);
    // A single past event that somebody suffers: 名前を間違えられた. With a negation or a progressive the
    // same verb is not taken as such a harm.
    const bool isHarm =
        ending.past && !ending.negative && !ending.progressive &&
        isOneOf(predicate.base, {"間違える", "取り違える", "捨てる", "見る", "忘れる", "いじめる", "隠れる",
                                 "褒める", "ほめる", "責める", "見つめる", "投げる"});
    if (isOfFact && (ending.passive || ending.potential))
        shown.passive = true;
    else if (ending.orCan && object && clause.verb != "be asked" && !clause.hasPersonFor("に") && !isTold)
        shown.passive = isHarm,
        shown.potential = !isHarm; // "昼ご飯を食べられなかった", but 名前を間違えられた
    else if (ending.orCan && predicate.ending.polite && subject &&
             isOneOf(predicate.base, {"並べ替える", "分ける"}) &&
             std::ranges::any_of(words, [](const JapaneseWord& word) { return word.ending.joint == "と"; }))
        shown.potential = false; // 見出しをクリックすると、データが並べ替えられます
    else if (ending.orCan && ending.polite && !subject && !topic && !object &&
             clause.form == ClauseForm::Finite && clause.has("に") && !ending.past && !ending.progressive &&
             !clause.hasPersonFor("に") &&
             isOneOf(predicate.base, {"切り替える", "変える", "加える", "切り換える"}))
        shown.passive = false, shown.potential = true; // マナーモードに切り替えられます
    else if (ending.orCan && !ending.past && !ending.progressive && !clause.hasPersonFor("に") &&
             !clause.has("によって") && !clause.has("により") &&
             !isOneOf(predicate.base,
                      {"定める",   "求める",     "考える",     "認める",     "設ける",     "含める",
                       "寄せる",   "進める",     "続ける",     "迫る",       "尋ねる",     "始める",
                       "納める",   "閉じ込める", "感じる",     "支える",     "助ける",     "苦しめる",
                       "間違える", "褒める",     "ほめる",     "いじめる",   "責める",     "呼び止める",
                       "値上げ",   "値下げ",     "引き上げる", "引き下げる", "消し止める", "呼びかける",
                       "与える",   "授ける",     "届ける"})) {
        // If the verb takes an object, passive is left as it was and "can" is added, so both may
        // hold: "can be switched". The verbs listed above are left out because られる is mostly a
        // true passive with them.
        shown.potential = predicate.needsObject; // 再生中でも切り替えられる: "can be switched"
        // An intransitive verb done by people has no passive of this kind; only ability is left.
        if (!predicate.needsObject && !isDoneByThings(predicate) && predicate.part == Part::Verb)
            shown.passive = false, shown.potential = true; // 頭が痛くて起きられません
    }
    // 服が着られなくなった is about the thing, so ability and passive are wanted together: the clothes can
    // no longer be worn.
    if (ending.orCan && ending.ceases && predicate.needsObject && subject && !isActor(*subject))
        shown.potential = shown.passive = true; // 服が着られなくなった
    // Empty if there is no subject. The tests that follow then all fail, and the subject is not
    // read.
    const std::string who = subject ? platform::toUtf8(whole(*subject).pieces.text()) : std::string();
    if (ending.orCan &&
        (who.starts_with("anyone") || who.starts_with("everyone") || who.starts_with("even ") ||
         who == "nobody") &&
        isActor(*subject)) // 誰でも取り付けられます, 誰も食べられませんでした
        shown.potential = true, shown.passive = false;
    // An actor with such a verb, no object and nobody with に who might do it to him: it is his own
    // ability, as in いくらでも食べられる. The past is let in only with starts, since it could otherwise
    // report what was done.
    const bool isAble = // 彼女は甘い物なら、いくらでも食べられる
        ending.orCan && (!ending.past || ending.starts) && !ending.progressive && subject &&
        isActor(*subject) && !object && !clause.hasPersonFor("に") &&
        isOneOf(predicate.base,
                {"食べる", "覚える", "着る", "着替える", "決める", "続ける", "答える", "信じる", "借りる"});
    if (isAble)
        shown.potential = true, shown.passive = false;
    // What one cannot do oneself when nobody is named. 認める with として is excluded, since that is a
    // recognition by others, and the verbs of the list count only without the progressive.
    const bool isOwnInability =
        (isOwnAction(predicate) && !(predicate.base == "認める" && clause.has("として"))) ||
        (!ending.progressive && // 部長が来ないので、始められません
         isOneOf(predicate.base,
                 {"始める", "やめる", "辞める", "捨てる", "覚える", "決める", "信じる", "伝える", "続ける",
                  "変える", "止める", "忘れる", "開ける", "閉める", "見つける", "確かめる"}));
    // Rules are kept out, because there a missing doer is meant to stay open and the passive is
    // right.
    if (ending.orCan && ending.negative && !subject && !topic && !object && isOwnInability && !isRules &&
        !clause.hasPersonFor("に"))
        shown.potential = true, shown.passive = false; // もう食べられません, 変えられない
    const bool isOwnLimit = // 子どもの頃はピーマンが食べられなかった
        ending.orCan && ending.negative && !ending.progressive && !object && !topic && subject &&
        subject->particle == "が" && !isActor(*subject) &&
        (isOwnAction(predicate) || isOneOf(predicate.base, {"受ける", "借りる"})) && predicate.needsObject &&
        !isRules && !clause.hasPersonFor("に");
    if (isOwnLimit) {
        // ピーマンが食べられなかった: with a verb of ability が marks the thing, so the green pepper becomes the
        // object of "could not eat". The subject is left empty for whoever speaks.
        object = std::exchange(subject, std::nullopt);
        shown.potential = true, shown.passive = false;
    }
    // One answers to a demand or gets off a train; the thing involved has に or から and makes no
    // passive. Some of these verbs count only in the negative, while 耐える, 寝る and 起きる count without
    // it too.
    if (ending.orCan && (ending.negative || isOneOf(predicate.base, {"耐える", "寝る", "起きる"})) &&
        isOneOf(predicate.base, {"応じる", "応える", "答える", "耐える", "来る", "出る", "寝る", "起きる",
                                 "降りる", "answer the phone"}))
        shown.potential = true, shown.passive = false; // 要求には応じられません
}

// 充電できていません: "it has not been charged"
void Grammar::sayAchieved(Clause& clause) const
{
    // できている joins ability with a lasting state, and with a transitive verb that tells of a result
    // reached or not yet reached.
    const Ending& ending = clause.predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    // What somebody can do himself, the past and any actor as subject are left as "can". Since a
    // subject together with an object returns here too, moving the object below cannot overwrite a
    // subject.
    if (!ending.potential || !ending.progressive || !clause.predicate.needsObject ||
        isOwnAction(clause.predicate) || clause.predicate.base == "確認" || ending.past ||
        clause.form != ClauseForm::Finite || topic || (subject && (object || isActor(*subject))))
        return;
    if (object)
        subject = std::exchange(object, std::nullopt);
    // Ability and progressive give way to the perfect passive, and negative is not touched:
    // 充電できていません becomes "has not been charged" instead of "is not being able to".
    clause.shown.potential = clause.shown.progressive = false;
    clause.shown.passive = clause.shown.perfect = true;
}

void Grammar::chooseTime(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    Ending& shown = clause.shown;
    auto& [subject, object, topic] = clause.roles;
    // A thing has no plans. 商品は明日届く予定です is therefore "expected to arrive"; without a subject only
    // the listed verbs of arriving, starting and ending are taken for a thing's.
    if (shown.planned && !object && !predicate.needsObject && predicate.part == Part::Verb &&
        (subject ? !isActor(*subject)
                 : isOneOf(predicate.base,
                           {"届く", "始まる", "終わる", "完成", "到着"}))) { // 商品は明日届く予定です
        shown.planned = false;
        shown.expected = true;
    }
    // The general aspect comes first and the promises after it, since the rules below correct what
    // these two have set.
    chooseAspect(clause);
    offerOrPlan(clause);
    // まだ届かない denies what is still awaited, so English wants "has not arrived yet". States are kept
    // out, as "is not married yet" needs no perfect, and so are endings that bring an auxiliary
    // verb of their own.
    if (clause.isYetToCome && clause.form == ClauseForm::Finite && ending.negative && !ending.potential &&
        !ending.desire && !ending.must && !ending.may && !ending.need && !ending.should &&
        predicate.part == Part::Verb &&
        !isOneOf(clause.verb, {"be", "know", "understand"}) &&                    // "まだ届かない"
        !(clause.verb.starts_with("be ") && ending.progressive && !ending.past && // but まだ結婚していない
          (!stateNamed(predicate.base).empty() || !resultOf(predicate.base).empty() ||
           clause.verb == "be ready")))
        shown.perfect = true, shown.past = false;
    // だろう as a guess about the present. If a part lies in the future or the text begins with "if",
    // "will" is wanted after all, and the flag stays.
    const bool isAsOfNow = ending.probably && !ending.perhaps && !ending.negative && !ending.question &&
                           clause.verb == "be" && !clause.complement.empty() &&
                           clause.form == ClauseForm::Finite && !clause.has(isOfFuture) &&
                           !text.pieces.text().starts_with(u"if ");
    if (isAsOfNow) { // 彼は学生だろう
        // probably moves from the verb to the complement: 彼は学生だろう is "is probably a student", not
        // "will probably be".
        shown.probably = false;
        clause.complement = English(u"probably", predicate.number).say(clause.complement);
    }
    // "shall" already carries the will, so a second auxiliary is prevented.
    if (ending.shall)
        shown.volitional = false;
    if (kind.passive)
        leaveDoerOut(clause);
    const bool
        isOpenRight = // 借主が滞納したときは、契約を解除することができる: whoever may do it is no "you"
        isRules && clause.form == ClauseForm::Finite && object && !object->bare && !subject && !topic &&
        (ending.potential || ending.happens) && !ending.question && !shown.passive && !lastActor.empty() &&
        isOneOf(predicate.base,
                {"解除", "請求", "求める", "取り消す", "変更", "停止", "拒否", "制限", "解約"});
    if (isOpenRight) {
        // Asked while the object is still in its place, because the next lines move it away. For
        // 契約を解除することができる in rules, the contract becomes the subject of a passive.
        clause.isNewSubject = isNewObject(clause, *object);
        clause.isTurned = shown.passive = true;
        subject = std::exchange(object, std::nullopt);
    }
}

// The object becomes the subject, as the user wants it where nobody is named. What somebody wants, tries or
// has remains his.
void Grammar::leaveDoerOut(Clause& clause) const
{
    // Used by chooseTime when the passive is asked for. It acts only if there is an object and no
    // subject, and leaves the clause as it was wherever the deed cannot be parted from its doer.
    const Ending& shown = clause.shown;
    auto& [subject, object, topic] = clause.roles;
    // Wishes, attempts and feelings lose their sense without a person, and some verbs make no good
    // passive. A verb with two or more spaces, such as "look forward to", is too long to be
    // turned, and the count at the end catches it.
    const bool isOwn =
        shown.desire || shown.tries || shown.finishes || shown.causative || clause.agent ||
        clause.predicate.ending.invites || clause.verb.starts_with("be ") ||
        (clause.predicate.ending.together && !clause.predicate.ending.question) ||
        isOneOf(clause.verb, {"have", "want", "like", "cost", "lack", "resemble", "become", "wait",
                              "apologize", "run", "walk", "drive", "inform", "notify", "forget to"}) ||
        shown.starts || clause.predicate.part != Part::Verb || clause.verb.starts_with("make ") ||
        isOneOf(clause.predicate.base, {"出る", "離れる", "降りる"}) || // 部屋を出るときは
        clause.verb.starts_with("would ") || std::ranges::count(clause.verb, ' ') > 1;
    // A subject from earlier in the sentence also stops it, as the clause would then change its
    // subject midway. An object that begins with "to" is turned only for "decide": "it was decided
    // to ...".
    if (clause.form != ClauseForm::Finite || subject || !object || isOwn ||
        object->core.pieces.text().starts_with(u"either ") || !lastSubject.empty() ||
        (object->core.pieces.text().starts_with(u"to ") && clause.verb != "decide"))
        return;
    clause.isNewSubject = isNewObject(clause, *object);
    clause.isTurned = clause.shown.passive = true;
    // A copy, not a move, since the object is read again below and may have to stay.
    subject = *object;
    const Text whom = subject->core.pieces.text();
    // "anyone was not met" is no English. The negation goes into the subject, 誰にも会わなかった becomes
    // "nobody was met", and the "not" is cleared so that it is not said twice.
    if (clause.shown.negative && (whom == u"anyone" || whom == u"anything")) { // 誰にも会わなかった
        subject->core = English(whom == u"anyone" ? u"nobody" : u"nothing", subject->head->number);
        clause.shown.negative = false;
    }
    // A long clause stays behind the verb as the object, and "it" takes its place in front; any
    // other object has now become the subject and is removed.
    if (object->core.pieces.text().starts_with(u"that ") ||
        object->core.pieces.text().starts_with(u"to ")) // "it is thought that he comes"
        subject->become(English(u"it"));
    else
        object.reset();
}

// 上書きしますか, 明日訪問します
// 何か作ります, 私がやる: what one has in mind, where 私は tells what he always does
void Grammar::sayIntention(Clause& clause) const
{
    // Decides on "will" for what the speaker means to do. It gathers signs that he speaks of
    // himself, that it is a deed, and that nothing else in the ending bars it; all of them must
    // agree at the end.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const std::optional<Nominal>& subject = clause.roles.subject;
    // は with 私 is often a habit, so a subject "I" counts only with が or with よ behind the clause,
    // unless the clause is already marked as the writer's or teller's.
    const bool isMine =
        clause.isWriters || clause.isTellers ||
        (subject && (subject->particle == "が" || isParticle("よ")) && subject->core.pieces.text() == u"I");
    const std::optional<Nominal>& object = clause.roles.object;
    // An act for the reader, as 七時に起こします, is a promise even if a word for habits stands in the
    // sentence; it lifts that bar below.
    const bool isForYou = // 七時に起こします
        isMine && object && object->core.pieces.text() == u"you" && ending.polite &&
        isOneOf(clause.verb,
                {"take", "drive", "wake up", "pick up", "help", "call", "tell", "show", "introduce"});
    const auto says = [&](std::initializer_list<std::string_view> bases) {
        return std::ranges::any_of(words,
                                   [&](const JapaneseWord& word) { return isOneOf(word.base, bases); });
    };
    const bool isAtOnce = says({"今", "後で", "あとで", "later", "すぐ", "すぐに", "先に", "自分で",
                                "これから", "もう", "そろそろ"});
    const bool isTold = ending.polite || !ending.joint.empty() || subject || isParticle("よ") ||
                        isParticle("ね") || isAtOnce || clause.isTellers; // 本を読む alone is what one does
    // A plain negative tells what one does not do; only with such words or with よ is it a resolve:
    // もう二度と飲まない is "will never drink again".
    const bool isRefused = // もう二度と飲まない, 誰にも言わないよ, 娘を一人では行かせません
        (ending.causative && ending.negative && ending.polite) ||
        says({"二度と", "絶対", "絶対に", "もう"}) ||
        (isParticle("よ") &&
         isOneOf(predicate.base, {"言う", "話す", "忘れる", "許す", "諦める", "負ける", "行く", "貸す"}));
    // "ask" stands in the list of excluded verbs below, as it often introduces a polite request.
    // 母に頼んでみます is a deed still to be done, so it is let through beforehand.
    const bool isAsked = clause.verb == "ask" && ending.polite &&
                         isOneOf(predicate.base, {"頼む", "聞く", "尋ねる"}); // 母に頼んでみます
    const bool isDeed =
        isAsked ||
        (predicate.part == Part::Verb && !isDoneByThings(predicate) &&
         (!clause.verb.starts_with("be ") || clause.verb == "be late") && !clause.verb.starts_with("have ") &&
         !clause.verb.starts_with("feel ") && // めまいがします
         !isOneOf(
             clause.verb,
             {"like",      "love",  "hate",        "think",        "know",  "understand", "believe",
              "need",      "want",  "have",        "feel",         "hear",  "see",        "smell",
              "prefer",    "doubt", "remember",    "own",          "live",  "envy",       "respect",
              "request",   "ask",   "suggest",     "report",       "be",    "hope",       "appreciate",
              "apologize", "thank", "recommend",   "congratulate", "pray",  "would like", "look forward to",
              "dislike",   "agree", "be grateful", "oppose",       "learn", "teach"}));
    const bool isReaders = clause.supplied == u"you" || (subject && subject->core.pieces.text() == u"you");
    // そんなに食べると太るよ tells the reader what will come of it, so "will" is right although the speaker
    // does not act.
    const bool isWarned =
        !isMine && isReaders && isParticle("よ") && ending.joint.empty(); // そんなに食べると太るよ
    // Any of these endings already has its own tense or auxiliary. The negative passes only as a
    // refusal or a warning.
    const bool isOpen = !ending.past && (!ending.negative || isRefused || isWarned) && !ending.question &&
                        !ending.progressive && !ending.passive && !ending.potential && !ending.desire &&
                        !ending.planned && !ending.expected && !ending.request && !ending.must &&
                        !ending.may && !ending.should && !ending.need && !ending.together && !ending.orCan &&
                        !ending.excess && !ending.ongoing && !ending.perhaps && !ending.probably &&
                        !ending.perfect && !ending.intends && !ending.aboutTo && !ending.humble;
    // In 妻と相談して決めます the intention stands at the last verb. The clause with て takes it over, but
    // only if that verb is a promise without another auxiliary; otherwise the two halves would
    // differ in tense.
    const JapaneseWord* last = lastPredicate();
    const bool isPlannedToo = // 妻と相談して決めます
        ending.joint == "て" && last && last->ending.polite && isPromise(words, *last) &&
        !last->ending.past && !last->ending.negative && !last->ending.question && !last->ending.progressive &&
        !last->ending.request && !last->ending.passive && !last->ending.potential && !last->ending.desire &&
        !last->ending.must;
    const bool isSaidAlready = // "I will consult with my wife and decide"
        text.pieces.text().starts_with(u"I will ") && text.pieces.text().ends_with(u" and");
    // Set only in a main, finite clause outside rules and instructions. A habit stops it, except
    // for what is done for the reader, and a clause with て needs the promise that follows.
    if (((isMine && isTold && isDeed) || (isWarned && predicate.part == Part::Verb)) && isOpen &&
        clause.form == ClauseForm::Finite && isMain && !isRules && !isInstruction() &&
        (isForYou || !tellsHabit(words)) && (ending.joint != "て" || isPlannedToo) && !isSaidAlready)
        clause.shown.volitional = true;
}

void Grammar::offerOrPlan(Clause& clause) const
{
    // Called from chooseTime after the aspect has been chosen. A question becomes an offer or a
    // wish; after that, a statement gets "will" if something shows that it is still to come.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    Ending& shown = clause.shown;
    auto& [subject, object, topic] = clause.roles;
    // 上書きしますか names nobody and asks the reader for his choice. A question word, an asked part or a
    // verb that is the speaker's own deed makes it a real question, so each of these stops it.
    const bool isOffered =
        ending.question && ending.polite && !ending.past && !ending.negative && !ending.progressive &&
        !ending.passive && !ending.potential && !ending.desire && !ending.may && !ending.should &&
        !ending.must && !ending.need && !ending.together && !ending.could && !ending.byOthers &&
        !ending.honors && !ending.perfect && !ending.probably && !ending.easily && !subject && !topic &&
        predicate.needsObject && !isOwnAction(predicate) && questionWord.empty() &&
        !(object && object->asks) && !clause.has(&isAsked) && !isOneOf(predicate.base, {"できる", "出来る"});
    // An offer is tested before the plain question: お箸はお付けしますか is something the speaker would do,
    // so volitional and together are set for "shall I", where the reader's wish would be wrong.
    if (ending.offers && ending.question && ending.polite && !ending.past && !ending.may && !ending.could &&
        !ending.negative && !ending.potential && !ending.desire &&
        !subject) // お箸はお付けしますか: "shall I"
        shown.volitional = shown.together = true;
    else if (isOffered) // 上書きしますか: "do you want to overwrite it"
        shown.desire = true;
    // "明日訪問します", "お送りします": it is still to come.
    const bool isPlanned =
        ending.polite && (clause.has(isDate) || predicate.base == "do our best") &&
        (isOwnAction(predicate) || isOneOf(predicate.base, {"行う", "開く", "迎える", "終了"}));
    // What follows from an "if" already written: 急がないと、間に合わない becomes "if you do not hurry, you
    // will not be in time". The start of the English text is looked at, so the condition must have
    // been put down before this clause.
    const bool isOutcome = !isRules && !subject && !topic &&
                           predicate.part == Part::Verb && // 急がないと、間に合わない
                           !predicate.needsObject && !isDoneByThings(predicate) && !ending.polite &&
                           text.pieces.text().starts_with(u"if ");
    // A single event with たら and then the speaker's own deed: 終わったら、帰ります. A repeated time makes it
    // a habit, and the present stays.
    const bool isNext = !isRules && !isInstruction() &&
                        predicate.part == Part::Verb && // 終わったら、帰ります
                        isOwnAction(predicate) && followsOneEvent(words, predicate) &&
                        !clause.has([](const Nominal& part) { return part.isRepeated; });
    // The English words already chosen for the clause are compared, so "later", "surely" and
    // "someday" count whichever Japanese word led to them.
    const bool isLater =
        isMain && !isRules && !isInstruction() && // 私は後で行くから
        std::ranges::any_of(clause.ways, [](const English& way) {
            return isOneOf(platform::toUtf8(way.pieces.text()), {"later", "surely", "someday"});
        });
    // One sign of the future suffices, but each bar must be absent. Before まで the present is kept,
    // and a joined clause passes only for an offer with ので or が, or with "later" and the like also
    // before から and けど. Verbs such as "thank" and "apologize" do what they say at once, so they
    // take no "will".
    if (clause.form == ClauseForm::Finite && !isOneOf(earlier(1).base, {"まで"}) &&
        (clause.has(isOfFuture) || isLater || ending.offers || isPlanned || isOutcome || isNext) &&
        !ending.past && !ending.progressive && !ending.potential && !ending.desire && !ending.planned &&
        !ending.expected && !ending.request && !ending.should && !ending.must && !ending.may &&
        (ending.joint.empty() || (isLater && isOneOf(ending.joint, {"から", "ので", "が", "けど"})) ||
         (ending.offers && isOneOf(ending.joint, {"ので", "が"}))) &&
        !ending.question && !ending.ongoing && predicate.base != "思う" && // 熱が下がれば行けると思う
        !isOneOf(clause.verb, {"appreciate", "apologize", "congratulate", "thank", "recommend", "pray",
                               "hope", "pray for", "be grateful for", "look forward to", "be", "would like"}))
        shown.volitional = true;
}

} // namespace translation::je
