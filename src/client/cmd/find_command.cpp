#include "client/cmd/find_command.h"

#include "client/edit/desk_edit.h"
#include "client/find/find_histories.h"
#include "client/net/web_pages.h"
#include "platform/window/command_ids.h"

bool CcmdFind::serves(CommandId id)
{
    using enum CommandId;
    switch (id) {
    case Find:
    case FindNext:
    case FindPrevious:
    case Replace:
    case FindUnknownWord:
    case JumpToSentence:
    case ShowJumpTarget:
    case WebSearch:
        return true;
    default:
        return false;
    }
}

int CcmdFind::Exec(CommandId id, const CcmdParam&)
{
    using enum CommandId;
    if (id == WebSearch) {
        searchWeb();
        return 0;
    }
    CommandView* view = GetView();
    CqvDeskEdit* pane = GetEdit();
    if (!pane)
        return 0;
    switch (id) {
    case Find:
        view->ShowFindDialog();
        break;
    case JumpToSentence:
        view->ShowJumpDialog();
        break;
    case FindNext:
    case FindPrevious:
        findAgain(*pane, id == FindNext);
        break;
    case Replace:
        pane->OpenReplaceDialog();
        view->takeFocus();
        break;
    case FindUnknownWord:
        pane->StartUnknownWordSearch();
        view->takeFocus();
        break;
    case ShowJumpTarget:
        pane->GotoJumpSentence();
        break;
    default:
        break;
    }
    return 0;
}

void CcmdFind::findAgain(CqvDeskEdit& pane, bool forward)
{
    const FindHistory& history = services.findHistories().of(pane.direction());
    pane.findHistory = history.texts;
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
    services.addWebKeyword(keyword);
    if (WebPages* pages = services.webPages())
        pages->search(keyword);
}
