// The blocks in which a work file keeps its document's settings.
//
// Mode and check values are three words (u32, little-endian): -1, then the sources of the translation as bits
// and whether the memory is used, or the English check and its level.
// Specified translations are their key in the settings and the value, each a counted string.
#include "client/data/document_settings/doc_param.h"

#include "client/data/settings/counted_string.h"

#include <map>

namespace {

// Written as the first word of a block. The readers test only its top bit, so another first word
// with that bit set is accepted too.
constexpr std::uint32_t blockMark = 0xFFFFFFFF;
constexpr std::uint32_t signBit = 0x80000000;

// Ties a field of the record to its bit, so that writing and reading go through one table and
// cannot drift apart.
struct SourceBit
{
    int TranslationModeRecord::*value;
    int bit;
};
// These bits serve both the stored block and the search flags for the memory module. Changing one
// alters how existing work files are read as well as what is searched.
constexpr SourceBit memoryBits[] = {
    {&TranslationModeRecord::exact, 0x1},
    {&TranslationModeRecord::near, 0x2},
    {&TranslationModeRecord::pattern, 0x4},
    {&TranslationModeRecord::partialPerfect, 0x200},
    {&TranslationModeRecord::partialPattern, 0x400},
    {&TranslationModeRecord::autoPattern, 0x1000},
};
// Kept apart from the table, so that GetTMSearchFlags() gives the memory sources alone.
constexpr int machineBit = 0x10;

std::string threeWords(int second, int third)
{
    BlockWriter writer;
    writer.word(blockMark);
    writer.word(static_cast<std::uint32_t>(second));
    writer.word(static_cast<std::uint32_t>(third));
    return writer.block();
}

} // namespace

int CdataDocParam::GetTMSearchFlags() const
{
    int flags = 0;
    for (const auto& [value, bit] : memoryBits)
        flags |= mode.*value ? bit : 0;
    return flags;
}

// Adds machine translation to the memory bits: exact, near and machine translation together give
// 0x1 | 0x2 | 0x10 = 0x13.
std::string CdataDocParam::GetModeValues() const
{
    return threeWords(GetTMSearchFlags() | (mode.machine ? machineBit : 0), mode.useMemory != 0);
}

bool CdataDocParam::SetModeValues(std::string_view block)
{
    BlockReader reader(block);
    // An empty block counts as 0 here, lacks the top bit and is refused before anything has
    // changed.
    if (!(reader.word().value_or(0) & signBit))
        return false;
    // A block that ends early still succeeds; fields whose word is absent keep their values.
    if (const auto bits = reader.word()) {
        // Each field receives the masked bit, not 1: partialPerfect becomes 0x200 when it is on.
        // Test these fields for nonzero, never for equality with 1.
        for (const auto& [value, bit] : memoryBits)
            mode.*value = static_cast<int>(*bits) & bit;
        mode.machine = static_cast<int>(*bits) & machineBit;
    }
    if (const auto useMemory = reader.word())
        mode.useMemory = *useMemory != 0;
    return true;
}

std::string CdataDocParam::GetSpellValues() const
{
    return threeWords(check.grammar, check.level);
}

bool CdataDocParam::SetSpellValues(std::string_view block)
{
    BlockReader reader(block);
    if (!(reader.word().value_or(0) & signBit))
        return false;
    if (const auto grammar = reader.word())
        check.grammar = static_cast<int>(*grammar);
    if (const auto level = reader.word())
        check.level = static_cast<int>(*level);
    return true;
}

// Writes a pair only where the value differs from the direction's default; SetTranSpecBlock()
// relies on this and fills in the rest.
std::string CdataDocParam::GetTranSpecBlock() const
{
    const std::vector<TranSpecList>& lists = tranSpecLists(direction);
    const TranSpecValues standard = defaultTranSpecValues(direction);
    BlockWriter writer;
    for (std::size_t list = 0; list < lists.size(); ++list)
        for (std::size_t i = 0; i < specification[list].size(); ++i)
            if (specification[list][i] != standard[list][i]) {
                writer.PackString(lists[list].key(i));
                writer.PackString(specification[list][i]);
            }
    return writer.block();
}

bool CdataDocParam::SetTranSpecBlock(std::string_view block)
{
    // The pairs are collected before the settings are touched, so a block that breaks off inside a
    // pair gives false and leaves them as they were. Of a repeated key the last value counts.
    std::map<std::string, std::string> values;
    BlockReader reader(block);
    while (!reader.atEnd()) {
        const auto key = reader.UnpackString();
        const auto value = reader.UnpackString();
        if (!key || !value)
            return false;
        values[*key] = *value;
    }
    // A block holds only differences, so the defaults must come first. An empty block thus
    // restores the defaults, and keys that no list has are ignored.
    specification = defaultTranSpecValues(direction);
    const std::vector<TranSpecList>& lists = tranSpecLists(direction);
    for (std::size_t list = 0; list < lists.size(); ++list)
        for (std::size_t i = 0; i < specification[list].size(); ++i)
            if (const auto found = values.find(lists[list].key(i)); found != values.end())
                specification[list][i] = found->second;
    return true;
}
