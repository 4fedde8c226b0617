// Text on its way between the clipboard and files.
#pragma once

#include "client/data/model/pane_port.h"
#include "platform/files/path.h"

// Line by line, in code page 932. False: there is no text, it cannot be written, or it is not of this
// direction and the user has stopped at that.
[[nodiscard]] bool SaveClipboardToFile(const model::PanePort& pane, int direction,
                                       const platform::Path& file);
[[nodiscard]] bool CopyFileToClipboard(model::PanePort& pane, const platform::Path& file);
bool IsClipboardEmpty(const model::PanePort& pane);
