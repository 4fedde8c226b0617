// What the second edition makes itself.
#pragma once

#include "client/app/edition_parts.h"

class VorbeParts : public EditionParts
{
public:
    std::unique_ptr<CqvDeskMainFrame> makeFrame(const EditorServices&) override;
};
