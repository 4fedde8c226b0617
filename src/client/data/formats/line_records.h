// The line-oriented formats, read into new lines of a document. Every record stands behind a line break of
// its own.
//
//   line file          a sentence a line
//   alternating lines  source line, target line, …
//   pair file          a marker "--/H" (made by a person) or "--/M" (by the machine), source line, target
//   line, … CSV pair file      source, target and "H" or "M", comma-separated
#pragma once

#include "client/data/formats/insertion.h"

#include <string_view>

void addLines(std::string_view text, Insertion& insertion, model::Side side);
void addAlternatingLines(std::string_view text, Insertion& insertion);

// With `finished`, every target is a finished translation; otherwise only when the sentence holds no tags of
// the kind "<$…>", by which the other programs that write such files mark what is still open.
void addPairs(std::string_view text, Insertion& insertion, bool finished);
// Returns the number of malformed records, which are left out.
std::size_t addCsvPairs(std::string_view text, Insertion& insertion, bool finished);
