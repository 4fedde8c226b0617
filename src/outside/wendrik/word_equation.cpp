/*
 * Turns the nested elements of an equation into one line of text, from the inside out. Each start
 * opens an element on a stack, characters go to the innermost one, and each end makes a text of
 * the parts gathered there and hands it, under the name of the element, to the one around it. The
 * bottom element belongs to no start: it is never popped and holds the finished pieces for take().
 */
#include "outside/wendrik/word_equation.h"

#include "platform/text/cp932.h"

#include <algorithm>

namespace {

bool isNumber(std::u16string_view text)
{
    return std::ranges::all_of(text, [](char16_t c) { return c >= u'0' && c <= u'9'; });
}

// In brackets, unless it is one number or name.
std::u16string grouped(std::u16string text)
{
    constexpr std::u16string_view separating = u" +-−±×⋅·*/=<>,;^√∑∫()[]";
    // "a+b" becomes "(a+b)", while "12" and "ab" stay. An empty text has no separator either, so
    // no empty brackets appear.
    const bool isOne = text.find_first_of(separating) == text.npos;
    return isOne ? text : u"(" + text + u")";
}

std::u16string lowered(const std::u16string& text)
{
    // A number follows its base directly, "x2"; other texts need the sign: "x_i", "x_(i+1)".
    return text.empty() || isNumber(text) ? text : u"_" + grouped(text);
}

std::u16string raisedPart(const std::u16string& text)
{
    return text.empty() ? text : u"^" + grouped(text);
}

std::u16string joined(const std::vector<std::pair<std::string, std::u16string>>& parts,
                      std::u16string_view between)
{
    std::u16string text;
    for (const auto& [name, part] : parts) {
        // Skipped before the separator is added, so that an empty part does not leave two in a
        // row.
        if (part.empty())
            continue;
        if (!text.empty())
            text += between;
        text += part;
    }
    return text;
}

} // namespace

std::u16string WordEquation::Element::part(std::string_view name) const
{
    const auto found = std::ranges::find(parts, name, &std::pair<std::string, std::u16string>::first);
    return found == parts.end() ? std::u16string() : found->second;
}

void WordEquation::start(std::string_view name, std::string_view value)
{
    open.emplace_back();
    if (!value.empty())
        setSign(name, platform::fromUtf8(value));
}

// They are said by an element in the properties of the one that shows them.
void WordEquation::setSign(std::string_view name, const std::u16string& sign)
{
    // The stack now ends with the owner, its properties and the sign, such as m:d, m:dPr and
    // m:begChr, so the owner is third from the top. With the bottom element that makes at least
    // four.
    if (open.size() < 4)
        return;
    Element& owner = open[open.size() - 3];
    if (name == "m:chr")
        owner.sign = sign;
    else if (name == "m:begChr")
        owner.opening = sign;
    else if (name == "m:endChr")
        owner.closing = sign;
    else if (name == "m:sepChr")
        owner.between = sign;
}

void WordEquation::end(std::string_view name)
{
    if (open.size() < 2)
        return;
    std::u16string text = arranged(name, open.back());
    // A sign given as text is known only now. It must be set before the pop, while its owner is
    // still third from the top, and is cleared so that it does not show up in the line as well.
    if (name.ends_with("Chr") || name == "m:chr") {
        if (!text.empty())
            setSign(name, text);
        text.clear();
    }
    open.pop_back();
    // What was gathered in properties such as m:dPr is dropped with them.
    if (!name.ends_with("Pr"))
        open.back().parts.emplace_back(name, std::move(text));
}

void WordEquation::add(std::u16string_view characters)
{
    open.back().parts.emplace_back(std::string(), characters);
}

std::u16string WordEquation::take()
{
    return joined(open.front().parts, u"");
}

std::u16string WordEquation::arranged(std::string_view name, Element& element)
{
    const auto part = [&](std::string_view wanted) { return element.part(wanted); };
    if (name == "m:f")
        return grouped(part("m:num")) + u"/" + grouped(part("m:den"));
    if (name == "m:sSup" || name == "m:sSub" || name == "m:sSubSup")
        return part("m:e") + lowered(part("m:sub")) + raisedPart(part("m:sup"));
    if (name == "m:sPre")
        return raisedPart(part("m:sup")) + lowered(part("m:sub")) + part("m:e");
    if (name == "m:rad")
        return part("m:deg") + u"√" + grouped(part("m:e"));
    if (name == "m:nary") {
        // Unlike in lowered(), a number keeps its "_" here: "∑_1^n k", since "∑1^n k" would look
        // like a power of one.
        const std::u16string sub = part("m:sub");
        return (element.sign.empty() ? u"∫" : element.sign) + (sub.empty() ? sub : u"_" + grouped(sub)) +
               raisedPart(part("m:sup")) + u" " + part("m:e");
    }
    if (name == "m:limLow" || name == "m:limUpp")
        return part("m:e") + lowered(part("m:lim"));
    // All parts share one pair of brackets: a and b give "(a|b)" unless the properties name other
    // signs.
    if (name == "m:d")
        return element.opening + joined(element.parts, element.between) + element.closing;
    if (name == "m:func" || name == "m:mr")
        return joined(element.parts, u" ");
    // The rows of a matrix arrive already joined with spaces, so two rows of two give "a b; c d".
    if (name == "m:m" || name == "m:eqArr")
        return joined(element.parts, u"; ");
    // May be moved from, as end() drops the element right after this.
    if (element.parts.size() == 1)
        return std::move(element.parts.front().second);
    return joined(element.parts, u"");
}
