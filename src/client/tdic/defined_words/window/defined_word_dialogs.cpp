/*
 * Runs the three things a user can do with a document's defined words. Registering writes straight
 * into the document's list and reports the change. Extraction works on copies: terms are found,
 * added to a copy of the list, given translations and handed to the setup dialog, so stopping on
 * the way leaves the document as it was.
 */
#include "client/tdic/defined_words/window/defined_word_dialogs.h"

#include "client/tdic/defined_words/window/defword_work.h"
#include "client/tdic/defined_words/window/setup_dialog.h"

void DefwordDialogs::ShowSetupDlg(QWidget* owner, const DefwordDocument& document)
{
    (void)CdefwordSetupDlg(owner, document).run();
}

void DefwordDialogs::RegisterWord(QWidget* owner, const DefwordDocument& document,
                                  const CdataDefinedWordRecord& proposal)
{
    CdefwordEditDlg dialog(owner, CdefwordEditDlg::Mode::Register, document.app(), document.direction(),
                           proposal);
    if (!dialog.run())
        return;
    const CdataDefinedWordRecord word = dialog.word();
    CdataDefinedWordList& words = document.words.words;
    // Set before the outcome is known: the words are in use even if the user refuses to overwrite
    // or the list is full.
    document.words.isUsed = true;
    // The duplicate is looked for before the limit, since overwriting needs no room in a full
    // list.
    if (const auto same = words.IndexOf(word.headword)) {
        if (ConfirmDefwordOverwrite(owner, word.headword))
            words.Assign(*same, word);
    } else if (words.isFull()) {
        ShowDefwordLimitMessage(owner);
    } else {
        words.AddCopy(word);
    }
    document.changed();
}

void DefwordDialogs::ExtractAndSetup(QWidget* owner, const DefwordDocument& document)
{
    const std::vector<std::string> terms = ExtractDefwords(owner, document);
    if (terms.empty())
        return;
    // Kept because the assignment below runs over old and new words alike. The loop after it puts
    // the old ones back by index, which relies on their keeping the first places in the list.
    const CdataDefinedWordList before = document.words.words;
    CdataDefinedWordList found = before;
    AddDefwordCandidates(owner, found, terms);
    std::optional<CdataDefinedWordList> words = AssignDefwords(owner, document, found);
    if (!words)
        return;
    // The table is for the new ones: what the user has fixed stays.
    for (std::size_t i = 0; i < before.GetCount(); ++i)
        words->Assign(i, *before.GetAt(i));
    CdefwordSetupDlg dialog(owner, document);
    dialog.setWords(*words);
    (void)dialog.run();
}
