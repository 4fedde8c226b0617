// A document's file on its way in: documents of word processors become text, other encodings become code page
// 932, and a filter of the user's may work on it. What results lies in a private folder for as long as this
// object lives.
#pragma once

#include "client/data/opening/file_types.h"
#include "client/file/tool_scripts.h"

#include <memory>
#include <optional>

struct FileToPrepare
{
    platform::Path file;
    OpenType type = OpenType::Text;
    int direction = 0;
    int codePage = 0; // 0: as found
    FileFilter filter;
};

class PreparedFile
{
public:
    // None: it cannot be read, and the user has been told. A filter that fails is left out.
    static std::optional<PreparedFile> make(const FileToPrepare& file, const FileRules& rules,
                                            ToolScripts& scripts);

    // The file itself when nothing had to be done.
    const platform::Path& path() const { return content; }
    // It is text in code page 932 for certain, not in the Western one.
    bool isConverted() const { return converted; }

private:
    explicit PreparedFile(platform::Path file) : content(std::move(file)) {}
    bool convertToText();
    bool convertEncoding(int codePage);
    void applyFilter(const FileToPrepare& file, ToolScripts& scripts);
    platform::Path nextFile();

    platform::Path content;
    std::unique_ptr<platform::TemporaryFolder> folder;
    int steps = 0;
    bool converted = false;
};

// The name by which scripts know the type; empty for what they do not get.
std::string scriptTypeName(OpenType type, const FileRules& rules);
