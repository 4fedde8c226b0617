// The pages that hold little more than switches.
#include "client/opt/window/option_pages.h"
#include "client/opt/window/bookmark_categories.h"

#include "platform/window/standard_dialogs.h"

#include <QLabel>
#include <QPushButton>

using platform::BoxButton;
using platform::BoxIcon;
using platform::Form;

namespace {

// Nothing but switches: build() binds each box to a field of the record's copy, and RecordPage
// does the loading and storing. A new switch needs a field in the record and a line here.
class CoptEditorPage : public RecordPage<CoptEditorData>
{
public:
    explicit CoptEditorPage(CoptDataMgr& options)
        : RecordPage(756, u"書式"_qs, options, &OptionRecords::editor)
    {}

private:
    void build(Form& form) override
    {
        form.group(u"訳語対応"_qs)
            .check(6418, u"マウスカーソル位置の訳語対応を強調する(&M)"_qs, values.mouseOver);
        Form& shown = form.group(u"エディタの書式"_qs);
        shown.check(6400, u"属性エリアを表示する(&L)"_qs, values.display.attributes);
        shown.check(6398, u"文番号エリアを表示する(&S)"_qs, values.display.numbers);
        shown.check(6399, u"文番号をゼロ詰で表示する(&Z)"_qs, values.display.zeroFormat);
        shown.check(6401, u"罫線を表示する(&R)"_qs, values.display.ruledLine);
        shown.check(6504, u"ブックマークエリアを表示する(&B)"_qs, values.display.bookmarks);
    }
};

// The record is the whole vector of categories, not a struct of single settings, so a load or a
// store exchanges all of them at once.
class CoptBookmarkPage : public RecordPage<std::vector<BookmarkCategory>>
{
public:
    explicit CoptBookmarkPage(CoptDataMgr& options)
        : RecordPage(845, u"ブックマーク"_qs, options, &OptionRecords::bookmarks)
    {}

private:
    void build(Form& form) override
    {
        Form& group = form.group(u"分類のデフォルト"_qs);
        group.add(new QLabel(u"ブックマークの分類の初期状態を設定します。\n"
                             u"（※ 次に開く新規文書から適用されます。）"_qs));
        auto* list = new CbookmarkCategoryList(6652, {6653, u"追加(&A)"_qs}, {6651, u"変更(&M)"_qs},
                                               {6654, u"削除(&D)"_qs});
        group.add(list);
        // The list widget holds the categories while the user adds, changes or deletes them. They
        // come back into the record only when the page is stored.
        group.tie([=, this] { list->setCategories(values); }, [=, this] { values = list->categories(); });
    }
};

class CoptSystemPage : public RecordPage<CoptSystemData>
{
public:
    explicit CoptSystemPage(CoptDataMgr& options)
        : RecordPage(755, u"システム共通"_qs, options, &OptionRecords::system),
          hasSharedFiles(options.documents.sharedFiles && options.documents.sharedFiles->isActive())
    {}
    void store() override
    {
        // Without shared files build() makes no boxes for these two fields, so nothing else would
        // change them. They are cleared before the base class copies the record into the options;
        // afterwards would be too late.
        if (!hasSharedFiles)
            values.readSharedFiles = values.askBeforeReading = 0;
        RecordPage::store();
    }

private:
    void build(Form& form) override
    {
        Form& backup = form.group(u"自動バックアップ"_qs).line();
        backup.number(6346, u"間隔:(&I)"_qs, values.backupInterval, 0, 60);
        backup.add(new QLabel(u"分"_qs));
        auto* reset = form.group(u"画面配置情報のリセット"_qs)
                          .check(6344, u"初期状態に戻す(&D)"_qs, values.resetLayout);
        // clicked is sent for the user's clicks and not for setChecked(), so putting the tick back
        // here does not start the question again.
        connect(reset, &QCheckBox::clicked, this, [=, this] { reset->setChecked(mayResetLayout(*reset)); });
        Form& windows = form.group(u"新規ウィンドウの表示方法"_qs).line();
        windows.radio(6390, u"EJのみ(&E)"_qs, values.newWindows, 0);
        windows.radio(6391, u"JEのみ(&J)"_qs, values.newWindows, 1);
        windows.radio(6392, u"EJ,JE両方とも(&B)"_qs, values.newWindows, 2);
        // Leaves before the boxes exist; store() relies on the same condition.
        if (!hasSharedFiles)
            return;
        Form& shared = form.group(u"起動時の共有ファイルの読み込み"_qs);
        auto* read = shared.check(6560, u"更新された共有ファイルを読み込む(&H)"_qs, values.readSharedFiles);
        Form::enableWith(read, {shared.check(6677, u"読み込む前に確認メッセージを表示する(&C)"_qs,
                                             values.askBeforeReading)});
    }
    // One who has agreed is not asked again.
    bool mayResetLayout(const QCheckBox& box)
    {
        // Unticking never asks. After a Yes the field stays true, so ticking, unticking and
        // ticking again brings one question; after a No it stays false, and the next tick asks
        // again.
        if (values.resetLayout || !box.isChecked())
            return box.isChecked();
        // Any answer but Yes counts as a refusal, and the caller then takes the tick away. The
        // answer is kept in the record's copy at once, without waiting for the page to be stored.
        values.resetLayout =
            platform::showBox(
                this,
                {.text = u"起動画面の位置やサイズ及びコントロールペインやツールバーを初期状態に戻します。\n"
                         u"カスタマイズされたツールバーも初期化されて復元されませんが、よろしいですか?"_qs,
                 .icon = BoxIcon::Question,
                 .buttons = {BoxButton::Yes, BoxButton::No},
                 .title = u"画面情報のリセット"_qs}) == BoxButton::Yes;
        return values.resetLayout;
    }

    const bool hasSharedFiles;
};

class CoptSpellPage : public RecordPage<EnglishCheckRecord>
{
public:
    explicit CoptSpellPage(CoptDataMgr& options)
        : RecordPage(746, u"英文チェック"_qs, options, &OptionRecords::check)
    {}

private:
    void build(Form& form) override
    {
        Form& items = form.group(u"チェック項目"_qs);
        items.radio(6123, u"スペルのみチェック(&S)"_qs, values.grammar, 0);
        auto* grammar = items.radio(6124, u"スペル＋文法チェック(&G)"_qs, values.grammar, 1);
        Form& levels = form.group(u"文法チェックのレベル"_qs);
        auto* casual = levels.radio(6126, u"カジュアル （プライベートな文書）(&C)"_qs, values.level, 0);
        levels.radio(6127, u"標準 （一般的に使用される書類など）(&T)"_qs, values.level, 1);
        levels.radio(6128, u"フォーマル （契約／ビジネスの正式書類など）(&F)"_qs, values.level, 2);
        // The parent of one level's button is passed instead of the buttons themselves, because Qt
        // disables the children of a widget together with it. The levels are open only while
        // grammar is checked too.
        Form::enableWith(grammar, {casual->parentWidget()});
    }
};

// The record is just the path of the settings file used last, where the next file dialog starts.
// The buttons do not wait for the page to be stored: they act on the sheet at once.
class CoptOtherPage : public RecordPage<platform::Path>
{
public:
    CoptOtherPage(CoptDataMgr& options, CoptOptionPropertySheet& sheet)
        : RecordPage(748, u"一括設定"_qs, options, &OptionRecords::settingsFile), sheet(sheet)
    {}
    bool canBeReset() const override { return false; }

private:
    void addButton(Form& form, int id, const QString& text, void (CoptOtherPage::*action)())
    {
        auto* button = platform::numbered(id, new QPushButton(text));
        // In a dialog Qt makes push buttons react to Enter by default, which could start an import
        // or a reset by accident.
        button->setAutoDefault(false);
        button->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
        form.add(button);
        connect(button, &QPushButton::clicked, this, action);
    }
    void build(Form& form) override
    {
        addButton(form, 6166, u"インポート(&I)..."_qs, &CoptOtherPage::importSettings);
        addButton(form, 6169, u"エクスポート(&E)..."_qs, &CoptOtherPage::exportSettings);
        addButton(form, 6175, u"すべてリセット(&A)..."_qs, &CoptOtherPage::resetSettings);
    }
    bool isAgreed(const QString& question, const QString& title)
    {
        // Adds the closing question to each text, so callers pass only what is going to happen.
        // Whatever is not a Yes counts as a No.
        return platform::showBox(this, {.text = question + u"\nよろしいですか?"_qs,
                                        .icon = BoxIcon::Question,
                                        .buttons = {BoxButton::Yes, BoxButton::No},
                                        .title = title}) == BoxButton::Yes;
    }
    // Takes the request by value and completes it, so callers set only the kind and the title.
    // They treat an empty result as the end of the action.
    std::optional<platform::Path> askFile(platform::FileRequest request)
    {
        request.filters = u"環境設定情報ファイル (*.ini)|*.ini|すべてのファイル|*||"_qs;
        request.defaultExtension = u"ini"_qs;
        request.start = values;
        return platform::askFile(this, request);
    }
    void importSettings()
    {
        const QString title = u"環境設定情報のインポート"_qs;
        // The file is chosen first and the question comes after it. Stopping at either step leaves
        // the settings and the remembered path as they were.
        const auto file = askFile({.kind = platform::FileRequest::Kind::Open, .title = title});
        if (!file ||
            !isAgreed(u"指定ファイルから読み込んだ内容を設定します。現在の設定内容は変更されます。"_qs,
                      title))
            return;
        sheet.importFile(*file);
        values = *file; // offered next time; the import has loaded this page too
    }
    void exportSettings()
    {
        const auto file =
            askFile({.kind = platform::FileRequest::Kind::Save, .title = u"環境設定情報のエクスポート"_qs});
        if (!file)
            return;
        sheet.exportFile(*file);
        // Remembered only after a file was chosen. This changes the page's copy; the options get
        // the path when the page is stored.
        values = *file;
    }
    void resetSettings()
    {
        // The path is not touched here directly; what becomes of this page's record is up to
        // resetAll().
        if (isAgreed(u"すべての設定を初期状態へリセットします。"_qs, u"環境設定情報のリセット"_qs))
            sheet.resetAll();
    }

    // Not owned: the sheet must outlive the page, whose buttons call it.
    CoptOptionPropertySheet& sheet;
};

} // namespace

OptionPage* makeEditorPage(CoptDataMgr& options)
{
    return new CoptEditorPage(options);
}

OptionPage* makeBookmarkPage(CoptDataMgr& options)
{
    return new CoptBookmarkPage(options);
}

OptionPage* makeSystemPage(CoptDataMgr& options)
{
    return new CoptSystemPage(options);
}

OptionPage* makeEnglishCheckPage(CoptDataMgr& options)
{
    return new CoptSpellPage(options);
}

// Takes the sheet as well, because import, export and reset concern more than the one record that
// a page works on.
OptionPage* makeExchangePage(CoptDataMgr& options, CoptOptionPropertySheet& sheet)
{
    return new CoptOtherPage(options, sheet);
}
