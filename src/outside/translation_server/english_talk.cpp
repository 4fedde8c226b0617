/*
 * Corrects the tags, forms and dictionary choices of an analysed English sentence where everyday
 * phrases mislead the analysis, and recasts some phrases into a shape closer to the Japanese one.
 * reviewTalk runs a fixed row of small passes over one shared list of words. A pass looks for a
 * pattern of neighbouring words and changes it in place: it retags a word, gives it another lemma
 * or other choices, moves it or leaves it out. The passes keep no state of their own, but a later
 * one sees what the earlier ones changed, so their order counts. The lexicon decides whether a
 * word can be read in the class a pass wants, and where it cannot, the word mostly stays as it
 * was.
 */
#include "outside/translation_server/english_talk.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_daily.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>
#include <utility>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

bool isMark(const EnglishWord& word)
{
    return word.tag == Tag::Punctuation;
}

// Whether a clause ends before this word.
bool endsClause(const EnglishWord& word)
{
    // A coordinator counts as well, so a scan for the end of a clause stops at "and" even where it
    // merely joins two nouns: in "the cat and the dog slept" the first stretch is just "the cat".
    return isMark(word) || word.tag == Tag::Subordinator || word.tag == Tag::Relative ||
           word.tag == Tag::Question || word.tag == Tag::Coordinator;
}

// "My father used to smoke": what he did, no use of him.
void findHabits(Words& words, const Lexicon& lexicon)
{
    // The bound is written as i + 2 < size because size() is unsigned: size - 2 would wrap round
    // to a huge number for a sentence of one word. The passes below write their bounds the same
    // way. The start at 1 allows for the look at words[i - 1].
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        EnglishWord &used = words[i], &to = words[i + 1], &verb = words[i + 2];
        // "used" has to stand right behind a noun or pronoun, so "is used to" drops out here,
        // having a form of "be" in that place.
        if (used.surface != u"used" || to.lemma != "to" || used.tag == Tag::Adjective ||
            (words[i - 1].tag != Tag::Noun && words[i - 1].tag != Tag::Pronoun))
            continue;
        // A finite verb before "used" means that the clause has its verb already, as in "This is
        // the knife used to cut it", where "used" describes the knife.
        const bool hasVerb = std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                                         [](const EnglishWord& word) { return isFinite(word); });
        // With the=0, knife=1, used=2, to=3, cut=4, it=5, is=6 the search starts at 5 and stops at
        // the finite "is". The clause then has another verb, so "used to cut it" belongs to the
        // knife and tells of no habit.
        std::size_t next = i + 3; // "The knife used to cut it is sharp"
        while (next < words.size() && !endsClause(words[next]) && !isFinite(words[next]))
            ++next;
        const bool isModifier = next < words.size() && isFinite(words[next]);
        const bool isVerb = verb.tag == Tag::Verb || verb.tag == Tag::Be || verb.tag == Tag::Have;
        // becomesVerb changes the word it is given, so it stands last: the other tests must have
        // passed before the word behind "to" may be rewritten.
        if (hasVerb || isModifier || (!isVerb && !becomesVerb(verb, lexicon)))
            continue;
        used.tag = Tag::Verb;
        used.form = EnglishForm::Past;
        to.tag = Tag::To;
        // A second verb in base form depends on the same "used to" and gets the same past form.
        // The search starts at i + 4, since "and" can follow the first verb at i + 3 at the
        // earliest, and it ends at the next mark.
        for (std::size_t also = i + 4; also < words.size() && !isMark(words[also]); ++also)
            if (words[also - 1].lemma == "and" && words[also].tag == Tag::Verb &&
                words[also].form == EnglishForm::Base) // "used to lie in the grass and look at the clouds"
                words[also].form = EnglishForm::Past;
    }
}

// "When I was small, my mother would sing to me", "would read to us every night": what was done again and
// again
void findRepeatedDeeds(Words& words)
{
    // One of these words anywhere in the sentence is enough to stop the whole pass: they make
    // "would" a condition, a report, a wish or a question, and then it tells of no past habit.
    const bool isSupposed = std::ranges::any_of(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma,
                       {"if",      "wish",    "unless",  "say",     "think", "tell",       "know",
                        "hope",    "promise", "?",       "believe", "ask",   "expect",     "wonder",
                        "decide",  "sure",    "whether", "fear",    "worry", "would like", "would rather",
                        "without", "imagine", "feel",    "that"});
    });
    if (isSupposed)
        return;
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& verb = words[i + 1];
        // "would like" and "would prefer" tell of a wish now, so verbs of liking never count as
        // repeated deeds.
        if (words[i].lemma != "would" || words[i].tag != Tag::Modal || verb.tag != Tag::Verb ||
            verb.form != EnglishForm::Base || isOneOf(verb.lemma, {"like", "love", "prefer", "hate", "want"}))
            continue;
        // "would" alone proves nothing, so the sentence must also show that it speaks of the past:
        // by a word for repetition, or by a time clause with a verb in the past.
        bool wasThen = false;
        for (std::size_t time = 0; time + 1 < words.size(); ++time) {
            const bool isOther = isOneOf(words[i - 1].lemma, {"i", "you", "it", "this", "that"});
            wasThen = wasThen || (!isOther && isOneOf(words[time].lemma, {"every", "often", "sometimes"})) ||
                      isOneOf(words[time].lemma, {"as a child", "every time"});
            if (!isOneOf(words[time].lemma, {"when", "until", "while", "whenever", "after", "before"}))
                continue;
            for (std::size_t past = time + 1; past < words.size() && past != i && !isMark(words[past]);
                 ++past)
                wasThen = wasThen || (isFinite(words[past]) && words[past].form == EnglishForm::Past);
        }
        if (!wasThen)
            continue;
        // The form is set before "would" goes, because verb refers to a place in the list and
        // leaving out an earlier word moves its contents. What remains is "my mother sang to me".
        verb.form = EnglishForm::Past;
        leaveOut(words, i);
    }
}

// "It's definitely going to rain" is "It definitely is going to rain"; "Are you really going to go?" asks the
// same without "really".
void findSurePlans(Words& words)
{
    for (std::size_t i = 2; i + 2 < words.size(); ++i) {
        // With just one adverb in front of "going" or several, it is the last one, at i - 1, that
        // is moved or left out.
        if (words[i].surface != u"going" || words[i + 1].tag != Tag::To || words[i - 1].tag != Tag::Adverb)
            continue;
        std::size_t be = i - 1;
        // In "It's definitely going to rain" (it=0, 's=1, definitely=2, going=3) this walks from 2
        // back to the "be" at 1. It halts at word 0 at the latest, so the index cannot run below
        // zero.
        while (be > 0 && (words[be].tag == Tag::Adverb || words[be].tag == Tag::Not))
            --be;
        if (words[be].tag == Tag::Be) {
            // A copy, since the adverb is taken out of the list before it is put back in front of
            // "be".
            const EnglishWord how = words[i - 1];
            leaveOut(words, i - 1);
            // One word was taken out and one put in, both before "going", so "going" is at i again
            // and the loop may go on as if nothing had moved.
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(be), how);
        } else if (be > 0 && words[be - 1].tag == Tag::Be &&
                   isOneOf(words[i - 1].lemma, {"really", "actually"})) {
            leaveOut(words, i - 1);
        }
    }
}

// "It's going to rain", "was just going to say"
void findPlans(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (words[i].surface != u"going" || words[i + 1].lemma != "to")
            continue;
        // "rain" may have been read as a noun and "to" as a preposition, as in "going to town".
        // Behind "it is" or "there is" nobody travels anywhere, so the verb is the better reading.
        // "to" is retagged only once the lexicon has yielded that verb.
        const bool isIt =
            i > 1 && isOneOf(words[i - 2].lemma, {"it", "there"}) && words[i - 1].tag == Tag::Be;
        if (isIt && words[i + 1].tag == Tag::Preposition && words[i + 2].tag == Tag::Noun &&
            becomesVerb(words[i + 2], lexicon))
            words[i + 1].tag = Tag::To;
        // "just" has to go before findSurePlans runs: as an adverb in front of "going" it would be
        // moved before "was" there, and this test would no longer find "was" two words ahead of
        // "going".
        if (words[i - 1].lemma == "just" && i > 1 && words[i - 2].tag == Tag::Be &&
            words[i + 1].tag == Tag::To)
            leaveOut(words, i - 1);
    }
}

// "if the other breaks the rules": the other party
void findOtherParty(Words& words, const Lexicon& lexicon)
{
    // A noun in the plural directly before a determiner or pronoun has no place in the sentence,
    // while a verb with its object has: "breaks the rules". The change to a verb is the last
    // condition, so "other" becomes a noun only if that change succeeded.
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i - 1].lemma == "the" && words[i].lemma == "other" && words[i + 1].tag == Tag::Noun &&
            words[i + 1].form == EnglishForm::S &&
            (words[i + 2].tag == Tag::Determiner || words[i + 2].tag == Tag::Pronoun) &&
            becomesFormOf(words[i + 1], EnglishForm::S, Tag::Verb, lexicon)) {
            words[i].tag = Tag::Noun;
            words[i].lemma = "other party";
            words[i].choices = choicesAs(WordClass::Noun, "other party", lexicon);
        }
}

// "Thank you for your patience and understanding", "now or later"
void findSecondThings(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        const bool isLast = i + 1 == words.size() || isMark(words[i + 1]);
        // The word must close its phrase. In "patience and understanding people" something follows
        // that "understanding" could act on, and it is left alone.
        if (words[i - 1].tag != Tag::Coordinator || !isLast)
            continue;
        // Both changes go by what stands on the other side of the conjunction: a noun asks for a
        // noun ("patience and understanding"), an adverb for an adverb ("now or later").
        if (words[i].tag == Tag::Ing && words[i].surface == u"understanding" && words[i - 2].tag == Tag::Noun)
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        if (words[i].surface == u"later" && words[i].tag == Tag::Adjective && words[i - 2].tag == Tag::Adverb)
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "take your garbage home": where to, no kind of garbage.
void findWayHome(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        const EnglishWord& before = words[i - 1];
        const bool isBehindThing = before.tag == Tag::Noun || before.tag == Tag::Pronoun;
        // "home" before a noun ("his home town") or before a finite verb ("my home is small") is
        // still a thing.
        const bool isLast =
            i + 1 == words.size() || (words[i + 1].tag != Tag::Noun && !isFinite(words[i + 1]));
        if (words[i].surface != u"home" || words[i].tag != Tag::Noun || !isBehindThing || !isLast)
            continue;
        // The search leaves out the word right before "home", which is the thing being moved. In
        // "take your garbage home" it covers "take your" and finds "take" there. "see" is in the
        // list for "see her home".
        const bool isMoved = std::any_of(
            words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i) - 1, [](const EnglishWord& word) {
                return isOneOf(word.lemma, {"take", "bring", "drive", "send", "walk", "carry", "get", "see",
                                            "follow", "ride", "accompany"});
            });
        if (isMoved)
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "rained so hard", "works hard", "arrived late": how it is done, unlike "looks hard" and "make it hard".
void findManner(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (words[i].tag != Tag::Adjective ||
            !isOneOf(asciiLower(words[i].surface),
                     {"hard", "harder", "late", "early", "earlier", "fast", "faster"}))
            continue;
        // With a noun, another adjective, "to" or an -ing form behind it, the word is a true
        // adjective: "hard work", "hard to say".
        const bool hasNoun =
            i + 1 < words.size() && (words[i + 1].tag == Tag::Noun || words[i + 1].tag == Tag::Adjective ||
                                     words[i + 1].tag == Tag::To || words[i + 1].tag == Tag::Ing);
        // Steps back over degree words, so that "rained so hard" and "worked as hard as" arrive at
        // the verb itself.
        std::size_t verb = i - 1;
        while (verb > 0 && (words[verb].tag == Tag::Adverb || words[verb].lemma == "as")) // "as hard as"
            --verb;
        // Verbs of seeming and becoming are left out, because the word behind them describes the
        // subject: "looks hard", "got late".
        const bool isDone = (words[verb].tag == Tag::Verb || words[verb].tag == Tag::Ing) &&
                            !isOneOf(words[verb].lemma,
                                     {"become", "get", "seem", "look", "feel", "keep", "remain", "stay",
                                      "taste", "sound", "grow", "turn", "appear", "smell", "prove", "find"});
        // Here a noun stands between the verb and its adverb, so the test above sees "party"
        // rather than "left". Any noun could have its own early or late, hence the demand for
        // "leave" earlier in the sentence.
        const bool isLeft = // "left the party early"
            !isDone && words[i - 1].tag == Tag::Noun && isOneOf(words[i].lemma, {"early", "late"}) &&
            std::any_of(
                words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                [](const EnglishWord& word) { return word.lemma == "leave" && word.tag == Tag::Verb; });
        // In "kicked the ball so hard" (kicked=0, the=1, ball=2, so=3, hard=4) the walk back ends
        // at the noun, 2. The verb is then sought before that noun and must be one of striking or
        // moving, since "hard" behind another verb's object may describe the object, as in "make
        // it hard".
        const bool isStruck = // "kicked the ball so hard"
            words[verb].tag == Tag::Noun && !hasNoun &&
            std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(verb),
                        [](const EnglishWord& word) {
                            return isOneOf(word.lemma,
                                           {"kick", "hit", "push", "pull", "throw", "press", "slam",
                                            "squeeze", "shake", "hug", "bite", "rub", "drive"});
                        });
        if (!hasNoun && (isDone || isLeft || isStruck) && canBe(words[i], WordClass::Adverb, lexicon))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "was paid yesterday": it was done. Only a "paid service" has its price.
void findPayment(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        std::size_t be = i - 1;
        while (be > 0 && (words[be].tag == Tag::Adverb || words[be].tag == Tag::Not))
            --be;
        // A noun behind "paid" would be what it describes, as in "It was paid work". A time is the
        // exception, because "was paid last week" says when it was done.
        if (words[i].surface == u"paid" && words[i].tag == Tag::Adjective && words[be].tag == Tag::Be &&
            (i + 1 == words.size() || words[i + 1].tag != Tag::Noun || ej::isTime(words[i + 1].lemma)))
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle, lexicon);
    }
}

// "After lunch we went out", "Before work …": nobody lunches.
void findMeals(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        EnglishWord& time = words[i + 1];
        // A base form straight after "after" or "before" has no subject, so it cannot be the verb
        // of a clause. If the lexicon knows it as a noun, it is that noun, and the word in front
        // is a preposition. The loop wants a further word behind, such as "we" in "After lunch we
        // went out".
        if (!isOneOf(words[i].lemma, {"after", "before", "until", "since"}) || time.tag != Tag::Verb ||
            time.form != EnglishForm::Base || !canBe(time, WordClass::Noun, lexicon))
            continue;
        words[i].tag = Tag::Preposition;
        becomes(time, Tag::Noun, WordClass::Noun, lexicon);
    }
}

// "made her cry", "saw her smile": what she does, not what she has. Her dress is rather a thing.
void findWhatSheDoes(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& deed = words[i + 1];
        const bool isWatched = isOneOf(words[i - 1].lemma, {"make", "let", "see", "watch", "hear", "help"});
        // With another noun behind it, "her" and the next word belong to a longer name of a thing,
        // as in "saw her dress shop", so nothing is changed.
        if (words[i].lemma != "her" || words[i].tag != Tag::Determiner || !isWatched ||
            deed.tag != Tag::Noun || deed.form != EnglishForm::Base || deed.choices.empty() ||
            (i + 2 < words.size() && words[i + 2].tag == Tag::Noun))
            continue;
        // The spelling can be looked up as a verb directly, because the test above let through
        // nothing but base forms.
        const std::vector<Choice> verbs = choicesAs(WordClass::Verb, asciiLower(deed.surface), lexicon);
        // The lower rank wins. Suppose a word has rank 5 as a verb and 9 as a noun: then "her"
        // becomes a pronoun and the word a verb. With the ranks the other way round both stay as
        // they are, and an equal rank leaves the noun standing too.
        if (!verbs.empty() && verbs.front().entry.rank < deed.choices.front().entry.rank) {
            words[i].tag = Tag::Pronoun;
            becomesVerb(deed, lexicon);
        }
    }
}

// "never seen my father cry", "heard the neighbour sing": what somebody does
void findWatchedDeeds(Words& words, const Lexicon& lexicon)
{
    // Starts at 3 because three words before the deed are read: the verb of watching, a determiner
    // and a person. In "seen my father cry" these are "seen", "my" and "father".
    for (std::size_t i = 3; i < words.size(); ++i) {
        EnglishWord& deed = words[i];
        // The deed has to close its clause or be followed by a preposition or adverb. Otherwise
        // the noun could be the first part of something longer.
        const bool isEnd = i + 1 == words.size() || endsClause(words[i + 1]) ||
                           words[i + 1].tag == Tag::Preposition || words[i + 1].tag == Tag::Adverb;
        if (!isEnd || deed.tag != Tag::Noun || deed.form != EnglishForm::Base || !words[i - 1].isPerson ||
            words[i - 2].tag != Tag::Determiner ||
            !isOneOf(words[i - 3].lemma, {"see", "watch", "hear", "let", "make", "help", "feel"}))
            continue;
        becomesVerb(deed, lexicon);
    }
}

// "told her the truth": her, not hers
void findReceivers(Words& words)
{
    // "her" cannot mean "belonging to her" when a determiner or the start of a clause follows,
    // since there is no noun directly behind for it to own. In "told her the truth" it is
    // therefore the one who was told.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "her" && words[i].tag == Tag::Determiner &&
            (words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Question ||
             words[i + 1].tag == Tag::Subordinator || words[i + 1].tag == Tag::Relative))
            words[i].tag = Tag::Pronoun;
}

// "with the opening facing down", "worth visiting"
void findOpenings(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        const bool isFacing = i + 1 < words.size() && words[i + 1].surface == u"facing";
        // An -ing form behind a determiner and right before "facing" must be the thing that faces
        // somewhere, so it becomes a noun.
        if (words[i].tag == Tag::Ing && words[i - 1].tag == Tag::Determiner && isFacing)
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        if (words[i].tag == Tag::Noun && words[i - 1].lemma == "worth" && words[i].surface.ends_with(u"ing"))
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
        // Reached with the noun tag still in place when the line above could not turn "visiting"
        // into a form of a verb. The lemma is then set by hand to "visit", so that the choices of
        // the verb can be found.
        if (words[i].tag == Tag::Noun && words[i - 1].lemma == "worth" && words[i].lemma == "visiting") {
            words[i].tag = Tag::Ing; // "worth a visit"
            words[i].form = EnglishForm::Ing;
            words[i].lemma = "visit";
            words[i].choices = choicesAs(WordClass::Verb, "visit", lexicon);
        }
    }
}

// "are having guests tonight": they have them. "bring one guest each", "I read it before I understood"
void findPlainForms(Words& words, const Lexicon& lexicon)
{
    // Worked out once for the whole sentence and before the loop, so verbs that the loop itself
    // sets to the past do not count as proof for the words behind them.
    const bool tellsOfPast = std::ranges::any_of(words, [](const EnglishWord& word) {
        return ((word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have ||
                 word.tag == Tag::Do) &&
                word.form == EnglishForm::Past) ||
               isOneOf(word.lemma, {"yesterday", "ago", "last night"}) || word.lemma.starts_with("last ");
    });
    // "I hurt my knee", but not "I always put sugar in it"
    const bool isHabit = std::ranges::any_of(words, [](const EnglishWord& word) {
        // Any of these makes a present habit or a general statement possible, and then a verb
        // spelled alike in present and past is not moved to the past on the strength of its
        // position alone.
        return word.tag == Tag::Modal || word.tag == Tag::Subordinator || word.tag == Tag::Do ||
               word.lemma.starts_with("every ") ||
               isOneOf(word.lemma, {"always", "usually", "often", "every", "each", "sometimes", "never",
                                    "generally", "normally", "everyday", "rarely", "tomorrow", "now"}) ||
               word.lemma.starts_with("once a ") || word.lemma.starts_with("twice a ");
    });
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (words[i].surface == u"having" && words[i - 1].tag == Tag::Be && i + 1 < words.size() &&
            words[i + 1].tag == Tag::Noun && words[i + 1].isPerson) {
            // "having" takes over the form of "be" before "be" is left out, so the tense survives:
            // "were having guests" stays past, "are having guests" stays present.
            words[i].form = words[i - 1].form;
            leaveOut(words, i - 1);
            continue;
        }
        const bool isLast = i + 1 == words.size() || isMark(words[i + 1]);
        if (words[i].surface == u"each" && words[i].tag == Tag::Pronoun && isLast &&
            words[i - 1].tag == Tag::Noun) {
            // In "bring one guest each" the last word has no verb or preposition to belong to. It
            // tells how the things are shared out, so it is handled as the adverb "respectively".
            words[i].tag = Tag::Adverb;
            words[i].lemma = "respectively";
            words[i].choices = choicesAs(WordClass::Adverb, "respectively", lexicon);
        }
        // In "He opened the door and let the dog out" (and=4, let=5) the subject "he" is far away
        // at 0. A sentence that begins with one of these words is taken to carry its subject on
        // past the conjunction.
        const bool goesOn =
            i > 1 && words[i - 1].tag == Tag::Coordinator && // "He opened the door and let the dog out"
            isOneOf(words[0].lemma, {"i", "we", "they", "he", "she", "it", "the", "my", "his", "her",
                                     "no one", "nobody", "none", "neither"});
        const bool isActor =
            words[i - 1].tag == Tag::Pronoun && isOneOf(words[i - 1].lemma, {"i", "we", "they", "you"}) &&
            (i == 1 || words[i - 2].tag == Tag::Punctuation || words[i - 2].tag == Tag::Coordinator ||
             isOneOf(words[i - 2].lemma,
                     {"so", "because", "when", "while", "until", "after", "before", "which"}));
        const bool isSubject = goesOn || isActor;
        // These verbs look the same in the present and the past, so another sign of the past in
        // the sentence has to decide. Only the part up to the first blank is compared: "put away"
        // is checked as "put", and a single word is taken whole.
        if (tellsOfPast && isSubject && words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base &&
            isOneOf(asciiLower(words[i].surface.substr(0, words[i].surface.find(u' '))), // "put away"
                    {"read", "put", "cut", "hit", "set", "shut", "hurt", "let", "quit"}))
            words[i].form = EnglishForm::Past;
        const bool isRead =
            words[i].surface == u"read" && i + 1 < words.size() && // "I read it in a magazine"
            (words[i + 1].tag == Tag::Determiner || isOneOf(words[i + 1].lemma, {"it", "that", "about"}));
        // "read" gets the past without any other sign, but only as the second word, with an object
        // behind it and no sign of habit. "Please read it" is an order and stays as it is.
        if (i == 1 && !isHabit && isRead && words[i].tag == Tag::Verb && words[0].lemma != "please")
            words[i].form = EnglishForm::Past;
        // A subordinator counts as a sign of habit above, so "while" would keep the general case
        // below from acting. A hurt to oneself while doing something is a single event, so this
        // case does without that test.
        const bool isHurt = // "I hurt my back while lifting a box"
            i == 1 && words[0].lemma == "i" && isOneOf(asciiLower(words[i].surface), {"hurt", "cut"}) &&
            i + 3 < words.size() && isOneOf(words[i + 1].lemma, {"my", "myself"}) &&
            std::ranges::any_of(words, [](const EnglishWord& word) {
                return isOneOf(word.lemma, {"while", "when"});
            });
        if (isHurt && words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base)
            words[i].form = EnglishForm::Past;
        // "We set up camp" becomes past because no word for habit speaks against it. "read" is
        // missing from this list since the case above handles it with its stricter demand for an
        // object.
        if (i == 1 && !isHabit && isOneOf(words[0].lemma, {"i", "we", "they", "who"}) && // "Who cut it?"
            words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base &&
            isOneOf(asciiLower(words[i].surface.substr(0, words[i].surface.find(u' '))), // "set up camp"
                    {"put", "cut", "hit", "set", "shut", "hurt", "quit", "let"}))
            words[i].form = EnglishForm::Past;
    }
}

// "The birds fly south": where to
void findWays(Words& words)
{
    // The list of choices must not be empty: resize(1) would otherwise add a blank entry, and the
    // particle would be put behind nothing.
    for (std::size_t i = 1; i < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"north", "south", "east", "west"}) && words[i].tag == Tag::Noun &&
            isOneOf(words[i - 1].lemma, {"fly", "go", "drive", "sail", "head", "travel", "move", "walk"}) &&
            (i + 1 == words.size() || words[i + 1].tag != Tag::Noun) && !words[i].choices.empty()) {
            words[i].tag = Tag::Adverb;
            words[i].choices.resize(1);
            // The particle へ marks the direction, so a translation 南 becomes 南へ.
            words[i].choices.front().entry.translation += "へ";
        }
}

// "That was the best meal": what was. "which documents I need": things that somebody does something with.
void findPointedThings(Words& words, const Lexicon& lexicon)
{
    // A relative word needs something before it to refer to. At the very start, with a finite verb
    // behind it, "that" can only be the subject.
    if (words.size() > 2 && words[0].lemma == "that" && words[0].tag == Tag::Relative && isFinite(words[1]))
        words[0].tag = Tag::Pronoun;
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& thing = words[i];
        // Verbs that are usual behind "what" keep their reading: in "what makes you laugh" the
        // pronoun is the object.
        const bool isDeed = // "what makes you laugh"
            isOneOf(thing.lemma, {"make", "help", "give", "keep", "bother", "bring", "get", "let", "tell",
                                  "cost", "worry", "drive", "scare", "happen", "do"});
        if (!isOneOf(words[i - 1].lemma, {"which", "what"}) || thing.tag != Tag::Verb || isDeed ||
            (i + 2 < words.size() && words[i + 2].tag == Tag::Punctuation) || // "wear what fits you"
            thing.form != EnglishForm::S || words[i + 1].tag != Tag::Pronoun ||
            !isOneOf(words[i + 1].lemma, {"i", "you", "we", "they", "he", "she"}))
            continue;
        // The nouns are looked up before anything is changed, so a word without a noun entry
        // leaves the sentence untouched. The form may stay, since S stands for the plural of nouns
        // as well as for the -s of verbs.
        std::vector<Choice> choices = choicesAs(WordClass::Noun, thing.lemma, lexicon);
        if (choices.empty())
            continue;
        words[i - 1].tag = Tag::Determiner;
        thing.tag = Tag::Noun;
        thing.choices = std::move(choices);
    }
}

// "so I couldn't call you", "so we didn't go": what came of it, no aim
bool isFailure(const Words& words, std::size_t subject)
{
    // subject + 1 is the helping verb and subject + 2 the "not". Without all three words the
    // clause cannot be such a failure.
    if (subject + 2 >= words.size() || words[subject + 2].tag != Tag::Not)
        return false;
    const EnglishWord& helper = words[subject + 1];
    return (isOneOf(words[subject].lemma, {"i", "we"}) && isOneOf(helper.lemma, {"can", "could"})) ||
           (helper.tag == Tag::Do && helper.form == EnglishForm::Past);
}

// "Hang them up so they can dry", "keeps you warm", "hardly any people", "worked as a waiter while …"
void findAimsAndStates(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        // "Hang them up so they can dry": a pronoun and then "can", or a "not" behind the helping
        // verb, make an aim. A comma before "so" rather brings in a result, so a mark there rules
        // it out.
        const bool isAim =
            words[i].surface == u"so" && words[i].tag == Tag::Adverb && words[i + 1].tag == Tag::Pronoun &&
            ((words[i + 2].tag == Tag::Modal && isOneOf(words[i + 2].lemma, {"can", "could"})) ||
             (i + 3 < words.size() && words[i + 3].tag == Tag::Not)) &&
            !isMark(words[i - 1]) && !isFailure(words, i + 1);
        // Walks over the words of the subject to the helping verb. In "hid it so the kids wouldn't
        // find it" (so=2, the=3, kids=4, would=5, not=6) it goes from 3 to 5. A subject that does
        // not begin with a determiner is not followed.
        std::size_t helper = i + 1; // "hid it so the kids wouldn't find it"
        while (helper + 1 < words.size() && words[i + 1].tag == Tag::Determiner &&
               (words[helper].tag == Tag::Determiner || words[helper].tag == Tag::Adjective ||
                words[helper].tag == Tag::Noun))
            ++helper;
        // helper > i + 2 means that at least two words, such as "the kids", make up the subject.
        // With "not" the helping verb must be "would", without it "can" or "could": "so the kids
        // couldn't" is left as a result.
        const bool isKeptAway =
            words[i].surface == u"so" && words[i].tag == Tag::Adverb && helper > i + 2 &&
            words[helper].tag == Tag::Modal && !isMark(words[i - 1]) &&
            (words[helper + 1].tag == Tag::Not ? words[helper].lemma == "would"
                                               : isOneOf(words[helper].lemma, {"can", "could"}));
        if (isAim || isKeptAway) {
            // From here on the word is a subordinator, so endsClause stops at it and later passes
            // see two clauses.
            words[i].tag = Tag::Subordinator;
            words[i].lemma = "so that";
            words[i].choices.clear();
        }
        // "warm", "dry" or "clean" can be verbs, but behind "keep" and its object they name the
        // state that is kept. The form must be the base one, so "keeps you drying" is not touched.
        const bool isKept = isOneOf(words[i - 1].lemma, {"keep", "leave"}) && words[i].tag == Tag::Pronoun &&
                            words[i + 1].tag == Tag::Verb && words[i + 1].form == EnglishForm::Base &&
                            isOneOf(words[i + 1].lemma, {"warm", "dry", "cool", "clean", "open", "free"});
        if (isKept)
            becomes(words[i + 1], Tag::Adjective, WordClass::Adjective, lexicon);
        // "hardly" already says that there are next to none, so "any" adds nothing and is dropped.
        if (words[i].lemma == "hardly" && words[i + 1].lemma == "any" && words[i + 1].tag != Tag::Adverb)
            leaveOut(words, i + 1);
    }
}

// "were both tired", "the only one who laughed", "the little boat", "expect sales to double"
void findPlainQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord &word = words[i], &next = words[i + 1];
        // A noun behind the adjective would be counted by "both", so the word goes only if none
        // follows. In "were both tired" the plural verb already speaks of the two.
        if (word.lemma == "both" && words[i - 1].tag == Tag::Be &&
            (next.tag == Tag::Adjective || next.tag == Tag::Participle) &&
            (i + 2 == words.size() || words[i + 2].tag != Tag::Noun)) {
            leaveOut(words, i);
            continue;
        }
        const bool isPerson = i + 2 < words.size() && words[i + 2].lemma == "who";
        // "one" gets the lemma and choices of "person" because "who" shows that no thing is meant.
        // isPerson is set along with them, so that later passes treat the word as somebody.
        if (words[i - 1].lemma == "the" && word.lemma == "only" && next.lemma == "one" && isPerson) {
            becomes(word, Tag::Adjective, WordClass::Adjective, lexicon);
            next.tag = Tag::Noun;
            next.lemma = "person";
            next.isPerson = true;
            next.choices = choicesAs(WordClass::Noun, "person", lexicon);
        }
        // "a little", "some little" and the like may tell of an amount, so behind these words a
        // singular noun is not enough. "the little boat" has "the" and a singular noun and so
        // speaks of size.
        const bool isOne = next.form == EnglishForm::Base && words[i - 1].tag == Tag::Determiner &&
                           !isOneOf(words[i - 1].lemma, {"a", "some", "no", "any"});
        if (word.surface == u"little" && word.tag == Tag::Adjective && next.tag == Tag::Noun &&
            (isOne || next.form == EnglishForm::S || words[i - 1].tag == Tag::Adjective)) {
            word.lemma = "small";
            word.choices = choicesAs(WordClass::Adjective, "small", lexicon);
        }
        // In "expect sales to double" (expect=0, sales=1, to=2, double=3) "double" was taken for a
        // noun. The change to a verb stands last in the condition, so "to" is retagged only if the
        // lexicon has such a verb. i > 1 guards the look at words[i - 2].
        if (word.lemma == "to" && word.tag == Tag::Preposition && next.tag == Tag::Noun && i > 1 &&
            isOneOf(words[i - 2].lemma, {"expect", "want", "allow", "cause", "teach"}) &&
            (words[i - 1].tag == Tag::Noun || words[i - 1].tag == Tag::Pronoun) &&
            (i + 2 == words.size() || isMark(words[i + 2]) || words[i + 2].tag == Tag::Preposition) &&
            becomesVerb(next, lexicon))
            word.tag = Tag::To;
    }
}

// "any damage he has caused": a thing. "is left dirty": so it stays. "promised never to lie": not to
void findLeftThings(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord &word = words[i], &next = words[i + 1];
        // "any damage he has caused": a base verb between "any" and a pronoun has no subject,
        // while a noun fits and the pronoun opens a clause about it.
        if (words[i - 1].lemma == "any" && word.tag == Tag::Verb && word.form == EnglishForm::Base &&
            !isFinite(next) && next.tag == Tag::Pronoun && canBe(word, WordClass::Noun, lexicon)) {
            words[i - 1].tag = Tag::Determiner;
            becomes(word, Tag::Noun, WordClass::Noun, lexicon);
        }
        // An adjective behind "is left" tells in which state the thing remains, so "left" is the
        // participle of the verb and not the side or a remainder.
        if (word.surface == u"left" && word.tag == Tag::Adjective && words[i - 1].tag == Tag::Be &&
            next.tag == Tag::Adjective)
            becomesFormOf(word, EnglishForm::Participle, Tag::Participle, lexicon);
        // "never" before "to" denies the second verb, not the first. As a plain "not" it says the
        // same: "promised never to lie" is handled like "promised not to lie".
        if (word.lemma == "never" && next.tag == Tag::To && words[i - 1].tag == Tag::Verb) {
            word.tag = Tag::Not;
            word.lemma = "not";
            word.form = EnglishForm::Base;
        }
    }
}

// "kept ringing": what goes on, no sound
void findWhatGoesOn(Words& words, const Lexicon& lexicon)
{
    // Behind "keep" the -ing word is the action that goes on. Entries of several words and words
    // with a noun behind them are left as nouns, since there something is really being kept.
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Verb && isOneOf(words[i].lemma, {"keep", "go on"}) &&
            words[i + 1].tag == Tag::Noun && words[i + 1].surface.ends_with(u"ing") &&
            words[i + 1].surface.find(u' ') == Text::npos &&
            (i + 2 == words.size() || words[i + 2].tag != Tag::Noun))
            becomesFormOf(words[i + 1], EnglishForm::Ing, Tag::Ing, lexicon);
}

// "had my hair cut": somebody else did it.
void findDoneForOne(Words& words)
{
    // With had=0, my=1, hair=2, cut=3 the walk starts at 2 and ends at 3. It must have passed at
    // least one word and the last of them must be a noun, or nothing is there that the deed could
    // have been done to.
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        if (words[i].tag != Tag::Have || words[i + 1].tag != Tag::Determiner)
            continue;
        std::size_t thing = i + 2;
        while (thing < words.size() && (words[thing].tag == Tag::Adjective || words[thing].tag == Tag::Noun))
            ++thing;
        const bool isNext = thing > i + 2 && thing < words.size() && words[thing - 1].tag == Tag::Noun;
        if (isNext && words[thing].tag == Tag::Verb &&
            isOneOf(asciiLower(words[thing].surface),
                    {"cut", "put", "set", "done", "made", "fixed", "cleaned"}))
            becomesParticiple(words[thing]);
    }
}

// "which day suits you": with a question word before it, the noun has a verb behind it.
void findVerbOfQuestion(Words& words, const Lexicon& lexicon)
{
    // "which day suits you": the singular "day" and the plural "suits" would be two nouns in a
    // row, and with a pronoun or determiner behind them there is room for a verb with its object.
    // The change itself is the last condition.
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        const bool isAsked = isOneOf(words[i].lemma, {"which", "what", "whose"}) &&
                             words[i + 1].tag == Tag::Noun && words[i + 1].form == EnglishForm::Base;
        EnglishWord& verb = words[i + 2];
        const Tag behind = words[i + 3].tag;
        if (!isAsked || verb.tag != Tag::Noun || verb.form != EnglishForm::S ||
            (behind != Tag::Pronoun && behind != Tag::Determiner) ||
            !becomesFormOf(verb, EnglishForm::S, Tag::Verb, lexicon))
            continue;
        // Once there is a verb, a "best" later in the clause tells how well it suits and no longer
        // describes a thing: "which day suits you best".
        for (std::size_t last = i + 4; last < words.size() && !isMark(words[last]); ++last)
            if (words[last].surface == u"best" && words[last].tag == Tag::Adjective)
                becomes(words[last], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "The roof leaks": a clause whose only verb was taken for a part of its noun.
void splitNounWithVerb(Words& words, const Lexicon& lexicon)
{
    std::size_t end = 0;
    while (end < words.size() && !endsClause(words[end]))
        ++end;
    // Only a full sentence is sure to have a verb: it ends in a full stop and starts with a
    // determiner. A title, a list or a phrase before a colon or "and" may do without one.
    const bool isClause = end < words.size() && words.back().lemma == "." && words[end].lemma != ":" &&
                          words[end].tag != Tag::Coordinator && words[0].tag == Tag::Determiner;
    const auto acts = [](const EnglishWord& word) {
        return isFinite(word) || word.tag == Tag::Interjection || word.tag == Tag::Ing ||
               word.tag == Tag::Participle;
    };
    // If something in the clause already acts, nothing is missing and no noun needs to be split.
    if (!isClause || std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(end), acts))
        return;
    for (std::size_t i = 1; i < end; ++i) {
        const std::size_t blank = words[i].surface.rfind(u' ');
        if (words[i].tag != Tag::Noun || words[i].form != EnglishForm::S || blank == Text::npos)
            continue;
        // The trial is made on a copy, so a noun that turns out to have no verb in it keeps its
        // surface and its place.
        EnglishWord verb = words[i];
        // For the noun "roof leaks" the blank is at 4. The verb loses five characters in front and
        // becomes "leaks"; its place starts five further on and is 10 - 5 = 5 long. The noun is
        // cut to the four characters of "roof" below, so the two places do not overlap.
        verb.surface.erase(0, blank + 1);
        verb.place.start += static_cast<int>(blank) + 1;
        verb.place.length -= static_cast<int>(blank) + 1;
        if (!becomesFormOf(verb, EnglishForm::S, Tag::Verb, lexicon))
            continue;
        // The last part may be better known as a noun, and then the whole was a compound after
        // all. The lower rank is the preferred one, and an equal rank lets the verb through.
        const std::vector<Choice> nouns = choicesAs(WordClass::Noun, verb.lemma, lexicon);
        if (!nouns.empty() && nouns.front().entry.rank < verb.choices.front().entry.rank)
            continue; // "The high mountain ranges."
        words[i].surface.resize(blank);
        words[i].place.length = static_cast<int>(blank);
        // The shortened noun is looked up anew, because its choices so far belonged to the longer
        // entry.
        becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(verb));
        // The insertion moves the words behind it, and end would no longer be right. Nothing more
        // is needed either, for the clause now has its verb.
        return;
    }
}

// "both indoors and outdoors", "both at home and at work"
void joinBoth(Words& words)
{
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        const Tag next = words[i + 1].tag;
        // Only adverbs and prepositions are joined here. A single noun behind "both" is the
        // business of leaveBothOut.
        if (words[i].lemma != "both" || (next != Tag::Adverb && next != Tag::Preposition))
            continue;
        const auto rest = words.begin() + static_cast<std::ptrdiff_t>(i);
        const auto joint =
            std::find_if(rest, words.end(), [](const EnglishWord& word) { return word.lemma == "and"; });
        if (joint == words.end())
            continue;
        // The new lemma is written before "both" is left out, because the removal makes the
        // iterator unusable. From "both indoors and outdoors" remain "indoors", a "both and" and
        // "outdoors".
        joint->lemma = "both and"; // 屋内でも屋外でも
        leaveOut(words, i);
    }
}

// "couldn't help laughing": nothing else was possible.
void joinCannotHelp(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        if (words[i].tag != Tag::Modal || !isOneOf(words[i].lemma, {"can", "could"}) ||
            words[i + 1].tag != Tag::Not || words[i + 2].lemma != "help")
            continue;
        // In "could not help but laugh" the removal of "but" brings "laugh" to i + 3, the place
        // where "laughing" stands in the other phrase, so the lines below serve both.
        if (words[i + 3].lemma == "but" && i + 4 < words.size() && becomesVerb(words[i + 4], lexicon))
            leaveOut(words, i + 3); // "could not help but laugh"
        else if (words[i + 3].tag != Tag::Ing)
            continue;
        words[i + 3].tag = Tag::Verb;
        // The tense was in the helping verb, which is about to become an adverb, so it is handed
        // over first: "couldn't help laughing" gives a past "laugh", "can't help laughing" the
        // base form.
        words[i + 3].form = words[i].lemma == "could" ? EnglishForm::Past : EnglishForm::Base;
        words[i + 3].choices = choicesAs(WordClass::Verb, words[i + 3].lemma, lexicon);
        words[i].tag = Tag::Adverb; // 思わず笑った
        words[i].lemma = "involuntarily";
        words[i].choices = choicesAs(WordClass::Adverb, "involuntarily", lexicon);
        // Takes out "not" and "help" together. This comes last, because all the places above are
        // counted from i with the two still present. Left are the adverb and the verb:
        // "involuntarily laughed".
        leaveOut(words, i + 1, 2);
    }
}

// "would rather walk than take the bus"
void comparePreferences(Words& words, const Lexicon& lexicon)
{
    const auto rather = std::ranges::find(words, std::string("rather"), &EnglishWord::lemma);
    // The test for begin() comes before the look at rather - 1, which would otherwise lie in front
    // of the list.
    if (rather == words.end() || rather == words.begin() || (rather - 1)->lemma != "would")
        return;
    // A first round turns a misread base form behind "than" into a verb, if a word follows that
    // can belong to it, such as "to" in "than go to the party". The second round depends on this,
    // as it accepts verbs alone.
    for (auto than = rather; than + 2 < words.end(); ++than) {
        const Tag behind = (than + 2)->tag;
        const bool isDeed = (than + 1)->tag != Tag::Verb && (than + 1)->form == EnglishForm::Base &&
                            (behind == Tag::Determiner || behind == Tag::Pronoun || behind == Tag::To ||
                             behind == Tag::Preposition);
        if (than->lemma == "than" && isDeed) // "than go to the party"
            becomesVerb(than[1], lexicon);
    }
    for (auto than = rather; than + 1 < words.end(); ++than)
        if (than->lemma == "than" && (than + 1)->tag == Tag::Verb && (than + 1)->form == EnglishForm::Base) {
            // The second deed becomes an -ing form behind a preposition, as if it were "than
            // taking the bus", so the sentence is left with a single main verb. One such pair is
            // enough, hence the return.
            than->tag = Tag::Preposition;
            (than + 1)->tag = Tag::Ing;
            (than + 1)->form = EnglishForm::Ing;
            return;
        }
}

// "people singing and dancing": what they do, no arts.
void findWhatPeopleDo(Words& words, const Lexicon& lexicon)
{
    // A single -ing noun counts only if no noun and no finite verb follows. Otherwise it may
    // belong to a longer name or be the subject, as in "singing is fun".
    const auto isDeed = [&](std::size_t i) {
        return i < words.size() && words[i].tag == Tag::Noun && words[i].surface.ends_with(u"ing") &&
               words[i].surface.find(u' ') == Text::npos &&
               (i + 1 == words.size() || (words[i + 1].tag != Tag::Noun && !isFinite(words[i + 1])));
    };
    for (std::size_t i = 1; i < words.size(); ++i) {
        // People or animals in the plural must stand right before the word. Things are left out,
        // since they do not sing or dance and the noun may be a real one there.
        const bool isPeople = words[i - 1].tag == Tag::Noun && words[i - 1].form == EnglishForm::S &&
                              (words[i - 1].isPerson || ej::isAmong(ej::Words::Animal, words[i - 1].lemma));
        if (!isPeople || !isDeed(i) || !becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon))
            continue;
        // "singing and dancing": once the first is a deed, the second joins it. It has "and" in
        // front of it and not the people, so the loop would not find it by itself.
        if (i + 2 < words.size() && words[i + 1].tag == Tag::Coordinator && isDeed(i + 2))
            becomesFormOf(words[i + 2], EnglishForm::Ing, Tag::Ing, lexicon);
    }
}

// "is five minutes slow": late
void findWrongClocks(Words& words)
{
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].surface == u"slow" && words[i - 1].lemma == "minute" &&
            words[i - 2].tag == Tag::Number) {
            words[i].tag = Tag::Adjective;
            words[i].lemma = "late";
        }
}

// "needs a little more salt": もう少しの
void joinLittleMore(Words& words)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        EnglishWord& more = words[i + 1];
        if (!isOneOf(words[i].lemma, {"a little", "a bit"}) || more.lemma != "more" || more.choices.empty() ||
            (words[i + 2].tag != Tag::Noun && words[i + 2].tag != Tag::Adjective))
            continue;
        // An adjective behind "more" is accepted only with a noun after it, because otherwise "a
        // little more" is a degree of that adjective and not an amount of something.
        const bool isThing =
            words[i + 2].tag == Tag::Noun || // "a little more fresh air", not "a little more careful"
            (i + 3 < words.size() && words[i + 3].tag == Tag::Noun);
        if (!isThing)
            continue;
        more.tag = Tag::Adjective;
        more.lemma = "a little more";
        // One choice is kept and then overwritten, so the fixed phrase has no rival. The test for
        // an empty list above makes sure that there is one to keep.
        more.choices.resize(1);
        more.choices.front().entry.translation = "もう少しの";
        more.choices.front().entry.grammar = "adj-f";
        // This comes last: more refers to a place in the list, and the removal of the word before
        // it moves other contents there.
        leaveOut(words, i);
    }
}

// "speaks both Spanish and English": "and" says it of two single things.
void leaveBothOut(Words& words)
{
    // Requires a singular noun directly followed by "and", so the pair is spelled out in the
    // sentence. "both friends" has a plural and keeps its "both".
    for (std::size_t i = 1; i + 3 < words.size(); ++i)
        if (words[i].lemma == "both" && words[i].tag == Tag::Determiner && words[i + 1].tag == Tag::Noun &&
            words[i + 1].form == EnglishForm::Base && words[i + 2].lemma == "and")
            leaveOut(words, i);
}

// "works at a bank and lives near it": what he does second, though his lives are things, too.
void findSecondDeeds(Words& words, const Lexicon& lexicon)
{
    bool hasDeed = false;
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        const EnglishWord &before = words[i - 2], &behind = words[i + 1];
        // Remembers across the loop whether the clause had a verb in -s so far, and forgets it
        // where a clause ends. In "He works at a bank and lives near it" it is set when before
        // reaches "works" and still holds when deed is "lives".
        hasDeed =
            !endsClause(before) && (hasDeed || (before.tag == Tag::Verb && before.form == EnglishForm::S));
        EnglishWord& deed = words[i];
        // The noun before "and" must not be a plural itself, since two plurals side by side are a
        // pair of things: "sells books and plants".
        const bool isJoined =
            words[i - 1].tag == Tag::Coordinator && before.tag == Tag::Noun && before.form != EnglishForm::S;
        if (!hasDeed || !isJoined || deed.tag != Tag::Noun || deed.form != EnglishForm::S ||
            deed.choices.empty())
            continue;
        // Tried on a copy, because the noun reading has to survive if the words behind it speak
        // against the verb.
        EnglishWord verb = deed;
        if (!becomesFormOf(verb, EnglishForm::S, Tag::Verb, lexicon))
            continue;
        // An object right behind settles it without regard to ranks. A preposition or adverb is
        // weaker proof, so the verb must then rank at least as well as the noun. "of" is excluded
        // because it mostly follows a noun, as in "lives of".
        const bool hasObject = behind.tag == Tag::Determiner || behind.tag == Tag::Pronoun;
        const bool isRatherDone = (behind.tag == Tag::Preposition || behind.tag == Tag::Adverb) &&
                                  behind.lemma != "of" &&
                                  verb.choices.front().entry.rank <= deed.choices.front().entry.rank;
        if (hasObject || isRatherDone)
            deed = std::move(verb);
    }
}

// "is kind but strict": how somebody is; a thing of which there are many has an article.
void findBareQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        std::size_t be = i - 1;
        const bool isCompared = words[i - 1].lemma == "as" && words[i + 1].lemma == "as"; // "as kind as"
        // An article would stop this walk, so words[be] would be no form of "be" and "is a kind
        // of" is not touched. In "as kind as" the first "as" is stepped over too.
        while (be > 0 && (words[be].tag == Tag::Adverb || words[be].tag == Tag::Not ||
                          (isCompared && words[be].lemma == "as")))
            --be;
        // "to" counts as an end for "is kind to animals", where what follows belongs to the
        // quality.
        const bool isEnd = isCompared || endsClause(words[i + 1]) || words[i + 1].lemma == "to";
        if (words[i].tag == Tag::Noun && words[i].form == EnglishForm::Base && words[be].tag == Tag::Be &&
            isEnd &&
            isOneOf(words[i].lemma, {"kind", "patient", "light", "square", "flat", "sweet", "cold", "fit",
                                     "mean", "novel", "quiet", "calm", "bitter", "round"}))
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    }
}

// "on our way to the hotel": before arriving
void joinOnTheWay(Words& words)
{
    for (std::size_t i = 0; i + 4 < words.size(); ++i)
        if (words[i].lemma == "on" && words[i + 1].tag == Tag::Determiner && words[i + 2].lemma == "way" &&
            words[i + 3].lemma == "to" && words[i + 4].tag != Tag::Verb) {
            words[i].tag = Tag::Preposition;
            // Four words become one preposition: "on" carries the whole meaning, and the three
            // behind it are left out. The place itself, "the hotel", then follows directly.
            words[i].lemma = "on the way to";
            words[i].choices.clear();
            leaveOut(words, i + 1, 3);
        }
}

// "Few people know it", "Few of them can cook": most do not. "Few errors were found": hardly any.
void findFew(Words& words)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        const bool isSubject = i == 0 || endsClause(words[i - 1]);
        // "few" must open its clause, because the lines below turn it into a denial of the verb
        // that follows and so need it to be part of the subject.
        if (!isSubject || asciiLower(words[i].surface) != "few" || words[i].choices.empty())
            continue;
        if (words[i + 1].lemma == "of") {
            // "Few of them can cook" (few=0, of=1, them=2, can=3, cook=4): the search starts at 2,
            // passes over the helping "can" and ends at "cook". That verb is denied and "few"
            // becomes "most", so the sense is "most of them cannot cook".
            std::size_t deed = i + 2;
            while (deed + 1 < words.size() && !endsClause(words[deed]) && !isFinite(words[deed]))
                ++deed;
            while (deed + 1 < words.size() &&
                   (words[deed].tag == Tag::Modal || words[deed].tag == Tag::Have ||
                    words[deed].tag == Tag::Adverb))
                ++deed;
            // A clause that ends before a verb turns up has nothing to deny, so "few" stays as it
            // was.
            if (endsClause(words[deed]))
                continue;
            words[i].tag = Tag::Pronoun;
            words[i].lemma = "most";
            words[i].choices.clear();
            words[deed].isDenied = true;
            continue;
        }
        if (words[i].tag != Tag::Adjective || words[i + 1].tag != Tag::Noun)
            continue;
        std::size_t verb = i + 2;
        while (verb < words.size() && words[verb].tag == Tag::Adverb)
            ++verb;
        if (verb == words.size() || !(words[verb].tag == Tag::Verb || words[verb].tag == Tag::Be))
            continue;
        if (words[i + 1].isPerson) {
            // "Few people know it" becomes "most people do not know it": the translation of "few"
            // and the denial of the verb belong together, and either one alone would turn the
            // meaning round.
            words[i].choices.resize(1);
            words[i].choices.front().entry.translation = "ほとんどの";
            words[verb].isDenied = true;
        } else {
            words[i].tag = Tag::Adverb;
            words[i].lemma = "hardly";
            words[i].choices.clear();
            // Moves "hardly" from the front to the verb. "Few errors were found" has its verb
            // "were" at 2, so the first three words turn to "errors were hardly", with "found"
            // behind. With another verb the turn ends before it: "Few trains stop" gives "trains
            // hardly stop".
            std::rotate(words.begin() + static_cast<std::ptrdiff_t>(i),
                        words.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                        words.begin() +
                            static_cast<std::ptrdiff_t>(words[verb].tag == Tag::Be ? verb + 1 : verb));
        }
    }
}

// "likes tea better than coffee", "Which do you like better?": the verb compares already.
void findLikedBetter(Words& words)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        if (words[i].surface != u"better" || (words[i + 1].lemma != "than" && words[i + 1].lemma != "?"))
            continue;
        std::size_t verb = i - 1;
        // The walk back stays inside the clause, so a "like" in an earlier clause cannot take the
        // "better" of this one.
        while (verb > 0 && !endsClause(words[verb]) && words[verb].tag != Tag::Verb)
            --verb;
        if (words[verb].lemma == "like" && words[verb].tag == Tag::Verb)
            leaveOut(words, i);
    }
}

// "the end of this month": a time that something belongs to
void findNamedTimes(Words& words)
{
    // Behind a preposition such words are no longer free adverbs of time but what the preposition
    // refers to. Testing the end of the lemma lets prepositions of several words that end in "of"
    // through as well.
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].tag == Tag::Adverb && words[i - 1].tag == Tag::Preposition &&
            words[i - 1].lemma.ends_with("of") &&
            isOneOf(words[i].lemma, {"this month", "this year", "this week"}))
            words[i].tag = Tag::Noun;
}

// "on your right": on that side, no right that one has
void findSides(Words& words)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag != Tag::Noun;
        if (words[i].tag != Tag::Noun || !isOneOf(asciiLower(words[i].surface), {"right", "left"}) ||
            !isEnd || words[i - 1].tag != Tag::Determiner || !isOneOf(words[i - 2].lemma, {"on", "to"}))
            continue;
        // All dictionary choices give way to this one, because "right" as a noun could also be
        // what one is entitled to. The -side words 右側 and 左側 leave no such doubt.
        words[i].choices = {
            {{words[i].lemma, WordClass::Noun, words[i].lemma.starts_with("right") ? "右側" : "左側", "", 0},
             1}};
    }
}

// "by bus or train": nobody trains
void findOtherMeans(Words& words, const Lexicon& lexicon)
{
    // Starts at 3 because "by", the first noun and "or" are all read before the word. The noun in
    // the same phrase shows that the second word must be one too.
    for (std::size_t i = 3; i < words.size(); ++i) {
        const bool isEnd = i + 1 == words.size() || isMark(words[i + 1]);
        if (isEnd && words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base &&
            words[i - 1].lemma == "or" && words[i - 2].tag == Tag::Noun && words[i - 3].lemma == "by" &&
            canBe(words[i], WordClass::Noun, lexicon))
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
    }
}

// "much warmer than my old one": no thing that warms
void findComparisons(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& quality = words[i];
        const std::string surface = asciiLower(quality.surface);
        // "than" behind a noun in -er suggests a comparative that was mistaken for a thing: "a
        // warmer" exists, but nothing is usually compared with it this way.
        if (quality.tag != Tag::Noun || words[i + 1].lemma != "than" || !surface.ends_with("er"))
            continue;
        for (const EnglishReading& reading : readingsOf(surface)) {
            if (reading.wordClass != WordClass::Adjective || reading.form != EnglishForm::Comparative)
                continue;
            // Adjectival nouns are kept beside adjectives, since many English adjectives have such
            // a word as their Japanese counterpart.
            std::vector<Choice> choices = lexicon.find(reading.lemma);
            std::erase_if(choices, [](const Choice& choice) {
                return choice.entry.wordClass != WordClass::Adjective &&
                       choice.entry.wordClass != WordClass::AdjectivalNoun;
            });
            if (choices.empty())
                continue;
            // For "warmer" the lemma becomes "warm" with the form Comparative. The first reading
            // that has fitting entries is used and the rest are ignored; if none has any, the noun
            // stays.
            quality.tag = Tag::Adjective;
            quality.form = EnglishForm::Comparative;
            quality.lemma = reading.lemma;
            quality.choices = std::move(choices);
            // "much" before a noun was perhaps an amount. Before a comparative it is a degree, so
            // its tag has to follow the change.
            if (isOneOf(words[i - 1].lemma, {"much", "far", "even"}))
                words[i - 1].tag = Tag::Adverb;
            break;
        }
    }
}

// "got her purse stolen", "get your hair cut": as with "have"
void findGotDone(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        if (words[i].lemma != "get" || (words[i].tag != Tag::Verb && words[i].tag != Tag::Ing) ||
            words[i + 1].tag != Tag::Determiner)
            continue;
        std::size_t thing = i + 2;
        while (thing < words.size() && (words[thing].tag == Tag::Adjective || words[thing].tag == Tag::Noun))
            ++thing;
        // There must be a thing between, ending in a noun, and a word behind it. Without them it
        // is the plain "get", as in "got her purse".
        if (thing == i + 2 || thing == words.size() || words[thing - 1].tag != Tag::Noun)
            continue;
        // A few words are accepted although they are tagged as verbs, because their participle is
        // easily mistaken for another form; they are turned into participles below.
        const bool isDone = words[thing].tag == Tag::Participle ||
                            (words[thing].tag == Tag::Verb &&
                             isOneOf(asciiLower(words[thing].surface), {"cut", "fixed", "done", "stolen"}));
        if (!isDone)
            continue;
        if (words[thing].tag == Tag::Verb)
            becomesFormOf(words[thing], EnglishForm::Participle, Tag::Participle, lexicon);
        // The form is not touched, so "got her purse stolen" stays in the past as "had her purse
        // stolen".
        words[i].tag = Tag::Have;
        words[i].lemma = "have";
        words[i].choices.clear();
    }
}

// "for the seven o'clock show": no verb
void findShowsByHour(Words& words, const Lexicon& lexicon)
{
    // An hour cannot be the subject of a base verb, so the word behind "o'clock" is the thing that
    // takes place then.
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (words[i].lemma == "o'clock" && words[i + 1].tag == Tag::Verb &&
            words[i + 1].form == EnglishForm::Base && canBe(words[i + 1], WordClass::Noun, lexicon))
            becomes(words[i + 1], Tag::Noun, WordClass::Noun, lexicon);
}

// "He's been ill": has; "what happened to him", "The lion let the mouse go", "He put it away": what was done
void findPasts(Words& words)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        EnglishWord &word = words[i], &next = words[i + 1];
        // The limit of two characters lets the short "'s" through and keeps "was" out. "been" can
        // follow "has" but not "is", so it settles which of the two the short form stands for.
        if (word.tag == Tag::Be && word.surface.ends_with(u"s") && word.surface.size() <= 2 &&
            next.surface == u"been") {
            word.tag = Tag::Have;
            word.lemma = "have";
        }
        // In "what happened to him" nothing stands before the participle that could help it, so it
        // is the verb itself. Participles in -n, like "taken", differ from their past form and are
        // left out.
        if (isOneOf(word.lemma, {"what", "who"}) && next.tag == Tag::Participle && next.lemma != "be" &&
            !next.surface.ends_with(u"n") && (i == 0 || words[i - 1].tag != Tag::Preposition)) {
            word.tag = word.tag == Tag::Determiner ? Tag::Question : word.tag;
            next.tag = Tag::Verb;
            next.form = EnglishForm::Past;
        }
        const bool isDone =
            isOneOf(asciiLower(next.surface), {"put", "cut", "hit", "let", "shut", "quit", "hurt", "set"}) &&
            ((next.tag == Tag::Verb && next.form == EnglishForm::Base) ||
             (next.tag == Tag::Participle && next.lemma == "let"));
        // Behind "he" or a singular noun the present would need an -s: "he puts". So "he put"
        // without one can only be the past, or depend on another verb, which isHelped checks
        // below.
        const bool isOther = (word.tag == Tag::Pronoun && isOneOf(word.lemma, {"he", "she", "it"})) ||
                             (word.tag == Tag::Noun && word.form == EnglishForm::Base);
        const bool isAsked = i > 0 && isOneOf(words[i - 1].lemma, {"where", "what", "who"}) &&
                             isOneOf(word.lemma, {"i", "we", "they", "you"}); // "where I put my glasses"
        // A question that begins with "have" needs a participle later on. "come" or "put" looks
        // the same as the base form, so it may have been tagged as a verb.
        const bool asksPerfect =
            words[0].tag == Tag::Have && words.back().lemma == "?"; // "Has the mail come yet?"
        if (asksPerfect && next.tag == Tag::Verb &&
            isOneOf(asciiLower(next.surface), {"come", "become", "run", "put", "read", "cut", "hit"}))
            becomesParticiple(next);
        const bool goesOn =
            word.tag == Tag::Coordinator && next.tag == Tag::Participle && i + 2 < words.size() &&
            isOneOf(asciiLower(next.surface), {"made", "told", "left", "found", "held", "caught", "got",
                                               "brought", "built", "kept", "put", "said", "sent"});
        // "locked the door and made her work" needs three signs: an object behind "made", a past
        // verb before the "and", and no "be" or "have" before it. With "had locked the door and
        // made" the second word would really be a participle.
        const bool isToldOfPast =
            goesOn &&
            (words[i + 2].tag == Tag::Noun || words[i + 2].tag == Tag::Determiner ||
             words[i + 2].tag == Tag::Pronoun) &&
            std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                        [](const EnglishWord& other) {
                            return other.tag == Tag::Verb && other.form == EnglishForm::Past;
                        }) &&
            std::none_of(
                words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                [](const EnglishWord& other) { return other.tag == Tag::Be || other.tag == Tag::Have; });
        if (isToldOfPast) { // "locked the door and made her work"
            next.tag = Tag::Verb;
            next.form = EnglishForm::Past;
        }
        // Goes back to the start of the clause, so a verb in an earlier clause has no say in this
        // one.
        std::size_t first = i;
        while (first > 0 && !endsClause(words[first - 1]))
            --first;
        // A finite verb or "to" earlier in the clause may govern the base form, as in "Did he put
        // it away?", and then it must not become past.
        const bool isHelped =
            std::any_of(words.begin() + static_cast<std::ptrdiff_t>(first),
                        words.begin() + static_cast<std::ptrdiff_t>(i),
                        [](const EnglishWord& other) { return isFinite(other) || other.tag == Tag::To; });
        if (isDone && (isOther || isAsked) && !isHelped) {
            next.tag = Tag::Verb;
            next.form = EnglishForm::Past;
        }
    }
}

// "She's the one who broke it", "My brother is the tall one with the beard": the person
void findTheOne(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        // Steps back over adjectives, so "the tall one" is found as well as "the one".
        std::size_t the = i - 1;
        while (the > 0 && words[the].tag == Tag::Adjective)
            --the;
        const std::size_t who = the > 2 && words[the - 2].tag == Tag::Modal ? the - 3 : the > 1 ? the - 2 : 0;
        const bool isSomebody = // "I'll be the one with the hat"
            the > 1 && words[the - 1].tag == Tag::Be && words[i + 1].tag == Tag::Preposition &&
            (isOneOf(words[who].lemma, {"i", "you", "he", "she", "who"}) ||
             (words[who].tag == Tag::Noun &&
              (words[who].isPerson || lexicon.verbSenses().isOf(words[who].lemma, "Person"))));
        // With "who" behind it, "one" is a person whatever the subject. Before a preposition it
        // could be a thing, "the one with the lid", so there the subject has to be somebody.
        if (words[the].lemma == "the" && words[i].lemma == "one" &&
            (isSomebody || (the + 1 == i && words[i + 1].lemma == "who"))) {
            words[i].tag = Tag::Noun;
            words[i].lemma = "person";
            words[i].isPerson = true;
            words[i].choices = choicesAs(WordClass::Noun, "person", lexicon);
        }
    }
}

// "doesn't talk much", "the more confused I became", "left the office earlier than usual"
void findDegrees(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        EnglishWord& word = words[i];
        const bool isEnd = i + 1 == words.size() || endsClause(words[i + 1]);
        // At the end of a clause "much" has no noun to count and tells how far the verb goes.
        // Behind "be", "how" or an adverb, as in "very much" or "how much", it is left alone.
        if (word.surface == u"much" && word.tag == Tag::Adjective && isEnd &&
            words[i - 1].tag != Tag::Adverb && words[i - 1].tag != Tag::Be && words[i - 1].lemma != "how") {
            word.tag = Tag::Adverb;
            word.choices.clear();
        }
        if (isOneOf(words[i - 1].lemma, {"more", "less"}) && word.tag == Tag::Participle &&
            i + 1 < words.size() && words[i + 1].tag == Tag::Pronoun &&
            canBe(word, WordClass::Adjective, lexicon))
            becomes(word, Tag::Adjective, WordClass::Adjective, lexicon);
        const bool isBehindThing = words[i - 1].tag == Tag::Noun || words[i - 1].tag == Tag::Verb;
        // isEnd is asked first, because at the last word there is no words[i + 1] to look at. Its
        // being true there keeps the second test from running.
        if (word.surface == u"earlier" && word.tag == Tag::Adjective && isBehindThing &&
            (isEnd || words[i + 1].lemma.starts_with("than"))) {
            word.tag = Tag::Adverb;
            word.lemma = "earlier";
            word.choices.clear();
        }
    }
}

// "Which do you prefer, summer or winter?": nobody winters
void findOffered(Words& words, const Lexicon& lexicon)
{
    // Reads three words back, for ", summer or winter?" has the comma, the first thing and "or" in
    // front of the last. The comma shows that the offer stands apart from the question.
    for (std::size_t i = 3; i + 1 < words.size(); ++i)
        if (words.back().lemma == "?" && isMark(words[i + 1]) && words[i].tag == Tag::Verb &&
            words[i].form == EnglishForm::Base && words[i - 1].lemma == "or" &&
            words[i - 2].tag == Tag::Noun && words[i - 3].lemma == "," &&
            canBe(words[i], WordClass::Noun, lexicon))
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
}

// "doesn't sound right", "feels wrong": how it is, no right that it has
void findSeemingRight(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i)
        if (isOneOf(asciiLower(words[i].surface), {"right", "wrong"}) && words[i].tag != Tag::Adjective &&
            isOneOf(words[i - 1].lemma, {"sound", "look", "feel", "seem", "taste"}) &&
            (i + 1 == words.size() || words[i + 1].tag != Tag::Noun))
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    for (std::size_t i = 1; i < words.size(); ++i) { // "You don't look well", "Is she all right?"
        std::size_t before = i - 1;
        // In a question the subject stands between "be" and its quality. "Is she all right?"
        // (is=0, she=1, all right=2) goes from 1 back to 0. In a statement the walk does not
        // happen, and "be" must be directly in front.
        while (before > 0 && words.back().lemma == "?" && words[before].tag != Tag::Be &&
               !isFinite(words[before]))
            --before;
        const bool isSeen = isOneOf(words[i - 1].lemma, {"look", "feel", "seem"}),
                   isSo = words[before].tag == Tag::Be;
        const bool isEnd =
            i + 1 == words.size() || endsClause(words[i + 1]) || words[i + 1].tag == Tag::Adverb;
        const bool isWell = isOneOf(words[i].lemma, {"well", "very well"}) && (isSeen || isSo);
        const bool isFine =
            isOneOf(words[i].lemma, {"all right", "alright", "okay", "ok"}) && (isSeen || isSo);
        // Words tagged as fixed keep their meaning, as does anything that is followed by more of
        // the same phrase.
        if (!isEnd || !(isWell || isFine) || words[i].tag == Tag::Fixed)
            continue;
        words[i].tag = Tag::Adjective;
        // One made-up choice replaces those from the dictionary: 元気 for health with "well", 大丈夫
        // for "all right" and "okay", both as adjectival nouns.
        words[i].choices = {
            {{"well", WordClass::AdjectivalNoun, isWell ? "元気" : "大丈夫", "adj-na", 0}, 1}};
    }
}

// "promised his mother that he would be good": what he said, not which mother
void findWhatIsTold(Words& words)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        // Only someone who can be told something counts: a person, an organization or a place that
        // stands for the people in it, as in "told the bank that".
        const bool isSomebody = words[i - 1].isPerson || isOf(words[i - 1], "Organization") ||
                                isOneOf(words[i - 1].lemma, {"school", "company", "bank", "office", "hotel"});
        if (words[i].lemma != "that" || words[i].tag != Tag::Relative || !isSomebody ||
            (words[i + 1].tag != Tag::Pronoun && words[i + 1].tag != Tag::Determiner))
            continue;
        // In "He promised his mother that he" (promised=1, his=2, mother=3, that=4) the walk
        // passes 3 and 2 and finds "promise" at 1. Such a verb wants to say what was told, so
        // "that" brings in the content and does not describe the mother.
        std::size_t verb = i - 1;
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
                            words[verb].tag == Tag::Adjective))
            --verb;
        if (isOneOf(words[verb].lemma, {"tell", "promise", "assure", "warn", "remind", "convince", "persuade",
                                        "inform", "show"}))
            words[i].tag = Tag::Subordinator;
    }
}

// "The wolf knocked on the door, but …", "the boy said to his sister": a clause has its verb.
void findVerbsOfClauses(Words& words)
{
    // Goes through the sentence clause by clause. end is the word that closes one, and the next
    // begins behind it, so two closing words in a row merely give an empty clause that fails the
    // tests.
    for (std::size_t start = 0; start < words.size();) {
        std::size_t end = start;
        while (end < words.size() && !endsClause(words[end]))
            ++end;
        const auto first = words.begin() + static_cast<std::ptrdiff_t>(start),
                   last = words.begin() + static_cast<std::ptrdiff_t>(end);
        const bool isJoined = end < words.size() && // a title or an opening phrase may do without
                              (words[end].lemma == "." || words[end].lemma == "!" ||
                               (words[end].lemma == "," && end + 1 < words.size() &&
                                isOneOf(words[end + 1].lemma, {"but", "and", "so"})) ||
                               isOneOf(words[end].lemma, {"but", "because", "when", "while", "so that",
                                                          "until", "before", "after", "as soon as"}));
        const auto acts = [](const EnglishWord& word) {
            return isFinite(word) || word.tag == Tag::Interjection || word.tag == Tag::Ing;
        };
        const auto verb = std::find_if(first, last, [](const EnglishWord& word) {
            return word.tag == Tag::Participle && word.lemma != "be";
        });
        // The order matters: verb must be neither last nor first before anything is read through
        // it or through verb - 1. In "The wolf knocked on the door, but" the participle at 2 has
        // the noun "wolf" before it and nothing else in the clause acts.
        const bool isClause =
            isJoined && verb != last && verb != first && (verb - 1)->tag == Tag::Noun &&
            (start == 0 || words[start - 1].tag == Tag::Coordinator ||
             words[start - 1].tag == Tag::Subordinator || words[start - 1].lemma == ",") &&
            std::none_of(first, last, acts) &&
            (first->tag == Tag::Determiner || first->tag == Tag::Noun || first->tag == Tag::Number);
        // The spelling must also be possible as a past form. "knocked" is both, while "broken" is
        // a participle alone and cannot be the verb of the clause.
        if (isClause &&
            std::ranges::any_of(readingsOf(asciiLower(verb->surface)), [](const EnglishReading& form) {
                return form.wordClass == WordClass::Verb && form.form == EnglishForm::Past;
            })) {
            verb->tag = Tag::Verb;
            verb->form = EnglishForm::Past;
        }
        start = end + 1;
    }
}

// "Is she home?", "is at home": there
void findHome(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        EnglishWord& home = words[i];
        const bool isEnd = i + 1 == words.size() || isMark(words[i + 1]) || words[i + 1].tag == Tag::Adverb ||
                           words[i + 1].tag == Tag::Preposition || words[i + 1].tag == Tag::Coordinator ||
                           words[i + 1].tag == Tag::Subordinator || ej::isTime(words[i + 1].lemma);
        std::size_t be = i - 1;
        while (
            be > 0 && !endsClause(words[be]) &&
            (words[be].tag == Tag::Adverb || words[be].tag == Tag::Not ||
             isOneOf(words[be].lemma, {"nobody", "anybody", "anyone", "no one"}) || // "There was nobody home"
             (words.back().lemma == "?" && words[be].tag != Tag::Be && !isFinite(words[be]))))
            --be;
        // A determiner or preposition right before the word makes "home" a thing again, as in "Is
        // this your home?", although "be" would be found there too.
        if (!isEnd || words[be].tag != Tag::Be || !isOneOf(home.lemma, {"home", "at home"}) ||
            words[i - 1].tag == Tag::Determiner || words[i - 1].tag == Tag::Preposition)
            continue;
        home.tag = Tag::Adverb;
        // The choices come from "at home" for both spellings, since behind "be" a bare "home" says
        // where somebody is and not where they go.
        home.choices = choicesAs(WordClass::Adverb, "at home", lexicon);
    }
}

// "is in the garden watering the plants": what he does there, no garden that does it
void findDeedsAtPlaces(Words& words)
{
    for (std::size_t i = 0; i + 4 < words.size(); ++i) {
        if (words[i].tag != Tag::Be || words[i + 1].tag != Tag::Preposition ||
            !isOneOf(words[i + 1].lemma, {"in", "at", "on", "by", "outside"}))
            continue;
        std::size_t deed = i + 2;
        while (deed < words.size() && (words[deed].tag == Tag::Determiner ||
                                       words[deed].tag == Tag::Adjective || words[deed].tag == Tag::Noun))
            ++deed;
        // There must be a place ending in a noun, and it may not be a person: in "is by the man
        // watering the plants" it may well be the man who does it.
        if (deed == i + 2 || deed == words.size() || words[deed].tag != Tag::Ing ||
            words[deed - 1].tag != Tag::Noun || words[deed - 1].isPerson)
            continue;
        std::size_t end = deed;
        while (end < words.size() && !endsClause(words[end]))
            ++end;
        const auto first = words.begin() + static_cast<std::ptrdiff_t>(i);
        // "She is in the garden watering the plants." has is=1, in=2, watering=5 and the full stop
        // at 8. The turn of the words from 2 to 7 puts 5 first: "is watering the plants in the
        // garden". Now "be" stands right before its -ing form.
        std::rotate(first + 1, words.begin() + static_cast<std::ptrdiff_t>(deed),
                    words.begin() + static_cast<std::ptrdiff_t>(end));
    }
}

} // namespace

// The list is changed in place, and a pass may shorten it, lengthen it or put it in another order.
// Places found before this call are therefore no longer good after it.
void reviewTalk(Words& words, const Lexicon& lexicon)
{
    findDeedsAtPlaces(words);
    findHome(words, lexicon);
    findComparisons(words, lexicon);
    findGotDone(words, lexicon);
    findWhatIsTold(words);
    findSeemingRight(words, lexicon);
    findShowsByHour(words, lexicon);
    // Runs before findRepeatedDeeds and findPlainForms, which take past verbs elsewhere in the
    // sentence as proof. A "let" or "put" that is recognised as past here can serve them as such.
    findPasts(words);
    findTheOne(words, lexicon);
    // Before findManner, which looks at "earlier" too: what becomes an adverb here is no adjective
    // any more and is passed over there.
    findDegrees(words, lexicon);
    findOffered(words, lexicon);
    findVerbsOfClauses(words);
    splitNounWithVerb(words, lexicon);
    findHabits(words, lexicon);
    findRepeatedDeeds(words);
    // Must stay ahead of findSurePlans, so that "just" is left out before it can be moved.
    findPlans(words, lexicon);
    findSurePlans(words);
    findOtherParty(words, lexicon);
    findSecondThings(words, lexicon);
    findWayHome(words, lexicon);
    findManner(words, lexicon);
    findPayment(words, lexicon);
    findMeals(words, lexicon);
    findWhatSheDoes(words, lexicon);
    findWatchedDeeds(words, lexicon);
    findReceivers(words);
    findWhatGoesOn(words, lexicon);
    findOpenings(words, lexicon);
    // Comes after the passes that set past forms, among them findHabits and findVerbsOfClauses,
    // because its view of whether the sentence tells of the past is formed from them.
    findPlainForms(words, lexicon);
    findWays(words);
    findPointedThings(words, lexicon);
    findLeftThings(words, lexicon);
    findPlainQualities(words, lexicon);
    findAimsAndStates(words, lexicon);
    findDoneForOne(words);
    findVerbOfQuestion(words, lexicon);
    joinBoth(words);
    leaveBothOut(words);
    joinCannotHelp(words, lexicon);
    comparePreferences(words, lexicon);
    findWhatPeopleDo(words, lexicon);
    findWrongClocks(words);
    joinLittleMore(words);
    findSecondDeeds(words, lexicon);
    findBareQualities(words, lexicon);
    joinOnTheWay(words);
    findFew(words);
    findLikedBetter(words);
    findNamedTimes(words);
    findSides(words);
    findOtherMeans(words, lexicon);
    // Gets the sentence with all the changes above in it, so its patterns meet the shortened and
    // rearranged words.
    reviewDaily(words, lexicon);
}

} // namespace translation
