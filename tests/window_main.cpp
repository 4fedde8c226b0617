/*
 * Runs all registered tests while a Qt application object exists for them to use.
 */
#include "platform/window/application.h"

#include <QApplication>
#include <gmock/gmock.h>

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    QApplication application(argc, argv);
    platform::setUpApplication(application, u"試験"_qs);
    return RUN_ALL_TESTS();
}
