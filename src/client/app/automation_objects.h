// The application and its documents, as scripts see them.
#pragma once

#include "client/app/automation_object.h"

#include <QPointer>

class CqvDeskApp;
class CqvDeskDoc;
// Named only for a reference parameter, so its definition is not needed here.
struct ScriptResult;

// The script's entry point: it holds the choices for the next document and hands out the document,
// window and tool objects.
class ApplicationObject : public AutomationObject
{
public:
    ApplicationObject(CqvDeskApp& application, ObjectPublisher publish);
    std::span<const Member> members() const override;

private:
    QCborValue kind();
    void setKind(const QCborValue&);
    QCborValue documentType();
    void setDocumentType(const QCborValue&);
    QCborValue document();
    QCborValue window();
    QCborValue tool();
    QCborValue systemFolder();
    QCborValue userFolder();
    QCborValue workFolder();
    QCborValue isLimitReached();
    QCborValue version(const QCborArray&);
    QCborValue exit(const QCborArray&);

    CqvDeskApp& application;
    // Called for each object a script receives; the server binds the owner's process into it, so
    // these objects belong to the same owner as this one.
    const ObjectPublisher publish;
    // Turns null by itself when the user closes that document, and trpDoc then gives null for
    // "opened".
    const QPointer<CqvDeskDoc> activeAtStart;
    const std::shared_ptr<int> direction = std::make_shared<int>(0); // the tools follow it
    // False means that trpDoc opens a new document.
    bool takesOpenDocument = false;
    // Holds a DocumentObject whenever it is set; trmExit casts it to that type without a test.
    std::shared_ptr<AutomationObject> given; // the document that the script works on
    // Null until first asked for.
    std::shared_ptr<AutomationObject> mainWindow, tools;
};

// Keeps no state of its own: each call goes to the application or its main frame, so several of
// these would act on the same window.
class WindowObject : public AutomationObject
{
public:
    explicit WindowObject(CqvDeskApp& application) : application(application) {}
    std::span<const Member> members() const override;

private:
    QCborValue isVisible();
    void setVisible(const QCborValue&);
    QCborValue showStatus(const QCborArray&);

    CqvDeskApp& application;
};

// Files: see the table of members.
class ToolObject : public AutomationObject
{
public:
    // Takes the direction as a pointer to const: the tools read the value that trpKind sets, but
    // cannot change it, and shared ownership keeps it valid after the application object is gone.
    ToolObject(CqvDeskApp& application, std::shared_ptr<const int> direction)
        : application(application), direction(std::move(direction))
    {}
    std::span<const Member> members() const override;

private:
    QCborValue fileDialog(const QCborArray&, bool opens);
    QCborValue openFileDialog(const QCborArray&);
    QCborValue saveFileDialog(const QCborArray&);
    QCborValue preProcess(const QCborArray&);
    QCborValue postProcess(const QCborArray&);
    QCborValue keep(const ScriptResult&); // its error text for the script; gives its number
    QCborValue convertDocument(const QCborArray&);
    QCborValue sed(const QCborArray&);
    QCborValue encodeDocument(const QCborArray&);
    QCborValue checkFile(const QCborArray&);
    QCborValue hasTextFilter(const QCborArray&);
    QCborValue temporaryName(const QCborArray&);
    QCborValue deleteFile(const QCborArray&);
    QCborValue createDirectory(const QCborArray&);
    QCborValue renameFile(const QCborArray&);
    QCborValue errorMessage(const QCborArray&);
    QCborValue kind();
    void setKind(const QCborValue&);
    QCborValue fileType();
    QCborValue charset();
    void setCharset(const QCborValue&);

    CqvDeskApp& application;
    const std::shared_ptr<const int> direction;
    QString lastError, currentKind, currentType, currentCharset;
};

// Refers to a document without owning it. The user can close the document while a script still
// holds this object, whose methods must then fail cleanly or answer without it.
class DocumentObject : public AutomationObject
{
public:
    DocumentObject(CqvDeskApp& application, CqvDeskDoc& document);
    // Public because trmExit of the application object uses it as well; does nothing when the
    // document is already gone.
    void closeLater();
    std::span<const Member> members() const override;

private:
    CqvDeskDoc& open() const; // an exception when it has been closed

    QCborValue isModified();
    void setModified(const QCborValue&);
    QCborValue title();
    void setTitle(const QCborValue&);
    QCborValue sentenceCount();
    QCborValue load(const QCborArray&);
    QCborValue save(const QCborArray&);
    QCborValue close(const QCborArray&);
    QCborValue translate(const QCborArray&);
    QCborValue loadPair(const QCborArray&);
    QCborValue loadLines(const QCborArray&);
    QCborValue copyClipboardToFile(const QCborArray&);
    QCborValue copyFileToClipboard(const QCborArray&);
    QCborValue isClipboardEmpty(const QCborArray&);

    CqvDeskApp& application;
    // The pointer itself is fixed for life, so this object does not move on to another document;
    // it only becomes null.
    const QPointer<CqvDeskDoc> document;
};
