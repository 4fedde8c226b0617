/*
 * Builds the first edition's menus as tables of command ids and captions; running a command is
 * left to whoever receives the id. Small functions each make one drop-down menu or a run of items,
 * and documentMenu() and webMenu() join them into menu bars. The popups draw on the same runs, so
 * a change to a shared one shows in several places. A Kind says which sheet a menu is for and
 * decides what goes in. firstEditionMenus() at the end collects everything under the menu numbers
 * and is the one function callable from outside.
 */
#include "client/app/edition_menu_parts.h"
#include "client/app/first_edition.h"

#include "platform/window/command_ids.h"

#include <algorithm>

// clang-format off

namespace {

using namespace EditionMenus;
using Id = CommandId;

// Heads the file menu for every kind, so a new sheet can be opened whatever is active. The letter
// after & in a caption is its access key; it should be unique within one menu but may recur in
// others.
MenuItem newDocument()
{
    return subMenu(u"新規作成(&N)", {
        {Id::NewEnglishDocument, u"EJ[英→日](&E)"},
        {Id::NewJapaneseDocument, u"JE[日→英](&J)"},
        separator,
        {Id::OpenWebSearchPage, u"Web検索ページ(&W)"},
    });
}

// The program removes "共有(&H)" with the separator behind it while no files are shared.
Menu endOfFileMenu()
{
    // Brings its own leading separator, so the list put before it should not end with one. When
    // the shared files go together with the separator behind them, the first separator still
    // divides the printing commands from the recent files.
    return {
        separator,
        sharedFilesMenu(),
        separator,
        {Id::FirstRecentFile, u"最近使ったファイル"},
        separator,
        {Id::Exit, u"アプリケーションの終了(&X)"},
    };
}

// Joins up to five runs. Where the groups are divided depends on which run carries the separator,
// so check the neighbours for each kind before moving an item from one run to another.
MenuItem fileMenu(Kind kind)
{
    const Menu start = {newDocument(), {Id::Open, u"開く(&O)..."}};
    // A web page has no save, insert or page setup. The list ends with a separator, so the printer
    // commands form a group of their own.
    const Menu web = {{Id::OpenWebAddress, u"URLを開く(&U)..."}, {Id::Close, u"閉じる(&C)"}, separator,
                      {Id::Properties, u"プロパティ(&T)..."}, separator};
    // Ends with the page setup and no separator: the printer setup that follows belongs to the
    // same group.
    const Menu document = {
        {Id::Close, u"閉じる(&C)"}, {Id::Save, u"上書き保存(&S)"}, {Id::SaveAs, u"名前を付けて保存(&A)..."}, separator,
        {Id::InsertAtCaret, u"カーソル位置に挿入(&I)..."}, {Id::Properties, u"プロパティ(&T)..."}, separator,
        {Id::PageSetup, u"ページ設定(&G)..."},
    };
    const Menu printer = {{Id::PrinterSetup, u"プリンタの設定(&R)..."}};
    const Menu print = {{Id::PrintPreview, u"印刷プレビュー(&V)"}, {Id::Print, u"印刷(&P)..."}};
    switch (kind) {
    // With no sheet open there is nothing to print, so only the printer setup is left. `start` has
    // no separator at its end, hence the extra one.
    case Kind::None: return subMenu(u"ファイル(&F)", start + Menu{separator} + printer + endOfFileMenu());
    case Kind::Web: return subMenu(u"ファイル(&F)", start + web + printer + print + endOfFileMenu());
    // English and Japanese documents get the same file menu.
    default: return subMenu(u"ファイル(&F)", start + document + printer + print + endOfFileMenu());
    }
}

// The caption comes from the caller because the access key differs: B in the edit menu, K in the
// context menu. `more` follows the last item directly and must start with its own separator; an
// empty list leaves just the four basic commands.
MenuItem bookmarks(std::u16string text, const Menu& more)
{
    return subMenu(std::move(text), Menu{
        {Id::SetBookmark, u"ブックマークをつける(&A)"},
        {Id::RemoveBookmark, u"ブックマークをはずす(&R)"},
        separator,
        {Id::NextBookmark, u"次のブックマークへ(&N)"},
        {Id::PreviousBookmark, u"前のブックマークへ(&B)"},
    } + more);
}

// Shared by both edit menus, the text popup and the input field popup, so T, C and P have to stay
// free in each of them. Like `find` and `pageMoves` it is set up at program start: a static
// initialiser in another file must not ask for the menus, as these lists could still be empty.
const Menu cutCopyPaste = {
    {Id::Cut, u"切り取り(&T)"},
    {Id::Copy, u"コピー(&C)"},
    {Id::Paste, u"貼り付け(&P)"},
};

// Kept apart from replacing, which editMenu() adds right behind it, because a web page can be
// searched but not changed.
const Menu find = {
    {Id::Find, u"検索(&F)..."},
    {Id::FindNext, u"次を検索(&N)"},
    {Id::FindPrevious, u"前を検索(&V)"},
};

// Takes no kind: both directions of translation edit with the same commands. The shared runs are
// spliced in without separators of their own, so the literal lists around them supply these.
MenuItem editMenu()
{
    return subMenu(u"編集(&E)", Menu{{Id::Undo, u"元に戻す(&U)"}, separator} + cutCopyPaste + Menu{
        {Id::PasteLineBySentence, u"１行１文貼り付け(&L)"},
        {Id::PastePreprocessed, u"前処理貼り付け(&M)"},
        separator,
        {Id::SelectAll, u"すべて選択(&A)"},
        separator,
        {Id::InsertOneSidedBreak, u"片側改行挿入(&W)"},
        subMenu(u"片側文結合(&O)", {
            {Id::JoinWithPrevious, u"上の文と結合(&U)"},
            {Id::JoinWithNext, u"下の文と結合(&D)"},
        }),
        {Id::ShowOriginalText, u"オリジナル文(&G)..."},
        separator,
    } + find + Menu{
        {Id::Replace, u"置換(&R)..."},
        {Id::JumpToSentence, u"文番号ジャンプ(&J)..."},
        {Id::WebSearch, u"Web検索(&S)"},
        separator,
        bookmarks(u"ブックマーク(&B)", {
            separator,
            subMenu(u"分類(&C)", {{Id::FirstBookmarkCategory, u"デフォルト"}}), // the document's own follow
            {Id::EditBookmarkCategories, u"分類の編集(&E)"},
        }),
    });
}

// The start of the view menu for every kind. It ends without a separator: the web page adds one,
// while a document's progress bar item joins this group.
Menu barsAndPanes()
{
    return {
        subMenu(u"ツールバー(&T)", {
            {Id::ShowStandardBar, u"標準(&S)"},
            {Id::ShowTranslationBar, u"翻訳(&T)"},
            {Id::ShowMemoryBar, u"翻訳メモリ(&M)"},
            {Id::ShowPaneSwitchBar, u"ペインスイッチ(&P)"},
            {Id::ShowWebBar, u"Web(&W)"},
        }),
        subMenu(u"ペイン(&P)", {
            {Id::ShowDictionaryPane, u"辞書ペイン(&D)"},
            {Id::ShowEquivalentPane, u"訳語ペイン(&E)"},
            {Id::ShowMemoryPane, u"翻訳メモリペイン(&M)"},
            {Id::ShowBookmarkPane, u"ブックマークペイン(&B)"},
            {Id::ShowAssistPane, u"アシストペイン(&A)"},
            separator,
            {Id::NextPane, u"次のペイン(&N)"},
            {Id::PreviousPane, u"前のペイン(&P)"},
        }),
    };
}

// Serves as a submenu of the view menu, where X is its access key because S already stops loading,
// and as a popup of its own, whose caption has no key.
MenuItem textSizes(std::u16string text)
{
    return subMenu(std::move(text), {
        {Id::WebTextLargest, u"最大(&G)"},
        {Id::WebTextLarge, u"大(&L)"},
        {Id::WebTextMedium, u"中(&M)"},
        {Id::WebTextSmall, u"小(&S)"},
        {Id::WebTextSmallest, u"最小(&A)"},
    });
}

// Used in the view menu of a web page and in the popup for the page itself.
const Menu pageMoves = {
    {Id::WebBack, u"前に戻る(&B)"},
    {Id::WebForward, u"次に進む(&F)"},
    separator,
    {Id::WebReload, u"更新(&R)"},
    {Id::WebStop, u"中止(&S)"},
};

// Each kind starts with the same bars and panes. No sheet adds nothing, a web page adds moving
// between pages and text sizes, and a document adds its progress bar and the browser view.
MenuItem viewMenu(Kind kind)
{
    if (kind == Kind::None)
        return subMenu(u"表示(&V)", barsAndPanes());
    if (kind == Kind::Web) {
        return subMenu(u"表示(&V)", barsAndPanes() + Menu{separator} + pageMoves + Menu{
            separator,
            subMenu(u"履歴(&H)", {{Id::FirstVisitedPage, u"(空)"}}), // the visited pages take its place
            textSizes(u"文字のサイズ(&X)"),
        });
    }
    return subMenu(u"表示(&V)", barsAndPanes() + Menu{
        {Id::ShowProgressBar, u"プログレス バー(&R)"},
        separator,
        {Id::BrowserView, u"ブラウザ表示(&B)"},
    });
}

// Put together from three runs so that one item can be left out in the middle without repeating
// the rest.
MenuItem translationMenu(Kind kind)
{
    const Menu start = {
        {Id::Translate, u"翻訳(&R)"},
        {Id::TranslateFromCaret, u"カレント文以降を翻訳(&C)"},
        {Id::TranslateAll, u"すべて翻訳(&A)"},
        {Id::StopTranslation, u"翻訳中止(&S)"},
        separator,
        subMenu(u"オプション翻訳(&O)", optionTranslations(kind)),
    };
    // Offered for English only. It stands between the option translations and the file translation
    // in one group, so leaving it out needs no change to the separators.
    const Menu other = {{Id::AlternativeTranslation, u"別解釈(&H)..."}};
    const Menu rest = {
        {Id::TranslateFiles, u"ファイル翻訳(&I)..."},
        separator,
        {Id::AssignReadings, u"訳振り(&X)"},
        {Id::BackTranslate, u"逆翻訳(&V)"},
        separator,
        {Id::LockForTranslation, u"翻訳ロック(&L)"},
        {Id::LockByUser, u"ユーザーロック(&U)"},
        {Id::Unlock, u"ロック解除(&F)"},
        separator,
        {Id::TranslationSettings, u"翻訳設定(&D)..."},
        {Id::TranslationStyles, u"スタイル(&Y)..."},
        {Id::DefinedWords, u"定義語(&W)..."},
    };
    // The parentheses are needed: + binds more tightly than == and ?:, so without them `start +
    // kind` would be taken together first.
    return subMenu(u"翻訳(&T)", start + (kind == Kind::English ? other : Menu{}) + rest);
}

// The searches and tags come from a shared part and are spliced in between a separator and the
// settings item. An item added after them here lands in whatever group that part ends with.
MenuItem memoryMenu()
{
    return subMenu(u"翻訳メモリ(&M)", Menu{
        {Id::SendSentenceToMemory, u"カレント文の選択(&S)"},
        {Id::AdoptMemoryPair, u"対訳文を確定(&Y)"},
        subMenu(u"登録(&R)", {
            {Id::RegisterSentence, u"カレント文を登録(&C)"},
            {Id::RegisterMemoryPair, u"対訳文を登録(&T)..."},
            {Id::RegisterSentencesInBatch, u"一括登録(&A)..."},
        }),
        {Id::DeleteMemoryPair, u"削除(&D)"},
        separator,
    } + memorySearchesAndTags() + Menu{
        {Id::MemorySettings, u"設定(&O)"},
        separator,
        {Id::ImportMemory, u"インポート(&I)..."},
        {Id::ExportMemory, u"エクスポート(&E)..."},
    });
}

// The last item depends on the source language: parts of speech for English, the thesaurus for
// Japanese. Its access key changes with it, H or S, and both menus that use this list have to keep
// the two free.
Menu wordItems(Kind kind)
{
    // MenuItem is spelled out in both branches because a bare braced list cannot be an operand of
    // ?:.
    const MenuItem last = kind == Kind::English ? MenuItem{Id::ShowPartsOfSpeech, u"品詞変更(&H)"}
                                                : MenuItem{Id::Thesaurus, u"シソーラス(&S)..."};
    return {{Id::ShowCorrespondingWord, u"訳語対応(&B)"}, {Id::ShowEquivalents, u"訳語変更(&Y)"}, last};
}

// The same phrase items also appear in textContextMenu(); the Place argument tells phraseItems()
// which of the two is being built. The batch command is added here and so is found in the menu bar
// only.
MenuItem phraseMenu(Kind kind)
{
    const Menu batch = {{Id::SetPhrasesInBatch, u"一括フレーズ(&C)..."}, separator};
    return subMenu(u"フレーズ/語(&P)", phraseItems(kind, Place::MenuBar) + batch + wordItems(kind));
}

MenuItem dictionaryMenu()
{
    return subMenu(u"翻訳辞書(&D)", {
        {Id::LookUpWord, u"参照(&R)"},
        {Id::RegisterWord, u"登録(&E)..."},
        {Id::RegisterWordsInBatch, u"一括登録(&A)..."},
        {Id::UserDictionaryBrowser, u"ユーザー辞書ブラウザ(&B)..."},
        separator,
        {Id::FindUnknownWord, u"未知語検索(&K)..."},
        {Id::ShowTerms, u"用語表示(&T)"},
        {Id::ExtractTerms, u"用語抽出(&Y)..."},
        separator,
        {Id::ChooseTechnicalDictionaries, u"専門語辞書自動選択(&U)..."},
        {Id::ConvertDictionaryDirection, u"英⇔日変換(&C)..."},
        {Id::WriteDictionarySource, u"辞書ソース出力(&S)..."},
    });
}

// For a web page this one menu stands where a document has separate menus for translation, memory,
// phrases and dictionary. webContextMenus() reuses its items without the title, so a change here
// also alters the popup for a selection.
MenuItem webWordMenu()
{
    return subMenu(u"翻訳/辞書(&T)", {
        {Id::TranslateWebSelection, u"翻訳(&T)"},
        separator,
        {Id::LookUpWebSelection, u"辞書参照(&R)"},
        {Id::RegisterWebSelection, u"辞書登録(&E)..."},
        separator,
        {Id::WebSearch, u"Web検索(&S)"},
    });
}

// The checks and lists need the text of a document, so they are put in for English and Japanese
// only; without a sheet or on a web page the menu starts with the scripts.
MenuItem toolMenu(Kind kind)
{
    // The closing separator belongs to this run, so it disappears together with the run.
    const Menu document = {
        {Id::CheckEnglish, u"英文チェック(&S)"},
        {Id::AnalyseSyntax, u"構文解析(&A)..."},
        separator,
        {Id::WriteUnknownWords, u"未知語リスト出力(&U)..."},
        {Id::WriteWordFrequencies, u"頻度リスト出力(&F)..."},
        {Id::WordCount, u"英文ワードカウント(&W)..."},
        separator,
    };
    const Menu always = {
        {Id::RunScript, u"スクリプト(&R)..."},
        {Id::AbortScript, u"スクリプトの中断(&B)"}, // many desktops have no tray for it
        separator,
        customizeMenu(),
        {Id::Settings, u"環境設定(&O)..."},
    };
    return subMenu(u"ツール(&L)", kind == Kind::English || kind == Kind::Japanese ? document + always : always);
}

MenuItem windowMenu(Kind kind)
{
    // The separator travels with the command: a web page, which cannot be split, loses both and
    // the menu does not end in a stray line.
    const Menu split = {separator, {Id::SplitView, u"分割(&P)"}};
    return subMenu(u"ウィンドウ(&W)", Menu{
        {Id::Cascade, u"重ねて表示(&C)"},
        {Id::TileHorizontally, u"上下に並べて表示(&H)"},
        {Id::TileVertically, u"左右に並べて表示(&V)"},
        {Id::ArrangeIcons, u"アイコンの整列(&A)"},
    } + (kind == Kind::Web ? Menu{} : split));
}

MenuItem helpMenu()
{
    return subMenu(u"ヘルプ(&H)", {
        {Id::HelpContents, u"目次(&C)"},
        {Id::HelpIndex, u"キーワード(&K)"},
        {Id::HelpSearch, u"検索(&H)"},
        {Id::ContextHelp, u"コンテキストヘルプ(&X)"},
        separator,
        {Id::ProductSupport, u"製品サポート(&S)"},
        {Id::CheckForUpdate, u"アップデートの確認(&U)..."},
        separator,
        {Id::About, u"バージョン情報(&A)..."},
    });
}

// The order here is the order in the menu bar. English and Japanese can differ only in the
// translation and phrase menus; the other functions that take a kind treat the two alike.
Menu documentMenu(Kind kind)
{
    return {fileMenu(kind),   editMenu(),       viewMenu(kind), translationMenu(kind), memoryMenu(),
            phraseMenu(kind), dictionaryMenu(), toolMenu(kind), windowMenu(kind),      helpMenu()};
}

Menu webMenu()
{
    // A separator at each end divides the two shared runs around it. There is no undo, as a page
    // is not edited.
    const Menu all = {separator, {Id::SelectAll, u"すべて選択(&A)"}, separator};
    return {fileMenu(Kind::Web), subMenu(u"編集(&E)", cutCopyPaste + all + find), viewMenu(Kind::Web), webWordMenu(),
            toolMenu(Kind::Web), windowMenu(Kind::Web), helpMenu()};
}

// Gathers for the caret's place what the menu bar spreads over several menus. Because everything
// lies in one list, some access keys differ from those in the bar.
Menu textContextMenu(Kind kind)
{
    // wordItems() already uses B, and S for Japanese, so here the bookmarks have K and the web
    // search has X.
    return Menu{{Id::Undo, u"元に戻す(&U)"}, separator} + cutCopyPaste +
           Menu{separator, bookmarks(u"ブックマーク(&K)", {}), separator} + phraseItems(kind, Place::ContextMenu) + Menu{separator} +
           wordItems(kind) + Menu{
               separator,
               {Id::LookUpWord, u"辞書参照(&D)"},
               {Id::RegisterWord, u"辞書登録(&E)..."},
               {Id::WebSearch, u"Web検索(&X)"},
               separator,
               {Id::RegisterDefinedWord, u"定義語登録(&W)"},
           };
}

// One popup for each thing on a page that can be clicked, in the order of the browser's numbers.
Menu webContextMenus()
{
    const MenuItem properties = {Id::Properties, u"プロパティ(&T)..."};
    // The position of an entry selects the popup, so a new one can only go at the end: put in
    // front of the input field, it would shift that popup from second to third place and all later
    // ones too.
    return {
        subMenu(u"ページ", pageMoves + Menu{separator, properties}),
        subMenu(u"入力欄", cutCopyPaste),
        subMenu(u"選択部分", Menu{{Id::Copy, u"コピー(&C)"}, separator} + webWordMenu().items),
        subMenu(u"リンク", {{Id::OpenLinkInNewWindow, u"新しいウィンドウで開く(&N)"},
                            {Id::CopyLinkAddress, u"URLをコピー(&U)"}, separator, properties}),
        textSizes(u"文字のサイズ"),
    };
}

// One popup for each type of sheet, all with the same items; only the titles differ.
Menu tabMenus()
{
    const Menu items = {
        {Id::MoveTabLeft, u"左端に移動(&L)"},
        {Id::MoveTabRight, u"右端に移動(&R)"},
        separator,
        {Id::Close, u"閉じる(&C)"},
        {Id::CloseAllTabs, u"すべて閉じる(&X)"},
    };
    return {subMenu(u"EJ", items), subMenu(u"JE", items), subMenu(u"Web", items)};
}

} // namespace

// Builds the whole map anew at each call. For a menu bar the value lists the menus of the bar; for
// a popup it holds submenus whose items are the popup, one for the texts, two languages apart, but
// several for web pages and tabs. Keys must be distinct, since a map silently keeps a single entry
// for a repeated one.
std::map<int, Menu> firstEditionMenus()
{
    return {
        {MenuNumber::NoDocument,
         {fileMenu(Kind::None), viewMenu(Kind::None), toolMenu(Kind::None), helpMenu()}},
        {MenuNumber::EnglishDocument, documentMenu(Kind::English)},
        {MenuNumber::JapaneseDocument, documentMenu(Kind::Japanese)},
        {MenuNumber::WebPage, webMenu()},
        {MenuNumber::EnglishText, {subMenu(u"編集", textContextMenu(Kind::English))}},
        {MenuNumber::JapaneseText, {subMenu(u"編集", textContextMenu(Kind::Japanese))}},
        {MenuNumber::TrayIcon, {subMenu(u"トレイメニュー", {{Id::AbortScript, u"中断"}})}},
        {MenuNumber::EnglishSentence, {subMenu(u"オプション翻訳(&O)", optionTranslations(Kind::English))}},
        {MenuNumber::JapaneseSentence, {subMenu(u"オプション翻訳(&O)", optionTranslations(Kind::Japanese))}},
        {MenuNumber::WebContext, webContextMenus()},
        {MenuNumber::SheetTab, tabMenus()},
    };
}
