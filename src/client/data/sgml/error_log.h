// What a parse has to say about a document and its DTDs: the text of the error log (code page 932) and the
// counts of the pass that is running. A pass is one reading of one file.
#pragma once

#include "client/data/sgml/scan_modes.h"

#include <string>
#include <string_view>

namespace sgml {

class ErrorLog
{
public:
    // `label` names the file in the messages.
    void startPass(std::string_view label);

    void syntaxError(int line, std::string_view token);
    void error(std::u16string_view message);
    // What has ended a scan early, and was shown to the user.
    void error(const ScanAborted& reason);
    void warning(std::string_view message);
    void undefinedTag(std::string_view name);
    void misplacedStartTag(std::string_view name);
    void misplacedEndTag(std::string_view name);

    int errors() const { return errorCount; }
    int warnings() const { return warningCount; } // of the document's structure
    const std::string& text() const { return log; }

private:
    void write(const std::string& line);
    void structureWarning(std::u16string_view before, std::string_view name, std::u16string_view after);

    std::string log, fileLabel;
    int errorCount = 0, warningCount = 0;
};

} // namespace sgml
