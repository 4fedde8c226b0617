// The dictionary pane: looks words up in the dictionaries of the active document, in both directions, and
// shows which these are. The main window owns it and tells it which document is active.
#pragma once

#include "outside/morvane/dictionary_list.h"

#include <QTabWidget>

#include <array>

class LookUpPage;
class QListWidget;

class CUlvrinSubWnd : public QTabWidget
{
    Q_OBJECT
public:
    enum Tab : int { SourceWords = 0, Dictionaries = 1, TargetWords = 2 };
    enum : int { DictionaryBox = 924, SettingsButton };

    CUlvrinSubWnd(const platform::Path& installation, bool tabsFlat, bool tabsOnTop);

    // The dictionaries of both directions, and the direction in which the document is translated.
    void SetupUlvrin(int direction, const std::array<CMorvaneDataDictList, 2>& dictionaries);
    void ResetUlvrin(); // no document is active

    // Whether it also has a look-up for the translation's language.
    bool IsSecondMode() const { return true; }
    void ActiveTab(Tab tab) { setCurrentIndex(tab); }
    void SetWordRef(const QString& word);
    // In the document's own direction this is what SetWordRef() does already.
    void SetWordSecondMode(int direction, const QString& word);

    void enableSettings(bool on);
    int GetListIndex() const; // of the dictionary that is selected; -1: none

signals:
    // The user wants to change the dictionaries, see GetListIndex().
    void settingsWanted();

private:
    QWidget* makeDictionaryPage();

    const std::array<LookUpPage*, 2> pages; // by direction
    QListWidget* list = nullptr;
    int documentDirection = DirectionEJ;
};
