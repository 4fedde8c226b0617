/*
 * Rewrites the turns of spoken English in a token list, in place, as plainer wording: tag
 * questions, addresses, greetings, set phrases. simplifySpeech is the way in. It first runs the
 * steps that look for a speaker, an opening or a closing, then walks the tokens and tries the
 * remaining steps at each position. The steps share nothing but the list, so what one leaves is
 * what the next one reads, and their order counts. Joined tokens keep the whole stretch of source
 * they came from, which is why asksForNod can know a swallowed tag question by its text.
 */
#include "outside/translation_server/english_speech.h"

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_names.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <iterator>

namespace translation {

namespace {

// One token in the place of several
void join(Tokens& tokens, std::size_t first, std::size_t count, std::string word)
{
    // The length has to be measured before leaveOut removes the tokens behind. The place then runs
    // from the start of the first to the end of the last, while lower holds the new word. count
    // must be at least 1 and the stretch must lie inside the list, since tokens are indexed
    // directly.
    tokens[first].place.length = tokens[first + count - 1].place.end() - tokens[first].place.start;
    tokens[first].lower = std::move(word);
    leaveOut(tokens, first + 1, count - 1);
}

// "wo", "ca" and "ai" are what is left of "won't", "can't" and "ain't" when "not" is a token of
// its own. joinTagQuestion looks for that "not" between helper and actor.
bool isHelper(const std::string& word)
{
    return isOneOf(word, {"do",    "does", "did", "is",    "are",  "was",   "were",   "am", "have",
                          "has",   "had",  "can", "could", "'s",   "will",  "would",  "wo", "ca",
                          "shall", "must", "may", "might", "need", "ought", "should", "ai"});
}

// "there" and "that" count too, so that ", is there?" and ", isn't that?" pass for tags.
bool isActor(const std::string& word)
{
    return isOneOf(word, {"i", "you", "he", "she", "it", "we", "they", "there", "that"});
}

// "It's cold, you know.", "That's great, man!": nothing that is told
void leaveAddressOut(Tokens& tokens)
{
    // Wraps around in an empty list, which does no harm: the size is checked before mark is used.
    const std::size_t mark = tokens.size() - 1;
    if (tokens.size() < 5 || !isOneOf(tokens.back().lower, {".", "!"}))
        return;
    // How many words of address stand before the mark, 0 if none. "it 's cold , you know ." has
    // its mark at 6 and gets 2, so the comma is expected at 3, tokens 3 to 5 go and the full stop
    // stays.
    const std::size_t words = at(tokens, mark - 1) == "know" && at(tokens, mark - 2) == "you" ? 2
                              : isOneOf(at(tokens, mark - 1), {"man", "dude", "bro", "mate", "buddy", "pal"})
                                  ? 1
                                  : 0;
    // Without the comma the word belongs to the sentence, as in "He is a good man."
    if (words && at(tokens, mark - words - 1) == ",")
        leaveOut(tokens, mark - words - 1, words + 1);
}

// "Are you ready, Tom?": Tom, are you ready?
void putAddressFirst(Tokens& tokens)
{
    if (tokens.size() < 5 || !isOneOf(tokens.back().lower, {".", "!", "?"}))
        return;
    // Five tokens at least make this 3 or more, so looking two tokens further back stays inside
    // the list.
    const std::size_t called = tokens.size() - 2;
    const std::string& name = at(tokens, called);
    if (at(tokens, called - 1) != "," || !tokens[called - 2].isWord || isGivenName(at(tokens, called - 2)) ||
        at(tokens, 0) == "good") // "Good morning, Tom."
        return;
    // These words name nobody in particular, so comma and word are dropped instead of moved.
    if (isOneOf(name, {"sir", "madam", "ma'am", "honey", "dear", "darling", "sweetheart", "sweetie", "babe"}))
        return leaveOut(tokens, called - 1, 2);
    if (!isGivenName(name) && !isOneOf(name, {"mom", "mum", "mommy", "mummy", "dad", "daddy", "grandma",
                                              "grandpa", "granny", "doctor", "professor", "officer", "kids",
                                              "boys", "girls", "children", "guys", "folks"}))
        return;
    // Two turns that leave the closing mark alone. "are you ready , tom ?" first becomes "tom are
    // you ready , ?", then the comma is brought to index 1: "tom , are you ready ?".
    std::rotate(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(called), tokens.end() - 1);
    const auto pause = tokens.end() - 2;
    std::rotate(tokens.begin() + 1, pause, pause + 1);
}

// "It was fun, though.": but it was fun
void putThoughFirst(Tokens& tokens)
{
    if (tokens.size() < 5 || !isOneOf(tokens.back().lower, {".", "!"}))
        return;
    const std::size_t though = tokens.size() - 2;
    // "even though" and "as though" are other words, and a sentence that opens with "but", "and"
    // or "so" needs no second link.
    if (at(tokens, though) != "though" || isOneOf(at(tokens, though - 1), {"even", "as"}) ||
        isOneOf(at(tokens, 0), {"but", "and", "so"}))
        return;
    // Copied before "though" is removed, along with its place. The new first word therefore points
    // to the end of the sentence: after this step places no longer rise from token to token.
    const Token but{tokens[though].place, "but"};
    const std::size_t pause = at(tokens, though - 1) == "," ? 1 : 0;
    leaveOut(tokens, though - pause, 1 + pause);
    tokens.insert(tokens.begin(), but);
}

// ", isn't it?", ", can you?", ", right?"
void joinTagQuestion(Tokens& tokens)
{
    // These come first because an address behind the tag would hide it: "you 're late , are not
    // you , tom ?" ends in "you ?" only when "tom" has moved to the front. They also change the
    // length, so size and mark are taken after them.
    leaveAddressOut(tokens);
    putAddressFirst(tokens);
    putThoughFirst(tokens);
    if (tokens.size() < 5 || tokens.back().lower != "?")
        return;
    const std::size_t mark = tokens.size() - 1;
    // Index of the first word of the tag; as long as it equals mark, no tag was found.
    std::size_t first = mark;
    if (isOneOf(at(tokens, mark - 1), {"right", "okay", "ok", "eh", "huh"}))
        first = mark - 1;
    else if (isActor(at(tokens, mark - 1)) && isHelper(at(tokens, mark - 2)))
        first = mark - 2;
    else if (isActor(at(tokens, mark - 1)) && at(tokens, mark - 2) == "not" && isHelper(at(tokens, mark - 3)))
        first = mark - 3;
    else if (at(tokens, mark - 1) == "think" && at(tokens, mark - 2) == "you" &&
             at(tokens, mark - 3) == "not")
        first = mark - 4; // ", don't you think?"
    // The comma tells a tag from a true question such as "Is that right?". At least two tokens
    // must stand before it, so that something remains to be told.
    if (first == mark || first < 3 || at(tokens, first - 1) != ",")
        return;
    // Comma, tag and question mark become one full stop. In "it 's cold , is not it ?" mark is 7
    // and first is 4, so 5 tokens from index 3 are joined, and the full stop has all of ", isn't
    // it?" as its place.
    join(tokens, first - 1, mark - first + 2, ".");
    tokens.back().isWord = false;
}

// "Why don't we take a taxi?": let's. "Why don't you ask her?": why not ask. "How come you never call?": why
void findProposal(Tokens& tokens, std::size_t i)
{
    const bool begins = i == 0 || !tokens[i - 1].isWord || isOneOf(at(tokens, i - 1), {"so", "but", "then"});
    if (!begins)
        return;
    // Done before the tests below, which expect the verb at i + 4.
    if (at(tokens, i) == "why" && at(tokens, i + 3) == "you" && at(tokens, i + 4) == "guys")
        leaveOut(tokens, i + 4, 1); // "Why don't you guys sit down?"
    if (at(tokens, i) == "why" && at(tokens, i + 1) == "do" && at(tokens, i + 2) == "not" &&
        at(tokens, i + 3) == "we" && !tokens.back().isWord) {
        // Nothing is asked any more, so the closing mark turns into a full stop. That is why the
        // last token must not be a word.
        join(tokens, i, 4, "let's");
        tokens.back().lower = ".";
    } else if (at(tokens, i) == "why" && at(tokens, i + 1) == "do" && at(tokens, i + 2) == "not" &&
               at(tokens, i + 3) == "you" && !tokens.back().isWord &&
               !isOneOf(at(tokens, i + 4), {"like", "know", "want", "believe", "understand", "care", "love",
                                            "remember", "trust", "need", "agree", "ever", "have", "see"})) {
        // The verbs listed above ask for a real reason, "Why don't you like it?", and are left
        // alone. Here the question mark stays: "why not ask her ?".
        join(tokens, i, 4, "why not");
    } else if (at(tokens, i) == "how" &&
               isOneOf(at(tokens, i + 1), {"kind", "nice", "good", "sweet", "thoughtful"}) &&
               at(tokens, i + 2) == "of" && at(tokens, i + 3) == "you" && at(tokens, i + 4) == "to") {
        tokens[i].lower = "very"; // "How kind of you to come!"
        // Both words go in at i, hence in reverse: "very kind" becomes "is very kind", then "it is
        // very kind". What stood at i is now at i + 2, and the later steps at this index see "it".
        for (const char* word : {"is", "it"})
            tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i), {tokens[i].place, word});
    } else if (at(tokens, i) == "how" && at(tokens, i + 1) == "come" && isActor(at(tokens, i + 2))) {
        // An actor has to follow, so a bare "How come?" is kept.
        join(tokens, i, 2, "why");
    }
}

// "What a nice kitchen you have!", "What a day it was!": the noun says it all.
void shortenExclamation(Tokens& tokens)
{
    if (tokens.size() < 6 || at(tokens, 0) != "what" || !isOneOf(at(tokens, 1), {"a", "an"}) ||
        !isOneOf(tokens.back().lower, {"!", "."}))
        return;
    // "what a day it was !" has its mark at 5, the actor at 3 and the verb at 4, and ends as "what
    // a day !". Six tokens are the least that leave a noun behind the article.
    const std::size_t mark = tokens.size() - 1;
    const std::string &actor = at(tokens, mark - 2), &verb = at(tokens, mark - 1);
    if (isOneOf(actor, {"you", "he", "she", "it", "they", "this", "that", "we", "i"}) &&
        isOneOf(verb, {"have", "has", "had", "is", "are", "was", "were", "'s", "'re"}))
        leaveOut(tokens, mark - 2, 2);
}

// "I have no idea where he went": nobody knows.
void findIgnorance(Tokens& tokens, std::size_t i)
{
    const bool isAsked =
        isOneOf(at(tokens, i + 3), {"i", "you", "he", "she", "it", "we", "they", "that", "what", "where",
                                    "when", "why", "who", "how", "which", "whether", "if"});
    if (isOneOf(at(tokens, i), {"have", "has", "had"}) && at(tokens, i + 1) == "no" &&
        at(tokens, i + 2) == "idea" && isAsked) {
        // Three words for three, so no index moves: "has no idea where" becomes "does not know
        // where". The helper takes over tense and person.
        tokens[i].lower = at(tokens, i) == "had" ? "did" : at(tokens, i) == "has" ? "does" : "do";
        tokens[i + 1].lower = "not";
        tokens[i + 2].lower = "know";
    }
}

// "If it weren't for you, …", "if it hadn't been for the rain": without. "said thank you": thanked
void sayShortly(Tokens& tokens, std::size_t i)
{
    // The words around the verb are fixed and i + 2 is left open for it. "if it were for sale"
    // lacks the "not" at i + 3 and stays.
    const bool isUnreal = at(tokens, i) == "if" && at(tokens, i + 1) == "it" && at(tokens, i + 3) == "not";
    if (isUnreal && isOneOf(at(tokens, i + 2), {"were", "was"}) && at(tokens, i + 4) == "for")
        return join(tokens, i, 5, "without");
    if (isUnreal && at(tokens, i + 2) == "had" && at(tokens, i + 4) == "been" && at(tokens, i + 5) == "for")
        return join(tokens, i, 6, "without");
    // The form of the verb of saying passes to "thank", so tense and person survive when the three
    // tokens become one.
    static constexpr std::pair<std::string_view, const char*> thanks[] = {
        {"say", "thank"}, {"says", "thanks"}, {"said", "thanked"}, {"saying", "thanking"}};
    const auto verb =
        std::ranges::find(thanks, std::string_view(at(tokens, i)), [](const auto& row) { return row.first; });
    if (verb != std::end(thanks) && at(tokens, i + 1) == "thank" && at(tokens, i + 2) == "you")
        join(tokens, i, 3, verb->second);
}

// True at the end of the list, at a mark and at words that open something new. Callers use it to
// make sure that no noun follows: "that big ." passes, "that big house" doesn't. "at", "in" and
// "on" count as ends too, so a caller that can't accept them has to shut them out itself, as
// findEnds does.
bool endsClause(const Tokens& tokens, std::size_t i)
{
    return i >= tokens.size() || !tokens[i].isWord ||
           isOneOf(tokens[i].lower,
                   {"and", "but", "or", "so", "because", "when", "if", "before", "after", "by", "at", "in",
                    "on", "now", "already", "today", "tomorrow", "yesterday"});
}

// "when the meeting is over": when it has finished. "It's over 30" is another word.
void findEnds(Tokens& tokens, std::size_t i)
{
    const std::string be = at(tokens, i);
    // One adverb may stand between and is kept: "is almost over" has its "over" at i + 2 and
    // becomes "has almost ended".
    const std::size_t over =
        isOneOf(at(tokens, i + 1), {"almost", "nearly", "finally", "already", "all"}) ? i + 2 : i + 1;
    // With "at", "in" or "on" behind it, "over" tells a place: "She is over at the house".
    if (at(tokens, over) != "over" || !endsClause(tokens, over + 1) ||
        isOneOf(at(tokens, over + 1), {"at", "in", "on"}))
        return;
    // The tense moves back one step: "is over" is "has ended", "was over" is "had ended".
    if (isOneOf(be, {"is", "'s", "are"})) {
        tokens[i].lower = be == "are" ? "have" : "has";
        tokens[over].lower = "ended";
    } else if (isOneOf(be, {"was", "were"})) {
        tokens[i].lower = "had";
        tokens[over].lower = "ended";
    } else if (be == "be") {
        // "will be over" becomes "will end". The word is set before "be" goes, because leaveOut
        // shifts the token at over down by one.
        tokens[over].lower = "end";
        leaveOut(tokens, i, 1);
    }
}

// "a long way to the airport": far. "not that expensive": so
void findDegree(Tokens& tokens, std::size_t i)
{
    // At the first token the entry behind the last one is asked for, so that no index below zero
    // is formed.
    const std::string& before = i > 0 ? tokens[i - 1].lower : at(tokens, tokens.size());
    // The word before decides: "is a long way to the airport" becomes "is far to the airport", but
    // "He went a long way to help" stays.
    if (at(tokens, i) == "a" && at(tokens, i + 1) == "long" && at(tokens, i + 2) == "way" &&
        isOneOf(at(tokens, i + 3), {"from", "to", "away"}) &&
        isOneOf(before, {"is", "'s", "was", "quite", "not"}))
        join(tokens, i, 3, "far");
    // The clause must end at i + 2, since a noun there would make "that" point at it: "not that
    // old house". Behind "make" or "find" the word is an object of its own.
    if (isOneOf(at(tokens, i), {"this", "that"}) && endsClause(tokens, i + 2) && i > 0 &&
        !isOneOf(before, {"make", "makes", "made", "making", "find", "found"}) && // "make this difficult"
        (isOneOf(before, {"not", "up"}) || closedClasses(before).empty()) &&
        isOneOf(at(tokens, i + 1),
                {"early",     "late",  "much",  "often", "far",       "long",      "fast", "hard", "bad",
                 "big",       "small", "hot",   "cold",  "expensive", "difficult", "easy", "old",  "good",
                 "important", "heavy", "tired", "busy",  "simple",    "high",      "low"}))
        tokens[i].lower = "so";
}

// "plays as well as my sister does", "earns more than his wife does": the verb was said already.
void leaveRepeatedVerbOut(Tokens& tokens, std::size_t i)
{
    // Two tokens before i are read further down, hence the lower bound of 2.
    if (!isOneOf(at(tokens, i), {"as", "than"}) || i < 2 ||
        at(tokens, i - 1) == "soon") // "as soon as the tea is in"
        return;
    // Searches for the repeated helper. Together with the test for isRepeated it must stand at i +
    // 2 to i + 4, which leaves one to three words for the subject: in "as my little sister does"
    // it is found at i + 4.
    std::size_t last = i + 1;
    while (last < tokens.size() && last < i + 5 && tokens[last].isWord &&
           !isOneOf(tokens[last].lower, {"do", "does", "did", "can", "could", "has", "have", "is", "was"}))
        ++last;
    const bool isPossible = // "as finely as you can"
        at(tokens, i) == "as" && last == i + 2 && isOneOf(at(tokens, last), {"can", "could"});
    const bool isRepeated =
        !isPossible && last > i + 1 && last < tokens.size() && tokens[last].isWord && last < i + 5 &&
        endsClause(tokens, last + 1) &&
        isOneOf(at(tokens, i + 1), {"my", "your", "his", "her", "our", "their", "the", "most", "any",
                                    "anyone", "everyone", "other", "i", "you", "he", "she", "we", "they"});
    if (!isRepeated)
        return;
    leaveOut(tokens, last, 1);
    // With the verb gone, what followed it has moved up to i + 2. "than he did yesterday" is "than
    // he yesterday" by now and ends as "than yesterday".
    if (last == i + 2 && isActor(at(tokens, i + 1)) &&
        isOneOf(at(tokens, i + 2), {"yesterday", "before", "today"})) { // "as much as it did yesterday"
        leaveOut(tokens, i + 1, 1);
        return;
    }
    if (at(tokens, i) == "as" && at(tokens, i - 1) == "well" && at(tokens, i - 2) == "as")
        tokens[i - 1].lower = "skillfully"; // no "and"
    static constexpr std::pair<std::string_view, const char*> persons[] = {
        {"i", "me"}, {"he", "him"}, {"she", "her"}, {"we", "us"}, {"they", "them"}};
    // last == i + 2 means that the subject was a single word: "than he does" has become "than he"
    // and now gets "than him".
    for (const auto& [subject, object] : persons)
        if (last == i + 2 && at(tokens, i + 1) == subject)
            tokens[i + 1].lower = object;
}

// "He wouldn't let me pay": he refused, nothing is supposed.
void findRefusal(Tokens& tokens, std::size_t i)
{
    // A condition anywhere in the sentence, or a question, makes "would" a supposition. "without"
    // has to be in the list because sayShortly may already have put it in the place of "if it
    // weren't for".
    const bool supposes = std::ranges::any_of(tokens, [](const Token& token) {
        return isOneOf(token.lower, {"if", "unless", "?", "without"});
    });
    const bool isLater = // "He said that he would not come": what he meant to do
        std::any_of(
            tokens.begin(), tokens.begin() + static_cast<Tokens::difference_type>(i), [](const Token& token) {
                return isOneOf(token.lower,
                               {"said",     "say",     "says",     "thought",   "think",    "told",
                                "promised", "knew",    "known",    "hoped",     "feared",   "believed",
                                "afraid",   "worried", "sure",     "agreed",    "warned",   "wrote",
                                "claimed",  "decided", "swore",    "announced", "expected", "insisted",
                                "assumed",  "feeling", "realised", "realized",  "replied",  "stated",
                                "made",     "guessed", "explained"});
            });
    if (!supposes && !isLater && i > 0 && at(tokens, i) == "would" && at(tokens, i + 1) == "not" &&
        !isOneOf(at(tokens, i - 1), {"i", "we", "you"}) &&
        isOneOf(at(tokens, i + 2),
                {"let",   "listen", "open",  "start", "stop",  "tell", "answer", "eat",
                 "leave", "move",   "sleep", "talk",  "speak", "come", "go",     "help",
                 "give",  "lend",   "pay",   "stay",  "wait",  "show", "admit",  "apologize"}))
        tokens[i].lower = "did";
}

// "haven't had anything to eat", "get something to drink": what is eaten or drunk
void findMeals(Tokens& tokens, std::size_t i)
{
    // These refer into the token list, so the tokens may be removed only after the last use of
    // them.
    const std::string &verb = at(tokens, i), &thing = at(tokens, i + 1), &deed = at(tokens, i + 3);
    if (at(tokens, i + 2) != "to" || !isOneOf(deed, {"eat", "drink"}) ||
        !isOneOf(verb, {"have", "had", "having", "get", "grab"}) ||
        !isOneOf(thing, {"something", "anything"}) ||
        (verb == "have" && isOneOf(at(tokens, 0), {"do", "does", "did"}))) // "Do you have anything to drink?"
        return;
    // Tells the participle from the past: "have not had anything to eat" gives "have not eaten
    // anything", while "she had something to eat" gives "she ate something".
    const bool isPerfect = verb == "had" && i > 0 &&
                           isOneOf(at(tokens, i - 1), {"have", "has", "had", "not", "ever", "already"});
    const bool eats = deed == "eat";
    tokens[i].lower = verb == "having" ? (eats ? "eating" : "drinking")
                      : isPerfect      ? (eats ? "eaten" : "drunk")
                      : verb == "had"  ? (eats ? "ate" : "drank")
                                       : deed;
    leaveOut(tokens, i + 2, 2);
}

// "It looks like it's going to rain": it seems that. "looks just like her mother": what is like her
void findLikeness(Tokens& tokens, std::size_t i)
{
    const bool looks = isOneOf(at(tokens, i), {"look", "looks", "looked"});
    if (looks && isOneOf(at(tokens, i + 1), {"just", "exactly"}) && at(tokens, i + 2) == "like")
        return leaveOut(tokens, i + 1, 1);
    if (looks && at(tokens, i + 1) == "a" && at(tokens, i + 2) == "lot" && at(tokens, i + 3) == "like")
        return leaveOut(tokens, i + 1, 2);
    // "it" must stand before and a whole clause behind. "It looks like you." has a mark at i + 3,
    // so it speaks of a real likeness and stays.
    const bool isIt = i > 0 && at(tokens, i - 1) == "it";
    const bool isClause =
        isOneOf(at(tokens, i + 2), {"it", "he", "she", "they", "we", "you", "i", "there"}) &&
        i + 3 < tokens.size() && tokens[i + 3].isWord;
    if (isIt && at(tokens, i + 1) == "like" && isClause &&
        (looks || isOneOf(at(tokens, i), {"sound", "sounds", "sounded", "seem", "seems", "seemed"}))) {
        // The old ending is read before the word is replaced: "looked", "sounded" and "seemed"
        // give "seemed", the other forms "seems". The result is "it seems that it 's going to
        // rain".
        tokens[i].lower = at(tokens, i).ends_with("ed") ? "seemed" : "seems";
        tokens[i + 1].lower = "that";
    }
}

// "take an umbrella with you": along. "a bakery around here": near
void findCompany(Tokens& tokens, std::size_t i)
{
    const bool isWithOne = at(tokens, i) == "with" && endsClause(tokens, i + 2) &&
                           isOneOf(at(tokens, i + 1), {"you", "me", "him", "her", "us", "them"});
    // Goes back from "with" over at most five words and gives up at a mark or at "to". verb is
    // compared with 0 before it is lowered, so the loop stops at the start of the list. In "take
    // an umbrella with you" it goes from 3 back to 0 and finds "take".
    for (std::size_t verb = i;
         isWithOne && verb-- > 0 && tokens[verb].isWord && i - verb < 6 && tokens[verb].lower != "to";)
        if (isOneOf(tokens[verb].lower,
                    {"take", "takes", "took", "taking", "taken", "bring", "brings", "brought", "bringing"})) {
            // Measured while the pronoun is still there, so that "along" covers "with you" in the
            // source.
            tokens[i].place.length = tokens[i + 1].place.end() - tokens[i].place.start;
            tokens[i].lower = "along";
            return leaveOut(tokens, i + 1, 1);
        }
    const bool looks = isOneOf(at(tokens, i), {"look", "looks", "looked", "looking"});
    if (looks &&
        isOneOf(at(tokens, i + 1), {"good", "great", "nice", "lovely", "wonderful", "beautiful", "better",
                                    "amazing", "terrible"}) &&
        at(tokens, i + 2) == "on" &&
        isOneOf(at(tokens, i + 3), {"you", "me", "him", "her", "them", "us"})) { // "looks good on you": suits
        // "looks good on" becomes one token, and the person behind it is its object: "suits you".
        join(tokens, i, 3,
             at(tokens, i) == "looks"    ? "suits"
             : at(tokens, i) == "looked" ? "suited"
                                         : "suit");
        return;
    }
    const bool gives = isOneOf(at(tokens, i), {"give", "gives", "gave", "giving", "given"});
    if (gives && at(tokens, i + 2) == "a" && isOneOf(at(tokens, i + 3), {"ride", "lift"}) &&
        isOneOf(at(tokens, i + 1), {"me", "you", "him", "her", "us", "them"})) { // "give me a ride": drive me
        // The person at i + 1 becomes the object and "a ride" goes: "gave her a lift home" ends as
        // "drove her home".
        tokens[i].lower = at(tokens, i) == "gave"     ? "drove"
                          : at(tokens, i) == "giving" ? "driving"
                          : at(tokens, i) == "given"  ? "driven"
                          : at(tokens, i) == "gives"  ? "drives"
                                                      : "drive";
        return leaveOut(tokens, i + 2, 2);
    }
    if (at(tokens, i) == "killing" && at(tokens, i + 1) == "me" && i > 0 && isHelper(at(tokens, i - 1)))
        return join(tokens, i, 2, "hurting"); // "My back is killing me"
    // isHelper doesn't know "been", so "has been killing me" needs a test of its own, which starts
    // at "been" and joins from i + 1.
    if (at(tokens, i) == "been" && at(tokens, i + 1) == "killing" && at(tokens, i + 2) == "me")
        return join(tokens, i + 1, 2, "hurting");
    // "on" is swallowed as well, so that the object follows at once: "watch the baby".
    if (isOneOf(at(tokens, i), {"keep", "kept", "keeping"}) && at(tokens, i + 1) == "an" &&
        at(tokens, i + 2) == "eye" && at(tokens, i + 3) == "on")
        return join(tokens, i, 4,
                    at(tokens, i) == "kept"      ? "watched"
                    : at(tokens, i) == "keeping" ? "watching"
                                                 : "watch");
    if (at(tokens, i) == "if" && at(tokens, i + 1) == "only" && i == 0 && isActor(at(tokens, i + 2))) {
        // Two words for two: "if only i had studied harder" becomes "i wish i had studied harder".
        tokens[i].lower = "i"; // "If only I had studied harder!"
        tokens[i + 1].lower = "wish";
        return;
    }
    // Behind "the", "your" and the like "right" can be a side, "on your right past the bank", and
    // has to stay.
    if (at(tokens, i) == "right" &&
        (isOneOf(at(tokens, i + 1),
                 {"behind", "beside", "above", "below", "under", "across", "past", "through"}) ||
         (at(tokens, i + 1) == "in" && at(tokens, i + 2) == "front") ||
         (at(tokens, i + 1) == "next" && at(tokens, i + 2) == "to")) &&
        i > 0 && !isOneOf(at(tokens, i - 1), {"the", "your", "my", "his", "her"}))
        return leaveOut(tokens, i, 1); // "is right in front of the library"
    if (isOneOf(at(tokens, i), {"a", "an"}) && at(tokens, i + 2) == "or" && at(tokens, i + 3) == "two" &&
        isOneOf(at(tokens, i + 1),
                {"minute", "hour", "day", "night", "week", "month", "year"})) { // "a day or two": 1~2 days
        // The four tokens stay and only their words change. "a day or two" goes through "1 two or
        // day" and "1 two to days" to "1 to 2 days".
        tokens[i].lower = "1";
        std::swap(tokens[i + 1].lower, tokens[i + 3].lower);
        tokens[i + 2].lower = "to";
        tokens[i + 3].lower += "s";
        tokens[i + 1].lower = "to";
        tokens[i + 2].lower = "2";
        return;
    }
    // Brings verb and "for" together: "everywhere looked for it". Whole tokens change places,
    // their source places included, and the loop meets "looked" at the next index.
    if (looks && isOneOf(at(tokens, i + 1), {"everywhere", "hard", "carefully"}) &&
        at(tokens, i + 2) == "for")
        std::swap(tokens[i], tokens[i + 1]); // "looked everywhere for it"
    // The word behind "to" decides. One of a closed class, such as "us" or "the", begins a place:
    // "next to us". A verb like "stop" doesn't.
    if (at(tokens, i) == "next" && at(tokens, i + 1) == "door" && at(tokens, i + 2) == "to" &&
        !closedClasses(at(tokens, i + 3)).empty()) // but "told the boy who lives next door to stop"
        return leaveOut(tokens, i + 1, 1);
    // Behind a helper these words are the statement itself, "She is out here", and stay.
    if (isOneOf(at(tokens, i), {"out", "over", "up", "down"}) && isOneOf(at(tokens, i + 1), {"here"}) &&
        endsClause(tokens, i + 2) && i > 0 && !isHelper(at(tokens, i - 1)))
        return leaveOut(tokens, i, 1); // "We don't get many visitors out here"
    // A subject must follow: in "a simple, yet good idea" no new clause begins.
    if (i > 0 && at(tokens, i - 1) == "," && at(tokens, i) == "yet" &&
        (isActor(at(tokens, i + 1)) || isOneOf(at(tokens, i + 1), {"the", "my", "nobody", "everyone"})))
        tokens[i].lower = "but"; // "complains, yet he stays"
    if (at(tokens, i) == "around" && at(tokens, i + 1) == "here")
        tokens[i].lower = "near";
}

} // namespace

// "Hi Sarah, …", "Thanks Tom!": whom one greets stands apart.
static void separateGreeting(Tokens& tokens)
{
    const bool isPair =
        (at(tokens, 0) == "good" && isOneOf(at(tokens, 1), {"morning", "afternoon", "evening", "night"})) ||
        (at(tokens, 0) == "thank" && at(tokens, 1) == "you");
    if (!isPair &&
        !isOneOf(at(tokens, 0), {"hi", "hey", "hello", "thanks", "sorry", "bye", "congratulations"}))
        return;
    // Where the name would begin, behind a greeting of one word or of two.
    const std::size_t name = isPair ? 2 : 1;
    // The first word is exchanged for one of these when the greeting proves to stand apart. "bye",
    // "congratulations" and the pairs have no row and keep their words.
    static constexpr std::pair<std::string_view, const char*> greetings[] = {{"hi", "hello-there"},
                                                                             {"hello", "hello-there"},
                                                                             {"hey", "hey-there"},
                                                                             {"thanks", "thanks-a-lot"},
                                                                             {"sorry", "so-sorry"}};
    const auto greeting = std::ranges::find(greetings, std::string_view(at(tokens, 0)),
                                            [](const auto& row) { return row.first; });
    const auto sayAlone = [&] {
        if (greeting != std::end(greetings))
            tokens[0].lower = greeting->second;
    };
    if (at(tokens, name) == "there" && (name + 1 == tokens.size() || !tokens[name + 1].isWord)) {
        leaveOut(tokens, name, 1);
        return sayAlone();
    }
    // Steps over a title, with or without a full stop as its own token: in "hi mr . smith ," name
    // is 1 and last is 3.
    const std::size_t last = isOneOf(at(tokens, name), {"mr", "mrs", "ms", "dr", "mr.", "mrs.", "ms.", "dr."})
                                 ? name + (at(tokens, name + 1) == "." ? 2 : 1)
                                 : name;
    // A name is taken to be a word of no closed class with the end or a mark right behind it. That
    // accepts "Thanks Tom!" and leaves "Sorry to hear that" alone.
    const bool isName = last < tokens.size() && tokens[last].isWord &&
                        closedClasses(at(tokens, last)).empty() &&
                        !isOneOf(at(tokens, last), {"again", "anyway", "so", "very"}) &&
                        (last + 1 == tokens.size() || isOneOf(at(tokens, last + 1), {",", "!", "."}));
    if (!isName)
        return;
    sayAlone();
    // The comma goes before the title, not before last. It has no source of its own and borrows
    // the place of the word it precedes.
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(name), {tokens[name].place, ",", false});
}

// "I am hungry, said the boy": the boy said.
static void putSpeakerFirst(Tokens& tokens)
{
    constexpr std::size_t Longest = 4; // "the little old woman"
    for (std::size_t i = 1; i + 1 < tokens.size(); ++i) {
        const bool isSpoken = isOneOf(tokens[i - 1].lower, {",", "?", "!"}) &&
                              isOneOf(tokens[i].lower, {"said", "asked", "answered", "replied", "cried",
                                                        "shouted", "whispered", "thought", "exclaimed"});
        if (!isSpoken ||
            !isOneOf(at(tokens, i + 1), {"the", "a", "an", "my", "his", "her", "their", "our", "one"}))
            continue;
        // Runs to the next mark or the end, so that end - i - 2 counts the words behind the
        // determiner.
        std::size_t end = i + 2;
        while (end < tokens.size() && tokens[end].isWord)
            ++end;
        const auto verb = tokens.begin() + static_cast<std::ptrdiff_t>(i);
        const bool isAside = // "My aunt, who never complains, said the soup was cold"
            std::any_of(tokens.begin(), verb, [](const Token& token) {
                return isOneOf(token.lower, {"who", "whose", "whom"});
            });
        // No word behind the determiner names nobody, and too many mean that more than a speaker
        // follows: "He came in, asked the man to open the door." counts 5 and stays.
        if (end - i - 2 == 0 || end - i - 2 > Longest || isAside)
            continue;
        // Moves the verb behind its speaker. In "i am hungry , said the boy ." i is 4 and end is
        // 7, which gives "i am hungry , the boy said .". The search goes on behind the speaker.
        std::rotate(verb, verb + 1, tokens.begin() + static_cast<std::ptrdiff_t>(end));
        i = end;
    }
}

// "Yeah I know", "Well you could ask", "Oh and he called": the first word stands apart.
static void separateOpening(Tokens& tokens)
{
    const std::string &first = at(tokens, 0), &next = at(tokens, 1);
    if (tokens.size() < 3 || !tokens[1].isWord)
        return;
    const bool isActing = isActor(next) || isOneOf(next, {"this", "these", "those", "my", "your", "the", "if",
                                                          "what", "why", "how", "maybe", "let"});
    // "oh", "well", "yes" and "no" can also belong to what follows, so the next word decides: "Oh
    // my God", "Well done" and "No dogs allowed" get no comma. The words of the last list need no
    // such test.
    const bool isOpening = first == "oh"     ? !isOneOf(next, {"my", "dear", "no", "boy", "god"})
                           : first == "well" ? isActing || isOneOf(next, {"of", "yes", "yeah", "no", "okay"})
                           : isOneOf(first, {"yes", "no", "ok", "okay"})
                               ? isActing || isOneOf(next, {"of", "please", "sir", "then"})
                               : isOneOf(first, {"yeah", "yep", "nah", "wow", "ah", "hmm", "um", "umm"});
    if (isOpening)
        tokens.insert(tokens.begin() + 1, {tokens[1].place, ",", false});
}

// "Some refused to leave", "Most agree": only people do so.
static void namePeople(Tokens& tokens, std::size_t i)
{
    const bool begins = i == 0 || !tokens[i - 1].isWord ||
                        isOneOf(at(tokens, i - 1), {"and", "but", "that", "because", "while", "although"});
    const bool isPair = at(tokens, i + 1) == "two" && isOneOf(at(tokens, i), {"the", "these", "those"});
    if (!begins || !(isPair || isOneOf(at(tokens, i), {"some", "many", "most", "few", "others"})))
        return;
    // i is a copy, so the caller's index isn't touched. From here on the verb is expected at i + 1
    // in both cases.
    if (isPair) // "The two talk every day"
        ++i;
    // Past and base form are what can follow a plural subject at once; a word counts if one of its
    // readings is such a form of a listed verb.
    const auto isPersonal = [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb &&
               (reading.form == EnglishForm::Past || reading.form == EnglishForm::Base) &&
               isOneOf(reading.lemma,
                       {"refuse", "say",    "think",    "leave",  "agree", "believe", "want",   "try",
                        "ask",    "cry",    "laugh",    "die",    "stay",  "like",    "love",   "hate",
                        "feel",   "know",   "tell",     "write",  "speak", "pay",     "walk",   "sit",
                        "stand",  "argue",  "claim",    "wonder", "hope",  "vote",    "join",   "shout",
                        "sing",   "dance",  "sleep",    "eat",    "drink", "choose",  "prefer", "manage",
                        "learn",  "study",  "live",     "smile",  "flee",  "suggest", "expect", "see",
                        "call",   "prefer", "complain", "wait",   "wish"});
    };
    const std::string& behind = at(tokens, i + 2);
    // What follows the supposed verb must not look like a noun: in "Some love songs last" the word
    // behind "love" is "songs", so "love" is no deed here.
    const bool isDeed = i + 2 >= tokens.size() || !tokens[i + 2].isWord || !closedClasses(behind).empty() ||
                        behind.ends_with("ly") || isOneOf(behind, {"early", "late", "home", "there", "here"});
    if (!isDeed || std::ranges::none_of(readingsOf(at(tokens, i + 1)), isPersonal))
        return;
    // Either way the list grows by one token: "others agree" becomes "other people agree", "some
    // refused" becomes "some people refused", "the two agree" becomes "the two people agree".
    if (at(tokens, i) == "others")
        replace(tokens, i, 1, {"other", "people"});
    else
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1, {tokens[i].place, "people"});
}

// "Talk to him like you know him": as if. "Do it like I told you": as
static void findLikeDeeds(Tokens& tokens, std::size_t i)
{
    const std::string &before = i > 0 ? tokens[i - 1].lower : at(tokens, tokens.size()),
                      &deed = at(tokens, i + 2);
    const bool isDoer = isOneOf(at(tokens, i + 1), {"i", "you", "he", "she", "it", "we", "they", "nobody",
                                                    "someone", "somebody", "everyone", "everybody"});
    const bool isDone =
        isOneOf(before, {"him", "her", "me", "them", "us", "it", "this", "that", "not", "act", "dance",
                         "talk", "live", "work", "behave", "smile", "laugh", "run", "sing"});
    // A doer, a word for the deed and one more token must follow, so "He sings like you." isn't
    // touched.
    if (at(tokens, i) != "like" || !isDoer || !isDone || i + 3 >= tokens.size() || !tokens[i + 2].isWord)
        return;
    // These deeds point to what was really said or done, hence "as". Other deeds are taken as
    // imagined and get "as if", but behind "not", "this" and "that" the word "like" is kept for
    // them.
    if (isOneOf(deed, {"said", "told", "say", "tell", "do", "did", "does", "always", "normally", "usually",
                       "used", "showed", "asked", "want", "wanted", "promised"}))
        tokens[i].lower = "as";
    else if (before != "not" && !isOneOf(before, {"this", "that"}))
        replace(tokens, i, 1, {"as", "if"});
}

// The order matters. separateOpening has to see "oh" before it is renamed. separateGreeting sets
// commas that joinTagQuestion then meets. shortenExclamation comes after joinTagQuestion, which
// takes an address away: "what a day it was , man !" must first lose ", man" for the verb to stand
// right before the mark.
void simplifySpeech(Tokens& tokens)
{
    putSpeakerFirst(tokens);
    separateOpening(tokens);
    // The position is worked out from the token's address, as the word behind is needed. "oh my
    // god" and its like stay one phrase, by the same list as in separateOpening.
    for (Token& token : tokens)
        if (token.lower == "oh" &&
            !isOneOf(at(tokens, std::size_t(&token - tokens.data()) + 1), {"my", "dear", "no", "boy", "god"}))
            token.lower = "oh-there";
    separateGreeting(tokens);
    joinTagQuestion(tokens);
    shortenExclamation(tokens);
    // The size is read anew each time because steps insert and remove tokens. i isn't corrected
    // for that: a word that moves up to i is seen by the steps still to come at this index, not by
    // those already done.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        findProposal(tokens, i);
        namePeople(tokens, i);
        findLikeDeeds(tokens, i);
        findIgnorance(tokens, i);
        sayShortly(tokens, i);
        findEnds(tokens, i);
        findDegree(tokens, i);
        leaveRepeatedVerbOut(tokens, i);
        findRefusal(tokens, i);
        findMeals(tokens, i);
        findLikeness(tokens, i);
        findCompany(tokens, i);
    }
}

// True for a text like ", isn't it?", the stretch that joinTagQuestion leaves as the place of its
// full stop. The size is tested first, so an empty text is never asked for its front, and a bare
// ",?" doesn't count because no tag stands between.
bool asksForNod(std::u16string_view mark)
{
    return mark.size() > 2 && mark.front() == u',' && mark.back() == u'?';
}

} // namespace translation
