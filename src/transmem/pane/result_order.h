// The order of results that are equal but for their entries: the same source text from the same memory with
// the same score, all of them stored so or all made from patterns. Each such run is sorted by itself;
// everything else keeps its place.
#pragma once

#include "transmem/search/tm_result.h"

// Among results of one score, what a memory holds stands before what was made from patterns.
void PutStoredFirst(mavo::TmResults& results);

void SortRunsByDate(mavo::TmResults& results, mavo::TmLanguage source); // the newest first
// Those of this creator, or of this document, first.
void SortRunsByCreator(mavo::TmResults& results, mavo::TmLanguage source, const std::u16string& name);
void SortRunsByDocument(mavo::TmResults& results, mavo::TmLanguage source, const std::u16string& name);
