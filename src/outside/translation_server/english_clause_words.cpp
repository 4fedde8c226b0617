#include "outside/translation_server/english_clause_words.h"

#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

bool endsPart(const Words& words, std::size_t i)
{
    return i >= words.size() || words[i].tag == Tag::Punctuation || words[i].tag == Tag::Preposition ||
           words[i].tag == Tag::Subordinator || words[i].tag == Tag::Coordinator ||
           words[i].tag == Tag::Relative || words[i].tag == Tag::To;
}

// "He sent her flowers", "told her stories": she gets them, and it isn't said whose they were.
void findReceivingHer(Words& words)
{
    if (words.empty() || words.front().lemma == "she")
        return;
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const bool isGiven = words[i].lemma == "her" && words[i].tag == Tag::Determiner &&
                             isOneOf(words[i - 1].lemma, {"give", "send", "tell", "show", "buy", "bring", "lend",
                                                          "teach", "offer", "get", "ask", "hand"});
        std::size_t thing = i + 1;
        while (thing + 1 < words.size() && words[thing].tag == Tag::Adjective)
            ++thing;
        const EnglishWord& noun = words[thing];
        const bool isMuch = isOneOf(noun.lemma, {"money", "advice", "information", "water", "food", "coffee",
                                                 "tea", "permission", "help", "medicine", "jewelry", "chocolate",
                                                 "work", "candy", "wine", "bread", "soup", "news"});
        const bool isThing = noun.tag == Tag::Noun && !noun.isPerson &&
                             !ej::isAmong(ej::Words::Person, noun.lemma) && !isOf(noun, "Family") &&
                             !isOf(noun, "Body") && (noun.form == EnglishForm::S || isMuch);
        const bool isReceived = // "showed her tickets to the guard"
            thing + 1 < words.size() && words[thing + 1].lemma == "to";
        if (isGiven && isThing && !isReceived && endsPart(words, thing + 1))
            words[i].tag = Tag::Pronoun;
    }
}

// "singing and dancing", "cooking and baking cakes": both are what one does.
void findJoinedDeeds(Words& words, const Lexicon& lexicon)
{
    const auto isIng = [](const EnglishWord& word) { return word.surface.ends_with(u"ing"); };
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord &first = words[i - 1], &second = words[i + 1];
        if (words[i].tag != Tag::Coordinator || !isIng(first) || !isIng(second))
            continue;
        const bool isKnown = // "likes reading and cooking"
            endsPart(words, i + 2) && i > 1 &&
            (words[i - 2].tag == Tag::Verb || words[i - 2].tag == Tag::Preposition) &&
            !choicesAs(WordClass::Noun, asciiLower(first.surface), lexicon).empty() &&
            !choicesAs(WordClass::Noun, asciiLower(second.surface), lexicon).empty();
        if (isKnown && (first.tag == Tag::Noun || second.tag == Tag::Noun)) {
            becomes(first, Tag::Noun, WordClass::Noun, lexicon);
            becomes(second, Tag::Noun, WordClass::Noun, lexicon);
            continue;
        }
        EnglishWord& noun = first.tag == Tag::Noun ? first : second;
        const EnglishWord& deed = first.tag == Tag::Noun ? second : first;
        if (noun.tag == Tag::Noun && deed.tag == Tag::Ing)
            becomesFormOf(noun, EnglishForm::Ing, Tag::Ing, lexicon);
    }
}

// "is nice and kind", "was small but clean": one quality and another
void findJoinedQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 3; i < words.size(); ++i) {
        const std::size_t joint = words[i - 1].tag == Tag::Adverb ? i - 2 : i - 1;
        const bool isOther = (words[i].tag == Tag::Noun || words[i].tag == Tag::Verb) &&
                             words[i].form == EnglishForm::Base && endsPart(words, i + 1) &&
                             (i + 1 == words.size() || words[i + 1].lemma != "of");
        if (!isOther || words[joint].tag != Tag::Coordinator || words[joint - 1].tag != Tag::Adjective)
            continue;
        std::size_t first = joint - 1;
        while (first > 0 && (words[first].tag == Tag::Adjective || words[first].tag == Tag::Adverb ||
                             words[first].tag == Tag::Not || words[first].lemma == ","))
            --first;
        const std::vector<Choice> qualities =
            choicesAs(WordClass::Adjective, asciiLower(words[i].surface), lexicon);
        constexpr int Rare = 20000;
        if (words[first].tag == Tag::Be && !qualities.empty() && qualities.front().entry.rank < Rare)
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    }
}

// "gave me a present, which …": an adjective would have its noun.
void findThingsBehindArticle(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const bool isAlone = words[i].tag == Tag::Adjective && isOneOf(words[i - 1].lemma, {"a", "an"}) &&
                             ((words[i + 1].lemma == "," && i + 2 < words.size() &&
                               words[i + 2].tag == Tag::Relative) ||
                              (words[i + 1].tag == Tag::Relative));
        if (isAlone && !choicesAs(WordClass::Noun, asciiLower(words[i].surface), lexicon).empty())
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
    }
}

// "is big enough for all of us": how big, no enough that is big
void findDegrees(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].lemma == "enough" && words[i].tag == Tag::Adjective && words[i - 1].tag == Tag::Adjective &&
            endsPart(words, i + 1))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
}

// "the song I like best": somebody likes it, and is not like it.
void findLikedThings(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].lemma == "like" && words[i].tag == Tag::Preposition &&
            isOneOf(words[i - 1].lemma, {"i", "you", "he", "she", "we", "they"}) &&
            words[i - 1].tag == Tag::Pronoun && (i < 2 || !isFinite(words[i - 2])))
            becomesVerb(words[i], lexicon);
}

// "The woman whose car was stolen called the police": only the clause inside has had its verb.
void findVerbsBehindClauses(Words& words, const Lexicon& lexicon)
{
    const auto isHelper = [](const EnglishWord& word) {
        return word.tag == Tag::Be || word.tag == Tag::Have || word.tag == Tag::Modal || word.tag == Tag::Do;
    };
    const auto relative = std::ranges::find_if(
        words, [](const EnglishWord& word) { return word.tag == Tag::Relative || word.lemma == "whose"; });
    if (relative == words.end() || std::any_of(words.begin(), relative, isFinite))
        return;
    const auto inner = std::find_if(relative, words.end(), isFinite);
    auto behind = inner;
    const bool isPassive = inner != words.end() && isHelper(*inner);
    while (behind != words.end() && (isHelper(*behind) || behind->tag == Tag::Adverb || behind->tag == Tag::Not))
        ++behind;
    if (!isPassive || behind == words.end() || behind->tag != Tag::Participle)
        behind = inner;
    if (behind == words.end() || std::any_of(behind + 1, words.end(), isFinite))
        return;
    const auto done = std::find_if(behind + 1, words.end(), [](const EnglishWord& word) {
        return word.tag == Tag::Participle || word.tag == Tag::Punctuation || word.tag == Tag::Coordinator;
    });
    if (done != words.end() && done->tag == Tag::Participle && done->surface.ends_with(u"ed"))
        becomesFormOf(*done, EnglishForm::Past, Tag::Verb, lexicon);
}

// "can both sing and dance": the second verb looks like a thing.
void findBothDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        if (words[i].lemma != "both" || words[i - 1].tag != Tag::Modal || words[i + 1].tag != Tag::Verb)
            continue;
        leaveOut(words, i);
        const auto joint = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(i), words.end(),
                                        [](const EnglishWord& word) { return word.lemma == "and"; });
        if (joint != words.end() && joint + 1 != words.end() && (joint + 1)->tag == Tag::Noun &&
            (joint + 1)->form == EnglishForm::Base)
            becomesVerb(*(joint + 1), lexicon);
    }
}

} // namespace

void reviewClauseWords(Words& words, const Lexicon& lexicon)
{
    findReceivingHer(words);
    findJoinedDeeds(words, lexicon);
    findJoinedQualities(words, lexicon);
    findThingsBehindArticle(words, lexicon);
    findDegrees(words, lexicon);
    findBothDeeds(words, lexicon);
    findLikedThings(words, lexicon);
    findVerbsBehindClauses(words, lexicon);
}

} // namespace translation
