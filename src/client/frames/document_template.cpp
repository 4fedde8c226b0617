/*
 * Builds a window in a fixed order: frame, document, view, title or path, the document's own
 * loading, and only then the display. Until the loading succeeds a unique_ptr holds the frame, so
 * a failure returns null and takes the half-made window away. A template keeps no list of its
 * documents but finds those of its direction among the main frame's child frames.
 */
#include "client/frames/document_template.h"

#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "platform/system/network_paths.h"
#include "platform/system/system.h"

#include <QApplication>

#include <algorithm>

namespace {

// A count shared by all templates, so that an opening begun within another leaves isOpening() true
// until the outer one ends.
int opening = 0;

struct Opening
{
    Opening()
    {
        ++opening;
        QApplication::setOverrideCursor(Qt::WaitCursor);
    }
    ~Opening()
    {
        --opening;
        QApplication::restoreOverrideCursor();
    }
};

} // namespace

CqvMultiDocTemplate::CqvMultiDocTemplate(CqvDeskMainFrame& frame, int direction, DocumentMakers makers)
    : mainFrame(frame), direction(direction), makers(std::move(makers))
{}

bool CqvMultiDocTemplate::isOpening()
{
    return opening > 0;
}

FrameDocument* CqvMultiDocTemplate::OpenDocumentFile(const Request& request)
{
    // Declared before the frame and so destroyed after it: a failed window is taken down while
    // isOpening() still holds.
    const Opening mark;
    // A frame that is not shown in the end goes away with everything in it.
    auto frame = std::make_unique<CqvDeskChildFrame>(mainFrame, direction);
    frame->setDocument(makers.document());
    FrameDocument* document = frame->document();
    std::unique_ptr<FrameView> view = makers.view(*frame);
    if (!view)
        return nullptr;
    frame->showView(view.release());

    CdataAppParam& settings = mainFrame.services().settings;
    const bool hasNames = settings.edition.features.manySentences;
    // A copy, written back only after OnNewDocument() succeeds. With untitled at 2 the next title
    // ends in 3; if that document fails, the one after it tries 3 again.
    int number = untitled;
    if (request.file.empty()) {
        if (!request.title.isEmpty())
            document->setTitle(request.title);
        else if (hasNames)
            document->setTitle(freeTitle(number));
        if (!document->OnNewDocument())
            return nullptr;
        untitled = number;
    } else {
        if (hasNames) {
            document->setPath(request.file);
            document->setTitle(QString::fromStdU16String(platform::shownPath(request.file.filename())));
        }
        if (!document->OnOpenDocument(request.file))
            return nullptr;
    }

    CqvDeskChildFrame* shown = frame.release(); // the workbook has it
    if (request.visible)
        show(*shown);
    return document;
}

// One that a crash has left has its number from then.
QString CqvMultiDocTemplate::freeTitle(int& number) const
{
    const CdataAppParam& settings = mainFrame.services().settings;
    const QString own =
        QString::fromStdU16String(settings.edition.templates[std::size_t(direction)].newTitle);
    // With number at 1 and a title ending in 2 still open, the loop passes over 2 and stops at 3,
    // which number then holds.
    const std::vector<FrameDocument*> open = documents();
    QString title;
    do
        title = own + QString::number(++number);
    while (std::ranges::find(open, title, &FrameDocument::title) != open.end());
    return title;
}

void CqvMultiDocTemplate::show(CqvDeskChildFrame& frame)
{
    // A window already visible keeps its size and is only activated.
    if (!frame.isVisible()) {
        frame.show();
        if (mainFrame.services().automated)
            frame.maximize();
        else
            mainFrame.services().settings.MaximizeFirstChild(frame);
    }
    mainFrame.activateSheet(frame);
}

std::vector<FrameDocument*> CqvMultiDocTemplate::documents() const
{
    std::vector<FrameDocument*> result;
    for (const CqvDeskChildFrame* frame : mainFrame.childFrames()) {
        if (frame->direction() == direction && frame->document())
            result.push_back(frame->document());
    }
    return result;
}
