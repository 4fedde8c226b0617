// The window of the thesaurus: a word to look up, its meanings with their words, and what will replace it.
#pragma once

#include "outside/sylmar/thesaurus.h"
#include "platform/window/dialog.h"

class QLabel;
class QLineEdit;
class QPushButton;
class QTreeWidget;

class ThesaurusDialog : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int { Number = 910, WordBox = 911, LookUpButton, MeaningList, ReplacementBox };

    ThesaurusDialog(QWidget* owner, const platform::Path& installation, const QString& text);
    QString replacement() const;

private:
    void lookUp();
    void add(const sylmar::Meaning&);
    void showMessage(const QString& text);

    const sylmar::Thesaurus thesaurus;
    QLineEdit *word, *chosen;
    QPushButton* search;
    QTreeWidget* meanings;
    QLabel* message;
};
