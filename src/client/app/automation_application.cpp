/*
 * Answers scripts about the running application: which document they work on, the folders, the
 * main window and the tools. A script sets trpKind and trpDocType first, because the first read of
 * trpDoc uses both to choose or open the document, which is then kept until trmExit. Documents,
 * window and tools go out through the publisher, which turns them into values for the script, and
 * are cached so that repeated reads give the same object. The direction is shared with the tool
 * object, so a later change reaches it too.
 */
#include "client/app/application.h"
#include "client/app/automation_objects.h"
#include "client/frames/main_frame.h"
#include "client/frames/tray_icon.h"

namespace {

constexpr int InterfaceVersion = 102;

QCborValue folderText(const platform::Path& folder)
{
    // Appending an empty component ends the text with a separator, /tmp/work becoming /tmp/work/,
    // so a script can add a file name directly.
    return QString::fromStdString((folder / "").string());
}

bool is(const QCborValue& value, const char* word)
{
    // A value that is not a string reads as empty here, so a number matches neither word in the
    // setters and raises their error.
    return value.toString().compare(QLatin1String(word), Qt::CaseInsensitive) == 0;
}

} // namespace

// The active document is noted now, because one opened later for the script could take its place;
// it is null when no CqvDeskDoc is active.
ApplicationObject::ApplicationObject(CqvDeskApp& application, ObjectPublisher publish)
    : application(application), publish(std::move(publish)),
      activeAtStart(dynamic_cast<CqvDeskDoc*>(application.mainFrame()->GetActiveDocument()))
{}

std::span<const AutomationObject::Member> ApplicationObject::members() const
{
    using Self = ApplicationObject;
    static const Member table[] = {
        property("trpKind", &Self::kind, &Self::setKind),
        property("trpDocType", &Self::documentType, &Self::setDocumentType),
        property("trpDoc", &Self::document),
        property("trpWindow", &Self::window),
        property("trpTool", &Self::tool),
        property("trpSysDir", &Self::systemFolder),
        property("trpUsrDir", &Self::userFolder),
        property("trpTmpDir", &Self::workFolder),
        property("trpLimitDoc", &Self::isLimitReached),
        method("trmGetVersion", &Self::version),
        method("trmExit", &Self::exit),
    };
    return table;
}

QCborValue ApplicationObject::kind()
{
    return *direction == DirectionEJ ? u"ej"_qs : u"je"_qs;
}

void ApplicationObject::setKind(const QCborValue& value)
{
    // Checked before anything is stored, so a wrong word leaves the direction as it was.
    if (!is(value, "ej") && !is(value, "je"))
        throw AutomationError(1001, u"指定された翻訳種別は無効です"_qs);
    *direction = is(value, "je") ? DirectionJE : DirectionEJ;
}

QCborValue ApplicationObject::documentType()
{
    return takesOpenDocument ? u"opened"_qs : u"new"_qs;
}

void ApplicationObject::setDocumentType(const QCborValue& value)
{
    if (!is(value, "new") && !is(value, "opened"))
        throw AutomationError(1002, u"指定されたドキュメント種類は無効です"_qs);
    takesOpenDocument = is(value, "opened");
}

// Gives null, not an error, when "opened" finds no document from the start or no new one could be
// opened.
QCborValue ApplicationObject::document()
{
    if (given)
        return publish(given);
    if (!application.isEngineUsable(*direction))
        throw AutomationError(1011, u"サーバービジーのためドキュメントを開くことは出来ません"_qs);
    CqvDeskMainFrame& frame = *application.mainFrame();
    // A minimized window is restored, but a hidden one stays hidden.
    if (frame.isVisible() && frame.isMinimized())
        frame.showNormal();
    CqvDeskDoc* document = takesOpenDocument
                               ? activeAtStart.data()
                               : static_cast<CqvDeskDoc*>(application.OpenNewDocument(*direction));
    if (!document)
        return nullptr;
    // An "opened" document was not made for this direction: a script that set "je" is refused an
    // "ej" one.
    if (document->direction != *direction)
        throw AutomationError(1003, u"指定されたドキュメントの種類が違います"_qs);
    frame.activateSheet(*document->frame());
    given = std::make_shared<DocumentObject>(application, *document);
    application.scripts().setDocument(*document);
    return publish(given);
}

QCborValue ApplicationObject::window()
{
    // Made once, since publishing the same object again keeps its number for the script.
    if (!mainWindow)
        mainWindow = std::make_shared<WindowObject>(application);
    return publish(mainWindow);
}

QCborValue ApplicationObject::tool()
{
    if (!tools)
        tools = std::make_shared<ToolObject>(application, direction);
    return publish(tools);
}

QCborValue ApplicationObject::systemFolder()
{
    return folderText(application.settings.GetSystemPath());
}

QCborValue ApplicationObject::userFolder()
{
    return folderText(application.settings.GetUserPath());
}

QCborValue ApplicationObject::workFolder()
{
    return folderText(application.settings.GetWorkPath());
}

QCborValue ApplicationObject::isLimitReached()
{
    return application.canOpenWindow(*direction) ? 0 : 1;
}

QCborValue ApplicationObject::version(const QCborArray&)
{
    return InterfaceVersion;
}

// With an argument the editor goes on with the document.
QCborValue ApplicationObject::exit(const QCborArray& arguments)
{
    // A missing argument reads as 0, so trmExit without one closes the document. Dropping it here
    // lets the next trpDoc choose again.
    if (arguments.at(0).toInteger() != 0) {
        TrayIcon& tray = application.mainFrame()->tray();
        tray.AnimateTrayIcon(false);
        tray.ShowTrayIcon(false);
    } else if (given) {
        static_cast<DocumentObject&>(*given).closeLater();
        given.reset();
    }
    return {};
}

// The main window

std::span<const AutomationObject::Member> WindowObject::members() const
{
    using Self = WindowObject;
    static const Member table[] = {
        property("trpVisible", &Self::isVisible, &Self::setVisible),
        method("trmIndicateStatus", &Self::showStatus),
    };
    return table;
}

QCborValue WindowObject::isVisible()
{
    return int(application.mainFrame()->isVisible());
}

void WindowObject::setVisible(const QCborValue& value)
{
    if (value.toInteger())
        application.showToUser();
    else
        application.hideForScript();
}

QCborValue WindowObject::showStatus(const QCborArray& arguments)
{
    application.mainFrame()->SetStatusText(arguments.at(0).toString());
    return {};
}
