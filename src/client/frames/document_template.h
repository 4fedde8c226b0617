// Opens documents of one kind: makes the document, its frame and its view, and shows them.
#pragma once

#include "client/frames/child_frame.h"

#include <functional>
#include <memory>

struct DocumentMakers
{
    std::function<std::unique_ptr<FrameDocument>()> document;
    // None, after a message: it cannot be shown.
    std::function<std::unique_ptr<FrameView>(CqvDeskChildFrame&)> view;
};

class CqvMultiDocTemplate
{
public:
    // The direction: 0 English to Japanese, 1 Japanese to English, 2 web pages.
    CqvMultiDocTemplate(CqvDeskMainFrame&, int direction, DocumentMakers makers);

    struct Request
    {
        platform::Path file = {}; // none: a new document
        QString title = {};       // of a new document; none: the kind's own with the next number
        bool visible = true;
    };
    // None when it could not be opened; the user has been told why.
    FrameDocument* OpenDocumentFile(const Request&);
    // A window that was opened unseen.
    void show(CqvDeskChildFrame& frame);
    std::vector<FrameDocument*> documents() const;
    // While a document of any kind is being opened.
    static bool isOpening();

private:
    QString freeTitle(int& number) const; // counts on from `number`

    CqvDeskMainFrame& mainFrame;
    const int direction;
    const DocumentMakers makers;
    int untitled = 0;
};
