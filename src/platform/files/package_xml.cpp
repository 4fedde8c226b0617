/*
 * Runs a string of XML through expat and tells an XmlListener its elements and text, with names
 * shortened to fixed prefixes. readXml() makes a Parser for one document; read() hands the text
 * over in pieces, and expat calls the handlers from within XML_Parse. Those for elements and text
 * go through inside(), which keeps the listener's exception and stops the parse, so that read()
 * can throw it again once expat has returned. Too deep nesting and entity declarations stop it
 * too, but come out as false.
 */
#include "platform/files/package_xml.h"

#include <expat.h>

#include <algorithm>
#include <exception>
#include <memory>
#include <new>
#include <string>

namespace {

// Expat puts this between the address of a namespace and the local name. No XML name can contain
// it, so the last one in a string is the border.
constexpr char Separator = '|';
constexpr int Deepest = 500;
constexpr std::size_t Piece = 1 << 20;

struct Namespace
{
    std::string_view address, prefix;
};
// Documents in the strict form of the standard name them otherwise.
constexpr Namespace namespaces[] = {
    {"http://schemas.openxmlformats.org/wordprocessingml/2006/main", "w:"},
    {"http://purl.oclc.org/ooxml/wordprocessingml/main", "w:"},
    {"http://schemas.openxmlformats.org/officeDocument/2006/math", "m:"},
    {"http://purl.oclc.org/ooxml/officeDocument/math", "m:"},
    {"http://schemas.openxmlformats.org/markup-compatibility/2006", "mc:"},
    {"http://schemas.openxmlformats.org/drawingml/2006/wordprocessingDrawing", "wp:"},
    {"http://purl.oclc.org/ooxml/drawingml/wordprocessingDrawing", "wp:"},
    {"http://schemas.openxmlformats.org/drawingml/2006/main", "a:"},
    {"http://purl.oclc.org/ooxml/drawingml/main", "a:"},
    {"http://schemas.openxmlformats.org/drawingml/2006/picture", "pic:"},
    {"http://purl.oclc.org/ooxml/drawingml/picture", "pic:"},
    {"urn:schemas-microsoft-com:vml", "v:"},
};

class Parser
{
public:
    explicit Parser(XmlListener& listener)
        : listener(listener), parser(XML_ParserCreateNS(nullptr, Separator))
    {
        if (!parser)
            throw std::bad_alloc();
        // Expat keeps the address of this object for its handlers, so the object must stay in
        // place while read() runs.
        XML_SetUserData(parser.get(), this);
        XML_SetElementHandler(
            parser.get(),
            [](void* self, const char* name, const char** attributes) {
                static_cast<Parser*>(self)->inside([&](Parser& parser) {
                    // The element at depth 501 stops the parse before the listener hears of it.
                    if (++parser.depth > Deepest)
                        parser.stop();
                    else
                        parser.listener.start(parser.shortName(name), XmlAttributes(attributes));
                });
            },
            [](void* self, const char* name) {
                static_cast<Parser*>(self)->inside([&](Parser& parser) {
                    --parser.depth;
                    parser.listener.end(parser.shortName(name));
                });
            });
        XML_SetCharacterDataHandler(parser.get(), [](void* self, const char* text, int length) {
            static_cast<Parser*>(self)->inside([&](Parser& parser) {
                parser.listener.text({text, static_cast<std::size_t>(length)});
            });
        });
        XML_SetEntityDeclHandler(parser.get(),
                                 [](void* self, const char*, int, const char*, int, const char*, const char*,
                                    const char*, const char*) { static_cast<Parser*>(self)->stop(); });
    }

    // Empty text still makes one call marked as the last, which expat refuses for lack of a root
    // element. Pieces of 1 MiB keep each length within an int.
    bool read(std::string_view xml)
    {
        XML_Status status = XML_STATUS_OK;
        do {
            const std::string_view piece = xml.substr(0, Piece);
            xml.remove_prefix(piece.size());
            status = XML_Parse(parser.get(), piece.data(), static_cast<int>(piece.size()), xml.empty());
        } while (status == XML_STATUS_OK && !xml.empty());
        // Looked at first, since a parse stopped by an exception also ends with an error status.
        if (failure)
            std::rethrow_exception(failure);
        return status == XML_STATUS_OK;
    }

private:
    struct Free
    {
        void operator()(XML_Parser parser) const { XML_ParserFree(parser); }
    };

    // No exception may pass through the parser. It tells a few things even after it was stopped.
    template <class Body> void inside(Body body)
    {
        if (stopped)
            return;
        try {
            body(*this);
        } catch (...) {
            failure = std::current_exception();
            stop();
        }
    }
    void stop()
    {
        stopped = true;
        XML_StopParser(parser.get(), XML_FALSE);
    }

    // The address listed for "w:" followed by "|p" gives "w:p"; with an unknown address the result
    // is "p". A prefixed result lies in `named` and holds only until the next call.
    std::string_view shortName(std::string_view name)
    {
        const std::size_t end = name.rfind(Separator);
        if (end == name.npos)
            return name;
        const auto* known = std::ranges::find(namespaces, name.substr(0, end), &Namespace::address);
        const std::string_view local = name.substr(end + 1);
        if (known == std::end(namespaces))
            return local;
        named = known->prefix;
        return named += local;
    }

    XmlListener& listener;
    std::unique_ptr<std::remove_pointer_t<XML_Parser>, Free> parser;
    std::exception_ptr failure;
    bool stopped = false;
    int depth = 0;
    std::string named;
};

} // namespace

// `values` alternates names and values and ends with a null pointer. The first attribute with this
// local name wins, whatever its namespace, and one with an empty value looks the same as a missing
// one.
std::string_view XmlAttributes::operator[](std::string_view name) const
{
    for (const char** value = values; *value; value += 2) {
        const std::string_view full = value[0];
        const std::size_t end = full.rfind(Separator);
        if ((end == full.npos ? full : full.substr(end + 1)) == name)
            return value[1];
    }
    return {};
}

bool readXml(std::string_view xml, XmlListener& listener)
{
    return Parser(listener).read(xml);
}
