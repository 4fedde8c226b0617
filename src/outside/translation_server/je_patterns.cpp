/*
 * Rewrites a list of Japanese pieces in place so that roundabout patterns get a simpler grammar,
 * and later mends the endings of parsed words that depend on a word farther off. plainPatterns
 * runs one rule after another over the whole list, so a rule reads what the rules before it have
 * left. A rule gets the index of a piece it may be anchored on, looks around it, and leaves the
 * list alone when the pattern doesn't fit. Positions beyond the end are asked for without a check,
 * so hasSurface and hasBase have to cope with them. withDistantEndings works on words whose
 * predicates and endings are already known, from left to right.
 */
#include "outside/translation_server/je_patterns.h"

#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// Two kinds of ない are needed: `no` is the auxiliary that denies the verb or adjective before it,
// `without` the adjective that says something doesn't exist, as in 必要はない. They look the same and
// differ in the part of speech, which rules such as sayHardlyAny test.
constexpr Plain polite{u"ます", u"ます", "助動詞", "", "基本形"},
    no{u"ない", u"ない", "助動詞", "", "基本形"}, joint{u"て", u"て", "助詞", "接続助詞", ""},
    without{u"ない", u"ない", "形容詞", "自立", "基本形"};

// ない is left out although it can be tagged as an adjective, since it denies and describes nothing.
// Stems like 静か count too but are nouns, so a caller that wants to inflect the word must still ask
// whether it is a 形容詞.
bool isQuality(const Morpheme& word) // 高い, 静か
{
    return (word.is("形容詞") && word.detail == "自立" && word.base != u"ない") ||
           word.detail == "形容動詞語幹";
}

// The verb says what its dictionary form does.
void makePlain(Morpheme& word)
{
    // The form has to change together with the surface, because other rules read the form:
    // sayNothingElse and sayNotAsMuch ask for 基本形. Callers that want another base must set it
    // before this, as sayLooks does with うれしい.
    word.surface = word.base;
    word.form = "基本形";
}

// How many pieces from there say ではない, じゃない, ではありません; 0: none.
std::size_t notSoAt(const List& list, std::size_t i)
{
    // The link is じゃ or では in one piece, or で with は or も in two. で, は, ない give link 2 and exists
    // 0, to which the count from denialAt is added. A link without a denial, as in ではある, gives 0.
    const std::size_t link = hasSurface(list, i, {u"じゃ", u"では"})                                   ? 1
                             : hasSurface(list, i, {u"で"}) && hasSurface(list, i + 1, {u"は", u"も"}) ? 2
                                                                                                       : 0;
    const std::size_t exists = link && hasBase(list, i + link, {u"ある"}) ? 1 : 0;
    const std::size_t denial = link ? denialAt(list, i + link + exists) : 0;
    return denial ? link + exists + denial : 0;
}

// How many pieces from there name the topic with its は: 私の娘は; 0: none, or a time.
std::size_t topicLengthAt(const List& list, std::size_t first)
{
    // Nouns, words like この, and の are passed over until は. For 私の娘は, end stops three pieces on and
    // the count is 4, は included, so that moveForward can take the topic along with its particle.
    std::size_t end = first;
    while (end < list.size() &&
           (list[end].is("名詞") || list[end].is("連体詞") || hasSurface(list, end, {u"の"})))
        ++end;
    return end > first && hasSurface(list, end, {u"は"}) && list[end - 1].detail != "副詞可能"
               ? end + 1 - first
               : 0;
}

// To the beginning of the sentence
void moveForward(List& list, std::size_t first, std::size_t count)
{
    // The pieces that stood before `first` follow behind the moved ones in their old order. With
    // first 6 and count 2, pieces 6 and 7 become 0 and 1, and old piece 0 becomes 2. first + count
    // must not exceed the size, and indexes a caller still holds are stale afterwards.
    const auto at = list.begin() + static_cast<std::ptrdiff_t>(first);
    std::rotate(list.begin(), at, at + static_cast<std::ptrdiff_t>(count));
}

bool isConsent(const List& list, std::size_t i) // …てもいい
{
    // The index is that of いい; も is one before it and て two before it, so i must be at least 2.
    // The rules that build on this count back from the same place: the piece before て is at i - 3.
    return i > 1 && hasBase(list, i, {u"いい", u"よい", u"良い", u"よろしい"}) &&
           hasSurface(list, i - 1, {u"も"}) && hasSurface(list, i - 2, {u"て", u"で"});
}

// 窓を開けてもいいかな, 全部食べなくてもいいですか, 疲れているなら、無理に来なくてもいい
void sayAllowed(List& list, std::size_t i)
{
    // なくていい is first given the も of なくてもいい. This moves いい to i + 1, which is where the loop in
    // plainPatterns goes next, so the rest of this rule then sees the usual shape.
    if (i > 2 && hasBase(list, i, {u"いい", u"よい", u"良い"}) && hasSurface(list, i - 1, {u"て"}) &&
        hasSurface(list, i - 2, {u"なく"}) && list[i - 3].is("動詞")) { // 登録しなくていい
        insert(list, i, {u"も", u"も", "助詞", "係助詞", ""});
        return;
    }
    if (!isConsent(list, i))
        return;
    // This comes before `end` is worked out, so that かな goes through the same question tests below
    // as a plain か.
    if (hasSurface(list, i + 1, {u"か"}) && hasSurface(list, i + 2, {u"な", u"なあ", u"なぁ"}))
        replace(list, i + 1, 2, {is, asks});
    const std::size_t end = i + 1 + (hasBase(list, i + 1, {u"です"}) ? 1 : 0);
    const bool isOmission = i > 3 && hasSurface(list, i - 3, {u"なく"}) && list[i - 4].is("動詞");
    // In 無理に来なくてもいい, いい is piece 6 and the verb piece 2. The bound k + 5 < i keeps 無理に wholly
    // before the verb. Once the two pieces are gone いい is at 4, so the rule starts again with i -
    // 2.
    if (isOmission && hasAny(list, 0, i - 4, {u"無理"}))
        for (std::size_t k = 0; k + 5 < i; ++k)
            if (hasSurface(list, k, {u"無理"}) && hasSurface(list, k + 1, {u"に"})) {
                erase(list, k, 2);
                return sayAllowed(list, i - 2);
            }
    const bool isAsked = hasSurface(list, end, {u"か"});
    // 食べなくてもいいですか has いい at 4 and か at 6. The five pieces from なく to です become four that ask
    // whether there is a need, and か stays behind them. The verb must be in its dictionary form
    // first, since a noun now follows it.
    if (isOmission && isAsked) { // does one need to?
        makePlain(list[i - 4]);
        replace(list, i - 3, end - (i - 3),
                {need, subject, {u"あり", u"ある", "動詞", "自立", "連用形"}, polite});
        const bool isAskedFor = // 更新しなくてもよいか確認してください
            std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(), [](const Morpheme& word) {
                return word.base == u"くださる" || word.base == u"下さる";
            });
        // Both go in at the front, the particle first, so that `me` ends up before it. A は, が or も
        // before the verb means that somebody or something is named already, and then nobody is
        // added.
        if (!isAskedFor && !hasAny(list, 0, i - 4, {u"は", u"が", u"も"})) {
            insert(list, 0, topic);
            insert(list, 0, me);
        }
        return;
    }
    // In 質問してもいい the noun is four pieces before いい: 質問, し, て, も. Who asks leave for one of these
    // deeds means to do it himself, so the speaker becomes the topic unless a particle or a comma
    // shows that more is said before.
    const bool isOwnDeed =
        i > 3 && hasSurface(list, i - 4, {u"質問", u"相談", u"参加", u"発言", u"見学", u"同席"});
    if (isAsked && isOwnDeed &&
        !hasAny(list, 0, i - 2, {u"は", u"が", u"も", u"、"})) { // 質問してもいいですか
        insert(list, 0, topic);
        insert(list, 0, me);
        return;
    }
    // A condition without a topic or subject, such as 疲れているなら, is taken to be about the listener.
    // Most adjectives are left out because 高いなら speaks of a thing; the few listed ones can say how
    // a person feels.
    for (std::size_t k = 1; !isAsked && k < i; ++k)
        if (hasSurface(list, k, {u"なら"}) && isClauseEnd(list, k - 1) &&
            (!list[k - 1].is("形容詞") ||
             hasBase(list, k - 1, {u"忙しい", u"眠い", u"寒い", u"暑い", u"欲しい"})) &&
            !hasAny(list, 0, k, {u"が", u"は", u"も"})) {
            insert(list, 0, subject);
            insert(list, 0, you);
            return;
        }
}

// どんな質問でも受け付けます, どの端末からでも: any
void sayAny(List& list, std::size_t i)
{
    // The count is how many pieces the opening takes: どのような has three, どんな and どの one. At least
    // one noun must follow it, or the rule gives up.
    const std::size_t count = hasSurface(list, i, {u"どの"}) && hasSurface(list, i + 1, {u"よう"}) &&
                                      hasSurface(list, i + 2, {u"な"})
                                  ? 3
                              : hasSurface(list, i, {u"どんな", u"どの"}) ? 1
                                                                          : 0;
    std::size_t end = i + count;
    while (count && end < list.size() && list[end].is("名詞"))
        ++end;
    if (!count || end == i + count)
        return;
    const bool hasParticle = hasSurface(list, end, {u"から", u"に", u"へ"});
    const std::size_t link = end + hasParticle;
    const std::size_t length = hasSurface(list, link, {u"でも"})                                        ? 1
                               : hasSurface(list, link, {u"で"}) && hasSurface(list, link + 1, {u"も"}) ? 2
                                                                                                        : 0;
    const std::size_t next = link + length;
    // Before いい the でも belongs to a consent, as in どの席でもいい, and must stay.
    if (!length || next >= list.size() || hasSurface(list, next, {u"いい", u"よい", u"良い"}))
        return;
    if (!hasParticle && hasSurface(list, end - 1, {u"場合", u"とき", u"時", u"状況"})) {
        replace(list, i, next - i, {{u"いかなる場合でも", u"いかなる場合でも", "副詞", "一般", ""}});
        return;
    }
    // The noun decides which particle replaces でも: どの店でも買えます gets で, since the shop is where it
    // happens, and どんな質問でも受け付けます gets を, since the question is what is accepted. Where a particle
    // is there already, as in どの端末からでも, it stays and でも is dropped.
    const bool isPlace = list[end - 1].surface.ends_with(u'店') || list[end - 1].surface.ends_with(u'所') ||
                         hasSurface(list, end - 1, {u"国", u"町", u"駅", u"部屋", u"端末", u"学校", u"会社"});
    if (hasParticle)
        erase(list, link, length);
    else if (list[next].is("動詞") || list[next].detail == "サ変接続")
        replace(list, end, length,
                {{isPlace ? u"で" : u"を", isPlace ? u"で" : u"を", "助詞", "格助詞", ""}});
    else
        return;
    // The opening is replaced last. どのような shrinks from three pieces to one, which would make `end`
    // and `link` wrong by two if it were done earlier.
    replace(list, i, count, {{u"いかなる", u"いかなる", "連体詞", "", ""}});
}

// いつ来てもいい: at any time, where 何を食べてもいいですか asks what
void sayAnyChoice(List& list, std::size_t i)
{
    const std::size_t end = i + 1 + (hasBase(list, i + 1, {u"です", u"ます", u"ん"}) ? 1 : 0);
    if (!isConsent(list, i) || hasSurface(list, end, {u"か", u"？", u"でしょ"}))
        return;
    // The search goes back from the verb to the nearest symbol, so a question word in an earlier
    // clause isn't touched. It uses k - 1 because k is unsigned and must stop at 0. どこに loses its
    // particle, as どこでも is an adverb, while 何を keeps を, as 何でも is a noun and still the object.
    for (std::size_t k = i - 2; k > 0 && !list[k - 1].is("記号"); --k) {
        const std::size_t at = k - 1;
        const bool hasParticle = hasSurface(list, at + 1, {u"に", u"へ", u"で", u"を"});
        if (hasSurface(list, at, {u"いつ"}))
            replace(list, at, 1, {{u"いつでも", u"いつでも", "副詞", "一般", ""}});
        else if (hasSurface(list, at, {u"どこ"}) && hasParticle)
            replace(list, at, 2, {{u"どこでも", u"どこでも", "副詞", "一般", ""}});
        else if (hasSurface(list, at, {u"何"}) && hasSurface(list, at + 1, {u"を"}))
            replace(list, at, 1, {{u"何でも", u"何でも", "名詞", "一般", ""}});
        else
            continue;
        return;
    }
}

// 昔はよくこの川で泳いだものだ, 子供はよく熱を出すものだ: what one used to do, what is always so
void sayHabit(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"もの", u"もん"}) || !hasSurface(list, i + 1, {u"だ", u"です"}) ||
        hasSurface(list, 0, {u"これ", u"それ", u"あれ"}))
        return;
    const std::size_t tone = hasSurface(list, i + 2, {u"ね", u"よ", u"な", u"なあ"}) ? 1 : 0;
    if (!ends(list, i + 2 + tone))
        return;
    // A past form alone isn't enough for a habit: a word of time or frequency has to stand before
    // it. Without one, the sentence is left as it is.
    const bool wasHabit = hasSurface(list, i - 1, {u"た", u"だ"}) &&
                          hasAny(list, 0, i,
                                 {u"よく", u"昔", u"頃", u"ころ", u"時", u"とき", u"たび", u"毎日", u"毎年",
                                  u"毎朝", u"毎晩", u"しばしば"});
    bool isTruth = hasSurface(list, i - 1, {u"たい"});
    // A general truth needs は or って right behind one of the listed nouns, and a clause before もの
    // that doesn't end in た, だ or な. So 子供はよく熱を出すものだ fits, while a past form has to pass the test
    // for a habit.
    for (std::size_t k = 1; k < i && !isTruth; ++k)
        isTruth =
            hasSurface(list, k, {u"は", u"って"}) && isClauseEnd(list, i - 1) &&
            !hasSurface(list, i - 1, {u"た", u"だ", u"な"}) &&
            hasSurface(list, k - 1,
                       {u"人", u"人間", u"人生", u"子供", u"子ども", u"親", u"時間", u"月日", u"世の中",
                        u"若者", u"大人", u"年寄り", u"男", u"女", u"夢", u"運", u"の", u"こと", u"誰でも"});
    if (!wasHabit && !isTruth)
        return;
    erase(list, i, 2 + tone);
    // よく can mean "well" or "often"; with a habit or a general truth it is the latter, and しばしば
    // leaves no choice.
    for (std::size_t k = 0; k + 1 < i; ++k)
        if (hasSurface(list, k, {u"よく"}) && list[k].is("副詞"))
            list[k].surface = list[k].base = u"しばしば";
}

// 何も知らないかのように, まるで夢を見ているように: as if
void sayAsIf(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"よう"}) || !hasSurface(list, i + 1, {u"に"}))
        return;
    std::size_t first = i;
    if (i > 2 && hasSurface(list, i - 1, {u"の"}) && hasSurface(list, i - 2, {u"か"}))
        first = i - 2;
    for (std::size_t k = 0; k < first; ++k)
        if (hasSurface(list, k, {u"まるで", u"あたかも"}) && (first < i || isClauseEnd(list, i - 1))) {
            erase(list, k, 1);
            return sayAsIf(list, i - 1);
        }
    const bool isLikened =
        first < i || (isClauseEnd(list, i - 1) && hasBase(list, i + 2, {u"振る舞う", u"ふるまう", u"泣く"}));
    // In 何も知らないかのように, `first` is the か, and か, の and よう become one noun, with に still behind it.
    // Without か and の, ように may also mean "so that", so there it must be followed by one of a few
    // verbs of behaviour.
    if (isLikened && isClauseEnd(list, first - 1))
        replace(list, first, i + 1 - first, {{u"かのよう", u"かのよう", "名詞", "非自立", ""}});
}

// もう着いているはずだ: should have arrived. 誰かいるはずだ. 来るはずがない
void sayExpected(List& list, std::size_t i)
{
    // 誰かいる lacks its が, which is put in behind か. Verbs of knowing, asking and telling are left
    // out, because 誰か分かる asks who it is and 誰か isn't its subject.
    const bool isSomebody =
        i > 0 && hasSurface(list, i, {u"か"}) && hasSurface(list, i - 1, {u"誰"}) && i + 1 < list.size() &&
        list[i + 1].is("動詞") && list[i + 1].detail == "自立" &&
        !hasBase(list, i + 1, {u"分かる", u"わかる", u"知る", u"聞く", u"教える", u"言う"});
    if (isSomebody)
        insert(list, i + 1, subject);
    if (i == 0 || !hasSurface(list, i, {u"はず", u"筈"}) || !isClauseEnd(list, i - 1))
        return;
    if (ends(list, i + 1) || hasSurface(list, i + 1, {u"よ", u"ね"}))
        insert(list, i + 1, is);
    // ている tells of a result with these verbs: 着いている is to have arrived. Replacing て and いる by the
    // past says so; with a verb like 食べる it would turn something going on into something finished.
    const bool isDone = i > 2 && hasSurface(list, i - 1, {u"いる"}) &&
                        hasSurface(list, i - 2, {u"て", u"で"}) &&
                        hasBase(list, i - 3,
                                {u"着く", u"届く", u"終わる", u"始まる", u"帰る", u"来る", u"出る", u"済む",
                                 u"閉まる", u"到着", u"起きる", u"治る"});
    if (isDone)
        replace(list, i - 2, 2, {past});
    // The denial moves from the expectation to the verb. 来る, はず, が, ない becomes 来る, ない, はず and
    // `is`: が and the denial are replaced first, then ない goes in before はず. The verb gets the form
    // 未然形, the one that ない follows.
    const std::size_t denial = hasSurface(list, i + 1, {u"が", u"は"}) ? denialAt(list, i + 2) : 0;
    if (denial && list[i - 1].is("動詞")) {
        list[i - 1].form = "未然形";
        replace(list, i + 1, 1 + denial, {is});
        insert(list, i, no);
    }
}

// 寒くなるらしいよ
void sayHeard(List& list, std::size_t i)
{
    const std::size_t polite = hasBase(list, i + 1, {u"です"}) ? 1 : 0;
    // The auxiliary is asked for because the らしい of 男らしい is a suffix and means "like". Up to three
    // pieces, らしい, です and よ, are replaced by two, and the tone of the ending is lost.
    if (i > 0 && hasSurface(list, i, {u"らしい"}) && list[i].is("助動詞") && isClauseEnd(list, i - 1) &&
        hasSurface(list, i + 1 + polite, {u"よ", u"ね", u"な"}) && ends(list, i + 2 + polite))
        replace(list, i, 2 + polite, {seeming, is});
}

// 忙しそうだったので、声をかけなかった: it seemed so, and what follows has its reason in that
bool sayLooksAsReason(List& list, std::size_t i)
{
    // True tells sayLooks that the list has been changed and that i must not be used for its other
    // patterns. The suffix そう is what counts here; the そう of hearsay follows a whole clause and
    // has another detail.
    if (i == 0 || !hasSurface(list, i, {u"そう"}) || list[i].detail != "接尾" || !isQuality(list[i - 1]))
        return false;
    const bool wasSo = hasSurface(list, i + 1, {u"だっ", u"でし"}) && hasSurface(list, i + 2, {u"た"});
    const std::size_t joint = i + (wasSo ? 3 : 2);
    if ((!wasSo && !hasSurface(list, i + 1, {u"だ", u"です", u"な"})) ||
        !hasSurface(list, joint, {u"から", u"ので", u"けど", u"けれど", u"が", u"し", u"のに"}))
        return false;
    const bool isAdjective = list[i - 1].is("形容詞");
    if (isAdjective)
        makePlain(list[i - 1]);
    // 忙しそうだったので: だっ and た are replaced together with そう, and ので stays where it was. The past is
    // now on the seeming, not on the adjective, which makePlain has put into its dictionary form.
    if (wasSo)
        replace(list, i, joint - i, {seeming, {u"でし", u"です", "助動詞", "", "連用形"}, past});
    else if (hasSurface(list, i + 1, {u"な"}))
        replace(list, i, 1, {seeming});
    else
        replace(list, i, 2, {seeming, is});
    // A stem such as 静か can't stand before `seeming` by itself, so な goes between them. An
    // adjective in its dictionary form needs nothing.
    if (!isAdjective)
        insert(list, i, {u"な", u"だ", "助動詞", "", "体言接続"});
    return true;
}

// うれしそうに笑う: happily. うれしそうに見える: it seems so
void sayLooks(List& list, std::size_t i)
{
    if (sayLooksAsReason(list, i))
        return;
    static constexpr std::u16string_view looks[][2] = {
        {u"楽しい", u"楽しげに"},   {u"おいしい", u"おいしげに"}, {u"美味しい", u"おいしげに"},
        {u"嬉しい", u"うれしげに"}, {u"うれしい", u"うれしげに"}, {u"幸せ", u"うれしげに"},
        {u"悲しい", u"悲しげに"},   {u"寂しい", u"悲しげに"},     {u"さびしい", u"悲しげに"},
        {u"眠い", u"眠たげに"},     {u"眠たい", u"眠たげに"},     {u"忙しい", u"忙しげに"},
        {u"不安", u"不安げに"},     {u"退屈", u"退屈げに"},       {u"心配", u"不安げに"},
        {u"満足", u"満足げに"},     {u"得意", u"得意げに"},       {u"恥ずかしい", u"恥ずかしげに"},
        {u"苦しい", u"苦しげに"},   {u"痛い", u"苦しげに"},       {u"うらやましい", u"うらやましげに"},
        {u"元気", u"楽しげに"},     {u"残念", u"残念げに"},       {u"懐かしい", u"懐かしげに"}};
    const std::size_t tone = hasSurface(list, i + 2, {u"ね", u"よ", u"な"}) ? 1 : 0;
    const bool seemed = i > 0 && hasSurface(list, i, {u"そう"}) && list[i].detail == "接尾" &&
                        isQuality(list[i - 1]) && hasSurface(list, i + 1, {u"だっ", u"でし"}) &&
                        hasSurface(list, i + 2, {u"た"});
    // MeCab can take the た of 言いたそう for the past. But a 五段 verb has 言っ before that た, so one
    // behind 言い must be from たい. Verbs in サ行 are left out: 話し is the same before both, and the
    // form proves nothing.
    const bool isOldForm = // 言いたそう: no た, which would stand behind 言っ
        i > 1 && hasSurface(list, i - 1, {u"た"}) && list[i - 2].form == "連用形" &&
        list[i - 2].inflection.starts_with("五段") && list[i - 2].inflection != "五段・サ行";
    if (i > 0 && hasSurface(list, i, {u"そう"}) && (isOldForm || hasBase(list, i - 1, {u"たい"})) &&
        hasSurface(list, i - 1, {u"た"}) && hasSurface(list, i + 1, {u"だ", u"だっ", u"です", u"でし"})) {
        replace(list, i - 1, 2,
                {{u"たい", u"たい", "助動詞", "", "基本形"}, seeming}); // 何か言いたそうだった
        return;
    }
    const bool isQuoted = i > 0 && hasSurface(list, i, {u"そう"}) && list[i].detail == "接尾" &&
                          isQuality(list[i - 1]) && hasSurface(list, i + 1, {u"だ"}) &&
                          hasSurface(list, i + 2, {u"と"});
    if (isQuoted) { // 忙しそうだと思う
        makePlain(list[i - 1]);
        replace(list, i, 2, {{u"らしい", u"らしい", "助動詞", "", "基本形"}});
        return;
    }
    // This doesn't return, on purpose: うれしそうだった now reads うれしそうに見えた, and the branch for 見える below
    // does the rest. It must therefore stay before that branch.
    if (seemed) // うれしそうだった: as うれしそうに見えた
        replace(list, i + 1, 1,
                {{u"に", u"に", "助詞", "副詞化", ""}, {u"見え", u"見える", "動詞", "自立", "連用形"}});
    if (i > 0 && hasSurface(list, i, {u"そう"}) && list[i].detail == "接尾" && list[i - 1].is("形容詞") &&
        isQuality(list[i - 1]) && hasSurface(list, i + 1, {u"だ", u"です"}) && ends(list, i + 2 + tone)) {
        makePlain(list[i - 1]); // 忙しそうだね
        replace(list, i, 2 + tone, {seeming, is});
        // With ね, よ or な one speaks to somebody. If no topic is named and the adjective is one of
        // feeling or being busy, it is about the listener.
        if (tone && !hasAny(list, 0, i, {u"は", u"が", u"も", u"、"}) &&
            hasBase(list, i - 1, {u"忙しい", u"眠い", u"嬉しい", u"うれしい", u"楽しい"})) {
            insert(list, 0, topic);
            insert(list, 0, you);
        }
        return;
    }
    if (i == 0 || !hasSurface(list, i, {u"そう"}) || list[i].detail != "接尾" ||
        !hasSurface(list, i + 1, {u"に"}) ||
        !(isQuality(list[i - 1]) || hasSurface(list, i - 1, {u"心配", u"満足", u"退屈"})))
        return;
    const bool isLook = hasBase(list, i + 2, {u"見える"}) ||
                        (hasBase(list, i + 2, {u"する"}) && hasSurface(list, i + 3, {u"て"}) &&
                         hasBase(list, i + 4, {u"いる"}));
    if (isLook) {
        // `end` is the piece behind the verb: i + 3 after 見える, i + 5 after し, て, いる, and one more
        // with ます. If anything but た and the end of the sentence follows, nothing is replaced.
        std::size_t end = i + 3 + (hasBase(list, i + 2, {u"する"}) ? 2 : 0);
        end += hasBase(list, end, {u"ます"}) ? 1 : 0;
        const bool wasSo = hasSurface(list, end, {u"た"});
        if (!ends(list, end + wasSo))
            return;
        const bool isAdjective = list[i - 1].is("形容詞");
        if (hasSurface(list, i - 1, {u"楽し"}) && hasBase(list, i + 2, {u"する"})) // it is he who is happy
            list[i - 1].base = u"うれしい";
        if (isAdjective)
            makePlain(list[i - 1]);
        if (wasSo)
            replace(list, i, end - i, {seeming, {u"でし", u"です", "助動詞", "", "連用形"}});
        else
            replace(list, i, end - i, {seeming, is});
        // うれしそうに見えた ends as うれしかっ, た, `seeming`, でし and the old た, so both halves are in the past.
        // The last character い of the adjective is exchanged for かっ, which works only because
        // makePlain has just restored the dictionary form.
        if (wasSo) {
            insert(list, i, past);
            if (isAdjective)
                list[i - 1].surface.replace(list[i - 1].surface.size() - 1, 1, u"かっ"),
                    list[i - 1].form = "連用タ接続";
        }
        // After a stem the past already stands at i, so だっ goes in before it and 静か is followed by
        // だっ and た. In the present it is な, as in sayLooksAsReason.
        if (!isAdjective)
            insert(list, i,
                   wasSo ? Plain{u"だっ", u"だ", "助動詞", "", "連用タ接続"}
                         : Plain{u"な", u"だ", "助動詞", "", "体言接続"});
        return;
    }
    const std::u16string_view look = besideIn(looks, list[i - 1].base);
    // うれし, そう and に become the one adverb うれしげに. Words missing from the table are left alone, and
    // so is the phrase before なる, する, 思う and 感じる, where it tells how something becomes or is felt
    // rather than how it is done.
    if (!look.empty() && !hasBase(list, i + 2, {u"なる", u"する", u"思う", u"感じる"}))
        replace(list, i - 1, 3, {{look, look, "副詞", "一般", ""}});
}

// 日本に来てから、もう三年になります: three years have passed since
void sayTimeGone(List& list, std::size_t i)
{
    const bool isGone = hasBase(list, i, {u"経つ", u"たつ"}) && hasSurface(list, i + 1, {u"た", u"まし"});
    // In やめてから半年が経った nobody is named as the one who stopped, so the speaker is put in as the
    // subject of the clause with から.
    for (std::size_t k = 1; isGone && k < i; ++k) // やめてから半年が経った
        if (hasSurface(list, k, {u"から"}) && hasSurface(list, k - 1, {u"て", u"で"}) &&
            !hasAny(list, 0, k, {u"は", u"が", u"も"})) {
            insert(list, 0, subject);
            insert(list, 0, me);
            return;
        }
    if (i < 3 || !hasSurface(list, i, {u"に"}) || !hasBase(list, i + 1, {u"なる"}))
        return;
    const bool isHalf = hasSurface(list, i - 1, {u"半年"});
    const bool isTime =
        isHalf || (list[i - 2].detail == "数" &&
                   hasSurface(list, i - 1, {u"年", u"か月", u"カ月", u"ヶ月", u"ヵ月", u"週間", u"年間"}));
    std::size_t end = i + 2;
    while (end < list.size() && hasBase(list, end, {u"ます", u"た"}))
        ++end;
    // 半年 is one piece and has no number; otherwise the number is before the counter and may have
    // several pieces, as in 二十年, so `first` goes back over them.
    std::size_t first = i - (isHalf ? 1 : 2);
    while (first > 0 && list[first - 1].detail == "数")
        --first;
    const bool isAlready = first > 0 && hasSurface(list, first - 1, {u"もう", u"すでに", u"既に"});
    const std::size_t before = first - isAlready;
    const std::size_t comma = before > 0 && hasSurface(list, before - 1, {u"、"}) ? 1 : 0;
    // before must be at least comma + 2, or since - 1 below would fall before the beginning of the
    // list.
    if (!isTime || before < comma + 2 ||
        !ends(list, end + (hasSurface(list, end, {u"ね", u"よ", u"が", u"けど", u"けれど"}) ? 1 : 0)))
        return;
    const std::size_t since = before - comma - 1; // から, or the て of 来て三年になる
    const bool isSince = hasSurface(list, since, {u"から"}) && hasSurface(list, since - 1, {u"て", u"で"});
    if (!isSince && !(hasSurface(list, since, {u"て", u"で"}) && list[since - 1].is("動詞")))
        return;
    // 日本に来てから、もう三年になります has に at 9, もう at 6 and から at 4. に, なり and ます become が経ちました. This past
    // behind てから is what withDistantEndings turns into the perfect.
    replace(list, i, end - i,
            {subject,
             {u"経ち", u"経つ", "動詞", "自立", "連用形"},
             {u"まし", u"ます", "助動詞", "", "連用形"},
             past});
    // もう moves from before the number to before the verb: 三年がもう経ちました. It is put in at the back
    // first and then taken out in front, so first - 1 still points to the old one.
    if (isAlready) {
        insert(list, i + 1, {u"もう", u"もう", "副詞", "一般", ""});
        erase(list, first - 1, 1);
    }
    if (!isSince)
        insert(list, since + 1, {u"から", u"から", "助詞", "格助詞", ""});
    if (!hasAny(list, 0, since, {u"は", u"が", u"も"})) {
        insert(list, 0, subject);
        insert(list, 0, me);
    }
}

// 若いころは、よく徹夜した: when one was young. 時間がたつのが早い: it passes fast. 何があっても: whatever
// happens
void sayCourseOfLife(List& list, std::size_t i)
{
    const bool wasYoung =
        i == 0 && hasSurface(list, 0, {u"若い"}) && hasSurface(list, 1, {u"とき", u"時", u"ころ", u"頃"}) &&
        hasSurface(list, 2, {u"、", u"は", u"に"}) && hasAny(list, 3, list.size(), {u"た", u"だ"});
    if (wasYoung) {
        // 若い becomes two pieces, 若かっ and た, so what stood behind とき or ころ is now at 3 and the main
        // clause begins at 4. A topic there, as in 若い頃、父は, goes to the front, because it is he who
        // was young.
        replace(list, 0, 1, {{u"若かっ", u"若い", "形容詞", "自立", "連用タ接続"}, past});
        if (hasSurface(list, 3, {u"、"}) && topicLengthAt(list, 4)) { // 若い頃、父は
            moveForward(list, 4, topicLengthAt(list, 4));
        } else if (hasSurface(list, 3, {u"に"}) || !hasAny(list, 4, list.size(), {u"は", u"が"})) {
            insert(list, 0, hasSurface(list, 3, {u"に"}) ? subject : topic); // 若い頃に買った服
            insert(list, 0, me);
        }
    }
    if (i > 2 && hasBase(list, i, {u"早い"}) && hasSurface(list, i - 1, {u"が", u"は"}) &&
        hasSurface(list, i - 2, {u"の"}) && hasBase(list, i - 3, {u"たつ", u"経つ", u"過ぎる"})) {
        // Just the first character is exchanged, so that an inflected form keeps its ending: 早かっ
        // becomes 速かっ.
        list[i].surface[0] = u'速';
        list[i].base = u"速い";
    }
    if (i > 1 && hasSurface(list, i, {u"あっ"}) && hasSurface(list, i - 1, {u"が"}) &&
        (hasSurface(list, i - 2, {u"何"}) || (i > 2 && hasSurface(list, i - 3, {u"どんな"}))) &&
        hasSurface(list, i + 1, {u"て"}) && hasSurface(list, i + 2, {u"も"}))
        replace(list, i, 1, {{u"起こっ", u"起こる", "動詞", "自立", "連用タ接続"}});
}

// どこを探しても, 人は誰でも間違える, 私ほど背が高くない, 喜んでいる
void sayPlainly(List& list, std::size_t i)
{
    // The place isn't what one looks for but where one looks, so を becomes で.
    if (i > 1 && hasBase(list, i, {u"探す"}) && hasSurface(list, i - 1, {u"を"}) &&
        hasSurface(list, i - 2, {u"どこ"}))
        list[i - 1].surface = list[i - 1].base = u"で";
    if (hasSurface(list, i, {u"人"}) && hasSurface(list, i + 1, {u"は"}) &&
        hasSurface(list, i + 2, {u"誰", u"だれ"}) && hasSurface(list, i + 3, {u"でも"}))
        erase(list, i, 2);
    if (i > 1 && hasSurface(list, i, {u"背"}) && hasSurface(list, i - 1, {u"ほど"}) &&
        hasSurface(list, i + 1, {u"が"}) && hasBase(list, i + 2, {u"高い", u"低い"})) {
        // 私ほど背が高くない becomes 私ほどに高くない: without 背が the comparison is right before its adjective, in
        // the shape that sayNotAsMuch makes too.
        erase(list, i, 2);
        list[i - 1].surface = list[i - 1].base = u"ほどに", list[i - 1].detail = "格助詞";
    }
    if (hasSurface(list, i, {u"喜ん"}) && hasSurface(list, i + 1, {u"で"}) &&
        hasBase(list, i + 2, {u"いる"})) {
        // Three pieces become one verb, whose surface must fit what follows: 喜んでいる gives 喜ぶ, 喜んでいた
        // gives 喜ん before た, and 喜んでいます gives 喜び before ます. The form is taken from いる before that
        // piece is erased.
        const bool isPlain = hasSurface(list, i + 2, {u"いる"}), wasSo = hasSurface(list, i + 3, {u"た"});
        list[i].surface = isPlain ? u"喜ぶ" : wasSo ? u"喜ん" : u"喜び"; // else it means "gladly"
        list[i].form = list[i + 2].form;
        erase(list, i + 1, 2);
    }
    const bool isKnown =
        i > 0 && hasSurface(list, i, {u"は"}) &&
        hasBase(list, i + 1 + (i + 1 < list.size() && list[i + 1].is("副詞")), {u"分かる", u"わかる"}) &&
        !hasAny(list, 0, i, {u"は", u"が", u"も"}) &&
        (list[i - 1].surface.ends_with(u'語') || list[i - 1].surface.ends_with(u'方') ||
         hasSurface(list, i - 1,
                    {u"答え", u"理由", u"意味", u"場所", u"原因", u"名前", u"住所", u"番号", u"結果",
                     u"気持ち", u"内容", u"道", u"違い", u"詳細", u"こと"}));
    if (isKnown) // 理由は分からない: nobody is named who understands it
        list[i].surface = list[i].base = u"が", list[i].detail = "格助詞";
    const bool isDecision = i > 1 && hasSurface(list, i, {u"か"}) &&
                            hasSurface(list, i - 1, {u"う", u"よう"}) && list[i - 2].is("動詞") &&
                            hasSurface(list, i + 1, {u"どう"}) && hasSurface(list, i + 2, {u"か"});
    for (std::size_t k = i + 3; isDecision && k + 2 < list.size(); ++k) // 辞めようかどうか迷っている
        if (hasSurface(list, k, {u"迷っ"}) && hasSurface(list, k + 1, {u"て"}) &&
            hasBase(list, k + 2, {u"いる"})) {
            const std::size_t polite = hasSurface(list, k + 3, {u"ます"}) ? 1 : 0;
            if (!ends(list, k + 3 + polite))
                break;
            // 辞めようかどうか迷っている becomes 辞めるかどうかまだ決めていない. The changes go from the back to the front:
            // the verb at k, まだ before it, then う at i - 1, and at last the speaker at 0. In
            // another order i and k would point to the wrong pieces.
            replace(list, k, 3 + polite,
                    {{u"決め", u"決める", "動詞", "自立", "連用形"},
                     joint,
                     {u"い", u"いる", "動詞", "非自立", "未然形"},
                     no});
            if (!hasAny(list, i + 3, k, {u"まだ"}))
                insert(list, k, {u"まだ", u"まだ", "副詞", "助詞類接続", ""});
            makePlain(list[i - 2]);
            erase(list, i - 1, 1);
            if (!hasAny(list, 0, i, {u"は", u"が", u"も"})) {
                insert(list, 0, topic);
                insert(list, 0, me);
            }
            break;
        }
}

// お金がほとんどない: very little
void sayHardlyAny(List& list, std::size_t i)
{
    const bool isLittle = hasSurface(list, i, {u"ほとんど", u"殆ど"}) && list[i].is("副詞");
    if (!isLittle)
        return;
    std::size_t exists = i + 1; // ほとんど客がいない
    while (exists < list.size() &&
           (list[exists].is("名詞") || hasSurface(list, exists, {u"が", u"は", u"の"})))
        ++exists;
    const bool isNamed =
        i > 1 && hasSurface(list, i - 1, {u"が", u"は", u"も"}) && list[i - 2].detail != "非自立";
    // What there is little of may stand behind ほとんど, as in ほとんど客がいない, or before it, as in
    // お金がほとんどない. With neither, the sentence is left alone.
    if (exists == i + 1 && !isNamed)
        return;
    const bool isLack = hasBase(list, exists, {u"ない"}) && list[exists].is("形容詞");
    // いら and いり are forms of 要る, "to need", whose base may be written いる as well. Asking for 自立
    // keeps out the いる of ている.
    const std::size_t denial = hasBase(list, exists, {u"ある", u"いる"}) &&
                                       !hasSurface(list, exists, {u"いら", u"いり"}) &&
                                       list[exists].detail == "自立"
                                   ? denialAt(list, exists + 1)
                                   : 0;
    if (!isLack && !denial)
        return;
    const std::size_t last = exists + denial;
    // `last` is the final piece of the denial, or ない itself. So なかっ is found at `last`, but the
    // past of ありませんでした just behind it.
    const bool wasSo = hasSurface(list, last, {u"なかっ"}) || hasSurface(list, last + 1, {u"でし"});
    const bool isJoined = hasSurface(list, last, {u"なく"});
    replace(list, exists, 1 + denial,
            {{wasSo      ? u"少なかっ"
              : isJoined ? u"少なく"
                         : u"少ない",
              u"少ない", "形容詞", "自立",
              wasSo      ? "連用タ接続"
              : isJoined ? "連用テ接続"
                         : "基本形"}});
    // 少なかっ is followed directly by た, so the でし left from ありませんでした has to go. ほとんど is erased after
    // this because it stands in front and would shift `exists`.
    if (hasSurface(list, exists + 1, {u"でし"}))
        erase(list, exists + 1, 1);
    erase(list, i, 1);
}

// 文句を言うばかりで、 長いばかりで、 遊んでばかりいる
void sayNothingElse(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"ばかり"}))
        return;
    const bool isJoint = hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"、"});
    // 長いばかりで、 becomes 長くて、: い turns to く, and ばかり and で give way to て. The comma stays, and is
    // required because ばかりで without one can go on differently.
    if (isJoint && list[i - 1].is("形容詞") && list[i - 1].surface.ends_with(u'い')) {
        list[i - 1].surface.back() = u'く';
        list[i - 1].form = "連用テ接続";
        replace(list, i, 2, {joint});
    } else if (isJoint && list[i - 1].is("動詞") && list[i - 1].form == "基本形") {
        list[i - 1].form = "連用形";
        replace(list, i, 2, {joint});
    } else if (i > 1 && hasSurface(list, i - 1, {u"て", u"で"}) && list[i - 2].is("動詞") &&
               hasBase(list, i + 1, {u"いる"})) {
        // 遊んでばかりいる becomes いつも遊んでいる. ばかり is erased first, as putting いつも before the verb moves the
        // pieces behind it.
        erase(list, i, 1);
        insert(list, i - 2, {u"いつも", u"いつも", "副詞", "一般", ""});
    }
}

// 背が高いが、父ほどではない: not as tall as he. 病院に行くほどではない: no need to
void sayNotAsMuch(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"ほど"}))
        return;
    const std::size_t thing =
        hasSurface(list, i + 1, {u"の"}) && hasSurface(list, i + 2, {u"こと", u"もの"}) ? 2 : 0;
    const std::size_t denial = notSoAt(list, i + 1 + thing);
    if (!denial)
        return;
    // Two denials cancel out: 買えないほどではない becomes 買える. The count 2 + thing + denial covers ない and
    // ほど, のこと if it is there, and ではない.
    if (i > 1 && hasSurface(list, i - 1, {u"ない"}) && list[i - 2].is("動詞")) { // 買えないほどではない
        makePlain(list[i - 2]);
        erase(list, i - 1, 2 + thing + denial);
        return;
    }
    if (list[i - 1].is("動詞") && list[i - 1].form == "基本形") {
        replace(list, i, 1 + thing + denial, {need, topic, without});
        return;
    }
    // The loop stops with `quality` one past the nearest word of quality before ほど, and 0 means
    // there is none. In 背が高いが、父ほどではない it finds 高い, which the second half leaves unsaid.
    std::size_t quality = i;
    while (quality > 0 && !isQuality(list[quality - 1]))
        --quality;
    if (thing || quality == 0 || !list[i - 1].is("名詞") || list[i - 1].detail2 == "助数詞")
        return;
    // This is a copy, because the list is changed below while the word is still needed. 高い gives
    // 父ほどに高くない; with 静か the stem is put in before ではない, which can stay.
    const Morpheme same = list[quality - 1];
    const bool isAdjective = same.is("形容詞");
    const Text surface = isAdjective ? same.base.substr(0, same.base.size() - 1) + u"く" : same.surface;
    list[i].surface = list[i].base = u"ほどに", list[i].detail = "格助詞";
    if (isAdjective)
        replace(list, i + 1, denial, {{surface, same.base, "形容詞", "自立", "連用テ接続"}, no});
    else
        insert(list, i + 1, {surface, same.base, "名詞", "形容動詞語幹", ""});
}

// 彼の話は長くて、何が言いたいのか分からない: it is he who wants to
void sayWhoseWish(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"たい"}) || !list[i - 1].is("動詞") ||
        !(hasSurface(list, i + 1, {u"か"}) ||
          (hasSurface(list, i + 1, {u"の"}) && hasSurface(list, i + 2, {u"か"}))))
        return;
    // The nearest question word before たい counts. If there is none the loop ends at 0, and the
    // tests below then find neither 何 nor an owner, so nothing changes.
    std::size_t asked = i;
    while (asked > 0 && !hasSurface(list, asked, {u"何", u"どこ", u"誰", u"どう", u"いつ"}))
        --asked;
    // What one wants to say is the object, though 何が言いたい marks it with が. を leaves が free for the
    // one who wants it.
    if (hasSurface(list, asked + 1, {u"が"}) && hasSurface(list, asked, {u"何"}))
        list[asked + 1].surface = list[asked + 1].base = u"を";
    // This asks for a fixed beginning, owner, の, speech or letter, は, and for a comma right before
    // the question word. 彼の話は長くて、何が言いたいのか thus gets 彼が before 何.
    const bool isHis =
        asked > 3 && hasSurface(list, asked - 1, {u"、"}) && list[0].is("名詞") &&
        !hasSurface(list, 0, {u"私"}) && hasSurface(list, 1, {u"の"}) && hasSurface(list, 3, {u"は"}) &&
        hasSurface(list, 2, {u"話", u"説明", u"言葉", u"質問", u"手紙", u"メール", u"態度", u"文章"});
    if (!isHis)
        return;
    const Morpheme owner = list[0];
    insert(list, asked, subject);
    insert(list, asked, {owner.surface, owner.base, "名詞", "", ""});
    // The owner was put in from a Plain with just surface, base and part of speech, so the details
    // and the reading are carried over from the copy. The copy was made before the insertions,
    // which move the pieces.
    list[asked].detail = owner.detail, list[asked].detail2 = owner.detail2,
    list[asked].reading = owner.reading;
}

// 先生に褒められて、娘は笑った: it is she who was praised
void sayTopicFirst(List& list, std::size_t i)
{
    if (i < 3 || !hasSurface(list, i, {u"、"}) || !hasSurface(list, i - 1, {u"て"}) ||
        !hasBase(list, i - 2, {u"れる", u"られる"}) ||
        hasAny(list, 0, i, {u"は", u"が", u"も", u"、", u"を"}) || !hasAny(list, 0, i, {u"に"}))
        return;
    // The index is that of the comma. 先生に褒められて、娘は笑った has it at 5, and the two pieces 娘は go from 6
    // to the front. A particle such as は or が before the comma means that the first clause has
    // words of its own for this, and nothing moves.
    if (const std::size_t length = topicLengthAt(list, i + 1))
        moveForward(list, i + 1, length);
}

// 貴社の製品に関心があり、カタログをお送りください: it is the writer who is interested
void sayOwnInterest(List& list, std::size_t i)
{
    // 方, 場合 or は further on shows that the interest may be somebody else's, as in 興味がある方は, so the
    // writer isn't put in.
    if (i < 2 || !hasSurface(list, i, {u"関心", u"興味"}) || !hasSurface(list, i + 1, {u"が"}) ||
        !hasSurface(list, i + 2, {u"あり"}) || hasAny(list, 0, i, {u"は", u"が", u"も"}) ||
        hasAny(list, i + 2, list.size(), {u"方", u"場合", u"は"}))
        return;
    const bool isAsked =
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(), [](const Morpheme& word) {
            return word.base == u"くださる" || word.base == u"下さる" || word.base == u"いただく" ||
                   word.base == u"頂く" || word.base == u"いただける" || word.base == u"お願い";
        });
    // Two shapes are taken: あり followed by the comma, and あり, ます, ので, where ので is at i + 4. The
    // first gets ある and ので, so that the interest is the reason for the request as in the second.
    const bool isJoint = hasSurface(list, i + 3, {u"、"});
    if (!isAsked || !(isJoint || hasSurface(list, i + 4, {u"ので"})))
        return;
    if (isJoint) {
        makePlain(list[i + 2]);
        insert(list, i + 3, {u"ので", u"ので", "助詞", "接続助詞", ""});
    }
    insert(list, 0, topic);
    insert(list, 0, me);
}

} // namespace

// The size is read anew at each step because the rules make the list longer and shorter. After two
// pieces go in at the front, the loop comes to the same place again at i + 2, so a rule must not
// fit its own result: the tests for は, が and も see to it that the speaker isn't put in twice. A
// new rule needs such a guard, and its place in the order matters.
void plainPatterns(List& list)
{
    for (const auto say : {&sayAsIf, &sayAny, &sayAnyChoice, &sayAllowed, &sayHabit, &sayExpected, &sayHeard,
                           &sayPlainly, &sayLooks, &sayTimeGone, &sayCourseOfLife, &sayHardlyAny,
                           &sayNothingElse, &sayNotAsMuch, &sayWhoseWish, &sayTopicFirst, &sayOwnInterest})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

// 家にいることにしたので、本を読んだ; the grammar finds the decision that ends a sentence
static void findDecision(std::vector<JapaneseWord>& words, std::size_t i)
{
    // A joint that isn't empty means that the sentence goes on behind した. i > 2 is needed for the
    // verb three words back: いる, こと, に, する.
    const bool isDecision = i > 2 && isOneOf(words[i].base, {"する", "いたす", "致す"}) &&
                            !words[i].ending.joint.empty() && words[i].ending.past &&
                            words[i - 1].part == Part::Particle && words[i - 1].base == "に" &&
                            words[i - 2].base == "こと" && words[i - 3].part == Part::Verb;
    if (!isDecision || words[i].choices.empty())
        return;
    // The other choices are dropped, so "decide" is the one meaning left. The return above makes
    // sure that there is a first choice to write to.
    words[i].choices.resize(1);
    words[i].choices.front().entry.translation = "decide";
}

// 風邪をひいて行けません: a cold is why, where 座って食べられません denies both
static void findObstacle(std::vector<JapaneseWord>& words, std::size_t i)
{
    Ending& ending = words[i].ending;
    if (ending.joint != "て" || words[i].part != Part::Verb || ending.negative || ending.potential)
        return;
    // The next predicate after the て form is the one it leads to. It must say that something can't
    // be done and end its clause, with nothing or a symbol behind it.
    const auto last = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    const bool isUnable =
        last != words.end() && last->ending.negative && last->ending.joint.empty() && !last->ending.must &&
        !last->ending.may &&
        (last->ending.potential || last->ending.orCan || isOneOf(last->base, {"できる", "間に合う"})) &&
        (last + 1 == words.end() || (last + 1)->part == Part::Symbol);
    // Some bases here are English, since a set phrase can have its English as the base; the test
    // for "have " below relies on this as well.
    const bool isMishap = isOneOf(words[i].base, {"ある",
                                                  "できる",
                                                  "疲れる",
                                                  "緊張",
                                                  "忘れる",
                                                  "なくす",
                                                  "無くす",
                                                  "失くす",
                                                  "落とす",
                                                  "けが",
                                                  "怪我",
                                                  "寝坊",
                                                  "朝寝坊",
                                                  "遅れる",
                                                  "乗り遅れる",
                                                  "遅刻",
                                                  "迷う",
                                                  "間違える",
                                                  "転ぶ",
                                                  "折る",
                                                  "痛める",
                                                  "泣く",
                                                  "驚く",
                                                  "びっくり",
                                                  "酔う",
                                                  "慌てる",
                                                  "焦る",
                                                  "ひねる",
                                                  "切らす",
                                                  "catch a cold",
                                                  "be surprised",
                                                  "have a fever",
                                                  "have other business",
                                                  "have urgent business",
                                                  "have something to do",
                                                  "oversleep",
                                                  "get lost"});
    // This outweighs the list above: a word that tells how something is done keeps its て, even if
    // it is also a mishap. The nouns for breakdowns are excepted, because they happen to a thing
    // though they count as actions.
    const bool isWay = // 他の形式と混合して使えません
        isOneOf(words[i].base, {"続く", "まとまる", "分かれる", "従う", "見える"}) ||
        (words[i].action && !isOneOf(words[i].base, {"破損", "故障", "停止", "混雑", "停電"}));
    if (!isUnable || isWay || !(isMishap || isDoneByThings(words[i])))
        return;
    ending.joint = "ので";
    const bool isState = ending.progressive || words[i].base == "ある" || words[i].base.starts_with("have ");
    const bool isRule = std::any_of( // 電源を切ると、データは消え、元に戻せません: whenever one does
        words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i), [](const JapaneseWord& word) {
            return isOneOf(word.ending.joint, {"と", "ば", "たら"});
        });
    // 風邪をひいて行けません gets the past, as the cold was caught before. A state such as 用事があって行けません still
    // holds, and a rule with と, ば or たら holds whenever its condition does, so these two are past
    // only if the last predicate is.
    ending.past = (!isState && !isRule) || last->ending.past;
}

std::vector<JapaneseWord> withDistantEndings(std::vector<JapaneseWord> words)
{
    // Both point into `words`, which must therefore not grow or shrink in the loop; the functions
    // called from it change the words themselves and add none.
    const JapaneseWord *hardly = nullptr, *since = nullptr;
    for (std::size_t i = 0; i < words.size(); ++i) {
        JapaneseWord& word = words[i];
        const bool isOfNoun = i + 1 < words.size() && words[i + 1].base == "の"; // ほとんどの情報
        if (!isOfNoun && word.part == Part::Adverb &&
            (word.base == "ほとんど" || word.base == "almost" || word.base == "殆ど"))
            hardly = &word;
        if (!word.predicate)
            continue;
        Ending& ending = word.ending;
        // This is set for each predicate, so an old value doesn't survive. ある and いる are left out:
        // "hardly" belongs to what one does, while sayHardlyAny puts ほとんどない as 少ない.
        ending.hardly = hardly && word.part == Part::Verb && ending.negative && !ending.must &&
                        !ending.need && !ending.notSo && word.base != "ある" && word.base != "いる";
        if (since && (word.base == "経つ" || word.base == "たつ") &&
            ending.past) // three years have passed since
            ending.perfect = true, ending.past = false;
        findObstacle(words, i);
        findDecision(words, i);
        // The adjective must be right before 見える and in its adverbial form. よく is excepted as it
        // says how well or how often one sees, and a meaning the user has set is kept.
        const bool isLook = // おいしく見えた, but よく見えた
            word.base == "見える" && i > 0 && words[i - 1].part == Part::Adjective &&
            words[i - 1].adverbial && !isOneOf(words[i - 1].base, {"良い", "よい", "いい"}) &&
            !word.choices.empty() && !isUsersMeaning(word);
        if (isLook)
            word.choices.front().entry.translation = "look";
        // ほとんど counts for the first predicate behind it and no further. てから likewise reaches just
        // the next predicate, so another verb between it and 経つ leaves the past as it is.
        hardly = nullptr;
        since = ending.joint == "てから" ? &word : nullptr;
    }
    return words;
}

} // namespace translation::je
