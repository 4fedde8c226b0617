/*
 * Finds, replaces and jumps in the document, and starts web searches. Commands that need a
 * document go through the base class to the table's functions, while a web search is picked out
 * first because it works without one. A repeated search takes its texts and options from the
 * history kept for the pane's direction.
 */
#include "client/cmd/find_command.h"

#include "client/edit/desk_edit.h"
#include "client/find/find_histories.h"
#include "client/net/web_pages.h"
#include "platform/window/command_ids.h"

std::span<const CcmdFind::Operation> CcmdFind::operations()
{
    using enum CommandId;
    static constexpr Operation table[] = {
        {Find, Find, [](CcmdFind& command, CqvDeskEdit&) { command.GetView()->ShowFindDialog(); }},
        {FindNext, FindNext, [](CcmdFind& command, CqvDeskEdit& pane) { command.findAgain(pane, true); }},
        {FindPrevious, FindPrevious,
         [](CcmdFind& command, CqvDeskEdit& pane) { command.findAgain(pane, false); }},
        {Replace, Replace,
         [](CcmdFind& command, CqvDeskEdit& pane) {
             pane.OpenReplaceDialog();
             command.GetView()->takeFocus();
         }},
        {FindUnknownWord, FindUnknownWord,
         [](CcmdFind& command, CqvDeskEdit& pane) {
             pane.StartUnknownWordSearch();
             command.GetView()->takeFocus();
         }},
        {JumpToSentence, JumpToSentence,
         [](CcmdFind& command, CqvDeskEdit&) { command.GetView()->ShowJumpDialog(); }},
        {ShowJumpTarget, ShowJumpTarget, [](CcmdFind&, CqvDeskEdit& pane) { pane.GotoJumpSentence(); }},
        {WebSearch, WebSearch}, // also without a document
    };
    return table;
}

void CcmdFind::Exec(CommandId id, const CcmdParam& parameter)
{
    // The table's WebSearch row has no function, so the command must be caught before the base
    // class looks for one to run.
    if (id == CommandId::WebSearch)
        searchWeb();
    else
        DocumentCommand::Exec(id, parameter);
}

void CcmdFind::findAgain(CqvDeskEdit& pane, bool forward)
{
    const FindHistory& history = services.findHistories().of(pane.direction());
    pane.findHistory = history.texts;
    // The remembered mode may hold Replace or a direction. Both are removed, so the command alone
    // decides which way to go: FindPrevious after a forward replace searches backward and replaces
    // nothing.
    unsigned options = unsigned(history.mode) & ~(FindOptions::Replace | FindOptions::Forward);
    if (forward)
        options |= FindOptions::Forward;
    pane.Find({.options = options});
}

// For the selected text, else for what the web bar's box has.
void CcmdFind::searchWeb()
{
    std::string keyword;
    if (const CqvDeskEdit* pane = GetEdit(); pane && pane->GetSelectionFlags())
        keyword = pane->GetSelectedText();
    if (keyword.empty())
        keyword = services.webKeyword();
    if (keyword.empty())
        return;
    // Remembered even when there are no web pages to search with.
    services.addWebKeyword(keyword);
    if (WebPages* pages = services.webPages())
        pages->search(keyword);
}
