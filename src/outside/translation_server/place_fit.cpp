/*
 * Decides whether a dictionary meaning can replace a word of a translated sentence, judging by the
 * characters or words next to it and, for denials, by the text behind. Both languages work alike:
 * a chain of rules in which the first one that applies settles the answer, and a meaning that no
 * rule refuses is accepted. A rule that returns a list of allowed meanings therefore also skips
 * the rules below it, so their order matters. Japanese particles are found first and judged on
 * their own. Numbers have a separate path that compares values and returns the text to write. No
 * state is kept between calls.
 */
#include "outside/translation_server/place_fit.h"

#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_countless.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <initializer_list>
#include <string_view>

namespace translation {

namespace {

using Group = std::initializer_list<std::u16string_view>;

bool isIn(std::u16string_view word, Group group)
{
    return std::ranges::find(group, word) != group.end();
}

bool isKanji(char16_t c)
{
    // 々 lies outside the range from 一 to 龥, so it is named on its own. With it, 人 of 人々 counts as
    // part of a compound.
    return (c >= u'一' && c <= u'龥') || c == u'々';
}

// Gives '\0' beyond either end, so callers can ask for the neighbours of a place at the edge of
// the text without checking first.
char16_t characterAt(const Text& text, int at)
{
    return at >= 0 && at < static_cast<int>(text.size()) ? text[static_cast<std::size_t>(at)] : u'\0';
}

// 30日: one counts with few words. 数日間 counts, too.
bool isCounter(std::u16string_view word)
{
    return isIn(word, {u"日",     u"日間",   u"人",       u"名",          u"階",   u"部", u"通",   u"枚",
                       u"本",     u"冊",     u"個",       u"回",          u"度",   u"週", u"週間", u"時間",
                       u"時",     u"分",     u"分間",     u"秒",          u"秒間", u"年", u"年間", u"か月",
                       u"か月間", u"ヶ月",   u"ページ",   u"頁",          u"杯",   u"台", u"匹",   u"頭",
                       u"羽",     u"軒",     u"件",       u"歳",          u"才",   u"つ", u"着",   u"足",
                       u"円",     u"ドル",   u"メートル", u"キロ",        u"行",   u"倍", u"種類", u"箇所",
                       u"か所",   u"センチ", u"グラム",   u"パーセント",  u"番線", u"番", u"番目", u"号",
                       u"号室",   u"号車",   u"章",       u"節",          u"条",   u"項", u"巻",   u"版",
                       u"丁目",   u"世紀",   u"泊",       u"点",          u"割",   u"歩", u"曲",   u"問",
                       u"食",     u"段",     u"ポンド",   u"キロメートル"});
}

// 100年間前, 2020年間: only a stretch of time has 間.
bool countsWrongly(const Text& text, Range place, std::u16string_view meaning)
{
    constexpr std::size_t Year = 4; // digits
    const Text word = sub(text, place);
    // This direction needs its own rule, as the test below looks at meanings that gain 間, not at
    // those that lose it.
    if (word == u"時間" && meaning == u"時") // 2時間練習する
        return true;
    // True if the meaning brings in a 間 that the word doesn't have: 年 to 年間, but not 年間 to 日間.
    const bool isStretchInstead = meaning.ends_with(u'間') && !word.ends_with(u'間');
    const char16_t behind =
        place.end() < static_cast<int>(text.size()) ? text[static_cast<std::size_t>(place.end())] : u'\0';
    // Counts the digits directly in front of the word. In 2020年 there are 4, so 年 is a calendar
    // year; in 100年 there are 3, so it may be a stretch of time.
    std::size_t digits = 0;
    while (digits < static_cast<std::size_t>(place.start) &&
           isDigit(text[static_cast<std::size_t>(place.start) - digits - 1]))
        ++digits;
    // Index of the first digit. The character in front of it tells a date from a count: for 3月5日
    // it is 月, so 日 can't become 日間. At 0 nothing stands in front, hence the check before the
    // access.
    const std::size_t before = static_cast<std::size_t>(place.start) - digits;
    const bool isDate =
        (word == u"年" && digits == Year) || (word == u"日" && before > 0 && text[before - 1] == u'月');
    // 週間 and 時間 are let through, even in front of 前: 3週前 may become 3週間前. For other meanings with
    // 間, a date or one of the listed characters behind is enough to refuse. At the end of the text
    // `behind` is '\0', which is not in the list.
    return isStretchInstead && !isIn(meaning, {u"週間", u"時間"}) &&
           (isDate || std::u16string_view(u"前後目以生ぶ間").find(behind) != std::u16string_view::npos);
}

// だけ stands behind its word, 唯一 doesn't.
bool isParticle(std::u16string_view word)
{
    return isIn(word, {u"のみ", u"だけ", u"ばかり", u"しか", u"も", u"にも", u"でも", u"さえ", u"すら",
                       u"まで", u"など", u"等"});
}

// だけ of だけではない; もっと has no も, though.
std::size_t particleLength(std::u16string_view word)
{
    constexpr std::size_t Only = 2; // characters
    // A particle counts with its full length; otherwise だけ or のみ at the start counts with two
    // characters. 0 tells particleIn that the word doesn't begin with one of these.
    return isParticle(word) ? word.size() : word.starts_with(u"だけ") || word.starts_with(u"のみ") ? Only : 0;
}

bool areLikeParticles(std::u16string_view one, std::u16string_view other)
{
    // Both have to be in the same group. A particle that is in neither, such as しか or も, can't be
    // exchanged for anything.
    const auto areIn = [&](Group group) { return isIn(one, group) && isIn(other, group); };
    return areIn({u"のみ", u"だけ"}) || areIn({u"さえ", u"すら", u"まで"});
}

// MB of 25 MB
bool isSymbolOfUnit(const Text& text, Range place)
{
    const Text word = sub(text, place);
    // Steps over one space, so "25 MB" and "25MB" both find the 5. The % of 50% is such a symbol
    // as well; numberInstead has its own case for it.
    const int before = characterAt(text, place.start - 1) == u' ' ? place.start - 2 : place.start - 1;
    return isDigit(characterAt(text, before)) && !word.empty() &&
           std::ranges::all_of(word, [](char16_t c) { return c < 0x80; });
}

// まだ終わっていない, but もう終わっていない would say something else.
bool keepsDenial(const Text& text, Range place, std::u16string_view meaning)
{
    static constexpr auto denials = {u"ない", u"なか", u"なく", u"ません", u"ず"};
    // The first word of each group is the one looked up in the text, the whole group is what may
    // replace it. A word can thus lead one group and be a member of another, as めったに does. The
    // first two groups are also used by position below, so they must stay in front.
    static const std::initializer_list<Group> groups = {
        {u"まだ", u"未だ", u"未だに", u"いまだ", u"いまだに"},
        {u"決して", u"けっして", u"絶対に", u"断じて", u"全然", u"一切", u"一度も", u"全く", u"まったく",
         u"少しも", u"ちっとも"},
        {u"ほとんど", u"殆ど", u"ろくに", u"まず", u"めったに", u"滅多に"},
        {u"めったに", u"滅多に", u"ほとんど", u"殆ど", u"たまにしか"},
        {u"どこにも", u"何処にも", u"どこへも", u"どこも"}};
    // `behind` is the whole rest of the text, not just the next word, because the denial comes
    // with the verb: in まだ仕事が終わっていない it is far from まだ.
    const Text word = sub(text, place), behind = text.substr(static_cast<std::size_t>(place.end()));
    const bool isDenied = std::ranges::any_of(
        denials, [&](const char16_t* denial) { return behind.find(denial) != Text::npos; });
    const auto group = std::ranges::find_if(groups, [&](const Group& each) { return *each.begin() == word; });
    const Group &yet = *groups.begin(), &never = *std::next(groups.begin());
    if (!isDenied) // いつか許す, but 決して許す; もう届いたか, but まだ届いたか; よく混ぜる, but ろくに混ぜる
        return !isIn(meaning, never) &&
               !isIn(meaning, {u"ろくに", u"碌に", u"めったに", u"滅多に", u"たいして", u"大して", u"さほど",
                               u"それほど", u"しか"}) &&
               (word != u"もう" || !(isIn(meaning, yet) || isIn(meaning, {u"なお", u"これまでで"})));
    // With a denial, a word that leads a group accepts its members alone: まだ may become 未だに, but
    // not もう. Words that lead no group are free here.
    return group == groups.end() || isIn(meaning, *group);
}

std::string wordBefore(const Text& text, int at)
{
    // Leaves out the character directly before the place, taken to be the space. For "house" in
    // "the old house", `at` is 8, the cut text is "the old" and the result "old". Without another
    // space rfind gives npos, and npos + 1 is 0, so the whole text is taken. At the start of a
    // text the result is empty.
    const Text before = text.substr(0, static_cast<std::size_t>(std::max(at - 1, 0)));
    // Punctuation stays on the word: behind "fact," the result is "fact,", which matches no list
    // of plain words. A comma thus keeps the rules on neighbours from applying across it.
    return asciiLower(before.substr(before.rfind(u' ') + 1));
}

std::string wordBehind(const Text& text, int end)
{
    // Anything but a space, such as a comma, a full stop or the end of the text, gives an empty
    // word. Callers read an empty `next` as the end of the phrase, so that no noun follows.
    if (characterAt(text, end) != u' ')
        return {};
    const auto start = static_cast<std::size_t>(end) + 1;
    return asciiLower(text.substr(start, text.find_first_of(u" ,.?!", start) - start));
}

// "30 days", "2nd floor"
bool isUnit(const std::string& word)
{
    return isOneOf(word,
                   {"day",   "days",   "hour",    "hours",  "minute", "minutes", "second",  "seconds",
                    "week",  "weeks",  "month",   "months", "year",   "years",   "floor",   "floors",
                    "story", "storey", "times",   "copy",   "copies", "degree",  "degrees", "percent",
                    "yen",   "dollar", "dollars", "euro",   "euros",  "meters",  "meter",   "kilometers"});
}

bool asks(const std::string& word)
{
    return isOneOf(word, {"what", "who", "whom", "whose", "which", "when", "where", "why", "how"});
}

// どこに行くか, but 場所に行くか. いつも and 誰か ask nothing.
bool asksSomething(std::u16string_view word)
{
    static constexpr std::u16string_view questions[] = {u"どこ", u"いつ", u"なぜ", u"何",   u"誰",
                                                        u"どう", u"どの", u"どれ", u"どち", u"どん"};
    // Compares beginnings, so どち covers どちら and どっち doesn't count, while どん covers どんな. The
    // endings も and か are ruled out first, or いつも would pass as いつ.
    return !word.ends_with(u'も') && !word.ends_with(u'か') &&
           std::ranges::any_of(questions,
                               [&](std::u16string_view question) { return word.starts_with(question); });
}

// とても静か, but それで静か
bool joinsClauses(std::u16string_view word)
{
    return isIn(word,
                {u"それで", u"だから", u"そこで", u"したがって", u"従って", u"それでは", u"それなら",
                 u"そのため", u"それゆえ", u"ゆえに", u"なので", u"それゆえに", u"ですから", u"よって"});
}

// その and そのうち, but 正にうち
bool pointsTo(std::u16string_view word)
{
    return isIn(word, {u"その", u"この", u"あの"}) || word.starts_with(u"そのうち");
}

// 車が故障したので, but 車が故障したなぜならば
bool standsBehindClause(std::u16string_view word)
{
    return isIn(word, {u"ので",
                       u"のに",
                       u"ため",
                       u"ために",
                       u"から",
                       u"が",
                       u"けど",
                       u"けれど",
                       u"けれども",
                       u"とき",
                       u"時",
                       u"時に",
                       u"ときに",
                       u"際",
                       u"際に",
                       u"場合",
                       u"場合に",
                       u"間",
                       u"間に",
                       u"うちに",
                       u"と",
                       u"なら",
                       u"ならば",
                       u"以上",
                       u"上は",
                       u"一方",
                       u"一方で",
                       u"ものの",
                       u"し",
                       u"くせに",
                       u"くせして",
                       u"ところ",
                       u"ところが",
                       u"とあれば",
                       u"ので、",
                       u"につれて",
                       u"につれ",
                       u"にもかかわらず",
                       u"それにもかかわらず"});
}

bool isAmong(char16_t c, std::u16string_view characters)
{
    // '\0' is what characterAt gives beyond the text, so an edge belongs to no set of characters.
    return c != u'\0' && characters.find(c) != std::u16string_view::npos;
}

} // namespace

// `places` must not be empty: the first one is used without a check. The others matter just for
// the search for a particle; all further rules look at the first place and its two neighbours.
bool suitsJapanesePlace(const Text& text, const std::vector<Range>& places, const Text& meaning,
                        bool endsWord)
{
    // Has to come first: a particle in one of the places decides alone, and the end of the
    // function refuses particles as meanings for other words.
    if (const auto particle = particleIn(text, places)) // 4時間しか, but 4時間だけ眠らなかった
        return areLikeParticles(sub(text, *particle), meaning) &&
               !(meaning == u"だけ" && characterAt(text, particle->start - 1) == u'て'); // 同意を得てのみ
    const Range place = places.front();
    const Text word = sub(text, place);
    const char16_t before = characterAt(text, place.start - 1), behind = characterAt(text, place.end());
    // Each of these works in one direction: a question word, a joining word or a pointing word has
    // to stay one. その also takes meanings with の at the end, as they stand before a noun in the
    // same way.
    const bool isOfOtherKind = (asksSomething(word) && !asksSomething(meaning)) ||
                               (joinsClauses(word) && !joinsClauses(meaning)) ||
                               (pointsTo(word) && !pointsTo(meaning) && !meaning.ends_with(u'の') &&
                                !isIn(meaning, {u"当", u"該", u"本"})) ||
                               (meaning.starts_with(u"かもしれな") && !word.ends_with(u"かもしれない"));
    if (isOfOtherKind || isSymbolOfUnit(text, place))
        return false;
    const bool isJoint =
        standsBehindClause(word) || isIn(word, {u"ら", u"たら", u"だら", u"ば", u"れば", u"の間"});
    // With text directly before it, the word is tied to a clause, so the answer is given here and
    // the rules on counters and compounds below are skipped. 時 of 5時 is judged here, too: 時間 is
    // refused because it is not in the list of standsBehindClause. After 、 or 。 and at the start
    // of the text the word is treated like others.
    if (isJoint && before != u'\0' && !isAmong(before, u"、。")) // 来るとき, but 来るくせに
        return standsBehindClause(meaning) &&
               (isIn(word, {u"のに", u"が", u"けれども"}) || !isIn(meaning, {u"くせに", u"くせして"}));
    // The meaning brings its own particle while one already follows: あとで for 後 in 2年後に would give
    // あとでに. If the word itself ends with the same character, the sentence already bears that
    // sequence.
    const bool isPhraseInstead = // 2年後に, but 2年後でに
        meaning.size() > 1 && isAmong(meaning.back(), u"にでへ") && isAmong(behind, u"にでへをはがの") &&
        !word.ends_with(meaning.back());
    // The three cases: a longer meaning for 一 of 一つ would leave a stray つ, as in 一人つ; たった needs a
    // digit or 一 right behind it; a joining word needs the start of a sentence or clause.
    const bool standsWrongly = // 一つ, たった一人, 笑った。それで
        (behind == u'つ' && word.size() == 1 && meaning.size() > 1) ||
        (meaning == u"たった" && !isDigit(behind) && behind != u'一') ||
        (joinsClauses(meaning) && before != u'\0' && !isAmong(before, u"、。"));
    if (isPhraseInstead || standsWrongly)
        return false;
    // Behind a number a counter can be exchanged for a counter alone, so 日 of 30日 can't become 太陽.
    // countsWrongly then sorts out the counters that don't fit this number.
    if ((isDigit(before) || isAmong(before, u"数十百千万億")) && isCounter(word) &&
        (!isCounter(meaning) || countsWrongly(text, place, meaning)))
        return false;
    // One kanji with another right behind it is taken for half of a compound, unless the caller
    // says through `endsWord` that a new word begins there. In a compound just a meaning of one
    // character can stand.
    const bool isInCompound =
        word.size() == 1 && isKanji(word[0]) && isKanji(behind) && !isDigit(before) && !endsWord;
    if (isInCompound && meaning.size() != 1) // 年末, but 年次末
        return false;
    if (before == u'に' && isIn(meaning, {u"誘う", u"招く"})) // 隣人に頼む, but 隣人を誘う
        return false;
    const bool gainsParticle = // ここは寒い, but ここへ寒い
        meaning.size() == word.size() + 1 && meaning.starts_with(word) &&
        isIn(meaning.substr(word.size()), {u"へ", u"に", u"で"});
    const bool isMostTwice = // 最も低い, but 最も最低な
        text.substr(0, static_cast<std::size_t>(place.start)).ends_with(u"最も") &&
        meaning.starts_with(u'最');
    // Such a limit needs a digit directly before it, or has to take the place of a counter.
    const bool isLimit = // 10歳以上, but もう以上
        isIn(meaning, {u"以上", u"以下", u"以内", u"未満", u"かたわら", u"傍ら"}) && !isDigit(before) &&
        !isCounter(word);
    // No particle was found in the places, so the word is something else, and a particle can't
    // stand for it.
    return !gainsParticle && !isLimit && !isMostTwice && !isParticle(meaning) &&
           keepsDenial(text, place, meaning);
}

std::optional<Range> particleIn(const Text& text, const std::vector<Range>& places)
{
    constexpr std::u16string_view even = u"さえ"; // of 持ちさえする
    for (const Range& place : places) {
        const Text word = sub(text, place);
        if (const std::size_t length = particleLength(word); length > 0)
            return Range{place.start, static_cast<int>(length)};
        // Finds さえ inside a word as well: in 持ちさえする it is at 2, so for a place that starts at 5
        // the range starts at 7 and is 2 long. The first place with a particle wins.
        if (const std::size_t at = word.find(even); at != Text::npos)
            return Range{place.start + static_cast<int>(at), static_cast<int>(even.size())};
    }
    return std::nullopt;
}

namespace {

// 二十 is 20, 三〇〇 300, １０ 10; 0 for other texts.
int valueOf(std::u16string_view numeral)
{
    constexpr std::u16string_view digits = u"〇一二三四五六七八九";
    // `digit` holds the number read since the last unit, `value` the sum of the finished parts.
    // The position of a character in `digits` is its value.
    int value = 0, digit = 0;
    for (const char16_t c : numeral) {
        const std::size_t known = digits.find(c);
        const int unit = c == u'十' ? 10 : c == u'百' ? 100 : c == u'千' ? 1000 : 0;
        if (unit > 0) {
            // A unit without a digit before it counts once: 十 is 10, 二十 is 20, and 二千二十 is 2000 +
            // 20.
            value += std::max(digit, 1) * unit;
            digit = 0;
        } else if (known != digits.npos) {
            // Digits in a row are read by position: 三〇〇 goes 3, 30, 300.
            digit = 10 * digit + static_cast<int>(known);
        } else if (isDigit(c) || (c >= u'０' && c <= u'９')) {
            digit = 10 * digit + (c < 0x80 ? c - u'0' : c - u'０');
        } else {
            // One foreign character spoils the whole numeral, also after digits: 四月 gives 0, and
            // so does 一万, as 万 is not among the units.
            return 0;
        }
    }
    return value + digit;
}

} // namespace

std::optional<Text> numberInstead(const Text& text, Range place, const Text& meaning)
{
    const Text word = sub(text, place);
    if (word == u"%" && isIn(meaning, {u"パーセント", u"プロセント"}))
        return meaning;
    std::size_t digits = 0;
    // Length of the number at the start of the word. A plain 0 has the value 0 and would end the
    // run, so it gets one added: 10日 has two digits.
    while (digits < word.size() && valueOf(word.substr(digits, 1)) + (word[digits] == u'0') > 0)
        ++digits;
    constexpr std::size_t MostDigits = 4;
    // 0 must be refused here, since valueOf also gives it for texts it can't read; otherwise such
    // a meaning would equal a zero in the text.
    if (digits == 0 || digits > MostDigits || valueOf(word.substr(0, digits)) == 0 || meaning.empty())
        return std::nullopt;
    const Text unit = word.substr(digits);
    const bool hasUnit = !unit.empty() && meaning.size() > unit.size() && meaning.ends_with(unit); // 四月
    // For 4月 and 四月 the shared 月 is cut off, 四 is compared with 4, and 四 + 月 is returned. For 4つ
    // and 四 there is nothing to cut, and the unit is added: 四つ. 四日 for 4月 keeps its 日, is read as
    // 0 and gives nothing.
    const Text number = hasUnit ? meaning.substr(0, meaning.size() - unit.size()) : meaning;
    return valueOf(number) == valueOf(word.substr(0, digits)) ? std::optional(number + unit) : std::nullopt;
}

// The word and its neighbours are compared in lower case, the meaning just as it is given.
// `before` and `next` are empty at the edges of a phrase, and many rules depend on whether another
// word follows.
bool suitsEnglishPlace(const Text& text, Range place, const std::string& meaning)
{
    const std::string word = asciiLower(sub(text, place)), before = wordBefore(text, place.start),
                      next = wordBehind(text, place.end());
    // The last character decides for figures, so "25" is a number and "2nd" isn't; spelled numbers
    // are asked for separately.
    const auto isNumber = [](const std::string& each) {
        return !each.empty() && (isDigit(static_cast<unsigned char>(each.back())) || spelledNumber(each) > 0);
    };
    if (isNumber(word) && !isNumber(meaning)) // "ace hour"
        return isOneOf(meaning, {"a", "a single", "single", "first"});
    // Between an article and another word stands a quality, where a verb phrase can't go.
    const bool isQuality =
        isOneOf(before, {"a", "an"}) && !next.empty(); // "a dry cloth", but "a got dry cloth"
    if (isQuality &&
        (meaning.starts_with("get ") || meaning.starts_with("be ") || meaning.starts_with("become ")))
        return false;
    if ((word == "good" && next == "at") || word == "good at") // "frequent customer at"
        return isOneOf(meaning, {"skilled", "skillful", "skilful", "expert", "great", "excellent", "adept",
                                 "proficient", "clever", "strong", "best", "better"});
    // `follower` is one beyond the space behind the place, so it is the first letter of the next
    // word. Two capitals in a row are taken for a title with a name.
    const char16_t initial = characterAt(text, place.start), follower = characterAt(text, place.end() + 1);
    const bool isTitle =
        initial >= u'A' && initial <= u'Z' && !next.empty() && follower >= u'A' && follower <= u'Z';
    if (isTitle && meaning.find(" of ") != meaning.npos) // "Manager Tanaka"
        return false;
    if (isOneOf(before, {"is", "was"}) && next != "of" &&
        isOneOf(meaning, {"many", "several", "numerous", "few", "lot"})) // "The amount is large"
        return false;
    if ((word == "little" && meaning == "few") || (word == "few" && meaning == "little"))
        return false;
    // "next to" is left out because it is a preposition; as a whole phrase it has its own rule
    // further down.
    if (word == "next" && !next.empty() && next != "to") // "the stage meeting"
        return isOneOf(meaning,
                       {"next", "following", "subsequent", "coming", "upcoming", "ensuing", "later"});
    // Equal to `meaning` if that is a single word. `start != meaning` below therefore means that
    // it has several words.
    const std::string start = meaning.substr(0, meaning.find(' '));
    if (start != meaning && isOneOf(start, {"at", "in", "on", "of", "by", "with", "to"}) &&
        isOneOf(before, {"from", "at", "in", "on", "of", "by", "with", "to", "for"})) // "from at a distance"
        return false;
    if (before.ends_with("'s") &&
        meaning.find(" of a ") != meaning.npos) // "the patient's members of a family"
        return false;
    // A plural is told by its last letter: "steps" counts, "glass" doesn't. If the word in the
    // text ends with s as well, the number hasn't changed.
    const bool isManyNow = meaning.ends_with('s') && !meaning.ends_with("ss") && !word.ends_with('s');
    if (isOneOf(before, {"a", "an"}) && !next.empty() && closedClasses(next).empty() && isManyNow)
        return false; // "a preliminaries battery"
    if (before == "the" && start != meaning && start.ends_with("ly") &&
        next.empty()) // "of the fully occupied"
        return false;
    if (word.ends_with(" own") &&
        meaning.find("own") == meaning.npos) // "for its own profit": "for self profit"
        return false;
    // A following word for which closedClasses gives nothing is taken for a noun or something else
    // with content, so the place has to hold what can stand before it.
    const bool isBeforeNoun = !next.empty() && closedClasses(next).empty();
    if (isBeforeNoun && word.find(' ') == word.npos && // "dedicated chopsticks": "exclusive use chopsticks"
        (meaning.ends_with(" use") || meaning.starts_with("some")))
        return false;
    if (isBeforeNoun && start != meaning && isOneOf(start, {"within", "in", "at", "on", "during"}) &&
        !isOneOf(word.substr(0, word.find(' ')), {"within", "in", "at", "on", "during"}))
        return false; // "the in-house rule": "the within a company rule"
    if (before == "another" && (isManyNow || je::isCountless(meaning) || meaning == "goods"))
        return false;
    if (word.starts_with("next to ")) // "next to you": "on the next door"
        return meaning.find(" to") != meaning.npos || isOneOf(start, {"beside", "by"});
    if (!next.empty() && meaning.starts_with("made ") && !word.starts_with("made")) // "made of wood dishes"
        return false;
    if (word.find(" your ") != word.npos && start == meaning) // "watch your step": "display"
        return false;
    // "per" takes a singular, and plurals without an s have to be listed: "per people".
    if (before == "per" &&
        (meaning.ends_with('s') || isOneOf(meaning, {"people", "men", "women", "children"})))
        return false;
    if (isOneOf(before, {"my", "your", "his", "her", "its", "our", "their"}) &&
        (meaning.find(" of a ") != meaning.npos || meaning.starts_with("both "))) // "my members of a family"
        return false;
    if (!next.empty() && next != "of" && word == "first")
        return isOneOf(meaning, {"initial", "original", "very first", "earliest", "opening"});
    if (isOneOf(before, {"in", "at", "on"}) &&
        meaning.find(" in the ") != meaning.npos) // "in deep in the forest"
        return false;
    if (isOneOf(before, {"one", "1"}) && meaning.ends_with('s') && !word.ends_with('s')) // "one days"
        return false;
    // "that day" can stand without a preposition, "the day" can't. Behind "on" or another of the
    // listed prepositions the exchange works.
    const bool isTimeOfDay =
        isOneOf(next, {"day", "morning", "afternoon", "evening", "night", "week", "year"});
    if (word == "that" && meaning == "the" && isTimeOfDay &&
        !isOneOf(before, {"on", "in", "of", "from", "at"}))
        return false;                                                             // "I was late that day"
    if (isOneOf(meaning, {"even if", "even though", "as if"}) && meaning != word) // 仮に
        return false;
    if (word.starts_with("any") && asks(meaning.substr(0, meaning.find(' ')))) // "what kind of kind"
        return false;
    if (word == "previous" && !next.empty()) // "a before screen"
        return isOneOf(meaning, {"previous", "last", "former", "preceding", "earlier", "prior", "front"});
    if (word == "another" && !next.empty())
        return isOneOf(meaning, {"another", "a different", "different", "separate", "other", "distinct"});
    if (word == "a lot of") // "a lot of noise": "many noise"
        return isOneOf(meaning, {"lots", "plenty", "enough", "lots of", "plenty of", "a great deal of"}) ||
               (next.ends_with('s') && isOneOf(meaning, {"many", "numerous", "a large number of"}));
    const bool isCounted = isNumber(before) || before == "per";
    if (isCounted && meaning.starts_with("number of")) // "2 personnel"
        return false;
    // A unit has to stay a unit behind a number or "per"; which unit it is isn't compared. What
    // has no plural can't be counted at all: "2 furniture".
    if (isCounted && ((isUnit(word) && !isUnit(meaning)) || je::isCountless(meaning))) // "30 suns"
        return false;
    const std::string first = word.substr(0, word.find(' '));
    if (first != word && asks(first)) // "what kind of"
        return asks(meaning.substr(0, meaning.find(' ')));
    // Another question word may take the place, except for "what", which accepts itself and "how
    // come".
    if (asks(word)) // "how many", "lot of"
        return meaning == word || (asks(meaning) && word != "what") || meaning == "how come";
    if (!next.empty() && next != "of" && isOneOf(word, {"many", "few", "several"}))
        return isOneOf(meaning, {"many", "few", "several", "a lot of", "lots of", "numerous", "a few",
                                 "a large number of", "plenty of", "various", "quite a few"});
    // Before a noun an amount has to stay an amount. Before "of" or at the end of a phrase the
    // word stands alone, and this list doesn't apply.
    if (!next.empty() && next != "of" &&
        isOneOf(word, {"much", "most", "some", "all", "every", "each", "any"}))
        return isOneOf(meaning,
                       {"much", "most", "some", "all", "every", "each", "any", "a lot of", "plenty of"});
    // Takes the last word, so longer phrases count, too. Before an article the verb needs an
    // object that follows directly: "turn into a teacher" works. In every other case that got this
    // far the meaning is accepted.
    const std::string last = word.substr(word.rfind(' ') + 1); // "in order to become"
    const bool becomesSomething = last.starts_with("becom") || last == "became";
    return !becomesSomething || !isOneOf(next, {"a", "an", "the"}) || meaning == "turn into";
}

} // namespace translation
