// A Japanese sentence as words that dictionaries translate, with what MeCab's small pieces say about them.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

enum class Part {
    Noun,
    Verb,
    Adjective,
    Adverb,
    Determiner,
    Conjunction,
    Particle,
    Number,
    Symbol,
    Fixed,
    Interjection
};

// What the endings of a verb or adjective say.
struct Ending
{
    bool past = false, negative = false, progressive = false, passive = false, causative = false,
         potential = false, desire = false, request = false, volitional = false, must = false, need = false,
         may = false, should = false, perhaps = false, probably = false, question = false, copula = false,
         imperative = false, perfect = false, planned = false, // したことがある, する予定だ
        expected = false, excess = false,                      // する見込みだ, 小さすぎる
        byOthers = false,                                      // してくれる, してもらう
        notSo = false,                                         // するわけではない
        fromOthers = false,                                    // してもらう: who gives it has に
        together = false, invites = false,                     // しましょう, しませんか
        could = false, please = false,  // していただけますか, ご…ください
        offers = false,                 // お送りします
        orCan = false,                  // 食べられる: passive, or what one can do
        ever = false,                   // したことがない
        just = false,                   // したばかり
        hardly = false,                 // ほとんど食べない
        shall = false,                  // するものとする
        easily = false,                 // 燃えやすい, and with a denial さびにくい
        finishes = false,               // 見終わる
        starts = false,                 // 動き始める
        continues = false,              // 使い続ける
        tries = false,                  // 開こうとする
        polite = false,                 // ます, です
        deemed = false,                 // 承諾したものとみなす
        ongoing = false,                // 作成中
        humble = false,                 // しております: the writer does it
        also = false,                   // することもできる
        beforehand = false,             // 抜いておく
        easyTo = false, hardTo = false, // 文字が読みやすい, 声が聞き取りにくい
        honors = false;                 //  お受け取りになる: who is spoken to does it
    bool intends = false;               // するつもりだ
    bool othersDo = false;              // してもらってください: one is to have it done
    bool aboutTo = false;               // 出かけるところだ
    bool reported = false;              // 来ると言った: "that he would come"
    bool happens = false;               // することがある, which is no permission
    bool gets = false;                  // 父は車を直してもらった: he has it done
    bool ceases = false;                // 読めなくなる: "no longer"
    bool returns = false;               // 買ってくる: who does it comes back
    bool listed = false;                // 泣いたりする
    bool unreal = false;                // お金があれば買うのに: "would"
    bool supposed = false;              // お金があれば in it: "were"
    // What joins the clause to the next one: "て", "が", "ば"; empty: it ends, or a noun follows.
    std::string joint;
    int jointWord = NoWord;
};

struct JapaneseWord
{
    Range place;
    Text surface, reading; // the reading in hiragana
    Part part = Part::Noun;
    std::string base; // UTF-8, as dictionaries have it
    std::vector<Choice> choices;
    Ending ending;          // of a verb, an adjective, or a noun with だ
    bool predicate = false; // has an ending
    bool name = false, placeName = false, time = false, pronoun = false, suffix = false, counter = false;
    bool adverbial = false;                                  // 良く in 良くなる
    std::string_view way;                                    // "again" of 入れ直す
    bool action = false;                                     // 修理, which する makes a verb
    bool describesNoun = false;                              // を除く, of a particle
    bool most = false;                                       // 高い in 最も高い
    bool yours = false;                                      // お名前
    bool honored = false;                                    // お名前, ご注文
    bool asks = false;                                       // どこ, 何人, どのくらい
    bool needsObject = false, person = false, group = false; // 読む, 医者, 政府
    bool ofPeople = false;                                   // 合宿する: no thing does it
    int number = NoWord;
    Pieces fixed;
    const VerbSenses* senses = nullptr; // what the lexicon knows of verbs and of kinds of nouns
};

// Whether it names such a kind of thing: バス a "Vehicle".
bool isOf(const JapaneseWord&, std::string_view kind);

// The first translation; empty for unknown words.
std::string lemmaOf(const JapaneseWord&);
// What dictionaries have for it, whatever the user wants here: which preposition follows, and the like.
std::string usualLemmaOf(const JapaneseWord&);
bool isUsersMeaning(const JapaneseWord&); // no basic dictionary's first choice
bool isAnimal(std::string_view noun);     // which acts by itself, as people do
bool saysFuture(std::string_view time);   // 来月, but not 先月
// The same word with another translation.
JapaneseWord reworded(JapaneseWord word, Text english);

// A stretch that no word crosses. With `pieces` it is one word, and what is said about its last noun counts
// for it.
struct FixedStretch
{
    Range place;
    Pieces pieces;
    JapaneseWord head = {};
};

// MeCab's words for it, its set phrases said plainly
std::vector<Morpheme> plainWordsOf(const Text& source, Range part, const JapaneseAnalyser&, const Lexicon&,
                                   const std::vector<FixedStretch>& fixed);
// `namesOthers`: 彼は stands where the grammar shows that somebody else does it.
std::vector<JapaneseWord> wordsOf(const Text& source, Range part, const JapaneseAnalyser&, const Lexicon&,
                                  const std::vector<FixedStretch>& fixed, bool namesOthers = false);

} // namespace translation::je
