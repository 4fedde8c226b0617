/*
 * Builds the second edition's menus from small parts that are joined with +. Functions that take a
 * Kind give the English and Japanese documents their own items, while constants hold what several
 * menus share. secondEditionMenus() starts from the first edition's map and replaces the entries
 * that differ here, so a menu that is not replaced stays as the first edition has it.
 */
#include "client/app/edition_menu_parts.h"
#include "client/app/first_edition.h"
#include "edition2/second_edition.h"
#include "platform/window/command_ids.h"

// clang-format off

namespace {

using namespace EditionMenus;
using Id = CommandId;

// Shared by the edit menus of documents and of the web page, so a change shows in both.
const Menu cutCopyPaste = {
    {Id::Cut, u"切り取り(&T)"},
    {Id::Copy, u"コピー(&C)"},
    {Id::Paste, u"貼り付け(&P)"},
};
const MenuItem selectAll = {Id::SelectAll, u"すべて選択(&A)"};

const Menu settingsAndExit = {
    {Id::Settings, u"環境設定(&O)..."},
    separator,
    {Id::Exit, u"アプリケーションの終了(&X)"},
};

// Without a document there is no direction to switch and no output to choose, so Kind::None leaves
// that block out. The block ends with its own separator, which therefore goes with it.
MenuItem fileMenu(Kind kind)
{
    const Menu modes = {
        subMenu(u"対訳／機械翻訳モード(&M)", {
            {Id::EnglishMode, u"英語／日本語(&E)"},
            {Id::JapaneseMode, u"日本語／英語(&J)"},
        }),
        subMenu(u"翻訳出力設定(&T)", {
            {Id::OutputExactMatches, u"翻訳メモリ 完全一致"},
            {Id::OutputPatternMatches, u"翻訳メモリ 文型一致"},
            {Id::OutputSimilarMatches, u"翻訳メモリ 類似文一致"},
            {Id::OutputMachineTranslation, u"機械翻訳"},
        }),
        separator,
    };
    const Menu always = {sharedFilesMenu(), customizeMenu()};
    return subMenu(u"ファイル(&F)", (kind == Kind::None ? Menu{} : modes) + always + settingsAndExit);
}

// Select all has to stay last: textContextMenu() finds it there to change its access key.
MenuItem editMenu()
{
    return subMenu(u"編集(&E)", Menu{{Id::Undo, u"元に戻す(&U)"}, separator} + cutCopyPaste + Menu{selectAll});
}

// The same in every menu bar built here, with or without a document. The three bars are those that
// toolBars() sets up.
MenuItem viewMenu()
{
    return subMenu(u"表示(&V)", {
        subMenu(u"ツールバー(&T)", {
            {Id::ShowStandardBar, u"標準(&S)"},
            {Id::ShowTranslationBar, u"翻訳(&T)"},
            {Id::ShowMemoryBar, u"翻訳メモリ(&M)"},
        }),
        subMenu(u"ペイン(&P)", {
            {Id::ShowEquivalentPane, u"訳語ペイン(&E)"},
            {Id::ShowMemoryPane, u"翻訳メモリペイン(&M)"},
        }),
    });
}

MenuItem memoryMenu()
{
    return subMenu(u"翻訳メモリ(&M)", Menu{
        {Id::RegisterMemoryPair, u"登録(&R)"},
        {Id::DeleteMemoryPair, u"削除(&D)"},
        separator,
    } + memorySearchesAndTags() + Menu{
        {Id::SelectNextLinked, u"Wordの次の文を選択(&W)"},
        {Id::SelectPreviousLinked, u"Wordの前の文を選択(&B)"},
        {Id::TakeSourceFromLink, u"原文をWordから取得(&G)"},
        {Id::SendTranslationToLink, u"訳文をWordへ転送(&S)"},
        separator,
        {Id::MemorySettings, u"翻訳メモリ設定(&O)"},
        separator,
        {Id::ImportMemory, u"インポート(&I)..."},
        {Id::ExportMemory, u"エクスポート(&E)..."},
    });
}

// The kind picks the option translations and the phrase items; the rest is equal for both
// directions.
MenuItem translationMenu(Kind kind)
{
    const Menu start = {
        {Id::Translate, u"翻訳(&T)"},
        {Id::StopTranslation, u"翻訳中止(&S)"},
        separator,
        subMenu(u"オプション翻訳(&O)", optionTranslations(kind)),
        separator,
    };
    return subMenu(u"機械翻訳(&T)", start + phraseItems(kind, Place::MenuBar) + Menu{
        separator,
        {Id::ShowTerms, u"用語表示(&Y)"},
        separator,
        {Id::RegisterWord, u"登録(&E)..."},
        {Id::UserDictionaryBrowser, u"ユーザー辞書ブラウザ(&B)..."},
        separator,
        {Id::TranslationSettings, u"機械翻訳設定(&D)..."},
    });
}

// The fixed part closes with a separator, so `end` needs at least one item or the line would hang
// at the bottom.
MenuItem helpMenu(const Menu& end)
{
    return subMenu(u"ヘルプ(&H)", Menu{
        {Id::HelpContents, u"目次(&C)"},
        {Id::HelpIndex, u"キーワード(&K)"},
        {Id::HelpSearch, u"検索(&H)"},
        separator,
    } + end);
}

// Kept apart because the help menus differ: documents get both, the web page only this one, and
// the window without a document only the version.
const MenuItem update = {Id::CheckForUpdate, u"アップデートの確認(&U)..."};
const MenuItem about = {Id::About, u"バージョン情報(&A)..."};

Menu documentMenu(Kind kind)
{
    return {fileMenu(kind), editMenu(),            viewMenu(),
            memoryMenu(),   translationMenu(kind), helpMenu({update, about})};
}

Menu webMenu()
{
    return {
        subMenu(u"ファイル(&F)", settingsAndExit),
        subMenu(u"編集(&E)", cutCopyPaste + Menu{separator, selectAll}),
        viewMenu(),
        subMenu(u"翻訳/辞書(&T)", {
            {Id::TranslateWebSelection, u"翻訳(&T)"},
            {Id::RegisterWebSelection, u"辞書登録(&E)..."},
        }),
        subMenu(u"ツール(&L)", {customizeMenu()}),
        helpMenu({update}),
    };
}

Menu textContextMenu(Kind kind)
{
    // A copy, so the new access key below does not reach the menu bar.
    Menu edit = editMenu().items;
    edit.back().text = u"すべて選択(&L)"; // A is for the phrases here
    // The result has one entry, a submenu that holds the items of the context menu.
    return {subMenu(u"編集", edit + Menu{separator} + phraseItems(kind, Place::ContextMenu) + Menu{
        separator,
        {Id::ShowCorrespondingWord, u"訳語対応(&B)"},
        {Id::ShowEquivalents, u"訳語変更(&Y)"},
        {Id::RegisterWord, u"辞書登録(&E)..."},
    })};
}

} // namespace

// Context menus of what both editions have are the first edition's.
std::map<int, Menu> secondEditionMenus()
{
    // Has to come first, since the assignments below overwrite six of its entries.
    std::map<int, Menu> menus = firstEditionMenus();
    menus[MenuNumber::NoDocument] = {fileMenu(Kind::None), viewMenu(), helpMenu({about})};
    menus[MenuNumber::EnglishDocument] = documentMenu(Kind::English);
    menus[MenuNumber::JapaneseDocument] = documentMenu(Kind::Japanese);
    menus[MenuNumber::WebPage] = webMenu();
    menus[MenuNumber::EnglishText] = textContextMenu(Kind::English);
    menus[MenuNumber::JapaneseText] = textContextMenu(Kind::Japanese);
    return menus;
}
