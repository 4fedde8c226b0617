// Rows of phrases that English links with prepositions of their own: 風の強い日や川の近くでは is "near rivers
// or on windy days". Each gets the particle that Japanese says only once.
#include "outside/translation_server/je_grammar.h"

#include <algorithm>
#include <optional>

namespace translation::je {

namespace {

// A mark is this prefix, then "or" or "and", then at most one of the two endings below. linkRow
// spells out "row:or" itself, so the prefix and that literal must change together.
constexpr std::string_view RowMark = "row:"; // "row:or" stands where や did
constexpr std::string_view Joined = "+";     // behind the mark: both are one noun phrase
constexpr std::string_view Named = "&"; // the same, and each of them is a certain thing: レシートと…商品

enum class Scene { None, During, Moment, Spot, Place }; // 使用中, 雨の日, 川の近く, 暗い場所

// The word before i helps to decide, so 中 can be told apart: behind a noun it is During, behind の,
// as in 雨の中, it is Spot.
Scene sceneOf(const std::vector<JapaneseWord>& words, std::size_t i)
{
    const JapaneseWord& noun = words[i];
    if (noun.part != Part::Noun || noun.predicate)
        return Scene::None;
    const bool isOwned = i > 0 && words[i - 1].base == "の",
               isSuffix = i > 0 && words[i - 1].part == Part::Noun;
    const auto endsIn = [&](std::string_view end) { // 使用中, 雨の日
        return noun.base.size() > end.size() && noun.base.ends_with(end);
    };
    if (endsIn("中") &&
        isOneOf(noun.base, {"使用中", "運転中", "走行中", "作業中", "充電中", "通話中", "工事中", "営業中",
                            "外出中", "就寝中", "食事中", "授業中", "会議中", "仕事中"}))
        return Scene::During;
    if (endsIn("の日"))
        return Scene::Moment;
    if (isSuffix && isOneOf(noun.base, {"中", "後", "前", "直後", "直前"}))
        return Scene::During;
    if (isOwned && isOneOf(noun.base, {"近く", "そば", "付近", "周辺", "周り", "まわり", "上", "下", "中"}))
        return Scene::Spot;
    if (isOneOf(noun.base, {"日", "とき", "時", "夜", "朝", "季節", "時期"}))
        return Scene::Moment;
    return isOneOf(noun.base, {"場所", "ところ", "所"}) ? Scene::Place : Scene::None;
}

bool isComma(const JapaneseWord& word)
{
    return word.part == Part::Symbol && isOneOf(word.base, {"、", "，"});
}

bool isLink(const JapaneseWord& word)
{
    return isOneOf(word.base, {"や", "または", "又は", "もしくは", "及び", "および"}) &&
           (word.part == Part::Particle || word.part == Part::Conjunction);
}

bool isRoleParticle(const JapaneseWord& word)
{
    return word.part == Part::Particle && isOneOf(word.base, {"に", "で", "は", "には", "では"});
}

// The particle behind the last of the row; the end when it has none or a clause of its own.
std::size_t particleBehind(const std::vector<JapaneseWord>& words, std::size_t link)
{
    // Finds the first role particle directly behind a noun; in 川の近くでは the の is passed over. A
    // symbol, を, a joined verb form or another link ends the search, and the result is then
    // words.size().
    for (std::size_t i = link + 1; i < words.size(); ++i) {
        const JapaneseWord& word = words[i];
        if (word.part == Part::Symbol || word.base == "を" || !word.ending.joint.empty() || isLink(word))
            break;
        if (isRoleParticle(word) && words[i - 1].part == Part::Noun)
            return i;
    }
    return words.size();
}

// 花びんや水の入った容器を: what only the second is filled with stands between them. The particle behind it,
// or the end.
std::size_t particleOfFilled(const std::vector<JapaneseWord>& words, std::size_t link)
{
    const auto skipNouns = [&](std::size_t i) {
        while (i < words.size() && words[i].part == Part::Noun && !words[i].predicate)
            ++i;
        return i;
    };
    // In 花びんや水の入った容器を, of lands on の, 入る and 容器 must follow, and end lands on を. The comparison
    // with link + 1 asks for at least one noun before の.
    const std::size_t of = skipNouns(link + 1);
    const bool isFilled = of > link + 1 && of + 2 < words.size() && words[of].base == "の" &&
                          isOneOf(words[of + 1].base, {"入る", "付く", "つく", "かかる", "ある", "ない"}) &&
                          words[of + 1].ending.joint.empty() && words[of + 2].part == Part::Noun;
    const std::size_t end = isFilled ? skipNouns(of + 2) : words.size();
    return end < words.size() && words[end].part == Part::Particle &&
                   isOneOf(words[end].base, {"を", "が", "に", "は"})
               ? end
               : words.size();
}

bool deniesOrSupposes(const std::vector<JapaneseWord>& words, std::size_t from)
{
    // Only the first predicate from here on counts. If it is denied or merely possible, や is said
    // as "or"; without a predicate the answer is false.
    const auto verb = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(from), words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    return verb != words.end() && (verb->ending.negative || verb->ending.may);
}

} // namespace

namespace {

bool isSomebody(const JapaneseWord& word)
{
    return word.person || word.group || word.pronoun || word.name ||
           isOneOf(word.base,
                   {"当社", "弊社", "当店", "弊店", "御社", "貴社", "自社", "当行", "当館", "お客様"});
}

// 異常, 傷: what is found in things
bool isTrouble(const JapaneseWord& word)
{
    return isOneOf(word.base,
                   {"異常", "傷",   "ひび", "ひび割れ", "汚れ", "さび", "不具合", "問題", "誤り", "欠陥",
                    "破損", "損傷", "故障", "漏れ",     "不備", "亀裂", "割れ",   "欠け", "カビ", "エラー"});
}

bool areOfOneKind(const JapaneseWord& first, const JapaneseWord& second)
{
    static constexpr std::string_view kinds[] = {
        "Appliance", "Body", "Building", "Clothes", "Container", "Document", "Fluid",  "Food",    "Illness",
        "Machine",   "Part", "Plant",    "Tool",    "Vehicle",   "Weather",  "Animal", "Disaster"};
    return std::ranges::any_of(
        kinds, [&](std::string_view kind) { return isOf(first, kind) && isOf(second, kind); });
}

// 喫煙, 飛び込み: what one does, as a noun
bool isDeedNoun(const JapaneseWord& noun)
{
    return noun.action || lemmaOf(noun).ends_with("ing");
}

// A noun phrase that begins with a clause of its own: 甲が定める規則
struct Described
{
    std::size_t noun = 0, end = 0;       // its last noun, and what stands behind it
    const JapaneseWord* actor = nullptr; // the first noun of the clause
};

// Scans to the predicate of the clause, then over the nouns behind it. For 甲が定める規則を, actor is 甲,
// noun is the index of 規則 and end that of を. actor points into words, so it must not be used once
// the vector has changed.
std::optional<Described> describedAt(const std::vector<JapaneseWord>& words, std::size_t first,
                                     bool mayBeDeed = false)
{
    Described found;
    std::size_t i = first;
    for (; i < words.size() && !words[i].predicate; ++i) {
        if (words[i].part == Part::Symbol || isOneOf(words[i].base, {"は", "も", "など"}) || isLink(words[i]))
            return {};
        const bool isPart = words[i].part == Part::Particle && i > first && words[i - 1].part == Part::Noun;
        if (isPart && !found.actor)
            found.actor = &words[i - 1];
    }
    const bool isClause = i + 1 < words.size() && words[i].ending.joint.empty() &&
                          (words[i].part == Part::Verb || words[i].part == Part::Adjective);
    if (!isClause)
        return {};
    const std::size_t noun = ++i;
    const auto isPartOfNoun = [&](const JapaneseWord& word) {
        return (word.part == Part::Noun || word.part == Part::Number || word.base == "の") && !word.predicate;
    };
    while (i < words.size() && isPartOfNoun(words[i]))
        ++i;
    const bool isDeed = mayBeDeed && i == noun + 1 && words[noun].base == "こと" && found.actor;
    // Words such as とき, 場合 or ため make the clause a time or a reason and not a thing, so they do
    // not count. こと passes only as a deed with an actor, where the caller allows it. Something
    // must still follow the phrase; one that ends the sentence is not taken.
    const bool isNoun = i > noun && i < words.size() && words[i - 1].part == Part::Noun &&
                        (words[i].part == Part::Particle || words[i].part == Part::Symbol) &&
                        !isOneOf(isDeed ? std::string_view("") : std::string_view(words[noun].base),
                                 {"の", "こと", "とき", "時", "場合", "際", "ため", "よう", "前", "後",
                                  "まま", "はず", "わけ", "うえ", "上", "ところ"});
    if (!isNoun)
        return {};
    found.noun = i - 1;
    found.end = i;
    return found;
}

} // namespace

namespace {

// 写真と違う商品, 仕事と関係のある話: と belongs to the clause
bool takesPartner(const JapaneseWord& verb, const JapaneseWord* actor)
{
    return isOneOf(verb.base,
                   {"異なる",       "違う",     "似る",     "比べる",   "比較", "接続",     "連動",
                    "つながる",     "関連",     "関係",     "一致",     "合う", "合致",     "同じ",
                    "重なる",       "重複",     "並ぶ",     "接する",   "隣接", "競合",     "混ざる",
                    "混同",         "矛盾",     "つなぐ",   "結ぶ",     "呼ぶ", "呼ばれる", "言う",
                    "いう",         "思う",     "書く",     "記載",     "表示", "連携",     "なる",
                    "組み合わせる", "合わせる", "同期",     "通信",     "交換", "同一",     "同様",
                    "別",           "一緒",     "思える",   "見える",   "する", "みなす",   "称する",
                    "通じる",       "混じる",   "触れ合う", "向き合う", "戦う", "争う",     "引き換える"}) ||
           (actor && isOneOf(actor->base, {"関係", "関連", "取引", "共通点", "つながり", "縁", "違い", "差",
                                           "付き合い", "互換性", "関わり", "接点", "相性", "契約"}));
}

// レシートと返品する商品を: only the product is returned. The particle behind it, or the end.
std::size_t particleOfDescribed(const std::vector<JapaneseWord>& words, std::size_t with, bool isParted)
{
    // with is the index of と and must be at least 1. Persons and animals are ruled out, since と
    // beside them may well mean "together with".
    const JapaneseWord& first = words[with - 1];
    const std::optional<Described> second =
        first.time || first.counter || first.asks || first.suffix || isSomebody(first) || isAnimal(first.base)
            ? std::optional<Described>()
            : describedAt(words, with + (isParted ? 2 : 1));
    if (!second || !isOneOf(words[second->end].base, {"を", "が", "は", "も"}) ||
        isSomebody(words[second->noun]))
        return words.size();
    // The result may be used unchecked: describedAt has succeeded, so a predicate stands behind と.
    const auto verb = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(with), words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    const JapaneseWord* role = second->actor ? second->actor + 1 : nullptr;
    // actor + 1 is the particle that describedAt saw behind the actor. If it is を, the clause can
    // act on both nouns and the row stays inside it. の or が leaves the first noun outside, and so
    // does a first noun of one kind with the last noun but not with the actor.
    const bool isOfClause = // 言語と地域を選択する画面: both are selected
        !isParted && role && !isOneOf(role->base, {"の", "が"}) &&
        !(areOfOneKind(first, words[second->noun]) && !areOfOneKind(first, *second->actor));
    if (isOfClause)
        return words.size();
    return takesPartner(*verb, second->actor) ? words.size() : second->end;
}

} // namespace

// Rewrites each row it finds: the particle is repeated before the link, and the link becomes a
// mark. レシートと返品する商品を turns into レシート, を, mark, 返品する, 商品, を.
std::vector<JapaneseWord> withRolesInRows(std::vector<JapaneseWord> words)
{
    // These bounds make words[i - 1], words[i + 1] and words[i + 2] valid below.
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        const bool isPair = words[i].base == "と" && words[i].part == Part::Particle &&
                            words[i - 1].part == Part::Noun && !words[i - 1].predicate;
        const bool isParted = isPair && isComma(words[i + 1]) && // 価格と、最小注文数量を
                              (!words[i + 2].time || words[i - 1].time) &&
                              (words[i + 2].part == Part::Noun || words[i + 2].part == Part::Adjective ||
                               words[i + 2].part == Part::Determiner);
        const std::size_t role = isPair ? particleOfDescribed(words, i, isParted) : words.size();
        if (role != words.size()) {
            // Both words are copied first, because erasing and inserting shift the indices. The
            // comma is erased before the insertion, while it still stands at i + 1. The extra step
            // puts i on the mark, so the loop goes on behind it.
            JapaneseWord particle = words[role], mark = words[i];
            mark.part = Part::Conjunction;
            mark.base = std::string(RowMark) + "and" + std::string(Named);
            words[i] = std::move(mark);
            if (isParted)
                words.erase(words.begin() + static_cast<std::ptrdiff_t>(i) + 1);
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(particle));
            ++i;
            continue;
        }
        // Nothing described follows the comma, so this stays an ordinary pair with と and only
        // loses the comma.
        if (isParted && !describedAt(words, i + 2))
            words.erase(words.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        if (!isLink(words[i]))
            continue;
        if (const std::size_t filled = particleOfFilled(words, i);
            filled != words.size() && words[i - 1].part == Part::Noun) {
            JapaneseWord particle = words[filled], mark = words[i];
            mark.part = Part::Conjunction;
            mark.base =
                std::string(RowMark) + (deniesOrSupposes(words, filled) ? "or" : "and") + std::string(Joined);
            words[i] = std::move(mark);
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(particle));
            ++i;
            continue;
        }
        const std::size_t end = particleBehind(words, i);
        if (end == words.size())
            continue;
        const Scene first = sceneOf(words, i - 1), second = sceneOf(words, end - 1);
        // Two spots need different place words, since two 近く can share one preposition. A noun
        // that is no scene counts only if it is the single word between link and particle: with や
        // at i and 浴室 at i + 1, end is i + 2.
        const bool isOtherSpot = // 雨の中や水の近くで, 雨の中や浴室では
            first == Scene::Spot && (second == Scene::Spot ? words[i - 1].base != words[end - 1].base
                                                           : second == Scene::None && end == i + 2);
        // Two Moments or two Places are left as they are; two of During are still split.
        const bool isTwoScenes =
            first != Scene::None && second != Scene::None && (first != second || first == Scene::During);
        if (!isTwoScenes && !isOtherSpot)
            continue;
        const bool isWhen = first == Scene::During || first == Scene::Moment;
        const bool isEither =
            !isOneOf(words[i].base, {"や", "及び", "および"}) || deniesOrSupposes(words, end);
        JapaneseWord particle = words[end], mark = words[i];
        // The copy comes from the second phrase and is changed to suit the first: に for a day, は
        // for 使用中, で for a spot. In 風の強い日や川の近くでは, 日 gets に and 近く keeps what it had. base and
        // surface have to change together.
        particle.base = first == Scene::Moment ? "に" : isWhen ? "は" : "で";
        particle.surface = first == Scene::Moment ? u"に" : isWhen ? u"は" : u"で";
        words[i - 1].time = words[i - 1].time || first == Scene::Moment; // 雨の日
        mark.part = Part::Conjunction;
        mark.base = std::string(RowMark) + (isEither ? "or" : "and");
        words[i] = std::move(mark);
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(particle));
        ++i;
    }
    return words;
}

// 機器または甲が定める部品を: what Party A specifies is a part, and no device does. But
// 甲または乙が定める部品.
bool Grammar::joinDescribed(Nominal& noun)
{
    // With など the comma stands where a link would; otherwise a comma may come before the link.
    // Either way peek(comma) is the last word before the second phrase.
    const bool isExample = isParticle("など") && isComma(1); // 車内など、高温になる場所
    const std::size_t comma = isComma() || isExample ? 1 : 0;
    const bool isRow = peek(comma) && (isExample || isLink(*peek(comma))) && noun.head &&
                       noun.head->part == Part::Noun && (!noun.time || noun.head->base == "近く") &&
                       !noun.head->predicate;
    const std::optional<Described> second =
        isRow ? describedAt(words, at + comma + 1, isDeedNoun(*noun.head)) : std::optional<Described>();
    if (!second)
        return false;
    const JapaneseWord &head = words[second->noun], *actor = second->actor;
    const bool isPhrase = noun.behind.pieces.text().starts_with(u"that "); // 甲が作成した資料および乙が…
    if (isExample && !isOneOf(head.base, {"場所", "ところ", "所", "もの", "物", "部屋", "製品", "商品",
                                          "機器", "書類", "食品", "人", "方"}))
        return false;
    // Tells whether the first noun stands outside the clause. In 機器または甲が定める部品, 甲 is a party while
    // 機器 and 部品 are not, so those two pair up. In 甲または乙が定める部品 both could be the actor, and the row
    // is left to the clause.
    const bool isApart =
        !actor || comma > 0 || isPhrase ||
        (head.base == "こと" && !isDeedNoun(*actor)) || // 飛び込みや、プールサイドを走ることは
        (isSomebody(*noun.head) != isSomebody(*actor) && isSomebody(*noun.head) == isSomebody(head)) ||
        (!isSomebody(*actor) && areOfOneKind(*noun.head, head) && !areOfOneKind(*noun.head, *actor)) ||
        (isTrouble(*actor) && !isTrouble(*noun.head));
    if (!isApart || (isSomebody(*noun.head) && actor && isSomebody(*actor)))
        return false;
    const JapaneseWord& link = *peek(comma);
    const auto from = words.begin() + static_cast<std::ptrdiff_t>(at + comma) + 1;
    // The second phrase is put into English by a Grammar of its own, over a copy of the words
    // behind the link up to the particle. Its arguments do not mix with those waiting here.
    English other;
    other.pieces =
        Grammar({from, words.begin() + static_cast<std::ptrdiff_t>(second->end)}, kind, style).sentence();
    if (isExample) {
        // The order turns round: 車内など、高温になる場所 says the place first, then "such as" and the
        // example.
        noun.become(English(other).say(u"such as", peek()->number).say(whole(noun, true)));
        noun.head = &head;
        at = second->end;
        return true;
    }
    const bool isBoth = isOneOf(link.base, {"及び", "および"}) ||
                        (link.base == "や" && !deniesOrSupposes(words, second->end));
    noun.become(whole(noun).say(isBoth ? u"and" : u"or", link.number).say(other));
    noun.plural = isBoth;
    // head must point into this object's words, not into the inner copy, and moves to the last
    // noun so that later tests go by that one. The position then stands on the particle the two
    // share.
    noun.head = &head;
    at = second->end;
    return true;
}

namespace {

// 電話の応対、データの入力、書類の整理: where each phrase ends that follows the first one; empty for no such
// row
std::vector<std::size_t> phrasesBehind(const std::vector<JapaneseWord>& words, std::size_t comma)
{
    std::vector<std::size_t> ends;
    bool hasOwner = false, isOver = false;
    std::size_t i = comma;
    // Each pass takes a comma, a link or both, then one phrase; a pass that finds neither ends the
    // row. For 電話の応対、データの入力、書類の整理です the ends lie behind 入力 and 整理.
    while (!isOver && i < words.size()) {
        const std::size_t before = i;
        i += isComma(words[i]) ? 1 : 0;
        i += i < words.size() && isLink(words[i]) ? 1 : 0;
        if (i == before)
            break;
        const std::size_t first = i;
        for (; i < words.size() && !isOver; ++i) {
            const JapaneseWord& word = words[i];
            const bool isPart = (word.part == Part::Noun && !word.time) || word.part == Part::Number ||
                                (word.base == "の" && i > first) ||
                                (word.part == Part::Adjective && !word.predicate && !word.adverbial);
            if (!isPart)
                break;
            hasOwner = hasOwner || word.base == "の";
            isOver = word.predicate;
        }
        // A phrase that is empty or does not end in a noun spoils the whole row, not just its
        // tail.
        if (i == first || words[i - 1].part != Part::Noun)
            return {};
        ends.push_back(i);
    }
    const bool isClosed =
        isOver || (i < words.size() && words[i].part == Part::Particle && words[i].base != "は");
    const bool isOpen = i < words.size() && (words[i].base == "など" || words[i - 1].base == "等");
    // At least one of these phrases must contain の. Two of them are needed behind the first, but
    // one is enough where など or 等 leaves the list open.
    return hasOwner && isClosed && ends.size() > (isOpen ? 0 : 1) ? ends : std::vector<std::size_t>();
}

} // namespace

// 仕事は、電話の応対、データの入力、書類の整理です: each with an owner of its own
bool Grammar::joinPhrases(Nominal& noun)
{
    const bool mayBegin = isComma() && noun.head && noun.head->part == Part::Noun && !noun.time &&
                          !noun.head->predicate && !inList && noun.relation.empty() &&
                          !isOneOf(noun.head->base, {"結果", "以上", "今回", "場合", "一方", "当日"});
    const std::vector<std::size_t> ends = mayBegin ? phrasesBehind(words, at) : std::vector<std::size_t>();
    if (ends.empty())
        return false;
    English all = whole(noun);
    for (const std::size_t end : ends) {
        // je:: is needed because the method isComma hides the function that takes a word.
        at += je::isComma(words[at]) ? 1 : 0;
        // Asked before the link is skipped. It matters for the last phrase only; those before it
        // are set apart by commas.
        const bool isEither = isOneOf(words[at].base, {"または", "又は", "もしくは"});
        at += isLink(words[at]) ? 1 : 0;
        // Works on a copy: with predicate and ending cleared, the last word is a plain noun to the
        // inner Grammar, while words keeps both for the main sentence.
        std::vector<JapaneseWord> inside(words.begin() + static_cast<std::ptrdiff_t>(at),
                                         words.begin() + static_cast<std::ptrdiff_t>(end));
        inside.back().predicate = false;
        inside.back().ending = {};
        English next;
        next.pieces = Grammar(std::move(inside), kind, style).sentence();
        all.say(end != ends.back() ? u"," : isEither ? u"or" : u"and").say(next);
        at = end;
    }
    noun.become(std::move(all));
    noun.plural = true;
    noun.head = &words[at - 1];
    return true;
}

// What stands before the mark is a part of its own, and no clause behind the mark has it.
bool Grammar::readRowMark()
{
    const JapaneseWord& mark = words[at];
    if (!mark.base.starts_with(RowMark))
        return false;
    // The two borders hold the number of arguments and adverbs filed before the mark, so what is
    // added later lies behind them. row points into words until linkRow clears it.
    row = &mark;
    apart = arguments.size();
    apartAdverbs = adverbs.size();
    ++at;
    return true;
}

void Grammar::linkRow(std::vector<Nominal>& parts, const JapaneseWord& predicate)
{
    // The mark is matched by its place in the source: it must start between the heads of two
    // neighbouring parts. Pairs lacking a head are passed over, and clearing row after one link
    // ends the loop.
    for (std::size_t i = 0; row && i + 1 < parts.size(); ++i) {
        const Nominal &first = parts[i], &second = parts[i + 1];
        const bool isHere = first.head && second.head && first.head->place.start < row->place.start &&
                            row->place.start < second.head->place.start;
        if (!isHere)
            continue;
        const Text link = row->base.starts_with("row:or") ? u"or" : u"and";
        if (row->base.ends_with(Joined) || row->base.ends_with(Named)) {
            Nominal& both = parts[i + 1];
            // や names examples of a kind, so the first thing is said in general; behind Named it
            // stays a certain thing.
            if (row->base.ends_with(Joined))
                makeGeneral(parts[i]);
            const bool isNew = isOneOf(predicate.base, {"ある", "いる", "置く", "見つける", "見つかる",
                                                        "買う", "入る", "並ぶ"}); // ナイフがあった
            both.become(whole(parts[i], isNew)
                            .say(link, row->number)
                            .say(whole(both, isNew || row->base.ends_with(Joined))));
            both.plural = true;
            // Erasing makes the references first, second and both invalid, so the merged text is
            // built before it and the return must follow.
            parts.erase(parts.begin() + static_cast<std::ptrdiff_t>(i));
            row = nullptr;
            return;
        }
        // Both parts stay, each with its own preposition. With windy days first and rivers second,
        // "near rivers" is said first, so the link sits on the windy days to give "or on windy
        // days".
        parts[i].link = link; // the last part is said first
        parts[i].linkWord = row->number;
        row = nullptr;
    }
}

} // namespace translation::je
