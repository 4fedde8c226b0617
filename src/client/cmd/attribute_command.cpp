#include "client/cmd/attribute_command.h"
#include "platform/window/command_ids.h"

#include "client/edit/desk_edit.h"
#include "client/edit/phrase_kinds.h"

#include <algorithm>

namespace {

using enum CommandId;

bool sets(CommandId id)
{
    return SetPhrase <= id && id <= SetClause;
}

bool changes(CommandId id)
{
    return ChangeToUntranslated <= id && id <= ChangeToClause;
}

int codeOf(CommandId id, bool englishSource)
{
    int kind = commandOffset(id, sets(id) ? SetPhrase : ChangeToUntranslated);
    // Among the changes "not translated" comes before "automatic".
    if (changes(id) && kind < 2)
        kind = 1 - kind;
    return std::max(phraseKindNames[std::size_t(kind)].code(englishSource), 0);
}

} // namespace

bool CcmdAttr::serves(CommandId id)
{
    return sets(id) || changes(id) || id == RemovePhrase || id == SetPhrasesInBatch;
}

int CcmdAttr::Exec(CommandId id, const CcmdParam&)
{
    CqvDeskEdit* pane = GetEdit();
    if (!pane)
        return 0;
    if (id == SetPhrasesInBatch) {
        GetView()->ShowPhraseDialog();
        return 0;
    }
    if (id == RemovePhrase)
        return pane->RemovePhrase();
    const int code = codeOf(id, pane->direction() == DirectionEJ);
    return sets(id) ? pane->AddPhrase(code) : pane->ChangePhrase(code);
}
