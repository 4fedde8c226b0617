// Sets or removes phrases at the matches of a search, one by one or all at once. The pane shows each match as
// its selection.
#pragma once

#include <optional>

class CqvDeskEdit;

class PhraseBatch
{
public:
    explicit PhraseBatch(CqvDeskEdit& pane) : pane(pane) {}

    // What stands at the match.
    std::optional<int> codeAtMatch() const; // the attribute code of the innermost phrase; none: no phrase

    // With a code a phrase of this kind is set, without one the phrase is removed.
    using Edit = std::optional<int>;
    bool editMatch(Edit edit);
    // From the selected match on, once through the document, for the texts of the pane's findHistory. The
    // selection stays. Gives the number of phrases.
    int editAll(Edit edit, unsigned findOptions);

    int changes() const { return changed; }

private:
    CqvDeskEdit& pane;
    int changed = 0;
};
