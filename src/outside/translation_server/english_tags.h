// What the class of an English word tells about the next one: costs, the lower the more usual.
#pragma once

#include "outside/translation_server/english_analysis.h"

namespace translation {

struct TaggedForm
{
    Tag tag = Tag::Punctuation;
    EnglishForm form = EnglishForm::Base;
};

double followCost(TaggedForm previous, TaggedForm next);

// Words whose class no dictionary decides: "the", "of", "who". Empty for others.
struct ClosedClass
{
    Tag tag;
    double cost;
    const char* lemma; // null: the word itself
    EnglishForm form;
};
const std::vector<ClosedClass>& closedClasses(const std::string& lowerWord);
// Whether a closed class of several words ("because of") begins with this one.
bool beginsClosedClass(const std::string& lowerWord);
// Whether such a word can also be an ordinary one ("like", "can").
bool isAlsoOpen(const std::string& lowerWord);

} // namespace translation
