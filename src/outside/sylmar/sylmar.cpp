#include "outside/sylmar/sylmar.h"

#include "outside/sylmar/thesaurus_dialog.h"
#include "platform/text/cp932.h"

int Cthes::createSylmar(QWidget* view, const platform::Path& installation, const std::string& text)
{
    word.clear();
    ThesaurusDialog dialog(view, installation, QString::fromStdU16String(platform::fromCp932(text)));
    if (dialog.run())
        word = platform::toCp932(dialog.replacement().toStdU16String()).text;
    return word.empty() ? 0 : 1;
}
