/*
 * Rewrites a list of Japanese morphemes in place, so that everyday turns of phrase become plainer
 * Japanese or carry an English phrase as their base. plainEveryday takes one rule after another
 * through the list and calls it at each index. A rule tests the words around that index and
 * returns without a change if they do not fit. The rules share nothing but the list, so a later
 * one meets what the earlier ones have written. Since they insert and erase, an index from before
 * a change may point to another word after it.
 */
#include "outside/translation_server/je_everyday.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// Gives the size of the list when no such mark follows, so the result is an end and not always a
// word that can be read. A comma does not stop it.
std::size_t endOfSentence(const List& list, std::size_t i)
{
    while (i < list.size() && !hasSurface(list, i, {u"。", u"！", u"？"}))
        ++i;
    return i;
}

// sayTimeOfStory writes its openings as 感動詞. In 昔々、ある日 the first rewriting swallows the comma, and
// ある日 still counts as the beginning of a clause.
bool beginsClause(const List& list, std::size_t i)
{
    return i == 0 || list[i - 1].is("記号") || list[i - 1].is("感動詞");
}

// 昨日は雨だった, 明日は雪です: it rained, it will snow. 今日は曇りです
void sayWeather(List& list, std::size_t i)
{
    // The weather word has to be the whole statement: it opens the text or follows a topic or a
    // time, and the copula comes at once. で, な and なら are forms that lead on to more words, and
    // これは雪です names a thing.
    const bool isTold =
        (i == 0 || hasSurface(list, i - 1, {u"は", u"から", u"も", u"、", u"中", u"一日中", u"ずっと"}) ||
         list[i - 1].detail == "副詞可能") &&
        hasBase(list, i + 1, {u"だ", u"です"}) && !hasSurface(list, i + 1, {u"で", u"な", u"なら"}) &&
        !hasSurface(list, 0, {u"これ", u"それ", u"あれ"});
    if (!isTold)
        return;
    // In 雨だった the た stands two behind the noun and stays; だっ gives way to the particle and 降っ, the
    // form that た asks for. 曇り and 晴れ keep their copula, and with it the tense.
    const bool isPast = hasSurface(list, i + 2, {u"た"});
    const bool isGuess = hasSurface(list, i + 1, {u"でしょ", u"だろ"});
    if (isGuess && hasSurface(list, i, {u"雨", u"雪", u"大雨", u"大雪"})) { // 明日は雨でしょう
        // The copula stays to carry the guess. Both inserts use the same index, so the verb goes
        // in first and the particle lands before it.
        insert(list, i + 1, {u"降る", u"降る", "動詞", "自立", "基本形"});
        insert(list, i + 1, subject);
    } else if (hasSurface(list, i, {u"雨", u"雪", u"大雨", u"大雪"}))
        replace(list, i + 1, 1,
                {subject,
                 {isPast ? u"降っ" : u"降る", u"降る", "動詞", "自立", isPast ? "連用タ接続" : "基本形"}});
    else if (hasSurface(list, i, {u"曇り", u"くもり", u"晴れ"}))
        replace(
            list, i, 1,
            {{u"天気", hasSurface(list, i, {u"晴れ"}) ? u"sunny" : u"cloudy", "名詞", "形容動詞語幹", ""}});
}

// この店のラーメンは高い: what one pays
void sayPrice(List& list, std::size_t i)
{
    static constexpr std::u16string_view goods[] = {
        u"店",       u"ラーメン", u"服",         u"靴",   u"車",     u"本",     u"料理",   u"ワイン",
        u"酒",       u"ホテル",   u"レストラン", u"野菜", u"肉",     u"魚",     u"果物",   u"時計",
        u"パソコン", u"カメラ",   u"チケット",   u"切符", u"ケーキ", u"かばん", u"バッグ", u"コーヒー",
        u"ビール",   u"寿司",     u"薬",         u"家具", u"自転車", u"電話",   u"ドレス", u"シャツ",
        u"帽子",     u"もの",     u"物",         u"品物", u"これ",   u"それ",   u"あれ",   u"こっち",
        u"パン",     u"牛乳",     u"卵",         u"米",   u"旅行"};
    // 背 or a が anywhere before the word points to height, as in 彼は背が高い. That outweighs a thing
    // named earlier, but not one that follows at once.
    const bool isOfPeople =
        std::any_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                    [](const Morpheme& word) { return word.surface == u"背" || word.surface == u"が"; });
    if (!hasBase(list, i, {u"高い"}) || i < 2 || hasSurface(list, i, {u"高く"}))
        return;
    const bool describes =
        i + 1 < list.size() &&
        std::ranges::find(goods, std::u16string_view(list[i + 1].surface)) != std::end(goods);
    // 0 can mean "none", because the search starts at 1. In この店のラーメンは高い the は is at 4 and ラーメン at
    // 3, so this becomes 4.
    std::size_t thing = 0;
    for (std::size_t k = 1; k < i; ++k)
        if (hasSurface(list, k, {u"は", u"も"}) &&
            std::ranges::find(goods, std::u16string_view(list[k - 1].surface)) != std::end(goods))
            thing = k;
    const bool isOther = i + 1 < list.size() && list[i + 1].is("名詞"); // これは高い山だ
    if (describes || (thing && !isOfPeople && !isOther)) {
        // Both are copied before replace takes the morpheme away. 高かっ keeps its surface and form,
        // so the た behind it still fits.
        const std::string form = list[i].form;
        const Text surface = list[i].surface;
        replace(list, i, 1, {{surface, u"expensive", "形容詞", "自立", ""}});
        list[i].form = form;
    }
}

// 同僚とサッカーをする: with him. 日に焼ける, 健康に悪い, 言うことを聞く
void sayWithWhom(List& list, std::size_t i)
{
    // As 並立助詞 the と would join colleague and football into two things that one does. Exactly one
    // word may stand between と and を, and the new 格助詞 ties the person to the verb.
    const bool isWith =
        i > 0 && hasSurface(list, i, {u"と"}) && list[i].detail == "並立助詞" && list[i - 1].is("名詞") &&
        hasSurface(list, i + 2, {u"を"}) && hasBase(list, i + 3, {u"する"}) &&
        hasSurface(list, i - 1, {u"友達", u"友人", u"同僚",   u"彼",   u"彼女", u"父",   u"母",     u"兄",
                                 u"弟",   u"姉",   u"妹",     u"息子", u"娘",   u"妻",   u"夫",     u"家族",
                                 u"先生", u"子供", u"子ども", u"犬",   u"たち", u"さん", u"みんな", u"祖父",
                                 u"祖母", u"仲間", u"同級生", u"隣人", u"上司"});
    if (isWith)
        replace(list, i, 1, {{u"と一緒に", u"と一緒に", "助詞", "格助詞", ""}});
    if (hasSurface(list, i, {u"日"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasBase(list, i + 2, {u"焼ける"})) {
        // In 日に焼けた three morphemes become one verb, which keeps 焼け and its form for the た that
        // follows.
        const std::string form = list[i + 2].form;
        const Text surface = list[i + 2].surface;
        replace(list, i, 3, {{surface, u"get a suntan", "動詞", "自立", ""}});
        list[i].form = form;
    }
    if (hasSurface(list, i, {u"体", u"健康", u"身体", u"目", u"歯"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasBase(list, i + 2, {u"悪い", u"良い", u"いい", u"よい"})) {
        const bool isBad = hasBase(list, i + 2, {u"悪い"});
        // What is neither of these can only be 歯, as the test above lets no other noun through.
        const bool isHealth = hasSurface(list, i, {u"体", u"健康", u"身体"}),
                   isEyes = hasSurface(list, i, {u"目"});
        const std::string form = list[i + 2].form;
        const Text surface = list[i + 2].surface;
        replace(list, i, 3,
                {{surface,
                  isHealth ? (isBad ? u"bad for the health" : u"good for the health")
                  : isEyes ? (isBad ? u"bad for the eyes" : u"good for the eyes")
                           : (isBad ? u"bad for the teeth" : u"good for the teeth"),
                  "形容詞", "自立", ""}});
        list[i].form = form;
    }
    const bool isObeyed = i > 1 && hasSurface(list, i, {u"言う", u"いう"}) &&
                          hasSurface(list, i + 1, {u"こと"}) && hasSurface(list, i + 2, {u"を"}) &&
                          hasBase(list, i + 3, {u"聞く", u"きく"}) && hasSurface(list, i - 1, {u"の"});
    if (isObeyed) {
        // 母の言うことを聞く is left with 母, the object particle in place of の, and 聞く. The verb has to get
        // its new base while it is still at i + 3, before the erase moves it to i.
        list[i - 1] = morphemeOf(object, list[i - 1].place);
        list[i + 3].base = u"listen to";
        erase(list, i, 3);
    }
}

// 箱の中に手紙が入っていた: there was one in it. 電車に乗っている間, クラブに入っていた
void sayWhatIsInside(List& list, std::size_t i)
{
    const bool isState = hasSurface(list, i + 1, {u"て"}) && hasBase(list, i + 2, {u"いる"});
    if (i == 0 || !isState)
        return;
    // が right before the verb names the thing, and a に somewhere earlier names the place. A denied
    // state is left alone.
    if (hasSurface(list, i, {u"入っ"}) && hasSurface(list, i - 1, {u"が"}) && hasAny(list, 0, i, {u"に"}) &&
        !hasAny(list, i, i + 4, {u"ない"})) {
        const std::string form = list[i + 2].form;
        // いる gives ある, い before た gives あっ, and the rest, such as い before ます, gives あり. This has
        // to be read before replace shortens the list.
        const Text surface = hasSurface(list, i + 2, {u"いる"}) ? u"ある"
                             : hasSurface(list, i + 3, {u"た"}) ? u"あっ"
                                                                : u"あり";
        replace(list, i, 3, {{surface, u"ある", "動詞", "自立", ""}});
        list[i].form = form;
        return;
    }
    // The test for a club reads the word two before the verb, so there must be one.
    if (!hasSurface(list, i - 1, {u"に"}) || i < 2)
        return;
    const bool isClub = hasSurface(list, i, {u"入っ"}) &&
                        (list[i - 2].surface.ends_with(u'部') || list[i - 2].surface.ends_with(u'会') ||
                         hasSurface(list, i - 2, {u"クラブ", u"サークル", u"チーム", u"劇団", u"バンド"}));
    const bool isRide = hasSurface(list, i, {u"乗っ"});
    if (isClub || isRide) {
        // "belong to" and "ride" take a plain object, so に gives way to the object particle. The
        // surface and ている stay as they are.
        list[i - 1] = morphemeOf(object, list[i - 1].place);
        list[i].base = isClub ? u"belong to" : u"ride";
    }
}

// お金が足りなくて買えなかった, うるさくて眠れない: that is why one could not
void sayWhyNot(List& list, std::size_t i)
{
    // These are dictionary forms and are compared with the base, so 買え in 買えなかった is found as 買える.
    static constexpr std::u16string_view abilities[] = {
        u"買える", u"眠れる", u"行ける", u"持てる", u"読める", u"書ける", u"話せる", u"歩ける",
        u"飲める", u"入れる", u"運べる", u"動ける", u"会える", u"乗れる", u"帰れる", u"聞こえる",
        u"言える", u"払える", u"使える", u"遊べる", u"走れる", u"できる"};
    const bool isState = i > 1 && hasSurface(list, i, {u"て", u"で"}) && list[i].detail == "接続助詞" &&
                         (hasSurface(list, i - 1, {u"なく"}) || list[i - 1].is("形容詞"));
    if (!isState)
        return;
    // Goes back to the nearest が or comma. If a comma or the start of the list comes first, the
    // reason has no が of its own and nothing is changed.
    std::size_t first = i;
    while (first > 0 && !hasSurface(list, first, {u"が"}) && !hasSurface(list, first, {u"、"}))
        --first;
    const std::size_t end = endOfSentence(list, i);
    std::size_t verb = i + 1;
    while (verb < end &&
           std::ranges::find(abilities, std::u16string_view(list[verb].base)) == std::end(abilities))
        ++verb;
    std::size_t last = verb + 1 + denialAt(list, verb + 1); // but 小さくて聞こえないときは
    while (hasBase(list, last, {u"た", u"です"}))
        ++last;
    // At most one more word may stand between the denial and the end of the sentence. A は or が
    // between て and the verb would bring in another subject.
    const bool isUnable =
        verb < end && denialAt(list, verb + 1) && last + 1 >= end && !hasAny(list, i, verb, {u"は", u"が"});
    if (!isUnable || !hasSurface(list, first, {u"が"}))
        return;
    const bool wasSo = hasAny(list, verb, last, {u"た"});
    const Text stem =
        list[i - 1].base.substr(0, list[i - 1].base.size() - 1); // 足りなかったので, うるさかったので
    // 足りなくて買えなかった: ない loses its い and becomes なかっ, and the past mark and the reason follow it.
    // Before 眠れない, which is not past, うるさく simply becomes うるさい.
    list[i - 1].surface = wasSo ? stem + u"かっ" : list[i - 1].base;
    list[i - 1].form = wasSo ? "連用タ接続" : "基本形";
    list[i] = morphemeOf(reason, list[i].place);
    // The comma goes in while the reason is still at i. The past mark is put before both
    // afterwards and only moves them on.
    if (!hasSurface(list, i + 1, {u"、"}))
        insert(list, i + 1, {u"、", u"、", "記号", "読点", ""});
    if (wasSo)
        insert(list, i, past);
}

// 走るのが速い: runs fast. 会うのは久しぶりだ. 眠くてたまらない: very
void sayManner(List& list, std::size_t i)
{
    if (i == 0)
        return;
    const bool isOfDeed = hasSurface(list, i, {u"の"}) && list[i - 1].is("動詞") &&
                          list[i - 1].form == "基本形" && hasSurface(list, i + 1, {u"が", u"は", u"も"});
    // 速く leads on to other words, as in 速くない, and is left alone, as is a sentence that speaks of
    // 時間 or 月日.
    if (isOfDeed && hasBase(list, i + 2, {u"速い", u"早い", u"遅い"}) &&
        !list[i + 2].surface.ends_with(u'く') && !hasAny(list, 0, i, {u"時間", u"月日"})) {
        const Text base = list[i + 2].base;
        const bool isPast = hasSurface(list, i + 3, {u"た"});
        // 走るのが速いです: the four morphemes behind the verb shrink to one adverb. The swap puts it
        // before 走る, which then closes the clause. In 速かった the た is not taken, so the past
        // remains.
        replace(list, i, 3 + (hasSurface(list, i + 3, {u"です"}) ? 1 : 0),
                {{u"速さ", base == u"遅い" ? u"slowly" : u"fast", "副詞", "一般", ""}});
        std::swap(list[i - 1], list[i]);
        list[i].form = isPast ? "連用形" : "基本形";
        return;
    }
    if (isOfDeed && hasSurface(list, i + 2, {u"久しぶり"}) && hasBase(list, i + 3, {u"だ", u"です"})) {
        const bool isPast = hasSurface(list, i + 4, {u"た"});
        // The copula goes as well, but the た of だった stays behind the verb.
        replace(list, i, 4, {{u"久しぶりに", u"for the first time in a long time", "副詞", "一般", ""}});
        std::swap(list[i - 1], list[i]);
        list[i].form = isPast ? "連用形" : "基本形";
        return;
    }
    // The sum of the two tests works as an "or": an adjective or たい before the て.
    const bool isExtreme =
        hasSurface(list, i, {u"て"}) && list[i - 1].is("形容詞") + hasBase(list, i - 1, {u"たい"}) > 0 &&
        (hasBase(list, i + 1, {u"たまらない"}) ||
         (hasSurface(list, i + 1, {u"仕方", u"しょうが", u"しかた"}) && hasAny(list, i, i + 5, {u"ない"})));
    if (isExtreme) {
        std::size_t end = i + 1;
        while (end < list.size() && !list[end].is("記号") &&
               !hasSurface(list, end, {u"のに", u"ので", u"から", u"けど", u"が"})) // 眠くてたまらないのに
            ++end;
        const bool isWish = hasBase(list, i - 1, {u"たい"});
        // 眠く becomes 眠い, since with the rest gone it has to close the clause itself.
        list[i - 1].surface = list[i - 1].base;
        list[i - 1].form = "基本形";
        erase(list, i, end - i);
        // In 会いたくてたまらない the adverb has to stand before 会い, two before the て. In 眠くてたまらない it stands
        // right before the adjective.
        insert(list, isWish && i > 1 ? i - 2 : i - 1,
               isWish ? Plain{u"本当に", u"本当に", "副詞", "一般", ""}
                      : Plain{u"とても", u"とても", "副詞", "一般", ""});
    }
}

// 甘い物がやめられない, 味が忘れられない: one cannot
void sayUnable(List& list, std::size_t i)
{
    // られる can tell of ability or of something done to one. A は or に earlier, or a pronoun before
    // が, may name the person concerned, so those sentences are left alone.
    const bool isUnable =
        i > 1 && hasSurface(list, i - 1, {u"が"}) && hasBase(list, i + 1, {u"られる"}) &&
        denialAt(list, i + 2) && list[i - 2].detail != "代名詞" && !hasAny(list, 0, i - 1, {u"は", u"に"}) &&
        hasBase(list, i,
                {u"やめる", u"忘れる", u"食べる", u"信じる", u"覚える", u"見る", u"着る", u"決める",
                 u"止める", u"捨てる", u"諦める", u"あきらめる", u"答える", u"開ける", u"見つける"});
    if (!isUnable)
        return;
    list[i - 1] = morphemeOf(object, list[i - 1].place);
    std::size_t first = i;
    while (first > 0 && !hasSurface(list, first - 1, {u"、"}))
        --first;
    // Both go to the same index, so the topic particle is inserted first and ends up behind the
    // speaker.
    insert(list, first, topic);
    insert(list, first, me);
}

// 夜遅く, ある日、 昔々、 中には
void sayTimeOfStory(List& list, std::size_t i)
{
    static constexpr std::u16string_view hours[][3] = {{u"昨夜", u"遅く", u"late last night"},
                                                       {u"昨日", u"遅く", u"late yesterday"},
                                                       {u"夜", u"遅く", u"late at night"},
                                                       {u"朝", u"早く", u"early in the morning"},
                                                       {u"今朝", u"早く", u"early this morning"},
                                                       {u"明日", u"早く", u"early tomorrow"},
                                                       {u"明日の朝", u"早く", u"early tomorrow morning"}};
    for (const auto& hour : hours)
        if (hasSurface(list, i, {hour[0]}) && hasSurface(list, i + 1, {hour[1]}) &&
            (hasSurface(list, i + 2, {u"、", u"に", u"まで", u"から"}) ||
             (i + 2 < list.size() && list[i + 2].is("動詞")))) {
            const bool isLimit = hasSurface(list, i + 2, {u"まで"}),
                       isStart = hasSurface(list, i + 2, {u"から"});
            const bool isNight = hasSurface(list, i, {u"夜"});
            // The particle or comma is replaced together with the hour: 夜遅くまで is three morphemes
            // and becomes the single "until late at night". A verb that follows is not touched.
            const std::size_t more = isLimit || isStart || hasSurface(list, i + 2, {u"に", u"、"}) ? 1 : 0;
            replace(list, i, 2 + more,
                    {{u"刻限",
                      isLimit && isNight ? std::u16string_view(u"until late at night")
                      : isStart          ? std::u16string_view(u"from early in the morning")
                                         : hour[2],
                      "副詞", "一般", ""}});
            return;
        }
    // With の, を, が and the like the time is a part of the sentence and not its setting. は, に and
    // the comma are swallowed, so その時は becomes one adverb.
    if (hasSurface(list, i, {u"あの", u"その"}) && hasSurface(list, i + 1, {u"時", u"とき"}) &&
        !hasSurface(list, i + 2,
                    {u"の", u"を", u"が", u"から", u"まで", u"も", u"で", u"だ", u"です", u"と", u"より"}) &&
        i + 2 < list.size() && !(list[i + 2].is("助詞") && !hasSurface(list, i + 2, {u"は", u"に"})))
        replace(list, i, hasSurface(list, i + 2, {u"、", u"は", u"に"}) ? 3 : 2,
                {{u"当時", u"at that time", "副詞", "一般", ""}});
    if (!beginsClause(list, i))
        return;
    static constexpr std::u16string_view openings[][2] = {
        {u"日", u"one day,"},       {u"朝", u"one morning,"}, {u"夜", u"one night,"}, {u"晩", u"one night,"},
        {u"夕方", u"one evening,"}, {u"とき", u"one time,"},  {u"時", u"one time,"}};
    // ある is also the verb for being there; only as 連体詞 does it mean "a certain".
    const bool isSome = hasSurface(list, i, {u"ある"}) && list[i].is("連体詞");
    for (const auto& opening : openings)
        if (isSome && hasSurface(list, i + 1, {opening[0]}) &&
            !hasSurface(list, i + 2, {u"の", u"を", u"が"})) {
            // The English opening ends in a comma of its own, so the Japanese one is taken out
            // with it.
            const std::size_t comma = hasSurface(list, i + 2, {u"、"}) ? 1 : 0;
            replace(list, i, 2 + comma, {{u"折", opening[1], "感動詞", "", ""}});
            return;
        }
    // The word may come as one morpheme or as two. The number says how many to replace, and 0 that
    // it is not there.
    const std::size_t long_ =
        hasSurface(list, i, {u"昔々", u"昔昔", u"むかしむかし"})                                        ? 1
        : hasSurface(list, i, {u"昔", u"むかし"}) && hasSurface(list, i + 1, {u"々", u"昔", u"むかし"}) ? 2
                                                                                                        : 0;
    if (long_)
        replace(list, i, long_ + (hasSurface(list, i + long_, {u"、"}) ? 1 : 0),
                {{u"昔", u"once upon a time,", "感動詞", "", ""}});
    else if (hasSurface(list, i, {u"中"}) && hasSurface(list, i + 1, {u"に"}) &&
             hasSurface(list, i + 2, {u"は"}))
        replace(list, i, 3, {{u"内側", u"inside", "副詞", "一般", ""}, {u"に", u"に", "助詞", "格助詞", ""}});
}

// そろそろ帰ろうか, 一緒に行こうよ: we. お母さんに聞いてみたら？: one should. 何か飲む？
void sayProposal(List& list, std::size_t i)
{
    const bool isShared = hasBase(list, i,
                                  {u"行く", u"帰る", u"食べる", u"始める", u"出かける", u"休む", u"飲む",
                                   u"歩く", u"急ぐ", u"遊ぶ", u"寝る", u"出発", u"戻る", u"散歩", u"会う"});
    // Steps over する and ます, so that 行きましょうか is found as well as 行こうか.
    std::size_t end = i + 1;
    while (hasBase(list, end, {u"する", u"ます"}))
        ++end;
    if (isShared && hasSurface(list, end, {u"う", u"よう"}) && hasSurface(list, end + 1, {u"か"}) &&
        (ends(list, end + 2) || hasSurface(list, end + 2, {u"？"})) &&
        !hasAny(list, 0, i, {u"は", u"が", u"も"})) {
        // Inserted at the front in reverse order, so 我々 comes before its particle. は, が or も
        // earlier in the list would have named somebody already.
        insert(list, 0, subject);
        insert(list, 0, {u"我々", u"我々", "名詞", "代名詞", ""});
        return;
    }
    if (i > 0 && hasSurface(list, i, {u"よ", u"ね", u"ぜ"}) && hasSurface(list, i - 1, {u"う", u"よう"}) &&
        ends(list, i + 1)) {
        erase(list, i, 1);
        return;
    }
    const bool isAdvice =
        i > 0 && hasSurface(list, i, {u"たら", u"だら"}) && list[i].is("助動詞") &&
        (hasSurface(list, i + 1, {u"？"}) ||
         (hasSurface(list, i + 1, {u"どう"}) && hasAny(list, i + 2, i + 4, {u"です", u"？", u"か", u"。"})));
    if (isAdvice) {
        std::size_t last = i + 1;
        while (last < list.size() && !list[last].is("記号"))
            ++last;
        // 聞いてみたら？ becomes 聞いてみたほうがいい. Everything up to the next mark goes, so the どうですか of たらどうですか
        // disappears too.
        replace(list, i, last - i,
                {past,
                 {u"ほう", u"ほう", "名詞", "非自立", ""},
                 subject,
                 {u"いい", u"いい", "形容詞", "自立", "基本形"}});
        // Four morphemes now stand from i on, so the mark is at i + 4. The advice is a statement,
        // and its question mark becomes a full stop.
        if (hasSurface(list, i + 4, {u"？"}))
            list[i + 4].surface = list[i + 4].base = u"。", list[i + 4].detail = "句点";
        return;
    }
    if (hasSurface(list, i, {u"飲む", u"食べる"}) && hasSurface(list, i + 1, {u"？"}) &&
        hasAny(list, 0, i, {u"何か"}) + (i > 1 && hasSurface(list, i - 1, {u"か"})) > 0) {
        // 何か飲む？ is an offer, and ませんか makes it one. The verb changes its form to the one that ます
        // follows, but keeps its surface.
        list[i].form = "連用形";
        insert(list, i + 1, {u"ませ", u"ます", "助動詞", "", "未然形"});
        insert(list, i + 2, {u"ん", u"ん", "助動詞", "", "基本形"});
        insert(list, i + 3, {u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""});
    }
}

// もう二度と会わない: never again. 雪が激しく降っている. ずっと寝ていた. うちに来る. 本当のことを言う
void sayPlainWords(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"誰か", u"だれか"})) {
        replace(
            list, i, 1,
            {{u"誰", u"誰", "名詞", "代名詞", ""}, {u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""}});
        // In 誰か家にいる the noun behind か is a place, as its particle shows. A subject particle
        // between them makes 誰か the one who is there.
        const bool isDoer = i + 3 < list.size() && list[i + 2].is("名詞") && !isPerson(list, i + 2) &&
                            hasSurface(list, i + 3, {u"に", u"で", u"から", u"へ"});
        if (isDoer) // 誰か家にいる
            insert(list, i + 2, subject);
    }
    if (hasSurface(list, i, {u"顔色"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasBase(list, i + 2, {u"悪い"}) && i == 0) {
        // 顔色が悪い at the start does not say whose, so the listener is put before it, again in
        // reverse order.
        insert(list, 0, topic); // 顔色が悪いですよ
        insert(list, 0, {u"あなた", u"あなた", "名詞", "代名詞", ""});
    }
    if (hasSurface(list, i, {u"もう"}) && hasSurface(list, i + 1, {u"二度と"}))
        erase(list, i, 1);
    // うち can also mean "among" or "while". A の or the end of a clause before it rules out the
    // home, and the verb behind the particle has to suit one.
    const bool isHome =
        hasSurface(list, i, {u"うち", u"ウチ"}) && (i == 0 || !isClauseEnd(list, i - 1)) &&
        (i == 0 || !hasSurface(list, i - 1, {u"の"})) &&
        hasSurface(list, i + 1, {u"に", u"へ", u"で", u"を"}) &&
        (hasBase(list, i + 2,
                 {u"stop by", u"来る", u"遊ぶ", u"泊まる", u"寄る", u"いる", u"帰る", u"招待", u"飼う"}) ||
         (hasBase(list, i + 3, {u"に"}) && hasBase(list, i + 4, {u"来る", u"行く"})));
    if (isHome)
        replace(list, i, 1, {me, {u"の", u"の", "助詞", "連体化", ""}, {u"家", u"家", "名詞", "一般", ""}});
    if (hasSurface(list, i, {u"ずっと"}) && list[i].is("副詞") &&
        !hasSurface(list, i + 1, {u"前", u"後", u"昔"}) && i > 0) {
        // から already tells that it has lasted since then. After 間 or 中 the word stands for the
        // whole stretch instead.
        if (hasSurface(list, i - 1, {u"から"}))
            erase(list, i, 1); // 先週からずっと雨だ
        else if (hasAny(list, 0, i, {u"間", u"中", u"あいだ"}))
            replace(list, i, 1, {{u"ずっと", u"the whole time", "副詞", "一般", ""}});
    }
    if (hasSurface(list, i, {u"本当"}) && hasSurface(list, i + 1, {u"の"}) &&
        hasSurface(list, i + 2, {u"こと"}) && hasSurface(list, i + 3, {u"を"}) &&
        hasBase(list, i + 4, {u"言う", u"話す", u"教える"})) {
        // The verb is at i + 4 only until 本当のこと shrinks to one morpheme.
        list[i + 4].base = u"tell";
        replace(list, i, 3, {{u"真実", u"真実", "名詞", "一般", ""}});
    }
    if (i > 0 && list[i - 1].is("形容詞") && hasSurface(list, i, {u"の"}) &&
        (hasSurface(list, i + 1, {u"かも"}) ||
         (hasSurface(list, i + 1, {u"か"}) && hasSurface(list, i + 2, {u"も"}))))
        erase(list, i, 1); // 寂しいのかもしれない
    // そんなこと言う leaves out its particle, so it is added to make こと the object.
    if (i > 0 && hasSurface(list, i, {u"こと"}) &&
        hasSurface(list, i - 1, {u"そんな", u"こんな", u"あんな"}) &&
        hasBase(list, i + 1, {u"言う", u"する", u"知る", u"聞く"}))
        insert(list, i + 1, object);
    // The word before must close a clause, as in 遅れたせいで. A noun with の, as in 彼のせいで, does not
    // match.
    if (i > 0 && hasSurface(list, i, {u"せい", u"おかげ"}) &&
        hasSurface(list, i - 1, {u"た", u"だ", u"ない", u"いる"}) && hasSurface(list, i + 1, {u"で"}))
        replace(list, i, 2, {reason}); // 電車が遅れたせいで
    // Only a と that ends the sentence leaves the duty unsaid. Before a comma it is a condition,
    // 行かないと、, and stays.
    const bool isDuty = i > 0 && hasSurface(list, i, {u"と"}) && hasSurface(list, i - 1, {u"ない"}) &&
                        ends(list, i + 1) && !hasSurface(list, i + 1, {u"、"}) && i > 1 &&
                        list[i - 2].is("動詞");
    if (isDuty) // もう行かないと。
        replace(list, i - 1, 2,
                {{u"なけれ", u"ない", "助動詞", "", "仮定形"},
                 {u"ば", u"ば", "助詞", "接続助詞", ""},
                 {u"なら", u"なる", "動詞", "非自立", "未然形"},
                 {u"ない", u"ない", "助動詞", "", "基本形"}});
    const bool isAsked = i > 0 && hasSurface(list, i, {u"もらっ", u"いただい"}) &&
                         hasSurface(list, i - 1, {u"て", u"で"}) && hasSurface(list, i + 1, {u"て"}) &&
                         hasSurface(list, i + 2, {u"も"}) &&
                         hasBase(list, i + 3, {u"いい", u"よい", u"よろしい", u"良い"}) &&
                         hasAny(list, i + 4, i + 7, {u"か", u"？"});
    if (isAsked) { // 教えてもらってもいいですか
        // 教えてもらってもいいですか becomes 教えてくれませんか. The loop takes in です and か but stops before a question
        // mark, which stays.
        std::size_t end = i + 4;
        while (hasBase(list, end, {u"です", u"か", u"う"}))
            ++end;
        replace(list, i, end - i,
                {{u"くれ", u"くれる", "動詞", "非自立", "未然形"},
                 {u"ませ", u"ます", "助動詞", "", "未然形"},
                 {u"ん", u"ん", "助動詞", "", "基本形"},
                 {u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""}});
    }
    // どうやって来た can be cut as どう and やって来. Here it asks how somebody came, so やって is dropped from
    // the verb.
    if (i > 0 && hasSurface(list, i, {u"やって来", u"やってき"}) && hasSurface(list, i - 1, {u"どう"}))
        replace(list, i - 1, 2,
                {{u"どう", u"どう", "副詞", "助詞類接続", ""}, {u"来", u"来る", "動詞", "自立", "連用形"}});
}

} // namespace

void plainEveryday(List& list)
{
    // A rule goes through the whole list before the next begins. Only the word at i is checked for
    // being the user's own, not the neighbours that a rule may change. When a rule inserts before
    // i, the loop meets some words again, so its change must keep its own test from holding a
    // second time.
    for (const auto say : {&sayPlainWords, &sayWeather, &sayPrice, &sayWithWhom, &sayWhatIsInside, &sayWhyNot,
                           &sayManner, &sayUnable, &sayTimeOfStory, &sayProposal})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
