/*
 * Repairs a tagged English sentence in place: it corrects tags, forms, lemmas and dictionary
 * choices, and joins, splits, moves or drops words. reviewEnglish is the way in and calls the
 * passes in a fixed order, with reviews from other headers in between. They share one vector, so a
 * pass builds on what earlier ones left, and an index or reference kept across an insertion or
 * removal may no longer fit. Two questions come back throughout: whether a clause has its finite
 * verb yet, and whether the dictionary has the word in the wanted class. A word whose lookup gives
 * nothing is often left as it was.
 */
#include "outside/translation_server/english_review.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_clause_words.h"
#include "outside/translation_server/english_composed.h"
#include "outside/translation_server/english_denials.h"
#include "outside/translation_server/english_described_nouns.h"
#include "outside/translation_server/english_everyday.h"
#include "outside/translation_server/english_manuals.h"
#include "outside/translation_server/english_news.h"
#include "outside/translation_server/english_omitted_that.h"
#include "outside/translation_server/english_participles.h"
#include "outside/translation_server/english_plain_words.h"
#include "outside/translation_server/english_readings.h"
#include "outside/translation_server/english_rows.h"
#include "outside/translation_server/english_talk.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/english_verb_frames.h"
#include "outside/translation_server/english_written.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// Keeps the readings of a text that can describe something, both plain adjectives and adjectival
// nouns. An empty result means that no such quality is known, and callers then leave their word
// unchanged.
std::vector<Choice> qualities(const std::string& text, const Lexicon& lexicon)
{
    std::vector<Choice> choices = lexicon.find(text);
    std::erase_if(choices, [](const Choice& choice) {
        return choice.entry.wordClass != WordClass::Adjective &&
               choice.entry.wordClass != WordClass::AdjectivalNoun;
    });
    return choices;
}

// "until my brother got tired", but "had got tired"
void findGot(Words& words)
{
    // Looks back over at most three words for "have" or a modal: for word 5 these are words 2 to
    // 4, near the start whatever is there. If none is found, the "get …" phrase is the verb of its
    // clause and stands in the past.
    for (std::size_t i = 1; i < words.size(); ++i) {
        const bool isHelped =
            std::ranges::any_of(words.begin() + static_cast<std::ptrdiff_t>(i > 3 ? i - 3 : 0),
                                words.begin() + static_cast<std::ptrdiff_t>(i), [](const EnglishWord& word) {
                                    return word.tag == Tag::Have || word.tag == Tag::Modal;
                                });
        if (words[i].tag == Tag::Participle && words[i].lemma.starts_with("get ") && !isHelped) {
            words[i].tag = Tag::Verb;
            words[i].form = EnglishForm::Past;
        }
    }
}

// "Orders that come in after noon will be sent tomorrow": the only deed left is that of the whole sentence
bool isTimeInsideClause(const Words& words, std::size_t i)
{
    // Answers true when "after" and its like lead to a plain time inside a relative clause, so
    // that the next verb belongs to the main sentence. findSubordinators then makes the word a
    // preposition.
    const auto isDeed = [](const EnglishWord& word) { return isFinite(word); };
    const auto first = words.begin(), here = first + static_cast<std::ptrdiff_t>(i);
    // Finds the first relative, mark or verb before the word. It must be a relative with something
    // before it, and the relative clause must have its verb already. In "Orders that come in after
    // noon" this is "that", followed by "come in".
    const auto joint = std::find_if(first, here, [&](const EnglishWord& word) {
        return word.tag == Tag::Relative || word.tag == Tag::Punctuation || isDeed(word);
    });
    if (joint == first || joint == here || joint->tag != Tag::Relative || std::none_of(joint, here, isDeed) ||
        std::any_of(joint + 1, here, [](const EnglishWord& word) {
            return word.tag == Tag::Punctuation || word.tag == Tag::Coordinator || word.tag == Tag::Relative;
        }))
        return false;
    // Steps over the time itself, here "noon", to the next verb. At least one word has to stand
    // between, and the verb must follow with nothing else in the way; otherwise the question stays
    // open and the answer is false.
    auto deed = here + 1;
    while (deed != words.end() &&
           (deed->tag == Tag::Determiner || deed->tag == Tag::Adjective || deed->tag == Tag::Noun ||
            deed->tag == Tag::Number || deed->tag == Tag::Adverb))
        ++deed;
    if (deed == here + 1 || deed == words.end() || !isDeed(*deed))
        return false;
    // Passes the helping verbs, so "will be sent" counts as one deed and not as several.
    while (deed != words.end() &&
           (deed->tag == Tag::Modal || deed->tag == Tag::Be || deed->tag == Tag::Have ||
            deed->tag == Tag::Not || deed->tag == Tag::Adverb || deed->tag == Tag::Do))
        ++deed;
    const auto end = std::find_if(deed, words.end(), [](const EnglishWord& word) {
        return word.tag == Tag::Subordinator || word.tag == Tag::Relative || word.tag == Tag::Punctuation ||
               word.tag == Tag::Coordinator || word.tag == Tag::To || word.tag == Tag::Question;
    });
    // A further verb before the next joint means that the first one belonged to a clause: in
    // "Orders that come in after the shop closes are sent" "closes" is followed by "are", so
    // "after" keeps its clause.
    return deed == end || std::none_of(deed + 1, end, isDeed);
}

// "before you touch it": with a verb of its own, what follows is a clause.
void findSubordinators(Words& words)
{
    // Words that can open a clause or lead to a noun. Only these may be switched between
    // subordinator and preposition by the general rules at the end of the loop; others are passed
    // over.
    static constexpr std::string_view joints[] = {
        "before",     "after",       "until",      "since",         "till",
        "as",         "just before", "just after", "right before",  "right after",
        "long after", "long before", "soon after", "shortly after", "shortly before"};
    const auto namesDay = [&](std::size_t i) { // "until the day she died"
        return i + 2 < words.size() && words[i].lemma == "the" &&
               isOneOf(words[i + 1].lemma, {"day", "moment", "time", "year", "night", "morning", "summer"}) &&
               words[i + 2].tag == Tag::Pronoun;
    };
    // Stops at a mark or at another subordinator, so that a verb of a later clause does not count.
    // In "until next week because it rains" nothing is found before "because", and "until" leads
    // to a noun.
    const auto hasVerbHere = [&](std::size_t i) { // "until next week because …"
        while (i < words.size() && words[i].tag != Tag::Punctuation && words[i].tag != Tag::Subordinator &&
               !isFinite(words[i]))
            ++i;
        return i < words.size() && isFinite(words[i]);
    };
    // Remembers whether a finite verb has come since the last mark. A clause in the middle of a
    // sentence is accepted only after such a verb, because the first verb behind the joint may
    // otherwise be that of the main sentence.
    bool hadVerb = false;
    for (std::size_t i = 0; i < words.size(); ++i) {
        EnglishWord& word = words[i];
        hadVerb = (hadVerb || isFinite(word)) && word.tag != Tag::Punctuation;
        // "as shown in the picture"
        if (isOneOf(word.lemma, {"as", "until", "till"}) && i + 1 < words.size() &&
            (words[i + 1].tag == Tag::Participle ||
             (words[i + 1].tag == Tag::Verb &&
              (words[i + 1].form == EnglishForm::Past || words[i + 1].form == EnglishForm::Participle)))) {
            // There is no subject between "as" and "shown", so the second word is what was done.
            // The loop goes on at once, which keeps the rules below from turning "as" into a
            // preposition again.
            word.tag = Tag::Subordinator;
            becomesParticiple(words[i + 1]);
            continue;
        }
        // "until tender"
        if (isOneOf(word.lemma, {"until", "till"}) && i + 2 < words.size() &&
            words[i + 1].tag == Tag::Adjective && words[i + 2].tag == Tag::Punctuation) {
            // "Cook until tender." has neither subject nor verb, yet it is a short clause. The
            // mark behind the adjective is needed: in "until late evening" a noun follows and this
            // case does not apply.
            word.tag = Tag::Subordinator;
            continue;
        }
        // A number counts as an hour only if something follows that a counted thing would not
        // allow: a joint, a mark, a modal, or a word such as "p.m.". In "after two people arrived"
        // the number belongs to "people".
        const bool isHour = // "until six and …"
            isOneOf(word.lemma, {"until", "till", "before", "after", "since"}) && i + 2 < words.size() &&
            words[i + 1].tag == Tag::Number &&
            (words[i + 2].tag == Tag::Coordinator || words[i + 2].tag == Tag::Punctuation ||
             words[i + 2].tag == Tag::Modal || // "Guests who arrive after ten must ring the bell"
             isOneOf(words[i + 2].lemma, {"a.m.", "p.m.", "am", "pm", "o'clock"}));
        // These three cases are settled before the general test, which would see the later verb
        // and take it for the verb of a clause. "until the day she died" leads to "the day", and
        // the verb behind it only tells which day.
        if (isHour || (isOneOf(word.lemma, {"until", "till", "since"}) && namesDay(i + 1)) ||
            (isOneOf(word.lemma, {"before", "after", "until", "since"}) && isTimeInsideClause(words, i))) {
            word.tag = Tag::Preposition;
            continue;
        }
        // "as a new customer, you …": no clause follows.
        if (word.tag == Tag::Subordinator && std::ranges::find(joints, word.lemma) != std::end(joints) &&
            i + 1 < words.size() && (words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Noun) &&
            !hasVerbHere(i + 1))
            word.tag = Tag::Preposition;
        // From here on a joint is a preposition and may be raised to a subordinator. A
        // subordinator that survived the test above is already right and needs nothing more.
        if (word.tag != Tag::Preposition || std::ranges::find(joints, word.lemma) == std::end(joints))
            continue;
        // A month is not looked up: a noun with a capital letter will do. With a number on either
        // side of it, "1 June" and "June 1" are both dates, and the joint stays a preposition.
        const auto isMonth = [&](std::size_t at) {
            return at < words.size() && words[at].tag == Tag::Noun && words[at].surface[0] >= u'A' &&
                   words[at].surface[0] <= u'Z';
        };
        const bool isDate = i + 2 < words.size() && ((words[i + 1].tag == Tag::Number && isMonth(i + 2)) ||
                                                     (isMonth(i + 1) && words[i + 2].tag == Tag::Number));
        if (isDate) // "Those who leave after 1 June will …"
            continue;
        // A pronoun with its verb right behind it is proof enough of a clause, as in "before you
        // go", even if no main verb has come yet. Other beginnings also need an earlier verb or a
        // place at the start or behind a mark.
        const bool isPronoun =
            i + 2 < words.size() && words[i + 1].tag == Tag::Pronoun && isFinite(words[i + 2]);
        if (isPronoun ||
            ((hadVerb || i == 0 || words[i - 1].tag == Tag::Punctuation) && beginsClause(words, i + 1)))
            word.tag = Tag::Subordinator;
    }
}

// "Where goods are sold by weight, …": a condition, when nothing is asked.
void findConditions(Words& words)
{
    // A question keeps its question word. The length test also guards the fixed indexes 1 and 2
    // below.
    if (words.size() < 4 || words.back().lemma == "?")
        return;
    // Has to come first: the tests below ask for a participle, and "used" may still be tagged as a
    // past verb.
    if (isOneOf(words.front().lemma, {"when", "once", "if", "unless"}) && words[1].tag == Tag::Verb &&
        words[1].form == EnglishForm::Past)
        words[1].tag = Tag::Participle; // "When used outdoors, …"
    const bool isReduced = words[1].tag == Tag::Participle || words[1].tag == Tag::Ing;
    if (words.front().lemma == "once" && words[1].tag == Tag::Participle && words[2].lemma == ",")
        words.front().tag = Tag::Subordinator; // "Once opened, …"
    // With only a participle or an -ing form behind it, "when" asks for nothing: in "When cleaning
    // the filter, …" it opens a shortened clause.
    if (words.front().lemma == "when" && words.front().tag == Tag::Question && isReduced)
        words.front().tag = Tag::Subordinator;
    // Only "where" is left to decide now. A comma must close the part, and a clause must begin
    // right behind the first word.
    const auto comma = std::ranges::find(words, std::string(","), &EnglishWord::lemma);
    if (comma == words.end() || !beginsClause(words, 1))
        return;
    EnglishWord& first = words.front();
    const bool isPlace = first.lemma == "where" && (first.tag == Tag::Question || first.tag == Tag::Relative);
    // Changing the lemma to "if" is what makes it a condition: "Where goods are sold by weight, …"
    // goes on as "If goods are sold by weight, …".
    if (isPlace) {
        first.tag = Tag::Subordinator;
        first.lemma = "if";
    }
}

// "may print them once": no clause follows.
void findOnce(Words& words)
{
    // Without a clause behind it, "once" only tells how often. A participle behind it is left
    // alone, as "once opened" is a shortened clause; the end of the sentence counts as no clause.
    for (std::size_t i = 0; i < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"once", "every time", "each time", "the first time", "the next time",
                                     "the last time"}) &&
            words[i].tag == Tag::Subordinator && !beginsClause(words, i + 1) &&
            (i + 1 == words.size() || words[i + 1].tag != Tag::Participle))
            words[i].tag = Tag::Adverb;
}

// "the item you ordered": its verb, not "you" that somebody ordered.
void findPastForms(Words& words)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        // A pronoun that can be a subject has a participle behind it, perhaps after adverbs: "you
        // recently ordered". With no helper that word can only be a past verb.
        const bool isSubject = words[i].tag == Tag::Pronoun &&
                               isOneOf(words[i].lemma, {"i", "you", "he", "she", "it", "we", "they"});
        // In a question the helper stands before the subject: "Have you ordered" keeps its
        // participle because of the "Have" in front of "you".
        const bool isHelped = i > 0 && (words[i - 1].tag == Tag::Be || words[i - 1].tag == Tag::Have);
        std::size_t verb = i + 1;
        while (verb + 1 < words.size() && words[verb].tag == Tag::Adverb)
            ++verb;
        if (isSubject && !isHelped && words[verb].tag == Tag::Participle) {
            words[verb].tag = Tag::Verb;
            words[verb].form = EnglishForm::Past;
        }
    }
}

// "Why was I charged": what is done to me.
void findAskedPassives(Words& words)
{
    // Here "be" has changed places with the subject. findPassiveForms skips only adverbs and "not"
    // behind "be", so it would stop at the pronoun and miss this order.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i - 1].tag == Tag::Be && words[i].tag == Tag::Pronoun && words[i + 1].tag == Tag::Verb &&
            words[i + 1].form == EnglishForm::Past) {
            becomesParticiple(words[i + 1]);
        }
}

// "Maria Lopez": a name of which the dictionaries know only a part stays in its letters.
void keepNames(Words& words)
{
    const auto isCapital = [](const EnglishWord& word) {
        return word.tag == Tag::Noun && word.surface.front() >= u'A' && word.surface.front() <= u'Z';
    };
    // Only the first choice counts: a word that may also be a name but is mainly something else is
    // no known name here.
    const auto isKnownName = [](const EnglishWord& word) {
        return !word.choices.empty() && word.choices.front().entry.wordClass == WordClass::ProperNoun;
    };
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        if (!isCapital(words[i]) || !isCapital(words[i + 1]))
            continue;
        // If one half has a known name and the other half nothing at all, the known choices are
        // cleared. Both halves then stand without a translation, and the name is not half
        // translated. Two known halves keep theirs.
        if (isKnownName(words[i]) && words[i + 1].choices.empty())
            words[i].choices.clear();
        else if (words[i].choices.empty() && isKnownName(words[i + 1]))
            words[i + 1].choices.clear();
    }
}

// "available in black, gray and blue": the colors themselves.
void findColors(Words& words, const Lexicon& lexicon)
{
    // Tells whether the words still belong to the row opened by "in". It has to be carried along,
    // since the second and third colors no longer stand next to "in".
    bool isRow = false;
    for (std::size_t i = 1; i < words.size(); ++i) {
        const EnglishWord& before = words[i - 1];
        const bool isColor =
            words[i].tag == Tag::Adjective &&
            isOneOf(words[i].lemma, {"black", "white", "red", "blue", "green", "yellow", "gray", "grey",
                                     "brown", "silver", "gold", "pink", "orange"}) &&
            (i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
             words[i + 1].tag == Tag::Coordinator);
        // In "in black, gray and blue" the preposition opens the row at "black", which becomes a
        // noun. That is why a noun keeps the row going: at the comma the word before is "black"
        // itself. Comma and coordinator then carry it on to "gray" and "blue".
        isRow = (before.tag == Tag::Preposition && before.lemma == "in") ||
                (isRow && (before.tag == Tag::Punctuation || before.tag == Tag::Coordinator ||
                           before.tag == Tag::Noun));
        if (isColor && isRow)
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
    }
}

// "tell the board when the report will be ready": what somebody is told
bool isTold(const Words& words, std::size_t when)
{
    // Walks back over the person told to the verb. In "tell the board when the report will be
    // ready" it passes "board" and "the" and stops at "tell". There must be at least one word
    // before "when", or the index would wrap.
    std::size_t verb = when - 1;
    while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
                        words[verb].tag == Tag::Adjective))
        --verb;
    // The modal separates the two meanings: with "will" behind it "when" is what is told, while
    // "Tell the board when they arrive" has none and gives the time of telling.
    return isOneOf(words[verb].lemma, {"tell", "inform", "remind", "ask"}) &&
           std::any_of(words.begin() + static_cast<std::ptrdiff_t>(when), words.end(),
                       [](const EnglishWord& word) { return word.tag == Tag::Modal; });
}

// "Who will replace her when she retires?": only the first word asks.
void findTimesInQuestions(Words& words)
{
    // Works both ways. In a question, "when" behind a noun gives a time if a clause follows and
    // nobody is told anything. A "when" that was taken for a time but is really told to somebody
    // becomes a question word.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].lemma == "when" && words[i].tag == Tag::Question && words.back().lemma == "?" &&
            words[i - 1].tag == Tag::Noun && !isTold(words, i) && beginsClause(words, i + 1))
            words[i].tag = Tag::Subordinator;
        else if (words[i].lemma == "when" && words[i].tag == Tag::Subordinator && isTold(words, i))
            words[i].tag = Tag::Question;
}

// "most of the staff"
void findMost(Words& words)
{
    // Before "of" the word stands for the people or things themselves and describes nothing, so
    // the choices found for its old class are dropped with the tag.
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].lemma == "most" && words[i].tag != Tag::Noun && words[i + 1].lemma == "of") {
            words[i].tag = Tag::Pronoun;
            words[i].choices.clear();
        }
}

// 処理済み says that it is over.
bool saysOver(const EnglishWord& word)
{
    // Judges by the Japanese text of the first choice, not by the English word. Without choices
    // the answer is no, which keeps front() from being called on an empty list.
    return !word.choices.empty() && word.choices.front().entry.translation.find("済み") != std::string::npos;
}

// "have reported problems", "until the prices come down": forms that look like past ones.
void findFinished(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        EnglishWord& word = words[i + 1];
        // The plural behind it matters: "have reported problems" is a deed, while a singular such
        // as "have reserved parking" may be a thing that one has.
        const bool isReported = words[i].tag == Tag::Have && word.tag == Tag::Adjective && saysOver(word) &&
                                words[i + 2].tag == Tag::Noun && words[i + 2].form == EnglishForm::S;
        // Here the actor makes it clear: behind a pronoun and "have", these few words tell what
        // was done, whatever comes next.
        const bool isSent =
            words[i].tag == Tag::Have && word.tag == Tag::Adjective && i > 0 &&
            words[i - 1].tag == Tag::Pronoun &&
            isOneOf(asciiLower(word.surface), {"attached", "enclosed", "included", "reserved"});
        if (isReported || isSent) { // "I have attached last month's figures"
            // The surface is read again to find its verb: for "attached" the reading with a
            // participle gives the lemma "attach", and the choices are then taken from the verb.
            // The first such reading is used; if there is none, the word stays an adjective.
            for (const EnglishReading& reading : readingsOf(asciiLower(word.surface)))
                if (reading.form == EnglishForm::Participle) {
                    becomesParticiple(word);
                    word.lemma = reading.lemma;
                    word.choices = choicesAs(WordClass::Verb, reading.lemma, lexicon);
                    break;
                }
        } else if (words[i].tag == Tag::Noun && words[i].form == EnglishForm::S &&
                   word.tag == Tag::Participle &&
                   (word.surface.starts_with(u"come") || word.surface == u"become" ||
                    word.surface == u"run")) {
            // "come", "become" and "run" look the same as participle and as base form. Right
            // behind a plural with no helper between, they are the verb of the present: "the
            // prices come down".
            word.tag = Tag::Verb;
            word.form = EnglishForm::Base;
        }
    }
}

// "half an hour", "is available online"
void findHalvesAndPlaces(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        if (words[i].lemma == "half" && words[i].tag == Tag::Adverb &&
            isOneOf(words[i + 1].lemma, {"a", "an"}))
            words[i].tag = Tag::Determiner;
        EnglishWord& next = words[i + 1];
        if (words[i].tag == Tag::Be && next.lemma == "ill" && next.tag == Tag::Adverb)
            becomes(next, Tag::Adjective, WordClass::Adjective, lexicon);
        // A noun behind "online" keeps it an adjective: in "a free online course" it describes the
        // course. Otherwise it tells where something is available.
        const bool isLast = i + 2 == words.size() || words[i + 2].tag != Tag::Noun;
        if (words[i].tag == Tag::Adjective && next.surface == u"online" && next.tag == Tag::Adjective &&
            isLast)
            becomes(next, Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "was much appreciated": thanks, not a quality.
void findThanks(Words& words, const Lexicon& lexicon)
{
    // The word was tagged as a quality, so its lemma and choices are replaced by those of
    // "appreciate". A "much" before it then tells how strongly, which only an adverb can do.
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].tag == Tag::Adjective && asciiLower(words[i].surface) == "appreciated") {
            std::vector<Choice> choices = lexicon.find("appreciate");
            becomesParticiple(words[i]);
            words[i].lemma = "appreciate";
            words[i].choices = std::move(choices);
            if (words[i - 1].lemma == "much")
                words[i - 1].tag = Tag::Adverb;
        }
}

// "The museum, which opened in 1912, …": what it did itself.
void findRelativeVerbs(Words& words)
{
    // Behind a comma and "which" or "who" there is no helper, so the participle must be a past
    // verb. Forms of "be" are left out. Both words change together, as a relative needs the verb
    // of its clause.
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"which", "who"}) && words[i - 1].lemma == "," &&
            words[i + 1].tag == Tag::Participle && words[i + 1].lemma != "be") {
            words[i].tag = Tag::Relative;
            words[i + 1].tag = Tag::Verb;
            words[i + 1].form = EnglishForm::Past;
        }
}

// "promised to lower taxes", "refused to comment": a deed, no goal.
void findInfinitives(Words& words, const Lexicon& lexicon)
{
    // The verb before "to" must be one that takes a deed, and must not be used as a noun. The
    // change to a base verb is tried last, so "to" stays a preposition when the word behind it has
    // no such reading.
    for (std::size_t i = 0; i + 2 < words.size(); ++i)
        if (words[i + 1].lemma == "to" && words[i + 1].tag == Tag::Preposition &&
            words[i + 2].tag != Tag::Verb && words[i].tag != Tag::Noun &&
            isOneOf(words[i].lemma,
                    {"promise", "refuse",   "agree",  "decide",   "plan",   "want", "need",    "try",
                     "hope",    "learn",    "offer",  "threaten", "pledge", "vow",  "decline", "start",
                     "begin",   "continue", "forget", "remember", "manage", "fail"}) &&
            becomesFormOf(words[i + 2], EnglishForm::Base, Tag::Verb, lexicon))
            words[i + 1].tag = Tag::To;
}

// "was born in Osaka but grew up in Tokyo": a form that only tells of the past.
void findOnlyPasts(Words& words)
{
    // Forms in "ed" serve as past and participle alike, so they prove nothing and are skipped.
    for (EnglishWord& word : words) {
        if (word.tag != Tag::Participle || word.surface.ends_with(u"ed"))
            continue;
        // Takes the first word of a joined verb, so "grew up" is looked up as "grew". Without a
        // blank find gives npos, and substr then returns the whole surface.
        const std::string first = asciiLower(word.surface.substr(0, word.surface.find(u' ')));
        const std::vector<EnglishReading> readings = readingsOf(first);
        const auto has = [&](EnglishForm form) {
            return std::ranges::any_of(readings, [&](const EnglishReading& reading) {
                return reading.wordClass == WordClass::Verb && reading.form == form;
            });
        };
        // "grew" has a past reading but none as a participle, so it becomes a past verb. "come"
        // can be both and keeps its tag.
        if (has(EnglishForm::Past) && !has(EnglishForm::Participle)) {
            word.tag = Tag::Verb;
            word.form = EnglishForm::Past;
        }
    }
}

// "see that movie", "about this tomorrow": what they point at.
void findPointing(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        // "far" is a quality behind "be", either directly, one word later, or in a question that
        // begins with "be". Before an adjective, as in "far better", it tells a degree and remains
        // an adverb; of the prepositions only "from" and "to" may follow.
        if (words[i].lemma == "far" && words[i].tag == Tag::Adverb && words[i + 1].tag != Tag::Adjective &&
            (words[i + 1].tag != Tag::Preposition || isOneOf(words[i + 1].lemma, {"from", "to"})) &&
            (words[i - 1].tag == Tag::Be ||
             (i > 1 && (words[0].tag == Tag::Be || words[i - 2].tag == Tag::Be)))) { // "Is it far from here?"
            words[i].surface = u"far";                                               // "a long way"
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
        }
        if (words[i].lemma == "that" &&
            (words[i].tag == Tag::Subordinator || words[i].tag == Tag::Relative) &&
            words[i + 1].tag == Tag::Noun && words[i + 1].form == EnglishForm::Base &&
            (words[i - 1].tag == Tag::Verb || words[i - 1].tag == Tag::Participle) &&
            !hasVerbBeforeMark(words, i + 1))
            words[i].tag = Tag::Determiner;
        // With a noun right behind it the word would seem to describe that noun. For these few
        // verbs the noun is what the person became, so the word is a participle.
        if (words[i].tag == Tag::Adjective && words[i - 1].tag == Tag::Be && words[i + 1].tag == Tag::Noun &&
            isOneOf(asciiLower(words[i].surface), {"elected", "appointed", "named", "nominated"}))
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle,
                          lexicon); // "was elected president"
        if (isOneOf(words[i].lemma, {"outside", "inside"}) && words[i].tag == Tag::Noun &&
            words[i - 1].tag == Tag::Adjective && words[i + 1].tag == Tag::Punctuation)
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon); // "it's cold outside"
        if (words[i].lemma == "this" && words[i].tag == Tag::Determiner &&
            isOneOf(words[i + 1].lemma,
                    {"yesterday", "tomorrow", "today", "tonight", "later", "again", "now"}))
            words[i].tag = Tag::Pronoun;
    }
}

// "Following your complaint, we …": when, not what somebody follows.
void findFollowing(Words& words)
{
    // A clause has to start right behind the first comma. That clause has the subject, so the
    // opening can only tell when or why; otherwise "Following" keeps its reading as an action.
    const auto comma = std::ranges::find(words, std::string(","), &EnglishWord::lemma);
    if (words.empty() || words[0].surface != u"Following" || words[0].tag != Tag::Ing ||
        comma == words.end() || !beginsClause(words, static_cast<std::size_t>(comma - words.begin()) + 1))
        return;
    words[0].tag = Tag::Preposition;
    words[0].lemma = "following";
}

// "is expected to remain stable": no stable.
void findLastingQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        EnglishWord& word = words[i + 1];
        // "patient" behind "be" is treated like the verbs of lasting: "be patient" asks for a
        // quality and names no sick person. A noun behind the word still stops the change.
        const bool isPatient = words[i].tag == Tag::Be && word.lemma == "patient";
        if ((!isPatient && (words[i].tag != Tag::Verb ||
                            !isOneOf(words[i].lemma, {"remain", "stay", "become", "seem", "feel"}))) ||
            word.tag != Tag::Noun || word.form != EnglishForm::Base ||
            (i + 2 < words.size() && words[i + 2].tag == Tag::Noun))
            continue;
        // The dictionary has the last word. If it knows "stable" as a quality, the tag and choices
        // change together; a word such as "president" in "become president" has none and stays a
        // noun.
        std::vector<Choice> choices = qualities(word.lemma, lexicon);
        if (choices.empty())
            continue;
        word.tag = Tag::Adjective;
        word.choices = std::move(choices);
    }
}

// "Please see the minutes of the meeting held in May": an order has no second verb in the past.
void findDoneThings(Words& words)
{
    // The order may open with "please", so its verb is word 1 then and word 0 otherwise. Without a
    // base verb at that place the sentence is no order, and past forms in it may be real verbs.
    const std::size_t first = !words.empty() && words.front().lemma == "please" ? 1 : 0;
    if (words.size() < first + 3 || words[first].tag != Tag::Verb || words[first].form != EnglishForm::Base)
        return;
    // Starts two words behind the verb, as a thing must stand before the past form. It ends at the
    // first mark, subordinator or relative, behind which a clause may have a past verb of its own.
    for (std::size_t i = first + 2; i + 1 < words.size() && words[i].tag != Tag::Punctuation &&
                                    words[i].tag != Tag::Subordinator && words[i].tag != Tag::Relative;
         ++i)
        if (words[i].tag == Tag::Verb && words[i].form == EnglishForm::Past &&
            words[i - 1].tag == Tag::Noun) {
            // In "Return the form completed and signed." no preposition follows the first form. A
            // second past form and a mark show that both describe the form, and both become
            // participles. Otherwise a preposition is needed, as in "the meeting held in May".
            const bool isRow = // "Return the form completed and signed"
                i + 3 < words.size() && words[i + 1].tag == Tag::Coordinator && isPastForm(words[i + 2]) &&
                words[i + 2].tag == Tag::Verb && words[i + 3].tag == Tag::Punctuation;
            if (isRow)
                becomesParticiple(words[i + 2]);
            if (isRow || words[i + 1].tag == Tag::Preposition)
                becomesParticiple(words[i]);
        }
}

// "shall replace, at its own expense, any part": what stands between the commas belongs before the verb.
void moveRemarks(Words& words)
{
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        // The remark has to be a single adverb between two commas, right behind a verb and before
        // its object. The object proves that the verb was interrupted and that the sentence does
        // not simply go on.
        const bool isRemark = words[i - 1].tag == Tag::Verb && words[i].lemma == "," &&
                              words[i + 1].tag == Tag::Adverb && words[i + 2].lemma == "," &&
                              (words[i + 3].tag == Tag::Determiner || words[i + 3].tag == Tag::Noun);
        if (!isRemark)
            continue;
        // Goes back over joined verbs two at a time. In "shall repair or replace, at its own
        // expense, any part" it moves from "replace" to "repair", so that the remark covers both.
        std::size_t verb = i - 1;
        while (verb >= 2 && words[verb - 1].tag == Tag::Coordinator && words[verb - 2].tag == Tag::Verb)
            verb -= 2;
        // The remark is taken out before its place is removed together with the two commas. It
        // then goes back in further left, where the removal has moved nothing: "shall at its own
        // expense repair or replace any part".
        EnglishWord remark = std::move(words[i + 1]);
        leaveOut(words, i, 3);
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(verb), std::move(remark));
    }
}

// "all parts listed below are included": what was done to them, as their own verb follows.
void findReducedClauses(Words& words)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (words[i].tag != Tag::Verb || words[i].form != EnglishForm::Past ||
            words[i - 1].tag != Tag::Noun || !words[i].surface.ends_with(u"ed"))
            continue;
        // Steps over what may belong to the shortened clause. In "all parts listed below are
        // included" it passes "below" and stops at "are". A finite verb right there is the main
        // one, so "listed" cannot be.
        std::size_t next = i + 1;
        while (next < words.size() && (words[next].tag == Tag::Preposition ||
                                       words[next].tag == Tag::Determiner || words[next].tag == Tag::Noun ||
                                       words[next].tag == Tag::Adverb || words[next].tag == Tag::Adjective))
            ++next;
        // With an object of its own the word is a real past verb, as in "The firm closed the
        // plant", whatever comes later.
        const bool hasObject = words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Noun;
        // Goes back over the words of the subject to see what opened the clause. If it was a
        // relative, the past form is the verb of that clause, as in "that your friend
        // recommended", and must stay one.
        std::size_t subject = i - 1; // "the restaurant that your friend recommended is closed"
        while (subject > 0 && (words[subject].tag == Tag::Noun || words[subject].tag == Tag::Adjective ||
                               words[subject].tag == Tag::Determiner))
            --subject;
        const bool isInRelative = words[subject].tag == Tag::Relative;
        if (next < words.size() && !hasObject && !isInRelative && isFinite(words[next])) {
            becomesParticiple(words[i]);
        }
    }
}

// "has not yet reached": what follows "have" is no past form.
void findPerfects(Words& words)
{
    // From "have" it passes an object "it" or "them", then adverbs and "not", to the deed. In "has
    // not yet reached" it goes from word 0 to word 3. A past form there becomes a participle;
    // other forms are left alone.
    for (std::size_t i = 0; i < words.size(); ++i) {
        std::size_t verb = i + 1;
        if (verb < words.size() && isOneOf(words[verb].lemma, {"it", "them"})) // "have it sent"
            ++verb;
        while (words[i].tag == Tag::Have && verb < words.size() &&
               (words[verb].tag == Tag::Not || words[verb].tag == Tag::Adverb))
            ++verb;
        if (words[i].tag == Tag::Have && verb < words.size() && words[verb].tag == Tag::Verb &&
            words[verb].form == EnglishForm::Past) {
            becomesParticiple(words[verb]);
        }
    }
}

// "must be fully unwound": behind "be" no past form stands.
void findPassiveForms(Words& words)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        // Keeps next on a real word: the loop stops at the last one, even if that is an adverb. In
        // "must be fully unwound" it goes from "be" over "fully" to "unwound".
        std::size_t next = i + 1;
        while (next + 1 < words.size() && (words[next].tag == Tag::Adverb || words[next].tag == Tag::Not))
            ++next;
        if (words[i].tag == Tag::Be && words[next].tag == Tag::Verb &&
            words[next].form == EnglishForm::Past) {
            becomesParticiple(words[next]);
        }
    }
}

// "must be completely dry", "were pleased to hear": a quality, no action.
void findQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        // Verbs of seeming, which take a quality as "be" does. The rules differ, though: behind
        // "be" a bare base verb is enough below, while behind these it is not.
        const bool isSeen = words[i].tag == Tag::Verb && // "looks promising"
                            isOneOf(words[i].lemma, {"look", "seem", "sound", "feel", "become"});
        if (words[i].tag != Tag::Be && !isSeen)
            continue;
        std::size_t next = i + 1;
        while (next + 1 < words.size() && (words[next].tag == Tag::Adverb || words[next].tag == Tag::Not))
            ++next;
        // In a question the subject stands between "be" and the quality. One word is passed for a
        // pronoun and two for a determiner with its noun; in "Is your brother drunk?" this leads
        // from "your" to "drunk".
        if ((i == 0 || words[i - 1].tag == Tag::Punctuation || words[i - 1].tag == Tag::Question) &&
            next + 2 < words.size()) { // "Is he drunk?", "Is your brother drunk?"
            if (words[next].tag == Tag::Pronoun)
                ++next;
            else if (words[next].tag == Tag::Determiner && words[next + 1].tag == Tag::Noun &&
                     next + 3 < words.size())
                next += 2;
        }
        EnglishWord& word = words[next];
        const bool isFeeling =
            (word.tag == Tag::Participle || word.tag == Tag::Ing) &&
            isOneOf(
                asciiLower(word.surface),
                {"disappointing", "surprising",   "promising", "encouraging", "satisfying",   "interesting",
                 "exciting",      "pleased",      "surprised", "delighted",   "disappointed", "shocked",
                 "satisfied",     "convinced",    "clogged",   "kinked",      "cracked",      "frozen",
                 "jammed",        "tangled",      "bored",     "drunk",       "stuck",        "confused",
                 "annoyed",       "exhausted",    "scared",    "relieved",    "puzzled",      "amazed",
                 "depressed",     "crowded",      "boring",    "tiring",      "frightening",  "annoying",
                 "confusing",     "embarrassing", "relaxing",  "amazing",     "shocking",     "amusing",
                 "tired",         "disturbing",   "touching",  "charming",    "inspiring",    "entertaining",
                 "convincing",    "disgusting",   "engaged",   "dressed",     "hurt"});
        const bool isFelt = isSeen &&
                            (word.tag == Tag::Participle || word.tag == Tag::Verb) && // "feel trapped"
                            word.surface.ends_with(u"ed") && words[next + 1].tag != Tag::Determiner;
        // "is hurt" tells a state, but "was hurt" an event, so the past form of the helper keeps
        // the participle.
        const bool wasHurt = word.surface == u"hurt" && words[i].form == EnglishForm::Past; // what happened
        const bool isOccupied = // "engaged in a discussion"
            word.surface == u"engaged" && next + 1 < words.size() &&
            isOneOf(words[next + 1].lemma, {"in", "with"});
        const bool actsOnSomebody = // "You're boring me"
            word.tag == Tag::Ing && next + 1 < words.size() &&
            isOneOf(asciiLower(words[next + 1].surface), {"me", "him", "us", "them"});
        // The last part lets "must be completely dry" through: "dry" is tagged as a base verb, and
        // behind "be" that cannot be right. A listed feeling or a felt state needs no such proof.
        // The three exceptions come first and win over all of this.
        if (isOccupied || wasHurt || actsOnSomebody ||
            (!isFeeling && !isFelt && (isSeen || word.tag != Tag::Verb || word.form != EnglishForm::Base)))
            continue;
        // The quality is looked up under its written form: "pleased" and not "please". That form
        // also becomes the lemma, so the word no longer leads back to its verb.
        const std::string surface = asciiLower(word.surface);
        std::vector<Choice> choices = qualities(surface, lexicon);
        if (choices.empty())
            continue;
        word.tag = Tag::Adjective;
        word.form = EnglishForm::Base;
        word.lemma = surface;
        word.choices = std::move(choices);
    }
}

// "was driven yesterday", "will be held online"
bool tellsWhen(const EnglishWord& word)
{
    // The blank at the end of each beginning matters: "last week" fits "last ", while "lasting"
    // does not. The bare words "last" and "next" are listed on their own.
    const std::string& said = word.lemma;
    return said.starts_with("last ") || said.starts_with("next ") || said.starts_with("this ") ||
           isOneOf(said, {"yesterday", "today", "tomorrow", "tonight", "online", "outdoors", "indoors",
                          "last", "next", "overnight", "annually", "weekly", "monthly", "daily"});
}

// "was married last year" tells how somebody was.
bool isLastingState(const EnglishWord& word)
{
    // These words describe how somebody or something is, even with a time behind them.
    // findPassives asks here so as not to read "was married last year" as an event of that year.
    return isOneOf(asciiLower(word.surface),
                   {"tired",    "married",  "interested", "excited",   "worried",   "surprised",    "pleased",
                    "closed",   "lost",     "drunk",      "gone",      "crowded",   "bored",        "scared",
                    "upset",    "divorced", "retired",    "confused",  "satisfied", "disappointed", "delayed",
                    "broken",   "blocked",  "frozen",     "depressed", "exhausted", "unemployed",   "injured",
                    "pregnant", "absent",   "sick",       "ill",       "busy",      "free"});
}

// "cannot be closed": what is done, not how it is.
void findPassives(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        // Finds the "be" that belongs to the helper, over "not" and adverbs: in "cannot be closed"
        // it goes from "can" over "not" to "be". The word after it is the one in question.
        std::size_t be = i + 1;
        while (be + 1 < words.size() && (words[be].tag == Tag::Not || words[be].tag == Tag::Adverb))
            ++be;
        const bool hasAgent = words[i].tag == Tag::Be && i + 2 < words.size() && words[i + 2].lemma == "by" &&
                              words[i + 1].tag == Tag::Adjective; // "was damaged by a fire"
        // Searches backward from the word before i to the nearest subordinator. In "after your
        // account is closed" it is "after", so the closing is an event that something waits for,
        // and not a state.
        const auto joint =
            std::find_if(words.rend() - static_cast<std::ptrdiff_t>(i), words.rend(),
                         [](const EnglishWord& word) { return word.tag == Tag::Subordinator; });
        const bool isEvent = joint != words.rend() && isOneOf(joint->lemma, {"after", "once", "until"}) &&
                             words[i].tag == Tag::Be && words[i + 1].surface == u"closed";
        const bool isTimed = words[i].tag == Tag::Be && words[i + 1].tag == Tag::Adjective &&
                             tellsWhen(words[i + 2]) && !isLastingState(words[i + 1]);
        // Two signs of an event behind "be" itself: a time that follows, unless the word names a
        // lasting state, or a past "be" with a word whose translation says that it is over.
        const bool wasDone = isTimed || (words[i].tag == Tag::Be && words[i].form == EnglishForm::Past &&
                                         words[i + 1].tag == Tag::Adjective && saysOver(words[i + 1]));
        // In these cases the word at i is "be" itself and the participle comes right behind it.
        // Setting be to i lets the code below use be + 1 for both patterns.
        if (hasAgent || isEvent || wasDone) // "after your account is closed", "was signed yesterday"
            be = i;
        const bool isDuty = words[i].tag == Tag::To && i > 0 && isOneOf(words[i - 1].lemma, {"have", "need"});
        const bool isDone = words[i].tag == Tag::Have && be < words.size() && words[be].surface == u"been" &&
                            be + 1 < words.size() &&
                            words[be + 1].surface.ends_with(u"ed"); // "has been heated"
        // Gathers the helpers that ask for a deed. "must", "can" and the like do so with whatever
        // adjective follows, but "will be" often tells a state, so it needs a translation that
        // says "over" or one of the listed words.
        const bool isHelped =
            isDuty || isDone ||
            (words[i].tag == Tag::Be && words[be].surface == u"being") || // "is being serviced"
            (words[i].tag == Tag::Modal &&
             (isOneOf(words[i].lemma, {"can", "could", "must", "should", "shall", "may"}) ||
              (be + 1 < words.size() && (saysOver(words[be + 1]) || // "will be processed", not 処理済み
                                         isOneOf(asciiLower(words[be + 1].surface),
                                                 {"closed", "published", "announced", "released", "issued",
                                                  "scheduled", "opened", "ordered", "elected", "paid"})))));
        if (!hasAgent && !wasDone &&
            (!isHelped || be + 1 >= words.size() || words[be].tag != Tag::Be ||
             words[be + 1].tag != Tag::Adjective))
            continue;
        EnglishWord& word = words[be + 1];
        // About a person such forms mostly tell a state: "she must be tired". Behind "has been"
        // there are exceptions: "it" and "they" may be things, and words such as "invited" are
        // done to people.
        const bool isAboutPerson =
            i > 0 && words[i - 1].tag == Tag::Pronoun && // "she must be tired"
            !(isDone && (isOneOf(words[i - 1].lemma, {"it", "they"}) ||
                         isOneOf(asciiLower(word.surface), {"recommended", "informed", "invited", "advised",
                                                            "appointed", "selected"})));
        // "can" and "could" pass even for a person, and so does a stated time. What can be done to
        // somebody is a deed.
        if (isAboutPerson && !isTimed && !isOneOf(words[i].lemma, {"can", "could"}))
            continue;
        if (isOneOf(word.lemma, {"blurred", "limited", "tired", "excited", "bored", "interested", "worried",
                                 "surprised", "crowded", "married", "divorced", "retired", "scared"}))
            continue;
        becomesFormOf(word, EnglishForm::Participle, Tag::Participle, lexicon);
    }
}

// "must not be bent or crushed": the second is what is done to it, too.
void findParticiples(Words& words)
{
    // Says whether the last participle was a passive one. It is judged anew at a participle only,
    // so it lasts over the words between and can still answer for a verb that is joined later.
    bool isPassive = false;
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (words[i].tag == Tag::Participle)
            isPassive = words[i - 1].tag == Tag::Be || words[i - 1].tag == Tag::Adverb ||
                        words[i - 1].tag == Tag::Not || (isPassive && words[i - 1].tag == Tag::Coordinator);
        const bool isJoined = words[i - 1].tag == Tag::Coordinator || words[i - 1].lemma == ",";
        const bool hasObject =
            i + 1 < words.size() && (words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Noun ||
                                     words[i + 1].tag == Tag::Pronoun || words[i + 1].tag == Tag::Number);
        // In "must not be bent or crushed" "bent" stands behind "be" and sets the mark; "crushed"
        // is joined by "or", has no object and becomes a participle. In "was stopped and closed
        // the door" an object follows, and "closed" stays a verb.
        if (isPassive && isJoined && words[i].tag == Tag::Verb && words[i].form == EnglishForm::Past &&
            !hasObject) {
            becomesParticiple(words[i]);
        }
    }
}

// "is not twisted or bent": two states, of which the second looks like an action.
void findSecondStates(Words& words, const Lexicon& lexicon)
{
    // In "is not twisted or bent." "bent" is word 4: "or", the adjective "twisted" and "not" stand
    // before it. Starting at 3 makes these three places exist. The dictionary must know the second
    // word as a quality, or it stays a verb.
    for (std::size_t i = 3; i + 1 < words.size(); ++i) {
        const bool isJoined = words[i - 1].tag == Tag::Coordinator && words[i - 2].tag == Tag::Adjective &&
                              (words[i - 3].tag == Tag::Be || words[i - 3].tag == Tag::Not);
        const bool isEnd = words[i + 1].tag == Tag::Punctuation || words[i + 1].tag == Tag::Subordinator;
        if (isJoined && isEnd && words[i].tag == Tag::Verb && words[i].form == EnglishForm::Past &&
            !choicesAs(WordClass::Adjective, asciiLower(words[i].surface), lexicon).empty())
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    }
}

// "is fitted with a switch": has one.
void findEquipment(Words& words, const Lexicon& lexicon)
{
    // What is fitted with something has it, so the sentence is translated as "is equipped with".
    // The surface stays as written and the lemma and choices change. Without "with" the word keeps
    // its own meaning.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].surface == u"fitted" && words[i - 1].tag == Tag::Be && words[i + 1].lemma == "with") {
            becomesParticiple(words[i]);
            words[i].lemma = "equip";
            words[i].choices = choicesAs(WordClass::Verb, "equip", lexicon);
        }
}

// "bring the water to a boil": one verb.
void joinBringing(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 4 < words.size(); ++i) {
        if (words[i].lemma != "bring")
            continue;
        // Looks for the "to" behind the object, but not past a mark. Two more words must follow
        // it, since the phrase is built from them.
        std::size_t to = i + 1;
        while (to + 2 < words.size() && words[to].lemma != "to" && words[to].tag != Tag::Punctuation)
            ++to;
        if (to + 2 >= words.size() || words[to].lemma != "to")
            continue;
        // For "bring the water to a boil" the phrase is "bring to a boil". If the dictionary does
        // not know it as a verb, nothing has been changed yet and the sentence stays as it was.
        const std::string whole = "bring to " + words[to + 1].lemma + " " + words[to + 2].lemma;
        std::vector<Choice> choices = choicesAs(WordClass::Verb, whole, lexicon);
        if (choices.empty())
            continue;
        words[i].lemma = whole;
        words[i].choices = std::move(choices);
        // The three words are erased, but their place in the text is kept as the particle of the
        // verb, from the start of "to" to the end of "boil".
        words[i].particle = {words[to].place.start, words[to + 2].place.end() - words[to].place.start};
        words.erase(words.begin() + static_cast<std::ptrdiff_t>(to),
                    words.begin() + static_cast<std::ptrdiff_t>(to) + 3);
    }
}

// "press Pause and then Cancel": two buttons.
void joinLabels(Words& words)
{
    // Without "then" the two labels stand on either side of the coordinator like an ordinary pair.
    // The mark behind the second shows that it is a label by itself and not the start of a new
    // step.
    for (std::size_t i = 2; i + 2 < words.size(); ++i)
        if (words[i - 2].isLabel && words[i - 1].tag == Tag::Coordinator && words[i].lemma == "then" &&
            words[i + 1].tag == Tag::Noun && words[i + 2].tag == Tag::Punctuation)
            words.erase(words.begin() + static_cast<std::ptrdiff_t>(i));
}

// Whether the sentence says which way to move something.
bool saysWhichWay(const Words& words)
{
    // "to the right" is a side only where something is moved; findThing asks this before it takes
    // the meaning of a legal right away.
    return std::ranges::any_of(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"move", "turn", "slide", "drag", "push", "shift", "rotate", "scroll",
                                    "swipe", "tilt", "pull"});
    });
}

// "much lower", "last edited", "enough time", "neither bent nor twisted": how much, in which order, or not.
bool findDegree(Words& words, std::size_t i, const Lexicon& lexicon)
{
    // Returns true as soon as one case fits, and findOthers then tries nothing else on this word.
    // The cases are ordered, and the first that fits is used. The word needs a neighbour on both
    // sides.
    EnglishWord &word = words[i], &next = words[i + 1];
    const bool isDone =
        next.tag == Tag::Participle ||
        (next.tag == Tag::Verb && next.form != EnglishForm::Base && next.form != EnglishForm::S);
    const bool isBe = words[i - 1].tag == Tag::Be;
    const bool isExtent = // "4 metres long and 3 metres wide"
        i > 1 && word.tag == Tag::Adverb && words[i - 1].tag == Tag::Noun &&
        words[i - 2].tag == Tag::Number &&
        isOneOf(platform::toUtf8(word.surface), {"long", "wide", "high", "deep", "tall", "thick"});
    if (isExtent) {
        becomes(word, Tag::Adjective, WordClass::Adjective, lexicon);
    } else if (word.lemma == "much" && next.tag == Tag::Adjective && next.form == EnglishForm::Comparative) {
        word.tag = Tag::Adverb;                                            // "was much lower"
    } else if (isBe && isDone && isOneOf(word.lemma, {"last", "first"})) { // "was last edited by"
        becomes(word, Tag::Adverb, WordClass::Adverb, lexicon);
        // The deed behind "last" is the one that "was" belongs to, so it is a participle. It is
        // set here because "last" stood between them.
        next.tag = Tag::Participle;
    } else if (word.surface == u"last" && words[i - 1].tag == Tag::Noun && next.tag == Tag::Verb &&
               next.form == EnglishForm::Past) { // "The volcano last erupted in 1987"
        becomes(word, Tag::Adverb, WordClass::Adverb, lexicon);
    } else if (word.surface == u"first" && word.tag == Tag::Adverb &&
               words[i - 1].tag == Tag::Determiner) { // "only the first one"
        // Behind a determiner "first" names one of several, while as an adverb it would tell an
        // order of doing things.
        becomes(word, Tag::Adjective, WordClass::Adjective, lexicon);
    } else if (word.surface == u"enough" && word.tag == Tag::Adverb &&
               (next.tag == Tag::Noun ||
                (i > 1 && words[i - 2].tag == Tag::Be && words[i - 1].tag == Tag::Adverb &&
                 next.lemma == ".") ||
                (words[i - 1].tag == Tag::Be && next.lemma == "."))) {
        becomes(word, Tag::Adjective, WordClass::Adjective, lexicon); // "enough time"
    } else if (isBe && word.lemma == "neither" && (isDone || next.tag == Tag::Adjective)) {
        word.tag = Tag::Not; // "should be neither twisted nor bent" is "should not be twisted or bent"
        word.lemma = "not";
        // With a modal before "be" the "not" has to move in front of it. In "should be neither
        // twisted nor bent" words 1 and 2 change places, which gives "should not be twisted". The
        // later "nor" then becomes "or", so that it is not denied twice.
        if (i > 1 && words[i - 2].tag == Tag::Modal)
            std::swap(words[i - 1], word);
        for (std::size_t other = i + 1; other < words.size(); ++other)
            if (words[other].lemma == "nor")
                words[other].lemma = "or";
    } else {
        return false;
    }
    return true;
}

static bool saysWhen(const EnglishWord& word)
{
    return isOneOf(word.lemma,
                   {"yesterday", "today", "tomorrow", "tonight", "last night", "last week", "last month",
                    "last year", "this morning", "this afternoon", "this evening", "next week", "ago"});
}

// "the one you prefer", "to the left": what looks like a number, a preposition or a quality is a thing.
bool findThing(Words& words, std::size_t i, const Lexicon& lexicon)
{
    // The second of the three questions asked of a word. Like findDegree it returns true once it
    // has settled the word, and it also expects a neighbour on both sides.
    EnglishWord &word = words[i], &next = words[i + 1];
    if (word.tag == Tag::Preposition && isOneOf(word.lemma, {"on", "off"}) && next.lemma == "," &&
        words[i - 1].tag == Tag::Punctuation) { // "positions: off, low and high"
        becomes(word, Tag::Noun, WordClass::Noun, lexicon);
    } else if (word.tag == Tag::Number && word.lemma == "one" && words[i - 1].lemma == "the" &&
               isOneOf(next.lemma, {"you", "we", "i", "he", "she", "they", "it", "my", "your", "his", "her",
                                    "our", "their"})) { // "the one you prefer"
        // "one" counts nothing here: a pronoun or a possessive behind it begins a clause that
        // tells which one. The lemma is set before becomes is called, so the word is then a
        // "thing".
        word.lemma = "thing";
        becomes(word, Tag::Noun, WordClass::Noun, lexicon);
    } else if (isOneOf(word.lemma, {"top", "bottom"}) && word.tag == Tag::Noun && next.tag == Tag::Number &&
               words[i - 1].tag == Tag::Determiner) { // "the top two screws"
        becomes(word, Tag::Adjective, WordClass::Adjective, lexicon);
    } else if (word.lemma == "look like" && next.tag == Tag::Punctuation &&
               std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                           [](const EnglishWord& other) { return other.lemma == "what"; })) {
        // English asks "what … look like" where Japanese asks how. So "what" becomes "how" before
        // the verb, and "look like" loses its second half. Either change alone would leave a
        // sentence that says neither.
        for (std::size_t other = 0; other < i; ++other) // "shows what the page will look like"
            if (words[other].lemma == "what")
                words[other].lemma = "how";
        word.lemma = "look";
        word.choices = choicesAs(WordClass::Verb, "look", lexicon);
    } else if (word.surface == u"left" && words[i - 1].lemma == "the" && next.tag != Tag::Noun &&
               next.tag != Tag::Adjective && next.tag != Tag::Number && next.tag != Tag::Fixed) {
        // What may follow "the left" decides: before a noun, an adjective or a number, as in "the
        // left lamp", the word only describes.
        becomes(word, Tag::Noun, WordClass::Noun, lexicon); // "turn it to the left while …"
    } else if (word.surface == u"right" && i > 1 && words[i - 1].lemma == "the" && next.tag == Tag::To &&
               (words[i - 2].lemma == "on" ||
                (words[i - 2].lemma == "to" && saysWhichWay(words)))) { // "move it to the right to …"
        // "the right to cancel" is a right, so "to the right to …" counts as a side only if the
        // sentence has a verb of moving; "on the right" needs no such proof. The legal meaning is
        // then taken out of the choices.
        word.lemma = "right side";
        std::erase_if(word.choices, [](const Choice& choice) { return choice.entry.translation == "権利"; });
    } else {
        return false;
    }
    return true;
}

// "dust and scratches", "is paid monthly", "an amount equal to": a noun, a verb or how something is done.
void findUse(Words& words, std::size_t i, const Lexicon& lexicon)
{
    EnglishWord &word = words[i], &next = words[i + 1];
    // A determiner before the word and a new subject or a modal behind it show that it is a thing:
    // in "After the meeting we went home" "meeting" has no object. If the dictionary has no such
    // noun, the word goes on to the cases below.
    const bool isNamed = word.tag == Tag::Ing && i > 1 && words[i - 2].tag == Tag::Preposition &&
                         (words[i - 1].tag == Tag::Determiner || words[i - 1].tag == Tag::Possessive) &&
                         (next.tag == Tag::Pronoun || next.tag == Tag::Determiner ||
                          next.tag == Tag::Possessive || next.tag == Tag::Modal);
    if (isNamed) { // "After the meeting we went home"
        const std::string noun = asciiLower(word.surface);
        if (std::vector<Choice> choices = choicesAs(WordClass::Noun, noun, lexicon); !choices.empty()) {
            word.tag = Tag::Noun;
            word.form = EnglishForm::Base;
            word.lemma = noun;
            word.choices = std::move(choices);
            return;
        }
    }
    // A plural read as a verb: a noun and a coordinator stand before it and a mark behind it. The
    // row must hang on a preposition, or on a comma in an order, because in "The dog barks at cats
    // and runs." no such row is closed by a noun and the deed is real.
    if (word.tag == Tag::Verb && word.form == EnglishForm::S && i > 2 && next.tag == Tag::Punctuation &&
        words[i - 1].tag == Tag::Coordinator && words[i - 2].tag == Tag::Noun &&
        (words[i - 3].tag == Tag::Preposition ||
         (words[i - 3].lemma == "," && words[0].tag == Tag::Verb &&
          words[0].form == EnglishForm::Base))) { // "protects it from dust and scratches"
        const std::string noun = word.lemma;
        std::vector<Choice> choices = choicesAs(WordClass::Noun, noun, lexicon);
        if (!choices.empty()) {
            word.tag = Tag::Noun;
            word.choices = std::move(choices);
        }
    } else if (word.lemma == "cost" && word.form == EnglishForm::S && word.tag == Tag::Noun &&
               next.tag == Tag::Number &&
               words[i - 1].tag == Tag::Coordinator) { // "lasts two days and costs 300 euros"
        // The opposite case: "costs" was read as a noun, but a number follows and a coordinator
        // joins it to an earlier verb. The form with an s stays and serves the verb as well.
        std::vector<Choice> choices = choicesAs(WordClass::Verb, "cost", lexicon);
        word.tag = Tag::Verb;
        word.choices = std::move(choices);
    } else if (word.tag == Tag::Noun && next.tag != Tag::Noun &&
               (words[i - 1].tag == Tag::Participle || words[i - 1].surface == u"paid") &&
               isOneOf(asciiLower(word.surface), {"monthly", "weekly", "daily", "quarterly"})) {
        becomes(word, Tag::Adverb, WordClass::Adverb, lexicon); // "is paid monthly in advance"
    } else if (word.surface == u"A" && words[i - 1].tag == Tag::Noun && next.tag == Tag::Punctuation) {
        // The letter of an annex was read as an article. Its new lemma keeps it apart from the
        // article "a", and the mark behind it proves that no noun follows.
        word.tag = Tag::Noun; // "specified in Annex A."
        word.lemma = "letter a";
        word.choices.clear();
    } else if ((word.surface == u"upright" || word.surface == u"upside down") && next.tag != Tag::Noun &&
               words[i - 1].tag != Tag::Be) {
        becomes(word, Tag::Adverb, WordClass::Adverb, lexicon);
    } else if (words[i - 1].tag == Tag::Determiner && (word.tag == Tag::Ing || word.tag == Tag::Adjective) &&
               (saysWhen(next) || next.lemma == "because" ||
                (next.lemma == "," && i + 2 < words.size() && // but "a cool, dry place"
                 (words[i + 2].tag == Tag::Pronoun || words[i + 2].tag == Tag::Coordinator))) &&
               canBe(word, WordClass::Noun, lexicon)) {
        // Behind the determiner some noun must come, and what follows cannot be it: a time,
        // "because", or a comma before a new clause. canBe makes sure that the dictionary knows
        // the word as a noun.
        becomes(word, Tag::Noun, WordClass::Noun,
                lexicon); // "the meeting yesterday", "bought a present today"
    } else if (word.tag == Tag::Verb && word.form == EnglishForm::Base && i > 1 &&
               words[i - 1].lemma == "that" && words[i - 2].lemma == "look at" &&
               next.tag == Tag::Punctuation && canBe(word, WordClass::Noun, lexicon)) {
        words[i - 1].tag = Tag::Determiner; // "Look at that fish!"
        becomes(word, Tag::Noun, WordClass::Noun, lexicon);
    } else if (word.tag == Tag::Preposition && isOneOf(word.lemma, {"outside", "inside"}) && saysWhen(next)) {
        becomes(word, Tag::Adverb, WordClass::Adverb, lexicon); // "played outside yesterday"
    } else if (word.surface == u"equal" && next.lemma == "to" && words[i - 1].tag == Tag::Noun) {
        becomes(word, Tag::Adjective, WordClass::Adjective,
                lexicon); // "an amount equal to two months' rent"
        // "equal to" compares two amounts, so "to" leads to a noun here and must not open an
        // infinitive.
        next.tag = Tag::Preposition;
    }
}

// Words that only their neighbours explain.
void findOthers(Words& words, const Lexicon& lexicon)
{
    // First and last word are left out, because the three functions read words[i - 1] and words[i
    // + 1] without asking. The order is that of the condition: findUse gets a word only if both
    // others returned false.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (!findDegree(words, i, lexicon) && !findThing(words, i, lexicon))
            findUse(words, i, lexicon);
}

bool isBaseVerb(const Words& words, std::size_t i)
{
    // An index behind the end gives false, so callers may look ahead freely. findVerbsInRows does
    // so when a coordinator is its last word.
    return i < words.size() && words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base;
}

bool isBareNoun(const EnglishWord& word)
{
    return word.tag == Tag::Noun && word.form == EnglishForm::Base;
}

// Whether a verb comes before the next mark.
bool hasAction(const Words& words, std::size_t i)
{
    // "left" does not count as a verb, since in "swipe left" it is a direction that looks like a
    // past form. Without this exception findOrders would believe that the order has its verb.
    while (i < words.size() && !isFinite(words[i]) && words[i].tag != Tag::Punctuation)
        ++i;
    return i < words.size() && isFinite(words[i]) && words[i].surface != u"left";
}

// "install, service and repair"
void findVerbsInRows(Words& words, const Lexicon& lexicon)
{
    // A verb before and a verb behind leave no room for a noun between them. In "install, service
    // and repair" words 0 and 4 are base verbs, so "service" at 2 becomes one, too.
    for (std::size_t i = 0; i + 4 < words.size(); ++i)
        if (isBaseVerb(words, i) && words[i + 1].lemma == "," && isBareNoun(words[i + 2]) &&
            (words[i + 3].tag == Tag::Coordinator || words[i + 3].lemma == ",")) {
            // If a comma stands before the coordinator, as in "install, service, and repair", word
            // i + 4 is "and" and the last verb comes one place later.
            const std::size_t next = words[i + 4].tag == Tag::Coordinator ? i + 5 : i + 4;
            if (isBaseVerb(words, next))
                becomesVerb(words[i + 2], lexicon);
        }
}

// "To see more, swipe left", "Do not overfill it": orders whose verb looks like a noun.
void findOrders(Words& words, const Lexicon& lexicon)
{
    // The part before the comma must open with "to" or a subordinator, and no verb may follow the
    // noun. A coordinator or comma behind it would point to a row of things. "left" is turned into
    // an adverb only after the noun has become the verb.
    for (std::size_t i = 2; i + 1 < words.size(); ++i) // "To see more, swipe left"
        if (words[i - 1].lemma == "," && isBareNoun(words[i]) && !words[i].choices.empty() &&
            !hasAction(words, i + 1) && (words[0].tag == Tag::To || words[0].tag == Tag::Subordinator) &&
            words[i + 1].tag != Tag::Coordinator && words[i + 1].lemma != "," &&
            becomesVerb(words[i], lexicon) && words[i + 1].surface == u"left")
            becomes(words[i + 1], Tag::Adverb, WordClass::Adverb, lexicon);
    // A word that nobody knows, at the start and before a determiner, can hardly be a noun. It has
    // no choices to look up, so only the tag changes.
    if (words.size() > 2 && words[0].tag == Tag::Noun && words[0].choices.empty() && // "Deselect the option"
        words[1].tag == Tag::Determiner && words[0].form == EnglishForm::Base)
        words[0].tag = Tag::Verb;
    // Known nouns need a determiner behind them to be taken for verbs; unknown ones do not.
    // becomesVerb is tried first, and a word that fails there and has no choices gets the bare
    // tag.
    for (std::size_t i = 1; i + 2 < words.size(); ++i) // "Do not overfill it", though nobody knows the word
        if (words[i - 1].tag == Tag::Do && words[i].tag == Tag::Not && isBareNoun(words[i + 1]) &&
            (words[i + 1].choices.empty() || words[i + 2].tag == Tag::Determiner) &&
            !becomesVerb(words[i + 1], lexicon) && words[i + 1].choices.empty())
            words[i + 1].tag = Tag::Verb;
}

// "when spraying", "Changing lenses may …": what one does.
void findDoing(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        // The plural behind the first word is its object, and a verb has to follow for the whole
        // sentence. Without that verb, "Changing lenses" might be a kind of lens.
        const bool begins = i == 0 && words[0].surface.ends_with(u"ing") && words[1].tag == Tag::Noun &&
                            words[1].form == EnglishForm::S && hasAction(words, 2); // "Changing lenses may …"
        // One loop serves two patterns: at the start the action is word 0 itself, otherwise it is
        // the word behind "when", "while", "from" or "without".
        EnglishWord& action = words[begins ? 0 : i + 1];
        const Text& surface = action.surface;
        // In the second pattern the noun must end in "ing" and be followed by a mark, a
        // preposition or nothing. With a noun behind it, as in "from building materials", it is
        // left alone.
        if (begins ? action.tag != Tag::Noun && action.tag != Tag::Adjective
                   : !isOneOf(words[i].lemma, {"when", "while", "from", "without"}) ||
                         action.tag != Tag::Noun || !surface.ends_with(u"ing") ||
                         (i + 2 < words.size() && words[i + 2].tag != Tag::Punctuation &&
                          words[i + 2].tag != Tag::Preposition))
            continue;
        // "when" and "while" become subordinators, since they now open a shortened clause.
        // Prepositions such as "from" and "without" keep their tag, as does the word behind an
        // action at the start.
        if (becomesFormOf(action, EnglishForm::Ing, Tag::Ing, lexicon) && words[i].tag != Tag::Preposition &&
            !begins)
            words[i].tag = Tag::Subordinator;
    }
}

// "let the dough rest", "let it dry"
void findLetting(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        // "dry" is compared by its surface as well, so it is found even if its lemma differs. The
        // pronoun is the one who is let do something, so the next word has to be the deed.
        if (words[i].lemma == "let" && words[i + 1].tag == Tag::Pronoun &&
            (isBareNoun(words[i + 2]) ||
             isOneOf(words[i + 2].surface == u"dry" ? "dry" : words[i + 2].lemma, {"dry", "cool", "warm"})))
            becomesVerb(words[i + 2], lexicon); // "let it cool down", "let it dry"
        if (words[i].lemma != "let" || words[i + 1].tag != Tag::Determiner || words[i + 2].tag != Tag::Noun ||
            !isBareNoun(words[i + 3]))
            continue;
        // The second noun is the deed only if it ends its phrase. In "let the cake tin cool"
        // "cool" follows "tin", none of these tags fits, and "tin" stays part of the thing.
        if (i + 4 == words.size() || words[i + 4].tag == Tag::Preposition ||
            words[i + 4].tag == Tag::Punctuation || words[i + 4].tag == Tag::Adverb ||
            words[i + 4].tag == Tag::Subordinator || words[i + 4].tag == Tag::Coordinator)
            becomesVerb(words[i + 3], lexicon);
    }
}

// "except in winter": 冬を除いて, without a particle for the second
void joinExcept(Words& words)
{
    // Two prepositions in a row would each want a particle. The second is left out, but its place
    // in the text is kept with "except", so the written word still belongs to something.
    for (std::size_t i = 0; i + 2 < words.size(); ++i)
        if (words[i].lemma == "except" && words[i + 1].tag == Tag::Preposition &&
            isOneOf(words[i + 1].lemma,
                    {"in", "on", "at", "during", "by", "with", "around", "near", "under", "behind"})) {
            words[i].tag = Tag::Preposition;
            words[i].particle = words[i + 1].place;
            leaveOut(words, i + 1);
        }
}

// "took the costs into account", as the user registered "take into account"
void joinUsersPhrases(Words& words, const Lexicon& lexicon)
{
    // At most this many words may stand between the verb and the rest of its phrase, which keeps
    // the search short and stops it from joining words that lie far apart.
    constexpr std::size_t MostBetween = 6;
    for (std::size_t i = 0; lexicon.hasUsersWords() && i + 2 < words.size(); ++i) {
        EnglishWord& verb = words[i];
        const bool isVerb = verb.tag == Tag::Verb || verb.tag == Tag::Ing || verb.tag == Tag::Participle;
        // A cheap question first: if none of the user's phrases begins with this verb and a blank,
        // the words behind it need not be tried at all.
        if (!isVerb || !lexicon.hasUsersPrefix(verb.lemma + " "))
            continue;
        // Tries each start of the rest, with one to six words between. In "took the costs into
        // account" it begins at "costs" and finds "into" at word 3. A mark just before the start
        // ends the search, so no phrase reaches across it.
        for (std::size_t from = i + 2;
             from < std::min(words.size(), i + 2 + MostBetween) && words[from - 1].tag != Tag::Punctuation;
             ++from) {
            std::string phrase = verb.lemma;
            std::size_t end = from;
            std::vector<Choice> choices;
            // Adds word after word as long as some registered phrase still begins that way, and
            // stops at the first that is complete and a verb. From "take" it grows to "take into"
            // and then to "take into account".
            while (end < words.size() && choices.empty() &&
                   lexicon.hasUsersPrefix(phrase + " " + words[end].lemma)) {
                phrase += " " + words[end++].lemma;
                choices = lexicon.findUsers(phrase);
                std::erase_if(choices,
                              [](const Choice& choice) { return choice.entry.wordClass != WordClass::Verb; });
            }
            if (choices.empty())
                continue;
            verb.lemma = std::move(phrase);
            verb.choices = std::move(choices);
            // The place must be read before the words are removed. The object then follows the
            // verb directly, and the loop ends, so a verb takes up one such phrase at most.
            verb.particle = {words[from].place.start, words[end - 1].place.end() - words[from].place.start};
            leaveOut(words, from, end - from);
            break;
        }
    }
}

// "turn the lamp off": the verb is "turn off".
void joinParticles(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        EnglishWord& verb = words[i];
        // Walks back over adverbs and "not" to find the helper. In "Have you put it back?" it also
        // passes the pronoun, but only as word 1. A participle counts as a verb here only if that
        // walk ends behind "have".
        std::size_t helper = i; // "had almost thrown it away"
        while (helper > 0 && (words[helper - 1].tag == Tag::Adverb || words[helper - 1].tag == Tag::Not ||
                              (helper == 2 && words[1].tag == Tag::Pronoun))) // "Have you put it back?"
            --helper;
        const bool isDone = verb.tag == Tag::Participle && helper > 0 && words[helper - 1].tag == Tag::Have;
        // A lemma with a blank has its particle already, for instance from joinUsersPhrases, and
        // must not get a second one.
        if ((verb.tag != Tag::Verb && verb.tag != Tag::Ing && !isDone) ||
            verb.lemma.find(' ') != std::string::npos)
            continue;
        // Runs over the object to the word that may be the particle. Coordinators and "of" are
        // passed only inside the object and with something behind them, so "Keep children and
        // animals away" is read to "away".
        std::size_t end = i + 1;
        const auto isBack = [&](std::size_t at) { // "put the lid back on"
            return at > i + 1 && words[at].lemma == "back" && words[at - 1].tag != Tag::Determiner;
        };
        while (end < words.size() && !isBack(end) &&
               (words[end].tag == Tag::Determiner || words[end].tag == Tag::Adjective ||
                words[end].tag == Tag::Noun || words[end].tag == Tag::Pronoun ||
                words[end].tag == Tag::Number || words[end].tag == Tag::Fixed ||
                // "threw half of them away", "put the cup of tea down"
                (words[end].lemma == "of" && end > i + 1 && end + 1 < words.size()) ||
                // "Keep children and animals away"
                (words[end].tag == Tag::Coordinator && end > i + 1 && end + 1 < words.size() &&
                 words[end + 1].tag == Tag::Noun)))
            ++end;
        // With no object between them the two words are not the case handled here, and at the end
        // of the sentence no particle is left. The list holds what can close such a verb,
        // including two that are written with "back".
        if (end == i + 1 || end == words.size() ||
            !isOneOf(words[end].lemma,
                     {"forward", "up",    "down",       "on",          "off",   "in",      "out",
                      "over",    "away",  "back",       "together",    "apart", "aside",   "around",
                      "along",   "still", "unattended", "undisturbed", "home",  "back on", "back in"}))
            continue;
        if (isOneOf(words[end].lemma, {"on", "in"}) && end + 1 < words.size() &&
            words[end + 1].tag == Tag::Noun && ej::isTime(words[end + 1].lemma))
            continue; // "left the port on Monday"
        // Behind stairs, roads and vehicles "down" tells the direction: "take the stairs down"
        // does not mean to take them apart.
        if (verb.lemma == "take" && isOneOf(words[end].lemma, {"down", "up", "back"}) && // a way to go
            isOneOf(words[end - 1].lemma, {"escalator", "elevator", "lift", "stairs", "road", "path", "train",
                                           "bus", "ferry", "taxi", "cable car", "steps", "trail"}))
            continue;
        if (words[end].lemma == "home" && (words[end - 1].isPerson || words[end - 1].tag == Tag::Pronoun))
            continue; // "take him home"
        // The particle must not have an object of its own. In "put the book on the table" "the"
        // follows, "on" leads to the table, and nothing is joined. The end, a mark, another joint
        // or a word for a time shows that it belongs to the verb.
        const bool isAlone =
            end + 1 == words.size() || (verb.lemma == "show" && words[end].lemma == "around") ||
            isOneOf(words[end + 1].lemma, {"yesterday", "today", "tomorrow", "overnight"}) ||
            (words[end + 1].tag == Tag::Noun && ej::isTime(words[end + 1].lemma)) ||
            (end + 3 < words.size() && words[end + 3].lemma == "ago") || // "gave it up ten years ago"
            (end + 2 < words.size() && // "turn it off an hour before bed", but "call you in an hour"
             !isOneOf(words[end].lemma, {"in", "on", "over"}) &&
             (words[end + 1].tag == Tag::Number || isOneOf(words[end + 1].lemma, {"a", "an", "the"})) &&
             ej::isTime(words[end + 2].lemma)) ||
            words[end + 1].tag == Tag::Punctuation || words[end + 1].tag == Tag::Preposition ||
            words[end + 1].tag == Tag::Coordinator || words[end + 1].tag == Tag::Subordinator ||
            words[end + 1].tag == Tag::To || words[end + 1].tag == Tag::Adverb ||
            // "switch it off first", "put it back where you found it"
            isOneOf(words[end + 1].lemma, {"first", "online", "now", "again", "twice", "once", "early",
                                           "later", "unused", "unopened", "free", "where"}) ||
            (words[end].lemma == "in" && words[end + 1].lemma == "place");
        if (!isAlone)
            continue;
        if (verb.lemma == "hang") // to "hang up" alone ends a call
            continue;
        const bool isBoth = words[end].lemma == "on" && end + 2 < words.size() && // "turn the lamp on or off"
                            words[end + 1].tag == Tag::Coordinator && words[end + 2].lemma == "off";
        const bool isRestart = words[end].lemma == "off" &&
                               end + 2 < words.size() && // "turn it off and on again"
                               words[end + 1].lemma == "and" && words[end + 2].lemma == "on";
        // "turn the lamp on or off" has two particles for one verb. They are made one word, "on or
        // off", whose place reaches to the end of "off", and can then be looked up with the verb
        // as a whole.
        if (isBoth || isRestart) {
            words[end].lemma += " " + words[end + 1].lemma + " " + words[end + 2].lemma;
            words[end].place.length = words[end + 2].place.end() - words[end].place.start;
            leaveOut(words, end + 1, 2);
        }
        // "place" is taken in only if the dictionary has the verb with "in place", as for "hold".
        // Otherwise the words stay apart.
        const bool isPlace = words[end].lemma == "in" && end + 1 < words.size() &&
                             words[end + 1].lemma == "place" &&
                             !lexicon.find(verb.lemma + " in place").empty();
        if (isPlace) { // "holds the bag in place"
            words[end].lemma += " place";
            words[end].place.length = words[end + 1].place.end() - words[end].place.start;
            leaveOut(words, end + 1);
        }
        // The joined verb has to be in the dictionary as a verb. If it is not, verb and particle
        // stay two words.
        std::vector<Choice> choices =
            choicesAs(WordClass::Verb, verb.lemma + " " + words[end].lemma, lexicon);
        if (choices.empty())
            continue;
        // In "turn the lamp off" the verb becomes "turn off" and "off" leaves the sentence; its
        // place stays with the verb as its particle. The removal comes last, because the place is
        // read from that word.
        verb.lemma += " " + words[end].lemma;
        verb.choices = std::move(choices);
        verb.particle = words[end].place;
        leaveOut(words, end);
    }
}

// "Production started in April and is expected to grow": the first verb is one, too.
void findFirstVerbs(Words& words)
{
    // Goes on only while nothing has settled the clause: a finite verb, a mark, a relative or a
    // subordinator ends the search. The first participle behind a noun is judged, and after it the
    // pass returns.
    for (std::size_t i = 1; i + 2 < words.size() && !isFinite(words[i]) && words[i].tag != Tag::Punctuation &&
                            words[i].tag != Tag::Relative && words[i].tag != Tag::Subordinator;
         ++i) {
        if (words[i].tag != Tag::Participle || words[i - 1].tag != Tag::Noun)
            continue;
        std::size_t next = i + 1;
        while (next + 1 < words.size() && !isFinite(words[next]) && words[next].tag != Tag::Punctuation &&
               words[next].tag != Tag::Coordinator)
            ++next;
        // In "Production started in April and is expected to grow" the walk stops at "and", and
        // "is" follows it. A verb joined in this way needs a verb before the joint, so "started"
        // is one in the past.
        if (words[next].tag == Tag::Coordinator && next + 1 < words.size() && isFinite(words[next + 1])) {
            words[i].tag = Tag::Verb;
            words[i].form = EnglishForm::Past;
        }
        return;
    }
}

// "flights longer than six hours": no way to fly.
void findComparedQualities(Words& words, const Lexicon& lexicon)
{
    // Adverb forms that may really compare things, with the plain adjective for each. The plain
    // form becomes the lemma, and the choices are looked up under it.
    static constexpr std::pair<std::u16string_view, const char*> qualities[] = {
        {u"longer", "long"}, {u"shorter", "short"}, {u"larger", "large"}, {u"higher", "high"},
        {u"lower", "low"},   {u"older", "old"},     {u"heavier", "heavy"}};
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const auto quality = std::ranges::find(qualities, std::u16string_view(words[i].surface),
                                               [](const auto& row) { return row.first; });
        // The noun before it and "than" behind it are both needed. In "it lasted longer than a
        // week" a verb stands before "longer", and the adverb is right.
        if (quality == std::end(qualities) || words[i].tag != Tag::Adverb || words[i - 1].tag != Tag::Noun ||
            words[i + 1].lemma != "than")
            continue;
        words[i].tag = Tag::Adjective;
        words[i].form = EnglishForm::Comparative;
        words[i].lemma = quality->second;
        words[i].choices = choicesAs(WordClass::Adjective, words[i].lemma, lexicon);
    }
}

// "loss or damage arising from the use": no second verb.
void findLosses(Words& words, const Lexicon& lexicon)
{
    // Both sides must be on the lists, since things that contracts name together are meant. "stop
    // or delay" has a verb before the joint, so "delay" stays a verb.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base &&
            words[i - 1].tag == Tag::Coordinator &&
            isOneOf(words[i].lemma, {"damage", "claim", "delay", "demand", "cost", "expense", "injury"}) &&
            isOneOf(words[i - 2].lemma,
                    {"loss", "injury", "delay", "claim", "cost", "damage", "defect", "accident"}))
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
}

// "By accessing the site", "by accessing or using it": with an object it is no thing.
void findActions(Words& words, const Lexicon& lexicon)
{
    // A thing cannot have an object right behind it, but an action can. In "by accessing the site"
    // the determiner shows this; in "by accessing or using it" the second -ing form does. Joined
    // nouns with a blank in the lemma are left alone.
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        const bool hasObject = words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Pronoun ||
                               (words[i + 1].tag == Tag::Coordinator && words[i + 2].tag == Tag::Ing);
        if (words[i].tag == Tag::Noun && words[i - 1].tag == Tag::Preposition && hasObject &&
            words[i].surface.ends_with(u"ing") && words[i].lemma.find(' ') == std::string::npos)
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
    }
    if (words.size() > 3 && words[0].surface.ends_with(u"ing") && words[0].tag == Tag::Noun &&
        words[1].tag == Tag::Coordinator && words[2].tag == Tag::Ing)
        becomesFormOf(words[0], EnglishForm::Ing, Tag::Ing, lexicon); // "Removing and replacing the blades"
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {              // "receive advertising"
        // The reverse: these words are mostly trades or services. They stay actions behind "be" or
        // with something behind them that could be their object.
        const bool isThing =
            words[i].tag == Tag::Ing && words[i - 1].tag != Tag::Be && words[i + 1].tag != Tag::Determiner &&
            words[i + 1].tag != Tag::Noun && words[i + 1].tag != Tag::Pronoun &&
            words[i + 1].tag != Tag::Adjective &&
            isOneOf(asciiLower(words[i].surface), {"advertising", "training", "funding", "accounting",
                                                   "purchasing", "marketing", "housing", "counseling"});
        if (isThing)
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        // "The share price rose by 7%": no flower.
        if (words[i].surface == u"rose" && words[i].tag == Tag::Noun && words[i - 1].tag == Tag::Noun &&
            (words[i + 1].tag == Tag::Preposition || words[i + 1].tag == Tag::Adverb ||
             words[i + 1].tag == Tag::Number || words[i + 1].tag == Tag::To ||
             words[i + 1].tag == Tag::Punctuation || words[i + 1].tag == Tag::Coordinator ||
             words[i + 1].tag == Tag::Subordinator)) {
            // The surface is changed to "rise" for the length of the call, so that the verb is
            // found under its base form, and then put back. The form is set to Past afterwards, as
            // the word was looked up in the present.
            words[i].surface = u"rise";
            becomesVerb(words[i], lexicon);
            words[i].surface = u"rose";
            words[i].form = EnglishForm::Past;
        }
    }
    // findFollowing wants an -ing form and a clause behind the comma. Here "Following" has a plain
    // noun behind it and another tag does no harm, so a comma anywhere is enough.
    const bool isOpening = words.size() > 3 && words[0].surface == u"Following" &&
                           words[1].tag == Tag::Noun &&
                           std::ranges::find(words, std::string(","), &EnglishWord::lemma) != words.end();
    if (isOpening) { // "Following consultation with the staff, …"
        words[0].tag = Tag::Preposition;
        words[0].lemma = "following";
        words[0].choices.clear();
    }
    // Inside the sentence "following" needs a determiner behind it. Behind "be" somebody really
    // follows, as in "is following the car", and behind a preposition it may be an action.
    for (std::size_t i = 1; i + 1 < words.size(); ++i) // "rose following the acquisition"
        if (words[i].surface == u"following" && words[i].tag == Tag::Ing &&
            words[i + 1].tag == Tag::Determiner && words[i - 1].tag != Tag::Be &&
            words[i - 1].tag != Tag::Preposition) {
            words[i].tag = Tag::Preposition;
            words[i].lemma = "following";
            words[i].choices.clear();
        }
    for (std::size_t i = 0; i + 1 < words.size(); ++i) // "claims for missing items"
        if (words[i].tag == Tag::Ing && words[i + 1].tag == Tag::Noun &&
            isOneOf(asciiLower(words[i].surface), {"missing", "remaining", "existing", "outstanding"}))
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
}

// "agrees to pay": what is agreed to is an action, which needs its own "to".
void splitAgreement(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        EnglishWord& verb = words[i];
        // Signs that the word behind "agree to" is a deed though it is not tagged as a verb:
        // nobody knows it, it is "come", or a number follows it, as in "agree to pay 300 dollars",
        // where "pay" looks like a noun.
        const bool isUnclear =
            (words[i + 1].tag == Tag::Noun && words[i + 1].choices.empty()) ||
            words[i + 1].surface == u"come" || // "agreed to pay 300 dollars"
            (words[i + 1].tag == Tag::Noun && i + 2 < words.size() && words[i + 2].tag == Tag::Number);
        if (verb.lemma == "agree to" && isUnclear)
            becomesVerb(words[i + 1], lexicon); // "agree to negotiate in good faith"
        if (verb.lemma != "agree to" || words[i + 1].tag != Tag::Verb ||
            words[i + 1].form != EnglishForm::Base)
            continue;
        // Cuts "to" off the end of the verb. With "agrees to" at place 0 and length 9, the new
        // word gets start 7 and length 2, and the verb keeps 9 - 3 = 6, which is "agrees" without
        // the blank.
        constexpr int ToLength = 2;
        EnglishWord to;
        to.place = {verb.place.end() - ToLength, ToLength};
        to.surface = u"to";
        to.lemma = "to";
        to.tag = Tag::To;
        verb.lemma = "agree";
        verb.place.length -= ToLength + 1;
        verb.choices = choicesAs(WordClass::Verb, "agree", lexicon);
        // Comes last: inserting may move the whole vector, and verb would then refer to memory
        // that is gone.
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(to));
    }
}

// "for a further period of two years" is "for another two years".
void joinFurtherPeriods(Words& words)
{
    for (std::size_t i = 0; i + 4 < words.size(); ++i) {
        // Five words have to fit: determiner, "further", "period", "of" and a number. The
        // determiner turns into "another" and the three between go, so the number stands right
        // behind it.
        if (words[i].tag != Tag::Determiner ||
            !isOneOf(words[i + 1].lemma, {"further", "far", "additional"}) ||
            !isOneOf(words[i + 2].lemma, {"period", "term"}) || words[i + 3].lemma != "of" ||
            words[i + 4].tag != Tag::Number)
            continue;
        words[i].lemma = "another";
        leaveOut(words, i + 1, 3);
    }
}

// What contracts say with more words than anybody else.
void joinLegalese(Words& words, const Lexicon& lexicon)
{
    // Checks the index first, so the phrases below can be compared several words ahead without a
    // test for the end at each step.
    const auto isWord = [&](std::size_t i, std::string_view lemma) {
        return i < words.size() && words[i].lemma == lemma;
    };
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        // The comma right behind "that" would seem to end the clause before it has begun. It is
        // left out, and "that" opens the clause.
        if (words[i].lemma == "that" && isWord(i + 1, ",") && words[i - 1].tag == Tag::Verb) {
            words[i].tag = Tag::Subordinator; // "agrees that, during the term, …"
            leaveOut(words, i + 1, 1);
        }
        const bool isConsidered = words[i].surface == u"considered" && words[i].tag == Tag::Adjective;
        if (isConsidered && (words[i - 1].tag == Tag::Be || words[i - 1].tag == Tag::Not))
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle, lexicon);
        if (words[i].lemma == "free of charge" && words[i].tag == Tag::Adjective &&
            words[i - 1].tag != Tag::Be)
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
    }
    splitAgreement(words, lexicon);
    joinFurtherPeriods(words);
    // The loop tests the length anew in every round, since the cases below take words out. The
    // inner tests for i + 3 and i + 4 are needed because more words are read than the loop itself
    // promises.
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        // "for a period of three years" is "for three years".
        if (words[i].tag == Tag::Determiner && isOneOf(words[i + 1].lemma, {"period", "term"}) &&
            isWord(i + 2, "of") && i + 3 < words.size() && i > 0 && words[i - 1].lemma == "for" &&
            (words[i + 3].tag == Tag::Number || words[i + 3].tag == Tag::Adverb))
            leaveOut(words, i, 3);
        // "loss of or damage to" shares one thing between two prepositions. The first one is
        // dropped: "loss or damage to the goods" is an ordinary pair of nouns.
        const bool isShared = words[i].tag == Tag::Noun && words[i + 1].tag == Tag::Preposition &&
                              words[i + 2].tag == Tag::Coordinator && i + 4 < words.size() &&
                              words[i + 3].tag == Tag::Noun && words[i + 4].tag == Tag::Preposition;
        if (isShared) // "any loss of or damage to the goods"
            leaveOut(words, i + 1, 1);
        // next is where the phrase starts behind an optional comma, last the word behind it. In
        // "including, but not limited to, tools" these are 2 and 6; the second comma moves last to
        // 7, and six words are left out. If last equals next, nothing of the kind was said.
        if (words[i].lemma == "including") {
            std::size_t next = i + 1;
            next += isWord(next, ",") ? 1 : 0;
            std::size_t last = next;
            if (isWord(next, "without limitation"))
                last = next + 1;
            else if (isWord(next, "but") && isWord(next + 1, "not") && isWord(next + 2, "limit"))
                last = next + 4;
            if (last > next && last < words.size()) {
                last += isWord(last, ",") ? 1 : 0;
                words[i].lemma = "including but not limited to";
                leaveOut(words, i + 1, last - i - 1);
            }
        }
        // "governed by and construed in accordance with"
        if (words[i].lemma == "govern" && isWord(i + 1, "by") && isWord(i + 2, "and") &&
            i + 3 < words.size() && isOneOf(words[i + 3].lemma, {"construe", "interpret", "construed"})) {
            // Removes "governed by and", so the word at i is now "construed". That word takes over
            // the joined lemma and, if the dictionary has them, the joined choices, and it stands
            // as a participle like the one it replaces.
            leaveOut(words, i, 3);
            std::vector<Choice> choices = lexicon.find("govern and construe");
            if (!choices.empty())
                words[i].choices = std::move(choices);
            becomesParticiple(words[i]);
            words[i].lemma = "govern and construe";
        }
    }
}

// "before and during use": both belong to the noun.
void findPairs(Words& words)
{
    // The second word must already be a preposition. The first may have been taken for something
    // else, as no noun follows it directly, and now gets the same tag. Two equal words, as in
    // "over and over", are left alone.
    for (std::size_t i = 0; i + 3 < words.size(); ++i)
        if (words[i + 1].tag == Tag::Coordinator && words[i + 2].tag == Tag::Preposition &&
            isOneOf(words[i].lemma, {"before", "after", "in", "on", "over", "above", "inside", "under"}) &&
            words[i].lemma != words[i + 2].lemma)
            words[i].tag = Tag::Preposition;
}

// "My flight lands at 6:40, so …": a clause without a verb has one that looks like a noun.
void findMissingVerb(Words& words, const Lexicon& lexicon)
{
    const auto isMark = [](const EnglishWord& word) { return word.tag == Tag::Punctuation; };
    const auto mark = std::ranges::find_if(words, isMark);
    // The clause ends at the first mark. It counts as whole if that is a full stop, or a comma
    // before "so", "but" or "and" with a new clause behind it; at other commas the verb may still
    // come.
    const std::size_t end = static_cast<std::size_t>(mark - words.begin());
    const bool isClause =
        mark != words.end() && (mark->lemma == "." || (mark->lemma == "," && end + 1 < words.size() &&
                                                       isOneOf(words[end + 1].lemma, {"so", "but", "and"}) &&
                                                       beginsClause(words, end + 2)));
    // Wider than a finite verb: an interjection, a subordinator or a loose -ing form or participle
    // also means that this is not a plain clause that has merely lost its verb.
    const auto acts = [](const EnglishWord& word) {
        return isFinite(word) || word.tag == Tag::Interjection || word.tag == Tag::Subordinator ||
               word.tag == Tag::Ing || word.tag == Tag::Participle;
    };
    if (!isClause || (words[0].tag != Tag::Determiner && words[0].tag != Tag::Noun) ||
        std::any_of(words.begin(), mark, acts))
        return;
    // In "My flight lands at 6:40, so …" "lands" ends in s, follows the noun "flight" and has "at"
    // behind it. The first such word that is accepted as a verb ends the search, so the clause
    // gets one verb.
    for (std::size_t i = 1; i + 1 < end; ++i)
        if (words[i].tag == Tag::Noun && words[i - 1].tag == Tag::Noun && words[i].surface.ends_with(u's') &&
            (words[i + 1].tag == Tag::Preposition || words[i + 1].tag == Tag::Determiner ||
             words[i + 1].tag == Tag::Adverb) &&
            becomesFormOf(words[i], EnglishForm::S, Tag::Verb, lexicon))
            return;
}

// What only its neighbours make a pronoun, a preposition or a noun in letters.
void findLetterWords(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        EnglishWord &word = words[i], &next = words[i + 1];
        // Whether something new starts here: the sentence, or a part behind a coordinator or
        // comma. "only" before "one" is let through as well, so that "but only one fits" is not
        // missed.
        const bool begins = i == 0 || words[i - 1].tag == Tag::Coordinator || words[i - 1].lemma == "," ||
                            (words[i - 1].lemma == "only" && word.lemma == "one");
        // These words are known by their lemma alone from now on. Old choices would belong to
        // another class, so they are cleared with each change.
        const auto becomesPlain = [&](Tag tag, std::string lemma) {
            word.tag = tag;
            word.lemma = std::move(lemma);
            word.choices.clear();
        };
        if (word.lemma == "as well as" && next.tag == Tag::Pronoun &&
            isOneOf(next.lemma, {"i", "you", "he", "she", "we", "they"})) { // "go as well as we hope"
            becomesPlain(Tag::Preposition, "as well as");
        } else if (word.lemma == "with" && next.lemma == "no" && next.tag == Tag::Determiner) {
            becomesPlain(Tag::Preposition, "without"); // "with no access to my e-mail"
            leaveOut(words, i + 1);
        } else if (word.surface == u"less" && begins && i > 0 && next.tag == Tag::Determiner) {
            becomesPlain(Tag::Preposition, "less"); // ", less the cost of repairs"
        } else if (word.lemma == "which" && next.lemma == "of" && begins && words.back().lemma == "?") {
            const auto rest = words.begin() + static_cast<std::ptrdiff_t>(i);
            // Looks at no more than five words from "which" on. "Which of the two is cheaper?" has
            // "two" among them and asks for one of a pair; otherwise it asks for one of many.
            const bool isPair = std::any_of(rest, std::min(rest + 5, words.end()),
                                            [](const EnglishWord& other) { return other.lemma == "two"; });
            becomesPlain(Tag::Pronoun, isPair ? "which of two" : "which one");
        } else if ((word.tag == Tag::Adverb || word.tag == Tag::Pronoun) && next.tag == Tag::Possessive) {
            word.tag = Tag::Noun; // "last year's figures", "anyone's eyes"
        } else if (word.lemma == "either" && next.lemma == "of") {
            // At the start of the sentence the lemma is "either one", further on plain "either",
            // so the two places can be told apart later.
            becomesPlain(Tag::Pronoun, i == 0 ? "either one" : "either");
        } else if (word.lemma == "one" && begins &&
                   (isFinite(next) ||
                    (next.lemma == "for" && i + 2 < words.size() && words[i + 2].lemma == "each")) &&
                   std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                               [](const EnglishWord& other) {
                                   return other.tag == Tag::Number || other.lemma == "both";
                               })) {
            // A number or "both" must have come before, so that "one" takes up things already
            // named. "only" is part of the new lemma and is dropped from the sentence; this comes
            // last, since it moves the word itself one place forward.
            const bool isOnly = i > 0 && words[i - 1].lemma == "only"; // "both are good, but only one fits"
            becomesPlain(Tag::Pronoun, isOnly ? "only one" : "one of them");
            if (isOnly)
                leaveOut(words, i - 1);
        } else if (i > 2 && words[i - 1].tag == Tag::Coordinator && word.tag == Tag::Verb &&
                   words[i - 3].lemma == "by" && next.tag != Tag::Determiner && next.tag != Tag::Pronoun &&
                   isOneOf(word.lemma, {"e-mail", "email", "mail", "fax", "phone", "post", "telephone"})) {
            // "by" three places back shows a row of ways to send something: in "by fax or e-mail"
            // the last word is no order to mail. A determiner or pronoun behind it would be its
            // object and keeps the verb.
            becomes(word, Tag::Noun, WordClass::Noun, lexicon); // "by fax or e-mail"
        }
    }
}

// "cannot be held responsible", "Spending on research rose", "is twice the size of the old one"
void findSetWords(Words& words, const Lexicon& lexicon)
{
    if (words.size() > 3 && words[0].tag == Tag::Ing && words[1].tag == Tag::Preposition &&
        isOneOf(asciiLower(words[0].surface), {"spending", "training", "advertising", "funding", "parking"}))
        becomes(words[0], Tag::Noun, WordClass::Noun, lexicon);
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        // "be held responsible" says no more than "be responsible", so "held" is left out and the
        // quality stands right behind "be".
        const bool isHeld = words[i - 1].tag == Tag::Be && words[i].surface == u"held" &&
                            isOneOf(words[i + 1].lemma, {"responsible", "liable", "accountable"});
        const bool isDouble =
            words[i].lemma == "twice" && words[i + 1].lemma == "the" &&
            isOneOf(words[i + 2].lemma, {"size", "price", "length", "width", "height", "weight", "amount",
                                         "number", "cost", "speed", "area"});
        if (isHeld)
            leaveOut(words, i);
        if (!isDouble)
            continue;
        // "the" goes first, so "twice" stands next to the noun that it measures. From the choices
        // of "double" only the one for twice as much is kept.
        leaveOut(words, i + 1);
        words[i].tag = Tag::Adjective;
        words[i].choices = lexicon.find("double");
        std::erase_if(words[i].choices,
                      [](const Choice& choice) { return choice.entry.translation != "2倍の"; });
    }
    // In a statement or order "Do" before a base verb only adds weight. In a question it is the
    // helper, so the mark at the end is asked first.
    if (words.size() > 3 && words[0].tag == Tag::Do && words[1].tag == Tag::Verb &&
        words[1].form == EnglishForm::Base && words.back().lemma != "?")
        leaveOut(words, 0); // "Do let me know"
    // The subject stands between "have" and the deed. A noun is turned into a participle through
    // the dictionary, while a past form only changes its tag. back() is reached only with at least
    // three words.
    for (std::size_t i = 0; i + 2 < words.size() && words.back().lemma == "?"; ++i) {
        EnglishWord& done = words[i + 2]; // "Have you thought about it?"
        if (words[i].tag != Tag::Have || words[i + 1].tag != Tag::Pronoun)
            continue;
        if (done.tag == Tag::Noun)
            becomesFormOf(done, EnglishForm::Participle, Tag::Participle, lexicon);
        else if (done.tag == Tag::Verb && done.form == EnglishForm::Past) {
            becomesParticiple(done);
        }
    }
    // "down" and "out" are places for most things, but for servers and for figures they tell
    // whether one can use them. A number behind "down" is left alone, as it may belong to an
    // amount.
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const bool isDown = // "our server was down": nobody could use it
            words[i + 1].lemma == "down" &&
            isOneOf(words[i - 1].lemma, {"server", "system", "network", "website", "site", "line"}) &&
            (i + 2 == words.size() || words[i + 2].tag != Tag::Number);
        const bool isOut = // "until the new figures are out"
            words[i + 1].lemma == "out" && i + 2 < words.size() && words[i + 2].tag == Tag::Punctuation &&
            isOneOf(words[i - 1].lemma, {"figure", "figures", "result", "results", "report", "number"});
        if (words[i].tag != Tag::Be || words[i - 1].tag != Tag::Noun || (!isDown && !isOut))
            continue;
        // becomes is called while the surface holds "unavailable" or "available", and the word
        // then gets that meaning. Afterwards the written surface is put back, so the text itself
        // is unchanged.
        const Text written = std::exchange(words[i + 1].surface, isDown ? u"unavailable" : u"available");
        becomes(words[i + 1], Tag::Adjective, WordClass::Adjective, lexicon);
        words[i + 1].surface = written;
    }
}

// "have no choice but to raise": one helping verb
void joinNoChoice(Words& words)
{
    // "have no choice but" becomes one helper whose place reaches from "have" to the end of "but".
    // "to" is then marked as an infinitive and follows it directly, with the deed behind.
    for (std::size_t i = 0; i + 4 < words.size(); ++i) {
        if (words[i].tag != Tag::Have || words[i + 1].lemma != "no" || words[i + 3].lemma != "but" ||
            words[i + 4].lemma != "to" || !isOneOf(words[i + 2].lemma, {"choice", "option", "alternative"}))
            continue;
        words[i].lemma = "have no choice but";
        words[i].place.length = words[i + 3].place.end() - words[i].place.start;
        words[i + 4].tag = Tag::To;
        leaveOut(words, i + 1, 3);
    }
}

// "the premises or any part thereof": its part
void findParts(Words& words)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (words[i].lemma != "thereof" || words[i - 1].tag != Tag::Noun)
            continue;
        // Goes back to the first word of the noun phrase, because "its" belongs before adjectives,
        // too.
        std::size_t first = i - 1;
        while (first > 0 && (words[first - 1].tag == Tag::Noun || words[first - 1].tag == Tag::Adjective))
            --first;
        EnglishWord its = std::move(words[i]);
        its.tag = Tag::Determiner;
        its.lemma = "its";
        its.choices.clear();
        // "thereof" is taken out before "its" is put in. first lies further left, so the removal
        // does not move it. A determiner is replaced, so "any part thereof" becomes "its part";
        // without one, the word is inserted.
        words.erase(words.begin() + static_cast<std::ptrdiff_t>(i));
        if (first > 0 && words[first - 1].tag == Tag::Determiner)
            words[first - 1] = std::move(its);
        else
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(first), std::move(its));
    }
}

bool beginsDate(const EnglishWord& word)
{
    // A month by the table of numbers, or a word that ends in "day". The length keeps out "day"
    // itself, which begins no date.
    return ej::monthOf(word.lemma) > 0 || (word.lemma.ends_with("day") && word.lemma.size() > 4);
}

// "from May 2 through May 6", "open through Friday", "Effective May 1, …"
void findPeriods(Words& words)
{
    if (words.size() > 3 && isOneOf(asciiLower(words[0].surface), {"effective", "starting", "beginning"}) &&
        beginsDate(words[1])) {
        words[0].tag = Tag::Preposition;
        words[0].lemma = "as of";
        words[0].choices.clear();
    }
    // "from" with a date decides what a later "through" means, so it is remembered to the end of
    // the sentence.
    bool hasStart = false;
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        hasStart |= words[i].lemma == "from" && beginsDate(words[i + 1]);
        // "Monday through Friday" without "from" is a row of days and stays as written. With
        // "from" before it, it is a span and is changed like other dates.
        const bool isRow = i > 0 && words[i - 1].lemma.ends_with("day"); // "Monday through Friday"
        if (words[i].lemma != "through" || words[i].tag != Tag::Preposition || !beginsDate(words[i + 1]) ||
            (isRow && !hasStart))
            continue;
        // "from May 2 through May 6" becomes "from … to", while "open through Friday" has no start
        // and becomes "until". The tag changes along with the lemma.
        words[i].lemma = hasStart ? "to" : "until";
        words[i].tag = hasStart ? Tag::To : Tag::Preposition;
    }
}

// "Had we known, …": if we had known
void findHad(Words& words)
{
    if (words.size() < 5 || words[0].surface != u"Had" || words.back().lemma == "?" ||
        std::ranges::find(words, std::string(","), &EnglishWord::lemma) == words.end())
        return;
    // Starts behind the subject and looks for the deed before the first mark. In "Had we known, …"
    // "known" becomes a past verb, since "Had" turns into "if" and the clause would otherwise be
    // left without one. If no deed is found, nothing is changed.
    for (std::size_t i = 2; i < words.size() && words[i].tag != Tag::Punctuation; ++i) {
        const bool isDone = words[i].tag == Tag::Participle ||
                            (words[i].tag == Tag::Verb && words[i].form == EnglishForm::Past);
        if (!isDone)
            continue;
        words[0].tag = Tag::Subordinator;
        words[0].lemma = "if";
        words[0].choices.clear();
        words[i].tag = Tag::Verb;
        words[i].form = EnglishForm::Past;
        return;
    }
}

// "unless made in writing and signed by both parties": both were done to it.
void findSharedParticiples(Words& words)
{
    // The first participle follows the joint directly, so the clause has no subject and no helper.
    // A past form joined later, with a preposition or "to" behind it, is therefore done to the
    // same thing: "made in writing and signed by".
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        if (!isOneOf(words[i].lemma, {"unless", "if", "only if", "when", "until", "once"}) ||
            words[i + 1].tag != Tag::Participle)
            continue;
        for (std::size_t next = i + 2;
             next + 2 < words.size() && !isFinite(words[next]) && words[next].tag != Tag::Punctuation; ++next)
            if (words[next].tag == Tag::Coordinator && words[next + 1].tag == Tag::Verb &&
                words[next + 1].form == EnglishForm::Past &&
                (words[next + 2].tag == Tag::Preposition || words[next + 2].tag == Tag::To))
                becomesParticiple(words[next + 1]);
    }
}

// "'Goods' means the goods listed in Annex 1": a definition tells nothing that happened.
void findDefinitions(Words& words)
{
    const auto means = std::ranges::find_if(
        words, [](const EnglishWord& word) { return word.surface == u"means" && word.tag == Tag::Verb; });
    // Begins at "means" and ends at a mark, a relative, a subordinator or a pronoun, behind which
    // a real past verb may stand. In "means the goods listed in Annex 1" "listed" follows a noun
    // and precedes "in", so it describes the goods.
    for (auto word = means;
         word != words.end() && word + 1 != words.end() && word->tag != Tag::Punctuation &&
         word->tag != Tag::Relative && word->tag != Tag::Subordinator && word->tag != Tag::Pronoun;
         ++word)
        if (word->tag == Tag::Verb && word->form == EnglishForm::Past && (word - 1)->tag == Tag::Noun &&
            ((word + 1)->tag == Tag::Preposition || (word + 1)->tag == Tag::To))
            becomesParticiple(*word);
}

// "sales more than doubled": one verb
void joinMoreThanDoubled(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (!isOneOf(asciiLower(words[i].surface), {"doubled", "tripled"}))
            continue;
        std::size_t first = i;
        // Goes left over "more" and "than", whether they are two words or one. In "sales more than
        // doubled" it moves from 3 to 1. If it did not move, the verb stands alone and is left as
        // it is.
        while (first > 0 && isOneOf(asciiLower(words[first - 1].surface), {"more", "than", "more than"}))
            --first;
        std::vector<Choice> choices =
            lexicon.find(words[i].surface == u"doubled" ? "more than double" : "more than triple");
        if (first == i || choices.empty())
            continue;
        EnglishWord& verb = words[i];
        verb.place = {words[first].place.start, verb.place.end() - words[first].place.start};
        verb.tag = Tag::Verb;
        verb.form = EnglishForm::Past;
        verb.lemma = "more than double";
        verb.choices = std::move(choices);
        // The verb is filled in before the words in front of it are erased, as they carry the
        // start of its place. It then sits at first, and i is set there so that the loop goes on
        // right behind it.
        words.erase(words.begin() + static_cast<std::ptrdiff_t>(first),
                    words.begin() + static_cast<std::ptrdiff_t>(i));
        i = first;
    }
}

// "return one signed copy to us"
void findOneDoneThing(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        const bool isDone = words[i + 1].tag == Tag::Verb && words[i + 1].form == EnglishForm::Past;
        EnglishWord& thing = words[i + 2];
        // The sentence has its verb before "one", so a past form behind it cannot be another. In
        // "return one signed copy" the word after that may be a noun or a base verb; "copy" was
        // perhaps read as the latter.
        if (words[i].lemma != "one" || words[i - 1].tag != Tag::Verb || !isDone ||
            (thing.tag != Tag::Noun && thing.form != EnglishForm::Base))
            continue;
        words[i].tag = Tag::Number;
        becomesParticiple(words[i + 1]);
        // The word is made a participle first and becomes an adjective only if the dictionary has
        // it as one. So it has a fitting tag in both cases.
        if (std::vector<Choice> state =
                choicesAs(WordClass::Adjective, asciiLower(words[i + 1].surface), lexicon);
            !state.empty())
            becomes(words[i + 1], Tag::Adjective, WordClass::Adjective, lexicon);
        if (thing.tag == Tag::Verb)
            becomes(thing, Tag::Noun, WordClass::Noun, lexicon);
    }
}

// "The firm plans to …", "Building C", "rather than raise prices": the class that business gives a word
void findBusinessWords(Words& words, const Lexicon& lexicon)
{
    // "firm" was read as a quality of "plans". "plans" must be accepted as the verb first; only
    // then is "firm" the noun in front of it. What follows has to be something that such a verb
    // takes.
    if (words.size() > 4 && words[0].lemma == "the" && words[1].surface == u"firm" &&
        words[2].tag == Tag::Noun && words[2].form == EnglishForm::S &&
        (words[3].tag == Tag::To || words[3].tag == Tag::Determiner || words[3].lemma == "that") &&
        becomesFormOf(words[2], EnglishForm::S, Tag::Verb, lexicon))
        becomes(words[1], Tag::Noun, WordClass::Noun, lexicon);
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        EnglishWord& next = words[i + 1];
        const bool isLetter = next.surface.size() == 1 && next.surface[0] >= u'A' && next.surface[0] <= u'Z';
        // A capital letter or a number behind "Building" makes it the name of a house. Otherwise
        // it may be an action at the start of a sentence.
        if (words[i].surface == u"Building" && words[i].tag != Tag::Noun &&
            (isLetter || next.tag == Tag::Number))
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        if (i > 0 && words[i - 1].lemma == "for" && words[i].lemma == "each" && next.tag == Tag::Verb &&
            next.form == EnglishForm::Base) { // "for each share they hold"
            words[i].tag = Tag::Determiner;
            becomes(next, Tag::Noun, WordClass::Noun, lexicon);
        }
        if (words[i].tag == Tag::Number && next.surface == u"mm") { // no "mm!"
            next.tag = Tag::Noun;
            next.form = EnglishForm::Base;
            next.choices.clear();
        }
        const bool hasObject =
            i + 2 < words.size() && (words[i + 2].tag == Tag::Determiner || words[i + 2].tag == Tag::Pronoun);
        if (words[i].lemma == "rather than" && next.tag == Tag::Noun && hasObject) // "rather than call him"
            becomesFormOf(next, EnglishForm::Base, Tag::Verb, lexicon);
        // Follows the noun case on purpose: a noun that has just become a base verb is turned into
        // an -ing form here in the same round, since "rather than" is followed by a deed as a
        // thing.
        if (words[i].lemma == "rather than" && next.tag == Tag::Verb && next.form == EnglishForm::Base) {
            next.tag = Tag::Ing;
            next.form = EnglishForm::Ing;
        }
        // One word may stand before the number: in "cost about 3 million dollars" amount skips
        // "about". "cost" looks the same in the past, so the form is set to Past.
        const std::size_t amount = i + 2 < words.size() && words[i + 2].tag != Tag::Number ? i + 3 : i + 2;
        if (words[i].lemma == "and" && next.lemma == "cost" && next.tag == Tag::Noun &&
            amount < words.size() &&
            words[amount].tag == Tag::Number) // "is 2 km long and cost about 3 million dollars"
            becomesFormOf(next, EnglishForm::Past, Tag::Verb, lexicon);
    }
    findOneDoneThing(words, lexicon);
    findDefinitions(words);
    findParts(words);
    findPeriods(words);
    findHad(words);
    findSharedParticiples(words);
}

// "only part of it", but "the only part"
void findOnly(Words& words)
{
    // With a determiner before it, "the only part", it describes the noun. Otherwise it limits
    // what follows and is an adverb, even at the start of the sentence.
    for (std::size_t i = 0; i < words.size(); ++i)
        if (words[i].lemma == "only" && words[i].tag == Tag::Adjective &&
            (i == 0 || words[i - 1].tag != Tag::Determiner))
            words[i].tag = Tag::Adverb;
}

// "does not fast-forward", "Do not pipe it": what a helping verb denies is a verb, known or not.
void findDeniedVerbs(Words& words, const Lexicon& lexicon)
{
    const auto isHelper = [](const EnglishWord& word) {
        return word.tag == Tag::Do || word.tag == Tag::Modal;
    };
    // "never to lie" denies the deed and not a time. "to" is either an infinitive already or
    // becomes one if the next word is accepted as a verb. "never" then turns into a plain "not".
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "never" && words[i].tag == Tag::Adverb && words[i + 1].surface == u"to" &&
            words[i - 1].tag != Tag::Be && i + 2 < words.size() &&                 // "is never to be opened"
            (words[i + 1].tag == Tag::To || becomesVerb(words[i + 2], lexicon))) { // "a promise never to lie"
            words[i + 1].tag = Tag::To;
            words[i].tag = Tag::Not;
            words[i].lemma = "not";
            words[i].choices.clear();
        }
    // One "not" denies two deeds. The second looks like a noun, but it is joined to a denied verb
    // and has no s. What follows must be an end or an object, and words with a fixed translation
    // are left alone.
    for (std::size_t i = 1; i + 3 < words.size(); ++i) { // "did not eat and drink"
        const bool isRow = words[i].tag == Tag::Not && isHelper(words[i - 1]) &&
                           words[i + 1].tag == Tag::Verb && words[i + 2].tag == Tag::Coordinator &&
                           words[i + 3].tag == Tag::Noun && words[i + 3].form != EnglishForm::S;
        const bool ends = i + 4 == words.size() || words[i + 4].tag == Tag::Punctuation ||
                          words[i + 4].tag == Tag::Determiner || words[i + 4].tag == Tag::Pronoun ||
                          words[i + 4].tag == Tag::Noun;
        if (isRow && ends && words[i + 3].fixed.empty())
            becomesVerb(words[i + 3], lexicon);
    }
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        // "won't" is split into "wo" and "n't", so there is no blank before the "not". The rest
        // means nothing by itself and may have been taken for a noun; it is given back its helper,
        // "will", "shall" or "can".
        if (words[i].tag == Tag::Not && !words[i].blankBefore && words[i - 1].tag == Tag::Noun) {
            const std::string helper = asciiLower(words[i - 1].surface); // "Why won't sharks eat them?"
            if (isOneOf(helper, {"wo", "ca", "can", "sha"})) {
                words[i - 1].tag = Tag::Modal;
                words[i - 1].lemma = helper == "wo" ? "will" : helper == "sha" ? "shall" : "can";
                words[i - 1].choices.clear();
            }
        }
        // Without "to" behind "not", "need" is itself the helper: "need not be new". With "to" it
        // would be an ordinary verb and stays one.
        if (words[i].tag == Tag::Not && words[i - 1].lemma == "need" && words[i + 1].tag != Tag::To) {
            words[i - 1].tag = Tag::Modal; // "need not be new"
            words[i - 1].lemma = "need to";
            words[i - 1].choices.clear();
        }
        // "ought not to open" becomes "should not open". "should" takes a bare verb, so the "to"
        // has to go with it.
        if (words[i].tag == Tag::Not && words[i - 1].surface == u"ought" && words[i + 1].tag == Tag::To) {
            words[i - 1].tag = Tag::Modal;
            words[i - 1].lemma = "should";
            words[i - 1].choices.clear();
            leaveOut(words, i + 1);
        }
        if (words[i].tag == Tag::Not && words[i + 1].lemma == "like" &&
            words[i + 1].tag == Tag::Preposition &&
            (isHelper(words[i - 1]) || (i > 1 && isHelper(words[i - 2])))) // "Would you not like some tea?"
            becomesVerb(words[i + 1], lexicon);
        if (words[i].tag != Tag::Not || !isHelper(words[i - 1]))
            continue;
        // In a question that opens with a denied helper, as in "Don't cats like milk?", the word
        // behind "not" is the subject and must stay a noun. i == 1 is asked first, so words[i - 2]
        // is read only where it exists.
        const bool asks = words.back().lemma == "?" && (i == 1 || words[i - 2].tag == Tag::Punctuation ||
                                                        words[i - 2].tag == Tag::Question);
        // Passes adverbs to find what is denied, but not the last one before a mark: in "do not
        // fast-forward." that word has to be the verb itself.
        std::size_t next = i + 1;
        while (next + 1 < words.size() && words[next].tag == Tag::Adverb &&
               words[next + 1].tag != Tag::Punctuation)
            ++next;
        EnglishWord& verb = words[next];
        const bool isOther = verb.tag == Tag::Noun || verb.tag == Tag::Adjective || verb.tag == Tag::Adverb;
        if (asks || !isOther || !verb.fixed.empty() || verb.lemma.find(' ') != std::string::npos ||
            becomesVerb(verb, lexicon))
            continue;
        // Reached only if becomesVerb found no such verb. The word is still what is denied, so it
        // becomes a verb under its own spelling and without choices.
        verb.tag = Tag::Verb;
        verb.form = EnglishForm::Base;
        verb.lemma = asciiLower(verb.surface);
        verb.choices.clear();
    }
}

// "fell to minus 8 degrees", but "5 minus 2"
void joinMinus(Words& words)
{
    // A number before "minus" makes it a sum, as in "5 minus 2", and nothing is joined.
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].lemma == "minus" && words[i + 1].tag == Tag::Number &&
            (i == 0 || words[i - 1].tag != Tag::Number)) {
            // A number in words is turned into digits: "minus eight" gives "-8". If numberWord has
            // no answer, the surface is used as it stands, as for "8". The lemma is built from the
            // new surface, so that the two agree.
            const Text digits = ej::numberWord(words[i + 1].lemma);
            words[i + 1].surface = u"-" + (digits.empty() ? words[i + 1].surface : digits);
            words[i + 1].lemma = platform::toUtf8(words[i + 1].surface);
            leaveOut(words, i);
        }
}

// "In no event will the authors pay": what follows such an adverb is a helping verb.
void findTurnedHelpers(Words& words, const Lexicon& lexicon)
{
    // A helper is known by its lemma. The old choices go, because they were found for a noun or a
    // full verb.
    const auto becomesHelper = [](EnglishWord& word, std::string lemma) {
        word.tag = Tag::Modal;
        word.lemma = std::move(lemma);
        word.choices.clear();
    };
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        EnglishWord& next = words[i + 1];
        const Tag behind = words[i + 2].tag;
        if (next.surface == u"will" && next.tag != Tag::Modal && words[i].tag == Tag::Pronoun &&
            (behind == Tag::Have || behind == Tag::Be)) // "we will have built it"
            becomesHelper(next, "will");
        // Two ways to give advice: "had better", also with the short "'d", and "you" with a past
        // "have" before "better", "good" or "well". The second is needed where the lemma of
        // "better" has gone back to its plain form.
        const bool isAdvice = // the set phrases write it, too
            (isOneOf(asciiLower(next.surface), {"had", "'d"}) && words[i + 2].surface == u"better") ||
            (next.lemma == "have" && next.form == EnglishForm::Past && words[i].lemma == "you" &&
             isOneOf(words[i + 2].lemma, {"better", "good", "well"}));
        // In "had better come in" the verb looks like a participle behind "had". Surface and lemma
        // are equal, so it can be the base form, and it has to be one before the next test asks
        // for that.
        if (isAdvice && i + 3 < words.size() && words[i + 3].tag == Tag::Participle &&
            asciiLower(words[i + 3].surface) == words[i + 3].lemma) { // "had better come in"
            words[i + 3].tag = Tag::Verb;
            words[i + 3].form = EnglishForm::Base;
        }
        // Something that can be done must follow. A noun may be tried as a verb only if no other
        // noun comes behind it; "had better results." is the case where such a reading has to
        // fail.
        if (isAdvice && i + 3 < words.size() &&
            (words[i + 3].tag == Tag::Not ||
             (isFinite(words[i + 3]) && words[i + 3].form == EnglishForm::Base) ||
             (i + 4 < words.size() && words[i + 4].tag != Tag::Noun &&
              becomesVerb(words[i + 3], lexicon)))) { // "had better hurry", but "had better results"
            becomesHelper(next, "had better");        // "You had better not touch it"
            leaveOut(words, i + 2);
            continue;
        }
        if (isOneOf(asciiLower(next.surface), {"might", "may"}) && words[i + 2].lemma == "as well" &&
            i + 3 < words.size() && (words[i + 3].tag == Tag::Be || becomesVerb(words[i + 3], lexicon))) {
            becomesHelper(next, "had better"); // "You might as well give up"
            leaveOut(words, i + 2);
            continue;
        }
        const bool isEasyDuty = // "You just have to press the button": nothing else must be done
            isOneOf(next.lemma, {"just", "only", "simply"}) && i + 4 < words.size() &&
            isOneOf(words[i + 2].lemma, {"have", "need"}) && words[i + 2].form == EnglishForm::Base &&
            words[i + 3].tag == Tag::To && words[i + 4].tag == Tag::Verb &&
            (words[i].tag == Tag::Pronoun || words[i].tag == Tag::Noun);
        // Removes the same index twice: first "have" goes, then "to", which has moved into its
        // place. The lemma "only have to" says all of it.
        if (isEasyDuty) {
            becomesHelper(next, "only have to");
            leaveOut(words, i + 2);
            leaveOut(words, i + 2);
            continue;
        }
        if (next.surface == u"ought" && behind == Tag::To) {
            becomesHelper(next, "should");
            leaveOut(words, i + 2);
            continue;
        }
        // Behind such a denial the helper comes before the subject, so a subject has to follow:
        // "In no event will the authors pay". Without this, "will" could be taken for a noun and
        // the sentence would lack its helper.
        if (isOneOf(words[i].lemma,
                    {"under no circumstances", "in no event", "in no case", "on no account", "at no time",
                     "in no way", "nowhere", "never", "nor", "neither", "hardly", "rarely", "seldom"}) &&
            next.tag != Tag::Modal && isOneOf(asciiLower(next.surface), {"will", "can", "might", "may"}) &&
            (words[i + 2].tag == Tag::Determiner || words[i + 2].tag == Tag::Pronoun ||
             words[i + 2].tag == Tag::Noun || words[i + 2].tag == Tag::Adjective))
            becomesHelper(next, asciiLower(next.surface));
    }
}

// "The answer is yes.", "Set it to no.", "The default is none.": the words themselves.
void findAnswers(Words& words)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        const std::string answer = asciiLower(words[i].surface);
        const bool ends = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                          words[i + 1].tag == Tag::Coordinator;
        // "none" is often "nobody" or "not any". It is an answer only behind "to" or behind a noun
        // with "be", so "There are none" does not count.
        const bool isNone =
            answer == "none" && (words[i - 1].lemma == "to" || // "There are none"
                                 (words[i - 1].tag == Tag::Be && i > 1 && words[i - 2].tag == Tag::Noun));
        // The word must close its part and must not itself be said as an answer: behind a mark or
        // an interjection, "yes" is spoken and stays what it is. Behind a noun it is left alone,
        // too.
        if (!(isNone || isOneOf(answer, {"yes", "no"})) || !ends || !words[i].fixed.empty() ||
            words[i - 1].tag == Tag::Punctuation || words[i - 1].tag == Tag::Interjection ||
            words[i - 1].tag == Tag::Noun)
            continue;
        // The word gets a lemma with "answer " before it and a single choice written here, so its
        // translation does not depend on the dictionary: "The answer is yes." gives はい as a noun.
        words[i].tag = Tag::Noun;
        words[i].lemma = "answer " + answer;
        words[i].choices = {{{answer, WordClass::Noun,
                              isNone            ? "なし"
                              : answer == "yes" ? "はい"
                                                : "いいえ",
                              "", 0},
                             1}};
    }
}

// "Ed no longer processes names", "Children seldom misquote you": a clause without a verb has it there.
void findRareVerbs(Words& words, const Lexicon& lexicon)
{
    if (words.size() > 2 && words[0].lemma == "never" && words[1].tag == Tag::Noun && // "Never sleep in it"
        words.back().lemma != "?")
        becomesVerb(words[1], lexicon);
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& next = words[i + 1];
        if (!isOneOf(words[i].lemma, {"no longer", "never", "seldom", "rarely", "hardly"}) ||
            next.tag != Tag::Noun || (words[i - 1].tag != Tag::Noun && words[i - 1].tag != Tag::Pronoun))
            continue;
        // Goes back to the start of the clause. If a finite verb stands between there and the
        // adverb, the clause is complete and the noun behind the adverb may stay.
        std::size_t first = i;
        while (first > 0 && words[first - 1].tag != Tag::Punctuation &&
               words[first - 1].tag != Tag::Subordinator)
            --first;
        const auto begin = words.begin() + static_cast<std::ptrdiff_t>(first);
        if (std::any_of(begin, words.begin() + static_cast<std::ptrdiff_t>(i), isFinite))
            continue;
        const std::string surface = asciiLower(next.surface);
        // The form with an s is tried first, then the base form. If both fail, a single word is
        // still made a verb below, with the form that its last letter suggests; a joined noun with
        // a blank is left as it is.
        if (becomesFormOf(next, EnglishForm::S, Tag::Verb, lexicon) || becomesVerb(next, lexicon) ||
            next.lemma.find(' ') != std::string::npos)
            continue;
        next.tag = Tag::Verb;
        next.form = surface.ends_with('s') ? EnglishForm::S : EnglishForm::Base;
        next.choices.clear();
    }
}

// "not only fast but also careful", "cannot but wait": no denials. "fear not": one, of a verb.
void joinSetDenials(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        EnglishWord &word = words[i], &next = words[i + 1];
        const Tag behind = words[i + 2].tag;
        // The word behind "only" was read as a quality, but a verb comes before and a coordinator
        // after: what is spoken is a language, so it must be the noun. This is done first because
        // the test for things below looks at the new tag.
        if (next.lemma == "only" && behind == Tag::Adjective && i > 0 && words[i - 1].tag == Tag::Verb &&
            i + 3 < words.size() && words[i + 3].tag == Tag::Coordinator)
            becomes(words[i + 2], Tag::Noun, WordClass::Noun,
                    lexicon); // "speaks not only English but also French"
        const bool isThing = words[i + 2].tag == Tag::Noun || behind == Tag::Noun ||
                             behind == Tag::Determiner || behind == Tag::Pronoun || behind == Tag::Number ||
                             behind == Tag::Fixed;
        // A "but" has to follow somewhere, since "not only" promises a second part.
        const bool goesOn = std::any_of(words.begin() + static_cast<std::ptrdiff_t>(i), words.end(),
                                        [](const EnglishWord& other) { return other.lemma == "but"; });
        const bool isHelped = i > 0 && (words[i - 1].tag == Tag::Modal || words[i - 1].tag == Tag::Do);
        // "just", "merely" and "simply" count as "only" if no helper stands before "not"; behind
        // one they belong to a real denial. Things are left out as well, so this joins what tells
        // a quality or a deed.
        if (word.tag == Tag::Not && !isThing && goesOn && // "cannot simply open it" denies it
            (next.lemma == "only" || (!isHelped && isOneOf(next.lemma, {"just", "merely", "simply"})))) {
            word.tag = Tag::Adverb;
            word.lemma = "not only";
            leaveOut(words, i + 1);
        } else if (word.lemma == "barely" && i > 0 && isOneOf(words[i - 1].lemma, {"can", "could"})) {
            word.lemma = "hardly"; // "could barely hear it": ほとんど聞けなかった
            word.choices.clear();
        } else if (word.lemma == "hardly" && isOneOf(next.lemma, {"anyone", "anybody", "anything"})) {
            // "hardly anyone" is nearly nobody. The Japanese ほとんど wants a denied word beside it,
            // so "anyone" becomes "no one" and "anything" "nothing".
            next.lemma = next.lemma == "anything" ? "nothing" : "no one"; // ほとんど誰も
        } else if (word.tag == Tag::Modal && isOneOf(word.lemma, {"can", "could"}) && next.tag == Tag::Not &&
                   words[i + 2].lemma == "but" && i + 3 < words.size() && words[i + 3].tag == Tag::Verb) {
            // "cannot but accept it" means that one must. The three words are filled with "have no
            // choice but" and "to", the same helper that joinNoChoice makes, and the spare one is
            // left out. The verb behind them then follows "to".
            word.tag = Tag::Have; // "cannot but accept it"
            word.lemma = "have no choice but";
            next.tag = Tag::To;
            next.lemma = "to";
            leaveOut(words, i + 2);
        } else if (word.tag == Tag::Noun && next.tag == Tag::Not && behind == Tag::Punctuation &&
                   (i == 0 || words[i - 1].tag == Tag::Coordinator)) {
            becomesVerb(word, lexicon); // "But fear not,"
        }
    }
}

// "can neither fight nor fly", "Neither eat nor drink": what is denied is done. "Neither works": both.
void findNeithers(Words& words, const Lexicon& lexicon)
{
    // Skips a "neither" that is a "not" already. The others are either turned into a denial of two
    // deeds or, without such a deed, into a pronoun for both things.
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        EnglishWord &word = words[i], &next = words[i + 1];
        if (word.lemma != "neither" || word.tag == Tag::Not)
            continue;
        const auto nor = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(i), words.end(),
                                      [](const EnglishWord& other) { return other.lemma == "nor"; });
        const bool isHelped = i > 0 && (words[i - 1].tag == Tag::Modal || words[i - 1].tag == Tag::Do ||
                                        words[i - 1].tag == Tag::To || words[i - 1].tag == Tag::Have);
        if (isHelped && next.tag == Tag::Participle)
            becomesVerb(next, lexicon); // "can neither read nor write"
        const bool isVerb = next.tag == Tag::Verb || (next.tag == Tag::Be && i > 0);
        const bool hasActor = i > 0 && (words[i - 1].tag == Tag::Pronoun || words[i - 1].tag == Tag::Noun);
        // A deed needs "nor" with something behind it. The tries run in order, and one that
        // succeeds has already changed the word: with an actor before it a form with an s, then a
        // past form; behind a helper the base form. If all fail, no denial is made.
        const bool isDeed = nor != words.end() && nor + 1 != words.end() &&
                            (isVerb ||
                             (hasActor && next.tag == Tag::Noun && next.form == EnglishForm::S &&
                              becomesFormOf(next, EnglishForm::S, Tag::Verb, lexicon)) ||
                             (hasActor &&
                              (next.tag == Tag::Noun || next.tag == Tag::Participle ||
                               (next.tag == Tag::Adjective && isFinite(*(nor + 1)))) &&
                              becomesFormOf(next, EnglishForm::Past, Tag::Verb, lexicon)) ||
                             (isHelped && next.tag == Tag::Noun && becomesVerb(next, lexicon)));
        if (isDeed) {
            word.tag = Tag::Not;
            word.lemma = "not";
            // With a helper one "not" covers both deeds, so "can neither fight nor fly" becomes
            // "can not fight or fly". In "neither smokes nor drinks" the verbs have their own
            // forms, and "nor" is kept to deny the second.
            if (next.form != EnglishForm::S && next.form != EnglishForm::Past) // "neither smokes nor drinks"
                nor->lemma = "or";
            // The second deed was perhaps read as a noun, like the first. The form with an s is
            // tried before the base form, so that "drinks" keeps its s.
            if ((nor + 1)->tag == Tag::Noun && !becomesFormOf(*(nor + 1), EnglishForm::S, Tag::Verb, lexicon))
                becomesVerb(*(nor + 1), lexicon);
        } else if (isVerb || next.tag == Tag::Modal || next.lemma == "of" ||
                   (next.tag == Tag::Noun && next.form == EnglishForm::S &&
                    becomesFormOf(next, EnglishForm::S, Tag::Verb, lexicon))) {
            word.tag = Tag::Pronoun;
        }
    }
}

} // namespace

void reviewEnglish(Words& words, const Lexicon& lexicon)
{
    // These joins come first, so that later passes meet "-8" or "more than doubled" as one word
    // and helpers such as "had better" as modals. Many tests below ask for the word right before
    // or behind.
    joinMoreThanDoubled(words, lexicon);
    joinMinus(words);
    findTurnedHelpers(words, lexicon);
    findAnswers(words);
    reviewReadings(words, lexicon);
    reviewWritten(words, lexicon);
    reviewTalk(words, lexicon);
    reviewPlainWords(words, lexicon);
    reviewEveryday(words, lexicon);
    // Denials are settled before findRareVerbs and findMissingVerb, which both give up once a
    // clause has a finite verb. A denied verb found here keeps them from making a second one out
    // of a noun.
    findDeniedVerbs(words, lexicon);
    findNeithers(words, lexicon);
    reviewDenials(words, lexicon);
    findRareVerbs(words, lexicon);
    findMissingVerb(words, lexicon);
    findLetterWords(words, lexicon);
    joinNoChoice(words);
    findSetWords(words, lexicon);
    findFirstVerbs(words);
    findComparedQualities(words, lexicon);
    findLosses(words, lexicon);
    joinLegalese(words, lexicon);
    findActions(words, lexicon);
    findPairs(words);
    findOnly(words);
    findFinished(words, lexicon);
    findConditions(words);
    findRelativeVerbs(words);
    findInfinitives(words, lexicon);
    findPointing(words, lexicon);
    findGot(words);
    findSubordinators(words);
    findOnce(words);
    // Makes past verbs out of participles behind a subject, and findPerfects, two steps later,
    // makes participles out of past verbs behind "have". In this order the second has the last
    // word where a helper is really there.
    findPastForms(words);
    findReducedClauses(words);
    findPerfects(words);
    findAskedPassives(words);
    findLastingQualities(words, lexicon);
    findThanks(words, lexicon);
    findHalvesAndPlaces(words, lexicon);
    findMost(words);
    findColors(words, lexicon);
    findTimesInQuestions(words);
    keepNames(words);
    findFollowing(words);
    findDoneThings(words);
    moveRemarks(words);
    // Past forms behind "be" become participles first, because the list of feelings in
    // findQualities accepts only a participle or an -ing form. findPassives then looks at the
    // words that are still adjectives.
    findPassiveForms(words);
    findQualities(words, lexicon);
    findOthers(words, lexicon);
    findPassives(words, lexicon);
    // Needs the first participle of a pair to be tagged already, so it runs behind findPassives,
    // which may just have made it one. findSecondStates takes the pairs whose first word stayed an
    // adjective.
    findParticiples(words);
    findSecondStates(words, lexicon);
    findEquipment(words, lexicon);
    joinLabels(words);
    joinBringing(words, lexicon);
    findVerbsInRows(words, lexicon);
    findOrders(words, lexicon);
    findDoing(words, lexicon);
    findLetting(words, lexicon);
    joinExcept(words);
    // The user's own phrases come before joinParticles. A verb joined here has a blank in its
    // lemma, and joinParticles leaves such verbs alone, so what the user registered wins.
    joinUsersPhrases(words, lexicon);
    joinSteps(words, lexicon);
    joinParticles(words, lexicon);
    findBusinessWords(words, lexicon);
    joinSetDenials(words, lexicon);
    findOnlyPasts(words);
    reviewManuals(words, lexicon);
    reviewNews(words);
    reviewClauseWords(words, lexicon);
    reviewComposed(words, lexicon);
    reviewRows(words, lexicon);
    reviewParticiples(words, lexicon);
    // Frames are read near the end, when the verbs have their particles and the phrases are
    // joined. What is added after that, the omitted "that" and "which", no longer passes through
    // the rules above.
    readVerbFrames(words, lexicon);
    supplyThat(words, lexicon);
    supplyWhich(words, lexicon);
}

} // namespace translation
