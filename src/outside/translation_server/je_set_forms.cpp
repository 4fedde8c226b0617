/*
 * Rewrites a sentence's morphemes in place, swapping set phrases for plainer wording.
 * plainSetForms runs one rule over the whole list from left to right before it starts the next, so
 * a later rule reads what earlier ones wrote. A rule is handed an index, tests the words around it
 * and leaves the list alone when its pattern is missing. The rules share no state but the list,
 * and since they insert and erase words, the loop reads the size afresh at each step and also
 * visits words just put in.
 */
#include "outside/translation_server/je_set_forms.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// The values stand in the order surface, base, word class, detail and inflected form. The form has
// to fit what follows: し is the 連用形 that なさい and ます attach to.
constexpr Plain command{u"なさい", u"なさる", "動詞", "非自立", "命令ｉ"},
    although{u"のに", u"のに", "助詞", "接続助詞", ""}, doing{u"し", u"する", "動詞", "自立", "連用形"},
    intend{u"つもり", u"つもり", "名詞", "非自立", ""}, few{u"数", u"数", "名詞", "数", ""},
    polite{u"ませ", u"ます", "助動詞", "", "未然形"}, no{u"ん", u"ん", "助動詞", "", "基本形"},
    provided{u"ば", u"ば", "助詞", "接続助詞", ""},
    happy{u"うれしい", u"うれしい", "形容詞", "自立", "基本形"},
    want{u"望み", u"望む", "動詞", "自立", "連用形"}, does{u"ます", u"ます", "助動詞", "", "基本形"};
// さ is the form of する that れる attaches to, and れ is the one that goes before て, so a noun with
// done and being makes 特定され.
constexpr Plain done{u"さ", u"する", "動詞", "自立", "未然レル接続"},
    being{u"れ", u"れる", "動詞", "接尾", "連用形"};
constexpr Plain without{u"ない", u"ない", "形容詞", "自立", "基本形"},
    after{u"から", u"から", "助詞", "接続助詞", ""}, pass{u"経ち", u"経つ", "動詞", "自立", "連用形"},
    did{u"まし", u"ます", "助動詞", "", "連用形"},
    please{u"ください", u"くださる", "動詞", "非自立", "命令ｉ"};

// 選択範囲を削除, リストから消去: what a menu offers to do
void sayCommand(List& list, std::size_t i)
{
    // The noun has to be the last word of the list, so even a full stop behind it prevents the
    // change. 選択範囲を削除 becomes 選択範囲を削除しなさい.
    if (i == 0 || i + 1 != list.size() || list[i].detail != "サ変接続" || !list[i - 1].is("助詞") ||
        !hasSurface(list, i - 1, {u"を", u"に", u"へ", u"から"}))
        return;
    // These nouns tell what happened or how things stand, so 接続に失敗 must not turn into an order.
    static constexpr std::u16string_view events[] = {u"失敗", u"成功", u"結婚", u"発生", u"到着",
                                                     u"完了", u"合意", u"違反", u"対応", u"該当",
                                                     u"依存", u"登場", u"参加", u"出席"};
    if (std::ranges::find(events, list[i].surface) != std::end(events))
        return;
    insert(list, list.size(), doing);
    insert(list, list.size(), command);
}

// 明日晴れるといいですね, which advises nothing
void sayHope(List& list, std::size_t i)
{
    if (i == 0 || !list[i - 1].is("動詞") || !hasSurface(list, i, {u"と"}) ||
        !hasSurface(list, i + 1, {u"いい", u"よい", u"良い"}))
        return;
    // end is the index of the closing particle. In 明日|晴れる|と|いい|です|ね, i is 2 and end is 5, so four
    // words give way to ば and うれしい. Without ね or な nothing changes, since 晴れるといい may be advice.
    const std::size_t end = i + 2 + (hasBase(list, i + 2, {u"です"}) ? 1 : 0);
    if (hasSurface(list, end, {u"ね", u"な", u"なあ", u"なぁ"}))
        replace(list, i, end - i + 1, {provided, happy});
}

// 年のわりに若い, 高いわりにおいしくない
void sayDespite(List& list, std::size_t i)
{
    // のに needs a clause before it: 高いわりに becomes 高いのに, while 年のわりに, with の in front, is left
    // alone. A は behind に is swallowed too.
    if (i > 0 && !list[i - 1].is("名詞") && !hasSurface(list, i - 1, {u"の"}) &&
        hasSurface(list, i, {u"わり", u"割", u"割り"}) && hasSurface(list, i + 1, {u"に"}))
        replace(list, i, hasSurface(list, i + 2, {u"は"}) ? 3 : 2, {although});
}

// どこに行く予定ですか
void sayPlan(List& list, std::size_t i)
{
    // Only the question is changed, and only in the word 予定, so 行く予定ですか becomes 行くつもりですか while
    // 行く予定です stays.
    const bool isAsked = i > 0 && list[i - 1].is("動詞") && hasSurface(list, i, {u"予定"}) &&
                         hasBase(list, i + 1, {u"です"}) && hasSurface(list, i + 2, {u"か"});
    if (isAsked)
        replace(list, i, 1, {intend});
}

// 紙が何枚か足りません: a few
void sayFew(List& list, std::size_t i)
{
    // The word behind か decides: 何枚か足りません means some sheets, but 何枚か分かる is about how many, so
    // verbs of knowing, telling and counting rule the change out.
    const bool isCount =
        hasSurface(list, i, {u"何"}) && i + 2 < list.size() && list[i + 1].detail2 == "助数詞" &&
        hasSurface(list, i + 2, {u"か"}) && !ends(list, i + 3) &&
        !hasBase(list, i + 3, {u"分かる", u"わかる", u"知る", u"教える", u"確認", u"覚える", u"数える"});
    if (!isCount || hasSurface(list, i + 1, {u"時", u"月", u"年", u"度"}))
        return;
    replace(list, i, 1, {few});
    // Swapping 何 for 数 kept the length, so か is still at i + 2. It has to go, as 数枚 says a few by
    // itself.
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
}

// コマンド・ボタン: one thing, where nothing else is listed
bool isCompound(const List& list, std::size_t dot)
{
    // ー and ・ fall in this range along with the letters, so サーバー passes, while one kanji or
    // hiragana makes a word fail.
    const auto isForeign = [](const Morpheme& word) {
        return std::ranges::all_of(word.surface, [](char16_t c) { return c >= u'ァ' && c <= u'ー'; });
    };
    // dot must have a word on both sides, which sayList checks before it calls this.
    return isForeign(list[dot - 1]) && isForeign(list[dot + 1]) &&
           std::ranges::count(list, u"・", &Morpheme::surface) == 1;
}

// りんご・みかん・バナナ; but レオナルド・ダ・ヴィンチ is one name
void sayList(List& list, std::size_t i)
{
    const bool isBetween = i > 0 && i + 1 < list.size() && hasSurface(list, i, {u"・"}) &&
                           list[i - 1].is("名詞") && list[i + 1].is("名詞");
    // A personal name on either side keeps the dot, and so does a word without a reading. りんご・みかん
    // passes all the tests and gets a comma.
    if (isBetween && list[i - 1].detail2 != "人名" && list[i + 1].detail2 != "人名" &&
        !(list[i - 1].reading.empty() || list[i + 1].reading.empty()) && !isCompound(list, i))
        replace(list, i, 1, {comma});
}

// もう見た？ 何か食べに行かない？
void sayQuestion(List& list, std::size_t i)
{
    if (i > 1 && hasSurface(list, i, {u"？", u"?"}) && hasSurface(list, i - 1, {u"の"}) &&
        isClauseEnd(list, i - 2)) {
        replace(list, i - 1, 1, {asks}); // どうして来なかったの？
        return;
    }
    // asks goes in before the mark, so the loop meets the mark again one step later with asks in
    // front of it. isClauseEnd must not accept asks, or the insertion would never stop.
    if (i == 0 || !hasSurface(list, i, {u"？", u"?"}) || !isClauseEnd(list, i - 1))
        return;
    // 行か|ない|？ invites, and ない gives way to ませ, ん and asks. ない as an adjective says that something
    // is missing, so it gets the plain question instead.
    const bool invites =
        i > 1 && hasSurface(list, i - 1, {u"ない"}) && list[i - 2].is("動詞") && list[i - 1].is("助動詞");
    if (invites)
        replace(list, i - 1, 1, {polite, no, asks});
    else
        insert(list, i, asks);
}

// なぜ怒っているのか分からない: の says nothing there. 何が欲しいですか
void sayAsked(List& list, std::size_t i)
{
    // The の goes only when more follows か, as in 怒っているか分からない.
    if (i > 0 && isClauseEnd(list, i - 1) && hasSurface(list, i, {u"の"}) &&
        hasSurface(list, i + 1, {u"か"}) && !ends(list, i + 2))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    if (i > 0 && hasSurface(list, i - 1, {u"何"}) && hasSurface(list, i, {u"が"}) &&
        hasBase(list, i + 1, {u"欲しい", u"ほしい"}) && hasBase(list, i + 2, {u"です"})) {
        // Both replacements keep the length, so no index shifts: 何|が|欲しい|です turns into 何, object,
        // 望み and ます.
        replace(list, i + 1, 2, {want, does});
        replace(list, i, 1, {object});
    }
}

// 必要はないそうです: so one hears. 三時間も遅れた: by as much as that
void dropStress(List& list, std::size_t i)
{
    // Looking as if there were none would be なさそう, so そう right behind ない is hearsay. Only the
    // detail is changed, not the text.
    if (i > 0 && hasSurface(list, i, {u"そう"}) && hasSurface(list, i - 1, {u"ない"}) &&
        hasBase(list, i + 1, {u"です", u"だ"}))
        list[i].detail = "特殊";
    // With one or 何 in front, も does more than stress: 一枚も goes with a denial and 何度も means many
    // times. There it is dropped only before かかる or 待つ, where 一時間も is again just a long time.
    const bool isMuch = i > 1 && hasSurface(list, i, {u"も"}) && list[i - 1].detail2 == "助数詞" &&
                        list[i - 2].detail == "数" &&
                        (!hasSurface(list, i - 2, {u"一", u"1", u"１", u"何"}) ||
                         hasBase(list, i + 1, {u"かかる", u"待つ"})) &&
                        i + 1 < list.size() && list[i + 1].is("動詞");
    if (isMuch)
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
}

// 京都に何度も行ったことがある: went, where MeCab takes it for 行う
void sayWent(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"行っ"}) || !hasBase(list, i, {u"行う"}))
        return;
    const auto first = list.begin(), verb = first + static_cast<std::ptrdiff_t>(i);
    const auto has = [&](std::u16string_view particle) {
        return std::any_of(first, verb,
                           [&](const Morpheme& word) { return word.surface == particle && word.is("助詞"); });
    };
    // One goes to a place with に or へ, while 行う takes を. All words before the verb count, so a を
    // in an earlier clause keeps 行う.
    if ((has(u"に") || has(u"へ")) && !has(u"を"))
        list[i].base = Text(u"行く");
}

// 袋はいりません: no bag is needed, though MeCab lets it enter
void sayNeedless(List& list, std::size_t i)
{
    // The noun must touch はいり: 部屋にはいりません has に between and really is about entering.
    const bool isAlone = i > 0 && list[i - 1].is("名詞") && hasSurface(list, i, {u"はいり"});
    if (isAlone && hasSurface(list, i + 1, {u"ませ"}) && hasSurface(list, i + 2, {u"ん"}))
        replace(list, i, 3, {topic, need, without});
}

// 何も入っていない: there is nothing in it
void sayEmpty(List& list, std::size_t i)
{
    // In 何|も|入っ|て|い|ない, i is 2 and the last word sits at i + 3. It is made an adjective first,
    // because the erasure moves it to i, and 何もない is left.
    if (i > 1 && hasSurface(list, i, {u"入っ"}) && hasSurface(list, i - 1, {u"も"}) &&
        hasSurface(list, i - 2, {u"何"}) && hasBase(list, i + 2, {u"いる"}) &&
        hasBase(list, i + 3, {u"ない"})) {
        list[i + 3].wordClass = std::string("形容詞"), list[i + 3].detail = std::string("自立");
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    }
}

// 勉強して三年になります: that long ago it began
void saySince(List& list, std::size_t i)
{
    if (i < 3 || !hasSurface(list, i, {u"に"}) || !hasSurface(list, i + 1, {u"なり"}) ||
        !hasSurface(list, i + 2, {u"ます"}) || !hasSurface(list, i - 1, {u"年", u"か月", u"ヶ月", u"週間"}) ||
        list[i - 2].detail != "数")
        return;
    // joint is the word before the time span, or before もう where that opens it. In
    // 勉強|し|て|三|年|に|なり|ます, i is 5 and joint is 2.
    const std::size_t already = hasSurface(list, i - 3, {u"もう"}) ? 1 : 0, joint = i - 3 - already;
    if (hasSurface(list, joint, {u"て"})) {
        // The later words are replaced first, since putting から in at joint + 1 shifts everything
        // behind it. The result is 勉強してから三年, then subject and 経ち, did and past.
        replace(list, i, 3, {subject, pass, did, past});
        insert(list, joint + 1, after);
    } else if (hasSurface(list, joint, {u"から"})) {
        replace(list, i, 3, {subject, pass, did, past});
    }
}

// 終わったら、電話して。
void sayRequest(List& list, std::size_t i)
{
    const std::size_t tone = hasSurface(list, i + 1, {u"ね", u"よ"}) ? 1 : 0; // 気をつけてね。
    // Only a list that ends in て and one closing mark is a request; in mid-sentence て merely links
    // two clauses.
    if (i > 0 && i + 2 + tone == list.size() && list[i - 1].is("動詞") &&
        hasSurface(list, i, {u"て", u"で"}) && hasSurface(list, i + 1 + tone, {u"。", u"！"}) &&
        list[i].detail == "接続助詞") {
        // ね or よ is taken out first, so that ください lands between て and the mark: 気をつけてね。 becomes
        // 気をつけてください。
        if (tone)
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        insert(list, i + 1, please);
    }
}

// いつもの電車: the usual one
void sayUsual(List& list, std::size_t i)
{
    // The two words become one adjective whose base is already English. いつものように is left out, since
    // there it means "as usual" and describes no noun.
    if (hasSurface(list, i, {u"いつも"}) && hasSurface(list, i + 1, {u"の"}) && i + 2 < list.size() &&
        list[i + 2].is("名詞") && !hasSurface(list, i + 2, {u"よう", u"とおり", u"通り"}))
        replace(list, i, 2, {{u"いつもの", u"usual", "形容詞", "自立", "基本形"}});
}

// 新しいのを買った: a new one. 歌うのがうまい: one is good at it, and it tastes of nothing
void sayOne(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"の"}) || !list[i].is("名詞"))
        return;
    // In 寒いのに気づく the の stands for the fact and not for a thing, so 気づく and 我慢 block the change to
    // もの.
    if (list[i - 1].is("形容詞") && hasSurface(list, i + 1, {u"を", u"に"}) &&
        !hasBase(list, i + 2, {u"気づく", u"我慢"}))
        list[i].surface = list[i].base = u"もの";
    // うまい is both skilled and tasty; said of an act it is skill, so 歌うのがうまい becomes 歌うのが上手です.
    if (list[i - 1].is("動詞") && hasSurface(list, i + 1, {u"が"}) && hasBase(list, i + 2, {u"うまい"}))
        replace(list, i + 2, 1,
                {{u"上手", u"上手", "名詞", "形容動詞語幹", ""}, {u"です", u"です", "助動詞", "", "基本形"}});
}

// 毎朝鏡の前で: when, and no kind of mirror
void sayEachDay(List& list, std::size_t i)
{
    // 毎朝 may come as one word or as 毎 and 朝. In the second case i is at 朝, so the comma goes
    // behind the whole either way.
    const bool isEach = hasSurface(list, i, {u"毎朝", u"毎晩", u"毎週", u"毎年", u"昨夜", u"今朝"}) ||
                        (i > 0 && hasSurface(list, i - 1, {u"毎"}) && hasSurface(list, i, {u"朝", u"晩"}));
    if (isEach && i + 1 < list.size() && list[i + 1].is("名詞") && list[i + 1].detail != "接尾" &&
        list[i + 1].detail != "数")
        insert(list, i + 1, comma);
}

// 泣かせる, which MeCab has as one word: it makes somebody cry
void splitCausative(List& list, std::size_t i)
{
    static constexpr std::pair<std::u16string_view, std::u16string_view> verbs[] = {
        {u"泣かせる", u"泣く"}, {u"笑わせる", u"笑う"},     {u"怒らせる", u"怒る"}, {u"困らせる", u"困る"},
        {u"行かせる", u"行く"}, {u"食べさせる", u"食べる"}, {u"眠らせる", u"眠る"}, {u"走らせる", u"走る"}};
    const auto verb = std::ranges::find(verbs, std::u16string_view(list[i].base),
                                        &std::pair<std::u16string_view, std::u16string_view>::first);
    // In every row the plain verb is as long as the stem cut below, so this makes sure that the
    // surface holds the whole stem; resize would pad a shorter one with null characters.
    if (verb == std::end(verbs) || list[i].surface.size() < verb->second.size())
        return;
    // せる is two characters long: 泣かせる has the stem 泣か, and the 泣かせ of 泣かせた splits into 泣か and せ.
    const std::size_t stem = verb->first.size() - 2;
    // The copy is taken before list[i] changes, so the ending inherits the inflected form that the
    // whole word had.
    Morpheme causes = list[i];
    causes.surface.erase(0, stem);
    causes.base = u"せる";
    causes.detail = "接尾";
    // An empty range at the end of the verb's place, so that no source text is claimed twice.
    causes.place = {list[i].place.end(), 0};
    list[i].surface.resize(stem);
    list[i].base = verb->second;
    list[i].form = "未然形";
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, causes);
}

// 荷物を運ぶのに、台車を借りた: in order to, and no contrast
void sayAim(List& list, std::size_t i)
{
    // Verbs of state, ability and the passive say how things are, not what one sets out to do, so
    // のに stays a contrast after them.
    const bool isAim =
        i > 0 && hasSurface(list, i, {u"のに"}) && list[i - 1].is("動詞") && list[i - 1].form == "基本形" &&
        !hasBase(list, i - 1, {u"いる", u"ある", u"できる", u"する", u"なる", u"れる", u"られる"});
    if (!isAim)
        return;
    const bool isApart = hasSurface(list, i + 1, {u"、"});
    std::size_t end = i + 1 + (isApart ? 1 : 0);
    bool isMeans = false, isHelp = false, isOther = false,
         takesTime = false; // 彼は走るのに、私は走らない: a contrast
    // Clues are gathered up to the next mark. A comma right behind のに was stepped over above, or
    // the scan would stop at once.
    for (; end < list.size() && !hasSurface(list, end, {u"、", u"。", u"？", u"！"}); ++end) {
        isMeans = isMeans || hasBase(list, end,
                                     {u"使う", u"借りる", u"買う", u"必要", u"役立つ", u"利用", u"要る",
                                      u"足りる", u"貯める", u"ためる", u"役", u"欠かせる"});
        isHelp =
            isHelp || hasBase(list, end, {u"乗る", u"頼む", u"呼ぶ", u"手伝う", u"待つ", u"並ぶ", u"苦労"});
        takesTime = takesTime || hasBase(list, end, {u"かかる"}) || hasSurface(list, end, {u"いくら"});
        isOther = isOther || denialAt(list, end) || hasSurface(list, end, {u"は"});
    }
    const auto has = [&](std::u16string_view surface) {
        return std::any_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                           [&](const Morpheme& word) { return word.surface == surface; });
    };
    const bool isDeed = has(u"を") || hasBase(list, i - 1,
                                              {u"行く", u"来る", u"着く", u"乗る", u"通う", u"登る", u"歩く",
                                               u"帰る", u"走る", u"泳ぐ", u"働く", u"寝る"});
    // hasDoer is also true when no deed was found, and so blocks the aim reading in the last test.
    // 駅へ行くのに一番早い道 has 行く and no が, so ため is chosen.
    const bool hasDoer = has(u"が") || !isDeed;
    const bool isFit =
        hasBase(list, i + 1, {u"適する", u"向く", u"最適", u"ぴったり", u"ふさわしい"}) ||
        hasSurface(list, i + 1 + (isApart ? 1 : 0), {u"ちょうど", u"ちょうどいい", u"ちょうど良い"});
    const bool isNoDeed = hasBase(list, i - 1,
                                  {u"見える", u"聞こえる", u"分かる", u"降る", u"出る", u"入る", u"動く",
                                   u"落ちる", u"届く", u"着く", u"終わる", u"閉まる", u"開く"});
    // Time spent or fitness wins over the rest and gives の with the particle に, swallowing the
    // comma. A verb like 届く, which nobody does on purpose, does not count for time spent.
    if ((takesTime && !isNoDeed) || isFit) // はがすのに、丸一日かかった
        replace(list, i, isApart ? 2 : 1,
                {{u"の", u"の", "名詞", "非自立", ""}, {u"に", u"に", "助詞", "格助詞", ""}});
    else if (isMeans || (!isOther && !hasDoer && (!isApart || isHelp))) // 駅へ行くのに一番早い道
        replace(list, i, 1, {{u"ため", u"ため", "名詞", "非自立", ""}, {u"に", u"に", "助詞", "格助詞", ""}});
}

// 眼鏡を外すと、何も見えない: one can see nothing
void sayCanSee(List& list, std::size_t i)
{
    // The base is set to English while surface and inflection stay, so the denial behind it still
    // fits.
    if (i > 1 && hasSurface(list, i - 1, {u"も"}) && hasSurface(list, i - 2, {u"何"}) &&
        hasBase(list, i, {u"見える", u"聞こえる"}) && denialAt(list, i + 1))
        list[i].base = list[i].base == u"見える" ? u"can see" : u"can hear";
}

// 電話をください: 電話してください, and no telephone is given
void sayCallMe(List& list, std::size_t i)
{
    if (i > 0 && hasSurface(list, i, {u"を"}) && hasSurface(list, i - 1, {u"電話", u"お電話", u"連絡"}) &&
        hasBase(list, i + 1, {u"くださる", u"下さる"}))
        replace(list, i, 1, {doing, {u"て", u"て", "助詞", "接続助詞", ""}});
}

// 医者に休むように言われた: one was told to
void sayInstructed(List& list, std::size_t i)
{
    // Only the base changes, to a verb for giving orders; the surface 言わ still fits the れる behind
    // it. The に of ように may be missing.
    if (i > 1 && hasSurface(list, i, {u"言わ"}) && hasBase(list, i + 1, {u"れる"}) &&
        (hasSurface(list, i - 1, {u"よう"}) ||
         (hasSurface(list, i - 1, {u"に"}) && hasSurface(list, i - 2, {u"よう"}))))
        list[i].base = u"言いつける";
}

// 小さなお子様の手の届かない所: all children are small there
void dropSmall(List& list, std::size_t i)
{
    // next goes no further than i + 4, which just reaches 手 in 小さな|お|子様|の|手.
    for (std::size_t next = i + 1;
         hasSurface(list, i, {u"小さな", u"小さい"}) && next < std::min(i + 5, list.size()); ++next)
        if (list[next].surface == u"手" && list[next - 1].surface == u"の") {
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
            return;
        }
}

// 原因は分かっていない: it is not known. 十分かかる: ten minutes. ドアに鍵がかかっている: it is locked
void sayKnownThings(List& list, std::size_t i)
{
    const std::size_t yet = i > 2 && hasSurface(list, i - 1, {u"まだ", u"いまだに", u"未だに"}) ? 1 : 0;
    const bool isThing = i > 1 + yet && hasSurface(list, i - 1 - yet, {u"は", u"が"}) &&
                         hasSurface(list, i - 2 - yet,
                                    {u"原因", u"理由", u"詳細", u"結果", u"身元", u"日程", u"場所", u"時期"});
    // Only 分かっ gives way, to 特定|さ|れ, and the て behind it still fits: 原因は特定されていない. yet lets one まだ
    // stand before the verb.
    if (isThing && hasBase(list, i, {u"分かる", u"わかる"}) && hasSurface(list, i + 1, {u"て"}))
        replace(list, i, 1, {{u"特定", u"特定", "名詞", "サ変接続", ""}, done, being});
    if (hasSurface(list, i, {u"十分"}) && hasBase(list, i + 1, {u"かかる", u"遅れる", u"待つ", u"歩く"})) {
        replace(list, i, 1, {{u"十", u"十", "名詞", "数", ""}, {u"分", u"分", "名詞", "接尾", ""}});
        // detail2 is not among the values passed to replace, and sayOrigin, which runs later,
        // tests it to recognize a time.
        list[i + 1].detail2 = std::string("助数詞");
    }
    if (hasSurface(list, i, {u"に"}) && hasSurface(list, i + 1, {u"鍵", u"かぎ", u"カギ"}) &&
        hasSurface(list, i + 2, {u"が"}) && hasSurface(list, i + 3, {u"かかっ", u"掛かっ"}))
        replace(list, i, 4, {subject, {u"施錠", u"施錠", "名詞", "サ変接続", ""}, done, being});
}

// 私は魚が食べられません: it is I who cannot. いつ日本に来ましたか: no part of the noun
void sayWhoCan(List& list, std::size_t i)
{
    // られる is passive or ability. With a pronoun as topic, が marks what one can eat, and turning it
    // into object keeps 魚 from being read as the one who acts.
    const bool isMine = i > 2 && list[0].detail == "代名詞" && hasSurface(list, 1, {u"は"}) &&
                        hasSurface(list, i, {u"が"}) && i + 2 < list.size() && list[i + 1].is("動詞") &&
                        hasBase(list, i + 2, {u"られる"});
    if (isMine)
        replace(list, i, 1, {object});
    // Here いつ has come apart into い and つ; the comma keeps them from joining the noun.
    if (i == 0 && hasSurface(list, 0, {u"い"}) && hasSurface(list, 1, {u"つ"}) && list.size() > 2 &&
        list[2].is("名詞"))
        insert(list, 2, comma);
}

// この計画には反対です: one opposes it
void sayStand(List& list, std::size_t i)
{
    // The second place back is for には, where は stands between に and the noun.
    const bool hasMatter = i > 1 && (hasSurface(list, i - 1, {u"に"}) || hasSurface(list, i - 2, {u"に"}));
    if (hasMatter && hasSurface(list, i, {u"反対", u"賛成"}) && hasSurface(list, i + 1, {u"です"}))
        replace(list, i + 1, 1, {doing, does});
}

// 上限があることに注意してください: "please note that", as 上限がありますので、ご注意ください
void sayNoted(List& list, std::size_t i)
{
    const std::size_t polite = hasSurface(list, i + 2, {u"ご"}) ? 1 : 0;
    if (!isClauseEnd(list, i - 1) || !hasSurface(list, i, {u"こと", u"点"}) ||
        !hasSurface(list, i + 1, {u"に"}) || !hasSurface(list, i + 2 + polite, {u"注意", u"留意"}) ||
        !std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(), [](const Morpheme& word) {
            return word.base == u"くださる" || word.base == u"下さる" || word.base == u"願う";
        }))
        return;
    if (hasSurface(list, 0, {u"なお"})) { // which says "please note that", too
        const std::size_t opening = hasSurface(list, 1, {u"、"}) ? 2 : 1;
        // Removing the opening moves every word forward, so the rule starts over with i lowered by
        // the same amount.
        list.erase(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(opening));
        return sayNoted(list, i - opening);
    }
    if (hasSurface(list, i + 2 + polite, {u"留意"}))
        replace(list, i + 2 + polite, 1, {{u"注意", u"注意", "名詞", "サ変接続", ""}});
    // Two words for two: 上限があることに注意してください becomes 上限があるので、注意してください.
    replace(list, i, 2, {{u"ので", u"ので", "助詞", "接続助詞", ""}, comma});
}

// 会議は三時からです, 入力が端末からではないとき: it begins then, it comes from there
void sayOrigin(List& list, std::size_t i)
{
    // These are offsets past から. In 端末|から|で|は|ない, topic is 2 and exists is 0; with ではありません exists
    // is 1, and the denial is looked for behind them.
    const std::size_t polite = hasBase(list, i + 1, {u"です"}) ? 1 : 0;
    const std::size_t topic = hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"は"}) ? 2 : 0;
    const std::size_t exists = topic && hasBase(list, i + 3, {u"ある"}) ? 1 : 0;
    const std::size_t denial = topic ? denialAt(list, i + 1 + topic + exists) : 0;
    if (i < 2 || !hasSurface(list, i, {u"から"}) || !list[i - 1].is("名詞") || !(polite || denial) ||
        hasSurface(list, i - 1, {u"これ", u"それ", u"あれ", u"の"}))
        return;
    const bool hasSubject =
        std::any_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i),
                    [](const Morpheme& word) { return word.surface == u"は" || word.surface == u"が"; });
    if (!hasSubject)
        return;
    const bool isTime = list[i - 1].detail2 == "助数詞" || list[i - 1].detail == "副詞可能" ||
                        hasSurface(list, i - 1, {u"半", u"曜日"});
    const Plain begin{u"始まり", u"始まる", "動詞", "自立", "連用形"},
        come{u"来", u"来る", "動詞", "自立", "連用形"};
    // 会議は三時からです becomes 会議は三時に始まります. The past でした passes neither this test nor the next and is
    // left alone.
    if (polite && hasSurface(list, i + 1, {u"です"}))
        replace(list, i + 1, 1, {isTime ? begin : come, does});
    else if (denial)
        replace(list, i + 1, topic + exists, {isTime ? begin : come});
    else
        return;
    // After では the word ない was an adjective, but behind a verb stem it is an auxiliary: 端末から来ない.
    if (denial && list[i + 2].base == u"ない")
        list[i + 2].wordClass = std::string("助動詞"), list[i + 2].detail.clear();
    if (isTime)
        list[i].surface = list[i].base = u"に";
}

// 値は前と同じです: the same as, not with
void saySameAs(List& list, std::size_t i)
{
    const std::size_t degree = // 父親とほぼ同じで
        hasSurface(list, i + 1, {u"ほぼ", u"全く", u"まったく", u"だいたい", u"大体", u"ほとんど"}) ? 1 : 0;
    // 同じ has to end the statement or stand before an auxiliary, so 友人と同じ学校 is left alone; there it
    // describes the noun.
    if (i > 0 && hasSurface(list, i, {u"と"}) && list[i - 1].is("名詞") &&
        hasSurface(list, i + 1 + degree, {u"同じ"}) &&
        (ends(list, i + 2 + degree) || list[i + 2 + degree].is("助動詞")))
        list[i].surface = list[i].base = u"と同一の";
}

} // namespace

void plainSetForms(List& list)
{
    // The order matters: sayRequest adds the ください that sayNoted looks for, and sayKnownThings sets
    // the counter that sayOrigin reads. i is below the current size, so a rule may read list[i]
    // unchecked. A rule that kept matching its own insertions would never let the inner loop end.
    for (const auto say :
         {&sayCommand,     &sayHope,       &sayDespite,  &sayPlan,   &sayFew,    &sayList,
          &sayQuestion,    &sayAsked,      &dropStress,  &sayWent,   &sayWhoCan, &sayKnownThings,
          &dropSmall,      &sayInstructed, &sayNeedless, &sayEmpty,  &saySince,  &sayRequest,
          &sayCallMe,      &sayUsual,      &sayOne,      &sayAim,    &sayCanSee, &sayEachDay,
          &splitCausative, &sayStand,      &sayNoted,    &sayOrigin, &saySameAs})
        for (std::size_t i = 0; i < list.size(); ++i)
            say(list, i);
}

} // namespace translation::je
