/*
 * Shows the properties of one dictionary on up to three pages: general data and file, word counts,
 * and rights on a share. The sheet's constructor finds out whether the dictionary is shared and
 * which file stands for it, and decides by that and by the kind which pages to add. The pages only
 * display, and what cannot be determined appears as an empty text or a message. The tables read
 * their rows from members of the pages, which have to be filled before a table is made.
 */
#include "client/opt/window/dictionary_properties.h"

#include "outside/tarnell/shared_file_names.h"
#include "outside/tarnell/tarnell.h"
#include "platform/system/time.h"
#include "platform/window/dialog_items.h"
#include "platform/window/report_list.h"
#include "platform/window/stored_text.h"

#include <QDateTime>
#include <QFileInfo>
#include <QLabel>
#include <QPushButton>

using platform::Form;
using platform::numbered;
using platform::Path;
using platform::ReportCell;

namespace {

using Rows = std::vector<std::pair<QString, QString>>;

// The cells refer to `rows` instead of copying them, so the rows have to live as long as the list.
// The callers pass members of their page for this reason.
platform::ReportList* makeTable(int id, const Rows& rows, const QString& first, const QString& second)
{
    auto* list = numbered(id, new platform::ReportList);
    list->addColumn({.title = first,
                     .cell = [&rows](int row) { return ReportCell{.text = rows[std::size_t(row)].first}; }});
    list->addColumn({.title = second,
                     .cell = [&rows](int row) { return ReportCell{.text = rows[std::size_t(row)].second}; }});
    list->setRows(int(rows.size()));
    return list;
}

QString timeText(const QDateTime& time)
{
    // A file system that does not record the creation time gives an invalid one, and the field
    // then stays empty.
    return time.isValid() ? platform::FormatSystemTime(platform::localTime(time.toSecsSinceEpoch()))
                          : QString();
}

class CoptDictPropGeneralPage : public platform::PropertyPage
{
public:
    CoptDictPropGeneralPage(const CoptDictParam& dictionary, const Path& file)
        : PropertyPage(CoptDictPropSheet::GeneralPage, u"全般"_qs), dictionary(dictionary),
          file(QString::fromStdString(file.string()))
    {}

private:
    void build(Form& form) override
    {
        // Red is in the lowest byte, then green, then blue. 0xFF8000 gives red 0x00, green 0x80
        // and blue 0xFF.
        const QColor colour(int(dictionary.colour & 0xFF), int(dictionary.colour >> 8 & 0xFF),
                            int(dictionary.colour >> 16 & 0xFF));
        form.fixedText(6303, u"辞書名:"_qs, platform::toQString(dictionary.name));
        form.fixedText(6305, u"種別:"_qs, platform::toQString(CMorvaneDataDict::KindName(dictionary.kind)));
        Form& shown = form.line(u"辞書色:"_qs);
        auto* sample = numbered(6387, new QLabel);
        sample->setPixmap(platform::colourPicture(colour).pixmap(20));
        shown.add(sample);
        // Qt's name starts with "#" and has red first, so the same colour reads "(0080FF)", the
        // reverse of the stored byte order.
        shown.fixedText(6386, {}, u"(%1)"_qs.arg(colour.name().mid(1).toUpper()));
        form.fixedText(6307, u"使用状態:"_qs, dictionary.used ? u"使用中"_qs : u"未使用"_qs);
        // False for an empty path, a folder or a file that is gone. Size and times then stay
        // blank, while name and place are still shown if there is a path.
        const bool hasFile = file.isFile();
        const bool isNamed = !file.filePath().isEmpty();
        form.fixedText(6309, u"ファイル名:"_qs, file.fileName());
        // The test keeps a stray slash from appearing when there is no file.
        form.fixedText(6310, u"場所:"_qs, isNamed ? file.path() + u'/' : QString())->setMinimumWidth(320);
        form.fixedText(6312, u"サイズ:"_qs, hasFile ? u"%1 バイト"_qs.arg(file.size()) : QString());
        form.fixedText(6314, u"作成日時:"_qs, hasFile ? timeText(file.birthTime()) : QString());
        form.fixedText(6315, u"更新日時:"_qs, hasFile ? timeText(file.lastModified()) : QString());
    }

    const CoptDictParam& dictionary;
    const QFileInfo file;
};

class CoptDictPropDetailsPage : public platform::PropertyPage
{
public:
    // Without a size both rows remain and their values are empty. The numbers are turned into text
    // here, so `size` need not outlive the call.
    explicit CoptDictPropDetailsPage(const std::optional<CoptDataMgr::DictionarySize>& size)
        : PropertyPage(CoptDictPropSheet::DetailsPage, u"詳細"_qs),
          rows{{u"見出し語数"_qs, size ? QString::number(size->headwords) : QString()},
               {u"訳語数"_qs, size ? QString::number(size->translations) : QString()}}
    {}

private:
    void build(Form& form) override { form.add(makeTable(6316, rows, u"プロパティ"_qs, u"値"_qs)); }

    const Rows rows;
};

class CoptDictPropSharePage : public platform::PropertyPage
{
public:
    // `base` is the path in the network, not that of the downloaded copy.
    CoptDictPropSharePage(SharedFileType type, Path base)
        : PropertyPage(CoptDictPropSheet::SharePage, u"共有"_qs), type(type), base(std::move(base))
    {}

private:
    void build(Form& form) override
    {
        // Has to come before the table: readAccess() fills `administrators`, and makeTable() sets
        // the number of rows from its size at that moment.
        const QString access = readAccess();
        form.add(new QLabel(u"管理者："_qs));
        form.add(makeTable(6621, administrators, u"ユーザ"_qs, u"所属"_qs));
        form.add(6622, u"アクセス権："_qs, new QLabel(access));
    }
    // Also fills the list of administrators.
    QString readAccess()
    {
        const CsharedFileMgr& shared = CsharedFileMgr::GetInstance();
        // Without the shared file neither administrators nor rights can be read, and the table
        // stays empty.
        if (!shared.IsExist(type, base))
            return u"※ 管理者情報を取得することができません。"_qs;
        std::vector<std::string> keys;
        // Any code but 0 is a failure. If the ini file does not exist, the dictionary counts as
        // readable and writable, and nothing is logged. If it exists, the failure is logged and
        // shown.
        if (const int code = shared.GetAdminInfoArray(type, base, keys)) {
            if (!shared.IsExistIniFile(type, base))
                return u"読み書き可能"_qs;
            shared.WriteErrorLog(code, base.string(), type);
            return u"※ 管理者情報の取得に失敗しました。"_qs;
        }
        for (const std::string& key : keys) {
            const auto account = CadminInfoParser::ExtractUserAccount(key);
            const auto host = CadminInfoParser::ExtractNetBiosName(key);
            // A key that lacks the account or the host is left out of the table.
            if (account && host)
                administrators.emplace_back(platform::toQString(*account), platform::toQString(*host));
        }
        const int permission = shared.CheckWritePermission(type, base);
        if (SharedFileCode::allowsWriting(permission))
            return u"読み書き可能"_qs;
        // This code is an ordinary answer and not a failure, so it is told apart before the rest
        // is logged.
        if (permission == SharedFileCode::DictionaryNotWritable)
            return u"読み込みのみ"_qs;
        shared.WriteErrorLog(permission, base.string(), type);
        return u"※ アクセス権のチェックに失敗しました。"_qs;
    }

    const SharedFileType type;
    const Path base;
    Rows administrators;
};

} // namespace

CoptDictPropSheet::CoptDictPropSheet(QWidget* owner, const CoptDataMgr& options,
                                     const CoptDictParam& dictionary)
    : PropertySheet(owner, Number, u"辞書のプロパティ"_qs)
{
    platform::control<QPushButton>(*this, cancel)->hide(); // there is nothing to take back
    const int direction = options.info.kind;
    const auto type = static_cast<SharedFileType>(direction);
    const CsharedFileMgr& shared = CsharedFileMgr::GetInstance();
    const SharedFilesPort* files = options.documents.sharedFiles;
    // Empty when sharing is off or the dictionary is not shared. Its presence decides both the
    // file shown and whether there is a share page.
    const auto info =
        files && files->isActive() ? shared.GetInfoFromDownloadPath(type, dictionary.path) : std::nullopt;
    // The basic dictionary and one without a path get an empty file, which leaves the file fields
    // blank.
    const bool hasFile = dictionary.kind != DictionaryKind::Basic && !dictionary.path.empty();
    // A shared dictionary is shown with its main file in the network, any other with the file that
    // its entry names for this direction.
    const Path file = !hasFile ? Path()
                      : info   ? SharedFileNames::mainFile(type, info->networkPath)
                               : dictionary.toEntry().GetFile(direction);
    addPage(new CoptDictPropGeneralPage(dictionary, file));
    // Other kinds end with the general page. Word counts and sharing are shown for user
    // dictionaries only.
    if (dictionary.kind != DictionaryKind::UserWritable && dictionary.kind != DictionaryKind::UserReadOnly)
        return;
    addPage(new CoptDictPropDetailsPage(options.GetDictProperty(dictionary)));
    if (info)
        addPage(new CoptDictPropSharePage(type, info->networkPath));
}
