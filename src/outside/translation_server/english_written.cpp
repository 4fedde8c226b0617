#include "outside/translation_server/english_written.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// "The boy whose bike had been stolen ran home": forms that are nothing but a past
void findOnlyPasts(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i)
        if ((words[i].tag == Tag::Noun || words[i].tag == Tag::Adjective ||
             words[i].tag == Tag::Participle) &&
            words[i].fixed.empty() && words[i - 1].tag != Tag::Determiner &&
            words[i - 1].tag != Tag::Preposition && words[i - 1].tag != Tag::Have &&
            isOneOf(asciiLower(words[i].surface),
                    {"ran",   "went",  "came",  "began", "became", "ate",    "gave", "took", "drew",
                     "flew",  "grew",  "knew",  "threw", "wrote",  "drove",  "swam", "sang", "sank",
                     "drank", "spoke", "chose", "wore",  "shook",  "forgot", "hid"}))
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
}

// "watching the snow fall", "heard a door close": what it does, no fall of the snow
void findSeenDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 3; i < words.size(); ++i) {
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                           words[i + 1].tag == Tag::Preposition || words[i + 1].tag == Tag::Coordinator ||
                           words[i + 1].tag == Tag::Adverb;
        const bool isDeed =
            isOneOf(asciiLower(words[i].surface),
                    {"fall", "rise",  "set",  "ring", "close", "open", "burn",  "drop",  "move",
                     "turn", "bark",  "cry",  "slam", "grow",  "pass", "break", "crash", "float",
                     "melt", "dance", "play", "run",  "jump",  "fly",  "swim",  "work",  "sleep"});
        std::size_t verb = i - 1;
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Adjective))
            --verb;
        if (isEnd && isDeed && words[i].tag == Tag::Noun && verb > 0 && verb < i - 1 &&
            words[verb].tag == Tag::Determiner &&
            isOneOf(words[verb - 1].lemma, {"watch", "see", "hear", "feel", "notice"}))
            becomesVerb(words[i], lexicon);
    }
}

// "dark and light clothes": two kinds of clothes, and nothing done darkly
void findJoinedQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        EnglishWord& things = words[i + 2];
        const std::size_t blank = things.lemma.find(' ');
        if (words[i].tag != Tag::Adjective || words[i + 1].tag != Tag::Coordinator ||
            things.tag != Tag::Noun || blank == std::string::npos ||
            choicesAs(WordClass::Adjective, things.lemma.substr(0, blank), lexicon).empty())
            continue;
        const std::u16string::size_type cut = things.surface.find(u' ');
        std::vector<Choice> thing = choicesAs(WordClass::Noun, things.lemma.substr(blank + 1), lexicon);
        if (cut == std::u16string::npos || thing.empty())
            continue;
        EnglishWord quality = things;
        quality.lemma = things.lemma.substr(0, blank);
        quality.surface = things.surface.substr(0, cut);
        quality.tag = Tag::Adjective;
        quality.form = EnglishForm::Base;
        quality.choices = choicesAs(WordClass::Adjective, quality.lemma, lexicon);
        quality.place.length = static_cast<int>(cut);
        things.lemma = things.lemma.substr(blank + 1);
        things.surface = things.surface.substr(cut + 1);
        things.choices = std::move(thing);
        things.place = {things.place.start + static_cast<int>(cut) + 1,
                        things.place.length - static_cast<int>(cut) - 1};
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 2, std::move(quality));
    }
}

// "four screws"
void becomesThings(EnglishWord& word, const Lexicon& lexicon)
{
    for (const EnglishReading& reading : readingsOf(asciiLower(word.surface))) {
        std::vector<Choice> choices = choicesAs(WordClass::Noun, reading.lemma, lexicon);
        if (reading.wordClass != WordClass::Noun || reading.form != EnglishForm::S || choices.empty())
            continue;
        word.tag = Tag::Noun;
        word.form = EnglishForm::S;
        word.lemma = reading.lemma;
        word.choices = std::move(choices);
        return;
    }
}

// "go near the well", "warm, light and easy to clean", "a screwdriver and four screws", "expected to last
// several weeks": the neighbours tell what the word is.
void findPlainClasses(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord &word = words[i], &before = words[i - 1], &next = words[i + 1];
        const bool isEnd = next.tag == Tag::Punctuation || next.tag == Tag::Preposition ||
                           next.tag == Tag::Coordinator || isFinite(next);
        if (word.lemma == "well" && word.tag == Tag::Adverb &&
            isOneOf(before.lemma, {"the", "a", "this", "our"}) && isEnd)
            becomes(word, Tag::Noun, WordClass::Noun, lexicon);
        if (word.tag == Tag::Noun && word.surface == u"light" && before.lemma == "," && i > 1 &&
            words[i - 2].tag == Tag::Adjective && next.tag == Tag::Coordinator)
            becomes(word, Tag::Adjective, WordClass::Adjective, lexicon);
        const bool isMany = before.tag == Tag::Number && before.lemma != "one" && before.lemma != "1";
        if (isMany && word.tag == Tag::Verb && word.form != EnglishForm::Past && i > 1 &&
            words[i - 2].tag == Tag::Coordinator && asciiLower(word.surface).ends_with('s') && isEnd)
            becomesThings(word, lexicon);
        if (word.surface == u"last" && word.tag != Tag::Verb && before.lemma == "to" &&
            (isOneOf(next.lemma, {"several", "a few", "long", "for", "until", "forever", "about", "a",
                                  "at least", "longer"}) ||
             (next.tag == Tag::Number && i + 2 < words.size() && ej::isTime(words[i + 2].lemma))) &&
            becomesVerb(word, lexicon))
            before.tag = Tag::To;
        if (word.tag == Tag::Verb && word.form == EnglishForm::Base && i > 2 && next.tag != Tag::Pronoun &&
            words[0].lemma == "no" && before.lemma == "or" && words[i - 2].tag == Tag::Noun && i == 3)
            becomes(word, Tag::Noun, WordClass::Noun, lexicon); // "No food or drink in the hall"
    }
}

// "The minister resigned after it became known that …": a clause has its verb, before another joins it.
void findMainVerbs(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Participle && words[i - 1].tag == Tag::Noun &&
            (words[i + 1].tag == Tag::Subordinator ||
             isOneOf(words[i + 1].lemma, {"after", "before", "when", "because"})) &&
            words[0].tag == Tag::Determiner &&
            std::all_of(
                words.begin() + 1, words.begin() + static_cast<std::ptrdiff_t>(i),
                [](const EnglishWord& word) { return word.tag == Tag::Noun || word.tag == Tag::Adjective; }))
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
}

// "has the most friends": more than all others, not nearly all friends
void findLargestAmounts(Words& words)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        const EnglishWord& thing = words[i + 2];
        const bool isOwned = i > 0 && (words[i - 1].tag == Tag::Verb || words[i - 1].tag == Tag::Have);
        if (words[i].lemma != "the" || words[i + 1].lemma != "most" || words[i + 1].tag != Tag::Adjective ||
            thing.tag != Tag::Noun || !(isOwned || thing.form == EnglishForm::S) || thing.lemma == "part")
            continue;
        words[i + 1].lemma = "the most";
        words[i + 1].choices = {{{"most", WordClass::Adjective, "最も多くの", "", 0}, 1}};
    }
}

// "found it in a potato": nobody establishes it.
void findDiscoveries(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "found" && words[i].tag == Tag::Verb && words[i - 1].tag != Tag::To &&
            words[i - 1].tag != Tag::Modal && words[i + 1].tag != Tag::Punctuation)
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
}

} // namespace

void reviewWritten(Words& words, const Lexicon& lexicon)
{
    findOnlyPasts(words, lexicon);
    findSeenDeeds(words, lexicon);
    findJoinedQualities(words, lexicon);
    findPlainClasses(words, lexicon);
    findMainVerbs(words, lexicon);
    findLargestAmounts(words);
    findDiscoveries(words, lexicon);
}

} // namespace translation
