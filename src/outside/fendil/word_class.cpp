/*
 * Translates between parts of speech and their Japanese names by searching one table in either
 * direction, so that both always agree.
 */
#include "outside/fendil/word_class.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {

// None has no row, which is why it yields an empty name. Classes and names must each stay unique,
// as a search stops at the first match.
constexpr std::pair<WordClass, std::string_view> names[] = {
    {WordClass::Noun, "名詞"},          {WordClass::ProperNoun, "固有名詞"},
    {WordClass::Pronoun, "代名詞"},     {WordClass::Number, "数詞"},
    {WordClass::Unit, "単位"},          {WordClass::Verb, "動詞"},
    {WordClass::Adjective, "形容詞"},   {WordClass::AdjectivalNoun, "形容動詞"},
    {WordClass::Auxiliary, "助動詞"},   {WordClass::Adverb, "副詞"},
    {WordClass::Determiner, "限定詞"},  {WordClass::Coordinator, "並列詞"},
    {WordClass::Conjunction, "接続詞"}, {WordClass::Preposition, "前置詞"},
    {WordClass::Particle, "助詞"},      {WordClass::Interjection, "感動詞"},
    {WordClass::Sentence, "文"},
};

} // namespace

std::string_view wordClassName(WordClass wordClass)
{
    const auto found = std::ranges::find(names, wordClass, [](const auto& row) { return row.first; });
    return found == std::end(names) ? std::string_view() : found->second;
}

WordClass wordClassOfName(std::string_view utf8)
{
    // Compares the bytes exactly: a name with a blank around it is unknown.
    const auto found = std::ranges::find(names, utf8, [](const auto& row) { return row.second; });
    return found == std::end(names) ? WordClass::None : found->first;
}
