// What contracts, rules and reports have of their own: they tell what is done, and name nobody who does it.
#include "outside/translation_server/je_grammar.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

using Words = std::unordered_set<std::string_view>;

// One of these words is enough for isOfRules() to take the sentence for a rule, unless it is short
// and the word is also in weakRuleWords. A weak word has to stand in both sets, as the second one
// only takes hits away.
const Words ruleWords = {
    "甲",         "乙",       "丙",       "本契約",   "本規約", "本規程",   "本規則",   "本条",   "前項",
    "前条",       "当会社",   "従業員",   "社員",     "監査役", "株主総会", "買主",     "売主",   "借主",
    "貸主",       "賃借人",   "賃貸人",   "受領者",   "開示者", "委託者",   "受託者",   "受注者", "発注者",
    "本覚書",     "各号",     "規程",     "就業規則", "賃金",   "賞与",     "取締役会", "取締役", "当事者",
    "相手方",     "条",       "労働者",   "組合員",   "使用者", "理事会",   "理事",     "総会",   "次の各号",
    "保険契約者", "被保険者", "請負人",   "注文者",   "権利",   "義務",     "規則",     "規約",   "議長",
    "議案",       "代休",     "残業",     "上長",     "社用車", "役員",     "旅費",     "会費",   "退職金",
    "実費",       "欠勤",     "遅刻",     "雇用期間", "支払日", "定年",     "任期",     "欠席者", "議事録",
    "両当事者",   "給与",     "損害賠償", "代金",     "納期",   "秘密情報", "敷金",     "賃料"};

// Of which people speak at home, too
const Words weakRuleWords = {"規則", "社員", "議長", "遅刻", "残業", "権利", "義務",
                             "代金", "給与", "納期", "敷金", "定年", "会費", "旅費"};

// 実施 is not what people tell of themselves, but 購入 is.
const Words personalActions = {
    "勉強", "旅行", "購入", "注文", "電話", "料理",   "洗濯", "掃除", "散歩", "運転", "訪問", "予約",
    "食事", "入力", "保存", "印刷", "結婚", "卒業",   "入学", "運動", "練習", "経験", "体験", "想像",
    "尊敬", "我慢", "約束", "紹介", "招待", "応募",   "準備", "満足", "投票", "発言", "退職", "勤務",
    "通勤", "通学", "観光", "感染", "発見", "早退",   "搭乗", "就任", "指導", "実験", "預金", "滞在",
    "留学", "整理", "修理", "両替", "用意", "抱っこ", "交換", "削除"};

// 給料が少ない: low, where a number of things is small
bool isSum(std::string_view noun)
{
    static constexpr std::string_view sums[] = {
        "給料", "収入", "年収", "給与", "賃金", "売上",   "売り上げ", "利益",   "費用",   "出費",
        "支出", "予算", "残高", "貯金", "食費", "光熱費", "電気代",   "ガス代", "水道代", "売上高"};
    // Compounds count by their end, so 平均年収 is a sum because of 年収.
    return std::ranges::any_of(sums, [&](std::string_view sum) { return noun.ends_with(sum); });
}

// 従業員数が少ない: a number is small
bool isNumberOfThings(std::string_view noun)
{
    return noun.ends_with("数") || noun.ends_with("量") || noun.ends_with("額") || noun.ends_with("率");
}

} // namespace

// Tells from the words alone whether the sentence is one of a contract or a rule. A word for the
// writer or his own people says no at once; a plain duty or "shall" says yes; otherwise a word of
// rules decides, provided that the last predicate is neither polite nor a request.
bool isOfRules(const std::vector<JapaneseWord>& words)
{
    const auto isOwnPeople = [](const JapaneseWord& word) { // 父は定年後、畑で野菜を作っている
        return isOneOf(word.base,
                       {"父",   "母", "兄", "姉", "弟", "妹",   "祖父", "祖母", "妻",   "夫",   "娘",
                        "息子", "私", "僕", "俺", "彼", "彼女", "友達", "友人", "両親", "叔父", "叔母"}) &&
               word.part == Part::Noun;
    };
    if (std::ranges::any_of(words, isOwnPeople))
        return false;
    static constexpr std::string_view endings[] = {"手当", "賃金", "休暇", "規程", "契約書", "勤務", "規約"};
    // The search goes from the end, so it finds the main predicate. A sentence without one is not
    // of rules, and each test below asks for rend() before it reads last.
    const auto last =
        std::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) { return word.predicate; });
    // A plain duty in the present, with a verb that needs an object, is a rule even if none of the
    // listed words occurs.
    const bool isDuty = last != words.rend() && last->part == Part::Verb && last->needsObject &&
                        last->ending.must && last->base != "認める" && !last->ending.polite &&
                        !last->ending.past && !last->ending.question;
    if (isDuty || (last != words.rend() && last->ending.shall && !last->ending.polite)) // なければならない
        return true;
    const bool isShort = words.size() < 9; // 規則を守る, 休暇を取る
    // Somebody did something for the writer and the sentence is past, so it is a story, even if a
    // word such as 契約書 occurs in it.
    const bool isTold =
        last != words.rend() && last->ending.past && // 手伝ってくれて、締め切りに間に合った
        std::ranges::any_of(words, [](const JapaneseWord& word) { return word.ending.byOthers; });
    return last != words.rend() && !isTold && !last->ending.polite && !last->ending.request &&
           std::ranges::any_of(words, [&](const JapaneseWord& word) {
               return (ruleWords.contains(word.base) && !(isShort && weakRuleWords.contains(word.base))) ||
                      std::ranges::any_of(endings, [&](std::string_view end) {
                          // In a sentence of fewer than nine words, 休暇 alone does not count but
                          // 育児休暇 does, because it only ends in 休暇 and is not equal to it.
                          return word.base.ends_with(end) && !(isShort && word.base == end);
                      });
           });
}

// Decides whether a verb is an action of the kind that reports tell of, such as 調査: two Chinese
// characters, and not one of personalActions. The verbs listed first count although they are not
// written that way.
bool isSinoAction(const JapaneseWord& verb)
{
    if (isOneOf(verb.base, {"行う", "行なう", "定める", "決める", "義務付ける", "義務づける", "調べる",
                            "求める", "設ける"}))
        return true;
    // Some bases are English, such as "notice" in isImpersonal(). Their first byte is ASCII, and
    // they are not Sino-Japanese whatever the surface looks like.
    const bool isPhrase = !verb.base.empty() && static_cast<unsigned char>(verb.base[0]) < 0x80; // 学校を休む
    // The range 0x4E00 to 0x9FFF holds Chinese characters, and six bytes are two of them in UTF-8.
    // 調査 passes, 寝込む fails because its base ends in む, and 購入 fails by the set. The sizes are
    // tested first, so that neither index nor back() reaches into an empty string.
    return !isPhrase && verb.part == Part::Verb && verb.surface.size() > 1 && verb.surface[0] >= 0x4E00 &&
           verb.surface[1] >= 0x4E00 && verb.base.size() >= 6 &&
           platform::fromUtf8(verb.base).back() >= 0x4E00 && // but 寝込む
           verb.surface[0] < 0xA000 && verb.surface[1] < 0xA000 && !personalActions.contains(verb.base);
}

// 支払を停止したとき。: an item of a list, which tells of whom the list is about
bool Grammar::isItem() const
{
    // Symbols at the end, such as 。, are skipped to reach the last real word. nameNobody() leaves
    // the verbs of such an item as they are.
    const auto behind = std::ranges::find_if(
        words.rbegin(), words.rend(), [](const JapaneseWord& word) { return word.part != Part::Symbol; });
    return behind != words.rend() && behind->part == Part::Noun && !behind->predicate &&
           isOneOf(behind->base, {"とき", "時", "場合"});
}

// "He got up, and read": one subject for both.
Text Grammar::joinSubject(Text subject)
{
    const bool follows = !text.empty() && text.pieces.list.back().text == u"and";
    // Has to be worked out before the next line overwrites joinedSubject. An empty subject never
    // counts as the same.
    const bool isSame = follows && speaker.empty() && !subject.empty() && subject == joinedSubject;
    // "it" is remembered only if the last subject or actor was "it" too; otherwise two of them
    // might mean different things, and the second has to be said. The subject is stored even when
    // it is dropped, so a third clause can drop it as well.
    joinedSubject = subject == u"it" && lastSubject != u"it" && lastActor != u"it" ? Text() : subject;
    return isSame ? Text() : subject;
}

// 原因を調査した, 本書二通を作成する: reports and rules tell what is done, and by whom only when they name
// him.
bool Grammar::isImpersonal(const Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const JapaneseWord* last = lastPredicate();
    // Polite sentences are usually told by a person, so isPlain shuts them out. This is one of the
    // exceptions: something may happen, and it is not the speaker's own action.
    const bool mayHappen =
        ending.happens && ending.polite && !isOwnAction(predicate); // 停止することがあります
    const bool isForbidden =
        isOneOf(predicate.base, {"禁止", "禁じる", "禁ずる"}) || (predicate.base == "推奨" && !ending.polite);
    // Each of these endings points to somebody who wants, asks, gives or causes, so the sentence
    // is not impersonal.
    const bool isPlain = !ending.causative && (!ending.polite || mayHappen || isForbidden) &&
                         !ending.request && !ending.imperative && !ending.question && !ending.desire &&
                         !ending.offers && !ending.byOthers && !ending.passive && !ending.honors &&
                         !ending.together && !ending.volitional;
    const bool isOpinion = ending.should && last && !last->ending.polite &&
                           last->place != predicate.place && // 上げるべきとの意見, but 飲んだほうがいい
                           !(last->base == "思う" && !isSinoAction(predicate));
    // The main predicate has to be plain and past, and not an action of one's own, while the verb
    // of this clause is one that isSinoAction() accepts.
    const bool isReport =
        last && last->ending.past && !last->ending.polite && isSinoAction(predicate) && !isOwnAction(*last);
    const bool isShown = predicate.base == "示す" && !ending.polite; // 結果を表2に示す
    const bool isNoticed = // 財布を盗まれたことに気づいた: by the one who tells it
        isOneOf(predicate.base,
                {"気づく", "気付く", "気がつく", "知る", "忘れる", "思う", "思い出す", "notice"});
    // One reason is enough, but the clause must be finite and name neither subject nor topic. A
    // named one stays who does it, and nothing is turned into a passive.
    return isPlain &&
           (isRules || isOpinion || isReport || mayHappen || isForbidden || isShown ||
            (lastIsDone && last && !last->ending.polite && !isNoticed)) &&
           clause.form == ClauseForm::Finite && !clause.roles.subject && !clause.roles.topic;
}

bool Grammar::isNamedElsewhere() const
{
    // An earlier subject does not count where lastIsDone is set; an actor, named before or still
    // to come, does. Callers then leave the action to that person.
    return (!lastSubject.empty() && !lastIsDone) || !lastActor.empty() || !laterActor().empty();
}

// 権利を譲渡し、又は担保に供してはならない: the thing is what both are done to.
bool Grammar::tellOfSharedThing(Clause& clause)
{
    // Only in rules, and only when this clause has no object of its own and nobody is named who
    // could do it. The clause is changed only when the answer is true.
    if (shared.empty() || clause.roles.object || !isRules || isNamedElsewhere())
        return false;
    std::vector<Nominal>& parts = shared.front().parts;
    const auto thing = std::ranges::find(parts, "を", &Nominal::particle);
    if (thing == parts.end())
        return false;
    // The thing is moved out before its empty place is erased, because erasing makes the iterator
    // invalid. Once it is gone from the shared parts, it is only the subject of this clause: 権利 is
    // what may not be transferred.
    clause.roles.subject = std::move(*thing);
    clause.roles.subject->particle = "は";
    parts.erase(thing);
    return clause.shown.passive = true;
}

namespace {

// …ことが分かった, 議長を務める
void sayFindings(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    // The names are bound by position and by reference, so what is assigned to them changes the
    // clause itself. Their order has to follow the order of the fields in roles.
    auto& [subject, object, topic] = clause.roles;
    if (isOneOf(predicate.base, {"分かる", "わかる", "判明", "明らか"}) && clause.has(isFact))
        clause.sayWith(u"be found", "be found"); // …ことが分かった
    if (clause.verb == "speak" && object && object->head && object->head->part == Part::Symbol)
        clause.sayWith(u"say", "say"); // 「…」と話した
    if (isOneOf(predicate.base, {"務める", "つとめる"}) && object)
        clause.sayWith(u"serve as", "serve as"); // 議長を務める
    const auto isPost = [](const Nominal& part) {
        return part.particle == "に" && part.head && part.head->base == "これ";
    };
    // 議長は、社長がこれに当たる: これ only points back to the topic, so that part is dropped and 議長 becomes the
    // object, with 社長 still the subject who serves as it.
    if (isOneOf(predicate.base, {"当たる", "あたる"}) && subject && topic && clause.has(isPost)) {
        clause.sayWith(u"serve as", "serve as"); // 議長は、社長がこれに当たる
        (void)clause.take(isPost);
        object = std::exchange(topic, std::nullopt);
    }
}

// 一切の責任を負わない
void sayLiability(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    std::optional<Nominal>& object = clause.roles.object;
    // Only a negative 責任を負う with nothing behind the noun is taken. "be liable" then holds the noun
    // already, which is why the object is dropped at the end.
    const bool isLiable = predicate.base == "負う" && object && object->head && object->behind.empty() &&
                          object->head->base == "責任" && predicate.ending.negative;
    if (isLiable) { // その責任を負わない, 一切の責任を負わない
        // Read before the object is reset, since the words before 責任 decide what follows the verb.
        const Text which = object->before.pieces.text();
        clause.sayWith(u"be liable", "be liable");
        // With について the matter is named anyway, so "for it" would say it twice. Without it,
        // "that", "this" or "the" before 責任 gives "for it", and another word such as 一切の gives "in
        // any way".
        if (clause.has("について"))
            clause.ways.push_back(which.empty() ? English() : English(u"in any way", object->head->number));
        else if (which == u"that" || which == u"this" || which == u"the")
            clause.ways.push_back(English(u"for it", object->head->number));
        else if (!which.empty())
            clause.ways.push_back(English(u"in any way", object->head->number));
        object.reset();
    }
}

// 国内を対象としています, 為替は145円を前提としています
void sayScope(Clause& clause)
{
    auto& [subject, object, topic] = clause.roles;
    const auto isTarget = [](const Nominal& part) {
        return part.particle == "と" && part.head && part.head->base == "対象";
    };
    const auto isBasis = [](const Nominal& part) {
        return part.particle == "と" && part.head && isOneOf(part.head->base, {"前提", "基準", "目安"});
    };
    const bool isCovered = clause.has(isTarget);
    // A sentence with both 対象と and one of the other nouns is taken as covering. Object and topic
    // must both be there, as one is covered and the other covers.
    if (clause.predicate.base != "する" || !object || !topic || !(isCovered || clause.has(isBasis)))
        return;
    (void)(isCovered ? clause.take(isTarget) : clause.take(isBasis));
    // The part with と has been taken out, for the verb now says it. 調査は国内を対象とする thus has 調査 as
    // subject and 国内 as object of "cover".
    subject = std::exchange(topic, std::nullopt);
    clause.sayWith(isCovered ? u"cover" : u"be based on", isCovered ? "cover" : "be based on");
    clause.shown.passive = false;
}

// 賃金は手当で構成する, 三年を要する
void sayParts(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    if (predicate.base == "構成" && !object && (subject || topic) &&
        clause.has("で")) { // 賃金は手当で構成する
        clause.sayWith(u"consist of", "consist of");
        clause.shown.passive = false;
        // 手当で loses its particle and so follows "consist of" directly. take() can be read without
        // a test because the condition above has asked for で.
        Nominal part = *clause.take("で");
        part.particle.clear();
        clause.parts.push_back(std::move(part));
    }
    // In Japanese one passes the period, in English the period passes, so the object becomes the
    // subject. With a subject of its own the clause is left alone.
    if (predicate.base == "経過" && object && !subject) { // 期間を経過した後は
        subject = std::exchange(object, std::nullopt);
        clause.sayWith(u"pass", "pass");
    }
    if (isOneOf(predicate.base, {"要する", "要す"}) && object && object->head && object->head->counter)
        clause.sayWith(u"take", "take"); // 三年を要する
}

// 点検が行われる, 課題として挙げられる
void sayEvent(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    const std::optional<Nominal>& event = subject ? subject : topic;
    // Gatherings are told by the end of the noun, as 株主総会 by 会, or by the list. They keep "be
    // held"; 点検 is neither and is carried out.
    const bool isHeld =
        event && event->head &&
        (event->head->base.ends_with("会") || event->head->base.ends_with("会議") ||
         event->head->base.ends_with("式") || event->head->base.ends_with("祭") ||
         event->head->base.ends_with("まつり") || event->head->base.ends_with("祭り") ||
         isOneOf(event->head->base, {"イベント", "セミナー", "試合", "選挙", "講演", "コンサート", "面接",
                                     "研修", "試験", "行事", "授業", "競技"}));
    if (predicate.base == "行われる" && clause.verb == "be held" && event && !isHeld)
        clause.sayWith(u"be carried out", "be carried out"); // 点検が行われる
    // Only the passive with として is meant here, so that 例を挙げる keeps its usual verb.
    if (predicate.base == "挙げる" && predicate.ending.passive && clause.has("として"))
        clause.sayWith(u"cite", "cite"); // 課題として挙げられる
    if (predicate.base == "考える" && predicate.ending.passive && clause.has("として"))
        clause.sayWith(u"consider", "consider"); // 原因として考えられる
}

} // namespace

// What reports and rules say with common verbs: 百億円となる, 各号に該当する, 責任を負う
void Grammar::chooseReportVerb(Clause& clause) const
{
    // The steps work on one clause in turn, and a later one meets what an earlier one has moved.
    // For 当たる, sayFindings() has already taken これに and the topic before sayWhatRulesSay() looks
    // for a day.
    sayAmounts(clause);
    sayFindings(clause);
    sayLiability(clause);
    sayWhatRulesSay(clause);
    sayScope(clause);
    sayMeeting(clause);
    sayParts(clause);
    sayEvent(clause);
}

// 売上高は百億円となった, 配布を禁じる
void Grammar::sayAmounts(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    if (isOneOf(predicate.base, {"多い", "少ない"}) && predicate.part == Part::Adjective && subject &&
        subject->head && (isNumberOfThings(subject->head->base) || isSum(subject->head->base))) {
        // Money is high or low, other numbers are large or small: 給料が少ない gives "low" and 従業員数が少ない
        // gives "small".
        const bool isMuch = predicate.base == "多い", isMoney = isSum(subject->head->base);
        const bool isCompared = clause.has([](const Nominal& part) { // 去年より人数が少ない
            return isOneOf(part.particle, {"より", "に比べて", "に比べ", "と比べて", "と比べ", "と比較して"});
        });
        clause.complement = English(isMuch ? (isMoney ? u"high" : u"large") : (isMoney ? u"low" : u"small"),
                                    predicate.number);
        // The comparative is made from the bare adjective, so it has to come before "too" is put
        // in front.
        if (isCompared)
            clause.complement = comparative(clause.complement);
        if (predicate.ending.excess)
            clause.complement = English(u"too").say(clause.complement);
    }
    // A topic who can act would be the one who forbids, and is left as he is. Here the topic has
    // to be a thing.
    const bool isBan = isOneOf(predicate.base, {"禁じる", "禁止", "禁ずる"}) && object && topic && !subject &&
                       !isActing(*topic->head) && clause.form == ClauseForm::Finite;
    if (isBan) { // この報告書は、配布を禁じる
        // この報告書は、配布を禁じる: the topic is hung behind the object with "of", before anything that stood
        // there, and the whole becomes the subject of a passive: the distribution of this report.
        object->behind = English(u"of", topic->particleWord).say(whole(*topic)).say(object->behind);
        topic.reset();
        subject = std::exchange(object, std::nullopt);
        clause.shown.passive = true;
    }
    // と takes any counted amount, but に only with the listed units, because 三年になる tells that time
    // has gone by and not what a sum comes to.
    const auto isAmount = [](const Nominal& part) {
        return isOneOf(part.particle, {"と", "に"}) && part.head && part.head->counter &&
               (part.particle == "と" ||
                isOneOf(part.head->base, {"円", "ドル", "ユーロ", "%", "％", "人", "件", "名", "台", "社"}));
    };
    if (predicate.base == "なる" && clause.has(isAmount) && (subject || topic)) { // 売上高は百億円となった
        Nominal amount = *clause.take(isAmount);
        // Without its particle 百億円 stands directly behind "be".
        amount.particle.clear();
        clause.sayWith(u"be", "amount");
        clause.parts.push_back(std::move(amount));
    }
}

// 会社が認めた場合, 次の各号に該当する
void Grammar::sayWhatRulesSay(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    // Only without an object and without a fact that is judged. The case further down, where 認める
    // is "find", needs an object, so the two cannot meet.
    if (predicate.base == "認める" && isRules && !predicate.ending.must && !object &&
        clause.form == ClauseForm::Finite && !predicate.ending.passive && !clause.has(isFact))
        clause.sayWith(u"approve", "approve"); // 会社が認めた場合
    if (predicate.base == "限る" && clause.has("に") && !object && (subject || topic)) {
        clause.sayWith(u"be limited to", "be limited to"); // 利用は役員に限る
        // "be limited to" is a passive already, and a second one must not be built on it.
        clause.shown.passive = false;
    }
    if (isOneOf(predicate.base, {"上る", "のぼる", "達する"}) && clause.has([](const Nominal& part) {
            return part.particle == "に" && part.head && part.head->counter;
        }))
        clause.sayWith(u"reach", "reach"); // 120件に上る
    if (predicate.base == "届く" && clause.has("に", {"目標", "予想", "計画", "半分", "見込み", "水準"}))
        clause.sayWith(u"reach", "reach"); // 予想に届かなかった
    const bool isJudged = clause.has(isFact);
    if (isOneOf(predicate.base, {"見る", "みる"}) && isJudged)
        clause.sayWith(u"believe", "believe"); // かかると見られる
    // This looks at the English made so far, not at the Japanese: a part that begins like
    // "whether", "what" or "how many" is a question. A missing part gives an empty text and is
    // none.
    const auto isAsked = [](const std::optional<Nominal>& part) {
        const Text said = part ? part->core.pieces.text() : Text();
        return said.starts_with(u"wh") || said.starts_with(u"how ");
    };
    if (predicate.base == "よる" && (isAsked(object) || isAsked(subject) || isAsked(topic)))
        clause.sayWith(u"depend on", "depend on"); // 何人で使うかによります
    if (predicate.base == "よる" &&
        clause.has("に", {"決議", "方法", "協議", "抽選", "投票", "多数決", "判断"}))
        clause.sayWith(u"be made by", "be governed by"); // 改廃は、取締役会の決議による
    if (predicate.base == "当たる" && clause.has([](const Nominal& part) { return part.time; }))
        clause.sayWith(u"fall on", "fall on"); // 休日に当たる
    if (predicate.base == "該当" && clause.has("に"))
        clause.sayWith(u"fall under", "fall under"); // 次の各号に該当する
    const Text thought = object ? object->core.pieces.text() : Text();
    // The object has been put into English before this, and only a judgement such as "that it is
    // necessary" or one with "appropriate" makes the verb "find".
    if (predicate.base == "認める" &&
        (thought.starts_with(u"that it is ") || thought.find(u"appropriate") != Text::npos) &&
        !predicate.ending.passive)
        clause.sayWith(u"find", "find"); // 必要と認めた場合
    // With に the clause names who receives it, and the verb stays as it is.
    if (isOneOf(predicate.base, {"届け出る", "届出"}) && isRules && object && !clause.has("に"))
        clause.sayWith(u"report", "report"); // 新しい住所を届け出る
}

// 理事会は月に一度開く
void Grammar::sayMeeting(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    const std::optional<Nominal>& meeting = subject ? subject : topic;
    // A rule that names neither the meeting nor anybody who calls it can only tell that it is
    // held.
    if (isOneOf(predicate.base, {"開催", "招集"}) && !object && !meeting && isRules)
        clause.shown.passive = true;
    // A polite, plain 行う with a place or means in で and nothing else named is an announcement.
    // Whatever would make it a question, a request, a wish or an offer is kept out, and so is a
    // clause that already has its wording.
    const bool isAnnounced = predicate.base == "行う" && !object && !meeting && !clause.wording &&
                             clause.has("で") && clause.form == ClauseForm::Finite &&
                             predicate.ending.polite && !predicate.ending.question &&
                             !predicate.ending.request && !predicate.ending.potential &&
                             !predicate.ending.desire && !predicate.ending.offers;
    if (isAnnounced) { // 雨の場合は、体育館で行います
        clause.sayWith(u"hold", "hold");
        clause.shown.passive = true;
    }
    // A meeting cannot open anything, so where it is the subject or topic and no object is there,
    // it is opened: the verb is active in Japanese and passive in English.
    if (isOneOf(predicate.base, {"開く", "開催", "招集"}) && !object && meeting && meeting->head &&
        (meeting->head->base.ends_with("会") ||
         meeting->head->base.ends_with("会議"))) // 理事会は月に一度開く
        clause.shown.passive = true;
}

// 売上高は減ったものの、利益は増えた: each clause has a topic of its own.
bool Grammar::hasOwnTopicLater() const
{
    // The search stops behind the next predicate and starts at 1, since the noun stands before は.
    // Times and words such as 場合 are passed over, because は makes them a circumstance and not a
    // topic.
    for (std::size_t i = 1; peek(i) && !peek(i - 1)->predicate; ++i)
        if (isParticle("は", i) && peek(i - 1)->part == Part::Noun && !peek(i - 1)->time &&
            !isOneOf(peek(i - 1)->base, {"場合", "とき", "時", "際", "後", "前"}))
            return true;
    return false;
}

// 申請は、用紙に記入し、課長に提出する: it is the last verb that the application belongs to.
bool Grammar::isStepOfRule() const
{
    const JapaneseWord* last = lastPredicate();
    // What is handed on must be a thing: a person or a time in the first place would not be the
    // object of the last verb.
    if (!isRules || !last || last->part != Part::Verb || arguments.empty() || !arguments.front().head ||
        arguments.front().time || arguments.front().head->part != Part::Noun ||
        isActing(*arguments.front().head))
        return false;
    bool hasObject = false;
    for (std::size_t i = 0; peek(i) && peek(i) != last; ++i) {
        // は or が on the way gives a later verb a topic or subject of its own, and a predicate
        // joined by anything but て begins another thought. Either way the first argument does not
        // reach the last verb.
        if (isParticle("は", i) || isParticle("が", i) ||
            (peek(i)->predicate && peek(i)->ending.joint != "て"))
            return false;
        // を sets this and the next predicate clears it, so at the end it tells whether the last
        // verb has an object of its own. 課長に提出する has none and takes 申請; 課長に書類を提出する has one and
        // does not.
        hasObject = isParticle("を", i) || (hasObject && !peek(i)->predicate);
    }
    return !hasObject;
}

// 有意な差は見られなかった: "no significant difference was seen"
void Grammar::denyThing(Clause& clause) const
{
    std::optional<Nominal>& subject = clause.roles.subject;
    const bool isMissed = clause.predicate.ending.negative && clause.shown.negative && clause.shown.passive &&
                          isOneOf(clause.predicate.base, {"見る", "見られる", "認める", "認められる", "確認",
                                                          "発見", "検出", "報告"});
    // "no" can stand only before a common noun that has no determiner yet, so names, pronouns and
    // determined nouns keep the negative verb.
    if (!isMissed || clause.isTurned || clause.form != ClauseForm::Finite || !subject || !subject->head ||
        subject->determined || subject->bare || subject->head->part != Part::Noun || subject->head->name ||
        subject->head->pronoun)
        return;
    const auto almost =
        std::ranges::find_if(clause.ways, [](const English& way) { return way.pieces.text() == u"almost"; });
    const bool isFew = almost != clause.ways.end(); // ほとんど見られなかった
    // "almost" leaves the adverbs because it now stands in "almost no"; left there it would be
    // said twice.
    if (isFew)
        clause.ways.erase(almost);
    subject->before = English(isFew ? u"almost no" : u"no", clause.predicate.number).say(subject->before);
    subject->determined = true;
    // The noun carries the negation from here on. A verb that stayed negative would turn the sense
    // round: "no difference was not seen".
    clause.shown.negative = false;
}

// 無駄が多い, 事故が少ない
bool Grammar::isPlenty(const Clause& clause) const
{
    const std::optional<Nominal>& subject = clause.roles.subject;
    // Numbers and sums are left to sayAmounts(), where they are large or low. A complement with %
    // says by how much it differs, and より is taken only with が and a subject that is no trait of
    // something.
    return isOneOf(clause.predicate.base, {"多い", "少ない"}) && clause.predicate.part == Part::Adjective &&
           subject && subject->head &&
           (subject->particle == "が" || (subject->particle == "は" && !clause.roles.topic &&
                                          !subject->determined && !subject->head->pronoun)) && // 影響は少ない
           subject->head->part == Part::Noun &&
           !isNumberOfThings(subject->head->base) && !isSum(subject->head->base) &&
           clause.form == ClauseForm::Finite && !clause.predicate.ending.question &&
           (!clause.has("より") || (subject->particle == "が" && !isTrait(*subject->head))) &&
           clause.complement.pieces.text().find(u'%') == Text::npos; // 30%少ない
}

// "there is a lot of waste", "there are few accidents"
English Grammar::plenty(Clause& clause)
{
    // The subject and its head are read without a test, so isPlenty() must have said yes to this
    // clause before.
    Nominal& subject = *clause.roles.subject;
    const bool isMuch = clause.predicate.base == "多い";
    const bool isMass = isCountless(subject) || subject.head->action;
    // This comes before the sentence is put together, since "are", "many" and "few" need the
    // plural.
    if (!isMass && !subject.bare)
        makePlural(subject);
    const Ending& ending = clause.predicate.ending;
    // Taken out of the clause here, so that it can follow the noun with "than" and is not said
    // again among the circumstances.
    const std::optional<Nominal> usual = clause.take("より"); // 今年は例年より雨が少ない
    const Text excess = isMass ? u"too much" : u"too many";   // 通知が多すぎる
    // A comparison goes before excess, and excess before the plain amount. 例年より雨が少ない has usual, is
    // not much and is a mass, so it gives "less"; notifications that are too many give "too many",
    // and accidents that are few give "few".
    English said = English(u"there")
                       .say(isMass ? (ending.past ? u"was" : u"is") : (ending.past ? u"were" : u"are"),
                            clause.predicate.number)
                       .say(ending.negative ? u"not" : u"")
                       .say(usual                     ? Text(isMuch   ? u"more"
                                                             : isMass ? u"less"
                                                                      : u"fewer")
                            : isMuch && ending.excess ? excess
                            : isMuch                  ? Text(isMass ? u"a lot of" : u"many")
                                                      : Text(isMass ? u"little" : u"few"),
                            clause.predicate.number)
                       .say(subject.before)
                       .say(subject.core)
                       .say(subject.behind);
    if (usual)
        said.say(u"than", usual->particleWord).say(whole(*usual));
    const std::optional<Nominal>& where = clause.roles.topic;
    const Text place = where ? whole(*where).pieces.text() : Text();
    // Some topics are times without being marked so. Their English beginning gives them away:
    // "last year" or "this week" must not get "in" before it.
    const bool isWhen =
        place.starts_with(u"this s") || place.starts_with(u"last ") || place.starts_with(u"this w");
    if (std::optional<Nominal>& topic = clause.roles.topic; topic && !topic->time && !isWhen)
        said.say(subject.head && isOneOf(subject.head->base, {"関係", "違い", "差", "関連", "差異"})
                     ? u"between"
                     : u"in",
                 topic->particleWord)
            .say(whole(*topic));
    else if (topic)
        said.say(whole(*topic));
    // The remaining circumstances come last, behind the place or time.
    sayCircumstances(clause, said);
    return said;
}

// 従業員には、損害を賠償させることがある: it is he who may have to compensate it.
void Grammar::makeCompensate(Clause& clause) const
{
    // Either the sentence is a rule or the verb is one of paying and giving back. Subject and
    // topic must both be missing, since the one who is made to do it takes the subject's place.
    const bool isObliged =
        (isRules ||
         isOneOf(clause.predicate.base, {"賠償", "弁償", "負担", "支払う", "返還", "返却", "提出"})) &&
        clause.predicate.ending.causative && !clause.predicate.ending.passive &&
        !clause.predicate.ending.othersDo && !clause.predicate.ending.must && !clause.predicate.ending.need &&
        clause.agent && !clause.roles.subject && !clause.roles.topic && clause.form == ClauseForm::Finite;
    if (!isObliged)
        return;
    clause.roles.subject = std::exchange(clause.agent, std::nullopt);
    clause.wording.reset();
    // The text is widened character by character, which is right only because the lemma is plain
    // ASCII. The old wording is reset before, so that "have to" is built on the bare verb.
    const std::string verb = "have to " + lemmaOf(clause.predicate);
    clause.sayWith(Text(verb.begin(), verb.end()), verb);
}

// Turns a clause that names nobody into a passive, by making its object the subject. The tests go
// from the narrow to the wide: verbs that never take it, measures that may be taken, clauses that
// are not impersonal, clauses that go on with an earlier thing, and only then the common case. A
// clause that fails on the way stays active.
void Grammar::nameNobody(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    std::optional<Nominal>& object = clause.roles.object;
    // を marks the place one leaves or passes here, not a thing to which something is done, so a
    // passive would make no sense.
    if (isOneOf(predicate.base, {"出る", "離れる", "降りる", "通る", "曲がる", "歩く"})) // 部屋を出るときは
        return;
    if (predicate.ending.finishes) // 本を読み終えなければならない: somebody must finish it
        return;
    // This stands before isImpersonal() because a measure that may be taken has nobody to name,
    // whatever else the sentence tells. 利用を停止することがある makes 利用 the subject.
    const bool isMeasure = // 虚偽があったときは、利用を停止することがある
        predicate.ending.happens && object && !clause.roles.subject && !clause.roles.topic &&
        clause.form == ClauseForm::Finite && !predicate.ending.passive &&
        isOneOf(predicate.base, {"停止", "中止", "解除", "取り消す", "制限", "変更", "削除", "請求", "中断",
                                 "断る", "閉鎖", "終了", "延期", "打ち切る", "公開", "改定"});
    if (isMeasure) {
        clause.roles.subject = std::exchange(object, std::nullopt);
        clause.roles.subject->particle = "は";
        clause.shown.passive = true;
        return;
    }
    // tellOfSharedThing() is more than a test: when it is true it has already made the clause
    // passive, and nothing is left to do. It has to stand behind isImpersonal(), or it would
    // change clauses that are none.
    if (!isImpersonal(clause) || tellOfSharedThing(clause) || sharesVerb || predicate.base == "する" ||
        !(predicate.needsObject || object) || !speaker.empty() || isItem() || clause.verb == "be")
        return;
    const bool isOfThing = lastIsDone || (isRules && lastSubject == u"it" && !lastActs);
    // Behind "and" the clause goes on with the thing before it, so the passive needs no subject of
    // its own.
    const bool goesOn = isOfThing && !text.empty() && text.pieces.list.back().text == u"and";
    if (!object && goesOn) {
        clause.shown.passive = true; // 賃金は、二十日に締め切り、月末に支払う
        return;
    }
    const bool isPay = object && object->head &&
                       isOneOf(object->head->base, {"退職金", "弔慰金", "給与", "賃金", "祝金", "手当"});
    // What is paid or granted comes from the firm, so the clause becomes passive even if a person
    // is named elsewhere.
    const bool isFirms =
        isRules && (isPay || isOneOf(predicate.base, {"支給", "与える", "付与", "貸与", "徴収", "減給"}));
    if (isNamedElsewhere() && !isFirms) // 社員が結婚したときは、祝金を支給する: it is not he who pays
        return;
    const Text said = object ? object->core.pieces.text() : Text();
    // A clause with "that" or "to" would be a clumsy subject. It goes to the front of the parts as
    // a fact without particle, and the passive is left without a subject.
    if ((said.starts_with(u"that ") || said.starts_with(u"to ")) &&
        predicate.ending.past) { // 必要はないと結論付けた
        clause.parts.insert(clause.parts.begin(), *std::exchange(object, std::nullopt));
        clause.parts.front().isFact = true;
        clause.parts.front().particle.clear();
        clause.shown.passive = true;
        return;
    }
    const bool isMatter = isOneOf(predicate.base, {"支払う", "払う", "支給", "返還", "通知", "送付", "決定",
                                                   "定める", "解決", "更新", "みなす", "見なす"});
    // Verbs of paying, fixing or notifying make sense without an object, as rules and past reports
    // leave out what is plain from before.
    if (!object && (((isRules || predicate.ending.past) && isMatter) ||
                    predicate.ending.happens)) { // 休日に当たる場合は、前日に支払う
        clause.shown.passive = true;
        return;
    }
    // Questions, "that" clauses and "have" do not turn into a passive. Outside of rules neither
    // does a pronoun, because what is done to him is done by somebody the text is about. The first
    // test also keeps an empty object from being moved below.
    if (!object || object->asks || said.starts_with(u"wh") || said.starts_with(u"that ") ||
        clause.verb == "have" || (isPersonalPronoun(said) && !isRules)) // 彼を侮辱した
        return;
    // 原因を調査した arrives here: 原因 becomes the subject with は, and the clause tells that the cause was
    // investigated.
    clause.roles.subject = std::exchange(object, std::nullopt);
    clause.roles.subject->particle = "は";
    clause.shown.passive = true;
}

// 本契約は、条件を定めることを目的とする
bool Grammar::readPurposeOfText(const JapaneseWord& predicate)
{
    // The word at 0 is こと; を, 目的, と and する follow at 1 to 4, and those five are what is stepped
    // over at the end.
    const bool isPurpose = isParticle("を", 1) && peek(2) && peek(2)->base == "目的" && isParticle("と", 3);
    const bool isJoined = isParticle("を目的として", 1);
    if (!(isPurpose && peek(4) && peek(4)->base == "する") || isJoined)
        return false;
    // The topic is set aside so that clause() does not take it for the subject of the verb. It is
    // said behind "the purpose of" instead: the purpose of this Agreement is to specify the
    // conditions.
    std::vector<Nominal> whose = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    const JapaneseWord& purpose = *peek(2);
    text.say(u"the purpose", purpose.number);
    if (!whose.empty())
        text.say(u"of", whose.front().particleWord).say(whole(whose.front()));
    text.say(peek(4)->ending.past ? u"was" : u"is", peek(4)->number)
        .say(clause(predicate, ClauseForm::Infinitive));
    // Has to be read before at moves on, since peek() counts from there.
    const bool goesOn = !peek(4)->ending.joint.empty();
    at += 5;
    if (goesOn) {
        skipSymbol();
        text.say(u",").say(u"and");
    }
    return true;
}

// 本契約に定めるもののほか: "in addition to what is specified in this Agreement"
bool Grammar::readAddition(const JapaneseWord& predicate)
{
    if (!peek() || peek()->base != "もの" || !(isParticle("のほか", 1) || isParticle("のほかに", 1)))
        return false;
    std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    text.say(u"in addition to what", peek()->number).say(clause(predicate, ClauseForm::Relative)).say(u",");
    // The topic belongs to the main sentence, which is still to come, so it is given back once the
    // inner clause has been said without it.
    arguments = std::move(outer);
    at += 2;
    skipSymbol();
    return true;
}

// 官報に掲載して行う: "carried out by publishing it"
bool Grammar::readMeans(const JapaneseWord& predicate)
{
    // Only て directly before 行う is meant. at is not moved, so 行う is still there to be read as the
    // main verb.
    if (predicate.ending.joint != "て" || !peek() || !isOneOf(peek()->base, {"行う", "行なう", "おこなう"}) ||
        predicate.part != Part::Verb)
        return false;
    // As the topic is what is carried out and not who publishes, clause() must not see it. It
    // returns before the means is kept among the adverbs for 行う.
    std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    English means = English(u"by", predicate.number).say(clause(predicate, ClauseForm::Gerund));
    arguments = std::move(outer);
    adverbs.push_back(std::move(means));
    return true;
}

// 始業は午前9時、終業は午後6時とする: the last だ says both.
bool Grammar::readEquation()
{
    // The time or amount stands last and has no particle, because the だ that would close it comes
    // only at the end of the sentence.
    if (arguments.size() < 2 || !arguments.back().particle.empty() || arguments.back().core.empty())
        return false;
    Nominal& thing = arguments[arguments.size() - 2];
    const bool isOfTopic = thing.particle == "が" && arguments.size() == 3 && arguments[0].particle == "は" &&
                           !arguments[0].time; // 業績は、売上高が百億円、利益が五億円となった
    if (thing.time || !(isOfTopic || (arguments.size() == 2 && isOneOf(thing.particle, {"は", "が"}))))
        return false;
    std::size_t next = 0;
    // The same particle has to come again before any predicate: 始業は午前9時、終業は… has a second は. If a
    // predicate comes first, the clause has a verb of its own and is no equation.
    while (peek(next) && !isParticle(thing.particle, next) && !peek(next)->predicate)
        ++next;
    if (!isParticle(thing.particle, next))
        return false;
    while (peek(next) && !peek(next)->predicate)
        ++next;
    if (!peek(next) || !(peek(next)->ending.copula || peek(next)->base == "なる"))
        return false;
    if (isOfTopic)
        thing.behind.say(u"of").say(whole(arguments[0]));
    // The tense comes from the predicate at the end, the number from the thing named here, since
    // that predicate has not been said yet.
    const bool isPast = peek(next)->ending.past, isMany = personOf(thing) == Person::Plural;
    text.say(whole(thing))
        .say(isPast ? (isMany ? u"were" : u"was") : (isMany ? u"are" : u"is"))
        .say(whole(arguments.back()))
        .say(u",")
        .say(u"and");
    // Cleared so that the second pair starts with arguments of its own, and the first is not said
    // again.
    arguments.clear();
    return true;
}

} // namespace translation::je
