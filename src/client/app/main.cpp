/*
 * Starts the editor with the first edition and default-constructed parts.
 */
#include "client/app/first_edition.h"
#include "client/app/run_editor.h"

int main(int argc, char** argv)
{
    return runEditor(argc, argv, firstEdition(), std::make_unique<EditionParts>());
}
