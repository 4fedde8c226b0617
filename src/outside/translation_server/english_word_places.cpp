/*
 * Moves words of a tagged English sentence beside the word they tell of, and writes out what the
 * sentence leaves unsaid, such as a second "be" or a "being" at its head. putWordsInPlace is the
 * way in: three steps look at the sentence as a whole, then a loop offers each position to the
 * other steps. They share nothing but the one vector, so what a step changes in tags, lemmas,
 * forms, choices or order is what the next one sees. Steps insert words and leave some out, so an
 * index or iterator taken before a change may point elsewhere after it.
 */
#include "outside/translation_server/english_word_places.h"

#include "outside/translation_server/english_changes.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// Iterators count in signed numbers, hence the cast. An i equal to words.size() gives the end,
// which is a valid place to insert. Take the iterator anew after an insertion, since the vector
// may have moved.
auto place(Words& words, std::size_t i)
{
    return words.begin() + static_cast<std::ptrdiff_t>(i);
}

// "The letter we sent still has not come": it still has not come, while "still" tells nothing of "sent"
void tieToHelper(Words& words, std::size_t i)
{
    // The next word must be finite without being a full verb, as "has" is: before a full verb the
    // adverb already stands where it belongs.
    if (i < 3 || i + 1 >= words.size() || words[i].tag != Tag::Adverb || words[i + 1].tag == Tag::Verb ||
        !isFinite(words[i + 1]) ||
        !isOneOf(words[i].lemma,
                 {"still", "already", "always", "often", "usually", "probably", "also", "never"}))
        return;
    // Starts at 2 because two words before the verb are looked at. In "The letter we sent still
    // has", "sent" is at 3, "we" at 2 and "letter" at 1, so the verb belongs to the noun. The
    // index comes from the address, as a vector lies in one piece.
    const bool tellsOfNoun = // "the letter we sent", "the man who lives here"
        std::any_of(place(words, 2), place(words, i), [&](const EnglishWord& verb) {
            const std::size_t at = static_cast<std::size_t>(&verb - words.data());
            const EnglishWord &who = words[at - 1], &before = words[at - 2];
            return isFinite(verb) &&
                   (who.tag == Tag::Relative || (who.tag == Tag::Pronoun && before.tag == Tag::Noun));
        });
    // With a comma, "and" or "because" earlier on, the verb found could belong to another clause
    // than the adverb's.
    const bool isOneClause = std::none_of(place(words, 0), place(words, i), [](const EnglishWord& word) {
        return word.tag == Tag::Punctuation || word.tag == Tag::Coordinator || word.tag == Tag::Subordinator;
    });
    // A pronoun right before the adverb is the subject of the helper, so the adverb can't belong
    // to an earlier verb. Otherwise "still has" becomes "has still".
    if (tellsOfNoun && isOneClause && words[i - 1].tag != Tag::Pronoun)
        std::swap(words[i], words[i + 1]);
}

// "a hot cup of tea": the tea is hot
void tieToContents(Words& words, std::size_t i)
{
    // The rotation moves three words: "hot cup of" becomes "cup of hot", and "tea" stays behind
    // them. Both word lists must match, so "a strong smell of tea" is left alone.
    if (i + 3 < words.size() && words[i].tag == Tag::Adjective && words[i + 2].lemma == "of" &&
        words[i + 3].tag == Tag::Noun &&
        isOneOf(words[i].lemma, {"hot", "cold", "warm", "fresh", "strong", "iced", "steaming"}) &&
        isOneOf(words[i + 1].lemma,
                {"cup", "glass", "mug", "pot", "bowl", "plate", "bottle", "slice", "jug", "flask", "loaf"}))
        std::rotate(place(words, i), place(words, i) + 1, place(words, i) + 3);
}

// "are in the drawer or on the desk": are there, too
void repeatBeBeforePlace(Words& words, std::size_t be)
{
    // A "be" at the start or a question mark at the end speaks of a question, where the subject
    // stands behind the verb and the pattern would not fit.
    if (be == 0 || be + 1 >= words.size() || words[be].tag != Tag::Be ||
        words[be + 1].tag != Tag::Preposition || words.back().lemma == "?")
        return;
    // Steps over the preposition to the end of the first place. In "Keys are in the drawer or on
    // the desk", "are" is at 1, and joint goes from 3 to 5, the "or".
    std::size_t joint = be + 2;
    const auto isPart = [&](std::size_t i) {
        return i < words.size() && (words[i].tag == Tag::Determiner || words[i].tag == Tag::Noun ||
                                    words[i].tag == Tag::Adjective || words[i].tag == Tag::Number);
    };
    while (isPart(joint))
        ++joint;
    if (joint + 2 >= words.size() || words[joint].tag != Tag::Coordinator ||
        !isOneOf(words[joint].lemma, {"or", "and"}) || words[joint + 1].tag != Tag::Preposition)
        return;
    std::size_t end = joint + 2;
    while (isPart(end))
        ++end;
    // The second place needs a word of its own and must end the sentence or the part before a
    // punctuation mark. In the example end goes from 7 to 9, and the copy of "are" lands at 6: "or
    // are on the desk".
    if (end > joint + 2 && (end == words.size() || words[end].tag == Tag::Punctuation)) {
        EnglishWord again = words[be];
        words.insert(place(words, joint) + 1, std::move(again));
    }
}

// "The fire started in the kitchen and quickly spread": it did both, and is no fire that was started
void findFirstDeed(Words& words, std::size_t i)
{
    // Only forms in "-ed" count, because there past and participle look the same and the tag may
    // be the wrong one of the two.
    if (i == 0 || words[i].tag != Tag::Participle || words[i - 1].tag != Tag::Noun ||
        !words[i].surface.ends_with(u"ed"))
        return;
    // A finite verb further ahead already serves the sentence. An opening preposition or
    // subordinator makes the noun before the participle a doubtful subject, so that is left alone
    // too.
    const bool hasVerb = std::any_of(place(words, 0), place(words, i), isFinite) ||
                         words[0].tag == Tag::Preposition || words[0].tag == Tag::Subordinator;
    // Looks for the coordinator that joins the second deed. A finite verb, a punctuation mark or a
    // relative word on the way ends the search, and the test below then refuses.
    std::size_t joint = i + 1;
    while (joint < words.size() && !isFinite(words[joint]) && words[joint].tag != Tag::Coordinator &&
           words[joint].tag != Tag::Punctuation && words[joint].tag != Tag::Relative)
        ++joint;
    std::size_t next = joint + 1;
    while (next < words.size() && words[next].tag == Tag::Adverb)
        ++next;
    // The test of next must come before words[joint] is read: if no joint was found, joint is
    // words.size() and next lies beyond it.
    if (hasVerb || next >= words.size() || words[joint].tag != Tag::Coordinator ||
        words[next].tag != Tag::Verb)
        return;
    // In "The fire started in the kitchen and quickly spread", joint is 6 and next is 8. Both
    // deeds become past, as the first one sets the time for a second that was read as a base form.
    words[i].tag = Tag::Verb;
    words[i].form = EnglishForm::Past;
    if (words[next].form == EnglishForm::Base)
        words[next].form = EnglishForm::Past; // "spread"
}

// "was written for a film but never used": nobody used it
void findSharedPassive(Words& words, std::size_t i)
{
    // "used" may have been tagged either way, so the past verb and the participle are both
    // accepted.
    const bool isDone =
        (words[i].tag == Tag::Verb && words[i].form == EnglishForm::Past) || words[i].tag == Tag::Participle;
    // The listed verbs keep their active sense behind "never": "was treated but never recovered"
    // does not mean that nobody recovered him. The bound of 4 leaves room for a "be" and its
    // participle before the coordinator.
    if (i < 4 || !isDone || words[i - 1].lemma != "never" || words[i - 2].tag != Tag::Coordinator ||
        !(i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
          words[i + 1].tag == Tag::Preposition) ||
        isOneOf(words[i].lemma,
                {"return", "recover", "marry", "complain", "confess", "work", "come back", "stop", "retire",
                 "happen", "arrive", "learn", "appear", "change", "apologise", "apologize"}))
        return;
    // Goes back to the nearest participle with "be" right before it, and gives up at another
    // finite verb or a punctuation mark. In "The song was written for a film but never used", i is
    // 9, done stops at 3, and "was" is copied to 8. When the loop meets "used" again at 10, a "be"
    // stands where the coordinator was, so nothing is added twice.
    for (std::size_t done = i - 2; done > 1; --done) {
        if (words[done].tag == Tag::Participle && words[done - 1].tag == Tag::Be) {
            EnglishWord be = words[done - 1];
            becomesParticiple(words[i]);
            words.insert(place(words, i - 1), std::move(be)); // "but was never used"
            return;
        }
        if (isFinite(words[done]) || words[done].tag == Tag::Punctuation)
            return;
    }
}

// "I don't want my son to smoke": he shall not do it, and goes to no smoke
void findWantedDeed(Words& words, std::size_t i, const Lexicon& lexicon)
{
    // What follows the noun must be the end, a punctuation mark or a preposition. In "to smoke
    // signals" the word would have something else behind it and stays a noun.
    if (i < 3 || i + 1 >= words.size() || words[i].lemma != "to" || words[i].tag != Tag::Preposition ||
        words[i + 1].tag != Tag::Noun || words[i + 1].form != EnglishForm::Base ||
        (i + 2 < words.size() && words[i + 2].tag != Tag::Punctuation &&
         words[i + 2].tag != Tag::Preposition))
        return;
    // Walks back over the person, here "my son", to the verb that does the wanting.
    std::size_t verb = i - 1;
    while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
                        words[verb].tag == Tag::Adjective || words[verb].tag == Tag::Pronoun))
        --verb;
    // Somebody must stand between verb and "to", hence verb + 1 < i. becomesVerb changes the word,
    // so it comes last, after the tests that only look; "to" gets its new tag only if that worked.
    if (verb + 1 < i &&
        isOneOf(words[verb].lemma,
                {"want", "ask", "tell", "allow", "expect", "help", "forbid", "teach", "order", "encourage",
                 "persuade", "force", "advise", "get", "would like", "like"}) &&
        canBe(words[i + 1], WordClass::Verb, lexicon) && becomesVerb(words[i + 1], lexicon))
        words[i].tag = Tag::To;
}

// "Within a week most patients recover": most of them, and no patients who are so most of all
void findMostOfThem(Words& words, std::size_t i)
{
    // The comma must already stand before "most", and the noun must be in its S form.
    if (words[i].lemma == "most" && words[i].tag == Tag::Adverb && i > 0 && words[i - 1].lemma == "," &&
        i + 1 < words.size() && words[i + 1].tag == Tag::Noun && words[i + 1].form == EnglishForm::S) {
        words[i].tag = Tag::Adjective;
        // Every choice gets the same reading, so it does not matter which of them is picked later.
        for (Choice& choice : words[i].choices) {
            choice.entry.wordClass = WordClass::Adjective;
            choice.entry.translation = "ほとんどの";
        }
    }
}

// "cost almost twice as much": almost two times, and no almost-costing
void tieToMultiple(Words& words, std::size_t i)
{
    if (i == 0 || !words[i].lemma.starts_with("twice as m") ||
        !isOneOf(words[i - 1].lemma, {"almost", "nearly", "about", "more than"}))
        return;
    // "nearly" is folded into "almost", so two spellings lead to one lemma. The blank at the end
    // is part of the value, and the comparisons below count on it.
    const std::string degree =
        isOneOf(words[i - 1].lemma, {"almost", "nearly"}) ? "almost " : words[i - 1].lemma + " ";
    // As a preposition the phrase is known by its lemma, so the degree goes in front of that:
    // "almost twice as much as". Otherwise the degree is written into the first translation, ahead
    // of it for "almost" and "about", behind it for "more than". With no choices to write into,
    // the degree word must stay in the sentence.
    if (words[i].tag == Tag::Preposition)
        words[i].lemma = degree + words[i].lemma;
    else if (!words[i].choices.empty())
        words[i].choices.front().entry.translation = (degree == "almost "  ? "ほぼ"
                                                      : degree == "about " ? "約"
                                                                           : "") +
                                                     words[i].choices.front().entry.translation +
                                                     (degree == "more than " ? "以上" : "");
    else
        return;
    leaveOut(words, i - 1);
}

// "It was an ideal evening for a walk, warm and quiet": it was that, too
void repeatBeBeforeQualities(Words& words, std::size_t i)
{
    // The fixed offsets spell out the pattern: pronoun, "be" and determiner at the start, then
    // comma, quality, coordinator, quality and a closing mark.
    if (i < 4 || i + 4 >= words.size() || words[i].lemma != "," || words[i + 1].tag != Tag::Adjective ||
        words[i + 2].tag != Tag::Coordinator || words[i + 3].tag != Tag::Adjective ||
        words[i + 4].tag != Tag::Punctuation || words[0].tag != Tag::Pronoun || words[1].tag != Tag::Be ||
        words[2].tag != Tag::Determiner)
        return;
    // Copies are taken before the comma is overwritten and the vector grows. The comma becomes
    // "and", and "was" goes behind it: "for a walk and was warm and quiet". The joint is always
    // "and", even if the qualities are joined by "or".
    EnglishWord joint = words[i + 2], be = words[1];
    joint.lemma = "and";
    words[i] = std::move(joint);
    words.insert(place(words, i) + 1, std::move(be));
}

// "The fish was fresh, the bread warm and the wine cold", "Arrivals are on the lower floor, departures on the
// upper": each is so, too
void repeatBeOfOthers(Words& words)
{
    // The first finite verb must be a "be" with words on both sides. Another verb form or a joined
    // clause behind it would mean that the later parts have verbs of their own.
    const auto be = std::ranges::find_if(words, isFinite);
    if (be == words.end() || be + 1 == words.end() || be->tag != Tag::Be || be == words.begin() ||
        words.back().lemma == "?" || std::any_of(be + 1, words.end(), [](const EnglishWord& word) {
            return isFinite(word) || word.tag == Tag::Subordinator || word.tag == Tag::Relative ||
                   word.tag == Tag::To || word.tag == Tag::Ing || word.tag == Tag::Participle;
        }))
        return;
    // A copy, because the first insertion below makes the iterator be invalid.
    const EnglishWord again = *be;
    const auto tellsWhere = [](const EnglishWord& word) {
        return word.tag == Tag::Preposition && isOneOf(word.lemma, {"in", "on", "at", "under"});
    };
    const bool isPlace = (be + 1)->tag == Tag::Preposition;
    if (isPlace && !tellsWhere(*(be + 1))) // "is between the station and the church on the hill"
        return;
    // The size is read again on each turn, so a third and a fourth part are reached although the
    // sentence grows.
    for (std::size_t i = static_cast<std::size_t>(be - words.begin()) + 2; i + 3 < words.size(); ++i) {
        const bool begins = words[i].lemma == "," || (words[i].lemma == "and" && i > 0);
        std::size_t state = i + 1;
        while (state < words.size() && (words[state].tag == Tag::Determiner || words[state].tag == Tag::Noun))
            ++state;
        // A quality needs determiner and noun before it, so state is at least i + 3; a place may
        // follow a bare noun, as "departures", so i + 2 is enough. In "The fish was fresh, the
        // bread warm", the comma is at 4 and state stops at 7, where "was" goes in.
        if (!begins || state < i + (isPlace ? 2 : 3) || state >= words.size() ||
            words[state - 1].tag != Tag::Noun || (!isPlace && words[i + 1].tag != Tag::Determiner))
            continue;
        const std::size_t behind = state + 1;
        // The quality must end its part: an adjective with a noun behind it would belong to that
        // noun.
        const bool isSo = isPlace ? tellsWhere(words[state])
                                  : words[state].tag == Tag::Adjective &&
                                        (behind >= words.size() || words[behind].tag == Tag::Punctuation ||
                                         words[behind].tag == Tag::Coordinator);
        if (isSo)
            words.insert(place(words, state), again);
    }
}

// Whole lemmas are compared. supplyBeing asks this so that "Close to the river, the path …" gets
// no "being", since "close" is not among them.
bool isToldOfSomebody(const std::string& quality)
{
    static constexpr std::string_view qualities[] = {
        "proud",   "angry",   "full",    "alone",     "late",       "bored",   "worried",          "afraid",
        "aware",   "sick",    "jealous", "ashamed",   "happy",      "sad",     "excited",          "nervous",
        "hungry",  "curious", "tired",   "surprised", "frightened", "annoyed", "disappointed",     "short",
        "famous",  "popular", "rich",    "poor",      "grateful",   "ready",   "tired of waiting", "sure",
        "certain", "busy",    "anxious", "satisfied"};
    return std::ranges::find(qualities, quality) != std::end(qualities);
}

// "Tired but happy, we reached the hut": being so
void supplyBeing(Words& words)
{
    // Six words at least, so the fixed positions up to 4 can be read without further tests.
    if (words.size() < 6 || words[0].tag != Tag::Adjective)
        return;
    const bool areTwo = words[1].tag == Tag::Coordinator && words[2].tag == Tag::Adjective &&
                        words[3].lemma == "," && words[4].tag == Tag::Pronoun;
    const auto comma = std::ranges::find(words, ",", &EnglishWord::lemma);
    const auto verb = std::ranges::find_if(words, isFinite);
    // The comma must come before the first finite verb, which also makes sure that a word follows
    // the comma.
    const bool isAbout = // "Proud of her son, she smiled"
        words[1].tag == Tag::Preposition && comma != words.end() && verb != words.end() && comma < verb &&
        ((comma + 1)->tag == Tag::Pronoun || (comma + 1)->tag == Tag::Determiner) &&
        isToldOfSomebody(words[0].lemma);
    if (!areTwo && !isAbout)
        return;
    // Made from the first adjective, whose choices must go, or "being" would carry the readings of
    // "tired".
    EnglishWord being = words[0];
    being.tag = Tag::Be;
    being.form = EnglishForm::Ing;
    being.lemma = "be";
    being.surface = u"being";
    being.choices.clear();
    words.insert(words.begin(), std::move(being));
}

// "What activities are there for children?" asks as "there are …" tells.
void findAskedExistence(Words& words)
{
    std::size_t be = 1;
    while (be < words.size() && (words[be].tag == Tag::Noun || words[be].tag == Tag::Adjective))
        ++be;
    // be < 2 means that no noun followed the question word, so "What is there?" stays as it is.
    if (be < 2 || be + 2 >= words.size() || words[be].tag != Tag::Be || words[be + 1].lemma != "there" ||
        words.back().lemma != "?")
        return;
    if (words[0].lemma == "how") // "How many rooms are there?"
        return leaveOut(words, be + 1);
    if (words[0].tag != Tag::Determiner || !isOneOf(words[0].lemma, {"what", "which"}))
        return;
    // Two moves: the swap gives "What activities there are for children?", and the rotation then
    // brings "there are" to the front: "there are what activities for children?"
    words[be + 1].tag = Tag::There;
    std::swap(words[be], words[be + 1]);
    std::rotate(place(words, 0), place(words, be), place(words, be + 2));
}

// "He left without anyone noticing": he left, and nobody noticed
void findUnnoticed(Words& words, std::size_t i)
{
    if (i < 2 || i + 2 >= words.size() || words[i].lemma != "without" ||
        !isOneOf(words[i + 1].lemma, {"anyone", "anybody"}) || words[i + 2].tag != Tag::Ing)
        return;
    const auto verb = std::ranges::find_if(words, isFinite);
    const bool isDenied = // "You can't get in without anyone noticing": somebody will
        std::any_of(words.begin(), place(words, i), [](const EnglishWord& word) {
            return word.tag == Tag::Not || isOneOf(word.lemma, {"never", "nobody", "no one", "no", "nothing",
                                                                "hardly", "impossible"});
        });
    if (verb == words.end() || verb > place(words, i) || isDenied)
        return;
    // The new verb takes its time from the first finite verb: "He left and nobody noticed".
    // Without a past it gets the S form, since "nobody" is singular.
    const bool isOver = verb->form == EnglishForm::Past;
    words[i + 2].tag = Tag::Verb;
    words[i + 2].form = isOver ? EnglishForm::Past : EnglishForm::S;
    words[i].tag = Tag::Coordinator;
    words[i].lemma = "and";
    words[i].choices.clear();
    words[i + 1].lemma = "nobody";
    words[i + 1].choices.clear();
}

} // namespace

// The first three steps go by the start of the sentence or its first finite verb, so they run
// once. The loop reads the size anew on each turn because steps insert words; repeatBeBeforePlace
// and repeatBeBeforeQualities insert behind i, so the loop still comes to those words.
void putWordsInPlace(Words& words, const Lexicon& lexicon)
{
    findAskedExistence(words);
    supplyBeing(words);
    repeatBeOfOthers(words);
    for (std::size_t i = 0; i < words.size(); ++i) {
        tieToHelper(words, i);
        tieToContents(words, i);
        tieToMultiple(words, i);
        findMostOfThem(words, i);
        findWantedDeed(words, i, lexicon);
        repeatBeBeforePlace(words, i);
        findFirstDeed(words, i);
        findSharedPassive(words, i);
        repeatBeBeforeQualities(words, i);
        findUnnoticed(words, i);
    }
}

} // namespace translation
