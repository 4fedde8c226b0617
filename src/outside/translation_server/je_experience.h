// Who is meant where a clause names nobody, as example sentences teach it.
//
// The rules of je_subjects give a first answer. That answer and whatever else the sentence shows are clues,
// each of which speaks for some subjects and against others. How strongly is learnt during the build from the
// sentences in dictionary/basic/subjects, and comes beside the basic dictionary.
#pragma once

#include "outside/translation_server/experience.h"
#include "outside/translation_server/sentence.h"

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace translation::je {

class SubjectExperience : public Experience
{
public:
    static constexpr std::array<std::u16string_view, Answers> subjects = {u"I",  u"you", u"we",
                                                                          u"it", u"he",  u"they"};
    using Experience::Experience;

    // The likeliest of those who can do it; nothing when it is less than `sure` of him.
    using Possible = std::function<bool(std::u16string_view subject)>;
    std::optional<std::u16string_view> surelyOtherThan(std::u16string_view subject,
                                                       const std::vector<std::string>& clues, double sure,
                                                       const Possible& isPossible = {}) const;
    // Whether it is "you" who is told to do it, and no one else who will
    bool isStep(const std::vector<std::string>& clues, bool byRule) const;
};

} // namespace translation::je
