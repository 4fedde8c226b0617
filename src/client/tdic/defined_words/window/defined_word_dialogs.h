// What the program does with a document's defined words: the user edits them all, adds one, or has the editor
// look for terms. Each call waits until the user is done.
#pragma once

#include "client/tdic/defined_words/window/defword_document.h"

namespace DefwordDialogs {

void ShowSetupDlg(QWidget* owner, const DefwordDocument& document);
// Proposes these texts, which may be empty. From then on the document's defined words are in use.
void RegisterWord(QWidget* owner, const DefwordDocument& document, const CdataDefinedWordRecord& proposal);
// The terms found join the words that the document has, if the user agrees.
void ExtractAndSetup(QWidget* owner, const DefwordDocument& document);

} // namespace DefwordDialogs
