/*
 * Reads the two script lists into one vector and looks scripts up in it. Load() empties the
 * vector, then reads the list of the installation and that of the user, so FindScript() meets an
 * installed script before a user's script of the same name. The pointers that FindScript() returns
 * lead into the vector and hold only until the next Load() or RemoveAll().
 */
#include "client/tool/script/script_manager.h"

#include "client/data/formats/encoding.h"
#include "client/data/settings/app_param.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"
#include "platform/text/csv_record_reader.h"

#include <algorithm>

using platform::Path;

CtoolScriptManager::CtoolScriptManager(const CdataAppParam& settings)
    : settings(settings), system(settings.GetCommonPath() / "script"), user(settings.GetUserPath() / "script")
{}

bool CtoolScriptManager::Load()
{
    RemoveAll();
    read(system);
    read(user);
    return !list.empty();
}

void CtoolScriptManager::read(const Path& folder)
{
    std::string content;
    // A true result means failure. A folder without a readable list just adds nothing.
    if (platform::readFile(folder / "mvtr_script_list.csv", content))
        return;
    // Users write their lists with any text editor.
    int codePage = CodePage::None;
    const std::string text = CdataMLang::ReadDocument(content, codePage).text;
    platform::CsvRecordReader reader(text);
    while (!reader.atEnd()) {
        if (!reader.ReadRecord())
            continue;
        const std::vector<std::string>& fields = reader.fields();
        // Name, category and path are required, the note is not.
        if (fields.size() < 3 || fields[0].starts_with('#'))
            continue;
        Path path = settings.ExpandPathMacros(fields[2]);
        std::error_code error;
        if (!std::filesystem::exists(path, error))
            continue;
        // A word that is no known category does not drop the script: it is listed as Unknown.
        list.push_back({.name = platform::fromCp932(fields[0]),
                        .path = std::move(path),
                        .category = CtoolScriptData::MapCategory(fields[1]),
                        .note = fields.size() > 3 ? platform::fromCp932(fields[3]) : std::u16string()});
    }
}

const CtoolScriptData* CtoolScriptManager::FindScript(Key key, std::u16string_view text) const
{
    const auto found = std::ranges::find_if(list, [&](const CtoolScriptData& script) {
        return (key == Key::Name ? script.name : platform::fromUtf8(script.path.string())) == text;
    });
    return found == list.end() ? nullptr : &*found;
}
