/*
 * Turns the morphemes of a piece of Japanese into words with a part of speech, a place in the
 * source and possible meanings. wordsOf() has the text analysed, then builds a reader and runs it.
 * The reader first reshapes the morphemes, joining the user's words before other rules touch them.
 * It then walks them once and tries set phrases before plain word classes. When all words are
 * there, it goes over them again, because persons, units and senses depend on the words on both
 * sides. A set phrase that would drop a word of the user is taken back.
 */
#include "outside/translation_server/je_words.h"

#include "outside/translation_server/je_morphemes.h"
#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_others.h"
#include "outside/translation_server/je_paraphrases.h"
#include "outside/translation_server/je_phrases.h"
#include "outside/translation_server/je_plain.h"
#include "outside/translation_server/je_word_reader.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <span>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

// The bound of the search in longest(): an entry that MeCab cuts into seven or more pieces is not
// found there as a whole.
constexpr std::size_t MostMorphemesOfEntry = 6;

// Verbs that do without an object, whatever dictionaries say
const std::unordered_set<std::string_view> intransitive = {
    "ノック", "ある", "いる",   "つく", "かかる", "故障", "安定",   "摩耗",   "パンク", "完了", "終了",
    "発生",   "完成", "到着",   "倒産", "死亡",   "成立", "消滅",   "満了",   "経過",   "発効", "低下",
    "増加",   "変形", "動作",   "減少", "上昇",   "下落", "変動",   "移動",   "準拠",   "従う", "適合",
    "該当",   "違反", "合致",   "対応", "依存",   "関係", "属する", "反する", "相当",   "同意", "合意",
    "なる",   "戻る", "移る",   "進む", "異なる", "違う", "出席",   "欠席",   "参加",   "勤務", "出勤",
    "入社",   "退職", "居住",   "加入", "在籍",   "就任", "所属",   "失効",   "遅延",   "帰属", "達する",
    "達す",   "上る", "のぼる", "回答", "半減",   "倍増", "急増",   "急減",   "激減",   "推移", "向上",
    "開院",   "開園", "開港",   "開校", "開通",   "閉院", "閉園",   "閉校"};

// Whose English words people do, too: "switch"
const std::unordered_set<std::string_view> doneByThings = {"切り替わる", "入れ替わる", "移り変わる", "点滅",
                                                           "染み込む",   "食い込む",   "巻き戻る"};

// 精算する and others, which dictionaries have without an object
const std::unordered_set<std::string_view> transitive = {"divide",
                                                         "プレゼント",
                                                         "決行",
                                                         "あげる",
                                                         "言いつける",
                                                         "かける",
                                                         "掛ける",
                                                         "代行",
                                                         "優先",
                                                         "手洗い",
                                                         "水洗い",
                                                         "丸洗い",
                                                         "天日干し",
                                                         "保温",
                                                         "保持",
                                                         "併用",
                                                         "仕入れ",
                                                         "仕分け",
                                                         "兼任",
                                                         "兼務",
                                                         "内蔵",
                                                         "収容",
                                                         "可決",
                                                         "埋設",
                                                         "増し締め",
                                                         "外注",
                                                         "委任",
                                                         "委託",
                                                         "定植",
                                                         "審議",
                                                         "承継",
                                                         "搬入",
                                                         "搭載",
                                                         "敷設",
                                                         "格納",
                                                         "検収",
                                                         "注油",
                                                         "活用",
                                                         "焼却",
                                                         "積載",
                                                         "立証",
                                                         "統一",
                                                         "脱着",
                                                         "着脱",
                                                         "補佐",
                                                         "補助",
                                                         "試作",
                                                         "証明",
                                                         "運営",
                                                         "運用",
                                                         "遵守",
                                                         "順守",
                                                         "配置",
                                                         "量産",
                                                         "飼育",
                                                         "整理",
                                                         "製本",
                                                         "維持",
                                                         "返品",
                                                         "返送",
                                                         "予約",
                                                         "購入",
                                                         "歓迎",
                                                         "採用",
                                                         "お返し",
                                                         "精算",
                                                         "辞退",
                                                         "負担",
                                                         "担当",
                                                         "お願い",
                                                         "行う",
                                                         "開催",
                                                         "必要とする",
                                                         "繰り越す",
                                                         "返還",
                                                         "返却",
                                                         "返金",
                                                         "支給",
                                                         "徴収",
                                                         "減額",
                                                         "turn upside down",
                                                         "waive",
                                                         "leave blank",
                                                         "仮締め",
                                                         "本締め",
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
                                                         "気に入る",
                                                         "unlock",
                                                         "look after",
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
                                                         "ふき取る"};

// 本体を移動させる: what causes it does it to a thing
const std::unordered_set<std::string_view> moved = {
    "移動", "回転", "停止", "作動", "動作", "乾燥", "点灯",   "点滅", "スライド", "安定", "沸騰", "循環",
    "振動", "変化", "発生", "低下", "向上", "起動", "再起動", "後退", "成功",     "落下", "完成", "破裂"};

// 撮影はご遠慮いただいております: one is asked not to
void readRefusal(Ending& ending, std::string_view base)
{
    // With いただく or an honoring form, 遠慮 is what the reader is asked for, and not something that
    // the speaker does. If another clause is joined to it, or it is potential, the ending stays as
    // it was read.
    const bool isRefused =
        base == "遠慮" && (ending.honors || ending.byOthers) && ending.joint.empty() && !ending.potential;
    if (isRefused) {
        ending.request = ending.please = true;
        // These told of a favour that is going on. The request takes their place, so none of them
        // may remain beside it.
        ending.honors = ending.byOthers = ending.fromOthers = ending.progressive = ending.humble = false;
    }
}

} // namespace

bool isSuru(const Morpheme& morpheme)
{
    // The dictionary form is compared, so しました and いたします count like する and いたす. できる and the verbs
    // of favour are here because they stand in the same place behind a noun of action: 予約できる,
    // 予約いただく.
    return morpheme.is("動詞") &&
           isOneOf(platform::toUtf8(morpheme.base),
                   {"する", "できる", "致す", "申し上げる", "いたす", "くださる", "下さる", "いただく",
                    "頂く", "いただける", "頂ける", "なさる", "賜る"});
}

bool fits(const Choice& choice, Part part)
{
    // The test is wide on purpose: an adverb may come from a noun entry, and a noun from an
    // adjective entry. Which of the fitting meanings goes first is settled elsewhere; readPlain()
    // for one moves the true adverbs to the front.
    const WordClass wordClass = choice.entry.wordClass;
    if (wordClass == WordClass::Sentence)
        return false;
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
    // Determiners, interjections and the other parts take an entry of any class but Sentence,
    // which was turned away above.
    default:
        return true;
    }
}

// 値段的には悪くない, 立場的な問題: 的 makes a word of any noun, and says what the rest is about.
static void sayAspects(std::vector<Morpheme>& list, const Lexicon& lexicon)
{
    // 的 needs a noun before it and something behind it, so the first and the last piece are not
    // looked at. A 的 that ends the list stays as it is.
    for (std::size_t i = 1; i + 1 < list.size(); ++i) {
        if (list[i].surface != u"的" || list[i].detail != "接尾" || !list[i - 1].is("名詞"))
            continue;
        Text word = list[i].surface;
        bool isKnown = false;
        // Grows the word to the left, noun by noun, until a dictionary has it. For 経済|政策|的 the
        // tries are 政策的 and then 経済政策的; it ends at the first hit or at the first piece that is no
        // noun. A known word keeps its 的 and is read as a whole later.
        for (std::size_t k = i; k > 0 && list[k - 1].is("名詞") && !isKnown; --k) {
            word.insert(0, list[k - 1].surface);
            isKnown = !lexicon.find(dictionary::keyOf(platform::toUtf8(word))).empty();
        }
        if (isKnown)
            continue;
        // 的に goes as a pair and becomes に関して, and 的な goes as a pair and becomes the one morpheme
        // of. Directly before a noun only 的 itself is replaced, as the noun must stay. Before
        // anything else, such as だ, nothing changes.
        if (hasSurface(list, i + 1, {u"に"}))
            replace(list, i, 2, {{u"に関して", u"に関して", "助詞", "格助詞", ""}});
        else if (hasSurface(list, i + 1, {u"な"}))
            replace(list, i, 2, {of});
        else if (list[i + 1].is("名詞"))
            replace(list, i, 1, {of});
    }
}

// 縫い始めを確認する, はかりは、水平な所に置く: what ends so before such a particle is a thing, which a
// dictionary has.
static void nameThingsDone(std::vector<Morpheme>& list, const Lexicon& lexicon)
{
    // A suffix such as the れ of a passive is a verb in 連用形 to MeCab, too; it is kept out, since it
    // belongs to the form of the verb and not to the name of a thing.
    const auto isStem = [&](std::size_t i) {
        return i < list.size() && list[i].is("動詞") && list[i].form == "連用形" && list[i].detail != "接尾";
    };
    for (std::size_t i = 0; i < list.size(); ++i) {
        // Behind お or ご the stem is part of a polite form, such as お待ち, and must stay a verb for
        // the steps that read those.
        const bool isPolite = i > 0 && (list[i - 1].surface == u"お" || list[i - 1].surface == u"ご");
        if (!isStem(i) || isPolite)
            continue;
        // end goes behind the last stem of the row: for 取り|替え it becomes i + 2, and word is 取り替え.
        std::size_t end = i + 1;
        Text word = list[i].surface;
        for (; isStem(end); ++end)
            word += list[end].surface;
        const bool isTopic = hasSurface(list, end, {u"は"}) && hasSurface(list, end + 1, {u"、"});
        const bool isCompound = // 水道管の取り替え工事
            i > 0 && hasSurface(list, i - 1, {u"の"}) &&
            hasSurface(list, end,
                       {u"工事", u"作業", u"手続き", u"手続", u"期間",     u"方法", u"場所", u"先",
                        u"時間", u"料金", u"価格",   u"業者", u"サービス", u"条件", u"用紙", u"窓口",
                        u"状況", u"時期", u"費用",   u"会社", u"予定日",   u"開始", u"期限", u"件数"});
        // A stem of one character, such as 見, is passed over. は counts only with a comma right
        // behind it, and a noun such as 工事 only with の before the stem. を, が and の are enough by
        // themselves.
        if (word.size() < 2 || !(isTopic || isCompound || hasSurface(list, end, {u"を", u"が", u"の"})))
            continue;
        // The dictionary has the last word: without a noun entry for the joined stems they stay
        // verbs, even before を.
        const std::vector<Choice>& known = lexicon.find(dictionary::keyOf(platform::toUtf8(word)));
        if (std::ranges::none_of(
                known, [](const Choice& choice) { return choice.entry.wordClass == WordClass::Noun; }))
            continue;
        Morpheme& thing = list[i];
        // The length is taken from the last stem while it is still in the list; the pieces from i
        // + 1 to end - 1 are erased at the end.
        thing.place.length = list[end - 1].place.end() - thing.place.start;
        thing.surface = thing.base = word;
        // The reading was that of the first stem alone and would be wrong for the whole. Left
        // empty, it makes add() use the surface, and meanings() then doesn't have to match half a
        // reading.
        thing.reading.clear();
        thing.wordClass = "名詞";
        thing.detail = "一般";
        thing.detail2 = thing.inflection = thing.form = "";
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                   list.begin() + static_cast<std::ptrdiff_t>(end));
    }
}

// 再入会する, 再充電の時間: "join again", "re-charging", where no dictionary has the whole
static void sayAgain(std::vector<Morpheme>& list, const Lexicon& lexicon)
{
    const auto known = [&](const Text& word) {
        return lexicon.find(dictionary::keyOf(platform::toUtf8(word)));
    };
    // Three pieces are needed: 再, the noun of action and what follows it, which decides between
    // the two ways below. A pair that ends the list stays as it is.
    for (std::size_t i = 0; i + 2 < list.size(); ++i) {
        // A word such as 再起動 that a dictionary has as a whole is not touched; longest() will find
        // it.
        const bool isAgain = list[i].surface == u"再" && list[i + 1].detail == "サ変接続" &&
                             known(u"再" + list[i + 1].surface).empty();
        if (isAgain && isSuru(list[i + 2])) {
            // Only 再 is replaced, so 再入会する goes on as 再び入会する. The English stands in the place of
            // the dictionary form, where englishOf() will find it by its small Latin letter.
            replace(list, i, 1, {{u"再び", u"again", "副詞", "一般", ""}});
            continue;
        }
        // nouns stays empty where there is no 再 to treat, so the test for the end below also skips
        // all those places.
        const std::vector<Choice> nouns = isAgain ? known(list[i + 1].surface) : std::vector<Choice>();
        const auto noun = std::ranges::find(nouns, WordClass::Noun,
                                            [](const Choice& choice) { return choice.entry.wordClass; });
        if (noun == nouns.end())
            continue;
        // No する follows, so both pieces become one noun. Its dictionary form is the English of the
        // first noun entry with "re-" before it, which englishOf() takes as it stands.
        const Text whole = u"再" + list[i + 1].surface,
                   english = u"re-" + platform::fromUtf8(noun->entry.translation);
        replace(list, i, 2, {{whole, english, "名詞", "一般", ""}});
    }
}

WordReader::WordReader(std::vector<Morpheme> morphemes, const Lexicon& lexicon,
                       const std::vector<FixedStretch>& fixed)
    : EndingReader(std::move(morphemes), fixed), lexicon(lexicon), fixed(fixed)
{
    // Comes before the other steps, so that a registered word is already one piece, marked as the
    // user's, when they look for stems, 的 or 再. Done later, a rule could have changed a part of
    // it, and it would no longer be found.
    if (lexicon.hasUsersWords())
        joinUsersWords();
    tidy(list);
    nameThingsDone(list, lexicon);
    sayAspects(list, lexicon);
    sayAgain(list, lexicon);
    putAdverbsBeforePairs();
}

std::vector<JapaneseWord> WordReader::run()
{
    while (at < list.size()) {
        // count is the index of the first word that this round adds, and before tells whether the
        // round has moved on at all.
        const std::size_t before = at, count = words.size();
        const bool isMost = isSuperlative();
        // 最も makes no word of its own: it is stepped over, and the first word read behind it
        // carries the mark. isSuperlative() has made sure that a piece follows, so at still points
        // into the list.
        at += isMost ? 1 : 0;
        readWord();
        if (isMost && words.size() > count)
            words[count].most = true;
        // If no step took anything, the piece is dropped; otherwise the loop would stay at it for
        // ever.
        if (at == before)
            ++at;
    }
    // The passes from here on build on each other. describeByNeighbours() needs all the words and
    // settles whether 方 is a person; describe() adds to that and looks at the meanings, so the
    // chosen meaning must be in place before it; takeSenseBesideNoun() asks whether the noun is a
    // person, so it comes last.
    for (JapaneseWord& word : words)
        readRefusal(word.ending, word.base);
    // Starts at the second word, since the one before it is read without a test.
    for (std::size_t i = 1; i < words.size(); ++i)
        describeByNeighbours(i);
    for (JapaneseWord& word : words) {
        takeChosenMeaning(word);
        describe(word);
    }
    for (std::size_t i = 0; i < words.size(); ++i)
        takeSenseBesideNoun(i);
    return std::move(words);
}

void WordReader::takeChosenMeaning(JapaneseWord& word) const
{
    // The choice is looked up by the place in the source, so it holds for this occurrence and not
    // for the same word elsewhere.
    const ChosenMeaning* chosen = lexicon.chosenAt(word.place);
    // The entry built here has nothing but its class and serves only to ask fits(). A meaning
    // chosen as a verb is passed over when the reader has made a noun of the word.
    if (chosen && fits({{{}, chosen->wordClass, {}, {}, 0}}, word.part))
        Lexicon::choose(*chosen, word.choices, lexicon.find(dictionary::keyOf(word.base), {}));
}

// 水がきれいな川, 高い山, 値段はとても高い: what an adjective tells of; null when the sentence doesn't say.
const JapaneseWord* WordReader::nounDescribedBy(std::size_t adjective) const
{
    // Gives null behind the end and for a word that is no noun, so the returns below need no tests
    // of their own. That there is something to subtract from is ensured by before > 1.
    const auto nounAt = [this](std::size_t i) {
        return i < words.size() && words[i].part == Part::Noun ? &words[i] : nullptr;
    };
    std::size_t before = adjective;
    const auto tellsDegree = [&](const JapaneseWord& word) { // いつもより30分遅くなる
        return word.part == Part::Adverb || word.part == Part::Number || word.counter || word.base == "より";
    };
    // Words of degree stand between the noun and the adjective. In 値段|は|とても|高い it starts at 3,
    // passes とても and stops at 2, so the particle is words[1] and the noun words[0].
    while (before > 0 && tellsDegree(words[before - 1]))
        --before;
    const JapaneseWord* particle = before > 1 ? &words[before - 1] : nullptr;
    const bool hasParticle = particle && particle->part == Part::Particle;
    // が and を are asked before the noun behind: in 水がきれいな川 the water is clean, not the river.
    if (hasParticle && isOneOf(particle->base, {"が", "を"})) // 声を大きくする
        return nounAt(before - 2);
    const std::size_t behind = adjective + 1;
    if (behind < words.size() && words[behind].base == "な")
        return nounAt(behind + 1);
    // A noun right behind goes before a topic: in この町は高い山が多い the mountains are high, not the town.
    // は and も are used only when nothing follows that could be described.
    if (const JapaneseWord* next = nounAt(behind))
        return next;
    return hasParticle && isOneOf(particle->base, {"は", "も"}) ? nounAt(before - 2) : nullptr;
}

// 高い is "tall" of people and "expensive" of goods.
void WordReader::takeSenseBesideNoun(std::size_t adjective)
{
    JapaneseWord& word = words[adjective];
    // An adjective with a meaning of the user gets no noun, and so leaves below with that meaning
    // still in front.
    const JapaneseWord* noun =
        word.part == Part::Adjective && !isUsersMeaning(word) ? nounDescribedBy(adjective) : nullptr;
    if (!noun)
        return;
    const VerbSenses& senses = lexicon.verbSenses();
    // Names, pronouns and persons whose kind the list of senses doesn't know are looked up as 人. A
    // word that has kinds there goes by its own name, as that can tell more.
    const bool isSomebody =
        (noun->person || noun->name || noun->pronoun) && senses.kindsOf(noun->base).none();
    // An adjective has only the thing it describes, which is offered as が; for another role the
    // answer is that there is none.
    const VerbSense* sense = senses.find(word.base, [&](std::string_view role) {
        return role == "が" ? std::optional(isSomebody ? std::string("人") : noun->base) : std::nullopt;
    });
    // Put in front, because lemmaOf() and others take the first choice. The meanings of the
    // dictionary stay behind it.
    if (sense)
        word.choices.insert(word.choices.begin(), ownChoice(sense->translation, WordClass::Adjective));
}

// "kg", "V"
bool WordReader::isUnit(const JapaneseWord& word)
{
    // Up to four characters, all of them ASCII. Longer or Japanese units have to be known to
    // unitOf().
    const bool isSymbol =
        word.surface.size() < 5 && std::ranges::all_of(word.surface, [](char16_t c) { return c < 0x80; });
    return isSymbol || unitOf(word.base);
}

// Whether 方 is a person, and a noun behind a number its unit
void WordReader::describeByNeighbours(std::size_t i)
{
    // All three conditions look two words back, so each begins with i > 1; the caller promises
    // only one word before.
    const bool isCounted = i > 1 && words[i - 1].base == "の" &&
                           (words[i - 2].base == "以上" || words[i - 2].base == "人"); // 3万人以上の方
    const bool isSide =
        i > 1 && isOneOf(words[i - 2].base, {"右", "左", "上", "下", "前", "後ろ", "こちら", "あちら", "北",
                                             "南", "東", "西", "奥", "手前", "内側", "外側"});
    // Behind a noun with の, 方 is somebody of that kind, unless the noun names a side or a person:
    // 右の方 is a direction, and so is 駅員の方, where one looks towards somebody.
    const bool isOfKind = i > 1 && words[i - 1].base == "の" && words[i - 2].part == Part::Noun && !isSide &&
                          !words[i - 2].person; // 未経験の方
    // The third way to a person is a predicate right before, as in 泊まる方.
    words[i].person =
        (words[i - 1].predicate || isCounted || isOfKind) && isOneOf(words[i].base, {"方", "方々"});
    // The word right behind は must ask. Plain nouns such as 趣味 count only at i == 1, where they
    // open the text: in 彼の名前は何ですか the は stands at 3, and the name is his. An honored noun belongs
    // to the reader wherever it stands.
    const bool isAskedOfReader = // お名前は何ですか
        words[i].base == "は" && i + 1 < words.size() && words[i + 1].asks &&
        words[i - 1].part == Part::Noun &&
        (words[i - 1].honored ||
         (isOneOf(words[i - 1].base, {"趣味", "専門", "夢", "国籍", "血液型", "名前", "住所", "電話番号"}) &&
          i == 1) ||
         isOneOf(words[i - 1].base, {"お名前", "お仕事", "お住まい", "お勤め", "お部屋", "お席", "お荷物"}));
    const bool isAskedFor = words[i].base == "を" && i + 1 < words.size() && words[i + 1].base == "お願い" &&
                            isOneOf(words[i - 1].base, {"お名前", "ご住所", "お電話番号"});
    // The mark goes to the noun before the particle. It is only added here, so one that an earlier
    // step has set stays.
    words[i - 1].yours = words[i - 1].yours || isAskedOfReader || isAskedFor;
    const bool isMeasured = words[i - 1].part == Part::Number && words[i].part == Part::Noun;
    // A noun behind a number is a counter only if isUnit() knows it, so 5 kg is measured, while
    // another noun behind a number stays a thing.
    words[i].counter = words[i].counter || (isMeasured && isUnit(words[i]));
}

bool isAnimal(std::string_view noun)
{
    // Spellings are compared as they stand, so an animal needs an entry for each way to write it:
    // 熊, クマ, くま. describe() counts what is named here among the persons.
    return isOneOf(noun, {"犬",       "猫",       "鳥",         "馬",     "牛",        "猿",       "熊",
                          "狼",       "おおかみ", "オオカミ",   "狐",     "きつね",    "キツネ",   "狸",
                          "たぬき",   "兎",       "うさぎ",     "ウサギ", "鼠",        "ねずみ",   "ネズミ",
                          "虎",       "ライオン", "象",         "羊",     "ヤギ",      "豚",       "鹿",
                          "亀",       "蛙",       "カエル",     "小鳥",   "子犬",      "子猫",     "小犬",
                          "小猫",     "カメ",     "かめ",       "サル",   "クマ",      "くま",     "タコ",
                          "蛸",       "鶴",       "蟻",         "アリ",   "子豚",      "子狐",     "鳩",
                          "カラス",   "烏",       "雀",         "すずめ", "ふくろう",  "フクロウ", "リス",
                          "りす",     "蛇",       "クジラ",     "鯨",     "イルカ",    "ペンギン", "パンダ",
                          "ニワトリ", "コウモリ", "ツバメ",     "キリン", "ゴリラ",    "ラクダ",   "トカゲ",
                          "ワニ",     "コアラ",   "カンガルー", "モグラ", "ハムスター"});
}

bool isOf(const JapaneseWord& word, std::string_view kind)
{
    // senses is set in describe(); a word without it is of no kind.
    return word.senses && word.senses->isOf(word.base, kind);
}

// Whose English words are used of people, too: "character", "mute"
static const std::unordered_set<std::string_view> notPersons = {
    "区",         "ネジ",           "ねじ",     "文字",       "ドライバー", "頭",
    "字",         "漫画",           "まんが",   "マンガ",     "性格",       "無効",
    "ミュート",   "スピーカー",     "モニター", "ボンネット", "公",         "ただ",
    "ほぼ",       "ショート",       "丈夫",     "大丈夫",     "以上",       "冥福",
    "変換候補",   "定規",           "手引き",   "早送り",     "抱っこひも", "消音",
    "サポーター", "膝用サポーター", "荷台",     "送り先",     "送信先",     "インパクトドライバー",
    "欠員"};

// Whose English words name no single person: "parents"
static const std::unordered_set<std::string_view> persons = {
    "両親",   "祖父母",   "夫婦",   "奥さん",   "息子さん", "娘さん", "校長",   "知り合い", "顔見知り",
    "彼氏",   "ご両親",   "元彼",   "旦那さん", "全員",     "お姫様", "姫",     "王女",     "女王",
    "王妃",   "木こり",   "双子",   "義母",     "義父",     "姑",     "舅",     "曾祖父",   "曾祖母",
    "殿様",   "あいつ",   "奴",     "板前",     "お母様",   "お父様", "坊主",   "漁師",     "家来",
    "家臣",   "手下",     "召使い", "召し使い", "弟子",     "船員",   "船乗り", "皆様",     "皆さま",
    "皆さん", "みなさん", "人々",   "老夫婦",   "夫妻",     "若夫婦", "首相",   "外相",     "財務相",
    "防衛相", "官房長官", "閣僚",   "首脳",     "容疑者",   "受験生", "新入生", "卒業生",   "在校生",
    "主将",   "被告",     "加入者", "応募者",   "申請者",   "受講者", "参加者", "来場者",   "利用者"};

// 直属上司, which only the user's dictionary has
static bool endsAsPerson(std::string_view noun, const Lexicon& lexicon)
{
    // Bytes again: two kanji. 直属上司 has 12, and its last 6 are 上司, which the dictionaries can know.
    // A word of just two characters is not cut, as describe() has asked for it already.
    constexpr std::size_t TwoKanji = 6;
    return noun.size() > TwoKanji &&
           lexicon.has(Lexicon::IsPerson, std::string(noun.substr(noun.size() - TwoKanji)));
}

// Whether the word needs an object, and whether it is somebody
void WordReader::describe(JapaneseWord& word) const
{
    // The pointer leads into the lexicon, which must therefore live as long as the words do, and
    // not only as long as the reader.
    word.senses = &lexicon.verbSenses();
    // The list of verbs without an object wins over everything. The list of those with one comes
    // next, and the dictionaries are asked only about a word in neither.
    word.needsObject = word.part == Part::Verb && !intransitive.contains(word.base) &&
                       (transitive.contains(word.base) || lexicon.has(Lexicon::NeedsObject, word.base));
    word.ofPeople = word.part == Part::Verb && lexicon.has(Lexicon::IsOfPeople, word.base) &&
                    !doneByThings.contains(word.base);
    // 移動する happens to a thing by itself, so its causative is simply what one does to a thing. The
    // flag is dropped and an object asked for. This has to follow the assignment above, which
    // would reset needsObject.
    if (word.ending.causative && !word.ending.passive && moved.contains(word.base)) { // 本体を移動させる
        word.ending.causative = false;
        word.needsObject = true;
    }
    // Any one source is enough to make a noun a person, but notPersons is asked at the end and
    // overrules them all, the user's dictionary and the mark from describeByNeighbours() included.
    word.person = word.part == Part::Noun &&
                  (word.person || lexicon.has(Lexicon::IsPerson, word.base) || namesPerson(word.base) ||
                   (isUsersMeaning(word) && endsAsPerson(word.base, lexicon)) || isAnimal(word.base) ||
                   persons.contains(word.base)) &&
                  !notPersons.contains(word.base);
    // A mark from before is dropped when the word ends with 員, which names a member and not the
    // body. Names ending with 取締役会 or 委員会 always count. Other nouns must look like a group and be
    // one in the dictionaries, and some gatherings are taken out again by name.
    word.group =
        (word.group && !word.base.ends_with("員")) || word.base.ends_with("取締役会") ||
        word.base.ends_with("委員会") ||
        (word.part == Part::Noun && namesGroup(word.base) && lexicon.has(Lexicon::IsGroup, word.base) &&
         !lemmaOf(word).ends_with(" party") && // 送別会, where nobody votes
         !isOneOf(word.base, {"例会", "定例会", "朝会", "講習会", "発表会", "説明会", "見学会"}));
}

// 最も高い, 一番静かな
bool WordReader::isSuperlative() const
{
    if (isBase("多い", 1) && peek(2) && (peek(2)->is("名詞") || isBase("た", 2))) // 最も多い回答
        return false;
    // What follows may be an adjective, the stem of one with な, or one of a few nouns that English
    // compares as well. 背, 足 and 頭 need an adjective behind their particle: in 一番|背|が|高い it is
    // found at 3. In 最も|経済|的 the 的 is at 2.
    return (isSurface("最も") || isSurface("もっとも") || isSurface("一番") || isSurface("いちばん")) &&
           peek(1) &&
           (peek(1)->is("形容詞") || peek(1)->detail == "形容動詞語幹" || isSurface("人気", 1) ||
            isSurface("好き", 1) || isSurface("嫌い", 1) || // カレーが一番好きだ
            ((isSurface("背", 1) || isSurface("足", 1) || isSurface("頭", 1)) && peek(3) &&
             peek(3)->is("形容詞")) ||
            isSurface("的", 2)); // 最も経済的な
}

JapaneseWord& WordReader::add(Part part, std::size_t count, std::string base)
{
    JapaneseWord word;
    word.part = part;
    // The place goes from the start of the first piece to the end of the last, so what lies
    // between them in the source belongs to the word as well.
    word.place = {list[at].place.start, list[at + count - 1].place.end() - list[at].place.start};
    for (std::size_t i = 0; i < count; ++i) {
        word.surface += list[at + i].surface;
        // A piece without a reading gives its surface, so that the reading of the whole has no
        // gap.
        word.reading += list[at + i].reading.empty() ? list[at + i].surface : list[at + i].reading;
    }
    word.base = std::move(base);
    // From here on at is behind the word, and a caller that calls peek() next sees what follows
    // it. Arguments such as list[at].base were evaluated before, so they still belong to the right
    // piece.
    at += count;
    words.push_back(std::move(word));
    return words.back();
}

// The meanings of a word that fit its class; those with the reading that it has here come first.
std::vector<Choice> WordReader::meanings(const std::string& key, Part part, const Text& reading) const
{
    const std::string known = dictionary::keyOf(key);
    std::vector<Choice> choices;
    std::ranges::copy_if(lexicon.find(known), std::back_inserter(choices),
                         [&](const Choice& choice) { return fits(choice, part); });
    // An English key that keyOf() had to change is a name, and keeps its meanings only when they
    // are registered. The cast matters because char may be signed: the bytes of Japanese would be
    // negative then, and would pass as ASCII.
    const bool isName = known != key && // "Windows" are no windows
                        std::ranges::all_of(key, [](char c) { return static_cast<unsigned char>(c) < 0x80; });
    if (isName && !isRegistered(choices))
        choices.clear();
    // A text with seven blanks or more from dictionary 1 goes to the back but isn't thrown away,
    // so it still serves where nothing better is known. Both halves keep their order.
    std::ranges::stable_partition(choices, [](const Choice& choice) { // explanations are no translations
        constexpr std::ptrdiff_t ManyBlanks = 7;
        return choice.dictionary != 1 || std::ranges::count(choice.entry.translation, ' ') < ManyBlanks;
    });
    const std::string wanted = platform::toUtf8(reading);
    // Runs as the second sort, so the reading weighs more than the length: a long text with the
    // right reading comes before a short one with a wrong one. An entry without a reading, or a
    // word whose reading isn't given, counts as matching.
    std::ranges::stable_partition(choices, [&](const Choice& choice) {
        return wanted.empty() || choice.entry.grammar.empty() || choice.entry.grammar == wanted;
    });
    return choices;
}

// 電源コード is "power cord", but to who wants コード to be a lead, "power lead".
static void sayUsersParts(std::span<const Morpheme> parts, std::vector<Choice>& whole, const Lexicon& lexicon)
{
    // A whole entry that the user has registered himself already says what he wants and is not
    // changed.
    if (whole.empty() || whole.front().dictionary != 1)
        return;
    for (const Morpheme& part : parts) {
        const std::string key = platform::toUtf8(part.base);
        const std::vector<Choice> own = part.isUsers ? lexicon.findUsers(key) : std::vector<Choice>();
        if (own.empty() || own.front().entry.wordClass == WordClass::Verb)
            continue;
        std::string& said = whole.front().entry.translation;
        // Looks for a usual meaning of the part inside the English of the whole. For 電源コード "cord"
        // is found at 6 in "power cord", and its four letters give way to "lead". If none of the
        // usual meanings occurs there, the part changes nothing.
        for (const Choice& usual : lexicon.find(key)) {
            const std::size_t place = usual.dictionary == 1 ? said.find(usual.entry.translation) : said.npos;
            if (place == said.npos)
                continue;
            said.replace(place, usual.entry.translation.size(), own.front().entry.translation);
            // The whole now counts as the user's for isUsersMeaning(). The test at the top was
            // made once, before the loop, so further parts can still be replaced.
            whole.front().dictionary = own.front().dictionary;
            // One replacement is enough for a part; a second one might hit the words just put in.
            break;
        }
    }
}

// Patterns may write the English words in the place of a Japanese piece's dictionary form: "get a call".
static std::optional<Choice> englishOf(const Morpheme& piece, Part part)
{
    // Only a small letter or the pronoun "I" begins such English. Other words with a capital are
    // left to the dictionaries.
    const auto isLatin = [](const Text& text) {
        return !text.empty() &&
               ((text[0] >= u'a' && text[0] <= u'z') || text.starts_with(u"I ") || text.starts_with(u"I'"));
    };
    const bool isSign = !piece.surface.empty() && isEnglishSign(piece.surface[0]); // {a:Japanese}
    // Where the surface is Latin, too, the source itself has English there, and nobody has put a
    // translation into the dictionary form.
    if (!(isLatin(piece.base) || isSign) || isLatin(piece.surface))
        return {};
    const WordClass wordClass = part == Part::Verb           ? WordClass::Verb
                                : part == Part::Adjective    ? WordClass::Adjective
                                : part == Part::Adverb       ? WordClass::Adverb
                                : part == Part::Interjection ? WordClass::Interjection
                                                             : WordClass::Noun;
    return Choice{{{}, wordClass, platform::toUtf8(piece.base), {}, 0}, 1};
}

// The longest entry that begins here, in morphemes; its meanings.
std::pair<std::size_t, std::vector<Choice>> WordReader::longest(Part part) const
{
    // A given English text stands for this one piece and is not joined with what follows.
    if (std::optional<Choice> said = englishOf(list[at], part))
        return {1, {std::move(*said)}};
    std::pair<std::size_t, std::vector<Choice>> best{0, {}};
    Text before;
    // before holds the pieces as written, and only the last one adds its dictionary form, as
    // inflection shows at the end: 気|に|入っ is looked up as 気に入る. A hit doesn't end the loop, so a
    // longer entry replaces a shorter one, and best stays at 0 if there is none.
    for (std::size_t count = 1; count <= MostMorphemesOfEntry && at + count <= list.size(); ++count) {
        const Morpheme& last = list[at + count - 1];
        // A number inside the search starts a word of its own. It may go on behind 第, and a 一 may
        // be the fourth piece or a later one.
        const bool beginsNumber = count > 1 && last.detail == "数" && list[at + count - 2].detail != "数" &&
                                  list[at + count - 2].surface != u"第" && // 第一審
                                  !(last.surface == u"一" && count > 3);   // 次の各号の一
        // Without this, 板と板の間に would give 板の間, a wooden floor.
        const bool isBetween =
            count > 1 && last.surface == u"の" && !words.empty() && words.back().base == "と";
        if (isBetween) // 板と板の間に
            break;
        // No entry reaches over a sign or over the border of a stretch that the user marked.
        if (last.is("記号") || beginsNumber || (count > 1 && isApart(list[at], last)))
            break;
        if (count > 1 && last.base == u"いる" && (list[at].base == u"付く" || list[at].base == u"つく"))
            break; // a mark that is on it is not lucky
        // Looks at all the words read so far. describe() runs only after the reading, so just
        // those count that a step has already marked as persons.
        const bool isPersons = std::ranges::any_of(words, &JapaneseWord::person) && !isBase("ない", count) &&
                               !isBase("ます", count);
        const bool isFavour = // 出してくれる is a request, and no word for "take out"
            count > 1 && last.detail == "非自立" &&
            isOneOf(platform::toUtf8(last.base), {"くれる", "もらう", "くださる", "いただく"});
        // The last word is the particle and the one before it the noun: 自信|が stand at the end of
        // words when つい is reached.
        const bool isGained = // 自信がついてきた: it follows nobody
            count > 1 && last.base == u"くる" && list[at].base == u"つく" && words.size() > 1 &&
            isOneOf(words[words.size() - 2].base,
                    {"自信", "力", "体力", "実力", "知識", "筋肉", "癖", "習慣", "差", "見当", "めど"});
        const bool isGlance =
            count > 1 && list[at].base == u"ちょっと" && last.is("動詞"); // ちょっと見てきて
        if (isFavour || isGained || isGlance)
            break;
        if (count > 1 && last.base == u"いる" && list[at].base == u"変わる" && !isPersons)
            break; // only of somebody 変わっている says what he is like
        if (part == Part::Verb && last.is("動詞") && last.detail == "接尾" &&
            (last.base.ends_with(u"れる") || last.base == u"せる" || last.base == u"させる") &&
            list[at].base != u"行う") // 呼ばれる is a form of 呼ぶ, but 行われる is "be held"
            break;
        // "人の" ends no word; "木の葉" holds a particle.
        const bool isPartOfNumber =
            count > 1 && last.detail == "数" && list[at].surface == u"第" && peek(count) &&
            (peek(count)->detail == "数" || // 第二十条
             peek(count)->surface.ends_with(u'曜') || peek(count)->surface.ends_with(u"曜日") || // 第二土曜日
             isOneOf(platform::toUtf8(peek(count)->surface), {"条", "項", "章", "節", "号", "週"}));
        // Such a piece may stand within an entry but not end it. before still grows over it, and
        // so the の in 木の葉 doesn't keep the longer word from being found.
        const bool canEnd = !last.is("助詞") && !last.is("助動詞") && !isPartOfNumber;
        // A noun of several pieces may not end in the dictionary form of a verb or an adjective,
        // as that would make a noun of a whole clause.
        const bool plainVerb = part == Part::Noun && count > 1 && (last.is("動詞") || last.is("形容詞"));
        if (canEnd && !plainVerb) {
            const Text key = before + last.base;
            // A reading is compared only for a single piece that isn't inflected. For longer words
            // it is left empty, which makes meanings() accept all readings.
            std::vector<Choice> choices =
                meanings(platform::toUtf8(key), part, count == 1 ? baseReading(last) : Text());
            const bool isStump = // もうい of もういない is no 猛威
                count > 1 && last.surface.size() == 1 && last.surface[0] >= u'ぁ' && last.surface[0] <= u'ん';
            // When the dictionary form gives nothing, the word is tried as it is written, since
            // some entries are made of an inflected form.
            if (choices.empty() && last.base != last.surface && !isStump)
                choices = meanings(platform::toUtf8(before + last.surface), part, {});
            if (!choices.empty())
                best = {count, std::move(choices)};
        }
        before += last.surface;
        // Stops as soon as no entry goes on from here. The test follows the lookup, because an
        // entry may well end with this very piece.
        if (!lexicon.hasPrefix(dictionary::keyOf(platform::toUtf8(before)))) // 無線LAN
            break;
    }
    if (hasUsersWords && best.first > 1)
        sayUsersParts({list.begin() + static_cast<std::ptrdiff_t>(at),
                       list.begin() + static_cast<std::ptrdiff_t>(at + best.first)},
                      best.second, lexicon);
    return best;
}

// MeCab tells how the form is read; of an inflected word only its unchanged part can be compared.
Text WordReader::baseReading(const Morpheme& morpheme)
{
    return morpheme.base == morpheme.surface ? morpheme.reading : Text();
}

bool WordReader::isApart(const Morpheme& one, const Morpheme& other) const
{
    // The two belong together only if each stretch holds both or neither.
    return std::ranges::any_of(
        fixed, [&](const FixedStretch& stretch) { return holds(stretch, one) != holds(stretch, other); });
}

// Whether an adjective describes what comes here: 短い休憩, but not 短いので、休憩
bool WordReader::isBehindQuality() const
{
    // With a joint, as a predicate or as an adverb, the adjective belongs to what stands before or
    // to a verb, and tells nothing of a noun that comes here.
    return !words.empty() && words.back().part == Part::Adjective && !words.back().predicate &&
           !words.back().adverbial && words.back().ending.joint.empty();
}

// The longest word of the user that begins here, in morphemes; an inflected one by its dictionary form.
std::size_t WordReader::usersWordAt(std::size_t first, Choice& found) const
{
    constexpr std::size_t MostMorphemes = 10;
    // found is written only on a hit, so with a result of 0 it must not be used. Longer hits
    // overwrite shorter ones.
    std::size_t longest = 0;
    Text before;
    for (std::size_t count = 1; count <= MostMorphemes && first + count <= list.size(); ++count) {
        const Morpheme& last = list[first + count - 1];
        if (count > 1 && isApart(list[first], last))
            break;
        // The word as written goes before its dictionary form; once one is found, the other isn't
        // asked for this length.
        for (const Text& key : {before + last.surface, before + last.base}) {
            const std::vector<Choice> own = lexicon.findUsers(platform::toUtf8(key));
            // An entry for a whole sentence is no word and is passed over, though another entry of
            // the same key may still serve.
            const auto word = std::ranges::find_if(
                own, [](const Choice& choice) { return choice.entry.wordClass != WordClass::Sentence; });
            if (word == own.end())
                continue;
            found = *word;
            longest = count;
            break;
        }
        before += last.surface;
        // The user's entries have prefixes of their own. When none goes on from here, longer tries
        // are useless.
        if (!lexicon.hasUsersPrefix(platform::toUtf8(before)))
            break;
    }
    return longest;
}

// ググった: MeCab knows no such verb, and takes its stem for a noun.
static void nameUsersVerb(std::vector<Morpheme>& list, std::size_t at, const Lexicon& lexicon)
{
    // The endings of a verb in る, by the first character that stands behind its stem, and MeCab's
    // names for these forms.
    static constexpr std::pair<std::u16string_view, const char*> forms[] = {
        {u"っ", "連用タ接続"}, {u"り", "連用形"}, {u"ら", "未然形"},
        {u"る", "基本形"},     {u"れ", "仮定形"}, {u"ろ", "命令ｙｏ"}};
    const Text verb = list[at].surface + u"る";
    // The piece must be a noun with something behind it, and the noun with る must begin an entry
    // of the user. The bounds are tested before list[at + 1] is read.
    if (at + 1 >= list.size() || !list[at].is("名詞") || !lexicon.hasUsersPrefix(platform::toUtf8(verb)))
        return;
    Morpheme& behind = list[at + 1];
    const auto form = std::ranges::find(forms, behind.surface.substr(0, 1),
                                        &std::pair<std::u16string_view, const char*>::first);
    const std::vector<Choice> own = lexicon.findUsers(platform::toUtf8(verb));
    if (form == std::end(forms) || own.empty() || own.front().entry.wordClass != WordClass::Verb)
        return;
    Morpheme& word = list[at];
    // One character moves from the piece behind to the verb: ググ|った becomes ググっ|た with the
    // dictionary form ググる. The places change by the same one, so they still join without a gap.
    word.surface += form->first;
    ++word.place.length;
    word.base = verb;
    word.wordClass = "動詞";
    word.detail = "自立";
    word.detail2.clear();
    word.form = form->second;
    // If something is left behind the character, that piece only gets shorter. If it was the whole
    // piece, as in ググ|る, it has to go, since an empty one would remain.
    if (behind.surface.size() > 1) {
        behind.surface.erase(0, 1);
        ++behind.place.start;
        --behind.place.length;
    } else {
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(at) + 1);
    }
}

// What the user registered is one word, whatever MeCab makes of it: 働き方改革, 使いやすい.
void WordReader::joinUsersWords()
{
    for (std::size_t i = 0; i < list.size(); ++i) {
        // Has to run first: it may turn the noun here into a verb whose dictionary form
        // usersWordAt() then finds.
        nameUsersVerb(list, i, lexicon);
        Choice own;
        const std::size_t count = usersWordAt(i, own);
        if (count == 0)
            continue;
        Morpheme& word = list[i];
        // A copy, since for a count of 1 this is the same piece as word, which is changed below,
        // and since the pieces behind are erased at the end.
        const Morpheme last = list[i + count - 1];
        const bool inflects = last.is("動詞") || last.is("形容詞");
        // Takes the surface as the dictionary form, so it may be called only after the surfaces
        // have been joined.
        const auto setClass = [&](const char* wordClass, const char* detail) {
            word.wordClass = wordClass;
            word.detail = detail;
            word.detail2.clear();
            word.form.clear();
            word.base = word.surface;
        };
        // Only the last piece is inflected, so its dictionary form is put behind the others as
        // written: 使い|やすく gives 使いやすい.
        Text base;
        for (std::size_t k = 0; k + 1 < count; ++k)
            base += list[i + k].surface;
        base += last.base;
        for (std::size_t k = 1; k < count; ++k) {
            word.surface += list[i + k].surface;
            word.reading += list[i + k].reading;
        }
        word.place.length = last.place.end() - word.place.start;
        switch (own.entry.wordClass) {
        case WordClass::Verb:
            // The user may register a verb for what ends in a noun. It is then a noun of action,
            // so that a する behind it is read as with other such nouns.
            if (!last.is("動詞")) {
                setClass("名詞", "サ変接続");
                break;
            }
            // The last piece is a verb here, so inflects is true and the next case ends in its
            // first branch.
            [[fallthrough]];
        case WordClass::Adjective:
            // The joined word takes class and form from its last piece, so that the endings behind
            // it are read as they were behind that piece.
            if (inflects) {
                word.wordClass = last.wordClass;
                word.detail = "自立";
                word.inflection = last.inflection;
                word.form = last.form;
                word.base = base;
                break;
            }
            // What doesn't inflect can be no adjective in い, so it is treated like the stem of one
            // with な.
            [[fallthrough]];
        case WordClass::AdjectivalNoun:
            setClass("名詞", "形容動詞語幹");
            break;
        case WordClass::Adverb:
            setClass("副詞", "一般");
            break;
        case WordClass::Conjunction:
            setClass("接続詞", "");
            break;
        case WordClass::Interjection:
            setClass("感動詞", "");
            break;
        case WordClass::Particle:
            setClass("助詞", "格助詞");
            break;
        case WordClass::ProperNoun:
            // A single noun keeps the finer class that MeCab gave it. Only a joined word, or one
            // that was no noun, gets a new one.
            if (count > 1 || !word.is("名詞"))
                setClass("名詞", "固有名詞");
            break;
        default:
            if (count > 1 || !word.is("名詞"))
                setClass("名詞", "一般");
        }
        // Asks for the written form itself, so the base stays as it was when only that is
        // registered.
        if (count == 1 && word.is("名詞") && !lexicon.findUsers(platform::toUtf8(word.surface)).empty())
            word.base = word.surface; // なまえ, for which MeCab names 名前
        word.isUsers = hasUsersWords = true;
        // For a count of 1 the range is empty and nothing is erased. After that, the loop goes on
        // behind the joined word.
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                   list.begin() + static_cast<std::ptrdiff_t>(i + count));
    }
}

// また, as the user says it, stands before its sentence; について behind its noun.
bool WordReader::readUsersJoint()
{
    const bool isParticle = list[at].is("助詞");
    if (!list[at].isUsers || !(isParticle || list[at].is("接続詞")))
        return false;
    const std::string base = platform::toUtf8(list[at].base);
    std::vector<Choice> own = lexicon.findUsers(base);
    if (isParticle) {
        // A particle gets the user's meanings but no comma, as it belongs to its noun.
        add(Part::Particle, 1, base).choices = std::move(own);
        return true;
    }
    // English that ends in "that" runs on into the sentence, so no comma may come between. A
    // Japanese one right behind is taken along as a second piece.
    const bool goesOn = !own.empty() &&
                        own.front().entry.translation.ends_with(" that") &&    // "please note that"
                        !own.front().entry.translation.ends_with("said that"); // "having said that,"
    // A comma is added only when the Japanese has none, because a 、 behind the word is read as a
    // sign of its own.
    if (!goesOn && !isSurface("、", 1) && !own.empty())
        own.front().entry.translation += ",";
    add(Part::Interjection, goesOn && isSurface("、", 1) ? 2 : 1, base).choices = std::move(own);
    return true;
}

// One of the steps below. What a set phrase says without a word of the user is taken back.
bool WordReader::read(bool (WordReader::*step)())
{
    constexpr std::size_t MostMorphemes = 16; // that a step takes
    const auto next = list.begin() + static_cast<std::ptrdiff_t>(at);
    const auto last = list.begin() + static_cast<std::ptrdiff_t>(std::min(at + MostMorphemes, list.size()));
    // The short way: with none of the user's pieces within reach of a step, nothing can get lost,
    // and the costly copies below are spared.
    if (!hasUsersWords || std::none_of(next, last, [](const Morpheme& morpheme) { return morpheme.isUsers; }))
        return (this->*step)();
    // A step may change the list, the words and the position, so all three are kept in order to
    // take it back completely.
    const std::vector<Morpheme> morphemes = list;
    const std::vector<JapaneseWord> before = words;
    const std::size_t start = at;
    if (!(this->*step)())
        return false;
    // A place in the source and not an index, because the step may have changed the list. When
    // everything was read, the end of the last old piece serves.
    const int end = at < list.size() ? list[at].place.start : morphemes.back().place.end();
    // A piece counts as said when a word that overlaps it has the user's English in its first
    // meaning. A piece without an entry under its dictionary form can't be tested and counts as
    // said.
    const auto isSaid = [&](const Morpheme& morpheme) {
        const std::vector<Choice> own = lexicon.findUsers(platform::toUtf8(morpheme.base));
        return own.empty() || std::ranges::any_of(words, [&](const JapaneseWord& word) {
                   // A phrase may have inflected the verb, so only three letters are compared:
                   // "han" of "hand in" is found in "handed in". Other classes must occur in full.
                   const std::size_t Stem = // "handed in"
                       own.front().entry.wordClass == WordClass::Verb ? 3 : std::string::npos;
                   return word.place.start < morpheme.place.end() &&
                          morpheme.place.start < word.place.end() &&
                          lemmaOf(word).find(own.front().entry.translation.substr(0, Stem)) !=
                              std::string::npos;
               });
    };
    // Goes over the old pieces that the step has used up, from where it started to the place it
    // has reached.
    for (std::size_t i = start; i < morphemes.size() && morphemes[i].place.start < end; ++i)
        if (morphemes[i].isUsers && !isSaid(morphemes[i])) {
            list = morphemes;
            words = before;
            at = start;
            // To the caller it looks as if the step had never fitted, so the next ones are tried.
            // If all of them fail, the piece is read by its class at the end of readWord().
            return false;
        }
    return true;
}

void WordReader::readWord()
{
    if (readUsersJoint())
        return;
    // The order matters, as the first step that fits takes the pieces. What the user marked comes
    // first, so that no phrase can take it apart; the broad readPhrase() comes last.
    static constexpr bool (WordReader::*steps[])() = {&WordReader::readFixed,
                                                      &WordReader::readSign,
                                                      &WordReader::readFormula,
                                                      &WordReader::readStanding,
                                                      &WordReader::readClick,
                                                      &WordReader::readSoleUse,
                                                      &WordReader::readAdverbialPhrase,
                                                      &WordReader::readQuestion,
                                                      &WordReader::readMany,
                                                      &WordReader::readResult,
                                                      &WordReader::readWell,
                                                      &WordReader::readPair,
                                                      &WordReader::readActionBefore,
                                                      &WordReader::readRequestedAction,
                                                      &WordReader::readDoneOrGoingOn,
                                                      &WordReader::readPoliteAction,
                                                      &WordReader::readWishedAction,
                                                      &WordReader::readOwnedThing,
                                                      &WordReader::readPoliteState,
                                                      &WordReader::readPolitePrefix,
                                                      &WordReader::readPrefix,
                                                      &WordReader::readApology,
                                                      &WordReader::readRelation,
                                                      &WordReader::readSpan,
                                                      &WordReader::readThingPhrase,
                                                      &WordReader::readDeedPhrase,
                                                      &WordReader::readPhrase};
    // any_of stops at the first step that returns true, so no other one sees the same pieces.
    if (std::ranges::any_of(steps, [this](auto step) { return read(step); }))
        return;
    // Taken only after the steps, since read() may have put another content into the list
    // meanwhile.
    const Morpheme& first = list[at];
    // Letters are signs to MeCab as well, but they go on to the last branch and are read as nouns.
    // Particles are named by their surface and auxiliary verbs by their dictionary form, so でし is
    // known as です.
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
bool WordReader::readFixed()
{
    if (!peek())
        return false;
    for (const FixedStretch& stretch : fixed)
        if (!stretch.pieces.empty() && holds(stretch, list[at])) {
            std::size_t count = 1;
            // Takes all the pieces that the stretch holds, as the whole is one word however MeCab
            // has cut it.
            while (peek(count) && holds(stretch, *peek(count)))
                ++count;
            JapaneseWord& word = add(Part::Fixed, count, {});
            // Replaces the place that add() worked out from MeCab's pieces by the one that was
            // marked.
            word.place = stretch.place;
            word.fixed = stretch.pieces;
            word.choices = stretch.head.choices;
            // The word behaves in the sentence like its head: if that is a person, a group, a
            // place or a time, so is the whole stretch.
            word.person = stretch.head.person;
            word.group = stretch.head.group;
            word.placeName = stretch.head.placeName;
            word.time = stretch.head.time;
            readEnding(word);
            return true;
        }
    return false;
}

Choice WordReader::ownChoice(std::string_view english, WordClass wordClass)
{
    // The 1 is the number of a dictionary that isUsersMeaning() doesn't take for the user's, so
    // these words may still give way to another sense.
    return {{{}, wordClass, std::string(english), {}, 0}, 1};
}

// お世話になっております and other formulas stand where a clause begins.
bool WordReader::readFormula()
{
    const bool begins = words.empty() || words.back().part == Part::Symbol ||
                        words.back().part == Part::Adverb || words.back().part == Part::Interjection ||
                        words.back().part == Part::Conjunction;
    // Behind a cause the clause has already begun. Only an apology is accepted there, which is
    // tested once the formula is known.
    const bool isBehindCause = !words.empty() && words.back().part == Part::Particle &&
                               isOneOf(words.back().base, {"で", "により", "によって", "のため"});
    // The first character is tested before the text is built, since this step is tried at almost
    // every word.
    if (!(begins || isBehindCause) || !mayBeginFormula(list[at].surface[0]))
        return false;
    // The text ends before 。 and before a stretch that the user marked, so a formula can't swallow
    // what he fixed.
    Text text;
    for (std::size_t i = at; i < list.size() && !isFixed(list[i]) && list[i].surface != u"。"; ++i)
        text += list[i].surface;
    const Formula formula = formulaAt(text);
    if (formula.length == 0 || (!begins && !formula.english.starts_with("we apologize")))
        return false;
    if (isBehindCause && words.back().base == "で")
        words.back().base = "のため"; // 騒音でご迷惑をおかけしております
    // Counts the pieces that make up the formula. If its end falls within a piece, length runs
    // past it and the formula is refused below, as half a piece can't be taken.
    std::size_t count = 0, length = 0;
    for (; length < formula.length; ++count)
        length += list[at + count].surface.size();
    // The formula has to end where the clause does: at the end, before a sign or with its own
    // comma. English that ends in "but" expects more to follow.
    const bool isWhole = !peek(count) || peek(count)->is("記号") || text[length - 1] == u'、' ||
                         formula.english.ends_with("but");
    if (length != formula.length || !isWhole)
        return false;
    addTranslated(Part::Interjection, count, "。", formula.english);
    return true;
}

// 取扱注意, 立入禁止: what a label or a sign says, with nothing beside it.
bool WordReader::readSign()
{
    // Since a sign has nothing before it, the loop below may count from 0.
    if (at > 0)
        return false;
    Text text;
    std::size_t count = 0;
    for (; count < list.size() && !isFixed(list[count]) && !list[count].is("記号"); ++count)
        text += list[count].surface;
    // Only 。 or nothing at all may stand behind the text; with any other sign it is part of a
    // longer sentence.
    if (count == 0 || (count < list.size() && list[count].surface != u"。"))
        return false;
    std::vector<Choice> choices = lexicon.find(dictionary::keyOf(platform::toUtf8(text)), {});
    const auto isSign = [](const Choice& choice) {
        return choice.entry.wordClass == WordClass::Interjection;
    };
    // A single piece that has other meanings as well is an ordinary word, and is left to the steps
    // behind. When several pieces are found as a whole, the meaning as a sign is preferred.
    const bool isWord = count == 1 && !std::ranges::all_of(choices, isSign);
    std::erase_if(choices, std::not_fn(isSign));
    if (choices.empty() || isWord)
        return false;
    add(Part::Interjection, count, "。").choices = std::move(choices);
    return true;
}

bool WordReader::ask(Part part, std::size_t count, std::string base, std::string_view english)
{
    JapaneseWord& word = add(part, count, std::move(base));
    word.choices = {ownChoice(english, WordClass::Noun)};
    // describeByNeighbours() looks for this mark behind は to find out whether the reader is asked
    // about something of his own.
    word.asks = true;
    // A noun can be the predicate, as in 何ですか, so です and what follows it are read here. A question
    // adverb leaves them to its verb.
    if (part == Part::Noun)
        readEnding(word);
    return true;
}

// With a translation that no dictionary needs to know
JapaneseWord& WordReader::addTranslated(Part part, std::size_t count, std::string base,
                                        std::string_view english)
{
    const WordClass wordClass = part == Part::Verb           ? WordClass::Verb
                                : part == Part::Adjective    ? WordClass::Adjective
                                : part == Part::Adverb       ? WordClass::Adverb
                                : part == Part::Interjection ? WordClass::Interjection
                                                             : WordClass::Noun;
    JapaneseWord& word = add(part, count, std::move(base));
    word.choices = {ownChoice(english, wordClass)};
    return word;
}

JapaneseWord& WordReader::addPredicate(Part part, std::size_t count, std::string base,
                                       std::string_view english)
{
    JapaneseWord& word = addTranslated(part, count, std::move(base), english);
    word.predicate = true;
    readEnding(word);
    return word;
}

bool WordReader::addAdverb(std::size_t count, std::string base, std::string_view english)
{
    // The answer is fixed, so that a step can return it right away after its own test.
    addTranslated(Part::Adverb, count, std::move(base), english);
    return true;
}

// あと何分, あと何個: "how many more"
bool WordReader::readCountOfMore()
{
    if (!isSurface("あと") || !isSurface("何", 1))
        return false;
    // Steps over あと, so that readCountQuestion() finds 何 at the position where it looks. If that
    // fails, at goes back, as the next steps expect to begin where this one did.
    const int start = list[at++].place.start;
    if (!readCountQuestion()) {
        --at;
        return false;
    }
    constexpr std::string_view many = "how many";
    JapaneseWord& word = words.back();
    // The word began at 何; its place is widened to take in あと.
    word.place = {start, word.place.end() - start};
    // "how many minutes" becomes "how many more minutes", with the new word put in at 8. A
    // question that begins otherwise, such as "what time", is kept.
    if (std::string& english = word.choices.front().entry.translation; english.starts_with(many))
        english.insert(many.size(), " more");
    return true;
}

// 何時, 何人, どのくらい, どうやって, いくら, and phrases that begin with the same characters
bool WordReader::readQuestion()
{
    if (readCountOfMore())
        return true;
    // A quick test by the first character. Whoever adds a question word to one of the steps below
    // must see that its first character is here, or the step is never asked.
    constexpr std::u16string_view first = u"何なにどだい日週月年誰そ";
    if (first.find(list[at].surface[0]) == std::u16string_view::npos)
        return false;
    // The longer phrases go first. 誰でも must not be read as 誰, nor 何時 or 何か as 何, so the plain
    // question words come last.
    return readAnyone() || readCountQuestion() || readUnknown() || readFrequency() || readQuestionWord();
}

// 誰でも閲覧できます
bool WordReader::readAnyone()
{
    if (!(isSurface("誰") || isSurface("だれ") || isSurface("どなた")) || !isSurface("でも", 1))
        return false;
    JapaneseWord& word = addTranslated(Part::Noun, 2, "誰でも", "anyone");
    word.pronoun = true;
    return true;
}

// 何時, 何日かかりますか
bool WordReader::readCountQuestion()
{
    static const std::unordered_map<std::string, std::string_view> counted = {
        {"回毎日", "how many times a day"},
        {"時間毎日", "how many hours a day"},
        {"杯毎日", "how many cups a day"},
        {"時", "what time"},
        {"月", "what month"},
        {"日", "what day"},
        {"曜日", "what day"},
        {"年", "what year"},
        {"人", "how many people"},
        {"回", "how many times"},
        {"時間", "how many hours"},
        {"分", "how many minutes"},
        {"日間", "how many days"},
        {"年間", "how many years"},
        {"歳", "how old"},
        {"階", "what floor"},
        {"番", "what number"},
        {"色", "what color"},
        {"語", "what language"},
        {"円", "how much"},
        {"週間", "how many weeks"},
        {"か月", "how many months"},
        {"ヶ月", "how many months"},
        {"キロ", "how many kilometers"},
        {"メートル", "how many meters"},
        {"センチ", "how many centimeters"},
        {"個", "how many"},
        {"本", "how many"},
        {"枚", "how many"},
        {"冊", "how many"},
        {"台", "how many"},
        {"匹", "how many"},
        {"つ", "how many"},
        {"件", "how many"},
        {"グラム", "how many grams"},
        {"メートル", "how many meters"},
        {"センチ", "how many centimeters"},
        {"階", "what floor"},
        {"番", "what number"},
        {"番線", "what platform"},
        {"杯", "how many cups"},
        {"種類", "how many kinds"},
        {"泊", "how many nights"},
        {"週間", "how many weeks"},
        {"か月", "how many months"},
        {"ヶ月", "how many months"},
        {"カ月", "how many months"},
        {"ページ", "how many pages"}};
    // Before a particle, 何 itself is what is asked for, and readQuestionWord() takes it.
    if (!isSurface("何") || !peek(1) || peek(1)->is("助詞"))
        return false;
    const auto unit = counted.find(platform::toUtf8(peek(1)->surface));
    if (unit == counted.end())
        return false;
    const bool isOfNoun = isOneOf(unit->second, {"how many", "how many people"}) && isSurface("の", 2) &&
                          peek(3) && peek(3)->is("名詞") && !peek(3)->is("助詞"); // 何冊の本
    // Counts people or things and has の with a noun behind: the three pieces become one determiner
    // before that noun. 何人の stands for all such units, so 何冊の本 gets the same name.
    if (isOfNoun) {
        add(Part::Determiner, 3, "何人の");
        return true;
    }
    // 日 by itself asks for a date, but with かかる for a span: 何日かかりますか is "how many days".
    const bool isSpan = unit->first == "日" && isBase("かかる", 2);
    // キロ is a distance unless a word of weight stands two pieces before: in 体重|は|何|キロ that is 体重.
    const bool isWeight = unit->first == "キロ" && at > 1 &&
                          isOneOf(platform::toUtf8(list[at - 2].surface), {"体重", "重さ", "重量", "荷物"});
    if (isWeight) // 体重は何キロですか
        return ask(Part::Noun, 2, "何キロ", "how many kilograms");
    return ask(Part::Noun, 2, "何" + unit->first, isSpan ? "how many days" : unit->second);
}

// 本をたくさん買う
bool WordReader::readMany()
{
    // Only right before a verb or an adjective does it tell how much is done. With の or another
    // particle behind it, it is left to the other steps.
    const bool isMany = (isSurface("たくさん") || isSurface("沢山")) && peek(1) &&
                        (peek(1)->is("動詞") || peek(1)->is("形容詞"));
    return isMany && addAdverb(1, "たくさん", "a lot");
}

// 誰か, 何か質問
bool WordReader::readUnknown()
{
    static const std::unordered_map<std::string, std::string_view> unknown = {
        {"誰", "someone"},     {"何", "something"},          {"どこ", "somewhere"}, {"いつ", "someday"},
        {"いくつ", "several"}, {"どちら", "either of them"}, {"いずれ", "any"}};
    // か with nothing behind it ends a question, so it makes no unknown thing. The test also allows
    // peek(2) to be used without another one further down.
    if (!isSurface("か", 1) || !peek(2))
        return false;
    // The special cases stand before the table, because they need another part of speech than its
    // nouns: a determiner before の or a noun, and an adverb before a verb.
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
    // Before a sign, or before 分かる and 知る, the か asks: 何か分かる is to know what it is. The word then
    // stays a question word.
    if (known == unknown.end() || !(list[at].detail == "代名詞" || isSurface("何")) || peek(2)->is("記号") ||
        isBase("分かる", 2) || isBase("わかる", 2) || isBase("知る", 2))
        return false;
    JapaneseWord& word = addTranslated(Part::Noun, 2, known->first + "か", known->second);
    word.pronoun = true;
    return true;
}

// いつから熱がありますか, but いつから始まりますか: whether it is so until now
static bool lastsUntilNow(const std::vector<Morpheme>& list, std::size_t i)
{
    // Goes to the first predicate of the clause. If a sign or the end comes first, nothing is
    // known, and the answer is no.
    while (i < list.size() && !list[i].is("記号") &&
           !(list[i].is("動詞") || list[i].is("形容詞") || list[i].detail == "形容動詞語幹"))
        ++i;
    if (i + 1 >= list.size() || list[i].is("記号"))
        return false;
    const auto isPast = [](const Morpheme& word) { return word.inflection == "特殊・タ"; };
    // A past form anywhere behind it asks for the moment of the beginning: いつから始まりましたか.
    if (std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(), isPast))
        return false;
    // Verb, て and いる in a row: what is going on has lasted until now.
    const bool isGoingOn = list[i + 1].is("助詞") && i + 2 < list.size() && list[i + 2].base == u"いる";
    // An adjective tells of a state, which lasts by itself; of the verbs without いる only the four
    // named do. In いつから熱がありますか the first predicate is ある, so it is "how long". 始まる is none of
    // them, and いつ stays "when".
    return isGoingOn || !list[i].is("動詞") ||
           isOneOf(platform::toUtf8(list[i].base), {"いる", "ある", "痛む", "いらっしゃる"});
}

bool WordReader::readQuestionWord()
{
    static const std::unordered_map<std::string, std::string_view> pronouns = {
        {"どこ", "where"},      {"どちら", "which"}, {"どれ", "which"}, {"いくら", "how much"},
        {"いくつ", "how many"}, {"誰", "who"},       {"だれ", "who"},   {"どなた", "who"},
        {"何", "what"},         {"いつ", "when"},    {"なに", "what"}};
    // Has to come before the plain いつ, which would leave ごろ behind as a word of its own.
    // lengthOf() tells how many pieces the phrase takes, and 0 if it isn't here.
    if (const std::size_t when = lengthOf({u"いつごろ", u"いつ頃"}))
        return ask(Part::Noun, when, "いつ", "when");
    if (isSurface("いつ") && isSurface("から", 1) && lastsUntilNow(list, at + 2))
        return ask(Part::Adverb, 2, "いつから", "how long");
    // In one piece いつ goes on to the table at the end, where it can still turn out to be いつも or
    // the like.
    if (lengthOf({u"いつ"}) == 2) // MeCab takes はいつ apart
        return ask(Part::Noun, 2, "いつ", "when");
    if (const std::size_t amount =
            lengthOf({u"どのくらい", u"どのぐらい", u"どれくらい", u"どれぐらい", u"どの程度"})) {
        static const std::unordered_map<std::string, std::string_view> degrees = {
            {"遠い", "how far"},   {"長い", "how long"}, {"高い", "how high"},  {"大きい", "how big"},
            {"広い", "how large"}, {"深い", "how deep"}, {"重い", "how heavy"}, {"速い", "how fast"},
            {"早い", "how early"}, {"寒い", "how cold"}, {"暑い", "how hot"},   {"離れる", "how far"}};
        const auto degree = peek(amount) ? degrees.find(platform::toUtf8(peek(amount)->base)) : degrees.end();
        // The question takes the adjective along: どのくらい|遠い|です uses amount + 1 pieces for "how
        // far", and ask() then reads です as the ending of this noun.
        if (degree != degrees.end() && isBase("です", amount + 1)) // どのくらい遠いですか
            return ask(Part::Noun, amount + 1, "いくら", degree->second);
        const bool isQuality = peek(amount) && isBase("です", amount + 1) &&
                               (peek(amount)->is("形容詞") || peek(amount)->detail == "形容動詞語幹");
        if (isQuality) { // どのくらい有名ですか
            // An adjective that the table doesn't have gets "how" before its first meaning. If it
            // has no meaning at all, the search goes on with the cases below.
            const std::vector<Choice> known =
                meanings(platform::toUtf8(peek(amount)->base), Part::Adjective, {});
            if (!known.empty())
                return ask(Part::Noun, amount + 1, "いくら", "how " + known.front().entry.translation);
        }
        if (isBase("です", amount) && at > 0 && list[at - 1].surface == u"は") // 距離はどのくらいですか
            return ask(Part::Noun, amount, "何", "what");
        // 時間 and a が behind it say nothing more than "how long" does, so they are taken along: in
        // どのくらい|時間|が all the pieces go into one adverb.
        const std::size_t time = isSurface("時間", amount) ? 1 : 0;
        const std::size_t particle = time && isSurface("が", amount + 1) ? 1 : 0;
        bool lasts = time || isBase("かかる", amount);
        // Looks ahead to the next sign for a verb that takes time. Without one the question is
        // about an amount.
        for (std::size_t i = amount; peek(i) && !peek(i)->is("記号") && !lasts;
             ++i) // どのくらい日本語を勉強していますか
            lasts = isOneOf(platform::toUtf8(peek(i)->base),
                            {"待つ", "住む", "勉強", "働く", "滞在", "習う", "付き合う", "飼う", "続ける",
                             "続く", "泊まる", "通う"});
        return ask(Part::Adverb, amount + time + particle, "どのくらい", lasts ? "how long" : "how much");
    }
    // These and the next ones are whole questions without a verb. They must go before the single
    // どう below, which would make a plain "how" of them.
    if (const std::size_t proposal =
            lengthOf({u"いかがでしょうか", u"いかがですか", u"どうですか", u"どうでしょうか"})) {
        add(Part::Interjection, proposal, "いかが"); // 3時はいかがですか
        return true;
    }
    if (const std::size_t past =
            lengthOf({u"いかがでしたか", u"いかがでしたでしょうか", u"どうでしたか", u"どうだった"})) {
        add(Part::Interjection, past, "どうだった"); // 旅行はどうでしたか
        return true;
    }
    if (const std::size_t how = lengthOf({u"どうやって", u"どのように"}))
        return ask(Part::Adverb, how, "どう", "how");
    if (isSurface("なぜ") || isSurface("どうして"))
        return ask(Part::Adverb, 1, "どう", "why");
    if (isSurface("誰") && isSurface("の", 1) &&
        (isBase("です", 2) || isBase("だ", 2))) // このかばんは誰のですか
        return ask(Part::Noun, 2, "誰の", "whose");
    // With か behind it, どう is no question of its own. Before する and 思う English asks "what":
    // どう思いますか is "what do you think".
    if (isSurface("どう") && !isSurface("か", 1))
        return ask(Part::Adverb, 1, "どう",
                   isBase("する", 1) || isBase("思う", 1) ? "what" : "how"); // どうすればよいですか
    const auto pronoun = pronouns.find(platform::toUtf8(list[at].surface));
    // も or でも turns the question word into "any" or "no": 誰も, 何でも. It may also follow に, as in
    // どこにも with も at 2, or a noun behind の, where it is at 3 or 4. Such words are left to the
    // steps behind.
    const bool isAny = (isSurface("いくつ") && isSurface("か", 1) && isSurface("の", 2)) ||
                       isSurface("も", 1) || isSurface("でも", 1) ||
                       (isSurface("の", 1) && (isSurface("も", 3) || isSurface("も", 4))) ||
                       (isSurface("に", 1) && isSurface("も", 2));
    return pronoun != pronouns.end() && !isAny && ask(Part::Noun, 1, pronoun->first, pronoun->second);
}

void WordReader::readPlain(Part part)
{
    auto [count, choices] = longest(part);
    if (part == Part::Determiner && count > 1) { // その日 is a noun with its determiner
        count = 1;
        choices = meanings(platform::toUtf8(list[at].base), part, {});
    }
    // Even without an entry one piece is taken, so that the word isn't lost and merely has no
    // meanings.
    count = std::max<std::size_t>(count, 1);
    JapaneseWord& word = add(part, count, platform::toUtf8(list[at].base));
    // fits() lets nouns pass as adverbs and several classes as conjunctions. Those of the right
    // class go to the front here, and the others stay as a last resort.
    std::ranges::stable_partition(choices, [part](const Choice& choice) { // つまり is no clogging
        return (part != Part::Adverb || choice.entry.wordClass == WordClass::Adverb) &&
               (part != Part::Conjunction || choice.entry.wordClass == WordClass::Conjunction);
    });
    word.choices = std::move(choices);
    // The dictionary form can be English that a pattern has put there; if it begins so, the adverb
    // is a question.
    word.asks = part == Part::Adverb && (word.base.starts_with("how ") || word.base.starts_with("in what "));
    // add() has moved on, so peek() is the piece behind the adverb. With です or だ the adverb is the
    // predicate, and as an adjective it can take an ending.
    if (part == Part::Adverb && peek() && peek()->is("助動詞") && (isBase("です") || isBase("だ"))) {
        word.part = Part::Adjective; // 初めてです
        readEnding(word);
    }
}

std::string lemmaOf(const JapaneseWord& word)
{
    // A word without meanings gives an empty text, so callers may compare the result without a
    // test of their own.
    return word.choices.empty() ? std::string() : word.choices.front().entry.translation;
}

std::string usualLemmaOf(const JapaneseWord& word)
{
    // Passes over what was put before the dictionaries' meanings and takes the first that comes
    // from them. If there is none, it is the same as lemmaOf().
    const auto usual = std::ranges::find(word.choices, Choice::Source::Dictionary, &Choice::source);
    return usual == word.choices.end() ? lemmaOf(word) : usual->entry.translation;
}

bool isUsersMeaning(const JapaneseWord& word)
{
    // Only the first choice counts. sayUsersParts() relies on this when it gives a changed entry
    // the number of the user's dictionary.
    return !word.choices.empty() && word.choices.front().dictionary != 1;
}

bool saysFuture(std::string_view time)
{
    // The long ones may go on, as in 来週月曜日. The short ones are compared as a whole, since 来 also
    // begins words such as 来場.
    return time.starts_with("来週") || time.starts_with("来月") || time.starts_with("来年") ||
           time.starts_with("来春") || time.starts_with("明日") || time.starts_with("明後日") ||
           isOneOf(time, {"来", "来る", "今度", "今夜", "後日", "後ほど", "のちほど", "まもなく", "近日"});
}

JapaneseWord reworded(JapaneseWord word, Text english)
{
    // Works on a copy, so the caller's word is kept. Without choices lemmaOf() is empty, and the
    // English stands in the surface.
    word.choices.clear();
    word.surface = std::move(english);
    return word;
}

// What the user marked, and what has a word of his
static std::vector<Range> usersPlaces(const std::vector<Morpheme>& list, const Lexicon& lexicon,
                                      const std::vector<FixedStretch>& fixed)
{
    constexpr std::size_t MostPieces = 8;
    std::vector<Range> places;
    for (const FixedStretch& stretch : fixed)
        places.push_back(stretch.place);
    // Without words of the user the loop doesn't even start, and only the marked stretches are
    // returned.
    for (std::size_t i = 0; lexicon.hasUsersWords() && i < list.size(); ++i) {
        Text before;
        // Collects shorter words and overlapping ones, too, unlike usersWordAt(), which wants the
        // longest: here it is only asked whether something of the user lies in a place. At most
        // eight pieces are joined, the last one in both its forms.
        for (std::size_t end = i; end < std::min(i + MostPieces, list.size()); ++end) {
            if (!lexicon.findUsers(platform::toUtf8(before + list[end].base)).empty() ||
                !lexicon.findUsers(platform::toUtf8(before + list[end].surface)).empty())
                places.push_back({list[i].place.start, list[end].place.end() - list[i].place.start});
            before += list[end].surface;
        }
    }
    return places;
}

std::vector<Morpheme> plainWordsOf(const Text& source, Range part, const JapaneseAnalyser& analyser,
                                   const Lexicon& lexicon, const std::vector<FixedStretch>& fixed)
{
    std::optional<std::vector<Range>> own; // looked for only when something could be said more plainly
    const auto isCut = [&](Range place, bool isMoved) {
        // Analyses the text as it was written, since the places must be those of the source, and
        // keeps the result for later questions. own is filled here before it is read below.
        if (!own)
            own = usersPlaces(analyser.analyse(source, part), lexicon, fixed);
        // A change of wording may not touch a word of the user at all. A mere move may carry such
        // a word along if it lies inside as a whole, but not if the border cuts it: with a word
        // from 4 to 8, moving 2 to 10 is allowed and 6 to 10 is not.
        return std::ranges::any_of(*own, [&](Range word) {
            const bool isInside = place.start <= word.start && word.end() <= place.end();
            return word.start < place.end() && place.start < word.end() && !(isMoved && isInside);
        });
    };
    // Both functions refer to isCut and own on this stack, so they may be used only during the
    // call below.
    const Rephrasing allowed{[&](Range place) { return !isCut(place, false); },
                             [&](Range place) { return !isCut(place, true); }};
    return analysedPlainly(source, part, analyser, allowed);
}

std::vector<JapaneseWord> wordsOf(const Text& source, Range part, const JapaneseAnalyser& analyser,
                                  const Lexicon& lexicon, const std::vector<FixedStretch>& fixed,
                                  bool namesOthers)
{
    std::vector<Morpheme> morphemes = plainWordsOf(source, part, analyser, lexicon, fixed);
    // Must come before the reader is built, because the reader takes the morphemes over and works
    // on its own list.
    if (namesOthers)
        changeSentences(morphemes, nameOthers);
    // The reader lives only for this line, and its words are moved out. They still point to the
    // senses in the lexicon, which the caller must keep.
    return WordReader(std::move(morphemes), lexicon, fixed).run();
}

} // namespace translation::je
