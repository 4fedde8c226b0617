/*
 * Passes changes in translation settings on to the main frame; before setFrame() both methods do
 * nothing.
 */
#include "client/app/frames/translation_settings.h"

#include "client/app/frames/child_frame.h"
#include "client/app/frames/main_frame.h"

void TranslationSettings::dictionariesChanged(CdataDocParam& settings)
{
    if (!frame)
        return;
    for (CqvDeskChildFrame* child : frame->childFrames()) {
        // Compared by address: equal settings of another document do not count.
        if (child->documentSettings() == &settings)
            emit frame->documentSettingsChanged(child);
    }
}

void TranslationSettings::showStyle(int direction, const std::string& name)
{
    const CqvDeskChildFrame* active = frame ? frame->GetActiveChildFrame() : nullptr;
    if (active && active->direction() == direction)
        frame->FillStyleCombo(name, direction);
}
