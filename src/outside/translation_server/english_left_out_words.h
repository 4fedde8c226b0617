// Words that English leaves out because they were said just before, and that the grammar needs: "We thank you
// for your letter and (we) enclose …", "when you are asleep or (are) away from home".
#pragma once

#include "outside/translation_server/english_analysis.h"
#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void repeatLeftOutWords(std::vector<Token>&);
// "if the lid is open or the lever (is) up", "Keep the filter dry and (keep) the lid closed"
void repeatSharedVerbs(std::vector<EnglishWord>&);

} // namespace translation
