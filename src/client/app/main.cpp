#include "client/app/application.h"
#include "client/app/first_edition.h"

#include "platform/system/system.h"
#include "platform/window/application.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication qtApplication(argc, argv);
    const Edition edition = firstEdition();
    platform::setUpApplication(qtApplication, QString::fromStdU16String(edition.title));
    CqvDeskApp application(edition, platform::programFolder().parent_path());
    return application.InitInstance() ? QApplication::exec() : EXIT_FAILURE;
}
