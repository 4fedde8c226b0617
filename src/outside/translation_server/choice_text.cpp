/*
 * Finds a form in a text as whole words and cuts a text into lower-case words, so that callers can
 * compare what stands beside a word.
 */
#include "outside/translation_server/choice_text.h"

#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

bool isLetter(char16_t c)
{
    return isEnglishLetter(c) || isDigit(c);
}

std::size_t placeOf(const Text& form, const Text& text)
{
    if (form.empty())
        return Text::npos;
    Text capital = form;
    if (capital[0] >= u'a' && capital[0] <= u'z')
        capital[0] = static_cast<char16_t>(capital[0] - 32);
    // The form as given is sought through the whole text before its capitalised twin, so a later
    // "may" wins over an earlier "May".
    for (const Text& written : {form, capital})
        for (std::size_t at = text.find(written); at != Text::npos; at = text.find(written, at + 1)) {
            const std::size_t end = at + written.size();
            // An edge fails only where letters or digits touch on both sides: "art" is not found
            // in "part", but "it" is found in "it's".
            const bool isWhole = !(at > 0 && isLetter(text[at - 1]) && isLetter(text[at])) &&
                                 !(end < text.size() && isLetter(text[end]) && isLetter(text[end - 1]));
            if (isWhole)
                return at;
        }
    return Text::npos;
}

std::vector<std::string> wordsOf(const Text& text)
{
    std::vector<std::string> words;
    std::string word;
    // The added space closes the last word, which would otherwise be lost.
    for (const char16_t c : text + u' ') {
        if (isLetter(c) || c == u'\'') {
            word += static_cast<char>(c >= u'A' && c <= u'Z' ? c + 32 : c);
        } else if (!word.empty()) {
            words.push_back(std::move(word));
            word.clear();
        }
    }
    return words;
}

std::vector<std::string> wordsBehind(const Text& text, std::size_t at)
{
    return at < text.size() ? wordsOf(text.substr(at)) : std::vector<std::string>();
}

bool isPreposition(const std::string& word)
{
    const std::vector<ClosedClass>& classes = closedClasses(word);
    return std::ranges::find(classes, Tag::Preposition, &ClosedClass::tag) != classes.end();
}

} // namespace translation
