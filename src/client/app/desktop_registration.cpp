/*
 * Writes the entries by which a freedesktop desktop knows the program below the user's data
 * folder: a .desktop file, a MIME package and PNG icons. Files derives the paths from the edition
 * alone, so registering and unregistering address the same set. Registration puts missing icons in
 * place first, then writes the two text entries where their content differs. The desktop's tools
 * are started once at the end, and just when something has changed for them.
 */
#include "client/app/desktop_registration.h"

#include "client/frames/command_icons.h"
#include "platform/files/file.h"
#include "platform/system/system.h"
#include "platform/window/command_ids.h"

#include <QBuffer>
#include <QPixmap>
#include <QStandardPaths>

#include <algorithm>

using platform::Path;

namespace {

Path dataFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation).toStdString();
}

struct DocumentType
{
    std::string mimeType, pattern, name; // UTF-8
    CommandId picture;
};

// Needs at least two templates in the edition, as places 0 and 1 are read unchecked. Program name
// "prog", short name "EJ" and extension ".ABC" give the type "application/x-prog-ej" and the
// pattern "*.abc".
std::vector<DocumentType> documentTypes(const Edition& edition)
{
    std::vector<DocumentType> types;
    for (const auto& [place, picture] :
         {std::pair{0, CommandId::NewEnglishDocument}, {1, CommandId::NewJapaneseDocument}}) {
        const DocumentTemplate& document = edition.templates[std::size_t(place)];
        const auto lower = [](const std::string& text) {
            return QString::fromStdString(text).toLower().toStdString();
        };
        types.push_back({"application/x-" + edition.programName + '-' + lower(document.shortName),
                         '*' + lower(document.extension),
                         QString::fromStdU16String(document.typeName).toStdString(), picture});
    }
    return types;
}

// A backslash is escaped only if special contains it, so callers whose format uses it for escaping
// must list it.
std::string escaped(std::string_view text, std::string_view special)
{
    std::string result;
    for (const char c : text) {
        if (special.find(c) != std::string_view::npos)
            result += '\\';
        result += c;
    }
    return result;
}

// A path as the key Exec wants it: quoted for the command line, "%" doubled, and then written as any text.
std::string commandWord(const Path& program)
{
    // The order matters: the inner pass escapes for the quoted argument, the outer one for the
    // entry's string value. "a$b" becomes "a\$b" and then "a\\$b"; a single backslash ends up as
    // four.
    std::string word;
    for (const char c : escaped(program.string(), "\"`$\\"))
        word += c == '%' ? "%%" : std::string(1, c);
    return '"' + escaped(word, "\\") + '"';
}

std::string programEntry(const Edition& edition, const Path& program)
{
    std::string types;
    for (const DocumentType& type : documentTypes(edition))
        types += type.mimeType + ';';
    // Exec is a command line and needs commandWord; TryExec is a plain path, so it gets just the
    // string escaping, without quotes or doubled "%". With %F the program receives several chosen
    // files in one call.
    return "[Desktop Entry]\nType=Application\nName=" +
           QString::fromStdU16String(edition.title).toStdString() + "\nExec=" + commandWord(program) +
           " %F\nTryExec=" + escaped(program.string(), "\\") + "\nIcon=" + edition.programName +
           "\nCategories=Office;\nMimeType=" + types + '\n';
}

std::string typeEntries(const Edition& edition)
{
    std::string text = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n"
                       "<mime-info xmlns=\"http://www.freedesktop.org/standards/shared-mime-info\">\n";
    for (const DocumentType& type : documentTypes(edition))
        text += "  <mime-type type=\"" + type.mimeType + "\">\n    <comment>" + type.name +
                "</comment>\n    <glob pattern=\"" + type.pattern + "\"/>\n  </mime-type>\n";
    return text + "</mime-info>\n";
}

std::string picture(const QIcon& icon)
{
    constexpr int size = 128;
    QByteArray bytes;
    QBuffer buffer(&bytes);
    icon.pixmap(size, size).save(&buffer, "PNG");
    return bytes.toStdString();
}

struct Files
{
    explicit Files(const Edition& edition)
        : program(folder / "applications" / (edition.programName + ".desktop")),
          types(folder / "mime/packages" / (edition.programName + ".xml"))
    {
        const Path pictures = folder / "icons/hicolor/128x128";
        icons.emplace_back(pictures / "apps" / (edition.programName + ".png"), CommandId::None);
        for (const DocumentType& type : documentTypes(edition)) {
            std::string name = type.mimeType;
            // A slash would start a subfolder. "application/x-prog-ej" becomes
            // "application-x-prog-ej", the icon name a desktop looks for when the type names none.
            std::ranges::replace(name, '/', '-');
            icons.emplace_back(pictures / "mimetypes" / (name + ".png"), type.picture);
        }
    }

    // Must stay declared before program and types: members are initialised in this order, and the
    // constructor builds both from it.
    const Path folder = dataFolder();
    const Path program, types;
    std::vector<std::pair<Path, CommandId>> icons; // no command: the program's
};

bool write(const Path& file, std::string_view content)
{
    // replaceFile gives something that is true on failure, hence the negation. The folder has to
    // be there first, as a new user may have none of these.
    return platform::makeFolder(file.parent_path()) && !platform::replaceFile(file, content);
}

// The desktop reads its own digests of the entries. Where a tool is missing there is no desktop to tell.
void tellDesktop(const Path& folder)
{
    (void)platform::startDetached("update-mime-database", {(folder / "mime").string()});
    (void)platform::startDetached("update-desktop-database", {(folder / "applications").string()});
}

} // namespace

Path registerWithDesktop(const Edition& edition, const Path& program)
{
    const Files files(edition);
    std::error_code error;
    for (const auto& [file, command] : files.icons) {
        // Icons are checked for existence, not compared, which saves drawing them at each start. A
        // changed picture therefore reaches the disk only after the old file is gone.
        if (!std::filesystem::exists(file, error) &&
            !write(file, picture(command == CommandId::None ? programIcon() : commandIcon(command))))
            return file;
    }
    bool isNew = false;
    for (const auto& [file, content] :
         {std::pair{files.types, typeEntries(edition)}, {files.program, programEntry(edition, program)}}) {
        std::string before;
        // A file that is missing or can't be read counts as different and is written. Equal
        // content is skipped, so an unchanged start leaves isNew false and starts no tools.
        if (!platform::readFile(file, before) && before == content)
            continue;
        if (!write(file, content))
            return file;
        isNew = true;
    }
    if (isNew)
        tellDesktop(files.folder);
    return {};
}

Path unregisterFromDesktop(const Edition& edition)
{
    const Files files(edition);
    std::vector<Path> all = {files.program, files.types};
    for (const auto& [file, command] : files.icons)
        all.push_back(file);
    bool wasThere = false;
    for (const Path& file : all) {
        std::error_code error;
        // Removing a missing file gives false without an error, so a second call succeeds and
        // tells the desktop nothing. The folders stay, as other programs use them too.
        wasThere |= std::filesystem::remove(file, error);
        if (error)
            return file;
    }
    if (wasThere)
        tellDesktop(files.folder);
    return {};
}
