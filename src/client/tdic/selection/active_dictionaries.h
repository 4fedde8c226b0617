// The dictionaries that a document uses after the user has chosen its technical ones anew.
#pragma once

#include "outside/morvane/dictionary_list.h"

#include <vector>

// `chosen`: in the order in which the engine is to ask them. One that the document uses already keeps its own
// settings, a new one gets the colour; a technical one that is not chosen goes. All others stay, a user
// dictionary that stands first stays there.
CMorvaneDataDictList withTechnicalDictionaries(const CMorvaneDataDictList& active,
                                               const std::vector<CMorvaneDataDict>& chosen,
                                               std::uint32_t colour);
