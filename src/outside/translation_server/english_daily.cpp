#include "outside/translation_server/english_daily.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// "Young people like this music": what they do, not what they are like.
void findLiking(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const EnglishWord& next = words[i + 1];
        const bool isThing = next.tag == Tag::Determiner || next.tag == Tag::Noun ||
                             next.tag == Tag::Pronoun || next.tag == Tag::Adjective || next.tag == Tag::Ing ||
                             next.tag == Tag::To;
        const bool isMany = words[i - 1].tag == Tag::Noun &&
                            (words[i - 1].form == EnglishForm::S || words[i - 1].lemma.ends_with("people"));
        if (words[i].lemma != "like" || words[i].tag != Tag::Preposition || !isMany || !isThing)
            continue;
        if (std::none_of(words.begin(), words.end(), isFinite))
            becomesVerb(words[i], lexicon);
    }
}

// "nothing to do", "work to do.": the deed, no helping verb
void findDoing(Words& words, const Lexicon& lexicon)
{
    if (!words.empty() && words.back().lemma == "?" &&
        words[0].tag == Tag::Question) // "What do you want to do?"
        return;
    for (std::size_t i = 1; i < words.size(); ++i) {
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                           words[i + 1].tag == Tag::Preposition || ej::isTime(words[i + 1].lemma) ||
                           words[i + 1].tag == Tag::Adverb;
        if (words[i].tag == Tag::Do && words[i - 1].lemma == "to" && isEnd && becomesVerb(words[i], lexicon))
            words[i - 1].tag = Tag::To;
    }
}

// "I have a letter to write", "She has three children to look after": has to write one, to look after them
void findDuties(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 4 < words.size(); ++i) {
        if (words[i].lemma != "have" || (words[i].tag != Tag::Have && words[i].tag != Tag::Verb))
            continue;
        std::size_t to = i + 1;
        bool isOwn = false;
        for (; to + 2 < words.size() && words[to].lemma != "to"; ++to) {
            const EnglishWord& word = words[to];
            const bool belongs = word.tag == Tag::Determiner || word.tag == Tag::Adjective ||
                                 word.tag == Tag::Noun || word.tag == Tag::Number || word.lemma == "of";
            isOwn = isOwn || !belongs || (words[i].tag == Tag::Have && word.tag == Tag::Not) ||
                    isOneOf(word.lemma, {"no", "any", "enough", "the", "my", "your", "his", "her", "our",
                                         "their", "time", "money", "room"}) ||
                    isOneOf(word.lemma, {"mile", "kilometer"}) ||
                    (word.tag == Tag::Noun && ej::isAmong(ej::Words::WithPurpose, word.lemma));
        }
        EnglishWord& deed = words[to + 1];
        if (!isOwn && to > i + 1 && to + 2 < words.size() && words[to + 2].tag == Tag::Punctuation &&
            (deed.tag == Tag::Do || (deed.tag == Tag::Noun && deed.form == EnglishForm::Base)) &&
            becomesVerb(deed, lexicon))
            words[to].tag = Tag::To; // "work to do", "a family to support"
        if (isOwn || to == i + 1 || words[to].tag != Tag::To || deed.tag != Tag::Verb || deed.choices.empty())
            continue;
        const bool hasPreposition = // "things to think about", but "a house to live in"
            words[to + 2].tag == Tag::Preposition && !isOneOf(words[to + 2].lemma, {"in", "with", "on"});
        const std::size_t next = to + (hasPreposition ? 3 : 2);
        const bool isEnd = next >= words.size() || words[next].tag == Tag::Punctuation ||
                           words[next].tag == Tag::Coordinator || ej::isTime(words[next].lemma);
        if (!isEnd || (!hasPreposition && deed.choices.front().entry.grammar.ends_with(",vi")))
            continue;
        std::rotate(words.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                    words.begin() + static_cast<std::ptrdiff_t>(to),
                    words.begin() + static_cast<std::ptrdiff_t>(next));
        words[i].tag = Tag::Have;
    }
}

// "I felt like crying": wanted to cry
void findMoods(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        const bool isApart = words[i].lemma == "feel" && words[i + 1].lemma == "like";
        const std::size_t deed = i + (isApart ? 2 : 1);
        if (!(isApart || words[i].lemma == "feel like") || words[deed].tag != Tag::Ing)
            continue;
        EnglishWord to = words[deed];
        to.tag = Tag::To;
        to.lemma = "to";
        to.choices.clear();
        words[i].tag = Tag::Verb;
        words[i].lemma = "want";
        words[i].choices = choicesAs(WordClass::Verb, "want", lexicon);
        words[deed].tag = Tag::Verb;
        words[deed].form = EnglishForm::Base;
        if (isApart)
            words[i + 1] = std::move(to);
        else
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(deed), std::move(to));
    }
}

// "I met her three years ago": her, no years of hers
void findHer(Words& words)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i].lemma == "her" && words[i].tag == Tag::Determiner && words[i + 1].tag == Tag::Number &&
            ej::isTime(words[i + 2].lemma) && i + 3 < words.size() &&
            (isOneOf(words[i + 3].lemma, {"ago", "later", "before", "earlier"}) ||
             words[i - 1].lemma == "give"))
            words[i].tag = Tag::Pronoun;
}

// "loves to dance", "hates to wait": dancing is what she loves.
void findLovedDeeds(Words& words)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"love", "hate"}) && words[i].tag == Tag::Verb &&
            words[i - 1].tag != Tag::Modal && words[i + 1].tag == Tag::To && words[i + 2].tag == Tag::Verb) {
            leaveOut(words, i + 1);
            words[i + 1].tag = Tag::Ing;
            words[i + 1].form = EnglishForm::Ing;
        }
}

// "What are you doing tomorrow?", "We're having a party on Friday": what will be done, and doesn't go on now
void findComingDeeds(Words& words)
{
    const bool isToCome = std::ranges::any_of(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"tomorrow", "the day after tomorrow", "next week", "next month",
                                    "next year", "next summer", "this weekend", "this evening", "tonight"});
    });
    if (!isToCome)
        return;
    for (std::size_t be = 0; be + 1 < words.size(); ++be) {
        if (words[be].tag != Tag::Be || words[be].form == EnglishForm::Past || words[be].lemma != "be" ||
            words[be].surface == u"be" || words[be].surface == u"been")
            continue;
        std::size_t deed = be + 1;
        while (deed + 1 < words.size() && (words[deed].tag == Tag::Pronoun || words[deed].tag == Tag::Not))
            ++deed;
        const bool isPlan =
            words[deed].tag == Tag::Ing && deed + 1 < words.size() && words[deed + 1].tag != Tag::To;
        if (!isPlan)
            continue;
        words[deed].tag = Tag::Verb;
        words[deed].form = words[be].form;
        if (deed > be + 1) {
            words[be].tag = Tag::Do;
            words[be].lemma = "do";
            words[deed].form = EnglishForm::Base;
        } else {
            leaveOut(words, be);
        }
    }
}

// "She isn't working": what somebody does, no machine that runs
void findWorkers(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        const std::size_t be = i > 1 && words[i - 1].tag == Tag::Not ? i - 2 : i - 1;
        const bool isSomebody =
            be > 0 && words[be].tag == Tag::Be &&
            (words[be - 1].isPerson || isOneOf(words[be - 1].lemma, {"i", "he", "she", "we", "they", "you"}));
        if (words[i].surface == u"working" && words[i].tag == Tag::Adjective && isSomebody)
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
    }
}

// "twenty minutes at most"
void findLimits(Words& words, const Lexicon& lexicon)
{
    for (EnglishWord& word : words)
        if (word.tag == Tag::Adverb && word.choices.empty() && isOneOf(word.lemma, {"at most", "at best"}))
            word.choices = choicesAs(WordClass::Adverb, word.lemma, lexicon);
}

// "While I like coffee, my wife prefers tea": two things that are so, not at some time
void findContrasts(Words& words)
{
    if (words.size() < 5 || words[0].lemma != "while" || words[0].tag != Tag::Subordinator)
        return;
    const auto comma = std::ranges::find(words, std::string(","), &EnglishWord::lemma);
    for (auto word = words.begin() + 1; word != comma && word + 1 != words.end(); ++word) {
        auto next = word + 1;
        while (next != comma && next->tag == Tag::Adverb)
            ++next;
        const bool isState =
            (word->tag == Tag::Verb &&
             isOneOf(word->lemma, {"like", "love", "hate", "prefer", "know", "understand", "agree", "believe",
                                   "appreciate", "respect", "seem", "cost"})) ||
            (word->tag == Tag::Be && next != comma && next->tag == Tag::Adjective);
        if (isState && comma != words.end())
            words[0].lemma = "although";
    }
}

} // namespace

void reviewDaily(Words& words, const Lexicon& lexicon)
{
    findLiking(words, lexicon);
    findDoing(words, lexicon);
    findDuties(words, lexicon);
    findMoods(words, lexicon);
    findContrasts(words);
    findHer(words);
    findLovedDeeds(words);
    findWorkers(words, lexicon);
    findComingDeeds(words);
    findLimits(words, lexicon);
}

} // namespace translation
