/*
 * Keeps the records in a vector, where an entry's index is its place; what comes in through
 * AddCopy() and Assign() first passes onOneLine().
 */
#include "client/tdic/defined_words/word_list.h"

#include <algorithm>

namespace {

// Single bytes can be replaced, since no second byte of a code page 932 character is that low. CR
// LF becomes two blanks.
CdataDefinedWordRecord onOneLine(CdataDefinedWordRecord record)
{
    for (std::string* text : {&record.headword, &record.translation, &record.code})
        std::ranges::replace_if(
            *text, [](char byte) { return byte == '\n' || byte == '\r'; }, ' ');
    return record;
}

} // namespace

const CdataDefinedWordRecord* CdataDefinedWordList::GetAt(std::size_t index) const
{
    return index < records.size() ? &records[index] : nullptr;
}

std::optional<std::size_t> CdataDefinedWordList::IndexOf(std::string_view headword) const
{
    const auto found = std::ranges::find(records, headword, &CdataDefinedWordRecord::headword);
    return found == records.end() ? std::nullopt : std::optional(std::size_t(found - records.begin()));
}

void CdataDefinedWordList::AddCopy(const CdataDefinedWordRecord& record)
{
    records.push_back(onOneLine(record));
}

void CdataDefinedWordList::Assign(std::size_t index, const CdataDefinedWordRecord& record)
{
    records.at(index) = onOneLine(record);
}

// The index must be below GetCount(); at() in Assign() checks that, erase() does not.
void CdataDefinedWordList::RemoveAt(std::size_t index)
{
    records.erase(records.begin() + std::ptrdiff_t(index));
}
