/*
 * Rewrites a sentence already cut into morphemes so that what Japanese leaves unsaid is spelled
 * out: who heard, who can, who is asked. nameTellers runs one rule after another over the same
 * list, and a rule looks at the words around one index, then edits the list in place. Edits move
 * later positions, so the rules read forms and surfaces first, change the later words before the
 * earlier ones, and put 私は in front last. Where no Japanese wording serves, the base of a morpheme
 * holds the English itself, as in "have" or "stay up". Later rules see what earlier ones wrote, so
 * an added 私は also keeps a second one from being added.
 */
#include "outside/translation_server/je_tellers.h"

#include "outside/translation_server/je_plain.h"
#include "outside/translation_server/je_reported_speech.h"

namespace translation::je {

namespace {

// Both words go in at the same index, so they are inserted last one first: the topic particle,
// then 私 in front of it.
void nameMe(List& list, std::size_t at)
{
    insert(list, at, topic);
    insert(list, at, me);
}

// Gives the index just after the nearest 、 before i, or 0 when there is none. With a 、 right
// before i the clause begins at i itself.
std::size_t beginOfClause(const List& list, std::size_t i)
{
    while (i > 0 && !hasSurface(list, i - 1, {u"、"}))
        --i;
    return i;
}

// きのう, あした: MeCab knows them, dictionaries take them for other words
void sayDays(List& list, std::size_t i)
{
    static constexpr std::u16string_view days[][2] = {
        {u"きのう", u"昨日"},     {u"きょう", u"今日"},     {u"あした", u"明日"},
        {u"あす", u"明日"},       {u"おととい", u"一昨日"}, {u"ことし", u"今年"},
        {u"けさ", u"今朝"},       {u"こんや", u"今夜"},     {u"こんばん", u"今晩"},
        {u"せんしゅう", u"先週"}, {u"らいしゅう", u"来週"}, {u"あさって", u"明後日"}};
    // The noun check leaves a word alone when it is spelled like a day but was read as another
    // part of speech. Surface and base both change, since other rules compare either of them.
    for (const auto& day : days)
        if (hasSurface(list, i, {day[0]}) && list[i].is("名詞"))
            list[i].surface = list[i].base = day[1];
}

// 彼は病気で寝ていると聞きました: it is the teller who heard
void sayHeardOf(List& list, std::size_t i)
{
    // The word before と must end a clause, so that と quotes what was said. In 友達と聞く it only joins
    // a companion to the verb.
    const bool isHeard = i > 1 && hasSurface(list, i, {u"と"}) && hasBase(list, i + 1, {u"聞く", u"きく"}) &&
                         hasAny(list, i + 2, i + 5, {u"た", u"いる", u"い"}) && isClauseEnd(list, i - 1);
    const bool isOfAnother = // 弟は、注射されると聞いただけで泣き出した: it is he who heard
        hasSurface(list, i + 3, {u"だけ", u"途端", u"とたん", u"とき", u"時", u"後", u"あと", u"ため"});
    if (!isHeard || isOfAnother)
        return;
    // Finds the first は, which marks whom the report is about, and counts the particles は, が and も
    // before と. In 彼は病気で寝ていると聞きました person is 1 and count is 1. A person of 0 means that no は was
    // found, which is why the search starts at 1.
    std::size_t person = 0, count = 0;
    for (std::size_t k = 1; k < i; ++k)
        if (hasSurface(list, k, {u"は", u"が", u"も"}) && list[k].is("助詞"))
            person = hasSurface(list, k, {u"は"}) && person == 0 ? k : person, ++count;
    const bool knows = hasSurface(list, i + 2, {u"て"}) && hasBase(list, i + 3, {u"いる"}); // 今も
    // With two or more such particles, as in この車は燃費がいい, turning は into が would give one clause two
    // subjects, so a plain 聞いた is handed to sayWhoKnows instead.
    if (count > 1 && !knows && hasSurface(list, i + 2, {u"た"})) // この車は燃費がいいと聞いた
        return sayWhoKnows(list, i);
    // Without 聞いている there must be exactly one particle. Nothing is done either when 私 is already
    // the topic, since then the teller is named.
    if ((count != 1 && !knows) || person == 0 || hasSurface(list, person - 1, {u"私"}))
        return;
    // て and いる are dropped, so 聞く has to take over the shape which the next word asks for: 聞い
    // before た, 聞き before ます, otherwise 聞く. 聞いていました becomes 聞きました. Surface and form are read from
    // the words behind て before the erase moves them.
    if (knows) { // 聞いている, 聞いていました: "I hear", "I heard"
        list[i + 1].surface = hasSurface(list, i + 4, {u"た"})  ? u"聞い"
                              : hasBase(list, i + 4, {u"ます"}) ? u"聞き"
                                                                : u"聞く";
        list[i + 1].form = list[i + 3].form;
        erase(list, i + 2, 2);
    }
    // A report such as 三時からだ has no verb to hang a subject on, so だ gives way to 始まる. One word
    // replaces one, so the indices before it still hold.
    if (hasSurface(list, i - 1, {u"だ"}) && hasSurface(list, i - 2, {u"から"})) // 三時からだと聞いた
        replace(list, i - 1, 1, {{u"始まる", u"始まる", "動詞", "自立", "基本形"}});
    // The person turns from topic into subject of the report, which leaves the topic free for the
    // teller: 私は彼が病気で寝ていると聞きました. This goes before nameMe, which moves person by two.
    list[person] = morphemeOf(subject, list[person].place);
    nameMe(list, 0);
}

// ネクタイの結び方を父に教わった: he taught me
void sayTaughtBy(List& list, std::size_t i)
{
    // Any は, が or も before the verb means that somebody or something is named already, and a
    // second subject would clash with it.
    if (!hasBase(list, i, {u"教わる"}) || i < 2 || hasAny(list, 0, i, {u"は", u"が", u"も"}) ||
        !hasSurface(list, i, {u"教わっ", u"教わり", u"教わる"}))
        return;
    // Walks back to the nearest に or から that follows a person, so that the に of a place or a time
    // is passed over. Reaching 0 means that no teacher is named, and the sentence stays as it is.
    std::size_t from = i - 1;
    while (from > 0 && !(hasSurface(list, from, {u"に", u"から"}) && isPerson(list, from - 1)))
        --from;
    if (from == 0)
        return;
    list[from] = morphemeOf(subject, list[from].place);
    const std::string form = list[i].form;
    // 父に教わった becomes 父が教えてくれた. The choice between くれる and くれ reads the old verb, which works
    // because the new words are made before the list changes.
    replace(list, i, 1,
            {{u"教え", u"教える", "動詞", "自立", "連用形"},
             {u"て", u"て", "助詞", "接続助詞", ""},
             {hasSurface(list, i, {u"教わる"}) ? u"くれる" : u"くれ", u"くれる", "動詞", "非自立", ""}});
    // くれる now stands where 教わる stood before た or ます, so it takes over the form saved above.
    list[i + 2].form = form;
}

// 会ったことはないけど、名前は知っている, 歯が痛くて、何も食べられない
void sayWhatOneKnows(List& list, std::size_t i)
{
    // Takes both ことはない and the polite ことはありません. The past た or だ before こと is what makes it
    // experience: 会ったことはない has one, 会うことはない has none.
    if (i > 1 && hasSurface(list, i, {u"は", u"も"}) && hasSurface(list, i - 1, {u"こと"}) &&
        hasSurface(list, i - 2, {u"た", u"だ"}) &&
        (hasBase(list, i + 1, {u"ない"}) || (hasBase(list, i + 1, {u"ある"}) && denialAt(list, i + 2)))) {
        list[i] = morphemeOf(subject, list[i].place);
        // 私は is added only when no particle before こと names somebody, as in 彼に会ったことはない. With 彼は in
        // front it is his experience.
        if (!hasAny(list, 0, i, {u"は", u"が", u"も"}))
            nameMe(list, 0);
        return;
    }
    const std::size_t first = beginOfClause(list, i);
    // The thing known must be a plain noun. Words of time, pronouns and persons are left out,
    // since 彼は知っている tells that he knows, and not that he is known.
    const bool isKnown = i > 0 && hasSurface(list, i, {u"は"}) && list[i - 1].is("名詞") &&
                         list[i - 1].detail != "副詞可能" && list[i - 1].detail != "代名詞" &&
                         !isPerson(list, i - 1) && hasSurface(list, i + 1, {u"知っ", u"覚え"}) &&
                         hasSurface(list, i + 2, {u"て"}) && !hasAny(list, first, i, {u"は", u"が", u"も"});
    if (isKnown) {
        list[i] = morphemeOf(object, list[i].place);
        // A noun that already has an owner through の, or that ends in a suffix, needs no その. The
        // word goes in at i - 1, behind first, so first still marks the clause for nameMe:
        // 名前は知っている becomes 私はその名前を知っている.
        if (list[i - 1].detail != "接尾" && (i == 1 || !hasSurface(list, i - 2, {u"の"})))
            insert(list, i - 1, {u"その", u"the", "連体詞", "", ""}); // his, and not one's own
        nameMe(list, first);
        return;
    }
    const bool isOfOthers = // 誰も信じられない, but 誰も食べられない: it is they who cannot
        i > 2 && hasSurface(list, i - 3, {u"誰"}) && hasBase(list, i - 1, {u"信じる", u"責める", u"助ける"});
    // Read from られる backwards: the verb, も, then 何 or 誰. In 何も食べられない these are 食べ, も and 何. A は or
    // が in the same clause names somebody else and stops it.
    const bool isUnable = i > 2 && hasBase(list, i, {u"られる"}) && denialAt(list, i + 1) &&
                          hasSurface(list, i - 2, {u"も"}) &&
                          (hasSurface(list, i - 3, {u"何"}) || isOfOthers) &&
                          !hasAny(list, beginOfClause(list, i), i, {u"は", u"が"});
    if (isUnable)
        nameMe(list, beginOfClause(list, i));
}

// 彼が嘘をついていることは明らかだ: it is clear that he is
void sayFactFirst(List& list, std::size_t i)
{
    // The こと clause becomes the subject of 明らか. An earlier が is required, so that the clause has
    // its own subject and "that he is lying" can be said.
    if (i > 1 && hasSurface(list, i, {u"は"}) && hasSurface(list, i - 1, {u"こと"}) &&
        isClauseEnd(list, i - 2) && hasSurface(list, i + 1, {u"明らか", u"確か", u"間違い"}) &&
        hasAny(list, 0, i, {u"が"}))
        list[i] = morphemeOf(subject, list[i].place);
}

// 雨の日は家で映画を見ることにしている: that is what one usually does
void sayRuleOfLife(List& list, std::size_t i)
{
    // Matches こと, に, し, て, いる one by one after a verb. ことにした, a single decision, lacks て and いる
    // and is left alone.
    const bool isRule = i > 0 && hasSurface(list, i, {u"こと"}) && list[i - 1].is("動詞") &&
                        hasSurface(list, i + 1, {u"に"}) && hasSurface(list, i + 2, {u"し"}) &&
                        hasSurface(list, i + 3, {u"て"}) && hasBase(list, i + 4, {u"いる"});
    if (!isRule)
        return;
    std::size_t end = i + 5;
    const bool isPolite = hasSurface(list, end, {u"ます"}), wasSo = hasSurface(list, end, {u"た"});
    // Takes out the five words from こと to いる, and a sixth when ます follows: 見ることにしています is left as
    // 見る. A た after いる stays and now follows the verb, which is why the verb then gets 連用形 in
    // place of 基本形.
    erase(list, i, 5 + isPolite);
    list[i - 1].form = wasSo ? "連用形" : "基本形";
    // A verb made of a noun and する is two morphemes, so ふだん goes before the noun: ふだん勉強する.
    std::size_t verb = i - 1;
    if (verb > 0 && list[verb - 1].detail == "サ変接続")
        --verb;
    insert(list, verb, {u"ふだん", u"usually", "副詞", "一般", ""});
    // In 雨の日は the は marks the day and not the person, so a 日 without any が still lets 私は be added.
    // The verb index is used before these inserts move it.
    if (!hasAny(list, 0, verb, {u"は", u"が"}) ||
        (hasAny(list, 0, verb, {u"日"}) && !hasAny(list, 0, verb, {u"が"})))
        insert(list, 0, topic), insert(list, 0, me);
}

// 誰もいない教室, 降りる駅を過ぎた, 中に入れた, 兄が帰るまで起きている
void sayPlaces(List& list, std::size_t i)
{
    // Four words become one adjective, but only before a real noun: 誰もいない教室 is "empty classroom",
    // while 誰もいない at the end of a sentence still says that nobody is there.
    if (hasSurface(list, i, {u"誰", u"だれ"}) && hasSurface(list, i + 1, {u"も"}) &&
        hasSurface(list, i + 2, {u"い"}) && hasSurface(list, i + 3, {u"ない"}) && i + 4 < list.size() &&
        list[i + 4].is("名詞") && list[i + 4].detail != "非自立")
        replace(list, i, 4, {{u"誰もいない", u"empty", "形容詞", "自立", "基本形"}});
    // The verb has to open the sentence or follow 、, so that no one else is named for it. Once 私が
    // stands before it the test fails, which keeps the rule from firing again when the loop
    // reaches the shifted verb.
    const bool isStop =
        hasSurface(list, i, {u"降りる", u"乗る", u"泊まる"}) && i + 1 < list.size() &&
        hasSurface(list, i + 1, {u"駅", u"バス", u"電車", u"停留所", u"ホテル", u"飛行機", u"船"}) &&
        (i == 0 || hasSurface(list, i - 1, {u"、"}));
    if (isStop) {
        insert(list, i, subject);
        insert(list, i, me);
        return;
    }
    // 入れ can come from being able to enter or from putting something in. A を in the clause speaks
    // for the second, so 箱を中に入れた is left alone.
    const bool entered = i > 1 && hasSurface(list, i, {u"入れ"}) && hasSurface(list, i - 1, {u"に"}) &&
                         hasSurface(list, i - 2, {u"中"}) &&
                         !hasAny(list, beginOfClause(list, i), i, {u"を"}) &&
                         hasSurface(list, i + 1, {u"た", u"まし"});
    if (entered)
        replace(list, i, 1,
                {{u"入る", u"入る", "動詞", "自立", "基本形"},
                 {u"こと", u"こと", "名詞", "非自立", ""},
                 subject,
                 {u"でき", u"できる", "動詞", "自立", "連用形"}});
    // まで earlier in the sentence tells staying up from merely being awake.
    if (hasSurface(list, i, {u"起き"}) && hasSurface(list, i + 1, {u"て"}) &&
        hasBase(list, i + 2, {u"いる"}) && hasAny(list, 0, i, {u"まで"})) {
        const std::string form = list[i + 2].form;
        const Text surface = list[i + 2].surface;
        // The new verb takes surface and form from いる, the last of the three words, because what
        // follows was attached to いる.
        replace(list, i, 3, {{surface, u"stay up", "動詞", "自立", ""}});
        list[i].form = form;
    }
}

// この魚は骨が多くて食べにくい: it is hard to eat
void sayHardToUse(List& list, std::size_t i)
{
    // The verb before にくい must come straight after て or で, with or without a 、. That is where a
    // reason ends and the subject has changed, from the bones back to the fish.
    const bool isHard = i > 2 && hasBase(list, i, {u"にくい", u"やすい", u"づらい"}) &&
                        list[i - 1].is("動詞") &&
                        (hasSurface(list, i - 2, {u"て", u"で"}) ||
                         (hasSurface(list, i - 2, {u"、"}) && hasSurface(list, i - 3, {u"て", u"で"})));
    if (!isHard)
        return;
    // Looks for the first topic that is neither a person nor a time and repeats it as それは before
    // the verb: この魚は骨が多くて、それは食べにくい. Afterwards は stands before the verb and not て, so the rule
    // does not match again.
    for (std::size_t k = 1; k + 2 < i; ++k)
        if (hasSurface(list, k, {u"は"}) && list[k - 1].is("名詞") && !isPerson(list, k - 1) &&
            list[k - 1].detail != "副詞可能") {
            insert(list, i - 1, topic);
            insert(list, i - 1, {u"それ", u"それ", "名詞", "代名詞", ""});
            return;
        }
}

// 一人で行くのは不安だ, 心配になる: one is worried about it. この魚は骨が多い: has many
void sayWorry(List& list, std::size_t i)
{
    const bool isOfDeed = i > 1 && hasSurface(list, i, {u"の"}) && list[i - 1].is("動詞") &&
                          hasSurface(list, i + 1, {u"は", u"が"}) &&
                          hasSurface(list, i + 2, {u"不安", u"心配", u"怖い", u"こわい"}) &&
                          !hasAny(list, 0, i, {u"は"});
    if (isOfDeed) {
        const bool isFear = hasSurface(list, i + 2, {u"怖い", u"こわい"});
        const bool wasSo = hasSurface(list, i + 3, {u"だっ", u"でし"});
        // The だ or です after 不安 goes with it, as the verb put in its place needs none. 怖い has no
        // such word in 行くのが怖い, and then a single word is replaced.
        const std::size_t count = 1 + (hasBase(list, i + 3, {u"だ", u"です"}) ? 1 : 0);
        list[i + 1] = morphemeOf(object, list[i + 1].place);
        // 一人で行くのは不安だ becomes 私は一人で行くのを案じる. After だっ or でし the past た remains in the list, so the
        // verb gets 連用形 to stand before it.
        replace(list, i + 2, count,
                {{u"案じる", isFear ? u"be afraid of" : u"be worried about", "動詞", "自立",
                  wasSo ? "連用形" : "基本形"}});
        nameMe(list, 0);
        return;
    }
    // The noun, に and なる become one verb with the surface and form of なる, so that た or ます can
    // still follow.
    if (hasSurface(list, i, {u"心配", u"不安"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasBase(list, i + 2, {u"なる"})) {
        const std::string form = list[i + 2].form;
        const Text surface = list[i + 2].surface;
        replace(list, i, 3, {{surface, u"get worried", "動詞", "自立", ""}});
        list[i].form = form;
    }
    // Listed nouns are things which something has in number. The topic must not be a time: 冬は木が多い
    // would have winter own the trees.
    const bool hasMany = i > 3 && hasBase(list, i, {u"多い"}) && hasSurface(list, i - 1, {u"が"}) &&
                         list[i - 2].is("名詞") && hasSurface(list, i - 3, {u"は"}) &&
                         list[i - 4].is("名詞") && list[i - 4].detail != "副詞可能" &&
                         hasSurface(list, i - 2,
                                    {u"骨", u"公園", u"部屋", u"種類", u"欠点", u"長所", u"友達", u"趣味",
                                     u"坂", u"木", u"店"});
    if (hasMany) {
        list[i - 1] = morphemeOf(object, list[i - 1].place);
        const std::string form = list[i].form;
        const Text surface = list[i].surface;
        replace(list, i, 1, {{surface, u"have", "動詞", "自立", ""}});
        list[i].form = form;
        // Comes last because it moves the noun, particle and verb by one: この魚は骨が多い ends as
        // この魚は多くの骨を with "have" as the base of the verb.
        insert(list, i - 2, {u"多くの", u"many", "連体詞", "", ""});
    }
}

bool isDeed(const List& list, std::size_t i) // what people do
{
    return hasBase(list, i,
                   {u"切る",     u"来る",   u"行く",   u"帰る",   u"買う",   u"作る",   u"食べる", u"飲む",
                    u"引っ越す", u"結婚",   u"やせる", u"痩せる", u"太る",   u"起きる", u"寝る",   u"待つ",
                    u"出かける", u"始める", u"やめる", u"辞める", u"頑張る", u"勉強",   u"話す",   u"読む",
                    u"書く",     u"見る",   u"聞く",   u"会う",   u"忘れる", u"なくす", u"探す",   u"働く",
                    u"住む",     u"旅行",   u"手伝う", u"遊ぶ",   u"着る",   u"変える", u"覚える", u"転職",
                    u"卒業",     u"合格",   u"使う",   u"困る",   u"借りる", u"送る",   u"払う"});
}

// Gives the index just after the nearest such verb before i, not passing a 、. One past the verb is
// at least 1, so 0 can stand for none.
std::size_t deedBefore(const List& list, std::size_t i)
{
    while (i > 0 && !isDeed(list, i - 1) && !hasSurface(list, i - 1, {u"、"}))
        --i;
    return i > 0 && isDeed(list, i - 1) ? i : 0;
}

// 髪を切ったんだね: what one sees of the other. 今度引っ越すんだけど、手伝ってくれない？: why one asks
void nameWhoDoes(List& list, std::size_t i)
{
    const bool isTold = i > 1 && hasSurface(list, i, {u"ん", u"の"}) && isClauseEnd(list, i - 1) &&
                        hasBase(list, i + 1, {u"だ", u"です"});
    // 私は or あなたは is a guess, so it needs a deed of the kind listed above and no particle that
    // names somebody already.
    if (!isTold || deedBefore(list, i) == 0 || hasAny(list, 0, i, {u"は", u"が", u"も"}))
        return;
    // ね at the very end speaks to the other about himself: あなたは髪を切ったんだね. With けど and 、 instead,
    // the speaker explains his own deed, so 私は goes in front. Any other ending is left as it is.
    const bool isSeen = hasSurface(list, i + 2, {u"ね"}) && ends(list, i + 3);
    const bool isReason =
        hasSurface(list, i + 2, {u"けど", u"が", u"けれど"}) && hasSurface(list, i + 3, {u"、"});
    if (isSeen) {
        insert(list, 0, topic);
        insert(list, 0, {u"あなた", u"あなた", "名詞", "代名詞", ""});
    } else if (isReason) {
        nameMe(list, 0);
    }
}

// お姉さんは今どこに住んでいるの？: the other's
void nameOthersFamily(List& list, std::size_t i)
{
    // A の before the word already says whose family it is. This also ends the rule's work: after
    // あなたの is put in, the next visit finds の there.
    const bool isFamily =
        hasSurface(list, i,
                   {u"お姉さん", u"お兄さん", u"お母さん", u"お父さん", u"ご両親", u"両親", u"弟さん",
                    u"妹さん", u"息子さん", u"娘さん", u"奥さん", u"ご主人", u"お子さん", u"おばあちゃん",
                    u"おじいちゃん", u"おばあさん", u"おじいさん"}) &&
        (i == 0 || !hasSurface(list, i - 1, {u"の"})) &&
        hasSurface(list, i + 1, {u"は", u"が", u"に", u"を", u"も"});
    // Counts as a question when the last word is ？ or the last but one is か or ね. The size check
    // keeps the step back by two inside the list. 私 anywhere makes it too uncertain whose family
    // is meant.
    const bool isAsked =
        list.size() > 1 &&
        (hasSurface(list, list.size() - 1, {u"？"}) || hasSurface(list, list.size() - 2, {u"か", u"ね"})) &&
        !hasAny(list, 0, list.size(), {u"私"});
    if (hasSurface(list, i, {u"お"}) &&
        hasSurface(list, i + 1, {u"姉さん", u"兄さん", u"母さん", u"父さん"}) && isAsked && i == 0) {
        const Text whole = list[i].surface + list[i + 1].surface; // MeCab has two pieces
        replace(list, i, 2, {{whole, whole, "名詞", "一般", ""}});
        // Runs once more with the joined word, which is no longer a bare お, so it goes no deeper
        // than this one call.
        return nameOthersFamily(list, i);
    }
    if (!isFamily || !isAsked)
        return;
    insert(list, i, {u"の", u"の", "助詞", "連体化", ""});
    insert(list, i, {u"あなた", u"あなた", "名詞", "代名詞", ""});
}

// 三十分も待たされた: one was made to. 夜になって、 母は私の顔を見るなり、
void sayMadeTo(List& list, std::size_t i)
{
    if (hasBase(list, i, {u"待たす"}) && hasBase(list, i + 1, {u"れる"})) {
        const std::string form = list[i + 1].form;
        // 待たされた has 待たさ and れ before た. The result takes the form of れる and the surface 待ち, or 待つ
        // where れる was in its plain shape.
        replace(list, i, 2,
                {{list[i + 1].surface == u"れる" ? u"待つ" : u"待ち", u"have to wait", "動詞", "自立", ""}});
        list[i].form = form;
    }
    // Turns 夜になって、 into 夜になると、 so that the hour reads as a time at which something happens, and
    // not as the first of two deeds.
    const bool isHour = i > 0 && hasSurface(list, i, {u"に"}) && hasSurface(list, i + 1, {u"なっ"}) &&
                        hasSurface(list, i + 2, {u"て"}) && hasSurface(list, i + 3, {u"、"}) &&
                        hasSurface(list, i - 1, {u"夜", u"朝", u"昼", u"夕方", u"春", u"夏", u"秋", u"冬"});
    if (isHour)
        replace(list, i + 1, 2,
                {{u"なる", u"なる", "動詞", "自立", "基本形"}, {u"と", u"と", "助詞", "接続助詞", ""}});
    // なり right after a plain verb and before 、 means "as soon as", and と says nearly the same:
    // 顔を見ると、.
    if (i > 0 && hasSurface(list, i, {u"なり"}) && list[i - 1].is("動詞") && list[i - 1].form == "基本形" &&
        hasSurface(list, i + 1, {u"、"}))
        replace(list, i, 1, {{u"と", u"と", "助詞", "接続助詞", ""}});
}

// わざとやったんじゃないよ: did not. できるわけがない. 天気がよさそうだ. 買ってやった
void sayNotSoMuch(List& list, std::size_t i)
{
    // Counts the steps from ん to ない: 2 for ん, じゃ, ない and 3 for ん, で, は, ない. 0 means that the
    // pattern is not there.
    const std::size_t link =
        i > 1 && hasSurface(list, i, {u"ん", u"の"}) && isClauseEnd(list, i - 1)
            ? (hasSurface(list, i + 1, {u"じゃ", u"では"})                            ? 2
               : hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"は"}) ? 3
                                                                                      : 0)
            : 0;
    const std::size_t end = i + link + 1 + (hasBase(list, i + link + 1, {u"です"}) ? 1 : 0);
    const std::size_t tone = hasSurface(list, end, {u"よ"}) ? 1 : 0;
    // Must close the sentence, with at most です and よ after ない. With ？ it asks whether it was so,
    // and with 、 it goes on, and both mean something else.
    if (link && hasSurface(list, i + link, {u"ない"}) && ends(list, end + tone) &&
        !hasSurface(list, end + tone, {u"？", u"、"})) {
        const bool wasSo = hasSurface(list, i - 1, {u"た"});
        if (wasSo && list[i - 2].is("動詞")) {
            list[i - 2].form = "未然形";
            // In わざとやったんじゃないよ the words た, ん, じゃ, ない, よ are five: end is i + 3 and tone is 1, so
            // the count is 3 + 1 + 1. They become なかった, which puts the denial on the deed itself.
            replace(
                list, i - 1, end + tone - i + 1,
                {{u"なかっ", u"ない", "助動詞", "", "連用タ接続"}, {u"た", u"た", "助動詞", "", "基本形"}});
            return;
        }
    }
    if (i > 0 && isClauseEnd(list, i - 1) && hasSurface(list, i, {u"わけ", u"訳"}) &&
        hasSurface(list, i + 1, {u"が"}) && hasBase(list, i + 2, {u"ない"})) {
        // For verbs of ability わけがない is simply "cannot", so わけ, が and ない shrink to one ない.
        // 彼にできるわけがない becomes 彼はできない, where に after a person turns into the topic.
        if (hasBase(list, i - 1,
                    {u"できる", u"勝てる", u"行ける", u"言える", u"買える"})) { // できるわけがない
            list[i - 1].form = "未然形";
            replace(list, i, 3, {{u"ない", u"ない", "助動詞", "", "基本形"}});
            for (std::size_t k = 1; k < i; ++k)
                if (hasSurface(list, k, {u"に"}) && isPerson(list, k - 1))
                    list[k] = morphemeOf(topic, list[k].place);
            return;
        }
        // With other verbs はずがない says the same, so one word is enough to change.
        list[i].surface = list[i].base = u"はず";
        for (std::size_t k = 1; k < i; ++k)
            if (hasSurface(list, k, {u"に"}) && isPerson(list, k - 1) && hasBase(list, i - 1, {u"できる"}))
                list[k] = morphemeOf(topic, list[k].place);
    }
    if (i > 1 && hasSurface(list, i, {u"そう"}) && hasSurface(list, i - 1, {u"さ"}) &&
        hasBase(list, i - 2, {u"よい", u"良い"}) &&
        hasBase(list, i + 1, {u"だ", u"です"})) { // MeCab has よ, さ, そう
        if (!ends(list, i + 2)) {                 // よさそうだから
            // Before more words, as in よさそうだから, the だ is taken out too, as the fourth word, and
            // いいから is left.
            replace(list, i - 2, 4, {{u"いい", u"いい", "形容詞", "自立", "基本形"}});
            return;
        }
        // At the end of a sentence だ stays, since よう needs it: いいようだ.
        replace(list, i - 2, 3,
                {{u"いい", u"いい", "形容詞", "自立", "基本形"}, {u"よう", u"よう", "名詞", "非自立", ""}});
        return;
    }
    if (i > 0 && hasSurface(list, i, {u"そう"}) && hasSurface(list, i - 1, {u"よさ", u"良さ"}) &&
        hasBase(list, i + 1, {u"だ", u"です"}))
        replace(list, i - 1, 2,
                {{u"いい", u"いい", "形容詞", "自立", "基本形"}, {u"よう", u"よう", "名詞", "非自立", ""}});
    const bool isFavour = i > 1 && hasBase(list, i, {u"やる"}) && hasSurface(list, i - 1, {u"て", u"で"}) &&
                          list[i - 2].is("動詞") && !hasSurface(list, i, {u"やり"});
    if (isFavour) { // 買ってやった
        // The main verb takes over from やる before て and やる go: 買ってやった becomes 買った, whose 買っ
        // already suits た. For 買ってやる the surface has to go back to the base, 買う.
        list[i - 2].form = list[i].form;
        if (hasSurface(list, i, {u"やる"}))
            list[i - 2].surface = list[i - 2].base;
        erase(list, i - 1, 2);
    }
}

// 自分で決める: himself. 何でも自分で決める. 道が分からない. ドアの鍵を閉める. 風邪気味だ.
// こんなパーティーは初めてだ
void sayOneself(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"自分"}) && hasSurface(list, i + 1, {u"で"}) &&
        !hasAny(list, i, list.size(), {u"か", u"ください", u"なさい", u"ほう"})) {
        std::u16string_view self = u"myself";
        // The last person marked by は, が or も decides. In 彼は料理が the second noun is no person, so
        // "himself" stays. A person in neither list, such as a teacher, empties the word, because
        // the text does not say whether it is he or she.
        for (std::size_t k = 1; k < i; ++k)
            if (hasSurface(list, k, {u"は", u"が", u"も"}) && list[k].is("助詞"))
                self = hasSurface(list, k - 1, {u"彼女", u"母", u"姉", u"妹", u"妻", u"娘", u"祖母"})
                           ? u"herself"
                       : hasSurface(list, k - 1, {u"彼", u"父", u"兄", u"弟", u"夫", u"息子", u"祖父"})
                           ? u"himself"
                       : hasSurface(list, k - 1, {u"私"}) || !isPerson(list, k - 1) ? self
                                                                                    : u"";
        if (self.empty())
            return;
        // Looks as far as the next sign for a clause that ends right before a noun. There 自分で
        // belongs to the description of a thing.
        for (std::size_t k = i + 2; k + 1 < list.size() && !list[k].is("記号"); ++k)
            if (isClauseEnd(list, k) && list[k + 1].is("名詞") && list[k + 1].detail != "非自立")
                return; // 自分で育てた野菜
        replace(list, i, 2, {{u"自ら", self, "副詞", "一般", ""}});
        // 何でも comes as one word or as 何 and でも. Either way it gets the object particle before 自ら,
        // to be read as what is decided and not as an adverb.
        if (i > 0 && hasSurface(list, i - 1, {u"何でも"}))
            insert(list, i, object);
        else if (i > 1 && hasSurface(list, i - 1, {u"でも"}) && hasSurface(list, i - 2, {u"何"}))
            replace(list, i - 2, 2, {{u"何でも", u"何でも", "名詞", "一般", ""}, object});
        return;
    }
    if (hasSurface(list, i, {u"道"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasBase(list, i + 2, {u"分かる", u"わかる"})) {
        list[i].base = u"way";
        // What is not known has to be an object for "know". The one who knows is then added,
        // unless は or が names somebody earlier.
        list[i + 1] = morphemeOf(object, list[i + 1].place);
        list[i + 2].base = u"know";
        if (!hasAny(list, 0, i, {u"は", u"が"}))
            nameMe(list, beginOfClause(list, i));
        return;
    }
    if (i > 1 && hasSurface(list, i, {u"鍵", u"カギ", u"かぎ"}) && hasSurface(list, i - 1, {u"の"}) &&
        hasSurface(list, i - 2, {u"ドア", u"玄関", u"家", u"部屋", u"車", u"窓", u"金庫"}) &&
        hasSurface(list, i + 1, {u"を"}) &&
        hasBase(list, i + 2, {u"閉める", u"かける", u"掛ける", u"開ける"})) {
        // Set before の and 鍵 are erased, as i + 2 would point past the verb afterwards. What is
        // left is ドアを with "lock" or "unlock", since English locks the door and not its key.
        list[i + 2].base = hasBase(list, i + 2, {u"開ける"}) ? u"unlock" : u"lock";
        erase(list, i - 1, 2);
        return;
    }
    if (hasSurface(list, i, {u"風邪"}) && hasSurface(list, i + 1, {u"気味"}) &&
        hasBase(list, i + 2, {u"だ", u"です"})) {
        replace(list, i, 3, {{u"風邪気味", u"have a slight cold", "動詞", "自立", "基本形"}});
        return;
    }
    const bool isFirst = i > 1 && hasSurface(list, i, {u"初めて", u"はじめて"}) &&
                         hasSurface(list, i - 1, {u"は"}) && hasBase(list, i + 1, {u"だ", u"です"});
    if (isFirst && hasSurface(list, i - 2, {u"の"}) && i > 2 &&
        list[i - 3].is("動詞")) { // 日本に来るのは初めてです
        const std::size_t count = 3 + (hasBase(list, i + 1, {u"だ", u"です"}) ? 1 : 0);
        // Takes out の, は, 初めて and です, so that 日本に来る stands alone as the clause after "this is the
        // first time that".
        erase(list, i - 2, count);
        if (!hasAny(list, 0, i - 3, {u"は", u"が"})) {
            insert(list, 0, subject);
            insert(list, 0, me);
        }
        // Goes in after 私が, so that it ends up in front of it.
        insert(list, 0, {u"初", u"this is the first time that", "感動詞", "", ""});
    } else if (isFirst && list[i - 2].is("名詞") &&
               hasAny(list, 0, i, {u"こんな", u"こんなに"})) { // こんな雪は初めてだ
        // こんな雪は初めてだ becomes 私はこんな雪を見たことがない: three words give way to six, and the noun before は
        // becomes what was seen.
        replace(list, i - 1, 3,
                {object,
                 {u"見", u"見る", "動詞", "自立", "連用形"},
                 {u"た", u"た", "助動詞", "", "基本形"},
                 {u"こと", u"こと", "名詞", "非自立", ""},
                 subject,
                 {u"ない", u"ない", "形容詞", "自立", "基本形"}});
        nameMe(list, 0);
    }
}

// 木の下に座る, 野菜が嫌いで困っている: MeCab has nouns for both
void splitNouns(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"木の下", u"木の上", u"机の上", u"橋の下"})) {
        // Works because each of the four words is one character, の, and one more character. A
        // longer word in the list would be cut in the wrong place.
        const Text thing = list[i].surface.substr(0, 1), side = list[i].surface.substr(2);
        replace(list, i, 1,
                {{thing, thing, "名詞", "一般", ""},
                 {u"の", u"の", "助詞", "連体化", ""},
                 {side, side, "名詞", "非自立", ""}});
    }
    const bool isDislike = i > 1 && hasSurface(list, i, {u"嫌い", u"好き", u"苦手"}) &&
                           hasSurface(list, i - 1, {u"が"}) && hasSurface(list, i + 1, {u"で"}) &&
                           i + 2 < list.size() && !hasSurface(list, i + 2, {u"は", u"も"});
    if (!isDislike)
        return;
    // Asked before the words behind it move.
    const bool isTrouble = hasAny(list, i, i + 5, {u"困っ"});
    list[i].detail = "形容動詞語幹";
    // A 、 that is already there is replaced along with で, so that there are not two: 嫌いで困っている
    // becomes 嫌いなので、困っている.
    replace(list, i + 1, 1 + (hasSurface(list, i + 2, {u"、"}) ? 1 : 0),
            {{u"な", u"だ", "助動詞", "", "体言接続"},
             {u"ので", u"ので", "助詞", "接続助詞", ""},
             {u"、", u"、", "記号", "読点", ""}});
    // i + 4 is the first word after な, ので and 、, where the clause about the trouble begins.
    if (isTrouble)
        nameMe(list, i + 4);
}

// 何度説明しても、彼は分かってくれない: it is the teller who explains
void nameWhoTries(List& list, std::size_t i)
{
    // ても comes as one word or as て and も. A は or が before it means that the one who tries is named
    // already.
    const bool isDespite = i > 2 && hasSurface(list, i, {u"、"}) &&
                           (hasSurface(list, i - 1, {u"ても", u"でも"}) ||
                            (hasSurface(list, i - 1, {u"も"}) && hasSurface(list, i - 2, {u"て", u"で"}))) &&
                           !hasAny(list, 0, i - 2, {u"は", u"が"});
    const bool isTold =
        isDespite &&
        std::any_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i), [](const Morpheme& word) {
            static constexpr std::u16string_view verbs[] = {
                u"説明", u"言う", u"頼む",   u"呼ぶ",   u"聞く", u"注意", u"待つ",  u"誘う",
                u"話す", u"電話", u"教える", u"起こす", u"探す", u"謝る", u"尋ねる"};
            return std::ranges::find(verbs, std::u16string_view(word.base)) != std::end(verbs);
        });
    const bool isHisOwn = hasBase(list, i - 2, {u"れる", u"られる"}) || // 医者に言われても、祖父は聞かない
                          hasBase(list, i - 3, {u"れる", u"られる"});
    // A later は or が is required, since the rule rests on two people: one who explains and one who
    // does not listen. After れる the deed was done to the other, so it is not the teller's.
    if (!isTold || isHisOwn || !hasAny(list, i, list.size(), {u"は", u"が"}))
        return;
    // Takes が and not は, to hold for the first clause alone: 私が何度説明しても、彼は分かってくれない.
    insert(list, 0, subject);
    insert(list, 0, me);
}

// ピアノが弾ける, 日本語は読めますが: what one is able to do with a language, an instrument or a dish
void sayAbilities(List& list, std::size_t i)
{
    static constexpr std::u16string_view abilities[][2] = {{u"弾ける", u"弾く"},
                                                           {u"読める", u"読む"},
                                                           {u"書ける", u"書く"},
                                                           {u"話せる", u"話す"},
                                                           {u"飲める", u"飲む"}};
    const std::u16string_view ability = besideIn(abilities, list[i].base);
    // The particle must follow a noun, hence at least two words before the verb.
    if (ability.empty() || i < 2 || !hasSurface(list, i - 1, {u"が", u"は", u"も"}))
        return;
    const bool isSkill = list[i - 2].surface.ends_with(u'語') ||
                         hasSurface(list, i - 2,
                                    {u"ピアノ", u"ギター", u"バイオリン", u"楽器", u"漢字", u"ひらがな",
                                     u"カタカナ", u"お酒", u"酒", u"字"});
    if (!isSkill)
        return;
    if (hasSurface(list, i - 1, {u"も"})) // 英語だけでなく、フランス語も話せる
        return;
    // Asked before the noun's own particle is changed, and over the words before the noun, so that
    // ピアノが does not count as naming somebody.
    const bool isNamed = hasAny(list, 0, i - 2, {u"は", u"が", u"も"});
    list[i - 1] = morphemeOf(object, list[i - 1].place);
    const std::string form = list[i].form;
    const bool isPlain = list[i].surface == list[i].base;
    // ピアノが弾ける becomes ピアノを弾くことができる. できる is the fourth new word, at i + 3, and takes the old form,
    // with でき for its surface when the old verb was not in its plain shape.
    replace(list, i, 1,
            {{ability, ability, "動詞", "自立", "基本形"},
             {u"こと", u"こと", "名詞", "非自立", ""},
             subject,
             {isPlain ? u"できる" : u"でき", u"できる", "動詞", "自立", ""}});
    list[i + 3].form = form;
    // A question is left without 私は, as it asks about the other's skill.
    if (!isNamed && !hasAny(list, i, list.size(), {u"か", u"？"}))
        nameMe(list, beginOfClause(list, i));
}

// 上司に相談したら、反対された: he was against it
void nameWhoAnswered(List& list, std::size_t i)
{
    // For 反対された the deed is a noun two places back, with する between. For 叱られた it is the verb right
    // before られる.
    const bool isAnswer = i > 1 && hasBase(list, i, {u"れる", u"られる"}) &&
                          hasSurface(list, i + 1, {u"た", u"まし"}) &&
                          hasBase(list, hasBase(list, i - 1, {u"する"}) ? i - 2 : i - 1,
                                  {u"反対", u"賛成", u"断る", u"拒否", u"笑う", u"叱る", u"褒める", u"怒る"});
    const std::size_t first = beginOfClause(list, i);
    // The word before the 、 has to be a link such as たら, and stands at first - 2. Four words in
    // front leave room for a person, に, a verb and that link.
    if (!isAnswer || first < 4 || hasAny(list, first, i, {u"は", u"が", u"に", u"も"}) ||
        !hasSurface(list, first - 2, {u"たら", u"と", u"が", u"けど"}))
        return;
    std::size_t by = 1;
    while (by < first && !(hasSurface(list, by, {u"に"}) && isPerson(list, by - 1)))
        ++by;
    if (by == first)
        return;
    // Kept as a copy, because the erase and inserts below change the list.
    const Morpheme who = list[by - 1];
    const std::size_t verb = hasBase(list, i - 1, {u"する"}) ? i - 2 : i - 1;
    const bool isToMe = hasBase(list, verb, {u"叱る", u"褒める", u"怒る", u"笑う"});
    // The passive goes, and た or まし comes to follow the verb: 反対された becomes 反対した in sense, now
    // told from the side of the one who answered.
    list[i - 1].form = "連用形";
    erase(list, i, 1);
    // One is scolded, praised or laughed at, so these verbs need 私を as their object. One's plan is
    // opposed, so 反対 gets none. The bases are changed first, while verb still points at the word.
    if (isToMe) {
        if (hasBase(list, verb, {u"怒る"}))
            list[verb].base = u"叱る";
        if (hasBase(list, verb, {u"笑う"}))
            list[verb].base = u"laugh at";
        insert(list, first, object);
        insert(list, first, me);
    }
    // Goes in at first after 私を and so lands in front of it: 上司が私を叱った.
    insert(list, first, subject);
    insert(list, first, {who.surface, who.base, "名詞", "一般", ""});
    // The new noun starts out with bare details, so those of the first mention are carried over
    // for it to be read as the same person.
    list[first].detail = who.detail, list[first].detail2 = who.detail2, list[first].reading = who.reading;
}

// ここは夏でも涼しい: it is cool here. 幸せとは限らない. おばあちゃんは元気？ 帽子をかぶった女
void sayStates(List& list, std::size_t i)
{
    // でも comes as one word or as で and も, so two or three words are replaced.
    if (hasSurface(list, i, {u"夏", u"冬", u"春", u"秋", u"夜", u"昼", u"休日"}) &&
        (hasSurface(list, i + 1, {u"でも"}) ||
         (hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"も"})))) {
        const std::u16string_view when = hasSurface(list, i, {u"夏"})   ? u"even in summer"
                                         : hasSurface(list, i, {u"冬"}) ? u"even in winter"
                                         : hasSurface(list, i, {u"春"}) ? u"even in spring"
                                         : hasSurface(list, i, {u"秋"}) ? u"even in autumn"
                                         : hasSurface(list, i, {u"夜"}) ? u"even at night"
                                         : hasSurface(list, i, {u"昼"}) ? u"even in the daytime"
                                                                        : u"even on holidays";
        replace(list, i, hasSurface(list, i + 1, {u"でも"}) ? 2 : 3,
                {{u"季節でも", when, "副詞", "一般", ""}});
    }
    if (i == 0 && hasSurface(list, 0, {u"ここ", u"そこ", u"あそこ"}) && hasSurface(list, 1, {u"は"}) &&
        list.size() > 2) {
        std::size_t end = 2; // ここは静かだし、景色もいい
        // Goes to the first linking particle, then back over signs, closing particles and です, だ or
        // た. In ここは静かだし the search stops at し and steps back over だ to 静か. The lower bound of 2
        // keeps it from stepping over は.
        while (end < list.size() && list[end].detail != "接続助詞")
            ++end;
        while (end > 2 && (list[end - 1].is("記号") || list[end - 1].detail == "終助詞" ||
                           hasBase(list, end - 1, {u"です", u"だ", u"た"})))
            --end;
        // が, を or より would bring in something else that is judged or compared, and then the place
        // is no mere "here".
        const bool isQuality = (list[end - 1].is("形容詞") || list[end - 1].detail == "形容動詞語幹") &&
                               !hasAny(list, 2, end, {u"が", u"を", u"より"});
        if (isQuality)
            replace(list, 0, 2,
                    {{u"当地", hasSurface(list, 0, {u"ここ"}) ? u"here" : u"there", "副詞", "一般", ""}});
    }
    const bool isNotSo = i > 0 && list[i - 1].detail == "形容動詞語幹" &&
                         (hasSurface(list, i, {u"とは"}) ||
                          (hasSurface(list, i, {u"と"}) && hasSurface(list, i + 1, {u"は"}))) &&
                         (hasBase(list, i + 1, {u"限る"}) || hasBase(list, i + 2, {u"限る"}));
    if (isNotSo)
        insert(list, i, {u"だ", u"だ", "助動詞", "", "基本形"});
    if (i > 0 && hasSurface(list, i, {u"？"}) && list[i - 1].detail == "形容動詞語幹") {
        // か goes in first and です in front of it: 元気？ becomes 元気ですか？
        insert(list, i, {u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""});
        insert(list, i, {u"です", u"です", "助動詞", "", "基本形"});
        return;
    }
    // For clothes the past describes how somebody looks now, so かぶった女 becomes かぶっている女. The を makes
    // sure that something is worn.
    const bool isWorn = i > 0 && hasSurface(list, i, {u"た"}) &&
                        hasBase(list, i - 1, {u"かぶる", u"着る", u"はく", u"履く", u"かける"}) &&
                        hasSurface(list, i + 1,
                                   {u"人", u"男", u"女", u"男性", u"女性", u"少女", u"少年", u"子", u"老人",
                                    u"女の子", u"男の子"}) &&
                        hasAny(list, 0, i, {u"を"});
    if (isWorn)
        replace(list, i, 1,
                {{u"て", u"て", "助詞", "接続助詞", ""}, {u"いる", u"いる", "動詞", "非自立", "基本形"}});
}

// 少年は怖くて動けなかった: scared. 泥棒に入られた. 昔ここに住んでいた人. この間貸した本
void sayFates(List& list, std::size_t i)
{
    const bool isScared =
        i > 1 &&
        hasBase(list, i, {u"怖い", u"恐ろしい", u"こわい", u"恥ずかしい", u"悲しい", u"寂しい", u"悔しい"}) &&
        hasSurface(list, i + 1, {u"て"}) && hasSurface(list, i - 1, {u"は"}) &&
        (isPerson(list, i - 2) ||
         hasSurface(list, i - 2, {u"少年", u"少女", u"私", u"子供", u"子", u"姫", u"王子"}));
    if (isScared) {
        const std::u16string_view mood = hasBase(list, i, {u"恥ずかしい"}) ? u"embarrassed"
                                         : hasBase(list, i, {u"悲しい"})   ? u"sad"
                                         : hasBase(list, i, {u"寂しい"})   ? u"lonely"
                                         : hasBase(list, i, {u"悔しい"})   ? u"frustrated"
                                                                           : u"scared";
        // 怖くて tells how the person feels and not what he is like, so it becomes a mood with で:
        // "scared", and then what came of it.
        replace(list, i, 2,
                {{u"気分", mood, "名詞", "形容動詞語幹", ""}, {u"で", u"だ", "助動詞", "", "連用形"}});
        // で was just put at i + 1, so i + 2 is where the 、 has to be.
        if (!hasSurface(list, i + 2, {u"、"}))
            insert(list, i + 2, {u"、", u"、", "記号", "読点", ""});
    }
    if (hasSurface(list, i, {u"一歩"}) && hasSurface(list, i + 1, {u"も"}) &&
        hasBase(list, i + 2, {u"動ける", u"動く", u"歩ける"}))
        replace(list, i, 2, {{u"一歩も", u"at all", "副詞", "一般", ""}});
    if (hasSurface(list, i, {u"一"}) && hasSurface(list, i + 1, {u"歩"}) &&
        hasSurface(list, i + 2, {u"も"}) && hasBase(list, i + 3, {u"動ける", u"動く", u"歩ける"}))
        replace(list, i, 3, {{u"一歩も", u"at all", "副詞", "一般", ""}});
    if (hasSurface(list, i, {u"泥棒", u"空き巣"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasSurface(list, i + 2, {u"入ら"}) && hasBase(list, i + 3, {u"れる"})) {
        const std::string form = list[i + 3].form;
        // Four words become one verb with the form of れる, so that た can follow: 泥棒に入られた is "was
        // robbed".
        replace(list, i, 4, {{u"盗難", u"be robbed", "動詞", "自立", ""}});
        list[i].form = form;
    }
    // この間貸した may be cut as この and 間貸し, which hides both the day and the verb. It is split again
    // into 先日 and 貸し.
    if (hasSurface(list, i, {u"この"}) && hasSurface(list, i + 1, {u"間貸し"}))
        replace(
            list, i, 2,
            {{u"先日", u"the other day", "副詞", "一般", ""}, {u"貸し", u"貸す", "動詞", "自立", "連用形"}});
    else if (hasSurface(list, i, {u"この"}) && hasSurface(list, i + 1, {u"間", u"あいだ", u"前"}) &&
             !hasSurface(list, i + 2, {u"に", u"の", u"から"}))
        replace(list, i, 2 + (hasSurface(list, i + 2, {u"、", u"は"}) ? 1 : 0),
                {{u"先日", u"the other day", "副詞", "一般", ""}});
    if (hasSurface(list, i, {u"昔"}) && !hasSurface(list, i + 1, {u"は", u"の", u"、", u"から"}))
        for (std::size_t k = i + 2; k + 1 < list.size() && !list[k].is("記号"); ++k)
            if (hasSurface(list, k, {u"た"}) && list[k + 1].is("名詞") && list[k + 1].detail != "非自立" &&
                !hasAny(list, i, k, {u"は"})) {
                replace(list, i, 1, {{u"かつて", u"once", "副詞", "一般", ""}}); // 昔ここに住んでいた人
                break;
            }
    const bool isNightfall = i > 0 && hasSurface(list, i, {u"に"}) && hasSurface(list, i + 1, {u"なり"}) &&
                             hasSurface(list, i + 2, {u"、"}) &&
                             hasSurface(list, i - 1, {u"夜", u"朝", u"夕方", u"春", u"夏", u"秋", u"冬"});
    if (isNightfall)
        replace(list, i + 1, 1,
                {{u"なる", u"なる", "動詞", "自立", "基本形"}, {u"と", u"と", "助詞", "接続助詞", ""}});
}

// これは駅で会った人です: whom the writer met
void nameWhoGotIt(List& list, std::size_t i)
{
    if (i != 0 || !hasSurface(list, 0, {u"これ", u"それ", u"あれ", u"ここ", u"そこ", u"あそこ"}) ||
        !hasSurface(list, 1, {u"は", u"が"}))
        return;
    // Starts at 3 so that a past verb fits between は and the noun. If none is found noun is the
    // size of the list, and endsSo below turns that away.
    std::size_t noun = 3;
    while (noun < list.size() && !(list[noun].is("名詞") && hasSurface(list, noun - 1, {u"た", u"だ"})))
        ++noun;
    const bool isOwnDeed =
        hasBase(list, noun - 2,
                {u"買う", u"もらう", u"作る",   u"撮る", u"拾う",   u"借りる", u"書く",   u"描く",
                 u"会う", u"見る",   u"食べる", u"選ぶ", u"忘れる", u"住む",   u"泊まる", u"見つける",
                 u"読む", u"習う",   u"頼む",   u"探す", u"通う",   u"働く",   u"遊ぶ"}) ||
        (hasSurface(list, noun - 2, {u"い"}) &&
         hasBase(list, noun - 4, {u"住む", u"通う", u"働く", u"使う", u"探す"}));
    const bool endsSo = noun + 1 < list.size() && list[noun].detail != "非自立" && // no どこで買ったのです
                        hasBase(list, noun + 1, {u"です", u"だ"});
    if (!isOwnDeed || !endsSo || hasAny(list, 2, noun, {u"が", u"は", u"も", u"、"}))
        return;
    // Goes in right after は, within the description: これは私が駅で会った人です.
    insert(list, 2, subject);
    insert(list, 2, me);
}

} // namespace

void nameTellers(List& list)
{
    // A rule goes over the whole sentence before the next begins, so the order counts: one that
    // asks whether somebody is named sees the 私は of those before it. The size is asked anew at
    // each step because the list grows and shrinks. Words put in before i bring earlier ones to i
    // + 1 again, so a rule must not match its own result, or the loop would not end.
    for (const auto say :
         {&sayDays,    &sayHeardOf,   &sayTaughtBy, &sayWhatOneKnows,  &sayFactFirst,    &sayRuleOfLife,
          &sayPlaces,  &sayHardToUse, &nameWhoDoes, &nameOthersFamily, &sayMadeTo,       &sayNotSoMuch,
          &sayOneself, &nameWhoTries, &splitNouns,  &sayAbilities,     &nameWhoAnswered, &sayStates,
          &sayFates,   &sayWorry,     &nameWhoGotIt})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
