// What a word of an analysed English sentence becomes when its neighbours show that it was read wrongly.
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

// What the dictionaries know of it as this part of speech.
std::vector<Choice> choicesAs(WordClass, const std::string& text, const Lexicon&);
bool canBe(const EnglishWord&, WordClass, const Lexicon&);

void becomes(EnglishWord&, Tag, WordClass, const Lexicon&);
// False, and nothing changes, when there is no such adjective. `form`: how the word stands here.
bool becomesQuality(EnglishWord&, const std::string& quality, EnglishForm form, const Lexicon&);
void becomesParticiple(EnglishWord&);
void becomesPast(EnglishWord&); // what somebody did, and nothing that was done to him
// False, and nothing changes, when there is no such verb.
bool becomesVerb(EnglishWord&, const Lexicon&);
bool becomesFormOf(EnglishWord&, EnglishForm, Tag, const Lexicon&); // the verb of which it is this form
// "pads", "screws": several things. False, and nothing changes, when there is no such noun.
bool becomesThings(EnglishWord&, const Lexicon&);

void leaveOut(std::vector<EnglishWord>&, std::size_t first, std::size_t count = 1);

bool isFinite(const EnglishWord&);
// Whether a subject with its verb begins at this word.
bool beginsClause(const std::vector<EnglishWord>&, std::size_t i);
bool hasVerbBeforeMark(const std::vector<EnglishWord>&, std::size_t i);

} // namespace translation
