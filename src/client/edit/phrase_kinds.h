// The kinds of phrases that a translator can choose, in the order of their commands.
#pragma once

#include <array>

struct PhraseKindName
{
    static constexpr int None = -1;
    int english, japanese; // attribute codes by the language of the source; None: no such kind
    const char16_t* name;

    constexpr int code(bool englishSource) const { return englishSource ? english : japanese; }
};

inline constexpr std::array phraseKindNames = {
    PhraseKindName{5, 0, u"自動判定"}, // the engine decides
    PhraseKindName{4, 12, u"翻訳しない"}, PhraseKindName{6, 8, u"名詞句"},
    PhraseKindName{7, 10, u"形容詞句"},   PhraseKindName{8, PhraseKindName::None, u"後置形容詞句"},
    PhraseKindName{9, 11, u"副詞句"},     PhraseKindName{10, PhraseKindName::None, u"前置詞句"},
    PhraseKindName{11, 9, u"動詞句"},     PhraseKindName{12, PhraseKindName::None, u"節"},
};
