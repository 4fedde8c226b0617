// The words whose translation a user fixes for one document. All texts are code page 932 and hold no line
// break: one that comes in becomes a blank.
#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct CdataDefinedWordRecord
{
    std::string headword; // the key of a list, exact
    std::string translation;
    std::string code; // of its semantic feature, see word_tables.h; empty: none
    bool operator==(const CdataDefinedWordRecord&) const = default;
};

class CdataDefinedWordList
{
public:
    using value_type = CdataDefinedWordRecord;
    using const_iterator = std::vector<value_type>::const_iterator;

    // Whoever adds words stops here; a document's file may hold more.
    static constexpr std::size_t MostWords = 256;

    std::size_t GetCount() const { return records.size(); }
    bool isFull() const { return records.size() >= MostWords; }
    const CdataDefinedWordRecord* GetAt(std::size_t index) const; // null behind the end
    std::optional<std::size_t> IndexOf(std::string_view headword) const;
    const_iterator begin() const { return records.begin(); }
    const_iterator end() const { return records.end(); }

    void AddCopy(const CdataDefinedWordRecord& record);
    void Assign(std::size_t index, const CdataDefinedWordRecord& record); // in the place of that one
    void RemoveAt(std::size_t index);
    void RemoveAll() { records.clear(); }
    bool operator==(const CdataDefinedWordList&) const = default;

private:
    std::vector<CdataDefinedWordRecord> records;
};
