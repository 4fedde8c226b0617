// Carries a document's translation settings into its work file and back.
#pragma once

#include "client/data/document_settings/doc_param.h"
#include "client/data/formats/settings_port.h"

class WorkFileSettings : public DocumentSettingsPort
{
public:
    explicit WorkFileSettings(CdataDocParam& settings) : settings(settings) {}

    void Reset() override;
    bool LoadBlock(SettingsBlock, std::string_view bytes) override;
    std::string SaveBlock(SettingsBlock) const override;

private:
    CdataDocParam& settings;
};
