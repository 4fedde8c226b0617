// Part-of-speech library: analysis records of English sentences and the names of English parts of speech.
// src/common/analysis_record.h describes the records; those of both directions have the same form.
#pragma once

#include "outside/fendil/word_class.h"
#include "platform/files/path.h"

#include <string>

// `ejFolder`: the installation's folder "ej". Negative when it is missing; the editor does not start then.
int td_init_ej(const platform::Path& ejFolder);
void td_end_ej();

// Code page 932; empty for a code that has no name.
std::string td_get_posname_ej(int code);
