/*
 * Shows the settings held by a CoptDataMgr as a dialog of tabbed pages and brings what was edited
 * back to it. The constructor picks the pages from the mode and direction in options.info, so the
 * settings have to be loaded before a sheet is made. Edits travel from the pages to options
 * through commit(), which run() calls after a confirmed end; saving them is then left to the
 * caller. Import and export do not wait for that end and call Apply() themselves. The list of
 * pages is shared by these paths and holds just the pages that the edition leaves in.
 */
#include "client/opt/window/option_pages.h"

#include "common/editor_tables.h"
#include "platform/system/network_paths.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

#include <algorithm>

using platform::BoxIcon;
using platform::Path;

namespace {

QString sheetTitle(const CoptInfoData& info)
{
    // The mode decides first; the direction counts for translation settings only, where whatever
    // is not English gets the JE title.
    if (info.mode == CoptInfoData::Environment)
        return u"環境設定"_qs;
    return info.kind == CoptInfoData::English ? u"翻訳設定(EJ)"_qs : u"翻訳設定(JE)"_qs;
}

// The page that a sheet was last left on, by the document's direction.
std::array<int, 2> lastPages;

} // namespace

// A page stands here in the place of its tab.
void CoptOptionPropertySheet::addPages()
{
    // Documents from English get the specification page as well, so there are four pages for EJ
    // and three for JE, before the edition hides some.
    if (options.info.mode == CoptInfoData::Translation) {
        if (options.IsEJ())
            pages = {makeEnglishModePage(options), makeSpecificationPage(options)};
        else
            pages = {makeJapaneseModePage(options)};
        dictionaryPage = int(pages.size());
        pages.push_back(makeDictionaryPage(options));
        pages.push_back(makeEnglishCheckPage(options));
    } else {
        // With a document open the environment has seven pages, without one just the last three.
        // The exchange page is given the sheet too, because resets, imports and exports go over
        // the other pages.
        if (options.info.kind != CoptInfoData::NoDocument)
            pages = {makeFontPage(options), makeColourPage(options), makeEditorPage(options),
                     makeBookmarkPage(options)};
        for (OptionPage* page :
             {makeWebPage(options), makeSystemPage(options), makeExchangePage(options, *this)})
            pages.push_back(page);
    }
    const auto& hidden = options.documents.app.edition.hiddenOptions;
    // The key is a page's number, read from its object name. The value lists the controls to hide
    // on it, and an empty list hides the page as a whole.
    std::erase_if(pages, [&](OptionPage* page) {
        const auto found = hidden.find(page->objectName().toInt());
        if (found == hidden.end())
            return false;
        page->hideControls(found->second);
        const bool isWhole = found->second.empty();
        // Such a page has not reached addPage() yet, so it is deleted here. It must also leave the
        // list, since run() and the imports call through these pointers later.
        if (isWhole)
            delete page;
        return isWhole;
    });
    for (OptionPage* page : pages)
        addPage(page);
}

CoptOptionPropertySheet::CoptOptionPropertySheet(QWidget* owner, CoptDataMgr& options)
    : PropertySheet(owner, Number, sheetTitle(options.info)), options(options)
{
    addPages();
    // A translation sheet gets its reset button from setStyle() instead, and only when the style
    // is fixed.
    if (options.info.mode == CoptInfoData::Environment)
        addResetButton();
}

// Leaves styleBox null for a fixed name, and that is how mayLeavePage() knows that there is
// nothing to check. Each call adds a label and a box, so call it once for a sheet.
void CoptOptionPropertySheet::setStyle(const std::string& name, bool isFixed)
{
    styleName = name;
    auto* label = new QLabel(u"スタイル名:"_qs, this);
    auto* box = platform::numbered(StyleNameBox, new QLineEdit(platform::toQString(name), this));
    box->setReadOnly(isFixed);
    box->setMinimumWidth(180);
    label->setBuddy(box);
    addBeside(label);
    addBeside(box);
    const auto& hidden = options.documents.app.edition.hiddenOptions;
    // The edition lists the sheet's own controls under the sheet's number. The label has no number
    // of its own and is hidden along with the box.
    if (const auto own = hidden.find(Number);
        own != hidden.end() && std::ranges::count(own->second, StyleNameBox)) {
        label->hide();
        box->hide();
    }
    if (isFixed)
        addResetButton();
    else
        styleBox = box;
}

bool CoptOptionPropertySheet::run()
{
    const bool isTranslation = options.info.mode == CoptInfoData::Translation;
    const bool hasDocument = options.info.kind != CoptInfoData::NoDocument;
    // Without a document there is no direction that could serve as an index, so no page is
    // remembered.
    int* const lastPage = hasDocument ? &lastPages.at(std::size_t(options.info.kind)) : nullptr;
    if (lastPage)
        setStartPage(startsAtDictionaries ? dictionaryPage : *lastPage);
    if (isTranslation)
        closeDictionaries();
    const bool confirmed = PropertySheet::run();
    // Remembered after a cancelled dialog too.
    if (lastPage)
        *lastPage = pageIndex();
    // Commits come before the dictionaries are reopened, so that ApplyDictionaries() runs when
    // options already has the new settings.
    if (confirmed) {
        for (OptionPage* page : pages)
            page->commit();
    }
    if (isTranslation)
        reopenDictionaries();
    return confirmed;
}

// So that others, and this dialog, can change them.
void CoptOptionPropertySheet::closeDictionaries()
{
    options.documents.ReleaseUserDictionaries(options.info.kind);
    if (SharedFilesPort* shared = options.documents.sharedFiles)
        shared->BroadcastCloseAllUserDict();
}

// Needed after a cancelled dialog as well, because run() has closed the dictionaries in either
// case.
void CoptOptionPropertySheet::reopenDictionaries()
{
    const SharedFilesPort* shared = options.documents.sharedFiles;
    const bool isShared = shared && shared->isActive(); // then another one may have them
    options.documents.ApplyDictionaries(
        options.info.kind, isShared ? ~(DictionaryMessage::UserNotWritable | DictionaryMessage::LeftOut)
                                    : DictionaryMessage::All);
}

// Resets, imports and exports

void CoptOptionPropertySheet::addResetButton()
{
    QPushButton* button = addButton(ResetButton, u"リセット(&X)"_qs);
    connect(button, &QPushButton::clicked, this, &CoptOptionPropertySheet::resetActivePage);
    // The cast holds because addPages() puts nothing but option pages into the sheet. With the
    // button as context, the connection ends when the button goes.
    connect(this, &PropertySheet::pageShown, button, [button](platform::PropertyPage* page) {
        button->setEnabled(static_cast<OptionPage*>(page)->canBeReset());
    });
}

// Only the page in front takes up the defaults; edits on the other pages stay. The translation
// branch is reached for fixed styles only, as other translation sheets have no reset button.
void CoptOptionPropertySheet::resetActivePage()
{
    if (options.info.mode == CoptInfoData::Environment)
        options.LoadEnvironmentDefaults();
    else // a style that came with the program goes back to what it was then
        options.LoadTranslationDefaults(
            options.documents.app.styles.GetSystemStyleFilePath(styleName, options.info.kind));
    static_cast<OptionPage*>(activePage())->reset();
}

// Loads the environment's defaults without asking for the mode: the exchange page, for which this
// is meant, is made in that mode only.
void CoptOptionPropertySheet::resetAll()
{
    options.LoadEnvironmentDefaults();
    for (OptionPage* page : pages)
        page->reset();
}

void CoptOptionPropertySheet::importFile(const Path& file)
{
    const QString title = u"設定情報のインポート"_qs;
    const CoptDataMgr::Import result = options.ImportSettingsFile(file);
    // A refused file ends here, before a page is reloaded or anything is applied.
    if (result != CoptDataMgr::Import::Done) {
        const QString text = result == CoptDataMgr::Import::OtherFile
                                 ? u"%1 の環境設定ファイルではありません。\n読み込みを中止します。"_qs
                                 : u"%1 の環境設定ファイルが壊れています。\n読み込みを中止します。"_qs;
        platform::showBox(this,
                          {.text = text.arg(QString::fromStdString(options.documents.app.productKeyName())),
                           .icon = BoxIcon::Warning,
                           .title = title});
        return;
    }
    // The pages must show the imported values before the user goes on. Otherwise a later commit()
    // would put their former contents back into options.
    for (OptionPage* page : pages)
        page->load();
    if (options.Apply())
        platform::showBox(this,
                          {.text = u"正常に読み込みました。"_qs, .icon = BoxIcon::None, .title = title});
    else
        platform::showBox(
            this,
            {.text = u"読み込んだ設定を保存できませんでした。"_qs, .icon = BoxIcon::Warning, .title = title});
}

void CoptOptionPropertySheet::exportFile(const Path& file)
{
    // The file is to hold what the pages show now, so their edits are committed first. They are
    // applied as well, and cancelling the sheet afterwards does not undo that. If Apply() fails,
    // no file is written and the same warning appears.
    for (OptionPage* page : pages)
        page->commit();
    const bool isWritten = options.Apply() && options.ExportSettingsFile(file);
    platform::showBox(this, {.text = isWritten ? u"正常に書き込みました。"_qs
                                               : u"設定ファイルに書き込めませんでした。\n\n"_qs +
                                                     QString::fromStdU16String(platform::shownPath(file)),
                             .icon = isWritten ? BoxIcon::None : BoxIcon::Warning,
                             .title = u"設定情報のエクスポート"_qs});
}

// The style's name

bool CoptOptionPropertySheet::mayLeavePage()
{
    return (!styleBox || takeStyleName()) && PropertySheet::mayLeavePage();
}

// Returns true when the name in the box can stand, and then keeps it in styleName. An unchanged
// name passes without a check, which matters because the style's own file would make it count as
// existing.
bool CoptOptionPropertySheet::takeStyleName()
{
    const QString old = platform::toQString(styleName), name = styleBox->text().trimmed();
    if (name == old)
        return true;
    // An emptied box gets the former name back without a message, but the page is still not left.
    if (name.isEmpty())
        styleBox->setText(old);
    else if (const QString problem = styleNameProblem(options.documents.app.styles, options.info.kind, name);
             !problem.isEmpty())
        platform::showBox(this,
                          {.text = problem, .icon = BoxIcon::Warning, .title = u"スタイル名が無効です。"_qs});
    else {
        styleName = platform::fromQString(name);
        return true;
    }
    styleBox->setFocus();
    styleBox->selectAll();
    return false;
}

QString styleNameProblem(const CdataStyleInfoList& styles, int direction, const QString& text)
{
    const std::string name = platform::fromQString(text);
    QString problem;
    // Reserved are the default style's mark, the name for an empty style and the names of system
    // styles in this direction.
    const bool isReserved = name == EditorTables::defaultStyleMark || name == emptyStyleName() ||
                            styles.Find(name, direction, StyleFlag::System);
    // Returns at once, because the other messages end with the refused name and here there is none
    // to show.
    if (text.isEmpty())
        return u"スタイル名を入力してください。"_qs;
    // The first problem found is the one reported. The length is counted in bytes of the stored
    // form, not in characters. A name that comes back different from that form has characters that
    // cannot be stored, and is refused like one with forbidden characters.
    if (!CdataStyleInfoList::IsValidNameLength(name))
        problem = u"次のスタイル名は長すぎます。(%1 バイトまで)"_qs.arg(CdataStyleInfoList::LongestName);
    else if (!CdataStyleInfoList::IsValidName(name) || platform::toQString(name) != text)
        problem = u"次のスタイル名には使用できない文字があります。"_qs;
    else if (isReserved)
        problem = u"次のスタイル名はシステムで予約されているため使用できません。"_qs;
    else if (styles.StyleFileExists(name, direction))
        problem = u"次のスタイル名は既に存在しているため使用できません。"_qs;
    return problem.isEmpty() ? problem : problem + u"\r\n別の名前を入力してください。\r\n\r\n"_qs + text;
}
