#include "outside/translation_server/je_turns.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

constexpr Plain object{u"を", u"を", "助詞", "格助詞", ""}, subject{u"が", u"が", "助詞", "格助詞", ""},
    topic{u"は", u"は", "助詞", "係助詞", ""}, past{u"た", u"た", "助動詞", "", "基本形"},
    reason{u"ので", u"ので", "助詞", "接続助詞", ""}, comma{u"、", u"、", "記号", "読点", ""},
    me{u"私", u"私", "名詞", "代名詞", ""}, of{u"の", u"の", "助詞", "連体化", ""};

void erase(List& list, std::size_t first, std::size_t count)
{
    const auto at = list.begin() + static_cast<std::ptrdiff_t>(first);
    list.erase(at, at + static_cast<std::ptrdiff_t>(count));
}

bool isClauseEnd(const List& list, std::size_t i)
{
    return i < list.size() && (list[i].is("動詞") || list[i].is("助動詞") || list[i].is("形容詞"));
}

bool hasAny(const List& list, std::size_t first, std::size_t end,
            std::initializer_list<std::u16string_view> surfaces)
{
    for (std::size_t i = first; i < std::min(end, list.size()); ++i)
        if (hasSurface(list, i, surfaces))
            return true;
    return false;
}

bool hasVerb(const List& list, std::size_t first, std::size_t end,
             std::initializer_list<std::u16string_view> bases)
{
    for (std::size_t i = first; i < std::min(end, list.size()); ++i)
        if (hasBase(list, i, bases))
            return true;
    return false;
}

bool isPerson(const List& list, std::size_t i)
{
    return hasSurface(list, i,
                      {u"彼",   u"彼女", u"父",   u"母",   u"兄",   u"姉",   u"弟",   u"妹",   u"祖父",
                       u"祖母", u"夫",   u"妻",   u"息子", u"娘",   u"先生", u"友達", u"友人", u"さん",
                       u"人",   u"彼ら", u"たち", u"上司", u"先輩", u"医者", u"部長", u"社長", u"店員",
                       u"同僚", u"警官", u"子供", u"客",   u"男",   u"女",   u"誰か"}) ||
           (i < list.size() && list[i].detail2 == "人名");
}

// Another verb for some pieces; the last of them tells its form.
void sayVerb(List& list, std::size_t first, std::size_t count, std::u16string_view english,
             const char* wordClass = "動詞")
{
    const Morpheme last = list[first + count - 1];
    replace(list, first, count, {{last.surface, english, wordClass, "自立", ""}});
    list[first].form = last.form;
}

// 残業で遅くなる: one is late. 手に入れる, 宝くじに当たる, 人でいっぱい, 人の悪口を言う
void sayVerbPhrases(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"遅く"}) && hasBase(list, i + 1, {u"なる"}) && !hasAny(list, 0, i, {u"が"}) &&
        (i == 0 || hasSurface(list, i - 1, {u"で", u"は", u"、", u"少し"})) &&
        !hasAny(list, 0, i, {u"返事", u"連絡", u"返信", u"送付", u"回答"})) {
        sayVerb(list, i, 2, u"be late");
        if (hasSurface(list, i + 1, {u"から", u"ので"}) &&
            !hasAny(list, 0, i, {u"彼", u"彼女", u"私", u"夫", u"父"})) {
            insert(list, 0, topic);
            insert(list, 0, me);
        }
        return;
    }
    if (hasSurface(list, i, {u"手"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasBase(list, i + 2, {u"入れる"}) && hasAny(list, 0, i, {u"を"}))
        return sayVerb(list, i, 3, u"get");
    if (hasSurface(list, i, {u"宝くじ"}) && hasSurface(list, i + 1, {u"が", u"に"}) &&
        hasBase(list, i + 2, {u"当たる"}))
        return sayVerb(list, i, 3, u"win the lottery");
    if (i > 1 && hasSurface(list, i, {u"いっぱい", u"一杯"}) && hasSurface(list, i - 1, {u"で"}) &&
        list[i - 2].is("名詞") && hasBase(list, i + 1, {u"だ", u"です"})) {
        const bool isCrowd = hasSurface(list, i - 2, {u"人", u"客", u"観客", u"観光客"});
        if (isCrowd) {
            replace(list, i - 2, 3, {{u"混雑", u"crowded", "名詞", "形容動詞語幹", ""}});
        } else {
            const bool wasSo = hasSurface(list, i + 2, {u"た"});
            list[i - 1] = morphemeOf(object, list[i - 1].place);
            replace(list, i, 2, {{u"満ち", u"be full of", "動詞", "自立", wasSo ? "連用形" : "基本形"}});
        }
        return;
    }
    if (hasSurface(list, i, {u"悪口"}) && i > 1 && hasSurface(list, i - 1, {u"の"})) {
        std::size_t verb = i + 1;
        while (hasSurface(list, verb, {u"を", u"ばかり", u"だけ"}))
            ++verb;
        if (!hasBase(list, verb, {u"言う"}))
            return;
        const bool isMuch = hasAny(list, i, verb, {u"ばかり"});
        if (hasSurface(list, i - 2, {u"人"})) {
            sayVerb(list, i - 2, verb - i + 3, u"speak ill of others");
            if (isMuch && !hasAny(list, 0, i - 2, {u"いつも"}))
                insert(list, i - 2, {u"いつも", u"always", "副詞", "一般", ""});
        } else {
            sayVerb(list, i, verb - i + 1, u"speak ill of");
            list[i - 1] = morphemeOf(object, list[i - 1].place);
        }
    }
}

// 彼女に別れようと言われた, 医者に風邪だと言われた: who said it
void saySaidBy(List& list, std::size_t i)
{
    const bool isSaid = i > 2 && hasSurface(list, i, {u"言わ"}) && hasBase(list, i + 1, {u"れる"}) &&
                        hasSurface(list, i - 1, {u"と"}) && isClauseEnd(list, i - 2) &&
                        !hasAny(list, 0, i, {u"は", u"が", u"「", u"も"});
    if (!isSaid)
        return;
    std::size_t by = 1;
    while (by < i && !(hasSurface(list, by, {u"に", u"から"}) && isPerson(list, by - 1)))
        ++by;
    if (by == i)
        return;
    list[by] = morphemeOf(subject, list[by].place);
    const std::string form = list[i + 1].form;
    const bool isProposed = hasSurface(list, i - 2, {u"う", u"よう"}) && list[i - 3].is("動詞");
    if (isProposed)
        list[by] = morphemeOf(topic, list[by].place);
    if (isProposed) {
        list[i - 3].surface = list[i - 3].base;
        list[i - 3].form = "基本形";
        replace(list, i, 2, {{u"勧め", u"suggest", "動詞", "自立", ""}});
        list[i].form = form;
        replace(list, i - 2, 2, {{u"こと", u"こと", "名詞", "非自立", ""}, object});
        return;
    }
    replace(list, i, 2, {{form == "基本形" ? u"言う" : u"言い", u"言う", "動詞", "自立", ""}});
    list[i].form = form;
}

// 友達に勧められて、この本を読み始めた: both tell of the teller
void nameWhomItHappened(List& list, std::size_t i)
{
    const bool isDone = i > 1 && hasBase(list, i, {u"れる", u"られる"}) && hasSurface(list, i + 1, {u"て"}) &&
                        hasSurface(list, i + 2, {u"、"}) &&
                        !hasAny(list, 0, list.size(), {u"は", u"が", u"も"}) &&
                        !hasVerb(list, i, list.size(), {u"うれしい", u"嬉しい", u"悲しい", u"幸せ", u"光栄"});
    if (!isDone)
        return;
    for (std::size_t k = 1; k < i; ++k)
        if (hasSurface(list, k, {u"に"}) && isPerson(list, k - 1)) {
            insert(list, 0, topic);
            insert(list, 0, me);
            return;
        }
}

// 父の話では: as he says. 私のことは心配しないで: about me. 迎えに行くから。
void sayAccordingTo(List& list, std::size_t i)
{
    if (i > 1 && hasSurface(list, i, {u"話"}) && hasSurface(list, i - 1, {u"の"}) && isPerson(list, i - 2)) {
        const std::size_t length =
            hasSurface(list, i + 1, {u"では", u"によると", u"によれば"})                      ? 2
            : hasSurface(list, i + 1, {u"で"}) && hasSurface(list, i + 2, {u"は"})            ? 3
            : hasSurface(list, i + 1, {u"に"}) && hasSurface(list, i + 2, {u"よる", u"よれ"}) ? 4
                                                                                              : 0;
        if (length) {
            replace(list, i - 1, length + 1, {{u"によると", u"によると", "助詞", "格助詞", ""}});
            return;
        }
    }
    const bool isMatter =
        i > 1 && hasSurface(list, i, {u"こと"}) && hasSurface(list, i - 1, {u"の"}) &&
        (isPerson(list, i - 2) || hasSurface(list, i - 2, {u"私", u"あなた", u"僕", u"俺", u"自分"})) &&
        hasSurface(list, i + 1, {u"を", u"は", u"が"});
    if (isMatter && hasBase(list, i + 2,
                            {u"心配", u"気", u"好き", u"愛する", u"信じる", u"忘れる", u"覚える", u"思い出す",
                             u"考える", u"嫌い", u"知る", u"待つ"})) {
        const bool isWorry = hasBase(list, i + 2, {u"心配"}), isThought = hasBase(list, i + 2, {u"考える"});
        list[i + 1] =
            morphemeOf(hasBase(list, i + 2, {u"好き", u"嫌い"}) ? subject : object, list[i + 1].place);
        if (isWorry && hasBase(list, i + 3, {u"する"}))
            sayVerb(list, i + 2, 2, u"worry about");
        else if (isThought)
            list[i + 2].base = u"think about";
        erase(list, i - 1, 2);
        return;
    }
    const bool isLoose = i > 0 && hasSurface(list, i, {u"から", u"ので"}) && isClauseEnd(list, i - 1) &&
                         ends(list, i + 1) && !hasSurface(list, i + 1, {u"、"}) &&
                         list[i].detail == "接続助詞";
    if (isLoose)
        erase(list, i, 1);
}

// この絵、誰が描いたと思う？: who did. 今度いつ会える？
void askPlainly(List& list, std::size_t i)
{
    const bool isAsked = i > 0 && hasSurface(list, i, {u"と"}) && hasBase(list, i + 1, {u"思う"}) &&
                         isClauseEnd(list, i - 1) &&
                         hasAny(list, 0, i,
                                {u"誰", u"何", u"どこ", u"いつ", u"どう", u"なぜ", u"どうして", u"いくら",
                                 u"どっち", u"どちら"});
    std::size_t end = i + 2;
    while (isAsked && hasBase(list, end, {u"ます", u"か", u"の"}))
        ++end;
    if (isAsked && (hasSurface(list, end, {u"？"}) || hasSurface(list, end - 1, {u"か"})) &&
        !hasSurface(list, i - 1, {u"いい", u"う", u"よう"}))
        replace(list, i, end - i, {{u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""}});
    if (hasSurface(list, i, {u"今度"}) && !hasSurface(list, i + 1, {u"の", u"は"}) && i + 1 < list.size())
        replace(list, i, 1,
                {{u"次回", hasAny(list, i, i + 2, {u"いつ"}) ? u"next" : u"soon", "副詞", "一般", ""}});
    if (hasBase(list, i, {u"会える"}) && hasAny(list, i, list.size(), {u"か", u"？"}) &&
        !hasAny(list, 0, i, {u"は", u"が", u"に"})) {
        insert(list, 0, subject);
        insert(list, 0, {u"我々", u"我々", "名詞", "代名詞", ""});
    }
}

// 二人は幼なじみで、: they are, and nothing is done by means of them
void sayWhatTheyAre(List& list, std::size_t i)
{
    const bool isLink =
        i > 2 && hasSurface(list, i, {u"で"}) && list[i].is("助詞") && hasSurface(list, i + 1, {u"、"}) &&
        hasSurface(list, i - 1, {u"幼なじみ", u"医者",     u"学生", u"先生",   u"友達",   u"兄弟",  u"姉妹",
                                 u"双子",     u"一人っ子", u"独身", u"長男",   u"長女",   u"次男",  u"作家",
                                 u"画家",     u"歌手",     u"教師", u"大学生", u"高校生", u"主婦",  u"弁護士",
                                 u"会社員",   u"公務員",   u"人",   u"親友",   u"夫婦",   u"看護師"}) &&
        hasAny(list, 0, i, {u"は"}) && !hasAny(list, 0, i, {u"を"});
    if (!isLink)
        return;
    list[i].base = u"だ";
    list[i].wordClass = "助動詞";
    list[i].detail.clear();
    list[i].form = "連用形";
}

// 木を切りに行く: to cut it, though MeCab has nouns
void sayPurpose(List& list, std::size_t i)
{
    static constexpr std::u16string_view stems[][2] = {
        {u"切り", u"切る"},   {u"取り", u"取る"},         {u"探し", u"探す"},   {u"拾い", u"拾う"},
        {u"借り", u"借りる"}, {u"届け", u"届ける"},       {u"迎え", u"迎える"}, {u"手伝い", u"手伝う"},
        {u"洗い", u"洗う"},   {u"習い", u"習う"},         {u"捕り", u"捕る"},   {u"採り", u"採る"},
        {u"買い", u"買う"},   {u"受け取り", u"受け取る"}, {u"調べ", u"調べる"}};
    if (i == 0 || !hasSurface(list, i - 1, {u"を"}) || !hasSurface(list, i + 1, {u"に"}) ||
        !hasBase(list, i + 2, {u"行く", u"来る", u"出かける"}) || !list[i].is("名詞"))
        return;
    const auto stem = std::ranges::find(stems, std::u16string_view(list[i].surface),
                                        [](const auto& row) { return row[0]; });
    if (stem != std::end(stems))
        replace(list, i, 1, {{(*stem)[0], (*stem)[1], "動詞", "自立", "連用形"}});
}

// 月がきれいだ: the moon. 体中が痛い. 誰にでも間違いはある. 子供を起こす. ずっと欲しかった自転車
void sayThings(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"月"}) && list[i].detail != "接尾" && (i == 0 || !list[i - 1].is("名詞")) &&
        hasSurface(list, i + 1, {u"が", u"は", u"の", u"を"}) &&
        hasVerb(list, i, list.size(),
                {u"きれい", u"綺麗", u"美しい", u"明るい", u"丸い", u"出る", u"見える", u"輝く", u"昇る",
                 u"沈む", u"光る", u"光", u"見る", u"眺める", u"見上げる", u"照らす"}))
        list[i].surface = u"お月さま", list[i].base = u"moon"; // MeCab and dictionaries have 月 for the month
    const std::size_t body = hasSurface(list, i, {u"体中", u"全身"})                            ? 1
                             : hasSurface(list, i, {u"体"}) && hasSurface(list, i + 1, {u"中"}) ? 2
                                                                                                : 0;
    if (body && hasSurface(list, i + body, {u"が"}) && hasBase(list, i + body + 1, {u"痛い"}))
        return sayVerb(list, i, body + 2, u"ache all over");
    const bool suits =
        i > 0 && hasSurface(list, i, {u"似合っ", u"似合い", u"似合う"}) && !hasAny(list, 0, i, {u"に"});
    if (suits) // そのドレス、似合っていますね
        list[i].base = u"look good on you";
    if (i > 1 && hasBase(list, i, {u"笑う"}) && hasSurface(list, i - 1, {u"に"}) &&
        hasSurface(list, i - 2, {u"冗談", u"話", u"顔", u"言葉"})) {
        list[i - 1] = morphemeOf(object, list[i - 1].place);
        list[i].base = u"laugh at";
    }
    if (hasSurface(list, i, {u"誰"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasSurface(list, i + 2, {u"でも"})) {
        std::size_t exists = i + 3;
        while (exists < list.size() && !hasBase(list, exists, {u"ある"}))
            ++exists;
        if (exists < list.size() && hasSurface(list, exists - 1, {u"は", u"が"})) {
            const bool isMistake = hasSurface(list, exists - 2, {u"間違い", u"失敗", u"ミス"});
            list[exists - 1] = morphemeOf(object, list[exists - 1].place);
            list[exists].base = isMistake ? u"make" : u"have";
            replace(list, i, 3, {{u"みんな", u"みんな", "名詞", "一般", ""}, subject});
        }
    }
    const bool isWoken =
        hasBase(list, i, {u"起こす"}) &&
        !hasAny(list, 0, i, {u"事故", u"問題", u"火事", u"反応", u"障害", u"行動", u"体", u"騒ぎ"}) &&
        hasAny(list, 0, i, {u"男の子", u"女の子", u"少年", u"少女", u"人", u"赤ちゃん", u"子供",
                            u"子ども", u"子",     u"息子", u"娘",   u"夫", u"妻",       u"彼",
                            u"彼女",   u"父",     u"母",   u"私",   u"弟", u"妹"});
    if (isWoken)
        list[i].base = hasVerb(list, 0, i, {u"転ぶ", u"倒れる"}) ? u"help up" : u"wake up";
    const bool isWanted = hasSurface(list, i, {u"欲しかっ", u"ほしかっ"}) &&
                          hasSurface(list, i + 1, {u"た"}) && i + 2 < list.size() && list[i + 2].is("名詞") &&
                          list[i + 2].detail != "非自立";
    if (isWanted) {
        list[i].base = u"want";
        list[i].wordClass = "動詞";
        list[i].detail = "自立";
        const std::size_t first = i > 0 && hasSurface(list, i - 1, {u"ずっと", u"前から"}) ? i - 1 : i;
        if (first == 0 || hasSurface(list, first - 1, {u"、"})) {
            insert(list, first, subject);
            insert(list, first, me);
        }
    }
}

// お腹がすいて眠れない: that is why
void sayWhySleepless(List& list, std::size_t i)
{
    const bool isState = i > 1 && hasSurface(list, i, {u"て", u"で"}) && list[i].detail == "接続助詞" &&
                         hasBase(list, i - 1,
                                 {u"すく", u"空く", u"疲れる", u"壊れる", u"混む", u"緊張", u"渇く", u"痛む",
                                  u"興奮", u"酔う"}) &&
                         !hasSurface(list, i + 1, {u"いる", u"い", u"しまっ", u"き"});
    if (!isState ||
        !hasVerb(list, i, list.size(),
                 {u"眠れる", u"動ける", u"行ける", u"乗れる", u"話せる", u"歩ける", u"寝る", u"座れる",
                  u"使える", u"入れる"}) ||
        !hasAny(list, i, list.size(), {u"ない", u"なかっ", u"ん"}))
        return;
    list[i] = morphemeOf(reason, list[i].place);
    if (!hasSurface(list, i + 1, {u"、"}))
        insert(list, i + 1, comma);
    insert(list, i, past);
}

// お金がなくて、毎日パンを食べた: that is why one did
void sayWhyPoor(List& list, std::size_t i)
{
    const bool isLack = i > 2 && hasSurface(list, i, {u"て"}) && hasSurface(list, i - 1, {u"なく"}) &&
                        hasSurface(list, i - 2, {u"が"}) &&
                        !hasAny(list, i, list.size(), {u"は", u"が", u"も"}) &&
                        hasVerb(list, i, list.size(),
                                {u"食べる", u"歩く", u"働く", u"買う", u"借りる", u"帰る", u"寝る", u"行く",
                                 u"困る", u"急ぐ", u"待つ"});
    if (!isLack)
        return;
    const bool wasSo = hasAny(list, i, list.size(), {u"た"});
    list[i - 1].surface = wasSo ? u"なかっ" : u"ない";
    list[i - 1].form = wasSo ? "連用タ接続" : "基本形";
    list[i] = morphemeOf(reason, list[i].place);
    if (!hasSurface(list, i + 1, {u"、"}))
        insert(list, i + 1, comma);
    insert(list, i + 2, topic);
    insert(list, i + 2, me);
    if (wasSo)
        insert(list, i, past);
}

// この靴は小さくて、足が痛い: one's own feet
void sayWhoseBody(List& list, std::size_t i)
{
    const bool hurts =
        hasSurface(list, i,
                   {u"足", u"手", u"肩", u"首", u"膝", u"腕", u"指", u"目", u"耳", u"背中", u"胸", u"心"}) &&
        hasSurface(list, i + 1, {u"が"}) && hasBase(list, i + 2, {u"痛い", u"痛む", u"疲れる"}) &&
        (i > 0 && hasSurface(list, i - 1, {u"、", u"て"})) &&
        !hasAny(list, 0, list.size(), {u"か", u"ください", u"場合", u"とき", u"彼", u"彼女"});
    if (!hurts)
        return;
    insert(list, i, of);
    insert(list, i, me);
}

} // namespace

void plainTurns(List& list)
{
    for (const auto say :
         {&sayVerbPhrases, &saySaidBy, &nameWhomItHappened, &sayAccordingTo, &askPlainly, &sayWhatTheyAre,
          &sayPurpose, &sayThings, &sayWhySleepless, &sayWhyPoor, &sayWhoseBody})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
