// Whom a Japanese clause without a subject is about.
#include "outside/translation_server/je_experience.h"
#include "outside/translation_server/je_mentions.h"
#include "outside/translation_server/je_omission.h"
#include "outside/translation_server/je_omitted_subjects.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

// 妊娠中なので, もう大人だから: what one says of himself
bool isOwnStanding(const JapaneseWord& noun)
{
    // Such a noun counts as a feeling in omissionIn and therefore not as a thing. So 学生だから can be
    // told of a person, where another noun standing alone would lead to "it".
    return noun.part != Part::Verb &&
           isOneOf(noun.base,
                   {"学生",   "大学生", "高校生",       "中学生",   "小学生",       "会社員", "社会人",
                    "主婦",   "大人",   "子供",         "子ども",   "初心者",       "素人",   "独身",
                    "左利き", "右利き", "一人っ子",     "末っ子",   "長男",         "長女",   "病気",
                    "妊娠中", "妊婦",   "入院中",       "寝不足",   "二日酔い",     "日本人", "外国人",
                    "未成年", "無職",   "失業中",       "猫舌",     "方向音痴",     "花粉症", "留学生",
                    "受験生", "教師",   "ベジタリアン", "運動不足", "ダイエット中", "旅行中"});
}

// 元気がない, 仲がいい: what one says of himself; of 頭がいい one speaks of another
bool isOwnTrait(std::string_view quality)
{
    // The list is English because omissionIn compares it with the lemma as well as with the base,
    // which may itself be an English phrase. A match makes the clause a feeling, and so keeps it
    // from being told of a thing.
    return isOneOf(quality, {"energetic", "on good terms", "on bad terms", "close in age", "motivated",
                             "confident", "lucky", "unlucky", "hard of hearing", "in a bad mood",
                             "in a good mood", "full", "single"});
}

// 悲しくなった, 心配になる: it is a person who does
bool isMood(const Clause& clause)
{
    // Only the last word of the English counts: "very sad" is cut behind its last space to "sad".
    // Without a space rfind gives npos, and one more wraps to 0, so a single word is compared
    // whole.
    const auto isOfPeople = [](const English& way) {
        const std::string quality = platform::toUtf8(way.pieces.text());
        return isOneOf(std::string_view(quality).substr(quality.rfind(' ') + 1),
                       {"sad",     "happy",     "lonely",     "worried", "anxious",     "scared",
                        "afraid",  "angry",     "nervous",    "uneasy",  "embarrassed", "bored",
                        "sleepy",  "tired",     "hungry",     "sick",    "homesick",    "curious",
                        "ashamed", "irritated", "glad",       "shy",     "thirsty",     "nostalgic",
                        "jealous", "disgusted", "frightened", "dizzy",   "well"});
    };
    // The feeling may stand as an adverbial way or as the complement, depending on how the clause
    // was built, so both are looked at; other verbs than なる are not taken for a change of mood.
    return clause.predicate.base == "なる" &&
           (std::ranges::any_of(clause.ways, isOfPeople) || isOfPeople(clause.complement));
}

// 招待された, 怒られるかもしれない
bool isSufferedByPeople(const JapaneseWord& verb)
{
    // Verbs whose passive happens to a person. canBe refuses "it" for them when no object stands
    // there, and omissionIn takes such a passive for somebody's loss, not for a thing's state. A
    // verb missing here is treated as done to a thing unless another rule steps in.
    return isOneOf(verb.base, {"噛む",       "かむ",
                               "刺す",       "追う",
                               "追いかける", "笑う",
                               "招待",       "招く",
                               "誘う",       "指示",
                               "言いつける", "命じる",
                               "勧める",     "頼む",
                               "叱る",       "ほめる",
                               "褒める",     "怒る",
                               "採用",       "解雇",
                               "だます",     "騙す",
                               "助ける",     "紹介",
                               "聞く",       "尋ねる",
                               "呼ぶ",       "話しかける",
                               "振る",       "裏切る",
                               "殴る",       "からかう",
                               "いじめる",   "疑う",
                               "無視",       "注意",
                               "断る",       "閉じ込める",
                               "引き止める", "引き留める",
                               "責める",     "励ます",
                               "慰める",     "怒鳴る",
                               "脅す",       "ask for directions",
                               "質問",       "感謝",
                               "起こす",     "待つ",
                               "なぐさめる", "見送る",
                               "プロポーズ", "告白",
                               "お礼",       "thank",
                               "歓迎",       "尊敬",
                               "好く",       "愛する",
                               "惹く",       "魅了",
                               "信頼",       "慕う",
                               "嫌う",       "任せる",
                               "任す",       "間違える",
                               "通す",       "任命",
                               "罰する",     "処罰",
                               "逮捕",       "救う",
                               "指名",       "案内",
                               "追突",       "検査",
                               "預ける"});
}

// 「水の都」と呼ばれる: what a thing is called, which is no call
bool isCalledSo(const Clause& clause)
{
    // The exception is needed because 呼ぶ is among the verbs suffered by people. と, a complement, a
    // way or an object shows the name given; without any of these, 結婚式に呼ばれた remains an invitation
    // to a person.
    return clause.predicate.base == "呼ぶ" && clause.predicate.ending.passive &&
           (clause.has("と") || !clause.complement.empty() || !clause.ways.empty() || clause.roles.object);
}

// 背が高い, 気が強い
bool isTraitOfPerson(std::string_view quality)
{
    // Some adjectives tell of people even though adjectives otherwise go to "it". canBe leaves
    // these open to persons, and certainSubject answers them with "you" in a question, else "I" or
    // "he".
    return isOneOf(quality,
                   {"smart",          "tall",          "short",          "kind-hearted",  "warm-hearted",
                    "foul-mouthed",   "strong-willed", "timid",          "patient",       "strong",
                    "short-tempered", "discreet",      "indiscreet",     "a fast runner", "a slow runner",
                    "generous",       "pale",          "experienced",    "talented",      "brave",
                    "stupid",         "stubborn",      "well-connected", "skilled",       "sickly",
                    "smooth-talking", "hasty"});
}

// 仕事に戻りました, 大阪支店に移ります, もう少し残ります
bool isOwnMove(const Clause& clause)
{
    const JapaneseWord& verb = clause.predicate;
    // Only where the sentence stops there, without a joint, a question or a passive. 残ります passes,
    // 残りました and 残っています do not, since what remained or is remaining may well be a thing. 戻る needs a
    // place that one returns to as one's own.
    return verb.ending.joint.empty() && !verb.ending.question && !verb.ending.passive &&
           ((verb.base == "残る" && !verb.ending.past && !verb.ending.progressive && !verb.ending.perhaps) ||
            (verb.base == "移る" && clause.has("に") && !verb.ending.perhaps) ||
            (verb.base == "戻る" && clause.has("に", {"仕事", "会社", "家", "職場", "席", "部屋", "実家",
                                                      "事務所", "学校", "日本"})));
}

// いくら入っていましたか, ポケットに入っていた; but お風呂に入っていた
bool isContent(const Clause& clause)
{
    // Without に the progressive alone is enough; with に the place must be something that holds
    // things. お風呂 is not on the list, so the bather stays a person.
    return clause.predicate.base == "入る" && clause.predicate.ending.progressive &&
           (!clause.has("に") || clause.has("に", {"ポケット", "かばん", "鞄", "箱", "引き出し", "冷蔵庫",
                                                   "袋", "財布", "中", "封筒", "フォルダー"}));
}

// One such way is enough for omissionIn to take the clause as told of a thing, but its text must
// be exactly this word.
bool isAutomatic(const Clause& clause)
{
    return std::ranges::any_of(clause.ways,
                               [](const English& way) { return way.pieces.text() == u"automatically"; });
}

// ブザーで, ランプの点滅で: how a device tells something
bool isSignal(const Nominal& part)
{
    constexpr std::string_view signals[] = {"ブザー", "アラーム", "音",   "音声", "メロディー", "メロディ",
                                            "ランプ", "点滅",     "点灯", "表示", "振動",       "チャイム",
                                            "ベル",   "アイコン", "光",   "色",   "バイブ"};
    // The end of the word is compared, so 警告音 is found through 音. The head is tested first because
    // a part need not have one.
    return isOneOf(part.particle, {"で", "と"}) && part.head &&
           std::ranges::any_of(signals,
                               [&](std::string_view signal) { return part.head->base.ends_with(signal); });
}

// 議案は可決された: it was passed
bool isResolved(const JapaneseWord& predicate)
{
    // Such a passive is answered with "it" in certainSubject before the rules that carry on an
    // earlier person, so a named chairman does not become what was passed.
    return predicate.ending.passive &&
           isOneOf(predicate.base, {"可決", "承認可決", "承認", "否決", "決定", "採択", "了承"});
}

// 規約を変更した場合は、お知らせします, 当サイトに掲載した時点で: who offers it does so, not who uses it
bool isOfPublisher(const Clause& clause)
{
    const auto& object = clause.roles.object;
    // The place goes only with verbs of publishing, and the matter below only with verbs of
    // changing. サービスを終了 fits the second pair; ホームページを変更 fits neither.
    const bool isOnOwnPage =
        clause.has("に", {"当サイト", "本サイト", "サイト", "ホームページ", "公式サイト", "ウェブサイト"});
    const bool isOwnMatter =
        object && object->head &&
        isOneOf(object->head->base, {"規約", "本規約", "約款", "利用規約", "サービス", "本サービス", "料金",
                                     "価格", "仕様", "営業時間", "提供", "方針"});
    return (isOnOwnPage && isOneOf(clause.predicate.base, {"掲載", "公開", "公表", "掲示"})) ||
           (isOwnMatter && isOneOf(clause.predicate.base, {"変更", "改定", "改正", "終了", "停止", "中止",
                                                           "廃止", "改める", "値上げ", "追加"}));
}

bool tellsOfProgram(const std::vector<JapaneseWord>& words)
{
    // Built once, at the first call, and then shared. The views point at string literals, which
    // last as long as the program, so nothing is copied or left dangling.
    static const std::unordered_set<std::string_view> parts = {
        "モジュール",   "ライブラリ", "記述子",     "プロセス",   "引数",     "ディレクトリ",   "リポジトリ",
        "スクリプト",   "カーネル",   "バッファ",   "プロトコル", "デバイス", "パーティション", "文字列",
        "シグナル",     "スレッド",   "キャッシュ", "正規表現",   "デーモン", "サーバー",       "サーバ",
        "ログファイル", "構文",       "変数",       "モード"};
    // One technical word is enough, but a single person or name anywhere in the sentence rules it
    // out, since then somebody may be at work with the program.
    return std::ranges::any_of(words, [](const JapaneseWord& word) { return parts.contains(word.base); }) &&
           std::ranges::none_of(words, [](const JapaneseWord& word) { return word.person || word.name; });
}

// 寒くなると, 静かになった: what is told of no one
bool isOfSurroundings(const English& state)
{
    // The English must match as a whole, so "quiet" counts and "very quiet" does not. With なる this
    // is what leads to "it" in certainSubject.
    return isOneOf(platform::toUtf8(state.pieces.text()),
                   {"cold", "hot", "warm", "cool", "dark", "light", "bright", "quiet", "noisy", "lively"});
}

} // namespace

// What nobody means to do
bool isMishap(const JapaneseWord& verb)
{
    // Used wherever intention matters: nobody offers a mishap, so から before a request does not
    // make it a promise, and of a tired person the later named actor may be meant. It also holds
    // likings and getting used to things, not just damage.
    return isOneOf(verb.base, {"転ぶ",     "滑る",   "遅れる", "太る",       "疲れる",      "壊す",   "汚す",
                               "こぼす",   "忘れる", "なくす", "落とす",     "割る",        "困る",   "酔う",
                               "倒す",     "日焼け", "やけど", "後悔",       "遅刻",        "慣れる", "合格",
                               "気に入る", "好き",   "嫌い",   "get burned", "catch a cold"});
}

// This is about the verb form, not the number of people: "you", "we" and "they" share one form.
// Whatever is not listed is Third, so "he", "it" or a noun gives "takes".
Person personNamed(const Text& subject)
{
    return subject == u"I"                                               ? Person::First
           : subject == u"you" || subject == u"we" || subject == u"they" ? Person::Plural
                                                                         : Person::Third;
}

// Declared ahead because suppliedSubject and asExampled test their answers with it before it is
// defined.
static bool canBe(std::u16string_view subject, const Clause& clause, bool isThing, bool isFeeling);

// Whoever writes is "I" for all rules; only where it is said it becomes the word that the user chose. A text
// that names its writer, 私, keeps him. Nobody but the writer can offer or ask for something, and what is
// done for the reader he does not do himself.
Text Grammar::asUserSays(Text subject, const Ending& ending) const
{
    // Inside a quotation the writer is somebody else, so this comes before the user's own choice
    // is looked at. "you" changes only with should, where the advice quoted is not meant for the
    // reader.
    if (isQuotation && (isOneOf(platform::toUtf8(subject), {"I", "we"}) ||
                        (subject == u"you" && ending.should))) // 住民からは、眠れないとの苦情があった
        return u"they";
    // The word must take up room in the text: one of length 0 does not count as the writer naming
    // himself.
    const bool isNamed = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return word.place.length > 0 && isOneOf(word.base, {"私", "わたし", "僕", "ぼく", "俺", "自分"});
    });
    const std::string wanted = platform::toUtf8(kind.subject);
    // A question for leave or a proposal cannot be asked on behalf of another. If the user chose
    // "he", 入ってもいいですか still has "I"; if he chose "we", the question can be put that way.
    const bool asks = ending.question && (ending.may || ending.together || ending.volitional) &&
                      isOneOf(wanted, {"you", "he", "she", "it", "they"});
    const bool isForReader =
        wanted == "you" &&
        (ending.offers || ending.humble || std::ranges::any_of(words, [](const JapaneseWord& word) {
             return isOneOf(word.base, {"あなた", "君", "お客様", "皆様"});
         }));
    // Only "I" is exchanged, so "we" for a firm stays as it is. With "he" chosen and none of the
    // exceptions, "I" becomes "he"; with nothing chosen the subject is returned unchanged.
    return subject == u"I" && !isNamed && !asks && !isForReader && !kind.subject.empty() ? kind.subject
                                                                                         : subject;
}

// Whether the sentence can do without a subject that only the user's settings supply. A question turns on it,
// and a part of another clause needs its own: "if I hurry, I …".
bool Grammar::canBeLeftOut(const Clause& clause, const Text& subject) const
{
    // A subject equal to one the sentence has already shown is not merely supplied by settings, so
    // it must stay.
    const bool isNamed = subject == speaker || subject == lastActor || subject == saidAloud;
    // Once English is written and an earlier subject stands in it, leaving this one out would make
    // the reader take the earlier one for it.
    const bool hasOther =
        !text.empty() &&
        (!lastSubject.empty() || !joinedSubject.empty()); // "the bag is expensive, and cannot buy it"
    return isMain && !clause.predicate.ending.question && !isNamed && !hasOther;
}

// いい提案だ, 大変な仕事です, 無理だった: nobody is a good proposal, or impossible.
bool Grammar::isDescribedThing(const JapaneseWord& predicate) const
{
    // These words are settled without looking at the sentence; the rest below depends on the word
    // directly before the noun.
    if (isOneOf(predicate.base,
                {"無理", "可能", "不可能", "本当", "便利", "不便", "簡単", "当然", "当たり前"}) ||
        predicate.base.ends_with("向け"))
        return true;
    const auto said = std::ranges::find(words, predicate.number, &JapaneseWord::number);
    // The search goes by the word's number. Both ends are excluded here because the line below
    // reads the word before: at the first word there is none, and a word not found has no place at
    // all.
    if (predicate.part != Part::Noun || isActing(predicate) || predicate.time || said == words.end() ||
        said == words.begin())
        return false;
    // An adjective without a joint belongs to the noun, as in いい提案; with a joint it would close a
    // clause of its own. な does the same for 大変な仕事.
    return ((said - 1)->part == Part::Adjective && (said - 1)->ending.joint.empty()) ||
           (said - 1)->base == "な";
}

// English names a subject that Japanese leaves out, or none as the user wants it.
Text Grammar::suppliedSubject(Clause& clause) const
{
    // A label is an order to the user or a plain name, so it gets no subject. It turns into the
    // imperative only without a helper: "must" or "may" has no imperative, and there the form is
    // kept.
    if (kind.isLabel) {
        const Ending& shown = clause.shown;
        const bool hasHelper = shown.must || shown.should || shown.may || shown.potential || shown.perhaps ||
                               shown.probably || shown.shall || shown.need;
        clause.person = Person::Plural;
        clause.form = hasHelper ? clause.form : ClauseForm::Imperative;
        return {};
    }
    // These verbs have no object, so their passive tells that somebody did it to another's loss:
    // 逃げられた is "he ran away". Where the doer is named with に, or the form means being able, the
    // passive is left.
    const bool isLeft = clause.shown.passive && !clause.shown.potential && !clause.hasPersonFor("に") &&
                        isOneOf(clause.predicate.base, {"逃げる", "帰る", "泣く", "休む", "死ぬ", "辞める"});
    // This must come before omissionIn, which reads the passive that is shown: a passive still set
    // there could make the clause one about a thing.
    clause.shown.passive = clause.shown.passive && !isLeft;
    const Omission omission = omissionIn(clause);
    clause.isTellers = clause.isTellers || (!isRules && isTellersAnswer(words, clause.predicate));
    // Taken back if the writer cannot be the subject at all, as of a quality or of something that
    // only things do; the subject is then found as for any other clause.
    clause.isTellers = clause.isTellers && canBe(u"I", clause, omission.isThing, omission.isFeeling);
    std::optional<Text> subject = clause.isTellers ? std::optional<Text>(u"I")
                                  : isLeft ? std::optional<Text>(otherNamed(omission)) // 逃げられた
                                           : certainSubject(omission);
    // Without a certain rule the first guess goes to the examples, which need less to overrule it.
    // A certain answer is shown to them too, with a higher bar, except where the sentence's own
    // form settles it: the teller's answer, a publisher's "we", an offer inside the sentence or a
    // reason given before a request.
    if (!subject)
        subject = asExampled(omission, likelySubject(omission), Answer::Likely);
    else if (!clause.isTellers && !isLeft && !clause.predicate.ending.fromOthers &&
             !(subject == u"we" && isOfPublisher(clause)) &&
             !(subject != u"you" && clause.predicate.ending.offers && clause.predicate.ending.joint.empty() &&
               !omission.isLast) &&
             !(subject == u"I" && isOneOf(clause.predicate.ending.joint, {"から", "ので"}) &&
               requestFollows())) // 迎えに行くから、電話して
        subject = asExampled(omission, std::move(*subject), Answer::Certain);
    const JapaneseWord& predicate = clause.predicate;
    if (predicate.base == "ある" && predicate.part == Part::Verb && clause.verb == "be") // 何階にありますか
        subject = u"it";
    // In rules nobody speaks of himself, so "I" gives way to the one who acted last, if there is
    // one. The following rules build on the subject left by this one, so their order matters.
    if (isRules && subject == u"I" && !lastActor.empty()) // 会員が死亡したときは、会員資格を失う
        subject = lastActor;
    // Who pays or reports is the party named before, not the reader or the firm that wrote the
    // rules. Only when it is active: a passive tells of what is paid.
    const bool isLiable = // 乙が秘密を漏らしたときは、損害を賠償する
        isRules && (subject == u"we" || subject == u"you") && !lastActor.empty() && !clause.shown.passive &&
        isOneOf(predicate.base, {"支払う", "負担", "賠償", "弁償", "返還", "報告", "届け出る", "従う"});
    if (isLiable)
        subject = lastActor;
    const bool isDuty = // 会員が再び入会を希望するときは、承認を得なければならない
        isRules && subject == u"you" && predicate.ending.must && !lastActor.empty() && !clause.shown.passive;
    // A second deed after "and" belongs to the same party. The written English must really end
    // with " and", and the last subject must be the one joined on, or else a new party may have
    // come in.
    const bool isSameParty = // 乙は、車両に保険をかけ、その写しを甲に提出する
        isRules && lastActs && !lastSubject.empty() && lastSubject == joinedSubject &&
        !clause.shown.passive && isOneOf(platform::toUtf8(*subject), {"they", "you"}) &&
        text.pieces.text().ends_with(u" and");
    // The same party is asked before the duty: both can fit one clause, and the subject just
    // joined is closer than the last actor.
    if (isSameParty)
        subject = lastSubject;
    else if (isDuty)
        subject = lastActor;
    // What cannot be delivered cannot be delivered by the firm, even though the reader is
    // addressed. Without a negative only the verbs of making and sending count, as a reader may
    // well be able to have something refunded.
    const bool isOfFirm = // ご指定の日時に配達できない場合は、ご連絡いたします
        subject == u"you" && predicate.ending.potential && !predicate.ending.question &&
        (predicate.ending.negative || isOneOf(predicate.base, {"納品", "出荷", "発送", "製造", "手配"})) &&
        isOneOf(predicate.base, {"配達", "発送", "出荷", "納品", "お届け", "届ける", "手配", "製造", "再発行",
                                 "返金", "払い戻し", "払い戻す"});
    if (isOfFirm)
        subject = u"we";
    // Looks one to three words back, because a comma or a particle can stand between 場合 and the
    // place reached now.
    const bool isCase = std::ranges::any_of(std::array<std::size_t, 3>{1, 2, 3}, [this](std::size_t back) {
        return isOneOf(earlier(back).base, {"場合", "際"});
    });
    // The passive form is also an honorific. In such a condition the honored one is the reader, so
    // the writer did not lose the ticket.
    if (subject == u"I" && isCase && clause.shown.honors && predicate.ending.passive && !isMain)
        subject = u"you"; // チケットを紛失された場合
    if (isOneOf(predicate.base, {"お知らせ", "知らせる"}) && !predicate.ending.past && clause.has(isSignal))
        subject = u"it"; // メロディーでお知らせします
    // The first は of the sentence, or the end if there is none. isResultOfTopic reads the word
    // before it and therefore rules out both the end and the beginning.
    const auto topicOfAll = std::ranges::find(words, "は", &JapaneseWord::base);
    // Applies when the politely told last verb would go to "I" and the sentence speaks of parts of
    // a program but of no person. The verbs excepted are those with which a writer tells of his
    // own work or thoughts, such as 使う or 調べる.
    const bool isOfProgram = // 復旧モードで実行しています, モジュールを読み込めません: a message of the
                             // program itself
        subject == u"I" && predicate.ending.polite && omission.isLast && !predicate.ending.desire &&
        !predicate.ending.humble && !predicate.ending.offers && predicate.part == Part::Verb &&
        !isOneOf(predicate.base,
                 {"思う", "願う", "勧める", "推奨", "お願い", "説明", "紹介", "述べる", "送る", "添付",
                  "使う", "使用", "知る", "分かる", "わかる", "書く", "作る", "調べる"}) &&
        tellsOfProgram(words);
    if (isOfProgram)
        subject = u"it";
    // One who tells in the past of being asked or told speaks of himself. A question, a rule or a
    // clause inside the sentence keeps "you".
    const bool isAskedMe = // 何階ですかと聞かれた
        subject == u"you" && predicate.ending.passive && predicate.ending.past &&
        !predicate.ending.question && !isRules &&
        isOneOf(predicate.base, {"聞く", "言う", "尋ねる", "頼む", "誘う", "叱る", "断る"}) &&
        omission.isLast;
    if (isAskedMe)
        subject = u"I";
    // Such an offer is made by the writer and not by the reader. たら is left out, since there the
    // condition may depend on the reader.
    const bool isHumbleDeed = subject == u"you" && predicate.ending.offers && !predicate.ending.question &&
                              predicate.ending.joint != "たら";
    if (isHumbleDeed) // ご迷惑をおかけすることもあるかと思いますが
        subject = u"I";
    // A record is set by the business named as the topic, not by the writer. Someone who acts,
    // such as a person or a firm, or a mere time before は does not count.
    const bool isResultOfTopic = // 海外事業は販売が好調で、最高の売上高を記録しました
        isOneOf(platform::toUtf8(*subject), {"I", "we"}) &&
        isOneOf(predicate.base, {"記録", "達成", "更新", "計上"}) && predicate.ending.past &&
        topicOfAll != words.end() && topicOfAll != words.begin() && (topicOfAll - 1)->part == Part::Noun &&
        !(topicOfAll - 1)->time && !isActing(*(topicOfAll - 1));
    if (isResultOfTopic)
        subject = u"it";
    const bool isUnsure = isOneOf(predicate.base, {"分かる", "わかる"}) && predicate.ending.negative &&
                          !predicate.ending.question && isOneOf(predicate.ending.joint, {"から", "ので"});
    if (subject == u"you" && isUnsure) // 分からないから、教えて
        subject = u"I";
    if (subject == u"I" && clause.predicate.base == "言う" && clause.shown.passive)
        clause.sayWith(u"tell", "tell"); // 血圧が高いと言われた: "was told"
    // A person sees, so the verb becomes "see" or "hear" with potential set: 字が小さくて見えない gives
    // "cannot see". "it" keeps its verb, as does a clause already put as "look" or "sound".
    if (subject != u"it" && clause.verb != "look" && clause.verb != "sound" && // 若く見える
        isOneOf(clause.predicate.base, {"見える", "聞こえる"})) { // 字が小さくて見えない
        const bool isSeen = clause.predicate.base == "見える";
        clause.sayWith(isSeen ? u"see" : u"hear", isSeen ? "see" : "hear");
        clause.shown.potential = true;
    }
    // Finds a noun directly before が or は that is no person, name, pronoun or time: somebody else
    // than the speaker is there to die.
    const auto dying =
        std::ranges::adjacent_find(words, [](const JapaneseWord& word, const JapaneseWord& next) {
            return word.part == Part::Noun && !word.time && !word.person && !word.name && !word.pronoun &&
                   isOneOf(next.base, {"が", "は"});
        });
    // Only a subject of the first or second person is changed, and only where no object shows a
    // doer; に is let through because a river flows into the sea.
    const bool isOfThing = // サンゴが白くなって死んでしまう, 川は海に注いでいる
        isOneOf(platform::toUtf8(*subject), {"I", "we", "you"}) &&
        (!clause.roles.object || clause.roles.object->particle == "に") &&
        ((predicate.base == "死ぬ" && dying != words.end() && !predicate.ending.desire) ||
         (isOneOf(predicate.base, {"開く", "閉まる"}) && predicate.ending.progressive) || // 鍵が開いていた
         clause.verb.starts_with("flow"));
    if (isOfThing)
        subject = u"it";
    // A favour done by others is not one's own deed, so "I" or "we" becomes "they". If it was got
    // from others as well, the sentence is told from the receiver's side and remains.
    const bool isForMe =
        predicate.ending.byOthers && !predicate.ending.fromOthers && !predicate.ending.question;
    if (isForMe && isOneOf(platform::toUtf8(*subject), {"I", "we"})) // 予約がないのに、入れてくれた
        subject = u"they";
    // Keeps one sentence from changing between "I" and "we". The exception lets a firm's act at
    // the end stay "we" after a clause with "I", unless the two are joined by "and".
    if (isOneOf(platform::toUtf8(*subject), {"I", "we"}) &&
        isOneOf(platform::toUtf8(saidAloud), {"I", "we"}) && !isQuotation &&
        !(subject == u"we" && predicate.ending.joint.empty() && omission.isLast && isFirmAction(predicate) &&
          !text.pieces.text().ends_with(u"and"))) // 間違えて説明してしまいました
        subject = saidAloud;                      // 作業していて、転落した: the same one
    // What is laid down falls to the one who acted last if that is a pronoun of the third person,
    // else to the reader: with lastActor "he" it is "he", with an empty one "you".
    if (predicate.ending.shall && subject == u"I") // 利用者が未成年の場合、同意を得て利用するものとします
        subject =
            isOneOf(platform::toUtf8(lastActor), {"he", "she", "they", "it"}) ? lastActor : Text(u"you");
    // A clause inside an instruction follows the order that ends it. Past events, offers and
    // sentences that end in a request are left out, as there the writer may speak of himself.
    const bool isStepToo = // 忘れないように、表を使います: an order counts for all that leads to it
        (subject == u"I" || subject == u"we") && !omission.isLast && !predicate.ending.past &&
        !predicate.ending.offers && !(omission.last && omission.last->ending.request) && isInstruction();
    if (isStepToo)
        subject = u"you";
    // A polite passive after "when" or "if" with the reader as subject tells what happens to
    // whoever does so, and that is again the reader.
    const bool isAnybodys = // 運転しながら電話を使うと、罰金を払わされます
        subject == u"I" && saidAloud == u"you" && predicate.ending.passive && predicate.ending.polite &&
        !predicate.ending.past && omission.isLast &&
        (text.pieces.text().starts_with(u"when ") || text.pieces.text().starts_with(u"if "));
    if (isAnybodys)
        subject = u"you";
    // Noted before asUserSays, which may turn "I" into the user's word; afterwards the writer
    // could no longer be told from any other "he".
    clause.isWriters = subject == u"I";
    Text supplied = asUserSays(std::move(*subject), clause.predicate.ending);
    clause.person = personNamed(supplied);
    // Kept even when an empty text is returned below, so that the clause still knows whose deed it
    // is although no word stands there.
    clause.supplied = supplied;
    if (kind.omission == 0 || !canBeLeftOut(clause, supplied))
        return supplied;
    // Indexed by the setting less one: 1 gives the base form, 2 the first person, 3 the plural, 4
    // the third. The setting therefore has to lie between 0 and 4, where 0 has already returned
    // the subject.
    static constexpr Person chosen[] = {Person::Base, Person::First, Person::Plural, Person::Third};
    if (isOneOf(platform::toUtf8(supplied), {"I", "we", "you"})) // "Take …", "Takes …"; but "Snows"
        clause.person = chosen[kind.omission - 1];
    return {};
}

// 早いね, 二十歳です, 上手になった, 先生になりました
static bool isOfPeople(const Clause& clause)
{
    const Text state = clause.complement.pieces.text();
    // An age can stand as a part of the clause, as in 三十歳になる, or in the English complement as
    // "years old"; either shows a person and keeps なる or the noun from being taken for a thing.
    const bool isAge = std::ranges::any_of(clause.parts, [](const Nominal& part) { // 三十歳になる
        return part.head && isOneOf(part.head->base, {"歳", "才", "二十歳"});
    });
    return isMood(clause) || isAge || clause.predicate.ending.desire ||
           state.find(u"years old") != Text::npos ||
           isOneOf(clause.predicate.base,
                   {"早い", "遅い",     "若い",     "優しい",     "厳しい", "賢い",   "偉い", "強い",
                    "弱い", "しつこい", "ずるい",   "おとなしい", "親切",   "真面目", "丁寧", "上手",
                    "下手", "きれい",   "かわいい", "生まれ",     "育ち",   "出身",   "本気", "正直",
                    "幸せ", "無事",     "一人",     "二人",       "詳しい"});
}

// 寒い, 中止になった, 駅まで送ってくれた: what nobody can say of himself
static bool canBe(std::u16string_view subject, const Clause& clause, bool isThing, bool isFeeling)
{
    // The answer for "it" is complete further down and returned there; what follows it concerns
    // persons only. A true result means that nothing speaks against the subject, not that it is
    // the right one.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const bool isWriter = subject == u"I" || subject == u"we";
    const bool isOfMind = isMood(clause) || lemmaOf(predicate).starts_with("be concerned") ||
                          lemmaOf(predicate).starts_with("be worried") ||
                          isOneOf(predicate.base, {"分かる", "わかる", "知る", "迷う"});
    // Only people worry, know or hesitate. In the passive it is the other way round, as what is
    // known is a thing.
    if (subject == u"it" && isOfMind)
        return clause.shown.passive;
    if (subject == u"you" && !ending.question && isOneOf(predicate.base, {"勧める", "お勧め", "推奨"}))
        return false;             // 早く行くのがおすすめです
    // A base that begins with a small Latin letter is a whole English phrase. An article or "some"
    // in it shows somebody handling something, as in "take a break". An empty base reads as the
    // null character here and fails the test.
    const bool isPhraseOfPeople = // use the eye drops, take a break
        predicate.base[0] >= 'a' && predicate.base[0] <= 'z' && !predicate.base.starts_with("be ") &&
        (predicate.base.find(" the ") != std::string::npos ||
         predicate.base.find(" a ") != std::string::npos ||
         predicate.base.find(" some ") != std::string::npos ||
         isOneOf(predicate.base, {"lose weight", "gain weight", "go abroad", "go backwards"})) &&
        !isDoneByThings(predicate);
    if (subject == u"it" && !clause.shown.passive &&
        (isPhraseOfPeople || (predicate.base == "なる" && clause.hasPersonFor("に")))) // 正社員になった
        return false;
    // Turned into wide letters so that the last one can be looked at whole; in UTF-8 a kana takes
    // several bytes.
    const Text base = platform::fromUtf8(predicate.base);
    if (subject == u"it" && clause.shown.passive && isSufferedByPeople(predicate) && !clause.roles.object &&
        !isCalledSo(clause))
        return false;      // 結婚式に呼ばれたけど
    // The last letter must be hiragana, as in 使う, which leaves out nouns used as verbs, such as
    // 予約. A thing is not able to use something: of the bag it is the person who can use it.
    const bool isHandled = // この鞄は軽くて、通勤にも使える
        (ending.potential || ending.orCan) &&
        (predicate.needsObject || isOneOf(predicate.base, {"行く", "着く", "帰る", "入る", "出る", "起きる",
                                                           "眠る", "歩く", "立つ", "座る", "降りる"})) &&
        !base.empty() && base.back() >= u'ぁ' && base.back() <= u'ん' && !clause.shown.passive;
    if (subject == u"it" && isHandled)
        return false;
    // All that was to be said of "it" is said here: a verb that people do themselves to an object
    // is refused unless it is passive or potential.
    if (subject == u"it") // この薬を飲めば
        return !isOwnAction(predicate) || !predicate.needsObject || ending.passive || ending.potential;
    if (subject == u"we" && ending.question && (ending.invites || ending.together)) // "would you like to …"
        return false;
    // Nobody honors himself, and a favour received is another's deed. Once the form offers
    // something or is humble the honor goes to the other side, so the writer may be the doer
    // again.
    const bool honorsDoer = ending.honors && !ending.offers && !ending.humble; // お送りいただき
    if (isWriter && (honorsDoer || (ending.byOthers && !ending.fromOthers)))
        return false;
    const bool asksOfReader = // 会社を辞めたことがありますか: nobody asks it of himself
        ending.question && ending.polite &&
        (ending.perfect || ending.ever || ending.intends || ending.desire);
    const bool isGrowing = // 日陰でもよく育ちます
        predicate.base == "育つ" && !ending.past && !ending.question;
    if (isGrowing && isWriter)
        return false;
    // A polite leave is given to the reader. The search for ん leaves out いいんです, with which one
    // explains something instead of allowing it.
    const bool isAllowed = // ゆっくり寝ていても大丈夫です
        ending.may && ending.polite && ending.joint.empty() && !ending.question && !ending.past &&
        predicate.surface.find(u"ん") == Text::npos; // but どこに住んでもいいんです
    if (subject == u"I" && (asksOfReader || isAllowed))
        return false;
    // An adjective or noun without a sign of people in it: neither a feeling, a trait, a person
    // nor something that isOfPeople knows, such as an age.
    const bool isQuality = !isFeeling && !isTraitOfPerson(predicate.base) &&
                           (predicate.part == Part::Adjective || predicate.part == Part::Noun) &&
                           !predicate.person && !isOfPeople(clause);
    // Forms in られる can mean being able as well as suffering. For a verb without an object, being
    // able is the better reading, so 会議に出られる is not taken for something done to a thing.
    const bool isAble = (clause.shown.potential || ending.orCan) && !predicate.needsObject; // 会議に出られる
    const bool isDoneToThing = isThing && clause.shown.passive && !isAble && !isSufferedByPeople(predicate);
    // A causative or a passive brings a person in, as in 壊された, so these verbs rule persons out
    // only in their plain forms. なる is added when neither a feeling nor a person shows in what is
    // become.
    const bool isOnlyOfThings =
        !ending.causative && !ending.passive && clause.verb != "get" && // 電話がかかってきた
        (isOneOf(predicate.base, {"壊れる",     "破れる",
                                  "縮む",       "割れる",
                                  "折れる",     "枯れる",
                                  "腐る",       "溶ける",
                                  "消える",     "燃える",
                                  "届く",       "乾く",
                                  "故障",       "切れる",
                                  "かかる",     "鳴る",
                                  "始まる",     "足りる",
                                  "効く",       "冷める",
                                  "暮れる",     "沸騰",
                                  "返ってくる", "沸く",
                                  "凍る",       "固まる",
                                  "焼ける",     "焦げる",
                                  "咲く",       "点滅",
                                  "点灯",       "漏れる",
                                  "詰まる",     "膨らむ",
                                  "降る",       "晴れる",
                                  "take time",  "take a little time",
                                  "cost money", "get dark",
                                  "be cooked"}) ||
         (predicate.base == "ある" && clause.verb != "have") ||
         (predicate.base == "向く" && ending.progressive && clause.has("に")) || // 旅行に向いています
         (predicate.base == "なる" && !isFeeling && !isOfPeople(clause) && !clause.hasPersonFor("に")));
    return !(isQuality || clause.shown.easyTo || clause.shown.hardTo || isDoneToThing || isOnlyOfThings);
}

// He who was named last; of somebody unknown who does a favour one says "they".
Text Grammar::otherNamed(const Omission& omission) const
{
    // A known "he" or "she" from the sentence goes before all searching; only without one are the
    // words looked through.
    if (isOneOf(platform::toUtf8(lastSubject), {"he", "she"}))
        return lastSubject;
    // The answer if no name or person turns up below: the one already spoken of, else "they" for
    // an unknown helper, else "he".
    Text other = !spokenOf.empty() ? spokenOf : omission.ending.byOthers ? u"they" : u"he";
    const auto topic = std::ranges::adjacent_find(words, [](const JapaneseWord& word,
                                                            const JapaneseWord& next) {
        return (word.person || word.pronoun || word.name) && next.base == "は"; // 彼女は…、後輩を見てくれた
    });
    // The topic must stand before the predicate; one behind it belongs to a later clause. It goes
    // before the nearest person, who may well be the one the deed is done to.
    if (topic != words.end() && topic->place.start < omission.predicate.place.start) {
        Nominal named;
        named.head = &*topic;
        named.core = textOf(*topic);
        if (const Text pronoun = pronounFor(named); pronoun == u"he" || pronoun == u"she")
            return pronoun;
    }
    // There is no early return on a match, so the last person before the predicate remains: after
    // a man and then a woman the answer is "she". Words whose pronoun is neither "he" nor "she"
    // change nothing.
    for (const JapaneseWord& word : words) {
        if (word.place.start >= omission.predicate.place.start)
            break;
        if (!word.person && !word.name && !word.pronoun)
            continue;
        Nominal named;
        named.head = &word;
        named.core = textOf(word);
        if (const Text pronoun = pronounFor(named); pronoun == u"he" || pronoun == u"she")
            other = pronoun;
    }
    return other;
}

// The examples know better than the rules, unless these are certain and the examples are not.
Text Grammar::asExampled(const Omission& omission, Text byRule, Answer answer) const
{
    // Teaching needs both the collection and its lookup of known answers. If there is neither
    // teaching nor experience, the rule's answer stands.
    const bool teaches = kind.omitted && kind.omitted->subjectOf;
    if (!teaches && !kind.experience)
        return byRule;
    // How sure the examples must be to overrule: 0.5 against a mere guess, 0.7 if the rule carries
    // on a "he", "she" or "they" that has just acted, 0.85 against a certain rule.
    constexpr double Likely = 0.5, Named = 0.7, Certain = 0.85;
    const bool isStillNamed = // 理事長が開会を宣言し、出席者の数を確認した
        lastActs && byRule == lastSubject && isOneOf(platform::toUtf8(byRule), {"he", "she", "they"});
    std::vector<std::string> clues = subjectClues(omission, byRule);
    // Also set while teaching, so that the examples are learned with the same clue they are later
    // asked with.
    if (answer == Answer::Certain)
        clues.emplace_back("certain");
    if (teaches) {
        // The clues are handed over before the known answer is looked up, so a clause without a
        // known answer is noted as well. The rest of the sentence then goes on with the known
        // subject rather than with a wrong guess, which would spoil the later clues.
        kind.omitted->clauses.push_back({omission.predicate.place, std::move(clues)});
        const std::u16string_view known = kind.omitted->subjectOf(omission.predicate.place);
        return known.empty() ? byRule : Text(known);
    }
    // Hearsay stays with the one it is told of. Seeing, hearing and being able are excepted,
    // because there the thing seen or done may be the subject.
    if (byRule == speaker && isOneOf(platform::toUtf8(speaker), {"he", "they"}) && // 行くそうです
        !isOneOf(omission.predicate.base, {"見える", "聞こえる", "できる"}))
        return byRule;
    const Ending& ending = omission.ending;
    const bool asksReader = // 昨日の夜、何をしましたか: nobody asks so what he did himself
        byRule == u"you" && ending.question && ending.past && ending.polite && !ending.passive &&
        !ending.potential && !ending.byOthers;
    const bool isOutOfQuestion = // 保存したのに、消えていた: not who tells it
        answer == Answer::Likely && isOneOf(platform::toUtf8(byRule), {"I", "we"}) && speaker.empty() &&
        !canBe(byRule, omission.clause, omission.isThing, omission.isFeeling);
    // Asked with "he" instead of "she", as the choice between these is made from the sentence and
    // not from examples. The function behind it says which other subjects may be thought of at
    // all.
    const std::optional<std::u16string_view> other = kind.experience->surelyOtherThan(
        byRule == u"she" ? u"he" : std::u16string_view(byRule), clues,
        answer == Answer::Certain ? Certain
        : isStillNamed            ? Named
                                  : Likely,
        [&](std::u16string_view subject) {
            // The rule's own answer is let through unless the clause rules it out, and "he" if he
            // or she came last. The others must pass canBe, and "I" is refused where the reader is
            // asked politely about the past.
            const bool isStillHe = subject == u"he" && (lastSubject == u"he" || lastSubject == u"she");
            return (subject == byRule && !isOutOfQuestion) || isStillHe ||
                   (!(asksReader && subject == u"I") &&
                    canBe(subject, omission.clause, omission.isThing, omission.isFeeling));
        });
    // No surer answer, or "he" where the rule says "she", leaves a certain rule as it is.
    if (answer == Answer::Certain && (!other || (*other == u"he" && byRule == u"she")))
        return byRule;
    const bool isStill = // 猫は魚をくわえて逃げた: a cat is "he" for all rules
        other == u"it" && lastActs && byRule == lastSubject && byRule != u"I" &&
        omission.predicate.part == Part::Verb;
    // If the examples have nothing better, the rule's answer stands even where canBe spoke against
    // it, so there is always a subject.
    const Text subject = other && !isStill ? Text(*other) : std::move(byRule);
    const bool isHelper = subject == u"they" && omission.ending.byOthers; // 母に贈ったら、使ってくれている
    // The examples only say that it is a third person or a helper; otherwise named words decide
    // between "he" and "she".
    return subject == u"he" || subject == u"she" || isHelper ? otherNamed(omission) : subject;
}

Grammar::Omission Grammar::omissionIn(const Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const JapaneseWord* last = lastPredicate();
    // The names have to follow the order in which the members are declared. A clause also counts
    // as last when no last predicate is known or when its ending is planned, so the rules for the
    // sentence's end hold for it too.
    Omission omission{
        .clause = clause,
        .predicate = predicate,
        .ending = ending,
        .last = last,
        .isLast = !last || predicate.place == last->place || ending.planned,
        .isFeeling =
            lemmaOf(predicate).starts_with("tired ") || isOwnTrait(predicate.base) ||
            isOwnTrait(lemmaOf(predicate)) ||
            isOneOf(usualLemmaOf(predicate), {"sorry", "proud", "happy", "glad", "sad", "busy", "tired",
                                              "hungry", "sleepy", "exhausted", "lonely", "envious", "worried",
                                              "anxious", "uneasy", "nervous", "scared", "afraid"}) ||
            isOneOf(predicate.base,
                    {"full", "欲しい", "ほしい", "苦手", "下手", "上手", "恥ずかしい", "得意", "暇", "元気",
                     "unavailable", "会議中", "外出中", "出張中", "仕事中", "授業中"}) ||
            isOwnStanding(predicate),
        .isWeather = isOneOf(clause.verb, {"rain", "snow", "thunder"}) ||
                     isOneOf(predicate.base, {"晴れる", "晴れ", "曇り", "晴天"}),
        .isSignal = isOneOf(predicate.base, {"示す", "意味", "意味する", "表す"}) ||
                    (predicate.base == "お知らせ" && clause.has("で")), // ブザーでお知らせします
    };
    // A passive that befalls a person: through a causative, a verb suffered by people outside of
    // rules, or a doer named with に. Without this the shown passive alone would make it a thing.
    const bool isMyLoss = ending.passive && !isCalledSo(clause) &&
                          (ending.causative || (!isRules && isSufferedByPeople(predicate)) ||
                           clause.hasPersonFor("に")); // 先生にほめられた
    const bool isMeasured = isOneOf(predicate.base, {"超える", "越える", "上回る", "下回る", "超過"});
    // Needs isFeeling, isSignal and isWeather from above: an adjective or noun is a thing unless
    // it is a feeling. Verbs that things do count only without an object, and the exceptions at
    // the end take out movements that show a person, such as going up by the stairs.
    omission.isThing =
        isMeasured || isContent(clause) ||
        (predicate.base == "離れる" && ending.progressive && !clause.has("を")) || clause.shown.easyTo ||
        clause.shown.hardTo || (omission.isSignal && ending.polite && !ending.past) ||
        isOneOf(predicate.base, {"売り切れる", "治まる", "腫れる", "引き起こす"}) ||
        (predicate.base == "注ぐ" && !clause.roles.object) || // 川は海に注ぐ
        isOneOf(predicate.base,
                {"cause", "be like", "take time", "take a little time", "cost money", "要する", "稼働"}) ||
        (predicate.part != Part::Verb && !omission.isFeeling) || // "It is cold"
        (clause.shown.passive && !isMyLoss) || omission.isWeather || isAutomatic(clause) ||
        (!clause.roles.object && !ending.desire && !ending.should && clause.verb != "call" &&
         !isMood(clause) && isDoneByThings(predicate) && predicate.base != "いる" && // 会社にいました
         !(predicate.base == "落ちる" && ending.past && clause.has("から")) &&       // 階段から落ちた
         !(isOneOf(predicate.base, {"上がる", "下がる"}) && // 10階まで階段で上がった
           clause.has("で", {"階段", "エレベーター", "エスカレーター"})) &&
         !(isOneOf(predicate.base, {"通る", "通り過ぎる"}) && ending.past &&
           !ending.progressive) &&                                            // 駅の前を通った
         !(predicate.base == "戻る" && ending.past && !clause.ways.empty() && // 急いで戻った
           clause.ways.back().pieces.text() == u"quickly") &&
         !(ending.potential && !clause.shown.passive) && // 明日も飛べない
         !isOwnMove(clause) && !isFirmAction(predicate));
    // Asking politely whether something can be done is mostly asking for oneself. Some verbs are
    // enough alone; those of the second list need a place or means with で or に, as ここで泳げますか has.
    omission.asksForMyself =
        ending.question && ending.potential && !ending.honors && !ending.past && // カードで払えますか
        (isOneOf(predicate.base,
                 {"払う",     "支払う", "借りる",   "予約",       "買う",     "受け取る", "泊まる",
                  "乗る",     "入る",   "申し込む", "交換",       "返品",     "もらう",   "両替",
                  "exchange", "試着",   "try on",   "キャンセル", "取り消す", "延長",     "駐車",
                  "預ける",   "解約",   "変更",     "更新",       "登録"}) ||
         ((clause.has("で") || clause.has("に")) && // ここで泳げますか
          isOneOf(predicate.base, {"泳ぐ", "行く", "食べる", "飲む", "使う", "座る", "降りる", "遊ぶ", "吸う",
                                   "乗り換える", "撮る", "見る", "着替える", "休む", "寝る"})));
    // Set last because it builds on isThing and asksForMyself: what is asked neither for oneself
    // nor of a thing is asked of the reader, unless leave, advice or a proposal is meant.
    omission.asksYou = !omission.asksForMyself && ending.question && !omission.isThing && !ending.may &&
                       !ending.should && !ending.together;
    return omission;
}

// Whom the clauses before and behind show to be meant
std::optional<Text> Grammar::subjectSeenFromAround(const Omission& omission) const
{
    // The names are bound by position, not by name: they must follow the members of Omission in
    // number and order, and a new member has to be added in each of these lists.
    const auto& [clause, predicate, ending, last, isLast, isFeeling, isWeather, isSignal, isThing, asksYou,
                 asksForMyself] = omission;
    // If it is known who speaks, the surroundings are not asked, and certainSubject comes to the
    // speaker later by itself.
    if (!speaker.empty())
        return {};
    // A state told before its owner is named. のに is passed on to laterPerson separately; an empty
    // answer from there lets the rules below have their turn.
    const bool isHisState = // 熱があるのに、彼は会社に行った
        !isLast && lastSubject.empty() && !isRules && isOneOf(ending.joint, {"のに", "ので", "ても"}) &&
        (isFeeling || clause.verb == "have" || clause.verb.starts_with("have a ") ||
         isOneOf(predicate.base, {"疲れる", "酔う", "眠い", "寒い", "暑い", "have a fever", "catch a cold"}));
    if (const Text person = isHisState ? laterPerson(ending.joint == "のに") : Text(); !person.empty())
        return person;
    const bool isOfNobodyNamed = // 番組は面白かったのに、眠ってしまった
        isLast && ending.past && !ending.question && lastSubject == u"it" && lastActor.empty() &&
        isOneOf(predicate.base, {"眠る", "寝る", "泣く", "笑う", "疲れる", "驚く", "飽きる", "感動", "居眠り",
                                 "感心", "がっかり", "泣ける", "あきらめる", "諦める"});
    if (isOfNobodyNamed)
        return u"I";
    if (isOneOf(predicate.base, {"うるさい", "騒がしい", "やかましい"}) && !ending.question)
        return u"it";     // 隣の人が話していて、うるさかった
    // The subject that was joined on goes on speaking, though another person, the grandfather
    // here, was named in between as the subject of what is told.
    const bool isCaller = // 母が電話してきて、祖父が倒れたと言った
        isLast && ending.past && !ending.passive &&
        isOneOf(predicate.base, {"言う", "話す", "答える", "出ていく", "出て行く"}) &&
        text.pieces.text().ends_with(u"and") &&
        isOneOf(platform::toUtf8(joinedSubject), {"he", "she", "they"});
    if (isCaller)
        return joinedSubject;
    // Takes the last actor because the subject of the clause before may be something else, and
    // needs a word for waking up somewhere in the sentence.
    const bool isAwoken = // 彼が目を開けると、ベッドに寝ていた
        isLast && ending.past && ending.progressive && isOneOf(platform::toUtf8(lastActor), {"he", "she"}) &&
        isOneOf(predicate.base, {"寝る", "眠る", "いる", "立つ", "座る", "倒れる"}) &&
        std::ranges::any_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.base, {"open one's eyes", "wake up", "気がつく"});
        });
    if (isAwoken)
        return lastActor;
    const bool isThingSeen = // 面白そうだったので
        clause.verb == "look" && std::ranges::any_of(clause.ways, [](const English& way) {
            return isOneOf(platform::toUtf8(way.pieces.text()),
                           {"interesting", "delicious", "expensive", "heavy", "difficult", "fun", "easy",
                            "good", "convenient", "high", "cheap", "light", "spicy", "sweet", "hot", "warm",
                            "comfortable"});
        });
    if (isThingSeen)
        return u"it";
    // Who does not come is somebody else than the one waiting. If the sentence ends in a request
    // this does not hold, for then the reader may be the one who cannot come.
    const bool isLate = // 約束の時間になっても来ないので、電話した
        !isLast && lastSubject != u"he" && lastSubject != u"she" && ending.negative && !ending.potential &&
        isOneOf(ending.joint, {"ので", "から", "て", "けど", "が"}) &&
        isOneOf(predicate.base, {"来る", "帰ってくる", "戻ってくる", "現れる"}) && last &&
        !last->ending.request;
    if (isLate)
        return u"they";
    // The place was the subject, but a place does not come. A way such as "often" shows a habit,
    // and without a question the habit is the writer's.
    const bool isVisit = // この店は安いから、よく来ます
        lastSubject == u"it" && isLast && !ending.question &&
        isOneOf(predicate.base, {"来る", "通う", "寄る", "行く"}) &&
        std::ranges::any_of(clause.ways, [](const English& way) {
            return isOneOf(platform::toUtf8(way.pieces.text()), {"often", "always", "sometimes"});
        });
    if (isVisit)
        return u"I";
    return {};
}

// What manuals, notices and letters leave out in ways of their own
std::optional<Text> Grammar::subjectOfDocuments(const Omission& omission) const
{
    const auto& [clause, predicate, ending, last, isLast, isFeeling, isWeather, isSignal, isThing, asksYou,
                 asksForMyself] = omission;
    // Leaves as soon as the sentence itself offers a subject or a speaker; rules have their own
    // treatment in suppliedSubject.
    if (!speaker.empty() || !lastSubject.empty() || predicate.part == Part::Adjective || isRules)
        return {};
    if (predicate.base == "合う" &&
        clause.has("に", {"肌", "体", "口", "足", "サイズ", "好み"})) // お肌に合わないときは
        return u"it";
    // ため may still lie ahead or have just been passed, depending on how far the reading is, so
    // both neighbours are looked at.
    const bool isOfReason = (peek() && peek()->base == "ため") || earlier(1).base == "ため";
    const bool isDeed = predicate.part == Part::Verb && !isThing && !isFeeling && !ending.byOthers &&
                        !ending.fromOthers && !ending.honors && !ending.passive && !ending.request;
    // A polite guess at a cause is made about the reader's doings, since the writer would know his
    // own.
    const bool isGuessedCause = // 同時に使っているためかもしれません
        isDeed && isOfReason && last && last->ending.perhaps && last->ending.polite && !isLast;
    const bool isStranger = // 部員でなくても参加できます
        predicate.part == Part::Noun && predicate.person && ending.negative && ending.joint == "ても";
    // A clause that describes a noun before a request: who is asked to pay at the station is also
    // the one who gets off there.
    const bool isReadersPlace = // 降りる駅でお支払いください
        isDeed && !isMain && !ending.past && !isLast && requestFollows() && peek() &&
        peek()->part == Part::Noun && ending.joint.empty() && !isOfReason;
    if (isGuessedCause || isStranger || isReadersPlace)
        return u"you";
    // A clause joined by て or ので, or one of a reason, has the same doer as the humble offer at the
    // sentence's end. The verb then decides between the firm's "we" and "I".
    const bool isWritersToo = // 五円増やし、三十円とさせていただきます
        isDeed && !isLast && last && last->ending.polite && !last->ending.question && !ending.potential &&
        (last->ending.offers || last->ending.humble) && (isOfReason || isOneOf(ending.joint, {"て", "ので"}));
    const bool isOutlook = // 削減できる見込みです
        isLast && ending.expected && ending.potential && ending.polite && predicate.part == Part::Verb;
    if (isWritersToo)
        return isFirmAction(predicate) ? u"we" : u"I";
    if (isOutlook)
        return u"we";
    const auto isCause = [](const JapaneseWord& word) { return word.ending.joint == "と"; };
    // The first word joined by と opens the condition. The search for を runs only up to it, and the
    // test against the end comes before that in the same expression.
    const auto cause = std::ranges::find_if(words, isCause);
    const bool isOfHandled = // ハンドルに荷物をかけると、倒れることがあります
        isLast && ending.polite && !ending.past && cause != words.end() &&
        isOneOf(predicate.base, {"倒れる", "落ちる", "戻ってくる", "転がる", "fall over backward"}) &&
        std::any_of(words.begin(), cause, [](const JapaneseWord& word) { return word.base == "を"; });
    const bool isOfAnybody = // 運動不足が続くと、疲れやすくなります
        isLast && ending.polite && !ending.past && cause != words.end() && clause.shown.easyTo &&
        (isPeoplesAction(predicate.base) || isMishap(predicate));
    if (isOfAnybody)
        return u"you";
    // Spelled out as an optional because the two branches of the choice need one common type.
    return isOfHandled ? std::optional<Text>(u"it") : std::nullopt;
}

// Of whom there is no doubt: "I think", "it rains"
std::optional<Text> Grammar::certainSubject(const Omission& omission) const
{
    const auto& [clause, predicate, ending, last, isLast, isFeeling, isWeather, isSignal, isThing, asksYou,
                 asksForMyself] = omission;
    // Of oneself one knows and need not guess, so the rules for the writer's own thoughts below
    // leave these endings out.
    const bool isGuessed = // もうけようとは思っていないのでしょう: of himself nobody guesses
        ending.probably || ending.perhaps || ending.expected || ending.reported;
    // The first rule that fits answers, so the order in this method is part of its meaning. Here
    // the thing goes before the speaker: in まだ届いていないと言われた it is the parcel that has not arrived.
    if (isThing && isOneOf(predicate.base, {"届く", "かかる", "故障", "壊れる", "始まる", "売り切れる"}) &&
        !isRules)
        return u"it";     // まだ届いていないと言われた
    // Plain, present and without any wish, duty or ability: so one tells of customs. A place with
    // では, as a place name or a word like 国, shows whose they are.
    const bool isCustom = // インドでは、左手で食べ物を取らない
        predicate.part == Part::Verb && !isThing && !ending.past && !ending.polite && !ending.question &&
        !ending.must && !ending.may && !ending.potential && !ending.desire && !ending.request && !isRules &&
        speaker.empty() && lastSubject.empty() && std::ranges::any_of(clause.parts, [](const Nominal& part) {
            return isOneOf(part.particle, {"では", "では、"}) && part.head &&
                   (part.head->placeName || isOneOf(part.head->base, {"国", "地方", "村", "島"}));
        });
    if (isCustom)
        return u"they";
    // Looks ahead past the comma: the word behind it followed by が names the one who has the wish.
    // Each peek is tested before it is read, since the sentence may end there.
    const bool isOfWhoFollows = // 散歩に行きたくて、犬がそわそわしている
        ending.desire && ending.joint == "て" && peek() && peek(1) && isComma() && peek(2) &&
        peek(2)->base == "が" && (peek(1)->person || peek(1)->pronoun || isAnimal(peek(1)->base));
    if (isOfWhoFollows)
        return isAnimal(peek(1)->base) ? Text(u"it") : otherNamed(omission);
    if (predicate.base == "思う" && !ending.question && !ending.progressive && !ending.passive && !isRules &&
        !isGuessed)
        return u"I"; // 父が作ったカレーがおいしいと思う
    const auto isThought = [](const JapaneseWord& word) { return isOneOf(word.base, {"思う", "考える"}); };
    // The wish and the thinking belong together, so either of the two predicates gets "I". It
    // holds only while nobody else was named and the sentence neither asks nor tells of the past.
    const bool isOwnIdea = // 参加したいと思っています: both are the teller's
        speaker.empty() && lastSubject.empty() && lastActor.empty() && !isGuessed && !isRules && last &&
        isThought(*last) && !last->ending.question && !last->ending.past && !last->ending.probably &&
        std::ranges::any_of(words,
                            [](const JapaneseWord& word) {
                                return word.ending.desire ||
                                       (word.ending.volitional && !word.ending.together);
                            }) &&
        ((isThought(predicate) && isLast) || ending.desire || ending.volitional);
    if (isOwnIdea)
        return u"I";
    const bool isDead = isOneOf(predicate.base, {"亡くなる", "逝去", "死亡"}) && !ending.question &&
                        speaker.empty() && lastSubject.empty() && !isRules;
    // A polite present at the end warns of what can happen and so speaks to the reader; any other
    // telling of a death is about somebody else.
    const bool isWarnedOfDeath = isDead && isLast && ending.polite && !ending.past && !ending.progressive;
    if (isDead) // 心臓の病気で亡くなった: nobody tells it of himself; but 死亡することがあります
        return isWarnedOfDeath ? Text(u"you") : otherNamed(omission);
    // Comes after the rules for thoughts, wishes and deaths, which would otherwise lose their
    // clauses to the ways of documents, and before those for ordinary talk.
    if (const std::optional<Text> shown = subjectOfDocuments(omission))
        return shown;
    // Whoever acted last is deemed to have agreed; if that is nobody or the writer himself, it is
    // the reader, as one does not deem things of oneself.
    if (ending.deemed) // 同意したものとみなします
        return lastActor.empty() || lastActor == u"I" || lastActor == u"we" ? Text(u"you") : lastActor;
    const bool isForReader = speaker == u"you" || (speaker.empty() && !isLast);
    const bool isAwaitedOfUs = // お呼びするまで、お待ちください
        ending.offers && !ending.question && ending.joint.empty() && !isLast && requestFollows();
    if (isAwaitedOfUs)
        return isFirmAction(predicate) ? u"we" : u"I";
    // Needs the reader to be addressed or nobody to speak inside the sentence, and neither a
    // request nor a question behind it, where the reader himself could be the one who changes
    // something.
    if (isForReader && isOfPublisher(clause) && !requestFollows() && last && !last->ending.question)
        return u"we";
    const bool isOwnAffair = // 会社を辞めたことがありますか, 歩いて行くつもりですか
        ending.question && (ending.perfect || ending.ever || ending.intends) && isLast && !isThing &&
        !ending.passive && isPeoplesAction(predicate.base) && speaker.empty() && lastSubject.empty() &&
        !isRules && !isOneOf(predicate.base, {"いらっしゃる", "いる"});
    if (isOwnAffair)
        return u"you";
    // The shown wish without a wish in the Japanese ending means that the question was turned into
    // "would you like to", so it needs "you".
    const bool isWishAsked = ending.question && clause.shown.desire && !ending.desire; // 上書きしますか
    if ((ending.question && ending.invites) || isWishAsked) // 出張するので、お茶でも飲みませんか
        return u"you";
    // Who calls back or passes it on is the one speaking, so the one who returns first must be a
    // third person.
    if (isOneOf(predicate.base, {"戻る", "帰社", "帰る"}) && isOneOf(ending.joint, {"たら", "次第"}) &&
        last &&
        (last->ending.offers || last->base == "申し伝える" ||
         (last->ending.causative && last->ending.polite && !last->ending.request)))
        return otherNamed(omission); // 戻り次第、お電話いたします
    if (isOneOf(predicate.base, {"戻る", "帰社"}) && isOneOf(ending.joint, {"たら", "次第"}) &&
        isOneOf(platform::toUtf8(lastSubject), {"he", "she", "they"}))
        return lastSubject; // 担当者が席を外しておりますので、戻りましたら
    if (lemmaOf(predicate).ends_with(" each other") && lastSubject.empty())
        return u"we"; // 互いに助け合う
    if (predicate.base == "cause" && lastSubject.empty())
        return u"this";
    // Weather, facts, resolutions and qualities have no doer. This stands before the speaker is
    // asked, so even in reported speech it stays "it".
    if (isWeather || isDescribedThing(predicate) || clause.has(isFact) || isResolved(predicate) ||
        isOneOf(predicate.base, {"決まる", "影響", "要する", "要す", "よる", "限る", "伴う"}) ||
        isOneOf(clause.verb, {"go well", "fit", "be sunny", "be cloudy"}))
        return u"it";
    const bool isSensed = // 地震を感知すると、エレベーターは停止する
        isOneOf(predicate.base, {"感知", "検知", "検出"}) && !isLast && lastSubject.empty() &&
        speaker.empty();
    // A sick plant and not the reader: either the last subject was already a thing or some word
    // names a plant or a part of one.
    const bool isSick = // 葉に粉がついているのですが、病気でしょうか
        predicate.base == "病気" && ending.question &&
        (lastSubject == u"it" || std::ranges::any_of(words, [](const JapaneseWord& word) {
             return isOf(word, "Plant") || isOneOf(word.base, {"葉", "花", "木", "苗", "茎", "幹", "実"});
         }));
    if (isSensed || isSick)
        return u"it";
    const bool isWarnedOf = // 意識を失うことがあるので、口を覆いましょう
        ending.happens && !isLast && isOneOf(ending.joint, {"ので", "から", "ため"}) && !isThing &&
        predicate.part == Part::Verb && lastSubject.empty() && speaker.empty() && last &&
        (requestFollows() || last->ending.together);
    const auto born =
        std::ranges::find(words, "は", &JapaneseWord::base); // フラミンゴは、生まれたときは灰色だ
    // The subject comes from the topic itself because nothing has been translated before it. The
    // word in front of は is read only if は is not the first word; a time there, as in 昔は, is no
    // one born.
    if (predicate.base == "生まれる" && !isLast && lastSubject.empty() && born != words.begin() &&
        born != words.end() && born->place.start < predicate.place.start && !(born - 1)->time) {
        Nominal named;
        named.head = &*(born - 1);
        named.core = textOf(*(born - 1));
        const Text pronoun = pronounFor(named);
        // A word that has a personal pronoun keeps it; for the flamingo and whatever else was born
        // it is "it".
        return isPersonalPronoun(pronoun) ? pronoun : Text(u"it");
    }
    // One prays for the other's sake: よう directly behind the clause and a verb of wishing at the
    // end are both needed.
    const bool isPrayedFor = // 早く帰れるよう、祈っています
        !isLast && last && isOneOf(last->base, {"祈る", "願う", "お祈り"}) && peek() &&
        peek()->base == "よう" && lastSubject.empty() && speaker.empty();
    if (isPrayedFor || isWarnedOf)
        return u"you";
    const bool isSameThing = // サンゴが白くなって死んでしまう
        lastSubject == u"it" && isOneOf(predicate.base, {"死ぬ", "注ぐ"}) && !clause.roles.object;
    const bool isGoods = // 初めて買う方に選ばれています
        ending.passive && ending.progressive && ending.polite && lastActor != u"he" && lastActor != u"she" &&
        isOneOf(predicate.base, {"選ぶ", "支持", "愛用"});
    if (isSameThing || isGoods)
        return u"it";
    // Ends up as the last predicate before this one, since later matches replace earlier ones;
    // null if there is none.
    const JapaneseWord* helper = nullptr; // 先輩が手伝ってくれたおかげで、間に合った
    for (const JapaneseWord& word : words)
        if (word.predicate && word.place.start < predicate.place.start)
            helper = &word;
    const bool isHelpedByHim =
        helper && helper->ending.byOthers && !helper->ending.fromOthers && isLast && ending.past &&
        !ending.byOthers && !ending.question && !isThing && predicate.part == Part::Verb && speaker.empty() &&
        isOneOf(predicate.base, {"間に合う", "助かる", "終わる", "済む", "合格", "帰れる"});
    if (isHelpedByHim)
        return u"I";
    const bool isStaffed = // 約二百人を雇用する見込みです
        ending.expected && isLast && ending.polite && predicate.part == Part::Verb && predicate.needsObject &&
        lastSubject.empty() && speaker.empty() && !isThing;
    if (isStaffed)
        return u"we";
    const bool isOwnWish = ending.desire && !ending.question && !ending.perhaps && !ending.probably &&
                           !ending.expected && ending.joint.empty() && isLast;
    if (isOwnWish && speaker.empty() && lastSubject.empty()) // 医者になりたい
        return isFirmAction(predicate) ? u"we" : u"I";
    // Nobody is found who is not looked for, so the thing last spoken of is carried on; "them" as
    // an object becomes "they" as a subject.
    if (predicate.base == "見つかる" && !lastThing.empty()) // 彼は仕事を探しているが、見つからない
        return lastThing == u"them" ? u"they" : u"it";
    if (usualLemmaOf(predicate) == "sorry" && speaker.empty() && !ending.question)
        return u"I";        // 申しわけありませんが、ご自分でお確かめください
    // The window was the subject, but a window is in no trouble. If somebody else acted before, it
    // may be he who is.
    const bool isTroubled = // この窓は開かなくて困っている: it is I who am in trouble
        predicate.base == "困る" && !lastActs && speaker.empty() && !ending.question &&
        (lastSubject.empty() || lastSubject == u"it" || lastSubject == u"I");
    if (isTroubled)
        return u"I";
    const bool isOfMatter = // 彼は簡単に言うが、実際は難しい
        predicate.part == Part::Adjective && speaker.empty() && !ending.causative &&
        isOneOf(predicate.base,
                {"難しい", "簡単", "大切", "必要", "便利", "不便", "危険", "もったいない", "残念"});
    if (isOfMatter)
        return u"it";
    // Leave at the sentence's end, or before けど and から, is given to the one spoken to, whoever was
    // named before. A negative would forbid and is left to other rules.
    const bool isAllowed = // 彼は約束を守る人だから、信じていいよ
        ending.may && (isLast || isOneOf(ending.joint, {"けど", "から"})) && !ending.question &&
        !ending.past && !ending.negative && !isThing && speaker.empty() && !isRules &&
        predicate.part == Part::Verb;
    if (isAllowed)
        return u"you";
    const bool isAdvised = // 夜は暗いから、一人で歩かないほうがいい
        ending.should && isLast && !ending.past && !ending.question && !isThing &&
        predicate.part == Part::Verb && speaker.empty() && (lastSubject.empty() || lastSubject == u"it");
    // Verbs that are done to somebody: the section chief named before is the one to be called, so
    // the advice goes to the reader. If に already names whom to call, this rule is not needed.
    const bool isDoneToHim = // 課長は忙しいから、後で電話したほうがいい
        ending.should && isLast && !ending.past && !ending.question && speaker.empty() &&
        isOneOf(predicate.base, {"電話", "連絡", "謝る", "話しかける", "誘う", "手伝う", "迎える"}) &&
        !clause.hasPersonFor("に");
    if (isAdvised || isDoneToHim)
        return u"you";
    const bool isGotFromHim = // まだ彼から返事をもらっていない
        (isOneOf(predicate.base, {"もらう", "受け取る", "借りる", "聞く", "教わる", "習う"}) ||
         predicate.base.starts_with("get a ")) && // 彼から電話が来た
        clause.hasPersonFor("から") &&
        lastSubject.empty() && speaker.empty() && !ending.question && !ending.request && !ending.passive;
    if (isGotFromHim)
        return u"I";
    // A bare object that begins with "wh" or "how " is an open question, such as "whether he
    // comes", and not to know it is the writer's state.
    const bool isOpenToMe = // 彼は来るかどうか分からない
        isOneOf(predicate.base, {"分かる", "わかる"}) && ending.negative && !ending.question &&
        !ending.progressive && !requestFollows() && speaker.empty() && clause.roles.object &&
        clause.roles.object->bare &&
        (clause.roles.object->core.pieces.text().starts_with(u"wh") ||
         clause.roles.object->core.pieces.text().starts_with(u"how "));
    if (isOpenToMe)
        return u"I";
    const bool isAskedThen = // 田中さんに会ったら、この本を渡してください
        ending.joint == "たら" && requestFollows() && speaker.empty() && lastSubject.empty() &&
        !ending.negative && isOneOf(predicate.base, {"会う", "見かける", "見つける", "見る"});
    if (isAskedThen)
        return u"you";
    // Only if no actor is named later and no request or question follows, since each of these
    // could claim the state for somebody else.
    const bool isMyState = // お腹がいっぱいだから、もう食べられない; 読み終わったら貸すよ
        (!isLast || !ending.joint.empty()) && laterActor().empty() && lastSubject.empty() &&
        speaker.empty() && !ending.question && !requestFollows() && last && !last->ending.question &&
        !ending.passive &&
        ((isFeeling && isOneOf(ending.joint, {"から", "ので"})) ||
         (isOneOf(ending.joint, {"たら"}) && lemmaOf(predicate).starts_with("finish ") && !isRules));
    if (isMyState)
        return u"I";
    // A proposal to do something together covers the steps that lead to it: we arrive, and then we
    // leave the luggage.
    const bool isDoneTogether = // 京都に着いたら、荷物を預けよう
        !isLast && last && last->ending.together && isOneOf(ending.joint, {"たら", "と", "てから"}) &&
        lastSubject.empty() && speaker.empty() && !ending.negative && !ending.passive &&
        isOneOf(predicate.base, {"着く", "到着", "帰る", "戻る", "出る", "降りる", "渡る", "入る", "食べる",
                                 "飲む", "起きる", "勝つ", "卒業", "結婚", "引っ越す", "買う", "決める"});
    if (isDoneTogether)
        return u"we";
    // Those who wait decide together, so the one who does not come is not among them.
    const bool isAwaited = // もう少し待って、来なかったら帰ろう: it is someone else who comes
        predicate.base == "来る" && ending.negative && isOneOf(ending.joint, {"たら", "ば", "と"}) &&
        lastSubject.empty() && speaker.empty() && last && last->ending.together;
    if (isAwaited)
        return otherNamed(omission);
    const bool isOffered = // 迎えに行くから、電話して: who asks it says what he will do
        (ending.joint == "から" ||
         (ending.joint == "ので" && !ending.potential && !isOneOf(predicate.base, {"使う", "使用"}))) &&
        !isLast && predicate.part == Part::Verb && !ending.past && !ending.negative && !ending.passive &&
        !ending.progressive && !ending.perhaps && !ending.question && !isThing && !isFeeling &&
        !isMishap(predicate) && !isHarmful(predicate) && !predicate.base.starts_with("get ") &&
        !predicate.base.starts_with("catch ") && !isDoneByThings(predicate) && lastSubject.empty() &&
        speaker.empty() && requestFollows();
    if (isOffered)
        return isFirmAction(predicate) ? u"we" : u"I";
    // Hopes for one's own deed; a favour or an honored verb would be the reader's deed, which is
    // hoped for from him. と must follow directly, so that the hope is the content of 思う or 願う.
    const bool isHoped = // またご一緒できればと願っております, but ご覧いただければと思います
        !isLast && ending.joint == "ば" && predicate.part == Part::Verb && !isThing && !ending.byOthers &&
        !ending.fromOthers && !ending.honors && peek() && peek()->base == "と" && last &&
        !last->ending.question && isOneOf(last->base, {"思う", "願う", "考える", "存じる"});
    if (isHoped)
        return u"I";
    const bool isBarred = // 泳げるようになるまで、深い所へ行ってはいけません
        !isLast && last && last->ending.negative && last->ending.polite &&
        (last->ending.must || last->ending.may) && predicate.part == Part::Verb && !isThing &&
        lastSubject.empty() && speaker.empty() && !ending.byOthers && !ending.past;
    if (isBarred)
        return u"you";
    // One asks the reader whether he remembers his own deed, so the past clause inside the
    // question is his as well.
    const bool isChecked = // 鍵をかけたか覚えていますか
        !isLast && ending.past && last && last->ending.question && predicate.part == Part::Verb && !isThing &&
        isOneOf(last->base, {"確認", "覚える", "確かめる", "チェック", "思い出す"}) && speaker.empty() &&
        lastSubject.empty();
    if (isChecked)
        return u"you";
    // The surroundings became so, not the neighbour who moved: the quality may stand as complement
    // or as way, so both are compared.
    const bool isAround = // 隣の人が引っ越して、静かになった
        predicate.base == "なる" &&
        (isOfSurroundings(clause.complement) || std::ranges::any_of(clause.ways, isOfSurroundings));
    const bool isLost = // 今朝カラスに食べられていた
        clause.shown.passive && !clause.shown.potential && !ending.causative && !clause.roles.object &&
        isOneOf(predicate.base, {"食べる", "飲む", "捨てる", "盗む", "壊す"});
    if (isAround || isLost)
        return u"it";
    const bool isOwnState = // 疲れていたため、彼は早く寝た
        (isFeeling || isMood(clause) || isMishap(predicate) ||
         isOneOf(predicate.base, {"急ぐ", "働く", "眠る", "寝坊", "病気", "怒る"})) &&
        !ending.passive && !ending.question && !ending.byOthers && speaker.empty() &&
        !requestFollows(); // but 忘れた方は、…ください
    // The actor named later is only asked for inside the sentence, and there only after て or for a
    // state of one's own. In other clauses a later name may be a new subject.
    if (const Text actor = isLast || (ending.joint != "て" && !isOwnState) ? Text() : laterActor();
        !actor.empty())
        return actor; // その知らせを聞いて、彼女は泣いた
    // Placed between the later actor and the rules that carry on an earlier subject, which would
    // otherwise answer first for cases such as the programme that put me to sleep.
    if (const std::optional<Text> seen = subjectSeenFromAround(omission))
        return seen;
    const auto topic = std::ranges::find(words, "は", &JapaneseWord::base);
    // Needs agreement on several sides: the same subject acted and was joined on, the English
    // stands at "and" or "or", and a topic that can act comes before the predicate. Any of these
    // missing can mean that the subject has changed.
    const bool isSameDoer = // 彼は立ち上がって、窓を閉めた
        lastActs && lastSubject == joinedSubject && (lastSubject != u"it" || isRules) && speaker.empty() &&
        !isThing && !ending.passive && !ending.byOthers && !ending.question && predicate.part == Part::Verb &&
        (text.pieces.text().ends_with(u"and") || text.pieces.text().ends_with(u"or")) &&
        topic != words.end() && topic != words.begin() &&
        (isActing(*(topic - 1)) || (topic - 1)->base == "たち") && topic->place.start < predicate.place.start;
    const bool isOfNamed = // 彼女は性格もいいので、みんなに好かれている
        lastActs && speaker.empty() && ending.passive && isSufferedByPeople(predicate) &&
        isOneOf(platform::toUtf8(lastSubject), {"he", "she", "they"});
    // Searches from the back, so it finds the nearest predicate before this one; rend() means that
    // there is none and is tested before each use.
    const auto before = std::find_if(words.rbegin(), words.rend(), [&](const JapaneseWord& word) {
        return (word.predicate || !word.ending.joint.empty()) && word.place.start < predicate.place.start;
    });
    // A state or feeling told of a person explains what the same person then does. After ので or から
    // this holds only for the verbs listed: 彼は忙しいから may well be the reason for another's deed.
    // Trusting, lending or inviting are excluded, as these are done to him.
    const bool isOfWhoIsSo = // 彼は頭はいいが、人の気持ちが分からない
        lastActs && isLast && speaker.empty() && before != words.rend() &&
        (before->part !=
             Part::Verb || // 妹は犬が怖くて、公園に行けない; 子どもたちは疲れていたので、すぐに寝た
         isOneOf(before->base,
                 {"怖がる", "疲れる", "酔う", "急ぐ", "be hungry", "get hungry", "be tired"})) &&
        (isOneOf(before->ending.joint, {"が", "けど", "けれど", "し", "て"}) ||
         (isOneOf(before->ending.joint, {"ので", "から"}) && // 妹は犬が怖いので、公園に行けない
          isOneOf(predicate.base,
                  {"行く", "来る", "出る", "参加", "出席", "食べる", "飲む", "寝る", "歩く", "帰る", "休む",
                   "眠る", "座る", "食べ終わる", "finish eating", "fall asleep", "go to bed"}))) &&
        predicate.part == Part::Verb &&
        (!isThing || (ending.passive && isOneOf(predicate.base, {"選ぶ", "選出", "任命"}))) &&
        !ending.byOthers && !ending.question &&
        isOneOf(platform::toUtf8(lastSubject), {"he", "she", "they"}) &&
        !isOneOf(predicate.base, {"思う", "許す", "信じる", "信用", "信頼", "好む", "心配", "応援", "頼む",
                                  "誘う", "貸す", "呼ぶ", "任せる"});
    // Only with て and without a topic before the predicate: a topic such as 妹は would name who put
    // it on instead.
    const bool isHelped = // 母に手伝ってもらって、浴衣を着た: it is not my mother who wore it
        isLast && speaker.empty() && before != words.rend() && before->ending.fromOthers &&
        before->ending.joint == "て" && predicate.part == Part::Verb && !isThing && !ending.byOthers &&
        !ending.question && !ending.request &&
        (topic == words.end() || topic->place.start > predicate.place.start);
    if (isHelped)
        return u"I";
    if (isSameDoer || isOfNamed || isOfWhoIsSo)
        return lastSubject;
    const bool isOfCharacter = // 若いのに、しっかりしている
        isOneOf(predicate.base, {"若い", "賢い", "頑固", "真面目", "まじめ", "親切", "正直"}) &&
        predicate.part == Part::Adjective && lastSubject.empty() && speaker.empty() && !ending.question;
    if (isOfCharacter)
        return u"he";
    // A way ending in "together" includes the speaker unless a partner is named with と or another
    // subject is already there.
    const bool isOfAll = // みんなで歌った
        predicate.part == Part::Verb && !isThing && !ending.question && !ending.desire && !ending.passive &&
        !clause.has("と") && (lastSubject.empty() || lastSubject == u"I") &&
        std::ranges::any_of(clause.ways,
                            [](const English& way) { return way.pieces.text().ends_with(u"together"); });
    if (isOfAll)
        return u"we";
    if (predicate.asks && predicate.base == "誰") // 誰だか分からない
        return u"it";
    // In a question the reader is meant; otherwise the writer if he was the subject said aloud,
    // else somebody spoken of.
    if (isTraitOfPerson(predicate.base) && lastSubject.empty() && speaker.empty())
        return ending.question ? u"you" : saidAloud == u"I" ? u"I" : u"he"; // 小さいころは体が弱くて
    if (isHarmful(predicate) && !ending.past && lastSubject.empty())        // 感電します
        return u"you";
    // From here on the known speaker answers, so the rules above hold even in reported speech
    // unless they ask for an empty speaker themselves.
    if (!speaker.empty() && speaker != u"it")
        return speaker;
    if (ending.fromOthers && ending.past && !ending.question) // タクシーを呼んでもらった
        return predicate.base.starts_with("get ") || clause.verb == "have" || ending.causative
                   ? u"I"
                   : u"they";                                               // "I got a haircut"
    if (predicate.base == "売る" && ending.progressive && clause.has("で")) // 駅で安く売っていた
        return u"they";
    // What one will have others do, told at the sentence's end, is an instruction to those
    // present.
    if (ending.fromOthers && isLast && !ending.question && !ending.desire) // 一人ずつ発表してもらいます
        return u"you";
    // A polite sentence that ends in a personal name introduces the writer; names of places and
    // groups are left out.
    if (predicate.name && !predicate.placeName && !predicate.group && ending.polite) // 予約した山本です
        return u"I";
    return subjectNamed(omission);
}

// 学生ですか, いい人です, 兄です: whom a noun tells of that stands alone
std::optional<Text> Grammar::subjectNamed(const Omission& omission) const
{
    const JapaneseWord& predicate = omission.predicate;
    // Words such as 人物 only repeat the topic, so the person before は is meant. The writer's own
    // pronouns and これ or それ are excluded, as they would not lead to "he" or "she".
    const bool isOfTopic = // 彼女は責任感が強く、誰とでも打ち解けられる人物です
        isOneOf(predicate.base, {"人物", "人", "性格", "タイプ"}) && omission.isLast && !isRules &&
        std::ranges::adjacent_find(words, [](const JapaneseWord& word, const JapaneseWord& next) {
            return (word.person || word.pronoun || word.name) && next.base == "は" &&
                   !isOneOf(word.base, {"私", "僕", "俺", "これ", "それ", "あれ"});
        }) != words.end();
    if (isOfTopic)
        return otherNamed(omission);
    // A past noun after somebody who acted corrects what was said of him: she was a nurse, not a
    // doctor. It stands before the check below, which gives up once an actor is known.
    const bool isSameOne = predicate.part == Part::Noun && predicate.person && omission.isLast && !isRules &&
                           omission.ending.past && lastSubject.empty() &&
                           (lastActor == u"he" || lastActor == u"she");
    if (isSameOne) // 彼女は医者だと聞いていたが、看護師だった
        return lastActor;
    if (predicate.part != Part::Noun || !predicate.person || isAnimal(predicate.base) || predicate.asks ||
        isRules || !omission.isLast || !lastSubject.empty() || !lastActor.empty())
        return {};
    const std::string lemma = lemmaOf(predicate);
    // The last word of the lemma decides: "older sister" is cut to "sister" and gives "she".
    // Whatever is not in the list of female words gives "he", so a friend does too.
    if (isFamily(lemma) || isOneOf(predicate.base, {"人", "女", "女の子", "女性", "男", "男の子", "男性",
                                                    "友達", "友だち", "友人", "やつ", "奴"}))
        return isOneOf(lemma.substr(lemma.rfind(' ') + 1),
                       {"mother", "sister", "wife", "daughter", "woman", "girl", "aunt", "grandmother",
                        "niece", "girlfriend"})
                   ? u"she"
                   : u"he";
    // Occupations and roles, known by their class or by their last letter: 会社員 ends in 員, 学生 in 生.
    const bool isOffice =
        isOf(predicate, "Person") || predicate.base.ends_with("員") || predicate.base.ends_with("生");
    if (!isOffice || !omission.ending.polite || omission.ending.past ||
        isOneOf(predicate.base, {"客", "お客様", "お客さん", "赤ちゃん", "子供", "子ども"}))
        return {};
    // Politely told at the end, an occupation is one's own; politely asked, it is the reader's.
    // The past and guests or children have been turned away before.
    return omission.ending.question ? u"you" : u"I";
}

// A first answer, which the examples confirm or correct
Text Grammar::likelySubject(const Omission& omission) const
{
    const auto& [clause, predicate, ending, last, isLast, isFeeling, isWeather, isSignal, isThing, asksYou,
                 asksForMyself] = omission;
    // A firm acts when the verb is one of a firm's, and, in plain style, also for Sino-Japanese
    // verbs that a person does not do for himself. A passive with a named doer is something
    // suffered and not the firm's act.
    const bool isOfFirm = (isFirmAction(predicate) && !(ending.passive && clause.hasPersonFor("に"))) ||
                          isOneOf(predicate.base, {"修理", "交換", "保証"}) ||
                          (!ending.polite && isSinoAction(predicate) && !isOwnAction(predicate));
    const bool isSuffered = ending.passive && isSufferedByPeople(predicate); // 先生に注意された
    const Text writer = isOfFirm && !isSuffered && !isOneOf(predicate.base, {"紹介", "案内"}) ? u"we" : u"I";
    // Deeds that need a person: being able to do something, handling an object, going somewhere to
    // do it. They keep an "it" that did not act from being carried on.
    const bool isMine = (ending.potential && predicate.part == Part::Verb && !isDoneByThings(predicate)) ||
                        predicate.needsObject ||            // 仕事ができない
                        predicate.base.ends_with("に行く"); // 駅から近いので、よく遊びに行く
    // The earlier subject goes on only if there is one and nothing speaks against it: no question
    // to the reader, no feeling after somebody who did not act, no favour done by the writer to
    // himself, and no "it" for a deed that needs a person.
    const bool goesOn = !lastSubject.empty() && !asksYou && (lastActs || !isFeeling) &&
                        (!ending.byOthers || (lastActs && lastSubject != u"I")) &&
                        (lastActs || lastSubject != u"it" || !isMine);
    if (!speaker.empty())
        return speaker;
    const bool isUnknown = isOneOf(predicate.base, {"分かる", "わかる", "知る"}) &&
                           (ending.negative || (ending.polite && isLast)); // 赤く表示されるので、分かります
    const bool isOfMind = lemmaOf(predicate).starts_with("be concerned"); // 画質はいいが、電池が気になる
    // A thing neither knows nor worries, so after "it" the search goes on: the picture is good,
    // but it is somebody else who minds the battery.
    if (goesOn && !((isUnknown || isOfMind) && lastSubject == u"it"))
        return lastSubject;
    // These come after the carried subject, so an offer or humble verb inside a story about "him"
    // still stays his.
    if (ending.offers || (ending.humble && !isThing) || isHumble(predicate))
        return writer;
    if (asksForMyself && isLast) // どこで切符を買えますか
        return u"I";
    if (asksYou || clause.shown.honors)
        return u"you";
    if (isLast && !ending.past && !ending.potential &&
        isOneOf(predicate.base, {"表示", "出力", "生成"})) // 警告を表示しない
        return u"it";
    // A favour that is both by others and from others is one asked of the reader; otherwise some
    // unnamed person did it.
    if (ending.byOthers)
        return ending.fromOthers ? u"you" : u"they";
    if (isThing)
        return u"it";
    // A wish or feeling before a request describes the reader who is asked. After ので or から it is
    // the writer's reason for asking, so there it stays "I".
    if (isFeeling || ending.desire)
        return requestFollows() && !isOneOf(ending.joint, {"ので", "から"}) ? u"you" : u"I"; // 直したいので
    // Collects what lays something down for the reader: leave, advice, what need not or must not
    // be done, duties in polite style or in rules, and polite statements of what can be done. What
    // people do for themselves is excluded from the last two, as it may be the writer's own duty
    // or ability.
    const bool isRule =
        ending.may || ending.should || ((ending.must || ending.need) && ending.negative) ||
        ((ending.must || ending.need) && !isOwnAction(predicate) && (ending.polite || isRules)) ||
        (ending.potential && ending.polite && !isOwnAction(predicate));
    if (isLast && isRule && !ending.past)
        return u"you";
    // At the sentence's end a verb that follows from an action tells of the thing acted on;
    // anything else is the writer's, as "I" or, for a firm, "we".
    if (isLast)
        return followsAction(predicate) ? Text(u"it") : writer;
    // Inside the sentence the past is told by the writer of himself, while conditions and steps
    // that are still open, and whatever stands in rules, go to the reader.
    return ending.past && !isRules ? writer : reader();
}

} // namespace translation::je
