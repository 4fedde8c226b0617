/*
 * Corrects a tagged English sentence in place where the neighbouring words show that a tag, form
 * or translation should be another. reviewEveryday runs the passes one after another over the same
 * vector, so each pass sees what the earlier ones retagged, inserted or left out. A pass matches
 * by position: it looks at lemmas, tags and surfaces a few places away and then rewrites the word,
 * often with new choices from the lexicon or a fixed Japanese wording. Passes that would replace a
 * meaning mostly ask isUsers first and leave such a word alone.
 */
#include "outside/translation_server/english_everyday.h"

#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// Leaves the word with exactly one choice, so the given wording has no rival. Lemma and form stay
// as they were; a caller that needs another lemma sets it itself, as findSuch and findEvenMore do.
void becomesAdverb(EnglishWord& word, const char* translation)
{
    word.tag = Tag::Adverb;
    // A word without choices gets an empty one first, because front() below needs an element.
    if (word.choices.empty())
        word.choices.emplace_back();
    word.choices.resize(1);
    word.choices.front().entry.wordClass = WordClass::Adverb;
    word.choices.front().entry.translation = translation;
    word.choices.front().entry.grammar = "adv";
}

// One wanted choice among several is enough. A word without choices gives false, so the passes may
// change it.
bool isUsers(const EnglishWord& word)
{
    return std::ranges::any_of(word.choices, [](const Choice& choice) { return choice.isWanted(); });
}

// Goes by the tag alone, so "have" or "do" counts only where it was tagged as Have or Do, not
// where it stands as a Verb.
bool isHelper(const EnglishWord& word)
{
    return word.tag == Tag::Be || word.tag == Tag::Have || word.tag == Tag::Modal || word.tag == Tag::Do;
}

// Pronouns are judged by lemma and nouns by isPerson, so "it" and "she" fail while "friends"
// passes if it is marked as a person. Number is not checked for nouns.
bool arePeople(const EnglishWord& word)
{
    return word.tag == Tag::Pronoun ? isOneOf(word.lemma, {"we", "they", "you"})
                                    : word.tag == Tag::Noun && word.isPerson;
}

// "We all need help": what all do
void findDeedsOfAll(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& deed = words[i + 1];
        if (!isOneOf(words[i].lemma, {"all", "both"}) || words[i].tag != Tag::Determiner ||
            !isOneOf(words[i - 1].lemma, {"we", "they", "you"}) || deed.tag != Tag::Noun ||
            deed.form != EnglishForm::Base || isUsers(deed))
            continue;
        // Looks for a finite verb after the supposed noun, up to the next punctuation. In "We all
        // need help" there is none, so "need" itself has to be the verb.
        std::size_t next = i + 2;
        while (next < words.size() && words[next].tag != Tag::Punctuation && !isFinite(words[next]))
            ++next;
        // The listed words become verbs even if a finite verb follows: in "We all hope you win"
        // the scan stops at "win", yet "hope" is still what all do.
        if (next == words.size() || words[next].tag == Tag::Punctuation ||
            isOneOf(deed.lemma, {"need", "love", "hope", "want", "help", "work"}))
            becomesVerb(deed, lexicon);
    }
}

// "We all laughed", "They were all late", "My friends all live abroad": 皆
void findEverybody(Words& words)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& all = words[i];
        const bool areTwo = all.lemma == "both"; // "We both laughed", "They are both teachers"
        // An "all" that is already an adverb is settled, and a wanted choice must not be
        // overwritten.
        if ((all.lemma != "all" && !areTwo) || all.tag == Tag::Adverb || isUsers(all))
            continue;
        // Steps over one helper to reach the subject: in "They were all late" "all" is at 2 and
        // the subject at 2 - 1 - 1 = 0; in "We all laughed" it is at 1 - 0 - 1 = 0.
        const std::size_t helper = isHelper(words[i - 1]) ? 1 : 0;
        // The first test keeps the unsigned index from running below zero when the sentence opens
        // with a helper, as in "Are all …".
        if (i < helper + 1 || !arePeople(words[i - helper - 1]))
            continue;
        const EnglishWord& next = words[i + 1];
        const bool acts = next.tag == Tag::Verb || isHelper(next) || next.tag == Tag::Adverb;
        // A quality, participle or noun counts only after a helper. Without one, a noun after
        // "all" may be what "all" belongs to.
        const bool areSo = helper && (next.tag == Tag::Participle || next.tag == Tag::Adjective ||
                                      next.tag == Tag::Ing || next.tag == Tag::Noun);
        if (acts || areSo)
            becomesAdverb(all, areTwo ? "二人とも" : "皆");
    }
}

// "even colder", "even more people": さらに
void findEvenMore(Words& words)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].lemma == "even" && !isUsers(words[i]) &&
            (words[i + 1].form == EnglishForm::Comparative ||
             isOneOf(words[i + 1].lemma, {"more", "less"}))) {
            // The lemma changes too, so findNotEven, which looks for "even", has to run before
            // this pass.
            words[i].lemma = "still";
            becomesAdverb(words[i], "さらに");
        }
}

// "Are the clothes dry yet?": how they are
void findAskedStates(Words& words, const Lexicon& lexicon)
{
    // Starts at 3 because be, determiner and noun must stand before the state: "Are the clothes
    // dry" has "dry" at 3.
    for (std::size_t i = 3; i < words.size(); ++i) {
        // "yet", "now" and "enough" may follow the state. Before any other word, a base verb stays
        // a verb.
        const bool isLast = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                            isOneOf(words[i + 1].lemma, {"yet", "now", "enough"});
        if (words[0].tag == Tag::Be && words[1].tag == Tag::Determiner && words[i - 1].tag == Tag::Noun &&
            words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base && isLast &&
            words.back().lemma == "?")
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    }
}

// "It's too complicated": how it is
void findStates(Words& words, const Lexicon& lexicon)
{
    // The lexicon is asked for the surface, "complicated", and not for the lemma, since the
    // adjective is entered under its own spelling. A participle without such an entry stays a
    // participle.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].tag == Tag::Participle && words[i - 1].tag == Tag::Adverb &&
            words[i - 2].tag == Tag::Be &&
            isOneOf(words[i - 1].lemma,
                    {"too", "so", "very", "quite", "rather", "more", "most", "extremely"}) &&
            (!choicesAs(WordClass::Adjective, asciiLower(words[i].surface), lexicon).empty()))
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
}

// "Is this your bag?": "this" is what is asked about, no word before the bag.
void findPointers(Words& words)
{
    // Two determiners in a row cannot both belong to the noun, so the first one stands alone. Only
    // the tag changes; the choices remain.
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Determiner && words[i + 1].tag == Tag::Determiner &&
            isOneOf(words[i].lemma, {"this", "that", "these", "those"}))
            words[i].tag = Tag::Pronoun;
}

// "such a big dog": とても, but "never saw such a big dog" こんなに
void findSuch(Words& words)
{
    const bool isNew = std::ranges::any_of(words, [](const EnglishWord& word) {
        return word.tag == Tag::Not || isOneOf(word.lemma, {"never", "why", "nobody", "first"});
    });
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        EnglishWord& such = words[i];
        if (such.lemma != "such" || isUsers(such) || !isOneOf(words[i + 1].lemma, {"a", "an"}) ||
            words[i + 2].tag != Tag::Adjective || words[i + 3].tag != Tag::Noun)
            continue;
        becomesAdverb(such, isNew ? "こんなに" : "とても");
        such.lemma = "so";
        // Puts the adverb right before its adjective: "such a big dog" becomes "a so big dog".
        // This has to come last, because "such" is a reference to place i, which holds the article
        // after the swap.
        std::swap(words[i], words[i + 1]);
    }
}

// "has experienced many difficulties": what somebody has done, no quality
void findDeeds(Words& words, const Lexicon& lexicon)
{
    // What follows decides: in "has experienced many difficulties" an object begins, while in "has
    // tired eyes" a noun follows directly and "tired" stays an adjective.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Adjective && words[i].surface.ends_with(u"ed") &&
            words[i - 1].tag == Tag::Have &&
            (words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Pronoun ||
             isOneOf(words[i + 1].lemma, {"many", "much", "several", "a lot of"})))
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Verb, lexicon);
}

// "had dinner and then watched a movie", "and then read a book": the next thing that was done
void findNextDeeds(Words& words, const Lexicon& lexicon)
{
    // Without an adverb after the coordinator the evidence is thin, so only the listed verbs
    // count, and only if a past verb stands earlier in the sentence.
    for (std::size_t i = 3; i + 1 < words.size(); ++i) // "walked along the beach and collected shells"
        if (words[i - 1].tag == Tag::Coordinator &&
            (words[i].tag == Tag::Participle || words[i].tag == Tag::Adjective) &&
            (words[i + 1].tag == Tag::Noun || words[i + 1].tag == Tag::Adjective) &&
            isOneOf(asciiLower(words[i].surface),
                    {"collected", "picked", "visited", "watched", "played", "bought", "sold", "told", "met",
                     "found", "made", "took"}) &&
            std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                        [](const EnglishWord& word) {
                            return word.tag == Tag::Verb && word.form == EnglishForm::Past;
                        })) {
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
        }
    // Here an adverb stands between coordinator and deed, as in "and then watched a movie":
    // coordinator at i - 2, adverb at i - 1, deed at i.
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        if (words[i - 1].tag != Tag::Adverb || words[i - 2].tag != Tag::Coordinator)
            continue;
        EnglishWord& deed = words[i];
        const EnglishWord& next = words[i + 1];
        // A lemma with a space in it is an entry of several words and passes without a separate
        // object after it.
        const bool hasObject = next.tag == Tag::Determiner || next.tag == Tag::Pronoun ||
                               next.tag == Tag::Noun || deed.lemma.find(' ') != std::string::npos;
        if (deed.tag == Tag::Participle && hasObject) {
            deed.tag = Tag::Verb;
            deed.form = EnglishForm::Past;
        }
        // Stops before the deed itself, so a deed made past just above cannot prove itself. It
        // does count for a later deed in the same row.
        const bool wasDone = std::any_of(
            words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
            [](const EnglishWord& word) { return word.tag == Tag::Verb && word.form == EnglishForm::Past; });
        // These verbs look the same in present and past, so only an earlier past verb tells them
        // apart: "had dinner and then read a book" is past, "sit down and then read a book" is
        // left as it is.
        if (wasDone && deed.tag == Tag::Verb &&
            isOneOf(asciiLower(deed.surface), {"read", "put", "cut", "hit", "set", "shut"}))
            deed.form = EnglishForm::Past;
    }
}

// "don't like it either"
void findAlso(Words& words)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        // "either" before "… or …" is not last and keeps its meaning.
        const bool isLast = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation;
        if (words[i].lemma == "either" && isLast && !isUsers(words[i])) {
            words[i].tag = Tag::Adverb;
            words[i].lemma = "too";
        }
    }
}

// "He is Japanese", "Is he Chinese?": 日本人, 中国人. "My native language is French": フランス語
void findNationality(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        EnglishWord& word = words[i];
        const bool isLast = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                            words[i + 1].tag == Tag::Coordinator;
        const bool isCapital = word.surface[0] >= u'A' && word.surface[0] <= u'Z';
        if (!isLast || !isCapital || isUsers(word))
            continue;
        // Walks back over be, "not" and adverbs to the subject: "He is Japanese" goes from 1 to 0,
        // while "Is he Chinese?" stops at once at 1.
        std::size_t subject = i - 1;
        while (subject > 0 && (words[subject].tag == Tag::Be || words[subject].tag == Tag::Not ||
                               words[subject].tag == Tag::Adverb))
            --subject;
        const EnglishWord& who = words[subject];
        const bool isSomebody = isOneOf(who.lemma, {"i", "you", "he", "she", "we", "they"}) || who.isPerson ||
                                isOf(who, "Person");
        // If the walk moved, a be, "not" or adverb lies between subject and word. Otherwise a be
        // must stand one or two places before the subject, as in "Is your friend Chinese?".
        // Reading subject - 1 is within range: subject starts at 1 or more, and if it fell to 0
        // the first test is already true.
        const bool isSaid = subject + 1 < i || words[subject - 1].tag == Tag::Be ||
                            (subject > 1 && words[subject - 2].tag == Tag::Be);
        const bool isLanguage = isOneOf(who.lemma, {"language", "tongue", "mother tongue", "first language",
                                                    "native language", "second language"});
        const std::string lower = asciiLower(word.surface);
        // People are looked up under a key such as "japanese person", languages as the noun
        // "french". If nothing is found, the word keeps its old tag and choices.
        std::vector<Choice> meanings =
            isLanguage ? choicesAs(WordClass::Noun, lower, lexicon) : lexicon.find(lower + " person");
        if (!isSaid || !(isSomebody || isLanguage) || meanings.empty())
            continue;
        word.tag = Tag::Noun;
        word.choices = std::move(meanings);
    }
}

// "a French restaurant", "German beer": of the country. "a French lesson": the language
void findCountries(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        const std::string lower = asciiLower(words[i].surface);
        if (words[i].tag != Tag::Noun || words[i + 1].tag != Tag::Noun || isUsers(words[i]) ||
            !isOneOf(lower,
                     {"french", "german", "spanish", "italian", "portuguese", "russian", "chinese", "korean",
                      "japanese", "dutch", "greek", "turkish", "polish", "swedish", "danish", "thai"}) ||
            isOneOf(words[i + 1].lemma,
                    {"teacher",  "class",         "lesson",      "word",      "book",     "dictionary",
                     "language", "grammar",       "version",     "course",    "exam",     "test",
                     "homework", "textbook",      "subtitle",    "speaker",   "text",     "accent",
                     "sentence", "translation",   "edition",     "school",    "keyboard", "menu",
                     "student",  "letter",        "character",   "alphabet",  "name",     "subtitles",
                     "skill",    "pronunciation", "interpreter", "translator"}))
            continue;
        // Without an adjective in the lexicon the noun stays, since the tag must not change
        // without choices to match.
        std::vector<Choice> ofCountry = choicesAs(WordClass::Adjective, lower, lexicon);
        if (ofCountry.empty())
            continue;
        words[i].tag = Tag::Adjective;
        words[i].choices = std::move(ofCountry);
    }
}

// "Not even my mother knew": even she did not know
void findNotEven(Words& words, const Lexicon& lexicon)
{
    if (words.size() < 4 || words[0].tag != Tag::Not || words[1].lemma != "even")
        return;
    std::size_t verb = 2;
    // The first finite word after "Not even" is taken as the verb of the sentence: "knew" at 4 in
    // "Not even my mother knew".
    while (verb < words.size() && !isFinite(words[verb]) && words[verb].tag != Tag::Punctuation)
        ++verb;
    // A pronoun or relative after the first word of the subject means the verb found may belong to
    // an inner clause: "you" before "sent" in the example. The word at 2 is not looked at, so "Not
    // even he knew" still passes. max keeps the range from running backwards when the verb is at
    // 2.
    const bool hasClause = // "Not even half of the apples you sent are left"
        std::any_of(
            words.begin() + 3, words.begin() + static_cast<std::ptrdiff_t>(std::max<std::size_t>(verb, 3)),
            [](const EnglishWord& word) { return word.tag == Tag::Pronoun || word.tag == Tag::Relative; });
    if (verb == 2 || verb == words.size() || words[verb].tag == Tag::Punctuation || hasClause)
        return;
    // Copied before the verb is changed, so the helper keeps the form of "knew" and carries the
    // past for "did".
    EnglishWord denial = words[0], helper = words[verb];
    const auto at = [&](std::size_t i) { return words.begin() + static_cast<std::ptrdiff_t>(i); };
    if (words[verb].tag != Tag::Verb) { // "could not", "was not"
        words.insert(at(verb) + 1, std::move(denial));
    } else {
        helper.tag = Tag::Do;
        helper.lemma = "do";
        helper.choices.clear();
        becomesFormOf(words[verb], EnglishForm::Base, Tag::Verb, lexicon);
        words[verb].form = EnglishForm::Base;
        // Gives "even my mother did not know": helper and denial go in front of the verb, which is
        // now in its base form.
        words.insert(at(verb), {std::move(helper), std::move(denial)});
    }
    // The old "not" goes last; removing it earlier would shift every place by one and make the
    // verb index wrong.
    words.erase(words.begin());
}

// "was punished for lying", "arrested for selling drugs": what one did, no thing that lies
void findReasons(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        EnglishWord& deed = words[i + 1];
        // A gerund with a space in its surface is an entry of its own and stays a noun. The word
        // before "for" must be among those that take reasons, so other uses of "for" are not
        // touched.
        if (words[i].lemma == "for" && words[i].tag == Tag::Preposition && deed.surface.ends_with(u"ing") &&
            (deed.tag == Tag::Noun || deed.tag == Tag::Adjective) &&
            deed.surface.find(u' ') == std::u16string::npos && words[i + 2].tag != Tag::Punctuation &&
            ej::isAmong(ej::Words::HavingReasons, words[i - 1].lemma))
            becomesFormOf(deed, EnglishForm::Ing, Tag::Ing, lexicon);
        // No verb is asked for here, so the deeds are limited to a few that take an object, and a
        // noun must follow.
        if (words[i].lemma == "because of" && deed.tag != Tag::Ing && words[i + 2].tag == Tag::Noun &&
            isOneOf(asciiLower(deed.surface),
                    {"selling", "using", "carrying", "smoking", "drinking", "driving", "taking"}))
            becomesFormOf(deed, EnglishForm::Ing, Tag::Ing, lexicon);
    }
}

// "The past few weeks have been busy", "over the last few days": up to now
void findRecentTimes(Words& words)
{
    static constexpr std::pair<std::string_view, const char*> times[] = {
        {"day", "ここ数日"},  {"week", "ここ数週間"}, {"month", "ここ数か月"},
        {"year", "ここ数年"}, {"hour", "ここ数時間"}, {"minute", "ここ数分"}};
    for (std::size_t i = 0; i + 4 < words.size(); ++i) {
        const auto* time =
            std::ranges::find(times, words[i + 3].lemma, &std::pair<std::string_view, const char*>::first);
        // "the last few days of summer" names a stretch of the summer, not the time up to now.
        if (words[i].lemma != "the" || !isOneOf(words[i + 1].lemma, {"past", "last"}) ||
            words[i + 2].lemma != "few" || time == std::end(times) || words[i + 4].lemma == "of")
            continue;
        EnglishWord& recently = words[i + 3];
        recently.choices = {{{recently.lemma, WordClass::Noun, time->second, "n", 0}, 1}};
        // Before a verb or helper the time is the subject, as in "The past few weeks have been
        // busy", and stays a noun. Elsewhere it tells when something happened and becomes an
        // adverb.
        if (!isHelper(words[i + 4]) && words[i + 4].tag != Tag::Verb)
            becomesAdverb(recently, time->second);
        recently.form = EnglishForm::Base;
        // Both "past" and "last" end up under one lemma, such as "past few weeks".
        recently.lemma = "past few " + recently.lemma + "s";
        const bool isPlaced = i > 0 && recently.tag == Tag::Adverb &&
                              isOneOf(words[i - 1].lemma, {"for", "over", "in", "during", "within"});
        // The adverb needs no preposition, so "over the last few days" loses four words and the
        // subject only three. It comes last because the words behind move up and "recently" would
        // then refer to another one.
        leaveOut(words, isPlaced ? i - 1 : i, isPlaced ? 4 : 3);
    }
}

// "Did I do this right?"
void findRightWays(Words& words)
{
    // Punctuation must follow "right", so "do this right now" is left alone.
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i - 1].lemma == "do" && isOneOf(words[i].lemma, {"this", "that", "it"}) &&
            words[i + 1].lemma == "right" && words[i + 2].tag == Tag::Punctuation) {
            words[i].tag = Tag::Pronoun;
            becomesAdverb(words[i + 1], "正しく");
        }
}

// "Kids, dinner is ready", "Honey, can you get the door?": what one calls them
void findCalled(Words& words)
{
    static constexpr std::pair<std::string_view, const char*> names[] = {
        {"child", "みんな"},   {"kid", "みんな"}, {"boy", "みんな"},   {"girl", "みんな"},
        {"guy", "みんな"},     {"honey", "ねえ"}, {"darling", "ねえ"}, {"sweetheart", "ねえ"},
        {"sir", "すみません"}, {"doctor", "先生"}};
    // A noun after the comma is accepted only if a helper follows it, as in "Kids, dinner is
    // ready". Otherwise the two nouns may be the start of a row.
    if (words.size() < 4 || words[0].tag != Tag::Noun || words[1].lemma != "," ||
        (words[2].tag == Tag::Noun && !isHelper(words[3])) || words[2].tag == Tag::Adjective ||
        isUsers(words[0]))
        return;
    const auto* name =
        std::ranges::find(names, words[0].lemma, &std::pair<std::string_view, const char*>::first);
    const bool isRow = std::any_of(words.begin() + 2, words.end(),
                                   [](const EnglishWord& word) { // "Boys, their fathers and …"
                                       return word.lemma == ",";
                                   });
    if (name == std::end(names) || isRow)
        return;
    words[0].choices = {{{words[0].lemma, WordClass::Noun, name->second, "n", 0}, 1}};
    words[0].form = EnglishForm::Base;
    // Somebody called is not the subject, so arePeople must no longer take the word for one.
    words[0].isPerson = false;
}

// "How fast can you type?"
void findAskedManner(Words& words)
{
    // "much", "many", "long" and the like ask for an amount, a time or a distance, not for a
    // manner, and are left out here.
    if (words.size() < 5 || words[0].lemma != "how" || words[0].tag != Tag::Question ||
        (words[1].tag != Tag::Adverb && words[1].tag != Tag::Adjective) || words[1].choices.empty() ||
        (words[2].tag != Tag::Modal && words[2].tag != Tag::Do) ||
        isOneOf(words[1].lemma, {"much", "many", "long", "often", "far", "soon", "old"}))
        return;
    std::string manner = words[1].choices.front().entry.translation;
    // Turns an adjective into its adverb form: 速い becomes 速く, 静かな becomes 静かに. Three bytes are
    // replaced because one kana takes three bytes in UTF-8. An adverb's translation is used as it
    // stands.
    for (const auto& [quality, how] : {std::pair("い", "く"), std::pair("な", "に")})
        if (words[1].choices.front().entry.wordClass == WordClass::Adjective && manner.ends_with(quality))
            manner.replace(manner.size() - 3, 3, how);
    becomesAdverb(words[0], ("どのくらい" + manner).c_str());
    // Both words become one, "how fast" with どのくらい速く. The lemma is read before the second word is
    // left out, since "can" moves into its place afterwards.
    words[0].lemma = "how " + words[1].lemma;
    leaveOut(words, 1);
}

} // namespace

// The order matters: findNotEven needs the lemma "even" that findEvenMore replaces, and
// findDeedsOfAll settles the word after "all" before findEverybody looks at it. The vector can
// grow or shrink, so indices, references and iterators taken before the call no longer hold.
void reviewEveryday(Words& words, const Lexicon& lexicon)
{
    findCalled(words);
    findAskedManner(words);
    findRecentTimes(words);
    findRightWays(words);
    findStates(words, lexicon);
    findPointers(words);
    findSuch(words);
    findDeeds(words, lexicon);
    findNextDeeds(words, lexicon);
    findReasons(words, lexicon);
    findNotEven(words, lexicon);
    findAlso(words);
    findAskedStates(words, lexicon);
    findNationality(words, lexicon);
    findCountries(words, lexicon);
    findDeedsOfAll(words, lexicon);
    findEverybody(words);
    findEvenMore(words);
}

} // namespace translation
