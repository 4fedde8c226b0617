// What the DTDs of one parse define: elements with their content models, and parameter entities.
//
// General entities are not kept: the document's references stay as they are in the text to translate.
#pragma once

#include "client/data/sgml/names.h"

#include "platform/files/path.h"

#include <memory>
#include <vector>

class CSpExtTagTbl;

// A node of a content model or name group: a name, a keyword (#PCDATA, ANY), a group of nodes, or nothing (a
// reference that could not be resolved).
struct SGML_GROUP
{
    sgml::Name name = sgml::noName;
    bool isKeyword = false;
    std::vector<SGML_GROUP> children;
    char connector = 0;  // to the next node of the list: ',' '&' '|' or 0 for the last
    char occurrence = 0; // '?' '+' '*' or 0

    bool isGroup() const { return !children.empty(); }
    bool repeats() const { return occurrence == '*' || occurrence == '+'; }
};

struct CSgmlElement
{
    enum class Content { Model, Cdata, Rcdata, Empty };

    sgml::Name name = sgml::noName;
    bool startOmissible = false, endOmissible = false;
    Content content = Content::Model;
    SGML_GROUP model;
    std::vector<sgml::Name> inclusions, exclusions; // sorted
    // Derived from the above and from the tag tables.
    std::vector<sgml::Name> names; // in the model, sorted; with the keywords
    bool isSequence = false;       // a list of the model begins with "x,"
    bool isTranslated = false;     // an inline element: its tags belong to the sentence
    bool isIgnored = false;        // neither it nor its content is translated

    bool isPreformatted = false; // its line breaks show

    bool mayHold(sgml::Name name) const;
    // Declared content, or a model of one keyword.
    bool hasNoElements() const;

    // The elements that can come next, as far as they decide which omitted start tag is meant.
    std::vector<sgml::Name> firstCandidates() const;
    std::vector<sgml::Name> candidatesAfter(sgml::Name matched) const;
};

struct CSgmlEntity
{
    enum class Kind { Text, External, Other };
    Kind kind = Kind::Text;
    std::string text;      // or the system identifier,
    platform::Path folder; // to be looked up here
};

namespace sgml {

class Definitions
{
public:
    Definitions(const CSpExtTagTbl* translated, const CSpExtTagTbl* ignored);

    // The first definition of a name wins. A list of names is defined up to the first that exists already.
    void defineElements(const std::vector<Name>& elementNames, const CSgmlElement& prototype);
    void defineParameterEntity(std::string_view name, CSgmlEntity entity);

    const CSgmlElement* element(Name name) const;
    // By the catalogue, also when no DTD has it.
    bool isInline(Name name) const;
    const CSgmlEntity* parameterEntity(std::string_view name) const;

    // Forgets elements and entities; names keep their numbers.
    void clear();

    NameTable names;
    const Name pcdata;

private:
    const CSpExtTagTbl *translated, *ignored;
    std::vector<std::unique_ptr<CSgmlElement>> elements; // by name
    std::vector<std::unique_ptr<CSgmlEntity>> entities;  // by name
};

// All names and keywords of a group and the groups inside it.
std::vector<Name> namesInOrder(const SGML_GROUP& group);
std::vector<Name> namesIn(const SGML_GROUP& group); // sorted, each once

} // namespace sgml
