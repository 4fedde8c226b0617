// Whom a Japanese clause without a subject is about.
#include "outside/translation_server/je_experience.h"
#include "outside/translation_server/je_mentions.h"
#include "outside/translation_server/je_omission.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// 眠くなったら
bool isReadersState(const Clause& clause)
{
    return clause.predicate.base == "なる" && std::ranges::any_of(clause.ways, [](const English& way) {
               return isOneOf(platform::toUtf8(way.pieces.text()),
                              {"sleepy", "tired", "hungry", "sick", "dizzy"});
           });
}

// 悲しくなった, 心配になる: it is a person who does
bool isMood(const Clause& clause)
{
    const auto isOfPeople = [](const English& way) {
        return isOneOf(platform::toUtf8(way.pieces.text()),
                       {"sad",    "happy",   "lonely",   "worried",     "anxious",    "scared",    "afraid",
                        "angry",  "nervous", "uneasy",   "embarrassed", "bored",      "sleepy",    "tired",
                        "hungry", "sick",    "homesick", "curious",     "ashamed",    "irritated", "glad",
                        "shy",    "thirsty", "jealous",  "disgusted",   "frightened", "dizzy"});
    };
    return clause.predicate.base == "なる" &&
           (std::ranges::any_of(clause.ways, isOfPeople) || isOfPeople(clause.complement));
}

// 妊娠中なので, もう大人だから: what one says of himself
bool isOwnStanding(const JapaneseWord& noun)
{
    return noun.part != Part::Verb &&
           isOneOf(noun.base,
                   {"学生",   "大学生", "高校生",       "中学生",   "小学生",       "会社員", "社会人",
                    "主婦",   "大人",   "子供",         "子ども",   "初心者",       "素人",   "独身",
                    "左利き", "右利き", "一人っ子",     "末っ子",   "長男",         "長女",   "病気",
                    "妊娠中", "妊婦",   "入院中",       "寝不足",   "二日酔い",     "日本人", "外国人",
                    "未成年", "無職",   "失業中",       "猫舌",     "方向音痴",     "花粉症", "留学生",
                    "受験生", "教師",   "ベジタリアン", "運動不足", "ダイエット中", "旅行中"});
}

// 頭が痛い, 熱がある: what one tells of himself
bool isSymptom(const JapaneseWord& predicate)
{
    return predicate.base.starts_with("have a sore ") || predicate.base.starts_with("have sore ") ||
           isOneOf(predicate.base,
                   {"have a headache", "have a sore throat", "have a toothache", "have a stomachache",
                    "have a backache", "have a fever", "have a cough", "have a runny nose", "feel dizzy",
                    "feel sick", "have chills", "get hungry", "leave something behind",
                    "have urgent business", "have other business"});
}

// 元気がない, 仲がいい: what one says of himself; of 頭がいい one speaks of another
bool isOwnTrait(std::string_view quality)
{
    return isOneOf(quality, {"energetic", "on good terms", "on bad terms", "close in age", "motivated",
                             "confident", "lucky", "unlucky", "hard of hearing", "in a bad mood",
                             "in a good mood", "full", "single"});
}

bool isTraitOfPerson(std::string_view quality)
{
    return isOneOf(quality,
                   {"smart",          "tall",          "short",          "kind-hearted",  "warm-hearted",
                    "foul-mouthed",   "strong-willed", "timid",          "patient",       "strong",
                    "short-tempered", "discreet",      "indiscreet",     "a fast runner", "a slow runner",
                    "generous",       "pale",          "experienced",    "talented",      "brave",
                    "stupid",         "stubborn",      "well-connected", "skilled",       "smooth-talking",
                    "hasty"});
}

// 仕事に戻りました, 大阪支店に移ります, もう少し残ります
bool isOwnMove(const Clause& clause)
{
    const JapaneseWord& verb = clause.predicate;
    return verb.ending.joint.empty() && !verb.ending.question && !verb.ending.passive &&
           ((verb.base == "残る" && !verb.ending.past && !verb.ending.progressive && !verb.ending.perhaps) ||
            (verb.base == "移る" && clause.has("に") && !verb.ending.perhaps) ||
            (verb.base == "戻る" && clause.has("に", {"仕事", "会社", "家", "職場", "席", "部屋", "実家",
                                                      "事務所", "学校", "日本"})));
}

// いくら入っていましたか, ポケットに入っていた; but お風呂に入っていた
bool isContent(const Clause& clause)
{
    return clause.predicate.base == "入る" && clause.predicate.ending.progressive &&
           (!clause.has("に") || clause.has("に", {"ポケット", "かばん", "鞄", "箱", "引き出し", "冷蔵庫",
                                                   "袋", "財布", "中", "封筒", "フォルダー"}));
}

// 読む, but neither 接続 nor ログイン, which manuals speak of
bool isNativeVerb(const JapaneseWord& verb)
{
    const Text base = platform::fromUtf8(verb.base);
    return !base.empty() && base.back() >= u'ぁ' && base.back() <= u'ん';
}

bool isAutomatic(const Clause& clause)
{
    return std::ranges::any_of(clause.ways,
                               [](const English& way) { return way.pieces.text() == u"automatically"; });
}

// 議案は可決された: it was passed
bool isResolved(const JapaneseWord& predicate)
{
    return predicate.ending.passive &&
           isOneOf(predicate.base, {"可決", "承認可決", "承認", "否決", "決定", "採択", "了承"});
}

// What nobody means to do
bool isMishap(const JapaneseWord& verb)
{
    return isOneOf(verb.base, {"転ぶ",     "滑る",   "遅れる", "太る",       "疲れる",      "壊す",   "汚す",
                               "こぼす",   "忘れる", "なくす", "落とす",     "割る",        "困る",   "酔う",
                               "倒す",     "日焼け", "やけど", "後悔",       "遅刻",        "慣れる", "合格",
                               "気に入る", "好き",   "嫌い",   "get burned", "catch a cold"});
}

// すぐ戻るから、待っていて: what one will do oneself, so that the other does his part
bool isOwnPromise(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    return isOneOf(ending.joint, {"から", "ので"}) && predicate.part == Part::Verb && !ending.past &&
           !ending.negative && !ending.passive && !ending.potential && !ending.honors && !ending.byOthers &&
           !ending.must && !ending.progressive && !isMishap(predicate) &&
           (predicate.needsObject || isOwnAction(predicate));
}

// 疲れたから、先に寝るね: why one will do something oneself
bool isOwnPlan(const JapaneseWord& last)
{
    const Ending& plan = last.ending;
    return last.part == Part::Verb && (isOwnAction(last) || last.needsObject) && !plan.past &&
           !plan.question && !plan.request && !plan.imperative && !plan.potential && !plan.should &&
           !plan.must && !plan.may && !plan.need && !plan.perhaps && !plan.probably && !plan.together &&
           !plan.byOthers && !plan.passive && !plan.negative && !plan.progressive;
}

bool isReasonOfOwnPlan(const JapaneseWord& predicate, const JapaneseWord* last)
{
    return last && last->place != predicate.place &&
           isOneOf(predicate.ending.joint, {"から", "ので", "て"}) && isOwnPlan(*last) &&
           !predicate.ending.byOthers && !predicate.ending.honors;
}

// 友達に電話したら、寝ていた: it is he whom one found so, or the thing
const JapaneseWord* personFound(const std::vector<JapaneseWord>& words, const JapaneseWord& found)
{
    const bool isState =
        found.ending.past && (found.ending.progressive || found.ending.perfect ||
                              isOneOf(found.base, {"知る", "留守", "元気", "unavailable", "喜ぶ", "笑う",
                                                   "泣く", "怒る", "驚く", "気に入る", "like"}));
    const JapaneseWord *person = nullptr, *condition = nullptr;
    for (const JapaneseWord& word : words) {
        if (word.place == found.place)
            break;
        if (word.predicate)
            condition = &word;
        const bool isThing =
            word.part == Part::Noun && !word.time && isDoneByThings(found); // 町を訪ねてみたら
        const bool isMet = (word.person || word.pronoun || word.name || isThing) && &word != &words.back() &&
                           isOneOf((&word + 1)->base, {"に", "を", "の"}) && word.base != "私";
        const bool isBetter = !person || !person->person || isAnimal(person->base) ||
                              (word.person && !isAnimal(word.base)); // 妻に花を買ったら、喜んでいた
        if (isMet && isBetter)
            person = &word;
    }
    const bool isVisit =
        found.base == "留守" && isOneOf(condition ? condition->ending.joint : "", {"が", "けど"});
    return isState && condition && (isVisit || isOneOf(condition->ending.joint, {"たら", "と"})) &&
                   !condition->ending.passive
               ? person
               : nullptr;
}

// 遅くなるなら、電話してくれればよかったのに: what the other should have done, and when
bool isReproach(const JapaneseWord& predicate, const JapaneseWord* last)
{
    return last && last->ending.byOthers && last->ending.should && last->ending.past &&
           (predicate.place == last->place || isOneOf(predicate.ending.joint, {"ば", "なら", "のに"}));
}

} // namespace

Person personNamed(const Text& subject)
{
    return subject == u"I"                                               ? Person::First
           : subject == u"you" || subject == u"we" || subject == u"they" ? Person::Plural
                                                                         : Person::Third;
}

// Whoever writes is "I" for all rules; only where it is said it becomes the word that the user chose. A text
// that names its writer, 私, keeps him. Nobody but the writer can offer or ask for something, and what is
// done for the reader he does not do himself.
Text Grammar::asUserSays(Text subject, const Ending& ending) const
{
    const bool isNamed = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return word.place.length > 0 && isOneOf(word.base, {"私", "わたし", "僕", "ぼく", "俺", "自分"});
    });
    const std::string wanted = platform::toUtf8(kind.subject);
    const bool asks = ending.question && (ending.may || ending.together || ending.volitional) &&
                      isOneOf(wanted, {"you", "he", "she", "it", "they"});
    const bool isForReader =
        wanted == "you" &&
        (ending.offers || ending.humble || std::ranges::any_of(words, [](const JapaneseWord& word) {
             return isOneOf(word.base, {"あなた", "君", "お客様", "皆様"});
         }));
    return subject == u"I" && !isNamed && !asks && !isForReader && !kind.subject.empty() ? kind.subject
                                                                                         : subject;
}

// Whether the sentence can do without a subject that only the user's settings supply. A question turns on it,
// and a part of another clause needs its own: "if I hurry, I …".
bool Grammar::canBeLeftOut(const Clause& clause, const Text& subject) const
{
    const bool isNamed = subject == speaker || subject == lastActor || subject == saidAloud;
    const bool hasOther =
        !text.empty() &&
        (!lastSubject.empty() || !joinedSubject.empty()); // "the bag is expensive, and cannot buy it"
    return isMain && !clause.predicate.ending.question && !isNamed && !hasOther;
}

// What people and animals do, and no thing
static bool isLiving(const JapaneseWord& verb)
{
    const std::string_view base = verb.base;
    const bool keepsOn = // 歩き続ける is one word; 増え続ける is said of numbers
        base.ends_with("続ける") && !base.starts_with("続") &&
        std::ranges::none_of(std::initializer_list<std::string_view>{"鳴り", "回り", "流れ", "燃え", "増え",
                                                                     "減り", "上がり", "下がり", "動き",
                                                                     "落ち", "出"},
                             [&](std::string_view thing) { return base.starts_with(thing); });
    const bool isMood = isOneOf(lemmaOf(verb), // にこにこしている, うろうろしていた
                                {"smile",
                                 "grin",
                                 "doze",
                                 "dawdle",
                                 "be lazy",
                                 "be nervous",
                                 "be cheerful",
                                 "lie around",
                                 "wander around",
                                 "look around",
                                 "be busy",
                                 "feel dizzy",
                                 "feel sick",
                                 "feel refreshed",
                                 "live alone",
                                 "be in a daze",
                                 "be absent-minded",
                                 "shiver",
                                 "be restless",
                                 "be timid",
                                 "be flustered",
                                 "fidget",
                                 "worry",
                                 "be fed up",
                                 "be downcast",
                                 "be enchanted",
                                 "grumble",
                                 "keep still"});
    return verb.part == Part::Verb && (keepsOn || isMood || isOwnAction(verb)) && !verb.ending.easily &&
           !isFirmAction(verb) && !verb.ending.passive && !verb.ending.causative &&
           !isOneOf(verb.base, {"行く", "来る", "走る", "立つ", "休む", "失敗", "合格"}); // trains, too
}

// 待っているのに来ない, とうとう来なかった: one does not say so of oneself
static bool isAwaited(const Clause& clause)
{
    const Ending& ending = clause.predicate.ending;
    return clause.predicate.base == "来る" && ending.negative && !ending.polite && !ending.desire &&
           !ending.need && // 来なくていいよ
           !ending.potential && !ending.question && ending.joint.empty() && !clause.isTellers;
}

// ギターを弾けるようになりたい: nobody else can tell what one wants
static bool isOwnWish(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    return ending.desire && !ending.question && !ending.perhaps && !ending.probably && ending.joint.empty();
}

// 彼女は手先が器用で、服を作る: what て joins is told of the same one. Empty: nobody, or the writer
Text Grammar::topicGoingOn(const Clause& clause) const
{
    const auto here = std::ranges::find(words, clause.predicate.number, &JapaneseWord::number);
    const auto before = std::find_if(std::make_reverse_iterator(here), words.rend(),
                                     [](const JapaneseWord& word) { return !word.ending.joint.empty(); });
    if (here == words.end() || before == words.rend() || before->ending.joint != "て")
        return {};
    const auto topic =
        std::find_if(words.begin(), here, [](const JapaneseWord& word) { return word.base == "は"; });
    if (topic == here || topic == words.begin() || !isActing(*(topic - 1)))
        return {};
    Nominal who;
    who.head = &*(topic - 1);
    who.core = English(platform::fromUtf8(lemmaOf(*who.head)));
    const Text pronoun = pronounFor(who);
    return isOneOf(platform::toUtf8(pronoun), {"he", "she"}) ? pronoun : Text();
}

// 時間があれば行くのに, 人前で話すと緊張する: the same person
bool Grammar::isConditionOfOwnDeed(const Clause& clause) const
{
    const JapaneseWord* last = lastPredicate();
    if (!last || !isOneOf(clause.predicate.ending.joint, {"たら", "ば", "と", "なら"}) ||
        !(isOwnAction(*last) || isOneOf(last->base, {"be in time", "間に合う"})))
        return false;
    const Ending& deed = last->ending;
    return !deed.request && !deed.imperative && !deed.question && !deed.potential && !deed.must &&
           !deed.should && !deed.may && !deed.need && !deed.probably && !deed.perhaps && !deed.together &&
           !deed.polite &&
           std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                        [](const JapaneseWord& word) {
                            return isOneOf(word.base, {"は", "が", "も", "よ", "ね"});
                        });
}

// いい提案だ, 大変な仕事です, 無理だった: nobody is a good proposal, or impossible.
bool Grammar::isDescribedThing(const JapaneseWord& predicate) const
{
    if (isOneOf(predicate.base,
                {"無理", "可能", "不可能", "本当", "便利", "不便", "簡単", "当然", "当たり前"}))
        return true;
    const auto said = std::ranges::find(words, predicate.number, &JapaneseWord::number);
    if (predicate.part != Part::Noun || isActing(predicate) || predicate.time || said == words.end() ||
        said == words.begin())
        return false;
    return ((said - 1)->part == Part::Adjective && (said - 1)->ending.joint.empty()) ||
           (said - 1)->base == "な";
}

// English names a subject that Japanese leaves out, or none as the user wants it.
Text Grammar::suppliedSubject(Clause& clause) const
{
    if (kind.isLabel) {
        const Ending& shown = clause.shown;
        const bool hasHelper = shown.must || shown.should || shown.may || shown.potential || shown.perhaps ||
                               shown.probably || shown.shall || shown.need;
        clause.person = Person::Plural;
        clause.form = hasHelper ? clause.form : ClauseForm::Imperative;
        return {};
    }
    const Omission omission = omissionIn(clause);
    clause.isTellers = clause.isTellers || (!isRules && isTellersAnswer(words, clause.predicate));
    std::optional<Text> subject = clause.isTellers ? std::optional<Text>(u"I") : subjectOfVerb(omission);
    if (!subject)
        subject = subjectNamed(omission);
    if (!subject)
        subject = subjectOfLetter(omission);
    if (!subject)
        subject = subjectSpokenOf(omission);
    if (!subject)
        subject = subjectOfStatement(omission);
    if (!clause.isTellers)
        subject = subjectOfReport(omission, std::move(*subject));
    if (!clause.isTellers)
        subject = asExampled(omission, std::move(*subject));
    const Ending& told = clause.predicate.ending;
    const bool isReported =
        clause.predicate.base == "言う" && told.progressive && !told.question &&
        (told.past || (told.polite && told.joint.empty() && !told.negative && !told.potential)) &&
        !clause.isTellers;
    if (isReported && subject == u"I") // 午後から降るって言ってた: it is another who said so
        subject = u"he";
    const bool isSeenInOther = // 髪を切りましたね: one has seen what the other did
        subject == u"I" && omission.isLast && told.past && told.polite && !told.humble && !told.byOthers &&
        lastSubject.empty() && clause.predicate.part == Part::Verb &&
        (words.back().base == "ね" || (words.size() > 1 && words[words.size() - 2].base == "ね")) &&
        !isOneOf(clause.predicate.base,
                 {"疲れる", "困る", "驚く", "びっくり", "迷う", "聞く", "会う", "話す", "安心"}) &&
        !isDoneByThings(clause.predicate) && !clause.isTellers;
    if (isSeenInOther)
        subject = u"you";
    const bool isMineStill = // 心配になって、家に戻った
        lastSubject == u"I" &&
        isOneOf(clause.predicate.base, {"戻る", "行く", "来る", "着く", "出る", "帰る", "入る", "座る"});
    if (subject == u"it" && (isMineStill || ((text.empty() || lastSubject.empty() || lastSubject == u"I") &&
                                             isLiving(clause.predicate))))
        subject = u"I";
    else if (isDescribedThing(clause.predicate) || isOneOf(clause.verb, {"go well", "fit"}) ||
             (isOneOf(clause.predicate.base, {"分かる", "わかる"}) &&
              clause.shown.passive)) // …ことが分かった
        subject = u"it";
    else if (subject == u"I" && isAwaited(clause))
        subject = u"he";
    else if (subject == u"you" &&
             (isConditionOfOwnDeed(clause) || (isOwnWish(clause.predicate) && !requestFollows()) ||
              (isOneOf(clause.predicate.base, {"歳", "才"}) &&
               !clause.predicate.ending.question))) // 二十歳です
        subject = u"I";
    else if (subject == u"you" && clause.predicate.ending.joint == "から" && clause.roles.object &&
             clause.predicate.needsObject && !clause.predicate.ending.progressive &&
             !clause.predicate.ending.negative &&
             !clause.predicate.ending.question) // 写真を撮るから、もっと寄って
        subject = u"I";
    else if (subject == u"he" && clause.predicate.ending.question && clause.predicate.ending.negative &&
             !clause.predicate.ending.past &&
             isOneOf(clause.predicate.base, {"来る", "行く"})) // 食べに来ない？
        subject = u"you";
    else if (subject == u"I" && clause.predicate.base == "希望" && requestFollows())
        subject = u"you";
    else if (subject == u"you" && clause.predicate.base == "営業" && !clause.predicate.ending.question)
        subject = u"we";
    if (const JapaneseWord* giver = giverBefore(words, clause.predicate)) {
        Nominal named;
        named.head = giver;
        named.core = textOf(*giver);
        subject = pronounFor(named);
    }
    const bool isOfThing = // すぐ壊れた
        isOneOf(clause.predicate.base, {"壊れる", "破れる", "縮む", "割れる", "折れる", "枯れる", "腐る",
                                        "溶ける", "消える", "燃える", "届く", "乾く", "故障", "切れる"}) !=
            (clause.shown.passive && !clause.shown.potential && // 今朝カラスに食べられていた
             isOneOf(clause.predicate.base, {"食べる", "飲む", "捨てる", "盗む", "壊す"})) &&
        !clause.predicate.ending.causative;
    const auto said = std::ranges::find(words, clause.predicate.number, &JapaneseWord::number);
    const bool isOfPlace = // 隣の人が引っ越して、静かになった
        clause.predicate.base == "なる" && said != words.end() &&
        std::any_of(words.begin(), said, [&](const JapaneseWord& word) {
            return isOneOf(word.base, {"静か", "にぎやか", "暗い", "明るい"}) && &word + 3 > &*said;
        });
    const bool isTaken =
        subject == u"it" && clause.shown.passive && !isRules &&
        (clause.predicate.base.starts_with("連れて") || // みんなに笑われた
         isOneOf(clause.predicate.base, {"笑う", "怒る", "叱る", "ほめる", "褒める", "嫌う", "怒鳴る", "誘う",
                                         "いじめる", "裏切る", "からかう", "プロポーズ", "告白"}));
    const bool isOwnTurn = // 三十歳になりました, 去年、先生になった
        subject == u"it" && clause.predicate.base == "なる" && said != words.end() &&
        said - words.begin() > 1 && !isRules && !clause.predicate.ending.question &&
        ((said - 1)->base == "に" ? (said - 2)->person || (said - 2)->base == "歳" : (said - 1)->person);
    const bool isOfAll = // みんなで歌った
        subject == u"I" && !clause.has("と") && clause.predicate.part == Part::Verb &&
        !clause.predicate.ending.desire && !clause.predicate.ending.question && !clause.isTellers &&
        std::ranges::any_of(clause.ways, [](const English& way) { return way.pieces.text() == u"together"; });
    if ((subject == u"I" || subject == u"he" || subject == u"she") &&
        (isOfThing || isOfPlace || isOfThingBefore(words, clause.predicate)))
        subject = u"it";
    else if (isOfAll)
        subject = u"we";
    else if (isOwnTurn || isTaken)
        subject = speaker.empty() ? Text(u"I") : speaker;
    if (subject == u"I" && !clause.isTellers && !text.empty() && isLiving(clause.predicate))
        if (const Text topic = topicGoingOn(clause); !topic.empty()) // 彼女は手先が器用で、服を作る
            subject = topic;
    if (subject == u"I" && clause.predicate.base == "言う" && clause.shown.passive)
        clause.sayWith(u"tell", "tell"); // 血圧が高いと言われた: "was told"
    clause.isWriters = subject == u"I";
    Text supplied = asUserSays(std::move(*subject), clause.predicate.ending);
    clause.person = personNamed(supplied);
    clause.supplied = supplied;
    if (kind.omission == 0 || !canBeLeftOut(clause, supplied))
        return supplied;
    static constexpr Person chosen[] = {Person::Base, Person::First, Person::Plural, Person::Third};
    if (isOneOf(platform::toUtf8(supplied), {"I", "we", "you"})) // "Take …", "Takes …"; but "Snows"
        clause.person = chosen[kind.omission - 1];
    return {};
}

// Example sentences know better than the rules where they are sure.
Text Grammar::asExampled(const Omission& omission, Text byRule) const
{
    if (!kind.omitted && !kind.experience)
        return byRule;
    const JapaneseWord& predicate = omission.predicate;
    const Ending& ending = omission.ending;
    const auto isWriter = [](std::u16string_view subject) { return subject == u"I" || subject == u"we"; };
    // What the rules know for certain
    const auto isSettled = [&](std::u16string_view other) {
        const bool isAdvice = // 住所を変えたら、知らせてください
            byRule == u"you" && isOneOf(ending.joint, {"たら", "ば", "と"}) && omission.last &&
            !omission.last->ending.question &&
            (requestFollows() || omission.last->ending.potential || omission.last->ending.should);
        const bool isDoneToHim = // 弟は遅刻したので、先生に叱られた
            ending.passive && lastActs && byRule == lastSubject && (byRule == u"he" || byRule == u"she");
        const bool isSaidOfHimself = !speaker.empty() && byRule == speaker && byRule != u"it" &&
                                     predicate.part == Part::Verb && !isDoneByThings(predicate);
        const bool isOwn = omission.last && !omission.isLast && isOwnPromise(predicate) && requestFollows();
        const bool isFound = byRule != u"I" && omission.isLast && personFound(words, predicate);
        const bool isToldOfReader = // 鍵をかけたね; who tells 鍵をかけた tells of himself
            ending.question || ending.probably || ending.should || ending.must || ending.may ||
            ending.perhaps || isOneOf(words.back().base, {"ね", "な", "の"}) ||
            (words.size() > 1 && isOneOf(words[words.size() - 2].base, {"ね", "な", "の"}));
        const bool isOwnDeed = byRule == u"I" && other == u"you" && omission.isLast && !isToldOfReader &&
                               (ending.past || ending.expected) && predicate.part == Part::Verb;
        const bool isOffer = // 先に帰るよ
            byRule == u"I" && other == u"you" && omission.isLast && isOwnPlan(predicate) &&
            !isMishap(predicate) && isParticle("よ");
        const bool isSameDoer = lastActs && byRule == lastSubject && byRule == joinedSubject &&
                                omission.isLast && ending.past && !ending.passive &&
                                text.pieces.text().ends_with(u"and"); // 弟は家に帰って、すぐ寝た
        const bool isOfWish = byRule == u"I" && isOneOf(ending.joint, {"たら", "ば", "なら"}) &&
                              omission.last && omission.last->ending.desire &&
                              !omission.last->ending.othersDo &&
                              !omission.last->ending.question; // 休みが取れたら、行きたい
        const bool isQuality = byRule == u"it" && other != u"he" && predicate.part == Part::Adjective &&
                               !omission.isFeeling;                                            // 寒いね
        const bool isCalledOff = byRule == u"it" && ending.passive && isSinoAction(predicate); // 中止になった
        const bool isWhen = byRule == u"it" && predicate.part == Part::Noun && // 午前中でしたら
                            (predicate.time || predicate.base.ends_with("中"));
        const bool isOwnReason = // 犬が苦手なので、近づけないでください
            byRule == u"I" && other == u"you" && isOneOf(ending.joint, {"ので", "から"}) &&
            requestFollows() && isOneOf(predicate.base, {"苦手", "嫌い", "怖い", "心配", "不安"});
        const bool isOwnHabit = // この映画を見ると、いつも泣いてしまう
            byRule == u"I" && other == u"you" && ending.joint == "と" && omission.last &&
            !omission.last->ending.polite && !omission.last->ending.question && !requestFollows() &&
            !isParticle("よ") && isOneOf(words.back().base, {"。", omission.last->base});
        const bool isStillMe = // 忙しくて、全然料理していない
            byRule == u"I" && saidAloud == u"I" && other == u"he" && omission.isLast &&
            isOwnAction(predicate);
        const bool isDoneToThing = byRule == u"it" && ending.passive && omission.isThing &&
                                   !lastThing.empty() && predicate.needsObject; // ゲームを貸したら、壊された
        const bool isCounsel = // 触らないほうがよい, 持ち帰ってはいけません
            byRule == u"you" && omission.isLast && !ending.question &&
            ((ending.should && !ending.past) || ending.may || (ending.must && ending.negative));
        const bool isSpared = // 無理して来なくていいよ
            byRule == u"you" && ending.need && ending.negative && !ending.question && omission.isLast;
        const bool isOwnThought = // 七時には帰れると思う; 疲れたから、先に寝るね
            byRule == u"I" && other == u"you" &&
            ((predicate.base == "思う" && !ending.question) || isReasonOfOwnPlan(predicate, omission.last));
        return isCounsel || isOwnThought || isSpared ||
               (byRule == u"you" && isReproach(predicate, omission.last)) || isAdvice || isDoneToHim ||
               isSaidOfHimself || isOwn || isFound || isOwnDeed || isSameDoer || isOfWish || isQuality ||
               isDoneToThing || isStillMe || isOwnHabit || isOwnReason || isOffer || isWhen || isCalledOff ||
               omission.isWeather || isResolved(predicate) ||
               (isWriter(other) && (isWriter(byRule) || ending.byOthers || // 送ってくれた
                                    (omission.asksYou && !ending.potential && !ending.must && !ending.need)));
    };
    std::vector<std::string> clues = subjectClues(omission, byRule);
    if (kind.omitted) {
        kind.omitted->clauses.push_back({predicate.place, std::move(clues)});
        const std::u16string_view known = kind.omitted->subjectOf(predicate.place);
        return known.empty() ? byRule : Text(known);
    }
    const std::optional<std::u16string_view> other =
        kind.experience->surelyOtherThan(byRule == u"she" ? u"he" : std::u16string_view(byRule), clues);
    if (!other || isSettled(*other))
        return byRule;
    const bool isShe = other == u"he" && (lastSubject == u"she" || lastActor == u"she");
    return isShe ? Text(u"she") : Text(*other);
}

Grammar::Omission Grammar::omissionIn(const Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const JapaneseWord* last = lastPredicate();
    Omission omission{
        .clause = clause,
        .predicate = predicate,
        .ending = ending,
        .last = last,
        .isLast = !last || predicate.place == last->place || ending.planned,
        .isFeeling =
            lemmaOf(predicate).starts_with("tired ") || isOwnTrait(predicate.base) ||
            isOwnTrait(lemmaOf(predicate)) ||
            isOneOf(usualLemmaOf(predicate), {"sorry", "happy", "glad", "sad", "busy", "tired", "hungry",
                                              "sleepy", "exhausted", "lonely", "envious"}) ||
            isOneOf(predicate.base, {"full", "欲しい", "ほしい", "苦手", "恥ずかしい", "得意", "暇", "元気",
                                     "unavailable", "会議中", "外出中", "出張中", "仕事中", "授業中"}) ||
            isOwnStanding(predicate),
        .isWeather = isOneOf(clause.verb, {"rain", "snow", "thunder"}),
        .isSignal = isOneOf(predicate.base, {"示す", "意味", "意味する", "表す"}) ||
                    (predicate.base == "お知らせ" && clause.has("で")), // ブザーでお知らせします
    };
    const bool isDoneToMe = // 結婚式に招待された
        !isRules &&
        (ending.past || (last && last->ending.past) || isOneOf(predicate.base, {"刺す", "噛む", "かむ"})) &&
        isOneOf(predicate.base, {"噛む",       "かむ",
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
                                 "脅す",       "ask for directions"});
    const bool isMyLoss =
        ending.passive && (ending.causative || isDoneToMe || clause.hasPersonFor("に")); // 先生にほめられた
    const bool isMeasured = isOneOf(predicate.base, {"超える", "越える", "上回る", "下回る", "超過"});
    omission.isThing =
        isMeasured || isContent(clause) ||
        (predicate.base == "離れる" && ending.progressive && !clause.has("を")) || clause.shown.easyTo ||
        clause.shown.hardTo || (omission.isSignal && ending.polite && !ending.past) ||
        isOneOf(predicate.base, {"cause", "be like", "take time", "cost money", "要する", "稼働"}) ||
        (predicate.part != Part::Verb && !omission.isFeeling) || // "It is cold"
        (clause.shown.passive && !isMyLoss) || omission.isWeather || isAutomatic(clause) ||
        (!clause.roles.object && !ending.desire && clause.verb != "call" && isDoneByThings(predicate) &&
         predicate.base != "いる" &&                                           // 会社にいました
         !(predicate.base == "落ちる" && ending.past && clause.has("から")) && // 階段から落ちた
         !(isOneOf(predicate.base, {"上がる", "下がる"}) && // 10階まで階段で上がった
           clause.has("で", {"階段", "エレベーター", "エスカレーター"})) &&
         !(predicate.base == "戻る" && ending.past && !clause.ways.empty() && // 急いで戻った
           clause.ways.back().pieces.text() == u"quickly") &&
         !(ending.potential && isOneOf(predicate.base, {"戻る", "進む", "移る", "移動", "動く"})) &&
         !isOwnMove(clause) && !isFirmAction(predicate));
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
    omission.asksYou = !omission.asksForMyself && ending.question && !omission.isThing && !ending.may &&
                       !ending.should && !ending.together;
    return omission;
}

// 影響します, 可決された: verbs that have subjects of their own, and what somebody says of himself
std::optional<Text> Grammar::subjectOfVerb(const Omission& omission) const
{
    const auto& [clause, predicate, ending, last, isLast, isFeeling, isWeather, isSignal, isThing, asksYou,
                 asksForMyself] = omission;
    if (isReadersState(clause) && !ending.past)
        return isLast && !ending.polite ? u"I" : u"you";
    if (predicate.base == "上手" && ending.joint.empty() && !ending.negative && !ending.past &&
        lastSubject.empty())
        return u"you"; // 日本語が上手ですね
    if (ending.perhaps && ending.past && ending.joint.empty() && isParticle("ね") && lastSubject.empty() &&
        speaker.empty() && !isThing && predicate.part == Part::Verb)
        return u"you";    // 結婚したらしいですね
    const bool isOutput = // 警告を表示しない: the program
        isOneOf(predicate.base, {"表示", "出力", "生成"}) && isLast && !ending.past && !ending.question &&
        !ending.request && !ending.offers && !ending.humble && !ending.desire && !ending.potential &&
        !ending.must && !ending.should && !ending.may && !ending.need && !ending.together &&
        !ending.volitional && !ending.passive;
    if (isOutput && lastSubject.empty() && speaker.empty())
        return u"it";
    const bool isGuess = // 疲れたでしょう, 嘘をついたでしょ
        ending.probably && (ending.past || ending.progressive) && isLast && ending.joint.empty() &&
        predicate.part == Part::Verb && !isThing && !isRules && !ending.passive &&
        std::ranges::none_of(words, [](const JapaneseWord& word) { // 行ったのに
            return isOneOf(word.ending.joint, {"たら", "ば", "なら"}) || word.base == "のに";
        });
    const bool isWarned = // 頑張りすぎだよ
        (ending.excess ||
         (isMishap(predicate) && !ending.negative && !ending.progressive && !ending.potential &&
          !isOneOf(predicate.base, {"好き", "嫌い", "疲れる"})) ||
         (!isOwnAction(predicate) &&
          (!predicate.needsObject || isOneOf(predicate.base, {"できる", "上達"})) && !ending.negative &&
          predicate.part == Part::Verb &&
          std::ranges::any_of(words,
                              [](const JapaneseWord& word) {
                                  return isOneOf(word.base, {"きっと", "surely"});
                              }))) &&
        !ending.past && isLast && !isThing && isParticle("よ");
    if ((isGuess || isWarned) && lastSubject.empty() && speaker.empty() && lastActor.empty())
        return isGuess && ending.progressive && !ending.past ? u"he" : u"you"; // 今ごろ寝ているでしょう
    const bool isMyReply = // 外国人に道を聞かれて、英語で答えた; 母に手伝ってもらって、宿題を終えた
        isLast && !isThing && !isRules && speaker.empty() &&
        std::ranges::any_of(words, [&](const JapaneseWord& word) {
            const bool isDoneForMe =
                word.ending.fromOthers && word.ending.joint == "て" &&
                std::none_of(words.data(), &word, [](const JapaneseWord& before) {
                    return isOneOf(before.base, {"は", "が"}); // 彼は母に手伝ってもらって
                });
            return (isDoneForMe || word.base == "ask me for directions") &&
                   word.place.start < predicate.place.start;
        });
    if (isMyReply)
        return u"I";
    const auto isFailing = [&](const JapaneseWord& word) { // 来なかったら先に帰るよ
        return word.ending.joint == "たら" && word.ending.negative && !word.ending.potential &&
               word.part == Part::Verb && !isDoneByThings(word) &&
               !isOneOf(word.base, {"間に合う", "be in time"});
    };
    const bool isWarning = last && !last->ending.past && !last->ending.question && !last->ending.request &&
                           !last->ending.must && !last->ending.should && last->part == Part::Verb &&
                           !isRules && lastThing.empty() && isOneOf(words.back().base, {"よ", "。"}) &&
                           !clause.has("が");
    if (isWarning && !isLast && isFailing(predicate) && lastSubject.empty())
        return u"you";
    if (isWarning && isLast && !isThing && !ending.passive && std::ranges::any_of(words, isFailing))
        return u"I";
    const bool isThen = // 家に帰ったら送ります: one does both oneself
        last && !isLast && ending.joint == "たら" && !isThing && !isRules && lastSubject.empty() &&
        speaker.empty() &&
        isOneOf(predicate.base,
                {"帰る", "着く", "戻る", "起きる", "読み終わる", "食べ終わる", "勝つ", "痩せる"}) &&
        isOwnPlan(*last);
    if (isThen)
        return u"I";
    const bool isSeenInOthers = // 具合が悪そうだけど、大丈夫？; 眠そうだ
        (ending.expected || ending.perhaps) && !ending.past && !ending.negative && lastSubject.empty() &&
        speaker.empty() && !isRules && (isFeeling || isSymptom(predicate)) && predicate.part != Part::Verb;
    if (isSeenInOthers)
        return (last && last->ending.question) || isParticle("ね") || isParticle("よ") ? u"you" : u"he";
    const bool isForReader = // 手が空いていたら、手伝ってほしい
        last && !isLast && last->ending.desire && last->ending.othersDo && !last->ending.question &&
        !isThing && !isRules && isOneOf(ending.joint, {"たら", "ば", "なら"}) && lastSubject.empty() &&
        speaker.empty();
    if (isForReader)
        return u"you";
    const bool isOwnSense = // 眼鏡をかけないと、字が見えません
        last && !isLast && last->ending.negative &&
        isOneOf(last->base, {"見える", "聞こえる", "眠る", "落ち着く"}) &&
        isOneOf(ending.joint, {"と", "て"}) && !isThing && !isRules && lastSubject.empty() && speaker.empty();
    if (isOwnSense)
        return u"I";
    const bool isBeforeOwnWish = // 契約する前に、もう一度見たいです
        last && !isLast && last->ending.desire && !last->ending.question && !last->ending.othersDo &&
        (!isThing || isSinoAction(predicate)) && !isRules && predicate.part == Part::Verb && !ending.honors &&
        !ending.byOthers && !ending.passive && ending.joint != "なら" && lastSubject.empty() &&
        speaker.empty() && !clause.has("が");
    if (isBeforeOwnWish)
        return u"I";
    const bool isOwnWeakness = // 犬が苦手なので、近づけないでください
        isOneOf(ending.joint, {"ので", "から"}) && last && !ending.honors &&
        (last->ending.request || isOneOf(last->base, {"くださる", "下さる"})) &&
        isOneOf(predicate.base, {"苦手", "嫌い", "怖い", "心配", "不安", "アレルギー"}) &&
        lastSubject.empty() && speaker.empty();
    if (isOwnWeakness)
        return u"I";
    const bool isSoundedOut = // コーヒーが好きだよね？
        isLast && !ending.past && isOneOf(lemmaOf(predicate), {"like", "love", "hate"}) && isParticle("よ") &&
        isParticle("ね", 1) && lastSubject.empty() && speaker.empty();
    const bool isAskedWhen = // 卒業したら何をしますか
        last && !isLast && ending.joint == "たら" && last->ending.question && !last->ending.should &&
        !last->ending.may && !last->ending.potential && !last->ending.together && !last->ending.byOthers &&
        !last->ending.past && last->part == Part::Verb && !isDoneByThings(*last) &&
        predicate.part == Part::Verb && !isThing && !isRules && lastSubject.empty() && speaker.empty();
    if (isSoundedOut || isAskedWhen)
        return u"you";
    const bool isSeenInYou = // 元気がないね, 疲れてるね
        isLast && !ending.past && !ending.desire && ending.joint.empty() && isParticle("ね") &&
        lastSubject.empty() &&
        (isOwnTrait(predicate.base) || isOneOf(usualLemmaOf(predicate), {"busy", "tired", "sleepy"}) ||
         isOwnStanding(predicate) || predicate.base == "猫舌");
    if (isSeenInYou)
        return u"you";
    if (isTraitOfPerson(predicate.base) && lastSubject.empty())
        return ending.question ? u"you" : u"he";
    if (isMood(clause) && !ending.question && (lastSubject.empty() || lastSubject == u"it"))
        return u"I";
    if (ending.passive && clause.hasPersonFor("に") && !isRules && !requestOrStepFollows() && !isLast &&
        speaker.empty() && !(lastActs && !lastSubject.empty())) // 母に叱られるから
        return u"I";
    if (ending.should && !ending.past && !ending.question && predicate.part == Part::Verb && !isRules &&
        !ending.passive && !isWeather && lastSubject.empty() && speaker.empty() && !clause.has("が"))
        return u"you"; // 動かないほうがいい
    if (predicate.base == "思う" && !ending.question && !ending.progressive && !ending.passive && !isRules)
        return u"I";                         // 父が作ったカレーがおいしいと思う
    if (ending.deemed && !lastActor.empty()) // 同意したものとみなします
        return lastActor;
    const bool isOwnWish = ending.desire && !ending.question && !isRules &&
                           isOneOf(ending.joint, {"ので", "から", "が", "けど", "けれど", "のに"});
    if (isOwnWish && lastSubject.empty()) // 分けて食べたいので、小皿をください
        return u"I";
    const bool isUnknownToMe = isOneOf(predicate.base, {"分かる", "わかる", "知る"}) && ending.negative &&
                               !ending.easily && !ending.question && !isRules && lastSubject.empty() &&
                               speaker.empty() && (isLast || isOneOf(ending.joint, {"が", "けど", "けれど"}));
    if (isUnknownToMe && !requestOrStepFollows() && !isParticle("の")) // お口に合うかどうかわかりませんが
        return u"I";
    if (asksForMyself && isLast && lastSubject.empty()) // どこで切符を買えますか
        return u"I";
    if (lemmaOf(predicate).ends_with(" each other") && lastSubject.empty())
        return u"we";               // 互いに助け合う
    if (predicate.base == "決まる") // 誰が担当するか、決まっていない
        return u"it";
    if (predicate.base == "cause" && lastSubject.empty())
        return u"this";
    if (isOneOf(predicate.base, {"影響", "要する", "要す", "よる"}) || clause.has(isFact) ||
        isResolved(predicate) || (ending.deemed && isRules))
        return u"it";
    if (!speaker.empty())
        return speaker;
    if (predicate.name && !predicate.placeName && !predicate.group && ending.polite)
        return u"I";
    return {};
}

// 学生ですか, いい人です, 兄です: whom a noun tells of that stands alone
std::optional<Text> Grammar::subjectNamed(const Omission& omission) const
{
    const JapaneseWord& predicate = omission.predicate;
    const bool isSameOne = predicate.part == Part::Noun && predicate.person && omission.isLast && !isRules &&
                           omission.ending.past && lastSubject.empty() &&
                           (lastActor == u"he" || lastActor == u"she");
    if (isSameOne) // 彼女は医者だと聞いていたが、看護師だった
        return lastActor;
    if (predicate.part != Part::Noun || !predicate.person || isAnimal(predicate.base) || predicate.asks ||
        isRules || !omission.isLast || !lastSubject.empty() || !lastActor.empty())
        return {};
    const std::string lemma = lemmaOf(predicate);
    if (isFamily(lemma) || isOneOf(predicate.base, {"人", "女", "女の子", "女性", "男", "男の子", "男性",
                                                    "友達", "友だち", "友人", "やつ", "奴"}))
        return isOneOf(lemma.substr(lemma.rfind(' ') + 1),
                       {"mother", "sister", "wife", "daughter", "woman", "girl", "aunt", "grandmother",
                        "niece", "girlfriend"})
                   ? u"she"
                   : u"he";
    const bool isOffice =
        isOf(predicate, "Person") || predicate.base.ends_with("員") || predicate.base.ends_with("生");
    if (!isOffice || !omission.ending.polite || omission.ending.past ||
        isOneOf(predicate.base, {"客", "お客様", "お客さん", "赤ちゃん", "子供", "子ども"}))
        return {};
    return omission.ending.question ? u"you" : u"I";
}

// お待ちください, お電話いたします: letters have a firm that writes and a reader.
std::optional<Text> Grammar::subjectOfLetter(const Omission& omission) const
{
    const auto& [clause, predicate, ending, last, isLast, isFeeling, isWeather, isSignal, isThing, asksYou,
                 asksForMyself] = omission;
    const Text writer = isFirmAction(predicate) ? u"we" : u"I";
    if (lastSubject.empty() && isReproach(predicate, last))
        return u"you";
    if (predicate.base == "見つかる" && !lastThing.empty()) // 彼は仕事を探しているが、見つからない
        return lastThing == u"them" ? u"they" : u"it";
    const bool isTellersMood = // 友達が引っ越してしまって、困った: he who is named with が has no part in it
        isLast && !isRules && !lastActor.empty() && lastSubject == lastActor &&
        isOneOf(predicate.base,
                {"困る", "助かる", "驚く", "びっくり", "安心", "がっかり", "焦る", "感動", "ほっとする",
                 "ほっと", "be relieved", "迷惑", "落ち着く", "眠る", "眠れる", "イライラ"});
    const bool isTiring = !ending.past && !ending.progressive && predicate.base == "疲れる" && isLast &&
                          !isRules && !lastActor.empty() &&
                          lastSubject == lastActor; // 新しい上司は細かくて、疲れる
    if ((isTellersMood && ending.past) || isTiring)
        return u"I";
    if (isOwnPromise(predicate) && !isLast && requestFollows() && !isRules && lastSubject.empty())
        return writer;
    if (const JapaneseWord* person = isLast && !isRules ? personFound(words, predicate) : nullptr) {
        Nominal found;
        found.head = person;
        found.core = textOf(*person);
        return pronounFor(found);
    }
    const bool isReason = ending.joint == "ので" && ending.polite && predicate.needsObject && !ending.past &&
                          !ending.potential && !ending.negative && !ending.passive && !ending.honors &&
                          last && (requestFollows() || isOneOf(last->base, {"くださる", "下さる"}));
    if (isReason) // 見積もりを出しますので、お待ちください
        return writer;
    const bool isOwnReport = // 議事録を作成しましたので、ご確認ください
        ending.joint == "ので" && ending.polite && ending.past && predicate.needsObject && !ending.honors &&
        !ending.passive && !ending.byOthers && last && last->ending.request;
    if (isOwnReport)
        return u"I";
    const bool isNews = // 風邪は治ったから、安心してください
        isOneOf(ending.joint, {"ので", "から"}) && ending.past && !ending.honors && !ending.passive &&
        !ending.byOthers && requestFollows() && !isThing && lastSubject.empty() && !isRules;
    const bool isOwnSurprise = // 招待状を出したのに、返事が来ない
        ending.joint == "のに" && ending.past && !isThing && lastSubject.empty() && !isRules &&
        !ending.honors;
    const bool isTrouble = // ログインできないので、助けてください
        isOneOf(ending.joint, {"ので", "から", "て"}) && ending.potential && ending.negative && last &&
        last->ending.request && !last->ending.honors &&
        isOneOf(last->base, {"助ける", "教える", "直す", "手伝う", "送る", "見る", "調べる", "確認", "交換"});
    if (isNews || isOwnSurprise || isTrouble)
        return u"I";
    const bool isCustomersWish = isOneOf(predicate.base, {"キャンセル", "取り消す", "返品", "解約"});
    if (ending.deemed ||
        (isCustomersWish && ending.potential && !ending.question)) // 確定後は、キャンセルできません
        return u"you";
    if (isOneOf(predicate.base, {"戻る", "帰社"}) && isOneOf(ending.joint, {"たら", "次第"}) && last &&
        (last->ending.offers || last->base == "申し伝える"))
        return u"he"; // 戻り次第、お電話いたします
    if (predicate.base == "遅れる" && ending.expected && ending.joint == "ので") // 時間に遅れそうなので
        return u"I";
    if (isOneOf(predicate.base, {"応じる", "沿う", "応える"}) && ending.negative &&
        (ending.polite || ending.potential))
        return u"I";
    if (clause.verb == "enter" && predicate.base == "入れる" && !ending.past)
        return u"you";
    if (isHumble(predicate))
        return u"I";
    if (ending.desire && ending.polite && !ending.question)
        return writer;
    if (lemmaOf(predicate) == "recommend")
        return u"we";
    if (isItem() && !isThing)
        return u"they";
    const auto isOccasion = [](const JapaneseWord& word) {
        return isOneOf(word.ending.joint, {"と", "ば"}) || isOneOf(word.base, {"とき", "場合"});
    };
    if (isSignal && ending.polite && !ending.past && lastSubject.empty() &&
        std::ranges::any_of(words, isOccasion))
        return u"it";
    if (ending.offers && (lastSubject.empty() || lastSubject == u"it"))
        return isOneOf(predicate.base, {"修理", "交換", "保証"}) ? Text(u"we") : writer;
    if (ending.progressive && !ending.polite && !isLast && last && last->ending.please &&
        isOneOf(predicate.base, {"行う", "実施"}))
        return u"we"; // 工事を行っているため、ご注意ください
    const bool isOrdered = isOneOf(predicate.base, {"いただく", "頂く"}) && ending.joint == "てから" &&
                           clause.roles.object; // ご注文をいただいてから
    if (isOrdered || isOneOf(predicate.base, {"いただける", "頂ける"}))
        return u"I";
    if (predicate.base == "売る" && ending.progressive && clause.has("で")) // 駅で安く売っていた
        return u"they";
    if (ending.fromOthers && ending.past &&
        !ending.question) // タクシーを呼んでもらったが; but "I got a haircut"
        return predicate.base.starts_with("get ") || clause.verb == "have" ? u"I" : u"they";
    const bool isAbility = ending.orCan && ending.negative && !ending.polite; // 窓を開けられない
    if ((ending.byOthers && !isLast) || (clause.shown.honors && !isAbility))
        return u"you";
    return {};
}

// Whom the clauses before spoke of, or a thing
std::optional<Text> Grammar::subjectSpokenOf(const Omission& omission) const
{
    const auto& [clause, predicate, ending, last, isLast, isFeeling, isWeather, isSignal, isThing, asksYou,
                 asksForMyself] = omission;
    if (isWeather)
        return u"it";
    const bool isMine =
        (ending.potential && predicate.part == Part::Verb && !isDoneByThings(predicate)) || // 仕事ができない
        predicate.needsObject || isOneOf(clause.verb, {"understand", "know", "like", "hate", "want"});
    const bool isAdvice = ending.should && lastSubject == u"it" && !lastActs && !isThing; // 急いだほうがいい
    const bool goesOn = !lastSubject.empty() && !asksYou && !isAdvice &&
                        !(lastSubject == u"it" && isMine && !lastActs) && (!isFeeling || lastActs) &&
                        (!ending.byOthers || lastActs);
    if (goesOn)
        return lastSubject;
    if (ending.humble && !isThing)
        return isFirmAction(predicate) ? u"we" : u"I";
    const bool isOfRole = std::ranges::any_of(words, [](const JapaneseWord& word) { // 会員が亡くなったときは
        return isOneOf(word.base, {"会員", "従業員", "社員", "利用者", "借主", "貸主", "買主", "売主",
                                   "当事者", "使用者"});
    });
    if (!lastActor.empty() && (isRules || isOfRole) && isLast && !ending.polite &&
        (!ending.past || ending.deemed) && !isThing)
        return lastActor;
    if (asksYou)
        return u"you";
    if (ending.byOthers)
        return ending.past || ending.negative || ending.probably || // 教えてくれるでしょう
                       std::ranges::any_of(words,                   // 毎年りんごを送ってくれる
                                           [](const JapaneseWord& word) {
                                               return isOneOf(word.base, {"毎年", "毎日", "毎朝", "毎晩",
                                                                          "毎週", "毎月", "いつも", "よく"});
                                           })
                   ? u"they"
                   : u"you";
    if (clause.complement.pieces.text().find(u"years old") != Text::npos) // 十八歳以上でなければならない
        return u"you";
    if (isFeeling) // 忙しくなければ、手伝ってください
        return (isOneOf(ending.joint, {"ば", "たら", "と"}) || (ending.joint.empty() && !isLast) ||
                (isOwnStanding(predicate) && !ending.joint.empty())) &&
                       (requestFollows() || (last && last->ending.should))
                   ? u"you"
                   : u"I";
    if (isSymptom(predicate) && isOneOf(ending.joint, {"ば", "たら", "と"}) && last &&
        (requestFollows() || last->ending.should)) // 頭が痛いなら、薬を飲んだほうがいい
        return u"you";
    if (isSymptom(predicate) && isOneOf(ending.joint, {"ので", "から", "て", "が", "けど", "けれど", "し"}))
        return u"I"; // 頭が痛いので、薬をください
    if (isHarmful(predicate) && !ending.past)
        return u"you";
    if (isThing)
        return u"it";
    return {};
}

// What one may, must and can do is said to the reader; else people tell of themselves.
Text Grammar::subjectOfStatement(const Omission& omission) const
{
    const auto& [clause, predicate, ending, last, isLast, isFeeling, isWeather, isSignal, isThing, asksYou,
                 asksForMyself] = omission;
    const bool isTerm = last && last->ending.shall && last->ending.polite && !isThing; // 行うものとします
    const bool isWarned = // 早く食べると、お腹が痛くなるよ
        last && words.size() > 1 && !last->ending.past && !isRules &&
        (words.back().base == "よ" || words[words.size() - 2].base == "よ") &&
        std::ranges::any_of(
            words,
            [](const JapaneseWord& word) { return word.ending.joint == "と" && word.part == Part::Verb; }) &&
        std::ranges::none_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.base, {"私", "僕", "俺"});
        });
    const bool isOnTheWay = // まっすぐ行くと、海に出ます
        last && !last->ending.past && !isRules &&
        isOneOf(lemmaOf(*last),
                {"arrive", "go out", "come out", "get to", "reach", "go out to sea", "be in time"}) &&
        std::ranges::any_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.ending.joint, {"と", "ば", "たら"}) &&
                   isOneOf(word.base, {"行く", "曲がる", "渡る", "歩く", "進む", "出る", "上がる", "降りる",
                                       "過ぎる", "通る", "抜ける", "乗る", "急ぐ", "走る"});
        });
    if (isTerm || isWarned || isOnTheWay)
        return u"you";
    const bool isPuzzled =
        isInside && ending.should && !isRules && last && // 何を買えばいいか迷っている
        isOneOf(last->base, {"分かる", "わかる", "迷う", "悩む", "教える", "考える", "知る"}) &&
        std::ranges::none_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.base, {"場合", "とき", "時"});
        });
    if (isPuzzled)
        return u"I";
    const bool isBody = // 膝の上に猫がいるので、動けません
        isLast && !isRules && ending.potential && ending.negative && ending.polite &&
        predicate.base == "動く";
    if (isBody)
        return u"I";
    const bool isHandled =
        isOneOf(predicate.base, {"送る", "読む", "持つ", "払う", "運ぶ", "食べる", "飲む"});
    const bool isOwnWant = isLast && !isRules && ending.potential && ending.negative &&
                           (isOwnAction(predicate) || isHandled) &&
                           std::ranges::any_of(words, [&](const JapaneseWord& word) {
                               return isOneOf(word.ending.joint, {"ので", "から"}) ||
                                      (word.ending.joint == "て" && isHandled && ending.polite);
                           });
    if (isOwnWant) // お金がないので、何も買えません; 字が小さすぎて、読めません
        return u"I";
    const bool isOwnMishap = // 会議に参加できません; but 未成年は参加できません
        isLast && !isRules && ending.potential && ending.negative && !ending.past && !ending.question &&
        isOneOf(predicate.base, {"参加", "出席", "受け取る"}) &&
        std::ranges::none_of(words, [&](const JapaneseWord& word) {
            return (word.part == Part::Particle && isOneOf(word.base, {"は", "も"})) ||
                   (word.place != predicate.place && !word.ending.joint.empty()) ||
                   isOneOf(word.base, {"場合", "とき", "時", "際", "ため", "限り"});
        });
    const bool isOwnDuty = // 明日は早く出ないといけません, この書類を五時までに仕上げなければなりません
        isLast && !isRules && ending.must && !ending.negative && !ending.question && !ending.perhaps &&
        (isOneOf(predicate.base, {"仕上げる", "終わらせる", "片付ける", "間に合わせる"}) ||
         (predicate.part == Part::Verb && !isThing &&
          std::ranges::any_of(words, [](const JapaneseWord& word) {
              return isOneOf(word.base, {"明日", "今日", "今夜", "今晩", "来週", "今週", "明後日"});
          })));
    if (isOwnMishap || isOwnDuty)
        return u"I";
    constexpr int ShortestWritten = 9; // 使うことはできない, as manuals write
    const bool isOwnLimit = // 眼鏡がないと読めません, もう待てない, 自分で直せる; but 登録しないと使えません
        isLast && !isRules && predicate.place.length < ShortestWritten &&
        (ending.potential || (ending.orCan && ending.negative)) && !ending.may && !ending.must &&
        !ending.question && !ending.past && !ending.perhaps && !ending.probably &&
        (ending.negative || !ending.polite) && isNativeVerb(predicate) &&
        !isOneOf(predicate.base, {"書き込む", "読み込む", "取り込む", "書き出す", "読み出す", "呼び出す",
                                  "割り当てる", "切り替える"}) && // what programs say
        std::ranges::none_of(words, [&](const JapaneseWord& word) {
            const bool isCondition = word.part == Part::Verb && word.place != predicate.place &&
                                     !isOneOf(word.base, {"ある", "ない"}) &&
                                     isOneOf(word.ending.joint, {"と", "ば", "たら", "なら", "ても"});
            const JapaneseWord* before = &word == words.data() ? nullptr : &word - 1;
            const bool isTopic =
                word.part == Part::Particle && isOneOf(word.base, {"は", "も", "まで"}) &&
                !(before && (before->asks || isOneOf(before->base, {"何", "なしで"}))); // 何も見えない
            return isCondition || isTopic ||
                   isOneOf(word.base, {"場合", "とき", "時", "後", "ここ", "こちら"});
        });
    if (isOwnLimit)
        return u"I";
    const bool isRule =
        (isLast || (ending.must && ending.negative)) && !ending.past && !ending.question &&
        ((ending.must && ending.negative) || ending.may || ending.should ||
         (ending.need && ending.negative) ||
         (((ending.must && !ending.perhaps) || ending.need || ending.potential) && !isOwnAction(predicate)) ||
         (ending.potential && ending.negative && isOneOf(predicate.base, {"貸す", "売る", "譲る"})));
    const auto isFirm = [](const JapaneseWord& word) {
        return isOneOf(word.base, {"当社", "弊社", "当店", "当会"});
    };
    const bool endsStory = isLast && !isRules && ending.potential && ending.negative && !ending.polite &&
                           std::ranges::any_of(words, [&](const JapaneseWord& word) {
                               return word.place != predicate.place &&
                                      isOneOf(word.ending.joint, {"て", "けど", "けれど", "のに"});
                           });
    if (endsStory) // 飼いたいけど、飼えない
        return u"I";
    if (isRule)
        return ending.may && std::ranges::any_of(words, isFirm) ? u"we" : u"you";
    if (isLast && followsAction(predicate))
        return u"it";
    if (isLast && ending.potential && reader() == u"you") // but 彼を許せない
        return ending.polite || isRules || isSinoAction(predicate) ? u"you" : u"I";
    const std::optional<Nominal>& object = clause.roles.object;
    const bool isOwnService = // 友達を紹介します, 理由は後で説明します
        (predicate.base == "紹介" && object && isPerson(*object)) ||
        isOneOf(predicate.base, {"案内", "返送", "精算", "処分", "引き取る", "迎える"}) ||
        (predicate.base == "説明" && std::ranges::any_of(words, [](const JapaneseWord& word) {
             return isOneOf(word.base, {"後で", "あとで", "later", "後ほど", "明日", "今から", "もう一度",
                                        "先生", "彼"});
         }));
    if (isLast && isOwnService && ending.polite && !ending.past && std::ranges::none_of(words, isFirm))
        return u"I";
    if (isLast)
        return (isFirmAction(predicate) &&
                (!ending.past ||
                 (!ending.polite && isOneOf(predicate.base, {"採用", "発売", "出店", "導入", "増設"})))) ||
                       (!ending.polite && isSinoAction(predicate) && !isOwnAction(predicate))
                   ? u"we"
                   : u"I";
    if (ending.joint == "ので" && !ending.may && last->ending.request &&
        (last->ending.could || last->ending.please))
        return u"I";      // 遅れそうなので、お待ちいただけますか
    const bool isOwnTry = // 電話したが、彼は留守だった
        ending.past && !isRules && isOneOf(ending.joint, {"が", "けど", "けれど", "けれども"}) && !isThing;
    if (isOwnTry)
        return u"I";
    if (Text actor = laterActor(); !actor.empty())
        return actor;
    const bool isContrast =
        ending.polite && isOneOf(ending.joint, {"が", "けど", "けれど", "けれども"}); // 変更しましたが
    const bool isOwnTrouble = isContrast && ending.negative && last && last->ending.could;
    if (isOwnTrouble) // 請求書を受け取っていないのですが、再発行していただけますか
        return u"I";
    const bool isStoryEnd = last && last->ending.potential && last->ending.negative && !last->ending.polite;
    const bool isOwnNews =
        !isRules && !requestOrStepFollows() &&
        (((ending.desire || ending.just || isSymptom(predicate) ||
           isOneOf(lemmaOf(predicate), {"like", "love", "hate"})) &&
          isOneOf(ending.joint, {"が", "けど", "けれど", "けれども", "ので", "て", "のに", "から"})) ||
         (ending.joint == "て" && isStoryEnd) || // パスワードを忘れて、ログインできない
         (isContrast && last && last->ending.question && !ending.potential && !ending.may && !ending.must));
    if (isOwnNews) // 飼いたいけど、飼えない
        return u"I";
    const bool isOwnStory = // お土産を買いすぎて、鞄が閉まらない
        !isRules && !ending.polite && last && !last->ending.polite && !requestOrStepFollows() &&
        ending.joint == "て" &&
        (ending.excess || isMishap(predicate) || // 財布を落として、交番にいる
         (last->ending.negative && !last->ending.must && !last->ending.may));
    const bool isTold = // ギターを始めたが、指が痛い
        !isRules && isOneOf(ending.joint, {"が", "けど", "けれど", "けれども", "のに", "ので", "から"});
    const bool isCase = peek() && peek()->base == "場合"; // 自転車を止めた場合は撤去します
    return isOwnStory || (ending.past && (isContrast || isTold || (isOwnAction(predicate) && !isCase)))
               ? Text(u"I")
               : reader();
}

// A report of a firm or a meeting, and rules, speak of no "I".
Text Grammar::subjectOfReport(const Omission& omission, Text supplied) const
{
    const auto& [clause, predicate, ending, last, isLast, isFeeling, isWeather, isSignal, isThing, asksYou,
                 asksForMyself] = omission;
    const bool isMeeting = isOneOf(predicate.base, {"閉会", "散会", "開会"}) && !clause.roles.object &&
                           (supplied == u"I" || supplied == u"we" || supplied == u"it");
    if (isMeeting) // 午後八時に閉会した
        return u"the meeting";
    if (supplied == u"I" && isRules) // 直ちに連絡しなければならない
        return u"you";
    const std::optional<Nominal>& object = clause.roles.object;
    const bool isFirmsEvent =
        supplied == u"I" && object && object->head &&
        (isEvent(object->head->base) || object->head->base.ends_with("工事") ||
         isOneOf(object->head->base, {"抽選", "募集", "点検", "調査", "販売", "配布"})) &&
        isOneOf(predicate.base, {"行う", "開く", "催す"});                // 説明会を行います
    const bool isPlanned = last && last->part == Part::Noun && !isLast && // 分析を進め、結論を出す予定である
                           isOneOf(last->base, {"予定", "計画", "方針", "見込み"}) &&
                           (supplied == u"I" || supplied == u"you");
    const bool isPlan = supplied == u"I" && isSinoAction(predicate) && ending.planned && !ending.polite &&
                        !(last && last->ending.polite);
    const bool isReport =
        supplied == u"I" && last && !last->ending.polite && // 本部を設置し、把握に努めている
        (isSinoAction(*last) || last->ending.progressive) && isSinoAction(predicate) && !isOwnAction(*last);
    const bool isRelease = // 不具合を修正しました
        supplied == u"I" && ending.polite && ending.past &&
        isOneOf(predicate.base,
                {"追加", "加える", "修正", "直す", "改善", "変更", "廃止", "対応", "見直す", "用意"}) &&
        std::ranges::any_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.base,
                           {"機能", "不具合", "問題", "バージョン", "アプリ", "障害", "サービス", "画面"});
        });
    const bool isOfMeeting = supplied == u"you" && isLast && ending.past && !ending.byOthers &&
                             !ending.polite && !ending.question && !ending.probably &&
                             predicate.part == Part::Verb && !isRules; // 役員を誰にするか話し合った
    return isOfMeeting || isRelease || isFirmsEvent || isPlanned || isPlan || isReport ? Text(u"we")
                                                                                       : supplied;
}

} // namespace translation::je
