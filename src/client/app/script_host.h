// Runs tool scripts for the whole editor: those that the user starts, filters and scripts that open or save a
// document, and those of batch work. Each runs in the program `wscript` beside the editor, which reaches the
// editor's automation objects and nothing else.
#pragma once

#include "client/file/tool_scripts.h"
#include "client/tdic/defined_words/extraction_mode.h"

#include <QPointer>

#include <map>
#include <optional>

class CqvDeskApp;
class CqvDeskDoc;
struct ToolScriptRun;

class ScriptHost : public ToolScripts
{
public:
    explicit ScriptHost(CqvDeskApp& application) : application(application) {}

    std::vector<CtoolScriptData> scripts() override;
    [[nodiscard]] bool run(int direction, const CtoolScriptData& script) override;

    // The user chooses a script, which goes on by itself.
    void choose();
    // A window to write scripts in.
    void openEditor();

    // The document that the last script works on, or has opened; null: none, or it is closed.
    CqvDeskDoc* document() const;
    void setDocument(CqvDeskDoc& document);

    // The user has chosen a file in a script's dialog: documents that are opened this way are looked through
    // for their terms at the script's end, if the user wants that of all.
    enum class FileUse { None, Opens, Saves };
    void useFile(FileUse use);
    void finish(); // the last script has ended
    // What the user has said in scripts' dialogs: the encodings of the files that he chose, and what the last
    // one means for the next text, which a script may have made of the file. Each counts once.
    std::map<platform::Path, int> chosenEncodings;
    std::optional<bool> isNextTextWestern;

private:
    ToolScriptRun hostRun(int direction, const CtoolScriptData& script) const;
    int activeDirection() const;
    std::optional<int> askDirection() const;

    CqvDeskApp& application;
    QPointer<CqvDeskDoc> scriptDocument;
    std::optional<DefwordExtractMode> extracting;
};
