// Makes large allocations fail as on a machine without memory.
#pragma once

#include <sys/resource.h>
#include <unistd.h>

#include <cstddef>
#include <fstream>

// While it lives, the process can grow by this many bytes only.
class LittleMemory
{
public:
    explicit LittleMemory(std::size_t growth)
    {
        std::size_t pages = 0;
        std::ifstream("/proc/self/statm") >> pages;
        getrlimit(RLIMIT_AS, &limit);
        const rlimit small{pages * static_cast<std::size_t>(sysconf(_SC_PAGESIZE)) + growth, limit.rlim_max};
        setrlimit(RLIMIT_AS, &small);
    }
    ~LittleMemory() { setrlimit(RLIMIT_AS, &limit); }

private:
    rlimit limit{};
};
