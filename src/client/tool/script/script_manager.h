// The scripts that there are: those of the installation first, then the user's own. Each folder "script"
// holds them and the list "mvtr_script_list.csv", one line for each:
//
//   name, category, path, note
//
// The category is Input, Output, Operation or System; the path can begin with %CommonDir%, %UserDir% and the
// other folders that settings know. Lines that begin with "#" are comments, and a script whose file is
// missing is left out.
#pragma once

#include "client/tool/script/script_data.h"

class CdataAppParam;

class CtoolScriptManager
{
public:
    explicit CtoolScriptManager(const CdataAppParam& settings);

    const platform::Path& systemFolder() const { return system; }
    const platform::Path& userFolder() const { return user; }

    // Reads both lists again; false when there is no script.
    bool Load();
    void RemoveAll() { list.clear(); }
    const std::vector<CtoolScriptData>& scripts() const { return list; }

    // The first one with exactly this name or file; null: none.
    enum class Key { Name = 0, Path = 1 };
    const CtoolScriptData* FindScript(Key key, std::u16string_view text) const;

private:
    void read(const platform::Path& folder);

    const CdataAppParam& settings;
    const platform::Path system, user;
    std::vector<CtoolScriptData> list;
};
