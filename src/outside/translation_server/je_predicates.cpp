// What a predicate makes of all that was read before it: a sentence, or a part of the one around it.
#include "outside/translation_server/je_predicates.h"
#include "outside/translation_server/je_promises.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <iterator>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

// Turns each predicate of a Japanese sentence, in reading order, into a clause appended to `text`,
// or into a piece that waits for a later clause in `arguments`, `adverbs`, `shared`, `inner`,
// `details` or `outcome`. readPredicate takes the word at `at` and tries the special readings in a
// fixed order; readMainClause gets what none of them took. A reading that makes an inner clause
// first moves the nouns of the surrounding sentence out of `arguments`, then calls clause(), then
// puts them back. `apart` and `apartAdverbs` count the leading entries that stand before a comma,
// so they must follow when such entries are taken out.
const std::unordered_map<std::string, std::string_view> joints = {
    {"て", "and"},        {"で", "and"},          {"し", "and"},       {"が", "but"},
    {"けど", "but"},      {"けれど", "but"},      {"けれども", "but"}, {"ば", "if"},
    {"たら", "when"},     {"と", "when"},         {"ので", "because"}, {"から", "because"},
    {"のに", "although"}, {"ものの", "although"}, {"ても", "even if"}, {"ながら", "while"},
    {"つつ", "while"},    {"たり", "or"},         {"てから", "after"}, {"次第", "as soon as"},
    {"つれて", "as"},     {"たく", "and"}};

// 興味を持っており、
bool tellsOwnState(const Ending& ending)
{
    // Both marks are needed: 持っている is progressive without being humble. readMainClause does not
    // count such a clause as part of a later request, and sayJoint ends the sentence behind it
    // when a request follows.
    return ending.progressive && ending.humble;
}

} // namespace

// Several joints fall together in English: て, で, し and たく all give "and". Code that needs the
// difference compares `ending.joint` itself. The result is empty both for a clause without a joint
// and for joints that are not in the table, such as ないで, so an empty result does not prove that
// the clause ends there.
std::string_view jointOf(const Ending& ending)
{
    const auto joint = joints.find(ending.joint);
    return joint == joints.end() ? std::string_view() : joint->second;
}

bool standsBeforeClause(std::string_view joint)
{
    // True for "if", "when", "because" and the like, which make their clause depend on another.
    // The test for empty comes first because a clause without a joint would otherwise pass as one
    // that is none of the three.
    return !joint.empty() && !isOneOf(joint, {"and", "but", "or"});
}

bool tellsOrThinks(const JapaneseWord& verb)
{
    // The whole base is compared, so a compound needs an entry of its own. Some entries are
    // English because a word's base may already be an English phrase, such as "be told". The set
    // is built once and holds views of literals.
    static const std::unordered_set<std::string_view> verbs = {
        "言う",   "いう",       "思う",         "考える",     "述べる",    "伝える",     "聞く",
        "信じる", "感じる",     "答える",       "書く",       "主張",      "判断",       "予想",
        "発表",   "報告",       "説明",         "表示",       "呼ぶ",      "約束",       "連絡",
        "記載",   "伺う",       "存じる",       "申す",       "願う",      "期待",       "確信",
        "理解",   "認める",     "決める",       "知る",       "分かる",    "わかる",     "教える",
        "通知",   "予測",       "推定",         "定める",     "規定",      "言える",     "見る",
        "話す",   "誓う",       "指摘",         "提案",       "結論",      "推測",       "みなす",
        "見なす", "ある",       "する",         "なる",       "承知",      "訴える",     "叫ぶ",
        "強調",   "嘆く",       "警告",         "祈る",       "心配",      "疑う",       "解釈",
        "称する", "記す",       "申し出る",     "申し上げる", "お知らせ",  "be told",    "回答",
        "評価",   "結論付ける", "想定",         "見込む",     "供述",      "明言",       "断言",
        "証言",   "表明",       "宣言",         "反論",       "白状",      "告白",       "忠告",
        "助言",   "打ち明ける", "言い張る",     "言い出す",   "言い切る",  "つぶやく",   "ささやく",
        "怒鳴る", "気づく",     "気付く",       "思い込む",   "勘違い",    "誤解",       "後悔",
        "自慢",   "complain",   "tell me",      "判定",       "診断",      "認定",       "断定",
        "申告",   "誤認",       "宣告",         "懸念",       "危惧",      "おっしゃる", "仮定",
        "反省",   "予言",       "言い聞かせる", "知らせる",   "呼びかける"};
    return verbs.contains(verb.base);
}

bool isSubject(const Nominal& part)
{
    // The topic counts as a subject here, though は may also mark an object or a time. Code that
    // needs to know who really acts tests for が alone or asks isActor as well.
    return isOneOf(part.particle, {"は", "が"});
}

bool isJudgement(const JapaneseWord& adjective)
{
    return isOneOf(adjective.base,
                   {"大変",       "大切",     "重要",       "大事",   "難しい", "困難",     "簡単",
                    "楽しい",     "うれしい", "嬉しい",     "悲しい", "残念",   "心配",     "不安",
                    "面倒",       "必要",     "問題",       "不思議", "怖い",   "恐ろしい", "つらい",
                    "辛い",       "意外",     "肝心",       "不便",   "悔しい", "厄介",     "気がかり",
                    "ありがたい", "面白い",   "おもしろい", "確か",   "明らか"});
}

bool readsSignals(const JapaneseWord& verb)
{
    return isOneOf(verb.base, {"受信", "検出", "検知", "読み取る", "再生", "認識", "処理", "識別"});
}

bool Grammar::isComma(std::size_t ahead) const
{
    // `ahead` counts from `at`, the first unread word, so 0 is the next one. Behind the end of the
    // sentence peek gives null and the answer is no, which lets callers look ahead without
    // checking the length.
    return peek(ahead) && peek(ahead)->part == Part::Symbol && isOneOf(peek(ahead)->base, {"、", "，"});
}

void Grammar::skipSymbol()
{
    // One symbol at most is skipped, and nothing happens at the end of the sentence. A label is a
    // symbol too, but it serves as a noun: skipping 「挿入」 would lose the object of 押す.
    if (peek() && peek()->part == Part::Symbol && !isLabel()) // 選んでから「挿入」を押す
        ++at;
}

bool Grammar::hasArgument(std::string_view particle) const
{
    // The particle must match as a whole: a noun with について is not found by asking for に.
    return std::ranges::find(arguments, particle, &Nominal::particle) != arguments.end();
}

// The first noun belongs to the sentence around the clause that ends here; put it back when that is made.
std::vector<Nominal> Grammar::setFirstAside(bool isOuter)
{
    // The condition is a parameter so that callers can write the test in place and get an empty
    // list when it fails; putting an empty list back changes nothing. `apart` is left as it is, so
    // a caller that still needs the count has to lower it itself.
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
    if (row) // 冷凍食品や骨のあるものを切ると: both are its object
        return distant;
    // An object in front with a が behind it means that the clause has a doer of its own, so the
    // object waits for the last verb. With ability or desire, が may mark the thing instead of the
    // doer (水が飲める), and then this conclusion would be wrong. An object that begins with "that " is
    // a whole clause and stays.
    const bool isObjectOfLast = !arguments.empty() && arguments.front().particle == "を" &&
                                !arguments.front().core.pieces.text().starts_with(u"that ") &&
                                (hasArgument("が") || predicate.base == "click") &&
                                !predicate.ending.potential && !predicate.ending.desire;
    if (isObjectOfLast) // ボタンをランプが点灯するまで押す, カバーをカチッと音がするまで押す
        return setFirstAside(true);
    // `apart` can be larger than the list when parts have been taken out since it was counted; the
    // smaller number keeps the iterator within the list.
    const std::size_t count = std::min(apart, arguments.size());
    const auto comma = arguments.begin() + static_cast<std::ptrdiff_t>(count);
    // A が before the comma is this predicate's own subject, so what stands around it belongs here
    // as well and nothing is distant.
    if (std::any_of(arguments.begin(), comma, [](const Nominal& part) { return part.particle == "が"; }))
        return distant;
    // Only what stands behind the comma is searched, here and for the object: a subject or object
    // there shows that the clause is complete without the parts before the comma.
    const bool hasOwnSubject =
        std::any_of(comma, arguments.end(), [](const Nominal& part) { return part.particle == "が"; });
    const bool hasOwnObject =
        std::any_of(comma, arguments.end(), [](const Nominal& part) { return part.particle == "を"; });
    // `i` stays where it is after a removal because the next part moves into its place, and
    // `apart` shrinks with it. For について, を, comma, が with `apart` 2: について goes and `apart` is 1, を
    // is now at 0 and goes too, `apart` is 0 and the loop ends with が left.
    for (std::size_t i = 0; i < std::min(apart, arguments.size());) {
        const std::string& particle = arguments[i].particle;
        // An object is distant when the clause has another object or a subject behind the comma,
        // or when its verb cannot take one, being intransitive or passive. について and its like fit
        // nearly any verb, so for them a subject behind the comma is required.
        const bool isDistant =
            particle == "を"
                ? hasOwnObject || hasOwnSubject || !predicate.needsObject || predicate.ending.passive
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

// 弟は魚が食べられない: he cannot, not the fish. True if so; the thing becomes the object.
bool Grammar::findAbility(const JapaneseWord& predicate)
{
    // This is more than a question: when the answer is yes, 魚が becomes 魚を. For 弟は魚が食べられない the
    // arguments [弟は, 魚が] turn into [弟は, 魚を], and hasArgument("が") is false from then on.
    // setTopicAside depends on that when it chooses the pronoun. A second call finds no が and
    // changes nothing.
    const auto able = std::ranges::find(arguments, "が", &Nominal::particle);
    // The topic must be a person and the が noun must not be one; with two people, が may well name
    // the doer. The verb has to take an object, or there is nothing that the noun could be the
    // object of, and an を that is already there rules the reading out.
    const bool isAble = !arguments.empty() && arguments.front().particle == "は" && able != arguments.end() &&
                        isPerson(arguments.front()) && !isPerson(*able) && predicate.part == Part::Verb &&
                        predicate.needsObject && (predicate.ending.potential || predicate.ending.orCan) &&
                        !hasArgument("を");
    if (isAble)
        able->particle = "を";
    return isAble;
}

// "このエラーは、…ないときに表示される": it is the error that is shown, and in the clause that ends here a
// pronoun stands for it.
std::vector<Nominal> Grammar::setTopicAside(const JapaneseWord& predicate)
{
    const bool isBehindOther = // 停電に備え、パソコンの電源は、帰る前に切る
        arguments.size() > 1 && apart > 1 && arguments[1].particle == "は" && !arguments[1].time &&
        !isOneOf(arguments[0].particle, {"は", "が", "を", "も"});
    // The part before the first comma goes out, `apart` is lowered for it, and the method starts
    // again with the topic in front. The results are joined in their old order, so the caller can
    // put them back as they stood.
    if (isBehindOther) {
        std::vector<Nominal> first = setFirstAside(true), rest;
        --apart;
        rest = setTopicAside(predicate);
        first.insert(first.end(), std::make_move_iterator(rest.begin()), std::make_move_iterator(rest.end()));
        return first;
    }
    // The nature of the animal is the reason for a request to the reader. The topic stays in this
    // clause; set aside, it would become the one who is asked.
    const bool isOfAnimal = // 猫は高い所が好きなので、物を置かないで
        !arguments.empty() && arguments.front().head && isAnimal(arguments.front().head->base) &&
        isOneOf(predicate.ending.joint, {"ので", "から"}) && requestFollows();
    const bool isAlso = // 予約が取れなかった方も、席が空けば入れます
        !arguments.empty() && arguments.front().particle == "も" && isPerson(arguments.front()) &&
        hasArgument("が");
    // hasOwnTopicLater ends the reach of this topic: a later clause with a は of its own does not
    // need the noun, which then stays in the clause here. A topic of time says when and is no
    // subject for a pronoun.
    const bool hasTopic = !arguments.empty() && (arguments.front().particle == "は" || isAlso) &&
                          !isOfAnimal && !arguments.front().time && !hasOwnTopicLater();
    const std::vector<Nominal> distant = setDistantAside(predicate);
    const bool isHandled = // お皿は私が洗うから、休んでいて: what he washes, and no one rests the plates
        hasTopic && !arguments.empty() &&
        isOneOf(predicate.ending.joint, {"から", "ので", "けど", "が", "し"}) && predicate.needsObject &&
        !predicate.ending.passive && !hasArgument("を") && arguments.front().particle == "は" &&
        !isActor(arguments.front()) && std::ranges::any_of(arguments, [](const Nominal& part) {
            return part.particle == "が" && isPerson(part);
        });
    // The topic is a thing, somebody else does the deed and no object is named, so the topic is
    // the object: お皿は私が洗うから becomes お皿を私が洗う. It stays in this clause, and what follows is not
    // about it.
    if (isHandled) {
        arguments.front().particle = "を";
        return distant;
    }
    const bool isThere = // この辺は車が多いから、目を離さないで
        hasTopic && !arguments.empty() && isOneOf(predicate.ending.joint, {"から", "ので"}) &&
        requestFollows() && hasArgument("が") &&
        (predicate.part == Part::Adjective || isOneOf(predicate.base, {"ある", "いる"})) &&
        !isActor(arguments.front());
    const JapaneseWord* next = nextPredicate();
    // `next - words.data()` turns the pointer into an index, so that the words between here and
    // the next predicate can be searched. A が among them is the later clause's own subject, and
    // the topic only sets the scene for this one.
    const bool isOfScene = // 山の上は気温が低いので、上着が要る: the later clause has a subject of its own
        hasTopic && !arguments.empty() && isOneOf(predicate.ending.joint, {"ので", "から"}) &&
        hasArgument("が") && !isActor(arguments.front()) && next &&
        std::any_of(
            words.begin() + static_cast<std::ptrdiff_t>(at), words.begin() + (next - words.data()),
            [](const JapaneseWord& word) { return word.base == "が" && word.part == Part::Particle; });
    if (isThere || isOfScene)
        return distant;
    // findAbility runs only for a sentence with a topic, as it changes the arguments. If a request
    // follows, the person stays with the clause that tells what he cannot do and does not become
    // the one who is asked.
    if (hasTopic && findAbility(predicate) && requestFollows())
        return distant;
    if (!hasTopic) { // 本件については、検討してから返事する
        // Without は a noun can still be what the whole sentence is about. について is taken as it is.
        // に needs more: alone before the comma it must not be a person, and otherwise the clause
        // needs its own が and a verb that things do, other than that of existence.
        std::vector<Nominal> first = setFirstAside(
            !arguments.empty() && arguments.front().isTopic && !arguments.front().time &&
            (arguments.front().particle == "について" || // 植物には、土が乾いたら水をやる
             (arguments.front().particle == "に" &&
              (apart == 1 // 内部には、電源を切った後も熱が残る
                   ? !isPerson(arguments.front())
                   : hasArgument("が") && isDoneByThings(predicate) &&
                         !isOneOf(predicate.base, {"ある", "いる"}))))); // この町には病院がないので
        first.insert(first.end(), distant.begin(), distant.end());
        return first;
    }
    // hasTopic means that the front is a は or も noun, and setDistantAside takes neither, so the
    // topic is still in front and `outer` has at least this one entry.
    std::vector<Nominal> outer = setFirstAside(true);
    outer.insert(outer.end(), distant.begin(), distant.end());
    const Nominal topic = outer.front();
    const Text pronoun = pronounFor(topic);
    // A noun called "it" or "they" tells nothing about whether it acts, so for those the head word
    // decides. 当社は is called "we" and counts at once.
    const bool isActor =
        (isPersonalPronoun(pronoun) && !isOneOf(platform::toUtf8(pronoun), {"it", "they"})) || // 当社は
        (topic.head && (topic.head->person || topic.head->group || topic.head->name || topic.head->pronoun));
    const bool takesThing =
        predicate.needsObject || lemmaOf(predicate).starts_with("finish "); // 読み終わった後も
    // Whether the deed is done to the topic. The verbs in the list take an object but may be said
    // of the thing itself: a device that receives a signal is not what is received.
    const bool isDone = takesThing && !isActor && !predicate.ending.passive &&
                        !isOneOf(predicate.base, {"受信", "検出", "検知", "受け取る", "受ける", "cause"});
    const bool takesObject = // 父は飛行機が苦手で: it is he who is
        isOneOf(predicate.base, {"好き", "嫌い", "苦手", "得意", "上手", "下手", "欲しい", "ほしい", "必要",
                                 "大好き", "大嫌い", "分かる", "わかる", "できる"});
    // A clause with a subject of its own needs no pronoun. A topic that acts, or is described,
    // becomes the pronoun in `speaker`. A topic to which something is done becomes the object,
    // unless an object is named, and then nothing is added. With 好き or わかる the が noun is what is
    // liked or understood, so it does not count as the subject.
    if (hasArgument("が") && !takesObject) {
        speaker.clear();
    } else if (!isDone) {
        // A base whose first byte is below 0x80 starts with an ASCII character, because every byte
        // of a Japanese character in UTF-8 is higher. So this finds adjectives whose base is an
        // English phrase, and these tell of the person himself.
        const bool isTrait = isActor && predicate.part == Part::Adjective && // 祖母は耳が遠いのに
                             static_cast<unsigned char>(predicate.base[0]) < 0x80;
        const bool isFeeling =
            takesObject || isTrait ||
            isOneOf(lemmaOf(predicate), {"young", "old", "rich", "poor", "famous", "healthy", "alone",
                                         "happy", "busy", "tired", "sick", "absent", "satisfied"});
        // An amount is said of a matter, "if it is within eight days", even when the topic is a
        // person. 歳 and 才 are left out because an age belongs to the person.
        const bool isMeasure = predicate.part == Part::Noun && // 八日以内であれば
                               ((predicate.counter && !isOneOf(predicate.base, {"歳", "才"})) ||
                                isOneOf(predicate.base, {"以内", "以上", "以下", "未満"}));
        // Sitting or going out is not done by a saddle. When the topic is a thing and the verb is
        // one of these, the clause is about the reader.
        const bool isReaders =
            !isActor && // サドルは、座ったときに
            isOneOf(predicate.base, {"座る", "立つ", "寝る", "眠る", "起きる", "外出", "帰宅", "退社", "退室",
                                     "帰る", "出勤", "離席", "外す", "出かける", "入浴", "歩く", "乗り降り"});
        // An adjective that tells no feeling or trait, or an amount, gets "it": it describes the
        // situation and not the person. All the rest is said of the topic's pronoun.
        speaker = isReaders                                                        ? reader()
                  : (predicate.part == Part::Adjective && !isFeeling) || isMeasure ? Text(u"it")
                                                                                   : pronoun;
    } else if (!hasArgument("を")) { // この薬品は、容器に入れると: "if you put it"
        // The pronoun takes the place of the object, with the topic's head word, so that what is
        // asked of the head still has an answer. `bare` keeps an article away from it.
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
    // "everyone" is named again as "they", "everything" as "it". A space means that "every" only
    // describes a noun, as in "every day", and the tests below decide.
    if (said.starts_with(u"every") && said.find(u' ') == Text::npos) // みんな立ち上がって喜んだ
        return said == u"everything" ? u"it" : u"they";
    // A plural that includes the writer is "we", wherever "I" stands in it. This comes before the
    // tests for one person, since a list of people also has a head that is a person.
    if (personOf(noun) == Person::Plural) // 兄と私は
        return said.ends_with(u" and I") || said.starts_with(u"I and ") ? u"we" : u"they";
    const bool isParty = noun.head && isOneOf(noun.head->base, {"甲", "乙", "丙"});
    const std::string who = noun.head && noun.head->person && !isParty ? lemmaOf(*noun.head) : std::string();
    // The last word decides, so "older sister" counts as a sister: the space is at 5 and the part
    // from 6 on is "sister". Without a space rfind gives npos, and npos + 1 is 0, so the whole
    // word is taken.
    const std::string last = who.substr(who.rfind(' ') + 1);
    // Groups and places have names too, but are called "it" and not "he".
    const bool isNamed =
        noun.head && noun.head->name && !noun.head->group && !noun.head->placeName; // 社長の林
    // A woman's name goes before the role words, because a name need not have an English role
    // whose last word could tell it.
    if (isNamed && (isWomansName(noun.head->base) || isOf(*noun.head, "Female")))   // 花子, メアリー
        return u"she";
    // `who` is empty for things, for names without a role and for the parties 甲, 乙 and 丙. Of these
    // a name gives "he" and the others "it". A person whose role is not in the list is "he".
    return who.empty() ? (isNamed ? u"he" : u"it")
           : isOneOf(last, {"mother", "sister", "wife", "daughter", "woman", "girl", "aunt", "queen",
                            "grandmother", "grandma", "mom", "mum", "lady", "girlfriend"})
               ? u"she"
               : u"he";
}

// "Therefore, …", "Unfortunately, …": what the writer thinks of the whole sentence
void Grammar::sayOpening()
{
    // Such words stand at the head of a sentence: at the start of the text or behind a full stop.
    // Anywhere else they stay among the adverbs and are said with their verb.
    if (!(text.empty() || text.pieces.list.back().text == u"."))
        return;
    // All adverbs are looked at, so an opening is also found behind another adverb and moves ahead
    // of it. The place in the text was tested once, before the loop, so several openings can
    // follow each other: "however, in that case,".
    for (auto way = adverbs.begin(); way != adverbs.end();) {
        const Text opening = way->pieces.text();
        if (!isOneOf(platform::toUtf8(opening), {"if you have any problems",
                                                 "if anything happens",
                                                 "if you like",
                                                 "if possible",
                                                 "at night",
                                                 "in winter",
                                                 "in summer",
                                                 "in spring",
                                                 "in autumn",
                                                 "in the end",
                                                 "in the past",
                                                 "long ago",
                                                 "perhaps",
                                                 "unfortunately",
                                                 "if you have any questions",
                                                 "well then",
                                                 "fortunately",
                                                 "to my surprise",
                                                 "thankfully",
                                                 "in principle",
                                                 "for example",
                                                 "as a result",
                                                 "at this time",
                                                 "in the unlikely event",
                                                 "therefore",
                                                 "however",
                                                 "also",
                                                 "furthermore",
                                                 "for this reason",
                                                 "in addition",
                                                 "otherwise",
                                                 "please note that",
                                                 "in that case",
                                                 "in this case"})) {
            ++way;
            continue;
        }
        // "please note that" leads straight into its clause; a comma would cut the two apart.
        text.say(*way).say(opening == u"please note that" ? u"" : u",");
        // Removing an entry gives the next one, which is why this branch does not step on. The
        // count below stops at 0, because an opening may have stood behind the last comma, where
        // it was not counted.
        way = adverbs.erase(way);
        apartAdverbs -= apartAdverbs > 0 ? 1 : 0;
    }
}

// On entry `at` stands on the predicate. The order of the tests is part of the grammar: a special
// reading must see its words before a more general one takes them, and readMainClause, which
// accepts anything, comes last.
void Grammar::readPredicate()
{
    work.step();
    sayOpening();
    // `at` is still on the predicate here, so peek(1) is the word behind it; once the predicate
    // has been taken, the same word is peek().
    const bool isSecondDeed = // バスで行くのと歩くのと: the bus belongs to the first
        words[at].ending.joint.empty() && peek(1) && peek(1)->base == "の" && !arguments.empty() &&
        arguments.front().particle == "と" && arguments.front().head &&
        (arguments.front().head->part == Part::Verb || arguments.front().head->base == "の");
    if (isSecondDeed) {
        // The first deed is kept away while the second is read by the same method, and then goes
        // back in front. Without it in front the test above no longer holds for that noun, so the
        // second call goes on to the readings below.
        std::vector<Nominal> first = setFirstAside(true);
        readPredicate();
        arguments.insert(arguments.begin(), std::make_move_iterator(first.begin()),
                         std::make_move_iterator(first.end()));
        return;
    }
    // A reference into `words`, not a copy: isOfNounBehind finds the following word from the
    // address of this one. From here on `at` stands behind the predicate.
    const JapaneseWord& predicate = words[at++];
    if (predicate.most && predicate.part == Part::Verb) // 何が一番好きですか
        adverbs.emplace_back(u"the most");
    const bool isComing = predicate.base == "来る" && predicate.surface == u"来る" && peek() &&
                          peek()->part == Part::Number && peek(1) && peek(1)->base == "月";
    // 来る before a date only says that the date is still to come. Nothing is said for it, and the
    // arguments wait for the real predicate.
    if (isComing) // 来る10月1日
        return;
    // A sentence that ends with a name presents somebody, and a verb with a comma before that name
    // describes him, in whatever tense it stands. Without such an end the verb must be a plain
    // past one.
    const JapaneseWord* last = lastPredicate();
    const bool introduces = last && last->name && last->part == Part::Noun;
    const bool isApart = predicate.part == Part::Verb &&
                         (introduces || (predicate.ending.past && !predicate.ending.polite)) &&
                         predicate.ending.joint.empty() && isComma() && beginsNoun(1) && !peek(1)->time;
    // Without the comma the noun follows the verb directly, which is what the readings of clauses
    // before a noun look for.
    if (isApart) // 名刺を交換した、営業部の小川です
        ++at;
    if (readThanks(predicate) || readRegret(predicate) || readFeeling(predicate) || readNews(predicate))
        return;
    if (readFirstQuality(predicate) || (predicate.ending.joint.empty() && readExample(predicate)) ||
        readFirstOfClauses(predicate))
        return;
    readTimeAhead(predicate);
    // These readings need a clause that ends without a joint and has its noun or particle right
    // behind it. readRelativeClause is the last of them; readFormalNoun and readOpinion hand
    // ordinary nouns to it, so whatever has a reading of its own must come earlier.
    if (predicate.ending.joint.empty() &&
        (readAddition(predicate) || readJudgement(predicate) || readAlso(predicate) ||
         readException(predicate) || readReader(predicate) || readReason(predicate) || readOnly(predicate) ||
         readManner(predicate) || readFormalNoun(predicate) || readOpinion(predicate) ||
         readAction(predicate) || readComparedDeed(predicate) || readComparedExtent(predicate) ||
         readExtentOfNoun(predicate) || readDegree(predicate) || readLimit(predicate) || readAim(predicate) ||
         readAskedClause(predicate) || readGround(predicate) || readAlternative(predicate) ||
         readSaidClause(predicate) || readRelativeClause(predicate)))
        return;
    // Both need a joint, て or てから, so the group above cannot have seen them. They say nothing
    // themselves but leave an adverb for the next verb.
    if (readCarried(predicate) || readInnerStep(predicate))
        return;
    // readGround and readJudgement come up a second time, now for と: 追加すると便利です is a judgement just
    // as 追加するのが便利です is. It has to be found before readCondition can take the と.
    if ((predicate.ending.joint == "と" && readGround(predicate)) || readFirstTime(predicate) ||
        readJudgement(predicate) || readMeans(predicate) || readShared(predicate) || readWay(predicate) ||
        readCondition(predicate))
        return;
    readMainClause(predicate);
}

// サンプルを持って伺います: "visit with a sample"
bool Grammar::readCarried(const JapaneseWord& predicate)
{
    const auto thing = std::ranges::find(arguments, "を", &Nominal::particle);
    const bool isCarried = isOneOf(predicate.base, {"持つ", "連れる"}) && predicate.ending.joint == "て" &&
                           thing != arguments.end() && peek() &&
                           isOneOf(peek()->base, {"伺う", "参る", "訪問", "訪ねる", "来店", "来場", "来社",
                                                  "並ぶ", "避難", "集まる"});
    if (!isCarried)
        return false;
    // The noun is put into words before it is erased, as `thing` points into the list. For
    // サンプルを持って伺います the object becomes the adverb "with a sample", and 伺う is read next as if 持って
    // had not been there.
    adverbs.push_back(English(u"with", predicate.number).say(whole(*thing, true)));
    arguments.erase(thing);
    return true;
}

// ご注文を受けてから製造を開始するため、: "after" belongs to the reason
bool Grammar::readInnerStep(const JapaneseWord& predicate)
{
    const JapaneseWord* next = nextPredicate();
    // The step belongs to the next verb alone when that verb is itself only a reason or condition.
    // `next` must not be the last word because the word behind it is looked at. A doer named here
    // would be lost in a phrase with "after", which has no subject, so such a clause is left to
    // the other readings.
    const bool isInner =
        predicate.ending.joint == "てから" && predicate.part == Part::Verb && !isComma() && next &&
        next != &words.back() &&
        std::ranges::none_of(arguments,
                             [](const Nominal& part) {
                                 return isSubject(part) && (part.particle == "が" || isActor(part));
                             }) && // 水道水はカルキを抜いてから使わないと
        !isDoneByThings(predicate) &&
        (isOneOf(next->ending.joint, {"ので", "から", "が", "と", "ば", "たら"}) ||
         (next->ending.joint.empty() && (next + 1)->part == Part::Noun &&
          isOneOf((next + 1)->base, {"ため", "場合", "とき", "時", "際"})));
    // A ため that is a predicate itself, as in ためです, ends the sentence and is no clause around this
    // one.
    if (!isInner || (next + 1)->predicate)
        return false;
    // The topic goes first and `apart` is lowered for it, so that the loop below takes just the
    // parts that still stand before the comma. What is left in `arguments` is this step's own.
    std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    apart -= std::min(apart, outer.size());
    while (apart > 0 && !arguments.empty()) {
        outer.push_back(std::move(arguments.front()));
        arguments.erase(arguments.begin());
        --apart;
    }
    English after = English(u"after", predicate.number).say(clause(predicate, ClauseForm::Gerund));
    arguments = std::move(outer);
    // Everything that was put back came from before this clause, so all of it now counts as
    // standing apart from the next verb.
    apart = arguments.size();
    adverbs.push_back(std::move(after));
    return true;
}

// "… とき", "… 場合は", "… こと": false when an ordinary noun follows the clause.
bool Grammar::readFormalNoun(const JapaneseWord& predicate)
{
    // `at` stays on the noun until a reading accepts it. That lets readPredicate go on to the
    // following readings when the answer is no.
    const JapaneseWord* noun = peek();
    if (!noun || noun->part != Part::Noun)
        return false;
    // Purpose and judgement are tried before the general reading of こと, which would accept their
    // words too.
    if (noun->base == "こと" && (readPurposeOfText(predicate) || readJudgedFact(predicate)))
        return true;
    // In 確認したいことがあります the こと is a thing that one wants to confirm, not the fact of confirming, so
    // it is described like any other noun.
    const bool isThing = noun->base == "こと" && predicate.ending.desire && isParticle("が", 1);
    if (isThing) // 確認したいことがあります
        return readRelativeClause(predicate);
    if (isOneOf(noun->base, {"こと", "の"}))
        return readFact(predicate);
    if (noun->base == "方" && noun->suffix) { // 行き方
        ++at;
        Nominal way;
        // What the deed is done to stays for "how to …"; subjects and people go out, as they
        // belong to the verb behind. In 母は私に料理の作り方を教えてくれた, 母は and 私に leave, so that neither is
        // said within "how to make".
        std::vector<Nominal> outer; // 母は私に料理の作り方を教えてくれた
        for (auto part = arguments.begin(); part != arguments.end();)
            if (part->particle != "を" && (isSubject(*part) || isActor(*part))) {
                outer.push_back(std::move(*part));
                part = arguments.erase(part);
            } else {
                ++part;
            }
        way.core = English(u"how", noun->number).say(clause(predicate, ClauseForm::Infinitive));
        arguments = std::move(outer);
        way.head = noun;
        way.bare = true;
        // Reading the particle moves `at` behind it. The phrase is then an ordinary noun with a
        // particle, and the next predicate takes it like any other.
        way.particle = readParticle(way.particleWord);
        arguments.push_back(std::move(way));
        return true;
    }
    if (readOutlook(predicate))
        return true;
    // With の and a noun, まま only links the state to that noun, so both words are passed over and
    // the clause describes the noun. This must come before the plain まま below.
    if (noun->base == "まま" && isParticle("の", 1) && beginsNoun(2)) { // 濡れたままの靴
        at += 2;
        return readRelativeClause(predicate);
    }
    if (noun->base == "まま") { // 運転者は、飲酒した状態で運転してはならない
        // The one who acts in such a state belongs to the main verb. He is taken out before
        // readState and goes back in front afterwards. A が in the clause means that the state has
        // a subject of its own, and the topic then stays.
        std::vector<Nominal> doer = setFirstAside(
            !arguments.empty() && arguments.front().particle == "は" &&
            (isPerson(arguments.front()) || (!predicate.needsObject && !arguments.front().time)) && // 時計は
            !hasArgument("が"));
        readState(predicate);
        arguments.insert(arguments.begin(), std::make_move_iterator(doer.begin()),
                         std::make_move_iterator(doer.end()));
        return true;
    }
    return readCircumstance(predicate);
}

// 意見, 指摘: what stands before という is what somebody said
static bool tellsContent(const JapaneseWord& noun)
{
    return isOneOf(noun.base,
                   {"意見",     "声",   "指摘",   "報告", "苦情", "クレーム",   "要望",   "希望",
                    "感想",     "回答", "連絡",   "結論", "結果", "見方",       "見解",   "考え",
                    "話",       "噂",   "うわさ", "情報", "説明", "理由",       "問題",   "不満",
                    "不安",     "評価", "懸念",   "提案", "答え", "問い合わせ", "データ", "調査結果",
                    "メリット", "利点", "欠点",   "特徴", "事実", "点"});
}

// 高いという声: "the opinion that it is high"
bool Grammar::readOpinion(const JapaneseWord& predicate)
{
    // The link is written in two ways: と and の are two words, という is one. In both cases `at` ends
    // up on the noun, which beginsNoun has already confirmed, so peek() below is not null.
    const bool isThat = isParticle("と") && isParticle("の", 1) && beginsNoun(2); // との意見
    if (!isThat && !(isParticle("という") && beginsNoun(1)))
        return false;
    const int word = words[at].number;
    at += isThat ? 2 : 1;
    // With という a noun can also be the one who does the deed. Only nouns that carry a message, such
    // as 意見 or 声, get "that …"; for a firm the clause tells which firm it is.
    if (isDescribedDoer() &&
        !tellsContent(*peek())) // 株式を取得したいという会社: it is the firm that wants to
        return readRelativeClause(predicate);
    std::vector<Nominal> outer = setFirstAside(
        !arguments.empty() && (arguments.front().particle == "は" || (apart == 1 && arguments.size() > 1)));
    // `inner` is emptied as it is said, or the first half of the message would appear again in a
    // later clause. The result waits in `details` because the noun it belongs to has not been read
    // yet.
    details = English(u"that", word).say(std::exchange(inner, {})).say(clause(predicate, ClauseForm::Finite));
    arguments = std::move(outer);
    return true;
}

// 映像が乱れるのは、電波が弱いためです
bool Grammar::readReason(const JapaneseWord& predicate)
{
    const bool isAsTold =
        peek() && isOneOf(peek()->base, {"とおり", "通り"}); // 料金は、先日ご説明したとおりです
    // The word behind the clause must close the sentence: a predicate, or one with かもしれない, and
    // without a joint. A ため in the middle of a sentence is not a reading of this method.
    if (!peek() || !(isAsTold || isOneOf(peek()->base, {"ため", "から"})) ||
        !(peek()->predicate || peek()->ending.perhaps) || !peek()->ending.joint.empty())
        return false;
    // In 映像が乱れるのは、電波が弱いためです the front noun with は is what is explained, and 電波が must stay for the
    // clause behind "because". Without a front topic "it" is said instead.
    const std::vector<Nominal> what =
        setFirstAside(!arguments.empty() &&
                      (arguments.front().particle == "は" || (isAsTold && arguments.front().isTopic)));
    if (isAsTold) {
        sayAsTold(what, predicate);
        return true;
    }
    const bool isGuess = peek()->ending.perhaps;   // 切れているためかもしれません
    const bool isDenied = peek()->ending.negative; // 古いためではなく、
    const int word = words[at++].number;
    // A guess goes before a denial: with both, "may be because" is chosen. The clause comes after
    // `at` has passed ため, so what it looks at ahead lies behind that word.
    text.say(what.empty() ? English(u"it") : whole(what.front()))
        .say(isGuess    ? u"may be because"
             : isDenied ? u"is not because"
                        : u"is because",
             word);
    text.say(clause(predicate, ClauseForm::Finite));
    return true;
}

// What stands in a document or was told before: 別表に定めるとおりです, 先日ご説明したとおりです
void Grammar::sayAsTold(const std::vector<Nominal>& what, const JapaneseWord& predicate)
{
    const bool isMany = !what.empty() && personOf(what.front()) == Person::Plural;
    text.say(what.empty() ? English(u"it") : whole(what.front()))
        .say(isMany ? u"are as" : u"is as", words[at++].number);
    // A copy, because the form is changed just for this sentence while the word in the list keeps
    // its own ending.
    JapaneseWord told = predicate;
    // A document does not act itself, so 定める without a が is put in the passive: it is stipulated
    // there. If somebody is named with が, the clause stays as it is, "as he explained".
    const bool isWritten =
        !hasArgument("が") && isOneOf(predicate.base, {"記載", "定める", "規定", "示す", "明記", "掲げる"});
    told.ending.passive = told.ending.passive || isWritten;
    English said = clause(told, isWritten ? ClauseForm::Relative : ClauseForm::Finite);
    std::vector<Piece>& pieces = said.pieces.list;
    constexpr std::ptrdiff_t Auxiliary = 2; // "is" and its space
    // "is as" has been said already, so the auxiliary and its space go, two pieces: "is stipulated
    // in the table" becomes "stipulated in the table". The size is tested so that something is
    // left after the cut.
    if (isWritten && pieces.size() > Auxiliary &&
        isOneOf(platform::toUtf8(pieces.front().text), {"is", "was", "are", "were"}))
        pieces.erase(pieces.begin(), pieces.begin() + Auxiliary);
    text.say(said);
}

// 分割払いをご希望の方は、お申し出ください: "if you want", as it is who reads this that is asked
bool Grammar::readReader(const JapaneseWord& predicate)
{
    // The sentence must end in a request or in something that the reader is allowed or able to do.
    // Without that, 方 is simply a person of whom something is told, and the clause describes him.
    const JapaneseWord* last = lastPredicate();
    if (!peek() || peek()->suffix || !isOneOf(peek()->base, {"方", "お客様", "人"}) || !isParticle("は", 1) ||
        !last ||
        !(last->ending.request || (last->ending.honors && last->ending.potential) ||
          (last->ending.polite && (last->ending.potential || last->ending.orCan) &&
           (predicate.ending.honors || predicate.ending.negative))))
        return false; // お車でお越しの方は、駐車場をご利用いただけます
    // `speaker` and `owner` make clause() speak to the reader, "your name" included. Both must be
    // set back right after it, or the sentences that follow would still say "your".
    speaker = u"you";
    const Text before = std::exchange(owner, u"your"); // 名前を呼ばれた方は
    JapaneseWord condition = predicate;
    const bool isDoneToHim =
        isOneOf(predicate.base, {"呼ぶ", "選ぶ", "招待", "盗む", "取る", "断る", "指名", "当てる"});
    // なくされた may be a passive or a polite form of なくす. Without に, and with a verb that is not
    // usually done to a person, it is taken as politeness: "if you lost". 呼ばれた stays a passive:
    // "if you were called".
    if (predicate.ending.passive && !hasArgument("に") && !isDoneToHim) // 切符をなくされた方は
        condition.ending.passive = false, condition.ending.honors = true;
    text.say(u"if", peek()->number).say(clause(condition, ClauseForm::Finite)).say(u",");
    speaker.clear();
    owner = before;
    // Two words are passed over, the noun and its は; the comma, if there is one, goes too, as one
    // has just been said.
    at += 2;
    skipSymbol();
    return true;
}

// 閉めるようにしてください: "make sure to close it"
void Grammar::ensure(const JapaneseWord& predicate, const JapaneseWord& aim, int word,
                     std::vector<Nominal> outer)
{
    // On entry `at` must stand on する or いたす, behind ように: its ending, not that of the clause, tells
    // whether this is a request, a promise or a habit.
    const Ending& end = peek()->ending;
    const bool promises = end.offers || peek()->base != "する"; // 起きないようにいたします
    // One who must do it is named in front, "the employee must make sure", and leaves `outer` so
    // that the next clause does not name him again.
    if (end.must && !outer.empty() && isActor(outer.front())) { // 労働者は、…ようにしなければならない
        text.say(whole(outer.front())).say(u"must", word);
        outer.erase(outer.begin());
    }
    // 食べないようにしています tells what somebody does regularly. A question, a duty or a request in the same
    // form is not such a report and goes the other way.
    const bool isHabit =
        end.progressive && !end.question && !end.must && !end.request; // 食べないようにしています
    if (isHabit) {
        // A topic of time or a thing cannot be the one with the habit. If nobody is found, it is
        // the writer.
        const auto doer = std::ranges::find_if(
            outer, [](const Nominal& part) { return isActor(part) && !part.time && isSubject(part); });
        const English who = doer == outer.end() ? English(asUserSays(u"I", end)) : whole(*doer);
        if (doer != outer.end())
            outer.erase(doer);
        // The text is compared with "I" as well, so that the writer never gets "makes".
        const bool isThird = personNamed(who.pieces.text()) == Person::Third && who.pieces.text() != u"I";
        text.say(who).say(end.past ? u"made sure" : isThird ? u"makes sure" : u"make sure", word);
    } else {
        // A plain しますwith nobody named, now or before, is the writer's own intention. Each of the
        // endings listed would make it something else, and in rules or instructions it is the
        // reader who is meant.
        const bool isOwn = // なくさないようにします
            end.polite && end.joint.empty() && !end.past && !end.request && !end.question && !end.together &&
            !end.must && !end.should && !end.desire && !end.volitional && !isRules && outer.empty() &&
            lastSubject.empty() && !isOfHandiwork(words);
        text.say(promises && end.joint.empty() ? u"we will"
                 : isOwn                       ? u"I will"
                                               : u"")
            .say(u"make sure", word);
    }
    // A それ of length 0 stands for an object that the text leaves out. When something has been set
    // aside, that may be the object, and the pronoun would keep its place.
    std::erase_if(arguments, [&](const Nominal& part) { // 番号札は、なくさないようにする
        return !outer.empty() && part.particle == "を" && part.head && part.head->base == "それ" &&
               part.head->place.length == 0;
    });
    const bool isObject = !outer.empty() && predicate.needsObject && !hasArgument("を") &&
                          !hasArgument("が") && outer.front().head && !outer.front().time &&
                          !isActing(*outer.front().head) && !aim.ending.passive;
    // The topic of a transitive verb without object or subject is what the deed is done to:
    // 血圧は毎日測る means 血圧を測る. It moves from `outer` into this clause, and `outer` is emptied so that
    // it is not said a second time.
    if (isObject) { // 血圧は、毎日測るようにする
        outer.front().particle = "を";
        arguments.insert(arguments.begin(), std::move(outer.front()));
        outer.clear();
    }
    // A clause with its own subject cannot follow "make sure to", so it gets "that" and a finite
    // verb: "make sure that the wind does not hit it".
    if (hasArgument("が")) // 風が当たらないようにする
        text.say(u"that").say(clause(predicate, ClauseForm::Finite));
    else
        text.say(clause(aim, ClauseForm::Infinitive));
    arguments = std::move(outer);
    ++at;
}

// 医者に酒をやめるように言われた: "by the doctor" stands before what he told; but 友達に会うように言われた
English Grammar::tellerBefore(const JapaneseWord& told, std::vector<Nominal>& outer)
{
    const bool isOfAction =
        isOneOf(told.base, {"会う", "お会い", "頼む", "聞く", "謝る", "渡す", "返す", "電話", "連絡", "相談",
                            "話す", "伝える", "見せる", "あげる", "call", "contact"});
    // Parts set aside are searched before those of the clause, because a person outside of the
    // clause has nothing to do with the deed itself. Within the clause a single person belongs to
    // verbs such as 会う: 友達に会う is to meet him. With two people there, the first one is the teller.
    for (std::vector<Nominal>* parts : {&outer, &arguments}) {
        const auto teller = std::ranges::find_if(*parts, isToPerson);
        const bool isAlone = std::ranges::count_if(arguments, isToPerson) == 1;
        if (teller == parts->end() || (parts == &arguments && isAlone && isOfAction))
            continue;
        const auto doer = std::ranges::find_if(outer, [](const Nominal& part) {
            return isSubject(part) && isPersonalPronoun(part.core.pieces.text());
        });
        const Text writers = owner;
        // 彼は父に言われた means his own father, so `owner` is "his" while "by his father" is made, and is
        // then set back for the rest of the sentence.
        owner = doer == outer.end() ? owner : possessiveOf(doer->core.pieces.text()); // 彼は父に
        English said = English(u"by", teller->particleWord).say(asObject(*teller));
        owner = writers;
        parts->erase(teller);
        // The teller is put into words first and then removed. Otherwise the clause made next
        // would name him as somebody in the deed.
        return said;
    }
    return {};
}

// 使うように設計する: "design it to be used"
bool Grammar::readManner(const JapaneseWord& predicate)
{
    const bool isWritten = peek() && peek()->base == "よう" && peek(1) && // 切るよう明記されている
                           isOneOf(peek(1)->base, {"明記", "記載", "指示", "要請", "依頼", "指導"});
    // `at` passes よう alone, so the verb behind it is read as the next predicate and finds the
    // order among its adverbs.
    if (isWritten) {
        JapaneseWord told = predicate;
        const int word = words[at++].number;
        adverbs.push_back(English(u"", word).say(clause(told, ClauseForm::Infinitive)));
        return true;
    }
    // 1 if a comma stands where に usually does, else 0. Either way one word stands between よう and
    // the verb, so the verb is at peek(2) and `at += 2` reaches it.
    const std::size_t comma =
        peek() && peek()->base == "よう" && isComma(1) && peek(2) && peek(2)->base == "注意" ? 1 : 0;
    if (!peek() || peek()->base != "よう" || !(isParticle("に", 1) || comma) || !peek(2) ||
        !isOneOf(peek(2)->base,
                 {"設計",   "作る",     "言う",     "言いつける", "頼む",     "求める",     "指示",
                  "お願い", "依頼",     "要求",     "設定",       "注意",     "be careful", "する",
                  "いたす", "致す",     "勧める",   "命じる",     "伝える",   "申し伝える", "努める",
                  "努力",   "心がける", "心掛ける", "配慮",       "促す",     "要請",       "指導",
                  "勧告",   "命令",     "合図",     "指図",       "言い残す", "提案"}))
        return false;
    // With one subject, the person with が is the one who told, not the one who opens the window.
    // With a second subject in the list this would be a guess, so the count must be 1.
    const bool isToldByHim = // 先生が、窓を開けるように言った
        !arguments.empty() && arguments.front().particle == "が" && isPerson(arguments.front()) &&
        std::ranges::count_if(arguments, isSubject) == 1 &&
        isOneOf(peek(2)->base,
                {"言う", "言いつける", "頼む", "命じる", "勧める", "命令", "指示", "合図", "求める"});
    std::vector<Nominal> outer =
        setFirstAside(!arguments.empty() && (arguments.front().particle == "は" || isToldByHim));
    const bool isTold =
        peek(2)->ending.passive &&
        isOneOf(peek(2)->base, {"言いつける", "頼む", "求める", "指示", "命じる", "勧める", "注意"});
    const bool isOfThing = // 薬は食後に飲むように言われた: no medicine is told
        isTold && !outer.empty() && !isActor(outer.front()) && !outer.front().time && predicate.needsObject &&
        !hasArgument("を");
    // A medicine cannot be told anything: in 薬は食後に飲むように言われた it is what is to be taken. It goes
    // back into the clause as the object of 飲む.
    if (isOfThing) {
        outer.front().particle = "を";
        arguments.insert(arguments.begin(), std::move(outer.front()));
        outer.clear();
    }
    // This has to happen before the clause is made: it takes the teller out of the list, and the
    // clause would otherwise speak of him.
    const English teller = isTold ? tellerBefore(predicate, outer) : English();
    const bool isCare = isOneOf(peek(2)->base, {"注意", "be careful"}) && hasArgument("が");
    if (isCare) { // 水が入らないように注意する
        English care = English(u"that", peek()->number).say(clause(predicate, ClauseForm::Finite));
        // `at` stops on 注意, which is still to be read as the main verb and takes "that no water
        // gets in" from the adverbs.
        at += 2;
        arguments = std::move(outer);
        adverbs.push_back(std::move(care));
        return true;
    }
    JapaneseWord aim = predicate;
    // What is designed is used, not using: for a passive main verb the aim becomes passive too,
    // "designed to be used". A person who is told does the deed himself, so there the aim stays
    // active.
    aim.ending.passive = aim.ending.passive || (predicate.needsObject && peek(2)->ending.passive && !isTold);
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
        // `outer` is handed over for good. ensure decides what of it belongs to the clause and
        // puts the rest back, so this method must not touch it afterwards.
        ensure(predicate, aim, word, std::move(outer));
        return true;
    }
    // The hearer is taken out of the list before the clause is made, or 私に would be said of 片付ける.
    // For 母は私に片付けるように言った, 母は is in `outer`, 私 becomes `told`, and the clause is just "to clean
    // up".
    std::optional<Nominal> told = personTold();
    English way = English(teller).say(clause(aim, ClauseForm::Infinitive));
    arguments = std::move(outer);
    if (told)
        arguments.push_back(std::move(*told));
    adverbs.push_back(std::move(way));
    return true;
}

// 母は私に片付けるように言った: whom one tells to do it
std::optional<Nominal> Grammar::personTold()
{
    // `at` must stand on the verb of telling, as the caller has moved it there.
    const JapaneseWord& verb = words[at];
    const auto hearer = std::ranges::find(arguments, "に対して", &Nominal::particle); // 双方に対して
    const auto isTold = [](const Nominal& part) {
        const bool isMaker =
            part.head && (part.head->group || part.head->base.ends_with("屋")); // くつ屋に作るように命じた
        return isToPerson(part) ||
               (part.particle == "に" && (isMaker || isPersonalPronoun(part.core.pieces.text())));
    };
    // に対して names the hearer without doubt, so it goes before に, which may have other uses. Firms
    // and shops do not count as persons elsewhere but can be ordered to make something.
    const auto person = hearer != arguments.end() ? hearer : std::ranges::find_if(arguments, isTold);
    const bool isWithin = !shared.empty() && person == arguments.end() && !verb.ending.passive &&
                          !isOneOf(shared.front().predicate->base, {"会う", "渡す", "返す", "電話", "連絡",
                                                                    "相談", "話す", "見せる", "謝る"});
    // The first of several shared deeds may have taken the hearer along, as he stood right before
    // it: 全員に、荷物を捨てて逃げる. He is taken back from there. Verbs such as 会う or 渡す need their に
    // themselves and keep it.
    if (isWithin) { // 全員に、荷物を捨てて逃げるように命じた
        std::vector<Nominal>& parts = shared.front().parts;
        const auto isHearer = [](const Nominal& part) {
            return part.particle == "に対して" || isToPerson(part);
        };
        if (const auto first = std::ranges::find_if(parts, isHearer); first != parts.end()) {
            Nominal told = std::move(*first);
            parts.erase(first);
            told.particle = "を";
            return told;
        }
    }
    const bool isAskedToTell = // 弟に、早く起きるように言ってください
        person != arguments.end() && verb.ending.request && isOneOf(verb.base, {"言う", "伝える"});
    const bool isRequested = // 警備会社に、見回りを増やすよう依頼した
        person != arguments.end() && isOneOf(verb.base, {"依頼", "要請", "要求"});
    // In the passive the person with に is the teller and not the hearer. Of the remaining verbs,
    // 言う, 伝える, 依頼, 要請 and 要求 count only with a named hearer, 言う and 伝える also only in a request.
    if (verb.ending.passive ||
        !(isAskedToTell || isRequested ||
          isOneOf(verb.base, {"言いつける", "頼む", "指示", "命じる", "勧める", "命令", "指図"})))
        return {};
    Nominal told;
    if (person != arguments.end()) {
        told = std::move(*person);
        arguments.erase(person);
    } else if (!verb.ending.past && verb.base != "言いつける") {
        return {};
    } else {
        const bool isCalled = // 息子たちを呼び、旅に出るように命じた
            std::ranges::any_of(words, [](const JapaneseWord& word) { return word.base == "呼ぶ"; });
        bool isOthers = false; // 早く来てって言ったのに: it is the teller himself who said so
        Text later;            // 来るように言ったのに、彼は遅れた: it is he who was told
        // The words before the verb show whether somebody else speaks; those behind it show who
        // was told, and the first one found there counts. In 来るように言ったのに、彼は遅れた, 彼 with は stands
        // behind the verb, so the hearer is "him". The loop stops one word early because the
        // following word is read, too.
        for (std::size_t i = 0; i + 1 < words.size(); ++i) {
            const bool isOther = (words[i].person || words[i].name || words[i].pronoun || words[i].group) &&
                                 isOneOf(words[i + 1].base, {"は", "が", "も"}) &&
                                 !isOneOf(words[i].base, {"私", "僕", "俺", "I"});
            if (isOther && i > at && later.empty())
                later = words[i].base == "彼" ? u"him" : words[i].base == "彼女" ? u"her" : u"them";
            isOthers = isOthers || (isOther && i < at);
        }
        // The order matters: people who were called before are "them", whoever the teller is. If
        // somebody else speaks, the writer is the hearer, "me". Only then does the person named
        // later count, and after him the joint decides between "them" and "you".
        told.core =
            English(isCalled || !verb.ending.past ? Text(u"them")
                    : isOthers                    ? Text(u"me")
                    : !later.empty()              ? later
                                     : Text(isOneOf(verb.ending.joint, {"たら", "が"}) ? u"them" : u"you"));
        told.head = &verb;
        told.bare = true;
    }
    const bool isMany = told.head && (told.head->base.ends_with("民") || told.head->base.ends_with("者") ||
                                      isOneOf(told.head->base, {"企業", "乗客", "社員", "観光客"}));
    // Such nouns mean people at large when nothing describes them, so they are plural and without
    // an article. A department or an office gets "the", since the firm has one, unless the noun
    // needs no article anyway.
    if (isMany && !told.determined && told.behind.empty()) { // 住民に: "residents"
        makePlural(told);
        told.bare = true;
    } else if (!told.bare && told.head && !isPerson(told) && // 購買部に: the firm has one
               !isOneOf(told.head->base, {"人々", "双方", "両者", "全員", "全社"}))
        told.isNew = false, told.ownArticle = u"the";
    told.particle = "を";
    return told;
}

// 消去し、抜いておくことを勧める: both are recommended.
bool Grammar::isPartOfFact() const
{
    // `at` stands behind the earlier verb, so words[at - 1] is that verb; the question is whether
    // it belongs into the こと or quotation ahead. What is discussed is not decided with it, so
    // verbs of talking answer no at once.
    if (at > 0 && isOneOf(words[at - 1].base, {"話し合う", "協議", "検討", "審議", "議論", "相談", "一致",
                                               "agree"})) // 話し合い、行うことに決めた
        return false;
    const bool isGathering = // 子どもたちを集めて、売るつもりだと話した
        isComma() && at > 0 &&
        isOneOf(words[at - 1].base, {"集める", "呼ぶ", "笑う", "立つ", "call", "電話", "振り返る"});
    // The search starts behind a comma if there is one. A new が or は ends it: from there on
    // somebody else is spoken of, and the two deeds no longer belong together.
    for (std::size_t i = isComma() ? 1 : 0; peek(i); ++i) {
        const JapaneseWord& word = *peek(i);
        if (isParticle("が", i) || isParticle("は", i))
            return false;
        // A wish, advice or plan that is quoted covers the verb before it: 選定し、開始したいと述べた says that
        // one wants to do both.
        const bool isQuoted = !isGathering &&
                              (word.ending.desire || word.ending.should || word.ending.planned) &&
                              isParticle("と", i + 1) && peek(i + 2) && tellsOrThinks(*peek(i + 2));
        // Without a comma the deed before is part of what was said, unless it is how the speaker
        // behaved: 笑って許すと言った means that he laughed as he said it.
        const bool isToldWhole = // 仕事を辞めて留学すると言った, but 笑って許すと言った
            !isComma() && word.predicate && word.ending.joint.empty() && isParticle("と", i + 1) &&
            peek(i + 2) &&
            isOneOf(peek(i + 2)->base, {"言う", "話す", "約束", "言い出す", "誓う", "答える", "聞く"}) &&
            at > 0 &&
            !isOneOf(words[at - 1].base,
                     {"電話", "call", "笑う", "怒る", "泣く", "立つ", "立ち上がる", "来る", "慌てる", "黙る",
                      "座る", "振り返る", "驚く", "手を振る", "wave", "smile", "悩む", "考える"});
        if (word.part == Part::Verb && (isQuoted || isToldWhole)) // 選定し、開始したいと述べた
            return true;
        // What one does and what then happens by itself are two things: the power is cut, and the
        // stop is what gets confirmed. Joined, both would be confirmed.
        const bool isStepBefore = // 主電源を切り、完全に停止したことを確認する
            isComma() && at > 0 && words[at - 1].needsObject && hasArgument("を") && word.predicate &&
            isDoneByThings(word) && !word.ending.passive;
        const bool
            isSettled = // 三人が同じ点で並び、もう一度戦うことになった; 値段を聞いて、買わないことにした
            isComma() && word.predicate && word.ending.joint.empty() && peek(i + 1) &&
            peek(i + 1)->base == "こと" && isParticle("に", i + 2) && peek(i + 3) &&
            isOneOf(peek(i + 3)->base, {"なる", "する"}) && peek(i + 3)->ending.past;
        if (isSettled)
            return false;
        // The flight was cancelled and the travellers stay another night. The first verb tells of
        // a thing that happened, the second of a deed by people, so only the second was decided.
        const bool isOthers = // 飛行機が欠航になり、もう一泊することになった
            isComma() && at > 0 && word.predicate && !words[at - 1].needsObject && !isDoneByThings(word) &&
            !word.ending.passive && std::ranges::any_of(arguments, [](const Nominal& part) {
                return part.particle == "が" && !isActor(part);
            });
        if (isStepBefore || isOthers)
            return false;
        // The first verb that does not go on with て decides: the answer is yes if こと stands right
        // behind it. In 消去し、抜いておくことを勧める the search starts at 1, meets 抜いておく with no joint and こと
        // behind it, and says yes.
        if (word.part == Part::Verb && word.predicate && !isOneOf(word.ending.joint, {"て", "てから"}))
            return word.ending.joint.empty() && peek(i + 1) && peek(i + 1)->base == "こと" &&
                   peek(i + 1)->part == Part::Noun;
    }
    return false;
}

// 箱を開けて、中を見てもいいですか: one asks for both
bool Grammar::isPartOfPermission() const
{
    // The next predicate must ask for permission without denying it. Then "may I" stands once
    // before both verbs, provided that no が or は in between brings in somebody else.
    const JapaneseWord* next = nextPredicate();
    if (!next || next->part != Part::Verb || !next->ending.question || !next->ending.may ||
        next->ending.negative)
        return false;
    for (std::size_t i = 0; peek(i) != next; ++i)
        if (isParticle("が", i) || isParticle("は", i))
            return false;
    return true;
}

namespace {

// 用事があって行けない, 風邪を引いて行けない: the one is why the other cannot be done.
bool isHindrance(std::string_view verb)
{
    // The ends of the bases are compared, so 風邪を引く is found through 引く. Bases that are English
    // already are found by their beginnings, "have " or "catch ". readShared keeps such a verb
    // apart when what follows cannot be done.
    static constexpr std::string_view endings[] = {
        "ある",   "引く",   "ひく",     "忘れる", "なくす", "無くす", "失くす", "失う",   "痛める", "けが",
        "怪我",   "骨折",   "入院",     "出る",   "入る",   "かかる", "できる", "なる",   "止まる", "切れる",
        "崩す",   "込む",   "間違える", "壊す",   "壊れる", "切らす", "緊張",   "驚く",   "酔う",   "混む",
        "降る",   "遅れる", "紛失",     "逃す",   "落とす", "重なる", "詰まる", "汚れる", "破れる", "濡れる",
        "割れる", "曲がる", "かすれる", "消える", "固まる", "凍る",   "折れる"};
    const bool isTrouble = verb.starts_with("have ") || verb.starts_with("feel ") ||
                           verb.starts_with("catch ") || verb.starts_with("get "); // 熱がある
    return isTrouble ||
           std::ranges::any_of(endings, [&](std::string_view ending) { return verb.ends_with(ending); });
}

} // namespace

// 圧力が上がって破裂する: what rises is not what bursts
static bool isMishapOfAnother(const std::vector<Nominal>& arguments, const JapaneseWord& predicate,
                              const JapaneseWord& later)
{
    // Both lists are needed: a thing enters or rises, and a machine then breaks down. Without a が
    // noun of its own the first verb names no culprit, and the two may well have the same subject.
    const auto subject = std::ranges::find(arguments, "が", &Nominal::particle);
    return subject != arguments.end() && subject->head && !isActing(*subject->head) &&
           isOneOf(predicate.base,
                   {"出る",   "入る",   "かかる",   "たまる", "溜まる", "上がる", "下がる",
                    "漏れる", "流れる", "つく",     "付く",   "詰まる", "生じる", "発生",
                    "付着",   "こもる", "入り込む", "侵入",   "上昇",   "高まる", "加わる"}) &&
           isOneOf(later.base, {"故障", "破損",   "破裂", "壊れる", "割れる",   "発火", "停止", "変形",
                                "変色", "さびる", "劣化", "誤動作", "ショート", "爆発", "動く", "止まる",
                                "損傷", "過熱",   "発熱", "発煙",   "腐食",     "滑る"});
}

// 自分で判断して、薬の量を変えないでください: one is to do neither.
bool Grammar::isWrongGround(const JapaneseWord& predicate) const
{
    // "Do not judge it yourself and change the dose" denies both. The verbs listed are faults in
    // themselves, so the denial of the next request covers them even behind a comma.
    const JapaneseWord* next = nextPredicate();
    return next && next->ending.negative && (next->ending.request || next->ending.must) &&
           isOneOf(predicate.base,
                   {"判断", "想定", "思い込む", "過信", "推測", "解釈", "油断", "焦る", "急ぐ", "慌てる",
                    "あわてる", "勘違い", "誤解", "無視", "省略", "怠る", "無断"});
}

// 立ったりまたがったりして作業するのは危険だ: all of it is
bool Grammar::isPartOfJudged() const
{
    // The first word that ends the chain: a predicate that goes on with neither たり nor て, or a は
    // or が that starts something new.
    const auto end = std::find_if(
        words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), [](const JapaneseWord& word) {
            return (word.predicate && !isOneOf(word.ending.joint, {"たり", "て"})) ||
                   (word.part == Part::Particle && isOneOf(word.base, {"は", "が"}));
        });
    // The end is checked before stepping on, because nothing may follow the chain.
    const auto judged = end == words.end() ? end : end + 1;
    // The words behind と are the judgement, with or without a comma before it. For
    // コピーを取って、別の場所に入れておくと安心です the chain ends at 入れておく with と, 安心 follows, and 取って is part of what
    // is good to do.
    const bool isSafer = // コピーを取って、別の場所に入れておくと安心です
        end != words.end() && end->predicate && end->part == Part::Verb && end->ending.joint == "と" &&
        judged != words.end() &&
        isOneOf((judged->part == Part::Symbol && judged + 1 != words.end() ? judged + 1 : judged)->base,
                {"安心", "便利", "安全", "効果的", "簡単", "楽", "確実"});
    if (isSafer)
        return true;
    // At least four words must be left from the end of the chain on, as the three behind it are
    // read: in 作業するのは危険だ these are の, は and 危険. The judgement may also stand later in the
    // sentence.
    return end != words.end() && words.end() - end > 3 && end->predicate && end->ending.joint.empty() &&
           isOneOf((end + 1)->base, {"の", "こと"}) && isOneOf((end + 2)->base, {"は", "が"}) &&
           std::any_of(end + 3, words.end(), [](const JapaneseWord& word) {
               return isOneOf(word.base,
                              {"禁じる", "禁ずる", "避ける", "控える", // 採ったり外れて歩いたりすることは
                               "危険",   "危ない", "難しい", "大変",   "楽しい", "禁止",
                               "大切",   "必要",   "重要",   "楽",     "簡単",   "よい",
                               "良い",   "いい",   "悪い",   "無理",   "面倒"});
           });
}

// 友人を装って、投資の話を持ちかける手口: both are done in such a case
bool Grammar::isPartOfCase() const
{
    // The walk goes on to the first predicate that does not continue the chain. が, は and any
    // symbol other than a comma stop it, since the clause before the noun would then not begin
    // here.
    std::size_t i = isComma() ? 1 : 0;
    for (; peek(i) && !(peek(i)->predicate && !isOneOf(peek(i)->ending.joint, {"て", "ないで"})); ++i)
        if (isParticle("が", i) || isParticle("は", i) || (peek(i)->part == Part::Symbol && !isComma(i)))
            return false;
    if (!peek(i) || !peek(i)->ending.joint.empty() || !peek(i + 1))
        return false;
    // A firm or a person is described by the whole chain when the sentence only says that such
    // people exist or are on the increase. In other sentences they are doers like any other.
    const bool isThere = // …と言って申し込ませ、高い料金を請求する業者がいます
        isOneOf(peek(i + 1)->base, {"業者", "会社", "店", "人", "者"}) && isParticle("が", i + 2) &&
        peek(i + 3) && isOneOf(peek(i + 3)->base, {"いる", "増える", "多い", "増加"});
    return isThere || isOneOf(peek(i + 1)->base,
                              {"手口", "詐欺", "事故", "事件", "ケース", "事例", "例", "被害", "犯罪"});
}

// 海に行って、泳ぎたい: one wants both. What one learns or suffers is no part of the wish.
static bool isWillingly(const JapaneseWord& verb)
{
    // Just verbs that one does on purpose, in a plain form. An ending such as the passive or ている
    // tells of something that is so already, and this cannot be wished for.
    const Ending& ending = verb.ending;
    return verb.part == Part::Verb && !ending.negative && !ending.past && !ending.passive &&
           !ending.progressive && !ending.potential && !ending.byOthers && !ending.othersDo &&
           !ending.excess &&
           isOneOf(verb.base,
                   {"行く",         "帰る",     "入る",       "食べる", "飲む",   "ためる",    "貯める",
                    "辞める",       "やめる",   "呼ぶ",       "集める", "買う",   "作る",      "借りる",
                    "予約",         "取る",     "痩せる",     "やせる", "卒業",   "留学",      "就職",
                    "結婚",         "引っ越す", "旅行",       "招待",   "誘う",   "練習",      "勉強",
                    "貯金",         "着る",     "乗る",       "登る",   "浴びる", "出かける",  "go home",
                    "go on a trip", "save",     "save money", "貯蓄",   "swim",   "泳ぐ",      "take a bath",
                    "go to bed",    "寝る",     "参加",       "習う",   "合格",   "連れて行く"});
}

static bool isWishedWithNext(const std::vector<JapaneseWord>& words, std::size_t next,
                             const JapaneseWord& predicate)
{
    // A time that is past, or that sets one day against another, makes the first deed a fact. Such
    // a word anywhere in the sentence is enough to say no.
    const auto isThen = [](const JapaneseWord& word) { // 昨日は海に行って、今日は
        return isOneOf(word.base, {"昨日", "今朝", "昨夜", "さっき", "先週", "yesterday", "this morning"});
    };
    if (predicate.ending.joint != "て" || !isWillingly(predicate) || std::ranges::any_of(words, isThen))
        return false;
    // All verbs up to the wish must go on with て and be willing ones too; a が, は or も breaks the
    // chain. In 海に行って、泳ぎたい the comma is no predicate and is passed over, 泳ぐ has the wish, and the
    // answer is yes.
    for (; next < words.size(); ++next) {
        const JapaneseWord& word = words[next];
        if (word.part == Part::Particle && isOneOf(word.base, {"が", "は", "も"}))
            return false;
        if (!word.predicate)
            continue;
        if (word.part == Part::Verb && word.ending.desire)
            return !word.ending.negative && !word.ending.othersDo && word.ending.joint.empty();
        if (word.ending.joint != "て" || !isWillingly(word))
            return false;
    }
    return false;
}

// 洗って乾かせば: the condition is both. Without a comma the verbs belong together.
bool Grammar::readShared(const JapaneseWord& predicate)
{
    const bool isWished = isWishedWithNext(words, at, predicate);
    const bool isStep = isComma() && !(peek(1) && peek(1)->part == Part::Verb && // 立ったり、またがったりして
                                       peek(1)->ending.joint == "て");
    // Behind a comma a subject of its own makes the first verb a statement, so it is no part of
    // the judgement. For a case such as 手口 the subject does not matter.
    const bool isJudged = (isPartOfJudged() && (!isStep || !hasArgument("が"))) || isPartOfCase();
    // 貸したり譲ったりすることはできない: neither can be done
    const auto doable =
        std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                     [this](const JapaneseWord& word) { return word.predicate && !isOfNounBehind(word); });
    // With たり the verb is shared only if the end of the list says something about all of it: that
    // it can, must or may be done, or that none of it is. `doable` is the first predicate that
    // does not merely describe a noun.
    const bool isListed =
        predicate.ending.joint == "たり" && doable != words.end() &&
        (doable->ending.potential || doable->ending.must || doable->ending.shall || doable->ending.may ||
         (isListDenied() && !doable->ending.request) || // 怒ったり泣いたりしなかった
         isJudged ||
         (doable + 1 != words.end() && (doable + 1)->base == "よう")); // なめたり飲み込んだりしないよう
    // Anything but a verb with て, or a list as above, has no second verb to share with.
    if (!(isListed || predicate.ending.joint == "て") || predicate.part != Part::Verb || !peek())
        return false;
    // The number of commas, 0 or 1, and so also the place of または or かつ behind it. In 貸与し、または販売する
    // it is 1 and `at` moves on by 2, behind both.
    const std::size_t conjunction = isComma() ? 1 : 0; // 貸与し、または販売する
    const bool isEither =
        peek(conjunction) && isOneOf(peek(conjunction)->base, {"または", "又は", "もしくは", "若しくは"});
    const bool isBoth =
        peek(conjunction) && isOneOf(peek(conjunction)->base, {"かつ", "及び", "および", "且つ"});
    if (isListed)
        at += conjunction;
    else if (isEither || isBoth)
        at += conjunction + 1;
    else if (peek()->part == Part::Symbol && !isWished && !isPartOfFact() && !isJudged &&
             !isWrongGround(predicate) && !isPartOfPermission())
        return false;
    // Finds the verb to share with. Another symbol, a が or a は before it means that a new clause
    // begins, and the verbs are not joined.
    std::size_t next = isComma() ? 1 : 0;
    for (; peek(next) && !(peek(next)->part == Part::Verb && peek(next)->predicate); ++next)
        if (peek(next)->part == Part::Symbol || isParticle("が", next) || isParticle("は", next))
            return false;
    if (!peek(next))
        return false;
    const Ending& later = peek(next)->ending;
    // The clauses from here to isMishapOfAnother and `later.may` name pairs of verbs that stand
    // side by side but have different subjects, or of which one is the reason for the other.
    // Joined, they would share one subject and one auxiliary.
    if (isOneOf(peek(next)->base, {"たつ", "経つ", "経過"}))
        return false; // エンジンを止めて数分たってから
    if (isOneOf(peek(next)->base, {"ある", "いる"}) && beginsNoun(next + 1) && later.joint.empty())
        return false; // 我慢して家にあるもので済ませる
    if (isDoneByThings(predicate) && predicate.ending.progressive && later.potential)
        return false; // 壊れていて開けない
    const bool isMishap =
        isOneOf(predicate.base, {"寝坊", "遅刻", "疲れる", "迷う", "転ぶ", "遅れる", "滑る"});
    // In 風邪を引いて行けない "cannot" must not cover the cold. The first verb is left to be told as the
    // reason.
    if (((later.negative && later.potential) || later.ceases) && isHindrance(predicate.base))
        return false;
    if (predicate.ending.passive && !later.passive && !isRules &&
        isComma()) // 娘に頼まれて、犬を飼うことにした
        return false;
    if (isMishap && !isEither && later.joint.empty() && beginsNoun(next + 1) && !peek(next + 1)->person &&
        !isAnimal(peek(next + 1)->base))
        return false; // 寝坊して朝食を食べる時間がなかった, but 転んでけがをした友達
    if (isMishapOfAnother(arguments, predicate, *peek(next)))
        return false; // 火花が出て故障するおそれがある: no spark breaks down
    if (isDoneByThings(predicate) && !isDoneByThings(*peek(next)) && later.may)
        return false; // 割れてけがをするおそれがある: it breaks, and somebody is injured
    const bool isAsked = later.question && !later.past && later.joint.empty() && !later.invites &&
                         !isDoneByThings(predicate) && !isDoneByThings(*peek(next)); // 温めて食べますか
    // The later verb has a word such as "can", "must" or "want to" that English says once, before
    // both verbs. If the first clause were closed here, that word would be missing from it.
    const bool isHelped = later.potential || later.must || later.may || later.should || later.need ||
                          later.desire || (isListed && isListDenied()) ||
                          (later.negative && !later.request && !later.joint.empty() && !isComma() &&
                           requestFollows()) || // コードを持って引き抜かず、プラグを持って抜いてください
                          (later.request && later.negative) ||
                          isAsked;
    // At least one sign is needed that the two verbs belong together; two statements side by side
    // stay two clauses and are joined with "and" by sayJoint.
    const bool isPart = isEither || isWished || (isComma() && isPartOfPermission()) || isBoth ||
                        isPartOfFact() || isJudged || standsBeforeClause(jointOf(later)) || isHelped ||
                        (later.joint.empty() && beginsNoun(next + 1));
    if (!isPart)
        return false;
    // The adverbs read so far stand before this verb and go with it. They are taken out of the
    // common list, or the next verb would say them again.
    Shared verb{&predicate, isEither || isListed ? u"or" : u"and", {}, std::exchange(adverbs, {})};
    // Subjects and what stands before the comma count for all the verbs and stay for the last one;
    // the rest belongs to this verb alone. The limit is worked out anew in each round because
    // erasing makes the old iterator useless. For 箱を開けて中を見る, 箱を goes with 開ける and 中を comes later.
    for (auto part = arguments.begin(); part != arguments.end();)
        if (isSubject(*part) ||
            part < arguments.begin() + static_cast<std::ptrdiff_t>(std::min(apart, arguments.size()))) {
            ++part;
        } else {
            verb.parts.push_back(std::move(*part));
            part = arguments.erase(part);
        }
    shared.push_back(std::move(verb));
    // A comma that was let through for a wish or a case would end the joined phrase in English, so
    // it is dropped.
    at += isComma() && (isWished || isPartOfCase()) ? 1 : 0;
    return true;
}

// "するのは": the action itself
bool Grammar::readAction(const JapaneseWord& predicate)
{
    // A の with a particle behind it makes the deed a noun. A の before a noun is something else and
    // is left to the other readings.
    if (!isParticle("の") || !peek(1) || peek(1)->part != Part::Particle)
        return false;
    ++at;
    Nominal action;
    // The deed takes all arguments collected so far, and the noun made from it goes in behind
    // them. It is `bare` as "driving" needs no article.
    action.core = clause(predicate, ClauseForm::Gerund);
    action.head = &predicate;
    action.bare = true;
    action.particle = readParticle(action.particleWord);
    arguments.push_back(std::move(action));
    return true;
}

// 歩くのは走るより遅い: "slower than running"
bool Grammar::readComparedDeed(const JapaneseWord& predicate)
{
    // より after a past verb compares with what was expected, not with another deed, so it is not
    // read here.
    if (predicate.part != Part::Verb || !(isParticle("より") || isParticle("よりも")) ||
        predicate.ending.past)
        return false;
    std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    Nominal deed;
    deed.core = clause(predicate, ClauseForm::Gerund);
    deed.head = &predicate;
    deed.bare = true;
    deed.particleWord = peek()->number;
    // よりも is stored as より, so that what reads the comparison later has one spelling to look for.
    // The topic is what is compared and goes before the deed.
    deed.particle = "より";
    ++at;
    arguments = std::move(outer);
    arguments.push_back(std::move(deed));
    return true;
}

// "点灯するまで待つ"
bool Grammar::readLimit(const JapaneseWord& predicate)
{
    if (!isParticle("まで"))
        return false;
    // With の and a noun the limit describes that noun and is kept in `details`. `at` stops on the
    // noun, which has yet to be read.
    if (isParticle("の", 1) && beginsNoun(2)) { // 止まるまでの距離
        const int until = peek()->number;
        at += 2;
        details = English(u"until", until).say(clause(predicate, ClauseForm::Finite));
        return true;
    }
    int word = NoWord;
    const JapaneseWord* last = lastPredicate();
    // までに sets a deadline, "by the time". But if it is followed by 4時間かかる or 40分待った, it measures
    // how long something lasts, and "until" is right. The particle must be read first, as the
    // tests look at the words behind it.
    const bool isDeadline =
        readParticle(word).starts_with("までに") &&
        !(last && last->base == "かかる") &&                   // できるまでに4時間かかる
        !(peek() && peek()->part == Part::Number && peek(1) && // 料理が出るまでに40分待った
          isOneOf(peek(1)->base, {"分", "時間", "日", "日間", "週間", "か月", "年"}));
    // In 医者に、熱が下がるまで寝るように言われた the doctor belongs to what was said at the end. He is taken out
    // before the clause is made and is put back behind the topic.
    std::vector<Nominal> hearers =
        isPartOfWhatIsSaid(words, at, predicate) ? takeHearers(arguments, words) : std::vector<Nominal>();
    std::vector<Nominal> outer = setTopicAside(predicate);
    std::ranges::move(hearers, std::back_inserter(outer)); // 医者に、熱が下がるまで寝るように言われた
    const JapaneseWord* next = nextPredicate();
    // 沸騰する takes no object, so 水を waits for 温める. Verbs of leaving are excepted because they have
    // an を of their own: 学校を卒業する.
    const bool isObjectOfNext =
        next && next->needsObject && !next->ending.passive && !predicate.needsObject && !arguments.empty() &&
        arguments.front().particle == "を" &&
        !isOneOf(predicate.base, {"卒業", "退職", "退院", "出る", "離れる", "辞める"});
    if (isObjectOfNext) { // 水を沸騰するまで温める
        std::vector<Nominal> object = setFirstAside(true);
        outer.insert(outer.end(), std::make_move_iterator(object.begin()),
                     std::make_move_iterator(object.end()));
    }
    English limit(isDeadline ? u"by the time" : u"until", word);
    // The limit takes its tense from the end of the sentence: "waited until he came back". The
    // places are compared so that the verb does not take the tense from itself, and rules stay in
    // the present.
    JapaneseWord ended = predicate; // 帰ってくるまで待った: until he came back
    ended.ending.past =
        ended.ending.past || (last && last->ending.past && !isRules && last->place != predicate.place);
    limit.say(clause(ended, ClauseForm::Finite));
    // setTopicAside may have set a pronoun for the clause just made; left in place, it would
    // become the subject of the next one.
    speaker.clear();
    arguments = std::move(outer);
    // When several steps follow, the limit is said at once and in front. As an adverb it would go
    // to the first step, here putting on the lid, which does not last that long.
    const bool isOfSteps = // 柔らかくなるまで、ふたをして十分煮る: it is no lid that takes so long
        isComma() && next && next->ending.joint == "て" && next->part == Part::Verb && arguments.empty() &&
        adverbs.empty() && shared.empty() && inner.empty();
    if (isOfSteps)
        text.say(limit).say(u",");
    else
        adverbs.push_back(std::move(limit));
    skipSymbol();
    return true;
}

// 隣の声が聞こえるほど壁が薄い: "the wall is so thin that …"
bool Grammar::readDegree(const JapaneseWord& predicate)
{
    if (!isParticle("ほど"))
        return false;
    // The first word behind ほど, or behind its comma. From there the search goes on to the
    // predicate or adjective that is measured.
    std::size_t next = isComma(1) ? 2 : 1;
    const auto isEnd = [&](std::size_t i) { // 薄い, at the end
        return peek(i)->predicate ||
               (peek(i)->part == Part::Adjective && !peek(i)->adverbial && !beginsNoun(i + 1));
    };
    while (peek(next) && !isEnd(next))
        ++next;
    // Growing and changing verbs are left out, since 練習するほど上手になる means "the more one practises". A
    // denied clause is excepted: 運べないほど増えた gives an extent, but only with a verb in the past, as
    // the next test demands.
    const bool isTold =
        peek(next) && peek(next)->part != Part::Noun && !peek(next)->ending.negative &&
        !peek(next)->ending.request &&
        (predicate.ending.negative || // 運べないほど増えた
         !isOneOf(peek(next)->base, {"なる", "増す", "増える", "深まる", "高まる", "上がる", "下がる", "減る",
                                     "強まる", "なじむ", "出る"})) &&
        !(peek(next)->ending.joint.empty() && beginsNoun(next + 1)) &&
        !((isParticle("に", next + 1) || isParticle("と", next + 1)) && // 練習するほど上手になる
          peek(next + 2) && peek(next + 2)->base == "なる");
    if (!isTold ||
        (predicate.ending.negative && !(peek(next)->part == Part::Verb && peek(next)->ending.past)))
        return false;
    const JapaneseWord& measured = *peek(next);
    const int word = words[at++].number;
    skipSymbol();
    std::vector<Nominal> outer = setTopicAside(predicate);
    JapaneseWord result = predicate;
    result.ending.past = result.ending.past || measured.ending.past;
    // "that …" must stand behind the main clause, which has not been read yet. So it is kept in
    // `outcome`, with the tense of what it follows from.
    outcome = English(u"that", word).say(std::exchange(inner, {})).say(clause(result, ClauseForm::Finite));
    speaker.clear();
    arguments = std::move(outer);
    apart = arguments.size();
    // A pointer into `words`, by which isSoMuch knows the predicate that gets "so". Everything put
    // back stands before this clause, hence the new value of `apart`.
    excessive = &measured;
    return true;
}

// Whether "so … that" is said of it
bool Grammar::isSoMuch(const JapaneseWord& predicate) const
{
    // Places are compared and not addresses, because predicates are often copied before their
    // clause is made, and a copy has the same place.
    return excessive && excessive->place == predicate.place;
}

// 家に取りに帰った: to get it, whatever was forgotten there
static JapaneseWord fetched(const JapaneseWord& deed, std::vector<Nominal>& arguments)
{
    if (deed.base != "取る" || isUsersMeaning(deed))
        return deed;
    // 取りに帰った without an object still needs one in English, "to get it". It is added to
    // `arguments`, so this has to run before the clause is made.
    const bool isNamed = std::ranges::find(arguments, "を", &Nominal::particle) != arguments.end();
    if (!isNamed) {
        Nominal thing;
        thing.core = English(u"it");
        thing.head = &deed;
        thing.bare = true;
        thing.particle = "を";
        arguments.push_back(std::move(thing));
    }
    return reworded(deed, u"get");
}

static bool goesThere(std::string_view verb)
{
    return isOneOf(verb, {"行く", "来る", "出かける", "戻る", "帰る", "伺う", "参る", "帰ってくる",
                          "戻ってくる", "行ってくる", "寄る"});
}

// 学校まで忘れ物を取りに戻る: one goes there, and takes nothing there
static void setGoalAside(std::vector<Nominal>& arguments, std::vector<Nominal>& outer,
                         const JapaneseWord& aim)
{
    // まで and に before 取りに戻る tell where one goes and not where the thing is taken to. They leave
    // the aim and become へ for the verb of going. に before 会う stays に, since it may be a time.
    // People, times and amounts remain in the clause.
    for (auto part = arguments.begin(); part != arguments.end();)
        if ((part->particle == "まで" || (aim.base == "取る" && part->particle == "に" && !isPerson(*part)) ||
             (aim.base == "会う" && part->particle == "に" && !isPerson(*part))) &&
            !part->time && part->head && !part->head->counter) {
            if (aim.base != "会う") // 夏休みに会いに行く
                part->particle = "へ";
            outer.push_back(std::move(*part));
            part = arguments.erase(part);
        } else {
            ++part;
        }
}

// 食べに行く, 保存するには
bool Grammar::readAim(const JapaneseWord& predicate)
{
    if (!isParticle("に") && !isParticle("には"))
        return false;
    // The verb of going stands right behind に. `at` stops on it, so it is read next and finds the
    // aim among its adverbs.
    if (peek(1) && goesThere(peek(1)->base)) {
        ++at;
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && isSubject(arguments.front()));
        setGoalAside(arguments, outer, predicate);
        const JapaneseWord deed = fetched(predicate, arguments);
        English aim = clause(deed, ClauseForm::Infinitive);
        arguments = std::move(outer);
        adverbs.push_back(std::move(aim));
        return true;
    }
    // Looks for the verb behind the place: 卵を買いにスーパーへ行く. A symbol ends the search, so a comma
    // directly behind に, at 1, has to be jumped over by starting at 2. The word found must be one
    // of going.
    const auto goes = std::find_if(
        words.begin() + static_cast<std::ptrdiff_t>(at) + (isComma(1) ? 2 : 0), words.end(),
        [](const JapaneseWord& word) { return word.part == Part::Verb || word.part == Part::Symbol; });
    const bool isErrand = isParticle("に") && goes != words.end() && goesThere(goes->base);
    // The call is made to move `at` behind the particle; both ways below depend on that.
    int word = NoWord;
    (void)readParticle(word);
    if (isErrand) { // 卵を買いにスーパーへ行く, 手袋を探しに、もう一度出かけた
        skipSymbol();
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && isSubject(arguments.front()));
        setGoalAside(arguments, outer, predicate);
        const JapaneseWord deed = fetched(predicate, arguments);
        English aim = clause(deed, ClauseForm::Infinitive);
        arguments = std::move(outer);
        adverbs.push_back(std::move(aim));
        return true;
    }
    // No going follows, so the aim opens the sentence: "to save it,". The comma is said whether or
    // not the text has one, and one that is there is passed over so that it does not appear twice.
    text.say(clause(predicate, ClauseForm::Infinitive));
    skipSymbol();
    text.say(u",");
    return true;
}

// 飼うことも、演奏することもできない: what is said of the last verb counts for both
bool Grammar::readAlso(const JapaneseWord& predicate)
{
    // こと is at 0, も at 1 and a comma at 2. Counting the comma as 0 or 1 gives both the place where
    // the search starts and how far `at` moves in the end: 2 or 3 words.
    const std::size_t comma = isComma(2) ? 1 : 0;
    if (!peek() || peek()->base != "こと" || !isParticle("も", 1))
        return false;
    std::size_t next = 2 + comma;
    while (peek(next) && !peek(next)->predicate)
        ++next;
    // Only ability at the end covers both verbs. Otherwise the こと stays for the readings of facts.
    if (!peek(next) || !peek(next)->ending.potential)
        return false;
    // Behind a denial the deeds are joined with "or": "can neither" is said as "cannot keep or
    // play". The adverbs go with the first verb, and the subjects stay for the last one.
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

// 当社は個人情報を、同意を得ないで提供しない: the topic, and what stands before the comma
std::vector<Nominal> Grammar::setAroundAside(const JapaneseWord& predicate)
{
    // The distant parts are taken first, while `apart` still fits the list. Removing the topic
    // before that would shift every place by one.
    std::vector<Nominal> distant = setDistantAside(predicate);
    std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    for (auto part = arguments.begin(); part != arguments.end();) // 雨の中で、彼は傘もささずに立っていた
        if (part->particle == "は" && isPerson(*part)) {
            outer.push_back(std::move(*part));
            part = arguments.erase(part);
        } else {
            ++part;
        }
    // The topic and the person go before the distant parts, so the next clause finds its subject
    // in front.
    outer.insert(outer.end(), std::make_move_iterator(distant.begin()),
                 std::make_move_iterator(distant.end()));
    return outer;
}

// 錠剤をかまずに飲む, 卵を割らずに茹でる: both are done to it; but 手を洗わずに食べる
bool Grammar::isTreatedNext(const Nominal& thing, const JapaneseWord& omitted) const
{
    // The next verb must need an object, be active and have none named on the way to it. Otherwise
    // the thing belongs to the omitted deed alone.
    const JapaneseWord* next = nextPredicate();
    if (!next || !next->needsObject || next->ending.passive || !thing.head)
        return false;
    for (std::size_t i = 0; peek(i) != next; ++i)
        if (isParticle("を", i))
            return false;
    // For taking and eating, the thing itself decides: tablets can be swallowed, but in 手を洗わずに食べる
    // the hands are not what is eaten.
    if (isOneOf(next->base, {"飲む", "服用", "食べる", "飲み込む", "のむ"}))
        return isOf(*thing.head, "Food") || isOf(*thing.head, "Drink") || isOf(*thing.head, "Medicine") ||
               isOneOf(thing.head->base, {"錠", "粒", "個", "杯", "包", "枚", "カプセル"});
    // For all other verbs the omitted deed decides. One that changes or handles a thing is
    // followed by another deed done to the same thing.
    return isOneOf(omitted.base, {"切る",   "割る", "曲げる", "折る",   "砕く", "つぶす", "潰す",   "噛む",
                                  "かむ",   "むく", "溶かす", "薄める", "加熱", "温める", "冷やす", "冷ます",
                                  "混ぜる", "開封", "畳む",   "乾かす", "分解", "捨てる", "返す"});
}

// 保存しないで終了する, 笑いながら話した: how the next verb is done.
bool Grammar::readWay(const JapaneseWord& predicate)
{
    const std::string& joint = predicate.ending.joint;
    // A ban and a request side by side are two sentences in one, not a way of doing something: it
    // is the missed dose that one must not take.
    const bool isBanned = joint == "ないで" && isComma() && requestFollows() && !arguments.empty() &&
                          arguments.front().particle == "は" && !isActor(arguments.front()) &&
                          predicate.needsObject && !hasArgument("を");
    if (isBanned) { // 忘れた分は飲まないで、次の時間に1回分を飲んでください
        // The copy gets て and a denial, so readMainClause joins it with "and" as the first of two
        // requests. With ないで it would find no English joint.
        JapaneseWord banned = predicate;
        banned.ending.joint = "て";
        banned.ending.negative = true;
        readMainClause(banned);
        return true;
    }
    if (joint == "ないで") {
        JapaneseWord omitted = predicate;
        // "without" denies already; with the denial left in, it would be "without not saying".
        omitted.ending.negative = false;
        // Behind "without", 何も is "anything" and an ordinary object. It must stop asking, or the
        // sentence would be taken for a question.
        for (Nominal& part : arguments) // 何も言わずに: "without saying anything"
            if (part.particle == "も" && part.head && isOneOf(part.head->base, {"何", "誰"})) {
                part.core = English(part.head->base == "何" ? u"anything" : u"anyone", part.head->number);
                part.particle = "を";
                part.asks = false;
                part.bare = true;
            }
        std::vector<Nominal> outer = setAroundAside(predicate);
        const auto thing = std::ranges::find(arguments, "を", &Nominal::particle);
        // Both verbs need the thing. The noun is copied for the later one, and in this clause a
        // pronoun takes its place: "take the tablet without chewing it". The copy is made first,
        // because become changes the noun in the list.
        if (thing != arguments.end() && isTreatedNext(*thing, predicate)) {
            outer.push_back(*thing);
            thing->become(English(personOf(*thing) == Person::Plural ? u"them" : u"it"));
        }
        const auto doer = std::ranges::find(arguments, "が", &Nominal::particle);
        if (doer != arguments.end() && isPerson(*doer)) { // 作業員が保護具を着けずに扱った: it is he who did
            outer.push_back(std::move(*doer));
            arguments.erase(doer);
        }
        English without = English(u"without").say(clause(omitted, ClauseForm::Gerund));
        arguments = std::move(outer);
        adverbs.push_back(std::move(without));
        return true;
    }
    // A thing with が that does something at the same time is no manner of the next deed, so ながら is
    // refused and left to the main clause, which has "while" for it.
    const auto doer = std::ranges::find(arguments, "が", &Nominal::particle);
    if (!isOneOf(joint, {"ながら", "つつ"}) || (doer != arguments.end() && !isPerson(*doer)))
        return false;
    // "while singing" has no subject, so the doer is taken out of the clause and handed to the
    // next verb behind the other parts.
    std::optional<Nominal> both; // 子どもが歌いながら歩いている: who sings walks
    if (doer != arguments.end()) {
        both = std::move(*doer);
        arguments.erase(doer);
    }
    std::vector<Nominal> outer = setAroundAside(predicate);
    if (both)
        outer.push_back(*std::move(both));
    English meanwhile = English(u"while", predicate.number).say(clause(predicate, ClauseForm::Gerund));
    arguments = std::move(outer);
    adverbs.push_back(std::move(meanwhile));
    return true;
}

const JapaneseWord* Grammar::lastPredicate() const
{
    // All words are searched, not just those still unread. The result may therefore be the
    // predicate in hand or an earlier one; code that cares compares the places. It is null if the
    // sentence has no predicate.
    const auto last =
        std::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) { return word.predicate; });
    return last == words.rend() ? nullptr : &*last;
}

// 追加すると便利です, 取り替えるのが理想的です, 確認することが大切です: "it is … to …"
bool Grammar::readJudgement(const JapaneseWord& predicate)
{
    // How many words lie before the judgement. In 確認することが大切です, こと is 0, が is 1 and 大切 is 2, so
    // `at` moves on by 3 at the end. With と it is 0, or 1 behind a comma.
    std::size_t ahead = 0;
    if (predicate.ending.joint == "と" && !predicate.ending.negative)
        ahead = isComma() ? 1 : 0;
    else if (predicate.ending.joint.empty() && peek() && isOneOf(peek()->base, {"の", "こと"}) &&
             (isParticle("が", 1) || isParticle("は", 1) || isParticle("も", 1)))
        ahead = 2;
    else
        return false;
    // One adverb may stand before the judgement; it gives the degree later: もっと makes a
    // comparison.
    if (peek(ahead) && peek(ahead)->part == Part::Adverb)
        ++ahead;
    const JapaneseWord* judgement = peek(ahead);
    const bool judges = judgement &&
                        !(!judgement->predicate && peek(ahead + 1) && // 早く涼しくなる
                          peek(ahead + 1)->part == Part::Adjective) &&
                        (judgement->predicate ||
                         (!judgement->adverbial && !isParticle("に", ahead + 1) && !beginsNoun(ahead + 1))) &&
                        judgement->part != Part::Verb && predicate.part == Part::Verb &&
                        isOneOf(judgement->base,
                                {"便利",   "効果的", "安全",   "簡単", "理想的",   "大切",   "重要", "楽",
                                 "経済的", "容易",   "難しい", "良い", "よい",     "いい",   "危険", "一般的",
                                 "有効",   "必要",   "適切",   "大事", "おすすめ", "お勧め", "確実", "必須",
                                 "面倒",   "大変",   "無理",   "不便", "可能",     "不可能", "安心", "当然",
                                 "自然",   "珍しい", "普通",   "早い", "速い",     "安い"});
    // A judgement that is only reported must stay inside the reported clause. Said here, it would
    // become the writer's own.
    const bool isTold = // 歩くのは大切だと言われた: a part of what was said
        isParticle("と", ahead + 1) && peek(ahead + 2) && tellsOrThinks(*peek(ahead + 2));
    if (!judges || isTold)
        return false;
    const JapaneseWord* degree = peek(ahead - 1)->part == Part::Adverb ? peek(ahead - 1) : nullptr;
    // も is looked up before `at` moves, as its place is counted from こと. The "also" waits in
    // `modifier` until judge puts it before the quality.
    if (isParticle("も", 1)) // リゾットにするのもおすすめです
        modifier = English(u"also", peek(1)->number);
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
    // The deed's joint has done its work in finding the judgement. Left in, it would still mark
    // the deed as a clause that goes on.
    plain.ending.joint.clear();
    // A person with は is the one who does it and is said later with "for"; a thing is what it is
    // done to. hasArgument is asked anew for each part, so once one has become the object no
    // second one does.
    for (Nominal& part : arguments) // 温度は、4度に設定するのがおすすめです
        if (part.particle == "は" && !part.time && isActor(part) &&
            !hasArgument("が")) // 私は見つけるのが大変だった
            part.particle = "が";
        else if (part.particle == "は" && !part.time && deed.needsObject && !hasArgument("を"))
            part.particle = "を";
    // A topic that is still there fits neither use. It is said in front, "as for this train,",
    // since a clause with "to" has no room for it.
    if (!arguments.empty() && arguments.front().particle == "は" && !arguments.front().time &&
        (arguments.size() > 1 || !deed.needsObject)) { // この電車、急行に乗り換えると早い
        text.say(u"as for", arguments.front().particleWord).say(whole(arguments.front())).say(u",");
        arguments.erase(arguments.begin());
    }
    English quality = advises ? English(u"recommended", judgement.number) : textOf(judgement);
    if (judgement.base == "安心") // 使うと安心です
        quality = English(u"safer", judgement.number);
    else if (degree && isOneOf(degree->base, {"より", "もっと"})) // 使うとより安全です
        quality = comparative(quality);
    else if (degree)
        quality = textOf(*degree).say(quality);
    // `modifier` is emptied as it is used, so that "also" does not turn up in the next clause.
    quality = std::exchange(modifier, {}).say(quality);
    // The question is taken out of the ending and asked() turns the words round instead: "is it
    // possible to …". With the mark left in, it might be asked twice.
    const bool asks = std::exchange(shown.question, false); // 早めることは可能ですか
    const English verbs = verbPhrase(judgement, shown, Person::Third, ClauseForm::Finite, quality);
    text.say(asks ? asked(English(u"it"), verbs) : English(u"it").say(verbs));
    const auto who = std::ranges::find(arguments, "が", &Nominal::particle);
    // 彼が謝るのは珍しい becomes "it is rare for him to apologize". He must be erased before the clause is
    // made, which would otherwise name him again as its subject.
    if (who != arguments.end()) { // 彼が謝るのは珍しい
        text.say(u"for").say(asObject(*who));
        arguments.erase(who);
    }
    text.say(clause(plain, ClauseForm::Infinitive));
    asksNow = asks && peek() && peek()->base == "。";
    if (const std::string_view joint = jointOf(judgement.ending); !joint.empty()) {
        // The judgement comes before what follows from it, so "because" turns into "so": "it is
        // dangerous to touch it, so …".
        text.say(u",").say(platform::fromUtf8(joint == "because" ? "so" : joint), judgement.number);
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
    return !requestFollows() && !isInstruction() && reader() == u"you";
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

// "して、…してください": the request counts for all its verbs.
bool Grammar::requestFollows() const
{
    // Each later end of a clause overwrites the answer, so the last one counts: in して、…してください the
    // て is passed over and the request at the end decides. Interjections count as well, because
    // some of the set phrases in which one asks are stored that way. A proposal counts unless it
    // is a question.
    bool asks = false;
    for (std::size_t i = 0; const JapaneseWord* later = peek(i); ++i)
        if (later->part == Part::Interjection)
            asks = lemmaOf(*later).starts_with("please ") || // ご意見をお聞かせください
                   lemmaOf(*later).starts_with("get ") ||
                   lemmaOf(*later).starts_with("take "); // 気をつけて帰って
        else if (later->predicate && later->ending.joint.empty())
            asks = later->ending.request || later->ending.imperative ||
                   (later->ending.together && !later->ending.question);
    return asks;
}

// 着工時に三割を、引き渡し時に残額を支払う: "30% at the start and the balance at the handover"
void Grammar::joinRounds()
{
    // A round is a pair of a circumstance and an object, and two rounds are the fewest. A topic in
    // front is not counted, which leaves `count` 4 for 着工時に三割を、引き渡し時に残額を.
    constexpr std::size_t Round = 2, Fewest = 2 * Round;
    const std::size_t first = !arguments.empty() && arguments.front().particle == "は" ? 1 : 0;
    const std::size_t count = arguments.size() - first;
    if (count < Fewest || count % Round != 0)
        return;
    // All pairs are tested before anything is changed, so when one does not fit the arguments are
    // left as they were.
    for (std::size_t i = first; i < arguments.size(); i += Round)
        if (isOneOf(arguments[i].particle, {"は", "が", "を", "も"}) || arguments[i + 1].particle != "を")
            return;
    English all;
    // For the four parts above, i = 0 gives "30% at the start" and i = 2 gives "and the balance at
    // the handover", because 2 + 2 is the end of the list. With three rounds or more, commas are
    // put between them.
    for (std::size_t i = first; i < arguments.size(); i += Round) {
        const Nominal &where = arguments[i], &what = arguments[i + 1];
        if (i > first)
            all.say(count > Fewest ? u"," : u"").say(i + Round == arguments.size() ? u"and" : u"");
        all.say(whole(what));
        if (i == first && first > 0) // 代金は、契約時に半分、納品時に残額を支払う
            all.say(u"of", arguments.front().particleWord).say(whole(arguments.front()));
        // The verb has not been said yet, so the preposition is chosen as for "pay".
        all.say(prepositionFor(where, "pay", true), where.particleWord).say(asObject(where));
    }
    if (first > 0)
        arguments.erase(arguments.begin());
    // The last part has を, so it is moved to the front and takes all the words as one object. The
    // topic was removed before, since it has been said with "of". Nothing stands before a comma
    // any more.
    arguments.front() = std::move(arguments.back());
    arguments.resize(1);
    arguments.front().become(std::move(all));
    apart = 0;
}

// 赤い線は最高気温を、青い線は最低気温を表す: the verb counts twice.
std::vector<Nominal> Grammar::takeSecondRound()
{
    constexpr std::size_t Round = 2;
    // Exactly four parts with the comma in the middle, and the same two different particles on
    // each side: は, を, comma, は, を. Anything else is one clause with many parts.
    if (arguments.size() != 2 * Round || apart != Round || arguments[0].particle == arguments[1].particle)
        return {};
    for (std::size_t i = 0; i < Round; ++i)
        if (arguments[i].particle.empty() || arguments[i].particle != arguments[i + Round].particle)
            return {};
    // The second pair is moved out and the list is cut to the first. readMainClause says the first
    // clause, puts the second pair in, and goes on with the same verb.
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
    // A verb with such an ending of its own already tells whether it must or can be done, and this
    // must not be overwritten.
    const bool isPlain = predicate.part == Part::Verb && !isOneOf(predicate.base, {"ある", "いる"}) &&
                         !ending.passive && !ending.negative && !ending.progressive && !ending.potential &&
                         !ending.must && !ending.shall && !ending.may && !ending.should;
    // In rules a ban at the end is a duty too: 資料を管理し、ほかの目的に使用してはならない means that the first is to
    // be done. Just the duty is taken over, not the denial.
    const bool isBanBehind = // 資料を管理し、ほかの目的に使用してはならない
        isRules && last && last->ending.negative && last->ending.must && predicate.ending.joint == "て";
    if (!last || !isPlain || (last->ending.negative && !isBanBehind) || last->part != Part::Verb ||
        (last->ending.past && !isRules)) // 終電を逃して、タクシーで帰らなければならなかった
        return;
    // A new が or は on the way means another doer, and a predicate that does not go on with て means
    // another clause. In both cases the end of the sentence says nothing about this verb.
    for (std::size_t i = 0; peek(i) && peek(i) != last; ++i)
        if (isParticle("が", i) || isParticle("は", i) ||
            (peek(i)->predicate && peek(i)->ending.joint != "て"))
            return;
    // All of these come from the last verb together. Past ability is not passed on: it tells what
    // turned out to be possible, not what is allowed.
    ending.must = last->ending.must;
    ending.shall = last->ending.shall;
    ending.should = last->ending.should;
    ending.potential = last->ending.potential && !last->ending.past;
}

// 転んで足を折ったと思う: the writer thinks both
bool Grammar::isOwnView(std::size_t predicate) const
{
    // The argument is a distance from `at`; the link stands one word behind the predicate and the
    // verb of thinking two. 思う counts in the present, where it is the writer who thinks, and 聞く in
    // the past, where it is he who heard.
    const JapaneseWord *link = peek(predicate + 1), *verb = peek(predicate + 2);
    if (!link || !peek(predicate)->ending.joint.empty())
        return false;
    const bool isGuess = // 間に合わなかったらしい
        link->base == "よう" && link->predicate && isOneOf(link->ending.joint, {"", "から", "ので"});
    return isGuess || (isParticle("と", predicate + 1) && verb &&
                       ((verb->base == "思う" && !verb->ending.past && !verb->ending.progressive) ||
                        (verb->base == "聞く" && verb->ending.past)));
}

// 値段が高くて買えないという声: all of it is what people say
bool Grammar::isContentOfNoun(std::size_t predicate) const
{
    // との is two words and という is one, so the noun is 3 or 2 words behind the predicate. 夢 needs no
    // link and stands right behind it. The predicate at this distance must exist.
    const bool isThat = isParticle("と", predicate + 1) && isParticle("の", predicate + 2);
    const JapaneseWord* noun = peek(predicate + (isThat ? 3 : 2));
    if (peek(predicate)->ending.joint.empty() && peek(predicate + 1) && peek(predicate + 1)->base == "夢")
        return true; // 川が流れていて、魚が泳いでいる夢
    return peek(predicate)->ending.joint.empty() && noun && tellsContent(*noun) &&
           (isThat || isParticle("という", predicate + 1));
}

// 音が小さくて聞こえないとき: the condition is both, though each has its own subject.
bool Grammar::isInCondition() const
{
    // 甲が本契約に違反し、是正しないときは: nobody but 甲 has been named yet
    const bool isListed = earlier(1).ending.joint == "たり"; // 時間がかかったり、熱くなったりする
    // Whether the search may go past a comma: when nothing has been said yet and this clause has
    // its own が, or in a list with たり. A は forbids it, as it would make the clause a statement of
    // its own.
    const bool isOpen = isComma() && !hasArgument("は") && (isListed || (hasArgument("が") && text.empty()));
    // In rules and lists, と, ば and たら behind the comma cover both clauses. In an ordinary sentence
    // the first is told as a fact, and the condition begins behind the comma.
    const bool isOfRule = isListed || isRules;
    // The first predicate that goes on with neither て nor たり decides. A verb that merely describes
    // a noun, as in 焦げたにおいがするとき, is passed over, since the condition comes later. A は on the way
    // answers no.
    for (std::size_t i = isOpen ? 1 : 0; peek(i) && (isOpen || !isComma(i)); ++i)
        if (const JapaneseWord& word = *peek(i); isParticle("は", i))
            return false;
        else if (word.predicate && word.ending.joint.empty() && beginsNoun(i + 1) &&
                 peek(i + 1)->part == Part::Noun &&
                 !isOneOf(peek(i + 1)->base,
                          {"とき", "時", "場合", "際", "こと", "の", "よう", "ため", "前", "夢", "後", "うえ",
                           "上", "まま", "ところ", "はず", "わけ", "間"}))
            continue; // 焦げたにおいがするとき
        else if (word.predicate && word.ending.joint == "てから" && (requestFollows() || isInstruction()))
            return false; // 洗って乾かしてから出してください: three steps
        else if (isOpen && word.predicate && word.ending.joint == "ても")
            return false; // 店員が元気で、いつ来ても気持ちがいい
        else if (word.predicate && !isOneOf(word.ending.joint, {"て", "たり"}))
            return isContentOfNoun(i) ||
                   (standsBeforeClause(jointOf(word.ending)) && // 冷房が効きすぎて、上着を着ないと寒い
                    !(isOpen && !isOfRule && isOneOf(word.ending.joint, {"と", "ば", "たら"}))) ||
                   (isParticle("だけ", i + 1) && isParticle("で", i + 2)) || // 注いで待つだけで
                   isParticle("だけで", i + 1) || (isOwnView(i) && !isComma()) ||
                   (word.ending.joint.empty() && isParticle("まで", i + 1) &&
                    !hasArgument("を")) || // 火が消えて煙が出なくなるまで
                   (word.ending.joint.empty() && peek(i + 1) &&
                    isOneOf(peek(i + 1)->base,
                            {"とき", "時", "場合", "際", "前", "後", "あと", "たび", "限り"}));
    return false;
}

// ご注文いただいた椅子ですが、: what the rest is about
bool Grammar::readSubjectMatter(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const JapaneseWord* last = lastPredicate();
    const bool isSaidInTalk = // 来週の会議なんだけど、時間を変えてもいい？
        ending.joint == "けど" && !predicate.person && last && (last->ending.question || requestFollows());
    // A noun as predicate with が or けど at the very beginning, and one described argument: this
    // names a subject and states nothing. Without a description there must be a question or
    // request to follow, or it could be a real statement.
    const bool isMatter = text.empty() && predicate.part == Part::Noun &&
                          isOneOf(ending.joint, {"が", "けど"}) && (ending.polite || isSaidInTalk) &&
                          !ending.negative && arguments.size() == 1 &&
                          (!arguments.front().behind.empty() ||
                           (!arguments.front().before.empty() && (requestFollows() || isSaidInTalk))) &&
                          !arguments.front().time;
    const bool isCaller = predicate.base == "者"; // 予約した者ですが、
    if (isMatter && ((predicate.name && !predicate.placeName && !predicate.group) || isCaller)) {
        // Somebody who names himself has said a whole sentence, so it ends with a full stop. The
        // argument is erased because it has been used up in the introduction.
        text.say(isCaller ? u"I am" : u"this is", predicate.number)
            .say(whole(arguments.front())); // 先ほどお電話した佐藤ですが、
        arguments.clear();
        sayLeft();
        text.say(u".");
        skipSymbol();
        return true;
    }
    if (isMatter) {
        // A matter does not end the sentence. It is put in front with "regarding" and a comma, and
        // the clause that follows starts with an empty list.
        text.say(u"regarding", predicate.number).say(whole(arguments.front()));
        arguments.clear();
        sayLeft(); // 昨日ご依頼の件ですが、
        text.say(u",");
        skipSymbol();
        return true;
    }
    return false;
}

bool Grammar::isPersonAddressed() const
{
    // A person as topic is told what he has to do by name, so readMainClause leaves out "please"
    // and "feel free to" for him.
    return !arguments.empty() && isOneOf(arguments.front().particle, {"は", "も"}) &&
           arguments.front().head && arguments.front().head->person &&
           !isAnimal(arguments.front().head->base);
}

// 耐荷重を超える物を置く: 超える tells of the thing alone
bool Grammar::isOfNounBehind(const JapaneseWord& predicate) const
{
    // The word behind is found through the address, so the argument must be an element of `words`
    // and not a copy. The end of the list is tested before that word is read. Formal nouns such as
    // こと or とき do not count, as a clause before them is not a mere description.
    const JapaneseWord* next = &predicate + 1;
    return !predicate.ending.listed && predicate.ending.joint.empty() &&
           next != words.data() + words.size() && next->part == Part::Noun &&
           !isOneOf(next->base, {"こと", "の", "よう", "とき", "時", "場合", "際", "ため", "前", "後"});
}

// 引っ張ったりねじったりせず、持って抜く: what ends the list denies all of it.
bool Grammar::isListDenied() const
{
    const auto isEnd = [this](const JapaneseWord& word) { // またがったりして作業しない
        return word.predicate && !isOfNounBehind(word) &&
               (word.ending.negative || !isOneOf(word.ending.joint, {"たり", "て"}));
    };
    // The first predicate that ends the list or is denied itself. Verbs that describe a noun are
    // skipped, since their denial would concern that noun alone.
    const auto end = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), isEnd);
    return end != words.end() && end->ending.negative;
}

// What the last verb's ending says counts for this one, too: the time, the duty, the denial.
JapaneseWord Grammar::sharingEnd(const JapaneseWord& predicate, bool asks, bool laterAsks) const
{
    const Ending& ending = predicate.ending;
    const std::string_view joint = jointOf(ending);
    const JapaneseWord* last = lastPredicate();
    // A copy takes over the endings, so `words` stays as it was read and later searches still see
    // what the text says.
    JapaneseWord timed = predicate; // "書いて、出した": what joins clauses has the time of the last one
    // The chain of て ends at this predicate. What it says, a hearsay or a wish contrary to fact,
    // reaches back over the whole chain.
    const auto end =
        std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                     [](const JapaneseWord& word) { return word.predicate && word.ending.joint != "て"; });
    // With そうだ or らしい the last predicate need not be past itself, while the one before it is:
    // 結婚したそうだ. So the tense is taken from there.
    const bool isHeard = // 知り合って、半年で結婚したそうだ
        end != words.end() && end->ending.past && end->ending.joint.empty() && end + 1 != words.end() &&
        isOneOf((end + 1)->base, {"そう", "そうだ", "らしい", "と", "みたい", "よう"});
    const bool isBefore =
        last && last->place.start < predicate.place.start; // もらったセーターは、暖かくて軽い
    // The past reaches back from the last predicate. One that stands before this clause merely
    // described its noun: もらった says nothing about when the sweater is warm.
    if (joint == "and" && last && ((last->ending.past && !isBefore) || isHeard))
        timed.ending.past = true;
    // In 1920年に建てられ、今も使われている the end is in the present, but a founding with a date before it is
    // over. The date has to stand among the words already read.
    const bool isFounded = // 1920年に建てられ、今も使われている
        joint == "and" && !ending.question && !asks &&
        isOneOf(predicate.base, {"建てる", "造る", "作る", "設立", "創業", "創設", "創立", "生まれる", "開業",
                                 "開館", "開通", "発見", "発明", "誕生", "結婚", "入社", "卒業"}) &&
        std::any_of(
            words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at), [](const JapaneseWord& word) {
                return isOneOf(word.base,
                               {"年", "前", "年前", "世紀", "昨年", "去年", "時代", "年代", "先月", "先週"});
            });
    timed.ending.past = timed.ending.past || isFounded;
    timed.ending.unreal = ending.unreal || (joint == "and" && end != words.end() && end->ending.unreal &&
                                            !isDoneByThings(predicate)); // 辞めて旅行するのに
    if (joint == "and" && last && !asks && !laterAsks && !timed.ending.unreal)
        shareAspect(*last, timed.ending, predicate);
    // 暗号化して送信されます: the topic is a thing, and the last verb is passive, so the thing is not what
    // encrypts. The verb before it becomes passive, too, with the same subject. An object or a
    // subject of its own rules this out.
    const bool isTreated = joint == "and" && last && last->ending.passive && !ending.passive &&
                           predicate.needsObject && !hasArgument("を") && !hasArgument("が") &&
                           !arguments.empty() && !isPersonAddressed() && arguments.front().particle == "は" &&
                           !arguments.front().time && arguments.front().head &&
                           !isActing(*arguments.front().head);
    if (isTreated) // 情報は、暗号化して送信されます
        timed.ending.passive = true;
    // しないでください stands at the end of the list but denies each entry. The first one needs the denial
    // in its own form to begin with "do not".
    if (joint == "or" && laterAsks && isListDenied())
        timed.ending.negative = true; // "分解したり改造したりしないでください"
    if (joint == "and" && isComma() && !asks && !laterAsks)
        shareDuty(timed);
    // Behind "or" the denial that was said first still holds: "do not take it apart or modify it".
    // A second "not" would turn the meaning round.
    if ((asks || laterAsks) && ending.negative && !text.empty() && text.pieces.list.back().text == u"or" &&
        (text.pieces.text().find(u" not ") != Text::npos || text.pieces.text().find(u"n't ") != Text::npos))
        timed.ending.negative = false; // said once
    return timed;
}

// 送っていただけますか, 署名して返送していただけますか: "could you", once for all verbs
void Grammar::askPolitely(const JapaneseWord& predicate, bool asks, bool laterAsks)
{
    const Ending& ending = predicate.ending;
    const std::string_view joint = jointOf(ending);
    const JapaneseWord* last = lastPredicate();
    const auto next =
        std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                     [](const JapaneseWord& word) { return word.predicate && word.ending.joint != "て"; });
    // The chain ends in a clause with a joint of its own, so these verbs are the reason for the
    // request and nobody is asked to do them.
    const bool isReason =
        next != words.end() && !next->ending.joint.empty(); // 寒くて眠れないから、閉めてくれる？
    const bool couldFollows = joint == "and" && laterAsks && last && last->ending.could && !isReason &&
                              !last->ending.negative && !ending.request; // 署名して返送していただけますか
    // `asksBoth` remembers that "could you" has been said for a chain. In 署名して返送していただけますか the
    // first verb finds it false, says the words and sets it. The second gets true back, says
    // nothing, and clears it for the next sentence.
    if (((ending.could && asks && !ending.negative) || couldFollows) &&
        !std::exchange(asksBoth, couldFollows)) {
        // The question word has to stand before "could you". One for the subject or object goes
        // alone, since others, such as いつ, need the whole phrase from askedFor.
        const auto asked = std::ranges::find_if(arguments, &Nominal::asks); // いつ送っていただけますか
        if (asked == arguments.end() || isOneOf(asked->particle, {"が", "を"}))
            text.say(std::exchange(questionWord, {}));
        else
            text.say(askedFor(arguments));
        if (asked != arguments.end() && asked->particle == "を") { // 何を持ってきていただけますか
            text.say(whole(*asked));
            // The noun has been said in front. It is emptied but stays in the list, so the verb
            // still has an object and no pronoun need be added.
            asked->become({});
        }
        const bool isAbout = // この靴は、大きいサイズを見せてもらえますか
            !arguments.empty() && arguments.front().particle == "は" && !arguments.front().time &&
            !isActor(arguments.front()) && hasArgument("を");
        // The shoe is not the one who is asked, and the verb has its own object. The topic is said
        // in front, and `apart` is lowered for it without going below 0.
        if (isAbout) {
            text.say(u"as for", arguments.front().particleWord).say(whole(arguments.front())).say(u",");
            arguments.erase(arguments.begin());
            apart -= std::min<std::size_t>(apart, 1);
        }
        text.say(u"could", predicate.number).say(u"you");
    }
    if (ending.could && asks && !ending.negative)
        asksNow = peek() && peek()->base == "。";
}

// 保証金は、賃料を差し引いて返還する: it is not the deposit that deducts.
bool Grammar::readDeduction(const JapaneseWord& predicate)
{
    const std::string_view joint = jointOf(predicate.ending);
    const JapaneseWord* last = lastPredicate();
    // The topic would become the subject of the first verb, though it is what the second verb is
    // about. The verbs listed need an object of their own here, which shows that the topic is not
    // it.
    const bool isDeducted =
        joint == "and" && !arguments.empty() &&
        (isOneOf(predicate.base,
                 {"差し引く", "控除", "相殺", "確認", "精算", "聴く", "聞く", "審査", "協議"}) ||
         isStepOfRule()) &&
        arguments.front().particle == "は" && hasArgument("を") &&
        !(arguments.front().head && (arguments.front().head->group || arguments.front().head->pronoun)) &&
        last && last->needsObject;
    if (isDeducted) {
        // For 保証金は、賃料を差し引いて返還する the deposit goes out, "after deducting the rent," is said, and the
        // deposit comes back for 返還する.
        std::vector<Nominal> whose = setFirstAside(true);
        text.say(u"after", predicate.number).say(clause(predicate, ClauseForm::Gerund)).say(u",");
        arguments = std::move(whose);
        skipSymbol();
        return true;
    }
    return false;
}

// 指をけがして包丁が持てないから、手伝いに行こう: nobody is asked to do what is the reason
bool Grammar::isPartOfReason() const
{
    // The first predicate that is more than a step decides. If it has から, ので or のに, this clause is
    // within the reason and the request at the end does not reach it. A comma right behind the
    // clause separates it from that reason.
    for (std::size_t i = 0; peek(i); ++i) {
        const JapaneseWord& word = *peek(i);
        const bool isStep = !word.predicate || isOfNounBehind(word) ||
                            (word.ending.joint.empty() && peek(i + 1) && peek(i + 1)->base == "よう") ||
                            isOneOf(word.ending.joint, {"て", "たり", "てから", "ないで", "ながら"});
        if (!isStep)
            return isOneOf(word.ending.joint, {"から", "ので", "のに"}) && !isComma();
    }
    return false;
}

// What joins the clause to the next one
void Grammar::sayJoint(const JapaneseWord& predicate)
{
    const std::string_view joint = jointOf(predicate.ending);
    const JapaneseWord* last = lastPredicate();
    if (joint.empty())
        return;
    // What the writer says of himself cannot be joined to a request with "and", as the request
    // would seem to have the same subject. The sentence ends, and a comma in the text is dropped.
    if (tellsOwnState(predicate.ending) && joint == "and" &&
        requestFollows()) { // 興味を持っており、価格表をいただきたい
        skipSymbol();
        text.say(u".", predicate.number);
        return;
    }
    // のですが before a question only leads up to it, so "but" would set up a contrast that is not
    // there.
    if (joint == "but" && last && last->ending.question && !last->ending.could &&
        last->place != predicate.place) {
        skipSymbol(); // お湯が出ないのですが、故障でしょうか
        text.say(u".", predicate.number);
        return;
    }
    // The comma has to be passed before the link is read, because または stands behind it.
    if (isComma())
        text.say(u",", words[at++].number);
    text.say(joint == "and" ? readLink() : platform::fromUtf8(joint), predicate.number);
}

// Takes what no other reading wanted. The order of the steps follows the English sentence: first
// what stands before the clause, "please" or "could you", then the clause itself, then the word
// that joins it to the next.
void Grammar::readMainClause(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const std::string_view joint = jointOf(ending);
    const JapaneseWord* last = lastPredicate();
    const bool instructs = isInstruction();
    // Whether this clause itself asks for something. One with a joint does not, even in an
    // instruction; whether the request at the end covers it is the next question.
    const bool asks =
        (ending.request || ending.imperative || instructs || isAdvice(predicate) || isBan(predicate)) &&
        ending.joint.empty();
    // The request is passed back to this verb unless the verb tells a state, an inability or a
    // reason, or has a doer of its own. A thing with は is no doer: 冷蔵庫は、壁から離して設置してください asks for
    // both.
    const bool laterAsks =
        !tellsOwnState(ending) && !(ending.potential && ending.negative) && // 選べず、入力してください
        isOneOf(joint, {"and", "or"}) && (instructs || requestFollows()) && !isPartOfReason() &&
        (instructs || std::ranges::none_of(arguments, [](const Nominal& part) {
             const bool isThing = part.head && part.head->part == Part::Noun && !part.head->person &&
                                  !part.head->group && !part.head->pronoun && !part.head->name;
             return part.particle == "が" || (part.particle == "は" && !isThing);
         })); // 冷蔵庫は、壁から離して設置してください
    // This comes first because it needs an empty text; even a "please" would make it fail.
    if (readSubjectMatter(predicate))
        return;
    // The answer is not needed, only the change it makes: the thing that one can do becomes an
    // object before any test for を below.
    findAbility(predicate);
    if (ending.notSo)
        text.say(u"it is not that", predicate.number);
    const bool isAddressed = isPersonAddressed();
    const bool isAbout = !arguments.empty() && arguments.front().particle == "は" &&
                         !arguments.front().time &&
                         hasArgument("を");  // 詳細は、資料を参照されたい: said behind the topic
    const bool isDuty = std::ranges::any_of( // ご本人がお越しください: "he must"
        arguments, [](const Nominal& part) { return part.particle == "が" && isActor(part); });
    // "please" stands once, before the first verb. Behind "and" it has been said already, and with
    // somebody named as the doer the sentence is a statement with "must".
    if (ending.request && ending.joint.empty() && ending.please && !isAddressed && !isAbout && !isDuty &&
        !(!text.empty() && text.pieces.list.back().text == u"and"))
        text.say(u"please", predicate.number);
    JapaneseWord timed = sharingEnd(predicate, asks, laterAsks);
    timed.ending.notSo = false; // it is said
    if (ending.ceases && ending.past && ending.joint.empty() && text.pieces.text().starts_with(u"when "))
        timed.ending.reported = true; // コーヒーを飲んだら、眠れなくなった: "could no longer"
    // The mark is cleared in any case, even if the words do not fit here, so that it cannot reach
    // a later request.
    if (std::exchange(feelsFree, false) && asks && !isAddressed)
        text.say(u"feel free to", predicate.number);
    askPolitely(predicate, asks, laterAsks);
    joinRounds();
    // 赤い線は最高気温を、青い線は最低気温を表す: the first pair is said with the verb and ", and", then the second
    // pair is put in and the rest of this method says the same verb once more.
    if (std::vector<Nominal> second = takeSecondRound(); !second.empty()) {
        text.say(mainClause(timed)).say(u",").say(u"and");
        arguments = std::move(second);
    }
    if (!instructs && !isAddressed && readDeduction(predicate))
        return;
    const bool isTold = joint == "and" && isToldWithNext();
    // The clause is half of a condition or of what is told, so it cannot go into `text` yet. It
    // waits in `inner` together with its "and" or "or", and the reading that makes the other half
    // puts it in front. For the same reason sayJoint is not called here.
    if (isTold || (isOneOf(joint, {"and", "or"}) && isInCondition())) {
        // The one who tells belongs to the verb at the end, so he leaves the clause and is put
        // back afterwards.
        std::vector<Nominal> teller = setFirstAside(isTold);
        std::size_t end = 0;
        while (peek(end) && !(peek(end)->predicate && peek(end)->ending.joint != "て"))
            ++end;
        const bool isViewed = peek(end) && isOwnView(end); // it was so, whatever one thinks now
        // The past that sharingEnd passed on holds only if it really comes from the end or from a
        // view of what happened. In a condition about the present it would be wrong, and an item
        // of a list has no past.
        timed.ending.past =
            timed.ending.past && last && (last->ending.past || isViewed || isTold) && !isItem();
        // The passive of the last verb is undone: in a condition each half keeps its own subject
        // and its own voice.
        timed.ending.passive = ending.passive; // 雨が降って中止になったらしい
        inner = clause(timed, ClauseForm::Finite);
        skipSymbol();
        inner.say(joint == "or" ? Text(u"or") : Text(readLink()), predicate.number); // 煙が出たり…したら
        arguments.insert(arguments.begin(), std::make_move_iterator(teller.begin()),
                         std::make_move_iterator(teller.end()));
        apart = std::min(apart, arguments.size());
        apartAdverbs = std::min(apartAdverbs, adverbs.size());
        return;
    }
    // 余白は、定規を動かして変えます: it is the last verb that the margin belongs to
    const bool isReadersStep = predicate.part == Part::Verb && last && last->needsObject &&
                               reader() == u"you" && !arguments.empty() && arguments.front().head &&
                               arguments.front().head->part == Part::Noun &&
                               !isActing(*arguments.front().head) &&
                               (last->ending.potential || last->ending.need || last->ending.may);
    // 余白は、定規を動かして変えます: the margin waits for 変える while 定規を動かす is said. It is set aside only if this
    // verb has another object or needs none, for otherwise the topic would be that object.
    std::vector<Nominal> outer =
        setFirstAside((instructs || isReadersStep) && joint == "and" && !arguments.empty() &&
                      arguments.front().particle == "は" && !arguments.front().time &&
                      (hasArgument("を") || !predicate.needsObject));
    const auto isAskedLater = [&](const Nominal& part) { // まっすぐ回るかどうか、手で回して確かめる
        return part.bare && part.core.pieces.text().starts_with(u"whether ");
    };
    // "whether it turns smoothly" is what one checks, so it waits for the verb of checking if that
    // comes later. If this verb tells or checks, the part belongs to it.
    const bool isOfLater = joint == "and" && !tellsOrThinks(predicate) && !checksState(predicate) &&
                           std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                       [](const JapaneseWord& word) { return checksState(word); });
    // Erasing gives the iterator of the next part, so the loop must not step on in that case; the
    // condition in the last line keeps the two apart.
    for (auto part = arguments.begin(); isOfLater && part != arguments.end();) {
        const bool isLater = isAskedLater(*part);
        if (isLater)
            outer.push_back(std::move(*part));
        part = isLater ? arguments.erase(part) : part + 1;
    }
    const ClauseForm form = asks || laterAsks ? ClauseForm::Imperative : ClauseForm::Finite;
    const bool isProposal = laterAsks && last && last->ending.together && !last->ending.question &&
                            !instructs && (text.empty() || text.pieces.list.back().text != u"and");
    // "let's" is said once for both verbs, and not again behind "and". A denial moves into it,
    // "let's not", and is taken out of the verb so that it does not appear twice.
    if (isProposal) // 白菜を買って帰ろう: "let's" counts for both
        text.say(std::exchange(timed.ending.negative, false) ? u"let's not" : u"let's", last->number);
    const JapaneseWord* next = nextPredicate();
    const bool isOthersMishap = joint == "and" && next && isMishapOfAnother(arguments, predicate, *next);
    text.say(ending.notSo ? clause(timed, form) : mainClause(timed, form));
    // The next verb must name its subject anew: "the pressure rises and it may burst" is about the
    // vessel. With the old subject still joined, the pressure would burst.
    if (isOthersMishap) // 圧力が上がって破裂する: "and it may"
        joinedSubject.clear();
    // What was set aside goes in front, where the next clause looks for its topic. The counts are
    // then cut to what is left, as mainClause may have used up some of the parts they counted.
    arguments.insert(arguments.begin(), std::make_move_iterator(outer.begin()),
                     std::make_move_iterator(outer.end()));
    apart = std::min(apart, arguments.size()); // what is said stands before no comma any more
    apartAdverbs = std::min(apartAdverbs, adverbs.size());
    sayJoint(predicate);
}

// "or" behind 停止し、又は, else "and"
Text Grammar::readLink()
{
    // または and its like are passed over and give "or"; かつ is passed over and gives "and". When
    // nothing of the kind follows, `at` stays and the answer is "and", so a call always yields a
    // word to say.
    const bool isEither = peek() && isOneOf(peek()->base, {"または", "又は", "もしくは", "若しくは"});
    at += isEither || (peek() && isOneOf(peek()->base, {"かつ", "且つ"})) ? 1 : 0;
    return isEither ? u"or" : u"and";
}

} // namespace translation::je
