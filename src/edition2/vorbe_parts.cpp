/*
 * Supplies the second edition's frame, documents, views and memory module when the application
 * asks for them. makeFrame has to come first: directionChosen and start use the frame it remembers
 * without a test for null.
 */
#include "edition2/vorbe_parts.h"

#include "edition2/vorbe_document.h"
#include "edition2/vorbe_frame.h"
#include "edition2/vorbe_memory.h"
#include "edition2/vorbe_view.h"

std::unique_ptr<CqvDeskMainFrame> VorbeParts::makeFrame(const EditorServices& services)
{
    auto made = std::make_unique<VorbeFrame>(services);
    // The caller owns the frame; this pointer is good only while that frame lives.
    frame = made.get();
    return made;
}

std::unique_ptr<CqvDeskDoc> VorbeParts::makeDocument(int direction, CqvDeskApp& application)
{
    return std::make_unique<VorbeDocument>(direction, application);
}

std::unique_ptr<CqvDeskView> VorbeParts::makeView(CqvDeskChildFrame& child, CommandServices& services)
{
    return std::make_unique<VorbeView>(child, services);
}

void VorbeParts::directionChosen(int direction)
{
    frame->SwitchTranslationMode(direction);
}

std::unique_ptr<CtrmAccessManage> VorbeParts::loadMemoryModule(CdataAppParam& settings)
{
    return VorbeMemory::Load(settings);
}

bool VorbeParts::start(CqvDeskApp&)
{
    return frame->openLink();
}
