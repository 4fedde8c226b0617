// Stands around what the user does to a document's translation settings. When it has changed something that
// only the document's file keeps, the document has unsaved changes afterwards.
#pragma once

#include "client/frames/child_frame.h"

#include <QPointer>

class KeptSettings
{
public:
    explicit KeptSettings(CqvDeskChildFrame&);
    ~KeptSettings();
    KeptSettings(const KeptSettings&) = delete;
    KeptSettings& operator=(const KeptSettings&) = delete;

private:
    const QPointer<CqvDeskChildFrame> frame;
    const std::string before;
};
