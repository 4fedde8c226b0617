// Cancels a dialog in which a script waits for the user when no answer can count any more: the script is
// gone, or nobody sits at the screen. Lives as long as the dialog.
#pragma once

#include <QElapsedTimer>
#include <QObject>
#include <QTimer>

#include <chrono>
#include <functional>
#include <optional>

class ForsakenDialog : public QObject
{
public:
    // `patience`: how long nobody may touch keys or mouse; none: for ever.
    ForsakenDialog(std::optional<std::chrono::milliseconds> patience, std::function<bool()> isStillWanted);
    ~ForsakenDialog() override;
    bool wasUnanswered() const { return isUnanswered; }

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void check();

    const std::optional<std::chrono::milliseconds> patience;
    const std::function<bool()> isStillWanted;
    QElapsedTimer untouched;
    QTimer timer;
    bool isUnanswered = false;
};

// Where windows are drawn for nobody, there is none.
std::chrono::milliseconds patienceWithUser();
