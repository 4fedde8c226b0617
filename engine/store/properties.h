// A list of named texts, as the header of an exchange file takes them.
#pragma once

#include "engine/object.h"

#include <deque>
#include <string>

namespace mvtm {

class Properties final : public Counted<TMProperties>
{
public:
    int Add(const char* name, const char16_t* value) override;
    int GetCount() const override { return static_cast<int>(list.size()); }
    const char* GetName(int index) const override;      // null outside the list
    const char16_t* GetValue(int index) const override; // null outside the list

private:
    struct Property
    {
        std::string name;
        std::u16string value;
    };
    const Property* at(int index) const;

    std::deque<Property> list; // keeps what the getters returned where it is
};

} // namespace mvtm
