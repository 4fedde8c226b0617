// What the editor's parts tell each other without knowing one another.
//
// One object for the program. post() may be called from any thread; the signal follows from the event loop,
// in the order of the posts. Windows travel as guarded pointers: a receiver finds none when the window has
// closed since. Nothing of this leaves the process; for other programs there is the bus, and the names below.
#pragma once

#include <QObject>
#include <QPointer>
#include <QWidget>

namespace platform {

class Notices : public QObject
{
    Q_OBJECT
public:
    static Notices& instance();

    // notices.post(&Notices::equivalentChosen, pane);
    template <class... Values, class... Given>
    void post(void (Notices::*signal)(Values...), Given&&... values)
    {
        QMetaObject::invokeMethod(
            this,
            [this, signal, ... values = std::decay_t<Values>(std::forward<Given>(values))] {
                (this->*signal)(values...);
            },
            Qt::QueuedConnection);
    }

signals:
    // The terminology pane to the main frame
    void termLiveUpdateChanged(bool on);
    void termReplaceWanted();
    void termHighlightWanted();

    // The equivalent-word and dictionary panes to the translation view
    void equivalentChosen(QPointer<QWidget> pane);
    void equivalentForgotten(QPointer<QWidget> pane);
    void correspondenceToggled(QPointer<QWidget> pane);
    void equivalentRegistrationWanted(QPointer<QWidget> pane);
    void partOfSpeechChosen(QPointer<QWidget> pane);
    void partOfSpeechForgotten(QPointer<QWidget> pane);

private:
    Notices() = default;
};

// To every other program of this user, over the bus. The sender does not get its own.
namespace Broadcast {
inline constexpr char closeUserDictionaries[] = "MV_BROADCAST_CLOSE_ALL_USER_DICT";
inline constexpr char closeUserMemories[] = "MV_BROADCAST_CLOSE_ALL_USER_TMDB";
inline constexpr char translationSetupChanged[] = "MV_BROADCAST_TRAN_SETUP_CHANGED";
} // namespace Broadcast

} // namespace platform
