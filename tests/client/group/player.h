// One translator of a group: a whole editor in a process of its own, with a user's folder and settings that
// stay when the process is killed.
//
// For every line it reads, the player does something with a shared dictionary or memory. What the others may
// rely on it writes in lines: "stored FILE ENTRY" when its user was told that the entry is registered,
// "deleting FILE" before he deletes one, and "done".
#pragma once

#include "platform/files/path.h"

#include <string>

// The name of a file says who administers it, and stays when the file moves: "d-anna-17" is everybody's,
// "d-anna-17-own" Anna's.
constexpr char OwnFile[] = "-own";
constexpr char ShareName[] = "//office/group";

// The file's name as it was given at first, without the number of a second one.
std::string firstName(const platform::Path& file);

int play(const std::string& name, const platform::Path& share, unsigned seed);
