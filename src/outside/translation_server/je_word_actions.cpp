// Verbs, and what politeness makes of them: actions asked for, offered, wished and done to things.
#include "outside/translation_server/je_word_reader.h"

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_phrases.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

namespace translation::je {

// 交換や返品を希望する: one wants both
bool WordReader::isBehindRow() const
{
    // Looks at the last word read and nothing else: a particle or conjunction that joins nouns
    // means the next noun belongs to a row. At the start of a sentence there is no last word, and
    // the answer is false.
    return !words.empty() && isOneOf(words.back().base, {"や", "と", "または", "又は", "及び", "および",
                                                         "もしくは", "か", "・"});
}

// 退職を希望する: "want to retire"
bool WordReader::readWishedAction()
{
    // Four morphemes make the pattern: the action, を, 希望 and a form of する. The existence of the
    // fourth is tested before isSuru looks into it.
    if (list[at].detail != "サ変接続" || !isSurface("を", 1) || !isSurface("希望", 2) || !peek(3) ||
        !isSuru(*peek(3)) || isBehindRow())
        return false;
    const std::string action = platform::toUtf8(list[at].surface);
    // The verb is looked up before anything is changed, so a false return leaves words and the
    // reading position as they were for the next reader.
    std::vector<Choice> choices = meanings(action, Part::Verb, {});
    if (choices.empty())
        return false;
    // The noun before の becomes the object of the new verb. This has to come before add, after
    // which words.back() is the verb itself.
    if (!words.empty() && words.back().part == Part::Particle && words.back().base == "の")
        words.back().base = "を"; // 契約の更新を希望する
    JapaneseWord& word = add(Part::Verb, 4, action);
    word.choices = std::move(choices);
    word.predicate = true;
    // add has moved on, so list[at - 1] is the する just taken. Its form is copied here because
    // readEnding moves on further, and takeForm needs it to tell a joined clause or an order.
    const std::string form = list[at - 1].form;
    readEnding(word);
    takeForm(word, form);
    // Set after readEnding, so the wish stands whatever ending was found behind 希望する.
    word.ending.desire = true;
    return true;
}

// お探しの商品, お使いのパソコン
bool WordReader::readOwnedThing()
{
    // The English side also steers the reading: "your" makes a determiner and may stand before a
    // noun of action, while the other words make adjectives and may not.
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
    // The first character is compared before lengthOf runs, which spares most rows the full match.
    // length counts morphemes, so peek(length) is the word behind the phrase. It has to be a noun,
    // and not one like 番号 or 内容: in ご注文の番号 it is the number of the order, not a number that was
    // ordered.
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

// 印刷中の文書, 点滅中のランプ, 起動中のアプリ: what is being done to the thing, or what it does
bool WordReader::readThingGoingOn()
{
    if (list[at].detail != "サ変接続" || !isSurface("中", 1) || !isSurface("の", 2))
        return false;
    // The last noun of the row decides what kind of thing it is. In 印刷中の文書 the noun stands at 3,
    // so end becomes 4 and thing is 文書. If no noun follows の, end stays 3 and thing stays empty.
    std::size_t end = 3;
    while (peek(end) && peek(end)->is("名詞") && peek(end)->detail != "接尾")
        ++end;
    const std::string thing = end > 3 ? platform::toUtf8(peek(end - 1)->surface) : std::string();
    const auto isOfKind = [&](std::string_view kind) { return lexicon.verbSenses().isOf(thing, kind); };
    // Both tests ask for a thing: first by the kind the lexicon gives it, then by a list of nouns
    // taken as they are.
    const bool isThing =
        std::ranges::any_of(std::initializer_list<std::string_view>{"Machine", "Appliance", "Phone",
                                                                    "Software", "Document", "Vehicle", "Car",
                                                                    "Light", "Tool", "Picture", "Mail"},
                            isOfKind) ||
        isOneOf(thing, {"アプリ", "アプリケーション", "プログラム", "ソフト", "ファイル", "データ", "ランプ",
                        "番組", "商品", "荷物", "機種", "バッテリー", "電池"});
    const std::string action = platform::toUtf8(list[at].surface);
    // A dictionary entry for the whole, such as one for the action with 中, wins over the verb. One
    // that merely says "during" or "while" does not count, since it tells a time and not a state
    // of the thing.
    const std::vector<Choice> whole = meanings(action + "中", Part::Noun, {});
    const bool isKnown = !whole.empty() && !whole.front().entry.translation.starts_with("during") &&
                         !whole.front().entry.translation.starts_with("while");
    if (!isThing || isKnown)
        return false;
    if (isOneOf(action, {"起動", "実行", "動作", "稼働", "稼動", "作動"})) {
        addTranslated(Part::Adjective, 3, action + "中", "running");
        return true;
    }
    std::vector<Choice> verbs = meanings(action, Part::Verb, {});
    if (verbs.empty())
        return false;
    // Three morphemes are taken: the action, 中 and の. The thing itself stays ahead and is read
    // next as the noun this verb describes.
    JapaneseWord& verb = add(Part::Verb, 3, action);
    verb.choices = std::move(verbs);
    verb.predicate = verb.ending.progressive = verb.ending.ongoing = true;
    // A verb that needs an object has the thing as that object, so it turns passive: a document is
    // being printed. Without such a need the thing acts itself, as a lamp that flashes.
    verb.ending.passive = lexicon.has(Lexicon::NeedsObject, action);
    return true;
}

// 保存済みの地図: "saved"; 薬を服用中の方
bool WordReader::readDoneOrGoingOn()
{
    // Tried first because it needs no を before it and judges by the thing behind の. What it
    // declines, such as 服用中の方, goes on to the cases below.
    if (readThingGoingOn())
        return true;
    const bool isDone = isSurface("済み", 1) || isSurface("ずみ", 1);
    // 中の counts here if 方 or 人 follows and を stands right before, so that the person is the one
    // who does it to something.
    const bool isGoingOn = isSurface("中", 1) && isSurface("の", 2) &&
                           (isSurface("方", 3) || isSurface("人", 3)) && !words.empty() &&
                           words.back().base == "を";
    const std::string action = platform::toUtf8(list[at].surface);
    // The third case ends the clause: 中 with だ or です. Events and the four listed nouns are kept
    // out and remain nouns.
    const bool isState = isSurface("中", 1) && (isBase("です", 2) || isBase("だ", 2)) && !isEvent(action) &&
                         !isOneOf(action, {"電話", "通話", "出張", "旅行"});
    if (list[at].detail != "サ変接続" || !(isDone || isGoingOn || isState))
        return false;
    std::vector<Choice> verbs = meanings(action, Part::Verb, {});
    // For the state, a noun entry for the action with 中 takes precedence, so this reader steps
    // back and lets the noun be read.
    if (verbs.empty() || (isState && !meanings(action + "中", Part::Noun, {}).empty()))
        return false;
    if (isState) { // エレベーターは点検中です, 父は食事中です
        const auto isDoer = [](const JapaneseWord& word) { return word.person || word.pronoun || word.name; };
        // Passive needs three things: a verb that takes an object, a は or が somewhere before, and
        // no person, pronoun or name among the words so far. An elevator is therefore being
        // inspected, while a father at his meal keeps the active verb.
        const bool isDoneTo = lexicon.has(Lexicon::NeedsObject, action) && !words.empty() &&
                              std::ranges::none_of(words, isDoer) &&
                              std::ranges::any_of(words, [](const JapaneseWord& word) {
                                  return isOneOf(word.base, {"は", "が"});
                              });
        // Two morphemes are taken, the action and 中. です stays ahead so that readEnding can find
        // tense, politeness or a question in it.
        JapaneseWord& verb = add(Part::Verb, 2, action);
        verb.choices = std::move(verbs);
        verb.predicate = verb.ending.progressive = verb.ending.ongoing = true;
        verb.ending.passive = isDoneTo;
        readEnding(verb);
        // The progressive verb brings its own "be"; leaving the copula from です set as well would
        // ask for a second one.
        verb.ending.copula = false;
        return true;
    }
    if (isGoingOn) {
        JapaneseWord& verb = add(Part::Verb, 3, action);
        verb.choices = std::move(verbs);
        verb.predicate = verb.ending.honors = true;
        return true;
    }
    // The participle of the first meaning serves as the adjective: "save" gives "saved".
    const std::string state =
        inflect(verbs.front().entry.translation, WordClass::Verb, EnglishForm::Participle);
    // A の behind 済み merely links to the noun, so it is swallowed as a third morpheme. Otherwise
    // two are taken, and a です that follows is left to readEnding.
    JapaneseWord& word = addTranslated(Part::Adjective, isSurface("の", 2) ? 3 : 2, action + "済み", state);
    readEnding(word);
    return true;
}

// ご希望の方, お使いの際は: a verb describes who it is or when.
bool WordReader::readPoliteAction()
{
    static const std::unordered_set<std::string_view> heads = {"方", "お客様", "場合", "際",  "とき",
                                                               "時", "人",     "皆様", "お客"};
    // The two shapes differ by one morpheme. お, 使い, の puts the head at 3; お, 持ち, で, ない puts it at
    // 4. end serves both as the place of the head and as the number of morphemes add takes.
    const bool denies = isSurface("で", 2) && isSurface("ない", 3); // アカウントをお持ちでない方
    const std::size_t end = denies ? 4 : 3;
    // お越し is one morpheme here, so everything sits one place earlier than in the general pattern
    // below, which wants お on its own.
    if (isSurface("お越し") && isSurface("の", 1) && peek(2) &&
        heads.contains(platform::toUtf8(peek(2)->surface))) {
        JapaneseWord& word = addTranslated(Part::Verb, 2, "お越し", "come"); // 遠方からお越しの方
        word.predicate = word.ending.honors = true;
        return true;
    }
    if (!(isSurface("お") || isSurface("ご") || isSurface("御")) || !(denies || isSurface("の", 2)) ||
        !peek(end))
        return false;
    std::string head = platform::toUtf8(peek(end)->surface);
    // A conjunctive particle behind でない makes it a condition, and then no head noun is needed.
    const bool isCondition = denies && peek(end)->detail == "接続助詞"; // お持ちでないと
    // When お is split off its noun, the next morpheme is joined on, so that お and 客 are found as
    // お客.
    head += head == "お" && peek(end + 1) ? platform::toUtf8(peek(end + 1)->surface) : "";
    // With を right before, the verb has its object, so a head outside the list is accepted as
    // well.
    const bool hasObject = !words.empty() && words.back().base == "を"; // 再配達をご希望の日時
    if (!heads.contains(head) && !isCondition && !hasObject)
        return false;
    // Three spellings are tried in turn: the word as it stands or its dictionary form, then the
    // stem with its last kana shifted (使い to 使う), then the stem with る (忘れ to 忘れる). key keeps the
    // one that matched, because it becomes the base.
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
    // The noun before の becomes the object, as in readWishedAction, and again this has to happen
    // before add.
    if (!words.empty() && words.back().part == Part::Particle && words.back().base == "の")
        words.back().base = "を";
    JapaneseWord& word = add(Part::Verb, end, key);
    word.choices = std::move(choices);
    word.predicate = word.ending.honors = true;
    word.ending.negative = denies;
    // In the other shapes the head noun comes next and there is no ending to read. Behind a
    // condition the particle is still ahead and readEnding takes it.
    if (isCondition)
        readEnding(word);
    // Comes last because it may erase words, after which the reference word can no longer be used.
    mergeWish();
    return true;
}

// 保証書をお持ちであれば, お探しでしたら, お持ちでない場合
bool WordReader::readPoliteState()
{
    // A short list of stems guards this reader, because お with a noun and です is otherwise an
    // ordinary polite noun.
    if (!isSurface("お") || !peek(1) || peek(1)->surface.size() < 2 ||
        !isOneOf(platform::toUtf8(peek(1)->surface),
                 {"持ち", "探し", "考え", "使い", "困り", "急ぎ", "決まり"}))
        return false;
    const bool denies = isSurface("で", 2) && isBase("ない", 3);
    if (!denies && !isBase("だ", 2) && !isBase("です", 2))
        return false;
    // 持ち becomes 持つ by the shift of the last kana. 考え has no such kana, comes back unchanged, and
    // is found on the second try as 考える.
    std::string key = verbOfStem(peek(1)->surface);
    std::vector<Choice> choices = meanings(key, Part::Verb, {});
    if (choices.empty()) {
        key = platform::toUtf8(peek(1)->surface + u"る");
        choices = meanings(key, Part::Verb, {});
    }
    if (choices.empty())
        return false;
    // What が marks right before these stems is the thing held or looked for, so it is turned into
    // the object instead of the subject.
    if (!words.empty() && words.back().part == Part::Particle && words.back().base == "が")
        words.back().base = "を";
    // でない is taken along, four morphemes in all, and kept as negative. だ or です is left ahead, two
    // morphemes taken, so readEnding can read でしたら or であれば from it.
    JapaneseWord& word = add(Part::Verb, denies ? 4 : 2, key);
    word.choices = std::move(choices);
    word.ending.negative = denies;
    word.predicate = true;
    readEnding(word);
    word.ending.honors = true;
    return true;
}

// 更新をご希望の場合: "want to renew"
void WordReader::mergeWish()
{
    // particle is 1 if を stands between the action and 希望 and 0 if they touch. The indices below
    // count back from the end with it.
    const std::size_t particle = words.size() > 2 && words[words.size() - 2].base == "を" ? 1 : 0;
    // Callers have just added a word, so words is not empty here. Whatever they added, nothing
    // happens unless it is 希望 with enough words before it.
    if (words.back().base != "希望" || words.size() < 2 + particle)
        return;
    const JapaneseWord& action = words[words.size() - 2 - particle];
    // Traced with ギフト用, の, 包装, を, 希望: five words and particle 1, so index 1 is の and index 0 ends
    // in 用. Such a noun names a kind of thing and is wanted as a thing, so it is not turned into a
    // verb.
    const bool isKind = words.size() > 3 + particle && words[words.size() - 3 - particle].base == "の" &&
                        words[words.size() - 4 - particle].base.ends_with("用"); // ギフト用の包装
    // In a row of nouns all are wanted; merging would turn the last one into a verb and leave the
    // others without their 希望.
    const bool isInRow = words.size() > 3 + particle &&
                         isOneOf(words[words.size() - 3 - particle].base,
                                 {"や", "と", "または", "又は", "及び", "および", "もしくは", "か"});
    const bool isAction =
        action.part == Part::Noun && action.action && !action.predicate && !isKind && !isInRow;
    const std::vector<Choice> verbs =
        isAction ? meanings(action.base, Part::Verb, {}) : std::vector<Choice>();
    if (verbs.empty())
        return;
    // The wish takes over the action's base and keeps the ending already read for 希望, so tense,
    // politeness or negation carry over. It is filled in before the erase below, which shifts the
    // words.
    JapaneseWord& wish = words.back();
    wish.base = action.base;
    wish.choices = {ownChoice("want to " + verbs.front().entry.translation, WordClass::Verb)};
    // Drops the action and its を and keeps the wish. From 契約, の, 更新, を, 希望 indices 2 and 3 go,
    // which leaves 契約, の and the wish; の then becomes を. References into words held by a caller
    // are void from here on.
    words.erase(words.end() - 2 - static_cast<std::ptrdiff_t>(particle), words.end() - 1);
    if (words.size() > 1 && words[words.size() - 2].base == "の")
        words[words.size() - 2].base = "を";
}

// お名前, ご案内します
bool WordReader::readPolitePrefix()
{
    const Morpheme& first = list[at];
    // A wish asked about or stated with a bare か or です has no する that would show it is a verb, so
    // the を before it serves as the sign.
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
    const bool isPolite = first.is("接頭詞") && isOneOf(platform::toUtf8(first.surface), {"お", "ご", "御"});
    // The prefix is split off if no dictionary noun of two or more morphemes starts with it, or if
    // what follows is an action, an honorific verb or a known pair. Otherwise the dictionary's
    // word, prefix included, is left whole for another reader.
    if (isPolite && (longest(Part::Noun).first < 2 || (peek(1) && peek(1)->detail == "サ変接続") ||
                     isKnownAction(1) || (isSurface("に", 2) && (isBase("なる", 3) || isBase("なれる", 3))) ||
                     isHumbleVerb() || hasPairAt(1))) {
        // From here the prefix is dropped and each attempt starts at the word behind it. The
        // result is true even if none of them reads anything, because the position has moved.
        ++at;
        if (readFixed()) // ご[不明な]点
            return true;
        // honors is assigned, not just set: it holds for a predicate whose base contains
        // "available" and that て does not join to more, and it is cleared for other pairs.
        if (peek() && readPair()) { // ご都合のよい
            words.back().ending.honors = words.back().predicate && words.back().ending.joint != "て" &&
                                         words.back().base.find("available") != std::string::npos;
            return true;
        }
        // Remembers where the next word will land. readNoun may add several words or none, so the
        // size is compared again before words[count] is touched.
        const std::size_t count = words.size();
        // A verb hands over its dictionary form, which verbOfStem leaves alone; a noun hands over
        // its surface as a stem. The noun reading is the fallback.
        if (peek() && !readHonorific(peek()->is("動詞") ? peek()->base : peek()->surface) &&
            peek()->is("名詞")) {
            readNoun();
            if (words.size() > count && words[count].part == Part::Noun) {
                const bool isMerelyPolite = isOneOf( // お風呂 is anybody's
                    words[count].base,
                    {"風呂",   "茶",   "水",   "湯",   "金",   "酒",   "米",     "皿",   "弁当",
                     "菓子",   "寺",   "城",   "祭り", "正月", "昼",   "手洗い", "箸",   "土産",
                     "釣り",   "肉",   "魚",   "野菜", "花",   "米",   "鍋",     "餅",   "盆",
                     "年寄り", "天気", "守り", "値段", "会計", "料理", "飲み物", "通し", "店"});
                // Marks the noun as belonging to the person addressed. Nouns of action and the
                // everyday nouns above are left out, though they still count as honored.
                words[count].yours = !words[count].action && !isMerelyPolite; // お返事 can be mine
                words[count].honored = true;
            }
        }
        return true;
    }
    // MeCab has お待ち as one word.
    const bool becomes = isSurface("に", 1) && isBase("なる", 2); // お決まりになる
    // Here お is part of the morpheme itself. At least two characters must remain behind it, and a
    // noun that is no action qualifies if になる follows.
    if ((first.detail != "サ変接続" && !(becomes && first.is("名詞"))) || !first.surface.starts_with(u'お') ||
        first.surface.size() < 3)
        return false;
    // お is one UTF-16 unit, so substr(1) leaves the stem: お待ち gives 待ち, and verbOfStem makes 待つ of
    // it.
    const Text stem = first.surface.substr(1); // お返しします is no revenge
    // 願い is held back so that お願い is not taken apart into 願う when it has a verb meaning of its
    // own.
    const bool isVerb = stem != u"願い" && !meanings(verbOfStem(stem), Part::Verb, {}).empty();
    // The stem is preferred if it gives a verb. If it does not, but the whole word is known as a
    // verb, the answer is false and the whole word is read elsewhere. If neither is known,
    // readHonorific still gets to try the stem with る.
    return (isVerb || meanings(platform::toUtf8(first.surface), Part::Verb, {}).empty()) &&
           readHonorific(stem);
}

// 申し訳ございません is 申し訳ない.
bool WordReader::readApology()
{
    if (list[at].detail != "ナイ形容詞語幹" ||
        !(isBase("ござる", 1) || isBase("ある", 1) || isBase("ない", 1)))
        return false;
    // Whichever of the three verbs follows, the entry looked up is the one with ない: 申し訳 gives
    // 申し訳ない.
    const std::string base = platform::toUtf8(list[at].surface) + "ない";
    std::vector<Choice> choices = meanings(base, Part::Adjective, {});
    if (choices.empty())
        return false;
    JapaneseWord& word = add(Part::Adjective, 2, base);
    word.choices = std::move(choices);
    word.predicate = true;
    readEnding(word);
    // ない is already in the base, and the negative of ございません would deny the apology. The past is
    // dropped because the speaker is sorry now.
    word.ending.negative = word.ending.past = false; // 申し訳ございませんでした
    return true;
}

// ご確認のうえ、ご返信ください and 内容を確認後、 are 確認してから.
bool WordReader::readActionBefore()
{
    // 1 if a prefix stands first, else 0. Adding it to each offset lets one set of conditions
    // serve with and without ご.
    const std::size_t polite = list[at].is("接頭詞") ? 1 : 0;
    // This branch is for stems that are no noun of action, such as 確かめ, and it requires the comma.
    // after is the number of morphemes in のうえ, found at 2 behind the prefix and the stem.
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
    // An action with に before a verb of going or coming tells the purpose. An entry for the pair
    // of noun and に行く takes precedence over this reading.
    if (isSurface("に", polite + 1) &&
        (isBase("伺う", polite + 2) || isBase("行く", polite + 2) || isBase("来る", polite + 2) ||
         isBase("参る", polite + 2))) { // ご説明に伺います
        const std::string aim = platform::toUtf8(peek(polite)->surface);
        if (std::vector<Choice> choices = meanings(aim, Part::Verb, {});
            !choices.empty() && !pairOf(list[at + polite].surface, u"に", "行く")) {
            if (!words.empty() && words.back().base == "の")
                words.back().base = "を"; // 工場の見学に来ました
            // Takes the prefix and the action, and leaves に and the verb of motion ahead to be
            // read as usual.
            JapaneseWord& word = add(Part::Verb, polite + 1, aim);
            word.choices = std::move(choices);
            word.predicate = true;
            return true;
        }
    }
    // のうえ is enough by itself, but 後 counts only with を right before it; without an object it may
    // simply be a noun of time.
    std::size_t end = lengthOf({u"のうえ", u"の上"}, polite + 1);
    if (!end && !words.empty() && words.back().base == "を")
        end = lengthOf({u"後"}, polite + 1);
    const std::size_t next = polite + 1 + end;
    // Without a comma or で, something must follow that can start the next action, or the phrase is
    // not one that comes before another.
    const bool isFollowed = peek(next) && (peek(next)->detail == "サ変接続" || peek(next)->is("動詞") ||
                                           peek(next)->is("副詞") || peek(next)->is("接頭詞"));
    if (!end || !(isSurface("、", next) || isSurface("で", next) || isFollowed))
        return false;
    const std::string action = platform::toUtf8(peek(polite)->surface);
    std::vector<Choice> choices = meanings(action, Part::Verb, {});
    if (choices.empty())
        return false;
    // In 内容を確認後、 polite is 0, end is 1 and next is 2, so 確認 and 後 are taken and the comma stays. A
    // で behind 後 is swallowed because てから already says it.
    JapaneseWord& word = add(Part::Verb, next + (isSurface("で", next) ? 1 : 0), action);
    word.choices = std::move(choices);
    word.predicate = true;
    word.ending.joint = "てから";
    return true;
}

// ご確認をお願いします, ご検討のほど、よろしくお願いいたします: one is asked to do it.
bool WordReader::readRequestedAction()
{
    const std::size_t polite = list[at].is("接頭詞") ? 1 : 0;
    if (!peek(polite) || peek(polite)->detail != "サ変接続")
        return false;
    std::size_t end = polite + 1;
    // のほど is tried before the single の, which would otherwise match its first part and leave ほど
    // behind.
    const std::size_t extent = lengthOf({u"のほど", u"の程"}, end);
    end += extent ? extent : lengthOf({u"を", u"の"}, end);
    // direct keeps the place right behind the particle, before commas and words like よろしく are
    // skipped. It is needed twice below: to see whether a particle was there, and by
    // readWantedAction.
    const std::size_t direct = end;
    while (isSurface("、", end) || isSurface("何卒", end) || isSurface("どうぞ", end) ||
           isSurface("よろしく", end) || isSurface("宜しく", end))
        ++end;
    // A noun straight before お願い, with neither prefix nor particle, is not enough for a request to
    // do it.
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
    // Offsets count from the reading position, so this is settled before add moves it.
    const bool isQuestion = isBase("できる", end + 1) || isBase("いただける", end + 1);
    JapaneseWord& word = add(Part::Verb, end + 2, action);
    word.choices = std::move(choices);
    readEnding(word);
    // A noun behind the wish means the phrase describes that noun and asks nobody for anything
    // yet. It becomes "ask you to" with the lemma, taken from the choices before they are
    // replaced.
    if (word.ending.desire && peek() && peek()->is("名詞") &&
        peek()->detail != "接尾") { // 修正をお願いしたい点
        word.choices = {ownChoice("ask you to " + lemmaOf(word), WordClass::Verb)};
        return true;
    }
    // A question with できる or いただける turns into "could you", anything else into "please".
    word.ending.request = true;
    (isQuestion ? word.ending.could : word.ending.please) = true;
    // The request now says what these three said. Left set, they would add a second question or
    // wish to the sentence.
    word.ending.question = word.ending.probably = word.ending.desire = false;
    // In a question ませんか is mere courtesy and is cleared; without a question the negative is meant
    // and stays.
    word.ending.negative = word.ending.negative && !isQuestion; // 翻訳をお願いできませんか
    return true;
}

// ご連絡をいただけますと幸いです
bool WordReader::readWantedAction(std::size_t polite, std::size_t favour)
{
    // favour is the place right behind を: in ご連絡を polite is 1, を stands at 2 and favour is 3. With
    // のほど or の this does not hold.
    if (!isSurface("を", polite + 1) || favour != polite + 2)
        return false;
    const std::string action = platform::toUtf8(peek(polite)->surface);
    std::vector<Choice> choices = meanings(action, Part::Verb, {});
    const std::size_t first = at;
    // readRequest reads from the current position, so that is moved behind を for a trial and then
    // put back. count is the full distance from the first morpheme, which add needs to cover noun,
    // を and favour together.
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
    // The trial has read the ending already, so it is copied whole and readEnding is not called.
    word.ending = asked;
    word.predicate = true;
    return true;
}

// お時間をいただけますと幸いです: the verb itself asks for the thing.
bool WordReader::readWantedThing(JapaneseWord& word)
{
    // The verb is already the last word here, so the を is looked for one place before it.
    if (!isOneOf(word.base, {"いただける", "頂ける", "いただく", "頂く"}) || words.size() < 2 ||
        words[words.size() - 2].base != "を")
        return false;
    // Steps back onto the verb that add has just taken, because readRequest wants to see いただける
    // itself. If it finds no request, the position is restored and the usual reading goes on.
    --at;
    if (!readRequest(word.ending)) {
        ++at;
        return false;
    }
    word.base = "くださる";
    word.choices = {ownChoice("give", WordClass::Verb)};
    word.predicate = true;
    // add measured the verb alone. The place is stretched to the end of the last morpheme the
    // request took, so that it covers the whole phrase.
    word.place.length = list[at - 1].place.end() - word.place.start;
    return true;
}

// お伺いします, though a dictionary has お伺い as a noun
bool WordReader::isHumbleVerb() const
{
    // Stems of one character are left out. For a stem that is no verb by its tag, る is tried
    // first: 届け gives 届ける.
    const bool isStem = peek(2) && isSurface("お") && isSuru(*peek(2)) && peek(1)->surface.size() > 1 &&
                        !peek(1)->is("動詞"); // お届けします
    if (isStem && !meanings(platform::toUtf8(peek(1)->surface + u"る"), Part::Verb, {}).empty())
        return true;
    // The second try takes a verb's dictionary form, or shifts the last kana of a noun: 伺い gives
    // 伺う.
    return peek(2) && isSurface("お") && isSuru(*peek(2)) && peek(1)->surface.size() > 1 &&
           !meanings(peek(1)->is("動詞") ? platform::toUtf8(peek(1)->base) : verbOfStem(peek(1)->surface),
                     Part::Verb, {})
                .empty();
}

// 案内 in ご案内します, which is no ご案内.
bool WordReader::isKnownAction(std::size_t ahead) const
{
    // Both morphemes are tested for existence before they are looked into, so an offset near the
    // end of the sentence gives false.
    return peek(ahead) && peek(ahead + 1) && peek(ahead)->detail == "サ変接続" && isSuru(*peek(ahead + 1)) &&
           !meanings(platform::toUtf8(peek(ahead)->surface), Part::Verb, {}).empty();
}

// 使う for 使い; other texts stay.
std::string WordReader::verbOfStem(const Text& stem)
{
    // The two rows correspond by position: 読み ends in み, which is at 7, and む is at 7 in the
    // second row, so 読む comes out. Each kana is one UTF-16 unit, which keeps the positions equal.
    // The stem must not be empty. The result is a guess to be looked up; 起き gives 起く, and callers
    // then try る.
    constexpr std::u16string_view stems = u"いきぎしちにびみり", verbs = u"うくぐすつぬぶむる";
    const std::size_t row = stems.find(stem.back());
    return platform::toUtf8(row == stems.npos ? stem : stem.substr(0, stem.size() - 1) + verbs[row]);
}

// お読みになる, お読みください, お読みいただく are 読む. False for nouns with する.
bool WordReader::readHonorific(const Text& stem)
{
    // The reading position is on the stem, with any prefix already behind, so the helping verb
    // stands at 1 or behind に at 2.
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
    // With no meaning found, a humble phrase or a noun is given up. A word tagged as a verb goes
    // on without choices, since its honorific ending can still be told.
    if (choices.empty() && (humble || !list[at].is("動詞")))
        return false;
    JapaneseWord& word = add(Part::Verb, becomes ? 3 : 2, key);
    word.choices = std::move(choices);
    // These lines look at the helping verb just taken, so they have to run before readEnding moves
    // on.
    word.ending.potential = isAble || list[at - 1].base == u"できる";
    // Whether the clause goes on is noted here and applied after readEnding, when the position is
    // no longer behind the helping verb.
    const bool goesOn = list[at - 1].form == "連用形" && isJoined();
    word.ending.please = list[at - 1].surface == u"ください" || list[at - 1].surface == u"下さい";
    // The humble verbs tell of something the speaker does for the other person; になる, いただく and なさる
    // tell of what the other person does.
    word.ending.offers = humble;
    word.ending.honors = becomes || list[at - 1].base == u"いただく" || list[at - 1].base == u"頂く" ||
                         list[at - 1].base == u"なさる";
    readFavourBefore(word);
    readEnding(word);
    // The form される of respect looks like a passive. The doer is then the person addressed, so both
    // the passive and the offer are withdrawn.
    if (humble && word.ending.passive) { // ご希望されない場合
        word.ending.passive = word.ending.offers = false;
        word.ending.honors = true;
    }
    if (goesOn)
        word.ending.joint = "て";
    mergeWish();
    return true;
}

// The verb whose potential form this may be: 話す for 話せる.
Text WordReader::activeOf(const Text& verb)
{
    // The rows correspond by position: 話せる has せ before る at 3, and す is at 3 in the other row,
    // which gives 話す. Ordinary verbs match too, 食べる giving 食ぶ, so the caller has to look the
    // result up. An empty text means the shape does not fit.
    constexpr std::u16string_view front = u"えけげせてねべめれ", back = u"うくぐすつぬぶむる";
    if (verb.size() < 2 || verb.back() != u'る')
        return {};
    const std::size_t row = front.find(verb[verb.size() - 2]);
    return row == std::u16string_view::npos ? Text() : verb.substr(0, verb.size() - 2) + back[row];
}

// 正しい取り付け方
bool WordReader::readWayNoun()
{
    // Needs an adjective or determiner right before, which wants a noun to describe. That is why
    // the result is a noun, "way of installing", and not a phrase with "how to".
    const bool isDescribed = !words.empty() && !words.back().predicate &&
                             (words.back().part == Part::Adjective || words.back().part == Part::Determiner);
    if (!isDescribed || !list[at].is("動詞") || list[at].form != "連用形" ||
        !(isSurface("方", 1) || isSurface("かた", 1)))
        return false;
    const std::vector<Choice> verbs = meanings(platform::toUtf8(list[at].base), Part::Verb, {});
    if (verbs.empty())
        return false;
    const std::string verb = inflect(verbs.front().entry.translation, WordClass::Verb, EnglishForm::Ing);
    addTranslated(Part::Noun, 2, platform::toUtf8(list[at].surface) + "方", "way of " + verb);
    return true;
}

// 立ち退きを求める: the form before ます is a noun where a noun's particle follows.
bool WordReader::readActionNoun()
{
    const Morpheme& verb = list[at];
    // に is kept out because the form before it usually tells the purpose of going somewhere, as in
    // 買いに行く. One-character forms are left out as well, and the dictionary must know the noun.
    const bool isNoun = verb.is("動詞") && verb.detail == "自立" && verb.form == "連用形" && peek(1) &&
                        (peek(1)->detail == "格助詞" || peek(1)->detail == "連体化") && !isSurface("に", 1) &&
                        verb.surface.size() > 1;
    std::vector<Choice> nouns =
        isNoun ? meanings(platform::toUtf8(verb.surface), Part::Noun, {}) : std::vector<Choice>();
    if (nouns.empty())
        return false;
    add(Part::Noun, 1, platform::toUtf8(verb.surface)).choices = std::move(nouns);
    return true;
}

// 吸い込み口, 持ち手, which begin with a verb; ネジの締めすぎ
bool WordReader::readVerbalNoun()
{
    const Morpheme& verb = list[at];
    if (!verb.is("動詞") || verb.form != "連用形" || !peek(1) || !peek(1)->is("名詞"))
        return false;
    Text written = verb.surface;
    std::pair<std::size_t, std::vector<Choice>> best{0, {}};
    // Up to three nouns are joined to the verb, and each longer match replaces the shorter one. A
    // length without an entry does not end the search.
    for (std::size_t count = 1; count < 4 && peek(count) && peek(count)->is("名詞"); ++count) {
        written += peek(count)->surface;
        if (std::vector<Choice> nouns = meanings(platform::toUtf8(written), Part::Noun, {}); !nouns.empty())
            best = {count + 1, std::move(nouns)};
    }
    // A 方 right behind the verb makes a way of doing it, not a noun of this kind.
    if (!best.first || isSurface("方", 1))
        return false;
    // The base is left empty at first and then copied from the surface that add put together from
    // all the morphemes.
    JapaneseWord& noun = add(Part::Noun, best.first, {});
    noun.base = platform::toUtf8(noun.surface);
    noun.choices = std::move(best.second);
    readEnding(noun);
    return true;
}

// 入れ直す is 入れる "again"; the first verb says most of what no dictionary has.
std::string_view WordReader::splitCompound(const Text& verb, std::vector<Choice>& choices) const
{
    // The English word tells what the second verb adds; where it is empty the first verb says
    // enough.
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
        // For 入れ直す the stem is 入れ: no verb by its last kana, but 入れる with る. The word returned is
        // then "again". The first ending that fits settles the matter, even if neither key is
        // known.
        for (const std::string& key : {verbOfStem(stem), platform::toUtf8(stem + u"る")})
            if (choices.empty())
                choices = meanings(key, Part::Verb, {});
        return choices.empty() ? std::string_view() : english;
    }
    return {};
}

// 悪くなる: "get worse"
bool WordReader::readChange()
{
    static const std::unordered_map<std::string_view, std::string_view> changes = {
        {"悪い", "get worse"}, {"良い", "improve"},  {"よい", "improve"},
        {"少ない", "run low"}, {"多い", "increase"}, {"近い", "get shorter"}};
    // 近く comes tagged as a noun and よく is accepted under any tag, so both are mapped by hand to
    // the adjectives the table knows.
    const bool isNear = isSurface("近く") && list[at].is("名詞"), isWell = isSurface("よく");
    if (!(list[at].is("形容詞") || isNear || isWell) || !isBase("なる", 1))
        return false;
    const std::string quality = isNear   ? std::string("近い")
                                : isWell ? std::string("よい")
                                         : platform::toUtf8(list[at].base);
    const auto change = changes.find(quality);
    // words.back() is the particle here, so the noun is one place before it. A battery or ink runs
    // low; a number of people decreases.
    const bool isAmount =
        !words.empty() && words.size() > 1 && // but 人数が少なくなる
        (words[words.size() - 2].base.ends_with("残量") ||
         isOneOf(words[words.size() - 2].base, {"電池", "バッテリー", "インク", "トナー", "燃料", "水",
                                                "用紙", "洗剤", "容量", "空き容量"}));
    if (change == changes.end() || (!words.empty() && words.back().part == Part::Adverb))
        return false;
    const std::string_view english =
        quality == "少ない" && !isAmount ? std::string_view("decrease") : change->second;
    // Each key of the table ends in い, which is three bytes in UTF-8. Cutting them makes 悪 of 悪い,
    // and the base becomes 悪くなる.
    JapaneseWord& word =
        addTranslated(Part::Verb, 2, quality.substr(0, quality.size() - 3) + "くなる", english);
    const std::string form = list[at - 1].form;
    readEnding(word);
    takeForm(word, form);
    return true;
}

// 話せる is "can speak". True: the choices are now those of the active verb.
bool WordReader::meansAbility(const Morpheme& verb, const Text& active, Part part,
                              std::vector<Choice>& choices) const
{
    // These three are verbs of their own as well as potential forms. Without any を before them,
    // and with ない or ます behind, they are taken as ability.
    const bool isOwnAbility = // 一人で立てない, 今日は休めません, but 計画を立てない
        isOneOf(platform::toUtf8(verb.base), {"立てる", "休める", "進める"}) &&
        (isBase("ない", 1) || isBase("ます", 1)) &&
        std::ranges::none_of(words, [](const JapaneseWord& word) { return word.base == "を"; });
    // base() of the reverse search points just behind the last predicate, so the clause starts
    // there. Without a predicate it is the start of words.
    const auto clause = // 子どもは半額で入れます: they can come in
        std::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) {
            return word.predicate;
        }).base();
    // ないで is excluded since it asks someone not to put something in.
    const bool isEntry =
        verb.base == u"入れる" && (isBase("ない", 1) || isBase("ます", 1)) && !isSurface("で", 2) &&
        std::none_of(clause, words.end(), [](const JapaneseWord& word) { return word.base == "を"; }) &&
        std::any_of(clause, words.end(), [](const JapaneseWord& word) {
            return word.person || isOf(word, "Person") || isOf(word, "Family");
        });
    // The dictionary's own meaning is kept unless there is none, it already speaks of being able,
    // or the verb and its surroundings point to ability.
    if (!active.empty() &&
        (choices.empty() || isOwnAbility || isEntry ||
         choices.front().entry.translation.starts_with("be able") ||
         choices.front().entry.translation.starts_with("be possible") || // 言える
         choices.front().entry.translation == "be usable" || choices.front().entry.translation == "usable" ||
         verb.base == u"撮れる" || verb.base == u"持てる" ||
         (!words.empty() && words.back().base == "を" &&
          isOneOf(platform::toUtf8(verb.base), // メモを取れる
                  {"取れる", "切れる", "めくれる", "売れる", "折れる"})))) {
        // choices is replaced only if the active verb is known. A made-up form like 食ぶ finds
        // nothing, and the original meaning survives.
        if (std::vector<Choice> meant = meanings(platform::toUtf8(active), part, {}); !meant.empty()) {
            choices = std::move(meant);
            return true;
        }
    }
    return false;
}

// 二週間ほどお時間をいただきます: it takes two weeks.
bool WordReader::readTimeNeeded(const JapaneseWord& word)
{
    // The last three words must be the time, を and the verb. A comma, まして or ありがとう behind them
    // points to thanks for time given, not to time needed.
    const bool needsTime = isOneOf(word.base, {"いただく", "頂く", "頂戴"}) && words.size() > 2 &&
                           words[words.size() - 2].base == "を" &&
                           isOneOf(words[words.size() - 3].base, {"時間", "日数"}) && !isSurface("、");
    if (!needsTime || lengthOf({u"まして"}) || lengthOf({u"ありがとう"}))
        return false;
    // Removes 時間 and を, so 二週間ほど stands right before the verb. The parameter word refers into
    // words and is void after this, which is why the last word is fetched anew and the caller
    // stops on true.
    words.erase(words.end() - 3, words.end() - 1);
    JapaneseWord& takes = words.back();
    takes.base = "かかる";
    takes.choices = {ownChoice("take", WordClass::Verb)};
    readEnding(takes);
    return true;
}

// Special shapes come first, as each takes more than the verb itself. Then the longest dictionary
// match is refined in order: ability, compound, 行く against 行う, choice of meaning, and last the
// endings. Each step relies on the base and choices the one before has settled.
void WordReader::readPredicate(Part part)
{
    if (readWayNoun() || readVerbalNoun() || readActionNoun() || readChange())
        return;
    auto [count, choices] = longest(part);
    // longest gives 0 for an unknown word. One morpheme is taken all the same, so the reader moves
    // on and the word stays in the sentence without choices.
    count = std::max<std::size_t>(count, 1);
    const Morpheme& last = list[at + count - 1];
    // Earlier morphemes keep their written form and the last one is put in its dictionary form,
    // which together make the entry's spelling.
    Text base;
    for (std::size_t i = 0; i + 1 < count; ++i)
        base += list[at + i].surface;
    const Text active = part == Part::Verb && count == 1 ? activeOf(last.base) : Text();
    const bool isAble = meansAbility(last, active, part, choices);
    const std::string form = last.form;
    const bool potential =
        isAble || (part == Part::Verb && form.starts_with("仮定") && !isSurface("ば", count));
    std::string_view way;
    if (choices.empty() && part == Part::Verb)
        way = splitCompound(last.base, choices);
    JapaneseWord& word = add(part, count, platform::toUtf8(base + last.base));
    word.choices = std::move(choices);
    word.way = way;
    if (potential)
        word.base = platform::toUtf8(active);
    const bool isErrand = words.size() > 2 && words[words.size() - 2].base == "に" && // 挨拶をしに行った
                          words[words.size() - 3].part == Part::Verb;
    // 行っ is written the same for 行く and 行う, so the tag alone cannot decide. If the sentence names
    // an action being done, and this is no errand, the verb is 行う.
    if (word.surface == u"行っ" && word.base == "行く" && !isErrand &&
        hasActionBefore()) { // 申請は一週間前までに行ってください
        word.base = "行う";
        word.choices = meanings(word.base, Part::Verb, {});
    }
    if (word.base == "申し訳ない")
        word.ending.past = false;
    word.ending.potential = isOneOf(word.base, {"いただける", "頂ける"}); // カタログをいただけますか
    chooseMeaning(word);
    // A true from either of the two means the ending has been read already. After readTimeNeeded
    // the reference word is void too, so nothing may follow here that uses it.
    if (!readWantedThing(word) && !readTimeNeeded(word))
        readPredicateEnding(word, part, form, potential);
}

// The endings, and what they and the form of the word itself tell of it
void WordReader::readPredicateEnding(JapaneseWord& word, Part part, std::string_view form, bool potential)
{
    if (word.base == "ござる" || word.base == "御座る") {
        word.base = "ある";
        word.choices = meanings(word.base, Part::Verb, {});
    }
    word.ending.offers = isOneOf(word.base, {"いたす", "致す"});
    // させる standing as a verb by itself is する made causative, so it gets the meanings of する.
    if (word.base == "させる") { // 宿題をさせる
        word.base = "する";
        word.choices = meanings(word.base, Part::Verb, {});
        word.ending.causative = true;
    }
    readEnding(word);
    // 参る and 伺う count as an offer only with a polite ending, which is known only after readEnding.
    // The value set before it is kept by the "or".
    word.ending.offers = word.ending.offers || (isOneOf(word.base, {"参る", "伺う"}) && word.ending.polite);
    word.ending.potential = word.ending.potential || potential;
    // ない as a whole predicate becomes ある with a negative, so that "there is" and its negation are
    // handled in one place. If the ending has already brought a negative, the word is left as it
    // is.
    if (part == Part::Adjective && isOneOf(word.base, {"ない", "無い"}) && !word.ending.negative) {
        word.part = Part::Verb; // 反応がない: there is none
        word.base = "ある";
        word.choices = meanings(word.base, Part::Verb, {});
        word.ending.negative = word.predicate = true;
    }
    // An adjective describes the next verb if no ending followed it and a verb or noun of action
    // comes right behind. A く form may also have another noun between, but not a suffix or
    // dependent noun.
    word.adverbial = part == Part::Adjective && endingLength == 0 && form.starts_with("連用") && peek() &&
                     (peek()->is("動詞") || peek()->detail == "サ変接続" ||
                      (form == "連用テ接続" && word.surface.ends_with(u'く') && // 早く家に帰る
                       (peek()->is("名詞") || peek()->is("連体詞")) && peek()->detail != "接尾" &&
                       peek()->detail != "非自立"));
    if (form.starts_with("命令"))
        word.ending.imperative = true;
    // 連用中止: the form before ます with nothing behind it joins clauses.
    const bool isOpen = form == "連用形" || (part == Part::Adjective && form == "連用テ接続"); // 評判が良く、
    // A joint already found by readEnding is not overwritten, and with any ending taken the form
    // belongs to that ending, not to the clause.
    if (isOpen && word.ending.joint.empty() && (isJoined() || isSurface("，")) && endingLength == 0)
        word.ending.joint = "て";
}

// 申請は, 確認を: what is done, and no place to go to
bool WordReader::hasActionBefore() const
{
    // The bounds let i reach just the last two words, so this sees a に right before the verb with
    // another verb before it.
    for (std::size_t i = words.size(); i-- > 1 && i + 3 > words.size();)
        if (words[i].base == "に" && words[i - 1].part == Part::Verb)
            return false; // お祝いを買いに行った
    // Walks back to the nearest は or を, and the word before it decides: it has to be a noun of
    // action. In 申請は一週間前までに行って the walk ends at は and finds 申請. A へ or か met on the way ends it
    // with false.
    for (std::size_t i = words.size(); i-- > 2;)
        if (words[i - 1].part == Part::Particle && isOneOf(words[i - 1].base, {"は", "を"})) {
            // If another verb stands between を and the last word, を belongs to that one. The walk
            // then goes on to an earlier は or を.
            const bool isOfVerbBefore = // 操作は、車を止めて行ってください; 仕事を終えて、病院に行った
                words[i - 1].base == "を" &&
                std::any_of(words.begin() + static_cast<std::ptrdiff_t>(i), words.end() - 1,
                            [](const JapaneseWord& word) { return word.part == Part::Verb; });
            if (!isOfVerbBefore)
                return words[i - 2].action && words[i - 2].part == Part::Noun;
        } else if (isOneOf(words[i - 1].base, {"へ", "か"}))
            return false;
    return false;
}

// 中止になる
bool WordReader::readBecoming()
{
    const std::string action = platform::toUtf8(list[at].surface);
    if (!isOneOf(action, {"中止", "延期", "欠航", "禁止", "廃止", "変更"}) ||
        !(isSurface("に", 1) || isSurface("と", 1)) || !isBase("なる", 2))
        return false;
    const std::string form = peek(2)->form;
    JapaneseWord& verb = add(Part::Verb, 3, action);
    verb.choices = meanings(verb.base, Part::Verb, {});
    // The passive is added unless the English verb already begins with "be ", which would give it
    // twice. Without choices there is no lemma to ask for, so that is tested first.
    verb.ending.passive = verb.choices.empty() || !lemmaOf(verb).starts_with("be ");
    readEnding(verb);
    takeForm(verb, form); // 欠航になり、もう一泊した
    return true;
}

// What the form of a phrase's verb tells: before ます with a comma behind it, it joins clauses; 静かにしろ
// orders.
void WordReader::takeForm(JapaneseWord& word, std::string_view form)
{
    // A form tells something only if no ending was read behind it. With one, the form merely
    // connects the verb to its ending.
    if (form.starts_with("命令") && endingLength == 0)
        word.ending.imperative = true;
    if (endingLength == 0 && form == "連用形" && isJoined())
        word.ending.joint = "て";
}

// Whether the clause from there on denies or forbids what it tells.
bool WordReader::isDeniedFrom(std::size_t verb) const
{
    // Runs from the given offset to the next punctuation mark or the end. Only auxiliaries count,
    // so a ない that is an adjective does not make the verb denied.
    for (std::size_t i = verb; peek(i) && !peek(i)->is("記号"); ++i)
        if (peek(i)->is("助動詞") &&
            (isBase("ない", i) || isBase("ん", i) || isBase("ぬ", i) || isSurface("ず", i)))
            return true;
    return false;
}

// 変更または終了する, 複製、改変または配布する: the first is done, too.
bool WordReader::readSharedAction()
{
    const bool isOfNoun = !words.empty() && isOneOf(words.back().base, {"の", "な"});
    // In 遅刻や欠勤をする two words are added, the first verb and "または" for や. 欠勤をする stays ahead in the
    // shape that readDoneAction takes.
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
    // Each step passes an action and its separator, two morphemes, which is why the conjunction
    // must be exactly one. In 複製、改変または配布する next goes 0, 2, 4 and stops at 配布, with する at 5.
    while (peek(next + 2) && peek(next)->detail == "サ変接続" && !hasConjunction) {
        hasConjunction =
            lengthOf({u"または", u"又は", u"もしくは", u"若しくは", u"および", u"及び"}, next + 1) == 1;
        if (!hasConjunction && !isSurface("、", next + 1) && !isSurface("・", next + 1))
            break;
        next += 2;
    }
    // A row without any conjunction counts as well if its last action is followed by する.
    const bool isPlainRow = // 分解・改造しない, 印刷・配布する
        next > 0 && !hasConjunction && peek(next + 1) && isSuru(*peek(next + 1)) &&
        peek(next)->detail == "サ変接続";
    hasConjunction = hasConjunction || isPlainRow;
    const bool isAsked = lengthOf({u"をお願い", u"のお願い"}, next + 1) > 0; // 交換または返金をお願いします
    if (isOfNoun || !hasConjunction || peek(next)->detail != "サ変接続" || !peek(next + 1) ||
        !(isAsked || (peek(next + 1)->is("動詞") && isSuru(*peek(next + 1)))))
        return false;
    const std::string action = platform::toUtf8(list[at].surface);
    std::vector<Choice> actions = meanings(action, Part::Verb, {});
    if (actions.empty())
        return false;
    const bool isListed = next > 2 || isPlainRow; // "copy, modify or distribute"
    // The conjunction comes from the text if there is one. In a plain row the verb at the end
    // decides: 分解・改造しない forbids either, so "or"; 印刷・配布する does both, so "and".
    const Text conjunction = !isPlainRow              ? peek(next - 1)->surface
                             : isDeniedFrom(next + 1) ? Text(u"または")
                                                      : Text(u"および");
    // In a list the separator is taken along and the conjunction is put in with no morphemes of
    // its own. The remaining row is still ahead and can be read here again, so 複製、 is handled
    // first and 改変または next.
    JapaneseWord& verb = add(Part::Verb, isListed ? 2 : 1, action);
    verb.choices = std::move(actions);
    verb.predicate = true;
    verb.ending.joint = "て";
    if (isListed)
        add(Part::Conjunction, 0, platform::toUtf8(conjunction));
    return true;
}

// 料理をする is 料理する.
bool WordReader::readDoneAction(std::size_t count)
{
    const bool isListed = !words.empty() && isOneOf(words.back().base, {"や", "と", "および", "及び"});
    const bool isAble = isSurface("が", 1) && isBase("できる", 2) && !isListed; // 修理ができない
    if (count != 1 || list[at].detail != "サ変接続" || !((isSurface("を", 1) && isBase("する", 2)) || isAble))
        return false;
    const std::string action = platform::toUtf8(list[at].surface);
    std::vector<Choice> actions = meanings(action, Part::Verb, {});
    // A noun that something describes has to stay a noun, or the description would hang on a verb.
    // The exception follows below.
    const bool isDescribed = !words.empty() && (isOneOf(words.back().base, {"の", "な"}) || // 軽い食事をする
                                                words.back().part == Part::Determiner || // この仕事ができる
                                                isBehindQuality());
    const JapaneseWord* thing = words.size() > 1 ? &words[words.size() - 2] : nullptr;
    // の may become を if it links a real thing to a verb that needs an object. Times, persons and
    // counts do not qualify, nor the listed nouns, which say which or what kind of action it is,
    // as in 最後の確認.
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
    takeForm(verb, form);
    return true;
}

// A noun of action with する is a verb. `nouns`: what it means as a noun.
bool WordReader::readAction(std::size_t count, std::vector<Choice>& nouns)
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
    // The second key is tried only while nothing is found, and action takes over the key that
    // matched: お過ごし gives 過ごす.
    if (actions.empty() && noun.size() > 2 && noun[0] == u'お') // お過ごしください
        for (const std::string& key : {verbOfStem(noun.substr(1)), platform::toUtf8(noun.substr(1) + u"る")})
            if (actions.empty() && !(actions = meanings(key, Part::Verb, {})).empty())
                action = key;
    const bool isSame = !nouns.empty() && // the noun is the verb
                        isOneOf(nouns.front().entry.translation,
                                {"reply",  "request", "order",    "answer",  "visit",   "report",   "return",
                                 "repair", "test",    "support",  "change",  "control", "design",   "review",
                                 "update", "check",   "print",    "display", "search",  "download", "upload",
                                 "backup", "copy",    "transfer", "purchase"});
    // Without a verb the noun's meaning is wrapped in one: "inspection" becomes "carry out
    // inspection", and a meaning with "ed " in it gets "be ". Nouns that serve as English verbs as
    // they stand are spared. The caller's choices are changed in place, which is fine because
    // every path from here returns true.
    if (actions.empty() && !isSame)
        for (Choice& choice : nouns) // no verb for it is known
            choice.entry.translation.insert(
                0, choice.entry.translation.find("ed ") == std::string::npos ? "carry out " : "be ");
    const bool potential = behind->base == u"できる";
    JapaneseWord& verb = add(Part::Verb, count + 1, action);
    // nouns may be moved from here, so the caller must not use it after a true.
    verb.choices = actions.empty() ? std::move(nouns) : std::move(actions);
    // add has moved on by count + 1, so at - count - 2 is the morpheme before the noun. The
    // comparison with count + 1 keeps this unsigned index from wrapping at the start of the list.
    const bool isPolite = noun.starts_with(u'お') ||
                          (verb.place.start > 0 && at > count + 1 && list[at - count - 2].is("接頭詞"));
    verb.ending.please = isPolite && isOneOf(platform::toUtf8(behind->surface), {"ください", "下さい"});
    verb.ending.offers = (verb.base == "お知らせ" && behind->base == u"する") ||
                         isOneOf(platform::toUtf8(behind->base), {"いたす", "致す", "申し上げる"});
    verb.ending.honors = behind->base == u"いただく" || behind->base == u"頂く"; // お越しいただいても
    readFavourBefore(verb);                                                      // ご確認ください
    readEnding(verb);
    // A polite wish drops the potential, whether it came from できる or from the ending.
    verb.ending.potential =
        (verb.ending.potential || potential) && !(verb.ending.desire && verb.ending.polite);
    // takeForm acts only if no ending was read, and in that case list[at - 1] is still the する
    // behind the noun.
    takeForm(verb, list[at - 1].form);
    // お願い that can be asked for, with a noun before and no に, asks to be given that thing. With に
    // the noun is the one who is asked.
    const bool isAskedFor = verb.base == "お願い" && potential && verb.ending.question && words.size() > 1 &&
                            words[words.size() - 2].base != "に";
    if (isAskedFor) { // お名前をお願いできますか
        verb.base = "くださる";
        verb.choices = {ownChoice("give", WordClass::Verb)};
        verb.ending.request = verb.ending.could = true;
        verb.ending.question = verb.ending.potential = verb.ending.probably = verb.ending.negative = false;
    }
    // Left to the end because it may erase words and void the reference verb.
    mergeWish();
    return true;
}

} // namespace translation::je
