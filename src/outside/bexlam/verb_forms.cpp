/*
 * Finds the basic form behind an inflected verb and switches "be", "have" and "do" between their
 * forms for one and for many. The possible readings of a word come from the translation code, and
 * the word list decides whether a reading belongs to a real verb. Where a form is asked for, an
 * empty result means that there is none.
 */
#include "outside/bexlam/verb_forms.h"

#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <unordered_map>

using translation::EnglishForm;

namespace bexlam {

std::string lemmaOf(const WordList& words, std::string_view word, EnglishForm form)
{
    if (word.empty() || words.isVerb(std::string(word)))
        return {};
    // Several readings can fit; the first one in the wanted form whose basic form is a listed verb
    // wins.
    for (const translation::EnglishReading& reading : translation::readingsOf(word))
        if (reading.wordClass == WordClass::Verb && reading.form == form && words.isVerb(reading.lemma))
            return reading.lemma;
    return {};
}

std::string lemmaOfPast(const WordList& words, std::string_view word)
{
    return lemmaOf(words, word, EnglishForm::Participle).empty() ? lemmaOf(words, word, EnglishForm::Past)
                                                                 : std::string();
}

std::string usualPresent(std::string_view word)
{
    static const std::unordered_map<std::string_view, std::string_view> presents = {
        {"saw", "see"},     {"found", "find"},  {"felt", "feel"}, {"fell", "fall"},
        {"broke", "break"}, {"drove", "drive"}, {"bit", "bite"},  {"rang", "ring"}};
    const auto found = presents.find(word);
    return found == presents.end() ? std::string() : std::string(found->second);
}

// The form of "be", "have" and "do" for one and for many.
static const std::unordered_map<std::string_view, std::string_view> formForMany = {
    {"is", "are"},       {"was", "were"},       {"has", "have"},       {"does", "do"},
    {"isn't", "aren't"}, {"wasn't", "weren't"}, {"hasn't", "haven't"}, {"doesn't", "don't"}};

std::string_view formForOne(std::string_view word)
{
    // The map is keyed by the form for one, so its values are searched. They are all different, so
    // at most one entry fits: "are" gives "is".
    const auto found = std::ranges::find(formForMany, word, [](const auto& pair) { return pair.second; });
    return found == formForMany.end() ? std::string_view() : found->first;
}

std::string_view manyOf(std::string_view word)
{
    const auto found = formForMany.find(word);
    return found == formForMany.end() ? std::string_view() : found->second;
}

bool isClosed(std::string_view word)
{
    return !translation::closedClasses(std::string(word)).empty();
}

} // namespace bexlam
