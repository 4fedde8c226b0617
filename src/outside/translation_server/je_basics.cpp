/*
 * Rewrites the morphemes of a Japanese sentence in place, so that phrases which mislead when read
 * word by word turn into plainer ones. plainBasics is the way in: it first mends いつ and 後, then
 * runs the rules that look at the sentence as a whole, then tries the phrase rules at each
 * position. The rules share nothing but the list, so each sees what the ones before it left, and
 * their order counts. As they insert and erase, a rule that makes several changes mostly works
 * from the back to the front to keep its positions true.
 */
#include "outside/translation_server/je_basics.h"

#include "outside/translation_server/je_amounts.h"
#include "outside/translation_server/je_deeds_in_rows.h"
#include "outside/translation_server/je_plain.h"
#include "platform/text/cp932.h"

namespace translation::je {

namespace {

// The fields are surface, base, word class, detail and form. These three let a rule fix how の, か
// and のに are to be read, where the analysis alone leaves it open.
constexpr Plain fact{u"の", u"の", "名詞", "非自立", ""}, either{u"か", u"か", "助詞", "並立助詞", ""},
    but{u"のに", u"のに", "助詞", "接続助詞", ""};

// も, でも or か behind a question word makes it "anything" or "something", so the search goes on: in
// 誰か何を買ったの it passes 誰 and stops at 何.
bool asksSomething(const List& list)
{
    for (std::size_t i = 0; i < list.size(); ++i)
        if (isOneOf(platform::toUtf8(list[i].surface),
                    {"どうして", "なぜ", "なんで", "何", "何で", "誰", "だれ", "どこ", "いつ", "どれ", "どの",
                     "どんな", "どう", "どっち", "どちら", "いくら", "いくつ"}) &&
            !hasSurface(list, i + 1, {u"も", u"でも", u"か"})) // 何も食べなかったの
            return true;
    return false;
}

// 何を買ったの。 どうして泣いているんだろう: questions, though no か says so
void findQuestion(List& list)
{
    // Closing marks are stepped over, so that the tests below count back from the last real word.
    std::size_t end = list.size();
    while (end > 0 && list[end - 1].is("記号"))
        --end;
    // どう, し, た and の are four pieces, so どう stands at end - 4. The phrase is an idiom and is left
    // whole.
    const bool isSetQuestion = end > 3 && hasSurface(list, end - 4, {u"どう"}); // どうしたの
    if (end < 3 || isSetQuestion || !asksSomething(list))
        return;
    // The closing の is read as a noun and followed by is and asks, so that the sentence openly
    // asks. A noun before it, 誰の, makes の "whose", and that stays. だろう behind ん or の is three
    // pieces, and all of them give way to the same ending.
    if (hasSurface(list, end - 1, {u"の"}) && list[end - 1].detail == "終助詞" && !list[end - 2].is("名詞"))
        replace(list, end - 1, 1, {fact, is, asks});
    else if (end > 4 && hasSurface(list, end - 1, {u"う"}) &&
             hasSurface(list, end - 2, {u"だろ", u"でしょ"}) && hasSurface(list, end - 3, {u"ん", u"の"}))
        replace(list, end - 3, 3, {fact, is, asks});
}

// 最近あまり話をしてくれない: not much, and no remainder
void findLittle(List& list, std::size_t i)
{
    // A number, a counter or の in front makes あまり "more than" or "the rest", and those keep the
    // noun. Only the labels are changed, so no position moves.
    if (hasSurface(list, i, {u"あまり"}) && list[i].is("名詞") && i + 1 < list.size() &&
        !list[i + 1].is("助詞") &&
        (i == 0 || (list[i - 1].detail != "数" && list[i - 1].detail2 != "助数詞" &&
                    !hasSurface(list, i - 1, {u"の"}))))
        list[i].wordClass = "副詞", list[i].detail = "助詞類接続";
}

// もう寝ているのかな: asks whether, and の adds nothing
void findWondering(List& list)
{
    // もう寝ているのかな: な is stepped over, か and の are found before it, and の is dropped. な before の is
    // left, since なのか needs it, and so is ん as an auxiliary, where it is a negation.
    std::size_t end = list.size();
    while (end > 0 && (list[end - 1].is("記号") || hasSurface(list, end - 1, {u"な", u"なあ", u"ね"})))
        --end;
    if (end > 2 && hasSurface(list, end - 1, {u"か"}) && hasSurface(list, end - 2, {u"の", u"ん"}) &&
        !list[end - 2].is("助動詞") && isClauseEnd(list, end - 3) && !hasSurface(list, end - 3, {u"な"}))
        erase(list, end - 2, 1);
}

// これ、食べてもいい: what is shown is what is eaten
void findThingShown(List& list)
{
    // The comma stands where を was left out. This holds only if a verb that takes a thing follows
    // at once, for これ、 may also just open a remark.
    const bool isShown = hasSurface(list, 0, {u"これ", u"それ", u"あれ"}) && hasSurface(list, 1, {u"、"});
    if (isShown && hasBase(list, 2, {u"食べる", u"飲む", u"見る",   u"読む",   u"使う",   u"借りる",
                                     u"もらう", u"買う", u"持つ",   u"開ける", u"捨てる", u"あげる",
                                     u"貸す",   u"着る", u"食う",   u"試着",   u"履く",   u"はく",
                                     u"触る",   u"押す", u"見せる", u"返品",   u"交換"}))
        replace(list, 1, 1, {object});
}

// 現金でもカードでもかまいません: either will do
void findEither(List& list, std::size_t i)
{
    // The answer is the number of pieces that でも takes up, so it can be added to a position, and 0
    // means that it is not there.
    const auto alsoAt = [&](std::size_t place) -> std::size_t { // MeCab has it as one piece or as two
        if (hasSurface(list, place, {u"でも"}))
            return 1;
        return hasSurface(list, place, {u"で"}) && hasSurface(list, place + 1, {u"も"}) ? 2 : 0;
    };
    const std::size_t first = i > 0 && list[i - 1].is("名詞") ? alsoAt(i) : 0;
    const std::size_t next = i + first;
    const std::size_t second = first && next < list.size() && list[next].is("名詞") ? alsoAt(next + 1) : 0;
    // Right behind the second でも. If there is none, second is 0 and the rule ends below before
    // anything is changed.
    const std::size_t consent = next + 1 + second;
    if (!second ||
        !hasBase(list, consent,
                 {u"いい", u"よい", u"良い", u"かまう", u"構う", u"大丈夫", u"結構", u"よろしい", u"可"}))
        return;
    // The word of consent is taken even if it is no auxiliary, and then the endings that belong to
    // it: かまい, ませ and ん are all covered.
    std::size_t end = consent;
    while (!ends(list, end) && (end == consent || list[end].is("助動詞") || hasSurface(list, end, {u"ない"})))
        ++end;
    // Changed from the back, so that next and i still hold. In 現金でもカードでもかまいません, i is 1, next 2 and
    // consent 4; the result is 現金か, カード, the subject particle and 大丈夫 with is.
    replace(list, consent, end - consent, {{u"大丈夫", u"大丈夫", "名詞", "形容動詞語幹", ""}, is});
    replace(list, next + 1, second, {subject});
    replace(list, i, first, {either});
}

// 得意じゃないけど: as 得意ではない
void spellDenial(List& list, std::size_t i)
{
    // じゃ is split into the で and は that it is short for, so that later steps need to know only one
    // spelling. Other nouns before じゃない are left as they are.
    if (i > 0 && hasSurface(list, i, {u"じゃ"}) && hasSurface(list, i + 1, {u"ない", u"なかっ", u"なく"}) &&
        list[i - 1].detail == "形容動詞語幹")
        replace(list, i, 1, {{u"で", u"だ", "助動詞", "", "連用形"}, {u"は", u"は", "助詞", "係助詞", ""}});
}

// 彼は医者かもしれない: as 医者であるかもしれない
void spellGuess(List& list, std::size_t i)
{
    // An お or ご before the noun makes it a polite verb, as in お忘れかもしれません: somebody may have
    // forgotten, and is nothing.
    const bool isGuess = hasSurface(list, i, {u"かも"}) && hasBase(list, i + 1, {u"しれる", u"知れる"});
    const bool isHonored = i > 1 && list[i - 2].is("接頭詞"); // お忘れかもしれませんが
    if (i > 0 && isGuess && !isHonored && list[i - 1].is("名詞") && list[i - 1].detail != "非自立") {
        // Both go in at the same place, so the last one in stands first: ある, then で before it,
        // reads であるかも.
        insert(list, i, {u"ある", u"ある", "助動詞", "", "基本形"});
        insert(list, i, {u"で", u"だ", "助動詞", "", "連用形"});
    }
}

// 忙しいのに手伝ってくれた: although
void findContrast(List& list, std::size_t i)
{
    // のに after an adjective may also be "to the one that is", 大きいのに合わせる. The verbs that take such
    // an object are therefore kept out.
    if (i > 0 && hasSurface(list, i, {u"の"}) && list[i].detail == "非自立" &&
        hasSurface(list, i + 1, {u"に"}) && list[i - 1].is("形容詞") && list[i - 1].form == "基本形" &&
        !hasBase(list, i + 2, {u"合わせる", u"慣れる"}))
        replace(list, i, 2, {but});
}

// 月曜日は休館です: closed on that day
void findClosure(List& list, std::size_t i)
{
    // A day must stand before は, known by its label or by its ending 日. 図書館は休館です names what is
    // closed and needs no change.
    if (i < 2 ||
        !hasSurface(list, i,
                    {u"休館", u"休業", u"定休", u"休診", u"休園", u"閉館", u"閉店", u"定休日", u"休館日"}) ||
        !hasBase(list, i + 1, {u"です", u"だ"}) || !hasSurface(list, i - 1, {u"は"}) ||
        !(list[i - 2].detail == "副詞可能" || list[i - 2].surface.ends_with(u'日')))
        return;
    // The noun becomes the four pieces of 閉まっています, which moves です to i + 4, where it is dropped
    // next. は is changed last into target, so that the day tells when.
    replace(list, i, 1,
            {{u"閉まっ", u"閉まる", "動詞", "自立", "連用タ接続"},
             {u"て", u"て", "助詞", "接続助詞", ""},
             {u"い", u"いる", "動詞", "非自立", "連用形"},
             {u"ます", u"ます", "助動詞", "", "基本形"}});
    erase(list, i + 4, 1);
    replace(list, i - 1, 1, {target});
}

// 日本語が上手になりました: it improved
void findProgress(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"上手"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasBase(list, i + 2, {u"なる"}) && hasSurface(list, i + 2, {u"なり", u"なっ", u"なる"})) {
        // Read before the replacement, which overwrites なる. The form is carried over so that an
        // ending behind it still fits: なりました becomes しました after 上達.
        const bool isBase = hasSurface(list, i + 2, {u"なる"});
        replace(list, i, 3,
                {{u"上達", u"上達", "名詞", "サ変接続", ""},
                 {isBase ? u"する" : u"し", u"する", "動詞", "自立", isBase ? "基本形" : "連用形"}});
    }
}

// 雨に降られて: it rained
void findRain(List& list, std::size_t i)
{
    // The passive tells that somebody suffered from it, but English has only "it rained". The verb
    // goes back to its active form and the rain becomes its subject.
    if (hasSurface(list, i, {u"雨", u"雪"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasSurface(list, i + 2, {u"降ら"}) && hasSurface(list, i + 3, {u"れ"})) {
        // Two pieces become one here, and since they stand behind に, its position stays right for
        // the line below.
        replace(list, i + 2, 2, {{u"降っ", u"降る", "動詞", "自立", "連用タ接続"}});
        replace(list, i + 1, 1, {subject});
    }
}

// 今帰ってきたところです, 食べたところだ: just now
void findJustDone(List& list, std::size_t i)
{
    // た before ところ is what makes it "just done". ちょうど anywhere in the sentence keeps the rule off.
    const bool isJust = i > 1 && hasSurface(list, i, {u"ところ"}) &&
                        hasSurface(list, i - 1, {u"た", u"だ"}) && list[i - 1].is("助動詞") &&
                        hasBase(list, i + 1, {u"です", u"だ"});
    if (!isJust || std::ranges::find(list, Text(u"ちょうど"), &Morpheme::surface) != list.end())
        return;
    // ばかり says the same without the noun, which might be read as a place.
    replace(list, i, 1, {{u"ばかり", u"ばかり", "助詞", "副助詞", ""}});
    // In 帰ってきたところ, て stands at i - 3 and き at i - 2. Both go, which leaves 帰ったばかり, since the
    // coming is already in 帰る. i > 3 keeps the look back to i - 4 within the list.
    if (i > 3 && hasBase(list, i - 2, {u"くる", u"来る"}) && hasSurface(list, i - 3, {u"て"}) &&
        hasBase(list, i - 4, {u"帰る", u"戻る"}))
        erase(list, i - 3, 2);
}

// ピアノが弾ける: 弾ける is "burst" to dictionaries
void findPlaying(List& list, std::size_t i)
{
    // The base form is kept apart from the others because できる can end a sentence, while でき needs
    // an ending after it, as in 弾けない.
    if (hasBase(list, i, {u"弾ける"}))
        replace(list, i, 1,
                {{u"演奏", u"演奏", "名詞", "サ変接続", ""},
                 {hasSurface(list, i, {u"弾ける"}) ? u"できる" : u"でき", u"できる", "動詞", "自立",
                  hasSurface(list, i, {u"弾ける"}) ? "基本形" : "未然形"}});
}

// 電池が切れているのか、動かない: that may be why
void findMaybeWhy(List& list, std::size_t i)
{
    // There must be just this one か. A second one would make it a choice between two things, and と
    // or って behind the comma would make it words that are quoted.
    if (i < 2 || !hasSurface(list, i, {u"の"}) || !hasSurface(list, i + 1, {u"か"}) ||
        !hasSurface(list, i + 2, {u"、"}) || !isClauseEnd(list, i - 1) || hasAny(list, 0, i, {u"か"}) ||
        hasAny(list, i + 2, list.size(), {u"か"}) || hasSurface(list, i + 3, {u"と", u"って"}))
        return;
    for (std::size_t word = 0; word < list.size(); ++word)
        if (hasSurface(list, word,
                       {u"何", u"なぜ", u"どうして", u"誰", u"だれ", u"どこ", u"いつ", u"どう", u"どの",
                        u"どちら", u"どれ", u"なんで", u"どんな", u"どういう", u"いくら", u"いくつ",
                        u"それとも", u"または"}) ||
            hasBase(list, word, {u"分かる", u"わかる",   u"知る",   u"聞く",     u"教える",   u"決める",
                                 u"考える", u"調べる",   u"迷う",   u"悩む",     u"確かめる", u"確認",
                                 u"説明",   u"覚える",   u"忘れる", u"思い出す", u"疑問",     u"不思議",
                                 u"心配",   u"気になる", u"問題",   u"見る"}))
            return; // a question within the sentence
    // The clause is taken to begin behind the last mark, and the adverb must go there and not to
    // the front of the sentence.
    std::size_t start = i;
    while (start > 0 && !list[start - 1].is("記号"))
        --start;
    // Replaced before the adverb is put in, because that moves everything from start on by one.
    // 電池が切れているのか、 becomes たぶん電池が切れているので、.
    replace(list, i, 2, {{u"ので", u"ので", "助詞", "接続助詞", ""}});
    insert(list, start, {u"たぶん", u"たぶん", "副詞", "一般", ""});
}

// あと十分ある: ten minutes
void findMinutes(List& list, std::size_t i)
{
    // A number before it makes it part of a larger one, as in 三十分, where 十 must not become 10.
    if (i > 0 && list[i - 1].detail == "数") // 三十分
        return;
    // で before it makes it "enough", 一回で十分だ, unless a verb of arriving, ending or going follows:
    // then 十分 is the time it takes.
    const bool isEnough = // 一回で十分だ
        i > 0 && hasSurface(list, i - 1, {u"で"}) && !hasBase(list, i + 2, {u"着く", u"終わる", u"行く"});
    if (hasSurface(list, i, {u"十"}) && list[i].detail == "数" && hasSurface(list, i + 1, {u"分"}) &&
        !isEnough)
        list[i].surface = list[i].base = u"10";
    // As a single piece it is "enough" by default, and only what follows can show that it is a
    // time.
    const bool isTime = hasSurface(list, i + 1, {u"しか", u"ほど", u"前", u"後"}) || // 時間が十分しかない
                        hasBase(list, i + 1, {u"遅れる", u"遅刻", u"早い", u"過ぎる"}); // 十分遅れた
    if (hasSurface(list, i, {u"十分"}) && isTime) {
        // The one piece becomes a number and its unit. The counter label has to be set afterwards,
        // since a Plain carries only one detail.
        replace(list, i, 1, {{u"10", u"10", "名詞", "数", ""}, {u"分", u"分", "名詞", "接尾", ""}});
        list[i + 1].detail2 = "助数詞";
    }
}

// 人形を欲しがっている: wants one
void findWanting(List& list, std::size_t i)
{
    // がる is said of others, and English "want" needs no such mark, so it can be dropped. Without を
    // there is nothing to turn into what is wanted.
    if (i == 0 || !hasSurface(list, i, {u"欲し", u"ほし"}) || !hasBase(list, i + 1, {u"がる"}))
        return;
    if (!hasSurface(list, i - 1, {u"を"})) { // 妹が欲しがった: she is no thing that one wants
        // The two pieces become one verb, and its place is stretched to begin where 欲し begins.
        // wants refers into the list, so it must not be used after the erase, which moves the
        // elements.
        Morpheme& wants = list[i + 1];
        wants.surface = list[i].surface + wants.surface;
        wants.base = u"欲しがる";
        wants.detail = "自立";
        wants.place = {list[i].place.start, wants.place.end() - list[i].place.start};
        erase(list, i, 1);
        return;
    }
    // ている adds two pieces, so four are covered instead of two. た is not counted, and it stays
    // behind 欲しかっ as its ending.
    const bool lasts = hasSurface(list, i + 2, {u"て"}) && hasBase(list, i + 3, {u"いる"});
    const std::size_t end = i + (lasts ? 4 : 2);
    if (hasSurface(list, end, {u"た"}))
        replace(list, i, end - i, {{u"欲しかっ", u"欲しい", "形容詞", "自立", "連用タ接続"}});
    else
        replace(list, i, end - i, {{u"欲しい", u"欲しい", "形容詞", "自立", "基本形"}});
    // What was the object of 欲しがる is the subject of 欲しい in Japanese grammar, so を has to give way
    // or the adjective would be left with an object.
    replace(list, i - 1, 1, {subject});
}

// まるで夢のようだ: it is like one. 彼は医者のようだ: it seems that he is one
void findLikeness(List& list, std::size_t i)
{
    // The phrase must close the sentence. In 夢のような話 it describes a noun, and that is a different
    // matter.
    const bool isLikeness = i > 0 && list[i - 1].is("名詞") && hasSurface(list, i, {u"の"}) &&
                            hasSurface(list, i + 1, {u"よう"}) && hasSurface(list, i + 2, {u"だ", u"です"}) &&
                            ends(list, i + 3);
    if (!isLikeness)
        return;
    const auto quite = std::ranges::find(list, Text(u"まるで"), &Morpheme::surface);
    // Without まるで it is a guess, and 医者のようだ is put as 医者だそうだ. With it, it is a comparison.
    if (quite == list.end()) {
        replace(list, i, 2, {{u"だ", u"だ", "助動詞", "", "基本形"}, {u"そう", u"そう", "名詞", "特殊", ""}});
        return;
    }
    // With まるで gone from the front, everything moves one to the left, so の stands at i - 1. For
    // まるで夢のようだ, の was at 2 and is now at 1, and の, よう and だ give way to object and 似る, whose base
    // is already English.
    list.erase(quite);
    replace(list, i - 1, 3, {object, {u"似る", u"be like", "動詞", "自立", "基本形"}});
}

// 三十歳くらいです: 約三十歳です
void findAboutAge(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"くらい", u"ぐらい"}) || !hasSurface(list, i - 1, {u"歳", u"才"}) ||
        !hasBase(list, i + 1, {u"です", u"だ"}))
        return;
    // Goes back to the first digit, as 三十 may be two pieces and 約 belongs before both.
    std::size_t number = i - 1;
    while (number > 0 && list[number - 1].detail == "数")
        --number;
    // くらい is erased first. 約 goes in further to the front and would otherwise move it: 三十歳くらい
    // becomes 約三十歳.
    erase(list, i, 1);
    insert(list, number, {u"約", u"約", "接頭詞", "数接続", ""});
}

// 夏休みの間、祖母の家にいた: during it
void findSpan(List& list, std::size_t i)
{
    // Only for things that last a while. With places 間 is "between", 駅と学校の間, and that must be left
    // alone.
    if (i > 0 && hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1, {u"間"}) &&
        hasSurface(list, i + 2, {u"、", u"は", u"に", u"ずっと"}) &&
        hasSurface(list, i - 1,
                   {u"夏休み", u"冬休み", u"春休み", u"休み", u"会議", u"旅行", u"授業", u"戦争", u"試験",
                    u"休暇", u"留守", u"食事", u"工事", u"試合", u"映画"}))
        replace(list, i, 2, {{u"中", u"中", "名詞", "接尾", ""}});
}

// 学校が大好きです: likes it very much. 部長は電話中です: is calling
void findState(List& list, std::size_t i)
{
    // 大好き is split so that the degree becomes a word of its own, and everything known about 好き
    // holds for it too.
    if (i > 0 && hasSurface(list, i, {u"大好き"}) && hasSurface(list, i - 1, {u"が"}))
        replace(list, i, 1,
                {{u"とても", u"とても", "副詞", "助詞類接続", ""},
                 {u"好き", u"好き", "名詞", "形容動詞語幹", ""}});
    // です is replaced along with 中, as いる now ends the predicate; the noun 電話 stays and becomes the
    // verb with し.
    if (hasSurface(list, i, {u"電話"}) && hasSurface(list, i + 1, {u"中"}) &&
        hasBase(list, i + 2, {u"です", u"だ"}))
        replace(list, i + 1, 2,
                {{u"し", u"する", "動詞", "自立", "連用形"},
                 {u"て", u"て", "助詞", "接続助詞", ""},
                 {u"いる", u"いる", "動詞", "非自立", "基本形"}});
}

// 注文をお願いします: what a guest says
void findGuestsWish(List& list)
{
    // The words must open a short sentence. In a longer one, お願い may ask for something else.
    if (hasSurface(list, 0, {u"注文", u"会計", u"お会計", u"お勘定", u"勘定"}) &&
        hasSurface(list, 1, {u"を"}) && hasSurface(list, 2, {u"お願い"}) && list.size() < 7) {
        const bool isOrder = hasSurface(list, 0, {u"注文"});
        // A closing mark at the end is not counted, so it is still there after the rewriting.
        const std::size_t count = ends(list, list.size() - 1) ? list.size() - 1 : list.size();
        // An order is something the guest will do, 注文したいです, but the bill is something brought to
        // him, 勘定書をください.
        if (isOrder)
            replace(list, 0, count,
                    {{u"注文", u"注文", "名詞", "サ変接続", ""},
                     {u"し", u"する", "動詞", "自立", "連用形"},
                     {u"たい", u"たい", "助動詞", "", "基本形"},
                     is});
        else
            replace(list, 0, count,
                    {{u"勘定書", u"勘定書", "名詞", "一般", ""},
                     object,
                     {u"ください", u"くださる", "動詞", "自立", "命令ｉ"}});
    }
}

// 組み立ては二人で行う, 商品のお渡しは一階で行う: what is carried out
bool isDeed(const Morpheme& noun)
{
    // Besides nouns that take する, this accepts gatherings in 会, ceremonies in 式 and nouns made
    // from verbs, which it knows by their last kana: 組み立て, お渡し. A noun of one letter is not judged
    // by that letter.
    const std::u16string_view name = noun.surface;
    return noun.is("名詞") && (noun.detail == "サ変接続" || name.ends_with(u'会') || name.ends_with(u'式') ||
                               (name.size() > 1 && std::u16string_view(u"てしけみせえ").find(name.back()) !=
                                                       std::u16string_view::npos));
}

// Whether what を names is done by the verb there, and by none before it: 仕事を代わって、病院に行った
bool carriesOut(const List& list, std::size_t verb)
{
    // Walks back from the verb. を counts only if no other full verb lies between: in
    // 仕事を代わって、病院に行った, 代わる comes first and the answer is false. する is passed over, as it belongs to
    // its noun.
    for (std::size_t i = std::min(verb, list.size()); i-- > 0;)
        if (hasSurface(list, i, {u"を"}))
            return true;
        else if (list[i].is("動詞") && list[i].detail == "自立" && list[i].base != u"する")
            return false;
    return false;
}

// 友達と行った: 行った is of 行く where nothing is carried out.
void findGoing(List& list, std::size_t i)
{
    // どこ asks for a destination, so even an activity as topic, 旅行はどこに行った, does not keep the verb
    // at 行う.
    const bool asksWhere = hasAny(list, 0, i, {u"どこ"}); // 夏休みはどこに行ってた？
    // If something that can be carried out is the topic or subject anywhere before, the verb stays
    // 行う. Persons are not counted, whatever their word ends in.
    for (std::size_t k = 1; k < std::min(i, list.size()); ++k)
        if (!asksWhere && hasSurface(list, k, {u"は", u"が", u"も"}) && isDeed(list[k - 1]) &&
            !isPerson(list, k - 1))
            return;
    const bool isGoingOn = hasSurface(list, i + 1, {u"て"}) &&
                           hasBase(list, i + 2, {u"いる"}) && // 行っている仕事
                           i + 3 < list.size() && list[i + 3].is("名詞");
    // 行っ is written alike for 行く and 行う, and the base is the one thing that tells them apart, so
    // only it is changed. A road before を is something one goes along, and there を does not speak
    // for 行う.
    if (hasSurface(list, i, {u"行っ"}) && list[i].base == u"行う" && !isGoingOn &&
        (hasSurface(list, i - 2, {u"道", u"道路", u"通り", u"坂"}) || // どちらの道を行っても
         !carriesOut(list, i)))
        list[i].base = u"行く";
}

// Where the words after `i` end, if they are a noun with だ or です, and nothing else; 0: they aren't.
std::size_t endOfNamed(const List& list, std::size_t i)
{
    // The answer is the position of だ or です itself and not the one behind it. で and な are refused,
    // because the sentence goes on after them.
    std::size_t end = i;
    while (end < list.size() && (list[end].is("名詞") || list[end].is("接頭詞") || list[end].is("連体詞") ||
                                 hasSurface(list, end, {u"の"})))
        ++end;
    return end > i && hasBase(list, end, {u"だ", u"です"}) && !hasSurface(list, end, {u"で", u"な"}) ? end
                                                                                                     : 0;
}

// 悪いのは私だ, 一番高いのはどれですか: 私が悪い
void findNamedBearer(List& list, std::size_t i)
{
    // The quality must be in its base form, or be a stem with な, since it becomes the predicate of
    // the new sentence.
    const bool isQuality =
        i > 0 && hasSurface(list, i, {u"の"}) && list[i].is("名詞") && hasSurface(list, i + 1, {u"は"}) &&
        ((list[i - 1].is("形容詞") && list[i - 1].form == "基本形") ||
         (i > 1 && hasSurface(list, i - 1, {u"な"}) && list[i - 2].detail == "形容動詞語幹"));
    const std::size_t end = isQuality ? endOfNamed(list, i + 2) : 0;
    if (!end ||
        (end + 1 < list.size() && !ends(list, end + 1) && !hasSurface(list, end + 1, {u"か", u"よ", u"ね"})))
        return;
    // The bearer goes to the front of its own clause, and a comma or a conjunction before it stays
    // where it is.
    std::size_t start = i - 1;
    while (start > 0 && !list[start - 1].is("記号") && !list[start - 1].is("接続詞"))
        --start;
    // Copied out before the erase. The particle added to it has no text of its own, so it gets a
    // place of length 0.
    List bearer(list.begin() + static_cast<std::ptrdiff_t>(i + 2),
                list.begin() + static_cast<std::ptrdiff_t>(end));
    bearer.push_back(morphemeOf(subject, {list[end].place.start, 0}));
    // 悪いのは私だ: four pieces from の to だ go and 私が comes to the front, giving 私が悪い; です would stay
    // behind 悪い as a polite ending. 大事なのは健康だ: な goes as well but だ stays, giving 健康が大事だ.
    if (hasSurface(list, i - 1, {u"な"})) // 大事なのは: the だ of 健康だ does for it
        erase(list, i - 1, end - i + 1);
    else
        erase(list, i, end - i + (hasBase(list, end, {u"です"}) ? 0 : 1));
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(start), bearer.begin(), bearer.end());
}

// 初めて会ったのはいつですか: いつ初めて会ったのですか
void findOccasionAsked(List& list, std::size_t i)
{
    // が or は further in front would name somebody whose place is before the question word, so such
    // sentences are left alone.
    if (i < 2 || !hasSurface(list, i, {u"の"}) || !hasSurface(list, i + 1, {u"は"}) ||
        !hasSurface(list, i + 2, {u"いつ", u"どこ", u"なぜ", u"どうして"}) ||
        !hasBase(list, i + 3, {u"です"}) || !hasSurface(list, i - 1, {u"た", u"だ"}) ||
        hasAny(list, 0, i, {u"が", u"は"}))
        return;
    // Copied, since the erase takes it out of the list. どこ is followed by means, which goes in
    // first so that どこ can then be put before it; いつ and なぜ need no particle.
    const Morpheme asked = list[i + 2];
    const bool isPlace = asked.surface == u"どこ";
    erase(list, i + 1, 2);
    if (isPlace)
        insert(list, 0, means);
    list.insert(list.begin(), asked);
}

// 銀行は郵便局の前です: it stands there
void findPosition(List& list, std::size_t i)
{
    // A noun that takes する is kept out before の, because 食事の前 is a time and no place. で and な do
    // not count as the end of the sentence.
    const bool isPlace = i > 2 && hasSurface(list, i - 1, {u"の"}) && list[i - 2].is("名詞") &&
                         list[i - 2].detail != "サ変接続" &&
                         hasSurface(list, i,
                                    {u"前", u"後ろ", u"隣", u"横", u"近く", u"上", u"下", u"中", u"向かい",
                                     u"そば", u"裏", u"となり"}) &&
                         hasBase(list, i + 1, {u"です", u"だ"}) && !hasSurface(list, i + 1, {u"で", u"な"});
    // Looks back for the topic. If there is no は, about reaches 0, and the rule ends below.
    std::size_t about = i;
    while (isPlace && about > 0 && !hasSurface(list, about, {u"は"}))
        --about;
    if (!isPlace || about == 0 || list[about - 1].detail == "副詞可能" ||
        hasSurface(list, about - 1, {u"締め切り", u"試験", u"休み", u"食事", u"会議"}))
        return;
    // Japanese has いる for the living and ある for things, so the verb depends on what the topic is.
    const bool isAlive =
        isPerson(list, about - 1) || hasSurface(list, about - 1, {u"犬", u"猫", u"鳥", u"子ども"});
    const bool isPast = hasSurface(list, i + 2, {u"た"});
    const Plain stands = isAlive ? Plain{u"い", u"いる", "動詞", "自立", "連用形"} : exists;
    // でした is two pieces, and both are replaced; です is one. The position word then gets target:
    // 郵便局の前です is put as 郵便局の前に with a verb of being there.
    if (isPast)
        replace(list, i + 1, 2, {target, stands, {u"まし", u"ます", "助動詞", "", "連用形"}, past});
    else
        replace(list, i + 1, 1, {target, stands, {u"ます", u"ます", "助動詞", "", "基本形"}});
}

// 外は寒いですか, 外が暗くなった: it is so outside. ほかに質問はありますか: other questions
void findElsewhere(List& list, std::size_t i)
{
    // Without の before it 外 is the outdoors in general, and it is the place of the weather, not
    // its subject. One adverb may stand between, and the adjective is then looked for one further
    // on.
    if (hasSurface(list, i, {u"外"}) && hasSurface(list, i + 1, {u"は", u"が"}) &&
        (i == 0 || !hasSurface(list, i - 1, {u"の"})) &&
        hasBase(
            list, i + (hasSurface(list, i + 2, {u"もう", u"まだ", u"とても"}) ? 3 : 2),
            {u"寒い", u"暑い", u"暗い", u"明るい", u"涼しい", u"暖かい", u"うるさい", u"蒸し暑い", u"静か"}))
        replace(list, i + 1, 1, {means});
    // Needs a noun with its particle behind に, since ほかに may also be "besides". Pronouns are left
    // out here, so ほかに何か gets to the case below.
    if (hasSurface(list, i, {u"ほか", u"他"}) && hasSurface(list, i + 1, {u"に"}) && i + 3 < list.size() &&
        list[i + 2].is("名詞") && list[i + 2].detail != "代名詞" && list[i + 2].detail != "数" &&
        hasSurface(list, i + 3, {u"は", u"が", u"も", u"を"}))
        replace(list, i, 2, {{u"ほかの", u"another", "連体詞", "", ""}});
    if (hasSurface(list, i, {u"ほか", u"他"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasSurface(list, i + 2, {u"何"}) && hasSurface(list, i + 3, {u"か"}))
        replace(list, i, 4, {{u"何か", u"anything else", "名詞", "一般", ""}});
}

// これらの書類: these documents, and nobody's. それらのうち: of them
void findThese(List& list, std::size_t i)
{
    if (!hasSurface(list, i, {u"これら", u"それら"}) || list[i].isUsers ||
        !hasSurface(list, i + 1, {u"の"}) || i + 2 >= list.size())
        return;
    const Morpheme& thing = list[i + 2];
    // With a number or a word for a share behind の, それらの is "of them", and making it "those" would
    // lose the whole that the share is taken from.
    const bool isPart = thing.detail == "数" || thing.detail == "副詞可能" || thing.detail == "非自立" ||
                        hasSurface(list, i + 2,
                                   {u"うち", u"中", u"いずれ", u"どれ", u"両方", u"一つ", u"多く", u"一部",
                                    u"ほとんど", u"大半", u"すべて", u"全て", u"それぞれ"});
    const std::u16string_view these = hasSurface(list, i, {u"これら"}) ? u"これらの" : u"それらの";
    if (!isPart && (thing.is("名詞") || thing.is("形容詞") || thing.is("接頭詞")))
        replace(list, i, 2, {{these, these, "連体詞", "", ""}});
}

// 子どもは三人います: there are so many
void findCounted(List& list, std::size_t i)
{
    // は would make the children a topic of which something is said. With a count and いる they are
    // what there is: 子どもは三人います has は at 1, 人 at 3 and いる at 4.
    if (i == 0 || !hasSurface(list, i, {u"は"}) || !list[i - 1].is("名詞"))
        return;
    std::size_t unit = i + 1;
    while (unit < list.size() && list[unit].detail == "数")
        ++unit;
    // At least one digit is needed, so a sentence that only names a unit is not touched.
    if (unit > i + 1 && hasSurface(list, unit, {u"人", u"名", u"匹", u"頭", u"羽"}) &&
        hasBase(list, unit + 1, {u"いる"}))
        replace(list, i, 1, {subject});
}

// 卵を一パック, みかんを二箱: MeCab counts nothing with them
void findPacks(List& list, std::size_t i)
{
    // Only the labels change. findAmountsListed looks for 助数詞 when it comes to the comma further
    // on, so the mark has to be there by then.
    if (i > 0 && list[i - 1].detail == "数" && list[i].is("名詞") && list[i].detail2 != "助数詞" &&
        hasSurface(list, i, {u"パック", u"袋", u"箱", u"束", u"缶", u"切れ", u"セット", u"皿", u"瓶"}))
        list[i].detail = "接尾", list[i].detail2 = "助数詞";
}

// 砂糖を大さじ二杯加える: two spoons, and no cups
void findSpoons(List& list, std::size_t i)
{
    // Japanese names the spoon before the number, English after it, as a unit. Without a number it
    // is just a spoon and stays.
    if (!hasSurface(list, i, {u"小さじ", u"大さじ"}))
        return;
    std::size_t end = i + 1;
    while (end < list.size() && list[end].detail == "数")
        ++end;
    if (end == i + 1)
        return;
    // 大さじ二杯: end is 2, so 杯 goes first, then 大さじ is taken from the front and put in at end - 1.
    // The result is 二大さじ, with the spoon labelled as a counter.
    if (hasSurface(list, end, {u"杯"}))
        erase(list, end, 1);
    const Morpheme spoon = list[i];
    erase(list, i, 1);
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(end - 1), spoon);
    list[end - 1].detail = "接尾";
    list[end - 1].detail2 = "助数詞";
}

// 試験はいつですか: MeCab takes it for a form of 居る
void findWhen(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"い"}) && hasSurface(list, i + 1, {u"つ"}) && hasBase(list, i + 2, {u"です"}))
        replace(list, i, 2, {{u"いつ", u"いつ", "名詞", "代名詞", ""}});
}

// 食事の後薬を飲む: after it
void findTimeAfter(List& list, std::size_t i)
{
    // 後 without a particle runs into the noun behind it, and 後薬 would be read as one thing.
    const bool isAfter = i > 1 && hasSurface(list, i, {u"後", u"あと"}) && hasSurface(list, i - 1, {u"の"}) &&
                         list[i - 2].is("名詞") && i + 1 < list.size();
    // A particle or an ending already shows how 後 belongs to the sentence. A number behind it is
    // left alone too.
    if (isAfter && !list[i + 1].is("助詞") && !list[i + 1].is("助動詞") && !list[i + 1].is("記号") &&
        list[i + 1].detail != "接尾" && list[i + 1].detail != "数")
        insert(list, i + 1, {u"に", u"に", "助詞", "格助詞", ""});
}

// 気にするなって: told not to, which MeCab takes for なる; 行くなって言った
void findBan(List& list, std::size_t i)
{
    // Only a verb in its base form can take the な that forbids, so なって after other words, 静かになって,
    // stays as it is.
    if (i == 0 || !list[i - 1].is("動詞") || list[i - 1].form != "基本形")
        return;
    const bool isCutWrongly = hasSurface(list, i, {u"なっ"}) && hasSurface(list, i + 1, {u"て"});
    const bool isBan = hasSurface(list, i, {u"な"}) && hasSurface(list, i + 1, {u"って"});
    if (!isCutWrongly && !isBan)
        return;
    // Both ways of cutting come out as な and と. At the end of a sentence no verb of saying
    // follows, so と is dropped again and the ban stands alone.
    replace(list, i, 2, {{u"な", u"な", "助詞", "終助詞", ""}, {u"と", u"と", "助詞", "格助詞", ""}});
    if (ends(list, i + 2))
        erase(list, i + 1, 1);
}

// 地下鉄にもバスにも乗れる, 京都でも奈良でも見た: the one and the other, or neither
void findBothPlaces(List& list, std::size_t i)
{
    // Passes over all of the second noun, which may be several pieces. There must be at least one,
    // or the second particle would belong to nothing.
    std::size_t second = i + 2;
    while (second < list.size() && (list[second].is("名詞") || list[second].is("接頭詞")))
        ++second;
    // Both nouns must have the same particle. Question words are kept out, as 誰にも is "nobody" and
    // no first member of a pair.
    const bool isBoth = i > 0 && list[i - 1].is("名詞") && hasSurface(list, i, {u"に", u"と"}) &&
                        hasSurface(list, i + 1, {u"も"}) && second > i + 2 &&
                        hasSurface(list, second, {std::u16string_view(list[i].surface)}) &&
                        hasSurface(list, second + 1, {u"も"}) &&
                        !hasSurface(list, i - 1, {u"誰", u"何", u"どこ", u"いつ"});
    if (!isBoth)
        return;
    // Denial is looked for up to the next mark only. It turns "both" into "neither", and for that
    // the nouns must be joined by か.
    bool isDenied = false;
    for (std::size_t k = second + 2; k < list.size() && !list[k].is("記号"); ++k)
        isDenied = isDenied || denialAt(list, k) > 0;
    // The rear も goes first, so that i still holds. 地下鉄にもバスにも乗れる has its second に at 4 and becomes
    // 地下鉄とバスに乗れる.
    erase(list, second + 1, 1);
    replace(list, i, 2, {{isDenied ? u"か" : u"と", isDenied ? u"か" : u"と", "助詞", "並立助詞", ""}});
}

// 卵を一パックと、牛乳を二本買う; 毎日二時間くらい、ピアノを弾く: the comma parts nothing
void findAmountsListed(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"、"}) || i + 2 >= list.size() || !list[i + 1].is("名詞") ||
        list[i + 1].detail == "数")
        return;
    // The counter stands right before the comma, or one further on if と or くらい lies between. With
    // i at least 2 this cannot fall below 0.
    const std::size_t amount = i - (hasSurface(list, i - 1, {u"と", u"くらい", u"ぐらい", u"ほど"}) ? 2 : 1);
    const bool isAmount = list[amount].detail2 == "助数詞" && amount > 0 && list[amount - 1].detail == "数";
    // 卵を一パックと、牛乳を: the comma is at 5 and パック at 3, so を is found at amount - 2. That shows an item
    // with its amount, and another item is to follow.
    const bool isListed =
        hasSurface(list, i - 1, {u"と"}) && amount > 1 && hasSurface(list, amount - 2, {u"を", u"が"});
    // Looks through the nouns behind the comma. An object with no number belongs to the same verb
    // as the span, but a number there starts a second amount, and the comma has to keep the two
    // apart.
    bool hasObject = false, isCounted = false; // but 一日八時間、週四十時間を超えない
    for (std::size_t k = i + 1; k < list.size() && list[k].is("名詞"); ++k) {
        hasObject = hasSurface(list, k + 1, {u"を"});
        isCounted = isCounted || list[k].detail == "数";
    }
    const bool isSpan = !hasSurface(list, i - 1, {u"と"}) && hasObject && !isCounted &&
                        hasSurface(list, amount, {u"時間", u"分", u"日間", u"週間", u"年間"});
    if (isAmount && (isListed || isSpan))
        erase(list, i, 1);
}

// 一時間も早く着いた: so much, which "also" would not say; but 一時間も寝ていない
void findAmountStressed(List& list, std::size_t i)
{
    // も before the words listed here and before a further number is left as it is.
    const bool isStressed = i > 1 && hasSurface(list, i, {u"も"}) && list[i - 1].detail2 == "助数詞" &&
                            list[i - 2].detail == "数" && i + 1 < list.size() &&
                            !hasSurface(list, i + 1, {u"の", u"早い", u"早く"}) &&
                            list[i + 1].detail != "数" && !list[i + 1].is("記号");
    bool isDenied = false;
    // Steps back over the digits to find 何 or 幾. In 何千人も, も is at 3: first 千 is looked at, then 何,
    // which stops the rule, because 何千人も needs its も to be "thousands".
    for (std::size_t k = i; isStressed && k > 1 && (k == i || list[k - 1].detail == "数"); --k)
        isDenied = isDenied || hasSurface(list, k - 2, {u"何", u"幾"}); // 何千人も来た
    // With a denial も is "not even", and dropping it would turn the sentence round.
    for (std::size_t k = i + 1; isStressed && k < list.size() && !list[k].is("記号"); ++k)
        isDenied = isDenied || denialAt(list, k) > 0;
    if (isStressed && !isDenied)
        erase(list, i, 1);
}

// 一時間半かかる: it takes that long, and no half takes anything
void findHalfHour(List& list, std::size_t i)
{
    // A place of length 0 shows that this が was put in and is not in the sentence as written. A が
    // that the writer set is kept.
    if (i > 2 && hasSurface(list, i, {u"が"}) && hasSurface(list, i - 1, {u"半"}) &&
        list[i - 2].detail2 == "助数詞" && list[i - 3].detail == "数" && list[i].place.length == 0)
        erase(list, i, 1);
}

// 果物は何が好き？: what kind of fruit one likes; no fruit likes anything. But 彼は何が好きですか
void findLiking(List& list, std::size_t i)
{
    // 好き？ has no verb, so is and asks are added to make it a whole question. This is done even if
    // the part below finds nothing to change.
    const bool isAsked =
        hasSurface(list, i, {u"好き", u"嫌い", u"得意", u"苦手"}) && hasSurface(list, i + 1, {u"？"});
    if (isAsked) {
        insert(list, i + 1, is);
        insert(list, i + 2, asks);
    }
    const std::size_t most = i > 0 && hasSurface(list, i - 1, {u"一番", u"いちばん"}) ? 1 : 0;
    // The bound makes room for the topic, は, 何, が and 一番 if it is there, so what - 2 cannot fall
    // below 0.
    if (i < 4 + most || !hasSurface(list, i, {u"好き", u"嫌い", u"得意", u"苦手"}))
        return;
    const std::size_t what = i - most - 2;
    // A person as topic is the one who likes, 彼は何が好き, and then 何 is really what is asked for.
    // Pronouns are held back for the same reason.
    const bool isOfKind = hasSurface(list, what, {u"何"}) && hasSurface(list, what + 1, {u"が"}) &&
                          hasSurface(list, what - 1, {u"は"}) && list[what - 2].is("名詞") &&
                          !isPerson(list, what - 2) && list[what - 2].detail != "代名詞";
    if (!isOfKind)
        return;
    std::size_t first = what - 2;
    while (first > 0 && (list[first - 1].is("名詞") || list[first - 1].is("接頭詞")))
        --first;
    // は and 何 go while が stays: 果物は何が好き becomes 果物が好き, and then どんな is put before the first piece
    // of the noun.
    erase(list, what - 1, 2);
    insert(list, first, {u"どんな", u"どんな", "連体詞", "", ""});
}

// 給油は、エンジンを止め、よく冷えてから行ってください; 収納するときは、冷めてから行ってください: what is
// named first, as no place is named behind it
bool carriesOutTopic(const List& list, std::size_t end, std::size_t verb)
{
    // A place to go to, named between the comma and the verb, settles it as 行く.
    if (hasAny(list, end, verb, {u"に", u"へ", u"まで"}))
        return false;
    // Goes back from the comma, and the nearest は decides alone. A topic of occasion, とき or 場合,
    // counts only if から or で stands right before the verb, 冷めてから行う.
    for (std::size_t i = end; i > 1; --i) {
        if (!hasSurface(list, i - 1, {u"は"}))
            continue;
        const bool isOccasion = hasSurface(list, i - 2, {u"とき", u"時", u"場合", u"際"}) &&
                                hasSurface(list, verb - 1, {u"から", u"で"});
        return isOccasion || (isDeed(list[i - 2]) && !isPerson(list, i - 2));
    }
    return false;
}

// 電話がつながらないので、直接行ってみます: MeCab carries something out
void findGoingThere(List& list, std::size_t i)
{
    // Takes up what findGoing left as 行う. In 電話がつながらないので、直接行って the noun 電話 made that rule give up;
    // here only 直接 stands between the comma and the verb, so it becomes 行く.
    if (!hasBase(list, i, {u"行う"}) || !hasSurface(list, i, {u"行っ"}) || i == 0)
        return;
    // These nouns are things that get carried out, so た before them closes a clause that describes
    // them.
    if (hasSurface(list, i + 1, {u"た"}) &&
        hasSurface(list, i + 2,
                   {u"業務", u"作業", u"工事", u"取引", u"処理", u"調査", u"検査", u"試験", u"点検", u"活動",
                    u"操作", u"手続き", u"行為", u"変更"}))
        return; // 既に行った業務
    // Walks back inside the sentence to the nearest comma. A particle for an object or topic, or a
    // noun that takes する, met on the way keeps 行う. If nothing is met, it is 行く.
    for (std::size_t k = i; k > 0 && !hasSurface(list, k - 1, {u"。"}); --k)
        if (hasSurface(list, k - 1, {u"、"})) { // 組み立ては、必ず二人で行ってください
            if (carriesOutTopic(list, k - 1, i))
                return;
            break;
        } else if (hasSurface(list, k - 1, {u"を", u"が", u"は", u"も"}) ||
                   list[k - 1].detail == "サ変接続") {
            return;
        }
    list[i].base = u"行く";
}

// 三日ほどでお届けできます: within so many, and nothing is three days
void findTimeTaken(List& list, std::size_t i)
{
    // MeCab has this で as a form of だ, which would make the three days a statement. Replacing it
    // by means keeps its place in the text.
    if (i > 1 && hasSurface(list, i, {u"で"}) && list[i].is("助動詞") &&
        hasSurface(list, i - 1, {u"ほど", u"くらい", u"ぐらい"}) && list[i - 2].detail2 == "助数詞" &&
        i + 1 < list.size() && !list[i + 1].is("記号"))
        list[i] = morphemeOf(means, list[i].place);
}

// ただ見ていただけです: だけ says it already
void findOnlySaidTwice(List& list, std::size_t i)
{
    // ただ、 is "however", and ただの and ただで are "mere" or "free of charge", so with these behind it
    // the word has a sense that だけ does not repeat.
    if (hasSurface(list, i, {u"ただ", u"単に"}) && !hasSurface(list, i + 1, {u"、", u"の", u"で"}) &&
        hasAny(list, i, list.size(), {u"だけ"}))
        erase(list, i, 1);
}

} // namespace

// Changes the list in place and returns nothing. An empty list passes through the loops untouched.
void plainBasics(List& list)
{
    // This comes first because findOccasionAsked and asksSomething look for いつ as one piece and
    // would not see い and つ.
    for (std::size_t i = 0; i < list.size(); ++i)
        findWhen(list, i);
    for (std::size_t i = 0; i < list.size(); ++i)
        findTimeAfter(list, i);
    findQuestion(list);
    findWondering(list);
    findThingShown(list);
    findGuestsWish(list);
    // All rules are tried at one position before the next, in the order given: findGoing before
    // findGoingThere, findPacks before findAmountsListed. The size is read anew each round, since
    // the rules lengthen and shorten the list, and a rule may find another word at i than the one
    // before it did.
    for (std::size_t i = 0; i < list.size(); ++i)
        for (const auto say :
             {&findEither,    &spellDenial,    &spellGuess,         &findContrast,      &findClosure,
              &findProgress,  &findRain,       &findJustDone,       &findPlaying,       &findMinutes,
              &findMaybeWhy,  &findGoing,      &findWanting,        &findLikeness,      &findAboutAge,
              &findSpan,      &findState,      &findNamedBearer,    &findOccasionAsked, &findPosition,
              &findElsewhere, &findThese,      &findSpoons,         &findCounted,       &findBan,
              &findLittle,    &findBothPlaces, &findAmountStressed, &findPacks,         &findAmountsListed,
              &findTimeTaken, &findHalfHour,   &findLiking,         &findGoingThere,    &findOnlySaidTwice})
            say(list, i);
    // Goes from the back to the front, so that a change at or behind a position does not move
    // those still to come. Counting from size down to 1 keeps the unsigned index from running
    // below 0.
    for (std::size_t i = list.size(); i > 0; --i)
        tellDeedsApart(list, i - 1);
    // Comes last, when findMinutes, findPacks and findSpoons have given numbers and counters their
    // labels.
    joinAmounts(list);
}

} // namespace translation::je
