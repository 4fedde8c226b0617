/*
 * Corrects how the tagged words of a written sentence were read, going by their neighbours, before
 * they are used further. The last function runs the steps one after another on the same vector,
 * and each works on what the earlier ones left: it may give a word another class or form, put in a
 * comma or a helper that was left out, or bring words into a plainer order. The lexicon is asked
 * before many of the changes, so that a word gets a class it has entries for. Commas are supplied
 * early, because later steps take punctuation as the end of a phrase.
 */
#include "outside/translation_server/english_written.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// "If you press the button the lamp goes on": the comma that many leave out
void findMissingComma(Words& words)
{
    // A comma that is already there settles the matter, so a sentence that has been through here
    // once is not changed again.
    if (words.size() < 6 || words[0].tag != Tag::Subordinator ||
        isOneOf(words[0].lemma, {"that", "whether"}) ||
        std::ranges::any_of(words, [](const EnglishWord& word) { return word.lemma == ","; }))
        return;
    // After these verbs a clause may be their object: in "If you think he is right we can go",
    // "he" does not begin the main clause.
    const auto takesClause = [](const EnglishWord& verb) {
        return isOneOf(verb.lemma,
                       {"think",  "know",      "say",     "believe", "hope",    "feel",  "see",
                        "find",   "notice",    "wish",    "tell",    "show",    "ask",   "hear",
                        "decide", "make sure", "realize", "mean",    "suppose", "guess", "understand",
                        "let",    "make",      "help",    "watch"});
    };
    const auto isPerson = [](const EnglishWord& word) {
        return word.tag == Tag::Pronoun && isOneOf(word.lemma, {"i", "you", "he", "she", "it", "we", "they"});
    };
    // From a possible beginning up to its finite verb no second determiner or pronoun may come,
    // unless a preposition leads to it. "the button the lamp goes" fails at the second "the", so
    // the search moves on to "the lamp".
    const auto hasOneNoun = [&](std::size_t i) { // "the lamp", but not "the button the lamp"
        while (++i < words.size() && !isFinite(words[i]))
            if (words[i].lemma == "please" ||
                ((words[i].tag == Tag::Determiner || words[i].tag == Tag::Pronoun) &&
                 words[i - 1].tag != Tag::Preposition))
                return false;
        return true;
    };
    // verb is the first finite verb, comma a place that is certain, last the best one found so
    // far. 0 means none, as the subordinator stands there.
    std::size_t verb = 1, comma = 0, last = 0;
    if (isOneOf(words[0].lemma,
                {"after", "before", "until", "since"})) { // "After a month the handle came off"
        // Measures a span of time behind the opening word. In "After a month the handle came off"
        // end stops at 3, "month" is a time, and a clause begins with "the". So "after" is a
        // preposition here, and the comma goes to 3 without the search below.
        std::size_t end = 1;
        while (end < words.size() &&
               (words[end].tag == Tag::Adjective || words[end].tag == Tag::Number || end == 1 ||
                (words[end].tag == Tag::Noun && words[end - 1].tag != Tag::Noun)))
            ++end;
        if (end > 2 && end < words.size() && ej::isTime(words[end - 1].lemma) &&
            (words[end].tag == Tag::Determiner || isPerson(words[end])) &&
            (beginsClause(words, end) || (end + 2 < words.size() && words[end + 2].tag == Tag::Participle))) {
            words[0].tag = Tag::Preposition;
            comma = end;
        }
    }
    // The search for the main clause begins behind the first finite verb, since the opening clause
    // must have had its own by then.
    while (verb < words.size() && !isFinite(words[verb]))
        ++verb;
    // With a relative word before it, the first finite verb belongs to a clause about a noun, and
    // counting verbs from there would mislead.
    if (std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(std::min(verb, words.size())),
                    [](const EnglishWord& word) { return word.tag == Tag::Relative; }))
        return;
    for (std::size_t i = verb + 1; comma == 0 && i + 1 < words.size(); ++i) {
        const EnglishWord &word = words[i], &before = words[i - 1];
        // Another clause opens here. A place found earlier is kept.
        if (word.tag == Tag::Subordinator || word.tag == Tag::Relative || word.tag == Tag::Question)
            break;
        if (word.lemma == "please") { // "If you have questions please call"
            last = i;
            break;
        }
        // The word before still waits for something, so no clause can end there. A preposition
        // right behind "be" is the exception: in "When the light is on you can enter", "on" is
        // complete.
        const bool isOpen = before.tag == Tag::Determiner || before.tag == Tag::Coordinator ||
                            before.tag == Tag::To || before.tag == Tag::Modal || before.tag == Tag::Not ||
                            before.tag == Tag::Possessive || before.tag == Tag::Number ||
                            (before.tag == Tag::Preposition && words[i - 2].tag != Tag::Be) ||
                            (i == verb + 1 && takesClause(before)) || before.tag == Tag::Do ||
                            before.tag == Tag::Have || before.tag == Tag::Be;
        const bool begins = isPerson(word) || (word.tag == Tag::Determiner && !isPerson(before));
        if (isOpen || !begins || !beginsClause(words, i) || !hasOneNoun(i))
            continue;
        // "we" behind a noun may tell of that noun, so the place is only noted and the search goes
        // on. In "If you lose the card we sent you must pay" last is 5 at "we", then 7 at "you",
        // which follows a verb and ends the search.
        const bool mayFollowNoun = before.tag == Tag::Noun && isPerson(word); // "the card we sent"
        last = i;
        if (!mayFollowNoun)
            break;
    }
    comma = comma == 0 ? last : comma;
    if (comma == 0)
        return;
    // Made from the word before it, which exists because comma is at least 1; the word's own
    // readings are cleared away.
    EnglishWord mark = words[comma - 1];
    mark.tag = Tag::Punctuation;
    mark.lemma = ",";
    mark.surface = u",";
    mark.choices.clear();
    words.insert(words.begin() + static_cast<std::ptrdiff_t>(comma), std::move(mark));
}

// "Without your help I would not have finished"
void findEndOfLack(Words& words, const Lexicon& lexicon)
{
    if (words.size() < 6 || words[0].lemma != "without" ||
        std::ranges::any_of(words, [](const EnglishWord& word) { return word.lemma == ","; }))
        return;
    // Begins at 2, so that at least one word stands between "without" and the pronoun: "Without
    // help I …".
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        EnglishWord& last = words[i - 1];
        if (words[i].tag != Tag::Pronoun || !beginsClause(words, i) ||
            !(last.tag == Tag::Noun || last.tag == Tag::Verb) ||
            !isOneOf(words[i].lemma, {"i", "you", "he", "she", "it", "we", "they"}))
            continue;
        // "help" may have been read as a verb, but what is lacking is a thing. This comes before
        // the copy and the insertion, after which the reference last must not be used.
        if (last.tag == Tag::Verb)
            becomes(last, Tag::Noun, WordClass::Noun, lexicon);
        EnglishWord mark = last;
        mark.tag = Tag::Punctuation;
        mark.lemma = ",";
        mark.surface = u",";
        mark.choices.clear();
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(mark));
        return;
    }
}

// "Not only is the car fast, it is also cheap": the car is fast, and …
void straightenNotOnly(Words& words)
{
    // The index of the word behind "not only", which may have come as two words or as one; 0
    // stands for no such beginning.
    const std::size_t helper = words.size() > 6 && words[0].tag == Tag::Not && words[1].lemma == "only" ? 2
                               : words.size() > 6 && words[0].lemma == "not only"                       ? 1
                                                                                                        : 0;
    // With another helper than "be", a "but" in the sentence keeps the words as they are.
    if (helper == 0 || !isFinite(words[helper]) ||
        (words[helper].tag != Tag::Be &&
         std::ranges::any_of(words, [](const EnglishWord& word) { return word.lemma == "but"; })))
        return;
    // Finds the end of the subject: a pronoun, or the last noun in a row. Without that stop the
    // quality behind it would be taken along: in "Not only is the car fast", end must be 5, before
    // "fast".
    std::size_t end = helper + 1;
    while (end < words.size() && (words[end].tag == Tag::Determiner || words[end].tag == Tag::Adjective ||
                                  words[end].tag == Tag::Noun || words[end].tag == Tag::Pronoun)) {
        ++end;
        if (words[end - 1].tag == Tag::Pronoun ||
            (words[end - 1].tag == Tag::Noun && words[end].tag != Tag::Noun))
            break;
    }
    const auto begin = words.begin();
    // The helper goes behind the subject, "the car is fast", and only then are the opening words
    // left out, because that shifts the positions used here.
    std::rotate(begin + static_cast<std::ptrdiff_t>(helper), begin + static_cast<std::ptrdiff_t>(helper) + 1,
                begin + static_cast<std::ptrdiff_t>(end));
    leaveOut(words, 0, helper);
    for (std::size_t i = 1; i < words.size(); ++i) // "…, but the waiter was rude": both, and no contrast
        if (words[i].lemma == "but" && words[i - 1].lemma == ",")
            words[i].lemma = "and";
}

// "is not recommended or allowed", "neither right nor wrong", "neither old nor broken"
void findDeniedQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 2 < words.size(); ++i) {
        EnglishWord &first = words[i], &second = words[i + 2];
        const bool isDenied = (words[i - 1].tag == Tag::Not && words[i - 2].tag == Tag::Be) ||
                              (words[i - 1].lemma == "neither" && words[i - 2].tag == Tag::Be);
        const bool isEnd = i + 3 == words.size() || words[i + 3].tag == Tag::Punctuation ||
                           words[i + 3].tag == Tag::Preposition;
        if (!isDenied || words[i + 1].tag != Tag::Coordinator || !isEnd)
            continue;
        // One quality helps to read the other: "right" beside "wrong" is an adjective too,
        // provided the lexicon knows it as one.
        if (first.tag == Tag::Noun && second.tag == Tag::Adjective &&
            !choicesAs(WordClass::Adjective, asciiLower(first.surface), lexicon).empty())
            becomes(first, Tag::Adjective, WordClass::Adjective, lexicon);
        // The same the other way round, for "neither old nor broken". A first word in "-ed" is
        // kept out, as it may be a deed and is looked at below.
        if (first.tag == Tag::Adjective && second.tag != Tag::Adjective &&
            !asciiLower(first.surface).ends_with("ed") &&
            !choicesAs(WordClass::Adjective, asciiLower(second.surface), lexicon).empty())
            becomes(second, Tag::Adjective, WordClass::Adjective, lexicon);
        // Two forms in "-ed" behind "is not" are participles of one passive. They are changed only
        // if one of the tags shows a misreading: the first as an adverb or the second as a verb.
        const bool areDeeds =
            asciiLower(first.surface).ends_with("ed") && asciiLower(second.surface).ends_with("ed");
        if (areDeeds && (first.tag == Tag::Adverb || second.tag == Tag::Verb)) {
            becomesFormOf(first, EnglishForm::Participle, Tag::Participle, lexicon);
            becomesFormOf(second, EnglishForm::Participle, Tag::Participle, lexicon);
        }
    }
}

// "Don't send us mail", "give the dog chocolate": what somebody gets
void findGifts(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                           words[i + 1].tag == Tag::Preposition || words[i + 1].tag == Tag::Coordinator;
        if (!isEnd)
            continue;
        const auto gives = [](const EnglishWord& verb) {
            return isOneOf(verb.lemma, {"give", "send", "bring", "buy", "feed", "offer", "show", "lend"});
        };
        // In "send us mail" the receiver is a pronoun and the word behind it was taken for a deed.
        // It becomes a noun only if the lexicon has one.
        if (words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base &&
            words[i - 1].tag == Tag::Pronoun && gives(words[i - 2]) &&
            !choicesAs(WordClass::Noun, words[i].lemma, lexicon).empty())
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        const bool isReceiver = isOf(words[i - 1], "Animal") || isOf(words[i - 1], "Person");
        // The receiver must be an animal or a person, and the thing given no person. The bound of
        // 3 leaves room for the verb, the determiner and the receiver.
        if (i < 3 || words[i].tag != Tag::Noun || words[i - 1].tag != Tag::Noun || !isReceiver ||
            words[i - 2].tag != Tag::Determiner || !gives(words[i - 3]) || isOf(words[i], "Person"))
            continue;
        EnglishWord to = words[i];
        to.tag = Tag::Preposition;
        to.lemma = "to";
        to.choices.clear();
        // In "give the dog chocolate" i is 3 and first is 1. The rotation gives "give chocolate
        // the dog", and "to" then goes in at 2. The copy for "to" was taken before, while i still
        // pointed at the gift.
        const auto first = words.begin() + static_cast<std::ptrdiff_t>(i) - 2;
        std::rotate(first, first + 2, first + 3); // "give chocolate to the dog"
        words.insert(first + 1, std::move(to));
    }
}

// "was old and not maintained": and was not maintained
void repeatHelper(Words& words)
{
    for (std::size_t i = 3; i + 1 < words.size(); ++i) {
        const bool isEnd = i + 2 == words.size() || words[i + 2].tag == Tag::Punctuation ||
                           words[i + 2].tag == Tag::Preposition;
        if (words[i].tag != Tag::Not || words[i - 1].lemma != "and" || words[i - 2].tag != Tag::Adjective ||
            words[i + 1].tag != Tag::Participle || !isEnd)
            continue;
        // Looks past adverbs, so "was very old and not maintained" is found as well. i is at least
        // 3, so the start can't fall below 0.
        std::size_t be = i - 3;
        while (be > 0 && words[be].tag == Tag::Adverb)
            --be;
        if (words[be].tag != Tag::Be)
            continue;
        EnglishWord helper = words[be];
        // Goes before "not", giving "and was not maintained". After the insertion the search ends,
        // so one sentence gets one helper here.
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(helper));
        return;
    }
}

// "Neither shake nor heat the bottle": do not do either
void findDeniedOrders(Words& words, const Lexicon& lexicon)
{
    // becomesVerb stands last because it changes the word. An S form is refused, since an order
    // has the bare verb.
    if (words.size() < 6 || words[0].lemma != "neither" || words[2].lemma != "nor" ||
        words[3].tag != Tag::Verb || words[3].form != EnglishForm::Base || words[1].form == EnglishForm::S ||
        !becomesVerb(words[1], lexicon))
        return;
    // "nor" becomes "or", because the "not" put in below denies both deeds already: "do not shake
    // or heat the bottle".
    words[2].lemma = "or";
    // The copy is taken before words[0] turns into "do", and the old choices of both are dropped
    // with their old meaning.
    EnglishWord denial = words[0];
    words[0].tag = Tag::Do;
    words[0].lemma = "do";
    words[0].choices.clear();
    denial.tag = Tag::Not;
    denial.lemma = "not";
    denial.choices.clear();
    words.insert(words.begin() + 1, std::move(denial));
}

// "She is tired too", "He isn't hungry either": she also, no excess
void findAlsoBehindQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 3; i < words.size(); ++i) {
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                           words[i + 1].tag == Tag::Coordinator || words[i + 1].tag == Tag::Subordinator;
        if (!isOneOf(words[i].lemma, {"too", "either"}) || words[i].tag != Tag::Adverb || !isEnd)
            continue;
        // Goes back to the finite verb of the same part. If that is no "be", "too" is left to its
        // verb; if nothing stands between, as in "She is too", there is no quality to speak of.
        std::size_t be = i - 1;
        while (be > 0 && !isFinite(words[be]) && words[be].tag != Tag::Punctuation)
            --be;
        if (words[be].tag != Tag::Be || be + 1 == i)
            continue;
        // The new place is right behind "be" and any "not". "She is tired too" becomes "She is
        // also tired", with place 2 and i 3. In a question the subject stands there, so the word
        // keeps its place and changes only its meaning.
        std::size_t place = words.back().lemma == "?" ? i : be + 1;
        while (place < i && words[place].tag == Tag::Not)
            ++place;
        words[i].lemma = "also";
        words[i].choices = choicesAs(WordClass::Adverb, "also", lexicon);
        const auto begin = words.begin();
        std::rotate(begin + static_cast<std::ptrdiff_t>(place), begin + static_cast<std::ptrdiff_t>(i),
                    begin + static_cast<std::ptrdiff_t>(i) + 1);
    }
}

// "The boy whose bike had been stolen ran home": forms that are nothing but a past
void findOnlyPasts(Words& words, const Lexicon& lexicon)
{
    // Later steps ask which words are finite, so a past that was read as a noun has to be put
    // right before them. Behind a determiner, a preposition or "have" a past verb does not fit,
    // and a word with fixed set is left alone.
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
        // Compares the surface, so only the bare form counts; "falls" is not taken for what was
        // seen.
        const bool isDeed =
            isOneOf(asciiLower(words[i].surface),
                    {"fall", "rise",  "set",  "ring", "close", "open", "burn",  "drop",  "move",
                     "turn", "bark",  "cry",  "slam", "grow",  "pass", "break", "crash", "float",
                     "melt", "dance", "play", "run",  "jump",  "fly",  "swim",  "work",  "sleep"});
        // Walks back over the one that acts to its determiner. In "He heard a door close" i is 4
        // and verb stops at 2, with "hear" before it.
        std::size_t verb = i - 1;
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Adjective))
            --verb;
        // verb < i - 1 asks for a word between determiner and deed. Without it, in "heard a cry",
        // the cry is itself what was heard.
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
        // The noun may be an entry of two words, "light clothes", that has swallowed the quality.
        // The blank shows where to part it.
        const std::size_t blank = things.lemma.find(' ');
        if (words[i].tag != Tag::Adjective || words[i + 1].tag != Tag::Coordinator ||
            things.tag != Tag::Noun || blank == std::string::npos ||
            choicesAs(WordClass::Adjective, things.lemma.substr(0, blank), lexicon).empty())
            continue;
        // The surface is cut at its own blank, as it need not be as long as the lemma. Both halves
        // must be found in the lexicon before anything is changed.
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
        // The two places together cover the old one without its blank. For "light clothes", 13
        // long with the cut at 5, the quality is 5 long, and the noun starts 6 further on and is 7
        // long.
        things.place = {things.place.start + static_cast<int>(cut) + 1,
                        things.place.length - static_cast<int>(cut) - 1};
        // Comes last, because the insertion makes the reference things invalid.
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 2, std::move(quality));
    }
}

// "go near the well", "warm, light and easy to clean", "a screwdriver and four screws", "expected to last
// several weeks": the neighbours tell what the word is.
void findPlainClasses(Words& words, const Lexicon& lexicon)
{
    // The tests run one after another on the same word, so a later one sees the class that an
    // earlier one gave it. isEnd is found once, before any of them changes something.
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
        // "one" is left out because the word must end in "s", as the name of several things does.
        const bool isMany = before.tag == Tag::Number && before.lemma != "one" && before.lemma != "1";
        if (isMany && word.tag == Tag::Verb && word.form != EnglishForm::Past && i > 1 &&
            words[i - 2].tag == Tag::Coordinator && asciiLower(word.surface).ends_with('s') && isEnd)
            becomesThings(word, lexicon);
        // becomesVerb is asked last, and "to" changes its tag only if the word did become a verb.
        if (word.surface == u"please" && word.tag != Tag::Verb && before.lemma == "to" &&
            (next.tag == Tag::Pronoun || next.tag == Tag::Determiner || next.tag == Tag::Noun) &&
            becomesVerb(word, lexicon))
            before.tag = Tag::To; // "hard to please him"
        const bool isJoined = before.tag == Tag::Coordinator && i > 2 && words[i - 2].tag == Tag::Verb &&
                              (words[i - 3].tag == Tag::Modal || words[i - 3].tag == Tag::Not);
        if (isJoined && word.tag == Tag::Noun && word.form == EnglishForm::Base &&
            (next.tag == Tag::Adverb || next.tag == Tag::Punctuation || next.tag == Tag::Preposition))
            becomesVerb(word, lexicon); // "must not eat or smoke here"
        const bool isNamed = before.tag == Tag::Adjective && i > 1 &&
                             (words[i - 2].tag == Tag::Determiner || words[i - 2].tag == Tag::Number);
        // isEnd also holds before a finite verb, which is ruled out here.
        if (isNamed && word.tag == Tag::Verb && word.form == EnglishForm::Base && isEnd && !isFinite(next) &&
            !choicesAs(WordClass::Noun, word.lemma, lexicon).empty())
            becomes(word, Tag::Noun, WordClass::Noun, lexicon); // "into one huge commit"
        if (word.tag == Tag::Have && word.form == EnglishForm::Ing && next.tag == Tag::Participle &&
            isOneOf(before.lemma, {"deny", "admit", "regret", "remember", "recall", "forget"})) {
            next.tag = Tag::Ing; // "denied having met her"
            next.form = EnglishForm::Ing;
            // What is left reads like "denied meeting her". The removal shifts the words under the
            // three references, so none of the tests below may run for this turn.
            leaveOut(words, i);
            continue;
        }
        const bool isShown =
            before.tag == Tag::Determiner && next.tag == Tag::Pronoun && i + 2 < words.size() &&
            isOneOf(next.lemma, {"i", "you", "he", "she", "we", "they"}) && isFinite(words[i + 2]);
        if (isShown && word.tag == Tag::Adjective && word.form == EnglishForm::Base &&
            !choicesAs(WordClass::Noun, word.lemma, lexicon).empty())
            becomes(word, Tag::Noun, WordClass::Noun, lexicon); // "the flat you advertised"
        if (isOneOf(word.lemma, {"a.m.", "p.m."}) && before.tag == Tag::Number)
            word.tag = Tag::Noun; // "After 10 p.m. you must ring the bell"
        if (word.surface == u"shut" && isEnd && (before.tag == Tag::Be || before.tag == Tag::Adverb) &&
            becomesQuality(word, "closed", EnglishForm::Base, lexicon))
            word.surface = u"closed"; // "The door is shut"
        if (word.surface == u"later" && word.tag == Tag::Adjective && isEnd && before.tag != Tag::Be)
            becomes(word, Tag::Adverb, WordClass::Adverb, lexicon); // "and was surprised later"
        if (word.surface == u"leaves" && word.tag == Tag::Noun && before.tag == Tag::Noun &&
            (isOf(before, "PublicTransport") || isOf(before, "Vehicle") || isOf(before, "Person")) &&
            next.tag == Tag::Preposition && std::none_of(words.begin(), words.end(), isFinite))
            becomesFormOf(word, EnglishForm::S, Tag::Verb, lexicon); // "The last bus leaves at ten"
        if (word.surface == u"missing" && word.tag == Tag::Ing && before.lemma == "still" && isEnd)
            becomes(word, Tag::Adjective, WordClass::Adjective, lexicon);
        if (word.surface == u"will" && word.tag == Tag::Noun && before.tag == Tag::Verb &&
            next.tag == Tag::Verb && next.form == EnglishForm::Base) {
            word.tag = Tag::Modal; // "Everyone who took part will get a prize"
            word.choices.clear();
        }
        // An earlier "have" would rule both deeds, as in "has left and never returned", and the
        // participle would then be right.
        if (word.tag == Tag::Participle && before.lemma == "never" && i > 1 &&
            words[i - 2].tag == Tag::Coordinator &&
            std::none_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                         [](const EnglishWord& earlier) { return earlier.tag == Tag::Have; }))
            becomesFormOf(word, EnglishForm::Past, Tag::Verb, lexicon); // "left and never returned"
        // Only with something behind it that the verb can act on, hence not at an end.
        if (word.tag == Tag::Noun && before.tag == Tag::Noun && !isEnd &&
            isOneOf(asciiLower(word.surface), {"helps", "lets", "keeps", "allows", "makes", "gives"}))
            becomesFormOf(word, EnglishForm::S, Tag::Verb, lexicon); // "The new drug helps people …"
        if (word.lemma == "like" && word.tag == Tag::Preposition && before.tag == Tag::Not && i > 1 &&
            words[i - 2].tag == Tag::Do)
            becomesVerb(word, lexicon); // "My parents don't like that"
        if (word.surface == u"cold" && word.tag == Tag::Noun && before.tag == Tag::Be && isEnd)
            becomes(word, Tag::Adjective, WordClass::Adjective, lexicon);
        // The capital letter tells the answer that stands alone from "none" within a sentence.
        // "None of them" keeps its pronoun.
        if (word.surface == u"None" && word.tag == Tag::Pronoun && next.lemma != "of") { // a choice
            word.tag = Tag::Noun;
            word.lemma = "answer none";
            word.choices = {{{"none", WordClass::Noun, "なし", "", 0}, 1}};
        }
        // Words for a length of time must follow, or a number with a time behind it, as in "to
        // last 3 weeks". Without them "to the last" or "to last place" would turn into a verb.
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

// "The bus stopped at the corner and we got off": "we" begins a clause, so the first one has had its verb.
bool isBeforeNextActor(const Words& words, std::size_t deed)
{
    // In "The bus stopped at the corner and we got off" deed is 2 and joint stops at 6. A finite
    // verb on the way ends the search, as the deed is then followed by a verb that may be the main
    // one.
    std::size_t joint = deed + 1;
    while (joint < words.size() && words[joint].tag != Tag::Coordinator &&
           words[joint].tag != Tag::Punctuation && !isFinite(words[joint]))
        ++joint;
    return joint + 2 < words.size() && words[joint].tag == Tag::Coordinator &&
           isOneOf(words[joint + 1].lemma,
                   {"i", "we", "he", "she", "they", "everyone", "everybody", "nobody", "no one"}) &&
           beginsClause(words, joint + 1);
}

// "The minister resigned after it became known that …": a clause has its verb, before another joins it.
void findMainVerbs(Words& words, const Lexicon& lexicon)
{
    // All words between the opening determiner and the participle must be nouns or adjectives, so
    // no verb has come yet and this one can be it: "The minister resigned after …".
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Participle && words[i - 1].tag == Tag::Noun &&
            (words[i + 1].tag == Tag::Subordinator ||
             isOneOf(words[i + 1].lemma, {"after", "before", "when", "because"}) ||
             isBeforeNextActor(words, i)) &&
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
        // A verb before "the most" shows that somebody has or gets the amount. Without one, the S
        // form of the thing must show that several are meant.
        const bool isOwned = i > 0 && (words[i - 1].tag == Tag::Verb || words[i - 1].tag == Tag::Have);
        // "most" must be tagged as an adjective, so "the most beautiful" is not touched, and "for
        // the most part" is kept out by its noun.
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
    // Behind "to" or a modal a bare verb is needed, and there "found" does mean to establish: "to
    // found a school".
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "found" && words[i].tag == Tag::Verb && words[i - 1].tag != Tag::To &&
            words[i - 1].tag != Tag::Modal && words[i + 1].tag != Tag::Punctuation)
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
}

} // namespace

// "opens an hour later on Sundays": 1時間遅く. "He called an hour later" tells when.
void findShiftedTimes(Words& words)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        const bool isLater = words[i].surface == u"later";
        if ((!isLater && words[i].surface != u"earlier") || !ej::isTime(words[i - 1].lemma))
            continue;
        // Goes back to the verb of the same part. A coordinator also ends the walk, and as its
        // lemma is in neither list, nothing counts as timed then.
        std::size_t verb = i - 1;
        while (verb > 0 && words[verb].tag != Tag::Verb && words[verb].tag != Tag::Coordinator)
            --verb;
        // "earlier" is allowed more verbs than "later": "We leave an hour later" may just tell
        // when, while "an hour earlier" compares with a plan.
        const bool isTimed = isOneOf(words[verb].lemma, {"open", "close", "start", "begin", "end", "finish",
                                                         "get up", "wake up", "go to bed"}) ||
                             (!isLater && // "Can we meet an hour earlier?"
                              isOneOf(words[verb].lemma, {"come", "meet", "leave", "go", "arrive", "be",
                                                          "eat", "get there", "go home", "depart", "call"}));
        const bool isCompared = i + 1 < words.size() && words[i + 1].lemma.starts_with("than");
        const bool isHalf = i > 2 && words[i - 3].lemma == "half";
        // A "than" makes it a comparison whatever the verb. Without it the verb must be a listed
        // one and not past, since "It closed an hour later" tells what came next.
        if (!isCompared && (!isTimed || words[verb].form == EnglishForm::Past))
            continue;
        // "an hour" becomes "one hour", so that there is a number to say. In "half an hour" the
        // amount is the half, and "an" must not count as one.
        if (!isHalf && isOneOf(words[i - 2].lemma, {"a", "an"})) {
            words[i - 2].tag = Tag::Number;
            words[i - 2].lemma = "one";
        }
        words[i].tag = Tag::Adverb;
        // The same lemma serves for any unit, which stays in the word before. The choices are
        // cleared so that no plain reading of "later" remains.
        words[i].lemma = isLater ? "hours-later" : "hours-earlier";
        words[i].choices.clear();
    }
}

// The order matters. findShiftedTimes runs before findPlainClasses, which also looks at "later".
// findMissingComma runs before findAlsoBehindQualities, so that in "If she is tired too we can go"
// the new comma marks "too" as the end of its part. findOnlyPasts and findSeenDeeds run before
// findPlainClasses, because that one asks whether the sentence has a finite verb.
void reviewWritten(Words& words, const Lexicon& lexicon)
{
    findShiftedTimes(words);
    findDeniedOrders(words, lexicon);
    repeatHelper(words);
    findEndOfLack(words, lexicon);
    findMissingComma(words);
    findAlsoBehindQualities(words, lexicon);
    straightenNotOnly(words);
    findDeniedQualities(words, lexicon);
    findGifts(words, lexicon);
    findOnlyPasts(words, lexicon);
    findSeenDeeds(words, lexicon);
    findJoinedQualities(words, lexicon);
    findPlainClasses(words, lexicon);
    findMainVerbs(words, lexicon);
    findLargestAmounts(words);
    findDiscoveries(words, lexicon);
}

} // namespace translation
