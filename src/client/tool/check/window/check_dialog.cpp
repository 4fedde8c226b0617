/*
 * Shows one error and turns what the user does into a CheckAnswer. showAlternative() fills the
 * marked text, the candidates and the button states from the chosen alternative, until the first
 * change to the sentence makes startEditing() switch the dialog to editing for the rest of its
 * life. The ways to close it lead through finish(), which records action and alternative in
 * `result`; replace() puts the text there first. The error, engine and folder are held by
 * reference and must outlive the dialog.
 */
#include "client/tool/check/window/check_dialog.h"

#include "client/tool/check/window/rule_dialogs.h"
#include "platform/window/stored_text.h"

#include <QBoxLayout>
#include <QCloseEvent>
#include <QKeyEvent>
#include <QLabel>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QRadioButton>
#include <QScreen>
#include <QShortcut>
#include <QStyle>

using platform::numbered;
using Action = CheckAnswer::Action;

namespace {

// Of each alternative.
constexpr int alternativeBoxes[] = {4018, 4020, 4030};
constexpr int alternativeButtons[] = {4021, 4022, 4031};
// One fewer than the alternatives: the label at i - 1 stands above alternative i.
constexpr int orLabels[] = {4019, 4027};

QPlainTextEdit* makeMessageBox(int id, const std::u16string& text, int lines)
{
    auto* box = numbered(id, new QPlainTextEdit(QString::fromStdU16String(text)));
    box->setReadOnly(true);
    box->setTabChangesFocus(true);
    box->setFixedHeight(lines * box->fontMetrics().lineSpacing() + 12);
    return box;
}

QLabel* makeLabel(const QString& text, QWidget* control)
{
    auto* label = new QLabel(text);
    label->setBuddy(control);
    return label;
}

} // namespace

CheckDialog::CheckDialog(QWidget* view, const ShownError& error, GrammarEngine& engine,
                         const platform::Path& commonFolder)
    : Dialog(view ? view->window() : nullptr, Number, u"英文チェック"_qs), error(error), engine(engine),
      commonFolder(commonFolder),
      sentence(numbered(SentenceBox, new QPlainTextEdit(platform::toQString(error.sentence)))),
      candidates(numbered(CandidateList, new QListWidget))
{
    sentence->setTabChangesFocus(true);
    sentence->installEventFilter(this);
    sentence->setFixedHeight(4 * sentence->fontMetrics().lineSpacing() + 12);
    // The error stays marked while the focus is in the list.
    QPalette colours = sentence->palette();
    colours.setBrush(QPalette::Inactive, QPalette::Highlight,
                     colours.brush(QPalette::Active, QPalette::Highlight));
    colours.setBrush(QPalette::Inactive, QPalette::HighlightedText,
                     colours.brush(QPalette::Active, QPalette::HighlightedText));
    sentence->setPalette(colours);
    candidates->setMinimumHeight(5 * candidates->fontMetrics().lineSpacing());

    auto* left = new QVBoxLayout;
    left->addWidget(makeLabel(u"原文(&S)"_qs, sentence));
    left->addWidget(sentence);
    left->addLayout(makeMessages());
    left->addWidget(numbered(4026, makeLabel(u"候補リスト(&L)"_qs, candidates)));
    left->addWidget(candidates, 1);
    auto* columns = new QHBoxLayout(this);
    columns->addLayout(left, 1);
    columns->addLayout(makeButtons());

    // Connected after the sentence got its text, so that only later changes count as editing.
    // showAlternative() moves the selection but leaves the text alone, and it needs the buttons
    // that makeButtons() has made.
    connect(sentence, &QPlainTextEdit::textChanged, this, &CheckDialog::startEditing);
    connect(candidates, &QListWidget::itemDoubleClicked, this, &CheckDialog::replace);
    showAlternative(0);
    (candidates->isEnabled() ? static_cast<QWidget*>(candidates) : sentence)->setFocus();
    // Comes before place(), which reckons with the final width and height.
    resize(560, sizeHint().height());
    if (view)
        place(*view);
}

QVBoxLayout* CheckDialog::makeMessages()
{
    auto* column = new QVBoxLayout;
    const auto& ways = error.alternatives;
    const bool single = ways.size() == 1;
    auto* first = single ? makeMessageBox(MessageBox, ways[0].message, 5)
                         : makeMessageBox(alternativeBoxes[0], ways[0].message, 3);
    // The label needs its box as buddy, so the box is made first and added to the layout after it.
    column->addWidget(makeLabel(u"エラー情報(&M)"_qs, first));
    if (single)
        column->addWidget(first);
    else
        column->addLayout(makeChoice(0, first));
    for (std::size_t i = 1; i < ways.size(); ++i) {
        auto* label = numbered(orLabels[i - 1], new QLabel(u"OR"_qs));
        QFont font = label->font();
        font.setBold(true);
        label->setFont(font);
        column->addWidget(label, 0, Qt::AlignHCenter);
        column->addLayout(makeChoice(i, makeMessageBox(alternativeBoxes[i], ways[i].message, 3)));
    }
    return column;
}

QHBoxLayout* CheckDialog::makeChoice(std::size_t alternative, QPlainTextEdit* message)
{
    auto* choose = numbered(alternativeButtons[alternative], new QRadioButton);
    // The radio button has no text of its own, so a screen reader gets the message instead.
    choose->setAccessibleName(message->toPlainText());
    choose->setChecked(alternative == 0);
    connect(choose, &QRadioButton::clicked, this, [this, alternative] { showAlternative(alternative); });
    auto* row = new QHBoxLayout;
    row->addWidget(choose);
    row->addWidget(message, 1);
    return row;
}

QVBoxLayout* CheckDialog::makeButtons()
{
    auto* column = new QVBoxLayout;
    const auto add = [&](int id, const QString& text, auto operation) {
        auto* button = numbered(id, new QPushButton(text));
        // Qt makes a focused auto-default button the default one. With that off for the others,
        // Enter stays with the button that showAlternative() or startEditing() chose.
        button->setAutoDefault(id == ReplaceButton);
        column->addWidget(button);
        connect(button, &QPushButton::clicked, this, operation);
        return button;
    };
    add(ReplaceButton, u"置換(&A)"_qs, &CheckDialog::replace)->setDefault(true);
    add(DeleteButton, u"削除(&D)"_qs, [this] { finish(Action::Delete); });
    add(SkipButton, u"スキップ(&I)"_qs, &CheckDialog::reject);
    // ErrorWalk fills `unknownWord` only for an unlinked error about an unknown word; for other
    // errors the button stays disabled.
    add(LearnButton, u"無視(&P)"_qs, [this] {
        finish(Action::Learn);
    })->setEnabled(!error.unknownWord.empty());
    column->addStretch();
    add(StopButton, u"中止(&T)"_qs, [this] { finish(Action::Stop); });

    addHiddenButton(ExplainButton, u"&Explain"_qs, &CheckDialog::explain);
    addHiddenButton(RuleButton, u"&Rule Status"_qs, &CheckDialog::showRule);
    addHiddenButton(PartsOfSpeechButton, u"Part &of Speech"_qs, &CheckDialog::showPartsOfSpeech)
        ->setEnabled(!error.words.empty());
    auto* skipSentence = addHiddenButton(SkipSentenceButton, u"S&kip Sentence"_qs, nullptr);
    connect(skipSentence, &QAbstractButton::clicked, this, [this] { finish(Action::SkipSentence); });
    return column;
}

// Only its access key reaches it.
QAbstractButton* CheckDialog::addHiddenButton(int id, const QString& text, void (CheckDialog::*operation)())
{
    auto* button = numbered(id, new QPushButton(text, this));
    button->setAutoDefault(false);
    button->hide();
    if (operation)
        connect(button, &QPushButton::clicked, this, operation);
    // A hidden button does not react to its own mnemonic, so a shortcut made from the same text
    // clicks it: "S&kip Sentence" gives Alt+K. click() does nothing on a disabled button, so
    // disabling the button silences the key too.
    auto* key = new QShortcut(QKeySequence::mnemonic(text), this);
    connect(key, &QShortcut::activated, button, &QPushButton::click);
    return button;
}

void CheckDialog::showAlternative(std::size_t index)
{
    // Kept even while editing, because finish() reports it. The rest is left out then: the spans
    // fit only the sentence as it was checked, and the candidates are gone.
    current = index;
    if (isEdited)
        return;
    const CheckAlternative& way = error.alternatives[index];
    QTextCursor cursor = sentence->textCursor();
    cursor.setPosition(way.span.start);
    cursor.setPosition(way.span.end(), QTextCursor::KeepAnchor);
    sentence->setTextCursor(cursor);
    sentence->ensureCursorVisible();

    candidates->clear();
    for (const std::string& correction : way.corrections)
        candidates->addItem(platform::toQString(correction));
    candidates->setEnabled(candidates->count() > 0);
    // Preselects the first correction, so that Enter can replace at once. In an empty list there
    // is no current item, and replace() does nothing.
    candidates->setCurrentRow(0);
    auto* replacing = platform::control<QPushButton>(*this, ReplaceButton);
    replacing->setEnabled(candidates->count() > 0);
    // Delete becomes the default button only if there is something to delete and no correction to
    // offer; otherwise Replace is.
    auto* deleting = platform::control<QPushButton>(*this, DeleteButton);
    deleting->setEnabled(way.deletion.has_value());
    (way.corrections.empty() && way.deletion ? deleting : replacing)->setDefault(true);
}

void CheckDialog::startEditing()
{
    // Only the first change does the work. Undoing the typing does not bring the candidates back.
    if (std::exchange(isEdited, true))
        return;
    candidates->clear();
    candidates->setEnabled(false);
    // These act on the sentence or word as it was checked, which the typed text may no longer
    // match.
    for (const int id : {DeleteButton, LearnButton, PartsOfSpeechButton})
        platform::control<QPushButton>(*this, id)->setEnabled(false);
    // The button keeps its number and its connection to replace(), which looks at `isEdited` to
    // tell the two uses apart.
    auto* button = platform::control<QPushButton>(*this, ReplaceButton);
    button->setText(u"編集(&A)"_qs);
    button->setEnabled(true);
    button->setDefault(true);
}

void CheckDialog::finish(Action action)
{
    result.action = action;
    result.alternative = current;
    // Accepted whatever the action is: the caller reads the choice from answer(), not from the
    // dialog's return code.
    done(Accepted);
}

void CheckDialog::replace()
{
    if (isEdited) {
        // Pasted text can bring line breaks; they become blanks, as the sentence is a single line.
        result.text = platform::fromQString(sentence->toPlainText().replace(u'\n', u' '));
        finish(Action::Edit);
    } else if (const QListWidgetItem* item = candidates->currentItem()) {
        result.text = platform::fromQString(item->text());
        finish(Action::Replace);
    }
}

// What was typed is dropped, and the error comes back.
void CheckDialog::reject()
{
    // Escape and the Skip button both come here. On ShowAgain ErrorWalk::show() opens a new dialog
    // for the same error, which starts from the original sentence.
    finish(isEdited ? Action::ShowAgain : Action::Skip);
}

void CheckDialog::closeEvent(QCloseEvent* event)
{
    // QDialog's own handler would call reject() and so merely skip the error; closing the window
    // ends the whole check instead.
    event->accept();
    finish(Action::Stop);
}

// A sentence has no line breaks: Enter presses the button, as everywhere else in the dialog.
bool CheckDialog::eventFilter(QObject* object, QEvent* event)
{
    if (object == sentence && event->type() == QEvent::KeyPress) {
        const int key = static_cast<QKeyEvent*>(event)->key();
        if (key == Qt::Key_Return || key == Qt::Key_Enter) {
            // The default moves between Replace and Delete, so it is looked up at each press.
            // Returning true afterwards keeps the line break out of the sentence.
            for (auto* button : findChildren<QPushButton*>())
                if (button->isDefault())
                    button->click();
            return true;
        }
    }
    return Dialog::eventFilter(object, event);
}

void CheckDialog::explain()
{
    const std::u16string text =
        engine.Gmessage(GrammarEngine::MessagePart::Explanation, GrammarError{.rule = error.rule});
    if (!text.empty())
        (void)ExplanationDialog(this, text).run();
}

void CheckDialog::showRule()
{
    // Turning the rule off does not take the present error away. The new state counts when
    // ErrorWalk::show() next asks for it.
    if (const std::optional<RuleDescription> rule = engine.Gdesc(error.rule))
        (void)RuleStatusDialog(this, *rule, engine).run();
}

void CheckDialog::showPartsOfSpeech()
{
    (void)PartsOfSpeechDialog(this, error.words, commonFolder).run();
}

void CheckDialog::place(const QWidget& view)
{
    const QRect screen = view.screen()->availableGeometry();
    const int caption = style()->pixelMetric(QStyle::PM_TitleBarHeight);
    const int top = view.mapToGlobal(QPoint()).y() + 4 * caption;
    const int left = screen.left() + (screen.width() - width()) / 2;
    // The left edge is rounded to the nearest multiple of 8: 331 gives 328, 333 gives 336. The top
    // is first held high enough for the dialog to fit above the lower screen edge, then not above
    // the upper one; that order keeps the title bar in reach when the dialog is too tall.
    move((left + 4) / 8 * 8, std::max(screen.top(), std::min(top, screen.bottom() - height() - caption)));
}

CheckAnswer CheckWindows::show(const ShownError& error, GrammarEngine& engine)
{
    // Asks view() each time, so the dialog belongs to the document active now. The result of run()
    // is not needed, since the answer is Stop until finish() changes it.
    CheckDialog dialog(view(), error, engine, commonFolder);
    (void)dialog.run();
    return dialog.answer();
}
