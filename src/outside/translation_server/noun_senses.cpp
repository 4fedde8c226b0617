/*
 * Picks the translation of a noun by the words around it and moves it to the front of that noun's
 * choices. For one noun, Companions walks its phrase, then the row of nouns it stands in, then
 * what is before and behind, and notes its finds as roles with words, which the conditions of the
 * sense lists are tested against. Where no line with conditions fits, the rest of the sentence
 * votes for a meaning instead. Only the choices change, so positions and addresses taken from the
 * sentence hold throughout the pass.
 */
#include "outside/translation_server/noun_senses.h"

#include "outside/dictionary/american_spelling.h"
#include "outside/translation_server/english_entries.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <string>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

bool isDescribing(const EnglishWord& word)
{
    return word.tag == Tag::Adjective || word.tag == Tag::Participle || word.tag == Tag::Ing;
}

bool isVerb(const EnglishWord& word)
{
    return word.tag == Tag::Verb || word.tag == Tag::Participle || word.tag == Tag::Ing;
}

// Stands between a verb and its subject or object without being either.
bool isBetween(const EnglishWord& word)
{
    return word.tag == Tag::Adverb || word.tag == Tag::Modal || word.tag == Tag::Have ||
           word.tag == Tag::Do || word.tag == Tag::Not || word.tag == Tag::To;
}

// Finds a listed word inside an entry of several words. The blanks put round both sides let only
// whole words match: "lose job" contains "job", "lose jobs" does not. A single word gives false.
bool isPartOf(const std::string& words, const std::vector<std::string>& listed)
{
    return words.find(' ') != words.npos && std::ranges::any_of(listed, [&](const std::string& word) {
               return (" " + words + " ").find(" " + word + " ") != words.npos;
           });
}

// The words that a noun stands with, each with its role.
class Companions
{
public:
    // The noun must have sense lists, as readPhrase uses them without a test. The order matters:
    // readPhrase sets first and last, readRow starts from these, and readBefore needs the
    // beginning of the entire row, so that in "shuffle the cards and dice" the dice get the verb,
    // too.
    Companions(const Words& words, std::size_t noun) : words(words), noun(noun), first(noun), last(noun)
    {
        readPhrase();
        const std::size_t start = readRow();
        readBefore(start);
        // In "guitar strings broke" the verb belongs to "strings", so for "guitar" nothing behind
        // the phrase is read.
        if (last == noun) {
            readBehind();
            if (!hasVerbBefore || (last + 1 < words.size() && words[last + 1].tag == Tag::Verb))
                readPredicate();
        }
    }

    // Tries the roles between the slashes until one has a fitting word: "of/n" is cut at 2 and
    // then at its end, 4, which gives "of" and "n". isAbsent turns round the result for all roles
    // together, so such a condition fails as soon as one of them fits.
    bool meets(const VerbSense::Condition& condition, const VerbSenses& senses) const
    {
        bool isThere = false;
        for (std::size_t from = 0; from <= condition.role.size() && !isThere;) {
            const std::size_t end = std::min(condition.role.find('/', from), condition.role.size());
            isThere = has(std::string_view(condition.role).substr(from, end - from), condition, senses);
            from = end + 1;
        }
        return isThere != condition.isAbsent;
    }

    bool has(const std::string& lemma) const
    {
        return std::ranges::any_of(all, [&](const Companion& companion) {
            return companion.word == lemma ||
                   (companion.word.starts_with(lemma) && companion.word[lemma.size()] == ' '); // "look at"
        });
    }

private:
    struct Companion
    {
        std::string role, word;
        bool isThing = false; // no verb and no adjective, which are of no kind
    };

    static bool fits(const Companion& companion, const VerbSense::Condition& condition,
                     const VerbSenses& senses)
    {
        // Nouns and pronouns are left to the lists, and so is everything when the condition names
        // neither kind nor word. Verbs and adjectives are compared with the listed words below.
        if (companion.isThing || (condition.kinds.none() && condition.nouns.empty()))
            return senses.fits(condition, companion.word) != condition.isAbsent;
        // "refer to" and "turn blue" are referring and turning, "turn off" is another verb.
        const std::size_t blank = std::min(companion.word.rfind(' '), companion.word.size());
        // "look at" is cut at 4, and as " at" is not among these endings, a listed "look" fits it.
        // "turn off" fits only a listed "turn off". For a single word blank is its size, and
        // nothing is cut.
        const bool hasJoint =
            blank < companion.word.size() && !isOneOf(std::string_view(companion.word).substr(blank),
                                                      {" up", " off", " on", " in", " out", " down", " away",
                                                       " over", " back", " through", " around", " along"});
        return std::ranges::any_of(condition.nouns, [&](const std::string& listed) {
            return listed == companion.word ||
                   (hasJoint && listed == std::string_view(companion.word).substr(0, blank));
        });
    }

    bool has(std::string_view role, const VerbSense::Condition& condition, const VerbSenses& senses) const
    {
        if (role == "near")
            return std::ranges::any_of(words, [&](const EnglishWord& word) {
                // Of the noun's own phrase only the other nouns count as near, not its adjectives.
                // Addresses can be compared because the words lie in one vector.
                const bool isOther = &word < &words[first] || &word > &words[last] || word.tag == Tag::Noun;
                return isOther && &word != &words[noun] &&
                       (word.tag == Tag::Noun || isDescribing(word) || isVerb(word)) &&
                       (fits({{}, word.lemma, word.tag == Tag::Noun}, condition, senses) ||
                        isPartOf(word.lemma, condition.nouns)); // "lose job"
            });
        return std::ranges::any_of(all, [&](const Companion& companion) {
            const bool isMeant = role == "by" ? !isOneOf(companion.role, {"det", "after", "many", "one"})
                                              : companion.role == role;
            return isMeant && fits(companion, condition, senses);
        });
    }

    // Notes a word in up to three forms. A person or name that the lists put into no kind is also
    // noted as "someone", so that one listed word can stand for all such people.
    void add(std::string_view role, const EnglishWord& word)
    {
        const bool isSomebody = word.tag == Tag::Noun && (word.isPerson || isName(word)) && word.senses &&
                                word.senses->kindsOf(word.lemma).none();
        const bool isThing = word.tag == Tag::Noun || word.tag == Tag::Pronoun;
        all.push_back({std::string(role), word.lemma, isThing});
        if (isSomebody)
            all.push_back({std::string(role), "someone", isThing});
        // The lemma of a participle or -ing form is the verb, so "boiling" alone would give
        // "boil". The surface is noted beside it for lists that name the quality.
        if (role == "is" && word.tag != Tag::Adjective) // "boiling", "faded"
            all.push_back({std::string(role), asciiLower(word.surface), isThing});
    }

    static bool isName(const EnglishWord& word)
    {
        return !word.choices.empty() && word.choices.front().entry.wordClass == WordClass::ProperNoun;
    }

    // "the new power plant's manager": the words of its own phrase
    void readPhrase()
    {
        // A noun also counts as plural when the lists lack its lemma: "contacts" as a word of its
        // own may be listed only as "contact".
        const bool isPlural =
            words[noun].form == EnglishForm::S ||
            !words[noun].senses->has("the " + dictionary::inAmericanSpelling(words[noun].lemma));
        all.push_back({isPlural ? "many" : "one", {}, false});
        while (last + 1 < words.size() && words[last + 1].tag == Tag::Noun)
            add("head", words[++last]);
        while (first > 0) {
            const EnglishWord& before = words[first - 1];
            const bool isPassive = before.tag == Tag::Participle && first > 1 &&
                                   (words[first - 2].tag == Tag::Have || words[first - 2].tag == Tag::Be);
            // Without a determiner before it, an -ing form may be the verb that rules the noun. It
            // is noted as a quality, but first stays to the right of it, so that readBefore can
            // meet it again as a verb.
            const bool isDeed =
                before.tag == Tag::Ing && (first < 2 || words[first - 2].tag != Tag::Determiner);
            if (before.tag == Tag::Noun)
                add("n", before);
            else if (isDescribing(before) && !isPassive) {
                add("is", before); // "has healing properties", but also "likes healing people"
                if (isDeed)
                    break;
            } else if (before.tag != Tag::Number && before.tag != Tag::Adverb)
                break;
            else if (before.tag == Tag::Number)
                all.push_back({"det", "number", false});
            --first;
        }
        if (first == 0)
            return;
        const EnglishWord& start = words[first - 1];
        // The possessive mark is a word by itself, so the owner stands two before first. It is
        // noted twice, as "of" also matches nouns behind a preposition, while "whose" is for
        // owners alone. Then first moves over the owner and its adjectives to reach the
        // determiners.
        if (start.tag == Tag::Possessive && first > 1) { // "the guitar's strings"
            add("of", words[first - 2]);
            add("whose", words[first - 2]);
            --first;
            while (first > 0 && (words[first - 1].tag == Tag::Noun || words[first - 1].tag == Tag::Adjective))
                --first;
        }
        for (; first > 0; --first) { // "all the strings", "both my strings"
            const EnglishWord& before = words[first - 1];
            const bool isSomebodys = isOneOf(before.lemma, {"my", "your", "his", "her", "our", "their"});
            if (before.tag != Tag::Determiner && !isSomebodys && before.lemma != "its")
                break;
            all.push_back({"det", before.lemma, false});
            if (isSomebodys) {
                all.push_back({"of", "someone", true});
                all.push_back({"whose", "someone", true});
            }
        }
    }

    // "parts and labour", "cards, dice and a board": gives where the row begins
    std::size_t readRow()
    {
        // With "cards, dice and a board" and the noun "board", first is 4. "dice" is noted and
        // start becomes 2, then "cards" and start becomes 0. The test for more than 1 keeps start
        // - 2 inside the sentence.
        std::size_t start = first;
        while (start > 1 && (words[start - 1].tag == Tag::Coordinator || words[start - 1].lemma == ",") &&
               words[start - 2].tag == Tag::Noun) {
            add("and", words[start - 2]);
            start -= 2;
            while (start > 0 &&
                   (words[start - 1].tag == Tag::Noun || words[start - 1].tag == Tag::Adjective ||
                    words[start - 1].tag == Tag::Determiner || words[start - 1].tag == Tag::Number))
                --start;
        }
        for (std::size_t next = last + 1; next + 1 < words.size() && words[next].tag == Tag::Coordinator;) {
            while (next + 1 < words.size() &&
                   (words[next + 1].tag == Tag::Determiner || words[next + 1].tag == Tag::Adjective))
                ++next;
            // A noun with a verb behind it begins a clause of its own: in "he cut the string and
            // the guitar fell" the guitar is in no row with the string.
            if (next + 1 < words.size() && words[next + 1].tag == Tag::Noun &&
                (next + 2 == words.size() || words[next + 2].tag != Tag::Verb))
                add("and", words[next + 1]);
            break;
        }
        return start;
    }

    // "break the string", "look at the string", "a pack of strings"
    void readBefore(std::size_t start)
    {
        std::size_t at = start;
        while (at > 0 && (words[at - 1].tag == Tag::Adverb ||
                          (words[at - 1].tag == Tag::Pronoun && at > 1 && isVerb(words[at - 2]))))
            --at; // "give him a break"
        if (at == 0)
            return;
        const EnglishWord& before = words[at - 1];
        if (isVerb(before) || before.tag == Tag::Have) {
            add("o", before);
            hasVerbBefore = true;
        }
        if (before.lemma == "have")
            readOwner(at - 1);
        if (before.tag != Tag::Preposition)
            return;
        hasVerbBefore = true; // and is no subject
        all.push_back({"after", before.lemma, false});
        // Looks for what the preposition hangs on. In "cut the bread with a knife" the knife gets
        // "after" with "with", "of" with "bread" and, from the walk further left, "o" with "cut
        // with".
        std::size_t ruling = at - 1;
        while (ruling > 0 && (words[ruling - 1].tag == Tag::Adverb || words[ruling - 1].tag == Tag::Pronoun))
            --ruling;
        if (ruling == 0)
            return;
        if (words[ruling - 1].tag == Tag::Noun)
            add(before.lemma == "of"     ? "part"
                : before.lemma == "with" ? "of" // "a watch with a white face"
                                         : "host",
                words[ruling - 1]);
        while (ruling > 0 && !isVerb(words[ruling - 1]) && words[ruling - 1].tag != Tag::Punctuation &&
               words[ruling - 1].tag != Tag::Subordinator && words[ruling - 1].tag != Tag::Relative)
            --ruling;
        if (ruling > 0 && isVerb(words[ruling - 1]) && before.lemma != "of")
            all.push_back({"o", words[ruling - 1].lemma + " " + before.lemma, false});
    }

    // "The guitar has six strings"
    void readOwner(std::size_t verb)
    {
        while (verb > 0 && isBetween(words[verb - 1]))
            --verb;
        if (verb > 0 && (words[verb - 1].tag == Tag::Noun || words[verb - 1].tag == Tag::Pronoun))
            add("of", words[verb - 1]);
    }

    // "strings of an old guitar", "strings that I bought", "strings made of steel"
    void readBehind()
    {
        std::size_t at = last + 1;
        // Follows two phrases at most, with the preposition itself as the role: "strings of a
        // guitar for beginners" gives "of" with "guitar" and "for" with "beginner".
        for (int phrases = 0; at + 1 < words.size() && words[at].tag == Tag::Preposition && phrases < 2;
             ++phrases) {
            const std::string joint = words[at].lemma;
            std::size_t inner = at + 1;
            while (inner < words.size() &&
                   (words[inner].tag == Tag::Determiner || words[inner].tag == Tag::Adjective ||
                    words[inner].tag == Tag::Number || words[inner].tag == Tag::Adverb ||
                    words[inner].tag == Tag::Participle || words[inner].tag == Tag::Ing))
                ++inner;
            for (;
                 inner < words.size() && (words[inner].tag == Tag::Noun || words[inner].tag == Tag::Pronoun);
                 ++inner) {
                add(joint, words[inner]);
                if (joint == "of" && words[inner].form == EnglishForm::S) // "the number of households"
                    all.push_back({"manyof", {}, false});
            }
            if (inner <= at + 1)
                break;
            at = inner;
        }
        if (at < words.size() && words[at].tag == Tag::Participle) {
            add("o", words[at]);
            return;
        }
        const bool isRelative = at < words.size() && words[at].tag == Tag::Relative;
        std::size_t next = at + (isRelative ? 1 : 0);
        const bool hasSubject =
            next < words.size() && (words[next].tag == Tag::Pronoun || words[next].tag == Tag::Determiner ||
                                    (isRelative && words[next].tag == Tag::Noun));
        if (!isRelative && !hasSubject)
            return;
        while (next < words.size() && !isVerb(words[next]) && words[next].tag != Tag::Be &&
               words[next].tag != Tag::Punctuation)
            ++next;
        if (next < words.size() && isVerb(words[next]))
            add(hasSubject ? "o" : "s", words[next]);
    }

    // "the strings broke", "the strings were changed", "the strings are new"
    void readPredicate()
    {
        std::size_t at = last + 1;
        while (at < words.size() && (isBetween(words[at]) || words[at].tag == Tag::Preposition ||
                                     words[at].tag == Tag::Determiner || words[at].tag == Tag::Adjective ||
                                     words[at].tag == Tag::Noun || words[at].tag == Tag::Number ||
                                     words[at].tag == Tag::Possessive))
            ++at;
        // "have" was skipped above as a helper. Unless the walk ended at a participle, it is taken
        // as the real verb: in "the line has twelve stops" the walk runs to the end, and this loop
        // goes back to "has" for "stops".
        for (std::size_t i = last + 1; i < at; ++i)
            if (words[i].lemma == "have" && (at == words.size() || words[at].tag != Tag::Participle))
                readPossession(i + 1);
        if (at >= words.size())
            return;
        if (words[at].tag == Tag::Verb) {
            if (words[at].lemma == "have")
                readPossession(at + 1);
            add("s", words[at]);
            return;
        }
        const bool isHelped = at > last + 1 && words[at - 1].tag == Tag::Have;
        if (words[at].tag == Tag::Participle && isHelped) {
            add("s", words[at]);
            return;
        }
        if (words[at].tag != Tag::Be)
            return;
        for (++at; at < words.size() && (isBetween(words[at]) || words[at].tag == Tag::Be ||
                                         words[at].tag == Tag::Determiner || words[at].tag == Tag::Number);)
            ++at;
        // After "be" the form tells the role: "were changed" gives "o" with "change", "are
        // breaking" gives "s" with "break", and "are new" gives "is" with "new".
        if (at < words.size() && (isVerb(words[at]) || isDescribing(words[at]) || words[at].tag == Tag::Noun))
            add(words[at].tag == Tag::Participle ? "o" : words[at].tag == Tag::Ing ? "s" : "is", words[at]);
    }

    // "The line has twelve stops"
    void readPossession(std::size_t at)
    {
        while (at < words.size() && words[at].tag != Tag::Noun && !isVerb(words[at]) &&
               words[at].tag != Tag::Punctuation && words[at].tag != Tag::Preposition)
            ++at;
        for (; at < words.size() && words[at].tag == Tag::Noun; ++at)
            add("has", words[at]);
    }

    const Words& words;
    std::size_t noun, first, last; // the noun and its phrase
    bool hasVerbBefore = false;
    std::vector<Companion> all;
};

// What may speak for a meaning: the other nouns, verbs and qualities of a sentence as the lists spell them
struct Company
{
    std::string lemma;
    const EnglishWord* word;
};

// Made once and shared by all nouns of the sentence, so it holds the noun in question, too;
// knownBy leaves that one out by its address.
std::vector<Company> companyOf(const Words& words)
{
    std::vector<Company> company;
    for (const EnglishWord& word : words)
        if (word.tag == Tag::Noun || isDescribing(word) || isVerb(word))
            company.push_back({dictionary::inAmericanSpelling(word.lemma), &word});
    return company;
}

// How many of the other words a meaning knows. Its own partners count twice.
std::size_t knownBy(const VerbSense& sense, const std::vector<Company>& company, const EnglishWord& noun,
                    const Companions& companions)
{
    // Only the first condition of an "amid" line is read, and it must exist.
    const VerbSense::Condition& listed = sense.beside.front();
    std::size_t known = 0;
    for (const auto& [lemma, word] : company)
        if (word != &noun &&
            (std::ranges::find(listed.nouns, lemma) != listed.nouns.end() || isPartOf(lemma, listed.nouns) ||
             (listed.kinds.any() && word->tag == Tag::Noun &&
              (word->senses->kindsOf(lemma) & listed.kinds).any())))
            known += companions.has(word->lemma) ? 2 : 1;
    return known;
}

// The meaning that most words of the sentence speak for. What the word means else has a word ahead.
const VerbSense* senseByCompany(const std::vector<Company>& company, const EnglishWord& noun,
                                const std::string& name, const Companions& companions)
{
    const VerbSense* best = nullptr;
    // A meaning needs at least 2 points: one companion, two looser words, or one looser word for
    // the usual meaning, which has a point of its own. With fewer the result is null, and on a tie
    // the earlier line stays.
    std::size_t most = 1;
    for (const VerbSense& sense : noun.senses->allOf("amid " + name)) {
        const bool isUsual =
            !noun.choices.empty() && noun.choices.front().entry.translation == sense.translation;
        const std::size_t known = knownBy(sense, company, noun, companions) + (isUsual ? 1 : 0);
        if (known > most)
            best = &sense;
        most = std::max(most, known);
    }
    return best;
}

void putFirst(EnglishWord& word, const VerbSense& sense)
{
    const auto usual = std::ranges::find_if(word.choices, [](const Choice& choice) {
        return choice.dictionary == BasicDictionary && !choice.isWanted();
    });
    if (usual == word.choices.end())
        return;
    const auto meant = std::find_if(usual, word.choices.end(), [&](const Choice& choice) {
        return choice.dictionary == BasicDictionary && choice.entry.translation == sense.translation;
    });
    if (meant != word.choices.end()) {
        // Choices "wanted, 1, 2, 3" with 1 as usual and 3 as meant become "wanted, 3, 1, 2": the
        // others keep their order.
        std::rotate(usual, meant, meant + 1);
        return;
    }
    Choice other = *usual; // of another spelling or number, which the lists don't have
    other.entry.translation = sense.translation;
    other.entry.grammar = "n";
    word.choices.insert(usual, std::move(other));
}

// How the lists have it: "labor" for "labour", "contact" for "contacts" that is a word of its own
std::string listedAs(const EnglishWord& word)
{
    const std::string noun = dictionary::inAmericanSpelling(word.lemma);
    if (word.senses->has("the " + noun) || word.senses->has("amid " + noun))
        return noun;
    // Tried only after the noun itself, so that a noun with lines of its own isn't traced back to
    // a singular. An empty result makes the caller leave the noun alone.
    for (const EnglishReading& reading : readingsOf(noun))
        if (reading.form == EnglishForm::S && reading.wordClass == WordClass::Noun &&
            word.senses->has("the " + reading.lemma))
            return reading.lemma;
    return {};
}

} // namespace

void chooseNounMeanings(Words& words)
{
    const std::vector<Company> company = companyOf(words);
    for (std::size_t i = 0; i < words.size(); ++i) {
        EnglishWord& word = words[i];
        // Companions relies on this test for missing lists. Fixed words and labels keep their
        // choices as they are.
        if (word.tag != Tag::Noun || !word.senses || !word.fixed.empty() || word.isLabel)
            continue;
        const std::string noun = listedAs(word);
        if (noun.empty())
            continue;
        const Companions companions(words, i);
        const VerbSense* sense =
            word.senses->findMeeting("the " + noun, [&](const VerbSense::Condition& condition) {
                return companions.meets(condition, *word.senses);
            });
        // A capital inside the sentence marks a name. A line of the lists may still fit it, but
        // the other words get no vote. The first word is excepted, as its capital tells nothing.
        const bool isName = i > 0 && word.surface.front() >= 'A' && word.surface.front() <= 'Z'; // "Windows"
        // A sense without conditions is only the fallback, so the company may overrule it. One
        // whose conditions were met stands.
        if ((!sense || sense->beside.empty()) && !isName)
            if (const VerbSense* known = senseByCompany(company, word, noun, companions))
                sense = known;
        if (sense)
            putFirst(word, *sense);
    }
}

} // namespace translation
