/*
 * Corrects the word classes of an already tagged English sentence where the neighbours of a word
 * show that its first reading is wrong. A series of passes runs over one shared word list, and
 * each looks for a single pattern and rewrites tag, lemma, choices or form in place, so a later
 * pass sees what the earlier ones decided. New readings come from the lexicon, and many passes
 * leave a word alone when its first choice is one the user wanted. Joining "take two steps back"
 * stands apart from the series and is called on its own, at an earlier point of the analysis.
 */
#include "outside/translation_server/english_manuals.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// Only the front choice counts: a wanted choice further down does not protect the word from being
// read anew.
bool isWanted(const EnglishWord& word) // as it is, by the user
{
    // The test for an empty list has to come first, as front() may not be called on an empty
    // vector.
    return !word.choices.empty() && word.choices.front().isWanted();
}

// An index beyond the last word counts as an end too. Callers rely on that: they pass i + 1, i + 2
// or even i + 4 unchecked, and after a false answer they may read words[i] at that index.
bool endsPhrase(const Words& words, std::size_t i)
{
    return i >= words.size() || words[i].tag == Tag::Punctuation;
}

// The next verb that can go with a subject, before the next mark; `words.size()` when there is none.
std::size_t nextVerb(const Words& words, std::size_t i)
{
    // A mark stops the search, so a verb of the next part of the sentence is not taken for one of
    // this part.
    while (i < words.size() && !isFinite(words[i]) && words[i].tag != Tag::Punctuation)
        ++i;
    // The loop may also have stopped at a mark, so the word is tested once more. Both a mark and
    // the end of the list are reported as `words.size()`.
    return i < words.size() && isFinite(words[i]) ? i : words.size();
}

// Tells whether the verb is a base form directly behind "and" or the like. `verb` must be at least
// 1, as the word before it is read; callers get it from nextVerb, started at index 2 or later. The
// "none" value `words.size()` gives false.
bool isJoinedOrder(const Words& words, std::size_t verb)
{
    return verb < words.size() && words[verb - 1].tag == Tag::Coordinator && words[verb].tag == Tag::Verb &&
           words[verb].form == EnglishForm::Base;
}

// "To change it, open Settings and tap General": no open settings, as nothing else tells what to do.
void findOrderBehindPurpose(Words& words, const Lexicon& lexicon)
{
    // Only a sentence opening with "to", a subordinator or a preposition has a first part that
    // leaves the main verb still to come.
    if (words.empty() ||
        (words[0].tag != Tag::To && words[0].tag != Tag::Subordinator && words[0].tag != Tag::Preposition))
        return;
    // Starting at 2 leaves room for the comma and a word before it, and stopping one short leaves
    // room for the noun behind.
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        const bool isQuality = words[i].tag == Tag::Adjective && words[i].form == EnglishForm::Base;
        if (words[i - 1].lemma != "," || !isQuality || words[i + 1].tag != Tag::Noun || isWanted(words[i]))
            continue;
        // The search starts at the noun, so it finds a verb which that noun could be the subject
        // of. In the example it passes "Settings" and "and" and stops at "tap".
        const std::size_t verb = nextVerb(words, i + 1);
        // Without any verb the clause would have none, and "and tap" is a second order that needs
        // a first one beside it. With another finite verb, the adjective keeps describing its
        // noun.
        if (verb == words.size() || isJoinedOrder(words, verb))
            becomesVerb(words[i], lexicon);
        // Only the first adjective and noun behind a comma are judged, whether or not the
        // adjective was changed.
        return;
    }
}

// "Store opened jars in the refrigerator and use them soon": no store did it.
void findFirstOrder(Words& words, const Lexicon& lexicon)
{
    // Four words are the least in which a noun, a past form, its noun and a later verb fit; the
    // check also covers the reads of words[1] and words[2] below.
    if (words.size() < 4 || words[0].tag != Tag::Noun || words[0].form != EnglishForm::Base ||
        isWanted(words[0]))
        return;
    const bool isPast = words[1].tag == Tag::Verb && words[1].form == EnglishForm::Past &&
                        (words[2].tag == Tag::Noun || words[2].tag == Tag::Adjective);
    // Searching from index 2 skips the past form at 1, which would otherwise be found itself. In
    // the example the result is "use" at 7, with "and" at 6 before it.
    const std::size_t verb = nextVerb(words, 2);
    // becomesVerb stands last since it changes the word. Only if it succeeds does "opened" turn
    // into a participle; otherwise both words keep their old reading.
    if (isPast && isJoinedOrder(words, verb) && becomesVerb(words[0], lexicon))
        becomesParticiple(words[1]);
}

// "can be bought online or at the entrance"
void findOnline(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        // A noun or adjective behind it means that it describes that word, as in "online shop",
        // and it stays as it is. endsPhrase is asked first, so that words[i + 1] is read only
        // where it exists.
        const bool isPlace = isOneOf(words[i].lemma, {"online", "offline"}) &&
                             (words[i].tag == Tag::Adjective || words[i].tag == Tag::Noun) &&
                             !isWanted(words[i]) &&
                             (endsPhrase(words, i + 1) ||
                              (words[i + 1].tag != Tag::Noun && words[i + 1].tag != Tag::Adjective));
        // Behind a participle, a verb or a noun it can tell where something is done. Behind a
        // determiner, say, it is left alone.
        if (isPlace && (words[i - 1].tag == Tag::Participle || words[i - 1].tag == Tag::Verb ||
                        words[i - 1].tag == Tag::Noun))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "Go to counter 3", "back to step two": where, not what for.
void findNumberedPlaces(Words& words, const Lexicon& lexicon)
{
    // The number must end the phrase: "to counter 3" is a place, while in "to counter 3 attacks"
    // the number belongs to the next word and the verb stays.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i - 1].tag == Tag::To && words[i].tag == Tag::Verb && words[i + 1].tag == Tag::Number &&
            endsPhrase(words, i + 2) && !isWanted(words[i]) &&
            isOneOf(words[i].lemma, {"counter", "step", "gate", "room", "track", "page", "floor", "exit",
                                     "question", "stage", "level", "seat", "position", "line"})) {
            // Both words change together: a "to" still tagged as the mark of an infinitive would
            // not fit before a noun.
            words[i - 1].tag = Tag::Preposition;
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        }
}

// "Scan the code on the table to order": what it is done for, no order.
void findPurposeAtEnd(Words& words, const Lexicon& lexicon)
{
    // Starting at 3 asks for a word before the noun that stands in front of "to". In "Scan the
    // code on the table to order", "table" is at 5, "to" at 6 and "order" at 7.
    for (std::size_t i = 3; i < words.size(); ++i) {
        const bool isBare = words[i - 1].lemma == "to" && words[i - 1].tag == Tag::Preposition &&
                            words[i].tag == Tag::Noun && words[i].form == EnglishForm::Base &&
                            words[i - 2].tag == Tag::Noun && endsPhrase(words, i + 1);
        // An earlier "from" anywhere in the sentence suggests a range or a way, as in "from
        // entrance to exit", where the last word is a goal and no deed.
        const auto isFrom = [](const EnglishWord& word) { return word.lemma == "from"; };
        // The call that changes the word comes last in the chain, so nothing is touched until the
        // other tests have passed, and "to" becomes the mark of an infinitive only if the word did
        // become a verb.
        if (isBare && !isWanted(words[i]) &&
            isOneOf(words[i].lemma,
                    {"order",  "print", "search", "play",     "exit",   "start", "return", "reply",
                     "answer", "book",  "park",   "vote",     "charge", "scan",  "share",  "drink",
                     "copy",   "zoom",  "focus",  "release",  "record", "call",  "rent",   "cancel",
                     "swim",   "dance", "shop",   "register", "pay"}) &&
            std::none_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i), isFrom) &&
            becomesVerb(words[i], lexicon))
            words[i - 1].tag = Tag::To;
    }
}

// "until bubbles form", "when the onions brown": their verb looks like a noun.
void findWhatHappens(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        const bool isJoint =
            isOneOf(words[i].lemma, {"until", "till", "when", "before", "after", "once", "as"});
        // The list holds words with other uses too, "as" and "once" among them, so the tag has to
        // agree before the word is taken as a joint.
        if (!isJoint || (words[i].tag != Tag::Preposition && words[i].tag != Tag::Subordinator))
            continue;
        // One adjective, or two with a coordinator between, must fill the rest of the phrase.
        // Where there is no word at i + 3, the index falls back to i, whose tag is known not to be
        // an adjective, so the test fails without reading past the end.
        const bool isState =
            words[i + 1].tag == Tag::Adjective && isOneOf(words[i].lemma, {"until", "till"}) &&
            (endsPhrase(words, i + 2) ||
             (words[i + 2].tag == Tag::Coordinator &&
              words[i + 3 < words.size() ? i + 3 : i].tag == Tag::Adjective && endsPhrase(words, i + 4)));
        if (isState) // "until pale and fluffy"
            words[i].tag = Tag::Subordinator;
        // `last` ends up one past the run of determiners, adjectives and nouns behind the joint. A
        // verb mistaken for a noun hides as the last word of this run.
        std::size_t last = i + 1;
        while (last < words.size() && (words[last].tag == Tag::Determiner ||
                                       words[last].tag == Tag::Adjective || words[last].tag == Tag::Noun))
            ++last;
        // The run needs at least two words, one for the thing and one for its verb: "until bubbles
        // form" at 0, 1, 2 gives last = 3 and just passes. A different kind of word behind the
        // run, such as a finite verb, shows that the clause has its verb already.
        if (last - i < 3 || (!endsPhrase(words, last) && words[last].tag != Tag::Preposition &&
                             words[last].tag != Tag::Adverb && words[last].tag != Tag::Coordinator))
            continue;
        EnglishWord &thing = words[last - 2], &verb = words[last - 1];
        const bool isPlural = thing.tag == Tag::Noun && thing.form == EnglishForm::S;
        // Subject and verb carry opposite endings: "bubbles form" has the s on the thing, "the
        // bell rings" on the verb. Two words with an s, or two without, are rejected as a plain
        // pair of nouns.
        const bool agrees = isPlural ? verb.form == EnglishForm::Base : verb.form == EnglishForm::S;
        if (verb.tag != Tag::Noun || thing.tag != Tag::Noun || !agrees || isWanted(verb) ||
            !isOneOf(verb.lemma,
                     {"form",  "brown", "brake", "boil",  "melt", "open", "start", "stop",  "change", "click",
                      "flash", "beep",  "ring",  "light", "cool", "dry",  "rise",  "drop",  "appear", "end",
                      "leave", "land",  "sound", "turn",  "set",  "show", "break", "bubble"}))
            continue;
        // The form found above decides which call is right, as a singular thing needs the verb
        // with its s. The joint opens a clause only once that clause has a verb, so its tag
        // follows success.
        if (isPlural ? becomesVerb(verb, lexicon) : becomesFormOf(verb, EnglishForm::S, Tag::Verb, lexicon))
            words[i].tag = Tag::Subordinator;
    }
}

// "while parked", "once opened": what was done to it, as nobody is named who did it.
void findStatesBehindJoints(Words& words)
{
    // A determiner, noun or pronoun behind the past form would be its object, and then somebody
    // did it. So only an end or a preposition may follow.
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i - 1].tag == Tag::Subordinator && words[i].tag == Tag::Verb &&
            words[i].form == EnglishForm::Past &&
            (endsPhrase(words, i + 1) || words[i + 1].tag == Tag::Preposition))
            becomesParticiple(words[i]);
}

// "Pour it over the meat and garnish with parsley": a second step, not what else it is poured over.
void findSecondSteps(Words& words, const Lexicon& lexicon)
{
    // Second steps are looked for only behind a first one. That first verb may be one which
    // findFirstOrder has just made out of a noun, so that pass has to run earlier.
    if (words.empty() || words[0].tag != Tag::Verb || words[0].form != EnglishForm::Base)
        return;
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        const bool isJoined = words[i - 1].tag == Tag::Coordinator || words[i - 1].lemma == "then";
        // These words carry on from a deed but seldom from the second of two things. They are not
        // proof alone, hence the list of verbs below: in "add salt and pepper to taste", "pepper"
        // is not listed and stays a noun.
        const bool goesOn =
            isOneOf(words[i + 1].lemma, {"with", "for", "until", "in", "to", "on", "at", "well"});
        if (isJoined && goesOn && words[i].tag == Tag::Noun && words[i].form == EnglishForm::Base &&
            !isWanted(words[i]) &&
            isOneOf(words[i].lemma,
                    {"garnish", "season", "top",    "simmer", "heat", "boil",  "steam", "roast",
                     "grill",   "drain",  "rest",   "chill",  "cool", "dry",   "press", "rinse",
                     "cook",    "bake",   "fry",    "stir",   "mix",  "brush", "dust",  "coat",
                     "cover",   "turn",   "repeat", "return", "wait", "click", "drag",  "scroll",
                     "park",    "walk",   "freeze", "soak",   "toss", "fill",  "shake"}))
            becomesVerb(words[i], lexicon);
    }
}

// "delete it or forward it", "and empty it": what stands before "it" is done to it.
void findActionsOnIt(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        // The word before must leave room for a new verb: a coordinator, "to", a comma or "then".
        const bool isJoined = words[i - 1].tag == Tag::Coordinator || words[i - 1].tag == Tag::To ||
                              words[i - 1].lemma == "," || words[i - 1].lemma == "then";
        const bool isOther =
            words[i].tag == Tag::Adverb || words[i].tag == Tag::Noun || words[i].tag == Tag::Adjective;
        // A finite verb behind "it" would make "it" a subject, as in "and forward it goes", so the
        // word is left alone there. In "delete it or forward it" nothing follows, and "forward"
        // becomes a verb.
        if (isJoined && isOther && words[i].form == EnglishForm::Base && !isWanted(words[i]) &&
            words[i + 1].tag == Tag::Pronoun && isOneOf(words[i + 1].lemma, {"it", "them"}) &&
            (endsPhrase(words, i + 2) || !isFinite(words[i + 2])))
            becomesVerb(words[i], lexicon);
    }
}

// "on a firm, level floor", "children travel free": how something is, and how it is done.
void findQualitiesAndManner(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        // In "firm, level floor" the word at i is "level", with the comma at i - 1, "firm" at i -
        // 2 and the noun at i + 1. The checks on i keep both outer reads inside the list.
        const bool isBetween = i > 1 && i + 1 < words.size() && words[i - 1].lemma == "," &&
                               words[i - 2].tag == Tag::Adjective && words[i + 1].tag == Tag::Noun;
        // The lexicon is asked before the change, so a noun with no entry as an adjective keeps
        // its reading.
        if (isBetween && words[i].tag == Tag::Noun && words[i].form == EnglishForm::Base &&
            !isWanted(words[i]) && !choicesAs(WordClass::Adjective, words[i].lemma, lexicon).empty())
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
        if (isOneOf(words[i].lemma, {"uphill", "downhill"}) && words[i].tag == Tag::Noun &&
            words[i - 1].tag == Tag::Verb && !isWanted(words[i])) // "walk uphill"
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
        // A modal still waits for its verb when only an adverb has come since, so an adjective in
        // that spot has to be the verb.
        const bool isHelped = i > 1 && words[i - 1].tag == Tag::Adverb && words[i - 2].tag == Tag::Modal;
        if (isHelped && words[i].tag == Tag::Adjective && !isWanted(words[i]))
            becomesVerb(words[i], lexicon); // "can only open small files"
        // The order at the very start of the sentence decides here, however far away it stands.
        // The surface is compared exactly, so a capitalized "Open", which may be a label, does not
        // match.
        if (words[i].surface == u"open" && words[i].tag == Tag::Noun &&
            isOneOf(words[0].lemma, {"hold", "keep", "leave", "prop"}))
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon); // "Hold the door open for me"
        if (words[i].surface == u"ready" && words[i].tag == Tag::Noun)
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon); // "with your ticket ready"
        // "get in" matches a verb already joined with its particle, since such a verb has both
        // words in its lemma.
        if (words[i].surface == u"free" && words[i].tag == Tag::Adjective && words[i - 1].tag == Tag::Verb &&
            !isWanted(words[i]) &&
            isOneOf(words[i - 1].lemma,
                    {"travel", "enter", "ride", "park", "get in", "stay", "eat", "visit"})) {
            // Tag, lemma and choices have to move together. The lemma names the sense of not
            // paying, so the lexicon is asked for that and not for "free" as in unbound.
            words[i].tag = Tag::Adverb;
            words[i].lemma = "free of charge";
            words[i].choices = choicesAs(WordClass::Adverb, "free of charge", lexicon);
        }
    }
}

// "Label the jar so you know what is in it": what it is for
void findAims(Words& words)
{
    // Four signs are needed together: the sentence opens with an order, no mark stands before
    // "so", a pronoun or determiner follows, and a clause begins there. In the example "so" is at
    // 3 and "you know" starts at 4. Without a clause, "so" stays an adverb.
    for (std::size_t i = 2; i + 2 < words.size(); ++i)
        if (words[i].surface == u"so" && words[i].tag == Tag::Adverb && words[0].tag == Tag::Verb &&
            words[0].form == EnglishForm::Base && words[i - 1].tag != Tag::Punctuation &&
            (words[i + 1].tag == Tag::Pronoun || words[i + 1].tag == Tag::Determiner) &&
            beginsClause(words, i + 1)) {
            words[i].tag = Tag::Subordinator;
            words[i].lemma = "so that";
        }
}

// "stir in the cream", "fold in the flour": one verb, as cream is no place to stir in.
void joinMixingIn(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        if (words[i].tag != Tag::Verb || words[i + 1].lemma != "in" ||
            !isOneOf(words[i].lemma, {"stir", "fold", "mix", "whisk", "beat", "blend", "rub"}))
            continue;
        // Walks to the last noun or adjective behind "in", so that what is judged is the thing
        // itself: "cream" in "the cream". In "stir in the bowl" it is "bowl", no food, and the
        // place is kept.
        std::size_t last = i + 2;
        while (last + 1 < words.size() &&
               (words[last + 1].tag == Tag::Noun || words[last + 1].tag == Tag::Adjective))
            ++last;
        std::vector<Choice> choices = choicesAs(WordClass::Verb, words[i].lemma + " in", lexicon);
        const bool isAdded =
            isOf(words[last], "Food") || isOf(words[last], "Seasoning") || isOf(words[last], "Drink") ||
            isOf(words[last], "Fluid") ||
            isOneOf(words[last].lemma, {"flour", "cream", "herb", "yolk", "starch", "powder"});
        // Both are needed: something that can be added, and a verb such as "stir in" that the
        // lexicon knows. Nothing has been changed up to here.
        if (!isAdded || choices.empty())
            continue;
        words[i].lemma += " in";
        words[i].choices = std::move(choices);
        // The place of "in" is noted on the verb before the word itself is left out; the other way
        // round, words[i + 1] could no longer be relied on.
        words[i].particle = words[i + 1].place;
        leaveOut(words, i + 1);
    }
}

// "the swimming lesson": a lesson of swimming, which does not swim
void findLessons(Words& words, const Lexicon& lexicon)
{
    // The lexicon is asked for the surface, "swimming", as the noun wanted is the name of the
    // activity and not a noun spelled like its verb.
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Ing && words[i + 1].tag == Tag::Noun && !isWanted(words[i]) &&
            isOneOf(words[i + 1].lemma, {"lesson", "class", "course", "pool", "competition", "club", "trail",
                                         "season", "area", "trip", "tour", "license", "school", "suit"}) &&
            !choicesAs(WordClass::Noun, platform::toUtf8(words[i].surface), lexicon).empty())
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
}

// "tell someone where you are going": that is asked, it is no place where he is.
void findToldPlaces(Words& words)
{
    // Whoever is told has to stand between: "tell" at i - 2, a pronoun or person at i - 1, "where"
    // at i. In "show the room where he slept" no person stands there, so "where" still describes
    // the room.
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (words[i].lemma == "where" && words[i].tag == Tag::Relative &&
            isOneOf(words[i - 2].lemma, {"tell", "ask", "show", "remind"}) &&
            (words[i - 1].tag == Tag::Pronoun || words[i - 1].isPerson))
            words[i].tag = Tag::Question;
}

// "after each cut": a thing, as nobody cuts
void findEachThing(Words& words, const Lexicon& lexicon)
{
    // The phrase must end behind the word. With more to follow, as in "before each cut the rope",
    // somebody may really be cutting.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (isOneOf(words[i - 1].lemma, {"each", "every"}) && words[i].tag == Tag::Verb &&
            isOneOf(words[i - 2].lemma, {"after", "before", "for", "with"}) && endsPhrase(words, i + 1) &&
            !isWanted(words[i]) &&
            !choicesAs(WordClass::Noun, asciiLower(words[i].surface), lexicon).empty()) {
            // All three tags depend on each other: once "cut" is a thing, "each" only counts it,
            // and "after" leads to a noun and no longer to a clause.
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
            words[i - 1].tag = Tag::Determiner;
            words[i - 2].tag = Tag::Preposition;
        }
}

// "The lights go off after a minute": the verb is "go off".
void joinLoneParticles(Words& words, const Lexicon& lexicon)
{
    // "out of" is a single word here and is not left out: the verb takes "out" into its lemma,
    // while "out of" stays to tie the oven to it.
    for (std::size_t i = 0; i + 1 < words.size(); ++i) // "comes out of the oven"
        if (words[i].tag == Tag::Verb && words[i + 1].lemma == "out of" && !isWanted(words[i]) &&
            isOneOf(words[i].lemma, {"come", "go", "get"})) {
            words[i].lemma += " out";
            words[i].choices = choicesAs(WordClass::Verb, words[i].lemma, lexicon);
        }
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        // Both are references into the list, so they may be used only until leaveOut is called at
        // the end of the loop body.
        const EnglishWord &particle = words[i + 1], &next = words[i + 2];
        // A particle stands alone if a preposition, a subordinator or a mark comes next. In "go
        // off after a minute" that is "after"; in "sit on the chair", "on" has its own noun and
        // the verb is not joined.
        if (words[i].tag != Tag::Verb || particle.tag != Tag::Preposition || isWanted(words[i]) ||
            !isOneOf(particle.lemma, {"off", "on", "out", "up", "down", "over"}) ||
            (next.tag != Tag::Preposition && next.tag != Tag::Subordinator && next.tag != Tag::Punctuation))
            continue;
        const std::string whole = words[i].lemma + " " + particle.lemma;
        std::vector<Choice> choices = choicesAs(WordClass::Verb, whole, lexicon);
        // Pairs the lexicon does not know as one verb stay apart, with the particle still a
        // preposition.
        if (choices.empty())
            continue;
        words[i].lemma = whole;
        words[i].choices = std::move(choices);
        words[i].particle = particle.place;
        leaveOut(words, i + 1);
    }
}

// "Take the escalator down to the lower level": where it goes says enough.
void leaveWayOut(Words& words)
{
    // In the example "down" is at 3, between "escalator" at 2 and "to" at 4. The "to" behind it is
    // required, since without a goal "down" would be the only word to tell the way.
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"down", "up"}) && words[i + 1].lemma == "to" &&
            words[0].lemma == "take" &&
            isOneOf(words[i - 1].lemma, {"escalator", "elevator", "lift", "cable car", "stairs"}))
            leaveOut(words, i);
}

// "was damaged by fire and rebuilt": both were done to it.
void findSecondPassives(Words& words)
{
    // A form of "be", a participle and a coordinator have to come first, so index 3 is the
    // earliest place for the second deed.
    for (std::size_t i = 3; i < words.size(); ++i) {
        // A noun or determiner behind the word would be its object, as in "and rebuilt the house",
        // which somebody did. endsPhrase guards the reads after it.
        const bool isAlone = endsPhrase(words, i + 1) || words[i + 1].tag == Tag::Preposition ||
                             words[i + 1].tag == Tag::Number || words[i + 1].tag == Tag::Adverb;
        if (words[i].tag != Tag::Verb || words[i].form != EnglishForm::Past || !isAlone ||
            words[i - 1].tag != Tag::Coordinator ||
            !isOneOf(words[i].lemma, {"rebuild",  "build",   "repair",   "replace", "sell",   "destroy",
                                      "restore",  "convert", "remove",   "rename",  "extend", "clean",
                                      "pack",     "wash",    "send",     "deliver", "print",  "sign",
                                      "renovate", "publish", "demolish", "injure",  "arrest", "translate"}))
            continue;
        // Goes back to the nearest word that governs the second deed. A verb, subordinator or
        // relative on the way ends the search, since "be" then belongs to another clause.
        std::size_t be = i - 1;
        while (be > 0 && words[be].tag != Tag::Be && words[be].tag != Tag::Subordinator &&
               words[be].tag != Tag::Verb && words[be].tag != Tag::Relative)
            --be;
        // "was" must have its participle right behind it, as in "was damaged"; only then can the
        // second word share the same "was".
        if (words[be].tag == Tag::Be && words[be + 1].tag == Tag::Participle)
            becomesParticiple(words[i]);
    }
}

// "The bell rings ten minutes before the show": it does, there are no bell rings.
void findFirstAction(Words& words, const Lexicon& lexicon)
{
    // This is worked out once, before the third word is changed, and the loop below uses it again
    // although that word may be a verb by then.
    const bool isSubject = words.size() > 4 && words[0].tag == Tag::Determiner && words[1].tag == Tag::Noun &&
                           words[1].form == EnglishForm::Base && words[2].tag == Tag::Noun &&
                           !isWanted(words[2]);
    // A number or preposition behind the third word speaks for a verb with a time or place: "rings
    // ten minutes". The surface is compared since the ending is what makes it fit a singular
    // subject.
    if (isSubject && (words[3].tag == Tag::Number || words[3].tag == Tag::Preposition) &&
        isOneOf(asciiLower(words[2].surface),
                {"rings", "starts", "ends", "opens", "closes", "runs", "stops", "lands", "leaves", "lights"}))
        becomesFormOf(words[2], EnglishForm::S, Tag::Verb, lexicon);
    // "before" joins a clause only if one begins behind it. In "before the show" none does, so it
    // remains a preposition.
    for (std::size_t i = 4; isSubject && i + 2 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"before", "after"}) && words[i].tag == Tag::Preposition &&
            words[2].tag == Tag::Verb && beginsClause(words, i + 1))
            words[i].tag = Tag::Subordinator;
}

// "the larger one for the walls": a thing, no number
void findOtherOnes(Words& words)
{
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].lemma == "one" && words[i].tag == Tag::Number && words[i - 1].tag == Tag::Adjective &&
            words[i - 2].tag == Tag::Determiner &&
            (endsPhrase(words, i + 1) || words[i + 1].tag != Tag::Noun)) {
            words[i].tag = Tag::Noun;
            // A single choice made by hand replaces those of the number, so the word comes out as
            // a thing whatever the lexicon holds for "one".
            words[i].choices = {{{"one", WordClass::Noun, "もの", "", 0}, 1}};
        }
}

// "if you need help", "arriving from abroad": a thing and a place.
void findNeedsAndOrigins(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (words[i].surface == u"help" && words[i].tag == Tag::Verb && words[i - 1].lemma == "need") {
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
            // With "help" now a noun, a pronoun before "need" leaves the clause without a verb, so
            // "need" has to be that verb. The check on i protects words[i - 2].
            if (i > 1 && words[i - 2].tag == Tag::Pronoun && words[i - 1].tag == Tag::Noun)
                becomesVerb(words[i - 1], lexicon); // "We need help"
        }
        if (words[i].lemma == "abroad" && words[i - 1].lemma == "from" && !isWanted(words[i])) {
            // An adverb cannot be the origin that "from" asks for, so a noun of the same sense is
            // put in its place and its translations are looked up.
            words[i].lemma = "foreign countries";
            words[i].tag = Tag::Noun;
            words[i].choices = choicesAs(WordClass::Noun, "foreign countries", lexicon);
        }
    }
}

} // namespace

// "Take two steps back": 2歩下がる
void joinSteps(Words& words, const Lexicon& lexicon)
{
    // Four words in a row are read: "take", the count, "step" and the direction. They must all lie
    // within the list.
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        const bool isStep = words[i].lemma == "take" && isOneOf(words[i + 2].lemma, {"step", "steps"}) &&
                            isOneOf(words[i + 3].lemma, {"back", "forward", "backward"});
        // A count is either spelled or in digits. The larger result is taken, as atoi gives 0 for
        // a word: "two" yields max(2, 0) = 2. The value 0 stands for no count and rejects the
        // phrase below.
        const int count = words[i + 1].tag == Tag::Number ? std::max(spelledNumber(words[i + 1].lemma),
                                                                     std::atoi(words[i + 1].lemma.c_str()))
                          : isOneOf(words[i + 1].lemma, {"a", "one"}) ? 1
                                                                      : 0;
        // "back" and "backward" share one verb. For other words the result means nothing, and
        // `isStep` keeps it from being used.
        const std::string whole = words[i + 3].lemma == "forward" ? "step forward" : "step back";
        std::vector<Choice> choices = choicesAs(WordClass::Verb, whole, lexicon);
        if (!isStep || !count || choices.empty() || isWanted(words[i]))
            continue;
        words[i].lemma = whole;
        words[i].choices = std::move(choices);
        // The number stays in the list as an adverb with fixed text, so the count is kept: "two"
        // comes out as "2歩" beside the verb "step back".
        words[i + 1].tag = Tag::Adverb;
        words[i + 1].fixed = Pieces(platform::fromUtf8(std::to_string(count) + "歩"), words[i + 1].number);
        // Drops two words, "steps" and "back", as the count text and the new lemma already hold
        // them.
        leaveOut(words, i + 2, 2);
    }
}

// The order of the passes matters where one builds on another, so a new pass should go where the
// tags it reads are already settled.
void reviewManuals(Words& words, const Lexicon& lexicon)
{
    findOtherOnes(words);
    // Comes before the particles are joined, so that a verb found here can still take one: "The
    // tape runs out before" needs "runs" as a verb first.
    findFirstAction(words, lexicon);
    leaveWayOut(words);
    findSecondPassives(words);
    joinLoneParticles(words, lexicon);
    findOrderBehindPurpose(words, lexicon);
    // Must precede the search for second steps and for aims, which both ask whether the first word
    // is a base form verb.
    findFirstOrder(words, lexicon);
    findOnline(words, lexicon);
    findNumberedPlaces(words, lexicon);
    findPurposeAtEnd(words, lexicon);
    findWhatHappens(words, lexicon);
    findStatesBehindJoints(words);
    // Must precede joinMixingIn: in "Add the sugar and mix in the flour", "mix" may become a verb
    // only here, and joining accepts verbs alone.
    findSecondSteps(words, lexicon);
    joinMixingIn(words, lexicon);
    findLessons(words, lexicon);
    findAims(words);
    findEachThing(words, lexicon);
    findToldPlaces(words);
    findActionsOnIt(words, lexicon);
    findNeedsAndOrigins(words, lexicon);
    findQualitiesAndManner(words, lexicon);
}

} // namespace translation
