/*
 * Rewrites a Japanese sentence in place, as a list of morphemes, into wording that spells out what
 * speakers leave unsaid: the person meant, a particle behind a noun, a fuller verb. Each rewrite
 * looks at the words around one index and changes the list only if the whole pattern fits.
 * plainScenes takes one rewrite over the whole list before it starts the next, so later ones meet
 * the words that earlier ones put in. The list is the only state they share.
 */
#include "outside/translation_server/je_scenes.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

constexpr Plain polite{u"ます", u"ます", "助動詞", "", "基本形"};

// 彼は何を聞いても答えてくれなかった: it is the teller who asks
void nameWhoAsks(List& list, std::size_t i)
{
    if (i != 1 || !hasSurface(list, 1, {u"は"}) || !isPerson(list, 0))
        return;
    // Index of the asking verb in "verb て も". In 彼/は/何/を/聞い/て/も/答え it stops at 4.
    std::size_t despite = 2;
    while (despite + 2 < list.size() &&
           !(hasBase(list, despite, {u"聞く", u"言う", u"頼む", u"呼ぶ", u"誘う", u"話しかける"}) &&
             hasSurface(list, despite + 1, {u"て", u"で"}) && hasSurface(list, despite + 2, {u"も"})))
        ++despite;
    // Without such a verb nothing changes. A は, が or comma before it also stops the rewrite, as
    // the asking may then have a doer of its own or belong to another clause.
    if (despite + 2 >= list.size() || hasAny(list, 2, despite, {u"は", u"が", u"、"}))
        return;
    const auto at = [&](std::size_t k) { return list.begin() + static_cast<std::ptrdiff_t>(k); };
    // Moves the person and は behind も: 彼は何を聞いても答えて becomes 何を聞いても彼は答えて. The loop has made sure
    // that despite + 3 is no more than the size.
    std::rotate(at(0), at(2), at(despite + 3));
    // The person now stands at despite + 1. A comma that followed も has stayed at despite + 3,
    // behind は, and then no second one is added.
    if (!hasSurface(list, despite + 3, {u"、"}))
        insert(list, despite + 1, comma);
    // Both go in at 0, so the one inserted last comes first.
    insert(list, 0, subject);
    insert(list, 0, me);
}

// 大きくなったね, 何歳になったの？: you. 駅の近くに住んでいるので、便利だ: I
void nameWhoLives(List& list, std::size_t i)
{
    const bool isOpen = !hasAny(list, 0, list.size(), {u"は", u"が", u"も"});
    const bool hasGrown = hasSurface(list, i, {u"大きく"}) && hasBase(list, i + 1, {u"なる"}) &&
                          hasSurface(list, i + 2, {u"た", u"まし"}) && hasAny(list, i + 3, i + 6, {u"ね"});
    // The search for 何 includes i itself, so 何歳 fits as one word and as 何 and 歳.
    const bool isAge = hasSurface(list, i, {u"歳", u"何歳"}) && hasSurface(list, i + 1, {u"に"}) &&
                       hasBase(list, i + 2, {u"なる"}) && hasAny(list, 0, i + 1, {u"何", u"何歳"}) &&
                       hasAny(list, i, list.size(), {u"か", u"？"});
    if (isOpen && (hasGrown || isAge)) {
        insert(list, 0, topic);
        insert(list, 0, you);
        return;
    }
    // Counts back from ので: 住ん/で/いる/ので has the verb at i - 3. The detail keeps out a から that is no
    // conjunction, and a request, a question or a sentence with a は, が or も before the reason
    // stays as it is.
    const bool isReason = i > 3 && hasSurface(list, i, {u"ので", u"から"}) && list[i].detail == "接続助詞" &&
                          hasBase(list, i - 3, {u"住む", u"働く", u"通う", u"勤める", u"暮らす", u"急ぐ"}) &&
                          hasBase(list, i - 1, {u"いる"}) && !hasAny(list, 0, i, {u"は", u"が", u"も"}) &&
                          !hasAny(list, i, list.size(), {u"ください", u"ほう", u"？"}) &&
                          !hasSurface(list, list.size() - 2, {u"て", u"で", u"ね"});
    if (isReason) {
        // The second half gets a subject of its own, so that 便利 is not said of the person:
        // 住んでいるので、それは便利だ. This comes before the inserts at 0, which would shift i.
        if (hasSurface(list, i + 1, {u"、"}) &&
            std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(), [](const Morpheme& word) {
                return word.base == u"便利" || word.base == u"不便" || word.base == u"静か" ||
                       word.base == u"楽" || word.base == u"大変" || word.base == u"安い" ||
                       word.base == u"近い";
            })) {
            insert(list, i + 2, topic);
            insert(list, i + 2, {u"それ", u"それ", "名詞", "代名詞", ""});
        }
        insert(list, 0, topic);
        insert(list, 0, me);
    }
}

// 昼ご飯は何にする？, 荷物、持ちましょうか, プリン、食べてもいい？, この靴、大きいサイズはありますか
void sayAtTable(List& list, std::size_t i)
{
    const bool isChoice =
        i > 1 && hasSurface(list, i, {u"何"}) && hasSurface(list, i - 1, {u"は"}) &&
        hasSurface(list, i + 1, {u"に"}) && hasBase(list, i + 2, {u"する"}) &&
        hasSurface(list, i - 2,
                   {u"ご飯", u"昼食", u"夕食", u"朝食", u"夕飯", u"デザート", u"昼ご飯", u"晩ご飯"}) &&
        hasAny(list, i, list.size(), {u"か", u"？"});
    if (isChoice) {
        // Everything up to the next punctuation mark is replaced, so a か already there goes too
        // and is not doubled: 昼ご飯は何にする？ becomes 昼ご飯に何を食べたいですか？
        std::size_t end = i + 3;
        while (end < list.size() && !list[end].is("記号"))
            ++end;
        list[i - 1] = morphemeOf({u"に", u"に", "助詞", "格助詞", ""}, list[i - 1].place);
        replace(list, i + 1, end - i - 1,
                {object,
                 {u"食べ", u"食べる", "動詞", "自立", "連用形"},
                 {u"たい", u"たい", "助動詞", "", "基本形"},
                 {u"です", u"です", "助動詞", "", "基本形"},
                 {u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""}});
        return;
    }
    // Only the base changes; the surface and the endings behind it stay as they were.
    if (hasBase(list, i, {u"持つ"}) && hasAny(list, 0, i, {u"荷物", u"かばん", u"袋", u"鞄"}) &&
        (hasSurface(list, i + 1, {u"ましょ"}) ||
         hasAny(list, i, i + 4, {u"くれ", u"あげ", u"ください", u"もらっ"})))
        list[i].base = u"carry";
    // A comma behind a noun in a question may stand for a dropped particle. Adverbial nouns and
    // persons are left out, since their comma can set off a time or somebody addressed.
    const bool isComma = i > 0 && hasSurface(list, i, {u"、"}) && list[i - 1].is("名詞") &&
                         list[i - 1].detail != "副詞可能" && list[i - 1].detail != "非自立" &&
                         !isPerson(list, i - 1) && hasSurface(list, list.size() - 1, {u"？"});
    // With none of these particles behind the comma, the noun's role is still open: プリン、食べてもいい？
    // becomes プリンを食べてもいい？, while before an adjective the noun becomes the topic.
    const bool isRest = isComma && !hasAny(list, i, list.size(), {u"は", u"が", u"を", u"に"});
    if (isRest &&
        hasBase(list, i + 1,
                {u"食べる", u"飲む", u"借りる", u"使う", u"見る", u"読む", u"もらう", u"買う", u"持つ"}))
        list[i] = morphemeOf(object, list[i].place);
    else if (isRest && i + 1 < list.size() && list[i + 1].is("形容詞"))
        list[i] = morphemeOf(topic, list[i].place);
    // Here a は does follow, so the noun before the comma belongs to what is asked for:
    // この靴、大きいサイズはありますか becomes この靴の大きいサイズはありますか.
    const bool isStock =
        i == 2 && hasSurface(list, i, {u"、"}) && hasSurface(list, 0, {u"この", u"その", u"あの"}) &&
        list[1].is("名詞") && list[1].detail != "副詞可能" && hasAny(list, i, list.size(), {u"は"}) &&
        hasAny(list, i, list.size(), {u"あり"}) && hasAny(list, i, list.size(), {u"か", u"？"});
    if (isStock)
        list[i] = morphemeOf(of, list[i].place);
}

// ここから海まで車で三十分くらいです: it takes that long
void sayDriveTime(List& list, std::size_t i)
{
    // Needs a goal with まで, a vehicle, and 分 or 時間 within the four words before です, so 三十/分/くらい/です
    // fits and becomes 三十分くらいかかります. The forms で and な are left out because the sentence goes on
    // behind them.
    const bool isTime = i > 3 && hasBase(list, i, {u"です", u"だ"}) && !hasSurface(list, i, {u"で", u"な"}) &&
                        hasAny(list, 0, i, {u"まで"}) &&
                        hasSurface(list, i - 1, {u"分", u"時間", u"くらい", u"ぐらい", u"ほど"}) &&
                        hasAny(list, i - 4 > i ? 0 : i - 4, i, {u"分", u"時間"}) &&
                        hasAny(list, 0, i, {u"車", u"電車", u"バス", u"自転車", u"飛行機", u"タクシー"});
    if (isTime)
        replace(list, i, 1, {{u"かかり", u"かかる", "動詞", "自立", "連用形"}, polite});
}

// 結果が心配で、眠れなかった: one is worried about it. 料理が全然できない. 怒っているように見えたが
void sayConcerns(List& list, std::size_t i)
{
    const bool isWorry = i > 1 && hasSurface(list, i, {u"心配", u"不安"}) &&
                         hasSurface(list, i - 1, {u"が", u"のこと"}) && hasSurface(list, i + 1, {u"で"}) &&
                         !hasSurface(list, i + 2, {u"は"}) && !hasAny(list, 0, i, {u"は"});
    if (isWorry) {
        const bool wasSo = hasAny(list, i, list.size(), {u"た"});
        list[i - 1] = morphemeOf(object, list[i - 1].place);
        // Takes out 心配 and で, and a comma if there is one, so that exactly one comma remains. The
        // verb gets the form that fits what follows: 連用形 before the past ending, 基本形 straight
        // before the reason.
        replace(list, i, 2 + (hasSurface(list, i + 2, {u"、"}) ? 1 : 0),
                {{u"案じ", u"be worried about", "動詞", "自立", wasSo ? "連用形" : "基本形"}, reason, comma});
        // The past ending goes between the verb and the reason word, which has to happen before
        // the inserts at 0 move i.
        if (wasSo)
            insert(list, i + 1, past);
        insert(list, 0, topic);
        insert(list, 0, me);
        return;
    }
    const bool isSkill = i > 1 && hasBase(list, i, {u"できる"}) && list[i - 1].is("副詞") &&
                         hasSurface(list, i - 2, {u"が"}) && i > 2 && list[i - 3].detail == "サ変接続";
    if (isSkill) {
        const auto at = [&](std::size_t k) { return list.begin() + static_cast<std::ptrdiff_t>(k); };
        // Brings the adverb to the front of its noun, so that が stands right before the verb:
        // 料理/が/全然/でき becomes 全然/料理/が/でき.
        std::rotate(at(i - 3), at(i - 1), at(i));
        return;
    }
    const bool isLook = i > 0 && hasSurface(list, i, {u"よう"}) && isClauseEnd(list, i - 1) &&
                        hasSurface(list, i + 1, {u"に"}) && hasSurface(list, i + 2, {u"見え"}) &&
                        hasSurface(list, i + 3, {u"た"}) &&
                        hasSurface(list, i + 4, {u"が", u"けど", u"けれど"});
    // に/見え/た gives way to でし/た, so 怒っているように見えたが becomes 怒っているようでしたが.
    if (isLook)
        replace(list, i + 1, 3, {{u"でし", u"です", "助動詞", "", "連用形"}, past});
    // After a comma, そうではなかった becomes それは本当ではなかった; the negation behind it is kept.
    if (hasSurface(list, i, {u"そう"}) && hasSurface(list, i + 1, {u"で"}) &&
        hasSurface(list, i + 2, {u"は"}) && hasSurface(list, i + 3, {u"なかっ", u"ない"}) && i > 0 &&
        hasSurface(list, i - 1, {u"、"}))
        replace(list, i, 1,
                {{u"それ", u"それ", "名詞", "代名詞", ""},
                 topic,
                 {u"本当", u"true", "名詞", "形容動詞語幹", ""}});
}

// 女の子はお母さんの手を握って、離さなかった: her mother's. 末の息子. 知らない女の人
void sayFamilies(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"お母さん", u"お父さん", u"母親", u"父親", u"母", u"父"}) &&
        hasSurface(list, i + 1, {u"の"}) && i > 1 && hasSurface(list, i - 1, {u"は"})) {
        // The child may be one word or three: in 女/の/子/は/お母さん, 子 is at i - 2 and 女 at i - 4.
        const bool isGirl = hasSurface(list, i - 2, {u"女の子", u"少女", u"娘", u"彼女", u"姫"}) ||
                            (i > 3 && hasSurface(list, i - 2, {u"子"}) && hasSurface(list, i - 4, {u"女"}));
        const bool isBoy = hasSurface(list, i - 2, {u"男の子", u"少年", u"息子", u"彼", u"王子"}) ||
                           (i > 3 && hasSurface(list, i - 2, {u"子"}) && hasSurface(list, i - 4, {u"男"}));
        // 女の子はお母さんの手 becomes 女の子は彼女のお母さんの手. The parent then follows の instead of は, so the pass
        // does not match it again further on.
        if (isGirl || isBoy)
            replace(list, i, 1,
                    {{isGirl ? u"彼女" : u"彼", isGirl ? u"彼女" : u"彼", "名詞", "代名詞", ""},
                     of,
                     {list[i].surface, list[i].base, "名詞", "一般", ""}});
    }
    const bool isCall = i > 0 && hasSurface(list, i, {u"電話"}) && hasSurface(list, i + 1, {u"が"}) &&
                        hasBase(list, i + 2, {u"かかる"}) &&
                        (list[i - 1].is("形容詞") || hasSurface(list, i - 1, {u"な"}));
    if (isCall) { // 変な電話がかかってきて
        // Counts the two extra words of かかっ/て/き, so that てくる disappears together with かかる.
        const std::size_t comes =
            hasSurface(list, i + 3, {u"て"}) && hasBase(list, i + 4, {u"くる", u"来る"}) ? 2 : 0;
        // The last word taken out carries the form that suits what follows. It is read before the
        // replacement and handed to もらう: 変な電話がかかってきて becomes 変な電話をもらって.
        const std::string form = list[i + 2 + comes].form;
        replace(list, i + 1, 2 + comes, {object, {u"もらっ", u"もらう", "動詞", "自立", ""}});
        list[i + 2].form = form;
    }
    // Applies when 手 was named earlier but is not the direct object here, as in 手を握って、離さなかった. A
    // plain 手を離す keeps its base.
    if (hasBase(list, i, {u"離す"}) && hasAny(list, 0, i, {u"手"}) &&
        !hasSurface(list, i > 0 ? i - 1 : 0, {u"を"}))
        list[i].base = u"let go";
    if (hasSurface(list, i, {u"末"}) && hasSurface(list, i + 1, {u"の"}) &&
        hasSurface(list, i + 2, {u"息子", u"娘", u"子", u"弟", u"妹"}))
        replace(list, i, 2, {{u"末の", u"youngest", "形容詞", "自立", "基本形"}});
    // A clause before 途中 says on the way to what, as in 学校へ行く途中で, and is kept. Otherwise a verb of
    // meeting, buying or dropping in must stand somewhere in the sentence.
    if (hasSurface(list, i, {u"途中"}) && hasSurface(list, i + 1, {u"で"}) &&
        (i == 0 || !isClauseEnd(list, i - 1)) && std::ranges::any_of(list, [](const Morpheme& word) {
            return word.base == u"会う" || word.base == u"出会う" || word.base == u"買う" ||
                   word.base == u"寄る";
        }))
        replace(list, i, 2, {{u"道すがら", u"on the way", "副詞", "一般", ""}});
}

} // namespace

void plainScenes(List& list)
{
    // The size is read anew at each step because the rewrites lengthen and shorten the list. The
    // check covers only the word at i; a rewrite that starts from a neighbour can still move or
    // replace such a word.
    for (const auto say :
         {&nameWhoAsks, &nameWhoLives, &sayAtTable, &sayDriveTime, &sayConcerns, &sayFamilies})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
