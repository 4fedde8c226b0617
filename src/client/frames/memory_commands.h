// The editor's commands for the translation memory: they go to the memory module, and to nobody while a
// search runs. Also answers what the module asks of the editor.
#pragma once

#include "platform/window/command_target.h"
#include "platform/window/notices.h"

#include <QObject>
#include <QPointer>

class CMorvaneBase;
class CqvDeskChildFrame;
class CqvDeskMainFrame;
class MemoryAccess;

class MemoryCommands : public QObject, public CommandTarget
{
    Q_OBJECT
public:
    explicit MemoryCommands(CqvDeskMainFrame& frame);

    bool isSearching() const { return searching; }
    // True when a search ran and is being stopped now.
    bool stopSearch();

protected:
    std::span<const Entry> commands() const override;
    CommandTarget* nextCommandTarget() const override;

private:
    void onCommand(CommandId);
    void updateCommand(CommandId, CommandState&);
    void onStop();
    void updateStop(CommandState&);
    bool isDocumentReady() const;

    void searchWanted(platform::MemorySearch);
    void translate(const platform::TranslationRequest&);
    // Where a translation for the module is being made.
    struct Translator
    {
        CMorvaneBase* engine = nullptr;
        bool isWindows = false;
        QPointer<CqvDeskChildFrame> window; // whose engine it is
        bool isThere() const { return engine && (!isWindows || window); }
    };
    Translator translatorOf(const CMorvaneParam&) const;
    void answer(const platform::TranslationRequest&, const Translator&);

    CqvDeskMainFrame& frame;
    MemoryAccess* const module;
    bool searching = false;
};
