/*
 * Swaps set phrases of conversation for one interjection that carries the whole English sentence.
 * The list is walked from left to right, and at each piece the surfaces up to the end of the
 * sentence are joined and tried against a table of wording patterns. The longest match wins, and
 * the pieces it covers are replaced in place, so later positions already see the result. A phrase
 * that is only part of a longer sentence, or that holds a word of the user's, stays as it is.
 * English questions also settle the mark that closes the sentence.
 */
#include "outside/translation_server/je_greetings.h"

#include "outside/translation_server/je_plain.h"
#include "outside/translation_server/wording_pattern.h"

namespace translation::je {

namespace {

// One row of the table. Both views point at string literals, so they stay valid for as long as the
// program runs.
struct Greeting
{
    // sayGreeting reads a ? at the end of english: it cuts it off and sees to the sentence's own
    // mark instead. A new question has to end in that ASCII sign, or no mark is set for it.
    std::u16string_view pattern, english;
};

// "(a|b|)" stands for one of these. Each is a whole sentence, or what a comma parts from one.
constexpr Greeting greetings[] = {
    // Meeting and parting
    {u"ただいま(戻りました|)", u"I'm home"},
    {u"(お帰り|おかえり)(なさい|)", u"welcome home"},
    {u"(行って|いって)(きます|来ます|まいります)", u"I'm off now"},
    {u"(行って|いって)(らっしゃい|いらっしゃい)", u"have a good day"},
    {u"(お邪魔|おじゃま)します", u"thank you for having me"},
    {u"(お邪魔|おじゃま)しました", u"thank you for having me"},
    {u"(じゃあね|じゃあ、またね|じゃあまたね|またね|じゃあ、また|じゃあまた|また今度|また今度ね|では、また|"
     u"ではまた)",
     u"see you later"},
    {u"(じゃあ|では|)(、|)また(明日|あした)(ね|)", u"see you tomorrow"},
    {u"(じゃあ|では|)(、|)また来週(ね|)", u"see you next week"},
    {u"(おやすみ|お休み)なさい", u"good night"},
    {u"(おはよう|お早う)", u"good morning"},
    {u"こんにちは", u"hello"},
    {u"こんばんは", u"good evening"},
    {u"もしもし", u"hello"},
    {u"(お|)久しぶり(です|)(ね|)", u"it has been a long time"},
    {u"久しぶりだ(ね|なあ|)", u"it has been a long time"},
    {u"(お|)元気(だった？|でしたか？|でしたか)", u"how have you been?"},
    {u"いらっしゃいませ", u"welcome"},
    {u"(お待たせ|おまたせ)(しました|いたしました|)", u"sorry to have kept you waiting"},
    {u"(お先に|先に)失礼(します|いたします)", u"excuse me, I'm leaving now"},
    {u"(いただきます|頂きます)", u"let's eat"},
    {u"(ごちそうさま|ご馳走様|ごちそう様)(でした|)", u"thank you for the meal"},
    {u"乾杯", u"cheers"},
    // Thanks, excuses and wishes
    {u"(ごめん|御免)(ね|なさい|なさいね|)", u"I'm sorry"},
    {u"(本当に|ほんとに|ほんとうに)(ごめん|御免)(ね|なさい|なさいね|)", u"I'm really sorry"},
    {u"早く(元気に|良く|よく)なって(ね|ください|くださいね|)", u"get well soon"},
    {u"(どういたしまして|どう致しまして)", u"you're welcome"},
    {u"(いえいえ|いいえ)、どういたしまして", u"you're welcome"},
    {u"何でも(ない|ありません)(です|)(よ|)", u"it's nothing"},
    {u"(頑張って|がんばって)(ください|)(ね|)", u"good luck"},
    {u"(気を付けて|気をつけて|お気をつけて)(ね|)", u"take care"},
    {u"(それは|)残念(だ|です|だった|でした)(ね|)", u"that's too bad"},
    {u"(それは|)(よかった|良かった)(です|)(ね|)", u"that's good"},
    {u"(それは|)(大変|たいへん)(だ|です|だった|でした)ね", u"that must be hard"},
    {u"(ねえ|ねぇ|あのね|あのさ|おい)", u"hey"},
    {u"(はい、|ええ、|うん、|)(その|おっしゃる)(とおり|通り)(です|だ|)(ね|よ|)", u"that's right"},
    {u"(なんて|何て|なんという|何という)(こと|事)(だ|でしょう|)", u"oh my goodness"},
    {u"(いったい|一体|)どうなって(いるの|るの|いるんですか|いるのですか|いますか)(？|)",
     u"what is going on?"},
    {u"(お代わり|おかわり)(を|)(ください|お願いします)", u"another one, please"},
    {u"(ご飯の|ごはんの)(お代わり|おかわり)(を|)(ください|お願いします)", u"another bowl of rice, please"},
    {u"(少し|ちょっと|ずいぶん|)(やせた|痩せた)(ね|よね|んじゃない？)", u"you've lost weight"},
    {u"(少し|ちょっと|)太った(ね|よね|んじゃない？)", u"you've gained weight"},
    {u"(ずいぶん|)大きくなった(ね|なあ)", u"you've grown"},
    {u"胸が(どきどき|ドキドキ)(する|します|している|しています)", u"my heart is pounding"},
    {u"(あのう|ええと|えっと)", u"well"},
    {u"(この間は|この前は|先日は|昨日は|さっきは|本当に|)助かった(よ|)", u"that was a great help"},
    {u"(長く|長い間|)(お待たせして|待たせて|お待たせしてしまって|待たせてしまって)"
     u"(ごめん|ごめんなさい|ごめんね|すみません|すみませんでした|申し訳ありません|申し訳ありませんでした)",
     u"I'm sorry to have kept you waiting"},
    {u"(どうか|)(お許しください|許してください)", u"please forgive me"},
    {u"(どうぞ|)(ご自由に)お取り(ください|下さい)", u"please help yourself"},
    {u"(ちょっと|すみません、|)通して(ください|)", u"let me through, please"},
    {u"(お|)(準備|用意|支度)は(でき|出来)(ましたか|た|ていますか)(？|)", u"are you ready?"},
    {u"(いいえ|いや)、(もう|)結構です", u"no, thank you"},
    {u"(だいぶ|かなり|ずいぶん)(良く|よく)なり(ました)", u"I feel much better"},
    {u"だから言った(でしょう|でしょ|のに|じゃないか|じゃない)", u"I told you so"},
    {u"(それは|)余計なお世話(だ|です)(よ|)", u"it's none of your business"},
    {u"どういうこと(ですか|なの|なんですか|だ|)(？|)", u"what do you mean?"},
    {u"お釣りは(結構です|いいです)", u"keep the change"},
    {u"駐車禁止", u"no parking"},
    {u"右折禁止", u"no right turn"},
    {u"左折禁止", u"no left turn"},
    {u"遊泳禁止", u"no swimming"},
    {u"正解(です|だ)", u"that's correct"},
    {u"(立ち入り|立入|立入り)禁止", u"no entry"},
    {u"(写真|)撮影禁止", u"no photography"},
    // Answers
    {u"(そうなんだ|そうなんですね|そうなんだね|そうか|そっか|なるほど|なるほどね)", u"I see"},
    {u"そうなん(ですか|だ？|ですか？)", u"is that so?"},
    {u"そう(だ|です)(ね|よね)", u"that's right"},
    {u"(もちろん|勿論)(です|だよ|ですよ|だ|)", u"of course"},
    {u"(まさか|うそでしょう|嘘でしょう|うそでしょ|嘘でしょ)", u"I can't believe it"},
    {u"(仕方|しかた|しょう)が(ない|ありません)(ね|よ|です|ですね|)", u"it can't be helped"},
    {u"(仕方ない|しかたない|しょうがない)(ね|よ|です|ですね|)", u"it can't be helped"},
    {u"そんなこと(は|)(ない|ありません)(です|)(よ|)", u"that's not true"},
    {u"(どちら|どっち)でも(いい|良い|かまいません|構いません)(です|)(よ|)", u"either is fine"},
    {u"(何|なん)でも(いい|良い|かまいません|構いません)(です|)(よ|)", u"anything is fine"},
    {u"いつでも(いい|良い|かまいません|構いません)(です|)(よ|)", u"any time is fine"},
    {u"どこでも(いい|良い|かまいません|構いません)(です|)(よ|)", u"anywhere is fine"},
    {u"(うん|ええ|はい)", u"yes"},
    {u"(ううん|いや|いいえ)", u"no"},
    {u"(いいよ|いいですよ)", u"all right"},
    {u"(了解|了解です|分かった|わかった|分かったよ|わかったよ)", u"all right"},
    {u"(お願い|お願いします|おねがい)", u"please"},
    // Worry and surprise
    {u"(大丈夫|だいじょうぶ)(ですか|か|？|なの)", u"are you all right?"},
    {u"(どうしたの|どうした|どうしたんですか|どうしたんだ|どうかしましたか|どうかしたの)(？|)",
     u"what's the matter?"},
    {u"何(か|)(が|)あった(の|んですか|んだ)(？|)", u"what happened?"},
    {u"(どうしよう|どうしましょう)", u"what should I do?"},
    {u"(すごい|凄い)(ね|ですね|なあ|)", u"that's great"},
    {u"(ちょっと|少し)(待って|待ってて|お待ちください)(ください|ね|)", u"just a moment"},
    {u"いい天気(だ|です)(ね|なあ|)", u"it's a beautiful day"},
    // At the counter, at the doctor's and with neighbours
    {u"(今日は|)どう(しましたか|されましたか|なさいましたか|なさったんですか|されたんですか)",
     u"what's the matter?"},
    {u"何(名|人)(様|さま|)(です|でしょう|でいらっしゃいます)か", u"how many people?"},
    {u"(お仕事|仕事)は何を(されて|して|なさって)(いますか|いるんですか|いらっしゃいますか)",
     u"what do you do for a living?"},
    {u"(お仕事|ご職業)は何ですか", u"what do you do for a living?"},
    {u"(ちょっと|)見ているだけです", u"I'm just looking"},
    {u"(これ、|)つまらないものですが", u"here is a little something for you"},
    {u"わざわざ(すみません|ありがとうございます)", u"thank you for going to the trouble"},
    {u"(いいえ、|いえ、|)まだまだです", u"I still have a long way to go"},
    {u"(前に|以前|以前に)(どこかで|)(会いませんでしたか|お会いしませんでしたか|お会いしましたか)",
     u"haven't we met before?"},
    {u"もう(結構です|けっこうです)", u"no more, thank you"},
    {u"(次の方|お次の方)(、|)どうぞ", u"next, please"},
    {u"(では、|じゃあ、|それでは、|)お言葉に甘えて", u"thank you, I'll take you up on that"},
    {u"わざと(じゃ|では)(ない|ありません)(んです|です|)", u"it wasn't on purpose"},
    {u"(どうぞ|)お先に(どうぞ|)", u"after you"},
    {u"私が出ます", u"I'll get it"},
    {u"誰か出てください", u"could someone get it, please?"},
    {u"ちょっと出てきます", u"I'm going out for a while"},
    {u"お代わりは(いかがですか|どうですか)", u"would you like another helping?"},
    {u"(お|)一人(様|)いくらですか", u"how much is it per person?"},
    {u"(やっぱり|やはり)やめて(おきます|おく)", u"I've decided against it after all"},
    {u"早く(よく|良く)なるといい(です|)(ね|)", u"I hope it gets better soon"},
    {u"お気をつけて(お帰り|お出かけ)ください(ませ|)", u"please take care on your way"},
    {u"日本は初めてですか", u"is this your first time in Japan?"},
    {u"(ずいぶん|)遅かった(ですね|ね)", u"you're late"},
    {u"よく焼いてください", u"well done, please"},
    {u"(上手に|よく|きれいに)撮れて(いますね|ますね|いる)", u"it's a good picture"},
    {u"(お出かけですか|お出掛けですか)", u"are you going out?"},
    {u"(ええ、|はい、|)ちょっとそこまで", u"just around the corner"},
    {u"(いろいろ|いろいろと|色々|色々と|)親切にして(いただきました|もらいました|くださいました)",
     u"you have been very kind to me"},
    {u"誰が(一番|いちばん)上手(です|なんです)か", u"who is the best?"},
    {u"一度も(ありません|ないです)", u"never"},
    {u"まだ(ありません|ないです)", u"not yet"},
    {u"(もう少し|)静かに(お願いします|してください)", u"please be quiet"},
    {u"(それは|これは|)(私に|)似合いますか", u"does it suit me?"},
    {u"(失礼ですが、|)(どちら様|どちらさま)(でしょうか|ですか)", u"may I ask your name?"},
    {u"また今度にしましょう(か|)", u"let's do it another time"},
    {u"(何時にどこで|いつどこで|どこで何時に)(会いましょうか|会いますか|待ち合わせましょうか)",
     u"when and where shall we meet?"},
    {u"(お|)持ち帰り(に|は)できますか", u"can I take it away?"},
    {u"(いいえ、|いえ、|)持っていません", u"I don't have one"},
    {u"(お手洗い|トイレ)を(お借りしても|借りても)(いい|よろしい)ですか", u"may I use the restroom?"},
    {u"(お腹|おなか|腹)(が|)(すいた|空いた|減った|へった)(よ|なあ|ね|)", u"I'm hungry"},
};

bool isOpen(const List& list, std::size_t i) // nothing of the sentence stands before it
{
    // An interjection may lead into the phrase without a comma. The test for 0 comes first, since
    // i - 1 would wrap round there.
    return i == 0 || list[i - 1].is("感動詞") || hasSurface(list, i - 1, {u"。", u"！", u"？", u"、", u"」"});
}

// Replaces the phrase that begins at i, or leaves the list alone when a condition fails. After a
// replacement list[i] is the greeting and list[i + 1] is whatever followed the phrase.
void sayGreeting(List& list, std::size_t i)
{
    const bool isNow = hasSurface(list, i, {u"ただいま"}) && !ends(list, i + 1); // ただいま混み合っております
    if (!isOpen(list, i) || list[i].is("記号") || isNow ||
        (hasSurface(list, i, {u"ただいま"}) && hasSurface(list, i + 1, {u"、"})))
        return;
    Text text;
    std::size_t end = i;
    // A ？ doesn't stop the joining, since patterns such as お元気でしたか？ hold one themselves. Nor does
    // a comma, for いいえ、どういたしまして runs across it.
    for (; end < list.size() && !hasSurface(list, end, {u"。", u"！"}); ++end)
        text += list[end].surface;
    std::size_t best = 0;
    std::u16string_view english;
    // Only a longer match replaces the best so far, so of two rows that cover the same length the
    // earlier one stands. For はい、そのとおりです the row for "yes" covers 2 characters and the row for
    // "that's right" covers 10, so the second is said.
    for (const auto& [pattern, said] : greetings)
        if (const std::size_t length = lengthCovered(pattern, text); length != Text::npos && length > best)
            best = length, english = said;
    // Turns the matched length from characters into a number of pieces. A piece may reach past the
    // match: はい against a first piece はいっ gives a length of 3 for a best of 2, and the phrase is
    // refused below. best must not exceed the length of text, or the loop would run off the list.
    std::size_t count = 0, length = 0;
    for (; length < best; ++count)
        length += list[i + count].surface.size();
    const std::size_t next = i + count;
    // After the phrase must come a symbol or the end of the list, so こんにちは before と言った stays
    // Japanese. With a comma on both sides the phrase is left too, as a part inside a longer
    // sentence.
    if (best == 0 || length != best || !(next >= list.size() || list[next].is("記号")) ||
        (i > 0 && hasSurface(list, i - 1, {u"、"}) && !list[i - 1].is("感動詞") && next < list.size() &&
         hasSurface(list, next, {u"、"})))
        return;
    if (hasSurface(list, i, {u"ただいま"}) && hasSurface(list, next, {u"、"}) && next + 3 < list.size())
        return; // ただいま、レジが混み合っております: now
    // One piece with a word of the user's keeps the whole phrase out, because the replacement
    // would swallow it. The caller has looked at the first piece only.
    const bool isUsers = std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i),
                                     list.begin() + static_cast<std::ptrdiff_t>(next),
                                     [](const Morpheme& word) { return word.isUsers; });
    if (isUsers)
        return;
    const bool asks = english.ends_with(u'?');
    // asks counts as 1 or 0 here, so "how many people?" goes in without its mark and "good night"
    // goes in whole.
    replace(list, i, count, {{u"挨拶", english.substr(0, english.size() - asks), "感動詞", "", ""}});
    // 何名様ですか。 gets ？ in place of 。, and a phrase with nothing after it gets a new ？. That also
    // brings back the mark of お元気でしたか？, which the pattern had covered. A ？ that still follows is
    // kept.
    if (asks && hasSurface(list, i + 1, {u"。", u"！"}))
        list[i + 1].surface = list[i + 1].base = u"？";
    else if (asks && i + 1 == list.size())
        insert(list, i + 1, {u"？", u"？", "記号", "句点", ""});
}

} // namespace

void plainGreetings(List& list)
{
    // The size is read anew at each step, since a replacement shortens the list and may add a mark
    // behind i. Such a ？ is met next and turned away as a symbol.
    for (std::size_t i = 0; i < list.size(); ++i)
        if (!list[i].isUsers) // what he has a word for stays as he wrote it
            sayGreeting(list, i);
}

} // namespace translation::je
