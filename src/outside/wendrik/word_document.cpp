/*
 * Follows the relationship files of a word-processor package to its main part, reduces the body
 * and the notes to plain markup and packs them into a new zip with a fixed set of parts. One
 * reader serves all steps and keeps the first error; after that its reads give empty texts, so the
 * steps run on without checks and the error is looked at once, at the end. Body, footnotes and
 * endnotes are told in this order to one shared list counter, so their numbers count on from each
 * other.
 */
#include "outside/wendrik/word_document.h"

#include "outside/wendrik/word_story.h"
#include "outside/wendrik/zip_file.h"

#include <map>

namespace {

constexpr std::string_view WordNamespace = "http://schemas.openxmlformats.org/wordprocessingml/2006/main",
                           Relations = "http://schemas.openxmlformats.org/officeDocument/2006/relationships/",
                           PackageSpace = "http://schemas.openxmlformats.org/package/2006/";

// The parts that a part of the package names, by the last word of their type.
class RelationReader final : public XmlListener
{
public:
    explicit RelationReader(platform::Path folder) : folder(std::move(folder)) {}

    void start(std::string_view, const XmlAttributes& attributes) override
    {
        const std::string_view type = attributes["Type"], target = attributes["Target"];
        if (type.empty() || target.empty() || attributes["TargetMode"] == "External")
            return;
        // A leading slash counts from the root of the package, any other target from the folder of
        // the part: within "word", "../notes/a.xml" becomes "notes/a.xml" once normalized.
        const platform::Path path =
            target.starts_with('/') ? platform::Path(target.substr(1)) : folder / target;
        // Without a slash rfind gives npos, and npos + 1 is 0, so the whole type is the key. Of
        // several parts with one type the first stays, as emplace does not replace.
        parts.emplace(type.substr(type.rfind('/') + 1), path.lexically_normal().string());
    }
    void end(std::string_view) override {}

    std::map<std::string, std::string> parts;

private:
    const platform::Path folder;
};

class Package
{
public:
    Package(const platform::Path& path, std::size_t limit) : zip(path), limit(limit) {}

    std::error_code failure;

    // Empty when there is none.
    std::string read(const std::string& name)
    {
        std::string content;
        // A missing part is no failure. After a failure nothing more is read, so a later error
        // cannot take the place of the first.
        if (!failure && zip.has(name))
            failure = zip.read(name, content, limit);
        return content;
    }
    std::map<std::string, std::string> partsOf(const platform::Path& part)
    {
        RelationReader relations(part.parent_path());
        // "word/document.xml" has its relations in "word/_rels/document.xml.rels"; the empty path,
        // for the package itself, gives "_rels/.rels".
        const std::string xml =
            read((part.parent_path() / "_rels" / (part.filename().string() + ".rels")).string());
        if (!xml.empty() && !readXml(xml, relations))
            fail();
        return std::move(relations.parts);
    }
    std::string story(const std::string& name, WordNumbering& numbering)
    {
        WordStory story(numbering);
        if (const std::string xml = read(name); !xml.empty() && !readXml(xml, story))
            fail();
        return story.take();
    }
    // An error that came from the zip stays in place of this general one for damage.
    void fail() { failure = failure ? failure : std::make_error_code(std::errc::illegal_byte_sequence); }

private:
    ZipFile zip;
    const std::size_t limit;
};

std::string element(const std::string& name, std::string_view space, const std::string& content)
{
    const std::size_t prefix = name.find(':');
    // "w:styles" declares "xmlns:w", a name without a prefix such as "Types" the default
    // namespace. The content goes in as it is and must be XML already.
    const std::string attribute = prefix == name.npos ? "xmlns" : "xmlns:" + name.substr(0, prefix);
    return "<" + name + " " + attribute + "=\"" + std::string(space) + "\">" + content + "</" + name + ">";
}

std::string relation(const std::string& type, const std::string& target)
{
    // The type serves as the Id too, which must be unique, so one file must not name a type twice.
    return "<Relationship Id=\"" + type + "\" Type=\"" + std::string(Relations) + type + "\" Target=\"" +
           target + "\"/>";
}

std::string relations(const std::string& content)
{
    return element("Relationships", std::string(PackageSpace) + "relationships", content);
}

} // namespace

std::error_code readableWordDocument(const platform::Path& source, std::size_t limit, std::string& package)
{
    Package original(source, limit);
    const std::string document = original.partsOf("")["officeDocument"];
    // With the failure set, the reads below give nothing, and `package` keeps what the caller had
    // in it.
    if (document.empty())
        original.fail();
    auto parts = original.partsOf(document);
    WordNumbering numbering(original.read(parts["numbering"]), original.read(parts["styles"]));

    std::map<std::string, std::string> files;
    const std::string body = original.story(document, numbering);
    files["word/document.xml"] = element("w:document", WordNamespace, "<w:body>" + body + "</w:body>");
    std::string related;
    for (const std::string kind : {"footnotes", "endnotes"}) {
        // Written also when the source has no such notes, so that the relation to it has a target.
        files["word/" + kind + ".xml"] =
            element("w:" + kind, WordNamespace, original.story(parts[kind], numbering));
        related += relation(kind, kind + ".xml");
    }
    files["word/styles.xml"] = element("w:styles", WordNamespace, "");
    files["word/_rels/document.xml.rels"] = relations(related + relation("styles", "styles.xml"));
    files["_rels/.rels"] = relations(relation("officeDocument", "word/document.xml"));
    files["[Content_Types].xml"] = element("Types", std::string(PackageSpace) + "content-types",
                                           "<Default Extension=\"xml\" ContentType=\"application/xml\"/>");
    if (!original.failure)
        package = zipOf(files);
    return original.failure;
}
