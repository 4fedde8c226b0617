#include "outside/translation_server/english_analysis.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_review.h"
#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/english_tokens.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <unordered_set>

namespace translation {

namespace {

constexpr std::size_t MostWordsOfEntry = 6, MostWordsOfClosed = 5;
constexpr int BasicDictionary = 1;

// One way to see a word.
struct Candidate
{
    Tag tag;
    EnglishForm form = EnglishForm::Base;
    std::string lemma;
    std::vector<Choice> choices;
    double cost = 0;
    bool isLabel = false;
};

struct Slot
{
    Range place;
    std::vector<Candidate> candidates;
};

Tag tagOf(WordClass wordClass, EnglishForm form)
{
    switch (wordClass) {
    case WordClass::Verb:
        return form == EnglishForm::Ing          ? Tag::Ing
               : form == EnglishForm::Participle ? Tag::Participle
                                                 : Tag::Verb;
    case WordClass::Adjective:
    case WordClass::AdjectivalNoun:
        return Tag::Adjective;
    case WordClass::Adverb:
        return Tag::Adverb;
    case WordClass::Number:
        return Tag::Number;
    case WordClass::Interjection:
        return Tag::Interjection;
    case WordClass::Determiner:
        return Tag::Determiner;
    case WordClass::Pronoun:
        return Tag::Pronoun;
    default:
        return Tag::Noun;
    }
}

bool fits(WordClass entry, WordClass reading)
{
    if (entry == reading)
        return true;
    // Everything that is no verb and no adjective keeps its own class; forms are those of nouns.
    return reading == WordClass::Noun && entry != WordClass::Verb && entry != WordClass::Adjective;
}

enum class Abbreviations { Count, Skipped };

void addCandidates(std::vector<Candidate>& candidates, const Lexicon& lexicon, const EnglishReading& reading,
                   Abbreviations abbreviations = Abbreviations::Count)
{
    const std::vector<Choice>& meanings = lexicon.find(reading.lemma);
    for (const Choice& choice : meanings) {
        const bool isInflected = reading.form != EnglishForm::Base; // "from scratches" is no "from scratch"
        if (!fits(choice.entry.wordClass, reading.wordClass) ||
            (isInflected && choice.entry.wordClass == WordClass::Adverb) ||
            (abbreviations == Abbreviations::Skipped && isInCapitals(choice.entry.headword)))
            continue;
        const Tag tag = tagOf(choice.entry.wordClass, reading.form);
        const auto known = std::ranges::find_if(candidates, [&](const Candidate& candidate) {
            return candidate.tag == tag && candidate.form == reading.form && candidate.lemma == reading.lemma;
        });
        // The basic dictionary's rank tells how usual the class is; what the user registered is meant. The
        // dictionary of a field says how a word is translated there, not which class it has.
        constexpr double OwnWord = -2, OfField = 2, OddForm = 0.3, OddClass = 2;
        const bool isBasic = choice.dictionary == BasicDictionary;
        double cost = isBasic                                 ? choice.entry.rank / 1000 / 10.0
                      : lexicon.isUsersOwn(choice.dictionary) ? OwnWord
                                                              : OfField;
        if (known != candidates.end()) {
            if (isBasic && !lexicon.isUsersOwn(known->choices.front().dictionary) &&
                known->choices.front().dictionary != BasicDictionary &&
                known->choices.back().dictionary != BasicDictionary)
                known->cost += cost - OfField;
            known->choices.push_back(choice);
            continue;
        }
        cost += reading.form == EnglishForm::Base ? 0 : OddForm;
        cost += tag == Tag::Interjection || tag == Tag::Pronoun ? OddClass : 0;
        Candidate& added = candidates.emplace_back(tag, reading.form, reading.lemma);
        added.cost = cost;
        added.choices.reserve(meanings.size());
        added.choices.push_back(choice);
    }
}

// "single-window", of which every part is a word
void addCompound(std::vector<Candidate>& candidates, const Lexicon& lexicon, const std::string& words)
{
    dictionary::Entry entry{words, WordClass::Noun, {}, "n", 0};
    for (std::size_t from = 0; from <= words.size();) {
        const std::size_t end = std::min(words.find(' ', from), words.size());
        const std::vector<Choice> meanings =
            englishMeanings(lexicon, std::string_view(words).substr(from, end - from));
        if (meanings.empty() || end - from < 2)
            return;
        std::string part = meanings.front().entry.translation;
        for (const std::string_view ending : {"する", "の"})
            if (part.size() > ending.size() && part.ends_with(ending) && end < words.size())
                part.resize(part.size() - ending.size());
        entry.translation += part;
        from = end + 1;
    }
    candidates.push_back({Tag::Noun, EnglishForm::Base, words, {{std::move(entry), BasicDictionary}}, 1});
}

// "quietly" by way of "quiet", "reopen" by way of "open".
void addDerived(std::vector<Candidate>& candidates, const Lexicon& lexicon, const std::string& word,
                bool splitCompounds)
{
    const auto adverbOf = [&](const std::string& adjective) {
        std::vector<Candidate> found;
        addCandidates(found, lexicon, {adjective, WordClass::Adjective, EnglishForm::Base});
        for (Candidate& candidate : found) {
            candidate.tag = Tag::Adverb;
            candidates.push_back(std::move(candidate));
        }
    };
    if (word.ends_with("ly") && word.size() > 4) {
        const std::string stem = word.substr(0, word.size() - 2);
        adverbOf(stem);
        if (stem.ends_with('i'))
            adverbOf(stem.substr(0, stem.size() - 1) + "y");
        if (stem.ends_with("al"))
            adverbOf(stem.substr(0, stem.size() - 2));
        adverbOf(stem + "le");
    }
    if (const std::size_t hyphen = word.rfind('-'); candidates.empty() && hyphen != std::string::npos) {
        std::string joined = word;
        std::ranges::replace(joined, '-', ' ');
        for (const EnglishReading& reading : dictionaryForms(joined))
            addCandidates(candidates, lexicon, reading);
        if (candidates.empty() && splitCompounds)
            addCompound(candidates, lexicon, joined);
    }
}

bool isMonthName(const std::string& word)
{
    return isOneOf(word, {"january", "february", "march", "april", "may", "june", "july", "august",
                          "september", "october", "november", "december"});
}

// Two to five capitals
bool isAbbreviation(const Text& text, Range place)
{
    const Text word = sub(text, place);
    return word.size() >= 2 && word.size() <= 5 &&
           std::ranges::all_of(word, [](char16_t c) { return c >= u'A' && c <= u'Z'; });
}

// "Bill and I", "Turkey won": other words that are names too, such as "Sound" and "Job", seldom are meant so.
bool isUsualName(const std::string& word)
{
    return isOneOf(word,
                   {"bill",  "china",  "chad",  "turkey", "japan", "guinea", "amazon", "apple", "google",
                    "tom",   "jack",   "mark",  "frank",  "will",  "john",   "joe",    "ken",   "henry",
                    "nick",  "victor", "robin", "ray",    "sue",   "grace",  "lily",   "daisy", "jenny",
                    "jerry", "josh",   "iris",  "earl",   "eve",   "martin", "heather"});
}

// "in China", where no china is
void preferName(std::vector<Choice>& choices)
{
    const auto name = std::ranges::find_if(choices, [](const Choice& choice) {
        return choice.dictionary != BasicDictionary || choice.entry.wordClass == WordClass::ProperNoun;
    });
    if (name != choices.end())
        std::rotate(choices.begin(), name, name + 1);
}

// "Party A", "Vitamin A", "columns A and B": no article.
bool isLetterName(const Text& text, Range place)
{
    const Text letter = sub(text, place);
    if (letter.size() != 1 || letter[0] < u'A' || letter[0] > u'Z' || letter == u"I")
        return false;
    if (letter != u"A")
        return true;
    const std::string behind = asciiLower(std::u16string_view(text).substr(std::size_t(place.end())));
    if (behind.starts_with(" and ") || behind.starts_with(" or ") || behind.starts_with(" to "))
        return true;
    const std::string before = asciiLower(std::u16string_view(text).substr(0, std::size_t(place.start)));
    return std::ranges::any_of(std::initializer_list<std::string_view>{"party ", "appendix ", "type ",
                                                                       "group ", "vitamin ", "plan "},
                               [&](std::string_view noun) { return before.ends_with(noun); });
}

// "IT" is not "it": an abbreviation means only what a dictionary has in capitals.
bool addAbbreviation(Slot& slot, const Token& token, const Text& text, const Lexicon& lexicon)
{
    const std::vector<Choice>& choices = lexicon.find(token.lower);
    const std::string written = platform::toUtf8(sub(text, token.place));
    Candidate name{Tag::Noun, EnglishForm::Base, token.lower, {}, 0};
    std::ranges::copy_if(choices, std::back_inserter(name.choices),
                         [&](const Choice& choice) { return choice.entry.headword == written; });
    if (name.choices.empty() && closedClasses(token.lower).empty())
        return false;
    slot.candidates.push_back(std::move(name));
    return true;
}

void addClosed(Slot& slot, const Token& token, const Lexicon& lexicon, const Style& style)
{
    for (const ClosedClass& known : closedClasses(token.lower)) {
        if (token.lower == "'s" && known.tag == Tag::Be && style.apostrophePossessive)
            continue;
        const std::string lemma = known.lemma ? known.lemma : token.lower;
        std::vector<Choice> choices;
        std::ranges::copy_if(lexicon.find(lemma), std::back_inserter(choices), [&](const Choice& choice) {
            return tagOf(choice.entry.wordClass, known.form) == known.tag ||
                   choice.dictionary != BasicDictionary;
        });
        slot.candidates.push_back({known.tag, known.form, lemma, std::move(choices), known.cost});
    }
}

// "running" is rather a form of "run" than a word of its own, "characters" one of "character".
void preferForms(Slot& slot, const std::string& word)
{
    const auto isChance = [](const Candidate& candidate) { // "bus" is no plural of "bu"
        return candidate.tag == Tag::Noun && candidate.form != EnglishForm::Base &&
               candidate.lemma.size() < 3;
    };
    std::erase_if(slot.candidates, [](const Candidate& candidate) { // "offer" is no more "off"
        return candidate.form == EnglishForm::Comparative &&
               isOneOf(candidate.lemma, {"off", "own", "up", "in", "out", "shut", "numb"});
    });
    if (std::ranges::any_of(slot.candidates, [&](const Candidate& own) {
            return own.tag == Tag::Noun && own.form == EnglishForm::Base && !own.choices.empty();
        })) {
        std::erase_if(slot.candidates, isChance);
        constexpr double SeldomCompares = 1; // a cleaner rather cleans than is cleaner
        for (Candidate& candidate : slot.candidates)
            candidate.cost +=
                candidate.form == EnglishForm::Comparative && isOneOf(candidate.lemma, {"clean", "dry"})
                    ? SeldomCompares
                    : 0;
    }
    if (std::ranges::none_of(slot.candidates, [&](const Candidate& other) {
            return other.form != EnglishForm::Base && other.lemma != word && !other.choices.empty();
        }))
        return;
    constexpr double OwnPlural = -0.5; // customs are no habits: the basic dictionary marks such words
    const bool isName = std::ranges::any_of(slot.candidates, [](const Candidate& candidate) { // "Windows"
        return std::ranges::any_of(candidate.choices, [](const Choice& choice) {
            return choice.entry.wordClass == WordClass::ProperNoun;
        });
    });
    const double ownEntry = word.ends_with("ing") ? 2 : word.ends_with('s') && !isName ? 1.6 : 1;
    for (Candidate& candidate : slot.candidates)
        if (candidate.form == EnglishForm::Base && candidate.lemma == word) {
            const bool isPlural = !candidate.choices.empty() && candidate.choices.front().entry.rank < 0;
            if (isPlural && word.ends_with('s') && word != "news")
                candidate.form = EnglishForm::S; // "our terms require"
            candidate.cost += isPlural                                             ? OwnPlural
                              : candidate.tag == Tag::Noun && word.ends_with("ed") ? 3
                                                                                   : ownEntry;
        }
}

void addOpen(Slot& slot, const Token& token, const Text& text, const Lexicon& lexicon, const Style& style)
{
    const bool isClosed = !closedClasses(token.lower).empty();
    const std::size_t before = slot.candidates.size();
    const auto read = [&](Abbreviations abbreviations) {
        for (const EnglishReading& reading : readingsOf(token.lower))
            addCandidates(slot.candidates, lexicon, reading, abbreviations);
    };
    const bool isAbbreviated = isInCapitals(platform::toUtf8(sub(text, token.place)));
    if (!isAbbreviated) // "idea" is not "IDEA"
        read(Abbreviations::Skipped);
    if (isAbbreviated || (slot.candidates.size() == before && !isClosed))
        read(Abbreviations::Count);
    if (slot.candidates.size() == before)
        addDerived(slot.candidates, lexicon, token.lower, style.splitCompounds);
    preferForms(slot, token.lower);
    for (std::size_t i = before; i < slot.candidates.size() && isClosed; ++i)
        slot.candidates[i].cost += 2;
}

// "Choose Open": what a menu or button is called. "Tom Brown": a name.
void addName(Slot& slot, const std::string& word)
{
    const auto best = std::ranges::min_element(slot.candidates, {}, &Candidate::cost);
    const bool isUsualNoun = std::ranges::any_of(slot.candidates, [](const Candidate& candidate) {
        return candidate.tag == Tag::Noun && candidate.cost < 2;
    });
    if (isUsualNoun || (best->tag != Tag::Verb && best->tag != Tag::Adjective))
        return;
    const double cost = best->cost - 1.5;
    const auto known = std::ranges::find_if(slot.candidates, [](const Candidate& candidate) {
        return candidate.tag == Tag::Noun && !candidate.choices.empty() &&
               candidate.choices.front().entry.wordClass == WordClass::ProperNoun;
    });
    if (known != slot.candidates.end()) {
        known->cost = cost;
        return;
    }
    Candidate name = *best;
    name.tag = Tag::Noun;
    name.isLabel = name.form == EnglishForm::Base && name.lemma == word;
    name.cost = cost;
    slot.candidates.push_back(std::move(name));
}

// "it may", but "in May"
bool isOnlyHelper(const Token& token, const Text& text)
{
    return isOneOf(token.lower, {"may", "might", "must"}) &&
           text[static_cast<std::size_t>(token.place.start)] == u'm';
}

// `inSentence`: a capital letter does not come from the beginning of a sentence.
Slot singleWord(const Token& token, const Text& text, const Lexicon& lexicon, const Style& style,
                bool inSentence)
{
    Slot slot{token.place, {}};
    if (!token.isWord || isLetterName(text, token.place)) {
        slot.candidates.push_back(
            {token.isWord ? Tag::Noun : Tag::Punctuation, EnglishForm::Base, token.lower, {}, 0});
        return slot;
    }
    if (inSentence && !style.lowerCapitals && isAbbreviation(text, token.place) &&
        addAbbreviation(slot, token, text, lexicon))
        return slot;
    const bool isClosed = !closedClasses(token.lower).empty();
    addClosed(slot, token, lexicon, style);
    if (isNumber(token.lower))
        slot.candidates.push_back({Tag::Number, EnglishForm::Base, token.lower, {}, 0});
    else if (!isClosed || (isAlsoOpen(token.lower) && !isOnlyHelper(token, text)))
        addOpen(slot, token, text, lexicon, style);
    const char16_t first = text[static_cast<std::size_t>(token.place.start)];
    if (first >= u'A' && first <= u'Z' && inSentence && !slot.candidates.empty()) {
        for (Candidate& candidate : slot.candidates) {
            preferName(candidate.choices);
            const bool isName = candidate.lemma == token.lower && !candidate.choices.empty() &&
                                candidate.choices.front().entry.wordClass == WordClass::ProperNoun;
            candidate.cost -= isName ? 1 : 0; // Windows are no windows
        }
        if (!isClosed)
            addName(slot, token.lower);
    }
    // A name looks like a noun, whatever else the word can be.
    constexpr double Unknown = 4;
    const auto isNominal = [](const Candidate& candidate) {
        return candidate.tag == Tag::Noun || candidate.tag == Tag::Adjective;
    };
    if (slot.candidates.empty() ||
        (isEnglishLetter(first) && !isClosed && std::ranges::none_of(slot.candidates, isNominal))) {
        double cost = Unknown;
        if (first >= u'a' && !slot.candidates.empty()) // "sorted" is rather a form of a rare verb
            cost = std::max(cost, std::ranges::min_element(slot.candidates, {}, &Candidate::cost)->cost + 1);
        slot.candidates.push_back({Tag::Noun, EnglishForm::Base, token.lower, {}, cost});
    }
    return slot;
}

// "the", "your", but not "this", which can stand alone
bool isDeterminer(const std::string& word)
{
    const std::vector<ClosedClass>& closed = closedClasses(word);
    return !closed.empty() &&
           std::ranges::all_of(closed, [](const ClosedClass& known) { return known.tag == Tag::Determiner; });
}

// "to settle the dispute", "to refund half of it": a verb with its object, no noun.
bool beginsVerb(const std::vector<Token>& tokens, std::size_t at)
{
    return at + 1 < tokens.size() && closedClasses(tokens[at].lower).empty() &&
           !tokens[at].lower.ends_with("ing") &&
           (isDeterminer(tokens[at + 1].lower) ||
            isOneOf(tokens[at + 1].lower,
                    {"any", "all", "half", "both", "this", "these", "it", "them", "you", "us", "me"}));
}

// Whether an entry of several words may be taken as one: not every row of words in a gloss is one.
bool isUnit(const Choice& choice, const std::vector<Token>& tokens, std::size_t first, std::size_t count)
{
    if (choice.dictionary != BasicDictionary)
        return true;
    const bool atStart = first == 0 || !tokens[first - 1].isWord;
    const auto holds = [&](std::initializer_list<Tag> tags) {
        return std::any_of(
            tokens.begin() + static_cast<std::ptrdiff_t>(first),
            tokens.begin() + static_cast<std::ptrdiff_t>(first + count), [&](const Token& token) {
                return std::ranges::any_of(closedClasses(token.lower), [&](const ClosedClass& known) {
                    return std::ranges::find(tags, known.tag) != tags.end();
                });
            });
    };
    // "from 9 to 5" is no row of "nine-to-five", and "five days" are counted.
    if (isNumber(tokens[first].lower) && (holds({Tag::To}) || tokens[first + count - 1].lower.ends_with('s')))
        return false;
    if (tokens[first].lower == "called" && tokens[first + 1].lower == "at") // ships call at ports
        return false;
    if (choice.entry.headword == "as is")
        return first + count == tokens.size() || !tokens[first + count].isWord;
    // "carries up to thirty" does not carry anything up.
    const std::size_t next = first + count;
    if (tokens[next - 1].lower == "up" && next + 1 < tokens.size() && tokens[next].lower == "to" &&
        (isNumber(tokens[next + 1].lower) || isOneOf(tokens[next + 1].lower, {"a", "an"})) &&
        !isOneOf(tokens[first].lower, {"go", "goes", "went", "gone", "going", "come", "comes", "came"}))
        return false;
    // "dropped by a third", "rose by 8 percent": nobody drops by.
    if (tokens[next - 1].lower == "by" && next < tokens.size() &&
        (isNumber(tokens[next].lower) ||
         isOneOf(tokens[next].lower, {"a", "an", "about", "almost", "nearly"})))
        return false;
    // "can be moved forward or backward": the directions belong together.
    if (choice.entry.wordClass == WordClass::Verb && next + 1 < tokens.size() &&
        isOneOf(tokens[next].lower, {"or", "and"}) &&
        isOneOf(tokens[next + 1].lower,
                {"backward", "backwards", "down", "up", "back", "right", "left", "out"}))
        return false;
    if (choice.entry.headword == "protect against") // "is protected against rain"
        return false;
    // "get better results" is no "get better".
    if (isOneOf(choice.entry.headword, {"get better", "get worse"}) && next < tokens.size() &&
        tokens[next].isWord && closedClasses(tokens[next].lower).empty())
        return false;
    // "a red line" is no レッドライン.
    const std::string& translation = choice.entry.translation;
    const bool isKatakana = translation.starts_with("\xE3\x82") || translation.starts_with("\xE3\x83");
    if (isKatakana &&
        isOneOf(tokens[first].lower, {"red", "green", "yellow", "blue", "white", "black", "gray"}))
        return false;
    // "can be left on overnight", but "left on the table"
    const auto isWhen = [](const Token& token) { // "work on public holidays": no task
        return isOneOf(token.lower, {"holiday", "holidays", "weekend", "weekends", "sunday", "sundays",
                                     "saturdays", "site", "premises", "farm", "ship"});
    };
    if (choice.entry.headword == "work on" &&
        std::any_of(tokens.begin() + static_cast<std::ptrdiff_t>(next),
                    tokens.begin() + static_cast<std::ptrdiff_t>(std::min(next + 3, tokens.size())), isWhen))
        return false;
    const bool staysOn = isOneOf(choice.entry.headword, {"leave on", "remain on", "stay on"});
    if (staysOn && next < tokens.size() && tokens[next].isWord &&
        !isOneOf(tokens[next].lower,
                 {"overnight", "for", "until", "while", "when", "if", "after", "and", "all"}))
        return false;
    // "not yet reached" denies it, whatever "not yet" means.
    const bool isAdverb = choice.entry.wordClass == WordClass::Adverb;
    const bool isPair =
        isOneOf(choice.entry.headword,
                {"small and medium-sized", "wear and tear", "terms and conditions",
                 "indemnify and hold harmless", "health and safety", "research and development"}) ||
        choice.entry.headword.ends_with(" and hold") || choice.entry.headword.ends_with(" in and out") ||
        choice.entry.headword.ends_with(" on or off") || choice.entry.headword.ends_with(" on and off");
    const bool hasOwner =
        choice.entry.wordClass == WordClass::Verb && // "do our best"
        std::any_of(tokens.begin() + static_cast<std::ptrdiff_t>(first) + 1,
                    tokens.begin() + static_cast<std::ptrdiff_t>(first + count), [](const Token& token) {
                        return isOneOf(token.lower, {"my", "your", "our", "their", "his", "its"});
                    });
    static constexpr std::string_view withArticle[] = {
        "make a note",        "come to a ",           "take the time",    "take a message", "take a look",
        "attach great",       "make it to",           "remain the same",  "stay the same",  "have a look",
        "reach an agreement", "reach the conclusion", "make any changes", "make a call",    "take a photo",
        "take a picture",     "take a break",         "make a copy",      "make a backup",  "make a hole"};
    const bool hasNote = std::ranges::any_of(
        withArticle, [&](std::string_view start) { return choice.entry.headword.starts_with(start); });
    if ((holds({Tag::Not}) && !choice.entry.headword.starts_with("when not")) || (holds({Tag::Coordinator}) && !isAdverb && !isPair) ||
        (!hasOwner && !hasNote && choice.entry.wordClass != WordClass::Adverb &&
         choice.entry.wordClass != WordClass::Interjection && holds({Tag::Determiner, Tag::Pronoun})))
        return false;
    if (choice.entry.headword == "running out") // "is running out": a verb
        return false;
    if (choice.entry.headword == "day off")
        return true;
    const bool atEnd = first + count == tokens.size() || !tokens[first + count].isWord ||
                       tokens[first + count].lower == "for";
    if (choice.entry.headword.ends_with(" received") && !atEnd)
        return false; // "orders received after May 1"
    if (tokens[next - 1].lower == "between" && next < tokens.size() && isNumber(tokens[next].lower))
        return false; // "come between 9 and 11"
    if (isOneOf(choice.entry.headword,
                {"in all", "at a time", "any further", "any longer", "in the main", "in short"}) &&
        !atEnd) // "in all drawings"
        return false;
    switch (choice.entry.wordClass) {
    case WordClass::Adverb:
        if (isOneOf(tokens[first].lower, {"if", "where", "when", "whenever"}) && !atEnd)
            return false;                              // "taxes, if any,", but "if any part is missing"
        if (choice.entry.headword == "on the phone" && // "stored on the phone itself": no talk
            std::ranges::any_of(tokens, [](const auto& token) {
                return isOneOf(token.lower, {"stored", "saved", "installed", "shown", "itself", "app"});
            }))
            return false;
        if (choice.entry.headword == "on business" && !atEnd && closedClasses(tokens[next].lower).empty() &&
            !isOneOf(tokens[next].lower, {"next", "last", "today", "tomorrow", "yesterday"}))
            return false;                                     // "rates on business loans"
        if (choice.entry.headword == "before long" && !atEnd) // "before long trips"
            return false;
        if (isOneOf(choice.entry.headword, {"the best", "the worst"}) && next < tokens.size() &&
            tokens[next].isWord && closedClasses(tokens[next].lower).empty())
            return false; // "the best result"
        if (choice.entry.headword == "no longer" && next < tokens.size() && tokens[next].lower == "than")
            return false;
        if (choice.entry.headword == "one day" && first > 0 && tokens[first - 1].lower == "for")
            return false;                        // "works for one day only"
        if (choice.entry.headword == "too much") // says more than its words: 多すぎる, しすぎる
            return false;
        // "slide the tray back in", but "back in the box"
        if (isOneOf(choice.entry.headword, {"back in", "back on"}))
            return first > 0 && !isDeterminer(tokens[first - 1].lower) &&
                   (next == tokens.size() || !tokens[next].isWord ||
                    isOneOf(tokens[next].lower, {"until", "and", "when", "before", "after", "again"}));
        // "in favor of" says more than "in favor", "in all countries" than "in all"
        return !holds({Tag::Do, Tag::Be, Tag::Modal}) &&
               !(tokens[next - 1].lower == "all" && next < tokens.size() && tokens[next].isWord) &&
               (next == tokens.size() || tokens[next].lower != "of");
    case WordClass::Interjection:
        return atStart && atEnd;
    case WordClass::Verb: // "the switch on the wall" is none, nor is "becomes extremely" or "agree to pay"
        if (isOneOf(tokens[next - 1].lower, {"around", "about", "over"}) && next < tokens.size() &&
            isNumber(tokens[next].lower))
            return false;                       // "takes around ten minutes"
        if (choice.entry.headword == "talk to") // と話す
            return false;
        if (choice.entry.headword == "result in" && first > 0 && // "the best result in our history"
            isOneOf(tokens[first - 1].lower,
                    {"best", "worst", "better", "good", "final", "same", "net", "highest"}))
            return false;
        if (choice.entry.headword.ends_with(" inside") || tokens[first].lower == "pointing" ||
            tokens[first].lower == "building")
            return false; // "cook inside the tent", "with the blades pointing down"
        return (closedClasses(tokens[first].lower).empty() || choice.entry.headword == "do so" ||
                choice.entry.headword.ends_with(" best")) &&
               !holds({Tag::Be}) && !tokens[first + count - 1].lower.ends_with("ly") &&
               !(tokens[first + count - 1].lower == "to" &&
                 (beginsVerb(tokens, next) || (next < tokens.size() && tokens[next].lower == "be"))) &&
               // "signed in the presence of a lawyer"
               !(choice.entry.headword == "sign in" && next + 1 < tokens.size() &&
                 tokens[next].lower == "the" && tokens[next + 1].lower == "presence") &&
               // "use sharp objects to remove it": things
               !(choice.entry.headword == "object to" && next < tokens.size() &&
                 !isDeterminer(tokens[next].lower)) &&
               // "the screw on the left", "four screws on the back": things
               (first == 0 || !(isDeterminer(tokens[first - 1].lower) || isNumber(tokens[first - 1].lower) ||
                                isOneOf(tokens[first - 1].lower,
                                        {"both", "these", "two", "three", "four", "five", "six", "eight"})));
    default: { // "the indicator lights up", "the button on the left turns the sound off"
        const bool isVerb =
            first + count < tokens.size() && tokens[first + count - 1].lower.ends_with('s') &&
            ((tokens[first + count].lower == "up" &&
              !(next + 1 < tokens.size() &&
                tokens[next + 1].lower ==
                    "to")) || // "expenses up to $3,000" tokens[first + count].lower.ends_with("lly") ||
             isDeterminer(tokens[first + count].lower));
        // "If the paper jams,": the condition needs its verb.
        const bool isCondition =
            first > 1 && first + count < tokens.size() && tokens[first + count].lower == "," &&
            tokens[first + count - 1].lower.ends_with('s') && tokens[first - 1].lower != "of" &&
            isOneOf(tokens[first - 2].lower, {"if", "when", "while", "once", "because"});
        const bool isHelped = // "cannot open files"
            first > 0 &&
            isOneOf(tokens[first - 1].lower,
                    {"not", "can", "could", "will", "must", "should", "may", "to"}) &&
            std::ranges::any_of(readingsOf(tokens[first].lower),
                                [&](const EnglishReading& reading) {
                                    return reading.wordClass == WordClass::Verb &&
                                           reading.lemma == tokens[first].lower;
                                }) &&
            isOneOf(tokens[first].lower,
                    {"open", "close", "print", "copy", "clean", "dry", "cut", "use", "run", "play", "start",
                     "export", "import", "control", "process", "load"});
        const bool points = // "until the arrow points toward the mark"
            tokens[first + count - 1].lower == "points" && next < tokens.size() &&
            isOneOf(tokens[next].lower, {"to", "toward", "towards", "at", "up", "down"});
        const bool isDeed = // "a warning sounds when …"
            first > 0 && isOneOf(tokens[first - 1].lower, {"a", "an"}) &&
            tokens[first + count - 1].lower == "sounds";
        const bool endsWithParticle = // "hold the button down"
            isOneOf(tokens[first + count - 1].lower, {"down", "back", "away"});
        return (!isVerb || isPair) && !isCondition && !endsWithParticle && !isHelped && !isDeed && !points &&
               closedClasses(tokens[first].lower).empty() &&
               closedClasses(tokens[first + count - 1].lower).empty();
    }
    }
}

// The longest entry of two or more words that begins at this token; its length in tokens, or 0.
std::size_t longestEntry(const std::vector<Token>& tokens, std::size_t first, const Lexicon& lexicon,
                         Slot& slot)
{
    std::vector<std::string> starts = {tokens[first].lower};
    for (const EnglishReading& reading : readingsOf(tokens[first].lower))
        if (reading.wordClass == WordClass::Verb && reading.lemma != starts.front())
            starts.push_back(reading.lemma);
    std::size_t longest = 0;
    for (const std::string& start : starts) {
        std::string words = start;
        for (std::size_t count = 2; count <= MostWordsOfEntry && first + count <= tokens.size(); ++count) {
            words += ' ';
            if (!tokens[first + count - 1].isWord || !lexicon.hasPrefix(words))
                break;
            words += tokens[first + count - 1].lower;
            std::vector<Candidate> found;
            if (!closedClasses(words).empty())
                for (const ClosedClass& known : closedClasses(words))
                    found.push_back({known.tag, known.form, words, {}, known.cost});
            else
                for (EnglishReading reading : dictionaryForms(words)) {
                    const bool inflectedVerb = start != starts.front();
                    if (inflectedVerb && reading.wordClass != WordClass::Verb)
                        continue;
                    if (inflectedVerb)
                        for (const EnglishReading& verb : readingsOf(tokens[first].lower))
                            if (verb.lemma == start && verb.wordClass == WordClass::Verb) {
                                reading.form = verb.form;
                                addCandidates(found, lexicon, reading);
                            }
                    if (!inflectedVerb)
                        addCandidates(found, lexicon, reading);
                }
            std::erase_if(found, [&](const Candidate& candidate) {
                return !candidate.choices.empty() && !isUnit(candidate.choices.front(), tokens, first, count);
            });
            if (found.empty() || count < longest)
                continue;
            if (count > longest)
                slot.candidates.clear();
            std::ranges::move(found, std::back_inserter(slot.candidates));
            longest = count;
        }
    }
    if (longest)
        slot.place = {tokens[first].place.start,
                      tokens[first + longest - 1].place.end() - tokens[first].place.start};
    return longest;
}

// Closed classes of several words ("because of") are in no dictionary.
std::size_t longestClosed(const std::vector<Token>& tokens, std::size_t first, Slot& slot)
{
    if (!beginsClosedClass(tokens[first].lower))
        return 0;
    std::string words = tokens[first].lower;
    std::size_t longest = 0;
    for (std::size_t count = 2; count <= MostWordsOfClosed && first + count <= tokens.size(); ++count) {
        words += " " + tokens[first + count - 1].lower;
        const std::vector<ClosedClass>& closed = closedClasses(words);
        const Token* next = first + count < tokens.size() ? &tokens[first + count] : nullptr;
        const bool isLimit = next && (isNumber(next->lower) || !closedClasses(next->lower).empty() ||
                                      isOneOf(next->lower, {"half", "several", "twice", "approximately"}));
        if (closed.empty() || (words == "up to" && !isLimit)) // "slide it up to turn it on"
            continue;
        slot.candidates.clear();
        for (const ClosedClass& known : closed)
            slot.candidates.push_back({known.tag, known.form, words, {}, known.cost});
        slot.place = {tokens[first].place.start,
                      tokens[first + count - 1].place.end() - tokens[first].place.start};
        longest = count;
    }
    return longest;
}

// "5 million" is one number, and so is "two hundred and fifty".
std::size_t scaledNumber(const std::vector<Token>& tokens, std::size_t first, Slot& slot)
{
    const std::size_t end = endOfNumber(tokens, first);
    if (end < first + 2)
        return 0;
    std::string words = tokens[first].lower;
    for (std::size_t i = first + 1; i < end; ++i)
        words += " " + tokens[i].lower;
    slot = {{tokens[first].place.start, tokens[end - 1].place.end() - tokens[first].place.start},
            {{Tag::Number, EnglishForm::Base, std::move(words), {}, 0}}};
    return end - first;
}

// "Mr. Smith" is one word, Smithさん; its length in tokens, or 0.
std::size_t titledName(const std::vector<Token>& tokens, std::size_t first, const Text& text, Slot& slot)
{
    const std::string& title = tokens[first].lower;
    if (!isOneOf(title, {"mr", "mrs", "ms", "dr", "mr.", "mrs.", "ms.", "dr."}))
        return 0;
    const auto isName = [&](std::size_t i) {
        const char16_t letter =
            i < tokens.size() ? text[static_cast<std::size_t>(tokens[i].place.start)] : u' ';
        return letter >= u'A' && letter <= u'Z';
    };
    std::size_t end = first + 1;
    if (end < tokens.size() && tokens[end].lower == ".")
        ++end;
    const std::size_t name = end;
    while (isName(end))
        ++end;
    if (end == name)
        return 0;
    const int start = tokens[name].place.start, last = tokens[end - 1].place.end();
    const std::string written = platform::toUtf8(sub(text, {start, last - start}));
    dictionary::Entry entry{written, WordClass::ProperNoun,
                            written + (title.starts_with("dr") ? "博士" : "さん"), "n", 0};
    slot = {{tokens[first].place.start, last - tokens[first].place.start},
            {{Tag::Noun, EnglishForm::Base, written, {{std::move(entry), BasicDictionary}}, 0}}};
    return end - first;
}

std::size_t keepName(const std::vector<Token>& tokens, std::size_t first, std::size_t end, const Text& text,
                     Slot& slot)
{
    const Range place{tokens[first].place.start, tokens[end - 1].place.end() - tokens[first].place.start};
    const std::string written = platform::toUtf8(sub(text, place));
    dictionary::Entry entry{written, WordClass::ProperNoun, written, "n", 0};
    slot = {place,
            {{Tag::Noun,
              EnglishForm::Base,
              asciiLower(sub(text, place)),
              {{std::move(entry), BasicDictionary}},
              0}}};
    return end - first;
}

// Two or more capitals in a row, of which no dictionary has one: "Brightway Travel", but no heading.
bool isUnknownName(const std::vector<Token>& tokens, std::size_t first, std::size_t end, const Text& text,
                   const Lexicon& lexicon)
{
    const auto isKnown = [&](const Token& token) {
        return !closedClasses(token.lower).empty() ||
               std::ranges::any_of(readingsOf(token.lower), [&](const EnglishReading& reading) {
                   return !lexicon.find(reading.lemma).empty();
               });
    };
    const auto isSmall = [&](const Token& token) {
        const char16_t letter = text[static_cast<std::size_t>(token.place.start)];
        return letter >= u'a' && letter <= u'z';
    };
    const auto begin = tokens.begin() + static_cast<std::ptrdiff_t>(first),
               last = tokens.begin() + static_cast<std::ptrdiff_t>(end);
    const bool isName = end >= first + 2 && std::none_of(begin, last, [](const Token& token) {
                            return !closedClasses(token.lower).empty() || token.lower.size() < 3;
                        });
    return isName && (first > 0 || !isKnown(*begin)) && !std::all_of(begin, last, isKnown) &&
           std::ranges::count_if(tokens, isSmall) > 2;
}

// "Harbor Supplies Ltd." keeps its name; its length in tokens, or 0.
std::size_t companyName(const std::vector<Token>& tokens, std::size_t first, const Text& text,
                        const Lexicon& lexicon, Slot& slot)
{
    const auto isCapital = [&](std::size_t i) {
        const char16_t letter =
            i < tokens.size() ? text[static_cast<std::size_t>(tokens[i].place.start)] : u' ';
        return letter >= u'A' && letter <= u'Z';
    };
    const auto isForm = [&](std::size_t i) {
        return isOneOf(tokens[i].lower,
                       {"ltd",  "ltd.",       "inc",        "inc.",     "corp",      "corp.",
                        "gmbh", "llc",        "plc",        "co",       "co.",       "ag",
                        "s.a.", "associates", "industries", "holdings", "logistics", "electronics",
                        "road", "lane",       "avenue",     "motors",   "partners",  "hotel"});
    };
    if (isDigit(static_cast<unsigned char>(tokens[first].lower[0])) && isCapital(first + 1)) {
        std::size_t street = first + 1; // "14 Oak Street"
        while (isCapital(street) && !isOneOf(tokens[street].lower, {"street", "lane", "road", "avenue",
                                                                    "drive", "square", "boulevard"}))
            ++street;
        if (!isCapital(street))
            return 0;
        return keepName(tokens, first, street + 1, text, slot);
    }
    std::size_t end = first;
    while (isCapital(end) ||
           (end > first && isCapital(end + 1) && isOneOf(tokens[end].lower, {"and", "&", "of"})))
        ++end;
    const std::size_t run = end;
    while (end > first + 1 && !isForm(end - 1))
        --end;
    if (end < first + 2 && isUnknownName(tokens, first, run, text, lexicon)) // "Brightway Travel"
        end = run;
    if (end < first + 2)
        return 0;
    return keepName(tokens, first, end, text, slot);
}

// "Helen Moss", where no moss grows; its length in tokens, or 0.
std::size_t fullName(const std::vector<Token>& tokens, std::size_t first, const Text& text,
                     const Lexicon& lexicon, Slot& slot)
{
    static const std::unordered_set<std::string_view> givenNames = {
        "adam",   "alan",    "alex",   "alice",     "andrew",   "angela",  "anna",     "anne",    "barbara",
        "ben",    "brian",   "carla",  "carol",     "caroline", "charles", "chris",    "claire",  "daniel",
        "david",  "diana",   "elena",  "elizabeth", "emily",    "emma",    "eric",     "george",  "hannah",
        "helen",  "henry",   "ian",    "james",     "jane",     "janet",   "jennifer", "jessica", "john",
        "joseph", "julia",   "karen",  "kate",      "kevin",    "laura",   "linda",    "lisa",    "lucy",
        "maria",  "martin",  "mary",   "michael",   "nancy",    "nicole",  "oliver",   "paul",    "peter",
        "rachel", "richard", "robert", "sandra",    "sarah",    "simon",   "sophie",   "stephen", "steven",
        "susan",  "thomas",  "tom",    "tim",       "victoria", "william"};
    const std::size_t last = first + 1;
    const auto letter = [&](std::size_t i) { return text[static_cast<std::size_t>(tokens[i].place.start)]; };
    if (!givenNames.contains(tokens[first].lower) || last >= tokens.size() || !tokens[last].isWord ||
        letter(first) < u'A' || letter(first) > u'Z' || letter(last) < u'A' || letter(last) > u'Z' ||
        !closedClasses(tokens[last].lower).empty())
        return 0;
    const std::vector<Choice>& meanings = lexicon.find(tokens[last].lower);
    const bool isName = std::ranges::any_of(meanings, [](const Choice& choice) {
        return choice.entry.wordClass == WordClass::ProperNoun || choice.dictionary != BasicDictionary;
    });
    return meanings.empty() || isName ? 0 : keepName(tokens, first, last + 1, text, slot);
}

bool canHead(Tag tag, int phraseCode)
{
    switch (phraseCode) {
    case VerbPhrase:
        return tag == Tag::Verb || tag == Tag::Be || tag == Tag::Have || tag == Tag::Do ||
               tag == Tag::Modal || tag == Tag::Participle || tag == Tag::Ing;
    case AdjectivePhrase:
        return tag == Tag::Adjective || tag == Tag::Participle || tag == Tag::Ing;
    case AdverbPhrase:
        return tag == Tag::Adverb;
    default:
        return false;
    }
}

// A verb phrase has a verb: the first word that can be one. Before an adjective stands its degree.
void chooseHead(std::vector<Slot>& slots, const FixedStretch& phrase)
{
    const auto isHead = [&](const Candidate& word) { return canHead(word.tag, phrase.code); };
    Slot* head = nullptr;
    for (Slot& slot : slots) {
        const bool isInside =
            phrase.place.start <= slot.place.start && slot.place.end() <= phrase.place.end();
        if (isInside && std::ranges::any_of(slot.candidates, isHead) && (!head || phrase.code != VerbPhrase))
            head = &slot;
    }
    if (head)
        std::erase_if(head->candidates, std::not_fn(isHead));
}

// "Click Finish", "press Enter": what a button or key is called. Keys keep their names.
void nameControl(Slot& slot, Slot& verb, const Token& token, const Text& text)
{
    const char16_t first = text[static_cast<std::size_t>(token.place.start)];
    if (first < u'A' || first > u'Z' || !closedClasses(token.lower).empty() || slot.candidates.empty())
        return;
    const auto isOther = [](const Candidate& candidate) { return candidate.tag != Tag::Verb; };
    if (std::ranges::all_of(verb.candidates, isOther))
        return;
    std::erase_if(verb.candidates, isOther);
    Candidate name = *std::ranges::min_element(slot.candidates, {}, &Candidate::cost);
    const bool isKey = verb.candidates.front().lemma == "press" &&
                       isOneOf(token.lower, {"enter", "escape", "esc", "tab", "shift", "delete", "insert",
                                             "home", "end", "backspace", "return", "space"});
    if (isKey)
        name.choices.clear();
    name.tag = Tag::Noun;
    name.isLabel = !name.choices.empty() && name.choices.front().entry.wordClass != WordClass::ProperNoun;
    slot.candidates = {std::move(name)};
}

// "until the arrow points to it": where a verb can follow, a clause is likelier than a noun alone.
void preferClauses(std::vector<Slot>& slots)
{
    constexpr double Likelier = 3;
    const auto isFinite = [](const Candidate& word) {
        return (word.tag == Tag::Verb && word.form == EnglishForm::S) || word.tag == Tag::Be ||
               word.tag == Tag::Have || word.tag == Tag::Modal;
    };
    for (std::size_t i = 0; i < slots.size(); ++i) {
        if (!isOneOf(slots[i].candidates.front().lemma, {"until", "till", "as"}))
            continue;
        bool hasVerb = false;
        for (std::size_t next = i + 3; next < slots.size() && !hasVerb; ++next) {
            const Tag tag = slots[next].candidates.front().tag;
            if (tag == Tag::Punctuation || tag == Tag::Coordinator)
                break;
            hasVerb = std::ranges::any_of(slots[next].candidates, isFinite);
        }
        for (Candidate& candidate : slots[i].candidates)
            candidate.cost -= hasVerb && candidate.tag == Tag::Subordinator ? Likelier : 0;
    }
}

std::vector<Slot> slotsOf(const std::vector<Token>& tokens, const Text& text, const Lexicon& lexicon,
                          const Style& style, const std::vector<FixedStretch>& fixed)
{
    std::vector<Slot> slots;
    const auto endsPeriod = [&](std::size_t i) { // "the six months ended September 30"
        return i > 0 && i + 1 < tokens.size() && tokens[i].lower == "ended" &&
               isOneOf(tokens[i - 1].lower,
                       {"months", "month", "year", "quarter", "period", "half", "weeks"}) &&
               (isMonthName(tokens[i + 1].lower) || isNumber(tokens[i + 1].lower));
    };
    const auto isSmall = [&](const Token& token) {
        const char16_t first = text[static_cast<std::size_t>(token.place.start)];
        return first >= u'a' && first <= u'z' && closedClasses(token.lower).empty();
    };
    const bool hasSmallWords =
        std::ranges::any_of(tokens, isSmall); // no title, where every word has a capital
    for (std::size_t i = 0; i < tokens.size();) {
        const auto stretch = std::ranges::find_if(fixed, [&](const FixedStretch& candidate) {
            return !candidate.pieces.empty() && candidate.place.start <= tokens[i].place.start &&
                   tokens[i].place.start < candidate.place.end();
        });
        if (stretch != fixed.end()) {
            const bool isAdverb = stretch->code == AdverbPhrase || stretch->code == PrepositionPhrase;
            slots.push_back({stretch->place,
                             {{stretch->code == WholeClause ? Tag::Interjection
                               : isAdverb                   ? Tag::Adverb
                                                            : Tag::Fixed,
                               EnglishForm::Base,
                               {},
                               {},
                               0}}});
            std::size_t last = i;
            while (i < tokens.size() && tokens[i].place.start < stretch->place.end())
                last = i++;
            // Click "Save.": the full stop is the sentence's.
            const Token* mark = last > 0 ? &tokens[last - 1] : nullptr;
            const bool endsInside = mark && stretch->code == Quotation && isOneOf(mark->lower, {".", ","}) &&
                                    (i == tokens.size() || tokens[i].isWord);
            if (endsInside)
                slots.push_back({mark->place, {{Tag::Punctuation, EnglishForm::Base, mark->lower, {}, 0}}});
            continue;
        }
        Slot slot;
        std::size_t count = tokens[i].isWord ? scaledNumber(tokens, i, slot) : 0;
        if (!count && tokens[i].isWord)
            count = fullName(tokens, i, text, lexicon, slot);
        if (!count && tokens[i].isWord)
            count = titledName(tokens, i, text, slot);
        if (!count && tokens[i].isWord)
            count = companyName(tokens, i, text, lexicon, slot);
        const std::size_t closed = !count && tokens[i].isWord ? longestClosed(tokens, i, slot) : 0;
        if (closed) { // "ahead of schedule" says more than "ahead of"
            Slot entry;
            const std::size_t longer = longestEntry(tokens, i, lexicon, entry);
            const auto isWhole = [](const Slot& group) { // "Out of order", too
                return group.candidates.front().tag == Tag::Adverb ||
                       std::ranges::any_of(group.candidates, [](const Candidate& word) {
                           return word.tag == Tag::Interjection;
                       });
            };
            if (longer > closed && isWhole(entry))
                slot = std::move(entry);
            count = longer > closed && isWhole(slot) ? longer : closed;
        }
        // "December 31" is a date, not New Year's Eve.
        const bool isDate =
            i + 1 < tokens.size() && isNumber(tokens[i + 1].lower) && isMonthName(tokens[i].lower);
        if (!count && tokens[i].isWord && !isDate)
            count = longestEntry(tokens, i, lexicon, slot);
        const bool crossesStretch = count && std::ranges::any_of(fixed, [&](const FixedStretch& candidate) {
                                        const bool isInside = candidate.place.start <= slot.place.start &&
                                                              slot.place.end() <= candidate.place.end();
                                        return !isInside && candidate.place.start < slot.place.end() &&
                                               slot.place.start < candidate.place.end();
                                    });
        if (endsPeriod(i)) {
            slot = {tokens[i].place, {{Tag::Preposition, EnglishForm::Base, "ended", {}, 0}}};
            count = 1;
        } else if (!count || crossesStretch) {
            const bool inSentence = i > 0 && tokens[i - 1].isWord && hasSmallWords;
            slot = singleWord(tokens[i], text, lexicon, style, inSentence);
            if (i > 0 && isOneOf(tokens[i - 1].lower, {"click", "press", "select", "choose", "tap"}))
                nameControl(slot, slots.back(), tokens[i], text);
            const char16_t letter = text[static_cast<std::size_t>(tokens[i].place.start)];
            constexpr double Name = 3; // "scroll down to Display": no action
            if (inSentence && isOneOf(tokens[i - 1].lower, {"to", "off", "on", "open"}) && letter >= u'A' &&
                letter <= u'Z')
                for (Candidate& candidate : slot.candidates)
                    candidate.cost += candidate.tag == Tag::Verb ? Name : 0;
            count = 1;
        }
        slots.push_back(std::move(slot));
        i += count;
    }
    for (const FixedStretch& stretch : fixed)
        if (stretch.pieces.empty())
            chooseHead(slots, stretch);
    preferClauses(slots);
    // "Should you need help, …" is a condition when nothing is asked.
    if (slots.size() > 3 && tokens.front().lower == "should" && tokens.back().lower != "?" &&
        std::ranges::find(tokens, std::string(","), &Token::lower) != tokens.end())
        slots.front().candidates = {{Tag::Subordinator, EnglishForm::Base, "should", {}, 0}};
    return slots;
}

// Whether the sentence has its verb. A relative clause has one of its own.
enum VerbState { Missing, Found, MissingInside, FoundInside, MayRepeat, MayRepeatInside, VerbStates };

bool isFinite(const Candidate& word)
{
    return word.tag == Tag::Modal || word.tag == Tag::Do ||
           ((word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have) &&
            word.form != EnglishForm::Participle && word.form != EnglishForm::Ing);
}

std::pair<VerbState, double> after(VerbState state, const Candidate& previous, const Candidate& word,
                                   bool isQuestion)
{
    if (isQuestion && (word.tag == Tag::Do || word.tag == Tag::Modal)) // "does it start": its verb is to come
        return {state, 0};
    constexpr double SecondVerb = 2.5;
    if (isQuestion && word.tag == Tag::Question && state == Missing)
        return {state, 0};
    // "the product you ordered": a clause without a relative pronoun.
    const bool isContact = previous.tag == Tag::Noun && word.tag == Tag::Pronoun && state == Missing &&
                           isOneOf(word.lemma, {"i", "you", "he", "she", "we", "they"});
    if (isContact && !isQuestion)
        return {MissingInside, 0};
    const bool newClause =
        word.tag == Tag::Relative || word.tag == Tag::Subordinator || word.tag == Tag::Question;
    if (newClause && (state == MayRepeat || state == MayRepeatInside))
        return {MayRepeatInside, 0};
    if (newClause)
        return {state == Missing || state == MissingInside ? MissingInside : FoundInside, 0};
    if (word.tag == Tag::Coordinator || word.tag == Tag::Punctuation)
        return {state == Found || state == FoundInside || state == MayRepeatInside ? MayRepeat
                : state == MissingInside                                           ? Missing
                                                                                   : state,
                (state == MissingInside || state == FoundInside || state == MayRepeatInside) &&
                        word.tag == Tag::Punctuation
                    ? 2.0
                    : 0}; // "When the phone rings,"
    const bool isHelped = previous.tag == Tag::Modal || previous.tag == Tag::Do || previous.tag == Tag::To ||
                          previous.tag == Tag::Not ||
                          (previous.tag == Tag::Adverb && word.tag == Tag::Verb) ||
                          (previous.tag == Tag::Pronoun && !isQuestion); // "is this seat free"
    const bool isSameVerb = word.form == EnglishForm::Base &&            // "would open" is one
                            (previous.tag == Tag::Modal || previous.tag == Tag::Not) &&
                            word.tag != Tag::Modal;
    // "you like it": a subject is followed by its verb.
    constexpr double WithoutItsVerb = 3;
    const bool lacksVerb = state != Found && state != FoundInside &&
                           isOneOf(previous.lemma, {"i", "you", "he", "she", "we", "they"});
    if (word.tag == Tag::Preposition && previous.tag == Tag::Pronoun && lacksVerb)
        return {state, WithoutItsVerb};
    if (!isFinite(word) || previous.tag == Tag::To || isSameVerb)
        return {state, 0};
    // "He said the file was lost": what is said has a verb of its own.
    static constexpr std::string_view saying[] = {
        "say",      "think",  "believe", "know",      "hope",   "suggest", "feel",         "find", "show",
        "announce", "report", "doubt",   "make sure", "ensure", "check",   "keep in mind", "mean"};
    const VerbState found = word.tag == Tag::Verb && std::ranges::find(saying, word.lemma) != std::end(saying)
                                ? MayRepeat
                                : Found;
    switch (state) {
    case Missing:
    case MayRepeat:
    case FoundInside:
        return {found, 0};
    case MissingInside:
        return {Missing, 0};
    case MayRepeatInside:
        return {MayRepeat, 0};
    default:
        return {state, isHelped ? 0 : SecondVerb};
    }
}

// "people", "prices", "many users"
bool isPlural(const Slot& slot, const Candidate& word)
{
    static constexpr std::string_view amounts[] = {"many", "few", "several", "most"};
    if (word.tag == Tag::Adjective)
        return std::ranges::find(amounts, word.lemma) != std::end(amounts);
    return word.tag == Tag::Noun &&
           (word.lemma == "people" || std::ranges::any_of(slot.candidates, [](const Candidate& reading) {
                return reading.tag == Tag::Noun && reading.form == EnglishForm::S;
            }));
}

// Two words beside each other, with the classes that they may have.
struct Pair
{
    const std::vector<Slot>& slots;
    std::size_t i; // of the second
    const Candidate &previous, &next;

    const std::string& lemma(std::size_t at) const { return slots[at].candidates.front().lemma; }
    bool follow(Tag first, Tag second) const { return previous.tag == first && next.tag == second; }
    bool isLast() const
    {
        return i + 1 == slots.size() || slots[i + 1].candidates.front().tag == Tag::Punctuation;
    }
    bool canBe(Tag tag) const // the second word
    {
        return std::ranges::any_of(slots[i].candidates, [&](const Candidate& word) {
            return word.tag == tag && (tag != Tag::Verb || word.form == EnglishForm::Base);
        });
    }
};

// "If the lamp flashes or the alarm sounds, …": what things do that begin with "if".
bool actsInCondition(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    const auto isJoint = [&](std::size_t at) { return isOneOf(pair.lemma(at), {"or", "and", ","}); };
    if (i < 3 || !pair.follow(Tag::Noun, Tag::Verb) || next.form != EnglishForm::S ||
        previous.form != EnglishForm::Base || i + 1 == slots.size() || !isJoint(i + 1) ||
        !isOneOf(pair.lemma(0), {"if", "when", "unless", "once"}))
        return false;
    std::size_t before = i - 1; // of the subject
    while (before > 0 && slots[before].candidates.front().tag != Tag::Determiner)
        --before;
    if (before == 0 || i - before > 3 || (before > 1 && !isJoint(before - 1)))
        return false;
    for (std::size_t rest = i + 1; rest < slots.size() && pair.lemma(rest) != ","; ++rest)
        if (isFinite(slots[rest].candidates.front()) && slots[rest].candidates.front().tag != Tag::Verb)
            return false; // "If the door locks or the belts are broken"
    return true;
}

// "Driving at high speed increases consumption": the first verb after what somebody does.
bool isEffectOfDoing(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (i < 3 || i + 2 > slots.size() || !pair.follow(Tag::Noun, Tag::Verb) || next.form != EnglishForm::S ||
        previous.form != EnglishForm::Base || pair.isLast() ||
        std::ranges::none_of(slots[0].candidates, [](const Candidate& word) { return word.tag == Tag::Ing; }) ||
        slots[1].candidates.front().tag != Tag::Preposition)
        return false;
    return std::none_of(slots.begin() + 2, slots.end(), [](const Slot& slot) {
        const Candidate& word = slot.candidates.front();
        return word.tag == Tag::Punctuation ? word.lemma == "," : word.tag != Tag::Verb && isFinite(word);
    });
}

// What is expected in this place although the classes seldom follow each other; a negative cost.
double expectation(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    double cost = actsInCondition(pair) ? -4 : isEffectOfDoing(pair) ? -3 : 0;
    // "The insured must report it": somebody, no quality.
    cost -= pair.follow(Tag::Determiner, Tag::Noun) &&
                    isOneOf(next.lemma, {"insured", "undersigned", "deceased", "accused"})
                ? 3
                : 0;
    // "Should the rate change": its verb has no ending.
    const bool isInverted = pair.lemma(0) == "should" && slots[0].candidates.front().tag == Tag::Subordinator;
    cost -= isInverted && pair.follow(Tag::Noun, Tag::Verb) ? 2.5 : 0;
    // "the samples you requested will be sent", "batteries that leak should go": two clauses meet.
    const bool isInside =
        i > 2 &&
        (slots[i - 3].candidates.front().tag == Tag::Noun ||
         (i > 3 && isOneOf(pair.lemma(i - 3), {"when", "if"}) && pair.lemma(i - 4) != ",")) &&
        isOneOf(pair.lemma(i - 2), {"i", "you", "he", "she", "we", "they", "that", "who", "which"});
    cost -= isInside && previous.tag == Tag::Verb && isFinite(next) ? 5.8 : 0;
    // "let children play", "let the glue dry"
    if (pair.follow(Tag::Noun, Tag::Verb) && next.form == EnglishForm::Base)
        for (std::size_t back = 2; back <= 4 && back <= i; ++back)
            cost -= isOneOf(pair.lemma(i - back), {"let", "make", "help"}) ||
                            (pair.lemma(i - back) == "have" && previous.form == EnglishForm::Base)
                        ? 4
                        : 0;
    // "the filter and the bag need to be changed"
    if (pair.follow(Tag::Noun, Tag::Verb) && next.form == EnglishForm::Base && i > 3 &&
        (pair.lemma(i - 2) == "and" || pair.lemma(i - 3) == "and") &&
        slots[i - 4].candidates.front().tag != Tag::Verb)
        cost -= 2.5;
    // "press the handle several times"
    if (previous.tag == Tag::Noun && isOneOf(next.lemma, {"several", "many"}) && i + 1 < slots.size() &&
        pair.lemma(i + 1) == "time")
        cost -= 3;
    // "have the receipt ready", "keep the door open"
    const auto leaves = [](const Slot& slot) {
        return std::ranges::any_of(slot.candidates, [](const Candidate& word) {
            return isOneOf(word.lemma, {"have", "keep", "leave", "make", "lay", "stand", "hold"});
        });
    };
    const bool endsPhrase = pair.isLast() || isOneOf(pair.lemma(std::min(i + 1, slots.size() - 1)),
                                                     {"when", "while", "if", "during", "until", "before",
                                                      "after", "at", "on", "against"});
    const bool isAjar = pair.follow(Tag::Adverb, Tag::Adjective) && next.lemma == "open"; // "slightly open"
    if (endsPhrase && (isAjar || pair.follow(Tag::Noun, Tag::Adjective)) &&
        std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i), leaves))
        cost -= 3.5;
    return cost;
}

// "on a firm, level surface": what stands before the comma says what the surface is like.
bool isQualityInRow(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    const auto canBe = [&](std::size_t at, Tag tag) {
        return at < slots.size() && std::ranges::any_of(slots[at].candidates, [&](const Candidate& word) {
                   return word.tag == tag;
               });
    };
    const bool beginsPhrase = previous.tag == Tag::Determiner || previous.tag == Tag::Preposition;
    if (!beginsPhrase || next.tag != Tag::Noun || next.form != EnglishForm::Base ||
        !pair.canBe(Tag::Adjective) || i + 2 >= slots.size() || pair.lemma(i + 1) != ",")
        return false;
    const std::string& second = pair.lemma(i + 2);
    return (canBe(i + 2, Tag::Adjective) && canBe(i + 3, Tag::Noun)) ||
           (canBe(i + 2, Tag::Noun) && second.find(' ') != std::string::npos && previous.lemma != "from");
}

// "the shredder opening while it runs": a place, no action.
bool isOpening(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    return next.tag == Tag::Ing && next.lemma == "open" && previous.tag == Tag::Noun &&
           pair.canBe(Tag::Noun) &&
           (pair.isLast() || slots[i + 1].candidates.front().tag == Tag::Subordinator ||
            slots[i + 1].candidates.front().tag == Tag::Preposition);
}

// "Filter clogged", "Cause": what a table of faults names, no order.
bool isNamedFault(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (i > 0 || next.tag != Tag::Verb || next.form != EnglishForm::Base || !pair.canBe(Tag::Noun))
        return false;
    if (slots.size() == 1)
        return isOneOf(next.lemma, {"cause", "remedy"});
    const auto isState = [](const Candidate& word) { return word.tag == Tag::Participle; };
    const auto isThing = [](const Candidate& word) {
        return word.tag == Tag::Noun || word.tag == Tag::Adverb;
    };
    return slots.size() == 2 && std::ranges::any_of(slots[1].candidates, isState) &&
           std::ranges::none_of(slots[1].candidates, isThing);
}

// "is too light", "gets very cold": no lamps.
bool isDegreeOfNoun(const Pair& pair)
{
    return pair.next.tag == Tag::Noun && pair.next.form == EnglishForm::Base &&
           pair.previous.tag == Tag::Adverb && isOneOf(pair.previous.lemma, {"too", "very"}) &&
           pair.canBe(Tag::Adjective) && pair.isLast();
}

// "near a bath or sink": a second thing, no deed without an object.
bool isSecondThing(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    return i > 3 && previous.lemma == "or" && next.tag == Tag::Verb && next.form == EnglishForm::Base &&
           pair.canBe(Tag::Noun) && pair.isLast() && isOneOf(pair.lemma(i - 3), {"a", "an", "the"}) &&
           std::ranges::any_of(slots[i - 2].candidates,
                               [](const Candidate& word) { return word.tag == Tag::Noun; });
}

// "for cuts and wear", "against heat or damage": another thing to look for, no deed without an object.
bool isSecondCause(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (i < 3 || previous.tag != Tag::Coordinator || next.tag != Tag::Verb ||
        next.form != EnglishForm::Base || !pair.canBe(Tag::Noun) || !pair.isLast())
        return false;
    std::size_t first = i - 2;
    while (first > 1 && (pair.lemma(first - 1) == "," || pair.lemma(first) == ","))
        --first;
    return isOneOf(pair.lemma(first - 1), {"for", "from", "against"});
}

// "keep the saw level while cutting", "is held flat", "a long beep means that it is on": no things.
bool isStateOrSense(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (next.tag != Tag::Noun || i < 2)
        return false;
    if (next.lemma.starts_with("point") && next.form == EnglishForm::S && previous.tag == Tag::Noun &&
        previous.form == EnglishForm::Base && i + 1 < slots.size())
        return isOneOf(pair.lemma(i + 1), {"toward", "towards", "to", "at"}); // "the arrow points toward it"
    if (next.lemma.ends_with("means") || next.lemma.ends_with("mean"))
        return i + 1 < slots.size() && pair.lemma(i + 1) == "that" && pair.canBe(Tag::Verb);
    const bool isHeld =
        previous.tag == Tag::Participle ||
        (previous.tag == Tag::Noun &&
         isOneOf(pair.lemma(0), {"keep", "hold", "lay", "spread", "place", "put", "fold", "press"}));
    const bool endsPhrase =
        pair.isLast() || isOneOf(pair.lemma(i + 1), {"while", "when", "and", "on", "at", "until"});
    return isHeld && endsPhrase && isOneOf(next.lemma, {"level", "flat"}) && next.form == EnglishForm::Base &&
           pair.canBe(Tag::Adjective);
}

// "in even strokes": the same all over.
bool isEvenQuality(const Pair& pair)
{
    return pair.next.tag == Tag::Adverb && pair.next.lemma == "even" &&
           pair.previous.tag == Tag::Preposition && pair.canBe(Tag::Adjective);
}

// "the four screws on the back": things that are counted, no deed.
bool isCounted(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    const bool isBoth = previous.lemma == "both" || previous.lemma == "these"; // "use both hands to steer"
    if (isBoth && next.tag == Tag::Verb && next.form == EnglishForm::S && pair.canBe(Tag::Noun))
        return true;
    return next.tag == Tag::Verb && next.form == EnglishForm::S && previous.tag == Tag::Number && i > 1 &&
           slots[i - 2].candidates.front().tag == Tag::Determiner && pair.canBe(Tag::Noun);
}

bool speaksAgainstNoun(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (next.tag != Tag::Noun)
        return false;
    const bool isDay = next.lemma.starts_with("next ") || next.lemma.starts_with("last ");
    const bool begins = i == 0 && next.form == EnglishForm::Base && slots.size() > 2 &&
                        slots[1].candidates.front().tag == Tag::Determiner && pair.lemma(1) != "that";
    const bool isRight =
        previous.tag == Tag::Preposition && previous.lemma == "to" && i >= 2 &&
        isOneOf(pair.lemma(i - 2),
                {"easy",       "difficult", "hard",     "safe",        "ready",      "right",
                 "option",     "need",      "way",      "opportunity", "permission", "ability",
                 "obligation", "consent",   "decision", "attempt",     "effort",     "order",
                 "able",       "like",      "want",     "try",         "wish"});
    const bool isOther = // "light ones": no lamps
        i > 0 && next.lemma == "one" && next.form == EnglishForm::S && previous.tag == Tag::Noun &&
        std::ranges::any_of(slots[i - 1].candidates,
                            [](const Candidate& word) { return word.tag == Tag::Adjective; });
    // "can only pair": what can be done
    const bool isHelped = previous.tag == Tag::Adverb && i > 1 && previous.lemma != "please" &&
                          slots[i - 2].candidates.front().tag == Tag::Modal && pair.canBe(Tag::Verb);
    const bool isKindly = next.lemma == "kind" && previous.tag == Tag::Determiner && i + 1 < slots.size() &&
                          slots[i + 1].candidates.front().tag == Tag::Noun; // "your kind invitation"
    // "select a cell and type a number"
    const bool goesOn = previous.tag == Tag::Coordinator && next.form == EnglishForm::Base &&
                        pair.canBe(Tag::Verb) && i + 1 < slots.size() &&
                        slots[i + 1].candidates.front().tag == Tag::Determiner && pair.lemma(i + 1) != "that";
    const bool isPurpose = // "To sort a column, …"
        i == 1 && pair.lemma(0) == "to" && next.form == EnglishForm::Base && pair.canBe(Tag::Verb) &&
        i + 1 < slots.size() &&
        (slots[i + 1].candidates.front().tag == Tag::Determiner || pair.lemma(i + 1) == ",");
    const bool hasObject = // "open the window to air the room"
        i > 1 && previous.lemma == "to" && next.form == EnglishForm::Base && pair.canBe(Tag::Verb) &&
        i + 1 < slots.size() && isOneOf(pair.lemma(i + 1), {"the", "a", "an", "your"});
    const bool isOften = // "test the alarm monthly"
        previous.tag == Tag::Noun &&
        isOneOf(next.lemma, {"daily", "weekly", "monthly", "yearly", "inside", "thick"}) &&
        (pair.canBe(Tag::Adverb) || pair.canBe(Tag::Adjective));
    const bool isEnough = previous.tag == Tag::Adjective && next.lemma == "enough"; // "is warm enough"
    const bool isByItself =                                                         // "The door locks itself"
        next.form == EnglishForm::S && pair.canBe(Tag::Verb) && i + 1 < slots.size() &&
        pair.lemma(i + 1) == "itself" && previous.tag == Tag::Noun;
    const bool isClicking = // "until both locks click"
        previous.tag == Tag::Noun && previous.form == EnglishForm::S && next.lemma == "click" &&
        next.form == EnglishForm::Base && pair.canBe(Tag::Verb);
    const bool isLevel = // "check that it is level"
        previous.tag == Tag::Be && next.lemma == "level" && next.form == EnglishForm::Base &&
        pair.canBe(Tag::Adjective);
    const bool isTaking = // "takes four weeks to process"
        previous.lemma == "to" && next.form == EnglishForm::Base && pair.isLast() && pair.canBe(Tag::Verb) &&
        std::any_of(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i),
                    [](const Slot& slot) { return slot.candidates.front().lemma == "take"; });
    const bool isLeaving = // "the last person to leave"
        previous.lemma == "to" && next.lemma == "leave" && next.form == EnglishForm::Base;
    const bool isHere = // "Click here if …"
        i == 0 && slots.size() > 2 && pair.lemma(1) == "here" && pair.canBe(Tag::Verb);
    const bool isSorting = previous.lemma == "to" && next.lemma == "sort" && next.form == EnglishForm::Base;
    const bool isDeed = // "press the button to focus, then …"
        previous.lemma == "to" && i > 1 && pair.canBe(Tag::Verb) && next.form == EnglishForm::Base &&
        isOneOf(next.lemma,
                {"focus", "zoom", "exit", "pause", "print", "save", "scan", "copy", "mute", "reset"}) &&
        (i + 1 == slots.size() || isOneOf(pair.lemma(i + 1), {",", ".", "and"}) || next.lemma == "exit" ||
         slots[i + 1].candidates.front().form == EnglishForm::S);
    const bool sounds = // "a warning sounds when …": one thing does it
        i > 1 && previous.tag == Tag::Noun && isOneOf(pair.lemma(i - 2), {"a", "an", "each", "every"}) &&
        next.lemma == "sound" && next.form == EnglishForm::S && pair.canBe(Tag::Verb);
    const bool isAgreed = // "agree not to copy or resell it"
        previous.lemma == "to" && i > 1 && isOneOf(pair.lemma(i - 2), {"not", "agree"}) &&
        next.form == EnglishForm::Base && pair.canBe(Tag::Verb);
    const bool endsThen = // "begins on June 1 and ends on May 31"
        previous.tag == Tag::Coordinator && next.lemma == "end" && next.form == EnglishForm::S &&
        i + 1 < slots.size() && isOneOf(pair.lemma(i + 1), {"on", "at", "in", "when"}) && i > 3;
    // "thank you for contacting us": an action, whatever a dictionary has
    const bool isAction =
        previous.tag == Tag::Preposition && next.lemma.ends_with("ing") && pair.canBe(Tag::Ing) &&
        i + 1 < slots.size() && !slots[i + 1].candidates.front().choices.empty() &&
        slots[i + 1].candidates.front().choices.front().entry.wordClass == WordClass::ProperNoun;
    return isAction || isAgreed || endsThen || isOther || isLevel || isByItself || isClicking || isSorting ||
           isDeed || sounds || isEnough || hasObject || isHelped || isKindly || goesOn || isPurpose || isOften || isHere ||
           isTaking || isLeaving || (isRight && pair.canBe(Tag::Verb)) || // "the right to change prices"
           (previous.tag == Tag::Noun &&                                  // "disputes arising from it"
            isOneOf(next.lemma, {"arising", "resulting", "relating", "following"})) ||
           // "replace it free of charge": no thing.
           (next.lemma.find(" of ") != std::string::npos && pair.canBe(Tag::Adverb)) ||
           // "your subscription ends next month"
           (isDay && previous.tag == Tag::Noun && previous.form == EnglishForm::S) ||
           // "Type a name": an order begins with its verb.
           (begins && pair.canBe(Tag::Verb));
}

// "wipe up any spills", "remove all rings and watches": things, as nothing there could do it.
bool isOneOfThings(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (i == 0 || next.tag != Tag::Verb || next.form != EnglishForm::S || !pair.canBe(Tag::Noun))
        return false;
    if (previous.tag == Tag::Determiner && isOneOf(previous.lemma, {"any", "all", "some", "no", "other"}))
        return true;
    const auto isBase = [](const Candidate& word) {
        return word.tag == Tag::Verb && word.form == EnglishForm::Base;
    };
    const auto canAct = [](const Slot& slot) {
        const Tag first = slot.candidates.front().tag;
        return first == Tag::Relative || first == Tag::Subordinator || first == Tag::Question ||
               first == Tag::Pronoun || first == Tag::Punctuation ||
               std::ranges::any_of(slot.candidates, [](const Candidate& word) {
                   return isFinite(word) && (word.tag != Tag::Verb || word.form == EnglishForm::S);
               });
    };
    return previous.tag == Tag::Coordinator && i > 2 && std::ranges::any_of(slots[0].candidates, isBase) &&
           std::none_of(slots.begin() + 1, slots.begin() + static_cast<std::ptrdiff_t>(i), canAct);
}

bool speaksAgainstVerb(const Pair& pair, bool isQuestion)
{
    const auto& [slots, i, previous, next] = pair;
    // The "File" menu: alone, a word that is often a noun is one.
    const bool isUsualNoun = std::ranges::any_of(slots[i].candidates, [&](const Candidate& other) {
        return other.tag == Tag::Noun && !other.choices.empty() && other.cost < next.cost + 1.25;
    });
    const bool isAsThing = // "is saved as a PDF in the folder you selected"
        next.tag == Tag::Subordinator && next.lemma == "as" && i + 1 < slots.size() &&
        isOneOf(pair.lemma(i + 1), {"a", "an"}) &&
        isOneOf(previous.lemma, {"save", "use", "serve", "export", "send", "open", "store"});
    const bool isGiven = // "give them access to your files"
        next.tag == Tag::Verb && next.lemma == "access" && previous.tag == Tag::Pronoun && i > 1 &&
        pair.lemma(i - 2) == "give";
    const bool isReduced = // "may look different when printed"
        next.tag == Tag::Verb && isOneOf(previous.lemma, {"when", "unless", "if"}) &&
        pair.canBe(Tag::Participle);
    // "Let hot dishes cool", "rooms where paint or gas is stored", "the pen supplied."
    const bool isLet = i == 0 && next.tag == Tag::Participle && next.lemma == "let";
    const bool isPlaceOf = previous.lemma == "where" && next.tag == Tag::Verb && pair.canBe(Tag::Noun) &&
                           next.form == EnglishForm::Base;
    const bool isSupplied = pair.follow(Tag::Noun, Tag::Verb) && i + 2 == slots.size() && i > 2 &&
                            isOneOf(next.lemma, {"supply", "provide", "include"}) &&
                            pair.canBe(Tag::Participle);
    const bool isForecast = // "the forecast for tomorrow"
        pair.follow(Tag::Determiner, Tag::Participle) && next.lemma == "forecast" && i + 1 < slots.size() &&
        slots[i + 1].candidates.front().tag == Tag::Preposition;
    const bool isClosing = // "Close zippers and …"
        i == 0 && next.tag == Tag::Adjective && next.lemma == "close" && slots.size() > 1 &&
        slots[1].candidates.front().tag == Tag::Noun;
    const bool isAsked = // "How much does it cost?": no past
        isQuestion && next.tag == Tag::Verb && next.form == EnglishForm::Past && pair.canBe(Tag::Verb) &&
        i > 2 && (pair.lemma(1) == "do" || pair.lemma(2) == "do");
    const bool isThingOf = // "Risk of fire.", "WARNING: Risk of fire."
        (i == 0 || previous.lemma == ":") && next.tag == Tag::Verb && i + 2 < slots.size() &&
        pair.lemma(i + 1) == "of" && pair.canBe(Tag::Noun);
    return (next.tag == Tag::Verb && slots.size() == 1 && isUsualNoun) || isClosing || isThingOf || isAsked ||
           isForecast || isLet || isPlaceOf || isSupplied || isReduced || isAsThing || isGiven ||
           // "this place": a singular "this" does not "place".
           (!isQuestion && pair.follow(Tag::Pronoun, Tag::Verb) && next.form == EnglishForm::Base &&
            isOneOf(previous.lemma, {"this", "that", "it", "he", "she", "one"})) ||
           // "which fuse to use"
           (isOneOf(previous.lemma, {"which", "what"}) && next.tag == Tag::Verb && i + 1 < slots.size() &&
            pair.lemma(i + 1) == "to") ||
           // "which files have been changed"
           (isOneOf(previous.lemma, {"which", "what"}) && next.tag == Tag::Verb &&
            next.form == EnglishForm::S && i + 1 < slots.size() &&
            isOneOf(pair.lemma(i + 1), {"have", "be", "can", "will", "must", "should"})) ||
           // "Documents you have shared": no deed that somebody does to you
           (i == 0 && next.tag == Tag::Verb && next.form == EnglishForm::S && slots.size() > 1 &&
            isOneOf(pair.lemma(1), {"you", "we", "that", "which", "who"})) ||
           // "Warning: …"
           (i == 0 && (next.tag == Tag::Ing || next.tag == Tag::Verb) && slots.size() > 1 &&
            pair.lemma(1) == ":") ||
           // "send you samples": nobody says "you samples it".
           (pair.follow(Tag::Pronoun, Tag::Verb) && next.form == EnglishForm::S &&
            isOneOf(previous.lemma, {"i", "you", "we", "they", "me", "us", "them"})) ||
           // "the best result in our history": no deed done well
           (next.tag == Tag::Verb && next.form == EnglishForm::Base && i > 1 && pair.canBe(Tag::Noun) &&
            slots[i - 2].candidates.front().tag == Tag::Determiner &&
            isOneOf(previous.lemma, {"best", "worst", "good", "well", "bad", "badly"})) ||
           // "to a larger building": a house; "enough stock to last until May": no last one
           (pair.follow(Tag::Adjective, Tag::Ing) && next.lemma == "build") ||
           (next.tag == Tag::Adjective && next.lemma == "last" && previous.lemma == "to" &&
            i + 1 < slots.size() && isOneOf(pair.lemma(i + 1), {"until", "for", "through"})) ||
           // "There is still room": no quality
           (previous.tag == Tag::Be && next.lemma == "still" && next.tag != Tag::Adverb && !pair.isLast()) ||
           // "Never let children play"
           (i == 1 && pair.follow(Tag::Adverb, Tag::Participle) && pair.canBe(Tag::Verb)) ||
           // "Prices dropped": nobody dropped them.
           (pair.follow(Tag::Noun, Tag::Participle) &&
            isOneOf(next.lemma, {"drop", "rise", "fall", "increase", "decrease", "decline", "improve",
                                 "arrive", "expire", "happen", "end"})) ||
           // "asked me to forward you the file"
           (pair.follow(Tag::To, Tag::Adverb) && pair.canBe(Tag::Verb) && i + 1 < slots.size() &&
            (slots[i + 1].candidates.front().tag == Tag::Determiner ||
             slots[i + 1].candidates.front().tag == Tag::Pronoun)) ||
           // "shows that costs have risen": no verb before another
           (next.tag == Tag::Verb && next.form == EnglishForm::S && i + 1 < slots.size() &&
            previous.tag == Tag::Subordinator &&
            (slots[i + 1].candidates.front().tag == Tag::Have ||
             slots[i + 1].candidates.front().tag == Tag::Be ||
             slots[i + 1].candidates.front().tag == Tag::Modal)) ||
           // "Cover the pot and let it rest"
           (pair.follow(Tag::Coordinator, Tag::Participle) && next.lemma == "let");
}

bool speaksAgainstThat(const Pair& pair)
{
    const Candidate &previous = pair.previous, &next = pair.next;
    // "the date on which the product was made"
    if (previous.tag == Tag::Determiner && isOneOf(previous.lemma, {"which", "what"}) &&
        next.tag == Tag::Determiner)
        return true;
    // "found that people": no "that people"; "shows that regular exercise helps"
    return (previous.tag == Tag::Determiner && previous.lemma == "that" &&
            isPlural(pair.slots[pair.i], next)) ||
           ((pair.follow(Tag::Verb, Tag::Determiner) || pair.follow(Tag::Participle, Tag::Determiner)) &&
            next.lemma == "that" &&
            isOneOf(previous.lemma,
                    {"show",   "say",       "indicate", "suggest", "find",     "believe", "think",
                     "check",  "make sure", "ensure",   "note",    "remember", "know",    "see",
                     "notice", "confirm",   "mean",     "reveal",  "prove",    "report",  "state"}));
}

// "to the left.", "paid a fine.", "turn the key clockwise": a phrase ends with its noun.
bool lacksNoun(const Pair& pair)
{
    const auto& [slots, i, previous, next] = pair;
    if (previous.tag == Tag::Determiner && next.tag == Tag::Ing) // "keep the building in good condition"
        return i + 1 < slots.size() && pair.canBe(Tag::Noun) &&
               std::ranges::none_of(slots[i + 1].candidates, [](const Candidate& word) {
                   return word.tag == Tag::Noun || word.tag == Tag::Adjective || word.tag == Tag::Participle;
               });
    if (previous.tag != Tag::Determiner || (next.tag != Tag::Participle && next.tag != Tag::Adjective))
        return false;
    if (pair.isLast())
        return next.tag == Tag::Participle || i + 1 == slots.size() || pair.lemma(i + 1) != ",";
    if (next.tag == Tag::Adjective && isOneOf(next.lemma, {"safe", "alert", "flat", "remote"}) &&
        isOneOf(pair.lemma(i + 1), {"to", "at", "on", "in", "when"}))
        return true; // "bolt the safe to the wall"
    const auto isQuality = [](const Candidate& word) {
        return word.tag == Tag::Adjective || word.tag == Tag::Adverb;
    };
    const auto isNominal = [](const Candidate& word) {
        return word.tag == Tag::Noun || word.tag == Tag::Adjective;
    };
    return next.tag == Tag::Adjective && i + 2 < slots.size() &&
           std::ranges::all_of(slots[i + 1].candidates, isQuality) &&
           std::ranges::none_of(slots[i + 2].candidates, isNominal);
}

// What the words around say about a class after another, beyond the classes themselves.
double disagreement(const Pair& pair, bool isQuestion)
{
    constexpr double NotAgreeing = 4;
    const int against = speaksAgainstNoun(pair) + speaksAgainstVerb(pair, isQuestion) +
                        speaksAgainstThat(pair) + lacksNoun(pair) + isQualityInRow(pair) + isOpening(pair) +
                        isCounted(pair) + isNamedFault(pair) + isEvenQuality(pair) + isDegreeOfNoun(pair) +
                        isSecondThing(pair) + isSecondCause(pair) + isOneOfThings(pair) + isStateOrSense(pair);
    return expectation(pair) + against * NotAgreeing;
}

struct Step
{
    static constexpr double Never = 1e9;
    double cost = Never;
    std::size_t previous = 0;
    VerbState previousState = Missing;
};
using Steps = std::vector<std::array<Step, VerbStates>>; // by candidate

// The row of candidates that ends best, read backwards.
std::vector<std::size_t> cheapest(const std::vector<Slot>& slots, const std::vector<Steps>& steps)
{
    constexpr double WithoutVerb = 3;
    const Candidate& last = slots.back().candidates.front();
    const bool isSentence = last.tag == Tag::Punctuation && last.lemma != ":";
    std::size_t at = 0;
    VerbState state = Missing;
    double best = Step::Never;
    for (std::size_t c = 0; c < slots.back().candidates.size(); ++c)
        for (int s = 0; s < VerbStates; ++s) {
            const bool missing = s == Missing || s == MissingInside;
            const bool missingInside = s == FoundInside || s == MayRepeatInside; // "when a bus crashed"
            const double cost = steps.back()[c][s].cost + (!isSentence     ? 0
                                                           : missing       ? WithoutVerb
                                                           : missingInside ? WithoutVerb * 1.2
                                                                           : 0);
            if (cost < best)
                best = cost, at = c, state = VerbState(s);
        }
    std::vector<std::size_t> row(slots.size());
    for (std::size_t i = slots.size(); i-- > 0;) {
        row[i] = at;
        const Step& step = steps[i][at][state];
        at = step.previous;
        state = step.previousState;
    }
    return row;
}

// The row of candidates with the lowest cost (Viterbi); for each slot the index of its candidate.
std::vector<std::size_t> bestRow(const std::vector<Slot>& slots)
{
    if (slots.empty())
        return {};
    const std::vector<Candidate> start = {{Tag::Punctuation, EnglishForm::Base, {}, {}, 0}};
    Steps begun(1);
    begun[0][Missing].cost = 0;
    std::vector<Steps> steps(slots.size());
    const bool isQuestion = slots.back().candidates.front().lemma == "?";
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const std::vector<Candidate>& before = i > 0 ? slots[i - 1].candidates : start;
        const Steps& stepsBefore = i > 0 ? steps[i - 1] : begun;
        steps[i].resize(slots[i].candidates.size());
        for (std::size_t c = 0; c < slots[i].candidates.size(); ++c)
            for (std::size_t p = 0; p < before.size(); ++p) {
                const Candidate &previous = before[p], &next = slots[i].candidates[c];
                const double disagreeing = disagreement({slots, i, previous, next}, isQuestion);
                const double following = followCost({previous.tag, previous.form}, {next.tag, next.form});
                for (int state = 0; state < VerbStates; ++state) {
                    const double costBefore = stepsBefore[p][state].cost;
                    if (costBefore >= Step::Never)
                        continue;
                    const auto [reached, more] = after(VerbState(state), previous, next, isQuestion);
                    const double cost = costBefore + (more + next.cost + disagreeing + following);
                    if (cost < steps[i][c][reached].cost)
                        steps[i][c][reached] = {cost, p, VerbState(state)};
                }
            }
    }
    return cheapest(slots, steps);
}

} // namespace

std::vector<EnglishReading> dictionaryForms(std::string_view words)
{
    const std::size_t first = words.find(' '), last = words.rfind(' ');
    if (first == std::string_view::npos)
        return readingsOf(words);
    std::vector<EnglishReading> found;
    const auto add = [&](const EnglishReading& reading, std::string_view before, std::string_view behind) {
        std::string lemma;
        lemma.reserve(before.size() + reading.lemma.size() + behind.size());
        lemma.append(before).append(reading.lemma).append(behind);
        found.push_back({std::move(lemma), reading.wordClass, reading.form});
    };
    found.reserve(8); // more are rare
    for (const EnglishReading& reading : readingsOf(words.substr(last + 1)))
        if (reading.wordClass != WordClass::Verb)
            add(reading, words.substr(0, last + 1), {});
    for (const EnglishReading& reading : readingsOf(words.substr(0, first)))
        if (reading.wordClass == WordClass::Verb)
            add(reading, {}, words.substr(first));
    return found;
}

bool isInCapitals(std::string_view word)
{
    const auto isCapital = [](char c) { return c >= 'A' && c <= 'Z'; };
    if (word.ends_with('s'))
        word.remove_suffix(1);
    return std::ranges::count_if(word, isCapital) > 1 &&
           std::ranges::none_of(word, [](char c) { return c >= 'a' && c <= 'z'; });
}

std::vector<Choice> englishMeanings(const Lexicon& lexicon, std::string_view words,
                                    const std::vector<int>& dictionaries)
{
    std::vector<EnglishReading> readings = dictionaryForms(words);
    std::ranges::stable_partition(readings,
                                  [&](const EnglishReading& reading) { return reading.lemma != words; });
    std::vector<Choice> meanings;
    for (const EnglishReading& reading : readings)
        for (const Choice& choice : lexicon.find(reading.lemma, dictionaries))
            if (fits(choice.entry.wordClass, reading.wordClass) &&
                std::ranges::none_of(meanings, [&](const Choice& known) {
                    return known.entry == choice.entry && known.dictionary == choice.dictionary;
                }))
                meanings.push_back(choice);
    return meanings;
}

std::vector<EnglishWord> analyseEnglish(const Text& sentence, Range part, const Lexicon& lexicon,
                                        const Style& style, const std::vector<FixedStretch>& fixed)
{
    std::vector<Token> tokens = tokensOf(sentence, part);
    arrangeAmounts(tokens);
    std::vector<Slot> slots = slotsOf(tokens, sentence, lexicon, style, fixed);
    const std::vector<std::size_t> row = bestRow(slots);
    std::vector<EnglishWord> words;
    words.reserve(slots.size());
    for (std::size_t i = 0; i < slots.size(); ++i) {
        Candidate& chosen = slots[i].candidates[row[i]];
        EnglishWord& word = words.emplace_back();
        word.place = slots[i].place;
        word.surface = sentence.substr(static_cast<std::size_t>(word.place.start),
                                       static_cast<std::size_t>(word.place.length));
        word.lemma = std::move(chosen.lemma);
        word.tag = chosen.tag;
        word.form = chosen.form;
        word.choices = std::move(chosen.choices);
        word.isLabel = chosen.isLabel;
        word.isPerson = chosen.tag == Tag::Noun && lexicon.has(Lexicon::IsPerson, word.lemma);
        word.blankBefore = i > 0 && slots[i - 1].place.end() < word.place.start;
        for (const FixedStretch& stretch : fixed) {
            if (stretch.place == word.place)
                word.fixed = stretch.pieces;
            word.modifiesNoun |=
                stretch.code == AdjectivePhraseBehind && stretch.place.start == word.place.start;
        }
    }
    reviewEnglish(words, lexicon);
    // "Tom sleeps", "Bill and I": one thing alone would have its article.
    const auto isCapital = [](const EnglishWord& word) {
        return word.surface.front() >= u'A' && word.surface.front() <= u'Z';
    };
    const int firstDictionary =
        words.empty() || words[0].choices.empty() ? BasicDictionary : words[0].choices.front().dictionary;
    if (words.size() > 1 && words[0].tag == Tag::Noun && words[0].form == EnglishForm::Base &&
        isCapital(words[0]) && !isInCapitals(platform::toUtf8(words[0].surface)) &&
        (words[1].tag != Tag::Noun || isCapital(words[1])) &&
        (isUsualName(words[0].lemma) || lexicon.isUsersOwn(firstDictionary)))
        preferName(words[0].choices);
    return words;
}

} // namespace translation
