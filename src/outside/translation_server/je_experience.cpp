/*
 * Weighs who is meant in a clause by the clues of its sentence. Both methods ask sharesOf for one
 * share per entry of subjects, in the same order, so a place in one list is a place in the other.
 * One proposes a subject other than the given one, the other tells whether the reader is meant.
 */
#include "outside/translation_server/je_experience.h"

#include <algorithm>

namespace translation::je {

std::optional<std::u16string_view> SubjectExperience::surelyOtherThan(std::u16string_view subject,
                                                                      const std::vector<std::string>& clues,
                                                                      double sure,
                                                                      const Possible& isPossible) const
{
    if (isEmpty() || std::ranges::find(subjects, subject) == subjects.end())
        return std::nullopt;
    Shares shares = sharesOf(clues);
    double all = 0;
    // Who cannot do it is multiplied by false, that is 0, and leaves the sum too: with shares 0.5
    // and 0.3 left and `sure` 0.6, the best needs 0.48 and passes.
    for (std::size_t i = 0; i < shares.size(); ++i)
        all += shares[i] *= !isPossible || isPossible(subjects[i]);
    const auto best = std::ranges::max_element(shares);
    const std::u16string_view likely = subjects[static_cast<std::size_t>(best - shares.begin())];
    return *best >= sure * all && likely != subject ? std::optional(likely) : std::nullopt;
}

bool SubjectExperience::isStep(const std::vector<std::string>& clues, bool byRule) const
{
    const double sure = byRule ? 0.35 : 0.6; // the rules are mostly right
    const auto reader = std::ranges::find(subjects, std::u16string_view(u"you")) - subjects.begin();
    return sharesOf(clues)[static_cast<std::size_t>(reader)] > sure;
}

} // namespace translation::je
