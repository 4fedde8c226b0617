// Cuts a DTD, or the document type declaration at the beginning of a document, into tokens.
//
// The scanner resolves marked sections and references to parameter entities itself: the text of an entity is
// read in place of its reference. What depends on the place (a "(" opens a group in which other rules hold)
// is kept on a stack of modes. Sizes and depths are bounded, since a document can bring declarations of its
// own.
#pragma once

#include "client/data/sgml/definitions.h"
#include "client/data/sgml/error_log.h"
#include "platform/files/path.h"

#include <list>
#include <optional>

namespace sgml {

struct DtdToken
{
    enum Type {
        End,
        Other,        // fits nowhere: an error inside a declaration; between declarations the document begins
        Declaration,  // "<!ELEMENT"; the keyword in capitals is the text
        Close,        // ">"
        Word,         // a name or keyword
        HashWord,     // "#PCDATA", in capitals
        Number,       // also "12a"
        Literal,      // without quotes, its references resolved
        EntityMark,   // the "%" before the name of a parameter entity that is declared
        Reference,    // to a parameter entity that could not be read
        Minimization, // "- O"; the text holds the two letters, "-" or "o"
        GroupOpen,
        GroupClose, // the symbol is the occurrence: '?', '+', '*' or 0
        Occurrence,
        Connector,
        Symbol, // = [ ] + -
    };
    Type type = End;
    std::string text;
    char symbol = 0;
    std::size_t offset = 0; // in the file, where the token (or the reference that brought it) begins

    bool is(Type wanted, std::string_view wantedText) const { return type == wanted && text == wantedText; }
    bool isSymbol(char wanted) const { return type == Symbol && symbol == wanted; }
};

// What kind of file the declarations stand in.
enum class DeclarationSource { Document, Dtd };

class DtdScanner
{
public:
    // System identifiers are looked up in the folder of the file that names them.
    DtdScanner(std::string_view file, DeclarationSource source, platform::Path folder,
               Definitions& definitions, ErrorLog& errors);

    DtdToken next();
    // Of the file or external entity that is being read.
    const platform::Path& folder() const { return inputs.back().folder; }

private:
    enum class Mode { TopLevel, Declaration, Group, SectionKeywords };
    struct Input
    {
        std::string_view text;
        std::size_t position;
        platform::Path folder;
    };

    std::string_view rest() const { return inputs.back().text.substr(inputs.back().position); }
    void skip(std::size_t bytes) { inputs.back().position += bytes; }
    DtdToken take(DtdToken::Type type, std::size_t bytes, char symbol = 0);

    std::optional<DtdToken> topLevel();
    std::optional<DtdToken> declaration();
    std::optional<DtdToken> group();
    std::optional<DtdToken> sectionKeywords();
    bool skipMarkup();
    void skipTo(std::size_t position, std::size_t more = 0);

    DtdToken declarationKeyword();
    DtdToken hashWord();
    std::optional<DtdToken> minimization();
    DtdToken literal();
    std::optional<DtdToken> reference();
    bool readEntity(std::string_view name);
    void openSection();

    void spend(std::size_t bytes);

    const DeclarationSource source;
    Definitions& definitions;
    ErrorLog& errors;
    std::vector<Input> inputs;       // the file, then the entities being read
    std::list<std::string> external; // texts of external entities
    ScanModeStack modes;
    std::size_t openSections = 0;
    std::size_t expanded = 0;
    bool isSectionIncluded = false, sawDoctype = false;
};

} // namespace sgml
