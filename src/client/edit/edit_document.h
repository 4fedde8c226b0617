// What the panes of one document share. Only for the sources of CeditNEditBase.
#pragma once

#include "client/edit/edit_base.h"

struct CeditNEditBase::Document
{
    CdataNBase model;
    CdataNIo* files = nullptr; // the model's importer
    PaneColours colours{model.colourTable()};
    std::vector<CeditNEditBase*> panes;
    CeditNEditBase* active = nullptr;
    int locks = 0;     // of drawing
    int suspended = 0; // notices that follow the caret
};
