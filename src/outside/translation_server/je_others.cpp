#include "outside/translation_server/je_others.h"

#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_plain.h"
#include "platform/text/cp932.h"

namespace translation::je {

namespace {

const Plain him{u"彼", u"彼", "名詞", "代名詞", ""}, her{u"彼女", u"彼女", "名詞", "代名詞", ""},
    them{u"彼ら", u"彼ら", "名詞", "代名詞", ""};

// 頼んだら, 言うので, 聞いても: what is said there and what follows can be two people's
bool isJoint(const List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"たら", u"だら", u"ので", u"のに", u"ても", u"でも"}) && i > 0 &&
        isClauseEnd(list, i - 1))
        return true;
    if (i > 0 && hasSurface(list, i, {u"も"}) && hasSurface(list, i - 1, {u"て", u"で"}) &&
        list[i - 1].detail == "接続助詞")
        return true;
    return list[i].detail == "接続助詞" && !hasSurface(list, i, {u"て", u"で", u"ながら"}) &&
           hasSurface(list, i + 1, {u"、"});
}

std::size_t beginOfClause(const List& list, std::size_t i)
{
    while (i > 0 && !isJoint(list, i - 1) && !(list[i - 1].is("記号") && !hasSurface(list, i - 1, {u"、"})))
        --i;
    return hasSurface(list, i, {u"、"}) ? i + 1 : i;
}

// 母は, 先生が, この店は; but not 今日は, 頭が
bool namesSomebody(const List& list, std::size_t first, std::size_t end)
{
    for (std::size_t i = first + 1; i < std::min(end, list.size()); ++i) {
        const bool isNoun = list[i - 1].is("名詞") && list[i - 1].detail != "副詞可能";
        const bool isSetApart = isNoun && i < first + 4 && hasSurface(list, i, {u"、"}) && // あの俳優、
                                list[i - 1].detail != "サ変接続" && list[i - 1].detail != "数";
        const bool isTopic = hasSurface(list, i, {u"は", u"も", u"って"}) && list[i].is("助詞");
        const bool isSubject = hasSurface(list, i, {u"が"}) && list[i].detail == "格助詞";
        if (isSetApart ||
            (isNoun && (isTopic || (isSubject && (isPerson(list, i - 1) || list[i - 1].detail == "代名詞")))))
            return true;
    }
    return false;
}

bool hasSubject(const List& list, std::size_t first, std::size_t end)
{
    for (std::size_t i = first; i < std::min(end, list.size()); ++i)
        if (hasSurface(list, i, {u"が"}) && list[i].detail == "格助詞")
            return true;
    return namesSomebody(list, first, end);
}

// 頭が痛い, 用事がある: what somebody says of himself
bool isOfOneself(const List& list, std::size_t i)
{
    return hasSurface(list, i, {u"頭",   u"お腹", u"おなか", u"腹",   u"足",   u"手",   u"目",     u"歯",
                                u"喉",   u"のど", u"腰",     u"熱",   u"用事", u"時間", u"お金",   u"金",
                                u"具合", u"調子", u"気分",   u"体調", u"自信", u"元気", u"都合",   u"胸",
                                u"胃",   u"耳",   u"肩",     u"背中", u"体",   u"興味", u"やる気", u"気"});
}

bool namesOthersWithin(const List& list, std::size_t first, std::size_t end)
{
    for (std::size_t i = first + 1; i < std::min(end, list.size()); ++i)
        if (hasSurface(list, i, {u"が"}) && list[i].detail == "格助詞" && !isOfOneself(list, i - 1))
            return true;
    return namesSomebody(list, first, end);
}

// Whoever was named before, though not as the doer: 娘に貸したのに
const Plain& otherBefore(const List& list, std::size_t i)
{
    for (; i > 0; --i) {
        if (hasSurface(list, i - 1, {u"たち", u"ら", u"両親", u"みんな", u"皆", u"夫婦", u"二人"}))
            return them;
        if (hasSurface(list, i - 1,
                       {u"母",         u"姉",           u"妹",     u"祖母",   u"妻",   u"娘",   u"叔母",
                        u"伯母",       u"おば",         u"姪",     u"彼女",   u"女",   u"母親", u"お母さん",
                        u"おばあさん", u"おばあちゃん", u"奥さん", u"女の子", u"少女", u"女性", u"お姉さん"}))
            return her;
        if (isPerson(list, i - 1))
            return him;
    }
    return him;
}

// 兄は卒業したら、海外で働きたいと言っている: the sentence is about him already
bool isAboutSomebody(const List& list, std::size_t end)
{
    for (std::size_t i = 1; i < end; ++i)
        if (hasSurface(list, i, {u"は"}) && list[i].is("助詞") &&
            !hasSurface(list, i - 1, {u"私", u"僕", u"俺"}) &&
            (isPerson(list, i - 1) || list[i - 1].detail == "代名詞"))
            return true;
    return false;
}

void nameOther(List& list, std::size_t at, const Plain& particle)
{
    if (isAboutSomebody(list, at))
        return;
    const Plain other = otherBefore(list, at);
    insert(list, at, particle);
    insert(list, at, other);
}

// 寝てるのかと思った, but not 壊れたのかと思った
bool isOfPeople(const List& list, std::size_t i)
{
    const std::size_t noun =
        hasBase(list, i, {u"する"}) && i > 0 ? i - (hasSurface(list, i - 1, {u"を"}) ? 2 : 1) : i;
    return isPeoplesAction(platform::toUtf8(list[noun].base));
}

// What one does to somebody, who then does something himself: 呼んだのに, 声をかけたら
bool isDoneToSomebody(const List& list, std::size_t i)
{
    const std::size_t noun =
        hasBase(list, i, {u"する"}) && i > 0 ? i - (hasSurface(list, i - 1, {u"を"}) ? 2 : 1) : i;
    return hasBase(list, noun,
                   {u"聞く",   u"尋ねる", u"頼む",       u"誘う",       u"注意",   u"叱る",     u"褒める",
                    u"ほめる", u"呼ぶ",   u"呼びかける", u"話しかける", u"謝る",   u"起こす",   u"見せる",
                    u"渡す",   u"あげる", u"教える",     u"伝える",     u"貸す",   u"からかう", u"慰める",
                    u"励ます", u"手伝う", u"電話",       u"連絡",       u"メール", u"言う",     u"説明",
                    u"勧める", u"怒鳴る", u"止める"}) ||
           (hasBase(list, i, {u"かける"}) && i > 1 && hasSurface(list, i - 2, {u"声"}));
}

std::size_t verbBefore(const List& list, std::size_t i)
{
    while (i > 0 && !(list[i - 1].is("動詞") && list[i - 1].detail == "自立") && !list[i - 1].is("記号"))
        --i;
    return i > 0 && list[i - 1].is("動詞") ? i : 0; // behind it
}

// Where a predicate ends, and what its endings say
struct Tail
{
    std::size_t end;
    bool isPast = false, isProgressive = false, isDenied = false, isForOthers = false, isOther = false;
};

Tail tailOf(const List& list, std::size_t verb)
{
    Tail tail{verb + 1};
    for (;; ++tail.end) {
        const std::size_t i = tail.end;
        const bool isTe = hasSurface(list, i, {u"て", u"で"}) && i + 1 < list.size();
        if (hasSurface(list, i, {u"た", u"だ"}) && list[i].inflection == "特殊・タ")
            tail.isPast = true;
        else if (isTe && hasBase(list, i + 1, {u"いる", u"おる"}))
            tail.isProgressive = true, ++tail.end;
        else if (hasBase(list, i, {u"てる", u"とる"}) && list[i].detail == "非自立")
            tail.isProgressive = true;
        else if (isTe && hasBase(list, i + 1, {u"あげる", u"やる", u"さしあげる", u"差し上げる"}))
            tail.isForOthers = true, ++tail.end;
        else if (isTe && list[i + 1].detail == "非自立" && list[i + 1].is("動詞"))
            tail.isOther = !hasBase(list, i + 1, {u"しまう", u"くる", u"いく", u"行く", u"来る"}), ++tail.end;
        else if (hasBase(list, i, {u"ない", u"ん", u"ぬ"}) && list[i].is("助動詞"))
            tail.isDenied = true;
        else if (hasBase(list, i, {u"始める", u"出す", u"続ける", u"終わる", u"終える"}) &&
                 list[i].detail == "非自立")
            continue;
        else if (i < list.size() && list[i].is("動詞") && list[i].detail == "接尾")
            tail.isOther = true; // 言われる
        else if (!hasBase(list, i, {u"ます", u"ちゃう", u"じゃう"}))
            return tail;
    }
}

bool isTone(const List& list, std::size_t i)
{
    return hasSurface(list, i, {u"よ", u"ね", u"わ", u"な", u"よね", u"ぞ", u"さ"});
}

// Behind it the sentence ends, or another clause begins that it is set against.
bool endsStatement(const List& list, std::size_t i)
{
    return (ends(list, i) && !hasSurface(list, i, {u"？", u"?"})) ||
           (isTone(list, i) && ends(list, i + 1) && !hasSurface(list, i + 1, {u"？", u"?"})) ||
           (hasSurface(list, i, {u"が", u"けど", u"けれど"}) && list[i].detail == "接続助詞");
}

bool isReason(const List& list, std::size_t i)
{
    return hasSurface(list, i, {u"ので", u"から", u"もんで", u"もので"}) ||
           (hasSurface(list, i, {u"もの", u"もん", u"ん", u"の"}) && hasSurface(list, i + 1, {u"で"}));
}

// 行きたいと言っていた, 寒いと言うので: of himself nobody tells it so. 誘ったら、行くと言った
void nameWhoSaid(List& list, std::size_t i)
{
    const bool isQuoted =
        i > 0 && hasSurface(list, i, {u"と", u"って"}) && list[i].is("助詞") &&
        hasBase(list, i + 1, {u"言う", u"いう", u"話す", u"答える", u"言い張る", u"言い出す"});
    std::size_t told = i; // 「知らない」と言っていた: where what is said begins
    while (isQuoted && hasSurface(list, i - 1, {u"」", u"』"}) && told > 0 &&
           !hasSurface(list, told, {u"「", u"『"}))
        --told;
    if (told < i && hasSurface(list, i + 1, {u"いう", u"いい"})) // 以下「本業務」という
        return;
    const std::size_t first = isQuoted ? beginOfClause(list, told) : 0;
    if (!isQuoted || namesOthersWithin(list, first, i))
        return;
    const Tail tail = tailOf(list, i + 1);
    if (tail.isOther || tail.isForOthers)
        return;
    const bool isReaction = first > 0 && endsStatement(list, tail.end) && !tail.isDenied;
    const bool isReport = endsStatement(list, tail.end) && !tail.isDenied &&
                          (tail.isProgressive || hasBase(list, i + 1, {u"言い張る", u"言い出す"}));
    const bool isOrder =
        list[i - 1].form.starts_with("命令") || // やめろと言ったのに: it is I who said so
        hasSurface(list, i - 1, {u"な", u"て", u"で", u"ください", u"なさい", u"ほしい", u"いい"});
    const std::size_t next = tail.end + (hasSurface(list, tail.end + 1, {u"、"}) ? 2 : 1);
    const bool isBroken = hasSurface(list, tail.end, {u"のに"}) && !isOrder && // 返すと言ったのに、返さない
                          list[i - 1].is("動詞") &&
                          hasAny(list, next, list.size(), {u"ない", u"ん", u"なかっ"}) &&
                          !hasSubject(list, next, list.size());
    if (isReason(list, tail.end) && (!tail.isPast || tail.isProgressive))
        nameOther(list, first, subject);
    else if (isBroken)
        nameOther(list, first, topic);
    else if (isReaction || isReport)
        nameOther(list, first, topic);
}

// 寝ているのかと思った, もう帰ったと思っていた, 怒っているのかと聞いた
void nameWhoIsThoughtOf(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"と"}) ||
        !hasBase(list, i + 1, {u"思う", u"聞く", u"尋ねる", u"心配"}))
        return;
    std::size_t end = i;
    while (end > 2 && (hasSurface(list, end - 1, {u"か", u"の", u"ん", u"だろ", u"でしょ"}) ||
                       hasSurface(list, end - 2, {u"だろ", u"でしょ"}))) // but 行こうと思った
        --end;
    const std::size_t verb = verbBefore(list, end), first = beginOfClause(list, i);
    if (verb <= first || tailOf(list, verb - 1).end != end || hasSubject(list, first, i) ||
        hasAny(list, first, i, {u"何", u"どこ", u"誰", u"なぜ", u"どう", u"いつ"}))
        return;
    const Tail thought = tailOf(list, i + 1), known = tailOf(list, verb - 1);
    const bool isAboutOthers =
        hasBase(list, verb - 1,
                {u"帰る", u"寝る", u"怒る", u"死ぬ", u"出かける", u"泣く", u"笑う", u"起きる", u"来る",
                 u"眠る", u"知る", u"辞める", u"やめる", u"出る", u"引っ越す"});
    const bool wasThought = hasBase(list, i + 1, {u"思う"}) &&
                            (thought.isPast || hasSurface(list, thought.end, {u"て", u"たら"}));
    if (!thought.isOther && !known.isOther &&
        ((end < i && isOfPeople(list, verb - 1)) || (isAboutOthers && wasThought)))
        nameOther(list, first, subject);
}

// 貸してあげたのに、返さない. いくら呼んでも返事をしない. 注意したら、怒った
void nameWhoReacts(List& list, std::size_t i)
{
    if (i < 2 || !isJoint(list, i) || hasSurface(list, i, {u"ので", u"から", u"し"}))
        return;
    const std::size_t verb = verbBefore(list, i), first = beginOfClause(list, i);
    if (verb <= first || namesSomebody(list, first, i))
        return;
    const Tail done = tailOf(list, verb - 1);
    if (done.isOther || done.isDenied || !(done.isForOthers || isDoneToSomebody(list, verb - 1)))
        return;
    const std::size_t next = hasSurface(list, i + 1, {u"、"}) ? i + 2 : i + 1;
    std::size_t deed = next;
    while (deed < list.size() && !(list[deed].is("動詞") && list[deed].detail == "自立") &&
           !list[deed].is("記号"))
        ++deed;
    const bool isDeed =
        deed < list.size() && list[deed].is("動詞") &&
        (isOfPeople(list, deed) ||
         hasBase(list, deed,
                 {u"返す", u"使う", u"捨てる", u"壊す", u"残す", u"開ける", u"受け取る", u"直す", u"片付ける",
                  u"守る", u"持つ", u"着る", u"調べる", u"送る", u"置く"}));
    if (!isDeed || hasSubject(list, next, deed) || hasBase(list, deed, {u"許す"}))
        return;
    const Tail answer = tailOf(list, deed);
    const bool isAgainstIt = hasSurface(list, i, {u"のに", u"も", u"ても", u"でも"});
    const bool isAnswer =
        hasBase(list, deed,
                {u"笑う", u"怒る", u"泣く", u"喜ぶ", u"逃げる", u"謝る", u"断る", u"黙る", u"うなずく",
                 u"振り向く", u"起きる", u"来る", u"帰る", u"出て行く", u"泣き出す", u"笑い出す"});
    if (answer.isOther || answer.isForOthers || !endsStatement(list, answer.end) ||
        !(isAgainstIt ? answer.isDenied || answer.isPast || answer.isProgressive || done.isForOthers
                      : isAnswer && answer.isPast))
        return;
    nameOther(list, next, topic);
}

bool tellsTrouble(const List& list, std::size_t first, std::size_t end)
{
    for (std::size_t i = first; i < end; ++i) {
        const bool isState =
            hasSurface(list, i, {u"顔色", u"熱", u"元気", u"具合", u"体調", u"調子", u"お腹", u"頭"}) &&
            hasSurface(list, i + 1, {u"が", u"も"});
        if (isState ||
            hasBase(list, i,
                    {u"困る",     u"泣く",   u"迷う",     u"悩む",     u"落ち込む", u"震える", u"転ぶ",
                     u"怖がる",   u"寒がる", u"苦しむ",   u"すかせる", u"濡れる",   u"倒れる", u"おびえる",
                     u"疲れる",   u"痛がる", u"寂しがる", u"黙る",     u"寝坊",     u"遅刻",   u"眠い",
                     u"がっかり", u"嫌がる", u"けが",     u"怪我",     u"咳",       u"吐く"}))
            return true;
    }
    return false;
}

// What one does to somebody because of how he is, or of what he did
struct Treatment
{
    bool isKind = false, isScolding = false;
};

Treatment treatmentAt(const List& list, std::size_t verb)
{
    const Tail tail = tailOf(list, verb);
    const std::size_t noun = hasBase(list, verb, {u"する"}) ? verb - 1 : verb;
    const bool isCausing = hasBase(list, verb + 1, {u"せる", u"させる"}) &&
                           !hasBase(list, verb + 2, {u"られる"}) && !hasSurface(list, verb + 2, {u"て"});
    const bool isPlain = !tail.isOther && !hasBase(list, verb + 1, {u"れる", u"られる"});
    return {.isKind =
                isCausing ||
                (isPlain && (tail.isForOthers ||
                             hasBase(list, noun,
                                     {u"慰める", u"励ます", u"助ける", u"話しかける", u"抱きしめる", u"心配",
                                      u"寝かせる"}) ||
                             (hasBase(list, verb, {u"かける"}) && hasSurface(list, verb - 2, {u"声"})) ||
                             (hasBase(list, verb, {u"聞く", u"尋ねる"}) &&
                              hasSurface(list, verb - 2, {u"理由", u"わけ", u"事情"})))),
            .isScolding = isPlain && hasBase(list, noun, {u"叱る", u"注意", u"怒鳴る", u"叱りつける"})};
}

// 困っていたので、手伝ってあげた: it is he who was in trouble
void nameWhoIsTreated(List& list, std::size_t i)
{
    const std::size_t first = i > 1 && isReason(list, i) ? beginOfClause(list, i) : i;
    if (first >= i || hasSurface(list, i + 1, {u"、"}) + i + 2 >= list.size() ||
        namesSomebody(list, first, i))
        return;
    const bool isTrouble = tellsTrouble(list, first, i);
    const std::size_t verb = verbBefore(list, i);
    const bool isDeed = verb > first && (isOfPeople(list, verb - 1) || hasAny(list, first, verb, {u"を"})) &&
                        !tailOf(list, verb - 1).isOther;
    for (std::size_t next = i + 2; next < list.size(); ++next) {
        if (!list[next].is("動詞") || list[next].detail != "自立")
            continue;
        const Treatment treatment = treatmentAt(list, next);
        if (hasSubject(list, i + 1, next))
            return;
        if ((treatment.isKind && isTrouble) || (treatment.isScolding && (isTrouble || isDeed)))
            return nameOther(list, first, subject);
    }
}

// うれしそうに笑った: so one sees others
void nameWhoLooksSo(List& list, std::size_t i)
{
    const bool isLook = i > 0 && hasSurface(list, i, {u"そう"}) && hasSurface(list, i + 1, {u"に"}) &&
                        (list[i - 1].is("形容詞") || list[i - 1].detail == "形容動詞語幹" ||
                         hasSurface(list, i - 1, {u"心配", u"満足", u"退屈"}));
    std::size_t verb = i + 2;
    while (verb < list.size() && !list[verb].is("動詞") && !list[verb].is("記号"))
        ++verb;
    const std::size_t first = isLook ? beginOfClause(list, i) : 0;
    if (!isLook || verb >= list.size() || !list[verb].is("動詞") || hasSubject(list, first, verb))
        return;
    const Tail tail = tailOf(list, verb);
    if (isReason(list, tail.end))
        nameOther(list, first, subject);
    else if (endsStatement(list, tail.end))
        nameOther(list, first, topic);
}

// 休めばよかったのに: a reproach, where one regrets what one did oneself with よかった alone
void nameWhoShouldHave(List& list, std::size_t i)
{
    const bool isReproach = i > 3 && hasSurface(list, i, {u"のに"}) &&
                            hasSurface(list, i - 2, {u"よかっ", u"良かっ"}) &&
                            hasSurface(list, i - 3, {u"ば"}) && ends(list, i + 1);
    const std::size_t verb = isReproach ? verbBefore(list, i - 3) : 0,
                      first = isReproach ? beginOfClause(list, i) : 0;
    if (verb <= first || hasSubject(list, first, i) ||
        !(isOfPeople(list, verb - 1) || hasAny(list, first, i, {u"を"})))
        return;
    insert(list, first, topic);
    insert(list, first, you);
}

// お礼も言わない, 謝りもしなかった: one blames others for it
void nameWhoOmits(List& list, std::size_t i)
{
    const bool isOmitted = i > 0 && hasSurface(list, i, {u"も"}) && i + 1 < list.size() &&
                           list[i + 1].is("動詞") &&
                           hasBase(list, i - 1,
                                   {u"お礼", u"ありがとう", u"あいさつ", u"挨拶", u"返事", u"謝る", u"連絡",
                                    u"電話", u"ごめん", u"礼", u"手伝い", u"謝り"});
    if (!isOmitted)
        return;
    const std::size_t before = i > 1 && list[i - 2].is("接頭詞") ? i - 2 : i - 1,
                      first = beginOfClause(list, i);
    const Tail tail = tailOf(list, i + 1);
    if (tail.isDenied && !tail.isOther && endsStatement(list, tail.end) && !hasSubject(list, first, before))
        nameOther(list, before, topic);
}

// 帰りたがっている, 嫌がったので
void nameWhoWants(List& list, std::size_t i)
{
    const bool isShown = i > 0 && ((hasBase(list, i, {u"がる"}) && list[i].detail == "接尾") ||
                                   hasBase(list, i,
                                           {u"嫌がる", u"いやがる", u"怖がる", u"欲しがる", u"寒がる",
                                            u"痛がる", u"寂しがる", u"恥ずかしがる", u"面白がる"}));
    const std::size_t first = isShown ? beginOfClause(list, i) : 0;
    if (!isShown || namesSomebody(list, first, i))
        return;
    const Tail tail = tailOf(list, i);
    if (isReason(list, tail.end) || hasSurface(list, tail.end, {u"のに"}))
        nameOther(list, first, subject);
    else if (endsStatement(list, tail.end))
        nameOther(list, first, topic);
}

// 来月引っ越すらしい, だいぶ困っているようだ: of himself one knows it
void nameWhoIsTalkedOf(List& list, std::size_t i)
{
    const Tail tail = i > 0 && list[i].is("動詞") && list[i].detail == "自立" ? tailOf(list, i) : Tail{0};
    const bool isHearsay = hasSurface(list, tail.end, {u"らしい", u"らしく"});
    const bool isGuess =
        tail.isProgressive &&
        hasBase(list, i, {u"困る", u"悩む", u"怒る", u"疲れる", u"泣く", u"迷う", u"落ち込む"}) &&
        hasSurface(list, tail.end, {u"よう", u"みたい"}) &&
        hasBase(list, tail.end + 1, {u"だ", u"です", u"。"});
    if (tail.end == 0 || tail.isOther || !(isHearsay || isGuess))
        return;
    const std::size_t first = beginOfClause(list, i);
    const bool isDeed = isOfPeople(list, i) || hasAny(list, first, i, {u"を", u"自分"}) ||
                        hasBase(list, i, {u"倒れる", u"作る", u"建てる"});
    const bool isMishap = hasBase(list, i,
                                  {u"忘れる", u"なくす", u"落とす", u"間違える", u"ひく", u"引く", u"迷う",
                                   u"寝る", u"眠る", u"疲れる", u"壊す", u"飲む", u"勘違い"});
    if (isDeed && !isMishap && !hasSubject(list, first, i) && (isGuess || endsStatement(list, tail.end + 1)))
        nameOther(list, first, topic);
}

// もう起きてるかな, 元気かな, 風邪をひいてないかな: who wonders about it sees nobody
void nameWhoIsWondered(List& list, std::size_t i)
{
    if (!hasBase(list, i, {u"I wonder if", u"I hope"}) || hasSubject(list, i, list.size()))
        return;
    const bool isState =
        hasSurface(list, i + 1, {u"元気", u"無事", u"大丈夫", u"一人"}) && list.size() < i + 6;
    std::size_t verb = i + 1;
    while (verb < list.size() && !(list[verb].is("動詞") && list[verb].detail == "自立"))
        ++verb;
    if (isState && (verb == list.size() || hasBase(list, verb, {u"する"})))
        return nameOther(list, i + 1, subject);
    if (verb == list.size())
        return;
    const Tail tail = tailOf(list, verb);
    const bool isArrival =
        tail.isPast && hasBase(list, verb, {u"着く", u"帰る", u"起きる", u"寝る", u"出かける"});
    const bool isDeed = isOfPeople(list, verb) || hasBase(list, verb, {u"ひく", u"引く"});
    if (ends(list, tail.end) && !tail.isOther && isDeed && (tail.isProgressive || isArrival))
        nameOther(list, i + 1, subject);
}

// お父さん、まだ寝てるよ: one speaks of him, and not to him
void nameWhoIsSeen(List& list, std::size_t i)
{
    constexpr std::size_t Farthest = 3; // 佐藤さん、
    const bool isCalled = i > 0 && i < Farthest && hasSurface(list, i, {u"、"}) && isPerson(list, i - 1) &&
                          std::all_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                                      [](const Morpheme& word) { return word.is("名詞"); });
    if (!isCalled ||
        hasAny(list, i + 1, list.size(), {u"？", u"?", u"は", u"が", u"私", u"僕", u"俺", u"あなた"}))
        return;
    std::size_t verb = list.size();
    while (verb > i + 1 && !(list[verb - 1].is("動詞") && list[verb - 1].detail == "自立"))
        --verb;
    if (verb <= i + 1 || hasBase(list, verb - 1, {u"待つ", u"思う", u"知る", u"分かる"}))
        return;
    const Tail tail = tailOf(list, verb - 1);
    const bool hasLeft = tail.isPast && hasBase(list, verb - 1, {u"行く", u"帰る", u"出かける", u"寝る"}) &&
                         hasAny(list, i + 1, verb, {u"もう", u"さっき", u"まだ"});
    if ((tail.isProgressive || hasLeft) && !tail.isOther && isTone(list, tail.end) &&
        ends(list, tail.end + 1))
        list[i] = morphemeOf(topic, list[i].place);
}

} // namespace

void nameOthers(List& list)
{
    for (const auto name : {&nameWhoIsSeen, &nameWhoIsWondered, &nameWhoSaid, &nameWhoIsThoughtOf,
                            &nameWhoReacts, &nameWhoIsTreated, &nameWhoLooksSo, &nameWhoShouldHave,
                            &nameWhoOmits, &nameWhoWants, &nameWhoIsTalkedOf})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers)
                name(list, i);
}

} // namespace translation::je
