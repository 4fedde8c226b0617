/*
 * Rewrites Japanese ways of denying into plainer morphemes, and checks whether an English
 * translation kept a denial. plainDenials edits one list in place: each rule sweeps the whole
 * list, changes the words where its pattern fits, and leaves its result to the next rule, so their
 * order counts. losesDenial works apart from that: it looks for a real denial among the morphemes,
 * passing over idioms with the help of isPartOfIdiom, and then for an English word that saysDenial
 * accepts.
 */
#include "outside/translation_server/je_denials.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// Behind は, MeCab takes ない for the adjective that says "there is none".
void denyBefore(List& list, std::size_t denial)
{
    // Once the particle is gone, ない stands right behind what it denies and has to be an auxiliary,
    // the class that rules such as sayWhole test. An index past the end or another word is left
    // alone.
    if (denial < list.size() && list[denial].base == u"ない")
        list[denial].wordClass = std::string("助動詞"), list[denial].detail.clear();
}

// Each entry gives surface, base form, word class, detail and form, in the order in which MeCab's
// own words are matched below. The form has to suit what follows: でき is 未然形 because no comes
// behind it.
constexpr Plain able{u"でき", u"できる", "動詞", "自立", "未然形"},
    no{u"ない", u"ない", "助動詞", "", "基本形"}, fact{u"こと", u"こと", "名詞", "非自立", ""},
    necessary{u"必要", u"必要", "名詞", "形容動詞語幹", ""},
    invalid{u"無効", u"無効", "名詞", "形容動詞語幹", ""},
    impossible{u"不可能", u"不可能", "名詞", "形容動詞語幹", ""},
    maybe{u"かも", u"かも", "助詞", "副助詞", ""}, known{u"しれ", u"しれる", "動詞", "自立", "未然形"},
    joint{u"で", u"で", "助詞", "接続助詞", ""}, please{u"ください", u"くださる", "動詞", "非自立", "命令ｉ"},
    without{u"なしで", u"なしで", "助詞", "格助詞", ""}, either{u"または", u"または", "接続詞", "", ""},
    regardless{u"にかかわらず", u"にかかわらず", "助詞", "格助詞", ""},
    despite{u"にもかかわらず", u"にもかかわらず", "助詞", "格助詞", ""},
    whether{u"どうか", u"どうか", "副詞", "一般", ""}, can{u"可能", u"可能", "名詞", "形容動詞語幹", ""};

// 編集不可: it cannot be edited. 使用不可にする: disable it.
void sayImpossible(List& list, std::size_t i)
{
    if (!hasSurface(list, i, {u"不可"}))
        return;
    // Only an action can be said with できない; behind other words 不可 becomes 不可能.
    const bool isAction = i > 0 && (list[i - 1].detail == "サ変接続" || list[i - 1].is("動詞"));
    // Here the action goes as well: 使用不可にする becomes 無効にする. The other branches keep it, and before
    // を, が or は they add こと, because such a particle needs a noun in front of it.
    if (isAction && hasSurface(list, i + 1, {u"に"}) && hasBase(list, i + 2, {u"する"}))
        replace(list, i - 1, 2, {invalid});
    else if (isAction && hasSurface(list, i + 1, {u"の"}))
        replace(list, i, 2, {able, no});
    else if (isAction && hasSurface(list, i + 1, {u"を", u"が", u"は"}))
        replace(list, i, 1, {able, no, fact});
    else if (isAction)
        replace(list, i, 1, {able, no});
    else
        replace(list, i, 1, {impossible});
}

// 解決策の一つに過ぎません, 名前を削除するに過ぎない: it is no more than that.
void sayMerely(List& list, std::size_t i)
{
    // denialAt gives the number of words that the denial takes, or 0 if there is none, and the
    // rules below use it as a length. If 過ぎません ends in the two words ませ and ん, four words from に
    // on are replaced.
    const std::size_t denial = hasSurface(list, i, {u"に"}) && hasBase(list, i + 1, {u"過ぎる", u"すぎる"})
                                   ? denialAt(list, i + 2)
                                   : 0;
    if (denial == 0 || i == 0)
        return;
    // Behind a verb the whole phrase can go, for 名前を削除する is a sentence by itself. A noun needs です
    // in its place, or で if the denial ends in ず, since the sentence then goes on.
    if (list[i - 1].is("動詞") || list[i - 1].is("助動詞"))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                   list.begin() + static_cast<std::ptrdiff_t>(i + 2 + denial));
    else if (hasSurface(list, i + 1 + denial, {u"ず"}))
        replace(list, i, 2 + denial, {{u"で", u"だ", "助動詞", "", "連用形"}});
    else
        replace(list, i, 2 + denial, {is});
}

// 透明な部分がなければなりません: it is necessary.
void sayNecessary(List& list, std::size_t i)
{
    // The particle before it shows that a thing has to exist. Without this test しなければならない, which
    // is about an action, would come in here too.
    const bool isThing = i > 0 && list[i - 1].is("助詞") && hasSurface(list, i - 1, {u"が", u"は", u"も"});
    // unless counts the words of the condition: なけれ, ば are 2 and なく, て, は are 3. The verb behind
    // them adds one and the denial its own length, so 部分がなければなりません ends as 部分が必要です.
    const std::size_t unless = hasSurface(list, i, {u"なけれ"}) && hasSurface(list, i + 1, {u"ば"}) ? 2
                               : hasSurface(list, i, {u"なく"}) && hasSurface(list, i + 1, {u"て"}) &&
                                       hasSurface(list, i + 2, {u"は"})
                                   ? 3
                                   : 0;
    if (!isThing || unless == 0 || !list[i].is("形容詞") || !hasBase(list, i + unless, {u"なる", u"いける"}))
        return;
    if (const std::size_t denial = denialAt(list, i + unless + 1))
        replace(list, i, unless + 1 + denial, {necessary, is});
}

// それが原因ではないかと思います, 違うのではないでしょうか: a guess, which asks nobody
void sayGuess(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"で"}) || !hasSurface(list, i + 1, {u"は"}) ||
        !hasSurface(list, i + 2, {u"ない"}))
        return;
    // の or ん before で already makes it a guess, as in 違うのではないでしょうか. Without it と思う or the like
    // must follow, so a bare noun with ではないか stays a question.
    const bool isSoftened = hasSurface(list, i - 1, {u"の", u"ん"});
    std::size_t end = i + 3;
    while (hasBase(list, end, {u"です", u"だ", u"う"}))
        ++end;
    if (!hasSurface(list, end, {u"か"}))
        return;
    ++end;
    const bool thinks =
        hasSurface(list, end, {u"と"}) && hasBase(list, end + 1, {u"思う", u"考える", u"存じる"});
    if (!thinks && !isSoftened)
        return;
    // If somebody thinks so, the verb of thinking goes too, with its endings, as far as the end of
    // the sentence or the next particle. A が that leads on to another clause therefore survives.
    for (end += thinks ? 2 : 0; thinks && !ends(list, end) && !list[end].is("助詞");)
        ++end;
    // The の is part of what is replaced: 違うのではないでしょうか becomes 違うかもしれない.
    const std::size_t first = isSoftened ? i - 1 : i;
    replace(list, first, end - first, {maybe, known, no});
}

// 無料版にはない, 旧版にはなく、: it does not exist there
void sayAbsent(List& list, std::size_t i)
{
    // MeCab can give はなし as one word, so it is split into は and ない here.
    if (i > 0 && hasSurface(list, i, {u"はなし"}) && hasSurface(list, i - 1, {u"に"}) && ends(list, i + 1)) {
        replace(list, i, 1,
                {{u"は", u"は", "助詞", "係助詞", ""}, {u"ない", u"ない", "形容詞", "自立", "基本形"}});
        return; // 電子版にはなし
    }
    // With あら put in, the denial has a verb that says "exist". The inserted word then separates は
    // from ない, so the next index does not match again. After よう or わけ the に marks no place, and
    // nothing is inserted.
    if (i > 1 && hasSurface(list, i, {u"ない", u"なく", u"なかっ", u"なけれ"}) && list[i].is("助動詞") &&
        hasSurface(list, i - 1, {u"は", u"も"}) && hasSurface(list, i - 2, {u"に"}) &&
        (i < 3 || !hasSurface(list, i - 3, {u"よう", u"わけ", u"訳"})))
        insert(list, i, {u"あら", u"ある", "動詞", "自立", "未然形"});
}

// 使いたくはない, 安くもない: は and も only stress what is denied
void sayStressed(List& list, std::size_t i)
{
    // ある may stand between particle and denial, as in 安くはありません. なくはない is passed over, because
    // there は stands between two denials.
    if (i > 0 && hasSurface(list, i, {u"は", u"も"}) && list[i].is("助詞") &&
        list[i - 1].form == "連用テ接続" && (list[i - 1].is("形容詞") || hasBase(list, i - 1, {u"たい"})) &&
        !hasBase(list, i - 1, {u"ない"}) &&
        denialAt(list, i + 1 + (hasBase(list, i + 1, {u"ある"}) ? 1 : 0))) {
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        // The erased particle has moved ない to i. If ある stands there instead, denyBefore does
        // nothing.
        denyBefore(list, i);
    }
}

// すべてでなく一部: ではなく. 使うようにしてはいけない: one must not use it. 使えないことはない: one can
void sayShorter(List& list, std::size_t i)
{
    // With は put in, でなく looks like ではなく, which sayOtherAim, partPair and sayNotSo expect later.
    // The stem of an adjective, as in 静かでなく, is left as it is.
    if (i > 0 && list[i - 1].is("名詞") && list[i - 1].detail != "形容動詞語幹" &&
        hasSurface(list, i, {u"で"}) && hasSurface(list, i + 1, {u"なく"}) && i + 2 < list.size() &&
        (list[i + 2].is("名詞") || hasSurface(list, i + 2, {u"、"}))) {
        insert(list, i + 1, {u"は", u"は", "助詞", "係助詞", ""});
        return;
    }
    // よう, に and し go, so that て, は and the refusal stand right behind the verb.
    if (i > 0 && list[i - 1].is("動詞") && hasSurface(list, i, {u"よう"}) &&
        hasSurface(list, i + 1, {u"に"}) && hasSurface(list, i + 2, {u"し"}) &&
        hasSurface(list, i + 3, {u"て"}) && hasSurface(list, i + 4, {u"は"}) &&
        hasBase(list, i + 5, {u"いける", u"なる"}))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    // Only ような goes: 使うようなことはできない becomes 使うことはできない.
    if (i > 0 && list[i - 1].is("動詞") && hasSurface(list, i, {u"よう"}) &&
        hasSurface(list, i + 1, {u"な"}) && hasSurface(list, i + 2, {u"こと"}) &&
        hasSurface(list, i + 3, {u"は"}) && hasBase(list, i + 4, {u"できる"}))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
    // Two denials cancel out. In 使えないことはありません, exists is 1 for あり; everything behind the verb
    // goes, and 使える is left.
    const std::size_t exists = hasBase(list, i + 3, {u"ある"}) ? 1 : 0;
    if (i > 0 && list[i - 1].is("動詞") && hasSurface(list, i, {u"ない"}) &&
        hasSurface(list, i + 1, {u"こと"}) && hasSurface(list, i + 2, {u"は", u"も"}) &&
        denialAt(list, i + 3 + exists)) {
        // The verb now closes the clause itself, so it takes its dictionary form. Both surface and
        // form are set, to keep them in step.
        list[i - 1].surface = list[i - 1].base;
        list[i - 1].form = "基本形";
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                   list.begin() +
                       static_cast<std::ptrdiff_t>(i + 3 + exists + denialAt(list, i + 3 + exists)));
    }
}

// 地震はいつ起きてもおかしくない: it may occur at any time
void sayAnyTime(List& list, std::size_t i)
{
    // The six words from いつ to ない have to stand in a row. The last four become 可能性がある and いつ
    // becomes いつでも, so 起きてもおかしくない ends without a denial: いつでも起きる可能性がある.
    if (hasSurface(list, i, {u"いつ"}) && i + 1 < list.size() && list[i + 1].is("動詞") &&
        hasSurface(list, i + 2, {u"て"}) && hasSurface(list, i + 3, {u"も"}) &&
        hasSurface(list, i + 4, {u"おかしく"}) && hasBase(list, i + 5, {u"ない"})) {
        list[i + 1].surface = list[i + 1].base;
        list[i + 1].form = "基本形";
        replace(list, i + 2, 4,
                {{u"可能性", u"可能性", "名詞", "一般", ""},
                 subject,
                 {u"ある", u"ある", "動詞", "自立", "基本形"}});
        replace(list, i, 1, {{u"いつでも", u"いつでも", "副詞", "一般", ""}});
    }
}

// 予算が十分にない: it is not enough. 申しわけ is 申し訳. 営業を目的としていません: it is not for that
void sayLacking(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"申しわけ", u"もうしわけ"}))
        list[i].surface = list[i].base = u"申し訳";
    // 十分 and に become the one word 足り, so ない is at i + 1 afterwards, where it has to be an
    // auxiliary to deny the verb.
    if (i > 0 && hasSurface(list, i, {u"十分", u"充分"}) && hasSurface(list, i - 1, {u"が", u"は"}) &&
        hasSurface(list, i + 1, {u"に"}) && hasBase(list, i + 2, {u"ない"}))
        replace(list, i, 2, {{u"足り", u"足りる", "動詞", "自立", "未然形"}}), denyBefore(list, i + 1);
    const bool isAim = i > 2 && hasSurface(list, i, {u"目的"}) && hasSurface(list, i - 1, {u"を"}) &&
                       hasSurface(list, i - 2, {u"こと"}) && list[i - 3].form == "基本形" &&
                       hasSurface(list, i + 1, {u"と"}) && hasSurface(list, i + 2, {u"し"}) &&
                       hasSurface(list, i + 3, {u"て"}) && hasBase(list, i + 4, {u"いる", u"おる"});
    // The seven words from こと to い are replaced, and the denial behind them stays:
    // 営業することを目的としていません becomes 営業するためのものではありません.
    if (isAim && denialAt(list, i + 5))
        replace(list, i - 2, 7,
                {{u"ため", u"ため", "名詞", "非自立", ""},
                 {u"の", u"の", "助詞", "連体化", ""},
                 {u"もの", u"もの", "名詞", "非自立", ""},
                 {u"で", u"だ", "助動詞", "", "連用形"},
                 {u"は", u"は", "助詞", "係助詞", ""},
                 {u"あり", u"ある", "動詞", "自立", "連用形"}});
}

// 保存してません, 確認してない: the い that talk leaves out
void sayWhole(List& list, std::size_t i)
{
    // Here て and い are hidden in one word, which is split in two so that later rules find いる by
    // itself.
    if (hasBase(list, i, {u"てる", u"でる"}) && list[i].detail == "非自立" && denialAt(list, i + 1)) {
        replace(list, i, 1, {joint, {u"い", u"いる", "動詞", "非自立", "未然形"}});
        return;
    }
    // Here い is missing altogether. Once it is in, ません no longer stands behind て, so the rule does
    // not fire twice.
    if (i > 1 && hasSurface(list, i, {u"ませ", u"ない", u"なかっ"}) && list[i].is("助動詞") &&
        hasSurface(list, i - 1, {u"て", u"で"}) && list[i - 1].detail == "接続助詞" &&
        list[i - 2].is("動詞") && denialAt(list, i))
        insert(list, i, {u"い", u"いる", "動詞", "非自立", "未然形"});
}

// 届くようになっていない: it does not arrive. 使えるようにはなっていません
void sayNotArranged(List& list, std::size_t i)
{
    // verb is the index of なっ, which は moves on by one. sayWhole has to run before this rule,
    // since なってない matches only after its い has been put in.
    const std::size_t topic = hasSurface(list, i + 2, {u"は"}) ? 1 : 0, verb = i + 2 + topic;
    if (i > 0 && list[i - 1].is("動詞") && list[i - 1].form == "基本形" && hasSurface(list, i, {u"よう"}) &&
        hasSurface(list, i + 1, {u"に"}) && hasSurface(list, verb, {u"なっ"}) &&
        hasSurface(list, verb + 1, {u"て"}) && hasBase(list, verb + 2, {u"いる", u"おる"}) &&
        denialAt(list, verb + 3)) {
        // The denial comes right behind the verb now, and that asks for 未然形. In 届くようになっていない the
        // five words from よう to い go.
        list[i - 1].form = "未然形";
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                   list.begin() + static_cast<std::ptrdiff_t>(verb) + 3);
    }
}

// 証明してからでなければ入れません: not until then. 交換したのではなくても: even if one has not
void sayNotYet(List& list, std::size_t i)
{
    if (i < 2 || !list[i - 2].is("動詞"))
        return;
    const bool isStep = hasSurface(list, i - 1, {u"て", u"で"}) && hasSurface(list, i, {u"から"});
    // Both ways of saying "unless" have four words from から on: から, で, なけれ, ば or から, で, ない, と.
    // Together with て before them, that makes five to replace.
    const std::size_t unless =
        isStep && hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"なけれ"}) ? 4
        : isStep && hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"ない"}) &&
                hasSurface(list, i + 3, {u"と"})
            ? 4
            : 0;
    if (unless) {
        // まで follows the dictionary form: 証明してからでなければ入れません becomes 証明するまで入れません, and the denial at
        // the end stays where it was.
        list[i - 2].surface = list[i - 2].base;
        list[i - 2].form = "基本形";
        replace(list, i - 1, unless + 1, {{u"まで", u"まで", "助詞", "副助詞", ""}});
    } else if (hasSurface(list, i - 1, {u"た", u"だ"}) && hasSurface(list, i, {u"の"}) &&
               hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"は"}) &&
               hasSurface(list, i + 3, {u"なく"}) && hasSurface(list, i + 4, {u"て"}) &&
               hasSurface(list, i + 5, {u"も"})) {
        // た, の, で and は go, which leaves 交換しなくても. なく then stands at i - 1, and denyBefore makes it
        // the denial of the verb.
        list[i - 2].form = "未然形";
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) - 1,
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 3);
        denyBefore(list, i - 1);
    }
}

// そうなってほしくなかった: one did not wish it
void sayUnwished(List& list, std::size_t i)
{
    if (i > 1 && hasBase(list, i, {u"ほしい", u"欲しい"}) && hasSurface(list, i - 1, {u"て", u"で"}) &&
        list[i - 2].is("動詞") && hasSurface(list, i + 1, {u"なかっ"})) {
        list[i - 2].surface = list[i - 2].base;
        list[i - 2].form = "基本形";
        // 望ま stands before なかっ, so the past and the denial are kept: そうなることを望まなかった. Other forms
        // than なかっ do not come in here.
        replace(list, i - 1, 2,
                {fact, {u"を", u"を", "助詞", "格助詞", ""}, {u"望ま", u"望む", "動詞", "自立", "未然形"}});
    }
}

// 保管するためではなく、貸し出すために: instead of that. 有効かどうかではなく、値を調べる
void sayOtherAim(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"で"}) || !hasSurface(list, i + 1, {u"は"}) ||
        !hasSurface(list, i + 2, {u"なく"}))
        return;
    // Only a verb in its dictionary form makes an aim of ため. 保管するためではなく then becomes 保管する代わりに,
    // with no denial left in it.
    const bool isAim =
        hasSurface(list, i - 1, {u"ため"}) && list[i - 2].is("動詞") && list[i - 2].form == "基本形";
    if (isAim)
        replace(list, i - 1, 4,
                {{u"代わり", u"代わり", "名詞", "一般", ""}, {u"に", u"に", "助詞", "格助詞", ""}});
    else if (hasSurface(list, i - 1, {u"か"}))
        replace(list, i, 3, {{u"ではなく", u"ではなく", "助詞", "格助詞", ""}});
}

// 開始は10時ではなく11時です: it is not the one, it is the other
void partPair(List& list, std::size_t i)
{
    if (i == 0 || !list[i - 1].is("名詞") || !hasSurface(list, i, {u"で"}) ||
        !hasSurface(list, i + 1, {u"は"}) || !hasSurface(list, i + 2, {u"なく"}) || i + 3 >= list.size() ||
        !list[i + 3].is("名詞"))
        return;
    // end passes over the second noun with all its nouns and の, to see whether です, だ or となる states
    // it. In 開始は10時ではなく11時です the run is 11時.
    std::size_t end = i + 3;
    while (end < list.size() && (list[end].is("名詞") || hasSurface(list, end, {u"の"})))
        ++end;
    const bool isStated = hasBase(list, end, {u"です", u"だ"}) ||
                          (hasSurface(list, end, {u"と"}) && hasBase(list, end + 1, {u"なる"}));
    // A は before the pair shows that both nouns are said of a topic. The comma behind なく then
    // parts what is denied from what holds.
    if (isStated && std::any_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                                [](const Morpheme& word) { return word.surface == u"は"; }))
        insert(list, i + 3, {u"、", u"、", "記号", "読点", ""});
}

// 安全 (thread-safe) ではない: the remark stands behind what it is said of
void moveRemark(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"（", u"("}) || !list[i - 1].is("名詞"))
        return;
    // Without a closing bracket, close stops at the size of the list. The tests behind it then
    // fail, and nothing is moved.
    std::size_t close = i + 1;
    while (close < list.size() && !hasSurface(list, close, {u"）", u")"}))
        ++close;
    const std::size_t exists = hasBase(list, close + 3, {u"ある"}) ? 1 : 0;
    const std::size_t denial = hasSurface(list, close + 1, {u"で"}) && hasSurface(list, close + 2, {u"は"})
                                   ? denialAt(list, close + 3 + exists)
                                   : 0;
    // です or だ right behind the bracket is enough for the stem of an adjective, even with nothing
    // denied.
    const bool isSo = list[i - 1].detail == "形容動詞語幹" && hasSurface(list, close + 1, {u"です", u"だ"});
    const std::size_t end = isSo ? close + 2 : close + 3 + exists + denial;
    // The rotation swaps the bracketed words with those behind them up to end, and loses none. For
    // 安全 ( thread-safe ) で は ない, i is 1, close 3 and end 7, which gives 安全ではない (thread-safe).
    // After なく the sentence goes on, so the remark stays.
    if ((denial || isSo) && ends(list, end) && !hasSurface(list, end - 1, {u"なく"}))
        std::rotate(list.begin() + static_cast<std::ptrdiff_t>(i),
                    list.begin() + static_cast<std::ptrdiff_t>(close) + 1,
                    list.begin() + static_cast<std::ptrdiff_t>(end));
}

// こうしないと, そうでなければ: otherwise
void sayOtherwise(List& list, std::size_t i)
{
    // Only the start of the list or a place behind a symbol will do, because the whole condition
    // becomes a conjunction that opens the clause.
    if (!hasSurface(list, i, {u"こう", u"そう", u"さ"}) || (i > 0 && !list[i - 1].is("記号")))
        return;
    const bool isDeed = hasBase(list, i + 1, {u"する"}), isSo = hasSurface(list, i + 1, {u"で"});
    const std::size_t end = hasSurface(list, i + 2, {u"ない"}) && hasSurface(list, i + 3, {u"と"})     ? 4
                            : hasSurface(list, i + 2, {u"なけれ"}) && hasSurface(list, i + 3, {u"ば"}) ? 4
                                                                                                       : 0;
    // そうしないといけない means that one must do so, so nothing changes if いける or なる follows.
    if (end && (isDeed || isSo) && !hasBase(list, i + end, {u"いける", u"なる"}))
        replace(list, i, end, {{u"さもないと", u"さもないと", "接続詞", "", ""}});
}

// ドアを開けっぱなしにする: left open. 何もしないわけにはいかない: one must do something
void sayLeftSo(List& list, std::size_t i)
{
    // っぱなし becomes た and まま, and に stays behind them: ドアを開けたままにする.
    if (i > 0 && hasSurface(list, i, {u"っぱなし", u"っ放し"}) && list[i - 1].is("動詞") &&
        hasSurface(list, i + 1, {u"に"}))
        replace(list, i, 1,
                {{u"た", u"た", "助動詞", "", "基本形"}, {u"まま", u"まま", "名詞", "非自立", ""}});
    // 何も goes with a denial, but the two denials in しないわけにはいかない cancel out. も therefore gives way
    // to か and を, which makes it "something".
    if (i > 2 && hasSurface(list, i, {u"わけ", u"訳"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasSurface(list, i - 1, {u"ない"}) && hasSurface(list, i - 3, {u"も"}) && i > 3 &&
        hasSurface(list, i - 4, {u"何"}))
        replace(list, i - 3, 1, {{u"か", u"か", "助詞", "副助詞", ""}, {u"を", u"を", "助詞", "格助詞", ""}});
}

// 更新されることのないパッケージ, 通知することなしに
void sayNever(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"こと"}) ||
        !(list[i - 1].is("動詞") || hasSurface(list, i - 1, {u"た", u"だ"})))
        return;
    // Behind た the noun こと stays and の becomes the subject particle. Behind a plain verb こと, の and
    // ない shrink to one denial, so the verb itself is denied before the noun.
    if (hasSurface(list, i - 1, {u"た", u"だ"}) && hasSurface(list, i + 1, {u"の"}) &&
        hasSurface(list, i + 2, {u"ない"}))
        replace(list, i + 1, 1, {subject}); // 見たことのない鳥
    else if (hasSurface(list, i + 1, {u"の"}) && hasSurface(list, i + 2, {u"ない"}))
        replace(list, i, 3, {no});
    else if (hasSurface(list, i + 1, {u"なし"}))
        replace(list, i + 1, hasSurface(list, i + 2, {u"に", u"で"}) ? 2 : 1,
                {{u"なく", u"ない", "形容詞", "自立", "連用テ接続"}});
}

// 慣性なし, 保証なしの製品; 一時間ないし二時間; ほこりだけではなく
void sayWithout(List& list, std::size_t i)
{
    // The order of these branches counts: なしでの has to be tried before なしで, which would match its
    // first two words and leave の behind.
    const bool isBehindNoun = i > 0 && list[i - 1].is("名詞");
    if (isBehindNoun && hasSurface(list, i, {u"なし", u"無し"}) && hasSurface(list, i + 1, {u"で"}) &&
        hasSurface(list, i + 2, {u"の"}))
        replace(list, i, 3, {{u"なしの", u"なしの", "助詞", "格助詞", ""}});
    else if (isBehindNoun && hasSurface(list, i, {u"なし", u"無し"}) &&
             (ends(list, i + 1) || hasSurface(list, i + 1, {u"で", u"に"})))
        replace(list, i, ends(list, i + 1) ? 1 : 2, {without});
    else if (isBehindNoun && hasSurface(list, i, {u"ないし"}))
        replace(list, i, 1, {either});
    else if (i > 0 && list[i - 1].is("名詞") && hasSurface(list, i, {u"ない"}) &&
             hasSurface(list, i + 1, {u"し"}) && i + 2 < list.size() && list[i + 2].is("名詞"))
        replace(list, i, 2, {either});
    else if (i > 0 && hasSurface(list, i - 1, {u"だけ", u"ばかり", u"のみ"}) &&
             hasSurface(list, i, {u"で"}) && hasSurface(list, i + 1, {u"は"}) &&
             hasSurface(list, i + 2, {u"なく"}))
        replace(list, i, 3,
                {{u"で", u"だ", "助動詞", "", "連用形"}, {u"なく", u"ない", "助動詞", "", "連用テ接続"}});
    else if (i > 1 && hasSurface(list, i, {u"だけ", u"ばかり"}) && hasSurface(list, i - 1, {u"という"}) &&
             hasSurface(list, i + 1, {u"で"})) // 新しいというだけではなく
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) - 1);
    else if (hasSurface(list, i, {u"だけ"}) && hasSurface(list, i + 1, {u"かも"}) &&
             hasBase(list, i + 2, {u"しれる", u"知れる"})) // 預けるだけかもしれません
        replace(list, i, 3 + denialAt(list, i + 3), {maybe, known, no});
}

// 端末からではなく、ファイルから読む: instead of the terminal. 起動しているのでなければ: unless it runs
void sayInstead(List& list, std::size_t i)
{
    // は is optional here, and topic adds it to the length. から or its like goes too, because the
    // new ではなく takes the place of the whole row of particles: 端末ではなく、ファイルから読む.
    const std::size_t topic = hasSurface(list, i + 1, {u"は"}) ? 1 : 0;
    if (i > 1 && hasSurface(list, i, {u"で"}) && hasSurface(list, i + 1 + topic, {u"なく"}) &&
        list[i - 1].is("助詞") && list[i - 2].is("名詞") &&
        hasSurface(list, i - 1, {u"に", u"から", u"へ", u"として", u"に対して", u"と"}))
        replace(list, i - 1, 3 + topic, {{u"ではなく", u"ではなく", "助詞", "格助詞", ""}});
    else if (i > 1 && hasSurface(list, i - 1, {u"の"}) &&
             (list[i - 2].is("動詞") || list[i - 2].is("助動詞") || list[i - 2].is("形容詞")) &&
             hasSurface(list, i, {u"で"}) && hasSurface(list, i + 1, {u"なけれ"}) &&
             hasSurface(list, i + 2, {u"ば"}))
        replace(list, i - 1, 4, {no, {u"限り", u"限り", "名詞", "非自立", ""}});
}

// 上から下に向かってではなく、左から右に: not so. 本体ではなくてカバー
void sayNotSo(List& list, std::size_t i)
{
    // Behind て the denial moves onto the verb: 向かってではなく becomes 向かう with ない and で. Between two
    // nouns only the spare て behind なく is dropped.
    if (i < 2 || !hasSurface(list, i, {u"で"}) || !hasSurface(list, i + 1, {u"は"}) ||
        !hasSurface(list, i + 2, {u"なく"}))
        return;
    if (hasSurface(list, i - 1, {u"て"}) && list[i - 2].is("動詞"))
        replace(list, i - 1, 4, {no, joint});
    else if (list[i - 1].is("名詞") && hasSurface(list, i + 3, {u"て"}) && i + 4 < list.size() &&
             list[i + 4].is("名詞"))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 3);
}

// 年齢に関わらず, 有料か無料かにかかわらず
void sayRegardless(List& list, std::size_t i)
{
    // One も turns the sense round: 年齢に関わらず is "regardless of", but にも関わらず is "despite". It also
    // makes the phrase one word longer.
    const std::size_t even = hasSurface(list, i + 1, {u"も"}) ? 1 : 0;
    if (hasSurface(list, i, {u"に"}) &&
        hasBase(list, i + 1 + even, {u"かかわる", u"関わる", u"拘わる", u"係わる", u"拘る"}) &&
        hasSurface(list, i + 2 + even, {u"ず"}))
        replace(list, i, 3 + even, {even ? despite : regardless});
}

// 削除するか否か, 紙でもかまいません
void sayChoice(List& list, std::size_t i)
{
    // The first か stays, so 削除するか否か becomes 削除するかどうか.
    if (i > 0 && hasSurface(list, i - 1, {u"か"}) && hasSurface(list, i, {u"否"}) &&
        hasSurface(list, i + 1, {u"か"}))
        replace(list, i, 2, {whether});
    const std::size_t denial = i > 0 && list[i - 1].is("名詞") && hasSurface(list, i, {u"でも"}) &&
                                       hasBase(list, i + 1, {u"かまう", u"構う"})
                                   ? denialAt(list, i + 2)
                                   : 0;
    // でも, かまう and the denial become が可能です, so a permission is no longer said by denying something:
    // 紙が可能です.
    if (denial)
        replace(list, i, 2 + denial, {subject, can, is});
}

// …ことに変わりはない: that does not change. 動かなくなることはない: it goes on. 滅多にない: it hardly
// happens
void sayUnchanged(List& list, std::size_t i)
{
    // In this function fact is a length, not the word こと declared above. It counts the words
    // before the denial: こと, に and 変わり are 3, and は or が makes 4.
    const std::size_t fact = hasSurface(list, i, {u"こと"}) && hasSurface(list, i + 1, {u"に"}) &&
                                     hasSurface(list, i + 2, {u"変わり"})
                                 ? (hasSurface(list, i + 3, {u"は", u"が"}) ? 4 : 3)
                                 : 0;
    // なく stays in place to join the next clause, so one word fewer is replaced than for ない below.
    if (fact && hasSurface(list, i + fact, {u"なく"}))
        replace(list, i + 1, fact - 1,
                {{u"は", u"は", "助詞", "係助詞", ""}, {u"変わら", u"変わる", "動詞", "自立", "未然形"}});
    if (fact && hasSurface(list, i + fact, {u"ない"}))
        replace(list, i + 1, fact,
                {{u"は", u"は", "助詞", "係助詞", ""}, {u"変わら", u"変わる", "動詞", "自立", "未然形"}, no});
    // Stopping is what is denied here, so the sentence says that something goes on. なく, なる, こと and
    // は are four words; ある and the denial are added to them, and 続ける replaces them all.
    const bool isStopped = i > 0 && list[i - 1].is("動詞") && hasSurface(list, i, {u"なく"}) &&
                           hasBase(list, i + 1, {u"なる"}) && hasSurface(list, i + 2, {u"こと"}) &&
                           hasSurface(list, i + 3, {u"は"});
    const std::size_t polite = isStopped && hasBase(list, i + 4, {u"ある"}) ? 1 : 0;
    if (const std::size_t denial = isStopped ? denialAt(list, i + 4 + polite) : 0) {
        list[i - 1].form = "連用形"; // it goes on
        replace(list, i, 4 + polite + denial, {{u"続ける", u"続ける", "動詞", "非自立", "基本形"}});
    }
    // ない has to stand directly behind it. If a verb comes between, that verb is what hardly
    // happens, and 起こる would be wrong. The next test is for the same phrase with に as a word of
    // its own.
    if (hasSurface(list, i, {u"滅多に", u"めったに"}) && hasSurface(list, i + 1, {u"ない"}))
        replace(list, i, 2,
                {{u"ほとんど", u"ほとんど", "副詞", "一般", ""},
                 {u"起こら", u"起こる", "動詞", "自立", "未然形"},
                 no});
    if (hasSurface(list, i, {u"滅多", u"めった"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasSurface(list, i + 2, {u"ない"}))
        replace(list, i, 3,
                {{u"ほとんど", u"ほとんど", "副詞", "一般", ""},
                 {u"起こら", u"起こる", "動詞", "自立", "未然形"},
                 no});
}

// 彼が来ないと会議が始まらない: MeCab hears somebody say so when an action comes next
void findConditions(List& list, std::size_t i)
{
    if (i == 0 || i + 2 >= list.size() || !hasSurface(list, i, {u"と"}) || list[i].detail != "格助詞" ||
        !hasSurface(list, i - 1, {u"ない"}) || list[i + 1].detail != "サ変接続" ||
        !hasSurface(list, i + 2, {u"が", u"は", u"も"}))
        return;
    // Any word of telling or thinking behind と, however far on, leaves it a quotation. In
    // 来ないと会議が始まらない there is none, so と becomes the particle of a condition.
    const bool isSaid =
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, list.end(), [](const Morpheme& word) {
            static constexpr std::u16string_view telling[] = {
                u"言う",   u"いう",   u"思う", u"考える", u"聞く", u"答える", u"伝える", u"書く", u"知る",
                u"感じる", u"信じる", u"連絡", u"返事",   u"回答", u"通知",   u"報告",   u"指摘", u"説明",
                u"約束",   u"電話",   u"主張", u"発表",   u"意見", u"話",     u"判断",   u"診断", u"結論",
                u"予想",   u"決める", u"届く", u"抗議",   u"注意", u"申し出", u"表示",   u"記載", u"宣言"};
            return std::ranges::find(telling, std::u16string_view(word.base)) != std::end(telling);
        });
    if (!isSaid)
        list[i].detail = std::string("接続助詞");
}

// 傘をお忘れなく。
void sayReminder(List& list, std::size_t i)
{
    if (i > 0 && hasSurface(list, i, {u"忘れ"}) && hasSurface(list, i - 1, {u"お"}) &&
        hasSurface(list, i + 1, {u"なく"}) && ends(list, i + 2)) {
        // The polite お goes and the request is spelt out, as 忘れないでください. This happens only at the
        // end of a sentence, where なく joins nothing.
        replace(list, i - 1, 3, {{u"忘れ", u"忘れる", "動詞", "自立", "未然形"}, no, joint, please});
    }
}

} // namespace

void plainDenials(List& list)
{
    // This comes before the rules because they compare with ない in kana. Only the first character
    // changes, so 無く and 無かっ keep their endings.
    for (Morpheme& word : list) // 必要が無い, as 必要がない
        if (word.base == u"無い" && word.surface.starts_with(u'無')) {
            word.surface = u"な" + word.surface.substr(1);
            word.base = Text(u"ない");
        }
    // A rule finishes the whole list before the next one starts. A new rule needs a place that
    // suits what it looks for: sayShorter puts in the は that sayOtherAim needs, and sayWhole the い
    // that sayNotArranged needs.
    for (const auto say :
         {&sayAnyTime,   &sayShorter,    &sayStressed,   &sayWhole,      &sayNotArranged, &sayNotYet,
          &sayUnwished,  &sayOtherAim,   &partPair,      &moveRemark,    &sayOtherwise,   &sayLacking,
          &sayLeftSo,    &sayImpossible, &sayMerely,     &sayNecessary,  &sayGuess,       &sayNever,
          &sayAbsent,    &sayWithout,    &sayInstead,    &sayRegardless, &sayChoice,      &sayReminder,
          &sayUnchanged, &sayNotSo,      &findConditions})
        for (std::size_t i = 0; i < list.size(); ++i)
            say(list, i);
    for (std::size_t i = 0; i + 1 < list.size(); ++i) // 同じでない, of which MeCab knows only 同じ本
        if (list[i].surface == u"同じ" && list[i + 1].is("助動詞"))
            list[i].wordClass = std::string("名詞"), list[i].detail = std::string("形容動詞語幹");
}

namespace {

// しなければならない, するかもしれない, しませんか, しか…ない: what denies nothing, or is said with other
// words
bool isPartOfIdiom(const List& list, std::size_t denial)
{
    const auto isRefusal = [&](std::size_t i) { // いけない, ならない
        return hasBase(list, i, {u"いける", u"なる", u"だめ", u"ダメ", u"駄目"});
    };
    // next skips です, だ, う and た to reach the word that decides. It stops at で, because that joins
    // a clause and does not merely close the denial.
    std::size_t next = denial + 1;
    while (hasBase(list, next, {u"です", u"う", u"だ", u"た"}) && !hasSurface(list, next, {u"で"}))
        ++next;
    // After て the refusal may come at once or behind one more word: なくてならない and なくてはならない both
    // count as duty.
    const bool isDuty = (hasSurface(list, next, {u"ば", u"と"}) && isRefusal(next + 1)) ||
                        (hasSurface(list, next, {u"て"}) && (isRefusal(next + 1) || isRefusal(next + 2))) ||
                        hasSurface(list, next, {u"ちゃ"}) ||                       // 帰らなくちゃ
                        (hasSurface(list, next, {u"と"}) && ends(list, next + 1)); // もう行かないと。
    const bool isAsked = // 傷がないかご確認ください, where MeCab sees a basket (かご) or a face (かお)
        hasSurface(list, next, {u"か", u"？", u"?", u"かご", u"かお"});
    // The limiting word may stand anywhere before the denial. しか with a denial says "only", which
    // English tells without "not".
    const bool hasLimit = std::any_of(
        list.begin(), list.begin() + static_cast<std::ptrdiff_t>(denial), [](const Morpheme& word) {
            return word.surface == u"しか" || word.surface == u"だけ" || word.surface == u"ほか" ||
                   word.surface == u"ばかり" || word.surface == u"のみ";
        });
    // In ません the verb stands two words before ん, otherwise one before the denial. The caller
    // starts at index 1, so verb does not fall below 0.
    const std::size_t polite = denial > 1 && hasBase(list, denial - 1, {u"ます"}) ? 2 : 1;
    const std::size_t verb = denial - polite;
    // At most four words back are searched, and fewer near the start, so the iterator stays within
    // the list.
    const bool isNoted = std::any_of( // 間違いない, 申し訳ありません
        list.begin() + static_cast<std::ptrdiff_t>(denial - std::min<std::size_t>(denial, 4)),
        list.begin() + static_cast<std::ptrdiff_t>(denial), [](const Morpheme& word) {
            return word.surface.ends_with(u"違い") || word.surface.ends_with(u"ちがい") ||
                   word.surface == u"申し訳" || word.surface == u"申しわけ";
        });
    bool isNoWonder = false; // 怒るのも無理はない
    // The distance varies with the ending: 無理はない has 無理 two words back, 無理はありません four.
    for (std::size_t back = 2; back <= std::min<std::size_t>(denial, 4); ++back)
        isNoWonder = isNoWonder || (hasSurface(list, denial - back, {u"無理"}) &&
                                    hasSurface(list, denial - back + 1, {u"は", u"も"}));
    // しなければならない, but しては is forbidden
    const bool isRequired =
        isRefusal(verb) &&
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(verb - std::min<std::size_t>(verb, 3)),
                    list.begin() + static_cast<std::ptrdiff_t>(verb), [](const Morpheme& word) {
                        return word.base == u"ない" || word.base == u"ねば" || word.surface == u"ね";
                    });
    // 食べなくてもいいですか asks whether one needs to, and 買えないほどではない denies that one cannot.
    const bool isOmission =
        hasSurface(list, denial, {u"なく"}) && hasSurface(list, denial + 1, {u"て"}) &&
        (hasSurface(list, denial + 2, {u"も"}) || hasBase(list, denial + 2, {u"よい", u"いい", u"良い"})) &&
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(denial), list.end(),
                    [](const Morpheme& word) { return word.surface == u"か"; });
    // Both denials of 買えないほどではない are passed over: the first has ほど right behind it, and the
    // second, at index 5, finds ほど at 2 and ない at 1.
    const bool isDoubled =
        hasSurface(list, denial + 1, {u"ほど"}) ||
        (denial > 4 && hasSurface(list, denial - 3, {u"ほど"}) && hasBase(list, denial - 4, {u"ない"}));
    const bool isStranger =
        hasSurface(list, verb, {u"知ら"}) && hasSurface(list, denial + 1, {u"人"}); // 知らない人
    const bool isForced = // しないわけにはいかない
        hasSurface(list, denial + 1, {u"わけ", u"訳"}) && hasSurface(list, denial + 2, {u"に"});
    // This is the second half of しないわけにはいかない, seen from いか: わけ is three words before it and ない
    // four. isForced covers the first half.
    const bool isForcing = verb > 2 && hasBase(list, verb, {u"いく"}) &&
                           hasSurface(list, verb - 3, {u"わけ", u"訳"}) && verb > 3 &&
                           hasSurface(list, verb - 4, {u"ない"});
    // One of these is enough to pass the denial over, since English can then be right without any
    // denying word.
    return isStranger || hasBase(list, verb, {u"離せる"}) || isNoted || isNoWonder || isForced || isForcing ||
           isOmission || isDoubled ||
           hasSurface(list, denial, {u"ざる", u"なきゃ", u"なけりゃ", u"なくちゃ"}) || isDuty || isAsked ||
           hasLimit || isRequired ||
           hasBase(list, verb,
                   {u"しれる", u"知れる", u"得る", u"える", u"かねる", u"すぎる", u"過ぎる", u"違う",
                    u"かまう", u"構う"}) ||
           hasSurface(list, denial + 1, {u"うち", u"限り"});
}

// "not", "without", "unable": no, whatever the word
bool saysDenial(std::u16string_view word)
{
    // The word comes in lower case. The list also has words that only imply a denial, since "few",
    // "different" or "continued" can be a fair way to put one.
    static constexpr std::u16string_view words[] = {
        u"not",        u"no",      u"never",    u"none",       u"nothing", u"nobody",       u"nowhere",
        u"neither",    u"nor",     u"without",  u"cannot",     u"unless",  u"hardly",       u"barely",
        u"seldom",     u"rarely",  u"instead",  u"rather",     u"except",  u"lack",         u"lacks",
        u"refuse",     u"refrain", u"few",      u"regardless", u"avoid",   u"prevent",      u"stop",
        u"impossible", u"merely",  u"absent",   u"missing",    u"wrong",   u"insufficient", u"otherwise",
        u"opposite",   u"empty",   u"lose",     u"loses",      u"lost",    u"different",    u"hard",
        u"little",     u"same",    u"continued"};
    // A beginning counts only in words of six letters or more, which keeps "unit" and "uncle" from
    // passing for "un-" words. "under", "uni" and "until" are taken out for the same reason.
    const auto begins = [&](std::u16string_view start) { return word.size() > 5 && word.starts_with(start); };
    return std::ranges::find(words, word) != std::end(words) || word.ends_with(u"n't") ||
           word.ends_with(u"less") ||
           (begins(u"un") && !begins(u"under") && !begins(u"uni") && !begins(u"until")) || begins(u"fail") ||
           begins(u"refus") || begins(u"difficult") || begins(u"prohibit") || begins(u"forbid") ||
           begins(u"exclu") || begins(u"irr") || begins(u"incor") || begins(u"inva") || begins(u"disab") ||
           begins(u"non-") || begins(u"disappear") || begins(u"vanish"); // 猫がいなくなった
}

} // namespace

// Returns true if the Japanese denies something and the English has no word for it. Doubtful cases
// give false.
bool losesDenial(const std::vector<Morpheme>& text, const Text& translation)
{
    bool denies = false;
    // The search starts at 1 because each test looks at the word before. ん and ぬ count only behind
    // a verb or ます, while ない may also follow other words, though not a noun.
    for (std::size_t i = 1; i < text.size() && !denies; ++i)
        denies = (text[i].is("助動詞") || (text[i].is("形容詞") && text[i - 1].is("助詞"))) &&
                 !text[i - 1].is("名詞") && hasBase(text, i, {u"ない", u"ん", u"ぬ"}) &&
                 (text[i].base == u"ない" || text[i - 1].is("動詞") || hasBase(text, i - 1, {u"ます"})) &&
                 !isPartOfIdiom(text, i);
    if (!denies || translation.find(u"out of ") != Text::npos) // of reach, of order
        return false;
    Text word;
    // The added space ends the last word, which would otherwise go unchecked when the translation
    // stops on a letter.
    for (const char16_t c : translation + u" ") {
        const char16_t lower = c >= u'A' && c <= u'Z' ? static_cast<char16_t>(c + 32) : c;
        // An apostrophe or hyphen belongs to a word that has begun, so "don't" arrives whole and
        // its "n't" is found.
        if ((lower >= u'a' && lower <= u'z') || (!word.empty() && (c == u'\'' || c == u'-'))) {
            word += lower;
        } else if (!word.empty()) {
            while (word.ends_with(u'\'')) // of a quotation
                word.pop_back();
            if (saysDenial(word))
                return false;
            word.clear();
        }
    }
    return true;
}

} // namespace translation::je
