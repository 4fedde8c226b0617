/*
 * Rewrites a tagged list of Japanese words in place, so that what a story leaves unsaid stands in
 * it: particles, the person who did something, and set patterns put as one phrase, some with the
 * English already in the base. plainStories sends its rules over the list one after another, and a
 * later rule reads what an earlier one wrote. isSomebody tells whether a noun is a person, and
 * teller picks the pronoun that nameOwner and nameWhomOneMisses put in. A rule that misses its
 * pattern leaves the list alone. Inserts and erasures move the words behind them, so the order of
 * steps within a rule matters.
 */
#include "outside/translation_server/je_stories.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

constexpr Plain joint{u"て", u"て", "助詞", "接続助詞", ""};

bool isSomebody(const List& list, std::size_t i)
{
    // A place behind the end is nobody, so callers need no test of their own. 私 and あなた count as
    // somebody too; a caller who needs a third person has to rule them out himself, as sayInFull
    // does for なら. Animals such as 犬 and 猫 are taken for persons.
    return i < list.size() && list[i].is("名詞") &&
           ((list[i].detail == "代名詞" &&
             hasSurface(list, i, {u"彼", u"彼女", u"私", u"あなた", u"彼ら", u"あいつ"})) ||
            list[i].detail2 == "人名" || hasSurface(list, i, {u"さん", u"君", u"くん", u"ちゃん"}) ||
            hasSurface(
                list, i,
                {u"母",           u"父",         u"兄",         u"姉",         u"弟",         u"妹",
                 u"祖父",         u"祖母",       u"妻",         u"夫",         u"息子",       u"娘",
                 u"友達",         u"友人",       u"先生",       u"上司",       u"部下",       u"同僚",
                 u"先輩",         u"後輩",       u"子供",       u"子ども",     u"人",         u"店員",
                 u"医者",         u"お母さん",   u"お父さん",   u"両親",       u"男性",       u"女性",
                 u"学生",         u"生徒",       u"少年",       u"少女",       u"男",         u"女",
                 u"若者",         u"老人",       u"客",         u"社員",       u"選手",       u"犬",
                 u"猫",           u"子",         u"看護師",     u"ばあちゃん", u"じいちゃん", u"おばあちゃん",
                 u"おじいちゃん", u"おばあさん", u"おじいさん", u"おばさん",   u"おじさん"}));
}

// 知らない人に話しかけられた, 何食べる？, 食べていいよ, 知っているくせに
void sayInFull(List& list, std::size_t i)
{
    // With を, が or も before it, 知らない has words of its own, as in 彼を知らない人, and the three words must
    // not be melted into one noun.
    if (hasSurface(list, i, {u"知ら"}) && hasSurface(list, i + 1, {u"ない"}) &&
        hasSurface(list, i + 2, {u"人"}) && (i == 0 || !hasSurface(list, i - 1, {u"を", u"が", u"も"})))
        replace(list, i, 3, {{u"見知らぬ人", u"見知らぬ人", "名詞", "一般", ""}});
    // Puts the particle in where speech drops it: 何食べる becomes 何を食べる. Afterwards the particle
    // stands at i + 1 instead of the verb, so the rule does not match a second time.
    if (hasSurface(list, i, {u"何", u"なに"}) &&
        hasBase(list, i + 1,
                {u"する", u"食べる", u"飲む", u"見る", u"言う", u"読む", u"買う", u"やる", u"作る", u"着る",
                 u"頼む", u"考える", u"書く", u"歌う", u"探す"}))
        insert(list, i + 1, object);
    // 食べていい gives leave, and the full form is 食べてもいい. What follows has to be the end or one of
    // these words, so that いい before a noun is not touched.
    const bool isConsent =
        i > 1 && hasSurface(list, i, {u"いい", u"良い", u"よい"}) &&
        hasSurface(list, i - 1, {u"て", u"で"}) && list[i - 2].is("動詞") &&
        (ends(list, i + 1) || hasSurface(list, i + 1, {u"よ", u"ね", u"です", u"か", u"の", u"と"}));
    if (isConsent)
        insert(list, i, {u"も", u"も", "助詞", "係助詞", ""});
    if (i > 0 && isClauseEnd(list, i - 1) && hasSurface(list, i, {u"くせ"}) &&
        hasSurface(list, i + 1, {u"に"}))
        replace(list, i, 2, {{u"のに", u"のに", "助詞", "接続助詞", ""}});
    // Behind a word of time the tagger may take 家 for a suffix of it. As a common noun it is a
    // place of its own again.
    if (hasSurface(list, i, {u"家"}) && list[i].detail == "接尾" && i > 0 && list[i - 1].detail == "副詞可能")
        list[i].detail = "一般"; // 母は今家にいません
    if (i > 0 && hasSurface(list, i, {u"なら"}) && hasBase(list, i, {u"だ"}) && isSomebody(list, i - 1) &&
        !hasSurface(list, i - 1, {u"私", u"あなた", u"人"})) { // 彼ならできる
        replace(list, i, 1, {topic});
        if (hasSurface(list, i + 1, {u"、"}))
            erase(list, i + 1, 1);
    }
}

// 走ったり歌ったりして遊ぶ: both, where a warning forbids either
void sayBoth(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"たり", u"だり"}) || !list[i - 1].is("動詞"))
        return;
    // The last たり is looked for through the whole list, and する is expected right behind it. If
    // last stays at i, there is one たり alone, and the rule gives up.
    std::size_t last = i;
    for (std::size_t next = i + 1; next < list.size(); ++next)
        if (hasSurface(list, next, {u"たり", u"だり"}))
            last = next;
    const std::size_t does = last + 1;
    std::size_t end = does + 1;
    while (end < list.size() && !list[end].is("記号"))
        ++end;
    // The test for する comes first, so the iterators up to end are formed only once that word is
    // there. The words in the list turn the sentence into a ban, a denial, a condition or the
    // like, where joining the deeds with て would change the sense.
    const bool isPlain =
        last != i && hasBase(list, does, {u"する"}) && list[last - 1].is("動詞") &&
        !std::any_of(list.begin() + static_cast<std::ptrdiff_t>(does),
                     list.begin() + static_cast<std::ptrdiff_t>(end), [](const Morpheme& word) {
                         return word.base == u"ない" || word.base == u"ん" || word.base == u"こと" ||
                                word.base == u"れる" || word.base == u"よう" || word.base == u"くださる" ||
                                word.base == u"ず" || word.surface == u"たら" || word.surface == u"ば" ||
                                word.surface == u"と" || word.base == u"ぬ" || word.base == u"場合" ||
                                word.base == u"とき";
                     });
    if (!isPlain)
        return;
    // する is about to go, so the verb before the last たり takes over its form. In 走っ, たり, 歌っ, たり, し,
    // て, last is 3 and does is 4; 歌っ gets the form of し, places 3 and 4 are erased, and 走って歌って is
    // left. The surface changes too where する is in its dictionary form: 歌ったりする ends in 歌う.
    list[last - 1].form = list[does].form;
    if (hasSurface(list, does, {u"する"}))
        list[last - 1].surface = list[last - 1].base;
    erase(list, last, 2);
    // These places lie before the erased ones, so their indices still hold. The place in the
    // source passes to the new word.
    for (std::size_t k = i; k < last; ++k)
        if (hasSurface(list, k, {u"たり", u"だり"}))
            list[k] = morphemeOf(joint, list[k].place);
}

// 練習すればするほど, 早ければ早いほどいい: the more, the sooner
void sayTheMore(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"ほど"}) || !isClauseEnd(list, i - 1))
        return;
    std::size_t condition = i - 1;
    while (condition > 0 && !hasSurface(list, condition, {u"ば"}))
        --condition;
    // The same word has to stand on both sides, compared by its base: in 早ければ早いほど both are 早い. A
    // condition of 0 means that no ば with a word before it was found.
    if (condition == 0 || !hasBase(list, condition - 1, {list[i - 1].base}))
        return;
    static constexpr std::u16string_view degrees[][2] = {
        {u"早い", u"the sooner, the better"},    {u"安い", u"the cheaper, the better"},
        {u"多い", u"the more, the better"},      {u"大きい", u"the bigger, the better"},
        {u"小さい", u"the smaller, the better"}, {u"新しい", u"the newer, the better"},
        {u"長い", u"the longer, the better"},    {u"短い", u"the shorter, the better"},
        {u"若い", u"the younger, the better"},   {u"速い", u"the faster, the better"},
        {u"近い", u"the closer, the better"},    {u"軽い", u"the lighter, the better"}};
    const std::u16string_view degree = besideIn(degrees, list[i - 1].base);
    // In 早けれ, ば, 早い, ほど, いい, ほど is at 3, condition is 1 and end is 5. So five words from 0 on, end
    // - condition + 1, become one phrase; です or だ behind いい adds one more.
    const std::size_t end = i + 2 + (hasBase(list, i + 2, {u"です", u"だ"}) ? 1 : 0);
    if (!degree.empty() && hasBase(list, i + 1, {u"いい", u"よい", u"良い"}) &&
        (ends(list, end) || hasSurface(list, end, {u"よ", u"ね"}))) {
        replace(list, condition - 1, end - condition + 1, {{u"ほど", degree, "感動詞", "", ""}});
        return;
    }
    if (!list[i - 1].is("動詞"))
        return;
    // 練習, すれ, ば, 練習, する, ほど has ば at 2 and ほど at 5. Three words go, ほど moves to 2, and すれ before
    // it is set to する.
    erase(list, condition, i - condition); // 練習すればするほど: 練習するほど、
    list[condition - 1].surface = list[condition - 1].base;
    list[condition - 1].form = "基本形";
    if (!hasSurface(list, condition + 1, {u"、"}))
        insert(list, condition + 1, comma);
    // もっと belongs before the whole verb, so for 練習する it goes before the noun 練習. It is inserted
    // after the comma, because it moves the places that condition counts from.
    std::size_t verb = condition - 1;
    if (verb > 0 && list[verb - 1].detail == "サ変接続")
        --verb;
    insert(list, verb, {u"もっと", u"more", "副詞", "一般", ""});
}

// 毎日野菜を食べるようにしています: one tries to
void sayResolution(List& list, std::size_t i)
{
    // The verb has to be in its dictionary form, right before ようにしている. A が in the clause names
    // someone or something else that does it, and the sentence is left as it is.
    const bool isKept = i > 0 && list[i - 1].is("動詞") && list[i - 1].form == "基本形" &&
                        hasSurface(list, i, {u"よう"}) && hasSurface(list, i + 1, {u"に"}) &&
                        hasSurface(list, i + 2, {u"し"}) && hasSurface(list, i + 3, {u"て"}) &&
                        hasBase(list, i + 4, {u"いる"}) && !hasSurface(list, i + 5, {u"て"}) &&
                        !hasAny(list, 0, i, {u"が"});
    if (!isKept)
        return;
    // The pattern of trying is うとしている, so ように becomes う and と, while し, て and いる stay. The verb
    // gets the form that goes before う; its surface is not changed.
    list[i - 1].form = "未然ウ接続";
    replace(list, i, 2, {{u"う", u"う", "助動詞", "", "基本形"}, {u"と", u"と", "助詞", "格助詞", ""}});
}

// どこかで会ったような気がする: one thinks so. 準備をしているところに電話がかかってきた: when
void sayFeeling(List& list, std::size_t i)
{
    // ような may be there or not: 会ったような気がする and 会った気がする give the same. With it like is 2, and five
    // words are replaced, without it three.
    const std::size_t like = hasSurface(list, i, {u"よう"}) && hasSurface(list, i + 1, {u"な"}) ? 2 : 0;
    if (i > 0 && isClauseEnd(list, i - 1) && hasSurface(list, i + like, {u"気"}) &&
        hasSurface(list, i + like + 1, {u"が"}) && hasBase(list, i + like + 2, {u"する"})) {
        // Copied before replace writes over it, because the form of する decides how 思う is
        // inflected: する gives 思う, another surface such as し gives 思っ.
        const Morpheme feels = list[i + like + 2];
        replace(list, i, like + 3,
                {{u"と", u"と", "助詞", "格助詞", ""},
                 {feels.surface == u"する" ? u"思う" : u"思っ", u"思う", "動詞", "自立", ""}});
        list[i].detail2 = "引用";
        list[i + 1].form = feels.form;
    }
    // ところ is a moment here, behind いる or た. With 行く, 住む and the like right behind it, it may be a
    // real place, as in 友達がいるところに行く, and it is kept.
    if (i > 0 && hasSurface(list, i, {u"ところ"}) && hasSurface(list, i + 1, {u"に", u"へ"}) &&
        hasSurface(list, i - 1, {u"いる", u"い", u"た"}) &&
        list[i - 1].is("動詞") + list[i - 1].is("助動詞") > 0 &&
        !hasBase(list, i + 2, {u"行く", u"住む", u"ある", u"いる", u"置く"}))
        replace(list, i, 2, {{u"とき", u"とき", "名詞", "非自立", ""}, comma});
}

// もっと早く家を出る: the adverb tells of the verb behind the noun
void sayHowDone(List& list, std::size_t i)
{
    if (!list[i].is("形容詞") || !list[i].surface.ends_with(u'く') || i + 1 >= list.size() ||
        !list[i + 1].is("名詞"))
        return;
    std::size_t end = i + 1;
    while (end < list.size() && (list[end].is("名詞") || hasSurface(list, end, {u"の"})))
        ++end;
    // する and なる are left out because く before them can tell what something becomes, not how a deed
    // is done.
    if (!hasSurface(list, end, {u"を", u"に", u"へ"}) || end + 1 >= list.size() ||
        !list[end + 1].is("動詞") || hasBase(list, end + 1, {u"する", u"なる"}))
        return;
    const std::size_t first =
        i > 0 && hasSurface(list, i - 1, {u"もっと", u"とても", u"少し", u"もう少し"}) ? i - 1 : i;
    const auto at = [&](std::size_t k) { return list.begin() + static_cast<std::ptrdiff_t>(k); };
    // もっと, 早く, 家, を, 出る has first 0, i 1 and end 3. Places 2 and 3 move to the front and the
    // adverb follows them, which gives 家をもっと早く出る. No word is lost or added.
    std::rotate(at(first), at(i + 1), at(end + 1));
}

// その知らせを聞いて安心した: relieved to hear it
void sayFeltAt(List& list, std::size_t i)
{
    static constexpr std::u16string_view feelings[][2] = {
        {u"安心", u"be relieved to"},        {u"ほっと", u"be relieved to"}, {u"驚く", u"be surprised to"},
        {u"びっくり", u"be surprised to"},   {u"喜ぶ", u"be pleased to"},    {u"うれしい", u"be happy to"},
        {u"嬉しい", u"be happy to"},         {u"悲しい", u"be sad to"},      {u"悲しむ", u"be sad to"},
        {u"がっかり", u"be disappointed to"}};
    static constexpr std::u16string_view senses[][2] = {
        {u"聞く", u" hear"}, {u"見る", u" see"}, {u"知る", u" learn"}, {u"読む", u" read"}};
    // The を before the verb is required and stays, so what was heard or seen becomes the object of
    // the new phrase.
    if (i == 0 || !hasSurface(list, i - 1, {u"を"}) || !hasSurface(list, i + 1, {u"て", u"で"}))
        return;
    const std::size_t felt = i + 2 + (hasSurface(list, i + 2, {u"、"}) ? 1 : 0);
    if (felt >= list.size())
        return;
    const std::u16string_view sense = besideIn(senses, list[i].base),
                              feeling = besideIn(feelings, list[felt].base);
    if (sense.empty() || feeling.empty())
        return;
    const std::size_t last = felt + (hasBase(list, felt + 1, {u"する"}) ? 1 : 0);
    // A noun such as 安心 is a feeling one has by way of する; without it the word must be a verb or
    // an adjective itself, like 驚く or うれしい.
    if (last == felt && !list[felt].is("動詞") && !list[felt].is("形容詞"))
        return;
    // In 聞い, て, 安心, し, た the last word is し. Four words become one verb with the base "be relieved
    // to hear", which keeps the surface and form of し, so that た behind it still fits. The copy is
    // needed because replace overwrites the original.
    const Morpheme end = list[last];
    const Text english = Text(feeling) + Text(sense);
    replace(list, i, last - i + 1, {{end.surface, english, "動詞", "自立", ""}});
    list[i].form = end.form;
    // The adjective has become a verb, and a verb takes ます where the adjective had です.
    if (hasSurface(list, i + 1, {u"です"}))
        list[i + 1] = morphemeOf({u"ます", u"ます", "助動詞", "", "基本形"}, list[i + 1].place);
}

// あなたに会えてうれしい, 間に合ってよかった: what one is glad of stands behind it
void sayGladOf(List& list, std::size_t i)
{
    static constexpr std::u16string_view feelings[][2] = {
        {u"よい", u"I am glad that"},         {u"良い", u"I am glad that"},
        {u"いい", u"I am glad that"},         {u"うれしい", u"I am happy that"},
        {u"嬉しい", u"I am happy that"},      {u"残念", u"it is a pity that"},
        {u"幸せ", u"I am happy that"},        {u"安心", u"I am relieved that"},
        {u"ほっと", u"I am relieved that"},   {u"ごめん", u"I'm sorry that"},
        {u"すみません", u"I'm sorry that"},   {u"すいません", u"I'm sorry that"},
        {u"ごめんなさい", u"I'm sorry that"}, {u"悲しい", u"I am sad that"},
        {u"寂しい", u"I am sad that"}};
    // The comma would keep the test for て from matching, so it is taken out and the rule starts
    // again one place to the left, where the apology now stands.
    if (i > 2 && hasSurface(list, i - 1, {u"、"}) && hasSurface(list, i - 2, {u"て", u"で"}) &&
        hasSurface(list, i, {u"すみません", u"すいません", u"ごめん", u"ごめんなさい"})) {
        erase(list, i - 1, 1); // お皿を割ってしまって、すみません
        return sayGladOf(list, i - 1);
    }
    if (i < 2 || !hasSurface(list, i - 1, {u"て", u"で"}) || list[i - 1].detail != "接続助詞")
        return;
    const std::u16string_view feeling = besideIn(feelings, list[i].base);
    if (feeling.empty())
        return;
    const bool isPast = hasAny(list, i, i + 4, {u"た"});
    // よい without the past is no gladness: 食べていい gives leave, 会えてよかった is glad.
    if (hasBase(list, i, {u"よい", u"良い", u"いい"}) && !isPast)
        return;
    std::size_t end = i + 1;
    // Passes the tail of the feeling, but stops at で and し, which can join a further clause. し as
    // a form of する is let through by the loop below: 安心, し, まし, た.
    while (hasBase(list, end, {u"だ", u"です", u"た", u"する", u"ます"}) &&
           !hasSurface(list, end, {u"で", u"し"}))
        ++end;
    if (hasSurface(list, end, {u"し"}) && hasBase(list, end, {u"する"}))
        while (hasBase(list, end, {u"する", u"ます", u"た"}))
            ++end;
    end += hasSurface(list, end, {u"よ", u"ね"}) ? 1 : 0;
    std::size_t first = 0;
    for (std::size_t k = 0; k + 1 < i; ++k)
        if (hasSurface(list, k, {u"、"}))
            first = k + 1;
    // The phrase goes to the head of the whole list, so the feeling has to end the sentence, and
    // no comma may stand before it.
    if (!ends(list, end) || first > 0)
        return;
    // The phrase says "I" already, so 私は would name the speaker twice. Two words go, hence i - 2.
    if (hasSurface(list, 0, {u"私"}) && hasSurface(list, 1, {u"は"})) {
        erase(list, 0, 2);
        return sayGladOf(list, i - 2);
    }
    Text said(feeling);
    const bool isOver =
        isPast && !hasBase(list, i, {u"よい", u"良い", u"いい"}); // 会えてよかった: one still is
    for (const auto& [now, then] : {std::pair{u" am ", u" was "}, std::pair{u" is ", u" was "}})
        if (const std::size_t be = said.find(now); isOver && be != Text::npos)
            said.replace(be, std::u16string_view(now).size(), then);
    // In 会え, て, よかっ, た the feeling is at 2 and end is 4, so three words from て on become past, and
    // 会え is told as past. The phrase goes in afterwards, as it moves every index.
    replace(list, i - 1, end - i + 1, {past});
    insert(list, 0, {u"気持ち", said, "感動詞", "", ""});
}

// もう寝ます, もう帰らなければならない: now, where もう食べた has done it already
void sayByNow(List& list, std::size_t i)
{
    // Before a number, an adverb, 少し or 一度, もう can mean "more", as in もう一度, and "now" would be
    // wrong.
    if (!hasSurface(list, i, {u"もう"}) || !list[i].is("副詞") || i + 1 >= list.size() ||
        list[i + 1].detail == "数" || list[i + 1].is("副詞") || hasSurface(list, i + 1, {u"少し", u"一度"}))
        return;
    std::size_t end = i + 1;
    while (end < list.size() && !list[end].is("記号"))
        ++end;
    const bool isToCome =
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i),
                    list.begin() + static_cast<std::ptrdiff_t>(end),
                    [](const Morpheme& word) { return word.is("動詞") && word.detail == "自立"; }) &&
        std::none_of(list.begin() + static_cast<std::ptrdiff_t>(i),
                     list.begin() + static_cast<std::ptrdiff_t>(end), [](const Morpheme& word) {
                         return word.base == u"た" || word.base == u"いる" || word.base == u"ん" ||
                                word.base == u"なる" || word.base == u"ある" || // もう予約してあります
                                (word.base == u"ない" && !word.form.starts_with("仮定"));
                     });
    // もう帰らなければならない holds なる in なら, so isToCome fails for it. なけれ is looked for by itself to let
    // the duty through.
    const bool isDuty = hasAny(list, i, end, {u"なけれ"});
    if (isToCome || isDuty)
        replace(list, i, 1, {{u"もう", u"now", "副詞", "一般", ""}});
}

// お茶でも飲みませんか, ちょっとお願いがある, 二人は手をつないで
void saySmallTalk(List& list, std::size_t i)
{
    const std::size_t for_ = i > 0 && list[i - 1].is("名詞") && list[i - 1].detail != "代名詞"
                                 ? (hasSurface(list, i, {u"でも"})                                     ? 1
                                    : hasSurface(list, i, {u"で"}) && hasSurface(list, i + 1, {u"も"}) ? 2
                                                                                                       : 0)
                                 : 0;
    // でも is a soft object when one invites or proposes, which か, う or よう shows. Without these it
    // may mean "even", as in 子供でも読む, and it is kept.
    if (for_ && hasBase(list, i + for_, {u"飲む", u"食べる", u"見る", u"買う", u"読む", u"する", u"聞く"}) &&
        (hasAny(list, i + for_, list.size(), {u"か", u"う", u"よう"})))
        replace(list, i, for_, {object});
    // ちょっと before a noun or a request just softens it and is dropped, except before 待つ, where it
    // is a length of time. ちょっと前 is a time as well and stays whole.
    if (hasSurface(list, i, {u"ちょっと"}) && i + 1 < list.size() &&
        (list[i + 1].is("名詞") || list[i + 1].is("接頭詞") ||
         hasBase(list, i + 1, {u"聞く", u"来る", u"手伝う", u"待つ"})) &&
        !hasSurface(list, i + 1, {u"前", u"後"}) && list.size() > 2) {
        if (hasBase(list, i + 1, {u"待つ"}))
            replace(list, i, 1, {{u"ちょっと", u"a moment", "副詞", "一般", ""}});
        else
            erase(list, i, 1);
    }
    const bool isPair = hasSurface(list, i, {u"二"}) && hasSurface(list, i + 1, {u"人"}) &&
                        hasSurface(list, i + 2, {u"は"}) && (i == 0 || hasSurface(list, i - 1, {u"、"}));
    if (isPair)
        replace(list, i, 2, {{u"彼ら", u"彼ら", "名詞", "代名詞", ""}});
    const bool isSpent = i > 1 && hasBase(list, i, {u"過ごす"}) && hasSurface(list, i - 1, {u"て", u"で"}) &&
                         list[i - 2].is("動詞"); // 本を読んで過ごす
    const bool isLate = i > 1 && hasBase(list, i, {u"来る", u"くる"}) && hasSurface(list, i - 1, {u"て"}) &&
                        hasBase(list, i - 2, {u"遅れる"});
    if (isSpent || isLate) {
        // 本を読んで過ごした is told as 本を読んだ: the first verb takes the form of the second, which goes
        // together with て. A dictionary form needs the surface too, so 読んで過ごす gives 読む.
        list[i - 2].form = list[i].form;
        if (list[i].surface == list[i].base)
            list[i - 2].surface = list[i - 2].base;
        erase(list, i - 1, 2);
    }
}

// 彼女に花をあげたら、とても喜んでくれた: it is she who was pleased. 父に頼んで、送ってもらった: he did
void nameResponder(List& list, std::size_t i)
{
    if (i < 3 || !hasSurface(list, i, {u"、"}) ||
        !hasSurface(list, i - 1, {u"たら", u"だら", u"と", u"が", u"けど", u"のに", u"て", u"で"}))
        return;
    // 0 stands for nobody, which is free because the search begins at 1. The first person with に
    // is taken, and person is the place of that に, not of the noun.
    std::size_t person = 0;
    for (std::size_t k = 1; k + 1 < i && !person; ++k)
        person = hasSurface(list, k, {u"に"}) && isSomebody(list, k - 1) ? k : 0;
    const bool turns =
        std::any_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i), [](const Morpheme& word) {
            static constexpr std::u16string_view verbs[] = {
                u"あげる",     u"渡す",   u"言う",   u"話す",   u"聞く",   u"頼む",
                u"電話",       u"見せる", u"相談",   u"尋ねる", u"伝える", u"送る",
                u"プレゼント", u"謝る",   u"お願い", u"メール", u"質問"};
            return std::ranges::find(verbs, std::u16string_view(word.base)) != std::end(verbs);
        });
    std::size_t end = i + 1;
    while (end < list.size() && !list[end].is("記号"))
        ++end;
    // は, が or も behind the comma means that the main clause names its own subject. A passive in
    // the first clause turns the roles around, so no guess is made there either.
    if (!turns || hasAny(list, i, end, {u"は", u"が", u"も"}) || hasAny(list, 0, i, {u"れ", u"られ"}))
        return;
    std::size_t favour = i + 1;
    while (favour < end && !hasBase(list, favour,
                                    {u"くれる", u"もらう", u"喜ぶ", u"驚く", u"怒る", u"笑う", u"泣く",
                                     u"答える", u"断る", u"うなずく", u"出る", u"びっくり"}))
        ++favour;
    if (favour == end)
        return;
    // With a question for the reason and nobody named by に, the one who did not respond is taken
    // to be the reader.
    if (!person &&
        hasAny(list, i, end, {u"どうして", u"なぜ", u"何で"})) { // 電話したのに、どうして出なかったの？
        insert(list, i + 1, topic);
        insert(list, i + 1, {u"あなた", u"あなた", "名詞", "代名詞", ""});
        return;
    }
    if (!person) { // 電話したが、出なかった
        // 電話したが、出なかった becomes 誰も出なかった. も goes in first and 誰 before it, both at i + 1.
        if (hasBase(list, favour, {u"出る"}) && denialAt(list, favour + 1)) {
            insert(list, i + 1, {u"も", u"も", "助詞", "係助詞", ""});
            insert(list, i + 1, {u"誰", u"誰", "名詞", "代名詞", ""});
        }
        return;
    }
    const bool isPolite = person > 1 && hasSurface(list, person - 1, {u"さん", u"様"}); // 店員さん
    // A copy, since the words in the list move when others are inserted below. Behind 店員さんに the
    // noun is two places before に, so さん is left out.
    const Morpheme who = list[person - (isPolite ? 2 : 1)];
    // もらう has the receiver as its subject, くれる the giver. The giver is about to become the
    // subject, so 送ってもらった has to be 送ってくれた.
    if (hasBase(list, favour, {u"もらう"})) {
        list[favour].base = u"くれる";
        list[favour].surface = list[favour].surface == u"もらう" ? u"くれる" : u"くれ";
    }
    const bool isAdverb = hasSurface(list, favour - 1, {u"喜んで"}); // 喜んでくれた
    if (hasBase(list, favour, {u"くれる"}) && (isAdverb || hasBase(list, favour - 2, {u"喜ぶ"}))) {
        const std::string form = list[favour].form;
        const std::size_t first = favour - (isAdverb ? 1 : 2);
        replace(list, first, favour - first + 1, {{u"喜び", u"喜ぶ", "動詞", "自立", ""}});
        list[first].form = form;
    }
    const bool isMan = hasSurface(list, person - 1,
                                  {u"父", u"兄", u"弟", u"祖父", u"夫", u"息子", u"お父さん", u"彼",
                                   u"じいちゃん", u"おじいちゃん", u"おじいさん", u"おじさん"});
    const bool isWoman = hasSurface(list, person - 1,
                                    {u"母", u"姉", u"妹", u"祖母", u"妻", u"娘", u"お母さん", u"彼女",
                                     u"ばあちゃん", u"おばあちゃん", u"おばあさん", u"おばさん"});
    // The favour is rewritten before these inserts because they move it. 父 or 母 comes back as a
    // pronoun; someone else is named again by the same noun, and then the tags and the reading are
    // copied with it.
    insert(list, i + 1, subject);
    insert(list, i + 1,
           {isMan     ? u"彼"
            : isWoman ? u"彼女"
                      : std::u16string_view(who.surface),
            isMan     ? u"彼"
            : isWoman ? u"彼女"
                      : std::u16string_view(who.base),
            "名詞", "代名詞", ""});
    if (!isMan && !isWoman)
        list[i + 1].detail = who.detail, list[i + 1].detail2 = who.detail2, list[i + 1].reading = who.reading;
}

// 夕食の支度をしているとき、電話が鳴った, 家に着いたときには、もう暗かった: it is the teller who did
void nameTeller(List& list, std::size_t i)
{
    if (i == 0 || !isClauseEnd(list, i - 1) ||
        !hasSurface(list, i, {u"とき", u"時", u"間", u"あいだ", u"うち", u"途中", u"前", u"たら", u"と"}))
        return;
    static constexpr std::u16string_view deeds[] = {
        u"着く",   u"帰る", u"起きる",   u"出る", u"出かける", u"行く", u"来る",     u"見る",   u"読む",
        u"食べる", u"飲む", u"寝る",     u"歩く", u"走る",     u"話す", u"聞く",     u"働く",   u"勉強",
        u"料理",   u"準備", u"支度",     u"待つ", u"買う",     u"会う", u"遊ぶ",     u"散歩",   u"乗る",
        u"降りる", u"入る", u"着替える", u"運転", u"掃除",     u"洗う", u"目覚める", u"開ける", u"眠る",
        u"考える", u"書く", u"電話",     u"風呂", u"外出",     u"旅行", u"戻る",     u"覚める"};
    // する says nothing of the deed, so it is passed over: from 支度をしているとき the search goes back to
    // 支度.
    std::size_t verb = i - 1;
    while (verb > 0 && !(list[verb].detail == "自立" && list[verb].base != u"する") &&
           list[verb].detail != "サ変接続")
        --verb;
    const bool isDeed = std::ranges::find(deeds, std::u16string_view(list[verb].base)) != std::end(deeds);
    std::size_t end = list.size();
    while (end > 0 && !list[end - 1].is("助動詞"))
        --end;
    // A story ends in the past: at most two words may stand behind the last auxiliary, which has
    // to be た or だ and lie behind i.
    const bool isStory = end + 2 >= list.size() && hasSurface(list, end - 1, {u"た", u"だ"}) && end > i;
    if (!isDeed || !isStory || hasAny(list, 0, i, {u"は", u"が", u"も", u"、"}))
        return;
    std::size_t later = i + 1; // whom the main clause is about
    // A noun of time with は or も, as in 今日は, is not what the clause is about and is passed over.
    // later is the place of the particle, or the size if there is none.
    while (later < list.size() &&
           !(hasSurface(list, later, {u"は", u"が", u"も"}) && list[later].is("助詞") &&
             list[later - 1].is("名詞") && list[later - 1].detail != "副詞可能"))
        ++later;
    if (later < list.size() && isSomebody(list, later - 1))
        return;
    // With no subject in the main clause, 暗かった still lets the teller in, because an adjective
    // stands right before た. 疲れていた has none there, and the sentence is left alone.
    const bool isState = later == list.size() && end > 1 && !list[end - 2].is("形容詞") &&
                         list[end - 2].detail != "形容動詞語幹";
    if (isState) // 家に帰ったとき、疲れていた
        return;
    insert(list, 0, subject);
    insert(list, 0, me);
}

// 彼は昨日買った本を読んだ, 兄は、なくした鍵を探している: whom the sentence is about; nobody: the teller
Plain teller(const List& list, std::size_t i)
{
    // If nobody is named before i, end walks on to the next auxiliary, and the search below may
    // then look at the whole list instead of the part before i.
    std::size_t end = i; // 借りたお金を返さないまま、彼は出ていった: nobody is named before
    if (!hasAny(list, 0, i, {u"は", u"が", u"も"}))
        while (end < list.size() && !list[end].is("助動詞"))
            ++end;
    const bool isBehind = end < list.size() && !hasAny(list, 0, i, {u"は", u"が", u"も"});
    // In 昨日, 会っ, た, 友人, は end is 2 and described runs to 4, the place of は. The loop skips that
    // one, so 友人 is not taken for the one who met him.
    std::size_t described = end + 1; // 昨日会った友人は: he did not meet himself
    while (described < list.size() && (list[described].is("名詞") || hasSurface(list, described, {u"の"})))
        ++described;
    // The first person with は decides. 私, 僕 and 俺 are passed over, and if nobody else turns up the
    // answer is me, which callers compare by surface.
    for (std::size_t k = 1; k < (isBehind ? list.size() : i); ++k)
        if (!(isBehind && k == described) && hasSurface(list, k, {u"は"}) &&
            (isPerson(list, k - 1) || isSomebody(list, k - 1)) &&
            !hasSurface(list, k - 1, {u"私", u"僕", u"俺"})) {
            if (hasSurface(list, k - 1, {u"たち", u"両親", u"人々", u"彼ら", u"二人"}))
                return {u"彼ら", u"彼ら", "名詞", "代名詞", ""};
            const bool isWoman =
                hasSurface(list, k - 1, {u"彼女",       u"母",       u"姉",       u"妹",     u"妻",
                                         u"娘",         u"祖母",     u"叔母",     u"伯母",   u"女",
                                         u"女性",       u"少女",     u"母親",     u"奥さん", u"お母さん",
                                         u"おばあさん", u"おばさん", u"お姉さん", u"姫",     u"女の子"});
            return isWoman ? Plain{u"彼女", u"彼女", "名詞", "代名詞", ""}
                           : Plain{u"彼", u"彼", "名詞", "代名詞", ""};
        }
    return me;
}

// お客さん, 観光客, 係員, 若者, 警官
bool isNamedByWork(const List& list, std::size_t i)
{
    static constexpr std::u16string_view ends[] = {u"さん", u"様", u"客", u"員", u"者",
                                                   u"生",   u"師", u"官", u"手", u"主"};
    // A single character such as 客 or 手 does not count, it needs something before it. The
    // exceptions end in the same characters and are no persons.
    return i < list.size() && list[i].surface.size() > 1 &&
           std::ranges::any_of(ends,
                               [&](std::u16string_view end) { return list[i].surface.ends_with(end); }) &&
           !hasSurface(list, i,
                       {u"人生", u"相手", u"切手", u"左手", u"右手", u"片手", u"両手", u"同様", u"模様"});
}

// 昨日買った本を読んだ, 昔住んでいた家: it is the teller who bought it
void nameOwner(List& list, std::size_t i)
{
    const std::size_t noun = i + 1;
    // 非自立 nouns such as こと and nouns of time such as とき are not things somebody owns or made, so
    // the clause before them is not taken up.
    if (i < 1 || !hasSurface(list, i, {u"た", u"だ", u"ない"}) || noun >= list.size() ||
        !list[noun].is("名詞") || list[noun].detail == "非自立" || list[noun].detail == "副詞可能")
        return;
    std::size_t verb = i - 1;
    while (verb > 0 && list[verb].detail != "自立")
        --verb;
    const bool isMet = hasBase(list, verb, {u"会う"}); // 昨日会った人, しばらく会っていない友人
    const bool isDoer = isSomebody(list, noun) || isNamedByWork(list, noun);
    // A person behind the clause usually did the deed himself: 本を買った人. So a person is let through
    // for 会う alone, and 会う for a person alone. ない passes with 会う and with no other verb.
    if (isDoer != isMet || (hasSurface(list, i, {u"ない"}) && !isMet))
        return;
    if (hasSurface(list, verb, {u"行っ"}) && // MeCab takes it for 行う
        hasSurface(list, i,
                   {u"店", u"レストラン", u"町", u"公園", u"病院", u"島", u"国", u"美術館", u"映画館",
                    u"温泉", u"旅館", u"喫茶店", u"海", u"山", u"学校", u"会社"}))
        list[verb].base = u"行く";
    const Plain who = teller(list, verb);
    // These deeds are filled in for a third person the sentence is about. For the teller they are
    // too unsure, and isOwnDeed has to hold by the verbs below.
    const bool isHis = who.surface != me.surface &&
                       hasBase(list, verb,
                               {u"盗む", u"育てる", u"描く", u"編む", u"釣る", u"捕まえる", u"焼く", u"選ぶ",
                                u"見つける", u"集める", u"稼ぐ", u"貯める", u"落とす", u"隠す"});
    const bool isOwnDeed =
        isHis || hasBase(list, verb, {u"買う", u"借りる", u"住む", u"通う",   u"作る",   u"食べる", u"読む",
                                      u"見る", u"泊まる", u"働く", u"なくす", u"忘れる", u"もらう", u"書く",
                                      u"習う", u"行く",   u"会う", u"着る",   u"飼う",   u"撮る",   u"拾う",
                                      u"探す", u"好き",   u"乗る", u"降りる", u"飲む",   u"聞く"});
    if (!isOwnDeed || (verb > 1 && hasSurface(list, verb - 2, {u"自分"})) ||
        hasAny(list, verb, i, {u"れ", u"られ", u"まし", u"くれ"}) ||
        (verb > 0 && hasSurface(list, verb - 1, {u"の"}))) // 彼の書いた手紙
        return;
    std::size_t first = verb;
    while (first > 0 && !hasSurface(list, first - 1, {u"は", u"、", u"が", u"も", u"を"}) &&
           !isClauseEnd(list, first - 1))
        --first;
    // The clause must begin at the head, behind a comma or behind the は of the other person. In
    // 私は昨日買った本 the teller stands there already, and behind が, を or も something else has its part
    // in the clause.
    if (first > 0 && !hasSurface(list, first - 1, {u"、"}) &&
        !(who.surface != me.surface && hasSurface(list, first - 1, {u"は"})))
        return;
    const std::size_t long_ = hasSurface(list, first, {u"昔", u"むかし"}) ? 1 : 0;
    // One word for one word, so first, verb, i and noun still hold.
    if (long_)
        replace(list, first, 1, {{u"かつて", u"once", "副詞", "一般", ""}});
    const bool asks =
        hasSurface(list, list.size() - 1, {u"？"}) || hasAny(list, list.size() - 2, list.size(), {u"か"});
    const bool isShown =
        hasAny(list, i, list.size(), {u"見せ", u"聞かせ", u"教え"}) &&
        hasAny(list, i, list.size(), {u"ください", u"くれ", u"もらえ"}); // 旅行で撮った写真を見せてください
    insert(list, first, subject);
    const bool isReaders =
        hasSurface(list, list.size() - 1, {u"。"}) &&
        ((hasAny(list, i, list.size(), {u"とき", u"場合", u"際"}) && // 借りた道具を壊したときは
          hasSurface(list, list.size() - 2, {u"ます", u"ん", u"ください"})) ||
         (hasSurface(list, noun + 1, {u"は"}) && // 借りた本は、必ず返してください
          hasSurface(list, list.size() - 2, {u"ください", u"こと"})));
    // The particle is already at first, so the person lands before it: 昨日買った本を読んだ becomes
    // 私が昨日買った本を読んだ. A person the sentence is about goes before the teller and the reader; a
    // question or a wish to be shown something speaks of the reader's deed.
    insert(list, first, who.surface != me.surface ? who : asks || isShown || isReaders ? you : me);
}

// 姉は北海道に住んでいるので、めったに会えない: it is the teller who cannot meet her
void nameWhomOneMisses(List& list, std::size_t i)
{
    const bool isMissed =
        i > 3 && hasSurface(list, i, {u"会え"}) && denialAt(list, i + 1) && hasSurface(list, 1, {u"は"});
    std::size_t comma = i;
    while (comma > 0 && !hasSurface(list, comma, {u"、"}))
        --comma;
    // The first clause has to end in a reason or て, and nothing behind the comma may name who
    // meets whom. A comma of 0 means that none was found.
    if (!isMissed || comma < 3 || !hasSurface(list, comma - 1, {u"ので", u"から", u"て", u"で"}) ||
        hasAny(list, comma, i, {u"は", u"が", u"に", u"と", u"も"}))
        return;
    const Plain who = teller(list, i);
    if (who.surface == me.surface)
        return;
    // Four inserts at the same place, so they are written from back to front: after them me,
    // topic, who and target stand behind the comma.
    insert(list, comma + 1, target);
    insert(list, comma + 1, who);
    insert(list, comma + 1, topic);
    insert(list, comma + 1, me);
}

} // namespace

void plainStories(List& list)
{
    // sayFeltAt has to run before sayGladOf: it takes て out of 知らせを聞いて安心した, which would otherwise
    // match there too. sayFeeling turns ところに into とき, which nameTeller then looks for. The size is
    // read anew at each step because the rules change it.
    for (const auto say :
         {&sayInFull, &sayBoth, &sayTheMore, &sayResolution, &sayFeeling, &sayHowDone, &sayByNow,
          &saySmallTalk, &nameResponder, &nameTeller, &nameOwner, &nameWhomOneMisses, &sayFeltAt, &sayGladOf})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
