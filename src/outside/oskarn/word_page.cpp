/*
 * Shows the candidates for a word, in one of two kinds, and decides which buttons work. fill()
 * takes the flags canChange, canLearn and hasMore from an answer, clear() resets them, and
 * updateButtons() turns them, with canRegister and the current row, into button states. A change
 * to these flags must therefore be followed by updateButtons().
 */
#include "outside/oskarn/word_page.h"

#include "platform/window/stored_text.h"

#include <algorithm>

namespace {

QStringList columnsOf(WordPage::Kind kind)
{
    return kind == WordPage::Kind::Equivalents ? QStringList{u"訳語"_qs, u"辞書"_qs}
                                               : QStringList{u"品詞"_qs};
}

QString hintOf(WordPage::Kind kind)
{
    return kind == WordPage::Kind::Equivalents
               ? u"翻訳した文の単語をダブルクリックすると、訳語の候補が表示されます。"_qs
               : u"翻訳した文の単語をダブルクリックすると、品詞の候補が表示されます。"_qs;
}

} // namespace

WordPage::WordPage(Kind kind, const Wishes& wishes) : PanePage(columnsOf(kind), hintOf(kind)), kind(kind)
{
    change = addButton(u"変更"_qs, u"選んだ候補に変更する"_qs);
    learning = addSwitch(u"学習"_qs, u"変更を学習し、次の翻訳から使う"_qs);
    learning->setChecked(true);
    forgetting = addButton(u"学習解除"_qs, u"この単語の学習を解除する"_qs);
    connect(change, &QAction::triggered, this, wishes.choose);
    connect(forgetting, &QAction::triggered, this, wishes.forget);
    // Only this kind has these two buttons; elsewhere the code tests all or the kind before it
    // touches them.
    if (kind == Kind::Equivalents) {
        all = addSwitch(u"全品詞"_qs, u"ほかの品詞の訳語も表示する"_qs);
        registration = addButton(u"登録..."_qs, u"ユーザー辞書に登録する"_qs);
        connect(all, &QAction::triggered, this, wishes.listAll);
        connect(registration, &QAction::triggered, this, wishes.registerWord);
    }
    connect(list, &QTreeWidget::itemActivated, this, [this, choose = wishes.choose] {
        // Activating a row does not go through the change button, so canChange is checked here
        // too.
        if (canChange)
            choose();
    });
    connect(list, &QTreeWidget::currentItemChanged, this, &WordPage::updateButtons);
    updateButtons();
}

void WordPage::fill(const std::string& word, const CMorvaneParam& answer)
{
    clearRows();
    const CMorvaneDataWordList& words = answer.GetWordList();
    // A word that no dictionary has is its own only equivalent.
    canChange =
        std::ranges::any_of(words, [](const CMorvaneDataWord& entry) { return entry.dictionary != 0; });
    canLearn = answer.IsCanLearn();
    setHeading(canChange || words.empty()
                   ? platform::toQString(word)
                   : u"%1（辞書に登録されていません）"_qs.arg(platform::toQString(word)));
    for (const CMorvaneDataWord& entry : words)
        addRow(kind == Kind::Equivalents
                   ? QStringList{platform::toQString(entry.word), platform::toQString(entry.dictionaryName)}
                   : QStringList{platform::toQString(entry.word)});
    // This can run updateButtons() before all and hasMore are set below, so the call at the end is
    // still needed.
    if (!words.empty())
        list->setCurrentItem(list->topLevelItem(0));
    if (kind == Kind::Equivalents) {
        list->resizeColumnToContents(0);
        // setChecked() does not emit triggered, so showing the answer's state does not send the
        // listAll wish.
        all->setChecked(answer.GetWordOption() > 0);
        hasMore = !answer.IsAllList();
    }
    updateButtons();
}

void WordPage::clear()
{
    clearRows();
    canChange = canLearn = hasMore = false;
    if (all)
        all->setChecked(false);
    updateButtons();
}

void WordPage::allowRegistration(bool on)
{
    if (canRegister == on)
        return;
    canRegister = on;
    updateButtons();
}

void WordPage::updateButtons()
{
    const bool isListed = list->topLevelItemCount() > 0;
    change->setEnabled(canChange && chosen() >= 0);
    // The engine learns a word's translation, not that it is another part of speech here.
    learning->setEnabled(canLearn && !(all && all->isChecked()));
    forgetting->setEnabled(canLearn && canChange);
    if (all) {
        // A checked switch stays usable when the answer has no more to list, or the user could not
        // turn it off.
        all->setEnabled(hasMore || all->isChecked());
        registration->setEnabled(isListed && canRegister);
    }
}
