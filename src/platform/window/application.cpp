#include "platform/window/application.h"

#include "platform/window/fonts.h"

#include <QApplication>
#include <QLibraryInfo>
#include <QLocale>
#include <QTranslator>

namespace platform {

void setUpApplication(QApplication& application, const QString& title)
{
    // The program speaks Japanese on every desktop, and so must the dialogs that Qt brings.
    QLocale::setDefault(QLocale(QLocale::Japanese, QLocale::Japan));
    auto* translator = new QTranslator(&application);
    if (translator->load(u"qtbase_ja"_qs, QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QApplication::installTranslator(translator);
    QApplication::setApplicationDisplayName(title);
    addFontSubstitutes();
}

} // namespace platform
