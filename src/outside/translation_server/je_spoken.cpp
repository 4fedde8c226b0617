/*
 * Rewrites a tagged list of Japanese words in place, so that contracted and loose speech stands
 * there in full grammatical forms. plainSpeech sends seven rules over the list, one from start to
 * end before the next begins, so a later rule reads what the earlier ones left. A rule gets the
 * list and an index, looks at the words around it and makes no change where its pattern is
 * missing. The list is the sole state they share, and since rules insert and erase, an index kept
 * across a change has to be counted anew.
 */
#include "outside/translation_server/je_spoken.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

constexpr Plain polite{u"です", u"です", "助動詞", "", "基本形"}, joint{u"て", u"て", "助詞", "接続助詞", ""},
    quote{u"と", u"と", "助詞", "格助詞", ""}, think{u"思う", u"思う", "動詞", "自立", "基本形"};

bool endsSentence(const List& list, std::size_t i)
{
    return i >= list.size() || hasSurface(list, i, {u"。", u"！", u"？", u"!", u"?", u"…"});
}

// 読んでる, 食べちゃった, 買っとく: the verb behind て in full
void sayHelperInFull(List& list, std::size_t i)
{
    struct Short
    {
        std::u16string_view base, particle, full, stem;
    };
    static constexpr Short shorts[] = {
        {u"てる", u"て", u"いる", u"い"},       {u"でる", u"で", u"いる", u"い"},
        {u"ちゃう", u"て", u"しまう", u"しま"}, {u"じゃう", u"で", u"しまう", u"しま"},
        {u"とく", u"て", u"おく", u"お"},       {u"どく", u"で", u"おく", u"お"}};
    const auto shortened = std::ranges::find(shorts, std::u16string_view(list[i].base), &Short::base);
    if (i == 0 || shortened == std::end(shorts) || !list[i].is("動詞"))
        return;
    // A て stands there already, so the helper goes in without a particle: 行っ, て, て becomes 行っ, て,
    // い, with one more て behind it where ends() holds.
    if (i > 1 && hasSurface(list, i - 1, {u"て", u"で"})) { // 先に行ってて
        const std::string form = list[i].form;
        replace(list, i, 1, {{u"い", u"いる", "動詞", "非自立", ""}});
        list[i].form = form;
        if (ends(list, i + 1))
            insert(list, i + 1, joint);
        return;
    }
    if (!list[i - 1].is("動詞"))
        return;
    // ちゃっ is しまっ, とい is おい, て is い: what stands behind the part they have in common
    const std::size_t common = shortened->base.size() - 1;
    // ちゃう has three characters, so common is 2, ちゃっ leaves っ, and しま with っ is しまっ. For てる common
    // is 1 and て leaves nothing, so い stands alone. The size test keeps substr from starting
    // behind the end of a shorter surface.
    const Text rest = list[i].surface.size() > common ? list[i].surface.substr(common) : Text();
    const Text surface = Text(shortened->stem) + rest;
    const std::string form = list[i].form;
    replace(list, i, 1,
            {{shortened->particle, shortened->particle, "助詞", "接続助詞", ""},
             {surface, shortened->full, "動詞", "非自立", ""}});
    // The particle has taken place i, so the verb is at i + 1. It gets back the form of the short
    // word, saved before replace wrote over it.
    list[i + 1].form = form;
}

// 何やってんの？, 帰らなくちゃ。
void sayEndingInFull(List& list, std::size_t i)
{
    if (i > 0 && hasSurface(list, i, {u"ん"}) && hasSurface(list, i - 1, {u"て", u"で"}) &&
        hasSurface(list, i + 1, {u"の", u"だ", u"です"}))
        replace(list, i, 1, {{u"いる", u"いる", "動詞", "非自立", "基本形"}});
    const bool isDuty = hasSurface(list, i, {u"なく"}) && hasSurface(list, i + 1, {u"ちゃ"});
    const bool isShort = isDuty || hasSurface(list, i, {u"なきゃ", u"なくちゃ", u"なけりゃ"});
    const std::size_t end = i + (isDuty ? 2 : 1);
    if (!isShort || i == 0 || !list[i - 1].is("動詞"))
        return;
    // With nothing behind it but ね, な, なあ or よ, the condition has no main clause, and ならない is put
    // in to state the duty. 帰らなきゃ間に合わない has its own main clause and gets なければ and no more.
    const bool isAlone =
        endsSentence(list, end + (hasSurface(list, end, {u"ね", u"な", u"なあ", u"よ"}) ? 1 : 0));
    replace(list, i, end - i,
            {{u"なけれ", u"ない", "助動詞", "", "仮定形"}, {u"ば", u"ば", "助詞", "接続助詞", ""}});
    if (isAlone) {
        insert(list, i + 2, {u"なら", u"なる", "動詞", "非自立", "未然形"});
        insert(list, i + 3, {u"ない", u"ない", "助動詞", "", "基本形"});
    }
    const bool isNamed = std::any_of(list.begin(), list.end(), [](const Morpheme& word) {
        return (word.surface == u"は" || word.surface == u"が" || word.surface == u"も") && word.is("助詞");
    });
    if (isAlone && !isNamed) { // もう帰らなきゃ: one tells himself
        // Both go in at 0, the particle first, so that 私 ends up before it. This moves the words
        // at i by two, so it has to be the last step.
        insert(list, 0, topic);
        insert(list, 0, {u"私", u"私", "名詞", "代名詞", ""});
    }
}

// 彼は結婚するって言った, この映画って面白い, 結婚したんだって。
void sayQuote(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"って"}) || !list[i].is("助詞"))
        return;
    const bool isOfClause = isClauseEnd(list, i - 1) || hasSurface(list, i - 1, {u"か", u"の", u"よ", u"ね"});
    const bool isTold = hasBase(list, i + 1,
                                {u"言う", u"いう", u"思う", u"聞く", u"書く", u"答える", u"頼む", u"考える",
                                 u"呼ぶ", u"おっしゃる", u"話す"});
    if (isTold) {
        list[i] = morphemeOf(quote, list[i].place);
        list[i].detail2 = "引用";
    } else if (isOfClause && endsSentence(list, i + 1) && !hasSurface(list, i + 1, {u"？", u"?"})) {
        // In 結婚したんだって the stress is ん and だ, two words, so three are replaced from i - 2 on and
        // 結婚した stands right before seeming. Without them って alone gives way.
        const std::size_t stress = // 結婚したんだって
            i > 2 && hasBase(list, i - 1, {u"だ", u"です"}) && hasSurface(list, i - 2, {u"ん", u"の"}) ? 2
                                                                                                       : 0;
        const bool isNoun = !stress && hasSurface(list, i - 1, {u"だ"}) && !list[i - 2].is("動詞");
        if (isNoun) // 病気だって
            replace(list, i - 1, 2,
                    {{u"だ", u"だ", "助動詞", "", "基本形"}, {u"そう", u"そう", "名詞", "特殊", ""}, polite});
        else
            replace(list, i - stress, 1 + stress, {seeming, polite});
    } else if (!isOfClause && list[i - 1].is("名詞") && !endsSentence(list, i + 1)) {
        list[i] = morphemeOf(topic, list[i].place);
    }
}

// 彼女が結婚するって本当？, 病気だというのは本当ですか: whether that is true
void askWhetherTrue(List& list, std::size_t i)
{
    const std::size_t link = hasSurface(list, i, {u"って"}) ? 1
                             : hasSurface(list, i, {u"という"}) && hasSurface(list, i + 1, {u"の", u"話"}) &&
                                     hasSurface(list, i + 2, {u"は"})
                                 ? 3
                                 : 0;
    if (i == 0 || link == 0 || !hasSurface(list, i + link, {u"本当", u"ほんと", u"ほんとう"}))
        return;
    std::size_t end = i + link + 1;
    while (end < list.size() && !endsSentence(list, end))
        ++end;
    const bool isAsked =
        end < list.size() && (hasSurface(list, end, {u"？", u"?"}) || hasSurface(list, end - 1, {u"か"}));
    // At most three words may stand between 本当 and the end mark: 本当ですか？ has two, so end is i +
    // link + 3 and passes. A longer rest is left alone.
    if (!isAsked || end > i + link + 4)
        return;
    erase(list, i, end - i);
    if (i < list.size())
        list[i].surface = list[i].base = u"。", list[i].detail = "句点"; // "is it true that" asks already
    // The English stands in the base, behind a Japanese surface. It goes in last, since it moves
    // the other words by one.
    insert(list, 0, {u"本当", u"is it true that", "感動詞", "", ""});
}

// 鍵はどこに置いたっけ, 今日は何曜日でしたっけ: one asks for what one knew
void askAgain(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"っけ"}))
        return;
    // でした and だった before っけ ask for what still holds, so the past goes too: でし, た and っけ, from i -
    // 2 on, become polite and asks. In 置いたっけ the deed itself is past, and た stays.
    const bool isState =
        i > 1 && hasSurface(list, i - 1, {u"た"}) && hasSurface(list, i - 2, {u"でし", u"だっ"});
    if (isState)
        replace(list, i - 2, 3, {polite, asks});
    else if (hasSurface(list, i - 1, {u"だ"}) && !list[i - 2].is("動詞"))
        replace(list, i - 1, 2, {polite, asks});
    else
        replace(list, i, 1, {asks});
}

// もう帰ったんじゃない？, 飲みすぎたんじゃない？: nobody guesses what he does himself
void guessAboutOther(List& list, std::size_t end)
{
    std::size_t start = end;
    while (start > 0 && !list[start - 1].is("記号"))
        --start;
    // The last independent verb of the clause decides whom the guess is about. The loop leaves
    // verb one place behind it, so verb == start means that there is none.
    std::size_t verb = end;
    while (verb > start && !(list[verb - 1].is("動詞") && list[verb - 1].detail == "自立"))
        --verb;
    if (verb == start)
        return;
    const std::size_t at = verb - 1;
    const bool isIll =
        at > start + 1 && hasSurface(list, at - 2, {u"熱", u"咳"}) && hasSurface(list, at - 1, {u"が"});
    // は or も already says whom it is about, and so does が, except in 熱が and 咳が, where it marks the
    // illness.
    if (hasAny(list, start, end, {u"は", u"も"}) || (!isIll && hasAny(list, start, end, {u"が"})))
        return;
    const bool isAway =
        hasBase(list, at, {u"寝る", u"帰る", u"出かける", u"来る", u"怒る", u"迷う", u"泣く", u"遅れる"});
    const bool isReaders =
        hasBase(list, at,
                {u"食べる", u"飲む", u"太る", u"痩せる", u"やせる", u"疲れる", u"働く", u"忘れる",
                 u"間違える", u"読む", u"言う", u"考える", u"引く", u"勘違い", u"する", u"見る"});
    if (!isAway && !isReaders && !isIll)
        return;
    insert(list, start, topic);
    insert(list, start, isAway ? Plain{u"彼", u"彼", "名詞", "代名詞", ""} : you);
}

// 明日は晴れるかな: will it? いいんじゃない？: one thinks so
void sayGuessAloud(List& list, std::size_t i)
{
    const bool isWonder = i > 0 && hasSurface(list, i, {u"か"}) &&
                          hasSurface(list, i + 1, {u"な", u"なあ", u"なぁ"}) && endsSentence(list, i + 2);
    const bool isWish = i > 0 && (hasSurface(list, i - 1, {u"ない", u"う", u"よう", u"いい"}));
    if (isWonder && !isWish) {
        replace(list, i, 2, {asks});
        return;
    }
    if (isWonder && hasSurface(list, i - 1, {u"う", u"よう"})) { // もう帰ろうかな
        replace(list, i, 2, {quote, think});
        return;
    }
    // Counts ん or の together with what links it to ない: んじゃ is 2, ん, で, は is 3. In いいんじゃない？ ん is at
    // i, ない at i + 2, and end starts at i + 3.
    const std::size_t link =
        i > 0 && hasSurface(list, i, {u"ん", u"の"}) && isClauseEnd(list, i - 1)
            ? (hasSurface(list, i + 1, {u"じゃ", u"では"})                            ? 2
               : hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"は"}) ? 3
                                                                                      : 0)
            : 0;
    if (!link || !hasSurface(list, i + link, {u"ない"}))
        return;
    std::size_t end = i + link + 1;
    while (hasSurface(list, end, {u"です", u"でしょ", u"う", u"か", u"な", u"なあ"}))
        ++end;
    // A tail such as でしょうか or a question mark has to show that it is a guess. 帰ったんじゃない。 has
    // neither and stays a denial.
    const bool isGuess = end > i + link + 1 || hasSurface(list, end, {u"？", u"?"});
    if (!isGuess || !endsSentence(list, end))
        return;
    if (end < list.size())
        list[end].surface = list[end].base = u"。", list[end].detail = "句点";
    const bool isNoun = hasSurface(list, i - 1, {u"な"}) && !list[i - 1].is("動詞"); // 風邪なんじゃない？
    if (isNoun)
        replace(list, i - 1, 1, {{u"だ", u"だ", "助動詞", "", "基本形"}});
    replace(list, i, end - i, {quote, think});
    list[i].detail2 = "引用";
    guessAboutOther(list, i);
}

// お願いがあるんだけど。 彼、来ないよ, 昨日はごめん
void dropLooseEnds(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"?"}))
        list[i].surface = list[i].base = u"？";
    const bool isOpen = i > 0 && hasSurface(list, i, {u"けど", u"けれど", u"けども", u"けれども"}) &&
                        isClauseEnd(list, i - 1) && endsSentence(list, i + 1);
    if (isOpen) {
        erase(list, i, 1);
        return;
    }
    const bool isTopic = i == 1 && hasSurface(list, 1, {u"、"}) &&
                         hasSurface(list, 0, {u"彼", u"彼女", u"私", u"僕", u"俺", u"あいつ", u"あたし"});
    if (isTopic)
        replace(list, 1, 1, {topic});
    if (hasSurface(list, i, {u"じゃん"}))
        erase(list, i, 1);
}

} // namespace

void plainSpeech(List& list)
{
    // askWhetherTrue has to come before sayQuote: in 彼の病気って本当？ a noun stands before って, so
    // sayQuote would make it the topic, and the question would no longer be found. The size is
    // read anew at each step because the rules change it.
    for (const auto say : {&dropLooseEnds, &sayHelperInFull, &sayEndingInFull, &askWhetherTrue, &sayQuote,
                           &askAgain, &sayGuessAloud})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
