// The editor's commands for the translation memory: they go to the memory module, and to nobody while a
// search runs. Also answers what the module asks of the editor.
#pragma once

#include "platform/window/command_target.h"

#include <QObject>
#include <QPointer>

class CMorvaneBase;
class CMorvaneParam;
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
    // A document is open that nobody translates or prints, and its engine can be used.
    bool isDocumentReady() const;
    // The active document is another one.
    void followDocument();
    // The module, initialised and told of the active document; null when there is none that works.
    MemoryAccess* prepare();

protected:
    std::span<const Entry> commands() const override;
    CommandTarget* nextCommandTarget() const override;
    bool eventFilter(QObject* watched, QEvent*) override;

private:
    void onCommand(CommandId);
    void updateCommand(CommandId, CommandState&);
    void onStop();
    void updateStop(CommandState&);

    void notified(int code, void* parameter);
    void searchWanted(int kind);
    // A sentence that the module wants translated, and the pane that waits for it. The parameter lives until
    // that has its answer.
    struct TranslationRequest
    {
        CMorvaneParam* parameter;
        QPointer<QObject> pane;
    };
    void translate(const TranslationRequest&);
    static void answer(const TranslationRequest&, int code);
    // Where a translation for the module is being made.
    struct Translator
    {
        CMorvaneBase* engine = nullptr;
        bool isWindows = false;
        QPointer<CqvDeskChildFrame> window; // whose engine it is
        bool isThere() const;
    };
    Translator translatorOf(const CMorvaneParam&) const;
    void fetch(const TranslationRequest&, const Translator&);

    CqvDeskMainFrame& frame;
    MemoryAccess* const module;
    bool searching = false;
};
