// Makes the block of bytes that IndexPart reads. Entries come in any order; a million of them take some
// seconds and a few hundred megabytes while the block is made.
#pragma once

#include "engine/search/index_part.h"
#include "engine/search/word_numbers.h"
#include "engine/store/entry_source.h"

namespace mvtm {

struct LanguageInfo;
class SearchListener;

class IndexBuilder
{
public:
    explicit IndexBuilder(const LanguageInfo& language) : language(&language) {}

    void add(const StoredText& entry);
    std::size_t size() const { return records.size(); }
    std::vector<std::int64_t> ids() const; // in the order in which they came

    // The finished block, unless the listener ends it. The builder is of no use afterwards.
    std::vector<std::byte> finish(SearchListener& listener);

private:
    struct Record
    {
        std::int64_t id, date;
        int info;
        TextPlace text, normalForm;
        LetterCounts letters;
        std::uint32_t contentKey, frameKey;
    };
    struct Tagged
    {
        std::size_t record;
        LetterCounts letters;
    };

    TextPlace packNormalForm(std::u16string_view normal);
    std::span<const WordNumber> wordsOf(std::size_t record) const;
    std::vector<KeyRow> keyTable(const std::vector<Row>& order, std::uint32_t Record::*key) const;

    const LanguageInfo* language;
    std::vector<Record> records;
    std::vector<Tagged> tagged;
    std::vector<std::byte> texts, normals;
    WordNumbers words;                   // in languages that write blanks
    std::vector<WordNumber> wordNumbers; // record by record
};

} // namespace mvtm
