#include "outside/translation_server/je_words.h"

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/je_endings.h"
#include "outside/translation_server/je_morphemes.h"
#include "outside/translation_server/je_names.h"
#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_phrases.h"
#include "outside/translation_server/je_relations.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

constexpr std::size_t MostMorphemesOfEntry = 6;

bool isSuru(const Morpheme& morpheme)
{
    return morpheme.is("動詞") &&
           isOneOf(platform::toUtf8(morpheme.base),
                   {"する", "できる", "致す", "申し上げる", "いたす", "くださる", "下さる", "いただく",
                    "頂く", "いただける", "頂ける", "なさる", "賜る"});
}

// The classes that a dictionary's word may have when it stands for this morpheme.
bool fits(const Choice& choice, Part part)
{
    const WordClass wordClass = choice.entry.wordClass;
    switch (part) {
    case Part::Verb:
        return wordClass == WordClass::Verb;
    case Part::Adjective:
        return wordClass == WordClass::Adjective || wordClass == WordClass::AdjectivalNoun;
    case Part::Adverb:
        return wordClass == WordClass::Adverb || wordClass == WordClass::Noun;
    case Part::Noun:
        return wordClass != WordClass::Verb && wordClass != WordClass::Interjection;
    case Part::Conjunction: // かつ is no 勝つ
        return wordClass != WordClass::Verb;
    default:
        return true;
    }
}

class Reader : EndingReader
{
public:
    Reader(std::vector<Morpheme> morphemes, const Lexicon& lexicon, const std::vector<FixedStretch>& fixed)
        : EndingReader(std::move(morphemes), fixed), lexicon(lexicon), fixed(fixed)
    {
        tidy(list);
    }

    std::vector<JapaneseWord> run()
    {
        while (at < list.size()) {
            const std::size_t before = at, count = words.size();
            const bool isMost = isSuperlative();
            at += isMost ? 1 : 0;
            readWord();
            if (isMost && words.size() > count)
                words[count].most = true;
            if (at == before)
                ++at;
        }
        for (JapaneseWord& word : words) {
            Ending& ending = word.ending;
            const bool isRefused = word.base == "遠慮" && (ending.honors || ending.byOthers) &&
                                   ending.joint.empty() &&
                                   !ending.potential; // 撮影はご遠慮いただいております
            if (isRefused) {
                ending.request = ending.please = true;
                ending.honors = ending.byOthers = ending.fromOthers = ending.progressive = ending.humble =
                    false;
            }
        }
        for (std::size_t i = 1; i < words.size(); ++i) {
            const bool isCounted =
                i > 1 && words[i - 1].base == "の" &&
                (words[i - 2].base == "以上" || words[i - 2].base == "人"); // 3万人以上の方
            const bool isSide =
                i > 1 && isOneOf(words[i - 2].base, {"右", "左", "上", "下", "前", "後ろ", "こちら", "あちら",
                                                     "北", "南", "東", "西", "奥", "手前", "内側", "外側"});
            const bool isOfKind = i > 1 && words[i - 1].base == "の" && words[i - 2].part == Part::Noun &&
                                  !isSide && !words[i - 2].person; // 未経験の方
            words[i].person =
                (words[i - 1].predicate || isCounted || isOfKind) && isOneOf(words[i].base, {"方", "方々"});
            const bool isMeasured = words[i - 1].part == Part::Number && words[i].part == Part::Noun;
            words[i].counter = words[i].counter || (isMeasured && isUnit(words[i]));
        }
        for (JapaneseWord& word : words) {
            static const std::unordered_set<std::string_view> intransitive = {
                "ある", "いる", "つく", "かかる", "故障",   "安定", "摩耗", "パンク", "完了",   "終了",
                "発生", "完成", "到着", "倒産",   "死亡",   "成立", "消滅", "満了",   "経過",   "発効",
                "低下", "増加", "変形", "動作",   "減少",   "上昇", "下落", "変動",   "移動",   "準拠",
                "従う", "適合", "該当", "違反",   "合致",   "対応", "依存", "関係",   "属する", "反する",
                "相当", "同意", "合意", "なる",   "戻る",   "移る", "進む", "異なる", "違う",   "出席",
                "欠席", "参加", "勤務", "出勤",   "入社",   "退職", "居住", "加入",   "在籍",   "就任",
                "所属", "失効", "遅延", "帰属",   "達する", "達す", "上る", "のぼる", "回答",   "半減",
                "倍増", "急増", "急減", "激減",   "回答",   "半減", "倍増", "急増",   "急減",   "激減",
                "推移", "向上"};
            word.needsObject = !intransitive.contains(word.base) && word.part == Part::Verb &&
                               (lexicon.has(Lexicon::NeedsObject, word.base) || isDoneToThings(word.base) ||
                                isOneOf(word.base, {"必要とする", "繰り越す", "返還", "返却", "返金", "支給",
                                                    "徴収", "減額"}) ||
                                isOneOf(word.base, {"turn upside down",
                                                    "fold in three",
                                                    "fold in half",
                                                    "point downward",
                                                    "point upward",
                                                    "put on hold",
                                                    "transcribe",
                                                    "enlarge",
                                                    "敷く",
                                                    "increase",
                                                    "decrease",
                                                    "turn inward",
                                                    "turn outward",
                                                    "手入れ",
                                                    "続行",
                                                    "つるす",
                                                    "吊るす",
                                                    "お知らせ",
                                                    "see",
                                                    "like",
                                                    "notice",
                                                    "affect",
                                                    "enable",
                                                    "disable",
                                                    "turn on",
                                                    "turn off",
                                                    "放置",
                                                    "入力",
                                                    "記入",
                                                    "印刷",
                                                    "登録",
                                                    "そのままにする",
                                                    "undo",
                                                    "iron",
                                                    "vacuum",
                                                    "lock",
                                                    "heat",
                                                    "休ませる",
                                                    "名前を付けて保存",
                                                    "抜き差し",
                                                    "水洗い",
                                                    "cause",
                                                    "陰干し",
                                                    "冷凍",
                                                    "冷蔵",
                                                    "加熱",
                                                    "worry about",
                                                    "触る",
                                                    "さわる",
                                                    "focus",
                                                    "wear",
                                                    "clean",
                                                    "touch",
                                                    "改造",
                                                    "select",
                                                    "clear",
                                                    "restore",
                                                    "wind",
                                                    "release",
                                                    "設定",
                                                    "押し込む",
                                                    "解凍",
                                                    "除湿",
                                                    "充電",
                                                    "拭き取る",
                                                    "ふき取る"}));
            static const std::unordered_set<std::string_view> moved = {
                "移動", "回転", "停止", "作動", "動作", "乾燥", "点灯", "点滅", "スライド", "安定",
                "沸騰", "循環", "振動", "変化", "発生", "低下", "向上", "起動", "再起動",   "後退"};
            if (word.ending.causative && !word.ending.passive &&
                moved.contains(word.base)) { // 本体を移動させる
                word.ending.causative = false;
                word.needsObject = true;
            }
            word.person =
                word.part == Part::Noun &&
                (word.person || lexicon.has(Lexicon::IsPerson, word.base) || namesPerson(word.base)) &&
                !isOneOf(word.base, {"区", "ネジ", "ねじ", "文字", "ドライバー", "頭"});
            word.group = word.group || word.base.ends_with("取締役会") || word.base.ends_with("委員会") ||
                         (word.part == Part::Noun && namesGroup(word.base) &&
                          lexicon.has(Lexicon::IsGroup, word.base));
        }
        return std::move(words);
    }

private:
    // 精算する, which dictionaries have without an object
    static bool isDoneToThings(std::string_view verb)
    {
        return isOneOf(verb, {"代行", "返品", "返却", "返送", "予約", "購入", "歓迎", "採用", "お返し",
                              "精算", "支給", "辞退", "負担", "担当", "お願い", "行う", "開催"});
    }

    // "kg", "V"
    static bool isUnit(const JapaneseWord& word)
    {
        const bool isSymbol =
            word.surface.size() < 5 && std::ranges::all_of(word.surface, [](char16_t c) { return c < 0x80; });
        return isSymbol || unitOf(word.base);
    }

    // 株主, 販売員
    static bool namesPerson(std::string_view word)
    {
        static constexpr std::string_view endings[] = {
            "子ども",       "子供",     "甲",   "乙",   "者",   "相手方", "他方", "団体", "ライセンシー",
            "ライセンサー", "テナント", "株主", "売主", "買主", "借主",   "貸主", "人",   "役",
            "員",           "客",       "師",   "士",   "社長", "部長",   "課長", "会長", "店長"};
        return !isOneOf(word, {"無人", "全員", "定員", "満員", "荷役"}) &&
               std::ranges::any_of(endings, [&](std::string_view ending) { return word.ends_with(ending); });
    }

    // 会社 acts, 内容 does not, though "content" can be a group of things.
    static bool namesGroup(std::string_view word)
    {
        static constexpr std::string_view endings[] = {
            "社", "会", "部", "局", "省", "庁", "店",       "団",   "行",   "国",     "市",
            "県", "町", "村", "府", "校", "学", "院",       "組合", "政府", "チーム", "メーカー",
            "側", "課", "所", "党", "軍", "隊", "グループ", "屋",   "家",   "家族",   "警察"};
        return word != "行" && // a line
               std::ranges::any_of(endings, [&](std::string_view ending) { return word.ends_with(ending); });
    }

    // 最も高い, 一番静かな
    bool isSuperlative() const
    {
        if (isBase("多い", 1) && peek(2) && (peek(2)->is("名詞") || isBase("た", 2))) // 最も多い回答
            return false;
        return (isSurface("最も") || isSurface("もっとも") || isSurface("一番") || isSurface("いちばん")) &&
               peek(1) &&
               (peek(1)->is("形容詞") || peek(1)->detail == "形容動詞語幹" || isSurface("人気", 1) ||
                isSurface("的", 2)); // 最も経済的な
    }

    JapaneseWord& add(Part part, std::size_t count, std::string base)
    {
        JapaneseWord word;
        word.part = part;
        word.place = {list[at].place.start, list[at + count - 1].place.end() - list[at].place.start};
        for (std::size_t i = 0; i < count; ++i) {
            word.surface += list[at + i].surface;
            word.reading += list[at + i].reading.empty() ? list[at + i].surface : list[at + i].reading;
        }
        word.base = std::move(base);
        at += count;
        words.push_back(std::move(word));
        return words.back();
    }

    // The meanings of a word that fit its class; those with the reading that it has here come first.
    std::vector<Choice> meanings(const std::string& key, Part part, const Text& reading) const
    {
        const std::string known = dictionary::keyOf(key);
        std::vector<Choice> choices;
        std::ranges::copy_if(lexicon.find(known), std::back_inserter(choices),
                             [&](const Choice& choice) { return fits(choice, part); });
        const bool isName =
            known != key && // "Windows" are no windows
            std::ranges::all_of(key, [](char c) { return static_cast<unsigned char>(c) < 0x80; });
        if (isName && !isUsers(choices))
            choices.clear();
        std::ranges::stable_partition(choices, [](const Choice& choice) { // explanations are no translations
            constexpr std::ptrdiff_t ManyBlanks = 7;
            return choice.dictionary != 1 || std::ranges::count(choice.entry.translation, ' ') < ManyBlanks;
        });
        const std::string wanted = platform::toUtf8(reading);
        std::ranges::stable_partition(choices, [&](const Choice& choice) {
            return wanted.empty() || choice.entry.grammar.empty() || choice.entry.grammar == wanted;
        });
        return choices;
    }

    // The longest entry that begins here, in morphemes; its meanings.
    std::pair<std::size_t, std::vector<Choice>> longest(Part part) const
    {
        std::pair<std::size_t, std::vector<Choice>> best{0, {}};
        Text before;
        for (std::size_t count = 1; count <= MostMorphemesOfEntry && at + count <= list.size(); ++count) {
            const Morpheme& last = list[at + count - 1];
            const bool beginsNumber = count > 1 && last.detail == "数" &&
                                      list[at + count - 2].detail != "数" &&
                                      list[at + count - 2].surface != u"第" && // 第一審
                                      !(last.surface == u"一" && count > 3);   // 次の各号の一
            const bool isBetween =
                count > 1 && last.surface == u"の" && !words.empty() && words.back().base == "と";
            if (isBetween) // 板と板の間に
                break;
            if (last.is("記号") || beginsNumber || (count > 1 && isApart(list[at], last)))
                break;
            if (count > 1 && last.base == u"いる" && (list[at].base == u"付く" || list[at].base == u"つく"))
                break; // a mark that is on it is not lucky
            if (part == Part::Verb && last.is("動詞") && last.detail == "接尾" &&
                last.base.ends_with(u"れる") &&
                list[at].base != u"行う") // 呼ばれる is a form of 呼ぶ, but 行われる is "be held"
                break;
            // "人の" ends no word; "木の葉" holds a particle.
            const bool canEnd = !last.is("助詞") && !last.is("助動詞");
            const bool plainVerb = part == Part::Noun && count > 1 && (last.is("動詞") || last.is("形容詞"));
            if (canEnd && !plainVerb) {
                const Text key = before + last.base;
                std::vector<Choice> choices =
                    meanings(platform::toUtf8(key), part, count == 1 ? baseReading(last) : Text());
                if (choices.empty() && last.base != last.surface)
                    choices = meanings(platform::toUtf8(before + last.surface), part, {});
                if (!choices.empty())
                    best = {count, std::move(choices)};
            }
            before += last.surface;
            if (!lexicon.hasPrefix(dictionary::keyOf(platform::toUtf8(before)))) // 無線LAN
                break;
        }
        return best;
    }

    // MeCab tells how the form is read; of an inflected word only its unchanged part can be compared.
    static Text baseReading(const Morpheme& morpheme)
    {
        return morpheme.base == morpheme.surface ? morpheme.reading : Text();
    }
    bool isApart(const Morpheme& one, const Morpheme& other) const
    {
        return std::ranges::any_of(
            fixed, [&](const FixedStretch& stretch) { return holds(stretch, one) != holds(stretch, other); });
    }

    void readWord()
    {
        static constexpr bool (Reader::*steps[])() = {&Reader::readFixed,
                                                      &Reader::readSign,
                                                      &Reader::readFormula,
                                                      &Reader::readStanding,
                                                      &Reader::readClick,
                                                      &Reader::readSoleUse,
                                                      &Reader::readAdverbialPhrase,
                                                      &Reader::readQuestion,
                                                      &Reader::readResult,
                                                      &Reader::readWell,
                                                      &Reader::readPair,
                                                      &Reader::readActionBefore,
                                                      &Reader::readRequestedAction,
                                                      &Reader::readDoneOrGoingOn,
                                                      &Reader::readPoliteAction,
                                                      &Reader::readWishedAction,
                                                      &Reader::readOwnedThing,
                                                      &Reader::readPoliteState,
                                                      &Reader::readPolitePrefix,
                                                      &Reader::readPrefix,
                                                      &Reader::readApology,
                                                      &Reader::readRelation,
                                                      &Reader::readSpan,
                                                      &Reader::readThingPhrase,
                                                      &Reader::readDeedPhrase,
                                                      &Reader::readPhrase};
        if (std::ranges::any_of(steps, [this](auto step) { return (this->*step)(); }))
            return;
        const Morpheme& first = list[at];
        if (first.is("記号") && first.detail != "アルファベット")
            add(Part::Symbol, 1, platform::toUtf8(first.surface));
        else if (first.is("助詞"))
            add(Part::Particle, 1, platform::toUtf8(first.surface));
        else if (first.is("動詞") || first.is("形容詞"))
            readPredicate(first.is("動詞") ? Part::Verb : Part::Adjective);
        else if (first.is("副詞"))
            readPlain(Part::Adverb);
        else if (first.is("連体詞"))
            readPlain(Part::Determiner);
        else if (first.is("接続詞"))
            readPlain(Part::Conjunction);
        else if (first.is("感動詞"))
            readPlain(Part::Interjection);
        else if (first.is("助動詞"))
            add(Part::Particle, 1, platform::toUtf8(first.base));
        else
            readNoun();
    }

    // What the user marked as one word
    bool readFixed()
    {
        for (const FixedStretch& stretch : fixed)
            if (!stretch.pieces.empty() && holds(stretch, list[at])) {
                std::size_t count = 1;
                while (peek(count) && holds(stretch, *peek(count)))
                    ++count;
                JapaneseWord& word = add(Part::Fixed, count, {});
                word.place = stretch.place;
                word.fixed = stretch.pieces;
                readEnding(word);
                return true;
            }
        return false;
    }

    // 退職を希望する: "want to retire"
    bool readWishedAction()
    {
        if (list[at].detail != "サ変接続" || !isSurface("を", 1) || !isSurface("希望", 2) || !peek(3) ||
            !isSuru(*peek(3)))
            return false;
        const std::string action = platform::toUtf8(list[at].surface);
        std::vector<Choice> choices = meanings(action, Part::Verb, {});
        if (choices.empty())
            return false;
        if (!words.empty() && words.back().part == Part::Particle && words.back().base == "の")
            words.back().base = "を"; // 契約の更新を希望する
        JapaneseWord& word = add(Part::Verb, 4, action);
        word.choices = std::move(choices);
        word.predicate = true;
        const std::string form = list[at - 1].form;
        readEnding(word);
        joinIfOpen(word, form);
        word.ending.desire = true;
        return true;
    }

    // お探しの商品, お使いのパソコン
    bool readOwnedThing()
    {
        static const std::pair<std::u16string_view, std::string_view> yours[] = {
            {u"ご依頼のありました", "requested"},
            {u"ご依頼のあった", "requested"},
            {u"ご要望のありました", "requested"},
            {u"ご要望のあった", "requested"},
            {u"お問い合わせのありました", "requested"},
            {u"お問い合わせのあった", "requested"},
            {u"お探しの", "requested"},
            {u"お求めの", "requested"},
            {u"ご希望の", "preferred"},
            {u"ご注文の", "ordered"},
            {u"ご請求の", "requested"},
            {u"ご依頼の", "requested"},
            {u"ご指定の", "specified"},
            {u"ご購入の", "purchased"},
            {u"ご予約の", "reserved"},
            {u"ご提案の", "proposed"},
            {u"ご提示の", "proposed"},
            {u"お近くの", "nearest"},
            {u"お好みの", "preferred"},
            {u"お使いの", "your"},
            {u"お住まいの", "your"},
            {u"ご利用の", "your"},
            {u"お持ちの", "your"},
            {u"お手元の", "your"},
            {u"お手持ちの", "your"}};
        for (const auto& [japanese, english] : yours)
            if (const std::size_t length = list[at].surface[0] == japanese[0] ? lengthOf({japanese}) : 0;
                length && peek(length) && peek(length)->is("名詞") &&
                (english == "your" || peek(length)->detail != "サ変接続") && // but ご注文の取り消し
                !isOneOf(platform::toUtf8(peek(length)->surface),
                         {"取り消し", "取消し", "内容", "番号", "金額"})) {
                const bool isOwner = english == "your";
                JapaneseWord& word =
                    add(isOwner ? Part::Determiner : Part::Adjective, length, std::string(english));
                word.choices = {ownChoice(english, WordClass::Adjective)};
                return true;
            }
        return false;
    }

    // 保存済みの地図: "saved"; 薬を服用中の方
    bool readDoneOrGoingOn()
    {
        const bool isDone = isSurface("済み", 1) || isSurface("ずみ", 1);
        const bool isGoingOn = isSurface("中", 1) && isSurface("の", 2) &&
                               (isSurface("方", 3) || isSurface("人", 3)) && !words.empty() &&
                               words.back().base == "を";
        if (list[at].detail != "サ変接続" || !(isDone || isGoingOn))
            return false;
        const std::string action = platform::toUtf8(list[at].surface);
        std::vector<Choice> verbs = meanings(action, Part::Verb, {});
        if (verbs.empty())
            return false;
        if (isGoingOn) {
            JapaneseWord& verb = add(Part::Verb, 3, action);
            verb.choices = std::move(verbs);
            verb.predicate = verb.ending.honors = true;
            return true;
        }
        const std::string state =
            inflect(verbs.front().entry.translation, WordClass::Verb, EnglishForm::Participle);
        JapaneseWord& word = add(Part::Adjective, isSurface("の", 2) ? 3 : 2, action + "済み");
        word.choices = {ownChoice(state, WordClass::Adjective)};
        readEnding(word);
        return true;
    }

    // ご希望の方, お使いの際は: a verb describes who it is or when.
    bool readPoliteAction()
    {
        static const std::unordered_set<std::string_view> heads = {"方", "お客様", "場合", "際",  "とき",
                                                                   "時", "人",     "皆様", "お客"};
        const bool denies = isSurface("で", 2) && isSurface("ない", 3); // アカウントをお持ちでない方
        const std::size_t end = denies ? 4 : 3;
        if (isSurface("お越し") && isSurface("の", 1) && peek(2) &&
            heads.contains(platform::toUtf8(peek(2)->surface))) {
            JapaneseWord& word = add(Part::Verb, 2, "お越し"); // 遠方からお越しの方
            word.choices = {ownChoice("come", WordClass::Verb)};
            word.predicate = word.ending.honors = true;
            return true;
        }
        if (!(isSurface("お") || isSurface("ご") || isSurface("御")) || !(denies || isSurface("の", 2)) ||
            !peek(end))
            return false;
        std::string head = platform::toUtf8(peek(end)->surface);
        const bool isCondition = denies && peek(end)->detail == "接続助詞"; // お持ちでないと
        head += head == "お" && peek(end + 1) ? platform::toUtf8(peek(end + 1)->surface) : "";
        const bool hasObject = !words.empty() && words.back().base == "を"; // 再配達をご希望の日時
        if (!heads.contains(head) && !isCondition && !hasObject)
            return false;
        std::string key = platform::toUtf8(peek(1)->is("動詞") ? peek(1)->base : peek(1)->surface);
        std::vector<Choice> choices = meanings(key, Part::Verb, {});
        if (choices.empty()) { // お使いの方
            key = verbOfStem(peek(1)->surface);
            choices = meanings(key, Part::Verb, {});
        }
        if (choices.empty()) { // お忘れの方
            key = platform::toUtf8(peek(1)->surface + u"る");
            choices = meanings(key, Part::Verb, {});
        }
        if (choices.empty())
            return false;
        if (!words.empty() && words.back().part == Part::Particle && words.back().base == "の")
            words.back().base = "を";
        JapaneseWord& word = add(Part::Verb, end, key);
        word.choices = std::move(choices);
        word.predicate = word.ending.honors = true;
        word.ending.negative = denies;
        if (isCondition)
            readEnding(word);
        mergeWish();
        return true;
    }

    // 保証書をお持ちであれば, お探しでしたら, お持ちでない場合
    bool readPoliteState()
    {
        if (!isSurface("お") || !peek(1) || peek(1)->surface.size() < 2 ||
            !isOneOf(platform::toUtf8(peek(1)->surface),
                     {"持ち", "探し", "考え", "使い", "困り", "急ぎ", "決まり"}))
            return false;
        const bool denies = isSurface("で", 2) && isBase("ない", 3);
        if (!denies && !isBase("だ", 2) && !isBase("です", 2))
            return false;
        std::string key = verbOfStem(peek(1)->surface);
        std::vector<Choice> choices = meanings(key, Part::Verb, {});
        if (choices.empty()) {
            key = platform::toUtf8(peek(1)->surface + u"る");
            choices = meanings(key, Part::Verb, {});
        }
        if (choices.empty())
            return false;
        if (!words.empty() && words.back().part == Part::Particle && words.back().base == "が")
            words.back().base = "を";
        JapaneseWord& word = add(Part::Verb, denies ? 4 : 2, key);
        word.choices = std::move(choices);
        word.ending.negative = denies;
        word.predicate = true;
        readEnding(word);
        word.ending.honors = true;
        return true;
    }

    // 更新をご希望の場合: "want to renew"
    void mergeWish()
    {
        const std::size_t particle = words.size() > 2 && words[words.size() - 2].base == "を" ? 1 : 0;
        if (words.back().base != "希望" || words.size() < 2 + particle)
            return;
        const JapaneseWord& action = words[words.size() - 2 - particle];
        const bool isKind = words.size() > 3 + particle && words[words.size() - 3 - particle].base == "の" &&
                            words[words.size() - 4 - particle].base.ends_with("用"); // ギフト用の包装
        const bool isAction = action.part == Part::Noun && action.action && !action.predicate && !isKind;
        const std::vector<Choice> verbs =
            isAction ? meanings(action.base, Part::Verb, {}) : std::vector<Choice>();
        if (verbs.empty())
            return;
        JapaneseWord& wish = words.back();
        wish.base = action.base;
        wish.choices = {ownChoice("want to " + verbs.front().entry.translation, WordClass::Verb)};
        words.erase(words.end() - 2 - static_cast<std::ptrdiff_t>(particle), words.end() - 1);
        if (words.size() > 1 && words[words.size() - 2].base == "の")
            words[words.size() - 2].base = "を";
    }

    // お名前, ご案内します
    bool readPolitePrefix()
    {
        const Morpheme& first = list[at];
        const bool isWished = first.is("接頭詞") && !words.empty() && words.back().base == "を" && peek(1) &&
                              peek(1)->detail == "サ変接続" && (isSurface("か", 2) || isBase("です", 2));
        if (isWished) // どちらをご希望か
            if (std::vector<Choice> choices = meanings(platform::toUtf8(peek(1)->surface), Part::Verb, {});
                !choices.empty()) {
                JapaneseWord& word = add(Part::Verb, 2, platform::toUtf8(peek(1)->surface));
                word.choices = std::move(choices);
                word.ending.honors = word.predicate = true;
                readEnding(word);
                return true;
            }
        const bool isPolite =
            first.is("接頭詞") && isOneOf(platform::toUtf8(first.surface), {"お", "ご", "御"});
        if (isPolite &&
            (longest(Part::Noun).first < 2 || (peek(1) && peek(1)->detail == "サ変接続") ||
             isKnownAction(1) || (isSurface("に", 2) && (isBase("なる", 3) || isBase("なれる", 3))) ||
             isHumbleVerb() || hasPairAt(1))) {
            ++at;
            if (peek() && readPair()) { // ご都合のよい
                words.back().ending.honors = words.back().predicate && words.back().ending.joint != "て" &&
                                             words.back().base.find("available") != std::string::npos;
                return true;
            }
            const std::size_t count = words.size();
            if (peek() && !readHonorific(peek()->is("動詞") ? peek()->base : peek()->surface) &&
                peek()->is("名詞")) {
                readNoun();
                if (words.size() > count && words[count].part == Part::Noun) {
                    words[count].yours = !words[count].action; // お返事 can be mine
                    words[count].honored = true;
                }
            }
            return true;
        }
        // MeCab has お待ち as one word.
        const bool becomes = isSurface("に", 1) && isBase("なる", 2); // お決まりになる
        if ((first.detail != "サ変接続" && !(becomes && first.is("名詞"))) ||
            !first.surface.starts_with(u'お') || first.surface.size() < 3)
            return false;
        const Text stem = first.surface.substr(1); // お返しします is no revenge
        const bool isVerb = stem != u"願い" && !meanings(verbOfStem(stem), Part::Verb, {}).empty();
        return (isVerb || meanings(platform::toUtf8(first.surface), Part::Verb, {}).empty()) &&
               readHonorific(stem);
    }

    // 本製品, 各部屋, 約十人
    bool readPrefix()
    {
        const Morpheme& first = list[at];
        if (first.is("接頭詞") && isSurface("数") && peek(1) && peek(1)->detail2 == "助数詞") { // 数分
            add(Part::Number, 1, "数");
            return true;
        }
        if (!first.is("接頭詞") || !isOneOf(platform::toUtf8(first.surface), {"本", "各", "約", "全"}) ||
            longest(Part::Noun).first >= 2)
            return false;
        add(Part::Determiner, 1, platform::toUtf8(first.surface));
        return true;
    }

    // 申し訳ございません is 申し訳ない.
    bool readApology()
    {
        if (list[at].detail != "ナイ形容詞語幹" ||
            !(isBase("ござる", 1) || isBase("ある", 1) || isBase("ない", 1)))
            return false;
        const std::string base = platform::toUtf8(list[at].surface) + "ない";
        std::vector<Choice> choices = meanings(base, Part::Adjective, {});
        if (choices.empty())
            return false;
        JapaneseWord& word = add(Part::Adjective, 2, base);
        word.choices = std::move(choices);
        word.predicate = true;
        readEnding(word);
        word.ending.negative = word.ending.past = false; // 申し訳ございませんでした
        return true;
    }

    // 予告なく, 必要に応じて, 税を除く価格
    bool readRelation()
    {
        const bool isBehindNoun =
            !words.empty() && (isOneOf(words.back().base, {"」", "］", "』", "]", "）", ")"}) ||
                               words.back().part == Part::Noun || words.back().part == Part::Number ||
                               words.back().part == Part::Fixed);
        if (!isBehindNoun || !mayBeginRelation(list[at].surface[0]))
            return false;
        if (isSurface("なく") && list[at].is("形容詞") && words.back().place.end() == list[at].place.start &&
            !isBase("なる", 1)) {
            add(Part::Particle, 1, "なく");
            return true;
        }
        if (words.size() > 1 && words[words.size() - 2].part == Part::Number && lengthOf({u"ごと", u"毎"}))
            return false; // 6か月ごとに
        // 高さが二メートルを超える棚: が needs the verb
        std::size_t before = words.size();
        while (before > 0 && (words[before - 1].part == Part::Noun || words[before - 1].part == Part::Number))
            --before;
        const bool hasSubject = before > 0 && words[before - 1].part == Part::Particle &&
                                words[before - 1].base == "が" &&
                                !lengthOf({u"に基づく", u"に関する", u"における", u"による", u"に対する",
                                           u"に基づいた"}); // 乙が契約に基づく義務を
        constexpr std::size_t MostMorphemes = 9;
        std::string text;
        std::size_t length = 0;
        const Relation* longest = nullptr;
        for (std::size_t count = 1; count <= MostMorphemes && peek(count - 1); ++count) {
            text += platform::toUtf8(peek(count - 1)->surface);
            const bool isVerbs =
                (text == "を元に" && (isBase("戻す", count) || isBase("戻る", count))) ||
                (text == "に向けて" && words.size() > 1 && words[words.size() - 2].base == "を");
            const Relation* relation = isVerbs ? nullptr : relationOf(text); // 面を後ろに向けて
            const bool isBreach =
                relation && text.starts_with("に違反し") && hasSubject; // 甲が契約に違反し、
            const bool isOfTime = text.starts_with("の件") && words.back().time; // 今回の件について
            if (relation && !isBreach && !isOfTime &&
                (relation->describesNoun ? (beginsThing(count) || text.ends_with("届かない")) && !hasSubject
                                         : text == "なしで" || !isVerbStill(count))) {
                longest = relation;
                length = count;
            }
        }
        if (!longest)
            return false;
        add(Part::Particle, length, std::string(longest->japanese)).describesNoun = longest->describesNoun;
        return true;
    }

    // Whether a noun with a meaning of its own follows.
    bool beginsThing(std::size_t ahead) const
    {
        const Morpheme* next = peek(ahead);
        if (next && isOneOf(platform::toUtf8(next->surface),
                            {"場合", "とき", "時", "際", "後", "前", "あと", "のち", "直後", "直前", "ため",
                             "結果", "まま", "途中", "うち"})) // オイルを使用した場合
            return false;
        return next && (next->is("接頭詞") || next->is("連体詞") || next->is("形容詞") ||
                        (next->is("名詞") && next->detail != "非自立" && next->detail != "接尾"));
    }

    // を使っている and に加えます: the relation's verb is the sentence's.
    bool isVerbStill(std::size_t ahead) const
    {
        const Morpheme* next = peek(ahead);
        return next &&
               (next->is("助動詞") || next->detail == "接続助詞" ||
                (next->is("動詞") && next->detail != "自立") || next->surface == u"から" ||
                next->surface == u"が" || next->surface == u"も" ||
                (next->surface == u"は" && (isBase("なる", ahead + 1) || isBase("いける", ahead + 1))));
    }

    // 9時から5時までです, 千円（税別）です
    bool readSpan()
    {
        const std::size_t way = lengthOf({u"のとおり", u"の通り"}); // 料金表のとおりです
        if (way && !words.empty() && words.back().part == Part::Noun &&
            (isBase("だ", way) || isBase("です", way))) {
            add(Part::Particle, way, "のとおり");
            JapaneseWord& word = add(Part::Verb, 1, "です");
            word.choices = {ownChoice("be", WordClass::Verb)};
            word.predicate = true;
            readEnding(word);
            return true;
        }
        const bool isSpan = isSurface("まで") || isSurface("だけ") || isSurface("のみ"); // 部品は二つだけです
        const std::size_t verb = isSpan ? 1 : 0;
        if (isSpan && !isSurface("まで") && isSurface("で", 1)) // だけでなく, だけで
            return false;
        const bool isBehindSign =
            !words.empty() && isOneOf(words.back().base, {"」", "］", "』", "]", "）", ")"});
        if (!(isSpan || isBehindSign) || !peek(verb) || !peek(verb)->is("助動詞") ||
            !(isBase("だ", verb) || isBase("です", verb)))
            return false;
        if (isSpan)
            add(Part::Particle, 1, platform::toUtf8(list[at].surface));
        JapaneseWord& word = add(Part::Verb, 1, "です");
        word.choices = {ownChoice("be", WordClass::Verb)};
        word.predicate = true;
        readEnding(word);
        return true;
    }

    // 送料は乙の負担とする: it is borne by 乙.
    bool readBurden()
    {
        const bool isBehindNoun = !words.empty() && words.back().part == Part::Noun;
        const std::size_t burden = isBehindNoun ? lengthOf({u"の負担"}) : 0;
        const std::size_t end = burden + (isSurface("と", burden) || isSurface("に", burden) ? 1 : 0);
        const bool isStated = burden && peek(end) && (isBase("する", end) || isBase("だ", end));
        if (!isStated || (isBase("だ", end) && end > burden))
            return false;
        add(Part::Particle, 1, "によって");
        JapaneseWord& word = add(Part::Verb, end, "負担");
        word.choices = {ownChoice("bear", WordClass::Verb)};
        word.ending.passive = word.ending.shall = word.predicate = true;
        if (list[at - 1].surface == u"で" || (list[at - 1].surface == u"し" && isJoined()))
            word.ending.joint = "て";
        else
            readEnding(word);
        return true;
    }

    // 法令の定めるところによる: it is governed by them.
    bool readGoverning()
    {
        const std::size_t rule = lengthOf({u"の定めるところによ", u"の定めるところに", u"に定めるところに",
                                           u"の定めに", u"の規定に", u"の例に"});
        if (!rule || words.empty() || words.back().part != Part::Noun || !isBase("よる", rule) ||
            !(peek(rule + 1) &&
              (peek(rule + 1)->is("記号") || isBase("ます", rule + 1) || isSurface("もの", rule + 1))))
            return false;
        JapaneseWord& word = add(Part::Verb, rule + 1, "準拠");
        word.choices = {ownChoice("be governed by", WordClass::Verb)};
        word.predicate = true;
        words[words.size() - 2].ending = {};
        readEnding(word);
        return true;
    }

    // 不具合は、部品の不良によるものと考えられる
    bool readSourceOfThing()
    {
        static constexpr std::pair<std::u16string_view, std::string_view> sources[] = {
            {u"によるものと考え", "be thought to be due to"},
            {u"によるものと思わ", "seem to be due to"},
            {u"によるものと見", "be believed to be due to"},
            {u"によるものとみ", "be believed to be due to"},
            {u"によるもの", "be due to"},
            {u"とみ", "be believed to be"},
            {u"と見", "be believed to be"},
            {u"と考え", "be thought to be"},
            {u"と推定さ", "be estimated to be"},
            {u"と推測さ", "be believed to be"},
            {u"と予想さ", "be expected to be"},
            {u"のためと考え", "be thought to be due to"}};
        if (words.empty() || words.back().part != Part::Noun)
            return false;
        for (const auto& [japanese, english] : sources) {
            const std::size_t length = lengthOf({japanese});
            const bool isSaid = isBase("られる", length) || isBase("れる", length); // 考えられる
            const bool isStated = length && peek(length) &&
                                  (isSaid || (japanese.ends_with(u"もの") && peek(length)->is("助動詞")));
            if (!isStated)
                continue;
            if (english.ends_with(" to"))
                add(Part::Particle, 0, "に");
            JapaneseWord& word = add(Part::Verb, length + (isSaid ? 1 : 0), "be due to");
            word.choices = {ownChoice(english, WordClass::Verb)};
            word.predicate = true;
            readEnding(word);
            word.ending.copula = false;
            return true;
        }
        return false;
    }

    // 電話番号は従来どおりです, 保証の対象になりません
    bool readStanding()
    {
        struct Standing
        {
            std::u16string_view japanese, verb;
            std::string_view english;
        };
        static constexpr Standing known[] = {{u"従来どおり", u"です", "remain the same"},
                                             {u"従来通り", u"です", "remain the same"},
                                             {u"これまでどおり", u"です", "remain the same"},
                                             {u"これまで通り", u"です", "remain the same"},
                                             {u"今までどおり", u"です", "remain the same"},
                                             {u"保証の対象に", u"なる", "be covered by the warranty"},
                                             {u"保証の対象と", u"なる", "be covered by the warranty"},
                                             {u"保証対象に", u"なる", "be covered by the warranty"},
                                             {u"割引の対象に", u"なる", "be eligible for the discount"},
                                             {u"対象外と", u"なる", "be excluded"},
                                             {u"対象外", u"です", "be excluded"}};
        for (const auto& [japanese, verb, english] : known) {
            const std::size_t length = list[at].surface[0] == japanese[0] ? lengthOf({japanese}) : 0;
            if (!length || !peek(length) || peek(length)->base != verb)
                continue;
            JapaneseWord& word = add(Part::Verb, length + 1, std::string(english));
            word.choices = {ownChoice(english, WordClass::Verb)};
            word.predicate = true;
            readEnding(word);
            word.ending.copula = false;
            return true;
        }
        return false;
    }

    // 入荷は5月中旬の予定です
    bool readSchedule()
    {
        const std::size_t plan = lengthOf({u"の予定"});
        const bool isOfTime = plan && !words.empty() && words.back().time &&
                              words.back().part == Part::Noun && peek(plan) && peek(plan)->is("助動詞");
        if (!isOfTime)
            return false;
        add(Part::Particle, 1, "に");
        JapaneseWord& word = add(Part::Verb, plan - 1, "予定される");
        word.choices = {ownChoice("be scheduled", WordClass::Verb)};
        word.predicate = true;
        readEnding(word);
        word.ending.copula = false;
        return true;
    }

    // 災害の場合は、この限りでない: "this does not apply"
    bool readExemption()
    {
        Text said;
        std::size_t length = 0;
        while (isSurface("この") && peek(length) && !peek(length)->is("記号"))
            said += peek(length++)->surface;
        const bool isDenied = length > 2 && said.starts_with(u"この限りで") &&
                              (said.find(u"ない") != Text::npos || said.find(u"ません") != Text::npos);
        if (!isDenied)
            return false;
        std::size_t topic = words.size();
        while (topic > 0 && words[topic - 1].part == Part::Symbol)
            --topic;
        const bool isOfThing = topic > 1 && words[topic - 1].base == "は" &&
                               words[topic - 2].part == Part::Noun && !words[topic - 2].time &&
                               !isOneOf(words[topic - 2].base, {"場合", "とき", "時", "際"});
        if (isOfThing) // 公知の情報は、この限りでない
            words[topic - 1].base = "に";
        JapaneseWord& subject = add(Part::Noun, 1, "これ");
        subject.choices = {ownChoice("this", WordClass::Noun)};
        subject.pronoun = true;
        add(Part::Particle, 1, "は");
        JapaneseWord& word = add(Part::Verb, length - 2, "当てはまる");
        word.choices = {ownChoice("apply", WordClass::Verb)};
        word.predicate = true;
        word.ending.negative = true;
        return true;
    }

    // 燃えやすい物, お買い上げの販売店: what English has a name for
    bool readThingPhrase()
    {
        static constexpr std::pair<std::u16string_view, std::string_view> things[] = {
            {u"吸い込む力", "suction power"},
            {u"燃えやすいもの", "flammable objects"},
            {u"燃えやすい物", "flammable objects"},
            {u"割れやすいもの", "fragile objects"},
            {u"割れやすい物", "fragile objects"},
            {u"壊れやすいもの", "fragile objects"},
            {u"壊れやすい物", "fragile objects"},
            {u"お買い上げの販売店", "dealer where you bought the product"},
            {u"お買い上げの店", "store where you bought the product"},
            {u"お買い上げのお店", "store where you bought the product"},
            {u"お買い求めの販売店", "dealer where you bought the product"},
            {u"お求めの販売店", "dealer where you bought the product"},
            {u"決まった時間", "set time"},
            {u"決まった時刻", "set time"},
            {u"次のこと", "the following"},
            {u"以下のこと", "the following"},
            {u"次の点", "the following"},
            {u"以下の点", "the following"}};
        for (const auto& [japanese, english] : things)
            if (const std::size_t length = list[at].surface[0] == japanese[0] ? lengthOf({japanese}) : 0) {
                JapaneseWord& word = add(Part::Noun, length, platform::toUtf8(Text(japanese)));
                word.choices = {ownChoice(english, WordClass::Noun)};
                readEnding(word);
                return true;
            }
        const bool isEachOther = (isSurface("どうし") || isSurface("同士")) && !words.empty() &&
                                 words.back().part == Part::Noun; // 機器どうしの距離
        if (isEachOther)
            add(Part::Noun, 1, "どうし").suffix = true;
        return isEachOther;
    }

    // 医師の診察を受ける, 悪い影響を与える: what English has a verb for
    bool readDeedPhrase()
    {
        struct Deed
        {
            std::u16string_view first;
            std::initializer_list<std::string_view> verbs;
            std::string_view english, way;
        };
        static const Deed deeds[] = {{u"医師の診察を", {"受ける"}, "see a doctor", ""},
                                     {u"医師の診断を", {"受ける"}, "see a doctor", ""},
                                     {u"医師の治療を", {"受ける"}, "get medical treatment", ""},
                                     {u"医師の手当てを", {"受ける"}, "get medical treatment", ""},
                                     {u"悪い影響を", {"与える", "及ぼす"}, "affect", "adversely"},
                                     {u"悪影響を", {"与える", "及ぼす"}, "affect", "adversely"},
                                     {u"大きな影響を", {"与える", "及ぼす"}, "affect", "greatly"},
                                     {u"上下を", {"入れ替える", "逆"}, "turn upside down", ""},
                                     {u"死に", {"至る"}, "result in death", ""},
                                     {u"文字に", {"起こす"}, "transcribe", ""},
                                     {u"こもって", {"聞こえる"}, "sound muffled", ""},
                                     {u"多めに", {"する"}, "increase", ""},
                                     {u"少なめに", {"する"}, "decrease", ""},
                                     {u"水に", {"ぬらす", "濡らす"}, "get wet", ""},
                                     {u"拡大して", {"表示"}, "enlarge", ""},
                                     {u"縮小して", {"表示"}, "reduce", ""}};
        if (const std::size_t worry = lengthOf({u"心配ありません", u"心配はありません", u"心配いりません",
                                                u"心配はいりません", u"ご心配いりません"})) {
            JapaneseWord& word = add(Part::Adjective, worry, "心配ない");
            word.choices = {ownChoice("no cause for concern", WordClass::Adjective)};
            word.predicate = true;
            readEnding(word);
            return true;
        }
        for (const auto& [first, verbs, english, way] : deeds) {
            const std::size_t length = list[at].surface[0] == first[0] ? lengthOf({first}) : 0;
            if (!length || !peek(length) || !isOneOf(platform::toUtf8(peek(length)->base), verbs))
                continue;
            const std::size_t noun = peek(length)->detail == "サ変接続" ? 1 : 0;
            JapaneseWord& word = add(Part::Verb, length + 1 + noun,
                                     std::string(noun               ? "表示"
                                                 : first == u"死に" ? "至る"
                                                                    : english));
            word.choices = {ownChoice(english, WordClass::Verb)};
            word.way = way;
            const std::string form = list[at - 1].form;
            readEnding(word);
            joinIfOpen(word, form);
            return true;
        }
        return false;
    }

    // Particles and adverbs of several morphemes, and phrases that say nothing in English
    bool readPhrase()
    {
        const bool isSum =
            (isSurface("金") || isSurface("満")) && peek(1) && peek(1)->detail == "数"; // 金200万円, 満20歳
        if (isSum) {
            ++at;
            return true;
        }
        if (const std::size_t failed = lengthOf({u"不合格と", u"不合格に"});
            failed && isBase("なる", failed)) {
            JapaneseWord& word = add(Part::Verb, failed + 1, "不合格"); // 検査に不合格となる
            word.choices = {ownChoice("fail", WordClass::Verb)};
            word.predicate = true;
            readEnding(word);
            return true;
        }
        if (readSourceOfThing() || readSchedule() || readExemption())
            return true;
        if (isSurface("上") && isSurface("必要", 1) && !words.empty() && words.back().part == Part::Noun) {
            add(Part::Particle, 1, "のために"); // 業務遂行上必要な場合
            return true;
        }
        if (lengthOf({u"必要と"}) && isBase("する", 2) && !words.empty() && words.back().base == "を") {
            JapaneseWord& word = add(Part::Verb, 3, "必要とする"); // 診断書の提出を必要とする
            word.choices = {ownChoice("require", WordClass::Verb)};
            word.predicate = true;
            readEnding(word);
            return true;
        }
        if (readBurden() || readGoverning())
            return true;
        if (isSurface("か") && isSurface("どう", 1) && isSurface("か", 2)) { // 正しいかどうか確認する
            if (!words.empty() && words.back().part == Part::Noun)
                words.back().predicate = true; // 最新かどうか
            add(Part::Particle, 1, "か");
            add(Part::Adverb, 2, "どうか");
            return true;
        }
        const std::size_t which = lengthOf({u"どちらの"}); // どちらの当事者も
        if (which && (isSurface("も", which + 1) || isSurface("も", which + 2))) {
            add(Part::Determiner, which, "いずれかの");
            return true;
        }
        const bool isChoice = !words.empty() && words.back().part != Part::Particle &&
                              std::ranges::any_of(words, [](const JapaneseWord& word) {
                                  return word.part == Part::Particle && word.base == "か";
                              });
        if (const std::size_t either = isChoice ? lengthOf({u"のどちらか", u"のいずれか"}) : 0) {
            at += either; // 2秒か10秒のどちらかを
            return true;
        }
        if (const std::size_t less = lengthOf({u"に満たない", u"にみたない"})) { // 十人に満たない場合
            JapaneseWord& word = add(Part::Verb, less, "満たない");
            word.choices = {ownChoice("be less than", WordClass::Verb)};
            word.predicate = true;
            return true;
        }
        if (which) { // どちらの案がよいか
            add(Part::Determiner, which, "どの");
            return true;
        }
        if (readWalk() || readPickUp())
            return true;
        if (const std::size_t signedFirst =
                lengthOf({u"ご署名と捺印のうえ", u"ご署名とご捺印のうえ", u"ご署名・ご捺印のうえ",
                          u"ご署名、ご捺印のうえ", u"署名捺印のうえ", u"ご署名捺印のうえ", u"記名押印のうえ",
                          u"ご署名ご捺印のうえ", u"署名・捺印のうえ", u"署名、押印のうえ",
                          u"署名、捺印のうえ", u"署名・押印のうえ", u"署名押印のうえ",
                          u"ご署名、ご押印のうえ", u"ご署名・ご押印のうえ", u"ご記名、ご捺印のうえ"})) {
            JapaneseWord& word = add(Part::Verb, signedFirst, "署名");
            word.choices = {ownChoice("sign and seal it", WordClass::Verb)};
            word.ending.joint = "てから";
            word.predicate = true;
            return true;
        }
        if (const std::size_t again = lengthOf({u"おかけ直し", u"お掛け直し"});
            again && peek(again) && isSuru(*peek(again))) {
            JapaneseWord& word = add(Part::Verb, again + 1, "かけ直す");
            word.choices = {ownChoice("call again", WordClass::Verb)};
            readEnding(word);
            word.ending.request = word.ending.please = word.predicate = true;
            return true;
        }
        const bool countsNext = peek(1) && peek(1)->detail == "数";
        if (countsNext && (isSurface("先着") || isSurface("一律"))) { // 先着100名様, 一律500円
            const std::string_view english = isSurface("先着") ? "the first" : "a flat";
            add(Part::Adjective, 1, std::string(english)).choices = {
                ownChoice(english, WordClass::Adjective)};
            return true;
        }
        if (const std::size_t terms =
                lengthOf({u"月末締め、翌月末払い", u"月末締め翌月末払い", u"末日締め、翌月末払い",
                          u"月末締めの翌月末払い", u"月末締め、翌月末日払い"})) {
            add(Part::Noun, terms, "翌月末払い").choices = {
                ownChoice("payment at the end of the following month", WordClass::Noun)};
            return true;
        }
        if (const std::size_t far = lengthOf({u"遠いところを", u"遠いところ、", u"遠方のところ",
                                              u"お足元の悪い中", u"お足元の悪いところ"})) // お越しいただき
            return addAdverb(far, "遠く", "all the way");
        if (const std::size_t regards = lengthOf({u"よろしくお伝え", u"宜しくお伝え"});
            regards && isBase("くださる", regards)) {
            JapaneseWord& word = add(Part::Verb, regards + 1, "よろしく伝える");
            word.choices = {ownChoice("give my best regards to", WordClass::Verb)};
            readEnding(word);
            word.ending.request = word.ending.please = word.predicate = true;
            return true;
        }
        if (const std::size_t most = lengthOf({u"最も多かったの", u"最も多いの"})) { // 最も多かったのは
            add(Part::Noun, most, "最多").choices = {ownChoice("the most common one", WordClass::Noun)};
            return true;
        }
        if (isSurface("その") && isSurface("うち", 1) && peek(2) && peek(2)->is("名詞")) // そのうち半数が
            return addAdverb(2, "そのうち", "of them");
        if (const std::size_t some = lengthOf({u"いくつかの"})) {
            add(Part::Determiner, some, "いくつかの");
            return true;
        }
        if (const std::size_t either = lengthOf({u"いずれかの", u"いずれの", u"どちらかの"})) {
            add(Part::Determiner, either, "いずれかの");
            return true;
        }
        static constexpr std::pair<std::u16string_view, std::string_view> kinds[] = {
            {u"過去最高の", "record"},
            {u"途中での", "early"},
            {u"足りない", "missing"},
            {u"不足している", "missing"},
            {u"変わらぬ", "continued"},
            {u"変わらない", "continued"},
            {u"長年にわたる", "long-standing"},
            {u"長年の", "long-standing"},
            {u"このような", "this kind of"},
            {u"そのような", "that kind of"},
            {u"似たような", "similar"},
            {u"同じような", "similar"},
            {u"次のような", "following"},
            {u"以下のような", "following"},
            {u"どのような", "what kind of"},
            {u"同じくらいの", "similar"},
            {u"さまざまな", "various"},
            {u"書面による", "written"},
            {u"誤った", "wrong"},
            {u"間違った", "wrong"},
            {u"次に掲げる", "following"},
            {u"以下に掲げる", "following"},
            {u"次に定める", "following"},
            {u"下記に掲げる", "following"},
            {u"最も多い", "most common"},
            {u"最も多かった", "most common"},
            {u"はっきりした", "clear"},
            {u"安定した", "stable"},
            {u"信頼できる", "reliable"},
            {u"必要のない", "unnecessary"},
            {u"必要ない", "unnecessary"},
            {u"好きな", "preferred"},
            {u"お好きな", "preferred"},
            {u"人の多い", "crowded"},
            {u"人が多い", "crowded"},
            {u"人通りの多い", "busy"},
            {u"車の多い", "busy"},
            {u"水のかかる", "wet"},
            {u"水がかかる", "wet"},
            {u"色の濃い", "dark-colored"},
            {u"遠くの", "distant"},
            {u"足元の安定した", "stable"},
            {u"使い終わった", "used"},
            {u"色の薄い", "light-colored"},
            {u"いらない", "unneeded"},
            {u"要らない", "unneeded"},
            {u"高温になっている", "hot"},
            {u"熱くなっている", "hot"},
            {u"直射日光の当たる", "sunny"},
            {u"直射日光が当たる", "sunny"},
            {u"日の当たる", "sunny"},
            {u"日が当たる", "sunny"},
            {u"湿気の多い", "humid"},
            {u"湿度の高い", "humid"},
            {u"湿度が高い", "humid"},
            {u"湿気が多い", "humid"},
            {u"ほこりの多い", "dusty"},
            {u"ほこりが多い", "dusty"},
            {u"風通しの良い", "well-ventilated"},
            {u"風通しのよい", "well-ventilated"},
            {u"風通しのいい", "well-ventilated"},
            {u"風通しがよい", "well-ventilated"},
            {u"換気の良い", "well-ventilated"},
            {u"換気のよい", "well-ventilated"},
            {u"通気性のよい", "breathable"},

            {u"関心のある", "interested"},
            {u"興味のある", "interested"},
            {u"これ以上の", "further"},
            {u"やむを得ない", "unavoidable"},
            {u"やむをえない", "unavoidable"},
            {u"様々な", "various"},
            {u"いろいろな", "various"}};
        for (const auto& [japanese, english] : kinds)
            if (const std::size_t length = lengthOf({japanese});
                length && (!(japanese.ends_with(u'い') || japanese.ends_with(u'る')) || !peek(length) ||
                           (peek(length)->is("名詞") && peek(length)->detail != "非自立") ||
                           peek(length)->is("接頭詞"))) { // but 湿度が高いので
                add(Part::Adjective, length, std::string(english)).choices = {
                    ownChoice(english, WordClass::Adjective)};
                return true;
            }
        if (const std::size_t left = lengthOf({u"そのままに"}); left && isBase("する", left)) {
            JapaneseWord& word = add(Part::Verb, left + 1, "そのままにする");
            word.choices = {ownChoice("leave it as it is", WordClass::Verb)};
            readEnding(word);
            return true;
        }
        static constexpr std::pair<std::u16string_view, std::string_view> feelings[] = {
            {u"うれしく", "be happy about"},
            {u"嬉しく", "be happy about"},
            {u"光栄に", "be honored by"},
            {u"残念に", "regret"},
            {u"ありがたく", "be grateful for"}};
        for (const auto& [feeling, english] : feelings)
            if (const std::size_t length = lengthOf({feeling});
                length && (isBase("思う", length) || isBase("存じる", length))) {
                JapaneseWord& word = add(Part::Verb, length + 1, "感じる");
                word.choices = {ownChoice(english, WordClass::Verb)};
                readEnding(word);
                return true;
            }
        if (isSurface("まだ") && isSurface("の", 1) && isSurface("よう", 2)) { // お支払いがまだのようです
            JapaneseWord& word = add(Part::Verb, 3, "です");
            word.choices = {ownChoice("seem to be outstanding", WordClass::Verb)};
            word.predicate = true;
            readEnding(word);
            return true;
        }
        const bool isByRule = !words.empty() && words.back().part == Part::Noun &&
                              (words.back().base.ends_with("契約") || words.back().base.ends_with("規約") ||
                               words.back().base.ends_with("法律"));
        const std::size_t side =
            !words.empty() && words.back().part == Part::Noun ? lengthOf({u"のほうが", u"の方が"}) : 0;
        const std::size_t notBefore =
            !words.empty() && words.back().part == Part::Verb && words.back().ending.past
                ? lengthOf({u"後でなければ"})
                : 0;
        if (notBefore) { // 受けた後でなければ、支払う義務を負わない: not before
            words.back().ending.past = false;
            add(Part::Noun, notBefore, "前");
            return true;
        }
        const std::size_t occasion =
            !words.empty() && words.back().predicate && words.back().part == Part::Verb &&
                    words.back().ending.joint.empty()
                ? lengthOf({u"にあたり", u"にあたって", u"に当たり", u"に当たって", u"に際し", u"に際して"})
                : 0;
        if (occasion) { // 始めるにあたり
            add(Part::Noun, occasion, "際");
            return true;
        }
        // 本業務のためにのみ使用できる
        const bool isOnly =
            isSurface("のみ") && words.size() > 1 && words.back().part == Part::Particle &&
            isOneOf(words.back().base, {"について", "に", "で", "から", "によって", "により"}) &&
            !isOneOf(words[words.size() - 2].base, {"場合", "とき", "時"});
        if (isOnly)
            return addAdverb(1, "のみ", "only");
        if (readRequestedWay())
            return true;
        if (const std::size_t matter =
                !words.empty() && words.back().part == Part::Noun ? lengthOf({u"のことを"}) : 0) {
            add(Part::Particle, matter, "について"); // 御社のことを伺う
            return true;
        }
        if (side) { // 御社のほうが安い
            add(Part::Particle, side, "が");
            return true;
        }
        const bool isPeriod =
            !words.empty() && words.back().part == Part::Noun &&
            isOneOf(words.back().base, {"月", "月度", "年度", "今月", "先月", "来月", "翌月"});
        if (const std::size_t share = isPeriod ? lengthOf({u"分の"}) : 0) { // 四月分の請求書
            add(Part::Particle, share, "向けの").describesNoun = true;
            return true;
        }
        if (const std::size_t rule = isByRule ? lengthOf({u"上の"}) : 0) { // 本契約上の権利
            add(Part::Particle, rule, "契約上の").describesNoun = true;
            return true;
        }
        if (isSurface("さらに") && peek(1) && peek(1)->detail == "数") { // さらに一年間
            add(Part::Adjective, 1, "さらに").choices = {ownChoice("another", WordClass::Adjective)};
            return true;
        }
        const bool isBehindNoun =
            !words.empty() && words.back().part == Part::Noun && !words.back().predicate;
        std::size_t other = isBehindNoun ? lengthOf({u"その他"}) : 0; // 天災その他の事由
        other += other && isSurface("の", other) ? 1 : 0;
        if (other && peek(other) && !peek(other)->is("助詞") && !peek(other)->is("助動詞") &&
            !peek(other)->is("記号") && peek(other)->detail != "接尾") {
            add(Part::Conjunction, other, "その他");
            return true;
        }
        if (const std::size_t never = lengthOf({u"一度も"})) { // the verb denies it
            at += never;
            return true;
        }
        if (const std::size_t now = lengthOf({u"この度", u"このたび"})) {
            at += now; // says no more than that the letter is written
            at += isSurface("は") ? 1 : 0;
            at += isSurface("、") ? 1 : 0;
            return true;
        }
        return false;
    }

    // 歩いて5分のところにあります, 駅から徒歩10分です
    bool readWalk()
    {
        static constexpr std::pair<std::u16string_view, std::string_view> ways[] = {
            {u"歩いて", "walk"},         {u"徒歩で", "walk"},     {u"徒歩", "walk"},
            {u"車で", "drive"},          {u"バスで", "bus ride"}, {u"電車で", "train ride"},
            {u"タクシーで", "taxi ride"}};
        if (const std::size_t near = lengthOf({u"歩いてすぐ", u"徒歩ですぐ", u"徒歩すぐ"})) {
            JapaneseWord& word = add(Part::Noun, near, "徒歩");
            word.choices = {ownChoice("a short walk", WordClass::Noun)};
            readEnding(word);
            return true;
        }
        for (const auto& [japanese, english] : ways) {
            const std::size_t way = lengthOf({japanese});
            const std::size_t about = way && isSurface("約", way) ? 1 : 0;
            const std::size_t time = way + about;
            if (!way || !peek(time) || peek(time)->detail != "数" || !isSurface("分", time + 1))
                continue;
            const std::string minutes = platform::toUtf8(westernNumber(peek(time)->surface));
            const std::size_t vague = lengthOf({u"ほど", u"程度", u"くらい"}, time + 2);
            std::size_t end = time + 2 + vague;
            const std::size_t place =
                lengthOf({u"のところに", u"の所に", u"の場所に", u"の距離に", u"の位置に"}, end);
            const bool isThere = place && (isBase("ある", end + place) || isBase("ござる", end + place));
            end += isThere ? place + 1 : 0;
            JapaneseWord& word = add(Part::Noun, end, "徒歩");
            word.choices = {ownChoice("a " + minutes + "-minute " + std::string(english), WordClass::Noun)};
            word.predicate = isThere;
            readEnding(word);
            word.ending.copula = word.ending.copula || isThere;
            return true;
        }
        return false;
    }

    // 空港までお迎えに上がります, 資料をお届けに上がります
    bool readPickUp()
    {
        static constexpr std::pair<std::u16string_view, std::string_view> errands[] = {
            {u"お迎えに", "pick you up"},
            {u"お届けに", "deliver"},
            {u"ご挨拶に", "visit you"},
            {u"お引き取りに", "collect"}};
        const auto errand =
            std::ranges::find_if(errands, [this](const auto& row) { return lengthOf({row.first}) > 0; });
        const std::size_t meet = errand == std::end(errands) ? 0 : lengthOf({errand->first});
        if (!meet ||
            !(isBase("上がる", meet) || isBase("伺う", meet) || isBase("参る", meet) || isBase("行く", meet)))
            return false;
        if (!words.empty() && isOneOf(words.back().base, {"まで", "へ"}))
            words.back().base = "で";
        JapaneseWord& word = add(Part::Verb, meet + 1, std::string(errand->second));
        word.choices = {ownChoice(errand->second, WordClass::Verb)};
        readEnding(word);
        word.ending.offers = true;
        return true;
    }

    // お支払いは、銀行振込でお願いいたします: "use it for"; 取り消しは、明日までにお願いします: "make it"
    bool readRequestedWay()
    {
        if (!isSurface("お願い") || !peek(1) || !isSuru(*peek(1)) || words.empty() ||
            words.back().part != Part::Particle ||
            !isOneOf(words.back().base, {"で", "にて", "に", "まで", "までに"}))
            return false;
        const auto topic = std::ranges::find_if(
            words, [](const JapaneseWord& word) { return word.part == Part::Particle && word.base == "は"; });
        if (topic == words.end() || topic == words.begin())
            return false;
        const bool isWay = isOneOf(words.back().base, {"で", "にて"});
        const bool isBorne = isWay && words.size() > 2 && words[words.size() - 2].base.ends_with("負担");
        if (isBorne) { // 送料はお客様のご負担でお願いします
            words.erase(topic + 1, words.end());
        } else if (isWay && !words[words.size() - 2].time) {
            topic->base = "のために";
            words.back().base = "を";
        }
        JapaneseWord& word = add(Part::Verb, 2, isBorne ? "負担" : "行う");
        word.choices = {ownChoice(isBorne ? "bear" : isWay ? "use" : "make", WordClass::Verb)};
        readEnding(word);
        word.ending.request = word.ending.please = true;
        word.ending.desire = false;
        return true;
    }

    static Choice ownChoice(std::string_view english, WordClass wordClass)
    {
        return {{{}, wordClass, std::string(english), {}, 0}, 1};
    }

    // お世話になっております and other formulas stand where a clause begins.
    bool readFormula()
    {
        const bool begins = words.empty() || words.back().part == Part::Symbol ||
                            words.back().part == Part::Adverb || words.back().part == Part::Interjection ||
                            words.back().part == Part::Conjunction;
        const bool isBehindCause = !words.empty() && words.back().part == Part::Particle &&
                                   isOneOf(words.back().base, {"で", "により", "によって", "のため"});
        if (!(begins || isBehindCause) || !mayBeginFormula(list[at].surface[0]))
            return false;
        Text text;
        for (std::size_t i = at; i < list.size() && !isFixed(list[i]) && list[i].surface != u"。"; ++i)
            text += list[i].surface;
        const Formula formula = formulaAt(text);
        if (formula.length == 0 || (!begins && !formula.english.starts_with("we apologize")))
            return false;
        if (isBehindCause && words.back().base == "で")
            words.back().base = "のため"; // 騒音でご迷惑をおかけしております
        std::size_t count = 0, length = 0;
        for (; length < formula.length; ++count)
            length += list[at + count].surface.size();
        const bool isWhole = !peek(count) || peek(count)->is("記号") || text[length - 1] == u'、' ||
                             formula.english.ends_with("but");
        if (length != formula.length || !isWhole)
            return false;
        add(Part::Interjection, count, "。").choices = {ownChoice(formula.english, WordClass::Interjection)};
        return true;
    }

    // 取扱注意, 立入禁止: what a label or a sign says, with nothing beside it.
    bool readSign()
    {
        if (at > 0)
            return false;
        Text text;
        std::size_t count = 0;
        for (; count < list.size() && !isFixed(list[count]) && !list[count].is("記号"); ++count)
            text += list[count].surface;
        if (count == 0 || (count < list.size() && list[count].surface != u"。"))
            return false;
        std::vector<Choice> choices = lexicon.find(dictionary::keyOf(platform::toUtf8(text)), {});
        const auto isSign = [](const Choice& choice) {
            return choice.entry.wordClass == WordClass::Interjection;
        };
        const bool isWord = count == 1 && !std::ranges::all_of(choices, isSign);
        std::erase_if(choices, std::not_fn(isSign));
        if (choices.empty() || isWord)
            return false;
        add(Part::Interjection, count, "。").choices = std::move(choices);
        return true;
    }

    bool ask(Part part, std::size_t count, std::string base, std::string_view english)
    {
        JapaneseWord& word = add(part, count, std::move(base));
        word.choices = {ownChoice(english, WordClass::Noun)};
        word.asks = true;
        if (part == Part::Noun)
            readEnding(word);
        return true;
    }

    bool addAdverb(std::size_t count, std::string base, std::string_view english)
    {
        add(Part::Adverb, count, std::move(base)).choices = {ownChoice(english, WordClass::Adverb)};
        return true;
    }

    // 何時, 何人, どのくらい, どうやって, いくら, and phrases that begin with the same characters
    bool readQuestion()
    {
        constexpr std::u16string_view first = u"何なにどだい日週月年誰そ";
        if (first.find(list[at].surface[0]) == std::u16string_view::npos)
            return false;
        return readAnyone() || readCountQuestion() || readUnknown() || readFrequency() || readQuestionWord();
    }

    // 誰でも閲覧できます
    bool readAnyone()
    {
        if (!(isSurface("誰") || isSurface("だれ") || isSurface("どなた")) || !isSurface("でも", 1))
            return false;
        JapaneseWord& word = add(Part::Noun, 2, "誰でも");
        word.choices = {ownChoice("anyone", WordClass::Noun)};
        word.pronoun = true;
        return true;
    }

    // 何時, 何日かかりますか
    bool readCountQuestion()
    {
        static const std::unordered_map<std::string, std::string_view> counted = {
            {"時", "what time"},       {"月", "what month"},       {"日", "what day"},
            {"曜日", "what day"},      {"年", "what year"},        {"人", "how many people"},
            {"回", "how many times"},  {"時間", "how many hours"}, {"分", "how many minutes"},
            {"日間", "how many days"}, {"年間", "how many years"}, {"歳", "how old"},
            {"個", "how many"},        {"本", "how many"},         {"枚", "how many"},
            {"冊", "how many"},        {"台", "how many"},         {"匹", "how many"},
            {"つ", "how many"},        {"件", "how many"},         {"ページ", "how many pages"}};
        if (!isSurface("何") || !peek(1) || peek(1)->is("助詞"))
            return false;
        const auto unit = counted.find(platform::toUtf8(peek(1)->surface));
        if (unit == counted.end())
            return false;
        const bool isSpan = unit->first == "日" && isBase("かかる", 2);
        return ask(Part::Noun, 2, "何" + unit->first, isSpan ? "how many days" : unit->second);
    }

    // 誰か, 何か質問
    bool readUnknown()
    {
        static const std::unordered_map<std::string, std::string_view> unknown = {
            {"誰", "someone"},     {"何", "something"},          {"どこ", "somewhere"}, {"いつ", "someday"},
            {"いくつ", "several"}, {"どちら", "either of them"}, {"いずれ", "any"}};
        if (!isSurface("か", 1) || !peek(2))
            return false;
        if (isSurface("いくつ") && isSurface("の", 2)) {
            add(Part::Determiner, 3, "いくつかの");
            return true;
        }
        if (isSurface("いくつ") && !peek(2)->is("助詞")) // 候補日をいくつか送る
            return addAdverb(2, "いくつか", "several");
        if (isSurface("何") && peek(2)->is("名詞")) {
            add(Part::Determiner, 2, "何か");
            return true;
        }
        if (isSurface("いずれ") && isSurface("の", 2) &&
            (isSurface("キー", 3) || isSurface("ボタン", 3) || isSurface("方法", 3))) { // いずれかのキー
            add(Part::Determiner, 3, "何か");
            return true;
        }
        const auto known = unknown.find(platform::toUtf8(list[at].surface));
        if (known == unknown.end() || !(list[at].detail == "代名詞" || isSurface("何")) ||
            peek(2)->is("記号") || isBase("分かる", 2) || isBase("わかる", 2) || isBase("知る", 2))
            return false;
        JapaneseWord& word = add(Part::Noun, 2, known->first + "か");
        word.choices = {ownChoice(known->second, WordClass::Noun)};
        word.pronoun = true;
        return true;
    }

    bool readQuestionWord()
    {
        static const std::unordered_map<std::string, std::string_view> pronouns = {
            {"どこ", "where"},      {"どちら", "which"}, {"どれ", "which"}, {"いくら", "how much"},
            {"いくつ", "how many"}, {"誰", "who"},       {"だれ", "who"},   {"どなた", "who"},
            {"何", "what"},         {"いつ", "when"},    {"なに", "what"}};
        if (const std::size_t when = lengthOf({u"いつごろ", u"いつ頃"}))
            return ask(Part::Noun, when, "いつ", "when");
        if (lengthOf({u"いつ"}) == 2) // MeCab takes はいつ apart
            return ask(Part::Noun, 2, "いつ", "when");
        if (const std::size_t amount =
                lengthOf({u"どのくらい", u"どのぐらい", u"どれくらい", u"どれぐらい", u"どの程度"})) {
            const std::size_t time = isSurface("時間", amount) ? 1 : 0;
            const std::size_t particle = time && isSurface("が", amount + 1) ? 1 : 0;
            const bool lasts = time || isBase("かかる", amount);
            return ask(Part::Adverb, amount + time + particle, "どのくらい", lasts ? "how long" : "how much");
        }
        if (const std::size_t proposal =
                lengthOf({u"いかがでしょうか", u"いかがですか", u"どうでしょうか"})) {
            add(Part::Interjection, proposal, "いかが"); // 3時はいかがですか
            return true;
        }
        if (const std::size_t how = lengthOf({u"どうやって", u"どのように"}))
            return ask(Part::Adverb, how, "どう", "how");
        if (isSurface("なぜ") || isSurface("どうして"))
            return ask(Part::Adverb, 1, "どう", "why");
        if (isSurface("どう") && !isSurface("か", 1))
            return ask(Part::Adverb, 1, "どう", isBase("する", 1) ? "what" : "how"); // どうすればよいですか
        const auto pronoun = pronouns.find(platform::toUtf8(list[at].surface));
        const bool isAny = (isSurface("いくつ") && isSurface("か", 1) && isSurface("の", 2)) ||
                           isSurface("も", 1) || isSurface("でも", 1) ||
                           (isSurface("の", 1) && (isSurface("も", 3) || isSurface("も", 4))) ||
                           (isSurface("に", 1) && isSurface("も", 2));
        return pronoun != pronouns.end() && !isAny && ask(Part::Noun, 1, pronoun->first, pronoun->second);
    }

    // 世話 in お世話になる, though dictionaries have お世話
    bool hasPairAt(std::size_t ahead) const
    {
        return peek(ahead + 2) && mayBeginPair(peek(ahead)->surface[0]) && peek(ahead + 1)->is("助詞") &&
               pairOf(platform::toUtf8(peek(ahead)->surface), platform::toUtf8(peek(ahead + 2)->base));
    }

    // Whether a dictionary of the user has what these morphemes begin with: his words come first.
    bool hasUsersWord(std::size_t count) const
    {
        Text text;
        for (std::size_t i = 0; i < count; ++i) {
            text += list[at + i].surface;
            if (isUsers(lexicon.find(dictionary::keyOf(platform::toUtf8(text)))))
                return true;
        }
        return false;
    }

    // How many morphemes an adverb of several words has here, and what it means
    std::pair<std::size_t, std::string_view> adverbialAt() const
    {
        constexpr std::size_t MostMorphemes = 9;
        std::pair<std::size_t, std::string_view> longest;
        std::string text;
        for (std::size_t count = 1; count <= MostMorphemes && peek(count - 1); ++count) {
            text += platform::toUtf8(peek(count - 1)->surface);
            const std::string_view english = adverbialPhrase(text);
            const Morpheme* next = peek(count);
            const bool begins = words.empty() || words.back().part == Part::Symbol;
            const bool opens = isOneOf(english, {"therefore", "however", "also", "furthermore",
                                                 "please note that", "for this reason", "in addition"});
            if (opens && !begins) // 指示に従って
                continue;
            if (text == "前後に" && words.size() > 1 && words[words.size() - 2].part == Part::Number)
                continue; // 4度前後に
            const bool isThick = text == "厚く" && next && next->base == u"塗る";
            if (isThick || (next && text.ends_with("く") &&
                            (next->base == u"なる" || next->base == u"する"))) // 軽くなる
                continue;
            if (next && text.ends_with("て") && next->detail == "非自立") // 間違っていた
                continue;
            const bool isNoun =
                next && (next->detail == "接尾" || next->detail == "格助詞" || next->detail == "係助詞" ||
                         next->detail == "連体化" ||
                         (next->detail == "数" && text != "通常" && !text.ends_with("て") &&
                          !text.ends_with("に") && !text.ends_with("で")) ||
                         next->detail == "副助詞" || next->is("助動詞") || next->is("接続詞"));
            const bool isPartOfWord =
                count == 1 && next && next->detail == "サ変接続" && list[at].is("名詞") &&
                !lexicon.find(text + platform::toUtf8(next->surface), {}).empty(); // 一時停止
            if (next && next->base == u"する" && (text == "多めに" || text == "少なめに"))
                continue;                                                     // 水を多めにする
            const bool isTurned = text == "逆に" && next && next->is("動詞"); // 針を逆に回す
            if (!english.empty() && !isNoun && !isPartOfWord)
                longest = {count, isTurned ? std::string_view("in reverse") : english};
        }
        return longest;
    }

    // Adverbs of several words
    bool readAdverbialPhrase()
    {
        if (readPair()) // 先に進む, though 先に is "first"
            return true;
        const std::string_view before = words.empty() ? std::string_view() : words.back().base;
        const bool isDescribed = !words.empty() && words.back().part == Part::Adjective &&
                                 !words.back().predicate && !words.back().adverbial &&
                                 !isSurface("に", 0); // 正しい順番に
        const bool belongsToNoun =
            before == "の" || (isDescribed && isSurface("に", 1)) ||
            (before == "を" && isBase("合わせる")) || // 向きを合わせて入れる
            (isOneOf(before, {"に", "と"}) &&
             (isBase("合わせる") || isBase("続ける") || isSurface("注意"))) || // 机の上に
            (before == "を" && isBase("繰り返す"));                            // 操作を繰り返して
        const bool isSecond = words.size() > 1 &&
                              (words.back().part == Part::Conjunction || before == "か" ||
                               before == "や") && // 郵送またはメールで
                              words[words.size() - 2].part == Part::Noun;
        const bool isTimes = isSurface("倍") && !words.empty() && words.back().part == Part::Number; // 三倍に
        if (isTimes || belongsToNoun || isSecond || !mayBeginAdverbial(list[at].surface[0]))
            return false;
        if (const std::size_t near =
                lengthOf({u"この近く", u"この辺", u"この辺り", u"この付近", u"この近所"})) {
            addAdverb(near, "この近く", "near here");
            if (isSurface("に") || isSurface("で"))
                ++at;
            return true;
        }
        if (const std::size_t left = lengthOf({u"そのままに"}); left && isBase("する", left)) {
            JapaneseWord& word = add(Part::Verb, left + 1, "そのままにする");
            word.choices = {ownChoice("leave it as it is", WordClass::Verb)};
            readEnding(word);
            return true;
        }
        if (lengthOf({u"次に掲げる", u"次に定める"})) // 次に定める業務
            return false;
        if (isSurface("次") && isSurface("に", 1) && peek(2) &&
            isOneOf(platform::toUtf8(peek(2)->base),
                    {"定める", "掲げる", "示す", "記載", "述べる", "挙げる"}))
            return addAdverb(2, "次に", "below"); // 次に定める業務
        if (const auto [count, english] = adverbialAt(); count) {
            Text phrase;
            for (std::size_t i = 0; i < count; ++i)
                phrase += list[at + i].surface;
            const std::vector<Choice> whole = lexicon.find(dictionary::keyOf(platform::toUtf8(phrase)), {});
            if (!isUsers(whole))
                return !hasUsersWord(count) && addAdverb(count, std::string(english), english);
            add(Part::Adverb, count, platform::toUtf8(phrase)).choices = whole;
            return true;
        }
        const bool isAlone = peek(1) && !peek(1)->is("助詞") && !peek(1)->is("助動詞");
        if (isAlone && isSurface("長時間"))
            return addAdverb(1, "長時間", "for a long time");
        if (isAlone && isSurface("前年比") && peek(1)->detail == "数")
            return addAdverb(1, "前年比", "year on year");
        if (isSurface("そう") && isBase("する", 1)) { // そうします
            JapaneseWord& word = add(Part::Verb, 2, "そうする");
            word.choices = {ownChoice("do so", WordClass::Verb)};
            readEnding(word);
            return true;
        }
        return false;
    }

    // 月に一度, 週に3回
    bool readFrequency()
    {
        static const std::unordered_map<std::string, std::string_view> periods = {
            {"日", "a day"}, {"週", "a week"}, {"月", "a month"}, {"年", "a year"}};
        const auto found = periods.find(platform::toUtf8(list[at].surface));
        if (found == periods.end() || !isSurface("に", 1) || !peek(2) ||
            (!words.empty() && words.back().part == Part::Number))
            return false;
        const std::size_t end = peek(2)->detail == "数" ? 4 : 3;
        const bool isCount = end == 3 ? isSurface("一度", 2) || isSurface("二度", 2)
                                      : isSurface("回", 3) || isSurface("度", 3);
        if (!isCount)
            return false;
        const Text digits = end == 3 ? (isSurface("一度", 2) ? u"1" : u"2") : westernNumber(peek(2)->surface);
        const std::string times = digits == u"1"   ? "once "
                                  : digits == u"2" ? "twice "
                                                   : platform::toUtf8(digits) + " times ";
        return addAdverb(end, found->first, times + std::string(found->second));
    }

    // 火災の原因になる: it causes a fire; お客様の負担となる: they bear it.
    bool readResult()
    {
        static constexpr std::pair<std::string_view, std::string_view> results[] = {
            {"原因", "cause"},
            {"負担", "be borne by"},
            {"妨げ", "hinder"},
            {"もと", "cause"},
            {"対象", "be covered by"}};
        if (words.empty() || words.back().part != Part::Particle || words.back().base != "の")
            return false;
        const std::size_t polite = isSurface("ご") ? 1 : 0;
        for (const auto& [japanese, english] : results) {
            if (!isSurface(japanese, polite))
                continue;
            const bool isCover = words.size() > 1 && (words[words.size() - 2].base.ends_with("保証") ||
                                                      words[words.size() - 2].base.ends_with("補償") ||
                                                      words[words.size() - 2].base.ends_with("保険"));
            if (japanese == "対象" && !isCover) // 保証の対象になりません
                return false;
            const bool becomes =
                (isSurface("に", polite + 1) || isSurface("と", polite + 1)) && isBase("なる", polite + 2);
            const bool isSo =
                english == "be borne by" && (isBase("です", polite + 1) || isBase("だ", polite + 1));
            if (!becomes && !isSo)
                return false;
            words.back().base = english.ends_with(" by") ? "に" : "を";
            JapaneseWord& word = add(Part::Verb, polite + (becomes ? 3 : 2), std::string(english));
            word.choices = {ownChoice(english, WordClass::Verb)};
            const std::string form = list[at - 1].form;
            readEnding(word);
            joinIfOpen(word, form);
            Ending& ending = word.ending; // 感電の原因になります: if one does it
            ending.may = ending.may || (english == "cause" && ending.polite && !ending.past &&
                                        !ending.negative && ending.joint.empty());
            return true;
        }
        return false;
    }

    // 室内専用です, 女性専用です
    bool readSoleUse()
    {
        static const std::unordered_map<std::string_view, std::string_view> uses = {
            {"室内", "for indoor use only"},  {"屋内", "for indoor use only"},
            {"屋外", "for outdoor use only"}, {"家庭", "for household use only"},
            {"女性", "for women only"},       {"男性", "for men only"}};
        if (isSurface("完了") && (isBase("です", 1) || isBase("だ", 1))) { // 充電は完了です
            JapaneseWord& state = add(Part::Adjective, 1, "完了");
            state.choices = {ownChoice("complete", WordClass::Adjective)};
            readEnding(state);
            return true;
        }
        std::size_t count = 1;
        while (count < 4 && peek(count) && peek(count)->is("名詞") && !isSurface("専用", count))
            ++count;
        if (!list[at].is("名詞") || !isSurface("専用", count) ||
            !(isBase("です", count + 1) || isBase("だ", count + 1)))
            return false;
        Text thing;
        for (std::size_t i = 0; i < count; ++i)
            thing += peek(i)->surface;
        const std::string noun = platform::toUtf8(thing);
        const std::vector<Choice> meant = meanings(noun, Part::Noun, {});
        const auto use = uses.find(noun);
        if ((use == uses.end() && meant.empty()) || !meanings(noun + "専用", Part::Noun, {}).empty())
            return false;
        const std::string english = use != uses.end()
                                        ? std::string(use->second)
                                        : "only for " + std::string(meant.front().entry.translation);
        JapaneseWord& word = add(Part::Adjective, count + 1, noun + "専用");
        word.choices = {ownChoice(english, WordClass::Adjective)};
        readEnding(word);
        return true;
    }

    // カチッと音がするまで押し込む
    bool readClick()
    {
        const std::size_t length = lengthOf({u"カチッと音が", u"カチッという音が", u"カチっと音が"});
        if (!length || !isBase("する", length))
            return false;
        JapaneseWord& word = add(Part::Verb, length + 1, "click");
        word.choices = {ownChoice("click", WordClass::Verb)};
        readEnding(word);
        return true;
    }

    // よくお読みください, よく洗い流す, よく使う
    bool readWell()
    {
        static const std::unordered_map<std::string_view, std::string_view> ways = {
            {"読む", "carefully"},
            {"確認", "carefully"},
            {"確かめる", "carefully"},
            {"考える", "carefully"},
            {"見る", "carefully"},
            {"洗う", "thoroughly"},
            {"洗い流す", "thoroughly"},
            {"すすぐ", "thoroughly"},
            {"拭く", "thoroughly"},
            {"混ぜる", "thoroughly"},
            {"かき混ぜる", "thoroughly"},
            {"乾かす", "thoroughly"},
            {"乾燥", "thoroughly"},
            {"絞る", "thoroughly"},
            {"拭き取る", "thoroughly"},
            {"冷ます", "thoroughly"},
            {"使う", "often"},
            {"使用", "often"},
            {"利用", "often"},
            {"起こる", "often"},
            {"ある", "often"},
            {"行く", "often"},
            {"食べる", "often"},
            {"手洗い", "thoroughly"}};
        if (!isSurface("よく"))
            return false;
        if (isBase("なる", 1) && list[at].is("副詞")) // 滑りがよくなる
            return readChange();
        const std::size_t polite = peek(1) && peek(1)->is("接頭詞") ? 1 : 0;
        if (!peek(1 + polite))
            return false;
        const auto way = ways.find(platform::toUtf8(peek(1 + polite)->base));
        const auto polished = polite ? ways.find(verbOfStem(peek(2)->surface)) : ways.end();
        if (way == ways.end() && polished == ways.end())
            return false;
        return addAdverb(1, "よく", way != ways.end() ? way->second : polished->second);
    }

    // 背が高い
    bool readPair()
    {
        const std::size_t topic = isSurface("に", 1) && isSurface("は", 2) ? 1 : 0; // 電話には出ない
        const Morpheme &first = list[at], *particle = peek(1), *last = peek(2 + topic);
        if (!mayBeginPair(first.surface[0]) || !first.is("名詞") || !particle || !last ||
            !particle->is("助詞") ||
            !isOneOf(platform::toUtf8(particle->surface), {"が", "を", "に", "の", "は", "も", "と"}))
            return false;
        const std::string noun = platform::toUtf8(first.surface);
        const bool isAgo = noun == "前" && !words.empty() && // 2時間前に出た
                           (words.back().part == Part::Number || words.back().counter || words.back().time);
        if (isAgo && !words.back().surface.ends_with(u'歩'))
            return false;
        const bool isPolite = last->base == u"ござる";           // 限りがございます
        if (particle->surface == u"と" && last->base != u"なる") // 有効とする is no 有効にする
            return false;
        const bool can = last->base == u"できる" && particle->surface == u"に"; // オフにできる
        const Pair* pair = pairOf(noun, isPolite                         ? "ある"
                                        : can || last->base == u"いたす" ? "する"
                                                                         : platform::toUtf8(last->base));
        const Text active = !pair && last->is("動詞") ? activeOf(last->base) : Text(); // 元に戻せる
        const bool isAble =
            (pair && can) || (!active.empty() && (pair = pairOf(noun, platform::toUtf8(active))) != nullptr);
        if (!pair || (particle->surface == u"の" && pair->isVerb))
            return false;
        const bool isDescribed = pair->isVerb && isOneOf(noun, {"影響", "時間", "しわ"}) && !words.empty() &&
                                 words.back().part == Part::Adjective && !words.back().predicate &&
                                 !words.back().adverbial;
        if (isDescribed) // 悪い影響を与える
            return false;
        const bool isFocused = pair->english == "apply force" && words.size() > 1 &&
                               words.back().base == "に" &&
                               words[words.size() - 2].action; // 拡大に力を入れる
        if (isFocused)
            pair = pairOf("焦点", "当てる");
        const bool becomes = !pair->isVerb && last->form.starts_with("連用") && isBase("なる", 3);
        if (becomes) { // 部長の都合が悪くなったため
            if (!words.empty() && words.back().base == "の")
                words.back().base = "が";
            JapaneseWord& word = add(Part::Verb, 4, "become " + std::string(pair->english));
            word.choices = {ownChoice(word.base, WordClass::Verb)};
            readEnding(word);
            return true;
        }
        if (pair->isVerb && last->is("形容詞") && last->form.starts_with("連用") && isBase("なる", 3)) {
            JapaneseWord& word = add(Part::Verb, 4, std::string(pair->english)); // 気分が悪くなったら
            word.choices = {ownChoice(pair->english, WordClass::Verb)};
            readEnding(word);
            return true;
        }
        if (pair->isVerb && !words.empty() && words.back().part == Part::Particle &&
            words.back().base == "の") {
            const bool isOwners =
                pair->english.find("available") != std::string_view::npos || // 家族の都合がつく
                isOneOf(pair->english, {"be confirmed", "be ready"});        // 書類の準備ができる
            if (!isOwners && !isOneOf(pair->english, {"lock", "iron", "vacuum", "focus", "clean"}))
                return false; // 火災の原因, 機械の手
            if (isOwners)
                words.back().base = "が";
            else
                words.back().base = "を"; // カメラのピントを合わせる
        }
        static const Pair lapse = {"無効", "なる", "become invalid", true};
        const bool lapses =
            pair->english == "be disabled" && std::ranges::any_of(words, [](const JapaneseWord& word) {
                return word.base.ends_with("契約") ||
                       isOneOf(word.base, {"一部", "条項", "規定", "保証", "予約", "許可", "チケット",
                                           "クーポン", "免許", "登録"});
            });
        static const Pair holds = {"有効", "なる", "become valid", true};
        if (lapses) // 契約の一部が無効になる
            pair = &lapse;
        if (pair->english == "be enabled" && std::ranges::any_of(words, [](const JapaneseWord& word) {
                return word.base.ends_with("契約") || word.base.ends_with("書面") ||
                       word.base.ends_with("規約");
            }))
            pair = &holds;
        const bool worsens = pair->isVerb && last->is("形容詞") && last->form.starts_with("連用") &&
                             isBase("なる", 3 + topic); // 体調が悪くなり
        const std::size_t length =
            (worsens ? 1 : 0) + topic +
            (last->detail == "サ変接続" && isBase("する", 3 + topic) ? 4 : 3); // 担保に供する
        JapaneseWord& word =
            add(pair->isVerb ? Part::Verb : Part::Adjective, length, std::string(pair->english));
        word.choices = {ownChoice(pair->english, pair->isVerb ? WordClass::Verb : WordClass::Adjective)};
        const std::string form = list[at - 1].form;
        word.ending.potential =
            isAble || (last->form.starts_with("仮定") && !isSurface("ば")); // 期待に沿えず
        readEnding(word);
        if (pair->english == "answer the phone" && std::exchange(word.ending.passive, false))
            word.ending.potential = true; // 電話に出られない
        joinIfOpen(word, form);
        return true;
    }

    // ご確認のうえ、ご返信ください and 内容を確認後、 are 確認してから.
    bool readActionBefore()
    {
        const std::size_t polite = list[at].is("接頭詞") ? 1 : 0;
        if (const std::size_t after = polite ? lengthOf({u"のうえ", u"の上"}, 2) : 0; // お確かめのうえ
            after && peek(1) && peek(1)->detail != "サ変接続" && isSurface("、", 2 + after)) {
            std::string key = verbOfStem(peek(1)->surface);
            std::vector<Choice> choices = meanings(key, Part::Verb, {});
            if (choices.empty()) {
                key = platform::toUtf8(peek(1)->surface + u"る");
                choices = meanings(key, Part::Verb, {});
            }
            if (!choices.empty()) {
                JapaneseWord& word = add(Part::Verb, 2 + after, key);
                word.choices = std::move(choices);
                word.predicate = true;
                word.ending.joint = "てから";
                return true;
            }
        }
        if (!peek(polite) || peek(polite)->detail != "サ変接続")
            return false;
        if (isSurface("に", polite + 1) &&
            (isBase("伺う", polite + 2) || isBase("行く", polite + 2) || isBase("来る", polite + 2) ||
             isBase("参る", polite + 2))) { // ご説明に伺います
            const std::string aim = platform::toUtf8(peek(polite)->surface);
            if (std::vector<Choice> choices = meanings(aim, Part::Verb, {});
                !choices.empty() && pairOf(aim, "行く") == nullptr) {
                if (!words.empty() && words.back().base == "の")
                    words.back().base = "を"; // 工場の見学に来ました
                JapaneseWord& word = add(Part::Verb, polite + 1, aim);
                word.choices = std::move(choices);
                word.predicate = true;
                return true;
            }
        }
        std::size_t end = lengthOf({u"のうえ", u"の上"}, polite + 1);
        if (!end && !words.empty() && words.back().base == "を")
            end = lengthOf({u"後"}, polite + 1);
        const std::size_t next = polite + 1 + end;
        const bool isFollowed = peek(next) && (peek(next)->detail == "サ変接続" || peek(next)->is("動詞") ||
                                               peek(next)->is("副詞") || peek(next)->is("接頭詞"));
        if (!end || !(isSurface("、", next) || isSurface("で", next) || isFollowed))
            return false;
        const std::string action = platform::toUtf8(peek(polite)->surface);
        std::vector<Choice> choices = meanings(action, Part::Verb, {});
        if (choices.empty())
            return false;
        JapaneseWord& word = add(Part::Verb, next + (isSurface("で", next) ? 1 : 0), action);
        word.choices = std::move(choices);
        word.predicate = true;
        word.ending.joint = "てから";
        return true;
    }

    // ご確認をお願いします, ご検討のほど、よろしくお願いいたします: one is asked to do it.
    bool readRequestedAction()
    {
        const std::size_t polite = list[at].is("接頭詞") ? 1 : 0;
        if (!peek(polite) || peek(polite)->detail != "サ変接続")
            return false;
        std::size_t end = polite + 1;
        const std::size_t extent = lengthOf({u"のほど", u"の程"}, end);
        end += extent ? extent : lengthOf({u"を", u"の"}, end);
        const std::size_t direct = end;
        while (isSurface("、", end) || isSurface("何卒", end) || isSurface("どうぞ", end) ||
               isSurface("よろしく", end) || isSurface("宜しく", end))
            ++end;
        const bool asks = (polite || direct > polite + 1) && isSurface("お願い", end) && peek(end + 1) &&
                          (isSuru(*peek(end + 1)) || isBase("申し上げる", end + 1));
        if (!asks && readWantedAction(polite, direct))
            return true;
        const std::string action = platform::toUtf8(peek(polite)->surface);
        std::vector<Choice> choices = asks ? meanings(action, Part::Verb, {}) : std::vector<Choice>();
        if (choices.empty())
            return false;
        if (!words.empty() && words.back().part == Part::Adjective && !words.back().predicate)
            return false; // 変わらぬご支援をお願いします asks for a thing
        if (!words.empty() && words.back().part == Part::Particle && words.back().base == "の")
            words.back().base = "を"; // 納品書のご確認
        const bool isQuestion = isBase("できる", end + 1) || isBase("いただける", end + 1);
        JapaneseWord& word = add(Part::Verb, end + 2, action);
        word.choices = std::move(choices);
        readEnding(word);
        if (word.ending.desire && peek() && peek()->is("名詞") &&
            peek()->detail != "接尾") { // 修正をお願いしたい点
            word.choices = {ownChoice("ask you to " + lemmaOf(word), WordClass::Verb)};
            return true;
        }
        word.ending.request = true;
        (isQuestion ? word.ending.could : word.ending.please) = true;
        word.ending.question = word.ending.probably = word.ending.desire = false;
        return true;
    }

    // ご連絡をいただけますと幸いです
    bool readWantedAction(std::size_t polite, std::size_t favour)
    {
        if (!isSurface("を", polite + 1) || favour != polite + 2)
            return false;
        const std::string action = platform::toUtf8(peek(polite)->surface);
        std::vector<Choice> choices = meanings(action, Part::Verb, {});
        const std::size_t first = at;
        at = first + favour;
        Ending asked;
        const bool isAsked = !choices.empty() && readRequest(asked);
        const std::size_t count = at - first;
        at = first;
        if (!isAsked)
            return false;
        if (!words.empty() && words.back().part == Part::Particle && words.back().base == "の")
            words.back().base = "を";
        JapaneseWord& word = add(Part::Verb, count, action);
        word.choices = std::move(choices);
        word.ending = asked;
        word.predicate = true;
        return true;
    }

    // お時間をいただけますと幸いです: the verb itself asks for the thing.
    bool readWantedThing(JapaneseWord& word)
    {
        if (!isOneOf(word.base, {"いただける", "頂ける", "いただく", "頂く"}) || words.size() < 2 ||
            words[words.size() - 2].base != "を")
            return false;
        --at;
        if (!readRequest(word.ending)) {
            ++at;
            return false;
        }
        word.base = "くださる";
        word.choices = {ownChoice("give", WordClass::Verb)};
        word.predicate = true;
        word.place.length = list[at - 1].place.end() - word.place.start;
        return true;
    }

    // お伺いします, though a dictionary has お伺い as a noun
    bool isHumbleVerb() const
    {
        const bool isStem = peek(2) && isSurface("お") && isSuru(*peek(2)) && peek(1)->surface.size() > 1 &&
                            !peek(1)->is("動詞"); // お届けします
        if (isStem && !meanings(platform::toUtf8(peek(1)->surface + u"る"), Part::Verb, {}).empty())
            return true;
        return peek(2) && isSurface("お") && isSuru(*peek(2)) && peek(1)->surface.size() > 1 &&
               !meanings(peek(1)->is("動詞") ? platform::toUtf8(peek(1)->base) : verbOfStem(peek(1)->surface),
                         Part::Verb, {})
                    .empty();
    }

    // 案内 in ご案内します, which is no ご案内.
    bool isKnownAction(std::size_t ahead) const
    {
        return peek(ahead) && peek(ahead + 1) && peek(ahead)->detail == "サ変接続" &&
               isSuru(*peek(ahead + 1)) &&
               !meanings(platform::toUtf8(peek(ahead)->surface), Part::Verb, {}).empty();
    }

    // 使う for 使い; other texts stay.
    static std::string verbOfStem(const Text& stem)
    {
        constexpr std::u16string_view stems = u"いきぎしちにびみり", verbs = u"うくぐすつぬぶむる";
        const std::size_t row = stems.find(stem.back());
        return platform::toUtf8(row == stems.npos ? stem : stem.substr(0, stem.size() - 1) + verbs[row]);
    }

    // お読みになる, お読みください, お読みいただく are 読む. False for nouns with する.
    bool readHonorific(const Text& stem)
    {
        const bool isAble = isSurface("に", 1) && isBase("なれる", 2); // ご利用になれます
        const bool becomes = isAble || (isSurface("に", 1) && isBase("なる", 2));
        const bool humble = isBase("申し上げる", 1) || isBase("する", 1) || isBase("いたす", 1) ||
                            isBase("致す", 1) || isBase("できる", 1); // お待ちします
        if (!becomes && !humble && !(peek(1) && isSuru(*peek(1))))    // ください, いただく
            return false;
        std::string key = verbOfStem(stem);
        std::vector<Choice> choices = meanings(key, Part::Verb, {});
        if (choices.empty()) { // お届けします
            key = platform::toUtf8(stem + u"る");
            choices = meanings(key, Part::Verb, {});
        }
        if (choices.empty() && (humble || !list[at].is("動詞")))
            return false;
        JapaneseWord& word = add(Part::Verb, becomes ? 3 : 2, key);
        word.choices = std::move(choices);
        word.ending.potential = isAble || list[at - 1].base == u"できる";
        const bool goesOn = list[at - 1].form == "連用形" && isJoined();
        word.ending.please = list[at - 1].surface == u"ください" || list[at - 1].surface == u"下さい";
        word.ending.offers = humble;
        word.ending.honors = becomes || list[at - 1].base == u"いただく" || list[at - 1].base == u"頂く" ||
                             list[at - 1].base == u"なさる";
        readFavourBefore(word);
        readEnding(word);
        if (humble && word.ending.passive) { // ご希望されない場合
            word.ending.passive = word.ending.offers = false;
            word.ending.honors = true;
        }
        if (goesOn)
            word.ending.joint = "て";
        mergeWish();
        return true;
    }

    void readPlain(Part part)
    {
        auto [count, choices] = longest(part);
        if (part == Part::Determiner && count > 1) { // その日 is a noun with its determiner
            count = 1;
            choices = meanings(platform::toUtf8(list[at].base), part, {});
        }
        count = std::max<std::size_t>(count, 1);
        JapaneseWord& word = add(part, count, platform::toUtf8(list[at].base));
        std::ranges::stable_partition(choices, [part](const Choice& choice) {
            return part != Part::Adverb || choice.entry.wordClass == WordClass::Adverb;
        });
        word.choices = std::move(choices);
        if (part == Part::Adverb && peek() && peek()->is("助動詞") && (isBase("です") || isBase("だ"))) {
            word.part = Part::Adjective; // 初めてです
            readEnding(word);
        }
    }

    // The verb whose potential form this may be: 話す for 話せる.
    static Text activeOf(const Text& verb)
    {
        constexpr std::u16string_view front = u"えけげせてねべめれ", back = u"うくぐすつぬぶむる";
        if (verb.size() < 2 || verb.back() != u'る')
            return {};
        const std::size_t row = front.find(verb[verb.size() - 2]);
        return row == std::u16string_view::npos ? Text() : verb.substr(0, verb.size() - 2) + back[row];
    }

    // 正しい取り付け方
    bool readWayNoun()
    {
        const bool isDescribed =
            !words.empty() && !words.back().predicate &&
            (words.back().part == Part::Adjective || words.back().part == Part::Determiner);
        if (!isDescribed || !list[at].is("動詞") || list[at].form != "連用形" ||
            !(isSurface("方", 1) || isSurface("かた", 1)))
            return false;
        const std::vector<Choice> verbs = meanings(platform::toUtf8(list[at].base), Part::Verb, {});
        if (verbs.empty())
            return false;
        const std::string verb = inflect(verbs.front().entry.translation, WordClass::Verb, EnglishForm::Ing);
        add(Part::Noun, 2, platform::toUtf8(list[at].surface) + "方").choices = {
            ownChoice("way of " + verb, WordClass::Noun)};
        return true;
    }

    // 立ち退きを求める: the form before ます is a noun where a noun's particle follows.
    bool readActionNoun()
    {
        const Morpheme& verb = list[at];
        const bool isNoun = verb.is("動詞") && verb.detail == "自立" && verb.form == "連用形" && peek(1) &&
                            (peek(1)->detail == "格助詞" || peek(1)->detail == "連体化") &&
                            !isSurface("に", 1) && verb.surface.size() > 1;
        std::vector<Choice> nouns =
            isNoun ? meanings(platform::toUtf8(verb.surface), Part::Noun, {}) : std::vector<Choice>();
        if (nouns.empty())
            return false;
        add(Part::Noun, 1, platform::toUtf8(verb.surface)).choices = std::move(nouns);
        return true;
    }

    // メールフォルダー, which no dictionary has: "mail folder"
    std::vector<Choice> meaningsOfParts(const Text& word) const
    {
        constexpr std::size_t Shortest = 2;
        const auto isKatakana = [](char16_t c) { return c >= u'ァ' && c <= u'ー'; };
        if (word.size() < 2 * Shortest + 1 || !std::ranges::all_of(word, isKatakana))
            return {};
        for (std::size_t split = word.size() - Shortest; split >= Shortest; --split) {
            const std::vector<Choice> first =
                meanings(platform::toUtf8(word.substr(0, split)), Part::Noun, {});
            const std::vector<Choice> second =
                first.empty() ? first : meanings(platform::toUtf8(word.substr(split)), Part::Noun, {});
            if (!second.empty())
                return {ownChoice(first.front().entry.translation + " " + second.front().entry.translation,
                                  WordClass::Noun)};
        }
        return {};
    }

    // 吸い込み口, 持ち手, which begin with a verb; ネジの締めすぎ
    bool readVerbalNoun()
    {
        const Morpheme& verb = list[at];
        if (!verb.is("動詞") || verb.form != "連用形" || !peek(1) || !peek(1)->is("名詞"))
            return false;
        Text written = verb.surface;
        std::pair<std::size_t, std::vector<Choice>> best{0, {}};
        for (std::size_t count = 1; count < 4 && peek(count) && peek(count)->is("名詞"); ++count) {
            written += peek(count)->surface;
            if (std::vector<Choice> nouns = meanings(platform::toUtf8(written), Part::Noun, {});
                !nouns.empty())
                best = {count + 1, std::move(nouns)};
        }
        if (!best.first || isSurface("方", 1))
            return false;
        JapaneseWord& noun = add(Part::Noun, best.first, {});
        noun.base = platform::toUtf8(noun.surface);
        noun.choices = std::move(best.second);
        readEnding(noun);
        return true;
    }

    // 入れ直す is 入れる "again"; the first verb says most of what no dictionary has.
    std::string_view splitCompound(const Text& verb, std::vector<Choice>& choices) const
    {
        static constexpr std::pair<std::u16string_view, std::string_view> added[] = {
            {u"直す", "again"},      {u"なおす", "again"}, {u"切る", "completely"}, {u"きる", "completely"},
            {u"込む", ""},           {u"こむ", ""},        {u"付ける", ""},         {u"つける", ""},
            {u"出す", ""},           {u"上げる", ""},      {u"合わせる", ""},       {u"替える", ""},
            {u"換える", ""},         {u"取る", ""},        {u"入れる", ""},         {u"回る", "around"},
            {u"合う", "each other"}, {u"始める", ""},      {u"終わる", ""},         {u"終える", ""}};
        for (const auto& [ending, english] : added) {
            if (!verb.ends_with(ending) || verb.size() == ending.size())
                continue;
            const Text stem = verb.substr(0, verb.size() - ending.size());
            for (const std::string& key : {verbOfStem(stem), platform::toUtf8(stem + u"る")})
                if (choices.empty())
                    choices = meanings(key, Part::Verb, {});
            return choices.empty() ? std::string_view() : english;
        }
        return {};
    }

    // 悪くなる: "get worse"
    bool readChange()
    {
        static const std::unordered_map<std::string_view, std::string_view> changes = {
            {"悪い", "get worse"}, {"良い", "improve"},  {"よい", "improve"},
            {"少ない", "run low"}, {"多い", "increase"}, {"近い", "get shorter"}};
        const bool isNear = isSurface("近く") && list[at].is("名詞"), isWell = isSurface("よく");
        if (!(list[at].is("形容詞") || isNear || isWell) || !isBase("なる", 1))
            return false;
        const std::string quality = isNear   ? std::string("近い")
                                    : isWell ? std::string("よい")
                                             : platform::toUtf8(list[at].base);
        const auto change = changes.find(quality);
        const bool isAmount =
            !words.empty() && words.size() > 1 && // but 人数が少なくなる
            (words[words.size() - 2].base.ends_with("残量") ||
             isOneOf(words[words.size() - 2].base, {"電池", "バッテリー", "インク", "トナー", "燃料", "水",
                                                    "用紙", "洗剤", "容量", "空き容量"}));
        if (change == changes.end() || (!words.empty() && words.back().part == Part::Adverb))
            return false;
        const std::string_view english =
            quality == "少ない" && !isAmount ? std::string_view("decrease") : change->second;
        JapaneseWord& word = add(Part::Verb, 2, quality.substr(0, quality.size() - 3) + "くなる");
        word.choices = {ownChoice(english, WordClass::Verb)};
        const std::string form = list[at - 1].form;
        readEnding(word);
        joinIfOpen(word, form);
        return true;
    }

    void readPredicate(Part part)
    {
        if (readWayNoun() || readVerbalNoun() || readActionNoun() || readChange())
            return;
        auto [count, choices] = longest(part);
        count = std::max<std::size_t>(count, 1);
        const Morpheme& last = list[at + count - 1];
        Text base;
        for (std::size_t i = 0; i + 1 < count; ++i)
            base += list[at + i].surface;
        // 話せる is "can speak".
        const Text active = part == Part::Verb && count == 1 ? activeOf(last.base) : Text();
        bool potential = false;
        if (!active.empty() && (choices.empty() || choices.front().entry.translation.starts_with("be able") ||
                                choices.front().entry.translation == "be usable" ||
                                choices.front().entry.translation == "usable" || last.base == u"撮れる" ||
                                (!words.empty() && words.back().base == "を" &&
                                 isOneOf(platform::toUtf8(last.base), // メモを取れる
                                         {"取れる", "切れる", "めくれる", "売れる", "折れる"})))) {
            if (std::vector<Choice> meant = meanings(platform::toUtf8(active), part, {}); !meant.empty()) {
                choices = std::move(meant);
                potential = true;
            }
        }
        const std::string form = last.form;
        potential = potential || (part == Part::Verb && form.starts_with("仮定") && !isSurface("ば", count));
        std::string_view way;
        if (choices.empty() && part == Part::Verb)
            way = splitCompound(last.base, choices);
        JapaneseWord& word = add(part, count, platform::toUtf8(base + last.base));
        word.choices = std::move(choices);
        word.way = way;
        if (potential)
            word.base = platform::toUtf8(active);
        if (word.surface == u"行っ" && word.base == "行く" &&
            hasActionBefore()) { // 申請は一週間前までに行ってください
            word.base = "行う";
            word.choices = meanings(word.base, Part::Verb, {});
        }
        if (word.base == "申し訳ない")
            word.ending.past = false;
        word.ending.potential = isOneOf(word.base, {"いただける", "頂ける"}); // カタログをいただけますか
        chooseMeaning(word);
        if (readWantedThing(word))
            return;
        const bool needsTime = isOneOf(word.base, {"いただく", "頂く", "頂戴"}) && words.size() > 2 &&
                               words[words.size() - 2].base == "を" &&
                               isOneOf(words[words.size() - 3].base, {"時間", "日数"}) && !isSurface("、");
        if (needsTime && !lengthOf({u"まして"}) &&
            !lengthOf({u"ありがとう"})) { // 二週間ほどお時間をいただきます
            words.erase(words.end() - 3, words.end() - 1);
            JapaneseWord& takes = words.back();
            takes.base = "かかる";
            takes.choices = {ownChoice("take", WordClass::Verb)};
            readEnding(takes);
            return;
        }
        if (word.base == "ござる" || word.base == "御座る") {
            word.base = "ある";
            word.choices = meanings(word.base, Part::Verb, {});
        }
        word.ending.offers = isOneOf(word.base, {"いたす", "致す"});
        if (word.base == "させる") { // 宿題をさせる
            word.base = "する";
            word.choices = meanings(word.base, Part::Verb, {});
            word.ending.causative = true;
        }
        readEnding(word);
        word.ending.offers =
            word.ending.offers || (isOneOf(word.base, {"参る", "伺う"}) && word.ending.polite);
        word.ending.potential = word.ending.potential || potential;
        if (part == Part::Adjective && isOneOf(word.base, {"ない", "無い"}) && !word.ending.negative) {
            word.part = Part::Verb; // 反応がない: there is none
            word.base = "ある";
            word.choices = meanings(word.base, Part::Verb, {});
            word.ending.negative = word.predicate = true;
        }
        word.adverbial = part == Part::Adjective && endingLength == 0 && form.starts_with("連用") && peek() &&
                         (peek()->is("動詞") || peek()->detail == "サ変接続");
        if (form.starts_with("命令"))
            word.ending.imperative = true;
        // 連用中止: the form before ます with nothing behind it joins clauses.
        const bool isOpen =
            form == "連用形" || (part == Part::Adjective && form == "連用テ接続"); // 評判が良く、
        if (isOpen && word.ending.joint.empty() && (isJoined() || isSurface("，")) && endingLength == 0)
            word.ending.joint = "て";
    }

    // 申請は, 確認を: what is done, and no place to go to
    bool hasActionBefore() const
    {
        for (std::size_t i = words.size(); i-- > 2;)
            if (words[i - 1].part == Part::Particle && isOneOf(words[i - 1].base, {"は", "を"})) {
                const bool isAction = words[i - 2].action && words[i - 2].part == Part::Noun;
                const bool isOfVerbBefore = words[i - 1].base == "を" && words.size() > i + 1 &&
                                            words[words.size() - 2].ending.joint == "て";
                if (isAction || !isOfVerbBefore) // 操作は、車を止めて行ってください
                    return isAction;
            } else if (isOneOf(words[i - 1].base, {"へ", "か"}))
                return false;
        return false;
    }

    static bool isUsers(const std::vector<Choice>& choices)
    {
        constexpr int BasicDictionary = 1;
        return !choices.empty() && choices.front().dictionary != BasicDictionary;
    }

    // Small words for which dictionaries put another sense first; the user's own words stay.
    static void chooseMeaning(JapaneseWord& word, bool isPartOfThing = false, bool isMoon = false)
    {
        static const std::unordered_map<std::string_view, std::string_view> senses = {
            {"ところ", "place"}, {"いっぱい", "full"},   {"期間中", "during the period"},
            {"月", "month"},     {"とき", "time"},       {"時", "time"},
            {"存じる", "think"}, {"いただける", "have"}, {"頂ける", "have"}};
        const bool isTip = word.base == "先" && isPartOfThing;
        if (isTip && !isUsers(word.choices)) { // 体温計の先を
            word.choices = {ownChoice("tip", WordClass::Noun)};
            return;
        }
        if (word.base == "月" && isMoon && !isUsers(word.choices)) { // 月を撮影する
            word.choices = {ownChoice("moon", WordClass::Noun)};
            return;
        }
        if (word.base == "最後" && isPartOfThing && !isUsers(word.choices)) { // 会議の最後に
            word.choices = {ownChoice("end", WordClass::Noun)};
            return;
        }
        const auto sense = senses.find(word.base);
        if (sense == senses.end() || isUsers(word.choices))
            return;
        word.choices = {ownChoice(sense->second, word.part == Part::Verb        ? WordClass::Verb
                                                 : word.part == Part::Adjective ? WordClass::AdjectivalNoun
                                                                                : WordClass::Noun)};
    }

    // The English name of the morphemes, each by its meaning or its sound
    std::string firmName(std::size_t first, std::size_t end) const
    {
        std::string name;
        for (std::size_t i = first; i < end; ++i) {
            const Morpheme& part = list[at + i];
            const FirmKind* kind =
                i + 1 == end && i > first ? firmKindOf(platform::toUtf8(part.surface)) : nullptr;
            const bool isLoanword = part.surface[0] >= u'ァ' && part.surface[0] <= u'ヶ';
            const std::vector<Choice> known = isLoanword && !kind
                                                  ? meanings(platform::toUtf8(part.surface), Part::Noun, {})
                                                  : std::vector<Choice>();
            std::string word =
                kind ? std::string(kind->english)
                : !known.empty()
                    ? known.front().entry.translation
                    : platform::toUtf8(romanized(part.reading.empty() ? part.surface : part.reading, true));
            if (word[0] >= 'a' && word[0] <= 'z')
                word[0] = static_cast<char>(word[0] - 'a' + 'A');
            name += (name.empty() ? "" : " ") + word;
        }
        return name;
    }

    bool isFirmMarkAt(std::size_t ahead) const
    {
        return peek(ahead) && isFirmMark(platform::toUtf8(peek(ahead)->surface));
    }

    // 株式会社山川, 青葉商事: the name of a firm is no mountain and no leaf.
    bool readFirm()
    {
        const std::size_t first = isFirmMarkAt(0) ? 1 : 0;
        std::size_t end = first;
        while (peek(end) && peek(end)->is("名詞") && !isFirmMarkAt(end) &&
               !isOneOf(peek(end)->detail, {"接尾", "数", "代名詞", "副詞可能", "非自立"}))
            ++end;
        if (end == first || (first && end == 2 && peek(1)->detail == "サ変接続"))
            return false;
        const std::size_t behind = !first && isFirmMarkAt(end) ? 1 : 0;
        const FirmKind* kind =
            end > first + 1 ? firmKindOf(platform::toUtf8(peek(end - 1)->surface)) : nullptr;
        const bool isCountry = isOneOf(platform::toUtf8(peek(first)->surface),
                                       {"日本", "中国", "韓国", "米国", "台湾", "アメリカ", "ドイツ"});
        const bool isNamed =
            kind && (kind->isAlwaysFirm || (peek(first)->detail == "固有名詞" && !isCountry));
        if (!(first || behind || isNamed) || hasUsersWord(end))
            return false;
        const std::string name = firmName(first, end) + (first || behind ? " Co., Ltd." : "");
        JapaneseWord& word = add(Part::Noun, end + behind, {});
        word.base = platform::toUtf8(word.surface);
        word.choices = {ownChoice(name, WordClass::ProperNoun)};
        word.name = word.group = true;
        readEnding(word);
        return true;
    }

    // 営業部の小川です, 経理課の林と申します: who speaks is no stream and no wood.
    bool readSurname()
    {
        const bool isStaff =
            words.size() > 1 && words.back().base == "の" && words[words.size() - 2].part == Part::Noun &&
            (words[words.size() - 2].name || words[words.size() - 2].base.ends_with("部") ||
             words[words.size() - 2].base.ends_with("課") || words[words.size() - 2].base.ends_with("店") ||
             words[words.size() - 2].base.ends_with("長") || words[words.size() - 2].base.ends_with("担当"));
        const bool isOfRank =
            isStaff && !words[words.size() - 2].name &&
            (words[words.size() - 2].base.ends_with("長") || words[words.size() - 2].base.ends_with("担当"));
        const bool isTold = isBase("です", 1) || isBase("申す", 2) || isBase("ござる", 2) ||
                            (isOfRank && (isSurface("は", 1) || isSurface("が", 1))); // 工場長の大山は
        if (!isStaff || !isTold || !isOneOf(list[at].detail, {"一般", "固有名詞"}) ||
            list[at].surface.size() > 2 || list[at].reading.empty() || list[at].surface[0] < u'一')
            return false;
        JapaneseWord& word = add(Part::Noun, 1, platform::toUtf8(list[at].surface));
        word.choices = {ownChoice(platform::toUtf8(romanized(word.reading, true)), WordClass::ProperNoun)};
        word.name = true;
        readEnding(word);
        return true;
    }

    void readNoun()
    {
        if (readFirm() || readSurname())
            return;
        if (readNumber() || readBecoming() || readSharedAction())
            return;
        if (isSurface("近く") && readChange())
            return;
        if (lengthOf({u"空に"}) && (isBase("なる", 2) || isBase("する", 2)))
            return readPredicate(Part::Verb); // the sky has no part in it
        auto [count, choices] = longest(Part::Noun);
        count = std::max<std::size_t>(count, 1);
        if (count > 1 && list[at].detail2 == "助数詞" &&
            unitOf(platform::toUtf8(list[at].surface))) { // 十八歳未満
            count = 1;
            choices = meanings(platform::toUtf8(list[at].surface), Part::Noun, {});
        }
        if (choices.empty() && count == 1 && list[at].surface.size() > 2 &&
            list[at].surface[0] == u'お') // お受け取りには
            choices = meanings(platform::toUtf8(list[at].surface.substr(1)), Part::Noun, {});
        if (readDoneAction(count) || readAction(count, choices))
            return;
        if (choices.empty() && count == 1)
            choices = meaningsOfParts(list[at].surface);
        const Morpheme& last = list[at + count - 1];
        // 安全のため, 安全を: the thing, not how something is.
        const bool isMinded =
            isSurface("に", count) && (isSurface("留意", count + 1) || isSurface("配慮", count + 1) ||
                                       isSurface("注意", count + 1)); // 健康に留意する
        const bool isMarked = peek(count) && peek(count)->is("助詞") && // 健康への影響, 不具合に関する
                              !isOneOf(platform::toUtf8(peek(count)->surface),
                                       {"に", "で", "か", "と", "には", "だけ", "から", "ので", "が"});
        const bool isListed = isSurface("と", count) && peek(count + 1) && peek(count + 1)->is("名詞") &&
                              peek(count + 2) && peek(count + 2)->is("助詞"); // 安全と健康を守る
        const bool isThing = isMinded || isMarked || isListed || isSurface("の", count) ||
                             isSurface("が", count) || isSurface("を", count) || isSurface("は", count) ||
                             isSurface("について", count) || isSurface("により", count) ||
                             isSurface("によって", count) || isSurface("による", count) ||
                             isSurface("に関して", count);
        const bool adjectival =
            last.detail == "形容動詞語幹" &&
            (count == 1 || last.surface == u"的" || // 不適当
             (!choices.empty() && choices.front().entry.wordClass == WordClass::AdjectivalNoun)) &&
            !isThing && !isOneOf(platform::toUtf8(last.surface), {"甲", "乙"});
        if (isThing)
            std::ranges::stable_partition(
                choices, [](const Choice& choice) { return choice.entry.wordClass == WordClass::Noun; });
        const bool isButton =
            last.detail == "サ変接続" && count == 1 && !words.empty() &&
            isOneOf(words.back().base, {"［", "[", "「", "【"}) &&
            (isSurface("］", 1) || isSurface("]", 1) || isSurface("」", 1) || isSurface("】", 1));
        if (isButton) // ［印刷］ is "Print"
            if (std::vector<Choice> actions = meanings(platform::toUtf8(last.surface), Part::Verb, {});
                !actions.empty())
                choices = std::move(actions);
        const bool isNamed = count == 1 && last.detail2 == "人名" && !isUsers(choices) && peek(1) &&
                             (isSurface("様", 1) || isSurface("さん", 1) || isSurface("氏", 1) ||
                              !titleOf(platform::toUtf8(peek(1)->surface)).empty());
        if (isNamed) // 山本様 is no foot of a mountain
            std::erase_if(choices, [](const Choice& choice) {
                return choice.entry.wordClass != WordClass::ProperNoun;
            });
        JapaneseWord& word = add(adjectival ? Part::Adjective : Part::Noun, count, {});
        word.base = platform::toUtf8(word.surface);
        word.choices = std::move(choices);
        const std::size_t before = words.size() - 1;
        chooseMeaning(word,
                      before > 1 && words[before - 1].base == "の" && !words[before - 2].time &&
                          (isSurface("を") || isSurface("が") || isSurface("に") || isSurface("で") ||
                           isSurface("は") || isSurface("も")),
                      isSurface("を") && (before == 0 || words[before - 1].part != Part::Number));
        if (adjectival)
            std::ranges::stable_partition(word.choices,
                                          [](const Choice& choice) { return fits(choice, Part::Adjective); });
        word.action = last.detail == "サ変接続";
        const std::string meaning = lemmaOf(word); // ドアミラー, which MeCab takes for a firm
        word.name =
            last.detail == "固有名詞" && !(last.detail2 == "組織" && !meaning.empty() && meaning[0] >= 'a');
        word.placeName = last.detail2 == "地域";
        word.pronoun = last.detail == "代名詞";
        word.suffix = last.detail == "接尾";
        word.counter = last.detail2 == "助数詞";
        // Nouns that can also be adverbs are mostly times.
        word.time =
            (last.detail == "副詞可能" ||
             isOneOf(word.base, {"たび", "日", "今期", "来期", "前期", "初日", "最終日"})) &&
            !word.base.ends_with("時間") && !word.base.ends_with("期間") &&
            !isOneOf(word.base, {"期限",     "時期", "時刻",   "日時", "日数", "時点", "結果", "検索結果",
                                 "全員",     "全部", "一部",   "場合", "多く", "多数", "大半", "半分",
                                 "ほとんど", "実際", "大部分", "以上", "以下", "一方", "ため"});
        readEnding(word);
        if (word.predicate && word.base == "好き") { // "I like it"
            word.part = Part::Verb;
            word.choices = meanings("好む", Part::Verb, {});
        }
    }

    // 2、3点: two or three of them
    bool isNextNumber(std::size_t comma) const
    {
        const Morpheme *one = peek(comma - 1), *other = peek(comma + 1);
        return isSurface("、", comma) && other && other->detail == "数" && one->surface.size() == 1 &&
               other->surface.size() == 1 && other->surface[0] == one->surface[0] + 1 && peek(comma + 2) &&
               peek(comma + 2)->detail2 == "助数詞";
    }

    // 一次面接, though 一 is a number
    bool readNumbered()
    {
        if (!peek(2) || list[at].surface.size() != 1 || peek(1)->detail2 != "助数詞" || !peek(2)->is("名詞"))
            return false;
        auto [count, choices] = longest(Part::Noun);
        if (count < 3)
            return false;
        JapaneseWord& word = add(Part::Noun, count, {});
        word.base = platform::toUtf8(word.surface);
        word.choices = std::move(choices);
        readEnding(word);
        return true;
    }

    bool readNumber()
    {
        if (list[at].detail != "数")
            return false;
        if (readNumbered())
            return true;
        std::size_t count = 1;
        while (peek(count) &&
               (peek(count)->detail == "数" ||
                (lengthOf({u".", u",", u"．", u"，", u"/", u"／", u":", u"：", u"-", u"－", u"～", u"〜"},
                          count) &&
                 peek(count + 1) && peek(count + 1)->detail == "数") ||
                isNextNumber(count)))
            ++count;
        if (const std::size_t parts = lengthOf({u"回に分けて", u"回にわけて", u"度に分けて"}, count)) {
            const std::string times = platform::toUtf8(westernNumber(list[at].surface));
            return addAdverb(count + parts, "分けて", "in " + times + " stages");
        }
        const auto digit = [this](std::size_t ahead) {
            return peek(ahead) && peek(ahead)->detail == "数" ? westernNumber(peek(ahead)->surface) : Text();
        };
        const Text low = count == 1 && isSurface("、", 1) ? digit(0) : Text(),
                   high = low.empty() ? Text() : digit(2);
        const bool isEither = low.size() == 1 && high.size() == 1 && high[0] == low[0] + 1 && peek(3) &&
                              peek(3)->detail2 == "助数詞"; // 2、3回
        JapaneseWord& number = add(Part::Number, isEither ? 3 : count, {});
        if (isEither)
            number.surface = low + u" or " + high;
        number.base = platform::toUtf8(number.surface);
        readEnding(number); // 既定値は0です
        return true;
    }

    // 中止になる
    bool readBecoming()
    {
        const std::string action = platform::toUtf8(list[at].surface);
        if (!isOneOf(action, {"中止", "延期", "欠航", "禁止", "廃止", "変更"}) ||
            !(isSurface("に", 1) || isSurface("と", 1)) || !isBase("なる", 2))
            return false;
        JapaneseWord& verb = add(Part::Verb, 3, action);
        verb.choices = meanings(verb.base, Part::Verb, {});
        verb.ending.passive = verb.choices.empty() || !lemmaOf(verb).starts_with("be ");
        readEnding(verb);
        return true;
    }

    // The form before ます with a comma behind it joins clauses.
    void joinIfOpen(JapaneseWord& word, std::string_view form)
    {
        if (endingLength == 0 && form == "連用形" && isJoined())
            word.ending.joint = "て";
    }

    // 変更または終了する, 複製、改変または配布する: the first is done, too.
    bool readSharedAction()
    {
        const bool isOfNoun = !words.empty() && isOneOf(words.back().base, {"の", "な"});
        const bool isPair = isSurface("や", 1) && peek(2) && peek(2)->detail == "サ変接続" &&
                            isSurface("を", 3) && isBase("する", 4); // 遅刻や欠勤をする
        if (isPair && !isOfNoun)
            if (std::vector<Choice> actions = meanings(platform::toUtf8(list[at].surface), Part::Verb, {});
                !actions.empty()) {
                JapaneseWord& verb = add(Part::Verb, 1, platform::toUtf8(list[at].surface));
                verb.choices = std::move(actions);
                verb.predicate = true;
                verb.ending.joint = "て";
                add(Part::Conjunction, 1, "または");
                return true;
            }
        std::size_t next = 0;
        bool hasConjunction = false;
        while (peek(next + 2) && peek(next)->detail == "サ変接続" && !hasConjunction) {
            hasConjunction =
                lengthOf({u"または", u"又は", u"もしくは", u"若しくは", u"および", u"及び"}, next + 1) == 1;
            if (!hasConjunction && !isSurface("、", next + 1) && !isSurface("・", next + 1))
                return false;
            next += 2;
        }
        const bool isAsked =
            lengthOf({u"をお願い", u"のお願い"}, next + 1) > 0; // 交換または返金をお願いします
        if (isOfNoun || !hasConjunction || peek(next)->detail != "サ変接続" || !peek(next + 1) ||
            !(isAsked || (peek(next + 1)->is("動詞") && isSuru(*peek(next + 1)))))
            return false;
        const std::string action = platform::toUtf8(list[at].surface);
        std::vector<Choice> actions = meanings(action, Part::Verb, {});
        if (actions.empty())
            return false;
        const bool isListed = next > 2; // "copy, modify or distribute"
        const Text conjunction = peek(next - 1)->surface;
        JapaneseWord& verb = add(Part::Verb, isListed ? 2 : 1, action);
        verb.choices = std::move(actions);
        verb.predicate = true;
        verb.ending.joint = "て";
        if (isListed)
            add(Part::Conjunction, 0, platform::toUtf8(conjunction));
        return true;
    }

    // 料理をする is 料理する.
    bool readDoneAction(std::size_t count)
    {
        const bool isListed = !words.empty() && isOneOf(words.back().base, {"や", "と", "および", "及び"});
        const bool isAble = isSurface("が", 1) && isBase("できる", 2) && !isListed; // 修理ができない
        if (count != 1 || list[at].detail != "サ変接続" ||
            !((isSurface("を", 1) && isBase("する", 2)) || isAble))
            return false;
        const std::string action = platform::toUtf8(list[at].surface);
        std::vector<Choice> actions = meanings(action, Part::Verb, {});
        const bool isDescribed = !words.empty() && isOneOf(words.back().base, {"の", "な"});
        const JapaneseWord* thing = words.size() > 1 ? &words[words.size() - 2] : nullptr;
        const bool isOfThing =
            isDescribed && !isAble && words.back().base == "の" && thing && thing->part == Part::Noun &&
            !thing->time && !thing->person && !thing->pronoun && !thing->counter && !thing->choices.empty() &&
            lexicon.has(Lexicon::NeedsObject, action) &&
            !isOneOf(thing->base, {"最後", "最初", "次", "別", "一部", "通常", "定期", "事前", "専用", "初期",
                                   "全部", "すべて", "その他", "複数", "特別", "毎日", "日常", "実際"});
        if (actions.empty() || (isDescribed && !isOfThing))
            return false;
        if (isOfThing) // 車の運転をする: "drive the car"
            words.back().base = "を";
        JapaneseWord& verb = add(Part::Verb, 3, action);
        verb.choices = std::move(actions);
        const std::string form = list[at - 1].form;
        verb.ending.potential = isAble;
        readEnding(verb);
        joinIfOpen(verb, form);
        return true;
    }

    // A noun of action with する is a verb. `nouns`: what it means as a noun.
    bool readAction(std::size_t count, std::vector<Choice>& nouns)
    {
        const Morpheme& last = list[at + count - 1];
        const Morpheme* behind = peek(count);
        if (!behind || !isSuru(*behind) || last.detail2 == "助数詞" || !last.is("名詞"))
            return false;
        Text noun;
        for (std::size_t i = 0; i < count; ++i)
            noun += list[at + i].surface;
        std::string action = platform::toUtf8(noun);
        std::vector<Choice> actions = meanings(action, Part::Verb, {});
        if (actions.empty() && noun.size() > 2 && noun[0] == u'お') // お過ごしください
            for (const std::string& key :
                 {verbOfStem(noun.substr(1)), platform::toUtf8(noun.substr(1) + u"る")})
                if (actions.empty() && !(actions = meanings(key, Part::Verb, {})).empty())
                    action = key;
        const bool isSame =
            !nouns.empty() && // the noun is the verb
            isOneOf(nouns.front().entry.translation,
                    {"reply",  "request", "order",    "answer",  "visit",   "report",   "return",
                     "repair", "test",    "support",  "change",  "control", "design",   "review",
                     "update", "check",   "print",    "display", "search",  "download", "upload",
                     "backup", "copy",    "transfer", "purchase"});
        if (actions.empty() && !isSame)
            for (Choice& choice : nouns) // no verb for it is known
                choice.entry.translation.insert(
                    0, choice.entry.translation.find("ed ") == std::string::npos ? "carry out " : "be ");
        const bool potential = behind->base == u"できる";
        JapaneseWord& verb = add(Part::Verb, count + 1, action);
        verb.choices = actions.empty() ? std::move(nouns) : std::move(actions);
        const bool isPolite = noun.starts_with(u'お') ||
                              (verb.place.start > 0 && at > count + 1 && list[at - count - 2].is("接頭詞"));
        verb.ending.please = isPolite && isOneOf(platform::toUtf8(behind->surface), {"ください", "下さい"});
        verb.ending.offers = (verb.base == "お知らせ" && behind->base == u"する") ||
                             isOneOf(platform::toUtf8(behind->base), {"いたす", "致す", "申し上げる"});
        verb.ending.honors = behind->base == u"いただく" || behind->base == u"頂く"; // お越しいただいても
        readFavourBefore(verb);                                                      // ご確認ください
        readEnding(verb);
        verb.ending.potential =
            (verb.ending.potential || potential) && !(verb.ending.desire && verb.ending.polite);
        joinIfOpen(verb, list[at - 1].form);
        const bool isAskedFor = verb.base == "お願い" && potential && verb.ending.question &&
                                words.size() > 1 && words[words.size() - 2].base != "に";
        if (isAskedFor) { // お名前をお願いできますか
            verb.base = "くださる";
            verb.choices = {ownChoice("give", WordClass::Verb)};
            verb.ending.request = verb.ending.could = true;
            verb.ending.question = verb.ending.potential = verb.ending.probably = false;
        }
        mergeWish();
        return true;
    }

    const Lexicon& lexicon;
    const std::vector<FixedStretch>& fixed;
    std::vector<JapaneseWord> words;
};

} // namespace

std::string lemmaOf(const JapaneseWord& word)
{
    return word.choices.empty() ? std::string() : word.choices.front().entry.translation;
}

bool saysFuture(std::string_view time)
{
    return time.starts_with("来週") || time.starts_with("来月") || time.starts_with("来年") ||
           time.starts_with("来春") || time.starts_with("明日") || time.starts_with("明後日") ||
           isOneOf(time, {"来", "来る", "今度", "今夜", "後日", "後ほど", "のちほど", "まもなく", "近日"});
}

JapaneseWord reworded(JapaneseWord word, Text english)
{
    word.choices.clear();
    word.surface = std::move(english);
    return word;
}

std::vector<JapaneseWord> wordsOf(const Text& source, Range part, const JapaneseAnalyser& analyser,
                                  const Lexicon& lexicon, const std::vector<FixedStretch>& fixed)
{
    return Reader(analyser.analyse(source, part), lexicon, fixed).run();
}

} // namespace translation::je
