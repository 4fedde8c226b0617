// File services for scripts: dialogs, tidying, conversion and the handling of temporary files.
#include "client/app/application.h"
#include "client/app/automation_objects.h"
#include "client/app/forsaken_dialog.h"
#include "client/data/formats/encoding.h"
#include "client/data/opening/work_names.h"
#include "client/frames/main_frame.h"
#include "client/tool/script/script_services.h"
#include "client/tool/script/window/script_file_dialog.h"
#include "platform/system/system.h"

#include <QApplication>

using platform::Path;

namespace {

// The case is ignored because checkFile stores the kind as "EJ" while the dialogs store "ej"; both
// must lead to the same direction. Any other text, the empty one included, gives -1, which
// fileDialog hands on as it is.
int directionOf(const QString& kind)
{
    return kind.compare(u"ej"_qs, Qt::CaseInsensitive) == 0   ? DirectionEJ
           : kind.compare(u"je"_qs, Qt::CaseInsensitive) == 0 ? DirectionJE
                                                              : -1;
}

QString kindText(int direction)
{
    return direction == DirectionEJ ? u"ej"_qs : direction == DirectionJE ? u"je"_qs : QString();
}

QString charsetName(int codePage)
{
    return QString::fromStdString(GetCharsetName(codePage));
}

// A relative path is resolved against the current folder of this process, not that of the script,
// which runs as a program of its own. A missing argument, or one that is no string, reads as empty
// text and stays an empty path instead of being made absolute.
Path toPath(const QCborValue& value)
{
    const Path path = value.toString().toStdString();
    return path.empty() ? path : std::filesystem::absolute(path);
}

} // namespace

std::span<const AutomationObject::Member> ToolObject::members() const
{
    using Self = ToolObject;
    // The table is static because the returned span only points into it. A property without a
    // setter, such as trpFileType, can only be read.
    static const Member table[] = {
        method("trmOpenFileDialog", &Self::openFileDialog),
        method("trmSaveFileDialog", &Self::saveFileDialog),
        method("trmPreProcess", &Self::preProcess),
        method("trmPostProcess", &Self::postProcess),
        method("trmConvertDocument", &Self::convertDocument),
        method("trmSed", &Self::sed),
        method("trmGetTempName", &Self::temporaryName),
        method("trmDeleteFile", &Self::deleteFile),
        method("trmCreateDirectory", &Self::createDirectory),
        method("trmGetErrMsg", &Self::errorMessage),
        method("trmRenameFile", &Self::renameFile),
        method("trmEncodeDocument", &Self::encodeDocument),
        method("trmCheckFile", &Self::checkFile),
        property("trpKind", &Self::kind, &Self::setKind),
        property("trpFileType", &Self::fileType),
        property("trpCharSet", &Self::charset, &Self::setCharset),
        method("trmIsAvailableVUVTextFilter", &Self::hasTextFilter),
    };
    return table;
}

// Dialogs

QCborValue ToolObject::fileDialog(const QCborArray& arguments, bool opens)
{
    ScriptHost& scripts = application.scripts();
    // The former choice is withdrawn before the dialog opens, so after a cancelled dialog no
    // earlier file counts as chosen.
    scripts.useFile(ScriptHost::FileUse::None);
    // These defaults also remain when the user cancels: the charset of an earlier file does not
    // last, while currentKind does, since it preselects the direction of the next dialog.
    currentCharset = charsetName(opens ? CodePage::Ascii : CodePage::ShiftJis);
    lastError.clear();
    // The watch has to exist before the dialog opens and is asked after it has closed. It gets a
    // patience only while a script keeps the application hidden; with nullopt the user may take
    // his time.
    const ForsakenDialog watch(application.isHiddenByScript() ? std::optional(patienceWithUser())
                                                              : std::nullopt,
                               [this] { return application.isUsedByScripts(); });
    const auto choice = ShowFileDialog(
        directionOf(currentKind), opens, arguments.at(0).toString().toStdString(), arguments.at(1).toString(),
        arguments.at(2).toString(), application.settings, application.mainFrame());
    if (watch.wasUnanswered())
        lastError = u"ファイルを選ぶダイアログに応答がありませんでした。"_qs;
    // A cancelled dialog gives the script an empty string and leaves lastError empty. The text set
    // just above lets the script tell an unanswered dialog from that through trmGetErrMsg.
    if (!choice)
        return QString();
    currentKind = kindText(choice->direction);
    currentCharset = charsetName(choice->codePage);
    scripts.useFile(opens ? ScriptHost::FileUse::Opens : ScriptHost::FileUse::Saves);
    if (opens) {
        // The code page is kept under the chosen file's path. The Western mark is assigned at each
        // successful opening, so a choice that is not English with Ascii takes back the mark of an
        // earlier one.
        scripts.chosenEncodings[choice->file] = choice->codePage;
        scripts.isNextTextWestern = choice->direction == DirectionEJ && choice->codePage == CodePage::Ascii;
    }
    return QString::fromStdString(choice->file);
}

QCborValue ToolObject::openFileDialog(const QCborArray& arguments)
{
    return fileDialog(arguments, true);
}

QCborValue ToolObject::saveFileDialog(const QCborArray& arguments)
{
    return fileDialog(arguments, false);
}

// Texts and documents

QCborValue ToolObject::preProcess(const QCborArray& arguments)
{
    // The direction is the object's own member, not the kind that trpKind shows; setting trpKind
    // changes nothing here. The flag true asks for the processing before translation, false in
    // postProcess for that after it.
    return PatProcess(application.settings, *direction, true, toPath(arguments.at(0)),
                      toPath(arguments.at(1)));
}

QCborValue ToolObject::postProcess(const QCborArray& arguments)
{
    return PatProcess(application.settings, *direction, false, toPath(arguments.at(0)),
                      toPath(arguments.at(1)));
}

// Common end of the methods that yield a code and a text. The text is replaced on success too, so
// an older error does not outlast a later call that brings none.
QCborValue ToolObject::keep(const ScriptResult& result)
{
    lastError = QString::fromStdU16String(result.error);
    return result.code;
}

QCborValue ToolObject::convertDocument(const QCborArray& arguments)
{
    return keep(ConvertDocument(application.settings, toPath(arguments.at(0)), toPath(arguments.at(1))));
}

// Commands can loop for ever: the user stops them with their script.
QCborValue ToolObject::sed(const QCborArray& arguments)
{
    // Whether a script runs in the main frame is noted before the work starts. If one did, the
    // work goes on only as long as it runs; if none did, the callback returns true each time.
    // Processing events in it is what lets the user's stop command arrive at all.
    const bool hasRunner = application.mainFrame()->isScriptRunning();
    return keep(Sed(toPath(arguments.at(0)), toPath(arguments.at(1)), toPath(arguments.at(2)), [&] {
        QApplication::processEvents();
        return !hasRunner || application.mainFrame()->isScriptRunning();
    }));
}

QCborValue ToolObject::encodeDocument(const QCborArray& arguments)
{
    // The fourth argument may be left out and then counts as true; a given 0 switches it off.
    return keep(EncodeDocument(toPath(arguments.at(0)), toPath(arguments.at(1)),
                               GetCodePageFromCharset(arguments.at(2).toString().toStdString()),
                               arguments.size() < 4 || arguments.at(3).toInteger() != 0));
}

QCborValue ToolObject::checkFile(const QCborArray& arguments)
{
    const CheckedFile file = CheckFile(application.settings, toPath(arguments.at(0)));
    // Code 0 means success: the findings are left in trpKind, trpFileType and trpCharSet, where
    // the script reads them. Any other code leaves these three as they were and puts the text into
    // lastError.
    if (file.code == 0) {
        currentKind = kindText(file.direction).toUpper();
        currentType = QString::fromStdString(std::string(GetFileTypeName(file.type)));
        currentCharset = charsetName(file.codePage);
        return 0;
    }
    return keep(file);
}

QCborValue ToolObject::hasTextFilter(const QCborArray&)
{
    return int(application.settings.edition.features.documentConverter);
}

// Files

QCborValue ToolObject::temporaryName(const QCborArray& arguments)
{
    std::string extension = arguments.at(0).toString().toStdString();
    // "txt" and ".txt" both become ".txt"; empty text stays empty, so that no lone dot is added.
    if (!extension.empty() && extension.front() != '.')
        extension.insert(0, ".");
    return QString::fromStdString(MakeSavePath(application.settings.GetWorkPath(), "SCR", extension));
}

QCborValue ToolObject::deleteFile(const QCborArray& arguments)
{
    const Path file = toPath(arguments.at(0));
    std::error_code error;
    // Folders are turned away here because std::filesystem::remove would delete an empty one. A
    // file that does not exist is no error for remove, so the script gets 1 for it.
    if (std::filesystem::is_directory(file, error))
        return 0;
    std::filesystem::remove(file, error);
    return int(!error);
}

QCborValue ToolObject::createDirectory(const QCborArray& arguments)
{
    return int(platform::makeFolder(toPath(arguments.at(0))));
}

QCborValue ToolObject::renameFile(const QCborArray& arguments)
{
    const Path from = toPath(arguments.at(0)), to = toPath(arguments.at(1));
    std::error_code error;
    // An existing target is refused because rename may replace it silently. If its existence
    // cannot be found out, the answer is 0 as well.
    if (std::filesystem::exists(to, error) || error)
        return 0;
    std::filesystem::rename(from, to, error);
    // rename cannot move between file systems, so the file is copied and the source removed only
    // once the copy has succeeded. The error then comes from the last step: if the source cannot
    // be removed the answer is 0, although the copy exists.
    if (error == std::errc::cross_device_link && std::filesystem::copy_file(from, to, error))
        std::filesystem::remove(from, error);
    return int(!error);
}

QCborValue ToolObject::errorMessage(const QCborArray&)
{
    // Without an error of its own the object passes on the application's last unseen message.
    return lastError.isEmpty() ? QString::fromStdU16String(application.lastUnseenMessage()) : lastError;
}

// Properties

QCborValue ToolObject::kind()
{
    return currentKind;
}

void ToolObject::setKind(const QCborValue& value)
{
    // Stored unchecked; a text other than the two known kinds becomes -1 when the next dialog asks
    // directionOf.
    currentKind = value.toString();
}

QCborValue ToolObject::fileType()
{
    return currentType;
}

QCborValue ToolObject::charset()
{
    return currentCharset;
}

void ToolObject::setCharset(const QCborValue& value)
{
    currentCharset = value.toString();
}
