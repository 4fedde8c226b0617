// What an edition makes itself, where a field of its record (common/edition.h) would not do. The program's
// main passes one of these to the application, which keeps it as long as it lives. The first edition's are
// these.
#pragma once

#include <memory>

class CdataAppParam;
class CommandServices;
class CqvDeskApp;
class CqvDeskChildFrame;
class CqvDeskDoc;
class CqvDeskMainFrame;
class CqvDeskView;
class CtrmAccessManage;
struct EditorServices;

class EditionParts
{
public:
    virtual ~EditionParts() = default;

    // Windows and documents
    virtual std::unique_ptr<CqvDeskMainFrame> makeFrame(const EditorServices&);
    virtual std::unique_ptr<CqvDeskDoc> makeDocument(int direction, CqvDeskApp&);
    virtual std::unique_ptr<CqvDeskView> makeView(CqvDeskChildFrame&, CommandServices&);

    // The memory module that the settings name. Null: it is missing or lacks a function.
    virtual std::unique_ptr<CtrmAccessManage> loadMemoryModule(CdataAppParam&);

    // The user opens a file in this direction.
    virtual void directionChosen(int /*direction*/) {}

    // The main window exists, and no document yet. False: the program ends, and the user knows why.
    [[nodiscard]] virtual bool start(CqvDeskApp&) { return true; }
};
