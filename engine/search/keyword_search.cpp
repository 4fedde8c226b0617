// Entries that hold all words of the query. In languages with blanks a word is found at the beginning of
// words and in all its inflections, in the others wherever its characters stand.
//
// The index tells which texts may hold them. Only the best of these are looked at, until there are enough
// hits.
#include "engine/search/search_run.h"

#include "engine/patterns/pattern_tags.h"
#include "engine/search/letter_counts.h"
#include "engine/text/folding.h"
#include "engine/text/language.h"
#include "engine/text/lemmatizer.h"
#include "engine/text/text.h"
#include "engine/text/tokenizer.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <cstring>
#include <future>
#include <optional>
#include <utility>

namespace mvtm {

namespace {

// Takes packed and unpacked text alike. The sizes are compared first, because std::equal reads as
// many characters of the text as are wanted. An empty `wanted` fits everywhere.
template <typename Text> bool startsWithText(Text text, std::u16string_view wanted)
{
    return text.size() >= wanted.size() && std::equal(wanted.begin(), wanted.end(), text.begin(),
                                                      [](char16_t a, auto b) { return a == characterOf(b); });
}

// Looks for the first two characters at eight places at a time.
bool contains(std::u16string_view text, std::u16string_view word)
{
    constexpr std::size_t Places = 8;
    using Units = std::uint16_t __attribute__((vector_size(2 * Places)));
    // For a word of one character both comparisons look at the same place. The word must not be
    // empty, since its first character is read.
    const std::size_t second = word.size() > 1 ? 1 : 0;
    std::size_t start = 0;
    for (; start + second + Places <= text.size(); start += Places) {
        Units here, behind;
        std::memcpy(&here, text.data() + start, sizeof here);
        std::memcpy(&behind, text.data() + start + second, sizeof behind);
        const auto isSame = (here == word[0]) & (behind == word[second]);
        std::uint64_t any[2];
        std::memcpy(any, &isSame, sizeof any);
        // Two equal characters are only a hint, so find() decides. The window holds every
        // occurrence that begins at one of the eight places: for a word of 3 characters it is 10
        // long.
        if ((any[0] | any[1]) != 0 && text.substr(start, Places + word.size() - 1).find(word) != text.npos)
            return true;
    }
    // The last places, where eight no longer fit, are searched here. With 20 characters and a word
    // of 2, the loop covers the starts 0 to 15 and this the rest.
    return text.substr(std::min(start, text.size())).find(word) != text.npos;
}

// «(a4)» and «x%s» mean what they say; only real words have other forms.
bool hasInflections(std::u16string_view word)
{
    // Apostrophes or hyphens alone would pass the first condition, so the second asks for at least
    // one character of content.
    return std::ranges::all_of(word,
                               [](char16_t c) {
                                   return (isContent(c) && !IsDigit(c)) || c == u'\'' || c == u'’' ||
                                          c == u'-';
                               }) &&
           std::ranges::any_of(word, isContent);
}

// One word of the query, in the forms that the steps of the search need. mayStandIn() and
// mayStandAt() judge by the index and may let too much through, standsIn() decides by the stored
// text, and find() gives the places to mark.
class SearchedWord
{
public:
    SearchedWord(Span place, std::u16string_view query, const LanguageInfo& language, std::uint32_t options)
        : place(place), options(options & IgnoreCase), atWordStart(language.tokenizer().WritesBlanks()),
          word(foldText(query.substr(place.offset, place.length), this->options).text),
          normal(normalForm(word, atWordStart)), mark(markOf(word)), letters(normal)
    {
        // When case counts, a word with a capital is searched only as it is written: «Paris» gets
        // no inflections, while «paris» may get some.
        const bool isAsWritten =
            this->options == 0 && std::ranges::any_of(word, [](char16_t c) { return LowerChar(c) != c; });
        if (!atWordStart || isAsWritten || !hasInflections(word))
            return;
        for (const std::u16string& form : language.GetLemmatizer().FormsOf(word)) {
            inflections.push_back(normalForm(form, true));
            letters.keepSmaller(LetterCounts(inflections.back()));
        }
    }

    // Whether a row's text may hold the word, by its normal form: never misses one. In languages without
    // blanks
    bool mayStandIn(const IndexPart& rows, Row row, const LetterCounts& textLetters) const
    {
        // The letter counts come first, so that a normal form is read only for rows with enough
        // letters. A word without a normal form cannot be judged here and passes.
        return textLetters.include(letters) &&
               (normal.empty() || rows.normalForm(row).visit([this](auto text) { return isIn(text); }));
    }
    // and in those with blanks, where it is one of the text's words that tells.
    bool mayStandAt(const PackedText& textWord) const
    {
        // If the normal form consists of several words, only the last is compared, which can let
        // through too much. The word itself may be just the beginning of a text's word, but an
        // inflection must be all of it: a form «went» does not admit «wentworth», as in
        // lengthAt().
        return textWord.visit([this](auto text) {
            return startsWithText(text, lastWordOf(normal)) ||
                   std::ranges::any_of(inflections, [&](const std::u16string& form) {
                       const std::u16string_view word = lastWordOf(form);
                       return text.size() == word.size() && startsWithText(text, word);
                   });
        });
    }

    // Whether the normal form alone tells that the word is there.
    bool isCertain() const
    {
        // In all other cases, such as when case counts or the word has a digit, standsIn() has to
        // read the stored text.
        return options != 0 && !normal.empty() &&
               std::ranges::all_of(word, [](char16_t c) { return isContent(c) && !IsDigit(c); });
    }
    bool isOnlyPunctuation() const { return normal.empty(); }
    bool standsIn(const PackedText& text) const
    {
        if (!mayHoldMark(text))
            return false;
        const std::optional<bool> literally = text.visit([this](auto characters) -> std::optional<bool> {
            // The short way is only for texts of one byte per character without «<$». Others may
            // hold tags, which have to be taken out before the word is looked for.
            if constexpr (sizeof characters[0] == 1)
                if (mark != 0 && inflections.empty() && characters.find("<$") == characters.npos)
                    return standsLiterallyIn(characters);
            return std::nullopt;
        });
        // One place is enough for the answer, so find() stops at the first.
        return literally ? *literally : !find(textWithoutTags(text.unpacked()), 1).empty();
    }

    // The places in a text, from left to right; `most` of them.
    std::vector<Span> find(std::u16string_view text, std::size_t most = -1) const
    {
        // The default for `most` turns into the largest number, which means no limit.
        std::vector<Span> places;
        bool isInWord = false;
        for (std::size_t i = 0; i < text.size() && places.size() < most;) {
            // The exchange gives the state of the character looked at before and stores that of
            // this one. A word can start here if either is no content: in «ab, c», with only
            // letters as content, that is everywhere but at «b».
            const bool isWordStart = !std::exchange(isInWord, isContent(text[i])) || !isInWord;
            const std::size_t length = !atWordStart || isWordStart ? lengthAt(text, i) : 0;
            if (length > 0)
                places.push_back({static_cast<int>(i), static_cast<int>(length)});
            // Goes on behind a found place, so places do not overlap, and by at least one
            // character, so the loop ends.
            i += std::max<std::size_t>(length, 1);
        }
        return places;
    }

    const Span place; // in the query

private:
    static std::u16string_view lastWordOf(std::u16string_view normalForm)
    {
        // Without a blank, rfind() gives npos, and adding 1 makes that 0: the whole form is
        // returned.
        return normalForm.substr(normalForm.rfind(u' ') + 1);
    }

    bool isIn(std::u16string_view text) const { return contains(text, normal); }
    bool isIn(std::string_view text) const
    {
        const auto isSame = [](char a, char16_t b) { return characterOf(a) == b; };
        return std::search(text.begin(), text.end(), normal.begin(), normal.end(), isSame) != text.end();
    }

    // Quick: a digit or punctuation mark has no other forms than its full-width one.
    bool mayHoldMark(const PackedText& text) const
    {
        // An inflection may lack the mark, so with inflections its absence proves nothing.
        if (mark == 0 || !inflections.empty())
            return true;
        // This is the distance from an ASCII character to its full-width form: «5» is 0x35 and «５»
        // is 0xFF15.
        constexpr char16_t ToFullWidth = 0xFEE0;
        return text.visit([this](auto characters) {
            if constexpr (sizeof characters[0] == 1)
                return characters.find(static_cast<char>(mark)) != characters.npos;
            else
                return std::ranges::any_of(
                    characters, [this](char16_t c) { return (c == mark) | (c == mark + ToFullWidth); });
        });
    }
    // What find() tells, for a Latin text: looks only around the places of the mark.
    bool standsLiterallyIn(std::string_view text) const
    {
        // Each mark in the text allows one start. In «x%s» the mark «%» is at 1, so one found at 5
        // means that the word would start at 4.
        const std::size_t markPlace = word.find(mark);
        // Only the text's character is folded here, as the constructor has already folded the
        // word.
        const auto isSame = [this](char inText, char16_t wanted) {
            const char16_t c = FoldChar(characterOf(inText));
            return c == wanted || (options != 0 && LowerChar(c) == wanted);
        };
        for (std::size_t at = text.find(static_cast<char>(mark)); at != text.npos;
             at = text.find(static_cast<char>(mark), at + 1)) {
            // Here the word would begin before the text or end behind it. The first condition also
            // keeps the subtraction in the second from wrapping around.
            if (at < markPlace || text.size() - (at - markPlace) < word.size())
                continue;
            const std::size_t start = at - markPlace;
            const bool isWordStart = !atWordStart || start == 0 || !isContent(characterOf(text[start])) ||
                                     !isContent(characterOf(text[start - 1]));
            if (isWordStart && std::equal(word.begin(), word.end(), text.begin() + start,
                                          [&](char16_t wanted, char c) { return isSame(c, wanted); }))
                return true;
        }
        return false;
    }
    static char16_t markOf(std::u16string_view word)
    {
        // The first ASCII digit or character that is no content, except a backslash: «(» for
        // «(a4)», «4» for «a4», none for «house». Being below 0x80, it can be searched as a single
        // byte.
        const auto found = std::ranges::find_if(
            word, [](char16_t c) { return c < 0x80 && c != u'\\' && (IsDigit(c) || !isContent(c)); });
        return found == word.end() ? 0 : *found;
    }

    // Kana and ideographs have one form, and so differ from the word's beginning at nearly every place.
    bool isOther(char16_t c) const { return !atWordStart && c >= u'ぁ' && c < 0xA000 && c != word[0]; }

    // Gives the length in the text of what is found at this position, or 0. The word itself may
    // end inside a longer word; an inflection has to reach the end of the content.
    std::size_t lengthAt(std::u16string_view text, std::size_t position) const
    {
        if (isOther(text[position]))
            return 0;
        if (const std::size_t length = foldedLengthAt(text, position, word, options != 0))
            return length;
        if (inflections.empty())
            return 0;
        std::size_t end = position;
        while (end < text.size() && isContent(text[end]))
            ++end;
        // If no content stands at the position, both lengths can be 0, and then the result is 0
        // too, which means not found.
        const bool isInflection = std::ranges::any_of(inflections, [&](const std::u16string& form) {
            return foldedLengthAt(text, position, form, options != 0) == end - position;
        });
        return isInflection ? end - position : 0;
    }

    // Only the IgnoreCase bit is kept, so 0 means that case counts.
    const std::uint32_t options;
    const bool atWordStart;
    // `word` is compared with stored texts, `normal` with the index. Members are initialised in
    // the order they are declared in, and these two need the options and atWordStart, while `mark`
    // and `letters` need them in turn.
    const std::u16string word, normal;
    const char16_t mark;                     // 0: none
    std::vector<std::u16string> inflections; // small letters
    LetterCounts letters;                    // those that all forms have
};

// Cuts the query at its spaces; one of spaces alone gives no words. « red car» gives the places 1
// and 5, both with length 3, which later serve to mark the words in the query.
std::vector<SearchedWord> wordsOf(const SearchRun& run)
{
    std::vector<SearchedWord> words;
    const std::u16string& query = run.query;
    for (std::size_t start = CountSpaces(query, 0); start < query.size();) {
        std::size_t end = start;
        while (end < query.size() && !IsSpace(query[end]))
            ++end;
        words.emplace_back(Span{static_cast<int>(start), static_cast<int>(end - start)}, query, run.source,
                           run.options);
        start = end + CountSpaces(query, end);
    }
    return words;
}

// Works in two steps. search() collects in `places` the rows of each index part that may hold all
// words; addBest() then takes them from the best on, reads their texts if the index leaves doubts,
// and hands them to the run.
class KeywordSearch
{
public:
    explicit KeywordSearch(SearchRun& run) : run(run), words(wordsOf(run))
    {
        // Words after the eighth get no flag in flagsOfWords(), so the texts have to be read for
        // them, however plain they are.
        for (std::size_t i = 0; i < words.size(); ++i)
            if (i >= MostFlags || !words[i].isCertain())
                uncertain.push_back(&words[i]);
        isCertain = uncertain.empty();
    }

    void search()
    {
        // With no words, no row would fail a test, and every entry would be a hit.
        if (words.empty())
            return;
        for (int memory = 0; memory < run.memoryCount(); ++memory) {
            const SearchListener::Step step(run.listener, memory, run.memoryCount());
            const LanguageIndex* index = run.index(memory);
            for (std::size_t i = 0; index && i < index->parts.size(); ++i) {
                const SearchListener::Step part(run.listener, i, index->parts.size());
                places.push_back({memory, &index->parts[i], possibleRows(*index->parts[i].rows)});
            }
        }
        addBest();
    }

private:
    // Each word has one bit in a std::uint8_t, so this cannot grow without a wider type for the
    // flags.
    static constexpr std::size_t MostFlags = 8;
    static constexpr Row RowsOfBlock = 10'000; // between two questions to the listener
    static constexpr std::size_t MostThreads = 4;

    struct Place
    {
        int memory;
        const LanguageIndex::Part* part;
        std::vector<Row> rows; // that may hold all words
    };
    struct Found : Candidate
    {
        const IndexPart* rows;
        Row row;
    };

    std::vector<Row> possibleRows(const IndexPart& rows)
    {
        const bool hasWords = run.source.tokenizer().WritesBlanks();
        const std::vector<std::uint8_t> flags = hasWords ? flagsOfWords(rows) : std::vector<std::uint8_t>();
        // Rounded up, so that the last rows have a block too: 25,000 rows make 3 blocks. Each
        // block has its own list, so threads never write to the same one, and joining the lists in
        // order keeps the rows ascending.
        std::vector<std::vector<Row>> blocks((rows.size() + RowsOfBlock - 1) / RowsOfBlock);
        std::atomic<std::size_t> next = 0;
        const auto takeBlocks = [&](auto&& report) {
            // The shared counter gives each block to exactly one thread, and a quick thread simply
            // takes more of them.
            for (std::size_t i = next++; i < blocks.size(); i = next++) {
                const Row begin = static_cast<Row>(i) * RowsOfBlock;
                report(begin);
                const RowRange some{begin, std::min(begin + RowsOfBlock, rows.size())};
                if (hasWords)
                    addRowsWithWords(rows, some, flags, blocks[i]);
                else
                    addRowsWithCharacters(rows, some, blocks[i]);
            }
        };
        // Other threads help; the listener hears from this one alone.
        std::vector<std::future<void>> helpers;
        // Counting starts at 1 because this thread works too: 3 blocks get 2 helpers, and there
        // are never more than 3. If something throws later, the futures wait for their threads
        // before the blocks and the counter are gone.
        for (std::size_t i = 1; i < std::min(blocks.size(), MostThreads); ++i)
            helpers.push_back(std::async(std::launch::async, takeBlocks, [](Row) {}));
        takeBlocks([&](Row begin) { run.listener.reached(begin, rows.size()); });
        // get() also passes on what a helper has thrown, such as DamagedIndex.
        for (std::future<void>& helper : helpers)
            helper.get();
        std::vector<Row> found;
        for (const std::vector<Row>& block : blocks)
            found.insert(found.end(), block.begin(), block.end());
        return found;
    }

    // For each word of the texts, which of the first words of the query it may be.
    std::vector<std::uint8_t> flagsOfWords(const IndexPart& rows) const
    {
        // The size is a power of two, so that size - 1 can serve as a mask: 5 words get 8 flags
        // and the mask 7. Without any words there is still one flag, and it is 0.
        std::vector<std::uint8_t> flags(std::bit_ceil(rows.wordCount()));
        for (WordNumber number = 0; number < rows.wordCount(); ++number)
            for (std::size_t i = 0; i < std::min(words.size(), MostFlags); ++i)
                if (words[i].mayStandAt(rows.word(number)))
                    flags[number] |= 1 << i;
        return flags;
    }

    void addRowsWithWords(const IndexPart& rows, RowRange range, const std::vector<std::uint8_t>& flags,
                          std::vector<Row>& found) const
    {
        unsigned wanted = 0; // words of punctuation alone have no place in the index
        // If the second of three words is only punctuation, `wanted` is binary 101. Such a word is
        // never certain, so holdsAllWords() looks for it later.
        for (std::size_t i = 0; i < std::min(words.size(), MostFlags); ++i)
            wanted |= words[i].isOnlyPunctuation() ? 0 : 1 << i;
        const IndexPart::NeighbouringWords textWords(rows, range);
        const auto flagsOf = [&flags, mask = flags.size() - 1](WordNumber number) -> unsigned {
            return flags[number & mask]; // never outside, whatever a file says
        };
        // Most words are none of the query's, so all texts are run through as one.
        const std::span<const WordNumber> all = textWords.all();
        Row row = range.begin;
        for (std::size_t i = 0; i < all.size() && wanted != 0; ++i) {
            if (flagsOf(all[i]) == 0)
                continue;
            // Moves on to the row that contains word i, passing rows without words: if rows end at
            // 4, 4 and 9, word 6 belongs to the third.
            while (row < range.end && textWords.endOf(row) <= i)
                ++row;
            if (row == range.end)
                break;
            unsigned present = 0;
            for (const WordNumber number : textWords[row])
                present |= flagsOf(number);
            if ((present & wanted) == wanted)
                found.push_back(row);
            // Continues with the next row's first word, so that no row is added twice.
            i = std::max(i, textWords.endOf(row) - 1);
        }
        // When there is nothing to look for in the index, all rows of the range are taken and
        // their texts decide.
        for (; wanted == 0 && row < range.end; ++row)
            found.push_back(row);
    }

    void addRowsWithCharacters(const IndexPart& rows, RowRange range, std::vector<Row>& found) const
    {
        // These counts begin with the range's first row, not with row 0, hence the subtraction
        // below.
        const std::span<const LetterCounts> letters = rows.letters(range);
        for (Row row = range.begin; row < range.end; ++row)
            if (std::ranges::all_of(words, [&](const SearchedWord& word) {
                    return word.mayStandIn(rows, row, letters[row - range.begin]);
                }))
                found.push_back(row);
    }

    // When the best rows do not fill the hits, words are rare, and all other texts are looked at first.
    void addBest()
    {
        // The rounds ask for 1000, 8000, 64,000 rows and so on, each continuing behind the last
        // row of the one before.
        constexpr std::size_t First = 1000, Growth = 8;
        std::optional<Found> last;
        for (std::size_t count = First;; count *= Growth) {
            const std::vector<Found> best = nextBest(last, count);
            for (const Found& found : best) {
                if (run.room() == 0)
                    return;
                run.listener.looked();
                if (isCertain || holdsAllWords(*found.rows, found.row))
                    run.addCandidate(Keyword, found, [this](Hit& hit) { return markWords(hit); });
            }
            // Fewer than asked for means that no rows are left.
            if (best.size() < count)
                return;
            // nextBest() puts the best first, so the last one here is the worst of this round and
            // the border for the next.
            last = best.back();
            if (!isCertain)
                lookAtAllTexts();
        }
    }

    void lookAtAllTexts()
    {
        for (auto& [memory, part, rowNumbers] : places)
            std::erase_if(rowNumbers, [&, rows = part->rows.get()](Row row) {
                run.listener.looked();
                return !holdsAllWords(*rows, row);
            });
        // `places` now holds only rows with all words, so the following rounds need not read any
        // text.
        isCertain = true;
    }

    // In their order; all of them when there are fewer.
    std::vector<Found> nextBest(const std::optional<Found>& after, std::size_t count) const
    {
        // Used as the order of the heap, this puts the worst kept row in front, where a better one
        // can replace it.
        const auto isBetter = [](const Found& a, const Found& b) { return a.isBetterThan(b); };
        std::vector<Found> best; // a heap with the worst on top
        for (const auto& [memory, part, rowNumbers] : places) {
            const IndexPart& rows = *part->rows;
            const RowRange all{0, rows.size()};
            const auto dates = rows.dates(all);
            for (const Row row : rowNumbers) {
                // Most are older than the worst of enough others.
                if (best.size() == count && dates[row] < best.front().date &&
                    rows.info(row) >= best.front().info)
                    continue;
                // The first value is the same for all rows, so only the others can set them apart.
                const Found found{{100, rows.info(row), memory, dates[row], rows.id(row)}, &rows, row};
                // The border row is not better than itself and so is not returned again.
                // isRemoved() is asked last, only for rows that would otherwise be kept.
                if ((after && !after->isBetterThan(found)) ||
                    (best.size() == count && !found.isBetterThan(best.front())) || part->isRemoved(row))
                    continue;
                if (best.size() == count) {
                    std::ranges::pop_heap(best, isBetter);
                    best.pop_back();
                }
                best.push_back(found);
                std::ranges::push_heap(best, isBetter);
            }
        }
        // Sorting by isBetter turns the heap into a list with the best in front, which addBest()
        // relies on.
        std::ranges::sort_heap(best, isBetter);
        return best;
    }

    bool holdsAllWords(const IndexPart& rows, Row row) const
    {
        const PackedText text = rows.text(row);
        // The other words have already been settled by the index when the row was chosen.
        return std::ranges::all_of(uncertain, [&](const SearchedWord* word) { return word->standsIn(text); });
    }

    bool markWords(Hit& hit) const
    {
        // All words are searched again, even certain ones, because the index does not tell where
        // in the text they stand. Each occurrence is paired with the word's place in the query.
        for (const SearchedWord& word : words)
            for (const Span place : word.find(hit.texts[0].text))
                hit.keywords.push_back({word.place, place});
        return true;
    }

    SearchRun& run;
    // `uncertain` points into this vector, so it must not change after the constructor.
    const std::vector<SearchedWord> words;
    std::vector<const SearchedWord*> uncertain; // for which the index does not tell everything
    bool isCertain;                             // there is none, or all texts have been looked at
    std::vector<Place> places;
};

} // namespace

void searchKeywords(SearchRun& run)
{
    // The callback given to addCandidate() refers to this temporary object, so it must not be
    // called after search() has returned.
    KeywordSearch(run).search();
}

} // namespace mvtm
