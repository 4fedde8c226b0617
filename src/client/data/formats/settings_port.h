// What a work file asks of the document's settings. It carries them as blocks of bytes, whose forms belong to
// the settings themselves.
#pragma once

#include <map>
#include <string>
#include <string_view>

enum class SettingsBlock {
    DictionaryIds, // of the translation engine
    Mode,          // translation options
    Dictionaries,  // the document's list
    Setup,         // translation style; an empty block stands for none
    ModeValues,
    SpellValues,
    DefinedWords,
    Specification, // words with a translation of the user's own; not in files without any
};

class DocumentSettingsPort
{
public:
    virtual ~DocumentSettingsPort() = default;
    // Everything back to the user's defaults; comes before the blocks of a file.
    virtual void Reset() = 0;
    // The blocks come in the order above. False refuses a block: the defaults hold.
    virtual bool LoadBlock(SettingsBlock block, std::string_view bytes) = 0;
    virtual std::string SaveBlock(SettingsBlock block) const = 0;
};

// Settings that nobody reads: they travel from file to file unchanged.
class StoredSettings : public DocumentSettingsPort
{
public:
    void Reset() override { blocks.clear(); }
    bool LoadBlock(SettingsBlock block, std::string_view bytes) override
    {
        blocks[block] = bytes;
        return true;
    }
    std::string SaveBlock(SettingsBlock block) const override
    {
        const auto found = blocks.find(block);
        return found == blocks.end() ? std::string() : found->second;
    }

private:
    std::map<SettingsBlock, std::string> blocks;
};
