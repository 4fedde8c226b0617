/*
 * Puts the articles of an English translation right after picked meanings have replaced some of
 * its words. Both texts are split into tokens that carry their article with them; the picked
 * tokens are marked and the others paired. The picked nouns are settled first, then the paired
 * words get back the article they had. The changes are only collected at first and then written
 * from the end of the text to its start, so that the token places stay valid. replace() keeps the
 * ranges of words and phrases in step with the text.
 */
#include "outside/translation_server/choice_articles.h"

#include "outside/translation_server/choice_text.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_countless.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <string_view>
#include <unordered_map>

namespace translation {

namespace {

constexpr int None = -1;

// A word together with the article directly before it, so that rows of words can be compared
// without articles getting in the way. In "the old car" the article belongs to "old", and "car"
// has none.
struct Token
{
    std::string word; // in lower case
    // Of the word alone; the article, if there is one, starts at `articleStart`.
    Range place;
    std::string article; // "the", "a" or nothing
    int articleStart = None;
    WordClass wordClass = WordClass::None;
    bool isPicked = false, begins = false; // the sentence
    bool follows = false;                  // the one before, with nothing but a blank between them
};
using Tokens = std::vector<Token>;

bool isPartOfWord(char16_t c)
{
    return isLetter(c) || c == u'\'' || c == u'-';
}

bool isCapital(char16_t c)
{
    return c >= u'A' && c <= u'Z';
}

Tokens tokensOf(const Translation& translation)
{
    const Text& text = translation.text;
    Tokens tokens;
    int article = None;
    bool begins = true, follows = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (!isPartOfWord(text[i])) {
            // Stays true across an article, so that in "The car" it is "car" that begins the
            // sentence.
            begins = begins || Text(u".?!:").find(text[i]) != Text::npos;
            follows = follows && text[i] == u' ';
            // Anything but a blank parts an article from the word behind it, and the article is
            // then dropped.
            if (text[i] != u' ')
                article = None;
            continue;
        }
        std::size_t end = i;
        while (end < text.size() && isPartOfWord(text[end]))
            ++end;
        const Range place{static_cast<int>(i), static_cast<int>(end - i)};
        const std::string word = asciiLower(sub(text, place));
        // Needs a blank right behind it, so that an "A" at the end of the text or before a comma
        // remains a word.
        const bool isArticle = isOneOf(word, {"a", "an", "the"}) && end < text.size() && text[end] == u' ' &&
                               (begins || !isCapital(text[i])); // "Party A"
        if (isArticle) {
            article = place.start;
        } else {
            // "an" is noted as "a" too; which of the two is written is decided anew in make().
            const std::string said =
                article == None                                                            ? ""
                : text[std::size_t(article)] == u't' || text[std::size_t(article)] == u'T' ? "the"
                                                                                           : "a";
            tokens.push_back({word, place, said, article, WordClass::None, false, begins, follows});
            article = None;
            begins = false;
            follows = true;
        }
        i = end - 1;
    }
    // A token gets a class only when it lies wholly within the place of a word. "employee's" stays
    // without one if the place covers just "employee".
    for (const Word& word : translation.words)
        for (const Range& place : word.translation)
            for (Token& token : tokens)
                if (token.place.start >= place.start && token.place.end() <= place.end())
                    token.wordClass = word.wordClass;
    return tokens;
}

// For each token of the first row its counterpart in the second one: the longest row that both have
std::vector<int> counterparts(const Tokens& before, const Tokens& after)
{
    std::vector<std::vector<int>> longest(before.size() + 1, std::vector<int>(after.size() + 1));
    // Picked tokens never pair, even when spelt alike: giveToNoun() deals with them.
    const auto isSameWord = [&](std::size_t i, std::size_t j) {
        return before[i].word == after[j].word && !before[i].isPicked && !after[j].isPicked;
    };
    // Each cell holds the length of the longest common row from i and j to the ends. It is filled
    // from the back because it needs the cells behind it; the extra row and column stay 0.
    for (std::size_t i = before.size(); i-- > 0;)
        for (std::size_t j = after.size(); j-- > 0;)
            longest[i][j] =
                isSameWord(i, j) ? longest[i + 1][j + 1] + 1 : std::max(longest[i + 1][j], longest[i][j + 1]);
    std::vector<int> others(before.size(), None);
    // For "red car" and "blue car" the tie at the start skips "red", the next step skips "blue",
    // and "car" pairs with "car": the result is None, 1.
    for (std::size_t i = 0, j = 0; i < before.size() && j < after.size();)
        if (isSameWord(i, j))
            others[i++] = static_cast<int>(j++);
        else if (longest[i + 1][j] >= longest[i][j + 1])
            ++i;
        else
            ++j;
    return others;
}

// Words that end a noun phrase when met on the way to the left; one that can also be an open word
// does not end it.
bool isClosed(const std::string& word)
{
    return isPreposition(word) || (!closedClasses(word).empty() && !isAlsoOpen(word));
}

// "my car", "5 samples", "the company's car"
bool determines(const std::string& word)
{
    return isDigit(static_cast<unsigned char>(word[0])) || word.ends_with("'s") || word.ends_with("s'") ||
           isOneOf(word, {"my",      "your",  "his",   "her",  "its",    "our",    "their", "this", "that",
                          "these",   "those", "no",    "any",  "some",   "every",  "each",  "all",  "both",
                          "another", "whose", "which", "what", "how",    "many",   "much",  "few",  "several",
                          "more",    "one",   "two",   "such", "either", "neither"});
}

bool isDetermined(const Tokens& tokens, std::size_t at)
{
    const bool isThat = at > 0 && tokens[at - 1].word == "that"; // "that car", but "that cars are cheap"
    return at > 0 && tokens[at].follows && determines(tokens[at - 1].word) &&
           (!isThat || tokens[at - 1].wordClass == WordClass::Determiner);
}

// The first word of the noun's own phrase, which has its article: "the very old car"
std::size_t startOfPhrase(const Tokens& tokens, std::size_t noun)
{
    constexpr std::size_t Most = 4;
    // Looks at the noun and at most three tokens before it. Adding on the left side keeps the
    // unsigned indexes from wrapping below 0. In "the very old car" it stops at "very", which
    // carries the article.
    for (std::size_t start = noun; start + Most > noun; --start) {
        if (!tokens[start].article.empty())
            return start;
        if (start == 0 || !tokens[start].follows)
            break;
        const Token& previous = tokens[start - 1];
        // A determiner directly before the noun does not return here; it ends the loop below, and
        // the noun itself is the start.
        if (determines(previous.word) && start < noun) // "your valuable advice"
            return start;
        // A verb form describes the noun only if it has an article itself or stands behind a
        // preposition other than "to". In "to open doors" the phrase is just "doors".
        const bool isParticiple = // "with wet hands"
            previous.wordClass == WordClass::Verb &&
            (!previous.article.empty() ||
             (start > 1 && previous.follows && isPreposition(tokens[start - 2].word) &&
              tokens[start - 2].word != "to"));
        const bool goesOn =
            !isClosed(previous.word) && !determines(previous.word) &&
            ((previous.wordClass != WordClass::Verb && previous.wordClass != WordClass::Auxiliary) ||
             isParticiple);
        if (!goesOn)
            break;
        // Nothing further left can belong to the phrase, as the preposition stands there.
        if (isParticiple && previous.article.empty())
            return start - 1;
    }
    return noun;
}

// "consultation" of "the mutual consultation": the article stands before another word
bool isWithinPhrase(const Tokens& tokens, std::size_t at)
{
    return at > 0 && tokens[at].follows && tokens[at].article.empty() && !isClosed(tokens[at - 1].word) &&
           (!tokens[at - 1].article.empty() || // "the burned-out light bulb"
            (tokens[at - 1].wordClass != WordClass::Verb &&
             tokens[at - 1].wordClass != WordClass::Auxiliary &&
             tokens[at - 1].wordClass != WordClass::Adverb));
}

bool isTime(const std::string& word)
{
    // The last two are there for "next fiscal year" and "next business day", since hasNoArticle()
    // passes only the word after "next".
    return isOneOf(word,
                   {"day", "morning", "afternoon", "evening", "night", "week", "weekend", "month", "year",
                    "spring", "summer", "autumn", "fall", "winter", "time", "fiscal", "business"});
}

// "next year", "somewhere else", "in the building", "Mr. Hall"
bool hasNoArticle(const std::string& noun)
{
    const std::string first = asciiLower(platform::fromUtf8(noun.substr(0, noun.find(' '))));
    const std::string rest = noun.size() > first.size() ? noun.substr(first.size() + 1) : "";
    // "next year" goes without an article, but "next station" does not, so the answer depends on
    // the word behind.
    if (isOneOf(first, {"next", "last"}))
        return isTime(rest.substr(0, rest.find(' ')));
    // One capital followed by something else: "Hall" is a name, "USB" and a single "A" are not. A
    // common noun at the start of a sentence looks the same, so callers lower its case first where
    // that matters.
    const bool isName = noun[0] >= 'A' && noun[0] <= 'Z' && noun.size() > 1 && !isCapital(char16_t(noun[1]));
    return isName || isOneOf(first, {"the", "a", "an"}) ||
           (determines(first) && !isOneOf(first, {"few", "more"}) && !first.ends_with('\'') &&
            !first.ends_with("'s")) ||
           (!rest.empty() && isOneOf(first, {"in", "on", "at", "of", "by", "with", "from", "during", "to",
                                             "throughout", "around", "into", "for", "after", "before"})) ||
           isOneOf(noun, {"recently", "lately", "currently", "formerly", "previously", "presently"}) ||
           isOneOf(noun,
                   {"noon", "midday", "midnight", "daytime", "lunch", "breakfast", "dinner", "supper"}) ||
           isOneOf(first, {"plenty", "lots", "enough", "not"}) ||
           isOneOf(first,
                   {"something", "someone",    "somebody",  "somewhere", "anything",   "anyone",  "anybody",
                    "anywhere",  "everything", "everyone",  "everybody", "everywhere", "nothing", "nobody",
                    "today",     "tomorrow",   "yesterday", "tonight",   "here",       "there",   "i",
                    "you",       "he",         "she",       "it",        "we",         "they",    "me",
                    "him",       "us",         "them",      "mine",      "yours",      "ours",    "theirs",
                    "myself",    "oneself"});
}

std::string headOf(const std::string& noun) // "number" of "number of people"
{
    // The joints are tried in this order, not by their place in the text. "man in front of houses"
    // is cut at " of " first, and the next round cuts "man in front" at " in ", which leaves
    // "man".
    for (const std::string_view joint : {" of ", " in ", " for ", " from ", " with ", " to ", " at ", " on "})
        if (const std::size_t at = noun.find(joint); at != noun.npos)
            return headOf(noun.substr(0, at));
    return noun.substr(noun.rfind(' ') + 1);
}

bool isPlural(const std::string& noun)
{
    const std::string head = headOf(noun);
    if (isOneOf(head, {"people", "men", "women", "children", "feet", "teeth", "police", "cattle"}))
        return true;
    // Keeps "glass", "bus" and "basis" from passing as plurals.
    return head.ends_with('s') && !head.ends_with("ss") && !head.ends_with("us") && !head.ends_with("is") &&
           !isOneOf(head, {"news", "gas", "lens", "canvas"});
}

// "photography", "construction": what people do rather than what they have
bool isDeed(const std::string& noun)
{
    return std::ranges::any_of(std::initializer_list<std::string_view>{"ing", "tion", "sion", "ment", "ance",
                                                                       "graphy", "val", "sal", "work"},
                               [&](std::string_view end) { return noun.ends_with(end); });
}

bool isBareByNature(const std::string& noun) // "equipment", "devices"
{
    // The whole noun and its head are both looked up, so that an entry for either is enough.
    return isPlural(noun) || je::isCountless(noun) || je::isCountless(headOf(noun));
}

// `first` and `last` are token indexes, and both ends belong to the noun.
struct Picked
{
    std::string noun; // as its text has it
    std::size_t first = 0, last = 0;
};

// Of "my|younger brother": "younger brother"
std::optional<Picked> pickedIn(const Tokens& tokens, const Translation& translation, Range source)
{
    const auto word = std::ranges::find_if(translation.words, [&](const Word& candidate) {
        return !candidate.source.empty() && candidate.source.front() == source;
    });
    if (word == translation.words.end() || word->translation.empty())
        return std::nullopt;
    // A translation can lie in several pieces; the longest one counts as the noun.
    const Range place = std::ranges::max(word->translation, {}, &Range::length);
    Picked found;
    bool isFound = false;
    // Overlap is enough here. The token "employee's" is found for "employee", while the noun's
    // text below still ends where the piece ends, without the "'s".
    for (std::size_t i = 0; i < tokens.size(); ++i)
        if (tokens[i].place.start < place.end() && tokens[i].place.end() > place.start) { // "employee's", too
            found.first = isFound ? found.first : i;
            found.last = i;
            isFound = true;
        }
    if (!isFound)
        return std::nullopt;
    const int start = tokens[found.first].place.start;
    found.noun = platform::toUtf8(sub(translation.text, {start, place.end() - start}));
    return found;
}

// "button" of "start button": the article belongs to what follows
bool describesNext(const Tokens& tokens, std::size_t last)
{
    return last + 1 < tokens.size() && tokens[last + 1].follows && tokens[last + 1].article.empty() &&
           !isClosed(tokens[last + 1].word) &&
           !isDigit(static_cast<unsigned char>(tokens[last + 1].word[0])) &&
           (tokens[last + 1].wordClass == WordClass::Noun ||
            tokens[last + 1].wordClass == WordClass::ProperNoun);
}

class Articles
{
public:
    Articles(const Translation& before, Translation& after) : before(before), after(after) {}

    void keep(const std::vector<ChosenMeaning>& picked)
    {
        // Marking comes before pairing because counterparts() leaves picked tokens out; the nouns
        // come before keepAsBefore(), which respects what they have settled.
        for (const ChosenMeaning& choice : picked)
            markPicked(choice);
        others = counterparts(old, now);
        for (const ChosenMeaning& choice : picked)
            if (choice.wordClass != WordClass::Verb)
                giveToNoun(choice);
        for (std::size_t i = 0; i < old.size(); ++i)
            if (others[i] != None)
                keepAsBefore(i, static_cast<std::size_t>(others[i]));
        // From the last token to the first: an edit then shifts only text that is already done,
        // and the places in `now` hold for the rest.
        std::ranges::sort(changes, std::greater(), &Change::token);
        bool isPluralMade = plural.second.empty();
        for (const Change& change : changes) {
            // The plural takes its turn by place. With the plural at 20 and changes at 35, 20 and
            // 4, the order is 35, the plural, 20, 4.
            if (!isPluralMade && now[change.token].place.start <= plural.first.start) {
                replace(after, plural.first, plural.second);
                isPluralMade = true;
            }
            make(change);
        }
        if (!isPluralMade)
            replace(after, plural.first, plural.second);
    }

private:
    struct Change
    {
        std::size_t token;
        std::string article; // with what else stands before the noun: "in the"
    };

    // The same source place finds the old word in the one text and the new word in the other.
    void markPicked(const ChosenMeaning& choice)
    {
        if (const auto was = pickedIn(old, before, choice.place))
            for (std::size_t i = was->first; i <= was->last; ++i)
                old[i].isPicked = true;
        if (const auto is = pickedIn(now, after, choice.place))
            for (std::size_t i = is->first; i <= is->last; ++i)
                now[i].isPicked = true;
    }

    void say(std::size_t token, const std::string& article)
    {
        // Also set when the article is already right and nothing has to be written, so that
        // keepAsBefore() does not overrule the decision.
        isSettled[token] = true;
        if (article != now[token].article)
            changes.push_back({token, article});
    }

    void keepAsBefore(std::size_t i, std::size_t j)
    {
        // An old article says nothing about the new place if the noun has been settled, has a
        // determiner, stands inside a longer phrase, or is joined to its predecessor in only one
        // of the texts.
        const bool isOtherThing = isSettled[j] || isDetermined(old, i) || isDetermined(now, j) ||
                                  isWithinPhrase(old, i) || isWithinPhrase(now, j) ||
                                  (i > 0 && j > 0 && old[i].follows != now[j].follows);
        if (!isOtherThing && old[i].article != now[j].article)
            say(j, old[i].article);
    }

    void giveToNoun(const ChosenMeaning& choice)
    {
        const std::optional<Picked> was = pickedIn(old, before, choice.place),
                                    is = pickedIn(now, after, choice.place);
        if (!was || !is)
            return;
        const std::size_t oldStart = startOfPhrase(old, was->first);
        // The describing word before the old noun leads to the new phrase if it is still there:
        // "the old car" and "the old vehicle" both start at "old". Otherwise the start is looked
        // for afresh.
        const int same = oldStart < was->first ? others[oldStart] : None;
        std::size_t start =
            same != None && std::size_t(same) < is->first ? std::size_t(same) : startOfPhrase(now, is->first);
        if (oldStart == was->first && now[start].article.empty()) // "by sending the product"
            start = is->first;
        if (isDetermined(now, start)) {
            // No article belongs behind a determiner. Marking it as settled keeps the later pass
            // away.
            isSettled[start] = true;
            return;
        }
        const bool isTimeOfThing = // "next year's goal": "the coming year's goal"
            hasNoArticle(was->noun) && !hasNoArticle(is->noun) && now[is->last].word.ends_with("'s");
        if (isTimeOfThing && now[start].article.empty()) {
            say(start, "the");
            return;
        }
        // The pronoun did without an article, but the noun in its place cannot.
        const bool wasPerson = isOneOf(asciiLower(platform::fromUtf8(was->noun)),
                                       {"he", "she", "his", "her", "him", "they", "their", "them"});
        if (wasPerson) { // "his joke": "the boyfriend's joke"
            say(start, "the");
            return;
        }
        // In "the start button" the article is that of the button, so the new describing word
        // takes it over. If no noun follows any more in the new text, nothing is changed.
        if (describesNext(old, was->last)) {
            if (describesNext(now, is->last))
                say(start,
                    hasNoArticle(asciiLower(platform::fromUtf8(is->noun))) ? "" : old[oldStart].article);
            return;
        }
        if (choice.wordClass != WordClass::Noun)
            return;
        if (staysMany(*was, oldStart, *is, start)) {
            say(start, "");
            // From the first token to the end of the last, which is the stretch that the inflected
            // noun replaces. It is written only in keep(), in its turn.
            const Range place{now[is->first].place.start,
                              now[is->last].place.end() - now[is->first].place.start};
            plural = {place, platform::fromUtf8(inflect(is->noun, WordClass::Noun, EnglishForm::S))};
            return;
        }
        // The first describing word goes along because it can decide the matter: "few" calls for
        // "a", and a determiner for nothing.
        const bool isDescribed = start < is->first;
        const std::string noun = isDescribed ? now[start].word + ' ' + is->noun : is->noun;
        say(start, articleFor(noun, *was, oldStart, *is, start, choice));
    }

    // "with wet hands": "with wet arms". A subject's verb would have to follow it.
    bool staysMany(const Picked& was, std::size_t oldStart, const Picked& is, std::size_t start) const
    {
        const std::vector<EnglishReading>& readings = readingsOf(old[was.last].word);
        const bool wasMany = std::ranges::any_of(readings, [](const EnglishReading& reading) {
            return reading.wordClass == WordClass::Noun && reading.form == EnglishForm::S &&
                   reading.lemma.size() > 2;
        });
        // Behind a preposition no verb depends on the number of the noun, so the plural cannot
        // upset the rest of the sentence.
        const bool isBehindPreposition =
            start > 0 && now[start].follows && isPreposition(now[start - 1].word);
        // Needs an old phrase with neither article nor determiner and a new noun that is not
        // plural or countless already. One with " of " is left out, since the noun is inflected as
        // a whole.
        return wasMany && old[oldStart].article.empty() && !isDetermined(old, oldStart) &&
               now[start].article != "the" && isBehindPreposition && !isBareByNature(is.noun) &&
               is.noun.find(" of ") == is.noun.npos && !je::isCountless(old[was.last].word) &&
               now[is.last].place.length > 1;
    }

    std::string articleFor(const std::string& noun, const Picked& was, std::size_t oldStart, const Picked& is,
                           std::size_t start, const ChosenMeaning& choice) const
    {
        // "few days" becomes "a few days" and "half day" becomes "a half day". "half" goes on to
        // the rules below if "the" stood there before.
        if (noun.starts_with("few ") || noun.starts_with("Few ") ||
            (noun.starts_with("half ") && !noun.starts_with("half of") && old[oldStart].article != "the"))
            return "a";
        const bool isNamed = choice.translation[0] >= 'A' && choice.translation[0] <= 'Z';
        // Without this, "Car" at the start of a sentence would look like a name to hasNoArticle().
        // Real names and described nouns keep their spelling.
        const std::string asMeant = start < is.first || isNamed ? noun : asciiLower(platform::fromUtf8(noun));
        if (hasNoArticle(asMeant))
            return isNamed ? now[start].article : "";
        const std::string& usual = old[oldStart].article;
        const bool isBare = isBareByNature(is.noun);
        const bool isOnlyDeed = start == is.first && isDeed(was.noun) && is.first == is.last && isBare &&
                                is.noun.ends_with("ing") &&
                                !(is.last + 1 < now.size() && now[is.last + 1].word == "of");
        if (isOnlyDeed) // "refrain from filming"
            return "";
        // Asked before the test for bare nouns, since "the" suits plurals and countless nouns as
        // well: "the machine" can become "the equipment".
        if (usual == "the")
            return usual;
        // "a machine" becomes plain "equipment".
        if (usual == "a")
            return isBare ? "" : usual;
        if (isDetermined(old, oldStart)) // "next week's meeting"
            return now[start].article;
        // The old noun at the start of the new one, as in "training" and "training course", shows
        // that a thing is meant and not the deed.
        const bool isPhraseOfDeed = // "moving": "changing residence"
            (was.noun.ends_with("ing") || was.noun.find("discharge") != was.noun.npos) &&
            is.noun.substr(0, is.noun.find(' ')).ends_with("ing") && // but "training": "a training course"
            !asciiLower(platform::fromUtf8(is.noun))
                 .starts_with(asciiLower(platform::fromUtf8(was.noun)) + ' ');
        if (isBare || isPhraseOfDeed)
            return "";
        // Nothing in the old text decides, so an article already in the new text holds.
        if (!now[start].article.empty())
            return now[start].article;
        return articleWhereNoneWas(was, start);
    }

    // "next year" was there, or "maintenance", or "by taxi"
    std::string articleWhereNoneWas(const Picked& was, std::size_t start) const
    {
        // The previous word counts only if nothing but blanks part it from the phrase; otherwise
        // it is empty, as at the start of the text.
        const std::string previous = start > 0 && now[start].follows ? now[start - 1].word : "";
        const std::string first = asciiLower(platform::fromUtf8(was.noun.substr(0, was.noun.find(' '))));
        if (isOneOf(previous, {"by", "as", "per"}))
            return "";
        // "next year" was a time by itself. "coming year" needs "in the" for that, or only "the"
        // when a preposition is already there.
        if (isOneOf(first, {"next", "last", "this", "tomorrow", "today"}))
            return isPreposition(previous) ? "the" : "in the";
        const bool isName = was.noun.find(' ') != was.noun.npos && isCapital(char16_t(was.noun[0])) &&
                            isCapital(char16_t(was.noun[was.noun.find(' ') + 1])); // "Party A"
        if (isName)
            return "the";
        if (isOneOf(first, {"far", "nearby", "outside", "abroad"}))
            return "a";
        if (!isBareByNature(was.noun)) // "on holiday": "on a day off"
            return isOneOf(previous, {"on", "in", "at", "with", "of", "during", "after", "before"}) ? "a"
                                                                                                    : "";
        // The old noun was bare by nature, so its missing article tells nothing about the new one,
        // and the word before has to decide.
        return previous.empty() || isOneOf(previous, {"if", "when", "because", "that", "of"}) ? "the" : "a";
    }

    void make(const Change& change)
    {
        const Token& token = now[change.token];
        const auto next = static_cast<std::size_t>(token.place.start);
        // An existing article shows whether a capital is wanted: in "note: the car" the colon
        // makes "car" a beginning, but the small "the" keeps the new article small.
        const bool begins = token.begins && (token.articleStart == None ||
                                             isCapital(after.text[std::size_t(token.articleStart)]));
        const std::string following = platform::toUtf8(sub(after.text, token.place));
        // Whether it is "a" or "an" depends on the word as it now stands in the text, after a
        // plural may have been written.
        Text article = platform::fromUtf8(change.article == "a" ? std::string(indefiniteArticle(following))
                                                                : change.article);
        if (!article.empty())
            article += u' ';
        // Without its article the word itself starts the sentence: "The cars" becomes "Cars".
        // Capital and small ASCII letters lie 32 apart.
        if (begins && article.empty()) {
            if (after.text[next] >= u'a' && after.text[next] <= u'z')
                after.text[next] = static_cast<char16_t>(after.text[next] - 32);
        } else if (begins) {
            article[0] = static_cast<char16_t>(article[0] - 32);
            // The word gives its capital to the article put before it: "Car" becomes "The car". A
            // second capital or a single letter keeps the word as it is.
            const bool isWord = token.articleStart == None && token.place.length > 1 &&
                                !isCapital(after.text[next + 1]); // but "USB"
            if (isWord && isCapital(after.text[next]))
                after.text[next] = static_cast<char16_t>(after.text[next] + 32);
        }
        // The stretch reaches from the old article to the word and takes in the blank between
        // them. Without an old article it is empty, and this is a plain insertion.
        const int start = token.articleStart == None ? token.place.start : token.articleStart;
        replace(after, {start, token.place.start - start}, article);
    }

    const Translation& before;
    Translation& after;
    // Both are read when the object is made, so `now` describes the text before any edit. They
    // have to stand below the references, as members are initialised in the order of their
    // declaration.
    Tokens old = tokensOf(before), now = tokensOf(after);
    std::vector<int> others;
    std::unordered_map<std::size_t, bool> isSettled; // of the new tokens
    std::vector<Change> changes;
    std::pair<Range, Text> plural; // of the noun, where it needs one
};

} // namespace

void replace(Translation& translation, Range place, const Text& text)
{
    const int difference = static_cast<int>(text.size()) - place.length;
    translation.text.replace(std::size_t(place.start), std::size_t(place.length), text);
    // Replacing "a " at 10 by "the " moves a range from 12 to 14, and {10, 5} grows to {10, 7}.
    // Text inserted right at the start of a range moves that range, so a new article stays outside
    // the word.
    const auto move = [&](Range& other) {
        if (other.start >= place.end())
            other.start += difference;
        else if (other.end() > place.start)
            other.length = std::max(other.length + difference, 0);
    };
    for (Word& word : translation.words)
        std::ranges::for_each(word.translation, move);
    // A negative length marks no stretch of text, so there is nothing to move.
    for (Phrase& phrase : translation.phrases)
        if (phrase.translation.length >= 0)
            move(phrase.translation);
}

// Both translations have to come from the same source, as the picked words are found in them by
// their source place.
void keepArticles(const Translation& before, Translation& after, const std::vector<ChosenMeaning>& picked)
{
    Articles(before, after).keep(picked);
}

} // namespace translation
