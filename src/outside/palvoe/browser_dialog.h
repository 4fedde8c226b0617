// The window of the dictionary browser. Every change is written at once.
#pragma once

#include "outside/dictionary/dictionary_file.h"
#include "outside/palvoe/palvoe.h"
#include "platform/window/dialog.h"

class QComboBox;
class QLabel;
class QLineEdit;
class QPushButton;

namespace platform {
class ReportList;
}

class BrowserDialog : public platform::Dialog
{
    Q_OBJECT
public:
    // The controls are numbered on from the dialog: 961 for the dictionary box up to 966 for the
    // delete button.
    enum : int { Number = 960, DictionaryBox, FilterBox, WordList, AddButton, ChangeButton, DeleteButton };

    BrowserDialog(QWidget* owner, int direction, const std::vector<BrowsedDictionary>& dictionaries);
    bool hasDictionary() const { return file != nullptr; }

private:
    void addColumns();
    void openDictionary(int index);
    void load();
    void filter();
    void updateButtons();
    void editWord(bool isNew);
    void deleteWords();
    // With `shown` as {4, 9}, row 1 is entries[9]. Nothing is checked, so the row must be below
    // shown.size().
    const dictionary::Entry& entryAt(int row) const { return entries[shown[std::size_t(row)]]; }

    const int direction;
    // Not a copy: the caller's vector has to outlive the dialog.
    const std::vector<BrowsedDictionary>& dictionaries;
    // Null while no dictionary is open.
    std::unique_ptr<dictionary::DictionaryFile> file;
    std::vector<dictionary::Entry> entries; // of the whole dictionary
    // Positions in `entries`, rising; they have to be found again whenever `entries` is refilled.
    std::vector<std::size_t> shown;         // those that match the filter

    QComboBox* names;
    QLineEdit* filterBox;
    platform::ReportList* list;
    QPushButton *add, *change, *remove;
    QLabel* count;
};
