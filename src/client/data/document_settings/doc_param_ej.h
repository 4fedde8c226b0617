// Settings of a document that is translated from English to Japanese.
#pragma once

#include "client/data/document_settings/doc_param.h"

// Adds the options for translation from English to the settings shared by both directions. Its
// overrides let copying, storing, reporting and the engine's parameter cover that record too.
class CdataDocParamEJ : public CdataDocParam
{
public:
    CdataDocParamEJ(OpenDocumentSettings&, SettingsWindow*);

    EnglishModeRecord options;

    void CopyValues(const CdataDocParam& other) override;
    std::string GetModeExtValues() const override;
    bool SetModeExtValues(std::string_view block) override;
    std::u16string GetModeText() const override;
    std::u16string GetModeHtml() const override;
    std::u16string GetTranSpecHtml() const override;

protected:
    // Assigning {} brings back the initial values that EnglishModeRecord gives its members.
    void resetOptions() override { options = {}; }
    void readOptions(const mavoretix::RegIniAccessor&, const std::string& section) override;
    bool writeOptions(mavoretix::RegIniAccessor&, const std::string& section) const override;
    CMorvaneParam engineOptions() const override;
};
