// The words that the user defined or registered, as the analysis asks for them.
//
// People write 提出する, "to submit", "the widgets", 〜の件で or ＵＳＢ into a dictionary; a sentence is
// searched for 提出, "submit" and "widget". So each entry stands here under the keys that a sentence gives,
// in the class that the way it is written shows, and with a translation that can inflect.
#pragma once

#include "outside/dictionary/dictionary_file.h"

#include <functional>
#include <map>

namespace translation {

class UserWords
{
public:
    // What the basic dictionary has for a key. It tells a word of its own, such as "customs", from a plural.
    using Known = std::function<std::vector<dictionary::Entry>(const std::string& key)>;

    UserWords() = default;
    // Entries of one headword in the order in which they are to come.
    UserWords(std::vector<dictionary::Entry> typed, bool englishHeadwords, const Known& known);

    // Keys may be written with full-width characters, and with a hyphen for a blank.
    const std::vector<dictionary::Entry>& find(const std::string& key) const;
    bool hasPrefix(const std::string& key) const;
    bool empty() const { return words.empty(); }

private:
    void add(const std::string& headword, const dictionary::Entry& entry);
    std::map<std::string, std::vector<dictionary::Entry>> words; // by key
};

// The key of a whole sentence, which may lack its full stop in the dictionary.
std::string sentenceKey(std::string_view text);

} // namespace translation
