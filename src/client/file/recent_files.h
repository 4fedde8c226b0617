// The files opened last, newest first, as the file menu offers them. Stored with every change.
#pragma once

#include "platform/files/path.h"

#include <vector>

class CdataAppParam;

class RecentFiles
{
public:
    static constexpr std::size_t Most = 8;

    explicit RecentFiles(CdataAppParam& settings) : settings(settings) {}

    std::vector<platform::Path> all() const;
    // A file that does not exist, or one of the editor's own temporary ones, changes nothing.
    void add(const platform::Path& file);
    void remove(const platform::Path& file);

private:
    void store(const std::vector<platform::Path>& files);
    CdataAppParam& settings;
};
