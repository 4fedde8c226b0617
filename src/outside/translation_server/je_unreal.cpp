/*
 * Looks for a condition whose outcome is merely imagined and rewrites the outcome so that one mark
 * stands right behind its verb. plainUnreal walks the list from the left: conditionAt grades the
 * condition, outcomeBehind measures the clause after it and finds where its verb ends, and
 * isUnreal weighs both. Guessing or explaining words behind the verb give way to the mark, and a
 * regretful のに is dropped or turned into けど. The first match ends the walk, so a list gets at most
 * one mark from a call.
 */
#include "outside/translation_server/je_unreal.h"

#include "outside/translation_server/je_plain.h"

#include <optional>

namespace translation::je {

namespace {

// It looks like an ordinary だろう on the surface; UnrealMark in the second field is what tells it
// from a だろう of the text.
constexpr Plain would{u"だろう", UnrealMark, "助動詞", "", "基本形"};

// How surely the condition is no more than a thought
enum class Condition { None, Open, Thought, Impossible };

// ば, たら or なら there, and what stands before it
Condition conditionAt(const List& list, std::size_t i)
{
    if (i > 0 && hasSurface(list, i, {u"は"}) && hasSurface(list, i - 1, {u"で"}) && i > 1 &&
        hasSurface(list, i - 2, {u"なし"})) // あなたなしでは
        return Condition::Open;
    const bool isIf = hasSurface(list, i, {u"ば"}) && list[i].detail == "接続助詞",
               isWhen = hasSurface(list, i, {u"たら", u"だら"}),
               isCase = hasSurface(list, i, {u"なら"}) && hasBase(list, i, {u"だ"});
    const bool isPolite = // よければ, but 天気がよければ
        i > 0 && hasBase(list, i - 1, {u"いい", u"よい", u"良い", u"よろしい"}) &&
        !(i > 1 && hasSurface(list, i - 2, {u"が"}));
    // 行かなければならない has ば too, but is a duty and no condition.
    const bool isDuty = isIf && hasBase(list, i + 1, {u"なる", u"いける"}) && denialAt(list, i + 2);
    if (i == 0 || !(isIf || isWhen || isCase) || isPolite || isDuty)
        return Condition::None;
    // Words before the last comma do not count: in 昨日、もっと寝ていれば the search begins at もっと.
    std::size_t start = i;
    while (start > 0 && !hasSurface(list, start - 1, {u"、", u"。"}))
        --start;
    if (hasAny(list, start, i, {u"私", u"僕", u"俺", u"わたし"}) &&
        hasAny(list, start, i, {u"あなた", u"君", u"彼", u"彼女"}) &&
        (isCase || hasBase(list, i - 1, {u"だ"}))) // 私があなただったら
        return Condition::Impossible;
    // With ば a lasting state is enough, as in 寝ていれば; with たら it must be a verb of knowing up to
    // three pieces back. In 知っ, て, い, たら with たら at 5, 知っ is at 2.
    const bool isKnown = hasBase(list, i - 1, {u"いる", u"てる"}) &&
                         (isIf || hasAny(list, i > 3 ? i - 3 : 0, i, {u"知っ", u"分かっ", u"わかっ"}));
    const bool isThere = // 彼がいたら, but 外にいたら
        hasBase(list, i - 1, {u"いる"}) && i > 1 && hasSurface(list, i - 2, {u"が"});
    const bool isState =
        list[i - 1].is("形容詞") || hasBase(list, i - 1, {u"ない", u"だ", u"ある"}) || isKnown || isThere;
    const bool isMore = hasAny(list, start, i, {u"もし", u"もしも", u"仮に", u"もっと", u"もう少し"});
    return isState || isMore ? Condition::Thought : Condition::Open;
}

// What the clause behind the condition ends with, from its last piece to its verb
struct Outcome
{
    // Both are positions one past the last piece, so the verb's own last piece is at verb - 1.
    // Where the two are equal nothing is removed.
    std::size_t verb = 0, end = 0; // what stands between them goes: だろう, はずだ
    bool isPast = false, isGuess = false, isRegret = false, isExplained = false;
};

bool endsClause(const List& list, std::size_t i)
{
    return i == list.size() ||
           hasSurface(list, i, {u"。", u"！", u"？", u"のに", u"けど", u"けれど", u"けども"}) ||
           (hasSurface(list, i, {u"が", u"から", u"ので", u"し", u"と"}) && list[i].detail == "接続助詞");
}

std::optional<Outcome> outcomeBehind(const List& list, std::size_t condition)
{
    std::size_t end = condition + 1;
    for (; !endsClause(list, end); ++end)
        if (conditionAt(list, end) != Condition::None ||
            (hasSurface(list, end, {u"よう"}) && hasSurface(list, end + 1, {u"に"}) && // 来るように言われた
             hasBase(list, end + 2, {u"言う", u"頼む", u"言いつける"})) ||
            (hasSurface(list, end, {u"と", u"って"}) && // 時間があったら来ると言っていた
             (hasBase(list, end + 1, {u"言う", u"話す", u"約束", u"答える", u"伝える"}) ||
              hasSurface(list, end + 2, {u"に"}))))
            return {};
    Outcome outcome;
    outcome.isRegret = hasSurface(list, end, {u"のに"});
    while (end > condition + 1 && list[end - 1].detail == "終助詞")
        --end;
    outcome.end = end;
    if (end > 2 && hasSurface(list, end - 1, {u"う"}) && hasSurface(list, end - 2, {u"だろ", u"でしょ"}))
        end -= 2, outcome.isGuess = true;
    if (end > 2 && hasBase(list, end - 1, {u"だ", u"です"}) &&
        hasSurface(list, end - 2, {u"ん", u"の", u"はず"}))
        end -= 2, (hasSurface(list, end, {u"はず"}) ? outcome.isGuess : outcome.isExplained) = true;
    // Moving end back together with outcome.end leaves と思う outside the stretch that is removed, so
    // the mark lands before と. A ます shifts the pieces by one.
    if (!outcome.isExplained && !outcome.isGuess) { // と思う stays
        const std::size_t polite = hasBase(list, end - 1, {u"ます"}) ? 1 : 0;
        if (end > 3 && hasBase(list, end - 1 - polite, {u"思う"}) &&
            hasSurface(list, end - 2 - polite, {u"と"}))
            outcome.end = end -= 2 + polite, outcome.isGuess = true;
        // Goes back at most four pieces, which reaches かも in かも, しれ, ませ, ん.
        std::size_t perhaps = end; // かもしれない, too
        while (perhaps > condition + 1 && perhaps + 4 > end && !hasSurface(list, perhaps, {u"かも"}))
            --perhaps;
        if (hasSurface(list, perhaps, {u"かも"}))
            outcome.end = end = perhaps, outcome.isGuess = true;
    }
    outcome.verb = end;
    // The noun test keeps the だ of 学生だ from passing for a past.
    outcome.isPast = end > condition + 1 && hasSurface(list, end - 1, {u"た", u"だ"}) &&
                     list[end - 1].is("助動詞") && !list[end - 2].is("名詞");
    if (end <= condition + 1 || !isClauseEnd(list, end - 1) ||
        hasBase(list, end - 1, {u"いい", u"よい", u"良い"}) ||
        hasSurface(list, end - 1, {u"ください", u"下さい"}) ||
        (end > 1 && hasSurface(list, end - 2, {u"よかっ", u"良かっ"})))
        return {};
    return outcome;
}

bool isUnreal(const List& list, std::size_t i, Condition condition, const Outcome& outcome)
{
    const bool isHabit =
        hasAny(list, 0, outcome.verb, {u"よく", u"いつも", u"必ず", u"たまに", u"時々", u"毎日"});
    // Relies on the order of the enumerators: Thought and Impossible both count.
    const bool isThought = condition >= Condition::Thought;
    // A past outcome behind an open condition simply happened, as in 駅に着いたら雨が降っていた, unless a guess
    // or a regret says otherwise. A word of habit anywhere before the verb's end makes it real
    // again.
    if (outcome.isPast)
        return !isHabit && (isThought || outcome.isGuess ||
                            (outcome.isRegret && !hasSurface(list, outcome.end + 1, {u"、"})));
    return condition == Condition::Impossible || (outcome.isRegret && ends(list, outcome.end + 1)) ||
           (outcome.isExplained && isThought && !hasBase(list, outcome.verb - 1, {u"たい"}) &&
            !hasSurface(list, i, {u"なら"}));
}

} // namespace

void plainUnreal(List& list)
{
    for (std::size_t i = 1; i < list.size(); ++i) {
        const Condition condition = list[i].isUsers ? Condition::None : conditionAt(list, i);
        const std::optional<Outcome> outcome =
            condition == Condition::None ? std::nullopt : outcomeBehind(list, i);
        if (!outcome || !isUnreal(list, i, condition, *outcome))
            continue;
        // The changes run from back to front, so that the position of the verb stays valid.
        const std::size_t joint = outcome->end;
        if (hasSurface(list, joint, {u"のに"}) && hasSurface(list, joint + 1, {u"、"}))
            replace(list, joint, 1, {{u"けど", u"けど", "助詞", "接続助詞", ""}});
        else if (hasSurface(list, joint, {u"のに"}))
            erase(list, joint, 1);
        // In 知っ, て, い, たら, 行か, なかっ, た, だろ, う the verb ends at 7 and the joint is 9: two pieces go
        // and the mark takes position 7.
        erase(list, outcome->verb, joint - outcome->verb);
        insert(list, outcome->verb, would);
        return;
    }
}

} // namespace translation::je
