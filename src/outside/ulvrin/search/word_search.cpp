/*
 * Finds the dictionary entries for the words of a text and gathers them into articles. find()
 * first points the lexicon of the direction at the caller's dictionaries, then splits the text
 * into words and looks for the longest group that has entries, going on behind it. Afterwards the
 * lexicon goes back to the basic dictionary alone. Because a search changes the sources of a
 * shared lexicon, two searches on one WordSearch must not overlap.
 */
#include "outside/ulvrin/search/word_search.h"

#include "outside/translation_server/english_analysis.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>

using namespace translation;

namespace ulvrin {

namespace {

constexpr std::size_t MostWords = 6, MostArticles = 60;

const Lexicon::Source basicSource{DictionaryId::Basic, {}, false, false};

bool hasKanji(const std::string& text)
{
    // Kana lie below this range, so a word written in kana alone counts as having no kanji.
    return std::ranges::any_of(platform::fromUtf8(text),
                               [](char16_t c) { return c >= 0x3400 && c < 0xFB00; });
}

// Particles, endings and signs begin no word that anybody looks up.
bool beginsWord(const Morpheme& morpheme)
{
    return !morpheme.is("助詞") && !morpheme.is("助動詞") && !morpheme.is("記号");
}

// Keeps the order and the first of equal entries. The same entry from two dictionaries stays
// twice, as each dictionary has its own articles.
void append(std::vector<Choice>& choices, const std::vector<Choice>& more)
{
    for (const Choice& choice : more)
        if (std::ranges::none_of(choices, [&](const Choice& known) {
                return known.dictionary == choice.dictionary && known.entry == choice.entry;
            }))
            choices.push_back(choice);
}

// Entries with one headword and reading in one dictionary make an article: 今日 is きょう or こんにち.
std::vector<Article> articlesOf(const std::vector<Choice>& choices, const Lexicon& lexicon, int direction)
{
    std::vector<Article> articles;
    for (const auto& [entry, id, source] : choices) {
        const std::string name = lexicon.nameOf(id);
        const std::string reading =
            direction == DirectionJE && hasKanji(entry.headword) ? entry.grammar : std::string();
        // An empty reading fits any other, so an entry without one joins the first article of its
        // headword and dictionary, and an article without one takes it from a later entry. From
        // English to Japanese readings are always empty, and headword and dictionary alone decide.
        auto article = std::ranges::find_if(articles, [&](const Article& known) {
            return dictionary::keyOf(known.headword) == dictionary::keyOf(entry.headword) &&
                   known.dictionary == name &&
                   (reading.empty() || known.reading.empty() || known.reading == reading);
        });
        if (article == articles.end()) {
            // The first entry that would need a 61st article ends the gathering, also for later
            // entries that would fit an article already there.
            if (articles.size() == MostArticles)
                break;
            article = articles.insert(articles.end(), {entry.headword, {}, name, {}});
        }
        if (article->reading.empty())
            article->reading = reading;
        auto sense = std::ranges::find(article->senses, entry.wordClass, &Article::Sense::wordClass);
        if (sense == article->senses.end())
            sense = article->senses.insert(article->senses.end(), {entry.wordClass, {}});
        if (std::ranges::find(sense->translations, entry.translation) == sense->translations.end())
            sense->translations.push_back(entry.translation);
    }
    return articles;
}

} // namespace

void useDictionaries(Lexicon& lexicon, int direction, const CMorvaneDataDictList& dictionaries)
{
    std::vector<Lexicon::Source> sources;
    // User dictionaries are numbered upwards from the basic one in list order, and one that turns
    // out to be unreadable leaves its number unused.
    int id = DictionaryId::Basic;
    for (const CMorvaneDataDict& dictionary : dictionaries) {
        if (dictionary.GetKind() == DictionaryKind::Basic)
            sources.push_back(basicSource);
        else
            sources.push_back({++id, dictionary.GetFile(direction).string(), false, false});
    }
    // Each round removes the one source that was reported and tries again with the rest, so one
    // bad file does not keep the others from being used.
    while (const auto unreadable = lexicon.use(sources))
        sources.erase(sources.begin() + static_cast<std::ptrdiff_t>(*unreadable));
}

WordSearch::WordSearch(const platform::Path& installation)
    : lexicons{std::make_unique<Lexicon>(installation / "ej/data/basic.udc", true),
               std::make_unique<Lexicon>(installation / "je/data/basic.jdc", false)}
{}

WordSearch::~WordSearch() = default;

std::vector<Article> WordSearch::find(const std::string& text, int direction,
                                      const CMorvaneDataDictList& dictionaries)
{
    Lexicon& lexicon = *lexicons[static_cast<std::size_t>(direction)];
    useDictionaries(lexicon, direction, dictionaries);
    const Text wide = platform::fromUtf8(text);
    const Choices choices = direction == DirectionEJ ? englishWords(wide) : japaneseWords(wide);
    // Has to come before the return to the basic dictionary, because nameOf() is asked for numbers
    // that belong to the present sources.
    std::vector<Article> articles = articlesOf(choices, lexicon, direction);
    (void)lexicon.use({basicSource});
    return articles;
}

WordSearch::Choices WordSearch::englishWords(const Text& text) const
{
    Choices choices;
    const std::vector<Range> words = englishTokens(text, {0, static_cast<int>(text.size())});
    for (std::size_t first = 0; first < words.size();) {
        std::size_t end = std::min(first + MostWords, words.size());
        Choices found;
        for (; end > first; --end) {
            // The range runs from the start of the first word to the end of the last, so the group
            // is looked up with whatever stands between its words.
            const Range range{words[first].start, words[end - 1].end() - words[first].start};
            found = englishMeanings(*lexicons[DirectionEJ], asciiLower(sub(text, range)));
            if (!found.empty())
                break;
        }
        append(choices, found);
        // Goes on behind the group that was found: after a hit on words 0 and 1 the next start is
        // 2. Without a hit `end` has come down to `first`, and the maximum moves on by one word,
        // without which the loop would not end.
        first = std::max(end, first + 1);
    }
    return choices;
}

WordSearch::Choices WordSearch::japaneseWords(const Text& text) const
{
    Choices choices;
    const Lexicon& lexicon = *lexicons[DirectionJE];
    const std::vector<Morpheme> words = analyser.analyse(text, {0, static_cast<int>(text.size())});
    for (std::size_t first = 0; first < words.size();) {
        // For a morpheme that begins no word the inner loop does not run at all. Only the first
        // one is tested, so a group may well have particles inside.
        std::size_t end = beginsWord(words[first]) ? std::min(first + MostWords, words.size()) : first;
        Choices found;
        for (; end > first; --end) {
            const Range whole{words[first].place.start,
                              words[end - 1].place.end() - words[first].place.start};
            // Only the last morpheme is put into its base form, the ones before it stay as
            // written: 気に入っ becomes 気に入る if the base of 入っ is 入る. The group exactly as written is
            // asked for too, and its entries come second.
            const Range before{whole.start, words[end - 1].place.start - whole.start};
            found =
                lexicon.find(dictionary::keyOf(platform::toUtf8(sub(text, before) + words[end - 1].base)));
            append(found, lexicon.find(dictionary::keyOf(platform::toUtf8(sub(text, whole)))));
            if (!found.empty())
                break;
        }
        append(choices, found);
        first = std::max(end, first + 1);
    }
    return choices;
}

} // namespace ulvrin
