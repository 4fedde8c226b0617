// Messages while a script keeps the main window from the user's eyes: no box appears, and a question gets the
// answer that leaves everything as it is. The script can ask for the last text. Dialogs in which a script has
// the user choose a file appear all the same.
#pragma once

#include "outside/kelpra/kelpra.h"

#include <QObject>

#include <atomic>

class QWidget;

class UnseenMessages : public QObject, public MessagePresenter
{
public:
    explicit UnseenMessages(QWidget& mainWindow);
    ~UnseenMessages() override;

    void begin() { isOn = true; } // until the window shows
    bool areOn() const { return isOn; }
    std::u16string lastText() const;

    Answer show(void* window, const Message&) override; // any thread

private:
    bool eventFilter(QObject* watched, QEvent* event) override;

    MessagePresenter* const before;
    std::atomic<bool> isOn = false;
    mutable std::mutex guard;
    std::u16string last;
};

// For who has started the program or a script in a terminal.
class ConsoleMessages : public MessagePresenter
{
public:
    Answer show(void* window, const Message&) override;
};
