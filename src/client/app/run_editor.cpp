/*
 * Takes an editor from the start of main to its exit code. The web engine is prepared around the
 * making of the Qt application, then the editor object is made and the event loop runs, unless
 * InitInstance has already settled the outcome. Command lines left over are started as new
 * processes at the very end.
 */
#include "client/app/run_editor.h"

#include "client/app/application.h"
#include "client/app/program_end.h"
#include "client/frames/main_frame.h"
#include "platform/system/system.h"
#include "platform/window/application.h"
#include "platform/window/web_engine.h"

namespace {

int run(GuardedApplication& qtApplication, CqvDeskApp& application, const CommandLine& line)
{
    switch (application.InitInstance(line)) {
    case CqvDeskApp::Start::Done:
        return EXIT_SUCCESS;
    case CqvDeskApp::Start::Failed:
        return EXIT_FAILURE;
    case CqvDeskApp::Start::Running:
        break;
    }
    // The main window can be hidden, by scripts or in the tray: the end of a message is no end of the
    // program.
    QApplication::setQuitOnLastWindowClosed(false);
    // Queued, so that the loop is left after the code that emitted `closed` has returned.
    QObject::connect(
        application.mainFrame(), &CqvDeskMainFrame::closed, &qtApplication, [] { QApplication::exit(); },
        Qt::QueuedConnection);
    // Made after InitInstance, as it needs the main window on a signal, and gone before the
    // application object is.
    const ProgramEnd end(application);
    return QApplication::exec();
}

} // namespace

int runEditor(int argc, char** argv, const Edition& edition, std::unique_ptr<EditionParts> parts)
{
    platform::prepareWebEngine();
    GuardedApplication qtApplication(argc, argv);
    platform::endWebEnginePreparation();
    platform::setUpApplication(qtApplication, QString::fromStdU16String(edition.title));
    auto application =
        std::make_unique<CqvDeskApp>(edition, platform::programFolder().parent_path(), std::move(parts));
    const int result = run(qtApplication, *application,
                           parseCommandLine({argv + 1, argv + argc}, std::filesystem::current_path()));
    // Taken out as a copy while the application object still exists.
    const std::vector<CommandLine> left = application->leftForNextStart();
    application.reset(); // lets another editor start
    for (const CommandLine& start : left)
        (void)platform::startDetached(platform::programFolder() / edition.programName, argumentsOf(start));
    return result;
}
