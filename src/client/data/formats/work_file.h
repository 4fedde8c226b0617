// The translation work file: a document in progress, with every line of its text model, its settings,
// dictionaries, defined words and bookmarks. A document saved so reopens exactly as it was left.
#pragma once

#include "client/data/formats/importer.h"
#include "client/data/formats/settings_port.h"
#include "client/data/model/text_model.h"
#include "platform/files/path.h"

#include <functional>
#include <string>
#include <string_view>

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

// A document as it is now, to be written in another thread while the user goes on.
class WorkFileCopy
{
public:
    WorkFileCopy(const CdataNBase& document, const CdataNIo& importer, const DocumentSettingsPort& settings);

    using Sink = std::function<void(std::string_view)>;
    using Progress = std::function<void(int line, int lines)>;
    // 0, or the error of a line whose analysis cannot be read.
    [[nodiscard]] int write(const Sink& sink, const Progress& progress = {}) const;
    // The whole file. A line whose analysis cannot be read is there without it.
    std::string content() const;

private:
    enum class Unreadable { Fails, IsLeftOut };
    int write(const Sink& sink, const Progress& progress, Unreadable analysis) const;

    std::string beginning, settingsBehindLines, categories, specification;
    CdataNSentList lines;
};
