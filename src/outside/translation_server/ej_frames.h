// Which particles verbs and nouns want for what follows them: "notify the buyer of defects" is
// 買主に欠陥を知らせる, "access to the data" データへのアクセス.
#pragma once

#include <string>
#include <string_view>

namespace translation::ej {

struct VerbFrame
{
    std::u16string_view phrase; // behind what follows the preposition
    std::u16string_view object; // instead of を; empty for the usual one
};

// Null when the verb takes the preposition as all verbs do.
const VerbFrame* frameOf(const std::string& verb, const std::string& preposition);

// "make a mistake", "take a break": the verb that Japanese has for this noun.
struct LightVerb
{
    std::u16string_view verb;
    std::string_view grammar;
};
const LightVerb* lightVerb(const std::string& verb, const std::string& noun);

// Empty when the phrase need not belong to the noun.
std::u16string_view nounParticle(const std::string& noun, const std::string& preposition);

} // namespace translation::ej
