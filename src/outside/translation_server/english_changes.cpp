/*
 * Rewrites words of an analysed sentence in place and answers small questions about their
 * neighbours. The changes that return a bool fetch the dictionary's choices first and touch the
 * word once some are found, so a caller can try one reading after another. Tag, form, lemma and
 * choices change together there, because later rules test them side by side. The changes without a
 * result go ahead in any case.
 */
#include "outside/translation_server/english_changes.h"

#include "outside/translation_server/english_tokens.h"

#include <utility>

namespace translation {

void becomesParticiple(EnglishWord& word)
{
    word.tag = Tag::Participle;
    word.form = EnglishForm::Participle;
}

void becomesPast(EnglishWord& word)
{
    word.tag = Tag::Verb;
    word.form = EnglishForm::Past;
}

// Erasing keeps the lexicon's order, so the first choice left is still the best of its class.
std::vector<Choice> choicesAs(WordClass wordClass, const std::string& text, const Lexicon& lexicon)
{
    std::vector<Choice> choices = lexicon.find(text);
    std::erase_if(choices, [&](const Choice& choice) { return choice.entry.wordClass != wordClass; });
    return choices;
}

// Indices and iterators behind `first` are stale afterwards: words[first] is then the word that
// followed the gap.
void leaveOut(std::vector<EnglishWord>& words, std::size_t first, std::size_t count)
{
    const auto begin = words.begin() + static_cast<std::ptrdiff_t>(first);
    words.erase(begin, begin + static_cast<std::ptrdiff_t>(count));
}

// The participle of a full verb fails by its own tag, so the form is asked only for Ing.
bool isFinite(const EnglishWord& word)
{
    return word.tag == Tag::Modal || word.tag == Tag::Do ||
           ((word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have) &&
            word.form != EnglishForm::Ing);
}

// "the museum in Rome often opens": determiner, noun, preposition and noun are passed, then the
// adverb, and "opens" is finite. A preposition at the very start is no subject.
bool beginsClause(const std::vector<EnglishWord>& words, std::size_t i)
{
    const std::size_t start = i;
    while (i < words.size() &&
           (words[i].tag == Tag::Determiner || words[i].tag == Tag::Noun || words[i].tag == Tag::Adjective ||
            words[i].tag == Tag::Pronoun || words[i].tag == Tag::Number || words[i].tag == Tag::Possessive ||
            words[i].tag == Tag::Fixed || (i > start && words[i].tag == Tag::Preposition)))
        ++i;
    const bool isSubject = i > start;
    while (i < words.size() && words[i].tag == Tag::Adverb)
        ++i;
    return isSubject && i < words.size() && isFinite(words[i]);
}

// The word at `i` counts too; an index past the end gives false.
bool hasVerbBeforeMark(const std::vector<EnglishWord>& words, std::size_t i)
{
    while (i < words.size() && words[i].tag != Tag::Punctuation && !isFinite(words[i]))
        ++i;
    return i < words.size() && words[i].tag != Tag::Punctuation;
}

bool canBe(const EnglishWord& word, WordClass wordClass, const Lexicon& lexicon)
{
    return !choicesAs(wordClass, asciiLower(word.surface), lexicon).empty();
}

// Looks up the surface and not the old lemma. When nothing is found, the word changes all the same
// and has no choices; canBe tells beforehand.
void becomes(EnglishWord& word, Tag tag, WordClass wordClass, const Lexicon& lexicon)
{
    const std::string surface = asciiLower(word.surface);
    std::vector<Choice> choices = choicesAs(wordClass, surface, lexicon);
    word.tag = tag;
    word.lemma = surface;
    word.form = EnglishForm::Base;
    word.choices = std::move(choices);
}

bool becomesQuality(EnglishWord& word, const std::string& quality, EnglishForm form, const Lexicon& lexicon)
{
    std::vector<Choice> choices = choicesAs(WordClass::Adjective, quality, lexicon);
    if (choices.empty())
        return false;
    word.tag = Tag::Adjective;
    word.form = form;
    word.lemma = quality;
    word.choices = std::move(choices);
    return true;
}

// The first reading that has this form and is known as a verb wins: "dances" as S gives "dance".
// The tag is given separately, as one form can serve as Verb or as Participle.
bool becomesFormOf(EnglishWord& word, EnglishForm form, Tag tag, const Lexicon& lexicon)
{
    for (const EnglishReading& reading : readingsOf(asciiLower(word.surface))) {
        if (reading.wordClass != WordClass::Verb || reading.form != form)
            continue;
        std::vector<Choice> choices = choicesAs(WordClass::Verb, reading.lemma, lexicon);
        if (choices.empty())
            continue;
        word.tag = tag;
        word.form = form;
        word.lemma = reading.lemma;
        word.choices = std::move(choices);
        return true;
    }
    return false;
}

bool becomesThings(EnglishWord& word, const Lexicon& lexicon)
{
    for (const EnglishReading& reading : readingsOf(asciiLower(word.surface))) {
        if (reading.wordClass != WordClass::Noun || reading.form != EnglishForm::S)
            continue;
        std::vector<Choice> choices = choicesAs(WordClass::Noun, reading.lemma, lexicon);
        if (choices.empty())
            continue;
        word.tag = Tag::Noun;
        word.form = EnglishForm::S;
        word.lemma = reading.lemma;
        word.choices = std::move(choices);
        return true;
    }
    return false;
}

// The surface itself must be the dictionary form; inflected words need becomesFormOf.
bool becomesVerb(EnglishWord& word, const Lexicon& lexicon)
{
    const std::string surface = asciiLower(word.surface);
    std::vector<Choice> choices = choicesAs(WordClass::Verb, surface, lexicon);
    if (choices.empty())
        return false;
    word.tag = Tag::Verb;
    word.form = EnglishForm::Base;
    word.lemma = surface;
    word.choices = std::move(choices);
    return true;
}

} // namespace translation
