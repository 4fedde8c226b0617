// Equations of a word processor as they are written in a line: "(a+b)/2", "x^2", "√(x)".
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

class WordEquation
{
public:
    // Parts have the names of the XML, "m:num". `value` is what a property says of the signs around a part;
    // RTF writes it as a text in the property.
    void start(std::string_view name, std::string_view value = {});
    void end(std::string_view name);
    void add(std::u16string_view characters);

    // What was told so far.
    std::u16string take();

private:
    struct Element
    {
        std::vector<std::pair<std::string, std::u16string>> parts;
        std::u16string sign, opening = u"(", closing = u")", between = u"|";
        std::u16string part(std::string_view name) const;
    };
    void setSign(std::string_view name, const std::u16string& sign);
    static std::u16string arranged(std::string_view name, Element& element);

    std::vector<Element> open{Element()};
};
