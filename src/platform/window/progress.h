// Long work beside living windows: it runs in a thread of its own, while a window shows how far it has come
// and lets the user stop it.
//
//     const int added = runWithProgress(this, {.title = u"インポート"_qs, .message = name}, [&](Progress&
//     progress) {
//         for (int i = 0; i < count; ++i) {
//             if (!progress.report(i, count))
//                 return i;
//             ...
//         }
//         return count;
//     });
//
// The call returns when the thread has ended, with the work's result or its exception. Meanwhile the owner's
// windows paint but take no input. The work may not touch windows; what it needs of them it does by
// callOnGui().
#pragma once

#include "platform/window/dialog.h"

#include <QElapsedTimer>

#include <atomic>
#include <cstdint>
#include <future>
#include <mutex>

class QLabel;
class QProgressBar;

namespace platform {

struct ProgressTexts
{
    QString title;
    QString message; // without one no window appears
    QString stop = QStringLiteral("キャンセル");
    int patience = 400; // milliseconds until the window appears; then it stays for half a second at least
    // The numbers of the window and its controls.
    int number = 900, messageId = 901, barId = 902, detailId = 903;
};

// What the work sees; for any thread.
class Progress
{
public:
    // False: the user has stopped the work, and it ends as soon as it can. `total` 0: nobody knows the end.
    [[nodiscard]] bool report(std::int64_t done, std::int64_t total = 100, const QString& detail = {});
    bool isStopped() const { return stopped; }
    void setMessage(const QString&);

private:
    friend class ProgressDialog;
    void stop();

    std::atomic<bool> stopped = false;

    std::mutex guard; // for what follows
    std::int64_t done = 0, total = 0;
    QString detail, message;
};

// The window itself. Work that must run in the GUI thread reports to it directly and so lets windows live.
class ProgressDialog : public Dialog
{
    Q_OBJECT
public:
    ProgressDialog(QWidget* owner, const ProgressTexts&);

    // False: the user has stopped the work.
    [[nodiscard]] bool report(std::int64_t done, std::int64_t total, const QString& detail = {});
    void reject() override; // stops; the window stays until the work has ended

    void runInThread(const std::function<void(Progress&)>& work);

private:
    void appear();
    void refresh();

    const int patience;
    const bool isWanted;
    QLabel *message, *detail;
    QProgressBar* bar;
    QElapsedTimer sinceStart, sincePaint, sinceShown;
    Progress progress;
};

bool isGuiThread();

// In another thread than that of the windows this is a plain call, without a window.
template <class Work> auto runWithProgress(QWidget* owner, const ProgressTexts& texts, Work work)
{
    std::packaged_task<std::invoke_result_t<Work&, Progress&>(Progress&)> task(std::move(work));
    auto result = task.get_future();
    if (isGuiThread()) {
        ProgressDialog(owner, texts).runInThread([&](Progress& progress) { task(progress); });
    } else {
        Progress unseen;
        task(unseen);
    }
    return result.get();
}

} // namespace platform
