// The translation work file: a document in progress, with every line of its text model, its settings,
// dictionaries, defined words and bookmarks. A document saved so reopens exactly as it was left.
#pragma once

#include "client/data/formats/importer.h"
#include "client/data/formats/settings_port.h"
#include "client/data/model/text_model.h"
#include "platform/files/path.h"

#include <optional>
#include <string>

struct LoadedWorkFile
{
    // The number of lines read, or a negative value when nothing was: the model is then untouched, or empty
    // when the file holds more than a document can.
    int result = 0;
    // False: the file is damaged, and only the lines before the damage may be there. The user has been told;
    // the document must not be saved under this name without asking.
    bool isComplete = false;
};

[[nodiscard]] LoadedWorkFile LoadWorkFile(const platform::Path& file, CdataNBase& document,
                                          CdataNIo& importer, DocumentSettingsPort& settings);

// 0 when the new file is complete; otherwise the old one is as it was, and the user has been told.
[[nodiscard]] int SaveWorkFile(const platform::Path& file, const CdataNBase& document,
                               const CdataNIo& importer, const DocumentSettingsPort& settings);

// What SaveWorkFile would write, for a copy made in the background. None: a line's analysis cannot be read.
[[nodiscard]] std::optional<std::string> GetWorkFileContent(const CdataNBase& document,
                                                            const CdataNIo& importer,
                                                            const DocumentSettingsPort& settings);
