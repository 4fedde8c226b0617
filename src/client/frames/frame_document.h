// An open document, as frames and templates know it. It belongs to its child frame. Commands that its view
// does not serve come here.
#pragma once

#include "platform/files/path.h"
#include "platform/window/command_target.h"

#include <QObject>
#include <QString>

class CqvDeskChildFrame;

class FrameDocument : public QObject, public CommandTarget
{
    Q_OBJECT
public:
    // Called once the document has its frame and view, and the title and path that are asked for; it may
    // change them. False: the window goes away again, and the user knows why.
    [[nodiscard]] virtual bool OnNewDocument() = 0;
    [[nodiscard]] virtual bool OnOpenDocument(const platform::Path& file) = 0;
    // Before the window closes. False: the user wants to keep it, or saving failed.
    [[nodiscard]] virtual bool SaveModified() = 0;

    // The user has changed what the document's file keeps of its translation settings.
    virtual void settingsChanged() {}

    // The title on the sheet's tab; without a path it is all that names the document.
    const QString& title() const { return documentTitle; }
    void setTitle(const QString& title);
    const platform::Path& path() const { return filePath; }
    void setPath(const platform::Path& file) { filePath = file; }

    CqvDeskChildFrame* frame() const { return owner; }

signals:
    void titleChanged();

protected:
    CommandTarget* nextCommandTarget() const override;

private:
    friend class CqvDeskChildFrame;
    CqvDeskChildFrame* owner = nullptr;
    QString documentTitle;
    platform::Path filePath;
};
