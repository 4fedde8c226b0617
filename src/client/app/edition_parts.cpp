/*
 * Makes the standard frame, document, view and memory module, each handed over as a unique_ptr
 * that the caller owns. An edition overrides a method to return its own subclass; the full class
 * definitions are needed just here, not in the header.
 */
#include "client/app/edition_parts.h"

#include "client/app/desk_document.h"
#include "client/frames/main_frame.h"
#include "client/trm/memory/access_manage.h"
#include "client/work/window/desk_view.h"

std::unique_ptr<CqvDeskMainFrame> EditionParts::makeFrame(const EditorServices& services)
{
    return std::make_unique<CqvDeskMainFrame>(services);
}

std::unique_ptr<CqvDeskDoc> EditionParts::makeDocument(int direction, CqvDeskApp& application)
{
    return std::make_unique<CqvDeskDoc>(direction, application);
}

std::unique_ptr<CqvDeskView> EditionParts::makeView(CqvDeskChildFrame& frame, CommandServices& services)
{
    return std::make_unique<CqvDeskView>(frame, services);
}

std::unique_ptr<CtrmAccessManage> EditionParts::loadMemoryModule(CdataAppParam& settings)
{
    return CtrmAccessManage::Load(settings);
}
