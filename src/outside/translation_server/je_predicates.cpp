// What a predicate makes of all that was read before it: a sentence, or a part of the one around it.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/je_aspect.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

// What a noun without a meaning of its own makes of the clause before it.
struct FormalNoun
{
    std::u16string_view english;
    bool gerund; // "before saving", when nobody is named
};
const std::unordered_map<std::string, FormalNoun> formalNouns = {
    {"とき", {u"when", true}},         {"時", {u"when", true}},           {"場合", {u"if", false}},
    {"前", {u"before", true}},         {"後", {u"after", true}},          {"あと", {u"after", true}},
    {"間", {u"while", true}},          {"ため", {u"because", false}},     {"際", {u"when", true}},
    {"最中", {u"while", true}},        {"あいだ", {u"while", true}},      {"途中", {u"while", true}},
    {"ところ", {u"when", false}},      {"直前", {u"just before", true}},  {"直後", {u"right after", true}},
    {"一方", {u"while", false}},       {"以上", {u"since", false}},       {"以来", {u"since", false}},
    {"うえ", {u"after", true}},        {"上", {u"after", true}},          {"結果", {u"as a result of", true}},
    {"代わり", {u"instead of", true}}, {"かわり", {u"instead of", true}}, {"都度", {u"each time", true}},
    {"度", {u"each time", true}},      {"なか", {u"while", true}},        {"中", {u"while", true}},
    {"とおり", {u"as", false}},        {"通り", {u"as", false}},          {"ほか", {u"besides", true}},
    {"限り", {u"as long as", false}},  {"ごと", {u"every time", false}},  {"たび", {u"each time", true}},
    {"瞬間", {u"the moment", false}},  {"時点", {u"when", true}},         {"うち", {u"while", true}},
    {"まま", {u"with", false}},        {"せい", {u"because", false}},     {"よう", {u"so that", false}},
    {"のち", {u"after", true}},        {"程度", {u"so that", false}}};

const std::unordered_map<std::string, std::string_view> joints = {
    {"て", "and"},        {"で", "and"},          {"し", "and"},       {"が", "but"},
    {"けど", "but"},      {"けれど", "but"},      {"けれども", "but"}, {"ば", "if"},
    {"たら", "when"},     {"と", "when"},         {"ので", "because"}, {"から", "because"},
    {"のに", "although"}, {"ものの", "although"}, {"ても", "even if"}, {"ながら", "while"},
    {"つつ", "while"},    {"たり", "or"},         {"てから", "after"}, {"次第", "as soon as"},
    {"つれて", "as"},     {"たく", "and"}};

std::string_view jointOf(const Ending& ending)
{
    const auto joint = joints.find(ending.joint);
    return joint == joints.end() ? std::string_view() : joint->second;
}

bool standsBeforeClause(std::string_view joint)
{
    return !joint.empty() && !isOneOf(joint, {"and", "but", "or"});
}

bool tellsOrThinks(const JapaneseWord& verb)
{
    static const std::unordered_set<std::string_view> verbs = {
        "言う",     "いう", "思う",   "考える",     "述べる", "伝える", "聞く",   "信じる",   "感じる",
        "答える",   "書く", "主張",   "判断",       "予想",   "発表",   "報告",   "説明",     "表示",
        "呼ぶ",     "約束", "連絡",   "記載",       "伺う",   "存じる", "申す",   "願う",     "期待",
        "確信",     "理解", "認める", "決める",     "知る",   "分かる", "わかる", "教える",   "通知",
        "予測",     "推定", "定める", "規定",       "言える", "見る",   "話す",   "誓う",     "指摘",
        "提案",     "結論", "推測",   "みなす",     "見なす", "ある",   "する",   "なる",     "承知",
        "警告",     "祈る", "心配",   "疑う",       "解釈",   "称する", "記す",   "申し出る", "申し上げる",
        "お知らせ", "回答", "評価",   "結論付ける", "想定",   "見込む", "推測"};
    return verbs.contains(verb.base);
}

bool isSubject(const Nominal& part)
{
    return isOneOf(part.particle, {"は", "が"});
}

} // namespace

bool Grammar::isComma(std::size_t ahead) const
{
    return peek(ahead) && peek(ahead)->part == Part::Symbol && isOneOf(peek(ahead)->base, {"、", "，"});
}

void Grammar::skipSymbol()
{
    if (peek() && peek()->part == Part::Symbol && !isLabel()) // 選んでから「挿入」を押す
        ++at;
}

bool Grammar::hasArgument(std::string_view particle) const
{
    return std::ranges::find(arguments, particle, &Nominal::particle) != arguments.end();
}

// The first noun belongs to the sentence around the clause that ends here; put it back when that is made.
std::vector<Nominal> Grammar::setFirstAside(bool isOuter)
{
    std::vector<Nominal> outer;
    if (isOuter && !arguments.empty()) {
        outer.push_back(std::move(arguments.front()));
        arguments.erase(arguments.begin());
    }
    return outer;
}

// 個人情報を、法令に基づく場合を除き、提供しない: what stands before the comma belongs to the last verb.
std::vector<Nominal> Grammar::setDistantAside(const JapaneseWord& predicate)
{
    std::vector<Nominal> distant;
    const std::size_t count = std::min(apart, arguments.size());
    const auto comma = arguments.begin() + static_cast<std::ptrdiff_t>(count);
    if (std::any_of(arguments.begin(), comma, [](const Nominal& part) { return part.particle == "が"; }))
        return distant;
    const bool hasOwnSubject =
        std::any_of(comma, arguments.end(), [](const Nominal& part) { return part.particle == "が"; });
    const bool hasOwnObject =
        std::any_of(comma, arguments.end(), [](const Nominal& part) { return part.particle == "を"; });
    for (std::size_t i = 0; i < std::min(apart, arguments.size());) {
        const std::string& particle = arguments[i].particle;
        const bool isDistant =
            particle == "を"
                ? hasOwnObject || hasOwnSubject || !predicate.needsObject
                : isOneOf(particle, {"について", "に関して", "に対して", "に対し"}) && hasOwnSubject;
        if (!isDistant) {
            ++i;
            continue;
        }
        distant.push_back(std::move(arguments[i]));
        arguments.erase(arguments.begin() + static_cast<std::ptrdiff_t>(i));
        --apart;
    }
    return distant;
}

// "このエラーは、…ないときに表示される": it is the error that is shown, and in the clause that ends here a
// pronoun stands for it.
std::vector<Nominal> Grammar::setTopicAside(const JapaneseWord& predicate)
{
    const bool hasTopic = !arguments.empty() && arguments.front().particle == "は" &&
                          !arguments.front().time && !hasOwnTopicLater();
    const std::vector<Nominal> distant = setDistantAside(predicate);
    if (!hasTopic) { // 本件については、検討してから返事する
        std::vector<Nominal> first =
            setFirstAside(!arguments.empty() && arguments.front().isTopic && !arguments.front().time &&
                          arguments.front().particle == "について");
        first.insert(first.end(), distant.begin(), distant.end());
        return first;
    }
    std::vector<Nominal> outer = setFirstAside(true);
    outer.insert(outer.end(), distant.begin(), distant.end());
    const Nominal topic = outer.front();
    const Text pronoun = pronounFor(topic);
    const bool isActor =
        (isPersonalPronoun(pronoun) && !isOneOf(platform::toUtf8(pronoun), {"it", "they"})) || // 当社は
        (topic.head && (topic.head->person || topic.head->group || topic.head->name || topic.head->pronoun));
    const bool isDone = predicate.needsObject && !isActor && !predicate.ending.passive &&
                        !isOneOf(predicate.base, {"受信", "検出", "検知", "受け取る", "受ける"});
    if (hasArgument("が")) {
        speaker.clear();
    } else if (!isDone) {
        const bool isFeeling =
            isOneOf(lemmaOf(predicate), {"happy", "busy", "tired", "sick", "absent", "satisfied"});
        const bool isMeasure =
            predicate.part == Part::Noun && // 八日以内であれば
            (predicate.counter || isOneOf(predicate.base, {"以内", "以上", "以下", "未満"}));
        const bool isReaders = !isActor && kind.subject == u"I" && // サドルは、座ったときに
                               isOneOf(predicate.base, {"座る", "立つ", "寝る", "眠る", "起きる", "外出",
                                                        "出かける", "入浴", "歩く", "乗り降り"});
        speaker = isReaders                                                        ? reader()
                  : (predicate.part == Part::Adjective && !isFeeling) || isMeasure ? Text(u"it")
                                                                                   : pronoun;
    } else if (!hasArgument("を")) { // この薬品は、容器に入れると: "if you put it"
        Nominal object;
        object.core = English(objectOf(pronoun));
        object.head = topic.head;
        object.bare = true;
        object.particle = "を";
        arguments.push_back(std::move(object));
    }
    return outer;
}

// What stands for the noun when it is named again.
Text Grammar::pronounFor(const Nominal& noun) const
{
    const Text said = noun.core.pieces.text();
    if (isPersonalPronoun(said))
        return said;
    if (personOf(noun) == Person::Plural)
        return u"they";
    const bool isParty = noun.head && isOneOf(noun.head->base, {"甲", "乙"});
    const std::string who = noun.head && noun.head->person && !isParty ? lemmaOf(*noun.head) : std::string();
    const std::string last = who.substr(who.rfind(' ') + 1);
    const bool isNamed =
        noun.head && noun.head->name && !noun.head->group && !noun.head->placeName; // 社長の林
    return who.empty() ? (isNamed ? u"he" : u"it")
           : isOneOf(last, {"mother", "sister", "wife", "daughter", "woman", "girl", "aunt", "queen",
                            "grandmother"})
               ? u"she"
               : u"he";
}

// "Therefore, …", "Unfortunately, …": what the writer thinks of the whole sentence
void Grammar::sayOpening()
{
    if (!(text.empty() || text.pieces.list.back().text == u"."))
        return;
    for (auto way = adverbs.begin(); way != adverbs.end();) {
        const Text opening = way->pieces.text();
        if (!isOneOf(platform::toUtf8(opening),
                     {"unfortunately", "if you have any questions", "well then", "fortunately", "thankfully",
                      "in principle", "for example", "as a result", "at this time", "in the unlikely event",
                      "therefore", "however", "also", "furthermore", "for this reason", "in addition",
                      "please note that", "in that case", "in this case"})) {
            ++way;
            continue;
        }
        text.say(*way).say(opening == u"please note that" ? u"" : u",");
        way = adverbs.erase(way);
        apartAdverbs -= apartAdverbs > 0 ? 1 : 0;
    }
}

void Grammar::readPredicate()
{
    sayOpening();
    const JapaneseWord& predicate = words[at++];
    const bool isComing = predicate.base == "来る" && predicate.surface == u"来る" && peek() &&
                          peek()->part == Part::Number && peek(1) && peek(1)->base == "月";
    if (isComing) // 来る10月1日
        return;
    const JapaneseWord* last = lastPredicate();
    const bool introduces = last && last->name && last->part == Part::Noun;
    const bool isApart = predicate.part == Part::Verb &&
                         (introduces || (predicate.ending.past && !predicate.ending.polite)) &&
                         predicate.ending.joint.empty() && isComma() && beginsNoun(1) && !peek(1)->time;
    if (isApart) // 名刺を交換した、営業部の小川です
        ++at;
    if (readThanks(predicate) || readRegret(predicate) || readFeeling(predicate) || readNews(predicate))
        return;
    if (predicate.ending.joint.empty() &&
        (readAddition(predicate) || readJudgement(predicate) || readAlso(predicate) ||
         readException(predicate) || readReader(predicate) || readReason(predicate) || readOnly(predicate) ||
         readManner(predicate) || readFormalNoun(predicate) || readOpinion(predicate) ||
         readAction(predicate) || readLimit(predicate) || readAim(predicate) || readAskedClause(predicate) ||
         readAlternative(predicate) || readSaidClause(predicate) || readRelativeClause(predicate)))
        return;
    if (readJudgement(predicate) || readMeans(predicate) || readShared(predicate) || readWay(predicate) ||
        readCondition(predicate))
        return;
    readMainClause(predicate);
}

// "… とき", "… 場合は", "… こと": false when an ordinary noun follows the clause.
bool Grammar::readFormalNoun(const JapaneseWord& predicate)
{
    const JapaneseWord* noun = peek();
    if (!noun || noun->part != Part::Noun)
        return false;
    if (noun->base == "こと" && (readPurposeOfText(predicate) || readJudgedFact(predicate)))
        return true;
    const bool isThing = noun->base == "こと" && predicate.ending.desire && isParticle("が", 1);
    if (isThing) // 確認したいことがあります
        return readRelativeClause(predicate);
    if (isOneOf(noun->base, {"こと", "の"}))
        return readFact(predicate);
    if (noun->base == "方" && noun->suffix) { // 行き方
        ++at;
        Nominal way;
        way.core = English(u"how", noun->number).say(clause(predicate, ClauseForm::Infinitive));
        way.head = noun;
        way.bare = true;
        way.particle = readParticle(way.particleWord);
        arguments.push_back(std::move(way));
        return true;
    }
    if (readOutlook(predicate))
        return true;
    if (noun->base == "まま" && isParticle("の", 1) && beginsNoun(2)) { // 濡れたままの靴
        at += 2;
        return readRelativeClause(predicate);
    }
    if (noun->base == "まま") {
        readState(predicate);
        return true;
    }
    return readCircumstance(predicate);
}

// 延期することが決定された, 確認することが重要だ, …ことが分かった: "it was decided to postpone it"
bool Grammar::readJudgedFact(const JapaneseWord& predicate)
{
    std::size_t verb = 2;
    while (peek(verb) && peek(verb)->part == Part::Adverb)
        ++verb;
    if (peek(verb) && peek(verb)->part == Part::Noun && !peek(verb)->predicate &&
        (isParticle("で", verb + 1) || isParticle("により", verb + 1) || isParticle("によって", verb + 1)))
        verb += 2; // 法律で義務付けられている
    const JapaneseWord* judged = peek(verb);
    const bool isEnd =
        judged && (judged->predicate || (peek(verb + 1) && peek(verb + 1)->part == Part::Symbol));
    if (!(isParticle("が", 1) ||
          (isEnd && isParticle("に", 1) && isOneOf(judged->base, {"決まる", "決定"}))) ||
        !isEnd)
        return false;
    const bool isSettled =
        isParticle("に", 1) && isOneOf(judged->base, {"決まる", "決定"}); // 採用することに決まった
    const bool isFound = isOneOf(judged->base, {"分かる", "わかる", "判明", "明らか", "become clear"}) ||
                         lemmaOf(*judged) == "become clear";
    const bool isSeen = judged->part == Part::Verb && judged->ending.potential && // …ことが確認できる
                        isOneOf(judged->base, {"確認", "推測", "推定", "証明", "期待"});
    const bool isJudged = isFound || isSettled || isSeen || judged->base == "決まる" ||
                          (judged->part == Part::Verb && judged->ending.passive) ||
                          (judged->part == Part::Adjective &&
                           isOneOf(judged->base, {"重要", "大切", "必要", "望ましい", "可能", "困難",
                                                  "難しい", "不可欠", "有効", "効果的", "多い", "大事"}));
    if (!isJudged || judged->base == "多い")
        return false;
    const JapaneseWord& noun = words[at++];
    const bool isNamed = isFound || isSeen || std::ranges::any_of(arguments, isSubject);
    Nominal fact;
    fact.core = isNamed ? English(u"that", noun.number).say(clause(predicate, ClauseForm::Finite))
                        : clause(predicate, ClauseForm::Infinitive);
    fact.head = &noun;
    fact.bare = fact.isFact = true;
    (void)readParticle(fact.particleWord);
    arguments.push_back(std::move(fact));
    return true;
}

// 会議で決まったことを確認する, 準備しておくことはありますか
bool Grammar::readOutcome(const JapaneseWord& predicate)
{
    const bool isOutcome = peek() && peek()->base == "こと" && isParticle("を", 1) && predicate.ending.past &&
                           isOneOf(predicate.base, {"決まる", "起きる", "起こる"}) && !hasArgument("が");
    if (isOutcome) { // 会議で決まったことを確認する
        std::vector<Nominal> whose = setFirstAside(hasArgument("は"));
        English outcome = English(u"what", words[at++].number).say(clause(predicate, ClauseForm::Relative));
        arguments = std::move(whose);
        addClause(std::move(outcome), predicate);
        return true;
    }
    const bool asksForAny = peek()->base == "こと" && (isParticle("は", 1) || isParticle("が", 1)) &&
                            peek(2) && peek(2)->base == "ある" && peek(2)->ending.question &&
                            !predicate.ending.past;
    if (asksForAny) { // 準備しておくことはありますか
        text.say(u"is there anything", peek()->number).say(clause(predicate, ClauseForm::Infinitive));
        at += 3;
        asksNow = peek() && peek()->base == "。";
        return true;
    }
    return false;
}

// 床が傷つくのを防ぐ, 温度が下がるのを待つ, 組み立てるのに30分かかる: the verb decides how the fact is said.
bool Grammar::readFactOfVerb(const JapaneseWord& predicate, const JapaneseWord& noun)
{
    const auto harmed = std::ranges::find(arguments, "が", &Nominal::particle);
    const bool isPrevented = isOneOf(noun.base, {"の", "こと"}) && isParticle("を") && peek(1) &&
                             isOneOf(peek(1)->base, {"防ぐ", "防止"}) && harmed != arguments.end();
    if (isPrevented) { // 床が傷つくのを防ぐ: "prevent the floor from …"
        Nominal thing = std::move(*harmed);
        arguments.erase(harmed);
        thing.particle = "を";
        English from = English(u"from", noun.number).say(clause(predicate, ClauseForm::Gerund));
        ++at;
        arguments.push_back(std::move(thing));
        adverbs.push_back(std::move(from));
        return true;
    }
    if (noun.base == "の" && isParticle("を") && peek(1) && peek(1)->base == "待つ") { // 下がるのを待つ
        std::vector<Nominal> outer = setTopicAside(predicate);
        English limit(u"until", noun.number);
        limit.say(clause(predicate, ClauseForm::Finite));
        speaker.clear();
        arguments = std::move(outer);
        adverbs.push_back(std::move(limit));
        ++at;
        return true;
    }
    const JapaneseWord* later = lastPredicate();
    if (noun.base == "の" && isParticle("に") && later &&
        isOneOf(later->base, {"かかる", "使う", "take time"})) { // 組み立てるのに30分かかる
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        ++at;
        adverbs.push_back(clause(predicate, ClauseForm::Infinitive));
        arguments = std::move(outer);
        return true;
    }
    return false;
}

// What the verb behind the fact, or what it is told of, makes of it
Grammar::FactUse Grammar::useOfFact(const JapaneseWord& noun, const std::vector<Nominal>& outer) const
{
    std::size_t verb = 0; // "forget to call"
    while (peek(verb) && peek(verb)->part != Part::Verb)
        ++verb;
    const std::string next = peek(verb) ? lemmaOf(*peek(verb)) : std::string();
    const bool isNamed =
        isParticle("を") &&
        (hasArgument("が") ||
         isOneOf(next, {"confirm", "check", "make sure", "ascertain", "verify", "know", "notice", "show",
                        "indicate", "mean", "prove", "report", "inform", "notify", "guarantee", "hope",
                        "declare", "acknowledge", "remember"}));
    const bool isPurpose =
        noun.base == "こと" && noun.predicate && !outer.empty() && outer.front().head &&
        isOneOf(outer.front().head->base, {"目的", "狙い", "ねらい", "目標", "役割", "方針", "趣旨"});
    const bool isDecision = noun.base == "こと" && (isParticle("に") || isParticle("と")) && peek(1) &&
                            isOneOf(peek(1)->base, {"する", "いたす", "致す"}) &&
                            peek(1)->ending.joint.empty();
    const bool isAim =
        isDecision ||
        ((isParticle("を") || isParticle("に") || (isParticle("で") && next == "agree")) && peek(verb) &&
         isOneOf(lemmaOf(*peek(verb)), {"forget", "decide", "plan", "hope", "promise", "refuse", "want",
                                        "agree", "resolve", "demand", "wish"}));
    return {isNamed, isPurpose, isDecision, isAim};
}

English Grammar::sayFact(const JapaneseWord& predicate, const JapaneseWord& noun, FactUse use)
{
    // 決まったことをまとめる: "what was decided"
    const bool isResult = !use.isNamed && !use.isAim && noun.base == "こと" && predicate.ending.past &&
                          isParticle("を") && !hasArgument("を");
    const bool isDeed = noun.base == "こと" && predicate.base == "する" && !hasArgument("を") &&
                        (predicate.ending.must || predicate.ending.should); // してはいけないこと
    return isResult ? English(u"what", noun.number).say(clause(predicate, ClauseForm::Relative))
           : isDeed ? English(u"what", noun.number).say(clause(predicate, ClauseForm::Finite))
           : use.isNamed
               ? English(u"that", noun.number).say(clause(predicate, ClauseForm::Finite))
               : clause(predicate, use.isAim || use.isPurpose ? ClauseForm::Infinitive : ClauseForm::Gerund);
}

// 辞めることにした
void Grammar::sayDecision()
{
    JapaneseWord decided = reworded(words[at++], u"decide");
    const bool isOurs = !decided.ending.polite && std::ranges::none_of(arguments, isSubject);
    if (isOurs) { // 意見を募ることとした
        arguments.back().isFact = true;
        arguments.back().particle.clear();
        decided.ending.passive = true;
    }
    text.say(clause(decided, ClauseForm::Finite));
}

// 趣味は写真を撮ることです, 署名することを拒否した, 辞めることにした
bool Grammar::readFact(const JapaneseWord& predicate)
{
    if (readOutcome(predicate))
        return true;
    const JapaneseWord& noun = words[at++];
    if (readFactOfVerb(predicate, noun))
        return true;
    // "彼女は署名することを拒否した": she refuses
    if (apart == 1 && arguments.size() > 1 && arguments.front().particle == "が" && !isParticle("が") &&
        noun.base == "こと") // 住民が、便数が少ないことに不満を感じる
        arguments.front().particle = "は";
    std::vector<Nominal> outer =
        setFirstAside(!arguments.empty() && arguments.front().particle == "は" && !isParticle("は") &&
                      !(predicate.needsObject && !hasArgument("を") && arguments.front().head &&
                        !arguments.front().head->person && !arguments.front().head->group &&
                        !arguments.front().head->pronoun && isParticle("を") && peek(1) &&
                        !isOneOf(peek(1)->base, {"示す", "意味", "表す"}))); // 点検は週に一度行うことを勧める
    if (isParticle("に") && peek(1) && peek(1)->base == "ある" && !outer.empty() &&
        peek(1)->ending.joint.empty()) { // 原因は、確認を怠ったことにある
        text.say(whole(outer.front())).say(peek(1)->ending.past ? u"was" : u"is", peek(1)->number);
        text.say(u"that", noun.number).say(clause(predicate, ClauseForm::Finite));
        at += 2;
        return true;
    }
    const FactUse use = useOfFact(noun, outer);
    if (use.isNamed) // 一年間、製品が適合していることを保証する
        while (apart > 0 && apart < arguments.size() && arguments.front().particle != "が") {
            outer.push_back(std::move(arguments.front()));
            arguments.erase(arguments.begin());
            --apart;
        }
    Nominal action;
    action.core = sayFact(predicate, noun, use);
    action.head = &noun;
    action.bare = true;
    action.particle = readParticle(action.particleWord);
    if (use.isDecision || (use.isAim && isOneOf(action.particle, {"に", "で"})))
        action.particle = "を";
    arguments = std::move(outer);
    arguments.push_back(std::move(action));
    if (use.isDecision) {
        sayDecision();
    } else if (noun.predicate && noun.ending.joint.empty())
        text.say(clause(noun, ClauseForm::Finite));
    return true;
}

// 建てる予定です, 使えるようになる, 遅れているようです
bool Grammar::readOutlook(const JapaneseWord& predicate)
{
    const JapaneseWord& noun = *peek();
    const bool ends = noun.predicate && noun.ending.joint.empty();
    if (noun.predicate && isOneOf(noun.base, {"予定", "計画", "見込み", "見通し", "方針"})) {
        ++at;
        JapaneseWord planned = predicate;
        (noun.base.starts_with("見") ? planned.ending.expected : planned.ending.planned) = true;
        planned.ending.past = noun.ending.past;
        planned.ending.joint = noun.ending.joint;
        if (ends)
            text.say(clause(planned, ClauseForm::Finite));
        else if (!readCondition(planned)) // 送る予定でしたが、遅れています
            readMainClause(planned);
        return true;
    }
    if (noun.base != "よう")
        return false;
    if (isParticle("に", 1) && peek(2) && peek(2)->base == "なる") {
        JapaneseWord reached = predicate;
        reached.ending.past = peek(2)->ending.past;
        reached.ending.joint = peek(2)->ending.joint;
        at += 3;
        text.say(clause(reached, ClauseForm::Finite));
        if (const std::string_view joint = jointOf(reached.ending); !joint.empty())
            text.say(u",").say(platform::fromUtf8(joint));
        return true;
    }
    const bool goesOn = noun.predicate && isOneOf(noun.ending.joint, {"が", "けど", "けれど", "ので"});
    if (!ends && !goesOn)
        return false;
    const bool isReason = noun.ending.joint == "ので"; // 届いていないようですので
    const bool isSpoken = isReason && isPoliteReason();
    text.say(isReason && !isSpoken ? u"because" : u"", noun.number);
    text.say(noun.ending.past ? u"it seemed that" : u"it seems that", noun.number);
    ++at;
    text.say(clause(predicate, ClauseForm::Finite));
    if (goesOn) {
        text.say(u",").say(isSpoken ? u"so" : isReason ? u"" : u"but", noun.number);
        skipSymbol();
    }
    return true;
}

namespace {

// "with the lid open", "with the light turned on"
std::string stateAfter(const std::string& verb)
{
    return verb == "start"                      ? "running"
           : verb == "put"                      ? "in place"
           : verb == "put on" || verb == "wear" ? "on"
           : verb == "open"                     ? verb
                                                : inflect(verb, WordClass::Verb, EnglishForm::Participle);
}

} // namespace

// ふたを開けたまま, 読まないまま
void Grammar::readState(const JapaneseWord& predicate)
{
    const JapaneseWord& noun = words[at++];
    const auto object = std::ranges::find(arguments, "を", &Nominal::particle);
    const bool stays = object == arguments.end() && isParticle("に") && peek(1) &&
                       isOneOf(peek(1)->base, {"する", "なる"}) && // 点灯したままになる
                       predicate.part == Part::Verb && !predicate.ending.negative;
    if (predicate.part == Part::Adjective && !predicate.ending.negative) { // 熱いまま冷蔵庫に入れる
        adverbs.push_back(English(u"while", noun.number).say(textOf(predicate)));
    } else if (stays) { // ログインしたままにする
        leavesNext = true;
        ++at;
        adverbs.insert(adverbs.begin(),
                       English(platform::fromUtf8(stateAfter(lemmaOf(predicate))), predicate.number));
    } else if (predicate.ending.negative) {
        JapaneseWord omitted = predicate;
        omitted.ending.negative = false;
        std::erase_if(arguments, isSubject);
        adverbs.push_back(English(u"without", noun.number).say(clause(omitted, ClauseForm::Gerund)));
    } else if (object != arguments.end() && isParticle("に") && peek(1) && peek(1)->base == "する") {
        leavesNext = true; // 引き出しを開けたままにする
        ++at;
        adverbs.insert(adverbs.begin(),
                       English(platform::fromUtf8(stateAfter(lemmaOf(predicate))), predicate.number));
    } else if (object != arguments.end() && predicate.base == "持つ") { // のこぎりを持ったまま歩く
        adverbs.push_back(
            English(u"while", noun.number).say(u"holding", predicate.number).say(whole(*object)));
        arguments.erase(object);
    } else if (object != arguments.end()) {
        English state = English(u"with", noun.number).say(whole(*object));
        const std::u16string_view worded =
            object->head ? wordingOf(predicate.base, object->head->base) : std::u16string_view();
        const std::string verb = worded.empty() ? lemmaOf(predicate) : platform::toUtf8(Text(worded));
        state.say(platform::fromUtf8(stateAfter(verb)), predicate.number);
        arguments.erase(object);
        const auto target = std::ranges::find(arguments, "に", &Nominal::particle);
        if (target != arguments.end()) { // カメラを太陽に向けたまま
            state.say(prepositionFor(*target, verb, true), target->particleWord).say(asObject(*target));
            arguments.erase(target);
        }
        adverbs.push_back(std::move(state));
    } else { // ひびが入ったまま: "with a crack …"
        const bool isNamed = std::ranges::any_of(arguments, isSubject);
        adverbs.push_back(
            English(isNamed ? u"with" : u"while", noun.number).say(clause(predicate, ClauseForm::Gerund)));
    }
}

// 電池が切れたときの対処法, 目標を達成するための計画
bool Grammar::readCircumstanceOfNoun(const JapaneseWord& predicate)
{
    const JapaneseWord& noun = *peek();
    const bool isOccasion = isOneOf(noun.base, {"とき", "時", "場合", "際"}) && isParticle("の", 1) &&
                            beginsNoun(2) && !isOneOf(peek(2)->base, {"ため", "み"});
    if (isOccasion) { // 電池が切れたときの対処法
        JapaneseWord timeless = predicate;
        timeless.ending.past = false;
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        English occasion = English(noun.base == "場合" ? u"if" : u"when", noun.number)
                               .say(clause(timeless, ClauseForm::Finite));
        details = std::move(occasion);
        arguments = std::move(outer);
        at += 2;
        return true;
    }
    if (noun.base == "ため" && isParticle("の", 1) && beginsNoun(2)) { // 目標を達成するための計画
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        details = clause(predicate, ClauseForm::Infinitive);
        arguments = std::move(outer);
        at += 2;
        return true;
    }
    return false;
}

// Whether the noun behind the clause says when or why, as English says with a conjunction
bool Grammar::isCircumstance(const JapaneseWord& predicate, const JapaneseWord& noun) const
{
    // 店に行く途中の人, 広い上の部屋: an ordinary noun
    const bool mayBeOrdinary =
        isOneOf(noun.base, {"ところ", "途中", "上", "中", "一方", "以上", "結果", "間", "通り", "代わり",
                            "かわり", "ほか", "度", "なか", "前", "後"});
    const bool isPlace =
        noun.base == "ところ" && isParticle("に", 1) && !isComma(2) && !predicate.ending.past;
    if (isPlace) // 見えるところに置く
        return false;
    const bool isFormal = !mayBeOrdinary || !peek(1) || isComma(1) || isParticle("に", 1) ||
                          isParticle("で", 1) || isParticle("でも", 1) || isParticle("も", 1) ||
                          isParticle("は", 1) || beginsNoun(1) || isParticle("だけ", 1) ||
                          (noun.base == "前" && isParticle("から", 1)) || peek(1)->part == Part::Adverb;
    return isFormal && !noun.predicate && !isParticle("の", 1) && formalNouns.contains(noun.base);
}

// 成立を証するため、: what it is done for
bool Grammar::isAimOf(const JapaneseWord& predicate, const JapaneseWord& noun,
                      std::string_view particle) const
{
    const Ending& ending = predicate.ending;
    const bool isResponse =
        isOneOf(predicate.base, {"対応", "応える", "備える", "適応", "応じる"}) && hasArgument("に");
    const bool isOpenAim = particle.empty() && (predicate.needsObject || isResponse) &&
                           predicate.base != "cause" && !hasArgument("が") && !ending.passive &&
                           !ending.potential && !ending.progressive; // 成立を証するため、
    return noun.base == "ため" && (particle == "に" || isOpenAim) && !ending.past && !ending.negative;
}

// 遂行するために必要な人員, 指が1本入る程度に締める
bool Grammar::readNeedOrDegree(const JapaneseWord& predicate, const JapaneseWord& noun,
                               std::string_view particle, int word)
{
    const bool hasTopic = !arguments.empty() && arguments.front().particle == "は";
    if (noun.base == "ため" && particle == "に必要な" && beginsNoun(0)) { // 遂行するために必要な人員
        std::vector<Nominal> outer = setFirstAside(hasTopic);
        details = English(u"necessary", word).say(clause(predicate, ClauseForm::Infinitive));
        arguments = std::move(outer);
        return true;
    }
    if (noun.base == "程度") { // 指が1本入る程度に締める
        std::vector<Nominal> outer = setFirstAside(hasTopic);
        English degree = English(u"so that", noun.number).say(clause(predicate, ClauseForm::Finite));
        arguments = std::move(outer);
        adverbs.push_back(std::move(degree));
        return true;
    }
    return false;
}

// "if an error occurs": the time is said only where the sentence tells of the past.
JapaneseWord Grammar::timelessIn(const JapaneseWord& predicate, const JapaneseWord& noun) const
{
    JapaneseWord timeless = predicate;
    timeless.ending.past =
        predicate.ending.past && !isItem() &&
        (isOneOf(noun.base, {"よう", "ところ", "とおり", "通り", "ため"}) ||
         (lastPredicate() && lastPredicate()->ending.past)) &&
        isOneOf(noun.base, {"とき", "時", "ため", "間", "よう", "ところ", "とおり", "通り"});
    timeless.ending.just = false;
    return timeless;
}

// 確認しましたところ, and 紛失したため、再送していただけますか: it is the writer who did it.
bool Grammar::isOwnFinding(const JapaneseWord& predicate, const JapaneseWord& noun) const
{
    const JapaneseWord* asking = lastPredicate();
    const bool isOwnReason = noun.base == "ため" && predicate.ending.past && asking &&
                             asking->ending.request && asking->ending.could && !hasArgument("が") &&
                             !hasArgument("は") &&
                             !isDoneByThings(predicate); // 紛失したため、再送していただけますか
    return (isOwnReason ||
            (noun.base == "ところ" && predicate.ending.past &&
             (predicate.ending.polite ||
              isOneOf(predicate.base, {"確認", "問い合わせる", "調べる", "調査", "尋ねる", "相談"}))));
}

// The topic, and 残っていないか in 残っていないか、洗う前に確かめる, belong to the sentence.
std::vector<Nominal> Grammar::setCheckAside(const JapaneseWord& predicate)
{
    std::vector<Nominal> outer = setTopicAside(predicate);
    for (auto part = arguments.begin(); part != arguments.end();)
        if (!tellsOrThinks(predicate) && part->bare && part->core.pieces.text().starts_with(u"whether ")) {
            outer.push_back(std::move(*part)); // 残っていないか、洗う前に確かめる
            part = arguments.erase(part);
        } else {
            ++part;
        }
    return outer;
}

// "before saving", where nobody is named
bool Grammar::isToldAsAction(const JapaneseWord& predicate, const JapaneseWord& noun) const
{
    const FormalNoun& formal = formalNouns.at(noun.base);
    const bool isNamed = std::ranges::any_of(arguments, isSubject);
    const bool isPlain =
        !predicate.ending.desire && !predicate.ending.negative && !predicate.ending.potential &&
        !predicate.ending.passive && !isDoneByThings(predicate) && predicate.part == Part::Verb &&
        (speaker.empty() || isOneOf(noun.base, {"前", "後", "あと", "のち", "うえ", "上", "直前",
                                                "直後"})); // 同意したうえで、利用する
    return (formal.gerund && !isNamed && isPlain && !isReadersOwn()) ||
           (formal.english.ends_with(u" of")); // "as a result of"
}

// True: it belongs to a noun that follows.
bool Grammar::sayCircumstance(const JapaneseWord& predicate, const JapaneseWord& noun,
                              std::string_view particle)
{
    const bool isEven = isOneOf(earlier(1).base, {"も", "でも"}) && // 切れた場合でも
                        isOneOf(noun.base, {"場合", "とき", "時", "間", "後", "あと"});
    JapaneseWord timeless = timelessIn(predicate, noun);
    if (isOwnFinding(predicate, noun) && kind.subject == u"I" && speaker.empty())
        speaker = kind.subject;
    const bool isUntil = particle.starts_with("まで"); // 使う直前まで
    const bool isFrom = particle == "から" && isOneOf(noun.base, {"とき", "時"});
    const bool isUnless = noun.base == "限り" && predicate.ending.negative; // 伝えない限り
    const bool isBefore = noun.base == "うち" && predicate.ending.negative; // 冷めないうちに
    if (isUnless || isBefore)
        timeless.ending.negative = false;
    std::vector<Nominal> outer = setCheckAside(predicate);
    const bool isGerund = isToldAsAction(predicate, noun);
    const bool isInCase = particle.starts_with("に備え"); // 失った場合に備えて
    English circumstance;
    const bool isSame = noun.base == "よう" && predicate.ending.past; // 説明したように
    const bool isOnly = particle.starts_with("に限") || isOneOf(particle, {"だけ", "のみ"}) ||
                        particle.starts_with("にのみ") ||
                        particle.starts_with("にだけ");   // 合意がある場合に限り
    const bool isOfNoun = !isComma() && describesLater(); // 開始する前に取得した情報
    circumstance
        .say(isOnly                         ? u"only"
             : particle.starts_with("を除") ? u"except" // 求められた場合を除き
             : isEven                       ? u"even"
             : isUntil                      ? u"until"
             : isFrom                       ? u"from"
                                            : u"",
             noun.number)
        .say(isSame     ? Text(u"as")
             : isUnless ? Text(u"unless")
             : isBefore ? Text(u"before")
             : isInCase ? Text(u"in case")
                        : Text(formalNouns.at(noun.base).english),
             noun.number)
        .say(std::exchange(inner, {}))
        .say(clause(timeless, isGerund ? ClauseForm::Gerund : ClauseForm::Finite));
    speaker.clear();
    arguments = std::move(outer);
    if (isOfNoun) {
        apart = arguments.size();
        apartAdverbs = adverbs.size();
        adverbs.push_back(std::move(circumstance));
    } else {
        text.say(circumstance);
    }
    return isOfNoun;
}

// …とき, …場合, …前に, …ために, …ように
bool Grammar::readCircumstance(const JapaneseWord& predicate)
{
    const JapaneseWord& noun = *peek();
    if (readCircumstanceOfNoun(predicate))
        return true;
    if (!isCircumstance(predicate, noun))
        return false;
    ++at;
    int word = NoWord;
    if (isOneOf(noun.base, {"後", "あと"}) && peek() && peek()->part == Part::Number &&
        predicate.part == Part::Verb) { // 通知を受けた後三十日以内に
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && isSubject(arguments.front()));
        measureTail = English(u"after", noun.number).say(clause(predicate, ClauseForm::Gerund));
        arguments = std::move(outer);
        return true;
    }
    const std::string particle = readParticle(word);
    const bool hasTopic = !arguments.empty() && arguments.front().particle == "は";
    if (readNeedOrDegree(predicate, noun, particle, word))
        return true;
    if (isAimOf(predicate, noun, particle)) { // who does it is said for the whole sentence
        std::vector<Nominal> outer = setFirstAside(hasTopic && arguments.size() > 1);
        text.say(u"in order", noun.number).say(clause(predicate, ClauseForm::Infinitive));
        arguments = std::move(outer);
    } else if (sayCircumstance(predicate, noun, particle)) {
        return true;
    }
    if (isComma())
        text.say(u",", words[at++].number);
    else if (peek() && peek()->part != Part::Symbol)
        text.say(u",");
    return true;
}

// 指定された以外のオイル
bool Grammar::readException(const JapaneseWord& predicate)
{
    const bool isWhole = isParticle("以外の");
    if (!isWhole && !(peek() && peek()->base == "以外" && isParticle("の", 1)))
        return false;
    if (!beginsNoun(isWhole ? 1 : 2))
        return false;
    const int word = words[at].number;
    at += isWhole ? 1 : 2;
    details = English(u"other than what", word).say(clause(predicate, ClauseForm::Relative));
    return true;
}

// 高いという声: "the opinion that it is high"
bool Grammar::readOpinion(const JapaneseWord& predicate)
{
    const bool isThat = isParticle("と") && isParticle("の", 1) && beginsNoun(2); // との意見
    if (!isThat && !(isParticle("という") && beginsNoun(1)))
        return false;
    const int word = words[at].number;
    at += isThat ? 2 : 1;
    if (isDescribedDoer()) // 株式を取得したいという会社: it is the firm that wants to
        return readRelativeClause(predicate);
    std::vector<Nominal> outer = setFirstAside(
        !arguments.empty() && (arguments.front().particle == "は" || (apart == 1 && arguments.size() > 1)));
    details = English(u"that", word).say(clause(predicate, ClauseForm::Finite));
    arguments = std::move(outer);
    return true;
}

// 映像が乱れるのは、電波が弱いためです
bool Grammar::readReason(const JapaneseWord& predicate)
{
    const bool isAsTold =
        peek() && isOneOf(peek()->base, {"とおり", "通り"}); // 料金は、先日ご説明したとおりです
    if (!peek() || !(isAsTold || isOneOf(peek()->base, {"ため", "から"})) ||
        !(peek()->predicate || peek()->ending.perhaps) || !peek()->ending.joint.empty())
        return false;
    const std::vector<Nominal> what =
        setFirstAside(!arguments.empty() &&
                      (arguments.front().particle == "は" || (isAsTold && arguments.front().isTopic)));
    if (isAsTold) {
        sayAsTold(what, predicate);
        return true;
    }
    const bool isGuess = peek()->ending.perhaps; // 切れているためかもしれません
    const int word = words[at++].number;
    text.say(what.empty() ? English(u"it") : whole(what.front()))
        .say(isGuess ? u"may be because" : u"is because", word);
    text.say(clause(predicate, ClauseForm::Finite));
    return true;
}

// 別表に定めるとおりです: "is as specified in"; 先日ご説明したとおりです: "is as we explained"
void Grammar::sayAsTold(const std::vector<Nominal>& what, const JapaneseWord& predicate)
{
    const bool isMany = !what.empty() && personOf(what.front()) == Person::Plural;
    text.say(what.empty() ? English(u"it") : whole(what.front()))
        .say(isMany ? u"are as" : u"is as", words[at++].number);
    JapaneseWord told = predicate;
    const bool isWritten =
        !hasArgument("が") && isOneOf(predicate.base, {"記載", "定める", "規定", "示す", "明記", "掲げる"});
    told.ending.passive = told.ending.passive || isWritten;
    English said = clause(told, isWritten ? ClauseForm::Relative : ClauseForm::Finite);
    std::vector<Piece>& pieces = said.pieces.list;
    constexpr std::ptrdiff_t Auxiliary = 2; // "is" and its space
    if (isWritten && pieces.size() > Auxiliary &&
        isOneOf(platform::toUtf8(pieces.front().text), {"is", "was", "are", "were"}))
        pieces.erase(pieces.begin(), pieces.begin() + Auxiliary);
    text.say(said);
}

// 載せるだけで始まる: "when you just put it on, it begins"
bool Grammar::readOnly(const JapaneseWord& predicate)
{
    if (!isParticle("だけ") || !(isParticle("で", 1) || isParticle("だ", 1)))
        return false;
    if (isOneOf(peek(2) ? peek(2)->base : "", {"ない", "なく"})) { // 燃費が悪くなるだけでなく、
        if (!isComma(3))
            return false;
        text.say(clause(predicate, ClauseForm::Finite)).say(u",").say(u"and", peek()->number);
        at += 4;
        return true;
    }
    JapaneseWord condition = predicate;
    condition.ending.joint = "と";
    condition.ending.just = true;
    at += 2;
    return readCondition(condition);
}

// 分割払いをご希望の方は、お申し出ください: "if you want", as it is who reads this that is asked
bool Grammar::readReader(const JapaneseWord& predicate)
{
    const JapaneseWord* last = lastPredicate();
    if (!peek() || peek()->suffix || !isOneOf(peek()->base, {"方", "お客様", "人"}) || !isParticle("は", 1) ||
        !last || !last->ending.request || kind.subject != u"I")
        return false;
    speaker = u"you";
    text.say(u"if", peek()->number).say(clause(predicate, ClauseForm::Finite)).say(u",");
    speaker.clear();
    at += 2;
    skipSymbol();
    return true;
}

// 使うように設計する: "design it to be used"
bool Grammar::readManner(const JapaneseWord& predicate)
{
    const bool isWritten = peek() && peek()->base == "よう" && peek(1) && // 切るよう明記されている
                           isOneOf(peek(1)->base, {"明記", "記載", "指示", "要請", "依頼", "指導"});
    if (isWritten) {
        JapaneseWord told = predicate;
        const int word = words[at++].number;
        adverbs.push_back(English(u"", word).say(clause(told, ClauseForm::Infinitive)));
        return true;
    }
    const std::size_t comma =
        peek() && peek()->base == "よう" && isComma(1) && peek(2) && peek(2)->base == "注意" ? 1 : 0;
    if (!peek() || peek()->base != "よう" || !(isParticle("に", 1) || comma) || !peek(2) ||
        !isOneOf(peek(2)->base,
                 {"設計", "作る", "言う", "頼む", "求める", "指示", "お願い", "依頼", "要求", "設定", "注意",
                  "be careful", "する", "いたす", "致す", "勧める", "命じる", "伝える", "申し伝える"}))
        return false;
    std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    const bool isCare = isOneOf(peek(2)->base, {"注意", "be careful"}) && hasArgument("が");
    if (isCare) { // 水が入らないように注意する
        English care = English(u"that", peek()->number).say(clause(predicate, ClauseForm::Finite));
        at += 2;
        arguments = std::move(outer);
        adverbs.push_back(std::move(care));
        return true;
    }
    JapaneseWord aim = predicate;
    aim.ending.passive = aim.ending.passive || (predicate.needsObject && peek(2)->ending.passive);
    const int word = peek()->number;
    at += 2;
    if (isOneOf(peek()->base, {"伝える", "申し伝える"}) &&
        (predicate.ending.offers || isOneOf(predicate.base, {"call", "contact"})) &&
        !peek()->ending.request) {
        text.say(u"I will tell him", peek()->number).say(clause(aim, ClauseForm::Infinitive));
        arguments = std::move(outer); // お電話するように申し伝えます
        ++at;
        return true;
    }
    if (isOneOf(peek()->base, {"する", "いたす", "致す"})) { // 閉めるようにしてください
        const Ending& end = peek()->ending;
        const bool promises = end.offers || peek()->base != "する"; // 起きないようにいたします
        text.say(promises && end.joint.empty() ? u"we will" : u"").say(u"make sure", word);
        const bool isObject = !outer.empty() && predicate.needsObject && !hasArgument("を") &&
                              !hasArgument("が") && outer.front().head && !outer.front().time &&
                              !isActing(*outer.front().head) && !aim.ending.passive;
        if (isObject) { // 血圧は、毎日測るようにする
            outer.front().particle = "を";
            arguments.insert(arguments.begin(), std::move(outer.front()));
            outer.clear();
        }
        if (hasArgument("が")) // 風が当たらないようにする
            text.say(u"that").say(clause(predicate, ClauseForm::Finite));
        else
            text.say(clause(aim, ClauseForm::Infinitive));
        arguments = std::move(outer);
        ++at;
        return true;
    }
    English way = clause(aim, ClauseForm::Infinitive);
    arguments = std::move(outer);
    adverbs.push_back(std::move(way));
    return true;
}

// 消去し、抜いておくことを勧める: both are recommended.
bool Grammar::isPartOfFact() const
{
    if (at > 0 && isOneOf(words[at - 1].base,
                          {"話し合う", "協議", "検討", "審議", "議論"})) // 話し合い、行うことに決めた
        return false;
    for (std::size_t i = isComma() ? 1 : 0; peek(i); ++i) {
        const JapaneseWord& word = *peek(i);
        if (isParticle("が", i) || isParticle("は", i))
            return false;
        const bool isQuoted = (word.ending.desire || word.ending.should || word.ending.planned) &&
                              isParticle("と", i + 1) && peek(i + 2) && tellsOrThinks(*peek(i + 2));
        if (word.part == Part::Verb && isQuoted) // 選定し、開始したいと述べた
            return true;
        if (word.part == Part::Verb && word.predicate && word.ending.joint != "て")
            return word.ending.joint.empty() && peek(i + 1) && peek(i + 1)->base == "こと" &&
                   peek(i + 1)->part == Part::Noun;
    }
    return false;
}

// 洗って乾かせば: the condition is both. Without a comma the verbs belong together.
bool Grammar::readShared(const JapaneseWord& predicate)
{
    // 貸したり譲ったりすることはできない: neither can be done
    const auto doable = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                     [](const JapaneseWord& word) { return word.predicate; });
    const bool isListed =
        predicate.ending.joint == "たり" && doable != words.end() &&
        (doable->ending.potential || doable->ending.must || doable->ending.shall || doable->ending.may ||
         (doable + 1 != words.end() && (doable + 1)->base == "よう")); // なめたり飲み込んだりしないよう
    if (!(isListed || predicate.ending.joint == "て") || predicate.part != Part::Verb || !peek())
        return false;
    const std::size_t conjunction = isComma() ? 1 : 0; // 貸与し、または販売する
    const bool isEither =
        peek(conjunction) && isOneOf(peek(conjunction)->base, {"または", "又は", "もしくは", "若しくは"});
    const bool isBoth =
        peek(conjunction) && isOneOf(peek(conjunction)->base, {"かつ", "及び", "および", "且つ"});
    if (isListed)
        at += conjunction;
    else if (isEither || isBoth)
        at += conjunction + 1;
    else if (peek()->part == Part::Symbol && !isPartOfFact())
        return false;
    std::size_t next = isComma() ? 1 : 0;
    for (; peek(next) && !(peek(next)->part == Part::Verb && peek(next)->predicate); ++next)
        if (peek(next)->part == Part::Symbol || isParticle("が", next) || isParticle("は", next))
            return false;
    if (!peek(next))
        return false;
    const Ending& later = peek(next)->ending;
    if (isOneOf(peek(next)->base, {"たつ", "経つ", "経過"}))
        return false; // エンジンを止めて数分たってから
    if (isDoneByThings(predicate) && predicate.ending.progressive && later.potential)
        return false; // 壊れていて開けない
    if (isDoneByThings(predicate) && !isDoneByThings(*peek(next)) && later.may)
        return false; // 割れてけがをするおそれがある: it breaks, and somebody is injured
    const bool isHelped = later.potential || later.must || later.may || later.should || later.need ||
                          later.desire || (later.request && later.negative);
    const bool isPart = isEither || isBoth || isPartOfFact() || standsBeforeClause(jointOf(later)) ||
                        isHelped || (later.joint.empty() && beginsNoun(next + 1));
    if (!isPart)
        return false;
    Shared verb{&predicate, isEither || isListed ? u"or" : u"and", {}, std::exchange(adverbs, {})};
    for (auto part = arguments.begin(); part != arguments.end();)
        if (isSubject(*part) ||
            part < arguments.begin() + static_cast<std::ptrdiff_t>(std::min(apart, arguments.size()))) {
            ++part;
        } else {
            verb.parts.push_back(std::move(*part));
            part = arguments.erase(part);
        }
    shared.push_back(std::move(verb));
    return true;
}

// "するのは": the action itself
bool Grammar::readAction(const JapaneseWord& predicate)
{
    if (!isParticle("の") || !peek(1) || peek(1)->part != Part::Particle)
        return false;
    ++at;
    Nominal action;
    action.core = clause(predicate, ClauseForm::Gerund);
    action.head = &predicate;
    action.bare = true;
    action.particle = readParticle(action.particleWord);
    arguments.push_back(std::move(action));
    return true;
}

// "点灯するまで待つ"
bool Grammar::readLimit(const JapaneseWord& predicate)
{
    if (!isParticle("まで"))
        return false;
    if (isParticle("の", 1) && beginsNoun(2)) { // 止まるまでの距離
        const int until = peek()->number;
        at += 2;
        details = English(u"until", until).say(clause(predicate, ClauseForm::Finite));
        return true;
    }
    int word = NoWord;
    const JapaneseWord* last = lastPredicate();
    const bool isDeadline = readParticle(word).starts_with("までに") &&
                            !(last && last->base == "かかる"); // できるまでに4時間かかる
    std::vector<Nominal> outer = setTopicAside(predicate);
    English limit(isDeadline ? u"by the time" : u"until", word);
    limit.say(clause(predicate, ClauseForm::Finite));
    speaker.clear();
    arguments = std::move(outer);
    adverbs.push_back(std::move(limit));
    skipSymbol();
    return true;
}

// 食べに行く, 保存するには
bool Grammar::readAim(const JapaneseWord& predicate)
{
    if (!isParticle("に") && !isParticle("には"))
        return false;
    if (peek(1) && isOneOf(peek(1)->base, {"行く", "来る", "出かける", "戻る", "帰る", "伺う", "参る"})) {
        ++at;
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && isSubject(arguments.front()));
        English aim = clause(predicate, ClauseForm::Infinitive);
        arguments = std::move(outer);
        adverbs.push_back(std::move(aim));
        return true;
    }
    int word = NoWord;
    (void)readParticle(word);
    text.say(clause(predicate, ClauseForm::Infinitive));
    skipSymbol();
    text.say(u",");
    return true;
}

void Grammar::addClause(English clause, const JapaneseWord& predicate)
{
    int ignored = NoWord;
    const std::string particle = readParticle(ignored);
    const auto next = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    // 応じるかどうかは、数量によって決まります: the question is what is decided
    const bool isTopic = isOneOf(particle, {"は", "が"}) && next != words.end() && isDoneByThings(*next);
    Nominal said;
    said.core = std::move(clause);
    said.head = &predicate;
    said.bare = true;
    said.particle = isTopic ? "は" : "を";
    arguments.push_back(std::move(said));
}

// どこに住んでいるか知らない
bool Grammar::readAskedClause(const JapaneseWord& predicate)
{
    const bool asks = !questionWord.empty() || std::ranges::any_of(arguments, &Nominal::asks);
    if (!asks || !isParticle("か") || !peek(1) || peek(1)->base == "どうか")
        return false;
    ++at;
    const auto later = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                    [](const JapaneseWord& word) { return word.predicate; });
    const bool isTold = later != words.end() && !later->ending.request && later->ending.byOthers;
    // "彼はいつ来るか教えてくれない": it is he who does not tell
    const bool isOuter = !arguments.empty() && arguments.front().particle == "は" && isTold;
    if (isOuter)
        speaker = pronounFor(arguments.front());
    std::vector<Nominal> outer = setFirstAside(isOuter);
    isInside = true;
    English asked = clause(predicate, ClauseForm::Finite);
    isInside = false;
    speaker.clear();
    arguments = std::move(outer);
    addClause(std::move(asked), predicate);
    return true;
}

// 飼うことも、演奏することもできない: what is said of the last verb counts for both
bool Grammar::readAlso(const JapaneseWord& predicate)
{
    const std::size_t comma = isComma(2) ? 1 : 0;
    if (!peek() || peek()->base != "こと" || !isParticle("も", 1))
        return false;
    std::size_t next = 2 + comma;
    while (peek(next) && !peek(next)->predicate)
        ++next;
    if (!peek(next) || !peek(next)->ending.potential)
        return false;
    Shared verb{&predicate, peek(next)->ending.negative ? u"or" : u"and", {}, std::exchange(adverbs, {})};
    for (auto part = arguments.begin(); part != arguments.end();)
        if (isSubject(*part)) {
            ++part;
        } else {
            verb.parts.push_back(std::move(*part));
            part = arguments.erase(part);
        }
    shared.push_back(std::move(verb));
    at += 2 + comma;
    return true;
}

// 送金するか小切手を送るか, 請求するか、または解除する
bool Grammar::readAlternative(const JapaneseWord& predicate)
{
    const std::size_t comma = isComma(1) ? 1 : 0;
    const auto isEither = [this](std::size_t ahead) {
        return peek(ahead) &&
               isOneOf(peek(ahead)->base, {"または", "又は", "もしくは", "若しくは", "あるいは"});
    };
    const std::size_t conjunction = isEither(1 + comma) ? 1 : 0;
    if (!isParticle("か") || !peek(1 + comma + conjunction) ||
        !(conjunction || beginsNoun(1 + comma) || peek(1 + comma)->part == Part::Verb ||
          (comma && peek(1 + comma)->part == Part::Adverb))) // カラーで印刷するか、白黒で印刷するか
        return false;
    std::size_t next = 1 + comma + conjunction;
    while (peek(next) && !peek(next)->predicate)
        ++next;
    if (!peek(next))
        return false;
    const bool isAsked = isParticle("か", next + 1) && peek(next + 2); // both are what is asked
    const Ending& end = peek(next)->ending;
    const bool isChoice = comma && (end.must || end.potential || end.shall || end.request) &&
                          !isOneOf(peek(next)->base, {"確認", "調べる", "確かめる", "点検", "見る"}) &&
                          !tellsOrThinks(*peek(next)); // 修理するか、返還しなければならない
    const bool isCondition = comma && !isAsked &&
                             (isOneOf(end.joint, {"と", "たら", "ば"}) ||
                              (end.joint.empty() && peek(next + 1) &&
                               isOneOf(peek(next + 1)->base, {"とき", "時", "場合", "際"})));
    if (isCondition) { // 掃除が終わるか、電池が少なくなると: "when it ends or …"
        inner.say(clause(predicate, ClauseForm::Finite)).say(u"or", peek()->number);
        at += 1 + comma + conjunction;
        return true;
    }
    if (!isAsked && !conjunction && !isChoice)
        return false;
    std::vector<Nominal> outer =
        setFirstAside(!arguments.empty() && arguments.front().particle == "は" && arguments.size() > 1);
    if (isAsked) {
        alternatives.say(clause(predicate, ClauseForm::Finite)).say(u"or", peek()->number);
        arguments = std::move(outer);
    } else {
        JapaneseWord first = predicate; // who may do the one may do the other
        const Ending& later = peek(next)->ending;
        first.ending.potential = first.ending.potential || later.potential;
        first.ending.must = first.ending.must || later.must;
        first.ending.shall = first.ending.shall || later.shall;
        arguments.insert(arguments.begin(), std::make_move_iterator(outer.begin()),
                         std::make_move_iterator(outer.end()));
        const bool asks = requestFollows();
        first.ending.joint = "て"; // and the same subject
        text.say(clause(first, asks ? ClauseForm::Imperative : ClauseForm::Finite))
            .say(u"or", peek()->number);
    }
    at += 1 + comma + conjunction;
    return true;
}

// "… と言う", "…かどうか分からない"
bool Grammar::readSaidClause(const JapaneseWord& predicate)
{
    // 正しいかどうか見る, 正しいか見る
    const std::size_t deed = peek(1) && peek(1)->part == Part::Adverb ? 2 : 1; // ないと自動的に終了する
    if (isParticle("と") && peek(deed) && peek(deed)->part == Part::Verb && !tellsOrThinks(*peek(deed))) {
        JapaneseWord condition = predicate; // 容器に入れると反応する
        condition.ending.joint = "と";
        ++at;
        return readCondition(condition);
    }
    const bool isWhole = isParticle("か") && peek(1) && peek(1)->base == "どうか";
    // 異物が挟まっていないか、使用前に点検する: the verb stands behind the comma
    const auto checks = std::find_if(
        words.begin() + static_cast<std::ptrdiff_t>(std::min(at + 2, words.size())), words.end(),
        [](const JapaneseWord& word) {
            return word.part == Part::Verb &&
                   isOneOf(word.base, {"確認", "調べる", "確かめる", "点検", "見る", "チェック", "検査"});
        });
    const bool isChecked = !isWhole && isParticle("か") && isComma(1) && checks != words.end();
    const bool isOpen = isWhole || isChecked || (isParticle("か") && !alternatives.empty()) ||
                        (isParticle("か") && peek(1) &&
                         (peek(1)->part == Part::Verb || peek(1)->part == Part::Adverb ||
                          (peek(1)->part == Part::Particle && peek(1)->base != "も")));
    // 違反したと当社が判断する: who judges stands behind the quotation
    std::size_t quoted = 1;
    while (isParticle("と") && peek(quoted) && (peek(quoted)->part == Part::Noun || isParticle("が", quoted)))
        ++quoted;
    const bool isQuoted = quoted > 2 && isParticle("が", quoted - 1) && peek(quoted) &&
                          peek(quoted)->part == Part::Verb && tellsOrThinks(*peek(quoted)) &&
                          (predicate.part == Part::Verb || predicate.part == Part::Adjective);
    if (!isOpen && !isQuoted && !(isParticle("と") && peek(1) && peek(1)->part == Part::Verb))
        return false;
    const JapaneseWord& verb = isChecked ? *checks : *peek(isQuoted ? quoted : 1);
    const int word = peek()->number;
    at += isWhole ? 2 : 1;
    // Who says it stands before what is said. "彼は来ないと思います": it is I who think so.
    const bool isMyThought = verb.base == "思う" && !verb.ending.past && !verb.ending.progressive &&
                             !arguments.empty() &&
                             !isOneOf(platform::toUtf8(pronounFor(arguments.front())), {"I", "we"});
    const bool isJudged =
        !isQuoted && predicate.part == Part::Adjective && // 甲が必要と認めるとき
        isOneOf(predicate.base, {"必要", "適当", "適切", "不適切", "不適当", "妥当", "困難"}) &&
        isOneOf(verb.base, {"認める", "判断", "考える"});
    const bool isGeneralThought = verb.ending.passive && // 減ると見込まれる
                                  isOneOf(verb.base, {"予測", "見込む", "予想", "考える", "見る", "みる",
                                                      "推定", "推測", "期待", "想定", "思う"});
    const bool isOuter = !arguments.empty() && !isMyThought && !isGeneralThought &&
                         (arguments.front().particle == "は" || (isJudged && isSubject(arguments.front())) ||
                          (apart == 1 && isSubject(arguments.front()) && predicate.ending.desire) ||
                          (isSubject(arguments.front()) && std::ranges::count_if(arguments, isSubject) > 1));
    if (isOuter)
        speaker = pronounFor(arguments.front());
    std::vector<Nominal> outer = setFirstAside(isOuter);
    const bool isOthersView = isOuter && isJudged && !arguments.empty() &&
                              arguments.front().particle == "が" && arguments.front().head &&
                              (arguments.front().head->person ||
                               isActing(*arguments.front().head)); // 理事会は、会長が必要と認めたとき
    if (isOthersView) {
        speaker = pronounFor(arguments.front());
        outer.push_back(std::move(arguments.front()));
        arguments.erase(arguments.begin());
    }
    const auto topic = std::ranges::find(arguments, "は", &Nominal::particle);
    if (!isOuter && !isGeneralThought && apart > 0 && topic != arguments.begin() &&
        topic != arguments.end() && !topic->time) { // 質問に対し、担当者は回答すると述べた
        speaker = pronounFor(*topic);
        outer.assign(std::make_move_iterator(arguments.begin()), std::make_move_iterator(topic + 1));
        arguments.erase(arguments.begin(), topic + 1);
    }
    const bool isCondition =
        predicate.part == Part::Adjective && !hasArgument("が") && !hasArgument("は") &&
        isOneOf(predicate.base, {"必要", "適当", "適切", "不適切", "不適当", "妥当", "困難"});
    if (isCondition)
        speaker = u"it"; // 当社が必要と判断した場合
    JapaneseWord told = predicate;
    if (isOpen && !isWhole &&
        isOneOf(verb.base, {"確認", "調べる", "確かめる", "点検", "見る", "注意", "チェック"}))
        told.ending.negative = false; // 汚れていないか見る: "whether it is dirty"
    English said = English(isOpen ? u"whether" : u"that", word)
                       .say(std::exchange(alternatives, {}))
                       .say(clause(told, ClauseForm::Finite));
    speaker.clear();
    arguments = std::move(outer);
    addClause(std::move(said), predicate);
    return true;
}

// What is on the thing behind the clause, or how far away that is; empty for all other clauses.
English Grammar::describedByPlace(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    const bool isBorne = owned != arguments.end() && arguments.size() == 1 && adverbs.empty() &&
                         isOneOf(predicate.base, {"付く", "つく"}) && (ending.progressive || ending.past) &&
                         owned->head && !isOneOf(owned->head->base, {"火", "電源", "明かり", "ランプ"});
    if (isBorne && !peek()->person) { // このマークが付いている部品
        const Nominal mark = *owned;
        arguments.clear();
        return English(ending.negative ? u"without" : u"with", predicate.number).say(whole(mark, true));
    }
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
        const Nominal from = *origin;
        arguments.erase(origin);
        English away;
        for (const Nominal& distance : std::exchange(arguments, {}))
            away.say(whole(distance));
        return away.say(u"away from", predicate.number).say(whole(from));
    }
    return {};
}

// What a clause tells of the noun behind it, as English links it: "that", "whose", "to", "where".
English Grammar::described(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    // "病院を建てる計画" is a plan to build it.
    const bool isAim = !hasArgument("が") && !ending.past && !ending.passive && !ending.negative &&
                       predicate.part == Part::Verb &&
                       !(isOneOf(predicate.base, {"定める", "規定", "記載", "掲げる"}) &&
                         !hasArgument("を")) && // 本条に定める義務
                       !isOneOf(predicate.base, {"生じる", "発生", "生ずる"}) &&
                       isOneOf(peek()->base, {"意向", "方針", "義務", "目的", "決定", "計画", "方法", "能力",
                                              "機会", "権利", "時間", "努力", "約束", "責任", "権限", "意思",
                                              "準備", "余裕", "傾向", "目標", "提案", "案",   "決議"});
    // 部品を取り付ける位置: "the position to attach the part"
    const bool isToUse = predicate.needsObject && hasArgument("を") && !hasArgument("が") && !ending.past &&
                         !ending.passive && !ending.potential && !ending.desire && !ending.negative &&
                         isOneOf(peek()->base, {"向き",   "方向", "場所", "位置", "所",   "ところ",  "時期",
                                                "量",     "順番", "順序", "手順", "費用", "道具",    "相手",
                                                "ボタン", "キー", "画面", "欄",   "部屋", "スペース"});
    const bool isPlainObject = predicate.needsObject && !hasArgument("が") && !ending.passive &&
                               !ending.desire && !ending.honors && !ending.negative && !ending.potential;
    const bool isDay = isPlainObject &&
                       isOneOf(peek()->base, {"日", "日時", "年", "月"}); // 借りた日: "the day of borrowing"
    const bool isWhere =
        isPlainObject && !hasArgument("を") && isOneOf(peek()->base, {"場所", "所", "ところ", "会場", "店"});
    const auto owned = std::ranges::find(arguments, "が", &Nominal::particle);
    const bool isAttribute =
        owned != arguments.end() && owned->head && owned->behind.empty() && // 高さが二メートルを超える棚
        isOneOf(owned->head->base, {"高さ", "長さ", "重さ", "大きさ", "幅", "名前", "値段", "価格", "色",
                                    "数", "年齢", "温度", "期限", "住所", "サイズ", "電源"});
    if (isAttribute)
        owned->bare = true;
    const bool isSpot = isOneOf(peek()->base, {"位置", "場所", "所", "ところ"}) && hasArgument("を") &&
                        !hasArgument("が") && (ending.desire || ending.potential);
    if (isSpot) // 表を挿入したい位置
        return English(u"where").say(clause(predicate, ClauseForm::Finite));
    const bool isContent =
        isOneOf(peek()->base, {"疑い", "可能性", "事実", "心配", "不安", "証拠", "噂", "恐れ", "見通し"});
    const bool isActivity =
        isOneOf(peek()->base, {"経験", "習慣", "仕事", "作業", "様子", "費用", "手間", "行為"}) &&
        !hasArgument("が");
    const bool isOwner =
        peek()->person && isOneOf(predicate.base, {"ある", "いる"}) && owned != arguments.end();
    if (isOwner) { // 経験がある人
        owned->particle = "を";
        JapaneseWord having = reworded(predicate, u"have");
        having.base = "持つ";
        return English(u"who").say(clause(having, ClauseForm::Relative));
    }
    const bool isRelation =
        owned != arguments.end() && arguments.size() == 1 && adverbs.empty() && !ending.past;
    if (isRelation && isOneOf(predicate.base, {"分かる", "わかる"})) { // 差出人が分からないメール
        Nominal matter = *owned;
        matter.bare = true;
        arguments.clear();
        return English(u"whose")
            .say(whole(matter))
            .say(ending.negative ? u"is unknown" : u"is known", predicate.number);
    }
    if (English place = describedByPlace(predicate); !place.empty())
        return place;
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
    const bool isStuck = arguments.size() == 1 && arguments.front().particle == "に" && adverbs.empty() &&
                         ending.past && isOneOf(predicate.base, {"つく", "付く", "付着"}) && !peek()->person;
    if (isStuck) { // ふたの裏についた水滴
        const Nominal surface = arguments.front();
        arguments.clear();
        return English(u"on", predicate.number).say(whole(surface));
    }
    const bool isFilled = owned != arguments.end() && owned->head && arguments.size() == 1 &&
                          adverbs.empty() && ending.past && predicate.base == "入る" && !owned->head->person;
    if (isFilled) { // 水の入った花瓶
        const Nominal contents = *owned;
        arguments.clear();
        return English(u"containing", predicate.number).say(whole(contents, true));
    }
    const bool isComplete = isOneOf(predicate.base, {"ある", "いる"}) || !predicate.needsObject ||
                            hasArgument("を"); // 空の見える場所, but 私が見つけた場所
    const bool isHome = isComplete && owned != arguments.end() && predicate.part == Part::Verb &&
                        !hasArgument("に") &&
                        isOneOf(peek()->base, {"家庭", "家", "部屋", "場所", "所", "ところ", "店", "地域"});
    if (isHome) // ペットがいる家庭
        return English(u"where").say(clause(predicate, ClauseForm::Finite));
    if (isContent)
        return English(u"that").say(clause(predicate, ClauseForm::Finite));
    const bool isOfPerson = peek()->person && owned != arguments.end() &&
                            owned->head && // 遅刻が三回を超えた者
                            !isActing(*owned->head) && !owned->head->person && !ending.passive &&
                            (hasArgument("を") || predicate.base == "超える");
    const bool isForThing = owned != arguments.end() && ending.passive && !hasArgument("に") &&
                            isOneOf(peek()->base, {"アカウント", "製品", "商品", "契約", "会員", "企業",
                                                   "案件", "施設", "店舗", "申請", "注文"});
    if (isForThing) // 不正なアクセスが確認されたアカウント
        return English(u"for which").say(clause(predicate, ClauseForm::Finite));
    if (isOfPerson)
        owned->bare = true;
    const bool isWhose =
        owned != arguments.end() && owned->head && owned->head->part == Part::Noun && owned->behind.empty() &&
        !owned->determined && !owned->time && !isActing(*owned->head) && arguments.size() == 1 &&
        predicate.part == Part::Verb && isDoneByThings(predicate) && !ending.passive && !ending.causative &&
        isOneOf(predicate.base,
                {"はがれる", "剥がれる", "劣化",   "切れる", "割れる", "壊れる", "破れる", "折れる",
                 "曲がる",   "緩む",     "ゆるむ", "外れる", "汚れる", "さびる", "伸びる", "減る",
                 "すり減る", "摩耗",     "欠ける", "変形",   "故障",   "濡れる"}) &&
        !isOneOf(peek()->base, {"時", "とき", "日", "場所", "ところ", "所", "原因", "理由", "状態", "場合",
                                "可能性", "様子", "音", "箇所", "部分", "こと", "もの"});
    const bool isInside =
        owned != arguments.end() && owned->head && owned->head->part == Part::Noun && !isWhose &&
        predicate.part == Part::Verb && isDoneByThings(predicate) && !ending.passive &&
        arguments.size() == 1 &&
        isOneOf(peek()->base, {"写真", "画像", "動画", "映像", "ページ", "書類", "文書", "ファイル"});
    if (isInside) // 顔がはっきり写っている写真
        return English(u"in which").say(clause(predicate, ClauseForm::Finite));
    if (isWhose) // ラベルがはがれたカセット
        owned->bare = true;
    if (isAttribute || isOfPerson || isWhose)
        return English(u"whose").say(clause(predicate, ClauseForm::Finite));
    if (isOneOf(predicate.base, {"いただく", "頂く"}) && arguments.empty() && !predicate.ending.honors)
        return English(u"that").say(u"we received", predicate.number); // いただいたご質問
    if (isOneOf(peek()->base, {"おわび", "お詫び", "お礼", "御礼"}) && predicate.part == Part::Verb)
        return English(u"for").say(clause(predicate, ClauseForm::Gerund)); // ご不便をおかけしたおわび
    if (isDay)
        return English(u"of").say(clause(predicate, ClauseForm::Gerund));
    if (isWhere) { // 積み込んだ場所
        JapaneseWord done = predicate;
        done.ending.passive = true;
        speaker = u"it";
        English place = English(u"where").say(clause(done, ClauseForm::Finite));
        speaker.clear();
        return place;
    }
    if (isActivity && predicate.part == Part::Verb && !predicate.ending.passive)
        return English(u"of").say(clause(predicate, ClauseForm::Gerund));
    if (isAim || isToUse)
        return clause(predicate, ClauseForm::Infinitive);
    const bool isPerson = peek()->person || (peek()->name && !peek()->group);
    if (isPerson && predicate.ending.potential && predicate.needsObject && !hasArgument("を"))
        if (const auto able = std::ranges::find(arguments, "が", &Nominal::particle); able != arguments.end())
            able->particle = "を"; // 英語が話せる方
    const bool isIntroduced = predicate.ending.honors && peek()->name;
    JapaneseWord lasting = predicate;
    if (isOneOf(predicate.base, {"合う", "適する", "適す"}))
        lasting.ending.past = false;                         // 用途に合った工具
    return English(isIntroduced                    ? u"whom" // ご紹介いただいた山本様
                   : isDescribedDoer() && isPerson ? u"who"
                                                   : u"that")
        .say(clause(lasting, ClauseForm::Relative));
}

// 削除したファイル: "the deleted file", 濡れた手: "wet hands"; empty for what needs a clause.
Text Grammar::stateOf(const JapaneseWord& predicate) const
{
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
    const bool isDone = ending.past || (ending.passive && (ending.progressive || predicate.base == "表示"));
    const bool isFree = std::ranges::all_of(adverbs, [](const English& way) { // 乾く前に湿った布で拭く
        const Text when = way.pieces.text();
        return when == u"immediately" || when.starts_with(u"before ") || when.starts_with(u"after ") ||
               when.starts_with(u"until ");
    });
    if (!isPlain || isDescribedDoer() || !(isOften || (isFree && isDone)))
        return {};
    if (const std::u16string_view state = resultOf(predicate.base); !state.empty())
        return Text(state);
    if (isPlace)
        return {};
    const std::string verb = lemmaOf(predicate);
    return participles.contains(verb) && verb.find(' ') == verb.npos
               ? platform::fromUtf8(inflect(verb, WordClass::Verb, EnglishForm::Participle))
               : Text();
}

bool Grammar::readRelativeClause(const JapaneseWord& predicate)
{
    if (!beginsNoun(0))
        return false;
    std::vector<Nominal> outer;
    std::vector<English> outerWays(adverbs.begin(), adverbs.begin() + static_cast<std::ptrdiff_t>(std::min(
                                                                          apartAdverbs, adverbs.size())));
    adverbs.erase(adverbs.begin(), adverbs.begin() + static_cast<std::ptrdiff_t>(outerWays.size()));
    // A topic belongs to the sentence, and so does the first of "AとBとを" and what stands before a comma.
    auto topic = std::ranges::find(arguments, "は", &Nominal::particle);
    if (apart > 0 && apart <= arguments.size())
        if (const auto last = arguments.begin() + static_cast<std::ptrdiff_t>(apart) - 1;
            topic == arguments.end() || topic < last)
            topic = last;
    for (auto part = arguments.begin(); part != arguments.end(); ++part)
        if (part->particle == "と" && !part->behind.empty())
            topic = part;
    const auto thing = std::ranges::find(arguments, "が", &Nominal::particle);
    const bool isSetByReader =
        thing != arguments.end() && topic == arguments.end() && thing->head && !isActing(*thing->head) &&
        predicate.ending.past && !predicate.ending.passive && !hasArgument("を") &&
        isOneOf(predicate.base, {"設定", "指定", "選択", "選ぶ", "予約", "登録", "入力", "決める", "セット"});
    if (isSetByReader) // お湯が設定した量になると
        topic = thing;
    const auto holder = std::ranges::find(arguments, "に", &Nominal::particle);
    const bool isContained = holder != arguments.end() && topic == arguments.end() &&
                             predicate.ending.potential && isParticle("が", 1) && peek(2) &&
                             peek(2)->base == "含む";
    if (isContained) // ファイル名に使えない文字が含まれています
        topic = holder;
    const bool isLast = std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                     [](const JapaneseWord& word) { return word.predicate; });
    if (isLast && topic != arguments.end() && topic->particle != "は") // 許可なく、利用する行為
        topic = arguments.end();
    if (topic != arguments.end()) {
        outer.assign(std::make_move_iterator(arguments.begin()), std::make_move_iterator(topic + 1));
        arguments.erase(arguments.begin(), topic + 1);
    }
    const bool isDifferent =
        isOneOf(predicate.base, {"異なる", "違う"}) && // 担当が異なる資料を使用した
        !predicate.ending.past && hasArgument("が") && !hasArgument("と") &&
        std::ranges::any_of(arguments, [](const Nominal& part) {
            return part.particle == "が" && part.head &&
                   (part.head->group || part.head->person || part.head->base.ends_with("部署"));
        });
    if (isDifferent) {
        modifier.say(u"different", predicate.number);
        outer.insert(outer.end(), std::make_move_iterator(arguments.begin()),
                     std::make_move_iterator(arguments.end()));
        arguments = std::move(outer);
        return true;
    }
    if (const bool isSimple = arguments.empty() && adverbs.empty() && predicate.part == Part::Adjective &&
                              !predicate.ending.past && !predicate.ending.negative;
        isSimple)
        modifier.say(textOf(predicate));
    else if (predicate.base == "なる" && predicate.ending.past && !predicate.ending.negative &&
             arguments.empty() && shared.empty() && adverbs.size() == 1 &&
             adverbs.front().pieces.list.size() == 1) // 熱くなったマフラー
        modifier.say(adverbs.front()), adverbs.clear();
    else if (const Text state = stateOf(predicate); !state.empty()) {
        const auto often =
            std::ranges::find_if(adverbs, [](const English& way) { return way.pieces.text() == u"often"; });
        if (often != adverbs.end()) {
            modifier.say(u"frequently", predicate.number);
            adverbs.erase(often);
        }
        modifier.say(state, predicate.number);
        for (const English& way : adverbs) // すぐに乾いた布で拭く
            if (way.pieces.text() == u"immediately")
                outerWays.push_back(way);
    } else
        details = described(predicate);
    arguments = std::move(outer);
    adverbs = std::move(outerWays);
    apart = arguments.size();
    apartAdverbs = adverbs.size();
    return true;
}

// 保存しないで終了する, 笑いながら話した: how the next verb is done.
bool Grammar::readWay(const JapaneseWord& predicate)
{
    const std::string& joint = predicate.ending.joint;
    if (joint == "ないで") {
        JapaneseWord omitted = predicate;
        omitted.ending.negative = false;
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        English without = English(u"without").say(clause(omitted, ClauseForm::Gerund));
        arguments = std::move(outer);
        adverbs.push_back(std::move(without));
        return true;
    }
    if (!isOneOf(joint, {"ながら", "つつ"}) || hasArgument("が"))
        return false;
    std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    English meanwhile = English(u"while", predicate.number).say(clause(predicate, ClauseForm::Gerund));
    arguments = std::move(outer);
    adverbs.push_back(std::move(meanwhile));
    return true;
}

const JapaneseWord* Grammar::lastPredicate() const
{
    const auto last =
        std::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) { return word.predicate; });
    return last == words.rend() ? nullptr : &*last;
}

// Whether the next verb tells of a noun behind it.
bool Grammar::describesLater() const
{
    for (std::size_t i = 0; peek(i); ++i)
        if (peek(i)->predicate)
            return peek(i)->ending.joint.empty() && beginsNoun(i + 1) &&
                   !formalNouns.contains(peek(i + 1)->base) && peek(i + 1)->base != "こと";
    return false;
}

// 追加すると便利です, 取り替えるのが理想的です, 確認することが大切です: "it is … to …"
bool Grammar::readJudgement(const JapaneseWord& predicate)
{
    std::size_t ahead = 0;
    if (predicate.ending.joint == "と" && !predicate.ending.negative)
        ahead = isComma() ? 1 : 0;
    else if (predicate.ending.joint.empty() && peek() && isOneOf(peek()->base, {"の", "こと"}) &&
             (isParticle("が", 1) || isParticle("は", 1)))
        ahead = 2;
    else
        return false;
    if (peek(ahead) && peek(ahead)->part == Part::Adverb)
        ++ahead;
    const JapaneseWord* judgement = peek(ahead);
    const bool judges =
        judgement && judgement->predicate && judgement->part != Part::Verb && predicate.part == Part::Verb &&
        isOneOf(judgement->base,
                {"便利", "効果的", "安全",     "簡単",   "理想的", "大切", "重要",   "楽",     "経済的",
                 "容易", "難しい", "良い",     "よい",   "いい",   "危険", "一般的", "有効",   "必要",
                 "適切", "大事",   "おすすめ", "お勧め", "確実",   "必須", "可能",   "不可能", "安心"});
    if (!judges || hasArgument("が"))
        return false;
    const JapaneseWord* degree = peek(ahead - 1)->part == Part::Adverb ? peek(ahead - 1) : nullptr;
    at += ahead + 1;
    judge(predicate, *judgement, degree);
    return true;
}

void Grammar::judge(const JapaneseWord& deed, const JapaneseWord& judgement, const JapaneseWord* degree)
{
    Ending shown = judgement.ending;
    shown.probably = false;
    const bool advises = isOneOf(judgement.base, {"おすすめ", "お勧め"});
    JapaneseWord plain = deed;
    plain.ending.joint.clear();
    for (Nominal& part : arguments) // 温度は、4度に設定するのがおすすめです
        if (part.particle == "は" && !part.time && deed.needsObject && !hasArgument("を"))
            part.particle = "を";
    English quality = advises ? English(u"recommended", judgement.number) : textOf(judgement);
    if (judgement.base == "安心") // 使うと安心です
        quality = English(u"safer", judgement.number);
    else if (degree && degree->base == "より") // 使うとより安全です
        quality = comparative(quality);
    else if (degree)
        quality = textOf(*degree).say(quality);
    const bool asks = std::exchange(shown.question, false); // 早めることは可能ですか
    const English verbs = verbPhrase(judgement, shown, Person::Third, ClauseForm::Finite, quality);
    text.say(asks ? asked(English(u"it"), verbs) : English(u"it").say(verbs));
    text.say(clause(plain, ClauseForm::Infinitive));
    asksNow = asks && peek() && peek()->base == "。";
    if (const std::string_view joint = jointOf(judgement.ending); !joint.empty()) {
        text.say(u",").say(platform::fromUtf8(joint), judgement.number);
        skipSymbol();
    }
}

// ビットは、差し込んでからチャックを締める: the later verb has an object of its own.
bool Grammar::isObjectNamedLater() const
{
    return std::any_of(
        words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
        [](const JapaneseWord& word) { return word.part == Part::Particle && word.base == "を"; });
}

// Whether "you" does what stands before the sentence's own clause, which is about something else: "when you
// press the button, the lamp lights up". A request needs no subject: "before using it, clean it".
bool Grammar::isReadersOwn() const
{
    return kind.subject == u"I" && !requestFollows() && !isInstruction() && reader() == u"you";
}

// 添付しますので、ご確認ください: letters tell what is new before they ask.
bool Grammar::isPoliteReason() const
{
    const JapaneseWord* last = lastPredicate();
    return requestFollows() || (last && last->ending.polite);
}

bool Grammar::requestOrStepFollows() const
{
    return requestFollows() || isInstruction();
}

// スイッチを入れても動かないときは: "when it does not work even if you turn it on"
bool Grammar::readDespite(const JapaneseWord& predicate)
{
    if (predicate.ending.joint != "ても")
        return false;
    std::size_t next = isComma() ? 1 : 0;
    while (peek(next) && !peek(next)->predicate && peek(next)->part != Part::Symbol &&
           !isParticle("は", next))
        ++next;
    const bool isCondition = peek(next) && peek(next)->predicate &&
                             (isOneOf(peek(next)->ending.joint, {"たら", "ば", "と"}) ||
                              (peek(next)->ending.joint.empty() && peek(next + 1) &&
                               isOneOf(peek(next + 1)->base, {"とき", "時", "場合", "際"})));
    if (!isCondition)
        return false;
    std::vector<Nominal> outer = setTopicAside(predicate);
    English despite = English(u"even if", predicate.number).say(clause(predicate, ClauseForm::Finite));
    speaker.clear();
    arguments = std::move(outer);
    adverbs.push_back(std::move(despite));
    skipSymbol();
    return true;
}

// 熱くなることがありますので、ご注意ください: "please note that it may become hot"
bool Grammar::readWarned(const JapaneseWord& predicate)
{
    const std::size_t verb = isComma() ? 1 : 0;
    const bool isWarning = isOneOf(predicate.ending.joint, {"ので", "から"}) && peek(verb) &&
                           isOneOf(peek(verb)->base, {"注意", "be careful"}) && peek(verb)->ending.request &&
                           (!peek(verb + 1) || peek(verb + 1)->part == Part::Symbol);
    if (!isWarning)
        return false;
    JapaneseWord told = predicate;
    told.ending.joint.clear();
    text.say(u"please note that", peek(verb)->number).say(std::exchange(inner, {}));
    text.say(clause(told, ClauseForm::Finite));
    at += verb + 1;
    return true;
}

// …すれば, …したら, …するので
bool Grammar::readCondition(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    std::string_view joint = jointOf(ending);
    // "点滅したら、確認する": nothing has happened yet, unless the sentence is about the past.
    const JapaneseWord* last = lastPredicate();
    const bool isOpen =
        ending.joint == "たら" && !(last && last->ending.past && last->place != predicate.place);
    const bool isSure =
        ending.polite && isOneOf(predicate.base, {"戻る", "届く", "終わる", "到着", "完了", "着く"});
    const bool isEnd = ending.finishes || isOneOf(predicate.base, {"終わる", "終了", "完了", "済む", "沸く",
                                                                   "沸騰", "炊き上がる", "焼き上がる"});
    const bool isStepDone =
        hasArgument("を") && requestOrStepFollows() &&
        isOneOf(predicate.base,
                {"取り出す", "取り外す", "外す", "入れる", "差し込む", "取り付ける", "選ぶ", "選択", "入力",
                 "洗う",     "設定",     "交換", "塗る",   "開ける",   "閉める",     "確認", "戻す", "決める",
                 "接続",     "つなぐ",   "書く", "作る",   "混ぜる",   "載せる",     "置く"});
    if (isOpen)
        joint = isSure || isEnd ? "when" : isStepDone ? "once" : "if"; // 商品が届きましたら
    if (!standsBeforeClause(joint))
        return false;
    if (ending.joint == "と" && ending.negative)
        joint = "if"; // ふたが閉まっていないと、動かない
    if (ending.joint == "てから" && hasArgument("は") && describesLater()) { // 同意のうえ、利用する者
        std::vector<Nominal> whole = setFirstAside(true);
        English after = English(u"after", predicate.number).say(clause(predicate, ClauseForm::Gerund));
        arguments = std::move(whole);
        adverbs.push_back(std::move(after));
        apart = arguments.size();
        apartAdverbs = 0;
        if (isComma())
            ++at;
        return true;
    }
    if (readDespite(predicate) || readWarned(predicate))
        return true;
    const bool isStep = ending.joint == "てから" && !hasArgument("が") && predicate.part == Part::Verb &&
                        last && !isDoneByThings(predicate) && !last->ending.please &&
                        (requestFollows() || isInstruction()) && kind.subject == u"I" &&
                        predicate.surface.find(u"のうえ") == Text::npos; // 火を消してから入れてください
    if (isStep) {
        JapaneseWord step = predicate;
        step.ending.joint.clear();
        std::vector<Nominal> topic =
            setFirstAside(!arguments.empty() && arguments.front().particle == "は" &&
                          (hasArgument("を") || !predicate.needsObject) && !isObjectNamedLater());
        text.say(clause(step, ClauseForm::Imperative)).say(u",").say(u"and then", predicate.number);
        arguments = std::move(topic);
        skipSymbol();
        return true;
    }
    const bool isReason = joint == "because" && !hasArgument("が");
    const bool isApart =
        ending.joint == "のに" && !hasArgument("が") &&
        (isDoneByThings(predicate) || (predicate.base == "入る" && ending.progressive)) &&
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                    [](const JapaneseWord& word) {
                        return word.part == Part::Particle && isOneOf(word.base, {"が", "は"});
                    }); // 電源は入っているのに、印刷が始まらない
    std::vector<Nominal> outer;
    if (!isReason && !isApart)
        outer = setTopicAside(predicate);
    const bool isGerund =
        isOneOf(joint, {"while", "after"}) && std::ranges::none_of(arguments, isSubject) && !isReadersOwn();
    JapaneseWord condition = predicate;
    condition.ending.past = ending.past && !isOpen;
    const bool isSpoken = joint == "because" && isPoliteReason(); // "it is hot, so please wait"
    text.say(isSpoken ? Text() : platform::fromUtf8(joint), predicate.number)
        .say(std::exchange(inner, {}))
        .say(clause(condition, isGerund ? ClauseForm::Gerund : ClauseForm::Finite));
    text.say(u",").say(isSpoken ? u"so" : u"", predicate.number);
    speaker.clear();
    arguments = std::move(outer);
    skipSymbol();
    return true;
}

// "して、…してください": the request counts for all its verbs.
bool Grammar::requestFollows() const
{
    bool asks = false;
    for (std::size_t i = 0; const JapaneseWord* later = peek(i); ++i)
        if (later->part == Part::Interjection)
            asks = lemmaOf(*later).starts_with("please "); // ご意見をお聞かせください
        else if (later->predicate && later->ending.joint.empty())
            asks = later->ending.request || later->ending.imperative ||
                   (later->ending.together && !later->ending.question);
    return asks;
}

// 赤い線は最高気温を、青い線は最低気温を表す: the verb counts twice.
std::vector<Nominal> Grammar::takeSecondRound()
{
    constexpr std::size_t Round = 2;
    if (arguments.size() != 2 * Round || apart != Round || arguments[0].particle == arguments[1].particle)
        return {};
    for (std::size_t i = 0; i < Round; ++i)
        if (arguments[i].particle.empty() || arguments[i].particle != arguments[i + Round].particle)
            return {};
    std::vector<Nominal> second(std::make_move_iterator(arguments.begin() + Round),
                                std::make_move_iterator(arguments.end()));
    arguments.resize(Round);
    return second;
}

// 出勤し、打刻しなければならない: both must be done.
void Grammar::shareDuty(JapaneseWord& predicate) const
{
    const JapaneseWord* last = lastPredicate();
    Ending& ending = predicate.ending;
    const bool isPlain = predicate.part == Part::Verb && !ending.negative && !ending.progressive &&
                         !ending.potential && !ending.must && !ending.shall && !ending.may && !ending.should;
    if (!last || !isPlain || last->ending.negative || last->part != Part::Verb)
        return;
    for (std::size_t i = 0; peek(i) && peek(i) != last; ++i)
        if (isParticle("が", i) || isParticle("は", i) ||
            (peek(i)->predicate && peek(i)->ending.joint != "て"))
            return;
    ending.must = last->ending.must;
    ending.shall = last->ending.shall;
    ending.should = last->ending.should;
    ending.potential = last->ending.potential && !last->ending.past;
}

// 音が小さくて聞こえないとき: the condition is both, though each has its own subject.
bool Grammar::isInCondition() const
{
    // 甲が本契約に違反し、是正しないときは: nobody but 甲 has been named yet
    const bool isListed = earlier(1).ending.joint == "たり"; // 時間がかかったり、熱くなったりする
    const bool isOpen = isComma() && !hasArgument("は") && (isListed || (hasArgument("が") && text.empty()));
    for (std::size_t i = isOpen ? 1 : 0; peek(i) && (isOpen || !isComma(i)); ++i)
        if (const JapaneseWord& word = *peek(i); isParticle("は", i))
            return false;
        else if (word.predicate && !isOneOf(word.ending.joint, {"て", "たり"}))
            return standsBeforeClause(jointOf(word.ending)) ||
                   (isParticle("だけ", i + 1) && isParticle("で", i + 2)) || // 注いで待つだけで
                   (word.ending.joint.empty() && peek(i + 1) &&
                    isOneOf(peek(i + 1)->base, {"とき", "時", "場合", "際"}));
    return false;
}

void Grammar::readMainClause(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const std::string_view joint = jointOf(ending);
    const JapaneseWord* last = lastPredicate();
    const bool instructs = isInstruction();
    const bool asks =
        (ending.request || ending.imperative || instructs || isAdvice(predicate) || isBan(predicate)) &&
        ending.joint.empty();
    const bool laterAsks = isOneOf(joint, {"and", "or"}) && (instructs || requestFollows()) &&
                           (instructs || std::ranges::none_of(arguments, [](const Nominal& part) {
                                const bool isThing = part.head && part.head->part == Part::Noun &&
                                                     !part.head->person && !part.head->group &&
                                                     !part.head->pronoun && !part.head->name;
                                return part.particle == "が" || (part.particle == "は" && !isThing);
                            })); // 冷蔵庫は、壁から離して設置してください
    const bool isMatter =
        text.empty() && predicate.part == Part::Noun && isOneOf(ending.joint, {"が", "けど"}) &&
        ending.polite && !ending.negative && arguments.size() == 1 &&
        (!arguments.front().behind.empty() || (!arguments.front().before.empty() && requestFollows())) &&
        !arguments.front().time;
    if (isMatter) { // ご注文いただいた椅子ですが、
        text.say(u"regarding", predicate.number).say(whole(arguments.front()));
        arguments.clear();
        sayLeft(); // 昨日ご依頼の件ですが、
        text.say(u",");
        skipSymbol();
        return;
    }
    if (ending.notSo)
        text.say(u"it is not that", predicate.number);
    const bool isAddressed = !arguments.empty() && arguments.front().particle == "は" &&
                             arguments.front().head && arguments.front().head->person;
    const bool isAbout = !arguments.empty() && arguments.front().particle == "は" &&
                         !arguments.front().time &&
                         hasArgument("を"); // 詳細は、資料を参照されたい: said behind the topic
    if (ending.request && ending.joint.empty() && ending.please && !isAddressed && !isAbout &&
        !(!text.empty() && text.pieces.list.back().text == u"and"))
        text.say(u"please", predicate.number);
    JapaneseWord timed = predicate; // "書いて、出した": what joins clauses has the time of the last one
    if (joint == "and" && last && last->ending.past)
        timed.ending.past = true;
    const bool isTreated = joint == "and" && last && last->ending.passive && !ending.passive &&
                           predicate.needsObject && !hasArgument("を") && !hasArgument("が") &&
                           !arguments.empty() && !isAddressed && arguments.front().particle == "は" &&
                           !arguments.front().time && arguments.front().head &&
                           !isActing(*arguments.front().head);
    if (isTreated) // 情報は、暗号化して送信されます
        timed.ending.passive = true;
    if (joint == "or" && laterAsks && last && last->ending.negative)
        timed.ending.negative = true; // "分解したり改造したりしないでください"
    if (joint == "and" && isComma() && !asks && !laterAsks)
        shareDuty(timed);
    if (asks && ending.negative && !text.empty() && text.pieces.list.back().text == u"or" &&
        text.pieces.text().find(u" not ") != Text::npos)
        timed.ending.negative = false; // said once
    if (std::exchange(feelsFree, false) && asks)
        text.say(u"feel free to", predicate.number);
    const bool couldFollows = joint == "and" && laterAsks && last && last->ending.could &&
                              !last->ending.negative && !ending.request; // 署名して返送していただけますか
    if (((ending.could && asks && !ending.negative) || couldFollows) &&
        !std::exchange(asksBoth, couldFollows))
        text.say(u"could", predicate.number).say(u"you"); // 送っていただけますか
    if (ending.could && asks && !ending.negative)
        asksNow = peek() && peek()->base == "。";
    if (std::vector<Nominal> second = takeSecondRound(); !second.empty()) {
        text.say(clause(timed, ClauseForm::Finite)).say(u",").say(u"and");
        arguments = std::move(second);
    }
    // 保証金は、賃料を差し引いて返還する: it is not the deposit that deducts
    const bool isDeducted =
        joint == "and" && !instructs && !arguments.empty() &&
        (isOneOf(predicate.base,
                 {"差し引く", "控除", "相殺", "確認", "精算", "聴く", "聞く", "審査", "協議"}) ||
         isStepOfRule()) &&
        arguments.front().particle == "は" && !isAddressed && hasArgument("を") &&
        !(arguments.front().head && (arguments.front().head->group || arguments.front().head->pronoun)) &&
        last && last->needsObject;
    if (isDeducted) {
        std::vector<Nominal> whose = setFirstAside(true);
        text.say(u"after", predicate.number).say(clause(predicate, ClauseForm::Gerund)).say(u",");
        arguments = std::move(whose);
        skipSymbol();
        return;
    }
    if (isOneOf(joint, {"and", "or"}) && isInCondition()) {
        timed.ending.past = timed.ending.past && last && last->ending.past && !isItem();
        inner = clause(timed, ClauseForm::Finite);
        skipSymbol();
        inner.say(joint == "or" ? Text(u"or") : Text(readLink()), predicate.number); // 煙が出たり…したら
        return;
    }
    // 余白は、定規を動かして変えます: it is the last verb that the margin belongs to
    const bool isReadersStep = predicate.part == Part::Verb && last && last->needsObject &&
                               reader() == u"you" && !arguments.empty() && arguments.front().head &&
                               arguments.front().head->part == Part::Noun &&
                               !isActing(*arguments.front().head) &&
                               (last->ending.potential || last->ending.need || last->ending.may);
    std::vector<Nominal> outer =
        setFirstAside((instructs || isReadersStep) && joint == "and" && !arguments.empty() &&
                      arguments.front().particle == "は" && !arguments.front().time &&
                      (hasArgument("を") || !predicate.needsObject));
    text.say(clause(timed, asks || laterAsks ? ClauseForm::Imperative : ClauseForm::Finite));
    arguments.insert(arguments.begin(), std::make_move_iterator(outer.begin()),
                     std::make_move_iterator(outer.end()));
    if (joint.empty())
        return;
    if (joint == "but" && last && last->ending.question && !last->ending.could &&
        last->place != predicate.place) {
        skipSymbol(); // お湯が出ないのですが、故障でしょうか
        text.say(u".", predicate.number);
        return;
    }
    if (isComma())
        text.say(u",", words[at++].number);
    text.say(joint == "and" ? readLink() : platform::fromUtf8(joint), predicate.number);
}

// "or" behind 停止し、又は, else "and"
Text Grammar::readLink()
{
    const bool isEither = peek() && isOneOf(peek()->base, {"または", "又は", "もしくは", "若しくは"});
    at += isEither || (peek() && isOneOf(peek()->base, {"かつ", "且つ"})) ? 1 : 0;
    return isEither ? u"or" : u"and";
}

} // namespace translation::je
