// One word of a dictionary: a new one, or an entry to change.
//
// It shows what the dictionary already has for the headword. A new translation comes before those; a changed
// entry keeps its place. Each change is written in one step.
#pragma once

#include "outside/dictionary/dictionary_file.h"
#include "platform/window/dialog.h"

#include <optional>

class QComboBox;
class QLineEdit;
class QListWidget;
class QPushButton;

class WordDialog : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int { Number = 920, HeadwordBox, ClassBox, TranslationBox, KnownList, DeleteButton };

    WordDialog(QWidget* owner, dictionary::DictionaryFile& file, int direction);

    void propose(const QString& headword);
    void change(const dictionary::Entry& entry); // instead of adding one
    bool hasChanged() const { return changed; }

    void accept() override; // writes

private:
    dictionary::Entry entry() const;
    void showKnown();
    void takeKnown();
    void showClass(WordClass);
    void deleteKnown();
    void tell(const QString& text, QWidget* place);

    dictionary::DictionaryFile& file;
    const bool isEnglishFirst;
    std::optional<dictionary::Entry> edited;
    std::vector<dictionary::Entry> known; // of the headword
    bool changed = false;

    QLineEdit *headword, *translation;
    QComboBox* wordClass;
    QListWidget* list;
    QPushButton* remove;
};
