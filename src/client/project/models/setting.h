// A group of persistent settings that a dialog can save and reset. The defaults refuse both, for groups that
// have only one of them.
#pragma once

#include "client/project/models/exception.h"

namespace mavo {

class ISetting
{
public:
    virtual void Reset() = 0; // back to the built-in defaults
    virtual void Save() = 0;
    virtual ~ISetting() = default;
};

class ISettingImpl : public ISetting
{
public:
    void Reset() override { throw Exception(u"未実装です。"); }
    void Save() override { throw Exception(u"未実装です。"); }
};

} // namespace mavo
