// Puts sentence pairs into the memory that receives new entries.
#pragma once

#include "transmem/dialogs/registration_dialog.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_memory.h"

// What a new pair carries besides its texts follows from the settings. A language that is not known is found
// out from its text.
TmRegistration MakeRegistration(const std::string& source, const std::string& translation, bool isHuman,
                                mavo::TmLanguage sourceLanguage);

// Asks whether an equal pair may be overwritten. False: the user said no. Throws what failed.
[[nodiscard]] bool RegisterSentencePair(const std::shared_ptr<mavo::TmMemory>& memory,
                                        const TmRegistration& registration, void* owner = nullptr);

// For TMAddSentencePairDirect() and TMAddSentencePairsDirect(): no question, no dialog, and all in one step.
enum class RegisterResult { Registered = 0, Exists = 1, Failed = -1 };
std::vector<RegisterResult> RegisterSentencePairsDirect(const std::vector<TmRegistration>& registrations);
