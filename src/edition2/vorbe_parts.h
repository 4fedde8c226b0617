// What the second edition makes itself.
#pragma once

#include "client/app/edition_parts.h"

class VorbeFrame;

// What the make functions return belongs to the caller.
class VorbeParts : public EditionParts
{
public:
    std::unique_ptr<CqvDeskMainFrame> makeFrame(const EditorServices&) override;
    std::unique_ptr<CqvDeskDoc> makeDocument(int direction, CqvDeskApp&) override;
    std::unique_ptr<CqvDeskView> makeView(CqvDeskChildFrame&, CommandServices&) override;
    std::unique_ptr<CtrmAccessManage> loadMemoryModule(CdataAppParam&) override;
    void directionChosen(int direction) override;
    // False when the link to the word processor did not open; the user has been told by then.
    bool start(CqvDeskApp&) override;

private:
    // Null until makeFrame has run.
    VorbeFrame* frame = nullptr; // the application's
};
