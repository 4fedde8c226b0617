/*
 * Rewrites a list of morphemes in place, so that what translates it meets fewer and plainer forms.
 * Pieces cut too small are joined, words run together are cut apart, misread words get another
 * class, and polite or roundabout phrases give way to short ones. tidy calls the passes in a fixed
 * order on one vector, and some of them rely on what an earlier one has left. The passes of the
 * other headers run sentence by sentence and are undone where they lose a word of the user's.
 * Words that are put in get a place of length zero, so places still point into the written text.
 */
#include "outside/translation_server/je_morphemes.h"

#include "outside/translation_server/je_basics.h"
#include "outside/translation_server/je_denials.h"
#include "outside/translation_server/je_everyday.h"
#include "outside/translation_server/je_greetings.h"
#include "outside/translation_server/je_habits.h"
#include "outside/translation_server/je_life.h"
#include "outside/translation_server/je_manual_forms.h"
#include "outside/translation_server/je_notices.h"
#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_patterns.h"
#include "outside/translation_server/je_reported_speech.h"
#include "outside/translation_server/je_scenes.h"
#include "outside/translation_server/je_set_forms.h"
#include "outside/translation_server/je_spoken.h"
#include "outside/translation_server/je_stories.h"
#include "outside/translation_server/je_talk.h"
#include "outside/translation_server/je_tellers.h"
#include "outside/translation_server/je_topics.h"
#include "outside/translation_server/je_turns.h"
#include "outside/translation_server/je_unreal.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace translation::je {

namespace {

// Folds count morphemes, from first on, into the first. Surfaces and readings are strung together,
// while base, class, detail and form stay those of the first piece, so a caller that needs others
// must set them afterwards, and must save beforehand whatever it wants from the later pieces. The
// caller sees to it that count is at least 1 and that first + count stays within the list.
// References and iterators to anything after first are void when this returns.
void join(std::vector<Morpheme>& list, std::size_t first, std::size_t count)
{
    Morpheme& whole = list[first];
    for (std::size_t i = first + 1; i < first + count; ++i) {
        whole.surface += list[i].surface;
        whole.reading += list[i].reading;
        // The length runs from the start of the first piece to the end of the one just added, so
        // the place covers whatever lies between them in the text.
        whole.place.length = list[i].place.end() - whole.place.start;
    }
    // With a count of 1 the range is empty and nothing is erased.
    const auto rest = list.begin() + static_cast<std::ptrdiff_t>(first) + 1;
    list.erase(rest, rest + static_cast<std::ptrdiff_t>(count) - 1);
}

// Sets class and detail and nothing else: detail2, inflection, form and base keep their old
// values. Hence the many callers that clear the form or renew the base themselves when a verb
// becomes a noun or an adverb.
void setClass(Morpheme& morpheme, const char* wordClass, const char* detail)
{
    morpheme.wordClass = std::string(wordClass);
    morpheme.detail = std::string(detail);
}

// Makes one copula of several pieces. The surface keeps the whole phrase as it was written, such
// as となっております, and it is the base, だ or です, that says how to read it. The form is the plain one,
// as the pieces that carried an ending are now inside.
void joinAsCopula(std::vector<Morpheme>& list, std::size_t first, std::size_t count, const char16_t* base)
{
    join(list, first, count);
    list[first].base = Text(base);
    list[first].wordClass = std::string("助動詞");
    list[first].form = std::string("基本形");
}

// 17時までとなっております, 抽選とさせていただきます
void nameCourtesies(std::vector<Morpheme>& list)
{
    // The bounds leave room for the word before と and the four after it. All five pieces, と なっ て
    // おり ます, become one, ます among them, so the base has to be the polite です.
    for (std::size_t i = 1; i + 4 < list.size(); ++i) // 17時までとなっております
        if (list[i].surface == u"と" && (list[i - 1].is("名詞") || list[i - 1].surface == u"まで") &&
            list[i + 1].surface == u"なっ" && list[i + 2].surface == u"て" &&
            (list[i + 3].base == u"おる" || list[i + 3].base == u"いる") && list[i + 4].base == u"ます") {
            joinAsCopula(list, i, 5, u"です");
        }
    // Here と さ せ て いただき is joined but ます may stay outside. A phrase that ends in こと is left as it
    // is, since こととする announces a decision and does not say what something is.
    for (std::size_t i = 1; i + 4 < list.size(); ++i) // 抽選とさせていただきます
        if (list[i].surface == u"と" &&
            (list[i - 1].is("名詞") || list[i - 1].surface == u"まで" || list[i - 1].surface == u"のみ") &&
            list[i - 1].surface != u"こと" && list[i + 1].surface == u"さ" && list[i + 2].surface == u"せ" &&
            list[i + 3].surface == u"て" &&
            (list[i + 4].base == u"いただく" || list[i + 4].base == u"頂く")) {
            static constexpr std::u16string_view actions[] = {u"休業", u"休館", u"閉店", u"終了",
                                                              u"中止", u"延期", u"廃止", u"変更",
                                                              u"欠席", u"辞退", u"休み"};
            // These nouns name something that is done, so 休業とさせていただきます means that they close and
            // not that something is a closure.
            if (std::ranges::find(actions, list[i - 1].surface) !=
                std::end(actions)) { // 休業とさせていただきます
                // With と gone, list[i] is the さ that followed it. It is made an independent する,
                // and 休業 さ せ て いただき ます reads as the verb 休業する with its endings.
                list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
                list[i].base = Text(u"する");
                list[i].detail = std::string("自立");
                continue;
            }
            const bool isLasting = i + 7 < list.size() &&
                                   list[i + 5].surface == u"て" && // させていただいております
                                   list[i + 6].base == u"おる" && list[i + 7].base == u"ます";
            // In 抽選とさせていただきます five pieces are joined and ます still follows to carry the politeness,
            // so だ is enough. In 抽選とさせていただいております all eight go, ます included, and です has to take
            // over its tone.
            joinAsCopula(list, i, isLasting ? 8 : 5, isLasting ? u"です" : u"だ");
        }
}

// 期間は1年間とする says what 期間は1年間だ does.
void nameStatements(std::vector<Morpheme>& list)
{
    // Finds とする and its kin where they only say what something is, and makes them a copula. That
    // holds as long as no object stands before them: with を, とする turns one thing into another, and
    // the loop passes it by.
    nameCourtesies(list);
    bool hasObject = false;
    for (std::size_t i = 1; i + 1 < list.size(); ++i) {
        const Morpheme& before = list[i - 1];
        hasObject = hasObject || (list[i].is("助詞") && list[i].surface == u"を"); // 1年を期間とする
        // A comma after a verb closes the clause that the object belonged to. In 効力を生じ、一年間有効とする
        // the を goes with 生じ, so 有効とする may still become 有効だ. A comma after a noun or a particle
        // does not reset this, as the object may still be waiting for its verb.
        if (list[i].detail == "読点" && before.is("動詞")) // 効力を生じ、一年間有効とする
            hasObject = false;
        if (hasObject)
            continue;
        // Needs a noun before と and a sign after ます. ものとします is left out, for it lays down a duty.
        const bool isPolite = i + 3 < list.size() && list[i + 1].surface == u"し" && // 有効とします
                              list[i + 2].surface == u"ます" && list[i + 3].is("記号") && before.is("名詞") &&
                              before.surface != u"もの";
        if (isPolite && list[i].is("助詞") && list[i].surface == u"と") {
            joinAsCopula(list, i, 3, u"です");
            continue;
        }
        // The same ending after まで, which is no noun and so fails the test above. Here the phrase
        // may also close the list without any sign.
        const bool endsPolitely = i + 2 < list.size() && list[i + 1].surface == u"し" &&
                                  list[i + 2].surface == u"ます" &&
                                  (i + 3 == list.size() || list[i + 3].is("記号")) &&
                                  before.surface == u"まで" && list[i].surface == u"と";
        if (endsPolitely) { // 昼休みは一時までとします
            joinAsCopula(list, i, 3, u"だ");
            continue;
        }
        // Only とする or とし at the end of a clause counts. If more words follow directly, as in
        // 期間とする場合, する still has work to do there.
        const bool ends = i + 2 == list.size() || list[i + 2].is("記号");
        const bool goesOn = list[i + 1].surface == u"し"; // 任期は四年とし、
        if (!ends || !list[i].is("助詞") || list[i].surface != u"と" ||
            !(list[i + 1].surface == u"する" || goesOn) ||
            !(before.is("名詞") || before.surface == u"まで") ||
            before.surface == u"もの") // 支払うものとする
            continue;
        joinAsCopula(list, i, 2, u"だ");
        // In 任期は四年とし、 the sentence goes on, so the joined copula takes the surface で, the linking
        // shape of だ: 任期は四年で、.
        if (goesOn)
            list[i].surface = Text(u"で");
    }
}

// 長さ
void joinMeasures(std::vector<Morpheme>& list)
{
    // Joins a quality and the ending さ into a noun: 長 + さ gives 長さ. The stem is known by its form
    // ガル接続, or by its detail for words like 静か. The base becomes the whole word, as that of 長
    // would still be the adjective, and the form is cleared because a noun has none.
    for (std::size_t i = 0; i + 1 < list.size(); ++i) {
        const bool isQuality = list[i].form == "ガル接続" || list[i].detail == "形容動詞語幹";
        if (!isQuality || list[i + 1].surface != u"さ" || list[i + 1].detail != "接尾")
            continue;
        join(list, i, 2);
        list[i].base = list[i].surface;
        setClass(list[i], "名詞", "一般");
        list[i].form.clear();
    }
}

// 十二月, 二つ: what is counted gets a morpheme of its own.
void splitNumbers(std::vector<Morpheme>& list)
{
    // Splits a noun that begins with numerals into number and unit, so that later passes can look
    // for a morpheme with detail 数 followed by a counter. 十二月 has its first other character at
    // position 2 and gives 十二 and 月. A word with no leading numeral, or with nothing but numerals,
    // stays whole.
    constexpr std::u16string_view digits = u"一二三四五六七八九十";
    for (std::size_t i = 0; i < list.size(); ++i) {
        const Text word = list[i].surface;
        const std::size_t counted = word.find_first_not_of(digits);
        if (!list[i].is("名詞") || counted == 0 || counted == Text::npos)
            continue;
        const Text number = word.substr(0, counted), unit = word.substr(counted);
        // 分 is split off only where the next word shows that minutes are meant, as おき does in
        // 五分おきに.
        const bool isMinutes = // 五分おきに, but 十分 is also "enough"
            unit == u"分" && i + 1 < list.size() &&
            isOneOf(platform::toUtf8(list[i + 1].surface),
                    {"おき", "ごと", "以内", "後", "前", "以上", "ほど"});
        // Of the units of one character only 月, つ and, under the test above, 分 are split off.
        // Longer ones must be known to unitOf. So 八文字 becomes 八 and 文字, while 一部 stays a word of
        // its own.
        const bool isUnit = isMinutes || unit == u"月" || unit == u"つ" || // 八文字, but no 一部
                            (unit.size() > 1 && unitOf(platform::toUtf8(unit)));
        if (!isUnit)
            continue;
        const int start = list[i].place.start, length = static_cast<int>(counted);
        // A fresh morpheme is assigned, so reading, form and whatever else the whole word had is
        // dropped. That is why word, number, unit and the start were copied out first.
        list[i] = {
            .place = {start, length}, .surface = number, .base = number, .wordClass = "名詞", .detail = "数"};
        // The loop comes to the new unit next and leaves it alone, as it does not begin with a
        // numeral.
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                    {.place = {start + length, static_cast<int>(unit.size())},
                     .surface = unit,
                     .base = unit,
                     .wordClass = "名詞",
                     .detail = "接尾",
                     .detail2 = "助数詞"});
    }
}

// 一・五キロ is 1.5 km, but 三・四月 are two months.
void joinDecimals(std::vector<Morpheme>& list)
{
    // Joins number, middle dot and digits into one number. What stands before the dot may also end
    // in 十, 百 or 千; after it only single digits are taken, as is usual for decimals.
    constexpr std::u16string_view digits = u"〇一二三四五六七八九", ends = u"〇一二三四五六七八九十百千";
    for (std::size_t i = 1; i + 2 < list.size(); ++i) {
        // end stops at the first morpheme that does not begin with a digit. In 一 ・ 五 キロ the dot is
        // at i = 1 and end is 3, the place of キロ.
        std::size_t end = i + 1;
        while (end < list.size() && digits.find(list[end].surface[0]) != digits.npos)
            ++end;
        // At least one digit and then a counter must follow. The counters listed go with dates,
        // articles, persons and the like, where the dot sets two numbers side by side.
        const bool isAmount = end > i + 1 && end < list.size() && list[end].detail2 == "助数詞" &&
                              !isOneOf(platform::toUtf8(list[end].surface),
                                       {"月", "日", "年", "条", "項", "章", "番", "号", "人", "つ", "時"});
        if (list[i].surface != u"・" || ends.find(list[i - 1].surface.back()) == ends.npos || !isAmount)
            continue;
        // From i - 1 up to but not including end, that is end - i + 1 pieces: 3 - 1 + 1 = 3 for
        // 一・五. The counter stays a morpheme of its own.
        join(list, i - 1, end - i + 1);
        list[i - 1].base = list[i - 1].surface;
        setClass(list[i - 1], "名詞", "数");
    }
}

// Declared here because mendCounts below needs it before its definition.
Morpheme part(const Morpheme& of, std::size_t start, std::size_t length, const char* wordClass);

// 二時半, 五階建て, -5度
void mendCounts(std::vector<Morpheme>& list)
{
    for (std::size_t i = 0; i + 1 < list.size(); ++i) {
        const bool isAfterNumber = i > 0 && list[i - 1].detail == "数";
        // After いつ no number has been named, so a word taken for a counter is an ordinary noun: 本
        // is a book here.
        if (i > 0 && list[i - 1].surface == u"いつ" && list[i].detail2 == "助数詞")
            setClass(list[i], "名詞", "一般"); // いつ本を読むの
        if (isAfterNumber && list[i].surface == u"時半") {
            // Copied, since list[i] is overwritten before the second half is cut from it. 二 + 時半
            // ends as 二, 時 and 半, with 時 marked as the counter.
            const Morpheme both = list[i];
            list[i] = part(both, 0, 1, "名詞");
            list[i].detail = "接尾";
            list[i].detail2 = "助数詞";
            list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, part(both, 1, 1, "名詞"));
        } else if (isAfterNumber && ((list[i].surface == u"階" && list[i + 1].surface == u"建て") ||
                                     (list[i].surface == u"人" &&
                                      isOneOf(platform::toUtf8(list[i + 1].surface),
                                              {"掛け", "がけ", "乗り", "用"})))) { // 4人掛けのテーブル
            // 階 + 建て and 人 + 掛け become one word after the number. Class and details remain those
            // of the counter, so 五 is still followed by something that counts.
            join(list, i, 2);
            list[i].base = list[i].surface;
        } else if (!isAfterNumber && isOneOf(platform::toUtf8(list[i].surface), {"-", "－", "−"}) &&
                   list[i + 1].detail == "数" && (i == 0 || !list[i - 1].is("名詞"))) {
            // A minus belongs to the number only if neither a number nor a noun stands before it.
            // In 3-5 the sign means a range or a difference and is left alone. The wide signs －
            // and − are turned into the plain one, so that the number has one spelling.
            join(list, i, 2);
            list[i].surface[0] = u'-';
            list[i].base = list[i].surface;
            setClass(list[i], "名詞", "数");
        }
    }
}

// Cuts length characters from the surface of a morpheme, beginning at start, and works out their
// place by the same offset; this holds as long as the surface is the text as written. Base is
// simply the cut text, so verbs need their dictionary form set afterwards, and the remaining
// fields are left at their defaults. With a length of 0 it gives an empty morpheme at that spot,
// the usual way here to make a word that nobody wrote.
Morpheme part(const Morpheme& of, std::size_t start, std::size_t length, const char* wordClass)
{
    const Text text = of.surface.substr(start, length);
    return {.place = {of.place.start + static_cast<int>(start), static_cast<int>(length)},
            .surface = text,
            .base = text,
            .wordClass = wordClass};
}

// Each of these mends the word at `i` by its neighbours, and returns false when the next word is to be read
// at once.

// お聞かせいただければ, 問題ありません
bool mendRequests(std::vector<Morpheme>& list, std::size_t& i)
{
    // The causative 聞か + せ is here the verb 聞かせる, to let someone hear. After the join i steps
    // back, so that it still points to the word in hand.
    if (list[i].surface == u"せ" && (list[i - 1].surface == u"聞か" || list[i - 1].surface == u"きか") &&
        i > 1 && list[i - 2].surface == u"お") { // お聞かせいただければ
        join(list, i - 1, 2);
        list[i - 1].base = Text(u"聞かせる");
        list[i - 1].detail = std::string("自立");
        if (--i == 0)
            return false;
    }
    if (list[i - 1].surface == u"問題" && list[i].surface.starts_with(u"あり") && list[i].is("動詞")) {
        // Puts が between 問題 and あり, so that 問題ありません has a marked subject. It takes no room in the
        // text, and ++i brings i back to あり, which the insertion has pushed on by one.
        Morpheme subject = part(list[i], 0, 0, "助詞"); // 品質には問題ありません
        subject.surface = subject.base = Text(u"が");
        subject.detail = std::string("格助詞");
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i), subject);
        ++i;
    }
    // いただき right after a noun, as in ご連絡いただき, is the verb いただく and gets its class and form.
    if (list[i].surface == u"いただき" && list[i].is("名詞") && list[i - 1].is("名詞")) { // no summit
        list[i].base = Text(u"いただく");
        setClass(list[i], "動詞", "非自立");
        list[i].form = std::string("連用形");
    }
    return true;
}

// 電池の入れかた, 水でよく洗う, 平らで硬い地面
bool mendManners(std::vector<Morpheme>& list, std::size_t& i)
{
    // After a dictionary form 方 stands for persons, so the suffix label is taken away. The test
    // below wants the form 連用形 instead, and so the two readings cannot both apply.
    if (list[i].surface == u"方" && list[i].detail == "接尾" && list[i - 1].is("動詞") &&
        list[i - 1].form == "基本形") // 経験のある方、: people, and no way
        list[i].detail = std::string("非自立");
    const bool isWay = (list[i].surface == u"かた" || list[i].surface == u"方") && list[i - 1].is("動詞") &&
                       list[i - 1].form == "連用形";
    if (isWay) { // 電池の入れかた: it is the battery that is put in
        list[i].surface = list[i].base = Text(u"方");
        list[i].detail = std::string("接尾");
        // The noun before の is what the deed is done to. 電池の入れかた is turned into 電池を入れ方, so that 入れ
        // finds its object as any verb does.
        if (i > 1 && list[i - 2].surface == u"の" && list[i - 2].is("助詞")) {
            list[i - 2].surface = list[i - 2].base = Text(u"を");
            list[i - 2].detail = std::string("格助詞");
        }
    }
    // stems and verbs run in parallel: the ending at one position of stems belongs to the
    // dictionary ending at the same position of verbs, き to く, み to む, い to う. Keep them equally
    // long and in step. ends holds endings of verbs that simply take る.
    constexpr std::u16string_view stems = u"きぎしちにびみりい", verbs = u"くぐすつぬぶむるう",
                                  ends = u"えけせてねべめれげ";
    // 傷み or 合わせ before やすい may be labelled a noun, but what is easy there is the deed. A single
    // character is too little to tell a verb by.
    const bool isEaseOfDeed = // 桃は傷みやすい。 ほかの服に合わせやすい。
        (list[i].base == u"やすい" || list[i].base == u"にくい") && list[i - 1].detail == "一般" &&
        list[i - 1].is("名詞") && list[i - 1].surface.size() > 1;
    if (isEaseOfDeed) {
        Morpheme& deed = list[i - 1];
        const char16_t end = deed.surface.back();
        const std::size_t row = stems.find(end);
        if (row != stems.npos || ends.find(end) != ends.npos) {
            setClass(deed, "動詞", "自立");
            // 傷み ends in み, position 6 of stems, and む stands at 6 of verbs, which gives 傷む. 合わせ
            // ends in せ, which is not in stems but in ends, and gives 合わせる.
            deed.base = row != stems.npos ? deed.surface.substr(0, deed.surface.size() - 1) + verbs[row]
                                          : deed.surface + u"る";
            deed.inflection = std::string(row != stems.npos ? "五段・ラ行" : "一段");
            deed.form = std::string("連用形");
            setClass(list[i], "形容詞", "非自立");
        }
    }
    // いい before です or だ is the adjective "good", though it can also be read as a form of 言う.
    if (list[i].surface == u"いい" && list[i].is("動詞") && i + 1 < list.size() &&
        (list[i + 1].base == u"です" || list[i + 1].base == u"だ")) { // 味はとてもいいです
        setClass(list[i], "形容詞", "自立");
        list[i].inflection = std::string("形容詞・イイ");
        list[i].form = std::string("基本形");
        list[i].base = list[i].surface;
    }
    if (list[i].surface == u"よく" && list[i].detail == "非自立" && i + 1 < list.size() &&
        (list[i + 1].is("動詞") || list[i + 1].is("接頭詞"))) { // 水でよく洗う
        setClass(list[i], "副詞", "一般");
        list[i].form.clear();
        list[i].base = list[i].surface;
        // Now that よく is an adverb on the verb, the で before it tells what the deed is done with:
        // one washes with water.
        if (list[i - 1].surface == u"で") {
            setClass(list[i - 1], "助詞", "格助詞");
            list[i - 1].base = list[i - 1].surface;
        }
    }
    // Between two qualities で links them and is a form of だ, not a particle of means or place.
    if (list[i].surface == u"で" && list[i].is("助詞") && list[i - 1].detail == "形容動詞語幹" &&
        i + 1 < list.size() && (list[i + 1].is("形容詞") || list[i + 1].detail == "形容動詞語幹")) {
        list[i].wordClass = std::string("助動詞"); // 平らで硬い地面
        list[i].base = Text(u"だ");
        list[i].form = std::string("連用形");
    }
    return true;
}

// 30分以上たってから, はがれかけている, 電源を切った状態で, 写り込む
bool mendCourses(std::vector<Morpheme>& list, std::size_t& i)
{
    // The adverb たって before から or も is the verb たつ, to pass, with て. It is cut after two
    // characters into たっ and て, so that から finds a verb with its て before it.
    const bool isPassing = list[i].surface == u"たって" && list[i].is("副詞") && i + 1 < list.size() &&
                           (list[i + 1].surface == u"から" || list[i + 1].surface == u"も");
    if (isPassing) { // 30分以上たってから
        const Morpheme whole = list[i];
        list[i] = part(whole, 0, 2, "動詞");
        list[i].base = Text(u"たつ");
        list[i].detail = std::string("自立");
        list[i].form = std::string("連用タ接続");
        Morpheme joint = part(whole, 2, 1, "助詞");
        joint.detail = std::string("接続助詞");
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, joint);
    }
    // Drops the shade of "about to": はがれ + かけ becomes one verb whose base is still はがれる. The form
    // is taken over from かける, because the words that follow are attached to that one. It must be
    // read before join erases it.
    const bool isBeginning = list[i].base == u"かける" && list[i].detail == "非自立" &&
                             list[i - 1].is("動詞") && list[i - 1].form == "連用形";
    if (isBeginning) { // はがれかけている
        const std::string form = list[i].form;
        join(list, i - 1, 2);
        list[i - 1].form = form;
        // At position 0 there is no word before this one, and the rest of the mends look at list[i
        // - 1]. So the round ends here, as it does in the other places that step back.
        if (--i == 0)
            return false;
    }
    const bool isDenied = i + 2 < list.size() && list[i + 2].surface == u"は"; // 終わった状態ではない
    // 電源を切った状態で becomes 電源を切ったままで, with で as a plain particle. では is left out, for there で belongs
    // to the denial of the state.
    if (list[i].surface == u"状態" && i + 1 < list.size() && list[i + 1].surface == u"で" && !isDenied &&
        (list[i - 1].surface == u"た" || list[i - 1].surface == u"だ" ||
         list[i - 1].surface == u"いる")) { // 電源を切った状態で
        list[i].surface = list[i].base = Text(u"まま");
        list[i].detail = std::string("非自立");
        setClass(list[i + 1], "助詞", "格助詞");
        list[i + 1].base = list[i + 1].surface;
    }
    // The second verb becomes part of the first: 写り + 込む has the base 写り込む. The base is built from
    // the written stem and the dictionary form of the second verb. Both that and the form have to
    // be saved before the join.
    if ((list[i].base == u"込む" || list[i].base == u"きる" || list[i].base == u"切る") &&
        list[i].is("動詞") && list[i - 1].is("動詞") && list[i - 1].form == "連用形") { // 写り込む
        const Text base = list[i - 1].surface + list[i].base;
        const std::string form = list[i].form;
        join(list, i - 1, 2);
        list[i - 1].base = base;
        list[i - 1].form = form;
        if (--i == 0)
            return false;
    }
    return true;
}

// 挟まないよう気をつける, 地域別の売上, 利用者間のトラブル
bool mendGroups(std::vector<Morpheme>& list, std::size_t& i)
{
    // ように may lose its に in writing. It is put back before 気 or 注意, and i moves on with the word
    // that it pointed to.
    const bool isCare = list[i - 1].surface == u"よう" && list[i - 1].is("名詞") &&
                        (list[i].surface == u"気" || list[i].surface == u"注意");
    if (isCare) { // 挟まないよう気をつける
        Morpheme mark = part(list[i], 0, 0, "助詞");
        mark.surface = mark.base = Text(u"に");
        mark.detail = std::string("格助詞");
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i), mark);
        ++i;
    }
    const bool isKind = list[i].surface == u"別" && list[i].detail == "接尾" && i + 1 < list.size() &&
                        list[i + 1].surface == u"の";
    // 地域別の is read as 地域ごとの, "by region".
    if (isKind) // 地域別の売上
        list[i].surface = list[i].base = Text(u"ごと");
    // Only after these words for people and departments is 間 "between"; 利用者間の becomes 利用者との間の.
    // After 年 or 時 it is a span of time and stays.
    const bool isAmong =
        list[i].surface == u"間" && list[i].detail == "接尾" && i + 1 < list.size() &&
        (list[i + 1].surface == u"の" || list[i + 1].surface == u"で") &&
        (list[i - 1].surface == u"者" || list[i - 1].surface == u"会員" || list[i - 1].surface == u"社員" ||
         list[i - 1].surface == u"部門" || list[i - 1].surface == u"部署");
    if (isAmong) // 利用者間のトラブル
        list[i].surface = list[i].base = Text(u"との間");
    // 一切 with a particle after it, as in 一切の責任, remains what it was. Without one it strengthens
    // the verb.
    if (list[i].surface == u"一切" && i + 1 < list.size() && !list[i + 1].is("助詞"))
        setClass(list[i], "副詞", "一般"); // 一切関与しない
    return true;
}

// 探してくださり、 of which MeCab makes a pipe (くだ), 届いたそうです
bool mendReports(std::vector<Morpheme>& list, std::size_t& i)
{
    // Two pieces, くだ and さり or the like, are made one くださる that depends on the verb before it.
    if (list[i].surface == u"くだ" && i + 1 < list.size() && list[i + 1].surface.starts_with(u"さ")) {
        join(list, i, 2);
        list[i].base = Text(u"くださる");
        setClass(list[i], "動詞", "非自立");
        list[i].form = std::string("連用形");
    }
    // 結論付ける is one verb, so 結論 must not be left standing as a noun without a particle.
    if (list[i - 1].surface == u"結論" && (list[i].base == u"付ける" || list[i].base == u"づける")) {
        join(list, i - 1, 2);
        list[i - 1].base = Text(u"結論付ける");
        setClass(list[i - 1], "動詞", "自立");
        if (--i == 0)
            return false;
    }
    if (list[i].surface == u"の" && list[i - 1].surface == u"一方") // 一方の当事者
        setClass(list[i - 1], "名詞", "一般");
    // Hearsay with とのこと. After a noun the three words と の こと are simply erased, and 発送済みとのことです
    // becomes 発送済みです. After anything else they are joined into よう, so 届いたとのことです is treated like
    // 届いたようです.
    if (list[i].surface == u"と" && i + 3 < list.size() && list[i + 1].surface == u"の" &&
        list[i + 2].surface == u"こと" && list[i + 3].base == u"です") { // 発送済みとのことです
        if (list[i - 1].is("名詞")) {                                    // 発送済みとのことです
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                       list.begin() + static_cast<std::ptrdiff_t>(i) + 3);
            return false;
        }
        join(list, i, 3);
        list[i].surface = list[i].base = Text(u"よう");
        setClass(list[i], "名詞", "非自立");
    }
    // The そう of hearsay is given the same よう as above. The other そう, "looks like", has another
    // detail and is not touched.
    if (list[i].surface == u"そう" && list[i].detail == "特殊") { // 届いたそうです
        list[i].surface = list[i].base = Text(u"よう");
        list[i].detail = std::string("非自立");
    }
    return true;
}

// 入会金および年会費, けが人はなく、 2つのグループ
bool mendClasses(std::vector<Morpheme>& list, std::size_t& i)
{
    // These words join two nouns. As conjunctions they need no detail of a particle, so it is
    // cleared.
    if (isOneOf(platform::toUtf8(list[i].surface), {"および", "及び", "ならびに", "または"}) &&
        list[i].is("助詞")) { // 入会金および年会費
        list[i].wordClass = std::string("接続詞");
        list[i].detail.clear();
    }
    // After a noun with は, が or も, ない says that there is none. It is an adjective with a meaning
    // of its own there and not the ending that denies a verb.
    if (list[i].base == u"ない" && list[i].is("助動詞") && list[i - 1].is("助詞") &&
        isOneOf(platform::toUtf8(list[i - 1].surface), {"は", "が", "も"}) && i > 1 &&
        list[i - 2].is("名詞")) // けが人はなく、
        setClass(list[i], "形容詞", "自立");
    if (list[i].surface == u"つ" && list[i - 1].detail == "数") { // 2つのグループ
        setClass(list[i], "名詞", "接尾");
        list[i].detail2 = std::string("助数詞");
        list[i].form.clear();
    }
    if (list[i].surface == u"長押" && i + 1 < list.size() && list[i + 1].surface == u"し") { // no beam
        join(list, i, 2);
        list[i].base = list[i].surface;
        list[i].detail = std::string("サ変接続");
    }
    // After a particle ございます is a verb, "there is". As an auxiliary it would have nothing to lean
    // on.
    if (list[i].base == u"ござる" && list[i].is("助動詞") && list[i - 1].is("助詞")) // 在庫がございません
        setClass(list[i], "動詞", "自立");
    return true;
}

// 袋がいっぱいになる, ゴムが古くなる, 棚を動かせます
bool mendStates(std::vector<Morpheme>& list, std::size_t& i)
{
    if (list[i].surface == u"いっぱい" && list[i].is("副詞")) // 袋がいっぱいになる
        setClass(list[i], "名詞", "形容動詞語幹");
    if (list[i].surface == u"古く" && list[i].is("副詞") && i + 1 < list.size() &&
        list[i + 1].base == u"なる") { // ゴムが古くなる
        setClass(list[i], "形容詞", "自立");
        list[i].form = std::string("連用テ接続");
        list[i].base = u"古い";
    }
    // 動か + せ looks like "make it move", but before an auxiliary, as in 動かせます, it is read as one
    // verb 動かせる, "can move". The few stems are listed one by one, since for other verbs せる may
    // well be the causative.
    if (list[i].base == u"せる" &&
        (list[i - 1].surface == u"動か" || list[i - 1].surface == u"減ら" || list[i - 1].surface == u"飛ば" ||
         list[i - 1].surface == u"伸ば") &&
        i + 1 < list.size() && list[i + 1].is("助動詞")) { // 棚を動かせます: one can move it
        const Text stem = list[i - 1].surface;
        join(list, i - 1, 2);
        list[i - 1].base = stem + u"せる";
        list[i - 1].form = std::string("連用形");
        list[i - 1].detail = std::string("自立");
        --i;
        // The joined word may now stand at 0, and this returns false in either case. The loop then
        // goes on with the auxiliary after it.
        return false;
    }
    return true;
}

// に + かけ + て of what MeCab has as one particle
void splitVerb(std::vector<Morpheme>& list, std::size_t at, const char16_t* base)
{
    const Morpheme whole = list[at];
    const std::size_t end = whole.surface.size() - 1;
    list[at] = part(whole, 0, 1, "助詞");
    Morpheme verb = part(whole, 1, end - 1, "動詞"), joint = part(whole, end, 1, "助詞");
    verb.base = Text(base);
    verb.detail = std::string("自立");
    verb.form = std::string("連用形");
    joint.detail = std::string("接続助詞");
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(at) + 1, {verb, joint});
}

// 肩にかけて, 十分の所, 開こうとして: particles that hide a verb or a noun
bool splitParticles(std::vector<Morpheme>& list, std::size_t& i)
{
    // An object with を two words before, and an ordinary noun next to it, show that something is
    // being hung. 朝から夜にかけて has no を there and keeps its particle, "until".
    const bool isHung = list[i].surface == u"にかけて" && i > 1 && list[i - 2].surface == u"を" &&
                        list[i - 1].detail == "一般"; // ベルトを肩にかけて, but 朝から夜にかけて
    if (isHung) {
        splitVerb(list, i, u"かける");
        list[i].detail = std::string("格助詞");
    }
    // A number after 分の makes a fraction, as in 三分の一, and that must stay whole. Otherwise 分 is the
    // minute and の links it to the next noun.
    const bool isFraction = i + 1 < list.size() && list[i + 1].detail == "数";
    if (list[i].surface == u"分の" && !isFraction) { // 十分の所
        const Morpheme whole = list[i];
        list[i] = part(whole, 0, 1, "名詞");
        list[i].detail = std::string("接尾");
        list[i].detail2 = std::string("助数詞");
        Morpheme of = part(whole, 1, 1, "助詞");
        of.detail = std::string("連体化");
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, of);
    }
    // After the う of 開こう, として is no "as" but と with する: to try to do it.
    if (list[i].surface == u"として" && list[i - 1].base == u"う" && list[i - 1].is("助動詞")) {
        splitVerb(list, i, u"する");
    }
    return true;
}

// 5つまで, of which MeCab makes つま and で; そのうち150社, 残りわずか
bool mendCounts(std::vector<Morpheme>& list, std::size_t& i)
{
    // つま is a wife, and no number counts wives like that. The two pieces are joined to つまで and cut
    // again one character later, into the counter つ and the limit まで.
    const bool isUpTo = list[i].surface == u"つま" && list[i - 1].detail == "数" && i + 1 < list.size() &&
                        list[i + 1].surface == u"で";
    if (isUpTo) {
        join(list, i, 2);
        const Morpheme whole = list[i];
        list[i] = part(whole, 0, 1, "名詞");
        list[i].detail = std::string("接尾");
        list[i].detail2 = std::string("助数詞");
        Morpheme limit = part(whole, 1, 2, "助詞");
        limit.detail = std::string("副助詞");
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, limit);
    }
    // 分水 after a number is the counter 分 and the noun 水. Since i stays on 分, the test for a span
    // below sees the new pieces at once: 30分水に also becomes 30分間 水に.
    const bool isWater = list[i].surface == u"分水" && list[i - 1].detail == "数";
    if (isWater) { // 30分水につける
        const Morpheme both = list[i];
        list[i] = part(both, 0, 1, "名詞");
        list[i].detail = std::string("接尾");
        list[i].detail2 = std::string("助数詞");
        Morpheme water = part(both, 1, 1, "名詞");
        water.detail = std::string("一般");
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, water);
    }
    // A bare 分 before a noun with を or に tells how long something lasts, and 分間 says so plainly.
    // 5分遅れ is spared, as there the minutes measure the delay itself.
    const bool isWhile = list[i].surface == u"分" && list[i - 1].detail == "数" && i + 2 < list.size() &&
                         list[i + 1].is("名詞") && list[i + 1].detail == "一般" &&
                         list[i + 1].surface != u"遅れ" &&
                         (list[i + 2].surface == u"を" || list[i + 2].surface == u"に");
    if (isWhile) // 5分海を見ていた
        list[i].surface = list[i].base = u"分間";
    // 残りわずか is one quality, "few left". The joined word may stand at the beginning, and then the
    // round ends.
    const bool isLittle = list[i].surface == u"わずか" && list[i - 1].surface == u"残り";
    if (isLittle) {
        join(list, i - 1, 2);
        list[i - 1].base = list[i - 1].surface;
        setClass(list[i - 1], "名詞", "形容動詞語幹");
        list[i - 1].form.clear();
        return --i != 0;
    }
    return true;
}

// 交渉がうまくいく, いったん外にいく
bool mendGoing(std::vector<Morpheme>& list, std::size_t& i)
{
    // Gives the independent いく the kanji base 行く, so that both spellings are one verb. After うまく
    // it is no going at all: the two are joined into うまくいく, which keeps the form of いく for the
    // endings that follow.
    if (list[i].base != u"いく" || list[i].detail != "自立")
        return true;
    list[i].base = Text(u"行く");
    if (list[i - 1].surface != u"うまく" && list[i - 1].surface != u"上手く")
        return true;
    const std::string form = list[i].form;
    join(list, i - 1, 2);
    setClass(list[i - 1], "動詞", "自立");
    list[i - 1].base = Text(u"うまくいく");
    list[i - 1].form = form;
    return --i != 0;
}

// 減産を余儀なくされる, 出荷前に限り
bool mendLimits(std::vector<Morpheme>& list, std::size_t& i)
{
    // 余儀なく さ れる is taken as one verb, "be forced to". Its form is that of the last piece, れる,
    // since the next word is attached there.
    const bool isForced =
        list[i].surface == u"余儀なく" && i + 2 < list.size() && list[i + 2].base == u"れる";
    if (isForced) {
        const std::string form = list[i + 2].form;
        join(list, i, 3);
        setClass(list[i], "動詞", "自立");
        list[i].base = Text(u"余儀なくされる");
        list[i].form = form;
    }
    // は after an amount only stresses it. Without it 4時間 stands directly before かかる, as in any
    // other statement of how long something takes.
    const bool isDuration = list[i].surface == u"は" && i > 1 && i + 1 < list.size() &&
                            list[i + 1].base == u"かかる" && list[i - 2].detail == "数" &&
                            list[i - 1].detail == "接尾";
    if (isDuration) { // 4時間はかかる
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        return false;
    }
    const bool isRefused = i + 3 < list.size() && list[i].surface == u"し" &&
                           list[i - 1].surface.ends_with(u"受け") && list[i + 1].surface == u"て" &&
                           list[i + 2].base == u"おる" && list[i + 3].surface == u"ませ";
    // し stays, and て with おり goes: お受けしておりません becomes お受けしません. Position i is still し, and ませ
    // follows it directly.
    if (isRefused) // 返品はお受けしておりません
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    const bool isCalled =
        list[i].base == u"代わる" && list[i - 1].surface == u"に" && i + 2 < list.size() &&
        list[i + 1].surface == u"て" &&
        isOneOf(platform::toUtf8(list[i + 2].base), {"いただける", "いただく", "くださる", "もらえる"});
    // Asking to have a person 代わって is a request on the telephone to be put through, so the verb
    // becomes 取り次ぐ. The word after て must be one of receiving a favour; otherwise 代わる remains "to
    // replace".
    if (isCalled) { // 担当の方に代わっていただけますか
        list[i].surface = Text(u"取り次い");
        list[i].base = Text(u"取り次ぐ");
    }
    // 出荷前に限り becomes 出荷前にのみ, "only before shipping". The に stays in its place.
    const bool isOfTime = list[i].surface == u"限り" && i > 1 && list[i - 1].surface == u"に" &&
                          (list[i - 2].surface == u"前" || list[i - 2].surface == u"後");
    if (isOfTime) {
        list[i].surface = list[i].base = Text(u"のみ");
        setClass(list[i], "助詞", "副助詞");
    }
    return true;
}

// 3日かかる場合, かかる場合、 セキュリティ上の問題
bool mendQualifiers(std::vector<Morpheme>& list, std::size_t& i)
{
    // かかる before a noun can be "such" or the verb "take, cost". At the start of a clause, after a
    // sign or a conjunction, it is "such"; with an ordinary word before it, as in 3日かかる, it is the
    // verb.
    const bool isSpent = list[i].surface == u"かかる" && list[i].is("連体詞") && !list[i - 1].is("記号") &&
                         !list[i - 1].is("接続詞"); // 3日かかる場合があります, but かかる場合、
    if (isSpent) {
        setClass(list[i], "動詞", "自立");
        list[i].base = list[i].surface;
        list[i].form = std::string("基本形");
    }
    // Looks one word back, so the test above has already had its turn with that word, unless it is
    // the very first, which the loop does not visit as list[i]. What is still an adnominal word
    // here means "such" and becomes この.
    if (list[i - 1].surface == u"かかる" && list[i - 1].is("連体詞")) // かかる場合、
        list[i - 1].surface = list[i - 1].base = Text(u"この");
    // 上 adds nothing after these nouns: セキュリティ上の問題 is a セキュリティの問題. After a conjunction it is kept,
    // because there it may belong to both nouns of a row.
    const bool isInRespectOf =
        (i < 2 || !list[i - 2].is("接続詞")) && list[i].surface == u"上" && i + 1 < list.size() &&
        list[i + 1].surface == u"の" &&
        isOneOf(platform::toUtf8(list[i - 1].surface),
                {"セキュリティ", "安全", "健康", "技術", "経営", "構造", "設計", "品質", "会計"});
    if (isInRespectOf) { // セキュリティ上の問題
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        return false;
    }
    return true;
}

// 遅刻または早退をする, 空欄のままにする
bool mendDeeds(std::vector<Morpheme>& list, std::size_t& i)
{
    // With を gone, 早退 and する form one verb, and 遅刻 before または can be read as a deed beside it.
    const bool isEither = list[i].surface == u"を" && i > 2 && i + 1 < list.size() &&
                          list[i + 1].base == u"する" && list[i - 1].detail == "サ変接続" &&
                          list[i - 3].detail == "サ変接続" &&
                          (list[i - 2].surface == u"または" || list[i - 2].surface == u"又は");
    if (isEither) {
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        return false;
    }
    // 手 に 入る is one verb, "to be obtained", and no entering of a hand. The three pieces from i - 2
    // on are joined, and the form of 入る is kept, so that 入ら + ない still fits.
    const bool isObtained =
        list[i].base == u"入る" && i > 1 && list[i - 1].surface == u"に" && list[i - 2].surface == u"手";
    if (isObtained) { // 部品が手に入らない
        const std::string form = list[i].form;
        join(list, i - 2, 3);
        setClass(list[i - 2], "動詞", "自立");
        list[i - 2].base = Text(u"手に入る");
        list[i - 2].form = form;
        i -= 2;
        return i != 0;
    }
    // お待たせしない is put as 待たせない: without し the denial follows the causative directly.
    const bool isKept = list[i].surface == u"し" && i > 1 && i + 1 < list.size() &&
                        list[i - 1].surface == u"せ" && list[i - 2].surface == u"待た" &&
                        list[i + 1].base == u"ない";
    if (isKept) { // お待たせしないよう
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        return false;
    }
    // The two pieces の and まま are erased, and 空欄のままにする becomes 空欄にする. Position i goes back to 空欄.
    const bool isBlank = list[i].surface == u"まま" && i > 1 && list[i - 1].surface == u"の" &&
                         i + 1 < list.size() && list[i + 1].surface == u"に" &&
                         isOneOf(platform::toUtf8(list[i - 2].surface), {"空欄", "空白"});
    if (isBlank) {
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) - 1,
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        i -= 2;
        return i != 0;
    }
    return true;
}

// ファイルを開けない: one cannot, though 窓を開けない is one's will.
bool mendAbility(std::vector<Morpheme>& list, std::size_t& i)
{
    // 開けない can be "does not open" or "cannot open". For files, pages and the like the second is
    // meant, and so the noun before を decides. ないで is left out, since it leads to a request.
    const bool isShut = list[i].base == u"開ける" && i > 1 && i + 1 < list.size() &&
                        list[i - 1].surface == u"を" &&
                        (list[i + 1].base == u"ない" || list[i + 1].surface == u"ませ") &&
                        isOneOf(platform::toUtf8(list[i - 2].surface),
                                {"ファイル", "フォルダー", "フォルダ", "アプリ", "ページ", "サイト", "メール",
                                 "リンク", "文書", "画像", "写真", "動画", "画面"}) &&
                        !(i + 2 < list.size() && list[i + 2].surface == u"で"); // 開けないでください
    if (!isShut)
        return true;
    // Spells the ability out: ファイルを開けない becomes ファイルを開くことができない. The verb turns to its dictionary
    // form, こと, が and でき are put in after it with no length in the text, and the old ない or ませ now
    // follows でき.
    list[i].surface = list[i].base = Text(u"開く");
    list[i].form = std::string("基本形");
    Morpheme fact = part(list[i], 0, 0, "名詞"), mark = part(list[i], 0, 0, "助詞"),
             able = part(list[i], 0, 0, "動詞");
    fact.surface = fact.base = Text(u"こと");
    fact.detail = std::string("非自立");
    mark.surface = mark.base = Text(u"が");
    mark.detail = std::string("格助詞");
    able.surface = Text(u"でき");
    able.base = Text(u"できる");
    able.detail = std::string("自立");
    able.form = std::string("未然形");
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, {fact, mark, able});
    // Moves to でき, the word that the endings depend on, so that the remaining mends and the loop
    // do not go through the new words again.
    i += 3;
    return true;
}

// 動かないのはなぜですか asks what なぜ動かないのですか does.
void nameReasonsAsked(std::vector<Morpheme>& list)
{
    // Takes は and the question word out of 動かないのはなぜですか and sets the word at the very beginning:
    // なぜ動かないのですか. The copy is made before the erasure. One such question is enough, and after it
    // the function returns, as positions have shifted. A list that ends in a comma is only part of
    // a sentence and is left alone.
    for (std::size_t i = 2; i + 1 < list.size(); ++i) {
        const bool isAsked = (list[i].surface == u"なぜ" || list[i].surface == u"どうして") &&
                             list[i - 1].surface == u"は" && list[i - 2].surface == u"の" &&
                             list[i + 1].is("助動詞") && list.back().detail != "読点";
        if (!isAsked)
            continue;
        const Morpheme why = list[i];
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) - 1,
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        list.insert(list.begin(), why);
        return;
    }
}

// 予定が入っている: there is one. 故障による場合: in the case of one. 上下を逆にする
bool mendCases(std::vector<Morpheme>& list, std::size_t& i)
{
    const bool isBooked =
        list[i].base == u"入る" && i > 1 && list[i - 1].surface == u"が" && i + 2 < list.size() &&
        (list[i - 2].surface == u"予定" || list[i - 2].surface == u"用事") && list[i + 1].surface == u"て" &&
        (list[i + 2].base == u"いる" || list[i + 2].base == u"おる");
    if (isBooked) {
        // Saved before the join, since the shape of いる decides that of ある. 入っている ends the clause
        // and gives ある; 入っています has い, with ます still to come, and gives あり.
        const Morpheme state = list[i + 2];
        join(list, i, 3);
        list[i].surface = Text(state.surface == u"いる" ? u"ある" : u"あり");
        list[i].base = Text(u"ある");
        list[i].form = std::string(state.surface == u"いる" ? "基本形" : "連用形");
    }
    // 故障による場合 becomes 故障の場合.
    if (list[i].surface == u"場合" && list[i - 1].surface == u"による") {
        list[i - 1].surface = list[i - 1].base = Text(u"の");
        list[i - 1].detail = std::string("連体化");
    }
    const bool isTurned = list[i].surface == u"逆" && i > 1 && list[i - 1].surface == u"を" &&
                          list[i - 2].surface == u"上下" && i + 1 < list.size() &&
                          list[i + 1].surface == u"に";
    // 上下を逆に becomes 逆さまに. The に after it is no part of the join and goes on linking to the verb.
    if (isTurned) {
        join(list, i - 2, 3);
        list[i - 2].surface = list[i - 2].base = Text(u"逆さま");
        i -= 2;
        return i != 0;
    }
    return true;
}

// Begins at 1 because each mend may look at list[i - 1]; a list of one word stays as it is. At
// every position the mends run in the order given until one returns false, and then the loop goes
// to the next position. They lengthen and shorten the list and move i, so nothing here may hold on
// to a size or an iterator. mendCounts has two overloads, and the type of the other entries picks
// the one that takes a position.
void mendVerbs(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i < list.size(); ++i)
        for (const auto mend : {mendRequests, mendManners, mendCourses, mendGroups, mendReports, mendClasses,
                                mendStates, splitParticles, mendCounts, mendGoing, mendLimits, mendAbility,
                                mendQualifiers, mendDeeds, mendCases})
            if (!mend(list, i))
                break;
}

// につきまして says what について does, and お越し is one word.
void simplifyPoliteness(std::vector<Morpheme>& list)
{
    // Phrases that plainParticles, which runs earlier, has not already replaced. They are compared
    // as text and may be cut in any way. An empty right side stands for は: におかれまして honours the
    // person who is the topic.
    static constexpr std::pair<std::u16string_view, std::u16string_view> polite[] = {
        {u"につきまして", u"について"},     {u"に関しまして", u"に関して"},
        {u"に対しまして", u"に対して"},     {u"に伴いまして", u"に伴って"},
        {u"によりまして", u"によって"},     {u"におきまして", u"において"},
        {u"に際しまして", u"に際して"},     {u"にあたりまして", u"にあたって"},
        {u"に基づきまして", u"に基づいて"}, {u"をもちまして", u"をもって"},
        {u"といたしまして", u"として"},     {u"と致しまして", u"として"},
        {u"を通じまして", u"を通じて"},     {u"に代わりまして", u"に代わって"},
        {u"に先立ちまして", u"に先立って"}, {u"におかれまして", u""}};
    for (std::size_t i = 0; i < list.size(); ++i) {
        // い た だけ ます is いただけ + ます. The three pieces become いただける, which mendLimits later looks for
        // when someone is to be put through.
        const bool isAble = i + 3 < list.size() && list[i].surface == u"い" && list[i + 1].surface == u"た" &&
                            list[i + 2].surface == u"だけ" && list[i + 3].base == u"ます";
        if (isAble) { // お買い求めいただけます is no だけ
            join(list, i, 3);
            list[i].base = Text(u"いただける");
            setClass(list[i], "動詞", "非自立");
            list[i].form = std::string("連用形");
        }
        // 責任でもあります is 責任です with a stress on it. で, も and あり become the copula, and what follows
        // stays in the list.
        const bool isAlso = i > 0 && i + 2 < list.size() && list[i].surface == u"で" &&
                            list[i + 1].surface == u"も" && list[i + 2].base == u"ある" &&
                            list[i - 1].is("名詞");
        if (isAlso) { // 上司の責任でもあります
            joinAsCopula(list, i, 3, u"です");
        }
        const bool isTold = list[i].surface == u"お話" && i + 2 < list.size() &&
                            list[i + 1].surface == u"し" &&
                            list[i + 2].detail == "非自立"; // お話しください is no story
        // お話し before a dependent word such as ください is made a noun of action, so that it means
        // speaking. お越し becomes an ordinary noun.
        if (isTold || (list[i].surface == u"お" && i + 1 < list.size() && list[i + 1].surface == u"越し")) {
            join(list, i, 2);
            list[i].base = list[i].surface;
            list[i].wordClass = std::string("名詞");
            list[i].detail = std::string(isTold ? "サ変接続" : "一般");
        }
        // Every phrase in the table begins with に, と or を, so any other word can be passed over
        // without trying the rows. A new row with another beginning needs its character here too.
        if (i == 0 || std::u16string_view(u"にとを").find(list[i].surface[0]) == std::u16string_view::npos)
            continue;
        for (const auto& [said, meant] : polite) {
            Text text;
            std::size_t count = 0;
            // Adds pieces as long as the text so far is a beginning of the phrase. For につきまして it
            // may go に, につき, につきまし and then match, with count at 4. A piece that leads away from
            // the phrase or past its end makes the comparison below fail.
            while (i + count < list.size() && text.size() < said.size() && said.starts_with(text))
                text += list[i + count++].surface;
            if (text != said)
                continue;
            join(list, i, count);
            list[i].surface = list[i].base = Text(meant.empty() ? u"は" : meant);
            list[i].wordClass = std::string("助詞");
            list[i].detail = std::string(meant.empty() ? "係助詞" : "格助詞");
            list[i].form.clear();
            // In 皆様におかれましては a は follows already. The two are joined and the surface set back to a
            // single は.
            const bool isTwice = meant.empty() && i + 1 < list.size() && list[i + 1].surface == u"は";
            if (isTwice) // 皆様におかれましては
                join(list, i, 2), list[i].surface = u"は";
            break;
        }
    }
}

// Nouns that MeCab cuts into other words
void joinNouns(std::vector<Morpheme>& list)
{
    struct Noun
    {
        std::initializer_list<std::u16string_view> pieces;
        bool isAction;
    };
    // The pieces must match one by one and in this very cut; a word that comes whole or cut
    // elsewhere is not found. isAction marks those that する can follow.
    static const Noun nouns[] = {
        {{u"仕", u"入", u"先"}, false}, {{u"イヤ", u"ホン"}, false},  {{u"手", u"ぶれ"}, false},
        {{u"手", u"ブレ"}, false},      {{u"半", u"押し"}, true},     {{u"三", u"つ折り"}, false},
        {{u"二", u"つ折り"}, false},    {{u"無限", u"遠"}, false},    {{u"や", u"すり"}, false},
        {{u"右側", u"面"}, false},      {{u"左側", u"面"}, false},    {{u"しゃも", u"じ"}, false},
        {{u"ふと", u"ん"}, false},      {{u"ひ", u"げ"}, false},      {{u"除", u"湿"}, true},
        {{u"パッ", u"キン"}, false},    {{u"再", u"読み込み"}, true}, {{u"液", u"もれ"}, true},
        {{u"液", u"漏れ"}, true},       {{u"焦げ", u"つき"}, false},  {{u"か国", u"語"}, false},
        {{u"十", u"六", u"進"}, false}, {{u"16", u"進"}, false},      {{u"１６", u"進"}, false},
        {{u"十", u"進"}, false},        {{u"10", u"進"}, false},      {{u"１０", u"進"}, false},
        {{u"八", u"進"}, false},        {{u"8", u"進"}, false},       {{u"二", u"進"}, false},
        {{u"2", u"進"}, false}};
    // Counts how many pieces agree and stops at the first that does not, or at the end of the
    // list. The entry holds only if all of them agreed.
    for (std::size_t i = 0; i + 1 < list.size(); ++i)
        for (const auto& [pieces, isAction] : nouns) {
            std::size_t count = 0;
            for (const std::u16string_view piece : pieces)
                if (i + count < list.size() && list[i + count].surface == piece)
                    ++count;
                else
                    break;
            if (count != pieces.size())
                continue;
            join(list, i, count);
            list[i].base = list[i].surface;
            // Rice is served with a しゃもじ, so the で after it is the particle of means and not a
            // form of だ.
            if (list[i].surface == u"しゃもじ" && i + 1 < list.size() && list[i + 1].surface == u"で") {
                setClass(list[i + 1], "助詞", "格助詞");
                list[i + 1].base = list[i + 1].surface;
            }
            list[i].wordClass = std::string("名詞");
            list[i].detail = std::string(isAction ? "サ変接続" : "一般");
            list[i].form.clear();
            break;
        }
}

// につきまして says what について does, におきまして what において does.
void plainParticles(std::vector<Morpheme>& list)
{
    static constexpr std::pair<std::u16string_view, std::u16string_view> polite[] = {
        {u"につきまして", u"について"},   {u"におきまして", u"において"}, {u"に関しまして", u"に関して"},
        {u"に対しまして", u"に対して"},   {u"によりまして", u"によって"}, {u"に際しまして", u"に際して"},
        {u"にあたりまして", u"にあたり"}, {u"に伴いまして", u"に伴い"},   {u"といたしまして", u"として"},
        {u"としまして", u"として"}};
    constexpr std::size_t Parts = 4; // に つき まし て
    // Handles the polite phrases that are cut into exactly four pieces: に or と, a verb, まし and て.
    // The phrase is put together from the first two, found in the table and replaced by its plain
    // particle, as につきまして by について. What is not in the table stays.
    for (std::size_t i = 1; i + Parts <= list.size(); ++i) {
        if (!list[i].is("助詞") || !(list[i].surface == u"に" || list[i].surface == u"と") ||
            list[i + 2].surface != u"まし" || list[i + 3].surface != u"て")
            continue;
        const Text whole = list[i].surface + list[i + 1].surface + u"まして";
        const auto found = std::ranges::find(polite, whole, [](const auto& row) { return row.first; });
        if (found == std::end(polite))
            continue;
        join(list, i, Parts);
        list[i].surface = list[i].base = Text(found->second);
        list[i].detail = std::string("格助詞");
    }
}

// 同一の条件, which MeCab counts
void joinSame(std::vector<Morpheme>& list)
{
    // Without this, the 一 of 同一 would be a number. The two pieces become one word with the base
    // 同じ. A noun or の has to follow, and it is kept as it is.
    for (std::size_t i = 0; i + 2 < list.size(); ++i)
        if (list[i].surface == u"同" && list[i + 1].surface == u"一" &&
            (list[i + 2].is("名詞") || list[i + 2].surface == u"の")) {
            join(list, i, 2);
            list[i].base = Text(u"同じ");
            list[i].wordClass = std::string("連体詞");
            list[i].detail.clear();
        }
}

// いつ日本に来ましたか, which MeCab reads as いる and an old ending
void joinWhen(std::vector<Morpheme>& list)
{
    // い + つ is made the question word いつ. Inflection and form are cleared, as they come from the
    // verb that it was taken for. mendCounts looks for this いつ later on, so this pass has to come
    // before it.
    for (std::size_t i = 0; i + 1 < list.size(); ++i)
        if (list[i].surface == u"い" && list[i + 1].surface == u"つ" && list[i + 1].is("助動詞")) {
            join(list, i, 2);
            list[i].base = Text(u"いつ");
            setClass(list[i], "名詞", "代名詞");
            list[i].detail2 = std::string("一般");
            list[i].inflection.clear();
            list[i].form.clear();
        }
}

// 内容を確認し返信する, 市が調査し作成した報告書: one deed follows the other, as with て
void joinDeeds(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 2 < list.size(); ++i) {
        const Morpheme &deed = list[i - 1], &next = list[i + 1];
        // A word that the user has defined is not taken for this し.
        const bool isDeed = deed.is("名詞") && deed.detail == "サ変接続" && list[i].is("動詞") &&
                            list[i].surface == u"し" && list[i].base == u"する" && !list[i].isUsers;
        // A noun after し begins the next deed, except for the words listed, which belong to the
        // first: 確認し次第, 確認し忘れ. ご, お and 再 count as well, since a noun of action may follow them.
        const bool isNext =
            (next.is("名詞") && next.detail != "接尾" && next.detail != "非自立" &&
             !isOneOf(platform::toUtf8(next.surface),
                      {"次第", "放題", "方", "直し", "忘れ", "残し", "過ぎ", "すぎ", "たて"})) ||
            (next.is("接頭詞") && isOneOf(platform::toUtf8(next.surface), {"ご", "お", "再"}));
        if (!isDeed || !isNext)
            continue;
        // 確認し返信する becomes 確認して返信する. The て gets its place right behind し, with no length. It is
        // built before the insertion, because deed and next are references into the list and are
        // void after it.
        Morpheme joint = part(list[i], 1, 0, "助詞");
        joint.surface = joint.base = u"て";
        joint.detail = std::string("接続助詞");
        joint.inflection.clear();
        joint.form.clear();
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, joint);
    }
}

// 休日に当たる場合: a verb, where に当たる is no particle
void splitMeeting(std::vector<Morpheme>& list)
{
    // Before 場合, 日, a full stop and the like, に当たる ends a clause, and its verb is wanted as a
    // verb. The particle keeps the first character of the place, and 当たる gets the rest.
    for (std::size_t i = 0; i + 1 < list.size(); ++i) {
        const Text whole = list[i].surface;
        const bool isClause = isOneOf(platform::toUtf8(list[i + 1].surface),
                                      {"場合", "とき", "時", "際", "日", "。", "ため", "者", "もの"});
        if (!isClause || !list[i].is("助詞") || !(whole == u"に当たる" || whole == u"にあたる"))
            continue;
        const Morpheme both = list[i];
        list[i] = {.place = {both.place.start, 1},
                   .surface = u"に",
                   .base = u"に",
                   .wordClass = "助詞",
                   .detail = "格助詞"};
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                    {.place = {both.place.start + 1, both.place.length - 1},
                     .surface = whole.substr(1),
                     .base = u"当たる",
                     .wordClass = "動詞",
                     .detail = "自立",
                     .form = "基本形"});
    }
}

// 「利用者」とは、…をいう: what a word means
void nameDefinitions(std::vector<Morpheme>& list)
{
    // Counts back to the last verb; verb is then one past it, so the verb itself is at verb - 1
    // and を has to be at verb - 2. At least two words must be there for that. A list without any
    // verb ends with 0 and returns.
    std::size_t verb = list.size();
    while (verb > 0 && !list[verb - 1].is("動詞"))
        --verb;
    if (verb < 2 || list[verb - 2].surface != u"を" ||
        !isOneOf(platform::toUtf8(list[verb - 1].base), {"いう", "言う", "指す", "さす"}))
        return;
    for (std::size_t i = 1; i + 2 < verb; ++i)
        if (list[i].surface == u"と" && list[i].is("助詞") && list[i + 1].surface == u"は") {
            join(list, i, 2);
            list[i].surface = list[i].base = Text(u"は");
            list[i].detail = std::string("係助詞");
            // The join has taken one morpheme out before the verb, so the verb, which was at verb
            // - 1, is now at verb - 2. Its surface stays いう, and only the base says that it
            // defines a word.
            list[verb - 2].base = Text(u"意味する");
            return;
        }
}

// ▲ボタン, ＋と－: a sign that names something is a noun; one that begins the line only marks it.
void nameSigns(std::vector<Morpheme>& list)
{
    constexpr std::u16string_view signs = u"▲▼△▽●○■□◆◇★☆＋－×÷＊＃+";
    for (std::size_t i = 0; i < list.size(); ++i) {
        const bool isSign = list[i].surface.size() == 1 && signs.find(list[i].surface[0]) != signs.npos;
        // Before ボタン or キー a sign is the name of that button, even at the very beginning of the
        // line.
        const bool isNamed =
            i + 1 < list.size() && (list[i + 1].surface == u"ボタン" || list[i + 1].surface == u"キー");
        // Otherwise it needs a word before it that is no sign, and a particle after it. A bullet
        // at the start of a line has nothing before it and stays a sign.
        const bool isInText =
            i > 0 && !list[i - 1].is("記号") && i + 1 < list.size() && (list[i + 1].is("助詞") || isNamed);
        if (!isSign || !(isInText || isNamed))
            continue;
        setClass(list[i], "名詞", "一般");
    }
}

bool isKanji(char16_t c)
{
    // The block of common kanji, U+4E00 to U+9FFF. The repetition mark 々 lies outside it.
    return c >= 0x4E00 && c < 0xA000;
}

// 許可なく is 許可 and なく.
void splitDenials(std::vector<Morpheme>& list)
{
    for (std::size_t i = 0; i < list.size(); ++i) {
        const Text word = list[i].surface;
        constexpr std::size_t Denial = 2; // なく
        // At least two kanji must stand before なく. That keeps true adjectives such as 少なく whole,
        // which has one, and 許可なく, which has two, is split.
        const bool hasDenial = list[i].is("形容詞") && word.ends_with(u"なく") && word.size() >= Denial + 2 &&
                               std::all_of(word.begin(), word.end() - Denial, isKanji);
        if (!hasDenial)
            continue;
        const int start = list[i].place.start, length = static_cast<int>(word.size() - Denial);
        const Text noun = word.substr(0, word.size() - Denial);
        list[i] = {.place = {start, length},
                   .surface = noun,
                   .base = noun,
                   .wordClass = "名詞",
                   .detail = "サ変接続"};
        // The loop meets this なく next, and it is too short to be split again.
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                    {.place = {start + length, int(Denial)},
                     .surface = u"なく",
                     .base = u"ない",
                     .wordClass = "形容詞",
                     .form = "連用テ接続"});
    }
}

// 燃えやすいものの近くに, where ものの is no "although"
void splitThings(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 1 < list.size(); ++i) {
        // A noun right after ものの shows that の links two nouns, as in ものの近く. The word is cut into
        // もの and の.
        if (list[i].surface != u"ものの" || !list[i].is("助詞") || !list[i + 1].is("名詞"))
            continue;
        const Morpheme both = list[i];
        list[i] = part(both, 0, 2, "名詞");
        list[i].detail = std::string("非自立");
        Morpheme of = part(both, 2, 1, "助詞");
        of.detail = std::string("連体化");
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, of);
    }
}

// 負担がかかり故障する: a comma that nobody wrote, but no 組み立て作業
void partVerbs(std::vector<Morpheme>& list)
{
    for (std::size_t i = 2; i + 2 < list.size(); ++i) {
        // A verb in its linking form with が, を or に before it closes a clause of its own. The size
        // rules out し and other stems of one character.
        const bool isStem = list[i].is("動詞") && list[i].detail == "自立" && list[i].form == "連用形" &&
                            list[i].surface.size() > 1 && list[i - 1].is("助詞") &&
                            isOneOf(platform::toUtf8(list[i - 1].surface), {"が", "を", "に"});
        // What follows must be a new statement: a noun of action with する or できる, or a noun that is
        // called the cause of something. 組み立て作業 with neither after it is a compound and gets no
        // comma.
        const bool isDeed = list[i + 1].detail == "サ変接続" &&
                            (list[i + 2].base == u"する" || list[i + 2].base == u"できる");
        const bool isCause =
            i + 3 < list.size() && list[i + 1].is("名詞") && list[i + 2].surface == u"の" &&
            isOneOf(platform::toUtf8(list[i + 3].surface), {"原因", "もと"}); // 熱がこもり火災の原因
        // する and 行く are left out, since a noun of action may well belong to them. The comma has no
        // length and stands where the next word begins.
        if (isStem && (isDeed || isCause) && list[i].base != u"する" && list[i].base != u"行く")
            list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                        {.place = {list[i + 1].place.start, 0},
                         .surface = u"、",
                         .base = u"、",
                         .wordClass = "記号",
                         .detail = "読点"});
    }
}

// 床や壁 is no barber's (床屋), 卵やゆで卵 no banter (揶揄).
void splitRows(std::vector<Morpheme>& list)
{
    for (std::size_t i = 0; i + 2 < list.size(); ++i) {
        // 床や before a noun is 床 and や, "floors and". やゆ, で, 卵 is や and ゆで卵.
        const bool isFloor = list[i].surface == u"床や" && list[i + 1].is("名詞"),
                   isEgg = list[i].surface == u"やゆ" && list[i + 1].surface == u"で" &&
                           list[i + 2].surface == u"卵";
        if (!isFloor && !isEgg)
            continue;
        const Morpheme both = list[i];
        Morpheme row = part(both, isFloor ? 1 : 0, 1, "助詞");
        row.detail = std::string("並立助詞");
        if (isFloor) {
            list[i] = part(both, 0, 1, "名詞");
            list[i].detail = std::string("一般");
            // i moves to the new や first, so that the loop goes on with the noun after it.
            list.insert(list.begin() + static_cast<std::ptrdiff_t>(++i), row);
            continue;
        }
        list[i++] = row;
        Morpheme egg = list[i + 1];
        // From one character after や to the end of 卵. In 卵やゆで卵, やゆ begins at 1 and 卵 ends at 5, so
        // the egg begins at 2 and has 5 - 1 - 1 = 3 characters.
        egg.place = {both.place.start + 1, egg.place.end() - both.place.start - 1};
        egg.surface = egg.base = u"ゆで卵";
        // Removes で, after which 卵 has moved up to position i and can be replaced by the whole
        // egg.
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        list[i] = egg;
    }
}

// 付属のねじ4本で、脚を固定する: with them, as there is nothing that they could be.
void nameMeans(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 1 < list.size(); ++i) {
        // Once there is a topic or a subject, で may say what that thing is, so nothing from here
        // on is changed.
        if (list[i].is("助詞") && isOneOf(platform::toUtf8(list[i].surface), {"は", "が", "も"}))
            return;
        const bool isMeans = list[i].surface == u"で" && list[i].is("助動詞") &&
                             list[i + 1].surface == u"、" && list[i - 1].detail2 == "助数詞";
        if (!isMeans)
            continue;
        setClass(list[i], "助詞", "格助詞");
        list[i].base = list[i].surface;
        list[i].form.clear();
    }
}

// 最大10台までの機器: the limit is said once
void dropLimits(std::vector<Morpheme>& list)
{
    // 最大 three words before, then the number and its counter: 最大10台までの機器 becomes 最大10台の機器. まで
    // alone, without such a word, does set the limit and stays.
    for (std::size_t i = 3; i + 1 < list.size(); ++i)
        if (list[i].surface == u"まで" && list[i + 1].surface == u"の" && list[i - 2].detail == "数" &&
            (list[i - 3].surface == u"最大" || list[i - 3].surface == u"最高" ||
             list[i - 3].surface == u"最長"))
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
}

// 画面が暗いままのときは says what 暗いときは does, and 点灯したままのとき what 点灯しているとき does.
void dropLasting(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 2 < list.size(); ++i)
        if (list[i].surface == u"まま" && list[i + 1].surface == u"の" &&
            isOneOf(platform::toUtf8(list[i + 2].surface), {"とき", "時", "場合"})) {
            Morpheme& end = list[i - 1];
            if (end.base == u"た" && end.is("助動詞")) {
                // 点灯し た まま の とき becomes 点灯し て いる とき: た turns into て, or だ into で after verbs like
                // 読む, まま into いる, and の is erased.
                end.surface = end.surface == u"だ" ? Text(u"で") : Text(u"て");
                end.base = end.surface;
                setClass(end, "助詞", "接続助詞");
                list[i].surface = list[i].base = Text(u"いる");
                setClass(list[i], "動詞", "非自立");
                list[i].form = std::string("基本形");
                list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
                continue;
            }
            // After anything else, as in 暗いままのとき, まま and の go together, and 暗い stands directly
            // before とき.
            const auto lasting = list.begin() + static_cast<std::ptrdiff_t>(i);
            list.erase(lasting, lasting + 2);
        }
}

// 子供の手の届かない、乾いた場所: English needs no comma there.
void dropCommas(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 1 < list.size(); ++i) // 湿った場所や、水のかかる場所
        if (list[i].surface == u"、" && list[i - 1].surface == u"や" && list[i - 1].is("助詞"))
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    // Passes over the nouns after the comma and looks for の or が with a verb behind it. 日光の当たらない
    // has both, so it is a clause beside the first and the comma has to stay. 乾いた場所 has neither,
    // and the comma goes.
    const auto beginsClause = [&](std::size_t i) { // 届かない、日光の当たらない場所: one more clause
        while (i < list.size() && list[i].is("名詞"))
            ++i;
        return i + 1 < list.size() && isOneOf(platform::toUtf8(list[i].surface), {"の", "が"}) &&
               list[i + 1].is("動詞");
    };
    for (std::size_t i = 2; i + 1 < list.size(); ++i)
        if (list[i].surface == u"、" && list[i - 1].surface == u"ない" && list[i - 2].surface == u"届か" &&
            !beginsClause(i + 1))
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
}

bool isSurfaceOf(const Morpheme& morpheme, std::initializer_list<std::string_view> surfaces)
{
    return isOneOf(platform::toUtf8(morpheme.surface), surfaces);
}

// 入金の確認ができる says what 入金を確認できる does, and 単価を1割引きとする what 1割引する does.
void plainActions(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 2 < list.size(); ++i) {
        // With the nouns listed, できる means that something is ready or has come about, not that one
        // is able to do it, so 準備ができる is not touched.
        const bool isDone = list[i].detail == "サ変接続" && isSurfaceOf(list[i + 1], {"が", "は"}) &&
                            (list[i + 2].base == u"できる" || list[i + 2].base == u"出来る") &&
                            !isOneOf(platform::toUtf8(list[i].surface),
                                     {"準備", "用意", "支度", "約束", "故障", "完成", "理解"});
        if (!isDone || list[i - 1].surface != u"の")
            continue;
        const bool isWhen = i > 1 && isSurfaceOf(list[i - 2], {"後", "前", "中", "以降", "以後", "以前"});
        // の becomes the mark that the verb needs. For 入金の確認ができる that is を. After a word of time it
        // is に, so 開始後の払い戻しができる becomes 開始後に払い戻しできる.
        list[i - 1].surface = list[i - 1].base = Text(isWhen ? u"に" : u"を"); // 開始後の払い戻し
        list[i - 1].detail = std::string("格助詞");
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
    }
    // 双方の合意を必要とする: it is necessary, and nobody is named who needs it.
    const std::size_t end = !list.empty() && list.back().is("記号") ? list.size() - 1 : list.size();
    const auto isNamed = [](const Morpheme& morpheme) {
        return morpheme.surface == u"は" || morpheme.surface == u"が";
    };
    const auto topic = std::ranges::find_if(list, isNamed);
    // True if no は or が names anyone, or if the first of them only follows 場合 and no other comes
    // after it. With a topic or a subject there is somebody who needs it, and を必要とする is kept.
    const bool isOpen = topic == list.end() || (topic != list.begin() && (topic - 1)->surface == u"場合" &&
                                                std::find_if(topic + 1, list.end(), isNamed) == list.end());
    if (isOpen && end > 4 && list[end - 1].surface == u"する" && list[end - 2].surface == u"と" &&
        list[end - 3].surface == u"必要" && list[end - 4].surface == u"を") {
        // The words are changed before と is erased, as long as the positions counted from the end
        // still hold. 合意 を 必要 と する becomes 合意 が 必要 だ.
        list[end - 4].surface = list[end - 4].base = Text(u"が");
        list[end - 1].surface = list[end - 1].base = Text(u"だ");
        list[end - 1].wordClass = std::string("助動詞");
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(end) - 2);
    }
    for (std::size_t i = 0; i + 2 < list.size(); ++i) // こちらをクリックしてください
        if (list[i].surface == u"こちら" && list[i + 1].surface == u"を" &&
            isOneOf(platform::toUtf8(list[i + 2].surface), {"クリック", "タップ"})) {
            // こちらを before a click is "here", an adverb, and not a thing that is clicked.
            join(list, i, 2);
            list[i].base = list[i].surface;
            setClass(list[i], "副詞", "一般");
        }
    // 製造上の問題 becomes 製造の問題. It is kept after 契約, and after a row with 及び or または, where 上 belongs
    // to more than the last noun.
    for (std::size_t i = 1; i + 1 < list.size(); ++i) // 製造上の問題
        if (list[i].surface == u"上" && list[i + 1].surface == u"の" && list[i].detail == "接尾" &&
            list[i - 1].surface != u"契約" && // 本契約上の権利
            !(i > 2 &&
              isOneOf(platform::toUtf8(list[i - 2].surface), {"及び", "および", "又は", "または"})) &&
            (list[i - 1].detail == "サ変接続" || list[i - 1].detail == "形容動詞語幹" ||
             isOneOf(platform::toUtf8(list[i - 1].surface),
                     {"法律", "技術", "税務", "構造", "品質", "システム", "ネットワーク"})))
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    // With と gone, 禁止とする is the plain verb 禁止する.
    for (std::size_t i = 1; i + 1 < list.size(); ++i) // 立ち入りは禁止とする
        if (list[i].surface == u"と" && list[i + 1].base == u"する" &&
            isOneOf(platform::toUtf8(list[i - 1].surface), {"禁止", "免除", "延期", "廃止"}))
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    for (std::size_t i = 1; i + 1 < list.size(); ++i)
        if (list[i].surface == u"割" && list[i + 1].surface == u"引き" && list[i - 1].detail == "数") {
            // 割 + 引き becomes 割引, the spelling that plainCounts looks for after a number;
            // plainActions therefore has to run before it.
            join(list, i, 2);
            list[i].surface = list[i].base = Text(u"割引");
        }
}

// Turns any morpheme into a case particle with the given text. The place is not changed, and a
// caller that wants another detail sets it afterwards.
void makeParticle(Morpheme& morpheme, std::u16string_view particle)
{
    morpheme.surface = morpheme.base = Text(particle);
    setClass(morpheme, "助詞", "格助詞");
}

// あと5%, 500以上の店舗, 全品2割引: numbers without what they count
void plainCounts(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 1 < list.size(); ++i) {
        Morpheme& before = list[i - 1];
        // A planned number is simply stated: 8名の予定です becomes 8名です.
        const bool isGuessedCount = before.detail2 == "助数詞" && list[i].surface == u"の" &&
                                    list[i + 1].surface == u"予定" && i + 2 < list.size() &&
                                    list[i + 2].base == u"です";
        if (isGuessedCount) { // 出席者は8名の予定です
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                       list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
        } else if (before.surface == u"あと" && list[i].detail == "数" &&
                   (i == 1 || list[i - 2].is("記号") || list[i - 2].is("助詞"))) { // あと5%値下げする
            // At the start, or after a sign or a particle, あと before a number is "another", as in
            // another 5%.
            setClass(before, "副詞", "助詞類接続");
        } else if (before.detail == "数" && list[i].surface == u"以上" && list[i + 1].surface == u"の" &&
                   !(i > 1 && list[i - 2].surface.ends_with(u'の'))) { // but 2分の1以上の出席
            // 500以上の店舗 lacks a counter, and the general つ is put in: 500つ以上の. In 2分の1以上 the word
            // before the number ends in の, which marks a fraction, and nothing is added.
            list.insert(list.begin() + static_cast<std::ptrdiff_t>(i),
                        {.place = {list[i].place.start, 0}, // 500以上の店舗
                         .surface = u"つ",
                         .base = u"つ",
                         .wordClass = "名詞",
                         .detail = "接尾",
                         .detail2 = "助数詞"});
            // Back to 以上, so that the loop goes on with the word after it.
            ++i;
        } else if (list[i].surface == u"の" && list[i + 1].surface == u"割合" &&
                   isSurfaceOf(before, {"%", "％", "パーセント"})) { // 年14.6%の割合とする
            // Leaves 14.6% directly before とする, where nameStatements, which runs later, can make a
            // copula of it.
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                       list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
        } else if (before.detail == "数" && list[i].surface == u"割引") { // 全品2割引
            list[i].detail = std::string("接尾");
            list[i].detail2 = std::string("助数詞");
        }
    }
}

// What letters say politely, in the words that say the same plainly
void plainWords(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 1 < list.size(); ++i) {
        Morpheme& before = list[i - 1];
        const bool isAction = before.detail == "サ変接続";
        // "Such as to harm" is read as "that harms": よう and な go, and the clause stands directly
        // before its noun. Before a dependent noun they are kept.
        const bool isLikeness = list[i].surface == u"よう" && list[i + 1].surface == u"な" &&
                                i + 2 < list.size() && list[i + 2].is("名詞") &&
                                list[i + 2].detail != "非自立" &&
                                (before.is("動詞") || before.surface == u"ない");
        if (isLikeness) { // 信用を傷つけるような行為
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                       list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
            continue;
        }
        // 五時までとなります says no more than 五時までです.
        const bool isPoliteEnd = before.surface == u"まで" && list[i].surface == u"と" &&
                                 i + 2 < list.size() && list[i + 1].surface == u"なり" &&
                                 list[i + 2].surface == u"ます";
        // でございます after a noun is です too. Both cases have three pieces, and these are joined into
        // one.
        const bool isPoliteLink =
            isPoliteEnd || (i + 1 < list.size() && list[i].surface == u"で" &&
                            list[i + 1].base == u"ござる" && before.is("名詞") && i + 2 < list.size() &&
                            list[i + 2].base == u"ます" && list[i + 2].surface == u"ます");
        if (isPoliteLink) { // 営業部の高橋でございます
            join(list, i, 3);
            list[i].surface = list[i].base = Text(u"です");
            list[i].wordClass = std::string("助動詞");
            list[i].form = std::string("基本形");
        } else if (isAction && list[i].base == u"差し上げる") { // ご連絡差し上げます
            // After a noun of action 差し上げる gives nothing away; ご連絡差し上げます is ご連絡いたします.
            list[i].surface = Text(u"いたし");
            list[i].base = Text(u"いたす");
            list[i].detail = std::string("自立");
        } else if (isAction && list[i].surface == u"次第" &&
                   (list[i + 1].surface == u"、" || list[i + 1].is("接頭詞"))) { // 納期が確定次第、
            // 確定次第 gets its し back and becomes 確定し次第, so that 確定 is read as a verb. The ++i
            // returns to 次第.
            list.insert(list.begin() + static_cast<std::ptrdiff_t>(i), {.place = {list[i].place.start, 0},
                                                                        .surface = u"し",
                                                                        .base = u"する",
                                                                        .wordClass = "動詞",
                                                                        .detail = "自立",
                                                                        .form = "連用形"});
            ++i;
        } else if (isAction && list[i].surface == u"は" && list[i + 1].surface == u"いたし" &&
                   i + 2 < list.size() && list[i + 2].base == u"かねる") { // 返金はいたしかねます
            // 返金 and いたし form one verb once the stressing は is out.
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        } else if (list[i].surface == u"につき" && list[i + 1].surface == u"、" && before.is("名詞") &&
                   before.detail2 != "助数詞" && before.detail != "接尾") { // 初回のお取引につき、
            // につき with a comma gives a reason after a noun. After a counter or a suffix, as in
            // 一人につき, it means "per" and is left alone.
            makeParticle(list[i], u"のため");
        } else if (before.surface == u"まで" && list[i].surface == u"の" &&
                   isSurfaceOf(list[i + 1], {"地図", "道順", "行き方", "道", "アクセス", "交通手段"})) {
            // まで and の are made one への, as a map or a way leads to a place.
            join(list, i - 1, 2); // 会場までの地図
            makeParticle(list[i - 1], u"への");
        } else if (before.surface == u"そちら" && list[i].is("助詞") && list[i + 1].base == u"伺う") {
            before.surface = before.base = Text(u"御社"); // そちらに伺います
        } else if (before.is("名詞") && before.detail != "副詞可能" &&
                   list[i].surface == u"当日") { // 面接当日
            // Puts の between the two nouns: 面接当日 becomes 面接の当日. 当日 is inserted a second time
            // before itself, so that the new word has the right start, and the copy is then given
            // no length and turned into の. The detail set by makeParticle is that of a case
            // particle and has to be replaced.
            list.insert(list.begin() + static_cast<std::ptrdiff_t>(i), list[i]);
            list[i].place.length = 0;
            makeParticle(list[i], u"の");
            list[i].detail = std::string("連体化");
            ++i;
        }
    }
}

// お客様が入力された情報 honours him. 勤務地は本社で、転勤はありません: で says what it is.
void plainForms(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 3 < list.size(); ++i) {
        const bool isHonored =
            list[i].surface == u"が" && isSurfaceOf(list[i - 1], {"お客様", "皆様", "貴社", "御社", "様"}) &&
            list[i + 1].detail == "サ変接続" && list[i + 2].surface == u"さ" && list[i + 3].base == u"れる";
        if (isHonored) {
            // The honorific さ + れる becomes plain する, or し if れる has another shape: 入力された is 入力した.
            // Without this it would look like a passive with the customer as its subject. The
            // shape of れる is read before it is erased.
            list[i + 2].surface = Text(list[i + 3].surface == u"れる" ? u"する" : u"し");
            list[i + 2].form = std::string(list[i + 3].surface == u"れる" ? "基本形" : "連用形");
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 3);
        }
    }
    // The size of the list stands for "no topic yet": topic + 1 is then greater than any i, and
    // the test for a link fails.
    std::size_t topic = list.size();
    for (std::size_t i = 0; i + 1 < list.size(); ++i) {
        if (list[i].surface == u"は" && list[i].is("助詞"))
            topic = i;
        // Between は and で there may be only nouns and the words that tie them together. 勤務地は本社で、
        // fits; with a verb or another particle in between, で can belong to something else.
        const bool isLink =
            topic + 1 < i && list[i].surface == u"で" && list[i].is("助詞") && list[i + 1].surface == u"、" &&
            std::all_of(list.begin() + static_cast<std::ptrdiff_t>(topic) + 1,
                        list.begin() + static_cast<std::ptrdiff_t>(i), [](const Morpheme& morpheme) {
                            return morpheme.is("名詞") || isSurfaceOf(morpheme, {"の", "または", "及び",
                                                                                 "および", "、", "や", "と"});
                        });
        if (!isLink)
            continue;
        // Looks for what comes first after で. If it is は, a new topic begins, and the part before
        // was a statement of its own. If it is を or a verb, で tells where or with what that is
        // done, and it stays a particle.
        const auto next = std::find_if(
            list.begin() + static_cast<std::ptrdiff_t>(i), list.end(), [](const Morpheme& morpheme) {
                return morpheme.surface == u"は" || morpheme.surface == u"を" || morpheme.is("動詞");
            });
        // With none of the three left, a です at the end shows that the second half is a statement
        // as well.
        const bool isState = // 開場は45分前で、全席指定です
            next == list.end() && std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, list.end(),
                                              [](const Morpheme& end) { return end.base == u"です"; });
        if (!isState && (next == list.end() || next->surface != u"は"))
            continue;
        list[i].base = Text(u"だ");
        list[i].wordClass = std::string("助動詞");
        list[i].detail.clear();
        list[i].form = std::string("連用形");
    }
}

// 契約金額には消費税を含まない: the amount does not include it.
void nameWholes(std::vector<Morpheme>& list)
{
    // 契約金額には消費税を含まない becomes 契約金額は消費税を含まない, with the amount as the one that includes. The verb
    // must have を right before it, and no れる after it, since 含まれる turns the roles round. に is
    // erased once, and the function returns.
    for (std::size_t i = 1; i + 4 < list.size(); ++i) {
        const bool isPlace = list[i].surface == u"に" && list[i + 1].surface == u"は";
        const auto verb = isPlace ? std::ranges::find(list, u"含む", &Morpheme::base) : list.end();
        if (verb == list.end() || verb == list.begin() || (verb - 1)->surface != u"を" ||
            (verb + 1 != list.end() && (verb + 1)->base == u"れる"))
            continue;
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        return;
    }
}

// 私から先方に伝えます: it is I who tell them. 完了した日をもって納品日とみなす: that day is regarded so.
void nameRoles(std::vector<Morpheme>& list)
{
    // Searches from the end for the word that says what is done. する and いたす are passed over, so
    // that 連絡いたします yields 連絡.
    const auto last = std::find_if(list.rbegin(), list.rend(), [](const Morpheme& morpheme) {
        return (morpheme.is("動詞") && morpheme.detail == "自立" && morpheme.base != u"する" &&
                morpheme.base != u"いたす") ||
               morpheme.detail == "サ変接続";
    });
    if (last == list.rend())
        return;
    // A noun of action is known by its surface and a verb by its base, as a verb may come in any
    // form. The names compared below are written accordingly.
    const std::string verb = platform::toUtf8(last->detail == "サ変接続" ? last->surface : last->base);
    const bool tells =
        isOneOf(verb, {"伝える", "連絡", "説明", "報告", "案内", "回答", "送る", "問い合わせる", "電話",
                       "確認", "話す", "お伝え", "お知らせ", "お送り", "返信"});
    const auto isNewsOf = [&](std::size_t i) { // 結果は、メールでご連絡いたします
        return isSurfaceOf(list[i], {"は", "を"}) &&
               isSurfaceOf(list[i - 1], {"結果", "日時", "詳細", "日程", "場所", "納期", "金額", "番号"});
    };
    // One contacts a person but announces a result, so ご連絡 becomes お知らせ when the topic or object
    // is a piece of news. last runs backwards, and last + 1 is therefore the word before it.
    for (std::size_t i = 1; verb == "連絡" && i < list.size(); ++i)
        if (isNewsOf(i) && (last + 1)->surface == u"ご") {
            last->surface = last->base = Text(u"お知らせ");
            // base() of a reverse iterator points one place further on, so (last + 2).base() is ご
            // itself. It is erased after last has been changed, since the erasure makes last
            // invalid.
            list.erase((last + 2).base());
            return;
        }
    for (std::size_t i = 1; i + 1 < list.size(); ++i) {
        // With a verb of telling, 私から names the one who speaks and becomes 私が. A particle after
        // から, as in 私からの, ties it to a noun instead.
        if (tells && list[i].surface == u"から" && list[i].detail == "格助詞" &&
            isSurfaceOf(list[i - 1], {"私", "弊社", "当社", "当方"}) && !list[i + 1].is("助詞"))
            makeParticle(list[i], u"が");
        if (list[i].surface == u"をもって" && isOneOf(verb, {"みなす", "見なす"}))
            makeParticle(list[i], u"を");
    }
}

// お電話でお話しした件、承認が下りました: the comma stands for について.
void nameMatters(std::vector<Morpheme>& list)
{
    // A comma after 件 names the matter that the rest is about. It must be followed by something,
    // and の or an auxiliary such as た has to stand before 件. The comma's morpheme is reused as
    // について and keeps its place.
    for (std::size_t i = 1; i + 2 < list.size(); ++i) {
        const bool isMatter = list[i].surface == u"件" && list[i + 1].surface == u"、" &&
                              (list[i - 1].surface == u"の" || list[i - 1].is("助動詞"));
        if (!isMatter)
            continue;
        list[i + 1].surface = list[i + 1].base = Text(u"について");
        setClass(list[i + 1], "助詞", "格助詞");
    }
}

} // namespace

// What the user has a word for stays as it was written.
static bool keepsUsersWords(const std::vector<Morpheme>& written, const std::vector<Morpheme>& plain)
{
    // Each word marked as the user's must still be found in the new list, marked, with the same
    // surface and base. Where it stands and how often is not checked, so a pass may move such a
    // word.
    return std::ranges::all_of(written, [&](const Morpheme& word) {
        return !word.isUsers || std::ranges::any_of(plain, [&](const Morpheme& other) {
            return other.isUsers && other.surface == word.surface && other.base == word.base;
        });
    });
}

// What one sentence says is no part of the next: どうしたの。顔色が悪いよ。
void changeSentences(std::vector<Morpheme>& list, const std::function<void(std::vector<Morpheme>&)>& change)
{
    std::vector<Morpheme> all;
    int depth = 0;
    for (std::size_t first = 0, i = 0; i < list.size(); ++i) {
        // Counts open brackets and quotation marks. A full stop inside 「…。」 does not end the
        // sentence around it, as depth is then not 0. The last morpheme closes the last sentence
        // even if a bracket is still open, so nothing is lost.
        depth += isSurfaceOf(list[i], {"「", "『", "（"})   ? 1
                 : isSurfaceOf(list[i], {"」", "』", "）"}) ? -1
                                                            : 0;
        const bool ends = i + 1 == list.size() || (depth == 0 && isSurfaceOf(list[i], {"。", "！", "？"}));
        if (!ends)
            continue;
        std::vector<Morpheme> sentence(list.begin() + static_cast<std::ptrdiff_t>(first),
                                       list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        change(sentence);
        all.insert(all.end(), sentence.begin(), sentence.end());
        first = i + 1;
    }
    list = std::move(all);
}

static void plainSentence(std::vector<Morpheme>& sentence)
{
    // The order matters, since each pass works on what the one before has left. A copy is taken
    // before each, and if a word of the user's is missing afterwards, that one pass is undone as a
    // whole and the next starts from the copy.
    for (const auto say :
         {&plainUnreal, &plainBasics, &plainGreetings, &plainSpeech, &placeTopics, &plainReportedSpeech,
          &plainTurns, &plainScenes, &nameTellers, &plainEveryday, &plainHabits, &plainStories, &plainTalk,
          &plainLife, &plainPatterns, &plainDenials, &plainSetForms, &plainNotices, &plainManuals}) {
        const std::vector<Morpheme> written = sentence;
        say(sentence);
        if (!keepsUsersWords(written, sentence))
            sentence = written;
    }
}

// なまえ, for which the dictionary of pieces names 名前
static void spellKanaWords(std::vector<Morpheme>& list)
{
    // From ぁ to ん, so hiragana only; katakana and the long mark ー do not count.
    const auto isKana = [](char16_t letter) { return letter >= u'ぁ' && letter <= u'ん'; };
    // A noun or an adverb written in kana takes over its base if that has other characters in it,
    // as なまえ takes 名前. Later passes compare surfaces and would otherwise miss it. The place still
    // covers the kana as they were written.
    for (Morpheme& word : list)
        if ((word.is("名詞") || word.is("副詞")) && std::ranges::all_of(word.surface, isKana) &&
            !std::ranges::all_of(word.base, isKana))
            word.surface = word.base;
}

// Runs every pass on the whole list, in an order to be changed with care. Joins that undo a false
// cut come early, then the passes of the other headers, then the mending of single words, and at
// the end the plain wording of whole phrases.
void tidy(std::vector<Morpheme>& list)
{
    spellKanaWords(list);
    joinDecimals(list);
    joinWhen(list);
    joinDeeds(list);
    changeSentences(list, plainSentence);
    // Before simplifyPoliteness, whose table has some of the same phrases with another
    // replacement: に伴いまして in four pieces becomes に伴い here, and に伴って only if this pass has not
    // taken it.
    plainParticles(list);
    joinSame(list);
    splitMeeting(list);
    splitThings(list);
    splitRows(list);
    partVerbs(list);
    nameMeans(list);
    dropLimits(list);
    dropLasting(list);
    nameDefinitions(list);
    dropCommas(list);
    joinMeasures(list);
    joinNouns(list);
    nameSigns(list);
    simplifyPoliteness(list);
    mendVerbs(list);
    nameReasonsAsked(list);
    splitNumbers(list);
    mendCounts(list);
    splitDenials(list);
    // Before plainCounts, which needs the 割引 that is joined here.
    plainActions(list);
    plainCounts(list);
    plainWords(list);
    plainForms(list);
    nameWholes(list);
    nameRoles(list);
    // After plainCounts, which brings numbers directly before とする by dropping の割合.
    nameStatements(list);
    nameMatters(list);
}

} // namespace translation::je
