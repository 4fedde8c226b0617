/*
 * Turns a picked text into words to look up. headwordsOf puts the cleaned key first and adds
 * guessed base forms behind it, so a lookup that goes from front to back meets the literal text
 * before the guesses. contentWordsOf takes a longer text apart into its meaningful words instead.
 * Both choose the Japanese or the English way with isJapanese and collect through addOnce, which
 * keeps the order of arrival.
 */
#include "outside/translation_server/headwords.h"

#include "outside/dictionary/dictionary_file.h"
#include "outside/translation_server/english_forms.h"
#include "platform/text/cp932.h"

#include <cctype>
#include <utility>

namespace translation {

namespace {

// Drops empty words and repeats, so callers may add whatever they build. The search is linear,
// which suits short lists.
void addOnce(std::vector<std::string>& words, std::string word)
{
    if (!word.empty() && std::ranges::find(words, word) == words.end())
        words.push_back(std::move(word));
}

std::vector<Morpheme> morphemesOf(std::string_view text, const JapaneseAnalyser& japanese)
{
    const Text wide = platform::fromUtf8(text);
    return japanese.analyse(wide, {0, static_cast<int>(wide.size())});
}

// Each shorter beginning with its last piece in the dictionary form: 行きました, 行きます, 行く.
void addJapanese(std::vector<std::string>& words, const std::vector<Morpheme>& morphemes)
{
    // Collected from the shortest beginning to the longest: 行きました gives 行く, 行きます, 行きました. Adding
    // them from the back puts the longest, which is closest to the text, first.
    std::vector<std::string> found;
    Text before;
    for (const Morpheme& morpheme : morphemes) {
        found.push_back(platform::toUtf8(before + morpheme.base));
        before += morpheme.surface;
    }
    std::for_each(found.rbegin(), found.rend(), [&](std::string& word) { addOnce(words, std::move(word)); });
}

// A group inflects at its first word ("took care of") or at its last ("traffic lights").
void addEnglish(std::vector<std::string>& words, const std::string& text)
{
    // Without a space both are npos: the first loop then reads the whole text as one word, and the
    // second is skipped.
    const std::size_t first = text.find(' '), last = text.rfind(' ');
    for (const EnglishReading& reading : readingsOf(text.substr(0, first)))
        addOnce(words, reading.lemma + (first == std::string::npos ? "" : text.substr(first)));
    if (last != std::string::npos)
        for (const EnglishReading& reading : readingsOf(text.substr(last + 1)))
            addOnce(words, text.substr(0, last + 1) + reading.lemma);
}

bool isContent(const Morpheme& morpheme)
{
    return !morpheme.is("助詞") && !morpheme.is("助動詞") && !morpheme.is("記号") &&
           morpheme.detail != "非自立" && morpheme.detail != "接尾";
}

} // namespace

bool isJapanese(std::string_view utf8)
{
    // From the kana on; dashes, quotation marks and accented letters come before.
    return std::ranges::any_of(platform::fromUtf8(utf8), [](char16_t c) { return c >= 0x3005; });
}

std::vector<std::string> headwordsOf(std::string_view text, const JapaneseAnalyser& japanese)
{
    std::vector<std::string> words;
    const std::string key = dictionary::keyOf(text);
    addOnce(words, key);
    if (isJapanese(key))
        addJapanese(words, morphemesOf(key, japanese));
    else if (!key.empty())
        addEnglish(words, key);
    return words;
}

std::vector<std::string> contentWordsOf(std::string_view text, const JapaneseAnalyser& japanese)
{
    std::vector<std::string> words;
    if (isJapanese(text)) {
        for (const Morpheme& morpheme : morphemesOf(text, japanese))
            if (isContent(morpheme))
                addOnce(words, platform::toUtf8(morpheme.base));
        return words;
    }
    std::string word;
    // The added space ends the last word, which would otherwise never be stored.
    for (const char c : std::string(text) + ' ') {
        // Bytes from 0x80 on belong to UTF-8 letters such as é and must not split a word. An
        // apostrophe or hyphen counts after a beginning only, as in "don't".
        const bool inside = (c & 0x80) || std::isalnum(static_cast<unsigned char>(c)) ||
                            (!word.empty() && (c == '\'' || c == '-'));
        if (inside)
            word += c;
        else
            addOnce(words, std::exchange(word, {}));
    }
    return words;
}

} // namespace translation
