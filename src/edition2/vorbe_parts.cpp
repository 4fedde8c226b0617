#include "edition2/vorbe_parts.h"

#include "edition2/vorbe_frame.h"

std::unique_ptr<CqvDeskMainFrame> VorbeParts::makeFrame(const EditorServices& services)
{
    return std::make_unique<VorbeFrame>(services);
}
