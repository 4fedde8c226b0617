/*
 * Rewrites turns of phrase in a list of morphemes into plainer Japanese, or into single pieces
 * whose base is already English. The rules run one after another in a fixed order, and each is
 * offered every position that doesn't hold a word of the user's. A rule compares the pieces around
 * its position and returns without a change if they don't fit; otherwise it edits the list in
 * place. A later rule therefore works on what the earlier ones left, and within a rule an index
 * found before an edit still holds only for pieces in front of that edit.
 */
#include "outside/translation_server/je_habits.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// Makes a thing of the verb before it, so that the verb can take an object particle: 辞めることを.
constexpr Plain fact{u"こと", u"こと", "名詞", "非自立", ""};

// Gives the index just behind the last piece that is neither a symbol nor a closing particle. For
// 食べ, た, ね, 。 that is 2, and for an empty list 0.
std::size_t endOfSentence(const List& list)
{
    std::size_t end = list.size();
    while (end > 0 && (list[end - 1].is("記号") || list[end - 1].detail == "終助詞"))
        --end;
    return end;
}

// Tells whether the sentence ends in the past. Rules ask this where the same words in the present
// could be about somebody else or about a habit.
bool isTold(const List& list)
{
    std::size_t end = endOfSentence(list);
    // Takes off what is hung on behind the past form. 船乗り, だっ, た, そう, だ goes from 5 to 3, where た
    // is last and the auxiliary だっ stands before it.
    while (end > 1 && hasBase(list, end - 1, {u"です", u"だ", u"そう", u"よう", u"らしい", u"みたい"}) &&
           !hasSurface(list, end - 1, {u"でし", u"だっ"}))
        --end; // 若いころ、船乗りだったそうだ
    return end > 0 && hasBase(list, end - 1, {u"た"}) &&
           (end < 2 || list[end - 2].is("動詞") || list[end - 2].is("助動詞") || list[end - 2].is("形容詞"));
}

// The piece in another wording, as its form is
void sayWith(Morpheme& word, std::u16string_view english)
{
    // Only the base changes. Surface, class and form stay, so the pieces that follow still fit the
    // word.
    word.base = english;
}

// 駅まで歩いて何分かかりますか: how many minutes it takes to walk
void askHowFar(List& list, std::size_t i)
{
    // Splits 何時間 into 何 and 時間, so that number and unit are pieces of their own as in other
    // counts.
    if (hasSurface(list, i, {u"何分", u"何時間", u"何年", u"何日"}) && !list[i].is("動詞"))
        replace(list, i, 1,
                {{u"何", u"何", "名詞", "数", ""},
                 {std::u16string_view(list[i].surface).substr(1),
                  std::u16string_view(list[i].surface).substr(1), "名詞", "接尾", ""}});
    // The walk is met before the piece two places on has been split, so 何 and 何分 both have to be
    // listed.
    const bool isWalk = hasSurface(list, i, {u"歩い"}) && hasSurface(list, i + 1, {u"て"}) &&
                        hasSurface(list, i + 2,
                                   {u"何", u"何分", u"何時間", u"どの", u"どれ", u"どのくらい", u"どれくらい",
                                    u"どのぐらい"});
    if (!isWalk)
        return;
    // Looks for the verb of the question, or for the copula that stands in its place. Without
    // either the sentence is left alone.
    std::size_t verb = i + 2;
    while (verb < list.size() && !hasBase(list, verb, {u"かかる", u"です", u"だ"}))
        ++verb;
    if (verb == list.size())
        return;
    // 何分でしょうか has no verb, so でしょ and う together give way to かかり and ます, and か stays behind them.
    if (!hasBase(list, verb, {u"かかる"})) {
        const std::size_t count = hasSurface(list, verb + 1, {u"う"}) ? 2 : 1; // 何分でしょうか
        replace(
            list, verb, count,
            {{u"かかり", u"かかる", "動詞", "自立", "連用形"}, {u"ます", u"ます", "助動詞", "", "基本形"}});
    }
    // 何分くらい loses くらい, but どのくらい keeps it, since the question word would be cut in half.
    if (verb > i + 2 && hasSurface(list, verb - 1, {u"くらい", u"ぐらい", u"ほど"}) &&
        hasSurface(list, i + 2, {u"何"}))
        erase(list, verb - 1, 1);
    // Comes last because it makes three pieces out of two, which would shift verb.
    replace(list, i, 2,
            {{u"歩く", u"歩く", "動詞", "自立", "基本形"},
             {u"の", u"の", "名詞", "非自立", ""},
             {u"に", u"に", "助詞", "格助詞", ""}});
}

// 日本に住んで何年になりますか, どのくらい日本語を勉強していますか: how long
void askHowLong(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"に"}) || !hasBase(list, i + 1, {u"なる"}) ||
        !hasAny(list, i + 2, i + 5, {u"か", u"？"}))
        return;
    // Goes back to the て that joins the activity to the question. If joint reaches 0 there is no
    // such clause.
    std::size_t joint = i - 1;
    while (joint > 0 && !(hasSurface(list, joint, {u"て", u"で"}) && list[joint].detail == "接続助詞"))
        --joint;
    // Without a question word between the two, as in 住んで十年になりますか, the length is known and the
    // question is another one.
    if (joint == 0 ||
        !hasAny(list, joint, i, {u"何", u"どの", u"どのくらい", u"どれくらい", u"どのぐらい", u"どれ"}))
        return;
    // For 日本, に, 住ん, で, 何, 年, に, なり, ます, か, i is 6 and joint is 3, so four pieces from 4 on go: 何,
    // 年, に, なり. Then い takes the place of ます and a new ます follows it, which gives 日本に住んでいますか.
    erase(list, joint + 1, i + 1 - joint); // down to なる
    replace(list, joint + 1, 1, {{u"い", u"いる", "動詞", "非自立", "連用形"}});
    if (!hasSurface(list, joint + 2, {u"ます"}))
        insert(list, joint + 2, {u"ます", u"ます", "助動詞", "", "基本形"});
    // Both go in at 0, so the one inserted last stands first: どのくらい, then 時間.
    insert(list, 0, {u"時間", u"時間", "名詞", "接尾", ""});
    insert(list, 0, {u"どのくらい", u"どのくらい", "副詞", "一般", ""});
}

// 昼まで寝ていることが多い, 朝食を食べないことが多い: often
void sayOften(List& list, std::size_t i)
{
    // こと has to follow a finished clause that isn't past, for 食べたことが多い would speak of single
    // events. 多く and 少なく are refused because the sentence goes on after them.
    const bool isOften =
        i > 0 && hasSurface(list, i, {u"こと"}) && list[i].is("名詞") && isClauseEnd(list, i - 1) &&
        !hasSurface(list, i - 1, {u"た"}) && hasSurface(list, i + 1, {u"が", u"は", u"も"}) &&
        hasBase(list, i + 2, {u"多い", u"少ない"}) && !hasSurface(list, i + 2, {u"多く", u"少なく"});
    if (!isOften)
        return;
    // Both answers are read now, since the pieces they come from are erased or moved below.
    const bool isRare = hasBase(list, i + 2, {u"少ない"});
    const bool wasSo = hasSurface(list, i + 3, {u"た"});
    // Finds the main verb, past helpers such as て and いる, so that the adverb can go in front of
    // it.
    std::size_t verb = i - 1;
    while (verb > 0 && !(list[verb].is("動詞") && list[verb].detail == "自立"))
        --verb;
    // In 勉強する and 眠くなる the meaning lies in the piece before the verb, so the adverb must go in
    // front of that one.
    if (verb > 0 && (list[verb - 1].detail == "サ変接続" ||
                     (list[verb - 1].is("形容詞") && hasBase(list, verb, {u"なる"})))) // 眠くなることが多い
        --verb;
    erase(list, i, 3 + (hasSurface(list, i + 3, {u"です"}) ? 1 : 0));
    // 寝ていることが多かった is left as 寝, て, いる, た once こと, が and 多かっ are gone, and いる has to become い
    // before た.
    if (wasSo && hasSurface(list, i - 1, {u"いる"}))
        list[i - 1].surface = u"い";
    const Plain often{isRare ? u"稀に" : u"頻繁", isRare ? u"rarely" : u"often", "副詞", "一般", ""};
    // verb lies before the erased pieces, so it is still right. 昼, まで, 寝, て, いる becomes 昼, まで, 頻繁,
    // 寝, て, いる.
    insert(list, verb, often);
}

// 友達が来るので、掃除しなければならない: who has to is no friend of his own. 運動しないと。
void nameWhoMust(List& list, std::size_t i)
{
    if (!hasSurface(list, i, {u"、"}) || i < 2 ||
        !hasSurface(list, i - 1, {u"ので", u"から", u"て", u"で", u"のに", u"けど", u"が"}))
        return;
    // Either a duty or wish is stated, or a decision is told as in 行くことにした.
    const bool isDuty =
        hasAny(list, i, list.size(), {u"なけれ", u"たい", u"つもり"}) || // what people tell of themselves
        (hasAny(list, i, list.size(), {u"こと"}) && hasAny(list, i, list.size(), {u"し"}) && isTold(list));
    std::size_t end = i + 1;
    while (end < list.size() && !hasSurface(list, end, {u"、", u"。"}))
        ++end;
    // Looks for a が that marks somebody or something other than 私, 彼 or 彼女 as subject of the first
    // clause. Only then could that subject be taken for the one who must.
    bool hasOther = false; // が, and no は
    for (std::size_t k = 1; k + 1 < i; ++k)
        hasOther = hasOther || (hasSurface(list, k, {u"が"}) && list[k].is("助詞") &&
                                list[k - 1].is("名詞") && !hasSurface(list, k - 1, {u"私", u"彼", u"彼女"}));
    // The first clause may have no topic, the second may name nobody, and the second must be the
    // last. A closing ね or ？ makes end differ from endOfSentence, so such sentences are left
    // alone.
    if (!isDuty || !hasOther || hasAny(list, 0, i, {u"は", u"も"}) ||
        hasAny(list, i, end, {u"は", u"が", u"も"}) || end != endOfSentence(list))
        return;
    // The second insert goes in front of the first, so me stands before topic.
    insert(list, i + 1, topic);
    insert(list, i + 1, me);
}

// 変な音がして、怖かった: it is the teller who was scared
void nameWhoFelt(List& list, std::size_t i)
{
    // Each adjective or noun with the English for the person who feels it, since 怖い by itself
    // could also mean that a thing is scary.
    static constexpr std::u16string_view moods[][2] = {
        {u"怖い", u"scared"},       {u"うれしい", u"happy"}, {u"嬉しい", u"happy"},
        {u"悲しい", u"sad"},        {u"寂しい", u"lonely"},  {u"恥ずかしい", u"embarrassed"},
        {u"悔しい", u"frustrated"}, {u"心配", u"worried"},   {u"不安", u"worried"},
        {u"楽しい", u"happy"}};
    const std::u16string_view mood = besideIn(moods, list[i].base);
    // Is 1 if a comma stands before the mood word, so that て is looked for one place further back.
    const std::size_t comma = i > 0 && hasSurface(list, i - 1, {u"、"}) ? 1 : 0;
    // The mood has to close a sentence told in the past, with a が before it and no topic. With i +
    // 3 below the end too much follows for it to be the last word.
    if (mood.empty() || i < 2 + comma || !hasSurface(list, i - 1 - comma, {u"て", u"で"}) || !isTold(list) ||
        i + 3 < endOfSentence(list) || hasBase(list, i + 1, {u"なる"}) ||
        hasAny(list, 0, i, {u"は", u"私"}) || !hasAny(list, 0, i, {u"が"}))
        return;
    replace(list, i, 1, {{u"気分", mood, "名詞", "形容動詞語幹", ""}});
    // The new piece is a noun and can't take た directly. 怖かっ, た becomes 気分, だっ, た, while 心配だった
    // already has its だっ.
    if (hasSurface(list, i + 1, {u"た"}))
        insert(list, i + 1, {u"だっ", u"だ", "助動詞", "", "連用タ接続"});
    if (!comma)
        insert(list, i, {u"、", u"、", "記号", "読点", ""});
    // If a comma was just put in at i, the mood has moved to i + 1. Either way the teller goes
    // between the comma and the mood.
    const std::size_t at = comma ? i : i + 1;
    insert(list, at, topic);
    insert(list, at, me);
}

// 忙しいとき、手伝ってくれた: when one was busy
void saySameTime(List& list, std::size_t i)
{
    // Japanese leaves the adjective before とき in the present even if the whole is past, so the
    // tense is taken from the end of the sentence.
    const bool isWhen = i > 1 && hasSurface(list, i, {u"とき", u"時", u"ころ", u"頃"}) &&
                        list[i - 1].is("形容詞") && list[i - 1].surface == list[i - 1].base && isTold(list) &&
                        !hasAny(list, i, i + 2, {u"の"});
    if (!isWhen)
        return;
    // 忙しい loses its last character and gets かっ. With た inserted at i below, it reads 忙しかったとき. The
    // condition that surface equals base makes sure that the last character is the ending.
    list[i - 1].surface.replace(list[i - 1].surface.size() - 1, 1, u"かっ");
    list[i - 1].form = "連用タ接続";
    list[i].surface = list[i].base = u"とき";
    list[i].detail = "非自立", list[i].detail2 = "副詞可能";
    insert(list, i, past);
}

// 仕事を辞めようかと考えている: of quitting it. ただうなずいた: just. 手をつないで歩く,
// 好きなものを食べていい
void sayPlainThoughts(List& list, std::size_t i)
{
    // For 辞め, よう, か, と, 考え this is met at か, with the verb two places before it and the thinking
    // two places after.
    const bool isPlan = i > 1 && hasSurface(list, i, {u"か"}) && hasSurface(list, i - 1, {u"う", u"よう"}) &&
                        list[i - 2].is("動詞") && hasSurface(list, i + 1, {u"と"}) &&
                        hasBase(list, i + 2, {u"考える", u"思う"});
    if (isPlan) {
        list[i - 2].surface = list[i - 2].base;
        list[i - 2].form = "基本形";
        // Has to happen before the replacement, which turns よう, か, と into two pieces and so moves
        // the verb. The result is 辞める, こと, を and 考え with its new base.
        sayWith(list[i + 2], u"think about");
        replace(list, i - 1, 3, {fact, object});
        return;
    }
    // At the start of a sentence ただ can also mean "however", so it is taken as "just" only behind
    // a comma or は.
    if (hasSurface(list, i, {u"ただ"}) && i > 0 && (hasSurface(list, i - 1, {u"、", u"は"})) &&
        i + 1 < list.size() && (list[i + 1].is("動詞") || list[i + 1].is("名詞")))
        replace(list, i, 1, {{u"ただ", u"just", "副詞", "一般", ""}});
    // The verb after で has to be a main verb. In 手をつないでいる the いる is only a helper, and an adverb
    // in place of the four pieces would leave the sentence without its verb.
    if (hasSurface(list, i, {u"手", u"腕"}) && hasSurface(list, i + 1, {u"を"}) &&
        hasSurface(list, i + 2, {u"つない", u"組ん"}) && hasSurface(list, i + 3, {u"で"}) &&
        hasBase(list, i + 4, {u"歩く", u"いる", u"座る", u"行く", u"走る", u"踊る", u"散歩"}) &&
        list[i + 4].detail != "非自立")
        replace(list, i, 4,
                {{u"手つなぎ", hasSurface(list, i, {u"手"}) ? u"hand in hand" : u"arm in arm", "副詞", "一般",
                  ""}});
    // The value is a mark for the case and no length: 3 stands for a thing that is liked, 103 for
    // 好きなだけ, 0 for neither. Both cases replace three pieces.
    const std::size_t liked = hasSurface(list, i, {u"好き"}) && hasSurface(list, i + 1, {u"な"})
                                  ? (hasSurface(list, i + 2, {u"もの", u"物", u"こと"}) ? 3
                                     : hasSurface(list, i + 2, {u"だけ"})               ? 103
                                                                                        : 0)
                                  : 0;
    // "Whatever you like" is an offer, so a word that allows or invites has to follow somewhere.
    // 好きなものを食べた stays as it is.
    const bool isFree = hasAny(list, i, list.size(), {u"いい", u"ください", u"よい", u"どうぞ"});
    if (liked == 3 && isFree && hasSurface(list, i + 3, {u"を"})) {
        // 何でも would say the same again. It stands behind the pieces replaced next, so it is taken
        // out while its index is still right.
        if (hasSurface(list, i + 4, {u"何"}) && hasSurface(list, i + 5, {u"でも"}))
            erase(list, i + 4, 2);
        replace(list, i, 3, {{u"望み", u"whatever you like", "名詞", "代名詞", ""}});
    } else if (liked == 103 && isFree) {
        replace(list, i, 3, {{u"好きなだけ", u"as much as you like", "副詞", "一般", ""}});
    }
    // The comma after から goes too, as an adverb is all that is left of the clause.
    if (hasSurface(list, i, {u"一度"}) && hasSurface(list, i + 1, {u"で"}) &&
        hasSurface(list, i + 2, {u"いい"}) && hasSurface(list, i + 3, {u"から"}))
        replace(list, i, 4 + (hasSurface(list, i + 4, {u"、"}) ? 1 : 0),
                {{u"一度だけ", u"just once", "副詞", "一般", ""}});
}

// 過ごしやすい, 真っ暗, 食べる暇, せっかく来たのだから, 道を教える, つまずく
void sayOtherwise(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"過ごし"}) && hasBase(list, i + 1, {u"やすい", u"にくい"})) {
        // Form and surface are copied first, because replace takes away the piece they come from.
        // The form is set again afterwards, so 過ごしやすかった keeps its past.
        const std::string form = list[i + 1].form;
        const Text surface = list[i + 1].surface;
        replace(list, i, 2,
                {{surface, hasBase(list, i + 1, {u"やすい"}) ? u"pleasant" : u"unpleasant", "形容詞", "自立",
                  ""}});
        list[i].form = form;
    }
    if (hasSurface(list, i, {u"真っ暗"}))
        sayWith(list[i], u"dark");
    // After a verb 暇 is the time to do it, as in 食べる暇がない. Without one, as in 今日は暇だ, it says that
    // somebody is free and stays.
    if (i > 0 && hasSurface(list, i, {u"暇"}) && list[i - 1].is("動詞") &&
        hasSurface(list, i + 1, {u"が", u"も", u"は"}))
        replace(list, i, 1, {{u"時間", u"時間", "名詞", "一般", ""}});
    // First puts "you" as the subject in the place of せっかく. With a は anywhere, or a sentence told
    // in the past, both pieces go out again, and せっかく is simply dropped.
    if (hasSurface(list, i, {u"せっかく"}) && i == 0 && hasAny(list, 0, list.size(), {u"から", u"ので"})) {
        replace(list, i, 1, {{u"あなた", u"あなた", "名詞", "代名詞", ""}, subject});
        if (hasAny(list, 0, list.size(), {u"は"}) || isTold(list))
            erase(list, i, 2);
    }
    if (hasSurface(list, i, {u"ゆっくり"}) && hasBase(list, i + 1, {u"する"})) {
        const std::string form = list[i + 1].form;
        replace(list, i, 2, {{u"ゆっくりし", u"relax", "動詞", "自立", ""}});
        list[i].form = form;
    }
    // 遅くなってごめん speaks of being late and not of an hour growing late, so one verb takes the place
    // of two pieces and て stays behind it.
    if (hasSurface(list, i, {u"遅く"}) && hasSurface(list, i + 1, {u"なっ"}) &&
        hasSurface(list, i + 2, {u"て"}) &&
        hasSurface(list, i + 3, {u"ごめん", u"ごめんなさい", u"すみません"}))
        replace(list, i, 2, {{u"遅れ", u"遅れる", "動詞", "自立", "連用形"}});
    // Asking or showing the way. A 道 with の or どの before it is a certain road and keeps its usual
    // word.
    const bool isWay = hasSurface(list, i, {u"道"}) && hasSurface(list, i + 1, {u"を"}) &&
                       (hasBase(list, i + 2, {u"教える", u"案内"}) || hasBase(list, i + 3, {u"教える"})) &&
                       (i == 0 || !hasSurface(list, i - 1, {u"の", u"どの"}));
    if (isWay)
        sayWith(list[i], u"way");
    if (i > 1 && hasBase(list, i, {u"つまずく"}) && hasSurface(list, i - 1, {u"に"})) {
        // "Trip over" takes an object where Japanese has に. The new particle keeps the place of
        // the old one.
        list[i - 1] = morphemeOf(object, list[i - 1].place);
        sayWith(list[i], u"trip over");
    }
    // 落としたのかもしれない means the same without の. MeCab may give かも as one piece or as two, so both are
    // looked for.
    if (i > 0 && hasSurface(list, i, {u"の"}) && list[i - 1].is("助動詞") &&
        (hasSurface(list, i + 1, {u"かも"}) ||
         (hasSurface(list, i + 1, {u"か"}) && hasSurface(list, i + 2, {u"も"}))))
        erase(list, i, 1); // 落としたのかもしれない
    const bool isCarried = i > 0 && hasBase(list, i, {u"抱える"}) && hasSurface(list, i - 1, {u"を"});
    if (isCarried)
        sayWith(list[i], u"hold");
}

// 宿題を半分も終えていない: not even half of it
void sayEvenHalf(List& list, std::size_t i)
{
    // A negative has to follow, for only then does 半分も mean "not even half".
    const bool isHalf = i > 1 && hasSurface(list, i, {u"半分"}) && hasSurface(list, i + 1, {u"も"}) &&
                        hasSurface(list, i - 1, {u"を", u"の"}) &&
                        hasAny(list, i, list.size(), {u"ない", u"ん", u"なかっ"});
    if (!isHalf)
        return;
    // Walks back over nouns and の to the start of what is halved, and stops at a word of time such
    // as 昨日, which doesn't belong to it.
    std::size_t first = i - 1;
    while (first > 0 && (list[first - 1].is("名詞") || hasSurface(list, first - 1, {u"の"})) &&
           list[first - 1].detail != "副詞可能")
        --first;
    // Nothing stands there that could be halved.
    if (first == i - 1)
        return;
    // In 宿題, を, 半分, も the last three become a single を, and the phrase then goes in before 宿題. The
    // later part is edited first, so first is still right.
    replace(list, i - 1, 3, {object});
    insert(list, first, {u"半分も", u"even half of the", "連体詞", "", ""});
}

// このケーキ、自分で作ったの？
void sayTopicOfTalk(List& list, std::size_t i)
{
    // A thing named first and parted from the rest by a comma instead of a particle. この際、 or その日、
    // only say when or how, so such nouns are shut out, and a は or が further on means that the
    // topic is given elsewhere.
    const bool isNamed = i == 2 && hasSurface(list, i, {u"、"}) &&
                         hasSurface(list, 0, {u"この", u"その", u"あの"}) && list[1].is("名詞") &&
                         list[1].detail != "副詞可能" && list[1].detail != "非自立" &&
                         list[1].detail != "接尾" &&
                         !hasSurface(list, 1,
                                     {u"度", u"件", u"点", u"結果", u"際", u"時", u"後", u"日", u"頃",
                                      u"ころ", u"夜", u"朝"}) &&
                         !hasAny(list, i, list.size(), {u"は", u"が"});
    const bool isJudged = i > 2 && hasSurface(list, i, {u"、"}) && hasSurface(list, i - 2, {u"の"}) &&
                          list[i - 1].is("名詞") && list[i - 1].detail != "副詞可能" &&
                          list[i - 1].detail != "非自立" && i + 1 < list.size() && list[i + 1].is("形容詞") &&
                          !hasAny(list, 0, list.size(), {u"は", u"が", u"を"}); // 昨日の地震、怖かったね
    // A single noun before the comma could also be somebody spoken to, so 先生、 and お母さん、 are listed
    // as exceptions and a closing ？ is asked for.
    const bool isAsked = i == 1 && hasSurface(list, i, {u"、"}) &&
                         (list[0].detail == "一般" || list[0].detail == "サ変接続") &&
                         !hasSurface(list, 0,
                                     {u"先生", u"母", u"父", u"お母さん", u"お父さん", u"ママ", u"パパ",
                                      u"みんな", u"本当", u"店員"}) &&
                         hasSurface(list, list.size() - 1, {u"？"}) &&
                         !hasAny(list, i, list.size(), {u"は", u"が", u"を", u"に"});
    if (isAsked) { // 昼ご飯、もう食べた？
        // With one of these verbs the noun is what is eaten, bought or seen: 昼ご飯、もう食べた？ becomes
        // 昼ご飯をもう食べた？. With another verb the comma becomes a topic.
        const bool isEaten = std::any_of(list.begin(), list.end(), [](const Morpheme& word) {
            return word.base == u"食べる" || word.base == u"飲む" || word.base == u"買う" ||
                   word.base == u"見る" || word.base == u"読む" || word.base == u"やる" ||
                   word.base == u"する" || word.base == u"持つ";
        });
        replace(list, i, 1, {isEaten ? object : topic});
        return;
    }
    if (isJudged)
        replace(list, i, 1, {topic});
    if (!isNamed)
        return;
    // If を already follows, the verb has its object, and この… can only be the topic.
    const bool isDone =
        !hasAny(list, i, list.size(), {u"を"}) &&
        std::any_of(list.begin(), list.end(), [](const Morpheme& word) {
            static constexpr std::u16string_view verbs[] = {
                u"作る",   u"買う", u"食べる", u"見る", u"読む",   u"書く",   u"描く", u"撮る",   u"使う",
                u"もらう", u"知る", u"飲む",   u"着る", u"借りる", u"捨てる", u"選ぶ", u"くれる", u"直す"};
            return std::ranges::find(verbs, std::u16string_view(word.base)) != std::end(verbs);
        });
    replace(list, i, 1, {isDone ? object : topic});
}

// ケーキを食べたのは誰ですか, 彼に会ったのは三年前だ: who ate it, he was met then
void saySplitSentence(List& list, std::size_t i)
{
    // の here is a noun that closes the clause before it, and は sets it against what is named next.
    // An earlier は would make a second topic.
    const bool isSplit = i > 1 && hasSurface(list, i, {u"の"}) && list[i].is("名詞") &&
                         isClauseEnd(list, i - 1) && hasSurface(list, i + 1, {u"は"}) &&
                         i + 2 < list.size() && list[i + 2].is("名詞") && !hasAny(list, 0, i, {u"は"});
    if (!isSplit)
        return;
    // Gathers the whole name, and の only if a noun follows it: 私の友達 is three pieces.
    std::size_t last = i + 2;
    while (last + 1 < list.size() &&
           (list[last + 1].is("名詞") ||
            (hasSurface(list, last + 1, {u"の"}) && last + 2 < list.size() && list[last + 2].is("名詞"))))
        ++last;
    std::size_t end = last + 1;
    // Steps over the copula and its past, but not over で or な, which join something further on. It
    // relies on hasBase saying no behind the end of the list.
    while (hasBase(list, end, {u"だ", u"です", u"た"}) && !hasSurface(list, end, {u"で", u"な"}))
        ++end;
    const bool asks = hasSurface(list, end, {u"か"}) || hasSurface(list, end, {u"？"});
    end += hasSurface(list, end, {u"か"}) ? 1 : 0;
    if (!ends(list, end) || hasSurface(list, end, {u"、"}))
        return;
    // The last piece decides what is asked or told, and with a が before の the clause has its
    // subject already, so a person can't become a second one.
    const bool isWho = hasSurface(list, last,
                                  {u"誰", u"私", u"彼", u"彼女", u"弟", u"妹", u"兄", u"姉", u"母", u"父",
                                   u"妻", u"夫", u"息子", u"娘", u"友達", u"友人", u"さん", u"先生"}) &&
                       !hasAny(list, 0, i, {u"が"});
    const bool isWhen =
        list[last].detail == "副詞可能" ||
        hasSurface(list, last, {u"いつ", u"前", u"日", u"年", u"月", u"時", u"とき", u"ころ", u"頃"});
    if (!isWho && !isWhen)
        return;
    // A copy, because the erasing below takes these pieces out of the list.
    const List named(list.begin() + static_cast<std::ptrdiff_t>(i) + 2,
                     list.begin() + static_cast<std::ptrdiff_t>(last) + 1);
    erase(list, i, end - i);
    if (asks)
        insert(list, i, {u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""});
    // Traced for ケーキを食べたのは誰ですか: ケーキ, を, 食べ, た, か is left with i at 4. The loop stops at 3, just
    // behind 食べ, and one step back gives 2. が goes in there and then 誰 before it, so it reads
    // ケーキを誰が食べたか.
    std::size_t verb = i; // テーブルにあったケーキを誰が食べたか
    while (isWho && verb > 0 && !(list[verb - 1].is("動詞") && list[verb - 1].detail == "自立"))
        --verb;
    verb -= verb > 0 ? 1 : 0;
    if (isWho)
        insert(list, verb, subject);
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(verb), named.begin(), named.end());
}

// お金を貸してほしいと友達に頼まれた: by whom stands between
void sayAskedBy(List& list, std::size_t i)
{
    const bool isWish = i > 1 && hasSurface(list, i, {u"ほしい", u"欲しい"}) &&
                        hasSurface(list, i - 1, {u"て", u"で"}) && list[i - 2].is("動詞") &&
                        hasSurface(list, i + 1, {u"と"});
    // Steps over the pieces of the name between と and its particle. If verb is still i + 2 nobody
    // is named, and the order is already right.
    std::size_t verb = i + 2;
    while (isWish && verb < list.size() && list[verb].is("名詞"))
        ++verb;
    if (!isWish || verb == i + 2 || !hasSurface(list, verb, {u"に", u"から"}) ||
        !hasBase(list, verb + 1, {u"頼む", u"言う"}))
        return;
    const List person(list.begin() + static_cast<std::ptrdiff_t>(i) + 2,
                      list.begin() + static_cast<std::ptrdiff_t>(verb) + 1);
    // In お金, を, 貸し, て, ほしい, と, 友達, に, 頼ま, れ, た, i is 4 and verb 7, so two pieces are cut out at 6.
    // Put in front, they leave と right before 頼ま.
    erase(list, i + 2, verb - i - 1);
    list.insert(list.begin(), person.begin(), person.end());
}

// 昔の友達, 一番下の娘, 黙ったまま, 転びそうになった, 犬に噛まれた
void sayPeople(List& list, std::size_t i)
{
    // A friend of long ago is an old one, but 昔の上司 is no longer the boss, so the two groups get
    // different words.
    if (hasSurface(list, i, {u"昔"}) && hasSurface(list, i + 1, {u"の"}) &&
        hasSurface(list, i + 2,
                   {u"友達", u"友人", u"仲間", u"先生", u"同僚", u"恋人", u"上司", u"同級生", u"彼女",
                    u"彼氏", u"教え子"}))
        replace(list, i, 2,
                {{u"昔の", hasSurface(list, i + 2, {u"友達", u"友人", u"仲間"}) ? u"old" : u"former",
                  "形容詞", "自立", "基本形"}});
    // Of brothers, sisters and children 上 and 下 tell the age and not the place, so all three
    // pieces up to の become one adjective.
    const std::size_t most = hasSurface(list, i, {u"一番", u"いちばん"}) ? 1 : 0;
    if (most && hasSurface(list, i + 1, {u"上", u"下"}) && hasSurface(list, i + 2, {u"の"}) &&
        hasSurface(list, i + 3,
                   {u"娘", u"息子", u"子", u"子供", u"子ども", u"兄", u"姉", u"弟", u"妹", u"孫"}))
        replace(list, i, 3,
                {{u"一番の", hasSurface(list, i + 1, {u"上"}) ? u"eldest" : u"youngest", "形容詞", "自立",
                  "基本形"}});
    if (hasSurface(list, i, {u"黙っ"}) && hasSurface(list, i + 1, {u"た"}) &&
        hasSurface(list, i + 2, {u"まま"}))
        replace(list, i, 3 + (hasSurface(list, i + 3, {u"、", u"で"}) ? 1 : 0),
                {{u"無言", u"silently", "副詞", "一般", ""}});
    // A condition or a time after it would make the fall one that may still come, so those are
    // left. So is a sentence with が before it.
    const bool isNearly = i > 0 && hasSurface(list, i, {u"そう"}) && hasSurface(list, i + 1, {u"に"}) &&
                          hasBase(list, i + 2, {u"なる"}) && (list[i - 1].is("動詞")) &&
                          !hasAny(list, i, list.size(), {u"と", u"たら", u"とき", u"場合", u"ば"}) &&
                          !hasAny(list, 0, i, {u"が"});
    if (isNearly) { // 転びそうになった
        // The verb takes over the form of なる, so that た fits behind it. 転び, そう, に, なっ, た becomes
        // 危うく, 転び, た. A plain なる leaves nothing behind, so there the verb goes back to its
        // dictionary form.
        const std::string form = list[i + 2].form;
        const bool isPlain = hasSurface(list, i + 2, {u"なる"});
        std::size_t verb = i - 1;
        list[verb].form = form;
        if (isPlain)
            list[verb].surface = list[verb].base;
        erase(list, i, 3);
        // For 遅刻しそうになった the adverb must stand before 遅刻, as noun and する are one verb.
        if (verb > 0 && list[verb - 1].detail == "サ変接続")
            --verb;
        insert(list, verb, {u"危うく", u"almost", "副詞", "一般", ""});
        return;
    }
    if (hasBase(list, i, {u"噛む", u"かむ"}) && hasBase(list, i + 1, {u"れる"}))
        sayWith(list[i], u"bite");
    // Sales and rates fall, while people feel down. A が or a word for a figure before the verb
    // keeps its usual sense.
    if (hasBase(list, i, {u"落ち込む"}) &&
        !hasAny(list, 0, i, {u"が", u"率", u"割", u"％", u"%", u"円", u"売り上げ"}))
        sayWith(list[i], u"feel down");
    if (hasSurface(list, i, {u"安心"}) && hasSurface(list, i + 1, {u"です", u"だ"}) && i > 0 &&
        hasSurface(list, i - 1, {u"、"}))
        replace(list, i + 1, 1,
                {{u"し", u"する", "動詞", "自立", "連用形"}, {u"ます", u"ます", "助動詞", "", "基本形"}});
    if (hasSurface(list, i, {u"朝"}) && hasSurface(list, i + 1, {u"に", u"が"}) &&
        hasBase(list, i + 2, {u"弱い"}))
        replace(list, i, 3, {{u"朝に弱い", u"bad at getting up in the morning", "形容詞", "自立", "基本形"}});
    // 呼ぶ is also "call", so a party, a meal or a home has to be named as well as a に.
    if (hasBase(list, i, {u"呼ぶ"}) &&
        hasAny(list, 0, i, {u"パーティー", u"結婚式", u"家", u"食事", u"うち", u"会"}) &&
        hasAny(list, 0, i, {u"に"}))
        sayWith(list[i], u"invite");
}

// 歌手, 市長, モデル: somebody with a calling or a post
bool hasPost(const Morpheme& noun)
{
    // Last characters of nouns for a calling. A lone 手 is a hand and so doesn't count, unless
    // MeCab marks it as a suffix.
    constexpr std::u16string_view endings = u"手優長家相臣授士";
    return noun.is("名詞") &&
           (((noun.surface.size() > 1 || noun.detail == "接尾") &&
             endings.find(noun.surface.back()) != Text::npos) ||
            std::ranges::any_of(
                std::initializer_list<std::u16string_view>{
                    u"モデル", u"アイドル", u"タレント", u"スター", u"芸人", u"議員", u"ドライバー",
                    u"キャプテン", u"リーダー", u"ピアニスト", u"ダンサー", u"ミュージシャン", u"監督"},
                [&](std::u16string_view post) { return noun.surface == post; }));
}

// 自分の店を持ちたい: one's own, as the sentence names him
void sayWhoseOwn(List& list, std::size_t i)
{
    // Requests and questions are left out, because there 自分 may well be the one spoken to. The
    // search covers the whole list and not only what follows.
    if (!hasSurface(list, i, {u"自分"}) || !hasSurface(list, i + 1, {u"の"}) || i + 2 >= list.size() ||
        !list[i + 2].is("名詞") || list[i + 2].detail == "非自立" ||
        std::ranges::any_of(list, [](const Morpheme& word) {
            return word.base == u"くださる" || word.base == u"なさる" || word.surface == u"ほう" ||
                   word.surface == u"べき" || word.base == u"できる" || word.surface == u"か";
        }))
        return;
    std::u16string_view own = u"my own";
    // Every subject or topic before 自分 is looked at, and the last one decides: in 私は、弟が自分の店を… it
    // goes from "my own" to "his own". Without any, the teller is meant.
    for (std::size_t k = 1; k < i; ++k)
        if (hasSurface(list, k, {u"は", u"が", u"も"}) && list[k].is("助詞") && // but 例会では
            !list[k - 1].is("助詞")) {
            // The order of the tests matters. Words listed by name come before those judged by
            // their last character, so 女優 is "her own" before hasPost could make it "their own". A
            // name that fits no test ends the rule, and 自分の stays.
            if (hasSurface(list, k - 1,
                           {u"彼", u"父", u"兄", u"弟", u"夫", u"息子", u"祖父", u"男", u"少年"}))
                own = u"his own";
            else if (hasSurface(list, k - 1,
                                {u"彼女", u"母", u"姉", u"妹", u"妻", u"娘", u"祖母", u"女", u"少女"}))
                own = u"her own";
            else if (hasSurface(list, k - 1,
                                {u"子", u"子供", u"子ども", u"人", u"たち", u"彼ら", u"みんな", u"皆"}))
                own = u"their own";
            else if (std::u16string_view(u"員者客生民方").find(list[k - 1].surface.back()) != Text::npos &&
                     list[k - 1].is("名詞") && !hasSurface(list, k - 1, {u"先生", u"医者"}))
                own = u"their own"; // 会員が自分の作品を見せる
            else if (hasSurface(list, k - 1, {u"女優", u"女性", u"母親", u"お母さん", u"お姉さん", u"主婦"}))
                own = u"her own";
            else if (isPerson(list, k - 1) && !hasSurface(list, k - 1, {u"私", u"僕", u"俺", u"あなた"}))
                own = u"his own"; // the teacher's
            else if (hasPost(list[k - 1]))
                own = u"their own"; // the singer's
            else if (list[k - 1].detail == "一般" && !hasSurface(list, k - 1, {u"私"}))
                own = u"its own"; // the moon's
            else if (!hasSurface(list, k - 1, {u"私"}))
                return;
            else
                own = u"my own";
        }
    replace(list, i, 2, {{u"自分の", own, "連体詞", "", ""}});
}

// その話は聞き飽きた: one is tired of it
void sayTiredOf(List& list, std::size_t i)
{
    static constexpr std::u16string_view deeds[][2] = {{u"聞き飽きる", u"be tired of hearing"},
                                                       {u"見飽きる", u"be tired of seeing"},
                                                       {u"食べ飽きる", u"be tired of eating"},
                                                       {u"読み飽きる", u"be tired of reading"}};
    // Joins the two verbs into one piece and starts again there. The new base isn't 飽きる any more,
    // so this happens once. whole owns the text while the old pieces are replaced.
    if (i > 0 && hasBase(list, i, {u"飽きる"}) && list[i - 1].is("動詞") && list[i - 1].form == "連用形") {
        const Text whole = list[i - 1].surface + u"飽きる"; // MeCab has two verbs
        replace(list, i - 1, 2, {{whole, whole, "動詞", "自立", "連用形"}});
        return sayTiredOf(list, i - 1);
    }
    const std::u16string_view deed = besideIn(deeds, list[i].base);
    if (deed.empty() || !hasSurface(list, i + 1, {u"た"}))
        return;
    // What one is tired of stands with は or に in Japanese but is the object in English. Pronouns
    // for people are spared, since 私は names who is tired.
    for (std::size_t k = 1; k < i; ++k)
        if (hasSurface(list, k, {u"は", u"に"}) && list[k - 1].is("名詞") &&
            !hasSurface(list, k - 1, {u"私", u"彼", u"彼女"}))
            list[k] = morphemeOf(object, list[k].place);
    // た goes as well, because 聞き飽きた is a state that holds now: その話は聞き飽きた gives "be tired of
    // hearing" in its basic form.
    replace(list, i, 2, {{u"飽きる", deed, "動詞", "自立", "基本形"}});
    // Has to come after the change of は above, or その話は would still count as a topic and the teller
    // wouldn't be named.
    if (!hasAny(list, 0, i, {u"は", u"が"})) {
        insert(list, 0, topic);
        insert(list, 0, me);
    }
}

} // namespace

// ケーキを作りに行く: 作り is no thing there
static void sayErrand(List& list, std::size_t i)
{
    // The two rows match by position: a stem ending and the dictionary ending of the same verb. り
    // and る are both at 8, so 作り becomes 作る; い and う are both at 0, so 買い becomes 買う.
    constexpr std::u16string_view stems = u"いきぎしちにびみり", verbs = u"うくぐすつぬぶむる";
    const bool isStem = i > 1 && list[i].is("名詞") && list[i].surface.size() > 1 &&
                        hasSurface(list, i - 1, {u"を"}) && hasSurface(list, i + 1, {u"に"}) &&
                        !hasSurface(list, i, {u"代わり", u"頼り", u"通り", u"祭り"});
    const std::size_t kana = isStem ? stems.find(list[i].surface.back()) : stems.npos;
    // These verbs keep their whole stem and add る, and their last character isn't in the row
    // above, so they have to be listed.
    const bool isLongStem = // 荷物を預けに行く
        isStem &&
        hasSurface(list, i, {u"預け", u"届け", u"見せ", u"助け", u"植え", u"付け", u"つけ", u"受け"});
    const auto goes = [&](std::size_t at) {
        return hasBase(list, at,
                       {u"行く", u"来る", u"いく", u"くる", u"出かける", u"戻る", u"帰る", u"寄る"});
    };
    // A place may stand between: in 作りに台所へ行く the へ is at i + 3 and the verb at i + 4.
    const bool isErrand = goes(i + 2) || ((hasSurface(list, i + 3, {u"へ", u"まで", u"に"})) && goes(i + 4));
    if ((kana == stems.npos && !isLongStem) || !isErrand)
        return;
    list[i].base = isLongStem ? list[i].surface + u"る"
                              : list[i].surface.substr(0, list[i].surface.size() - 1) + verbs[kana];
    // The surface stays as it was. MeCab had taken the stem for a noun, and now it can have を as a
    // verb does.
    list[i].wordClass = std::string("動詞");
    list[i].detail = std::string("自立");
    list[i].detail2.clear();
    list[i].form = std::string("連用形");
}

// 一番高いのはどれですか, 必要なのは水です: a thing, and no fact as in 痛いのは風邪のせいです
static void sayThingOfKind(List& list, std::size_t i)
{
    const bool isKind = i > 0 && hasSurface(list, i, {u"の"}) && list[i].detail == "非自立" &&
                        hasSurface(list, i + 1, {u"は"}) &&
                        ((list[i - 1].is("形容詞") && list[i - 1].form == "基本形") ||
                         (i > 1 && hasSurface(list, i - 1, {u"な"}) && list[i - 2].detail == "形容動詞語幹"));
    // A reason after it, as with から or せい, means that の stands for the fact. A particle before it
    // shows a clause with parts of its own, which isn't just a kind of thing.
    if (isKind && !hasAny(list, 0, i, {u"が", u"は", u"も", u"に"}) &&
        !hasAny(list, i, list.size(), {u"から", u"ため", u"せい", u"おかげ", u"当たり前", u"当然", u"、"}))
        replace(list, i, 1, {{u"物", u"物", "名詞", "一般", ""}});
}

// 温かいのと冷たいの、どちらになさいますか: the cold one
static void nameOtherOne(List& list, std::size_t i)
{
    // In 温かい, の, と, 冷たい, の, 、, どちら this is the の at 4, which MeCab takes for a particle as no
    // particle follows it. The first の needs no help.
    const bool isOne =
        i > 2 && hasSurface(list, i, {u"の"}) && list[i].is("助詞") && list[i - 1].is("形容詞") &&
        list[i - 1].form == "基本形" && hasSurface(list, i - 2, {u"と", u"か"}) &&
        (hasSurface(list, i + 1, {u"どちら", u"どっち"}) ||
         (hasSurface(list, i + 1, {u"、"}) && hasSurface(list, i + 2, {u"どちら", u"どっち"})));
    if (isOne)
        list[i].wordClass = "名詞", list[i].detail = "非自立";
}

void plainHabits(List& list)
{
    // sayTopicOfTalk stands before nameWhoMust and nameWhoFelt, so a topic it puts in keeps them
    // from naming the teller too. sayWhoseOwn comes after all three and reads the topics they set.
    // A rule that inserts before i meets the same piece again further on, so its result must no
    // longer fit its own conditions.
    for (const auto say :
         {&askHowFar, &askHowLong, &sayTopicOfTalk, &sayOften, &nameWhoMust, &nameWhoFelt, &saySameTime,
          &sayPlainThoughts, &sayOtherwise, &sayEvenHalf, &saySplitSentence, &sayAskedBy, &sayPeople,
          &sayWhoseOwn, &sayTiredOf, &sayErrand, &sayThingOfKind, &nameOtherOne})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
