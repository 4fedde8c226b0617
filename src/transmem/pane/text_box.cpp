/*
 * Lets typed, composed and pasted text into the box after a passage through code page 932 and a
 * cut to the limit in bytes, while SetText() goes round both. A command table ties command numbers
 * to handlers and to the functions that enable them; the tag handlers share ChangeTags(), which
 * replaces one range of the text. Fonts are laid over the text by a highlighter. Lengths are
 * counted in bytes of code page 932 but cursor positions in UTF-16 units, so code that mixes them
 * has to convert.
 */
#include "transmem/pane/text_box.h"

#include "client/project/models/message_box.h"
#include "platform/text/cp932.h"
#include "platform/text/word_extent.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "platform/window/fonts.h"
#include "platform/window/stored_text.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/pane/pane_keys.h"

#include <QApplication>
#include <QClipboard>
#include <QContextMenuEvent>
#include <QMimeData>
#include <QMouseEvent>
#include <QSyntaxHighlighter>
#include <QTextDocumentFragment>

using mavo::PatternAnalyzer;
using platform::fromQString;
using platform::toQString;

// The fonts of Japanese and Latin characters. They are no part of the text, so that undo does not know them.
class FontRuns : public QSyntaxHighlighter
{
public:
    using QSyntaxHighlighter::QSyntaxHighlighter;
    void set(const QFont& japaneseFont, const QFont& latinFont, bool japaneseText)
    {
        japanese.setFont(japaneseFont);
        latin.setFont(latinFont);
        isJapanese = japaneseText;
        // Formats are worked out when a block changes, so new fonts need a pass over the whole
        // document.
        rehighlight();
    }

protected:
    void highlightBlock(const QString& text) override
    {
        if (isJapanese) {
            setFormat(0, int(text.size()), japanese);
            return;
        }
        // Latin is what takes one byte in code page 932, which includes half-width katakana.
        const auto isLatin = [&](int at) { return fromQString(text.mid(at, 1)).size() == 1; };
        // Sets one format for each stretch of one kind: "abあ1" gives 0 to 2 Latin, 2 to 3 Japanese
        // and 3 to 4 Latin.
        for (int start = 0, end; start < text.size(); start = end) {
            const bool latinRun = isLatin(start);
            for (end = start + 1; end < text.size() && isLatin(end) == latinRun; ++end) {
            }
            setFormat(start, end - start, latinRun ? latin : japanese);
        }
    }

private:
    QTextCharFormat japanese, latin;
    bool isJapanese = true;
};

namespace {

TmFindOptions findOptions;

QString oneLine(const std::string& text)
{
    return toQString(platform::trimText(CTransMemApp::CleanPastedText(text)));
}

} // namespace

// The highlighter has the document as its parent and is deleted with it.
CTMView::CTMView(int limit, QWidget* parent) : QTextEdit(parent), limit(limit), runs(new FontRuns(document()))
{
    setAcceptRichText(false);
    // Otherwise Qt would move the focus itself and keyPressEvent() could not turn Tab into
    // tabPressed().
    setTabChangesFocus(false);
    document()->setDocumentMargin(2);
    connect(this, &QTextEdit::textChanged, this, &CTMView::OnTextChanged);
}

std::string CTMView::GetText() const
{
    return fromQString(toPlainText());
}

// The limit is not applied, and the undo history is lost. A text that differs from the last one
// passes through OnTextChanged(), which marks it as human; whoever sets a machine's translation
// has to clear the marks afterwards.
void CTMView::SetText(const std::string& text)
{
    setPlainText(toQString(text));
}

std::string CTMView::GetSelectedText() const
{
    // By way of the fragment, line ends come out as newlines; the cursor's own selectedText()
    // would give paragraph separators.
    return fromQString(textCursor().selection().toPlainText());
}

void CTMView::SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& latin,
                       bool isJapanese)
{
    // A record without a face name stands for the font of the widget.
    const auto fontOf = [this](const platform::FontRecord& record) {
        return record.face[0] ? platform::toQFont(record) : font();
    };
    document()->setDefaultFont(fontOf(japanese)); // of an empty box
    runs->set(fontOf(japanese), fontOf(latin), isJapanese);
}

void CTMView::SetLocked(bool isLocked)
{
    setReadOnly(isLocked);
    viewport()->setCursor(isLocked ? Qt::BusyCursor : Qt::IBeamCursor);
}

const TmFindOptions& CTMView::FindOptions()
{
    return findOptions;
}

// Also comes when only fonts have changed.
void CTMView::OnTextChanged()
{
    std::string text = GetText();
    // Without this comparison a mere change of fonts would mark a machine's translation as human.
    if (text == savedText)
        return;
    savedText = std::move(text);
    isHuman = isHumanAdopted = true;
}

std::span<const CommandTarget::Entry> CTMView::commands() const
{
    using Run = void (CTMView::*)(); // the base's operations are commands of this class
    // Static, because the returned span points into it.
    static const Entry table[] = {
        on(CommandId::Undo, Run(&CTMView::undo), &CTMView::UpdateUndo),
        on(CommandId::Cut, Run(&CTMView::cut), &CTMView::UpdateCut),
        on(CommandId::Copy, Run(&CTMView::copy), &CTMView::UpdateSelection),
        on(CommandId::Paste, Run(&CTMView::paste), &CTMView::UpdatePaste),
        on(CommandId::SelectAll, Run(&CTMView::selectAll)),
        on(CommandId::FrameworkFind, &CTMView::OnFind),
        on(CommandId::FrameworkFindNext, &CTMView::FindNext),
        on(CommandId::PaneFindNext, &CTMView::FindNext),
        on(CommandId::PaneTag, &CTMView::OnTag, &CTMView::UpdateTag),
        on(CommandId::PaneNumberTag, &CTMView::OnNumberTag, &CTMView::UpdateEdit),
        on(CommandId::PaneRemoveTag, &CTMView::OnRemoveTag, &CTMView::UpdateRemoveTag),
    };
    return table;
}

void CTMView::UpdateEdit(CommandState& state)
{
    state.enable(!isReadOnly());
}
void CTMView::UpdateSelection(CommandState& state)
{
    state.enable(HasSelection());
}
void CTMView::UpdateCut(CommandState& state)
{
    state.enable(HasSelection() && !isReadOnly());
}
void CTMView::UpdatePaste(CommandState& state)
{
    state.enable(canPaste());
}
void CTMView::UpdateUndo(CommandState& state)
{
    state.enable(document()->isUndoAvailable() && !isReadOnly());
}
void CTMView::UpdateTag(CommandState& state)
{
    state.enable(TestTag() == PatternAnalyzer::Selection::Text && !isReadOnly());
}
void CTMView::UpdateRemoveTag(CommandState& state)
{
    state.enable(TestTag() == PatternAnalyzer::Selection::Tags && !isReadOnly());
}

PatternAnalyzer::Selection CTMView::TestTag() const
{
    return mavo::TestTagAtSelection(toPlainText().toStdU16String(), textCursor().selectionStart(),
                                    textCursor().selectionEnd());
}

void CTMView::OnTag()
{
    ChangeTags(&mavo::InsertPatternTag);
}
void CTMView::OnNumberTag()
{
    ChangeTags(&mavo::InsertNumberPatternTag);
}
void CTMView::OnRemoveTag()
{
    ChangeTags(&mavo::RemoveTag);
}

// The common part of the tag commands. `make` works out from the text and the selection what to
// replace; no result means nothing to do. If it throws, the text is still untouched and the
// failure is shown.
void CTMView::ChangeTags(MakeChange* make)
try {
    QTextCursor place = textCursor();
    const auto change = make(toPlainText().toStdU16String(), place.selectionStart(), place.selectionEnd());
    if (!change)
        return;
    // The range of the change can differ from the user's selection, so it is selected first;
    // insertText() then replaces it in one step of undo.
    place.setPosition(change->start);
    place.setPosition(change->end, QTextCursor::KeepAnchor);
    place.insertText(QString::fromStdU16String(change->text));
    setTextCursor(place);
} catch (const mavo::Exception& failure) {
    mavo::ShowException(failure, this);
}

void CTMView::OnFind()
{
    // A copy, so that leaving the dialog without an answer keeps the shared options as they were.
    TmFindOptions wanted = findOptions;
    if (HasSelection())
        wanted.text = GetSelectedText();
    if (!AskFindText(this, wanted))
        return;
    findOptions = wanted;
    FindNext();
}

void CTMView::FindNext()
{
    QTextDocument::FindFlags flags;
    flags.setFlag(QTextDocument::FindCaseSensitively, findOptions.matchCase);
    flags.setFlag(QTextDocument::FindWholeWords, findOptions.wholeWord);
    const QString wanted = toQString(findOptions.text);
    if (QTextEdit::find(wanted, flags)) {
        emit statusChanged({});
        return;
    }
    // Nothing was found from the cursor to the end, so the search starts over once from the top.
    // If that fails too, the cursor stays at the start; the message tells the two cases apart.
    moveCursor(QTextCursor::Start);
    emit statusChanged(QTextEdit::find(wanted, flags) ? u"先頭に戻って検索しました。" : u"見つかりません。");
}

// The order of the branches matters. Tab and plain Enter become signals, plain Insert is
// swallowed, and printable characters go through Typable(). What is left, such as cursor keys,
// deletion and shortcuts, goes to Qt; an Enter with Shift or Ctrl gets there only while there is
// room for a line end.
void CTMView::keyPressEvent(QKeyEvent* event)
{
    const bool isShifted = event->modifiers() & Qt::ShiftModifier;
    const bool isPlain = !(event->modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier));
    const bool isEnter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (isPlain && (event->key() == Qt::Key_Tab || event->key() == Qt::Key_Backtab)) {
        emit tabPressed(event->key() == Qt::Key_Backtab || isShifted);
    } else if (isEnter && isPlain && !isShifted) {
        if (!isReadOnly())
            emit searchWanted();
    } else if (event->key() == Qt::Key_Insert && isPlain && !isShifted) {
        // never overwrites
    } else if (isPlain && !isEnter && !event->text().isEmpty() && event->text().at(0).isPrint()) {
        if (!isReadOnly())
            textCursor().insertText(Typable(event->text()));
        // Inserting through a cursor does not scroll the view as Qt's own key handling does.
        ensureCursorVisible();
    } else if (!isEnter || Room() > 0) {
        QTextEdit::keyPressEvent(event);
    }
}

void CTMView::inputMethodEvent(QInputMethodEvent* event)
{
    // Text still being composed passes unchanged; only what is committed is checked. A refused
    // text becomes empty, but the event still goes to Qt so that the composition ends.
    if (!event->commitString().isEmpty())
        event->setCommitString(Typable(event->commitString()), event->replacementStart(),
                               event->replacementLength());
    QTextEdit::inputMethodEvent(event);
}

// Qt takes a Japanese sentence for one word.
void CTMView::mouseDoubleClickEvent(QMouseEvent* event)
{
    QTextEdit::mouseDoubleClickEvent(event);
    QTextCursor place = cursorForPosition(event->position().toPoint());
    if (event->button() != Qt::LeftButton || !HasSelection() || place.atEnd())
        return;
    // cursorForPosition() gives the nearest gap between characters, so a click on the right half
    // of one lands behind it. A step back puts `place` before the character that was hit.
    if (event->position().x() < cursorRect(place).left() && !place.atStart())
        place.movePosition(QTextCursor::PreviousCharacter);
    const std::string text = GetText();
    // The word is sought by byte offset: in "あいう" a click on the third character gives position 2
    // and offset 4.
    const std::size_t clicked = fromQString(toPlainText().left(place.position())).size();
    // For a character of one byte Qt's own choice of the word stands.
    if (platform::characterLength(text, clicked) == 1)
        return;
    const platform::WordExtent word = platform::GetWordExtent(text, clicked);
    // Back from bytes to UTF-16 units: a word from byte 2 to 6 in "あいう" is selected from 1 to 3.
    place.setPosition(int(toQString(text.substr(0, word.start)).size()));
    place.setPosition(int(toQString(text.substr(0, word.end)).size()), QTextCursor::KeepAnchor);
    setTextCursor(place);
}

// Bytes left below the limit; negative when SetText() has put in a longer text.
int CTMView::Room() const
{
    return limit - int(GetText().size());
}

QString CTMView::Typable(const QString& text)
{
    const platform::NarrowText typed = platform::toCp932(text.toStdU16String());
    // One character outside the code page refuses the whole input.
    if (!typed) {
        QApplication::beep();
        emit statusChanged(u"この文字は使えません。");
        return {};
    }
    // The selection is about to be replaced, so its bytes count as free: with a limit of 1024,
    // 1020 bytes of text and 6 of them selected, 10 may come in. A text beyond the limit gives 0,
    // not a negative size.
    const int room = std::max(Room() + int(GetSelectedText().size()), 0);
    return toQString(platform::cutText(typed.text, std::size_t(room)));
}

bool CTMView::canInsertFromMimeData(const QMimeData* source) const
{
    return source->hasText();
}

// Unlike typing, a paste with characters outside the code page is not refused; they are replaced
// and the user is told afterwards.
void CTMView::insertFromMimeData(const QMimeData* source)
{
    const platform::NarrowText pasted = platform::toCp932(source->text().toStdU16String());
    const std::string text = fromQString(oneLine(pasted.text));
    // Checked before the history is cleared, so a paste that does nothing leaves undo as it was.
    if (text.empty() || Room() <= 0 || isReadOnly())
        return;
    // The history starts anew here: Undo takes back the paste but nothing before it.
    document()->clearUndoRedoStacks();
    textCursor().insertText(toQString(platform::cutText(text, std::size_t(Room()))));
    if (!pasted)
        emit statusChanged(u"使えない文字を「?」に置き換えました。");
}

void CTMView::contextMenuEvent(QContextMenuEvent* event)
{
    setFocus();
    Menu menu = {{CommandId::Undo, u"元に戻す(&U)"},
                 {},
                 {CommandId::Cut, u"切り取り(&T)"},
                 {CommandId::Copy, u"コピー(&C)"},
                 {CommandId::Paste, u"貼り付け(&P)"},
                 {CommandId::SelectAll, u"すべて選択(&L)"},
                 {}};
    switch (TestTag()) {
    case PatternAnalyzer::Selection::Text:
        menu.push_back({CommandId::PaneTag, u"タグ指定(&S)"});
        menu.push_back({CommandId::PaneNumberTag, u"数値タグ指定(&N)"});
        break;
    case PatternAnalyzer::Selection::Tags:
        menu.push_back({CommandId::PaneRemoveTag, u"タグ解除(&D)"});
        break;
    // Without tag commands the last separator would stand at the end of the menu.
    case PatternAnalyzer::Selection::None:
        menu.pop_back();
    }
    platform::CommandBars bars([this] { return this; }, nullptr);
    bars.setKeyText(&PaneKeyText);
    bars.popup(menu, event->globalPos());
}
