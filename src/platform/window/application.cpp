#include "platform/window/application.h"

#include "platform/window/fonts.h"

#include <QApplication>
#include <QHash>
#include <QLibraryInfo>
#include <QLocale>
#include <QPalette>
#include <QTranslator>

namespace platform {

namespace {

// What Debian's translation of Qt lacks and a user of the file dialog sees.
class MissingTexts : public QTranslator
{
public:
    using QTranslator::QTranslator;
    bool isEmpty() const override { return false; }
    QString translate(const char* context, const char* text, const char*, int) const override
    {
        static const QHash<QByteArray, QString> texts = {
            {"Folder", u"フォルダー"_qs},   {"File Folder", u"フォルダー"_qs}, {"File", u"ファイル"_qs},
            {"%1 File", u"%1 ファイル"_qs}, {"Drive", u"ドライブ"_qs},         {"Unknown", u"不明"_qs},
        };
        return QByteArray(context) == "QAbstractFileIconProvider" ? texts.value(text) : QString();
    }
};

// Some dark desktops tell no colour for the hints in empty boxes; Qt's own is black. Text colour at half
// strength can be read on every desktop, also after the user has changed it.
class HintColour : public QObject
{
public:
    using QObject::QObject;
    static void apply()
    {
        QPalette palette = QApplication::palette();
        QColor colour = palette.color(QPalette::Text);
        colour.setAlpha(colour.alpha() / 2);
        if (palette.color(QPalette::PlaceholderText) == colour)
            return;
        palette.setColor(QPalette::PlaceholderText, colour); // the others go on following the desktop
        QApplication::setPalette(palette);
    }
    bool eventFilter(QObject* target, QEvent* event) override
    {
        if (target == qApp && event->type() == QEvent::ApplicationPaletteChange)
            apply();
        return false;
    }
};

} // namespace

void setUpApplication(QApplication& application, const QString& title)
{
    // The program speaks Japanese on every desktop, and so must the dialogs that Qt brings.
    QLocale::setDefault(QLocale(QLocale::Japanese, QLocale::Japan));
    auto* translator = new QTranslator(&application);
    if (translator->load(u"qtbase_ja"_qs, QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QApplication::installTranslator(translator);
    QApplication::installTranslator(new MissingTexts(&application));
    // Not the display name: that one would be added to the title of every dialog.
    QApplication::setApplicationName(title);
    addFontSubstitutes();
    application.installEventFilter(new HintColour(&application));
    HintColour::apply();
}

} // namespace platform
