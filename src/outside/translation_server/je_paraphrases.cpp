#include "outside/translation_server/je_paraphrases.h"

namespace translation::je {

namespace {

// `said` has parts with blanks between them. Each stands for whole pieces of MeCab's:
//
//     ほうが/方が   either text, however MeCab cuts it; た and て stand for だ and で, too
//     ?も           may be missing
//     ~起きる/わく  a verb or adjective in any form; "~なる" in `plain` takes the form over
//     V             a verb with what makes it passive or causative, and with ている, てしまう and the like
//     A             an adjective
//     N             a noun with the nouns and the の before it
//     =犬/猫        one of these, which is kept
//     @             one to ten pieces without a comma
//     *             the same, and commas may be among them
//     ^ $           the beginning and the end of a sentence or of what stands between commas
//
// V, A, N, =, @ and * are kept: "1" in `plain` is the first of them as it was written, "1:る" a verb or
// adjective in another form: る, て, た, ない, ます (its stem: 書き, 高く), ば or う. Blanks in `plain` say nothing.
// The first line that fits is used, from the left; what comes out is read again.
constexpr Paraphrase list[] = {
    // What one wants and feels
    {"V 気/気持ち が/は/に/も ~起きる/する/なる/なれる =ない/なかっ/なく/ませ", "1:ます たく ~なる 2"},
    // What one hears
    {"=な/だ ん だって $", "だ そうだ"},
};

} // namespace

std::span<const Paraphrase> paraphrases()
{
    return list;
}

} // namespace translation::je
