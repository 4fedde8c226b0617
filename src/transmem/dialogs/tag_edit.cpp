/*
 * Keeps the box to cleaned text and turns selected words into tags and back. A change of the text
 * runs FilterText(), including the changes that it and Apply() make themselves. Commands go
 * through the table in commands(), whose ids the context menu also uses. The tag commands pass the
 * text and the selection to the word tag functions, and Apply() carries out the change these
 * return.
 */
#include "transmem/dialogs/tag_edit.h"

#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "platform/window/stored_text.h"
#include "transmem/application/trans_mem_app.h"

#include <QContextMenuEvent>

using Selection = mavo::PatternAnalyzer::Selection;

CDlgEdit::CDlgEdit(QWidget* parent) : QPlainTextEdit(parent)
{
    setTabChangesFocus(true);
    connect(this, &QPlainTextEdit::textChanged, this, &CDlgEdit::FilterText);
}

// setPlainText() raises textChanged again, so this runs nested; that ends when cleaning no longer
// alters the length.
void CDlgEdit::FilterText()
{
    const std::string text = platform::fromQString(toPlainText());
    const std::string line = CTransMemApp::CleanPastedText(text);
    if (line.size() == text.size())
        return;
    // Read before the replacement, which puts the caret at the start. The cleaned text can be
    // shorter, so the offset is capped: caret 12 in a text cut to 9 goes to 9.
    const int caret = textCursor().selectionStart();
    setPlainText(platform::toQString(line));
    QTextCursor place = textCursor();
    place.setPosition(std::min(caret, int(toPlainText().size())));
    setTextCursor(place);
}

std::span<const CommandTarget::Entry> CDlgEdit::commands() const
{
    using Run = void (CDlgEdit::*)();
    static const Entry table[] = {
        on(CommandId::Undo, Run(&CDlgEdit::undo), &CDlgEdit::UpdateUndo),
        on(CommandId::Cut, Run(&CDlgEdit::cut), &CDlgEdit::UpdateSelection),
        on(CommandId::Copy, Run(&CDlgEdit::copy), &CDlgEdit::UpdateSelection),
        on(CommandId::Paste, Run(&CDlgEdit::paste), &CDlgEdit::UpdatePaste),
        on(CommandId::SelectAll, &CDlgEdit::SelectAll, &CDlgEdit::UpdateSelectAll),
        on(CommandId::PaneTag, &CDlgEdit::InsertTag),
        on(CommandId::PaneNumberTag, &CDlgEdit::InsertTag),
        on(CommandId::PaneRemoveTag, &CDlgEdit::RemoveTag),
    };
    return table;
}

void CDlgEdit::UpdateUndo(CommandState& state)
{
    state.enable(document()->isUndoAvailable());
}
void CDlgEdit::UpdateSelection(CommandState& state)
{
    state.enable(textCursor().hasSelection());
}
void CDlgEdit::UpdatePaste(CommandState& state)
{
    state.enable(canPaste());
}
void CDlgEdit::UpdateSelectAll(CommandState& state)
{
    state.enable(!document()->isEmpty());
}

void CDlgEdit::SelectAll()
{
    selectAll();
    ensureCursorVisible();
}

Selection CDlgEdit::TestTagAtSelection() const
{
    return mavo::TestTagAtSelection(toPlainText().toStdU16String(), textCursor().selectionStart(),
                                    textCursor().selectionEnd());
}

void CDlgEdit::InsertTag()
{
    Apply(mavo::InsertWordTag(toPlainText().toStdU16String(), textCursor().selectionStart(),
                              textCursor().selectionEnd()));
}

void CDlgEdit::RemoveTag()
{
    Apply(mavo::RemoveTag(toPlainText().toStdU16String(), textCursor().selectionStart(),
                          textCursor().selectionEnd()));
}

// Offsets count UTF-16 units, as both QTextCursor and std::u16string do. Editing through a cursor
// can be undone, while setPlainText() would clear the undo history. With start 3 and end 8, units
// 3 to 7 are replaced and the caret ends behind the new text.
void CDlgEdit::Apply(const std::optional<mavo::TextChange>& change)
{
    if (!change)
        return;
    QTextCursor place = textCursor();
    place.setPosition(change->start);
    place.setPosition(change->end, QTextCursor::KeepAnchor);
    place.insertText(QString::fromStdU16String(change->text));
    setTextCursor(place);
}

void CDlgEdit::keyPressEvent(QKeyEvent* event)
{
    // Neither Enter key reaches the base class, which would insert a line break.
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        event->ignore(); // for the dialog
    else
        QPlainTextEdit::keyPressEvent(event);
}

void CDlgEdit::contextMenuEvent(QContextMenuEvent* event)
{
    Menu menu = {{CommandId::Undo, u"元に戻す(&U)"},       {},
                 {CommandId::Cut, u"切り取り(&T)"},        {CommandId::Copy, u"コピー(&C)"},
                 {CommandId::Paste, u"貼り付け(&P)"},      {},
                 {CommandId::SelectAll, u"すべて選択(&L)"}};
    // Decides the last group of the menu: Text offers both ways to tag, Tags offers the removal,
    // and another result adds nothing, not even a separator.
    const Selection tags = TestTagAtSelection();
    if (tags == Selection::Text) {
        menu.insert(menu.end(),
                    {{},
                     {CommandId::PaneTag, u"パターン指定(&P)"},
                     {CommandId::PaneNumberTag, CTransMemApp::GetInstance().settings.numberTagItem}});
    } else if (tags == Selection::Tags) {
        menu.insert(menu.end(), {{}, {CommandId::PaneRemoveTag, u"パターン解除(&D)"}});
    }
    platform::CommandBars bars([this] { return this; }, nullptr);
    bars.popup(menu, event->globalPos());
}
