/*
 * Reads declarations by recursive descent with one token of lookahead and stores what they define
 * in the given Definitions. parse() takes either a DOCTYPE with its optional internal subset or a
 * bare list of declarations. subset() hands each declaration to a handler, which leaves the
 * closing ">" as the current token. Content models and name groups share group(), which builds the
 * SGML_GROUP tree. Errors travel as SyntaxError: recoverable() resumes at the next ">", while an
 * error in an ELEMENT declaration ends the reading. What was defined before it stays.
 */
#include "client/data/sgml/dtd_parser.h"

#include "client/data/sgml/markup.h"

#include <algorithm>

namespace sgml {

namespace {

// Carries no message: the error was logged or held back before this is thrown, so a handler only
// has to resume or stop.
class SyntaxError
{};

// After an error, further ones are only reported when this many tokens fitted in between.
constexpr int tokensToRecover = 3;

class DtdParser
{
public:
    DtdParser(std::string_view file, DeclarationSource source, const platform::Path& folder,
              Definitions& definitions, ErrorLog& errors)
        : scanner(file, source, folder, definitions, errors), lines(file), definitions(definitions),
          errors(errors)
    {}

    Prolog parse()
    {
        Prolog prolog;
        try {
            token = scanner.next();
            if (token.is(DtdToken::Declaration, "DOCTYPE"))
                prolog.documentType = documentType();
            else
                subset();
            // The first token that belongs to no declaration marks where the document itself
            // begins. At the end of the file, or after an error that reaches this method,
            // instanceStart keeps its default.
            if (token.type == DtdToken::Other)
                prolog.instanceStart = token.offset;
            else if (token.type != DtdToken::End)
                fail();
        } catch (SyntaxError) {
        } catch (const ScanAborted& reason) {
            errors.error(reason);
        }
        return prolog;
    }

private:
    void advance()
    {
        // Only tokens read here count towards recovery. skipToClose() calls the scanner directly,
        // because skipped tokens do not show that the parser fits the text again.
        token = scanner.next();
        recovering = std::max(0, recovering - 1);
    }

    [[noreturn]] void fail()
    {
        // After an error the counter is 3. The keyword of the next declaration brings it to 2, the
        // token behind it to 1 and one more to 0. A failure before that is not logged, but sets
        // the counter back to 3.
        if (recovering == 0)
            errors.syntaxError(lines.lineAt(token.offset), token.text);
        recovering = tokensToRecover;
        throw SyntaxError();
    }

    // The accept functions consume a token only when it fits, so a caller can try one possibility
    // after another.
    bool accept(DtdToken::Type type)
    {
        const bool fits = token.type == type;
        if (fits)
            advance();
        return fits;
    }

    bool acceptWord(std::string_view word)
    {
        const bool fits = token.is(DtdToken::Word, word);
        if (fits)
            advance();
        return fits;
    }

    bool acceptSymbol(char symbol)
    {
        const bool fits = token.isSymbol(symbol);
        if (fits)
            advance();
        return fits;
    }

    std::string expect(DtdToken::Type type)
    {
        if (token.type != type)
            fail();
        // The text is moved out first, since advance() replaces the token. After a failure the
        // token stays, and skipToClose() starts from it.
        std::string text = std::move(token.text);
        advance();
        return text;
    }

    Name documentType()
    {
        Name name = noName;
        try {
            advance();
            // Stored before the identifier is read, so that a bad identifier does not cost the
            // name of the document type. If the name itself cannot be read, it stays noName.
            name = definitions.names.intern(expect(DtdToken::Word));
            externalIdentifier();
            if (token.type != DtdToken::Close && !token.isSymbol('['))
                fail();
        } catch (SyntaxError) { // old pages have identifiers without quotes; their text can still be read
            // Leaves ">" as the current token, so the test for "[" below does not match and the
            // last expect() succeeds.
            skipToClose();
        }
        if (acceptSymbol('[')) {
            subset();
            if (!acceptSymbol(']'))
                fail();
        }
        // Also loads the token behind the ">", which parse() then examines.
        expect(DtdToken::Close);
        return name;
    }

    void subset()
    {
        // The advance() of the loop steps over the ">" that a handler left. Any token that is
        // neither reference nor declaration ends the list, and the caller checks whether it is the
        // right one, such as "]" for an internal subset.
        for (;; advance()) {
            if (token.type == DtdToken::Reference)
                continue;
            if (token.type != DtdToken::Declaration)
                return;
            // Not wrapped in recoverable(), so a syntax error in it goes up to parse().
            if (token.text == "ELEMENT")
                element();
            else if (token.text == "ENTITY")
                recoverable(&DtdParser::entity);
            else if (token.text == "ATTLIST" || token.text == "NOTATION" || token.text == "SHORTREF" ||
                     token.text == "USEMAP")
                recoverable(&DtdParser::ignoredDeclaration);
            else
                fail();
        }
    }

    // Leaves the ">" as the current token, whatever the declaration holds.
    void recoverable(void (DtdParser::*declaration)())
    {
        try {
            advance();
            (this->*declaration)();
        } catch (SyntaxError) {
            skipToClose();
        }
    }

    void skipToClose()
    {
        // Looks at the current token first: after a failure at ">" nothing more is skipped. At the
        // end of the file there is no place to resume, so the error goes further up.
        while (token.type != DtdToken::Close && token.type != DtdToken::End)
            token = scanner.next();
        if (token.type == DtdToken::End)
            throw SyntaxError();
    }

    void ignoredDeclaration()
    {
        // At least one token has to come before the ">", so "<!ATTLIST>" fails. The other types
        // show that the ">" is absent, and stop the loop before it runs into what follows.
        do {
            if (token.type == DtdToken::Close || token.type == DtdToken::Other ||
                token.type == DtdToken::Declaration || token.type == DtdToken::End)
                fail();
            advance();
        } while (token.type != DtdToken::Close);
    }

    void entity()
    {
        // Without the mark it is a general entity. Its syntax is checked all the same, but nothing
        // is stored.
        const bool isParameter = accept(DtdToken::EntityMark);
        // Retyped so that the expect() below takes it like any other name.
        if (!isParameter && token.is(DtdToken::HashWord, "#DEFAULT"))
            token.type = DtdToken::Word;
        const std::string name = expect(DtdToken::Word);
        CSgmlEntity entity;
        if (auto identifier = externalIdentifier()) {
            entity = {CSgmlEntity::Kind::External, *identifier, scanner.folder()};
            entityType();
        } else {
            constexpr std::string_view kinds[] = {"CDATA", "SDATA", "PI", "STARTTAG", "ENDTAG", "MS", "MD"};
            // any_of stops at the first word that fits, which acceptWord() has then consumed. When
            // none fits, the kind stays Text.
            if (std::any_of(std::begin(kinds), std::end(kinds), [&](auto kind) { return acceptWord(kind); }))
                entity.kind = CSgmlEntity::Kind::Other;
            entity.text = expect(DtdToken::Literal);
        }
        if (token.type != DtdToken::Close)
            fail();
        if (isParameter) // before the next token is read, which may refer to it
            definitions.defineParameterEntity(name, std::move(entity));
    }

    // The system identifier, empty when there is only a public one; nothing when no identifier stands here.
    std::optional<std::string> externalIdentifier()
    {
        // With PUBLIC "p" "s" the result is s, with PUBLIC "p" an empty string. A literal without
        // either word gives nothing, which tells entity() to read the replacement text instead.
        const bool isPublic =
            token.type == DtdToken::Word && platform::equalIgnoringCase(token.text, "PUBLIC");
        if (!isPublic && !(token.type == DtdToken::Word && platform::equalIgnoringCase(token.text, "SYSTEM")))
            return {};
        advance();
        if (isPublic)
            expect(DtdToken::Literal);
        return token.type == DtdToken::Literal ? expect(DtdToken::Literal) : std::string();
    }

    void entityType()
    {
        // A ">" here means that no type is given. CDATA, NDATA and SDATA need a name behind them
        // and may have a list in brackets, which is passed over.
        if (acceptWord("SUBDOC") || token.type == DtdToken::Close)
            return;
        if (!acceptWord("CDATA") && !acceptWord("NDATA") && !acceptWord("SDATA"))
            fail();
        expect(DtdToken::Word);
        if (!acceptSymbol('['))
            return;
        while (!acceptSymbol(']')) {
            if (token.type == DtdToken::Close || token.type == DtdToken::End || token.type == DtdToken::Other)
                fail();
            advance();
        }
    }

    void element()
    {
        advance();
        std::vector<Name> names;
        // A group such as "(h1 | h2)" declares several elements at once, and each gets its own
        // copy of the definition.
        if (token.type == DtdToken::GroupOpen)
            names = namesInOrder(nameGroup());
        else
            names.push_back(definitions.names.intern(expect(DtdToken::Word)));
        accept(DtdToken::Number); // a rank
        CSgmlElement element;
        if (token.type == DtdToken::Minimization) {
            const std::string marks = expect(DtdToken::Minimization);
            // The first mark speaks for the start tag, the last for the end tag: with "- o" only
            // the end tag can be omitted. Without marks neither can.
            element.startOmissible = marks.front() == 'o';
            element.endOmissible = marks.back() == 'o';
        }
        content(element);
        // Checked before anything is stored, so that a declaration with a faulty end defines no
        // element.
        if (token.type != DtdToken::Close)
            fail();
        definitions.defineElements(names, element);
    }

    void content(CSgmlElement& element)
    {
        if (acceptWord("CDATA"))
            element.content = CSgmlElement::Content::Cdata;
        else if (acceptWord("RCDATA"))
            element.content = CSgmlElement::Content::Rcdata;
        else if (acceptWord("EMPTY"))
            element.content = CSgmlElement::Content::Empty;
        if (element.content != CSgmlElement::Content::Model)
            return;
        // A reference in place of the model leaves it without nodes. Anything else that is neither
        // a group nor ANY fails.
        if (token.type == DtdToken::GroupOpen)
            element.model = modelGroup();
        else if (token.is(DtdToken::Word, "ANY"))
            element.model.children.push_back(keyword());
        else
            expect(DtdToken::Reference);
        // Exclusions are only taken before inclusions. namesIn() puts both in the sorted order
        // that CSgmlElement asks for.
        if (acceptSymbol('-'))
            element.exclusions = namesIn(nameGroup());
        if (acceptSymbol('+'))
            element.inclusions = namesIn(nameGroup());
    }

    SGML_GROUP keyword()
    {
        SGML_GROUP node;
        node.name = definitions.names.intern(token.text);
        // Keeps the node out of the candidates for an omitted start tag, while its name still
        // counts among the names of the model.
        node.isKeyword = true;
        advance();
        return node;
    }

    SGML_GROUP modelGroup() { return group(&DtdParser::contentToken); }
    SGML_GROUP nameGroup() { return group(&DtdParser::groupToken); }

    // `member` reads a single node, so models and name lists share the handling of brackets and
    // connectors. A connector is stored on the node before it: "(a, b | c)" gives a ",", b "|" and
    // c 0.
    SGML_GROUP group(SGML_GROUP (DtdParser::*member)())
    {
        expect(DtdToken::GroupOpen);
        SGML_GROUP group;
        group.children.push_back((this->*member)());
        while (token.type == DtdToken::Connector) {
            group.children.back().connector = token.symbol;
            advance();
            group.children.push_back((this->*member)());
        }
        // "((a, b))*": a group of one hands its occurrence to that one.
        SGML_GROUP& repeated = group.children.size() == 1 ? group.children.front() : group;
        // The occurrence comes as the symbol of the ")" token and has to be read before expect()
        // replaces that token. Without one, the node keeps its own: "(a+)" leaves the "+" on a.
        if (token.symbol != 0)
            repeated.occurrence = token.symbol;
        expect(DtdToken::GroupClose);
        return group;
    }

    SGML_GROUP contentToken()
    {
        if (token.type == DtdToken::GroupOpen)
            return modelGroup();
        if (token.is(DtdToken::HashWord, "#PCDATA"))
            return keyword();
        // The empty node keeps its place in the list, so that the connector behind it has a node
        // to be stored on.
        if (accept(DtdToken::Reference))
            return {};
        if (token.isSymbol('['))
            return dataTagGroup();
        SGML_GROUP node = namedNode();
        // Only a name is followed by a separate occurrence token; that of a group was taken
        // together with its ")".
        if (token.type == DtdToken::Occurrence) {
            node.occurrence = token.symbol;
            advance();
        }
        return node;
    }

    SGML_GROUP groupToken()
    {
        if (token.type == DtdToken::GroupOpen)
            return nameGroup();
        // A reference or a number takes a place in the list but adds no name.
        if (accept(DtdToken::Reference) || accept(DtdToken::Number))
            return {};
        return namedNode();
    }

    SGML_GROUP namedNode()
    {
        SGML_GROUP node;
        node.name = definitions.names.intern(expect(DtdToken::Word));
        return node;
    }

    // "[name, template]": text that stands for a tag; it says nothing about the elements.
    SGML_GROUP dataTagGroup()
    {
        // End and Other stop the skipping when the "]" is absent.
        while (!acceptSymbol(']')) {
            if (token.type == DtdToken::End || token.type == DtdToken::Other)
                fail();
            advance();
        }
        // Consumed and dropped, so that group() finds a connector or the ")" next.
        accept(DtdToken::Occurrence);
        return {};
    }

    DtdScanner scanner;
    LineCounter lines;
    Definitions& definitions;
    ErrorLog& errors;
    // Read but not yet consumed: the methods decide by it what comes next, and parse() has to fill
    // it before the first of them runs.
    DtdToken token;
    int recovering = 0;
};

} // namespace

Prolog readDeclarations(std::string_view file, DeclarationSource source, const platform::Path& folder,
                        Definitions& definitions, ErrorLog& errors)
{
    return DtdParser(file, source, folder, definitions, errors).parse();
}

} // namespace sgml
