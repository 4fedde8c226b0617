/*
 * Composes text in three kinds of boxes and checks that it is entered before an action reads the
 * box. The test crosses six ways to end a composition with the three boxes: each round gives a box
 * the focus, composes, performs the step and compares. A step reports what it saw during the
 * action, so text that came in too late would be noticed.
 */
#include "platform/window/composed_text.h"

#include "platform/window/command_ids.h"
#include "platform/window/command_target.h"

#include <QApplication>
#include <QComboBox>
#include <QInputMethodEvent>
#include <QLineEdit>
#include <QMenuBar>
#include <QMouseEvent>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QShortcutEvent>
#include <QToolButton>
#include <gtest/gtest.h>

namespace {

void compose(QWidget& box, const QString& text)
{
    // Sets preedit text without a commit, so the box displays it while its own text does not
    // contain it yet.
    QInputMethodEvent event(text, {});
    QApplication::sendEvent(&box, &event);
}

struct Commands : CommandTarget
{
    std::function<void()> work;
    void run() { work(); }
    std::span<const Entry> commands() const override
    {
        static const Entry table[] = {on(CommandId::Save, &Commands::run)};
        return table;
    }
};

class ComposedText : public testing::Test
{
protected:
    ComposedText()
    {
        list.setEditable(true);
        other.setFocusPolicy(Qt::NoFocus); // as in a tool bar
        window.show();
        window.activateWindow();
        QApplication::processEvents();
    }
    static void click(QWidget& button)
    {
        // A button emits clicked at the release that follows a press inside it, so both events are
        // needed.
        for (const QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
            const QPointF middle = button.rect().center();
            QMouseEvent event(type, middle, button.mapToGlobal(middle), Qt::LeftButton,
                              type == QEvent::MouseButtonPress ? Qt::LeftButton : Qt::NoButton, {});
            QApplication::sendEvent(&button, &event);
        }
    }

    QWidget window;
    QLineEdit line{&window};
    QPlainTextEdit text{&window};
    QComboBox list{&window};
    QToolButton other{&window};
    QPushButton button{&window};
};

TEST_F(ComposedText, IsInItsBoxBeforeAnythingIsDoneWithIt)
{
    const struct
    {
        const char* name;
        std::function<void(QString&, const std::function<QString()>&)> step;
    } steps[] = {
        {"tool button",
         [this](QString& seen, const auto& read) {
             // Dies with the step and takes the connection along; otherwise a click in a later
             // round would call a lambda whose references are gone.
             QObject context;
             QObject::connect(&other, &QToolButton::clicked, &context, [&] { seen = read(); });
             click(other);
         }},
        {"access key",
         [this](QString& seen, const auto& read) {
             QObject context;
             QObject::connect(&button, &QPushButton::clicked, &context, [&] { seen = read(); });
             QShortcutEvent event(QKeySequence(Qt::ALT | Qt::Key_O), 1);
             QApplication::sendEvent(&button, &event);
             // The event before this announces the access key; click() then emits clicked at once,
             // so seen is set before the step ends.
             button.click();
         }},
        {"command",
         [](QString& seen, const auto& read) {
             // No widget is handed over here, so runCommand itself has to see to the composed
             // text.
             Commands target;
             target.work = [&] { seen = read(); };
             EXPECT_TRUE(target.runCommand(CommandId::Save));
         }},
        {"focus",
         [this](QString& seen, const auto& read) {
             button.setFocus();
             seen = read();
         }},
        {"program",
         [this](QString& seen, const auto& read) {
             // The tool button does not contain the box, so the composition goes on; the window
             // does, and ends it.
             platform::enterComposedText(&other);
             EXPECT_TRUE(platform::isComposingText(&window)) << "another part of the window";
             platform::enterComposedText(&window);
             seen = read();
         }},
        {"close",
         [this](QString& seen, const auto& read) {
             window.close();
             seen = read();
         }},
    };
    const std::pair<QWidget*, std::function<QString()>> boxes[] = {
        {&line, [this] { return line.text(); }},
        {&text, [this] { return text.toPlainText(); }},
        {&list, [this] { return list.currentText(); }},
    };
    for (const auto& [name, step] : steps) {
        for (const auto& [box, read] : boxes) {
            // The close step hides the window, and a widget in a hidden window cannot take the
            // focus.
            window.show();
            window.activateWindow();
            line.clear();
            text.clear();
            list.clearEditText();
            box->setFocus();
            compose(*box, u"にほ"_qs);
            // New preedit text replaces the earlier one, so the result is 日本 and not にほ日本.
            compose(*box, u"日本"_qs);
            EXPECT_TRUE(platform::isComposingText());
            QString seen;
            step(seen, read);
            EXPECT_EQ(seen, u"日本"_qs) << name << " " << box->metaObject()->className();
            // A second look shows that the text was not entered twice.
            EXPECT_EQ(read(), u"日本"_qs) << name;
            EXPECT_FALSE(platform::isComposingText());
        }
    }
}

} // namespace
