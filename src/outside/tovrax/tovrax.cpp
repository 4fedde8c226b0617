/*
 * Opens the user dictionary of one direction for writing and runs the word dialog on it. The two
 * public functions differ only in the direction they pass on.
 */
#include "outside/tovrax/tovrax.h"

#include "outside/morvane/dictionary_list.h"
#include "outside/tovrax/word_dialog.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

using dictionary::DictionaryFile;

namespace {

bool registerWord(QWidget* owner, int direction, const platform::Path& path, const std::string& word)
{
    CMorvaneDataDict entry;
    entry.SetPathName(path);
    // Opened before the dialog appears, so that nobody types an entry that has nowhere to go. The
    // dialog keeps a reference to the file, which therefore has to outlive it.
    const auto file = DictionaryFile::open(entry.GetFile(direction).string(), DictionaryFile::Access::Write);
    if (!file) {
        platform::showBox(owner, {.text = u"ユーザー辞書に書き込めません。"_qs,
                                  .icon = platform::BoxIcon::Warning,
                                  .title = u"辞書登録"_qs});
        return false;
    }
    WordDialog dialog(owner, *file, direction);
    dialog.propose(platform::toQString(word));
    (void)dialog.run();
    // Not the result of run(): a deletion is written at once and counts even if the dialog is then
    // closed without registering.
    return dialog.hasChanged();
}

} // namespace

bool CreateDicRegDlgEJ(QWidget* owner, const platform::Path& dictionary, const std::string& word)
{
    return registerWord(owner, DirectionEJ, dictionary, word);
}

bool CreateDicRegDlgJE(QWidget* owner, const platform::Path& dictionary, const std::string& word)
{
    return registerWord(owner, DirectionJE, dictionary, word);
}
