/*
 * Holds the words and notations whose translation can be fixed, in one group of lists for each
 * direction, and the defaults and stored keys that belong to them. Position ties the parts
 * together: an entry's place in its list gives its key, and the places of list and entry find its
 * value in TranSpecValues. A value is the wording of the choice itself, not its number, so a
 * changed text no longer matches what settings already hold; currentWording() carries one such
 * change over.
 */
#include "client/data/document_settings/tran_spec.h"

#include "outside/morvane/dictionary_list.h"
#include "platform/text/cp932.h"

namespace {

// The tables below copy these texts while the program starts. Globals of one file are initialised
// in the order in which they stand, so these have to stay above `english`; otherwise it would copy
// strings that are not constructed yet.
const std::u16string asInDictionary = u"<< 辞書の訳 >>", ownWords = u"<< ユーザ定義 >>",
                     leftOut = u"（訳さない）", asRegistered = u"辞書登録のまま";

// clang-format off
const std::vector<TranSpecList> english = {
    {u"助動詞", "AUX", {
        {u"can", "X", u"", {asInDictionary, u"～できる", u"～してもよい", u"～可能性がある", u"～ことがありえる", u"～はずである"}},
        {u"could", "X", u"", {asInDictionary, u"～できる", u"～してもよい", u"～可能性がある", u"～ことがありえる", u"～はずである", u"～できた", u"～してもよかった", u"～可能性があった", u"～ことがありえた", u"～はずであった"}},
        {u"will", "X", u"", {asInDictionary, u"～だろう", u"～つもりである", u"～ことになる", leftOut}},
        {u"would", "X", u"", {asInDictionary, u"～だろう", u"～つもりだった", u"～しようとした", u"～したものだ", leftOut}},
        {u"shall", "X", u"", {asInDictionary, u"～だろう", u"～つもりである", u"～べきである", u"～しなければならない", u"～ものとする", leftOut}},
        {u"should", "X", u"", {asInDictionary, u"～しなければならない", u"～べきである", u"～はずである", leftOut}},
        {u"may", "X", u"", {asInDictionary, u"～かもしれない", u"～してもよい", u"～ことがありえる", u"～だろう", u"～できる", u"～場合がある"}},
        {u"might", "X", u"", {asInDictionary, u"～かもしれない", u"～してもよい", u"～ことがありえる", u"～だろう", u"～かもしれなかった", u"～してもよかった"}},
        {u"must", "X", u"", {asInDictionary, u"～しなければならない", u"～にちがいない", u"～必要がある"}},
    }},
    {u"接続詞", "CONJ", {
        {u"and", "C", u"文接続", {asInDictionary, ownWords, u"、そして、", u"、それで、", u"。しかも、"}},
        {u"and", "C", u"動詞・形容詞接続", {asInDictionary, ownWords, u"～て", u"、そして、", u"し、", u"、かつ"}},
        {u"and", "C", u"名詞接続", {asInDictionary, ownWords, u"と", u"および", u"及び", u"そして", u"かつ"}},
        {u"and", "C", u"副詞・前置詞接続", {asInDictionary, ownWords, u"、そして、", u"、および、", u"、及び、"}},
        {u"or", "C", u"文接続", {asInDictionary, ownWords, u"、あるいは、", u"、または、", u"、もしくは、", u"。そうでなければ、"}},
        {u"or", "C", u"動詞・形容詞接続", {asInDictionary, ownWords, u"か、", u"、または、", u"、あるいは、"}},
        {u"or", "C", u"名詞接続", {asInDictionary, ownWords, u"か", u"や", u"または", u"あるいは"}},
        {u"or", "C", u"副詞・前置詞接続", {asInDictionary, ownWords, u"、または、", u"、あるいは、", u"、又は、", u"、もしくは、"}},
    }},
    {u"前置詞", "PREP", {
        {u"for", "P", u"文修飾", {asInDictionary, ownWords, u"の場合、", u"にとって、", u"に対して、", u"については、"}},
        {u"for", "P", u"動詞修飾", {asInDictionary, ownWords, u"のために", u"に対して"}},
        {u"for", "P", u"名詞修飾", {asInDictionary, ownWords, u"のための", u"に対する"}},
        {u"at", "P", u"文修飾", {asInDictionary, ownWords, u"にて、", u"で、"}},
        {u"at", "P", u"動詞修飾", {asInDictionary, ownWords, u"にて", u"で"}},
        {u"at", "P", u"名詞修飾", {asInDictionary, ownWords, u"の"}},
        {u"by", "P", u"文修飾", {asInDictionary, ownWords, u"にて、", u"で、", u"よって、"}},
        {u"by", "P", u"動詞修飾", {asInDictionary, ownWords, u"にて", u"で", u"よって"}},
        {u"by", "P", u"名詞修飾", {asInDictionary, ownWords, u"による"}},
        {u"in", "P", u"文修飾", {asInDictionary, ownWords, u"において、", u"の中で、", u"にて、", u"で、"}},
        {u"in", "P", u"動詞修飾", {asInDictionary, ownWords, u"において", u"の中で", u"にて", u"で"}},
        {u"in", "P", u"名詞修飾", {asInDictionary, ownWords, u"における", u"の中の", u"の"}},
        {u"on", "P", u"文修飾", {asInDictionary, ownWords, u"において、", u"の上で、", u"にて、", u"で、"}},
        {u"on", "P", u"動詞修飾", {asInDictionary, ownWords, u"において", u"の上で", u"にて", u"で"}},
        {u"on", "P", u"名詞修飾", {asInDictionary, ownWords, u"における", u"の上の", u"の"}},
    }},
    {u"冠詞・代名詞", "ARTPRO", {
        {u"the", "A", u"", {asInDictionary, ownWords, u"その", u"この", leftOut}},
        {u"we", "N", u"", {asInDictionary, ownWords, u"我々", u"当方", u"弊社", leftOut}},
        {u"you", "N", u"", {asInDictionary, ownWords, u"あなた", u"ユーザ", u"ユーザー", u"貴方", u"貴社", u"御社", leftOut}},
        {u"they", "N", u"", {asInDictionary, ownWords, u"それら", u"彼ら", u"彼女ら", u"彼（女）ら", leftOut}},
        {u"one", "N", u"", {asInDictionary, ownWords, leftOut}},
    }},
    {u"カタカナ", "KATA", {
        {u"長音", "", u"", {asRegistered, u"カタカナ語の最後の長音をとる"}},
        {u"連結文字", "", u"", {u"・（全角中点）", u"半角スペース", u"なし"}},
    }},
    {u"その他", "ETC", {
        {u"数字", "", u"", {u"<< 自動変換 >>", u"12345", u"１２３４５", u"一二三四五", u"一万二千三百四十五", u"1万2345", u"１万２３４５"}},
        {u"英文字", "", u"", {asRegistered, u"半角文字を全角に変換する", u"全角文字を半角に変換する"}},
        {u"句点", "", u"", {u"。 (句点)", u"． (全角ピリオド)", u".  (半角ピリオド＋半角スペース)"}},
        {u"読点", "", u"", {u"、 (読点)", u"， (全角カンマ)", u",  (半角カンマ＋半角スペース)"}},
        {u"略語", "", u"", {asRegistered, u"略語", u"和訳", u"フルスペル", u"略語＋和訳", u"略語＋フルスペル"}},
        {u"記号", "", u"", {asRegistered, u"半角文字を全角に変換する", u"全角文字を半角に変換する"}},
    }},
};
// clang-format on

const std::vector<TranSpecList> japanese = {
    {u"数の訳", "ETC", {{u"NUM", "OTHER", u"", {u"auto", u"legal", u"digit", u"spellout"}}}},
};

} // namespace

// Keys count from 1 with at least two digits: in the list "CONJ", index 0 gives "CONJ01" and index
// 9 would give "CONJ10". An entry put in the middle moves the keys of all entries behind it, and
// stored values would then belong to other words; new entries go at the end. Both directions have
// a list with the prefix "ETC", so a key is unique within one direction, not across both.
std::string TranSpecList::key(std::size_t index) const
{
    const std::string number = std::to_string(index + 1);
    return keyPrefix + (number.size() < 2 ? "0" : "") + number;
}

// Any direction other than DirectionEJ gets the Japanese list. The reference is to a global of
// this file, so it stays valid while the program runs, but initialisers of globals in other files
// must not call this: the tables may not be built yet.
const std::vector<TranSpecList>& tranSpecLists(int direction)
{
    return direction == DirectionEJ ? english : japanese;
}

// The result has the shape of the tables, one inner vector for each list and one text for each
// entry. For DirectionEJ that is six lists with 9, 8, 15, 5, 2 and 6 values; for Japanese, one
// list with the single value "auto". front() needs at least one choice, so no entry may have an
// empty list of them.
TranSpecValues defaultTranSpecValues(int direction)
{
    TranSpecValues values;
    for (const TranSpecList& list : tranSpecLists(direction)) {
        std::vector<std::string>& chosen = values.emplace_back();
        for (const DdataTranSpecEntry& entry : list.entries)
            chosen.push_back(platform::toCp932(entry.choices.front()).text);
    }
    return values;
}

// For "ETC02", the letters in the English lists, "半角文字を全角文字に変換する" becomes "半角文字を全角に変換する", which is
// the choice offered now. A value in today's words does not contain the old piece and comes back
// unchanged, so calling this twice does no harm. Values of other keys are returned as they are.
std::string currentWording(const std::string& key, std::string value)
{
    static const std::string lettersKey = "ETC02", old = platform::toCp932(u"文字に変換する").text,
                             now = platform::toCp932(u"に変換する").text;
    // The search works on code page 932 bytes, so both pieces are converted before they are
    // compared with the value.
    const std::size_t at = key == lettersKey ? platform::findText(value, old) : std::string::npos;
    return at == std::string::npos ? value : value.replace(at, old.size(), now);
}

// The four values are the choices of "NUM" in the Japanese list; a choice added there needs a name
// here, or the user is shown an empty text.
std::u16string numberStyleName(const std::string& value)
{
    return value == "auto"       ? u"自動"
           : value == "legal"    ? u"契約書（\"one hundred (100)\"）"
           : value == "digit"    ? u"数字（\"100\"）"
           : value == "spellout" ? u"スペルアウト（\"one hundred\"）"
                                 : u"";
}
