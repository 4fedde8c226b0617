// Shows the dialogs for dictionaries over the main window.
#pragma once

#include "client/tdic/dictionaries/dictionary_tools.h"

class CdataAppParam;
class QWidget;

// Keeps no results or open dialogs between calls. Folders are asked from the settings each time,
// so a changed setting counts from the next dialog on.
class DictionaryDialogs : public DictionaryTools
{
public:
    DictionaryDialogs(QWidget& mainWindow, const CdataAppParam& settings)
        : mainWindow(mainWindow), settings(settings)
    {}

    void registerWord(int direction, const platform::Path& dictionary, const std::string& word) override;
    void combine(int direction, const Dictionaries&,
                 const std::function<bool(const CMorvaneDataDict&)>& take) override;
    void writeSource(int direction, const Dictionaries&) override;
    void convertSource(int direction) override;
    bool browse(int direction, const std::vector<BrowsedDictionary>&) override;
    std::optional<platform::Path> askSourceFile(int direction) override;
    std::optional<platform::Path> writeFrequencies(int direction, const CMorvaneDataDictList&,
                                                   const platform::Path& text,
                                                   const platform::Path& proposal) override;
    void showProgress(const std::u16string& message, int total,
                      const std::function<void(const Report&)>& work) override;

private:
    // Both members are references: the window and the settings must outlive this object. The
    // window is not const because its address goes to the dialogs as their parent.
    QWidget& mainWindow;
    const CdataAppParam& settings;
};
