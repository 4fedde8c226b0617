/*
 * Runs the thesaurus dialog and keeps the accepted word; an empty replacement counts as no choice,
 * and an earlier word is cleared first.
 */
#include "outside/sylmar/sylmar.h"

#include "outside/sylmar/thesaurus_dialog.h"
#include "platform/window/stored_text.h"

int Cthes::createSylmar(QWidget* view, const platform::Path& installation, const std::string& text)
{
    word.clear();
    ThesaurusDialog dialog(view, installation, platform::toQString(text));
    if (dialog.run())
        word = platform::fromQString(dialog.replacement());
    return word.empty() ? 0 : 1;
}
