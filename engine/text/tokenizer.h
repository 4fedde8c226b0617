// Cuts a text into its words, numbers and symbols, so that stretches of a sentence begin and end where a
// reader would cut it. The plain class serves languages that write blanks between words. Instances are shared
// and stateless (see LanguageInfo).
#pragma once

#include "engine/include/engine_api.h"

#include <string_view>
#include <vector>

namespace mvtm {

class Tokenizer
{
public:
    virtual ~Tokenizer() = default;
    static const Tokenizer& GetInstance();

    // The places of all tokens from left to right; white space belongs to none.
    virtual std::vector<Span> Split(std::u16string_view text) const;
    virtual bool WritesBlanks() const { return true; } // between words
};

// Japanese and Chinese: a token is a run of one script, which needs no dictionary. «翻訳メモリを開く» is
// 翻訳, メモリ, を, 開, く.
class EastAsianTokenizer : public Tokenizer
{
public:
    static const Tokenizer& GetInstance();

    std::vector<Span> Split(std::u16string_view text) const override;
    bool WritesBlanks() const override { return false; }
};

} // namespace mvtm
