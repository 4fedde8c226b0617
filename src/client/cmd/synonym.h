// Replaces a word of the translation by one of like meaning from the thesaurus.
#pragma once

#include "client/cmd/edit_context.h"

void replaceBySynonym(const EditContext& context);
