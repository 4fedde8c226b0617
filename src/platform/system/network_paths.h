// Shared folders by their network names: "\\host\share\…" in stored texts, "//host/share/…" inside the
// program.
//
// A share is a folder of this system that a network name stands for. The user names shares in the settings,
// as values of the key "Network" (docs/sharing.md); mounted network drives have their names without that.
// Several names may stand for one folder. A network name cannot be opened: take localPath() first.
//
// Whoever looks into a share whose server has gone may wait for ever. localPath() does not, and so keeps
// others from looking.
#pragma once

#include "platform/files/path.h"

#include <string>
#include <vector>

namespace platform {

struct NetworkShare
{
    Path name;   // "//host/share", possibly with folders behind it
    Path folder; // where it is found here
};

// Those of the settings, then the mounted ones. `mounts` is the system's table of mounts.
std::vector<NetworkShare> networkShares(const char* mounts = "/proc/self/mounts");
// Names a share in the settings; an empty folder takes the name away.
[[nodiscard]] bool setNetworkShare(const Path& name, const Path& folder);

// The folders of those that answer.
std::vector<Path> reachableShares();

bool isNetworkPath(const Path& path);
// Where a network name is found here; empty when its share is not known, or does not answer within seconds.
// Other paths stay as they are.
Path localPath(const Path& path);
// The network name of a file in a share; empty for other files.
Path networkPath(const Path& path);
// Whether the disk that holds this folder, or will hold this file, belongs to this computer.
bool isOnThisComputer(const Path& path);
// As users read it: "\\host\share\…" for a network name.
std::u16string shownPath(const Path& path);

} // namespace platform
