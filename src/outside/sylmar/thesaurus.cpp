/*
 * Finds words of like meaning for an English or Japanese text. English goes to the MyThes library,
 * with the text itself and with the base forms it may come from, and the synonyms are inflected
 * back to the form of the text. Japanese takes a way around through two dictionaries: from the
 * text to its English translations, and from each of those back to other Japanese words. Both ways
 * leave out meanings for which no synonym remains.
 */
#include "outside/sylmar/thesaurus.h"

#include "outside/dictionary/dictionary_file.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/japanese_forms.h"
#include "platform/text/cp932.h"

#include <mythes.hxx>

#include <set>

using dictionary::DictionaryFile;

namespace sylmar {

namespace {

using translation::EnglishForm;

// What the dictionaries have behind a common word would bury the rest.
constexpr std::size_t MostSynonyms = 30, MostMeanings = 12;

// Compares the word alone, so a word that comes again with another relation keeps its first one.
// When the meaning is full, further words are dropped without notice.
void addOnce(Meaning& meaning, std::string word, Relation relation = Relation::Alike)
{
    const auto isThis = [&word](const Synonym& synonym) { return synonym.word == word; };
    if (meaning.synonyms.size() < MostSynonyms && std::ranges::none_of(meaning.synonyms, isThis))
        meaning.synonyms.push_back({std::move(word), relation});
}

// "ugly (antonym)"
Synonym synonymOf(std::string text)
{
    static constexpr std::pair<std::string_view, Relation> notes[] = {
        {" (antonym)", Relation::Opposite},
        {" (generic term)", Relation::Wider},
        {" (related term)", Relation::Related},
        {" (similar term)", Relation::Alike},
    };
    // "ugly (antonym)" has 14 characters and the note 10, which leaves "ugly". A note that is not
    // in the table stays part of the word.
    for (const auto& [note, relation] : notes)
        if (text.ends_with(note))
            return {text.substr(0, text.size() - note.size()), relation};
    return {std::move(text)};
}

// "(adj) lovely"
WordClass classOf(std::string_view note)
{
    return note.starts_with("(noun)")   ? WordClass::Noun
           : note.starts_with("(verb)") ? WordClass::Verb
           : note.starts_with("(adj)")  ? WordClass::Adjective
           : note.starts_with("(adv)")  ? WordClass::Adverb
                                        : WordClass::None;
}

std::vector<Meaning> look(MyThes& words, const std::string& headword)
{
    // The library allocates the results and takes them back in CleanUpAfterLookup(). The strings
    // have to be copied before that, as the loop does. For an unknown word the count is 0 and the
    // list stays empty.
    mentry* found = nullptr;
    const int count = words.Lookup(headword.data(), static_cast<int>(headword.size()), &found);
    std::vector<Meaning> meanings;
    for (int i = 0; i < count; ++i) {
        Meaning meaning{classOf(found[i].defn), {}, {}};
        for (int synonym = 0; synonym < found[i].count; ++synonym)
            meaning.synonyms.push_back(synonymOf(found[i].psyns[synonym]));
        meanings.push_back(std::move(meaning));
    }
    words.CleanUpAfterLookup(&found, count);
    return meanings;
}

// "Decided" asks for "Settled".
std::string withCaseOf(const std::string& text, std::string word)
{
    // Looks at the first letter only, and only at A to Z: "DECIDED" also gives "Settled", and a
    // word that begins with another character stays as it is.
    const auto isCapital = [](char c) { return c >= 'A' && c <= 'Z'; };
    if (!text.empty() && isCapital(text[0]) && !word.empty() && word[0] >= 'a' && word[0] <= 'z')
        word[0] = static_cast<char>(word[0] - 'a' + 'A');
    return word;
}

// One such character is enough, so mixed text counts as Japanese; empty text does not.
bool isJapanese(const std::string& text)
{
    // From the kana on; dashes, quotation marks and accented letters come before.
    return std::ranges::any_of(platform::fromUtf8(text), [](char16_t c) { return c >= 0x3005; });
}

// The word itself, then what it may be a form of: 行きました, 行きます, 行く.
std::vector<std::string> headwordsOf(const std::string& text, const translation::JapaneseAnalyser& analyser)
{
    std::vector<std::string> words;
    const translation::Text wide = platform::fromUtf8(text);
    translation::Text before;
    // Each step keeps the surfaces so far and puts only the newest morpheme into its base form.
    // Split as 行き, まし, た, the text gives 行く, 行きます, 行きました; turned round, the longest comes first.
    // The text itself may then be there twice, which only repeats a search.
    for (const translation::Morpheme& morpheme : analyser.analyse(wide, {0, static_cast<int>(wide.size())})) {
        words.push_back(platform::toUtf8(before + morpheme.base));
        before += morpheme.surface;
    }
    words.push_back(text);
    std::ranges::reverse(words);
    return words;
}

// The dictionaries have 美しい as a verb for "beautify".
bool isSlip(const std::string& word, WordClass wordClass)
{
    // Japanese verbs end in a sound of the u row in their dictionary form, so a verb in い cannot
    // be right.
    return wordClass == WordClass::Verb && word.ends_with("い");
}

// 決定する for 決定 where that is a verb.
std::string plainForm(const dictionary::Entry& entry)
{
    if (entry.wordClass != WordClass::Verb)
        return entry.translation;
    const auto verb = translation::Predicate::of(platform::fromUtf8(entry.translation), entry.grammar);
    return platform::toUtf8(verb.plain());
}

} // namespace

Thesaurus::Thesaurus(const platform::Path& installation) : installation(installation)
{
    // The common start of both file names. If either file is missing, `words` stays null and
    // english() finds nothing.
    const platform::Path files = installation / "common" / "thesaurus" / "th_en_US_v2";
    const std::string index = files.string() + ".idx", data = files.string() + ".dat";
    // The library prints complaints about missing files.
    if (std::filesystem::exists(index) && std::filesystem::exists(data))
        words = std::make_unique<MyThes>(index.c_str(), data.c_str());
}

// Stands here because unique_ptr needs the complete type MyThes to delete it.
Thesaurus::~Thesaurus() = default;

std::vector<Meaning> Thesaurus::meaningsOf(const std::string& text) const
{
    return isJapanese(text) ? japanese(text) : english(text);
}

std::vector<Meaning> Thesaurus::english(const std::string& text) const
{
    std::vector<Meaning> meanings;
    const std::string key = dictionary::keyOf(text);
    if (!words || key.empty())
        return meanings;

    // Past and participle often look alike: then the synonyms come in both forms.
    std::map<std::pair<std::string, WordClass>, std::set<EnglishForm>> forms;
    // Base forms are passed over, as the text itself is looked up anyway. "decided" is filed under
    // "decide" as a verb, with past and participle in one set, so "decide" is looked up once for
    // both.
    for (const auto& reading : translation::readingsOf(key))
        if (reading.form != EnglishForm::Base)
            forms[{reading.lemma, reading.wordClass}].insert(reading.form);

    // `formsOf` tells for a word class which forms the synonyms should take. An empty set gives no
    // synonyms, and the meaning falls away.
    const auto add = [&](const std::string& headword, auto formsOf) {
        for (const Meaning& found : look(*words, headword)) {
            // The second field stays empty for meanings of the text itself and otherwise names the
            // base form they belong to.
            Meaning meaning{found.wordClass, headword == key ? std::string() : headword, {}};
            for (const Synonym& synonym : found.synonyms)
                for (const EnglishForm form : formsOf(found.wordClass))
                    addOnce(meaning, withCaseOf(text, inflect(synonym.word, found.wordClass, form)),
                            synonym.relation);
            if (!meaning.synonyms.empty())
                meanings.push_back(std::move(meaning));
        }
    };
    // The text as it stands comes first, with its synonyms in their base form.
    add(key, [](WordClass) { return std::set{EnglishForm::Base}; });
    for (const auto& [word, wordForms] : forms)
        add(word.first, [&word = word, &wordForms = wordForms](WordClass wordClass) {
            // The library returns meanings of every word class for a headword. For "walked" those
            // of the noun "walk" have to go, since only the verb has this form.
            return wordClass == word.second ? wordForms : std::set<EnglishForm>{};
        });
    return meanings;
}

std::vector<Meaning> Thesaurus::japanese(const std::string& text) const
{
    // Both files are opened anew for each call and released at its end. With one of them missing
    // there is no way back to Japanese, so the result is empty.
    const auto toEnglish =
        DictionaryFile::open(installation / "je/data/basic.jdc", DictionaryFile::Access::Read);
    const auto toJapanese =
        DictionaryFile::open(installation / "ej/data/basic.udc", DictionaryFile::Access::Read);
    std::vector<Meaning> meanings;
    if (!toEnglish || !toJapanese)
        return meanings;
    // Goes from the longest headword to the shortest and ends at the first that yields a meaning.
    for (const std::string& headword : headwordsOf(dictionary::keyOf(text), analyser)) {
        for (const dictionary::Entry& word : toEnglish->find(headword)) {
            if (isSlip(headword, word.wordClass))
                continue;
            // The English translation serves as the name of the meaning. If 美しい leads to
            // "beautiful", and that back to 美しい and きれい, only きれい is added. The word class must
            // agree, or a noun and a verb with the same English spelling would mix. The plain form
            // is both compared and stored, so the headword is recognised where the dictionary has
            // it in another form.
            Meaning meaning{word.wordClass, word.translation, {}};
            for (const dictionary::Entry& other : toJapanese->find(dictionary::keyOf(word.translation)))
                if (other.wordClass == word.wordClass && !isSlip(other.translation, other.wordClass) &&
                    plainForm(other) != headword)
                    addOnce(meaning, plainForm(other));
            if (!meaning.synonyms.empty() && meanings.size() < MostMeanings)
                meanings.push_back(std::move(meaning));
        }
        if (!meanings.empty())
            break; // shorter headwords are other words
    }
    return meanings;
}

} // namespace sylmar
