/*
 * Cuts English text into sentences and a sentence into tokens, byte by byte, with ASCII letters
 * alone counting as letters. sentenceLength finds where the next sentence starts; tokensOf takes
 * one sentence, splits it at blanks and asks isTechnical how to cut each piece. Plain writing goes
 * to addWritten, while addTechnical keeps the core of a technical piece whole and hands the marks
 * around it to addWritten. Spans count bytes from the start of the string given to tokensOf.
 */
#include "outside/bexlam/english_text.h"

#include <algorithm>
#include <unordered_set>

namespace bexlam {

namespace {

bool isBlank(char c)
{
    return c == ' ' || c == '\t' || c == '\r' || c == '\n';
}
bool isDigit(char c)
{
    return c >= '0' && c <= '9';
}
bool isUpper(char c)
{
    return c >= 'A' && c <= 'Z';
}
bool isLower(char c)
{
    return c >= 'a' && c <= 'z';
}
bool isLetter(char c)
{
    return isUpper(c) || isLower(c);
}
bool isSentenceEnd(char c)
{
    return c == '.' || c == '!' || c == '?';
}
bool isClosing(char c)
{
    return c == '"' || c == '\'' || c == ')' || c == ']';
}

// Whether the full stop at `end` belongs to the word before it.
bool isAbbreviation(std::string_view text, std::size_t end)
{
    // Entries are in lower case and lack the closing stop but keep inner ones: for "e.g." with
    // `end` at the second stop, the walk back over letters and stops collects "e.g".
    static const std::unordered_set<std::string> known = {
        "mr",  "mrs", "ms",  "dr",   "prof", "st",     "jr",  "sr",  "vs",  "no",  "vol",
        "fig", "etc", "inc", "ltd",  "co",   "corp",   "gen", "col", "sgt", "pp",  "cf",
        "al",  "e.g", "i.e", "a.m",  "p.m",  "approx", "jan", "feb", "mar", "apr", "jun",
        "jul", "aug", "sep", "sept", "oct",  "nov",    "dec", "u.s", "u.k"};
    std::size_t start = end;
    while (start > 0 && (isLetter(text[start - 1]) || text[start - 1] == '.'))
        --start;
    const std::string_view word = text.substr(start, end - start);
    // "J. Smith" goes on after the stop, but a sentence may well end in "I". A stop right behind a
    // blank gives an empty word, which is no abbreviation.
    const bool isInitial = word.size() == 1 && isUpper(word[0]) && word != "I";
    return isInitial || known.contains(lowered(word));
}

// Whether a separator stands between two letters or digits: the stop in "b.org" counts, the one in
// "end." does not. Comparing `i + 1` with the size keeps an empty chunk out of the loop.
bool hasInner(std::string_view chunk, auto&& isSeparator)
{
    for (std::size_t i = 1; i + 1 < chunk.size(); ++i)
        if (isSeparator(chunk[i]) && (isLetter(chunk[i - 1]) || isDigit(chunk[i - 1])) &&
            (isLetter(chunk[i + 1]) || isDigit(chunk[i + 1])))
            return true;
    return false;
}

// What stands between two blanks and is no writing: "x86", "/etc/fstab", "e.g.", "a@b.org", "OpenGL".
bool isTechnical(std::string_view chunk)
{
    const bool digits = std::ranges::any_of(chunk, isDigit);
    if (digits || chunk.find_first_of("@\\_=<>{}#$&*+|~^`%") != chunk.npos || chunk.find("://") != chunk.npos)
        return true;
    if (hasInner(chunk, [](char c) { return c == '.' || c == ':'; }))
        return true;
    // The first slash decides: "and/or" has a letter before it and more behind it, so it stays
    // writing, while "/etc", "(/etc" and "dir/" do not.
    const std::size_t slash = chunk.find('/');
    if (slash != chunk.npos && (slash == 0 || !isLetter(chunk[slash - 1]) || slash + 1 == chunk.size()))
        return true;
    // A capital right behind a small letter, as the G in "OpenGL"; "McDonald" is caught by this
    // too.
    for (std::size_t i = 1; i < chunk.size(); ++i)
        if (isLower(chunk[i - 1]) && isUpper(chunk[i]))
            return true;
    return false;
}

// Letters and the apostrophes between them form one word, any other byte is a mark of its own:
// "don't" is one token, "dogs'" is two, "well-known" is three. The loop clears `afterBlank` once
// the first token has it.
void addWritten(std::vector<Token>& tokens, std::string_view text, int start, int end, bool afterBlank)
{
    for (int i = start; i < end; afterBlank = false) {
        int next = i + 1;
        const bool isWord = isLetter(text[std::size_t(i)]);
        const auto letterAt = [&](int at) { return at < end && isLetter(text[std::size_t(at)]); };
        while (isWord &&
               (letterAt(next) || (next < end && text[std::size_t(next)] == '\'' && letterAt(next + 1))))
            ++next;
        const std::string word(text.substr(std::size_t(i), std::size_t(next - i)));
        tokens.push_back(
            {isWord ? Token::Kind::Word : Token::Kind::Mark, {i, next - i}, word, lowered(word), afterBlank});
        i = next;
    }
}

// Strips marks from both ends, so "(x86)." becomes "(", "x86", ")" and ".", with "x86" of kind
// Other.
void addTechnical(std::vector<Token>& tokens, std::string_view text, int start, int end, bool afterBlank)
{
    // Brackets and marks around it are the sentence's.
    constexpr std::string_view marks = "\"'()[],;:.!?";
    int first = start, last = end;
    while (first < last && marks.find(text[std::size_t(first)]) != marks.npos)
        ++first;
    while (last > first && marks.find(text[std::size_t(last - 1)]) != marks.npos)
        --last;
    addWritten(tokens, text, start, first, afterBlank);
    if (first < last) {
        const std::string word(text.substr(std::size_t(first), std::size_t(last - first)));
        // The blank belongs to whatever comes first; a stripped bracket has already taken it.
        tokens.push_back(
            {Token::Kind::Other, {first, last - first}, word, lowered(word), afterBlank && first == start});
    }
    addWritten(tokens, text, last, end, false);
}

} // namespace

// Leading blanks count too, so line breaks in front do not make a sentence of their own. Text that
// is not empty gives more than zero, so a caller that moves on by the result reaches the end.
std::size_t sentenceLength(std::string_view text)
{
    const auto behindBlanks = [&](std::size_t i) {
        while (i < text.size() && isBlank(text[i]))
            ++i;
        return i;
    };
    for (std::size_t i = behindBlanks(0); i < text.size(); ++i) {
        // A line break ends the sentence even without a mark, and blank lines behind it go along.
        if (text[i] == '\n')
            return behindBlanks(i);
        if (!isSentenceEnd(text[i]) || (text[i] == '.' && isAbbreviation(text, i)))
            continue;
        std::size_t end = i + 1;
        while (end < text.size() && (isSentenceEnd(text[end]) || isClosing(text[end])))
            ++end;
        const std::size_t next = behindBlanks(end);
        if (next == text.size())
            return next;
        // "Really?" he said. Version 2.1
        if (next > end &&
            (isUpper(text[next]) || isDigit(text[next]) || text[next] == '"' || text[next] == '('))
            return next;
        // The loop's ++i then resumes at `end`, so a line break right behind the mark is still
        // seen, even when a small letter follows it.
        i = end - 1;
    }
    return text.size();
}

std::vector<Token> tokensOf(std::string_view sentence)
{
    std::vector<Token> tokens;
    const int size = int(sentence.size());
    const auto blankAt = [&](int i) { return isBlank(sentence[std::size_t(i)]); };
    for (int start = 0; start < size;) {
        if (blankAt(start)) {
            ++start;
            continue;
        }
        int end = start;
        while (end < size && !blankAt(end))
            ++end;
        // A piece that does not start at byte 0 has a blank before it, because the piece before it
        // ran up to a blank.
        const bool afterBlank = start > 0;
        if (isTechnical(sentence.substr(std::size_t(start), std::size_t(end - start))))
            addTechnical(tokens, sentence, start, end, afterBlank);
        else
            addWritten(tokens, sentence, start, end, afterBlank);
        start = end;
    }
    return tokens;
}

// ASCII capitals differ from small letters in bit 0x20: 'A' is 0x41, 'a' is 0x61. Other bytes stay
// as they are, and so does the length.
std::string lowered(std::string_view word)
{
    std::string text(word);
    for (char& c : text)
        if (isUpper(c))
            c = char(c | 0x20);
    return text;
}

std::string capitalized(std::string word)
{
    if (!word.empty() && isLower(word[0]))
        word[0] = char(word[0] & ~0x20);
    return word;
}

bool isCapitalized(std::string_view word)
{
    return !word.empty() && isUpper(word[0]);
}

// True for any word without a small letter, so also for "A" and for an empty one.
bool isAllCapitals(std::string_view word)
{
    return std::ranges::none_of(word, isLower);
}

} // namespace bexlam
