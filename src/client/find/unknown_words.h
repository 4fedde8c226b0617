// Walks over the words of a document that the engine does not know, and replaces them. It remembers what
// became of each word, so that a word comes up once unless the user wants to see it everywhere.
#pragma once

#include "client/edit/desk_edit.h"

#include <map>
#include <set>
#include <string>

class UnknownWords
{
public:
    // Starts at a word that was found and is selected.
    UnknownWords(CqvDeskEdit& pane, const PaneOwner::UnknownWord& found);

    bool skipsKnown = true; // words that have come up before
    const std::string& word() const { return found; }
    const std::string& replacement() const { return proposal; } // what the user chose before, else the word

    // False when there is no more, or the engine failed: the user has been told.
    [[nodiscard]] bool next();
    // Replaces the selected word and goes on. The same result; without a replacement, the word stays.
    [[nodiscard]] bool replace(const std::string& text);

private:
    CqvDeskEdit& pane;
    CqvDeskEdit::UnknownWordPosition position;
    std::string found, proposal;
    std::set<std::string> seen;
    std::map<std::string, std::string> chosen;
};
