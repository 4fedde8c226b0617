// The XML of word-processor packages, told element by element. Entities of their own, which such files never
// have, and nesting without end are errors.
#pragma once

#include <string_view>

class XmlAttributes
{
public:
    explicit XmlAttributes(const char** values) : values(values) {}
    // By the name alone, without its namespace; empty when there is none.
    std::string_view operator[](std::string_view name) const;

private:
    const char** values;
};

class XmlListener
{
public:
    virtual ~XmlListener() = default;
    // Names carry the usual prefix of their namespace, whatever the file calls it: "w:p", "m:oMath",
    // "v:shape". Those of other namespaces have none.
    virtual void start(std::string_view name, const XmlAttributes& attributes) = 0;
    virtual void end(std::string_view name) = 0;
    virtual void text(std::string_view) {} // UTF-8, in any number of pieces
};

// False: the file is damaged, and the listener has heard only what lies before the damage.
[[nodiscard]] bool readXml(std::string_view xml, XmlListener& listener);
