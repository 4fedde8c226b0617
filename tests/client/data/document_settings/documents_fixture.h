// Document windows with a scripted engine each, for everything that works on translation settings.
#pragma once

#include "client/data/document_settings/doc_param_ej.h"
#include "client/data/document_settings/doc_param_je.h"
#include "client/data/document_settings/open_document_settings.h"
#include "tests/client/data/settings/fake_settings_window.h"
#include "tests/client/data/settings/settings_fixture.h"

// Stands in for an open document window. It registers itself with the app's windows and becomes
// the active one on construction, so of several windows the last one built is active.
class FakeWindow : public FakeSettingsWindow
{
public:
    // The window enters the registry only in the body, when settings is already filled, so
    // documentSettings() has something to return as soon as the registry knows the window.
    FakeWindow(OpenDocumentSettings& documents, int direction)
        : FakeSettingsWindow(direction), settings(documents.create(direction, this)),
          windows(documents.app.windows)
    {
        windows.add(*this);
        windows.setActive(this);
    }
    // This body runs before settings is destroyed, so the registry lets go of the window while its
    // settings still exist. The registry is held by reference and must outlive the window.
    ~FakeWindow() override { windows.remove(*this); }

    CdataDocParam* documentSettings() override { return settings.get(); }

    std::unique_ptr<CdataDocParam> settings;

private:
    WindowRegistry& windows;
};

// Answers from public fields and records what it is told, so a test sets the user's reply first
// and reads the outcome afterwards.
class FakeTranslationPort : public TranslationSettingsPort
{
public:
    std::optional<std::string> newName = "new";
    // By default the user cancels: false, with settings and name untouched. A replacement may
    // change both through the references before it returns true.
    std::function<bool(CdataDocParam&, std::string&)> edit = [](auto&, auto&) { return false; };
    int grammarLevel = 0, paneUpdates = 0;
    std::string shownStyle;

    std::optional<std::string> askDictionaryName(const std::string&) override { return newName; }
    void dictionariesChanged(CdataDocParam&) override { ++paneUpdates; }
    void SetGrammarLevel(int level) override { grammarLevel = level; }
    bool editSettings(CdataDocParam& settings, std::string& name, bool) override
    {
        return edit(settings, name);
    }
    bool hasSheet = true;
    bool hasSettingsSheet() const override { return hasSheet; }
    void showStyle(int, const std::string& name) override { shownStyle = name; }
};

class DocumentsTest : public SettingsTest
{
public:
    // What the program has after its start; again for a restart.
    void startProgram()
    {
        // The documents were built on *app, so they go before the assignment below destroys the
        // old app. Without this they would refer to a dead object until replaced.
        documents.reset();
        app = start();
        documents = std::make_unique<OpenDocumentSettings>(*app, port, true);
    }
    // Creates an empty dictionary file but returns its path without the extension, which is the
    // form entry() takes.
    Path userDictionary(const char* name, int direction = DirectionEJ) const
    {
        const Path path = app->GetUserSubPath(direction) / name;
        write(path.string() + (direction == DirectionEJ ? ".udc" : ".jdc"), "");
        return path;
    }
    static CMorvaneDataDict entry(const Path& path, DictionaryKind kind, std::string name = "name")
    {
        CMorvaneDataDict result;
        result.SetPathName(path);
        result.SetKind(kind);
        result.SetDictName(std::move(name));
        result.SetUsed(true);
        return result;
    }
    // With the basic dictionary behind them.
    static void use(CdataDocParam& settings, std::initializer_list<CMorvaneDataDict> entries)
    {
        CMorvaneDataDictList list;
        for (const CMorvaneDataDict& dictionary : entries) {
            list.Add(dictionary);
            // The dictionary must be in the known list as well as the active one. Replacing keeps
            // a path from being listed twice when two documents use the same dictionary.
            DictionaryLists::replaceOrAdd(*settings.dictionaries.known, dictionary);
        }
        list.Add(DictionaryLists::basicDictionary());
        settings.SetActiveDictionaries(list);
    }
    // File names without folders, in list order. The basic dictionary shows up as "", so a list
    // made by use() ends with an empty name.
    static std::vector<std::string> paths(const CMorvaneDataDictList& list)
    {
        std::vector<std::string> names;
        for (const CMorvaneDataDict& dictionary : list)
            names.push_back(dictionary.GetPathName().filename().string());
        return names;
    }

    // Declared first and so destroyed last, since documents keeps using the port and the app.
    FakeTranslationPort port;
    std::unique_ptr<CdataAppParam> app;
    std::unique_ptr<OpenDocumentSettings> documents;
};
