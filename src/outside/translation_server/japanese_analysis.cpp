#include "outside/translation_server/japanese_to_english.h"

#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <filesystem>
#include <mecab.h>

namespace translation {

namespace {

// Debian's place for the UTF-8 dictionary; the default one may have another encoding or other classes.
constexpr char dictionaryFolder[] = "/var/lib/mecab/dic/ipadic-utf8";

Text hiragana(Text katakana)
{
    for (char16_t& c : katakana)
        if (c >= 0x30A1 && c <= 0x30F6)
            c = static_cast<char16_t>(c - 0x60);
    return katakana;
}

std::vector<std::string> fieldsOf(std::string_view features)
{
    std::vector<std::string> fields;
    while (true) {
        const std::size_t comma = features.find(',');
        const std::string_view field = features.substr(0, comma);
        fields.emplace_back(field == "*" ? std::string_view() : field);
        if (comma == std::string_view::npos)
            break;
        features.remove_prefix(comma + 1);
    }
    fields.resize(std::max<std::size_t>(fields.size(), 9));
    return fields;
}

} // namespace

JapaneseAnalyser::JapaneseAnalyser()
{
    if (std::filesystem::exists(dictionaryFolder))
        tagger.reset(MeCab::createTagger((std::string("-d ") + dictionaryFolder).c_str()));
}

JapaneseAnalyser::~JapaneseAnalyser() = default;

std::vector<Morpheme> JapaneseAnalyser::analyse(const Text& sentence, Range part) const
{
    std::vector<Morpheme> morphemes;
    if (!tagger)
        return morphemes;
    int start = part.start; // of what is not read yet
    for (int i = start; i < part.end(); ++i) {
        const int length = characterName(sentence, i, part.end());
        if (!length)
            continue;
        addWords(morphemes, sentence, {start, i - start});
        const Text name = sub(sentence, {i, length});
        morphemes.push_back({.place = {i, length}, .surface = name, .base = name, .wordClass = "記号"});
        start = i + length;
        i = start - 1;
    }
    addWords(morphemes, sentence, {start, part.end() - start});
    return morphemes;
}

void JapaneseAnalyser::addWords(std::vector<Morpheme>& morphemes, const Text& sentence, Range part) const
{
    const Text text =
        sentence.substr(static_cast<std::size_t>(part.start), static_cast<std::size_t>(part.length));
    const std::string utf8 = platform::toUtf8(text);
    std::size_t from = 0;
    for (const MeCab::Node* node = tagger->parseToNode(utf8.data(), utf8.size()); node; node = node->next) {
        if (node->stat == MECAB_BOS_NODE || node->stat == MECAB_EOS_NODE)
            continue;
        Morpheme morpheme;
        morpheme.surface = platform::fromUtf8({node->surface, node->length});
        from = std::min(text.find(morpheme.surface, from), text.size());
        morpheme.place = {part.start + static_cast<int>(from), static_cast<int>(morpheme.surface.size())};
        from += morpheme.surface.size();
        const std::vector<std::string> fields = fieldsOf(node->feature);
        morpheme.wordClass = fields[0];
        morpheme.detail = fields[1];
        morpheme.detail2 = fields[2];
        morpheme.inflection = fields[4];
        morpheme.form = fields[5];
        morpheme.base = fields[6].empty() ? morpheme.surface : platform::fromUtf8(fields[6]);
        morpheme.reading = hiragana(platform::fromUtf8(fields[7]));
        morphemes.push_back(std::move(morpheme));
    }
}

} // namespace translation
