// Inflection of Japanese verbs and adjectives.
//
// A Predicate is a word that can inflect. Its forms are texts; what builds on it (passive, "want to", "not")
// is a predicate again, so that chains come out right: 書く → 書かれる → 書かれない → 書かれなかった.
#pragma once

#include <string>
#include <string_view>

namespace translation {

class Predicate
{
public:
    enum class Kind {
        Godan,     // the last kana changes its row
        Iku,       // 行く, whose past is 行った
        Aru,       // ある, whose negative is ない
        Honorific, // くださる, なさる
        Ichidan,
        Suru,
        Kuru,
        Adjective,
        Ii,     // いい, which inflects as よい
        Copula, // a noun or adjectival noun: 静かだ, 静かな
        Polite, // ます
    };

    // `grammar` as in dictionaries ("v5r", "adj-na"); without it the ending decides. A noun of action ("vs")
    // gets its する.
    static Predicate of(std::u16string word, std::string_view grammar, bool verb = true);
    Predicate(std::u16string stem, Kind kind) : stem(std::move(stem)), kind(kind) {}

    std::u16string plain() const;       // 書く 高い 静かだ
    std::u16string attributive() const; // 書く 高い 静かな
    std::u16string stemForm() const;    // 書き 高く 静かに
    std::u16string te() const;          // 書いて 高くて 静かで
    std::u16string past() const;        // 書いた 高かった 静かだった
    std::u16string conditional() const; // 書けば 高ければ 静かなら
    std::u16string volitional() const;  // 書こう

    Predicate negative() const;    // 書かない
    Predicate passive() const;     // 書かれる
    Predicate causative() const;   // 書かせる
    Predicate potential() const;   // 書ける, 使用できる
    Predicate progressive() const; // 書いている
    Predicate desire() const;      // 書きたい
    Predicate polite() const;      // 書きます, 高いです

    bool isVerb() const { return kind < Kind::Adjective; }
    Kind kindOf() const { return kind; }

private:
    std::u16string row(char16_t vowel) const;        // the stem with its last kana in another row
    std::u16string shortForm(char16_t ending) const; // て or た
    std::u16string
        stem; // without the part that changes; of a Godan verb: with its last kana in the row of う
    Kind kind;
};

// A dictionary's adjective as it stands before a noun: 新しい, 静かな, 最後の.
std::u16string qualityBeforeNoun(const std::u16string& word, std::string_view grammar);

// The same quality as it stands before a verb: 公正に, but すぐ, which is an adverb by itself.
std::u16string adverbFrom(const std::u16string& word, std::string_view grammar);

} // namespace translation
