// Two boxes of a dialog: the filter and the script of the user's own that a document goes through on its way
// in or out. Filters lie in a folder of the direction; scripts are those of the installation's and user's
// lists.
#pragma once

#include "client/data/settings/app_param.h"
#include "client/file/tool_scripts.h"

#include <QObject>

#include <array>
#include <optional>
#include <string>
#include <vector>

class QComboBox;

class FilterBoxes : public QObject
{
public:
    enum class Way { In, Out };
    // The boxes' window owns this object.
    FilterBoxes(Way way, QComboBox* filters, QComboBox* scripts, CdataAppParam& settings, ToolScripts& tools);

    void setDirection(int direction); // below 0: there are no filters

    // The user's last choices. A dialog with several such boxes gives each pair a number.
    void restore(const std::string& dialog, const std::string& number = {});
    void store(const std::string& dialog, const std::string& number = {}) const;

    // Empty when none is chosen, or the boxes are disabled.
    FileFilter filter() const;
    platform::Path script() const;

private:
    void showWanted();

    const Way way;
    QComboBox *const filters, *const scripts;
    CdataAppParam& settings;
    ToolScripts& tools;
    int direction = -1;
    // The user's last choice, by direction: a filter may be gone that comes back. None: never chosen.
    std::array<std::optional<std::string>, 2> wantedFilters;
    int wantedIndex = 0; // while there are no names, as older settings have it
    std::vector<platform::Path> filterFiles, scriptFiles; // behind "none"
};
