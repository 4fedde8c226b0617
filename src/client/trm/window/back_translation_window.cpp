/*
 * Gives the back-translation an engine connection and settings without a visible window. It is in
 * the window registry from construction to destruction, and the destructor also releases the
 * engine. prepare connects first, because the chosen style is applied to that connection at the
 * end; the engine's answers go on to the manager.
 */
#include "client/trm/window/back_translation_window.h"

#include "client/data/document_settings/dictionary_lending.h"
#include "client/data/document_settings/open_document_settings.h"
#include "client/frames/editor_services.h"
#include "client/trm/assist/back_translation.h"

CverifyTranDummyWnd::CverifyTranDummyWnd(const EditorServices& services, int direction,
                                         CverifyTranMgr& manager)
    : manage(services.engine), registry(services.settings.windows), manager(manager),
      settings(services.documentSettings.create(direction, this))
{
    registry.add(*this);
}

CverifyTranDummyWnd::~CverifyTranDummyWnd()
{
    registry.remove(*this);
    manage.Release(this);
}

CMorvaneBase* CverifyTranDummyWnd::prepare(const std::string& style)
{
    engine = manage.Connect(direction(), this, 0, registry.CountVisibleWindows(direction()) == 1);
    DictionaryLending::instance().takeBack(settings->documents);
    settings->SelectStyle(style, false);
    settings->ApplyToEngine(engine);
    return engine;
}

void CverifyTranDummyWnd::setTranslating(bool on)
{
    manage.SetAction(direction(), this, on);
}

// The manager's state as a whole, whichever direction is running.
bool CverifyTranDummyWnd::isTranslating() const
{
    return manager.isRunning();
}

// Queued, so the manager runs from the event loop and not inside the caller; a call still waiting
// is dropped when this object goes.
void CverifyTranDummyWnd::postEngineCommand(int)
{
    QMetaObject::invokeMethod(
        this, [this] { manager.OnEngineAnswered(); }, Qt::QueuedConnection);
}
