/*
 * Rewrites a Japanese sentence, already split into words with MeCab classes, into plainer or more
 * regular Japanese for translation. plainTalk is the entry point: it runs the rules in a fixed
 * order, one full pass over the list per rule, and hands a rule the list and one position. A rule
 * looks at the words around that position, leaves them alone when its pattern is absent, and
 * otherwise edits the list in place with replace, insert and erase. The list is the one state they
 * share, so a later rule works on what the earlier ones left, and the order is part of the
 * behaviour.
 */
#include "outside/translation_server/je_talk.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// The values are surface, base, word class, detail and inflected form, in this order. `just` pairs
// a Japanese surface with an English base, so a search for the base 単に will not find it. `doing`
// is the し of する, for rules that end in a noun plus する.
constexpr Plain half{u"三十", u"三十", "名詞", "数", ""}, just{u"単に", u"just", "副詞", "一般", ""},
    however{u"たとえどれほど", u"たとえどれほど", "副詞", "一般", ""},
    very{u"とても", u"とても", "副詞", "一般", ""}, doing{u"し", u"する", "動詞", "自立", "連用形"};

// 見える, 入れる: 見ることができ, 入ることができ
void sayAble(List& list, std::size_t i, std::size_t count, std::u16string_view verb, const char* form)
{
    // The count words from i become four, with でき at i + 3. Its surface stays でき whatever form is
    // passed, so a caller that needs the plain できる has to set that surface itself, as sayEntered
    // does.
    replace(list, i, count,
            {{verb, verb, "動詞", "自立", "基本形"},
             {u"こと", u"こと", "名詞", "非自立", ""},
             {u"が", u"が", "助詞", "格助詞", ""},
             {u"でき", u"できる", "動詞", "自立", form}});
}

bool isState(const List& list, std::size_t i) // 忙しい, 静か
{
    // An index past the end gives false, so callers may ask about i + 1 or i + 2 without a bound
    // check of their own.
    return i < list.size() && (list[i].is("形容詞") || list[i].detail == "形容動詞語幹");
}

// 僕, 俺, 君
void nameSpeakers(List& list, std::size_t i)
{
    // The detail must be that of a pronoun, so a 君 that MeCab tags as a suffix after a name keeps
    // its surface.
    if (list[i].detail != "代名詞" || list[i].isUsers)
        return;
    // Both groups collapse to one neutral word, 私 or あなた, in surface and base alike, so later
    // rules and the dictionary see one spelling.
    const bool isMe = hasSurface(
        list, i, {u"僕", u"ぼく", u"ボク", u"俺", u"おれ", u"オレ", u"わたし", u"わたくし", u"あたし"});
    if (isMe)
        list[i].surface = list[i].base = u"私";
    else if (hasSurface(list, i, {u"君", u"きみ", u"あんた", u"お前", u"おまえ"}))
        list[i].surface = list[i].base = u"あなた";
}

// 六時半: half past six
void sayHalfHour(List& list, std::size_t i)
{
    // MeCab gives 六時半 as 六 and 時半. Without a number in front the word is left whole.
    if (i == 0 || !hasSurface(list, i, {u"時半"}) || list[i - 1].detail != "数")
        return;
    // 六, 時半 becomes 六, 時, 三十, 分: the half is spelled out as thirty minutes, and the number before
    // i stays untouched.
    replace(list, i, 1, {{u"時", u"時", "名詞", "接尾", ""}, half, {u"分", u"分", "名詞", "接尾", ""}});
    // 時 now stands at i and 分 at i + 2. Both are marked as counters because sayEqual, sayTimes and
    // others tell amounts from plain nouns by this detail2.
    list[i].detail2 = list[i + 2].detail2 = "助数詞";
}

// 雨が降りそうだ: MeCab lets it get off
void sayRain(List& list, std::size_t i)
{
    // 降り belongs to 降る (fall) as well as 降りる (get off). A weather word two places back, joined by
    // が, は or も, decides for 降る; the surface is the same for both, so changing the base is enough.
    if (i > 1 && hasSurface(list, i, {u"降り"}) && hasSurface(list, i - 1, {u"が", u"は", u"も"}) &&
        hasSurface(list, i - 2, {u"雨", u"雪", u"大雨", u"大雪", u"ひょう", u"夕立"}))
        list[i].base = u"降る";
}

// 忘れてきたみたいです: it seems so
void sayLikeness(List& list, std::size_t i)
{
    // Before なので or なのに just みたい is exchanged, and the な after it stays to carry the conjunction.
    if (i > 0 && hasSurface(list, i, {u"みたい"}) && isClauseEnd(list, i - 1) &&
        hasSurface(list, i + 1, {u"な"}) &&
        hasSurface(list, i + 2, {u"ので", u"のに"})) // 風邪を引いたみたいなので
        replace(list, i, 1, {seeming});
    // At the end of a sentence みたい becomes ようです, and a だ or です behind it is swallowed, hence one
    // or two words. な is ruled out by its surface because its base is だ too, which would let みたいな
    // pass as an ending.
    if (i > 0 && hasSurface(list, i, {u"みたい"}) && isClauseEnd(list, i - 1) &&
        (ends(list, i + 1) || hasBase(list, i + 1, {u"だ", u"です"})) && !hasSurface(list, i + 1, {u"な"}))
        replace(list, i, ends(list, i + 1) ? 1 : 2,
                {{u"よう", u"よう", "名詞", "非自立", ""}, {u"です", u"です", "助動詞", "", "基本形"}});
}

// 冗談を言っただけだよ
void sayOnly(List& list, std::size_t i)
{
    // A denial counts when ない follows a verb (知らない) or the たく of a wish (行きたくない). The test reads
    // two words back from だけ, so it needs i to be large enough before it indexes.
    const bool isNotDone = i > 2 &&
                           hasSurface(list, i - 1, {u"ない"}) && // 知らないだけだ, 行きたくないだけだ
                           (list[i - 2].is("動詞") || hasSurface(list, i - 2, {u"たく"}));
    // だけ must close the statement: after た, だ or a denial, and before the end or a copula. だけで is
    // kept out by its surface, since that で has the base だ but goes on to another clause.
    const bool isAll =
        i > 1 && hasSurface(list, i, {u"だけ"}) && (isNotDone || hasSurface(list, i - 1, {u"た", u"だ"})) &&
        (ends(list, i + 1) || (hasBase(list, i + 1, {u"だ", u"です"}) && !hasSurface(list, i + 1, {u"で"})));
    // Walks back from だけ to the nearest verb. For 冗談, を, 言っ, た, だけ, だ, よ it starts at 4 and stops
    // at 2, on 言っ. If it reaches the start without meeting a verb, the check below gives up.
    std::size_t verb = i;
    while (isAll && verb > 0 && !list[verb].is("動詞"))
        --verb;
    if (!isAll || !list[verb].is("動詞"))
        return;
    // Takes out だけ, and the copula too unless the sentence ends right after だけ. The verb was found
    // by walking backwards, so its index still holds after this.
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
               list.begin() + static_cast<std::ptrdiff_t>(i + (ends(list, i + 1) ? 1 : 2)));
    // From here on `verb` moves to where the phrase begins. A helper after て or で leads back two
    // words to the main verb, so 見, て, い lands on 見; 来 is exempt and stays the verb.
    while (verb > 1 && list[verb].detail == "非自立" && hasSurface(list, verb - 1, {u"て", u"で"}) &&
           !hasSurface(list, verb, {u"来"})) // 頼まれて来た
        verb -= 2;                           // 見ていた
    // Suffixes such as れ of the passive are verbs in MeCab's eyes, so the walk goes on to the stem
    // they hang on.
    while (verb > 0 && list[verb].detail == "接尾")
        --verb; // 頼まれた
    // A purpose with に belongs to the phrase: 会い, に, 来 moves from 来 to 会い, so that 単に does not
    // split the two.
    if (verb > 1 && hasSurface(list, verb - 1, {u"に"}) && list[verb - 2].is("動詞"))
        verb -= 2; // 会いに来た
    // Objects and their particles go along, but は and が stop the walk. 彼は冗談を言っただけだ therefore
    // becomes 彼は単に冗談を言った, with the topic still in front.
    while (verb > 0 && (list[verb - 1].is("名詞") || hasSurface(list, verb - 1, {u"を", u"に", u"の"})))
        --verb; // 冗談を言った
    // In the example above `verb` has reached 0, and the result is 単に, 冗談, を, 言っ, た, よ.
    insert(list, verb, just);
}

// いくら探しても, どんなに忙しくても: no matter how much, even if one is very busy
void sayHowever(List& list, std::size_t i)
{
    // `count` is the number of words that make up the question: two for どれだけ or 何度, one for いくら,
    // zero when there is none. 何度も and 何度か are left out, as they mean "many times" and "several
    // times" and ask nothing.
    const std::size_t count = hasSurface(list, i, {u"どれ"}) && hasSurface(list, i + 1, {u"だけ", u"ほど"})
                                  ? 2
                              : hasSurface(list, i, {u"何"}) && hasSurface(list, i + 1, {u"度", u"回"}) &&
                                      !hasSurface(list, i + 2, {u"も", u"か"})
                                  ? 2
                              : hasSurface(list, i, {u"いくら", u"どんなに", u"いかに"}) ? 1
                                                                                         : 0;
    // With a count of zero the loop does not run. It looks ahead for ても or でも, in one word or as て
    // plus も, and stops at punctuation so that a ても in another clause is not taken for this one.
    for (std::size_t end = i + 1; count && end < list.size() && !list[end].is("記号"); ++end) {
        const bool isDespite = hasSurface(list, end, {u"ても", u"でも"}) ||
                               (hasSurface(list, end, {u"て", u"で"}) && hasSurface(list, end + 1, {u"も"}));
        if (!isDespite)
            continue;
        // Steps back over auxiliaries from the ても to what it belongs to. In いくら, 探し, て, も that is
        // 探し, after i, so the phrase is replaced. In いくら, でも nothing stands between, `predicate`
        // equals i, and いくらでも stays as it is.
        std::size_t predicate = end - 1;
        while (predicate > i && list[predicate].is("助動詞"))
            --predicate;
        if (predicate > i)
            replace(list, i, count, {however});
        // The first ても settles the matter, whether or not anything was replaced.
        return;
    }
}

// 二つか三つ, 二日か三日: two or three of them
void joinGuesses(List& list, std::size_t i)
{
    // Recognises a native count that MeCab keeps in one word: two characters, a digit from 一 to 九
    // and then つ. The bound check comes first, so it can be asked about i + 2.
    const auto isCount = [&](std::size_t at) {
        return at < list.size() && list[at].is("名詞") && list[at].surface.size() == 2 &&
               list[at].surface.ends_with(u'つ') &&
               std::u16string_view(u"一二三四五六七八九").find(list[at].surface[0]) !=
                   std::u16string_view::npos;
    };
    if (isCount(i) && hasSurface(list, i + 1, {u"か"}) && isCount(i + 2)) {
        // Built before the replacement, while both words still exist: 二つ, か, 三つ gives 二、三 as one
        // number with a single つ after it.
        const Text both{list[i].surface[0], u'、', list[i + 2].surface[0]};
        replace(list, i, 3, {{both, both, "名詞", "数", ""}, {u"つ", u"つ", "名詞", "接尾", ""}});
        list[i + 1].detail2 = "助数詞";
    }
    // The other shape has number and counter apart: 二, 日, か, 三, 日. The two counters must be the
    // same, so 二日か三週間 does not match. The bound check covers the direct reads up to i + 4.
    const bool isGuess = i + 4 < list.size() && list[i].detail == "数" && list[i + 1].detail == "接尾" &&
                         hasSurface(list, i + 2, {u"か"}) && list[i + 3].detail == "数" &&
                         list[i + 4].surface == list[i + 1].surface;
    if (!isGuess)
        return;
    // The two numbers merge into the first word, and the base follows the surface so that the pair
    // is treated as one number.
    list[i].surface += u"、" + list[i + 3].surface;
    list[i].base = list[i].surface;
    const auto first = list.begin() + static_cast<std::ptrdiff_t>(i);
    // The merged word has to cover the source text up to the end of the second number, and that
    // end must be read before the erase removes the word.
    list[i].place.length = list[i + 3].place.end() - list[i].place.start;
    // Removes the first counter, か and the second number. The second counter remains and lands at
    // i + 1, so 二, 日, か, 三, 日 ends as 二、三, 日.
    list.erase(first + 1, first + 4);
}

// もう一杯: one more. MeCab takes 一杯 for "full", 今度の日曜日 for this time's.
void sayOneMore(List& list, std::size_t i)
{
    // This test looks at i but changes i + 1: what stands before 一杯 tells a cup from "full". もう, を
    // or punctuation in front speaks for the cup.
    const bool isCup =
        hasSurface(list, i + 1, {u"一杯"}) && (hasSurface(list, i, {u"もう", u"を"}) || list[i].is("記号"));
    if (isCup) {
        replace(list, i + 1, 1, {{u"一", u"一", "名詞", "数", ""}, {u"杯", u"杯", "名詞", "接尾", ""}});
        list[i + 2].detail2 = "助数詞";
    }
    // Splitting 一つ into number and counter here lets the last step of this same call join もう to
    // it: もう, 一つ becomes もう, 一, つ and then もう一, つ.
    if (hasSurface(list, i, {u"もう"}) && hasSurface(list, i + 1, {u"一つ", u"ひとつ"})) { // もう一つ食べたい
        replace(list, i + 1, 1, {{u"一", u"一", "名詞", "数", ""}, {u"つ", u"つ", "名詞", "接尾", ""}});
        list[i + 2].detail2 = "助数詞";
    }
    // 今度 before の is read as "next", and its detail becomes that of an ordinary noun.
    if (hasSurface(list, i, {u"今度"}) && hasSurface(list, i + 1, {u"の"}))
        list[i].surface = list[i].base = u"次", list[i].detail = "一般";
    // もう also means "already", so the join is refused where that reading is likely: before たつ and
    // なる (もう一年たった), before 人で, and for the counters 度, 回, 時 and 月. All the tests must fail before
    // もう is merged.
    if (!hasSurface(list, i, {u"もう"}) || !hasSurface(list, i + 1, {u"一", u"1", u"１"}) ||
        i + 2 >= list.size() || list[i + 2].detail != "接尾" ||
        hasSurface(list, i + 2, {u"度", u"回", u"時", u"月"}) || hasBase(list, i + 3, {u"たつ", u"経つ"}) ||
        (hasSurface(list, i + 2, {u"人"}) && hasSurface(list, i + 3, {u"で"})) || // もう一人で歩ける
        hasBase(list, i + 4, {u"たつ", u"経つ", u"なる"}))                        // もう一年たった
        return;
    list[i + 1].surface = list[i + 1].base = u"もう一";
    // The new word takes over the place of もう as well, from its start to the end of 一. This has to
    // happen before the erase, which removes the word holding that start.
    list[i + 1].place = {list[i].place.start, list[i + 1].place.end() - list[i].place.start};
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
}

// 娘に習わせる, 彼を笑わせる: MeCab has one word for what somebody is made to do
void sayMadeToDo(List& list, std::size_t i)
{
    if (!hasBase(list, i, {u"習わせる", u"笑わせる", u"使わせる", u"通わせる", u"洗わせる", u"ならせる"}))
        return;
    // Cutting せる off the base leaves the stem: 習わせる gives 習わ, ならせる gives なら. The six verbs listed
    // all end in せる, which this cut relies on.
    const Text base = list[i].base, stem = base.substr(0, base.size() - 2);
    // An inflected surface keeps the stem, so dropping that many characters leaves just the
    // ending: 習わせ gives せ.
    const Text made = list[i].surface.substr(stem.size());
    // Copied first because the replacement takes the old word away. The form belongs to the
    // ending, not to the stem, and is put on せる afterwards.
    const std::string form = list[i].form;
    // The plain verb is rebuilt from the last character of the stem: わ turns into う (習わ, 習う), the
    // other case into る (なら, なる). A verb added to the list above must fit one of these two
    // patterns.
    replace(list, i, 1,
            {{stem, stem.substr(0, stem.size() - 1) + (stem.back() == u'わ' ? u"う" : u"る"), "動詞", "自立",
              "未然形"},
             {made, u"せる", "動詞", "接尾", ""}});
    list[i + 1].form = form;
}

// 領収書をもらえますか: one would like it
void sayWanted(List& list, std::size_t i)
{
    // The を, the polite ます and the か are all required, so もらえる in the sense of being able to get
    // something stays. The か is swallowed with the rest: 領収書をもらえますか becomes 領収書をお願いします, a request
    // and no longer a question.
    const bool isWanted = i > 0 && hasSurface(list, i - 1, {u"を"}) && list[i].detail == "自立" &&
                          hasBase(list, i, {u"もらえる", u"いただける", u"頂ける"}) &&
                          hasSurface(list, i + 1, {u"ます"}) && hasSurface(list, i + 2, {u"か"});
    if (isWanted)
        replace(list, i, 3,
                {{u"お願い", u"お願い", "名詞", "サ変接続", ""},
                 doing,
                 {u"ます", u"ます", "助動詞", "", "基本形"}});
}

// やめるように言った: told to do so
void sayTold(List& list, std::size_t i)
{
    // Expects に between よう and 言う. Where the sentence leaves it out, sayWhole has put it in during
    // an earlier pass, so this rule must stay behind it. The passive 言われる is not touched.
    const bool isTold = i > 1 && hasBase(list, i, {u"言う"}) && hasSurface(list, i - 1, {u"に"}) &&
                        hasSurface(list, i - 2, {u"よう"}) && !hasBase(list, i + 1, {u"れる"});
    if (isTold)
        list[i].base = u"言いつける";
}

// 十分ほど歩く, 十分後に: ten minutes, though it also is enough
void sayTenMinutes(List& list, std::size_t i)
{
    // 十分 is ten minutes if a neighbour measures time: a word such as ほど or 後 behind it, あと, 約 or 時
    // in front (十時十分), a verb of walking, waiting or being late next, or 歩いて just before.
    // Otherwise it keeps the sense of "enough".
    const bool isTime =
        hasSurface(list, i + 1,
                   {u"くらい", u"ぐらい", u"ほど", u"後", u"前", u"以内", u"以上", u"間", u"おき"}) ||
        (i > 0 && hasSurface(list, i - 1, {u"あと", u"約", u"時"})) ||
        hasBase(list, i + 1, {u"歩く", u"待つ", u"遅れる"}) || (i > 1 && hasBase(list, i - 2, {u"歩く"}));
    if (!hasSurface(list, i, {u"十分"}) || !isTime)
        return;
    replace(list, i, 1, {{u"十", u"十", "名詞", "数", ""}, {u"分", u"分", "名詞", "接尾", ""}});
    // The new 分 is marked as a counter, so that sayEqual does not take a following ほど for a
    // comparison.
    list[i + 1].detail2 = "助数詞";
}

// わくわく, ふらふら: two times the same, unless it only says how something is done
bool isMimetic(std::u16string_view adverb)
{
    // Doubled words that stay adverbs even before する. A doubled word missing here is turned into a
    // verbal noun by nameFeelings.
    static constexpr std::initializer_list<std::u16string_view> manners = {
        u"いろいろ", u"そろそろ", u"たまたま", u"わざわざ", u"とうとう", u"どんどん", u"ますます",
        u"まあまあ", u"だんだん", u"なかなか", u"もともと", u"ときどき", u"それぞれ", u"まだまだ",
        u"もろもろ", u"いちいち", u"しばしば", u"まずまず", u"せいぜい", u"かねがね", u"のちのち"};
    // Four characters whose halves agree: わくわく is わく and わく. The length is tested first, so the
    // halves are two characters each.
    return adverb.size() == 4 && adverb.substr(0, 2) == adverb.substr(2) &&
           std::ranges::find(manners, adverb) == manners.end();
}

// がっかりする, わくわくする: a verb, though MeCab has an adverb
void nameFeelings(List& list, std::size_t i)
{
    // A following する is required; with any other verb the word goes on as an adverb. The words
    // listed by name are those that isMimetic cannot find because they do not double.
    if (list[i].is("副詞") && hasBase(list, i + 1, {u"する"}) &&
        (isMimetic(list[i].surface) ||
         hasSurface(list, i,
                    {u"がっかり", u"びっくり", u"うんざり", u"のんびり", u"ほっと", u"ひんやり", u"すっきり",
                     u"さっぱり", u"うっとり", u"ぼんやり", u"しょんぼり", u"がっくり", u"しっとり",
                     u"じっと", u"ぼうっと", u"ぼーっと", u"ぽかんと", u"きょとんと", u"がらんと"})))
        list[i].wordClass = "名詞", list[i].detail = "サ変接続";
}

// 足が痛い: it hurts
void sayPain(List& list, std::size_t i)
{
    // A part of the body, a particle and 痛い in a row. The particle may be が, は or も, and i has to
    // be at least 2 for the two words in front.
    const bool hurts = i > 1 && hasBase(list, i, {u"痛い"}) &&
                       hasSurface(list, i - 1, {u"が", u"は", u"も"}) &&
                       hasSurface(list, i - 2,
                                  {u"足", u"手", u"肩", u"首", u"膝", u"ひざ", u"腕", u"指", u"目", u"耳",
                                   u"胸", u"背中", u"体", u"傷"});
    // With a person as topic and a clause to follow, the sentence tells what is wrong with that
    // person, and 痛い stays an adjective. In 母, は, 足, が, 痛く, て the rule stands at 4 and finds 母 at
    // 0.
    const bool isNamed =
        i > 3 && hasSurface(list, i - 3, {u"は"}) && isPerson(list, i - 4) &&
        hasSurface(list, i + 1,
                   {u"て", u"ので", u"から", u"し"}); // 母は足が痛くて、歩けない: she has sore feet
    if (!hurts || isNamed)
        return;
    // Three forms are turned into the verb 痛む: 痛い, then 痛くて as 痛むので because the て gives a reason,
    // then 痛かった as 痛んだ. Other forms stay as they are.
    if (hasSurface(list, i, {u"痛い"}))
        replace(list, i, 1, {{u"痛む", u"痛む", "動詞", "自立", "基本形"}});
    else if (hasSurface(list, i, {u"痛く"}) && hasSurface(list, i + 1, {u"て"}))
        replace(list, i, 2,
                {{u"痛む", u"痛む", "動詞", "自立", "基本形"}, {u"ので", u"ので", "助詞", "接続助詞", ""}});
    else if (hasSurface(list, i, {u"痛かっ"}) && hasSurface(list, i + 1, {u"た"}))
        replace(list, i, 2,
                {{u"痛ん", u"痛む", "動詞", "自立", "連用タ接続"}, {u"だ", u"た", "助動詞", "", "基本形"}});
}

// この靴は一万円した: what one pays
void sayCost(List& list, std::size_t i)
{
    // する right after 円 or ドル, or with も between as in 一万円もした, states a price. The base alone
    // changes, so the surface し and its form still fit the words that follow.
    if (i > 1 && hasBase(list, i, {u"する"}) && list[i].detail == "自立" &&
        (hasSurface(list, i - 1, {u"円", u"ドル"}) ||
         (hasSurface(list, i - 1, {u"も"}) && hasSurface(list, i - 2, {u"円", u"ドル"}))))
        list[i].base = u"値する";
}

// この部屋は駅に近い: near it
void sayNear(List& list, std::size_t i)
{
    // What follows decides: an end, an auxiliary or a conjunction makes 近い the predicate. Before a
    // noun, as in 駅に近いホテル, it describes that noun and is left alone.
    if (i < 2 || !hasSurface(list, i, {u"近い"}) || !hasSurface(list, i - 1, {u"に", u"から"}) ||
        !list[i - 2].is("名詞") ||
        !(ends(list, i + 1) || list[i + 1].is("助動詞") ||
          hasSurface(list, i + 1, {u"ので", u"が", u"から", u"し"})))
        return;
    // 駅に近い becomes 駅の近くにある. The particle is turned into の first, at i - 1, and 近い then opens up
    // into three words from i on.
    list[i - 1].surface = list[i - 1].base = u"の";
    list[i - 1].detail = "連体化";
    replace(list, i, 1,
            {{u"近く", u"近く", "名詞", "副詞可能", ""},
             {u"に", u"に", "助詞", "格助詞", ""},
             {u"ある", u"ある", "動詞", "自立", "基本形"}});
}

// 工事中につき、 故障中のため: as it is so
void sayState(List& list, std::size_t i)
{
    // Either につき, or の with ため after 中 and a noun. ためのもの and the like state a purpose, so ため must
    // not be followed by another の, and something must follow it at all.
    const bool isReason = i > 1 && hasSurface(list, i - 1, {u"中"}) && list[i - 2].is("名詞") &&
                          (hasSurface(list, i, {u"につき"}) ||
                           (hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1, {u"ため"}) &&
                            i + 2 < list.size() && !hasSurface(list, i + 2, {u"の"})));
    // The の form takes up two words and につき one; both end as なので, so 工事中につき reads 工事中なので.
    if (isReason)
        replace(list, i, hasSurface(list, i, {u"の"}) ? 2 : 1,
                {{u"な", u"だ", "助動詞", "", "体言接続"}, {u"ので", u"ので", "助詞", "接続助詞", ""}});
}

// どちらの色がお好みですか, よろしく伝えてください, 山の上
void saySetWords(List& list, std::size_t i)
{
    // どちらの before a noun and its particle asks "which", so both words become どの: どちらの色が turns into
    // どの色が.
    if (hasSurface(list, i, {u"どちら"}) && hasSurface(list, i + 1, {u"の"}) && i + 3 < list.size() &&
        list[i + 2].is("名詞") && hasSurface(list, i + 3, {u"が", u"を", u"に"}))
        replace(list, i, 2, {{u"どの", u"どの", "連体詞", "", ""}});
    // お好みです becomes 好きです; the copula is not part of the replacement.
    if (hasSurface(list, i, {u"お"}) && hasSurface(list, i + 1, {u"好み"}) && hasBase(list, i + 2, {u"です"}))
        replace(list, i, 2, {{u"好き", u"好き", "名詞", "形容動詞語幹", ""}});
    // よろしく伝えてください is brought to the set form よろしくお伝えください.
    if (hasSurface(list, i, {u"よろしく", u"宜しく"}) && hasSurface(list, i + 1, {u"伝え"}) &&
        hasSurface(list, i + 2, {u"て"}) && hasBase(list, i + 3, {u"くださる", u"下さる"})) {
        // て goes before お is put in. The other way round the insertion would move て one place on,
        // and this index would hit 伝え.
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
        insert(list, i + 1, {u"お", u"お", "接頭詞", "動詞接続", ""});
    }
    // MeCab may know 山の上 as one name. Split up, it reads as a place on a mountain.
    if (hasSurface(list, i, {u"山の上"}))
        replace(list, i, 1,
                {{u"山", u"山", "名詞", "一般", ""},
                 {u"の", u"の", "助詞", "連体化", ""},
                 {u"上", u"上", "名詞", "非自立", ""}});
}

bool hasQuestion(const List& list)
{
    // Looks through the whole sentence, since the question word may stand far from the いいと思う that
    // sayConditions asks about.
    return std::ranges::any_of(list, [](const Morpheme& word) {
        return word.surface == u"何" || word.surface == u"どこ" || word.surface == u"いつ" ||
               word.surface == u"誰" || word.surface == u"どう" || word.surface == u"どれ" ||
               word.surface == u"どちら";
    });
}

// 続くようなら: if it goes on. お金さえあれば: if there is any. 何をあげたらいいと思いますか: what to give
void sayConditions(List& list, std::size_t i)
{
    // 続くようなら loses よう and leaves 続くなら, a plain condition.
    if (i > 0 && isClauseEnd(list, i - 1) && hasSurface(list, i, {u"よう"}) &&
        hasSurface(list, i + 1, {u"なら"}))
        erase(list, i, 1);
    // さえ counts only with ば two words on, as in お金, さえ, あれ, ば. There it becomes が, and the ば alone
    // carries the condition.
    if (i > 0 && hasSurface(list, i, {u"さえ"}) && list[i - 1].is("名詞") && hasSurface(list, i + 2, {u"ば"}))
        replace(list, i, 1, {{u"が", u"が", "助詞", "格助詞", ""}});
    // With a question word in the sentence, "do you think" adds nothing: いいと思いますか shrinks to いいか.
    // と and 思う go, and ます with them if it is there, hence two or three words.
    if (i > 1 && hasBase(list, i, {u"いい", u"よい", u"良い"}) && hasSurface(list, i + 1, {u"と"}) &&
        hasBase(list, i + 2, {u"思う"}) && hasQuestion(list))
        erase(list, i + 1, hasBase(list, i + 3, {u"ます"}) ? 3 : 2);
}

// 昨日ほど寒くない, 彼女ほど親切な人はいない: not as cold as yesterday
void sayEqual(List& list, std::size_t i)
{
    if (i > 1 && hasSurface(list, i, {u"同じ"}) && hasSurface(list, i - 1, {u"と"}) &&
        list[i - 2].is("名詞") && hasSurface(list, i + 1, {u"くらい", u"ぐらい"}) &&
        isState(list, i + 2)) { // 昨日と同じくらい寒い
        // In 昨日, と, 同じ, くらい, 寒い the two words in the middle go and と itself turns into ほどに.
        // Position i then holds 寒い, so the ほど tests further down do not match in this call.
        erase(list, i, 2);
        list[i - 1].surface = list[i - 1].base = u"ほどに";
    }
    // A noun before ほど and a quality right after it make a comparison. Counters are excluded
    // because 十分ほど is an amount.
    const bool isEqual = i > 0 && hasSurface(list, i, {u"ほど"}) && list[i - 1].is("名詞") &&
                         list[i - 1].detail2 != "助数詞" && isState(list, i + 1);
    // The denial may stand anywhere from i to the end of the list, as ない or the ん of ません.
    const bool denies =
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(),
                    [](const Morpheme& word) { return word.base == u"ない" || word.base == u"ん"; });
    // The second kind of comparison, where a deed follows instead of a quality, as in 去年ほど雪が降らない.
    // Numbers, pronouns and a particle or comma straight after ほど are sorted out, since それほど and
    // the like do not compare.
    const bool isDeed = i > 0 && hasSurface(list, i, {u"ほど"}) && list[i - 1].is("名詞") && !isEqual &&
                        list[i - 1].detail2 != "助数詞" && !isOneOf(list[i - 1].detail, {"数", "代名詞"}) &&
                        !hasSurface(list, i + 1, {u"の", u"、", u"で", u"じゃ", u"に"});
    // Finds whichever comes first: punctuation, an adjective or ない. Just when that is the
    // auxiliary ない does the denial belong to the verb, and ほど becomes ほど多く, "as much as".
    const auto end =
        std::find_if(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(), [](const Morpheme& word) {
            return word.is("記号") || word.is("形容詞") || word.base == u"ない";
        });
    if (isDeed && end != list.end() && end->base == u"ない" && end->is("助動詞")) // 去年ほど雪が降らない
        list[i].surface = list[i].base = u"ほど多く", list[i].detail = "格助詞";
    // 彼ほど親切だ without a denial stays as it is; "not as … as" needs both parts.
    if (!isEqual || !denies)
        return;
    list[i].surface = list[i].base = u"ほどに", list[i].detail = "格助詞";
    // An adjective followed by a verb works as an adverb: 彼ほど速く走れない. An English "as" is put in
    // front of it as a word of its own, giving 彼, ほどに, as, 速く.
    if (list[i + 1].is("形容詞") && i + 2 < list.size() && list[i + 2].is("動詞")) // 彼ほど速く走れない
        insert(list, i + 1, {u"as", u"as", "副詞", "一般", ""});
}

// 写真一枚と, ビール二本お願いします: 一枚の写真と
void sayAmountFirst(List& list, std::size_t i)
{
    static constexpr std::u16string_view counters[] = {u"人", u"名", u"個", u"枚", u"本", u"匹", u"冊", u"台",
                                                       u"杯", u"頭", u"羽", u"通", u"着", u"足", u"部"};
    // 二つ is one word that holds number and counter together, so for it the walk back over numbers
    // below is not needed.
    const bool isWhole =
        list[i].surface.size() == 2 && list[i].surface.ends_with(u'つ') && list[i].is("名詞");
    const bool isCounter = std::ranges::find(counters, list[i].surface) != std::end(counters);
    // Ends up on the first word of the number: in 写真, 一, 枚 it goes from 2 to 1. A counter with no
    // number in front leaves it at i, and the rule then does nothing.
    std::size_t number = i;
    while (isCounter && number > 0 && list[number - 1].detail == "数")
        --number;
    // The thing must be a common noun directly before the number. A second noun in front of it
    // would make a compound, and moving its last part alone would tear it apart.
    const bool isThing = (number < i || isWhole) && number > 0 && list[number - 1].is("名詞") &&
                         list[number - 1].detail == "一般" && (number == 1 || !list[number - 2].is("名詞"));
    if (!isThing)
        return;
    // A comma counts as "and" if another thing with its number follows, as in 大人二人、子ども一人.
    const bool isListed = hasSurface(list, i + 1, {u"、"}) && i + 3 < list.size() &&
                          list[i + 2].detail == "一般" && list[i + 3].detail == "数"; // 大人二人、子ども一人
    const bool isAsked = hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"お願い"});
    const bool lacksParticle = hasSurface(list, i + 1, {u"お願い", u"追加", u"ください"}) ||
                               (i + 1 < list.size() && list[i + 1].is("動詞"));
    // と or や behind the amount needs no repair, but the order is still changed. Without any of
    // these signs the sentence keeps its order.
    if (!isListed && !isAsked && !lacksParticle && !hasSurface(list, i + 1, {u"と", u"や"}))
        return;
    // These three branches mend the particle at i + 1 before the words are turned round. They
    // change nothing at or before i, so `number` and i remain right.
    if (isListed)
        replace(list, i + 1, 1, {{u"と", u"と", "助詞", "並立助詞", ""}});
    else if (isAsked)
        replace(list, i + 1, 1, {{u"を", u"を", "助詞", "格助詞", ""}});
    else if (lacksParticle)
        insert(list, i + 1, {u"を", u"を", "助詞", "格助詞", ""});
    // The iterators are taken after those edits, which can invalidate older ones.
    const auto first = list.begin() + static_cast<std::ptrdiff_t>(number) - 1;
    // Moves the thing behind its amount: 写真, 一, 枚 becomes 一, 枚, 写真. The thing then stands at i, so
    // の goes in there and yields 一枚の写真.
    std::rotate(first, first + 1, list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
    insert(list, i, {u"の", u"の", "助詞", "連体化", ""});
}

// うそをついているに違いない: surely
void saySurely(List& list, std::size_t i)
{
    // Counts the words of denial after 違い: one for ない, or ある and as many as denialAt finds behind
    // it, as in 違いありません. Zero means that the pattern is absent. With に and 違い the whole phrase is
    // 2 + denial words long.
    const std::size_t denial =
        hasSurface(list, i, {u"に"}) && hasSurface(list, i + 1, {u"違い", u"ちがい"})
            ? (hasBase(list, i + 2, {u"ない"})                            ? 1
               : hasBase(list, i + 2, {u"ある"}) && denialAt(list, i + 3) ? 1 + denialAt(list, i + 3)
                                                                          : 0)
            : 0;
    if (i == 0 || denial == 0)
        return;
    // Looks one and two words back, for 知らない and 知らなかった. A clause that is already negative takes
    // the きっと way below even at the end of the sentence.
    const bool isDenied = hasBase(list, i - 1, {u"ない"}) || (i > 1 && hasBase(list, i - 2, {u"ない"}));
    // At the end the phrase becomes one auxiliary. After a noun or a quality, where no clause
    // ends, だ is put before it: 彼に違いない turns into 彼, だ, に違いない.
    if (!isDenied && ends(list, i + 2 + denial)) { // "must be", "must have been"
        const bool isQuality = !isClauseEnd(list, i - 1);
        replace(list, i, 2 + denial, {{u"に違いない", u"に違いない", "助動詞", "", "基本形"}});
        if (isQuality)
            insert(list, i, {u"だ", u"だ", "助動詞", "", "基本形"});
        return;
    }
    // Here the certainty moves into an adverb. The phrase itself is dropped after a finished
    // clause, or replaced by だ where the sentence would otherwise lack a predicate.
    if (isClauseEnd(list, i - 1))
        erase(list, i, 2 + denial);
    else
        replace(list, i, 2 + denial, {{u"だ", u"だ", "助動詞", "", "基本形"}});
    // Goes back to just behind the nearest は, が or comma, or to the start: 彼は知らないに違いない becomes
    // 彼はきっと知らない.
    std::size_t first = i;
    while (first > 0 && !hasSurface(list, first - 1, {u"は", u"が", u"、"}))
        --first;
    insert(list, first, {u"きっと", u"きっと", "副詞", "一般", ""});
}

// 二つ目の角, 三回目の試験: the 2nd, the 3rd
void sayOrdinal(List& list, std::size_t i)
{
    const bool isNumber = i < list.size() && list[i].detail == "数";
    const bool isCount =
        list[i].surface.size() == 2 && list[i].surface.ends_with(u'つ') && hasSurface(list, i + 1, {u"目"});
    // `end` is the index where の is expected, two or three words on depending on how MeCab split
    // the number: 二つ, 目 or 三, 番目 against 三, 回, 目. Zero stands for no match, which no real match
    // can give.
    const std::size_t end = isCount                                          ? i + 2
                            : isNumber && hasSurface(list, i + 1, {u"番目"}) ? i + 2
                            : isNumber && hasSurface(list, i + 2, {u"目"}) &&
                                    hasSurface(list, i + 1,
                                               {u"つ", u"回", u"人", u"度", u"枚", u"個", u"本", u"冊", u"台",
                                                u"番", u"軒", u"社", u"曲"})
                                ? i + 3
                                : 0;
    // A noun must follow の. Chapters, sections and the like are refused because 第 in front would
    // name them instead of counting them: 三つ目の章 need not be 第三章.
    if (!end || !hasSurface(list, end, {u"の"}) || end + 1 >= list.size() || !list[end + 1].is("名詞") ||
        list[end + 1].detail == "非自立" || list[end + 1].detail == "数" ||
        hasSurface(list, end + 1, {u"節", u"章", u"条", u"項", u"回", u"号"}))
        return;
    // From 二つ just the 二 is kept; in the other shapes the number is a word of its own.
    Text number = isCount ? list[i].surface.substr(0, 1) : list[i].surface;
    // Full-width digits are moved to ASCII by the constant distance between the two rows, so ３
    // becomes 3. Kanji numbers pass unchanged.
    for (char16_t& digit : number)
        if (digit >= u'０' && digit <= u'９')
            digit -= u'０' - u'0';
    // Replaces everything from the number up to and including の. 三, 回, 目, の, 試験 ends as 第, 三, 試験.
    replace(list, i, end + 1 - i,
            {{u"第", u"第", "接頭詞", "数接続", ""}, {number, number, "名詞", "数", ""}});
}

// こんなにおいしいケーキ: such a cake. つけっぱなしで: left on. アレルギーのある方: who has one
void sayDegrees(List& list, std::size_t i)
{
    // With a noun or な after the quality, the degree belongs to the noun phrase: こんなにおいしいケーキ. All
    // three words become こんな, so the difference between これ, それ and あれ is given up here.
    if (hasSurface(list, i, {u"こんなに", u"そんなに", u"あんなに"}) && isState(list, i + 1) &&
        (hasSurface(list, i + 2, {u"な"}) || (i + 2 < list.size() && list[i + 2].is("名詞"))))
        replace(list, i, 1, {{u"こんな", u"こんな", "連体詞", "", ""}});
    // Starts at i - 1 because the verb is rewritten too: つけ, っぱなし becomes つけ, た, まま, and the で
    // behind it stays. 付け is respelled as つけ on the way.
    if (i > 0 && hasSurface(list, i, {u"っぱなし"}) && hasSurface(list, i + 1, {u"で"}) &&
        hasSurface(list, i - 1, {u"つけ", u"付け", u"開け", u"出し"}))
        replace(list, i - 1, 2,
                {hasSurface(list, i - 1, {u"開け"}) ? Plain{u"開け", u"開ける", "動詞", "自立", "連用形"}
                 : hasSurface(list, i - 1, {u"出し"}) ? Plain{u"出し", u"出す", "動詞", "自立", "連用形"}
                                                      : Plain{u"つけ", u"つける", "動詞", "自立", "連用形"},
                 {u"た", u"た", "助動詞", "", "基本形"},
                 {u"まま", u"まま", "名詞", "非自立", ""}});
    // の before ある and a person marks the subject of a relative clause, so アレルギーのある方 gets が.
    if (i > 0 && hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1, {u"ある"}) &&
        hasSurface(list, i + 2, {u"方", u"人"}))
        list[i].surface = list[i].base = u"が", list[i].detail = "格助詞";
    if (i > 1 && hasSurface(list, i, {u"も"}) && hasSurface(list, i - 1, {u"こと"}) &&
        list[i - 2].is("動詞") && hasBase(list, i + 1, {u"ある"})) // 一時間以上かかることもある
        list[i].surface = list[i].base = u"が", list[i].detail = "格助詞";
    // ばかり after a noun and before a verb means "nothing but". After a counter it would be "about",
    // so 二日ばかり is not changed.
    if (i > 0 && hasSurface(list, i, {u"ばかり"}) && list[i - 1].is("名詞") &&
        list[i - 1].detail2 != "助数詞" && i + 1 < list.size() && list[i + 1].is("動詞")) // 漫画ばかり読む
        list[i].surface = list[i].base = u"だけ";
}

// できたらしい: it seems so. いつ日本にいらっしゃいましたか: came
void sayHearsay(List& list, std::size_t i)
{
    // 引っ越す, そう, な, ので becomes 引っ越す, と, 聞い, た, ので: the hearsay is said outright as "heard that".
    // The plain form before そう tells it from the そう of 引っ越しそう, which is about looks.
    if (i > 0 && hasSurface(list, i, {u"そう"}) && isClauseEnd(list, i - 1) && list[i - 1].form == "基本形" &&
        hasSurface(list, i + 1, {u"な"}) && hasSurface(list, i + 2, {u"ので"})) { // 引っ越すそうなので
        replace(
            list, i, 2,
            {{u"と", u"と", "助詞", "格助詞", ""}, {u"聞い", u"聞く", "動詞", "自立", "連用タ接続"}, past});
        // Marks the new と as quoting, the same mark that saySmallWords gives, so that it is not
        // read as a condition.
        list[i].detail2 = "引用";
    }
    // らしく before a comma goes on to a further clause and gets a で. It comes before the next test,
    // which accepts the surface らしく as well.
    if (i > 0 && hasSurface(list, i, {u"らしく"}) && list[i].is("助動詞") && isClauseEnd(list, i - 1) &&
        hasSurface(list, i + 1, {u"、"})) // 疲れていたらしく、すぐに寝た
        replace(list, i, 1, {seeming, {u"で", u"だ", "助動詞", "", "連用形"}});
    // At the end らしい becomes ようです. A です that is already there is taken along, so that it does not
    // appear twice.
    if (i > 0 && hasSurface(list, i, {u"らしい", u"らしく"}) && list[i].is("助動詞") &&
        isClauseEnd(list, i - 1) && (ends(list, i + 1) || hasBase(list, i + 1, {u"です"})))
        replace(list, i, 1 + (hasBase(list, i + 1, {u"です"}) ? 1 : 0),
                {{u"よう", u"よう", "名詞", "非自立", ""}, {u"です", u"です", "助動詞", "", "基本形"}});
    // MeCab can read the か and い of 誰かいますか as one verb. A question word in front and a polite
    // ending behind show that it is か plus いる.
    if (i > 0 && hasSurface(list, i, {u"かい"}) && hasSurface(list, i - 1, {u"誰", u"何", u"どこ"}) &&
        hasSurface(list, i + 1, {u"ます", u"ませ", u"まし"})) // 誰かいますか: nobody buys anything
        replace(list, i, 1,
                {{u"か", u"か", "助詞", "副助詞", ""}, {u"い", u"いる", "動詞", "自立", "連用形"}});
    // だそうです may arrive cut as だそ and う. It is cut again as だ and そう, with the detail2 that marks
    // hearsay.
    if (hasSurface(list, i, {u"だそ"}) && hasSurface(list, i + 1, {u"う"})) { // 休みだそうです
        replace(list, i, 2, {{u"だ", u"だ", "助動詞", "", "基本形"}, {u"そう", u"そう", "名詞", "特殊", ""}});
        list[i + 1].detail2 = "助動詞語幹";
    }
    // いらっしゃる after に or へ is motion, so it becomes 来る. Before て, as in 日本にいらっしゃって, it is left
    // alone.
    if (i > 0 && hasBase(list, i, {u"いらっしゃる"}) && hasSurface(list, i - 1, {u"に", u"へ"}) &&
        !hasSurface(list, i + 1, {u"て"})) {
        list[i].surface = u"来", list[i].base = u"来る";
    }
    // A shop that できる opens; it is not something that somebody can do. Shops are known by the
    // ending 店 or 屋 or by name.
    const bool isShop =
        i > 1 && hasBase(list, i, {u"できる"}) && hasSurface(list, i - 1, {u"が"}) &&
        (list[i - 2].surface.ends_with(u"店") || list[i - 2].surface.ends_with(u"屋") ||
         hasSurface(list, i - 2, {u"レストラン", u"スーパー", u"コンビニ", u"カフェ", u"ホテル"}));
    // The same sense without が: a time word, できた and a real noun, as in 最近できた店.
    const bool isNew = // 最近できた店: MeCab's 最近 is no deed that one can do
        i > 0 && hasSurface(list, i, {u"でき"}) && list[i - 1].detail == "副詞可能" &&
        hasSurface(list, i + 1, {u"た"}) && i + 2 < list.size() && list[i + 2].is("名詞") &&
        list[i + 2].detail != "非自立";
    if (isNew || (isShop && hasSurface(list, i, {u"でき"}))) // 喫茶店ができた
        replace(list, i, 1, {{u"開店", u"開店", "名詞", "サ変接続", ""}, doing});
}

// 1日に水を2リットル飲む, 1日に3杯コーヒーを飲む: 水を1日に2リットル, コーヒーを1日に3杯
void putRateBesideAmount(List& list, std::size_t i)
{
    // A number with a counter, except for counters of dates and times, which would make the amount
    // another point in time. The check on at + 1 lets it be asked about places near the end.
    const auto countedAt = [&](std::size_t at) {
        return at + 1 < list.size() && list[at].is("名詞") && list[at].detail == "数" &&
               list[at + 1].detail2 == "助数詞" && !hasSurface(list, at + 1, {u"日", u"月", u"時", u"年"});
    };
    // Swaps two neighbouring runs, first to middle and middle to last, without changing the length
    // of the list.
    const auto move = [&](std::size_t first, std::size_t middle, std::size_t last) {
        const auto at = [&](std::size_t place) { return list.begin() + static_cast<std::ptrdiff_t>(place); };
        std::rotate(at(first), at(middle), at(last));
    };
    // For a length of time or a limit the order is already right, so nothing moves.
    if (hasSurface(list, i + 4, {u"時間", u"分", u"分間"}) ||
        hasSurface(list, i + 5, {u"以上", u"以下", u"未満"}))
        return; // 一日に二時間以上テレビを見る
    // Skips an amount right after 一日に, then the nouns of the thing itself, and should arrive at
    // its を. In 1, 日, に, 水, を it goes from 3 to 4; in 1, 日, に, 3, 杯, コーヒー, を from 5 to 6.
    std::size_t thing = i + 3 + (countedAt(i + 3) ? 2 : 0);
    while (thing < list.size() && list[thing].is("名詞") && list[thing].detail != "数")
        ++thing;
    if (!hasSurface(list, thing, {u"を"}))
        return;
    // Amount first: 1, 日, に, 3, 杯, コーヒー, を, 飲む moves コーヒーを ahead of the five words before it. In
    // the other case, 1日に水を2リットル, 水を moves ahead of the three words 1日に.
    if (countedAt(i + 3) && thing > i + 5 && list[thing + 1].is("動詞"))
        move(i, i + 5, thing + 1);
    else if (!countedAt(i + 3) && thing > i + 3 && countedAt(thing + 1))
        move(i, i + 3, thing + 1);
}

// 住んでいたころは: when. 十時からに変更: to ten o'clock. 一日に何回: a day. 映画館が一つもない: none
void sayTimes(List& list, std::size_t i)
{
    // After a finished clause and before a particle or the end, ころ is "when" and becomes 時.
    if (i > 0 && hasSurface(list, i, {u"ころ", u"頃", u"ごろ"}) && (isClauseEnd(list, i - 1)) &&
        (ends(list, i + 1) || list[i + 1].is("助詞")))
        list[i].surface = list[i].base = u"時", list[i].detail = "非自立";
    // 若いころ with a noun straight after it needs a break, so a comma is added to keep 時 from joining
    // that noun.
    if (i > 0 && hasSurface(list, i, {u"ころ", u"頃"}) && list[i - 1].is("形容詞") && i + 1 < list.size() &&
        list[i + 1].is("名詞"))
        replace(list, i, 1,
                {{u"時", u"時", "名詞", "非自立", ""},
                 {u"、", u"、", "記号", "読点", ""}}); // 若いころ看護師だった
    // 十時からに変更 has two particles in a row; から goes and に is left to name the new time.
    if (i > 0 && hasSurface(list, i, {u"から"}) && list[i - 1].detail2 == "助数詞" &&
        hasSurface(list, i + 1, {u"に"}) && hasSurface(list, i + 2, {u"変更"}))
        erase(list, i, 1);
    // A 月, dot or slash in front makes 一日 a date, the first of a month, and not a rate.
    const bool isDaily = hasSurface(list, i, {u"一", u"1", u"１"}) && hasSurface(list, i + 1, {u"日"}) &&
                         hasSurface(list, i + 2, {u"に"}) &&
                         (i == 0 || !hasSurface(list, i - 1, {u"月", u"・", u"/"}));
    // May move the phrase towards the end of the list. Position i then holds another word, and the
    // pass meets 一日に again further on, where the next block drops its に.
    if (isDaily)
        putRateBesideAmount(list, i);
    if (isDaily && i + 3 < list.size() && list[i + 3].detail == "数") {
        // 一日に何回 becomes 何 with the unit 回毎日, and a くらい or ほど behind it is absorbed, so five or six
        // words give two. The unit is put together before the replacement removes 回.
        if (hasSurface(list, i + 3, {u"何"}) && hasSurface(list, i + 4, {u"回", u"時間", u"杯"})) {
            const Text unit = list[i + 4].surface + u"毎日";
            replace(list, i, 5 + (hasSurface(list, i + 5, {u"くらい", u"ぐらい", u"ほど"}) ? 1 : 0),
                    {{u"何", u"何", "名詞", "数", ""}, {unit, unit, "名詞", "接尾", ""}});
        } else
            erase(list, i + 2, 1);
    }
    // と between two days of the month becomes および, which joins them as a list.
    const bool areDays = i > 1 && hasSurface(list, i, {u"と"}) && hasSurface(list, i - 1, {u"日"}) &&
                         list[i - 2].detail == "数" && i + 1 < list.size() && list[i + 1].detail == "数";
    if (areDays) // 十五日と二十二日です
        replace(list, i, 1, {{u"および", u"および", "接続詞", "", ""}});
    const bool areDeeds = i > 0 && hasSurface(list, i, {u"と"}) && list[i - 1].detail == "サ変接続" &&
                          i + 1 < list.size() && list[i + 1].detail == "サ変接続" &&
                          hasSurface(list, i + 2, {u"を"}) && hasBase(list, i + 3, {u"する"});
    // 買い物と掃除をする becomes 買い物して掃除する. を is erased first because the replacement at i makes the list
    // longer and would shift it.
    if (areDeeds) { // 買い物と掃除をする
        erase(list, i + 2, 1);
        replace(list, i, 1, {doing, {u"て", u"て", "助詞", "接続助詞", ""}});
    }
    // Number, counter and も before a denial only stress it: 映画館が一つもない says as much as 映画館がない. ある
    // and いる need a denial behind them to count.
    const bool isNone = hasSurface(list, i, {u"一"}) && i + 2 < list.size() && list[i + 1].detail == "接尾" &&
                        hasSurface(list, i + 2, {u"も"}) && i > 0 && hasSurface(list, i - 1, {u"が", u"は"});
    if (isNone && (hasBase(list, i + 3, {u"ない"}) ||
                   (hasBase(list, i + 3, {u"ある", u"いる"}) && denialAt(list, i + 4))))
        erase(list, i, 3);
    // The same for 一つ as a single word, where two words go instead of three.
    if (i > 0 && hasSurface(list, i, {u"一つ", u"ひとつ"}) && hasSurface(list, i + 1, {u"も"}) &&
        hasSurface(list, i - 1, {u"が", u"は"}) &&
        (hasBase(list, i + 2, {u"ない"}) || (hasBase(list, i + 2, {u"ある"}) && denialAt(list, i + 3))))
        erase(list, i, 2);
}

// 安いのはありませんか: is there a cheap one. 話をしたがらない: does not want to
void sayWishes(List& list, std::size_t i)
{
    // の after an adjective or な, before a particle and a verb of having or wanting, stands for a
    // thing. It is named もの so that it is not read as turning a clause into a noun.
    const bool isThing =
        i > 0 && hasSurface(list, i, {u"の"}) &&
        (list[i - 1].is("形容詞") || hasSurface(list, i - 1, {u"な"})) &&
        hasSurface(list, i + 1, {u"は", u"が", u"を"}) &&
        hasBase(list, i + 2, {u"ある", u"くださる", u"欲しい", u"ほしい", u"お願い", u"見せる"});
    if (isThing)
        list[i].surface = list[i].base = u"もの", list[i].detail = "非自立";
    // ありませんか asks politely whether there is any. ませ and ん become ます, and the question reads ありますか
    // without the denial.
    if (hasSurface(list, i, {u"あり", u"ござい"}) && hasBase(list, i, {u"ある", u"ござる"}) &&
        hasSurface(list, i + 1, {u"ませ"}) && hasSurface(list, i + 2, {u"ん"}) &&
        hasSurface(list, i + 3, {u"か"}) && ends(list, i + 4))
        replace(list, i + 1, 2, {{u"ます", u"ます", "助動詞", "", "基本形"}});
    // たがる is the wish of somebody else and becomes plain たい, or たく if ない follows: したがらない turns
    // into したくない.
    if (i > 0 && hasSurface(list, i, {u"た"}) && hasBase(list, i + 1, {u"がる"}) && list[i - 1].is("動詞")) {
        const bool denies = hasBase(list, i + 2, {u"ない"});
        replace(list, i, 2,
                {{denies ? u"たく" : u"たい", u"たい", "助動詞", "", denies ? "連用テ接続" : "基本形"}});
        // Two words have become one by now, so て and いる of したがっている are looked for at i + 1 and i +
        // 2. They go, as たい already describes a state.
        if (!denies && hasSurface(list, i + 1, {u"て"}) && hasBase(list, i + 2, {u"いる"}))
            erase(list, i + 1, 2);
    }
    if (i > 0 && hasSurface(list, i, {u"な"}) && hasSurface(list, i + 1, {u"のに"}) && list[i - 1].is("名詞"))
        replace(list, i, 2,
                {{u"だ", u"だ", "助動詞", "", "基本形"}, {u"けれども", u"けれども", "助詞", "接続助詞", ""}});
    // MeCab may cut 手洗いとうがい in the wrong places. The three pieces are put back as 手洗い, と and うがい.
    if (hasSurface(list, i, {u"手洗"}) && hasSurface(list, i + 1, {u"いとう"}) &&
        hasSurface(list, i + 2, {u"がい"}))
        replace(list, i, 3,
                {{u"手洗い", u"手洗い", "名詞", "サ変接続", ""},
                 {u"と", u"と", "助詞", "並立助詞", ""},
                 {u"うがい", u"うがい", "名詞", "サ変接続", ""}});
    if (hasSurface(list, i, {u"入ろう"})) // which MeCab takes for a noun
        replace(list, i, 1,
                {{u"入ろ", u"入る", "動詞", "自立", "未然ウ接続"}, {u"う", u"う", "助動詞", "", "基本形"}});
    // Being drowsy is laid to a medicine if one is named anywhere and the statement is general. A
    // past tense, or 飲む or を earlier in the sentence, points to somebody who got sleepy, and the
    // rule stays out.
    const bool isDrowsy =
        hasSurface(list, i, {u"眠く"}) && hasBase(list, i + 1, {u"なる"}) &&
        !hasSurface(list, i + 2, {u"た", u"まし"}) && !hasAny(list, 0, i, {u"飲む", u"飲ん", u"を"}) &&
        std::ranges::any_of(list, [](const Morpheme& word) { return word.surface.ends_with(u"薬"); });
    if (isDrowsy) { // この薬は眠くなることがある
        // Kept because the new verb at i + 2 has to inflect as なる did: 眠くなる becomes 眠気を引き起こす,
        // 眠くなります becomes 眠気を引き起こします.
        const std::string form = list[i + 1].form;
        const Text surface = list[i + 1].surface == u"なる" ? u"引き起こす" : u"引き起こし";
        replace(list, i, 2,
                {{u"眠気", u"眠気", "名詞", "一般", ""},
                 {u"を", u"を", "助詞", "格助詞", ""},
                 {surface, u"引き起こす", "動詞", "自立", ""}});
        list[i + 2].form = form;
    }
}

// ある人はいますか: anybody there. 三つ年上, コーヒーと紅茶とどちらがいいですか, あの白い建物
void sayComparisons(List& list, std::size_t i)
{
    const auto isFew = [&](std::size_t at) {
        return at < list.size() && list[at].surface.size() == 2 && list[at].surface.ends_with(u'つ') &&
               list[at].is("名詞");
    };
    const bool isAge =
        i + 1 < list.size() && list[i].detail == "数" && hasSurface(list, i + 1, {u"歳", u"才"});
    // Where 年上 or 上 would stand: after the one word 三つ, or after the two words 三, 歳. With neither,
    // the index is the size of the list, past the last word.
    const std::size_t older = isFew(i) ? i + 1 : isAge ? i + 2 : list.size();
    const bool isOlder = hasSurface(list, older, {u"年上", u"上"});
    // 上 and 下 are mere directions too, so the word must be a predicate or be followed by の and a
    // person, as in 三歳上の兄.
    if ((isOlder || hasSurface(list, older, {u"年下", u"下"})) && // 三つ年上だ, 三歳上の兄
        (hasBase(list, older + 1, {u"だ", u"です"}) ||
         (hasSurface(list, older + 1, {u"の"}) && isPerson(list, older + 2)))) {
        // Taken before the replacement. Both 三つ年上 and 三歳上 come out as 三, 年, 年上.
        const Text number = isFew(i) ? list[i].surface.substr(0, 1) : list[i].surface;
        replace(list, i, older - i + 1,
                {{number, number, "名詞", "数", ""},
                 {u"年", u"年", "名詞", "接尾", ""},
                 isOlder ? Plain{u"年上", u"年上", "名詞", "形容動詞語幹", ""}
                         : Plain{u"年下", u"年下", "名詞", "形容動詞語幹", ""}});
        list[i + 1].detail2 = "助数詞";
    }
    // Without a number 年上だ is just given the class of a quality, which isState and its users go
    // by.
    if (hasSurface(list, i, {u"年上", u"年下"}) && hasBase(list, i + 1, {u"だ", u"です"}))
        list[i].detail = "形容動詞語幹"; // 彼は年上だ
}

// コーヒーと紅茶、どちらがいいですか; 肉と魚とではどっちが好き？; バスで行くのと歩くのと、どっちが早い？
void nameChoices(List& list, std::size_t i)
{
    // どちらも, どちらでも and どちらか are no questions. Two choices and their と need at least three words in
    // front.
    if (i < 3 || !hasSurface(list, i, {u"どちら", u"どっち"}) ||
        hasSurface(list, i + 1, {u"も", u"でも", u"か"}))
        return;
    // A か that runs straight into a verb or a verbal noun closes an embedded question, as in
    // どちらが早いか競争した. Nobody is asked to choose, so nothing is changed.
    for (std::size_t end = i; end + 1 < list.size(); ++end) // 兄と弟は、どちらが早いか競争した
        if (hasSurface(list, end, {u"か"}) &&
            (list[end + 1].is("動詞") || list[end + 1].detail == "サ変接続"))
            return;
    // Walks back over what separates the choices from どちら. Each sign is tried once, in the order
    // in which it is met from right to left: for 肉, と, 魚, と, で, は, どっち the walk passes は, で and と
    // and stops at 3.
    std::size_t link = i;
    for (const std::u16string_view sign : {u"、", u"は", u"では", u"で", u"と"})
        if (link > 0 && hasSurface(list, link - 1, {sign}))
            --link;
    if (link == i)
        return;
    // Goes on to the start of the second choice, over its nouns and their modifiers, until the と
    // after the first choice. In コーヒー, と, 紅茶, 、, どちら `link` is 3 and `first` becomes 2.
    std::size_t first = link;
    while (first > 0 && !hasSurface(list, first - 1, {u"と"}) &&
           (list[first - 1].is("名詞") || list[first - 1].is("接頭詞") || list[first - 1].is("連体詞") ||
            list[first - 1].is("形容詞") || hasSurface(list, first - 1, {u"の", u"な"})))
        --first;
    // Choices that are whole clauses end in の after a finished clause: バスで行くのと歩くのと. Their と is
    // kept, and the steps for plain nouns below are passed over.
    const bool areDeeds = hasSurface(list, link - 1, {u"の"}) && link > 1 && isClauseEnd(list, link - 2) &&
                          !list[link - 2].is("形容詞"); // 赤いのと青いの
    if (!areDeeds && (first < 2 || first == link || !hasSurface(list, first - 1, {u"と"})))
        return;
    if (!areDeeds) {
        // The と between two nouns becomes または, as a conjunction, so that the pair is read as "or":
        // コーヒーまたは紅茶.
        list[first - 1].surface = list[first - 1].base = u"または";
        list[first - 1].wordClass = "接続詞";
        list[first - 1].detail.clear();
    }
    // Whatever separated the choices becomes the single word とで at `link`, and so どちら now stands
    // at link + 1.
    replace(list, link, i - link, {{u"とで", u"とで", "助詞", "格助詞", ""}});
    // Looks for the start of this part of the sentence. In 席、窓側と通路側、どっち it stops behind the first
    // comma, and that comma becomes について, so 席 is the subject and not a third choice. One word
    // replaces one, so `link` still holds.
    std::size_t start = first - 1; // 席、窓側と通路側どっちにする？: the seat is no choice
    while (!areDeeds && start > 0 && !list[start - 1].is("記号"))
        --start;
    if (!areDeeds && start > 1 && hasSurface(list, start - 1, {u"、"}) && list[start - 2].is("名詞"))
        replace(list, start - 1, 1, {{u"について", u"について", "助詞", "格助詞", ""}});
    // The word after どちら. どちらにする means choosing, so に becomes を and the verb 選ぶ, with the surface
    // 選び if ます follows.
    const std::size_t chosen = link + 2; // 肉と魚、どちらになさいますか
    if (hasSurface(list, chosen, {u"に"}) && hasBase(list, chosen + 1, {u"する", u"なさる"})) {
        list[chosen].surface = list[chosen].base = u"を";
        list[chosen + 1].base = u"選ぶ";
        list[chosen + 1].surface = hasBase(list, chosen + 2, {u"ます"}) ? u"選び" : u"選ぶ";
    }
}

// 九月中に: in September. 海まで歩いて行けますか: can one walk there. 切れかかっている: it soon will
void sayCourse(List& list, std::size_t i)
{
    // 九月中に is "in September", so 中 goes. 今月, 来月 and 先月 keep it, as 今月中に sets a limit.
    if (i > 0 && hasSurface(list, i, {u"中"}) && list[i - 1].surface.ends_with(u'月') &&
        hasSurface(list, i + 1, {u"に"}) && !hasSurface(list, i - 1, {u"今月", u"来月", u"先月"}))
        erase(list, i, 1);
    // MeCab may take あの for a filler word. Before a noun or an adjective it points at something.
    if (hasSurface(list, i, {u"あの"}) && !list[i].is("連体詞") && i + 1 < list.size() &&
        (list[i + 1].is("名詞") || list[i + 1].is("形容詞")))
        list[i].wordClass = "連体詞", list[i].detail.clear();
    // Three words, 歩い, て and 行ける, become 歩くことができ, in the form that a following ます needs.
    if (hasSurface(list, i, {u"歩い"}) && hasSurface(list, i + 1, {u"て"}) &&
        hasBase(list, i + 2, {u"行ける"}))
        sayAble(list, i, 3, u"歩く", "連用形");
    // 切れかかっている becomes 切れそうです. The verb before i is already in the form that そう needs, and a ます is
    // taken along so that politeness is not doubled.
    if (i > 0 && hasSurface(list, i, {u"かかっ"}) && list[i - 1].is("動詞") && list[i - 1].form == "連用形" &&
        hasSurface(list, i + 1, {u"て"}) && hasBase(list, i + 2, {u"いる"})) {
        replace(list, i, 3 + (hasBase(list, i + 3, {u"ます"}) ? 1 : 0),
                {{u"そう", u"そう", "名詞", "接尾", ""}, {u"です", u"です", "助動詞", "", "基本形"}});
    }
    if (hasSurface(list, i, {u"担当"}) && hasSurface(list, i + 1, {u"の"}) &&
        hasSurface(list, i + 2, {u"者"}))
        erase(list, i + 1, 1);
}

// 何も知らないふりをした, 彼が悪いのではない, 二人とも学生です, なくさないようにね, 前に聞いた, 木の下
void sayManners(List& list, std::size_t i)
{
    // ふりをする is rebuilt as ことをふりする: the clause in front hangs on こと, and pretending becomes one
    // verb.
    if (i > 0 && hasSurface(list, i, {u"ふり"}) && isClauseEnd(list, i - 1) &&
        hasSurface(list, i + 1, {u"を"}) && hasBase(list, i + 2, {u"する"})) {
        // Form and surface are read before the three words go. The new verb ends up at i + 2,
        // where the form is set again.
        const std::string form = list[i + 2].form;
        const Text surface = list[i + 2].surface == u"する" ? u"ふりする" : u"ふりし";
        replace(list, i, 3,
                {{u"こと", u"こと", "名詞", "非自立", ""},
                 {u"を", u"を", "助詞", "格助詞", ""},
                 {surface, u"ふりする", "動詞", "自立", ""}});
        list[i + 2].form = form;
    }
    // After an adjective のではない denies a reason, so の becomes わけ: 悪いわけではない.
    if (i > 0 && hasSurface(list, i, {u"の"}) && list[i - 1].is("形容詞") &&
        hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"は"}) &&
        hasBase(list, i + 3, {u"ない"}))
        list[i].surface = list[i].base = u"わけ";
    // 二人とも becomes 二人は, which leaves とも untranslated but gives the sentence a clear topic.
    if (i > 1 && hasSurface(list, i, {u"とも"}) && hasSurface(list, i - 1, {u"人"}) &&
        list[i - 2].detail == "数")
        replace(list, i, 1, {{u"は", u"は", "助詞", "係助詞", ""}});
    // A closing ね or よ counts as one more word. なくさ, ない, よう, に, ね is read as a request and becomes
    // なくさないでください; after the tone the sentence has to be over, or ように would state a purpose.
    const std::size_t tone = hasSurface(list, i + 2, {u"ね", u"よ"}) ? 1 : 0;
    if (i > 0 && hasSurface(list, i, {u"よう"}) && hasSurface(list, i - 1, {u"ない"}) &&
        hasSurface(list, i + 1, {u"に"}) &&
        (i + 2 + tone == list.size() || hasSurface(list, i + 2 + tone, {u"。", u"！"})) &&
        i + 2 + tone <= list.size() && i > 1 && list[i - 2].is("動詞"))
        replace(
            list, i, 2 + tone,
            {{u"で", u"で", "助詞", "接続助詞", ""}, {u"ください", u"くださる", "動詞", "非自立", "命令ｉ"}});
    // 前に is "before" in time just at the start or after は or a comma, with a verb next. 駅の前に and
    // 三日前に do not pass this test.
    if (hasSurface(list, i, {u"前"}) && hasSurface(list, i + 1, {u"に"}) &&
        (i == 0 || hasSurface(list, i - 1, {u"は", u"、"})) && i + 2 < list.size() && list[i + 2].is("動詞"))
        replace(list, i, 2, {{u"以前", u"以前", "名詞", "副詞可能", ""}});
    if (hasSurface(list, i, {u"めった", u"滅多"}) && hasSurface(list, i + 1, {u"に"}))
        replace(list, i, 2, {{u"めったに", u"めったに", "副詞", "一般", ""}});
    if (hasSurface(list, i, {u"ゆうべ", u"夕べ"}))
        list[i].surface = list[i].base = u"昨夜", list[i].detail = "副詞可能";
    // Three characters with の in the middle and a word of position at the end. 木の下 is a surname to
    // MeCab, and it is taken apart into 木, の and 下.
    const bool isPlace =
        list[i].detail == "固有名詞" && list[i].surface.size() == 3 && list[i].surface[1] == u'の' &&
        std::u16string_view(u"上下中前横外").find(list[i].surface[2]) != std::u16string_view::npos;
    if (isPlace) { // 大きな木の下で: MeCab knows a family of that name
        const Text thing = list[i].surface.substr(0, 1), side = list[i].surface.substr(2);
        replace(list, i, 1,
                {{thing, thing, "名詞", "一般", ""},
                 {u"の", u"の", "助詞", "連体化", ""},
                 {side, side, "名詞", "非自立", ""}});
    }
    // Wanting somebody to do something and then asking for it is one request. 手伝ってほしいと頼まれた becomes
    // 手伝うように頼まれた.
    const bool isAsked = i > 0 && hasSurface(list, i, {u"て", u"で"}) && list[i - 1].is("動詞") &&
                         hasSurface(list, i + 1, {u"ほしい", u"欲しい"}) &&
                         hasSurface(list, i + 2, {u"と"}) && hasBase(list, i + 3, {u"頼む", u"言う"});
    if (isAsked) { // 手伝ってほしいと頼まれた
        // The verb before よう needs its plain form, so 手伝っ goes back to 手伝う in surface and form.
        list[i - 1].surface = list[i - 1].base;
        list[i - 1].form = "基本形";
        replace(list, i, 3, {{u"よう", u"よう", "名詞", "非自立", ""}, {u"に", u"に", "助詞", "格助詞", ""}});
    }
}

// ここは駐車禁止です, 十時を過ぎると, このかばんは誰のですか, 彼は病気だ, 同じ失敗をする, 大阪に支店ができた
void sayNotices(List& list, std::size_t i)
{
    // Works on fixed places from the start of the list and thus at i == 0 alone. ここは駐車禁止です becomes
    // ここで駐車は禁止です: ここ is turned into the place, and は at index 3 makes the deed the topic.
    if (i == 0 && hasSurface(list, 0, {u"ここ"}) && hasSurface(list, 1, {u"は"}) && list.size() > 4 &&
        list[2].detail == "サ変接続" && hasSurface(list, 3, {u"禁止"})) {
        list[1].surface = list[1].base = u"で", list[1].detail = "格助詞";
        insert(list, 3, {u"は", u"は", "助詞", "係助詞", ""});
    }
    // 十時を過ぎると becomes 十時以降は. を, 過ぎる and と are the three words that go.
    if (i > 1 && hasSurface(list, i, {u"過ぎる"}) && hasSurface(list, i - 1, {u"を"}) &&
        hasSurface(list, i - 2, {u"時"}) && hasSurface(list, i + 1, {u"と"}))
        replace(list, i - 1, 3,
                {{u"以降", u"以降", "名詞", "接尾", ""}, {u"は", u"は", "助詞", "係助詞", ""}});
    // を after a time and no は earlier mean that the clock is the subject, so "passing ten" is
    // turned into "being after ten".
    const bool isLate = // もう十時を過ぎていた: it was after ten
        i > 1 && hasSurface(list, i, {u"過ぎ"}) && hasBase(list, i, {u"過ぎる"}) &&
        hasSurface(list, i - 1, {u"を"}) && hasSurface(list, i - 2, {u"時", u"半"}) &&
        !hasAny(list, 0, i, {u"は"});
    // Lengths of what follows 過ぎ: two words for ている, one for ます, one for た. Added up they give the
    // place where the sentence must end, so 過ぎて with more to come is left alone.
    const std::size_t going =
        isLate && hasSurface(list, i + 1, {u"て"}) && hasBase(list, i + 2, {u"いる"}) ? 2 : 0;
    const std::size_t polite = isLate && hasBase(list, i + 1 + going, {u"ます"}) ? 1 : 0;
    const bool wasLate = hasSurface(list, i + 1 + going + polite, {u"た"});
    if (isLate && (going || wasLate) && ends(list, i + 1 + going + polite + wasLate)) {
        // For もう, 十, 時, を, 過ぎ, て, い, た four words go from を on, giving 過ぎ and the copula, with た
        // still behind them.
        replace(list, i - 1, 2 + going + polite, {{u"過ぎ", u"過ぎ", "名詞", "接尾", ""}, is});
        // After ていた the copula at i becomes でし, so that the remaining た makes でした. Without ている the
        // た is erased, as 過ぎた tells that it is now after ten.
        if (going && wasLate)
            list[i].surface = u"でし", list[i].form = "連用形";
        else if (wasLate)
            erase(list, i + 1, 1);
        // Position i holds the copula now, and the tests below were meant for the old words.
        return;
    }
    if (hasSurface(list, i, {u"病気"}) && hasBase(list, i + 1, {u"だ", u"です"}))
        list[i].detail = "形容動詞語幹";
    if (hasSurface(list, i, {u"失敗"}) && i > 0 && hasSurface(list, i - 1, {u"同じ"}) &&
        hasSurface(list, i + 1, {u"を"}))
        list[i].surface = list[i].base = u"間違い", list[i].detail = "一般";
    // A shop, が, a place and に before でき, as in 支店が大阪にできた. The order with が right before でき is
    // dealt with in sayHearsay.
    const bool isOpened = i > 2 && hasSurface(list, i, {u"でき"}) && hasBase(list, i, {u"できる"}) &&
                          hasSurface(list, i - 1, {u"に"});
    // Searches for the が of a shop between the start and the に. When found, に becomes で, the place
    // where it opens, and でき becomes 開店し.
    for (std::size_t k = 1; isOpened && k + 1 < i; ++k)
        if (hasSurface(list, k, {u"が"}) &&
            (list[k - 1].surface.ends_with(u'店') || list[k - 1].surface.ends_with(u'屋'))) {
            list[i - 1].surface = list[i - 1].base = u"で";
            replace(list, i, 1, {{u"開店", u"開店", "名詞", "サ変接続", ""}, doing});
            return;
        }
    const bool isChildhood = hasSurface(list, i, {u"子ども", u"子供"}) && hasSurface(list, i + 1, {u"の"}) &&
                             hasSurface(list, i + 2, {u"ころ", u"頃"}) && hasSurface(list, i + 3, {u"を"});
    if (isChildhood)
        replace(list, i, 3, {{u"子供時代", u"子供時代", "名詞", "一般", ""}});
}

// 思っていたより若い, 英語を話す練習をする, すみません、遅くなりました, 結婚式に出る, よく見えない
void sayActions(List& list, std::size_t i)
{
    // 思っていたより is five words and means the same as the fixed 思ったより, which takes their place as one
    // adverb.
    if (hasSurface(list, i, {u"思っ"}) && hasSurface(list, i + 1, {u"て"}) &&
        hasSurface(list, i + 2, {u"い"}) && hasSurface(list, i + 3, {u"た"}) &&
        hasSurface(list, i + 4, {u"より"}))
        replace(list, i, 5, {{u"思ったより", u"思ったより", "副詞", "一般", ""}});
    if (i > 0 && hasSurface(list, i, {u"練習"}) && list[i - 1].is("動詞") &&
        list[i - 1].surface == list[i - 1].base && hasSurface(list, i + 1, {u"を"}) &&
        hasBase(list, i + 2, {u"する"})) {
        // 話す練習をする becomes 話すのを練習する. を is erased behind 練習 first; then を and の are inserted at the
        // same index in reverse, which leaves の before を.
        erase(list, i + 1, 1);
        insert(list, i, {u"を", u"を", "助詞", "格助詞", ""});
        insert(list, i, {u"の", u"の", "名詞", "非自立", ""});
    }
    // After an apology 遅くなりました is being late. The ん covers すみません when MeCab has split it.
    if (i > 1 && hasSurface(list, i, {u"遅く"}) && hasBase(list, i + 1, {u"なる"}) &&
        hasSurface(list, i - 1, {u"、", u"。"}) &&
        hasSurface(list, i - 2, {u"すみません", u"ん", u"ごめんなさい"}) &&
        hasSurface(list, i + 2, {u"まし", u"て"}))
        replace(list, i, 2, {{u"遅れ", u"遅れる", "動詞", "自立", "連用形"}});
    // Going to a ceremony is attending it, so 出る becomes 出席する. 出られる is left out, as it is about
    // being able to.
    const bool isAttended = i > 1 && hasBase(list, i, {u"出る"}) && hasSurface(list, i - 1, {u"に"}) &&
                            hasSurface(list, i - 2, {u"結婚式", u"葬式", u"卒業式", u"パーティー", u"式"}) &&
                            !hasBase(list, i + 1, {u"られる"});
    if (isAttended) {
        // The form moves to the new する at i + 1, as 出席 does not inflect.
        const std::string form = list[i].form;
        const Text surface = list[i].surface == u"出る" ? u"する" : u"し";
        replace(list, i, 1,
                {{u"出席", u"出席", "名詞", "サ変接続", ""}, {surface, u"する", "動詞", "自立", ""}});
        list[i + 1].form = form;
    }
    // よく見えない at the start of a clause is about seeing badly and becomes 見ることができない. One ませ may
    // stand before the ん.
    const std::size_t polite = hasSurface(list, i + 1, {u"ませ"}) ? 1 : 0;
    if (i > 0 && hasSurface(list, i, {u"見え"}) && hasSurface(list, i - 1, {u"よく"}) &&
        (i == 1 || hasSurface(list, i - 2, {u"、"})) && hasSurface(list, i + 1 + polite, {u"ない", u"ん"}))
        sayAble(list, i, 1, u"見る", "未然形");
}

// 持ってあげる, 飛んで行く: the first verb says it all. 怒っているように見えた, 海に近くて, みんな笑った
void sayHelpers(List& list, std::size_t i)
{
    // て with あげる after any verb, or with 行く after a verb of moving. 買って行く is not included, since
    // there 行く tells something of its own.
    const bool isHelper = i > 0 && hasSurface(list, i, {u"て", u"で"}) && list[i - 1].is("動詞") &&
                          i + 1 < list.size() &&
                          (hasBase(list, i + 1, {u"あげる"}) ||
                           (hasBase(list, i + 1, {u"行く", u"いく"}) &&
                            hasBase(list, i - 1, {u"飛ぶ", u"走る", u"歩く", u"泳ぐ", u"逃げる"})));
    if (isHelper) {
        // The first verb inherits the form of the helper. Its surface is made plain just when the
        // helper was: 持ってあげる becomes 持つ.
        const bool isPlain = list[i + 1].surface == list[i + 1].base;
        list[i - 1].form = list[i + 1].form;
        if (isPlain)
            list[i - 1].surface = list[i - 1].base;
        // Must be found out before the erase shifts ましょ and う. An offer ends in か afterwards, so
        // that it reads "shall I" and not "let us".
        const bool offers = hasBase(list, i + 1, {u"あげる"}) && hasSurface(list, i + 2, {u"ましょ"}) &&
                            hasSurface(list, i + 3, {u"う"}) && ends(list, i + 4);
        erase(list, i, 2);
        if (offers) // 荷物を持ってあげましょう
            insert(list, i + 2, {u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""});
    }
    if (i > 0 && hasSurface(list, i, {u"よう"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasBase(list, i + 2, {u"見える"}) && isClauseEnd(list, i - 1)) {
        // Politeness and past are looked for behind 見える so that both survive: 怒っているように見えました
        // becomes 怒っているようでした. た itself is not part of the replacement.
        const std::size_t polite = hasBase(list, i + 3, {u"ます"}) ? 1 : 0;
        const bool isPast = hasSurface(list, i + 3 + polite, {u"た"});
        if (ends(list, i + 3 + polite + isPast)) {
            replace(list, i + 1, 2 + polite,
                    {{isPast ? u"でし" : u"です", u"です", "助動詞", "", isPast ? "連用形" : "基本形"}});
        }
    }
    // The て form of what sayNear does: 海に近くて becomes 海の近くにあって, with the て kept.
    if (i > 1 && hasSurface(list, i, {u"近く"}) && hasSurface(list, i - 1, {u"に"}) && list[i].is("形容詞") &&
        hasSurface(list, i + 1, {u"て"})) {
        list[i - 1].surface = list[i - 1].base = u"の", list[i - 1].detail = "連体化";
        replace(list, i, 1,
                {{u"近く", u"近く", "名詞", "副詞可能", ""},
                 {u"に", u"に", "助詞", "格助詞", ""},
                 {u"あっ", u"ある", "動詞", "自立", "連用タ接続"}});
    }
    // みんな before a verb with no particle is given が, so that it is the subject and not an adverb.
    if (hasSurface(list, i, {u"みんな", u"全員"}) && i + 1 < list.size() && list[i + 1].is("動詞") &&
        (i == 0 || hasSurface(list, i - 1, {u"、"})))
        insert(list, i + 1, {u"が", u"が", "助詞", "格助詞", ""});
    if (hasSurface(list, i, {u"今後"}) && hasSurface(list, i + 1, {u"の"}) &&
        hasSurface(list, i + 2, {u"参考"}))
        erase(list, i + 1, 1);
}

// だれにも, 何も予定がない, やめるよう勧めた: without a word that says nothing, or with the one left out
void sayWhole(List& list, std::size_t i)
{
    // The kana spelling is turned into 誰 if a particle follows, which lets later rules, which look
    // for 誰, find it.
    if (hasSurface(list, i, {u"だれ"}) && i + 1 < list.size() && list[i + 1].is("助詞"))
        list[i].surface = list[i].base = u"誰";
    // 何も予定がない says no more than 予定がない. A denial behind the noun is required, either ない or a denied
    // ある.
    if (hasSurface(list, i, {u"何"}) && hasSurface(list, i + 1, {u"も"}) &&
        hasSurface(list, i + 3, {u"が"}) && list[i + 2].is("名詞") &&
        (hasBase(list, i + 4, {u"ない"}) || (hasBase(list, i + 4, {u"ある"}) && denialAt(list, i + 5))))
        erase(list, i, 2);
    // よう without に before a verb of asking or telling gets its に. sayTold relies on it and
    // therefore runs later.
    if (i > 0 && hasSurface(list, i, {u"よう"}) && isClauseEnd(list, i - 1) &&
        hasBase(list, i + 1, {u"勧める", u"言う", u"頼む", u"命じる", u"命令", u"合図", u"言いつける"}))
        insert(list, i + 1, {u"に", u"に", "助詞", "格助詞", ""});
}

// お降りの方, どんな仕事をしていますか, 日本に来て三年になる
void sayRides(List& list, std::size_t i)
{
    // お in front speaks of passengers getting off, so the base is 降りる here, while sayRain settles
    // 降り for rain and snow.
    if (i > 0 && hasSurface(list, i, {u"降り"}) && hasSurface(list, i - 1, {u"お"}))
        list[i].base = u"降りる", list[i].wordClass = "動詞", list[i].form = "連用形";
    if (hasSurface(list, i, {u"一方"}) && hasSurface(list, i + 1, {u"通行"}))
        replace(list, i, 2, {{u"一方通行", u"一方通行", "名詞", "一般", ""}});
    // After どんな, 仕事 is a thing and not a deed, so it loses the class that would pair it with する.
    if (i > 0 && hasSurface(list, i - 1, {u"どんな"}) && list[i].detail == "サ変接続" &&
        hasSurface(list, i + 1, {u"を"}))
        list[i].detail = "一般";
    // 三年になる about the time that has passed is made polite, 三年になります. With a は anywhere the sentence
    // has a topic of its own and is left alone.
    if (i > 2 && hasSurface(list, i, {u"なる"}) && hasSurface(list, i - 1, {u"に"}) &&
        hasSurface(list, i - 2, {u"年", u"か月"}) && list[i - 3].detail == "数" && ends(list, i + 1) &&
        std::ranges::none_of(list, [](const Morpheme& word) { return word.surface == u"は"; }))
        replace(list, i, 1,
                {{u"なり", u"なる", "動詞", "自立", "連用形"}, {u"ます", u"ます", "助動詞", "", "基本形"}});
}

// お気をつけください, 何でも知っている, この靴、きついです, どっちが勝った
void saySmallWords(List& list, std::size_t i)
{
    // お気をつけください lacks a て. お気 becomes 気 and て goes in before ください, giving 気をつけてください.
    if (hasSurface(list, i, {u"お気"}) && hasSurface(list, i + 1, {u"を"}) &&
        hasSurface(list, i + 2, {u"つけ", u"付け"}) && hasBase(list, i + 3, {u"くださる", u"下さる"})) {
        list[i].surface = list[i].base = u"気";
        insert(list, i + 3, {u"て", u"て", "助詞", "接続助詞", ""});
    }
    if (hasSurface(list, i, {u"何"}) && hasSurface(list, i + 1, {u"でも"}) && i + 2 < list.size() &&
        list[i + 2].is("動詞"))
        replace(list, i, 2,
                {{u"何でも", u"何でも", "名詞", "一般", ""}, {u"を", u"を", "助詞", "格助詞", ""}});
    // A comma at index 2 or 3 after この and a noun stands for は, provided that a quality follows
    // somewhere: この靴、きついです. Time words are excluded, since この前、 is no topic.
    const bool isNamed =
        (i == 2 || i == 3) && hasSurface(list, i, {u"、"}) &&
        hasSurface(list, 0, {u"この", u"その", u"あの"}) && list[i - 1].is("名詞") &&
        list[i - 1].detail != "副詞可能" && list[i - 1].detail != "非自立" &&
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(),
                    [](const Morpheme& word) { return word.is("形容詞") || word.detail == "形容動詞語幹"; });
    if (isNamed)
        replace(list, i, 1, {{u"は", u"は", "助詞", "係助詞", ""}});
    if (hasSurface(list, i, {u"どっち"}))
        list[i].surface = list[i].base = u"どちら";
    // A のに with nothing after it is a regret and joins no clauses, so it is dropped. Elsewhere it
    // stays as "although".
    const bool isLast = i + 1 == list.size() || hasSurface(list, i + 1, {u"。", u"！"});
    if (i > 0 && hasSurface(list, i, {u"のに"}) && isLast && isClauseEnd(list, i - 1))
        erase(list, i, 1); // もっと早く来ればよかったのに
    // と before a verb or noun of saying or thinking quotes. MeCab may call it a conjunction, which
    // would make 減らすと a condition.
    const bool isQuote =
        i > 0 && hasSurface(list, i, {u"と"}) && list[i].detail == "接続助詞" &&
        (hasSurface(list, i + 1, {u"発表", u"約束", u"主張", u"説明", u"報告", u"予想", u"判断"}) ||
         hasBase(list, i + 1, {u"言う", u"述べる", u"思う", u"考える", u"答える", u"信じる", u"聞く"}));
    if (isQuote) // 減らすと発表した: no condition
        list[i].detail = "格助詞", list[i].detail2 = "引用";
    // 何も見えない is about not being able to see, so 見える is opened up as 見ることができ before the ない.
    if (i > 1 && hasBase(list, i, {u"見える"}) && hasSurface(list, i - 1, {u"も"}) &&
        hasSurface(list, i - 2, {u"何"}) && hasSurface(list, i + 1, {u"ない"}))
        sayAble(list, i, 1, u"見る", "未然形");
}

// ドアに鍵がかかっていて、入れません: one cannot enter. 荷物を入れません puts nothing in.
void sayEntered(List& list, std::size_t i)
{
    // 入れる is both "put in" and "can enter". What stands before and behind it has to decide between
    // them from here on.
    const std::size_t polite = hasSurface(list, i + 1, {u"ませ"}) ? 1 : 0;
    // Neither an object nor a topic earlier in the sentence: then a denial at the end, as in
    // 入れません, can be taken as "cannot enter" without further signs.
    const bool isOpen =
        std::none_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                     [](const Morpheme& word) { return word.surface == u"を" || word.surface == u"は"; });
    if (i == 0 || !hasBase(list, i, {u"入れる"}))
        return;
    if (isOpen && hasSurface(list, i, {u"入れ"}) &&
        hasSurface(list, i + 1 + polite, {u"ん", u"ない", u"なかっ"}) && ends(list, i + 2 + polite))
        return sayAble(list, i, 1, u"入る", "未然形");
    // 予約なしで入れます, 子ども連れで入れる店: what decides whether one may come in
    std::size_t start = i;
    // Finds the start of the clause, just behind the last comma. An を in an earlier clause says
    // nothing about this verb, while one in the same clause is what is being put in.
    while (start > 0 && list[start - 1].surface != u"、")
        --start;
    // Words about admission, such as 予約 or 会員, count from anywhere before the verb; isPlace looks
    // behind it for a place that 入れる describes.
    const bool mayComeIn = hasAny(list, 0, i,
                                  {u"予約", u"なし", u"無料", u"連れ", u"一緒", u"まま", u"誰", u"何時",
                                   u"歳", u"大学", u"会員", u"チケット", u"券", u"関係", u"車", u"カード"});
    const bool isPlace = hasSurface(list, i, {u"入れる"}) &&
                         hasSurface(list, i + 1,
                                    {u"店", u"お", u"カフェ", u"レストラン", u"ところ", u"場所", u"温泉",
                                     u"部屋", u"プール", u"風呂", u"時間"});
    if (hasAny(list, start, i, {u"を"}) || !(mayComeIn || isPlace) ||
        hasSurface(list, i + 1, {u"て", u"た", u"られ", u"な"}))
        return;
    // sayAble writes the surface でき. In front of a noun or at the end the plain form is needed, so
    // 入れる店 gets できる at i + 3.
    const bool isPlain = hasSurface(list, i, {u"入れる"});
    sayAble(list, i, 1, u"入る", isPlain ? "基本形" : polite ? "連用形" : "未然形");
    if (isPlain)
        list[i + 3].surface = u"できる";
}

// お母さんに怒られる: scolded. 足をけがした: MeCab lets it be soiled. 飲むのが楽しみだ: one looks forward to
// it. これ、いくらですか: this one
void sayFeelings(List& list, std::size_t i)
{
    // 怒られる is being scolded rather than being angry, so 叱る takes the place of 怒る and れる stays.
    if (hasSurface(list, i, {u"怒ら"}) && hasBase(list, i + 1, {u"れる"}))
        list[i].surface = u"叱ら", list[i].base = u"叱る";
    // けがし can be read as a form of けがす, to soil. After を it is split into けが and し, and し takes
    // over the form of the old word.
    if (i > 0 && hasBase(list, i, {u"けがす"}) && hasSurface(list, i - 1, {u"を"})) {
        const std::string form = list[i].form;
        replace(list, i, 1, {{u"けが", u"けが", "名詞", "サ変接続", ""}, doing});
        list[i + 1].form = form;
    }
    // が becomes を because the new verb has an object: 飲むのが楽しみだ turns into 飲むのを楽しみにしている.
    if (i > 0 && hasSurface(list, i, {u"楽しみ"}) && hasSurface(list, i - 1, {u"が"}) &&
        hasBase(list, i + 1, {u"だ", u"です"})) {
        const bool isPolite = hasBase(list, i + 1, {u"です"});
        list[i - 1].surface = list[i - 1].base = u"を";
        // The copula at i + 1 opens up into に, し, て and い or いる, at i + 1 to i + 4. A ます for the
        // polite case therefore goes in at i + 5.
        replace(list, i + 1, 1,
                {{u"に", u"に", "助詞", "格助詞", ""},
                 doing,
                 {u"て", u"て", "助詞", "接続助詞", ""},
                 {isPolite ? u"い" : u"いる", u"いる", "動詞", "非自立", isPolite ? "連用形" : "基本形"}});
        if (isPolite)
            insert(list, i + 5, {u"ます", u"ます", "助動詞", "", "基本形"});
    }
    // これ、 at the very start is a topic whose は was left out.
    if (i == 1 && hasSurface(list, i, {u"、"}) && hasSurface(list, 0, {u"これ", u"それ", u"あれ"}))
        replace(list, i, 1, {{u"は", u"は", "助詞", "係助詞", ""}});
}

} // namespace

void plainTalk(List& list)
{
    // The functions must share one signature, or the list has no common type. The order matters:
    // sayWhole adds the に that sayTold needs, and sayHalfHour marks counters that sayEqual and
    // sayTimes ask about. The size is read anew at each step, as rules lengthen and shorten the
    // list. A rule that inserts at or before i will meet words again that it has seen, so what it
    // writes must not match its own test.
    for (const auto say :
         {&nameSpeakers,   &sayWhole,    &sayHalfHour,    &sayRain,     &sayLikeness, &sayOnly,
          &sayHowever,     &joinGuesses, &sayOneMore,     &sayWanted,   &sayTold,     &sayTenMinutes,
          &nameFeelings,   &sayPain,     &sayCost,        &sayNear,     &sayState,    &saySetWords,
          &sayConditions,  &sayEqual,    &sayAmountFirst, &saySurely,   &sayOrdinal,  &sayDegrees,
          &sayHearsay,     &sayTimes,    &sayWishes,      &sayFeelings, &sayEntered,  &saySmallWords,
          &sayComparisons, &sayMadeToDo, &nameChoices,    &sayCourse,   &sayManners,  &sayNotices,
          &sayActions,     &sayHelpers,  &sayRides})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
