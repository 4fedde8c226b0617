// The translation engine that a user has put in place of the shipped one, for all windows of a direction.
//
// Such a program may need seconds to start, so it outlives the window that it was started for: a connection
// takes it to translate, and gives it back when its window needs none. Only runs at the same time have one
// each. Every take() looks at the file: a new program ends the old one, and without a file there is none.
#pragma once

#include "outside/morvane/server_process.h"

#include <filesystem>
#include <memory>
#include <mutex>
#include <string>

struct UserEngine : ServerProcess
{
    using Version = std::filesystem::file_time_type;
    UserEngine(const platform::Path& program, const std::string& direction, Version version)
        : ServerProcess(program, {direction}), version(version)
    {}
    const Version version;
};

class UserEngines
{
public:
    UserEngines(platform::Path program, std::string direction)
        : program(std::move(program)), direction(std::move(direction))
    {}

    std::shared_ptr<UserEngine> take(); // null: the user has none
    void giveBack(std::shared_ptr<UserEngine>);
    void close(); // for good

private:
    const platform::Path program;
    const std::string direction; // "ej", "je"
    std::mutex guard;
    std::shared_ptr<UserEngine> idle;
    bool closed = false;
};
