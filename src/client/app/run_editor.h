// The whole run of an editor program, the same for all editions.
#pragma once

#include "client/app/edition_parts.h"
#include "common/edition.h"

// Gives the exit code of main.
int runEditor(int argc, char** argv, const Edition&, std::unique_ptr<EditionParts>);
