// Registers a word in a user dictionary, with its part of speech and translation.
#pragma once

#include "platform/files/path.h"

#include <string>

class QWidget;

// Each shows the dialog of its direction and waits. `dictionary` is the path without extension, which nobody
// else changes meanwhile; `word` (code page 932) is proposed as the headword and may be empty. True when the
// dictionary has changed.
bool CreateDicRegDlgEJ(QWidget* owner, const platform::Path& dictionary, const std::string& word);
bool CreateDicRegDlgJE(QWidget* owner, const platform::Path& dictionary, const std::string& word);
