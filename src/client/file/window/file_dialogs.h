// The dialogs that ask for a file to open, insert or save. Each remembers the folder and the file type of its
// last use.
#pragma once

#include "client/file/file_choice.h"
#include "client/file/window/preparation_panel.h"
#include "client/tool/count/word_counter.h"
#include "platform/window/command_ids.h"
#include "platform/window/standard_dialogs.h"

#include <QTimer>

#include <optional>
#include <thread>

class QCheckBox;

// The folder in which the command's dialog was left last; before that, the one of the document.
platform::Path lastFolder(CommandId command, const CdataAppParam& settings,
                          const platform::Path& document = {});

class CfileCustomDlg : public platform::FileDialog
{
    Q_OBJECT
public:
    // `request` needs no title, folder or filter index: those follow from the command.
    CfileCustomDlg(CommandId command, platform::FileRequest request, CdataAppParam& settings, QWidget* owner);
    std::optional<platform::Path> ask();
    std::vector<platform::Path> askFiles();

protected:
    CdataAppParam& settings;
    const CommandId command;
    const std::string section; // of the settings
};

class CfileCustomOpenDlg : public CfileCustomDlg
{
    Q_OBJECT
public:
    // For Open, InsertAtCaret and SaveAs. `proposal` is a file to save as, perhaps only its name, or empty; a
    // direction below 0
    // means that the file decides.
    CfileCustomOpenDlg(CommandId command, int direction, const platform::Path& proposal,
                       CdataAppParam& settings, ToolScripts& scripts, QWidget* owner);
    PreparationPanel& choices() { return panel; }
    void selectForm(int place); // in the list of file types, from 1; others change nothing
    void selectType(OpenType type);
    std::optional<FileChoice> choose();

protected:
    void accept() override;
    bool confirm(const platform::Path& file) override;
    OpenType typeToOpen(const platform::Path& file) const;

private:
    bool saves() const { return command == CommandId::SaveAs; }
    const FileFilterItem& chosenItem() const;
    OutputType output() const { return OutputType(chosenFilter() + 1); }
    void followTypedName();
    void followType();
    void followFile(const platform::Path& file);
    void followText(const platform::Path& file, OpenType type);
    void convertBehind();
    bool followConverted();
    void proposeName();
    bool confirmDirection(const platform::Path& file);

    const int givenDirection;
    const std::vector<FileFilterItem> items;
    PreparationPanel panel;
    QCheckBox* opensAfterSave = nullptr;
    platform::Path unconverted; // the chosen file, until its text is known
    QTimer conversionTimer;
    int namedType = -1; // whose ending the proposed name has
    std::jthread conversion;
};

// For files whose words are counted.
class CfileCustomOpenWordCountDlg : public CfileCustomOpenDlg
{
    Q_OBJECT
public:
    CfileCustomOpenWordCountDlg(CdataAppParam& settings, ToolScripts& scripts, QWidget* owner);
    // Of several files each shows its direction and encoding itself.
    std::vector<mavo::FileToCount> chooseFiles();
};

// "report_ej.txt" for report.txt or report_e.txt: one suffix at the end gives way to that of the new type.
std::string proposedFileName(const platform::Path& document, int direction, OutputType type,
                             ProductKind product);
