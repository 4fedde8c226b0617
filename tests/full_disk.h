// Makes every write fail as on a full disk.
#pragma once

#include <sys/resource.h>

#include <csignal>

// While it lives, no file can grow.
class FullDisk
{
public:
    FullDisk()
    {
        handler = std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &limit);
        const rlimit none{0, limit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &limit);
        std::signal(SIGXFSZ, handler);
    }

private:
    rlimit limit{};
    void (*handler)(int);
};
