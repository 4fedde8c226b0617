/*
 * Turns English function words, numbers, abbreviations and button labels into Japanese, and joins
 * modal meanings to a verb. Where a lookup takes the user's Style, chosen() is asked first and the
 * constant tables serve as the fallback, with one marker text meaning that the word is to stay
 * unsaid. Modals take two steps: modalWording() picks a pattern with ～ in the verb's place, then
 * withModal() builds one inflectable Predicate from pattern, verb and negation. spell() works on
 * pieces that already hold their text and applies the settings for punctuation, character width
 * and long vowels. Nothing here changes after it is built, so results depend on the arguments
 * alone.
 */
#include "outside/translation_server/ej_wordings.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>

namespace translation::ej {

namespace {

using Table = std::unordered_map<std::string, Text>;

// A word without an entry gives an empty Text rather than an error, so callers have to read empty
// as "no wording known".
Text lookUp(const Table& table, const std::string& lemma)
{
    const auto found = table.find(lemma);
    return found == table.end() ? Text() : found->second;
}

// The user's wording of a word; none when it says "as in the dictionary".
const Text* chosen(const std::string& headword, std::size_t use, const Style& style)
{
    // The result points into style.wordings and holds only as long as that map is left unchanged.
    // A use beyond the stored list counts as no choice, so a headword may have fewer wordings than
    // there are uses.
    const auto found = style.wordings.find(headword);
    // Empty entries are refused here, so a non-null result has at least one character.
    // replaceMark() calls front() on it without a check of its own and depends on this.
    if (found == style.wordings.end() || use >= found->second.size() || found->second[use].empty() ||
        found->second[use].starts_with(u"<<"))
        return nullptr;
    return &found->second[use];
}

// The comparison is exact, full-width parentheses included. chosen() returns this marker like any
// other wording, so code that prints a chosen text must test for it first or the marker itself
// lands in the translation.
bool isLeftOut(const Text& wording)
{
    return wording == u"（訳さない）";
}

// The settings hold one entry for both cases of these two pronouns, so a wording set for "we" also
// applies to "us". Other words are looked up as they are.
std::string headwordOf(const std::string& pronoun)
{
    return pronoun == "us" ? "we" : pronoun == "them" ? "they" : pronoun;
}

// Three outcomes: without a choice the usual wording is moved out, the marker becomes an empty
// Text, and a real choice is copied. An empty result can therefore be the user's wish and not a
// failed lookup.
Text chosenOr(const std::string& headword, std::size_t use, const Style& style, Text usual)
{
    const Text* wording = chosen(headword, use, style);
    return !wording ? std::move(usual) : isLeftOut(*wording) ? Text() : *wording;
}

// The entries for "no" and "neither" carry no denial. Japanese puts it into the predicate, so the
// sentence also needs a negative verb. "the" is absent because determiner() treats it separately.
const Table determiners = {
    {"this", u"この"},        {"these", u"これらの"},  {"that", u"その"},    {"those", u"それらの"},
    {"every", u"すべての"},   {"each", u"各"},         {"all", u"すべての"}, {"any", u"任意の"},
    {"some", u"いくつかの"},  {"another", u"別の"},    {"both", u"両方の"},  {"either", u"どちらかの"},
    {"neither", u"どちらの"}, {"such", u"そのような"}, {"what", u"どんな"},  {"which", u"どの"},
    {"whose", u"誰の"},       {"no", u"どの"},
};

// Some keys are not single English words but finer meanings, such as "which of two" for どちら beside
// "which one" for どれ. "they" and "them" differ here, 彼ら and それら, although a user's wording for
// "they" replaces both.
const Table pronouns = {
    {"i", u"私"},
    {"me", u"私"},
    {"you", u"あなた"},
    {"he", u"彼"},
    {"him", u"彼"},
    {"she", u"彼女"},
    {"her", u"彼女"},
    {"it", u"それ"},
    {"whatever thing", u"何"},
    {"we", u"私たち"},
    {"us", u"私たち"},
    {"they", u"彼ら"},
    {"them", u"それら"},
    {"this", u"これ"},
    {"these", u"これら"},
    {"that", u"それ"},
    {"those", u"それら"},
    {"one", u"もの"},
    {"something", u"何か"},
    {"anything", u"何か"},
    {"nothing", u"何も"},
    {"everything", u"すべて"},
    {"someone", u"誰か"},
    {"somebody", u"誰か"},
    {"anyone", u"誰でも"},
    {"anybody", u"誰でも"},
    {"everyone", u"全員"},
    {"everybody", u"全員"},
    {"nobody", u"誰も"},
    {"no one", u"誰も"},
    {"neither", u"どちらも"},
    {"all", u"すべて"},
    {"some", u"いくつか"},
    {"any", u"いずれか"},
    {"both", u"両方"},
    {"each", u"それぞれ"},
    {"none", u"何も"},
    {"others", u"他のもの"},
    {"another", u"別のもの"},
    {"myself", u"私自身"},
    {"yourself", u"あなた自身"},
    {"himself", u"彼自身"},
    {"herself", u"彼女自身"},
    {"itself", u"それ自体"},
    {"ourselves", u"私たち自身"},
    {"themselves", u"それら自身"},
    {"that person", u"その人"},
    {"each other", u"互い"},
    {"most", u"ほとんど"},
    {"mine", u"私のもの"},
    {"yours", u"あなたのもの"},
    {"ours", u"私たちのもの"},
    {"theirs", u"彼らのもの"},
    {"hers", u"彼女のもの"},
    {"which one", u"どれ"},
    {"which of two", u"どちら"},
    {"either", u"どちらか"},
    {"either one", u"どちらも"},
    {"one of them", u"1つ"},
    {"only one", u"一方のみ"},
};

// Leads from a possessive to the pronoun whose wording it borrows, so that a user's choice for "i"
// also shapes "my". The values have to be keys of the pronouns table, or possessive() comes out
// empty.
const std::unordered_map<std::string, std::string> owners = {
    {"my", "i"},   {"your", "you"}, {"his", "he"},     {"her", "she"},
    {"its", "it"}, {"our", "we"},   {"their", "they"}, {"that person's", "that person"}};

// Japanese marks what a prepositional phrase belongs to, so each preposition needs two wordings.
struct Preposition
{
    // ofVerb makes the phrase adverbial and ofNoun lets it stand before a noun: "under" is の下で
    // with a verb, but の下の with a noun.
    Text ofVerb, ofNoun;
};
// The texts attach directly behind the noun, which is why many begin with a particle such as の or
// に. Phrases of several words are single keys and are found only when the whole phrase is passed.
const std::unordered_map<std::string, Preposition> prepositions = {
    {"of", {u"の", u"の"}},
    {"in", {u"で", u"の"}},
    {"on", {u"で", u"の"}},
    {"at", {u"で", u"での"}},
    {"for", {u"のために", u"のための"}},
    {"from", {u"から", u"からの"}},
    {"with", {u"で", u"のある"}},
    {"without", {u"なしで", u"のない"}},
    {"by", {u"によって", u"による"}},
    {"about", {u"について", u"についての"}},
    {"into", {u"に", u"への"}},
    {"onto", {u"に", u"への"}},
    {"on the way to", {u"へ行く途中で", u"へ行く途中の"}},
    {"halfway through", {u"の途中で", u"の途中の"}},
    {"past", {u"を越えて", u"を越えた"}},
    {"down-along", {u"を下って", u"を下る"}},
    {"up-along", {u"を上って", u"を上る"}},
    {"to", {u"に", u"への"}},
    {"under", {u"の下で", u"の下の"}},
    {"over", {u"の上で", u"の上の"}},
    {"between", {u"の間で", u"の間の"}},
    {"among", {u"の中で", u"の中の"}},
    {"through", {u"を通して", u"を通した"}},
    {"throughout", {u"の全体で", u"の全体の"}},
    {"during", {u"の間に", u"の間の"}},
    {"within", {u"以内に", u"内の"}},
    {"against", {u"に対して", u"に対する"}},
    {"across", {u"を横切って", u"にわたる"}},
    {"behind", {u"の後ろで", u"の後ろの"}},
    {"beyond", {u"を越えて", u"を越えた"}},
    {"toward", {u"に向かって", u"に向けた"}},
    {"on the way back from", {u"からの帰りに", u"からの帰りの"}},
    {"for the first time at", {u"になって初めて", u"になって初めての"}},
    {"towards", {u"に向かって", u"に向けた"}},
    {"upon", {u"に際して", u"に際しての"}},
    {"via", {u"経由で", u"経由の"}},
    {"per", {u"あたり", u"あたりの"}},
    {"beside", {u"のそばで", u"のそばの"}},
    {"besides", {u"のほかに", u"のほかの"}},
    {"except", {u"を除いて", u"を除く"}},
    {"despite", {u"にもかかわらず", u"にもかかわらず"}},
    {"along", {u"に沿って", u"に沿った"}},
    {"around", {u"の周りで", u"の周りの"}},
    {"near", {u"の近くで", u"の近くの"}},
    {"inside", {u"の中で", u"の中の"}},
    {"outside", {u"の外で", u"の外の"}},
    {"above", {u"の上で", u"の上の"}},
    {"below", {u"の下で", u"の下の"}},
    {"up", {u"の上へ", u"の上の"}},
    {"off", {u"から離れて", u"から離れた"}},
    {"as", {u"として", u"としての"}},
    {"like", {u"のように", u"のような"}},
    {"before", {u"の前に", u"の前の"}},
    {"after", {u"の後に", u"の後の"}},
    {"right after", {u"の直後に", u"の直後の"}},
    {"right before", {u"の直前に", u"の直前の"}},
    {"long before", {u"のかなり前に", u"のかなり前の"}},
    {"long after", {u"のかなり後に", u"のかなり後の"}},
    {"on board", {u"内で", u"内の"}},
    {"since", {u"以来", u"以来の"}},
    {"ever since", {u"以来", u"以来の"}},
    {"until", {u"まで", u"までの"}},
    {"till", {u"まで", u"までの"}},
    {"than", {u"より", u"よりも"}},
    {"because of", {u"のために", u"による"}},
    {"instead of", {u"の代わりに", u"の代わりの"}},
    {"such as", {u"のように", u"などの"}},
    {"in front of", {u"の前で", u"の前の"}},
    {"in the presence of", {u"の存在下で", u"の存在下での"}},
    {"according to", {u"に従って", u"による"}},
    {"twice as much as", {u"の2倍", u"の2倍の"}},
    {"almost twice as much as", {u"のほぼ2倍", u"のほぼ2倍の"}},
    {"almost twice as many as", {u"のほぼ2倍", u"のほぼ2倍の"}},
    {"about twice as much as", {u"の約2倍", u"の約2倍の"}},
    {"about twice as many as", {u"の約2倍", u"の約2倍の"}},
    {"more than twice as much as", {u"の2倍以上", u"の2倍以上の"}},
    {"more than twice as many as", {u"の2倍以上", u"の2倍以上の"}},
    {"twice as many as", {u"の2倍", u"の2倍の"}},
    {"in accordance with", {u"に従って", u"に従った"}},
    {"compared with", {u"と比べて", u"と比べた"}},
    {"compared to", {u"と比べて", u"と比べた"}},
    {"due to", {u"のために", u"による"}},
    {"based on", {u"に基づいて", u"に基づく"}},
    {"next to", {u"の隣で", u"の隣の"}},
    {"out of", {u"から", u"からの"}},
    {"out of reach of", {u"の手の届かない所に", u"の手の届かない所の"}},
    {"out of the reach of", {u"の手の届かない所に", u"の手の届かない所の"}},
    {"as to", {u"に関して", u"に関する"}},
    {"regardless of", {u"に関係なく", u"に関係ない"}},
    {"along with", {u"とともに", u"を伴う"}},
    {"prior to", {u"の前に", u"の前の"}},
    {"with respect to", {u"に関して", u"に関する"}},
    {"by means of", {u"によって", u"による"}},
    {"rather than", {u"ではなく", u"ではない"}},
    {"in the event of", {u"の場合に", u"の場合の"}},
    {"in case of", {u"の場合に", u"の場合の"}},
    {"depending on", {u"に応じて", u"に応じた"}},
    {"unlike", {u"と異なり", u"と異なる"}},
    {"regarding", {u"に関して", u"に関する"}},
    {"concerning", {u"に関して", u"に関する"}},
    {"with regard to", {u"に関して", u"に関する"}},
    {"in regard to", {u"に関して", u"に関する"}},
    {"on behalf of", {u"に代わって", u"に代わる"}},
    {"in addition to", {u"に加えて", u"に加えた"}},
    {"in connection with", {u"に関連して", u"に関連する"}},
    {"in conjunction with", {u"とともに", u"と併用する"}},
    {"in combination with", {u"と組み合わせて", u"と組み合わせた"}},
    {"in response to", {u"に応じて", u"に対する"}},
    {"in reply to", {u"への返信として", u"への返信の"}},
    {"pursuant to", {u"に従って", u"に基づく"}},
    {"in compliance with", {u"に従って", u"に従った"}},
    {"thanks to", {u"のおかげで", u"のおかげの"}},
    {"except for", {u"を除いて", u"を除く"}},
    {"excluding", {u"を除いて", u"を除く"}},
    {"including", {u"を含めて", u"を含む"}},
    {"as a result of", {u"の結果として", u"の結果の"}},
    {"as of", {u"の時点で", u"の時点の"}},
    {"as from", {u"から", u"からの"}},
    {"away from", {u"から離して", u"から離れた"}},
    {"clear of", {u"から離して", u"から離れた"}},
    {"apart from", {u"を除いて", u"を除く"}},
    {"aside from", {u"を除いて", u"を除く"}},
    {"together with", {u"とともに", u"を伴う"}},
    {"other than", {u"以外で", u"以外の"}},
    {"no later than", {u"までに", u"までの"}},
    {"not later than", {u"までに", u"までの"}},
    {"up until", {u"まで", u"までの"}},
    {"in place of", {u"の代わりに", u"の代わりの"}},
    {"in exchange for", {u"と引き換えに", u"と引き換えの"}},
    {"in return for", {u"の見返りに", u"の見返りの"}},
    {"in favor of", {u"に賛成して", u"に賛成する"}},
    {"in favour of", {u"に賛成して", u"に賛成する"}},
    {"in excess of", {u"を超えて", u"を超える"}},
    {"in view of", {u"を考慮して", u"を考慮した"}},
    {"in terms of", {u"の点で", u"の点での"}},
    {"for the purpose of", {u"のために", u"のための"}},
    {"for purposes of", {u"のために", u"のための"}},
    {"in the course of", {u"の過程で", u"の過程の"}},
    {"within the scope of", {u"の範囲内で", u"の範囲内の"}},
    {"by way of", {u"によって", u"による"}},
    {"on the basis of", {u"に基づいて", u"に基づく"}},
    {"at the request of", {u"の依頼により", u"の依頼による"}},
    {"at the expense of", {u"の費用で", u"の費用による"}},
    {"on top of", {u"の上に", u"の上の"}},
    {"ahead of", {u"より先に", u"より前の"}},
    {"close to", {u"の近くに", u"に近い"}},
    {"opposite", {u"の向かいに", u"の向かいの"}},
    {"beneath", {u"の下に", u"の下の"}},
    {"underneath", {u"の下に", u"の下の"}},
    {"in the case of", {u"の場合に", u"の場合の"}},
    {"at the time of", {u"の時に", u"の時の"}},
    {"at the end of", {u"の終わりに", u"の終わりの"}},
    {"in the middle of", {u"の中央に", u"の中央の"}},
    {"in charge of", {u"を担当して", u"を担当する"}},
    {"up to", {u"まで", u"までの"}},
    {"in line with", {u"に合わせて", u"に合わせた"}},
    {"subject to", {u"を条件として", u"を条件とする"}},
    {"following", {u"の後に", u"の後の"}},
    {"within walking distance of", {u"から歩いて行ける距離に", u"から歩いて行ける"}},
    {"owing to", {u"のために", u"による"}},
    {"further to", {u"に関連して", u"に関連する"}},
    {"with effect from", {u"付で", u"付の"}},
    {"exclusive of", {u"を除いて", u"を除く"}},
    {"inclusive of", {u"を含めて", u"を含む"}},
    {"as per", {u"のとおりに", u"どおりの"}},
    {"in light of", {u"を踏まえて", u"を踏まえた"}},
    {"ended", {u"に終了した", u"に終了した"}},
    {"within walking distance of", {u"から徒歩圏内に", u"から徒歩圏内の"}},
    {"following", {u"の後に", u"の後の"}},
    {"owing to", {u"のために", u"による"}},
    {"in lieu of", {u"の代わりに", u"の代わりの"}},
    {"on account of", {u"のために", u"による"}},
    {"by virtue of", {u"によって", u"による"}},
    {"in respect of", {u"に関して", u"に関する"}},
    {"in relation to", {u"に関して", u"に関する"}},
    {"for the duration of", {u"の期間中", u"の期間中の"}},
    {"for the remainder of", {u"の残りの期間中", u"の残りの期間中の"}},
    {"over the course of", {u"の間に", u"の間の"}},
    {"during the course of", {u"の間に", u"の間の"}},
    {"during the term of", {u"の期間中", u"の期間中の"}},
    {"throughout the term of", {u"の全期間を通じて", u"の全期間の"}},
    {"with the exception of", {u"を除いて", u"を除く"}},
    {"in the absence of", {u"がない場合に", u"がない場合の"}},
    {"for the benefit of", {u"の利益のために", u"の利益のための"}},
    {"as part of", {u"の一環として", u"の一環としての"}},
    {"at the discretion of", {u"の裁量により", u"の裁量による"}},
    {"in the form of", {u"の形で", u"の形の"}},
    {"in the amount of", {u"の金額で", u"の金額の"}},
    {"with the consent of", {u"の同意を得て", u"の同意を得た"}},
    {"without the consent of", {u"の同意なしに", u"の同意のない"}},
    {"with the approval of", {u"の承認を得て", u"の承認を得た"}},
    {"without the approval of", {u"の承認なしに", u"の承認のない"}},
    {"in support of", {u"を支援して", u"を支援する"}},
    {"under the terms of", {u"の条件に基づいて", u"の条件に基づく"}},
    {"at a rate of", {u"の率で", u"の率の"}},
    {"at the rate of", {u"の率で", u"の率の"}},
    {"notwithstanding", {u"にかかわらず", u"にかかわらない"}},
    {"including but not limited to", {u"をはじめとして", u"をはじめとする"}},
    {"in spite of", {u"にもかかわらず", u"にもかかわらない"}},
    {"less", {u"を差し引いて", u"を差し引いた"}},
    {"irrespective of", {u"に関係なく", u"に関係ない"}},
};

// The hyphenated keys are labels for whole questions, such as "what-floor" for 何階, where the bare
// word would give the wrong expression.
const Table questionWords = {{"who-it-is-from", u"誰から"},
                             {"who-it-is-for", u"誰のため"},
                             {"what-purpose", u"何のために"},
                             {"what-floor", u"何階"},
                             {"how-long-it-is", u"どのくらいの長さ"},
                             {"what", u"何"},
                             {"who", u"誰"},
                             {"whom", u"誰"},
                             {"where", u"どこ"},
                             {"when", u"いつ"},
                             {"why", u"なぜ"},
                             {"how", u"どのように"},
                             {"which", u"どれ"}};

// Wordings as the settings page offers them: "～" stands for the verb.
const Table modals = {
    {"undertake to", u"～ものとする"},
    {"expected to", u"～はずである"},
    {"can", u"～できる"},
    {"could", u"～できる"},
    {"may", u"～場合がある"},
    {"might", u"～かもしれない"},
    {"must", u"～しなければならない"},
    {"should", u"～べきである"},
    {"had better", u"～したほうがよい"},
    {"only have to", u"～だけでよい"},
    {"have to", u"～必要がある"},
    {"want to", u"～したい"},
    {"need to", u"～必要がある"},
    {"try to", u"～しようとする"},
    {"would like to", u"～したい"},
    {"be able to", u"～できる"},
    {"be about to", u"～しようとしている"},
    {"seem to", u"～ようである"},
    {"appear to", u"～ようである"},
    {"plan to", u"～予定である"},
    {"tend to", u"～傾向がある"},
    {"deserve to", u"～に値する"},
    {"intend to", u"～つもりである"},
    {"expect to", u"～見込みである"},
    {"have no choice but to", u"～ほかない"},
};

// Cuts by length alone and does not compare. The caller must already know that the text ends this
// way, otherwise other characters are lost.
Text withoutEnding(const Text& text, std::u16string_view ending)
{
    return text.substr(0, text.size() - ending.size());
}

// Wordings of the past and what they are in the present, which can inflect.
constexpr std::pair<std::u16string_view, std::u16string_view> pastModals[] = {
    {u"～できた", u"～できる"},
    {u"～してもよかった", u"～してもよい"},
    {u"～可能性があった", u"～可能性がある"},
    {u"～ことがあった", u"～ことがある"},
    {u"～ことがありえた", u"～ことがありえる"},
    {u"～はずであった", u"～はずである"},
    {u"～つもりだった", u"～つもりである"},
    {u"～しようとした", u"～しようとする"},
    {u"～かもしれなかった", u"～かもしれない"},
};

// Matches the whole wording including its ～, so it has to run before withModal() strips that sign.
// The pointer leads into the constant table and stays valid.
const std::pair<std::u16string_view, std::u16string_view>* pastModal(const Text& wording)
{
    // The projection compares only the first half of each pair, the past wording. The second half
    // is the present one that withModal() goes on with.
    const auto found =
        std::ranges::find(pastModals, wording, &std::pair<std::u16string_view, std::u16string_view>::first);
    return found == std::end(pastModals) ? nullptr : &*found;
}

// Japanese digits: 12345 as 一二三四五, or by its size as 一万二千三百四十五.
Text kanjiDigits(const Text& digits)
{
    // The position of each character is its value, so the digit 3 picks 三 at index 3. Characters
    // other than digits pass through unchanged.
    constexpr std::u16string_view kanji = u"〇一二三四五六七八九";
    Text result;
    for (const char16_t c : digits)
        result += c >= u'0' && c <= u'9' ? kanji[static_cast<std::size_t>(c - u'0')] : c;
    return result;
}

// Visible ASCII lies at a constant distance from its full-width form: 1 is 0x31 and becomes
// 0xFF11. The space is left out because its wide form does not follow that rule, and 万 stays as it
// is because it lies above the range.
Text fullWidth(const Text& text)
{
    Text result;
    for (const char16_t c : text)
        result += c > u' ' && c < 0x7F ? static_cast<char16_t>(c + 0xFEE0) : c;
    return result;
}

// Expects ASCII digits only and at most 16 of them. The large units end at 兆, so a longer number
// would index past them; number() checks both conditions before it calls.
Text bySize(const Text& digits)
{
    constexpr std::u16string_view small = u"千百十", large = u"万億兆";
    Text result;
    const std::size_t size = digits.size();
    bool inGroup = false;
    for (std::size_t i = 0; i < size; ++i) {
        // left counts the digits still to come and place is the position within a group of four.
        // In 12345 the 1 has left 4 and place 0, so it closes the 万 group, and the 2 has left 3
        // and place 3, which is 千.
        const std::size_t left = size - 1 - i, place = left % 4;
        const char16_t digit = digits[i];
        if (digit != u'0') {
            inGroup = true;
            // 一 is dropped before 十, 百 and 千, except for 千 in front of a large unit: 1000 is 千 but
            // 10000000 is 一千万. In the ones place it is kept.
            if (digit != u'1' || place == 0 || (place == 3 && left > 3))
                result += kanjiDigits(Text(1, digit));
            if (place > 0)
                result += small[3 - place];
        }
        // A group made only of zeros gets no unit. 100000000 gives 一億, and the empty 万 group
        // behind it leaves no trace.
        if (place == 0 && left > 0 && inGroup)
            result += large[left / 4 - 1];
        // After the last digit of a group the flag falls back to false, so that digits of one
        // group cannot bring out the unit of the next.
        inGroup = inGroup && place > 0;
    }
    return result.empty() ? kanjiDigits(digits) : result; // zero
}

// Has the same limits as bySize() but keeps Arabic digits inside each group. For 12345 the first
// group is "1" with 万 and the second is "2345", which gives 1万2345.
Text byTenThousands(const Text& digits)
{
    constexpr std::u16string_view large = u"万億兆";
    Text result;
    for (std::size_t from = 0, size = digits.size(); from < size;) {
        // The first group takes what is over from a division by four, the later ones are full. Six
        // digits split into two and four.
        const std::size_t left = size - from, length = left % 4 ? left % 4 : 4;
        const Text group = digits.substr(from, length);
        const std::size_t first = group.find_first_not_of(u'0');
        // Leading zeros within a group disappear and a group of zeros is skipped together with its
        // unit: 100050 becomes 10万50.
        if (first != Text::npos)
            result += group.substr(first) + (left > 4 ? Text(1, large[(left - length) / 4 - 1]) : Text());
        from += length;
    }
    return result.empty() ? digits : result; // "0"
}

} // namespace

// True only for a real text from the user. Both "as in the dictionary" and "leave out" give false,
// so false alone does not say which of the two was meant.
bool hasWording(const std::string& lemma, std::size_t use, const Style& style)
{
    const Text* wording = chosen(lemma, use, style);
    return wording && !isLeftOut(*wording);
}

// The counterpart of hasWording() for pronouns: true only when the user asked for silence.
// pronoun() does not report this, so callers that may drop the word have to ask here.
bool isLeftUnsaid(const std::string& pronoun, const Style& style)
{
    const Text* wording = chosen(headwordOf(pronoun), 0, style);
    return wording && isLeftOut(*wording);
}

// Only "the" follows the style. Without a choice it comes out empty, because Japanese has no
// article.
Text determiner(const std::string& lemma, const Style& style)
{
    return lemma == "the" ? chosenOr("the", 0, style, {}) : lookUp(determiners, lemma);
}

// A pronoun that the user wants unsaid still gets its usual text here, for sentences that cannot
// do without it. Dropping it is up to the caller, through isLeftUnsaid().
Text pronoun(const std::string& lemma, const Style& style)
{
    const Text* wording = chosen(headwordOf(lemma), 0, style);
    return wording && !isLeftOut(*wording) ? *wording : lookUp(pronouns, lemma);
}

// A word that is no possessive gives an empty Text, and so does one whose pronoun is left unsaid.
Text possessive(const std::string& lemma, const Style& style)
{
    const auto owner = owners.find(lemma);
    if (owner == owners.end())
        return {};
    // Without a choice, "its" and "their" become その, as それの would sound foreign. Any choice for
    // "it" or "they", even the one to leave it out, skips this and is handled below.
    if (isOneOf(lemma, {"its", "their"}) && !chosen(owner->second, 0, style))
        return u"その";
    // The pronoun's own wording plus の: "my" leads to "i", then 私, then 私の. The second test is
    // needed because pronoun() returns a text even for a pronoun left unsaid.
    const Text text = pronoun(owner->second, style);
    return text.empty() || isLeftUnsaid(owner->second, style) ? Text() : text + u"の";
}

// use serves twice: it selects the column of the table and is also the index of the user's
// wording. An unknown preposition falls back on で, and one that the user leaves out gives an empty
// Text.
Text preposition(const std::string& lemma, PrepositionUse use, const Style& style)
{
    const auto found = prepositions.find(lemma);
    const Text usual = found == prepositions.end() ? Text(u"で")
                       : use == OfNoun             ? found->second.ofNoun
                                                   : found->second.ofVerb;
    Text text = chosenOr(lemma, use, style, usual);
    if (text.ends_with(u'、')) // the sentence sets its own commas
        text.pop_back();
    // A bare よって could not attach to the noun before it, so the particle に is added. The test
    // comes after the comma is removed, so that "よって、" is caught as well.
    if (text == u"よって")
        text = u"によって";
    return text;
}

// A conjunction that the table does not know becomes a plain 、, so the parts it joins stay
// separated.
Text conjunction(const std::string& lemma, ConjunctionUse use, const Style& style)
{
    // Each row is indexed by ConjunctionUse without a range check, so a new use needs a new column
    // in every row. The user's wordings are stored in the same order. At index 2 "and" is と, while
    // its other columns are commas.
    static const std::unordered_map<std::string, std::vector<Text>> usual = {
        {"and", {u"、", u"、", u"と", u"、"}},
        {"or", {u"、または、", u"か、", u"または", u"、または、"}},
        {"but", {u"が、", u"が、", u"だが", u"が、"}},
        {"nor", {u"、", u"、", u"も", u"、"}},
        {"as well as", {u"、", u"、", u"および", u"、"}},
        {"and/or", {u"、", u"、", u"および/または", u"、"}},
    };
    const auto found = usual.find(lemma);
    return chosenOr(lemma, use, style, found == usual.end() ? Text(u"、") : found->second[use]);
}

Text questionWord(const std::string& lemma)
{
    return lookUp(questionWords, lemma);
}

// The setting is stored as a sample, the number 12345 written in the wanted style, and each branch
// below compares against one such sample. A sample that matches none leaves the digits alone.
Text number(const Text& digits, const Style& style)
{
    const bool plain = std::ranges::all_of(digits, [](char16_t c) { return c >= u'0' && c <= u'9'; });
    const Text* wording = chosen("数字", 0, style);
    // Signs within a number, as in 3.5 or 1,000, would break the grouping, so such numbers are
    // returned untouched. 16 digits is the most that 万, 億 and 兆 can name.
    if (!wording || !plain || digits.size() > 16)
        return digits;
    if (*wording == u"１２３４５")
        return fullWidth(digits);
    if (*wording == u"一二三四五")
        return kanjiDigits(digits);
    if (*wording == u"一万二千三百四十五")
        return bySize(digits);
    if (*wording == u"1万2345")
        return byTenThousands(digits);
    // Grouping has to come first because it looks for ASCII zeros. Widening afterwards changes
    // only the digits and leaves 万 as it is.
    return *wording == u"１万２３４５" ? fullWidth(byTenThousands(digits)) : digits;
}

// Returns nothing when the dictionary's own translation should stand, either because the user
// wants that or because no replacement was found. A Text is what should be written in place of the
// abbreviation.
std::optional<Text> abbreviation(const Text& word, const std::vector<Choice>& meanings,
                                 const Lexicon& lexicon, const Style& style)
{
    // The setting is read from both ends: its ending tells what to look for, a translation or the
    // full spelling, and its beginning tells whether the abbreviation itself stays.
    const Text* wording = chosen("略語", 0, style);
    if (!wording || *wording == u"辞書登録のまま")
        return std::nullopt;
    Text added;
    if (wording->ends_with(u"和訳")) { // 国連, not ＵＮ or ユーエヌ
        // Covers the main block of Chinese characters. A translation in Latin letters or katakana
        // only repeats the abbreviation or its sound, so it is passed over.
        const auto isKanji = [](char16_t c) { return c >= 0x4E00 && c < 0xA000; };
        for (const Choice& meaning : meanings) {
            const Text text = platform::fromUtf8(meaning.entry.translation);
            // Only the first fitting meaning is taken, so the order of meanings decides. Later
            // ones are still converted but no longer change the result.
            if (added.empty() && std::ranges::any_of(text, isKanji))
                added = text;
        }
    } else if (wording->ends_with(u"フルスペル")) {
        added = platform::fromUtf8(lexicon.spelledOut(platform::toUtf8(word), meanings));
    }
    // Here the abbreviation is to be replaced and not kept. With nothing to put in its place, no
    // value is returned instead of an empty text that would delete the word.
    if (!wording->starts_with(u"略語"))
        return added.empty() ? std::nullopt : std::optional(added);
    // The abbreviation stays and the addition follows in full-width parentheses, as in UN（国連）.
    // With no addition it stands alone, without empty parentheses.
    return added.empty() ? word : word + u"（" + added + u"）";
}

// What stands between the parts of a katakana compound. The older switch middleDot counts only
// when the user has chosen no joint. A choice that is neither the dot nor the space joins the
// parts directly.
Text katakanaJoint(const Style& style)
{
    const Text* wording = chosen("連結文字", 0, style);
    if (!wording)
        return style.middleDot ? u"・" : u"";
    return wording->starts_with(u'・') ? u"・" : *wording == u"半角スペース" ? u" " : u"";
}

namespace {

// What the user writes in the place of 。 or 、: "． (全角ピリオド)" or ".  (半角ピリオド＋半角スペース)".
void replaceMark(Pieces& pieces, char16_t mark, const Text* wording)
{
    // Writing the mark that is already there would change nothing. Leaving early also guarantees
    // that the new text never contains the searched mark.
    if (!wording || wording->front() == mark)
        return;
    // Only the first character of the setting is the mark. What follows is its description for the
    // reader and must not get into the text.
    const char16_t own = wording->front();
    // An ASCII mark takes a space behind it as in English, while a full-width one already brings
    // its own room.
    const Text text = own < 0x80 ? Text{own, u' '} : Text{own};
    for (Piece& piece : pieces.list)
        for (std::size_t at = piece.text.find(mark); at != Text::npos; at = piece.text.find(mark, at + 1))
            piece.text.replace(at, 1, text);
}

// Words that stay English keep apart: "the frob zorgles" without its "the".
void separateLatinWords(Pieces& pieces)
{
    // Setting the bit 0x20 folds capitals onto small letters, so one range test covers both.
    // Digits count too, as a number beside an English word also needs a space. Full-width letters
    // do not count.
    const auto isLatin = [](char16_t c) {
        return (c >= u'0' && c <= u'9') || ((c | 0x20) >= u'a' && (c | 0x20) <= u'z');
    };
    // The last piece that has text. Empty pieces are skipped, so two English words still get their
    // space when a dropped word lies between them.
    const Piece* before = nullptr;
    for (Piece& piece : pieces.list) {
        if (piece.text.empty())
            continue;
        // Pieces that belong to the same word are never pulled apart, even where Latin letters
        // meet.
        if (before && before->word != piece.word && isLatin(before->text.back()) &&
            isLatin(piece.text.front()))
            piece.text.insert(0, 1, u' ');
        before = &piece;
    }
}

} // namespace

void spell(Pieces& pieces, const Style& style)
{
    // The order matters. Latin words are found by their ASCII letters, so this comes before any
    // widening. The marks are replaced next, so that an ASCII full stop put in here is still
    // subject to the setting for signs below.
    separateLatinWords(pieces);
    replaceMark(pieces, u'。', chosen("句点", 0, style));
    replaceMark(pieces, u'、', chosen("読点", 0, style));
    // Each of these settings counts only when it matches the full sentence of the settings page;
    // other texts mean no conversion.
    const auto converts = [&](const char* name, std::u16string_view wanted) {
        const Text* wording = chosen(name, 0, style);
        return wording && *wording == wanted;
    };
    constexpr std::u16string_view widen = u"半角文字を全角に変換する", narrow = u"全角文字を半角に変換する";
    const bool wideLetters = converts("英文字", widen), narrowLetters = converts("英文字", narrow),
               wideSigns = converts("記号", widen), narrowSigns = converts("記号", narrow),
               withoutLongEnd = converts("長音", u"カタカナ語の最後の長音をとる");
    if (!wideLetters && !narrowLetters && !wideSigns && !narrowSigns && !withoutLongEnd)
        return;
    constexpr char16_t Difference = 0xFEE0;           // between a character and its full-width form
    constexpr std::size_t ShortestWithoutLongEnd = 4; // プリンター, but not キー
    for (Piece& piece : pieces.list) {
        for (char16_t& c : piece.text) {
            const bool isWide = c > 0xFF00 && c < 0xFF5F;
            // Brings both widths to the ASCII character, so that the tests below for letters,
            // signs and digits are written once.
            const char16_t plain = isWide ? static_cast<char16_t>(c - Difference) : c;
            // Digits are left out in both directions, since number() has its own setting for them.
            // Spaces, kana and kanji have no partner in this range and stay as well.
            if (plain <= u' ' || plain >= 0x7F || (plain >= u'0' && plain <= u'9'))
                continue;
            const bool isLetter = (plain | 0x20) >= u'a' && (plain | 0x20) <= u'z';
            // A wide character can only be narrowed and a narrow one only widened, each by the
            // setting for its class. With letters to be widened, A goes from 0x41 to 0xFF21, while
            // a full-width A stays.
            if (isWide ? (isLetter ? narrowLetters : narrowSigns) : (isLetter ? wideLetters : wideSigns))
                c = isWide ? plain : static_cast<char16_t>(c + Difference);
        }
        // Only the end of a whole piece is looked at, so a long vowel inside a word survives. センター
        // has exactly four characters and becomes センタ, while コピー has three and keeps its ending.
        if (withoutLongEnd && piece.text.size() >= ShortestWithoutLongEnd && piece.text.ends_with(u'ー'))
            piece.text.pop_back();
    }
}

// Wordings for buttons and menus, where a word means something other than in a sentence: "back" is
// 戻る. Keys are lower case and matched whole. An empty view means that the word is no known label.
std::u16string_view labelText(std::string_view word)
{
    static constexpr std::pair<std::string_view, std::u16string_view> labels[] = {
        {"finish", u"完了"},
        {"next", u"次へ"},
        {"back", u"戻る"},
        {"exit", u"終了"},
        {"apply", u"適用"},
        {"browse", u"参照"},
        {"print", u"印刷"},
        {"help", u"ヘルプ"},
        {"start", u"スタート"},
        {"on", u"オン"},
        {"off", u"オフ"},
        {"low", u"低"},
        {"medium", u"中"},
        {"high", u"高"},
        {"fast", u"高速"},
        {"slow", u"低速"},
        {"quick", u"クイック"},
        {"normal", u"標準"},
        {"general", u"全般"},
        {"advanced", u"詳細設定"},
        {"details", u"詳細"},
        {"new", u"新規作成"},
        {"yes", u"はい"},
        {"no", u"いいえ"},
        {"home", u"ホーム"},
        {"auto", u"自動"},
        {"manual", u"手動"},
        {"cancel", u"キャンセル"},
        {"done", u"完了"},
        {"ok", u"OK"},
        {"burn", u"書き込む"},
        {"soft", u"ソフト"},
        {"submit", u"送信"},
        {"undo", u"元に戻す"},
        {"retry", u"再試行"},
        {"share", u"共有"},
        {"post", u"投稿"},
        {"sound", u"サウンド"},
        {"stop", u"停止"},
        {"reset", u"リセット"},
        {"settings", u"設定"},
        {"file", u"ファイル"},
        {"view", u"表示"},
        {"format", u"書式"},
        {"tools", u"ツール"},
        {"options", u"オプション"},
        {"log in", u"ログイン"},
        {"log out", u"ログアウト"},
        {"sign in", u"サインイン"},
        {"sign out", u"サインアウト"},
        {"sign up", u"新規登録"},
        {"save as", u"名前を付けて保存"},
        {"open with", u"プログラムから開く"},
        {"select all", u"すべて選択"},
        {"add to cart", u"カートに追加"},
        {"check out", u"レジに進む"}};
    const auto found =
        std::ranges::find(labels, word, &std::pair<std::string_view, std::u16string_view>::first);
    return found == std::end(labels) ? std::u16string_view() : found->second;
}

// 保存しましょう, 保存しないようにしましょう
static Predicate suggested(const Predicate& verb, bool negative, bool polite)
{
    // Denial is put on the verb and not on the proposal, since ましょう has no negative of its own.
    // The polite and the plain ending differ only in the last part.
    if (negative)
        return Predicate(verb.negative().plain() + (polite ? u"ようにしましょう" : u"ようにしよう"),
                         Predicate::Kind::Aru);
    // The polite form has to be built from the stem, because volitional() yields the plain one, as
    // in 保存しよう.
    return Predicate(polite ? verb.stemForm() + u"ましょう" : verb.volitional(), Predicate::Kind::Aru);
}

// The wording behind the plain form: 保存するかもしれない, 保存するだろう
static Predicate guessed(const Predicate& verb, bool negative, const Text& wording)
{
    // The copula loses its だ, as 本当だ must give 本当かもしれない and not 本当だかもしれない. Denial is tested first
    // because a denied copula no longer ends in だ.
    const Text base = negative                                   ? verb.negative().plain()
                      : verb.kindOf() == Predicate::Kind::Copula ? withoutEnding(verb.plain(), u"だ")
                                                                 : verb.plain();
    // かもしれない and にちがいない inflect like adjectives, and that kind is built from the stem without い.
    // だろう has no such ending and goes in whole.
    return wording == u"だろう" ? Predicate(base + wording, Predicate::Kind::Aru)
                                : Predicate(base + withoutEnding(wording, u"い"), Predicate::Kind::Adjective);
}

// Looks at the ending only, so it holds with or without the leading ～. The past wordings do not
// count as a duty.
static bool saysDuty(const Text& wording)
{
    static constexpr std::u16string_view duties[] = {u"しなければならない", u"必要がある", u"べきである",
                                                     u"ものとする"};
    return std::ranges::any_of(duties, [&](std::u16string_view duty) { return wording.ends_with(duty); });
}

// Also compares endings. Wordings for what may happen belong here, but にちがいない does not: it is a
// firm conclusion and has its own question, wantsGuess().
static bool saysGuess(const Text& wording)
{
    static constexpr std::u16string_view guesses[] = {u"かもしれない", u"だろう", u"場合がある",
                                                      u"ことがありえる", u"可能性がある"};
    return std::ranges::any_of(guesses, [&](std::u16string_view guess) { return wording.ends_with(guess); });
}

// A wish holds for the word, not against the sentence: what must be done is never a guess, what is forbidden
// is never merely unnecessary, what may happen is nobody's leave, and leave is no guess.
static const Text* fittingWording(const ModalUse& use, const Style& style)
{
    // said is the English word in the sentence, under which the user's choice is stored, and meant
    // is its sense here. A null result sends modalWording() back to the usual wording for meant.
    const Text* own = use.said.empty() ? nullptr : chosen(use.said, 0, style);
    if (!own)
        return nullptr;
    // Compared by beginnings, so that the past forms are caught too: ～でき covers できる and できた, ～してもよ
    // covers してもよい and してもよかった.
    const bool isLeave = own->starts_with(u"～してもよ"), isAbility = own->starts_with(u"～でき"),
               isIntent = own->starts_with(u"～つもり") || own->starts_with(u"～しようと");
    // A thing has no intentions and makes no attempts, so a wording such as ～つもりである is refused for
    // it whatever the sense is.
    if (isIntent && use.ofThing)
        return nullptr;
    // An expectation must not turn into an obligation, and nothing else is refused for this sense.
    if (use.meant == "expected to")
        return saysDuty(*own) ? nullptr : own;
    if (use.meant == "undertake to" && isLeftOut(*own)) // 借主は家賃を支払う
        return own;
    // When denied, 必要がある would become 必要がない, which says "need not" where "must not" is meant. The
    // other duties keep the ban when they are denied.
    if (isOneOf(use.meant, {"must", "should", "undertake to"}))
        return saysDuty(*own) && !(use.isDenied && own->ends_with(u"必要がある")) ? own : nullptr;
    if (use.said == "may" && use.meant == "can" && saysGuess(*own)) // "You may park here"
        return nullptr;
    // Here the sense is possibility, so ability never fits. Leave is refused for things, which
    // need no permission, and under denial, where it would read as a ban.
    if (isOneOf(use.meant, {"may", "might"})) // "may leak"
        return isAbility || (isLeave && (use.isDenied || use.ofThing)) ? nullptr : own;
    if (*own == u"～してもよい" && use.isDenied &&
        isOneOf(use.meant, {"can", "could"})) // "could not sit down" for want of room
        return nullptr;
    // By this point the senses of duty have already returned, so the two tests on "shall" see only
    // the remaining ones. With a noun as subject it still reads as a rule, and only a duty or
    // silence is accepted.
    if (use.said == "shall" && use.ofNoun) // "The deposit shall be returned"
        return saysDuty(*own) || isLeftOut(*own) ? own : nullptr;
    if (use.said == "shall" && saysDuty(*own)) // "We shall meet again"
        return nullptr;
    return own;
}

// The result still carries its ～, which withModal() removes. It is empty when the user leaves the
// modal out, and also when meant has no entry in the table.
Text modalWording(const ModalUse& use, const Style& style)
{
    const Text* own = fittingWording(use, style);
    return !own ? lookUp(modals, use.meant) : isLeftOut(*own) ? Text() : *own;
}

// Reads the raw choice and does not pass through fittingWording(). No choice counts as ability,
// and under denial ～してもよい does too.
bool saysAbility(const std::string& said, const Style& style, bool isDenied)
{
    const Text* own = said.empty() ? nullptr : chosen(said, 0, style);
    return !own || own->starts_with(u"～でき") || (isDenied && *own == u"～してもよい");
}

// Without a choice the answer is no, in contrast to saysAbility().
bool wantsGuess(const std::string& said, const Style& style)
{
    const Text* own = said.empty() ? nullptr : chosen(said, 0, style);
    return own && *own == u"～にちがいない";
}

// withModal() swaps a past wording for its present one and does not report it. The caller has to
// ask here to learn that the finished predicate must still be put into the past.
bool tellsOfPast(const Text& wording)
{
    return pastModal(wording);
}

// Tests run from special wordings to general ones, and the order is part of the logic, as the last
// branches would accept almost anything. The main question in each branch is whether denial
// belongs to the modal or to the verb.
Predicate withModal(Text wording, const Predicate& verb, bool negative)
{
    // These two are compared with their ～ still in place, so they have to come before it is
    // stripped.
    if (wording == u"～しましょう" || wording == u"～しよう")
        return suggested(verb, negative, wording.ends_with(u"ましょう"));
    // Only the present form can be inflected further: ～できた goes on as ～できる.
    if (const auto* past = pastModal(wording))
        wording = past->second;
    // From here on wordings are compared without the sign. The recursive calls pass them bare
    // already, which this test allows for.
    if (wording.starts_with(u'～'))
        wording.erase(0, 1);
    // Denies the modal and leaves the verb as it is, as in 保存する必要がない. Branches that deny the verb
    // do not use it.
    const auto withSign = [&](const Predicate& predicate) {
        return negative ? predicate.negative() : predicate;
    };
    // Holds wording by reference and so sees later changes to it. The ending い decides the last
    // argument, since phrases like してもよい inflect as adjectives and not as verbs.
    const auto inflected = [&](Text text) {
        return withSign(Predicate::of(std::move(text), "", !wording.ends_with(u"い")));
    };
    // isAct separates what somebody does from mere existence or state. Only an act can be
    // attempted.
    const bool isCopula = verb.kindOf() == Predicate::Kind::Copula,
               isAct = verb.isVerb() && verb.kindOf() != Predicate::Kind::Aru;
    if (verb.kindOf() == Predicate::Kind::Aru && verb.plain() == u"ある" && wording.starts_with(u"でき"))
        return withSign(Predicate(u"ありえ", Predicate::Kind::Ichidan)); // "There can be no peace"
    if (!verb.isVerb() && wording.starts_with(u"でき") && negative) // "It can't be true": 本当のはずがない
        return withModal(u"はずである", verb, true);
    // A noun or adjective has no potential form, so "can be" is told as something that happens.
    // The new wording is then completed by the branch for がある further down.
    if (!verb.isVerb() && wording.starts_with(u"でき"))
        wording = u"ことがある";
    // The verb's own potential form is used instead of attaching できる, which would fit only verbs
    // made with する.
    if (wording == u"できる")
        return withSign(verb.potential());
    // する cannot follow the copula, so the wish is built on である: 学生だ becomes 学生でありたい. The い is
    // added by the adjective kind.
    if (wording == u"したい" && !negative && isCopula)
        return Predicate(withoutEnding(verb.plain(), u"だ") + u"でありた", Predicate::Kind::Adjective);
    if (wording == u"したい")
        return withSign(verb.desire());
    // Denial here forbids and does not release: 保存してはならない against 保存しなければならない. Both end in ならない,
    // so only the part before it is worked out, and withSign() must not be applied on top.
    if (wording == u"しなければならない") {
        // A verb ending in である loses only ある, so that で remains and でなければ results. The copula
        // gives up だ and receives the same ending whole. Other verbs take the conditional of their
        // negative.
        const Text duty =
            negative ? (isCopula ? withoutEnding(verb.plain(), u"だ") + u"であって" : verb.te()) + u"は"
            : isCopula                          ? withoutEnding(verb.plain(), u"だ") + u"でなければ"
            : verb.plain().ends_with(u"である") ? withoutEnding(verb.plain(), u"ある") + u"なければ"
                                                : verb.negative().conditional();
        return Predicate(duty + u"ならな", Predicate::Kind::Adjective);
    }
    // The first two characters して are cut because te() brings its own: 保存して and もよい make 保存してもよい.
    if (wording.starts_with(u"してもよ"))
        return inflected(verb.te() + wording.substr(2));
    // しよう is cut and volitional() supplies it, giving 保存しようとする. A state first becomes a change
    // with なる, and the recursion then ends at once because なる is an act.
    if (wording.starts_with(u"しようと"))
        return isAct ? inflected(verb.volitional() + wording.substr(3))
               : verb.isVerb()
                   ? withSign(verb) // "tried to be patient": 忍耐強くなろうとした
                   : withModal(wording, Predicate::of(verb.stemForm() + u"なる", "v5r"), negative);
    // Denial goes inside, before the past: 保存しなかったもの. もの is a noun, so the whole continues as a
    // copula.
    if (wording.starts_with(u"したもの"))
        return Predicate((negative ? verb.negative() : verb).past() + u"もの", Predicate::Kind::Copula);
    // The verb is in the past only when affirmed. The denied advice takes the plain negative.
    if (wording == u"したほうがよい") // しないほうがよい
        return Predicate((negative ? verb.negative().plain() : verb.past()) + u"ほうがよ",
                         Predicate::Kind::Adjective);
    if (wording == u"かもしれない" || wording == u"にちがいない" || wording == u"だろう")
        return guessed(verb, negative, wording);
    // "may not work": it happens that it does not, 動作しない場合がある.
    static constexpr std::u16string_view aroundDenial[] = {u"場合がある", u"つもりである", u"ことになる",
                                                           u"ものとする"};
    // The verb takes the denial and the call is repeated as affirmative, so it cannot come back to
    // this line.
    if (negative && std::ranges::find(aroundDenial, wording) != std::end(aroundDenial))
        return withModal(wording, verb.negative(), false);
    // What follows is a noun, so the verb takes its attributive form. The copula's だ cannot stand
    // there and becomes である, as in 学生である場合がある.
    const Text base = isCopula ? withoutEnding(verb.plain(), u"だ") + u"である" : verb.attributive();
    // Both endings, である and がある, have three characters, so the cut leaves はず or 可能性. With がな as an
    // adjective stem the result is はずがない or 可能性がない.
    if (negative && (wording == u"はずである" || wording == u"可能性がある")) // そんなはずがない
        return Predicate(base + wording.substr(0, wording.size() - 3) + u"がな", Predicate::Kind::Adjective);
    // The inflecting part is the final ある, so the predicate gets the kind that knows its irregular
    // negative: 必要がある becomes 必要がない.
    if (wording.ends_with(u"がある"))
        return withSign(Predicate(base + wording, Predicate::Kind::Aru));
    // である is cut because the copula kind supplies its own ending to the noun, here はず, つもり or べき.
    if (wording.ends_with(u"である"))
        return withSign(Predicate(base + withoutEnding(wording, u"である"), Predicate::Kind::Copula));
    // What is left is a phrase attached to the attributive verb, such as に値する or ほかない, and it
    // inflects by its own ending.
    return inflected(base + wording);
}

// Tells which form the verb of the clause takes and what follows it. The two belong together, and
// changing one alone would give broken Japanese.
Subordination subordination(const std::string& lemma)
{
    using Form = Subordination::Form;
    // After the past form the text can be a mere ら: 着いた and ら make 着いたら for "once". After the te
    // form, も gives 着いても for "even if".
    static const std::unordered_map<std::string, Subordination> all = {
        {"if", {Form::Attributive, u"場合"}},
        {"should", {Form::Attributive, u"場合"}},
        {"when", {Form::Attributive, u"とき"}},
        {"whenever", {Form::Attributive, u"ときはいつでも"}},
        {"while", {Form::Attributive, u"間"}},
        {"the-whole-time-that", {Form::Attributive, u"間ずっと"}},
        {"because", {Form::Attributive, u"ため"}},
        {"although", {Form::Plain, u"が"}},
        {"though", {Form::Plain, u"が"}},
        {"even though", {Form::Plain, u"が"}},
        {"whereas", {Form::Plain, u"が"}},
        {"even if", {Form::Te, u"も"}},
        {"unless", {Form::Attributive, u"場合を除いて"}},
        {"whether", {Form::Plain, u"かどうか"}},
        {"wherever", {Form::Attributive, u"ところはどこでも"}},
        {"once", {Form::Past, u"ら"}},
        {"as soon as", {Form::Past, u"らすぐに"}},
        {"so that", {Form::Attributive, u"ように"}},
        {"in case", {Form::Attributive, u"場合に備えて"}},
        {"as long as", {Form::Attributive, u"限り"}},
        {"provided that", {Form::Attributive, u"場合"}},
        {"as", {Form::Attributive, u"ように"}},
        {"before", {Form::Attributive, u"前に"}},
        {"after", {Form::Past, u"後に"}},
        {"even after", {Form::Past, u"後でも"}},
        {"long after", {Form::Past, u"ずっと後に"}},
        {"long before", {Form::Attributive, u"ずっと前に"}},
        {"right after", {Form::Past, u"直後に"}},
        {"right before", {Form::Attributive, u"直前に"}},
        {"since", {Form::Attributive, u"ため"}},
        {"ever since", {Form::Te, u"から"}},
        {"until", {Form::Attributive, u"まで"}},
        {"till", {Form::Attributive, u"まで"}},
        {"that", {Form::Attributive, u"ことを"}},
        {"providing that", {Form::Attributive, u"場合"}},
        {"on condition that", {Form::Attributive, u"ことを条件に"}},
        {"in the event that", {Form::Attributive, u"場合"}},
        {"only if", {Form::Attributive, u"場合に限り"}},
        {"only while", {Form::Attributive, u"間のみ"}},
        {"only after", {Form::Past, u"後にのみ"}},
        {"only when", {Form::Attributive, u"場合に限り"}},
        {"even when", {Form::Attributive, u"ときでも"}},
        {"especially when", {Form::Attributive, u"ときは特に"}},
        {"especially if", {Form::Attributive, u"場合は特に"}},
        {"now that", {Form::Attributive, u"ので"}},
        {"given that", {Form::Attributive, u"ことを考えると"}},
        {"in order that", {Form::Attributive, u"ように"}},
        {"except when", {Form::Attributive, u"場合を除いて"}},
        {"except as", {Form::Attributive, u"場合を除いて"}},
        {"except if", {Form::Attributive, u"場合を除いて"}},
        {"except where", {Form::Attributive, u"場合を除いて"}},
        {"except that", {Form::Attributive, u"ことを除いて"}},
        {"every time", {Form::Attributive, u"たびに"}},
        {"each time", {Form::Attributive, u"たびに"}},
        {"the first time", {Form::Attributive, u"最初のときに"}},
        {"on the second occasion", {Form::Attributive, u"ときに"}},
        {"on the third occasion", {Form::Attributive, u"ときに"}},
        {"the next time", {Form::Attributive, u"次のときに"}},
        {"the last time", {Form::Attributive, u"最後のときに"}},
        {"by the time", {Form::Attributive, u"時には"}},
        {"the moment", {Form::Past, u"瞬間に"}},
        {"for the first time when", {Form::Te, u"初めて"}},
        {"just when", {Form::Attributive, u"ときに"}},
        {"from the moment", {Form::Past, u"時から"}},
        {"from the time", {Form::Past, u"時から"}},
        {"from the day", {Form::Past, u"日から"}},
        {"as if", {Form::Attributive, u"かのように"}},
        {"as though", {Form::Attributive, u"かのように"}},
        {"so long as", {Form::Attributive, u"限り"}},
        {"for as long as", {Form::Attributive, u"間"}},
        {"in such a way that", {Form::Attributive, u"ように"}},
        {"just because", {Form::Plain, u"というだけの理由で"}},
        {"on the grounds that", {Form::Attributive, u"という理由で"}},
        {"for so long as", {Form::Attributive, u"間"}},
        {"only for as long as", {Form::Attributive, u"間のみ"}},
        {"as far as", {Form::Attributive, u"限り"}},
        {"insofar as", {Form::Attributive, u"限り"}},
        {"to the extent that", {Form::Attributive, u"範囲で"}},
    };
    const auto found = all.find(lemma);
    // A conjunction without an entry is treated as a statement of time, so the clause still joins
    // the sentence.
    return found == all.end() ? Subordination{Form::Attributive, u"とき"} : found->second;
}

} // namespace translation::ej
