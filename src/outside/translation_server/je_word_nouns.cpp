// Nouns, names and numbers, each with the meaning that its neighbours ask for.
#include "outside/translation_server/je_word_reader.h"

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/je_names.h"
#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_phrases.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>

namespace translation::je {

// 株主, 販売員
bool WordReader::namesPerson(std::string_view word)
{
    // Matched as endings, so a compound such as 販売員 is caught by 員 and needs no row of its own.
    static constexpr std::string_view endings[] = {
        "おじいちゃん", "おばあちゃん", "おじいさん",   "おばあさん", "お兄さん", "お姉さん", "おじさん",
        "おばさん",     "お母さん",     "お父さん",     "母親",       "父親",     "子ども",   "子供",
        "甲",           "乙",           "丙",           "者",         "相手",     "相手方",   "他方",
        "団体",         "ライセンシー", "ライセンサー", "テナント",   "株主",     "売主",     "買主",
        "借主",         "貸主",         "人",           "役",         "員",       "客",       "男性",
        "女性",         "少年",         "少女",         "青年",       "男の子",   "女の子",   "選手",
        "師",           "士",           "社長",         "部長",       "課長",     "会長",     "店長",
        "先方"};
    // These are compared whole and rule the word out before the endings are tried: 無人 ends with 人,
    // 全員 with 員 and 荷役 with 役, yet none of them is a person.
    return !isOneOf(word, {"無人", "全員", "定員", "満員", "荷役"}) &&
           std::ranges::any_of(endings, [&](std::string_view ending) { return word.ends_with(ending); });
}

// 会社 acts, 内容 does not, though "content" can be a group of things.
bool WordReader::namesGroup(std::string_view word)
{
    static constexpr std::string_view endings[] = {
        "社", "会", "部", "局", "省", "庁", "店",       "団",   "行",   "国",     "市",
        "県", "町", "村", "府", "校", "学", "院",       "組合", "政府", "チーム", "メーカー",
        "側", "課", "所", "党", "軍", "隊", "グループ", "屋",   "家",   "家族",   "警察"};
    // Only 行 standing alone is ruled out; 銀行 still counts through the same ending.
    return word != "行" && // a line
           std::ranges::any_of(endings, [&](std::string_view ending) { return word.ends_with(ending); });
}

// 本製品, 各部屋, 約十人
bool WordReader::readPrefix()
{
    const Morpheme& first = list[at];
    // Only 数 itself is taken here, as a number. In 数分 the counter 分 stays in the list and is read
    // next, as it would be after a digit.
    if (first.is("接頭詞") && isSurface("数") && peek(1) && peek(1)->detail2 == "助数詞") { // 数分
        add(Part::Number, 1, "数");
        return true;
    }
    // When the dictionary has a noun of two or more morphemes that starts with this prefix, the
    // prefix is left alone, so that the entry can be read whole.
    if (!first.is("接頭詞") || !isOneOf(platform::toUtf8(first.surface), {"本", "各", "約", "全"}) ||
        longest(Part::Noun).first >= 2)
        return false;
    add(Part::Determiner, 1, platform::toUtf8(first.surface));
    return true;
}

// "low level" for "low", "durability" for "durable"; empty for what English says in several words
static std::string nounOfQuality(std::string quality)
{
    static constexpr std::pair<std::string_view, std::string_view> known[] = {
        {"low", "low level"},
        {"few", "small number"},
        {"little", "small amount"},
        {"many", "large number"},
        {"a lot of", "large number"},
        {"much", "large amount"},
        {"cheap", "low price"},
        {"inexpensive", "low price"},
        {"expensive", "high price"},
        {"easy", "ease"},
        {"difficult", "difficulty"},
        {"strong", "strength"},
        {"convenient", "convenience"},
        {"important", "importance"},
        {"safe", "safety"},
        {"beautiful", "beauty"},
        {"complex", "complexity"},
        {"severe", "severity"},
        {"durable", "durability"},
        {"fast", "speed"},
        {"quick", "quickness"},
        {"simple", "simplicity"},
        {"precise", "precision"},
        {"accurate", "accuracy"},
        {"flexible", "flexibility"},
        {"intense", "intensity"},
        {"violent", "violence"},
        {"wise", "wisdom"},
        {"poor", "poverty"},
        {"inconvenient", "inconvenience"},
        {"kind", "kindness"},
        {"honest", "honesty"},
        {"careful", "care"},
        {"good", "good quality"},
        {"bad", "poor quality"},
        {"serious", "seriousness"}};
    const auto found = std::ranges::find(known, quality, [](const auto& row) { return row.first; });
    // The table comes before the test for spaces, because "a lot of" has spaces and still has a
    // noun here.
    if (found != std::end(known))
        return std::string(found->second);
    // Without the test for empty, a missing quality would come out as the bare ending "ness".
    if (quality.empty() || quality.find(' ') != quality.npos)
        return {};
    // "heavy" becomes "heavi" and then "heaviness".
    if (quality.ends_with('y'))
        quality.back() = 'i';
    return quality + "ness";
}

// メールフォルダー, which no dictionary has: "mail folder"
std::vector<Choice> WordReader::meaningsOfParts(const Text& word) const
{
    // The form with い is tried first, which suits 低さ through 低い. 丈夫さ needs the second lookup,
    // because 丈夫い is no word and 丈夫 is.
    if (word.size() > 1 && word.ends_with(u'さ')) { // 給与の低さ, 丈夫さ
        const Text quality = word.substr(0, word.size() - 1);
        std::vector<Choice> known = meanings(platform::toUtf8(quality + u"い"), Part::Adjective, {});
        if (known.empty())
            known = meanings(platform::toUtf8(quality), Part::Adjective, {});
        const std::string noun =
            known.empty() ? std::string() : nounOfQuality(known.front().entry.translation);
        // An empty noun falls through to the katakana part, which then returns nothing, as さ is
        // hiragana.
        if (!noun.empty())
            return {ownChoice(noun, WordClass::Noun)};
    }
    constexpr std::size_t Shortest = 2;
    const auto isKatakana = [](char16_t c) { return c >= u'ァ' && c <= u'ー'; };
    // Both halves need two characters or more, and words under five characters are not split at
    // all. The range ends at ー, so long vowels count as katakana.
    if (word.size() < 2 * Shortest + 1 || !std::ranges::all_of(word, isKatakana))
        return {};
    // The longest first half is tried first, and the first split with both halves known wins.
    // メールフォルダー has eight characters: the split starts at 6, and at 3 it gives メール and フォルダー.
    for (std::size_t split = word.size() - Shortest; split >= Shortest; --split) {
        const std::vector<Choice> first = meanings(platform::toUtf8(word.substr(0, split)), Part::Noun, {});
        const std::vector<Choice> second =
            first.empty() ? first : meanings(platform::toUtf8(word.substr(split)), Part::Noun, {});
        if (!second.empty())
            return {ownChoice(first.front().entry.translation + " " + second.front().entry.translation,
                              WordClass::Noun)};
    }
    return {};
}

bool WordReader::isUsers(const std::vector<Choice>& choices)
{
    // Only the first choice is looked at. It counts as the user's when it comes from a dictionary
    // other than number 1; an empty list does not count.
    constexpr int BasicDictionary = 1;
    return !choices.empty() && choices.front().dictionary != BasicDictionary;
}

// What was learnt among the meanings of a word says nothing about how a sentence is read.
bool WordReader::isRegistered(const std::vector<Choice>& choices)
{
    return isUsers(choices) && choices.front().source != Choice::Source::Chosen;
}

// Small words for which dictionaries put another sense first; the user's own words stay.
void WordReader::chooseMeaning(JapaneseWord& word, bool isPartOfThing, bool isMoon)
{
    static const std::unordered_map<std::string_view, std::string_view> senses = {
        {"ところ", "place"}, {"いっぱい", "full"},   {"期間中", "during the period"},
        {"月", "month"},     {"とき", "time"},       {"時", "time"},
        {"存じる", "think"}, {"いただける", "have"}, {"頂ける", "have"}};
    // 先 is a tip only as part of a thing; elsewhere it keeps the meanings it came with, as it has
    // no row in the table above.
    const bool isTip = word.base == "先" && isPartOfThing;
    if (isTip && !isUsers(word.choices)) { // 体温計の先を
        word.choices = {ownChoice("tip", WordClass::Noun)};
        return;
    }
    // This must come before the table, where 月 stands as "month" and would replace the moon.
    if (word.base == "月" && isMoon && !isUsers(word.choices)) { // 月を撮影する
        word.choices = {ownChoice("moon", WordClass::Noun)};
        return;
    }
    if (word.base == "最後" && isPartOfThing && !isUsers(word.choices)) { // 会議の最後に
        word.choices = {ownChoice("end", WordClass::Noun)};
        return;
    }
    // The table is the last resort, after the cases that depend on the neighbours. A word that is
    // not in it, or that the user's dictionary supplies, keeps its choices.
    const auto sense = senses.find(word.base);
    if (sense == senses.end() || isUsers(word.choices) || lemmaOf(word) == "moon") // 月が出ている
        return;
    // The class has to follow the part already given to the word, so that 存じる gets "think" as a
    // verb while 月 gets "month" as a noun.
    word.choices = {ownChoice(sense->second, word.part == Part::Verb        ? WordClass::Verb
                                             : word.part == Part::Adjective ? WordClass::AdjectivalNoun
                                                                            : WordClass::Noun)};
}

// Hiragana only. firmName uses it to join pieces, so katakana words that follow each other keep a
// space between them.
static bool isKana(char16_t c)
{
    return c >= u'ぁ' && c <= u'ん';
}

// The English name of the morphemes, each by its meaning or its sound
std::string WordReader::firmName(std::size_t first, std::size_t end) const
{
    // first and end count from at, and end itself is not included. This has to run before add,
    // which moves at on.
    std::string name;
    for (std::size_t i = first; i < end; ++i) {
        const Morpheme& part = list[at + i];
        // The kind of firm is looked for only in the last morpheme, and only when another stands
        // before it, so a name of one piece is not replaced by a kind.
        const FirmKind* kind =
            i + 1 == end && i > first ? firmKindOf(platform::toUtf8(part.surface)) : nullptr;
        // Only words that begin with katakana are looked up by meaning. Kanji and hiragana go by
        // their sound, so 山川 does not become a mountain and a river.
        const bool isLoanword = part.surface[0] >= u'ァ' && part.surface[0] <= u'ヶ';
        const std::vector<Choice> known = isLoanword && !kind
                                              ? meanings(platform::toUtf8(part.surface), Part::Noun, {})
                                              : std::vector<Choice>();
        std::string word =
            kind ? std::string(kind->english)
            : !known.empty()
                ? known.front().entry.translation
                : platform::toUtf8(romanized(part.reading.empty() ? part.surface : part.reading, true));
        // Dictionary meanings are mostly in small letters, so the first letter is raised here to
        // make a name of them.
        if (word[0] >= 'a' && word[0] <= 'z')
            word[0] = static_cast<char>(word[0] - 'a' + 'A');
        // Hiragana right behind hiragana is taken as one word that was cut: no space is put
        // between, and the capital is lowered again. Pieces read as "Mi" and "Rai" give "Mirai".
        const bool goesOn = i > first && isKana(list[at + i - 1].surface.back()) && isKana(part.surface[0]);
        if (goesOn && word[0] >= 'A' && word[0] <= 'Z') // みらい, which MeCab cuts
            word[0] = static_cast<char>(word[0] - 'A' + 'a');
        name += (name.empty() || goesOn ? "" : " ") + word;
    }
    return name;
}

bool WordReader::isFirmMarkAt(std::size_t ahead) const
{
    return peek(ahead) && isFirmMark(platform::toUtf8(peek(ahead)->surface));
}

// 株式会社山川, 青葉商事: the name of a firm is no mountain and no leaf.
bool WordReader::readFirm()
{
    // first is 1 when a mark such as 株式会社 stands in front, and the name starts behind it. It also
    // serves as a flag below, where a leading mark loosens the rules.
    const std::size_t first = isFirmMarkAt(0) ? 1 : 0;
    std::size_t end = first;
    // Without a mark in front, a prefix or a noun that can be an adverb ends the name; with one,
    // both may belong to it. Suffixes, numbers, pronouns and dependent nouns end it in either
    // case.
    while (peek(end) && (peek(end)->is("名詞") || (first && peek(end)->is("接頭詞"))) && !isFirmMarkAt(end) &&
           !isOneOf(peek(end)->detail, {"接尾", "数", "代名詞", "非自立"}) &&
           (first || peek(end)->detail != "副詞可能")) // 株式会社みらい食品
        ++end;
    // Nothing to name, or a mark followed by a single action noun: 株式会社設立 is the founding of a
    // company and not a firm called 設立.
    if (end == first || (first && end == 2 && peek(1)->detail == "サ変接続"))
        return false;
    // A mark behind is counted only when there is none in front. It is not part of the name but
    // has to be consumed with it.
    const std::size_t behind = !first && isFirmMarkAt(end) ? 1 : 0;
    // The kind needs a morpheme before it, so a word for a kind of firm standing alone is not read
    // as a firm's name.
    const FirmKind* kind = end > first + 1 ? firmKindOf(platform::toUtf8(peek(end - 1)->surface)) : nullptr;
    const bool isCountry = isOneOf(platform::toUtf8(peek(first)->surface),
                                   {"日本", "中国", "韓国", "米国", "台湾", "アメリカ", "ドイツ"});
    // Most kinds need a proper noun in front, and a country does not do, since a country before
    // such a word can simply describe it. Kinds marked isAlwaysFirm need neither.
    const bool isNamed = kind && (kind->isAlwaysFirm || (peek(first)->detail == "固有名詞" && !isCountry));
    // Some sign of a firm must be there: a mark on either side or a known kind. A word of the
    // user's own among these morphemes goes first and stops the reading.
    if (!(first || behind || isNamed) || hasUsersWord(end))
        return false;
    // "Co., Ltd." stands for the mark, so a name known by its kind alone goes without it. The name
    // is made before add, while the offsets still count from its first morpheme.
    const std::string name = firmName(first, end) + (first || behind ? " Co., Ltd." : "");
    // For 株式会社山川 first is 1, end is 2 and behind is 0, so two morphemes are taken, the mark among
    // them.
    JapaneseWord& word = add(Part::Noun, end + behind, {});
    word.base = platform::toUtf8(word.surface);
    word.choices = {ownChoice(name, WordClass::ProperNoun)};
    word.name = word.group = true;
    readEnding(word);
    return true;
}

// 作家の森さん, アナウンサーの林が: whose name it is that follows
static bool isProfession(std::string_view word)
{
    static constexpr std::string_view endings[] = {
        "員",     "師",   "士",     "俳優", "女優",   "声優",       "作家",         "画家",   "写真家",
        "建築家", "選手", "投手",   "歌手", "監督",   "教授",       "講師",         "記者",   "議員",
        "知事",   "大臣", "幹事",   "司会", "司会者", "キャスター", "アナウンサー", "シェフ", "ガイド",
        "通訳",   "職人", "見習い", "代表", "主婦",   "コーチ"};
    return std::ranges::any_of(endings, [&](std::string_view ending) { return word.ends_with(ending); });
}

// 営業部の小川です, 経理課の林と申します: who speaks is no stream and no wood.
bool WordReader::readSurname()
{
    static constexpr std::u16string_view surnames[] = {
        u"山田", u"田中", u"中村", u"吉田", u"木村", u"清水", u"池田", u"橋本", u"山下",
        u"中島", u"石井", u"小川", u"前田", u"岡田", u"藤田", u"村上", u"青木", u"坂本",
        u"福田", u"西村", u"藤井", u"金子", u"岡本", u"原田", u"中川", u"松田", u"竹内",
        u"田村", u"中山", u"石田", u"森田", u"内田", u"柴田", u"酒井", u"横山", u"高木"};
    const bool isSurname =
        list[at].detail2 == "人名" || // MeCab takes 山田 for a place
        std::ranges::find(surnames, std::u16string_view(list[at].surface)) != std::end(surnames);
    // The plain case needs no word before it: a surname of two characters that starts with a kanji
    // and has a particle behind. The reading must be there, because the English name is made from
    // its sound.
    const bool isPerson = isSurname && // 山本から鈴木に
                          list[at].surface.size() == 2 && list[at].surface[0] >= u'一' && peek(1) &&
                          peek(1)->is("助詞") && !list[at].reading.empty() && !hasUsersWord(1);
    if (isPerson) {
        const Text name = romanized(list[at].reading, true);
        addTranslated(Part::Noun, 1, platform::toUtf8(list[at].surface), platform::toUtf8(name)).name = true;
        return true;
    }
    // These are also everyday words, such as 林 for a wood, so they do not count as a surname by
    // themselves. They only support a reading that the words around already suggest.
    static constexpr std::string_view shortNames[] = {"林", "森", "原", "東", "南", "西", "谷",
                                                      "岸", "堀", "関", "島", "辻", "泉", "星",
                                                      "菅", "平", "柴", "榊", "牧"};
    const bool isNamed = // 通訳の需要 is nobody
        isSurname ||
        std::ranges::find(shortNames, platform::toUtf8(list[at].surface)) != std::end(shortNames);
    // Looks back over の to the noun before it: in 営業部の小川 the last word is の and the one before
    // ends with 部. The test of the size comes first, because the index size - 2 needs two words.
    const bool isStaff =
        words.size() > 1 && words.back().base == "の" && words[words.size() - 2].part == Part::Noun &&
        (words[words.size() - 2].name || words[words.size() - 2].base.ends_with("部") ||
         words[words.size() - 2].base.ends_with("課") || words[words.size() - 2].base.ends_with("店") ||
         words[words.size() - 2].base.ends_with("長") || words[words.size() - 2].base.ends_with("担当") ||
         (isNamed && isProfession(words[words.size() - 2].base)));
    // Narrower than isStaff: a department or a shop is not enough. は and が follow ordinary nouns
    // too, so isTold accepts them only after a rank, a person in charge or a profession.
    const bool isOfRank =
        isStaff && !words[words.size() - 2].name &&
        (words[words.size() - 2].base.ends_with("長") || words[words.size() - 2].base.ends_with("担当") ||
         (isNamed && isProfession(words[words.size() - 2].base)));
    // The offsets allow for a particle between: in 小川と申します, 申す is two ahead, behind と, while です
    // follows the name directly. ござる likewise stands behind で.
    const bool isTold = isBase("です", 1) || isBase("申す", 2) || isBase("ござる", 2) ||
                        (isOfRank && (isSurface("は", 1) || isSurface("が", 1))) || // 工場長の大山は
                        (isSurface("まで", 1) && isNamed);
    // A place before の passes isStaff as a name, so a common noun behind it has to be ruled out
    // here.
    const bool isOfPlace = // 日本の首都です
        isStaff && words[words.size() - 2].placeName && list[at].detail != "固有名詞";
    const bool isIntroduced = isSurname && isBase("です", 1) && !hasUsersWord(1); // 予約した山本です
    // A name must be backed by what stands before it or by a known surname, and also by what
    // follows. Longer words, words that begin with kana and words without a reading are refused,
    // since only the sound can give the English.
    if (!(isStaff || isIntroduced) || !isTold || isOfPlace ||
        !isOneOf(list[at].detail, {"一般", "固有名詞"}) || list[at].surface.size() > 2 ||
        list[at].reading.empty() || list[at].surface[0] < u'一')
        return false;
    JapaneseWord& word = add(Part::Noun, 1, platform::toUtf8(list[at].surface));
    // add has already filled in the reading, so the name can be made from the word itself.
    word.choices = {ownChoice(platform::toUtf8(romanized(word.reading, true)), WordClass::ProperNoun)};
    word.name = true;
    readEnding(word);
    return true;
}

// 安全のため, 安全を: the thing, not how something is.
bool WordReader::isThingNamed(std::size_t count) const
{
    // count is the offset of the first morpheme behind the noun. に alone does not make a thing, as
    // 安全に運ぶ says how; before 留意, 配慮 or 注意 it marks what is heeded.
    const bool isMinded =
        isSurface("に", count) && (isSurface("留意", count + 1) || isSurface("配慮", count + 1) ||
                                   isSurface("注意", count + 1));   // 健康に留意する
    // Particles that also follow a word of quality or a whole statement prove nothing, so they are
    // left out of this general test.
    const bool isMarked = peek(count) && peek(count)->is("助詞") && // 健康への影響, 不具合に関する
                          !isOneOf(platform::toUtf8(peek(count)->surface),
                                   {"に", "で", "か", "かも", "と", "には", "だけ", "から", "ので", "が"});
    // For 安全と健康を守る with a count of 1, と is at 1, the noun 健康 at 2 and the particle を at 3. The
    // closing particle shows that と joins two things.
    const bool isListed = isSurface("と", count) && peek(count + 1) && peek(count + 1)->is("名詞") &&
                          peek(count + 2) && peek(count + 2)->is("助詞"); // 安全と健康を守る
    return isMinded || isMarked || isListed || isSurface("の", count) || isSurface("が", count) ||
           isSurface("を", count) || isSurface("は", count) || isSurface("について", count) ||
           isSurface("により", count) || isSurface("によって", count) || isSurface("による", count) ||
           isSurface("に関して", count);
}

// ［印刷］ is "Print", and 山本様 is no foot of a mountain.
void WordReader::chooseForNeighbours(const Morpheme& last, std::vector<Choice>& choices) const
{
    // The opening bracket has already been read and is the last of words, while the closing one is
    // still ahead in list. So this has to be called before the noun is added, and the offset 1
    // fits a noun of one morpheme.
    const bool isButton =
        last.detail == "サ変接続" && !words.empty() && isOneOf(words.back().base, {"［", "[", "「", "【"}) &&
        (isSurface("］", 1) || isSurface("]", 1) || isSurface("」", 1) || isSurface("】", 1));
    // A label on a button is an order, so the verb's meanings replace those of the noun. When
    // there are none, or the first begins with "be ", the noun's meanings stay.
    if (isButton) // 「満足」 is no "be satisfied"
        if (std::vector<Choice> actions = meanings(platform::toUtf8(last.surface), Part::Verb, {});
            !actions.empty() && !actions.front().entry.translation.starts_with("be "))
            choices = std::move(actions);
    // A title behind the word shows that a person is meant, unless the user has registered a
    // meaning for it.
    const bool isNamed = last.detail2 == "人名" && !isRegistered(choices) && peek(1) &&
                         (isSurface("様", 1) || isSurface("さん", 1) || isSurface("氏", 1) ||
                          !titleOf(platform::toUtf8(peek(1)->surface)).empty());
    // Nothing is put in place of what is erased, so choices is left empty when no proper noun is
    // among them.
    if (isNamed)
        std::erase_if(choices,
                      [](const Choice& choice) { return choice.entry.wordClass != WordClass::ProperNoun; });
}

// What MeCab knows of the noun's last piece
void WordReader::describeNoun(JapaneseWord& word, const Morpheme& last)
{
    // The last morpheme speaks for the whole, as the head of a Japanese noun stands at its end.
    // For time, the exceptions below outweigh both the kind of morpheme and the listed words: 営業時間
    // ends with 時間 and is therefore no time.
    word.action = last.detail == "サ変接続";
    // An organisation whose English begins with a small letter is taken for a common noun, so it
    // does not become a name.
    const std::string meaning = lemmaOf(word); // ドアミラー, which MeCab takes for a firm
    word.name =
        last.detail == "固有名詞" && !(last.detail2 == "組織" && !meaning.empty() && meaning[0] >= 'a');
    word.placeName = last.detail2 == "地域";
    word.pronoun = last.detail == "代名詞";
    word.suffix = last.detail == "接尾";
    word.counter = last.detail2 == "助数詞";
    // Nouns that can also be adverbs are mostly times.
    word.time = (last.detail == "副詞可能" || word.base.ends_with("年の春") ||
                 word.base.ends_with("年の夏") || // 来年の春
                 word.base.ends_with("年の秋") || word.base.ends_with("年の冬") ||
                 isOneOf(word.base, {"たび", "日", "今期", "来期", "前期", "初日", "最終日"})) &&
                !word.base.ends_with("時間") && !word.base.ends_with("期間") &&
                !isOneOf(word.base, {"期限",     "時期", "時刻",   "日時", "日数", "時点", "結果", "検索結果",
                                     "全員",     "全部", "一部",   "場合", "多く", "多数", "大半", "半分",
                                     "ほとんど", "実際", "大部分", "以上", "以下", "一方", "ため"});
}

// 真鍮製の部品, ペダル式のごみ箱, 女性専用の車両: what a thing is made of, works with or is for, which no
// dictionary lists all of
bool WordReader::readMadeOf(std::size_t count, const std::vector<Choice>& choices)
{
    // The ending looked for stands at count, right behind the noun. 対応 is also an action, so it
    // counts as "compatible" only with の behind it.
    const bool isMade = isSurface("製", count), isKind = isSurface("式", count),
               isOnlyFor = isSurface("専用", count),
               isFit = isSurface("対応", count) && isSurface("の", count + 1);
    const Morpheme* behind = peek(count + 1);
    // The noun needs a meaning to build on. What follows may be the end of the list, a particle,
    // an auxiliary, a sign or another noun; before anything else, such as a verb, the ending is
    // not taken.
    if (!(isMade || isKind || isOnlyFor || isFit) || choices.empty() || hasUsersWord(count + 1) ||
        (behind && !behind->is("助詞") && !behind->is("助動詞") && !behind->is("記号") &&
         !behind->is("名詞")))
        return false;
    // A place is where a thing is made and not its material. So 製 adds "-made" after a place,
    // while 真鍮製 adds nothing and stays with the noun for brass.
    const bool isPlace = list[at + count - 1].detail2 == "地域" ||
                         isOneOf(platform::toUtf8(list[at + count - 1].surface), {"海外", "外国"});
    std::string noun = choices.front().entry.translation;
    // 専用 is said in two ways: 軽油専用エンジン has a noun right behind and takes "-only" after the noun,
    // and 女性専用の takes "for" and "only" around it. People are put in the plural there, other things
    // are not.
    if (isOnlyFor) {
        const std::string stem = platform::toUtf8(list[at + count - 1].surface);
        const bool isPerson = lexicon.has(Lexicon::IsPerson, stem) || namesPerson(stem);
        noun = behind && behind->is("名詞") // 軽油専用エンジン
                   ? noun + "-only"
                   : "for " + (isPerson ? inflect(noun, WordClass::Noun, EnglishForm::S) : noun) + " only";
    }
    // One more than count, so that the ending is consumed together with its noun.
    JapaneseWord& word = add(Part::Noun, count + 1, {});
    word.base = platform::toUtf8(word.surface);
    word.choices = {ownChoice(noun + ((isKind              ? "-type"
                                       : isFit             ? "-compatible"
                                       : isMade && isPlace ? "-made"
                                                           : "")),
                              WordClass::Adjective)};
    readEnding(word);
    return true;
}

// The special readers go first, and the first that accepts has done the whole work. Otherwise the
// longest dictionary noun is taken, shortened where its tail is better read alone, and added with
// its meanings in order. count and choices belong together, so a step that shortens the noun has
// to look its meanings up again.
void WordReader::readNoun()
{
    if (readAddress() || readFirm() || readSurname())
        return;
    if (readNumber() || readBecoming() || readSharedAction())
        return;
    if (isSurface("近く") && readChange())
        return;
    if (lengthOf({u"空に"}) && (isBase("なる", 2) || isBase("する", 2)))
        return readPredicate(Part::Verb); // the sky has no part in it
    auto [count, choices] = longest(Part::Noun);
    // longest gives 0 when no entry fits; at least one morpheme must be taken, or the reader would
    // stay where it is.
    count = std::max<std::size_t>(count, 1);
    // In 十八歳未満 an entry that starts at the counter would swallow 未満. The counter is cut out alone,
    // so that it can go with the number before it.
    if (count > 1 && list[at].detail2 == "助数詞" &&
        unitOf(platform::toUtf8(list[at].surface))) { // 十八歳未満
        count = 1;
        choices = meanings(platform::toUtf8(list[at].surface), Part::Noun, {});
    }
    // The entry for the whole is given up unless it is the user's, and 時 is left to be read next.
    if (count == 2 && isSurface("時", 1) && list[at].detail == "サ変接続" && !isUsers(choices)) {
        count = 1; // 使用時, as 清掃時
        choices = meanings(platform::toUtf8(list[at].surface), Part::Noun, {});
    }
    // 付き is split off only when the entry says it in several words, such as "with a garden". An
    // entry of a single English word is kept whole.
    const bool isWith = count > 1 && list[at + count - 1].surface == u"付き" && !choices.empty() &&
                        choices.front().entry.translation.find(' ') != std::string::npos;
    // Before の or に, 用 still describes something, and the entry stays. Before another particle the
    // whole stands for the thing itself.
    const bool isForIt = count > 1 && list[at + count - 1].surface == u"用" && peek(count) &&
                         peek(count)->is("助詞") && !isSurface("の", count) && !isSurface("に", count);
    if ((isWith || isForIt) && !isUsers(choices)) { // 庭付き: "with a garden", as キャスター付き; 子供用が
        --count;
        choices = meanings(platform::toUtf8(list[at].surface), Part::Noun, {});
    }
    // Follows the cuts above, because it looks for its ending right behind count.
    if (readMadeOf(count, choices))
        return;
    // A polite お hides the word from the dictionary, so it is dropped for the lookup. Words of two
    // characters are left alone, as a single character would remain.
    if (choices.empty() && count == 1 && list[at].surface.size() > 2 &&
        list[at].surface[0] == u'お') // お受け取りには
        choices = meanings(platform::toUtf8(list[at].surface.substr(1)), Part::Noun, {});
    if (count == 1 && isSurface("の") && list[at].detail == "非自立") // 安いのが一番いい: no plain
        choices = {ownChoice("one", WordClass::Noun)};
    if (readDoneAction(count) || readAction(count, choices))
        return;
    // Building a meaning from parts is left until last, so that an entry in the dictionary or a
    // reading as an action goes before it.
    if (choices.empty() && count == 1)
        choices = meaningsOfParts(list[at].surface);
    // Taken before add moves at; describeNoun needs this same morpheme after the word has been
    // added.
    const Morpheme& last = list[at + count - 1];
    const bool isThing = isThingNamed(count);
    // な has the base だ too, but it leads on to a noun and states nothing, hence the test of its
    // surface.
    const bool isStated = (isBase("だ", count) || isBase("です", count)) && !isSurface("な", count);
    // 的 makes a word of manner before に, but not before には, which sets up a topic.
    const bool isManner = last.surface == u"的" && count > 1 && // 積極的に, 効果的です
                          ((isSurface("に", count) && !isSurface("は", count + 1)) || isStated);
    // The same stem can be either: 安全に運ぶ gives an adjective, and in 安全を守る isThing keeps it a noun.
    // 甲, 乙 and 丙 are kept as nouns, for they are parties to a contract.
    const bool adjectival =
        isManner || (last.detail == "形容動詞語幹" &&
                     (count == 1 || last.surface == u"的" || // 不適当
                      (!choices.empty() && choices.front().entry.wordClass == WordClass::AdjectivalNoun)) &&
                     !isThing && !isOneOf(platform::toUtf8(last.surface), {"甲", "乙", "丙"}));
    // The partition is stable, so the dictionary's order remains within the nouns and within the
    // rest.
    if (isThing)
        std::ranges::stable_partition(
            choices, [](const Choice& choice) { return choice.entry.wordClass == WordClass::Noun; });
    if (count == 1)
        chooseForNeighbours(last, choices);
    const auto putUsersFirst = [this](std::vector<Choice>& all) { // whatever class they have
        std::ranges::stable_partition(
            all, [this](const Choice& choice) { return lexicon.isUsersOwn(choice.dictionary); });
    };
    putUsersFirst(choices);
    // From here on at is behind the noun, so isSurface without an offset asks about what follows
    // it.
    JapaneseWord& word = add(adjectival ? Part::Adjective : Part::Noun, count, {});
    word.base = platform::toUtf8(word.surface);
    word.choices = std::move(choices);
    // The place of the word just added. For 体温計の先を it is 2, with の at 1 and 体温計 at 0, which is why
    // the test below asks for more than 1.
    const std::size_t before = words.size() - 1;
    chooseMeaning(word,
                  before > 1 && words[before - 1].base == "の" && !words[before - 2].time &&
                      (isSurface("を") || isSurface("が") || isSurface("に") || isSurface("で") ||
                       isSurface("は") || isSurface("も")),
                  isSurface("を") && (before == 0 || words[before - 1].part != Part::Number));
    if (adjectival)
        std::ranges::stable_partition(word.choices,
                                      [](const Choice& choice) { return fits(choice, Part::Adjective); });
    // Done a second time, because putting the adjectives first may have moved the user's own words
    // back.
    putUsersFirst(word.choices);
    describeNoun(word, last);
    readEnding(word);
    // Has to follow readEnding, which fills in the ending that is asked about here.
    const bool says = word.predicate || isOneOf(word.ending.joint, {"ので", "のに"}); // 音楽が好きなので
    // English says this with a verb, so the part and the meanings are changed together, and those
    // of 好む replace what was found for the noun.
    if (says && word.base == "好き") {                                                // "I like it"
        word.part = Part::Verb;
        word.choices = meanings("好む", Part::Verb, {});
    } else if (says && word.base == "嫌い") { // 野菜が嫌いだ
        word.part = Part::Verb;
        word.choices = meanings("嫌う", Part::Verb, {});
    }
}

// 2、3点: two or three of them
bool WordReader::isNextNumber(std::size_t comma) const
{
    // comma must be 1 or more: the morpheme before it is read without a test. readNumber starts
    // counting at 1, so it keeps to this.
    const Morpheme *one = peek(comma - 1), *other = peek(comma + 1);
    // For 2、3点 with the comma at 1, 3 is one more than 2 and the counter 点 follows. Without the
    // counter or the step of one, the comma is taken as ordinary punctuation.
    return isSurface("、", comma) && other && other->detail == "数" && one->surface.size() == 1 &&
           other->surface.size() == 1 && other->surface[0] == one->surface[0] + 1 && peek(comma + 2) &&
           peek(comma + 2)->detail2 == "助数詞";
}

// 一次面接, though 一 is a number
bool WordReader::readNumbered()
{
    if (!peek(2) || list[at].surface.size() != 1 || peek(1)->detail2 != "助数詞" || !peek(2)->is("名詞"))
        return false;
    // The entry must reach over the number, the counter and the noun, as 一次面接 does with three
    // morphemes. A shorter one is refused, and the number is then read as a number.
    auto [count, choices] = longest(Part::Noun);
    if (count < 3)
        return false;
    JapaneseWord& word = add(Part::Noun, count, {});
    word.base = platform::toUtf8(word.surface);
    word.choices = std::move(choices);
    readEnding(word);
    return true;
}

// 3年2組の担任: "Class 3-2"
bool WordReader::readSchoolClass()
{
    // The class may be a number or a single character, so a letter does as well. 3年2組 is four
    // morphemes, and all four are consumed together.
    const bool isClass = isSurface("年", 1) && peek(2) && isSurface("組", 3) &&
                         (peek(2)->detail == "数" || peek(2)->surface.size() == 1);
    if (!isClass)
        return false;
    const Text name = u"Class " + westernNumber(list[at].surface) + u"-" + westernNumber(peek(2)->surface);
    JapaneseWord& word = addTranslated(Part::Noun, 4, "組", platform::toUtf8(name));
    word.name = true;
    readEnding(word);
    return true;
}

// 九回裏に: "the bottom of the 9th"
bool WordReader::readInning()
{
    // 回 alone would be a count of times; only 裏 or 表 behind it makes it an inning, so 九回 by itself
    // goes on to the plain number.
    const bool isInning = isSurface("回", 1) && (isSurface("裏", 2) || isSurface("表", 2));
    if (!isInning)
        return false;
    const Text half = isSurface("裏", 2) ? u"bottom of the " : u"top of the ";
    addTranslated(Part::Noun, 3, "回", platform::toUtf8(half + ordinal(westernNumber(list[at].surface))));
    return true;
}

bool WordReader::readNumber()
{
    if (list[at].detail != "数")
        return false;
    // These go before the plain number, which would take the first figure alone and leave 年, 回 or
    // the rest of the compound behind.
    if (readSchoolClass() || readInning())
        return true;
    if (readNumbered())
        return true;
    std::size_t count = 1;
    // A sign is taken in only when another number stands behind it, so 3.5 is one number of three
    // morphemes while a comma that ends a clause stays outside.
    while (peek(count) && (peek(count)->detail == "数" ||
                           (lengthOf({u".", u",", u"．", u"，", u"/", u"／", u":", u"：", u"-", u"－", u"～",
                                      u"〜", u"~", u"–", u"×"},
                                     count) &&
                            peek(count + 1) && peek(count + 1)->detail == "数") ||
                           isNextNumber(count)))
        ++count;
    // parts is the number of morphemes in the phrase, or 0 when it is not there. Number and phrase
    // are consumed together as one adverb, and 3回に分けて gives "in 3 stages".
    if (const std::size_t parts = lengthOf({u"回に分けて", u"回にわけて", u"度に分けて"}, count)) {
        Text times; // 3、4回に分けて
        for (std::size_t i = 0; i < count; ++i)
            times += peek(i)->surface;
        return addAdverb(count + parts, "分けて", "in " + platform::toUtf8(westernNumber(times)) + " stages");
    }
    // Gives an empty text for what is missing or no number, so the tests of size below fail
    // without a check of their own.
    const auto digit = [this](std::size_t ahead) {
        return peek(ahead) && peek(ahead)->detail == "数" ? westernNumber(peek(ahead)->surface) : Text();
    };
    // Reached only when the loop stopped after one morpheme with 、 behind it. Here the figures are
    // compared after westernNumber, so kanji such as 二、三回 can be seen to follow each other.
    const Text low = count == 1 && isSurface("、", 1) ? digit(0) : Text(),
               high = low.empty() ? Text() : digit(2);
    const bool isEither = low.size() == 1 && high.size() == 1 && high[0] == low[0] + 1 && peek(3) &&
                          peek(3)->detail2 == "助数詞"; // 2、3回
    // The two figures and the comma between them make three morphemes. The counter at 3 is only
    // looked at and stays to be read next.
    JapaneseWord& number = add(Part::Number, isEither ? 3 : count, {});
    if (isEither)
        number.surface = low + u" or " + high;
    // Copied after the surface has been settled, so that base holds "2 or 3" as well.
    number.base = platform::toUtf8(number.surface);
    readEnding(number); // 既定値は0です
    return true;
}

} // namespace translation::je
