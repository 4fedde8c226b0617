#include "platform/window/application.h"

#include "platform/window/composed_text.h"
#include "platform/window/fonts.h"

#include <QAbstractSpinBox>
#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QHash>
#include <QKeyEvent>
#include <QLibraryInfo>
#include <QLineEdit>
#include <QLocale>
#include <QMimeData>
#include <QMouseEvent>
#include <QPalette>
#include <QPlainTextEdit>
#include <QTextEdit>
#include <QTranslator>
#include <QWidget>
#include <QWindow>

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

// Qt's boxes for long texts crash when a clipboard without anything is pasted into them.
class EmptyClipboard : public QObject
{
public:
    using QObject::QObject;
    bool eventFilter(QObject* target, QEvent* event) override
    {
        if (event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->matches(QKeySequence::Paste))
            return isLongText(target) && isEmpty(QClipboard::Clipboard);
        if (event->type() == QEvent::MouseButtonRelease &&
            static_cast<QMouseEvent*>(event)->button() == Qt::MiddleButton)
            return isLongText(target->parent()) && isEmpty(QClipboard::Selection);
        return false;
    }

private:
    static bool isLongText(const QObject* box)
    {
        return qobject_cast<const QPlainTextEdit*>(box) || qobject_cast<const QTextEdit*>(box);
    }
    static bool isEmpty(QClipboard::Mode mode)
    {
        const QMimeData* data = QGuiApplication::clipboard()->mimeData(mode);
        return !data || data->formats().isEmpty();
    }
};

// Alt with a letter presses a button or opens a menu. When that is grey or not there, Qt's text boxes would
// take the letter as text.
class AccessKeys : public QObject
{
public:
    using QObject::QObject;
    bool eventFilter(QObject* target, QEvent* event) override
    {
        if (event->type() != QEvent::KeyPress)
            return false;
        const auto* key = static_cast<QKeyEvent*>(event);
        return (key->modifiers() & ~Qt::ShiftModifier) == Qt::AltModifier && !key->text().isEmpty() &&
               key->text().front().isPrint() && takesText(target);
    }

private:
    static bool takesText(const QObject* box)
    {
        if (const auto* line = qobject_cast<const QLineEdit*>(box))
            return !line->isReadOnly(); // else it may be there for the keys themselves
        return qobject_cast<const QComboBox*>(box) || qobject_cast<const QAbstractSpinBox*>(box) ||
               qobject_cast<const QPlainTextEdit*>(box) || qobject_cast<const QTextEdit*>(box);
    }
};

// When dialogs follow each other quickly, as one that opens a file and one that shows how it is converted,
// the window system may give the keys back before Qt has taken the last of them away. Qt then holds no window
// for the active one: keys reach nobody until another program has been active.
void reviveActiveWindow()
{
    const QWindow* focus = QGuiApplication::focusWindow();
    if (!focus || QApplication::activeWindow())
        return;
    for (QWidget* window : QApplication::topLevelWidgets()) {
        if (window->windowHandle() == focus && window->isVisible())
            QApplication::setActiveWindow(window);
    }
}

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
    QObject::connect(&application, &QApplication::focusChanged, &application, &reviveActiveWindow,
                     Qt::QueuedConnection);
    application.installEventFilter(new AccessKeys(&application));
    watchComposedText(application);
    application.installEventFilter(new EmptyClipboard(&application));
    application.installEventFilter(new HintColour(&application));
    HintColour::apply();
}

} // namespace platform
