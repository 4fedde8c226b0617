// The services of command objects, given by the main frame and the settings. The application makes one object
// and keeps it as long as there are views.
#pragma once

#include "client/cmd/command_services.h"
#include "client/file/window/printer_choice.h"
#include "client/find/find_histories.h"
#include "client/tdic/dictionaries/window/dictionary_dialogs.h"

#include <QElapsedTimer>

#include <functional>

class CqvDeskMainFrame;

// Has two kinds of members: those it owns, such as histories, dialogs and printer choice, and
// parts attached later through setters. The attached ones are plain pointers that are not deleted
// here, so they must outlive their use.
class FrameServices : public CommandServices
{
public:
    FrameServices(CqvDeskMainFrame& frame, CdataAppParam& settings);

    CdataAppParam& settings() override { return appSettings; }
    FindHistories& findHistories() override { return histories; }
    CommandView* activeView() override;
    EquivalentPane& equivalentPane() override;
    void showEquivalentPane() override;
    DictionaryPane* dictionaryPane() override;
    MemoryAccess* memory() override;
    void showMemoryPane() override;
    DictionaryTools* dictionaryTools() override { return &dictionaryDialogs; }
    std::string webKeyword() const override;
    bool isShiftDown() const override;
    // Null until setWorkAssist() has been called, so callers have to check.
    WorkAssist* workAssist() const override { return assist; }
    EnglishChecker* englishChecker() override { return checker; }
    // Takes a pointer, unlike the other setters, so that null can withdraw a checker that has
    // closed.
    void setEnglishChecker(EnglishChecker* opened) { checker = opened; }
    PrinterChoice* printerChoice() override { return &printer; }
    bool translatesFiles(int direction) const override
    {
        // Until a function has been set the answer is no, for either direction; calling an empty
        // std::function would throw.
        return fileTranslation && fileTranslation(direction);
    }
    void setFileTranslation(std::function<bool(int direction)> isOn) { fileTranslation = std::move(isOn); }
    void letEventsThrough() override;
    void setWorkAssist(WorkAssist& bar) { assist = &bar; }
    void chooseTranslationStyle(bool mayEdit) override;
    void editTranslationSettings() override;
    bool editDictionarySettings() override;
    void addWebKeyword(const std::string& text) override;
    WebPages* webPages() const override { return pages; }
    void setWebPages(WebPages& windows) { pages = &windows; }

private:
    CqvDeskMainFrame& frame;
    CdataAppParam& appSettings;
    FindHistories histories;
    DictionaryDialogs dictionaryDialogs;
    WorkAssist* assist = nullptr;
    WebPages* pages = nullptr;
    EnglishChecker* checker = nullptr;
    std::function<bool(int)> fileTranslation;
    // One choice for all views: what the user picks when printing one document also applies to the
    // next printing or preview.
    PrinterChoice printer;
    // Not valid until letEventsThrough() has handled events once, which is how its first call is
    // recognized.
    QElapsedTimer sinceEvents;
};
