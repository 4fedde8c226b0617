// The choices that dialogs offer for a file on its way in or out: direction, encoding, filter, script, and
// whether the document's words become defined words. The rows go into the grid of the dialog they belong to.
#pragma once

#include "client/data/opening/file_types.h"
#include "client/data/settings/app_param.h"
#include "client/file/tool_scripts.h"

#include <QObject>

class QCheckBox;
class FilterBoxes;
class QComboBox;
class QGridLayout;
class QLabel;
class QRadioButton;
class QWidget;

class PreparationPanel : public QObject
{
    Q_OBJECT
public:
    enum class Use { Open, Insert, Save, Count };
    // `dialog` names the section in which the user's choices are kept.
    PreparationPanel(Use use, std::string dialog, CdataAppParam& settings, ToolScripts& scripts,
                     QWidget* parent);
    // Labels go into the column, controls into the next.
    void addTo(QGridLayout& grid, int row, int column);

    int direction() const { return chosenDirection; } // -1: not known
    void setDirection(int direction);
    int codePage() const;
    void setCodePage(int codePage); // the first when it is none of the list

    // What makes sense for this type.
    void enableFor(OpenType type);
    void enableFilters(bool on);
    void hideFilters();
    void enableEncoding(bool on);
    void enableDirection(bool on);

    // What was chosen, while it is enabled.
    FileFilter filter() const;
    platform::Path script() const;
    bool extractsDefinedWords() const;
    void store() const;

private:
    void addLanguage(QWidget* parent);
    std::vector<QWidget*> filterControls() const;

    const Use use;
    const std::string dialog;
    CdataAppParam& settings;
    int chosenDirection = -1;

    QWidget* directionGroup = nullptr;
    QRadioButton *english = nullptr, *japanese = nullptr;
    QLabel *encodingLabel, *filterLabel, *scriptLabel;
    QComboBox *encodings, *filters, *scriptBox;
    FilterBoxes* filterBoxes;
    QCheckBox* definedWords = nullptr;
};
