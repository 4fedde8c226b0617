// When, why and on what condition: clauses that end with a noun such as とき, or with a joint such as ば.
#include "outside/translation_server/je_aspect.h"
#include "outside/translation_server/je_predicates.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <iterator>
#include <unordered_map>
#include <utility>

namespace translation::je {

namespace {

// What a noun without a meaning of its own makes of the clause before it.
struct FormalNoun
{
    // The conjunction put before the clause. An entry ending in " of" makes isToldAsAction choose
    // the gerund even when a subject is named, because "as a result of" cannot stand before a
    // finite clause.
    std::u16string_view english;
    // True merely permits the gerund. isToldAsAction still asks that no subject is named, that the
    // predicate is a plain verb and that the result would not hang on the wrong subject. False
    // keeps a finite clause: "if it is saved", not "if saving".
    bool gerund; // "before saving", when nobody is named
};
// Keyed by the base form of the noun. The table serves twice: contains() tells whether a noun is
// one of these at all, for isCircumstance, describesLater and readDespite, and at() fetches the
// English. at() throws on a missing key, so sayCircumstance and isToldAsAction may be reached only
// with a noun that isCircumstance has accepted. Some nouns take another route before their English
// is used: 程度 is handled by readNeedOrDegree.
const std::unordered_map<std::string, FormalNoun> formalNouns = {
    {"とき", {u"when", true}},         {"時", {u"when", true}},
    {"場合", {u"if", false}},          {"前", {u"before", true}},
    {"後", {u"after", true}},          {"あと", {u"after", true}},
    {"間", {u"while", true}},          {"ため", {u"because", false}},
    {"際", {u"when", true}},           {"最中", {u"while", true}},
    {"あいだ", {u"while", true}},      {"途中", {u"while", true}},
    {"ところ", {u"when", false}},      {"直前", {u"just before", true}},
    {"直後", {u"right after", true}},  {"一方", {u"while", false}},
    {"反面", {u"while", false}},       {"以上", {u"since", false}},
    {"以来", {u"since", false}},       {"うえ", {u"after", true}},
    {"上", {u"after", true}},          {"結果", {u"as a result of", true}},
    {"代わり", {u"instead of", true}}, {"かわり", {u"instead of", true}},
    {"都度", {u"each time", true}},    {"度", {u"each time", true}},
    {"なか", {u"while", true}},        {"中", {u"while", true}},
    {"とおり", {u"as", false}},        {"通り", {u"as", false}},
    {"ほか", {u"besides", true}},      {"限り", {u"as long as", false}},
    {"ごと", {u"every time", false}},  {"たび", {u"each time", true}},
    {"瞬間", {u"the moment", false}},  {"時点", {u"when", true}},
    {"うち", {u"while", true}},        {"まま", {u"with", false}},
    {"せい", {u"because", false}},     {"よう", {u"so that", false}},
    {"かのよう", {u"as if", false}},   {"のち", {u"after", true}},
    {"程度", {u"so that", false}},     {"翌日", {u"the day after", true}},
    {"翌週", {u"a week after", true}}, {"翌月", {u"a month after", true}},
    {"翌年", {u"a year after", true}}};

// "with the lid open", "with the light turned on"
std::string stateAfter(const std::string& verb)
{
    // The participle tells what was done, while here the state that lasts is wanted, so verbs
    // whose participle would mislead are caught first: "start" gives "running", "wear" gives "on",
    // "open" stays "open". Any other verb falls through to its participle, as "fold" gives
    // "folded".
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
    // This steps over the noun at once, so every isParticle() and peek() below counts from the
    // word behind it: に is at 0 and する at 1. The branches are tried from the special to the
    // general, and their order matters, since several conditions overlap.
    const JapaneseWord& noun = words[at++];
    const auto object = std::ranges::find(arguments, "を", &Nominal::particle);
    // Without an object the state is that of the thing itself, and する or なる behind に is the real
    // verb of the sentence. A negative predicate must not come here; it needs "without" or "while"
    // below.
    const bool stays = object == arguments.end() && isParticle("に") && peek(1) &&
                       isOneOf(peek(1)->base, {"する", "なる"}) && // 点灯したままになる
                       predicate.part == Part::Verb && !predicate.ending.negative;
    if (predicate.part == Part::Adjective && !predicate.ending.negative) { // 熱いまま冷蔵庫に入れる
        adverbs.push_back(English(u"while", noun.number).say(textOf(predicate)));
    } else if (stays) { // ログインしたままにする
        // The に is skipped, so that する or なる is the next word to be read, and leavesNext is raised
        // for it. The state goes to the front of adverbs, before whatever was gathered earlier.
        leavesNext = true;
        ++at;
        adverbs.insert(adverbs.begin(),
                       English(platform::fromUtf8(stateAfter(lemmaOf(predicate))), predicate.number));
    } else if (predicate.ending.negative) {
        // "without" already carries the negation, so it is taken off the copy: 読まないまま becomes
        // "without reading". With a named subject the clause is finite after "while" and keeps its
        // own negation, so there the unchanged predicate is used.
        JapaneseWord omitted = predicate;
        omitted.ending.negative = false;
        // A pattern that returns all through these methods: what belongs to the main clause is set
        // aside, clause() works with the arguments that remain, and then outer overwrites them. An
        // argument that the main clause still needs and that is not set aside is lost here.
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        const bool isNamed = hasArgument("が"); // 持ち主がわからないまま
        English state = English(isNamed ? u"while" : u"without", noun.number)
                            .say(clause(isNamed ? predicate : omitted,
                                        isNamed ? ClauseForm::Finite : ClauseForm::Gerund));
        arguments = std::move(outer);
        adverbs.push_back(std::move(state));
    } else if ((object != arguments.end() || (predicate.needsObject && arguments.empty())) &&
               isParticle("に") && peek(1) && peek(1)->base == "する") {
        // The object is left in arguments on purpose: in 引き出しを開けたままにする the drawer is also what する
        // acts on, so the main clause has to say it. The branches below that say the object
        // themselves erase it.
        leavesNext = true; // 引き出しを開けたままにする
        ++at;
        adverbs.insert(adverbs.begin(),
                       English(platform::fromUtf8(stateAfter(lemmaOf(predicate))), predicate.number));
    } else if (object != arguments.end() && predicate.base == "持つ") { // のこぎりを持ったまま歩く
        // "with the saw held" would be odd for something carried along, so 持つ gets its own
        // wording. The object is said here and therefore erased, or the main verb would take it as
        // its own.
        adverbs.push_back(
            English(u"while", noun.number).say(u"holding", predicate.number).say(whole(*object)));
        arguments.erase(object);
    } else if (object != arguments.end()) {
        English state = English(u"with", noun.number).say(whole(*object));
        // The English verb can depend on its object, so it is asked for together with it, and the
        // state is derived from that verb and not from the bare lemma.
        const std::string verb = verbWithObject(predicate, *object);
        // stateAfter("put") gives "in place", which does not go with a named spot. When 置く has a に
        // argument, "left" is said instead: 鍵を中に置いたまま becomes "with the key left inside".
        const bool isLeft = verb == "put" && predicate.base == "置く" && hasArgument("に");
        state.say(isLeft ? Text(u"left") : platform::fromUtf8(stateAfter(verb)), predicate.number);
        // at has already passed the noun, so at - 1 is the noun, at - 2 the predicate and at - 3
        // the word before the predicate. For 高く, 上げた, まま at is 3 and the word found is 高く. With
        // fewer words the index falls back to 0, which keeps the subtraction from wrapping around.
        const JapaneseWord& before = words[at > 2 ? at - 3 : 0]; // 高く上げたまま, 半分押したまま
        // An adverb right before the verb describes the state, not the main verb, so it moves from
        // adverbs into the phrase. Those below apartAdverbs belong to another clause and are not
        // touched; the comparison also keeps back() from being called on an empty list.
        if (adverbs.size() > apartAdverbs && (before.adverbial || before.part == Part::Adverb)) {
            state.say(adverbs.back());
            adverbs.pop_back();
        }
        // Erasing from the vector invalidates iterators from that point on. That is why everything
        // that needs object is done before this line and target is looked up after it.
        arguments.erase(object);
        const auto target = std::ranges::find_if(arguments, [](const Nominal& part) {
            return isOneOf(part.particle, {"に", "の中", "の上"}); // タンクの中に水を残したまま
        });
        // A bare 中 has no thing that it is the inside of, so a preposition with a noun would say
        // "in the inside". Once 中 has words before or behind it, the general branch below gives it
        // a preposition.
        if (target != arguments.end() && target->particle == "に" && target->head &&
            target->head->base == "中" && target->before.empty() && target->behind.empty()) {
            state.say(u"inside", target->head->number); // 鍵を中に置いたまま
            arguments.erase(target);
        } else if (target != arguments.end()) { // カメラを太陽に向けたまま
            state.say(prepositionFor(*target, verb, true), target->particleWord).say(asObject(*target));
            arguments.erase(target);
        }
        adverbs.push_back(std::move(state));
    } else if (const std::u16string_view state = resultOf(predicate.base);
               !state.empty() && predicate.ending.past && arguments.empty()) { // 濡れたまま放置する
        // Verbs for which resultOf() knows a word need no "with" or "while"; the state alone is
        // enough. Past form and empty arguments are required, since with a subject the clause has
        // to be told in full, as for ひびが入ったまま.
        adverbs.emplace_back(Text(state), predicate.number);
    } else if (predicate.needsObject && predicate.ending.past && arguments.size() == 1 &&
               arguments.front().particle == "は" &&
               !isActor(arguments.front())) { // 毛布は、折りたたんだまま使う
        // The topic is what the main verb acts on too, so it stays in arguments and only the
        // participle is added: the blanket is used "folded". With more arguments than the topic,
        // the next branch has to place them.
        adverbs.push_back(English(platform::fromUtf8(stateAfter(lemmaOf(predicate))), predicate.number));
    } else if (predicate.needsObject && predicate.ending.past && !arguments.empty() &&
               arguments.front().particle == "は" &&
               !isActor(arguments.front())) { // ヒーターは、水中に沈めた状態で
        // The topic is kept for the main clause, and a pronoun stands for it in the phrase: "with
        // it" or, for a plural, "with them", then the state, then the remaining parts with their
        // prepositions.
        std::vector<Nominal> thing = setFirstAside(true);
        English state = English(u"with", noun.number)
                            .say(personOf(thing.front()) == Person::Plural ? u"them" : u"it")
                            .say(platform::fromUtf8(stateAfter(lemmaOf(predicate))), predicate.number);
        // std::exchange hands the remaining parts to the loop and empties arguments in one step,
        // so that nothing said here is left for the main clause. The topic comes back right after.
        for (const Nominal& part : std::exchange(arguments, {}))
            state.say(prepositionFor(part, lemmaOf(predicate), true), part.particleWord).say(asObject(part));
        arguments = std::move(thing);
        adverbs.push_back(std::move(state));
    } else { // ひびが入ったまま: "with a crack …"
        // With a subject the gerund clause follows "with"; without one, "with" would have nothing
        // to hold on to, and "while" is used.
        const bool isNamed = std::ranges::any_of(arguments, isSubject);
        adverbs.push_back(
            English(isNamed ? u"with" : u"while", noun.number).say(clause(predicate, ClauseForm::Gerund)));
    }
}

// 電池が切れたときの対処法, 目標を達成するための計画
bool Grammar::readCircumstanceOfNoun(const JapaneseWord& predicate)
{
    // The noun is looked at but not yet consumed, so at is unchanged when false is returned. The
    // caller must make sure that a word follows. On success the phrase is in details, for the noun
    // behind の, and at += 2 has passed this noun and の.
    const JapaneseWord& noun = *peek();
    // ため and み are kept out because の then does not lead to a noun that could be described: 場合のみ
    // restricts the condition itself.
    const bool isOccasion = isOneOf(noun.base, {"とき", "時", "場合", "際"}) && isParticle("の", 1) &&
                            beginsNoun(2) && !isOneOf(peek(2)->base, {"ため", "み"});
    if (isOccasion) { // 電池が切れたときの対処法
        JapaneseWord timeless = predicate;
        // 切れた tells that the event is complete, not that it is past. Without clearing it,
        // 電池が切れたときの対処法 would speak of one battery that ran out, not of "when the battery runs
        // out".
        timeless.ending.past = false;
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        English occasion = English(noun.base == "場合" ? u"if" : u"when", noun.number)
                               .say(clause(timeless, ClauseForm::Finite));
        details = std::move(occasion);
        arguments = std::move(outer);
        at += 2;
        return true;
    }
    const bool isRight = isOneOf(noun.base, {"直後", "直前"}); // アイロンをかけた直後の衣類
    const bool isBeforeOrAfter = (isRight || isOneOf(noun.base, {"後", "あと", "前"})) &&
                                 isParticle("の", 1) && beginsNoun(2) && predicate.part == Part::Verb;
    if (isBeforeOrAfter) { // 注文が確定した後のキャンセル
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        // The subject is looked for after the topic has been set aside, so a topic of the whole
        // sentence does not count. 注文が確定した後 has its own subject and becomes finite, "after the
        // order is confirmed"; アイロンをかけた直後 has none and becomes "right after ironing".
        const bool isNamed = std::ranges::any_of(arguments, isSubject);
        JapaneseWord timeless = predicate;
        timeless.ending.past = false;
        // Whatever waits in ahead has to stand before the conjunction. It is emptied by the
        // exchange, so that it is not said a second time. ends_with covers both 前 and 直前; the rest
        // here mean "after".
        details = std::exchange(ahead, {})
                      .say(isRight ? u"right" : u"")
                      .say(noun.base.ends_with("前") ? u"before" : u"after", noun.number)
                      .say(clause(timeless, isNamed ? ClauseForm::Finite : ClauseForm::Gerund));
        arguments = std::move(outer);
        at += 2;
        return true;
    }
    if (noun.base == "ため" && isParticle("の", 1) && beginsNoun(2)) { // 目標を達成するための計画
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        if (isOneOf(peek(2)->base, {"もの", "物"}) && peek(2)->predicate) { // 水を温めるためのものです
            JapaneseWord use = predicate;
            // A verb that needs an object but has no を is told of the thing itself, so it turns
            // passive: "intended to be used", not "intended to use". With を, as in 水を温める, it stays
            // active: "intended to heat water".
            use.ending.passive = use.ending.passive || (predicate.needsObject && !hasArgument("を"));
            details = English(u"intended", noun.number).say(clause(use, ClauseForm::Infinitive));
        } else {
            details = clause(predicate, ClauseForm::Infinitive);
        }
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
    // Here the noun is still at 0, so index 1 is the word behind it. The four tests that follow
    // all keep ところ as an ordinary noun meaning a place or a part; what passes them can be read as
    // "when".
    const bool isPlace =
        noun.base == "ところ" && isParticle("に", 1) && !isComma(2) && !predicate.ending.past;
    const JapaneseWord* next = nextPredicate();
    const bool isThere = // 町が見えるところに、寺がある; 雪が積もるところもある
        noun.base == "ところ" && !predicate.ending.polite && next &&
        isOneOf(next->base, {"ある", "いる", "多い", "少ない", "建つ", "立つ", "住む"}) &&
        (isParticle("も", 1) || isParticle("が", 1) || (isParticle("に", 1) && !predicate.ending.past));
    // The past form with に is ambiguous. Only verbs that leave a visible result are taken as
    // describing a spot, by resultOf() or by the list.
    const bool isState = // 汚れたところに直接かける
        noun.base == "ところ" && predicate.ending.past && isParticle("に", 1) &&
        (!resultOf(predicate.base).empty() ||
         isOneOf(predicate.base, {"get dirty", "get wet", "汚れる", "傷む", "焦げる", "欠ける", "腫れる"}));
    // With は, を or が the noun is normally a part of something. The exception is what can catch
    // somebody in the middle of an act, where ところを does tell the moment: 見る, 見かける, 襲う, 助ける.
    const bool isPart = // わからないところは、空けておく
        noun.base == "ところ" && (isParticle("は", 1) || isParticle("を", 1) || isParticle("が", 1)) &&
        !(next && isOneOf(next->base, {"見る", "見かける", "襲う", "助ける"}));
    if (isPlace || isThere || isState || isPart) // 見えるところに置く
        return false;
    // Nouns outside mayBeOrdinary pass at once. The others need a sign from their surroundings:
    // something in ahead, the end of the words, a comma, certain particles, an adverb or the
    // beginning of a new noun. Without one, 途中 or 上 is left to be read as a noun.
    const bool isFormal = !mayBeOrdinary || !ahead.empty() || !peek(1) || isComma(1) || isParticle("に", 1) ||
                          isParticle("で", 1) || isParticle("でも", 1) || isParticle("も", 1) ||
                          isParticle("は", 1) || beginsNoun(1) || isParticle("だけ", 1) ||
                          (noun.base == "前" && isParticle("から", 1)) || peek(1)->part == Part::Adverb;
    // A following の is refused because readCircumstanceOfNoun has had its turn with it before. The
    // lookup comes last and guarantees that at() finds the noun later on.
    return isFormal && !noun.predicate && !isParticle("の", 1) && formalNouns.contains(noun.base);
}

// 成立を証するため、: what it is done for
bool Grammar::isAimOf(const JapaneseWord& predicate, const JapaneseWord& noun,
                      std::string_view particle) const
{
    // ため is either an aim or a reason. に settles it for the aim, as long as the clause is neither
    // past nor negative. With no particle the verb has to show it; any other particle means that
    // it is no aim.
    const Ending& ending = predicate.ending;
    const bool isResponse =
        isOneOf(predicate.base, {"対応", "応える", "備える", "適応", "応じる", "間に合う", "間に合わせる"}) &&
        hasArgument("に");
    // These verbs take an object but tell what a thing is like, not what somebody sets out to do,
    // so needsObject alone must not make them an aim.
    const bool isTraitOfThing = // 排気ガスに一酸化炭素を含むため
        isOneOf(predicate.base,
                {"含む", "有する", "要する", "伴う", "発する", "兼ねる", "欠く", "占める", "帯びる"});
    const bool isGoal = // 試験に受かるため, もっと多くの人に来てもらうため
        ending.gets ||
        isOneOf(predicate.base, {"受かる", "合格", "勝つ", "入る", "優勝", "なる", "間に合う", "行く", "会う",
                                 "やせる", "痩せる", "生きる", "暮らす", "働く", "参加"});
    const JapaneseWord* last = lastPredicate();
    // A goal such as 受かる is nothing one simply does. It counts as an aim when the sentence ends
    // with an active verb that takes an object, that is, when somebody does something for it;
    // otherwise it is read as the reason.
    const bool isReached =
        isGoal && last && last->part == Part::Verb && last->needsObject && !last->ending.passive;
    const bool isOpenAim = particle.empty() && !isTraitOfThing &&
                           (predicate.needsObject || isResponse || isReached) && predicate.base != "cause" &&
                           !hasArgument("が") && !ending.passive && !ending.potential &&
                           !ending.progressive && !ending.happens; // 成立を証するため、
    return noun.base == "ため" && (particle == "に" || isOpenAim) && !ending.past && !ending.negative;
}

// 遂行するために必要な人員, 指が1本入る程度に締める
bool Grammar::readNeedOrDegree(const JapaneseWord& predicate, const JapaneseWord& noun,
                               std::string_view particle, int word)
{
    const bool hasTopic = !arguments.empty() && arguments.front().particle == "は";
    // at is behind the particle by now, so beginsNoun(0) asks about the very next word. The whole
    // string "に必要な" arrives as one particle, and word gives "necessary" its place in the source.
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
        // The degree goes to adverbs, since it belongs to the verb that follows, as in 締める. It is
        // built before that from the arguments without the topic, which are restored first.
        adverbs.push_back(std::move(degree));
        return true;
    }
    return false;
}

// Whether the last thing that is told lies in the past: 船乗りだった, 船乗りだったそうだ
bool Grammar::endsInPast() const
{
    const JapaneseWord* last = lastPredicate();
    // よう and そう carry no past of their own when they report, so the word before them is asked: for
    // 船乗りだったそうだ that is 船乗り with its past ending. The comparison with words.data() keeps last - 1
    // inside the vector.
    const bool isHeard = last && last != words.data() && isOneOf(last->base, {"よう", "そう"});
    return last && (last->ending.past || (isHeard && (last - 1)->ending.past));
}

// "if an error occurs": the time is said only where the sentence tells of the past.
JapaneseWord Grammar::timelessIn(const JapaneseWord& predicate, const JapaneseWord& noun) const
{
    JapaneseWord timeless = predicate;
    // The past survives only for the nouns in the second list. よう, ところ, とおり, 通り and ため keep it
    // whatever the rest says; とき, 時 and 間 need a past sentence end as well. So エラーが発生した場合 drops it
    // and becomes "if an error occurs". The steps below may only switch the past on again.
    timeless.ending.past =
        predicate.ending.past && !isItem() &&
        (isOneOf(noun.base, {"よう", "ところ", "とおり", "通り", "ため"}) ||
         (lastPredicate() && lastPredicate()->ending.past)) &&
        isOneOf(noun.base, {"とき", "時", "ため", "間", "よう", "ところ", "とおり", "通り"});
    if (isOneOf(noun.base, {"頃", "ころ"}) &&
        isOneOf(predicate.base,
                {"若い", "小さい", "幼い", "子ども", "子供", "学生", "小学生", "中学生", "高校生", "大学生"}))
        timeless.ending.past = true; // 子どもの頃に住んでいた家は、もうない
    const bool isThen =
        isOneOf(noun.base, {"とき", "時"}) && predicate.part == Part::Verb; // 彼が出かけるとき、雨だった
    if (predicate.part == Part::Adjective && predicate.base.ends_with("い") && endsInPast() &&
        isOneOf(noun.base, {"とき", "時"})) // 若いとき、働いていた
        timeless.ending.past = true;
    const bool isMeanwhile = isOneOf(noun.base, {"間", "あいだ", "最中", "うち", "前", "途中", "後",
                                                 "あと"}) && // 料理をしている間に
                             predicate.part == Part::Verb &&
                             !predicate.ending.negative;
    // Japanese leaves the verb before とき or 前 in its plain form even in a story, while English
    // wants "when he went out, it was raining". The numbers are compared because the last
    // predicate can be this one itself, which tells nothing about the main clause.
    if ((isThen || isMeanwhile) && lastPredicate() && lastPredicate()->number != predicate.number &&
        lastPredicate()->ending.past)
        timeless.ending.past = true;
    timeless.ending.just = false;
    return timeless;
}

// 確認しましたところ, and 紛失したため、再送していただけますか: it is the writer who did it.
bool Grammar::isOwnFinding(const JapaneseWord& predicate, const JapaneseWord& noun) const
{
    const JapaneseWord* asking = lastPredicate();
    // A request in the "could you" form shows that the writer is asking, so the past event with
    // neither は nor が is his own. Things that happen by themselves are excluded by isDoneByThings.
    const bool isOwnReason = noun.base == "ため" && predicate.ending.past && asking &&
                             asking->ending.request && asking->ending.could && !hasArgument("が") &&
                             !hasArgument("は") &&
                             !isDoneByThings(predicate); // 紛失したため、再送していただけますか
    // With ところ a polite past is enough. In the plain form only verbs of finding out are taken, as
    // 確認 or 調べる, because others may well have somebody else as their subject.
    return (isOwnReason ||
            (noun.base == "ところ" && predicate.ending.past &&
             (predicate.ending.polite ||
              isOneOf(predicate.base, {"確認", "問い合わせる", "調べる", "調査", "尋ねる", "相談", "拝見",
                                       "試す", "計算", "測る", "測定", "比べる"}))));
}

// 雨が降ったら中止すると言われた, 暗くなる前に帰るように言われた: it is a part of what was said. But what
// somebody did before he heard it is none: 電話したら、留守だと言われた.
bool isPartOfWhatIsSaid(const std::vector<JapaneseWord>& words, std::size_t at, const JapaneseWord& condition)
{
    // Such a step is how somebody came to hear the words, so it stays outside of them. A negative
    // never counts as a step: 行かないと can be part of what was said.
    const bool isOwnStep = // 聞く; 出してもらおうとしたら、…と言われた
        condition.ending.tries || condition.ending.volitional || condition.ending.planned ||
        condition.ending.gets ||
        (!condition.ending.negative &&
         isOneOf(condition.base,
                 {"聞く", "電話", "call", "尋ねる", "たずねる", "頼む", "話す", "相談", "会う", "見せる",
                  "謝る", "断る", "誘う", "言う", "伝える", "問い合わせる", "調べる", "ask", "説明"}));
    // Moves are undecided at this point. They stay outside when the sentence tells that somebody
    // was told something, which is checked once the telling verb has been found.
    const bool isOwnMove = // 店に行ったら、…と言われた; but 着いたら電話すると言った
        !condition.ending.negative &&
        isOneOf(condition.base, {"行く", "着く", "訪ねる", "visit", "注文", "出す", "届ける", "持って行く",
                                 "渡す", "帰る", "入る", "買う", "座る", "予約", "申し込む"});
    // The first predicate without a joint ends the quoted clause; those with a joint, as in "do
    // this and do that", are passed over. If there is none, nothing can be quoted.
    std::size_t said = at;
    while (said < words.size() && !(words[said].predicate && words[said].ending.joint.empty()))
        ++said;
    if (said == words.size())
        return false;
    const Ending& told = words[said].ending;
    // A quoted state answers what somebody did just before, as in 払おうとしたら、使えないと言われた. So a state
    // behind a positive condition done by a person means that the condition is not part of the
    // words. Rain and the like are exempt, since nobody hears an answer from doing them.
    const bool isState = words[said].part != Part::Verb || told.past || told.potential || told.orCan ||
                         told.progressive ||
                         isOneOf(words[said].base, {"ある", "いる", "できる", "分かる", "わかる", "違う"});
    if (isState && !condition.ending.negative &&
        !isDoneByThings(condition)) // 払おうとしたら、使えないと言われた
        return false;
    std::size_t link = said + 1;
    const auto is = [&](std::size_t i, std::string_view base) {
        return i < words.size() && words[i].base == base;
    };
    const bool isOrder = is(link, "よう") && is(link + 1, "に");
    // When something is to be passed on, the condition is in the message even if it is an own
    // step: in 家族に相談してから決めると伝えましょう the consulting is announced, not done.
    const bool isToBeTold = // 家族に相談してから決めると伝えましょう
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(said), words.end(),
                    [](const JapaneseWord& word) {
                        return word.base == "伝える" && (word.ending.request || word.ending.together);
                    });
    if ((isOwnStep && !isToBeTold) || !(isOrder || (is(link, "と") && words[link].part == Part::Particle)))
        return false;
    // The quoting mark is two words for よう and に, but one for と. From there the loop runs to the
    // telling verb, which may have hearers or adverbs before it.
    link += isOrder ? 2 : 1;
    while (link < words.size() && !words[link].predicate)
        ++link;
    // Here the undecided moves are settled: 店に行ったら…と言われた is refused because the telling is
    // passive, while 着いたら電話すると言った goes on. Reaching the end without a telling verb refuses too.
    if (link == words.size() ||
        (isOwnMove && !isToBeTold &&
         (words[link].ending.passive || isOneOf(words[link].base, {"be told", "tell me", "言いつける"}))))
        return false;
    const bool isThought =
        condition.ending.negative && words[link].base == "思う"; // 行かないと間に合わないと思った
    const bool isBygone =
        words[link].ending.past || words[link].ending.progressive ||
        (words[link].base == "be told" && words[link].ending.joint == "て"); // 入れないと言われ、あきらめた
    // Both halves are needed: a verb of telling and a telling that has taken place or is going on.
    // 伝える is let through without that when it is requested or proposed, since isToBeTold relies on
    // it.
    return (isThought ||
            isOneOf(words[link].base,
                    {"言う",   "話す",   "約束", "伝える",   "be told", "tell me", "言いつける", "頼む",
                     "答える", "注意",   "説明", "言い出す", "聞く",    "警告",    "指摘",       "予測",
                     "主張",   "述べる", "発表", "訴える",   "予想",    "強調"})) &&
           (isBygone ||
            (words[link].base == "伝える" && (words[link].ending.request || words[link].ending.together)));
}

// Removes from parts those whom the telling is about and returns them in their old order. They
// belong to the main verb; left in the condition, they would become its arguments. Callers have to
// append the result to what they restore.
std::vector<Nominal> takeHearers(std::vector<Nominal>& parts, const std::vector<JapaneseWord>& words)
{
    // With "tell me" the first subject, if a person, is the teller. It is taken out as well, or
    // the condition would get him as its own subject.
    const bool tellsMe = std::ranges::find(words, "tell me", &JapaneseWord::base) != words.end();
    std::vector<Nominal> hearers;
    for (auto part = parts.begin(); part != parts.end();)
        if (isToPerson(*part) || (part->particle == "から" && isPerson(*part)) ||
            (part->particle == "に" && part->core.pieces.text() == u"me") ||
            (tellsMe && part == parts.begin() && isSubject(*part) && isPerson(*part))) {
            hearers.push_back(std::move(*part));
            part = parts.erase(part);
        } else {
            ++part;
        }
    return hearers;
}

// The topic, and 残っていないか in 残っていないか、洗う前に確かめる, belong to the sentence.
std::vector<Nominal> Grammar::setCheckAside(const JapaneseWord& predicate)
{
    std::vector<Nominal> outer = setTopicAside(predicate);
    // A bare part that begins with "whether" is the object of the later verb, so it joins the
    // topic in outer. Verbs such as 迷う or 決める, and those of telling or thinking, take such a part
    // themselves, and then it stays.
    for (auto part = arguments.begin(); part != arguments.end();)
        if (!tellsOrThinks(predicate) && !isOneOf(predicate.base, {"迷う", "悩む", "決める", "相談"}) &&
            part->bare && part->core.pieces.text().starts_with(u"whether ")) {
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
    // at() relies on isCircumstance having checked the noun. The arguments must already be without
    // topic and hearers, because a subject left among them forbids the gerund.
    const FormalNoun& formal = formalNouns.at(noun.base);
    const bool isNamed = std::ranges::any_of(arguments, isSubject);
    // These endings need a finite clause to be said in full. If a speaker is already known, only
    // nouns meaning before or after still allow the gerund; for とき or 間 the speaker is then named.
    const bool isPlain =
        !predicate.ending.desire && !predicate.ending.negative && !predicate.ending.potential &&
        !predicate.ending.passive && !isDoneByThings(predicate) && predicate.part == Part::Verb &&
        (speaker.empty() || isOneOf(noun.base, {"前", "後", "あと", "のち", "うえ", "上", "直前",
                                                "直後"})); // 同意したうえで、利用する
    // Looks for another subject behind the noun. が counts at once; は counts unless the word before
    // it is acting, since that may be the very one who does both. words[i - 1] is within range, as
    // the loop begins at at + 1.
    const auto isOther = [&](std::size_t i) {              // 駅に着いたとき、雨はやんでいた
        return words[i].part == Part::Particle && isOneOf(words[i].base, {"は", "が"}) &&
               (words[i].base == "が" ||
                !isActing(words[i - 1])) && // 料理をしている間に、子どもが寝た words[i - 1].part ==
                                            // Part::Noun && !words[i - 1].time &&
               words[i - 1].place.start > noun.place.start;
    };
    bool hasOther = false;
    for (std::size_t i = at + 1; i < words.size(); ++i)
        hasOther = hasOther || isOther(i);
    const JapaneseWord* last = lastPredicate();
    // "While cooking, the child fell asleep" would make the child the cook. So in a past sentence
    // with another subject, とき, 時, 間 and 途中 keep a finite clause.
    const bool isDangling =
        hasOther && last && last->ending.past && isOneOf(noun.base, {"とき", "時", "間", "途中"});
    const bool isOfTopic = !speaker.empty() && speaker != u"you"; // 発注者は、完成を確認した後、
    // What the reader does himself is told with a subject, except when a topic other than "you"
    // supplies the doer. The " of" entries go past all these conditions.
    return (formal.gerund && !isNamed && isPlain && !isDangling && (isOfTopic || !isReadersOwn())) ||
           (formal.english.ends_with(u" of")); // "as a result of"
}

// True: it belongs to a noun that follows.
bool Grammar::sayCircumstance(const JapaneseWord& predicate, const JapaneseWord& noun,
                              std::string_view particle)
{
    const bool isEven = isOneOf(earlier(1).base, {"も", "でも"}) && // 切れた場合でも
                        isOneOf(noun.base, {"場合", "とき", "時", "間", "後", "あと"});
    // All changes are made on this copy. predicate keeps the ending as written, and the tests
    // below read it there, so that clearing the negative for "unless" does not influence them.
    JapaneseWord timeless = timelessIn(predicate, noun);
    if (isOwnFinding(predicate, noun) && speaker.empty())
        speaker = u"I";
    const bool isUntil = particle.starts_with("まで") && ahead.empty(); // 使う直前まで
    const bool isFrom = particle == "から" && isOneOf(noun.base, {"とき", "時"});
    // A noun as predicate, as in 子供だったときから, tells of a time of life, and "since" replaces the
    // "when". The past has to be set again in case timelessIn has dropped it. Other cases say
    // "from when".
    const bool isSince =
        isFrom && predicate.ending.past && predicate.part == Part::Noun; // 子供だったときから
    timeless.ending.past = timeless.ending.past || isSince;
    const bool isUnless = noun.base == "限り" && predicate.ending.negative; // 伝えない限り
    const bool isBefore = noun.base == "うち" && predicate.ending.negative; // 冷めないうちに
    // "unless" and "before" hold the negation already. 冷めないうちに is "before it gets cold"; leaving
    // the negative in would turn the meaning around.
    if (isUnless || isBefore)
        timeless.ending.negative = false;
    const bool isOfSaid = isPartOfWhatIsSaid(words, at, predicate);
    // The hearers have to leave arguments before setCheckAside picks the topic, and afterwards
    // they are appended to outer, so that topic, "whether" parts and hearers return to the main
    // clause together.
    std::vector<Nominal> hearers = isOfSaid ? takeHearers(arguments, words) : std::vector<Nominal>();
    std::vector<Nominal> outer = setCheckAside(predicate);
    std::ranges::move(hearers, std::back_inserter(outer));
    const bool isOfPerson = // 急に立ち上がったときにめまいがする人
        !isComma() && speaker.empty() && describesPersonLater() && !isDoneByThings(predicate) &&
        predicate.part == Part::Verb && std::ranges::none_of(arguments, isSubject);
    if (isOfPerson)
        speaker = u"they";
    // This comes after speaker has been filled with "I" or "they" and after the arguments were set
    // aside, because isToldAsAction reads both. Something waiting in inner is said between
    // conjunction and clause, and that needs a finite clause.
    const bool isGerund = inner.empty() && isToldAsAction(predicate, noun); // 研いだり交換したりするとき
    const bool isInCase = particle.starts_with("に備え");                   // 失った場合に備えて
    English circumstance;
    const bool isSame = noun.base == "よう" && predicate.ending.past; // 説明したように
    const bool isOnly = particle.starts_with("に限") || isOneOf(particle, {"だけ", "のみ"}) ||
                        particle.starts_with("にのみ") ||
                        particle.starts_with("にだけ"); // 合意がある場合に限り
    if (noun.base == "かのよう") {                      // as if he knew nothing
        // This starts again from the unchanged predicate, dropping every change made above, and
        // puts it into the past, as English does after "as if".
        timeless = predicate;
        timeless.ending.past = true;
    }
    if (text.pieces.text().ends_with(u" and")) // …, and so that it does not collapse: it is named again
        joinedSubject.clear();
    const bool isManner = !isComma() && !isOneOf(lemmaOf(predicate), {"say", "explain", "mention"}) &&
                          (isOneOf(noun.base, {"かのよう", "とおり", "通り"}) || isSame); // as he did
    const JapaneseWord* next = nextPredicate();
    // The next verb has a conjunction of its own, so the よう clause is a part of that clause. Said
    // at once, it would land in front of "although" and seem to belong to the main clause.
    const bool isOfCause = // 壊れないように包んだのに、割れていた
        noun.base == "よう" && !isComma() && next && next->part == Part::Verb &&
        standsBeforeClause(jointOf(next->ending));
    const bool isOfTrouble = isComma() && tellsTroubleLater(); // 閉じるときに、画面が表示されない問題
    const bool isOfNoun = isManner || isOfCause || isOfSaid || isOfTrouble ||
                          (!isComma() && describesLater()); // 開始する前に取得した情報
    // The order is fixed: the word from the particle, then what waits in ahead, the conjunction,
    // the inner clause and the clause itself. 使う直前まで gives "until", "just before" and "using". For
    // isSince the conjunction is empty, since "since" has been said already.
    circumstance
        .say(isOnly                         ? u"only"
             : particle.starts_with("を除") ? u"except"        // 求められた場合を除き
             : particle.starts_with("より") ? u"compared with" // 前に来たときより
             : isEven                       ? u"even"
             : isUntil                      ? u"until"
             : isSince                      ? u"since"
             : isFrom                       ? u"from"
                                            : u"",
             noun.number)
        .say(std::exchange(ahead, {}))
        .say(isSame     ? Text(u"as")
             : isUnless ? Text(u"unless")
             : isBefore ? Text(u"before")
             : isInCase ? Text(u"in case")
             : isSince  ? Text()
                        : Text(formalNouns.at(noun.base).english),
             noun.number)
        .say(std::exchange(inner, {}))
        .say(clause(timeless, isGerund ? ClauseForm::Gerund : ClauseForm::Finite));
    // The speaker was meant for this clause. Left standing, "I" or "they" would become the subject
    // of the main clause.
    speaker.clear();
    arguments = std::move(outer);
    if (isOfNoun) {
        // These two marks divide what came before from what belongs to the noun described next.
        // apartAdverbs is taken before the push, so the circumstance falls on the side of the
        // noun. Exchanging the two lines would leave it with the main clause.
        apart = arguments.size();
        apartAdverbs = adverbs.size();
        adverbs.push_back(std::move(circumstance));
        // isOfTrouble includes isComma(), so the word stepped over here is that comma. In the
        // other cases there may be none to skip.
        at += isOfTrouble ? 1 : 0;
    } else {
        text.say(circumstance);
    }
    return isOfNoun;
}

// 鍵を紛失された場合: politely of the reader, unless it is what others do to people
static bool isReadersDeed(const Ending& ending, std::string_view verb)
{
    // The passive is also a polite form in Japanese. It is taken so for a past event, except with
    // verbs that usually tell what is done to somebody, as 盗む or 断る: there 財布を盗まれた場合 remains a
    // passive.
    return ending.passive && ending.past && !ending.causative &&
           !isOneOf(verb, {"取る",   "とる", "盗む", "奪う", "壊す",     "踏む",   "殴る",   "騙す",
                           "だます", "疑う", "引く", "断る", "笑う",     "噛む",   "頼む",   "侵害",
                           "請求",   "没収", "拒否", "悪用", "傷つける", "求める", "開ける", "見る"});
}

// Where the next clause begins when it names another occasion: 使う前または使った後に,
// 転倒したときや、落としたとき は
static std::optional<std::size_t> otherOccasion(const std::vector<JapaneseWord>& words, std::size_t from,
                                                bool isLinked)
{
    const auto isComma = [&](std::size_t i) {
        return i < words.size() && isOneOf(words[i].base, {"、", "，"});
    };
    std::size_t next = from;
    // や has already been read as the particle by the caller and is enough as a link. Without it
    // the word at from must be one of the words for "or".
    if (!isLinked) {
        if (next >= words.size() || !isOneOf(words[next].base, {"または", "又は", "もしくは"}))
            return {};
        ++next;
    }
    next += isComma(next) ? 1 : 0;
    std::size_t verb = next;
    while (verb < words.size() && !words[verb].predicate && words[verb].part != Part::Symbol)
        ++verb;
    // For 使う前または使った後に the search starts at または and returns the place of 使った, because that verb has
    // no joint and 後 follows. A symbol in between or a verb that does not lead to such a noun
    // gives nullopt, and the caller then closes the clause with a comma.
    const bool isOccasion = verb + 1 < words.size() && words[verb].predicate &&
                            words[verb].ending.joint.empty() &&
                            isOneOf(words[verb + 1].base, {"とき", "時", "場合", "際", "前", "後", "あと"});
    return isOccasion ? std::optional(next) : std::nullopt;
}

// …とき, …場合, …前に, …ために, …ように
bool Grammar::readCircumstance(const JapaneseWord& predicate)
{
    const JapaneseWord& noun = *peek();
    if (isOneOf(noun.base, {"場合", "際"}) && hasArgument("を") && !hasArgument("に") && !hasArgument("が") &&
        isReadersDeed(predicate.ending, predicate.base)) {
        JapaneseWord polite = predicate;
        polite.ending.passive = false;
        polite.ending.honors = true;
        // The copy is no longer passive, so isReadersDeed fails the second time and the recursion
        // ends after one step. を is required because a true passive seldom keeps an object.
        return readCircumstance(polite);
    }
    if (readCircumstanceOfNoun(predicate))
        return true;
    if (!isCircumstance(predicate, noun))
        return false;
    ++at;
    int word = NoWord;
    // With a number right behind, the clause measures from when the time runs. It waits in
    // measureTail to be said after the measure: "within thirty days after receiving the notice".
    if (isOneOf(noun.base, {"後", "あと"}) && peek() && peek()->part == Part::Number &&
        predicate.part == Part::Verb) { // 通知を受けた後三十日以内に
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && isSubject(arguments.front()));
        measureTail = English(u"after", noun.number).say(clause(predicate, ClauseForm::Gerund));
        arguments = std::move(outer);
        return true;
    }
    // From here on at is behind the particle, and the tests for a comma or a following noun count
    // from there. The special readings are tried first; sayCircumstance takes what is left.
    const std::string particle = readParticle(word);
    const bool hasTopic = !arguments.empty() && arguments.front().particle == "は";
    if (readNeedOrDegree(predicate, noun, particle, word))
        return true;
    if (isAimOf(predicate, noun, particle)) { // who does it is said for the whole sentence
        // A topic goes to the main clause when the aim has other arguments or when the topic can
        // act. A lone topic that is a thing stays, as it is probably what the aim is about.
        std::vector<Nominal> outer = setFirstAside(
            hasTopic && (arguments.size() > 1 || isActor(arguments.front()))); // 兄は働くために東京へ行った
        const bool mayNameDoer = hasArgument("が") || predicate.ending.gets; // 客に喜んでもらうために
        English aim = clause(predicate, ClauseForm::Infinitive);
        const Text said = aim.pieces.text();
        // An infinitive without a doer begins with "to" or "not"; if it begins otherwise, the doer
        // stands in front. Then "in order for" is needed, and a pronoun there has to change its
        // form: "in order for him to", not "for he to".
        const bool namesDoer = mayNameDoer && !said.starts_with(u"to ") && !said.starts_with(u"not ");
        if (namesDoer && isPersonalPronoun(aim.pieces.list.front().text))
            aim.pieces.list.front().text = objectOf(aim.pieces.list.front().text);
        std::size_t next = 0; // 個人で使うために持ち込む場合: the aim is a part of the condition
        while (peek(next) && !peek(next)->predicate && peek(next)->part != Part::Symbol)
            ++next;
        // Looks at the next predicate: a conditional or causal joint, or a noun such as 場合 behind
        // it, shows that the aim belongs to that clause. In 個人で使うために持ち込む場合 the predicate 持ち込む has
        // no joint and 場合 follows, so the aim goes to adverbs and is said inside the condition.
        // The size check keeps peek(next + 1) within the words.
        const bool isInner =
            !namesDoer && peek(next) && peek(next)->predicate && next + 1 < words.size() - at &&
            (isOneOf(peek(next)->ending.joint, {"と", "ば", "たら", "ても", "ので", "から"}) ||
             (peek(next)->ending.joint.empty() && peek(next + 1)->part == Part::Noun &&
              !isOneOf(peek(next + 1)->base, {"よう", "こと", "の"})));
        arguments = std::move(outer);
        if (isInner) {
            adverbs.push_back(std::move(aim));
            return true;
        }
        text.say(namesDoer ? u"in order for" : u"in order", noun.number).say(aim); // 会社が成長するために
    } else if (sayCircumstance(predicate, noun, particle)) {
        return true;
    }
    if (const std::optional<std::size_t> next = otherOccasion(words, at, particle == "や")) {
        text.say(u"or", word); // 使うときや、しまうときは
        // No comma is said here: the next occasion is read in its turn and continues the same
        // list, "when using or when storing".
        at = *next;
        return true;
    }
    // A comma of the source keeps its number. If the source has none, English still needs one
    // before the main clause, so it is added without a number, but not before a symbol or at the
    // end.
    if (isComma())
        text.say(u",", words[at++].number);
    else if (peek() && peek()->part != Part::Symbol)
        text.say(u",");
    return true;
}

// Whether the next verb tells of a noun behind it.
bool Grammar::describesLater() const
{
    // The first predicate ahead decides, whatever comes later. A noun from formalNouns or こと does
    // not count, since it makes a circumstance or a nominal clause and not a described noun.
    for (std::size_t i = 0; peek(i); ++i)
        if (peek(i)->predicate)
            return peek(i)->ending.joint.empty() && beginsNoun(i + 1) &&
                   !formalNouns.contains(peek(i + 1)->base) && peek(i + 1)->base != "こと";
    return false;
}

// Like describesLater, but the noun has to be a person, so that the doer of the earlier clause can
// be called "they". 方 and お客様 are left out.
bool Grammar::describesPersonLater() const
{
    for (std::size_t i = 0; peek(i); ++i)
        if (peek(i)->predicate)
            return peek(i)->ending.joint.empty() && peek(i + 1) && peek(i + 1)->person &&
                   peek(i + 1)->part == Part::Noun && !isOneOf(peek(i + 1)->base, {"方", "お客様"});
    return false;
}

// …が表示されない問題: whether the next clause tells what goes wrong, and when that happens stands before it
bool Grammar::tellsTroubleLater() const
{
    // Index 0 is the comma, so the search begins at 1; callers have to check isComma() first. は
    // stops it, because a new topic means that the next clause is the sentence itself and not a
    // description of the trouble.
    std::size_t i = 1;
    while (peek(i) && !peek(i)->predicate && peek(i)->part != Part::Symbol && !isParticle("は", i))
        ++i;
    return peek(i) && peek(i)->predicate && peek(i)->ending.joint.empty() && peek(i + 1) &&
           isOneOf(peek(i + 1)->base,
                   {"問題", "不具合", "現象", "事象", "エラー", "バグ", "トラブル", "症状"}) &&
           peek(i + 2) && peek(i + 2)->part == Part::Particle;
}

// スイッチを入れても動かないときは: "when it does not work even if you turn it on"
bool Grammar::readDespite(const JapaneseWord& predicate)
{
    if (predicate.ending.joint != "ても")
        return false;
    // Only looks ahead here; at does not move until the clause is accepted, so a refusal leaves
    // everything for readCondition to go on with.
    std::size_t next = isComma() ? 1 : 0;
    while (peek(next) && !peek(next)->predicate && peek(next)->part != Part::Symbol &&
           !isParticle("は", next))
        ++next;
    // The "even if" clause is attached to the following condition when that ends with たら, ば or と,
    // or leads to とき and the like. ので and から count only for a negative without a comma before it
    // and without a question word or "no matter".
    const bool isCondition =
        peek(next) && peek(next)->predicate &&
        (isOneOf(peek(next)->ending.joint, {"たら", "ば", "と"}) ||
         (!isComma() && peek(next)->ending.negative && !asksSomething() && // 薬を飲んでも治らないので
          std::ranges::none_of(
              adverbs, [](const English& way) { return way.pieces.text().starts_with(u"no matter"); }) &&
          isOneOf(peek(next)->ending.joint, {"ので", "から"})) ||
         (peek(next)->ending.joint.empty() && peek(next + 1) &&
          isOneOf(peek(next + 1)->base, {"とき", "時", "場合", "際"})));
    const bool isOfNoun = !isComma() && peek(next) && peek(next)->predicate && // 押しても動かない不具合
                          peek(next)->ending.joint.empty() && beginsNoun(next + 1) &&
                          peek(next + 1)->part == Part::Noun && !formalNouns.contains(peek(next + 1)->base) &&
                          !isOneOf(peek(next + 1)->base, {"こと", "の", "よう"});
    // After a comma a positive condition stands beside this clause and not around it, so
    // readCondition says it on its own. A negative one, as in スイッチを入れても、動かないときは, still takes it
    // in.
    const bool isApart = // 入場券をなくしても、名簿に載っていれば投票できます
        isComma() && isCondition && !peek(next)->ending.negative;
    if (isApart || (!isCondition && !isOfNoun))
        return false;
    std::vector<Nominal> outer = setTopicAside(predicate);
    // isInside is raised for this one call of clause() and lowered right after it. With a question
    // word the joint is "no matter", as "no matter what" does the work of "even if".
    isInside = asksSomething();
    English despite = English(isInside ? u"no matter" : u"even if", predicate.number);
    despite.say(clause(predicate, ClauseForm::Finite));
    isInside = false;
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
    // The request to take care has to be the last thing before a symbol or the end. If more
    // follows, the usual "because" or "so" is said.
    const bool isWarning = isOneOf(predicate.ending.joint, {"ので", "から"}) && peek(verb) &&
                           isOneOf(peek(verb)->base, {"注意", "be careful"}) && peek(verb)->ending.request &&
                           (!peek(verb + 1) || peek(verb + 1)->part == Part::Symbol);
    if (!isWarning)
        return false;
    // Without its joint the reason is told as a plain statement, which is what follows "please
    // note that". The last step moves at past the comma and the request, since both are contained
    // in the phrase.
    JapaneseWord told = predicate;
    told.ending.joint.clear();
    text.say(u"please note that", peek(verb)->number).say(std::exchange(inner, {}));
    text.say(clause(told, ClauseForm::Finite));
    at += verb + 1;
    return true;
}

// 商品が届きましたら: "when" for what is sure to happen, else "if"
std::string_view Grammar::openJointOf(const JapaneseWord& predicate) const
{
    const Ending& ending = predicate.ending;
    const bool isSure =
        ending.polite && isOneOf(predicate.base, {"戻る", "届く", "終わる", "到着", "完了", "着く"});
    // もし shows that the event is open, so "when" is ruled out in this group. An ability is open
    // too: 早く起きられたら is "if", though 起きる is in the list.
    const bool isEnd =
        !ending.potential && !ending.orCan && // 早く起きられたら
        (ending.finishes ||
         isOneOf(predicate.base,
                 {"終わる",     "終了",       "完了",    "済む", "沸く", "卒業",   "get paid", "沸騰",
                  "炊き上がる", "焼き上がる", "着く",    "到着", "届く", "煮立つ", "帰る",     "帰ってくる",
                  "戻ってくる", "起きる",     "grow up", "戻る", "退院", "決まる"})) &&
        std::ranges::find(words, "もし", &JapaneseWord::base) == words.end();
    // This group needs an object that is worked on and a request or step behind it. The next group
    // needs no を, because its verbs tell of a stage by themselves.
    const bool isStepDone =
        hasArgument("を") && requestOrStepFollows() &&
        isOneOf(predicate.base,
                {"取り出す", "取り外す", "外す", "入れる", "差し込む", "取り付ける", "選ぶ", "選択", "入力",
                 "洗う",     "設定",     "交換", "塗る",   "開ける",   "閉める",     "確認", "戻す", "決める",
                 "接続",     "つなぐ",   "書く", "作る",   "混ぜる",   "載せる",     "置く"});
    const bool isPassed = // 野菜を炒めたら、水を加えてください; バスを降りたら、左に曲がってください
        requestOrStepFollows() && !ending.negative && !ending.potential && !ending.passive &&
        std::ranges::find(words, "もし", &JapaneseWord::base) == words.end() &&
        isOneOf(predicate.base, {"炒める", "煮る", "焼く", "茹でる", "ゆでる", "揚げる", "蒸す", "降りる",
                                 "渡る", "曲がる", "出る", "着替える", "冷ます", "炊く", "取り出す"});
    // Tried from the surest to the most open. 荷物が届いたら is "when" by the second test;
    // 野菜を炒めたら、水を加えてください passes the first two and becomes "once"; what no list knows remains "if".
    return isSure || isEnd ? "when" : isStepDone || isPassed ? "once" : "if"; // 商品が届きましたら
}

// 同意のうえ、利用する者: it belongs to the noun.
bool Grammar::readAfterOfNoun(const JapaneseWord& predicate)
{
    if (predicate.ending.joint != "てから" || !hasArgument("は") || !describesLater())
        return false;
    std::vector<Nominal> whole = setFirstAside(true);
    English after = English(u"after", predicate.number).say(clause(predicate, ClauseForm::Gerund));
    arguments = std::move(whole);
    adverbs.push_back(std::move(after));
    // apartAdverbs is 0 here, unlike in sayCircumstance: all adverbs so far go with the noun
    // described next, while the topic just restored stays in front of apart with the main clause.
    apart = arguments.size();
    apartAdverbs = 0;
    if (isComma())
        ++at;
    return true;
}

// 火を消してから入れてください: "turn it off, and then …"
bool Grammar::readFirstStep(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    const JapaneseWord* last = lastPredicate();
    // Two imperatives in a row are right only if the reader does both, so a request or an
    // instruction must follow and no が may name somebody else. What is part of reported words is
    // left to readCondition.
    const bool isStep = ending.joint == "てから" && !hasArgument("が") && predicate.part == Part::Verb &&
                        last && !isDoneByThings(predicate) && !last->ending.please &&
                        !isPartOfWhatIsSaid(words, at, predicate) && // 相談してから決めると伝える
                        (requestFollows() || isInstruction()) &&
                        predicate.surface.find(u"のうえ") == Text::npos; // 火を消してから入れてください
    if (isStep) {
        JapaneseWord step = predicate;
        step.ending.joint.clear();
        // A topic is passed on to the second step if the first has its object already or needs
        // none. Otherwise the topic is that object and has to be said here, or "turn off" would
        // have nothing to act on.
        std::vector<Nominal> topic =
            setFirstAside(!arguments.empty() && arguments.front().particle == "は" &&
                          (hasArgument("を") || !predicate.needsObject) && !isObjectNamedLater());
        text.say(clause(step, ClauseForm::Imperative)).say(u",").say(u"and then", predicate.number);
        arguments = std::move(topic);
        skipSymbol();
        return true;
    }
    return false;
}

// 時間があれば行きます: who will go has the time
bool Grammar::isOwnPlan(const JapaneseWord& condition) const
{
    // 時間があれば行きます names nobody, but whoever says what he will do speaks of his own time. So only
    // states of having or being able are taken, and the last verb has to be a plain intention with
    // no person and no later は or が.
    const JapaneseWord* last = lastPredicate();
    const bool isState =
        isOneOf(condition.base, {"ある", "間に合う", "暇", "元気", "できる", "起きる", "空く", "余る"});
    if (!isState || !last || last == &condition || last->part != Part::Verb || isRules || isInstruction() ||
        isDoneByThings(*last) ||
        std::ranges::any_of(arguments, [](const Nominal& part) { return isPerson(part); }))
        return false;
    const Ending& plan = last->ending;
    // Any of these endings shows that the main verb is no simple announcement: it asks, orders,
    // guesses, tells the past or tells of others. Then "I" would be a wrong guess, and speaker
    // stays as it was.
    const bool isOthers = plan.past || plan.question || plan.request || plan.imperative || plan.potential ||
                          plan.passive || plan.byOthers || plan.may || plan.must || plan.should ||
                          plan.perhaps || plan.probably || plan.progressive || plan.orCan || plan.together ||
                          plan.unreal;
    return !isOthers &&
           std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                        [](const JapaneseWord& word) {
                            return word.part == Part::Particle && isOneOf(word.base, {"は", "が"});
                        });
}

// 宿題はやったのに: what somebody did
static bool takesTopicAsObject(const JapaneseWord& predicate)
{
    // For such verbs a topic that cannot act is what is acted on. readCondition uses this to turn
    // は into を: 宿題はやった is "did the homework".
    return predicate.part == Part::Verb && predicate.needsObject && !predicate.ending.passive;
}

// 別れてから, 引っ越してから: what has been otherwise since then
static bool beginsNewLife(const JapaneseWord& predicate)
{
    // The English entries are needed beside the Japanese ones because a word can arrive here with
    // an English base.
    return isOneOf(predicate.base,
                   {"別れる",     "離婚",        "結婚",     "引っ越す",     "引っ越し",    "引越す",
                    "辞める",     "やめる",      "亡くなる", "死ぬ",         "生まれる",    "産まれる",
                    "退院",       "退職",        "卒業",     "就職",         "転職",        "入社",
                    "入学",       "始める",      "変える",   "have a child", "have a baby", "die",
                    "越す",       "独立",        "転校",     "手術",         "飼い始める",  "通い始める",
                    "使い始める", "get married", "break up", "quit"});
}

// Tells whether the sentence ends in a present state, which together with beginsNewLife turns
// "after" into "since". Past, requests, wishes, duties and questions are no such state, and a
// joint means that the sentence goes on.
static bool tellsHowItIs(const JapaneseWord& last)
{
    const Ending& ending = last.ending;
    const bool isState = last.part == Part::Adjective || last.base.starts_with("feel ") ||
                         last.base.starts_with("have a ") || ending.progressive || ending.ever ||
                         (ending.potential && ending.negative) ||
                         isOneOf(last.base, {"ある", "いる", "ない"});
    return isState && !ending.past && !ending.request && !ending.together && !ending.desire &&
           !ending.question && !ending.must && !ending.should && !ending.may && ending.joint.empty();
}

// …すれば, …したら, …するので
bool Grammar::readCondition(const JapaneseWord& predicate)
{
    const Ending& ending = predicate.ending;
    std::string_view joint = jointOf(ending);
    // "点滅したら、確認する": nothing has happened yet, unless the sentence is about the past.
    const JapaneseWord* last = lastPredicate();
    // A past sentence end makes たら a real event, so the joint from jointOf() stays. The places are
    // compared because the last predicate may be this one itself, and its own past form says
    // nothing.
    const bool isOpen =
        ending.joint == "たら" && !(last && last->ending.past && last->place != predicate.place);
    if (isOpen)
        joint = openJointOf(predicate);
    // Leaves before anything has been changed, so another reading can still be tried with the same
    // arguments.
    if (!standsBeforeClause(joint))
        return false;
    if (ending.joint == "と" && ending.negative)
        joint = "if"; // ふたが閉まっていないと、動かない
    // Each of these says the whole clause itself if it returns true, and the first that fits wins.
    // readDespite and readAfterOfNoun have to come before the general part, which would give their
    // clause to the main sentence.
    if (readAskedMeans(predicate) || readLack(predicate) || readAfterOfNoun(predicate) ||
        readDespite(predicate) || readWarned(predicate) || readFirstStep(predicate))
        return true;
    const bool isReason = joint == "because" && !hasArgument("が");
    // The topic belongs to this clause alone: the test was easy, but it is not the test that
    // failed. It is therefore not set aside, and outer stays empty.
    const bool isApart = // 試験は簡単だったのに、落ちた: no test failed
        isOneOf(ending.joint, {"のに", "ものの"}) && !hasArgument("が") &&
        ((!arguments.empty() && arguments.front().particle == "は" && !arguments.front().time &&
          !isActor(arguments.front())) ||
         ((isDoneByThings(predicate) || (predicate.base == "入る" && ending.progressive)) &&
          std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                      [](const JapaneseWord& word) {
                          return word.part == Part::Particle && isOneOf(word.base, {"が", "は"});
                      }))); // 電源は入っているのに、印刷が始まらない
    const bool isOfSaid = isOneOf(joint, {"if", "when", "unless", "after"}) && inner.empty() &&
                          isPartOfWhatIsSaid(words, at, predicate);
    const bool isOfNoun = isOneOf(joint, {"if", "when", "unless", "even if"}) && inner.empty() &&
                          !asksSomething() && isConditionOfNoun();
    std::vector<Nominal> outer, hearers = isOfSaid ? takeHearers(arguments, words) : std::vector<Nominal>();
    // The topic is what the condition acts on, while the result has another subject or happens to
    // the person. このボタンは、押すと音が出ます has が behind it and becomes "when you press this button, …";
    // without this the button would be kept as the topic of the main clause.
    const bool isOfCondition = // このボタンは、押すと音が出ます: nothing else is told of it
        isOneOf(ending.joint, {"と", "ば", "たら", "ても"}) && last && !arguments.empty() &&
        arguments.front().particle == "は" && !arguments.front().time && !isActor(arguments.front()) &&
        predicate.needsObject && !ending.passive && !hasArgument("を") && !hasArgument("が") &&
        (std::any_of(
             words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
             [](const JapaneseWord& word) { return word.part == Part::Particle && word.base == "が"; }) ||
         isOneOf(last->base, {"泣く", "笑う", "飽きる", "感動", "眠る", "眠い", "太る", "痩せる", "やせる",
                              "酔う", "元気", "疲れる", "落ち着く"}) || // この映画は何度見ても、泣いてしまう
         std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), // この薬は飲むと眠くなる
                     [](const JapaneseWord& word) { return word.base == "眠い" || word.base == "sleepy"; }) ||
         (last->ending.passive && // ゴミは決められた日に出さないと怒られる
          isOneOf(last->base, {"怒る", "叱る", "笑う", "注意", "嫌う", "褒める", "ほめる"})));
    const bool isHandled = // 薬は飲んだのに、熱が下がらない
        isApart && !arguments.empty() && arguments.front().particle == "は" && !isActor(arguments.front()) &&
        takesTopicAsObject(predicate) && !hasArgument("を");
    // Changing the particle makes clause() take the topic as the object. In the remaining case it
    // is set aside for the main clause, but not for a reason without が or a clause that stands
    // apart, where it is said right here.
    if (isOfCondition || isHandled)
        arguments.front().particle = "を";
    else if (!isReason && !isApart)
        outer = setTopicAside(predicate);
    // 経つ has a length of time as its subject, so this form of "since" is never a gerund. The two
    // others tell of a person and may be: "since coming to Japan".
    const bool isSince = joint == "after" && last && isOneOf(last->base, {"経つ", "たつ"}) &&
                         (last->ending.perfect || last->ending.progressive); // 三年が経った
    const bool goesOn = joint == "after" && last && last->ending.progressive && !last->ending.past &&
                        !last->ending.request && !isRules && last->place != predicate.place &&
                        predicate.ending.joint == "てから"; // 日本に来てから東京に住んでいる
    const bool isNewLife = // 彼女と別れてから、何をしても楽しくない
        joint == "after" && last && !isRules && predicate.ending.joint == "てから" &&
        beginsNewLife(predicate) && tellsHowItIs(*last);
    joint = isSince || goesOn || isNewLife ? "since" : joint;
    const bool isGerund = isOneOf(joint, {"while", "after", "since"}) && !isSince &&
                          std::ranges::none_of(arguments, isSubject) &&
                          (!isReadersOwn() || (ending.joint == "てから" && !speaker.empty() &&
                                               speaker != u"you" && !isDoneByThings(predicate)));
    // With つれて and no subject the sentence is a general truth, so "you" is said. Not understanding
    // is the exception, as people tell that of themselves.
    if (ending.joint == "つれて" && speaker.empty() && std::ranges::none_of(arguments, isSubject) && last &&
        !last->ending.past && !isDoneByThings(predicate) && predicate.part == Part::Verb)
        speaker = last->ending.negative &&
                          isOneOf(last->base, {"分かる", "わかる"}) // 考えれば考えるほど分からなくなる
                      ? u"I"
                      : u"you"; // 練習すればするほど、上手になる
    if (isOneOf(ending.joint, {"たら", "ば"}) && speaker.empty() && isOwnPlan(predicate))
        speaker = isOfSaid && last && last->ending.progressive ? Text(u"he") // 時間があったら来ると言っていた
                                                               : Text(u"I"); // 時間があれば行きます
    const auto teller = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                     [](const JapaneseWord& word) { return word.base == "言う"; });
    // Somebody else's words without a subject are about himself, so the condition gets "he". A
    // passive telling is excluded, because there the speaker of the words is not the one spoken
    // of.
    if (isOfSaid && speaker.empty() && std::ranges::none_of(arguments, isSubject) && teller != words.end() &&
        !teller->ending.passive && !isDoneByThings(predicate) &&
        (teller->ending.progressive || teller->ending.joint == "のに"))
        speaker = u"he"; // 着いたら電話すると言っていた
    const bool isUnnamed = speaker.empty() && std::ranges::none_of(arguments, isSubject) && !isRules;
    // Words with length 0 do not stand in the source, so they are not counted: the question is
    // whether the writer himself has named a person before the condition.
    const bool isNamedByWriter = std::ranges::any_of(words, [&](const JapaneseWord& word) {
        return word.place.length > 0 && (word.person || word.pronoun) &&
               word.place.start < predicate.place.start;
    });
    if (isOneOf(ending.joint, {"たら", "ば"}) &&
        isOneOf(predicate.base, {"分かる", "わかる", "知る", "know"}) && !isNamedByWriter && requestFollows())
        speaker = u"you"; // 道がわからなければ、電話してください: the patterns put 私 there
    // In a told event with no person before or after, the writer is the one who acted. All of the
    // known subjects have to be empty, or "I" would replace somebody already introduced.
    if (isUnnamed && ending.joint == "ても" && predicate.part == Part::Verb &&
        (predicate.needsObject || hasArgument("を")) && last && last->ending.past && !ending.passive &&
        !ending.byOthers && (hasArgument("を") || !isDoneByThings(predicate)) && lastActor.empty() &&
        lastSubject.empty() && laterPerson(true).empty())
        speaker = u"I"; // ドアをノックしても、返事がなかった
    JapaneseWord condition = predicate;
    condition.ending.past = (ending.past && !isOpen) || isSince || goesOn || isNewLife;
    if (ending.joint == "てから" && last && last->ending.past && !isRules && last->place != predicate.place)
        condition.ending.past = true; // 娘が生まれてから、変わった
    if (isOneOf(ending.joint, {"と", "つれて"}) && last && last->ending.past &&
        last->place != predicate.place && !ending.negative)
        condition.ending.past = true; // 窓を開けると、風が入ってきた
    const bool isState = predicate.part == Part::Adjective || ending.progressive || ending.potential ||
                         (ending.negative && !ending.past) || ending.desire ||
                         isOneOf(predicate.base, {"ある", "いる", "分かる", "わかる", "できる"});
    if (joint == "because" && isState && last && last->ending.past && last->ending.joint.empty() &&
        !isRules && last->place != predicate.place)
        condition.ending.past = true; // 暑いので、窓を開けた
    const auto would = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                    [](const JapaneseWord& word) { return word.ending.unreal; });
    if (isOneOf(ending.joint, {"たら", "ば"}) && would != words.end()) { // お金があれば買うのに: "if I had"
        joint = "if";
        condition.ending.past = condition.ending.supposed = true;
        condition.ending.perfect = would->ending.past;
        if (isOneOf(predicate.base, {"知る", "分かる", "わかる"}) && speaker.empty() &&
            std::ranges::none_of(arguments, isSubject) && !would->ending.byOthers)
            speaker = u"I"; // 知っていたら、行かなかった
    }
    const bool isSpoken = joint == "because" && isPoliteReason(); // "it is hot, so please wait"
    static constexpr std::string_view saidJoints[] = {"no matter how much", "whether or not", "just because"};
    // The phrase was put into adverbs earlier and now takes the place of "even if", so it is
    // erased there and not said twice. After the first match joint is no longer "even if", so the
    // remaining phrases leave it alone.
    for (const std::string_view said : saidJoints) { // いくら探しても; the phrase lists write the others
        const auto way = std::ranges::find_if(
            adverbs, [&](const English& adverb) { return adverb.pieces.text() == platform::fromUtf8(said); });
        if (joint == "even if" && way != adverbs.end()) {
            adverbs.erase(way);
            joint = said;
        }
    }
    isInside = joint == "even if" && asksSomething(); // どこへ行っても
    // Finds the first predicate that is not just describing a noun: in 作成したデータは残ります 作成した is passed
    // over and 残ります decides. The pointer to the next word is compared with the end before it is
    // read.
    const auto told = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                   [this](const JapaneseWord& word) {
                                       const JapaneseWord* next = &word + 1;
                                       const bool isOfNoun = next != words.data() + words.size() &&
                                                             next->part == Part::Noun && !next->predicate;
                                       return word.predicate && !isOfNoun; // 作成したデータは残ります
                                   });
    const bool hasHappened = ending.joint == "ても" && told != words.end() && told->ending.past &&
                             !told->ending.probably && !told->ending.perhaps;
    // "even if" leaves open whether it happened. With a past result that is not a guess it did
    // happen, so the joint becomes "although" and the clause goes into the past.
    if (hasHappened) { // 薬を飲んでも、熱は下がらなかった
        condition.ending.past = true;
        joint = joint == "even if" && !isInside ? "although" : joint;
    }
    joint = isInside ? "no matter" : joint;
    // "how much" goes with verbs; an adjective follows "how" directly, as in "no matter how
    // expensive". asks and isInside are set so that clause() treats the adjective as the thing
    // asked about.
    if (joint == "no matter how much" && condition.part == Part::Adjective) { // どんなに高くても
        joint = "no matter how";
        condition.asks = isInside = true;
    }
    if (isOfNoun && speaker.empty() && describesPersonLater() && !isDoneByThings(predicate) &&
        predicate.part == Part::Verb && std::ranges::none_of(arguments, isSubject))
        speaker = requestFollows() ? u"you" : u"they"; // 薬を飲むと眠くなる人
    if (isOfSaid || isOfNoun) {
        English told = English(joint == "when" ? u"if" : platform::fromUtf8(joint), predicate.number);
        // The past is cleared again here, whatever was decided above: a condition within reported
        // words or before a described noun is told without time, which is also why "when" becomes
        // "if".
        condition.ending.past = false;
        told.say(clause(condition, isGerund ? ClauseForm::Gerund : ClauseForm::Finite));
        isInside = false;
        speaker.clear();
        arguments = std::move(outer);
        // arguments must hold the topic and the hearers before apart is taken, since apart counts
        // them as belonging to the main verb. As in sayCircumstance, apartAdverbs is taken before
        // the push.
        std::ranges::move(hearers, std::back_inserter(arguments));
        apart = arguments.size();
        apartAdverbs = adverbs.size();
        adverbs.push_back(std::move(told));
        skipSymbol();
        return true;
    }
    const ClauseForm form = isGerund ? ClauseForm::Gerund : ClauseForm::Finite;
    // The first half has been said already and ends with "and", without a joint. Putting the joint
    // before all of it gives "because it is cheap and delicious"; otherwise only the second half
    // would be the reason. A comma in the text means that an earlier clause is closed and must not
    // be drawn in.
    const bool isShared = // 安くておいしいので、いつも混んでいる: the reason is both
        !isSpoken && isOneOf(joint, {"because", "if", "although"}) && text.pieces.text().ends_with(u" and") &&
        text.pieces.text().find(u',') == Text::npos && std::ranges::none_of(arguments, isSubject) &&
        speaker.empty() && inner.empty();
    if (isShared)
        text = English(platform::fromUtf8(joint), predicate.number).say(std::exchange(text, {}));
    // A spoken reason is a main clause of its own, followed by "so": "it is hot, so please wait".
    // For a shared one the joint stands in front already, so nothing is said here in either case.
    text.say(isSpoken || isShared ? Text() : platform::fromUtf8(joint), predicate.number)
        .say(std::exchange(inner, {}))
        .say(isSpoken ? mainClause(condition, form) : clause(condition, form));
    // isInside and speaker were meant for this clause alone and are reset before the main clause
    // is read. The comma has been said above, so skipSymbol passes the one in the source.
    isInside = false;
    text.say(u",").say(isSpoken ? u"so" : u"", predicate.number);
    speaker.clear();
    arguments = std::move(outer);
    skipSymbol();
    return true;
}

} // namespace translation::je
