// A translation that was written by hand or comes from a memory has none of the page's elements. On its way
// into the page it gets back those whose place is certain.
#pragma once

#include "client/data/model/sentence.h"

#include <string>

// The translation with elements of its source that it lacks: those around the whole sentence, those that
// stand for themselves, such as pictures, and those around a word that the translation has just once and
// unchanged.
std::string withElementsOfSource(const model::SideView& source, const model::SideView& translation);
