/*
 * Joins the shared search controls with a box for the replacement and passes searches and
 * replacements to the pane. Both ways of replacing first normalize the typed text, then move it to
 * the top of the history, and only then store the search terms and act. The number of replacements
 * is added up while the dialog is open and decides at closing whether undo is kept. The history is
 * written to the settings at that time too.
 */
#include "client/find/window/replace_dialog.h"

#include "client/edit/desk_edit.h"
#include "client/find/window/find_controls.h"
#include "client/find/window/search_box.h"
#include "outside/kelpra/kelpra.h"
#include "platform/window/editable_list.h"
#include "platform/window/stored_text.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QVBoxLayout>

using platform::numbered;

CfindReplaceDlg::CfindReplaceDlg(QWidget* window, CqvDeskEdit& pane, CdataAppParam& settings,
                                 FindHistories& histories, const std::string& text)
    : Dialog(window, 739, u"文字列を置換"_qs), pane(pane), settings(settings),
      find(new FindControls(*this, pane, histories, text)), replacement(numbered(6626, new QComboBox(this)))
{
    auto* replaceLabel = new QLabel(u"置換後の文字列(&P)"_qs, this);
    replaceLabel->setBuddy(replacement);
    auto* buttons = addButtons({{6024, u"次を検索(&F)"_qs},
                                {6032, u"置換(&R)"_qs},
                                {6035, u"全てを置換(&A)"_qs},
                                {cancel, u"キャンセル"_qs}});
    // Kept because storeTerms() changes its caption later.
    close = platform::control<QPushButton>(*this, cancel);

    auto* column = new QVBoxLayout(this);
    for (QWidget* widget : std::initializer_list<QWidget*>{find->label, find->box, replaceLabel, replacement,
                                                           find->matchCase, find->regularExpression, buttons})
        column->addWidget(widget);

    // The replacement box is made after the option boxes, which would otherwise come before it in
    // the tab order.
    setTabOrder(find->box, replacement);

    replacement->setEditable(true);
    replacement->setInsertPolicy(QComboBox::NoInsert);
    replacement->setCompleter(nullptr); // it would complete what the user does not want to write
    replacements.load(settings);
    fillReplacements();
    platform::showText(*replacement, {});

    const auto onClick = [this](int id, void (CfindReplaceDlg::*operation)()) {
        connect(platform::control<QPushButton>(*this, id), &QPushButton::clicked, this, operation);
    };
    onClick(6024, &CfindReplaceDlg::findNext);
    onClick(6032, &CfindReplaceDlg::replaceOne);
    onClick(6035, &CfindReplaceDlg::replaceAll);
    connect(find, &FindControls::changed, this, &CfindReplaceDlg::updateButtons);
    // Called for its effect on the field alone: on leaving it, the user sees the text in the form
    // that will be inserted.
    connect(replacement->lineEdit(), &QLineEdit::editingFinished, this, [this] { takeReplacement(); });
    updateButtons();
}

// Only the search text counts. An empty replacement is allowed, as it deletes the matches.
void CfindReplaceDlg::updateButtons()
{
    for (const int id : {6024, 6032, 6035})
        platform::control<QPushButton>(*this, id)->setEnabled(!find->box->isEmpty());
}

unsigned CfindReplaceDlg::storeTerms()
{
    // From the first search or replacement on, the button says "close" instead of "cancel", since
    // done() takes no replacement back.
    close->setText(u"閉じる"_qs);
    return find->store();
}

// In the form in which documents hold text.
std::string CfindReplaceDlg::takeReplacement()
{
    std::string text = platform::fromQString(replacement->currentText());
    // The text is normalized in place. The field is rewritten only on a true result, because
    // setting its text would move the cursor.
    if (model::NormalizeKanaInString(text))
        replacement->setEditText(platform::toQString(text));
    return text;
}

void CfindReplaceDlg::fillReplacements()
{
    // Emptying and refilling the list disturbs the edit line, so what the user typed is saved
    // before and shown again after.
    const QString typed = replacement->currentText();
    replacement->clear();
    for (const std::string& text : replacements.texts())
        replacement->addItem(platform::toQString(text));
    platform::showText(*replacement, typed);
}

void CfindReplaceDlg::findNext()
{
    pane.Find({.options = storeTerms()});
}

void CfindReplaceDlg::replaceOne()
{
    // Taken before use(), so that the history holds the normalized text and not a second spelling
    // of it.
    const std::string text = takeReplacement();
    replacements.use(text);
    fillReplacements();
    const unsigned options = storeTerms();
    // Must stand between its neighbours: storeTerms() has put the terms into the pane, and
    // ReplaceOne() will change the selection that is tested here.
    if (pane.SelectionMatches(options, pane.findHistory))
        ++replaced;
    pane.ReplaceOne({.options = options, .replacement = text});
}

void CfindReplaceDlg::replaceAll()
{
    const std::string text = takeReplacement();
    replacements.use(text);
    fillReplacements();
    const int count = pane.ReplaceAll(storeTerms(), text);
    // A negative result must not lower the total: -1 adds nothing, 3 adds 3.
    replaced += std::max(count, 0);
    const QString report = count > 0 ? u"%1 箇所置換しました。"_qs.arg(count) : u"置換できませんでした。"_qs;
    CmsgApi::instance().Display(this, MessageKind::StatusLine, report.toStdU16String());
}

void CfindReplaceDlg::done(int result)
{
    // Saved however the dialog is closed, even by cancelling.
    replacements.save(settings);
    // Undo would take back only the last of them.
    if (replaced > 1) {
        // Reached from two replacements on, whether single or in bulk; after just one, undo still
        // covers everything.
        pane.model().ClearUndo();
        pane.model().SetModified();
    }
    Dialog::done(result);
}
