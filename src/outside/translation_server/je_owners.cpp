// Reads nouns that の ties to the next one.
#include "outside/translation_server/je_nouns.h"

#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_mentions.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

namespace translation::je {

namespace {

// 一部の, 最新の: nouns that English says with an adjective.
const std::unordered_map<std::string, std::u16string_view> describing = {{"最新", u"latest"},
                                                                         {"オプション", u"optional"},
                                                                         {"カラー", u"color"},
                                                                         {"白黒", u"black-and-white"},
                                                                         {"モノクロ", u"black-and-white"},
                                                                         {"缶詰", u"canned"},
                                                                         {"端", u"end"},
                                                                         {"逆", u"opposite"},
                                                                         {"毎日", u"daily"},
                                                                         {"毎週", u"weekly"},
                                                                         {"前後", u"front and rear"},
                                                                         {"左右", u"left and right"},
                                                                         {"上下", u"upper and lower"},
                                                                         {"別々", u"separate"},
                                                                         {"高校時代", u"high school"},
                                                                         {"中学時代", u"junior high school"},
                                                                         {"大学時代", u"college"},
                                                                         {"学生時代", u"school"},
                                                                         {"野生", u"wild"},
                                                                         {"迷子", u"lost"},
                                                                         {"手作り", u"homemade"},
                                                                         {"本物", u"real"},
                                                                         {"偽物", u"fake"},
                                                                         {"独身", u"single"},
                                                                         {"満員", u"crowded"},
                                                                         {"大人", u"adult"},
                                                                         {"前方", u"front"},
                                                                         {"こちら", u"this"},
                                                                         {"追加", u"additional"},
                                                                         {"一番", u"number one"},
                                                                         {"代わり", u"replacement"},
                                                                         {"代替", u"alternative"},
                                                                         {"類似", u"similar"},
                                                                         {"長年", u"long-standing"},
                                                                         {"今回", u"this"},
                                                                         {"前任", u"previous"},
                                                                         {"後任", u"new"},
                                                                         {"午後", u"afternoon"},
                                                                         {"午前", u"morning"},
                                                                         {"夏", u"summer"},
                                                                         {"冬", u"winter"},
                                                                         {"春", u"spring"},
                                                                         {"秋", u"autumn"},
                                                                         {"現地", u"local"},
                                                                         {"社内", u"in-house"},
                                                                         {"次回", u"next"},
                                                                         {"残り", u"remaining"},
                                                                         {"国内", u"domestic"},
                                                                         {"前回", u"previous"},
                                                                         {"年内", u"this year's"},
                                                                         {"そちら", u"your"},
                                                                         {"前", u"previous"},
                                                                         {"先", u"earlier"},
                                                                         {"別", u"another"},
                                                                         {"専用", u"dedicated"},
                                                                         {"普通", u"ordinary"},
                                                                         {"一定", u"fixed"},
                                                                         {"最初", u"first"},
                                                                         {"最後", u"last"},
                                                                         {"次", u"next"},
                                                                         {"同封", u"enclosed"},
                                                                         {"同梱", u"included"},
                                                                         {"初めて", u"first"},
                                                                         {"初回", u"first"},
                                                                         {"ほか", u"other"},
                                                                         {"他", u"other"},
                                                                         {"その他", u"other"},
                                                                         {"複数", u"several"},
                                                                         {"たくさん", u"many"},
                                                                         {"沢山", u"many"},
                                                                         {"大勢", u"many"},
                                                                         {"多数", u"many"},
                                                                         {"両方", u"both"},
                                                                         {"双方", u"mutual"},
                                                                         {"自己", u"its own"},
                                                                         {"自分", u"your own"},
                                                                         {"多く", u"many"},
                                                                         {"大部分", u"most"},
                                                                         {"大半", u"most"},
                                                                         {"大多数", u"most"},
                                                                         {"それぞれ", u"each"},
                                                                         {"外国", u"foreign"},
                                                                         {"海外", u"overseas"},
                                                                         {"多数", u"many"},
                                                                         {"全て", u"all"},
                                                                         {"すべて", u"all"},
                                                                         {"全部", u"all"},
                                                                         {"各種", u"various"},
                                                                         {"特別", u"special"},
                                                                         {"特定", u"specific"},
                                                                         {"所定", u"prescribed"},
                                                                         {"当該", u"relevant"},
                                                                         {"不要", u"unnecessary"},
                                                                         {"唯一", u"only"},
                                                                         {"任意", u"any"},
                                                                         {"元", u"original"},
                                                                         {"本来", u"original"},
                                                                         {"過去", u"past"},
                                                                         {"将来", u"future"},
                                                                         {"今後", u"future"},
                                                                         {"実際", u"actual"},
                                                                         {"無料", u"free"},
                                                                         {"有料", u"paid"},
                                                                         {"個別", u"individual"},
                                                                         {"共通", u"common"},
                                                                         {"共同", u"joint"},
                                                                         {"既存", u"existing"},
                                                                         {"新規", u"new"},
                                                                         {"直近", u"most recent"},
                                                                         {"一般", u"general"},
                                                                         {"独自", u"own"},
                                                                         {"大量", u"large amounts of"},
                                                                         {"少量", u"a small amount of"},
                                                                         {"緊急", u"urgent"},
                                                                         {"主", u"main"},
                                                                         {"隣", u"next"},
                                                                         {"近く", u"nearby"},
                                                                         {"地元", u"local"},
                                                                         {"付属", u"supplied"},
                                                                         {"中", u"inner"},
                                                                         {"外", u"outer"},
                                                                         {"内部", u"internal"},
                                                                         {"外部", u"external"},
                                                                         {"上", u"upper"},
                                                                         {"下", u"lower"},
                                                                         {"下記", u"following"},
                                                                         {"前記", u"above"},
                                                                         {"同様", u"similar"},
                                                                         {"同種", u"similar"},
                                                                         {"以前", u"previous"},
                                                                         {"従来", u"conventional"},
                                                                         {"通常", u"normal"},
                                                                         {"一部", u"some"},
                                                                         {"一切", u"all"},
                                                                         {"前回", u"previous"},
                                                                         {"次回", u"next"},
                                                                         {"今回", u"this"},
                                                                         {"全国", u"nationwide"},
                                                                         {"現在", u"current"},
                                                                         {"以下", u"following"},
                                                                         {"添付", u"attached"},
                                                                         {"直前", u"previous"},
                                                                         {"左", u"left"},
                                                                         {"右", u"right"},
                                                                         {"左側", u"left"},
                                                                         {"右側", u"right"},
                                                                         {"後ろ", u"rear"},
                                                                         {"手前", u"front"},
                                                                         {"奥", u"rear"},
                                                                         {"内側", u"inner"},
                                                                         {"外側", u"outer"},
                                                                         {"反対側", u"opposite"},
                                                                         {"真ん中", u"middle"},
                                                                         {"上側", u"upper"},
                                                                         {"下側", u"lower"},
                                                                         {"屋外", u"outdoor"},
                                                                         {"屋内", u"indoor"},
                                                                         {"室内", u"indoor"},
                                                                         {"法人", u"corporate"},
                                                                         {"個人", u"individual"},
                                                                         {"上記", u"above"}};

} // namespace

// 画面右上: "the upper right of the screen"
std::u16string_view partNamed(std::string_view word)
{
    // Whole words are compared. describeWithNoun() looks at how the English begins: "upper",
    // "lower" and "center" take "in", the other parts take "on". A new wording here has to fit
    // that test.
    static constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
        {"右上", u"upper right"}, {"左上", u"upper left"},   {"右下", u"lower right"},
        {"左下", u"lower left"},  {"上部", u"top"},          {"下部", u"bottom"},
        {"中央", u"center"},      {"右側", u"right side"},   {"左側", u"left side"},
        {"底", u"bottom"},        {"右側面", u"right side"}, {"左側面", u"left side"},
        {"背面", u"back"},        {"裏面", u"back"},         {"側面", u"side"},
        {"底面", u"bottom"},      {"前面", u"front"},        {"正面", u"front"},
        {"上面", u"top"},         {"右端", u"right edge"},   {"左端", u"left edge"},
        {"内部", u"inside"},      {"先端", u"tip"},          {"後部", u"rear"},
        {"表面", u"surface"},     {"裏側", u"back"},         {"下端", u"bottom edge"},
        {"上端", u"top edge"}};
    return valueFor(parts, word);
}

// 緑色: the English word is an adjective too.
bool isQuality(const JapaneseWord& word)
{
    // The first choice is the one compared with, so an adjective entry further down counts only if
    // it is spelled the same. With no choices the lambda does not run and front() is not touched.
    return std::ranges::any_of(word.choices, [&](const Choice& choice) {
        return choice.entry.wordClass == WordClass::Adjective &&
               choice.entry.translation == word.choices.front().entry.translation;
    });
}

// 中古の車, 車は中古だ: "used", whatever the noun is elsewhere
Text Grammar::qualityOf(const Nominal& noun) const
{
    // The adjective may replace the noun only while the core still is the plain first translation.
    // Once the core has been made plural or put together from more words the texts differ, and the
    // empty result leaves the noun as it is. The test for empty choices has to come before
    // front().
    if (!noun.head || noun.head->counter || noun.head->choices.empty() ||
        noun.core.pieces.text() != platform::fromUtf8(noun.head->choices.front().entry.translation))
        return {};
    // An adjective from another dictionary than the first choice is passed over, so that a general
    // entry does not override a word the user has entered.
    const int dictionary = noun.head->choices.front().dictionary; // the user's word stays
    const auto quality = std::ranges::find_if(noun.head->choices, [&](const Choice& choice) {
        return choice.dictionary == dictionary && choice.entry.wordClass == WordClass::Adjective;
    });
    return quality == noun.head->choices.end() ? Text() : platform::fromUtf8(quality->entry.translation);
}

// 本体のランプ, 画面の指示, レンズのほこり: it is on it.
bool Grammar::isOnOwner(const Nominal& owner) const
{
    // Goes to the last noun of a compound, because that one tells what the thing is: in 本体の電源ランプ
    // it is ランプ that counts. peek() is already the word behind の here.
    std::size_t last = 0;
    while (peek(last + 1) && peek(last + 1)->part == Part::Noun)
        ++last;
    // An empty view matches none of the lists or endings below, so a missing word simply gives
    // false.
    const std::string_view thing = peek(last) ? std::string_view(peek(last)->base) : std::string_view();
    const bool isMark =
        isOneOf(thing, {"ほこり", "汚れ", "傷", "指紋", "水滴", "シール", "ラベル", "さび"}) ||
        thing.ends_with("ボタン") || thing.ends_with("ランプ") || thing.ends_with("スイッチ") ||
        thing.ends_with("アイコン");
    // Words of a text are on their owner only if the owner shows text: 画面の指示 is "on the screen",
    // while 医師の指示 stays with "of". Marks, buttons and lamps need no such owner, as long as it is a
    // noun and no person.
    const bool isText = isOneOf(thing, {"指示", "メッセージ", "案内", "説明", "表示", "文字"});
    const bool isShown =
        isOneOf(owner.head->base, {"画面", "ディスプレイ", "モニター", "ラベル", "表示部", "液晶画面"});
    // 階 is tested by itself, ahead of the demand for a plain noun, whatever thing follows.
    const bool isFloor = owner.head->base == "階"; // 3階の会議室
    return isFloor ||
           (owner.head->part == Part::Noun && !owner.head->person && (isMark || (isText && isShown)));
}

// "the important issues": what one is a part of
English Grammar::allOf(Nominal group) const
{
    // The group comes in by value, so making it plural here leaves the caller's noun alone. A bare
    // one already has its final form and gets neither a plural nor an article.
    if (group.bare)
        return English(group.before).say(group.core);
    if (personOf(group) != Person::Plural)
        makePlural(group);
    // Keeps "the" from being said twice or put before a word such as "these". For 重要な課題 neither
    // holds, and the result is "the important issues". What stands behind the noun is not
    // included; callers that need it have to add it.
    const bool isNamed = group.core.pieces.text().starts_with(u"the ") || group.determined;
    return English(isNamed ? u"" : u"the").say(group.before).say(group.core);
}

// 会員の方, ご家族の皆様: the second noun adds nothing.
bool Grammar::readPoliteOwner(Nominal& noun)
{
    // peek() is still の here, and peek(1) the second noun. 皆様 is dropped behind a person, a group
    // or an honored noun; 方 only behind a person, and not if another noun follows it directly.
    const bool isWholeFamily = (noun.head->person || noun.head->group || noun.head->honored) &&
                               isOneOf(peek(1)->base, {"皆様", "皆さま", "皆さん"}); // ご家族の皆様
    if (isWholeFamily || (noun.head->person && peek(1)->base == "方" && !beginsNoun(2))) { // 会員の方は
        at += 2;
        // The first noun may own something in turn, so the next の is tried before the noun gets
        // its role from the particle. In ご家族の皆様のご健康 the family thus becomes the owner of the
        // health.
        if (!readOwner(noun)) // ご家族の皆様のご健康
            readRole(noun);
        return true;
    }
    return false;
}

// 雪のためです, 在庫の有無: the second noun says what is told of the first.
bool Grammar::readStated(Nominal& noun)
{
    // Only where the second noun closes the statement. Elsewhere ため and おかげ are left to the other
    // readers.
    if (isOneOf(peek(1)->base, {"おかげ", "ため"}) &&
        peek(1)->predicate) { // 皆様のご支援のおかげです, 雪のためです
        // The English for the second noun goes in front and is tied to its word number, while the
        // first noun keeps its own: 雪のためです gives "because of" and then the snow.
        noun.become(English(peek(1)->base == "ため" ? u"because of" : u"thanks to", peek(1)->number)
                        .say(whole(noun)));
        // Steps over の and the second noun, which brings the reader to what follows the predicate.
        at += 2;
        (void)readPredicateOf(noun);
        return true;
    }
    if (peek(1)->base == "有無") { // 在庫の有無
        // The phrase becomes one nominal, so that a following を or は gives "whether there is" plus
        // the noun its role as a whole.
        noun.become(English(u"whether there is").say(noun.before).say(noun.core).say(noun.behind));
        at += 2;
        readRole(noun);
        return true;
    }
    if (peek(1)->base == "可否") { // ご出席の可否
        // Here the noun stands between two pieces of English that both come from 可否: "whether",
        // the attendance, "is possible".
        noun.become(English(u"whether").say(whole(noun)).say(u"is possible", peek(1)->number));
        at += 2;
        readRole(noun);
        return true;
    }
    return false;
}

// 当事者のいずれか, 重要な課題の一つ
bool Grammar::readOneOfGroup(Nominal& noun)
{
    // A particle has to follow, which keeps the plain question どちら and compounds out. A noun that
    // is already plural, bare or a time is not taken as a group to choose from.
    const bool isAnyOf = isOneOf(peek(1)->base, {"いずれか", "どちらか", "いずれ", "どちら"}) &&
                         !noun.plural && !noun.bare && !noun.time && peek(2) &&
                         peek(2)->part == Part::Particle;
    if (isAnyOf) { // 当事者のいずれかが
        // 次 would give "the nexts" through allOf(), so 次のいずれか is set to "any of the following" by
        // hand. 当事者のいずれか takes the other way: "any of the parties".
        noun.core =
            English(u"any of", peek(1)->number)
                .say(noun.head->base == "次" ? English(u"the following", noun.head->number) : allOf(noun));
        // allOf() has already put the words before the noun into the core; left here, they would
        // be said twice.
        noun.before = {};
        // Bare keeps a further article off "any of". The number goes back to singular because one
        // of them is meant, whatever the group behind "of" is.
        noun.bare = true;
        noun.plural = noun.determined = false;
        at += 2;
        // When いずれ and か come as two words, か is still ahead after the two steps. It belongs to
        // いずれか and must not be read as a question.
        if (isParticle("か"))
            ++at;
        readRole(noun);
        return true;
    }
    // 一部 means "some of" for what can be counted and "part of" for what is one whole. 従業員の一部 and
    // 商品の一部 pass; データの一部 does not and goes on to the later readers.
    const bool isOfMany = // 商品の一部, but データの一部, 建物の一部
        noun.head->person ||
        isOneOf(noun.head->base,
                {"商品", "製品", "部品", "店舗",   "書類", "車両",    "機能", "地域", "サービス",
                 "路線", "列車", "作品", "記事",   "写真", "席",      "座席", "学校", "施設",
                 "機種", "項目", "住宅", "道路",   "設備", "質問",    "料理", "都市", "国",
                 "企業", "会社", "病院", "自治体", "品目", "メニュー"});
    const bool isSome = peek(1)->base == "一部" && isOfMany && !noun.plural && !noun.bare; // 従業員の一部
    if (isSome) {
        noun.become(English(u"some of", peek(1)->number).say(allOf(noun)));
        // Unlike "any of" and "one of", "some of the employees" is plural for the verb.
        noun.bare = noun.plural = true;
        at += 2;
        readRole(noun);
        return true;
    }
    // peek(1) is the number and peek(2) its counter. 人 counts only people, while つ goes with both.
    // A further の behind the counter means that the one is itself an owner, so this reading is
    // left.
    const std::size_t one = 2; // 重要な課題の一つ
    const bool isOneOfThem = peek(1)->part == Part::Number && isOne(westernNumber(peek(1)->surface)) &&
                             peek(one) && isOneOf(peek(one)->base, {"つ", "人"}) && !noun.plural &&
                             !noun.bare && (peek(one)->base == "つ" || noun.head->person) &&
                             !(peek(one + 1) && peek(one + 1)->base == "の");
    if (isOneOfThem) {
        noun.core = English(u"one of", peek(1)->number).say(allOf(noun));
        noun.before = {};
        noun.bare = true;
        // "one of the important issues" is one thing, so the plural made inside allOf() must not
        // reach the verb.
        noun.plural = noun.determined = false;
        // Three words are passed: の, the number and the counter.
        at += one + 1;
        // The counter itself can close the sentence, as in 課題の一つです. Then there is no particle to
        // give a role, and the noun is read as the predicate.
        if (!earlier(1).predicate) {
            readRole(noun);
            return true;
        }
        (void)readPredicateOf(noun);
        return true;
    }
    return false;
}

// 湿気の多い場所, 風の強い日
bool Grammar::readFeature(Nominal& noun)
{
    // The adjective tells about the noun in front of it, so the two together describe the noun
    // behind. The ending い keeps adjectives with な out.
    const bool isFeature =
        isOneOf(noun.head->base,
                {"換気",   "動き",     "電波",   "風通し", "日当たり", "見通し", "足場",     "画質",
                 "音質",   "風",       "雨",     "値段",   "価格",     "性能",   "質",       "品質",
                 "味",     "香り",     "人気",   "力",     "速度",     "温度",   "濃度",     "湿度",
                 "評判",   "効率",     "確率",   "天気",   "数",       "量",     "幅",       "気温",
                 "水はけ", "見晴らし", "肌触り", "手触り", "乗り心地", "寝心地", "使い勝手", "吸水性",
                 "通気性", "保温性",   "耐久性", "燃費",   "座り心地", "相性",   "売れ行き"}) &&
        peek(1)->part == Part::Adjective && peek(1)->base.ends_with("い");
    // "Much" and "few" work with nouns outside the list above as well, but only while the
    // adjective does not close the sentence and a noun really follows.
    const bool isMuch = isOneOf(peek(1)->base, {"多い", "少ない"}) && peek(1)->part == Part::Adjective &&
                        !peek(1)->predicate && beginsNoun(2);
    // Parts of a body or a thing that one can see. Adjectives such as 速い and 悪い are left out,
    // since 足の速い人 tells what somebody can do and not how the feet look.
    const bool isOfLooks = // 髪の長い女の子, 目の大きい犬
        !noun.determined && noun.before.empty() && peek(1)->part == Part::Adjective && !peek(1)->predicate &&
        beginsNoun(2) && !isOneOf(peek(1)->base, {"遠い", "速い", "早い", "悪い", "いい", "良い", "よい"}) &&
        isOneOf(noun.head->base,
                {"髪",   "髪の毛", "目",   "耳",   "鼻",     "口",     "顔",     "声",     "手",   "足",
                 "首",   "指",     "毛",   "色",   "形",     "肌",     "歯",     "しっぽ", "尻尾", "ひげ",
                 "袖",   "屋根",   "袖口", "底",   "粒",     "かかと", "ヒール", "柄",     "葉",   "襟",
                 "文字", "字",     "画面", "刃",   "取っ手", "窓",     "口径",   "目盛り", "羽",   "枝",
                 "幹",   "天井",   "胴",   "ふち", "縁",     "つば"});
    // This comes before the two readings with 多い, so a visible part keeps its own pattern even
    // with that adjective.
    if (isOfLooks) {
        Nominal looks = noun;
        // Of these a thing has more than one: 目の大きい犬 is "with big eyes", but 髪の長い女の子 keeps the
        // singular.
        if (isOneOf(noun.head->base, {"目", "耳", "手", "足", "指", "歯", "袖", "袖口", "粒", "かかと",
                                      "ヒール", "葉", "文字", "字", "窓", "羽", "枝"}))
            makePlural(looks);
        // The adjective takes the place before the copied noun, and the caller's noun stays
        // unchanged.
        looks.before = textOf(*peek(1));
        details = English(u"with").say(whole(looks, true));
        // Passes の and the adjective and stops at the noun described, which then takes the details
        // behind it.
        at += 2;
        return true;
    }
    // What can be counted gets "many" or "few" and a plural: 本の多い図書館 is the library "with many
    // books". Nouns of action go on to the next case even if they could be counted.
    if (isMuch && !isCountless(noun) && !noun.head->action && !noun.plural && !noun.bare) { // 本の多い図書館
        Nominal things = noun;
        makePlural(things);
        details = English(u"with")
                      .say(peek(1)->base == "多い" ? u"many" : u"few", peek(1)->number)
                      .say(things.before)
                      .say(things.core)
                      .say(things.behind);
        at += 2;
        return true;
    }
    // The rest has no plural and gets "a lot of" or "little": 湿気の多い場所 is the place "with a lot of
    // moisture". It has to come before isFeature, since 雨 and 人気 with 多い would fit there too and
    // give a plain adjective.
    if (isMuch) { // 湿気の多い場所
        details = English(u"with")
                      .say(peek(1)->base == "多い" ? u"a lot of" : u"little", peek(1)->number)
                      .say(noun.before)
                      .say(noun.core);
        at += 2;
        return true;
    }
    // No article is put in: 風の強い日 is the day "with strong wind".
    if (isFeature) { // 風の強い日, 値段の高い商品
        details = English(u"with").say(textOf(*peek(1))).say(noun.core);
        at += 2;
        return true;
    }
    return false;
}

// 業務の全部または一部, 友人のほとんどが
bool Grammar::readWholeOrPart(Nominal& noun)
{
    // From here on の has been passed, so peek() is the second noun itself and not peek(1) as in
    // the readers before. readOwner() has made sure that it is there.
    if (peek()->base == "大部分" && peek(1) && peek(1)->part == Part::Particle) {
        // "most of" a person would be wrong for one friend, so people become plural first; a thing
        // may stay one whole, as in most of the building.
        if (noun.head->person)
            makePlural(noun);
        noun.become(English(u"most of", peek()->number).say(whole(noun)));
        ++at;
        readRole(noun);
        return true;
    }
    // Testing peek(2) first also covers peek(1), which is read right after it.
    const bool isAnyPart = peek(2) && isOneOf(peek()->base, {"全部", "全て", "すべて"}) &&
                           isOneOf(peek(1)->base, {"または", "又は", "もしくは", "若しくは"}) &&
                           peek(2)->base == "一部";
    if (isAnyPart) {
        noun.become(English(u"all or part of", peek()->number).say(whole(noun)));
        // The whole group of 全部, または and 一部 has become one phrase, so all three words are passed.
        at += 3;
        readRole(noun);
        return true;
    }
    return false;
}

// 担当の鈴木, 部長の田中
bool Grammar::describeWithOffice(Nominal& noun)
{
    // Keyed by the Japanese base form. The English brings its own "my", "our" or "the", and so the
    // entries serve only where nothing else says whose the person is.
    static const std::unordered_map<std::string_view, std::u16string_view> colleagues = {
        {"担当", u"our representative"},
        {"前任", u"my predecessor"},
        {"前任者", u"my predecessor"},
        {"後任", u"my successor"},
        {"後任者", u"my successor"},
        {"同僚", u"my colleague"},
        {"友人", u"my friend"},
        {"友達", u"my friend"},
        {"友だち", u"my friend"},
        {"親友", u"my best friend"},
        {"上司", u"my boss"},
        {"先輩", u"my senior colleague"},
        {"後輩", u"my junior colleague"},
        {"部下", u"my subordinate"},
        {"幼なじみ", u"my childhood friend"},
        {"同級生", u"my classmate"},
        {"クラスメート", u"my classmate"},
        {"担任", u"my homeroom teacher"},
        {"隣", u"my neighbor"},
        {"隣人", u"my neighbor"},
        {"妹", u"my younger sister"},
        {"弟", u"my younger brother"},
        {"姉", u"my older sister"},
        {"兄", u"my older brother"},
        {"娘", u"my daughter"},
        {"息子", u"my son"},
        {"妻", u"my wife"},
        {"夫", u"my husband"},
        {"いとこ", u"my cousin"},
        {"孫", u"my grandchild"},
        {"長女", u"my oldest daughter"},
        {"長男", u"my oldest son"},
        {"恋人", u"my partner"},
        {"弁護士", u"the lawyer"},
        {"医師", u"the doctor"},
        {"通訳", u"the interpreter"},
        {"新人", u"our new colleague"},
        {"新入社員", u"our new colleague"}};
    // A person's name: places and groups are out, so 担当の followed by a company is not taken for an
    // introduction.
    const bool isNamed = peek()->name && !peek()->placeName && !peek()->group;
    // With words already before the noun, these win over the table: 妹の花子 is "my younger sister",
    // while 彼の妹の花子 keeps the "his" it has and adds the noun's own translation.
    if (const auto colleague = colleagues.find(noun.head->base);
        colleague != colleagues.end() && isNamed) { // 担当の鈴木, 妹の花子; 彼の妹の花子
        modifier = noun.before.empty() ? English(Text(colleague->second), noun.head->number)
                                       : noun.before.say(noun.core);
        // Moves what stood behind the first noun to the one that follows and leaves the first
        // empty, so that it is said once.
        details = std::exchange(noun.behind, {});
        // The modifier starts with its own determiner, so the name must get no article.
        determinedNext = true;
        return true;
    }
    // 部長の田中
    if (isOneOf(noun.head->base,
                {"代表取締役", "取締役", "監査役", "委員", "議長", "部長", "課長", "係長", "店長", "所長",
                 "社長", "支店長", "工場長", "担当", "担当者", "営業担当", "責任者"}) &&
        peek()->name && !peek()->placeName) {
        // An office goes straight before the name as a title. determinedNext is not set here, as
        // the modifier brings no determiner of its own.
        modifier = noun.before.say(noun.core).say(std::exchange(noun.behind, {}));
        return true;
    }
    // What is left are people described by what they do. Family is excluded because it needs "my"
    // or "your" and not "the", and so are pronouns and nouns that already have a determiner.
    const bool isKnownAs = isNamed && noun.head->person && !noun.head->name && !noun.head->pronoun &&
                           !noun.yours && !noun.determined && noun.behind.empty() &&
                           !isFamily(lemmaOf(*noun.head));
    if (isKnownAs) { // 作家の森さん
        // 作家の森さん is "the writer" and then the name; the article belongs to the writer, and the
        // name gets none.
        modifier = English(u"the", noun.head->number).say(noun.before).say(noun.core);
        determinedNext = true;
        return true;
    }
    return false;
}

// 試用期間中の給与, 前の席
bool Grammar::describeWithPosition(Nominal& noun)
{
    // The number of の, which has just been passed. Linking words such as "of" are tied to it,
    // while translated nouns keep the number of their own word.
    const int word = earlier(1).number;
    // The noun already carries how it relates to the next one, such as 中 in 試用期間中, and that
    // preposition is kept. Further down it would get "of".
    if (!noun.relation.empty()) { // 試用期間中の給与
        details = English(prepositionNamed(noun.relation), noun.particleWord).say(whole(noun));
        return true;
    }
    // A lone 中 tells where the thing is. It has to be caught before describeWithKind(), whose
    // table gives "inner" for the same word; 中の水 is the water inside.
    if (noun.head->base == "中" && noun.before.empty() && noun.behind.empty() && !noun.determined) {
        details = English(u"inside", noun.head->number); // 中の水を抜く
        return true;
    }
    // These are adverbs in English and go behind the noun with no preposition: 温泉 "here", not "of
    // here".
    if (isOneOf(noun.head->base, {"ここ", "そこ", "あそこ"}) && noun.before.empty()) { // ここの温泉
        details = English(noun.head->base == "ここ"   ? u"here"
                          : noun.head->base == "そこ" ? u"there"
                                                      : u"over there",
                          noun.head->number);
        return true;
    }
    static constexpr std::pair<std::string_view, std::u16string_view> places[] = {
        {"当時", u"of that time"}, {"途中", u"on the way"}, {"両側", u"on both sides"}};
    const auto place = std::ranges::find(places, noun.head->base, [](const auto& row) { return row.first; });
    // Only when the word stands alone. With something before or behind it, as in a place along a
    // named road, the later readers keep the whole phrase.
    if (place != std::end(places) && noun.before.empty() && noun.behind.empty()) { // 途中の駅
        details = English(Text(place->second), noun.head->number);
        // On both sides there is more than one, so the noun that follows becomes plural.
        pluralNext = noun.head->base == "両側";
        return true;
    }
    // On a page 上 and 下 point to a place in the text, and the English stands behind the noun.
    static constexpr std::pair<std::string_view, std::u16string_view> onPage[] = {
        {"上", u"above"}, {"下", u"below"}, {"右", u"on the right"}, {"左", u"on the left"}};
    const auto seen = std::ranges::find(onPage, noun.head->base, [](const auto& row) { return row.first; });
    // The list holds things found on a page, and some that stand beside others. 右の人 is "on the
    // right", but 上 and 下 are refused for people, houses, buildings and rooms: 上の部屋 goes on to
    // describeWithKind() and gets "upper". A meaning the user has given is not overridden.
    const bool isOnPage = // 下の図, 右の写真
        seen != std::end(onPage) && noun.before.empty() && noun.behind.empty() &&
        !isUsersMeaning(*noun.head) &&
        isOneOf(peek()->base, {"写真", "図",   "表",   "絵",   "説明",   "例",   "文",       "文章",
                               "番号", "地図", "住所", "欄",   "グラフ", "手順", "アドレス", "リンク",
                               "人",   "画像", "問題", "質問", "連絡先", "家",   "建物",     "部屋"}) &&
        !(seen->first.size() == 3 && isOneOf(peek()->base, {"人", "家", "建物", "部屋"}) &&
          isOneOf(seen->first, {"上", "下"}));
    if (isOnPage) {
        details = English(Text(seen->second), noun.head->number);
        return true;
    }
    // English uses the adjective before a person; with "of" the mother would belong to the
    // illness.
    if (noun.head->base == "病気" && noun.before.empty() && peek()->person) { // 病気の母
        modifier = English(u"sick", noun.head->number);
        return true;
    }
    // With these nouns it is what lies outdoors. Others, such as an outer wall, get "outer" from
    // the table in describeWithKind().
    if (noun.head->base == "外" && noun.before.empty() &&
        isOneOf(peek()->base, {"景色", "空気", "音", "様子", "世界", "風", "気温", "温度", "光", "人", "声",
                               "寒さ", "暑さ", "天気", "騒音", "眺め"})) {
        details = English(u"outside", noun.head->number); // 外の景色
        return true;
    }
    // A place in a row or on a vehicle. The table's word for 前 is "previous", which would turn 前の席
    // into the seat one had before.
    if (noun.head->base == "前" && noun.before.empty() &&
        isOneOf(peek()->base, {"席", "座席", "ドア", "車輪", "タイヤ", "部分", "カバー", "窓", "車"})) {
        modifier = English(u"front", noun.head->number); // 前の席
        return true;
    }
    // The noun got its "your" without being a pronoun, as 体 does. A possessive on top would be
    // clumsy, so it goes behind: static electricity "of your body".
    if (noun.bare && noun.before.pieces.text() == u"your") { // 体の静電気
        details = English(u"of", word).say(whole(noun));
        return true;
    }
    return false;
}

// ふたの内側の汚れ, 写真の右の人: where in or on the other it is; empty for what is no such place
static std::u16string_view sideNamed(std::string_view word)
{
    // Adverbial phrases, complete with preposition and article, so that an "of" phrase can follow
    // directly. describeWithKind() uses an empty result to tell that the word is no such side.
    static constexpr std::pair<std::string_view, std::u16string_view> sides[] = {
        {"内側", u"on the inside"},     {"外側", u"on the outside"}, {"真ん中", u"in the middle"},
        {"反対側", u"on the far side"}, {"右", u"on the right"},     {"左", u"on the left"},
        {"右側", u"on the right"},      {"左側", u"on the left"},    {"奥", u"at the back"},
        {"裏側", u"on the back"},       {"裏面", u"on the back"},    {"背面", u"on the back"},
        {"側面", u"on the side"},       {"底面", u"on the bottom"},  {"両側", u"on both sides"},
        {"端", u"at the end"}};
    return valueFor(sides, word);
}

// 最新の, 確認の: what kind of thing the next noun is
bool Grammar::describeWithKind(Nominal& noun)
{
    // Before a number with 倍 the first noun is what is compared with, and no quality. 夏の二倍 would
    // otherwise become "summer" as an adjective from the table.
    const bool isTimesOfIt = peek()->part == Part::Number && peek(1) && peek(1)->base == "倍";
    if (isTimesOfIt) // 夏の二倍の時間
        return false;
    // Looks at up to three words from the next noun on, cut off at the end of the sentence. An
    // average, a total or an event of the whole country is one thing, so 全国の平均 gets "nationwide"
    // from the table; 全国の主要な駅 is many stations.
    const bool isEverywhere = // 全国の主要な駅, but 全国の平均
        noun.head->base == "全国" && !isUsersMeaning(*noun.head) && noun.before.empty() &&
        std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at),
                     words.begin() + static_cast<std::ptrdiff_t>(std::min(at + 3, words.size())),
                     [](const JapaneseWord& word) {
                         return word.part == Part::Noun &&
                                (word.base.ends_with("平均") || word.base.ends_with("大会") ||
                                 word.base.ends_with("数") || word.base.ends_with("額") ||
                                 isOneOf(word.base, {"人口", "総数", "合計", "調査", "天気", "組織"}));
                     });
    if (isEverywhere) {
        details = English(u"across the country", noun.head->number);
        pluralNext = true;
        return true;
    }
    // The table shows that the noun is used like an adjective, and the user's own translation
    // supplies the word. It goes before the next noun unchanged in place of the table's English.
    if (isUsersMeaning(*noun.head) && describing.contains(noun.head->base)) { // 最新の as "newest"
        modifier = noun.before.say(noun.core);
        details = std::move(noun.behind);
        determinedNext = noun.determined;
        return true;
    }
    // "of" at the head of what stands behind shows that this side already has an owner: ふたの内側の汚れ
    // gives "on the inside" followed by "of the lid". This has to precede the table, where 内側
    // alone is "inner".
    if (const std::u16string_view side = sideNamed(noun.head->base);
        !side.empty() && noun.before.empty() && noun.behind.pieces.text().starts_with(u"of ")) {
        details = English(Text(side), noun.head->number).say(noun.behind);
        return true;
    }
    if (const auto known = describing.find(noun.head->base); known != describing.end()) {
        // 次 before things that are listed means those that follow in the text: 次の書類 is
        // "following", while 次の電車 stays "next".
        const bool isList =
            noun.head->base == "次" && peek() &&
            isOneOf(peek()->base, {"行為", "事由",     "事項", "書類", "点",   "者",   "こと", "項目",
                                   "文字", "各号",     "条件", "場合", "方法", "内容", "情報", "点",
                                   "事項", "いずれか", "書類", "通り", "もの", "手順"});
        // What already stood before the first noun is kept in front of the adjective.
        modifier = noun.before.say(isList ? Text(u"following") : Text(known->second), noun.head->number);
        details = std::move(noun.behind); // 会員との間のすべての関係
        // Words of number make the next noun plural, and so do the pairs: 左右 names two sides, so
        // what follows is more than one.
        pluralNext = isOneOf(known->second == u"some" ? "some" : platform::toUtf8(Text(known->second)),
                             {"some", "several", "many", "all", "both", "various", "other", "most",
                              "separate", "front and rear", "left and right", "upper and lower"});
        // Stops an article where the adjective already acts as one. 複数 gives "several", which is
        // plural without "other" or "and", so no "the" is added. 他 gives "other", and 前後 "front
        // and rear"; both can still take one. The bases listed last are singular words such as
        // "this", "another" and "your own" that bear no article either.
        determinedNext = noun.determined ||
                         (pluralNext && !known->second.ends_with(u"other") &&
                          known->second.find(u" and ") == std::u16string_view::npos) ||
                         isOneOf(noun.head->base, {"こちら", "それぞれ", "今回", "年内", "別", "任意", "大量",
                                                   "少量", "自分", "自己", "独自"});
        return true;
    }
    // A noun of action before a message, a button or a method names its kind, and English sets the
    // two side by side: 確認のメール needs no "of". It must have nothing around it, as a longer phrase
    // does not fit in front.
    const bool isKind = noun.head->action && noun.before.empty() && noun.behind.empty() && !noun.determined &&
                        !noun.yours &&
                        isOneOf(peek()->base, {"メール", "メッセージ", "画面", "ボタン", "方法", "手順",
                                               "ランプ", "通知", "書類", "機能", "種類"});
    if (isKind) { // 確認のメール
        modifier = noun.core;
        return true;
    }
    return false;
}

// 今日の会議, 4月と10月の2回
bool Grammar::describeWithDate(Nominal& noun)
{
    // The tests below work on the English text, since the core has already been put together from
    // number and unit.
    const std::string said = platform::toUtf8(noun.core.pieces.text());
    const bool isDated =
        noun.time && noun.before.empty() && noun.behind.empty() &&
        isOneOf(noun.head->base, {"今日", "本日", "昨日", "明日", "今年", "昨年", "去年", "本年", "来年",
                                  "今月", "先月", "来月", "今週", "先週", "来週", "昨年度", "来年度"});
    // A share, a multiple or a level is measured against that year and does not belong to it.
    const bool isLevel = isDated && (isOneOf(peek()->base, {"半分", "半数", "水準"}) ||
                                     (peek()->part == Part::Number && peek(1) && peek(1)->base == "倍"));
    if (isLevel) { // 昨年の半分, 昨年の3倍
        // 昨年の半分 gives "of last year's level". 水準 is translated itself, so there "level" is left
        // out and is not said twice.
        details = English(u"of", earlier(1).number).say(platform::fromUtf8(said) + u"'s", noun.head->number);
        details.say(peek()->base == "水準" ? u"" : u"level");
        return true;
    }
    // A following word of time is excluded, as 今日の午後 is one point in time and needs no "'s".
    if (isDated && !peek()->time && peek()->part == Part::Noun) { // "today's meeting"
        modifier = English(platform::fromUtf8(said) + u"'s", noun.head->number);
        determinedNext = true;
        return true;
    }
    // A date with its article takes "on" behind the noun: the meeting "on the 19th".
    const bool isOnDay = noun.head->base == "日" && noun.head->counter && noun.bare &&
                         said.starts_with("the ") && !peek()->time;
    if (isOnDay) { // 19日の会議
        details = English(u"on", noun.head->number).say(whole(noun));
        return true;
    }
    // "ago" has no possessive, so 三年前の写真 is the photo "from three years ago".
    if (said.ends_with(" ago") && !peek()->time) { // 三年前の写真
        details = English(u"from", earlier(1).number).say(whole(noun));
        return true;
    }
    // The dates tell when the counted times take place. They become a part of the sentence with に,
    // and the number goes on without a modifier.
    if (noun.time && peek()->part == Part::Number && peek(1) && peek(1)->base == "回") { // 4月と10月の2回
        noun.particle = "に";
        // The noun's content is handed over here, so it must not be read afterwards. Adding to the
        // list may also move it in memory, which makes iterators into it invalid.
        arguments.push_back(std::move(noun));
        return true;
    }
    return false;
}

// "aged 20 or older", "under 13" for 13歳未満; empty for what is no age with a limit
English Grammar::ageOf(const Nominal& noun) const
{
    // Anything but a counted 歳 or 才 gives an empty phrase, which callers take as "no age".
    if (!noun.head || !noun.head->counter || !isOneOf(noun.head->base, {"歳", "才"}))
        return {};
    const Text said = noun.core.pieces.text();
    // Finds the piece that begins with a digit, as "less than" or "about" may come before it. A
    // number written in letters is not found, and the result is empty.
    const auto number = std::ranges::find_if(noun.core.pieces.list, [](const Piece& piece) {
        return !piece.text.empty() && piece.text[0] >= u'0' && piece.text[0] <= u'9';
    });
    if (number == noun.core.pieces.list.end())
        return {};
    // Cuts the unit off at the first blank: "13 years old" leaves "13". Without a blank the whole
    // piece is kept.
    const English years(number->text.substr(0, number->text.find(u' ')), number->word);
    // The wording of the counted phrase shows the limit: "less than 13 ..." becomes "under 13",
    // and "20 ... or more" becomes "aged 20 or older".
    if (said.starts_with(u"less than"))
        return English(u"under", noun.head->number).say(years);
    if (said.ends_with(u"or more") || said.ends_with(u"or less"))
        return English(u"aged", noun.head->number)
            .say(years)
            .say(said.ends_with(u"more") ? u"or older" : u"or younger");
    // No limit was found, so it is an exact or rough age; the empty text adds nothing when it is
    // exact.
    return English(u"aged", noun.head->number).say(said.starts_with(u"about") ? u"about" : u"").say(years);
}

// 事故の件数, 回答者の六割
bool Grammar::describeWithGroup(Nominal& noun)
{
    const int word = earlier(1).number;
    // What is counted must be plural in English and without an article: 事故の件数 is the number "of
    // accidents". A noun with a determiner, or with something behind it, is left to the other
    // readers.
    const bool isCountOf = (!noun.plural || noun.before.empty()) && !noun.head->counter && !noun.bare &&
                           !noun.determined && noun.behind.empty() &&
                           isOneOf(peek()->base, {"件数", "回数", "人数", "数", "台数"}) &&
                           noun.head->part == Part::Noun;
    if (isCountOf) { // 事故の件数, 葉の数
        // Changes the caller's noun itself, which is fine as it has no further use once this
        // reader has answered.
        if (!noun.plural)
            makePlural(noun);
        details = English(u"of", word).say(noun.before).say(noun.core);
        return true;
    }
    // Ages come before describeWithAmount(), which would make 13歳未満の方 a person "of less than" so
    // many years.
    if (const English age = ageOf(noun); !age.empty() && (peek()->person || peek()->base == "男女")) {
        details = age; // 13歳未満の方
        details.say(noun.behind);
        return true;
    }
    // Two things are needed: a first noun that can be counted, by its flag, by the list or by its
    // kind, and a word of share among the next three words. The three leave room for a number
    // before 割. What stands behind the noun may be only a clause or an "of" or "in" phrase, so
    // 工場で働く人の多く still counts.
    const bool isShareOf = // 回答者の六割, 事故の七割
        (noun.head->person ||
         (noun.head->part == Part::Noun && !isCountless(noun) &&
          (isOneOf(noun.head->base,
                   {"事故",   "企業",     "会社", "店舗", "製品", "商品", "国",     "都市", "世帯",
                    "家庭",   "車",       "建物", "部品", "家",   "住宅", "自治体", "団体", "農家",
                    "市町村", "都道府県", "病院", "施設", "作品", "応募", "件"}) ||
           isOf(*noun.head, "School") || isOf(*noun.head, "Shop") || isOf(*noun.head, "Organization") ||
           isOf(*noun.head, "Animal") || isOneOf(noun.head->base, {"ホテル", "旅館"})))) &&
        !noun.plural &&
        (noun.behind.empty() || noun.behind.pieces.text().starts_with(u"that ") ||
         noun.behind.pieces.text().starts_with(u"of ") || noun.behind.pieces.text().starts_with(u"in ") ||
         noun.behind.pieces.text().starts_with(u"who ")) && // 工場で働く人の多く
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at),
                    words.begin() + static_cast<std::ptrdiff_t>(std::min(at + 3, words.size())),
                    [](const JapaneseWord& word) {
                        return isOneOf(word.base,
                                       {"割", "%", "％", "大半", "過半数", "半数", "半数以上", "多く", "半分",
                                        "分の", "ほとんど", "大部分", "more than half"});
                    });
    // 半分 is also half of one thing. So it means "half of them" only if the noun is plural already
    // or one of those that usually come in numbers; 野菜の半分 passes if 野菜 is plural.
    const bool areSeveral =
        noun.plural || isOneOf(noun.head->base, {"ボタン", "写真", "部屋", "席", "椅子", "皿", "ねじ", "電球",
                                                 "荷物", "問題", "ファイル"});
    if (areSeveral && noun.head->part == Part::Noun && !noun.head->counter && noun.behind.empty() &&
        peek()->base == "半分") { // 野菜の半分は
        details = English(u"of", word).say(allOf(noun));
        return true;
    }
    // allOf() leaves out what stands behind the noun, so the phrase is built by hand here to keep
    // the clause. The copy is made plural, and "of the" brings the article.
    if (isShareOf && !noun.behind.empty()) { // 返品された商品の多く
        Nominal group = noun;
        makePlural(group);
        details = English(u"of the", word).say(group.before).say(group.core).say(group.behind);
        return true;
    }
    // Nothing stands behind the noun, so allOf() can do the plural and the article: 回答者の六割 gets
    // "of the respondents".
    if (isShareOf) {
        details = English(u"of", word).say(allOf(noun));
        return true;
    }
    return false;
}

// 勤続三年以上の従業員, 40キロ以上の荷物
bool Grammar::describeWithAmount(Nominal& noun)
{
    const int word = earlier(1).number;
    const std::string said = platform::toUtf8(noun.core.pieces.text());
    // Years told of a person are what he has, and hence "with". 年 is tested at the start of the
    // base, so 年間 counts as well.
    if (noun.plural && noun.head->counter && peek()->person && noun.head->base.starts_with("年")) {
        details = English(u"with", word).say(whole(noun)); // 勤続三年以上の従業員
        return true;
    }
    // The time over which something went on. It comes before the test for limits, which would give
    // "of".
    if (noun.plural && noun.head->counter && noun.before.pieces.text() == u"the past") {
        details = English(u"over", word).say(whole(noun)); // 過去五年間の推移
        return true;
    }
    // A distance or a talk lies between several, so the plural noun gets "between": 機器どうしの距離.
    const bool isBetween = noun.plural && !noun.head->counter && noun.head->part == Part::Noun &&
                           isOneOf(peek()->base, {"距離", "間隔", "通信", "会話", "すき間", "隙間"});
    if (isBetween) { // 機器どうしの距離
        details = English(u"between", word).say(whole(noun));
        return true;
    }
    // The limit is read off the English, where it may stand at the end ("or more") or at the start
    // ("less than").
    const bool isLimited =
        noun.head->counter && (said.ends_with(" or more") || said.ends_with(" or less") ||
                               said.starts_with("less than ") || said.starts_with("more than "));
    // "within" is a preposition already, so the phrase stands behind the noun as it is; "of" in
    // front of it would be one too many.
    if (noun.head->counter && said.starts_with("within ") && !peek()->time) { // 20キロ以内の住民
        details = noun.core;
        return true;
    }
    if (isLimited) { // 40キロ以上の荷物
        details = English(u"of", word).say(whole(noun));
        return true;
    }
    // The day and the hour behind it are parts of one time. 毎週月曜日の朝9時 keeps its day as an adverb
    // behind the hour, with no "of" between them.
    const bool isDayOfTime =
        noun.time && peek() && (peek()->time || peek()->part == Part::Number) &&
        (said.starts_with("every ") || isOneOf(said, {"tomorrow", "today", "yesterday"}));
    if (isDayOfTime) { // 毎週月曜日の朝9時
        details = noun.core;
        return true;
    }
    return false;
}

// 彼の本, 昨日の会議, お客様の声
bool Grammar::describeWithPossessive(Nominal& noun)
{
    const int word = earlier(1).number;
    // The English subject form is turned into the possessive: "he" for 彼 becomes "his", which also
    // stands for the article.
    if (isPersonalPronoun(noun.core.pieces.text())) {
        modifier = English(possessiveOf(noun.core.pieces.text()), noun.head->number);
        // A clause that was read before the pronoun tells of the thing owned, so it moves behind
        // that thing.
        if (!noun.behind.empty()) // まだ読んでいない彼の本: it is the book that is told of
            details = std::move(noun.behind);
        determinedNext = true;
        return true;
    }
    // "these products's price" would not do, so a determined plural goes behind with "of". The
    // test that something stands before the noun has to precede front().
    if (noun.plural && noun.determined && !noun.time && !noun.head->counter && noun.behind.empty() &&
        !noun.before.empty() &&
        isOneOf(platform::toUtf8(noun.before.pieces.list.front().text), {"these", "those", "several"})) {
        details = English(u"of", word).say(whole(noun)); // これらの商品の値段
        return true;
    }
    const Text owned = noun.core.pieces.text();
    // Compares the English and not the base, so days reach this point whatever word they were
    // written with. A time or a number next keeps them out.
    const bool isDay =
        noun.time && noun.before.empty() && noun.behind.empty() && !peek()->time &&
        peek()->part != Part::Number &&
        isOneOf(platform::toUtf8(owned),
                {"today", "yesterday", "tomorrow", "this week", "next week", "last week", "this month",
                 "next month", "last month", "this year", "next year", "last year"});
    // Only a short owner takes "'s": one person, one piece, one word, and nothing behind. 甲, 乙 and
    // 丙 are parties of a contract and stay with "of", as does an owner of another person.
    const bool isOwner = noun.head->person && !noun.plural && !noun.bare && noun.behind.empty() &&
                         noun.core.pieces.list.size() == 1 && owned.find(u' ') == Text::npos &&
                         !isOneOf(noun.head->base, {"甲", "乙", "丙"}) && !peek()->person &&
                         peek()->part != Part::Number;
    // An honorific on the thing shows that the customer is the one addressed: お客様のご注文 is "your
    // order", while 声 without it goes on to "the customer's".
    if (isOwner && peek()->honored && isOneOf(noun.head->base, {"お客様", "皆様"})) { // お客様のご注文
        modifier = English(u"your", noun.head->number);
        determinedNext = true;
        return true;
    }
    if (isDay || isOwner) { // 昨日の会議, お客様の声
        // After a final s the apostrophe is enough. The mark is tied to の, and the noun to its own
        // word.
        modifier = whole(noun).say(owned.ends_with(u's') ? u"'" : u"'s", word);
        determinedNext = true;
        return true;
    }
    return false;
}

// 英語の資料, 山本様のご紹介
bool Grammar::describeWithName(Nominal& noun)
{
    const int word = earlier(1).number;
    const Text owned = noun.core.pieces.text();
    // The capital letter tells a language from other words in 語: 英語 is "English" and passes, while
    // a term with a small first letter goes on. The length is tested before the first letter is
    // read.
    const bool isLanguage = noun.head->base.ends_with("語") && noun.before.empty() && noun.behind.empty() &&
                            owned.size() > 1 && owned[0] >= u'A' && owned[0] <= u'Z';
    if (isLanguage) { // 英語の資料
        modifier = English(owned, noun.head->number);
        return true;
    }
    // Exactly a letter from A to C and one digit, as in A4. The size comes first, so that both
    // places may be read.
    const bool isFormat = owned.size() == 2 && owned[0] >= u'A' && owned[0] <= u'C' && isDigit(owned[1]);
    if (isFormat && noun.before.empty()) { // A4の紙
        modifier = English(owned, noun.head->number);
        return true;
    }
    const bool isName = noun.head->name && !noun.head->placeName && noun.behind.empty();
    // Someone of a company or a family: the second name stays in front, and the first goes behind
    // with "of".
    if (isName && peek()->name) { // 山田商事の佐藤
        details = English(u"of", word).say(whole(noun));
        return true;
    }
    // A name before anything else owns it. The possessive takes the place of an article.
    if (isName) { // 山本様のご紹介
        modifier = whole(noun).say(u"'s", word);
        determinedNext = true;
        return true;
    }
    return false;
}

// 中古の車, 屋外専用の機器
bool Grammar::describeWithQuality(Nominal& noun)
{
    // An adjective phrase with a preposition in it can't stand before the noun in English, so it
    // becomes the details behind it. A plain one goes in front: 中古の車 is the "used" car.
    if (Text quality = qualityOf(noun); hasPreposition(platform::toUtf8(quality))) { // 屋外専用の
        details = English(std::move(quality), noun.head->number);
        return true;
    } else if (!quality.empty()) {
        // What stood before and behind the first noun now belongs to the next one and is passed on
        // with the quality.
        modifier = noun.before.say(std::move(quality), noun.head->number);
        details = std::move(noun.behind);
        return true;
    }
    return false;
}

// 庭の花, 冷蔵庫の牛乳: it stands in the place, and is no part of it.
static bool standsInPlace(const JapaneseWord& place, const JapaneseWord& thing)
{
    // These four are places where people are, and so a person there is "in" them; a thing of the
    // same place does not count here.
    const bool isSeat = isOneOf(place.base, {"席", "店", "会社", "窓口"}) && thing.person; // 隣の席の女性
    // Kinds are compared instead of words, so that the list below needn't name every room or
    // region. Names and offices are excluded: 市の職員 belongs to the city and does not just stand in
    // it.
    const bool isAround = (isOf(place, "Room") || isOf(place, "Region") || isOf(place, "Outdoors")) &&
                          (thing.person || isOf(thing, "Animal") || isOf(thing, "Plant") ||
                           isOf(thing, "Shop") || isOf(thing, "Facility") || isOf(thing, "Furniture")) &&
                          !thing.name && // 市の職員, 川の岸
                          !isOneOf(thing.base, {"職員", "市長", "知事", "代表", "首相", "大統領", "国民",
                                                "市民", "住民", "岸", "王", "女王"});
    // Otherwise both words must be in the lists. 冷蔵庫の牛乳 has both and gets "in"; 冷蔵庫の値段 lacks the
    // second and keeps "of".
    return isSeat || isAround ||
           (isOneOf(place.base,
                    {"庭",       "公園", "冷蔵庫", "箱", "部屋", "台所", "図書館", "学校",   "町",
                     "村",       "森",   "海",     "川", "池",   "湖",   "教室",   "動物園", "花瓶",
                     "引き出し", "畑",   "街",     "駅", "水槽", "近所", "都会",   "田舎"}) &&
            isOneOf(thing.base,
                    {"花",     "木",     "人",     "人々", "子供", "牛乳", "卵",         "肉",
                     "野菜",   "本",     "椅子",   "鳥",   "魚",   "店",   "レストラン", "ベンチ",
                     "物",     "もの",   "お金",   "動物", "虫",   "草",   "果物",       "ジュース",
                     "ビール", "水",     "バラ",   "桜",   "機械", "猫",   "犬",         "服",
                     "商店",   "カフェ", "喫茶店", "病院", "大学", "生活", "暮らし"}));
}

// 会議の資料, 家の鍵, 仕事の話: what it is for, belongs to or tells about; empty: it is of the other
static std::u16string_view linkBetween(const JapaneseWord& owner, const JapaneseWord& thing)
{
    // Asks about the owner only; the thing is compared word by word in each case below. The cases
    // are tried from top to bottom, and the first that fits answers.
    const auto isAny = [&](std::initializer_list<std::string_view> kinds) {
        return std::ranges::any_of(kinds, [&](std::string_view kind) { return isOf(owner, kind); });
    };
    // People come first: what they have or wear is told with "with" or "in", where "of" would make
    // them belong to it. Someone with a name is left out.
    if (thing.person && !thing.name && isAny({"Illness"})) // 風邪の人
        return u"with";
    if (thing.person && !thing.name && isAny({"Glasses"}))
        return u"with";
    if (thing.person && !thing.name && isAny({"Clothes", "Hat"})) // 赤い服の女性
        return u"in";
    // Only the ending is compared, so compounds such as 傷防止 count too. The owner is the purpose
    // here, whatever the thing is.
    if (owner.base.ends_with("防止") || owner.base.ends_with("対策") || owner.base.ends_with("予防"))
        return u"for"; // 傷防止のシール
    // The thing is needed for the event and is no part of it: 会議の資料 are documents "for the
    // meeting".
    if (isAny({"Event", "Trip", "Exam", "Contest", "Meal", "Illness"}) &&
        isOneOf(thing.base,
                {"資料", "準備",     "支度",   "用意",   "チケット", "切符",    "招待状", "材料",
                 "計画", "予約",     "勉強",   "練習",   "会場",     "費用",    "お金",   "プレゼント",
                 "薬",   "メニュー", "ドレス", "参加費", "予算",     "予行演習"}))
        return u"for";
    if (isOneOf(thing.base, {"お土産", "おみやげ", "土産"}) && (isAny({"Trip", "Region"})))
        return u"from";
    // A key answers at once, so the later cases are not tried for it. It goes "to" something that
    // can be locked; for others the empty result leaves the choice to describeWithNoun().
    if (thing.base == "鍵" || thing.base == "カギ")
        return isAny({"Room", "Building", "Car", "Bike", "Vehicle", "Opening", "Furniture"}) ? u"to" : u"";
    if (isOneOf(thing.base, {"答え", "解答", "返事", "返信"}) && isAny({"Question", "Mail"}))
        return u"to";
    // Where one knows somebody from: a friend "from" the school, as "of" would make the school the
    // one who has the friend.
    if (isOneOf(thing.base, {"友達", "友だち", "友人", "先輩", "後輩"}) &&
        isAny({"School", "Organization", "Job"}))
        return u"from";
    // Weather and seasons are "in" a region. 人口 returns "of" openly, which keeps the later tests
    // for places from choosing another word.
    if (isAny({"Region"}) &&
        (isOf(thing, "Season") || isOneOf(thing.base, {"天気", "生活", "暮らし", "人口"})))
        return thing.base == "人口" ? u"of" : u"in";
    // Talk is "about" a matter, but 友達の話 is told by the friend. People, groups, names and pronouns
    // are therefore excluded, and so are words such as 相手 that stand for somebody.
    if (isOneOf(thing.base, {"話", "噂", "うわさ", "悩み", "相談"}) && !isAny({"Person"}) && !owner.group &&
        !owner.person && !owner.name && !owner.pronoun &&
        !isOneOf(owner.base, {"相手", "先方", "ほか", "他"}))
        return u"about";
    return {};
}

// すべての部屋の窓, 二人の姉妹の愛: whose it is, and no quality
static bool isGroupNamed(const Nominal& noun)
{
    // With something already said about it, a noun names certain things, and describeWithNoun()
    // puts it behind with "of" even in the plural.
    return noun.head->part == Part::Noun && !noun.head->counter && !noun.before.empty();
}

// 大きなはちみつのつぼ, 古い金属の棚: how large or old it is can only be told of the thing behind the stuff
static bool isOfNext(const Nominal& noun)
{
    // The words before the noun must be exactly one of these adjectives. Stuff has no size of its
    // own, so in 大きなはちみつのつぼ it is the pot that is large; with a determiner or something behind the
    // noun it stays where it is.
    const std::string quality = platform::toUtf8(noun.before.pieces.text());
    return !noun.determined && noun.behind.empty() && isCountless(noun) &&
           isOneOf(quality,
                   {"large", "big", "small", "little", "old", "new", "long", "short", "round", "tall",
                    "heavy", "square", "thick", "thin", "huge", "tiny", "wide", "narrow", "deep"});
}

// 赤い屋根の家, 長い髪の女性: what it has
bool Grammar::describeWithLooks(Nominal& noun)
{
    // The part needs a quality before it: 赤い屋根の家 is a house "with a red roof", while 屋根の家 has
    // nothing to show. The second list holds what is told of the part itself, as in 赤い屋根の色 or
    // 長い髪の手入れ, and there "with" would be wrong. Nouns of action are refused for the same reason.
    const bool isLooks =
        !noun.before.empty() && noun.behind.empty() && !noun.determined && !noun.time &&
        noun.head->part == Part::Noun &&
        isOneOf(noun.head->base,
                {"髪",   "髪の毛", "目",   "瞳",     "耳",     "鼻",       "屋根", "表紙",
                 "壁",   "袖",     "襟",   "ヒール", "底",     "柄",       "模様", "文字",
                 "画面", "レンズ", "窓",   "ラベル", "ふた",   "蓋",       "縁",   "ふち",
                 "ひげ", "しっぽ", "尻尾", "脚",     "取っ手", "背もたれ", "車輪", "ドア"}) &&
        !isOneOf(peek()->base,
                 {"写真", "絵",   "色", "長さ", "大きさ", "形",   "上",   "下",     "中",     "部分",  "端",
                  "方",   "話",   "前", "横",   "隣",     "外",   "内側", "外側",   "向こう", "数",    "間",
                  "近く", "汚れ", "傷", "掃除", "修理",   "交換", "表面", "手入れ", "種類",   "持ち主"}) &&
        !peek()->action;
    if (!isLooks)
        return false;
    // These come in pairs or sets, so 青い目の猫 is "with blue eyes".
    if (isOneOf(noun.head->base, {"目", "瞳", "耳", "袖", "脚", "車輪", "文字"}))
        makePlural(noun);
    details = English(u"with", earlier(1).number).say(whole(noun, true));
    return true;
}

// "The N2 of N1", where nothing else has been found
void Grammar::describeWithNoun(Nominal& noun)
{
    const int word = earlier(1).number;
    const std::string said = platform::toUtf8(noun.core.pieces.text());
    // Parts the nouns into two ways. One that describes goes before the next noun like an
    // adjective; one that does not goes behind it with a preposition. A plural usually describes,
    // but not if it ends in 国, is a group already told about, or has a clause with "that" behind
    // it.
    const bool describes = noun.adjective || (isQuality(*noun.head) && !noun.head->counter) ||
                           (noun.plural && !noun.head->base.ends_with("国") && // 庭に咲いている花の名前
                            !isGroupNamed(noun) && !noun.behind.pieces.text().starts_with(u"that ")) ||
                           noun.bare ||
                           isOneOf(said, {"many", "most", "next", "previous", "following", "latest"});
    // "both" can't be an adjective to the next noun. Two companies also have two presidents, so
    // what follows becomes plural.
    if (said.starts_with("both ") && noun.bare) { // 両社の社長
        details = English(u"of", word).say(noun.core);
        pluralNext = true;
        return;
    }
    // The walk already has its own wording and the place it starts from, so both are put behind
    // without "of".
    if (!describes && noun.head->base == "徒歩" && noun.before.empty()) { // 駅から歩いて5分のホテル
        details = noun.core.say(noun.behind);
        return;
    }
    // The core begins with a preposition of its own; another one in front would give "of between".
    if (!describes &&
        (said.starts_with("between ") || said.starts_with("in the ") || said.starts_with("in front of ") ||
         said.starts_with("during ")) &&
        noun.before.empty()) { // 両当事者間の合意
        details = noun.core;
        return;
    }
    if (!describes) {
        // The adjective is taken out of the first noun, so that it is said with the second: a
        // "large" pot "of honey".
        if (isOfNext(noun)) // 大きなはちみつのつぼ
            modifier = std::exchange(noun.before, {});
        // Empty if the noun is no part of a thing. Otherwise the part decides between "in" and
        // "on": "in the upper right", but "on the back".
        const std::u16string_view part = partNamed(noun.head->base);
        const bool isInside = part.starts_with(u"upper") || part.starts_with(u"lower") || part == u"center";
        // earlier(1) is の and earlier(2) the word before it, so a menu is also found as the last
        // word of a compound.
        const bool isMenu = noun.head->base.ends_with("メニュー") || earlier(2).base.ends_with("メニュー");
        const bool isThere = noun.particle.empty() && standsInPlace(*noun.head, *peek()); // 庭の花
        const std::u16string_view link = linkBetween(*noun.head, *peek());
        // The first that fits wins: the link between the two nouns, then "in", then "on", and "of"
        // if nothing is known. For 冷蔵庫の牛乳 there is no link, but the milk stands in its place,
        // hence "in". For 本体のランプ neither holds, and isOnOwner() gives "on".
        details = English(!link.empty()                   ? Text(link)
                          : isInside || isMenu || isThere ? u"in"
                          : !part.empty()                 ? u"on"
                          : isOnOwner(noun)               ? u"on"
                                                          : u"of",
                          word)
                      .say(whole(noun));
        // 人 alone may be one person. Before a particle, and with a place, an age group or a plural
        // in front, it means people in general: この町の人は.
        const bool arePeople = // この町の人, 若い世代の人
            peek()->base == "人" && (peek(1) && peek(1)->part == Part::Particle) &&
            (noun.plural || isOf(*noun.head, "Region") ||
             isOneOf(noun.head->base, {"世代", "年代", "国", "町", "村", "地域", "島", "地方", "世界", "街",
                                       "都会", "田舎", "業界", "周り", "周囲", "近所", "当時", "時代"}));
        // Adds to what was asked for before and does not take it back.
        pluralNext = pluralNext || arePeople;
        return;
    }
    // A noun used like an adjective is singular in English: 野菜のスープ is "vegetable soup", although
    // the noun alone is "vegetables".
    static constexpr std::pair<std::string_view, std::u16string_view> kinds[] = {
        {"vegetables", u"vegetable"}, {"toys", u"toy"}, {"flowers", u"flower"}, {"shoes", u"shoe"}};
    const auto kind = std::ranges::find(kinds, said, [](const auto& row) { return row.first; });
    if (kind != std::end(kinds)) // 野菜のスープ
        noun.core = English(Text(kind->second), noun.head->number);
    modifier = noun.before.say(noun.core);
    // Compares the text read at the start, before the core may have been replaced just above. Such
    // words of number make the next noun plural and also keep the article away.
    pluralNext = isOneOf(said, {"many", "several", "few", "multiple", "various"});
    determinedNext = noun.determined || pluralNext;
    details = std::move(noun.behind);
}

// "N1 の N2" is "N2 of N1", "my N2" or "the latest N2".
bool Grammar::readOwner(Nominal& noun)
{
    // Called with at on の. If no noun begins behind it nothing is moved, and the caller can try
    // another reading.
    if (!isParticle("の") || !beginsNoun(1))
        return false;
    // Here の marks what somebody is good or bad at, so the first noun owns nothing.
    if (isOneOf(peek(1)->base, {"上手", "下手", "得意", "苦手"}) && peek(1)->part == Part::Adjective)
        return false; // 日本語の上手な外国人: it is said of him
    // These look at the second noun through peek(1) and step over の themselves, so they have to
    // run before at is moved.
    if (readPoliteOwner(noun) || readTimeBefore(noun) || readStated(noun) || readOneOfGroup(noun) ||
        readFeature(noun))
        return true;
    // From here peek() is the second noun and earlier(1) is の. The readers below count on that for
    // their lookups and for the number of the linking word.
    ++at;
    // Kept in a variable before the readers run, because describeWithDate() may hand the noun over
    // and leave it empty.
    const bool asks = noun.asks && !noun.time; // どちらの店, 誰の傘
    asksNext = asksNext || asks;
    // The first reader that answers true ends the chain, so the order is part of the rules: narrow
    // cases such as offices, sides and ages stand before the broader ones for amounts, possessives
    // and qualities. A new reader has to be placed with that in mind.
    const bool isDescribed = readWholeOrPart(noun) || describeWithOffice(noun) ||
                             describeWithPosition(noun) || describeWithKind(noun) || describeWithDate(noun) ||
                             describeWithGroup(noun) || describeWithAmount(noun) ||
                             describeWithPossessive(noun) || describeWithName(noun) ||
                             describeWithLooks(noun) || describeWithQuality(noun);
    // This one has no answer to give: it takes whatever is left, so each noun before の ends up in
    // front of the next one or behind it.
    if (!isDescribed)
        describeWithNoun(noun);
    // A question word before the noun serves as its determiner: 誰の傘 is "whose umbrella", with no
    // article. If the first noun went behind as details, nothing stands in front and the article
    // is still needed.
    determinedNext = determinedNext || (asks && !modifier.empty());
    return true;
}

} // namespace translation::je
