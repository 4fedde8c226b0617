// Runs word searches in a thread of their own. A new one replaces those that still wait.
#pragma once

#include "outside/ulvrin/search/word_search.h"

#include <QThread>

#include <atomic>

class BackgroundSearch : public QObject
{
    Q_OBJECT
public:
    explicit BackgroundSearch(const platform::Path& installation);
    ~BackgroundSearch() override;

    void start(const QString& text, int direction, CMorvaneDataDictList dictionaries);
    void cancel() { ++latest; } // nothing is reported any more

signals:
    void found(const std::vector<ulvrin::Article>& articles);

private:
    const platform::Path installation;
    std::atomic<int> latest = 0;
    std::unique_ptr<ulvrin::WordSearch> search; // made and used in the thread
    QThread thread;
    QObject* inThread;
};
