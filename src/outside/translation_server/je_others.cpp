/*
 * Fills in whom a Japanese clause is about where the sentence leaves it out, by adding pronouns
 * with their particles to the list of morphemes before it is translated further. nameOthers runs a
 * fixed row of rules over the list; a rule looks at one index, recognises a pattern around it and,
 * where nobody is named yet, changes the list in place. The rules share a few readers:
 * beginOfClause finds where a clause starts, verbBefore its verb, tailOf what the endings say, and
 * hasSubject or namesSomebody whether a doer stands there already. Most pronouns go in through
 * nameOther, which picks 彼, 彼女 or 彼ら from the words further left. Since the rules share one list,
 * what an earlier rule inserts is seen by the later ones and keeps them from naming him twice.
 */
#include "outside/translation_server/je_others.h"

#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_plain.h"
#include "platform/text/cp932.h"

namespace translation::je {

namespace {

// Tagged as pronouns (代名詞), which namesSomebody and isAboutSomebody accept as people without
// asking isPerson. So a pronoun put in by one rule counts as somebody named for the next.
const Plain him{u"彼", u"彼", "名詞", "代名詞", ""}, her{u"彼女", u"彼女", "名詞", "代名詞", ""},
    them{u"彼ら", u"彼ら", "名詞", "代名詞", ""};

// 頼んだら, 言うので, 聞いても: what is said there and what follows can be two people's
bool isJoint(const List& list, std::size_t i)
{
    // The word before must end a clause, because でも also stands behind a plain noun, as in お茶でも,
    // where nothing is joined.
    if (hasSurface(list, i, {u"たら", u"だら", u"ので", u"のに", u"ても", u"でも"}) && i > 0 &&
        isClauseEnd(list, i - 1))
        return true;
    // 聞いても can come as 聞い, て, も. The joint is then at も, and the て before it must be the
    // conjunctive one.
    if (i > 0 && hasSurface(list, i, {u"も"}) && hasSurface(list, i - 1, {u"て", u"で"}) &&
        list[i - 1].detail == "接続助詞")
        return true;
    // Other conjunctive particles, such as と or が, divide two people's clauses only with a comma
    // behind them. て, で and ながら are left out even then, since the same person tends to go on.
    return list[i].detail == "接続助詞" && !hasSurface(list, i, {u"て", u"で", u"ながら"}) &&
           hasSurface(list, i + 1, {u"、"});
}

// Walks left from i until the word before is a joint or a symbol other than 、, then steps over one
// leading comma. A joint at i itself is not looked at, so a rule standing on たら gets the start of
// the clause that たら closes. In 帰っ|たら|、|もう|寝|て|い|た, counted from 0, a call with 7 stops at 2
// because たら is at 1, and returns 3, もう.
std::size_t beginOfClause(const List& list, std::size_t i)
{
    while (i > 0 && !isJoint(list, i - 1) && !(list[i - 1].is("記号") && !hasSurface(list, i - 1, {u"、"})))
        --i;
    return hasSurface(list, i, {u"、"}) ? i + 1 : i;
}

// 母は, 先生が, この店は; but not 今日は, 頭が
bool namesSomebody(const List& list, std::size_t first, std::size_t end)
{
    // Looks at a particle and the noun before it, so it starts one behind first: the noun must lie
    // inside the range as well.
    for (std::size_t i = first + 1; i < std::min(end, list.size()); ++i) {
        // Nouns of time are no people: 今日は and 入院中は only say when.
        const bool isNoun = list[i - 1].is("名詞") && list[i - 1].detail != "副詞可能" &&
                            !hasSurface(list, i - 1, {u"中", u"間", u"頃", u"ころ", u"日"}); // 入院中は
        // The comma may stand at most three words behind first, enough for a short call or
        // mention. Verbal nouns and numbers before a comma are items of a list or a deed rather
        // than a person.
        const bool isSetApart = isNoun && i < first + 4 && hasSurface(list, i, {u"、"}) && // あの俳優、
                                list[i - 1].detail != "サ変接続" && list[i - 1].detail != "数";
        // は, も and って make a topic of whatever noun they follow, a thing too, as in この店は.
        const bool isTopic = hasSurface(list, i, {u"は", u"も", u"って"}) && list[i].is("助詞");
        // が is judged more strictly: it needs a person or a pronoun before it, so that 頭が does not
        // pass for somebody.
        const bool isSubject = hasSurface(list, i, {u"が"}) && list[i].detail == "格助詞";
        if (isSetApart ||
            (isNoun && (isTopic || (isSubject && (isPerson(list, i - 1) || list[i - 1].detail == "代名詞")))))
            return true;
    }
    return false;
}

// The wider test: a case-marking が is enough, whatever stands before it, so 頭が痛い has a subject
// here and names nobody in namesSomebody. Rules pick one or the other by whether a thing with が
// may stand in their pattern.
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

// Between hasSubject and namesSomebody: a が counts unless what precedes it is one's own body, need
// or mood. So 頭が痛いと言っていた still lacks its speaker, while 雨が降ると言っていた is left alone.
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
    // Reads leftwards from the word before i, so the nearest mention wins. The plural is tried
    // first at each word: 娘たち is met at たち and gives them, not her.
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
    // With nobody found it is 彼, as it is for a person who is in neither list above.
    return him;
}

// 兄は卒業したら、海外で働きたいと言っている: the sentence is about him already
bool isAboutSomebody(const List& list, std::size_t end)
{
    // The teller's own 私は, 僕は and 俺は do not count. Pronouns do, so once a rule has put 彼は into the
    // sentence, nameOther adds nobody to the right of it.
    for (std::size_t i = 1; i < end; ++i)
        if (hasSurface(list, i, {u"は"}) && list[i].is("助詞") &&
            !hasSurface(list, i - 1, {u"私", u"僕", u"俺"}) &&
            (isPerson(list, i - 1) || list[i - 1].detail == "代名詞"))
            return true;
    return false;
}

// Puts the pronoun and its particle before the word at index at, unless a topic further left is
// already a person. Callers pass subject, が, to keep him inside a clause that leads up to another,
// and topic, は, where he is to be the one the statement is about. At index 0 nothing stands to the
// left, so there it comes out as 彼.
void nameOther(List& list, std::size_t at, const Plain& particle)
{
    if (isAboutSomebody(list, at))
        return;
    const Plain other = otherBefore(list, at);
    // Both go in at the same index, so the particle must go first: the pronoun then pushes it to
    // the right and the order becomes 彼, は.
    insert(list, at, particle);
    insert(list, at, other);
}

// 寝てるのかと思った, but not 壊れたのかと思った
bool isOfPeople(const List& list, std::size_t i)
{
    // する says nothing of the deed, so the noun before it is judged: one step back in 電話する, two in
    // 返事をする, where を lies between.
    const std::size_t noun =
        hasBase(list, i, {u"する"}) && i > 0 ? i - (hasSurface(list, i - 1, {u"を"}) ? 2 : 1) : i;
    return isPeoplesAction(platform::toUtf8(list[noun].base));
}

// What one does to somebody, who then does something himself: 呼んだのに, 声をかけたら
bool isDoneToSomebody(const List& list, std::size_t i)
{
    // The same step back from する to its noun, so that 注意する and 注意をする are both found under 注意.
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

// Returns the index behind the nearest independent verb left of i, or 0 if a symbol or the
// beginning comes first. The verb itself is thus at the result minus 1. It does not stop at
// joints, which is why callers compare it with beginOfClause: a result not above first belongs to
// an earlier clause, or to none.
std::size_t verbBefore(const List& list, std::size_t i)
{
    while (i > 0 && !(list[i - 1].is("動詞") && list[i - 1].detail == "自立") && !list[i - 1].is("記号"))
        --i;
    return i > 0 && list[i - 1].is("動詞") ? i : 0; // behind it
}

// Where a predicate ends, and what its endings say
struct Tail
{
    // The first word that no longer belongs to the predicate; it can be list.size(). Callers read
    // there whether a reason, a のに, a て or the end of the sentence follows.
    std::size_t end;
    // isOther is set by endings that shift who does it or for whom, such as れる, せる, てもらう or てくれる.
    // しまう, くる and いく leave the doer as he is and do not set it. あげる has its own flag, since there
    // the teller's side does the favour.
    bool isPast = false, isProgressive = false, isDenied = false, isForOthers = false, isOther = false;
};

// Takes the index of the verb itself and eats its endings one by one, noting what they say. An
// ending of two words, such as て and いる, moves end on by one more. 言っ|て|い|た|が, read from 0: て with
// い gives isProgressive, た gives isPast, and が stops it with end at 4. A て without an auxiliary
// stops it too, so that callers can see the sentence go on.
Tail tailOf(const List& list, std::size_t verb)
{
    Tail tail{verb + 1};
    for (;; ++tail.end) {
        const std::size_t i = tail.end;
        const bool isTe = hasSurface(list, i, {u"て", u"で"}) && i + 1 < list.size();
        // The inflection tells the past た and だ from the copula だ, which has the same spelling and
        // would otherwise make a past of it.
        if (hasSurface(list, i, {u"た", u"だ"}) && list[i].inflection == "特殊・タ")
            tail.isPast = true;
        else if (isTe && hasBase(list, i + 1, {u"いる", u"おる"}))
            tail.isProgressive = true, ++tail.end;
        else if (hasBase(list, i, {u"てる", u"とる"}) && list[i].detail == "非自立")
            tail.isProgressive = true;
        else if (isTe && hasBase(list, i + 1, {u"あげる", u"やる", u"さしあげる", u"差し上げる"}))
            tail.isForOthers = true, ++tail.end;
        else if (isTe && list[i + 1].detail == "非自立" && list[i + 1].is("動詞"))
            tail.isOther =
                tail.isOther || !hasBase(list, i + 1, {u"しまう", u"くる", u"いく", u"行く", u"来る"}),
            ++tail.end;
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
    // A question is no statement, with or without a tone particle before its mark. んです and のだ are
    // stepped over by asking again two words further on, so 言ったんですが is judged by its が.
    return (ends(list, i) && !hasSurface(list, i, {u"？", u"?"})) ||
           (isTone(list, i) && ends(list, i + 1) && !hasSurface(list, i + 1, {u"？", u"?"})) ||
           (hasSurface(list, i, {u"が", u"けど", u"けれど"}) && list[i].detail == "接続助詞") ||
           (hasSurface(list, i, {u"ん", u"の"}) && hasBase(list, i + 1, {u"だ", u"です"}) &&
            endsStatement(list, i + 2));
}

bool isReason(const List& list, std::size_t i)
{
    // もので, もんで and んで may come as one word or as two, so both shapes are looked for. In the second
    // the index is that of the first word.
    return hasSurface(list, i, {u"ので", u"から", u"もんで", u"もので"}) ||
           (hasSurface(list, i, {u"もの", u"もん", u"ん", u"の"}) && hasSurface(list, i + 1, {u"で"}));
}

// 行きたいと言っていた, 寒いと言うので: of himself nobody tells it so. 誘ったら、行くと言った
void nameWhoSaid(List& list, std::size_t i)
{
    const bool isQuoted =
        i > 0 && hasSurface(list, i, {u"と", u"って"}) && list[i].is("助詞") &&
        hasBase(list, i + 1, {u"言う", u"いう", u"話す", u"答える", u"言い張る", u"言い出す"});
    // Starts at と and, behind a closing bracket, goes back to the opening one. Brackets are
    // symbols at which beginOfClause would stop, and 彼は would land between the quotation and と言った
    // instead of before it.
    std::size_t told = i; // 「知らない」と言っていた: where what is said begins
    while (isQuoted && hasSurface(list, i - 1, {u"」", u"』"}) && told > 0 &&
           !hasSurface(list, told, {u"「", u"『"}))
        --told;
    if (told < i && hasSurface(list, i + 1, {u"いう", u"いい"})) // 以下「本業務」という
        return;
    const std::size_t first = isQuoted ? beginOfClause(list, told) : 0;
    if (!isQuoted || namesOthersWithin(list, first, i))
        return;
    // Such a が with a comma belongs to the verb of saying although it stands left of the clause
    // that was quoted, where namesOthersWithin does not look.
    for (std::size_t k = 1; k + 1 < first; ++k) // 回答者の七割が、値上げされても買うと答えた
        if (hasSurface(list, k, {u"が"}) && list[k].detail == "格助詞" && hasSurface(list, k + 1, {u"、"}))
            return;
    // Read from the verb of saying, which stands right behind と. Nothing further is known of the
    // quoted verb than what the tests below ask of list[i - 1].
    const Tail tail = tailOf(list, i + 1);
    // と言ってくれた must be dealt with before the test of isOther below, for くれる sets that flag and
    // would end the rule there.
    const bool isFavour =
        hasSurface(list, i + 2, {u"て"}) && hasBase(list, i + 3, {u"くれる", u"くださる"}) && tail.isPast;
    if (isFavour && endsStatement(list, tail.end)) { // 家まで送ると言ってくれたが、断った
        bool isDeclined = false;
        for (std::size_t k = tail.end; k < list.size(); ++k)
            isDeclined = isDeclined || hasBase(list, k, {u"断る", u"遠慮", u"辞退"});
        if (isDeclined && hasSurface(list, tail.end + 1, {u"、"}) &&
            !hasSubject(list, tail.end + 2, list.size())) {
            // The teller's 私は goes in before the other's, because it stands further right:
            // inserting at first would shift tail.end + 2. The result is 彼は家まで送ると言ってくれたが、私は断った.
            insert(list, tail.end + 2, topic);
            insert(list, tail.end + 2, me);
        }
        return nameOther(list, first, topic);
    }
    // 来いと言われた or 言ってもらった: the one left out is not the one who speaks, so nobody is named as the
    // speaker.
    if (tail.isOther || tail.isForOthers)
        return;
    // With a clause before it, a plain past is enough, for what is said there answers something.
    // At the beginning of a sentence 行くと言った may be the teller's own words, and takes isProgressive
    // or isInsisting to be given to another.
    const bool isReaction = first > 0 && endsStatement(list, tail.end) && !tail.isDenied;
    const bool goesOn = hasSurface(list, tail.end, {u"て"}) && !tail.isPast && !tail.isProgressive;
    const bool isInsisting =
        hasBase(list, i + 1, {u"言い張る", u"言い出す"}) || hasBase(list, i + 2, {u"出す"});
    // Looks behind て and its comma for the next verb, stopping at a symbol. In いらないと言って食べない it
    // finds 食べ, whose denial below makes the saying a refusal.
    std::size_t refused = tail.end + (hasSurface(list, tail.end + 1, {u"、"}) ? 2 : 1);
    while (refused < list.size() && !list[refused].is("動詞") && !list[refused].is("記号"))
        ++refused;
    const bool isRefusal = goesOn && refused < list.size() &&
                           tailOf(list, refused).isDenied && // いらないと言って食べない
                           !tailOf(list, refused).isOther && isOfPeople(list, refused);
    const bool isReport =
        isRefusal || (isInsisting && goesOn) ||
        (endsStatement(list, tail.end) && !tail.isDenied && (tail.isProgressive || isInsisting));
    // Read from the last word of what was said: an imperative, a prohibition or a request.
    const bool isOrder =
        list[i - 1].form.starts_with("命令") || // やめろと言ったのに: it is I who said so
        hasSurface(list, i - 1, {u"な", u"て", u"で", u"ください", u"なさい", u"ほしい", u"いい"});
    const std::size_t next = tail.end + (hasSurface(list, tail.end + 1, {u"、"}) ? 2 : 1);
    // A promise not kept. In 返すと言ったのに、返さない the quotation ends in a verb, のに follows, next is at 返さ
    // and a denial lies behind it. He is then named with は, so that both the promise and its
    // breach are his: 彼は返すと言ったのに、返さない.
    const bool isBroken =
        hasSurface(list, tail.end, {u"のに"}) && !isOrder && // 返すと言ったのに、返さない
        list[i - 1].is("動詞") &&
        (tail.isProgressive || hasAny(list, next, list.size(), {u"ない", u"ん", u"なかっ"})) &&
        !hasSubject(list, next, list.size());
    // A plain past such as 言ったので is left alone, since it may well be the teller who spoke; 言うので
    // and 言っていたので are heard from another.
    if (isReason(list, tail.end) && (!tail.isPast || tail.isProgressive))
        nameOther(list, first, subject);
    else if (isInsisting && goesOn && hasBase(list, next, {u"困る"})) { // 辞めると言い出して、困っています
        // Again the right end first: 私は before 困る, then 彼が before what was said. The trouble is
        // the teller's, the saying is not.
        insert(list, next, topic);
        insert(list, next, me);
        nameOther(list, first, subject);
    } else if (isBroken)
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
    // Drops the words of doubt before と, so that end stands behind the predicate itself. In
    // 寝|て|いる|の|か|と it goes from 5 to 3, past か and の. う is dropped only behind だろ or でしょ.
    std::size_t end = i;
    while (end > 2 && (hasSurface(list, end - 1, {u"か", u"の", u"ん", u"だろ", u"でしょ"}) ||
                       hasSurface(list, end - 2, {u"だろ", u"でしょ"}))) // but 行こうと思った
        --end;
    const std::size_t verb = verbBefore(list, end), first = beginOfClause(list, i);
    // The endings of the verb must reach exactly to end. In 行こうと思った the う is left over, so tailOf
    // stops short of it and the teller's own intention gets no 彼. Question words mean that
    // something else was wondered about than who did it.
    if (verb <= first || tailOf(list, verb - 1).end != end || hasSubject(list, first, i) ||
        hasAny(list, first, i, {u"何", u"どこ", u"誰", u"なぜ", u"どう", u"いつ"}))
        return;
    const Tail thought = tailOf(list, i + 1), known = tailOf(list, verb - 1);
    // Verbs that without a か need the past of 思う to be taken as another's: もう帰ったと思っていた.
    const bool isAboutOthers =
        hasBase(list, verb - 1,
                {u"帰る", u"寝る", u"怒る", u"死ぬ", u"出かける", u"泣く", u"笑う", u"起きる", u"来る",
                 u"眠る", u"知る", u"辞める", u"やめる", u"出る", u"引っ越す"});
    const bool wasThought = hasBase(list, i + 1, {u"思う"}) &&
                            (thought.isPast || hasSurface(list, thought.end, {u"て", u"たら"}));
    // Two ways lead to a name: words of doubt were dropped (end < i) around something people do,
    // or a verb of the list above was thought in the past. 来られる, 出られる and 食べられる set isOther by
    // their form but tell here of being able, and so are let through.
    if (!thought.isOther &&
        (!known.isOther || hasBase(list, verb - 1, {u"来る", u"出る", u"食べる"})) && // 来られるか
        ((end < i && isOfPeople(list, verb - 1)) || (isAboutOthers && wasThought)))
        nameOther(list, first, subject);
}

// 貸してあげたのに、返さない. いくら呼んでも返事をしない. 注意したら、怒った
void nameWhoReacts(List& list, std::size_t i)
{
    // Reasons are no provocation: behind ので or から the same person often goes on, and
    // nameWhoIsTreated reads those clauses.
    if (i < 2 || !isJoint(list, i) || hasSurface(list, i, {u"ので", u"から", u"し"}))
        return;
    const std::size_t verb = verbBefore(list, i), first = beginOfClause(list, i);
    // If the first clause names somebody, he is its doer, and nothing shows that the teller did it
    // to another.
    if (verb <= first || namesSomebody(list, first, i))
        return;
    const Tail done = tailOf(list, verb - 1);
    if (hasBase(list, verb + 1, {u"くる", u"来る"})) // 頼んできたが、断った: it is he who asked
        return;
    // 行かせたのに: せる stands right behind the verb, at index verb. Followed by られる it means that one
    // was made to do it, and no longer that one let him.
    const bool isLet = hasBase(list, verb, {u"せる", u"させる"}) && !hasBase(list, verb + 1, {u"られる"});
    bool isAskedOfHim = false; // 夫に買い物を頼むと、余計なものを買ってくる
    for (std::size_t k = first + 1; k < verb; ++k)
        isAskedOfHim = isAskedOfHim || (hasSurface(list, k, {u"に"}) && isPerson(list, k - 1) &&
                                        hasBase(list, verb - 1, {u"頼む", u"任せる", u"言う"}));
    // The first clause must be something done to or for another. isOther spoils that, with せる as
    // the exception, and a denial means that it was not done.
    if ((done.isOther && !isLet) || done.isDenied ||
        !(done.isForOthers || isLet || isAskedOfHim || isDoneToSomebody(list, verb - 1)))
        return;
    const std::size_t next = hasSurface(list, i + 1, {u"、"}) ? i + 2 : i + 1;
    // The first independent verb behind the joint is taken for the reaction; a symbol ends the
    // search, so a further clause is not reached.
    std::size_t deed = next;
    while (deed < list.size() && !(list[deed].is("動詞") && list[deed].detail == "自立") &&
           !list[deed].is("記号"))
        ++deed;
    for (std::size_t k = deed + 1; k < list.size() && !list[k].is("記号");
         ++k) // 買うのを忘れた: the last one
        if (list[k].is("動詞") && list[k].detail == "自立" && hasSurface(list, k - 1, {u"を"}) &&
            hasSurface(list, k - 2, {u"の"}))
            deed = k;
    // Deeds of people, and a few verbs that isOfPeople need not know but that here are what he
    // does or fails to do with a thing.
    const bool isDeed =
        deed < list.size() && list[deed].is("動詞") &&
        (isOfPeople(list, deed) ||
         hasBase(list, deed,
                 {u"返す", u"使う", u"捨てる", u"壊す", u"残す", u"開ける", u"受け取る", u"直す", u"片付ける",
                  u"守る", u"持つ", u"着る", u"調べる", u"送る", u"置く"}));
    if (!isDeed || hasSubject(list, next, deed) || hasBase(list, deed, {u"許す"}))
        return;
    // Read only now that deed is settled, because the loop above may have moved it to a later
    // verb.
    const Tail answer = tailOf(list, deed);
    const bool isAgainstIt = hasSurface(list, i, {u"のに", u"も", u"ても", u"でも"});
    const bool isAnswer =
        hasBase(list, deed,
                {u"笑う", u"怒る", u"泣く", u"喜ぶ", u"逃げる", u"謝る", u"断る", u"黙る", u"うなずく",
                 u"振り向く", u"起きる", u"来る", u"帰る", u"出て行く", u"泣き出す", u"笑い出す"});
    // Behind のに and ても a denial, a past or a favour done before is enough. Behind たら or と it takes
    // more: one of the answering verbs in the past, or a task given to him. 貸してあげたのに、返さない passes
    // by its denial and becomes 貸してあげたのに、彼は返さない; 注意したら、怒った passes as 怒る in the past.
    if (answer.isOther || answer.isForOthers || !endsStatement(list, answer.end) ||
        !(isAgainstIt
              ? answer.isDenied || answer.isPast || answer.isProgressive || done.isForOthers || isLet ||
                    isAskedOfHim || hasAny(list, first, i, {u"何度", u"度", u"いくら", u"どんなに"})
              : (isAnswer && answer.isPast) ||
                    (isAskedOfHim && !hasBase(list, deed, {u"助かる", u"安心", u"思う"}))))
        return;
    nameOther(list, next, topic);
}

bool tellsTrouble(const List& list, std::size_t first, std::size_t end)
{
    // A state such as 熱 or 顔色 needs が or も behind it, since 熱 alone may be the object of something
    // else. The words below tell of trouble by themselves.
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
    // Both stay false for a verb that is neither. They are kept apart because they ask different
    // things of the clause before: kindness needs trouble there, a scolding can also answer a mere
    // deed.
    bool isKind = false, isScolding = false;
};

// Looks two words back from the verb for 声 and 理由, so verb must be at least 2. nameWhoIsTreated
// keeps to this by starting behind the reason.
Treatment treatmentAt(const List& list, std::size_t verb)
{
    const Tail tail = tailOf(list, verb);
    const std::size_t noun = hasBase(list, verb, {u"する"}) ? verb - 1 : verb;
    // 休ませた is kind: one let him rest. With られる behind it one was made to, and with て a もらう may
    // follow and turn it round, so both are left out.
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
    // Away from a reason first is set to i, which the test below takes as nothing to do.
    const std::size_t first = i > 1 && isReason(list, i) ? beginOfClause(list, i) : i;
    // The comma counts as 1 in the sum, so that there must be a word behind the reason and its
    // comma before anything is looked up there.
    if (first >= i || hasSurface(list, i + 1, {u"、"}) + i + 2 >= list.size() ||
        namesSomebody(list, first, i))
        return;
    const bool isTrouble = tellsTrouble(list, first, i);
    const std::size_t verb = verbBefore(list, i);
    // Something he did himself: a deed of people or one with an object, and not one done to him.
    const bool isDeed = verb > first && (isOfPeople(list, verb - 1) || hasAny(list, first, verb, {u"を"})) &&
                        !tailOf(list, verb - 1).isOther;
    for (std::size_t next = i + 2; next < list.size(); ++next) {
        if (!list[next].is("動詞") || list[next].detail != "自立")
            continue;
        const Treatment treatment = treatmentAt(list, next);
        // A new subject before the verb means that the treating is told of somebody named, and the
        // search ends for the whole sentence.
        if (hasSubject(list, i + 1, next))
            return;
        // 困っていたので、手伝ってあげた: 困る is trouble and てあげた sets isForOthers, so 彼が goes before 困っていた. The
        // list has shifted after that, and the rule returns at once.
        if ((treatment.isKind && isTrouble) || (treatment.isScolding && (isTrouble || isDeed)))
            return nameOther(list, first, subject);
    }
}

// うれしそうに笑った: so one sees others
void nameWhoLooksSo(List& list, std::size_t i)
{
    // そうに must follow an adjective or a noun of feeling. Behind a verb it tells what is about to
    // happen and not how somebody looks.
    const bool isLook = i > 0 && hasSurface(list, i, {u"そう"}) && hasSurface(list, i + 1, {u"に"}) &&
                        (list[i - 1].is("形容詞") || list[i - 1].detail == "形容動詞語幹" ||
                         hasSurface(list, i - 1, {u"心配", u"満足", u"退屈"}));
    // The look belongs to the next verb, 笑っ in うれしそうに笑った; other words may stand between, a symbol
    // may not.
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
    // Counts back from のに: 休め|ば|よかっ|た|のに has よかっ two and ば three words before it. i > 3 leaves
    // room for a verb before ば.
    const bool isReproach = i > 3 && hasSurface(list, i, {u"のに"}) &&
                            hasSurface(list, i - 2, {u"よかっ", u"良かっ"}) &&
                            hasSurface(list, i - 3, {u"ば"}) && ends(list, i + 1);
    const std::size_t verb = isReproach ? verbBefore(list, i - 3) : 0,
                      first = isReproach ? beginOfClause(list, i) : 0;
    // Needs a verb inside this clause that people do, or an object. 晴れればよかったのに has neither, and
    // nobody is blamed for the weather.
    if (verb <= first || hasSubject(list, first, i) ||
        !(isOfPeople(list, verb - 1) || hasAny(list, first, i, {u"を"})))
        return;
    insert(list, first, topic);
    insert(list, first, you);
}

// 電話をかけてきた, 手伝ってほしいと頼んできた: it comes to the teller
void nameWhoComes(List& list, std::size_t i)
{
    // た, て or まし must follow くる. 電話してきます, which the teller is about to do himself, does not match.
    const bool isReached = i > 0 && hasSurface(list, i, {u"て", u"で"}) && list[i - 1].is("動詞") &&
                           list[i].is("助詞") && hasBase(list, i + 1, {u"くる", u"来る"}) &&
                           i + 2 < list.size() && hasSurface(list, i + 2, {u"た", u"て", u"まし"});
    // For 電話してきた the word before て is し, and the noun that tells of the call is one further left.
    const std::size_t noun = i > 1 && hasBase(list, i - 1, {u"する"}) ? i - 2 : i - 1;
    const bool isSaid =
        isReached &&
        (hasBase(list, noun,
                 {u"言う", u"頼む", u"聞く", u"尋ねる", u"話しかける", u"誘う", u"怒鳴る", u"断る", u"電話",
                  u"連絡", u"相談", u"謝る", u"近づく", u"文句"}) ||
         (hasBase(list, i - 1, {u"かける"}) && i > 2 && hasSurface(list, i - 3, {u"電話", u"声"})));
    const std::size_t first = isSaid ? beginOfClause(list, i) : 0;
    // Uses the test that overlooks one's own body and needs, because what he asks for may hold a が
    // of that kind.
    if (!isSaid || namesOthersWithin(list, first, i))
        return;
    const Tail tail = tailOf(list, i + 1);
    const bool isPlan = hasBase(list, i + 2, {u"ます"}) && !tail.isPast; // 電話してきます
    if (isReason(list, tail.end) || hasSurface(list, tail.end, {u"のに"}))
        nameOther(list, first, subject);
    else if (!isPlan && (endsStatement(list, tail.end) ||
                         (hasSurface(list, tail.end, {u"て"}) && hasSurface(list, tail.end + 1, {u"、"})))) {
        // Supposes が and a comma at tail.end, hence the 2. In 頼ん|で|き|た|が|、|断っ|た tail.end is 4 and
        // next is 6, 断っ. 私は goes in there first and 彼は at the beginning after it: 彼は頼んできたが、私は断った.
        const std::size_t next = tail.end + 2; // 頼んできたが、断った: it is the teller who did
        const bool isAnswered =
            hasSurface(list, tail.end, {u"が", u"けど", u"けれど"}) &&
            hasBase(list, next, {u"断る", u"無視", u"許す", u"出る", u"答える", u"貸す", u"行く"});
        if (isAnswered) {
            insert(list, next, topic);
            insert(list, next, me);
        }
        nameOther(list, first, topic);
    }
}

// お礼に千円くれた, おはぎを作って待っていてくれた: who gives it and does it for the teller
void nameWhoGives(List& list, std::size_t i)
{
    if (i == 0 || !hasBase(list, i, {u"くれる", u"くださる"}) || !list[i].is("動詞"))
        return;
    const Tail tail = tailOf(list, i);
    const std::size_t first = beginOfClause(list, i);
    // Looks for a て that joins two full verbs, the second not an auxiliary. The て right before くれる
    // lies outside the loop, since it is part of the favour itself.
    bool hasMore = false; // 作って待っていてくれた: both
    for (std::size_t k = first + 1; k + 2 < i; ++k)
        hasMore = hasMore || (hasSurface(list, k, {u"て", u"で"}) && list[k].detail == "接続助詞" &&
                              list[k - 1].is("動詞") && list[k + 1].detail != "非自立");
    const bool isGiven = first > 0 && list[i].detail == "自立" && // 本をくれた alone: "I received a book"
                         !hasSurface(list, i - 1, {u"て", u"で"});
    // ね speaks to the giver, who is then the listener and no third person, so nobody is added.
    if (!(isGiven || hasMore) || !tail.isPast || !endsStatement(list, tail.end) ||
        hasSurface(list, tail.end, {u"ね"}) || hasSubject(list, first, i) || tellsTrouble(list, first, i))
        return;
    nameOther(list, first, topic);
}

// 来月で三歳になります: a child, whose parents tell it
void nameWhoGrowsUp(List& list, std::size_t i)
{
    // The last figure before 歳, in kanji, narrow and wide digits. The word before it must not be a
    // number too, which keeps 十三歳 and 23歳 out: an adult may say those of himself.
    constexpr std::u16string_view ages[] = {u"一", u"二", u"三", u"四", u"五", u"六", u"七", u"八", u"九",
                                            u"1",  u"2",  u"3",  u"4",  u"5",  u"6",  u"7",  u"8",  u"9",
                                            u"１", u"２", u"３", u"４", u"５", u"６", u"７", u"８", u"９"};
    const bool isAge = i > 0 && hasSurface(list, i, {u"歳", u"才"}) && hasSurface(list, i + 1, {u"に"}) &&
                       hasBase(list, i + 2, {u"なる"}) &&
                       std::ranges::find(ages, list[i - 1].surface) != std::end(ages) &&
                       (i == 1 || list[i - 2].detail != "数");
    const bool isSchool = hasSurface(list, i, {u"小学校", u"幼稚園"}) && hasSurface(list, i + 1, {u"に"}) &&
                          hasBase(list, i + 2, {u"上がる", u"あがる"});
    const std::size_t first = isAge || isSchool ? beginOfClause(list, i) : 0;
    if (!(isAge || isSchool) || hasSubject(list, first, i))
        return;
    const Tail tail = tailOf(list, i + 2);
    // A reason takes が, so that the main clause may have another doer; a statement takes は, and
    // only while the birthday is still to come.
    if (isReason(list, tail.end))
        nameOther(list, first, subject);
    else if (endsStatement(list, tail.end) && !tail.isPast)
        nameOther(list, first, topic);
}

// 教えてあげてください, 手伝ってあげて: one is to do it for others, and not for who says so
void nameWhomOneHelps(List& list, std::size_t i)
{
    // あげ must be followed by て and then by the end, a tone particle or ください: a request, and not a
    // report such as 教えてあげた.
    const bool isAsked =
        i > 0 && hasBase(list, i, {u"あげる"}) && list[i].surface == u"あげ" &&
        hasSurface(list, i + 1, {u"て"}) &&
        (ends(list, i + 2) || isTone(list, i + 2) || hasBase(list, i + 2, {u"くださる", u"ちょうだい"}));
    if (!isAsked)
        return;
    // Behind a verb and て, あげる is an auxiliary and the verb before it is what one is asked to do.
    // Otherwise あげる is itself the giving, and verb stays at i.
    const bool isHelper = i > 1 && hasSurface(list, i - 1, {u"て", u"で"}) && list[i - 2].is("動詞");
    const bool isLet = isHelper && i > 2 && hasBase(list, i - 2, {u"せる", u"させる"}); // 飲ませてあげて
    const std::size_t verb = isLet ? i - 3 : isHelper ? i - 2 : i, first = beginOfClause(list, verb);
    // Chooses the particle: with these verbs he receives something and gets に, with those of
    // isDone he is the object and gets を. A verb in neither list names nobody.
    const bool isGiven = !isHelper || isLet ||
                         hasBase(list, verb,
                                 {u"教える", u"見せる", u"貸す", u"伝える", u"読む", u"買う", u"作る",
                                  u"渡す", u"話す", u"言う"});
    const bool isDone = hasBase(list, verb,
                                {u"手伝う", u"助ける", u"ほめる", u"褒める", u"許す", u"起こす", u"待つ",
                                 u"慰める", u"励ます", u"見守る", u"迎える", u"叱る"});
    // 手をあげて is raising one's hand, 声をあげて raising one's voice; nobody is given anything.
    if (!(isGiven || isDone) || hasAny(list, first, verb, {u"手", u"声", u"顔"}))
        return;
    // Turns the は behind 人, 方 or 子 into が, keeping the place in the text, lest the reader of the
    // request be taken for that person.
    for (std::size_t k = 1; k < verb; ++k) // 新しく入った人は、手伝ってあげてください: he is no reader
        if (hasSurface(list, k, {u"は"}) && hasSurface(list, k - 1, {u"人", u"方", u"子"}))
            list[k] = morphemeOf(subject, list[k].place);
    // に already names the receiver, and for the isDone verbs を names the one helped. This also
    // stops the rule when it meets the same words again after its own insertion.
    for (std::size_t k = first + 1; k < verb; ++k)
        if (list[k - 1].is("名詞") && list[k - 1].detail != "非自立" &&
            (hasSurface(list, k, {u"に"}) || (hasSurface(list, k, {u"を"}) && isDone)))
            return;
    // With somebody in mind, or a clause before, he is looked up to the left. A bare 教えてあげてください
    // gives nobody to look up, and becomes 彼らに教えてあげてください.
    const Plain other = isAboutSomebody(list, first) || first > 0 ? otherBefore(list, first) : them;
    if (verb > 0 && hasSurface(list, verb - 1, {u"たくさん", u"もっと"}))
        return;
    insert(list, verb, isGiven ? target : object);
    insert(list, verb, other);
}

// 泣きやまないときは、抱いてあげてください: of a child or a pet
void nameWhoIsCaredFor(List& list, std::size_t i)
{
    // Finds the clause that says when or why, by its last word; the care asked for must come later
    // in the sentence.
    const bool isCase = i > 1 && isClauseEnd(list, i - 1) &&
                        (hasSurface(list, i, {u"とき", u"時", u"場合", u"まで"}) || isReason(list, i));
    const bool isCondition = i > 0 && hasSurface(list, i, {u"たら", u"だら"});
    if (!isCase && !isCondition)
        return;
    // The care is a favour or praise that is asked for within the next few words, or something one
    // should not let him do, as in 食べさせないでください.
    bool isCare = false;
    for (std::size_t k = i + 1; k + 2 < list.size(); ++k) {
        const bool isRequest = hasAny(list, k + 1, k + 5, {u"ください", u"ましょ"});
        isCare = isCare || (hasBase(list, k, {u"あげる", u"ほめる", u"褒める"}) && isRequest) ||
                 (hasBase(list, k, {u"せる", u"させる"}) && hasSurface(list, k + 1, {u"ない"}) && isRequest);
    }
    const std::size_t verb = isCare ? verbBefore(list, i) : 0, first = isCare ? beginOfClause(list, i) : 0;
    const bool isShown = isCare && hasBase(list, i - 1, {u"がる"}); // 嫌がるとき
    // With 嫌がる the feeling itself shows that it is another's, so there no verb has to be found in
    // the clause.
    if ((verb <= first && !isShown) || namesSomebody(list, first, i))
        return;
    bool isAble = false; // 一人でできるようになるまで
    for (std::size_t k = first; k < i; ++k)
        isAble = isAble || hasBase(list, k, {u"できる", u"ほえる", u"吠える"});
    // isShown stands first on purpose: with it verb may be 0, and verb - 1 would wrap around. Past
    // it verb is above first and so at least 1. 泣きやまないときは is accepted by its denial or by the list
    // of verbs, and gets 彼が before it.
    const bool isOfChild =
        isShown || isAble || (tailOf(list, verb - 1).isDenied && isOfPeople(list, verb - 1)) ||
        tellsTrouble(list, first, i) || hasBase(list, verb, {u"がる"}) ||
        hasBase(list, verb - 1,
                {u"泣きやむ", u"できる", u"帰る", u"寝る", u"起きる", u"嫌がる", u"怖がる", u"頑張る"});
    if (isOfChild)
        nameOther(list, first, subject);
}

// 幼稚園に通っています, やっと首がすわりました: of one's child
void nameWhichChild(List& list, std::size_t i)
{
    const bool isThere = hasSurface(list, i, {u"幼稚園", u"保育園"}) && hasSurface(list, i + 1, {u"に"}) &&
                         hasBase(list, i + 2, {u"通う", u"慣れる", u"入る"});
    // The verb is two words on, behind the particle: 首|が|すわる.
    const bool isGrowing =
        (hasSurface(list, i, {u"首"}) && hasBase(list, i + 2, {u"すわる", u"座る"})) ||
        (hasSurface(list, i, {u"よだれ"}) && hasBase(list, i + 2, {u"垂らす", u"たらす"})) ||
        (hasSurface(list, i, {u"人見知り"}) && hasSurface(list, i + 1, {u"を"}));
    const std::size_t first = isThere || isGrowing ? beginOfClause(list, i) : 0;
    // hasSubject would take the が of 首が for the doer and end the rule, so namesSomebody is asked
    // instead.
    if (!(isThere || isGrowing) || namesSomebody(list, first, i))
        return;
    const Tail tail = tailOf(list, i + 2);
    if (endsStatement(list, tail.end) || isReason(list, tail.end) || hasSurface(list, tail.end, {u"まで"}))
        nameOther(list, first, isReason(list, tail.end) ? subject : topic);
}

// 髪を切ったんですね, もう歩けるようになったんですね: what one sees of the other
void nameWhoIsSpokenTo(List& list, std::size_t i)
{
    // 切っ|た|ん|です|ね: ん is at i, ね two behind it, and the sentence must end right after. Without that
    // ね it could be the teller explaining himself.
    const bool isSeen = i > 1 && hasSurface(list, i, {u"ん", u"の"}) &&
                        hasBase(list, i + 1, {u"です", u"だ"}) && hasSurface(list, i + 2, {u"ね"}) &&
                        ends(list, i + 3) && isClauseEnd(list, i - 1);
    const std::size_t verb = isSeen ? verbBefore(list, i) : 0, first = isSeen ? beginOfClause(list, i) : 0;
    // Kept to sentences of one clause: first must be 0. Passives and favours are left out, as
    // their doer is not the one spoken to.
    if (first > 0 || verb == 0 || !isOfPeople(list, verb - 1) || hasSubject(list, 0, i) ||
        tailOf(list, verb - 1).isOther)
        return;
    insert(list, first, topic);
    insert(list, first, you);
}

// 何度転んでも立ち上がる姿を見て: whom one watches does it all
void nameWhoIsWatched(List& list, std::size_t i)
{
    // 姿, 様子 or ところ must close a clause and be the object of seeing: what comes before it is then
    // the scene one watches.
    const bool isWatched =
        i > 1 && hasSurface(list, i, {u"姿", u"様子", u"ところ"}) && hasSurface(list, i + 1, {u"を"}) &&
        hasBase(list, i + 2, {u"見る", u"見かける", u"見つける"}) && isClauseEnd(list, i - 1);
    const std::size_t verb = isWatched ? verbBefore(list, i) : 0;
    if (verb == 0 || !isOfPeople(list, verb - 1) || hasSubject(list, 0, i))
        return;
    // The scene becomes a plain nominal clause: 彼が何度転んでも立ち上がるのを見て. This is done before the
    // insertion at 0, which moves the word away from i. が goes to the very beginning because the
    // clauses before 姿 are the deeds of one person.
    list[i] = morphemeOf({u"の", u"の", "名詞", "非自立", ""}, list[i].place);
    nameOther(list, 0, subject);
}

// 皆が見送りに来てくれて、泣いてしまった: it is the teller whom it touched
void nameWhoIsTouched(List& list, std::size_t i)
{
    const bool isFavour = i > 2 && hasSurface(list, i, {u"て", u"で"}) &&
                          hasBase(list, i - 1, {u"くれる", u"くださる"}) && hasSurface(list, i + 1, {u"、"});
    // Steps over adverbs to the feeling, but 私は is inserted at i + 2, before them, so that 本当に
    // stays beside its verb.
    std::size_t deed = i + 2;
    while (isFavour && deed < list.size() &&
           (list[deed].is("副詞") || hasSurface(list, deed, {u"本当に", u"とても"})))
        ++deed;
    if (!isFavour || !hasBase(list, deed,
                              {u"泣く", u"感動", u"感激", u"驚く", u"びっくり", u"安心", u"ほっと", u"助かる",
                               u"うれしい", u"嬉しい", u"救う", u"元気", u"感謝"}))
        return;
    insert(list, i + 2, topic);
    insert(list, i + 2, me);
}

// 飲み物は町内会で用意します, 本校では八時に門を閉めます: a body of people does it, and it is not done there
void nameBodyThatDoes(List& list, std::size_t i)
{
    // Compared with the end of the joined name, so 生徒会事務局 is found by 事務局 or 局.
    constexpr std::u16string_view bodies[] = {
        u"部",       u"課",   u"係",       u"局",   u"室",   u"町内会", u"自治会", u"委員会", u"協会", u"校",
        u"園",       u"院",   u"市",       u"町",   u"村",   u"県",     u"省",     u"庁",     u"社",   u"側",
        u"センター", u"大学", u"子ども会", u"組合", u"学校", u"事務局", u"役所",   u"市役所"};
    const bool isPlace = i > 0 && hasSurface(list, i, {u"で", u"では"}) && list[i].is("助詞") &&
                         list[i - 1].is("名詞") && list[i - 1].detail != "数";
    // A name can be cut into several nouns. Up to three of them before the particle are put
    // together again, from right to left.
    Text body; // 町内 and 会
    for (std::size_t k = i; k > 0 && list[k - 1].is("名詞") && k + 3 > i; --k)
        body.insert(0, list[k - 1].surface);
    if (!isPlace ||
        std::ranges::none_of(bodies, [&](std::u16string_view name) { return body.ends_with(name); }))
        return;
    // 会社 ends in 社 and would pass as a body, though one mostly speaks of it as the place where one
    // works.
    if (hasSurface(list, i - 1, {u"会社"})) // 前の会社では
        return;
    const bool isTopic = hasSurface(list, i, {u"では"}) || hasSurface(list, i + 1, {u"は"});
    // Without は these words more often say where something is done: 学校で準備しました. With は they pass,
    // as in 本校では.
    if (!isTopic &&
        hasSurface(list, i - 1, {u"学校", u"院", u"病院", u"園", u"市", u"町", u"村", u"県", u"大学"}))
        return; // 会社で契約書を作成しました: there
    std::size_t deed = i + 1;
    while (deed < list.size() &&
           !hasBase(list, deed, {u"用意",   u"検討",     u"決める", u"対応",   u"準備",       u"管理",
                                 u"保管",   u"処理",     u"負担",   u"預かる", u"手配",       u"受け付ける",
                                 u"調べる", u"担当",     u"閉める", u"集める", u"募集",       u"配る",
                                 u"配布",   u"貸し出す", u"回収",   u"定める", u"呼びかける", u"実施",
                                 u"支援",   u"進める",   u"作成",   u"審査",   u"修理",       u"確認"}))
        ++deed;
    // If somebody does it by name, the body is only the place. For a topic the words before it are
    // searched too.
    if (deed >= list.size() || hasSubject(list, i + 2, deed) || (isTopic && hasSubject(list, 0, i)))
        return;
    const std::size_t tail = hasBase(list, deed + 1, {u"する"}) ? deed + 1 : deed;
    // In the passive the body is not the grammatical doer; できる and 中 make a state of it, and a
    // request or question is meant for the reader. For 用意される deed is at 用意, tail at さ, and れる
    // behind that.
    if (hasBase(list, tail + 1, {u"れる", u"られる"}) || hasBase(list, deed + 1, {u"できる", u"中"}) ||
        hasAny(list, deed, list.size(), {u"ください", u"か", u"？"}))
        return;
    // When で and は are two words, erasing で leaves the topic that is wanted. Otherwise the one
    // particle is replaced: 町内会で用意します becomes 町内会が用意します, and a では in one word becomes は.
    if (isTopic && hasSurface(list, i, {u"で"}))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    else
        list[i] = morphemeOf(isTopic ? topic : subject, list[i].place);
}

// 帰ったら、もう寝ていた: whom one finds there
void nameWhomOneFinds(List& list, std::size_t i)
{
    // と passes as a joint only with a comma, so the と of a quotation is not taken for an arrival.
    const bool isFound =
        i > 0 && isJoint(list, i) && hasSurface(list, i, {u"たら", u"と"}) &&
        hasBase(list, i - 1,
                {u"帰る", u"行く", u"着く", u"戻る", u"開ける", u"入る", u"振り返る", u"のぞく"});
    const std::size_t next = hasSurface(list, i + 1, {u"、"}) ? i + 2 : i + 1;
    std::size_t verb = next;
    while (isFound && verb < list.size() && !(list[verb].is("動詞") && list[verb].detail == "自立") &&
           !hasSurface(list, verb, {u"、"}))
        ++verb;
    if (!isFound || verb >= list.size() || !isOfPeople(list, verb) || hasSubject(list, next, verb))
        return;
    const Tail tail = tailOf(list, verb);
    // Asks for a state that went on in the past, 寝ていた. A plain past such as 寝た would rather be
    // what the teller did after he came home. The result is 帰ったら、彼がもう寝ていた.
    if (tail.isProgressive && tail.isPast && !tail.isOther && endsStatement(list, tail.end))
        nameOther(list, next, subject);
}

// 夫は忘れっぽいので、メモを持たせている: the teller does so, and not he who forgets
void nameWhoCares(List& list, std::size_t i)
{
    // isReason also accepts の with で, which is left out here.
    if (i < 2 || !isReason(list, i) || hasSurface(list, i, {u"の"}))
        return;
    const std::size_t first = beginOfClause(list, i), next = hasSurface(list, i + 1, {u"、"}) ? i + 2 : i + 1;
    // The reason must have a person as its topic; he would otherwise be carried over as the doer
    // of the main clause.
    bool isOfHim = false;
    for (std::size_t k = first + 1; k < i; ++k)
        isOfHim = isOfHim || (hasSurface(list, k, {u"は"}) && isPerson(list, k - 1));
    std::size_t verb = next;
    while (verb < list.size() && !(list[verb].is("動詞") && list[verb].detail == "自立") &&
           !list[verb].is("記号"))
        ++verb;
    if (!isOfHim || verb >= list.size() || !list[verb].is("動詞") || hasSubject(list, next, verb))
        return;
    const Tail tail = tailOf(list, verb);
    // せる right behind the verb makes the teller the one who has it done. せられる and 〜せてもらう turn that
    // round, the latter seen three words on: 持た|せ|て|もらう.
    const bool isMade = hasBase(list, verb + 1, {u"せる", u"させる"}) &&
                        !hasBase(list, verb + 2, {u"られる"}) &&
                        !hasBase(list, verb + 3, {u"もらう", u"いただく", u"頂く", u"くれる", u"くださる"});
    const std::size_t noun = hasBase(list, verb, {u"する"}) && verb > next
                                 ? verb - (hasSurface(list, verb - 1, {u"を"}) ? 2 : 1)
                                 : verb;
    const bool isCare =
        tail.isForOthers || hasBase(list, noun, {u"送り迎え", u"送迎", u"世話", u"看病", u"介護", u"見舞い"});
    if (!(isMade || isCare) || !endsStatement(list, isMade ? tailOf(list, verb + 1).end : tail.end))
        return;
    // 夫は忘れっぽいので、メモを持たせている becomes 夫は忘れっぽいので、私はメモを持たせている.
    insert(list, next, topic);
    insert(list, next, me);
}

// 励ますつもりだったのに、怒らせてしまった: the teller did it to the other
void nameWhomOneUpsets(List& list, std::size_t i)
{
    const bool isUpset = i > 0 && hasBase(list, i, {u"せる", u"させる"}) &&
                         hasBase(list, i - 1, {u"怒る", u"泣く", u"困る", u"する"}) &&
                         hasSurface(list, i + 1, {u"て"}) && hasBase(list, i + 2, {u"しまう"});
    // For 心配させてしまった the feeling is the noun before する, two words left of せる, and the pronoun has
    // to go before that noun.
    const std::size_t verb = i > 1 && hasBase(list, i - 1, {u"する"}) ? i - 2 : i - 1;
    const std::size_t first = isUpset ? beginOfClause(list, i) : 0;
    // An を means that the one upset is named already, or that something else is being made to
    // happen. With another person as topic it is he, and not the teller, who upsets somebody.
    if (!isUpset || (verb + 1 < i && !hasBase(list, verb, {u"心配", u"がっかり"})) ||
        hasSubject(list, first, i) || hasAny(list, first, i, {u"を"}) || isAboutSomebody(list, first))
        return;
    // From right to left: 彼を before the verb, then 私は further left, so that first and verb still
    // hold when they are used.
    insert(list, verb, object);
    insert(list, verb, otherBefore(list, verb));
    // If the clause before has its own subject, 私は goes only before this one. Otherwise it opens
    // the sentence: 私は励ますつもりだったのに、彼を怒らせてしまった.
    const std::size_t whole = first > 0 && hasSubject(list, 0, first) ? first : 0; // both clauses are his
    insert(list, whole, topic);
    insert(list, whole, me);
}

// 毎日来てくれて、心強かった: others came
void nameWhoDidOneAFavour(List& list, std::size_t i)
{
    // くれ stands at i between two て, with a comma behind the second: the favour is the ground for
    // the feeling that follows.
    const bool isFavour = i > 2 && hasBase(list, i, {u"くれる", u"くださる"}) &&
                          hasSurface(list, i - 1, {u"て", u"で"}) && hasSurface(list, i + 1, {u"て"}) &&
                          hasSurface(list, i + 2, {u"、"});
    const std::size_t first = isFavour ? beginOfClause(list, i) : 0;
    // Looks through the rest of the sentence for the teller's relief or joy; without it the favour
    // could lead to anything.
    bool isThankful = false;
    for (std::size_t k = i; k < list.size(); ++k)
        isThankful = isThankful || hasBase(list, k,
                                           {u"心強い", u"うれしい", u"嬉しい", u"助かる", u"ありがたい",
                                            u"楽しい", u"安心", u"幸せ"});
    // Thanks, an excuse or ね are spoken to the helper himself, who is then the listener and not
    // 彼ら.
    if (!isFavour || !isThankful || hasSubject(list, first, i) || isAboutSomebody(list, first) ||
        hasAny(list, i, list.size(), {u"ありがとう", u"感謝", u"すみません", u"ね", u"？"}))
        return;
    insert(list, first, subject);
    insert(list, first, them);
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
    // An honorific お can be a word of its own. The pronoun then goes before it and not between お
    // and 礼.
    const std::size_t before = i > 1 && list[i - 2].is("接頭詞") ? i - 2 : i - 1,
                      first = beginOfClause(list, i);
    const Tail tail = tailOf(list, i + 1);
    // Goes right before the thing omitted, not to the beginning of the clause: お礼も言わない becomes
    // 彼はお礼も言わない. It must be a plain denial that ends the statement.
    if (tail.isDenied && !tail.isOther && endsStatement(list, tail.end) && !hasSubject(list, first, before))
        nameOther(list, before, topic);
}

// 帰りたがっている, 嫌がったので
void nameWhoWants(List& list, std::size_t i)
{
    // がる tells of a wish or feeling as seen from outside. It is found as a suffix, as in 帰りたがる, or
    // inside verbs that are one word.
    const bool isShown = i > 0 && ((hasBase(list, i, {u"がる"}) && list[i].detail == "接尾") ||
                                   hasBase(list, i,
                                           {u"嫌がる", u"いやがる", u"怖がる", u"欲しがる", u"寒がる",
                                            u"痛がる", u"寂しがる", u"恥ずかしがる", u"面白がる"}));
    const std::size_t first = isShown ? beginOfClause(list, i) : 0;
    if (!isShown || namesSomebody(list, first, i))
        return;
    const Tail tail = tailOf(list, i);
    // Behind a reason or のに he is kept in his clause with が, so that the teller can be the doer of
    // what follows.
    if (isReason(list, tail.end) || hasSurface(list, tail.end, {u"のに"}))
        nameOther(list, first, subject);
    else if (endsStatement(list, tail.end))
        nameOther(list, first, topic);
}

// 来月引っ越すらしい, だいぶ困っているようだ: of himself one knows it
void nameWhoIsTalkedOf(List& list, std::size_t i)
{
    // Tail{0} marks that there is no independent verb at i. tailOf begins one behind the verb and
    // so cannot return 0 itself.
    const Tail tail = i > 0 && list[i].is("動詞") && list[i].detail == "自立" ? tailOf(list, i) : Tail{0};
    const bool isHearsay = hasSurface(list, tail.end, {u"らしい", u"らしく"});
    // ようだ and みたいだ are narrower than らしい: they need a lasting state and a verb of trouble or
    // feeling, as in 困っているようだ.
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
    // These one may find out about oneself as well. 財布を落としたらしい has an object and would count as a
    // deed, but 落とす is in this list and nobody is named.
    const bool isMishap = hasBase(list, i,
                                  {u"忘れる", u"なくす", u"落とす", u"間違える", u"ひく", u"引く", u"迷う",
                                   u"寝る", u"眠る", u"疲れる", u"壊す", u"飲む", u"勘違い"});
    if (isDeed && !isMishap && !hasSubject(list, first, i) && (isGuess || endsStatement(list, tail.end + 1)))
        nameOther(list, first, topic);
}

// もう起きてるかな, 元気かな, 風邪をひいてないかな: who wonders about it sees nobody
void nameWhoIsWondered(List& list, std::size_t i)
{
    // The opening stands in the list as one morpheme at i, in English already, and what is
    // wondered about begins behind it. The pronoun therefore goes to i + 1.
    if (!hasBase(list, i, {u"I wonder if", u"I hope"}) || hasSubject(list, i, list.size()))
        return;
    // Only in a short sentence, with fewer than five words behind the opening, is 元気 or 無事 surely
    // the whole of what is asked.
    const bool isState =
        hasSurface(list, i + 1, {u"元気", u"無事", u"大丈夫", u"一人"}) && list.size() < i + 6;
    std::size_t verb = i + 1;
    while (verb < list.size() && !(list[verb].is("動詞") && list[verb].detail == "自立"))
        ++verb;
    // A state without a verb, or with する alone, is done with here; below, a verb is needed.
    if (isState && (verb == list.size() || hasBase(list, verb, {u"する"})))
        return nameOther(list, i + 1, subject);
    if (verb == list.size())
        return;
    const Tail tail = tailOf(list, verb);
    // A past is accepted for these few, where one wonders whether he has got there or got up.
    // Other deeds must be going on.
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
    // The comma may be at index 1 or 2, with nouns alone before it, the last a person: 佐藤|さん|、.
    const bool isCalled = i > 0 && i < Farthest && hasSurface(list, i, {u"、"}) && isPerson(list, i - 1) &&
                          std::all_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                                      [](const Morpheme& word) { return word.is("名詞"); });
    // A question, 私 or あなた shows that he is being spoken to, and は or が that the clause has a
    // topic or doer of its own.
    if (!isCalled ||
        hasAny(list, i + 1, list.size(), {u"？", u"?", u"は", u"が", u"私", u"僕", u"俺", u"あなた"}))
        return;
    // Searches from the end, so the last independent verb decides; verb ends up one behind it.
    std::size_t verb = list.size();
    while (verb > i + 1 && !(list[verb - 1].is("動詞") && list[verb - 1].detail == "自立"))
        --verb;
    if (verb <= i + 1 || hasBase(list, verb - 1, {u"待つ", u"思う", u"知る", u"分かる"}))
        return;
    const Tail tail = tailOf(list, verb - 1);
    const bool hasLeft = tail.isPast && hasBase(list, verb - 1, {u"行く", u"帰る", u"出かける", u"寝る"}) &&
                         hasAny(list, i + 1, verb, {u"もう", u"さっき", u"まだ"});
    // The comma itself becomes は, so no index shifts: お父さんはまだ寝てるよ. A tone particle must close the
    // sentence, as in telling somebody else about him.
    if ((tail.isProgressive || hasLeft) && !tail.isOther && isTone(list, tail.end) &&
        ends(list, tail.end + 1))
        list[i] = morphemeOf(topic, list[i].place);
}

// 運転は、目が悪くなったので、やめました: what somebody gives up does nothing itself, and stands beside its
// verb
void moveThingToItsDeed(List& list, std::size_t i)
{
    constexpr std::size_t Longest = 6;
    // The topic must be a thing near the beginning, set off by a comma; people, pronouns and nouns
    // of time stay where they are.
    const bool isTopic = i > 0 && i < Longest && hasSurface(list, i, {u"は"}) && list[i].is("助詞") &&
                         hasSurface(list, i + 1, {u"、"}) && list[i - 1].is("名詞") &&
                         !isPerson(list, i - 1) && list[i - 1].detail != "副詞可能" &&
                         list[i - 1].detail != "代名詞";
    // Keeps the last reason found, so that what is moved passes the whole explanation. 0 can serve
    // for none, as the search begins behind the topic.
    std::size_t joint = 0;
    for (std::size_t k = i + 2; isTopic && k + 2 < list.size(); ++k) {
        const bool isToldSo =
            hasSurface(list, k, {u"て"}) && k > i + 4 && hasBase(list, k - 1, {u"れる", u"られる"});
        if (isReason(list, k) || isToldSo)
            joint = k;
    }
    if (joint == 0)
        return;
    const std::size_t next = hasSurface(list, joint + 1, {u"、"}) ? joint + 2 : joint + 1;
    std::size_t verb = next;
    while (verb < list.size() && !list[verb].is("動詞") && list[verb].detail != "サ変接続")
        ++verb;
    const bool isHumanDeed = hasBase(list, verb,
                                     {u"やめる", u"辞める", u"取りやめる", u"とりやめる", u"あきらめる",
                                      u"諦める", u"控える", u"延期", u"中止", u"キャンセル", u"欠席", u"辞退",
                                      u"飲む", u"食べる", u"見る", u"飲める", u"食べられる"});
    for (std::size_t k = i + 2; k < verb && isHumanDeed; ++k) // この服は、父が着るので
        if (hasSurface(list, k, {u"は"}) || (k >= next && hasSurface(list, k, {u"を", u"が"})))
            return;
    // The verb must follow the reason at once, since the thing is to be put directly before it.
    if (!isHumanDeed || verb != next)
        return;
    // Before a denial は is kept, else the thing becomes the object. tailOf is asked here because
    // verb is right only until the comma below is erased.
    list[i] = morphemeOf(tailOf(list, verb).isDenied ? topic : object, list[i].place);
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1); // the comma
    // Erasing the comma moved the verb to next - 1, hence that end. 運転|は|、|目|が|悪く|なっ|た|ので|、|やめ has
    // i at 1 and next at 10; after the erasure the first two words are turned behind the seven up
    // to index 9, which gives 目が悪くなったので、運転をやめ.
    std::rotate(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                list.begin() + static_cast<std::ptrdiff_t>(next) - 1);
}

// 犬は外で飼っています, 駅はどう行けばいいですか: what one keeps, and where one goes
void readTopicAsAim(List& list, std::size_t i)
{
    // With を later in the sentence the verb has its object already, and the topic cannot be it.
    if (i == 0 || !hasSurface(list, i, {u"は"}) || !list[i - 1].is("名詞") ||
        hasAny(list, i, list.size(), {u"を"}))
        return;
    const std::size_t next = hasSurface(list, i + 1, {u"、"}) ? i + 2 : i + 1;
    std::size_t verb = next;
    while (verb < list.size() && !(list[verb].is("動詞") && list[verb].detail == "自立"))
        ++verb;
    const bool isKept =
        hasSurface(list, i - 1, {u"犬", u"猫", u"鳥", u"うさぎ", u"金魚", u"ペット", u"馬", u"牛"}) &&
        hasBase(list, verb, {u"飼う", u"預かる", u"預ける", u"しつける"});
    // どう must come right behind the topic, and the topic must be no person: 彼はどう行く asks about his
    // way and not about the way to him.
    const bool isGoal = hasSurface(list, next, {u"どう", u"どうやって"}) &&
                        hasBase(list, verb, {u"行く", u"いく"}) && !isPerson(list, i - 1) &&
                        list[i - 1].detail != "代名詞";
    // 犬は外で飼っています becomes 犬を外で飼っています. For a goal は stays and に goes before it: 駅には.
    if (isKept)
        list[i] = morphemeOf(object, list[i].place);
    else if (isGoal)
        insert(list, i, target);
}

} // namespace

// Changes the list in place; the words already there may be moved, replaced or erased, so indexes
// taken before the call no longer hold after it.
void nameOthers(List& list)
{
    // A rule goes through the whole list before the next one starts, so the order here matters:
    // moveThingToItsDeed comes first and the others read the clauses as it has arranged them. The
    // size is read anew at each step, since rules insert and erase. An insertion on the left
    // brings the same word under the rule once more, and the pronoun just added is what stops it
    // then. No rule is started on a word marked isUsers. A new rule needs the same signature to
    // fit in this row.
    for (const auto name :
         {&moveThingToItsDeed,   &readTopicAsAim,     &nameWhoIsSeen,     &nameWhoIsWondered,
          &nameWhoSaid,          &nameWhoIsThoughtOf, &nameWhoReacts,     &nameWhoIsTreated,
          &nameWhoLooksSo,       &nameWhomOneHelps,   &nameWhoIsCaredFor, &nameWhoIsWatched,
          &nameWhomOneFinds,     &nameWhoCares,       &nameWhomOneUpsets, &nameWhoIsTouched,
          &nameWhoDidOneAFavour, &nameBodyThatDoes,   &nameWhichChild,    &nameWhoIsSpokenTo,
          &nameWhoShouldHave,    &nameWhoComes,       &nameWhoGives,      &nameWhoGrowsUp,
          &nameWhoOmits,         &nameWhoWants,       &nameWhoIsTalkedOf})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers)
                name(list, i);
}

} // namespace translation::je
