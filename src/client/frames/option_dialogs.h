// Opens the options dialog, and lets all windows follow what the user has confirmed there.
#pragma once

#include "client/opt/data/option_data_manager.h"

class CqvDeskChildFrame;
class CqvDeskMainFrame;

class OptionDialogs : public OptionHostPort
{
public:
    explicit OptionDialogs(CqvDeskMainFrame& frame) : frame(frame) {}

    void editEnvironment();
    // The active document's, kept under the name of its translation style, which the user may change.
    // False: cancelled. `dictionary` is the place of the selected one.
    bool editTranslation(bool atDictionaries = false, int dictionary = 0);
    // The same for any document; a new style can have another name than the proposed one. False: cancelled.
    [[nodiscard]] bool editTranslation(CdataDocParam&, std::string& styleName, bool isNameFixed,
                                       bool atDictionaries = false, int dictionary = 0);

    // Once the settings are safe in the new name's file. Everything that uses the style follows; the name
    // that it has afterwards.
    std::string renameStyle(const std::string& before, const std::string& name, int direction);
    std::vector<CqvDeskChildFrame*> usersOfStyle(const std::string& name, int direction) const;
    // Documents that use the style have none from then on, and keep its settings as their own. False: its
    // file cannot be deleted.
    [[nodiscard]] bool deleteStyle(const std::string& name, int direction);

    EditDisplayPort* activeDisplay() override;
    void environmentChanged() override;
    void restartBackups(int minutes) override;

private:
    // All that uses the one style takes the other, or the same one with its new values.
    void followStyle(const std::string& before, const std::string& name, int direction);
    void followStyleBesides(const std::string& before, const std::string& name, int direction); // documents

    CqvDeskMainFrame& frame;
};
