// Tells learn_subjects of the clauses that name nobody.
#pragma once

#include "outside/translation_server/sentence.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace translation::je {

// What an example tells of its clauses without a subject
struct OmittedSubjects
{
    struct Clause
    {
        Range predicate;
        std::vector<std::string> clues;
    };
    std::vector<Clause> clauses;
    std::vector<Clause> steps; // 電源を切ります: an order in a manual, or what somebody will do
    // Whom the clause with this predicate is about; empty: as the rules say. Without it nothing is learnt.
    std::function<std::u16string_view(Range predicate)> subjectOf;
    std::function<std::optional<bool>(Range predicate)> isStep; // nothing: as the rules say

    struct Said
    {
        Range predicate;
        Text subject;
    };
    std::vector<Said> said; // whom English names in the end
};

} // namespace translation::je
