#include "client/app/application.h"
#include "client/app/first_edition.h"
#include "client/app/program_end.h"

#include "platform/system/system.h"
#include "platform/window/application.h"
#include "platform/window/web_engine.h"

int main(int argc, char** argv)
{
    platform::prepareWebEngine();
    GuardedApplication qtApplication(argc, argv);
    platform::endWebEnginePreparation();
    const Edition edition = firstEdition();
    platform::setUpApplication(qtApplication, QString::fromStdU16String(edition.title));
    CqvDeskApp application(edition, platform::programFolder().parent_path());
    const CommandLine line = parseCommandLine({argv + 1, argv + argc}, std::filesystem::current_path());
    switch (application.InitInstance(line)) {
    case CqvDeskApp::Start::Done:
        return EXIT_SUCCESS;
    case CqvDeskApp::Start::Failed:
        return EXIT_FAILURE;
    case CqvDeskApp::Start::Running:
        break;
    }
    const ProgramEnd end(application);
    return QApplication::exec();
}
