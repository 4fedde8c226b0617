// Reads what a noun phrase is to the verb to come, or to the noun behind it.
#include "outside/translation_server/je_nouns.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// "saying" of a call, "asking" of a question; empty for what has such a name
std::u16string_view whatSpeechDoes(std::string_view noun)
{
    // Both lists match the whole word, so a compound such as 電話番号 finds neither. describeNext puts
    // the result behind a quotation in place of a preposition; an empty result sends it to
    // prepositionFor instead.
    if (isOneOf(noun, {"質問", "問い合わせ", "お問い合わせ", "疑問", "相談", "ご質問", "問い", "アンケート"}))
        return u"asking";
    return isOneOf(noun, {"電話",   "メール",   "手紙",     "連絡",   "声",         "意見", "苦情", "要望",
                          "報告",   "知らせ",   "うわさ",   "噂",     "話",         "投稿", "返事", "回答",
                          "返信",   "指摘",     "書き込み", "口コミ", "ニュース",   "伝言", "感想", "メモ",
                          "張り紙", "コメント", "ハガキ",   "はがき", "アナウンス", "放送", "看板"})
               ? u"saying"
               : std::u16string_view();
}

bool isAgo(const Nominal& noun)
{
    // Tests the English already built, so it holds for a core such as "ten years ago".
    // choosePlainParticle leaves より alone for such a noun, and sayComparison then turns it into
    // "compared with".
    return noun.core.pieces.text().ends_with(u" ago");
}

} // namespace

// Files the noun as an argument under the given particle. Call it while the position is still on
// の: peek(1), used without a null check, must be the place word, and length counts the words to
// skip from の on. The noun is moved away, so a caller must not use it afterwards.
void Grammar::place(Nominal& noun, std::string particle, std::size_t length)
{
    noun.particle = std::move(particle);
    noun.particleWord = peek(1)->number;
    at += length;
    arguments.push_back(std::move(noun));
}

// 机の上に is "on the desk".
bool Grammar::readPlace(Nominal& noun)
{
    // Either pointer can be null near the end of the sentence. The まま case needs only the first;
    // the check behind it covers both, and the rest, readPosition included, relies on that check.
    const JapaneseWord *place = peek(1), *behind = peek(2);
    if (isParticle("の") && place && place->base == "まま" && !noun.time) { // 空のまま火にかける
        // An adjective among the dictionary choices is preferred to the noun, because 空のまま speaks
        // of being empty and not of the sky. Without one, the noun's own core is said.
        const auto quality = std::ranges::find_if(noun.head->choices, [](const Choice& choice) {
            return choice.entry.wordClass == WordClass::AdjectivalNoun ||
                   choice.entry.wordClass == WordClass::Adjective;
        });
        adverbs.push_back(
            English(u"while", place->number)
                .say(quality == noun.head->choices.end()
                         ? noun.core
                         : English(platform::fromUtf8(quality->entry.translation), noun.head->number)));
        at += 2;
        return true;
    }
    if (!isParticle("の") || !place || !behind)
        return false;
    const bool isThere = isOneOf(place->base, {"中", "上", "下", "前", "後ろ", "裏", "隣", "横", "外", "そば",
                                               "近く", "後", "あと"}) &&
                         place->part == Part::Noun && isParticle("の", 2) && beginsNoun(3) && !noun.time &&
                         !noun.head->person && !noun.head->group && peek(3)->part != Part::Number;
    if (isThere) { // 机の上の本, 冷蔵庫の中のケーキ
        // The preposition is worked out on a copy, so noun keeps its own particle. The result goes
        // to details, for the noun still to be read: in 机の上の本 the three words の, 上 and の are
        // skipped, and 本 is next.
        Nominal spot = noun;
        spot.particle = "の" + place->base;
        details = English(prepositionFor(spot, "be", false), place->number).say(whole(spot));
        at += 3;
        return true;
    }
    if (behind->base == "、" && isOneOf(place->base, {"前", "後", "結果"})) { // 地震の後、
        // this-> is needed because the local pointer place hides the method. The length of 3 takes
        // の, the place word and the comma.
        this->place(noun, "の" + place->base, 3);
        return true;
    }
    // Has to be asked before readPosition, which accepts 中 with から too but files it under a plain
    // から.
    if (place->base == "中" && behind->base == "から") { // 応募者の中から
        this->place(noun, "の中から", 3);
        return true;
    }
    if (behind->base == "、" && place->base == "上") { // 協議の上、
        // The length is only 2 although the particle's name ends in a comma: the comma itself
        // stays in the sentence to be read next.
        this->place(noun, "の上、", 2);
        return true;
    }
    // The lower end of the range waits as the last argument under から. It is said in front of the
    // noun with "and" and removed after that, so 四十度から六十度の間 has one noun with two ends. There is
    // no return, since 間 itself is still to be read below.
    if (place->base == "間" && !arguments.empty() &&
        arguments.back().particle == "から") { // 四十度から六十度の間で
        noun.become(whole(arguments.back()).say(u"and", arguments.back().particleWord).say(whole(noun)));
        arguments.pop_back();
    }
    const bool isSeason = isOneOf(
        noun.head->base, {"夏", "冬", "春", "秋", "夜", "昼", "休み", "休暇", "留守", "工事", "旅行"});
    // Here 間 is filed as 中 whatever follows it. So only two words are taken, and に or は behind
    // them is skipped separately, before it can be taken for part of the next phrase.
    if (place->base == "間" && isSeason) { // 夏の間
        this->place(noun, "中", 2);
        while (isParticle("に") || isParticle("は"))
            ++at;
        return true;
    }
    return readPosition(noun);
}

// 机の上に, 駅の周りで
bool Grammar::readPosition(Nominal& noun)
{
    // Both pointers are used without a check, so the caller must have made sure of の at the
    // current position and two words behind it, as readPlace does.
    const JapaneseWord *place = peek(1), *behind = peek(2);
    const bool isNear =
        isOneOf(place->base, {"上", "下", "中", "前", "後", "近く", "隣", "横", "間", "外", "後ろ", "裏"}) &&
        isOneOf(behind->base, {"に", "で", "から", "へ", "を"});
    const bool isAround =
        isOneOf(place->base, {"周り", "まわり", "周囲", "周辺", "そば", "右", "左", "手前"}) &&
        (isOneOf(behind->base, {"に", "で", "へ"}) ||
         (isOneOf(place->base, {"そば", "周り", "まわり", "周囲"}) &&
          behind->base == "を")); // 湖の周りを歩く
    if (place->part != Part::Noun || behind->part != Part::Particle || !(isNear || isAround))
        return false;
    const JapaneseWord* deed = nextPredicate();
    // With these verbs the inside is what the deed is done to, not where it happens. Nothing has
    // been changed so far, so false leaves の and 中 for another reading.
    const bool isDoneToInside = // タンクの中を洗う
        place->base == "中" && behind->base == "を" && deed &&
        isOneOf(deed->base,
                {"洗う", "拭く", "ふく", "清掃", "掃除", "確認", "点検", "見る", "のぞく", "調べる",
                 "片付ける", "整理", "乾かす", "乾燥", "消毒", "洗浄", "掃除機をかける", "空にする"});
    if (isDoneToInside)
        return false;
    // Returns false with the position moved: の and そば are skipped and を stays, so the noun itself
    // can be read as the object, and 火のそばを離れない is about leaving the fire. A caller must not take
    // false to mean that nothing was consumed.
    if (isOneOf(place->base, {"そば", "近く"}) && behind->base == "を") { // 火のそばを離れない
        at += 2;
        return false;
    }
    if (noun.head->action && isOneOf(place->base, {"前", "後"}))
        noun.relation = place->base; // 使用の前に: no article
    if (place->base == "間" && noun.head->person && !noun.plural && !noun.bare)
        makePlural(noun);                                                                   // 女性の間で
    if (behind->base == "から" && isOneOf(place->base, {"下", "後ろ", "裏", "上", "中"})) { // 机の下から
        // For 下, 後ろ and 裏 the position is said inside the noun, so that から can add its own
        // preposition, as in "from under the desk". For 上 and 中 the position is dropped, as "from
        // the desk" says enough.
        if (!isOneOf(place->base, {"上", "中"}))
            noun.become(English(prepositionNamed("の" + place->base), place->number).say(whole(noun)));
        this->place(noun, "から", 3);
        return true;
    }
    // The particle behind the place word is skipped with it but not recorded; the place word alone
    // names the role.
    this->place(noun, "の" + place->base, 3);
    if (isParticle("は"))
        ++at;
    return true;
}

// 担当者が不在のため: a clause without a verb
bool Grammar::readCause(Nominal& noun)
{
    const bool isState =
        noun.head->base.ends_with("専用") ||
        isOneOf(noun.head->base, {"不在", "満席", "満室", "未定", "品切れ", "在庫切れ", "多忙", "欠品"});

    // の場合 and のとき are matched as one word, の and ため as two. That is why because is looked up at
    // two distances and the skip at the end is 1 or 2.
    const bool isCondition =
        isParticle("の場合") || isParticle("の場合に") || isParticle("のとき") || isParticle("の時に");
    const JapaneseWord* because = isCondition ? peek() : peek(1);
    const bool isReason = isParticle("の") && because && because->base == "ため" && !because->predicate;
    // The topic becomes a subject only beside a noun that names a state. The test below then lets
    // it through, since a state is no aim and the argument now has が, so no false return leaves an
    // argument changed.
    if (isState && (isReason || isCondition) && !arguments.empty() && arguments.back().particle == "は" &&
        !arguments.back().time)
        arguments.back().particle = "が"; // このメールは送信専用のため、
    const bool isAim = isReason && !isState && isParticle("に", 2); // 実業家が茶会のために建てた邸宅
    // The clause has no verb, so it needs a waiting subject under が and supplies "is" or "are"
    // itself.
    if (!(isReason || isCondition) || isAim || arguments.empty() || arguments.back().particle != "が")
        return false;
    const Nominal who = std::move(arguments.back());
    arguments.pop_back();
    // The clause is written to text at once instead of being filed, so it stands before what is
    // said later. 担当者が不在のため gives "because", the person, "is", the word for 不在 and a comma.
    text.say(isReason                                         ? u"because"
             : isParticle("の場合") || isParticle("の場合に") ? u"if"
                                                              : u"when",
             because->number)
        .say(whole(who))
        .say(personOf(who) == Person::Plural ? u"are" : u"is");
    const auto quality = std::ranges::find_if(noun.head->choices, [](const Choice& choice) {
        return choice.entry.wordClass == WordClass::AdjectivalNoun ||
               choice.entry.wordClass == WordClass::Adjective;
    });
    if (noun.relation == "中") // 出張中, 工事中
        text.say(who.head && who.head->person ? u"on" : u"under", noun.head->number);
    text.say(quality == noun.head->choices.end()
                 ? whole(noun, true)
                 : English(platform::fromUtf8(quality->entry.translation), noun.head->number));
    text.say(u",");
    // The comma has been said already, so one in the Japanese is skipped together with は.
    at += isReason ? 2 : 1;
    while (isParticle("は") || isComma())
        ++at;
    return true;
}

// 安全のため, 雨のため中止された
bool Grammar::readPurpose(Nominal& noun)
{
    const JapaneseWord* aim = peek(1);
    if (!isParticle("の") || !aim || aim->base != "ため" || aim->predicate)
        return false;
    const JapaneseWord* last = lastPredicate();
    // This test and the next look past ため by distance from the current position, so they must come
    // before it moves.
    const bool isOfThing = isParticle("の", 2); // 初心者のための本
    const bool isReason =
        !isParticle("に", 2) && !isOfThing && last && !last->ending.request && !last->ending.imperative;
    at += 2;
    int ignored = NoWord;
    (void)readParticle(ignored);
    const auto next = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                   [](const JapaneseWord& word) { return word.part == Part::Verb; });
    // Asks about the next verb, not the last one: something that happens by itself or cannot be
    // done points to a cause, even for a noun in neither list.
    const bool isHindrance =
        next != words.end() && (isDoneByThings(*next) || (next->ending.potential && next->ending.negative));
    static constexpr std::string_view causes[] = {"工事", "点検", "清掃", "風",   "雨",   "雪",   "事故",
                                                  "故障", "停電", "断水", "改装", "渋滞", "混雑", "台風",
                                                  "地震", "修理", "整備", "停止", "中止", "遅れ", "不足",
                                                  "高騰", "都合", "不在", "満員", "災害"};
    static constexpr std::string_view aims[] = {"安全", "防止", "予防", "防犯", "節電", "節約", "健康",
                                                "確認", "準備", "保護", "保全", "向上", "対策", "参考"};
    // Only the end of the word counts, so compounds are judged by their last part: 事故防止 is a goal
    // through 防止, although 事故 alone is a cause.
    const auto ends = [&](std::string_view kind) { return noun.head->base.ends_with(kind); };
    const bool isCause = std::ranges::any_of(causes, ends),
               isGoal = std::ranges::any_of(aims, ends) || noun.head->person; // 社員のために送別会を開く
    // A listed cause decides alone, as in 雨のため中止された. Otherwise a goal or a phrase that describes a
    // noun gets のために, so 安全のため does too. What is left becomes のため only if the verbs point to a
    // reason.
    noun.particle = isCause || (!isGoal && !isOfThing && (isReason || isHindrance)) ? "のため" : "のために";
    noun.particleWord = aim->number;
    arguments.push_back(std::move(noun));
    return true;
}

// 監督官庁より, 弊社では, 4月20日午前10時から: the particle that says the same in plain words
void Grammar::choosePlainParticle(Nominal& noun) const
{
    const JapaneseWord* verb = nextPredicate();
    // Behind ある and 開始, より may also mean "than", so there the noun must be a person, a group, a
    // time or bare to count as a source. The other verbs in the list need no such proof.
    const bool mayCompare = verb && isOneOf(verb->base, {"ある", "開始"});
    const bool isSource =
        (!mayCompare || noun.head->person || noun.head->group || noun.time || noun.bare) && verb &&
        verb->part == Part::Verb &&
        isOneOf(verb->base, {"ある",     "受ける",   "受け取る", "受領", "提出", "提案",   "報告", "説明",
                             "出す",     "行う",     "開始",     "施行", "発生", "送付",   "連絡", "送る",
                             "行われる", "申し出る", "請求",     "通知", "交付", "支払う", "挨拶"});
    if (noun.particle == "より" && isSource) // 監督官庁より処分を受ける
        noun.particle = "から";
    const bool isStart = // 弊社倉庫より発送する, but 本社より遠い
        verb && isOneOf(verb->base, {"発送", "出荷", "配送", "届ける", "出発", "派遣"}) && peek() &&
        peek()->part != Part::Adjective && !noun.time &&
        (noun.head->group || isOneOf(noun.head->base, {"倉庫", "工場", "本社", "支店", "営業所", "店舗",
                                                       "センター", "空港", "港", "駅"}));
    if (noun.particle == "より" && isStart)
        noun.particle = "から";
    if (noun.particle == "にて")
        noun.particle = "で";
    // A time that ends in "ago" keeps より, because sayComparison still has to recognise it by that
    // particle. An adjective right behind より also means a comparison.
    if (noun.particle == "より" && !isAgo(noun) && noun.time && peek() && peek()->part != Part::Adjective &&
        isOneOf(noun.head->base, {"日", "月", "時", "年", "来月", "本日", "今月", "今年", "来年", "明日",
                                  "来週", "今回", "年度", "来年度", "今年度", "翌日", "翌月", "当日"}))
        noun.particle = "から"; // 来月より
    // A date directly before an hour: the next word is a half of the day, as in 4月20日午前10時, or a
    // number with 時 behind it, as in 4月20日10時.
    const bool isDate =
        noun.particle.empty() && noun.time && noun.head->base == "日" && peek() &&
        (hasHalfOfDay(peek()->base) || (peek()->part == Part::Number && peek(1) && peek(1)->base == "時"));
    if (isDate) // 4月20日午前10時から
        noun.particle = "に";
    if (noun.particle == "より" && !isParticle("も") &&
        isOneOf(noun.head->base,
                {"貴社", "御社", "弊社", "当社", "甲", "乙", "売主", "買主", "先方", "担当者"}) &&
        peek() && peek()->part != Part::Adjective) // 貴社よりお送りいただいた荷物
        noun.particle = "から";
    static constexpr std::string_view offices[] = {
        "市",     "区",     "町",   "村",     "県",   "府",   "都",   "協会", "大学", "図書館",
        "博物館", "美術館", "病院", "委員会", "役所", "警察", "政府", "組合", "学校", "財団"};
    // The office is made the doer only if nothing has been said yet, the last verb is a polite
    // active statement, and no は follows, since that would be a topic of its own. A passive,
    // potential or requesting verb leaves the phrase a place.
    const JapaneseWord* last = lastPredicate();
    const bool isOffice =
        noun.particle == "において" && !noun.head->name && text.empty() && last &&
        (last->needsObject || last->base == "開く") && last->ending.polite && !last->ending.passive &&
        !last->ending.potential && !last->ending.request &&
        isOneOf(last->base,
                {"開く",       "開催", "募集",     "始める", "行う",   "実施",   "受け付ける", "提供", "支援",
                 "配る",       "配布", "貸し出す", "運営",   "進める", "設ける", "発行",       "助成", "補助",
                 "呼びかける", "公開", "販売",     "用意",   "整備",   "目指す", "育てる",     "紹介"}) &&
        std::ranges::any_of(offices, [&](std::string_view end) { return noun.head->base.ends_with(end); }) &&
        std::none_of(
            words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
            [](const JapaneseWord& word) { return word.base == "は" && word.part == Part::Particle; });
    if (isOffice) // 市では、無料の相談会を開いています: the city does
        noun.particle = "は";
    // A noun whose English is exactly "we" reads badly behind a preposition, so it becomes the
    // topic. If an adjective ends the sentence after として, it becomes the one for whom something is
    // so.
    if (isOneOf(noun.particle, {"において", "として"}) && noun.bare &&
        isOneOf(platform::toUtf8(noun.core.pieces.text()), {"we"})) {
        const bool isView =
            noun.particle == "として" && last && last->part == Part::Adjective; // 弊社としては難しい
        noun.particle = isView ? "にとって" : "は";                             // 弊社では
    }
}

// 経験がある人でも, 外出中でも
void Grammar::sayEven(Nominal& noun) const
{
    const bool isSomebody =
        noun.head->person || isOneOf(noun.head->base, {"私", "僕", "俺", "彼", "彼女", "あなた"});
    // earlier(1) is the last word read, so this works only right after the particle has been
    // taken. "Even" arrives in two shapes: as the particle でも, or as で with も or でも as the last
    // word.
    const bool isEven = isSomebody && noun.particle == "で" &&
                        (earlier(1).base == "も" || earlier(1).base == "でも"); // 経験がある人でも
    if (isEven || (noun.head->person && noun.particle == "でも")) {
        const bool isAnybody =
            isOneOf(noun.head->base, {"子供", "子ども", "大人", "初心者", "素人", "学生", "小学生", "外国人",
                                      "女性", "男性", "お年寄り", "プロ", "専門家"});
        if (isAnybody && noun.before.empty()) // 子供でも分かる
            makeGeneral(noun);
        // Under は the person becomes the subject. The particle is then neither で nor でも, so none
        // of the tests below applies any more.
        noun.become(English(u"even", noun.head->number).say(whole(noun)));
        noun.particle = "は";
    }
    // Null when no predicate follows. It must point into words, because its distance from
    // words.data() bounds the search for を below.
    const JapaneseWord* done = nextPredicate();
    // If the verb takes an object, can be done and has no を before it, the thing itself is what
    // can be handled, so it becomes that object. Something must describe it, as 動きの速い does もの; a
    // lone noun is not enough.
    const bool isEvenThing = // 動きの速いものでも撮影できます
        noun.particle == "で" && isOneOf(earlier(1).base, {"も", "でも"}) && done && done->needsObject &&
        done->ending.potential && !done->ending.negative &&
        isOneOf(noun.head->base, {"もの", "物", "荷物", "字", "文字", "データ", "写真", "問題", "汚れ",
                                  "料理", "服", "靴", "ファイル", "製品", "商品", "曲", "本"}) &&
        !(noun.before.empty() && noun.behind.empty()) &&
        std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.begin() + (done - words.data()),
                     [](const JapaneseWord& word) { return word.base == "を"; });
    if (isEvenThing) {
        noun.become(English(u"even", noun.head->number).say(whole(noun)));
        noun.particle = "を";
        return;
    }
    const bool isEvenThen =
        noun.particle == "でも" || (noun.particle == "で" && isOneOf(earlier(1).base, {"も", "でも"}));
    if (isEvenThen &&
        isOneOf(noun.head->base, {"春", "夏", "秋", "冬", "夜", "日曜日", "土曜日", "週末", "昼間"}) &&
        noun.before.empty()) { // 冬でも暖かい
        // The preposition is said as part of the noun: "even at" for 夜, "even on" for a day of the
        // week, "even in" for a season. So the particle is emptied, isRepeated set and the time
        // mark removed, to keep a second preposition away.
        const bool isDay = noun.head->base.ends_with("曜日"), isNight = noun.head->base == "夜";
        noun.become(English(isNight                     ? u"even at"
                            : isDay                     ? u"even on"
                            : noun.head->base == "週末" ? u"even on the"
                            : noun.head->base == "昼間" ? u"even in the"
                                                        : u"even in",
                            noun.particleWord)
                        .say(textOf(*noun.head)));
        noun.particle.clear();
        noun.isRepeated = true;
        noun.time = false;
        return;
    }
    // The relation's preposition goes between "even" and the noun. The relation must be cleared
    // with the particle, because sayRelation would otherwise put it back as the particle.
    if (isEvenThen && !noun.relation.empty() && !prepositionNamed(noun.relation).empty()) { // 保証期間内でも
        noun.become(
            English(u"even").say(prepositionNamed(noun.relation), noun.particleWord).say(whole(noun)));
        noun.relation.clear();
        noun.particle.clear();
        noun.isRepeated = true;
        noun.time = false;
        return;
    }
    if (noun.particle == "でも" && hasPreposition(lemmaOf(*noun.head))) // 外出中でも
        noun.before = English(u"even").say(noun.before);
}

// 買主の指定する場所, 前回と同じもの: true where the noun behind takes it all.
bool Grammar::readRoleInNext(Nominal& noun)
{
    // Before a verb the relation replaces の, so the tests for の below no longer match and the noun
    // is not taken for the verb's subject.
    if (noun.particle == "の" && !noun.relation.empty() && peek() && peek()->part == Part::Verb)
        noun.particle = noun.relation; // 走行前の冷えているとき
    const bool isOfSpecified = noun.particle == "の" && peek() && peek()->part == Part::Verb &&
                               peek()->ending.passive && peek()->ending.past && beginsNoun(1) &&
                               isOneOf(peek()->base, {"指定", "選択", "登録", "保存", "表示"});
    if (isOfSpecified) { // 車体の指定された位置
        // true tells readRole that the noun has been used up in details and must not be filed. The
        // verb is not skipped; it is still to be read.
        details = English(u"of", noun.particleWord).say(whole(noun));
        return true;
    }
    const bool isSaidOfNext = peek() && (peek()->part == Part::Verb || // 日本語の上手な外国人
                                         isOneOf(peek()->base, {"上手", "下手", "得意", "苦手"}));
    if (noun.particle == "の" && isSaidOfNext) { // 買主の指定する場所
        noun.particle = "が";
        // The noun itself is not among the arguments yet, so the border is the index it would be
        // added at: with two arguments waiting, apart is 2 and the noun lands behind it.
        apart = arguments.size(); // what stands before belongs to the verb behind the place
    }
    if (noun.particle == "と" && peek() && isOneOf(peek()->base, {"同じ", "similar"}) &&
        beginsNoun(1)) { // 前回と同じもの
        // 前回と同じもの is split in two: "the same" goes before the coming noun and "as" with 前回 behind
        // it. determinedNext records that the modifier has brought a determiner. The word number
        // is read before 同じ is skipped.
        modifier = English(peek()->base == "同じ" ? u"the same" : u"about the same", words[at].number);
        ++at;
        details = English(u"as", noun.particleWord).say(whole(noun));
        determinedNext = true;
        return true;
    }
    return false;
}

// 水で洗う, 御社で働く
void Grammar::sayMeans(Nominal& noun) const
{
    const bool isWater = noun.particle == "で" && noun.before.empty() && noun.behind.empty() &&
                         isOneOf(noun.head->base, {"水", "お湯", "湯", "ぬるま湯", "水道水", "流水"});
    noun.bare = noun.bare || isWater; // "with water"
    if (noun.particle == "で" &&
        isOneOf(noun.head->base, {"御社", "貴社", "弊社", "当社", "当店"})) { // 御社で働く
        // The preposition is built into the new core, so the particle is emptied, or で could be
        // said a second time. The old core is compared before it is overwritten.
        noun.core = English(noun.core.pieces.text() == u"you" ? u"at your company"
                            : noun.head->base == "当店"       ? u"at our store"
                                                              : u"at our company",
                            noun.head->number);
        noun.particle.clear();
    }
}

// 誰にも, 十年前に比べて
void Grammar::sayComparison(Nominal& noun) const
{
    // In 誰にも the last word read is も while the particle is another one; that is how it is told
    // from a plain 誰も.
    if (isOneOf(noun.head->base, {"誰", "何"}) && noun.particle != "も" && earlier(1).base == "も") // 誰にも
        noun.core = English(noun.head->base == "誰" ? u"anyone" : u"anything", noun.head->number);
    const bool isCompared =
        (noun.isRepeated && // 十年前に比べて
         isOneOf(noun.particle, {"に比べて", "と比べて", "に比べ", "と比べ", "と比較して"})) ||
        (isAgo(noun) && noun.particle == "より");
    if (isCompared) {
        noun.core = English(u"compared with", noun.particleWord).say(noun.core);
        noun.bare = true;
    }
    // Comes last because the comparison test above still needs the particle of a repeated noun.
    if (noun.isRepeated)
        noun.particle.clear();
}

// 80%まで, 正午から午後一時までを
void Grammar::readSpan(Nominal& noun)
{
    const JapaneseWord* verb = nextPredicate();
    const bool isReached =
        noun.particle == "まで" && noun.head->counter && !noun.time && verb &&
        isOneOf(verb->base, {"下げる", "上げる", "引き下げる", "引き上げる", "増やす", "減らす", "値下げ",
                             "値上げ", "上昇",   "低下",       "増加",       "減少",   "回復",   "下落",
                             "上がる", "下がる", "増える",     "減る",       "拡大",   "縮小",   "改善"});
    // With a verb of change, まで names the value reached. Rewriting it to に also keeps the noun out
    // of the "up to" case just below.
    if (isReached) // 80%まで上昇する
        noun.particle = "に";
    if (noun.particle == "まで" && noun.plural && noun.head->counter && !noun.time &&
        (arguments.empty() || arguments.back().particle != "から")) { // 六か月まで
        noun.core = English(u"up to", noun.particleWord).say(noun.core);
        noun.particle.clear();
        noun.isRepeated = true;
    }
    if (isOneOf(noun.particle, {"までを", "までが"}) && !arguments.empty() &&
        arguments.back().particle == "から") { // 正午から午後一時までを休憩とする
        const bool isPeriod = noun.time || arguments.back().time;
        // The span becomes one noun: times open with "the period from", while cells give just "A1
        // to A10". It is no longer a time afterwards, and cutting off まで leaves を or が as its
        // role. erase counts bytes, so the length is taken from the literal.
        noun.become(
            English(isPeriod ? u"the period from" : u"", arguments.back().particleWord) // セルA1からA10までを
                .say(whole(arguments.back()))
                .say(u"to", noun.particleWord)
                .say(whole(noun)));
        noun.time = false;
        noun.particle.erase(0, std::string_view("まで").size());
        arguments.pop_back();
    }
    // With から waiting, までに closes a span and sets no deadline.
    if (noun.particle == "までに" && !arguments.empty() && arguments.back().particle == "から")
        noun.particle = "まで"; // 十時から六時までに変更する
}

// 利用者間のトラブル, 導入前と比べて
void Grammar::sayRelation(Nominal& noun) const
{
    // Runs before joinPair, so a partner under と is still among the arguments where hasArgument
    // can find it. Without a partner the relation needs several members, hence the plural.
    if (isOneOf(noun.particle, {"との間の", "との間で"}) && !noun.plural && !noun.head->pronoun &&
        !hasArgument("と") && !isOneOf(noun.head->base, {"当社", "弊社", "当店", "貴社", "御社"}) &&
        noun.core.pieces.text().find(u" and ") == Text::npos && noun.head->part == Part::Noun) {
        makePlural(noun); // 利用者間のトラブル
        noun.bare = true;
    }
    if (noun.particle == "の中から" && !noun.plural && noun.head->person && !noun.head->pronoun)
        makePlural(noun); // 応募者の中から選ぶ
    noun.bare = noun.bare || isOneOf(noun.particle, {"ごとに", "ごとの", "毎に", "のたびに", "の度に"});
    if (isOneOf(noun.particle, {"向けに", "向けの", "用の"}) && !isEvent(noun.head->base))
        makeGeneral(noun);                            // 飲食店向けの, 交換用のフィルター
    noun.bare = noun.bare || noun.particle == "なく"; // "without notice"
    // These particles give way to the relation. One that adds a meaning, such as と比べて, stays, and
    // the relation's preposition is said inside the noun instead.
    if (!noun.relation.empty() && isOneOf(noun.particle, {"", "は", "に", "で", "において", "も", "、"}))
        noun.particle = noun.relation;
    else if (!noun.relation.empty() &&
             isOneOf(noun.particle, {"と比べて", "に比べて", "と比べ", "に比べ", "から", "まで",
                                     "と比較して"})) { // 導入前と比べて
        noun.become(English(prepositionNamed(noun.relation), noun.particleWord).say(whole(noun)));
    }
}

// 参加者のうち、四分の三が, 回答者の多くは
void Grammar::readShareOfGroup(Nominal& noun)
{
    const bool isOfGroup = isOneOf(noun.particle, {"が", "は", "を"}) && !arguments.empty() &&
                           arguments.back().particle == "のうち" && noun.behind.empty() &&
                           (noun.head->counter || noun.head->part == Part::Number ||
                            isOneOf(noun.head->base, {"半数", "半数以上", "大半", "過半数", "多く"}));
    if (isOfGroup) { // 参加者のうち、四分の三が
        // The group is taken out of the arguments, so it is not said a second time on its own.
        // 参加者のうち、四分の三が becomes three quarters "of" the participants, with the fraction keeping が.
        Nominal group = std::move(arguments.back());
        arguments.pop_back();
        noun.behind = English(u"of", group.particleWord).say(allOf(group)).say(group.behind);
    }
    // Asked after the step above, so a share built from のうち and one that came with its own "of",
    // as 回答者の多く does, are treated alike.
    const bool isShareOfGroup = isOneOf(noun.head->base, {"半数", "半数以上", "大半", "過半数", "多く"}) &&
                                noun.behind.pieces.text().starts_with(u"of ");
    if (noun.head->base == "半分" && noun.behind.pieces.text().starts_with(u"of ")) // 生徒の半分は
        noun.bare = noun.plural = true;
    if (noun.head->base == "一部" && noun.behind.pieces.text().starts_with(u"of "))
        noun.bare = true; // データの一部: "part of the data"
    if (isShareOfGroup) { // 回答者の多くは: "many of the respondents were"
        noun.plural = true;
        // determined is tested before it is set below, so a share that already has a determiner
        // does not get "the" as well.
        if (!noun.determined && isOneOf(noun.head->base, {"大半", "過半数"}))
            noun.before = English(u"the").say(noun.before);
        noun.determined = true;
    }
}

// What the noun is to the verb to come, or to the noun behind it.
void Grammar::readRole(Nominal& noun)
{
    // The start of the particle is kept to tell whether one was read and to look at just its words
    // for describesNoun. The steps below rewrite the same particle in turn, so their order
    // matters: plain forms come first, because later steps compare against them.
    const std::size_t particle = at;
    int particleWord = NoWord;
    noun.particle = readParticle(particleWord);
    if (at > particle && isUsersMeaning(earlier(1)))
        noun.preposition = textOf(earlier(1)).pieces.text();
    choosePlainParticle(noun);
    sayEven(noun);
    noun.isTopic = at > particle && earlier(1).base == "は";
    if (noun.relation.empty())
        noun.particleWord = particleWord;
    const JapaneseWord* last = lastPredicate();
    // The offer already implies who calls, so the noun is dropped without being filed.
    if (noun.head->base == "こちら" && noun.particle == "から" && last && last->ending.offers)
        return; // こちらからお電話いたします
    if (readRoleInNext(noun))
        return;
    sayMeans(noun);
    readFocus(noun);
    sayComparison(noun);
    readSpan(noun);
    sayRelation(noun);
    if (noun.head->base == "誰でも" && noun.particle.empty())
        noun.particle = "が";
    joinPair(noun);
    readShareOfGroup(noun);
    if (noun.head->base == "詳細" && noun.particle == "は" && text.empty() && requestFollows()) {
        text.say(u"for details", noun.head->number).say(u",");
        return;
    }
    const bool describesNoun = std::any_of(words.begin() + static_cast<std::ptrdiff_t>(particle),
                                           words.begin() + static_cast<std::ptrdiff_t>(at),
                                           [](const JapaneseWord& word) { return word.describesNoun; });
    if (describesNoun && noun.particle == "による" && peek() &&
        isOneOf(peek()->base, {"損害", "損失", "事故", "被害", "遅れ", "故障", "影響", "火災", "遅延"})) {
        details = English(u"caused by", noun.particleWord).say(asObject(noun)); // 不注意による事故
        return;
    }
    // describeNext may look at the next word without a null check and relies on this test.
    if (describesNoun && beginsNoun(0)) {
        describeNext(noun);
        return;
    }
    // "ことができる" and the like have been read with the verb; a time without a particle is an adverb.
    arguments.push_back(std::move(noun));
}

// 泳げる人と泳げない人
static bool isSameKind(const Nominal& first, const Nominal& second)
{
    return first.head && second.head && first.head->part == Part::Noun &&
           first.head->base == second.head->base && !first.head->name && !first.head->pronoun;
}

// 会員と当社との間で, AとBとを: what stands before it is a part of it.
void Grammar::joinPair(Nominal& noun)
{
    // Two numbers, so the first is said in front of the second's core and 手順2から4 stays one object.
    // As in the other joins here, the argument is read before it is removed.
    const bool isSpanOfSteps = noun.particle == "を" && noun.head->part == Part::Number &&
                               !arguments.empty() && arguments.back().particle == "から" &&
                               arguments.back().head && arguments.back().head->part == Part::Number;
    if (isSpanOfSteps) { // 手順2から4を
        noun.core = whole(arguments.back()).say(u"to", arguments.back().particleWord).say(noun.core);
        arguments.pop_back();
    }
    if (noun.particle.starts_with("との間") && !arguments.empty() && arguments.back().particle == "と") {
        noun.become(
            asObject(arguments.back()).say(u"and", arguments.back().particleWord).say(asObject(noun)));
        noun.plural = true;
        arguments.pop_back();
    }
    const bool isSpanOfTime = // 月曜から金曜は, 9時から17時は
        noun.time && isOneOf(noun.particle, {"は", "が", "も"}) && !arguments.empty() &&
        arguments.back().particle == "から" && arguments.back().time && noun.behind.empty() &&
        !arguments.back().isRepeated;
    if (isSpanOfTime) {
        // With は or も the span says when: "from" Monday "to" Friday, with the particle emptied and
        // isRepeated set. With が it is the subject, so "from" is left out and the particle kept.
        const bool isWhen = noun.particle != "が";
        noun.become(English(isWhen ? u"from" : u"", arguments.back().particleWord)
                        .say(whole(arguments.back()))
                        .say(u"to", noun.particleWord)
                        .say(whole(noun)));
        noun.isRepeated = isWhen;
        noun.plural = true;
        if (isWhen)
            noun.particle.clear();
        arguments.pop_back();
        return;
    }
    // Null unless the last argument stands under と and has a head, so the tests below may use
    // both. It points into arguments and must not be used after pop_back.
    const Nominal* first = !arguments.empty() && arguments.back().particle == "と" && arguments.back().head
                               ? &arguments.back()
                               : nullptr;
    // と can also mean "with", so a list needs proof: both or neither are persons, and they share
    // the head word or each has words behind it. 燃えるものと燃えないもの passes by もの, the dish and the wine
    // by their clauses.
    const bool isListed = // 燃えるものと燃えないもの, 母が作った料理と父が買ったワイン
        first && isOneOf(noun.particle, {"", "が", "を", "は", "も", "に", "で"}) && !noun.time &&
        isPerson(*first) == isPerson(noun) &&
        (isSameKind(*first, noun) || (!first->behind.empty() && !noun.behind.empty()));
    const bool areTimes = // 土曜の午後と日曜は休みです
        first && (first->time || isOneOf(first->head->base, {"誕生日", "記念日"})) &&
        (noun.time || isOneOf(noun.head->base, {"クリスマス", "誕生日", "正月", "お盆", "記念日"})) &&
        isOneOf(noun.particle, {"", "は", "も", "に"});
    if (isListed || areTimes) {
        noun.become(whole(*first).say(u"and", first->particleWord).say(whole(noun)));
        noun.plural = true;
        arguments.pop_back();
        return;
    }
    if (isOneOf(noun.particle, {"とを", "とが", "とに"})) { // "AとBとを"
        noun.particle.erase(0, std::string_view("と").size());
        if (!arguments.empty() && arguments.back().particle == "と") {
            noun.become(whole(arguments.back()).say(u"and", arguments.back().particleWord).say(whole(noun)));
            noun.plural = true;
            arguments.pop_back();
        }
    }
}

// 本契約に定めのない事項: the noun belongs to the next one.
void Grammar::describeNext(Nominal& noun)
{
    // The comparison with apart keeps out an argument that stands before the border and belongs to
    // a later verb. 本契約に is then said behind 定め, and the phrase runs on to the last statement,
    // where のない gets its English.
    const bool hasPlace = isOneOf(noun.particle, {"のない", "のある"}) && !arguments.empty() &&
                          arguments.back().particle == "に" && arguments.size() > apart;
    if (hasPlace) { // 本契約に定めのない事項
        noun.behind.say(u"in", arguments.back().particleWord).say(whole(arguments.back()));
        arguments.pop_back();
        noun.bare = true;
    }
    const bool isRange =
        noun.particle == "までの" && !arguments.empty() && arguments.back().particle == "から";
    const English first = isRange ? ageOf(arguments.back()) : English(),
                  last = isRange ? ageOf(noun) : English();
    // The first age is taken whole and only the last piece of the second is added: "aged 20" and
    // "aged 59" give "aged 20 to 59", without a second "aged". If either end is no age, the
    // general form below is used.
    if (!first.empty() && !last.empty()) { // 20歳から59歳までの男女: "aged 20 to 59"
        details = first;
        details.say(u"to", noun.particleWord).say(last.pieces.list.back().text, last.pieces.list.back().word);
        arguments.pop_back();
        return;
    }
    if (isRange) { // 20歳から59歳までの男女
        details = English(u"from", arguments.back().particleWord)
                      .say(whole(arguments.back()))
                      .say(u"to", noun.particleWord)
                      .say(asObject(noun));
        arguments.pop_back();
        return;
    }
    // Reached only without から before it, so まで is a limit here and not the end of a span.
    const bool isMost = noun.particle == "までの" && noun.head->counter && !noun.time && noun.plural;
    if (isMost) { // 10人までの会議
        details = English(u"of up to", noun.particleWord).say(whole(noun));
        return;
    }
    // earlier(1) is という and earlier(2) the word before it, so the speech words are used only right
    // behind a closing quotation mark. peek() is not checked: a word must follow.
    const std::u16string_view saying =
        noun.particle == "という" && at > 1 && isOneOf(earlier(2).base, {"」", "』", "”"})
            ? whatSpeechDoes(peek()->base)
            : std::u16string_view(); // 「医療費が戻る」という電話
    details = English(saying.empty() ? prepositionFor(noun, "", false) : Text(saying), noun.particleWord)
                  .say(asObject(noun));
}

} // namespace translation::je
