// The translation pages' records, and the settings they stand for.
#pragma once

#include "client/data/document_settings/doc_param_ej.h"
#include "client/data/document_settings/doc_param_je.h"
#include "client/opt/data/option_records.h"

namespace TranslationOptions {

CoptModeData toRecord(const CdataDocParamEJ&);
void fromRecord(const CoptModeData&, CdataDocParamEJ&);

// `listWords`: a word chosen from the list also stands in the text box.
CoptModeJEData toRecord(const CdataDocParamJE&, bool listWords = false);
void fromRecord(const CoptModeJEData&, CdataDocParamJE&);

// With values that the page has buttons for.
EnglishCheckRecord checked(EnglishCheckRecord);

} // namespace TranslationOptions
