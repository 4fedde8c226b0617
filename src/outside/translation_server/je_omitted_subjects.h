// Tells learn_subjects of the clauses that name nobody.
#pragma once

#include "outside/translation_server/sentence.h"

#include <functional>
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
    // Whom the clause with this predicate is about; empty: as the rules say. Without it nothing is learnt.
    std::function<std::u16string_view(Range predicate)> subjectOf;

    struct Said
    {
        Range predicate;
        Text subject;
    };
    std::vector<Said> said; // whom English names in the end
};

} // namespace translation::je
