/*
 * Collects the edits that turn casual Japanese into the fuller written kind before it is
 * translated, and leaves the analysed words as they are. Each rule stands on one piece, looks at
 * its neighbours and appends a place with its new text: a place of length zero inserts, an empty
 * text deletes. The rules all read the same unchanged list, so none sees what another has
 * proposed. mendingsOfTalk runs them piece by piece and sorts the result by place, while
 * afterthoughtOf separately looks for a sentence whose topic, time or reason trails behind a
 * comma.
 */
#include "outside/translation_server/je_dropped.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

using Texts = std::initializer_list<std::u16string_view>;

// Exact comparison with each entry. The caller decides whether it hands over the word as written
// or its base, and inflected words are found only by their base.
bool isIn(Texts texts, std::u16string_view text)
{
    return std::ranges::find(texts, text) != texts.end();
}

// An index past the end counts as an end, so callers may ask about i + 1 without a check of their
// own. The comma is left out on purpose: a sentence goes on behind it.
bool endsSentence(const List& list, std::size_t i)
{
    return i >= list.size() || hasSurface(list, i, {u"。", u"！", u"？", u"!", u"?", u"…", u"♪", u"〜"});
}

// The first piece of the sentence that the piece belongs to
std::size_t sentenceStart(const List& list, std::size_t i)
{
    // Looks at the piece before i, not at i itself, so an index on the closing mark gives the
    // start of the sentence it closes. In 行く 。 雨 降る, index 3 gives 2 and index 1 gives 0.
    while (i > 0 && !endsSentence(list, i - 1))
        --i;
    return i;
}

// Where the particles end that only give the sentence its tone: よ, よね, なあ
std::size_t toneEnd(const List& list, std::size_t i)
{
    // Gives i back when no such particle stands there, and may give the size of the list, which
    // endsSentence takes as an end. The four surfaces count whatever their detail is.
    while (i < list.size() &&
           (list[i].detail == "終助詞" || hasSurface(list, i, {u"さ", u"ね", u"な", u"よ"})))
        ++i;
    return i;
}

// What a verb does by itself, so that the noun before it is its subject
constexpr Texts happenings{
    u"ある",     u"いる",     u"降る",       u"やむ",   u"止む",     u"終わる", u"始まる",   u"すく",
    u"空く",     u"減る",     u"へる",       u"痛む",   u"鳴る",     u"切れる", u"壊れる",   u"こわれる",
    u"落ちる",   u"治る",     u"直る",       u"開く",   u"閉まる",   u"届く",   u"死ぬ",     u"できる",
    u"出来る",   u"要る",     u"混む",       u"違う",   u"見つかる", u"つく",   u"消える",   u"泣く",
    u"乾く",     u"渇く",     u"沸く",       u"止まる", u"咲く",     u"晴れる", u"増える",   u"なくなる",
    u"無くなる", u"変わる",   u"折れる",     u"割れる", u"破れる",   u"詰まる", u"漏れる",   u"溶ける",
    u"冷める",   u"腐る",     u"伸びる",     u"上がる", u"下がる",   u"見える", u"聞こえる", u"潰れる",
    u"つぶれる", u"決まる",   u"かかる",     u"足りる", u"余る",     u"残る",   u"似合う",   u"合う",
    u"積もる",   u"疲れる",   u"回る",       u"揺れる", u"光る",     u"抜ける", u"取れる",   u"外れる",
    u"動く",     u"進む",     u"遅れる",     u"焼ける", u"炊ける",   u"溜まる", u"たまる",   u"たつ",
    u"経つ",     u"続く",     u"もつ",       u"寝る",   u"起きる",   u"怒る",   u"生まれる", u"効く",
    u"治まる",   u"しびれる", u"腫れる",     u"はれる", u"つる",     u"滑る",   u"乱れる",   u"焦げる",
    u"こげる",   u"濡れる",   u"ぬれる",     u"汚れる", u"倒れる",   u"吹く",   u"荒れる",   u"冷える",
    u"疲れる",   u"売れる",   u"売り切れる", u"当たる", u"間違う",   u"かぶる", u"固まる",   u"凝る",
    u"こる",     u"詰まる",   u"重なる",     u"ずれる", u"うつる",   u"溢れる", u"あふれる", u"通じる",
    u"つながる", u"繋がる",   u"困る",       u"喜ぶ",   u"笑う",     u"黙る",   u"暮れる",   u"明ける",
    u"育つ",     u"枯れる",   u"散る",       u"溜る",   u"来れる",   u"燃える", u"済む",     u"すむ",
    u"過ぎる",   u"狂う",     u"曇る",       u"固い",   u"退職",     u"太る",   u"痩せる",   u"やせる"};

// Where a verb leads or what it touches
constexpr Texts ways{
    u"行く",     u"いく",       u"行ける",   u"帰る",       u"戻る",     u"向かう",   u"通う",   u"寄る",
    u"泊まる",   u"着く",       u"入る",     u"乗る",       u"のる",     u"乗れる",   u"会う",   u"会える",
    u"泊まれる", u"触る",       u"さわる",   u"気づく",     u"気付く",   u"間に合う", u"負ける", u"勝つ",
    u"受かる",   u"住む",       u"慣れる",   u"座る",       u"すわる",   u"登る",     u"飽きる", u"並ぶ",
    u"引っ越す", u"通る",       u"参加",     u"遅刻",       u"出かける", u"勤める",   u"ハマる", u"はまる",
    u"向く",     u"乗り遅れる", u"連れてく", u"遊びに行く", u"つきあう", u"付き合う", u"来る"};

// Adjectives and nouns of quality whose thing takes が
constexpr Texts qualities{u"好き", u"大好き", u"嫌い", u"大嫌い", u"苦手",  u"得意",
                          u"上手", u"下手",   u"必要", u"心配",   u"楽しみ"};
// The others, whose thing is a topic
constexpr Texts states{u"きれい",   u"綺麗",   u"元気",   u"大丈夫", u"だめ",         u"ダメ",
                       u"駄目",     u"無理",   u"大変",   u"大事",   u"平気",         u"静か",
                       u"空っぽ",   u"真っ赤", u"真っ暗", u"真っ白", u"びしょびしょ", u"ぐちゃぐちゃ",
                       u"ぼろぼろ", u"満員",   u"満席",   u"留守",   u"暇",           u"ヒマ",
                       u"便利",     u"楽",     u"嫌",     u"いや",   u"本当",         u"ほんと",
                       u"最高",     u"最悪",   u"微妙",   u"変"};
// Nouns that say when, how much or how, though MeCab has no such name for them
constexpr Texts adverbials{
    u"いつ",   u"いくつ",   u"いくら", u"幾つ",     u"未満",     u"以上",   u"以下", u"通常",       u"とおり",
    u"通り",   u"それぞれ", u"同様",   u"同時",     u"最低",     u"最高",   u"ずつ", u"若干",       u"多少",
    u"大抵",   u"次",       u"あと",   u"後",       u"最初",     u"最後",   u"先",   u"一緒",       u"途中",
    u"普通",   u"結構",     u"多分",   u"本当",     u"実際",     u"一応",   u"結局", u"直接",       u"毎回",
    u"今回",   u"前回",     u"早め",   u"全員",     u"みんな",   u"皆",     u"自分", u"あまり",     u"自体",
    u"ほか",   u"他",       u"正直",   u"いっぱい", u"たくさん", u"全部",   u"マジ", u"まじ",       u"超",
    u"気",     u"時間",     u"間",     u"何度",     u"一人",     u"ひとり", u"二人", u"ふたり",     u"割",
    u"関係",   u"感じ",     u"風",     u"仕方",     u"しょうが", u"大丈夫", u"無理", u"ちょうだい", u"ごめん",
    u"お願い", u"ダメ",     u"だめ"};
// What is done with する and is a thing all the same
constexpr Texts deeds{u"忘れ物", u"宿題",     u"バイト", u"ゲーム",   u"デート", u"部活",
                      u"テニス", u"サッカー", u"野球",   u"化粧",     u"洗い物", u"留守番",
                      u"何",     u"怪我",     u"けが",   u"夜更かし", u"寝坊"};
// These count as a thing done only right behind の: 旅行の予約した gets を, while 予約した alone is one verb
// and stays as it is.
constexpr Texts chores{u"予約", u"準備", u"話",   u"練習", u"勉強", u"掃除", u"片付け", u"世話",   u"約束",
                       u"心配", u"支度", u"用意", u"整理", u"相談", u"注文", u"真似",   u"手続き", u"買い物"};
// What one gets, and nothing that one does: 彼氏できた
constexpr Texts gains{u"彼氏", u"彼女",   u"恋人",       u"友達", u"子供", u"赤ちゃん", u"ご飯",
                      u"虫歯", u"ニキビ", u"にきび",     u"何",   u"こと", u"連絡",     u"電話",
                      u"返事", u"お金",   u"プレゼント", u"これ", u"それ", u"用事"};
// With a verb of going, 置く or 座る these take に, ahead of the other rules in particleBeforeVerb.
constexpr Texts placesShown{u"ここ",   u"そこ",   u"あそこ", u"こっち", u"そっち", u"あっち",
                            u"どっか", u"どこか", u"どこ",   u"うち",   u"こちら", u"そちら"};
// These take は where other people would take が. particleBeforeVerb makes an exception of 彼 and 彼女,
// so that 彼女できた becomes 彼女ができた.
constexpr Texts persons{u"私", u"僕",     u"俺",     u"わたし", u"あたし", u"お前", u"おまえ", u"あなた",
                        u"君", u"あんた", u"あいつ", u"こいつ", u"そいつ", u"彼",   u"彼女"};

// 何 before か, も or でも asks nothing: 何か is something and 何も nothing. The other question words are
// taken as they stand.
bool asks(const List& list, std::size_t i)
{
    return hasSurface(list, i,
                      {u"どう", u"どこ", u"いつ", u"誰", u"だれ", u"いくら", u"どれ", u"どっち", u"何で",
                       u"なんで", u"どんな", u"どちら", u"どれくらい", u"どのくらい", u"どのぐらい",
                       u"どれぐらい"}) ||
           (hasSurface(list, i, {u"何", u"なに", u"なん"}) &&
            !hasSurface(list, i + 1, {u"か", u"も", u"でも"}));
}

// Whether the noun may have lost its particle: 鍵, 犬の散歩, 田中さん, but not 明日, 三人 or 全部
bool isBareThing(const List& list, std::size_t i)
{
    // The piece is read directly, here and below, so i has to lie inside the list.
    if (isIn({u"割り", u"傷み", u"ずぶ", u"びしょ"}, list[i].surface)) // 卵は割り入れ, 桃は傷みやすい
        return false;
    const Morpheme& noun = list[i];
    // さ is refused among the suffixes further down, so this case has to come before them.
    if (noun.surface == u"さ" && noun.detail == "接尾" && asks(list, i + 1)) // 大きさどれくらい？
        return true;
    // Half-width letters, digits and most signs sort below ぁ in Unicode and so drop out. 々 sorts
    // below it too, yet ends real words such as 人々, hence its own test.
    const bool isWord = noun.surface.back() >= u'ぁ' || noun.surface.back() == u'々';
    // Without this, かかる, which is among the happenings, would make it 200ユーロがかかる, as if the money
    // were a subject.
    const bool isMeasure = i > 0 && list[i - 1].detail == "数"; // 200ユーロかかる
    if (!noun.is("名詞") || !isWord || noun.isUsers || isMeasure || isIn(adverbials, noun.surface))
        return false;
    // A suffix stands for the whole noun that it ends, so 田中さん gets its particle behind さん.
    // Counters and suffixes of time or manner are refused, because those phrases say how much,
    // when or how.
    if (noun.detail == "接尾")
        return noun.detail2 != "助数詞" && noun.detail2 != "副詞可能" && noun.detail2 != "助動詞語幹" &&
               noun.detail2 != "形容動詞語幹" && noun.detail2 != "特殊" && i > 0 &&
               list[i - 1].detail != "数" &&
               !isIn({u"さ", u"的", u"中", u"ごと", u"ぶり", u"ずつ"}, noun.surface);
    // These words are things only with something before them that they sum up: a finished clause,
    // or の in the case of こと.
    if (noun.detail == "非自立") // 返すの忘れた, 会ったことない, 私のこと好き
        return i > 0 && ((isClauseEnd(list, i - 1) && isIn({u"の", u"こと", u"もの"}, noun.surface)) ||
                         (noun.surface == u"こと" && list[i - 1].surface == u"の"));
    // 元気 is a word of quality and would fail here, but in 元気ない it is the thing that is missing,
    // which gives 元気がない.
    return noun.detail == "一般" || noun.detail == "サ変接続" || noun.detail == "固有名詞" ||
           noun.detail == "代名詞" || (noun.surface == u"元気" && hasBase(list, i + 1, {u"ない"}));
}

// MeCab may cut 田中さん in two. The piece さん itself ends with さん, so the answer is right when asked
// at the last piece of the name, which is where the particle goes.
bool isSomebody(const List& list, std::size_t i)
{
    return isPerson(list, i) || isIn(persons, list[i].surface) || list[i].surface.ends_with(u"さん") ||
           list[i].surface.ends_with(u"ちゃん") ||
           hasSurface(list, i, {u"ちゃん",       u"くん",         u"君",       u"誰",         u"だれ",
                                u"あの子",       u"お兄ちゃん",   u"兄ちゃん", u"お姉ちゃん", u"姉ちゃん",
                                u"おじいちゃん", u"おばあちゃん", u"赤ちゃん", u"母さん",     u"父さん",
                                u"ママ",         u"パパ",         u"旦那",     u"お隣",       u"嫁",
                                u"みんな"});
}

// A thing that is pointed at is known already, so callers give it は where a new thing gets が:
// この時計壊れた becomes この時計は壊れた.
bool isShown(const List& list, std::size_t i) // この, あの, その
{
    return i > 0 && list[i - 1].is("連体詞") && hasSurface(list, i - 1, {u"この", u"その", u"あの"});
}

// Whether the clause has that particle before or behind the noun
bool hasParticle(const List& list, std::size_t from, std::size_t verb, std::u16string_view particle)
{
    // Counts down from the piece before the noun and stops at a mark or a conjunctive particle,
    // since what stands beyond belongs to another clause and another verb.
    for (std::size_t i = from; i-- > 0;) {
        if (list[i].is("記号") || list[i].detail == "接続助詞")
            break;
        if (list[i].surface == particle && list[i].detail == "格助詞")
            return true;
    }
    // The second half runs from the noun up to the verb, the verb left out. Only case particles
    // count in both halves, so a は or も does not hide a missing が or を.
    for (std::size_t i = from; i < verb; ++i)
        if (list[i].surface == particle && list[i].detail == "格助詞")
            return true;
    return false;
}

// する and なる are left out because 静かにする and 静かになる make the quality the result, not the manner of
// another deed. The index is that of the quality; に and the verb must follow at once.
bool isQualityOfDeed(const List& list, std::size_t i) // ドア静かに閉めて
{
    return list[i].detail == "形容動詞語幹" && hasSurface(list, i + 1, {u"に"}) && i + 2 < list.size() &&
           list[i + 2].is("動詞") && !hasBase(list, i + 2, {u"する", u"なる"});
}

// What stands between 映画 and 見た says no more than how and when: もう, 昨日
std::size_t behindAdverbs(const List& list, std::size_t i)
{
    // Also steps over 後で as two pieces, over 静かに as two pieces, and over 早く before a verb. The
    // index must be at least 1, since the piece before it is looked at. It may come back as the
    // size of the list, so the caller has to check it before reading.
    while (i < list.size() &&
           (list[i].is("副詞") || list[i].detail == "副詞可能" ||
            (hasSurface(list, i, {u"で"}) && hasSurface(list, i - 1, {u"後"})) || isQualityOfDeed(list, i) ||
            (hasSurface(list, i, {u"に"}) && isQualityOfDeed(list, i - 1)) ||
            (list[i].form == "連用テ接続" && list[i].is("形容詞") && i + 1 < list.size() &&
             list[i + 1].is("動詞"))))
        ++i;
    return i;
}

// The order of the tests carries the meaning: exceptions come first, then the word lists, and を is
// what is left. Verbs are compared by their base, so any inflection will do. The views returned
// point to literals and stay valid.
std::u16string_view particleBeforeVerb(const List& list, std::size_t noun, std::size_t verb)
{
    const Morpheme& thing = list[noun];
    const Text& base = list[verb].base;
    const bool isVisit =
        isIn({u"行く", u"いく", u"来る", u"くる", u"帰る", u"戻る", u"着く", u"出かける"}, base);
    if (isIn(placesShown, thing.surface) && (isVisit || isIn(ways, base) || isIn({u"置く", u"座る"}, base)))
        return u"に";
    // Asked before the test for people, so that 歯医者行く means going there, with に, and not the
    // dentist himself going.
    if (isVisit && isIn({u"医者", u"歯医者", u"床屋", u"美容師"}, thing.surface))
        return u"に";
    // A person is the doer unless the verb says otherwise. 私行く becomes 私は行く, 友達呼ぶ gets を, 友達会う
    // gets に, and with other verbs a name gets が.
    if (isSomebody(list, noun)) {
        if (isIn(persons, thing.surface) && thing.surface != u"彼女" && thing.surface != u"彼")
            return u"は";
        if (isIn({u"呼ぶ", u"起こす", u"待つ", u"迎える", u"誘う", u"連れる", u"手伝う", u"送る", u"探す",
                  u"泣かす", u"いじめる", u"怒らせる", u"預かる"},
                 base))
            return u"を";
        if (isIn({u"会う", u"会える", u"似る", u"聞く", u"頼む"}, base))
            return u"に";
        return u"が";
    }
    // What one answers or attends takes に, what one leaves takes を, and what comes out by itself
    // takes が: 電話出る, 家出る, 熱出る.
    if (base == u"出る")
        return isIn({u"電話", u"会議", u"試合", u"授業", u"テレビ"}, thing.surface) ? u"に"
               : isIn({u"家", u"会社", u"改札", u"店", u"部屋", u"うち", u"大学", u"学校"}, thing.surface)
                   ? u"を"
                   : u"が";
    // Has to stand before the test of ways below. 来る is listed there, and 荷物来た would become 荷物に来た.
    if (base == u"来る" || base == u"くる")
        return isIn({u"東京", u"学校", u"会社", u"家", u"日本"}, thing.surface) || thing.detail2 == "地域"
                   ? u"に"
                   : u"が";
    // Both verbs are among the ways and take に for the opponent, but in a question like this one
    // the unknown is the winner or loser.
    if (isIn({u"勝つ", u"負ける"}, base) && asks(list, noun)) // どっち勝った？
        return u"が";
    // The same spelling is "put in" and "can enter". A noun that names a room or container decides
    // for に; 砂糖 is not in that list and gets を.
    if (base == u"入れる") // 砂糖入れる？, but 鍵がなくて家入れない
        return isIn({u"家", u"部屋", u"店", u"中", u"会場", u"冷蔵庫", u"カバン", u"かばん", u"箱", u"お風呂",
                     u"袋"},
                    thing.surface)
                   ? u"に"
                   : u"を";
    static constexpr Texts vehicles{u"バス", u"電車",     u"飛行機", u"船",
                                    u"車",   u"タクシー", u"新幹線", u"救急車"};
    // A vehicle goes by itself in バス行った, so it gets が. The verbs left out are those where one
    // boards or catches it, and 電車乗る falls through to に in the next test.
    if (isIn(ways, base) && !isIn({u"乗る", u"のる", u"乗れる", u"間に合う", u"乗り遅れる"}, base) &&
        isIn(vehicles, thing.surface)) // バス、もう行っちゃった？
        return u"が";
    if (isIn(ways, base) || (base == u"連れる" && isIn({u"病院", u"医者", u"駅", u"公園", u"学校", u"家",
                                                        u"動物園", u"遊園地", u"海"},
                                                       thing.surface))) // 病院連れて行こうか
        return u"に";
    // つく is among the happenings, so without this earlier test 嘘ついてる would become 嘘がついてる.
    if (isIn({u"嘘", u"うそ", u"ウソ", u"ため息", u"文句"}, thing.surface)) // 嘘ついてる
        return u"を";
    if (isIn(happenings, base))
        return isShown(list, noun) || isIn({u"これ", u"それ", u"あれ"}, thing.surface) ? u"は" : u"が";
    return u"を";
}

// 来週の同窓会、行く？, 試験、受かった: what the thing is to the verb, if no clause comes between; nothing:
// it is the topic
std::u16string_view particleForComma(const List& list, std::size_t i)
{
    // Here i is the noun and i + 1 the comma. Both tests below look at what stands before the noun
    // and leave the noun itself out.
    const auto first = list.begin(), comma = first + static_cast<std::ptrdiff_t>(i) + 1;
    const bool isDescribed = // 先週貸した本、もう読んだ？
        i > 0 && isClauseEnd(list, i - 1) && !list[i].is("助詞") &&
        hasSurface(list, list.size() - 1, {u"？", u"?"}) &&
        std::none_of(first, comma - 1, [](const Morpheme& word) { return word.is("記号"); });
    // The noun phrase must open the list and hold nothing but nouns, prefixes, pointing words and
    // の. Only then can the comma stand for its particle.
    const bool isAlone =
        isDescribed || std::all_of(first, comma - 1, [](const Morpheme& word) {
            return word.is("名詞") || word.is("接頭詞") || word.is("連体詞") || word.surface == u"の";
        });
    if (isAlone && asks(list, i + 2) && !asks(list, i) && !isSomebody(list, i)) // 夏休み、どこ行ってた？
        return u"は";
    // Walks from the comma to the verb over adverbs and over noun phrases that have their own
    // particle. A noun without one could be the real object, so then nothing is decided. In
    // 車、修理に出した it steps over 修理に and reaches 出した.
    std::size_t verb = behindAdverbs(list, i + 2);
    while (verb + 1 < list.size() && list[verb].is("名詞") && !asks(list, verb)) { // 修理に
        while (verb < list.size() && list[verb].is("名詞"))
            ++verb;
        if (!hasSurface(list, verb, {u"に", u"で", u"と", u"まで", u"から"}))
            return {};
        verb = behindAdverbs(list, verb + 1);
    }
    // These five verbs fit nearly any role, and a person before a comma may just as well be called
    // as spoken of; in both cases the comma stays.
    if (!isAlone || verb >= list.size() || !list[verb].is("動詞") || list[verb].detail != "自立" ||
        isSomebody(list, i) || isIn({u"する", u"できる", u"なる", u"ある", u"いる"}, list[verb].base))
        return {};
    // A second main verb or another mark leaves it open which verb the thing belongs to, and a
    // passive turns the roles round: 財布、盗まれた must not get を.
    for (std::size_t k = verb + 1; k < list.size() && !endsSentence(list, k); ++k)
        if (list[k].is("記号") || (list[k].is("動詞") && list[k].detail == "自立") ||
            hasSurface(list, k, {u"れる", u"られる"}))
            return {};
    // For 来週の同窓会、行く？ the verb is found at index 4, 行く is among the ways, and に replaces the comma.
    // If that particle already stands between comma and verb, nothing is returned, for a verb
    // cannot take it twice.
    const std::u16string_view particle = particleBeforeVerb(list, i, verb);
    return hasParticle(list, verb, verb, particle) ? std::u16string_view() : particle;
}

// ご飯食べた？, 雨降ってる, 病院行く, 顔赤いよ, テストどうだった？
void nameRole(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    // An amount behind a particle belongs to the thing named before it, so ファイルを三つ開く must not get
    // a second を.
    const bool isCount = // ファイルを三つ開く
        i > 0 && hasSurface(list, i - 1, {u"を", u"が", u"は", u"も"}) && list[i].surface.ends_with(u'つ');
    if (!isBareThing(list, i) || i + 1 >= list.size() || isCount)
        return;
    const Morpheme& noun = list[i];
    const int end = noun.place.end();
    if (list[i + 1].surface == u"、" && isIn({u"うそ", u"嘘", u"ウソ", u"ほんと", u"まじ", u"マジ", u"了解",
                                              u"賛成", u"承知", u"正解", u"残念", u"最高", u"ごめん"},
                                             noun.surface))
        return; // うそ、誰と？ 了解、任せて
    // The comma itself is replaced, so no particle ends up beside it. Where no role is found the
    // comma stays, and none of the tests below are tried.
    if (list[i + 1].surface == u"、") {
        if (const std::u16string_view particle = particleForComma(list, i); !particle.empty())
            mendings.push_back({list[i + 1].place, Text(particle)});
        return;
    }
    // Inserts behind the noun and takes nothing away.
    const auto put = [&](std::u16string_view particle) { mendings.push_back({{end, 0}, Text(particle)}); };
    // What is asked about is the topic: テストどうだった becomes テストはどうだった. の is left out here and goes on
    // to the tests below.
    if (asks(list, i + 1) && !asks(list, i) && noun.surface != u"の") {
        put(u"は");
        return;
    }
    if (isIn({u"これ", u"それ", u"あれ"}, noun.surface) && isSomebody(list, i + 1) &&
        hasSurface(list, i + 2, {u"の"})) {
        put(u"は"); // それ私のスリッパ。
        return;
    }
    // From here on the role hangs on the first word behind the adverbs, so もう and 昨日 may stand
    // between. The particle still goes right behind the noun.
    const std::size_t next = behindAdverbs(list, i + 1);
    if (next >= list.size())
        return;
    const Morpheme& said = list[next];
    // MeCab can take the かい of 誰かいますか for a form of かう. Left alone, 誰 would become the object of
    // buying.
    const bool isPresent = // 部屋に誰かいますか: nobody buys anything
        said.surface == u"かい" && said.base == u"かう" && asks(list, i) &&
        hasBase(list, next + 1, {u"ます"});
    if (isIn({u"そろう", u"揃う"}, said.base) || isPresent) // 家族そろって出かけた
        return;
    const bool isOpen = noun.surface == u"の"; // 返すの忘れた, but 行くの is a question
    if (said.is("形容詞") && said.detail == "自立" && !isIn({u"なし", u"無し"}, said.surface)) {
        // An adjective in this form leans on what follows and says nothing of the noun, except
        // before ない, なかっ and て: 顔赤くない is a full statement and gets が.
        const bool isLink =
            said.form == "連用テ接続" && !hasSurface(list, next + 1, {u"ない", u"て", u"なかっ"});
        // Here の with such an adjective judges how somebody does a thing. ブレーキ踏むの遅い becomes
        // あなたはブレーキ踏むのが遅い. The person goes to the start of the list, unless は or が stands before.
        const bool isManner = isOpen && isIn({u"早い", u"速い", u"遅い", u"うまい"}, said.base);
        if (isManner && !hasAny(list, 0, i, {u"は", u"が"})) // ブレーキ踏むの遅い
            mendings.push_back({{list[0].place.start, 0}, u"あなたは"});
        // A known thing, a person word or a nominalised clause is a topic and gets は; a newly
        // named thing gets が, as in 顔が赤い.
        if (!isLink)
            put((isOpen && !isManner) || isShown(list, i) ||
                        isIn({u"これ", u"それ", u"あれ"}, noun.surface) || isIn(persons, noun.surface)
                    ? u"は"
                    : u"が");
        return;
    }
    if (said.detail == "形容動詞語幹" || isIn(qualities, said.surface)) {
        // The quality must end the statement or be followed by a particle, mark or auxiliary.
        // Before の or に it only describes something else, so the noun is left alone.
        const bool isStatement = next + 1 >= list.size() || list[next + 1].is("助動詞") ||
                                 list[next + 1].is("記号") || list[next + 1].is("助詞");
        // 猫好き becomes 猫が好き, since the liked thing is no topic, while 部屋きれい becomes 部屋は. A person
        // word such as 私 takes は even with 好き, because it is then the one who likes.
        if (isStatement && !hasSurface(list, next + 1, {u"の", u"に"}) &&
            (isIn(qualities, said.surface) || isIn(states, said.surface)))
            put(isIn(qualities, said.surface) && !isIn(persons, noun.surface) ? u"が" : u"は");
        return;
    }
    if (said.detail == "サ変接続" && hasBase(list, next + 1, {u"する"}) && isSomebody(list, i)) {
        put(isIn(persons, noun.surface) ? u"は" : u"が"); // 佐藤さん結婚する
        return;
    }
    // Asks for a word such as めっちゃ between the person and the thing. 社長めっちゃ機嫌悪い gets は here, and
    // 機嫌 gets its が when the loop comes to it.
    const bool isOthersState = // 社長めっちゃ機嫌悪い, but お母さんお腹痛い speaks to her
        isSomebody(list, i) && sentenceStart(list, i) + 1 >= i && next > i + 1 && isBareThing(list, next) &&
        next + 1 < list.size() && list[next + 1].is("形容詞") &&
        !isIn({u"お母さん", u"お父さん", u"母さん", u"父さん", u"ママ", u"パパ"}, noun.surface);
    if (isOthersState) {
        put(u"は");
        return;
    }
    // Right behind a noun these mostly make one verb with it, as in 連絡する or 利用できる, so no particle
    // is missing there.
    static constexpr Texts courtesies{u"する",       u"いただく", u"頂く",       u"くださる", u"下さる",
                                      u"なさる",     u"いたす",   u"いただける", u"頂ける",   u"はいる",
                                      u"ござる",     u"御座る",   u"しまう",     u"致す",     u"できる",
                                      u"申し上げる", u"願う",     u"くれる",     u"もらう"};
    // A helper verb directly behind the noun belongs to it. Once an adverb stands between, the
    // same verb counts as one of its own.
    if (!said.is("動詞") || said.detail == "接尾" || (said.detail == "非自立" && next == i + 1))
        return;
    // A noun that begins with お or ご before ください is usually a polite request to do something, so
    // such nouns have to be on the list of things that can be handed over. The others pass by
    // their kind.
    const bool isOrdered = // ビールください, but お待ちください
        next == i + 1 && said.surface == u"ください" && (noun.detail == "一般" || noun.detail == "接尾") &&
        (i == 0 || !list[i - 1].is("接頭詞") || isIn({u"名前", u"箸", u"皿", u"冷や"}, noun.surface)) &&
        ((noun.surface[0] != u'お' && noun.surface[0] != u'ご') ||
         isIn({u"お茶", u"お水", u"お湯", u"お酒", u"お箸", u"お皿", u"お金", u"お釣り", u"おつり",
               u"おしぼり", u"お冷や", u"お冷", u"お菓子", u"お弁当", u"おにぎり", u"おでん", u"ご飯",
               u"ごはん"},
              noun.surface));
    if (isOrdered && !hasParticle(list, i, next, u"を")) {
        put(u"を");
        return;
    }
    // Makes an exception to the courtesies: 宿題した becomes 宿題をした. The form さ, as in される, is not
    // taken, because there the deed is done to somebody.
    const bool isDeed =
        isIn(deeds, noun.surface) || (i > 1 && list[i - 1].surface == u"の" && // 旅行の予約した？
                                      isIn(chores, noun.surface));
    const bool isDone = said.base == u"する" && said.surface != u"さ" && isDeed;
    // Lets through only what is a real thing before such a verb. 虫歯できた passes as a gain and
    // becomes 虫歯ができた, 店できた is a shop that opened, and 花もらった has a plain noun; 連絡する stops here.
    if (next == i + 1 && isIn(courtesies, said.base) && !isDone &&
        !(isIn(gains, noun.surface) && isIn({u"できる", u"もらう", u"くれる"}, said.base)) &&
        !(said.base == u"できる" &&
          isIn({u"屋", u"店", u"駅", u"カフェ", u"スーパー", u"コンビニ"}, noun.surface)) &&
        !(isIn({u"もらう", u"くれる"}, said.base) && noun.detail == "一般" &&
          (i == 0 || !list[i - 1].is("接頭詞"))))
        return;
    const std::u16string_view particle = particleBeforeVerb(list, i, next);
    // 入る is among the ways and would ask for に, but 二つ is how many went in and not where.
    if (particle == u"に" && noun.surface.size() == 2 && noun.surface.back() == u'つ') // 黄身が二つ入っていた
        return;
    // A clause that already has this case particle has that role filled, so a second one would
    // give the verb two objects or two goals.
    if (!hasParticle(list, i, next, particle) || particle == u"は")
        put(particle);
}

// お茶でも飲む？, 映画でも見に行かない？: the thing is but an example
void nameExample(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    // MeCab may leave でも whole or cut it into で and も. The length tells how many pieces to
    // replace, and zero means that neither stands here.
    const std::size_t length = hasSurface(list, i, {u"でも"})                                     ? 1
                               : hasSurface(list, i, {u"で"}) && hasSurface(list, i + 1, {u"も"}) ? 2
                                                                                                  : 0;
    std::size_t end = i;
    while (end < list.size() && !list[end].is("記号"))
        ++end;
    const bool isAble = hasAny(list, i, end, {u"られ", u"られる"}); // 子供でも食べられます: they can
    // The noun must lack a particle of its own, and the verb must follow at once. Places are left
    // out, since 家でも食べる means "at home too" and を would make the house the food.
    if (!length || i == 0 || !isBareThing(list, i - 1) || asks(list, i - 1) || isSomebody(list, i - 1) ||
        isAble ||
        !hasBase(
            list, i + length,
            {u"飲む", u"食べる", u"買う", u"見る", u"観る", u"読む", u"聴く", u"やる", u"作る", u"する"}) ||
        isIn({u"家", u"店", u"コンビニ", u"スーパー", u"ネット", u"会社", u"学校", u"それ", u"これ", u"日本",
              u"何"},
             list[i - 1].surface))
        return;
    // The range runs from the first piece to the end of the last, so both cuts of でも vanish
    // together: お茶でも飲む becomes お茶を飲む.
    const int start = list[i].place.start;
    mendings.push_back({{start, list[i + length - 1].place.end() - start}, u"を"});
}

// 途中で寝てたでしょ: it is the other one who is told so; but だから言ったでしょ
void nameWhoIsCaught(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    const bool isSeen =
        i > 0 && hasSurface(list, i, {u"じゃん"}) && hasSurface(list, i - 1, {u"てる", u"でる"});
    // じゃん needs てる or でる before it, whereas でしょ and だろ are also taken behind a past form. A guess
    // about the future, 行くでしょ, charges nobody and is left alone.
    if (i < 2 || (!isSeen && (!hasSurface(list, i, {u"でしょ", u"だろ"}) ||
                              !hasSurface(list, i - 1, {u"た", u"だ", u"てる"})))) // 怒ってるじゃん
        return;
    // だろう may be cut into two pieces; the sentence has to end behind both.
    std::size_t end = i + 1;
    if (hasSurface(list, end, {u"う"}))
        ++end;
    // Stops one behind the nearest main verb, so the verb itself is at verb - 1, and zero means
    // that there was none. Helpers such as て and た are passed over.
    std::size_t verb = i;
    while (verb > 0 && !(list[verb - 1].is("動詞") && list[verb - 1].detail == "自立"))
        --verb;
    if (verb == 0 || !endsSentence(list, end) || hasAny(list, 0, i, {u"は", u"が", u"も", u"、"}))
        return;
    const Text& base = list[verb - 1].base;
    // One who is spoken to has not just come home or left, so these verbs speak of a third person
    // and get 彼は.
    const bool isAway = isIn({u"来る", u"帰る", u"着く"}, base); // もう帰ったでしょ
    // These are listed as happenings, yet they happen to people. Without the exception 寝てたでしょ
    // would be left without a subject, like 雨降ってたでしょ, where none is wanted.
    const bool isFelt = isIn({u"寝る", u"怒る", u"笑う", u"泣く", u"疲れる", u"困る", u"太る"}, base);
    if ((isIn(happenings, base) && !isFelt) || isIn({u"言う", u"いう"}, base))
        return;
    for (std::size_t word = sentenceStart(list, i); word + 1 < verb; ++word)
        if (isSomebody(list, word)) // みんな待ってるじゃん
            return;
    // The subject belongs to the last clause. In 言ったけど聞いてなかったでしょ the start moves behind けど, so
    // that 言った is not ascribed to the listener.
    std::size_t start = sentenceStart(list, verb - 1);
    for (std::size_t word = start; word + 1 < verb; ++word) // 言ったけど聞いてなかったでしょ
        if (hasSurface(list, word, {u"けど", u"のに"}))
            start = word + 1;
    mendings.push_back({{list[start].place.start, 0}, isAway ? u"彼は" : u"あなたは"});
}

// 昨日買ったよ、棚見て: よ and ね end what one says, although a comma stands there
void endBehindTone(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    if (i < 2 || !hasSurface(list, i, {u"、"}) || !hasSurface(list, i - 1, {u"よ", u"ぞ", u"わ"}))
        return;
    // Goes back to the first of several final particles, so that the test below sees the word
    // which the tone was added to.
    std::size_t tone = i - 1;
    while (tone > 0 && list[tone - 1].detail == "終助詞")
        --tone;
    if (tone == 0 ||
        !(isClauseEnd(list, tone - 1) || hasSurface(list, tone - 1, {u"だ", u"です", u"て", u"で"})))
        return;
    // The comma becomes a full stop only if a new statement follows, with an independent word or だ
    // or です. A bare noun behind it is an afterthought, which needs its comma for afterthoughtOf.
    for (std::size_t word = i + 1; word < list.size() && !endsSentence(list, word); ++word)
        if (list[word].detail == "自立" || hasBase(list, word, {u"だ", u"です"})) { // but 行ったよ、あの店
            mendings.push_back({list[i].place, u"。"});
            return;
        }
}

// 子供は連れてこないで: the child is no one whom the sentence speaks to
void nameWhomNotToBring(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    // A question word with も, as in 誰も, is a denial and not somebody named, so it is left alone.
    if (i == 0 || !hasSurface(list, i, {u"は", u"も"}) || !list[i - 1].is("名詞") || asks(list, i - 1))
        return;
    const std::size_t verb = behindAdverbs(list, i + 1);
    if (!hasBase(list, verb,
                 {u"連れる", u"呼ぶ", u"入れる", u"起こす", u"誘う", u"触る", u"さわる", u"叱る", u"乗せる",
                  u"撮る", u"泣かす", u"いじめる", u"待たせる"}))
        return;
    std::size_t end = verb;
    while (end < list.size() && !list[end].is("記号"))
        ++end;
    // Takes off one ね or よ so that the request before it can be seen.
    const std::size_t last = end - (hasSurface(list, end - 1, {u"ね", u"よ"}) ? 1 : 0);
    // て before a comma merely joins two clauses, so a bid has to end the stretch without one. In
    // 子供は連れてこないで the last piece is で, and は becomes を, unless を stands there already.
    const bool isBidden = hasSurface(list, last - 1, {u"て", u"で", u"な", u"ください", u"いい"}) &&
                          !hasSurface(list, end, {u"、"});
    if (isBidden && !hasAny(list, 0, end, {u"を"}))
        mendings.push_back({list[i].place, u"を"});
}

// 明日は休み。 一番好きな季節は春。 What is said of a topic needs だ, but 長さは30cm。 stands on a label.
void linkNounToTopic(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    // A written end mark is required. A list that simply stops behind the noun is left alone, for
    // it may be a heading.
    if (i < 2 || i + 1 >= list.size() || !endsSentence(list, i + 1))
        return;
    // Goes back to the start of the whole noun phrase, so that は is looked for before 来週の月曜 and
    // not inside it.
    std::size_t first = i;
    while (first > 0 &&
           (list[first - 1].is("名詞") || list[first - 1].is("接頭詞") || list[first - 1].surface == u"の"))
        --first;
    const bool isFloor = hasSurface(list, i, {u"階"});
    // A noun of doing counts only when it stands alone, as in 明日は休み. Behind other nouns it may be
    // a verb cut short.
    const bool isThing = list[i].is("名詞") && list[i].detail != "数" && list[i].detail != "接尾" &&
                         list[i].detail != "非自立" && (list[i].detail != "サ変接続" || first == i);
    const bool hasAmount = std::any_of(list.begin() + static_cast<std::ptrdiff_t>(first),
                                       list.begin() + static_cast<std::ptrdiff_t>(i),
                                       [](const Morpheme& word) { return word.detail == "数"; });
    // A number in the phrase stops the rule, except for floors: 売り場は三階。 gets だ, 長さは30cm。 does not.
    // A noun must stand before は, since 今すぐは and the like name no topic.
    if ((isFloor || hasSurface(list, i, {u"だけ"}) || (isThing && !hasAmount)) && first > 1 &&
        hasSurface(list, first - 1, {u"は"}) && list[first - 2].is("名詞"))
        mendings.push_back({{list[i].place.end(), 0}, u"だ"});
}

// 海に住むたこの足, 赤いはこのふた: no この, where MeCab sees one behind a た or は that cannot stand there
void tellThingFromThis(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    if (!hasSurface(list, i + 1, {u"この"}))
        return;
    // た cannot follow the dictionary form of a verb, nor は as a particle, so the letter before この
    // must begin a noun. 住むたこの足 becomes 住む蛸の足.
    const bool isBehindVerb = i > 0 && list[i - 1].is("動詞") && list[i - 1].form == "基本形";
    const bool isBehindQuality = i > 0 && ((list[i - 1].is("形容詞") && list[i - 1].form == "基本形") ||
                                           list[i - 1].is("連体詞") || list[i - 1].detail == "連体化");
    // Three characters: the single た or は and the two of この, which go together.
    const Range place{list[i].place.start, 3};
    if (hasSurface(list, i, {u"た"}) && (isBehindVerb || isBehindQuality))
        mendings.push_back({place, u"蛸の"});
    else if (hasSurface(list, i, {u"は"}) && (i == 0 || isBehindVerb || isBehindQuality))
        mendings.push_back({place, u"箱の"});
}

// One word of talk, as 食べちゃった, 寝たとこ or 休みな, and what stands for it in writing. Each step tells
// whether it had something to say.
class TalkWord
{
public:
    // Holds references to the list, the mendings and the word, so it must not outlive any of them.
    // It is built for one piece and used at once; i has to lie inside the list.
    TalkWord(const List& list, std::size_t i, std::vector<Mending>& mendings)
        : list(list), i(i), mendings(mendings), word(list[i]),
          isBehindTe(i > 0 && hasSurface(list, i - 1, {u"て", u"で"}))
    {}

    // The first step that returns true keeps the later ones from running, so their order settles
    // which reading wins when a word fits several.
    void mend() const
    {
        static_cast<void>(spellAsUsual() || sayWordInFull() || sayHelperInFull() || sayEndInFull() ||
                          nameWhatIsMeant());
    }

private:
    // Replaces the whole word; an empty text takes it out.
    void say(std::u16string_view text) const { mendings.push_back({word.place, Text(text)}); }

    // 行く事, 出来ない, 食べて見る; バスがくる: words that are written otherwise as a rule
    bool spellAsUsual() const
    {
        static constexpr std::u16string_view formal[][2] = {
            {u"事", u"こと"}, {u"為", u"ため"}, {u"筈", u"はず"}, {u"様", u"よう"}, {u"訳", u"わけ"}};
        static constexpr std::u16string_view words[][2] = {
            {u"何故", u"なぜ"}, {u"直ぐ", u"すぐ"},     {u"迄", u"まで"},   {u"それ程", u"それほど"},
            {u"又", u"また"},   {u"一寸", u"ちょっと"}, {u"其の", u"その"}, {u"未だ", u"まだ"}};
        static constexpr std::u16string_view predicates[][2] = {
            {u"出来る", u"でき"}, {u"有る", u"あ"}, {u"居る", u"い"}, {u"無い", u"な"}};
        static constexpr std::u16string_view helpers[][2] = {{u"見る", u"み"},
                                                             {u"貰う", u"もら"},
                                                             {u"呉れる", u"くれ"},
                                                             {u"仕舞う", u"しま"},
                                                             {u"置く", u"お"}};
        // These words are respelled wherever they stand, but the formal nouns only when they are
        // dependent. 事 as a noun of its own keeps its character.
        std::u16string_view usual = besideIn(words, word.surface);
        if (usual.empty() && word.is("名詞") && word.detail == "非自立")
            usual = besideIn(formal, word.surface);
        if (!usual.empty()) {
            say(usual);
            return true;
        }
        const bool isOfDegree = word.surface == u"位" && i > 0 && // これ位, 五分位, but 三位
                                (list[i - 1].detail == "代名詞" || list[i - 1].detail2 == "助数詞");
        if (isOfDegree) {
            say(u"くらい");
            return true;
        }
        // Words without inflection end here. All that follows exchanges a stem and keeps an
        // ending.
        if (word.form.empty())
            return false;
        // Helpers lose their character only behind the joining て: 食べて見る is "try to eat". で after a
        // noun is another particle, and 手に取って見る means real looking.
        usual = besideIn(predicates, word.base);
        if (usual.empty() && isBehindTe &&
            list[i - 1].detail == "接続助詞" && // but 写真で見る, 手に取って見る
            !(i > 1 && hasBase(list, i - 2, {u"取る"})))
            usual = besideIn(helpers, word.base);
        if (hasSurface(list, i, {u"無く"}) && hasSurface(list, i + 1, {u"とも"})) // 親は無くとも子は育つ
            return false;
        // The length of the base without its last kana, which is also how much of the written word
        // the new stem replaces. 出来る has 2, so 出来れ keeps れ and becomes できれ; 無かっ keeps かっ and
        // becomes なかっ.
        std::size_t stem = word.base.size() - 1;
        // Goes the other way and puts the character in, but not behind て, where くる is a helper.
        // The stem is one kana here whatever the form: くる becomes 来る, き and こ become 来.
        if (usual.empty() && word.inflection.starts_with("カ変") && word.detail == "自立" && !isBehindTe &&
            (word.surface[0] == u'き' || word.surface[0] == u'く' || word.surface[0] == u'こ')) {
            usual = u"来";
            stem = 1;
        }
        if (usual.empty())
            return false;
        // The written word can be shorter than the stem, and substr would throw past its end, so
        // the position is capped.
        say(Text(usual) + word.surface.substr(std::min(stem, word.surface.size())));
        return true;
    }

    // めっちゃ, 旦那, わかんない: words that writing has others for
    bool sayWordInFull() const
    {
        static constexpr std::u16string_view fuller[][2] = {
            {u"めっちゃ", u"とても"}, {u"めちゃくちゃ", u"とても"},
            {u"ほんとに", u"本当に"}, {u"どっか", u"どこか"},
            {u"やっぱ", u"やっぱり"}, {u"あんま", u"あまり"},
            {u"あたし", u"私"},       {u"すっごく", u"とても"},
            {u"こないだ", u"この間"}, {u"いつの", u"いつ頃の"},
            {u"そりゃ", u"それは"},   {u"ほんと", u"本当"},
            {u"お隣", u"隣の人"},     {u"旦那", u"夫"},
            {u"兄貴", u"兄"},         {u"姉貴", u"姉"},
            {u"親父", u"父"},         {u"おふくろ", u"母"},
            {u"こりゃ", u"これは"}};
        // An empty view means that the word has no partner in the table.
        if (const std::u16string_view full = besideIn(fuller, word.surface); !full.empty()) {
            say(full);
            return true;
        }
        if (word.surface == u"すん" && hasSurface(list, i + 1, {u"な", u"の", u"だ"}) &&
            !hasSurface(list, i + 2, {u"いる"})) {
            say(u"する"); // 無理すんなよ
            return true;
        }
        if (word.surface == u"ついてる" && i > 0 && hasSurface(list, i - 1, {u"嘘", u"うそ", u"ウソ"})) {
            say(u"ついている");
            return true;
        }
        // そば is the noodle or the side of something. With を the verb behind it, two pieces on,
        // decides: one eats the noodle but leaves or passes the side.
        const bool isPlace = hasBase(list, i + 2, {u"離れる", u"通る", u"歩く", u"走る"}); // そばを離れないで
        if (word.surface == u"そば" &&
            ((hasSurface(list, i + 1, {u"を"}) && !isPlace) ||
             hasBase(list, i + 1, {u"茹でる", u"ゆでる", u"食べる", u"打つ", u"作る"}))) {
            say(u"蕎麦");
            return true;
        }
        if (word.surface == u"絶対" && i + 1 < list.size() &&
            (list[i + 1].is("動詞") || list[i + 1].is("形容詞"))) {
            say(u"絶対に");
            return true;
        }
        // Behind a word of time なら sets no condition, it only picks out the day as topic. At the
        // end of a sentence it is left, since nothing is said of the day there.
        if (word.surface == u"なら" && i > 0 && list[i - 1].detail == "副詞可能" &&
            !endsSentence(list, i + 1)) {
            say(u"は"); // 日曜なら空いてるよ
            return true;
        }
        // A lifeless thing is not いる, so the verb must mean "need". nameRole adds the particle on
        // its own, and 傘いるかな becomes 傘が要るかな. Living things on the list keep いる.
        if (hasSurface(list, i, {u"いる", u"いり"}) && word.is("動詞") && word.detail == "自立" && i > 0 &&
            isBareThing(list, i - 1) && !isSomebody(list, i - 1) && !asks(list, i - 1) &&
            !isIn({u"犬", u"猫", u"虫", u"鳥", u"魚", u"蚊", u"客", u"ゴキブリ", u"動物", u"蜂", u"熊"},
                  list[i - 1].surface)) {
            say(word.surface == u"いる" ? u"要る" : u"要り"); // 傘いるかな
            return true;
        }
        // Behind a number it is a unit of data. The word must also close its statement or stand
        // before だ or です.
        if (word.surface == u"バイト" && (i == 0 || list[i - 1].detail != "数") &&
            (endsSentence(list, toneEnd(list, i + 1)) || hasBase(list, i + 1, {u"だ", u"です"}))) {
            say(u"アルバイト");
            return true;
        }
        // わか and ん go as one range, so that ない behind them completes 分からない.
        if (word.surface == u"わか" && hasSurface(list, i + 1, {u"ん"}) &&
            hasSurface(list, i + 2, {u"ない", u"なかっ"})) {
            mendings.push_back({{word.place.start, list[i + 1].place.end() - word.place.start}, u"分から"});
            return true;
        }
        if (word.surface == u"わかん" && hasSurface(list, i + 1, {u"ない", u"なかっ", u"なく"})) {
            say(u"分から");
            return true;
        }
        if (word.surface == u"なん" && hasSurface(list, i + 1, {u"でも"})) { // なんでもできる
            say(u"何");
            return true;
        }
        // The way to read or call something is asked with どう, while what is said, written or
        // answered is asked with 何と.
        if (word.surface == u"なんて" &&
            hasBase(list, i + 1, {u"読む", u"言う", u"書く", u"呼ぶ", u"答える"})) {
            say(hasBase(list, i + 1, {u"読む", u"呼ぶ"}) ? u"どう" : u"何と"); // この漢字、なんて読むの？
            return true;
        }
        // MeCab takes 先入 for a noun. Only that piece changes and って stays as the ending, which
        // gives 先に入って.
        if (word.surface == u"先入" && hasSurface(list, i + 1, {u"って"})) {
            say(u"先に入");
            return true;
        }
        // うち also means "while" or "among". The conditions keep to places where no word can belong
        // to it from the front, so 今のうちに stays. Before の it has to be followed by a word of place.
        // うちも speaks of the family, hence 私たち.
        if (word.surface == u"うち" &&
            (i == 0 || list[i - 1].is("記号") || list[i - 1].detail == "副詞可能" ||
             list[i - 1].is("副詞")) &&
            !hasSurface(list, i + 1, {u"は"}) &&
            (!hasSurface(list, i + 1, {u"の"}) ||
             hasSurface(list, i + 2, {u"近く", u"前", u"そば", u"中"}))) { // 今度うちにおいで
            say(hasSurface(list, i + 1, {u"も"}) ? u"私たち" : u"私の家");
            return true;
        }
        // Behind に, て or で it can be the verb of being, as in ここにいられない or 見ていられない, so it stays in
        // kana there.
        if (word.surface == u"いら" && word.is("動詞") && hasBase(list, i + 1, {u"ない", u"ん"}) &&
            (i == 0 || !hasSurface(list, i - 1, {u"に", u"て", u"で"}))) { // いらない
            say(u"要ら");
            return true;
        }
        if (word.surface == u"先" && i + 1 < list.size() && list[i + 1].is("動詞") &&
            list[i + 1].detail == "自立" && (i == 0 || !list[i - 1].is("名詞"))) { // 先行ってて
            say(u"先に");
            return true;
        }
        if (word.surface == u"おいで" && i > 0 && hasSurface(list, i - 1, {u"に"}) &&
            endsSentence(list, toneEnd(list, i + 1))) {
            say(u"来て"); // 遊びにおいで
            return true;
        }
        if (word.surface == u"なんか" && word.is("フィラー")) // なんか食べる？, なんか気が乗らない
            say(i + 1 < list.size() && list[i + 1].is("動詞") ? u"何か" : u"");
        return false;
    }

    // 読んでる, 買っとく, 持ってった, and what MeCab cuts wrongly behind them
    bool sayHelperInFull() const
    {
        static constexpr std::u16string_view helpers[][2] = {{u"てる", u"てい"},     {u"でる", u"でい"},
                                                             {u"ちゃう", u"てしま"}, {u"じゃう", u"でしま"},
                                                             {u"とく", u"てお"},     {u"どく", u"でお"}};
        // The base tells which helper it is, and all but its last kana is replaced. でる gives でい
        // and る, so 読んでる becomes 読んでいる; ちゃっ gives てしま and っ, so 食べちゃった becomes 食べてしまった.
        if (const std::u16string_view full = besideIn(helpers, word.base);
            !full.empty() && word.is("動詞") && !isBehindTe && i > 0 && list[i - 1].is("動詞")) {
            say(Text(full) + word.surface.substr(
                                 std::min(word.base.size() - 1, word.surface.size()))); // 読んでる, 買っとく
            return true;
        }
        // 貸すなって言った, 残しといてって言った: MeCab sees なって and ていって
        if (hasSurface(list, i, {u"なっ", u"っ"}) && hasSurface(list, i + 1, {u"て"}) && i > 0 &&
            hasBase(list, i + 2, {u"言う", u"いう", u"頼む", u"怒る", u"お願い"}) &&
            (isBehindTe || (list[i - 1].is("動詞") && list[i - 1].form == "基本形"))) {
            // Both pieces go in one range, because the wrong cut runs through them. 貸すなって言った
            // becomes 貸すなと言った: the な that forbids has to survive, or the order turns into its
            // opposite.
            const Range place{word.place.start, list[i + 1].place.end() - word.place.start};
            mendings.push_back({place, word.surface == u"なっ" ? u"なと" : u"と"});
            return true;
        }
        // The dropped 行 is put before what is left of the verb, so 持ってった becomes 持って行った with its
        // ending untouched.
        if (isBehindTe && word.base == u"く" && word.is("動詞")) { // 持ってった, 持ってけ
            mendings.push_back({{word.place.start, 0}, u"行"});
            return true;
        }
        // Inserts the い of いる. Without it ない behind て could be read as a bare denial instead of a
        // state that does not hold.
        if (isBehindTe && list[i - 1].is("助詞") && hasSurface(list, i, {u"ない", u"なかっ", u"なく"}) &&
            i > 1 && list[i - 2].is("動詞")) {
            mendings.push_back({{word.place.start, 0}, u"い"}); // 読んでないよ
            return true;
        }
        if (word.surface == u"て" && i > 0 && hasSurface(list, i - 1, {u"しまっ", u"ちゃっ", u"じゃっ"}) &&
            endsSentence(list, toneEnd(list, i + 1))) { // 落としちゃって。 tells what happened
            say(u"た");
            return true;
        }
        // MeCab takes たん for a noun, though it is た and の run together. Behind て the い of いる is
        // missing as well, so 疲れてたんじゃ becomes 疲れていたのじゃ.
        if (word.surface == u"たん" && i > 0 && (list[i - 1].is("動詞") || isBehindTe) &&
            hasSurface(list, i + 1, {u"じゃ", u"だ", u"です"})) {
            say(isBehindTe ? u"いたの" : u"たの"); // 疲れてたんじゃない？: MeCab sees 痰
            return true;
        }
        if (word.surface == u"たって" && hasSurface(list, i + 1, {u"ば"}) && i > 0 &&
            list[i - 1].is("動詞")) {
            mendings.push_back(
                {{word.place.start, list[i + 1].place.end() - word.place.start}, u"たよ"}); // 洗ったってば
            return true;
        }
        if (word.surface == u"いたし" && i > 0 && list[i - 1].detail == "一般" && endsSentence(list, i + 1)) {
            say(u"がいた"); // パトカーいたし
            return true;
        }
        // は is replaced and not kept: 怒ってはなかった becomes 怒っていなかった.
        if (word.surface == u"は" && isBehindTe && i > 1 && list[i - 1].detail == "接続助詞" &&
            list[i - 2].is("動詞") && hasSurface(list, i + 1, {u"ない", u"なかっ"})) { // 怒ってはなかった
            say(u"い");
            return true;
        }
        const bool isShortSince = word.base == u"ます" || word.surface == u"なさい"; // 食べてます, 寝てなさい
        if (isBehindTe && list[i - 1].is("助詞") && isShortSince) {
            mendings.push_back({{word.place.start, 0}, u"い"});
            return true;
        }
        // The auxiliary た is asked for by its kind as well as by its base, and a verb must stand
        // before て, so the past of ている is meant.
        if (isBehindTe && list[i - 1].is("助詞") && i > 1 && list[i - 2].is("動詞") && word.base == u"た" &&
            word.is("助動詞")) { // 騒いでた
            mendings.push_back({{word.place.start, 0}, u"い"});
            return true;
        }
        return false;
    }

    // 猫舌なんだ, 流行ってるのよ, 休みな, 寝たとこ: how talk ends its sentences
    bool sayEndInFull() const
    {
        // The small っ stands for the long vowel of an invitation: 行こっか becomes 行こうか, 食べよっか becomes
        // 食べようか.
        if (hasSurface(list, i, {u"っ", u"よっ"}) && hasSurface(list, i + 1, {u"か"}) && i > 0 &&
            list[i - 1].is("動詞")) { // 行こっか, 食べよっか
            say(word.surface == u"っ" ? u"う" : u"よう");
            return true;
        }
        // Behind a verb な can forbid, so what only muses is taken out here and in the cases below.
        // と before the adjective is kept for the wish further down.
        if (word.surface == u"な" && i > 1 && list[i - 1].is("形容詞") && list[i - 1].form == "基本形" &&
            !hasSurface(list, i - 2, {u"と"}) &&
            endsSentence(list, i + 1)) { // 怖いな forbids nothing; やむといいな is a wish
            say({});
            return true;
        }
        // A clause is complete without じゃん, so it is dropped. Behind a noun, further down, the
        // sentence would lose its predicate, and だ takes its place.
        if (word.surface == u"じゃん" && i > 0 && isClauseEnd(list, i - 1) &&
            endsSentence(list, toneEnd(list, i + 1))) {
            say({});
            return true;
        }
        // Behind a present form this から gives no reason for anything. 送るからね becomes 送るね, so that
        // no "because" is left hanging.
        const bool isAssurance = // 来週荷物を送るからね, but 寒かったからね gives a reason
            word.surface == u"から" && word.detail == "接続助詞" && i > 0 && isClauseEnd(list, i - 1) &&
            !hasSurface(list, i - 1, {u"た", u"だ", u"です"}) && hasSurface(list, i + 1, {u"ね", u"な"});
        if (isAssurance && endsSentence(list, i + 2)) {
            say({});
            return true;
        }
        const bool isWonder = // 彼はよく食べるな forbids nobody anything
            word.surface == u"な" && i > 0 && list[i - 1].is("動詞") && list[i - 1].form == "基本形" &&
            (hasAny(list, sentenceStart(list, i), i, {u"よく", u"ずいぶん"}) ||
             (hasSurface(list, sentenceStart(list, i), {u"彼", u"彼女", u"あいつ"}) && // but 彼に言うな
              hasSurface(list, sentenceStart(list, i) + 1, {u"は", u"って"})));
        if (isWonder && endsSentence(list, i + 1)) {
            say({});
            return true;
        }
        // ね replaces な, because the wish is the speaker's own and the sentence needs its tone:
        // 会えるといいね.
        const bool isWish = // 明日は会えるといいな
            word.surface == u"な" && i > 2 && list[i - 1].surface == u"いい" && list[i - 2].surface == u"と";
        if (isWish && endsSentence(list, i + 1)) {
            say(u"ね");
            return true;
        }
        const bool isState = // 今日はついてるな
            word.surface == u"な" && i > 1 && list[i - 1].surface.ends_with(u"てる") &&
            hasAny(list, sentenceStart(list, i), i, {u"は", u"が", u"も"});
        if (isState && endsSentence(list, i + 1)) {
            say({});
            return true;
        }
        const bool isComingState = // 寂しくなるな tells, though 行くな forbids
            word.surface == u"な" && i > 1 && list[i - 1].surface == u"なる" && list[i - 2].is("形容詞");
        if (isComingState && endsSentence(list, i + 1)) {
            say({});
            return true;
        }
        if (word.surface == u"じゃん" && i > 0 && list[i - 1].is("名詞") &&
            endsSentence(list, toneEnd(list, i + 1))) { // びしょびしょじゃん
            say(u"だ");
            return true;
        }
        // The な of this form with ん only explains, so both go and だ remains: 猫舌なんだ becomes 猫舌だ.
        // Before っけ the same letters hold the question word, and 名前なんだっけ becomes 名前は何だっけ.
        if (word.surface == u"な" && word.form == "体言接続" && hasSurface(list, i + 1, {u"ん"}) &&
            hasBase(list, i + 2, {u"だ", u"です"}) &&
            !hasSurface(list, i + 2, {u"でしょ", u"だろ"})) { // 猫舌なんだ
            if (hasSurface(list, i + 3, {u"っけ"})) {         // 名前なんだっけ
                mendings.push_back({{word.place.start, list[i + 1].place.end() - word.place.start}, u"は何"});
                return true;
            }
            mendings.push_back({{word.place.start, list[i + 1].place.end() - word.place.start}, {}});
            return true;
        }
        // The past form or a word such as 今 shows that a moment is meant. 便利なところ。 names a place
        // and is left as it is.
        const bool isJustDone = // 今着いたところ。 これから出かけるところ。
            word.surface == u"ところ" && i > 1 && endsSentence(list, toneEnd(list, i + 1)) &&
            (hasSurface(list, i - 1, {u"た", u"だ"}) ||
             (list[i - 1].is("動詞") && hasAny(list, 0, i, {u"今", u"これから", u"ちょうど", u"まさに"})));
        if (isJustDone) {
            mendings.push_back({{word.place.end(), 0}, u"だ"});
            return true;
        }
        if (hasSurface(list, i, {u"あ", u"ぁ", u"あっ"}) && i > 0 && isClauseEnd(list, i - 1) &&
            endsSentence(list, i + 1)) {
            say({}); // やったあ！
            return true;
        }
        const bool isBeforeTone =
            hasSurface(list, i + 1, {u"よ", u"ね", u"よね"}) && endsSentence(list, toneEnd(list, i + 1));
        // の only softens here and goes. With な before it, both become だ, so that 猫舌なのよ keeps a
        // predicate as 猫舌だよ.
        if (word.surface == u"の" && i > 0 && isClauseEnd(list, i - 1) && isBeforeTone) { // 流行ってるのよ
            if (hasSurface(list, i - 1, {u"な"}))
                mendings.push_back(
                    {{list[i - 1].place.start, word.place.end() - list[i - 1].place.start}, u"だ"});
            else
                say({});
            return true;
        }
        // Kept to the first four pieces of the list, where a lone noun is likely to be the whole
        // judgement; 失礼ね becomes 失礼だね.
        if (isBeforeTone && word.is("名詞") && (word.detail == "一般" || word.detail == "形容動詞語幹") &&
            i < 4 && !isIn({u"みんな", u"ごめん", u"お願い"}, word.surface)) { // 失礼ね。
            mendings.push_back({{word.place.end(), 0}, u"だ"});
            return true;
        }
        if (word.surface == u"って" && hasSurface(list, i + 1, {u"ば"}) &&
            endsSentence(list, i + 2)) { // 今行くってば
            mendings.push_back({{word.place.start, list[i + 1].place.end() - word.place.start}, u"よ"});
            return true;
        }
        // Has to come before the next test, which takes とこ for ところ. 予約しとこうか becomes 予約しておこうか, and
        // う stays where it is.
        if (word.surface == u"とこ" && i > 0 && list[i - 1].form == "連用形" &&
            hasSurface(list, i + 1, {u"う"})) {
            say(u"ておこ"); // 予約しとこうか
            return true;
        }
        // At the end of a sentence it is the predicate and needs だ; inside one it is just a noun.
        if (word.surface == u"とこ" && i > 0 && isClauseEnd(list, i - 1)) {
            say(endsSentence(list, toneEnd(list, i + 1)) ? u"ところだ" : u"ところ");
            return true;
        }
        // MeCab may see 休み as a verb or as a noun, so both are taken. For a noun な must have the
        // form that stands before nouns, which the forbidding な does not have.
        const bool isDeedBefore =
            i > 0 && ((list[i - 1].is("動詞") && list[i - 1].form == "連用形") ||
                      (list[i - 1].is("名詞") && list[i - 1].detail != "形容動詞語幹" &&
                       list[i - 1].detail != "非自立" && // あったような。
                       list[i - 1].detail2 != "形容動詞語幹" && word.form == "体言接続")); // 椅子使いなよ
        // toneEnd starts at な itself, since な counts as tone too, and よ or ね may follow. Turned
        // into なさい it can no longer be read as forbidding: 休みなよ becomes 休みなさいよ.
        if (isDeedBefore && word.surface == u"な" && !hasSurface(list, i + 1, {u"の", u"ん"}) &&
            !hasSurface(list, i - 1, {u"よう", u"みたい", u"そう", u"風", u"ふう"}) && // 見たような。
            endsSentence(list, toneEnd(list, i))) { // 休みな, 行ってみなよ
            say(u"なさい");
            return true;
        }
        if (isBehindTe && word.surface == u"みな" && endsSentence(list, toneEnd(list, i + 1))) {
            say(u"みなさい");
            return true;
        }
        // Behind a noun without a particle it needs を besides, so 水ちょうだい becomes 水をください; behind を
        // or て the bare ください is enough.
        if (word.surface == u"ちょうだい" && i > 0) { // 水ちょうだい, 見せてちょうだい
            if (isBehindTe || hasSurface(list, i - 1, {u"を"}))
                say(u"ください");
            else if (list[i - 1].is("名詞"))
                say(u"をください");
            return true;
        }
        if (word.surface == u"もん" && !list[i].is("動詞") && i > 0 && isClauseEnd(list, i - 1) &&
            endsSentence(list, toneEnd(list, i + 1))) {
            say({});
            return true;
        }
        return false;
    }

    // 私の使って, 七時に起こして: what such a verb has beside it
    bool nameWhatIsMeant() const
    {
        // A noun further on could be what 私の belongs to, so it must be the last noun in the list.
        // 私の使って then becomes 私のものを使って, and 乗る or another verb among the ways gets ものに.
        const bool isMine = word.surface == u"の" && i > 0 &&
                            hasSurface(list, i - 1, {u"私", u"俺", u"僕"}) && i + 1 < list.size() &&
                            list[i + 1].is("動詞") && list[i + 1].detail == "自立" &&
                            std::none_of(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, list.end(),
                                         [](const Morpheme& later) { return later.is("名詞"); });
        if (isMine) { // 私の使って。
            mendings.push_back({{word.place.end(), 0}, isIn(ways, list[i + 1].base) ? u"ものに" : u"ものを"});
            return true;
        }
        if (word.surface == u"迎え" && hasBase(list, i + 1, {u"行く", u"来る"})) { // 駅まで迎え行くよ
            mendings.push_back({{word.place.end(), 0}, u"に"});
            return true;
        }
        if (word.surface == u"も" && i > 0 && hasSurface(list, i - 1, {u"どこ"}) &&
            hasBase(list, i + 1,
                    {u"行く", u"行ける", u"ある", u"いる", u"ない", u"出かける"})) { // どこも行けなかった
            mendings.push_back({{word.place.start, 0}, u"に"});
            return true;
        }
        // With か behind it the polite form asks and promises nothing.
        const bool isPolitePromise = hasSurface(list, i + 1, {u"ます"}) && !hasSurface(list, i + 2, {u"か"});
        // Needs a missing object: no particle and no bare noun right before the verb. に passes, so
        // 七時に起こして is completed to 七時に私を起こして.
        if (word.base == u"起こす" &&
            (word.form == "基本形" || isPolitePromise || hasSurface(list, i + 1, {u"て"})) &&
            (i == 0 ||
             (!hasSurface(list, i - 1, {u"を", u"が", u"は", u"も"}) && !isBareThing(list, i - 1)))) {
            // Whoever announces the waking wakes the listener; whoever asks for it wants to be
            // woken himself. The form of the verb and the helper behind it tell the two apart.
            const bool isPromise = // 着いたら起こすから, 起こしてしまってすみません; but 七時に起こして
                word.form == "基本形" || isPolitePromise ||
                hasBase(list, i + 2, {u"あげる", u"やる", u"しまう"});
            if (isPromise &&
                hasAny(list, 0, i, {u"子ども", u"子供", u"赤ちゃん", u"人", u"弟", u"妹", u"息子", u"娘"}))
                return false; // 子どもが転んだので、起こしてあげた
            mendings.push_back({{word.place.start, 0}, isPromise ? u"あなたを" : u"私を"});
            return true;
        }
        return false;
    }

    const List& list;
    std::size_t i;
    std::vector<Mending>& mendings;
    const Morpheme& word;
    // Goes by the written て or で alone. Steps that must not be misled by the で of a noun check the
    // kind of the piece before as well.
    bool isBehindTe;
};

// Gives the class the same signature as the other rules, so that mendingsOfTalk can call it
// through the same kind of pointer.
void sayInFull(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    TalkWord(list, i, mendings).mend();
}

// 妹が結婚するんだって, 相手は同僚だって: one was told so
void nameHearsay(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    // Starts from ん or from だって and moves end behind the whole phrase, whether MeCab leaves だって in
    // one piece or cuts it in two.
    std::size_t end = i;
    const bool isStressed = hasSurface(list, i, {u"ん"});
    if (isStressed)
        ++end;
    if (hasSurface(list, end, {u"だって"}))
        ++end;
    else if (hasSurface(list, end, {u"だ"}) && hasSurface(list, end + 1, {u"って"}))
        end += 2;
    else
        return;
    // A question mark turns hearsay into asking back, and without an end of sentence だって may mean
    // "even" or "because".
    if (i == 0 || !endsSentence(list, toneEnd(list, end)) ||
        hasSurface(list, toneEnd(list, end), {u"？", u"?"}))
        return;
    const bool isNoun = !isStressed && list[i - 1].is("名詞") && list[i - 1].detail != "非自立";
    // With these words the speaker reassures or insists and passes nothing on, so no そうだ may be
    // added.
    if (isNoun && isIn({u"大丈夫", u"本当", u"ほんと", u"無理", u"だめ", u"ダメ", u"駄目", u"嫌", u"平気"},
                       list[i - 1].surface)) { // 大丈夫だって: the speaker says so
        mendings.push_back({{list[i].place.start, list[end - 1].place.end() - list[i].place.start}, u"だよ"});
        return;
    }
    const bool isOfNoun = isStressed && hasSurface(list, i - 1, {u"な"}); // 病気なんだって
    if (!isNoun && !isStressed)
        return;
    // A noun needs だ before そうだ, a verb does not: 同僚だって becomes 同僚だそうだ and 結婚するんだって becomes
    // 結婚するそうだ. With 病気なんだって the range starts at な, which だ replaces.
    const std::size_t first = isOfNoun ? i - 1 : i;
    const int start = list[first].place.start;
    mendings.push_back(
        {{start, list[end - 1].place.end() - start}, isNoun || isOfNoun ? u"だそうだ" : u"そうだ"});
    std::size_t verb = i; // 彼氏できたんだって: it is somebody else's
    while (verb > 0 && !(list[verb - 1].is("動詞") && list[verb - 1].detail == "自立"))
        --verb;
    // The word right before the main verb. In 彼氏できたんだって the verb ends at index 2 and 彼氏 stands at
    // 0, so a third person is put before it.
    const bool isOwn =
        verb > 1 && isIn({u"彼氏", u"彼女", u"恋人", u"子供", u"赤ちゃん", u"熱"}, list[verb - 2].surface);
    const std::size_t sentence = sentenceStart(list, i);
    bool isNamed = hasAny(list, sentence, i, {u"は", u"が", u"も", u"、"});
    for (std::size_t word = sentence; word < verb; ++word)
        isNamed = isNamed || isSomebody(list, word); // 佐藤さん結婚するんだって
    // A subject is added if none is named and the verb is no mere happening, as in 雨降るんだって. What
    // belongs to somebody, such as a friend or a fever, needs one all the same.
    if (verb > sentence && (isOwn || (!isNamed && !isIn(happenings, list[verb - 1].base))))
        mendings.push_back(
            {{list[sentence].place.start, 0}, list[sentence].surface == u"彼氏" ? u"彼女は" : u"彼は"});
}

// 昼前には着くって: one passes on what another said of himself
void nameWhoSaidSo(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    if (i < 1 || !hasSurface(list, i, {u"って"}) || !endsSentence(list, i + 1) || !isClauseEnd(list, i - 1) ||
        hasSurface(list, i + 1, {u"？", u"?"}))
        return;
    const std::size_t sentence = sentenceStart(list, i);
    std::size_t verb = i;
    while (verb > sentence && !(list[verb - 1].is("動詞") && list[verb - 1].detail == "自立"))
        --verb;
    // The search must find a verb with something before it. A bare 行くって is left alone, as it may
    // well be the speaker insisting.
    bool isNamed = verb == sentence || verb < sentence + 2 || isIn(happenings, list[verb - 1].base) ||
                   hasAny(list, sentence, i, {u"が", u"も", u"、"});
    // は behind に or で only stresses a time or place. In 昼前には着くって it names nobody, so 彼は is put at
    // the start of the sentence.
    for (std::size_t word = sentence; word < verb; ++word)
        isNamed = isNamed || isSomebody(list, word) ||
                  list[word].is("副詞") || // 絶対行くって: the speaker will
                  (hasSurface(list, word, {u"は"}) && !hasSurface(list, word - 1, {u"に", u"で"}));
    if (!isNamed)
        mendings.push_back({{list[sentence].place.start, 0}, u"彼は"});
}

// 田中さん、会社辞めるんだって: he is spoken of, and not spoken to
void nameTopic(const List& list, std::size_t i, std::vector<Mending>& mendings)
{
    // The name must be all that stands before the comma, from the start of the list.
    // particleForComma gives nothing for people, so nameRole leaves this comma to this rule.
    if (i == 0 || !hasSurface(list, i, {u"、"}) || !isSomebody(list, i - 1) ||
        !std::all_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(i), [](const Morpheme& word) {
            return word.is("名詞") || word.is("接頭詞") || word.is("連体詞") || word.surface == u"の";
        }))
        return;
    std::size_t end = i + 1;
    while (end < list.size() && !endsSentence(list, end))
        ++end;
    // Hearsay shows at the end of the sentence, so only its last five pieces are searched, or all
    // from the comma on if there are fewer. A って further in may quote something else.
    const std::size_t tail = end > i + 5 ? end - 5 : i;
    const bool isHeard =
        hasAny(list, tail, end, {u"だって", u"って", u"らしい", u"みたい", u"そう", u"はず", u"かも"});
    const bool isGuessed = hasAny(list, tail, end, {u"じゃ"}) && hasAny(list, tail, end, {u"ない"});
    // 叔父さん、もう飲めないんだよ; 木村、今日元気ないな
    const std::size_t tone = end - (hasSurface(list, end - 1, {u"よ", u"ね"}) ? 1 : 0);
    // んだ tells the listener something about another person. Parents are left out, for their names
    // are also how one calls them.
    const bool isExplained =
        hasSurface(list, tone - 1, {u"だ"}) && hasSurface(list, tone - 2, {u"ん"}) &&
        !hasSurface(list, i - 1, {u"お母さん", u"お父さん", u"母さん", u"父さん", u"ママ", u"パパ"});
    const bool isRemark = hasSurface(list, end - 1, {u"な", u"なあ", u"ね"}) && list[end - 2].is("形容詞");
    // These words are taken as the topic whatever the ending is.
    const bool isKin = isIn({u"君", u"お前", u"おまえ", u"あなた", u"あんた", u"弟", u"妹", u"息子", u"娘",
                             u"父", u"母", u"兄", u"姉", u"夫", u"妻", u"彼氏", u"子"},
                            list[i - 1].surface);
    // は takes the place of the comma, and what sounded like a call becomes what the sentence is
    // about.
    if (isHeard || isGuessed || isExplained || isRemark || isKin)
        mendings.push_back({list[i].place, u"は"});
}

} // namespace

// Returns the mendings in the order of their places and leaves it to the caller to apply them. An
// empty list gives none.
std::vector<Mending> mendingsOfTalk(const List& list)
{
    // Before a comma these are complete by themselves. The translation would otherwise tie them to
    // what follows.
    static constexpr Texts calls{u"え",   u"えっ",       u"ええっ",   u"へえ",  u"うわ",
                                 u"残念", u"ありがとう", u"ありがと", u"やった"};
    std::vector<Mending> mendings;
    if (hasSurface(list, 1, {u"、"}) && isIn(calls, list[0].surface)) // え、いつから？: a sentence of its own
        mendings.push_back({list[1].place, list[0].surface.starts_with(u'え') ? u"？" : u"。"});
    // Every rule is tried on every piece. Their order matters where two insert at the same place,
    // because it is kept below.
    for (std::size_t i = 0; i < list.size(); ++i)
        for (const auto mend :
             {&nameHearsay, &nameWhoSaidSo, &nameExample, &nameWhomNotToBring, &nameWhoIsCaught,
              &tellThingFromThis, &linkNounToTopic, &sayInFull, &nameRole, &nameTopic, &endBehindTone})
            mend(list, i, mendings);
    // Must be stable: with 傘いるかな, が is inserted exactly where いる starts. Both have the same start,
    // and the particle, found first, has to stay in front of 要る.
    std::ranges::stable_sort(mendings, {}, [](const Mending& mending) { return mending.place.start; });
    return mendings;
}

// 来ないよ、あの人。 どこで買ったの、それ？ 行ったよ、朝。
std::optional<Afterthought> afterthoughtOf(const List& list)
{
    // Without a comma at is the size of the list, the tail is empty, and the test below returns
    // nothing.
    const auto comma = std::ranges::find(list, u"、", &Morpheme::surface);
    const std::size_t at = static_cast<std::size_t>(comma - list.begin());
    std::size_t end = at + 1;
    while (end < list.size() && !endsSentence(list, end))
        ++end;
    // The list must hold this one sentence: something before the comma, something behind it, and
    // at most the closing mark after that.
    if (at == 0 || at + 1 >= end || end + 1 < list.size())
        return std::nullopt;
    const std::size_t reason = end - (hasSurface(list, end - 1, {u"ね", u"さ", u"な"}) ? 1 : 0);
    const std::size_t bid = at - (hasSurface(list, at - 1, {u"よ", u"ね"}) ? 1 : 0);
    // The front has to be a request and the comma the only one, since a second comma would leave
    // open how far the reason reaches.
    const bool isReason = hasSurface(list, reason - 1, {u"から"}) && list[reason - 1].detail == "接続助詞" &&
                          bid > 1 && hasSurface(list, bid - 1, {u"て", u"で", u"な", u"なさい"}) &&
                          std::ranges::count(list, u"、", &Morpheme::surface) == 1;
    // The places are those of the front and of the reason. For 言わないで、まだ見てないから。 they cover 言わないで
    // and まだ見てないから, with a comma to join them; a closing ね, さ or な is left out.
    if (isReason) // 言わないで、まだ見てないから。
        return Afterthought{
            {list[0].place.start, list[at - 1].place.end() - list[0].place.start},
            {list[at + 1].place.start, list[reason - 1].place.end() - list[at + 1].place.start},
            u"、"};
    // Takes the tone and の, から or けど off the front, to see whether a finished clause lies beneath.
    // 買ったの leaves 買った.
    std::size_t clause = at;
    while (clause > 0 &&
           (list[clause - 1].detail == "終助詞" || hasSurface(list, clause - 1, {u"の", u"から", u"けど"})))
        --clause;
    const bool isToned = clause < at;
    // At most six pieces may trail. Without a tone particle to show that the front was finished,
    // its last word must be in dictionary form.
    if (end - at > 7 || clause == 0 || !isClauseEnd(list, clause - 1) ||
        (!isToned && list[clause - 1].form != "基本形"))
        return std::nullopt;
    for (std::size_t i = 0; i < at; ++i) // いいよ、
        if (list[i].is("記号") || list[i].is("感動詞"))
            return std::nullopt;
    // いいよ before a comma is a yes, and what follows is no part of it.
    if (clause == 1 && hasSurface(list, 0, {u"いい", u"ええ", u"うん"}))
        return std::nullopt;
    // The tail must be a noun phrase. A verb or adjective in it would make it a statement of its
    // own, and は or も are taken only as its last word.
    for (std::size_t i = at + 1; i < end; ++i)
        if (!list[i].is("名詞") && !list[i].is("連体詞") && !list[i].is("接頭詞") &&
            !(list[i].is("助詞") && (list[i].detail == "格助詞" || list[i].surface == u"の" ||
                                     (list[i].detail == "係助詞" && i + 1 == end))))
            return std::nullopt;
    const Morpheme& last = list[end - 1];
    const Range whole{list[at + 1].place.start, last.place.end() - list[at + 1].place.start};
    const Range said{list[0].place.start, list[at - 1].place.end() - list[0].place.start};
    // A tail that ends in a particle or names a time already shows its role, so nothing is added:
    // 行ったよ、朝 needs just the other order.
    if (last.is("助詞") || last.detail == "副詞可能")
        return Afterthought{said, whole, {}};
    // A plain noun could be somebody called, as in 行くよ、田中, so the tail must point at something or
    // be a pronoun.
    const bool isPointed = isShown(list, end - 1) ||
                           hasSurface(list, at + 1, {u"そんな", u"こんな", u"あんな"}) ||
                           isIn({u"これ", u"それ", u"あれ", u"あいつ", u"こいつ", u"そいつ", u"彼", u"彼女",
                                 u"俺", u"私", u"僕"},
                                last.surface);
    if (!isPointed)
        return std::nullopt;
    std::size_t verb = clause;
    while (verb > 0 &&
           !((list[verb - 1].is("動詞") || list[verb - 1].is("形容詞")) && list[verb - 1].detail == "自立"))
        --verb;
    // In どこで買ったの、それ？ the verb is 買う and no を stands before the comma, so それ is what was bought and
    // gets を. In 来ないよ、あの人 it is a person, who gets は.
    const bool isDone = verb > 0 && list[verb - 1].is("動詞") && !isSomebody(list, end - 1) &&
                        !isIn(happenings, list[verb - 1].base) && !isIn(ways, list[verb - 1].base) &&
                        !hasAny(list, 0, at, {u"を"});
    return Afterthought{said, whole, isDone ? u"を" : u"は"};
}

} // namespace translation::je
