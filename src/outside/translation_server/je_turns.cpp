/*
 * Rewords Japanese set phrases in a morpheme list, in place, so that they can be put into English
 * piece by piece: some pieces get an English base, others another particle, and a speaker who was
 * left out is put in. plainTurns takes one rule at a time through the whole list, so each rule
 * sees what the earlier ones made. A rule gets an index, checks the words around it and does
 * nothing if they do not fit. Rules may lengthen or shorten the list, so they read forms and
 * neighbours before they change it, and mostly work from the back to the front.
 */
#include "outside/translation_server/je_turns.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// This looks at base forms, so 眠れ is found as 眠れる, and it is used for nouns as well as verbs. The
// end may lie past the list and is cut back to its size.
bool hasVerb(const List& list, std::size_t first, std::size_t end,
             std::initializer_list<std::u16string_view> bases)
{
    for (std::size_t i = first; i < std::min(end, list.size()); ++i)
        if (hasBase(list, i, bases))
            return true;
    return false;
}

// Another verb for some pieces; the last of them tells its form.
void sayVerb(List& list, std::size_t first, std::size_t count, std::u16string_view english,
             const char* wordClass = "動詞")
{
    // The last piece is copied before it is replaced, because its surface and form must live on:
    // 遅く and なり become one piece with the surface なり and its form, so that ます still fits behind
    // it. count must be at least 1.
    const Morpheme last = list[first + count - 1];
    replace(list, first, count, {{last.surface, english, wordClass, "自立", ""}});
    list[first].form = last.form;
}

// 残業で遅くなる: one is late. 手に入れる, 宝くじに当たる, 人でいっぱい, 人の悪口を言う
void sayVerbPhrases(List& list, std::size_t i)
{
    // With が before it something else gets late, and with 返事 or 連絡 it is the answer that is late,
    // not a person.
    if (hasSurface(list, i, {u"遅く"}) && hasBase(list, i + 1, {u"なる"}) && !hasAny(list, 0, i, {u"が"}) &&
        (i == 0 || hasSurface(list, i - 1, {u"で", u"は", u"、", u"少し"})) &&
        !hasAny(list, 0, i, {u"返事", u"連絡", u"返信", u"送付", u"回答"})) {
        sayVerb(list, i, 2, u"be late");
        // Two pieces have become one, so i + 1 is now the word after the phrase. から or ので makes it
        // an excuse, and an excuse without a named person is the speaker's own.
        if (hasSurface(list, i + 1, {u"から", u"ので"}) &&
            !hasAny(list, 0, i, {u"彼", u"彼女", u"私", u"夫", u"父"})) {
            // Both go in at 0, so the one that stands first in the sentence goes in last. The
            // other rules here do the same.
            insert(list, 0, topic);
            insert(list, 0, me);
        }
        return;
    }
    // は or も may stand in between, as in そうは思わない; then thought is i + 2 and three pieces are
    // joined instead of two.
    const std::size_t thought = i + (hasSurface(list, i + 1, {u"は", u"も"}) ? 2 : 1);
    if (hasSurface(list, i, {u"そう"}) && list[i].is("副詞") && hasBase(list, thought, {u"思う"}))
        return sayVerb(list, i, thought - i + 1, u"think so");
    // を earlier in the sentence shows that something is got; without it the words are left as they
    // are.
    if (hasSurface(list, i, {u"手"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasBase(list, i + 2, {u"入れる"}) && hasAny(list, 0, i, {u"を"}))
        return sayVerb(list, i, 3, u"get");
    if (hasSurface(list, i, {u"宝くじ"}) && hasSurface(list, i + 1, {u"が", u"に"}) &&
        hasBase(list, i + 2, {u"当たる"}))
        return sayVerb(list, i, 3, u"win the lottery");
    if (i > 1 && hasSurface(list, i, {u"いっぱい", u"一杯"}) && hasSurface(list, i - 1, {u"で"}) &&
        list[i - 2].is("名詞") && hasBase(list, i + 1, {u"だ", u"です"})) {
        const bool isCrowd = hasSurface(list, i - 2, {u"人", u"客", u"観客", u"観光客"});
        if (isCrowd) {
            // 人, で and いっぱい become one word, and だ or です stays behind it to end the sentence.
            replace(list, i - 2, 3, {{u"混雑", u"crowded", "名詞", "形容動詞語幹", ""}});
        } else {
            // た is looked for before the replacement, which takes in だっ and moves what follows.
            // りんごでいっぱいだった becomes りんご, object, 満ち, た.
            const bool wasSo = hasSurface(list, i + 2, {u"た"});
            list[i - 1] = morphemeOf(object, list[i - 1].place);
            replace(list, i, 2, {{u"満ち", u"be full of", "動詞", "自立", wasSo ? "連用形" : "基本形"}});
        }
        return;
    }
    if (hasSurface(list, i, {u"悪口"}) && i > 1 && hasSurface(list, i - 1, {u"の"})) {
        std::size_t verb = i + 1;
        while (hasSurface(list, verb, {u"を", u"ばかり", u"だけ"}))
            ++verb;
        if (!hasBase(list, verb, {u"言う"}))
            return;
        const bool isMuch = hasAny(list, i, verb, {u"ばかり"});
        if (hasSurface(list, i - 2, {u"人"})) {
            // The count runs from 人 to the verb. In 人の悪口を言う, i is 2 and verb is 4, so five pieces
            // from 0 become one.
            sayVerb(list, i - 2, verb - i + 3, u"speak ill of others");
            if (isMuch && !hasAny(list, 0, i - 2, {u"いつも"}))
                insert(list, i - 2, {u"いつも", u"always", "副詞", "一般", ""});
        } else {
            // For a named person only 悪口 up to the verb is joined, and の before it becomes the
            // object mark, so that the person is the one spoken ill of.
            sayVerb(list, i, verb - i + 1, u"speak ill of");
            list[i - 1] = morphemeOf(object, list[i - 1].place);
        }
    }
}

// 京都の出身です, どこの出身ですか: one is from there
void sayOrigin(List& list, std::size_t i)
{
    // な and で lead on to more words, while the ending put in below closes the sentence, so they
    // are left out.
    if (i == 0 || !hasSurface(list, i, {u"出身"}) || !hasBase(list, i + 1, {u"だ", u"です"}) ||
        hasSurface(list, i + 1, {u"な", u"で"}))
        return;
    // 京都の出身です gives the index of の, 京都出身です that of 出身 itself. In both cases object and the verb
    // then stand at place and place + 1, with the old ending right behind them.
    const std::size_t place = hasSurface(list, i - 1, {u"の"}) ? i - 1 : i;
    if (place == 0 || !list[place - 1].is("名詞"))
        return;
    // The past is read now, because the replacement may move た. だっ or でし becomes まし before た;
    // otherwise the ending is ます.
    const bool isPast = hasSurface(list, i + 2, {u"た"});
    const Morpheme end = list[i + 1];
    replace(list, place, i + 1 - place, {object, {u"出身", u"be from", "動詞", "自立", "連用形"}});
    const std::size_t verb = place + 1;
    list[verb + 1] = morphemeOf(isPast ? Plain{u"まし", u"ます", "助動詞", "", "連用形"}
                                       : Plain{u"ます", u"ます", "助動詞", "", "基本形"},
                                end.place);
}

// みんな彼をケンと呼ぶ: everyone does
void sayEveryone(List& list, std::size_t i)
{
    // With no particle, みんな runs straight into the next word. みんなで is not touched, since a
    // particle follows, and a が or は further on means that the doer may already be named.
    const bool isLoose = hasSurface(list, i, {u"みんな", u"みな", u"皆"}) && list[i].is("名詞") &&
                         (i == 0 || list[i - 1].is("記号")) && i + 1 < list.size() &&
                         (list[i + 1].is("名詞") || list[i + 1].is("副詞") || list[i + 1].is("動詞") ||
                          list[i + 1].is("形容詞") || list[i + 1].is("連体詞")) &&
                         !hasBase(list, i + 1, {u"する"}) && !hasAny(list, i, list.size(), {u"が", u"は"});
    if (isLoose)
        insert(list, i + 1, subject);
}

// 彼女に別れようと言われた, 医者に風邪だと言われた: who said it
void saySaidBy(List& list, std::size_t i)
{
    // が or も is allowed before the verb only if the sentence opens with a person and に, since that
    // person is then the teller.
    const bool isSaid =
        i > 2 && hasSurface(list, i, {u"言わ"}) && hasBase(list, i + 1, {u"れる"}) &&
        hasSurface(list, i - 1, {u"と"}) && isClauseEnd(list, i - 2) && !hasAny(list, 0, i, {u"は", u"「"}) &&
        (!hasAny(list, 0, i, {u"が", u"も"}) || (isPerson(list, 0) && hasSurface(list, 1, {u"に"})));
    if (!isSaid)
        return;
    std::size_t by = 1;
    // 似る and 会う take に themselves, so 父に似ていると言われた does not say that the father spoke. The search
    // then runs through to i, which stands for no teller.
    const bool isLike =
        hasBase(list, i - 2, {u"似る", u"会う"}) || hasBase(list, i - 4, {u"似る"}); // 父に似ていると
    while (by < i && (isLike || !(hasSurface(list, by, {u"に", u"から"}) && isPerson(list, by - 1))))
        ++by;
    const bool isNoun = i > 3 && hasSurface(list, i - 2, {u"だ"}) && list[i - 3].is("名詞");
    if (isNoun) { // 風邪だと言われた: that it is one
        // The walk goes back over the whole noun phrase, so that それ comes before ただの風邪 and not
        // inside it.
        std::size_t first = i - 3;
        while (first > 0 && (list[first - 1].is("名詞") || list[first - 1].is("連体詞") ||
                             hasSurface(list, first - 1, {u"の"})))
            --first;
        insert(list, first, subject);
        insert(list, first, {u"それ", u"それ", "名詞", "代名詞", ""});
        // Two pieces went in before the verb, so i moves with it. If by stood for no teller, it
        // must move too, or the test below would miss it.
        i += 2;
        by = by >= i - 2 ? i : by;
    }
    // With no teller the passive stays, as one verb, and the speaker becomes the topic.
    if (by == i) { // ただの風邪だと言われた
        const std::string form = list[i + 1].form;
        replace(
            list, i, 2,
            {{hasSurface(list, i + 1, {u"れる"}) ? u"言われる" : u"言われ", u"be told", "動詞", "自立", ""}});
        list[i].form = form;
        insert(list, 0, topic);
        insert(list, 0, me);
        return;
    }
    // The teller becomes the doer and the passive turns active: 医者に風邪だと言われた comes out as the
    // doctor telling me that it is a cold.
    list[by] = morphemeOf(subject, list[by].place);
    const std::string form = list[i + 1].form;
    const bool isProposed = hasSurface(list, i - 2, {u"う", u"よう"}) && list[i - 3].is("動詞");
    const bool isAdvised =
        hasAny(list, by, i, {u"ほう", u"方", u"べき", u"なけれ"}); // 運動したほうがいいと言われた
    // The quoted advice gets a subject of its own below, so the teller is marked as the topic,
    // which keeps the two apart.
    if (isProposed || isAdvised)
        list[by] = morphemeOf(topic, list[by].place);
    // 彼女に別れようと言われた becomes 彼女, topic, 別れる, こと, object, 勧め, た: she suggested it. 言わ and れ are
    // replaced first, while よう and と still stand at i - 2.
    if (isProposed) {
        list[i - 3].surface = list[i - 3].base;
        list[i - 3].form = "基本形";
        replace(list, i, 2, {{u"勧め", u"suggest", "動詞", "自立", ""}});
        list[i].form = form;
        replace(list, i - 2, 2, {{u"こと", u"こと", "名詞", "非自立", ""}, object});
        return;
    }
    replace(list, i, 2,
            {{form == "基本形" ? u"言う" : u"言い", isAdvised ? u"言う" : u"tell me", "動詞", "自立", ""}});
    list[i].form = form;
    if (isAdvised) {
        insert(list, by + 1, subject);
        insert(list, by + 1, me);
    }
}

// 友達に勧められて、この本を読み始めた: both tell of the teller
void nameWhomItHappened(List& list, std::size_t i)
{
    // A は, が or も anywhere may already name somebody, so nothing is put in then. Sentences that go
    // on to tell of a feeling, as with 嬉しい, are passed over as well.
    const bool isDone = i > 1 && hasBase(list, i, {u"れる", u"られる"}) && hasSurface(list, i + 1, {u"て"}) &&
                        hasSurface(list, i + 2, {u"、"}) &&
                        !hasAny(list, 0, list.size(), {u"は", u"が", u"も"}) &&
                        !hasVerb(list, i, list.size(), {u"うれしい", u"嬉しい", u"悲しい", u"幸せ", u"光栄"});
    if (!isDone)
        return;
    for (std::size_t k = 1; k < i; ++k)
        if (hasSurface(list, k, {u"に"}) && isPerson(list, k - 1)) {
            insert(list, 0, topic);
            insert(list, 0, me);
            return;
        }
}

// 父の話では: as he says. 私のことは心配しないで: about me. 迎えに行くから。
void sayAccordingTo(List& list, std::size_t i)
{
    if (i > 1 && hasSurface(list, i, {u"話"}) && hasSurface(list, i - 1, {u"の"}) && isPerson(list, i - 2)) {
        // The length counts 話 and what follows it, by how the words were cut: では is one piece, で
        // and は are two, に, よる and と are three. One is added below for の, which goes too.
        const std::size_t length =
            hasSurface(list, i + 1, {u"では", u"によると", u"によれば"})                      ? 2
            : hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"は"})            ? 3
            : hasSurface(list, i + 1, {u"に"}) && hasSurface(list, i + 2, {u"よる", u"よれ"}) ? 4
                                                                                              : 0;
        if (length) {
            replace(list, i - 1, length + 1, {{u"によると", u"によると", "助詞", "格助詞", ""}});
            return;
        }
    }
    const bool isMatter =
        i > 1 && hasSurface(list, i, {u"こと"}) && hasSurface(list, i - 1, {u"の"}) &&
        (isPerson(list, i - 2) || hasSurface(list, i - 2, {u"私", u"あなた", u"僕", u"俺", u"自分"})) &&
        hasSurface(list, i + 1, {u"を", u"は", u"が"});
    // こと adds nothing before such verbs: 私のことを忘れないで is about me, not about a thing of mine.
    if (isMatter && hasBase(list, i + 2,
                            {u"心配", u"気", u"好き", u"愛する", u"信じる", u"忘れる", u"覚える", u"思い出す",
                             u"考える", u"嫌い", u"知る", u"待つ"})) {
        const bool isWorry = hasBase(list, i + 2, {u"心配"}), isThought = hasBase(list, i + 2, {u"考える"});
        // 好き and 嫌い are told of what is liked, so it gets the subject mark; with the other verbs
        // it is the object.
        list[i + 1] =
            morphemeOf(hasBase(list, i + 2, {u"好き", u"嫌い"}) ? subject : object, list[i + 1].place);
        if (isWorry && hasBase(list, i + 3, {u"する"}))
            sayVerb(list, i + 2, 2, u"worry about");
        else if (isThought)
            list[i + 2].base = u"think about";
        // The two pieces の and こと go last, because erasing them moves the particle and the verb
        // that were just changed.
        erase(list, i - 1, 2);
        return;
    }
    // Nothing follows that から could give the reason for, so it is dropped. The test on 接続助詞 spares
    // the から of a starting place, as in 東京から.
    const bool isLoose = i > 0 && hasSurface(list, i, {u"から", u"ので"}) && isClauseEnd(list, i - 1) &&
                         ends(list, i + 1) && !hasSurface(list, i + 1, {u"、"}) &&
                         list[i].detail == "接続助詞";
    if (isLoose)
        erase(list, i, 1);
}

// この絵、誰が描いたと思う？: who did. 今度いつ会える？
void askPlainly(List& list, std::size_t i)
{
    const bool isAsked = i > 0 && hasSurface(list, i, {u"と"}) && hasBase(list, i + 1, {u"思う"}) &&
                         isClauseEnd(list, i - 1) &&
                         hasAny(list, 0, i,
                                {u"誰", u"何", u"どこ", u"いつ", u"どう", u"なぜ", u"どうして", u"いくら",
                                 u"どっち", u"どちら", u"どの", u"どれ", u"どんな"});
    // end moves past ます, か and の, so a polite 思いますか is taken up as a whole.
    std::size_t end = i + 2;
    while (isAsked && hasBase(list, end, {u"ます", u"か", u"の"}))
        ++end;
    // 誰が描いたと思う？ keeps ？, and と and 思う become か: who painted it. After いい or よう the question is
    // about an opinion, so と思う stays unless it asks for a choice, as with どちら.
    if (isAsked && (hasSurface(list, end, {u"？"}) || hasSurface(list, end - 1, {u"か"})) &&
        (!hasSurface(list, i - 1, {u"いい", u"う", u"よう"}) ||
         hasAny(list, 0, i, {u"どの", u"どちら", u"どっち", u"どれ"})))
        replace(list, i, end - i, {{u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""}});
    // Only the word right after 今度 is looked at: 今度いつ is the next time, otherwise it is soon. 今度の
    // and 今度は keep their own readings.
    if (hasSurface(list, i, {u"今度"}) && !hasSurface(list, i + 1, {u"の", u"は"}) && i + 1 < list.size())
        replace(list, i, 1,
                {{u"次回", hasAny(list, i, i + 2, {u"いつ"}) ? u"next" : u"soon", "副詞", "一般", ""}});
    // With no は, が or に nobody is named, so it is the two who talk that might meet.
    if (hasBase(list, i, {u"会える"}) && hasAny(list, i, list.size(), {u"か", u"？"}) &&
        !hasAny(list, 0, i, {u"は", u"が", u"に"})) {
        insert(list, 0, subject);
        insert(list, 0, {u"我々", u"我々", "名詞", "代名詞", ""});
    }
}

// 二人は幼なじみで、: they are, and nothing is done by means of them
void sayWhatTheyAre(List& list, std::size_t i)
{
    const bool isCalling = i > 2 && list[i - 1].detail == "接尾" && // 看護師, 会社員, 心配性
                           hasSurface(list, i - 1, {u"師", u"員", u"士", u"家", u"生", u"者", u"官", u"性"});
    // MeCab takes this で for the particle of means. は before it, no を and a comma after it show
    // that it links two statements about somebody.
    const bool isLink =
        i > 2 && hasSurface(list, i, {u"で"}) && list[i].is("助詞") && hasSurface(list, i + 1, {u"、"}) &&
        (isCalling ||
         hasSurface(list, i - 1, {u"末っ子",     u"心配性",     u"大工",   u"漁師",   u"農家",     u"警察官",
                                  u"警官",       u"選手",       u"社長",   u"部長",   u"課長",     u"店長",
                                  u"新人",       u"大人",       u"同級生", u"同僚",   u"上司",     u"後輩",
                                  u"先輩",       u"知り合い",   u"常連",   u"小学生", u"中学生",   u"ファン",
                                  u"負けず嫌い", u"寂しがり屋", u"年上",   u"年下",   u"幼なじみ", u"医者",
                                  u"学生",       u"先生",       u"友達",   u"兄弟",   u"姉妹",     u"双子",
                                  u"一人っ子",   u"独身",       u"長男",   u"長女",   u"次男",     u"作家",
                                  u"画家",       u"歌手",       u"教師",   u"大学生", u"高校生",   u"主婦",
                                  u"弁護士",     u"会社員",     u"公務員", u"人",     u"親友",     u"夫婦",
                                  u"看護師"})) &&
        hasAny(list, 0, i, {u"は"}) && !hasAny(list, 0, i, {u"を"});
    if (!isLink)
        return;
    // The surface stays で; base, class and form make it the joining form of だ. The old detail
    // belonged to the particle and is cleared.
    list[i].base = u"だ";
    list[i].wordClass = "助動詞";
    list[i].detail.clear();
    list[i].form = "連用形";
}

// 木を切りに行く: to cut it, though MeCab has nouns
void sayPurpose(List& list, std::size_t i)
{
    static constexpr std::u16string_view stems[][2] = {
        {u"切り", u"切る"},   {u"取り", u"取る"},         {u"探し", u"探す"},   {u"拾い", u"拾う"},
        {u"借り", u"借りる"}, {u"届け", u"届ける"},       {u"迎え", u"迎える"}, {u"手伝い", u"手伝う"},
        {u"洗い", u"洗う"},   {u"習い", u"習う"},         {u"捕り", u"捕る"},   {u"採り", u"採る"},
        {u"買い", u"買う"},   {u"受け取り", u"受け取る"}, {u"調べ", u"調べる"}};
    // 行っ may belong to 行く or 行う. This is put right first, because the test on the base just below
    // would otherwise turn the phrase away.
    if (i > 0 && hasSurface(list, i - 1, {u"を"}) && hasSurface(list, i + 1, {u"に"}) &&
        !besideIn(stems, list[i].surface).empty() && hasSurface(list, i + 2, {u"行っ"}))
        list[i + 2].base = u"行く"; // お祝いを買いに行った, which MeCab takes for 行う
    if (i == 0 || !hasSurface(list, i - 1, {u"を"}) || !hasSurface(list, i + 1, {u"に"}) ||
        !hasBase(list, i + 2, {u"行く", u"来る", u"出かける"}) || !list[i].is("名詞"))
        return;
    const std::u16string_view stem = besideIn(stems, list[i].surface);
    // The surface stays 切り while the base becomes 切る, so that に and 行く now follow a verb in its
    // joining form.
    if (!stem.empty())
        replace(list, i, 1, {{list[i].surface, stem, "動詞", "自立", "連用形"}});
}

// 値段は千円くらいです: 約千円です
void sayAbout(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"くらい", u"ぐらい", u"ほど", u"程度"}) ||
        !hasBase(list, i + 1, {u"です", u"だ"}) || list[i - 1].detail2 != "助数詞")
        return;
    // The walk goes back over numbers and counters to where the amount begins: in 値段は千円くらいです from
    // 円 at 3 to 千 at 2.
    std::size_t first = i - 1;
    while (first > 0 && (list[first - 1].detail == "数" || list[first - 1].detail2 == "助数詞"))
        --first;
    if (list[first].detail != "数")
        return;
    // くらい stands behind the amount, so erasing it does not move first. An amount that already has
    // 約 or だいたい before it gets no second one.
    erase(list, i, 1);
    if (first == 0 || !hasSurface(list, first - 1, {u"約", u"大体", u"だいたい"}))
        insert(list, first, {u"約", u"約", "接頭詞", "数接続", ""});
}

// お一人様2点まで, 3点で1000円: that many things
void sayPieces(List& list, std::size_t i)
{
    // 点 counts goods or marks in a test. A word of buying must be in the sentence and no word of
    // testing, or 80点 would become 80 pieces.
    if (i > 0 && hasSurface(list, i, {u"点"}) && list[i - 1].detail == "数" &&
        hasVerb(list, 0, list.size(),
                {u"円", u"お買い上げ", u"お買上げ", u"買う", u"買い上げ", u"購入", u"様", u"限り", u"商品",
                 u"送料", u"割引", u"注文", u"お一人様", u"お一人", u"一人様", u"につき"}) &&
        !hasAny(list, 0, list.size(), {u"試験", u"テスト", u"満点", u"成績", u"点数", u"ポイント"}))
        list[i].surface = list[i].base = u"個";
}

// 月がきれいだ: the moon. 体中が痛い. 誰にでも間違いはある. 子供を起こす. ずっと欲しかった自転車
void sayThings(List& list, std::size_t i)
{
    // 月 alone may be the moon or a month, so a word of the sky or of seeing must stand somewhere
    // in the sentence. The suffix in 三月 is left out by its detail.
    if (hasSurface(list, i, {u"月"}) && list[i].detail != "接尾" && (i == 0 || !list[i - 1].is("名詞")) &&
        hasSurface(list, i + 1, {u"が", u"は", u"の", u"を", u"に", u"へ", u"まで", u"から"}) &&
        hasVerb(list, 0, list.size(),
                {u"地球",   u"宇宙",   u"太陽",   u"星",       u"空気",  u"ロケット", u"夜空", u"うさぎ",
                 u"ウサギ", u"満ちる", u"欠ける", u"重力",     u"着陸",  u"きれい",   u"綺麗", u"美しい",
                 u"明るい", u"丸い",   u"出る",   u"見える",   u"輝く",  u"昇る",     u"沈む", u"光る",
                 u"光",     u"見る",   u"眺める", u"見上げる", u"照らす"})) {
        list[i].surface = u"お月さま", list[i].base = u"moon"; // MeCab and dictionaries have 月 for the month
        // その moves the word to i + 1, where the loop looks next; the new surface keeps it from
        // being taken twice. After a clause, as in 昨日見た月, no その is put in.
        if (i == 0 || !isClauseEnd(list, i - 1))
            insert(list, i, {u"その", u"the", "連体詞", "", ""});
    }
    // This is the number of pieces the body takes, since 体中 may be cut in two; 0 means that it is
    // not there.
    const std::size_t body = hasSurface(list, i, {u"体中", u"全身"})                            ? 1
                             : hasSurface(list, i, {u"体"}) && hasSurface(list, i + 1, {u"中"}) ? 2
                                                                                                : 0;
    // が and 痛い add two pieces and なる a third. 体中が痛くなった joins four pieces and leaves た.
    if (body && hasSurface(list, i + body, {u"が"}) && hasBase(list, i + body + 1, {u"痛い"}))
        return sayVerb(list, i, body + 2 + (hasBase(list, i + body + 2, {u"なる"}) ? 1 : 0),
                       u"have pain all over the body");
    // に would tell whom it suits. Without it the remark is made to the one who wears it.
    const bool suits =
        i > 0 && hasSurface(list, i, {u"似合っ", u"似合い", u"似合う"}) && !hasAny(list, 0, i, {u"に"});
    if (suits) // そのドレス、似合っていますね
        list[i].base = u"look good on you";
    if (hasBase(list, i, {u"終わる"}) && hasBase(list, i + 1, {u"せる"})) { // 仕事を終わらせる
        // The form of せる is kept, because the new verb has to join the same ending: 終わらせた becomes
        // 終え and た.
        const std::string form = list[i + 1].form;
        const bool isPlain = hasSurface(list, i + 1, {u"せる"});
        replace(list, i, 2, {{isPlain ? u"終える" : u"終え", u"終える", "動詞", "自立", ""}});
        list[i].form = form;
    }
    if (i > 1 && hasBase(list, i, {u"笑う"}) && hasSurface(list, i - 1, {u"に"}) &&
        hasSurface(list, i - 2, {u"冗談", u"話", u"顔", u"言葉"})) {
        list[i - 1] = morphemeOf(object, list[i - 1].place);
        list[i].base = u"laugh at";
    }
    if (hasSurface(list, i, {u"誰"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasSurface(list, i + 2, {u"でも"})) {
        std::size_t exists = i + 3;
        while (exists < list.size() && !hasBase(list, exists, {u"ある"}))
            ++exists;
        // 誰にでも間違いはある becomes みんな, subject, 間違い, object and a verb that reads make. The first three
        // pieces are replaced last, since that moves exists.
        if (exists < list.size() && hasSurface(list, exists - 1, {u"は", u"が"})) {
            const bool isMistake = hasSurface(list, exists - 2, {u"間違い", u"失敗", u"ミス"});
            list[exists - 1] = morphemeOf(object, list[exists - 1].place);
            list[exists].base = isMistake ? u"make" : u"have";
            replace(list, i, 3, {{u"みんな", u"みんな", "名詞", "一般", ""}, subject});
        }
    }
    // 起こす also goes with accidents and trouble, so one of those words before it rules this out,
    // and a person must be named.
    const bool isWoken =
        hasBase(list, i, {u"起こす"}) &&
        !hasAny(list, 0, i, {u"事故", u"問題", u"火事", u"反応", u"障害", u"行動", u"体", u"騒ぎ"}) &&
        hasAny(list, 0, i, {u"男の子", u"女の子", u"少年", u"少女", u"人", u"赤ちゃん", u"子供",
                            u"子ども", u"子",     u"息子", u"娘",   u"夫", u"妻",       u"彼",
                            u"彼女",   u"父",     u"母",   u"私",   u"弟", u"妹"});
    // Someone who has fallen is helped up, not woken.
    if (isWoken)
        list[i].base = hasVerb(list, 0, i, {u"転ぶ", u"倒れる"}) ? u"help up" : u"wake up";
    const bool isWanted = hasSurface(list, i, {u"欲しかっ", u"ほしかっ"}) &&
                          hasSurface(list, i + 1, {u"た"}) && i + 2 < list.size() && list[i + 2].is("名詞") &&
                          list[i + 2].detail != "非自立";
    // As an adjective it could not take the speaker as its subject the way want does, so its class
    // and detail become those of a verb.
    if (isWanted) {
        list[i].base = u"want";
        list[i].wordClass = "動詞";
        list[i].detail = "自立";
        // ずっと belongs to the wanting, so the speaker goes before it: me, subject, ずっと, 欲しかっ, た,
        // 自転車. This is done only where the clause begins there.
        const std::size_t first = i > 0 && hasSurface(list, i - 1, {u"ずっと", u"前から"}) ? i - 1 : i;
        if (first == 0 || hasSurface(list, first - 1, {u"、"})) {
            insert(list, first, subject);
            insert(list, first, me);
        }
    }
}

// お腹がすいて眠れない: that is why
void sayWhySleepless(List& list, std::size_t i)
{
    // て before いる, しまっ or き is part of one verb phrase, as in 疲れている, and gives no reason.
    const bool isState = i > 1 && hasSurface(list, i, {u"て", u"で"}) && list[i].detail == "接続助詞" &&
                         hasBase(list, i - 1,
                                 {u"すく", u"空く", u"疲れる", u"壊れる", u"混む", u"緊張", u"渇く", u"痛む",
                                  u"興奮", u"酔う"}) &&
                         !hasSurface(list, i + 1, {u"いる", u"い", u"しまっ", u"き"});
    // What follows must be something that one cannot do, so both the verb and a negation are
    // looked for; ん stands for ません.
    if (!isState ||
        !hasVerb(list, i, list.size(),
                 {u"眠れる", u"動ける", u"行ける", u"乗れる", u"話せる", u"歩ける", u"寝る", u"座れる",
                  u"使える", u"入れる"}) ||
        !hasAny(list, i, list.size(), {u"ない", u"なかっ", u"ん"}))
        return;
    // お腹がすいて眠れない becomes すい, past, reason, comma, 眠れ, ない. past goes in last, at i, so that the
    // places of the other two are still right.
    list[i] = morphemeOf(reason, list[i].place);
    if (!hasSurface(list, i + 1, {u"、"}))
        insert(list, i + 1, comma);
    insert(list, i, past);
}

// お金がなくて、毎日パンを食べた: that is why one did
void sayWhyPoor(List& list, std::size_t i)
{
    const bool isLack = i > 2 && hasSurface(list, i, {u"て"}) && hasSurface(list, i - 1, {u"なく"}) &&
                        hasSurface(list, i - 2, {u"が"}) &&
                        !hasAny(list, i, list.size(), {u"は", u"が", u"も"}) &&
                        hasVerb(list, i, list.size(),
                                {u"食べる", u"歩く", u"働く", u"買う", u"借りる", u"帰る", u"寝る", u"行く",
                                 u"困る", u"急ぐ", u"待つ"});
    if (!isLack)
        return;
    // なくて has no tense of its own, so it takes that of the main clause: なかっ with past after it if
    // a た follows, otherwise ない.
    const bool wasSo = hasAny(list, i, list.size(), {u"た"});
    list[i - 1].surface = wasSo ? u"なかっ" : u"ない";
    list[i - 1].form = wasSo ? "連用タ接続" : "基本形";
    list[i] = morphemeOf(reason, list[i].place);
    if (!hasSurface(list, i + 1, {u"、"}))
        insert(list, i + 1, comma);
    // By now a comma stands at i + 1 in either case, so the speaker opens the main clause behind
    // it. past goes in afterwards, because it would move that place.
    insert(list, i + 2, topic);
    insert(list, i + 2, me);
    if (wasSo)
        insert(list, i, past);
}

// この靴は小さくて、足が痛い: one's own feet
void sayWhoseBody(List& list, std::size_t i)
{
    // A question, a request, a condition or 彼 means that the pain may be another's, so the speaker
    // is not named then.
    const bool hurts =
        hasSurface(list, i,
                   {u"足", u"手", u"肩", u"首", u"膝", u"腕", u"指", u"目", u"耳", u"背中", u"胸", u"心"}) &&
        hasSurface(list, i + 1, {u"が"}) && hasBase(list, i + 2, {u"痛い", u"痛む", u"疲れる"}) &&
        (i == 0 || hasSurface(list, i - 1, {u"、", u"て"})) &&
        !hasAny(list, 0, list.size(), {u"か", u"ください", u"場合", u"とき", u"彼", u"彼女"});
    const bool isNamed = i > 1 && hasSurface(list, i - 1, {u"は"}) && isPerson(list, i - 2) && // 彼は足が痛い
                         hasSurface(list, i + 1, {u"が"}) && hasBase(list, i + 2, {u"痛い", u"痛む"}) &&
                         (ends(list, i + 3) || hasBase(list, i + 3, {u"です", u"た"}));
    // 彼は足が痛い becomes his foot: は turns into of, and no speaker is added, because hurts does not
    // accept は before the word.
    if (isNamed)
        list[i - 1] = morphemeOf(of, list[i - 1].place);
    if (!hurts)
        return;
    insert(list, i, of);
    insert(list, i, me);
}

// 彼女は会うたびにきれいになる: each time I meet her. 来ると思っていたのに、彼は来なかった
void nameWhoMeets(List& list, std::size_t i)
{
    // The rule holds only at the start of the sentence, with the person at 0 and は at 1.
    const bool isEachTime = i == 2 && hasBase(list, i, {u"会う", u"見る"}) &&
                            hasSurface(list, i - 1, {u"は"}) && isPerson(list, i - 2) &&
                            hasSurface(list, i + 1, {u"たび", u"度", u"と"});
    if (isEachTime) {
        // The person is needed twice, so a copy is kept. 彼女は会うたびにきれいになる becomes me, subject, 彼女,
        // に, 会う, たび, に, comma, 彼女, topic and the rest.
        const Morpheme who = list[0];
        const bool isSeen = hasBase(list, i, {u"見る"});
        // end is the place after たび and after a に and a comma if they are there; the main clause
        // begins at it.
        std::size_t end = i + 2;
        end += hasSurface(list, end, {u"に"}) ? 1 : 0;
        end += hasSurface(list, end, {u"、"}) ? 1 : 0;
        list[1] = isSeen ? morphemeOf(object, list[1].place)
                         : morphemeOf({u"に", u"に", "助詞", "格助詞", ""}, list[1].place);
        if (!hasSurface(list, end - 1, {u"、"}))
            insert(list, end++, comma);
        insert(list, end, topic);
        insert(list, end, {who.surface, who.base, "名詞", "代名詞", ""});
        // The inserted piece is given only its first detail, so detail, detail2 and reading are
        // copied from the person by hand.
        list[end].detail = who.detail, list[end].detail2 = who.detail2, list[end].reading = who.reading;
        insert(list, 0, subject);
        insert(list, 0, me);
        return;
    }
    // The verb of thinking must be among the four pieces before のに: 思っ, て, い and た just fit.
    const bool wasExpected = i > 1 && hasSurface(list, i, {u"のに", u"が", u"けど"}) &&
                             hasVerb(list, i > 4 ? i - 4 : 0, i, {u"思う", u"信じる", u"期待"}) &&
                             !hasAny(list, 0, i, {u"は"}) && hasSurface(list, i + 1, {u"、"});
    if (wasExpected) {
        std::size_t person = i + 2; // 来ると思っていたのに、彼は来なかった: that he would
        while (person < list.size() &&
               !(hasSurface(list, person, {u"は", u"が"}) && isPerson(list, person - 1)))
            ++person;
        if (person < list.size() && !hasAny(list, 0, i, {u"が"})) {
            const Morpheme who = list[person - 1];
            insert(list, 0, subject);
            insert(list, 0, {who.surface, who.base, "名詞", "代名詞", ""});
            list[0].detail = who.detail, list[0].detail2 = who.detail2, list[0].reading = who.reading;
        }
        insert(list, 0, topic);
        insert(list, 0, me);
    }
}

// どれもおいしかった: all. 誰もが. 今の妻. さっきまで. ゲームばかりしている. よくけんかをした
// 本を何冊持っていますか, りんごをいくつ買いましたか: how many books
void askNumberOf(List& list, std::size_t i)
{
    const bool isCounter = hasSurface(list, i, {u"何"}) &&
                           hasSurface(list, i + 1, {u"人", u"冊", u"個", u"本", u"枚", u"台", u"匹"});
    // This is the number of pieces in the question word, and 0 where there is none.
    const std::size_t count = isCounter ? 2 : hasSurface(list, i, {u"いくつ"}) ? 1 : 0;
    if (!count || i < 2 || !hasSurface(list, i - 1, {u"を", u"が", u"は"}) || !list[i - 2].is("名詞") ||
        list[i - 2].detail == "副詞可能" || i + count >= list.size() || !list[i + count].is("動詞"))
        return;
    // A noun of several pieces moves as one, but a time word before it, such as 昨日, stays where it
    // is.
    std::size_t first = i - 2;
    while (first > 0 && list[first - 1].is("名詞") && list[first - 1].detail != "副詞可能")
        --first;
    // With いる or ある the things counted are what exists, so they are the subject whatever particle
    // they had.
    if (hasBase(list, i + count, {u"いる", u"ある"}))
        list[i - 1] = morphemeOf(subject, list[i - 1].place);
    // いくつ becomes 何 and 個, so that the question is two pieces long in either case, as the turn
    // below needs.
    if (!isCounter)
        replace(list, i, 1, {{u"何", u"何", "名詞", "数", ""}, {u"個", u"個", "名詞", "接尾", ""}});
    const auto at = [&](std::size_t k) { return list.begin() + static_cast<std::ptrdiff_t>(k); };
    // 本を何冊持っていますか has first at 0 and i at 2. The turn gives 何, 冊, 本, を, and of goes in at 2: how
    // many books.
    std::rotate(at(first), at(i), at(i + 2));
    insert(list, first + 2, of);
}

// The rules here stand on their own, and more than one may be tried on the same word. The one for
// ばかり leaves early, since that word is then gone.
void sayHowMany(List& list, std::size_t i)
{
    // With a negation どれも means none of them, so it is left alone then.
    if (hasSurface(list, i, {u"どれ"}) && hasSurface(list, i + 1, {u"も"}) && i > 0 &&
        hasSurface(list, i - 1, {u"は", u"、"}) && !hasAny(list, i, list.size(), {u"ない", u"ん", u"なかっ"}))
        replace(list, i, 2, {{u"残らず", u"all", "副詞", "一般", ""}});
    // Only 誰 and も are replaced; が stays and marks them as the doers.
    if (hasSurface(list, i, {u"誰"}) && hasSurface(list, i + 1, {u"も"}) && hasSurface(list, i + 2, {u"が"}))
        replace(list, i, 2, {{u"みんな", u"みんな", "名詞", "一般", ""}});
    if (hasSurface(list, i, {u"今"}) && hasSurface(list, i + 1, {u"の"}) &&
        hasSurface(list, i + 2,
                   {u"仕事", u"会社",   u"家",   u"学校",     u"社長", u"首相", u"職場", u"状態", u"気持ち",
                    u"夫",   u"妻",     u"部屋", u"アパート", u"生活", u"彼女", u"彼氏", u"上司", u"担任",
                    u"車",   u"スマホ", u"携帯", u"住所",     u"状況", u"値段", u"季節", u"担当"}))
        replace(list, i, 2, {{u"今の", u"current", "形容詞", "自立", "基本形"}});
    static constexpr std::u16string_view qualities[][2] = {
        {u"最近", u"recent"},       {u"反対", u"opposite"}, {u"以前", u"previous"},   {u"いつも", u"usual"},
        {u"プロ", u"professional"}, {u"ダブル", u"double"}, {u"シングル", u"single"}, {u"初め", u"first"}};
    // The new surface is the same in each row, and only the English differs. It matches no noun of
    // the table, so no second row can fit afterwards.
    for (const auto& [noun, english] : qualities)
        if (hasSurface(list, i, {noun}) && hasSurface(list, i + 1, {u"の"}) && i + 2 < list.size() &&
            list[i + 2].is("名詞") && list[i + 2].detail != "非自立" && list[i + 2].detail != "代名詞")
            replace(list, i, 2, {{u"最近の", english, "形容詞", "自立", "基本形"}}); // 最近の若者
    if (hasSurface(list, i, {u"さっき"})) {
        const bool isUntil = hasSurface(list, i + 1, {u"まで"});
        replace(list, i, isUntil ? 2 : 1,
                {{isUntil ? u"さっきまで" : u"さっき",
                  isUntil ? u"until a moment ago" : u"a little while ago", "副詞", "一般", ""}});
    }
    // After a counter ばかり means about, so 三人ばかり is left out.
    const bool isOnly =
        i > 0 && hasSurface(list, i, {u"ばかり"}) && list[i - 1].is("名詞") &&
        list[i - 1].detail2 != "助数詞" &&
        (hasBase(list, i + 1,
                 {u"する", u"見る", u"読む", u"食べる", u"飲む", u"聞く", u"やる", u"着る", u"言う"}) ||
         (hasSurface(list, i + 1, {u"を"}) && i + 2 < list.size() && list[i + 2].is("動詞")));
    if (isOnly) {
        // ばかり takes を with it, and one object mark replaces both. ゲームばかりしている becomes ゲーム, object,
        // always, し and the rest.
        replace(list, i, 1 + (hasSurface(list, i + 1, {u"を"}) ? 1 : 0), {object});
        if (!hasAny(list, 0, i,
                    {u"いつも", u"毎日"})) // 安い服ばかり着ている: the cheap clothes stay together
            insert(list, i + 1, {u"いつも", u"always", "副詞", "一般", ""});
        return;
    }
    // よく is often or well. A habit is looked for in the next six pieces, while a verb such as 眠れる
    // or 分かる in the next three means well.
    const bool isOften =
        hasSurface(list, i, {u"よく"}) && list[i].is("副詞") && !hasBase(list, i + 1, {u"なる"}) &&
        hasVerb(list, i + 1, std::min(i + 7, list.size()),
                {u"けんか", u"行く",   u"来る", u"遊ぶ", u"食べる", u"飲む", u"会う", u"泣く",
                 u"笑う",   u"忘れる", u"使う", u"買う", u"旅行",   u"散歩", u"泳ぐ", u"歌う",
                 u"電話",   u"叱る",   u"怒る", u"遅刻", u"通う",   u"登る", u"作る"}) &&
        !hasVerb(list, i + 1, std::min(i + 4, list.size()),
                 {u"眠れる", u"寝る", u"分かる", u"見える", u"知る", u"似る", u"混ぜる", u"噛む"}) &&
        !hasAny(list, i, list.size(), {u"ください"});
    if (isOften)
        replace(list, i, 1, {{u"しょっちゅう", u"often", "副詞", "一般", ""}});
}

// 声が出なくなる, 誰とでも仲良くなれる, 予約しないと入れない, 彼女は許さなかった, 髪が伸びた
void sayMorePhrases(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"声"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasSurface(list, i + 2, {u"出"}) && hasSurface(list, i + 3, {u"なく"}) &&
        hasBase(list, i + 4, {u"なる"}))
        return sayVerb(list, i, 5, u"become unable to speak");
    if (hasSurface(list, i, {u"仲良く", u"仲よく"}) && hasBase(list, i + 1, {u"なれる", u"なる"})) {
        const bool isAble = hasBase(list, i + 1, {u"なれる"});
        // すぐ tells here how fast it goes, so it is given the word for that before the two pieces
        // are joined.
        if (i > 1 && hasSurface(list, i - 1, {u"すぐ", u"すぐに"}))
            list[i - 1].base = u"quickly";
        sayVerb(list, i, 2, isAble ? u"be able to make friends" : u"become good friends");
    }
    if (hasSurface(list, i, {u"誰"}) && hasSurface(list, i + 1, {u"と"}) &&
        hasSurface(list, i + 2, {u"でも"}))
        replace(list, i, 3, {{u"誰とでも", u"with anyone", "副詞", "一般", ""}});
    // 入れ may come from putting in or from being able to enter. With no を and a condition before
    // it, as in 予約しないと, it is entering.
    const bool isLockedOut = i > 1 && hasSurface(list, i, {u"入れ"}) &&
                             hasSurface(list, i + 1, {u"ない", u"ませ"}) &&
                             hasSurface(list, i - 1, {u"と", u"ば", u"、"}) &&
                             hasAny(list, 0, i, {u"ない", u"なけれ"}) && !hasAny(list, 0, i, {u"を"});
    if (isLockedOut) {
        // The place that one cannot enter takes に instead of は; a person before は stays the topic.
        for (std::size_t k = 1; k < i; ++k)
            if (hasSurface(list, k, {u"は"}) && !isPerson(list, k - 1))
                list[k] = morphemeOf({u"に", u"に", "助詞", "格助詞", ""}, list[k].place);
        // 入れない becomes 入る, こと, subject, でき, ない. The old ない or ませ is kept and joins the form of でき.
        replace(list, i, 1,
                {{u"入る", u"入る", "動詞", "自立", "基本形"},
                 {u"こと", u"こと", "名詞", "非自立", ""},
                 subject,
                 {u"でき", u"できる", "動詞", "自立", "未然形"}});
    }
    if (hasBase(list, i, {u"許す"}) && !hasAny(list, 0, i, {u"を"}) &&
        hasAny(list, 0, i, {u"謝っ", u"彼", u"彼女"}))
        list[i].base = u"forgive";
    // This holds at index 0 only. After the insertion 髪 stands at 2, so it is not taken again. ね
    // suggests that the hearer's hair is meant.
    if (hasSurface(list, i, {u"髪", u"爪", u"背"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasBase(list, i + 2, {u"伸びる"}) && i == 0 && !hasAny(list, 0, list.size(), {u"ね"})) {
        insert(list, i, of);
        insert(list, i, me);
    }
}

// お茶を入れるから、座っていて: one offers to. 泣き出して、目が覚めた: it is another one who woke up
void nameWhoOffers(List& list, std::size_t i)
{
    // A request at the end shows that the clause before から is an offer. て or ください may be the last
    // piece or have a full stop behind it, so the last two places are looked at.
    const bool isOffer =
        i > 1 && hasSurface(list, i, {u"から"}) && hasSurface(list, i + 1, {u"、"}) &&
        list[i - 1].form == "基本形" &&
        hasBase(list, i - 1,
                {u"入れる", u"作る", u"行く", u"払う", u"手伝う", u"教える", u"送る", u"調べる", u"取る",
                 u"買う", u"貸す", u"やる", u"見る", u"直す", u"開ける", u"待つ", u"戻る"}) &&
        !hasAny(list, 0, list.size(), {u"は", u"が"}) &&
        (hasSurface(list, list.size() - 2, {u"て", u"で", u"ください", u"ね"}) ||
         hasSurface(list, list.size() - 1, {u"て", u"ください"}));
    if (isOffer) {
        insert(list, 0, subject);
        insert(list, 0, me);
        return;
    }
    // が in the first clause names another one, who would otherwise seem to be the one who woke up.
    const bool isWaking = i > 2 && hasSurface(list, i, {u"目"}) && hasSurface(list, i + 1, {u"が"}) &&
                          hasBase(list, i + 2, {u"覚める", u"さめる"}) && hasSurface(list, i - 1, {u"、"}) &&
                          hasAny(list, 0, i, {u"が"}) && !hasAny(list, 0, i, {u"は"});
    if (isWaking) {
        insert(list, i, topic);
        insert(list, i, me);
    }
}

// 冗談のつもりで言ったのだろう: probably. どこへ行ったんだろう: one asks oneself. また行こう: again
void sayWonder(List& list, std::size_t i)
{
    const bool isGuess = i > 0 && hasSurface(list, i, {u"の", u"ん"}) && isClauseEnd(list, i - 1) &&
                         hasSurface(list, i + 1, {u"だろ", u"でしょ"}) && hasSurface(list, i + 2, {u"う"});
    if (isGuess) {
        // end takes in の, だろ, う and one closing か, ね or な.
        const std::size_t end = i + 3 + (hasSurface(list, i + 3, {u"か", u"ね", u"な"}) ? 1 : 0);
        // A も or か before it makes 誰 into 誰も or 誰か, which ask nothing.
        const bool asks =
            hasAny(list, 0, i, {u"誰", u"何", u"どこ", u"いつ", u"なぜ", u"どうして", u"どう", u"いくら"}) &&
            !hasAny(list, 0, i, {u"も", u"か"});
        if (asks && ends(list, end)) {
            replace(list, i, end - i, {{u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""}});
            return;
        }
        // Without a question the の or ん is dropped and だろう stays: 言ったのだろう becomes 言っただろう.
        erase(list, i, 1);
    }
    // また is again or moreover. Right before a verb it is again. At the start it needs a sentence
    // of under nine pieces, and after a comma a single word or a linking word such as けど before
    // that comma.
    const bool isAgain =
        hasSurface(list, i, {u"また"}) && i + 1 < list.size() && !hasSurface(list, i + 1, {u"、", u"は"}) &&
        (list[i + 1].is("動詞") ||
         (i == 0 ? list.size() < 9
                 : !list[i - 1].is("記号") || // but また、…
                       (i > 1 && (i == 2 || hasSurface(list, i - 2,
                                                       {u"のに", u"けど", u"ので", u"から", u"て", u"たら",
                                                        u"と", u"ば", u"ら", u"よ", u"ね"})))));
    if (isAgain)
        replace(list, i, 1, {{u"再度また", u"again", "副詞", "一般", ""}});
}

// 手が離せない, お風呂が沸いた, 夜が明けると, ただの風邪, 辛いものが苦手だ, 三人で食べる
void sayHomely(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"手"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasBase(list, i + 2, {u"離せる", u"はなせる"}) && hasSurface(list, i + 3, {u"ない", u"ませ"})) {
        // 離せない is two pieces and 離せません three, which with 手 and が makes 4 or 5.
        const std::size_t count = hasSurface(list, i + 3, {u"ませ"}) ? 5 : 4;
        replace(list, i, count,
                {{u"多忙", u"busy", "名詞", "形容動詞語幹", ""}, {u"だ", u"だ", "助動詞", "", "基本形"}});
        return;
    }
    if (hasSurface(list, i, {u"風呂", u"お風呂"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasBase(list, i + 2, {u"沸く"}) && hasSurface(list, i + 3, {u"た", u"まし"}))
        return replace(
            list, i + 2, hasSurface(list, i + 3, {u"まし"}) ? 3 : 2,
            {{u"用意", u"ready", "名詞", "形容動詞語幹", ""}, {u"です", u"です", "助動詞", "", "基本形"}});
    if (hasSurface(list, i, {u"夜"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasBase(list, i + 2, {u"明ける"})) {
        // 夜が明けると is a time, so it becomes one adverb and takes its comma with it. Otherwise day
        // and break keep their particle and tense.
        if (hasSurface(list, i + 3, {u"と"})) {
            replace(list, i, 4 + (hasSurface(list, i + 4, {u"、"}) ? 1 : 0),
                    {{u"夜明け", u"at dawn", "副詞", "一般", ""}});
            return;
        }
        list[i].surface = u"夜明け", list[i].base = u"day";
        list[i + 2].base = u"break";
    }
    if (hasSurface(list, i, {u"ただ"}) && hasSurface(list, i + 1, {u"の"}) && i + 2 < list.size() &&
        list[i + 2].is("名詞"))
        replace(list, i, 2, {{u"ただの", u"just a", "連体詞", "", ""}});
    // The loop goes from front to back, so this is done before 苦手 is reached: in 辛いものが苦手だ the rule
    // below finds 食べ物 two places before it.
    if (i > 0 && hasSurface(list, i, {u"もの", u"物"}) &&
        hasBase(list, i - 1, {u"辛い", u"甘い", u"酸っぱい", u"苦い", u"脂っこい"}))
        replace(list, i, 1, {{u"食べ物", u"食べ物", "名詞", "一般", ""}});
    if (hasSurface(list, i, {u"苦手"}) && i > 1 && hasSurface(list, i - 1, {u"が", u"は"}) &&
        hasSurface(list, i - 2,
                   {u"食べ物", u"野菜", u"魚", u"肉", u"牛乳", u"納豆", u"犬", u"猫", u"虫", u"蛇", u"寒さ",
                    u"暑さ", u"人"}))
        replace(list, i, 1, {{u"嫌い", u"嫌い", "名詞", "形容動詞語幹", ""}});
    // A number before the number means a larger one, as in 十三人, which is not a group of three.
    const bool isGroup = i > 1 && hasSurface(list, i, {u"で"}) && hasSurface(list, i - 1, {u"人"}) &&
                         hasSurface(list, i - 2, {u"二", u"三", u"四", u"五"}) && i + 1 < list.size() &&
                         !hasSurface(list, i + 1, {u"は", u"、", u"も"}) &&
                         (i < 3 || list[i - 3].detail != "数");
    if (isGroup) {
        const bool isShared = hasBase(list, i + 1, {u"分ける"});
        const std::u16string_view group =
            isShared && hasSurface(list, i - 2, {u"二"})   ? u"between the two of us"
            : isShared && hasSurface(list, i - 2, {u"三"}) ? u"among the three of us"
            : isShared && hasSurface(list, i - 2, {u"四"}) ? u"among the four of us"
            : hasSurface(list, i - 2, {u"二"})             ? u"together, the two of us"
            : hasSurface(list, i - 2, {u"三"})             ? u"together, the three of us"
            : hasSurface(list, i - 2, {u"四"})             ? u"together, the four of us"
                                                           : u"together, the five of us";
        // If は or が comes before, somebody else may be meant, and the group cannot be put as us.
        if (!hasAny(list, 0, i - 2, {u"は", u"が"}) &&
            (isShared || !hasAny(list, i + 1, list.size(), {u"て"})))
            replace(list, i - 2, 3, {{u"仲間で", group, "副詞", "一般", ""}});
    }
    // よう or みたい already says that it is like something, so まるで would say it twice.
    if (hasSurface(list, i, {u"まるで"}) && hasAny(list, i, list.size(), {u"よう", u"みたい"}))
        erase(list, i, 1);
}

// うちに寄って行く, 去って行った, バスに乗り換える, お腹がぺこぺこだ
void sayMoves(List& list, std::size_t i)
{
    // stop by is among the bases because this same rule turns 寄る into it two pieces before 行く is
    // reached.
    const bool isLeaving = i > 1 && hasBase(list, i, {u"行く", u"いく"}) &&
                           hasSurface(list, i - 1, {u"て", u"で"}) &&
                           hasBase(list, i - 2,
                                   {u"stop by", u"去る", u"入る", u"消える", u"離れる", u"寄る", u"近づく",
                                    u"登る", u"下りる", u"降りる"});
    if (isLeaving) {
        // The first verb takes the form of 行く, which is then erased with て: 去っ, て, 行っ, た becomes
        // 去っ, た.
        const std::string form = list[i].form;
        if (hasSurface(list, i, {u"行く", u"いく"}))
            list[i - 2].surface = list[i - 2].base;
        list[i - 2].form = form;
        erase(list, i - 1, 2);
        // The verb left over stands at i - 2, which the loop has passed, so it is looked at once
        // more. Each such call has two pieces fewer, so it comes to an end.
        return sayMoves(list, i - 2);
    }
    if (hasBase(list, i, {u"閉じ込める"}))
        list[i].base = u"trap";
    if (hasBase(list, i, {u"話しかける", u"話し掛ける"}) && hasBase(list, i + 1, {u"られる"}))
        list[i].base = u"speak to";
    // に after 右 or 端 tells where one moves over to, not where one calls in. Otherwise it becomes
    // the object mark that stop by and change to need.
    if (i > 0 && hasBase(list, i, {u"乗り換える", u"寄る"}) && hasSurface(list, i - 1, {u"に"}) &&
        !(i > 1 && hasSurface(list, i - 2, {u"右", u"左", u"端", u"壁", u"前", u"後ろ", u"中", u"奥"}))) {
        list[i - 1] = morphemeOf(object, list[i - 1].place);
        list[i].base = hasBase(list, i, {u"寄る"}) ? u"stop by" : u"change to";
    }
    if (hasSurface(list, i, {u"お腹", u"おなか", u"腹"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasSurface(list, i + 2, {u"ぺこぺこ", u"ペコペコ"})) {
        // だ or です is taken in when it is there, as the new piece is a verb and needs no such
        // ending.
        const std::size_t count = 3 + (hasBase(list, i + 3, {u"だ", u"です"}) ? 1 : 0);
        replace(list, i, count, {{u"空腹", u"be very hungry", "動詞", "自立", "基本形"}});
    }
}

// 息子は行かせません, 娘には出かけさせません, 危ないことはさせません: who is made or let do it, and what
void sayWhoIsLet(List& list, std::size_t i)
{
    const bool isLet = i > 0 && ((hasBase(list, i, {u"せる", u"させる"}) && list[i].detail == "接尾") ||
                                 hasBase(list, i, {u"寝かせる", u"寝かす"}));
    // This topic is an index and hides the piece of the same name that the other rules insert.
    std::size_t topic = i;
    // The walk goes back from the verb to the nearest は, but not past a punctuation mark, and a は
    // after で does not count.
    while (isLet && topic > 0 && !list[topic].is("記号") &&
           (list[topic].surface != u"は" || list[topic - 1].surface == u"で")) // 一人では
        --topic;
    // The range ends before i - 1, so the verb that せる hangs on is not counted: 行か in 行かせません.
    // Another verb in between means that は may belong to that one.
    if (!isLet || topic == 0 || list[topic].surface != u"は" || hasAny(list, topic, i, {u"が"}) ||
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(topic),
                    list.begin() + static_cast<std::ptrdiff_t>(i) - 1,
                    [](const Morpheme& word) { return word.is("動詞"); }) ||
        hasSurface(list, i + 1, {u"て", u"られ"}))
        return;
    // 娘には already has に for the one who is let, so は alone is dropped.
    if (hasSurface(list, topic - 1, {u"に"}))
        return erase(list, topic, 1);
    // 母 or 先生 as the topic is more likely the one who lets, so は stays. With に or を another one or
    // a thing is already named.
    const bool isPersonLet = isPerson(list, topic - 1) && !hasAny(list, topic, i, {u"に", u"を"}) &&
                             !hasSurface(list, topic - 1, {u"先生", u"母", u"父", u"彼女", u"両親", u"親"});
    if (isPersonLet || (list[topic - 1].surface == u"こと" && !hasAny(list, topic, i, {u"を"})))
        list[topic] = morphemeOf(object, list[topic].place);
}

} // namespace

void plainTurns(List& list)
{
    // The size is read anew each round because rules change the list. Pieces put in before i bring
    // the same word round again, so a rule must no longer fit after its own change, or the loop
    // would not end.
    for (const auto say :
         {&sayVerbPhrases, &sayOrigin,  &sayEveryone,     &saySaidBy,     &nameWhomItHappened,
          &sayAccordingTo, &askPlainly, &sayWhatTheyAre,  &sayPurpose,    &sayThings,
          &sayPieces,      &sayAbout,   &sayWhySleepless, &nameWhoOffers, &sayWonder,
          &sayHomely,      &sayMoves,   &nameWhoMeets,    &askNumberOf,   &sayHowMany,
          &sayMorePhrases, &sayWhyPoor, &sayWhoseBody,    &sayWhoIsLet})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
