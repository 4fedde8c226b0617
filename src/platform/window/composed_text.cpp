#include "platform/window/composed_text.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QInputMethod>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QPointer>
#include <QWidget>

namespace platform {

namespace {

class ComposedText : public QObject
{
public:
    using QObject::QObject;

    bool isIn(const QWidget* window) const
    {
        return box && !composed.isEmpty() && (!window || window == box || window->isAncestorOf(box));
    }

    void enter()
    {
        if (!isIn(nullptr) || std::exchange(isEntering, true))
            return;
        QGuiApplication::inputMethod()->commit();
        if (isIn(nullptr)) { // not every input method answers, or does so at once
            QInputMethodEvent event;
            event.setCommitString(composed);
            QCoreApplication::sendEvent(box, &event);
            QGuiApplication::inputMethod()->reset();
        }
        composed.clear();
        isEntering = false;
    }

    bool eventFilter(QObject* target, QEvent* event) override
    {
        if (event->type() == QEvent::InputMethod)
            return target->isWidgetType() && follow(static_cast<QWidget&>(*target), *event);
        if (!composed.isEmpty() && endsTyping(*target, *event))
            enter();
        return false;
    }

private:
    // Some input methods enter the text once more when Qt has entered it for them, as at a click. The second
    // one comes late: the caret, or even the focus, is elsewhere by then. True: this is one.
    bool follow(QWidget& target, const QEvent& event)
    {
        constexpr int late = 500; // milliseconds
        const auto& input = static_cast<const QInputMethodEvent&>(event);
        const QString& text = input.commitString();
        const bool isRepeated = !text.isEmpty() && composed.isEmpty() && text == entered &&
                                sinceEntered.isValid() && !sinceEntered.hasExpired(late);
        if (!text.isEmpty()) {
            entered = text == composed ? text : QString();
            sinceEntered.start();
        }
        composed = input.preeditString();
        box = &target;
        return isRepeated;
    }

    bool endsTyping(const QObject& target, const QEvent& event) const
    {
        switch (event.type()) {
        case QEvent::Shortcut:
        case QEvent::Close:
            return true;
        case QEvent::FocusOut:
            return &target == box;
        case QEvent::KeyPress: {
            const int key = static_cast<const QKeyEvent&>(event).key();
            return &target == box && (key == Qt::Key_Return || key == Qt::Key_Enter);
        }
        case QEvent::MouseButtonPress: // buttons of tool bars leave the focus where it is
            return target.isWidgetType() && box && &target != box &&
                   !box->isAncestorOf(static_cast<const QWidget*>(&target));
        default:
            return false;
        }
    }

    QPointer<QWidget> box;     // where it stands
    QString composed, entered; // `entered` was composed before
    QElapsedTimer sinceEntered;
    bool isEntering = false;
};

QPointer<ComposedText> watcher;

} // namespace

void watchComposedText(QApplication& application)
{
    if (!watcher)
        application.installEventFilter(watcher = new ComposedText(&application));
}

bool isComposingText(const QWidget* within)
{
    return watcher && watcher->isIn(within);
}

void enterComposedText(const QWidget* within)
{
    if (isComposingText(within))
        watcher->enter();
}

} // namespace platform
