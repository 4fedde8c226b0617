// The application and its documents, as scripts see them.
#pragma once

#include "client/app/automation_object.h"

#include <QPointer>

class CqvDeskApp;
class CqvDeskDoc;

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
    QCborValue systemFolder();
    QCborValue userFolder();
    QCborValue workFolder();
    QCborValue isLimitReached();
    QCborValue version(const QCborArray&);
    QCborValue exit(const QCborArray&);

    CqvDeskApp& application;
    const ObjectPublisher publish;
    const QPointer<CqvDeskDoc> activeAtStart;
    int direction = 0;
    bool takesOpenDocument = false;
    std::shared_ptr<AutomationObject> given; // the document that the script works on
    std::shared_ptr<AutomationObject> mainWindow;
};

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

class DocumentObject : public AutomationObject
{
public:
    DocumentObject(CqvDeskApp& application, CqvDeskDoc& document);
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
    const QPointer<CqvDeskDoc> document;
};
