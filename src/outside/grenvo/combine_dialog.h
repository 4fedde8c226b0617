// Chooses texts and dictionaries, and the user dictionary that gets their words.
#pragma once

#include "outside/morvane/dictionary_list.h"
#include "platform/window/dialog.h"

class QComboBox;
class QListWidget;
class QPushButton;

class CombineDialog : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int { Number = 940, SourceList, AddButton, RemoveButton, TargetBox };

    CombineDialog(QWidget* owner, int direction, const platform::Path& folder,
                  const std::vector<CMorvaneDataDict>& dictionaries);
    std::vector<platform::Path> sources() const;
    std::size_t target() const;

private:
    void addSources();
    void update();

    const int direction;
    const platform::Path folder;
    QListWidget* list;
    QComboBox* targets;
    QPushButton* remove;
};

// The names of dictionaries, to choose one.
QComboBox* makeDictionaryBox(int id, const std::vector<CMorvaneDataDict>& dictionaries);
