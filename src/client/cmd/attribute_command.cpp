/*
 * Turns the phrase commands into calls on the pane. For the two ranges that set or change a
 * phrase, the kind is read from the command's place in its range, and codeOf() finds the code for
 * the source language. Exec() needs both a row and a pane, so even the batch dialog, which belongs
 * to the view, stays closed without a pane.
 */
#include "client/cmd/attribute_command.h"
#include "platform/window/command_ids.h"

#include "client/edit/desk_edit.h"
#include "client/edit/phrase_kinds.h"

#include <algorithm>

namespace {

using enum CommandId;

int codeOf(CommandId id, bool englishSource)
{
    // Relies on the changes being numbered after the commands that set a phrase.
    // ChangeToUntranslated has offset 0 and becomes kind 1, the command after it becomes kind 0,
    // and later ones keep their offset.
    const bool changes = id >= ChangeToUntranslated;
    int kind = commandOffset(id, changes ? ChangeToUntranslated : SetPhrase);
    // Among the changes "not translated" comes before "automatic".
    if (changes && kind < 2)
        kind = 1 - kind;
    // A negative code from the table is passed on as 0.
    return std::max(phraseKindNames[std::size_t(kind)].code(englishSource), 0);
}

} // namespace

std::span<const CcmdAttr::Operation> CcmdAttr::operations()
{
    static constexpr Operation table[] = {
        {SetPhrase, SetClause,
         [](CcmdAttr&, CqvDeskEdit& pane, CommandId id) {
             pane.AddPhrase(codeOf(id, pane.direction() == DirectionEJ));
         }},
        {ChangeToUntranslated, ChangeToClause,
         [](CcmdAttr&, CqvDeskEdit& pane, CommandId id) {
             pane.ChangePhrase(codeOf(id, pane.direction() == DirectionEJ));
         }},
        {RemovePhrase, RemovePhrase, [](CcmdAttr&, CqvDeskEdit& pane, CommandId) { pane.RemovePhrase(); }},
        {SetPhrasesInBatch, SetPhrasesInBatch,
         [](CcmdAttr& command, CqvDeskEdit&, CommandId) { command.GetView()->ShowPhraseDialog(); }},
    };
    return table;
}

void CcmdAttr::Exec(CommandId id, const CcmdParam&)
{
    const Operation* operation = operationFor(id, operations());
    if (CqvDeskEdit* pane = GetEdit(); pane && operation)
        operation->run(*this, *pane, id);
}
