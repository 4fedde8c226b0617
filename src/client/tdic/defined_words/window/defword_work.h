// Work on defined words that takes time, with its progress and a button that stops it. What went wrong, the
// user has been told.
#pragma once

#include "client/tdic/defined_words/assignor.h"
#include "client/tdic/defined_words/window/defword_document.h"

// None when it was stopped or failed, or there are no terms in the document.
std::vector<std::string> ExtractDefwords(QWidget* owner, const DefwordDocument& document);
// As many of the terms as there is room for; of those that are there already, nothing changes.
void AddDefwordCandidates(QWidget* owner, CdataDefinedWordList& words, const std::vector<std::string>& terms);

std::optional<CdataDefinedWordList> AssignDefwords(QWidget* owner, const DefwordDocument& document,
                                                   const CdataDefinedWordList& words);
std::optional<DefwordAssignment> AssignDefwordsFromFile(QWidget* owner, const DefwordDocument& document,
                                                        const CdataDefinedWordList& words,
                                                        const platform::Path& file,
                                                        CdefwordAssignorWithFile::Format format);
