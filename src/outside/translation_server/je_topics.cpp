/*
 * Rewrites a Japanese morpheme list in place so that a word set in front with は or a comma gets
 * the particle its part in the sentence calls for, such as goal, price or object. Two passes do
 * other work: one drops an honorific れる, one spells out the next meeting. placeTopics runs the
 * passes in a fixed order over one shared list, and each leaves it alone where its pattern does
 * not fit. A pass that replaces は hides that topic from later passes that look for は, so the order
 * decides which reading wins.
 */
#include "outside/translation_server/je_topics.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// What acts by itself and can take part in something: 会社, 委員会; but 飲み会, 説明会
bool isGroup(const Morpheme& word)
{
    // Bare 会 is not among the endings. With it, 飲み会 would count as a group, and isThing would
    // refuse it as an event.
    constexpr std::u16string_view endings[] = {u"社",     u"部",     u"課",   u"国",      u"校", u"委員会",
                                               u"協会",   u"組合",   u"市",   u"県",      u"町", u"村",
                                               u"チーム", u"クラブ", u"大学", u"政府",    u"省", u"庁",
                                               u"局",     u"店",     u"団体", u"グループ"};
    return std::ranges::any_of(endings,
                               [&](std::u16string_view ending) { return word.surface.ends_with(ending); });
}

// 見学, 飲み会, but 父, 今日, 猫, 会社
bool isThing(const List& list, std::size_t i)
{
    // The words in the last list are plain nouns to MeCab, so they are told apart by surface. A
    // counter is refused only right after a number.
    return list[i].is("名詞") && !isPerson(list, i) && !isGroup(list[i]) && list[i].detail != "副詞可能" &&
           list[i].detail != "代名詞" && list[i].detail != "非自立" && list[i].detail != "数" &&
           !(list[i].detail2 == "助数詞" && i > 0 && list[i - 1].detail == "数") &&
           !hasSurface(list, i, {u"猫", u"犬", u"方", u"者", u"員", u"様", u"際"});
}

// Where the first topic stands of which something is told: 工場見学は、; also 明日の飲み会、 of talk
std::size_t topicOf(const List& list)
{
    // Marks are looked for at 1 to 7, so a word stands before each. That leaves 0 free to mean no
    // topic, which the callers test for.
    constexpr std::size_t Farthest = 8;
    for (std::size_t i = 1; i < std::min(Farthest, list.size()); ++i) {
        const bool isMark = hasSurface(list, i, {u"は"}) && list[i].is("助詞");
        // The first は or comma settles it: if no thing stands before it, the answer is 0 and no
        // later mark is tried.
        if (isMark || hasSurface(list, i, {u"、"}))
            return isThing(list, i - 1) ? i : 0;
        // If 明日の飲み会、 is cut as 明日, の, 飲み, 会, 、, the verb 飲み passes because a suffix follows it,
        // and the comma at 4 is the mark.
        const bool isWithin = list[i].is("名詞") || list[i].is("接頭詞") || hasSurface(list, i, {u"の"}) ||
                              (list[i].is("動詞") && i + 1 < list.size() && list[i + 1].detail == "接尾");
        if (!isWithin) // but 飲み会
            return 0;
    }
    return 0;
}

// But なる, いただく and the like only tell how
std::size_t lastVerb(const List& list)
{
    // i stays one past the word under test, so the unsigned index never drops below 0. A verb at
    // index 0 gives the same 0 as no verb; placePrice and placeNextTime ask for a higher index and
    // so refuse both.
    std::size_t i = list.size();
    while (i > 0 && (!list[i - 1].is("動詞") || list[i - 1].detail != "自立" ||
                     hasBase(list, i - 1, {u"なる", u"いただける", u"くださる", u"できる"})))
        --i;
    return i == 0 ? 0 : i - 1;
}

// 明日の飲み会、行けなくなった. 工場見学は、お子様だけではご参加いただけません: where one goes, and in what
// one takes part
void placeEvent(List& list)
{
    const std::size_t mark = topicOf(list);
    if (mark == 0)
        return;
    std::size_t verb = mark + 1;
    while (verb < list.size() && !hasSurface(list, verb, {u"参加", u"出席", u"応募", u"入場", u"同席"}))
        ++verb;
    // This is a set of last characters, not a word: 議長, 役員 and 患者 all end in one of them. Whoever
    // is named so does the joining himself and keeps は.
    constexpr std::u16string_view people = u"長員者様"; // 議長は、出席した取締役が…したと述べた
    const bool isSomebody =
        isPerson(list, mark - 1) || people.find(list[mark - 1].surface.back()) != people.npos;
    // Here verb stands on the noun, as 参加, and the word after it must make it a deed: 参加 with
    // いただける joins, 参加 with の does not.
    const bool joins =
        verb < list.size() && !isSomebody && hasBase(list, verb + 1, {u"する", u"できる", u"いただける"});
    if (!joins)
        verb = lastVerb(list);
    const bool goes = verb > mark && hasBase(list, verb, {u"行ける", u"行く", u"間に合う"}) &&
                      !hasBase(list, verb + 1, {u"れる"});
    // These go or arrive themselves, so in 電車は行く the topic is the doer and must not become the
    // goal.
    const bool isVehicle = hasSurface(list, mark - 1,
                                      {u"電車", u"バス", u"列車", u"船", u"車", u"飛行機", u"荷物", u"メール",
                                       u"手紙", u"話", u"道", u"水", u"費", u"料", u"締め切り", u"締切"});
    bool hasOthers = hasAny(list, mark + 1, verb, {u"に", u"へ", u"が", u"を", u"と"});
    for (std::size_t i = mark + 1; i < verb; ++i) // but お子様だけでは
        hasOthers = hasOthers || (hasSurface(list, i, {u"は"}) && !hasSurface(list, i - 1, {u"で"}));
    hasOthers = // 映画は面白かったので、また行く
        hasOthers || std::any_of(list.begin() + static_cast<std::ptrdiff_t>(mark),
                                 list.begin() + static_cast<std::ptrdiff_t>(verb), [](const Morpheme& word) {
                                     return word.detail == "接続助詞" || word.is("形容詞") || word.is("動詞");
                                 });
    if (!(goes || joins) || isVehicle || hasOthers)
        return;
    // は gives way to the new particle, but a comma stays and the particle goes in before it.
    if (hasSurface(list, mark, {u"は"}))
        list[mark] = morphemeOf(target, list[mark].place);
    else
        insert(list, mark, target);
}

// Nobody sees 京都 go or 富士山 climb.
bool isDestination(const List& list, std::size_t i)
{
    // ここ and its like are pronouns to MeCab, which the test on 代名詞 below would refuse, so they are
    // let in first.
    const bool isThere = hasSurface(list, i, {u"ここ", u"そこ", u"あそこ", u"こっち", u"そっち"});
    const bool actsItself = hasSurface(
        list, i, {u"電車",   u"バス", u"列車",   u"船",     u"車",   u"飛行機", u"タクシー", u"荷物",
                  u"メール", u"手紙", u"話",     u"水",     u"猫",   u"犬",     u"鳥",       u"警察",
                  u"政府",   u"軍",   u"チーム", u"委員会", u"自分", u"連絡",   u"気持ち",   u"目"});
    return isThere ||
           (list[i].is("名詞") && !isPerson(list, i) && !actsItself && list[i].detail != "代名詞" &&
            list[i].detail != "副詞可能" && list[i].detail != "非自立" && list[i].detail != "数" &&
            list[i].detail2 != "人名" && list[i].detail2 != "助数詞");
}

// 京都、行ったことある？ この前できたカフェは昨日行ってきた。 富士山は二回登りました。
void placeDestination(List& list)
{
    for (std::size_t mark = 1; mark < list.size(); ++mark) {
        const bool isTopic = hasSurface(list, mark, {u"は"}) && list[mark].is("助詞");
        if (!(isTopic || hasSurface(list, mark, {u"、"})) || !isDestination(list, mark - 1))
            continue;
        std::size_t verb = mark + 1;
        // に after a time word does not name a goal, so the walk to the verb may pass it; に after
        // another word stops the walk.
        const auto tellsWhen = [&](std::size_t i) { // 昼休みに
            return hasSurface(list, i, {u"に"}) &&
                   (list[i - 1].detail == "副詞可能" || list[i - 1].detail == "接尾" ||
                    list[i - 1].detail2 == "助数詞" || list[i - 1].surface.ends_with(u"休み"));
        };
        // In 富士山は二回登りました the walk passes 二 and 回 and stops on 登り at 4. A particle that is not let
        // through, such as を, stops it too, and then no verb of going is found there.
        while (verb < list.size() && !list[verb].is("動詞") && !list[verb].is("形容詞") &&
               !list[verb].is("記号") &&
               (!list[verb].is("助詞") || tellsWhen(verb) || hasSurface(list, verb, {u"も", u"で", u"と"}) ||
                (hasSurface(list, verb, {u"に"}) && hasSurface(list, verb - 1, {u"一緒", u"いっしょ"}))))
            ++verb;
        const bool isReached =
            hasBase(list, verb,
                    {u"行く", u"行ける", u"登る", u"登れる", u"泊まる", u"泊まれる", u"通う", u"寄る"}) &&
            !hasBase(list, verb + 1, {u"れる", u"られる"});
        if (!isReached)
            continue;
        if (isTopic)
            list[mark] = morphemeOf(target, list[mark].place);
        else
            insert(list, mark, target);
    }
}

// サービスの料金は、一か月分を申し受けます: charged as the price
void placePrice(List& list)
{
    const std::size_t mark = topicOf(list), verb = lastVerb(list);
    const bool isPrice = mark > 0 && hasSurface(list, mark, {u"は"}) &&
                         hasSurface(list, mark - 1,
                                    {u"料金", u"費用", u"手数料", u"代金", u"送料", u"会費", u"料", u"代",
                                     u"費", u"運賃", u"保証金", u"敷金"});
    // At least two words must lie between は and the verb, enough for an amount and its を.
    if (isPrice && verb > mark + 2 && hasAny(list, mark + 1, verb, {u"を"}) &&
        hasBase(list, verb, {u"申し受ける", u"いただく", u"頂く", u"頂戴", u"徴収", u"請求"}))
        list[mark] = morphemeOf({u"として", u"として", "助詞", "格助詞", ""}, list[mark].place);
}

// 袋は、頭からかぶると窒息する: it is no bag that suffocates
void placeWhatHurts(List& list)
{
    const std::size_t mark = topicOf(list);
    if (mark == 0 || !hasSurface(list, mark, {u"は"}))
        return;
    // For 袋は、頭からかぶると窒息する the mark is 1, と is found at 6 after the verb かぶる, and 窒息 follows at 7.
    for (std::size_t i = mark + 2; i + 1 < list.size(); ++i) {
        const bool isCause =
            list[i].detail == "接続助詞" && hasSurface(list, i, {u"と", u"ば"}) && list[i - 1].is("動詞");
        if (!isCause)
            continue;
        std::size_t hurt = i + 1;
        while (hurt < list.size() &&
               !hasSurface(list, hurt,
                           {u"窒息", u"感電", u"失明", u"やけど", u"火傷", u"けが", u"怪我", u"めまい",
                            u"中毒", u"捻挫"}) &&
               !hasSurface(list, hurt, {u"、", u"は"}))
            ++hurt;
        // The first such clause decides. If no harm comes before the next comma or は, or the
        // clause has its own を, が or は, the topic is left as it is.
        if (hurt >= list.size() || hasSurface(list, hurt, {u"、", u"は"}) ||
            hasAny(list, mark + 1, i, {u"を", u"が", u"は"}))
            return;
        list[mark] = morphemeOf(object, list[mark].place);
        if (hasSurface(list, mark + 1, {u"、"}))
            erase(list, mark + 1, 1);
        return;
    }
}

// 課長、すみませんが、今日は休ませていただけますか: he is spoken to, and the rest is the speaker's
void addressSuperior(List& list)
{
    constexpr std::u16string_view titles[][2] = {
        {u"部長", u"Manager"}, {u"課長", u"Manager"},   {u"店長", u"Manager"},  {u"係長", u"Chief"},
        {u"主任", u"Chief"},   {u"社長", u"President"}, {u"所長", u"Director"}, {u"校長", u"Principal"},
        {u"監督", u"Coach"},   {u"コーチ", u"Coach"}};
    if (list.size() < 4 || !hasSurface(list, 1, {u"、"}))
        return;
    const std::u16string_view title = besideIn(titles, list[0].surface);
    const bool isSpokenTo = // but 店長、昨日辞めたらしい
        hasSurface(list, 2,
                   {u"すみません", u"すいません", u"申し訳", u"恐れ入り", u"ちょっと", u"少し", u"お"}) ||
        hasAny(list, 2, list.size(), {u"か", u"ください", u"？", u"?", u"お願い"});
    // As an interjection the title is no longer a 名詞, so the passes that follow do not take its
    // comma for the mark of an event or a destination.
    if (!title.empty() && isSpokenTo)
        list[0].base = title, list[0].wordClass = "感動詞", list[0].detail.clear();
}

// お客様が転倒されたのは, 社長が到着されたら: what is done to nobody honours who does it
void readHonor(List& list)
{
    for (std::size_t i = 3; i + 2 < list.size(); ++i) {
        const bool isOwnDeed =
            hasSurface(list, i, {u"転倒", u"到着", u"来店", u"来場", u"来社", u"帰宅", u"退職", u"就任",
                                 u"出席", u"参加", u"結婚", u"入院", u"退院", u"卒業", u"逝去", u"宿泊",
                                 u"滞在", u"出発", u"引退", u"辞任", u"転居", u"死亡", u"出張", u"外出"}) &&
            hasBase(list, i + 1, {u"する"}) && hasBase(list, i + 2, {u"れる"});
        if (!isOwnDeed)
            continue;
        // The form is kept before れる goes, since する must now join what follows: 転倒, さ, れ, た
        // becomes 転倒, し, た, and 到着される becomes 到着する.
        const std::string form = list[i + 2].form;
        erase(list, i + 2, 1);
        list[i + 1].form = form;
        list[i + 1].surface = form == "基本形" ? u"する" : u"し";
    }
}

// 次回は五月十日に本社で行う: it is the next meeting that takes place
void placeNextTime(List& list)
{
    const std::size_t verb = lastVerb(list);
    const bool isHeld = hasSurface(list, 0, {u"次回"}) && hasSurface(list, 1, {u"は"}) && verb > 2 &&
                        hasBase(list, verb, {u"行う", u"行なう", u"開く"}) &&
                        !hasBase(list, verb + 1, {u"れる"}) && !hasAny(list, 2, verb, {u"を", u"が"}) &&
                        (list[verb].form == "基本形" || hasBase(list, verb + 1, {u"ます"}));
    if (!isHeld)
        return;
    const bool isPolite = hasBase(list, verb + 1, {u"ます"});
    // 行う turns passive: 行います becomes 行われます. The verb is changed before anything goes in near the
    // front, because that would shift its index.
    list[verb].form = "未然形";
    list[verb].surface = list[verb].base == u"開く" ? u"開か" : u"行わ";
    if (isPolite)
        insert(list, verb + 1, {u"れ", u"れる", "動詞", "接尾", "連用形"});
    else
        insert(list, verb + 1, {u"れる", u"れる", "動詞", "接尾", "基本形"});
    // Both go in at 1, so the later one lands first: 次回, of, 会議, は.
    insert(list, 1, {u"会議", u"会議", "名詞", "サ変接続", ""});
    insert(list, 1, of);
}

} // namespace

void placeTopics(List& list)
{
    // addressSuperior comes first so that a title is out of the way, and placeEvent comes before
    // placeDestination, which accepts more kinds of nouns and verbs.
    for (const auto place : {&addressSuperior, &readHonor, &placeEvent, &placeDestination, &placePrice,
                             &placeWhatHurts, &placeNextTime})
        place(list);
}

} // namespace translation::je
