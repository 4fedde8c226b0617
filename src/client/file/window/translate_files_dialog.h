// Asks for everything that a batch of files to translate needs. What the user chooses, but for the files, is
// proposed the next time.
#pragma once

#include "client/data/settings/app_param.h"
#include "client/file/file_batch.h"
#include "platform/window/dialog.h"

#include <optional>

// Declares a dialog that gathers the files of a batch, the output and the filters, and hands the
// result back as an optional FileBatch. The window is made of three groups. Both ways of moving a
// file in the list lead to one method with a step of -1 or 1.
class FilterBoxes;
class QCheckBox;
class QComboBox;
class QGroupBox;
class QLabel;
class QLineEdit;
class QListWidget;
class QPushButton;
class QRadioButton;

class CtoolTrsFileRunDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // The values are neither consecutive nor sorted, so a new control needs an explicit number:
    // one added behind Up without it would become 6038, which is Down already.
    enum Control {
        FileList = 6300,
        BesideFiles = 6302,
        IntoFolder = 6304,
        OutputFolder = 6296,
        OutputForm = 6298,
        ShowMessages = 6306,
        Start = 6308,
        ChosenFile = 6311,
        FileCount = 6313,
        Browse = 6341,
        Add = 6033,
        Remove = 6036,
        Up = 6037,
        Down = 6038,
        Encoding = 6440,
        InputFilter = 6425,
        InputScript = 6426,
        OutputFilter = 6429,
        OutputScript = 6430,
    };

    // Settings and scripts are kept as references, so both must outlive the dialog.
    CtoolTrsFileRunDlg(int direction, CdataAppParam& settings, ToolScripts& scripts, QWidget* owner);
    std::optional<FileBatch> choose();

    void accept() override;

private:
    QGroupBox* makeFileGroup();
    QGroupBox* makeOutputGroup();
    QGroupBox* makeFilterGroup();
    // The action takes no argument, so move() itself does not fit here; moveUp() and moveDown()
    // supply its step.
    QPushButton* makeButton(int id, const QString& text, void (CtoolTrsFileRunDlg::*action)());
    void restore();
    void store() const;

    void addFiles();
    void removeFiles();
    void moveUp() { move(-1); }
    void moveDown() { move(1); }
    void move(int by);
    void updateFiles();
    void updateOutput();
    void browse();
    platform::Path outputFolder() const;

    // A constant and references cannot be assigned later, so the constructor has to initialize
    // these three.
    const int direction;
    CdataAppParam& settings;
    ToolScripts& scripts;

    QListWidget* list;
    QLabel* count;
    QLineEdit *chosenFile, *folder;
    QPushButton *addButton, *removeButton, *upButton, *downButton, *browseButton, *startButton;
    QComboBox *encodings, *forms;
    QRadioButton *besideFiles, *intoFolder;
    QCheckBox* showsMessages;
    QWidget* savingControls[4];
    FilterBoxes *opening, *saving;
};
