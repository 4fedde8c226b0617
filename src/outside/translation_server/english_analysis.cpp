/*
 * Turns an English sentence into a row of words, each with one word class, one form and its
 * dictionary meanings. possibleWords() cuts the text into tokens, rewrites them in a fixed series
 * of passes and has slotsOf() make slots of them: stretches of text with rival candidates, where a
 * higher cost means a less likely reading. analyseEnglish() lets likeliestRow() take one candidate
 * for each slot, gives way to classes the user chose, copies the result into EnglishWord and runs
 * the later passes over the finished words. Places in the original sentence tie tokens, slots,
 * fixed stretches and chosen meanings together, so rewriting has to keep them. Candidates must be
 * settled before the row is searched, because the row holds only their indexes.
 */
#include "outside/translation_server/english_analysis.h"

#include "outside/translation_server/english_alike_forms.h"
#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_closing_remarks.h"
#include "outside/translation_server/english_compared_amounts.h"
#include "outside/translation_server/english_composed.h"
#include "outside/translation_server/english_contact_clauses.h"
#include "outside/translation_server/english_denials.h"
#include "outside/translation_server/english_entries.h"
#include "outside/translation_server/english_experience.h"
#include "outside/translation_server/english_held_phrases.h"
#include "outside/translation_server/english_joined_clauses.h"
#include "outside/translation_server/english_left_out_words.h"
#include "outside/translation_server/english_loose_phrases.h"
#include "outside/translation_server/english_main_verbs.h"
#include "outside/translation_server/english_measured_remarks.h"
#include "outside/translation_server/english_missing_joints.h"
#include "outside/translation_server/english_moments.h"
#include "outside/translation_server/english_names.h"
#include "outside/translation_server/english_neighbours.h"
#include "outside/translation_server/english_news.h"
#include "outside/translation_server/english_opening_phrases.h"
#include "outside/translation_server/english_paraphrases.h"
#include "outside/translation_server/english_patterns.h"
#include "outside/translation_server/english_questions.h"
#include "outside/translation_server/english_rates.h"
#include "outside/translation_server/english_review.h"
#include "outside/translation_server/english_row.h"
#include "outside/translation_server/english_sayings.h"
#include "outside/translation_server/english_settled_words.h"
#include "outside/translation_server/english_short_forms.h"
#include "outside/translation_server/english_side_clauses.h"
#include "outside/translation_server/english_speech.h"
#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/english_turns.h"
#include "outside/translation_server/english_unsaid_deeds.h"
#include "outside/translation_server/english_word_places.h"
#include "outside/translation_server/noun_senses.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <span>

namespace translation {

namespace {

// Both limits count tokens, the first one included. The loops that use them try every length from
// two up to the limit, so a longer entry in a dictionary is not found.
constexpr std::size_t MostWordsOfEntry = 6, MostWordsOfClosed = 5;

// The form matters for verbs alone: -ing forms and participles get tags of their own, while base,
// -s and past forms share Tag::Verb and are told apart by Candidate::form. What no case names,
// proper nouns among them, becomes a noun.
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
    case WordClass::Preposition:
        return Tag::Preposition;
    case WordClass::Conjunction:
        return Tag::Subordinator;
    default:
        return Tag::Noun;
    }
}

// Whether a dictionary entry may answer for a reading that was guessed from the spelling. A noun
// reading also takes an adverb or an adjectival noun, but an adjective reading takes only entries
// marked as adjectives.
bool fits(WordClass entry, WordClass reading)
{
    if (entry == reading)
        return true;
    // A whole sentence is no inflected word, so it must not slip in by way of the noun readings
    // below.
    if (entry == WordClass::Sentence)
        return false;
    // Everything that is no verb and no adjective keeps its own class; forms are those of nouns.
    return reading == WordClass::Noun && entry != WordClass::Verb && entry != WordClass::Adjective;
}

// Of the sources of a meaning, these two settle what a candidate costs in addCandidates(); the
// others add translations only.
bool tellsClass(const Choice& choice)
{
    return choice.dictionary == BasicDictionary || choice.source == Choice::Source::OwnWord;
}

// Whether headwords in capitals count as meanings. addOpen() first looks without them, so that a
// word in small letters is not taken for an abbreviation spelt alike.
enum class Abbreviations { Count, Skipped };

// Makes one candidate for each tag, form and lemma and gathers the meanings under it in the order
// of the lexicon. Candidates already in the vector are joined too, so a caller can pass one vector
// for several readings and get no doubles.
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
        const bool isBasic = choice.dictionary == BasicDictionary;
        // A conjunction of the basic dictionary is entered as a noun; one from another dictionary
        // gets the tag Subordinator by way of tagOf().
        const Tag tag = isBasic && choice.entry.wordClass == WordClass::Conjunction
                            ? Tag::Noun
                            : tagOf(choice.entry.wordClass, reading.form);
        const auto known = std::ranges::find_if(candidates, [&](const Candidate& candidate) {
            return candidate.tag == tag && candidate.form == reading.form && candidate.lemma == reading.lemma;
        });
        // The basic dictionary's rank tells how usual the class is; what the user registered is meant. The
        // dictionary of a field, and what was learnt, say how a word is translated, not which class it has.
        constexpr double OwnWord = -2, OtherWord = 2, OddForm = 0.3, OddClass = 2;
        // A lower cost is likelier. A word of the user's costs -2, a basic entry of rank 3000
        // costs 3000 / 1000 / 10 = 0.3, and an entry from elsewhere 2.
        double cost = choice.source == Choice::Source::OwnWord ? OwnWord
                      : choice.dictionary == BasicDictionary   ? choice.entry.rank / 1000 / 10.0
                                                               : OtherWord;
        // When the candidate was opened by a source that says nothing of the class, its cost still
        // holds OtherWord. The first source that does tell replaces that share and leaves the
        // extras for form and class: 2.3 for an inflected word becomes 2.3 + 0.3 - 2 = 0.6. Later
        // sources leave the cost alone.
        if (known != candidates.end()) {
            if (tellsClass(choice) && std::ranges::none_of(known->choices, tellsClass))
                known->cost += cost - OtherWord;
            known->choices.push_back(choice);
            continue;
        }
        // These extras are added once, when the candidate is opened, and not again for each
        // further meaning.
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
    if (isNumber(words.substr(words.rfind(' ') + 1))) // "TR-200" is the name of a model
        return;
    // The translation starts empty and grows by one part in each round; the candidate is added
    // only after the last part, so giving up halfway leaves nothing behind.
    dictionary::Entry entry{words, WordClass::Noun, {}, "n", 0};
    // The last part ends at words.size(), which sets `from` one past it and ends the loop. A
    // hyphen at the very end leaves an empty part, which the length check below turns away.
    for (std::size_t from = 0; from <= words.size();) {
        const std::size_t end = std::min(words.find(' ', from), words.size());
        const std::vector<Choice> meanings =
            englishMeanings(lexicon, std::string_view(words).substr(from, end - from));
        // One part without a meaning, or of a single letter, is enough to drop the whole compound.
        if (meanings.empty() || end - from < 2)
            return;
        // The first meaning stands for the part, and englishMeanings() puts those of the base form
        // in front.
        std::string part = meanings.front().entry.translation;
        // Endings that only serve at the end of a word are cut off inside the compound: a first
        // part 安全の gives 安全. The last part keeps its ending, and a part that consists of nothing
        // but the ending is left whole.
        for (const std::string_view ending : {"する", "の"})
            if (part.size() > ending.size() && part.ends_with(ending) && end < words.size())
                part.resize(part.size() - ending.size());
        entry.translation += part;
        from = end + 1;
    }
    // The made-up entry passes for one of the basic dictionary. Its cost of 1 leaves room for a
    // cheaper reading.
    candidates.push_back({Tag::Noun, EnglishForm::Base, words, {{std::move(entry), BasicDictionary}}, 1});
}

// "a frost-free room": 霜のない
void addFree(std::vector<Candidate>& candidates, const Lexicon& lexicon, const std::string& word)
{
    // Only the last hyphen is cut, so a stem may have hyphens of its own. The first noun meaning
    // of the stem is used; when the stem has none, nothing is added and addDerived() tries the
    // compound instead.
    const std::string stem = word.substr(0, word.rfind('-'));
    for (const Choice& choice : englishMeanings(lexicon, stem))
        if (choice.entry.wordClass == WordClass::Noun) {
            dictionary::Entry entry{word, WordClass::Adjective, choice.entry.translation + "のない", {}, 0};
            candidates.push_back(
                {Tag::Adjective, EnglishForm::Base, word, {{std::move(entry), BasicDictionary}}, 0});
            return;
        }
}

// "quietly" by way of "quiet", "reopen" by way of "open".
void addDerived(std::vector<Candidate>& candidates, const Lexicon& lexicon, const std::string& word,
                bool splitCompounds)
{
    // Collects in a vector of its own, because addCandidates() enters adjectives and the tag has
    // to be changed before they join the others. Meanings and costs stay those of the adjective.
    const auto adverbOf = [&](const std::string& adjective) {
        std::vector<Candidate> found;
        addCandidates(found, lexicon, {adjective, WordClass::Adjective, EnglishForm::Base});
        for (Candidate& candidate : found) {
            candidate.tag = Tag::Adverb;
            candidates.push_back(std::move(candidate));
        }
    };
    // Words of up to four letters, such as "ugly" and "only", are left alone. Every spelling the
    // adjective could have had is tried, and those that no dictionary has add nothing.
    if (word.ends_with("ly") && word.size() > 4) {
        const std::string stem = word.substr(0, word.size() - 2);
        adverbOf(stem);
        // "happily" leaves "happi", which becomes "happy".
        if (stem.ends_with('i'))
            adverbOf(stem.substr(0, stem.size() - 1) + "y");
        // "basically" leaves "basical", which becomes "basic".
        if (stem.ends_with("al"))
            adverbOf(stem.substr(0, stem.size() - 2));
        // "simply" leaves "simp", which becomes "simple".
        adverbOf(stem + "le");
    }
    // The hyphen is looked at only when nothing else explained the word. First the same words with
    // blanks are looked up as one entry, then "-free" is tried, then the parts one by one. Each
    // step needs the one before it to have failed, since "free" would also pass for an ordinary
    // part of a compound.
    if (const std::size_t hyphen = word.rfind('-'); candidates.empty() && hyphen != std::string::npos) {
        std::string joined = word;
        std::ranges::replace(joined, '-', ' ');
        for (const EnglishReading& reading : dictionaryForms(joined))
            addCandidates(candidates, lexicon, reading);
        if (candidates.empty() && word.ends_with("-free"))
            addFree(candidates, lexicon, word);
        if (candidates.empty() && splitCompounds)
            addCompound(candidates, lexicon, joined);
    }
}

// Expects small letters and full names. "may" and "march" count however they are meant, so the
// callers also look at a neighbouring token.
bool isMonthName(const std::string& word)
{
    return isOneOf(word, {"january", "february", "march", "april", "may", "june", "july", "august",
                          "september", "october", "november", "december"});
}

// Two to five capitals
bool isAbbreviation(const Text& text, Range place)
{
    // A digit or a small letter rules a word out, so "MP3" and "PCs" go the ordinary way through
    // singleWord().
    const Text word = sub(text, place);
    return word.size() >= 2 && word.size() <= 5 &&
           std::ranges::all_of(word, [](char16_t c) { return c >= u'A' && c <= u'Z'; });
}

// "must NOT be changed", "CANNOT": in capitals to be seen, no abbreviation.
bool isStressed(const Token& token, const Text& text)
{
    // These are taken for stressed wherever they stand in capitals; the words further down need a
    // look at what follows.
    if (isOneOf(token.lower, {"not", "never", "must", "shall", "should", "would", "do", "does", "did", "is",
                              "are", "was", "were", "be", "been", "have", "only", "without"}))
        return true;
    // The text behind the token, as written and not as rewritten tokens. The place must lie inside
    // the text, or substr() throws.
    const std::u16string_view behind =
        std::u16string_view(text).substr(static_cast<std::size_t>(token.place.end()));
    // A blank and a letter must follow, so "NO" before a figure or at the end is not taken for the
    // stressed word.
    if (token.lower == "no") // "NO WARRANTY"
        return behind.size() > 1 && behind[0] == u' ' && isEnglishLetter(behind[1]);
    // Covers both spellings: "CAN NOT" goes on with a blank and "not", while in "CANNOT" the "not"
    // follows at once.
    return isOneOf(token.lower, {"can", "may", "will"}) &&
           asciiLower(behind.substr(0, 4)).starts_with(behind.starts_with(u' ') ? " not" : "not");
}

// "Bill and I", "Turkey won": other words that are names too, such as "Sound" and "Job", seldom are meant so.
bool isUsualName(const std::string& word)
{
    // Asked about the first word of a row only, whose capital letter proves nothing by itself.
    return isOneOf(word,
                   {"bill",  "china",  "chad",  "turkey", "japan", "guinea", "amazon",  "apple", "google",
                    "tom",   "jack",   "mark",  "frank",  "will",  "john",   "joe",     "ken",   "henry",
                    "nick",  "victor", "robin", "ray",    "sue",   "grace",  "lily",    "daisy", "jenny",
                    "jerry", "josh",   "iris",  "earl",   "eve",   "martin", "heather", "emma"});
}

// "in China", where no china is
void preferName(std::vector<Choice>& choices)
{
    // Moves the first name among the meanings to the front and keeps the others in their order.
    // Without a name nothing changes.
    const auto name = std::ranges::find_if(choices, [](const Choice& choice) {
        return isNoUsualWord(choice) || choice.entry.wordClass == WordClass::ProperNoun;
    });
    if (name != choices.end())
        std::rotate(choices.begin(), name, name + 1);
}

// "Party A", "Vitamin A", "columns A and B": no article.
bool isLetterName(const Text& text, Range place)
{
    const Text letter = sub(text, place);
    // "I" is left out because it is a pronoun far more often than the name of a thing.
    if (letter.size() != 1 || letter[0] < u'A' || letter[0] > u'Z' || letter == u"I")
        return false;
    // Any other single capital is a name; only "A" can also be the article at the beginning of a
    // sentence and has to prove itself by its neighbours.
    if (letter != u"A")
        return true;
    // "A and B", "A to C": the article is not followed by these words.
    const std::string behind = asciiLower(std::u16string_view(text).substr(std::size_t(place.end())));
    if (behind.starts_with(" and ") || behind.starts_with(" or ") || behind.starts_with(" to "))
        return true;
    // The noun must stand directly before the letter, blank included, so "Party A" passes, but not
    // "party with A".
    const std::string before = asciiLower(std::u16string_view(text).substr(0, std::size_t(place.start)));
    return std::ranges::any_of(std::initializer_list<std::string_view>{"party ", "appendix ", "type ",
                                                                       "group ", "vitamin ", "plan ",
                                                                       "building "},
                               [&](std::string_view noun) { return before.ends_with(noun); });
}

// "Do NOT open it": capitals that only stress a word.
bool isStressed(const std::string& word)
{
    // The overload without the text, asked by addAbbreviation() after the other one. It also lists
    // "all" and "any", which the other does not.
    return isOneOf(word, {"not", "never", "no", "must", "shall", "should", "may", "only", "all", "any"});
}

// "IT" is not "it": an abbreviation means only what a dictionary has in capitals.
bool addAbbreviation(Slot& slot, const Token& token, const Text& text, const Lexicon& lexicon, bool lowers)
{
    // True means that the slot has its only candidate and singleWord() is done. False leaves the
    // slot untouched, and the word is read like any other.
    const std::vector<Choice>& choices = lexicon.find(token.lower);
    const std::string written = platform::toUtf8(sub(text, token.place));
    Candidate name{Tag::Noun, EnglishForm::Base, token.lower, {}, 0};
    // Compared letter by letter with what the sentence has, so an entry "it" does not answer for
    // "IT".
    std::ranges::copy_if(choices, std::back_inserter(name.choices),
                         [&](const Choice& choice) { return choice.entry.headword == written; });
    // A word of a closed class is entered even without a meaning: a noun without translation is
    // better than "IT" read as "it". A word that is neither closed nor in a dictionary in capitals
    // is refused. With `lowers` both are needed, a closed class and an entry in capitals.
    const bool isClosed = !closedClasses(token.lower).empty();
    if (isStressed(token.lower) || (name.choices.empty() && !isClosed) ||
        (lowers && (name.choices.empty() || !isClosed)))
        return false;
    slot.candidates.push_back(std::move(name));
    return true;
}

// One candidate for each closed class of the word, at the cost the table gives, even when no
// dictionary has a meaning for it.
void addClosed(Slot& slot, const Token& token, const Lexicon& lexicon, const Style& style)
{
    for (const ClosedClass& known : closedClasses(token.lower)) {
        // Where the style takes the apostrophe for a possessive, "'s" is not offered as "is", and
        // its other readings remain.
        if (token.lower == "'s" && known.tag == Tag::Be && style.apostrophePossessive)
            continue;
        // The table may name a base form for an inflected word; a null lemma means that the word
        // is its own.
        const std::string lemma = known.lemma ? known.lemma : token.lower;
        std::vector<Choice> choices;
        // Only meanings whose class leads to the same tag are taken, so a word of two classes does
        // not carry the translations of one into the other. Names are let through.
        std::ranges::copy_if(lexicon.find(lemma), std::back_inserter(choices), [&](const Choice& choice) {
            return tagOf(choice.entry.wordClass, known.form) == known.tag || isNoUsualWord(choice);
        });
        slot.candidates.push_back({known.tag, known.form, lemma, std::move(choices), known.cost});
    }
}

// "running" is rather a form of "run" than a word of its own, "characters" one of "character".
void preferForms(Slot& slot, const std::string& word)
{
    // A noun of one or two letters behind an inflected form is mostly an accident of spelling. It
    // is dropped only when the word is a noun with meanings of its own.
    const auto isChance = [](const Candidate& candidate) { // "bus" is no plural of "bu"
        return candidate.tag == Tag::Noun && candidate.form != EnglishForm::Base &&
               candidate.lemma.size() < 3;
    };
    // "owner", "number" and "customer" look like comparatives of "own", "numb" and "custom", and
    // such readings go whether or not the word has an entry.
    std::erase_if(slot.candidates, [](const Candidate& candidate) { // "offer" is no more "off"
        return candidate.form == EnglishForm::Comparative &&
               isOneOf(candidate.lemma, {"off", "own", "up", "in", "out", "shut", "numb", "lit", "custom"});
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
    // Without an inflected reading that has a meaning of its own, there is nothing to prefer, and
    // the word's own entry keeps its cost.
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
    // What the word's own entry costs extra when it competes with an inflected reading: 2 for
    // "running", 1.6 for a word in -s, 1 otherwise. A name in -s, such as "Windows", pays only 1,
    // so that it is not pushed behind the plural of "window".
    const double ownEntry = word.ends_with("ing") ? 2 : word.ends_with('s') && !isName ? 1.6 : 1;
    for (Candidate& candidate : slot.candidates)
        if (candidate.form == EnglishForm::Base && candidate.lemma == word) {
            // A rank below zero marks an entry that is itself a plural. It becomes cheaper instead
            // of dearer and takes the form S, so that the verb can agree with it; "news" stays
            // singular.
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
    // Closed classes have been entered before this is called. `before` marks where they end, so
    // that what follows can tell whether the dictionaries added anything.
    const bool isClosed = !closedClasses(token.lower).empty();
    const std::size_t before = slot.candidates.size();
    const auto read = [&](Abbreviations abbreviations) {
        for (const EnglishReading& reading : readingsOf(token.lower))
            addCandidates(slot.candidates, lexicon, reading, abbreviations);
    };
    const bool isAbbreviated = isInCapitals(platform::toUtf8(sub(text, token.place)));
    if (!isAbbreviated) // "idea" is not "IDEA"
        read(Abbreviations::Skipped);
    // Headwords in capitals are the second choice for a word in small letters: "nasa" finds "NASA"
    // when nothing else is there. A closed word does not get that far, so "it" is not read as
    // "IT".
    if (isAbbreviated || (slot.candidates.size() == before && !isClosed))
        read(Abbreviations::Count);
    // Derivation is the last resort, since a word with an entry needs no guess about its origin.
    if (slot.candidates.size() == before)
        addDerived(slot.candidates, lexicon, token.lower, style.splitCompounds);
    preferForms(slot, token.lower);
    // Nouns, verbs and participles are removed only where the user has no entry for the word.
    if (isOneOf(token.lower, {"out", "off"}) &&
        lexicon.findUsers(token.lower).empty()) // "ask her out": no thing
        std::erase_if(slot.candidates, [](const Candidate& candidate) {
            return candidate.tag == Tag::Noun || candidate.tag == Tag::Verb ||
                   candidate.tag == Tag::Participle;
        });
    // A closed word that is also a noun or verb is far more often the closed one, so its open
    // readings start two points behind and win only where the neighbours ask for them.
    for (std::size_t i = before; i < slot.candidates.size() && isClosed; ++i)
        slot.candidates[i].cost += 2;
}

// "Choose Open": what a menu or button is called. "Tom Brown": a name.
void addName(Slot& slot, const std::string& word)
{
    // The slot must not be empty here, since `best` is read without a check; singleWord() sees to
    // that.
    const auto best = std::ranges::min_element(slot.candidates, {}, &Candidate::cost);
    // A noun that is already cheap needs no help. The name is made only for a word whose best
    // reading is a verb or an adjective.
    const bool isUsualNoun = std::ranges::any_of(slot.candidates, [](const Candidate& candidate) {
        return candidate.tag == Tag::Noun && candidate.cost < 2;
    });
    if (isUsualNoun || (best->tag != Tag::Verb && best->tag != Tag::Adjective))
        return;
    // Half a point and more below the best reading, so the noun wins unless the neighbours speak
    // against it.
    const double cost = best->cost - 1.5;
    const auto known = std::ranges::find_if(slot.candidates, [](const Candidate& candidate) {
        return candidate.tag == Tag::Noun && !candidate.choices.empty() &&
               candidate.choices.front().entry.wordClass == WordClass::ProperNoun;
    });
    // A proper noun that the dictionary knows is made cheaper instead of being entered twice.
    if (known != slot.candidates.end()) {
        known->cost = cost;
        return;
    }
    // Copied before push_back(), which may move the candidates and leave `best` dangling. The name
    // keeps the meanings of the verb or adjective, and it is a label only when the word stands in
    // its base form: "Open", but not "Opened".
    Candidate name = *best;
    name.tag = Tag::Noun;
    name.isLabel = name.form == EnglishForm::Base && name.lemma == word;
    name.cost = cost;
    slot.candidates.push_back(std::move(name));
}

// "it may", but "in May"
bool isOnlyHelper(const Token& token, const Text& text)
{
    // All three words begin with m, so a small letter there rules out the month and leaves the
    // helping verb alone.
    return isOneOf(token.lower, {"may", "might", "must"}) &&
           text[static_cast<std::size_t>(token.place.start)] == u'm';
}

// `inSentence`: a capital letter does not come from the beginning of a sentence.
Slot singleWord(const Token& token, const Text& text, const Lexicon& lexicon, const Style& style,
                bool inSentence)
{
    Slot slot{token.place, {}};
    // Signs and letters used as names get a single candidate at no cost and with no meanings, so
    // they are carried over as they are written.
    if (!token.isWord || isLetterName(text, token.place)) {
        slot.candidates.push_back(
            {token.isWord ? Tag::Noun : Tag::Punctuation, EnglishForm::Base, token.lower, {}, 0});
        return slot;
    }
    if (isIdentifier(sub(text, token.place))) { // no dictionary knows "--no-color"
        slot.candidates.push_back({Tag::Noun, EnglishForm::Base, token.lower, {}, 0});
        return slot;
    }
    // "a 64-bit system" is read as an adjective first; the noun half a point behind is there for
    // "a ten-year-old sleeps". The first character must be a digit for "-bit".
    if (token.lower.ends_with("-year-old") ||
        (isNumber(token.lower.substr(0, 1)) && token.lower.ends_with("-bit"))) {
        slot.candidates.push_back({Tag::Adjective, EnglishForm::Base, token.lower, {}, 0});
        slot.candidates.push_back({Tag::Noun, EnglishForm::Base, token.lower, {}, 0.5});
        return slot;
    }
    // Has to come before the ordinary classes are entered, since an abbreviation should stand
    // alone in its slot. Outside a sentence, as in a title, capitals prove nothing, and the check
    // is left out.
    if (inSentence && isAbbreviation(text, token.place) && !isStressed(token, text) &&
        addAbbreviation(slot, token, text, lexicon, style.lowerCapitals))
        return slot;
    const bool isClosed = !closedClasses(token.lower).empty();
    addClosed(slot, token, lexicon, style);
    // A number is not looked up by addOpen(). A closed word is looked up only when it is known to
    // be an open word as well.
    if (isNumber(token.lower))
        slot.candidates.push_back({Tag::Number, EnglishForm::Base, token.lower, {}, 0});
    else if (!isClosed || (isAlsoOpen(token.lower) && !isOnlyHelper(token, text)))
        addOpen(slot, token, text, lexicon, style);
    // Inside a sentence a capital points to a name: names move to the front of the meanings, and a
    // candidate led by a proper noun becomes cheaper by 1.
    const char16_t first = text[static_cast<std::size_t>(token.place.start)];
    if (first >= u'A' && first <= u'Z' && inSentence && !slot.candidates.empty()) {
        for (Candidate& candidate : slot.candidates) {
            preferName(candidate.choices);
            // The lemma must be the word as written, so "Windows" gains by its own entry and not
            // as the plural of "window".
            const bool isName = candidate.lemma == token.lower && !candidate.choices.empty() &&
                                candidate.choices.front().entry.wordClass == WordClass::ProperNoun;
            candidate.cost -= isName ? 1 : 0; // Windows are no windows
        }
        // The slot is not empty here, which addName() relies on.
        if (!isClosed)
            addName(slot, token.lower);
    }
    // A name looks like a noun, whatever else the word can be.
    constexpr double Unknown = 4;
    const auto isNominal = [](const Candidate& candidate) {
        return candidate.tag == Tag::Noun || candidate.tag == Tag::Adjective;
    };
    // Whatever happened above, the slot returned here has at least one candidate, and later code
    // reads front() and the cheapest one without asking. The guess that an unknown word is a noun
    // is also added beside verbs and adverbs, when the word has no noun or adjective reading.
    if (slot.candidates.empty() ||
        (isEnglishLetter(first) && !isClosed && std::ranges::none_of(slot.candidates, isNominal))) {
        double cost = Unknown;
        const bool isSaid = !slot.candidates.empty() && slot.candidates.front().tag == Tag::Interjection &&
                            !isInCapitals(platform::toUtf8(sub(text, token.place)));
        // The guess must stay far behind a known reading: with "sorted" at 0.3 it costs max(4, 0.3
        // + 5) = 5.3. A capital inside the sentence makes a name likelier, and the guess stays at
        // 4.
        if ((first >= u'a' && !slot.candidates.empty()) || (isSaid && !inSentence)) // "sorted", "Yeah"
            cost = std::max(cost, std::ranges::min_element(slot.candidates, {}, &Candidate::cost)->cost + 5);
        slot.candidates.push_back({Tag::Noun, EnglishForm::Base, token.lower, {}, cost});
    }
    return slot;
}

enum class Entries { All, Users }; // whose headwords may hold signs: "C++", "Mr. Tanaka"

// "lightweight tent" is none of the dictionary's when the user has a word for "lightweight".
bool hasUsersPart(const std::vector<Token>& tokens, std::size_t first, std::size_t count,
                  const Lexicon& lexicon)
{
    // Looks up the tokens as they are written, without their base forms, and counts only nouns and
    // adjectives of the user's.
    const auto isOwn = [&](const Token& token) {
        return std::ranges::any_of(lexicon.findUsers(token.lower), [](const Choice& choice) {
            return choice.entry.wordClass == WordClass::Noun ||
                   choice.entry.wordClass == WordClass::Adjective;
        });
    };
    const auto begin = tokens.begin() + static_cast<std::ptrdiff_t>(first);
    // hasUsersWords() comes first, so the tokens are not searched when the user has registered
    // nothing. The stretch must lie inside the tokens.
    return lexicon.hasUsersWords() && std::any_of(begin, begin + static_cast<std::ptrdiff_t>(count), isOwn);
}

// "paid in advance", where the user has "in advance"
bool endsInUsersPhrase(const std::vector<Token>& tokens, std::size_t first, std::size_t count,
                       const Lexicon& lexicon)
{
    if (!lexicon.hasUsersWords())
        return false;
    // Grows the phrase from its end. For "paid in advance" it starts with "advance" and then tries
    // "in advance". The loop stops before the first token, so neither the whole nor a single word
    // is tried, and an entry of two words is never refused here.
    std::string phrase = tokens[first + count - 1].lower;
    for (std::size_t i = first + count - 1; i > first + 1; --i) {
        phrase = tokens[i - 1].lower + " " + phrase;
        if (!lexicon.findUsers(phrase).empty())
            return true;
    }
    return false;
}

// "withdraws money", where the user has "withdraw" or "money". "Turn on" is another verb than "turn".
bool isActOfUsersWord(const std::vector<Token>& tokens, std::size_t first, std::size_t count,
                      const Lexicon& lexicon)
{
    // A last word of a closed class means a phrasal verb, which has a meaning of its own and is
    // not taken apart.
    if (!lexicon.hasUsersWords() || !closedClasses(tokens[first + count - 1].lower).empty())
        return false;
    const auto isOwnVerb = [](const Choice& choice) { return choice.entry.wordClass == WordClass::Verb; };
    // The first word is compared as a verb in all its base forms, since it is the one that is
    // inflected; the words behind it are compared as written.
    return hasUsersPart(tokens, first + 1, count - 1, lexicon) ||
           std::ranges::any_of(readingsOf(tokens[first].lower), [&](const EnglishReading& reading) {
               return std::ranges::any_of(lexicon.findUsers(reading.lemma), isOwnVerb);
           });
}

// "What do you want for your birthday?" is more than "What do you want?".
bool goesOnAsSentence(const std::vector<Token>& tokens, std::size_t first, std::size_t count)
{
    // Used only against entries that are a whole utterance. A sign behind the entry, or the end of
    // the tokens, shows that it is complete.
    return first + count < tokens.size() && tokens[first + count].isWord &&
           isOneOf(tokens[first].lower,
                   {"what", "how", "who", "where", "when", "why",  "is",   "are",   "do",  "does", "did",
                    "i",    "you", "he",  "she",   "it",   "that", "this", "there", "can", "let"});
}

// The longest entry of two or more words that begins at this token; its length in tokens, or 0.
std::size_t longestEntry(const std::vector<Token>& tokens, std::size_t first, const Lexicon& lexicon,
                         Slot& slot, Entries wanted = Entries::All)
{
    const bool isUsers = wanted == Entries::Users;
    // The first word is tried as written and as the base form of each verb it can be: "gave up" is
    // looked for as "gave up" and "give up".
    std::vector<std::string> starts = {tokens[first].lower};
    for (const EnglishReading& reading : readingsOf(tokens[first].lower))
        if (reading.wordClass == WordClass::Verb && reading.lemma != starts.front())
            starts.push_back(reading.lemma);
    // Stays across all spellings of the first word, so a later one can only equal or beat what an
    // earlier one found.
    std::size_t longest = 0;
    for (const std::string& start : starts) {
        std::string words = start;
        for (std::size_t count = 2; count <= MostWordsOfEntry && first + count <= tokens.size(); ++count) {
            words += ' ';
            // The prefix is tested with a blank at its end and before the next token is joined:
            // when no entry begins with "give ", longer stretches need not be tried. A sign ends
            // the entry too, except among the user's, whose headwords may hold signs.
            if (isUsers ? !lexicon.hasUsersPrefix(words)
                        : !tokens[first + count - 1].isWord || !lexicon.hasPrefix(words))
                break;
            words += tokens[first + count - 1].lower;
            std::vector<Candidate> found;
            // Closed classes of several words take the place of dictionary readings for the same
            // words, and only in the spelling of the sentence.
            if (!isUsers && start == starts.front() && !closedClasses(words).empty()) // "closed to traffic"
                for (const ClosedClass& known : closedClasses(words))
                    found.push_back({known.tag, known.form, words, {}, known.cost});
            else
                for (EnglishReading reading : dictionaryForms(words)) {
                    // The first word has already been taken back to its base form, so the reading
                    // of the whole knows only the base form. The true form is fetched from the
                    // token: "gave up" is looked up as "give up" and entered as Past. When the
                    // token can be two forms, both are entered.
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
            // Removes readings that the sentence or the user's own words speak against. Among the
            // user's entries only the origin counts.
            std::erase_if(found, [&](const Candidate& candidate) {
                if (isUsers)
                    return candidate.choices.empty() ||
                           !lexicon.isUsersOwn(candidate.choices.front().dictionary);
                // Nouns yield to a user's word inside them; all else yields to a user's phrase at
                // the end.
                if (candidate.tag == Tag::Noun ? hasUsersPart(tokens, first, count, lexicon)
                                               : endsInUsersPhrase(tokens, first, count, lexicon))
                    return true;
                if (candidate.tag != Tag::Noun && candidate.tag != Tag::Adverb &&
                    isActOfUsersWord(tokens, first, count, lexicon))
                    return true;
                if (candidate.tag == Tag::Interjection && goesOnAsSentence(tokens, first, count))
                    return true;
                const std::size_t next = first + count;
                const bool goesOn = next < tokens.size() && tokens[next].isWord;
                if (goesOn && candidate.lemma.starts_with("on ") && candidate.lemma.ends_with(" own") &&
                    closedClasses(tokens[next].lower).empty() &&
                    !isOneOf(tokens[next].lower,
                             {"yesterday", "today", "tomorrow", "tonight", "again", "now"}))
                    return true; // "sit on my own sofa"
                if (isOneOf(candidate.lemma, {"get free", "set free"}) && first + count < tokens.size() &&
                    tokens[first + count].isWord && closedClasses(tokens[first + count].lower).empty())
                    return true; // "get free delivery"
                if (candidate.lemma.ends_with(" as if") || candidate.lemma.ends_with(" as though"))
                    return true; // "acts as if he owned it"
                // Candidates without meanings, which are the closed classes, pass; the rest must
                // make one unit with the tokens around them.
                return !candidate.choices.empty() && !isUnit(candidate.choices.front(), tokens, first, count);
            });
            // Shorter finds are dropped, longer ones replace what was there, and finds of the same
            // length, from another spelling of the first word, stand side by side.
            if (found.empty() || count < longest)
                continue;
            if (count > longest)
                slot.candidates.clear();
            std::ranges::move(found, std::back_inserter(slot.candidates));
            longest = count;
        }
    }
    // The place reaches from the first token to the end of the last, with the blanks between them.
    // With no find the slot keeps its old place and candidates, so the result must be checked
    // before the slot is used.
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
    // A length without an entry does not end the search, since "in front" need not be in the table
    // for "in front of" to be found.
    for (std::size_t count = 2; count <= MostWordsOfClosed && first + count <= tokens.size(); ++count) {
        words += " " + tokens[first + count - 1].lower;
        const std::vector<ClosedClass>& closed = closedClasses(words);
        const Token* next = first + count < tokens.size() ? &tokens[first + count] : nullptr;
        // "up to" is a limit only before an amount or a word of a closed class, as in "up to 5
        // people" or "up to the roof".
        const bool isLimit = next && (isNumber(next->lower) || !closedClasses(next->lower).empty() ||
                                      isOneOf(next->lower, {"half", "several", "twice", "approximately"}));
        const bool isClause = words.starts_with("twice as ") && next && // "listen twice as much as we speak"
                              isOneOf(next->lower, {"i", "we", "he", "she", "they"});
        if (closed.empty() || isClause || (words == "up to" && !isLimit)) // "slide it up to turn it on"
            continue;
        // A longer find replaces the shorter one completely; the two do not compete in one slot.
        slot.candidates.clear();
        for (const ClosedClass& known : closed)
            slot.candidates.push_back(
                {known.tag, known.form, known.lemma ? known.lemma : words, {}, known.cost});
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
    // A number of one token is left to singleWord(), and no number at all gives `first`, which
    // ends here too.
    if (end < first + 2)
        return 0;
    std::string words = tokens[first].lower;
    for (std::size_t i = first + 1; i < end; ++i)
        words += " " + tokens[i].lower;
    // The words joined by blanks become the lemma, such as "5 million"; there are no meanings,
    // since numbers are not looked up.
    slot = {{tokens[first].place.start, tokens[end - 1].place.end() - tokens[first].place.start},
            {{Tag::Number, EnglishForm::Base, std::move(words), {}, 0}}};
    return end - first;
}

// Which tags can be the core of a phrase the user marked. For any other kind of phrase nothing
// can, so chooseHead() leaves its words alone.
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
        // For a verb phrase the first fitting word is kept, for the others each later one replaces
        // it, so the last wins. Only slots that lie wholly inside the phrase are looked at.
        if (isInside && std::ranges::any_of(slot.candidates, isHead) && (!head || phrase.code != VerbPhrase))
            head = &slot;
    }
    const auto isLast = [&](const Slot& slot) { return slot.place.end() == phrase.place.end(); };
    if (head && (phrase.code != AdverbPhrase || isLast(*head))) // "last Friday" is a time, "last" no adverb
        std::erase_if(head->candidates, std::not_fn(isHead));
}

// Unless it can be none
bool settleAsVerb(Slot& slot)
{
    // Refuses when the slot has no verb reading, so it never empties a slot. The result tells
    // whether the word is settled now.
    const auto isOther = [](const Candidate& candidate) { return candidate.tag != Tag::Verb; };
    if (std::ranges::all_of(slot.candidates, isOther))
        return false;
    std::erase_if(slot.candidates, isOther);
    return true;
}

// "Click Finish", "press Enter": what a button or key is called. Keys keep their names.
void nameControl(Slot& slot, Slot& verb, const Token& token, const Text& text)
{
    // The word must have a capital and be no closed word and no weekday. All this is checked
    // before the verb is touched, so a refusal here leaves both slots as they were.
    const char16_t first = text[static_cast<std::size_t>(token.place.start)];
    if (first < u'A' || first > u'Z' || !closedClasses(token.lower).empty() || slot.candidates.empty() ||
        isWeekday(token.lower))
        return;
    // Narrows the slot before, too: once the word is what is clicked or pressed, the word in front
    // has to be a verb.
    if (!settleAsVerb(verb))
        return;
    // A copy, because the candidates it comes from are replaced at the end. The cheapest reading
    // lends its meanings to the label.
    Candidate name = *std::ranges::min_element(slot.candidates, {}, &Candidate::cost);
    const bool isKey = verb.candidates.front().lemma == "press" &&
                       isOneOf(token.lower, {"enter", "escape", "esc", "tab", "shift", "delete", "insert",
                                             "home", "end", "backspace", "return", "space"});
    // Without meanings there is nothing to translate, so "press Enter" keeps the word on the key.
    if (isKey)
        name.choices.clear();
    name.tag = Tag::Noun;
    name.isLabel = !name.choices.empty() && name.choices.front().entry.wordClass != WordClass::ProperNoun;
    slot.candidates = {std::move(name)};
}

// "until the arrow points to it": where a verb can follow, a clause is likelier than a noun alone.
void preferClauses(std::vector<Slot>& slots)
{
    // Enough to turn the choice between preposition and subordinator, while both stay possible.
    constexpr double Likelier = 3;
    // Past forms are missing on purpose of safety in reading: many of them are participles as
    // well, and "until the door closed by him" has no finite verb for certain.
    const auto isFinite = [](const Candidate& word) {
        return (word.tag == Tag::Verb && word.form == EnglishForm::S) || word.tag == Tag::Be ||
               word.tag == Tag::Have || word.tag == Tag::Modal;
    };
    // Many tests here read candidates.front(). That is the candidate entered first, not the
    // cheapest; closed classes are entered before open ones, so it tells which function word the
    // token is.
    for (std::size_t i = 0; i < slots.size(); ++i) {
        // "what makes you laugh", "what needs to be done": what does so
        const bool isAsked = i > 0 && i + 1 < slots.size() &&
                             slots[i - 1].candidates.front().lemma == "what" &&
                             !(i == 1 && slots.back().candidates.front().lemma == "?");
        const bool isDoing =
            isAsked &&
            (isOneOf(slots[i + 1].candidates.front().lemma,
                     {"me",  "you",  "him",  "her",    "us",   "them", "it",  "to",
                      "the", "a",    "an",   "people", "my",   "your", "his", "their",
                      "our", "this", "that", "good",   "best", "like"}) ||
             (i > 2 && slots[i + 1].candidates.front().tag == Tag::Punctuation)); // "I know what works"
        const auto isDeed = [](const Candidate& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::S;
        };
        if (isDoing && std::ranges::any_of(slots[i].candidates, isDeed))
            std::erase_if(slots[i].candidates, std::not_fn(isDeed));
        // "got worse after your plumber left"
        const bool isEvent =
            i > 1 && i + 4 < slots.size() &&
            isOneOf(slots[i].candidates.front().lemma, {"after", "before"}) &&
            slots[i + 1].candidates.front().tag == Tag::Determiner &&
            std::ranges::any_of(slots[i + 2].candidates,
                                [](const Candidate& word) { return word.tag == Tag::Noun; }) &&
            std::ranges::any_of(slots[i + 3].candidates,
                                [](const Candidate& word) {
                                    return word.tag == Tag::Verb && word.form == EnglishForm::Past &&
                                           word.cost < 2;
                                }) &&
            slots[i + 4].candidates.front().tag == Tag::Punctuation;
        // The same for a plural noun without an article. As nothing marks the beginning of a
        // clause here, only verbs that commonly have no object count.
        const bool isOtherEvent = // "called off the strike after talks resumed"
            i > 1 && i + 3 < slots.size() &&
            isOneOf(slots[i].candidates.front().lemma, {"after", "before", "until"}) &&
            std::ranges::any_of(
                slots[i + 1].candidates,
                [](const Candidate& word) { return word.tag == Tag::Noun && word.form == EnglishForm::S; }) &&
            std::ranges::any_of(slots[i + 2].candidates,
                                [](const Candidate& word) {
                                    return word.tag == Tag::Verb && word.form == EnglishForm::Past &&
                                           isOneOf(word.lemma, {"resume", "fail", "end", "begin", "start",
                                                                "stop", "fall", "rise", "drop", "close",
                                                                "open", "leak", "arrive", "collapse"});
                                }) &&
            slots[i + 3].candidates.front().tag == Tag::Punctuation;
        // Only the subordinator becomes cheaper; the preposition keeps its cost and can still win.
        for (Candidate& candidate : slots[i].candidates)
            candidate.cost -= (isEvent || isOtherEvent) && candidate.tag == Tag::Subordinator ? Likelier : 0;
        const bool isAllowed = // "are not allowed to smoke": no smoke to which
            i > 0 && i + 1 < slots.size() && slots[i].candidates.front().lemma == "to" &&
            std::ranges::any_of(slots[i - 1].candidates,
                                [](const Candidate& word) {
                                    return isOneOf(word.lemma, {"allow", "permit", "forbid", "allowed",
                                                                "able", "unable", "permitted", "forbidden"});
                                }) &&
            std::ranges::any_of(slots[i + 1].candidates, [](const Candidate& word) {
                return word.tag == Tag::Verb && word.form == EnglishForm::Base;
            });
        // A slot with a single reading keeps it.
        if (isAllowed && slots[i].candidates.size() > 1)
            std::erase_if(slots[i].candidates,
                          [](const Candidate& word) { return word.tag == Tag::Preposition; });
        // With "which the warehouse stands belongs", "which" is three slots back, the article two,
        // and a finite verb follows at once. Two verbs in a row mean that "stands" closes the
        // inner clause and is no plural noun.
        const bool isInner = // "the land on which the warehouse stands belongs to the city"
            i > 2 && i + 1 < slots.size() &&
            isOneOf(slots[i - 3].candidates.front().lemma, {"which", "where"}) &&
            slots[i - 2].candidates.front().tag == Tag::Determiner &&
            std::ranges::any_of(slots[i].candidates, isDeed) &&
            std::ranges::any_of(slots[i + 1].candidates,
                                [&](const Candidate& word) { return isFinite(word) && word.cost < 2; });
        if (isInner)
            std::erase_if(slots[i].candidates, std::not_fn(isDeed));
        // An hour is no clause, so the subordinator is removed, and the search for a verb further
        // down is skipped.
        const bool isHour = // "orders placed after 3 p.m. will be shipped"
            i + 2 < slots.size() && slots[i + 1].candidates.front().tag == Tag::Number &&
            isOneOf(slots[i + 2].candidates.front().lemma, {"p.m.", "a.m.", "pm", "am", "o'clock"}) &&
            isOneOf(slots[i].candidates.front().lemma, {"after", "before", "until", "till"});
        if (isHour && slots[i].candidates.size() > 1)
            std::erase_if(slots[i].candidates,
                          [](const Candidate& word) { return word.tag == Tag::Subordinator; });
        // From here on only "until", "till" and "as" are treated.
        if (isHour || !isOneOf(slots[i].candidates.front().lemma, {"until", "till", "as"}))
            continue;
        const bool isDone = // "until the rain stopped and …"
            isOneOf(slots[i].candidates.front().lemma, {"until", "till"}) && i + 4 < slots.size() &&
            slots[i + 1].candidates.front().tag == Tag::Determiner &&
            std::ranges::any_of(slots[i + 3].candidates,
                                [](const Candidate& word) {
                                    return word.tag == Tag::Verb && word.form == EnglishForm::Past &&
                                           word.cost < 2;
                                }) &&
            isOneOf(slots[i + 4].candidates.front().lemma, {"and", "but", ",", ".", "again", "so"});
        // Looks for a finite verb from the third slot on, which leaves room for an article and a
        // noun: in "until the arrow points", "points" is at i + 3. A sign or a conjunction ends
        // the search, because a verb behind it belongs to another clause.
        bool hasVerb = isDone;
        for (std::size_t next = i + 3; next < slots.size() && !hasVerb; ++next) {
            const Tag tag = slots[next].candidates.front().tag;
            if (tag == Tag::Punctuation || tag == Tag::Coordinator || tag == Tag::Subordinator)
                break;
            hasVerb = std::ranges::any_of(slots[next].candidates, isFinite);
        }
        for (Candidate& candidate : slots[i].candidates)
            candidate.cost -= hasVerb && candidate.tag == Tag::Subordinator ? Likelier : 0;
    }
}

// "the six months ended September 30"
bool endsPeriod(const std::vector<Token>& tokens, std::size_t i)
{
    // Both neighbours must be there: a word for a period before and a date behind. slotsOf() then
    // makes "ended" a preposition, so that it is not read as the verb of the sentence.
    return i > 0 && i + 1 < tokens.size() && tokens[i].lower == "ended" &&
           isOneOf(tokens[i - 1].lower, {"months", "month", "year", "quarter", "period", "half", "weeks"}) &&
           (isMonthName(tokens[i + 1].lower) || isNumber(tokens[i + 1].lower));
}

// What the user fixed is one word; the result is the token behind it.
std::size_t addStretch(std::vector<Slot>& slots, const std::vector<Token>& tokens, std::size_t i,
                       const FixedStretch& stretch)
{
    // The candidate has no lemma and no meanings. What is to be said comes from the pieces of the
    // stretch, which analyseEnglish() attaches by comparing places.
    const bool isAdverb = stretch.code == AdverbPhrase || stretch.code == PrepositionPhrase;
    slots.push_back({stretch.place,
                     {{stretch.code == WholeClause ? Tag::Interjection
                       : isAdverb                  ? Tag::Adverb
                                                   : Tag::Fixed,
                       EnglishForm::Base,
                       {},
                       {},
                       0}}});
    // Steps over every token that begins inside the stretch; `last` ends up on the final one. The
    // caller has made sure that the first token does, so at least one is used up.
    std::size_t last = i;
    while (i < tokens.size() && tokens[i].place.start < stretch.place.end())
        last = i++;
    // Click "Save.": the full stop is the sentence's.
    const Token* mark = last > 0 ? &tokens[last - 1] : nullptr;
    // The last token is the closing quotation mark, so the one before it is the mark in question.
    // For Click "Save." it gets a slot of its own behind the quotation, but only when no other
    // sign follows that could end the sentence.
    const bool endsInside = mark && stretch.code == Quotation && isOneOf(mark->lower, {".", ","}) &&
                            (i == tokens.size() || tokens[i].isWord);
    if (endsInside)
        slots.push_back({mark->place, {{Tag::Punctuation, EnglishForm::Base, mark->lower, {}, 0}}});
    return i;
}

// "USB cable" is USBケーブル, with what the user wants "cable" to be.
void sayUsersParts(std::span<const Token> parts, Slot& slot, const Lexicon& lexicon)
{
    // Goes through the words of a group one by one and replaces, in its translation, the usual
    // rendering of each by the user's noun.
    for (const Token& part : parts) {
        std::string noun;
        std::vector<Choice> own;
        // The first noun reading for which the user has an entry is taken; `noun` keeps its base
        // form for the searches below.
        for (const EnglishReading& reading : readingsOf(part.lower))
            if (own.empty() && reading.wordClass == WordClass::Noun)
                own = lexicon.findUsers(noun = reading.lemma);
        if (own.empty() || own.front().entry.wordClass != WordClass::Noun)
            continue;
        const std::vector<Choice> meanings = lexicon.find(noun);
        for (Candidate& candidate : slot.candidates) {
            if (candidate.tag != Tag::Noun || candidate.choices.empty())
                continue;
            Choice& whole = candidate.choices.front();
            std::string& said = whole.entry.translation;
            // Finds which of the basic meanings was used for this part. If none occurs in the
            // translation, the English word itself is looked for, since some parts are left
            // untranslated.
            const auto usual = std::ranges::find_if(meanings, [&](const Choice& meaning) {
                return meaning.dictionary == BasicDictionary &&
                       said.find(meaning.entry.translation) != said.npos;
            });
            const std::string& usually = usual == meanings.end() ? noun : usual->entry.translation;
            std::size_t place = said.find(usually);
            if (place == said.npos) // "USB"
                place = asciiLower(platform::fromUtf8(said)).find(usually);
            if (place == said.npos)
                continue;
            // The whole now counts as coming from the user's dictionary. Only the first meaning of
            // each noun is changed.
            said.replace(place, usually.size(), own.front().entry.translation);
            whole.dictionary = own.front().dictionary;
        }
    }
}

// Numbers, names and entries of several words; the result is their length in tokens, or 0.
std::size_t longestGroup(const std::vector<Token>& tokens, std::size_t i, const Text& text,
                         const Lexicon& lexicon, Slot& slot)
{
    // The user's entries come before everything else, numbers and names included, and may even
    // begin with a sign.
    if (lexicon.hasUsersWords())
        if (const std::size_t own = longestEntry(tokens, i, lexicon, slot, Entries::Users))
            return own;
    if (!tokens[i].isWord)
        return 0;
    // The order is the precedence: each search runs only when those before it found nothing and
    // returned 0.
    std::size_t count = scaledNumber(tokens, i, slot);
    if (!count)
        count = fullName(tokens, i, text, lexicon, slot);
    if (!count)
        count = titledName(tokens, i, text, lexicon, slot);
    if (!count)
        count = companyName(tokens, i, text, lexicon, slot);
    const std::size_t closed = !count ? longestClosed(tokens, i, slot) : 0;
    if (closed) { // "ahead of schedule" says more than "ahead of"
        // A slot of its own, since longestEntry() would overwrite the closed class that may still
        // be needed.
        Slot entry;
        const std::size_t longer = longestEntry(tokens, i, lexicon, entry);
        const auto isWhole = [](const Slot& group) { // "Out of order", too
            return group.candidates.front().tag == Tag::Adverb ||
                   std::ranges::any_of(group.candidates,
                                       [](const Candidate& word) { return word.tag == Tag::Interjection; });
        };
        // A longer entry wins only as an adverb or a whole utterance, because only then does it
        // stand complete where the closed words would have opened a phrase.
        if (longer > closed && isWhole(entry))
            slot = std::move(entry);
        count = longer > closed && isWhole(slot) ? longer : closed;
    }
    // "December 31" is a date, not New Year's Eve.
    const bool isDate =
        i + 1 < tokens.size() && isNumber(tokens[i + 1].lower) && isMonthName(tokens[i].lower);
    if (!count && !isDate) {
        count = longestEntry(tokens, i, lexicon, slot);
        if (count && lexicon.hasUsersWords())
            sayUsersParts({tokens.begin() + static_cast<std::ptrdiff_t>(i), count}, slot, lexicon);
    }
    // Given names come last, after the dictionaries had their turn.
    return count ? count : givenName(tokens, i, text, lexicon, slot);
}

// "is paid weekly", but "a weekly magazine", "The magazine is weekly"
bool isHowOften(const std::vector<Token>& tokens, std::size_t i)
{
    // The word before must be an open one and no object may follow: in "is paid weekly" it is
    // "paid", while "a" and "is" are closed words and leave the adjective possible.
    return i > 1 &&
           isOneOf(tokens[i].lower, {"daily", "weekly", "monthly", "yearly", "quarterly", "hourly"}) &&
           closedClasses(tokens[i - 1].lower).empty() && tokens[i - 1].isWord &&
           (i + 1 == tokens.size() || !tokens[i + 1].isWord || !closedClasses(tokens[i + 1].lower).empty());
}

// "a tree fell on the road": nobody fells it
bool isOnlyPast(const std::vector<Token>& tokens, std::size_t i)
{
    // These are past forms of "fall", "find", "feel" and "bear" and also base forms of other
    // verbs. Only behind "to", a helping verb or a conjunction is the base form kept.
    return isOneOf(tokens[i].lower, {"fell", "found", "felt", "bore"}) &&
           (i == 0 || !isOneOf(tokens[i - 1].lower, {"to", "will", "would", "can", "could", "may", "must",
                                                     "not", "should", "or", "and", "help"}));
}

// A word alone, which may be what a button is called: "click Save", "scroll down to Display".
Slot wordBehind(std::vector<Slot>& slots, const std::vector<Token>& tokens, std::size_t i, const Text& text,
                const Lexicon& lexicon, const Style& style, bool inSentence)
{
    // Starts from the readings of the word by itself and strikes out those that the tokens next to
    // it rule out. This happens before the costs are compared, so what is removed here cannot win
    // later.
    Slot slot = singleWord(tokens[i], text, lexicon, style, inSentence);
    if (tokens[i].lower == "her" && (i == 0 || !tokens[i - 1].isWord)) // "Her contract ends in March"
        std::erase_if(slot.candidates, [](const Candidate& word) { return word.tag != Tag::Determiner; });
    // "ask her out": no noun follows that she could own.
    if (tokens[i].lower == "her" && i + 1 < tokens.size() &&
        isOneOf(tokens[i + 1].lower, {"out", "off", "away"}))
        std::erase_if(slot.candidates, [](const Candidate& word) { return word.tag == Tag::Determiner; });
    const bool isBeforeHour = // "Children who arrive after 9:00 must …"
        isOneOf(tokens[i].lower, {"after", "before", "until", "till", "since"}) && i + 1 < tokens.size() &&
        (tokens[i + 1].lower.find(':') != std::string::npos ||
         (isMonthName(tokens[i + 1].lower) && i + 2 < tokens.size() && // "lasted until May and …"
          (!tokens[i + 2].isWord || isOneOf(tokens[i + 2].lower, {"and", "but", "or"}))));
    if (isBeforeHour)
        std::erase_if(slot.candidates, [](const Candidate& word) { return word.tag != Tag::Preposition; });
    // The capital alone is not enough; a preposition or a number must come before, as in "in May"
    // or "12 May".
    const bool isMonth = // "your letter of May 12"
        tokens[i].lower == "may" && i > 0 && text[static_cast<std::size_t>(tokens[i].place.start)] == u'M' &&
        (isOneOf(tokens[i - 1].lower, {"of", "in", "since", "until", "by", "from", "on", "last", "next"}) ||
         isNumber(tokens[i - 1].lower));
    // Asked only inside a sentence, so "March on!" at the beginning keeps its verb.
    const bool isMarch = // "From October to March the sun …"
        tokens[i].lower == "march" && inSentence &&
        text[static_cast<std::size_t>(tokens[i].place.start)] == u'M';
    if (isMonth || isMarch)
        std::erase_if(slot.candidates, [](const Candidate& word) { return word.tag != Tag::Noun; });
    const bool isRelated = // "the old menu, which hardly anyone used"
        tokens[i].lower == "which" && i > 1 && tokens[i - 1].lower == "," && tokens.back().lower != "?";
    if (isRelated)
        std::erase_if(slot.candidates, [](const Candidate& word) { return word.tag != Tag::Relative; });
    // In "a room in which", "a" is three tokens back and "room" two. Where the article is further
    // away, as in "a large room in which", the list of nouns decides.
    const bool isPlace = // "a room in which children play", but "asked in which room"
        tokens[i].lower == "which" && i > 2 && tokens.back().lower != "?" &&
        isOneOf(tokens[i - 1].lower,
                {"in", "on", "at", "from", "with", "under", "through", "by", "for", "to", "during"}) &&
        (isOneOf(tokens[i - 3].lower, {"a", "an", "the", "this", "that", "any", "every", "no", "some"}) ||
         isOneOf(tokens[i - 2].lower,
                 {"conditions", "room", "house", "film", "world", "place", "way", "circumstances", "cases",
                  "areas", "places", "rooms", "situations", "story", "game"}));
    if (isPlace)
        std::erase_if(slot.candidates, [](const Candidate& word) { return word.tag != Tag::Relative; });
    // For "found" the verb with the lemma "found" goes, and the past form of "find" stays.
    if (isOnlyPast(tokens, i))
        std::erase_if(slot.candidates, [&](const Candidate& word) {
            return word.tag == Tag::Verb && word.lemma == tokens[i].lower;
        });
    const bool actsOnSomebody = // "You're confusing me with my brother"
        i > 0 && i + 1 < tokens.size() && tokens[i].lower.ends_with("ing") &&
        isOneOf(tokens[i - 1].lower, {"is", "are", "was", "were", "am", "not", "be"}) &&
        isOneOf(tokens[i + 1].lower, {"me", "him", "us", "them"});
    const bool isDeed = // "wasn't wearing gloves", but "a trying day"
        isOneOf(tokens[i].lower, {"wearing", "trying"}) &&
        !(i > 0 && isOneOf(tokens[i - 1].lower, {"a", "the", "very", "most"}));
    if (actsOnSomebody || isDeed)
        std::erase_if(slot.candidates, [](const Candidate& word) { return word.tag == Tag::Adjective; });
    if (isOneOf(tokens[i].lower, {"will", "still"})) // "What will you do?", "books they still have"
        std::erase_if(slot.candidates, [](const Candidate& word) { return word.tag == Tag::Verb; });
    // "both" also ends in "th", so closed words are left out.
    if (i + 1 < tokens.size() && tokens[i + 1].lower == "century" && // "the 17th century"
        (tokens[i].lower.ends_with("th") || tokens[i].lower.ends_with("st")) &&
        closedClasses(tokens[i].lower).empty())
        slot.candidates = {{Tag::Adjective, EnglishForm::Base, tokens[i].lower, {}, 0}};
    if (isHowOften(tokens, i))
        std::erase_if(slot.candidates, [](const Candidate& word) { return word.tag != Tag::Adverb; });
    // slots.back() is the slot of the word before, which nameControl() may settle as a verb.
    if (i > 0 && choosesControl(tokens[i - 1].lower))
        nameControl(slot, slots.back(), tokens[i], text);
    const char16_t letter = text[static_cast<std::size_t>(tokens[i].place.start)];
    constexpr double Name = 3; // "scroll down to Display": no action
    // `inSentence` is true only with a token before this one, so tokens[i - 1] exists.
    if (inSentence && isOneOf(tokens[i - 1].lower, {"to", "off", "on", "open"}) && letter >= u'A' &&
        letter <= u'Z')
        for (Candidate& candidate : slot.candidates)
            candidate.cost += candidate.tag == Tag::Verb ? Name : 0;
    return slot;
}

// Walks through the tokens from left to right. At each one a stretch fixed by the user goes first,
// then the longest group of words, then the word alone; `i` moves on by as many tokens as were
// used.
std::vector<Slot> slotsOf(const std::vector<Token>& tokens, const Text& text, const Lexicon& lexicon,
                          const Style& style, const std::vector<FixedStretch>& fixed)
{
    std::vector<Slot> slots;
    const auto isSmall = [&](const Token& token) {
        const char16_t first = text[static_cast<std::size_t>(token.place.start)];
        return first >= u'a' && first <= u'z' && closedClasses(token.lower).empty();
    };
    const bool hasSmallWords =
        std::ranges::any_of(tokens, isSmall); // no title, where every word has a capital
    for (std::size_t i = 0; i < tokens.size();) {
        // Stretches without pieces fix no wording, only what kind of phrase the words are. They
        // are passed over here and used by chooseHead() at the end.
        const auto stretch = std::ranges::find_if(fixed, [&](const FixedStretch& candidate) {
            return !candidate.pieces.empty() && candidate.place.start <= tokens[i].place.start &&
                   tokens[i].place.start < candidate.place.end();
        });
        if (stretch != fixed.end()) {
            i = addStretch(slots, tokens, i, *stretch);
            continue;
        }
        Slot slot;
        std::size_t count = longestGroup(tokens, i, text, lexicon, slot);
        // A group may lie wholly inside a marked phrase but must not reach across its border.
        const auto isCrossed = [&](const FixedStretch& candidate) {
            const bool isInside =
                candidate.place.start <= slot.place.start && slot.place.end() <= candidate.place.end();
            return !isInside && candidate.place.start < slot.place.end() &&
                   slot.place.start < candidate.place.end();
        };
        auto crossed = count ? std::ranges::find_if(fixed, isCrossed) : fixed.end();
        // When the phrase began at or before this token, a shorter group inside it may still fit.
        // The search is repeated on a copy of the tokens cut off at the end of the phrase; indexes
        // stay the same, and the slot is emptied first so that nothing of the old group remains.
        if (crossed != fixed.end() && crossed->place.start <= tokens[i].place.start) {
            const auto end = std::ranges::find_if(tokens, [&](const Token& token) { // "[gave up] smoking"
                return token.place.start >= crossed->place.end();
            });
            slot = {};
            count = longestGroup({tokens.begin(), end}, i, text, lexicon, slot);
            crossed = count ? std::ranges::find_if(fixed, isCrossed) : fixed.end();
        }
        const bool crossesStretch = crossed != fixed.end();
        // Overrules a group that was found at this token.
        if (endsPeriod(tokens, i)) {
            slot = {tokens[i].place, {{Tag::Preposition, EnglishForm::Base, "ended", {}, 0}}};
            count = 1;
        } else if (!count || crossesStretch) {
            // Rewriting can put several tokens at the place of the first word, so the place is
            // compared and not only the index: all of them count as the beginning. After a sign
            // other than a comma or a quotation mark, a capital proves nothing either.
            const bool goesOn = i > 0 && tokens[i].place.start != tokens.front().place.start &&
                                (tokens[i - 1].isWord || // "After lunch, Tom …"
                                 isOneOf(tokens[i - 1].lower, {",", "\"", "\u201d"}));
            const bool inSentence = goesOn && hasSmallWords;
            slot = wordBehind(slots, tokens, i, text, lexicon, style, inSentence);
            count = 1;
        }
        slots.push_back(std::move(slot));
        i += count;
    }
    // Needs all slots, since the head of a phrase may be any word in it.
    for (const FixedStretch& stretch : fixed)
        if (stretch.pieces.empty())
            chooseHead(slots, stretch);
    // A quotation as the thing chosen shows that the word before is a verb. "open" is trusted with
    // this only as the first word.
    for (std::size_t i = 1; i < slots.size(); ++i) { // "Open Settings", "or click Browse"
        const std::string before = asciiLower(sub(text, slots[i - 1].place));
        const bool isChosen = (i == 1 && before == "open") || choosesControl(before);
        if (isChosen && std::ranges::any_of(fixed, [&](const FixedStretch& stretch) {
                return stretch.code == Quotation && stretch.place == slots[i].place;
            }))
            settleAsVerb(slots[i - 1]);
    }
    // Runs before the neighbours are settled and lowers costs on which the search for the row
    // depends.
    preferClauses(slots);
    settleByNeighbours(slots);
    // "Should you need help, …" is a condition when nothing is asked.
    if (slots.size() > 3 && tokens.front().lower == "should" && tokens.back().lower != "?" &&
        std::ranges::find(tokens, std::string(","), &Token::lower) != tokens.end())
        slots.front().candidates = {{Tag::Subordinator, EnglishForm::Base, "should", {}, 0}};
    return slots;
}

// "to not break it" is "not to break it".
void moveDenials(std::vector<Token>& tokens, const std::vector<FixedStretch>& fixed)
{
    for (std::size_t i = 0; i + 2 < tokens.size(); ++i) {
        Token &to = tokens[i], &denial = tokens[i + 1];
        // Words the user fixed keep their order; one shared character with a stretch is enough to
        // stop the swap.
        const bool isFixed = std::ranges::any_of(fixed, [&](const FixedStretch& stretch) {
            return stretch.place.start < denial.place.end() && to.place.start < stretch.place.end();
        });
        // In "to not only" the denial belongs to "only" and has to stay where it is.
        const bool isOnly = isOneOf(tokens[i + 2].lower, {"only", "just", "merely"});
        const bool isDeed = tokens[i + 2].lower.ends_with("ing"); // "is used to not sleeping"
        // The tokens change position together with their places, so after this the places need not
        // rise from one token to the next.
        if (to.lower == "to" && denial.lower == "not" && tokens[i + 2].isWord && !isOnly && !isDeed &&
            !isFixed)
            std::swap(to, denial);
    }
}

void putChosenFirst(std::vector<EnglishWord>& words, const Lexicon& lexicon)
{
    // Added words share the place of a written one and would otherwise take over the meaning that
    // was chosen for it.
    for (EnglishWord& word : words)
        if (const ChosenMeaning* chosen = lexicon.chosenAt(word.place); chosen && !word.isAdded) {
            // When the choice asks for another class and the word was not read so, it is left out:
            // takeChosenClasses() has already found that the sentence does not allow it.
            const bool isReadSo = std::ranges::any_of(word.choices, [&](const Choice& choice) {
                return choice.entry.wordClass == chosen->wordClass;
            });
            if (isReadSo || !chosen->changesClass)
                Lexicon::choose(*chosen, word.choices, englishMeanings(lexicon, asciiLower(word.surface)));
        }
}

// "northern Japan" is read as "northern part of Japan", where "of" and "Japan" have one place.
bool isAdded(const Slot& slot, const std::vector<Slot>& slots, const Text& text)
{
    // In "northern Japan" both "of" and "Japan" stand at the place of "Japan". Only "of" is a
    // preposition that differs from the written text, so only it counts as added.
    return std::ranges::count(slots, slot.place, &Slot::place) > 1 &&
           std::ranges::all_of(slot.candidates, [&](const Candidate& candidate) {
               return candidate.tag == Tag::Preposition &&
                      candidate.lemma != asciiLower(sub(text, slot.place));
           });
}

// Where the user chose a meaning of another class, that is the word's, if the sentence can be read so.
void takeChosenClasses(std::vector<Slot>& slots, Row& row, const Text& text, const Lexicon& lexicon)
{
    // How much dearer the best row may become through the user's choice: at a usual cost of 3, a
    // row of 4.9 is still taken, and one of 5 is not.
    constexpr double MostStrain = 1.9;
    for (Slot& slot : slots) {
        const ChosenMeaning* chosen = lexicon.chosenAt(slot.place);
        if (!chosen || !chosen->changesClass || isAdded(slot, slots, text))
            continue;
        const auto isOther = [&](const Candidate& candidate) {
            return std::ranges::none_of(candidate.choices, [&](const Choice& choice) {
                return choice.entry.wordClass == chosen->wordClass;
            });
        };
        // Measured anew for each word, so it includes the classes already forced on earlier slots.
        const double usualCost = RowSearch(slots).best().cost;
        // Kept so that the slot can be put back when the sentence does not allow the choice; the
        // row is not changed in that case, and its indexes still fit.
        std::vector<Candidate> usual = slot.candidates;
        // The class may be one that slotsOf() struck out or never entered, so the dictionaries are
        // asked again.
        if (std::ranges::all_of(slot.candidates, isOther))
            for (const EnglishReading& reading : dictionaryForms(asciiLower(sub(text, slot.place))))
                addCandidates(slot.candidates, lexicon, reading);
        // A candidate without meanings counts as another class and goes as well.
        std::erase_if(slot.candidates, isOther);
        for (Candidate& candidate : slot.candidates) // how seldom the word is one does not matter here
            candidate.cost = 0;
        // Whether the sentence can be read so, only the rules say: what is learnt tells how seldom it is.
        if (slot.candidates.empty() || RowSearch(slots).best().cost > usualCost + MostStrain)
            slot.candidates = std::move(usual);
        else
            row = likeliestRow(slots, lexicon.classExperience());
    }
}

} // namespace

// All base forms under which the words may be listed. A single word gives its own readings. Of
// several, the last is inflected in a noun or an adjective, "phone numbers" giving "phone number",
// and the first in a verb, "gives up" giving "give up". The words between stay as they are.
std::vector<EnglishReading> dictionaryForms(std::string_view words)
{
    const std::size_t first = words.find(' '), last = words.rfind(' ');
    if (first == std::string_view::npos)
        return readingsOf(words);
    std::vector<EnglishReading> found;
    // `before` and `behind` keep their blanks, so the parts are joined without adding any.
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

// True for "USB", "PCs" and "MP3": a plural s is taken off first, digits and signs do not matter,
// and two capitals are needed. "A" and "As" are therefore no abbreviations.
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
    // Base forms that differ from the words go first, so for "running" the meanings of "run" come
    // before those of the entry "running". The order within both halves is kept.
    std::ranges::stable_partition(readings,
                                  [&](const EnglishReading& reading) { return reading.lemma != words; });
    std::vector<Choice> meanings;
    // Two readings can share a lemma, such as a past form and a participle, and would bring the
    // same entry twice; entries already there are skipped.
    for (const EnglishReading& reading : readings)
        for (const Choice& choice : lexicon.find(reading.lemma, dictionaries))
            if (fits(choice.entry.wordClass, reading.wordClass) &&
                std::ranges::none_of(meanings, [&](const Choice& known) {
                    return known.entry == choice.entry && known.dictionary == choice.dictionary;
                }))
                meanings.push_back(choice);
    return meanings;
}

// Whether digits stand for words that are no number by themselves.
static bool saysOtherwise(const std::string& lemma, const Text& written)
{
    // True makes analyseEnglish() show the lemma instead of the written text.
    if (written.find(u" by ") != Text::npos) // "70 by 140 cm"
        return true;
    // "7.30" that was read as the time "7:30": without this it would look like a decimal number.
    const bool isClock = lemma.find(':') != std::string::npos && written.find(u':') == Text::npos; // "7.30"
    // The lemma must be plain figures. "half past six" with the lemma "6:30" is replaced, while "5
    // million" has letters in its lemma and stays as written.
    return lemma.find_first_not_of("0123456789.:") == std::string::npos &&
           (isClock || std::ranges::any_of(written, isEnglishLetter));
}

// What the user has a word for, or chose one for here, is read as it was written.
static bool keepsUsersWords(const std::vector<Token>& written, const std::vector<Token>& plain,
                            const Lexicon& lexicon)
{
    // A word also counts when a phrase of the user's begins with it, because changing it would
    // keep that phrase from being found later.
    const auto isOwn = [&](const std::string& word) {
        return !lexicon.findUsers(word).empty() || lexicon.hasUsersPrefix(word + " ");
    };
    // Compares the tokens before and after one pass. A word is kept when a token with the same
    // place and the same letters is still there, wherever it now stands in the row.
    return std::ranges::all_of(written, [&](const Token& token) {
        const bool isKept = std::ranges::any_of(plain, [&](const Token& other) {
            return other.place == token.place && other.lower == token.lower;
        });
        // Signs may change freely. For a word, a chosen meaning, an entry and the entries of its
        // base forms all count as the user's.
        return isKept || !token.isWord ||
               !(lexicon.chosenAt(token.place) || isOwn(token.lower) ||
                 std::ranges::any_of(readingsOf(token.lower),
                                     [&](const auto& reading) { return isOwn(reading.lemma); }));
    });
}

std::vector<Slot> possibleWords(const Text& sentence, Range part, const Lexicon& lexicon, const Style& style,
                                const std::vector<FixedStretch>& fixed, const Borders& borders)
{
    std::vector<Token> tokens = tokensOf(sentence, part, borders);
    // The passes run in this order, each on what the one before left. With fixed stretches
    // spellShortForms() takes the first place as well and so runs twice.
    for (const auto simplify :
         {fixed.empty() ? &sayWhatDeedsMake : &spellShortForms, // phrases of the user's stay whole
          &spellShortForms,
          &spellDenials,
          &sayUnsaidDeeds,
          &tellRemarksApart,
          &tieLoosePhrases,
          &completeMeasuredRemarks,
          &completeComparedAmounts,
          &tellSideClausesApart,
          &repeatLeftOutWords,
          &supplyJoints,
          &holdPhrasesTogether,
          &joinMoments,
          &simplifySpeech,
          &simplifyTurns,
          &simplifyJoinedClauses,
          &simplifyPatterns,
          &simplifyComposed,
          &saySetPhrasesPlainly,
          &findSufferedDeeds,
          &sayWhoTold,
          &sayDeadlineOnce,
          &simplifySayings}) {
        // The copy is made only when there is something of the user's to protect. Otherwise
        // `written` is empty, keepsUsersWords() is true for it, and the pass stands.
        const bool mayUndo = lexicon.hasUsersWords() || lexicon.hasChosen();
        const std::vector<Token> written = mayUndo ? tokens : std::vector<Token>();
        simplify(tokens);
        // A pass that touched a word of the user's is undone as a whole, with its other changes,
        // and the next one starts from the tokens before it.
        if (!keepsUsersWords(written, tokens, lexicon))
            tokens = written;
    }
    // Amounts, rates and denials are put in order after the passes and are not undone for the
    // user's words.
    arrangeAmounts(tokens);
    sayRatesPlainly(tokens);
    moveDenials(tokens, fixed);
    std::vector<Slot> slots = slotsOf(tokens, sentence, lexicon, style, fixed);
    // Works on the finished slots, since questions and contact clauses are told by the possible
    // classes and no longer by the letters alone.
    settleQuestion(slots);
    markContactClauses(slots, sentence);
    return slots;
}

std::vector<EnglishWord> analyseEnglish(const Text& sentence, Range part, const Lexicon& lexicon,
                                        const Style& style, const std::vector<FixedStretch>& fixed,
                                        const Borders& borders)
{
    std::vector<Slot> slots = possibleWords(sentence, part, lexicon, style, fixed, borders);
    // One index for each slot. Whoever changes the candidates of a slot after this has to search
    // the row again, as takeChosenClasses() does.
    Row row = likeliestRow(slots, lexicon.classExperience());
    takeChosenClasses(slots, row, sentence, lexicon);
    std::vector<EnglishWord> words;
    words.reserve(slots.size());
    std::vector<bool> added;
    // Has to be settled for all slots before the next loop, which moves the lemmas out of the
    // candidates that isAdded() compares.
    for (const Slot& slot : slots)
        added.push_back(isAdded(slot, slots, sentence));
    for (std::size_t i = 0; i < slots.size(); ++i) {
        Candidate& chosen = slots[i].candidates[row.candidates[i]];
        EnglishWord& word = words.emplace_back();
        word.place = slots[i].place;
        // The surface is the original text at that place, even where rewriting changed the token.
        word.surface = sentence.substr(static_cast<std::size_t>(word.place.start),
                                       static_cast<std::size_t>(word.place.length));
        word.lemma = std::move(chosen.lemma);
        word.tag = chosen.tag;
        word.form = chosen.form;
        word.choices = std::move(chosen.choices);
        word.isLabel = chosen.isLabel;
        word.isAdded = added[i];
        if (word.tag == Tag::Number && saysOtherwise(word.lemma, word.surface))
            word.surface = platform::fromUtf8(word.lemma); // "half past six"
        if (word.surface == u"gon")                        // "gonna"
            word.surface = u"going";
        word.isPerson = chosen.tag == Tag::Noun && lexicon.has(Lexicon::IsPerson, word.lemma);
        // Pointers into the lexicon: it must outlive the words.
        word.senses = &lexicon.verbSenses();
        word.attachments = &lexicon.attachments();
        // False for the first word, and also for words that share a place with the one before,
        // since no gap lies between them.
        word.blankBefore = i > 0 && slots[i - 1].place.end() < word.place.start;
        // The pieces go only to a word with exactly the place of the stretch; the mark for a
        // phrase behind its noun goes to the word at which that phrase begins.
        for (const FixedStretch& stretch : fixed) {
            if (stretch.place == word.place)
                word.fixed = stretch.pieces;
            word.modifiesNoun |=
                stretch.code == AdjectivePhraseBehind && stretch.place.start == word.place.start;
        }
    }
    // The passes from here on work on whole words with a settled class, each on the result of the
    // one before.
    tellOpeningPhrasesApart(words);
    putWordsInPlace(words, lexicon);
    reviewEnglish(words, lexicon);
    findMainVerbs(words, lexicon);
    tellAlikeFormsApart(words, lexicon);
    chooseNounMeanings(words);
    // "Tom sleeps", "Bill and I": one thing alone would have its article.
    const auto isCapital = [](const EnglishWord& word) {
        return word.surface.front() >= u'A' && word.surface.front() <= u'Z';
    };
    // A word the user registered is as good as a usual name for the check below.
    const bool isOwnWord = !words.empty() && !words[0].choices.empty() &&
                           words[0].choices.front().source == Choice::Source::OwnWord;
    // The first word has a capital anyway, so more is asked: a noun in its base form, not in
    // capitals throughout, and no small noun behind it. "Turkey won" passes, "Turkey sandwiches"
    // does not.
    if (words.size() > 1 && words[0].tag == Tag::Noun && words[0].form == EnglishForm::Base &&
        isCapital(words[0]) && !isInCapitals(platform::toUtf8(words[0].surface)) &&
        (words[1].tag != Tag::Noun || isCapital(words[1])) && (isUsualName(words[0].lemma) || isOwnWord))
        preferName(words[0].choices);
    // Comes last so that what the user chose also goes before a name that was just moved to the
    // front.
    putChosenFirst(words, lexicon);
    return words;
}

} // namespace translation
