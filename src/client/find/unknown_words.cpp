/*
 * Moves the pane's search for unknown words onward from a kept position and proposes the
 * replacement chosen before when a word returns.
 */
#include "client/find/unknown_words.h"

UnknownWords::UnknownWords(CqvDeskEdit& pane, const PaneOwner::UnknownWord& found)
    : pane(pane), position{found.sentence, found.unit}, found(found.word),
      proposal(found.word), seen{found.word}
{}

bool UnknownWords::next()
{
    // The word is recorded even while skipsKnown is off, so switching it on later also skips words
    // met meanwhile.
    do {
        const int result = pane.FindUnknownWord(position, found);
        if (result == 0)
            pane.EndUnknownWordSearch();
        if (result <= 0)
            return false;
    } while (!seen.insert(found).second && skipsKnown);
    const auto choice = chosen.find(found);
    proposal = choice == chosen.end() ? found : choice->second;
    return true;
}

bool UnknownWords::replace(const std::string& text)
{
    const unsigned options = FindOptions::Forward | FindOptions::Replace;
    if (pane.Find({.options = options, .text = found, .replacement = text}) >= 0) {
        // Replacing "abc" by "abcde" shifts the position by 2.
        position.unit += int(text.size()) - int(found.size());
        // Forgotten again, so that the next occurrence stops here with the choice as its proposal.
        seen.erase(found);
        chosen[found] = text;
    }
    return next();
}
