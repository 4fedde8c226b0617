// "…は…で、": what a thing is, where MeCab's で could as well say with what or where something is done.
// 琵琶湖は日本最大の湖で、 is "Lake Biwa is the largest lake", but 会は大きな部屋で、 is "in a large room".
#include "outside/translation_server/je_grammar.h"

#include <algorithm>
#include <optional>

namespace translation::je {

namespace {

// withIdentities only touches a で with such a comma right behind it, so a で inside a running
// clause keeps its reading as a particle.
bool isComma(const JapaneseWord& word)
{
    return word.part == Part::Symbol && isOneOf(word.base, {"、", "，"});
}

// Words that point at the thing at hand. With one of them as topic, saysWhatItIs takes a plain
// noun that isn't a manner word as what the thing is, without asking whether the kinds of the two
// fit together.
bool isPointedAt(const JapaneseWord& word)
{
    return isOneOf(word.base, {"これ", "それ", "あれ", "これら", "ここ", "そこ", "あそこ", "本書", "本製品",
                               "本品", "本機", "本商品", "本サービス", "本アプリ"});
}

// Whom or what the noun phrase is said of, which begins right behind it: no other part of the clause stands
// between them.
std::optional<std::size_t> topicBefore(const std::vector<JapaneseWord>& words, std::size_t noun)
{
    // Set while walking backwards and never cleared: from the describing predicate on, が and other
    // particles belong to that description and no longer end the search.
    bool isInside = false; // a clause that describes the noun
    // Runs from noun - 1 down to 1, so words[i - 1] below is always there; words[0] is only ever
    // looked at as the word before a particle.
    for (std::size_t i = noun; i-- > 1;) {
        const JapaneseWord& word = words[i];
        // A predicate joined to what follows closes an earlier clause, whose topic must not be
        // borrowed. て is let through inside a description, where it links two predicates that both
        // describe the noun.
        if (word.predicate && !word.ending.joint.empty() && !(isInside && word.ending.joint == "て"))
            return {};
        // A predicate without a joint in front of the noun, or a verb not marked as predicate, is
        // taken as describing it.
        isInside = isInside || (word.predicate && word.ending.joint.empty()) ||
                   (word.part == Part::Verb && !word.predicate);
        if (word.part != Part::Particle || word.describesNoun)
            continue;
        const JapaneseWord& before = words[i - 1];
        const bool isTopic = word.base == "は" || (word.base == "が" && !isInside);
        // The search ends here either way. は behind another particle, as in には, marks no thing to
        // be identified, and neither does a plain time such as 今日; a time with a counter may still
        // be the topic.
        if (isTopic)
            return before.part != Part::Particle && (!before.time || before.counter) ? std::optional(i - 1)
                                                                                     : std::nullopt;
        // These particles build up the noun phrase itself. Another one, such as に or を, shows a
        // further part of the clause between topic and noun, which speaks for something being done
        // there; only one behind a time word is passed over.
        const bool isOfNoun = isInside || isOneOf(word.base, {"の", "と", "や", "か", "など"});
        if (!isOfNoun && !before.time)
            return {};
    }
    return {};
}

// What tells how, why, when or by whom something is done, whatever it is said of
bool isManner(const JapaneseWord& noun)
{
    static constexpr std::string_view all[] = {"影響",       "原因",
                                               "理由",       "都合",
                                               "関係",       "おかげ",
                                               "せい",       "ため",
                                               "もと",       "下",
                                               "中",         "上",
                                               "後",         "前",
                                               "間",         "途中",
                                               "横",         "隣",
                                               "側",         "先",
                                               "元",         "一方",
                                               "点",         "面",
                                               "形",         "方法",
                                               "方式",       "手順",
                                               "手段",       "順",
                                               "順番",       "順序",
                                               "自分",       "一人",
                                               "二人",       "みんな",
                                               "皆",         "全員",
                                               "家族",       "夫婦",
                                               "共同",       "単独",
                                               "声",         "口調",
                                               "態度",       "表情",
                                               "顔",         "姿",
                                               "気持ち",     "調子",
                                               "勢い",       "速度",
                                               "ペース",     "割合",
                                               "条件",       "目的",
                                               "名目",       "範囲",
                                               "段階",       "時点",
                                               "場合",       "状態",
                                               "内",         "外",
                                               "以内",       "以上",
                                               "以下",       "サイズ",
                                               "形式",       "語",
                                               "単位",       "書式",
                                               "名義",       "名前",
                                               "現金",       "電話",
                                               "メール",     "郵便",
                                               "書面",       "口頭",
                                               "ネット",     "インターネット",
                                               "オンライン", "本人",
                                               "自力",       "独学",
                                               "徒歩",       "交代",
                                               "分担",       "連名",
                                               "原則",       "手前",
                                               "奥",         "近く"};
    // The length in bytes of one such character in UTF-8. Longer entries match as endings, so 使用目的
    // is caught by 目的, while one-character entries must be the whole word: 下 matches, 地下 doesn't.
    // 語 is tested apart so that 日本語 is caught too.
    constexpr std::size_t Kanji = 3;
    return noun.base.ends_with("語") || std::ranges::any_of(all, [&](std::string_view known) {
               return known.size() > Kanji ? noun.base.ends_with(known) : noun.base == known;
           });
}

// Things that something can be done with, in or at, and that a thing of another kind is not
constexpr std::string_view concrete[] = {
    "Building",  "Shop",    "Facility",  "School",    "Room",     "Region", "Outdoors", "Water",     "Road",
    "Furniture", "Opening", "Container", "Dishes",    "Vehicle",  "Tool",   "Machine",  "Appliance", "Body",
    "Illness",   "Weather", "Disaster",  "Fluid",     "Drink",    "Food",   "Meal",     "Clothes",   "Event",
    "Document",  "Part",    "Money",     "Seasoning", "Medicine", "Season"};

// 湖 of 琵琶湖, 本社 of a firm: a place is said to be one
bool isPlaceItself(const JapaneseWord& topic)
{
    // Matched as endings, so the name of a lake or temple counts even where placeName isn't set:
    // 琵琶湖 ends with 湖.
    static constexpr std::string_view ends[] = {
        "湖",     "山",     "川",   "島",   "寺", "駅", "町",   "市",   "県",   "国",   "城",
        "橋",     "園",     "館",   "村",   "港", "道", "通り", "現場", "会場", "場所", "本社",
        "勤務地", "住まい", "実家", "故郷", "店", "家", "部屋", "学校", "海",   "岳",   "神社"};
    return topic.placeName ||
           std::ranges::any_of(ends, [&](std::string_view end) { return topic.base.ends_with(end); });
}

// Both must fall under the same entry of concrete; two words with different kinds, or with none of
// these, share nothing.
bool shareKind(const JapaneseWord& topic, const JapaneseWord& noun)
{
    return std::ranges::any_of(concrete,
                               [&](std::string_view kind) { return isOf(topic, kind) && isOf(noun, kind); });
}

// 道具, 製品: what many things are
bool isGeneric(const JapaneseWord& noun)
{
    // Also matched as endings: 入門書 counts through 書, 掃除道具 through 道具.
    static constexpr std::string_view ends[] = {
        "道具",   "ツール", "機械", "装置",   "製品", "商品",    "機能",   "設備",   "ソフト",
        "アプリ", "機器",   "用品", "作品",   "料理", "食品",    "食材",   "飲み物", "楽器",
        "乗り物", "植物",   "動物", "病気",   "本",   "小説",    "映画",   "用",     "製",
        "一種",   "種類",   "もの", "物",     "こと", "型",      "モデル", "タイプ", "品",
        "書",     "集",     "誌",   "版",     "制",   "式",      "部",     "一つ",   "ひとつ",
        "一部",   "書類",   "資料", "証明書", "施設", "サービス"};
    return std::ranges::any_of(ends, [&](std::string_view end) { return noun.base.ends_with(end); });
}

// 詳細は書面で、ご確認ください; スープは弱火で、煮ます: it is done to the topic
bool isDoneToTopic(const std::vector<JapaneseWord>& words, std::size_t from)
{
    // Looks only as far as the next predicate. を, は, が or も before it means the verb has a subject
    // or object of its own. If there is none and the verb needs an object, the topic must be that
    // object, and the noun before で is the means. Passive and potential verbs are left out since
    // the topic is then their subject.
    for (std::size_t i = from; i < words.size(); ++i) {
        if (words[i].part == Part::Particle && isOneOf(words[i].base, {"を", "は", "が", "も"}))
            return false;
        if (words[i].predicate)
            return words[i].part == Part::Verb && words[i].needsObject && !words[i].ending.passive &&
                   !words[i].ending.potential;
    }
    return false;
}

// 客室は禁煙で、海が見えます: a state, and no tool, where something else is told of another thing behind it
bool isStateOfTopic(const std::vector<JapaneseWord>& words, std::size_t noun)
{
    // These can also tell how something is done, so they count as a state only if は, が or も turns
    // up before the next predicate: 送料は無料で、返品も可能です passes through も, but 入場は無料で、楽しめます doesn't.
    static constexpr std::string_view states[] = {
        "無料", "有料", "半額",   "中古", "新品",     "予約制", "手作り", "先着順", "初めて", "不明",
        "留守", "不在", "別料金", "任意", "送料無料", "税込み", "税別",   "初心者", "自由席", "指定席"};
    // These are taken as a state whatever follows. Like the list above they match as endings, so
    // 全席禁煙 counts.
    static constexpr std::string_view always[] = {
        "禁煙", "満員", "満席",   "満室",     "定休日", "休業",   "休館", "別売り", "別売",   "無休",
        "必須", "木造", "完売",   "在庫切れ", "品切れ", "欠品",   "独身", "無職",   "会社員", "主婦",
        "長男", "長女", "末っ子", "一人っ子", "左利き", "右利き", "未定", "未使用"};
    const auto isAmongThem = [&](std::string_view state) { return words[noun].base.ends_with(state); };
    if (std::ranges::any_of(always, isAmongThem))
        return true;
    if (std::ranges::none_of(states, isAmongThem))
        return false;
    // Starts at the comma, as noun + 1 is で.
    for (std::size_t i = noun + 2; i < words.size() && !words[i].predicate; ++i)
        if (words[i].part == Part::Particle && isOneOf(words[i].base, {"は", "が", "も"}))
            return true;
    return false;
}

// Decides between "is" and "with, in or at" for a noun whose topic is known. The order of the
// tests matters: each one settles the cases that the broader ones below it would get wrong. It
// expects で and the comma still in place behind the noun, because the helpers read on from noun +
// 2.
bool saysWhatItIs(const std::vector<JapaneseWord>& words, std::size_t topic, std::size_t noun)
{
    const JapaneseWord &told = words[topic], &what = words[noun];
    // Comes first so that a known state isn't turned down for having a suffix or counter.
    if (isStateOfTopic(words, noun))
        return true;
    if (isManner(what) || what.suffix || what.counter || what.pronoun || what.part != Part::Noun)
        return false;
    if (isPointedAt(told))
        return true;
    const bool isSomebody = told.person || told.pronoun || told.group || (told.name && !told.placeName);
    // A person noun is settled by the topic alone. A name is enough here, even that of a place,
    // which isSomebody leaves out.
    if (what.person || isOf(what, "Person"))
        return isSomebody || isOf(told, "Person") || told.name;
    // An event takes place in or at the noun, as in 会は大きな部屋で.
    if (isDoneToTopic(words, noun + 2) || isEvent(told.base))
        return false;
    // The topic's particle stands at topic + 1, so a bare noun is at topic + 2 and anything
    // further off has words describing it. With 琵琶湖 at 0 and 湖 at 5, 5 > 2 holds; in 琵琶湖は湖で the
    // noun is at 2 and it doesn't.
    const bool isDescribed = noun > topic + 2;
    // A thing one can use or be in is most likely the means or the place. It is an identity only
    // if the topic is of the same kind, or if the noun is described, the topic is nobody, and
    // either the topic is a place or the noun is generic.
    if (std::ranges::any_of(concrete, [&](std::string_view kind) { return isOf(what, kind); }) ||
        isEvent(what.base) || what.placeName)
        return shareKind(told, what) || (isDescribed && !isSomebody && isPlaceItself(told)) ||
               (isDescribed && !isSomebody && isGeneric(what));
    // What is left isn't a usual tool or place. A generic noun needs no description, another one
    // does and must not name an action.
    return isGeneric(what) ? !isSomebody : isDescribed && !isSomebody && !what.action;
}

// Who or what is asked for in the noun phrase that ends there: どの部品, 誰の傘
bool asksWhich(const std::vector<JapaneseWord>& words, std::size_t noun)
{
    // Walks back from the noun itself to the first word, stopping at whatever can't belong to a
    // noun phrase.
    for (std::size_t i = noun + 1; i-- > 0;) {
        const JapaneseWord& word = words[i];
        const bool isPart = word.part == Part::Noun || word.part == Part::Number || word.base == "の" ||
                            word.part == Part::Determiner;
        if (!isPart || word.predicate)
            return false;
        // The asking word must stand before the noun: in 誰の傘 it is at 0 and the noun at 2. If the
        // noun itself asks, as 何 in 何か, the answer is no.
        if (word.asks ||
            isOneOf(word.base, {"どの", "どちら", "どちらの", "どんな", "何番", "何", "誰", "どこ", "いつ"}))
            return i < noun;
    }
    return false;
}

// どの部品か調べる: "which part it is"
void askWhich(std::vector<JapaneseWord>& words)
{
    // か also joins alternatives, so the sentence must somewhere hold a word of finding out or
    // telling before it is read as a question.
    const bool isToFind = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return isOneOf(word.base,
                       {"確認",     "調べる", "聞く",   "知る",     "分かる",  "わかる",   "教える", "決める",
                        "尋ねる",   "見る",   "覚える", "選ぶ",     "tell me", "確かめる", "忘れる", "伝える",
                        "知らせる", "判断",   "考える", "お知らせ", "記入",    "書く",     "示す"});
    });
    if (!isToFind)
        return;
    // Starts at 1 because an asking word has to come before the noun, and ends early enough that
    // something follows か. か itself stays in the list.
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        const bool isAsked = words[i].part == Part::Noun && !words[i].predicate &&
                             words[i + 1].base == "か" && words[i + 1].part == Part::Particle &&
                             asksWhich(words, i);
        if (isAsked)
            words[i].predicate = words[i].ending.copula = true;
    }
}

} // namespace

// Rewrites the nouns that say what their topic is into predicates. Questions are marked first, so
// that a noun askWhich has made a predicate is passed over by the loop and ends a clause for the
// helpers. The loop then needs a noun, で and a comma in a row, finds the topic with topicBefore
// and lets saysWhatItIs decide; where either fails the words stay as they are. Fewer than five
// words can't hold topic, particle, noun, で and comma, and pass the loop untouched.
std::vector<JapaneseWord> withIdentities(std::vector<JapaneseWord> words)
{
    askWhich(words);
    for (std::size_t i = 2; i + 2 < words.size(); ++i) {
        const bool mayBe = words[i].part == Part::Noun && !words[i].predicate &&
                           words[i + 1].part == Part::Particle && words[i + 1].base == "で" &&
                           isComma(words[i + 2]);
        const std::optional<std::size_t> topic = mayBe ? topicBefore(words, i) : std::nullopt;
        if (!topic || !saysWhatItIs(words, *topic, i))
            continue;
        words[i].predicate = words[i].ending.copula = true;
        // The noun now ends its clause like a predicate in the て form. A later noun with で
        // searching backwards stops here and needs its own topic, unless a describing clause lies
        // between them.
        words[i].ending.joint = "て";
        // Has to be read before the erase below, after which words[i + 1] is the comma.
        words[i].ending.jointWord = words[i + 1].number;
        // で now lives on in the ending and would otherwise be read a second time as a particle.
        // The size shrinks by one, which the loop condition sees since it asks for it anew on each
        // turn.
        words.erase(words.begin() + static_cast<std::ptrdiff_t>(i) + 1);
    }
    return words;
}

} // namespace translation::je
