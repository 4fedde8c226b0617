/*
 * Cuts a text into spans of index and length, leaving white space out. The plain tokenizer asks
 * NextWord for one word after another and so shares its idea of a word. The East Asian one puts
 * each character into a group and starts a new span where the group changes, with an exception for
 * the marks inside numbers. Both hand out a shared constant instance by a reference to the base
 * class, and callers reach the right cut through the virtual Split.
 */
#include "engine/text/tokenizer.h"

#include "engine/text/text.h"

namespace mvtm {

namespace {

// The groups at whose borders the East Asian tokenizer cuts. Blank also stands for «no token
// open».
enum class Script { Blank, Symbol, Digit, Latin, Hiragana, Katakana, Ideograph };

// The order of the tests matters: white space and digits are taken out first, since later tests go
// by code ranges or by CharClassOf, which may call white space a symbol.
Script scriptOf(char16_t c)
{
    if (IsSpace(c))
        return Script::Blank;
    if (IsDigit(c))
        return Script::Digit;
    if (c >= 0x3041 && c <= 0x309F)
        return Script::Hiragana;
    // The first range takes in the long vowel mark «ー», which belongs to the word, but leaves out
    // the middle dot, which separates words. The second holds the half-width forms.
    if ((c >= 0x30A1 && c <= 0x30FF && c != u'・') || (c >= 0xFF66 && c <= 0xFF9F))
        return Script::Katakana;
    // The three single characters stand outside the ideograph blocks and are named for that
    // reason. Both halves of a surrogate pair fall into the same group, so a pair is not torn into
    // two tokens.
    if (c == u'々' || c == u'〆' || c == u'〇' || (c >= 0x3400 && c <= 0x9FFF) ||
        (c >= 0xF900 && c <= 0xFAFF) ||
        (c >= 0xD800 && c <= 0xDFFF)) // nearly all characters beyond the first plane are ideographs here
        return Script::Ideograph;
    // Latin takes the letters left over, whatever alphabet they come from; the rest are symbols.
    return CharClassOf(c) == CharClass::Letter ? Script::Latin : Script::Symbol;
}

// «1,000» and «3.5» are one number.
bool continuesNumber(std::u16string_view text, std::size_t index)
{
    // Folding lets the full-width comma and point count like the ASCII ones.
    const char16_t c = FoldChar(text[index]);
    // Looks ahead, not back: that a digit stands in front is checked by Split. In «3.» nothing
    // follows, so the point stays a symbol.
    return (c == u',' || c == u'.') && index + 1 < text.size() && IsDigit(text[index + 1]);
}

} // namespace

const Tokenizer& Tokenizer::GetInstance()
{
    // Created at the first call, which the language makes safe across threads, and alive until the
    // program ends, so the reference may be kept.
    static const Tokenizer instance;
    return instance;
}

// «Hi, Bob» gives the spans (0, 2), (2, 1) and (4, 3): the comma is followed by a blank, so it
// does not belong to the word and becomes a token of symbols.
std::vector<Span> Tokenizer::Split(std::u16string_view text) const
{
    std::vector<Span> tokens;
    for (std::size_t position = 0; position < text.size();) {
        std::size_t end = 0;
        // The word is asked for as written, not normalised, so its size is the length it has in
        // the text.
        const std::size_t length = NextWord(text, position, end, false).size();
        // NextWord comes back empty when no more than white space is left. The loop has to stop
        // here, because the size of the text alone does not show that.
        if (length == 0)
            break;
        // NextWord passes over white space before the word, so the beginning is counted back from
        // the end; position may lie further to the left.
        tokens.push_back({static_cast<int>(end - length), static_cast<int>(length)});
        position = end;
    }
    return tokens;
}

// Hides the function of the base class and is not virtual: the class named in the call decides
// which tokenizer comes back.
const Tokenizer& EastAsianTokenizer::GetInstance()
{
    static const EastAsianTokenizer instance;
    return instance;
}

// In «第3.5版» the ideograph gives (0, 1), «3» opens (1, 1), the point is taken as a digit and «5»
// joins, which makes (1, 3), and «版» gives (4, 1). Neighbouring symbols form one token.
std::vector<Span> EastAsianTokenizer::Split(std::u16string_view text) const
{
    std::vector<Span> tokens;
    Script previous = Script::Blank;
    for (std::size_t i = 0; i < text.size(); ++i) {
        Script script = scriptOf(text[i]);
        // A mark between digits takes the group Digit. It is also remembered as such in previous,
        // so the digit behind it goes on with the same token. Of the two commas in «1,,2» neither
        // qualifies.
        if (previous == Script::Digit && script == Script::Symbol && continuesNumber(text, i))
            script = Script::Digit;
        if (script != Script::Blank) {
            // A last token exists here: previous begins as Blank, so a group equal to it, Blank
            // being excluded, has been pushed before.
            if (script == previous)
                ++tokens.back().length;
            else
                tokens.push_back({static_cast<int>(i), 1});
        }
        // Blanks are remembered, too. That is what parts two runs of the same script with a blank
        // between them.
        previous = script;
    }
    return tokens;
}

} // namespace mvtm
