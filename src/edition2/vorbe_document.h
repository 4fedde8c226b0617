// The text of a window that works on one sentence: only plain text can be opened into it.
#pragma once

#include "client/app/desk_document.h"

class VorbeDocument : public CqvDeskDoc
{
    Q_OBJECT
public:
    using CqvDeskDoc::CqvDeskDoc;

    bool open(const Source& source) override;
    // Sentences pass through this window: once the last has gone, there is nothing to save.
    bool SaveModified() override;
};
