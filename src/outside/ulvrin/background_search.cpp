/*
 * Numbers each request and queues it to an object that lives in a low-priority thread; the
 * articles are queued back and emitted in this object's own thread. The counter `latest` is shared
 * by both threads, and a request whose number is no longer the latest is skipped.
 */
#include "outside/ulvrin/background_search.h"

BackgroundSearch::BackgroundSearch(const platform::Path& installation)
    : installation(installation), inThread(new QObject)
{
    inThread->moveToThread(&thread);
    connect(&thread, &QThread::finished, inThread, &QObject::deleteLater);
}

BackgroundSearch::~BackgroundSearch()
{
    cancel();
    thread.quit();
    thread.wait();
    if (!thread.isFinished()) // it never started
        delete inThread;
}

void BackgroundSearch::start(const QString& text, int direction, CMorvaneDataDictList dictionaries)
{
    if (!thread.isRunning())
        thread.start(QThread::LowPriority);
    const auto work = [this, number = ++latest, text = text.toStdString(), direction,
                       dictionaries = std::move(dictionaries)] {
        if (number != latest)
            return;
        if (!search)
            search = std::make_unique<ulvrin::WordSearch>(installation);
        // The number is compared again on arrival, since a newer search or cancel() may have come
        // meanwhile.
        QMetaObject::invokeMethod(this,
                                  [this, number, articles = search->find(text, direction, dictionaries)] {
                                      if (number == latest)
                                          emit found(articles);
                                  });
    };
    QMetaObject::invokeMethod(inThread, work, Qt::QueuedConnection);
}
