/*
 * Leads English words back to their base forms, builds the forms from a base, and chooses between
 * "a" and "an". Irregular words are parsed once into tables that serve both ways: readingsOf looks
 * up what a word can be, inflect how a form is written. What the tables lack goes by the spelling
 * rules in withEnding, and addRegular tests its guesses with the same function, so a change there
 * alters reading and writing together. Threads share the tables, but each keeps its own store of
 * readings.
 */
#include "outside/translation_server/english_forms.h"

#include "irregular_english.h"

#include <algorithm>
#include <array>
#include <map>
#include <unordered_map>
#include <unordered_set>

namespace translation {

namespace {

// Base, past, participle; one form for both when only two stand there. WordNet's list of irregular forms says
// which words are a form, but not which form, nor which is the usual one.
constexpr char irregularVerbs[] = R"(
arise arose arisen|awake awoke awoken|be was been|bear bore borne|beat beat beaten|become became become
begin began begun|bend bent|bet bet|bind bound|bite bit bitten|bleed bled|blow blew blown|break broke broken
breed bred|bring brought|broadcast broadcast|build built|burst burst|buy bought|cast cast|catch caught
choose chose chosen|cling clung|come came come|cost cost|creep crept|cut cut|deal dealt|dig dug|do did done
draw drew drawn|drink drank drunk|drive drove driven|eat ate eaten|fall fell fallen|feed fed|feel felt
fight fought|find found|flee fled|fly flew flown|forbid forbade forbidden|forsake forsook forsaken|forget forgot forgotten
forgive forgave forgiven|freeze froze frozen|get got gotten|give gave given|go went gone|grind ground
grow grew grown|hang hung|have had|hear heard|hide hid hidden|hit hit|hold held|hurt hurt|keep kept|kneel knelt|know knew known
lay laid|lead led|leave left|lend lent|let let|lie lay lain|light lit|lose lost|make made|mean meant|meet met
mistake mistook mistaken|overcome overcame overcome|overwrite overwrote overwritten|pay paid|prove proved proven
put put|quit quit|read read|rebuild rebuilt|reset reset|rewrite rewrote rewritten|ride rode ridden|ring rang rung
rise rose risen|run ran run|say said|see saw seen|seek sought|sell sold|send sent|set set|sew sewed sewn
rid rid|shake shook shaken|shed shed|shine shone|shoot shot|show showed shown|shrink shrank shrunk|shut shut|sing sang sung
sink sank sunk|sit sat|slay slew slain|sleep slept|slide slid|sling slung|speak spoke spoken|speed sped|spend spent|spin spun|spit spat|split split
spread spread|spring sprang sprung|stand stood|steal stole stolen|stick stuck|sting stung|stink stank stunk|strike struck|string strung
strive strove striven|swear swore sworn|sweep swept|swim swam swum|swing swung|take took taken|teach taught
swell swelled swollen|tear tore torn|tell told|think thought|throw threw thrown|thrust thrust|tread trod trodden
undergo underwent undergone|undertake undertook undertaken|undo undid undone|upset upset|offset offset|resell resold|reset reset|forecast forecast|wake woke woken|wear wore worn|weave wove woven
weep wept|win won|wind wound|withdraw withdrew withdrawn|wring wrung|write wrote written)";

// Pairs of equal words such as "sheep sheep" are needed for writing: inflect finds them and so
// adds no "s".
constexpr char irregularNouns[] = R"(
child children|man men|woman women|person people|foot feet|tooth teeth|goose geese|mouse mice|ox oxen
datum data|medium media|criterion criteria|phenomenon phenomena|analysis analyses|basis bases|crisis crises
thesis theses|axis axes|hypothesis hypotheses|index indices|matrix matrices|appendix appendices|vertex vertices
leaf leaves|life lives|knife knives|wife wives|half halves|shelf shelves|self selves|thief thieves|wolf wolves
loaf loaves|fish fish|sheep sheep|series series|species species|software software|information information
equipment equipment|news news|police police|zero zeros)";

// Where a base has two rows, the first is written and both are read: "far" becomes "further", yet
// "farther" is understood.
constexpr char irregularAdjectives[] =
    "good better best|well better best|bad worse worst|little less least|"
    "many more most|much more most|far further furthest|far farther farthest";

using Rows = std::vector<std::vector<std::string>>;

Rows rowsOf(std::string_view text)
{
    Rows rows;
    // A blank ends a word, "|" or a line break also the row. A row is made only when its first
    // word arrives, so the line break at the start of a table, or two separators together, leave
    // no empty row.
    for (bool isNewRow = true; !text.empty();) {
        const std::size_t length = std::min(text.find_first_of(" |\n"), text.size());
        if (length > 0) {
            if (isNewRow)
                rows.emplace_back();
            isNewRow = false;
            rows.back().emplace_back(text.substr(0, length));
        }
        isNewRow |= length < text.size() && text[length] != ' ';
        text.remove_prefix(std::min(length + 1, text.size()));
    }
    return rows;
}

using Forms = std::map<std::pair<std::string, EnglishForm>, std::string>;

// readings leads from a written word to its bases, of which there may be several; the three Forms
// lead from a base and a form to the one spelling that inflect writes.
struct Irregular
{
    std::unordered_multimap<std::string, EnglishReading> readings;
    Forms verbs, nouns, adjectives;
    std::unordered_set<std::string> doubling; // their last letter: "format", "kidnap"

    Irregular()
    {
        // The tables above go in before the long lists, for two reasons: the first spelling
        // entered for a form stays, and addCompound builds on simple words that are already there.
        for (const auto& row : rowsOf(irregularVerbs)) {
            add(verbs, row[0], WordClass::Verb, EnglishForm::Past, row[1]);
            add(verbs, row[0], WordClass::Verb, EnglishForm::Participle, row.back());
        }
        for (const auto& row : rowsOf(irregularNouns))
            add(nouns, row[0], WordClass::Noun, EnglishForm::S, row[1]);
        for (const auto& row : rowsOf(irregularAdjectives)) {
            add(adjectives, row[0], WordClass::Adjective, EnglishForm::Comparative, row[1]);
            add(adjectives, row[0], WordClass::Adjective, EnglishForm::Superlative, row[2]);
        }
        // "am", "are" and "were" are only read, as inflect writes "was" for the past. "is" comes
        // again below as a written form, and addReading drops the second reading.
        for (const auto& [word, form] : {std::pair{"am", EnglishForm::Base},
                                         {"are", EnglishForm::Base},
                                         {"is", EnglishForm::S},
                                         {"were", EnglishForm::Past}})
            readings.insert({word, {"be", WordClass::Verb, form}});
        // Without these two entries the rules would write "haves" and "bes".
        add(verbs, "have", WordClass::Verb, EnglishForm::S, "has");
        add(verbs, "be", WordClass::Verb, EnglishForm::S, "is");
        readings.insert({"got", {"get", WordClass::Verb, EnglishForm::Participle}});

        for (const auto& row : rowsOf(irregular_english::verb))
            addVerbForm(row[0], row[1]);
        for (const auto& row : rowsOf(irregular_english::noun))
            addNounForm(row[0], row[1]);
        // The form stands first in a row, then the base. Rows with neither ending are passed over.
        // These adjectives are only read; they do not enter the table that inflect asks.
        for (const auto& row : rowsOf(irregular_english::adj))
            if (const bool isMore = row[0].ends_with("er"); isMore || row[0].ends_with("est"))
                addReading(row[0], {row[1], WordClass::Adjective,
                                    isMore ? EnglishForm::Comparative : EnglishForm::Superlative});
    }

private:
    void add(Forms& forms, const std::string& lemma, WordClass wordClass, EnglishForm form,
             const std::string& word)
    {
        forms.try_emplace({lemma, form}, word);
        addReading(word, {lemma, wordClass, form});
    }

    void addReading(const std::string& word, EnglishReading reading)
    {
        const auto [first, last] = readings.equal_range(word);
        if (std::none_of(first, last, [&](const auto& known) { return known.second == reading; }))
            readings.insert({word, std::move(reading)});
    }

    void addVerbForm(const std::string& word, const std::string& lemma)
    {
        // A pair like "formatted" and "format" shows that the last letter doubles, as "formatt"
        // and "ed" make the word. doublesLast asks for this set later. The base must not be empty.
        const std::string doubled = lemma + lemma.back();
        if (word == doubled + "ed" || word == doubled + "ing")
            doubling.insert(lemma);
        if (word.ends_with("ing")) {
            addReading(word, {lemma, WordClass::Verb, EnglishForm::Ing});
            return;
        }
        const auto forms = {EnglishForm::Past, EnglishForm::Participle};
        addCompound(verbs, word, lemma, WordClass::Verb, forms);
        // A word that has a reading by now gets no more here: a row of "sang" and "sing" would
        // otherwise make "sang" a participle as well. An unknown one is entered as both forms.
        if (!readings.contains(word))
            for (const EnglishForm form : forms)
                addReading(word, {lemma, WordClass::Verb, form});
    }

    void addNounForm(const std::string& word, const std::string& lemma)
    {
        // Plurals in "-ves", those with a plain "es" and those of bases in "-is" may also be
        // written, unless another spelling is already set.
        const bool isUsual = word.ends_with("ves") || word == lemma + "es" || lemma.ends_with("is");
        if (isUsual) // "formulae" is not: only read, never written
            add(nouns, lemma, WordClass::Noun, EnglishForm::S, word);
        addCompound(nouns, word, lemma, WordClass::Noun, {EnglishForm::S});
        addReading(word, {lemma, WordClass::Noun, EnglishForm::S});
    }

    // "uphold upheld" like "hold held", "grandchild grandchildren" like "child children"
    void addCompound(Forms& known, const std::string& word, const std::string& lemma, WordClass wordClass,
                     std::initializer_list<EnglishForm> forms)
    {
        // Tries the splits of the base one by one. For "uphold", "u" leaves "phold", which is
        // unknown; "up" leaves "hold" with the past "held", and both together make "upheld", so it
        // is entered. The loop ends once word and base differ in their beginnings.
        for (std::size_t stem = 1; stem < lemma.size() && word.starts_with(lemma.substr(0, stem)); ++stem)
            for (const EnglishForm form : forms)
                if (const auto simple = known.find({lemma.substr(stem), form});
                    simple != known.end() && lemma.substr(0, stem) + simple->second == word)
                    add(known, lemma, wordClass, form, word);
    }
};

const Irregular& irregular()
{
    // Built at the first call, once even if several threads ask together, and only read
    // afterwards. The constructor must not use doublesLast or withEnding, which come back here
    // while the tables are still being made.
    static const Irregular tables;
    return tables;
}

bool isVowel(char c)
{
    return std::string_view("aeiou").find(c) != std::string_view::npos;
}

bool isConsonant(char c)
{
    return c >= 'a' && c <= 'z' && !isVowel(c);
}

// "stop", "begin": one short vowel between consonants, so that the last is doubled before a vowel. Longer
// words double only when they are stressed at their end; an "l" doubles in all of them only in Britain.
bool doublesLast(std::string_view word)
{
    static constexpr std::array also = {"quit", "equip", "squat", "acquit"}; // "u" is no vowel in them
    if (std::ranges::find(also, word) != also.end())
        return true;
    const std::size_t n = word.size();
    // The length is tested first, because three letters from the end are read next. "w", "x", "y"
    // and "h" do not double: "showed", "fixed", "played".
    if (n < 3 || !isConsonant(word[n - 1]) || !isVowel(word[n - 2]) || !isConsonant(word[n - 3]) ||
        std::string_view("wxyh").find(word[n - 1]) != std::string_view::npos)
        return false;
    static constexpr std::array withL = {"compel", "control", "dispel", "excel", "expel",
                                         "fulfil", "patrol",  "propel", "rebel", "repel"};
    static constexpr std::array never = {"benefit", "bias", "combat", "facet", "hiccup", "worship"};
    // With a single vowel the stress can only be on it, so "plan" gives "planned" without a list.
    if (std::ranges::count_if(word, isVowel) == 1)
        return true;
    // With more vowels a list decides. Words in "l" have their own, so that a doubled British form
    // learnt by addVerbForm does not count for them; the others go by what it gathered, less the
    // few in never.
    return word.ends_with('l') ? std::ranges::find(withL, word) != withL.end()
                               : irregular().doubling.contains(std::string(word)) &&
                                     std::ranges::find(never, word) == never.end();
}

std::string withEnding(std::string_view lemma, std::string_view ending)
{
    std::string word(lemma);
    if (ending == "s") {
        if (word.ends_with('y') && word.size() > 1 && isConsonant(word[word.size() - 2]))
            return word.substr(0, word.size() - 1) + "ies";
        const bool isGreek =
            word == "stomach" || word == "epoch" || word == "monarch" || word.ends_with("iarch");
        // An "o" after a consonant takes "es", which suits "goes". inflect keeps nouns in "-o"
        // away from here, and addRegular accepts their plain "s" separately.
        const bool hisses = word.ends_with('s') || word.ends_with('x') || word.ends_with('z') ||
                            (word.ends_with("ch") && !isGreek) || word.ends_with("sh") ||
                            (word.ends_with('o') && word.size() > 1 && isConsonant(word[word.size() - 2]));
        return word + (hisses ? "es" : "s");
    }
    if (ending == "ing") {
        if (word.ends_with("ie"))
            return word.substr(0, word.size() - 2) + "ying";
        const bool keepsE = word.ends_with("ee") || word.ends_with("ye") || word.ends_with("oe"); // dyeing
        // "make" loses its "e" and "see" keeps it; the length saves "be", which gives "being".
        // What keeps its "e" is not doubled either, as doublesLast wants a consonant at the end.
        if (word.ends_with('e') && !keepsE && word.size() > 2)
            word.pop_back();
        else if (doublesLast(word))
            word += word.back();
        return word + "ing";
    }
    // The ending brings its own "e", so even "agree" gives one up: "agre" and "ed" make "agreed".
    if (word.ends_with('e')) // used, larger
        word.pop_back();
    else if (word.ends_with('y') && word.size() > 1 && isConsonant(word[word.size() - 2]))
        word.back() = 'i';
    else if (doublesLast(word))
        word += word.back();
    return word + std::string(ending);
}

std::string_view endingOf(EnglishForm form)
{
    switch (form) {
    case EnglishForm::S:
        return "s";
    case EnglishForm::Past:
    case EnglishForm::Participle:
        return "ed";
    case EnglishForm::Ing:
        return "ing";
    case EnglishForm::Comparative:
        return "er";
    case EnglishForm::Superlative:
        return "est";
    default:
        return "";
    }
}

// The words that give `word` with this ending.
void addRegular(std::vector<EnglishReading>& found, std::string_view word, WordClass wordClass,
                EnglishForm form)
{
    const std::string_view ending = endingOf(form);
    if (word.size() <= ending.size() + 1 || !word.ends_with(ending))
        return;
    const std::string stem(word.substr(0, word.size() - ending.size()));
    // Each further guess undoes one spelling rule: "cities" leaves "citie" and gives "city",
    // "boxes" gives "box", "lying" gives "lie" and "stopped" gives "stop".
    std::vector<std::string> candidates = {stem, stem + "e"};
    if (stem.ends_with('i'))
        candidates.push_back(stem.substr(0, stem.size() - 1) + "y");
    if (stem.ends_with("ie"))
        candidates.push_back(stem.substr(0, stem.size() - 2) + "y");
    if (stem.ends_with('e'))
        candidates.push_back(stem.substr(0, stem.size() - 1));
    if (stem.ends_with('y') && form == EnglishForm::Ing)
        candidates.push_back(stem.substr(0, stem.size() - 1) + "ie");
    if (stem.size() > 2 && stem.back() == stem[stem.size() - 2])
        candidates.push_back(stem.substr(0, stem.size() - 1));
    // Only for reading: withEnding writes "canceled", so "cancel" would fail the test below
    // without this.
    const auto isBritish = [&](const std::string& lemma) { // "cancelled"
        return form != EnglishForm::S && stem.ends_with("ll") && lemma.size() + 1 == stem.size() &&
               lemma.ends_with('l');
    };
    const auto isPlainPlural = [&](const std::string& lemma) { // "pianos"
        return wordClass == WordClass::Noun && lemma.ends_with('o') && lemma + "s" == word;
    };
    // A guess stays only if it gives the word back. For "making", "mak" would become "makking" and
    // falls out, while "make" fits. No lexicon is asked: "stopped" yields "stopp" and "stoppe"
    // beside "stop", so a reading is no proof that its base exists.
    for (std::string& lemma : candidates)
        if (withEnding(lemma, ending) == word || isBritish(lemma) || isPlainPlural(lemma))
            if (EnglishReading reading{std::move(lemma), wordClass, form};
                std::ranges::find(found, reading) == found.end())
                found.push_back(std::move(reading));
}

std::vector<EnglishReading> makeReadings(std::string_view word)
{
    std::vector<EnglishReading> found;
    constexpr std::size_t Usual = 8; // more are rare
    found.reserve(Usual);
    const auto [first, last] = irregular().readings.equal_range(std::string(word));
    for (auto reading = first; reading != last; ++reading)
        found.push_back(reading->second);
    // The word itself is offered in three classes without a check, so the result is not empty even
    // for an unknown word.
    for (const WordClass wordClass : {WordClass::Noun, WordClass::Verb, WordClass::Adjective})
        found.push_back({std::string(word), wordClass, EnglishForm::Base});
    addRegular(found, word, WordClass::Noun, EnglishForm::S);
    if (word.size() > 5 && word.ends_with("men")) // "policemen"; nobody knows a "speciman"
        found.push_back(
            {std::string(word.substr(0, word.size() - 2)) + "an", WordClass::Noun, EnglishForm::S});
    if (word != "willing")
        for (const EnglishForm form :
             {EnglishForm::S, EnglishForm::Past, EnglishForm::Participle, EnglishForm::Ing})
            addRegular(found, word, WordClass::Verb, form);
    for (const EnglishForm form : {EnglishForm::Comparative, EnglishForm::Superlative})
        addRegular(found, word, WordClass::Adjective, form);
    return found;
}

} // namespace

const std::vector<EnglishReading>& readingsOf(std::string_view word)
{
    constexpr std::size_t MostKept = 20000;
    thread_local std::unordered_map<std::string, std::vector<EnglishReading>> kept, earlier;
    // Callers get a reference into kept. Once it holds more than 20000 words, the next call moves
    // it to earlier, where the entries keep their addresses, so a reference outlives this change
    // but not the one after it, nor its thread. earlier is not searched; a word asked for again is
    // worked out anew.
    if (kept.size() > MostKept) { // what was asked for a moment ago is still being read
        earlier = std::move(kept);
        kept.clear();
    }
    const auto [known, isNew] = kept.try_emplace(std::string(word));
    if (isNew)
        known->second = makeReadings(word);
    return known->second;
}

// Where " and " stands in "open and close" and "pick up and drop off", which are two verbs
static std::size_t otherVerbAt(std::string_view lemma)
{
    const std::size_t joint = lemma.find(" and ");
    if (joint == lemma.npos)
        return joint;
    const std::string_view first = lemma.substr(0, joint);
    const std::size_t blank = first.find(' ');
    static constexpr std::string_view particles[] = {"up", "off", "in", "out", "on", "down"};
    // A first part without a blank counts as a verb unless it is "be". Otherwise all that follows
    // its first blank must be a particle: "pick up" passes, but in "be black and white" the rest
    // is "black".
    const bool isVerb = blank == first.npos
                            ? first != "be"
                            : std::ranges::find(particles, first.substr(blank + 1)) != std::end(particles);
    return isVerb ? joint : lemma.npos;
}

std::string inflect(std::string_view lemma, WordClass wordClass, EnglishForm form)
{
    // In UTF-8 a first byte from E0 on begins a character of three or more bytes, as kana and
    // kanji are.
    if (!lemma.empty() && static_cast<unsigned char>(lemma.front()) >= 0xE0) // a Japanese word has no "-ed"
        return std::string(lemma);
    if (form == EnglishForm::Base)
        return std::string(lemma);
    const std::size_t of = std::min(lemma.find(" of "), lemma.find(" with "));
    if (wordClass == WordClass::Noun && of != lemma.npos) { // "points of view", "families with children"
        const std::string_view thing = lemma.substr(0, of);
        // What is plural already stays so. The test for "ss" lets "glass of water" become "glasses
        // of water".
        const bool isPlural = thing.ends_with('s') && !thing.ends_with("ss"); // "members of a family"
        return (isPlural ? std::string(thing) : inflect(thing, wordClass, form)) +
               std::string(lemma.substr(of)); // "points of view"
    }
    // Of "log in" the verb inflects, of "dialog box" the last noun.
    const std::size_t blank = wordClass == WordClass::Verb ? lemma.find(' ') : lemma.rfind(' ');
    if (blank != std::string_view::npos) {
        const std::string_view first = lemma.substr(0, blank), second = lemma.substr(blank + 1);
        // This has to come before the split at the blank, which would inflect the first verb only.
        // 5 is the length of " and ". "pick up and drop off" is cut into "pick up" and "drop off",
        // each goes through inflect again, and the past is "picked up and dropped off".
        if (const std::size_t other = otherVerbAt(lemma); wordClass == WordClass::Verb && other != lemma.npos)
            return inflect(lemma.substr(0, other), wordClass, form) + " and " +
                   inflect(lemma.substr(other + 5), wordClass, form);
        return wordClass == WordClass::Verb ? inflect(first, wordClass, form) + " " + std::string(second)
                                            : std::string(first) + " " + inflect(second, wordClass, form);
    }
    const auto& table = wordClass == WordClass::Verb   ? irregular().verbs
                        : wordClass == WordClass::Noun ? irregular().nouns
                                                       : irregular().adjectives;
    // Only a single word gets this far, so "take off" has been cut and finds "took" here. The
    // table goes before all rules below.
    if (const auto found = table.find({std::string(lemma), form}); found != table.end())
        return found->second;
    const bool isMan = // "policemen", but "Germans"
        wordClass == WordClass::Noun && lemma.size() > 5 && lemma.ends_with("man") &&
        !lemma.ends_with("human") && !lemma.ends_with("german") && lemma != "shaman" && lemma != "ottoman" &&
        lemma != "talisman";
    if (isMan)
        return std::string(lemma.substr(0, lemma.size() - 2)) + "en";
    // A noun whose plural in "-oes" came from the noun list has been found in the table by now;
    // the rest take a plain "s".
    if (wordClass == WordClass::Noun && lemma.ends_with('o')) // "pianos", but "goes"
        return std::string(lemma) + "s";
    return withEnding(lemma, endingOf(form));
}

std::string_view indefiniteArticle(std::string_view word)
{
    for (const std::string_view silent : {"hour", "honest", "honor", "honour", "heir"})
        if (word.starts_with(silent))
            return "an";
    // Beginnings that sound like "you" or "won", and their exceptions: "a unit", but "an
    // unimportant" or "an unidentified" thing, and again "a unidirectional" one; "a one-way"
    // street, but "an onerous" task.
    for (const std::string_view consonant : {"uni", "usa", "use", "usu", "uti", "ute", "uto", "one", "once",
                                             "eu", "ubi", "unanim", "unary", "ukrain", "uran", "urin"})
        if (word.starts_with(consonant) && !word.starts_with("unin") && !word.starts_with("unim") &&
            (!word.starts_with("unid") || word.starts_with("unidir")) && !word.starts_with("oner"))
            return "a";
    // 11 and 18 count only as a number of two digits: "an 18-page" text, but 180 has three digits
    // and gets "a". An 8 in front is enough at any length.
    const std::size_t digits = std::min(word.find_first_not_of("0123456789"), word.size());
    const bool isEighteen = digits == 2 && (word.starts_with("11") || word.starts_with("18"));
    if (word.starts_with('8') || isEighteen) // "an 800-yen lunch"
        return "an";
    const bool isLetterU =
        word.size() > 1 && word[0] == 'U' && word[1] >= 'A' && word[1] <= 'Z'; // "a USB cable"
    // 0x20 turns an ASCII capital into its small letter, so "Apple" gets "an". An empty word gets
    // "a".
    return !word.empty() && !isLetterU && isVowel(static_cast<char>(word[0] | 0x20)) ? "an" : "a";
}

} // namespace translation
