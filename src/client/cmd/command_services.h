// What command objects need of the program beside the document that they work on. The main frame's side
// implements it; a fake does in tests. All calls come from the GUI thread.
#pragma once

#include <string>

class CdataAppParam;
class CommandView;
class DictionaryPane;
class DictionaryTools;
class EnglishChecker;
class EquivalentPane;
class FindHistories;
class MemoryAccess;
class PrinterChoice;
class WebPages;
class WorkAssist;

class CommandServices
{
public:
    virtual ~CommandServices() = default;

    virtual CdataAppParam& settings() = 0;
    virtual FindHistories& findHistories() = 0;
    virtual CommandView* activeView() = 0; // null without a document, for previews and for web pages

    virtual EquivalentPane& equivalentPane() = 0;
    virtual void showEquivalentPane() = 0; // if it is hidden

    virtual DictionaryPane* dictionaryPane() = 0; // null in an edition without it
    // Initialised, and told of the active document; null when there is no module that works.
    virtual MemoryAccess* memory() { return nullptr; }
    virtual void showMemoryPane() {}

    virtual DictionaryTools* dictionaryTools() { return nullptr; } // null in an edition without them
    virtual bool isShiftDown() const = 0;
    virtual WorkAssist* workAssist() const { return nullptr; } // readings and back-translation

    virtual void chooseTranslationStyle(bool /*mayEdit*/) {}
    virtual void editTranslationSettings() {} // of the active document
    // The same, at the page of the dictionaries. False: cancelled.
    virtual bool editDictionarySettings() { return false; }

    virtual EnglishChecker* englishChecker() { return nullptr; } // null when its files are missing
    virtual PrinterChoice* printerChoice() { return nullptr; }   // null where nothing can be printed
    // A batch of files in this direction is at work.
    virtual bool translatesFiles(int /*direction*/) const { return false; }
    // Long commands call it: the program goes on working, and anything can have changed behind it.
    virtual void letEventsThrough() {}

    // The box of the web bar; code page 932
    virtual std::string webKeyword() const = 0;
    virtual void addWebKeyword(const std::string& keyword) = 0; // also to those that the settings keep
    virtual WebPages* webPages() const { return nullptr; }      // null in an edition without them
};
