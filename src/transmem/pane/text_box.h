// One of the pane's two text boxes.
//
// It holds plain text in the characters of code page 932. Japanese and Latin characters have fonts of their
// own, and pattern tags are set and removed by commands. Enter asks for a search, Tab leaves the box.
#pragma once

#include "platform/window/command_target.h"
#include "platform/window/font_record.h"
#include "transmem/dialogs/find_text_dialog.h"
#include "transmem/text/tag_selection.h"

#include <QTextEdit>

class FontRuns;

class CTMView : public QTextEdit, public CommandTarget
{
    Q_OBJECT
public:
    // `limit`: bytes that typing and pasting can fill. A text that is set may be longer.
    CTMView(int limit, QWidget* parent);

    std::string GetText() const;
    void SetText(const std::string& text);
    std::string GetSelectedText() const;
    bool HasSelection() const { return textCursor().hasSelection(); }

    // In a Japanese text all characters have the font for Japanese.
    void SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& latin, bool isJapanese);
    void SetLocked(bool isLocked);

    // Cleared for a machine's translation; set again by every edit.
    bool isHuman = true, isHumanAdopted = false;

    static const TmFindOptions& FindOptions(); // both boxes share them
    void FindNext();

signals:
    void searchWanted();
    void tabPressed(bool backwards);
    void statusChanged(const std::u16string& text);

protected:
    std::span<const Entry> commands() const override;
    void keyPressEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    bool canInsertFromMimeData(const QMimeData* source) const override;
    void insertFromMimeData(const QMimeData* source) override;

private:
    void OnTextChanged();
    void OnFind();
    void OnTag();
    void OnNumberTag();
    void OnRemoveTag();
    void UpdateTag(CommandState& state);
    void UpdateRemoveTag(CommandState& state);
    void UpdateSelection(CommandState& state);
    void UpdateCut(CommandState& state);
    void UpdatePaste(CommandState& state);
    void UpdateUndo(CommandState& state);
    void UpdateEdit(CommandState& state);

    using MakeChange = std::optional<mavo::TextChange>(std::u16string_view, int, int);
    void ChangeTags(MakeChange* make);
    mavo::PatternAnalyzer::Selection TestTag() const;
    int Room() const;
    QString Typable(const QString& text); // empty when the box cannot take it

    const int limit;
    std::string savedText;
    FontRuns* const runs;
};
