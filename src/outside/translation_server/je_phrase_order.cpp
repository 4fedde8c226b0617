// What the sentence says once for two parts gets said for each, and a phrase that stands before the clause of
// another noun goes to its own verb: 蛇口から濁った水が出る is read as 濁った水が蛇口から出る.
#include "outside/translation_server/je_grammar.h"

#include <algorithm>
#include <optional>

namespace translation::je {

namespace {

using Words = std::vector<JapaneseWord>;

bool isComma(const JapaneseWord& word)
{
    return word.part == Part::Symbol && isOneOf(word.base, {"、", "，"});
}

bool isPartOfNoun(const JapaneseWord& word)
{
    return !word.predicate && (word.part == Part::Noun || word.part == Part::Number ||
                               word.part == Part::Determiner || word.part == Part::Adjective ||
                               (word.part == Part::Particle && isOneOf(word.base, {"の", "と"})));
}

// An i behind the last word gives false, so callers may ask about the next word without checking
// the size first.
bool isParticle(const Words& words, std::size_t i, std::initializer_list<std::string_view> bases)
{
    return i < words.size() && words[i].part == Part::Particle && isOneOf(words[i].base, bases);
}

// Gives the first place that no longer belongs to the noun phrase. A result equal to i means that
// no noun phrase stands there.
std::size_t endOfNoun(const Words& words, std::size_t i)
{
    while (i < words.size() && isPartOfNoun(words[i]))
        ++i;
    return i;
}

// i must be a valid place. A counter is an amount only with a number right before it: 円 counts in
// 三千円, but not by itself.
bool isAmount(const Words& words, std::size_t i)
{
    return (words[i].counter && i > 0 && words[i - 1].part == Part::Number) ||
           words[i].part == Part::Number || isOneOf(words[i].base, {"半分", "残額", "全額", "残り"});
}

// Takes the last words of two noun phrases. Both must be amounts or neither, and their time marks
// must agree, so an amount never pairs with a plain thing.
bool areAlike(const Words& words, std::size_t first, std::size_t second)
{
    return isAmount(words, first) == isAmount(words, second) && words[first].time == words[second].time;
}

// 青い線は気温、赤い線は湿度を表す: where 気温 ends, what stands behind 湿度 and the verb; nothing for others
struct Left
{
    std::size_t comma, particle;
};

// Split as 青い 線 は 気温 、 赤い 線 は 湿度 を 表す, the comma is at 4, second becomes 7, value 9 and verb 10,
// so the particle to lend is at 9. A word must stand before the comma, since comma - 1 is read.
std::optional<Left> leftOutAt(const Words& words, std::size_t comma, std::string_view role)
{
    const std::size_t second = endOfNoun(words, comma + 1);
    if (second == comma + 1 || !isParticle(words, second, {role}))
        return {};
    const std::size_t value = endOfNoun(words, second + 1);
    const bool isValue = value > second + 1 && isParticle(words, value, {"を", "に", "が"}) &&
                         areAlike(words, comma - 1, value - 1);
    std::size_t verb = value + 1;
    while (verb < words.size() && words[verb].part == Part::Adverb)
        ++verb;
    if (isValue && verb < words.size() && words[verb].predicate && words[verb].part != Part::Noun)
        return Left{comma, value};
    // In Aは千円、Bは二千円、Cは三千円を払う the second amount has a comma where its particle would be, so the
    // search starts again from that comma and finds を. Only amounts chain like this, and the comma
    // moves right with each call, so the recursion ends.
    const bool goesOn = isAmount(words, comma - 1) && value < words.size() && isComma(words[value]);
    return goesOn ? leftOutAt(words, value, role) : std::nullopt; // a third one
}

// Where the noun phrase began that ends before i
std::size_t startOfNoun(const Words& words, std::size_t i)
{
    while (i > 0 && isPartOfNoun(words[i - 1]))
        --i;
    return i;
}

// Puts the lent particle before the comma: 気温、 becomes 気温を、. In a list of three amounts the commas
// are served one after another, each looking ahead to the same last particle.
void sayParticles(Words& words)
{
    for (std::size_t i = 3; i + 4 < words.size(); ++i) {
        if (!isComma(words[i]) || words[i - 1].part != Part::Noun || words[i - 1].predicate)
            continue;
        const std::size_t first = startOfNoun(words, i);
        const bool isTold = first > 1 && isParticle(words, first - 1, {"は"}),
                   isGiven = first > 1 && isParticle(words, first - 1, {"に"}) && isAmount(words, i - 1);
        const std::optional<Left> left = isTold    ? leftOutAt(words, i, "は")
                                         : isGiven ? leftOutAt(words, i, "に")
                                                   : std::nullopt;
        if (!left)
            continue;
        JapaneseWord particle = words[left->particle];
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(particle));
        ++i;
    }
}

// 会費は三千円、足りない分は会社が払う; 会議は三時、資料を忘れないこと: the first says what it is
void sayAmounts(Words& words)
{
    // Looks from the back for the predicate that carries the sentence and passes over closing
    // words: in 資料を忘れないこと it is 忘れる. If that predicate is a noun, nothing is changed.
    const auto last = std::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) {
        return word.predicate && !isOneOf(word.base, {"そう", "よう", "はず", "こと", "予定", "つもり"});
    });
    if (last == words.rend() || last->part == Part::Noun)
        return;
    const bool isReminder = isOneOf(last->base, {"忘れる", "遅れる", "遅刻", "持参"});
    for (std::size_t i = 3; i + 2 < words.size(); ++i) {
        const std::size_t first = isComma(words[i]) ? startOfNoun(words, i) : 0;
        // The words before the comma must have the form "topic は amount or time". A topic marked
        // as a person is left alone outside reminders, because a person is not an amount.
        const bool mayBe = first > 1 && isParticle(words, first - 1, {"は"}) && !words[first - 2].time &&
                           (isReminder || !words[first - 2].person) && words[i - 1].part == Part::Noun &&
                           !words[i - 1].predicate && (isAmount(words, i - 1) || words[i - 1].time);
        std::size_t next = i + 1;
        while (next < words.size() && !words[next].predicate && !isParticle(words, next, {"は", "を", "が"}))
            ++next;
        const std::size_t verb = static_cast<std::size_t>(&*last - words.data());
        // 会費は三千円、足りない分は会社が払う passes because another は stands between the comma and the last verb.
        // next < verb has to be tested first: next is at least i + 1, so the test also keeps the
        // range from running backwards when the last predicate stands before this comma.
        const bool isOther =
            isReminder ||
            (next < verb &&
             std::any_of(words.begin() + static_cast<std::ptrdiff_t>(i),
                         words.begin() + static_cast<std::ptrdiff_t>(verb), [](const JapaneseWord& word) {
                             return word.part == Part::Particle && word.base == "は";
                         }));
        if (!mayBe || !isOther)
            continue;
        // The amount becomes a predicate of its own, "is 3,000 yen", and the て form ties it to the
        // rest. A reminder gets a full stop instead, in base and surface alike.
        words[i - 1].predicate = words[i - 1].ending.copula = true;
        if (isReminder) { // two sentences
            words[i].base = "。";
            words[i].surface = u"。";
        } else {
            words[i - 1].ending.joint = "て";
        }
        return;
    }
}

// What comes, is taken or is chosen from somewhere
bool hasStart(const JapaneseWord& verb)
{
    // The list serves two opposite tests in bringStartsToVerbs: the verb that receives the から
    // phrase must be in it, and the verb of the clause in between must not. Adding a verb
    // therefore changes both.
    return isOneOf(
        verb.base,
        {"出る",         "届く",   "来る",   "聞こえる", "漏れる",   "流れる",   "落ちる",   "上がる",
         "外す",         "選ぶ",   "選択",   "始まる",   "離れる",   "見える",   "送る",     "受け取る",
         "借りる",       "もらう", "聞く",   "買う",     "引く",     "差し引く", "切り取る", "削除",
         "復元",         "抜く",   "抜ける", "取る",     "取り出す", "取り外す", "噴き出す", "出てくる",
         "寄せる",       "発送",   "出発",   "昇る",     "移る",     "移す",     "降りる",   "離す",
         "ダウンロード", "印刷",   "起動",   "開く",     "予約",     "注文",     "申し込む", "こぼれる",
         "はみ出す",     "出す",   "得る",   "入手",     "購入",     "吹く",     "吹き出す", "受ける",
         "消える",       "逃げる", "帰る",   "戻る",     "届ける",   "通う",     "運ぶ",     "したたる",
         "採用",         "募集",   "輸入",   "入る",     "伝わる",   "なる",     "作る",     "生まれる"});
}

// Split as 蛇口 から 濁った 水 が 出る, i is 1, clause and inner are 2 and noun is 4. Rotating places 0 to 4
// around 2 gives 濁った 水 が 蛇口 から 出る.
void bringStartsToVerbs(Words& words)
{
    for (std::size_t i = 1; i + 4 < words.size(); ++i) {
        if (!isParticle(words, i, {"から"}) || words[i - 1].time || words[i - 1].part != Part::Noun)
            continue;
        // A は or も behind から, and a comma after that, travel with the phrase. The loop bound keeps
        // these places inside the sentence.
        const std::size_t behind = i + (isParticle(words, i + 1, {"は", "も"}) ? 2 : 1);
        const std::size_t clause = behind + (isComma(words[behind]) ? 1 : 0);
        std::size_t inner = clause;
        while (inner < words.size() && !words[inner].predicate && words[inner].part != Part::Verb &&
               !isComma(words[inner]) && !isParticle(words, inner, {"は"}))
            ++inner;
        // The verb in between must stand right before a noun and have no joint ending. If it can
        // have a start itself, から stays with it, as in 箱から出した本を送る. Nouns such as とき or ため make a
        // clause of time or reason, not a thing that comes from somewhere.
        const bool isInner = inner + 3 < words.size() && words[inner].part == Part::Verb &&
                             words[inner].ending.joint.empty() && words[inner + 1].part == Part::Noun &&
                             !hasStart(words[inner]) &&
                             !isOneOf(words[inner + 1].base, {"の", "こと", "とき", "時", "場合", "ため",
                                                              "よう", "前", "後", "まま", "際", "ところ"});
        const std::size_t noun = isInner ? endOfNoun(words, inner + 1) : words.size();
        if (!isParticle(words, noun, {"が", "を"}) || noun + 1 >= words.size() ||
            !words[noun + 1].predicate || !hasStart(words[noun + 1]))
            continue;
        const std::size_t first = startOfNoun(words, i);
        std::rotate(words.begin() + static_cast<std::ptrdiff_t>(first),
                    words.begin() + static_cast<std::ptrdiff_t>(clause),
                    words.begin() + static_cast<std::ptrdiff_t>(noun) + 1);
        // The places up to noun are settled now, so the search goes on at the verb.
        i = noun;
    }
}

// ごみ箱から30日以内であれば復元できます: it is no condition that has it
void bringStartsPastConditions(Words& words)
{
    for (std::size_t i = 1; i + 4 < words.size(); ++i) {
        // A counter before から with a number behind it is a range, as in 5日から10日, and must stay
        // whole.
        if (!isParticle(words, i, {"から"}) || words[i - 1].time || words[i - 1].part != Part::Noun ||
            words[i - 1].counter || words[i + 1].part != Part::Number)
            continue;
        std::size_t end = i + 1;
        while (end < words.size() && !words[end].predicate && words[end].part != Part::Symbol)
            ++end;
        const bool isLimit = end + 1 < words.size() && words[end].predicate &&
                             words[end].part == Part::Noun && words[end].ending.joint == "ば";
        const std::size_t verb = isLimit && isComma(words[end + 1]) ? end + 2 : end + 1;
        if (!isLimit || verb >= words.size() || !hasStart(words[verb]))
            continue;
        const std::size_t first = startOfNoun(words, i);
        // For ごみ箱 から 30 日 以内 復元, with であれば as the ending of 以内, first is 0, i is 1 and verb is 5:
        // the phrase lands right before 復元. A comma behind the condition stays with the condition.
        std::rotate(words.begin() + static_cast<std::ptrdiff_t>(first),
                    words.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                    words.begin() + static_cast<std::ptrdiff_t>(verb));
        return;
    }
}

// 黒、紺、ベージュの3色: "3 colors (black, navy blue and beige)"
void nameBehindCount(Words& words)
{
    for (std::size_t i = 3; i + 3 < words.size(); ++i) {
        const bool isCount =
            isParticle(words, i, {"の"}) && words[i + 1].part == Part::Number && words[i + 2].counter &&
            isOneOf(words[i + 2].base, {"色", "種類", "種", "点", "社", "か国", "都市", "項目", "品目", "つ",
                                        "か所", "ヶ所", "カ所", "県", "市"});
        std::size_t first = i;
        bool isList = false;
        while (isCount && first > 0 && (isPartOfNoun(words[first - 1]) || isComma(words[first - 1]))) {
            isList = isList || isComma(words[first - 1]);
            --first;
        }
        // There must be a comma inside the list, none at its start, and at least three words
        // before の.
        if (!isList || isComma(words[first]) || first + 2 >= i)
            continue;
        JapaneseWord open =
            *std::find_if(words.begin() + static_cast<std::ptrdiff_t>(first), words.end(), isComma);
        open.base = "（";
        open.surface = u"（";
        JapaneseWord close = open;
        close.base = "）";
        close.surface = u"）";
        for (std::size_t k = first; k < i; ++k) // the last comma is an "and"
            if (isComma(words[k]) && std::none_of(words.begin() + static_cast<std::ptrdiff_t>(k) + 1,
                                                  words.begin() + static_cast<std::ptrdiff_t>(i), isComma)) {
                words[k].part = Part::Conjunction;
                words[k].base = "及び";
            }
        Words named{std::move(open)};
        named.insert(named.end(), words.begin() + static_cast<std::ptrdiff_t>(first),
                     words.begin() + static_cast<std::ptrdiff_t>(i));
        named.push_back(std::move(close));
        Words count{words[i + 1], words[i + 2]};
        words.erase(words.begin() + static_cast<std::ptrdiff_t>(first),
                    words.begin() + static_cast<std::ptrdiff_t>(i) + 3);
        const auto at = words.begin() + static_cast<std::ptrdiff_t>(first);
        // The inner insert runs first and returns the place of the opening bracket, so the count
        // lands in front of it: 3 色 （ 黒 、 紺 及び ベージュ ）. The の was erased with the old words.
        words.insert(words.insert(at, named.begin(), named.end()), count.begin(), count.end());
        return;
    }
}

// 当社の個人情報の取り扱い: it is the firm's handling, and another's information
void bringOwnersToDeeds(Words& words)
{
    for (std::size_t i = 0; i + 4 < words.size(); ++i) {
        const bool isOwner = isOneOf(words[i].base, {"当社", "弊社", "当店", "当院", "当行", "当校"}) &&
                             isParticle(words, i + 1, {"の"});
        std::size_t noun = i + 2;
        while (isOwner && noun < words.size() && words[noun].part == Part::Noun && !words[noun].predicate)
            ++noun;
        const bool isOthers =
            noun > i + 2 && noun + 1 < words.size() && isParticle(words, noun, {"の"}) &&
            isOneOf(words[noun - 1].base,
                    {"個人情報", "情報", "お客様情報", "環境", "安全", "苦情", "クレーム"}) &&
            isOneOf(words[noun + 1].base,
                    {"取り扱い", "取扱い", "取扱", "保護", "管理", "対応", "対策", "収集", "利用"});
        // 当社 の 個人情報 の 取り扱い becomes 個人情報 の 当社 の 取り扱い. Both word lists have to match, so 当社の商品の管理
        // keeps its order.
        if (isOthers)
            std::rotate(words.begin() + static_cast<std::ptrdiff_t>(i),
                        words.begin() + static_cast<std::ptrdiff_t>(i) + 2,
                        words.begin() + static_cast<std::ptrdiff_t>(noun) + 1);
    }
}

} // namespace

// Works on its own copy, and the order of the steps matters. sayParticles goes before sayAmounts
// because both look at a noun before a comma: once を stands there, sayAmounts passes it by, while
// an amount already made a predicate would be skipped by sayParticles and never get its particle.
Words withPhrasesAtTheirVerbs(Words words)
{
    bringOwnersToDeeds(words);
    nameBehindCount(words);
    bringStartsPastConditions(words);
    sayParticles(words);
    sayAmounts(words);
    bringStartsToVerbs(words);
    return words;
}

} // namespace translation::je
