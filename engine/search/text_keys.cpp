/*
 * Hashes a text in two ways, by its content and by the words that remain without numbers and value
 * words, so that texts can be looked up by an equal key.
 */
#include "engine/search/text_keys.h"

#include "engine/text/folding.h"
#include "engine/text/language.h"
#include "engine/text/tokenizer.h"
#include "engine/text/word_list.h"

#include <algorithm>

namespace mvtm {

namespace {

std::uint32_t shorten(std::uint64_t hash)
{
    // Takes the upper half of the hash and raises 0 to 1, so that no real key is mistaken for
    // NoFrame. Different texts can share a key.
    return std::max<std::uint32_t>(hash >> 32, NoFrame + 1);
}

} // namespace

std::uint32_t contentKey(std::u16string_view plainText)
{
    return shorten(hashText(contentOf(plainText)));
}

std::uint32_t frameKey(std::u16string_view normalForm, const LanguageInfo& language)
{
    const WordList& valueWords = language.wordList();
    const bool hasBlanks = language.tokenizer().WritesBlanks();
    const auto isBorder = [](char16_t c) { return c == u' ' || c == NumberMark; };
    std::u16string frame;
    for (std::size_t position = 0; position < normalForm.size();) {
        // Without blanks in the language, each character is a word of its own.
        std::size_t end = position + 1;
        while (hasBlanks && end < normalForm.size() && !isBorder(normalForm[end]))
            ++end;
        const std::u16string_view word = normalForm.substr(position, end - position);
        // Words are joined without a border, so «ab c» and «a bc» get the same key.
        if (!isBorder(word[0]) && !valueWords.Contains(word))
            frame += word;
        position = end + (end < normalForm.size() && isBorder(normalForm[end]) && hasBlanks ? 1 : 0);
    }
    return frame.empty() ? NoFrame : shorten(hashText(frame));
}

} // namespace mvtm
