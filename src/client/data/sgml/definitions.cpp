/*
 * Keeps the elements and parameter entities of the DTDs in vectors indexed by name number, so that
 * a lookup is a bounds check and one access. Until clear() the first definition of a name stays.
 * defineElements() works out once, from the content model and the tag tables, what later queries
 * need: the sorted names and the marks for sequence and translation. The candidate functions walk
 * the model tree itself to tell which elements may stand first or follow a matched one.
 */
#include "client/data/sgml/definitions.h"

#include "client/data/sgml/tag_table.h"

#include <algorithm>

using sgml::Name;

namespace {

// No DTD tells.
bool isPreformatted(std::string_view name)
{
    return std::ranges::any_of(
        std::initializer_list<std::string_view>{"pre", "textarea", "listing", "plaintext", "xmp"},
        [&](std::string_view each) { return platform::equalIgnoringCase(name, each); });
}

// Goes depth first, so the names come out in the order in which they are written. A node for an
// unresolved reference has neither name nor children and adds nothing.
void collectNames(const SGML_GROUP& group, std::vector<Name>& names)
{
    for (const SGML_GROUP& node : group.children)
        if (node.isGroup())
            collectNames(node, names);
        else if (node.name != sgml::noName)
            names.push_back(node.name);
}

// Nested groups count too: "(a | (b, c))" gives true because of its inner group. In each list only
// the first connector is looked at.
bool beginsSequence(const SGML_GROUP& group)
{
    return (group.isGroup() && group.children.front().connector == ',') ||
           std::any_of(group.children.begin(), group.children.end(), beginsSequence);
}

const SGML_GROUP& withoutOuterGroups(const SGML_GROUP& model)
{
    // The result points into `model` and lives no longer than it does.
    const SGML_GROUP* group = &model;
    while (group->children.size() == 1 && group->children.front().isGroup())
        group = &group->children.front();
    return *group;
}

void addCandidates(const SGML_GROUP& group, std::size_t from, std::vector<Name>& candidates)
{
    for (std::size_t i = from; i < group.children.size(); ++i) {
        const SGML_GROUP& node = group.children[i];
        if (node.isGroup())
            addCandidates(node, 0, candidates);
        else if (node.name != sgml::noName && !node.isKeyword)
            candidates.push_back(node.name);
        else
            continue;
        // In "(a | b), c" the nested group adds a and b, and the "," behind it ends the walk
        // before c. Keywords and unresolved references add nothing and skip this test.
        if (node.connector != '|')
            return;
    }
}

// True means that the name was found, even when it added no candidate. The first place in the
// model where it stands decides.
bool addCandidatesAfter(const SGML_GROUP& group, Name matched, std::vector<Name>& candidates)
{
    for (std::size_t i = 0; i < group.children.size(); ++i) {
        const SGML_GROUP& node = group.children[i];
        if (node.isGroup() && addCandidatesAfter(node, matched, candidates))
            return true;
        if (node.isGroup() || node.name != matched)
            continue;
        if (node.repeats())
            candidates.push_back(matched);
        // In "(a, b)*" b comes after a. Behind b the list is at its end, so the repeated group
        // starts again and gives a.
        if (i + 1 < group.children.size())
            addCandidates(group, i + 1, candidates);
        else if (group.repeats())
            addCandidates(group, 0, candidates);
        return true;
    }
    return false;
}

} // namespace

bool CSgmlElement::mayHold(Name wanted) const
{
    // Needs the sorted order that defineElements() gets from namesIn().
    return std::binary_search(names.begin(), names.end(), wanted);
}

bool CSgmlElement::hasNoElements() const
{
    if (content != Content::Model)
        return true;
    const SGML_GROUP& group = withoutOuterGroups(model);
    return group.children.size() == 1 && group.children.front().isKeyword;
}

std::vector<Name> CSgmlElement::firstCandidates() const
{
    std::vector<Name> candidates;
    addCandidates(withoutOuterGroups(model), 0, candidates);
    return candidates;
}

std::vector<Name> CSgmlElement::candidatesAfter(Name matched) const
{
    std::vector<Name> candidates;
    addCandidatesAfter(model, matched, candidates);
    return candidates;
}

namespace sgml {

std::vector<Name> namesInOrder(const SGML_GROUP& group)
{
    std::vector<Name> names;
    collectNames(group, names);
    return names;
}

std::vector<Name> namesIn(const SGML_GROUP& group)
{
    std::vector<Name> names = namesInOrder(group);
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}

Definitions::Definitions(const CSpExtTagTbl* translated, const CSpExtTagTbl* ignored)
    : pcdata(names.intern("#PCDATA")), translated(translated), ignored(ignored)
{}

bool Definitions::isInline(Name name) const
{
    return translated && translated->Find(names.text(name));
}

void Definitions::defineElements(const std::vector<Name>& elementNames, const CSgmlElement& prototype)
{
    const std::vector<Name> modelNames = namesIn(prototype.model);
    const bool isSequence = beginsSequence(prototype.model);
    for (const Name name : elementNames) {
        if (element(name))
            return;
        auto made = std::make_unique<CSgmlElement>(prototype);
        made->name = name;
        made->names = modelNames;
        made->isSequence = isSequence;
        made->isIgnored = ignored && ignored->Find(names.text(name));
        made->isPreformatted = isPreformatted(names.text(name));
        // An element in both tables counts as ignored only. A null table matches nothing.
        made->isTranslated = !made->isIgnored && translated && translated->Find(names.text(name));
        // The vector reaches up to the highest name defined so far. Gaps hold null, which
        // element() returns for a name without a definition.
        elements.resize(std::max<std::size_t>(elements.size(), name + 1));
        elements[name] = std::move(made);
    }
}

void Definitions::defineParameterEntity(std::string_view text, CSgmlEntity entity)
{
    const Name name = names.intern(text);
    entities.resize(std::max<std::size_t>(entities.size(), name + 1));
    if (!entities[name])
        entities[name] = std::make_unique<CSgmlEntity>(std::move(entity));
}

const CSgmlElement* Definitions::element(Name name) const
{
    return name < elements.size() ? elements[name].get() : nullptr;
}

const CSgmlEntity* Definitions::parameterEntity(std::string_view text) const
{
    const Name name = names.find(text);
    return name < entities.size() ? entities[name].get() : nullptr;
}

void Definitions::clear()
{
    // Pointers from element() and parameterEntity() end here. Growing the vectors leaves them
    // valid, because only the owning pointers move.
    elements.clear();
    entities.clear();
}

} // namespace sgml
