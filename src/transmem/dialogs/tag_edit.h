// A text box for one side of a sentence pair, in which words can be made pattern tags. Its text stays in one
// line, whatever is pasted.
#pragma once

#include "platform/window/command_target.h"
#include "transmem/text/word_tag.h"

#include <QPlainTextEdit>

class CDlgEdit : public QPlainTextEdit, public CommandTarget
{
    Q_OBJECT
public:
    explicit CDlgEdit(QWidget* parent);

protected:
    std::span<const Entry> commands() const override;
    void keyPressEvent(QKeyEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;

private:
    void FilterText();
    mavo::PatternAnalyzer::Selection TestTagAtSelection() const;
    void InsertTag();
    void RemoveTag();
    void Apply(const std::optional<mavo::TextChange>& change);
    void SelectAll();
    void UpdateUndo(CommandState& state);
    void UpdateSelection(CommandState& state);
    void UpdatePaste(CommandState& state);
    void UpdateSelectAll(CommandState& state);
};
