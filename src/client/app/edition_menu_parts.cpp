/*
 * Builds the pieces of menu that editions have in common. Each function returns a new value and
 * keeps no state, so a caller may change its copy or join it to other items with operator+. The
 * document's kind, and for phrases the place of the menu, select the variant.
 */
#include "client/app/edition_menu_parts.h"

#include "platform/window/command_ids.h"

// clang-format off

namespace EditionMenus {

using Id = CommandId;

// Kind::English is the one case singled out: None and Web get the Japanese list as well, so a
// caller that wants nothing for them must not call this.
Menu optionTranslations(Kind kind)
{
    if (kind == Kind::English) {
        return {
            {Id::TranslateAsTitle, u"タイトル翻訳"},
            {Id::TranslateAsListItem, u"箇条書き翻訳"},
            {Id::TranslateAsClaim, u"クレーム翻訳"},
            {Id::TranslateNormally, u"通常翻訳"},
        };
    }
    return {
        subMenu(u"主語を補う", {
            {Id::SubjectGiven, u"[S]"},
            {Id::SubjectI, u"I"},
            {Id::SubjectYou, u"you"},
            {Id::SubjectIt, u"it"},
            {Id::SubjectHe, u"he"},
            {Id::SubjectShe, u"she"},
            {Id::SubjectWe, u"we"},
            {Id::SubjectThey, u"they"},
        }),
        {Id::TranslatePassive, u"受け身にする"},
        subMenu(u"主語を省略する", {
            {Id::OmitSubjectBaseForm, u"Be …/Take …"},
            {Id::OmitSubjectFirstPerson, u"Am …/Take …"},
            {Id::OmitSubjectPlural, u"Are …/Take …"},
            {Id::OmitSubjectThirdPerson, u"Is …/Takes …"},
        }),
        {Id::TranslateNormally, u"通常翻訳"},
    };
}

Menu phraseItems(Kind kind, Place place)
{
    // In both tables entry 0 holds the Set commands and entry 1 the Change commands, with the same
    // texts. The code below relies on this order.
    const Menu english[] = {
        {{Id::SetNounPhrase, u"名詞句"}, {Id::SetAdjectivePhrase, u"形容詞句"},
         {Id::SetPostAdjectivePhrase, u"後置形容詞句"}, {Id::SetAdverbPhrase, u"副詞句"},
         {Id::SetPrepositionPhrase, u"前置詞句"}, {Id::SetVerbPhrase, u"動詞句"}, {Id::SetClause, u"節"}},
        {{Id::ChangeToNounPhrase, u"名詞句"}, {Id::ChangeToAdjectivePhrase, u"形容詞句"},
         {Id::ChangeToPostAdjectivePhrase, u"後置形容詞句"}, {Id::ChangeToAdverbPhrase, u"副詞句"},
         {Id::ChangeToPrepositionPhrase, u"前置詞句"}, {Id::ChangeToVerbPhrase, u"動詞句"}, {Id::ChangeToClause, u"節"}},
    };
    const Menu japanese[] = {
        {{Id::SetNounPhrase, u"名詞句"}, {Id::SetVerbPhrase, u"動詞句"},
         {Id::SetAdjectivePhrase, u"形容詞句"}, {Id::SetAdverbPhrase, u"副詞句"}},
        {{Id::ChangeToNounPhrase, u"名詞句"}, {Id::ChangeToVerbPhrase, u"動詞句"},
         {Id::ChangeToAdjectivePhrase, u"形容詞句"}, {Id::ChangeToAdverbPhrase, u"副詞句"}},
    };
    // As in optionTranslations, a kind other than English falls to the Japanese table.
    const Menu* const kinds = kind == Kind::English ? english : japanese;
    // A copy, so that the swap below leaves the table and the Set submenu in their order.
    Menu changes = kinds[1];
    // The Japanese context menu lists noun, adjective, verb, adverb; the menu bar has verb before
    // adjective. The indexes depend on the rows of the Japanese table, so they must follow when a
    // row is added or moved there.
    if (kind == Kind::Japanese && place == Place::ContextMenu)
        std::swap(changes[1], changes[2]);
    // The Change submenu puts "untranslated" before the kinds and "automatic" behind them, each
    // set off by a separator: seven English kinds make 11 entries, four Japanese ones 8.
    return {
        {Id::SetPhrase, u"フレーズ指定(&A)"},
        {Id::SetPhraseUntranslated, u"翻訳しない(&N)"},
        subMenu(u"フレーズ種別(&F)", kinds[0]),
        subMenu(u"フレーズ変更(&M)", Menu{{Id::ChangeToUntranslated, u"翻訳しない(&N)"}, separator} + changes +
                                     Menu{separator, {Id::ChangeToAutomatic, u"自動判定(&A)"}}),
        {Id::RemovePhrase, u"フレーズ解除(&R)"},
    };
}

Menu memorySearchesAndTags()
{
    return {
        {Id::SearchMemorySimilar, u"類似文検索(&F)"},
        {Id::SearchMemoryKeyword, u"キーワード検索(&K)"},
        {Id::SearchMemoryExact, u"完全一致文検索(&P)"},
        {Id::StopMemorySearch, u"検索中止(&X)"},
        separator,
        {Id::TagForMemory, u"タグ指定(&T)"},
        {Id::NumberTagForMemory, u"数値タグ指定(&N)"},
        {Id::RemoveMemoryTag, u"タグ解除(&U)"},
        separator,
    };
}

MenuItem sharedFilesMenu()
{
    return subMenu(u"共有(&H)", {
        {Id::ReloadSharedFiles, u"すべての共有ファイルを再読込する(&D)"},
        {Id::CheckSharedFiles, u"共有ファイルの確認(&V)..."},
        separator,
        {Id::ShowAdministratorKey, u"管理者キーの確認(&K)..."},
    });
}

MenuItem customizeMenu()
{
    return subMenu(u"カスタマイズ(&C)", {
        {Id::CustomizeToolBars, u"ツールバー(&T)..."},
        {Id::CustomizeKeys, u"アクセラレータキー(&A)..."},
    });
}

} // namespace EditionMenus
