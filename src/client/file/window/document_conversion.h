// Word-processor and PDF documents can take a minute to become text. This is done beforehand, while windows
// go on painting and the user can stop it; whoever reads the document then finds its text ready.
#pragma once

#include "client/data/opening/file_types.h"

class QWidget;

// At once for other types. False: the user has stopped it.
[[nodiscard]] bool convertBeforeOpening(QWidget* owner, const platform::Path& file, OpenType type,
                                        const FileRules& rules);
