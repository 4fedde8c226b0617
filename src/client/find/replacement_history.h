// The texts that were put in the place of others, the last one first. Kept in the settings between two
// openings of the replace dialog.
#pragma once

#include <string>
#include <vector>

class CdataAppParam;

class ReplacementHistory
{
public:
    static constexpr std::size_t MaxStored = 20;

    void load(const CdataAppParam& settings);
    void save(CdataAppParam& settings) const;
    void use(const std::string& text); // moves it to the top
    const std::vector<std::string>& texts() const { return entries; }

private:
    std::vector<std::string> entries;
};
