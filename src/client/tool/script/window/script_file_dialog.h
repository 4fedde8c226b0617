// The open and save dialog that scripts show, with the encoding of the text and, when opening, the choice to
// extract its defined words.
#pragma once

#include "client/data/settings/app_param.h"
#include "platform/window/standard_dialogs.h"

#include <optional>

class QCheckBox;
class QComboBox;

class CtoolScriptFileCustomDlg : public platform::FileDialog
{
    Q_OBJECT
public:
    // A direction below 0 means that the file decides.
    CtoolScriptFileCustomDlg(int direction, const platform::FileRequest& request, CdataAppParam& settings,
                             QWidget* owner);
    int direction() const { return found; }
    int codePage() const;

protected:
    bool confirm(const platform::Path& file) override;

private:
    void followFile(const platform::Path& file);

    CdataAppParam& settings;
    const bool saves;
    const int given;
    int found;
    QComboBox* encodings;
    QCheckBox* definedWords;
};

struct ScriptFileChoice
{
    platform::Path file;
    int direction = -1;
    int codePage = 0;
};
// The folder of the last use comes first. `path` proposes a name and an extension; an empty filter is that of
// the editor's own dialogs. None: cancelled.
std::optional<ScriptFileChoice> ShowFileDialog(int direction, bool opens, const platform::Path& path,
                                               const QString& title, const QString& filter,
                                               CdataAppParam& settings, QWidget* owner);
