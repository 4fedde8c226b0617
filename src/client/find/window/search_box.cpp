/*
 * Edits search texts as lines of plain text and turns them into a list of terms on request. The
 * last list taken, or at first the one given to the constructor, is kept so that Ctrl+P can insert
 * it again. Key presses are sorted here first; those without a special meaning go on to
 * QPlainTextEdit.
 */
#include "client/find/window/search_box.h"

#include "client/find/find_terms.h"
#include "platform/window/stored_text.h"

#include <QKeyEvent>

namespace {

constexpr int visibleLines = 3, toolTipTime = 8000;

} // namespace

SearchBox::SearchBox(const std::string& text, std::vector<std::string> earlierTerms, QWidget* parent)
    : QPlainTextEdit(platform::toQString(text), parent), earlierTerms(std::move(earlierTerms))
{
    setTabChangesFocus(true);
    setPlaceholderText(u"Ctrl+Enterで改行"_qs);
    setToolTip(u"<b>検索する文字列</b><p style='width:250px'>改行で区切ると複数語句の指定が可能になります。"
               u"またCTRL+Pキーを入力すると前回検索文字列がセットできます。</p>"_qs);
    setToolTipDuration(toolTipTime);
    selectAll();
}

std::vector<std::string> SearchBox::terms() const
{
    return findTerms(platform::fromQString(toPlainText()));
}

std::vector<std::string> SearchBox::takeTerms()
{
    // The assignment yields the member, so the caller gets a copy of what is now kept.
    return earlierTerms = terms();
}

QSize SearchBox::sizeHint() const
{
    // With a line spacing of 15, a document margin of 4 and a frame of 1, the height is 45 + 8 + 2
    // = 55.
    return {QPlainTextEdit::sizeHint().width(), visibleLines * fontMetrics().lineSpacing() +
                                                    int(2 * document()->documentMargin()) + 2 * frameWidth()};
}

void SearchBox::keyPressEvent(QKeyEvent* event)
{
    const bool control = event->modifiers() & Qt::ControlModifier;
    const bool isEnter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    // Tested before plain Enter, because isEnter holds for both.
    if (isEnter && control)
        insertPlainText(u"\n"_qs);
    else if (isEnter)
        event->ignore(); // the dialog presses its first button
    else if (control && event->key() == Qt::Key_P)
        insertPlainText(platform::toQString(termLines(earlierTerms)));
    else
        QPlainTextEdit::keyPressEvent(event);
}
