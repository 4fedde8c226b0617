/*
 * Rewrites a list of Japanese morphemes in place, turning everyday idioms into plainer or more
 * explicit wording, such as a named receiver or a single verb. plainLife runs one rule over the
 * whole list before the next begins, so a later rule sees what the earlier ones left. The rules
 * share nothing but that list: a rule gets an index, compares the words around it with its
 * pattern, and leaves them alone if they do not fit. Edits shift the indexes behind them, so
 * within a rule the order of reading, inserting and erasing matters. Some new words carry an
 * English phrase as their base.
 */
#include "outside/translation_server/je_life.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// Searches from the back and gives null when there is no predicate. The pointer leads into the
// list itself, so it must be used before anything is inserted or erased.
const Morpheme* lastPredicate(const List& list)
{
    const auto last = std::find_if(list.rbegin(), list.rend(), [](const Morpheme& word) {
        // Only independent verbs count, so for 降っている the search passes an いる tagged as dependent
        // and stops at 降る.
        return (word.is("動詞") && word.detail == "自立") || word.is("形容詞") ||
               word.detail == "形容動詞語幹";
    });
    return last == list.rend() ? nullptr : &*last;
}

// True for a word that can open or form a noun phrase, which is why prefixes count. Suffixes,
// numbers, adverbial and dependent nouns do not, and an index past the end gives false, so callers
// may ask about i + 1 freely.
bool isNoun(const List& list, std::size_t i)
{
    return i < list.size() && (list[i].is("名詞") || list[i].is("接頭詞")) && list[i].detail != "接尾" &&
           list[i].detail != "数" && list[i].detail != "副詞可能" && list[i].detail != "非自立";
}

// 三日前から頭が痛い: for three days. 三日前から受け付けます tells when it begins.
void sayHowLong(List& list, std::size_t i)
{
    // The index stands on 前, with the number two before it and the unit one before. A の in front
    // of the number, as in 地震の三日前から, ties the time to another event, so it is left alone.
    const bool isAgo =
        i > 1 && hasSurface(list, i, {u"前"}) && hasSurface(list, i + 1, {u"から"}) &&
        list[i - 2].detail == "数" &&
        hasSurface(list, i - 1, {u"日", u"週間", u"年", u"か月", u"カ月", u"ヶ月", u"時間", u"分"}) &&
        (i < 3 || !hasSurface(list, i - 3, {u"の"}));
    const Morpheme* last = isAgo ? lastPredicate(list) : nullptr;
    if (!last)
        return;
    // Turns the pointer back into an index, so that the words after the predicate can be tested.
    const auto at = static_cast<std::size_t>(last - list.data());
    // An adjective describes a state as it is, but a verb has to stand in ている or ておる to tell of
    // something that lasts.
    const bool lasts = !last->is("動詞") || (hasSurface(list, at + 1, {u"て", u"で"}) &&
                                             hasBase(list, at + 2, {u"いる", u"おる"}));
    // These words tell of a start even in ている, so 三日前から受け付けています keeps its から.
    const bool begins = hasBase(list, at, {u"受け付ける", u"始める", u"始まる", u"可能", u"開始"});
    if (!lasts || begins)
        return;
    const bool isWhole = hasSurface(list, i - 1, {u"週間", u"時間", u"分"}); // 一週間, but 三日間
    // 三日前から becomes 三日間, and 二年前から becomes 二年間. 二週間前から needs nothing added, as 週間 already names a
    // span.
    list[i - 1].surface += isWhole ? u"" : u"間";
    list[i - 1].base = list[i - 1].surface;
    // The unit takes over the source range up to the end of から. This has to come before the erase,
    // which removes the very word whose end is read here.
    list[i - 1].place.length = list[i + 1].place.end() - list[i - 1].place.start;
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
               list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
}

// 駅へ行く途中で友達に会った: while going
void sayOnTheWay(List& list, std::size_t i)
{
    // Only the で is replaced: 行く途中で becomes 行く途中、 and the verb of going before it stays as it is.
    if (i > 0 && hasSurface(list, i, {u"途中"}) && hasSurface(list, i + 1, {u"で"}) &&
        hasBase(list, i - 1, {u"行く", u"来る", u"帰る", u"向かう", u"戻る", u"通う"}))
        replace(list, i + 1, 1, {{u"、", u"、", "記号", "読点", ""}});
}

// 今お金がない: now, and no kind of money
void sayNow(List& list, std::size_t i)
{
    // Tagged as an adverb, 今 stands apart from the noun after it. 今回 and 今年度 are real compounds
    // and are kept out; 時間 is let in by its surface, whatever its tag.
    if (hasSurface(list, i, {u"今", u"いま"}) &&
        (isNoun(list, i + 1) || hasSurface(list, i + 1, {u"時間"})) &&
        !hasSurface(list, i + 1, {u"回", u"年度"}))
        list[i].wordClass = "副詞", list[i].detail = "一般";
}

// 年末年始は休みます: when, not who
void sayHolidays(List& list, std::size_t i)
{
    // 夏休みは旅行する becomes 夏休みには旅行する. A verb other than なる or a する noun must follow, so 夏休みは楽しい stays
    // as it is. Once に stands between them, the pattern no longer fits.
    if (list[i].is("名詞") && hasSurface(list, i + 1, {u"は"}) &&
        hasSurface(list, i, {u"年末年始", u"夏休み", u"冬休み", u"春休み", u"連休", u"正月", u"お盆"}) &&
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(), [](const Morpheme& word) {
            return (word.is("動詞") && word.base != u"なる") || word.detail == "サ変接続";
        }))
        insert(list, i + 1, {u"に", u"に", "助詞", "格助詞", ""});
}

// 病気のため, 病気なので, 病気です: how somebody is
void sayIll(List& list, std::size_t i)
{
    // Only a 病気 that stands by itself passes: at the start, or after a symbol or a particle other
    // than の and を. 重い病気 fails here and is left for sayCutWrongly.
    if (!hasSurface(list, i, {u"病気"}) || (i > 0 && !list[i - 1].is("助詞") && !list[i - 1].is("記号")) ||
        (i > 0 && hasSurface(list, i - 1, {u"の", u"を"})))
        return;
    // This must come before the test for だ below: 病気のため becomes 病気なので, and the new な has the base
    // だ, so 病気 is then tagged as a state as well.
    if (hasSurface(list, i + 1, {u"の"}) && hasSurface(list, i + 2, {u"ため"}))
        replace(list, i + 1, 2,
                {{u"な", u"だ", "助動詞", "", "体言接続"}, {u"ので", u"ので", "助詞", "接続助詞", ""}});
    const bool isGuess = hasSurface(list, i + 1, {u"かも", u"らしい", u"みたい", u"じゃ"}) ||
                         (hasSurface(list, i + 1, {u"か"}) && hasSurface(list, i + 2, {u"も"}));
    if (isGuess || hasBase(list, i + 1, {u"だ", u"です"})) // 病気かもしれない
        list[i].detail = "形容動詞語幹";
}

// 保証の対象外です: it is not covered
void sayExcluded(List& list, std::size_t i)
{
    // 対象外です becomes 対象になりません: 外 and the copula give way to four words. 対象外な and 対象外で lead on to
    // something else and are not touched.
    if (i > 0 && hasSurface(list, i - 1, {u"の"}) && hasSurface(list, i, {u"対象"}) &&
        hasSurface(list, i + 1, {u"外"}) && hasBase(list, i + 2, {u"だ", u"です"}) &&
        !hasSurface(list, i + 2, {u"な", u"で"}))
        replace(list, i + 1, 2,
                {{u"に", u"に", "助詞", "格助詞", ""},
                 {u"なり", u"なる", "動詞", "自立", "連用形"},
                 {u"ませ", u"ます", "助動詞", "", "未然形"},
                 {u"ん", u"ん", "助動詞", "", "基本形"}});
}

// この店ではパンを売っています: the shop does
void sayWhoSells(List& list, std::size_t i)
{
    // Matches a shop or an institution before では. Any name ending in 店 will do, the others are
    // listed by surface.
    if (i == 0 || !hasSurface(list, i, {u"で"}) || !hasSurface(list, i + 1, {u"は"}) ||
        !(list[i - 1].surface.ends_with(u"店") ||
          hasSurface(list, i - 1,
                     {u"会社", u"ホテル", u"銀行", u"レストラン", u"スーパー", u"学校", u"図書館", u"工場",
                      u"病院", u"売店"})))
        return;
    // Another が, は or も further on names a different doer, and a passive, a wish, a できる or a くださる
    // also means that the place itself is not the one acting.
    const bool isNamed =
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i) + 2, list.end(), [](const Morpheme& word) {
            return word.surface == u"が" || word.surface == u"は" || word.surface == u"も" ||
                   word.base == u"くださる" || word.base == u"れる" || word.base == u"られる" ||
                   word.base == u"できる" || word.base == u"たい";
        });
    const Morpheme* last = lastPredicate(list);
    const bool offers = last && hasBase(list, static_cast<std::size_t>(last - list.data()),
                                        {u"売る", u"販売", u"扱う", u"取り扱う", u"直す", u"修理", u"出す",
                                         u"作る", u"教える", u"提供", u"貸す", u"配る", u"育てる", u"生産"});
    // Dropping で turns この店ではパンを売っています into この店はパンを売っています, with the shop as the topic and the doer.
    if (!isNamed && offers)
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
}

// 料理の作り方を教える: how to make it
void sayHow(List& list, std::size_t i)
{
    static constexpr std::u16string_view ways[][2] = {
        {u"作り方", u"作る"},   {u"見方", u"見る"},   {u"書き方", u"書く"},   {u"読み方", u"読む"},
        {u"食べ方", u"食べる"}, {u"結び方", u"結ぶ"}, {u"泳ぎ方", u"泳ぐ"},   {u"行き方", u"行く"},
        {u"話し方", u"話す"},   {u"直し方", u"直す"}, {u"洗い方", u"洗う"},   {u"育て方", u"育てる"},
        {u"弾き方", u"弾く"},   {u"描き方", u"描く"}, {u"覚え方", u"覚える"}, {u"開け方", u"開ける"},
        {u"閉め方", u"閉める"}, {u"着方", u"着る"},   {u"使い方", u"使う"},   {u"やり方", u"やる"},
        {u"選び方", u"選ぶ"}};
    if (i == 0 || !hasSurface(list, i - 1, {u"の"}) || !hasSurface(list, i + 1, {u"を", u"が", u"は"}))
        return;
    const std::u16string_view way = besideIn(ways, list[i].surface);
    if (way.empty())
        return;
    // Each entry in the table ends in 方, which is one UTF-16 unit, so cutting one unit from 作り方
    // leaves the stem 作り.
    const Text stem = list[i].surface.substr(0, list[i].surface.size() - 1);
    replace(list, i, 1, {{stem, way, "動詞", "自立", "連用形"}, {u"方", u"方", "名詞", "接尾", ""}});
}

// 友人のほとんどが来た: most of them, where 大部分 stands elsewhere
void sayMost(List& list, std::size_t i)
{
    // Between の and a case particle ほとんど is a noun. Elsewhere it is an adverb, as in ほとんど食べた, and
    // must not be changed.
    if (i > 0 && hasSurface(list, i, {u"ほとんど", u"殆ど"}) && hasSurface(list, i - 1, {u"の"}) &&
        hasSurface(list, i + 1, {u"が", u"は", u"を", u"に", u"で"}))
        replace(list, i, 1, {{u"大部分", u"大部分", "名詞", "一般", ""}});
}

// 誕生日に, お礼に: when or why one is given something, and no person
bool isOccasion(const Morpheme& word)
{
    static constexpr std::u16string_view ends[] = {
        u"日",   u"年",   u"月",   u"時",   u"とき",   u"前",         u"後",         u"朝",  u"夜",
        u"祝い", u"記念", u"お礼", u"土産", u"代わり", u"クリスマス", u"プレゼント", u"正月"};
    return std::ranges::any_of(ends, [&](std::u16string_view end) { return word.surface.ends_with(end); });
}

// 友達が本をくれた: gave me. 本をくれた: I got it. 電話をくれた: called me
void sayGiven(List& list, std::size_t i)
{
    // The detail 自立 keeps out the helping verb of 手伝ってくれる, which gives no thing.
    if (i == 0 || !hasBase(list, i, {u"くれる"}) || list[i].detail != "自立" ||
        !hasSurface(list, i - 1, {u"を"}))
        return;
    // Walks back from the verb to the start of its clause, just after the nearest symbol or が, は
    // or も. In 友達が誕生日に本をくれた the verb has index 6 and first ends at 2. The に passed on the way
    // names no receiver, since 誕生日 is an occasion.
    std::size_t first = i;
    bool hasReceiver = false;
    for (; first > 0 && !list[first - 1].is("記号") && !hasSurface(list, first - 1, {u"が", u"は", u"も"});
         --first)
        hasReceiver = hasReceiver || (hasSurface(list, first - 1, {u"に"}) && first > 1 &&
                                      !isOccasion(list[first - 2])); // 誕生日に
    const auto names = [&](const Morpheme& word) { return word.surface == u"が" || word.surface == u"は"; };
    // The clause before ends in と, たら or ば, so the giver has to be sought there and not in the
    // clause of くれる.
    const bool isOfOthers = // 祖母の家に行くと、お菓子をくれる
        first > 1 && hasSurface(list, first - 1, {u"、"}) &&
        hasSurface(list, first - 2, {u"と", u"たら", u"ば"});
    const bool isNamed =
        isOfOthers || // also 母は、時計をくれた
        (first > 0 && !list[first - 1].is("記号")) ||
        std::any_of(list.begin() + 1, list.begin() + static_cast<std::ptrdiff_t>(first), names);
    // Kept aside because the replacement for a call removes the morpheme that holds it.
    const std::string form = list[i].form;
    const bool isCall = isNamed && i > 1 && hasSurface(list, i - 2, {u"電話", u"連絡"});
    // 友達が電話をくれた becomes 友達が電話した, and the receiver is added below. Three words become two, so the
    // verb now stands at i - 1 and takes the saved form there.
    if (isCall) {
        const std::u16string_view call = hasSurface(list, i - 2, {u"電話"}) ? u"電話" : u"連絡";
        replace(list, i - 2, 3, {{call, call, "名詞", "サ変接続", ""}, {u"し", u"する", "動詞", "自立", ""}});
        list[i - 1].form = form;
    } else if (isNamed) {
        // くれ and 与え take the same endings, so the た or ます that follows can stay. もらう needs もらっ
        // there.
        list[i].surface = list[i].surface == u"くれ" ? u"与え" : u"与える";
        list[i].base = u"与える";
    } else {
        list[i].surface = list[i].surface == u"くれ" ? u"もらっ" : u"もらう";
        list[i].base = u"もらう";
    }
    // A verb between the start of the clause and くれる belongs to a description of the gift, not to
    // the giving.
    const bool isDescribed = // 友達が買った野菜をくれた: she bought nothing for me
        !isCall && std::any_of(list.begin() + static_cast<std::ptrdiff_t>(first),
                               list.begin() + static_cast<std::ptrdiff_t>(i),
                               [](const Morpheme& word) { return word.is("動詞"); });
    // Normally 私に opens the clause: 友達が私に本を与えた. After a described gift it stands right before the
    // verb, 友達が買った野菜を私に与えた, or else it would go with 買った.
    const std::size_t receiver = isDescribed ? i : first;
    if (isNamed && !hasReceiver) {
        insert(list, receiver, {u"私", u"私", "名詞", "代名詞", ""});
        insert(list, receiver + 1, {u"に", u"に", "助詞", "格助詞", ""});
    }
}

// 子供のころ, 学生のとき: when one was a child
void sayChildhood(List& list, std::size_t i)
{
    // Needs the word for the age, の and a word for the time side by side, with the index on the
    // first.
    const bool isAge =
        hasSurface(list, i,
                   {u"子供", u"子ども", u"学生", u"大学生", u"高校生", u"中学生", u"小学生", u"赤ん坊"}) &&
        hasSurface(list, i + 1, {u"の"}) && hasSurface(list, i + 2, {u"ころ", u"頃", u"とき", u"時"});
    if (!isAge)
        return;
    // の and ころ give way to a past copula and とき: 子供のころ becomes 子供だったとき.
    replace(list, i + 1, 2,
            {{u"だっ", u"だ", "助動詞", "", "連用タ接続"},
             {u"た", u"た", "助動詞", "", "基本形"},
             {u"とき", u"とき", "名詞", "非自立", ""}});
    // とき now stands at i + 3, behind だっ at i + 1 and た at i + 2. It gets the tags of a dependent
    // noun of time.
    list[i + 3].detail = "非自立", list[i + 3].detail2 = "副詞可能";
    // An earlier が, は or も is taken to name whose childhood it is. Without one, 私が is put in
    // front: 私が子供だったとき.
    const bool isNamed =
        std::any_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i), [](const Morpheme& word) {
            return word.surface == u"が" || word.surface == u"は" || word.surface == u"も";
        });
    if (!isNamed) {
        insert(list, i, {u"私", u"私", "名詞", "代名詞", ""});
        insert(list, i + 1, {u"が", u"が", "助詞", "格助詞", ""});
    }
}

// 触るな, 誰にも言わないでね: do not
void sayForbidden(List& list, std::size_t i)
{
    // な has other uses, as in 静かな, so it must be a final particle after a verb in its dictionary
    // form and close the sentence.
    const bool isOrder = i > 0 && hasSurface(list, i, {u"な"}) && list[i].detail == "終助詞" &&
                         list[i - 1].is("動詞") && list[i - 1].form == "基本形" && ends(list, i + 1);
    if (isOrder) {
        // Both patterns here end in ないで. For 触るな only the form of the verb is changed and its
        // surface stays 触る, while な is replaced by ない and で.
        list[i - 1].form = "未然形";
        replace(list, i, 1,
                {{u"ない", u"ない", "助動詞", "", "連用デ接続"}, {u"で", u"で", "助詞", "接続助詞", ""}});
    }
    // 言わないでね loses its ね or よ and becomes 言わないで. The index stands on で here, with the verb two
    // before it.
    const bool isRequest = i > 1 && hasSurface(list, i, {u"で"}) && hasSurface(list, i - 1, {u"ない"}) &&
                           list[i - 2].is("動詞") && hasSurface(list, i + 1, {u"ね", u"よ"}) &&
                           ends(list, i + 2);
    if (isRequest)
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
}

// うちの猫: ours
void sayOurs(List& list, std::size_t i)
{
    // うち also means among, as in 三人のうちの一人. So it must open the clause or follow は, が or も, and
    // have の and a noun after it.
    if (hasSurface(list, i, {u"うち", u"ウチ"}) && hasSurface(list, i + 1, {u"の"}) && isNoun(list, i + 2) &&
        (i == 0 || list[i - 1].is("記号") || hasSurface(list, i - 1, {u"は", u"が", u"も"})))
        replace(list, i, 1, {{u"私たち", u"私たち", "名詞", "代名詞", ""}});
    if (hasSurface(list, i, {u"あそこ"}))
        list[i].surface = list[i].base = u"そこ";
}

// 電話が鳴ったが、誰も出なかった: nobody answered it
void sayAnswered(List& list, std::size_t i)
{
    // The phone must be mentioned earlier and 出る must lack a particle that says where from or
    // where to. Only the first 出る counts. After the insertion に stands before the verb, so the
    // rule does not fire again when the loop reaches it.
    const bool isCall = i > 0 && hasBase(list, i, {u"出る"}) &&
                        !hasSurface(list, i - 1, {u"に", u"を", u"から", u"へ", u"て"}) &&
                        std::any_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                                    [](const Morpheme& word) { return word.surface == u"電話"; }) &&
                        std::none_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                                     [](const Morpheme& word) { return word.base == u"出る"; });
    if (isCall) {
        insert(list, i, {u"電話", u"電話", "名詞", "サ変接続", ""});
        insert(list, i + 1, {u"に", u"に", "助詞", "格助詞", ""});
    }
}

// この漢字は何と読みますか: how. 彼が怒るのも無理はない: no wonder, it is natural
void sayHowRead(List& list, std::size_t i)
{
    // Matches 何と only where it comes as one morpheme. 何と読みますか then becomes どう読みますか.
    if (hasSurface(list, i, {u"何と"}) && hasBase(list, i + 1, {u"読む", u"発音"}))
        replace(list, i, 1, {{u"どう", u"どう", "副詞", "助詞類接続", ""}});
    if (i > 1 && hasSurface(list, i, {u"無理"}) && hasSurface(list, i - 1, {u"も"}) &&
        hasSurface(list, i - 2, {u"の"}) && hasSurface(list, i + 1, {u"は"}) &&
        hasBase(list, i + 2, {u"ない", u"ある"})) {
        // The words to drop after は: one for ない, but for ある also what denialAt finds behind it, so
        // that no piece of ありません is left over.
        const std::size_t count = hasBase(list, i + 2, {u"ない"}) ? 1 : 1 + denialAt(list, i + 3);
        // 怒るのも無理はない becomes 怒るのは当然です: も turns into は, and 無理, は and the denial make room for two
        // words.
        list[i - 1].surface = list[i - 1].base = u"は";
        replace(list, i, 2 + count,
                {{u"当然", u"当然", "名詞", "形容動詞語幹", ""}, {u"です", u"です", "助動詞", "", "基本形"}});
    }
}

// Reads list[i] without a check, so the caller must pass an index inside the list. A region is
// known by its tag, other places by how the word ends.
bool isPlace(const List& list, std::size_t i)
{
    static constexpr std::u16string_view endings[] = {u"館",       u"店",       u"屋",  u"駅", u"場",
                                                      u"園",       u"局",       u"院",  u"校", u"スーパー",
                                                      u"コンビニ", u"デパート", u"銀行"};
    return list[i].detail2 == "地域" || std::ranges::any_of(endings, [&](std::u16string_view ending) {
               return list[i].surface.ends_with(ending);
           });
}

// スーパーへ卵を買いに行く: one goes there, and does not buy it there.
void sayErrand(List& list, std::size_t i)
{
    // The index stands on the verb of going, with に before it and the verb of the errand, in its
    // 連用形, before that. i has to be at least 4 for the words read here and the search below.
    if (i < 4 || !hasBase(list, i, {u"行く", u"来る", u"出かける", u"戻る"}) ||
        !hasSurface(list, i - 1, {u"に"}) || !list[i - 2].is("動詞") || list[i - 2].form != "連用形")
        return;
    std::size_t to = i - 3;
    // Looks back for the particle of the goal, but not past another verb or a symbol, since a goal
    // found there would belong to another clause.
    while (to > 0 && !hasSurface(list, to, {u"へ", u"に"}) && !list[to].is("動詞") && !list[to].is("記号"))
        --to;
    // へ is enough to mark a goal. に also marks times and persons, so the word before it must be a
    // place. The sum leaves room for at least one word of the object between the goal and its を.
    const bool isWay =
        to > 0 && to + 2 < i - 2 &&
        (hasSurface(list, to, {u"へ"}) || (hasSurface(list, to, {u"に"}) && isPlace(list, to - 1)));
    if (!isWay || !hasSurface(list, i - 3, {u"を"}))
        return;
    std::size_t first = to;
    // The whole noun phrase has to move with its particle, so 駅前のスーパーへ is taken from 駅前 on.
    while (first > 0 && (list[first - 1].is("名詞") || list[first - 1].is("接頭詞") ||
                         list[first - 1].is("連体詞") || hasSurface(list, first - 1, {u"の"})))
        --first;
    const auto at = [&](std::size_t k) { return list.begin() + static_cast<std::ptrdiff_t>(k); };
    // For スーパーへ卵を買いに行く, first is 0, to is 1 and i is 6. Words 2 to 5 move to the front, giving
    // 卵を買いにスーパーへ行く. The verb keeps its index, and as へ now stands before it the pattern no longer
    // fits.
    std::rotate(at(first), at(to + 1), at(i));
}

// 一日中家で寝ていた: MeCab makes a house of it. 川沿いを歩く: along it. 傘をさして: put up
void sayCutWrongly(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"一日中", u"一晩中", u"一年中"})) {
        list[i].wordClass = "副詞", list[i].detail = "一般";
        // After 一日中 the 家 would else be read as a suffix, like the one in 作家, so it gets the tag
        // of a plain noun.
        if (hasSurface(list, i + 1, {u"家"}))
            list[i + 1].detail = "一般";
    }
    // 川沿いを becomes 川に沿って, where one particle takes the place of both words.
    if (i > 0 && hasSurface(list, i, {u"沿い"}) && hasSurface(list, i + 1, {u"を"}) && list[i - 1].is("名詞"))
        replace(list, i, 2, {{u"に沿って", u"に沿って", "助詞", "格助詞", ""}});
    if (i > 1 && hasSurface(list, i, {u"うまい"}) && hasSurface(list, i - 1, {u"が", u"も"}) &&
        hasSurface(list, i - 2,
                   {u"歌", u"踊り", u"絵", u"字", u"英語", u"日本語", u"運転", u"話", u"説明", u"泳ぎ",
                    u"ピアノ", u"テニス", u"料理"})) { // 歌がうまい
        replace(list, i, 1, {{u"上手", u"上手", "名詞", "形容動詞語幹", ""}});
        // Asked before anything is inserted, since the new copula would take the place of the
        // noun. 歌がうまい人 becomes 歌が上手な人, and 歌がうまい becomes 歌が上手だ. A です already there serves as the
        // copula.
        const bool isDescribing = isNoun(list, i + 1); // 歌がうまい人
        if (!hasBase(list, i + 1, {u"です"}))
            insert(list, i + 1,
                   {isDescribing ? u"な" : u"だ", u"だ", "助動詞", "", isDescribing ? "体言接続" : "基本形"});
    }
    const bool isCalled = hasSurface(list, i + 1, {u"に"}) && hasBase(list, i + 2, {u"行く", u"来る"});
    // 遊び and 釣り before に are read as verbs here, so that they state the purpose of going.
    if (isCalled && hasSurface(list, i, {u"遊び"})) // 遊びに来てください
        replace(list, i, 1, {{u"遊び", u"遊ぶ", "動詞", "自立", "連用形"}});
    if (i > 0 && hasSurface(list, i, {u"釣り"}) && hasSurface(list, i - 1, {u"を"}) &&
        hasSurface(list, i + 1, {u"に"}))
        replace(list, i, 1, {{u"釣り", u"釣る", "動詞", "自立", "連用形"}});
    const bool isDescribed = i > 0 && (list[i - 1].is("形容詞") || hasSurface(list, i - 1, {u"な"}));
    // The number of morphemes that 一日 takes up, one or two, and 0 when it is not there.
    const std::size_t day = hasSurface(list, i, {u"一日"})                                     ? 1
                            : hasSurface(list, i, {u"一"}) && hasSurface(list, i + 1, {u"日"}) ? 2
                                                                                               : 0;
    // 大変な一日だった tells what kind of day it was and counts nothing, so the number goes: 大変な日だった.
    if (isDescribed && day && hasBase(list, i + day, {u"だ", u"です"}))
        replace(list, i, day, {{u"日", u"日", "名詞", "副詞可能", ""}}); // 大変な一日だった
    if (isDescribed && hasSurface(list, i, {u"病気"}) && hasBase(list, i + 1, {u"だ", u"です"}))
        replace(list, i, 1, {{u"疾病", u"疾病", "名詞", "一般", ""}}); // 重い病気だ
    // 私には分からない becomes 私は分からない, which makes the person the subject of the verb.
    const bool isAbility = i > 0 && hasSurface(list, i, {u"に"}) && hasSurface(list, i + 1, {u"は"}) &&
                           list[i - 1].detail == "代名詞" &&
                           hasBase(list, i + 2, {u"分かる", u"わかる", u"できる"});
    if (isAbility) // 私には分からない
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    // さして comes as one morpheme here. After an umbrella it is split into さす and て, so that the
    // verb can be found.
    if (i > 1 && hasSurface(list, i, {u"さして"}) && hasSurface(list, i - 2, {u"傘", u"日傘"}))
        replace(list, i, 1,
                {{u"さし", u"さす", "動詞", "自立", "連用形"}, {u"て", u"て", "助詞", "接続助詞", ""}});
}

// 車が欲しい: one wants it, where 欲しい is an adjective.
void sayWanted(List& list, std::size_t i)
{
    // Not for a question about which thing, nor for 欲しい before a noun, as in 欲しい本, where it
    // describes.
    const bool isWish = i > 1 && hasBase(list, i, {u"欲しい", u"ほしい"}) && list[i].is("形容詞") &&
                        hasSurface(list, i - 1, {u"が"}) && list[i - 2].is("名詞") &&
                        !hasSurface(list, i - 2, {u"何", u"どれ", u"どちら"}) && !isNoun(list, i + 1);
    if (!isWish)
        return;
    list[i].wordClass = "動詞";
    list[i].detail = "自立";
    // 車が欲しい becomes 車を欲しい with a verb tag, which makes the car an object. The new particle keeps
    // the source range of the old one.
    list[i - 1] = morphemeOf({u"を", u"を", "助詞", "格助詞", ""}, list[i - 1].place);
    // As a verb it takes no です, so that is dropped, except before か, where it belongs to the
    // question.
    if (hasSurface(list, i + 1, {u"です"}) && !hasSurface(list, i + 2, {u"か"}))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
}

// 朝食はパンを食べた: for it. 夕食は外で食べることにした: that is what one eats.
void sayMeal(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"は"}) ||
        !hasSurface(list, i - 1,
                    {u"朝食", u"昼食", u"夕食", u"朝ご飯", u"昼ご飯", u"晩ご飯", u"夕飯", u"昼飯", u"ご飯",
                     u"おやつ", u"お昼", u"弁当", u"お弁当"}))
        return;
    std::size_t verb = i + 1;
    bool hasFood = false;
    // Looks ahead for a verb of eating or getting food and notes any を on the way. If 入る, ある or
    // できる comes first, the meal is the subject, and nothing is changed.
    for (; verb < list.size() && !hasBase(list, verb, {u"食べる", u"作る", u"飲む", u"とる", u"買う"});
         ++verb)
        if (hasBase(list, verb, {u"入る", u"ある", u"できる"})) // 夕飯は鍋に入っているから、温めて食べて
            return;
        else
            hasFood = hasFood || hasSurface(list, verb, {u"を"});
    // 朝食はパンを食べた has an object already, so は becomes に. 夕食は外で食べる has none, so the meal becomes the
    // object with を. Without such a verb は stays.
    if (verb < list.size())
        list[i] = morphemeOf({hasFood ? u"に" : u"を", hasFood ? u"に" : u"を", "助詞", "格助詞", ""},
                             list[i].place);
}

// ちょうど出かけたところだ: one just has
void sayJustNow(List& list, std::size_t i)
{
    // た or だ must come before ところ, since 出かけるところだ means that one is about to go.
    if (i < 2 || !hasSurface(list, i, {u"ところ"}) || !hasSurface(list, i - 1, {u"た", u"だ"}) ||
        !hasBase(list, i + 1, {u"だ", u"です"}))
        return;
    const auto now =
        std::find_if(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i), [](const Morpheme& word) {
            return word.surface == u"ちょうど" || word.surface == u"たった今";
        });
    if (now == list.begin() + static_cast<std::ptrdiff_t>(i))
        return;
    // ちょうど出かけたところだ becomes 出かけたばかりだ. The word is replaced before the erase, because removing the
    // adverb in front of it shifts it to i - 1.
    list[i] = morphemeOf({u"ばかり", u"ばかり", "助詞", "副助詞", ""}, list[i].place);
    list.erase(now);
}

// 昔お世話になった先生: who helped me. 彼にお世話になった: by whom I was helped
void sayHelped(List& list, std::size_t i)
{
    // The number of morphemes that お世話 takes up, one or two, and 0 when it is not there.
    const std::size_t care = hasSurface(list, i, {u"お"}) && hasSurface(list, i + 1, {u"世話"}) ? 2
                             : hasSurface(list, i, {u"お世話", u"世話"})                        ? 1
                                                                                                : 0;
    if (!care || !hasSurface(list, i + care, {u"に"}) || !hasSurface(list, i + care + 1, {u"なっ"}) ||
        !hasSurface(list, i + care + 2, {u"た"}))
        return;
    // Replaces everything up to なっ and leaves the た. Before a noun, お世話になった先生 becomes 私を助けた先生,
    // with the noun as the helper. This is asked first, and only otherwise does 彼にお世話になった become
    // 彼に助けられた.
    if (isNoun(list, i + care + 3))
        replace(list, i, care + 2,
                {{u"私", u"私", "名詞", "代名詞", ""},
                 {u"を", u"を", "助詞", "格助詞", ""},
                 {u"助け", u"助ける", "動詞", "自立", "連用形"}});
    else if (i > 0 && hasSurface(list, i - 1, {u"に"}))
        replace(
            list, i, care + 2,
            {{u"助け", u"助ける", "動詞", "自立", "未然形"}, {u"られ", u"られる", "動詞", "接尾", "連用形"}});
}

// もう三回も見た, 今朝からずっと降っている: how often and how long, which "already" and "since" say
void sayEmphasis(List& list, std::size_t i)
{
    // With a denial も means not even that much, which must not get lost, so any denial from here
    // on keeps it.
    const bool isDenied =
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(std::min(i, list.size())), list.end(),
                    [](const Morpheme& word) { // 一時間も, 三時間も寝ていない
                        return word.base == u"ない" || word.base == u"ん" || word.base == u"ぬ";
                    });
    // も after a number and its counter only stresses the amount. 一 is left out, and so are 何 and
    // 幾, because 何回も means many times and would lose its sense.
    const bool isMany =
        i > 1 && hasSurface(list, i, {u"も"}) && !isDenied && !hasSurface(list, i + 1, {u"の"}) &&
        hasSurface(list, i - 1,
                   {u"回", u"度", u"時間", u"日間", u"年間", u"週間", u"分", u"年", u"か月", u"つ", u"個",
                    u"冊", u"杯", u"匹", u"人", u"枚", u"本"}) &&
        list[i - 2].detail == "数" && !hasSurface(list, i - 2, {u"一", u"１", u"1", u"何", u"幾"});
    // ずっと is dropped only after a particle から, which already tells since when. In ずっと待っていた it is
    // the only word for the length and stays.
    const bool isSince =
        hasSurface(list, i, {u"ずっと"}) &&
        std::any_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                    [](const Morpheme& word) { return word.surface == u"から" && word.is("助詞"); });
    if (isMany || isSince)
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
}

// 友達と旅行の話をした: talked about it
void sayTalkAbout(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"話"}) || !hasSurface(list, i + 1, {u"を"}) ||
        !hasBase(list, i + 2, {u"する"}))
        return;
    // した gives 話し, which fits before た, and only the plain する gives 話す.
    const std::u16string_view said = list[i + 2].surface == u"する" ? u"話す" : u"話し";
    const std::string form = list[i + 2].form;
    const bool isAbout = hasSurface(list, i - 1, {u"の"}) && i > 1 && isNoun(list, i - 2);
    // Without a topic noun and の, the phrase must follow one of these words. So 面白い話をした keeps its
    // noun, which the adjective needs.
    if (!isAbout && !hasSurface(list, i - 1, {u"と", u"で", u"に", u"は", u"、"}))
        return;
    // The verb is joined first and の is changed after it, which is one for one and moves nothing:
    // 旅行の話をした becomes 旅行について話した.
    replace(list, i, 3, {{said, u"話す", "動詞", "自立", ""}});
    list[i].form = form;
    if (isAbout)
        replace(list, i - 1, 1, {{u"について", u"について", "助詞", "格助詞", "連語"}});
}

// 雨が降り出す, 泣き出す: it starts
void sayBeginning(List& list, std::size_t i)
{
    static constexpr std::pair<std::u16string_view, std::u16string_view> verbs[] = {
        {u"降り", u"降る"},   {u"泣き", u"泣く"},  {u"笑い", u"笑う"}, {u"歩き", u"歩く"},
        {u"走り", u"走る"},   {u"動き", u"動く"},  {u"話し", u"話す"}, {u"鳴り", u"鳴る"},
        {u"歌い", u"歌う"},   {u"踊り", u"踊る"},  {u"叫び", u"叫ぶ"}, {u"しゃべり", u"話す"},
        {u"燃え", u"燃える"}, {u"震え", u"震える"}};
    if (i >= list.size() || !list[i].base.ends_with(u"出す") || !list[i].is("動詞"))
        return;
    // Cuts the two units of 出す, so 降り出す leaves 降り. Stems outside the table, like 取り of 取り出す, do
    // not tell of a start and are left alone.
    const Text stem = list[i].base.substr(0, list[i].base.size() - 2);
    const auto verb =
        std::ranges::find(verbs, std::u16string_view(stem), [](const auto& row) { return row.first; });
    if (verb == std::end(verbs))
        return;
    const std::string form = list[i].form;
    // 降り出す becomes 降り始める, but 降り出した has the surface 降り出し and gives 降り始め before its た. The old form
    // goes to 始める, as that is now the word that inflects.
    const bool isWhole = list[i].surface == list[i].base;
    replace(list, i, 1,
            {{verb->first, verb->second, "動詞", "自立", "連用形"},
             {isWhole ? u"始める" : u"始め", u"始める", "動詞", "非自立", ""}});
    list[i + 1].form = form;
}

// 割ったのは誰ですか: who broke it? ここに来るのは初めてです, 会うのは三年ぶりです: for the first time
void sayWhoAndWhen(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"の"}) || !hasSurface(list, i + 1, {u"は"}) ||
        !(list[i - 1].is("動詞") || hasSurface(list, i - 1, {u"た", u"だ"})))
        return;
    // 割ったのは誰ですか becomes 誰が割ったか: four words from の to the copula go, and the question word moves to
    // the front with が.
    if (hasSurface(list, i + 2, {u"誰", u"だれ"}) && hasBase(list, i + 3, {u"だ", u"です"}) &&
        !hasSurface(list, i + 4, {u"た"})) {
        // A copy and not a reference, since the erase below removes the word from the list.
        const Morpheme who = list[i + 2];
        erase(list, i, 4);
        insert(list, 0, {u"が", u"が", "助詞", "格助詞", "一般"});
        list.insert(list.begin(), who);
        return;
    }
    // Looks no further than i + 5, which leaves room for a number and its counter before ぶり.
    std::size_t end = i + 2;
    while (end < list.size() && end < i + 6 && !hasSurface(list, end, {u"初めて", u"はじめて", u"ぶり"}))
        ++end;
    const bool isFirst = hasSurface(list, end, {u"初めて", u"はじめて"}) && end == i + 2;
    const bool isAgain = hasSurface(list, end, {u"ぶり"}) && list[i + 2].detail == "数";
    if (!(isFirst || isAgain) || !hasBase(list, end + 1, {u"だ", u"です"}) || list[i - 1].form != "基本形")
        return;
    const bool isPast = hasSurface(list, end + 2, {u"た"});
    // Copied for the same reason: the verb is set in behind the time word before its old place is
    // cleared.
    const Morpheme verb = list[i - 1];
    // The edits go from back to front, so i still holds until the last erase. ここに来るのは初めてです loses
    // です, gets 来る after 初めて and then loses 来るのは, which gives ここに初めて来る. With ぶり a に comes between.
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(end) + 1);
    if (isAgain) {
        insert(list, end + 1, {u"に", u"に", "助詞", "格助詞", "一般"});
        ++end;
    }
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(end) + 1, verb);
    list[end + 1].form = isPast ? "連用形" : "基本形";
    erase(list, i - 1, 3);
}

// 外は雪が降っている: outside. 客は誰もいなかった: there were none
void sayNobodyThere(List& list, std::size_t i)
{
    // 外 and は become one adverb, so that the snow, rain or wind is left as the only subject.
    if (hasSurface(list, i, {u"外"}) && hasSurface(list, i + 1, {u"は"}) &&
        hasSurface(list, i + 2, {u"雪", u"雨", u"風"}))
        replace(list, i, 2, {{u"外で", u"outside", "副詞", "一般", ""}});
    // The noun before は already names those who are missing, so 客は誰もいなかった becomes 客はいなかった. Without
    // a denial nothing is dropped.
    if (i > 1 && hasSurface(list, i, {u"誰"}) && hasSurface(list, i + 1, {u"も"}) &&
        hasBase(list, i + 2, {u"いる"}) && denialAt(list, i + 3) && hasSurface(list, i - 1, {u"は"}) &&
        isNoun(list, i - 2))
        erase(list, i, 2);
}

// 帰って行く, 逃げて行く: the verb tells that one goes
void sayGoing(List& list, std::size_t i)
{
    if (i + 2 >= list.size() || !list[i].is("動詞") || !hasSurface(list, i + 1, {u"て", u"で"}) ||
        !hasBase(list, i + 2, {u"行く", u"いく"}) ||
        !hasBase(list, i,
                 {u"帰る", u"去る", u"逃げる", u"走る", u"歩く", u"飛ぶ", u"消える", u"離れる", u"戻る",
                  u"上る", u"登る", u"下りる", u"降りる", u"近づく", u"通る", u"流れる", u"泳ぐ"}))
        return;
    // The ending now hangs on the first verb, so it takes the form of 行く. 帰って行く becomes 帰る, while
    // 帰って行った keeps 帰っ, which fits before た.
    list[i].form = list[i + 2].form;
    if (list[i + 2].surface == list[i + 2].base)
        list[i].surface = list[i].base;
    // Comes last, because the lines above still read the 行く it removes.
    erase(list, i + 1, 2);
}

// パーティーには二十人ぐらい来る: they come
void sayHowManyCome(List& list, std::size_t i)
{
    const bool isPeople = i > 0 && hasSurface(list, i, {u"人", u"名"}) && list[i - 1].detail == "数";
    // The test counts as 0 or 1, so verb skips a ぐらい or 以上 when there is one, and が later lands
    // behind it: 二十人ぐらいが来る.
    const std::size_t verb = i + 1 + hasSurface(list, i + 1, {u"ぐらい", u"くらい", u"ほど", u"以上"});
    if (!isPeople ||
        !hasBase(list, verb, {u"来る", u"集まる", u"並ぶ", u"亡くなる", u"死ぬ", u"参加", u"出席", u"いる"}))
        return;
    // An earlier が or も, or a は without に or で before it, is taken as the subject, and a second
    // one would be wrong. パーティーには does not count.
    for (std::size_t k = 0; k < i; ++k)
        if (hasSurface(list, k, {u"が", u"も"}) ||
            (hasSurface(list, k, {u"は"}) && !hasSurface(list, k - 1, {u"に", u"で"})))
            return;
    insert(list, verb, {u"が", u"が", "助詞", "格助詞", "一般"});
}

// 新しいのに換える: a new one. 三人とも結婚した: all of them. 十八歳のとき: when one was eighteen
void sayOnes(List& list, std::size_t i)
{
    if (i > 0 && hasSurface(list, i, {u"のに"}) && list[i - 1].is("形容詞") &&
        hasBase(list, i + 1, {u"換える", u"替える", u"変える", u"取り替える", u"交換", u"する"}))
        replace(list, i, 1,
                {{u"もの", u"もの", "名詞", "一般", ""}, {u"に", u"に", "助詞", "格助詞", "一般"}});
    // Here の stands for a thing. After an earlier が or は, or after a judgement such as 大変 or 必要,
    // it may stand for a whole fact instead, so those are left alone.
    if (i > 1 && hasSurface(list, i, {u"の"}) && hasSurface(list, i - 1, {u"な"}) && // 静かなのが好きだ
        list[i - 2].detail == "形容動詞語幹" && hasSurface(list, i + 1, {u"が", u"を", u"は"}) &&
        !hasAny(list, 0, i, {u"が", u"は"}) &&
        !hasSurface(list, i - 2,
                    {u"大変", u"困難", u"面倒", u"簡単", u"不便", u"不安", u"意外", u"肝心", u"確か", u"厄介",
                     u"大事", u"大切", u"重要", u"必要", u"残念", u"心配", u"不思議"}))
        replace(list, i, 1, {{u"もの", u"もの", "名詞", "一般", ""}});
    // The number of morphemes that とも takes up, one or two, and 0 when it is not there.
    const std::size_t both = hasSurface(list, i, {u"とも"})                                     ? 1
                             : hasSurface(list, i, {u"と"}) && hasSurface(list, i + 1, {u"も"}) ? 2
                                                                                                : 0;
    // Number, counter and とも go together: 三人とも becomes the one adverb みんな.
    if (i > 1 && both && hasSurface(list, i - 1, {u"人", u"つ", u"匹", u"台", u"冊"}) &&
        list[i - 2].detail == "数")
        replace(list, i - 2, 2 + both, {{u"みんな", u"all", "副詞", "一般", ""}});
    if (i > 1 && hasSurface(list, i, {u"の"}) && hasSurface(list, i - 1, {u"歳", u"才"}) &&
        hasSurface(list, i + 1, {u"とき", u"時", u"ころ", u"頃"})) {
        // The same change as in sayChildhood, but no subject is added: 十八歳のとき becomes 十八歳だったとき.
        replace(list, i, 2,
                {{u"だっ", u"だ", "助動詞", "", "連用タ接続"},
                 {u"た", u"た", "助動詞", "", "基本形"},
                 {u"とき", u"とき", "名詞", "非自立", ""}});
        list[i + 2].detail2 = "副詞可能";
    }
}

// 自分で育てた野菜: that he grew himself
void sayWhoDidIt(List& list, std::size_t i)
{
    const std::size_t self = hasSurface(list, i, {u"自ら"})                                       ? 1
                             : hasSurface(list, i, {u"自分"}) && hasSurface(list, i + 1, {u"で"}) ? 2
                                                                                                  : 0;
    // Only a past verb right after it and then a noun make the description meant here. The size is
    // checked first, since list[i + self] is read directly.
    if (!self || i + self + 2 >= list.size() || !list[i + self].is("動詞") ||
        !hasSurface(list, i + self + 1, {u"た", u"だ"}) || !isNoun(list, i + self + 2))
        return;
    const auto isHim = [&](std::size_t k) {
        return hasSurface(list, k, {u"父", u"兄", u"弟", u"祖父", u"夫", u"息子", u"彼"});
    };
    const auto isHer = [&](std::size_t k) {
        return hasSurface(list, k, {u"母", u"姉", u"妹", u"祖母", u"妻", u"娘", u"彼女"});
    };
    // The doer is already named with が, so only the stress is left to say, and it must agree with
    // him or her. For another noun the word is dropped.
    if (i > 1 && hasSurface(list, i - 1, {u"が"}) && list[i - 2].is("名詞")) { // 息子が自分で選んだ靴
        if (isHim(i - 2) || isHer(i - 2))
            replace(list, i, self, {{u"自ら", isHim(i - 2) ? u"himself" : u"herself", "副詞", "一般", ""}});
        else
            erase(list, i, self);
        return;
    }
    // The doer is 私 unless an earlier は follows a known relative or pronoun, and the last such
    // topic wins. 父は自分で育てた野菜 becomes 父は彼が育てた野菜.
    std::u16string_view who = u"私";
    for (std::size_t k = 1; k < i; ++k)
        if (hasSurface(list, k, {u"は"}))
            who = isHim(k - 1) ? u"彼" : isHer(k - 1) ? u"彼女" : who;
    replace(list, i, self, {{who, who, "名詞", "代名詞", ""}, {u"が", u"が", "助詞", "格助詞", "一般"}});
}

// 足の骨を折った: broke his leg
void sayBroken(List& list, std::size_t i)
{
    // The index stands on の, and with the bone gone 足の骨を折った becomes 足を折った.
    if (i > 0 && hasSurface(list, i - 1, {u"足", u"腕", u"手", u"指", u"脚"}) &&
        hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1, {u"骨"}) &&
        hasSurface(list, i + 2, {u"を"}) && hasBase(list, i + 3, {u"折る"}))
        erase(list, i, 2);
}

// 手伝いに行く: to help. 小さい頃: when one was small
void sayErrandAndAge(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"手伝い"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasBase(list, i + 2, {u"行く", u"来る", u"いく", u"くる"})) {
        // The surface 手伝い is also the 連用形 of 手伝う, so new tags are enough to make a verb of purpose
        // out of the noun.
        list[i].wordClass = "動詞";
        list[i].detail = "自立";
        list[i].base = u"手伝う";
        list[i].form = "連用形";
    }
    const bool begins = i == 0 || hasSurface(list, i - 1, {u"、", u"。"});
    // A topic further on may be the one who was young, so 若い then gets no 私が. 小さい and 幼い do not
    // ask for this.
    const bool isOther =
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(std::min(i, list.size())), list.end(),
                    [](const Morpheme& word) { return word.surface == u"は" && word.is("助詞"); });
    if (begins &&
        (hasSurface(list, i, {u"小さい", u"幼い"}) || (hasSurface(list, i, {u"若い"}) && !isOther)) &&
        hasSurface(list, i + 1, {u"頃", u"ころ", u"とき", u"時"})) {
        // Both go in at i, so が must come first and 私 then pushes it back: 私が小さい頃. With が before
        // the adjective it no longer opens the clause, and the rule does not fire again.
        insert(list, i, {u"が", u"が", "助詞", "格助詞", "一般"});
        insert(list, i, {u"私", u"私", "名詞", "代名詞", "一般"});
    }
}

// 期待したほど面白くない: not as … as expected. 学校であったこと: what happened there
void sayLessThanExpected(List& list, std::size_t i)
{
    const std::size_t stem = hasSurface(list, i, {u"期待", u"予想"}) && hasSurface(list, i + 1, {u"し"}) ? 2
                             : hasSurface(list, i, {u"思っ"})                                            ? 1
                                                                                                         : 0;
    // Shortens 思っていたほど to 思ったほど, and has to run first so that the next test finds た right after
    // the stem.
    if (stem && hasSurface(list, i + stem, {u"て"}) && hasSurface(list, i + stem + 1, {u"い"}) &&
        hasSurface(list, i + stem + 2, {u"た"}) &&
        hasSurface(list, i + stem + 3, {u"ほど"})) // 思っていたほど
        erase(list, i + stem, 2);
    if (stem && hasSurface(list, i + stem, {u"た"}) && hasSurface(list, i + stem + 1, {u"ほど"}))
        replace(list, i, stem + 2, {{u"期待したほど", u"as expected", "副詞", "一般", ""}});
    // Here で marks the place and あっ is a verb of its own, so it becomes 起こっ. Both are changed one
    // for one and keep their source ranges.
    if (i > 0 && hasSurface(list, i, {u"で"}) && hasSurface(list, i + 1, {u"あっ"}) &&
        hasSurface(list, i + 2, {u"た"}) && hasSurface(list, i + 3, {u"こと"}) &&
        hasSurface(list, i - 1, {u"学校", u"会社", u"職場", u"旅行", u"幼稚園"})) {
        list[i] = morphemeOf({u"で", u"で", "助詞", "格助詞", "一般"}, list[i].place);
        list[i + 1] = morphemeOf({u"起こっ", u"起こる", "動詞", "自立", "連用タ接続"}, list[i + 1].place);
    }
}

// 何か食べる物: something to eat
void saySomethingTo(List& list, std::size_t i)
{
    static constexpr std::pair<std::u16string_view, std::u16string_view> uses[] = {
        {u"食べる", u"something to eat"},
        {u"飲む", u"something to drink"},
        {u"読む", u"something to read"},
        {u"着る", u"something to wear"},
        {u"書く", u"something to write with"}};
    if (!hasSurface(list, i, {u"何"}) || !hasSurface(list, i + 1, {u"か"}) ||
        !hasSurface(list, i + 3, {u"物", u"もの"}))
        return;
    // Compared by surface, so only the plain form matches and not 食べた. The English phrase becomes
    // the base, while the surface is the same for each of the verbs.
    const auto use = std::ranges::find(uses, std::u16string_view(list[i + 2].surface),
                                       [](const auto& row) { return row.first; });
    if (use != std::end(uses))
        replace(list, i, 4, {{u"食べ物か何か", use->second, "名詞", "一般", ""}});
}

// 客が大勢来る: many of them
void sayCrowd(List& list, std::size_t i)
{
    // Right before a verb 大勢 works as an adverb, and the particle before it has already marked who
    // or what is counted.
    if (i > 0 && hasSurface(list, i, {u"大勢"}) && hasSurface(list, i - 1, {u"が", u"も", u"を"}) &&
        i + 1 < list.size() && list[i + 1].is("動詞"))
        list[i] = morphemeOf({u"たくさん", u"たくさん", "副詞", "一般", ""}, list[i].place);
}

// 同じではないことに注意。: one is told to be careful
void sayNote(List& list, std::size_t i)
{
    // Only at the end of a sentence, where the bare noun serves as an order. It becomes 注意してください,
    // while 注意 before a comma is left alone.
    if (i > 1 && hasSurface(list, i, {u"注意", u"留意"}) && hasSurface(list, i - 1, {u"に"}) &&
        hasSurface(list, i - 2, {u"こと", u"点"}) && ends(list, i + 1) && !hasSurface(list, i + 1, {u"、"})) {
        insert(list, i + 1, {u"し", u"する", "動詞", "自立", "連用形"});
        insert(list, i + 2, {u"て", u"て", "助詞", "接続助詞", ""});
        insert(list, i + 3, {u"ください", u"くださる", "動詞", "非自立", "命令ｉ"});
    }
}

} // namespace

// The size is read anew at each step, so a rule may make the list longer or shorter. After a
// removal at i the next word moves into that place and the loop goes on from i + 1. A new rule
// must not fit its own result again, or it could keep inserting without end.
void plainLife(List& list)
{
    for (const auto say :
         {&sayHowLong,    &sayOnTheWay,   &sayNow,         &sayHolidays,     &sayIll,
          &sayExcluded,   &sayWhoSells,   &sayHow,         &sayMost,         &sayGiven,
          &sayChildhood,  &sayForbidden,  &sayOurs,        &sayAnswered,     &sayHowRead,
          &sayNote,       &sayErrand,     &sayWanted,      &sayCutWrongly,   &sayMeal,
          &sayJustNow,    &sayHelped,     &sayEmphasis,    &sayCrowd,        &sayTalkAbout,
          &sayBeginning,  &sayWhoAndWhen, &sayNobodyThere, &sayGoing,        &sayHowManyCome,
          &sayOnes,       &sayWhoDidIt,   &sayBroken,      &sayErrandAndAge, &sayLessThanExpected,
          &saySomethingTo})
        for (std::size_t i = 0; i < list.size(); ++i)
            say(list, i);
}

} // namespace translation::je
