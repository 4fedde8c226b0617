/*
 * Takes a snapshot of the document's settings at construction and another at destruction, and
 * calls settingsChanged() if they differ.
 */
#include "client/frames/kept_settings.h"

#include "client/data/document_settings/work_file_settings.h"

namespace {

// A style's values lie in its own file; without a style they are the document's.
std::string kept(CqvDeskChildFrame& frame)
{
    CdataDocParam* settings = frame.documentSettings();
    if (!settings)
        return {};
    // With a named style the snapshot is the name alone: choosing another style counts as a
    // change, editing the style's values does not.
    std::string values = settings->GetStyleInfoName();
    if (values == emptyStyleName()) {
        const WorkFileSettings file(*settings);
        for (const SettingsBlock block :
             {SettingsBlock::Mode, SettingsBlock::Dictionaries, SettingsBlock::ModeValues,
              SettingsBlock::SpellValues, SettingsBlock::Specification})
            values += file.SaveBlock(block);
    }
    return values;
}

} // namespace

KeptSettings::KeptSettings(CqvDeskChildFrame& frame) : frame(&frame), before(kept(frame)) {}

KeptSettings::~KeptSettings()
{
    // The QPointer is null if the frame was deleted meanwhile.
    if (frame && frame->document() && kept(*frame) != before)
        frame->document()->settingsChanged();
}
