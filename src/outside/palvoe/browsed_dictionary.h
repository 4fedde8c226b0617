// A dictionary for the browser to show.
#pragma once

#include "outside/morvane/dictionary_list.h"

struct BrowsedDictionary
{
    CMorvaneDataDict dictionary;
    bool canChange = true;
};
