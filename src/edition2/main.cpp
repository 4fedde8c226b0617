/*
 * Starts the shared editor with the second edition's record and parts.
 */
#include "client/app/run_editor.h"
#include "edition2/second_edition.h"
#include "edition2/vorbe_parts.h"

int main(int argc, char** argv)
{
    return runEditor(argc, argv, secondEdition(), std::make_unique<VorbeParts>());
}
