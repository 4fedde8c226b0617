/*
 * Cuts a Japanese sentence into morphemes with MeCab, such that each of them knows its place in
 * the original text. analyse takes out the character names, which MeCab must not see, and gives
 * the stretches between them to addWords. That one lets MeCab read a prepared copy, in which
 * forMecab changes characters but never their number, so positions found in the copy hold for the
 * original too. mendCuts then repairs some known wrong cuts. Without a tagger the result is empty.
 */
#include "outside/translation_server/japanese_to_english.h"

#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <mecab.h>

namespace translation {

namespace {

// Debian's place for the UTF-8 dictionary; the default one may have another encoding or other classes.
constexpr char dictionaryFolder[] = "/var/lib/mecab/dic/ipadic-utf8";

// Katakana lie 0x60 above their hiragana: ア (U+30A2) becomes あ (U+3042). Other characters, such as
// the long vowel sign, stay.
Text hiragana(Text katakana)
{
    for (char16_t& c : katakana)
        if (c >= 0x30A1 && c <= 0x30F6)
            c = static_cast<char16_t>(c - 0x60);
    return katakana;
}

// "readme.txt", "USB-C", "user@example.com": one word, where MeCab sees many.
bool isCompoundName(std::u16string_view run)
{
    // Reads the front, so the run must not be empty. A run of letters alone is no compound and
    // needs no mask, and one that begins with a digit is left to MeCab.
    const bool begins = isEnglishLetter(run.front()) || run.front() == u'/' || run.front() == u'_';
    return begins && std::ranges::any_of(run, isEnglishLetter) && !std::ranges::all_of(run, isEnglishLetter);
}

// MeCab's dictionary knows signs in full width only, and takes "100%、" for one word otherwise. Every
// character keeps its place.
Text forMecab(Text text)
{
    constexpr std::u16string_view joinsWords = u"-_./:@#+&~=";
    constexpr std::u16string_view signs = u"()[]{}%/!?:;-*=<>\"&+~";
    for (char16_t& c : text)
        if ((c >= u'Ａ' && c <= u'Ｚ') || (c >= u'ａ' && c <= u'ｚ') || (c >= u'０' && c <= u'９'))
            c = static_cast<char16_t>(c - 0xFEE0);
    // Finds runs of letters, digits and joining signs, without the joining signs at their end. A
    // compound name is overwritten with as many x: "USB-C" becomes "xxxxx", which holds nothing to
    // cut at. addWords takes the real spelling from the original text.
    for (std::size_t i = 0; i < text.size(); ++i) {
        std::size_t end = i;
        while (end < text.size() && (isEnglishLetter(text[end]) || isDigit(text[end]) ||
                                     joinsWords.find(text[end]) != joinsWords.npos))
            ++end;
        while (end > i && joinsWords.find(text[end - 1]) != joinsWords.npos)
            --end;
        if (end > i + 1 && isCompoundName(std::u16string_view(text).substr(i, end - i)))
            std::fill(text.begin() + static_cast<std::ptrdiff_t>(i),
                      text.begin() + static_cast<std::ptrdiff_t>(end), u'x');
        // Goes to the last character of the run, as the loop adds one. Without a run it stays
        // where it is.
        i = std::max(i, end > i ? end - 1 : i);
    }
    // Has to come after the masking: in full width the signs inside a name would no longer be
    // found as joining ones.
    for (char16_t& c : text)
        if (signs.find(c) != signs.npos)
            c = static_cast<char16_t>(c + 0xFEE0);
        else if (c == u'℃')
            c = u'度';
    return text;
}

// "ｍｍ" is "mm" in English.
Text halfWidth(Text text)
{
    // From ０ on everything up to ～ is converted, but of the signs before it just these four. The
    // others keep their width.
    for (char16_t& c : text)
        if (c >= u'！' && c <= u'～' && (c >= u'０' || c == u'％' || c == u'．' || c == u'，' || c == u'－'))
            c = static_cast<char16_t>(c - 0xFEE0);
    return text;
}

std::array<std::string_view, 8> fieldsOf(std::string_view features)
{
    std::array<std::string_view, 8> fields;
    for (std::string_view& field : fields) {
        // Without another comma the rest is the field, and the fields after it come out empty, as
        // "*" does. The results are views into the features and live no longer than those.
        const std::size_t length = std::min(features.find(','), features.size());
        field = features.substr(0, length);
        if (field == "*")
            field = {};
        features.remove_prefix(std::min(length + 1, features.size()));
    }
    return fields;
}

} // namespace

JapaneseAnalyser::JapaneseAnalyser(const std::filesystem::path& terms)
{
    // Leaves the tagger empty, which analyse answers with no morphemes.
    if (!std::filesystem::exists(dictionaryFolder))
        return;
    std::vector<std::string> options = {"mecab", "-d", dictionaryFolder};
    if (std::filesystem::exists(terms))
        options.insert(options.end(), {"-u", terms.string()});
    // MeCab wants writable char pointers as a main function gets them. They point into the strings
    // of options, which must therefore not change until the tagger is made.
    std::vector<char*> arguments;
    for (std::string& option : options)
        arguments.push_back(option.data());
    tagger.reset(MeCab::createTagger(static_cast<int>(arguments.size()), arguments.data()));
}

JapaneseAnalyser::~JapaneseAnalyser() = default;

std::vector<Morpheme> JapaneseAnalyser::analyse(const Text& sentence, Range part) const
{
    std::vector<Morpheme> morphemes;
    if (!tagger)
        return morphemes;
    // Everything before start has been handed on or stored as a name. Each cut gives addWords the
    // stretch from start to i, so MeCab cannot join words across it.
    int start = part.start; // of what is not read yet
    for (int i = start; i < part.end(); ++i) {
        if (i > start && sentence.compare(static_cast<std::size_t>(i), 3, u"しゃべ") == 0 &&
            sentence[static_cast<std::size_t>(i) - 1] != u'お') { // 入れたまましゃべる: MeCab cuts まま-し
            addWords(morphemes, sentence, {start, i - start});
            start = i;
        }
        const int length = characterName(sentence, i, part.end());
        if (!length)
            continue;
        addWords(morphemes, sentence, {start, i - start});
        const Text name = sub(sentence, {i, length});
        // The name becomes one morpheme with the class of signs. Afterwards i stands on its last
        // character, because the loop adds one.
        morphemes.push_back({.place = {i, length}, .surface = name, .base = name, .wordClass = "記号"});
        start = i + length;
        i = start - 1;
    }
    addWords(morphemes, sentence, {start, part.end() - start});
    return morphemes;
}

// 彼はやっと言った: MeCab finds やる in it. 黙っていたんだ: and いたむ here.
static void mendCuts(std::vector<Morpheme>& morphemes)
{
    // Both neighbours are read, hence the bounds. The list can hold words of earlier calls, which
    // are gone through again; what is mended no longer matches, so this changes nothing.
    for (std::size_t i = 1; i + 1 < morphemes.size(); ++i) {
        if (morphemes[i].surface == u"やっ" && morphemes[i + 1].surface == u"と") {
            morphemes[i] = {
                {morphemes[i].place.start, 3}, u"やっと", u"やっと", u"やっと", "副詞", "一般", "", "", ""};
            morphemes.erase(morphemes.begin() + static_cast<std::ptrdiff_t>(i) + 1);
            continue;
        }
        if (morphemes[i].surface != u"いたん" || morphemes[i + 1].surface != u"だ" ||
            !isOneOf(platform::toUtf8(morphemes[i - 1].surface), {"て", "で", "に"}))
            continue;
        // いたん at place 5 becomes い at 5, た at 6 and ん at 7. The だ behind it turns from the ending
        // of a past into the copula, and is changed before the erasing, which moves it and makes
        // the reference invalid.
        const int start = morphemes[i].place.start;
        Morpheme& is = morphemes[i + 1];
        is.base = is.surface;
        is.inflection = "特殊・ダ";
        is.form = "基本形";
        const Morpheme was[] = {{{start, 1}, u"い", u"いる", u"い", "動詞", "非自立", "", "一段", "連用形"},
                                {{start + 1, 1}, u"た", u"た", u"た", "助動詞", "", "", "特殊・タ", "基本形"},
                                {{start + 2, 1}, u"ん", u"ん", u"ん", "名詞", "非自立", "一般", "", ""}};
        const auto at = morphemes.erase(morphemes.begin() + static_cast<std::ptrdiff_t>(i));
        morphemes.insert(at, std::begin(was), std::end(was));
    }
}

void JapaneseAnalyser::addWords(std::vector<Morpheme>& morphemes, const Text& sentence, Range part) const
{
    const Text text =
        sentence.substr(static_cast<std::size_t>(part.start), static_cast<std::size_t>(part.length));
    const Text prepared = forMecab(text);
    const std::string utf8 = platform::toUtf8(prepared);
    morphemes.reserve(morphemes.size() + text.size());
    std::size_t from = 0;
    // The surfaces of the nodes point into utf8 and have no terminating zero, so the string has to
    // outlive the loop and the length has to be passed along.
    for (const MeCab::Node* node = tagger->parseToNode(utf8.data(), utf8.size()); node; node = node->next) {
        if (node->stat == MECAB_BOS_NODE || node->stat == MECAB_EOS_NODE)
            continue;
        Morpheme morpheme;
        const Text seen = platform::fromUtf8({node->surface, node->length});
        // MeCab skips blanks, so the word is searched from the end of the previous one. If it
        // isn't found, the place is the end of the text, where substr still works and gives an
        // empty surface.
        from = std::min(prepared.find(seen, from), text.size());
        morpheme.surface = text.substr(from, seen.size());
        morpheme.place = {part.start + static_cast<int>(from), static_cast<int>(seen.size())};
        from += seen.size();
        const auto fields = fieldsOf(node->feature);
        morpheme.wordClass = fields[0];
        morpheme.detail = fields[1];
        morpheme.detail2 = fields[2];
        morpheme.inflection = fields[4];
        morpheme.form = fields[5];
        // Unknown words have no dictionary form, and where the copy differs from the text, the
        // form belongs to the changed spelling: ℃ was read as 度. In both cases the word is its own
        // base.
        const bool isName = fields[6].empty() || seen != morpheme.surface;
        if (isName && isEnglishLetter(seen.front()))
            morpheme.surface = halfWidth(std::move(morpheme.surface));
        morpheme.base = isName ? morpheme.surface : platform::fromUtf8(fields[6]);
        morpheme.reading = hiragana(platform::fromUtf8(fields[7]));
        morphemes.push_back(std::move(morpheme));
    }
    mendCuts(morphemes);
}

} // namespace translation
